#pragma once

#include "platform/language/dialogs/dialog_view.h"

#include <map>
#include <string>

// Finds the places of a window's controls from their order alone: one below the other, captions before the fields,
// buttons side by side, the contents of planes and panes over each other, and in several columns where one would be
// too high.
class CPlaceurDialogue
{
public:
    CPlaceurDialogue(CVueDialogue& clVue, CFenetreDialogue& clFenetre);
    SIZE Place(SIZE tailleVoulue); // the size that was needed, or more of it where something can grow

private:
    using tLISTE = std::vector<CChampDialogue*>;
    struct stCURSEUR
    {
        int nColonne = 0, y = 0;
        int xLigne = 0, nLigne = 0; // where a row of buttons goes on, and its height
    };

    SIZE PlaceListe(const tLISTE& tab, POINT pt, SIZE tailleVoulue, bool bScinde, CChampDialogue* pclGrandit,
                    int nEnPlus);
    SIZE PlaceEtGrandit(const tLISTE& tab, POINT pt, SIZE tailleVoulue, bool bScinde);
    SIZE PlaceChamp(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus);
    SIZE PlaceOnglet(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus);
    SIZE PlaceSimple(CChampDialogue& cl, POINT pt, int nLargeur, int nEnPlus);
    void AligneBoutons(const tLISTE& tab, int nDroite);
    const tLISTE& tabContenu(const CChampDialogue* pclAutour, int nVolet) const;
    static bool bGrandit(const CChampDialogue& cl);

    bool m_bLibre = false; // as wide as the controls like
    CVueDialogue& m_clVue;
    CFenetreDialogue& m_clFenetre;
    std::map<std::pair<const CChampDialogue*, int>, tLISTE> m_tabContenus; // by what is around, and pane
};

// The font of the windows, and texts measured in it.
HFONT hPoliceDialogue();
SIZE tailleTexteDialogue(const std::u16string& s, int nLargeur = 0); // broken into lines of that width
