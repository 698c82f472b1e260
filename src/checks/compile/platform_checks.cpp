// What the target can't show, or shows otherwise than the window was made.

#include "checks/compile/check_questions.h"
#include "checks/compile/control_compiler.h"
#include "checks/compile/window_compiler.h"
#include "elements/containers/tables/break_manager.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/property_records.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_built_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// ---- Menus ----------------------------------------------------------------------------------------------------------

bool bAspectPropre(const CEBase& cl) { return cl.nLitProp(PROP_ATTMENUOFFICEXP) != 0; }

const CVerifChamp s_clLookPrincipal(enVERIFCHAMP::LookMenuContextuel, [](CCompileChampFenBase& cl) {
    if (!cl.bEstFenetre() || cl.bEstMobile() || cl.clGetObjet().nGetType() != FENETRE_NORMALE) return;
    const CEFenetre& clFenetre = *cl.clGetObjet().pGetFenetre();
    const CEBase* pclMenu = clFenetre.pGetElementMenuPrincipal();
    if (pclMenu && !pclMenu->nGetNbEnfants()) return;
    for (int i = 0; i < clFenetre.nGetNbMenusContextuels(); ++i)
        if (const CEOptionMenu* pcl = clFenetre.pGetElementListe(i); bAspectPropre(*pcl) != bAspectPropre(clFenetre))
            cl.AjouteErreurElement(pcl, ERRIHM_LOOKMENU_PRINCIPAL);
});

const CVerifChamp s_clLookContextuels(enVERIFCHAMP::LookMenusContextuels, [](CCompileChampFenBase& cl) {
    const CEOptionMenu* pclMenu = cl.clGetElement().pCastCEOptionMenu();
    const CEFenetre& clFenetre = *cl.clGetObjet().pGetFenetre();
    if (!pclMenu || cl.bEstMobile() || pclMenu->bEstOption()) return;
    const int nIndice = clFenetre.nIndiceMenuContextuelListe(pclMenu);
    for (int i = nIndice + 1; nIndice >= 0 && i < clFenetre.nGetNbMenusContextuels(); ++i)
        if (const CEOptionMenu* pcl = clFenetre.pGetElementListe(i); bAspectPropre(*pcl) != bAspectPropre(*pclMenu))
            cl.AjouteErreurElement(pcl, ERRIHM_LOOKMENU_CONTEXTUEL);
});

// ---- Controls that a target has only once, or not inside others -----------------------------------------------------

const CVerifChamp s_clCartes(enVERIFCHAMP::ChampsCarte, [](CCompileChampFenBase& cl) {
    if (!cl.bEstMobile() || cl.nGetType() != TYPE_CARTE) return;
    cl.PourElementsSuivants([&](const CEBase& clAutre) {
        if (clAutre.nGetTypeElement() != TYPE_CARTE) return true;
        cl.AjouteErreurElement(&clAutre, ERRIHM_PLUSIEURS_CARTES);
        return false;
    });
});

const CVerifChamp s_clRuptures(enVERIFCHAMP::RupturesColonnesZR, [](CCompileChampFenBase& cl) {
    constexpr int ANCRAGES_AUNECOLONNE[] = {0, 2, 5}; // modes that keep the looper's number of columns
    if (!cl.bEstMobile() || cl.nGetType() != TYPE_ZONEREPETEE || !cl.bCible(CIBLE_ANDROID)) return;
    CEBase& clZone = cl.clGetElement();
    const CGestionERuptureZone* pclRuptures = clZone.pCastCGestionERuptureZone();
    if (!pclRuptures || !pclRuptures->pGetRupture(0, true)) return;
    if (!std::ranges::count(ANCRAGES_AUNECOLONNE, clZone.nLitProp(PROP_ATTMODEANCRAGECOLZR)) ||
        clZone.nLitProp(PROP_ATTNBCOLONNE) > 1)
        cl.AjouteErreur(ERRIHM_RUPTURES_COLONNES);
});

const CVerifChamp s_clZoom(enVERIFCHAMP::ZoomImageRepetee, [](CCompileChampFenBase& cl) {
    const CEBase& clImage = cl.clGetElement();
    if (cl.nGetType() == TYPE_IMAGE && cl.bEstMobile() && cl.bCible(CIBLE_ANDROID | CIBLE_IOS) &&
        clImage.nLitProp(PROP_ATTSCROLLZOOMDOIGT) && bDansRepetition(clImage))
        cl.AjouteErreur(ERRIHM_ZOOM_REPETE);
});

