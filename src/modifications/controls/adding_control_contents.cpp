// What a new control is filled with, so that it can be used as it is.

#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/tree/binding_manager.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/controls/basic/bar_code_element.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/selector_base.h"
#include "elements/names/naming_rules.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_built_element.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/side_bars.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/stream_list.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/columns.h"
#include "modifications/tables/table_direction.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/platforms/filter_marks.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>

// On a mobile platform: no wider than the screen, nor than what it was put into. A label is as high as its longest
// text.
static SIZE GetTailleSurEcran(const CEBase& clElement)
{
    constexpr LONG MARGE = 8; // the margin that automatic placing keeps on both sides
    constexpr int TOUJOURS[] = {TYPE_MODELECHAMPS, TYPE_LAYOUT},
                  HORSCONTENEUR[] = {TYPE_CALENDRIER, TYPE_BOUTON,          TYPE_ONGLET,    TYPE_BOITEAOUTILS,
                                     TYPE_PUBLICITE,  TYPE_IFRAMEACTIONBAR, TYPE_BARREOUTIL};
    const CFenPlateformeBase* pclRegles = clElement.pGetPlateformeElement();
    const int nType = clElement.nGetTypeElement();
    SIZE taille = clElement.GetTaille();
    if (!pclRegles || !pclRegles->bRegleMobile() || std::ranges::count(TOUJOURS, nType)) return taille;
    const LONG nLargeurAvant = taille.cx;
    const CObjetFenetre* pclObjet = clElement.pGetObjetFenetre();
    if (bLimiteLargeurEcran(pclRegles, taille.cx) && pclObjet) // a layout may be for the screen that lies on its side
        taille.cx = std::min(nLargeurAvant, std::max(taille.cx, pclObjet->pGetFenetre()->GetTaille().cx));
    RECT rc{};
    const CEBase* pclParent = clElement.pGetParentBase();
    if (!std::ranges::count(HORSCONTENEUR, nType) && pclParent && pclParent->bGetRectClient(rc) && rc.right > rc.left)
        taille.cx = std::min(taille.cx, std::max<LONG>(rc.nLargeur() - 2 * MARGE, 1));
    SIZE tailleTexte{};
    if (nType == TYPE_LIBELLE && clElement.bGetTailleAjustee(tailleTexte, rc, false)) taille.cy = tailleTexte.cy;
    return taille;
}

void TientSurEcran(CEBase& clElement)
{
    if (const SIZE taille = GetTailleSurEcran(clElement); taille != clElement.GetTaille())
        clElement.ModifieTaille(taille, true);
}

// A box on a phone is the switch of its system, which has no text.
static void PrendAspectNatif(CEBase& clElement)
{
    auto* pclOptions = clElement.pCastCEChampSelecteurInterrupteurBase();
    const CFenPlateformeBase* pclRegles = clElement.pGetPlateformeElement();
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    SIZE taille{};
    if (!pclOptions || clElement.nGetTypeElement() != TYPE_INTERRUPTEUR || !pclMobile ||
        !pclMobile->bGetTailleDefautSpecifique(taille))
        return;
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i)
        pclOptions->RemplitOptionsDepuisTexte(u" ", clElement.nGetNumeroAgencement(i), true);
    AppliqueEchellePlateformeTaille(pclRegles, taille);
    clElement.ModifieTaille(taille, true);
}

// Two scroll bars for one finger: the window's keeps that of the control from moving.
static void EviteDeuxAscenseurs(CDocEdite& clDoc, CEBase& clElement)
{
    constexpr int ASCENSEURS_IMBRIQUES = 11;
    constexpr UINT QUESTION = 90015;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    const CEBase& clFenetre = *clDoc.pGetElementRacine();
    const int nMode = clFenetre.nLitProp(PROP_ATTMODEOUVREMOBILE);
    if (!clElement.bPlateformeMobile() || !bTypeAvecDefilement(clElement.nGetTypeElement()) ||
        (clObjet.nGetType() != FENETRE_NORMALE && clObjet.nGetType() != FENETRE_MODELE) || (nMode != 1 && nMode != 2) ||
        !clFenetre.nLitProp(PROP_ATTASCENSEURAUTO))
        return;
    const CTReference<IFilterFoncEd> clFiltre = clDoc.pGetFiltre();
    if (clFiltre &&
        stFiltreFoncPourElement(*clFiltre, ASCENSEURS_IMBRIQUES, &clObjet, &clElement).dwVerdict == DISPO_NON &&
        nAfficheMessageRes(2, QUESTION) == 1)
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CModifPropFenetre>(PROP_ATTASCENSEURAUTO, CAny(0), 0),
                                           nullptr);
}

