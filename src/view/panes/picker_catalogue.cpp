/*
 * Reads the controls of a window into types, categories and groups for a picker to show. bCharge
 * opens the window if there is none yet and sorts its controls into types, Filtre then chooses the
 * types to show, and pGetType builds the categories and groups of a type when it is first asked
 * for. Controls are held as plain pointers into the window of m_clObjet, while a type owns its
 * categories and these own their groups. A group keeps a reference to its source and looks up its
 * description there by name, so it must not outlive the source.
 */
#include "view/panes/picker_catalogue.h"

#include "base/files/paths.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor_interface.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"
#include "wizards/prefab/prefab_description_file.h"

#include <algorithm>

namespace {
bool bCommence(const CEBase* pcl, const char16_t* pszPrefixe)
{
    // Compares no more than the length of the prefix and ignores case, so "type_1" begins with
    // "TYPE_" too.
    return _wcsnicmp(pcl->sGetNom(), pszPrefixe, wcslen(pszPrefixe)) == 0;
}

// The first element whose name begins so, taken out.
CEBase* pRetire(std::vector<CEBase*>& tab, const char16_t* pszPrefixe)
{
    // The search runs from the front, so repeated calls take out the matches in the order of the
    // list.
    const auto it = std::ranges::find_if(tab, [=](const CEBase* pcl) { return bCommence(pcl, pszPrefixe); });
    if (it == tab.end()) return nullptr;
    CEBase* pcl = *it;
    tab.erase(it);
    return pcl;
}

std::u16string sMajuscules(const CXYString& s)
{
    // Names are folded the same way when options are stored and when they are looked up; otherwise
    // the map would miss names that differ in case alone.
    std::u16string sCle(s.sGetChaine());
    for (char16_t& c : sCle) c = static_cast<char16_t>(towupper(c));
    return sCle;
}
} // namespace

// ---- Groups ---------------------------------------------------------------------------------------------------------

void CSCSourceGroupeBase::Construit(int nType)
{
    // The tip of the header is read first, so that a GROUPEBULLE_ control can replace it. That
    // control leaves m_tabElements and is then neither measured nor collected with the group.
    if (m_pclEntete) m_sBulle = m_pclEntete->sLitProp(PROP_BULLE);
    if (const CEBase* pclBulle = pRetire(m_tabElements, u"GROUPEBULLE_")) m_sBulle = pclBulle->sLitProp(PROP_LIBELLE);
    // The first control of the wanted type that is no decoration gives the name and the label.
    const CEBase* pclPrincipal = nullptr;
    for (CEBase* pcl : m_tabElements) {
        if (bCommence(pcl, u"DECORS_"))
            m_tabDecors.insert(pcl);
        else if (!pclPrincipal && pcl->nGetTypeElement() == nType)
            pclPrincipal = pcl;
    }
    if (pclPrincipal) {
        m_sNom = pclPrincipal->sGetNom();
        m_sLibelle = pclPrincipal->sLitProp(PROP_LIBELLE);
        if (m_sLibelle.bEstVide()) m_sLibelle = m_sNom;
    }
    // The name of the header wins, but the label stays that of the main control. Descriptions are
    // found under this name: for the header GROUPE_A the option is OPTION_GROUPE_A.
    if (m_pclEntete) m_sNom = m_pclEntete->sGetNom();
}

bool CSCSourceGroupeBase::bLitDescription(CDescriptionTexteSC& clDescription) const
{
    // m_sNom is set by Construit, so the description can't be found before that.
    return m_clSource.bLitDescriptionGroupe(m_sNom, clDescription);
}

bool CSCSourceGroupeBase::bDisponible() const
{
    // Each pair is a language number and the key that hides the group in that language: with NOUS
    // in its description, a group is refused when the language is 2. A group without a description
    // is available.
    constexpr std::pair<int, const char16_t*> REFUS[] = {{1, u"NOFR"}, {2, u"NOUS"}, {35, u"NOCN"}};
    CDescriptionTexteSC clDescription;
    if (!bLitDescription(clDescription)) return true;
    const int nLangue = nGetLangueProduit();
    return std::ranges::none_of(
        REFUS, [&](const auto& st) { return st.first == nLangue && clDescription.bGetValeur(st.second); });
}

RECT CSCSourceGroupeBase::GetRectangle(bool bAvecDecors) const
{
    CDescriptionTexteSC clDescription;
    // DECORS_ONLY narrows the rectangle to the decorations, and counts only when decorations are
    // asked for.
    const bool bDecorsSeuls = bAvecDecors && bLitDescription(clDescription) && clDescription.bGetValeur(u"DECORS_ONLY");
    RECT rc{};
    for (CEBase* pcl : m_tabElements) {
        const bool bCompte =
            bAvecDecors ? (!bDecorsSeuls || bDecor(pcl)) && pcl->nGetTypeElement() != TYPE_PUBLICITE : !bDecor(pcl);
        // UnionRect ignores an empty rectangle, so the empty start adds nothing and the first
        // control that counts sets the result.
        const RECT rcElement = pcl->GetRect(), rcAvant = rc;
        if (bCompte) ::UnionRect(&rc, &rcAvant, &rcElement);
    }
    // The second call passes false and can't come back here, so the recursion ends after one step.
    return bAvecDecors && ::IsRectEmpty(&rc) ? GetRectangle(false) : rc; // nothing stands for the advertisement
}

