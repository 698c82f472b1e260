#include "features/arrange/tab_order_commands.h"

#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <map>
#include <unordered_set>

namespace {
const CDeclareFoncUtil<CModifTabOrder> s_clSelection(u"OrdreNavSelection");
const CDeclareFoncUtil<CModifTabOrderAuto> s_clAutomatique(u"OrdreNavAutomatique");
} // namespace

// ---- Numbers -------------------------------------------------------------------------------------------------

void CTabOrderAuto::CalculeNumeros(CObjetFenetre& clObjet)
{
    m_tabParParent.clear();
    for (stNUMERO& st : m_tabNumeros) m_tabParParent[st.pclElement->pGetParentBase()].push_back(&st);
    // Inside the window the numbers may begin later: those before belong to elements that don't take part.
    int nPremier = 1;
    if (m_pclRacine != clObjet.pGetFenetre())
        nPremier = std::max(1, clObjet.nMaxValeurPropEnfants(m_pclRacine) + 1 - static_cast<int>(m_tabNumeros.size()));
    Numerote(*m_pclRacine, nPremier);
    m_tabParParent.clear();
}

void CTabOrderAuto::Numerote(CEBase& clConteneur, int nPremier)
{
    if (const auto it = m_tabParParent.find(&clConteneur); it != m_tabParParent.end())
        for (stNUMERO* pst : it->second) pst->nNouveau = nPremier++;
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i)
        if (CEBase& clEnfant = *clConteneur.pGetEnfantBase(i); clEnfant.nGetNbEnfants() && clEnfant.bEstConteneur())
            Numerote(clEnfant, 1);
}

// ---- Beside a change -----------------------------------------------------------------------------------------

bool bOrdreNavAutomatique(const CDocEdite& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    return pclFenetre && pclFenetre->nLitProp(PROP_ATTORDREAUTO) != 0;
}

void CMajOrdreNavAuto::Calcule(CDocEdite& clDoc, CEBase* pclConteneur)
{
    m_bApplique = false;
    if (clDoc.clGetContremaitre().bModificationEnCours() || !bOrdreNavAutomatique(clDoc)) return;
    CEBase* pclFenetre = clDoc.pGetElementRacine();
    const bool bDedans = pclConteneur && !pclFenetre->bEstDescendantDe(pclConteneur);
    m_clOrdre.Initialise(bDedans ? pclConteneur : pclFenetre, nGetSensTabOrder());
    m_bApplique = m_clOrdre.bCalcule(*clDoc.pGetObjetFenetre()) && m_clOrdre.bApplique(true);
}

void CMajOrdreNavAuto::Applique(bool bNouveau)
{
    if (m_bApplique) m_clOrdre.bApplique(bNouveau);
}

void CMajOrdreNavAuto::Fusionne(const CMajOrdreNavAuto& clAutre)
{
    if (!clAutre.m_bApplique) return;
    m_bApplique = true;
    m_clOrdre.Fusionne(clAutre.m_clOrdre);
}

// ---- Other parents -------------------------------------------------------------------------------------------

void COrdreDeplaces::Calcule(std::span<const stDEPART> tabDeparts)
{
    std::map<CEBase*, std::vector<int>> tabPartis, tabVenus; // numbers, by parent
    std::unordered_set<const CEBase*> tabDeplaces;
    for (const stDEPART& st : tabDeparts) {
        tabDeplaces.insert(st.pclElement);
        const int nNumero = st.pclElement->nLitProp(PROP_ORDRE);
        if (nNumero < 1) continue;
        tabPartis[st.pclParent].push_back(nNumero);
        tabVenus[st.pclElement->pGetParentBase()].push_back(nNumero);
    }
    const auto Renumerote = [&](auto& tabParents, auto&& fNouveau) {
        for (auto& [pclParent, tabNumeros] : tabParents) {
            std::ranges::sort(tabNumeros);
            std::vector<stNUMERO> tabRestants;
            for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) {
                CEBase* pclEnfant = pclParent->pGetEnfantBase(i);
                const int nNumero = tabDeplaces.contains(pclEnfant) ? 0 : pclEnfant->nLitProp(PROP_ORDRE);
                if (nNumero > 0) tabRestants.push_back({pclEnfant, nNumero, nNumero});
            }
            std::ranges::stable_sort(tabRestants, {}, &stNUMERO::nAncien);
            std::size_t nPasses = 0;
            for (stNUMERO& st : tabRestants) {
                st.nNouveau = fNouveau(st.nAncien, tabNumeros, nPasses);
                if (st.nNouveau != st.nAncien) m_tabNumeros.push_back(st);
            }
        }
    };
    Renumerote(tabPartis, [](int n, const std::vector<int>& tabNumeros, std::size_t& nPasses) {
        while (nPasses < tabNumeros.size() && tabNumeros[nPasses] <= n) ++nPasses;
        return n - static_cast<int>(nPasses);
    });
    Renumerote(tabVenus, [](int n, const std::vector<int>& tabNumeros, std::size_t& nPasses) {
        while (nPasses < tabNumeros.size() && tabNumeros[nPasses] <= n + static_cast<int>(nPasses)) ++nPasses;
        return n + static_cast<int>(nPasses);
    });
    Applique(true);
}

