/*
 * Turns the words of dialog descriptions into kinds of controls and numbers of events, through
 * constant tables that are searched from the top. A kind is found either by its word or, for a
 * draft, by the start of a control's name. That guess tries the prefixes of the kinds first, then
 * a second list of looser ones, which leads back to the first table by word.
 */
#include "platform/language/dialogs/control_kinds.h"

#include "platform/language/runtime/values.h"

#include <algorithm>

namespace {
using enum eVALEURCHAMP;

// The order counts twice: the first row is the kind of names that match nothing, and of rows that
// share a prefix the first wins, so that a name in BTN_ is guessed as a button and never as a
// toggle.
constexpr stGENRECHAMP s_tabGenres[] = {
    {u"edit", 2, u"SAI_", Texte, enCHAMP::Saisie, 24, true},
    {u"label", 3, u"LIB_", Texte, enCHAMP::Libelle, 18},
    {u"button", 4, u"BTN_", Texte, enCHAMP::Bouton, 26},
    {u"toggle", 4, u"BTN_", Texte, enCHAMP::Bouton, 26, false, false, CHAMP_BASCULE},
    {u"colour", 4, u"COULEUR", Couleur, enCHAMP::Bouton, 24, true},
    {u"check", 5, u"INT_", Cases, enCHAMP::Case, 20},
    {u"radio", 6, u"SEL_", Option, enCHAMP::Radio, 20},
    {u"list", 7, u"LISTE_", Ligne, enCHAMP::Liste, 110},
    {u"image", 8, u"IMG_", Contenu, enCHAMP::Image, 48, true},
    {u"table", 9, u"TABLE_", Ligne, enCHAMP::Table, 140, false, true},
    {u"gauge", 10, u"JAUGE_", Nombre, enCHAMP::Jauge, 18, true},
    {u"spin", 11, u"SPIN_", Nombre, enCHAMP::Compteur, 24, true},
    {u"slider", 12, u"POT_", Nombre, enCHAMP::Curseur, 24, true},
    {u"combo", 14, u"COMBO_", Liste, enCHAMP::Combo, 24, true},
    {u"tabs", 16, u"ONG_", Option, enCHAMP::Onglet, 28},
    {u"ribbon", 87, u"RUB_", Option, enCHAMP::Onglet, 28},
    {u"scroll", 18, u"ASC_", Nombre, enCHAMP::Curseur, 20},
    {u"tree", 19, u"ARBRE_", Branche, enCHAMP::Arbre, 160},
    {u"looper", 30, u"ZR_", Ligne, enCHAMP::Table, 140, false, true},
    {u"internal", 31, u"CFI_", Texte, enCHAMP::Groupe, 24},
    {u"treetable", 35, u"TABLEH_", Ligne, enCHAMP::Arbre, 160, false, true},
    {u"attribute", 41, u"ATT_", Cellule, enCHAMP::Libelle, 0},
    {u"model", 43, u"CMOD_", Texte, enCHAMP::Groupe, 24},
    {u"menu", 55, u"MENU_", Texte, enCHAMP::Bouton, 26, false, true},
    {u"column", 56, u"COL_", Cellule, enCHAMP::Libelle, 0},
    {u"group", 58, u"GR_", Texte, enCHAMP::Groupe, 0, false, true},
    {u"option", 40001, u"OPT_", Texte, enCHAMP::Bouton, 0},
    {u"surface", 8, u"", Contenu, enCHAMP::Image, 160},
    {u"break", 42, u"", Texte, enCHAMP::Groupe, 0, false, true},
    // Any other type: a text stands for it.
    {u"control", 0, u"", Texte, enCHAMP::Libelle, 24, true},
};

// Names of the system's own windows that don't start with the prefix of their type.
constexpr std::pair<const char16_t*, const char16_t*> s_tabAutresPrefixes[] = {
    {u"COL", u"column"},   {u"ATT", u"attribute"},   {u"TABLEH", u"treetable"}, {u"TABLE", u"table"},
    {u"ZR", u"looper"},    {u"LISTE", u"list"},      {u"COMBO", u"combo"},      {u"CBX_", u"combo"},
    {u"FI_", u"internal"}, {u"FENINT", u"internal"}, {u"MDL_", u"internal"},    {u"TV_", u"tree"},
    {u"TH", u"treetable"}, {u"RAD", u"button"},      {u"ONG", u"tabs"},         {u"IMAGE", u"image"},
    {u"INTERR", u"check"}, {u"MENU", u"menu"},       {u"FI", u"internal"},
};

// EVT_PROCEDURE has no word here, so a search by word can't give it.
constexpr std::pair<const char16_t*, int> s_tabEvenements[] = {
    {u"close", EVT_FERMETURE},
    {u"init", EVT_INIT},
    {u"enter", EVT_ENTREE},
    {u"leave", EVT_SORTIE},
    {u"change", EVT_MODIFICATION},
    {u"click", EVT_CLIC},
    {u"display", EVT_AFFICHAGE},
    {u"dblclick", EVT_DOUBLECLIC},
    {u"row", EVT_LIGNE},
    {u"fold", EVT_PLI},
    {u"sort", EVT_TRI},
    {u"cell", EVT_CELLULE},
    {u"mousedown", EVT_APPUI},
    {u"mouseup", EVT_RELACHE},
    {u"mousemove", EVT_SURVOL},
    {u"mouseenter", EVT_ENTREESOURIS},
    {u"mouseleave", EVT_SORTIESOURIS},
    {u"rightclick", EVT_CLICDROIT},
    {u"resize", EVT_TAILLE},
    {u"dropdown", EVT_DEROULE},
    {u"drag", EVT_GLISSE},
    {u"dragover", EVT_GLISSESURVOL},
    {u"rowheight", EVT_HAUTEURLIGNE},
    {u"dragout", EVT_EMPORTE},
    {u"cancel", EVT_ABANDON},
    {u"char", EVT_CARACTERE},
};

constexpr std::u16string_view s_tabMotsLibres[] = {
    u"weight",   u"columns", u"unit",      u"x",      u"y",        u"planes",  // layout
    u"set",      u"mirror",  u"menu",      u"gives",  u"filters",              // actions
    u"needs",    u"other",   u"unchecked", u"empty",  u"numberon", u"several", // properties and their check
    u"icon",     u"rich",    u"picture",   u"swatch", u"for",      u"across",
    u"tile",     u"below",   u"stretch", // controls
    u"keywords", u"run",                 // ribbons
    u"edits",    u"next",    u"path",    // columns
};
} // namespace

