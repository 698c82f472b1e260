#pragma once
// What the pages of a creation wizard ask of the item that chooses the data of the new control.

#include "base/text/shared_text.h"

class CGIElementLiaison;

class IContenuAssistant
{
public:
    // ---- Actions of the window
    virtual void OnFichierSource() = 0;
    virtual void OnTypeSource() = 0; // "SELTYPEMEMOIRE" changed
    virtual void OnDerouleVariable() = 0;
    virtual void OnChoixNoeudVariable() = 0;
    virtual void OnModifIndiceEnumerateur() = 0;
    virtual void OnAjouteColonne() = 0;
    virtual void OnRetireColonne() = 0;
    virtual void OnSelectionColonneVariable() = 0;

    // ---- Pages
    virtual void MajPageFichier() = 0;
    virtual void RemplitArbreVariablesSelection() = 0;
    virtual void MajPageAffiche() = 0;
    virtual void MajPageMemorisee() = 0;
    virtual void MajPageImage() = 0;
    virtual bool bChoixRubriqueParcourue() = 0; // whether there are items to browse by
    virtual bool ChoixVariable() = 0;           // whether an array of single values leaves nothing to choose
    virtual int nEditeRequete() = 0;            // 1: made; -1: given up; 0: the wizard ends
    virtual CTReference<CGIElementLiaison> pGetElementFichier() = 0;
    virtual CTReference<CGIElementLiaison> pGetElementVariable() = 0;
    virtual void ValideContenu() = 0; // into the controls of the properties

protected:
    virtual ~IContenuAssistant() = default;
};
