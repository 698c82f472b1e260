#include "dialogs/runtime/update_ui_tables.h"

#include "dialogs/fields/bubble_tags.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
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

namespace {

using stENTREE = CKXDialUpdateUIProc::stENTREE;

template <class T>
void Ecrit(const stENTREE& st, int nPropriete, T valeur)
{
    if (st.nIndice == -1)
        EcritPropChamp(st.sChamp, nPropriete, valeur);
    else
        EcritPropChampInd(st.sChamp, st.nIndice, nPropriete, valeur);
}

void EcritRaison(const stENTREE& st, const CKXDialUICmd& clCommande)
{
    if (!(st.nIndice == -1 ? bProp4Lisible(st.sChamp) : bProp4LisibleInd(st.sChamp, st.nIndice))) return;
    const CXYString sPourquoi = sRaison(clCommande);
    for (const stRAISON& stTag : s_tabRaisons)
        if (stTag.eEtat != clCommande.m_eEtat || sPourquoi.bEstVide())
            MetAJourTexteElementRuntimeSimpleInd(st.sChamp, st.nIndice, stTag.pszTag);
        else {
            CXYString sTitre = sTexteRessource(stTag.nIdTitre);
            MetAJourTexteElementRuntimeInd(st.sChamp, st.nIndice, stTag.pszTag, sPourquoi, sTitre);
        }
}

void EcritCoche(const stENTREE& st, bool bCoche)
{
    constexpr int TYPE_OPTIONCOCHEE = 40001;
    switch (nLitPropEntierChamp(st.sChamp, PROP_TYPE)) {
    case TYPE_INTERRUPTEUR:
        EcritValeurChampEntier(st.sChamp, bCoche);
        break;
    case TYPE_OPTIONCOCHEE:
        EcritPropChamp(st.sChamp, PROP_COCHE, bCoche);
        break;
    default:
        EcritPropChamp(st.sChamp, PROP_ENFONCE, bCoche);
        break;
    }
}

bool bACle(const stENTREE& st, const CXYString& sCle)
{
    if (st.nIndice == -1) return _wcsicmp(st.sChamp, sCle) == 0;
    return _wcsicmp(sChaineFormatee(u"%s,%d", st.sChamp, st.nIndice), sCle) == 0;
}

} // namespace

void CKXDialUpdateUIProc::AppliqueEtat(void*, const stENTREE& st, eETAT eEtat)
{
    Ecrit(st, PROP_ETAT, nEtatRuntime(eEtat));
}

bool CKXDialUpdateUIProc::bApplicable(void*, const stENTREE& st)
{
    return bElementExiste(st.sChamp) && (st.nIndice == -1 || st.nIndice <= nLitPropEntierChamp(st.sChamp, PROP_NOMBRE));
}

void CKXDialUpdateUIProc::Demande(void* pContexte, CKXDialUICmd& clCommande)
{
    clCommande.Reinitialise();
    m_pfn(pContexte, clCommande);
}

void CKXDialUpdateUIProc::Applique(void* pContexte, stSUIVIE& st, CKXDialUICmd& clCommande)
{
    if (st.eApplicable == eAPPLICABLE::INCONNU)
        st.eApplicable = bApplicable(pContexte, st) ? eAPPLICABLE::OUI : eAPPLICABLE::NON;
    if (st.eApplicable != eAPPLICABLE::OUI) return;

    const bool bEtat = clCommande.m_eEtat != eETAT::INCHANGE, bPlan = st.bPlan && clCommande.m_nPlan != -1;
    if (bEtat) {
        const bool bGarde = clCommande.m_bGardeValeur && st.nIndice != -1;
        const int nValeur = bGarde ? nLitValeurChampInd(st.sChamp, st.nIndice) : 0;
        AppliqueEtat(pContexte, st, clCommande.m_eEtat);
        EcritRaison(st, clCommande);
        if (bGarde) EcritValeurChampIndEntier(st.sChamp, st.nIndice, nValeur);
    }
    if (clCommande.m_eVisible != eCHOIX::INCHANGE) Ecrit(st, PROP_VISIBLE, clCommande.m_eVisible == eCHOIX::OUI);
    if (bPlan) EcritPropChamp(st.sChamp, PROP_PLAN, clCommande.m_nPlan);
    if (clCommande.m_eCoche != eCHOIX::INCHANGE) EcritCoche(st, clCommande.m_eCoche == eCHOIX::OUI);
    if (clCommande.m_eTiroirOuvert != eCHOIX::INCHANGE)
        EcritPropChamp(st.sChamp, PROP_TIROIROUVERT, clCommande.m_eTiroirOuvert == eCHOIX::OUI);

    if (bEtat || clCommande.m_eVisible != eCHOIX::INCHANGE || bPlan) clCommande.m_clSurChangement.Appelle(st.sChamp);
}

