// What a control brings with it beside itself.

#include "base/drawing/nested_rectangles.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/tree/item_search.h"
#include "editing/trackers/panel_dock_drag.h"
#include "elements/base/reserved_block_control.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/controls/report_creation.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/dependency_folder.h"
#include "objects/window/edited_document.h"
#include "objects/window/element_creation.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "templates/model/default_look.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>

namespace {

CListeElementsBase tabGetDonnee(const stCREATIONCHAMP& st)
{
    const auto* ptab = std::get_if<std::vector<CEBase*>>(&st.clDonnee);
    return ptab ? *ptab : CListeElementsBase();
}

CEBase* pGetDonnee(const stCREATIONCHAMP& st)
{
    CEBase* const* ppcl = std::get_if<CEBase*>(&st.clDonnee);
    return ppcl ? *ppcl : nullptr;
}
} // namespace

// ---- Before it is in the window -------------------------------------------------------------------------------------

std::unique_ptr<CEBase> CAjouteChamp::pCopieSource() const
{
    CEBase& clSource = *pGetDonnee(m_st);
    auto* pclGroupes = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES);
    const std::unique_ptr<IKXGroup> pclGroupe = pclGroupes ? pclGroupes->pCreeGroupe() : nullptr;
    const int nEntree = pclGroupe ? clSource.nDeclareElement(*pclGroupe, false, false, nullptr, nullptr) : -1;
    return nEntree < 0 ? nullptr : pCreeElementDepuisBuffer(*pclGroupe, nEntree, m_pclParent, nullptr);
}

bool CAjouteChamp::bPrepareGenre(CDocEdite& clDoc)
{
    switch (m_st.nGenre) {
    case GENRE_IMPRESSION:
        return bCreeEtat(clDoc);
    case GENRE_PLACEDANSBARRE:
    case GENRE_BARREOUTIL:
        if (m_pclParent->nGetTypeElement() == CEBarreOutil::TYPE) PlaceDansBarre();
        m_st.nGenre = GENRE_SELONPARENT;
        break;
    case GENRE_COPIEINDICEE:
        m_pclElement->FixeNom({}); // the copy gets a name of its own
        break;
    case GENRE_ONGLETDYNAMIQUE:
        if (m_st.nType != TYPE_ONGLET || !m_pclElement->bEcritProp(PROP_ONGLETDYNAMIQUE, 1)) return false;
        break;
    case GENRE_ASSISTANT:
        m_st.nGenre = GENRE_SELONPARENT;
        break;
    }
    if (m_st.nGenre == GENRE_SELONPARENT || m_st.nGenre == GENRE_SIMPLE) RemplitAvantInsertion(clDoc);
    return true;
}

bool CAjouteChamp::bCreeEtat(CDocEdite& clDoc)
{
    const CXYString sImprime = sGetChampImprime(clDoc);
    const CEBase* pclImprime =
        sImprime.bEstVide() ? nullptr : clDoc.pGetObjetFenetre()->pChercheElementParNom(sImprime);
    if (!pclImprime) return false;
    m_st.clDonnee = sImprime;
    m_sEtat = sCreeEtatSurChamp(clDoc, *pclImprime);
    return !m_sEtat.bEstVide();
}

// A drag only carries a number.
CXYString CAjouteChamp::sGetChampImprime(const CDocEdite& clDoc) const
{
    if (const auto* psNom = std::get_if<CXYString>(&m_st.clDonnee)) return *psNom;
    const int* pnRang = std::get_if<int>(&m_st.clDonnee);
    const CEBase* pcl = pnRang && *pnRang > 0 ? clDoc.pGetObjetFenetre()->pGetElement(*pnRang - 1) : nullptr;
    return pcl ? pcl->sGetNom() : CXYString();
}

