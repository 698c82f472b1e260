/*
 * Builds an open dialog window from its description and answers reads and writes by property
 * number. The constructor makes variables and controls and files them by key; Relie then ties
 * tabs, groups and mirrors, which needs the named controls to exist. Copies made at run time go
 * through the same two steps and are later taken apart in an order that keeps their pointers
 * valid. Elements also enter a common set of addresses, so that a kept pointer can be tested
 * before use.
 */
#include "platform/language/dialogs/dialog_window.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/layered_windows.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <span>
#include <unordered_set>

// ---- Elements -----------------------------------------------------------------------------------

namespace {
std::unordered_set<const void*>& tabVivants()
{
    static std::unordered_set<const void*> s_tab;
    return s_tab;
}
} // namespace

// Done in the base class, so an address still counts as alive while the destructors of derived
// classes run. bVivant compares the address and does not follow the pointer, which may therefore
// be a stale one.
CElementDialogue::CElementDialogue() { tabVivants().insert(this); }
CElementDialogue::~CElementDialogue() { tabVivants().erase(this); }
bool CElementDialogue::bVivant(const void* pElement) { return tabVivants().contains(pElement); }

std::u16string CVariableDialogue::sNomComplet() const { return m_clFenetre.sNomComplet() + u"." + m_st.sNom; }

tVALEUR CVariableDialogue::clLit(int nPropriete, int)
{
    if (nPropriete == VALEUR_CHAMP) return m_st.clValeur;
    if (nPropriete == PROP_NOM) return m_st.sNom;
    if (nPropriete == PROP_NOMHOTE) return sNomComplet();
    throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(m_st.sNom) + " is a variable");
}

void CVariableDialogue::Ecrit(int nPropriete, int, tVALEUR clValeur)
{
    if (nPropriete != VALEUR_CHAMP) throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(m_st.sNom) + " is a variable");
    // The value held already decides the type, so the first one fixes it for good: writing 5 to a
    // variable that holds false stores true. What is neither bool, integer nor real becomes text.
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

namespace {
std::u16string sCleDe(const stDESCCHAMP& st) { return sCle(st.bDansCopie() ? st.sCopie + u"." + st.sNom : st.sNom); }

void MetDansCopie(stDESCCHAMP& st, const std::u16string& sCopie)
{
    st.sCopie = sCopie;
    for (stDESCCHAMP& stFils : st.tabFils) MetDansCopie(stFils, sCopie);
}

// What the description says of rows, once they exist.
void DonnePremieresValeurs(CChampDialogue& cl)
{
    const stDESCCHAMP& st = cl.stGetDescription();
    for (const int nVolet : st.tabVoletsCaches) cl.Ecrit(PROP_VISIBLE, nVolet, false);
    const auto it = st.tabProprietes.find(VALEUR_CHAMP);
    // Without a described value, a control whose first pane is hidden starts on the first that is
    // not: with panes 1 and 2 hidden, nVolet stops at 3. If pane 1 is shown, nothing is written.
    if (it == st.tabProprietes.end()) {
        int nVolet = 1;
        while (std::ranges::count(st.tabVoletsCaches, nVolet)) ++nVolet;
        if (nVolet > 1) cl.Ecrit(VALEUR_CHAMP, 0, std::int64_t{nVolet});
    } else if (cl.stGetGenre().eValeur == eVALEURCHAMP::Cases && !cl.pclGetTable()) {
        // Rows count from 1 and the shorter list sets the end: "1|0|1" for two rows writes "1" and
        // "0" and drops the last part.
        const std::vector<std::u16string> tab = tabDecoupe(sTexteDe(it->second), u'|');
        for (int i = 0; i < std::min<int>(std::ssize(tab), cl.clGetLignes().nNombre()); ++i)
            cl.Ecrit(VALEUR_CHAMP, i + 1, tab[i]);
    } else if (cl.pclGetLignes()) {
        cl.Ecrit(VALEUR_CHAMP, 0, it->second);
    }
}
} // namespace

CFenetreDialogue::CFenetreDialogue(CDescriptionPtr pstDesc, const std::u16string& sNom, eOUVERTURE eGenre)
    : m_pstDesc(std::move(pstDesc)), m_sNom(sNom), m_eGenre(eGenre), m_pclVue(std::make_unique<CVueDialogue>(*this))
{
    // A copy, so that the popup's extra variable stays out of the description. It goes in front: a
    // later variable or control with the same key replaces it in m_tabElements.
    std::vector<stDESCVARIABLE> tabVariables = m_pstDesc->tabVariables;
    if (eGenre == eOUVERTURE::Popup) tabVariables.insert(tabVariables.begin(), {u"gbAnnulation", false});
    for (const stDESCVARIABLE& st : tabVariables) {
        m_tabVariables.push_back(std::make_unique<CVariableDialogue>(*this, st));
        m_tabElements[sCle(st.sNom)] = m_tabVariables.back().get();
    }
    for (const stDESCCHAMP& st : m_pstDesc->tabChamps) clAjouteChamp(st, nullptr);
    Relie(0);
}

