#include "dialogs/runtime/update_ui_tables.h"

#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>

using eETAT = CKXDialUICmd::eETAT;
using eCHOIX = CKXDialUICmd::eCHOIX;

namespace {

// Why a control can't be used stands in its tip.
struct stRAISON
{
    eETAT eEtat;
    const char16_t* pszTag;
    UINT nIdTitre;
};
constexpr stRAISON s_tabRaisons[] = {{eETAT::GRISE, u"100_UpdateUIGrisee", 21068},
                                     {eETAT::INACTIF, u"110_UpdateUIInactif", 41086}};

int nEtatRuntime(eETAT eEtat)
{
    return eEtat == eETAT::GRISE ? ETATCHAMP_GRISE : eEtat == eETAT::INACTIF ? ETATCHAMP_INACTIF : ETATCHAMP_ACTIF;
}

CXYString sRaison(const CKXDialUICmd& clCommande)
{
    CXYString s = clCommande.m_sRaison;
    if (clCommande.m_nIdRaison) ChargeChaineDansXYString(clCommande.m_nIdRaison, s);
    return s;
}

} // namespace

// ---- One procedure, and the controls that follow it ----------------------------------------------------------------

class CKXDialUpdateUIProc
{
public:
    explicit CKXDialUpdateUIProc(PFNUPDATEUI pfn) : m_pfn(pfn) {}

    PFNUPDATEUI pfnGet() const { return m_pfn; }
    void Ajoute(const CXYString& sChamp, int nIndice, bool bPlan) { m_tabEntrees.push_back({sChamp, nIndice, bPlan}); }
    void OublieApplicabilite()
    {
        for (stENTREE& st : m_tabEntrees) st.eApplicable = eAPPLICABLE::INCONNU;
    }

    void Execute(void* pContexte, CKXDialUICmd& clCommande)
    {
        Demande(pContexte, clCommande);
        for (stENTREE& st : m_tabEntrees)
            if (bApplicable(st)) Applique(st, clCommande);
    }
    // For one control alone; does nothing when it isn't among these.
    void ExecutePour(const CXYString& sChamp, void* pContexte, CKXDialUICmd& clCommande)
    {
        const auto it = std::ranges::find_if(
            m_tabEntrees, [&](const stENTREE& st) { return st.nIndice == -1 && _wcsicmp(st.sChamp, sChamp) == 0; });
        if (it == m_tabEntrees.end()) return;
        Demande(pContexte, clCommande);
        if (bApplicable(*it)) Applique(*it, clCommande);
    }

private:
    enum class eAPPLICABLE
    {
        INCONNU,
        OUI,
        NON,
    };
    struct stENTREE
    {
        CXYString sChamp;
        int nIndice; // row, or -1
        bool bPlan;
        eAPPLICABLE eApplicable = eAPPLICABLE::INCONNU;
    };

    void Demande(void* pContexte, CKXDialUICmd& clCommande)
    {
        clCommande.Reinitialise();
        m_pfn(pContexte, clCommande);
    }
    bool bApplicable(stENTREE& st)
    {
        if (st.eApplicable == eAPPLICABLE::INCONNU) {
            const bool b = bElementExiste(st.sChamp) && (st.nIndice == -1 || st.nIndice <= nLitProp26Champ(st.sChamp));
            st.eApplicable = b ? eAPPLICABLE::OUI : eAPPLICABLE::NON;
        }
        return st.eApplicable == eAPPLICABLE::OUI;
    }

    void Applique(const stENTREE& st, CKXDialUICmd& clCommande);
    void AppliqueEtat(const stENTREE& st, CKXDialUICmd& clCommande);
    void AppliqueCoche(const stENTREE& st, bool bCoche);

    template <class T>
    void Ecrit(const stENTREE& st, int nPropriete, T valeur)
    {
        if (st.nIndice == -1)
            EcritPropChamp(st.sChamp, nPropriete, valeur);
        else
            EcritPropChampInd(st.sChamp, st.nIndice, nPropriete, valeur);
    }

    PFNUPDATEUI m_pfn;
    std::vector<stENTREE> m_tabEntrees;
};

