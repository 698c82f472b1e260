// Commands that open something about the selection: its description, its code, its anchoring, its picture.
#include "view/editview/commands/window_view_commands.h"

#include "autres/commun_editeur/undo/single_step.h"
#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "base/text/text_helpers.h"
#include "description/framework/tab_base.h"
#include "description/tabs/window/template_description_tab.h"
#include "dialogs/arrange/anchoring_dialogs.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/tools/editor_options_dialog.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/looks/control_pictures.h"
#include "elements/properties/following_values.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/window_property_change.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "platform/host/interface/tools/code_window.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/shell.h"
#include "templates/model/window_rad_information.h"
#include "view/commands/window_document_commands.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/menus/menu_bar.h"

#include <algorithm>

namespace {

// The desktop runs some files when it is told to open them.
bool bImageOuvrable(const CXYString& sFichier)
{
    // Compared without regard to case, so "Photo.PNG" passes, while a name ending in ".exe" or
    // ".lnk" fails whatever the file holds.
    constexpr const char16_t* EXTENSIONS[] = {u".png", u".jpg", u".jpeg", u".gif",  u".bmp",
                                              u".svg", u".ico", u".tif",  u".tiff", u".webp"};
    // Both tests must hold. The extension decides which program the shell would start, and the
    // load shows that there is a picture behind it. A text file renamed to ".png" passes the first
    // and fails the second. A file with another extension isn't loaded at all.
    return std::ranges::any_of(EXTENSIONS,
                               [&](const char16_t* psz) { return _wcsicmp(pGetExtension(sFichier), psz) == 0; }) &&
           stSourceImage(sFichier).pGetImage();
}
} // namespace

// ---- Descriptions ---------------------------------------------------------------------------------------------------

// The zones, and what the controls are in them. A selected zone comes first.
static void DecritGabarit(CVueFenetre& clVue)
{
    CDocFenetre& clDoc = *clVue.pGetDocFenetre();
    const CElementSelection* pclZone = clVue.pGetCalquePoignee()->pGetPrincipal();
    CFDescriptionGabarit clOnglet(clDoc, hGetFenetrePrincipale(),
                                  clDoc.pGetObjetFenetre()->pGetGabaritInfo()->nIndiceEnfant(pclZone));
    // The changes go in before the window's description opens, so that it shows the window as they
    // left it. The second test stands apart from how the dialog was closed: what counts is what
    // the dialog answers.
    if (clOnglet.nOuvreModal() == DIALOGUE_VALIDE) clOnglet.bAppliqueModifications();
    if (clOnglet.bDecritFenetre()) clDoc.OuvreDescriptionFenetre();
}

// The cases are tried in order: zones, several elements, a menu option, one element, and last the
// window itself, so that the command has something to describe whatever is selected.
void CVueFenetre::OnCmdDescription()
{
    if (bModeGabarit()) return DecritGabarit(*this);
    if (nGetNbSelection() > 1) return OnCmdDescriptionMulti();
    // The menu bar is looked at only when nothing is selected. A selected control thus wins over a
    // menu option that is still being worked on.
    const CBarreMenu* pclMenu = nGetNbSelection() ? nullptr : pGetBarreMenu();
    if (CEBase* pclOption = pclMenu ? pclMenu->pGetOptionTravaillee() : nullptr)
        pGetDocFenetre()->OuvreDescription(*pclOption);
    else if (CEBase* pclElement = pGetElementUnique())
        pGetDocFenetre()->OuvreDescription(*pclElement);
    else
        pGetDocFenetre()->OuvreDescriptionFenetre();
}

// The request is a static of the tabs, not an argument of the opening. It has to be set before the
// description opens, and taken back afterwards, or the next description would open on this
// property too.
void CVueFenetre::DescriptionSurOnglet(int nPropriete)
{
    CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::PROPRIETE, nPropriete);
    OnCmdDescription();
    CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::AUCUNE);
}

void CVueFenetre::OnCmdDescriptionMulti()
{
    pGetDocFenetre()->OuvreOngletSelectionMultiple(m_pclCalquePoignee->GetSelection());
}

// The table of a combo is its first child.
void CVueFenetre::OnCmdDescriptionColonnes()
{
    // An element without ETAT_FIXE_PAR_MODELE stands for its first child, and one with that state
    // is described itself. Without a selection, or without a child, nothing opens.
    CEBase* pclElement = pGetPremier();
    if (pclElement && !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE)) pclElement = pclElement->pGetEnfantBase(0);
    if (pclElement) pGetDocFenetre()->OuvreDescription(*pclElement);
}

