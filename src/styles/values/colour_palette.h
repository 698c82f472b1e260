#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/dates_and_colours.h"
#include "base/text/shared_text.h"

#include <deque>
#include <unordered_map>

class CKXBuffer;

// The named colours of a template. Styles refer to them by key, so that a colour is changed in one place. Keys 0 to 133
// are the roles that every template has; others are colours that the user added.
//
// A reference remembers where it found its colour last. One to a colour that the palette lacks has its own.
class CPaletteCouleur : public CKXUnknown
{
public:
    int nGetNbCouleurs() const { return static_cast<int>(m_tabCouleurs.size()); }
    void GetReference(int nIndice, stREFCOULEUR& stReference) const;
    const COLORREF* pGetCouleur(stREFCOULEUR& stReference) const;
    COLORREF nGetCouleurRVB(stREFCOULEUR& stReference) const;       // white for the system's colours
    const char16_t* pszGetNom(stREFCOULEUR& stReference) const;     // null without the colour
    void FixeCouleur(stREFCOULEUR& stReference, COLORREF nCouleur); // nothing happens without the colour
    void FixeNom(stREFCOULEUR& stReference, const CXYString& sNom);

    static constexpr ULONGLONG CLE_NOUVELLE = ~0ull;
    stREFCOULEUR pAjouteCouleur(ULONGLONG ullCle); // for a key that isn't there yet

    // Reading also adds the roles that are missing, and answers whether there were any. Throws CErreurLectureBuffer for
    // damaged content, with the colours as they were.
    DWORD nEcrit(CKXBuffer& clBuffer) const;
    bool nLit(CKXBuffer& clBuffer);

    CXYString m_sNom;
    CXYString m_sProprietaire; // what the template was made from

private:
    struct CInfoCouleurPalette
    {
        ULONGLONG ullCle;
        COLORREF nCouleur = COULEUR_INVALIDE;
        CXYString sNom{};
    };

    const CInfoCouleurPalette* pCherche(stREFCOULEUR& stReference) const;
    int nAjouteInfo(CInfoCouleurPalette stInfo);
    bool bCompleteRoles();
    bool bCompleteRole(ULONGLONG ullCle, int nProfondeur);

    std::deque<CInfoCouleurPalette> m_tabCouleurs; // in the order in which they came
    std::unordered_map<ULONGLONG, int> m_tabIndices;
};
using IPaletteCouleur = CPaletteCouleur;