CFenetreDialogue::~CFenetreDialogue() { m_pclVue->Detruit(); }

// Enters the parent before its children, an order that SupprimeClone counts on. The control refers
// to stDesc itself, which must therefore stay at its address as long as the control exists. Tabs,
// groups and mirrors are not tied until Relie has run.
CChampDialogue& CFenetreDialogue::clAjouteChamp(const stDESCCHAMP& stDesc, CChampDialogue* pclParent)
{
    CChampDialogue& cl = *m_tabChamps.emplace_back(std::make_unique<CChampDialogue>(*this, stDesc, pclParent));
    m_tabElements[sCleDe(stDesc)] = &cl;
    for (const stDESCCHAMP& st : stDesc.tabFils) clAjouteChamp(st, &cl);
    return cl;
}

void CFenetreDialogue::Relie(std::size_t nPremier)
{
    // Two passes, because writing a group's visibility or state reaches its members, and they are
    // all attached only after the first. The span points into m_tabChamps, so nothing called from
    // here may add or remove controls.
    const std::span tab = std::span(m_tabChamps).subspan(nPremier);
    for (const auto& pcl : tab) {
        const stDESCCHAMP& st = pcl->stGetDescription();
        if (CChampDialogue* pclOnglet = pclChercheVoisin(*pcl, st.sOnglet); st.nVolet && pclOnglet != pcl.get())
            pcl->FixeOnglet(pclOnglet);
        for (const std::u16string& sGroupe : st.tabGroupes)
            if (CChampDialogue* pclGroupe = pclChercheVoisin(*pcl, sGroupe)) pclGroupe->AjouteMembre(*pcl);
        DonnePremieresValeurs(*pcl);
    }
    for (const auto& pcl : tab) {
        // The controls of a group follow it.
        if (!pcl->bVisible()) pcl->Ecrit(PROP_VISIBLE, 0, false);
        if (pcl->nGetEtat() != ETAT_ACTIF) pcl->Ecrit(PROP_ETAT, 0, std::int64_t{pcl->nGetEtat()});
        if (CChampDialogue* pclOriginal = pclChercheVoisin(*pcl, pcl->stGetDescription().sGetMot(u"mirror"))) {
            m_tabMiroirs.emplace_back(pcl.get(), pclOriginal);
            Reflete(*pclOriginal);
        }
    }
}

CChampDialogue* CFenetreDialogue::pclChercheVoisin(const CChampDialogue& cl, const std::u16string& sNom) const
{
    if (sNom.empty()) return nullptr;
    const std::u16string& sCopie = cl.stGetDescription().sCopie;
    // In a copy named "b", the name "x" is tried as "b.x" and then as "x", so copied controls find
    // each other first. The cast gives null if the name is a variable's.
    CElementDialogue* pcl = sCopie.empty() ? nullptr : pclChercheIci(sCle(sCopie + u"." + sNom));
    return dynamic_cast<CChampDialogue*>(pcl ? pcl : pclChercheIci(sCle(sNom)));
}

bool CFenetreDialogue::bVoletVide(const CChampDialogue& clOnglet, int nVolet) const
{
    // Stays false for a pane on which no control stands, so such a pane is not reported as empty.
    bool bGarni = false;
    for (const auto& pcl : m_tabChamps) {
        const CChampDialogue* p = pcl.get();
        while (p && p->pclGetOnglet() != &clOnglet) p = p->pclGetAutour();
        if (!p || p->stGetDescription().nVolet != nVolet) continue;
        bGarni = true;
        // A plain group or a table's column does not keep a pane filled by itself. Other controls
        // do, unless they or a container on the way up to the tab are hidden.
        const bool bAutour = pcl->stGetGenre().eChamp == enCHAMP::Groupe && !pcl->pclGetInterne();
        bool bVisible = !bAutour && !pcl->pclGetTable();
        for (p = pcl.get(); bVisible && p != &clOnglet; p = p->pclGetAutour()) bVisible = p->bVisible();
        if (bVisible) return false;
    }
    return bGarni;
}