// The control gets as thick as the bar is inside. Buttons are square there, and lines part the others.
void CAjouteChamp::PlaceDansBarre()
{
    constexpr int FORME_LIGNE = 2, SEPARATEUR = 8, TYPE_BOUTONBARRE = 2, CODE_BOUTON = 1, CODE_BOUTONBARRE = 36;
    const auto& clBarre = static_cast<const CEBarreOutil&>(*m_pclParent);
    const int* pnPlace = std::get_if<int>(&m_st.clDonnee);
    if (pnPlace && *pnPlace > 0)
        m_nIndice = *pnPlace - 2;
    else {
        bool bApres;
        m_nIndice = clBarre.nIndiceElementSousPoint({m_rc.left, m_rc.top}, bApres);
        if (bApres) ++m_nIndice;
    }

    RECT rcClient;
    if (!clBarre.bGetRectClient(rcClient)) return;
    const bool bHorizontale = clBarre.bEstHorizontale();
    const int nEpaisseur = bHorizontale ? rcClient.nHauteur() : rcClient.nLargeur();
    int nLongueur = bHorizontale ? m_rc.nLargeur() : m_rc.nHauteur();
    if (m_st.nType == TYPE_BOUTON) {
        nLongueur = nEpaisseur;
        if (m_pclElement->clGetInfo().nCodeType == CODE_BOUTON) m_pclElement->FixeCodeType(CODE_BOUTONBARRE);
        m_pclElement->bEcritPropBase(PROP_ATTTYPEBOUTON, CAny(TYPE_BOUTONBARRE));
        m_pclElement->bEcritPropBase(PROP_ATTTABSTOP, CAny(0));
    } else if (m_st.nType == TYPE_FORME && m_pclElement->nLitProp(PROP_ATTTYPEFORME) == FORME_LIGNE) {
        nLongueur = SEPARATEUR;
        m_pclElement->bEcritProp(PROP_ATTVERTICAL, bHorizontale);
    }
    m_rc.right = m_rc.left + (bHorizontale ? nLongueur : nEpaisseur);
    m_rc.bottom = m_rc.top + (bHorizontale ? nEpaisseur : nLongueur);
    m_pclElement->ModifieRect(m_rc);
}

// ---- Once it is in the window ---------------------------------------------------------------------------------------

// Of an item with several values each member of the array has its own, as long as there are any.
static void LieValeurSuivante(CObjetFenetre& clObjet, const CEBase& clSource, CEBase& clCopie)
{
    const CXYString sLien = clCopie.sLitProp(PROP_LIENOB);
    const int nCrochet = sLien.nCherche(u"[");
    if (nCrochet <= 0 || sLien[0] == u':') return;
    const int nValeur =
        _wtoi(sLien.sGetChaine() + nCrochet + 1) + clCopie.nLitProp(PROP_ATTINDICE) - clSource.nLitProp(PROP_ATTINDICE);
    CRechercheRubriqueFen clRecherche(clObjet, clCopie);
    const bool bReste = nValeur > 0 && clRecherche.bChercheElement() && clRecherche.pGetRubrique() &&
                        nValeur <= clRecherche.pGetRubrique()->nGetDimension();
    clCopie.bEcritProp(PROP_LIENOB,
                       bReste ? sChaineFormatee(u"%s[%d]", sLien.Gauche(nCrochet).sGetChaine(), nValeur) : CXYString());
}

// What the source has of its own in other layouts, its copy has there, too, as far below it as here.
static void SuitAilleurs(CEFenetre& clFenetre, CEBase& clSource, CEBase& clCopie)
{
    CListeSubAgencement tab;
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION, PROP_VISIBLEINITIAL, PROP_STYLE})
        std::ranges::move(CFoncSurchargePropChampAgencement::tabLitSurcharges(clFenetre, {{&clSource}}, nId),
                          std::back_inserter(tab));
    std::map<std::uint64_t, int> tabEcarts;
    for (const auto& st : tab)
        if (st.nId == PROP_HAUTEURINITIALE)
            tabEcarts[st.qwAgencement] = st.clValeur.nVersEntier() - clSource.GetTaille().cy;
    const int dy = clCopie.GetPosition().y - clSource.GetPosition().y;
    for (auto& st : tab) {
        st.pclElement = &clCopie;
        if (st.nId == PROP_YINITIAL) st.clValeur = CAny(st.clValeur.nVersEntier() + dy + tabEcarts[st.qwAgencement]);
    }
    CFoncSurchargePropChampAgencement::AppliqueSurcharges(clFenetre, tab, false);
}

