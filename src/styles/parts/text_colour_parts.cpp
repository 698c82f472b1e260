/*
 * Reads and writes parts that consist of one or two colours, perhaps with a font, a gradient or an
 * alignment, and parts that consist of values alone. A colour part settles in its constructor
 * where its colours are kept; its later reads and writes go through these two places, and a place
 * without attribute turns them off. The static tables at the end pair class names and settings
 * with the class that handles them, so that many parts need a row and no code.
 */
#include "styles/parts/text_colour_parts.h"

#include "elements/looks/style_state.h"
#include "styles/parts/frame_caption_parts.h"

void CStyleElementValeurs::DeclareSections()
{
    // The empty list asks for no standard zone; the base then deals with those that the row names.
    AfficheZonesVoletStyle(true, {});
    CStyleElementDecrit::DeclareSections();
}

// ---- Colours --------------------------------------------------------------------------------------------------------

CStyleElementCouleurSimple::CStyleElementCouleurSimple(const stCREATIONELEMENTSTYLE& st)
    : CStyleElementDecrit(st), m_stCouleur(st.stCouleur), m_stCouleur2(st.stCouleur2)
{
    // Relies on the base having filled m_tabParties with at least one part. A place given in the
    // row wins; otherwise the option brings in the default one. With neither, the attribute stays
    // 0 and the colour doesn't exist for this part.
    const int nPartie = m_tabParties.front().nPartie;
    if (!m_stCouleur.nAttribut && bAOption(ELTSTYLE_COULEURPOLICE)) m_stCouleur = {nPartie, ATTRIBUT_COULEURTEXTE};
    if (!m_stCouleur2.nAttribut && bAOption(ELTSTYLE_SECONDECOULEUR)) m_stCouleur2 = {nPartie, ATTRIBUT_COULEURFOND};
}

void CStyleElementCouleurSimple::DeclareSections()
{
    // A braced list can't be an operand of a conditional, hence two whole calls.
    bAOption(ELTSTYLE_POLICE) ? AfficheZonesVoletStyle(true, {ZONESTYLE_POLICE}) : AfficheZonesVoletStyle(true, {});
    if (!m_tabPositions.empty()) AfficheZonesVoletStyle(false, {ZONESTYLE_POSITIONLIBELLE});
    CStyleElementDecrit::DeclareSections();
}

COLORREF CStyleElementCouleurSimple::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    for (const stPLACESTYLE& st : {m_stCouleur, m_stCouleur2})
        if (st.nAttribut) Surligne(clSource, st, cl);
    return CStyleElementDecrit::AppliqueSurbrillance(clSource, cl);
}

void CStyleElementCouleurSimple::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    // The font goes to each label of the part, whereas bLitPolice() takes that of the first one as
    // the font of all.
    if (bAOption(ELTSTYLE_POLICE)) PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixePolice(stPolice); });
}

bool CStyleElementCouleurSimple::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    if (!bAOption(ELTSTYLE_POLICE)) return false;
    clTexteStyle(*clGetPremiere(clSource))->GetPolice(stPolice);
    return true;
}

void CStyleElementCouleurSimple::EcritPremiereCouleur(IApparence& clCible, COLORREF cl)
{
    if (m_stCouleur.nAttribut) EcritCouleurStyle(clCible, m_stCouleur, cl);
}

bool CStyleElementCouleurSimple::bLitPremiereCouleur(IApparence& clSource, COLORREF& cl)
{
    if (!m_stCouleur.nAttribut) return false;
    cl = clLitCouleurStyle(clSource, m_stCouleur);
    return true;
}

// There is one place for the second colour, so the last argument is dropped; reading gives the
// same colour twice.
void CStyleElementCouleurSimple::EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF)
{
    if (m_stCouleur2.nAttribut) EcritCouleurStyle(clCible, m_stCouleur2, cl1);
}

bool CStyleElementCouleurSimple::bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2)
{
    if (!m_stCouleur2.nAttribut) return false;
    cl1 = cl2 = clLitCouleurStyle(clSource, m_stCouleur2);
    return true;
}

void CStyleElementCouleurSimple::EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade)
{
    if (!bAOption(ELTSTYLE_DEGRADE)) return;
    // The start of a gradient is also the part's plain first colour. Without a gradient that
    // colour is left alone and just the flag is cleared, on the first label.
    if (stDegrade.bPresent) EcritPremiereCouleur(clCible, stDegrade.cl1);
    const CTReference<ILibelle> clCadre = clGetPremiere(clCible);
    clCadre->FixeAvecDegrade(stDegrade.bPresent);
    if (stDegrade.bPresent) EcritDegradeCadre(*clCadre, stDegrade);
}

bool CStyleElementCouleurSimple::bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade)
{
    if (!bAOption(ELTSTYLE_DEGRADE)) return false;
    const CTReference<ILibelle> clCadre = clGetPremiere(clSource);
    // True with bPresent false means that the part could have a gradient but has none; false means
    // that the question doesn't apply to it. The description is read only where there is a
    // gradient, and is empty otherwise.
    stDegrade = {clCadre->bADegrade() ? stLitDegradeCadre(*clCadre) : stDESCDEGRADE{}, clCadre->bADegrade()};
    return true;
}

