#pragma once
// Style elements that a row of data describes: which part of the looks they edit, and which controls of the style pane
// hold which of its attributes. styles/README.md shows how to add one.

#include "elements/looks/style_element_base.h"
#include "elements/looks/style_element_factory.h"
#include "styles/parts/style_pane_zones.h"
#include "styles/values/style_access.h"

#include <climits>
#include <memory>

constexpr const char16_t* LISTE_POSITIONLIBELLE = u"PositionLibelle";

// How a control of the pane holds a value.
enum class eSaisieStyle
{
    AUCUNE,      // no control: a popup or another part of the pane sets it
    VALEUR,      // a number or a text, by the attribute's sort
    OPTION,      // the first option of a check box
    LIGNE,       // the row of a list: the first one stands for 0
    CACHEE,      // the hidden value of a list's row
    NOTE,        // a text in the note of a button
    LIGNENOTE,   // one line of a button's note, whose popup edits several values
    POURCENTAGE, // 0 to 255, which people see as 0 to 100
    MILLIEMES,   // thousandths, which people see as a part of 1
    COULEUR,     // a colour list
    IMAGE,       // an image input
    MARGES,      // a rectangle in four fields, whose names end with _H, _B, _G and _D
    DRAPEAU      // a check box for some bits of the value
};

struct stCHOIXSTYLE
{
    UINT nIdTexte;
    int nValeur;
};

// What an image input asks for.
struct stIMAGEVOULUE
{
    unsigned nGenre = 0;                  // 0: any kind
    const char16_t* pszNbEtats = nullptr; // the control with the number of its states
    LONG nCote = -1;                      // of a square one, in pixels
    bool bVectorielle = false;            // may be an SVG drawing, except on mobile platforms
};

struct stVALEURPROPRE
{
    const char16_t* pszControle;
    eSaisieStyle eSaisie;
    stPLACESTYLE stPlace;                        // without part: that of the element
    int nCode = 0;                               // under which comparisons list it; 0: they don't
    std::span<const stCHOIXSTYLE> tabChoix = {}; // the rows of its list, unless the window file has them
    int nMinimum = INT_MIN;                      // a lesser number that people type becomes this one
    DWORD dwListe = 0;                           // what its colour list offers beside the usual colours
    int nMasque = 0;                             // the bits of a DRAPEAU, the line of a LIGNENOTE
    stIMAGEVOULUE stImage = {};
};

struct stELEMENTSTYLE
{
    static constexpr int DU_CHAMP = -1; // identifier: the one in the control's list of parts

    const char16_t* pszClasse;
    int nCategorie;
    int nIdentifiant;
    DWORD dwOptions = 0; // options in the control's list of parts are added where the class says so
    const char16_t* pszControle = LISTE_POSITIONLIBELLE;
    std::span<const stVALEURPROPRE> tabValeurs = {};
    std::span<const int> tabZones = {}; // of the pane, after those of its class
    int nPartie = 0;                    // 0: the one of the identifier
    int nNbEtats = 1;                   // of that part, which are changed together
    int nTypeImageCadre = 9;
    std::span<const stENTREEVALEUR> (*pfnPositions)(bool bMobile) = nullptr; // null: the control's
    stPLACESTYLE stCouleur = {}, stCouleur2 = {};                            // for CStyleElementCouleurSimple
    bool bOptionsDuChamp = false;         // the options in the control's list of parts, if any, take the place of these
    UINT nIdCouleur = 0, nIdCouleur2 = 0; // captions of the two colour lists, in place of the usual ones
    const char16_t* pszGroupe = nullptr;  // further own controls, beside the one above
    std::span<const stPLACESTYLE> tabVoiles = {}; // looks that would hide the highlight; neutral while it lasts
    DWORD dwOptionsBureau = 0;                    // which of the options above phones don't offer
};

// What a new element is made from.
struct stCREATIONELEMENTSTYLE : stELEMENTSTYLE
{
    const CEBase& clElement;
    const stPARTIESTYLE& stPartie; // the part's row in the control's list of parts
};

class CStyleElementDecrit : public CStyleElement
{
public:
    explicit CStyleElementDecrit(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus = 0);
    ~CStyleElementDecrit() override;