void CVueFenetre::OnUpdateDescriptionColonnes(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetPremier() && pGetPremier()->nGetTypeElement() == TYPE_COMBOTABLE);
}

// The element under the last click goes through OnEditeChamp as a pointer in the LPARAM, as if the
// message had come. If there is none, the null is dropped there.
void CVueFenetre::OnCmdDescriptionFils()
{
    if (bModeGabarit() || nGetNbSelection() != 1) return;
    OnEditeChamp(0, reinterpret_cast<LPARAM>(pGetPremier()->pGetSousElementSousPoint(m_ptDernierClic)));
}

// The parent may be the window itself. OnEditeChamp tells it apart and opens the window's
// description.
void CVueFenetre::OnCmdDescriptionParent()
{
    if (bModeGabarit() || nGetNbSelection() != 1) return;
    OnEditeChamp(0, reinterpret_cast<LPARAM>(pGetPremier()->pGetParentBase()));
}

// The message may have waited while the element went.
LRESULT CVueFenetre::OnEditeChamp(WPARAM, LPARAM lParam)
{
    // The pointer may be that of an element that is gone. Until it has been found among the
    // window's elements it is compared and looked up, but not dereferenced. Keep this order when
    // adding a test: a call on pclElement before bContientElement could read freed memory.
    auto* pclElement = reinterpret_cast<CEBase*>(lParam);
    if (!pclElement || !pGetElementFenetre()) return 0;
    if (pclElement == pGetElementFenetre())
        pGetDocFenetre()->OuvreDescriptionFenetre();
    else if (pGetObjetFenetre()->bContientElement(pclElement))
        pGetDocFenetre()->OuvreDescription(*pclElement);
    return 0;
}