// A mirror is greyed with its original, too.
void CFenetreDialogue::Reflete(CChampDialogue& clChange)
{
    // The empty test comes first, as the exchange sets a flag that is cleared only at the end. The
    // flag stops the writes below from starting another round.
    if (m_tabMiroirs.empty() || std::exchange(m_bReflete, true)) return;
    CChampDialogue* pclOriginal = pclGetOriginal(clChange);
    const auto Copie = [](CChampDialogue& clDe, CChampDialogue& clVers) {
        tVALEUR clValeur = clDe.clLit(VALEUR_CHAMP, 0);
        if (sTexteDe(clVers.clLit(VALEUR_CHAMP, 0)) != sTexteDe(clValeur))
            clVers.Ecrit(VALEUR_CHAMP, 0, std::move(clValeur));
    };
    // A mirror passes its value on only if it differs from the one last noted. Say an original and
    // two mirrors hold "a" and the first mirror becomes "b": the original gets "b", the loop hands
    // it to the second mirror and notes "b" for both. State is copied only when the original
    // changes.
    if (pclOriginal && m_tabValeursMiroirs[&clChange] != sTexteDe(clChange.clLit(VALEUR_CHAMP, 0)))
        Copie(clChange, *pclOriginal);
    for (const auto& [pclMiroir, pcl] : m_tabMiroirs) {
        if (pcl != (pclOriginal ? pclOriginal : &clChange)) continue;
        if (pclMiroir != &clChange) Copie(*pcl, *pclMiroir);
        if (!pclOriginal && pclMiroir->nGetEtat() != pcl->nGetEtat())
            pclMiroir->Ecrit(PROP_ETAT, 0, std::int64_t{pcl->nGetEtat()});
        m_tabValeursMiroirs[pclMiroir] = sTexteDe(pclMiroir->clLit(VALEUR_CHAMP, 0));
    }
    m_bReflete = false;
}

CChampDialogue* CFenetreDialogue::pclGetOriginal(const CChampDialogue& clMiroir) const
{
    const auto it = std::ranges::find_if(m_tabMiroirs, [&](const auto& st) { return st.first == &clMiroir; });
    return it == m_tabMiroirs.end() ? nullptr : it->second;
}

bool CFenetreDialogue::bAMiroir(const CChampDialogue& clOriginal) const
{
    return std::ranges::count(m_tabMiroirs, &clOriginal, [](const auto& st) { return st.second; }) > 0;
}

// The controls inside the copy keep their names, after that of the copy and a dot.
CChampDialogue& CFenetreDialogue::clClone(CChampDialogue& clModele, const std::u16string& sNom)
{
    if (sNom.empty() || pclChercheIci(sCle(sNom)))
        throw CErreurLangage(KSE_ERREUR_ARGUMENT, "the copy's name \"" + s8Bits(sNom) + "\" is taken");
    // Held by pointer, so that the description keeps its address, to which the new controls refer,
    // when m_tabDescClones grows.
    auto pst = std::make_unique<stDESCCHAMP>(clModele.stGetDescription());
    pst->sNom = sNom;
    MetDansCopie(*pst, sNom);
    m_tabDescClones.push_back(std::move(pst));
    // Taken before the controls are added, so that Relie leaves the older ones as they are.
    const std::size_t nPremier = m_tabChamps.size();
    CChampDialogue& cl = clAjouteChamp(*m_tabDescClones.back(), clModele.pclGetParent());
    Relie(nPremier);
    m_pclVue->SignaleTout();
    return cl;
}

void CFenetreDialogue::SupprimeClone(CChampDialogue& clChamp)
{
    const auto itDesc = std::find_if(m_tabDescClones.begin(), m_tabDescClones.end(),
                                     [&](const auto& p) { return p.get() == &clChamp.stGetDescription(); });
    if (itDesc == m_tabDescClones.end())
        throw CErreurLangage(KSE_ERREUR_ARGUMENT, s8Bits(clChamp.sNom()) + " is no copy of a control");
    // One pass finds the descendants at every depth, because parents stand before their children
    // in m_tabChamps.
    std::unordered_set<const CChampDialogue*> tabPartants{&clChamp};
    for (const auto& pcl : m_tabChamps)
        if (tabPartants.contains(pcl->pclGetParent())) tabPartants.insert(pcl.get());
    // Lets go of the controls while they still exist: groups drop them, internal windows are
    // unloaded, the view forgets them and their keys go. The description is erased last, as the
    // keys are made from it and the controls refer to it.
    for (const auto& pcl : m_tabChamps) {
        for (const CChampDialogue* pclPartant : tabPartants) pcl->RetireMembre(*pclPartant);
        if (!tabPartants.contains(pcl.get())) continue;
        if (pcl->pclGetInterne()) CExecuteur::clGet().DechargeInterne(*pcl);
        m_pclVue->Oublie(*pcl);
        m_tabElements.erase(sCleDe(pcl->stGetDescription()));
    }
    std::erase_if(m_tabMiroirs,
                  [&](const auto& st) { return tabPartants.contains(st.first) || tabPartants.contains(st.second); });
    std::erase_if(m_tabChamps, [&](const auto& p) { return tabPartants.contains(p.get()); });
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
    // Set first, so that whatever runs during the teardown finds bOuverte false. The destructor
    // calls Detruit again, so that call has to bear being repeated.
    m_bFermee = true;
    for (const auto& pclChamp : m_tabChamps)
        if (pclChamp->pclGetInterne()) pclChamp->pclGetInterne()->Ferme();
    m_pclVue->Detruit();
}

