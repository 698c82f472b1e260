/*
 * Finds the function of the view that runs a command number or tells its state, and calls it. Rows
 * are gathered in one list that all source files share: each CCommandesVue object adds its own
 * when it is constructed, and the one below holds most of the view's commands. bTraite receives a
 * command message, looks up the row for the number and calls its first function to run the command
 * or its second to set the state. Where the row or the wanted function is missing it returns
 * false, so that the message can go on to other targets.
 */
#include "view/editview/commands/view_commands.h"

#include "view/editview/commands/window_view_commands.h"

#include <algorithm>
#include <cassert>

namespace {
using V = CVueFenetre;

// The list is a static inside a function so that it exists from the first call on. CCommandesVue
// objects in several source files fill it while static objects are constructed, and the order
// between files isn't fixed.
std::vector<stCOMMANDEVUE>& tabToutes()
{
    static std::vector<stCOMMANDEVUE> s_tab;
    return s_tab;
}

// A number stands in one row only.
const stCOMMANDEVUE* pstCherche(UINT nId)
{
    // Both ends of a range belong to it. The alignment commands have the ranges 33064 to 33071 and
    // 33073 to 33077, so 33071 is found there while 33072 isn't.
    const auto it = std::ranges::find_if(tabToutes(), [=](const stCOMMANDEVUE& st) {
        return std::ranges::any_of(st.tabNumeros, [=](Plage p) { return nId >= p.nPremier && nId <= p.nDernier; });
    });
    // Points into the vector, so it holds only until the next row is added. Callers use it at once
    // and don't keep it.
    return it == tabToutes().end() ? nullptr : &*it;
}

// In each row the template arguments are the function that runs the command and the one that tells
// its state; the numbers or ranges for which they serve follow in brackets. A row without a state
// function leaves the state to the framework, which enables a command for which it finds a
// handler. Functions that serve several numbers receive the number and tell the cases apart
// themselves. A new number must not stand in another row, here or in another file, because the
// first row found wins.
const CCommandesVue s_clCommandes{
    // What is seen
    Commande<&V::OnEchappe>(ID_ECHAPPE),
    Commande<&V::OnCmdRafraichitAffichage>(ID_RAFRAICHIT),
    Commande<&V::Bascule3D, &V::OnUpdate3D>(ID_VUE3D),
    Commande<&V::OnAnimation3D>(ID_ANIMATION3D),
    Commande<&V::OnCmdZoom, &V::OnUpdateZoom>(ID_ZOOM_500, ID_ZOOM_200, ID_ZOOM_150, ID_ZOOM_100, ID_ZOOM_75,
                                              ID_ZOOM_50, ID_ZOOM_25),
    Commande<&V::OnZoomBascule>(ID_ZOOM_BASCULE),
    Commande<&V::OnZoomPas, &V::OnUpdateZoomPas>(ID_ZOOM_PLUS, ID_ZOOM_MOINS),
    Commande<&V::OnZoomPerso>(ID_ZOOM_PERSO),
    Commande<&V::OnBoiteZoom>(ID_BOITEZOOM),
    Commande<&V::SynchroniseBoiteZoom>(ID_BOITEZOOM_ACTUALISE),
    Commande<&V::AdapteFenetre, &V::OnUpdateAdapteFenetre>(ID_ADAPTE_FENETRE),
    Commande<&V::AdapteMax>(ID_ADAPTE_MAX),
    Commande<&V::OnCmdAffichage, &V::OnUpdateAffichage>(ID_VOIR_NOMS, ID_VOIR_ORDRE, ID_VOIR_ANCRAGES, ID_VOIR_CADRES,
                                                        ID_VOIR_SURFACES, ID_VOIR_GROUPES),
    Commande<&V::OnCycleAffichage>(ID_CYCLE_CADRES, ID_CYCLE_NOMS),
    Commande<&V::OnGrille, &V::OnUpdateGrille>(ID_GRILLE),

    // Planes and layouts
    Commande<&V::OnCmdPlan>(ID_PLAN_SUIVANT, ID_PLAN_PRECEDENT, ID_PLAN_SUIVANTUTILISE, ID_PLAN_PRECEDENTUTILISE,
                            ID_PLAN_AUCUN, ID_PLAN_DERNIER),
    Commande<&V::OnRenumerotePlans, &V::OnUpdateRenumerotePlans>(ID_PLAN_INSERE, ID_PLAN_SUPPRIME),
    Commande<&V::OnVersPlan, &V::OnUpdateSelection>(33370),
    Commande<&V::OnEditePlans>(35868),
    Commande<&V::OnPlansVidesModeles, &V::OnUpdatePlansVidesModeles>(ID_PLANS_VIDES),
    Commande<&V::OnAgencement, &V::OnUpdateAgencement>(Plage(35501, 35502)),
    Commande<&V::DissocieProprieteAgencement, &V::OnUpdateDissocieProprieteAgencement>(Plage(35506, 35509), 35559),
    Commande<&V::OnVisibiliteAgencement, &V::OnUpdateVisibiliteAgencement>(Plage(35516, 35517)),

    // Selection, places and order
    Commande<&V::OnEditeLibelle, &V::OnUpdateEditeLibelle>(ID_EDITELIBELLE),
    Commande<&V::OnAdapteTaille, &V::OnUpdateAdapteTaille>(ID_ADAPTETAILLE),
    Commande<&V::OnCmdChampsSuperposes>(ID_SUPERPOSES),
    Commande<&V::OnCmdSelectionnerTout, &V::OnUpdateFenetreNonVide>(ID_SELECTIONNE_TOUT),
    Commande<&V::OnDeplaceSelection>(Plage(ID_DEPLACE_HAUT, ID_DEPLACE_GAUCHE)),
    Commande<&V::OnOrdreZ, &V::OnUpdateSelection>(Plage(ID_ZORDER_DEVANT, ID_ZORDER_MOINS)),
    Commande<&V::OnAligne, &V::OnUpdateAligne>(Plage(33064, 33071), Plage(33073, 33077), 3420, Plage(35088, 35089),
                                               35318, 35352, Plage(35546, 35557)),
    Commande<&V::OnAlignementPerso, &V::OnUpdateSelection>(ID_ALIGNEMENT_PERSO),
    Commande<&V::OnDernierAlignement, &V::OnUpdateSelection>(ID_DERNIER_ALIGNEMENT),
    Commande<&V::OnOrdreNavigationSelection, &V::OnUpdateSelectionMultiple>(ID_ORDRE_SELECTION),
    Commande<&V::OnOrdreNavigationAuto, &V::OnUpdateModifiable>(ID_ORDRE_AUTO),
    Commande<&V::OnAssocieVolet, &V::OnUpdateSelectionSansBarreOutil>(ID_VERS_ONGLET, ID_VERS_BOITEAOUTILS),
    Commande<&V::OnEditionSpecifique, &V::OnUpdateEditionSpecifique>(ID_EDITION_SPECIFIQUE),
    Commande<&V::OnCmdMenuPrincipal, &V::OnUpdateMenuPrincipal>(ID_MENU_PRINCIPAL),

    // Groups, states and containers
    Commande<&V::OnGroupe, &V::OnUpdateGroupe>(ID_GROUPE),
    Commande<&V::OnDegroupe, &V::OnUpdateDegroupe>(ID_DEGROUPE),
    Commande<&V::OnBasculeEtat, &V::OnUpdateBasculeEtat>(ID_ENCADRE, ID_VISIBLE, ID_VERROUILLE, ID_JAMAIS_PARENT),
    Commande<&V::OnBasculeEtat>(ID_DEVERROUILLE),

    // Descriptions, code, anchoring and pictures
    Commande<&V::OnCmdDescription, &V::OnUpdateToujours>(ID_DESCRIPTION),
    Commande<&V::OnCmdDescriptionMulti>(ID_DESCRIPTION_MULTI),
    Commande<&V::OnCmdDescriptionColonnes, &V::OnUpdateDescriptionColonnes>(ID_DESCRIPTION_COLONNES),
    Commande<&V::OnCmdDescriptionFils>(ID_DESCRIPTION_FILS),
    Commande<&V::OnCmdDescriptionParent>(ID_DESCRIPTION_PARENT),
    Commande<&V::OnCmdCodeSelection, &V::OnUpdateCode>(ID_CODE),
    Commande<&V::OnCmdTousLesCodes, &V::OnUpdateCode>(ID_TOUS_CODES),
    Commande<&V::OnNouvellePersoNote, &V::OnUpdateNouvellePersoNote>(34413),
    Commande<&V::OnCmdAbonnement>(ID_ABONNEMENT),
    Commande<&V::OnCmdAncrage, &V::OnUpdateSelection>(ID_ANCRAGE),
    Commande<&V::OnCmdAncrageNonModal, &V::OnUpdateFenetreNonVideModifiable>(ID_ANCRAGE_NONMODAL),
    Commande<&V::OnCmdSelectionnerImage, &V::OnUpdateSelectionnerImage>(ID_CHOISIT_IMAGE),
    Commande<&V::OnCmdEditerImage, &V::OnUpdateEditerImage>(ID_EDITE_IMAGE),
    Commande<&V::OnCmdOptionsEdition>(ID_OPTIONS_EDITION),

    // Looks
    Commande<&V::ReproduitStyle, &V::OnUpdateReproduitStyle>(ID_REPRODUIT_STYLE),
    Commande<&V::ChoisitStyle, &V::OnUpdateChoisitStyle>(ID_CHOISIT_STYLE),
    Commande<&V::EditeStylesUtilises, &V::OnUpdateFenetreNonVideModifiable>(ID_STYLES_UTILISES),
    Commande<&V::CommandeSurchargeStyle, &V::OnUpdateSurchargeStyle>(Plage(ID_EDITE_SURCHARGES, ID_UTILISATIONS_STYLE),
                                                                     Plage(ID_MAJ_STYLE, ID_EDITE_STYLE)),

    // Cells, columns and panes
    Commande<&V::OnCmdEditerBarreMessage, &V::OnUpdateCase>(ID_DESCRIPTION_CASE),
    Commande<&V::OnCmdCodeCase, &V::OnUpdateCase>(ID_CASE_CODE),
    Commande<&V::OnCmdCase, &V::OnUpdateCase>(Plage(ID_CASE_INSERE, ID_CASE_SUPPRIME)),
    Commande<&V::OnCmdColonne, &V::OnUpdateColonne>(Plage(ID_COLONNE_DROITE, ID_COLONNE_SUPPRIME)),
    Commande<&V::OnSelectionneColonnes>(ID_COLONNES_TOUTES),
    Commande<&V::OnCmdVolet, &V::OnUpdateVolet>(Plage(ID_VOLET_SUPPRIME, ID_VOLET_DROITE)),
    Commande<&V::OnVoletVoisin, &V::OnUpdateVoletSuivantPrecedent>(Plage(ID_VOLET_SUIVANT, ID_VOLET_PRECEDENT)),

    // Clipboard, and the menu that ends a drag
    Commande<&V::OnCmdSupprimer, &V::OnUpdateSelection>(ID_SUPPRIMER),
    Commande<&V::OnCmdCouper, &V::OnUpdateSelection>(ID_COUPER),
    Commande<&V::OnCmdCopier, &V::OnUpdateCopier>(ID_COPIER),
    Commande<&V::OnCmdDupliquer, &V::OnUpdateDupliquer>(ID_DUPLIQUER),
    Commande<&V::OnCmdDupliquerIndice, &V::OnUpdateDupliquerIndice>(ID_DUPLIQUER_INDICE),
    Commande<&V::OnCmdColler, &V::OnUpdateColler>(ID_COLLER, ID_COLLER_ICI),
    Commande<&V::OnCmdCollageSpecial, &V::OnUpdateCollageSpecial>(ID_COLLAGE_SPECIAL, ID_COLLAGE_SPECIAL_ICI),
    Commande<&V::OnOptionGlisser, &V::OnUpdateOptionGlisser>(Plage(ID_GARDE_PARENT, ID_APERCU_GLISSER)),
    Commande<&V::OnCmdDepot, &V::OnUpdateDepot>(Plage(ID_DEPOT_DEPLACE, ID_DEPOT_ANNULE), ID_DEPOT_CREE,
                                                ID_DEPOT_GABARIT),

    // Commands that others run: here only their states are told
    Commande<nullptr, &V::OnUpdateSelection>(34581, 34582),
    Commande<nullptr, &V::OnUpdateModifiable>(57641, 34878, 34879, 34880),
    Commande<nullptr, &V::OnUpdateCode>(33126),
};
} // namespace