void CVueFenetre::OnCmdOptionsEdition()
{
    // Without the information layer there is nothing for the options to act on.
    if (!m_pclCalqueInfo) return;
    CFOptionEdition clDialogue(*this, nGetNbSelection() ? pGetPremier() : nullptr, m_bCentre, hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    // std::exchange stores the new choice and gives back the former one, so the window is laid out
    // again just when they differ. From false to true, it returns false and DisposeFenetre runs
    // with m_bCentre already true. When true stays true, nothing moves.
    if (std::exchange(m_bCentre, clDialogue.bGetCentre()) != clDialogue.bGetCentre()) DisposeFenetre();
    pGetDocFenetre()->MajPanneauxHote();
    pGetDocFenetre()->UpdateAllViews(nullptr);
    // A description that was asked for in the dialog comes last, once the panes and the views show
    // the new options.
    clDialogue.OuvreDescriptionDemandee();
}

// ---- Code and dictionary --------------------------------------------------------------------------------------------

void CVueFenetre::OuvreCode(const std::vector<CXYString>& tabNoms, bool bTous)
{
    // The code editor belongs to the host, which may not offer it; the user is then told so. The
    // window's information is filled once and serves for all the names.
    auto* pclEditeur = nAppelleApplicationHote<IEditeurCodeHote>(SERVICE_EDITEURCODE);
    if (!pclEditeur) return SignaleIndisponible();
    STInfoExplorateur stFenetre;
    pGetObjetFenetre()->RemplitInfoExplorateur(stFenetre);
    for (const CXYString& sNom : tabNoms)
        pclEditeur->OuvreCode(stFenetre, sNom, bTous ? IEditeurCodeHote::TOUS_EVENEMENTS : 0);
}

void CVueFenetre::OuvreCodeSelection(bool bTous)
{
    std::vector<CXYString> tabNoms;
    for (const CEBase* pcl : tabGetSelection(this)) tabNoms.push_back(pcl->NomComplet()); // zones have no code
    // With nothing selected the current element stands in, so OuvreCode gets at least one name.
    if (tabNoms.empty()) tabNoms.push_back(pGetElementCourant()->NomComplet());
    OuvreCode(tabNoms, bTous);
}

void CVueFenetre::OnCmdAbonnement()
{
    stIDENTIFIANTSUIVI* pstIdentite;
    // pstIdentite has no value until this call succeeds, so nothing may read it before the return.
    if (!pGetCible()->bGetIdentifiantSuivi(&pstIdentite)) return;
    if (auto* pclDictionnaire = nAppelleApplicationHote<IEtatAbonnementHote>(SERVICE_GROUPES))
        pclDictionnaire->AfficheEtatAbonnement(*pstIdentite);
}

// ---- Anchoring ------------------------------------------------------------------------------------------------------

void CVueFenetre::OnCmdAncrage()
{
    // The selection is tested before the dialog opens, and nothing is applied unless the dialog
    // was validated.
    if (!bSelectionChangeable()) return;
    CDocFenetre& clDoc = *pGetDocFenetre();
    CFAncrage clDialogue(clDoc, m_pclCalquePoignee->GetSelection(), hGetFenetrePrincipale());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return;
    clDialogue.Applique(clDoc, this);
    // What stays open beside the window describes the same controls.
    if (CFDescNonModalSync* pclOuverte = CFDescNonModalSync::pGetDescription(clDoc.GetDocTemplate()))
        pclOuverte->DemandeRafraichissement(&clDoc);
}

// Only one anchoring dialog at a time follows the selection. While it is open, the anchoring is also asked for once.
void CVueFenetre::OnCmdAncrageNonModal()
{
    // Three cases. With no description open, a dialog that follows the selection is opened, and
    // that is all. With an anchoring dialog open, it is activated and brought up to date, then the
    // modal one opens too. With a description of another kind open, only the modal one comes.
    CDocFenetre& clDoc = *pGetDocFenetre();
    CFDescNonModalSync* pclOuverte = CFDescNonModalSync::pGetDescription(clDoc.GetDocTemplate());
    if (!pclOuverte)
        return CFAncrage::OuvreSuiveuse(clDoc, m_pclCalquePoignee->GetSelection(), hGetFenetrePrincipale());
    if (pclOuverte->bEstFenetreAncrage()) {
        ::SetActiveWindow(pclOuverte->pGetDialogue()->pHandleFenetre());
        // The selection is handed over before the refresh is asked for, so that the refresh works
        // on the present controls.
        pclOuverte->MemoriseSelection(m_pclCalquePoignee->GetSelection());
        pclOuverte->DemandeRafraichissement(&clDoc);
    }
    OnCmdAncrage();
}

// ---- Pictures -------------------------------------------------------------------------------------------------------

// The first picture of the target that can be chosen, or that is there to be edited.
bool CVueFenetre::bGetImage(stDEPMULTI& stImage, bool bEdition)
{
    // The target may be missing, and zones have no pictures to offer here. In both cases stImage
    // is left as it was.
    const CEBase* pclElement = pGetCible();
    if (!pclElement || bModeGabarit()) return false;
    const int nType = pclElement->nGetTypeElement();
    CListeDepMulti tabFichiers;
    pclElement->nListeProprietesFichiers(pGetDocFenetre()->nGetLangueCourante(), tabFichiers);
    // The first match in the order of the element's own list wins. For editing, empty values are
    // passed over, since there is no file to open. A background counts for editing except on a
    // button, and an initial value counts for choosing only on a picture control. So a button with
    // a background "a.png" and a picture "b.png" has "b.png" edited, but either may be chosen,
    // whichever is listed first.
    const auto it = std::ranges::find_if(tabFichiers, [&](const stDEPMULTI& st) {
        if (bEdition && st.sValeur.bEstVide()) return false;
        if (st.nIdPropriete == PROP_IMAGEFOND) return !bEdition || nType != TYPE_BOUTON;
        if (st.nIdPropriete == PROP_VALEURINITIALE) return bEdition || nType == TYPE_IMAGE;
        return st.nIdPropriete == PROP_IMAGE;
    });
    if (it != tabFichiers.end()) stImage = *it;
    return it != tabFichiers.end();
}

// The window's own folder comes first, then that of the project. The result may still be empty, so
// callers must allow for that.
CXYString CVueFenetre::sGetDossierImages()
{
    CXYString sDossier = pGetDocFenetre()->sGetRepertoireFenetre();
    if (sDossier.bEstVide()) pGetObjetFenetre()->bGetRepertoireProjet(sDossier);
    return sDossier;
}

// False when the user keeps the one that the path names, and when the host doesn't want the other.
bool CVueFenetre::bChoisitFichierImage(CEBase& clElement, CXYString& sChemin)
{
    const CXYString sDossier = sGetDossierImages();
    CFilterFoncGenContextFen clContexte(pGetObjetFenetre(), &clElement);
    CParcoursImageFen clParcours;
    clParcours.FixeContexte(&clContexte);
    clParcours.FixeChampImage(clElement.nGetTypeElement() == TYPE_IMAGE);
    if (!sDossier.bEstVide()) clParcours.AjouteRepertoire(sDossier);
    // The buffer goes both ways: it holds the present path when the browser opens, and the chosen
    // one afterwards.
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE];
    nCopieChaineCapacite(szChemin, std::ssize(szChemin), sChemin);
    // A cancelled choice, an empty path and the same path all count as no choice, and sChemin is
    // then unchanged.
    if (!clParcours.ChoisitImage(szChemin) || !*szChemin || bMemeChemin(szChemin, sChemin)) return false;
    sChemin = szChemin;
    // By now sChemin holds the new path. If the host refuses it, the method returns false with
    // sChemin changed, so a caller must not use the path after false. A host without this service
    // refuses nothing.
    auto* pclFichiers = nAppelleApplicationHote<IFichiersDependantsHote>(SERVICE_ENVIRONNEMENT);
    return !pclFichiers || pclFichiers->bAccepteFichier(sChemin, sDossier);
}

