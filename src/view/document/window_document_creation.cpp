// Controls that a command makes: at once from a menu, or held by the mouse from a bar.
#include "view/document/window_document.h"

#include "base/host/host_services.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/usage_statistics.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/window_element.h"
#include "features/filters/feature_filters.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/report_creation.h"
#include "module/services/editor_options.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_filters.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/dialogs/template_selection_dialog.h"
#include "templates/model/template_source.h"
#include "view/commands/window_document_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {

// What some commands need of the targets beside their type of control.
struct stEXIGENCE
{
    UINT nCommandeMenu;
    int nPropriete;
};
constexpr stEXIGENCE s_tabExigences[] = {{35416, PROP_VERTICAL},
                                         {35418, PROP_VERTICAL},
                                         {35568, PROP_ATTAVECSWIPE},
                                         {35544, PROP_ONGLETDYNAMIQUE},
                                         {35930, PROP_ATTCHAMPPOURGALERIE},
                                         {35931, PROP_ATTCHAMPPOURGALERIE}};

bool bLigneDisponible(CDocFenetre& clDoc, const stLIGNECREATION& stLigne)
{
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const bool bSupport = clObjet.nGetType() == FENETRE_INTERNE || clObjet.nGetType() == FENETRE_MODELECHAMPS;
    if (!clDoc.bTypeChampDisponible(stLigne.nType) || (bSupport && stLigne.nType == TYPE_BARREOUTIL) ||
        (stLigne.nVariante == CREATION_GANTT && !clDoc.bTypeChampDisponible(TYPE_GANTT)))
        return false;
    CFilterFoncGenContextFen clContexte(&clObjet);
    for (const stEXIGENCE& st : s_tabExigences)
        if (st.nCommandeMenu == stLigne.nCommandeMenu)
            return clDoc.pGetFiltre()->GetPropAttDispo(st.nPropriete, stLigne.nType, &clContexte).dwVerdict ==
                   DISPO_OUI;
    return true;
}

// The place of a control from the menu: one step of the grid from the corner, and from what begins there.
POINT ptDepuisMenu(const CEFenetre& clFenetre)
{
    const POINT pas{std::max(nGetGrillePasX(), 1), std::max(nGetGrillePasY(), 1)};
    RECT rc{};
    clFenetre.bGetRectClient(rc);
    POINT pt{rc.left + pas.x, rc.top + pas.y};
    const CListeElementsBase tab = tabGetEnfants(clFenetre);
    while (std::ranges::count(tab, pt, &CEBase::GetPosition)) pt = {pt.x + pas.x, pt.y + pas.y};
    return pt;
}

void Glisse(CDocFenetre& clDoc, const stLIGNECREATION& stLigne, bool bImmediat, int nDonnee = 0)
{
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis(); // messages go on meanwhile
    clDoc.FixeEtatGlisser(true, nullptr, true);
    const CSourcePtr<COleCreationChampDataSource> pclSource(
        new COleCreationChampDataSource({.nType = stLigne.nType,
                                         .nSousType = stLigne.nSousType,
                                         .nLargeur = stLigne.taille.cx,
                                         .nHauteur = stLigne.taille.cy,
                                         .nGenre = stLigne.nVariante,
                                         .nDonnee = nDonnee,
                                         .nVertical = stLigne.bSeparateurVertical},
                                        false));
    pclSource->nGlisseCreationChamp(bImmediat);
    if (clGarde->bVivant()) clDoc.FixeEtatGlisser(false, nullptr, true);
}
} // namespace

// Where the user is about to make it must take such a control.
void CDocFenetre::OnUpdateCreeChampCommande(CCmdUI* pCmdUI)
{
    const stLIGNECREATION* pstLigne = pGetLigneCreation(nChercheCommandeCreation(pCmdUI->m_nID));
    CVueFenetre* pclVue = pGetVueFenetreActive(*this);
    const CEBase* pclCourant = pclVue ? pclVue->pGetElementCourant() : nullptr;
    if (pstLigne && m_clObjetFenetre && !pCmdUI->m_pMenu && !bTypeChampDisponible(pstLigne->nType))
        pCmdUI->SetText(sAjouteDisponibilite({}, pstLigne->nType, pGetObjetFenetre())); // for the button's bubble
    pCmdUI->Enable(pstLigne && m_clObjetFenetre && bEstModifiable() && bLigneDisponible(*this, *pstLigne) &&
                   !(pclVue && pclVue->bMode3DActif()) &&
                   (!pclCourant || (pclCourant->bEstConteneur() && pclCourant->bAccepteEnfantType(pstLigne->nType))));
}