// Compared exactly, case included, as in the other searches by word.
bool bMotLibre(std::u16string_view sMot) { return std::ranges::count(s_tabMotsLibres, sMot) != 0; }

// Null for an unknown word, which callers have to check. Otherwise a row of the constant table,
// which stays valid and is nobody's to free.
const stGENRECHAMP* pstGenreDuMot(std::u16string_view sMot)
{
    const auto* pst = std::find_if(std::begin(s_tabGenres), std::end(s_tabGenres),
                                   [&](const stGENRECHAMP& st) { return sMot == st.pszMot; });
    return pst == std::end(s_tabGenres) ? nullptr : pst;
}

const stGENRECHAMP& stGenreDuNom(std::u16string_view sNomChamp)
{
    const std::u16string s = sCle(sNomChamp);
    // Rows without a prefix are passed over because every name starts with an empty text: the row
    // "surface" would take whatever gets that far, and the second list would never be asked.
    for (const stGENRECHAMP& st : s_tabGenres)
        if (*st.pszPrefixe && s.starts_with(sCle(st.pszPrefixe))) return st;
    // A longer prefix must stand before one that it begins with: TABLEH1 is a treetable only
    // because TABLEH comes before TABLE. Each word of this list must have its row in s_tabGenres,
    // since the pointer is followed without a check for null.
    for (const auto& [pszPrefixe, pszMot] : s_tabAutresPrefixes)
        if (s.starts_with(sCle(pszPrefixe))) return *pstGenreDuMot(pszMot);
    return s_tabGenres[0];
}

int nEvenementDuMot(std::u16string_view sMot)
{
    for (const auto& [pszMot, nEvenement] : s_tabEvenements)
        if (sMot == pszMot) return nEvenement;
    return -1;
}
