#include "modifications/controls/container_association.h"

#include "base/containers/name_tables.h"
#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/arrange/drawing_order_command.h"
#include "features/layouts/layout_dissociation.h"
#include "modifications/common/named_element.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <ranges>
#include <unordered_map>
#include <unordered_set>

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;
const CDeclareFoncUtil<CFoncAssoParent> s_clDeclaration(u"AssocieSelection");

// What may take controls, and how.
enum eCONTENEUR
{
    CONTENEUR_FENETRE, // the user means the window
    CONTENEUR_AVECVOLETS,
    CONTENEUR_CELLULES, // the last cell takes them
    CONTENEUR_DECOUPE,  // what lies outside it isn't seen
    CONTENEUR_VOLET,
    CONTENEUR_SIMPLE
};
struct stCONTENEUR
{
    int nType;
    eCONTENEUR eGenre;
    UINT nUn, nPlusieurs; // descriptions; 0: none
};
constexpr UINT VERS_FENETRE = 4149, SELECTION_VERS_FENETRE = 4150;
constexpr stCONTENEUR s_tabConteneurs[] = {
    {1, CONTENEUR_FENETRE, 0, 0},
    {32, CONTENEUR_FENETRE, 0, 0},
    {42, CONTENEUR_FENETRE, 0, 0},
    {16, CONTENEUR_AVECVOLETS, 0, 0},
    {29, CONTENEUR_AVECVOLETS, 0, 0},
    {87, CONTENEUR_AVECVOLETS, 0, 0},
    {126, CONTENEUR_CELLULES, 0, 0},
    {22, CONTENEUR_DECOUPE, 0, 0},
    {30, CONTENEUR_DECOUPE, 0, 0},
    {34, CONTENEUR_DECOUPE, 0, 0},
    {40, CONTENEUR_DECOUPE, 6483, 6484},
    {43, CONTENEUR_DECOUPE, 21453, 21454},
    {TYPE_VOLET, CONTENEUR_VOLET, 4094, 4095},
    {63, CONTENEUR_VOLET, 10857, 10858},
    {89, CONTENEUR_VOLET, 0, 0},
    {TYPE_COLONNE, CONTENEUR_SIMPLE, 0, 0},
    {65, CONTENEUR_SIMPLE, 0, 0},
    {88, CONTENEUR_DECOUPE, 0, 0}, // as in its ribbon
    {98, CONTENEUR_SIMPLE, 0, 0},
    {TYPE_CELLULELAYOUT, CONTENEUR_DECOUPE, 0, 0},
    {131, CONTENEUR_SIMPLE, 0, 0},
};

const stCONTENEUR* pGetConteneur(const CEBase& clElement)
{
    const auto* pst = std::ranges::find(s_tabConteneurs, clElement.nGetTypeElement(), &stCONTENEUR::nType);
    return pst == std::end(s_tabConteneurs) ? nullptr : pst;
}

class COrdreDiffere
{
public:
    explicit COrdreDiffere(CDocFenetre& clDoc) : m_clDoc(clDoc), m_bAvant(clDoc.bFixeOrdreDiffere(true)) {}
    ~COrdreDiffere() { m_clDoc.bFixeOrdreDiffere(m_bAvant); }

private:
    CDocFenetre& m_clDoc;
    const bool m_bAvant;
};

// Cells lie elsewhere in each layout of the window: what would be cut off there was never meant to be.
bool bSeVoit(const RECT& rc, const RECT& rcClient, const CEBase& clCible)
{
    RECT rcVu;
    return IntersectRect(&rcVu, &rc, &rcClient) && (clCible.nGetTypeElement() != TYPE_CELLULELAYOUT || rcVu == rc);
}

std::pair<std::uint64_t, std::uint64_t> stCleDans(const CEBase& clElement, const CEBase& clConteneur)
{
    return {clElement.qwGetIdentifiantUnique(), clConteneur.qwGetIdentifiantUnique()};
}

