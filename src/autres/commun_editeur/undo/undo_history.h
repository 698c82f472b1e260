#pragma once
// The list that drops down beside the undo and redo buttons: the last changes, to undo or redo several at once.

#include "base/ui/drop_down_window.h"

class CDocUndoRedo;

// Entries are selected from the newest on, up to the one under the mouse.
class CListBoxUndoRedo : public CListBox
{
public:
    // Entries from the first blocked one on can't be reached.
    void Ajoute(const char16_t* pszDescription, bool bBloque);
    void SelectionneJusqua(int nIndice); // -1: none
    int nGetNombreChoisi() const { return m_nSelection + 1; }

    void OnMouseMove(UINT nFlags, POINT pt);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonUp(UINT nFlags, POINT pt);
    void OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags);
    DECLARE_MESSAGE_MAP()

private:
    bool bBloque(int nIndice) const { return nIndice >= m_nPremierBloque; }
    bool bDansListe(POINT pt) const;
    void SelectionneSous(POINT pt);

    int m_nSelection = -1;
    int m_nPremierBloque = 0;
};

class CDialUndoRedo : public CDeroule
{
public:
    CDialUndoRedo(CDocUndoRedo& clDoc, bool bAnnuler) : m_clDoc(clDoc), m_bAnnuler(bAnnuler) {}

    // Under the button whose command is being handled. How many changes the user chose; 0 for none.
    int nDemande();

    void OnSize(UINT nType, int cx, int cy);
    void OnGetMinMaxInfo(MINMAXINFO* pstInfo);
    void OnValide() { Valide(); }
    void OnAnnule() { Annule(); }
    void OnSelection(); // says what a click would do
    DECLARE_MESSAGE_MAP()

private:
    int nEchelle(int nPixels) const;
    void CreeControles();
    void Remplit();

    CDocUndoRedo& m_clDoc;
    bool m_bAnnuler;
    CFont m_clPolice;
    CStatic m_clLibelle;
    CListBoxUndoRedo m_clListe;
    SIZE m_tailleLibelle{};
};
