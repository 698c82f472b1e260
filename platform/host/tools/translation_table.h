#pragma once
// The table of texts that goes to translators and comes back: a line for each text, which spreadsheets can open.

#include "platform/host/interface/tools/text_translation.h"

#include <string>
#include <vector>

class CXError;

struct stTEXTE
{
    stInfoTraduction stInfo{};
    CXYString sSource{}, sTraduction{};
    // For people only: what the text is, and where it is seen.
    std::u16string sNature{}, sImage{}, sPlace{};
    bool bDeModele = false; // the element leaves it to its template
};

struct stTABLEAUTEXTES
{
    int nLangueSource = 0, nLangueCible = 0;
    int nModes = 0; // TRADUCTION_...
    std::vector<stTEXTE> tabTextes{};
};

struct stLIGNEREFUSEE
{
    std::u16string sCause{}, sObjet{};
};

bool bEcritTableauTextes(const char16_t* pszFichier, const stTABLEAUTEXTES& st, CXError* pclErreur);
// The texts that have a translation. Lines that can't be read are told and left out; false when the file is no such
// table.
bool bLitTableauTextes(const char16_t* pszFichier, stTABLEAUTEXTES& st, std::vector<stLIGNEREFUSEE>& tabRefusees);
