#pragma once
// Frames, texts and scroll bars: what most visual parts are.

#include "styles/parts/described_parts.h"

// Of another kind now: a rounded frame shows that it is one, also where the style has square corners.
void ChangeTypeCadre(ICadre& clCadre, int nType);

constexpr UINT IDS_COULEURFLECHE = 23125; // Couleur flèche :

// The first colour of a frame is its background, the second one the pair of line colours.
class CStyleElementCadre : public CStyleElementDecrit
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementCadre(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus = 0);

    void DeclareSections() override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;

    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;
    void EcritTypeCadre(IApparence& clCible, int nType) override;
    bool bLitTypeCadre(IApparence& clSource, int& nType) override;
    void EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur) override;
    bool bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur) override;

    // Each of the following works only with its option.
    void EcritCadreImage(IApparence& clCible, const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats,
                         int nDebordement) override;
    bool bLitCadreImage(IApparence& clSource, CXYString* psImage, stDECOR9IMAGE* pstDecor, int* pnNbEtats,
                        int* pnDebordement) override;
    void EcritCadrePerso(IApparence& clCible, const CSimpleBuffer& clDonnees) override;
    bool bLitCadrePerso(IApparence& clSource, CSimpleBuffer& clDonnees) override;
    void EcritCadreRond(IApparence& clCible, int nEpaisseur, int nTypeTrait) override;
    bool bLitCadreRond(IApparence& clSource, int& nEpaisseur, int& nTypeTrait) override;
    void EcritMarges(IApparence& clCible, const RECT& rcMarges) override;
    bool bLitMarges(IApparence& clSource, RECT& rcMarges) override;
    void EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade) override;
    bool bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade) override;

protected:
    void SurligneCadre(IApparence& clSource, stPLACESTYLE stPartie, COLORREF cl);
};

// The part's own state tells whether the control has a focus frame; without one there is no frame to edit.
class CStyleElementCadreFocus final : public CStyleElementCadre
{
public:
    using CStyleElementCadre::CStyleElementCadre;

    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override;
    void EcritEtatSource(IApparence& clCible) override;
    void CopieCadreFocus(CStyleElementCadreFocus& clDepuis, IApparence& clSource, IApparence& clCible);

private:
    void AdapteOptions();
};

// A scroll bar is drawn with frames, or with a picture for each direction.
class CStyleElementBaseAscenseur : public CStyleElementCadre
{
public:
    explicit CStyleElementBaseAscenseur(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus = 0);

    const CXYString& sGetImage(int nIndice) const { return m_tabImages.at(nIndice); } // 0 vertical, 1 horizontal
    void FixeImage(int nIndice, const CXYString& sImage) { m_tabImages.at(nIndice) = sImage; }

    void EcritTypeCadre(IApparence& clCible, int nType) override;
    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override;
    void EcritEtatSource(IApparence& clCible) override;
    bool bRelitEtat() override;
    void MemoriseEtat() override;

private:
    std::array<CXYString, 2> m_tabImages, m_tabImagesMemorisees;
};

// The scroll bars inside a control: buttons and thumb are its frames, the colour of the track its own state.
class CStyleElementAscenseur : public CStyleElementBaseAscenseur
{
public:
    static constexpr stVALEURPROPRE PISTE{
        u"COULEURPERSO", eSaisieStyle::COULEUR, {PARTIE_FONDASCENSEUR, ATTRIBUT_COULEURFOND}, 0x23};
    static constexpr stVALEURPROPRE FLECHES{
        u"INTASCAVECFLECHE", eSaisieStyle::VALEUR, {PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES}};
    static constexpr stVALEURPROPRE VALEURS[] = {PISTE, FLECHES};

    explicit CStyleElementAscenseur(const stCREATIONELEMENTSTYLE& st);

    void DeclareSections() override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
};

// A text: its font, and its colour as the first one.
class CStyleElementILibelle : public CStyleElementDecrit
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementILibelle(const stCREATIONELEMENTSTYLE& st,
                                   DWORD dwOptionsEnPlus = ELTSTYLE_POLICE | ELTSTYLE_COULEURPOLICE)
        : CStyleElementDecrit(st, dwOptionsEnPlus)
    {
    }

    void DeclareSections() override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;
};

// Where a caption stands, LIBELLE_AUCUN when it isn't shown.
void EcritPositionLibelle(ILibelle& clLibelle, const stENTREEVALEUR& stPosition);
stENTREEVALEUR stLitPositionLibelle(ILibelle& clLibelle);

// A caption: a text with a shadow, whose colour is the second one, and with a position.
class CStyleElementLibelle : public CStyleElementILibelle
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementLibelle(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus = 0)
        : CStyleElementILibelle(st, dwOptionsEnPlus)
    {
    }

    void DeclareSections() override;
    void EcritOmbre(IApparence& clCible, int nType) override;
    bool bLitOmbre(IApparence& clSource, int& nType) override;
    void EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2) override;
    bool bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2) override;
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition) override;
};

// A caption that, when it is shown, stands in a frame of its own.
class CStyleElementLibelleICadreLibelleBase : public CStyleElementLibelle
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    explicit CStyleElementLibelleICadreLibelleBase(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementLibelle(st, ELTSTYLE_POLICE | ELTSTYLE_VOLET | ELTSTYLE_COULEURPOLICE)
    {
    }

    void DeclareSections() override;
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
};
