#pragma once

#include "base/text/shared_text.h"

#include <cstdint>
#include <vector>

class CEChamp;
class CKXBuffer;

// One style of a template: the looks that it gives to controls of a type.
struct CGabaritChamp
{
    void PrendChamp(const CEChamp& clChamp, const CXYString& sRepertoire); // its type, size and looks
    // The looks alone; the options are those of CEChamp::nLitDonneesChamp. False for a control that can't take them.
    bool bDonneAChamp(CEChamp& clChamp, const CXYString& sRepertoire, DWORD dwOptions) const;

    void CalculeCRC(); // by which controls know that their style changed
    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // throws at the end of the content

    int nType = -1;
    int nTypeRAD = 0;
    SIZE taille{};
    CXYString sNom, sAutreNom;
    std::vector<BYTE> tabElement, tabObjet;
    DWORD dwIdentifiant = 0; // in its style sheet; 0 before it has one
    bool bPrefere = false;
    DWORD dwCRC = 0, dwOptions = 0;
};