const CVerifChamp s_clImbriquee(enVERIFCHAMP::ZoneRepeteeImbriquee, [](CCompileChampFenBase& cl) {
    if (cl.nGetType() == TYPE_ZONEREPETEE && cl.bCible(CIBLE_ANDROID | CIBLE_JAVA) &&
        bDansRepetition(cl.clGetElement()))
        cl.AjouteErreur(ERRIHM_ZONE_IMBRIQUEE);
});

const CVerifChamp s_clSaisieTable(enVERIFCHAMP::SaisieTableMobile, [](CCompileChampFenBase& cl) {
    constexpr int SANS_SAISIE[] = {TYPE_LIBELLE, TYPE_IMAGE, TYPE_JAUGE, TYPE_NOTATION};
    const CEChampTableBase* pclTable = cl.clGetElement().pCastCEChampTableBase();
    if (!pclTable || !cl.bEstMobile() || (cl.nGetType() != TYPE_TABLE && cl.nGetType() != TYPE_TABLEHIERARCHIQUE) ||
        !cl.bCible(CIBLE_ANDROID | CIBLE_IOS) || !pclTable->nLitProp(PROP_ATTSOURCEREMPLISSAGE) ||
        pclTable->nLitProp(PROP_ETATINITIAL))
        return;
    if (std::ranges::any_of(pclTable->tabGetColonnes(), [&](const CEColonneDeTable* pcl) {
            return pcl->nLitProp(PROP_VISIBLEINITIAL) && !std::ranges::count(SANS_SAISIE, pcl->nGetTypeContenu()) &&
                   !pcl->nLitProp(PROP_ETATINITIAL);
        }))
        cl.AjouteErreur(ERRIHM_SAISIE_TABLEMOBILE);
});

// ---- What feature filters know --------------------------------------------------------------------------------------

const CVerifChamp s_clValeurs(enVERIFCHAMP::ValeursPlateforme, [](CCompileChampFenBase& cl) {
    constexpr struct
    {
        int nType, nPropriete, nFonction;
    } s_tab[] = {{TYPE_GRAPHE, PROP_ATTTYPEGRAPHE, 12}};
    for (const auto& st : s_tab) {
        if (st.nType != cl.nGetType() || !cl.pGetProjet()) continue;
        CEBase& clElement = cl.clGetElement();
        const CTReference<IFilterFoncEd> clFiltre = pGetFiltreFoncObjet(&cl.clGetObjet());
        CFilterFoncGenContextFen clContexte(&cl.clGetObjet(), &clElement);
        bool bTrouve = false;
        const CAny clValeur = clElement.LitPropValeur(st.nPropriete, &bTrouve);
        const stPROPCONNUE* pstPropriete = pGetProprieteConnue(st.nPropriete);
        if (clFiltre && bTrouve && pstPropriete && clFiltre->bChampDispo(st.nType, &clContexte) &&
            clFiltre->GetValueFeatureDispo(st.nFonction, st.nType, clValeur, &clContexte).dwVerdict == DISPO_NON)
            cl.AjouteErreur(ERRIHM_VALEUR_INCOMPATIBLE, 0, sTexteRessource(pstPropriete->nIdLibelle));
    }
});

bool bDisponible(CCompileChampFenBase& cl, IFilterFoncEd& clFiltre)
{
    constexpr int FONCTION_TYPECOLONNE = 2;
    CEBase& clElement = cl.clGetElement();
    CFilterFoncGenContextFen clContexte(&cl.clGetObjet(), &clElement);
    const CEColonneDeTable* pclColonne = clElement.pCastCEColonneDeTable();
    if (!pclColonne) return clFiltre.bChampDispo(cl.nGetType(), &clContexte);
    return clFiltre
               .GetValueFeatureDispo(FONCTION_TYPECOLONNE, TYPE_COLONNE, CAny(pclColonne->nGetTypeContenu()),
                                     &clContexte)
               .dwVerdict == DISPO_OUI;
}