static void ActiveBalayage(CDocEdite& clDoc, CEBase& clElement)
{
    constexpr UINT COMMENTAIRE = 90006;
    constexpr int NB_GARDES = 3;
    CXYString sCode;
    clElement.bEcritProp(PROP_ATTAVECSWIPE, 1);
    clElement.bEcritProp(PROP_ATTNBELEMENTCACHESWIPE, NB_GARDES);
    bFormateRessourceXY(COMMENTAIRE, sCode, clElement.sGetNom().sGetChaine());
    sCode.nAjoute(u"\n ");
    EcritCodeEvenement(clDoc, clElement, EVENEMENT_SELECTION, sCode);
}

bool CAjouteChamp::bAgitSelonGenre(CDocEdite& clDoc)
{
    switch (m_st.nGenre) {
    case GENRE_CADRE:
        return bEntoure(clDoc, 0, 0);
    case GENRE_ZONE:
        return bCreeZone(clDoc);
    case GENRE_CADREDECALE:
        return bCreeCadreDecale(clDoc);
    case GENRE_COPIEINDICEE:
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CModifChampIndice>(*m_pclElement, true, pGetDonnee(m_st)),
                                           nullptr);
        LieValeurSuivante(*clDoc.pGetObjetFenetre(), *pGetDonnee(m_st), *m_pclElement);
        SuitAilleurs(*clDoc.pGetElementRacine(), *pGetDonnee(m_st), *m_pclElement);
        return true;
    case GENRE_AVECCODE: {
        const int* pnCode = std::get_if<int>(&m_st.clDonnee);
        CXYString sCode;
        if (!pnCode || !ChargeChaineDansXYString(LOWORD(*pnCode), sCode)) return false;
        EcritCodeEvenement(clDoc, *m_pclElement, HIWORD(*pnCode), sCode);
        return true;
    }
    case GENRE_INSTANCEMODELE:
        return bAppliqueModeleChamps(clDoc, sGetModele());
    case GENRE_NOUVEAUMODELE:
        return bCreeModeleChamps(clDoc);
    case GENRE_LISTE:
        return bConvertitEnListe(clDoc);
    case GENRE_REMPLACEMENT:
        return bRemplace(clDoc);
    case GENRE_GANTT:
        CreeColonnesGantt(clDoc);
        return true;
    case GENRE_BALAYAGE:
        ActiveBalayage(clDoc, *m_pclElement);
        return true;
    case GENRE_LIEN:
        return bLie();
    case GENRE_TIROIR:
        CreeBoutonTiroir(clDoc);
        return true;
    case GENRE_IMPRESSION:
        EcritImpression(clDoc);
        return true;
    case GENRE_VERSFENETREINTERNE:
        return bCreeFenetreInterne(clDoc);
    case GENRE_LAYOUT:
        return bCreeDisposition(clDoc);
    case GENRE_PANNEAU:
        return bPlacePanneau(clDoc);
    default:
        return true;
    }
}

