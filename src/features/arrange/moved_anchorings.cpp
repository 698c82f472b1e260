#include "features/arrange/moved_anchorings.h"

#include "base/drawing/nested_rectangles.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/selected_elements.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>
#include <unordered_set>
#include <utility>

namespace {
constexpr int DIRECTIONS[] = {ANCRAGE_BAS | ANCRAGE_HAUTEUR, ANCRAGE_DROITE | ANCRAGE_LARGEUR};
constexpr int TOUS = DIRECTIONS[0] | DIRECTIONS[1];
constexpr std::pair<int, int stANCRAGE::*> TAUX[] = {{ANCRAGE_DROITE, &stANCRAGE::nTauxDroite},
                                                     {ANCRAGE_BAS, &stANCRAGE::nTauxBas},
                                                     {ANCRAGE_LARGEUR, &stANCRAGE::nTauxLargeur},
                                                     {ANCRAGE_HAUTEUR, &stANCRAGE::nTauxHauteur}};

// The bits of the directions in which both do the same.
int nBitsPareils(const stANCRAGE& st, const stANCRAGE& stAutre)
{
    int nPareils = 0;
    for (const int nBits : DIRECTIONS)
        if ((st.nBits & nBits) == (stAutre.nBits & nBits) && std::ranges::all_of(TAUX, [&](const auto& stTaux) {
                return !(stTaux.first & nBits & st.nBits) || st.*stTaux.second == stAutre.*stTaux.second;
            }))
            nPareils |= nBits;
    return nPareils;
}

// Of a new control of its type, before it has neighbours.
const stANCRAGE& stDebut(const CEBase& clElement)
{
    static std::map<int, stANCRAGE> s_tab;
    const auto [it, bNouveau] = s_tab.try_emplace(clElement.nGetTypeElement());
    if (bNouveau)
        if (const std::unique_ptr<CEBase> pclNeuf{
                CreeEChampSelonType(it->first, clElement.pGetParentBase(), nullptr, false)})
            it->second = stANCRAGE::stLit(*pclNeuf);
    return it->second;
}

// They lie across each other, maybe only until one of them has another place or size: that tells nothing.
bool bEnTravers(const CEBase& cl, const CEBase& clAutre)
{
    const RECT rc = cl.GetRect(), rcAutre = clAutre.GetRect();
    return &cl != &clAutre && bSeCroisent(rc, rcAutre) &&
           bDedans(rc, rcAutre) == bDedans(rcAutre, rc); // neither stands on the other
}

bool bEnTravers(const CEBase& clElement)
{
    return std::ranges::any_of(tabGetEnfants(*clElement.pGetParentBase()),
                               [&](const CEBase* pcl) { return bEnTravers(clElement, *pcl); });
}

// What was put onto the head of the window doesn't follow its lower side any more.
bool bQuitteBas(const CEBase& clElement)
{
    return stANCRAGE::stLit(clElement).nBits & ANCRAGE_BAS &&
           std::ranges::any_of(tabGetEnfants(*clElement.pGetParentBase()), [&](const CEBase* pcl) {
               return pcl != &clElement && nGetAncrageBande(*pcl) && nGetBordBande(*pcl) == BORD_HAUT &&
                      bDedans(clElement.GetRect(), pcl->GetRect());
           });
}

bool bEstSplitter(const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_SPLITTER; }

stANCRAGE stAncrageIci(CEBase& clElement, bool bAvecMobiles)
{
    return stAncrageNouveau(clElement, stDebut(clElement), bAvecMobiles);
}

class CFoncAncragesAuto final : public CFoncUtil, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    CFoncAncragesAuto(std::vector<CAncragesAuto::stAUTO> tab, std::size_t nVoisins, int nPropriete)
        : m_tabAutos(std::move(tab)), m_nVoisins(nVoisins), m_nPropriete(nPropriete)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        for (const auto& st : m_tabAutos) m_tabAutres.emplace_back(st.pclElement, stANCRAGE::stLit(*st.pclElement));
        Ancre(std::span(m_tabAutos).first(m_nVoisins));
        Ancre(m_tabAutos);
        std::erase_if(m_tabAutres, [](const auto& st) { return st.second == stANCRAGE::stLit(*st.first); });
        if (m_tabAutres.empty()) return false;
        GardeAilleurs(static_cast<CDocFenetre&>(*pclDoc));
        for (const auto& st : m_tabAutres)
            for (const int nId : {PROP_AUTOEXTENSION, PROP_TAUXANCRAGEDROITE, PROP_TAUXANCRAGEBAS,
                                  PROP_TAUXANCRAGELARGEUR, PROP_TAUXANCRAGEHAUTEUR})
                AjouteProp(*st.first, nId);
        return true;
    }

    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        CFoncSubHeritage::Annule();
        Echange();
        CFoncSubAgencement::Annule(static_cast<CDocFenetre&>(*pclDoc));
        return true;
    }

    bool bRefait(CDocument* pclDoc, CView*) override
    {
        CFoncSubAgencement::Refait(static_cast<CDocFenetre&>(*pclDoc));
        CFoncSubHeritage::Refait();
        Echange();
        return true;
    }

    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); } // always a part of another change

