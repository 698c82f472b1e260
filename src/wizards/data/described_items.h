#pragma once
// The items that the controls of a window would be in a file: their names and their types.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>
#include <vector>

class CEBase;

// Kinds of items, as the user chooses them.
enum eGENRERUBRIQUE : int
{
    RUBRIQUE_AUCUNE = 0,
    RUBRIQUE_TEXTE = 1,
    RUBRIQUE_NUMERIQUE = 2,
    RUBRIQUE_MONETAIRE = 3,
    RUBRIQUE_DATE = 4,
    RUBRIQUE_HEURE = 5,
    RUBRIQUE_BOOLEEN = 6,
    RUBRIQUE_BINAIRE = 7,
    RUBRIQUE_INTERRUPTEUR = 8,
    RUBRIQUE_CODE = 9, // counts as a number
    RUBRIQUE_IDENTIFIANT = 10,
};

struct stSOUSTYPERUBRIQUE
{
    UINT nIdTexte;
    int nTypeAnalyse; // of pGetInfoTypeRubrique
    WORD nTaille;     // 0: the user's choice
    int nGenreMemo = 0;
};
std::span<const stSOUSTYPERUBRIQUE> tabGetSousTypes(int nType); // from sub-type 1 on; empty for no kind

// Also known as _stInfoGenereRubrique.
struct stRUBRIQUEGENEREE
{
    CEBase* pChamp = nullptr;
    int nIndice = -1; // rank among the items that are kept; -1: the item isn't
    CXYString szNom, szLibelle;
    int nType = RUBRIQUE_AUCUNE, nSousType = 0;
    WORD nTaille = 0;
    int nCle = 0; // eGENRECLE

    const stSOUSTYPERUBRIQUE* pstSousType() const; // null when no type was derived
    int nTypeAnalyse() const;
    bool bPeutEtreCle() const;
};

CXYString sNomRubriqueChamp(const CEBase& clChamp);
std::vector<stRUBRIQUEGENEREE> tabGetRubriquesFenetre(std::span<CEBase* const> tabElements);
CXYString sNomRubriqueValide(const CXYString& sNom); // without what names can't hold