void CAjouteChamp::EcritImpression(CDocEdite& clDoc)
{
    constexpr UINT CODE = 90012, CODE_MOBILE = 90013, LIBELLE = 90014;
    const bool bMobile = clDoc.bPlateformeMobileDocument();
    auto* pclActions = bMobile ? nullptr : nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE);
    CXYString sTexte;
    if (CAny clAction; pclActions && pclActions->bCreeAction(ACTION_IMPRIMEETAT, m_sEtat, clAction))
        m_pclElement->bEcritProp(PROP_ATTACTIONCLIC, clAction);
    else {
        bFormateRessourceXY(bMobile ? CODE_MOBILE : CODE, sTexte, std::get<CXYString>(m_st.clDonnee).sGetChaine(),
                            sNomDansCode(m_sEtat).sGetChaine());
        sTexte.nAjoute(u"\n ");
        EcritCodeEvenement(clDoc, *m_pclElement, EVENEMENT_CLIC, sTexte);
    }
    ChargeChaineDansXYString(LIBELLE, sTexte);
    m_pclElement->bEcritPropTousAgencements(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
}

using CSurcharge = CFoncSurchargePropChampAgencement;

// The layouts that aren't shown and have one of them at a place or in a size of its own.
static std::set<std::uint64_t> tabGetAilleurs(CEFenetre& clFenetre, const CListeElementsBase& tabElements)
{
    std::set<std::uint64_t> tabAutres;
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
        for (const auto& st : CSurcharge::tabLitSurcharges(clFenetre, tabElements, nId))
            tabAutres.insert(st.qwAgencement);
    tabAutres.erase(clFenetre.clGetAgencements().qwGetCourant());
    return tabAutres;
}

template <class F>
static void Ailleurs(CEFenetre& clFenetre, const std::set<std::uint64_t>& tabAutres, const F& f)
{
    if (tabAutres.empty()) return;
    const CAgencementTemporaire clBascule(clFenetre);
    for (const std::uint64_t qw : tabAutres) {
        clFenetre.clGetAgencements().bSelectionneAgencement(qw);
        f(qw);
    }
}

void ParcourtFichier(CDocEdite& clDoc, CEBase& clZone, IFichierGenerique& clFichier)
{
    constexpr int DEPUIS_FICHIER = 1;
    const std::pair<int, CAny> tabValeurs[] = {
        {PROP_FICHIERPARCOURU, CAny(clFichier.sGetNom().sGetChaine())},
        {PROP_RUBRIQUEPARCOURUE,
         clFichier.nGetNbCles() ? CAny(clFichier.pGetCle(0)->sGetNom().sGetChaine()) : CAny(u"")},
        {PROP_ATTSOURCEREMPLISSAGE, CAny(DEPUIS_FICHIER)}};
    for (const auto& [nId, clValeur] : tabValeurs)
        clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clZone, nId, clValeur, 0), nullptr);
}

// A looper whose controls all show items of one file goes through that file.
static void ParcourtFichierCommun(CDocEdite& clDoc, CEBase& clZone, const CListeElementsBase& tabChamps)
{
    CXYString sFichier;
    for (const CEBase* pclElement : tabChamps) {
        const CXYString sLiaison = pclElement->sLitProp(PROP_LIENOB);
        if (sLiaison.bEstVide()) continue;
        const int nPoint = sLiaison.nCherche(u".");
        if (nPoint <= 0) return;
        if (sFichier.bEstVide()) sFichier = sLiaison.Gauche(nPoint);
        if (nCompareChaine(sFichier, sLiaison.Gauche(nPoint), COMPARE_SANS_CASSE) != 0) return;
    }
    IAnalyseGenerique* pclAnalyse = clDoc.pGetDescriptionDonnees();
    const auto clFichier = pclAnalyse ? pclAnalyse->pGetFichier(sFichier) : nullptr;
    if (clFichier) ParcourtFichier(clDoc, clZone, *clFichier);
}

