#pragma once
// The elements that a change is about: from the view, from a script, or from where the change is done again.

#include "autres/commun_editeur/undo/command_objects.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CDocEdite;
class CEBase;
class CElementSelection;
class CElementSelectionArrayEx;

using CListeElementsBase = std::vector<CEBase*>;

// What the view has selected, without what is no element of the window. Empty without a view.
CListeElementsBase tabGetSelection(CView* pclVue);
CListeElementsBase tabGetElements(const CElementSelectionArrayEx& tabSelection);
void SelectionneElements(CView* pclVue, std::span<CEBase* const> tabElements); // and nothing else; no view: nothing
void SelectionneElement(CView* pclVue, CEBase& clElement);

// What the user selects is a step of the macro that he records.
void EnregistreSelection(CDocEdite& clDoc, const CElementSelectionArrayEx& tabSelection);

// For scripts: the selection, or the error that there is none.
bool bPrendSelection(IPiloteCommande& clParametres, CView* pclVue, CListeElementsBase& tabElements);
// For scripts that may name the element in their second parameter; without, the first selected one. Null: none.
CEBase* pGetElementPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue);

// An element as scripts name it: "SC_Boite", or "ONG_Pages,1" for a child that has no name of its own. Null: none.
CXYString sNomPourScript(const CEBase& clElement);
CEBase* pChercheDepuisScript(CDocument& clDoc, const CXYString& sTexte);

// The views learn that elements came or went, and select the one that is given. As a step of another change it is that
// one which has them draw.
void MontreElements(CDocEdite& clDoc, CEBase* pclNouveau = nullptr);

// For changes that are done again on what is selected then.
bool bConcerneElements(CReplayFoncUtilSelection& clSelection, std::span<CEBase* const> tabElements);

// Without those that lie inside others of the list, and move with them.
CListeElementsBase tabSansContenus(std::span<CEBase* const> tabElements);

// A control with panes stands for the pane that it shows, the pane of a ribbon for its last group, if it has any.
CEBase* pGetConteneurMontre(CEBase* pclConteneur);

RECT UnionRectangles(std::span<CEBase* const> tabElements); // empty for none
RECT rcGetVisible(const CEBase& clElement);                 // with its handles, at 100 %
// What else is drawn anew with it: the table or looper that shows it in every row, or the row of a button.
RECT rcGetEntraine(const CEBase& clElement);

// Whether two steps go on in one direction, along one axis: they are one step for the user.
constexpr bool bMemeSens(SIZE a, SIZE b)
{
    const auto Meme = [](int nA, int nB) { return (nA < 0 && nB < 0) || (nA > 0 && nB > 0); };
    return (a.cy == 0 && b.cy == 0 && Meme(a.cx, b.cx)) || (a.cx == 0 && b.cx == 0 && Meme(a.cy, b.cy));
}

// Graphic links join two controls of one parent, by name. One whose ends are all in the list, but which isn't, is
// appended.
void AjouteLiensGraphiques(CListeElementsBase& tabElements);
bool bEstExtremiteLienGraphique(const CEBase& clElement);

// A change of the selected elements, which can be done again on others.
template <class BASE>
class CTFoncSelection : public BASE
{
public:
    CTFoncSelection() = default;
    explicit CTFoncSelection(CListeElementsBase tabSelection) : m_tabSelection(std::move(tabSelection)) {}

    eREJEU nPrepareRejeu(CDocument*, CView* pclVue, CReplayFoncUtil&) override
    {
        return tabGetSelection(pclVue).empty() ? REJEU_RETIRE : REJEU_GARDE;
    }
    eREJEU nAjusteRejeu(CDocument*, CView* pclVue) override
    {
        m_tabSelection = tabGetSelection(pclVue);
        return m_tabSelection.empty() ? REJEU_RETIRE : REJEU_GARDE;
    }
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&) override
    {
        return bConcerneElements(clSelection, m_tabSelection);
    }

protected:
    // "déplacement '%1'" for one element, another text for several.
    void DecritSelection(UINT nUn, UINT nPlusieurs, CXYString& sTexte) const;

    CListeElementsBase m_tabSelection;
};

// A text of the module with the element's name in it, or with its type and its name: "ajout bouton 'BTN_1'".
void DecritElement(UINT nTexte, const CEBase& clElement, CXYString& sTexte);
void DecritTypeEtNom(UINT nTexte, const CEBase& clElement, CXYString& sTexte);
void DecritElements(UINT nUn, UINT nPlusieurs, std::span<CEBase* const> tabElements, CXYString& sTexte);

template <class BASE>
void CTFoncSelection<BASE>::DecritSelection(UINT nUn, UINT nPlusieurs, CXYString& sTexte) const
{
    DecritElements(nUn, nPlusieurs, m_tabSelection, sTexte);
}
