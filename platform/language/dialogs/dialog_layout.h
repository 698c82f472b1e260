#pragma once

#include "platform/language/dialogs/control_sizes.h"
#include "platform/language/dialogs/dialog_view.h"

// Finds the places of a window's controls, and of those of its internal windows, from their order and what they show.
// data/dialogues/README.md tells the rules.

enum class ePORTEE
{
    Montres, // what is in front
    Volets,  // and the other panes and planes
    Tout,    // and what is hidden, which has a place and takes no room
};

// A control, or several that are laid out together.
struct stNOEUD
{
    enum class eGENRE
    {
        Champ,
        Espace,
        Trait,
        Pile,     // one below the other; with a control, its group
        Section,  // a pile under a title
        Interne,  // a pile in the window of an internal-window control
        Defile,   // a pile in a zone that scrolls
        Ligne,    // side by side, the first caption in the column of captions
        Colonnes, // side by side, each with its own captions
        Flux,     // buttons, on as many lines as they need
        Grille,
        Toile,
        Plans,  // over each other
        Onglet, // panes over each other, below their strip
    };

    eGENRE eGenre = eGENRE::Pile;
    CChampDialogue* pcl = nullptr;
    std::vector<stNOEUD> tabFils;
    std::vector<stNOEUD> tabHorsFlux;        // hidden, or placed by the program
    std::vector<CChampDialogue*> tabGroupes; // untitled ones around it, which take its place
    stZONE::tCLE cleZone = {};               // of eGENRE::Defile

    stTAILLECHAMP stTaille; // of its own field; of a container, whether it stretches and grows
    int nRetrait = 0, nPoids = 1;
    int nTitre = 0; // width that its caption needs in the column of captions
    int nChamp = 0; // and what it needs after that column; 0 without a caption
    int nPlein = 0; // width of what doesn't stand in these columns
    int nUnite = 0; // width of the text after its field
    bool bCache = false, bLibre = false, bDevant = true, bPied = false;

    int nLargeur(int nColonne) const { return std::max(nChamp ? nColonne + nChamp : 0, nPlein); }
    int nLargeur() const { return nLargeur(nTitre); }
};

constexpr int ECART_DIALOGUE = 6, MARGE_DIALOGUE = 10, HAUTEUR_ONGLETS = 25, HAUTEUR_TITRE_SECTION = 22;
constexpr int RETRAIT_SECTION = 10, ECART_TITRE = 10, ECART_COLONNES = 16;

// The body of the window, then its footers.
std::vector<stNOEUD> tabConstruitNoeuds(CFenetreDialogue& clFenetre, ePORTEE ePortee); // layout_tree.cpp
int nEcartEntre(const stNOEUD& stLigne, std::size_t nSuivant);                         // in a row or split

class CPlaceurDialogue
{
public:
    CPlaceurDialogue(CFenetreDialogue& clFenetre, ePORTEE ePortee);

    SIZE tailleIdeale(int nLargeur) const; // at that width; 0: at the one that it likes
    void Place(SIZE taille);

private:
    struct stHAUTEUR
    {
        int nMini = 0, nIdeale = 0;
    };

    stHAUTEUR stHauteur(const stNOEUD& st, int nLargeur, int nColonne) const;
    stHAUTEUR stHauteurChamp(const stNOEUD& st, int nLargeur, int nColonne) const;
    stHAUTEUR stHauteurPile(const stNOEUD& st, int nLargeur, int nColonne) const;
    stHAUTEUR stHauteurCotes(const stNOEUD& st, int nLargeur, int nColonne) const;
    stHAUTEUR stHauteurSuperposes(const stNOEUD& st, int nLargeur, int nColonne) const;
    std::vector<RECT> tabCellules(const stNOEUD& st, int nLargeur) const;
    int nHauteurPieds(int nLargeur) const;

    void Pose(const stNOEUD& st, RECT rc, int nColonne);
    void PoseChamp(const stNOEUD& st, RECT& rc, int nColonne);
    void PosePile(const stNOEUD& st, const RECT& rc, int nColonne);
    void PoseCotes(const stNOEUD& st, const RECT& rc, int nColonne);
    void PoseZone(const stNOEUD& st, const RECT& rc);
    void PoseInterne(const stNOEUD& st, const RECT& rc, int nColonne);
    void PoseCellules(const stNOEUD& st, const RECT& rc);
    void PoseHorsFlux(const stNOEUD& st, const RECT& rc, int nColonne);
    void Note(const stNOEUD& st, const RECT& rc);

    CVueDialogue* m_pclVue; // of the window whose controls are being placed
    std::vector<stNOEUD> m_tabNoeuds;
    int m_nMarge;
    SIZE m_etendue = {}; // how far controls placed by the program reach in the current zone
};

int nMargeDialogue(const CFenetreDialogue& cl);
bool bEstPied(const CChampDialogue& cl); // of a control that no group is around
bool bEstSection(const CChampDialogue& cl);
int nBorne(const CChampDialogue& cl, int n, int nProprieteMini, int nProprieteMaxi); // a size within its bounds