bool CAjouteChamp::bCreeZone(CDocEdite& clDoc)
{
    SIZE taille;
    RECT rc;
    Ancre(); // by its usual anchoring, it would have next to no size of its own in narrower layouts
    if (!bEntoure(clDoc, clDoc.bPlateformeMobileDocument() ? 8 : 6, 0)) return false;
    if (m_pclElement->bGetTailleAjustee(taille, rc, true))
        clDoc.bExecuteFoncUtilSansContexte(pCreeChangePosTailleChamp(*m_pclElement, rc, nullptr, 0), nullptr);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    Ailleurs(clFenetre, tabGetAilleurs(clFenetre, {m_pclElement}), [&](std::uint64_t) {
        if (m_pclElement->bGetTailleAjustee(taille, rc, true)) m_pclElement->ModifieRect(rc);
    });
    ParcourtFichierCommun(clDoc, *m_pclElement, tabGetDonnee(m_st));
    return true;
}

// The controls of the list go into it, and stay where they are seen.
bool CAjouteChamp::bEntoure(CDocEdite& clDoc, int nMarge, int nMargeHaut)
{
    CListeElementsBase tabElements = tabGetDonnee(m_st);
    if (tabElements.empty()) return false;
    AjouteMembresIndices(tabElements, m_pclElement);
    RECT rc = UnionRectangles(tabElements);
    InflateRect(&rc, nMarge, nMarge);
    rc.top -= nMargeHaut;
    // What shows the controls is the inside.
    const RECT rcAvant = m_pclElement->GetRect();
    const RECT rcInterne = m_pclElement->bACadreInterne() ? m_pclElement->GetRectInterne() : rcAvant;
    m_pclElement->ModifieRect({rc.left - (rcInterne.left - rcAvant.left), rc.top - (rcInterne.top - rcAvant.top),
                               rc.right + (rcAvant.right - rcInterne.right),
                               rc.bottom + (rcAvant.bottom - rcInterne.bottom)});
    if (m_pclElement->GetRectInterne() != rc) m_pclElement->ModifieRectInterne(rc);
    EntoureAilleurs(clDoc, tabElements);
    return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAssoParent>(tabElements, m_pclElement), nullptr);
}

// Layouts that have the controls at other places have it around them there, and leave each where it is.
void CAjouteChamp::EntoureAilleurs(CDocEdite& clDoc, const CListeElementsBase& tabElements)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const std::set<std::uint64_t> tabAutres = tabGetAilleurs(clFenetre, tabElements);
    if (tabAutres.empty()) return;
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSurcharge>(tabElements, PROP_XINITIAL), nullptr);
    const RECT rc = m_pclElement->GetRect(), rcIci = UnionRectangles(tabElements);
    const int nLigne = m_pclElement->nLitProp(PROP_HAUTEURLIGNE);
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
        CSurcharge::bDissocieProprieteElement(m_pclElement, nId, true);
    Ailleurs(clFenetre, tabAutres, [&](std::uint64_t) {
        RECT rcAutre = UnionRectangles(tabElements);
        const int nPlus = rcAutre.nHauteur() - rcIci.nHauteur();
        rcAutre = {rcAutre.left + rc.left - rcIci.left, rcAutre.top + rc.top - rcIci.top,
                   rcAutre.right + rc.right - rcIci.right, rcAutre.bottom + rc.bottom - rcIci.bottom};
        m_pclElement->ModifieRect(rcAutre);
        if (m_pclElement->nGetTypeElement() == TYPE_ZONEREPETEE)
            m_pclElement->bEcritProp(PROP_HAUTEURLIGNE, nLigne + nPlus);
    });
}

bool CAjouteChamp::bCreeDisposition(CDocEdite& clDoc)
{
    auto* pclLayout = dynamic_cast<CEChampLayout*>(m_pclElement);
    if (!pclLayout) return false;
    const CListeElementsBase tabElements = tabGetDonnee(m_st);
    pclLayout->ModifieRect(UnionRectangles(tabElements));
    EntoureAilleurs(clDoc, tabElements);
    return CreeLayoutDepuisSelection(clDoc, *pclLayout, tabElements);
}

