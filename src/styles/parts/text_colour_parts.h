#pragma once
// Visual parts that are a colour or two, or values alone.

#include "styles/parts/described_parts.h"

// Its colours lie at the places that its row names.
class CStyleElementCouleurSimple : public CStyleElementDecrit
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementCouleurSimple(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementDecrit(st), m_stCouleur(st.stCouleur), m_stCouleur2(st.stCouleur2)
    {
    }

    void DeclareSections() override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;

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