std::vector<CEBase*> CSCSourceGroupeBase::CollecteChamps() const
{
    std::vector<CEBase*> tab;
    std::ranges::copy_if(m_tabElements, std::back_inserter(tab), [&](CEBase* pcl) { return !bDecor(pcl); });
    return tab;
}

// ---- Source ---------------------------------------------------------------------------------------------------------

CSCSourceBase::~CSCSourceBase() = default;

// A later call keeps the open window but rebuilds the types. That destroys the groups handed out
// before and empties the shown list, so Filtre must be called again.
bool CSCSourceBase::bCharge()
{
    if (!m_clObjet) {
        std::u16string sFichier = pGetNomFichier(m_sNom);
        // Cuts the extension: "a.b" becomes "a". Without a dot rfind gives npos, and the minimum
        // keeps the whole name.
        sFichier.resize(std::min(sFichier.rfind(u'.'), sFichier.size()));
        // The mask keeps the tick count within a positive int, as %d expects.
        const CXYString sCle =
            sChaineFormatee(u"@@@%s@@@%d", sFichier.c_str(), static_cast<int>(::GetTickCount() & INT_MAX));
        m_clObjet = pOuvreFenetreSource(sCle);
        // The reference is dropped on failure, so the next call tries to open the window again.
        if (!m_clObjet || !m_clObjet->pGetFenetre()) return m_clObjet = nullptr, false;
        const CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
        m_nPourcentage = nGetPourcentageTextes(&clFenetre);
        // Falls back to language 1 when the window has no layout for that of the product. The
        // layout is checked again below, as 1 may be missing too.
        const int nLangue = clFenetre.bAgencementExiste(nGetLangueProduit()) ? nGetLangueProduit() : 1;
        if (clFenetre.bAgencementExiste(nLangue) && clFenetre.nGetAgencementCourant() != nLangue)
            m_clObjet->SelectionneLangueTous(nLangue);
    }
    ConstruitTypes();
    return true;
}

void CSCSourceBase::ConstruitTypes()
{
    constexpr const char16_t* OPTION = u"OPTION_";
    // The shown list points into m_tabTypes, so both are emptied together.
    m_tabMontres.clear();
    m_tabTypes.clear();
    m_tabOptions.clear();
    std::vector<CEBase*> tab;
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    for (int i = 0; CEBase* pcl = clFenetre.pGetEnfantBase(i); ++i) {
        // The prefix is cut from the key, leaving the name of the group. If two options have the
        // same name, the later one replaces the first.
        if (bCommence(pcl, OPTION))
            m_tabOptions[sMajuscules(pcl->sGetNom()).substr(wcslen(OPTION))] = pcl;
        else if (pcl->pCastCEChamp())
            tab.push_back(pcl);
    }
    // Sorts from top to bottom, then from left to right. The steps that follow rely on this order,
    // since a marker applies to what comes after it.
    std::ranges::stable_sort(tab, {}, [](const CEBase* pcl) {
        const RECT rc = pcl->GetRect();
        return std::pair(rc.top, rc.left);
    });
    // Controls before the first TYPE_ marker are dropped. A marker with the same element type as
    // the one before continues that type instead of opening a second one.
    for (CEBase* pcl : tab) {
        if (bCommence(pcl, u"TYPE_")) {
            if (m_tabTypes.empty() || m_tabTypes.back()->nType != pcl->nGetTypeElement())
                m_tabTypes.push_back(std::make_unique<stTYPESC>(stTYPESC{pcl->nGetTypeElement()}));
        } else if (!m_tabTypes.empty())
            m_tabTypes.back()->tabElements.push_back(pcl);
    }
}

void CSCSourceBase::Filtre(const std::vector<int>& tabTypes)
{
    // The result keeps the order of the catalogue, not that of tabTypes.
    m_tabMontres.clear();
    for (const auto& pst : m_tabTypes)
        if (std::ranges::count(tabTypes, pst->nType)) m_tabMontres.push_back(pst.get());
}

const stTYPESC* CSCSourceBase::pGetType(int nIndice)
{
    if (nIndice < 0 || nIndice >= nGetNbTypes()) return nullptr;
    stTYPESC& st = *m_tabMontres[nIndice];
    // The flag is set by the same step that tests it, so the categories are built once and not
    // appended again.
    if (!std::exchange(st.bConstruit, true)) ConstruitCategories(st);
    return &st;
}