// ---- Table ---------------------------------------------------------------------------------------------------------

std::unique_ptr<CKXDialUpdateUIProc> CKXDialUpdateUI::pCreeProc(PFNUPDATEUI pfn)
{
    return std::make_unique<CKXDialUpdateUIProc>(pfn);
}

void CKXDialUpdateUI::Ajoute(const CXYString& sChamp, int nIndice, bool bPlan, PFNUPDATEUI pfn)
{
    if (sChamp.bEstVide()) return;
    auto it = std::ranges::find(m_tabProcs, pfn, [](const auto& pcl) { return pcl->m_pfn; });
    if (it == m_tabProcs.end()) it = m_tabProcs.insert(it, pCreeProc(pfn));
    (*it)->m_tabEntrees.push_back({{sChamp, nIndice, bPlan}});
}

void CKXDialUpdateUI::nMetAJour()
{
    CKXDialUICmd clCommande;
    MetAJourTout(clCommande);
}

// By index: a procedure may register others.
void CKXDialUpdateUI::MetAJourTout(CKXDialUICmd& clCommande)
{
    for (std::size_t i = 0; i < m_tabProcs.size(); ++i) {
        CKXDialUpdateUIProc& clProc = *m_tabProcs[i];
        clProc.Demande(m_pContexte, clCommande);
        for (auto& st : clProc.m_tabEntrees) clProc.Applique(m_pContexte, st, clCommande);
    }
}

void CKXDialUpdateUI::MetAJourChamp(const CXYString& sCle, CKXDialUICmd& clCommande)
{
    for (std::size_t i = 0; i < m_tabProcs.size(); ++i) {
        CKXDialUpdateUIProc& clProc = *m_tabProcs[i];
        for (std::size_t j = 0; j < clProc.m_tabEntrees.size(); ++j) {
            if (!bACle(clProc.m_tabEntrees[j], sCle)) continue;
            clProc.Demande(m_pContexte, clCommande);
            clProc.Applique(m_pContexte, clProc.m_tabEntrees[j], clCommande);
        }
    }
}

void CKXDialUpdateUI::OublieApplicabilite()
{
    for (const auto& pclProc : m_tabProcs)
        for (auto& st : pclProc->m_tabEntrees) st.eApplicable = CKXDialUpdateUIProc::eAPPLICABLE::INCONNU;
}

// ---- Scopes --------------------------------------------------------------------------------------------------------

CKXDialAutoAllUpdateUI::CKXDialAutoAllUpdateUI(CKXDialUpdateUI& clUpdateUI, PFNMISEAJOUR pfnMiseAJour)
    : m_pclUpdateUI(&clUpdateUI), m_bPremier(!clUpdateUI.m_pclPortee), m_pfnMiseAJour(pfnMiseAJour)
{
    if (m_bPremier) clUpdateUI.m_pclPortee = this;
}

CKXDialAutoAllUpdateUI::~CKXDialAutoAllUpdateUI() { Termine(); }

// The table names this scope until the pass is over, so that scopes opened by the pass run none.
void CKXDialAutoAllUpdateUI::Termine()
{
    if (!std::exchange(m_bPremier, false)) return;
    if (m_pfnMiseAJour)
        m_pfnMiseAJour(*this);
    else
        m_pclUpdateUI->nMetAJour();
    m_pclUpdateUI->m_pclPortee = nullptr;
}
