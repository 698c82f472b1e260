#pragma once
// The types of the items that a database holds: their size, their name, the values that the language has for them.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class IRubriqueGenerique;

// Of stINFOTYPE; a type's other flags are the database's own.
constexpr DWORD TYPERUBRIQUE_TEXTE = 0x1, TYPERUBRIQUE_REEL = 0x2, TYPERUBRIQUE_ENTIER = 0x4,
                TYPERUBRIQUE_MEMOTEXTE = 0x8, TYPERUBRIQUE_MEMOBINAIRE = 0x10, TYPERUBRIQUE_AUTOMATIQUE = 0x400,
                TYPERUBRIQUE_MONETAIRE = 0x800, TYPERUBRIQUE_SANSSIGNE = 0x1000, TYPERUBRIQUE_UUID = 0x10000;

struct CInfoType
{
    int nType;                  // the item's
    UINT nIdNom;                // of its name, among the module's texts
    WORD nTaille;               // in bytes
    BYTE nChiffres, nDecimales; // of the usual mask
    DWORD dwDrapeaux;
    WORD nTypeLangage;

    CXYString sMasqueDefaut() const;
};

const CInfoType* pGetInfoTypeRubrique(int nType);                       // null for a type that doesn't exist
CXYString sMasqueNumerique(int nChiffres, int nDecimales, bool bSigne); // "±999 999,99"
int nTypeRubriqueDeTypeLangage(int nTypeLangage);

// The images of items, from 0; -1 for none.
class IOBIcon
{
public:
    enum eIMAGE : int
    {
        AUCUNE = -1,
        TEXTE,
        ENTIER,
        REEL,
        HEURE,
        DATE,
        MONETAIRE,
        IDENTIFIANT,
        BINAIRE,
        BINAIRE_CLE,
        IMAGE,
        SON,
        DOCUMENT,
    };
    // The second number is what a binary memo holds (eGENREMEMO), 0 for anything.
    static int nGetIconeType(int nType, int nGenreMemo = 0, bool bCleComposee = false);
    static int nGetIconeRubrique(IRubriqueGenerique* pclRubrique);
};
