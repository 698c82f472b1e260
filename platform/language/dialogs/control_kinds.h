#pragma once

#include "platform/windows/fields.h"

#include <string_view>

// What #-1 of a control is.
enum class eVALEURCHAMP
{
    Texte,
    Nombre,  // between its bounds
    Cases,   // 0 or 1, for each option
    Option,  // number of the option or pane, -1 none
    Ligne,   // number of the current row, -1 none
    Liste,   // number of the current row, or the text typed
    Branche, // path of the selected row of a tree
    Cellule, // of the current row of the table that it is a column of
    Contenu, // text, bytes or an image in memory
    Couleur,
};

struct stGENRECHAMP
{
    const char16_t* pszMot;     // in the descriptions
    int nType;                  // #2
    const char16_t* pszPrefixe; // of the names, from which a draft guesses the kind
    eVALEURCHAMP eValeur;
    enCHAMP eChamp; // field that shows it
    int nHauteur;
    bool bTitreDevant = false; // the caption stands before the field, which has none of its own
    bool bContient = false;    // controls nest in it
    UINT uOptions = 0;         // of the field
};

bool bMotLibre(std::u16string_view sMot); // a key or flag that is kept as it is written
const stGENRECHAMP* pstGenreDuMot(std::u16string_view sMot);
const stGENRECHAMP& stGenreDuNom(std::u16string_view sNomChamp); // an edit when the name tells nothing

// Events of controls and windows, by the numbers of the language.
enum eEVENEMENT : int
{
    EVT_FERMETURE = 2,
    EVT_PROCEDURE = 10,
    EVT_INIT = 14,
    EVT_ENTREE = 15,
    EVT_SORTIE = 16,
    EVT_MODIFICATION = 17,
    EVT_CLIC = 18,
    EVT_AFFICHAGE = 21,
    EVT_DOUBLECLIC = 31,
    EVT_LIGNE = 33,
    EVT_PLI = 36,
    EVT_TRI = 44,
    EVT_CELLULE = 258,
    // The runtime's own: clients never name them.
    EVT_APPUI = 1000,
    EVT_RELACHE,
    EVT_SURVOL,
    EVT_ENTREESOURIS,
    EVT_SORTIESOURIS,
    EVT_CLICDROIT,
    EVT_TAILLE,
    EVT_DEROULE,
    EVT_GLISSE,
    EVT_GLISSESURVOL, // a dragged row is over another one
    EVT_HAUTEURLIGNE, // a row was dragged higher or lower
    EVT_EMPORTE,      // the mouse, held down, takes a row along
    EVT_ABANDON,      // Escape left a cell that was being edited
    EVT_CARACTERE,    // a character was typed, which the control itself has no use for
};
int nEvenementDuMot(std::u16string_view sMot); // -1 for none
