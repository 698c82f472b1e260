#include "platform/language/dialogs/dialog_window.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <unordered_set>

// ---- Elements -----------------------------------------------------------------------------------

namespace {
std::unordered_set<const void*>& tabVivants()
{
    static std::unordered_set<const void*> s_tab;
    return s_tab;
}
} // namespace

CElementDialogue::CElementDialogue() { tabVivants().insert(this); }
CElementDialogue::~CElementDialogue() { tabVivants().erase(this); }
bool CElementDialogue::bVivant(const void* pElement) { return tabVivants().contains(pElement); }

std::u16string CVariableDialogue::sNomComplet() const { return m_clFenetre.sNomComplet() + u"." + m_st.sNom; }

tVALEUR CVariableDialogue::clLit(int nPropriete, int)
{
    if (nPropriete == PROP_VALEUR) return m_st.clValeur;
    if (nPropriete == PROP_NOM) return m_st.sNom;
    if (nPropriete == PROP_NOMCOMPLET) return sNomComplet();
    throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(m_st.sNom) + " is a variable");
}

void CVariableDialogue::Ecrit(int nPropriete, int, tVALEUR clValeur)
{
    if (nPropriete != PROP_VALEUR) throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(m_st.sNom) + " is a variable");
    if (std::holds_alternative<bool>(m_st.clValeur))
        m_st.clValeur = nEntierDe(clValeur) != 0;
    else if (std::holds_alternative<std::int64_t>(m_st.clValeur))
        m_st.clValeur = nEntierDe(clValeur);
    else if (std::holds_alternative<double>(m_st.clValeur))
        m_st.clValeur = dReelDe(clValeur);
    else
        m_st.clValeur = sTexteDe(clValeur);
}

// ---- Window -------------------------------------------------------------------------------------

CFenetreDialogue::CFenetreDialogue(CDescriptionPtr pstDesc, const std::u16string& sNom, eOUVERTURE eGenre)
    : m_pstDesc(std::move(pstDesc)), m_sNom(sNom), m_eGenre(eGenre), m_pclVue(std::make_unique<CVueDialogue>(*this))
{
    for (const stDESCVARIABLE& st : m_pstDesc->tabVariables) {
        m_tabVariables.push_back(std::make_unique<CVariableDialogue>(*this, st));
        m_tabElements[sCle(st.sNom)] = m_tabVariables.back().get();
    }
    for (const stDESCCHAMP& st : m_pstDesc->tabChamps) clAjouteChamp(st, nullptr);

    for (const auto& pclChamp : m_tabChamps) {
        for (const std::u16string& sGroupe : pclChamp->stGetDescription().tabGroupes)
            if (auto* pclGroupe = dynamic_cast<CChampDialogue*>(pclChercheIci(sCle(sGroupe))))
                pclGroupe->AjouteMembre(*pclChamp);
        if (!pclChamp->bVisible()) pclChamp->Ecrit(PROP_VISIBLE, 0, false); // with the controls of a group
    }
}

CFenetreDialogue::~CFenetreDialogue() { m_pclVue->Detruit(); }

CChampDialogue& CFenetreDialogue::clAjouteChamp(const stDESCCHAMP& stDesc, CChampDialogue* pclParent)
{
    CChampDialogue& cl = *m_tabChamps.emplace_back(std::make_unique<CChampDialogue>(*this, stDesc, pclParent));
    m_tabElements[sCle(stDesc.sNom)] = &cl;
    for (const stDESCCHAMP& st : stDesc.tabFils) clAjouteChamp(st, &cl);
    return cl;
}

CChampDialogue& CFenetreDialogue::clClone(CChampDialogue& clModele, const std::u16string& sNom)
{
    if (sNom.empty() || pclChercheIci(sCle(sNom)))
        throw CErreurLangage(KSE_ERREUR_ARGUMENT, "the copy's name \"" + s8Bits(sNom) + "\" is taken");
    auto pst = std::make_unique<stDESCCHAMP>(clModele.stGetDescription());
    pst->sNom = sNom;
    pst->tabFils.clear(); // their names are taken, too
    m_tabDescClones.push_back(std::move(pst));
    CChampDialogue& cl = clAjouteChamp(*m_tabDescClones.back(), clModele.pclGetParent());
    m_pclVue->SignaleTout();
    return cl;
}

void CFenetreDialogue::SupprimeClone(CChampDialogue& clChamp)
{
    const auto itDesc = std::find_if(m_tabDescClones.begin(), m_tabDescClones.end(),
                                     [&](const auto& p) { return p.get() == &clChamp.stGetDescription(); });
    if (itDesc == m_tabDescClones.end())
        throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(clChamp.sNom()) + " is no copy of a control");
    m_pclVue->Oublie(clChamp);
    m_tabElements.erase(sCle(clChamp.sNom()));
    clChamp.Detache();
    std::erase_if(m_tabChamps, [&](const auto& p) { return p.get() == &clChamp; });
    m_tabDescClones.erase(itDesc);
    m_pclVue->SignaleTout();
}

