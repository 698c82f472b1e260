#include "features/arrange/moved_anchorings.h"

#include "base/drawing/nested_rectangles.h"
#include "editing/alignment/automatic_anchoring.h"
#include "elements/base/element_factory.h"
#include "elements/base/view_hints.h"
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
#include <unordered_map>
#include <unordered_set>
#include <utility>

namespace {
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

// They lie across each other, maybe only until one of them has another place or size.
bool bEnTravers(const CEBase& cl, const CEBase& clAutre)
{
    const RECT rc = cl.GetRect(), rcAutre = clAutre.GetRect();
    return &cl != &clAutre && bSeCroisent(rc, rcAutre) &&
           (bDedans(rc, rcAutre) == bDedans(rcAutre, rc) || // neither stands on the other
            cl.bEstConteneur() || clAutre.bEstConteneur()); // or it isn't in there yet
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

bool bAutomatique(const CEBase& clElement) { return clElement.nLitProp(PROP_ATTANCRAGEAUTO) != 0; }

bool bDeplace(const CAncragesAuto::stAUTO& st)
{
    return !st.rc || st.pclElement->pGetParentBase() != st.pclParent || st.pclElement->GetRect() != *st.rc;
}

// As if it were new there. What a narrow layout had made follow the right side does so until it moves sideways.
stANCRAGE stDeNouveau(const CAncragesAuto::stAUTO& st)
{
    const CEBase& cl = *st.pclElement;
    const stANCRAGE &stNeuf = stDebut(cl), stIci = stANCRAGE::stLit(cl);
    const RECT rc = cl.GetRect();
    if (!st.rc || rc.left != st.rc->left || rc.right != st.rc->right ||
        !cl.pGetFenetre()->clGetAgencements().bEstDissociee(cl, PROP_AUTOEXTENSION))
        return stNeuf;
    return {(stIci.nBits & ANCRAGES_H) | (stNeuf.nBits & ANCRAGES_V), stIci.nTauxDroite, stNeuf.nTauxBas,
            stIci.nTauxLargeur, stNeuf.nTauxHauteur};
}

class CFoncAncragesAuto final : public CFoncUtil, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    explicit CFoncAncragesAuto(std::vector<CAncragesAuto::stAUTO> tab) : m_tabAutos(std::move(tab)) {}

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        for (const auto& st : m_tabAutos) m_tabAutres.emplace_back(st.pclElement, stANCRAGE::stLit(*st.pclElement));
        Recommence(m_tabAutos); // those of a row would hold each other back
        const auto tabGrandissent = std::ranges::stable_partition(
            m_tabAutos, [](const auto& st) { return !stDebut(*st.pclElement).nBits; }); // for which the others make way
        const std::span tabCedent(m_tabAutos.begin(), tabGrandissent.begin());
        Ancre(tabCedent);
        Ancre(m_tabAutos);
        const std::unordered_map<CEBase*, stANCRAGE> tabAvant(m_tabAutres.begin(), m_tabAutres.end());
        for (const auto& st : tabCedent) tabAvant.at(st.pclElement).Ecrit(*st.pclElement);
        Recommence(tabCedent); // what they made way for may not grow after all
        Ancre(tabCedent);
        for (const auto& [pclElement, stAvant] : m_tabAutres) // the others don't make way for what only passes
            if (bEnTravers(*pclElement) || CAncrageAuto().bCalcule(pclElement)) stAvant.Ecrit(*pclElement);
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
        pclDoc->UpdateAllViews(nullptr, MAJ_POSITION | MAJ_ENREGISTRE); // which warn of anchorings; the move draws
        return true;
    }

    bool bRefait(CDocument* pclDoc, CView*) override
    {
        CFoncSubAgencement::Refait(static_cast<CDocFenetre&>(*pclDoc));
        CFoncSubHeritage::Refait();
        Echange();
        pclDoc->UpdateAllViews(nullptr, MAJ_POSITION | MAJ_ENREGISTRE);
        return true;
    }

    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); } // always a part of another change

