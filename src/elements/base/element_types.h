#pragma once
// What the editor knows of every element type without having an element of it: plain data, from data/types.tsv.

#include "platform/live/interface/type_codes.h"
#include "platform/windows/types.h"

#include <span>
#include <string>
#include <vector>

struct stTYPEELEMENT
{
    int nType = -1;
    int nTypeObjetHote = -1;        // code under which the host knows the type, -1: not as an object
    int nGenreObjet = 0;            // number among the object kinds; also the type of its entry in a group
    bool bBase = false;             // the type is also offered to hosts that edit little
    std::u16string sClasse;         // "CEChampBouton", empty for what is no class
    int nIdNom = 0;                 // string: "Bouton"
    int nIdNomCourt = 0;            // string: one word, as commands and macros name the type
    int nIdNomsMultilingues = 0;    // string: "001Bouton|002Button|...", the default captions
    int nIdPrefixeNom = 0;          // string: "BTN_", 0 without one
    std::u16string sPrefixe;        // the prefix of types without that string
    std::u16string sOnglet;         // window of its description tab
    std::u16string sGabarit;        // template that gives its looks
    SIZE tabTaille[3];              // default size on the desktop, on mobiles, on the platform with index 2
    std::vector<int> tabLangues;    // own properties with a value for each language
    std::vector<int> tabProprietes; // own properties, from 10000
};

// An empty row for a number without type.
const stTYPEELEMENT& stGetTypeElement(int nType);
// All types, by their number.
std::span<const stTYPEELEMENT> tabGetTypesElements();

// ---- Questions by number ----------------------------------------------------------------------------------------

enum eINFOTYPE : int
{
    INFOTYPE_CONNU = 0,
    INFOTYPE_UTILISABLE = 1,
    INFOTYPE_IDNOM = 3,
    INFOTYPE_RESTREINT = 4, // usable in hosts that edit little
    INFOTYPE_GENREOBJET = 7,
};
// 0 for a number without type. Its lists of properties are in the row, and in tabGetProprietesVivantes.
int nInfoTypeChamp(int nType, eINFOTYPE eInfo);
int nGetIdNomTypeChamp(int nType);    // string of the display name; also of groups and planes, which are no elements
bool bEstTypeChampElement(int nType); // stands for itself: neither the window nor the support of an internal one
bool bEstFondFenetre(int nType);      // the window, or what stands for it in internal ones and control templates
const char16_t* sGetNomClasseTypeChamp(int nType);

// The type that a kind of object stands for in a group; -1 for parts that only their container makes.
int nTypeChampDepuisTypeObjet(int nGenreObjet);
// The type that a short name designates, -1 when none does. Case and accents don't count.
int nGetTypeChampDepuisNom(const char16_t* pszNom);