void CSCSourceBase::ConstruitCategories(stTYPESC& stType) const
{
    // Runs parallel to tabCategories: entry i has the controls of category i. Controls before the
    // first CATEGORIE_ marker are dropped.
    std::vector<std::vector<CEBase*>> tabElements;
    for (CEBase* pcl : stType.tabElements) {
        if (bCommence(pcl, u"CATEGORIE_")) {
            stType.tabCategories.push_back({pcl->sLitProp(PROP_LIBELLE), pcl->sLitProp(PROP_BULLE), {}});
            tabElements.emplace_back();
        } else if (!tabElements.empty())
            tabElements.back().push_back(pcl);
    }
    for (std::size_t i = 0; i < tabElements.size(); ++i)
        ConstruitGroupes(stType.tabCategories[i], std::move(tabElements[i]), stType.nType);
}

// A group takes what begins beside its header. What is left of the type itself are groups of their own, in their place.
void CSCSourceBase::ConstruitGroupes(stCATEGORIESC& stCategorie, std::vector<CEBase*> tabElements, int nType) const
{
    if (const CEBase* pclBulle = pRetire(tabElements, u"CATEGORIEBULLE_"))
        stCategorie.sBulle = pclBulle->sLitProp(PROP_LIBELLE);
    std::vector<std::pair<LONG, std::unique_ptr<CSCSourceGroupeBase>>> tab; // by their tops
    // All headers are taken out before any group collects its controls; otherwise one group could
    // swallow the header of another. They come out sorted by their tops.
    while (CEBase* pclEntete = pRetire(tabElements, u"GROUPE_")) {
        auto pclGroupe = std::make_unique<CSCSourceGroupeBase>(*this);
        pclGroupe->m_pclEntete = pclEntete;
        tab.emplace_back(pclEntete->GetRect().top, std::move(pclGroupe));
    }
    for (auto& [nHaut, pclGroupe] : tab) {
        // Only the top of a control counts, with both ends included: a header from 100 to 180
        // takes a control that starts at 180, but not one at 181. Where headers overlap, the first
        // one takes the control.
        const LONG nBas = pclGroupe->m_pclEntete->GetRect().bottom;
        std::erase_if(tabElements, [&](CEBase* pcl) {
            const LONG yHaut = pcl->GetRect().top;
            if (yHaut < nHaut || yHaut > nBas) return false;
            pclGroupe->m_tabElements.push_back(pcl);
            return true;
        });
    }
    for (CEBase* pcl : tabElements) {
        // Controls of another type that lie beside no header are left out.
        if (pcl->nGetTypeElement() != nType) continue;
        auto pclGroupe = std::make_unique<CSCSourceGroupeBase>(*this);
        pclGroupe->m_tabElements.push_back(pcl);
        const LONG yHaut = pcl->GetRect().top;
        // Inserts before the first group that starts lower: with groups at 10 and 50, a control at
        // 30 goes between them, and one at 50 goes after the second.
        tab.emplace(std::ranges::find_if(tab, [=](const auto& st) { return st.first > yHaut; }), yHaut,
                    std::move(pclGroupe));
    }
    for (auto& [yHaut, pclGroupe] : tab) {
        // Construit comes last, as it reads the finished list of controls.
        pclGroupe->Construit(nType);
        stCategorie.tabGroupes.push_back(std::move(pclGroupe));
    }
}

bool CSCSourceBase::bLitDescriptionGroupe(const CXYString& sGroupe, CDescriptionTexteSC& clDescription) const
{
    const auto it = m_tabOptions.find(sMajuscules(sGroupe));
    // A description without a single entry counts as none.
    return it != m_tabOptions.end() && clDescription.nAnalyse(it->second->sLitProp(PROP_LIBELLE)) > 0;
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

CDCZoom::CDCZoom(HDC hDC, int nZoom) : m_hDC(hDC), m_nMode(::SetMapMode(hDC, MM_ISOTROPIC))
{
    ::SetWindowExtEx(hDC, 100, 100, &m_tailleFenetre);
    ::SetViewportExtEx(hDC, nZoom, nZoom, &m_tailleVue);
}

void CDCZoom::Restaure()
{
    // Clearing the handle makes a second call do nothing, so the destructor may follow an explicit
    // call. The extents go back before the mode, because GDI ignores them in fixed modes such as
    // MM_TEXT.
    const HDC hDC = std::exchange(m_hDC, nullptr);
    if (!hDC) return;
    ::SetWindowExtEx(hDC, m_tailleFenetre.cx, m_tailleFenetre.cy, nullptr);
    ::SetViewportExtEx(hDC, m_tailleVue.cx, m_tailleVue.cy, nullptr);
    ::SetMapMode(hDC, m_nMode);
}