// Hidden in that layout alone, it does no harm: one that is hidden in all may be shown by the program. What the current
// layout has is in the element itself.
bool bMontreDans(const CAgencementEd& clAgencement, const CAgencementEdManager& clAgencements, const CEBase& clElement)
{
    if (!clAgencements.bEstDissociee(clElement, PROP_VISIBLEINITIAL)) return true;
    if (clAgencements.pGetCourant() == &clAgencement) return clElement.nLitProp(PROP_VISIBLEINITIAL) != 0;
    CAny clVisible;
    int nVisible = 1;
    if (clAgencement.clGetExec().bLitValeur(clElement.pGetObjetAssocie(), PROP_VISIBLEINITIAL, clVisible))
        clVisible.nLitNumerique(&nVisible);
    return nVisible != 0;
}

const CVerifChamp s_clDisponibilite(enVERIFCHAMP::DisponibiliteConfiguration, [](CCompileChampFenBase& cl) {
    constexpr int TOUJOURS[] = {TYPE_FENETRE, TYPE_ACTIONBAR, TYPE_CASE};
    CEBase& clElement = cl.clGetElement();
    if (std::ranges::count(TOUJOURS, cl.nGetType()) || clElement.bTesteEtat(ETAT_SOUSELEMENT) ||
        (cl.nGetType() != TYPE_COLONNE && clElement.bTesteEtat(ETAT_INTERNE)) ||
        !cl.clGetCompileIHM().bConfigurationConcernee())
        return;
    IFilterFoncEd* pclFiltre = cl.clGetCompileIHM().pGetFiltreConfiguration();
    if (!pclFiltre || bDisponible(cl, *pclFiltre)) return;

    const CEBase* pclSignale = &clElement;
    while (pclSignale->bTesteEtat(ETAT_INTERNE) && pclSignale->pGetParentBase())
        pclSignale = pclSignale->pGetParentBase();
    const CAgencementEdManager& clAgencements = cl.clGetObjet().pGetFenetre()->clGetAgencements();
    if (!clAgencements.bAAgencements() || !pclSignale->bEstChamp()) {
        if (cl.bDansZoneFenetre()) cl.AjouteErreur(ERRIHM_CHAMP_INDISPONIBLE);
        return;
    }
    for (int i = 0; i < clAgencements.nGetNb(); ++i) {
        const CAgencementEd& clAgencement = *clAgencements.pGetAgencement(i);
        if (clAgencement.bCibleMasque(pclFiltre->nGetMasqueCible()) &&
            bMontreDans(clAgencement, clAgencements, *pclSignale))
            return cl.AjouteErreur(ERRIHM_CHAMP_INDISPONIBLEAGENCEMENT, 0, sChaineFormatee(u"#%d", i + 1));
    }
});

const CVerifChamp s_clAgencements(enVERIFCHAMP::AgencementsInutiles, [](CCompileChampFenBase& cl) {
    if (!cl.bEstFenetre()) return;
    const CAgencementEdManager& clAgencements = cl.clGetObjet().pGetFenetre()->clGetAgencements();
    if (clAgencements.bAAgencements() && !clAgencements.GetNbObjetsDissocies())
        cl.AjouteErreur(bEditionMobile() ? ERRIHM_AGENCEMENTS_INUTILESMOBILE : ERRIHM_AGENCEMENTS_INUTILES);
});

// ---- Bars and sliding windows of phones -----------------------------------------------------------------------------

const CVerifChamp s_clBoutons(enVERIFCHAMP::BoutonsActionBar, [](CCompileChampFenBase& cl) {
    constexpr struct
    {
        int nAction, nOuvreFenetre, nVisible, nFenetre;
        DWORD nErreur;
    } s_tab[] = {{PROP_ATTACTIONICONEACTIONBAR, BOUTBARRE_FENETREGAUCHE, PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE,
                  PROP_ATTFISWIPEMENUGAUCHE, ERRIHM_ACTIONBAR_SANSGAUCHE},
                 {PROP_ATTACTIONICONEACTIONBAR_DROITE, BOUTBARRE_FENETREDROITE, PROP_ATTVISIBLE_BTNACTIONBAR_DROITE,
                  PROP_ATTFISWIPEMENUDROITE, ERRIHM_ACTIONBAR_SANSDROITE}};
    if (!cl.bEstFenetre() || !cl.bEstMobile() || !cl.bCible(CIBLE_ANDROID | CIBLE_IOS)) return;
    const CEFenetre& clFenetre = *cl.clGetObjet().pGetFenetre();
    const CEActionBar* pclBarre = clFenetre.nLitProp(PROP_ATTACTIONBAR) ? clFenetre.pGetActionBar() : nullptr;
    for (const auto& st : s_tab)
        if (pclBarre && pclBarre->nLitProp(st.nAction) == st.nOuvreFenetre && pclBarre->nLitProp(st.nVisible) &&
            clFenetre.sLitProp(st.nFenetre).bEstVide())
            cl.AjouteErreur(st.nErreur);
});