void CStyleElementCouleurSimple::EcritValeur(IApparence& clCible, const stENTREEVALEUR& st)
{
    if (st.bAlignement)
        PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixeAlignement(st.nVertical, st.nHorizontal); });
}

bool CStyleElementCouleurSimple::bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition)
{
    const CTReference<ITexteStyle> clTexte = clTexteStyle(*clGetPremiere(clSource));
    stPosition = {.nHorizontal = clTexte->nGetAlignementH(), .nVertical = clTexte->nGetAlignementV()};
    return true;
}

namespace {

const CElementsStyle s_clTexte(pNouvelElementStyle<CStyleElementILibelle>,
                               {{u"CStyleElementTexteInterne", CATEGORIESTYLE_TEXTE, 4, 0}});

// Four containers share all settings but the class name. The place of the colour is given
// outright, so the constructor of CStyleElementCouleurSimple keeps it instead of taking a default.
constexpr stELEMENTSTYLE stTextesAutomatiques(const char16_t* pszClasse)
{
    constexpr int CATEGORIE_TEXTESAUTOMATIQUES = 25;
    return {.pszClasse = pszClasse,
            .nCategorie = CATEGORIE_TEXTESAUTOMATIQUES,
            .nIdentifiant = 158,
            .dwOptions = 0x100008,
            .stCouleur = {PARTIE_TEXTESAUTOMATIQUES, ATTRIBUT_COULEUR}};
}
const CElementsStyle s_clCouleurs(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                  {stTextesAutomatiques(u"CStyleElementCouleurTexteAutoConteneur_IFrame"),
                                   stTextesAutomatiques(u"CStyleElementCouleurTexteAutoConteneur_Superchamp"),
                                   stTextesAutomatiques(u"CStyleElementCouleurTexteAutoConteneur_Onglet"),
                                   stTextesAutomatiques(u"CStyleElementCouleurTexteAutoConteneur_ZML"),
                                   {.pszClasse = u"CStyleElementCouleurFondRuban",
                                    .nCategorie = CATEGORIESTYLE_AUTRE,
                                    .nIdentifiant = 181,
                                    .dwOptions = 0x10008,
                                    .stCouleur = {PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND}}});

// ---- Blurred shadow -------------------------------------------------------------------------------------------------

// The part's own state is the level of blur; at 0 there is no shadow, and the other values don't count.
class CStyleElementFlou final : public CStyleElementValeurs
{
public:
    using CStyleElementValeurs::CStyleElementValeurs;

    void EcritEtatSource(IApparence& clCible) override
    {
        // Level 0 has to remove the shadow; writing the values as usual would still store
        // brightness and offsets for it.
        nGetEtatCourant() ? CStyleElementValeurs::EcritEtatSource(clCible) : SupprimeFlou(clCible);
    }
    void AjouteValeurs(std::vector<STInfoStyle>& tabValeurs) override
    {
        // The base appends the values of the part to those already there. At level 0 only the
        // first appended one is kept, which must be the level itself, or the user couldn't turn
        // the blur on again. If the base takes the list from 5 entries to 9, 6 remain.
        const std::size_t nAvant = tabValeurs.size();
        CStyleElementValeurs::AjouteValeurs(tabValeurs);
        if (!nGetEtatCourant()) tabValeurs.resize(nAvant + 1);
    }
};

// The second number is the level stored. The one for no blur must stay 0, the value that
// CStyleElementFlou tests for.
constexpr stCHOIXSTYLE NIVEAUX_FLOU[] = {{5784, 0}, {5785, 3}, {5787, 5}, {5788, 7}, {5789, 9}}; // none to very blurred
// NIVEAUFLOU has to stay the first row, as AjouteValeurs() cuts off what follows it at level 0.
constexpr stVALEURPROPRE FLOU[] = {
    {u"NIVEAUFLOU", eSaisieStyle::CACHEE, {PARTIE_DIVERS, ATTRIBUT_NIVEAUFLOU}, 0x24, NIVEAUX_FLOU},
    {u"LUMINOSITEFLOU", eSaisieStyle::VALEUR, {PARTIE_DIVERS, ATTRIBUT_LUMINOSITEFLOU}, 0x25},
    {u"DECHFLOU", eSaisieStyle::VALEUR, {PARTIE_DIVERS, ATTRIBUT_DECALAGEFLOUH}, 0x26},
    {u"DECVFLOU", eSaisieStyle::VALEUR, {PARTIE_DIVERS, ATTRIBUT_DECALAGEFLOUV}, 0x27},
};
const CElementsStyle s_clFlou(pNouvelElementStyle<CStyleElementFlou>,
                              {{u"CStyleElementFlou", CATEGORIESTYLE_AUTRE, 56, 0x104, u"GR_FLOU", FLOU}});

// ---- Theme --------------------------------------------------------------------------------------------

constexpr stVALEURPROPRE THEME[] = {{u"INTTHEMEXP", eSaisieStyle::VALEUR, {PARTIE_DIVERS, ATTRIBUT_THEME}, 0x28}};
constexpr int ZONES_THEME[] = {ZONESTYLE_THEME};
const CElementsStyle
    s_clTheme(pNouvelElementStyle<CStyleElementValeurs>,
              {{u"CStyleElementDivers", CATEGORIESTYLE_DIVERS, 15, ELTSTYLE_VOLET, u"INTTHEMEXP", THEME, ZONES_THEME}});

} // namespace
