#pragma once
// Where a stacked tab stands, and the empty window that stands there while the next tab is built.

#include "dialogs/runtime/dialog_window_base.h"

constexpr const char16_t* CHAMP_VOLETS = u"ONGINFO"; // the tab control of every description window
constexpr int VOLET_CONTENU = 5;                     // panes from here on count one less in a window without it

struct stPlacementOnglet
{
    RECT rcFenetre{}; // on the screen
    int nLargeurMin = 0, nHauteurMin = 0;
    int nVolet = 1;
    bool bVoletFichierParcouru = true;
    int nTailleOnglet = 0; // top of the tab control; 0 leaves it alone
};

class CFOngletAttente : public CKXDialog
{
public:
    explicit CFOngletAttente(const stPlacementOnglet& stPlacement);

    void AppliquePlacement(const stPlacementOnglet& stPlacement); // and comes to the front

protected:
    void nInitDialogue() override;

private:
    const stPlacementOnglet m_stPlacement;
};