POINT ptDebut(const CEBase& clConteneur)
{
    RECT rcClient{};
    clConteneur.bGetRectClient(rcClient);
    return {rcClient.left, rcClient.top};
}

// The element and what lies in it, as far as their names count where it stands.
void ListeNommes(CEBase& clElement, CListeElementsBase& tabNommes)
{
    if (!clElement.bTesteEtat(ETAT_SOUSELEMENT)) tabNommes.push_back(&clElement);
    for (int i = 0; !clElement.bTesteEtat(ETAT_RACINE) && i < clElement.nGetNbEnfants(); ++i)
        ListeNommes(*clElement.pGetEnfantBase(i), tabNommes);
}

// What would meet a namesake by entering or leaving a super-control stays: the two would share their code.
void EcarteHomonymes(CListeElementsBase& tabElements, CEBase& clCible)
{
    CElementSelection* const pclPortee = clCible.pElementRacine();
    std::unordered_map<DWORD, const CElementSelection*> tabVenus; // where each name comes from
    std::erase_if(tabElements, [&](CEBase* pclElement) {
        const CElementSelection* pclOrigine = pPorteeDuNom(*pclElement);
        if (pclOrigine == pclPortee) return false;
        CListeElementsBase tabNommes;
        ListeNommes(*pclElement, tabNommes);
        return std::ranges::any_of(tabNommes, [&](const CEBase* pcl) {
            const CXYString sNom = pcl->sGetNom();
            return clCible.pGetObjetFenetre()->bAppliqueNomElement(pclPortee, sNom,
                                                                   NOM_RECHERCHE | NOM_DEPUIS_MARQUE) ||
                   tabVenus.try_emplace(nHacheNomLogique(sNom), pclOrigine).first->second != pclOrigine;
        });
    });
}
} // namespace

bool bCacheDehors(const CEBase& clConteneur)
{
    const stCONTENEUR* pst = pGetConteneur(clConteneur);
    return pst &&
           (pst->eGenre == CONTENEUR_AVECVOLETS || pst->eGenre == CONTENEUR_VOLET || pst->eGenre == CONTENEUR_DECOUPE);
}

POINT ptRetourDans(const CEBase& clConteneur, CListeElementsBase tabElements)
{
    RECT rcClient{};
    if (!bCacheDehors(clConteneur) || !clConteneur.bGetRectClient(rcClient)) return {};
    const auto bVu = [&](const CEBase* pcl) { return bSeCroisent(pcl->GetRect(), rcClient); };
    CListeElementsBase tabVus = tabGetEnfants(clConteneur);
    std::ranges::copy(tabElements, std::back_inserter(tabVus));
    std::erase_if(tabVus, std::not_fn(bVu));
    std::erase_if(tabElements, bVu);
    if (tabElements.empty()) return {};
    const RECT rc = UnionRectangles(tabElements), rcVus = UnionRectangles(tabVus);
    const LONG nSous = rcVus.bottom + stGetEspacement(clConteneur.bPlateformeMobile()).nEcartY;
    if (tabVus.empty() || nSous + rc.nHauteur() > rcClient.bottom)
        return {rcClient.left - rc.left, rcClient.top - rc.top};
    return {rcVus.left - rc.left, nSous - rc.top};
}

void RameneDans(const CEBase& clConteneur, POINT ptRetour, CEBase& clElement)
{
    RECT rcClient{}, rc = clElement.GetRect();
    if (!bCacheDehors(clConteneur) || !clConteneur.bGetRectClient(rcClient) || bSeCroisent(rc, rcClient)) return;
    OffsetRect(&rc, ptRetour.x, ptRetour.y);
    bRameneDans(rc, rcClient);
    clElement.Deplace({rc.left, rc.top});
}

