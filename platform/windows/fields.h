#pragma once

#include "platform/windows/gdi.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class QPainter;

// The fields that dialogs are made of: people type, scroll and select in them as they are used to.
//
// A field is a child window like any other: it is moved, shown, enabled, given a font and a text
// (SetWindowTextW), subclassed and destroyed by its handle. What follows is what its kind adds.
// Rows and columns count from 0 and -1 is "none"; a call that the kind doesn't know, or with an
// index outside, changes nothing and answers false, -1 or an empty text.

enum class enCHAMP
{
    Libelle,  // text that breaks into lines
    Saisie,   // edit
    Combo,    // list that drops down, with CHAMP_SAISIE also an edit
    Case,     // check box: value 0, 1, and -1 with CHAMP_TROISETATS
    Radio,    // one of the neighbours with the same parent; value 0, 1
    Bouton,   // push button, with CHAMP_BASCULE it stays pressed: value 0, 1
    Liste,    // rows of one column
    Table,    // rows and columns under headings
    Arbre,    // rows that unfold; with columns a tree table
    Onglet,   // row of tabs above a frame: rows are the tabs, value the one in front
    Curseur,  // slider
    Compteur, // number with up and down
    Jauge,    // progress
    Image,
    Groupe, // titled frame
};

enum : UINT
{
    CHAMP_MULTILIGNE = 0x1,      // Saisie
    CHAMP_MOTDEPASSE = 0x2,      // Saisie
    CHAMP_LECTURE = 0x4,         // Saisie: can be selected and copied, not changed
    CHAMP_SAISIE = 0x8,          // Combo
    CHAMP_MULTISELECTION = 0x10, // Liste, Table, Arbre
    CHAMP_TROISETATS = 0x20,     // Case
    CHAMP_BASCULE = 0x40,        // Bouton
    CHAMP_VERTICAL = 0x80,       // Curseur, Jauge
    CHAMP_DEFAUT = 0x100,        // Bouton: pressed by Enter
    CHAMP_CASES = 0x200,         // a column: of check boxes
    CHAMP_RICHE = 0x400,         // Saisie: its text is RTF
    CHAMP_TABULATIONS = 0x800,   // Saisie of several lines: the Tab key types one
};

HWND hCreeChamp(enCHAMP eGenre, HWND hWndParent, int nId, const RECT& rc, UINT uOptions = 0);
bool bEstChamp(HWND hWnd);
enCHAMP eGenreChamp(HWND hWnd); // of a field only
UINT uOptionsChamp(HWND hWnd);

// ---- Events -----------------------------------------------------------------------------------

enum class enEVTCHAMP
{
    Entree,       // took the focus
    Sortie,       // lost it
    Modification, // text or value changed by the user
    Clic,
    DoubleClic,      // on nLigne
    Ligne,           // another row is current or selected
    Entete,          // heading of nColonne clicked
    Cellule,         // the user changed the text of a cell
    CelluleSuivante, // and wants to go on: Enter or Tab in a column with bSuite, changed or not
    CelluleAbandon,  // Escape left a cell of such a column
    Pli,             // nLigne folded or unfolded
    Accessoire,      // the accessory with the number nColonne was clicked
};

struct stEVTCHAMP
{
    HWND hWnd;
    enEVTCHAMP eGenre;
    int nLigne = -1;
    int nColonne = -1;
};

// Only what the user does makes events, never a call of this header. They arrive as posted
// messages: the field, and its dialog, may be destroyed from there.
using PFNEVTCHAMP = std::function<void(const stEVTCHAMP&)>;
void EcouteChamp(HWND hWnd, PFNEVTCHAMP pfn);

// ---- Value, text, look ------------------------------------------------------------------------

int nValeurChamp(HWND hWnd);
bool bFixeValeurChamp(HWND hWnd, int nValeur);
bool bFixeBornesChamp(HWND hWnd, int nMin, int nMax);

std::u16string sTexteChamp(HWND hWnd);
bool bFixeIndiceChamp(HWND hWnd, const char16_t* pszIndice); // grey text of an empty edit
bool bFixeTailleSaisie(HWND hWnd, int nMax);
bool bLitSelectionTexte(HWND hWnd, int& nDebut, int& nFin);
bool bSelectionneTexte(HWND hWnd, int nDebut, int nFin);
bool bFixeLectureSeule(HWND hWnd, bool bLecture);

bool bFixeBulleChamp(HWND hWnd, const char16_t* pszBulle);
bool bFixeCouleursChamp(HWND hWnd, COLORREF nTexte, COLORREF nFond); // CLR_INVALID: the usual one
bool bFixeAlignementChamp(HWND hWnd, UINT uAlignement);              // DT_LEFT, DT_CENTER, DT_RIGHT
bool bFixeImageChamp(HWND hWnd, HBITMAP hBitmap);                    // copied; null removes it

// A small button inside an edit, before or after its text.
struct stACCESSOIRECHAMP
{
    HBITMAP hImage = nullptr; // copied
    std::u16string sBulle;
    bool bDevant = false;
    bool bActif = true;
};
bool bFixeAccessoires(HWND hWnd, const std::vector<stACCESSOIRECHAMP>& tab);

