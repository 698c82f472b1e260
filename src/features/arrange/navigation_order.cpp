#include "features/arrange/navigation_order.h"

#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/update/order_merge.h"

#include <algorithm>
#include <array>
#include <unordered_set>

void CNumerosOrdre::Echange()
{
    for (stNUMERO& st : m_tabNumeros)
        if (const int nAvant = st.pclElement->nLitProp(PROP_ORDRE); nAvant != st.nNumero) {
            st.pclElement->bEcritProp(PROP_ORDRE, st.nNumero);
            st.nNumero = nAvant;
        }
}

// ---- By hand --------------------------------------------------------------------------------------------------------

CModifTabOrderManuel::CModifTabOrderManuel(std::span<CEBase* const> tabElements, std::span<const int> tabNumeros)
{
    for (std::size_t i = 0; i < std::min(tabElements.size(), tabNumeros.size()); ++i)
        m_clNumeros.Ajoute(*tabElements[i], tabNumeros[i]);
}

bool CModifTabOrderManuel::bExecute(CDocument* pclDoc, CView*)
{
    bAjouteTaille(pclDoc, m_clNumeros.nGetPoids());
    return bEchange(pclDoc);
}

bool CModifTabOrderManuel::bEchange(CDocument* pclDoc)
{
    m_clNumeros.Echange();
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

void CModifTabOrderManuel::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(TEXTE_EDITIONORDRE, sTexte); }

// ---- By selection ---------------------------------------------------------------------------------------------------

bool CModifTabOrderBase::bExecute(CDocument* pclDoc, CView*)
{
    m_clNumeros.Vide();
    CalculeNumeros(m_tabElements, m_clNumeros);
    m_clNumeros.Echange();
    bAjouteTaille(pclDoc, m_clNumeros.nGetPoids() + m_tabElements.size() * sizeof(CEBase*));
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifTabOrderBase::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    m_clNumeros.Echange();
    SelectionneElements(pclVue, m_tabElements);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifTabOrderBase::bRefait(CDocument* pclDoc, CView*)
{
    m_clNumeros.Echange();
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifTabOrderBase::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    return bPrendSelection(clParametres, pclVue, m_tabElements);
}

// ---- From a template ------------------------------------------------------------------------------------------------

namespace {
// An element in one of the three trees, and the order of its children.
class CZTabOrderNode final : public CISynchoTmplOrderItem, public CISynchroTmplOrderArray
{
public:
    CZTabOrderNode(CEBase& clElement, const stCORRESPONDANCEGABARIT* pst, int nIndice, int nNumero)
        : pclElement(&clElement), pstCorrespondance(pst), nIndice(nIndice), nNumero(nNumero)
    {
    }

    // The window's control, or what will become one.
    CEBase* pGetCle() const
    {
        if (pstCorrespondance && pstCorrespondance->pclFenetre) return pstCorrespondance->pclFenetre;
        return pstCorrespondance && pstCorrespondance->pclGabarit ? pstCorrespondance->pclGabarit : pclElement;
    }
    const void* pGetIdentite() const override { return pGetCle(); }
    int nGetNbItems() const override { return static_cast<int>(tabEnfants.size()); }
    CISynchoTmplOrderItem* pGetItem(int n) const override { return tabEnfants[n]; }

    CEBase* pclElement;
    const stCORRESPONDANCEGABARIT* pstCorrespondance;
    int nIndice;
    int nNumero;
    std::vector<CZTabOrderNode*> tabEnfants;
};

const stCORRESPONDANCEGABARIT* pstCherche(const CCorrespondances& tabCorrespondances, const CEBase* pclElement)
{
    const auto it = tabCorrespondances.find(pclElement);
    return it == tabCorrespondances.end() ? nullptr : it->second;
}

bool bEstMenu(const CEBase* pclElement) { return pclElement->nGetTypeElement() == TYPE_OPTIONMENU; }

// The window, and its menus if they take part.
std::vector<CEBase*> tabGetRacines(CEBase& clFenetre, DWORD dwOptions)
{
    std::vector<CEBase*> tabRacines = {&clFenetre};
    if (const CEFenetre* pclFenetre = clFenetre.pCastCEFenetre(); pclFenetre && !(dwOptions & MAJ_SANSMENUS))
        std::ranges::copy_if(pclFenetre->tabGetMenusEtBarre(), std::back_inserter(tabRacines), bEstMenu);
    return tabRacines;
}
} // namespace

class CZTabOrderMajChamp::CArbres
{
public:
    enum eVERSION
    {
        AVANT,
        FENETRE,
        NOUVEAU
    };

    void ConstruitAvant(const CCorrespondances& tabCorrespondances, std::span<const stORDREHERITE> tabAvant,
                        CEBase& clFenetre, DWORD dwOptions);
    CZTabOrderNode& Construit(eVERSION eVersion, const CCorrespondances& tabCorrespondances, CEBase& clElement,
                              int nIndice = -1);
    void Associe(const CCorrespondances& tabCorrespondances);

    // The children of an element in all three; null when one of them lacks it.
    const std::array<CZTabOrderNode*, 3>* pGetNoeuds(CEBase& clElement) const
    {
        const auto it = m_tabNoeuds.find(&clElement);
        return it == m_tabNoeuds.end() || std::ranges::count(it->second, nullptr) ? nullptr : &it->second;
    }
    DWORD dwOptions = 0;

private:
    CZTabOrderNode& clAjoute(eVERSION eVersion, const CZTabOrderNode& clNoeud)
    {
        return *m_tabVersions[eVersion].emplace_back(std::make_unique<CZTabOrderNode>(clNoeud));
    }

    std::array<std::vector<std::unique_ptr<CZTabOrderNode>>, 3> m_tabVersions;
    std::unordered_map<const CEBase*, std::array<CZTabOrderNode*, 3>> m_tabNoeuds;
};

void CZTabOrderMajChamp::CArbres::ConstruitAvant(const CCorrespondances& tabCorrespondances,
                                                 std::span<const stORDREHERITE> tabAvant, CEBase& clFenetre,
                                                 DWORD dwOptionsMaj)
{
    dwOptions = dwOptionsMaj;
    CZTabOrderNode& clRacine = clAjoute(AVANT, {clFenetre, pstCherche(tabCorrespondances, &clFenetre), -1, -1});
    std::unordered_map<std::uint64_t, CZTabOrderNode*> tabParIdentifiant;
    std::vector<std::pair<std::uint64_t, CZTabOrderNode*>> tabInterieurs;
    for (const stORDREHERITE& st : tabAvant) {
        if (!st.pclElement) continue;
        const bool bMenu = st.qwParent == 0 && bEstMenu(st.pclElement);
        if (bMenu && (dwOptions & MAJ_SANSMENUS)) continue;
        CZTabOrderNode& clNoeud =
            clAjoute(AVANT, {*st.pclElement, pstCherche(tabCorrespondances, st.pclElement), st.nIndice, st.nNumero});
        tabParIdentifiant.emplace(st.qwIdentifiant, &clNoeud);
        if (st.qwParent)
            tabInterieurs.emplace_back(st.qwParent, &clNoeud);
        else if (!bMenu)
            clRacine.tabEnfants.push_back(&clNoeud);
    }
    for (const auto& [qwParent, pclNoeud] : tabInterieurs)
        if (const auto it = tabParIdentifiant.find(qwParent); it != tabParIdentifiant.end())
            it->second->tabEnfants.push_back(pclNoeud);
}

CZTabOrderNode& CZTabOrderMajChamp::CArbres::Construit(eVERSION eVersion, const CCorrespondances& tabCorrespondances,
                                                       CEBase& clElement, int nIndice)
{
    bool bTrouve;
    const int nNumero = clElement.nLitProp(PROP_ORDRE, &bTrouve);
    CZTabOrderNode& clNoeud =
        clAjoute(eVersion, {clElement, pstCherche(tabCorrespondances, &clElement), nIndice, bTrouve ? nNumero : -1});
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i)
        clNoeud.tabEnfants.push_back(&Construit(eVersion, tabCorrespondances, *clElement.pGetEnfantBase(i), i));
    return clNoeud;
}

