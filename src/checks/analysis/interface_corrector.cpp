/*
 * Gathers the controls of a window, or a selection of them, step by step into nested columns and
 * rows, and holds the groups against a set of rules to suggest corrections. bPrepare must come
 * first: it collects the controls, sets framing labels aside and makes the first pass.
 * bSuggestionSuivante then moves a cursor of element and rule to the next broken rule, making
 * further passes as levels run out; describing, applying and drawing work at that cursor. Applied
 * steps go onto a history from which bRetablit restores cursor and level.
 */
#include "checks/analysis/interface_corrector.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/containers/surface_index.h"
#include "base/host/host_services.h"
#include "checks/analysis/corrector_rules.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <cmath>
#include <map>

// Indexed by bPlateformeMobile: the 8s are for mobile windows, the 6s for the others.
const stECARTSSTANDARD stEcartsStandard[2] = {{6, 6, 6, 6}, {8, 8, 8, 8}};

namespace {
// The order of the values matters: bAccepteElement keeps an answer from 3 upwards for the elements
// that follow and asks again below that.
constexpr int REPONSE_OUITOUS = 3, REPONSE_NONTOUS = 4, REPONSE_ANNULER = 5, REPONSE_NON = 2;

// ---- One pass -------------------------------------------------------------------------------------------------------

// Gathers the elements of a level into columns, or into rows: then across and down change places here.
class CPasse
{
public:
    CPasse(CElementsHarmo tabNiveau, bool bColonnes, bool bMemeType);
    // Call it once per object, as it empties the places while it works.
    CElementsHarmo tabRegroupe();

private:
    // SANS_SCORE lies below every real score, so a plain comparison for the best rejects it. SEUIL
    // keeps a slight overlap from counting as an obstacle.
    static constexpr int SANS_SCORE = -1, SEUIL = 6;
    struct stPLACE
    {
        std::shared_ptr<CHarmoElement> pcl;
        RECT rc; // across and down as this pass has them
    };

    RECT GetRect(const CHarmoElement& cl) const
    {
        // For rows the axes are swapped: left 10, top 20, right 110, bottom 40 becomes 20, 10, 40,
        // 110. The rest of the class then has to know columns only.
        const RECT& rc = cl.GetRectExterieur();
        return m_bColonnes ? rc : RECT{rc.top, rc.left, rc.bottom, rc.right};
    }
    static RECT GetUnion(const RECT& rc, const RECT& rcAutre)
    {
        return {std::min(rc.left, rcAutre.left), std::min(rc.top, rcAutre.top), std::max(rc.right, rcAutre.right),
                std::max(rc.bottom, rcAutre.bottom)};
    }
    static bool bRecouvre(const RECT& rc, const RECT& rcAutre)
    {
        return nRecouvrement(rc.left, rc.right, rcAutre.left, rcAutre.right) >= SEUIL &&
               nRecouvrement(rc.top, rc.bottom, rcAutre.top, rcAutre.bottom) >= SEUIL;
    }
    int nScore(const stPLACE& st, int nAutre) const;
    std::vector<int> tabVoisins(const RECT& rc, bool bBas) const;
    bool bRattache(const stPLACE& st);