void CAjouteChamp::RemplitAvantInsertion(CDocEdite& clDoc)
{
    auto* pclOptions = m_pclElement->pCastCEChampSelecteurInterrupteurBase();
    const bool bOptions = m_st.nType == TYPE_INTERRUPTEUR || m_st.nType == TYPE_SELECTEUR;
    if (pclOptions && bOptions && pclOptions->nGetNbEnfants() == 0)
        pclOptions->CreeOptionsDefaut(clDoc.nGetLangueCourante());
    if (auto* pclZone = pCastCEChampZoneMultiligne(m_pclElement); pclZone && !pclZone->nGetNbEnfants())
        pclZone->AjouteLignes(1);
    if (auto* pclCube = pCastCEChampTableOLAP(m_pclElement); pclCube && !pclCube->nGetNbEnfants())
        pclCube->CreeExemple();
    if (CEChampAvecVolet* pclVolets = m_pclElement->pCastCEChampAvecVolet(); pclVolets && !pclVolets->nGetNbEnfants()) {
        const int nNb = pclVolets->nGetNbAgencements();
        for (int i = 0; i < nNb; ++i) pclVolets->CreeVoletsDefaut(pclVolets->nGetNumeroAgencement(i));
        if (nNb == 0) pclVolets->CreeVoletsDefaut(clDoc.nGetLangueCourante());
        pclVolets->SelectionneVolet(1);
    }
}

// The controls that the new one was made of follow, and come back as they were when this is undone.
void CAjouteChamp::TientSurEcran(CDocEdite& clDoc)
{
    const SIZE taille = GetTailleSurEcran(*m_pclElement);
    const POINT pt = m_pclElement->GetPosition();
    if (taille != m_pclElement->GetTaille())
        clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(*m_pclElement,
                                                                     {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy},
                                                                     nullptr, CHANGETAILLE_CONTENU),
                                           nullptr);
}

void CAjouteChamp::RemplitContenu(CDocEdite& clDoc)
{
    const bool bTable =
        m_st.nType == TYPE_TABLE || m_st.nType == TYPE_TABLEHIERARCHIQUE || m_st.nType == CEChampComboTable::TYPE;
    if (bTable && m_pclElement->nGetNbEnfants() == 0) CreePremiereColonne(clDoc);
    if (m_st.nType == CEBarreOutil::TYPE) AncreBarreOutil(clDoc);
    SuitBords(clDoc, CListeElementsBase{m_pclElement}, clDoc.pGetElementRacine()->GetZoneEntreBarres(m_pclElement));
    EcritCodeParDefaut(clDoc, *m_pclElement, m_st.nType, false);
    if (m_st.nType == TYPE_TABLEOLAP) CreeBoutonCalcule(clDoc);
    if (auto* pclCode = dynamic_cast<CEChampCodeBarre*>(m_pclElement)) pclCode->AppliqueDefauts(m_st.nSousType);
    DonneFluxParDefaut(clDoc, *m_pclElement);
    AjusteTaille();
    TientSurEcran(clDoc);
    EviteDeuxAscenseurs(clDoc, *m_pclElement);
    PrendAspectNatif(*m_pclElement);
}

