#pragma once

#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/dialog_pilot.h"
#include "view/document/window_document_factory.h"

// Asks how a new template begins: blank, with the looks of a template of the catalogue, or as one of the project.
class CFNouvModele : public CKXDialogPilot
{
public:
    CFNouvModele(int nType, HWND hParent); // FENETRE_MODELE or FENETRE_MODELECHAMPS
    ~CFNouvModele() override;

    const stNOUVELLEFENETRE& stGetChoix() const { return m_stChoix; } // once the dialog is accepted
    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    struct stLIGNE
    {
        UINT nLibelle, nDescription;
        CXYString sNom;
        int nOuverture;
        CNomEdition clGabarit = {};
    };

    void AjouteLigne(const stLIGNE& st);

    const int m_nType;
    CChampThread m_clApercus; // a row each
    stNOUVELLEFENETRE m_stChoix;
};

// The picture of the sample window that a template shows in lists; false when it has none.
bool bApercuModeleExiste(const CNomEdition& clGabarit, CXYString& sChemin);
