#pragma once
// Checks the spelling of one text after another, in one language, outside any control.

#include "base/containers/reference_counting.h"
#include "platform/host/interface/tools/spelling.h"

#include <vector>

// Around a misspelled word of a marked text.
constexpr const char16_t *MARQUE_DEBUTFAUTE = u"\vD", *MARQUE_FINFAUTE = u"\vF";

class CCorrecteurOrthoSimple : public CKXUnknown, public ISourceCorrecteurOrtho
{
public:
    int m_nLangueDemandee = 0; // set it once, after making the checker

    // How many errors there are; 0 too when nobody can check that language. Rich text counts as plain text.
    int nVerifieTexte(const CXYString& sTexte);
    // The last text as it was checked, with marks around each misspelled word.
    void MarqueFautes(CXYString& sTexte) const;

    const char16_t* pszGetTexte(CXYString& sTexte, int nPartie) override;

private:
    bool bPrepareMoteur();
    void CollecteMots();

    CXYString m_sTexte;
    std::vector<CXYString> m_tabMotsFautifs; // each word once, as the engine told it
    int m_nLangueMoteur = 0;
    std::unique_ptr<IMoteurOrtho> m_pclMoteur;
};