const CVerifChamp s_clVues(enVERIFCHAMP::VuesActionBar, [](CCompileChampFenBase& cl) {
    constexpr int NB_VUES_MAX = 5;
    const CEActionBar* pclBarre = cl.clGetElement().pCastCEActionBar();
    if (!pclBarre || !cl.bEstMobile() || !cl.bCible(CIBLE_ANDROID) ||
        pclBarre->nLitProp(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT) > 0)
        return;
    const int nVues = pclBarre->nGetNbBoutons();
    if (nVues <= 0) return;
    IConfigurationProjet* pclConfiguration = pGetConfigurationCourante();
    if (pclConfiguration && !pclConfiguration->bMaterialDesign())
        cl.AjouteErreur(ERRIHM_VUES_SANSMATERIAL);
    else if (nVues > NB_VUES_MAX)
        cl.AjouteErreur(ERRIHM_VUES_TROPNOMBREUSES);
});

// The gesture that opens a sliding window is that control's own.
const CVerifChamp s_clCoulissantes(enVERIFCHAMP::EffetFenetresCoulissantes, [](CCompileChampFenBase& cl) {
    constexpr int EFFETS_SUIVANTLEDOIGT[] = {1, 2};
    const CEBase& clFenetre = cl.clGetElement();
    if (!cl.bEstFenetre() || !cl.bEstMobile() || !bFenetreEntiere(cl) ||
        (!clFenetre.nLitProp(PROP_ATTAVECGESTURESWIPEMENUGAUCHE) &&
         !clFenetre.nLitProp(PROP_ATTAVECGESTURESWIPEMENUDROITE)) ||
        !std::ranges::count(EFFETS_SUIVANTLEDOIGT, clFenetre.nLitProp(PROP_ATTMODESWIPEMENU)))
        return;
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
        if (const CEBase* pcl = clFenetre.pGetEnfantBase(i);
            cl.clGetCompileIHM().bDansZoneFenetre(*pcl) && bGereBalayageHorizontal(*pcl))
            return cl.AjouteErreurElement(pcl, ERRIHM_EFFET_INCOMPATIBLE);
});

const CVerifChamp s_clBarreSysteme(enVERIFCHAMP::BarreSystemeTransparente, [](CCompileChampFenBase& cl) {
    constexpr int PLEINECRAN[] = {1, 2};
    const CEBase& clFenetre = cl.clGetElement();
    IProjetHote* pclProjet = cl.pGetProjet();
    if (!cl.bEstFenetre() || !cl.bEstMobile() || !cl.bCible(CIBLE_IOS) ||
        clFenetre.nLitProp(PROP_ATTTRANSPBARRESYSTEME) ||
        (clFenetre.nLitProp(PROP_ATTBARREDETITRE) && clFenetre.nLitProp(PROP_ATTACTIONBAR)) ||
        !std::ranges::count(PLEINECRAN, clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE)))
        return;
    bool bRecommande = !pclProjet->nGetNbConfigurations();
    for (int i = 0; i < pclProjet->nGetNbConfigurations(); ++i)
        bRecommande |= !pclProjet->pGetConfiguration(i)->bBarreSystemeOpaque();
    if (bRecommande) cl.AjouteErreur(ERRIHM_BARRESYSTEME_OPAQUE);
});

const CVerifChamp s_clDoigt(enVERIFCHAMP::TailleBoutonDoigt, [](CCompileChampFenBase& cl) {
    constexpr int TAILLE_DOIGT = 16;
    if (cl.nGetType() != TYPE_BOUTON || !cl.bEstMobile() || !cl.bDansZoneFenetre()) return;
    const int nMinimum = nAppliqueEchellePlateforme(cl.clGetCompileIHM().pGetPlateforme(), TAILLE_DOIGT);
    const SIZE taille = cl.clGetElement().GetTaille();
    if (taille.cx < nMinimum && taille.cy < nMinimum) cl.AjouteErreur(ERRIHM_BOUTON_TROPPETIT);
});
} // namespace
