#pragma once
// What the parameters of remote commands hold, as plain records, and the error that answers them. Each reader is false
// when a member is missing or of another kind; the record is half read then.

#include "base/containers/json_nodes.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CRedacteurJSON;
class CXError;

struct stRECTDISTANT
{
    int nX = 0, nY = 0, nLargeur = 0, nHauteur = 0;
    // False for one that no window can hold: coordinates travel in 16 bits. The size may be negative.
    bool bVersRect(RECT& rc) const;
};

struct stPOINTDISTANT
{
    int nX = 0, nY = 0;
};

struct stPROPRIETEDISTANTE
{
    CXYString sNom;
    CTReference<INoeudJSON> clValeur;
};

struct stLISTEPROPRIETES
{
    std::vector<CXYString> tabNoms;
    ULONGLONG ullVersion = 0;
};

struct stMODIFICATIONPROPRIETES
{
    std::vector<stPROPRIETEDISTANTE> tabProprietes;
    ULONGLONG ullVersion = 0;
};

struct stDEPLACEMENTELEMENTS
{
    std::vector<CXYString> tabElements;
    stPOINTDISTANT stDecalage;
    CXYString sParent;
    ULONGLONG ullVersion = 0;
};

struct stPOSITIONELEMENT
{
    CXYString sIdentifiant;
    stRECTDISTANT stRect;
};

bool bLitRectangle(const INoeudJSON& clObjet, stRECTDISTANT& st);
bool bLitPoint(const INoeudJSON& clObjet, stPOINTDISTANT& st);
bool bLitNumeroPlan(const INoeudJSON& clObjet, BYTE& nPlan);
bool bLitProprieteValeur(const INoeudJSON& clObjet, stPROPRIETEDISTANTE& st);
bool bLitListeProprietesVersion(const INoeudJSON& clObjet, stLISTEPROPRIETES& st);
bool bLitModificationProprietes(const INoeudJSON& clObjet, stMODIFICATIONPROPRIETES& st);
bool bLitDeplacementElements(const INoeudJSON& clObjet, stDEPLACEMENTELEMENTS& st);
bool bLitPositionsElements(const INoeudJSON& clObjet, stPOSITIONELEMENT& st);
bool bLitListeElements(const INoeudJSON& clObjet, std::vector<CXYString>& tabElements);

// {"ErrorLevel":...,"ErrorCode":...,"UserMessage":...}, without the braces.
void EcritErreur(CRedacteurJSON& clRedacteur, const CXError& clErreur);