// ---- Rich text --------------------------------------------------------------------------------

enum class enATTRIBUTRICHE // by the numbers of the language
{
    Gras = 0,
    Italique = 1,
    Souligne = 2,
    Couleur = 3,
    Fond = 4,
    Taille = 5, // in points
    Police = 6,
    Barre = 8,
};

// Turns an attribute on or off in the selection of a rich edit, or lets the user choose its colour. It counts as
// typing.
bool bChangeAttributRiche(HWND hWnd, enATTRIBUTRICHE eAttribut);
// A rich or plain text as a rich one with that attribute on some of its characters. The value is a number or a name.
std::u16string sAvecAttributRiche(const std::u16string& sTexte, enATTRIBUTRICHE eAttribut,
                                  const std::u16string& sValeur, int nDebut, int nLongueur);

// The text with other characters in the place of some, in their look; a plain text stays plain.
std::u16string sAvecTexteRemplace(const std::u16string& sTexte, int nDebut, int nLongueur,
                                  const std::u16string& sNouveau);

// ---- Columns ----------------------------------------------------------------------------------

struct stCOLONNECHAMP
{
    std::u16string sTitre;
    int nLargeur = 100;
    bool bVisible = true;
    bool bSaisie = false;                      // cells can be edited
    UINT uAlignement = 0;                      // DT_LEFT, DT_CENTER, DT_RIGHT
    bool bCases = false;                       // cells are check boxes, "1" or "0"; an empty one has none
    std::vector<std::u16string> tabChoix = {}; // cells are edited in a list of these
    bool bMultiligne = false;
    bool bBouton = false; // a click on a cell leaves the selection alone when its row is part of it
    bool bSuite = false;  // see enEVTCHAMP::CelluleSuivante
};

bool bFixeColonnes(HWND hWnd, const std::vector<stCOLONNECHAMP>& tabColonnes); // keeps the rows
int nLargeurColonne(HWND hWnd, int nColonne);

// ---- Rows -------------------------------------------------------------------------------------

// Rows of a tree stand in the order in which a wholly unfolded tree shows them; a row belongs to
// the nearest one before it that is less deep, and goes with it.
int nLignesChamp(HWND hWnd);
int nInsereLigne(HWND hWnd, int nLigne, const std::vector<std::u16string>& tabTextes, int nProfondeur = 0);
int nAjouteLigne(HWND hWnd, const std::vector<std::u16string>& tabTextes, int nProfondeur = 0);
bool bVideLignes(HWND hWnd);
std::u16string sCellule(HWND hWnd, int nLigne, int nColonne = 0);
bool bFixeCellule(HWND hWnd, int nLigne, int nColonne, const char16_t* pszTexte);
bool bFixeImageLigne(HWND hWnd, int nLigne, int nColonne, HBITMAP hBitmap);
bool bFixeCouleursLigne(HWND hWnd, int nLigne, COLORREF nTexte, COLORREF nFond);
bool bPlieLigne(HWND hWnd, int nLigne, bool bPlie);
bool bLignePliee(HWND hWnd, int nLigne);

int nLigneCourante(HWND hWnd);
bool bFixeLigneCourante(HWND hWnd, int nLigne); // selects it too; -1: none
bool bSelectionneLigne(HWND hWnd, int nLigne, bool bSelectionne);
std::vector<int> tabLignesSelectionnees(HWND hWnd);
bool bMontreLigne(HWND hWnd, int nLigne, bool bEnHaut = false);
int nPremiereLigne(HWND hWnd);            // of those in sight; -1 without
int nLigneSousPoint(HWND hWnd, POINT pt); // client coordinates
int nColonneSousPoint(HWND hWnd, POINT pt);
bool bRectLigne(HWND hWnd, int nLigne, RECT& rc);
bool bEditeCellule(HWND hWnd, int nLigne, int nColonne);
void QuitteCellule(HWND hWnd); // what was typed is kept, and its event comes before the call returns
// A click is about to reach that window: what it ends is told to all listeners before the call returns.
void AcheveSaisie(HWND hWnd, POINT pt);
bool bCacheLigne(HWND hWnd, int nLigne, bool bCache);

// How the cells of a list, table, tree or combo look is asked each time that they are drawn.
struct stASPECTCELLULE
{
    COLORREF nTexte = CLR_INVALID, nFond = CLR_INVALID;
    int nHauteur = 0; // of its row; 0: as usual
    bool bGrisee = false, bLecture = false;
    std::u16string sBulle;
    std::function<void(QPainter&, const RECT&)> pfnDessine; // in place of its text, whose pen is set
    std::optional<std::u16string> clSaisie = {};            // what is edited, where it isn't the text of the cell
};
using PFNASPECTCELLULE = std::function<stASPECTCELLULE(int nLigne, int nColonne)>;
bool bFixeAspectCellules(HWND hWnd, PFNASPECTCELLULE pfn); // and draws them again