void AjouteMembresIndices(CListeElementsBase& tabElements, const CEBase* pclCible)
{
    if (pclCible && pclCible->nGetTypeElement() == TYPE_VOLET) pclCible = pclCible->pGetParentBase();
    std::unordered_set<const CEBase*> tabPris(tabElements.begin(), tabElements.end());
    for (std::size_t i = 0, nNb = tabElements.size(); i < nNb; ++i) {
        const CEChampSaisie* pclSaisie = tabElements[i]->pCastCEChampSaisie();
        if (!pclSaisie || pclSaisie->nGetIndice() == 0) continue;
        for (CEChampSaisie* pclMembre : pclSaisie->tabGetMembres()) {
            const CEBase* pclParent = pclMembre->pGetParentBase();
            const bool bAutreVolet =
                pclParent->nGetTypeElement() == TYPE_VOLET && pclParent->pGetParentBase() == pclCible;
            if (!bAutreVolet && tabPris.insert(pclMembre).second) tabElements.push_back(pclMembre);
        }
    }
}

CFoncAssoParent::CFoncAssoParent(CListeElementsBase tabSelection, CEBase* pclCible, bool bExplicite)
    : m_tabSelection(std::move(tabSelection)), m_pclCible(pclCible), m_bExplicite(bExplicite)
{
}

CFoncAssoParent::CFoncAssoParent(CEBase& clElement, CEBase* pclCible) : CFoncAssoParent({&clElement}, pclCible) {}

// ---- Who goes where -------------------------------------------------------------------------------------------------

bool CFoncAssoParent::bResoutCible()
{
    if (!m_pclCible) return true;
    const stCONTENEUR* pst = pGetConteneur(*m_pclCible);
    if (!pst) return false;
    if (pst->eGenre == CONTENEUR_FENETRE) {
        if (m_bExplicite) m_pclCible = nullptr;
        return true;
    }
    if (pst->eGenre == CONTENEUR_AVECVOLETS) m_pclCible = pGetConteneurMontre(m_pclCible);
    if (pst->eGenre == CONTENEUR_CELLULES) m_pclCible = m_pclCible->pGetEnfantBase(m_pclCible->nGetNbEnfants() - 1);
    return m_pclCible;
}

bool CFoncAssoParent::bAccepte(const CEBase& clElement) const
{
    // A part of its ribbon, or at a side that only the window has
    if (clElement.pCastCERegroupementRuban() || bPanneauDocke(clElement)) return false;
    return !m_pclCible || (m_pclCible != &clElement && !m_pclCible->bEstDescendantDe(&clElement) &&
                           m_pclCible->bAccepteEnfant(clElement));
}

CListeElementsBase CFoncAssoParent::tabChoisitElements() const
{
    CListeElementsBase tabElements = tabSansContenus(m_tabSelection);
    std::erase_if(tabElements, [this](const CEBase* pclElement) { return !bAccepte(*pclElement); });
    if (!tabElements.empty())
        EcarteHomonymes(tabElements, m_pclCible ? *m_pclCible : *tabElements.front()->pGetFenetre());
    AjouteMembresIndices(tabElements, m_pclCible);
    AjouteLiensGraphiques(tabElements);
    return tabSelonDessin(tabElements); // elements lie over each other as before, in whatever order they were selected
}

// ---- Execution ------------------------------------------------------------------------------------------------------