private:
    // What moved begins as if it were new there.
    static void Recommence(std::span<const CAncragesAuto::stAUTO> tab)
    {
        for (const CAncragesAuto::stAUTO& st : tab)
            if (bAutomatique(*st.pclElement) && bDeplace(st)) stDeNouveau(st).Ecrit(*st.pclElement);
    }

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
        CEBase& clElement = *st.pclElement;
        const stANCRAGE stAvant = stANCRAGE::stLit(clElement);
        stANCRAGE stApres = stAvant;
        if (bAutomatique(clElement) && (bDeplace(st) || CAncrageAuto().bCalcule(&clElement)))
            stApres = stAncrageNouveau(clElement, stDeNouveau(st));
        if (bQuitteBas(clElement)) stApres.nBits &= ~ANCRAGE_BAS;
        if (stApres == stAvant) return false;
        stApres.Ecrit(clElement);
        return true;
    }

    // What changed in one layout only is anchored as before in the others.
    void GardeAilleurs(CDocFenetre& clDoc)
    {
        const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
        CListeElementsBase tab;
        for (const CAncragesAuto::stAUTO& st : m_tabAutos) {
            const bool bRetaille = st.rc && st.rc->GetTaille() != st.pclElement->GetTaille();
            if (st.pclElement->pGetParentBase() == st.pclParent &&
                clManager.bEstDissociee(*st.pclElement, bRetaille ? PROP_LARGEURINITIALE : PROP_XINITIAL) &&
                std::ranges::count(m_tabAutres, st.pclElement, &std::pair<CEBase*, stANCRAGE>::first))
                tab.push_back(st.pclElement);
        }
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

    std::vector<CAncragesAuto::stAUTO> m_tabAutos;
    std::vector<std::pair<CEBase*, stANCRAGE>> m_tabAutres; // as they were, or will be again
};
} // namespace

CAncragesAuto::CAncragesAuto(std::span<CEBase* const> tabElements)
{
    const bool bSepare = std::ranges::any_of(tabElements, bEstSplitter);
    std::unordered_set<const CEBase*> tabVus(tabElements.begin(), tabElements.end());
    CListeElementsBase tabVoisins;
    std::unordered_map<const CEBase*, CListeElementsBase> tabRestent; // by their container
    for (const CEBase* pcl : tabElements) {
        if (!pcl->bEstChamp() || !pcl->pGetParentBase()) continue;
        const auto [it, bNouveau] = tabRestent.try_emplace(pcl->pGetParentBase());
        if (bNouveau) {
            it->second = tabGetEnfants(*pcl->pGetParentBase());
            std::erase_if(it->second, [&](const CEBase* pclEnfant) { return tabVus.contains(pclEnfant); });
        }
        const bool bPousse = (bSepare || pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_LARGEURETHAUTEUR) &&
                             pcl->pGetFenetre()->clGetAgencements().nGetNb() < 2;
        for (CEBase* pclVoisin : it->second)
            if (((bPousse && (bSepare || !stDebut(*pclVoisin).nBits)) || bEnTravers(*pcl, *pclVoisin)) &&
                tabVus.insert(pclVoisin).second)
                tabVoisins.push_back(pclVoisin);
    }
    AjouteTous({tabElements.begin(), tabElements.end()}, true);
    AjouteTous(std::move(tabVoisins), !bSepare);
}

CAncragesAuto CAncragesAuto::clSepares(std::span<CEBase* const> tabElements)
{
    CAncragesAuto cl;
    cl.AjouteTous({tabElements.begin(), tabElements.end()}, false);
    return cl;
}

void CAncragesAuto::AjouteTous(CListeElementsBase tabElements, bool bSelonPlace)
{
    std::erase_if(tabElements, [](const CEBase* pcl) {
        return !pcl->bEstChamp() || !pcl->pGetParentBase() ||
               (bSuitBord(*pcl) && !nGetAncrageBande(*pcl)) || // a shape may leave its side
               !(pcl->nLitProp(PROP_ATTANCRAGEAUTO) || pcl->nLitProp(PROP_AUTOEXTENSION) & ANCRAGE_BAS);
    });
    constexpr std::size_t COMPARAISONS_MAX = 20'000; // many keep what they had among themselves
    std::size_t nComparaisons = 0;
    for (const CEBase* pcl : tabElements) nComparaisons += pcl->pGetParentBase()->nGetNbEnfants();
    if (nComparaisons > COMPARAISONS_MAX) return;
    for (CEBase* pcl : tabElements)
        Ajoute({pcl, pcl->pGetParentBase(), bSelonPlace ? std::optional(pcl->GetRect()) : std::nullopt});
}

void CAncragesAuto::Suit(CDocFenetre& clDoc)
{
    if (!m_tab.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncAncragesAuto>(std::move(m_tab)), nullptr);
}

std::unique_ptr<CFoncUtil> CAncragesAuto::pSuit(CDocFenetre& clDoc)
{
    auto pclFonc = std::make_unique<CFoncAncragesAuto>(std::move(m_tab));
    return pclFonc->bExecute(&clDoc, nullptr) ? std::move(pclFonc) : nullptr;
}
