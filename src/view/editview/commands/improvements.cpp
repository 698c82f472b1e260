/*
 * Applies rules to a window and its controls, and shows a small mark for each finding that can be
 * explained or corrected. A view shows marks while it has an entry in a static map, which the
 * toggle command adds or erases. Painting, hovering and clicking share one walk over the findings
 * that works out the rectangle of each mark, so the mark drawn and the mark hit agree. Findings
 * are kept for each view and searched again when its window has changed or a correction was
 * applied.
 */
#include "view/editview/commands/improvements.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "checks/analysis/improvement_rules.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/mfc/gdi.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <map>
#include <set>

namespace {
constexpr UINT ID_AMELIORATIONS = 34335;
constexpr int COTE = 14, ECART = 2;

// Holds plain pointers to a rule and to elements of the window, and owns none of them.
struct stCONSTAT
{
    const stRegleAmeliorationIHM* pstRegle;
    CEBase* pclElement; // the window's own for what concerns all of it
    // Another element that the rule's test may name; null if it names none.
    CEBase* pclAutre;
};

// Found anew once the window has changed.
class CAmeliorationsVue
{
public:
    // A change is noticed by comparing the function the undo manager gives for index 0 and the
    // number of elements. A new search refills the vector, so pointers to its entries must not be
    // kept across calls.
    const std::vector<stCONSTAT>& tabGetConstats(CVueFenetre& clVue)
    {
        CXYString sTexte;
        CFoncUtil* pclDerniere = nullptr;
        clVue.pGetDocFenetre()->clGetContremaitre().bGetTexteAnnuler(0, sTexte, 0, &pclDerniere);
        const stETAT st{pclDerniere, clVue.pGetObjetFenetre()->nGetNbElements()};
        if (std::exchange(m_stEtat, st) != st || std::exchange(m_bPerime, false)) Cherche(*clVue.pGetObjetFenetre());
        return m_tabConstats;
    }
    void Perime() { m_bPerime = true; }
    // True when the mark differs from that of the previous call, also when the mouse goes straight
    // from one mark to another. From no mark to no mark is null against null, so false.
    bool bSurvole(const stCONSTAT* pst) { return std::exchange(m_pstSurvole, pst) != pst; }

private:
    struct stETAT
    {
        const CFoncUtil* pclDerniere = nullptr; // only compared
        int nElements = 0;
        bool operator==(const stETAT&) const = default;
    };

    void Cherche(CObjetFenetre& clObjet)
    {
        m_tabConstats.clear();
        const auto Teste = [&](const stRegleAmeliorationIHM& st, CEBase& clElement, int nIndice) {
            CEBase* pclAutre = nullptr;
            // The test must run before the validation, which is given the other element that the
            // test may have set.
            if (st.pfnTeste(clObjet, clElement, nIndice, &pclAutre) && st.pfnValide(clObjet, clElement, pclAutre))
                m_tabConstats.push_back({&st, &clElement, pclAutre});
        };
        // Rules are fetched by index until the first null. Those on the window run once, with its
        // own element and index -1; the others run on each element in turn.
        for (int i = 0; const stRegleAmeliorationIHM* pst = pGetRegleAmeliorationIHM(i); ++i) {
            const bool bFenetre = pst->nPortee == PORTEE_ENSEMBLE || pst->nPortee == PORTEE_FENETRE;
            if (bFenetre) Teste(*pst, *clObjet.pGetFenetre(), -1);
            for (int n = 0; !bFenetre && n < clObjet.nGetNbElements(); ++n) Teste(*pst, *clObjet.pGetElement(n), n);
        }
    }

    stETAT m_stEtat;
    bool m_bPerime = true;
    std::vector<stCONSTAT> m_tabConstats;
    const stCONSTAT* m_pstSurvole = nullptr; // only compared
};

std::map<const CVueFenetre*, CAmeliorationsVue> s_tabVues; // the views that show improvements

CAmeliorationsVue* pGetAmeliorations(CVueFenetre& clVue)
{
    const auto it = s_tabVues.find(&clVue);
    // Also null while the view has no window element, because pstCherche dereferences it.
    return it == s_tabVues.end() || !clVue.pGetElementFenetre() ? nullptr : &it->second;
}

// Without what another pane of a tab control holds.
void RassembleMontres(const CElementSelection& clConteneur, std::set<const CElementSelection*>& tabMontres)
{
    // Each container needs a position of its own, since the recursion starts a new walk inside the
    // current one.
    stPOSITIONPARCOURS stPosition;
    while (const CElementSelection* pcl = clConteneur.pEnfantSuivant(stPosition)) {
        tabMontres.insert(pcl);
        RassembleMontres(*pcl, tabMontres);
    }
}

// The marks of a control stand side by side, to the right of it; those of the window above it.
template <class F>
const stCONSTAT* pstCherche(CVueFenetre& clVue, F&& fVoulu)
{
    // Calls fVoulu with each mark that has a place, and stops at the first for which it returns
    // true; null if there is none.
    CAmeliorationsVue* pcl = pGetAmeliorations(clVue);
    if (!pcl) return nullptr;
    std::map<const CEBase*, int> tabPlaces;
    std::set<const CElementSelection*> tabMontres;
    if (!pcl->tabGetConstats(clVue).empty()) RassembleMontres(*clVue.pGetElementFenetre(), tabMontres);
    for (const stCONSTAT& st : pcl->tabGetConstats(clVue)) {
        RECT rc = st.pclElement->GetRect();
        clVue.ConvertitRectClient(rc);
        // A control that is not shown is skipped before its place is counted, so it leaves no gap
        // in the row.
        if (st.pclElement->bEstChamp() &&
            !(tabMontres.contains(st.pclElement) && clVue.bGetRectElement(st.pclElement, rc)))
            continue;
        const bool bFenetre = st.pclElement == clVue.pGetElementFenetre();
        // With a right edge at 100, the first mark of a control starts at x 102 and the second at
        // 118, a side of 14 plus a gap of 2 further on. For a window whose top is at 50, the marks
        // span y 36 to 50.
        const LONG x = (bFenetre ? rc.left : rc.right) + ECART + tabPlaces[st.pclElement]++ * (COTE + ECART),
                   y = bFenetre ? rc.top - COTE : rc.top + ECART;
        if (fVoulu(st, RECT{x, y, x + COTE, y + COTE})) return &st;
    }
    return nullptr;
}

const stCONSTAT* pstSousPoint(CVueFenetre& clVue, POINT pt)
{
    return pstCherche(clVue, [=](const stCONSTAT&, const RECT& rc) { return PtInRect(&rc, pt) != FALSE; });
}
} // namespace

