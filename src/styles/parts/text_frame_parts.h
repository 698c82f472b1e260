#pragma once
// Parts that are a text and the frame around it at once: cells, rows and days.

#include "styles/parts/frame_caption_parts.h"

// A frame with a font and, where its row gives positions, a place of the text.
class CStyleElementCadrePolice : public CStyleElementCadre
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementCadrePolice(const stCREATIONELEMENTSTYLE& st) : CStyleElementCadre(st) {}

    void DeclareSections() override;
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition) override;
};

// A row: the colours of its text and of its background, and a picture behind it or none.
class CStyleElementLigneChoisie : public CStyleElementCadrePolice
{
public:
    explicit CStyleElementLigneChoisie(const stCREATIONELEMENTSTYLE& st) : CStyleElementCadrePolice(st) {}

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;
    void EcritTypeCadre(IApparence& clCible, int nType) override;
};

// The state in which a control has to be drawn so that the part is seen: at rest, hovered, with something chosen, with
// the focus, or with a scroll bar.
int nGetEtatMontrant(const CStyleElement& clPartie);
