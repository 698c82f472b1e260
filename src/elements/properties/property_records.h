#pragma once
// What the editor knows of each property: its name, its label, and the control of a description window that shows it.
// Plain data, from data/proprietes.tsv and data/choix_proprietes.tsv.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <span>
#include <string>
#include <vector>

// How a control shows a value. "Row" is a row of a list, from 0.
enum eGENRECONTROLE : int
{
    CONTROLE_AUCUN = 0,
    CONTROLE_TABLEML = 1,       // table with a text for each language
    CONTROLE_TEXTENOMBRE = 2,   // edit control, whose value may be a number
    CONTROLE_TEXTE = 3,         // edit control
    CONTROLE_ENTIER = 4,        // edit control
    CONTROLE_RANG = 5,          // list: the row
    CONTROLE_ENTIERDELISTE = 6, // list: the number that the row's text is
    CONTROLE_TEXTEDELISTE = 7,  // list: the row's text
    CONTROLE_RANGOUTEXTE = 8,   // list with input: the row, or what was typed
    CONTROLE_SELECTEUR = 9,     // radio buttons: the option
    CONTROLE_SELECTEUR2 = 10,
    CONTROLE_INTERRUPTEUR = 11, // check box
    CONTROLE_SELONTYPE = 12,    // depends on the type of the element
    CONTROLE_HEXA = 13,         // bytes as hexadecimal text
    CONTROLE_HEXACACHE = 14,    // such bytes, hidden in the control
    CONTROLE_TEXTEML = 15,      // edit control with a text for each language
    CONTROLE_TABLEML2 = 16,
    CONTROLE_RANGAVECSENS = 17,     // list, and a second control for the direction: "-" in front means descending
    CONTROLE_LISTESAISIE = 18,      // list with input: the text
    CONTROLE_SELECTEURINVERSE = 19, // radio buttons: yes, no
    CONTROLE_BITS = 20,             // check box with an option for each bit
    CONTROLE_LISTESANSCASSE = 21,   // list: the row's text, whatever its case
    CONTROLE_REEL = 22,             // edit control
    CONTROLE_BOUTON = 23,           // toggle button
    CONTROLE_TEXTEAVECSENS = 24,    // edit control, and a second control for the direction
    CONTROLE_LISTEUNIQUE = 25,      // list whose only row is the value
    CONTROLE_VALEUR = 26,           // edit control: the value as it is
    CONTROLE_TEXTEMLHOTE = 27,      // the host's edit control for texts of all languages
    CONTROLE_LISTEMLHOTE = 28,      // the host's list for such texts
    CONTROLE_LISTEAJOUT = 29,       // list: the text, which joins the rows
};

// Between the value that elements keep and the one that a control shows, for an element of that type (-1: several).
// False: it can't be converted.
using PFNCONVERTIT = bool (*)(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);

// A value that a property can take.
struct stCHOIXPROPRIETE
{
    int nValeur = 0; // as elements keep it; the bit of an option for CONTROLE_BITS
    std::u16string sLibelle;
    std::vector<int> tabTypes{}; // the only types that offer it; such choices come last. Empty: all
    bool bOffert(int nType) const;
};

// How the host's property pane shows a value. From 0 on it is a list of choices.
enum eGENREPANE : int
{
    PANE_AUCUN = -5,
    PANE_TEXTE = -3,
    PANE_SELONTYPE = -1,
    PANE_OUINON = 0,
    PANE_CHOIX = 1, // the record's own
    PANE_BOUTONS = 5,
    PANE_MENUS = 14,
    PANE_COULEUR = 142,
};

struct stPROPCONNUE
{
    int nId = -1;
    int nIdCategorie = 0, nIdLibelle = 0, nIdDescription = 0; // strings; not all have a description
    eGENREPANE eGenrePane = PANE_AUCUN;
    eGENRECONTROLE eGenre = CONTROLE_AUCUN;
    PFNCONVERTIT pfnConvertit = nullptr;     // null: both values are the same
    PFNCONVERTIT pfnConvertitPane = nullptr; // converts for the host's property pane
    std::u16string sControle;                // "LIBELLE_"
    std::u16string sGroupe;                  // "GR_FF_LIBELLE": what hides with it
    int nEchange = 0;                        // 0: not in restricted windows
    WORD wProduit = 0;                       // PRODUIT_...
    int nOrdre = 0;                          // within the category
    // In the order of the rows, or of the options, that show them.
    std::span<const stCHOIXPROPRIETE> tabChoix;
};

constexpr WORD PRODUIT_BUREAU = 1, PRODUIT_MOBILE = 8;

std::span<const stPROPCONNUE> tabGetProprietesConnues(); // by their numbers
const stPROPCONNUE* pGetProprieteConnue(int nId);        // null without

// The kind of a property for elements of a type, once CONTROLE_SELONTYPE is decided.
eGENRECONTROLE eGetGenreControle(const stPROPCONNUE& stProp, int nType);
// True when the control has a value for each language of the project.
constexpr bool bGenreMultilangue(eGENRECONTROLE eGenre)
{
    return eGenre == CONTROLE_TABLEML || eGenre == CONTROLE_TEXTEML || eGenre == CONTROLE_TABLEML2 ||
           eGenre == CONTROLE_TEXTEMLHOTE || eGenre == CONTROLE_LISTEMLHOTE;
}

eGENREPANE nGenrePane(const stPROPCONNUE& stProp, int nType); // never PANE_SELONTYPE
// What elements of the type choose from, in order; empty for a property that isn't a choice.
std::span<const stCHOIXPROPRIETE> pListeChoixPropriete(int nType, int nId);

// A property as the language knows it.
struct stPROPLANGAGE
{
    std::u16string sNom; // empty for one that programs can't name
    int nId = -1;
    bool bEntier = false;
    bool bFigee = false;   // descriptions show it, and can't change it
    bool bMasquee = false; // the property pane doesn't list it
};
const stPROPLANGAGE* pEntreeTableProprietes(int nId); // null without, and for the editor's own

// Names ignore case; -1 when there is no such property in this product.
int nIdProprieteParNom(const char16_t* pszNom);         // "LIBELLE"
int nIdProprieteParNomControle(const char16_t* pszNom); // "LIBELLE_"
int nIdProprieteParLibelle(int nIdLibelle);
// Of an item of the property pane: by its label, which also gives the record, or else (0) by its name.
int nIdProprieteElementPane(int nIdLibelle, const char16_t* pszNom, const stPROPCONNUE** ppstProp = nullptr);
// What the user reads, or the name in the language.
CXYString sNomPropriete(int nId, bool bNomLangage);