void CKXDialUpdateUIProc::Applique(const stENTREE& st, CKXDialUICmd& clCommande)
{
    constexpr int PROP_PLAN = 36, PROP_VISIBLE = 73, PROP_TIROIROUVERT = 147;
    const bool bPlan = st.bPlan && clCommande.m_nPlan != -1;
    if (clCommande.m_eEtat != eETAT::INCHANGE) AppliqueEtat(st, clCommande);
    if (clCommande.m_eVisible != eCHOIX::INCHANGE) Ecrit(st, PROP_VISIBLE, clCommande.m_eVisible == eCHOIX::OUI);
    if (bPlan) EcritPropChamp(st.sChamp, PROP_PLAN, clCommande.m_nPlan);
    if (clCommande.m_eCoche != eCHOIX::INCHANGE) AppliqueCoche(st, clCommande.m_eCoche == eCHOIX::OUI);
    if (clCommande.m_eTiroirOuvert != eCHOIX::INCHANGE)
        EcritPropChamp(st.sChamp, PROP_TIROIROUVERT, clCommande.m_eTiroirOuvert == eCHOIX::OUI);

    if (clCommande.m_eEtat != eETAT::INCHANGE || clCommande.m_eVisible != eCHOIX::INCHANGE || bPlan)
        clCommande.m_clSurChangement.Appelle(st.sChamp);
}

void CKXDialUpdateUIProc::AppliqueEtat(const stENTREE& st, CKXDialUICmd& clCommande)
{
    constexpr int PROP_ETAT = 22;
    const bool bGarde = clCommande.m_bGardeValeur && st.nIndice != -1;
    const int nValeur = bGarde ? nLitValeurChampInd(st.sChamp, st.nIndice) : 0;
    Ecrit(st, PROP_ETAT, nEtatRuntime(clCommande.m_eEtat));

    const CXYString sPourquoi = sRaison(clCommande);
    for (const stRAISON& stTag : s_tabRaisons)
        if (stTag.eEtat != clCommande.m_eEtat || sPourquoi.bEstVide())
            MetAJourTexteElementRuntimeSimpleInd(st.sChamp, st.nIndice, stTag.pszTag);
        else {
            CXYString sTitre;
            ChargeChaineDansXYString(stTag.nIdTitre, sTitre);
            MetAJourTexteElementRuntimeInd(st.sChamp, st.nIndice, stTag.pszTag, sPourquoi, sTitre);
        }
    if (bGarde) EcritValeurChampIndEntier(st.sChamp, st.nIndice, nValeur);
}

void CKXDialUpdateUIProc::AppliqueCoche(const stENTREE& st, bool bCoche)
{
    constexpr int TYPE_OPTIONMENU_EXECUTION = 40001;
    switch (nLitProp2Champ(st.sChamp)) {
    case TYPE_INTERRUPTEUR:
        EcritValeurChampEntier(st.sChamp, bCoche);
        break;
    case TYPE_OPTIONMENU_EXECUTION:
        EcritProp133Champ(st.sChamp, bCoche);
        break;
    default:
        EcritProp132Champ(st.sChamp, bCoche);
        break;
    }
}

// ---- Table ---------------------------------------------------------------------------------------------------------

CKXDialUpdateUI::CKXDialUpdateUI(void* pContexte) : m_pContexte(pContexte) {}
CKXDialUpdateUI::~CKXDialUpdateUI() = default;

void CKXDialUpdateUI::Ajoute(const CXYString& sChamp, int nIndice, bool bPlan, PFNUPDATEUI pfn)
{
    if (sChamp.bEstVide()) return;
    auto it = std::ranges::find(m_tabProcs, pfn, [](const auto& pcl) { return pcl->pfnGet(); });
    if (it == m_tabProcs.end()) it = m_tabProcs.insert(it, std::make_unique<CKXDialUpdateUIProc>(pfn));
    (*it)->Ajoute(sChamp, nIndice, bPlan);
}

void CKXDialUpdateUI::nMetAJour()
{
    CKXDialUICmd clCommande;
    MetAJourTout(clCommande);
}

void CKXDialUpdateUI::MetAJourTout(CKXDialUICmd& clCommande)
{
    for (const auto& pclProc : m_tabProcs) pclProc->Execute(m_pContexte, clCommande);
}

void CKXDialUpdateUI::MetAJourChamp(const CXYString& sChamp, CKXDialUICmd& clCommande)
{
    for (const auto& pclProc : m_tabProcs) pclProc->ExecutePour(sChamp, m_pContexte, clCommande);
}

void CKXDialUpdateUI::OublieApplicabilite()
{
    for (const auto& pclProc : m_tabProcs) pclProc->OublieApplicabilite();
}