tVALEUR CFenetreDialogue::clLit(int nPropriete, int)
{
    // Positions and sizes, the initial ones too, are those of the window now, in screen
    // coordinates. Stored properties have defaults until they are written: visible, 100 percent,
    // the described title, else empty text.
    const auto itEcrite = m_tabProprietes.find(nPropriete);
    RECT rc = {};
    GetWindowRect(m_pclVue->hGetFenetre(), &rc);
    switch (nPropriete) {
    case PROP_NOM:
        return m_sNom;
    case PROP_NOMHOTE:
        return sNomComplet();
    case PROP_TYPE:
        return std::int64_t{1};
    case PROP_PLAN:
        return std::int64_t{m_nPlan};
    case PROP_VISIBLE:
        return itEcrite == m_tabProprietes.end() || nEntierDe(itEcrite->second) != 0;
    case PROP_OPACITE:
        return itEcrite == m_tabProprietes.end() ? tVALEUR(std::int64_t{100}) : itEcrite->second;
    case PROP_AFFICHAGEACTIF:
        return itEcrite == m_tabProprietes.end() || nEntierDe(itEcrite->second) != 0;
    case PROP_TITRE:
    case PROP_LIBELLE:
        return itEcrite == m_tabProprietes.end() ? tVALEUR(m_pstDesc->sTitre) : itEcrite->second;
    case PROP_XVIVANT:
    case PROP_XINITIAL:
        return std::int64_t{rc.left};
    case PROP_YVIVANT:
    case PROP_YINITIAL:
        return std::int64_t{rc.top};
    case PROP_HAUTEURVIVANTE:
    case PROP_HAUTEURINITIALE:
        return std::int64_t{rc.nHauteur()};
    case PROP_LARGEURVIVANTE:
    case PROP_LARGEURINITIALE:
        return std::int64_t{rc.nLargeur()};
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
    // MoveWindow counts from the parent's client area for a child window and from the screen for a
    // top-level one, so only a child's corner is converted.
    POINT ptCoin{rc.left, rc.top};
    if (const HWND hParent = GetAncestor(hWnd, GA_PARENT); hParent != GetDesktopWindow())
        ScreenToClient(hParent, &ptCoin);
    switch (nPropriete) {
    case PROP_PLAN:
        m_nPlan = n;
        m_pclVue->SignaleTout();
        return;
    case PROP_VALEURRENVOYEE:
        m_pclValeurRendue = std::make_unique<tVALEUR>(std::move(clValeur));
        return;
    case PROP_XVIVANT:
        MoveWindow(hWnd, n, ptCoin.y, rc.nLargeur(), rc.nHauteur(), true);
        return;
    case PROP_YVIVANT:
        MoveWindow(hWnd, ptCoin.x, n, rc.nLargeur(), rc.nHauteur(), true);
        return;
    case PROP_LARGEURVIVANTE:
        MoveWindow(hWnd, ptCoin.x, ptCoin.y, n, rc.nHauteur(), true);
        return;
    case PROP_HAUTEURVIVANTE:
        MoveWindow(hWnd, ptCoin.x, ptCoin.y, rc.nLargeur(), n, true);
        return;
    case PROP_VISIBLE:
        // Before the view has been shown, the value is only stored. A window that must not take
        // the keyboard is shown without being activated.
        if (m_pclVue->bMontree()) ShowWindow(hWnd, !n ? SW_HIDE : bPrendClavier() ? SW_SHOW : SW_SHOWNOACTIVATE);
        break;
    case PROP_OPACITE: // in percent
        // In whole numbers, 50 percent gives 127; 150 is held to 100 and gives 255.
        SetLayeredWindowAttributes(hWnd, 0, static_cast<BYTE>(std::clamp(n, 0, 100) * 255 / 100), LWA_ALPHA);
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