// New controls of the template have their counterpart by now.
void CZTabOrderMajChamp::CArbres::Associe(const CCorrespondances& tabCorrespondances)
{
    for (const auto& pclNoeud : m_tabVersions[NOUVEAU])
        if (!pclNoeud->pstCorrespondance)
            pclNoeud->pstCorrespondance = pstCherche(tabCorrespondances, pclNoeud->pclElement);
    m_tabNoeuds.clear();
    for (int i = 0; i < 3; ++i)
        for (const auto& pclNoeud : m_tabVersions[i]) m_tabNoeuds[pclNoeud->pGetCle()][i] = pclNoeud.get();
}

// ---- Its use --------------------------------------------------------------------------------------------------------

CZTabOrderMajChamp::CZTabOrderMajChamp() = default;
CZTabOrderMajChamp::~CZTabOrderMajChamp() = default;

void CZTabOrderMajChamp::Construit(const CCorrespondances& tabCorrespondances, int nVersion,
                                   std::span<const stORDREHERITE> tabAvant, CEBase& clFenetre, CEBase& clNouveau,
                                   DWORD dwOptions)
{
    m_pclArbres.reset();
    if (nVersion < VERSION_ORDRE_GABARIT) return;
    m_pclArbres = std::make_unique<CArbres>();
    m_pclArbres->ConstruitAvant(tabCorrespondances, tabAvant, clFenetre, dwOptions);
    for (CEBase* pclRacine : tabGetRacines(clFenetre, dwOptions))
        m_pclArbres->Construit(CArbres::FENETRE, tabCorrespondances, *pclRacine);
    for (CEBase* pclRacine : tabGetRacines(clNouveau, dwOptions))
        m_pclArbres->Construit(CArbres::NOUVEAU, tabCorrespondances, *pclRacine);
}