void DessineAmeliorations(CVueFenetre& clVue, CDC& clDC)
{
    constexpr COLORREF BORD = RGB(150, 95, 0), FOND = RGB(255, 200, 60), TRAIT = RGB(70, 45, 0);
    // Returning false each time keeps the walk going, so every mark is painted.
    pstCherche(clVue, [&](const stCONSTAT&, const RECT& rc) {
        clDC.FillSolidRect(&rc, BORD);
        clDC.FillSolidRect(rc.left + 1, rc.top + 1, COTE - 2, COTE - 2, FOND);
        // A bar two wide and five high, with a square dot below it, makes an exclamation mark in
        // the middle of the 14 by 14 square.
        clDC.FillSolidRect(rc.left + 6, rc.top + 3, 2, 5, TRAIT);
        clDC.FillSolidRect(rc.left + 6, rc.top + 9, 2, 2, TRAIT);
        return false;
    });
}

bool bAutreAmelioration(CVueFenetre& clVue, POINT pt)
{
    CAmeliorationsVue* pcl = pGetAmeliorations(clVue);
    return pcl && pcl->bSurvole(pstSousPoint(clVue, pt));
}

CXYString sGetAmelioration(CVueFenetre& clVue, POINT pt)
{
    CXYString sTexte;
    // The message is given the type of the element, its name and the name of the other element, or
    // an empty text if the rule named none.
    if (const stCONSTAT* pst = pstSousPoint(clVue, pt))
        bFormateRessourceXY(pst->pstRegle->nIdMessage, sTexte,
                            sTexteRessource(static_cast<UINT>(pst->pclElement->nGetIdNomType())).sGetChaine(),
                            pst->pclElement->sGetNom().sGetChaine(),
                            pst->pclAutre ? pst->pclAutre->sGetNom().sGetChaine() : u"");
    return sTexte;
}

bool bCorrigeAmelioration(CVueFenetre& clVue, POINT pt)
{
    const stCONSTAT* pst = pstSousPoint(clVue, pt);
    if (!pst) return false;
    // The click did hit a mark, so it counts as handled even though nothing may be changed.
    if (!clVue.pGetDocFenetre()->bEstModifiable()) return true;
    // Copied, because a new search while the rule is applied would clear the vector that pst
    // points into.
    const stCONSTAT stConstat = *pst;
    const CTReference<CCheckDeleteThis> clGarde = clVue.pGetCheckDeleteThis();
    stConstat.pstRegle->pfnApplique(*clVue.pGetDocFenetre(), &clVue, *stConstat.pclElement);
    // Applying the rule may destroy the view. The guard is still there to tell, and clVue must not
    // be used after that.
    if (!clGarde->bVivant()) return true;
    // The entry is looked up again, as it may have gone meanwhile. Marking it stale forces a
    // search even if the compared state is unchanged.
    if (CAmeliorationsVue* pcl = pGetAmeliorations(clVue)) pcl->Perime();
    clVue.Invalidate(FALSE);
    return true;
}

void OublieAmeliorations(const CVueFenetre& clVue) { s_tabVues.erase(&clVue); }

namespace {
void BasculeAmeliorations(CVueFenetre& clVue)
{
    // Erasing returns 0 when the view had no entry; the subscript then creates one, which turns
    // the marks on.
    if (!s_tabVues.erase(&clVue)) s_tabVues[&clVue];
    clVue.Invalidate(FALSE);
}
void MajEtat(CVueFenetre& clVue, CCmdUI& clCommande)
{
    clCommande.Enable(TRUE);
    clCommande.SetCheck(s_tabVues.contains(&clVue));
}

const CCommandesVue s_clCommandes{Commande<BasculeAmeliorations, MajEtat>(ID_AMELIORATIONS)};
} // namespace
