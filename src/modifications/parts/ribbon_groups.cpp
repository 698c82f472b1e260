#include "modifications/parts/ribbon_groups.h"

#include "base/text/text_helpers.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/containers/panels/ribbon_group_element.h"
#include "elements/names/naming_rules.h"
#include "elements/selection/view_hints.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/sub_elements.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <ranges>
#include <set>

namespace {
const CDeclareFoncUtil<CSuppRegroupement> s_clDeclaration(u"SupprimeRegroupement");

// A name that no other group has, whatever the groups are called meanwhile.
CXYString sNomProvisoire(const stREGROUPEMENTVOULU& st)
{
    return sChaineFormatee(u"%s__%p", st.sNom.sGetChaine(), &st);
}

// The groups of one pane. Those that come from other panes have left them already, and those that go elsewhere have
// left this one.
class CFoncRegroupementBase final : public CGroupeFoncUtil, CFoncPourSubElement
{
public:
    CFoncRegroupementBase(CEBase& clVolet, const std::vector<stREGROUPEMENTVOULU>& tabGroupes)
        : CFoncPourSubElement(clVolet, tabGetPositions(clVolet, tabGroupes), {}), m_tabGroupes(tabGroupes)
    {
        for (int i = 0; const stREGROUPEMENTVOULU& st : tabGroupes) {
            if (st.pclGroupe && clVolet.nIndiceEnfant(st.pclGroupe) < 0)
                m_tabVenus.emplace_back(*st.pclGroupe, clVolet, i);
            else
                m_tabRestes.push_back(i);
            ++i;
        }
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override
    {
        Applique(*pclDoc);
        return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
    }
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
        for (CDescRegroupement& st : m_tabVenus | std::views::reverse) st.Sort(clDoc, true);
        AnnuleSousElements(clDoc);
        return true;
    }
    bool bRefait(CDocument* pclDoc, CView*) override { return Applique(*pclDoc), true; }
    void sGetDescription(CXYString& sTexte) override { DecritElement(TEXTE_MODIFICATIONDE, m_clConteneur, sTexte); }
    const char16_t* pszGetNomCommande() override { return u"RegroupementRuban"; }

private:
    // The positions of groups that don't come from elsewhere.
    static std::vector<int> tabGetPositions(const CEBase& clVolet, const std::vector<stREGROUPEMENTVOULU>& tabGroupes)
    {
        std::vector<int> tabPositions;
        for (const stREGROUPEMENTVOULU& st : tabGroupes)
            if (const int n = clVolet.nIndiceEnfant(st.pclGroupe); !st.pclGroupe || n >= 0)
                tabPositions.push_back(st.pclGroupe ? n : NOUVEAU);
        return tabPositions;
    }
    void Applique(CDocument& clDoc)
    {
        AppliqueSousElements(static_cast<CDocEdite&>(clDoc));
        for (CDescRegroupement& st : m_tabVenus) st.Entre(static_cast<CDocEdite&>(clDoc), true);
    }
    CEBase& pCreeSousElement(int nPosition) override
    {
        const stREGROUPEMENTVOULU& st = m_tabGroupes[m_tabRestes[nPosition]];
        CEBase& clGroupe = *m_clConteneur.pCastCEVoletRuban()->pInsereRegroupement(nPosition, sNomProvisoire(st));
        clGroupe.bEcritPropTousAgencements(PROP_LIBELLE,
                                           CAny(sLibelleSelonNom(clGroupe.nGetTypeElement(), st.sNom).sGetChaine()));
        return clGroupe;
    }

    const std::vector<stREGROUPEMENTVOULU>& m_tabGroupes; // of the change of the whole ribbon
    std::vector<int> m_tabRestes;                         // the places in that list of those that don't come
    std::vector<CDescRegroupement> m_tabVenus;
};
} // namespace

// ---- One group ------------------------------------------------------------------------------------------------------

CDescRegroupement::CDescRegroupement(CEBase& clGroupe, CEBase& clVolet, int nIndiceVolet)
    : pclGroupe(&clGroupe), pclVolet(&clVolet), nIndice(nIndiceVolet)
{
}

CDescRegroupement::CDescRegroupement(CEBase& clGroupe)
    : CDescRegroupement(clGroupe, *clGroupe.pGetParentBase(), clGroupe.nIndiceDansParent())
{
}

CDescRegroupement::CDescRegroupement(CDescRegroupement&&) noexcept = default;
CDescRegroupement& CDescRegroupement::operator=(CDescRegroupement&&) noexcept = default;
CDescRegroupement::~CDescRegroupement() = default;