CCommandesVue::CCommandesVue(std::initializer_list<stCOMMANDEVUE> tabCommandes)
{
    for (const stCOMMANDEVUE& st : tabCommandes) {
        // Both ends of each new range are looked up among the rows added before, including earlier
        // rows of this same list. In builds without assertions the test is left out.
        assert(std::ranges::none_of(st.tabNumeros,
                                    [](Plage p) { return pstCherche(p.nPremier) || pstCherche(p.nDernier); }));
        // Rows are copied, so the initializer list may disappear after the constructor.
        tabToutes().push_back(st);
    }
}

bool CCommandesVue::bTraite(CVueFenetre& clVue, UINT nId, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    // The framework sends other notification codes through the same path; those aren't for this
    // table.
    if (nCode != CN_COMMAND && nCode != CN_UPDATE_COMMAND_UI) return false;
    const stCOMMANDEVUE* pst = pstCherche(nId);
    // A row may have only one of the two functions. Number 34581 has a state but nothing to run:
    // its state is set here, while the command itself returns false and goes on to whoever runs
    // it.
    if (!pst || (nCode == CN_COMMAND ? !pst->pfnFait : !pst->pfnEtat)) return false;
    // With handler information the framework only asks whether there is a handler, for instance to
    // decide if a menu entry is enabled. It is then filled in and nothing is run. Otherwise a
    // command returns the result of its function, which can still decline it, and for a state
    // pExtra is the CCmdUI to set.
    if (pHandlerInfo)
        *pHandlerInfo = {&clVue, nullptr};
    else if (nCode == CN_COMMAND)
        return pst->pfnFait(clVue, nId);
    else
        pst->pfnEtat(clVue, *static_cast<CCmdUI*>(pExtra));
    // Reached after a question about the handler and after a state was set; both count as handled.
    return true;
}