// Languages that all showed the same picture go on doing so.
void CVueFenetre::OnCmdSelectionnerImage()
{
    stDEPMULTI stImage;
    if (!bSelectionModifiable() || !bGetImage(stImage, false)) return;
    CEBase& clElement = *pGetCible();
    if (!bChoisitFichierImage(clElement, stImage.sValeur)) return;
    CListeFoncs tabFoncs;
    const auto Change = [&](int nLangue) {
        tabFoncs.push_back(pCreeModifProp(clElement, stImage.nIdPropriete, CAny(stImage.sValeur), nLangue));
    };
    CTStringPL clImages;
    // With three languages that all show "logo.png", three changes are made, one for each. If one
    // of them shows another picture, or if there is a single text, only the current language
    // changes. The loop asks for the number of each layout, as its index need not be its language.
    if (clElement.LitPropTousAgencementsTexte(stImage.nIdPropriete, clImages) && clImages.nGetNb() > 1 &&
        clImages.bTextesIdentiques())
        for (int i = 0; i < clElement.nGetNbAgencements(); ++i) Change(clElement.nGetNumeroAgencement(i));
    else
        Change(pGetDocFenetre()->nGetLangueCourante());
    // Other properties may follow from the new picture. Their changes join the same list, so that
    // one undo takes back the picture and all that came with it.
    for (const auto& [nId, st] : tabSuitePropriete(clElement, stImage.nIdPropriete, CAny(stImage.sValeur)))
        tabFoncs.push_back(pCreeModifProp(clElement, nId, st.clValeur, st.nLangue));
    eExecuteEnUnPas(*pGetDocFenetre(), this, std::move(tabFoncs));
}

// Same tests as in the command itself, so that it isn't offered when it would do nothing.
void CVueFenetre::OnUpdateSelectionnerImage(CCmdUI* pCmdUI)
{
    stDEPMULTI stImage;
    pCmdUI->Enable(bSelectionModifiable() && bGetImage(stImage, false));
}

// In the user's own program. The controls show their pictures anew when he comes back.
void CVueFenetre::OnCmdEditerImage()
{
    // ShellExecuteW reports success by a value above 32; 32 and below are errors.
    constexpr INT_PTR DERNIERE_ERREUR = 32;
    constexpr UINT TEXTE_OUVERTURE_IMPOSSIBLE = 28139;
    stDEPMULTI stImage;
    if (!bGetImage(stImage, true)) return;
    const CXYString sFichier = sCheminImage(*pGetCible(), stImage.sValeur);
    // The order matters: a file that isn't an openable picture stops the test before the shell is
    // called. Both failures give the same message, with the path as the property holds it, not the
    // full one.
    if (!bImageOuvrable(sFichier) ||
        reinterpret_cast<INT_PTR>(ShellExecuteW(m_hWnd, u"edit", sFichier, nullptr, nullptr, SW_SHOWNORMAL)) <=
            DERNIERE_ERREUR)
    {
        nMessageHote(m_hWnd, TEXTE_OUVERTURE_IMPOSSIBLE, MB_OK | MB_ICONEXCLAMATION, stImage.sValeur);
        return;
    }
    // ShellExecuteW doesn't wait for the user to finish, so reloading now would show the old
    // picture. The flag leaves that for later.
    m_bContenuAFaire = true;
}

// Only the presence of a value is tested here. Whether the file can be opened is found out when
// the command runs, which spares a load at each update.
void CVueFenetre::OnUpdateEditerImage(CCmdUI* pCmdUI)
{
    stDEPMULTI stImage;
    pCmdUI->Enable(bGetImage(stImage, true));
}

// The files that the controls show may have changed.
void CVueFenetre::OnCmdRafraichitAffichage()
{
    // The files are reloaded before the contents are applied, and the views are redrawn last; in
    // another order they could show what was loaded before. The wait cursor goes when the method
    // returns.
    const CWaitCursor clAttente;
    pGetObjetFenetre()->RechargeDependances();
    pGetObjetFenetre()->AppliqueContenuInitialTous();
    GetDocument()->UpdateAllViews(nullptr);
    SynchroniseBoiteZoom();
}
