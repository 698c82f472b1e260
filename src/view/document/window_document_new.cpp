// New windows that something shapes before they are shown: a template, a wizard, or the host.

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "module/services/module_state.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/default_look.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "templates/model/template_source.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <algorithm>

namespace {
// The template's window for the pattern and the page layout comes first, then blanker ones.
CXYString sChercheModele(const CNomEdition& clGabarit, int nFormat)
{
    // The low word is read as signed, because a pattern may be negative; the high word is the page
    // layout. For pattern 2 with layout 3 the order is (2,3), (0,3), (2,1), (0,1), (0,0).
    const int nModele = static_cast<short>(LOWORD(nFormat)), nVariante = HIWORD(nFormat);
    const std::pair<int, int> tab[] = {{nModele, nVariante}, {0, nVariante}, {nModele, 1}, {0, 1}, {0, 0}};
    // A negative pattern is looked up as 0, so some pairs may be tried twice, which changes
    // nothing. A path counts only if its file exists; if none does, the empty string tells the
    // caller to build a blank window.
    for (const auto& [n, nMiseEnPage] : tab)
        if (const CXYString s = pGetGabaritManager()->GetCheminFenetreGabarit(clGabarit, std::max(n, 0), nMiseEnPage);
            !s.bEstVide() && bFichierExiste(s))
            return s;
    return {};
}

// What the template's window had from templates of its own is the new window's.
void QuitteModeles(CObjetFenetre& clObjet)
{
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(clObjet)) {
        for (CEBase* pcl : cl->tabGetMembres()) {
            // The members leave one by one, code first and the link to the template last, before
            // the template itself is taken off the object.
            QuitteCodeModele(*pcl);
            cl->DetacheElement(*pcl);
            pcl->LibereLienModele();
        }
        // Fetched before the template is removed, since the root is still needed afterwards.
        CEBase* pclRacine = cl->pGetRacine();
        clObjet.RetireTemplate(cl.pclGet());
        // The root is cleaned only while it carries this very template; one that carries another
        // or none is left alone.
        if (!pclRacine || pGetTemplatePorte(*pclRacine) != cl.pclGet()) continue;
        QuitteCodeModele(*pclRacine);
        pclRacine->FixeModele(nullptr);
        pclRacine->LibereLienModele();
    }
}
} // namespace

// Takes one of two ways. If the template has a window file that loads, that window is stripped of
// its ties and becomes the new one; otherwise a blank window is initialised and given the
// template's looks. Null comes only from the second way, so a missing or unreadable template file
// is no failure.
CTReference<CObjetFenetre> CDocFenTemplate::pCreeObjetDepuisGabarit(const CXYString& sNom, const CNomEdition& clGabarit,
                                                                    int nFormat, IPlateforme* pclPlateforme)
{
    constexpr DWORD DRAPEAUX_FENETRE = 6, DRAPEAUX_ELEMENTS = 5;
    const bool bGabarit = !clGabarit.sNom.bEstVide();
    // Comes before the search, so that the template is already in the project when the path of its
    // window is asked for.
    if (bGabarit) pGetGabaritManager()->bCopieGabaritDansProjet(clGabarit);
    const CXYString sModele = bGabarit ? sChercheModele(clGabarit, nFormat) : CXYString();
    CXYString sNomModele;
    // The name found in the file goes into sNomModele and isn't used further; the window gets sNom
    // when it is integrated.
    CTReference<CObjetFenetre> clObjet = sModele.bEstVide() ? nullptr : pChargeObjetFichier(sModele, sNomModele);
    // An object that loaded but couldn't be integrated is replaced here too, so nothing
    // half-imported goes on.
    if (!clObjet || !bIntegreObjetImporte(*clObjet, sNom, sModele, IMPORT_SILENCIEUX)) {
        clObjet = CTReference<CObjetFenetre>(
            dynamic_cast<CObjetFenetre*>(clGetManip().pCreeObjetDepuisBuffer(sNom).pclGet()));
        CListeLangue clLangues;
        // Without an object or a project the list stays empty.
        if (IProjetHote* pclProjet = clObjet ? clObjet->pGetProjet() : nullptr)
            for (const int nLangue : pclProjet->tabGetLangues()) clLangues.nAjouteLangue(nLangue);
        if (!clObjet || !clObjet->InitialiseNouvelleFenetre(clLangues, pclPlateforme)) return nullptr;
        clObjet->pGetFenetre()->nFixeDrapeaux(1);
        clObjet->pGetGabaritInfo()->bChoisitGabarit(static_cast<short>(LOWORD(nFormat)), HIWORD(nFormat));
        // The result isn't needed: without such a template the window simply stays blank.
        if (bGabarit) bAssocieGabarit(*clObjet->pGetFenetre(), clGabarit);
        clObjet->FinaliseNouvelleFenetre();
        MajRepertoiresDependances(*clObjet);
        return clObjet;
    }
    // Without a platform in the call, the window keeps the one from the template's file.
    if (pclPlateforme) clObjet->FixePlateforme(CTReference<IPlateforme>(pclPlateforme));
    // Runs before the flags are set and the dependencies moved, so that these steps work on
    // elements that no longer hang on the file's own templates.
    QuitteModeles(*clObjet);
    for (int i = 0; CEBase* pcl = clObjet->pGetElement(i); ++i) pcl->nFixeDrapeaux(DRAPEAUX_ELEMENTS);
    CEFenetre& clFenetre = *clObjet->pGetFenetre();
    clFenetre.nFixeDrapeaux(DRAPEAUX_FENETRE);
    if (!clFenetre.bPlateformeMobile()) clFenetre.bEcritProp(PROP_ATTMODEOUVREMOBILE, 1);
    MajRepertoiresDependances(*clObjet);
    clObjet->pGetGabaritInfo()->RetireDrapeaux(GABARITINFO_MODEZONES);
    // Written anew, because the window in the file may name another template or none.
    clFenetre.bEcritProp(PROP_ATTGABARIT, clGabarit.sAjouteSuffixeProduit());
    if (clFenetre.bAvecActionBar()) AppliqueGabaritDefaut(*clFenetre.pGetActionBar(), RAD_ACTIONBAR);
    // The steps above have changed the object, so the mark is cleared last; a new window that
    // nobody has edited then counts as unchanged.
    clObjet->FixeModifie(false);
    return clObjet;
}