bool CFoncAssoParent::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (!bResoutCible()) return false;
    if (m_pclCible && m_pclCible->pCastCEVoletRuban()) m_pclCible = m_clAccueil.pAccueille(clDoc, m_pclCible);
    const CListeElementsBase tabElements = tabChoisitElements();
    if (tabElements.empty()) {
        m_clAccueil.Annule(clDoc);
        return false;
    }
    if (m_pclCible) m_ptRetour = ptRetourDans(*m_pclCible, tabElements);
    m_clGeometrie.Memorise(tabElements);
    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids() + tabElements.size() * sizeof(stDEPLACE));
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    m_tabPlaces = tabLitPlaces(clFenetre, tabElements);
    std::vector<stPLACEVUE> tabVues = tabLitPlacesVues(clFenetre, tabElements);
    if (m_pclCible && m_pclCible->nGetTypeElement() == TYPE_BARREOUTIL) {
        for (const stPLACEVUE& st : tabVues) RetientPlace(clFenetre, st);
        tabVues.clear();
        CSurcharge::AnnuleSurcharges(clFenetre, CSurcharge::tabLitSurcharges(clFenetre, tabElements, PROP_XINITIAL));
    }
    m_tabDeplaces.reserve(tabElements.size());
    {
        const COrdreDiffere clDiffere(clDoc);
        for (CEBase* pclElement : tabElements)
            Associe(clDoc, m_tabDeplaces.emplace_back(stDEPLACE{pclElement, pclElement->pGetParentBase(), -1, {}, {}}));
    }
    std::vector<COrdreDeplaces::stDEPART> tabDeparts;
    for (const stDEPLACE& st : m_tabDeplaces) tabDeparts.push_back({st.pclElement, st.pclParent});
    m_clOrdre.Calcule(tabDeparts);
    if (m_pclCible) {
        m_pclCible->AppliquePosition(false);
        if (m_pclCible->nGetTypeElement() == TYPE_COLONNE) m_pclCible->RafraichitContenuInitial();
    }
    CListeSubAgencement tabPropres = tabDissociePartagees(clFenetre, tabVues);
    GardePlacesVues(clFenetre, std::move(tabVues));
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
    m_tabPlacesApres = tabLitPlaces(clFenetre, tabElements);
    MontreElements(clDoc);
    return true;
}

void CFoncAssoParent::Associe(CDocFenetre& clDoc, stDEPLACE& st)
{
    CEBase& clElement = *st.pclElement;
    const CAny clVolets = clElement.bEstChamp() ? clElement.LitPropValeur(PROP_VOLETSASSOCIES) : CAny();
    const bool bVolets = !clVolets.bEstVide() && clVolets.nVersEntier() != 0;
    if (bVolets) {
        st.clVoletsAvant = clVolets;
        clElement.bEcritProp(PROP_VOLETSASSOCIES, 0);
    }
    clDoc.bChangeParentElement(clElement, m_pclCible, -1, &st.nIndice);
    if (bVolets) st.clVoletsApres = clElement.LitPropValeur(PROP_VOLETSASSOCIES);

    if (st.pclParent->bEstGroupant()) clDoc.SignaleModification(*st.pclParent, SUIVI_AUTRE);
    CEBase& clParent = *clElement.pGetParentBase();
    if (!m_pclCible || clParent.bEstGroupant()) clDoc.SignaleModification(clParent, SUIVI_AUTRE);
    if (m_pclCible) RameneDans(*m_pclCible, m_ptRetour, clElement);
}

CListeSubAgencement CFoncAssoParent::tabLitPlaces(CEFenetre& clFenetre, CListeElementsBase tabElements)
{
    for (std::size_t i = 0, nNb = tabElements.size(); i < nNb; ++i) AjouteAncres(*tabElements[i], tabElements);
    CListeSubAgencement tab = CSurcharge::tabLitSurcharges(clFenetre, tabElements, PROP_XINITIAL);
    std::ranges::move(CSurcharge::tabLitSurcharges(clFenetre, tabElements, PROP_LARGEURINITIALE),
                      std::back_inserter(tab));
    return tab;
}

