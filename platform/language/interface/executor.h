#pragma once

#include "platform/windows/types.h"

#include <cstdint>

// The language executor: a library that opens dialog windows by name, runs them, and is asked for everything about
// their controls. Its functions are declared here for their types alone: a client finds them by name in the library
// that its host gives, GetProcAddress(h, "nKSEAppelle"), and calls them as decltype(nKSEAppelle)*.
//
// All calls come on the interface thread. 0 is success; a code other than 0 is an error, which stays in the error
// record until KSEReprise.

class CAny;
class IBibliothequesLangage;
class IMoteurLangage;

enum : int // of values pushed, and of results
{
    KSE_RIEN = 0,
    KSE_BOOLEEN = 1, // 32 bits
    KSE_ENTIER = 2,
    KSE_ENTIER64 = 3,
    KSE_REEL = 4,
    KSE_TEXTE_RENDU = 5, // the other text type that results may have
    KSE_OCTETS = 6,
    KSE_ANY = 7,   // address of a CAny
    KSE_TEXTE = 8, // address of the characters themselves
};

enum : int // codes of the error record
{
    KSE_ERREUR_ARGUMENT = 1001, // missing, or of a kind that can't be used
    KSE_ERREUR_CHAMP = 1002,    // no such control, row or variable
    KSE_ERREUR_FENETRE = 1027,  // no such window
    KSE_ERREUR_CODE = 1028,     // text that can't be evaluated
    KSE_ERREUR_DESCRIPTION = 1029,
};

// All numbers are filled in whatever the type, so that 12 can be read from an edit that shows "12".
struct ResultatKSE
{
    std::uint16_t wType;
    std::int32_t nEntier; // also booleans
    std::int64_t nEntier64;
    double dReel;
    const char16_t* pszTexte; // after nKSEOperation(5), until the next call
    std::int32_t bNul;        // no value at all: an empty numeric edit, no selection
};

struct ErreurKSE
{
    std::int32_t nCode;
    const char16_t* pszMessage; // after nKSEOperation(6), until the next call
};

// Owned by the client, and the first argument of every call.
struct ContexteKSE
{
    std::uint16_t wVersion; // 16
    ResultatKSE* pstResultat;
    ErreurKSE* pstErreur;
    const char16_t* pszModule;
    std::uint32_t dwZero;
    std::uint32_t dwVersionClient; // 20
};

struct ParamInitKSE
{
    std::uint32_t dwVersion; // 16
    std::uint32_t dwTaille;
    std::uint32_t tabReserve[2];
    const char16_t* pszDossier; // of the executor, with its last separator; may be null
    std::uint32_t tabReserve2[6];
};

// Told everything that happens in a window: "Creation", help requests, and the actions that the window declares.
// It may close the window, and open others.
using PFNEVENEMENTKSE = void (*)(void* pCookie, const char16_t* pszEvenement);

extern "C" {
int nKSEInitEx(ContexteKSE*, const ParamInitKSE*);
void KSETerm(ContexteKSE*);
int nKSEOuvreKXL(ContexteKSE*, const char16_t* pszChemin);

// For the windows opened next; the second for the internal window that is current.
int nKSESetCallback(ContexteKSE*, PFNEVENEMENTKSE, void* pCookie);
int nKSESetCallbackModule(ContexteKSE*, PFNEVENEMENTKSE, void* pCookie);
int nKSESetParent(ContexteKSE*, HWND);

int nKSEExecute(ContexteKSE*, const char16_t* pszCode);
int nKSEEvalue(ContexteKSE*, const char16_t* pszExpression);

// Arguments are copied when pushed. Every call and every write takes them all, also when it fails.
int nKSEEmpile(ContexteKSE*, const void* pValeur, int nType);
int nKSEEmpileEx(ContexteKSE*, const void* pOctets, int nOctets, int nSix);
int nKSEAppelle(ContexteKSE*, int nFamille, int nFonction, int nSyntaxe, int nArguments);
int nKSEExecuteTraitement(ContexteKSE*, const char16_t* pszChamp, int nTraitement, int nOption);

// Rows, options and panes count from 1. Property -1 is the value.
int nKSELitPropElem(ContexteKSE*, const char16_t* pszChamp, int nPropriete);
int nKSELitPropElemInd(ContexteKSE*, const char16_t* pszChamp, int nIndice, int nPropriete);
int nKSELitPropElemInd2(ContexteKSE*, const char16_t* pszChamp, int nIndice, int nIndice2, int nPropriete);
int nKSELitPropElemAny(ContexteKSE*, const char16_t* pszChamp, int nPropriete, CAny*);
int nKSELitPropElemAnyInd(ContexteKSE*, const char16_t* pszChamp, int nIndice, int nPropriete, CAny*);
int nKSELitPropElemAnyInd2(ContexteKSE*, const char16_t* pszChamp, int nIndice, int nIndice2, int nPropriete, CAny*);
int nKSEEcritPropElem(ContexteKSE*, const char16_t* pszChamp, int nPropriete);
int nKSEEcritPropElemInd(ContexteKSE*, const char16_t* pszChamp, int nIndice, int nPropriete);
int nKSEEcritPropSousElem(ContexteKSE*, const char16_t* pszChamp, const char16_t* pszSousElement, int nMot,
                          int nPropriete);

void KSEReprise(ContexteKSE*);
int nKSEOperation(ContexteKSE*, int nOperation, int nType, int nZero); // 5: result as text; 6: message as text
int nKSEGetVM(ContexteKSE*, IMoteurLangage**);
int nKSEGetLibShop(ContexteKSE*, IBibliothequesLangage**);

// Where the short names of controls are looked up. Equal places have equal addresses, which stay valid until the
// window is closed.
void* pKSEGetContexteElement(ContexteKSE*);
void* pKSEChercheContexteElement(ContexteKSE*, void* pContexteProprietaire, const char16_t* pszChemin);
void* pKSEModifieContexteElement(ContexteKSE*, void* pContexte); // the previous one
void* pKSERestaureContexteElement(ContexteKSE*, void* pContexte);
}

// Function of family 0 by which a client says that it has no handler for an action: (action).
constexpr int KSE_FONCTION_ACTIONINCONNUE = 9000;