    // ---- Own values, in the order of the description. Without a list of positions the first one is the own state.
    const CAny& clGetValeur(int nIndice) const;
    void FixeValeur(int nIndice, const CAny& clValeur);
    int SetEtatCourant(int nEtat) override;
    int nGetEtatCourant() const override;
    void MemoriseEtat() override;
    void AjouteValeurs(std::vector<STInfoStyle>& tabValeurs) override;
    std::vector<stPLACESTYLE> tabGetPlaces(eGenreAttribut eGenre) const; // of the own values of that sort
    void LitEtatSource(IApparence& clSource, bool bAjouteLigne) override;
    void EcritEtatSource(IApparence& clCible) override;
    // From a part of another control, as far as both have them.
    void CopieValeursPropres(const CStyleElementDecrit& clDe, const IApparence& clSource, IApparence& clCible) const;

    // ---- The pane
    void PrepareControles(const stCONTEXTEPALETTE* pstContexte) override;
    void DeclareSections() override;
    void EcritEtatVolet() override;
    bool bRelitEtat() override;
    COptionCouleurEx* pGetOptionCouleur(const char16_t* pszControle) override;
    int nGetTypeImageCadre() const override { return m_nTypeImageCadre; }
    std::span<const stENTREEVALEUR> pGetTableValeurs() const override { return m_tabPositions; }
    UINT nGetIdLibellePremiereCouleur() const override { return m_nIdCouleur; }
    UINT nGetIdLibelleSecondeCouleur() const override { return m_nIdCouleur2; }
    void AfficheVolet(const CXYString& sControle) override;
    void MasqueVolet(const CXYString& sControle) override;

    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override; // of the own colours
    COLORREF RetireSurbrillance(IApparence& clSource) override;

protected:
    void Surligne(IApparence& clSource, stPLACESTYLE stPlace, const CAny& clValeur); // until the highlight ends
    void Surligne(IApparence& clSource, stPLACESTYLE stPlace, COLORREF cl)
    {
        Surligne(clSource, stPlace, clValeurCouleur(cl));
    }

    // ---- The descriptions that it edits: a write goes to all, a read to the first one.
    template <class F>
    void PourChaque(IApparence& clLooks, F&& fEcrit) const
    {
        for (const stPLACESTYLE& st : m_tabParties) fEcrit(*clLibelleStyle(clLooks, st.nPartie, st.nEtat));
    }
    // False, and the value stays, where they have to agree and don't.
    template <class T, class F>
    bool bLitCommun(IApparence& clLooks, T& valeur, F&& fLit) const
    {
        const auto Lit = [&](const stPLACESTYLE& st) -> T {
            return fLit(*clLibelleStyle(clLooks, st.nPartie, st.nEtat));
        };
        const T premiere = Lit(m_tabParties.front());
        if (m_bAccordExige && !std::ranges::all_of(m_tabParties, [&](const auto& st) { return Lit(st) == premiere; }))
            return false;
        valeur = premiere;
        return true;
    }
    CTReference<ILibelle> clGetPremiere(IApparence& clLooks) const;
    bool bAOption(DWORD dwOptions) const { return (dwGetOptions() & dwOptions) != 0; }

    std::vector<stPLACESTYLE> m_tabParties; // only parts and states count, not attributes
    bool m_bAccordExige = false;
    std::span<const stENTREEVALEUR> m_tabPositions;

private:
    struct stVALEUR;
    bool bEtatEstValeur() const { return m_tabPositions.empty() && !m_tabValeurs.empty(); }

    std::vector<stVALEUR> m_tabValeurs;
    std::vector<std::pair<stPLACESTYLE, CAny>> m_tabAvantSurbrillance;
    const std::span<const stPLACESTYLE> m_tabVoiles;
    const std::span<const int> m_tabZones;
    const int m_nTypeImageCadre;
    const UINT m_nIdCouleur, m_nIdCouleur2;
    const char16_t* const m_pszGroupe;
};

// Rows join the factory by one statement beside their class, or beside the others of their control:
//   const CElementsStyle s_clCadres(pNouvelElementStyle<CStyleElementCadre>, {{u"CStyleElementCadreCurseur", 5, 74,
//   0x30478}});
using PFNELEMENTDECRIT = CStyleElement* (*)(const stCREATIONELEMENTSTYLE& st);
template <class T>
CStyleElement* pNouvelElementStyle(const stCREATIONELEMENTSTYLE& st)
{
    return new T(st);
}

class CElementsStyle
{
public:
    CElementsStyle(PFNELEMENTDECRIT pfnNouveau, std::initializer_list<stELEMENTSTYLE> tabElements);
};