std::vector<CFoncAssoParent::stPLACEVUE> CFoncAssoParent::tabLitPlacesVues(CEFenetre& clFenetre,
                                                                           const CListeElementsBase& tabElements) const
{
    for (const auto& clAgencement : clFenetre.clGetAgencements().tabGetAgencements())
        for (const CEBase* pcl : tabElements)
            clAgencement->tabGetPlacesQuittees().erase(stCleDans(*pcl, *pcl->pGetParentBase()));
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const CEBase& clCible = m_pclCible ? *m_pclCible : clFenetre;
    std::vector<stPLACEVUE> tab;
    for (const auto& clAgencement : clManager.tabGetAgencements())
        for (CEBase* pcl : tabElements) {
            const CEBase* pclQuitte = pcl->pGetParentBase();
            const bool bPropre = clManager.bEstDissociee(*pcl, PROP_XINITIAL),
                       bSort = pclQuitte->bEstDescendantDe(&clCible) && pclQuitte->nGetTypeElement() != TYPE_BARREOUTIL;
            if (clAgencement.pclGet() != clManager.pGetCourant() && (bPropre || bSort))
                tab.push_back({pcl, clAgencement->qwGetIdentifiant(), pclQuitte, !bPropre, {}, {}, {}, {}});
        }
    if (tab.empty()) return tab;
    const CAgencementTemporaire clBascule(clFenetre);
    for (stPLACEVUE& st : tab) {
        clFenetre.clGetAgencements().bSelectionneAgencement(st.qwAgencement);
        st.rc = st.rcDansQuitte = st.pclElement->GetRect();
        const POINT pt = ptDebut(*st.pclQuitte);
        OffsetRect(&st.rcDansQuitte, -pt.x, -pt.y);
        st.rcQuitte = rcQuitte(*st.pclQuitte);
    }
    return tab;
}

RECT CFoncAssoParent::rcQuitte(const CEBase& clConteneur) const
{
    const CEBase* pcl = &clConteneur;
    while (!pcl->bEstChamp() && pcl->pGetParentBase()) pcl = pcl->pGetParentBase();
    const bool bDedans = m_pclCible && (m_pclCible == pcl || m_pclCible->bEstDescendantDe(pcl));
    return pcl->bEstChamp() && !bDedans ? pcl->GetRect() : RECT{};
}

// What a control had on the window, or in another container, it has again when it comes back there.
void CFoncAssoParent::RetientPlace(CEFenetre& clFenetre, const stPLACEVUE& st)
{
    CAgencementEd& clAgencement = *clFenetre.clGetAgencements().pChercheAgencement(st.qwAgencement);
    clAgencement.tabGetPlacesQuittees()[stCleDans(*st.pclElement, *st.pclQuitte)] = st.rcDansQuitte;
}