    const bool m_bColonnes, m_bMemeType;
    std::vector<stPLACE> m_tabPlaces; // the elements in their order, then the groups; null once an element is gathered
    // Divides the numbers used in m_tabPlaces and in the index: below it are elements still to be
    // placed, from it on groups.
    std::size_t m_nElements;
    std::optional<CIndexSurface> m_clIndex;
};

CPasse::CPasse(CElementsHarmo tabNiveau, bool bColonnes, bool bMemeType)
    : m_bColonnes(bColonnes), m_bMemeType(bMemeType), m_nElements(tabNiveau.size())
{
    for (auto& pcl : tabNiveau) m_tabPlaces.push_back({pcl, GetRect(*pcl)});
    // The lowest first: elements are taken from the end.
    std::ranges::stable_sort(m_tabPlaces, std::greater(),
                             [](const stPLACE& st) { return std::pair(st.rc.top, st.rc.left); });
    // Needs at least one element. The index can be made only once the area around all of them is
    // known, which is why it is optional.
    RECT rc = m_tabPlaces.front().rc;
    for (const stPLACE& st : m_tabPlaces) rc = GetUnion(rc, st.rc);
    m_clIndex.emplace(rc, m_nElements);
    // The index knows elements by their position in m_tabPlaces, so the vector must not be
    // reordered from here on.
    for (int i = 0; i < std::ssize(m_tabPlaces); ++i) m_clIndex->Ajoute(i, m_tabPlaces[i].rc);
}

CElementsHarmo CPasse::tabRegroupe()
{
    // Goes from the topmost element down. With three elements, number 2 founds group 3; number 1
    // below it may join; number 0, standing beside them, founds group 4, and two groups result.
    for (std::size_t i = m_nElements; i-- > 0;) {
        const stPLACE st = std::exchange(m_tabPlaces[i], {});
        // Taken out first, or the element would find itself as a neighbour and as an obstacle.
        m_clIndex->Retire(static_cast<int>(i), st.rc);
        if (bRattache(st)) continue;
        auto pclNoeud = std::make_shared<CHarmoNoeud>();
        pclNoeud->Ajoute(st.pcl);
        // The group takes over the framing labels, because nScore compares them when further
        // elements want to join.
        pclNoeud->tabGetEncadrements() = st.pcl->tabGetEncadrements();
        m_tabPlaces.push_back({pclNoeud, st.rc});
        m_clIndex->Ajoute(static_cast<int>(std::ssize(m_tabPlaces)) - 1, st.rc);
    }
    CElementsHarmo tabNoeuds;
    // Even a lone element comes back inside a node. After a pass the level holds nothing but
    // nodes, which clGetCourant relies on for its cast.
    for (std::size_t i = m_nElements; i < m_tabPlaces.size(); ++i) tabNoeuds.push_back(std::move(m_tabPlaces[i].pcl));
    return tabNoeuds;
}

// How well they fit into one column, from 1 to 101. Nothing else may stand between them.
int CPasse::nScore(const stPLACE& st, int nAutre) const
{
    const stPLACE& stAutre = m_tabPlaces[nAutre];
    if (m_bMemeType && st.pcl->nGetType() != stAutre.pcl->nGetType()) return SANS_SCORE;
    // What stands inside a frame isn't put into a column with what stands outside it.
    if (!stAutre.pcl->bMemesEncadrements(*st.pcl)) return SANS_SCORE;
    const RECT &rc = st.rc, &rcAutre = stAutre.rc;
    const int nH = nRecouvrement(rcAutre.left, rcAutre.right, rc.left, rc.right),
              nV = nRecouvrement(rcAutre.top, rcAutre.bottom, rc.top, rc.bottom);
    // More overlap down than across means that they stand side by side: 80 across and 0 down
    // scores 80, while 10 across and 60 down is refused.
    if (nH <= 0 || nH < nV) return SANS_SCORE;
    const RECT rcUnion = GetUnion(rc, rcAutre);
    // The other one lies within the union itself and has to be left out; the element being placed
    // has already left the index.
    const bool bTraverse =
        m_clIndex->bUnDans(rcUnion, [&](int n) { return n != nAutre && bRecouvre(m_tabPlaces[n].rc, rcUnion); });
    return bTraverse ? SANS_SCORE : nH;
}

// Who may share a column with what lies there, below it or above. One that stands in the way ends the search: it cuts
// off whatever lies behind.
std::vector<int> CPasse::tabVoisins(const RECT& rc, bool bBas) const
{
    std::vector<int> tab;
    // The search goes on as long as this returns true. One element may turn up in several lines,
    // hence the sorting and removal of doubles, which also leaves the result in the order of the
    // numbers.
    m_clIndex->PourLignes(rc, bBas, [&](const std::vector<int>& tabLigne, int nBord) {
        tab.insert(tab.end(), tabLigne.begin(), tabLigne.end());
        std::ranges::sort(tab);
        const auto tabDoubles = std::ranges::unique(tab);
        tab.erase(tabDoubles.begin(), tabDoubles.end());
        // The strip reaches from the far edge of the starting rectangle to the border of the lines
        // seen so far.
        const RECT rcBande = bBas ? RECT{rc.left, rc.top, rc.right, nBord} : RECT{rc.left, nBord, rc.right, rc.bottom};
        return std::ranges::none_of(tab, [&](int n) { return bRecouvre(m_tabPlaces[n].rc, rcBande); });
    });
    return tab;
}

// To the group that it fits best, unless it fits an element that is still to come much better.
bool CPasse::bRattache(const stPLACE& st)
{
    const int nPremierNoeud = static_cast<int>(m_nElements);
    int nMeilleur = -1, nMeilleurScore = SANS_SCORE;
    // Among groups with the same score the first one stays, since a later one has to be strictly
    // better.
    for (const int n : tabVoisins(st.rc, false))
        if (const int nNote = n >= nPremierNoeud ? nScore(st, n) : SANS_SCORE; nNote > nMeilleurScore) {
            nMeilleur = n;
            nMeilleurScore = nNote;
        }
    if (nMeilleur < 0) return false;
    for (const int n : tabVoisins(st.rc, true))
        if (const int nNote = n < nPremierNoeud ? nScore(st, n) : SANS_SCORE; nNote != SANS_SCORE) {
            // A group at 40 loses the element to a waiting one at 81 but keeps it at 80. As scores
            // end at 101, a group at 51 or more can't be outbid. Only the first waiting element
            // that fits at all is weighed.
            if (nNote > 2 * nMeilleurScore) return false;
            break;
        }
    // The reference holds because nothing is added to m_tabPlaces here. The cast below holds
    // because numbers from m_nElements on are nodes made by tabRegroupe.
    stPLACE& stNoeud = m_tabPlaces[nMeilleur];
    static_cast<CHarmoNoeud&>(*stNoeud.pcl).Ajoute(st.pcl);
    // The group has grown, so the index gets the new rectangle together with the old one.
    const RECT rcAvant = std::exchange(stNoeud.rc, GetRect(*stNoeud.pcl));
    m_clIndex->Ajoute(nMeilleur, stNoeud.rc, &rcAvant);
    return true;
}
} // namespace