bool CAjouteChamp::bPlacePanneau(CDocEdite& clDoc)
{
    auto* pclPanneau = dynamic_cast<CEChampPanneauDockable*>(m_pclElement);
    m_bRendPlace = false; // the docking gives the place back
    return pclPanneau && CContexteChangeDock(*pclPanneau).bPlaceNouveauPanneau(clDoc);
}

bool CAjouteChamp::bCreeCadreDecale(CDocEdite& clDoc)
{
    constexpr int MARGE = 8, TITRE = 20;
    const CListeElementsBase tabElements = tabGetDonnee(m_st);
    if (tabElements.empty()) return false;
    const RECT rcSelection = UnionRectangles(tabElements);
    if (!bEntoure(clDoc, MARGE, TITRE)) return false;
    m_bRendPlace = false; // what follows gives the place back
    EcarteDuMilieu(clDoc);
    const auto* pclPanneau = dynamic_cast<CEChampPanneauDockable*>(m_pclElement);
    if (!pclPanneau) return true;
    RetailleFenetrePourPanneau(clDoc, *pclPanneau, rcSelection);
    RECT rc = m_pclElement->GetRect(); // the frame stays in sight, whatever the window lost for it
    const POINT pt{rc.left, rc.top};
    if (bRameneDans(rc, clDoc.pGetElementRacine()->GetZoneEntreBarres())) Deplace(clDoc, rc.left - pt.x, rc.top - pt.y);
    return true;
}

void CAjouteChamp::Deplace(CDocEdite& clDoc, int dx, int dy)
{
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclElement}, dx, dy, DEPLACE_GARDEPARENT), nullptr);
}

void CAjouteChamp::EcarteDuMilieu(CDocEdite& clDoc)
{
    constexpr int ECART = 40;
    const RECT rc = m_pclElement->GetRect(), rcFenetre = clDoc.pGetElementRacine()->GetRectLocal();
    const POINT pt{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    if (!PtInRect(&rcFenetre, pt)) return;
    Deplace(clDoc, pt.x < (rcFenetre.left + rcFenetre.right) / 2 ? -ECART : ECART,
            pt.y < (rcFenetre.top + rcFenetre.bottom) / 2 ? -ECART : ECART);
}

// The picture of a button or an image, by the name of its copy in the project's folder, where the program looks for it.
static CXYString sImageDansProjet(CDocEdite& clDoc, const CEBase& clElement)
{
    const bool bBouton = clElement.nGetTypeElement() == TYPE_BOUTON;
    CXYString sImage = clElement.sLitProp(bBouton ? PROP_IMAGE : PROP_VALEURINITIALE), sProjet;
    if (bBouton && sImage.bEstVide()) sImage = clElement.sLitProp(PROP_IMAGEFOND);
    CXYString sFichier = sCheminImage(clElement, sImage);
    const bool bCopie =
        clDoc.pGetObjetFenetre()->bGetRepertoireProjet(sProjet) && bCopieDansRepertoire(sFichier, sProjet);
    return bCopie ? CXYString(pGetNomFichier(sFichier)) : sImage;
}

// Each button becomes a row with its picture, and its code a case of what the list does when a row is chosen.
bool CAjouteChamp::bConvertitEnListe(CDocEdite& clDoc)
{
    constexpr UINT AJOUT = 90003, CAS = 90004, SELON = 90005;
    ICodeObjet* pclCode = clDoc.pGetObjetFenetre()->pGetObjetCode();
    CXYString sAjouts, sCas;
    CListeElementsBase tabConvertis;
    for (CEBase* pclElement : tabGetDonnee(m_st)) {
        const int nType = pclElement->nGetTypeElement();
        if (nType != TYPE_BOUTON && nType != TYPE_IMAGE) continue;
        tabConvertis.push_back(pclElement);

        CXYString sLigne, sClic;
        bFormateRessourceXY(AJOUT, sLigne, sTexteDansCode(pclElement->sLitProp(PROP_LIBELLE)).sGetChaine(),
                            sTexteDansCode(sImageDansProjet(clDoc, *pclElement)).sGetChaine());
        (sAjouts += sLigne).nAjoute(u"\r\n");
        if (pclCode) pclCode->bGetCode(pclElement->NomComplet(), EVENEMENT_CLIC, sClic);
        bFormateRessourceXY(CAS, sLigne, static_cast<int>(tabConvertis.size()), sClic.sGetChaine());
        (sCas += sLigne).nAjoute(u"\r\n");
    }
    if (tabConvertis.empty()) return false;

    EcritCodeEvenement(clDoc, *m_pclElement, EVENEMENT_INITIALISATION, sAjouts);
    CXYString sSelon;
    bFormateRessourceXY(SELON, sSelon, sCas.sGetChaine());
    sSelon.nAjoute(u"\r\n");
    EcritCodeEvenement(clDoc, *m_pclElement, EVENEMENT_SELECTION, sSelon);

    const RECT rc = UnionRectangles(tabConvertis);
    const SIZE taille = m_pclElement->GetTaille();
    const LONG nLarge = std::max(taille.cx, rc.nLargeur()), nHaut = std::max(taille.cy, nLarge * 3 / 4);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const std::set<std::uint64_t> tabAutres = tabGetAilleurs(clFenetre, tabConvertis);
    std::map<std::uint64_t, POINT> tabPlaces;
    Ailleurs(clFenetre, tabAutres, [&](std::uint64_t qw) {
        const RECT rcLa = UnionRectangles(tabConvertis);
        tabPlaces[qw] = {rcLa.left, rcLa.top};
    });
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabConvertis), nullptr);
    m_pclElement->ModifieTaille({nLarge, nHaut}, false);
    m_pclElement->Deplace({rc.left, rc.top});
    if (!tabAutres.empty()) CSurcharge::bDissocieProprieteElement(m_pclElement, PROP_XINITIAL, true);
    Ailleurs(clFenetre, tabAutres, [&](std::uint64_t qw) { m_pclElement->Deplace(tabPlaces[qw]); });
    return true;
}