CElementDialogue* CFenetreDialogue::pclChercheIci(const std::u16string& sCleNom) const
{
    const auto it = m_tabElements.find(sCleNom);
    return it == m_tabElements.end() ? nullptr : it->second;
}

std::u16string CFenetreDialogue::sNomComplet() const { return m_pclPorteur ? m_pclPorteur->sNomComplet() : m_sNom; }

CFenetreDialogue& CFenetreDialogue::clGetRacine()
{
    CFenetreDialogue* pcl = this;
    while (pcl->m_pclPorteur) pcl = &pcl->m_pclPorteur->clGetFenetre();
    return *pcl;
}

void CFenetreDialogue::Ferme()
{
    m_bFermee = true;
    for (const auto& pclChamp : m_tabChamps)
        if (pclChamp->pclGetInterne()) pclChamp->pclGetInterne()->Ferme();
    m_pclVue->Detruit();
}

tVALEUR CFenetreDialogue::clLit(int nPropriete, int)
{
    const auto itEcrite = m_tabProprietes.find(nPropriete);
    RECT rc = {};
    GetWindowRect(m_pclVue->hGetFenetre(), &rc);
    switch (nPropriete) {
    case PROP_NOM:
        return m_sNom;
    case PROP_NOMCOMPLET:
        return sNomComplet();
    case PROP_TYPE:
        return std::int64_t{1};
    case PROP_PLAN:
        return std::int64_t{m_nPlan};
    case PROP_VISIBLE:
        return itEcrite == m_tabProprietes.end() || nEntierDe(itEcrite->second) != 0;
    case PROP_AFFICHAGE:
        return itEcrite == m_tabProprietes.end() || nEntierDe(itEcrite->second) != 0;
    case PROP_TITRE:
    case PROP_LIBELLE:
        return itEcrite == m_tabProprietes.end() ? tVALEUR(m_pstDesc->sTitre) : itEcrite->second;
    case PROP_X:
    case PROP_XINITIAL:
        return std::int64_t{rc.left};
    case PROP_Y:
    case PROP_YINITIAL:
        return std::int64_t{rc.top};
    case PROP_HAUTEUR:
    case PROP_HAUTEURINITIALE:
        return std::int64_t{rc.bottom - rc.top};
    case PROP_LARGEUR:
    case PROP_LARGEURINITIALE:
        return std::int64_t{rc.right - rc.left};
    default:
        return itEcrite == m_tabProprietes.end() ? tVALEUR(std::u16string()) : itEcrite->second;
    }
}

void CFenetreDialogue::Ecrit(int nPropriete, int, tVALEUR clValeur)
{
    const HWND hWnd = m_pclVue->hGetFenetre();
    const int n = nEntier32De(clValeur);
    RECT rc = {};
    GetWindowRect(hWnd, &rc);
    POINT ptCoin{rc.left, rc.top};
    if (const HWND hParent = GetAncestor(hWnd, GA_PARENT); hParent != GetDesktopWindow())
        ScreenToClient(hParent, &ptCoin);
    switch (nPropriete) {
    case PROP_PLAN:
        m_nPlan = n;
        m_pclVue->SignaleTout();
        return;
    case PROP_VALEURRENDUE:
        m_pclValeurRendue = std::make_unique<tVALEUR>(std::move(clValeur));
        return;
    case PROP_X:
        MoveWindow(hWnd, n, ptCoin.y, rc.right - rc.left, rc.bottom - rc.top, true);
        return;
    case PROP_Y:
        MoveWindow(hWnd, ptCoin.x, n, rc.right - rc.left, rc.bottom - rc.top, true);
        return;
    case PROP_LARGEUR:
        MoveWindow(hWnd, ptCoin.x, ptCoin.y, n, rc.bottom - rc.top, true);
        return;
    case PROP_HAUTEUR:
        MoveWindow(hWnd, ptCoin.x, ptCoin.y, rc.right - rc.left, n, true);
        return;
    case PROP_VISIBLE:
        ShowWindow(hWnd, n ? SW_SHOW : SW_HIDE);
        break;
    case PROP_TITRE:
    case PROP_LIBELLE:
        SetWindowTextW(hWnd, sTexteDe(clValeur).c_str());
        break;
    default:
        break;
    }
    m_tabProprietes[nPropriete] = std::move(clValeur);
}
