#include "dialogs/arrange/planes_dialogs.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/values/plane_numbers.h"
#include "dialogs/arrange/plane_list.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "features/arrange/plane_features.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/resource_strings.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <map>

namespace {
constexpr int PLAN_MAX = 999;
constexpr const char16_t* TABLE_PLANS = u"ZRListeDnd";

// Planes that have controls or a name, and how many controls.
std::map<int, int> tabGetPlans(CObjetFenetre& clObjet)
{
    std::map<int, int> tab;
    for (int i = 1; i <= clObjet.pGetFenetre()->pGetFenetreVivante()->nGetNbNomsPlan(); ++i)
        if (!clObjet.pGetFenetre()->sGetNomPlan(i).bEstVide()) tab[i];
    for (int i = 0; i < clObjet.nGetNbElements(); ++i)
        if (const CEBase& clElement = *clObjet.pGetElement(i); !clElement.bEstInterne())
            for (const int nPlan : tabLitPlans(clElement.LitPropValeur(PROP_PLAN))) ++tab[nPlan];
    std::erase_if(tab, [](const auto& st) { return st.first <= 0 || st.first > PLAN_MAX; });
    return tab;
}

std::vector<int> tabGetPlans(const CEBase& clElement)
{
    std::vector<int> tab = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
    std::erase(tab, 0);
    return tab;
}

CAny clValeurNoms(const std::map<int, CXYString>& tabNoms)
{
    const int nNb = tabNoms.empty() ? 0 : tabNoms.rbegin()->first;
    OnStack<CKXBuffer> clNoms;
    clNoms.EcritEntier(nNb);
    for (int i = 1; i <= nNb; ++i) clNoms.EcritXYString(tabNoms.contains(i) ? tabNoms.at(i) : CXYString());
    CAny clValeur;
    clValeur.FixeBuffer(clNoms.pGetDonnees(), static_cast<int>(clNoms.nGetTailleActuelle()));
    return clValeur;
}
} // namespace

// ---- Planes of controls ---------------------------------------------------------------------------------------------

CFVersPlan::CFVersPlan(CObjetFenetre& clObjet, std::span<CEBase* const> tabSelection, HWND hParent)
    : CKXDialogPilot(u"VersPlan", hParent), m_clObjet(clObjet), m_tabPlans(::tabGetPlans(*tabSelection.front()))
{
    m_bMemesPlans =
        std::ranges::all_of(tabSelection, [&](const CEBase* pcl) { return ::tabGetPlans(*pcl) == m_tabPlans; });
    if (!m_bMemesPlans) m_tabPlans.clear();
}

CFVersPlan::~CFVersPlan() = default;

CKXDialog::tACTIONS CFVersPlan::pGetTableActions()
{
    static const stACTIONDIALOGUE s_tab[] = {{u"AfficheLigneZR", &CFVersPlan::OnAfficheLigne}};
    return s_tab;
}

void CFVersPlan::OnAfficheLigne()
{
    if (m_pclListe) m_pclListe->DemandeVignetteLigne();
}

void CFVersPlan::nInitDialogue()
{
    m_pclListe = std::make_unique<CListePlansZR>(m_clObjet);
    m_pclListe->Remplit(m_bMemesPlans && m_tabPlans.empty() ? std::vector{0} : m_tabPlans);
    CKXDialogPilot::nInitDialogue();
}

void CFVersPlan::Valide()
{
    std::vector<int> tabChoisis = CListePlansZR::tabGetChoisis();
    const bool bAucun = std::erase(tabChoisis, 0) > 0;
    if (tabChoisis == m_tabPlans && (m_bMemesPlans || !bAucun)) return Annule();
    m_tabPlans = std::move(tabChoisis);
    CKXDialogPilot::Valide();
}

// ---- Planes of the window -------------------------------------------------------------------------------------------

CFEditeListePlan::CFEditeListePlan(CDocFenetre& clDoc, HWND hParent)
    : CKXDialogPilot(u"EditeListePlan", hParent), m_clDoc(clDoc)
{
}