// Layouts share the place of what lies in a toolbar, whatever they had for it before.
void CFoncAssoParent::AjouteRevenus(CEFenetre& clFenetre, std::vector<stPLACEVUE>& tab) const
{
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    CListeElementsBase tabPartages;
    for (const auto& clAgencement : clManager.tabGetAgencements())
        for (const stDEPLACE& st : m_tabDeplaces) {
            CEBase& cl = *st.pclElement;
            if (st.pclParent->nGetTypeElement() != TYPE_BARREOUTIL ||
                clAgencement.pclGet() == clManager.pGetCourant() ||
                !clAgencement->tabGetPlacesQuittees().contains(stCleDans(cl, *cl.pGetParentBase())))
                continue;
            tab.push_back({&cl, clAgencement->qwGetIdentifiant(), st.pclParent, false, cl.GetRect(), {}, {}, {}});
            tabPartages.push_back(&cl);
        }
    CListeSubAgencement tabPropres;
    CSurcharge::bPrepareSurcharges(clFenetre, tabPartages, PROP_XINITIAL, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
}

// What stays over the container that it leaves does so in each layout, wherever that lies there. The rest shares its
// place as before.
CListeSubAgencement CFoncAssoParent::tabDissociePartagees(CEFenetre& clFenetre, std::vector<stPLACEVUE>& tab) const
{
    std::erase_if(tab, [this](const stPLACEVUE& st) {
        return st.bPartagee && !bSeCroisent(st.pclElement->GetRect(), rcQuitte(*st.pclQuitte));
    });
    CListeElementsBase tabPartagees;
    for (const stPLACEVUE& st : tab)
        if (st.bPartagee && st.qwAgencement == tab.front().qwAgencement) tabPartagees.push_back(st.pclElement);
    CListeSubAgencement tabPropres;
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
        CSurcharge::bPrepareSurcharges(clFenetre, tabPartagees, nId, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    return tabPropres;
}

// The places of the elements count from the new container now. Where one would lie outside it, or still over the
// container that it has left, all go where the shown layout has them, and keep their places among themselves.
void CFoncAssoParent::GardePlacesVues(CEFenetre& clFenetre, std::vector<stPLACEVUE> tab) const
{
    AjouteRevenus(clFenetre, tab);
    if (tab.empty()) return;
    std::ranges::stable_sort(tab, {}, &stPLACEVUE::qwAgencement);
    RECT rcClient{};
    const bool bDedans = m_pclCible && bCacheDehors(*m_pclCible) && m_pclCible->bGetRectClient(rcClient);
    for (stPLACEVUE& st : tab) {
        st.rcIci = st.pclElement->GetRect();
        if (bSeCroisent(st.rcIci, rcQuitte(*st.pclQuitte))) st.rcQuitte = {};
        OffsetRect(&st.rcIci, -rcClient.left, -rcClient.top);
    }
    const auto bDehors = [&](const stPLACEVUE& st) {
        return (bDedans && !bSeVoit(st.rc, rcClient, *m_pclCible)) || bSeCroisent(st.rc, st.rcQuitte);
    };
    const CAgencementTemporaire clBascule(clFenetre);
    for (std::span<const stPLACEVUE> tabReste = tab; !tabReste.empty();) {
        const std::uint64_t qwAgencement = tabReste.front().qwAgencement;
        const auto tabLa = tabReste.first(std::ranges::count(tabReste, qwAgencement, &stPLACEVUE::qwAgencement));
        tabReste = tabReste.subspan(tabLa.size());
        clFenetre.clGetAgencements().bSelectionneAgencement(qwAgencement);
        if (bDedans) m_pclCible->bGetRectClient(rcClient);
        POINT ptEcart{};
        if (std::ranges::any_of(tabLa, bDehors)) {
            RECT rcLa{}, rcIci{};
            for (const stPLACEVUE& st : tabLa) {
                RetientPlace(clFenetre, st);
                UnionRect(&rcLa, &rcLa, &st.rc);
                UnionRect(&rcIci, &rcIci, &st.rcIci);
            }
            ptEcart = {rcClient.left + rcIci.left - rcLa.left, rcClient.top + rcIci.top - rcLa.top};
        }
        for (const stPLACEVUE& st : tabLa) {
            if (bRendPlace(clFenetre, *st.pclElement)) continue;
            st.pclElement->Deplace({st.rc.left + ptEcart.x, st.rc.top + ptEcart.y});
            if (st.bPartagee) st.pclElement->ModifieTaille(st.rc.GetTaille(), true);
            if (m_pclCible && m_pclCible->nGetTypeElement() != TYPE_CELLULELAYOUT) // a cell grows for its controls
                RameneDans(*m_pclCible, m_ptRetour, *st.pclElement);
        }
    }
}

// In the shown layout. One that was made narrower for the container that it left is as wide as before.
bool CFoncAssoParent::bRendPlace(CEFenetre& clFenetre, CEBase& clElement)
{
    const CEBase& clParent = *clElement.pGetParentBase();
    const auto& tab = clFenetre.clGetAgencements().pGetCourant()->tabGetPlacesQuittees();
    const auto it = tab.find(stCleDans(clElement, clParent));
    if (it == tab.end()) return false;
    const SIZE taille = clElement.GetTaille(), avant = it->second.GetTaille();
    if (clFenetre.clGetAgencements().bEstDissociee(clElement, PROP_LARGEURINITIALE))
        clElement.ModifieTaille({std::max(taille.cx, avant.cx), std::max(taille.cy, avant.cy)}, true);
    const POINT pt = ptDebut(clParent);
    clElement.Deplace({pt.x + it->second.left, pt.y + it->second.top});
    return true;
}

// ---- Back and forth -------------------------------------------------------------------------------------------------

bool CFoncAssoParent::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const COrdreDiffere clDiffere(clDoc);
    m_clOrdre.Applique(false);
    CSurcharge::AnnuleSurcharges(*clDoc.pGetElementRacine(), m_tabPlacesApres);
    m_clGeometrie.EchangeAutour([&] {
        for (stDEPLACE& st : m_tabDeplaces | std::views::reverse) {
            clDoc.bChangeParentElement(*st.pclElement, st.pclParent, st.nIndice, &st.nIndice);
            if (!st.clVoletsAvant.bEstVide()) st.pclElement->bEcritProp(PROP_VOLETSASSOCIES, st.clVoletsAvant);
        }
    });
    CSurcharge::AppliqueSurcharges(*clDoc.pGetElementRacine(), m_tabPlaces, false);
    m_clAccueil.Annule(clDoc);
    MontreSelection(clDoc);
    return true;
}

bool CFoncAssoParent::bRefait(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const COrdreDiffere clDiffere(clDoc);
    m_clAccueil.Refait(clDoc);
    CSurcharge::AnnuleSurcharges(*clDoc.pGetElementRacine(), m_tabPlaces);
    m_clGeometrie.EchangeAutour([&] {
        for (stDEPLACE& st : m_tabDeplaces) {
            clDoc.bChangeParentElement(*st.pclElement, m_pclCible, st.nIndice, &st.nIndice);
            if (!st.clVoletsApres.bEstVide()) st.pclElement->bEcritProp(PROP_VOLETSASSOCIES, st.clVoletsApres);
        }
    });
    CSurcharge::AppliqueSurcharges(*clDoc.pGetElementRacine(), m_tabPlacesApres, false);
    m_clOrdre.Applique(true);
    MontreSelection(clDoc);
    return true;
}

void CFoncAssoParent::MontreSelection(CDocFenetre& clDoc)
{
    if (clDoc.clGetContremaitre().bModificationEnCours()) return MontreElements(clDoc);
    CElementSelectionArrayEx tabSelection;
    for (CEBase* pclElement : m_tabSelection) tabSelection.Add(pclElement);
    CIndicationElements clIndication(tabSelection);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNETOUS, &clIndication);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CFoncAssoParent::sGetDescription(CXYString& sTexte)
{
    const bool bUn = m_tabDeplaces.size() == 1;
    const CXYString sElement = bUn ? m_tabDeplaces.front().pclElement->sGetNom() : CXYString();
    if (!m_pclCible || !m_bExplicite) {
        bFormateRessourceXY(bUn ? VERS_FENETRE : SELECTION_VERS_FENETRE, sTexte, sElement.sGetChaine());
        return;
    }
    sTexte.Vide();
    const stCONTENEUR* pst = pGetConteneur(*m_pclCible);
    if (!pst || !pst->nUn) return;
    bFormateRessourceXY(bUn ? pst->nUn : pst->nPlusieurs, sTexte, sElement.sGetChaine(),
                        m_pclCible->sGetNom().sGetChaine());
}

// The window's own name stands for the window.
bool CFoncAssoParent::bGetParametres(CXYString& sTexte)
{
    if (m_tabSelection.empty()) return false;
    const CEBase* pclCible = pGetConteneurMontre(m_pclCible);
    const CEBase& clCible = pclCible ? *pclCible : *m_tabSelection.front()->pGetFenetre();
    sTexte.nFormate(u"'%s'", sNomPourScript(clCible).sGetChaine());
    return true;
}

bool CFoncAssoParent::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    CXYString sNom;
    if (clParametres.nGetNbParametre() != 1 || !clParametres.GetParametreTexte(0, sNom)) return false;
    const auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    if (clDoc.pGetElementRacine()->sGetNom() != sNom && !(m_pclCible = pPrendElementNomme(clParametres, 0, *pclDoc)))
        return false;
    m_bExplicite = true;
    m_tabSelection = tabGetSelection(pclVue);
    return true;
}