// Writes the name of the template and its properties to the window element alone. bPrendGabarit in
// the import goes further and also applies styles to the controls.
bool bAssocieGabarit(CEFenetre& clFenetre, const CNomEdition& clGabarit)
{
    const auto clFeuille = pGetGabaritManager()->pChercheElementParNom(clGabarit);
    if (!clFeuille) return false;
    clFenetre.bEcritProp(PROP_ATTGABARIT, clFeuille->GetNomGabarit().sAjouteSuffixeProduit());
    clFeuille->EcritProprietesElement(clFenetre);
    return true;
}

// The host's naming rules have a say in the name. Null when the user gives up.
CTReference<CObjetFenetre> CDocFenTemplate::pCreeNouvelObjet(const stNOUVELLEFENETRE& st, bool& bDisponible)
{
    CXYString sNom = sGetTitreParDefaut();
    // A name is generated only if the default title is empty.
    if (sNom.bEstVide()) sGetNomLogiqueUnique(sNom);
    const bool bAssistant = st.nOuverture == OUVERTURE_ASSISTANT;
    const CTReference<IPlateforme> clPlateforme = st.clPlateforme ? st.clPlateforme : pGetPlateformeCourante();
    // The low word holds the pattern, the high word the page layout. With layout 2 the search for
    // the template's window thus begins with layout 2 and falls back to 1 and 0.
    CTReference<CObjetFenetre> clObjet = pCreeObjetDepuisGabarit(
        sNom, st.clGabarit, MAKELONG(bAssistant ? CGabaritInfo::AUCUN : CGabaritInfo::VIERGE, st.nMiseEnPage),
        clPlateforme.pclGet());
    // Only the wizard's way sets bDisponible, so the caller must give it a value beforehand. When
    // the wizard ends without a result, the prepared object is dropped.
    if (clObjet && bAssistant && !bSuitAssistant(st, *clObjet, bDisponible)) return nullptr;
    return clObjet;
}

