#pragma once
// Three small choices: supports of arrays to delete, internal windows, and states of a control.

#include "dialogs/controls/internal_window_browser.h"
#include "dialogs/runtime/dialog_pilot.h"

class CDocFenetre;

// The deletions are made at once, each a step of its own.
class CFChampIndice : public CKXDialogPilot
{
public:
    CFChampIndice(CDocFenetre& clDoc, HWND hParent) : CKXDialogPilot(u"CHAMPINDICE", hParent), m_clDoc(clDoc) {}
    void Annule() override { Valide(); }

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    bool bRemplitListe(); // false when it is empty
    void OnSupprime();

    CDocFenetre& m_clDoc;
};

// DIALOGUE_VALIDE: at least one is chosen. The window of the document isn't offered.
class CFChoixFI : public CKXDialogPilot
{
public:
    CFChoixFI(const CDocFenetre* pclDoc, HWND hParent, bool bPlusieurs = true);
    const std::vector<CXYString>& tabGetChoisies() const { return m_tabChoisies; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnFiltre() { m_clListe.Recherche(); }
    void OnAfficheLigne() { m_clListe.AfficheLigne(); }
    void OnAffiche() { m_clListe.CalculeImage(); }

    const bool m_bPlusieurs;
    CBrowseFenetreInterne m_clFenetres;
    const CListeBrowseFI m_clListe{m_clFenetres};
    std::vector<CXYString> m_tabChoisies;
};

// States count from 1 to 5: at rest, pressed, greyed, with the focus, hovered. Other numbers stand for none.
constexpr int NB_ETATS = 5;
constexpr int AjouteEtatAuMasque(int nMasque, int nEtat)
{
    return nEtat >= 1 && nEtat <= NB_ETATS ? nMasque | 1 << (nEtat - 1) : nMasque;
}
constexpr bool bEtatDansMasque(int nEtat, int nMasque) { return AjouteEtatAuMasque(0, nEtat) & nMasque; }
constexpr int nPremierEtatDuMasque(int nMasque)
{
    for (int nEtat = 1; nEtat <= NB_ETATS; ++nEtat)
        if (bEtatDansMasque(nEtat, nMasque)) return nEtat;
    return 1;
}

// DIALOGUE_VALIDE: other states than those given, at least one.
class CFChoixMultipleEtatChamp : public CKXDialogPilot
{
public:
    CFChoixMultipleEtatChamp(int nMasque, HWND hParent)
        : CKXDialogPilot(u"ChoixMultipleEtatChamp", hParent), m_nMasque(nMasque)
    {
    }
    int nGetMasque() const { return m_nMasque; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    static int nGetMasqueCoche();
    void OnChangeCoche();

    int m_nMasque;
};