void CDescRegroupement::Sort(CDocEdite& clDoc, bool bGarde)
{
    clDoc.SupprimeElementFils(*pclVolet, nIndice, bGarde ? nullptr : &clCode, bGarde);
    if (!bGarde) pclHors.reset(pclGroupe);
    pclVolet->AppliquePosition(false);
}

void CDescRegroupement::Entre(CDocEdite& clDoc, bool bGarde)
{
    pclHors.release();
    pclVolet->pCastCEVoletRuban()->InsereRegroupementExistant(nIndice, pclGroupe);
    clDoc.bAttacheElement(*pclGroupe, clCode.pclGet(), bGarde);
    clCode = nullptr;
}

CEBase& clAjouteRegroupement(CDocEdite& clDoc, CEVoletRuban& clVolet)
{
    int nNumero = 1;
    while (clDoc.pGetObjetFenetre()->pChercheElementParNom(CERegroupementRuban::sNomNumerote(nNumero))) ++nNumero;
    CEBase& clGroupe = *clVolet.pInsereRegroupement(-1, CERegroupementRuban::sNomNumerote(nNumero));
    clGroupe.bEcritPropTousAgencements(PROP_LIBELLE, CAny(CERegroupementRuban::sLibelleNumerote(nNumero).sGetChaine()));
    clDoc.bAttacheElement(clGroupe);
    return clGroupe;
}

// ---- Deleting groups ------------------------------------------------------------------------------------------------

CSuppRegroupement::CSuppRegroupement(const CListeElementsBase& tabGroupes) { Liste(tabGroupes); }

void CSuppRegroupement::Liste(const CListeElementsBase& tabGroupes)
{
    for (CEBase* pclGroupe : tabGroupes)
        if (pclGroupe->pCastCERegroupementRuban()) m_tabGroupes.emplace_back(*pclGroupe);
    std::ranges::sort(m_tabGroupes, {}, &CDescRegroupement::nIndice);
}

void CSuppRegroupement::Retire(CDocEdite& clDoc)
{
    for (CDescRegroupement& st : m_tabGroupes | std::views::reverse) st.Sort(clDoc, false);
    MontreElements(clDoc);
}

bool CSuppRegroupement::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (m_tabGroupes.empty()) return false;
    CListeElementsBase tabChamps;
    for (const CDescRegroupement& st : m_tabGroupes)
        for (int i = 0; CEBase* pclChamp = st.pclGroupe->pGetEnfantBase(i); ++i) tabChamps.push_back(pclChamp);
    if (!tabChamps.empty()) clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabChamps), nullptr);
    Retire(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CSuppRegroupement::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    for (CDescRegroupement& st : m_tabGroupes) st.Entre(clDoc, false);
    MontreElements(clDoc);
    return CGroupeFoncUtil::bAnnule(pclDoc, pclVue);
}

bool CSuppRegroupement::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    Retire(static_cast<CDocEdite&>(*pclDoc));
    return true;
}

void CSuppRegroupement::sGetDescription(CXYString& sTexte)
{
    constexpr UINT UN = 326;
    if (m_tabGroupes.size() == 1)
        DecritTypeEtNom(UN, *m_tabGroupes.front().pclGroupe, sTexte);
    else
        ChargeChaineDansXYString(TEXTE_SUPPRESSIONSELECTION, sTexte);
}

bool CSuppRegroupement::bGetParametres(CXYString& sTexte)
{
    sTexte = CXYString();
    return true;
}

bool CSuppRegroupement::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    CListeElementsBase tabSelection;
    if (clParametres.nGetNbParametre() != 0 || !bPrendSelection(clParametres, pclVue, tabSelection)) return false;
    Liste(tabSelection);
    return true;
}

// ---- The whole ribbon -----------------------------------------------------------------------------------------------

CFoncVoletRuban::CFoncVoletRuban(CEChampRuban& clRuban, std::vector<stVOLETRUBANVOULU> tabVolets)
    : m_clRuban(clRuban), m_tabVolets(std::move(tabVolets))
{
}