CCorrecteurIHM::CCorrecteurIHM() : m_tabRegles(tabCreeReglesIHM(*this)) {}
CCorrecteurIHM::~CCorrecteurIHM() = default;

void CCorrecteurIHM::Vide()
{
    m_tabNiveau.clear();
    m_clCopieNiveau.reset();
    m_tabHistorique.clear();
    m_tabEncadrements.clear();
    m_nPasse = m_nElement = 0;
    // One before the first rule, as bSuggestionSuivante advances before it looks. The rules
    // themselves outlive this reset.
    m_nRegle = -1;
    m_bColonnes = true;
    m_eEtat = ETAT_REGROUPE;
    m_bSelection = false;
}

// ---- The controls ---------------------------------------------------------------------------------------------------

bool CCorrecteurIHM::stREPONSES::bAnnule() const { return nInvisible == REPONSE_ANNULER || nDehors == REPONSE_ANNULER; }

bool CCorrecteurIHM::bAccepteElement(const CEBase& clElement, stREPONSES& stReponses) const
{
    constexpr UINT QUESTION_INVISIBLE = 4123, QUESTION_DEHORS = 4124;
    const auto bVeut = [&](int& nReponse, UINT nQuestion) {
        // The answers are shared by the whole collection: after "yes to all" (3) there are no more
        // questions, after a plain "no" (2) the next such element asks again.
        if (nReponse < REPONSE_OUITOUS) nReponse = nAfficheMessageRes(5, nQuestion, clElement.sGetNom().sGetChaine());
        return nReponse != REPONSE_NON && nReponse != REPONSE_NONTOUS && nReponse != REPONSE_ANNULER;
    };
    if (clElement.nGetTypeElement() == TYPE_COLONNE) return false;
    if (!clElement.nLitProp(PROP_VISIBLE) && !bVeut(stReponses.nInvisible, QUESTION_INVISIBLE)) return false;

    RECT rcClient{};
    m_pclFenetre->bGetRectClient(rcClient);
    const RECT rc = clElement.GetRect();
    // Only what lies entirely beyond an edge is outside; touching it is still inside. Being off to
    // the left is tolerated for elements that the user selected.
    const bool bDehors = rc.bottom < rcClient.top || rc.left > rcClient.right || rc.top > rcClient.bottom ||
                         (!m_bSelection && rc.right < rcClient.left);
    return !bDehors || bVeut(stReponses.nDehors, QUESTION_DEHORS);
}