bool CAjouteChamp::bRemplace(CDocEdite& clDoc)
{
    CEBase* pclRemplace = pGetDonnee(m_st);
    if (!pclRemplace || pclRemplace->pGetParentBase() != m_pclElement->pGetParentBase()) return false;
    const int nIndice = pclRemplace->nIndiceDansParent();
    m_pclElement->ModifieRect(pclRemplace->GetRect());
    m_pclElement->bEcritProp(PROP_ORDRE, pclRemplace->nLitProp(PROP_ORDRE));
    if (!clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(*pclRemplace, SUPPRESSION_INTERNE), nullptr))
        return false;
    return clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncZOrder>(*m_pclElement, nIndice), nullptr);
}

// A first column beside the chart, which takes the room that is left.
void CAjouteChamp::CreeColonnesGantt(CDocEdite& clDoc)
{
    constexpr int LARGEUR_PREMIERE = 100, SEPARATEURS = 2, LARGEUR_DEFAUT = 200;
    RECT rc;
    const int nInterieur = m_pclElement->bGetRectClient(rc) && rc.nLargeur() > 0 ? rc.nLargeur() : LARGEUR_DEFAUT;
    const auto Insere = [&](int nPosition, int nType, const char16_t* pszNom, int nLarge) {
        auto pclInsertion = std::make_unique<CFoncColonneInsere>(*m_pclElement, nPosition, nType, -1, pszNom);
        const CFoncColonneInsere& clInsertion = *pclInsertion;
        if (clDoc.bExecuteFoncUtilSansContexte(std::move(pclInsertion), nullptr))
            clInsertion.pGetColonne()->bEcritProp(PROP_LARGEURINITIALE, nLarge);
    };
    Insere(0, CFoncColonneInsere::CONTENU_SAISIE, u"", LARGEUR_PREMIERE);
    Insere(1, TYPE_GANTT, sNomSelonCharte(TYPE_COLONNE, u"Gantt"), nInterieur - LARGEUR_PREMIERE - SEPARATEURS);
    m_pclElement->bEcritProp(PROP_ATTCOLONNEVARIABLE, 2);
}

