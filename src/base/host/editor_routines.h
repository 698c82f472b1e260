#pragma once
// Small things that all editors use.

#include "base/text/shared_text.h"

#include <vector>

class CAny;

// ---- Language of the interface
// ---------------------------------------------------------------------------------------

int nGetLangueInterface();               // as the system numbers languages: 12 French, 9 English
int nExtraitNombreChaineRessource();     // the product's number of that language
int nExtraitNombreHexaChaineRessource(); // its variant, 1 by default

// ---- Names and texts
// -------------------------------------------------------------------------------------------------

// Names of templates may begin with the version that they need, times ten: "150 Bleu" is "Bleu", version 15.
const char16_t* pszSautePrefixeVersion(const char16_t* pszNom, int* pnVersion = nullptr);

// Searches a catalogue for several words. An item fits when each word is somewhere in one of its texts; case and
// accents don't count.
class CFiltreMotsCles
{
public:
    void FixeMotif(const CXYString& sMotif); // words apart by spaces or "*"

    // For each item: DebutElement, its texts, bFinElement.
    void DebutElement() { m_tabRestants = m_tabMots; }
    void Propose(const CXYString& sTexte);
    bool bFinElement() { return m_tabRestants.empty(); }

private:
    std::vector<CXYString> m_tabMots;
    std::vector<CXYString> m_tabRestants; // not found yet in this item
};

CXYString sFormatePointeur(const void* p);
// A time in seconds since 1970, in local time and in the words of the user's language; the pattern is strftime's.
CXYString sFormateDateLocale(long long nHeure, const char16_t* pszMotif);
// A value that holds an 8-bit text holds the same as a wide text afterwards.
void ConvertitTexte8BitsEnUnicode(CAny& clValeur, unsigned nCodePage);

// ---- Messages
// --------------------------------------------------------------------------------------------------------

// Lets the waiting messages through. False when the program is ending.
bool PompeMessages();

// ---- Programs
// --------------------------------------------------------------------------------------------------------

// Starts a program and waits until it is ready for input. 33 when it runs; 2 and 3 when it doesn't exist, 11 when it is
// no program, 0 otherwise.
int nLanceProcessus(const char16_t* pszCommande);
