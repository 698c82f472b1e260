#pragma once
// The styles of the gallery in a taller list. Choosing one there chooses it in the gallery.

#include "dialogs/runtime/dialog_pilot.h"
#include "styles/dialogs/ribbon_style_list.h"

class CFPopupListeStyleRuban : public CKXDialogPilot
{
public:
    CFPopupListeStyleRuban(CFDCZRListeStyle& clAppelante, CFDCSelCouleurListeStyleRuban& clFondAppelant, HWND hParent);

    void Valide() override;
    void nFinDialogue() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnSortieSouris();
    void Dimensionne();

    CFDCZRListeStyle& m_clAppelante;
    CFDCZRListeStyle m_clListe{&clGetChamps()};
    CFDCSelCouleurListeStyleRuban m_clFond{m_clListe, &clGetChamps()};
    CFDCSelCouleurListeStyleRuban& m_clFondAppelant;
    int m_nHauteur = -1; // what the content asked for; -1: the height that the user gave the popup before
    bool m_bFini = false;
};