bool CAjouteChamp::bLie()
{
    const CListeElementsBase tabExtremites = tabGetDonnee(m_st);
    const auto bLiable = [this](const CEBase* pcl) {
        return pcl->pGetParentBase() == m_pclParent && CEChampLienGraphique::bPeutEtreRelie(*pcl);
    };
    if (tabExtremites.size() != 2 || !std::ranges::all_of(tabExtremites, bLiable)) return false;
    m_pclElement->bEcritProp(PROP_CHAMPDEPART, tabExtremites[0]->sGetNom().sGetChaine());
    m_pclElement->bEcritProp(PROP_CHAMPARRIVEE, tabExtremites[1]->sGetNom().sGetChaine());
    return true;
}

void CAjouteChamp::CreeBoutonTiroir(CDocEdite& clDoc)
{
    constexpr UINT CODE = 90008;
    constexpr int MARGE_MIN = 6, STYLE_TIROIR = 78;
    const RECT rc = m_pclElement->GetRect();
    RECT rcClient;
    if (!m_pclElement->bGetRectClient(rcClient)) rcClient = rc;
    const int nGauche = std::max<int>(MARGE_MIN, rcClient.left - rc.left);
    const int nHaut = std::max<int>(MARGE_MIN, rcClient.top - rc.top);
    const SIZE taille = GetTailleBouton();
    const LONG nLarge = std::max<LONG>(rc.nLargeur() - 2 * nGauche, 1);
    const RECT rcBouton{rc.left + nGauche, rc.top + nHaut, rc.left + nGauche + nLarge, rc.top + nHaut + taille.cy};
    CEBase* pclBouton = pAjouteBouton(clDoc, m_pclElement, rcBouton, LIBELLES_ENROULER, CODE);
    if (!pclBouton) return;
    AppliqueGabaritDefaut(*pclBouton, STYLE_TIROIR);
    stANCRAGE{.nBits = ANCRAGE_LARGEUR}.Ecrit(*pclBouton);
}

SIZE CAjouteChamp::GetTailleBouton() const
{
    const CFenPlateformeBase* pclRegles = m_pclElement->pGetPlateformeElement();
    SIZE taille = stGetTypeElement(TYPE_BOUTON).tabTaille[m_pclElement->bPlateformeMobile() ? 1 : 0];
    AppliqueEchellePlateformeTaille(pclRegles, taille);
    return taille;
}

CEBase* CAjouteChamp::pAjouteBouton(CDocEdite& clDoc, CEBase* pclParent, const RECT& rc, UINT nLibelle, UINT nCode,
                                    const CXYString& sNom)
{
    const stCREATIONCHAMP st{.nType = TYPE_BOUTON, .taille = rc.GetTaille(), .nGenre = GENRE_SIMPLE};
    auto pclAjout = std::make_unique<CAjouteChamp>(st, pclParent, POINT{rc.left, rc.top}, false);
    pclAjout->FixeNom(sNom);
    const CAjouteChamp& clAjout = *pclAjout;
    if (!clDoc.bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr)) return nullptr;
    CEBase* pclBouton = clAjout.pGetElement();
    EcritTexteParLangue(*pclBouton, PROP_LIBELLE, nLibelle);
    CXYString sTexte;
    bFormateRessourceXY(nCode, sTexte, m_pclElement->sGetNom().sGetChaine());
    sTexte.nAjoute(u"\r\n");
    EcritCodeEvenement(clDoc, *pclBouton, EVENEMENT_CLIC, sTexte);
    return pclBouton;
}
