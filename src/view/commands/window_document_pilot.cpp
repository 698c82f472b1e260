// What automation scripts can do with the window in which the user works, beside the changes that have names.

#include "autres/commun_editeur/undo/single_step.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_accessors.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/properties/property_records.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_style_commands.h"
#include "features/templates/template_update_feature.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/action_bar.h"
#include "modifications/parts/dashboard_widgets.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/automation/command_timing.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/project/named_dictionaries.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "templates/patches/internal_patches.h"
#include "view/commands/recorded_steps.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"
#include "view/frame/multi_view_frame.h"
#include "view/frame/ruler_frame.h"
#include "wizards/prefab/business_control_drop.h"

#include <algorithm>
#include <charconv>
#include <string>

namespace {
constexpr const char16_t *s_pszInactive = u"Commande inactive", *s_pszProprieteInconnue = u"Propriete inconnue",
                         *s_pszChampInconnu = u"Le champ '%s' est inconnu",
                         *s_pszPasVariable = u"Le paramètre 2 n'est pas une variable",
                         *s_pszChangeAspect = u"changement d'aspect de la sélection";

bool bEchec(IPiloteCommande& clCommande, const char16_t* pszErreur)
{
    clCommande.FixeErreur(pszErreur);
    return false;
}

CVueFenetre* pVueFenetre(CView* pclVue) { return DYNAMIC_DOWNCAST(CVueFenetre, pclVue); }

CCalquePoigneeFenetre* pCalque(CView* pclVue)
{
    const CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    return pclVueFenetre ? pclVueFenetre->pGetCalquePoignee() : nullptr;
}

int nSelection(CView* pclVue)
{
    const CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    return pclCalque ? pclCalque->nGetNbSelection() : 0;
}

CEBase* pPremierSelectionne(CView* pclVue)
{
    return nSelection(pclVue) ? dynamic_cast<CEBase*>(pCalque(pclVue)->pGetPrincipal()) : nullptr;
}

bool bTypeParametre(IPiloteCommande& clCommande, int nIndice, eTYPEPARAMETRE eType)
{
    return nIndice < clCommande.nGetNbParametre() && clCommande.nGetTypeParametre(nIndice) == eType;
}

// A property by its name or number; -1 without.
int nPropriete(IPiloteCommande& clCommande, int nIndice)
{
    return bTypeParametre(clCommande, nIndice, TYPEPARAMETRE_TEXTE)
               ? nIdProprieteParNom(clCommande.sGetParametre(nIndice))
               : clCommande.nGetParametreEntier(nIndice);
}

// ---- Commands of the menus -------------------------------------------------------------------------------------

template <UINT nId>
bool bCommandeVue(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    return (pclVue && pclVue->OnCmdMsg(nId, CN_COMMAND, nullptr, nullptr)) || bEchec(clCommande, s_pszInactive);
}

bool bGoFenetre(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    return bTesteFenetre(clDoc) || bEchec(clCommande, s_pszInactive);
}

bool bEditeStyleUtil(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    return clDoc.EditeStyleFenetre() || bEchec(clCommande, s_pszInactive);
}

// ---- Selection -------------------------------------------------------------------------------------------------

bool bSelectionneNoms(CDocFenetre& clDoc, IPiloteCommande& clCommande, CVueFenetre& clVue)
{
    int nNoms = clCommande.nGetNbParametre();
    DWORD dwMode = SELECTION_REMPLACE;
    if (nNoms >= 2 && bTypeParametre(clCommande, nNoms - 1, TYPEPARAMETRE_ENTIER))
        dwMode = static_cast<DWORD>(clCommande.nGetParametreEntier(--nNoms)) & SELECTION_MODE;
    CElementSelectionArrayEx tabElements;
    for (int i = 0; i < nNoms; ++i) {
        const CXYString sNom = clCommande.sGetParametre(i);
        if (sNom.bEstVide()) continue; // nothing, rather than the first without a name
        CEBase* pclElement = pChercheDepuisScript(clDoc, sNom);
        if (!pclElement) return bEchec(clCommande, u"Champ introuvable");
        tabElements.Add(pclElement);
    }
    // A single element of several that are selected would only become the first of them.
    if (dwMode == SELECTION_REMPLACE) clVue.pGetCalquePoignee()->ToutDeselectionner();
    clVue.bModifieSelection(tabElements, dwMode | SELECTION_LISTE);
    if (!tabElements.IsEmpty()) clVue.AssureVisible(tabElements[0]);
    return true;
}

// Selection(Rect(...)[, only what lies inside[, added]]), Selection(1) for everything, Selection(0), or names and how
// they join what is selected.
bool bSelection(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    if (!pclCalque) return bEchec(clCommande, s_pszInactive);
    RECT rc;
    if (clCommande.bGetParametreRect(0, rc))
        pclCalque->SelectionneDansRect(rc, clCommande.nGetParametreEntier(1) != 0,
                                       clCommande.nGetParametreEntier(2) != 0);
    else if (!bTypeParametre(clCommande, 0, TYPEPARAMETRE_ENTIER))
        return bSelectionneNoms(clDoc, clCommande, *pVueFenetre(pclVue));
    else if (clCommande.nGetParametreEntier(0))
        pclCalque->SelectionneTout();
    else
        pclCalque->RafraichitEtatCommandes();
    return true;
}

bool bNomComplet(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    return clCommande.nGetNbParametre() == 1 && nSelection(pclVue) == 1 &&
           clCommande.bFixeVariable(0, pPremierSelectionne(pclVue)->NomComplet());
}

bool bRectTracker(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    const CCalquePoigneeFenetre* pclCalque = pCalque(pclVue);
    if (!pclCalque || !bTypeParametre(clCommande, 0, TYPEPARAMETRE_VARIABLE)) return false;
    if (pclCalque->nGetNbSelection() > 1) return bEchec(clCommande, u"Sélection multiple interdite dans ce pilotage");
    const CElementSelection* pclElement = pclCalque->pGetPrincipal();
    const CCadreTracker* pclTracker = pclElement ? pclElement->pGetTracker() : nullptr;
    if (!pclTracker) return bEchec(clCommande, u"Tracker non trouvé");
    const RECT rc = pclTracker->GetRect();
    return clCommande.bFixeVariable(0, sChaineFormatee(u"%d,%d,%d,%d", rc.left, rc.top, rc.right, rc.bottom));
}

// A click on a part inside the control that lies there.
bool bClicAction(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    POINT pt;
    CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    if (clCommande.nGetNbParametre() != 1 || !clCommande.bGetParametrePoint(0, pt) || !pclVueFenetre) return false;
    auto* pclElement = static_cast<CEBase*>(clDoc.pGetElementRacine()->pElementSousPoint(pt, 0));
    CCalquePoigneeFenetre* pclCalque = pclVueFenetre->pGetCalquePoignee();
    std::unique_ptr<CFoncUtil> pclFonc;
    if (!pclElement || !pclElement->bGereClicInterne(pclCalque, pt, 0, pclCalque->nGetZoom(), true, pclFonc))
        return true;
    pclVueFenetre->SelectionneElement(pclElement, SELECTION_REMPLACE);
    if (pclFonc) return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
    clDoc.UpdateAllViews(nullptr);
    return true;
}

bool bActiveAgencement(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    if (clCommande.nGetNbParametre() != 1 || !pVueFenetre(pclVue)) return false;
    const auto* pcl = clDoc.pGetElementRacine()->clGetAgencements().pGetAgencement(clCommande.nGetParametreEntier(0));
    if (pcl) AfficheAgencement(clDoc, pcl->qwGetIdentifiant());
    return pcl != nullptr;
}

// ActiveVolet(number from 0); past the last pane, that one.
bool bActiveVolet(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CEChampAvecVolet* pclChamp =
        nSelection(pclVue) == 1 ? pPremierSelectionne(pclVue)->pCastCEChampAvecVolet() : nullptr;
    if (!pclChamp || pclChamp->nGetNbEnfants() == 0) return bEchec(clCommande, u"Pas d'onglet selectionne");
    pclChamp->SelectionneVolet(std::clamp(clCommande.nGetParametreEntier(0), 0, pclChamp->nGetNbEnfants() - 1) + 1);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

// The controls that the user sees as such: no parts of others, no menus.
std::vector<CEBase*> tabGetChamps(const CDocFenetre& clDoc)
{
    std::vector<CEBase*> tabChamps;
    for (int i = 0; CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT) && !pcl->pCastCEOptionMenu()) tabChamps.push_back(pcl);
    return tabChamps;
}

// Selects them one after the other, for a host that times that.
bool bPTChampFenetre(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    auto* pclMesure = dynamic_cast<IMesurePilote*>(&clCommande);
    if (pclMesure && !pclMesure->bDebutMesure()) return false;
    return std::ranges::all_of(tabGetChamps(clDoc), [&](CEBase* pclElement) {
        CIndicationElements clIndication(pclElement);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
        return !pclMesure || pclMesure->bEtapeMesure();
    });
}

bool bActivePlan(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    CVueFenetre* pclVueFenetre = pVueFenetre(pclVue);
    if (clCommande.nGetNbParametre() != 1 || !pclVueFenetre) return false;
    pclVueFenetre->FixePlan(clCommande.nGetParametreEntier(0), true);
    return true;
}

bool bSetRegleMarge(CDocFenetre&, IPiloteCommande& clCommande, CView* pclVue)
{
    RECT rc;
    auto* pclCadre = pVueFenetre(pclVue) ? DYNAMIC_DOWNCAST(CMDIRulerChildFrame, pclVue->GetParentFrame()) : nullptr;
    if (!pclCadre || !clCommande.bGetParametreRect(0, rc)) return false;
    pclCadre->clGetRegles().clGetBarreH().FixeMarges(rc.left, rc.right);
    pclCadre->clGetRegles().clGetBarreV().FixeMarges(rc.top, rc.bottom);
    pclCadre->RedessineRegles();
    return true;
}

// ---- The document ----------------------------------------------------------------------------------------------

// Without a path, under its own name; a new window in the folder of the project.
bool bSauveFenetre(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    if (!clCommande.sGetParametre(0).bEstVide()) return clDoc.PiloteSauveDocument(clCommande, pclVue);
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CXYString sChemin = clObjet.bEstNouveau() ? CXYString() : clObjet.sGetCheminFichier();
    if (sChemin.bEstVide()) {
        IProjetHote* pclProjet = clDoc.pGetProjet();
        CCheminLong clChemin;
        if (pclProjet) clChemin = pclProjet->sGetRepertoire();
        CXYString sLibre; // another window may have the name
        if (clDoc.bCalculeNomElementUnique(clObjet, nullptr, sLibre, true)) clObjet.Renomme(sLibre);
        clChemin.AjouteChemin(sLibre);
        CString sExtension;
        clDoc.GetDocTemplate()->GetDocString(sExtension, CDocTemplate::filterExt);
        sChemin = sChaineFormatee(u"%s%s", clChemin.pszGetTexte(), sExtension.GetString());
        if (bFichierExiste(sChemin)) {
            clCommande.FixeErreurFormat(u"Le fichier %s existe déjà", Arguments(sChemin.sGetChaine()));
            return false;
        }
    }
    return clDoc.DoSave(sChemin, TRUE);
}

bool bFermeFenetre(CDocFenetre& clDoc, IPiloteCommande&, CView*)
{
    if (!clDoc.SaveModified()) return false;
    clDoc.OnCloseDocument();
    return true;
}

bool bEtatModifieur(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (clCommande.nGetNbParametre() != 1) return false;
    clDoc.FixeOptionModifieur(clCommande.nGetParametreEntier(0) != 0);
    return true;
}

bool bEtatVisuCode(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (clCommande.nGetNbParametre() != 1) return false;
    clDoc.FixeOptionVisuCode(clCommande.nGetParametreEntier(0) != 0);
    return true;
}

bool bFenHardCopy(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    constexpr DWORD FOND_BLANC = 0x100; // else internal windows have holes
    CWnd* pclPrincipale = AfxGetMainWnd();
    if (clCommande.nGetNbParametre() < 1 || !pclPrincipale) return false;
    CClientDC clDC(pclPrincipale);
    const auto clImage = clDoc.pGetObjetFenetre()->pCreeImageFenetre(clDC, pclPrincipale->m_hWnd, FOND_BLANC);
    if (!clImage) return false;
    clImage->FixeRectangle({0, 0, clImage->nGetLargeur(), clImage->nGetHauteur()});
    return clImage->bSauve(clCommande.sGetParametre(0), FORMATIMAGE_EXTENSION);
}

// The first time it is the one with which the project begins, the second time no window is.
bool bPremiereFenetreProjet(CDocFenetre& clDoc, IPiloteCommande&, CView*)
{
    IProjetHote* pclProjet = clDoc.pGetProjet();
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    if (!pclProjet || !clDoc.bEstDansProjet() || clObjet.bEstModele()) return false;
    const bool bDeja =
        !nCompareChaine(pclProjet->sGetPremiereFenetre(), clObjet.sGetNom(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
    return pclProjet->bFixePremiereFenetre(bDeja ? CXYString() : clObjet.sGetNom());
}

// What the window says in one language is what it says in the other from now on.
bool bPatchLangue(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    const int nAncienne = nLangueDepuisNation(clCommande.nGetParametreEntier(0)),
              nNouvelle = nLangueDepuisNation(clCommande.nGetParametreEntier(1));
    CListeLangue& clLangues = *clDoc.pGetListeLangues();
    if (!nNouvelle || clLangues.nChercheLangue(nAncienne) < 0) return false;
    if (nAncienne == nNouvelle) return true;

    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    clObjet.bSupprimeLangue(nNouvelle);
    clLangues.SupprimeLangue(nNouvelle);
    clDoc.FixeLangueCourante(nAncienne);
    if (!clObjet.bAjouteLangue(nNouvelle)) return false;
    clLangues.nAjouteLangue(nNouvelle);
    clDoc.FixeLangueCourante(nNouvelle);
    clObjet.bSupprimeLangue(nAncienne);
    clLangues.SupprimeLangue(nAncienne);
    clDoc.SetModifiedFlag(TRUE);
    return true;
}

// ---- Pasting, and dictionaries ---------------------------------------------------------------------------------

bool bColleGroupe(CDocFenetre& clDoc, std::unique_ptr<IKXGroup> pclGroupe, CView* pclVue)
{
    if (!pVueFenetre(pclVue)) pclVue = clDoc.pGetVueFenetre();
    return pclGroupe && pclVue &&
           clDoc.bExecuteFoncUtil(std::make_unique<CFoncColleDataObjetCreation>(nullptr, std::move(pclGroupe), POINT{}),
                                  pclVue) == eEXECUTION::FAIT;
}

// The name as the list spells it; empty when it isn't there.
CXYString sChercheNom(const std::vector<CXYString>& tabNoms, const CXYString& sNom)
{
    for (const CXYString& s : tabNoms)
        if (!nCompareChaine(s, sNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT)) return s;
    return {};
}

IDictionnairesNommesHote* pGetDictionnaires()
{
    return nAppelleApplicationHote<IDictionnairesNommesHote>(SERVICE_GROUPES);
}

CXYString sGetCategorie(IPiloteCommande& clCommande)
{
    IDictionnairesNommesHote* pcl = pGetDictionnaires();
    return pcl ? sChercheNom(pcl->tabGetCategories(clCommande.sGetParametre(0)), clCommande.sGetParametre(1))
               : CXYString();
}

// AjouteDico(dictionary, category[, name[, description[, picture]]]): the selected control, or the window.
bool bAjouteDico(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const CXYString sCategorie = sGetCategorie(clCommande);
    if (nSelection(pclVue) > 1 || sCategorie.bEstVide() ||
        clDoc.bExecuteFoncUtil(std::make_unique<CFenCopieDansPressePapier>(tabGetSelection(pclVue)), pclVue) !=
            eEXECUTION::FAIT)
        return false;
    const std::unique_ptr<IKXGroup> pclGroupe = pLitGroupePressePapier();
    return pclGroupe && pGetDictionnaires()->bAjouteElement(
                            clCommande.sGetParametre(0), sCategorie, *pclGroupe,
                            {clCommande.sGetParametre(2), clCommande.sGetParametre(3), clCommande.sGetParametre(4)});
}

bool bColleDepuisDico(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return bColleGroupe(clDoc, pLitElementDico(clCommande), pclVue);
}

bool bColleDepuisPressePapier(CDocFenetre& clDoc, IPiloteCommande&, CView* pclVue)
{
    return bColleGroupe(clDoc, pLitGroupePressePapier(), pclVue);
}

// ColleChampMetier(name[, point])
bool bColleChampMetier(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const CXYString sNom = clCommande.sGetParametre(0);
    CVueFenetre* pclFenetre = pVueFenetre(pclVue) ? pVueFenetre(pclVue) : clDoc.pGetVueFenetre();
    if (sNom.bEstVide() || !pclFenetre) return false;
    POINT pt{};
    if (clCommande.nGetNbParametre() > 1 && !clCommande.bGetParametrePoint(1, pt))
        return bEchec(clCommande, u"pb de param");
    CChampPrefaManagerFEN& clManager = clGetManagerChampPrefa(clDoc.bPlateformeMobileDocument());
    clManager.ChargeEtAttend();
    const CChampPrefaBase* pclPrefa = clManager.pChercheParID(sNom);
    if (!pclPrefa) return bEchec(clCommande, u"Champ metier non trouvé");
    const CTReference<CChampPrefaAction> clAction = pclPrefa->clGetSource().pCreeAction(*clDoc.pGetObjetFenetre());
    if (!clAction) return bEchec(clCommande, u"Impossible de coller le champ metier");
    return clAction->bDeposeDansVue(*pclFenetre, pt);
}

// ---- Templates and styles --------------------------------------------------------------------------------------

// ExporteVersGabarit([folder, whose name is that of the template for a window without one])
bool bExporteVersGabarit(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (!clDoc.DoFileSave()) return bEchec(clCommande, u"pb sauvegarde");
    if (clCommande.nGetNbParametre() > 1) return bEchec(clCommande, u"pb de param");
    const CXYString sDossier = clCommande.sGetParametre(0);
    CXYString sNom = sGetGabaritAssocie(clDoc);
    if (sNom.bEstVide()) sNom = pGetNomFichier(sDossier);
    if (sNom.bEstVide() || !bSuitModele(*clDoc.pGetObjetFenetre()))
        return bEchec(clCommande, u"pas de gabarit associe");
    return clDoc.EcritFichierGabarit(sNom, false, sDossier);
}

// AppliqueGabarit([options[, name]]); without a name it is the project's template.
bool bAppliqueGabarit(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    constexpr DWORD TOUT =
        APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR;
    const bool bNomme = bTypeParametre(clCommande, 1, TYPEPARAMETRE_TEXTE);
    const CNomEdition clGabarit =
        bNomme ? CNomEdition::clDepuisTexte(clCommande.sGetParametre(1)) : clGetGabaritProjet();
    if (clGabarit.sNom.bEstVide()) return true;
    const DWORD dwOptions =
        clCommande.nGetNbParametre() > 0 ? static_cast<DWORD>(clCommande.nGetParametreEntier(0)) : TOUT;
    auto pclFonc = std::make_unique<CFoncFenetreAppliqueGabarit>(clGabarit, 0, 0, dwOptions);
    return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT ||
           bEchec(clCommande, clDoc.clGetErreur().sGetMessage());
}

CEBase* pChampNomme(CDocFenetre& clDoc, IPiloteCommande& clCommande, int nIndice)
{
    CEBase* pclElement = pChercheDepuisScript(clDoc, clCommande.sGetParametre(nIndice));
    if (pclElement && pclElement->bEstChamp()) return pclElement;
    clCommande.FixeErreurFormat(u"Champ %d introuvable", Arguments(nIndice + 1));
    return nullptr;
}

// Writes the names one a line, into the last parameter.
bool bDonneNomsStyles(IPiloteCommande& clCommande, const CEBase& clChamp,
                      const std::vector<const CStyleSurchargeElem*>& tabSurcharges)
{
    const CTReference<CEStyleObjBase> clStyle = CreeStyleObjPourElement(&clChamp);
    CXYString sTexte;
    for (const CStyleSurchargeElem* pcl : tabSurcharges) {
        CXYString sNom;
        if (const stPROPCONNUE* pst = pGetProprieteConnue(pcl->nGetIndice()))
            ChargeChaineDansXYString(static_cast<UINT>(pst->nIdLibelle), sNom);
        else if (clStyle && !clStyle->bConstruitNomPropriete(sNom, pcl->nGetAttribut(), u"\t"))
            sNom.Vide();
        if (!sTexte.bEstVide() && !sNom.bEstVide()) sTexte.nAjoute(u"\r\n");
        sTexte.nAjoute(sNom);
    }
    return clCommande.bFixeVariable(clCommande.nGetNbParametre() - 1, sTexte) || bEchec(clCommande, u"Pas de variable");
}

// What the two controls keep against their templates, and not alike.
bool bCompareStyleSurcharge(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    const CEBase* pclA = clCommande.nGetNbParametre() == 3 ? pChampNomme(clDoc, clCommande, 0) : nullptr;
    const CEBase* pclB = pclA ? pChampNomme(clDoc, clCommande, 1) : nullptr;
    if (!pclB) return false;
    if (pclA->nGetTypeElement() != pclB->nGetTypeElement()) return bEchec(clCommande, u"Champ pas du meme type");
    const CListeSurchargeStyle &clA = pclA->clGetSurchargesStyle(), &clB = pclB->clGetSurchargesStyle();
    std::vector<const CStyleSurchargeElem*> tabDifferentes;
    for (int i = 0; const CStyleSurchargeElem* pcl = clA.pGetSurcharge(i); ++i)
        if (const CStyleSurchargeElem* pclAutre = clB.pChercheSurcharge(*pcl);
            !pclAutre || !pcl->bEquivalent(*pclAutre))
            tabDifferentes.push_back(pcl);
    for (int i = 0; const CStyleSurchargeElem* pcl = clB.pGetSurcharge(i); ++i)
        if (!clA.pChercheSurcharge(*pcl)) tabDifferentes.push_back(pcl);
    return bDonneNomsStyles(clCommande, *pclA, tabDifferentes);
}

bool bListeHeritageStyle(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    const CEBase* pclChamp = clCommande.nGetNbParametre() == 2 ? pChampNomme(clDoc, clCommande, 0) : nullptr;
    if (!pclChamp) return false;
    std::vector<const CStyleSurchargeElem*> tabSurcharges;
    for (int i = 0; const CStyleSurchargeElem* pcl = pclChamp->clGetSurchargesStyle().pGetSurcharge(i); ++i)
        tabSurcharges.push_back(pcl);
    return bDonneNomsStyles(clCommande, *pclChamp, tabSurcharges);
}

std::uint64_t qwParametre(IPiloteCommande& clCommande, int nIndice)
{
    const std::string s = s8Bits(clCommande.sGetParametre(nIndice).sGetChaine());
    std::uint64_t qw = 0;
    std::from_chars(s.data() + s.starts_with('-'), s.data() + s.size(), qw);
    return s.starts_with('-') ? 0 - qw : qw;
}

// RemplaceStyleChamps(template, style, other template, other style), by their identifiers
bool bRemplaceStyleChamps(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    if (clCommande.nGetNbParametre() < 4) return false;
    const std::uint64_t qwGabarit = qwParametre(clCommande, 0), qwStyle = qwParametre(clCommande, 1);
    if (!qwGabarit || !qwStyle) return bEchec(clCommande, u"Id de gabarit source invalide");
    if (!qwParametre(clCommande, 2) || !qwParametre(clCommande, 3))
        return bEchec(clCommande, u"Id de gabarit de remplacement invalide");
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(qwParametre(clCommande, 2));
    if (!clFeuille) return bEchec(clCommande, u"Impossible de charger le gabarit déstination");
    const CGabaritChamp* pclStyle =
        clFeuille->pGetGabaritParIdentifiant(static_cast<DWORD>(qwParametre(clCommande, 3)));
    if (!pclStyle) return bEchec(clCommande, u"Impossible de trouver le style déstination dans le gabarit");
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    for (CEBase* pcl : tabGetChamps(clDoc)) {
        const CListeSurchargeStyle::stGABARIT& st = pcl->clGetSurchargesStyle().GetGabarit();
        if (pcl->pCastCEChamp() && st.qwStyle == qwGabarit && st.dwA == static_cast<DWORD>(qwStyle))
            tabChangements.push_back(
                std::make_unique<CFoncChangeGabaritChamp>(*pcl->pCastCEChamp(), *clFeuille, *pclStyle));
    }
    return eExecuteEnUnPas(clDoc, nullptr, std::move(tabChangements), s_pszChangeAspect) == eEXECUTION::FAIT;
}

// ---- Maintenance -----------------------------------------------------------------------------------------------

std::vector<CEChamp*> tabGetChampsAGabarit(const CDocFenetre& clDoc)
{
    std::vector<CEChamp*> tabChamps;
    for (int i = 0; CEBase* pcl = clDoc.pGetObjetFenetre()->pGetElement(i); ++i)
        if (pcl->pCastCEChamp() && pcl->clGetSurchargesStyle().GetGabarit().dwA)
            tabChamps.push_back(pcl->pCastCEChamp());
    return tabChamps;
}

bool bRemplaceCouleur(IApparence& clApparence, COLORREF clAncienne, COLORREF clNouvelle)
{
    constexpr int NB_PARTIES = 91, NB_ETATS = 5,
                  s_tabCouleurs[] = {9,  10, 11, 12,  39,  40,  41,  55,  63,  65,  69,  73, 79,
                                     80, 81, 92, 102, 104, 111, 127, 128, 129, 138, 141, 158};
    bool bChange = false;
    for (int nPartie = 1; nPartie <= NB_PARTIES; ++nPartie)
        for (const int nCouleur : s_tabCouleurs)
            for (int nEtat = NB_ETATS - 1; nEtat >= 0; --nEtat) { // other states fall back on the first
                CAny clValeur;
                if (!clApparence.bLitAttribut(nPartie, nCouleur, nEtat, clValeur) ||
                    !clValeur.bEgal(CAny(static_cast<int>(clAncienne))))
                    continue;
                clApparence.EcritAttribut(nPartie, nCouleur, nEtat, CAny(static_cast<int>(clNouvelle)));
                bChange = true;
            }
    return bChange;
}

bool bRemplaceCouleur(CDocFenetre& clDoc, COLORREF clAncienne, COLORREF clNouvelle)
{
    if (clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return false;
    bool bChange = false;
    for (CEChamp* pclChamp : tabGetChampsAGabarit(clDoc))
        if (IApparence* pclApparence = pclChamp->pGetObjetChamp();
            pclApparence && bRemplaceCouleur(*pclApparence, clAncienne, clNouvelle))
        {
            pclChamp->ReappliqueStyle();
            bChange = true;
        }
    if (!bChange) return true;
    clDoc.SetModifiedFlag(TRUE);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool bDissocieTout(CDocFenetre& clDoc)
{
    std::vector<std::unique_ptr<CFoncUtil>> tabChangements;
    for (CEChamp* pclChamp : tabGetChampsAGabarit(clDoc))
        tabChangements.push_back(std::make_unique<CFoncDissocieGabaritChamp>(*pclChamp));
    return eExecuteEnUnPas(clDoc, nullptr, std::move(tabChangements), s_pszChangeAspect) == eEXECUTION::FAIT;
}

// From the template that governs the window.
bool bForceMajModele(CDocFenetre& clDoc)
{
    for (const CTReference<CTemplateBase>& cl : tabGetTemplates(*clDoc.pGetObjetFenetre()))
        if (!cl->bEstTemplateChamp() && cl->bPrincipal())
            return bMajModeles(clDoc, {cl}, MAJMODELE_FORCE | MAJMODELE_REGLES);
    return false;
}

bool bPatch(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    enum eCODE
    {
        DECLARE = 0,
        REPARE = 1,
        COULEURS = 2,
        DISSOCIE = 4,
        VARIABLE = 9,
        MODELES = 51
    };
    constexpr int REPARE_TOUT = 0xFFF;
    switch (const int nCode = clCommande.nGetParametreEntier(0)) {
    case DECLARE:
        clDoc.pGetObjetFenetre()->RedeclareTout();
        return true;
    case REPARE:
        clDoc.VerifieFenetre(clCommande.nGetNbParametre() > 1 ? clCommande.nGetParametreEntier(1) : REPARE_TOUT);
        return true;
    case COULEURS:
        return bRemplaceCouleur(clDoc, static_cast<COLORREF>(clCommande.nGetParametreEntier(1)),
                                static_cast<COLORREF>(clCommande.nGetParametreEntier(2)));
    case DISSOCIE:
        return bDissocieTout(clDoc);
    case VARIABLE:
        return clCommande.bFixeVariable(1, clCommande.sGetParametre(2));
    case MODELES:
        return bForceMajModele(clDoc);
    default:
        bEntretientFenetre(clDoc, nCode);
        return true;
    }
}

// ---- Properties ------------------------------------------------------------------------------------------------

bool bEstTexte(const CAny& clValeur)
{
    return clValeur.nGetType() == TYPEANY_DSTRW || clValeur.nGetType() == TYPEANY_PSTRW;
}

// The control named, which may be "container,index"; null with the error when there is none.
CEBase* pElementNomme(CDocFenetre& clDoc, IPiloteCommande& clCommande, int nIndice)
{
    const CXYString sTout = clCommande.sGetParametre(nIndice);
    CXYString sNom, sRang;
    sTout.bChamp(0, u",", sNom);
    CEBase* pclElement = pChercheDepuisScript(clDoc, sNom);
    if (!pclElement) {
        clCommande.FixeErreurFormat(s_pszChampInconnu, Arguments(sNom.sGetChaine()));
        return nullptr;
    }
    if (!sTout.bChamp(1, u",", sRang) || !pclElement->bEstConteneur()) return pclElement;
    const int nRang = _wtoi(sRang);
    return nRang >= 0 && nRang < pclElement->nGetNbEnfants() ? pclElement->pGetEnfantBase(nRang) : pclElement;
}

// ValeurPropriete(property, variable[, control[, language]]): of the selected control or of the window without one.
bool bValeurPropriete(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    if (clCommande.nGetNbParametre() < 2 || clCommande.nGetNbParametre() > 4) return false;
    const int nId = nPropriete(clCommande, 0);
    if (nId == -1) return bEchec(clCommande, s_pszProprieteInconnue);
    if (!bTypeParametre(clCommande, 1, TYPEPARAMETRE_VARIABLE)) return bEchec(clCommande, s_pszPasVariable);
    CEBase* pclElement = pPremierSelectionne(pclVue);
    if (!bTypeParametre(clCommande, 2, TYPEPARAMETRE_ENTIER) && !clCommande.sGetParametre(2).bEstVide()) {
        pclElement = pElementNomme(clDoc, clCommande, 2);
        if (!pclElement) return false;
    } else if (nSelection(pclVue) > 1) {
        return false;
    }
    if (!pclElement) pclElement = clDoc.pGetElementRacine();

    const int nLangue = bTypeParametre(clCommande, 3, TYPEPARAMETRE_ENTIER)
                            ? nLangueDepuisNation(clCommande.nGetParametreEntier(3))
                            : clDoc.nGetLangueCourante();
    CAny clValeur;
    CXYString sValeur;
    if (pclElement->LitPropAgencement(nId, nLangue, clValeur)) clValeur.nLitChaineW(&sValeur);
    return clCommande.bFixeVariable(1, sValeur);
}

// A line for each file, item or variable that a binding of the element names.
void sListeLiaisons(CEBase& clElement, CXYString& sTexte, bool bRecursif)
{
    const CXYString sNom =
        clElement.pGetParent() ? clElement.NomComplet() : CXYString(clElement.pGetObjetFenetre()->sGetNom());
    int nCurseur = 0;
    while (const auto clLiaison = nAttributLiaisonSuivant(nCurseur, &clElement)) {
        const int nId = clLiaison->nGetPropriete();
        CXYString sLibelle;
        if (const stPROPCONNUE* pst = pGetProprieteConnue(nId))
            ChargeChaineDansXYString(static_cast<UINT>(pst->nIdLibelle), sLibelle);
        std::u16string sCite;
        for (int nPosition = 0, n = 0; clLiaison->bGetIdentifiantSuivant(nPosition, sCite, false); n = nPosition)
            sTexte.nAjoute(sChaineFormatee(u"%s\t%s(%d)\t%d\t%d\t%s\r\n", sNom, sLibelle, n, nId, n, sCite));
    }
    for (int i = 0; bRecursif && i < clElement.nGetNbEnfants(); ++i)
        sListeLiaisons(*clElement.pGetEnfantBase(i), sTexte, true);
}

// ListeLiaisonOB(control or "" for the window, variable[, 1 with what it holds])
bool bListeLiaisonOB(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView*)
{
    const int nNombre = clCommande.nGetNbParametre();
    if (nNombre < 2 || nNombre > 4) return false;
    if (bTypeParametre(clCommande, 0, TYPEPARAMETRE_ENTIER)) return bEchec(clCommande, u"Le champ '' est inconnu");
    CEBase* pclElement =
        clCommande.sGetParametre(0).bEstVide() ? clDoc.pGetElementRacine() : pElementNomme(clDoc, clCommande, 0);
    if (!pclElement) return false;
    if (!bTypeParametre(clCommande, 1, TYPEPARAMETRE_VARIABLE)) return bEchec(clCommande, s_pszPasVariable);
    if (nNombre > 2 && !bTypeParametre(clCommande, 2, TYPEPARAMETRE_ENTIER))
        return bEchec(clCommande, u"Le paramètre 3 n'est pas un entier");
    CXYString sTexte;
    sListeLiaisons(*pclElement, sTexte, clCommande.nGetParametreEntier(2) & 1);
    return clCommande.bFixeVariable(1, sTexte);
}

// Writes over every place where the text stands, whatever its case; the length stays.
bool bRemplaceTexte(std::u16string& sValeur, const CXYString& sCherche, const CXYString& sNouveau)
{
    std::u16string sHaut = sValeur, sCherchee = sCherche.sGetChaine();
    MajusculeChaine(sHaut.data());
    MajusculeChaine(sCherchee.data());
    if (sCherchee.empty()) return false;
    bool bTrouve = false;
    for (std::size_t n = 0; (n = sHaut.find(sCherchee, n)) != sHaut.npos; ++n) {
        const std::size_t nTaille = std::min<std::size_t>(sNouveau.nGetLongueur(), sValeur.size() - n);
        sValeur.replace(n, nTaille, sNouveau.sGetChaine(), nTaille);
        bTrouve = true;
    }
    return bTrouve;
}

bool bProprieteRemplace(CDocFenetre& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    const int nId = nPropriete(clCommande, 0);
    if (nId == -1) return bEchec(clCommande, s_pszProprieteInconnue);
    CEBase* pclElement = pPremierSelectionne(pclVue);
    if (!pclElement) pclElement = clDoc.pGetElementRacine();
    CAny clValeur;
    CXYString sTexte;
    if (!pclElement->LitPropElement(nId, clValeur) || !bEstTexte(clValeur)) return true;
    clValeur.nLitChaineW(&sTexte);
    std::u16string sNouvelle = sTexte.sGetChaine();
    if (!bRemplaceTexte(sNouvelle, clCommande.sGetParametre(1), clCommande.sGetParametre(2))) return true;
    std::unique_ptr<CFoncUtil> pclFonc;
    if (pclElement == clDoc.pGetElementRacine())
        pclFonc = std::make_unique<CModifPropFenetre>(nId, CAny(sNouvelle.c_str()), clDoc.nGetLangueCourante());
    else
        pclFonc = pCreeModifPropChamp(*pclElement, nId, CAny(sNouvelle.c_str()), 0);
    return clDoc.bExecuteFoncUtil(std::move(pclFonc), pclVue) == eEXECUTION::FAIT;
}

// ---- All of them -----------------------------------------------------------------------------------------------

template <auto pfn>
bool bPilote(CDocUndoRedo& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    return pfn(static_cast<CDocFenetre&>(clDoc), clCommande, pclVue);
}

constexpr stCOMMANDEDOCUMENT s_tabCommandes[] = {
    {u"Selection", bPilote<bSelection>},
    {u"AdapteVue", bPilote<bCommandeVue<ID_ADAPTE_FENETRE>>},
    {u"SauveFenetre", bPilote<bSauveFenetre>},
    {u"FermeFenetre", bPilote<bFermeFenetre>},
    {u"ActivePlan", bPilote<bActivePlan>},
    {u"ClicAction", bPilote<bClicAction>},
    {u"ActiveVolet", bPilote<bActiveVolet>},
    {u"EtatModifieur", bPilote<bEtatModifieur>},
    {u"EtatVisuCode", bPilote<bEtatVisuCode>},
    {u"EditeSelection", bPilote<bCommandeVue<ID_DESCRIPTION>>},
    {u"EditeBarreMessage", bPilote<bCommandeVue<ID_DESCRIPTION_CASE>>},
    {u"BoutonActionBar", bPilote<bPiloteBoutonActionBar>},
    {u"TableauDeBord", bPilote<bPiloteTableauDeBord>},
    {u"ChangeAspect", bPilote<bCommandeVue<ID_CHOISIT_STYLE>>},
    {u"ProprieteRemplace", bPilote<bProprieteRemplace>},
    {u"PTChampFenetre", bPilote<bPTChampFenetre>},
    {u"AdapteTaille", bPilote<bCommandeVue<ID_ADAPTETAILLE>>},
    {u"Patch", bPilote<bPatch>},
    {u"GoFenetre", bPilote<bGoFenetre>},
    {u"AjouteDico", bPilote<bAjouteDico>},
    {u"ColleDepuisDico", bPilote<bColleDepuisDico>},
    {u"ExporteVersGabarit", bPilote<bExporteVersGabarit>},
    {u"PatchLangue", bPilote<bPatchLangue>},
    {u"EditeAncrage", bPilote<bCommandeVue<ID_ANCRAGE>>},
    {u"EditeStyleUtil", bPilote<bEditeStyleUtil>},
    {u"PremiereFenetreProjet", bPilote<bPremiereFenetreProjet>},
    {u"ValeurPropriete", bPilote<bValeurPropriete>},
    {u"AppliqueGabarit", bPilote<bAppliqueGabarit>},
    {u"NomComplet", bPilote<bNomComplet>},
    {u"FenHardCopy", bPilote<bFenHardCopy>},
    {u"CompareStyleSurcharge", bPilote<bCompareStyleSurcharge>},
    {u"ListeHeritageStyle", bPilote<bListeHeritageStyle>},
    {u"RemplaceStyleChamps", bPilote<bRemplaceStyleChamps>},
    {u"ListeLiaisonOB", bPilote<bListeLiaisonOB>},
    {u"ActiveAgencement", bPilote<bActiveAgencement>},
    {u"SetRegleMarge", bPilote<bSetRegleMarge>},
    {u"GetRectTracker", bPilote<bRectTracker>},
    {u"ColleDepuisPressePapier", bPilote<bColleDepuisPressePapier>},
    {u"ColleChampMetier", bPilote<bColleChampMetier>},
    {u"ChangeTailleFenetreGabarit", bJoueTailleFenetreGabarit},
    {u"ModifieInfoBaseGabarit", bJoueInfoBaseGabarit},
    {u"ChangeTailleZoneRAD", bJoueTailleZone},
    {u"CollePressePapierModif", bJoueColleContenu},
    {u"CopiePartielStyleChamp", bJoueCopiePartielleStyle},
    {u"TailleRupture", bJoueTailleRupture},
    {u"RegleCreeGuide", bJoueCreeGuide},
    {u"RegleSupprimeGuide", bJoueSupprimeGuide},
    {u"RegleMarges", bJoueMarges},
    {u"ChangeTailleLigne", bJoueTailleLigne},
    {u"DeplaceVoletPanneau", bJoueVoletPanneau},
    {u"ProprieteEuro", bJoueProprieteEuro},
};
} // namespace

std::unique_ptr<IKXGroup> pLitElementDico(IPiloteCommande& clCommande)
{
    const CXYString sDico = clCommande.sGetParametre(0), sCategorie = sGetCategorie(clCommande);
    if (sCategorie.bEstVide()) return nullptr;
    const CXYString sElement =
        sChercheNom(pGetDictionnaires()->tabGetElements(sDico, sCategorie), clCommande.sGetParametre(2));
    return sElement.bEstVide() ? nullptr : pGetDictionnaires()->pLitElement(sDico, sCategorie, sElement);
}

std::span<const stCOMMANDEDOCUMENT> CDocFenetre::pGetTableCommandesPilote(int nNiveau)
{
    return nNiveau == 0 ? s_tabCommandes : CDocumentObjetKX::pGetTableCommandesPilote(nNiveau - 1);
}