void COrdreDeplaces::Applique(bool bNouveau) const
{
    for (const stNUMERO& st : m_tabNumeros) st.pclElement->bEcritProp(PROP_ORDRE, bNouveau ? st.nNouveau : st.nAncien);
}

// ---- By selection ---------------------------------------------------------------------------------------------------

void CModifTabOrder::CalculeNumeros(std::span<CEBase* const> tabElements, CNumerosOrdre& clNumeros)
{
    struct stSELECTION
    {
        CListeElementsBase tabElements; // selected elements that take part in the order
        std::vector<int> tabNumeros;
    };
    std::map<CEBase*, stSELECTION> tabParents;
    std::unordered_set<const CEBase*> tabSelection;
    for (CEBase* pclElement : tabElements) {
        const int nNumero = pclElement->nLitProp(PROP_ORDRE);
        if (nNumero <= 0 || !pclElement->pGetParentBase() || !tabSelection.insert(pclElement).second) continue;
        stSELECTION& st = tabParents[pclElement->pGetParentBase()];
        st.tabElements.push_back(pclElement);
        st.tabNumeros.push_back(nNumero);
    }
    for (auto& [pclParent, st] : tabParents) {
        std::ranges::sort(st.tabNumeros);
        int nMax = 0;
        for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) {
            CEBase& clEnfant = *pclParent->pGetEnfantBase(i);
            const int nNumero = clEnfant.nLitProp(PROP_ORDRE);
            nMax = std::max(nMax, nNumero);
            if (nNumero <= 0 || tabSelection.contains(&clEnfant)) continue;
            const auto nAvant = std::ranges::lower_bound(st.tabNumeros, nNumero) - st.tabNumeros.begin();
            clNumeros.Ajoute(clEnfant, nNumero - static_cast<int>(nAvant));
        }
        nMax -= static_cast<int>(st.tabElements.size());
        for (CEBase* pclElement : st.tabElements) clNumeros.Ajoute(*pclElement, ++nMax);
    }
}

// ---- By place -------------------------------------------------------------------------------------------------------

bool CModifTabOrderAuto::bExecute(CDocument* pclDoc, CView*)
{
    CObjetFenetre& clObjet = *static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre();
    m_clOrdre.Initialise(m_pclConteneur, m_nSens);
    return !m_clOrdre.bCalcule(clObjet) || bApplique(pclDoc, true);
}

bool CModifTabOrderAuto::bApplique(CDocument* pclDoc, bool bNouveau)
{
    if (m_clOrdre.bApplique(bNouveau)) pclDoc->UpdateAllViews(nullptr);
    return true;
}

void CModifTabOrderAuto::sGetDescription(CXYString& sTexte) { DecritElement(90071, *m_pclConteneur, sTexte); }

// The window's own name isn't told: an empty one stands for it.
bool CModifTabOrderAuto::bGetParametres(CXYString& sTexte)
{
    const CEFenetre* pclFenetre = m_pclConteneur->pGetFenetre();
    const CXYString sNom = m_pclConteneur == pclFenetre ? CXYString() : m_pclConteneur->NomRelatif(pclFenetre);
    sTexte.nFormate(u"'%s',%d", sNom.sGetChaine(), m_nSens);
    return true;
}

bool CModifTabOrderAuto::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView*)
{
    if (clParametres.nGetNbParametre() != 2) return false;
    const auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const CXYString sNom = clParametres.sGetParametre(0);
    m_pclConteneur = clDoc.pGetElementRacine();
    if (!sNom.bEstVide()) m_pclConteneur = pChercheDepuisScript(*pclDoc, sNom);
    m_nSens = clParametres.nGetParametreEntier(1);
    return m_pclConteneur && m_pclConteneur->bEstConteneur();
}
