#pragma once
// What the beginning of an element's file tells: a binary header, or the block "info :" of its text form.

#include "base/files/binary_file_header.h"

// ---- Types: a kind in the high word, a variant in the low one -----------------------------------------------------

bool bEstTypeFichierHote(DWORD dwType);    // of the host's own elements
bool bEstTypeFenetre(DWORD dwType);        // windows, internal windows, and the models of both
bool bEstTypeFichierConnu(DWORD dwType);   // of any element of a project
DWORD nNormaliseTypeFenetre(DWORD dwType); // windows for mobile devices count as the others

// ---- Headers --------------------------------------------------------------------------------------------------------

enum class eFORMEFICHIER
{
    AUCUNE,
    BINAIRE,
    TEXTE
};
struct stEnteteFichier
{
    DWORD dwType = 0;
    WORD wVersionMineure = 0;
    BYTE nVersionMajeure = 0;
    eFORMEFICHIER eForme = eFORMEFICHIER::AUCUNE;
};
struct stInfoFichierTexte
{
    DWORD dwType = 0;
    WORD wVersionMineure = 0;
    BYTE nVersionMajeure = 0;
    CXYString sNom, sDescription;
    DWORD dwSousType = 0;
};

// False when the file can't be opened; a file without header has no form. With a path, a closed stream is opened on it.
bool bLitEnteteFichierFlux(stEnteteFichier& st, IXStream& clFlux, const char16_t* pszChemin = nullptr);
bool bLitEnteteTexte(stEnteteFichier& st, IXStream& clFlux);
bool bLitEnteteTexteFichier(stEnteteFichier& st, const char16_t* pszChemin);
bool bLitInfoTexte(stInfoFichierTexte& st, IXStream& clFlux); // false for any other file

DWORD nLitTypeFichierFlux(IXStream& clFlux, const char16_t* pszChemin = nullptr); // 0 when the stream tells none
eFORMEFICHIER nLitFormeFichierFlux(IXStream& clFlux);
DWORD dwLitTypeFichier(const char16_t* pszChemin); // also known as nLitTypeFichierBinaire