bool CCorrecteurIHM::bCollecte(const std::vector<CEBase*>& tabElements)
{
    stREPONSES stReponses;
    for (CEBase* pcl : tabElements) {
        // A refused element is merely skipped, whereas a cancelled question gives up the whole
        // collection.
        if (bAccepteElement(*pcl, stReponses))
            m_tabNiveau.push_back(std::make_shared<CHarmoFeuille>(*pcl));
        else if (stReponses.bAnnule())
            return false;
    }
    return true;
}

bool CCorrecteurIHM::bContientOnglet() const
{
    return std::ranges::any_of(m_tabNiveau, [](const auto& pcl) { return pcl->nGetType() == TYPE_ONGLET; });
}

bool CCorrecteurIHM::bPrepare(CDocFenetre& clDoc, CEFenetre& clFenetre, const std::vector<CEBase*>& tabSelection)
{
    constexpr UINT AVEC_ONGLET = 4125;
    Vide();
    m_pclDoc = &clDoc;
    m_pclFenetre = &clFenetre;
    m_pstEcarts = &stEcartsStandard[clFenetre.bPlateformeMobile()];
    // Has to be set before bCollecte, because bAccepteElement reads it, as it does m_pclFenetre.
    m_bSelection = !tabSelection.empty();
    std::vector<CEBase*> tabElements = tabSelection;
    // With a selection the loop doesn't run at all, so special elements are filtered out only when
    // the whole window is taken.
    for (int i = 0; !m_bSelection && i < clFenetre.nGetNbEnfants(); ++i)
        if (CEBase* pcl = clFenetre.pGetEnfantBase(i); !bEstElementSpecial(*pcl)) tabElements.push_back(pcl);
    if (!bCollecte(tabElements) || m_tabNiveau.empty()) return false;
    if (bContientOnglet()) {
        nMessageHote(hGetDernierePopupActive(), AVEC_ONGLET, MB_OK | MB_ICONINFORMATION);
        return false;
    }
    ExtraitEncadrements();
    // A pass reads the first element of its level and so can't start on an empty one.
    if (m_tabNiveau.empty()) return false;
    m_bColonnes = false; // the first pass turns it
    return bNiveauSuivant();
}

// ---- Framing labels -------------------------------------------------------------------------------------------------

// Labels that surround others leave the level; what they surround remembers them.
void CCorrecteurIHM::ExtraitEncadrements()
{
    RECT rc = m_tabNiveau.front()->GetRect();
    for (const auto& pcl : m_tabNiveau) UnionRect(&rc, &rc, &pcl->GetRect());
    CIndexSurface clIndex(rc, m_tabNiveau.size());
    for (int i = 0; i < std::ssize(m_tabNiveau); ++i) clIndex.Ajoute(i, m_tabNiveau[i]->GetRect());
    // The index refers to positions in m_tabNiveau, so the level stays untouched in this loop and
    // the labels are removed at the end. The cast to CHarmoFeuille holds because no pass has made
    // nodes yet.
    for (const auto& pcl : m_tabNiveau) {
        if (!pcl->bEstLibelle()) continue;
        bool bEncadre = false;
        auto clLibelle = std::static_pointer_cast<CHarmoFeuille>(pcl);
        // Returns false even after a hit, so that the search goes on and everything inside the
        // label is told about it.
        clIndex.bUnDans(pcl->GetRect(), [&](int n) {
            if (m_tabNiveau[n] == pcl || !pcl->bContientRect(*m_tabNiveau[n])) return false;
            m_tabNiveau[n]->AjouteEncadrement(*clLibelle);
            bEncadre = true;
            return false;
        });
        if (bEncadre) m_tabEncadrements.push_back(std::move(clLibelle));
    }
    // The innermost first: a label around another frames both that one and its content.
    std::ranges::stable_sort(m_tabEncadrements, {}, [](const auto& pcl) {
        // The area is calculated in long long, since the product of two int sizes could overflow.
        // A label of 300 by 200 comes before one of 600 by 400.
        return static_cast<long long>(pcl->GetRect().nLargeur()) * pcl->GetRect().nHauteur();
    });
    std::vector<const CHarmoElement*> tabRetires;
    for (const auto& pcl : m_tabEncadrements) tabRetires.push_back(pcl.get());
    std::ranges::sort(tabRetires);
    std::erase_if(m_tabNiveau, [&](const auto& pcl) { return std::ranges::binary_search(tabRetires, pcl.get()); });
}

