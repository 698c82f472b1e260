#pragma once
// The texts of the program itself, from data/atelier.tsv.

#include "platform/windows/text.h"

#include <string>

enum eTEXTEHOTE : UINT
{
    TEXTEHOTE_NOM = 1,
    TEXTEHOTE_BUREAU = 2,
    TEXTEHOTE_PRET = 3,
    TEXTEHOTE_SANSDOSSIER = 10,
    TEXTEHOTE_LIGNEPROJET = 11,
    TEXTEHOTE_SANSMODULE = 12,
    TEXTEHOTE_MODULEREFUSE = 13,
    TEXTEHOTE_VERSIONMODULE = 14,
    TEXTEHOTE_ELEMENTINCONNU = 15,
    TEXTEHOTE_COMPOSANTE = 16,
    TEXTEHOTE_EXECUTION = 17,
    TEXTEHOTE_SYNTAXE = 20,
    TEXTEHOTE_COMMANDEINCONNUE = 21,
    TEXTEHOTE_PARAMETRES = 22,
    TEXTEHOTE_TOUCHE = 23,
    TEXTEHOTE_SANSVUE = 24,
    TEXTEHOTE_CAPTURE = 25,
    TEXTEHOTE_BOUTON = 26,
    TEXTEHOTE_SANSFIN = 27,
    TEXTEHOTE_SANSDEBUT = 28,
    TEXTEHOTE_ECHEC = 29,
    TEXTEHOTE_SANSSCRIPT = 30,
    TEXTEHOTE_CHAMP = 31,
    TEXTEHOTE_DISTANT = 32,
    TEXTEHOTE_FILTREMACRO = 41,
    TEXTEHOTE_DEBUTSCREATION = 42, // what the names of creating commands begin with, separated by "|"
    TEXTEHOTE_OUTILS = 43,         // the family of the buttons that belong to no other
    TEXTEHOTE_CHAMPMONTRE = 440,
};

// Numbered inserts, as in the module's texts.
std::u16string sTexteHoteListe(UINT nId, CListeArguments clArguments);
template <class... A>
std::u16string sTexteHote(UINT nId, const A&... a)
{
    return sTexteHoteListe(nId, Arguments(a...));
}