bool CFoncVoletRuban::bListeValable() const
{
    std::set<const CEBase*> tabVus;
    const auto bAvant = [](const CXYString& a, const CXYString& b) {
        return nCompareChaine(a, b, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
    };
    std::set<CXYString, decltype(bAvant)> tabNoms(bAvant);
    const auto bGroupeValable = [&](const stREGROUPEMENTVOULU& st) {
        const CEBase* pclHomonyme = static_cast<CEBase*>(m_clRuban.pChercheElementParNom(st.sNom, true));
        if (st.sNom.bEstVide() || !m_clRuban.pGetObjetFenetre()->bNomAccepte(&m_clRuban, st.sNom) ||
            !tabNoms.insert(st.sNom).second || (pclHomonyme && pclHomonyme->bEstChamp()))
            return false;
        return !st.pclGroupe || (st.pclGroupe->pGetParentReel() == &m_clRuban && tabVus.insert(st.pclGroupe).second);
    };
    return !m_tabVolets.empty() && std::ranges::all_of(m_tabVolets, [&](const stVOLETRUBANVOULU& st) {
        const CEBase* pclVolet = m_clRuban.pGetVolet(st.nAncienIndice);
        return (st.nAncienIndice == -1 || (pclVolet && tabVus.insert(pclVolet).second)) &&
               std::ranges::all_of(st.tabGroupes, bGroupeValable);
    });
}

void CFoncVoletRuban::ListeMobiles()
{
    for (const stVOLETRUBANVOULU& stVolet : m_tabVolets)
        for (const stREGROUPEMENTVOULU& st : stVolet.tabGroupes)
            if (st.pclGroupe && st.pclGroupe->pGetParent() != m_clRuban.pGetVolet(stVolet.nAncienIndice))
                m_tabMobiles.emplace_back(*st.pclGroupe);
    std::ranges::sort(m_tabMobiles, {}, &CDescRegroupement::nIndice);
}

void CFoncVoletRuban::DetacheMobiles(CDocEdite& clDoc)
{
    for (CDescRegroupement& st : m_tabMobiles | std::views::reverse) st.Sort(clDoc, true);
}

void CFoncVoletRuban::ChangeVolets(CDocEdite& clDoc) const
{
    std::vector<int> tabIndices;
    for (const stVOLETRUBANVOULU& st : m_tabVolets) tabIndices.push_back(st.nAncienIndice);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncVoletBase>(m_clRuban, tabIndices), nullptr);

    for (int nVolet = 0; const stVOLETRUBANVOULU& st : m_tabVolets) {
        CEBase& clVolet = *m_clRuban.pGetVolet(nVolet++);
        CListeElementsBase tabGroupes, tabAbandonnes;
        for (int i = 0; CEBase* pcl = clVolet.pGetEnfantBase(i); ++i)
            (std::ranges::count(st.tabGroupes, pcl, &stREGROUPEMENTVOULU::pclGroupe) ? tabGroupes : tabAbandonnes)
                .push_back(pcl);
        if (!tabAbandonnes.empty())
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppRegroupement>(tabAbandonnes), nullptr);
        if (!std::ranges::equal(tabGroupes, st.tabGroupes, {}, {}, &stREGROUPEMENTVOULU::pclGroupe))
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncRegroupementBase>(clVolet, st.tabGroupes),
                                               nullptr);
    }
}

// In two rounds, so that no two groups ever have the same name.
void CFoncVoletRuban::Renomme(CDocEdite& clDoc) const
{
    for (const bool bProvisoire : {true, false})
        for (int nVolet = 0; nVolet < std::ssize(m_tabVolets); ++nVolet)
            for (int i = 0; const stREGROUPEMENTVOULU& st : m_tabVolets[nVolet].tabGroupes) {
                CEBase& clGroupe = *m_clRuban.pGetVolet(nVolet)->pGetFils(i++);
                const CXYString sNom = bProvisoire ? sNomProvisoire(st) : st.sNom;
                if (clGroupe.sGetNom() == st.sNom || clGroupe.sGetNom() == sNom) continue;
                clDoc.bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clGroupe, PROP_NOM, CAny(sNom.sGetChaine()), 0),
                                                   nullptr);
            }
}

void CFoncVoletRuban::Montre(CDocument& clDoc) const
{
    m_clRuban.RafraichitVolets();
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
}

bool CFoncVoletRuban::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!bListeValable()) return false;
    ListeMobiles();
    DetacheMobiles(clDoc);
    ChangeVolets(clDoc);
    Renomme(clDoc);
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncVoletRuban::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    for (CDescRegroupement& st : m_tabMobiles) st.Entre(static_cast<CDocEdite&>(*pclDoc), true);
    Montre(*pclDoc);
    return true;
}

bool CFoncVoletRuban::bRefait(CDocument* pclDoc, CView* pclVue)
{
    DetacheMobiles(static_cast<CDocEdite&>(*pclDoc));
    const bool bFait = CGroupeFoncUtil::bRefait(pclDoc, pclVue);
    Montre(*pclDoc);
    return bFait;
}

void CFoncVoletRuban::sGetDescription(CXYString& sTexte) { DecritElement(TEXTE_MODIFICATIONDE, m_clRuban, sTexte); }
