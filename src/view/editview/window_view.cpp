// The view's life: made, shown, activated, ended; its elements, layers and selection.
#include "view/editview/window_view.h"
#include "view/commands/report_commands.h"

#include "base/host/host_services.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/base/initial_content_guard.h"
#include "elements/base/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/command_pictures.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/application/active_editor.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/ribbon.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/tools/in_place_text_editor.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"
#include "view/editview/property_pane_client.h"
#include "view/editview/selection_frame_editor.h"
#include "view/editview/view_3d.h"
#include "view/editview/window_view_checks.h"
#include "view/editview/window_view_commands.h"
#include "view/editview/window_view_containers.h"
#include "view/editview/window_view_conversions.h"
#include "view/editview/window_view_files.h"
#include "view/editview/window_view_groups.h"
#include "view/editview/window_view_improvements.h"
#include "view/editview/window_view_rules.h"
#include "view/editview/window_view_status.h"
#include "view/frame/editor_frame.h"
#include "view/panes/telemetry_results_overlay.h"

#include <algorithm>
#include <array>

IMPLEMENT_DYNCREATE(CVueFenetre, CVueMenu)

namespace {
constexpr DWORD REDESSINE_MAINTENANT = RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN | RDW_UPDATENOW;
constexpr UINT_PTR TIMER_RAFRAICHISSEMENT = 0x6015;
constexpr UINT DELAI_RAFRAICHISSEMENT = 400;
constexpr WORD BOITE_CHOIX = 1; // a combo box tells that a row was chosen
constexpr UINT TEXTE_DONNEES = 6546, TEXTE_EDITEUR = 5239;

template <class F>
void PourChaqueAutreVue(const CVueFenetre& clVue, const F& f)
{
    const CDocument* pclDoc = clVue.GetDocument();
    for (POSITION pos = pclDoc->GetFirstViewPosition(); pos;)
        if (auto* pclAutre = DYNAMIC_DOWNCAST(CVueFenetre, pclDoc->GetNextView(pos)); pclAutre && pclAutre != &clVue)
            f(*pclAutre);
}

ICadresHote* pGetCadresHote()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetCadres() : nullptr;
}
} // namespace

