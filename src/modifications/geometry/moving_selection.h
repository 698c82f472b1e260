#pragma once
// The selection moves: by the mouse, the arrow keys or a command.

#include "modifications/geometry/selection_geometry.h"

#include <functional>

class CDocEdite;

constexpr DWORD DEPLACE_MAGNETISE = 0x1;     // to grid and guides of the view
constexpr DWORD DEPLACE_SELONPREMIER = 0x2;  // grid and guides pull at the first element, not at all of them together
constexpr DWORD DEPLACE_GARDEPARENT = 0x10;  // what is put on a container doesn't go into it
constexpr DWORD DEPLACE_PARENTIMPOSE = 0x20; // the elements go into the given container
constexpr DWORD DEPLACE_SEUL = 0x40;         // never one undo step with the move before
constexpr DWORD DEPLACE_XABSOLU = 0x80;      // the offset is the place that the first element takes
constexpr DWORD DEPLACE_YABSOLU = 0x100;
constexpr DWORD DEPLACE_AGENCEMENTS = 0x200; // other layouts of the window keep what they have, if they should

// Nudges in one direction are one undo step.
class CDeplaceSelection : public CModifGeometrieSelection
{
public:
    CDeplaceSelection() = default;
    CDeplaceSelection(CEBase& clElement, POINT pt); // takes that place, and keeps its parent
    CDeplaceSelection(CListeElementsBase tabSelection, int dx, int dy, DWORD dwOptions = 0,
                      CEBase* pclParent = nullptr); // null: the window

    // After the execution, a text of the module that the user should read; 0 for none.
    UINT nGetMessage() const;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    int nGetCleFusion() override { return bEstOuvert() ? FUSION_GROUPE : 1; }
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    SIZE tailleDecalage(CView* pclVue) const;
    static void Deplace(CEBase& clElement, int dx, int dy);
    bool bRedessineSeul() const;
    void RangeDansBarre(CDocEdite& clDoc, CEBase& clElement);

    bool bRattacheAuConteneur(CDocEdite& clDoc, CView* pclVue);
    void EntraineTableaux(CDocEdite& clDoc, const CListeElementsBase& tabElements, const CEBase* pclParent) const;
    CEBase* pGetNouveauParent(CDocEdite& clDoc, CEBase& clElement, const std::function<CEBase*(POINT)>& fConteneur);
    bool bMemeEspace(CDocEdite& clDoc, CEBase& clElement, CEBase& clCible);
    void RameneRetenus(const CListeElementsBase& tabRepetes);

    CListeElementsBase m_tabDeplaces;
    CListeElementsBase m_tabHomonymes; // controls that stay: others have their names in the new container
    int m_dx = 0, m_dy = 0;
    DWORD m_dwOptions = 0;
    CEBase* m_pclParent = nullptr;
};

// The user may want moved controls to keep their parent, until the program ends.
bool bGardeParent();
void FixeGardeParent(bool bGarde);
