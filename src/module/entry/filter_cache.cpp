/*
 * Gives objects the function filters that fit their variant, and keeps those of followed windows
 * so that they are made once. Questions about an object go through pGetFiltre, which uses the
 * shared cache for a followed window and builds a new filter for other objects. Steps of the
 * module register the filter factory, create the cache and delete it. The cache holds bare
 * pointers to objects, so an entry has to go before its object does.
 */
#include "module/entry/filter_cache.h"

#include "base/text/text_helpers.h"
#include "checks/compile/window_compiler.h"
#include "elements/base/shared_element_base.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filter_base.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/platforms/filter_variants.h"
#include "objects/platforms/window_filters.h"
#include "objects/window/window_object.h"

CGlobalFilterFoncFenPage* g_pclFiltresFenetres = nullptr;

namespace {
constexpr int SERVICE_FILTRES = 22;

CTReference<IFilterFoncManager> pGetManager()
{
    // Uses g_pclEditFenetre unchecked: callers make sure first that the module exists.
    return CTReference<IFilterFoncManager>::Adopte(
        static_cast<IFilterFoncManager*>(g_pclEditFenetre->pGetObjetParCode(SERVICE_FILTRES)));
}

const CEtapeModule s_clFactory(eETAPEMODULE::Descriptions, [](CEditFenetre&) {
    pGetManager()->AjouteFactory(clCreeCompte<CFilterFoncFactoryKXFen>(), true);
    return true;
});
const CEtapeModule s_clDebut(eETAPEMODULE::Caches, [](CEditFenetre&) {
    g_pclFiltresFenetres = new CGlobalFilterFoncFenPage;
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    // The global is null before the destructor runs, so code reached from there no longer finds
    // the cache.
    delete std::exchange(g_pclFiltresFenetres, nullptr);
    return true;
});
} // namespace

namespace {
int nGetVariante(CObjetKX& clObjet)
{
    // An object that doesn't offer the element interface counts as a plain window.
    auto* pclElement = dynamic_cast<IEdObjet*>(&clObjet);
    return pclElement ? pclElement->nGetModeWidget() : VARIANTE_FENETRE;
}

CTReference<IFilterFoncEd> pCreeFiltreVariante(CObjetKX& clObjet, int nVariante, bool bConfigCourante)
{
    STInfoExplorateur stInfo;
    clObjet.RemplitInfoExplorateur(stInfo);
    CFFParamEd clElement(stInfo, nVariante);
    const auto clManager = pGetManager();
    return bConfigCourante ? clManager->pCreeFiltreConfigCourante(clElement) : clManager->pCreeFiltre(clElement);
}
} // namespace

// A window that becomes a widget, or is one no longer, gets other filters.
CTReference<IFilterFoncEd> CGlobalFilterFoncFenPage::pGetFiltre(CObjetKX& clObjet, bool bConfigCourante)
{
    // Creates the entry if there is none, with variant 0 and two empty filters.
    stENTREE& stEntree = m_tabEntrees[&clObjet];
    // A change of variant drops both filters at once: an entry of variant 0 whose object now
    // answers 2 becomes 2 with both places empty.
    if (const int nVariante = nGetVariante(clObjet); nVariante != stEntree.nVariante) stEntree = {nVariante, {}};
    // The bool is the index: false gives 0, every configuration, and true gives 1, the current
    // one.
    CTReference<IFilterFoncEd>& cl = stEntree.tabFiltres[bConfigCourante];
    // A null result isn't remembered as an answer, so the next call tries again.
    if (!cl) cl = pCreeFiltreFoncSansCache(clObjet, bConfigCourante);
    return cl;
}

void CGlobalFilterFoncFenPage::OublieObjet(CObjetFenetre& clObjet) { m_tabEntrees.erase(&clObjet); }

void CGlobalFilterFoncFenPage::OublieElement(int nType, const CXYString& sNom)
{
    // Reads the objects behind the keys, which must therefore still exist. File types are compared
    // instead of types, so types that share a file type match each other.
    std::erase_if(m_tabEntrees, [&](const auto& Entree) {
        CObjetKX& clObjet = *Entree.first;
        return nTypeFichierDeType(clObjet.nGetType()) == nTypeFichierDeType(nType) &&
               nCompareChaine(clObjet.sGetNom(), sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
    });
}

CTReference<IFilterFoncEd> pCreeFiltreFoncSansCache(CObjetKX& clObjet, bool bConfigCourante)
{
    // Doesn't check for the module, unlike pCreeFiltreFonc: the caller has to.
    return pCreeFiltreVariante(clObjet, nGetVariante(clObjet), bConfigCourante);
}

CTReference<IFilterFoncEd> pCreeFiltreFonc(CObjetFenetre& clObjet, int nVariante)
{
    // The caller chooses the variant, which may differ from the object's present one; the result
    // isn't cached.
    return g_pclEditFenetre ? pCreeFiltreVariante(clObjet, nVariante, false) : nullptr;
}

// The filters of followed windows are kept until these close; others are made for each question.
static CTReference<IFilterFoncEd> pGetFiltre(CObjetKX* pclObjet, bool bConfigCourante)
{
    if (!pclObjet || !g_pclEditFenetre) return nullptr;
    auto* pclFenetre = dynamic_cast<CObjetFenetre*>(pclObjet);
    // Followed means that looking up the window leads back to this very object. Another object for
    // the same window gets a filter of its own and leaves no entry behind.
    const bool bSuivie = g_pclFiltresFenetres && pclFenetre && pclFenetre->pGetFenetre() &&
                         g_pclFiltresFenetres->pCherche(pclFenetre->pGetFenetre()) == pclFenetre;
    return bSuivie ? g_pclFiltresFenetres->pGetFiltre(*pclObjet, bConfigCourante)
                   : pCreeFiltreFoncSansCache(*pclObjet, bConfigCourante);
}

CTReference<IFilterFoncEd> pGetFiltreFoncObjet(CObjetKX* pclObjet) { return pGetFiltre(pclObjet, false); }
CTReference<IFilterFoncEd> pGetFiltreFoncConfigCourante(CObjetKX* pclObjet) { return pGetFiltre(pclObjet, true); }

CTReference<IFilterFoncEd> pCreeFiltreFoncCompilation(DWORD dwMasque, int nTypeFenetre, int nModeWidget)
{
    return g_pclEditFenetre ? pGetManager()->pCreeFiltrePourCompilation(dwMasque, nTypeFenetre, nModeWidget) : nullptr;
}

CTReference<IFilterFoncEd> pGetFiltreFoncElement(CEBaseCommun* pclElement)
{
    // The root may be null as well; pGetFiltreFoncObjet answers null for that.
    return pclElement ? pGetFiltreFoncObjet(pclElement->pGetInfoRacine()) : nullptr;
}