// The first column is as wide as the table.
void CAjouteChamp::CreePremiereColonne(CDocEdite& clDoc)
{
    CEBase* pclTable = m_pclElement;
    if (auto* pclCombo = dynamic_cast<CEChampComboTable*>(m_pclElement)) {
        const RECT rcInterne = pclCombo->GetRectInterne();
        pclCombo->bEcritProp(PROP_ATTLARGEURDEROULE, static_cast<int>(rcInterne.nLargeur()));
        pclTable = &pclCombo->clGetTable();
    }
    auto pclInsertion = std::make_unique<CFoncColonneInsere>(*pclTable, 0);
    const CFoncColonneInsere& clInsertion = *pclInsertion;
    if (!clDoc.bExecuteFoncUtilSansContexte(std::move(pclInsertion), nullptr)) return;
    RECT rc{};
    pclTable->bGetRectClient(rc);
    clInsertion.pGetColonne()->bEcritProp(PROP_LARGEURINITIALE, std::max<int>(1, rc.nLargeur()));
    if (pclTable != m_pclElement) // the combo goes on showing it, whatever comes before it
        m_pclElement->bEcritProp(PROP_ATTNOMCOLRETOUR, CAny(clInsertion.pGetColonne()->sGetNom().sGetChaine()));
    CEChampTableBase* pclBase = pclTable->pCastCEChampTableBase();
    if (pclBase && !pclBase->bSensVertical()) { // no line grows with the table
        bRetailleSelonSens(clDoc, *pclBase);
        return;
    }
    clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(*m_pclElement, PROP_ATTCOLONNEVARIABLE, CAny(1), 0),
                                       nullptr);
}

void CAjouteChamp::AncreBarreOutil(CDocEdite& clDoc)
{
    static_cast<CEBarreOutil*>(m_pclElement)->FixeSousType(std::max(m_st.nSousType, 0));
    RECT rc = m_pclElement->GetRect();
    clDoc.pGetElementRacine()->AjustePositionBarreOutil(rc, *m_pclElement);
    m_pclElement->ModifieRect(rc);
    CEBase& clFenetre = *clDoc.pGetElementRacine(); // the bar takes room from the others
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i) clFenetre.pGetEnfantBase(i)->AppliquePosition(false);
}

// What a query gives can't be brought up to date part by part.
static bool bCalculeToujoursTout(CDocEdite& clDoc, const CEBase& clTable)
{
    const CXYString sSource = clTable.sLitProp(PROP_FICHIERPARCOURU);
    auto* pclProjets = nAppelleApplicationHote<IProjetsHote>(SERVICE_ENVIRONNEMENT);
    if (sSource.bEstVide() || !pclProjets) return false;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    CGestionElementLiaison clGestion;
    clGestion.Initialise({clObjet, clTable}, pclProjets->pGetProjetCourant(), &clObjet);
    clGestion.FixeTypesRacinesDefaut();
    const CPtrElementLiaison clSource = clGestion.pChercheElement(sSource);
    return clSource && clSource->bEstRequete();
}

// Above the table when there is room, else below.
void CAjouteChamp::CreeBoutonCalcule(CDocEdite& clDoc)
{
    constexpr UINT CODE = 90010, CODE_TOUT = 90016;
    constexpr int ECART = 6;
    const RECT rc = m_pclElement->GetRect();
    const SIZE taille = GetTailleBouton();
    const LONG nHaut = rc.top >= taille.cy + 2 * ECART ? rc.top - ECART - taille.cy : rc.bottom + ECART;
    CXYString sNom = sNomSelonCharte(
        TYPE_BOUTON,
        CTStringPL::CTStringPLRessource(LIBELLES_CALCULER).sGetTexteLangueRepli(m_pclElement->nGetNumeroAgencement(0)));
    clDoc.pGetObjetFenetre()->CalculeNomUnique(m_pclParent, sNom, NOM_RECHERCHE | NOM_DEPUIS_MARQUE);
    pAjouteBouton(clDoc, m_pclParent, {rc.left, nHaut, rc.left + taille.cx, nHaut + taille.cy}, LIBELLES_CALCULER,
                  bCalculeToujoursTout(clDoc, *m_pclElement) ? CODE_TOUT : CODE, sNom);
}

// Boxes grow to what their options need; an edit is as high as a line where the platform wants it.
void CAjouteChamp::AjusteTaille()
{
    const bool bOptions = m_st.nType == TYPE_INTERRUPTEUR || m_st.nType == TYPE_SELECTEUR;
    const SIZE tailleAvant = m_pclElement->GetTaille();
    SIZE taille{tailleAvant.cx, nGetHauteurCreation(*m_pclElement, tailleAvant.cy)}, tailleMin;
    RECT rc;
    if (bOptions && m_pclElement->bGetTailleAjustee(tailleMin, rc, true))
        taille = {std::max(taille.cx, tailleMin.cx), std::max(taille.cy, tailleMin.cy)};
    if (taille != tailleAvant) m_pclElement->ModifieTaille(taille, true);
}