bool CDocFenetre::bCreeChampCommande(UINT nCommande, bool bGlisser)
{
    int nChoix;
    const bool bChoix = bPrendChoixCreation(nCommande, nChoix);
    bool bMenu;
    stLIGNECREATION stLigne;
    const CFenPlateformeBase* pclPlateforme = m_clObjetFenetre ? pGetElementRacine()->pGetPlateforme() : nullptr;
    if (!m_clObjetFenetre || !bCopieLigneCreation(nChercheCommandeCreation(nCommande, &bMenu), stLigne, pclPlateforme))
        return false;
    if (!bTypeChampDisponible(stLigne.nType)) {
        SignaleIndisponible();
        return true;
    }
    if (clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return true;
    SignaleCreationChamp(stLigne.nType);
    if (stLigne.nVariante == CREATION_GALERIE) { // the control comes from a catalogue
        if (!pfnGetCreationGalerie() || !pfnGetCreationGalerie()(*m_clObjetFenetre, nCommande)) SignaleIndisponible();
        return true;
    }
    AppliqueEchellePlateformeTaille(pclPlateforme, stLigne.taille);
    if (pclPlateforme) pclPlateforme->AjusteTailleNouveauChamp(stLigne.nType, stLigne.taille);
    stLigne.taille = CAjouteChamp::GetTaillePose(*this, {stLigne.nType, stLigne.nSousType, stLigne.taille});
    if (bChoix && stLigne.nSousType == -1) stLigne.nSousType = nChoix;
    const bool bPanneau = stLigne.nType == TYPE_PANNEAUDOCKABLE && !bMenu;
    if (bPanneau) stLigne.nVariante = GENRE_PANNEAU;

    if (!bMenu && bGlisser && !bPanneau) {
        Glisse(*this, stLigne, bChoix);
        return true;
    }
    if (stLigne.bSeparateurVertical) std::swap(stLigne.taille.cx, stLigne.taille.cy); // the shape tells the direction
    bCreeChamp(
        nullptr,
        {.nType = stLigne.nType, .nSousType = stLigne.nSousType, .taille = stLigne.taille, .nGenre = stLigne.nVariante},
        bMenu ? ptDepuisMenu(*pGetElementRacine()) : POINT{});
    return true;
}

void InsereModeleChamps(CDocFenetre& clDoc, UINT nCommande)
{
    bool bMenu;
    stLIGNECREATION stLigne;
    CFSelTemplate clChoix(*clDoc.pGetObjetFenetre(), FENETRE_MODELECHAMPS, hGetDernierePopupActive());
    if (!bCopieLigneCreation(nChercheCommandeCreation(nCommande, &bMenu), stLigne, nullptr) ||
        clChoix.nOuvreModal() != DIALOGUE_VALIDE || clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT)
        return;
    const CXYString& sModele = clChoix.sGetModele();
    if (const auto clModele = pOuvreModele(sModele, FENETRE_MODELECHAMPS, clDoc.clGetErreur()))
        stLigne.taille = clModele->pGetElementPrincipal()->GetTaille();
    stLigne.nVariante = GENRE_INSTANCEMODELE;
    SignaleCreationChamp(stLigne.nType);

    const std::vector<CXYString> tabModeles = tabGetModelesProjet(FENETRE_MODELECHAMPS);
    if (!bMenu)
        return Glisse(clDoc, stLigne, false,
                      static_cast<int>(std::ranges::find(tabModeles, sModele) - tabModeles.begin()) + 1);
    clDoc.bCreeChamp(
        nullptr,
        {.nType = stLigne.nType, .taille = stLigne.taille, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = sModele},
        ptDepuisMenu(*clDoc.pGetElementRacine()));
}

void CreeBoutonEtat(CDocFenetre& clDoc, const CEBase& clImprime, bool bGlisser)
{
    if (clDoc.clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    stLIGNECREATION stLigne{};
    stLigne.nType = TYPE_BOUTON;
    stLigne.nSousType = -1;
    stLigne.taille = GetTailleDefautTypeCreation(TYPE_BOUTON, -1, clDoc.pGetElementRacine()->pGetPlateforme());
    stLigne.nVariante = GENRE_IMPRESSION;
    SignaleCreationChamp(stLigne.nType);
    if (!bGlisser) {
        clDoc.bCreeChamp(nullptr,
                         {.nType = stLigne.nType,
                          .taille = stLigne.taille,
                          .nGenre = GENRE_IMPRESSION,
                          .clDonnee = clImprime.sGetNom()},
                         {});
        return;
    }
    int nRang = 1;
    while (clObjet.pGetElement(nRang - 1) != &clImprime) ++nRang;
    Glisse(clDoc, stLigne, false, nRang);
}

CEBase* CDocFenetre::bCreeChamp(CEBase* pclParent, const stCREATIONCHAMP& stCreation, POINT pt)
{
    auto pclAjout = std::make_unique<CAjouteChamp>(stCreation, pclParent, pt);
    const CAjouteChamp& clAjout = *pclAjout;
    return bExecuteFoncUtil(std::move(pclAjout), nullptr) == eEXECUTION::FAIT ? clAjout.pGetElement() : nullptr;
}