private:
    // Again where one changed, which another may have to follow.
    static void Ancre(std::span<const CAncragesAuto::stAUTO> tab)
    {
        constexpr int PASSES_MAX = 10;
        bool bChange = true;
        for (int i = 0; bChange && i < PASSES_MAX; ++i) {
            bChange = false;
            for (const CAncragesAuto::stAUTO& st : tab) bChange |= bAncre(st);
        }
    }

    static bool bAncre(const CAncragesAuto::stAUTO& st)
    {
        const bool bTete = bQuitteBas(*st.pclElement);
        if (bEnTravers(*st.pclElement) || (st.bGarde && !bTete && !CAncrageAuto().bCalcule(st.pclElement)))
            return false;
        const stANCRAGE stAvant = stANCRAGE::stLit(*st.pclElement), stAuto = stAncrageIci(*st.pclElement, true);
        stANCRAGE stApres = stAvant;
        stApres.nBits = (stAvant.nBits & ~st.nBits) | (stAuto.nBits & st.nBits);
        for (const auto& [nBit, pnTaux] : TAUX)
            if (nBit & st.nBits) stApres.*pnTaux = stAuto.*pnTaux;
        if (bTete) stApres.nBits &= ~ANCRAGE_BAS;
        if (nBitsPareils(stAvant, stApres) == TOUS) return false;
        stApres.Ecrit(*st.pclElement);
        return true;
    }

    // What changed in one layout only is anchored as before in the others.
    void GardeAilleurs(CDocFenetre& clDoc)
    {
        const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
        CListeElementsBase tab;
        for (const CAncragesAuto::stAUTO& st : m_tabAutos)
            if (st.pclElement->pGetParentBase() == st.pclParent &&
                clManager.bEstDissociee(*st.pclElement, m_nPropriete) &&
                std::ranges::count(m_tabAutres, st.pclElement, &std::pair<CEBase*, stANCRAGE>::first))
                tab.push_back(st.pclElement);
        if (tab.empty()) return;
        Echange();
        AncrageSelection(clDoc, tab);
        Echange();
    }

    void Echange()
    {
        for (auto& [pclElement, stAutre] : m_tabAutres)
            std::exchange(stAutre, stANCRAGE::stLit(*pclElement)).Ecrit(*pclElement);
    }

    const std::vector<CAncragesAuto::stAUTO> m_tabAutos;
    const std::size_t m_nVoisins;
    const int m_nPropriete;
    std::vector<std::pair<CEBase*, stANCRAGE>> m_tabAutres; // as they were, or will be again
};
} // namespace

CAncragesAuto::CAncragesAuto(std::span<CEBase* const> tabElements, bool bAvecVoisins)
{
    const auto bSuit = [&](const CEBase* pcl) {
        return pcl->bEstChamp() && pcl->pGetParentBase() &&
               (!bSuitBord(*pcl) || nGetAncrageBande(*pcl)); // a shape may leave its side
    };
    CListeElementsBase tabDeplaces, tabVoisins;
    std::ranges::copy_if(tabElements, std::back_inserter(tabDeplaces), bSuit);
    const bool bSepare = std::ranges::any_of(tabDeplaces, bEstSplitter);
    std::unordered_set<const CEBase*> tabVus(tabElements.begin(), tabElements.end());
    for (const CEBase* pcl : tabDeplaces)
        if (bAvecVoisins && (bSepare || pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_LARGEURETHAUTEUR) &&
            pcl->pGetFenetre()->clGetAgencements().nGetNb() < 2 && tabVus.insert(pcl->pGetParentBase()).second)
            std::ranges::copy_if(
                tabGetEnfants(*pcl->pGetParentBase()), std::back_inserter(tabVoisins), [&](const CEBase* pclVoisin) {
                    return bSuit(pclVoisin) && !tabVus.contains(pclVoisin) && (bSepare || !stDebut(*pclVoisin).nBits);
                });
    for (CListeElementsBase* ptab : {&tabVoisins, &tabDeplaces}) // they make way for what grows
        std::ranges::stable_partition(*ptab, [](const CEBase* pcl) { return !stDebut(*pcl).nBits; });
    AjouteAutos(tabVoisins);
    m_nVoisins = m_tab.size();
    AjouteAutos(tabDeplaces);
    for (const CEBase* pcl : tabDeplaces) // what they lie across so far is now where it was put
        for (CEBase* pclAutre : tabGetEnfants(*pcl->pGetParentBase()))
            if (!tabVus.contains(pclAutre) && bEnTravers(*pcl, *pclAutre) && bSuit(pclAutre) &&
                std::ranges::none_of(m_tab, [=](const stAUTO& st) { return st.pclElement == pclAutre; }))
                Ajoute({pclAutre, TOUS, pclAutre->pGetParentBase(), true});
}

