#pragma once

#include "dialogs/runtime/dialog_window_base.h"

#include <vector>

class CEColonneDeTable;

// Which columns of a table follow its width: one of them, or several in proportion, by rates in thousandths.
class CFAncrageColonnePopup : public CKXDialog
{
public:
    struct stCOLONNE
    {
        CXYString sNom;
        int nType = 0;
        int nTypeSaisie = -1; // of an edit
        bool bVisible = true;
        int nTauxInitial = 0, nTaux = 0;
    };

    explicit CFAncrageColonnePopup(HWND hParent);

    void AjouteColonne(const CXYString& sNom, int nType, int nTypeSaisie, bool bVisible, int nTaux);
    void AjouteColonne(const CEColonneDeTable& clColonne, int nTaux = -1); // -1: the one that it has
    int nGetTauxColonne(int nIndice, bool& bChange) const;                 // 0 for a column that isn't there
    void EcritResume(const char16_t* pszChamp) const;                      // in a few words, and all of it as a tip

    int m_nAncree = 0;          // from 1; 0 for none
    bool m_bTransposee = false; // the columns lie under each other: the texts speak of lines

    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    bool bPlusieurs() const;
    void RemplitUne();
    void RemplitPlusieurs();
    void OnUne();
    void OnPlusieurs();
    void OnTaux();
    void OnRepartit();
    void OnCorrige();
    void FixeTaux(const std::vector<int>& tabTaux);
    std::vector<int> tabLitTaux() const;
    std::vector<int> tabRepartition() const; // in equal parts; empty when no column can take any

    std::vector<stCOLONNE> m_tabColonnes;
};