BEGIN_MESSAGE_MAP(CVueFenetre, CVueMenu)
ON_WM_CREATE()
ON_WM_DESTROY()
ON_WM_SIZE()
ON_WM_ERASEBKGND()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
ON_WM_LBUTTONUP()
ON_WM_RBUTTONDOWN()
ON_WM_RBUTTONUP()
ON_WM_MOUSEMOVE()
ON_WM_MOUSEWHEEL()
ON_WM_SETCURSOR()
ON_WM_KEYDOWN()
ON_WM_SYSKEYDOWN()
ON_WM_TIMER()
ON_MESSAGE(CVueFenetre::WM_PLACEMENT, &CVueFenetre::OnPlacement)
ON_MESSAGE(WM_POSTIT_ATTACHE, &CVueFenetre::OnAttachePersoNote)
ON_MESSAGE(WM_POSTIT_SUPPRIME, &CVueFenetre::OnSupprimePersoNote)
ON_MESSAGE(WM_POSTIT_DEPLACE, &CVueFenetre::OnDeplacePersoNote)
ON_COMMAND(34413, &CVueFenetre::OnNouvellePersoNote)
ON_UPDATE_COMMAND_UI(34413, &CVueFenetre::OnUpdateNouvellePersoNote)
ON_COMMAND(ID_VUE3D, &CVueFenetre::Bascule3D)
ON_UPDATE_COMMAND_UI(ID_VUE3D, &CVueFenetre::OnUpdate3D)
ON_COMMAND(ID_ANIMATION3D, &CVueFenetre::OnAnimation3D)
ON_COMMAND(ID_ZOOM_500, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_200, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_150, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_100, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_75, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_50, &CVueFenetre::OnCmdZoom)
ON_COMMAND(ID_ZOOM_25, &CVueFenetre::OnCmdZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_500, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_200, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_150, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_100, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_75, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_50, &CVueFenetre::OnUpdateZoom)
ON_UPDATE_COMMAND_UI(ID_ZOOM_25, &CVueFenetre::OnUpdateZoom)
ON_COMMAND(ID_ZOOM_BASCULE, &CVueFenetre::OnZoomBascule)
ON_COMMAND(ID_ZOOM_PLUS, &CVueFenetre::OnZoomPas)
ON_COMMAND(ID_ZOOM_MOINS, &CVueFenetre::OnZoomPas)
ON_UPDATE_COMMAND_UI(ID_ZOOM_PLUS, &CVueFenetre::OnUpdateZoomPas)
ON_UPDATE_COMMAND_UI(ID_ZOOM_MOINS, &CVueFenetre::OnUpdateZoomPas)
ON_COMMAND(ID_ADAPTE_FENETRE, &CVueFenetre::AdapteFenetre)
ON_UPDATE_COMMAND_UI(ID_ADAPTE_FENETRE, &CVueFenetre::OnUpdateAdapteFenetre)
ON_COMMAND(ID_ADAPTE_MAX, &CVueFenetre::AdapteMax)
ON_COMMAND(ID_VOIR_NOMS, &CVueFenetre::OnCmdAffichage)
ON_COMMAND(ID_VOIR_ORDRE, &CVueFenetre::OnCmdAffichage)
ON_COMMAND(ID_VOIR_ANCRAGES, &CVueFenetre::OnCmdAffichage)
ON_COMMAND(ID_VOIR_CADRES, &CVueFenetre::OnCmdAffichage)
ON_COMMAND(ID_VOIR_SURFACES, &CVueFenetre::OnCmdAffichage)
ON_COMMAND(ID_VOIR_GROUPES, &CVueFenetre::OnCmdAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_NOMS, &CVueFenetre::OnUpdateAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_ORDRE, &CVueFenetre::OnUpdateAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_ANCRAGES, &CVueFenetre::OnUpdateAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_CADRES, &CVueFenetre::OnUpdateAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_SURFACES, &CVueFenetre::OnUpdateAffichage)
ON_UPDATE_COMMAND_UI(ID_VOIR_GROUPES, &CVueFenetre::OnUpdateAffichage)
ON_COMMAND(ID_CYCLE_CADRES, &CVueFenetre::OnCycleAffichage)
ON_COMMAND(ID_CYCLE_NOMS, &CVueFenetre::OnCycleAffichage)
ON_COMMAND(ID_GRILLE, &CVueFenetre::OnGrille)
ON_UPDATE_COMMAND_UI(ID_GRILLE, &CVueFenetre::OnUpdateGrille)
ON_COMMAND(ID_PLAN_SUIVANT, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_PRECEDENT, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_SUIVANTUTILISE, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_PRECEDENTUTILISE, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_AUCUN, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_DERNIER, &CVueFenetre::OnCmdPlan)
ON_COMMAND(ID_PLAN_INSERE, &CVueFenetre::OnRenumerotePlans)
ON_COMMAND(ID_PLAN_SUPPRIME, &CVueFenetre::OnRenumerotePlans)
ON_COMMAND(33370, &CVueFenetre::OnVersPlan)
ON_UPDATE_COMMAND_UI(33370, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(35868, &CVueFenetre::OnEditePlans)
ON_COMMAND_RANGE(35501, 35502, &CVueFenetre::OnAgencement)
ON_UPDATE_COMMAND_UI_RANGE(35501, 35502, &CVueFenetre::OnUpdateAgencement)
ON_COMMAND_RANGE(35506, 35509, &CVueFenetre::DissocieProprieteAgencement)
ON_UPDATE_COMMAND_UI_RANGE(35506, 35509, &CVueFenetre::OnUpdateDissocieProprieteAgencement)
ON_COMMAND_RANGE(35559, 35559, &CVueFenetre::DissocieProprieteAgencement)
ON_UPDATE_COMMAND_UI(35559, &CVueFenetre::OnUpdateDissocieProprieteAgencement)
ON_COMMAND_RANGE(35516, 35517, &CVueFenetre::OnVisibiliteAgencement)
ON_UPDATE_COMMAND_UI_RANGE(35516, 35517, &CVueFenetre::OnUpdateVisibiliteAgencement)
ON_UPDATE_COMMAND_UI(ID_PLAN_INSERE, &CVueFenetre::OnUpdateRenumerotePlans)
ON_UPDATE_COMMAND_UI(ID_PLAN_SUPPRIME, &CVueFenetre::OnUpdateRenumerotePlans)
ON_WM_CONTEXTMENU()
ON_NOTIFY_RANGE(TTN_NEEDTEXTW, 0, 0xFFFFFFFF, &CVueFenetre::OnToolTipTexte)
ON_REGISTERED_MESSAGE(g_nMsgHitTestPipette, &CVueFenetre::OnHitTestPipette)
ON_REGISTERED_MESSAGE(g_nMsgSelecteurChampNouveau, &CVueFenetre::OnSelecteurChampNouveau)
ON_REGISTERED_MESSAGE(g_nMsgValidModifEditInPlace, &CVueFenetre::OnValidModifEditInPlace)
ON_REGISTERED_MESSAGE(g_nMsgAnnuleModifEditInPlace, &CVueFenetre::OnAnnuleModifEditInPlace)
ON_COMMAND(ID_EDITELIBELLE, &CVueFenetre::OnEditeLibelle)
ON_UPDATE_COMMAND_UI(ID_EDITELIBELLE, &CVueFenetre::OnUpdateEditeLibelle)
ON_COMMAND(ID_ADAPTETAILLE, &CVueFenetre::OnAdapteTaille)
ON_UPDATE_COMMAND_UI(ID_ADAPTETAILLE, &CVueFenetre::OnUpdateAdapteTaille)
ON_COMMAND(ID_SUPPRIMER, &CVueFenetre::OnCmdSupprimer)
ON_UPDATE_COMMAND_UI(ID_SUPPRIMER, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(ID_PLANS_VIDES, &CVueFenetre::OnPlansVidesModeles)
ON_UPDATE_COMMAND_UI(ID_PLANS_VIDES, &CVueFenetre::OnUpdatePlansVidesModeles)
ON_COMMAND(ID_SELECTIONNE_TOUT, &CVueFenetre::OnCmdSelectionnerTout)
ON_UPDATE_COMMAND_UI(ID_SELECTIONNE_TOUT, &CVueFenetre::OnUpdateFenetreNonVide)
ON_COMMAND_RANGE(ID_DEPLACE_HAUT, ID_DEPLACE_GAUCHE, &CVueFenetre::OnDeplaceSelection)
ON_COMMAND_RANGE(ID_ZORDER_DEVANT, ID_ZORDER_MOINS, &CVueFenetre::OnOrdreZ)
ON_UPDATE_COMMAND_UI_RANGE(ID_ZORDER_DEVANT, ID_ZORDER_MOINS, &CVueFenetre::OnUpdateSelection)
ON_UPDATE_COMMAND_UI(ID_CORRECTEUR, &CVueFenetre::OnUpdateFenetreNonVideModifiable)
ON_COMMAND_EX_RANGE(33064, 33077, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(33064, 33077, &CVueFenetre::OnUpdateAligne)
ON_COMMAND_EX_RANGE(3420, 3420, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(3420, 3420, &CVueFenetre::OnUpdateAligne)
ON_COMMAND_EX_RANGE(35088, 35089, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(35088, 35089, &CVueFenetre::OnUpdateAligne)
ON_COMMAND_EX_RANGE(35318, 35318, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(35318, 35318, &CVueFenetre::OnUpdateAligne)
ON_COMMAND_EX_RANGE(35352, 35352, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(35352, 35352, &CVueFenetre::OnUpdateAligne)
ON_COMMAND_EX_RANGE(35546, 35557, &CVueFenetre::OnAligne)
ON_UPDATE_COMMAND_UI_RANGE(35546, 35557, &CVueFenetre::OnUpdateAligne)
ON_COMMAND(ID_DERNIER_ALIGNEMENT, &CVueFenetre::OnDernierAlignement)
ON_UPDATE_COMMAND_UI(ID_DERNIER_ALIGNEMENT, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(ID_ORDRE_SELECTION, &CVueFenetre::OnOrdreNavigationSelection)
ON_UPDATE_COMMAND_UI(ID_ORDRE_SELECTION, &CVueFenetre::OnUpdateSelectionMultiple)
ON_COMMAND(ID_ORDRE_AUTO, &CVueFenetre::OnOrdreNavigationAuto)
ON_UPDATE_COMMAND_UI(ID_ORDRE_AUTO, &CVueFenetre::OnUpdateModifiable)
ON_COMMAND(ID_MENU_PRINCIPAL, &CVueFenetre::OnCmdMenuPrincipal)
ON_UPDATE_COMMAND_UI(ID_MENU_PRINCIPAL, &CVueFenetre::OnUpdateMenuPrincipal)
ON_COMMAND(ID_GROUPE, &CVueFenetre::OnGroupe)
ON_UPDATE_COMMAND_UI(ID_GROUPE, &CVueFenetre::OnUpdateGroupe)
ON_COMMAND(ID_DEGROUPE, &CVueFenetre::OnDegroupe)
ON_UPDATE_COMMAND_UI(ID_DEGROUPE, &CVueFenetre::OnUpdateDegroupe)
ON_COMMAND(ID_ENCADRE, &CVueFenetre::OnBasculeEtat)
ON_UPDATE_COMMAND_UI(ID_ENCADRE, &CVueFenetre::OnUpdateBasculeEtat)
ON_COMMAND(ID_VISIBLE, &CVueFenetre::OnBasculeEtat)
ON_UPDATE_COMMAND_UI(ID_VISIBLE, &CVueFenetre::OnUpdateBasculeEtat)
ON_COMMAND(ID_VERROUILLE, &CVueFenetre::OnBasculeEtat)
ON_UPDATE_COMMAND_UI(ID_VERROUILLE, &CVueFenetre::OnUpdateBasculeEtat)
ON_COMMAND(ID_DEVERROUILLE, &CVueFenetre::OnBasculeEtat)
ON_COMMAND(ID_JAMAIS_PARENT, &CVueFenetre::OnBasculeEtat)
ON_UPDATE_COMMAND_UI(ID_JAMAIS_PARENT, &CVueFenetre::OnUpdateBasculeEtat)
ON_COMMAND(ID_ECHAPPE, &CVueFenetre::OnEchappe)
ON_COMMAND(ID_RAFRAICHIT, &CVueFenetre::OnCmdRafraichitAffichage)
ON_COMMAND(ID_ZOOM_PERSO, &CVueFenetre::OnZoomPerso)
ON_CONTROL(BOITE_CHOIX, ID_BOITEZOOM, &CVueFenetre::OnBoiteZoom)
ON_COMMAND(ID_BOITEZOOM, &CVueFenetre::OnBoiteZoom)
ON_COMMAND(ID_BOITEZOOM_ACTUALISE, &CVueFenetre::SynchroniseBoiteZoom)
ON_COMMAND(ID_ALIGNEMENT_PERSO, &CVueFenetre::OnAlignementPerso)
ON_UPDATE_COMMAND_UI(ID_ALIGNEMENT_PERSO, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(ID_VERS_ONGLET, &CVueFenetre::OnAssocieVolet)
ON_UPDATE_COMMAND_UI(ID_VERS_ONGLET, &CVueFenetre::OnUpdateSelectionSansBarreOutil)
ON_COMMAND(ID_VERS_BOITEAOUTILS, &CVueFenetre::OnAssocieVolet)
ON_UPDATE_COMMAND_UI(ID_VERS_BOITEAOUTILS, &CVueFenetre::OnUpdateSelectionSansBarreOutil)
ON_COMMAND_RANGE(ID_GARDE_PARENT, ID_APERCU_GLISSER, &CVueFenetre::OnOptionGlisser)
ON_UPDATE_COMMAND_UI_RANGE(ID_GARDE_PARENT, ID_APERCU_GLISSER, &CVueFenetre::OnUpdateOptionGlisser)
ON_COMMAND(ID_EDITION_SPECIFIQUE, &CVueFenetre::OnEditionSpecifique)
ON_UPDATE_COMMAND_UI(ID_EDITION_SPECIFIQUE, &CVueFenetre::OnUpdateEditionSpecifique)
ON_COMMAND(ID_SUPERPOSES, &CVueFenetre::OnCmdChampsSuperposes)
ON_COMMAND(ID_DESCRIPTION, &CVueFenetre::OnCmdDescription)
ON_UPDATE_COMMAND_UI(ID_DESCRIPTION, &CVueFenetre::OnUpdateToujours)
ON_COMMAND(ID_DESCRIPTION_MULTI, &CVueFenetre::OnCmdDescriptionMulti)
ON_COMMAND(ID_DESCRIPTION_COLONNES, &CVueFenetre::OnCmdDescriptionColonnes)
ON_UPDATE_COMMAND_UI(ID_DESCRIPTION_COLONNES, &CVueFenetre::OnUpdateDescriptionColonnes)
ON_COMMAND(ID_DESCRIPTION_FILS, &CVueFenetre::OnCmdDescriptionFils)
ON_COMMAND(ID_DESCRIPTION_PARENT, &CVueFenetre::OnCmdDescriptionParent)
ON_COMMAND(ID_CODE, &CVueFenetre::OnCmdCodeSelection)
ON_UPDATE_COMMAND_UI(ID_CODE, &CVueFenetre::OnUpdateCode)
ON_COMMAND(ID_TOUS_CODES, &CVueFenetre::OnCmdTousLesCodes)
ON_UPDATE_COMMAND_UI(ID_TOUS_CODES, &CVueFenetre::OnUpdateCode)
ON_COMMAND(ID_ABONNEMENT, &CVueFenetre::OnCmdAbonnement)
ON_COMMAND(ID_ANCRAGE, &CVueFenetre::OnCmdAncrage)
ON_UPDATE_COMMAND_UI(ID_ANCRAGE, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(ID_ANCRAGE_NONMODAL, &CVueFenetre::OnCmdAncrageNonModal)
ON_UPDATE_COMMAND_UI(ID_ANCRAGE_NONMODAL, &CVueFenetre::OnUpdateFenetreNonVideModifiable)
ON_COMMAND(ID_CHOISIT_IMAGE, &CVueFenetre::OnCmdSelectionnerImage)
ON_UPDATE_COMMAND_UI(ID_CHOISIT_IMAGE, &CVueFenetre::OnUpdateSelectionnerImage)
ON_COMMAND(ID_EDITE_IMAGE, &CVueFenetre::OnCmdEditerImage)
ON_UPDATE_COMMAND_UI(ID_EDITE_IMAGE, &CVueFenetre::OnUpdateEditerImage)
ON_COMMAND(ID_OPTIONS_EDITION, &CVueFenetre::OnCmdOptionsEdition)
ON_COMMAND(ID_REPRODUIT_STYLE, &CVueFenetre::ReproduitStyle)
ON_UPDATE_COMMAND_UI(ID_REPRODUIT_STYLE, &CVueFenetre::OnUpdateReproduitStyle)
ON_COMMAND(ID_CHOISIT_STYLE, &CVueFenetre::ChoisitStyle)
ON_UPDATE_COMMAND_UI(ID_CHOISIT_STYLE, &CVueFenetre::OnUpdateChoisitStyle)
ON_COMMAND(ID_STYLES_UTILISES, &CVueFenetre::EditeStylesUtilises)
ON_UPDATE_COMMAND_UI(ID_STYLES_UTILISES, &CVueFenetre::OnUpdateFenetreNonVideModifiable)
ON_COMMAND_RANGE(ID_EDITE_SURCHARGES, ID_UTILISATIONS_STYLE, &CVueFenetre::CommandeSurchargeStyle)
ON_UPDATE_COMMAND_UI_RANGE(ID_EDITE_SURCHARGES, ID_UTILISATIONS_STYLE, &CVueFenetre::OnUpdateSurchargeStyle)
ON_COMMAND_RANGE(ID_MAJ_STYLE, ID_EDITE_STYLE, &CVueFenetre::CommandeSurchargeStyle)
ON_UPDATE_COMMAND_UI_RANGE(ID_MAJ_STYLE, ID_EDITE_STYLE, &CVueFenetre::OnUpdateSurchargeStyle)
ON_COMMAND(ID_DESCRIPTION_CASE, &CVueFenetre::OnCmdEditerBarreMessage)
ON_UPDATE_COMMAND_UI(ID_DESCRIPTION_CASE, &CVueFenetre::OnUpdateCase)
ON_COMMAND(ID_CASE_CODE, &CVueFenetre::OnCmdCodeCase)
ON_UPDATE_COMMAND_UI(ID_CASE_CODE, &CVueFenetre::OnUpdateCase)
ON_COMMAND_RANGE(ID_CASE_INSERE, ID_CASE_SUPPRIME, &CVueFenetre::OnCmdCase)
ON_UPDATE_COMMAND_UI_RANGE(ID_CASE_INSERE, ID_CASE_SUPPRIME, &CVueFenetre::OnUpdateCase)
ON_COMMAND_RANGE(ID_COLONNE_DROITE, ID_COLONNE_SUPPRIME, &CVueFenetre::OnCmdColonne)
ON_UPDATE_COMMAND_UI_RANGE(ID_COLONNE_DROITE, ID_COLONNE_SUPPRIME, &CVueFenetre::OnUpdateColonne)
ON_COMMAND(ID_COLONNES_TOUTES, &CVueFenetre::OnSelectionneColonnes)
ON_COMMAND_RANGE(ID_VOLET_SUPPRIME, ID_VOLET_DROITE, &CVueFenetre::OnCmdVolet)
ON_UPDATE_COMMAND_UI_RANGE(ID_VOLET_SUPPRIME, ID_VOLET_DROITE, &CVueFenetre::OnUpdateVolet)
ON_COMMAND_RANGE(ID_VOLET_SUIVANT, ID_VOLET_PRECEDENT, &CVueFenetre::OnVoletVoisin)
ON_UPDATE_COMMAND_UI_RANGE(ID_VOLET_SUIVANT, ID_VOLET_PRECEDENT, &CVueFenetre::OnUpdateVoletSuivantPrecedent)
ON_COMMAND(ID_COUPER, &CVueFenetre::OnCmdCouper)
ON_UPDATE_COMMAND_UI(ID_COUPER, &CVueFenetre::OnUpdateSelection)
ON_COMMAND(ID_COPIER, &CVueFenetre::OnCmdCopier)
ON_UPDATE_COMMAND_UI(ID_COPIER, &CVueFenetre::OnUpdateCopier)
ON_COMMAND(ID_DUPLIQUER, &CVueFenetre::OnCmdDupliquer)
ON_UPDATE_COMMAND_UI(ID_DUPLIQUER, &CVueFenetre::OnUpdateDupliquer)
ON_COMMAND(ID_DUPLIQUER_INDICE, &CVueFenetre::OnCmdDupliquerIndice)
ON_UPDATE_COMMAND_UI(ID_DUPLIQUER_INDICE, &CVueFenetre::OnUpdateDupliquerIndice)
ON_COMMAND(ID_COLLER, &CVueFenetre::OnCmdColler)
ON_UPDATE_COMMAND_UI(ID_COLLER, &CVueFenetre::OnUpdateColler)
ON_COMMAND(ID_COLLER_ICI, &CVueFenetre::OnCmdColler)
ON_UPDATE_COMMAND_UI(ID_COLLER_ICI, &CVueFenetre::OnUpdateColler)
ON_COMMAND(ID_COLLAGE_SPECIAL, &CVueFenetre::OnCmdCollageSpecial)
ON_UPDATE_COMMAND_UI(ID_COLLAGE_SPECIAL, &CVueFenetre::OnUpdateCollageSpecial)
ON_COMMAND(ID_COLLAGE_SPECIAL_ICI, &CVueFenetre::OnCmdCollageSpecial)
ON_UPDATE_COMMAND_UI(ID_COLLAGE_SPECIAL_ICI, &CVueFenetre::OnUpdateCollageSpecial)
ON_COMMAND_RANGE(ID_DEPOT_DEPLACE, ID_DEPOT_ANNULE, &CVueFenetre::OnCmdDepot)
ON_UPDATE_COMMAND_UI_RANGE(ID_DEPOT_DEPLACE, ID_DEPOT_ANNULE, &CVueFenetre::OnUpdateDepot)
ON_COMMAND(ID_DEPOT_CREE, &CVueFenetre::OnCmdDepot)
ON_UPDATE_COMMAND_UI(ID_DEPOT_CREE, &CVueFenetre::OnUpdateDepot)
ON_COMMAND(ID_DEPOT_GABARIT, &CVueFenetre::OnCmdDepot)
ON_UPDATE_COMMAND_UI(ID_DEPOT_GABARIT, &CVueFenetre::OnUpdateDepot)
ON_UPDATE_COMMAND_UI(ID_STATUT_NOM, &CVueFenetre::OnUpdateIndicateur)
ON_UPDATE_COMMAND_UI(ID_STATUT_POSITION, &CVueFenetre::OnUpdateIndicateur)
ON_UPDATE_COMMAND_UI(ID_STATUT_TAILLE, &CVueFenetre::OnUpdateIndicateur)
ON_UPDATE_COMMAND_UI(ID_STATUT_ZOOM, &CVueFenetre::OnUpdateIndicateur)
ON_UPDATE_COMMAND_UI(ID_STATUT_PLAN, &CVueFenetre::OnUpdateIndicateur)
ON_REGISTERED_MESSAGE(g_nMsgFichierChange, &CVueFenetre::OnFichierModifie)
ON_REGISTERED_MESSAGE(g_nMsgEditeChamp, &CVueFenetre::OnEditeChamp)
ON_REGISTERED_MESSAGE(g_nMsgTrackingID, &CVueFenetre::OnTrackingID)
END_MESSAGE_MAP()

// Beside the map: commands that are a table, and rules for commands that others run. While zones are edited, what
// doesn't say that it can run then doesn't.
BOOL CVueFenetre::OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    using PFNREGLE = void (CVueFenetre::*)(CCmdUI*);
    struct stREGLE
    {
        PFNREGLE pfnRegle;
        std::vector<UINT> tabCommandes;
    };
    static const stREGLE s_tabRegles[] = {{&CVueFenetre::OnUpdateSelection, {34581, 34582, 33370}},
                                          {&CVueFenetre::OnUpdateModifiable, {57641, 34878, 34879, 34880}},
                                          {&CVueFenetre::OnUpdateCode, {33126}}};

    if (!m_pclCalquePoignee || !pGetElementFenetre()) // nothing is shown yet: only the document has commands
        return GetDocument() && GetDocument()->OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);
    AFX_CMDHANDLERINFO stInfo;
    if (nCode == CN_UPDATE_COMMAND_UI && bMode3DActif() && !CVue3D::bCommandePossible(nID) &&
        OnCmdMsg(nID, CN_COMMAND, nullptr, &stInfo))
    {
        static_cast<CCmdUI*>(pExtra)->Enable(FALSE);
        return TRUE;
    }
    if (bCommandeConteneur(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeConversion(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeAnalyse(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeGroupe(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeEtat(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeModele(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeRegle(*this, nID, nCode, pHandlerInfo)) return TRUE;
    if (bCommandeAmeliorations(*this, nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (bCommandeStatut(*this, nID, nCode, pHandlerInfo)) return TRUE;
    if (nCode == CN_COMMAND && bCommandeInsereColonne(nID)) {
        if (pHandlerInfo)
            *pHandlerInfo = {this, nullptr};
        else
            OnInsereColonne(nID);
        return TRUE;
    }
    if (nCode != CN_UPDATE_COMMAND_UI) return CVueMenu::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo);

    auto* pCmdUI = static_cast<CCmdUI*>(pExtra);
    PFNREGLE pfnRegle = bCommandeInsereColonne(nID) ? &CVueFenetre::OnUpdateInsereColonne : nullptr;
    for (const stREGLE& st : s_tabRegles)
        if (std::ranges::count(st.tabCommandes, nID)) pfnRegle = st.pfnRegle;
    if (pfnRegle) {
        (this->*pfnRegle)(pCmdUI);
        return TRUE;
    }
    if (CVueMenu::OnCmdMsg(nID, nCode, pExtra, pHandlerInfo)) return TRUE;
    if (!bModeGabarit() || !CVueMenu::OnCmdMsg(nID, CN_COMMAND, nullptr, &stInfo)) return FALSE;
    pCmdUI->Enable(FALSE);
    return TRUE;
}

CVueFenetre::CVueFenetre()
    : m_bCentre(nGetOptionFenCentre() != 0),
      m_pclCibleDepot(std::make_unique<CFenetreDropTarget>(*this)),
      m_clCheckDeleteThis(clCreeCompte<CCheckDeleteThis>())
{
}

CVueFenetre::~CVueFenetre() { m_clCheckDeleteThis->Detruit(); }

// ---- What it shows --------------------------------------------------------------------------------------------------

CEFenetre* CVueFenetre::pGetElementFenetre() const
{
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    return pclObjet ? pclObjet->pGetFenetre() : nullptr;
}

CEBase* CVueFenetre::pGetElementRacine() const
{
    return pGetElementFenetre() ? pGetObjetFenetre()->pGetElementPrincipal() : nullptr;
}

bool CVueFenetre::bModeGabarit() const
{
    const CGabaritInfo* pclInfo = pGetObjetFenetre() ? pGetObjetFenetre()->pGetGabaritInfo() : nullptr;
    return pclInfo && (pclInfo->dwGetDrapeaux() & GABARITINFO_MODEZONES);
}

CEBase* CVueFenetre::pGetElementCourant()
{
    auto* pclCourant = m_pclCalquePoignee ? dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetRacine()) : nullptr;
    return pclCourant ? pclCourant : pGetElementRacine();
}

CEBase* CVueFenetre::pGetElementUnique()
{
    if (!m_pclCalquePoignee) return nullptr;
    const int nNb = m_pclCalquePoignee->nGetNbSelection();
    if (nNb == 1) return dynamic_cast<CEBase*>(m_pclCalquePoignee->pGetPrincipal());
    CEBase* pclCourant = pGetElementCourant();
    return nNb || pclCourant == pGetElementRacine() ? nullptr : pclCourant;
}

CFrameFenetre* CVueFenetre::pGetFrameFenetre() const { return DYNAMIC_DOWNCAST(CFrameFenetre, GetParentFrame()); }

bool CVueFenetre::bVueCourante() const
{
    const CEFenetre* pclFenetre = pGetElementFenetre();
    return pclFenetre && pclFenetre->pGetVueCourante() == this;
}

void CVueFenetre::SelectionneElement(CElementSelection* pclElement, DWORD dwOptions)
{
    CElementSelectionArrayEx tab;
    tab.Add(pclElement);
    bModifieSelection(tab, dwOptions);
}

bool CVueFenetre::bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions)
{
    const bool bModifiee = m_pclCalquePoignee && m_pclCalquePoignee->bModifieSelection(tabElements, dwOptions);
    if (bModifiee && m_pclEditionCadre) m_pclEditionCadre->SuitSelection();
    return bModifiee;
}

// ---- Beginning ------------------------------------------------------------------------------------------------------

BOOL CVueFenetre::PreCreateWindow(CREATESTRUCTW& cs)
{
    if (!CVueMenu::PreCreateWindow(cs)) return FALSE;
    // Another size doesn't change what is drawn.
    WNDCLASSW st{};
    if (GetClassInfoW(AfxGetInstanceHandle(), cs.lpszClass, &st))
        cs.lpszClass =
            AfxRegisterWndClass(st.style & ~(CS_HREDRAW | CS_VREDRAW), st.hCursor, st.hbrBackground, st.hIcon);
    cs.style |= WS_CLIPCHILDREN | WS_CLIPSIBLINGS;
    return TRUE;
}

int CVueFenetre::OnCreate(CREATESTRUCTW* pstCreation)
{
    if (CVueMenu::OnCreate(pstCreation) == -1) return -1;
    m_pclEditionCadre = std::make_unique<CEditionCadreVue>(*this);
    SetScrollSizes(MM_TEXT, {10, 10});
    m_pclCibleDepot->Register(this);
    m_bIgnoreRelachement = GetKeyState(VK_LBUTTON) < 0;
    return 0;
}

void CVueFenetre::OnInitialUpdate()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (!pclFenetre) return;
    if (nGetZoomSelonDPIEcran()) m_nZoom = nZoomSelonEcran();
    if (!pclFenetre->pGetVueCourante()) CreeFenetreLive();
    m_nPlan = std::max(pGetElementRacine()->nLitProp(PROP_PLAN), 0); // a control template has none
    pGetElementRacine()->bEcritProp(PROP_PLAN, CAny(m_nPlan));       // the tree is gone through as it was stored
    FermeMenu();
    CreeCalques();
    if (bVueCourante())
        pclFenetre->FixeGrille(nGetGrillePasX(), nGetGrillePasY(), static_cast<COLORREF>(nGetGrilleCouleur()), false);
    FixeEtatGrille(static_cast<DWORD>(nGetGrilleOption()));
    RelieRegles();
    if (bModeGabarit()) EntreModeEditionZones(*this, *pGetObjetFenetre()->pGetGabaritInfo());
    if (const CEBase* pclMenu = pclFenetre->pGetElementMenuPrincipal(); pclMenu && pclMenu->nGetNbEnfants() > 0)
        ChangeMenu(MENU_PRINCIPAL, true);
    AdapteFenetre();
    CreeBulle();
    SuitFichier(*this);
    RafraichitPersoNotes();
    CView::OnInitialUpdate();
    UpdateWindow();
    // An empty window first needs controls.
    auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN);
    if (pclRuban && pGetObjetFenetre()->bEstNouveau()) pclRuban->MontreVolet(TEXTE_CHAMPSEDITEUR, VOLET_CREATION);
}

void CVueFenetre::CreeFenetreLive()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    BeginWaitCursor();
    m_bContenuAFaire = CEBase::s_bRafraichitContenu; // all at once, when the view is shown
    {
        const CSansContenuInitial clSans;
        pclFenetre->CreeFenetreLive(this, m_ptOrigine.x, m_ptOrigine.y);
    }
    const int nType = pGetObjetFenetre()->nGetType();
    if (nType == FENETRE_INTERNE || nType == FENETRE_MODELECHAMPS) {
        pclFenetre->pGetFenetreVivante()->FixeModeSupport(true); // what is edited has no caption
        pclFenetre->MajMargesCadre();
        pclFenetre->AppliquePosition(false);
    }
    pclFenetre->clGetAgencements().PremierAffichage();
    pclFenetre->AfficheFenetreLive(this, false);
    EndWaitCursor();
}

void CVueFenetre::CreeCalques()
{
    RECT rc;
    GetClientRect(&rc);
    m_pclCalqueInfo = std::make_unique<CCalqueInfoChamp>(this);
    m_pclCalquePoignee = std::make_unique<CCalquePoigneeFenetre>(*pGetDocFenetre(), this);
    const auto Cree = [&](CCalque& clCalque, LPCWSTR pszNom) {
        clCalque.SetZoom(m_nZoom);
        clCalque.bCree(pszNom, rc, this, 0xFFFF);
        clCalque.BringWindowToTop();
    };
    Cree(*m_pclCalqueInfo, u"Calque Info");
    Cree(*m_pclCalquePoignee, u"Calque Poignee");
    m_pclCalqueInfo->SetElement(pGetElementRacine());
    m_pclCalquePoignee->FixeRacine(pGetElementRacine());
}

void CVueFenetre::RelieRegles()
{
    CFrameFenetre* pclCadre = pGetFrameFenetre();
    if (!pclCadre) return;
    pGetObjetFenetre()->CopieReglesVers(pclCadre->clGetRegles());
    pclCadre->FixeCalque(m_pclCalquePoignee.get());
    pclCadre->AfficheRegles(pclCadre->bReglesAffichees());
}

void CVueFenetre::CreeBulle()
{
    constexpr int DELAI = 200, SANSLIMITE = 32767;
    m_clBulle.FixeVue(this);
    if (m_clBulle.m_hWnd || !m_clBulle.Create(this, TTS_NOPREFIX)) return;
    m_clBulle.AddTool(this);
    m_clBulle.SetMaxTipWidth(SANSLIMITE);
    m_clBulle.SetDelayTime(TTDT_INITIAL, DELAI);
    m_clBulle.SetDelayTime(TTDT_RESHOW, DELAI);
}

// ---- Being the one in which the user works --------------------------------------------------------------------------

void CVueFenetre::OnActivateView(BOOL bActivate, CView* pActivateView, CView* pDeactiveView)
{
    CVueMenu::OnActivateView(bActivate, pActivateView, pDeactiveView);
    // The click that brings a window to the front selects there, but opens no text: copying would take that text.
    if (POINT pt; bActivate && ::GetKeyState(VK_LBUTTON) < 0 && ::GetCursorPos(&pt) && ::WindowFromPoint(pt) == m_hWnd)
        m_stClic.bEditionRefusee = true;
    if (!pGetElementFenetre() || !m_pclCalquePoignee) return;
    if (!bActivate) return Desactive(pActivateView);
    if (!bVueCourante()) DevientCourante();
    // The frame became active, or the user goes from one view of the window to another.
    if (pActivateView == pDeactiveView || (pDeactiveView && pDeactiveView->GetDocument() == GetDocument())) Active();
}

// The live window moves here; the other views of the window show no selection.
void CVueFenetre::DevientCourante()
{
    CEFenetre* pclFenetre = pGetElementFenetre();
    if (const auto* pclAvant = DYNAMIC_DOWNCAST(CVueFenetre, pclFenetre->pGetVueCourante());
        pclAvant && pclAvant->m_pclCalqueInfo) // what the user wants to know stays the same
        m_pclCalqueInfo->FixeInfos(pclAvant->m_pclCalqueInfo->dwGetInfos());
    pclFenetre->bEcritProp(PROP_AFFICHAGEACTIF, CAny(0));
    SelectionneSonAgencement();
    pclFenetre->FixeVueCourante(this);
    pclFenetre->bEcritProp(PROP_AFFICHAGEACTIF, CAny(1));
    pclFenetre->AfficheFenetreLive(this, false);
    const std::array<CWnd*, 3> tabCalques{m_pclCalqueInfo.get(), m_pclCalquePoignee.get(), m_pclCalqueMenu.get()};
    for (CWnd* pclCalque : tabCalques) {
        if (!pclCalque) continue;
        pclCalque->ShowWindow(SW_SHOWNA);
        pclCalque->BringWindowToTop();
    }
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->FixeCalque(m_pclCalquePoignee.get());
    OnUpdate(nullptr, 0, nullptr);
    SynchroniseBoiteZoom();
    PourChaqueAutreVue(*this, [](CVueFenetre& clAutre) {
        if (clAutre.m_pclCalqueInfo) clAutre.m_pclCalqueInfo->ShowWindow(SW_HIDE);
        if (clAutre.m_pclCalquePoignee) clAutre.m_pclCalquePoignee->ShowWindow(SW_HIDE);
        clAutre.RedrawWindow(nullptr, nullptr, REDESSINE_MAINTENANT);
    });
}

void CVueFenetre::Active()
{
    if (auto* pclHote = dynamic_cast<IEditeurActifHote*>(pGetApplicationHote())) {
        stEDITEURACTIF st{.pclVue = GetRuntimeClass(), .nBoutons = TEXTE_CHAMPSEDITEUR, .nTaches = TEXTE_TACHES};
        ChargeChaineDansXYString(TEXTE_EDITEUR, st.sNom);
        pclHote->FixeEditeurActif(st);
    }
    SignaleHote(true);
    SynchroniseBoiteZoom();
    // What was selected in this window may be of another kind than in the one before.
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_SELECTION, 0, 0);
    if (std::exchange(m_bActive, true)) return;
    CDocFenetre* pclDoc = pGetDocFenetre();
    if (std::exchange(m_bContenuAFaire, false) || pclDoc->bPrendLiveDataAFaire()) {
        ICadresHote* pclCadres = pGetCadresHote();
        CXYString sTexte;
        ChargeChaineDansXYString(TEXTE_DONNEES, sTexte);
        BeginWaitCursor();
        if (pclCadres) pclCadres->AfficheStatut(0, sTexte);
        pGetObjetFenetre()->AppliqueContenuInitialTous();
        Redessine();
        if (pclCadres) pclCadres->AfficheStatut(0, nullptr);
        EndWaitCursor();
    }
    pclDoc->MajPanneauxHote();
    auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote());
    if (pclPanneau && pclDoc->bOptionModifieur())
        pclPanneau->FixeClientProprietes(clCreeCompte<CModifieurClient_ObjetFenPageCommun>(*this));
    DemarreTimerRafraichissement(false);
    SignaleSelection();
}

void CVueFenetre::Desactive(const CView* pclActivee)
{
    if (!std::exchange(m_bActive, false)) return;
    bFixeElementBulle(nullptr, true);
    ArreteTimerRafraichissement();
    if (auto* pclPanneau = dynamic_cast<IPanneauProprietesHote*>(pGetApplicationHote()))
        pclPanneau->FixeClientProprietes(nullptr);
    if (pclActivee && pclActivee->GetDocument() == GetDocument()) return;
    SignaleHote(false);
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreQuittee, *pGetDocFenetre());
    if (m_pclEditionCadre) m_pclEditionCadre->FermeEditeurCadre();
}

void CVueFenetre::SignaleHote(bool bActive)
{
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (auto* pclCode = nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE))
        pclCode->FenetreActive(pclObjet->nGetType(), pclObjet->sGetNom(), bActive);
}

// ---- Tips and refreshes ---------------------------------------------------------------------------------------------

bool CVueFenetre::bFixeElementBulle(CEBase* pclElement, bool bActive)
{
    if (pclElement == m_pclElementBulle) return false;
    if (m_pclElementBulle) {
        ModifieEtatEtRedessine(*m_pclElementBulle, ETAT_SURVOL, false);
        if (pclElement)
            m_clBulle.Activate(FALSE);
        else if (m_clBulle.m_hWnd)
            m_clBulle.Pop();
    }
    m_pclElementBulle = pclElement;
    if (!pclElement) return true;
    if (nGetActiveCadreSurvole()) ModifieEtatEtRedessine(*pclElement, ETAT_SURVOL, true);
    if (bActive) m_clBulle.Activate(TRUE);
    return true;
}

BOOL CVueFenetre::PreTranslateMessage(MSG* pMsg)
{
    static constexpr UINT s_tabSouris[] = {WM_MOUSEMOVE, WM_LBUTTONDOWN, WM_LBUTTONUP, WM_RBUTTONDOWN,
                                           WM_RBUTTONUP, WM_MBUTTONDOWN, WM_MBUTTONUP};
    if (m_clBulle.m_hWnd && pMsg->hwnd == m_hWnd &&
        std::ranges::find(s_tabSouris, pMsg->message) != std::end(s_tabSouris))
        m_clBulle.RelayEvent(pMsg);
    if (bMode3DActif() && m_pclVue3D->bTraiteMessage(*pMsg)) return TRUE;
    if (m_pclEditionCadre && m_pclCalquePoignee) m_pclEditionCadre->SuitMessage(*pMsg);
    return CVueMenu::PreTranslateMessage(pMsg);
}

void CVueFenetre::DemarreTimerRafraichissement(bool bDemande)
{
    const bool bAvant = m_bRafraichissementDemande;
    ArreteTimerRafraichissement();
    m_nTimerRafraichissement = SetTimer(TIMER_RAFRAICHISSEMENT, DELAI_RAFRAICHISSEMENT);
    m_bRafraichissementDemande = bAvant || bDemande;
}

void CVueFenetre::ArreteTimerRafraichissement()
{
    if (m_nTimerRafraichissement) KillTimer(std::exchange(m_nTimerRafraichissement, 0));
    m_bRafraichissementDemande = false;
}

// ---- In space ------------------------------------------------------------------------------------------------------

bool CVueFenetre::bMode3DActif() const { return m_pclVue3D && m_pclVue3D->bActive(); }

void CVueFenetre::Bascule3D()
{
    if (!m_pclVue3D) m_pclVue3D = std::make_unique<CVue3D>(*this);
    m_pclVue3D->Bascule();
}

void CVueFenetre::OnAnimation3D()
{
    if (!m_pclVue3D) m_pclVue3D = std::make_unique<CVue3D>(*this);
    m_pclVue3D->AnimePuisRevient();
}

void CVueFenetre::OnUpdate3D(CCmdUI* pCmdUI)
{
    pCmdUI->Enable();
    pCmdUI->SetCheck(bMode3DActif());
}

// ---- Another content ------------------------------------------------------------------------------------------------

void CVueFenetre::QuitteContenu()
{
    if (!m_pclCalquePoignee) return;
    m_pclVue3D.reset();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreFermee, *pGetDocFenetre());
    OublieAffichageTlm(*this);
    OublieRegles(*this);
    OublieAmeliorations(*this);
    SelectionneElements(this, {});
    if (pGetElementCourant() != pGetElementRacine()) QuitteModeEditionSpecifique(*pGetElementCourant());
    ArreteTimerRafraichissement();
    m_pclEditeurTexte.reset();
    m_pclEditionCadre.reset();
    m_pclElementBulle = nullptr;
    m_stTexteEdite = {};
    FermeMenu();
    if (CFrameFenetre* pclCadre = pGetFrameFenetre()) pclCadre->FixeCalque(nullptr);
    m_pclCalqueInfo.reset();
    m_pclCalquePoignee.reset();
    pGetElementFenetre()->OublieVue(this);
}

void CVueFenetre::MontreContenu()
{
    if (m_pclCalquePoignee || !pGetElementFenetre()) return;
    m_pclEditionCadre = std::make_unique<CEditionCadreVue>(*this);
    OnInitialUpdate();
    AnnonceSuiveurs(&CSuiveurFenetres::FenetreOuverte, *pGetDocFenetre());
    if (!m_bActive) return;
    if (std::exchange(m_bContenuAFaire, false)) pGetObjetFenetre()->AppliqueContenuInitialTous();
    Redessine();
}

// ---- End ------------------------------------------------------------------------------------------------------------

void CVueFenetre::OnDestroy()
{
    OublieFichier(*this);
    OublieAffichageTlm(*this);
    OublieRegles(*this);
    OublieAmeliorations(*this);
    ArreteTimerRafraichissement();
    m_pclVue3D.reset();
    m_pclEditeurTexte.reset();
    m_pclEditionCadre.reset();
    if (m_pclCalquePoignee && pGetElementFenetre() && pGetElementCourant() != pGetElementRacine())
        QuitteModeEditionSpecifique(*pGetElementCourant());
    if (bVueCourante()) {
        CVueFenetre* pclSuivante = nullptr;
        PourChaqueAutreVue(*this, [&](CVueFenetre& clAutre) {
            if (!pclSuivante) pclSuivante = &clAutre;
        });
        if (pclSuivante)
            pGetElementFenetre()->FixeVueCourante(pclSuivante);
        else
            pGetElementFenetre()->OublieVue(this);
    }
    m_pclCibleDepot->Revoke();
    CVueMenu::OnDestroy();
}
