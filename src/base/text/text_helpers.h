#pragma once

#include "platform/windows/text.h"

// Free functions on texts that end with a zero. Those that answer a new text take it from the C heap:
// free it with LibereMemoire.

// --- Memory ---
char16_t* pAlloueChaine(int n);
char* pAlloueChaineA(int n);
char16_t* pDupliqueChaine(const char16_t* pszTexte);
char* pDupliqueChaineA(const char* pszTexte);
char16_t* pDupliqueChaineN(int n, const char16_t* pszTexte);
char* pDupliqueChaineNA(int n, const char* pszTexte);
char16_t* pConcateneChaines(const char16_t* pszA, const char16_t* pszB);
char16_t* pConstruitCleValeur(const char16_t* pszCle, const char16_t* pszValeur);
void LibereMemoire(void* pBloc);

// --- Bounded copies: capacities count the zero; answers count the characters copied ---
int nLongueurBornee(const char16_t* pszTexte, int n);
int nCopieChaineBornee(char16_t* pszDest, int nCapacite, const char16_t* pszTexte, int n);
int nConcateneChaineBornee(char16_t* pszDest, int nCapacite, const char16_t* pszTexte);
int nCopieChaineCapacite(char16_t* pszDest, int nCapacite, const char16_t* pszTexte);

enum eABREGE
{
    ABREGE_FIN,    // "abcdefg..."
    ABREGE_MILIEU, // "abc...qrst"
    ABREGE_DEBUT   // "...nopqrst"
};
// Shortens a text to a length of at least 3; below that it writes nothing.
void AbregeChaine(char16_t* pszDest, const char16_t* pszTexte, int nMaximum, int nMode);

// --- White space and case, in place ---
void SupprimeEspacesFin(char16_t* pszTexte);
void SupprimeEspacesDebut(char16_t* pszTexte);
void SupprimeEspaces(char16_t* pszTexte);
void MajusculeChaine(char16_t* pszTexte);
void MinusculeChaine(char16_t* pszTexte);

// --- Searches: null when there is nothing ---
const char16_t* pChercheChaineSansCasse(const char16_t* pszTexte, const char16_t* pszCherche);
const char16_t* pChercheSousChaineSansCasse(const char16_t* pszTexte, const char16_t* pszCherche);
const char16_t* pChercheDernierSeparateur(const char16_t* pszTexte);
const char16_t* pChercheDernierTexte(const char16_t* pszTexte, int nIndice, const char16_t* pszCherche);
const char16_t* pChercheDernierAntislash(const char16_t* pszTexte, int nIndice);

// --- Kinds of characters and texts ---
bool bEstChiffre(char16_t c);
bool bEstNombre(const char16_t* pszTexte);
bool bEstPonctuation(char16_t c);
bool bEstBlanc(const char16_t* pszTexte);
bool bEstTexteRTF(const char16_t* pszTexte);
bool bEstTexteRTFA(const char* pszTexte);
// True for what may stand in a name of the language.
bool bEstCaractereIdentifiant(char16_t c);

// --- Code page 1252 ---
char16_t wCaractere1252(unsigned char c);
int nConvertit1252(const char* pszTexte, int n, char16_t* pszDest, int nCapacite);

// --- Comparison in the user's language: -1, 0 or 1 ---
constexpr DWORD COMPARE_SANS_CASSE = 1;
constexpr DWORD COMPARE_SANS_ACCENT = 2;
constexpr DWORD COMPARE_SANS_SYMBOLE = 4;
constexpr DWORD COMPARE_LANGUE_COURANTE = 0x10000000; // the language's own locale in place of the user's

int nCompareChaine(const char16_t* pszA, const char16_t* pszB, DWORD dwOptions = 0);
int nCompareChaineSansCasse(const char16_t* pszA, const char16_t* pszB, DWORD dwOptions = 0);
int nCompareChaineN(const char16_t* pszA, const char16_t* pszB, int n, DWORD dwOptions = 0);
bool bCommenceParSansCasse(const char16_t* pszPrefixe, const char16_t* pszTexte);
// Case, accents and symbols don't count. Answers 1, 2 (equal) or 3.
int nCompareSouple(const char16_t* pszA, const char16_t* pszB);
// Case, accents and the blanks around both texts don't count. With bDebut only as much of A is compared as B has.
int nCompareSouple(const char16_t* pszA, int nA, const char16_t* pszB, int nB, bool bDebut);
int nCompareSegment(const char16_t* pszA, int nA, const char16_t* pszB, int nB);
int nCompareCaractere(char16_t a, char16_t b);
int nCompareCaractereSansCasse(char16_t a, char16_t b);

// Digits count by their value: "a9" before "a10", "1.2" before "1.10".
int nCompareNaturel(const char16_t* pszA, int nA, const char16_t* pszB, int nB);
// Two runs of digits. Of equal values the one with more leading zeros comes first, which nEgalite keeps.
int nCompareNombres(const char16_t* pszA, int nA, const char16_t* pszB, int nB, int& nEgalite);

// --- Mapping by the language ---
int nMappeChaineLocale(DWORD dwOptions, char16_t* pszDest, int nCapacite, const char16_t* pszSource, int nSource);
int nMappeCaractere(char16_t c, char16_t* pcResultat);

// --- Length of a formatted text, without its zero ---
int nEstimeLongueurFormat(const char16_t* pszFormat, CListeArguments clArguments);
int nEstimeLongueurFormatA(const char* pszFormat, CListeArguments clArguments);