// Lets a wizard shape the prepared object. False has two meanings, which bDisponible keeps apart:
// no wizard exists, or there was one and it was given up or couldn't apply its result.
bool CDocFenTemplate::bSuitAssistant(const stNOUVELLEFENETRE& st, CObjetFenetre& clObjet, bool& bDisponible)
{
    const CFenPlateformeBase* pclRegles = clObjet.pGetFenetre()->pGetPlateforme();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    // A mobile platform supplies its own wizard; a window without platform rules gets the
    // desktop's, like any that isn't mobile.
    const std::unique_ptr<IAssistantFenetre> pclAssistant =
        pclMobile ? pclMobile->pCreeAssistantFenetre(*this, clObjet)
                  : ::pCreeAssistantFenetre(ASSISTANT_BUREAU, *this, clObjet);
    bDisponible = pclAssistant != nullptr;
    if (!pclAssistant) return false;
    // Has to precede bOuvre, so that the wizard starts with the requested template and layout.
    if (!st.clGabarit.sNom.bEstVide()) pclAssistant->FixeGabarit(st.clGabarit, st.nMiseEnPage);
    if (!pclAssistant->bOuvre() || !pclAssistant->bApplique()) return false;
    // Renames only after the choices were applied; an empty name keeps the one that the object was
    // created with.
    if (const CXYString sNom = pclAssistant->sGetNom(); !sNom.bEstVide()) clObjet.Renomme(sNom);
    return true;
}

// The right half of a tablet: an internal window with a content of its own.
bool CDocFenTemplate::bOuvreZoneContenu(const stNOUVELLEFENETRE& st)
{
    const bool bGabarit = !st.clGabarit.sNom.bEstVide();
    CDocFenetre* pclDoc = pOuvreDocument(bGabarit ? OUVERTURE_CHOIX : OUVERTURE_VIERGE);
    // No document is not the same as no wizard: true keeps the caller from taking this for a
    // missing service.
    if (!pclDoc) return true;
    if (bGabarit) pclDoc->AppliqueGabaritParNom(st.clGabarit.sAjouteSuffixeProduit());
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    if (st.clPlateforme) clObjet.AppliquePlateforme(st.clPlateforme.pclGet());
    const std::unique_ptr<IAssistantFenetre> pclAssistant =
        ::pCreeAssistantFenetre(ASSISTANT_ZONECONTENU, *this, clObjet);
    // Giving up the wizard leaves the window open as it was before; only the wizard's changes are
    // missing.
    if (pclAssistant && pclAssistant->bOuvre()) pclAssistant->bApplique();
    // Empties the history after template, platform and wizard, so that undo begins with the user's
    // own first change.
    pclDoc->clGetContremaitre().VideHistorique();
    return pclAssistant != nullptr;
}

// Hands the work to the host's service. True means that the host was asked, not that it produced a
// window: the results of its calls aren't passed on. False means that there is no suitable service
// or no model.
bool CDocFenTemplate::bGenereParHote(const stNOUVELLEFENETRE& st) const
{
    const eGENERATION eGenre = st.nOuverture == OUVERTURE_RAD ? GENERATION_RAD : GENERATION_RID;
    auto* pclService = nAppelleApplicationHote<IServiceModelesHote>(SERVICE_MODELES);
    // The version must match exactly; a newer service is refused as well as an older one.
    if (!pclService || pclService->nGetVersion() != IServiceModelesHote::VERSION) return false;
    const CXYString sGabarit = st.clGabarit.sNom.bEstVide() ? CXYString() : st.clGabarit.sAjouteSuffixeProduit();
    // A pattern counts only together with one of its windows. If either is missing, a model is
    // used instead.
    if (st.clPattern && st.clFenetrePattern) {
        pclService->bGenerePattern(*st.clPattern, *st.clFenetrePattern, eGenre, st.clPlateforme.pclGet(), sGabarit);
        return true;
    }
    const std::vector<stMODELERAD>& tabModeles = pclService->tabGetModeles();
    // The requested model comes first, then the first in the host's list; with an empty list there
    // is nothing to generate from.
    const stMODELERAD* pstModele = st.pstModele ? st.pstModele : tabModeles.empty() ? nullptr : &tabModeles.front();
    if (!pstModele) return false;
    const CWnd* pclPrincipale = AfxGetMainWnd();
    // Layouts count from 1 here, so 0, the one without, becomes 1, while 3 stays 3. Without a main
    // window the host gets a null handle.
    pclService->bGenereModele(*pstModele, eGenre, sGetTitreParDefaut(), pclPrincipale ? pclPrincipale->m_hWnd : nullptr,
                              sGabarit, std::max(st.nMiseEnPage, 1));
    return true;
}