CFEditeListePlan::~CFEditeListePlan() = default;

CKXDialog::tACTIONS CFEditeListePlan::pGetTableActions()
{
    static const stACTIONDIALOGUE s_tab[] = {{u"OnDoubleClic", &CFEditeListePlan::OnDoubleClic}};
    return s_tab;
}

void CFEditeListePlan::nInitDialogue()
{
    for (const auto& [nPlan, nChamps] : tabGetPlans(*m_clDoc.pGetObjetFenetre())) {
        m_tabPlans.push_back({nPlan, nPlan, m_clDoc.pGetElementRacine()->sGetNomPlan(nPlan)});
        nTableAjoute(TABLE_PLANS, sChaineFormatee(u"%d\t%s\t%d", nPlan, m_tabPlans.back().sNom, nChamps));
    }
    CKXDialogPilot::nInitDialogue();
}

bool CFEditeListePlan::bLitPlans()
{
    constexpr UINT TEXTE_NOMPRIS = 4786, TEXTE_NUMERO = 90176;
    for (auto it = m_tabPlans.begin(); it != m_tabPlans.end(); ++it) {
        const int nLigne = static_cast<int>(it - m_tabPlans.begin()) + 1;
        const CXYString sSaisi = sLitValeurChampInd(u"COL_Nom", nLigne);
        char16_t szNom[257] = {};
        if (!sSaisi.bEstVide()) nVerifieNom(szNom, std::size(szNom), sSaisi, sSaisi.nGetLongueur(), false);
        it->sNom = szNom;
        it->nNumero = nLitValeurChampInd(u"COL_Numero", nLigne);

        const auto bMemeNom = [&](const stPLAN& st) {
            return !nCompareChaine(st.sNom, szNom, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
        };
        UINT nRefus = 0;
        if (it->nNumero < 1 || it->nNumero > PLAN_MAX ||
            std::ranges::count(m_tabPlans.begin(), it, it->nNumero, &stPLAN::nNumero))
            nRefus = TEXTE_NUMERO;
        else if (*szNom && (std::any_of(m_tabPlans.begin(), it, bMemeNom) ||
                            m_clDoc.pGetElementRacine()->pChercheElementParNom(szNom, true)))
            nRefus = TEXTE_NOMPRIS;
        if (!nRefus) continue;
        nTableSelectionne(TABLE_PLANS, nLigne);
        nMessageHote(pHandleFenetre(), nRefus, MB_OK);
        return false;
    }
    return true;
}

void CFEditeListePlan::OnDoubleClic()
{
    const int nLigne = nTableSelection(TABLE_PLANS, 1);
    if (nLigne < 1 || !bLitPlans()) return;
    m_nPlanAAfficher = m_tabPlans.at(nLigne - 1).nNumero;
    Valide();
}

void CFEditeListePlan::Valide()
{
    if (!bLitPlans()) return;
    std::map<int, int> tabNumeros;
    std::map<int, CXYString> tabNoms;
    for (const stPLAN& st : m_tabPlans) {
        if (st.nNumero != st.nInitial) tabNumeros[st.nInitial] = st.nNumero;
        if (!st.sNom.bEstVide()) tabNoms[st.nNumero] = st.sNom;
    }
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    if (!tabNumeros.empty())
        pclPile->Empile(std::make_unique<CFoncModifieOrdrePlans>(std::move(tabNumeros), clFenetre.nGetPlanCourant()));
    if (const CAny clNoms = clValeurNoms(tabNoms); !clNoms.bEgal(clFenetre.LitPropValeur(PROP_ATTNOMPLANS)))
        pclPile->Empile(std::make_unique<CModifPropFenetre>(PROP_ATTNOMPLANS, clNoms, 0));
    if (!pclPile->bContientFonctionnalites()) return Annule();
    m_pclModifications = std::move(pclPile);
    CKXDialogPilot::Valide();
}

void CFEditeListePlan::ExecuteModifications()
{
    if (m_pclModifications) m_clDoc.bExecuteFoncUtil(std::move(m_pclModifications), nullptr);
}
