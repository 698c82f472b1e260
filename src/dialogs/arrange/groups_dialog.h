#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "features/arrange/group_features.h"

class CDocFenetre;

// Creates, renames and deletes the groups of a window. It shows the controls of each, or has boxes for the groups that
// some controls are to belong to: the caller finds those in the state, and applies them. Validated only after a change.
class CFGroupe : public CKXDialogPilot
{
public:
    CFGroupe(CGroupeArrayState& clEtat, CDocFenetre& clDoc, bool bEdition, bool bLectureSeule, HWND hParent);

    void Valide() override;

    CXYString m_sGroupeInitial;       // is selected at first
    CXYString m_sGroupeASelectionner; // the group whose controls the user wants to have selected in the window
    bool m_bDiffere = false;          // the change of the groups isn't run, but left to the caller:
    std::unique_ptr<CFoncUtil> m_pclFonc;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    CGroupeArrayState::STGroupe& stGetGroupe(int nLigne);
    void AjouteLigne(int nGroupe);
    bool bNomLibre(const CXYString& sNom, int nLigne); // for that row; 0 for a new one
    void Selectionne(int nLigne, bool bSaisie);

    void OnAjoute();
    void OnSupprime();
    void OnSortie();
    void OnAbandon();
    void OnSelectionneChamps();
    void RemplitChamps();

    CGroupeArrayState& m_clEtat;
    CDocFenetre& m_clDoc;
    const bool m_bAssociation, m_bLectureSeule;
};
