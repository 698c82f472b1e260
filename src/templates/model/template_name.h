#pragma once

#include "base/text/shared_text.h"

class CAny;

// The name of a template, with the edition of the product that it is for.
struct CNomEdition
{
    static constexpr int BUREAU = 0, MOBILE = 1, INDETERMINEE = 2;

    static CNomEdition clDepuisTexte(const CXYString& sTexte); // "Bleu", "Bleu#KX"
    CXYString sAjouteSuffixeProduit() const;                   // and back
    // The name as the value of a property. False, and empty, for a value without text.
    bool bLitDepuisValeur(const CAny& clValeur);
    void EcritDansValeur(CAny& clValeur) const;

    int nEditionEffective() const; // the one that runs, where it names none
    const char16_t* sGetCodeEdition() const { return nEditionEffective() == MOBILE ? u"ZT" : u"KX"; }
    const char16_t* sGetExtensionFenetre() const { return nEditionEffective() == MOBILE ? u".kmw" : u".kxw"; }
    const char16_t* sGetNomProduit() const { return nEditionEffective() == MOBILE ? u"Korvex Mobile" : u"Korvex"; }
    void CompleteEdition();                   // the one that runs, for a name without
    bool bValide() const;                     // as the name of a folder
    CXYString sGetCheminFeuilleStyle() const; // "KX\250 Bleu\Bleu.sty"
    bool bLitDepuisChemin(const CXYString& sChemin);
    bool bEgal(const CNomEdition& clAutre) const;

    CXYString sNom;
    int nEdition = INDETERMINEE;
};

// The name of a template may begin with the version that it needs, times ten: "150 Bleu" is "Bleu", version 15.
const char16_t* pszSautePrefixeVersion(const char16_t* pszNom, int* pnVersion = nullptr);