CAncragesAuto CAncragesAuto::clDesCadres(std::span<CEBase* const> tabElements)
{
    CListeElementsBase tabCadres;
    std::ranges::copy_if(tabElements, std::back_inserter(tabCadres),
                         [](const CEBase* pcl) { return pcl->nGetTypeElement() == TYPE_FORME; });
    CAncragesAuto cl(tabCadres, false);
    cl.m_nPropriete = PROP_LARGEURINITIALE;
    return cl;
}

void CAncragesAuto::AjouteAutos(const CListeElementsBase& tabElements)
{
    constexpr std::size_t COMPARAISONS_MAX = 20'000; // many keep what they had among themselves
    std::size_t nComparaisons = 0;
    for (const CEBase* pcl : tabElements) nComparaisons += pcl->pGetParentBase()->nGetNbEnfants();
    if (nComparaisons > COMPARAISONS_MAX) return;
    std::map<CEBase*, int> tabBits;
    // What follows others that only move, such as the buttons of a row, was anchored with them.
    const auto Compare = [&](CEBase* pcl) {
        return (tabBits[pcl] |= nBitsPareils(stANCRAGE::stLit(*pcl), stAncrageIci(*pcl, false))) == TOUS;
    };
    CListeElementsBase tabChoisis = tabElements;
    std::erase_if(tabChoisis, [&](CEBase* pcl) {
        const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*pcl);
        return Compare(pcl) || !pclManager || pclManager->nGetNb() < 2 ||
               pclManager->bEstDissociee(*pcl, PROP_AUTOEXTENSION);
    });
    if (!tabChoisis.empty()) { // or the editor made it for their place in another layout, which shares it
        CEFenetre& clFenetre = *tabChoisis.front()->pGetFenetre();
        const CAgencementTemporaire clBascule(clFenetre);
        for (const auto& cl : clFenetre.clGetAgencements().tabGetAgencements()) {
            clFenetre.clGetAgencements().bSelectionneAgencement(cl->qwGetIdentifiant());
            std::erase_if(tabChoisis, Compare);
        }
    }
    for (CEBase* pcl : tabElements)
        if (const int nBits = tabBits[pcl]; nBits || stANCRAGE::stLit(*pcl).nBits & ANCRAGE_BAS)
            Ajoute({pcl, nBits, pcl->pGetParentBase()});
}

// Who chose one direction meant both, and the editor seldom anchors to both sides.
void CAncragesAuto::Ajoute(stAUTO st)
{
    constexpr int COIN = ANCRAGE_DROITE | ANCRAGE_BAS;
    st.bGarde = st.bGarde || st.nBits != TOUS || (stANCRAGE::stLit(*st.pclElement).nBits & COIN) == COIN;
    m_tab.push_back(st);
}

void CAncragesAuto::Suit(CDocFenetre& clDoc)
{
    if (!m_tab.empty())
        clDoc.bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncAncragesAuto>(std::move(m_tab), m_nVoisins, m_nPropriete), nullptr);
}

std::unique_ptr<CFoncUtil> CAncragesAuto::pSuit(CDocFenetre& clDoc)
{
    auto pclFonc = std::make_unique<CFoncAncragesAuto>(std::move(m_tab), m_nVoisins, m_nPropriete);
    return pclFonc->bExecute(&clDoc, nullptr) ? std::move(pclFonc) : nullptr;
}
