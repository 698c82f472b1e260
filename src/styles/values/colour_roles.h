#pragma once
// What the colours of a template are for: backgrounds, texts and frames of the parts of a window, and chart series.

#include "base/text/shared_text.h"

#include <vector>

struct stROLECOULEUR
{
    ULONGLONG ullCle;  // of the palette's colour
    UINT nGroupe;      // text: background, text, frame...
    UINT nRole;        // text: general, button, title...
    int nNumero;       // shade, from 1
    COLORREF clDefaut; // CLR_INVALID for none

    const CXYString& sGetNom() const; // "Général (Fond 1)", the same ever after

private:
    mutable CXYString m_sNom;
};

const std::vector<stROLECOULEUR>& TableRolesCouleur();    // in the order in which they are shown
const stROLECOULEUR* pstGetRoleCouleur(ULONGLONG ullCle); // null for a colour that the user added