// A label whose content has become one element belongs to it.
void CCorrecteurIHM::AttacheEncadrements()
{
    // Lists for each label the elements of the level that still name it. A label around three
    // fields has three entries at first, and can be attached once passes have gathered them into
    // one.
    std::map<CHarmoFeuille*, std::vector<CHarmoElement*>> tabContenus;
    for (const auto& pcl : m_tabNiveau)
        for (CHarmoFeuille* pclLibelle : pcl->tabGetEncadrements()) tabContenus[pclLibelle].push_back(pcl.get());
    for (const auto& pclLibelle : m_tabEncadrements) {
        const auto it = tabContenus.find(pclLibelle.get());
        // An element that already has a frame takes no second one. The inner label comes first in
        // the list, and the outer one waits for a later pass.
        if (it == tabContenus.end() || it->second.size() != 1 || it->second.front()->pGetCadre()) continue;
        it->second.front()->FixeCadre(pclLibelle.get());
        it->second.front()->RetireEncadrement(*pclLibelle);
    }
}

// ---- Levels ---------------------------------------------------------------------------------------------------------

bool CCorrecteurIHM::bNiveauSuivant()
{
    if (m_eEtat == ETAT_FINAL) return false;
    ++m_nPasse;
    m_bColonnes = !m_bColonnes;
    // The copy belongs to the level being left. Steps in the history keep it alive through their
    // own shared pointer.
    m_clCopieNiveau.reset();
    const std::size_t nAvant = m_tabNiveau.size();
    Regroupe();
    AttacheEncadrements();
    // Grouping ends after two passes in a row without effect, one for columns and one for rows.
    // The first two passes join only elements of the same type, so standing still counts from pass
    // 3: if 3 and 4 change nothing, 4 makes the root and the next call returns false.
    if (m_tabNiveau.size() != nAvant)
        m_eEtat = ETAT_REGROUPE;
    else if (m_eEtat == ETAT_SANSEFFET) {
        m_eEtat = ETAT_FINAL;
        CreeRacine();
    } else if (m_nPasse > 2)
        m_eEtat = ETAT_SANSEFFET;
    // True for the final level as well, so that its root is still held against the rules.
    return true;
}

void CCorrecteurIHM::Regroupe()
{
    constexpr int PASSES_MEMETYPE = 2;
    m_tabNiveau = CPasse(std::move(m_tabNiveau), m_bColonnes, m_nPasse <= PASSES_MEMETYPE).tabRegroupe();
}

void CCorrecteurIHM::CreeRacine()
{
    // A single element is its own root.
    if (m_tabNiveau.size() < 2) return;
    auto pclRacine = std::make_shared<CHarmoNoeud>();
    for (auto& pcl : m_tabNiveau) pclRacine->Ajoute(std::move(pcl));
    m_tabNiveau.assign(1, std::move(pclRacine));
}

// ---- Suggestions ----------------------------------------------------------------------------------------------------

CHarmoNoeud& CCorrecteurIHM::clGetCourant() const { return static_cast<CHarmoNoeud&>(*m_tabNiveau.at(m_nElement)); }

bool CCorrecteurIHM::bSuggestionSuivante()
{
    for (;;) {
        for (; m_nElement < std::ssize(m_tabNiveau); ++m_nElement) {
            // Resumes after the rule where the last call stopped. The element stays the same until
            // its rules are used up, so one group can give several suggestions.
            while (++m_nRegle < std::ssize(m_tabRegles))
                if (!m_tabRegles[m_nRegle]->bRespecte()) return true;
            m_nRegle = -1;
        }
        // The level is done, so the cursor goes back to the start before the next pass replaces
        // the elements.
        m_nElement = 0;
        if (!bNiveauSuivant()) return false;
    }
}

