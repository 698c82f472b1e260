#pragma once
// Visual parts that are a colour or two, or values alone.

#include "styles/parts/described_parts.h"

// A font, where its options say so, and one or two colours at the places that its row names. Without places they are
// those of its part: text and background. A list of positions aligns the text.
class CStyleElementCouleurSimple : public CStyleElementDecrit
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementCouleurSimple(const stCREATIONELEMENTSTYLE& st);

    void DeclareSections() override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;
    void EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade) override;
    bool bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade) override;
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition) override;

protected:
    stPLACESTYLE m_stCouleur, m_stCouleur2; // without attribute for none
};

// Own values alone, in the zones of the pane that its row names.
class CStyleElementValeurs : public CStyleElementDecrit
{
public:
    using CStyleElementDecrit::CStyleElementDecrit;
    void DeclareSections() override;
};