namespace {
using CNoeuds = std::array<CZTabOrderNode*, 3>;

CSynchOrderResult tabFusionne(const CNoeuds& tabNoeuds, bool (*pfnAvant)(const CZTabOrderNode*, const CZTabOrderNode*))
{
    for (CZTabOrderNode* pclNoeud : tabNoeuds) std::ranges::stable_sort(pclNoeud->tabEnfants, pfnAvant);
    CSynchOrderResult tabOrdre;
    bSynchroniseOrdre(tabOrdre, *tabNoeuds[0], *tabNoeuds[2], *tabNoeuds[1]);
    return tabOrdre;
}

bool bAvantParIndice(const CZTabOrderNode* pclA, const CZTabOrderNode* pclB) { return pclA->nIndice < pclB->nIndice; }

// Controls that the Tab key doesn't reach come last.
bool bAvantParNumero(const CZTabOrderNode* pclA, const CZTabOrderNode* pclB)
{
    if (pclA->nNumero <= 0 || pclB->nNumero <= 0) return pclA->nNumero > 0;
    return pclA->nNumero != pclB->nNumero ? pclA->nNumero < pclB->nNumero : bAvantParIndice(pclA, pclB);
}

CEBase* pGetElement(const CISynchoTmplOrderItem* pclItem)
{
    return static_cast<const CZTabOrderNode*>(pclItem)->pGetCle();
}

void RangeEnfants(CEBase& clConteneur, const CNoeuds& tabNoeuds)
{
    int nPlace = 0;
    for (const CISynchoTmplOrderItem* pclItem : tabFusionne(tabNoeuds, bAvantParIndice)) {
        CEBase* pclElement = pGetElement(pclItem);
        if (clConteneur.pGetEnfantBase(nPlace) != pclElement) {
            if (clConteneur.nIndiceEnfant(pclElement) < 0) continue;
            clConteneur.DeplaceEnfant(pclElement, nPlace);
        }
        ++nPlace;
    }
    clConteneur.AppliquePosition(false);
}

// What the window doesn't have in that container takes no number; what came into it with this update follows the
// others.
void Numerote(const CEBase& clConteneur, const CNoeuds& tabNoeuds, CListeElementsBase& tabElements,
              std::vector<int>& tabNumeros)
{
    std::unordered_set<const CEBase*> tabEnfants; // a control that left still names its parent
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) tabEnfants.insert(clConteneur.pGetEnfantBase(i));
    int nNumero = 1;
    const auto Prend = [&](CEBase* pclElement) {
        const int nAvant = pclElement->nLitProp(PROP_ORDRE);
        if (nAvant <= 0 || !tabEnfants.erase(pclElement)) return;
        if (nAvant != nNumero) {
            tabElements.push_back(pclElement);
            tabNumeros.push_back(nNumero);
        }
        ++nNumero;
    };
    for (const CISynchoTmplOrderItem* pclItem : tabFusionne(tabNoeuds, bAvantParNumero)) Prend(pGetElement(pclItem));
    CListeElementsBase tabArrives;
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i)
        if (CEBase* pcl = clConteneur.pGetEnfantBase(i); tabEnfants.contains(pcl)) tabArrives.push_back(pcl);
    std::ranges::stable_sort(tabArrives, {}, [](const CEBase* pcl) { return pcl->nLitProp(PROP_ORDRE); });
    std::ranges::for_each(tabArrives, Prend);
}

template <class F>
void VisiteConteneurs(CEBase& clElement, F&& fVisite)
{
    if (!clElement.bEstConteneur()) return;
    fVisite(clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) VisiteConteneurs(*clElement.pGetEnfantBase(i), fVisite);
}
} // namespace

void CZTabOrderMajChamp::Applique(const CCorrespondances& tabCorrespondances, CDocEdite& clDoc)
{
    if (!m_pclArbres) return;
    m_pclArbres->Associe(tabCorrespondances);
    CListeElementsBase tabElements;
    std::vector<int> tabNumeros;
    for (CEBase* pclRacine : tabGetRacines(*clDoc.pGetElementRacine(), m_pclArbres->dwOptions)) {
        VisiteConteneurs(*pclRacine, [&](CEBase& clConteneur) {
            if (const CNoeuds* ptab = m_pclArbres->pGetNoeuds(clConteneur)) RangeEnfants(clConteneur, *ptab);
        });
        VisiteConteneurs(*pclRacine, [&](CEBase& clConteneur) {
            if (const CNoeuds* ptab = m_pclArbres->pGetNoeuds(clConteneur))
                Numerote(clConteneur, *ptab, tabElements, tabNumeros);
        });
    }
    if (!tabElements.empty())
        clDoc.bExecuteFoncUtil(std::make_unique<CModifTabOrderManuel>(tabElements, tabNumeros), nullptr);
}