void CCorrecteurIHM::DecritRegle(stSUGGESTION& stSuggestion)
{
    stSuggestion = {};
    // Valid only while the cursor is on a rule, after bSuggestionSuivante returned true. With
    // m_nRegle at -1, at() throws.
    m_tabRegles.at(m_nRegle)->Decrit(stSuggestion);
}

// What turned out to change nothing has no step of its own: going back from it undoes nothing.
eEXECUTION CCorrecteurIHM::eAppliqueRegle(const stSUGGESTION& stChoix)
{
    constexpr UINT TEXTE_CORRECTION = 10806;
    const CTReference<CCheckDeleteThis> clGarde = m_pclDoc->pGetCheckDeleteThis();
    CRegleIHM& clRegle = *m_tabRegles.at(m_nRegle);
    clRegle.LitChoix(stChoix);
    // Recorded before the change, as not applied. If the modification can't be started, the entry
    // stays that way and going back won't undo anything for it.
    EmpileHistorique(false);
    CContremaitre& clContremaitre = m_pclDoc->clGetContremaitre();
    if (const eEXECUTION e = clContremaitre.DebutModificationId(TEXTE_CORRECTION); e != eEXECUTION::FAIT) return e;
    clRegle.Applique(*m_pclDoc);
    // Applying may cost the document its life. From then on no member may be used, so this test
    // has to come before the history is touched.
    if (!clGarde->bVivant()) return eEXECUTION::PERDU;
    m_tabHistorique.back().bApplique = clContremaitre.bFinModification();
    return eEXECUTION::FAIT;
}

void CCorrecteurIHM::DessineSuggestion(CDC& clDC) const
{
    // Before the first pass the level may hold bare controls rather than nodes, and the cast in
    // clGetCourant would be wrong.
    if (m_nPasse == 0 || m_nElement < 0 || m_nElement >= std::ssize(m_tabNiveau)) return;
    for (const auto& pcl : clGetCourant().tabGetEnfants()) pcl->Dessine(clDC);
}

// ---- Going back -----------------------------------------------------------------------------------------------------

void CCorrecteurIHM::EmpileHistorique(bool bApplique)
{
    // Copied once per level and shared by its steps. The copy holds pointers, so it preserves
    // which elements made up the level, not their state.
    if (!m_clCopieNiveau) m_clCopieNiveau = std::make_shared<CElementsHarmo>(m_tabNiveau);
    m_tabHistorique.push_back({{m_nPasse, m_nElement, m_nRegle, m_bColonnes, m_eEtat}, bApplique, m_clCopieNiveau});
}

bool CCorrecteurIHM::bRetablit()
{
    if (m_tabHistorique.empty()) return true;
    const CTReference<CCheckDeleteThis> clGarde = m_pclDoc->pGetCheckDeleteThis();
    const stETAPE st = std::move(m_tabHistorique.back());
    m_tabHistorique.pop_back();
    // The same pass number means the same level, which then needn't be replaced.
    if (st.stPosition.nPasse != m_nPasse) m_tabNiveau = *st.clNiveau;
    m_clCopieNiveau = st.clNiveau;
    // One undo step matches one applied suggestion; a step that changed nothing must not undo an
    // older one.
    if (st.bApplique) m_pclDoc->Annule(1);
    // False tells the caller that the document is gone; an empty history returns true. The
    // position is restored only after this test.
    if (!clGarde->bVivant()) return false;
    m_nPasse = st.stPosition.nPasse;
    m_nElement = st.stPosition.nElement;
    m_nRegle = st.stPosition.nRegle;
    m_bColonnes = st.stPosition.bColonnes;
    m_eEtat = st.stPosition.eEtat;
    // The undo may have moved controls since the group last looked at them.
    clGetCourant().Rafraichit();
    m_tabRegles.at(m_nRegle)->bRespecte(); // forgets what the rule found about another element
    return true;
}
