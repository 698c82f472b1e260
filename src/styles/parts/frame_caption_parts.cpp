/*
 * Supplies the elements that edit frames, the focus frame, scroll bars and captions, and registers
 * their class names while the library loads. A write such as EcritTypeCadre goes to the places in
 * m_tabParties, while its reading partner takes the first place or goes through bLitCommun, and
 * tells by its result whether the outputs were filled. For several properties an option of the
 * element decides whether the write has an effect and the read succeeds. Scroll bars add a list of
 * pictures to the own values, which LitEtatSource has to fill before EcritEtatSource writes it.
 */
#include "styles/parts/frame_caption_parts.h"

#include "base/files/paths.h"
#include "base/text/dates_and_colours.h"

#include <bit>

namespace {
constexpr int CATEGORIE_LIBELLEPRINCIPAL = 0;

const CElementsStyle s_clCadres(pNouvelElementStyle<CStyleElementCadre>,
                                {
                                    {u"CStyleElementCadre", CATEGORIESTYLE_CADRE, 1, 0x30478},
                                    {.pszClasse = u"CStyleElementCadreImage",
                                     .nCategorie = CATEGORIESTYLE_CADRE,
                                     .nIdentifiant = 1,
                                     .dwOptions = 0xB0C78,
                                     .bOptionsDuChamp = true},
                                    {u"CStyleElementCadreBarreOutil", CATEGORIESTYLE_AUTRE, 1, 0x80078},
                                    {.pszClasse = u"CStyleElementCadreInterneSaisie",
                                     .nCategorie = CATEGORIESTYLE_CADREINTERNE,
                                     .nIdentifiant = 3,
                                     .dwOptions = 0x30C78,
                                     .nTypeImageCadre = 20},
                                });

// As the only own value, this box is the element's state when no position list comes from the
// control's row: nGetEtatCourant then tells whether it is ticked, on which CStyleElementCadreFocus
// relies.
constexpr stVALEURPROPRE FOCUS[] = {
    {u"INT_ModifCadreFocus", eSaisieStyle::OPTION, {PARTIE_CADREFOCUS, ATTRIBUT_FOCUSPERSO}, 0x4F}};
const CElementsStyle
    s_clFocus(pNouvelElementStyle<CStyleElementCadreFocus>,
              {{u"CStyleElementCadreFocus", CATEGORIESTYLE_CADREFOCUS, 165, 0xC74, u"INT_ModifCadreFocus", FOCUS}});

constexpr stELEMENTSTYLE stAscenseur(const char16_t* pszClasse)
{
    // The options are 0 because the constructors add theirs. Only the class name differs between
    // the rows below, so a change here bears on all of them.
    return {pszClasse, CATEGORIESTYLE_ASCENSEUR, 29, 0, u"GR_CHAMPSUPASCENSEUR", CStyleElementAscenseur::VALEURS};
}
const CElementsStyle s_clAscenseurs(
    pNouvelElementStyle<CStyleElementAscenseur>,
    {stAscenseur(u"CStyleElementAscenseur"), stAscenseur(u"CStyleElementAscenseurSaisie"),
     stAscenseur(u"CStyleElementAscenseurDocumentTexte"), stAscenseur(u"CStyleElementAscenseurEditeurImage"),
     stAscenseur(u"CStyleElementAscenseurIFrame"), stAscenseur(u"CStyleElementAscenseurImage"),
     stAscenseur(u"CStyleElementAscenseurLayout"), stAscenseur(u"CStyleElementAscenseurOrganigramme"),
     stAscenseur(u"CStyleElementAscenseurTableauDeBord"), stAscenseur(u"CStyleElementAscenseurTreeView"),
     stAscenseur(u"CStyleElementAscenseurSuperChamp")});

// Both the identifier and the options can come from the control's list of parts; bOptionsDuChamp
// keeps the factory from taking the options for an identifier when that is 0.
const CElementsStyle s_clLibelle(pNouvelElementStyle<CStyleElementLibelle>, {{.pszClasse = u"CStyleElementLibelle",
                                                                              .nCategorie = CATEGORIE_LIBELLEPRINCIPAL,
                                                                              .nIdentifiant = stELEMENTSTYLE::DU_CHAMP,
                                                                              .dwOptions = 0x10004F,
                                                                              .bOptionsDuChamp = true}});
} // namespace

// ---- Frames ---------------------------------------------------------------------------------------------------------

void ChangeTypeCadre(ICadre& clCadre, int nType)
{
    constexpr double ARRONDI = 10;
    clCadre.FixeTypeCadre(nType);
    // A rounding is supplied only when both measures are 0: 0 and 0 become 10 and 10, while 0 and
    // 4 stay as they are.
    if (bCadreArrondi(nType) && !clCadre.dGetArrondiHauteur() && !clCadre.dGetArrondiLargeur())
        clCadre.FixeArrondi(ARRONDI, ARRONDI);
}

// These options join those of the row before the base constructor takes away dwOptionsBureau on
// mobile platforms, so a row can withhold the rounding there too.
CStyleElementCadre::CStyleElementCadre(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus)
    : CStyleElementDecrit(st, dwOptionsEnPlus | ELTSTYLE_ARRONDI)
{
}

void CStyleElementCadre::DeclareSections()
{
    AfficheZonesVoletStyle(true, {ZONESTYLE_CADRE});
    CStyleElementDecrit::DeclareSections();
}

// The type and the gradient change along with the three colours. Everything goes through Surligne,
// so RetireSurbrillance brings it back; a direct write here would outlast the highlight.
void CStyleElementCadre::SurligneCadre(IApparence& clSource, stPLACESTYLE st, COLORREF cl)
{
    for (const int nAttribut : {ATTRIBUT_COULEUR, ATTRIBUT_COULEUR2, ATTRIBUT_COULEURFOND})
        Surligne(clSource, {st.nPartie, nAttribut, st.nEtat}, cl);
    Surligne(clSource, {st.nPartie, ATTRIBUT_TYPECADRE, st.nEtat}, CAny(int{TYPECADRE_AUCUN}));
    Surligne(clSource, {st.nPartie, ATTRIBUT_AVECDEGRADE, st.nEtat}, CAny());
}

COLORREF CStyleElementCadre::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    for (const stPLACESTYLE& st : m_tabParties) SurligneCadre(clSource, st, cl);
    return CStyleElementDecrit::AppliqueSurbrillance(clSource, cl);
}

// For a frame the first colour is the background and the second pair belongs to the frame itself;
// for the texts further down the first colour is that of the text.
void CStyleElementCadre::EcritPremiereCouleur(IApparence& clCible, COLORREF cl)
{
    PourChaque(clCible, [&](ICadre& clCadre) { clCadre.FixeCouleurFond(cl); });
}

bool CStyleElementCadre::bLitPremiereCouleur(IApparence& clSource, COLORREF& cl)
{
    return bLitCommun(clSource, cl, [](ICadre& clCadre) { return stLitCouleursCadre(clCadre).clFond; });
}

void CStyleElementCadre::EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2)
{
    PourChaque(clCible, [&](ICadre& clCadre) {
        clCadre.FixeCouleursCadre(cl1, cl2);
        TeinteCadrePerso(clCadre, cl1);
    });
}

bool CStyleElementCadre::bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2)
{
    // Read as one pair so that places are compared on both colours at once: where agreement is
    // required, a difference in cl2 alone makes the read fail and leaves both outputs untouched.
    std::pair<COLORREF, COLORREF> couleurs;
    const auto fLit = [](ICadre& cl) { return std::pair(stLitCouleursCadre(cl).cl1, stLitCouleursCadre(cl).cl2); };
    if (!bLitCommun(clSource, couleurs, fLit)) return false;
    std::tie(cl1, cl2) = couleurs;
    return true;
}

void CStyleElementCadre::EcritTypeCadre(IApparence& clCible, int nType)
{
    // Refused as a whole: without the option the frame keeps the type it had.
    if (nType == TYPECADRE_IMAGE && !bAOption(ELTSTYLE_CADREIMAGE)) return;
    PourChaque(clCible, [&](ICadre& clCadre) {
        ChangeTypeCadre(clCadre, nType);
        // The thickness also holds the overhang of a picture frame, which EcritCadreImage writes.
        // Without this reset a simple frame could keep a width of, say, 12 from there.
        if (nType == TYPECADRE_SIMPLE) clCadre.FixeEpaisseur(1);
    });
}

bool CStyleElementCadre::bLitTypeCadre(IApparence& clSource, int& nType)
{
    return bLitCommun(clSource, nType, [](ICadre& clCadre) { return clCadre.nGetTypeCadre(); });
}

void CStyleElementCadre::EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur)
{
    PourChaque(clCible, [&](ICadre& clCadre) { clCadre.FixeArrondi(dHauteur, dLargeur); });
}

bool CStyleElementCadre::bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur)
{
    // Takes the first place without comparing the others, even where m_bAccordExige is set, so the
    // result is always true. bLitPolice does the same for fonts.
    const CTReference<ILibelle> clCadre = clGetPremiere(clSource);
    dHauteur = clCadre->dGetArrondiHauteur();
    dLargeur = clCadre->dGetArrondiLargeur();
    return true;
}

void CStyleElementCadre::EcritCadreImage(IApparence& clCible, const CXYString& sImage, const stDECOR9IMAGE& stDecor,
                                         int nNbEtats, int nDebordement)
{
    if (!bAOption(ELTSTYLE_CADREIMAGE)) return;
    PourChaque(clCible, [&](ICadre& clCadre) {
        clCadre.FixeImage(sImage);
        EcritDecorCadre(clCadre, stDecor);
        clCadre.FixeNbEtatsImage(nNbEtats);
        // A negative overhang leaves the thickness as it is; 0 is a real value and is written.
        if (nDebordement >= 0) clCadre.FixeEpaisseur(nDebordement);
    });
}

bool CStyleElementCadre::bLitCadreImage(IApparence& clSource, CXYString* psImage, stDECOR9IMAGE* pstDecor,
                                        int* pnNbEtats, int* pnDebordement)
{
    if (!bAOption(ELTSTYLE_CADREIMAGE)) return false;
    const CTReference<ILibelle> clCadre = clGetPremiere(clSource);
    // A caller passes null for what it doesn't need. The overhang comes from the same thickness
    // that bLitCadreRond returns, so its meaning depends on the frame type.
    if (psImage) *psImage = clCadre->sGetImage();
    if (pstDecor) *pstDecor = stLitDecorCadre(*clCadre);
    if (pnNbEtats) *pnNbEtats = clCadre->nGetNbEtatsImage();
    if (pnDebordement) *pnDebordement = clCadre->nGetEpaisseur();
    return true;
}

void CStyleElementCadre::EcritCadrePerso(IApparence& clCible, const CSimpleBuffer& clDonnees)
{
    if (bAOption(ELTSTYLE_CADREPERSO)) PourChaque(clCible, [&](ICadre& cl) { EcritCadrePersoDans(cl, clDonnees); });
}

bool CStyleElementCadre::bLitCadrePerso(IApparence& clSource, CSimpleBuffer& clDonnees)
{
    if (!bAOption(ELTSTYLE_CADREPERSO)) return false;
    clDonnees = clLitCadrePerso(*clGetPremiere(clSource));
    return true;
}

void CStyleElementCadre::EcritCadreRond(IApparence& clCible, int nEpaisseur, int nTypeTrait)
{
    if (!bAOption(ELTSTYLE_CADREROND)) return;
    PourChaque(clCible, [&](ICadre& clCadre) {
        clCadre.FixeEpaisseur(nEpaisseur);
        clCadre.FixeTypeTrait(nTypeTrait);
    });
}

bool CStyleElementCadre::bLitCadreRond(IApparence& clSource, int& nEpaisseur, int& nTypeTrait)
{
    if (!bAOption(ELTSTYLE_CADREROND)) return false;
    const CTReference<ILibelle> clCadre = clGetPremiere(clSource);
    nEpaisseur = clCadre->nGetEpaisseur();
    nTypeTrait = clCadre->nGetTypeTrait();
    return true;
}

void CStyleElementCadre::EcritMarges(IApparence& clCible, const RECT& rcMarges)
{
    if (bAOption(ELTSTYLE_MARGES)) PourChaque(clCible, [&](ILibelle& cl) { cl.FixeMarges(rcMarges); });
}

bool CStyleElementCadre::bLitMarges(IApparence& clSource, RECT& rcMarges)
{
    if (!bAOption(ELTSTYLE_MARGES)) return false;
    clGetPremiere(clSource)->GetMarges(rcMarges);
    return true;
}

void CStyleElementCadre::EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade)
{
    if (!bAOption(ELTSTYLE_DEGRADE)) return;
    // The background takes the first colour of the gradient. When the gradient is removed, the
    // colours stay as they are and only the flag changes.
    if (stDegrade.bPresent) EcritPremiereCouleur(clCible, stDegrade.cl1);
    PourChaque(clCible, [&](ICadre& clCadre) {
        clCadre.FixeAvecDegrade(stDegrade.bPresent);
        if (stDegrade.bPresent) EcritDegradeCadre(clCadre, stDegrade);
    });
}

bool CStyleElementCadre::bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade)
{
    // bLitCommun compares with ==, so the description is viewed as an array of int: 16 bytes would
    // give four. std::bit_cast doesn't compile if the size isn't a whole number of them.
    std::array<int, sizeof(stDESCDEGRADE) / sizeof(int)> tabMots;
    bool bPresent = false;
    const auto fLitMots = [](ICadre& cl) {
        // Where no gradient is on, an empty description is compared, so leftovers in an unused one
        // don't count as a difference.
        return std::bit_cast<decltype(tabMots)>(cl.bADegrade() ? stLitDegradeCadre(cl) : stDESCDEGRADE{});
    };
    // Presence is read first, then the content. stDegrade is assigned only once both reads
    // succeed, so a failed one leaves it as it was.
    if (!bAOption(ELTSTYLE_DEGRADE) || !bLitCommun(clSource, bPresent, [](ICadre& cl) { return cl.bADegrade(); }) ||
        !bLitCommun(clSource, tabMots, fLitMots))
        return false;
    stDegrade = {std::bit_cast<stDESCDEGRADE>(tabMots), bPresent};
    return true;
}

// ---- The focus frame ------------------------------------------------------------------------------------------------

void CStyleElementCadreFocus::AdapteOptions()
{
    // Clearing the box takes these bits away: of the 0xC74 in the row, 0x004 remains. Ticking it
    // puts them back. The state has to be up to date by then, so the callers run the base class
    // first.
    constexpr DWORD SECTIONS_CADRE = 0xC70;
    FixeOptions(nGetEtatCourant() ? dwGetOptions() | SECTIONS_CADRE : dwGetOptions() & ~SECTIONS_CADRE);
}

void CStyleElementCadreFocus::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    CStyleElementCadre::LitEtatSource(clSource, bAjouteLigne);
    AdapteOptions();
}

void CStyleElementCadreFocus::EcritEtatSource(IApparence& clCible)
{
    CStyleElementCadre::EcritEtatSource(clCible);
    AdapteOptions();
    // With the box ticked, the background is set to none again at each write, so a background
    // colour given earlier doesn't last.
    if (nGetEtatCourant()) EcritPremiereCouleur(clCible, COULEUR_AUCUNE);
}

void CStyleElementCadreFocus::CopieCadreFocus(CStyleElementCadreFocus& clDepuis, IApparence& clSource,
                                              IApparence& clCible)
{
    // Reading changes the state of clDepuis too, which is why it isn't const. Only that state
    // passes to this element; the colours and type of the frame aren't copied here.
    clDepuis.LitEtatSource(clSource, true);
    SetEtatCourant(clDepuis.nGetEtatCourant());
    EcritEtatSource(clCible);
}

// ---- Scroll bars ----------------------------------------------------------------------------------------------------

namespace {
CTReference<IStyleAscenseur> pGetAscenseur(IApparence& cl)
{
    return CTReference<IStyleAscenseur>::Adopte(cl.pGetAscenseur());
}
} // namespace

CStyleElementBaseAscenseur::CStyleElementBaseAscenseur(const stCREATIONELEMENTSTYLE& st, DWORD dwOptionsEnPlus)
    : CStyleElementCadre(st, dwOptionsEnPlus | 0x878)
{
}

void CStyleElementBaseAscenseur::EcritTypeCadre(IApparence& clCible, int nType)
{
    // For any type but a picture frame, the pictures leave both the element and the looks. With
    // TYPECADRE_IMAGE the loop doesn't run and they stay.
    for (int i = 0; nType != TYPECADRE_IMAGE && i < std::ssize(m_tabImages); i++) {
        m_tabImages[i].Vide(); // or the next change of an own value would bring it back
        pGetAscenseur(clCible)->FixeImage(i, {});
    }
    CStyleElementCadre::EcritTypeCadre(clCible, nType);
}

void CStyleElementBaseAscenseur::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    CStyleElementCadre::LitEtatSource(clSource, bAjouteLigne);
    for (int i = 0; i < std::ssize(m_tabImages); i++) m_tabImages[i] = pGetAscenseur(clSource)->sGetImage(i);
}

void CStyleElementBaseAscenseur::EcritEtatSource(IApparence& clCible)
{
    CStyleElementCadre::EcritEtatSource(clCible);
    for (int i = 0; i < std::ssize(m_tabImages); i++) pGetAscenseur(clCible)->FixeImage(i, m_tabImages[i]);
}

bool CStyleElementBaseAscenseur::bRelitEtat()
{
    const auto bMeme = [](const CXYString& a, const CXYString& b) { return a == b || bMemeChemin(a, b); };
    // The pictures aren't read from a control here, so skipping their comparison when the base
    // class already reports a change loses nothing.
    return CStyleElementCadre::bRelitEtat() || !std::ranges::equal(m_tabImages, m_tabImagesMemorisees, bMeme);
}

void CStyleElementBaseAscenseur::MemoriseEtat()
{
    CStyleElementCadre::MemoriseEtat();
    // Sets the basis for the comparison in bRelitEtat; without it, pictures already accepted would
    // go on counting as changed.
    m_tabImagesMemorisees = m_tabImages;
}

// 0xE7C already contains the 0x878 that the base class adds, so together they give 0xE7C, beside
// the rounding and the options of the row.
CStyleElementAscenseur::CStyleElementAscenseur(const stCREATIONELEMENTSTYLE& st) : CStyleElementBaseAscenseur(st, 0xE7C)
{
    // Replaces the single state that the base constructor made from nNbEtats = 1. Writes reach the
    // states 0, 1 and 2, while clGetPremiere reads state 0.
    m_tabParties = {{PARTIE_ASCENSEUR, 0, 0}, {PARTIE_ASCENSEUR, 0, 1}, {PARTIE_ASCENSEUR, 0, 2}};
}

void CStyleElementAscenseur::DeclareSections()
{
    CStyleElementBaseAscenseur::DeclareSections();
    AfficheZonesVoletStyle(false, {ZONESTYLE_ASCENSEUR, ZONESTYLE_GAUCHEASCENSEUR});
}

COLORREF CStyleElementAscenseur::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    // The theme is made neutral for as long as the highlight lasts. Surligne saves it like the
    // colours, so RetireSurbrillance needs no code for it here.
    Surligne(clSource, {PARTIE_DIVERS, ATTRIBUT_THEME}, CAny());
    return CStyleElementBaseAscenseur::AppliqueSurbrillance(clSource, cl);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CStyleElementILibelle::DeclareSections()
{
    AfficheZonesVoletStyle(true, {ZONESTYLE_POLICE});
    if (bAOption(ELTSTYLE_OMBRE)) AfficheZonesVoletStyle(false, {ZONESTYLE_OMBRE});
    if (bAOption(ELTSTYLE_CADRE)) AfficheZonesVoletStyle(false, {ZONESTYLE_CADRE});
    CStyleElementDecrit::DeclareSections();
}

COLORREF CStyleElementILibelle::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    // Uses the part of the first entry and names no state, whereas the frames above go through the
    // entries one by one.
    for (const int nAttribut : {ATTRIBUT_COULEURTEXTE, ATTRIBUT_COULEURFONDTEXTE})
        Surligne(clSource, {m_tabParties.front().nPartie, nAttribut}, cl);
    return CStyleElementDecrit::AppliqueSurbrillance(clSource, cl);
}

void CStyleElementILibelle::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixePolice(stPolice); });
}

bool CStyleElementILibelle::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    clTexteStyle(*clGetPremiere(clSource))->GetPolice(stPolice);
    return true;
}

void CStyleElementILibelle::EcritPremiereCouleur(IApparence& clCible, COLORREF clTexte)
{
    PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixeCouleurTexte(clTexte); });
}

bool CStyleElementILibelle::bLitPremiereCouleur(IApparence& clSource, COLORREF& clTexte)
{
    return bLitCommun(clSource, clTexte, [](ILibelle& cl) { return clTexteStyle(cl)->nGetCouleurTexte(); });
}

// ---- Captions -------------------------------------------------------------------------------------------------------

void CStyleElementLibelle::DeclareSections()
{
    CStyleElementILibelle::DeclareSections();
    if (!m_tabPositions.empty()) AfficheZonesVoletStyle(false, {ZONESTYLE_POSITIONLIBELLE});
    CStyleElementDecrit::DeclareSections();
}

void CStyleElementLibelle::EcritOmbre(IApparence& clCible, int nType)
{
    PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixeTypeOmbre(nType); });
}

bool CStyleElementLibelle::bLitOmbre(IApparence& clSource, int& nType)
{
    return bLitCommun(clSource, nType, [](ILibelle& cl) { return clTexteStyle(cl)->nGetTypeOmbre(); });
}

// A caption has a single shadow colour, so the second colour passed in is dropped.
void CStyleElementLibelle::EcritSecondeCouleur(IApparence& clCible, COLORREF clOmbre, COLORREF)
{
    PourChaque(clCible, [&](ILibelle& cl) { clTexteStyle(cl)->FixeCouleurOmbre(clOmbre); });
}

bool CStyleElementLibelle::bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2)
{
    // On failure both outputs stay as they were. Otherwise both get the same resolved colour, so
    // callers that expect a pair have two usable values.
    if (!bLitCommun(clSource, cl1, [](ILibelle& cl) { return clTexteStyle(cl)->nGetCouleurOmbre(); })) return false;
    cl2 = cl1 = nResoutCouleur(cl1);
    return true;
}

void EcritPositionLibelle(ILibelle& cl, const stENTREEVALEUR& st)
{
    cl.FixeLibelleAffiche(st.nCode != LIBELLE_AUCUN);
    // Hiding stops here, so the position and alignment stored in the looks aren't overwritten.
    if (st.nCode == LIBELLE_AUCUN) return;
    cl.FixePositionLibelle(st.nCode);
    if (st.bAlignement) clTexteStyle(cl)->FixeAlignement(st.nVertical, st.nHorizontal);
}

stENTREEVALEUR stLitPositionLibelle(ILibelle& cl)
{
    const CTReference<ITexteStyle> clTexte = clTexteStyle(cl);
    // A hidden caption reports LIBELLE_AUCUN whatever position is stored, though its alignments
    // are still read.
    return {.nCode = cl.bLibelleAffiche() ? cl.nGetPositionLibelle() : LIBELLE_AUCUN,
            .nHorizontal = clTexte->nGetAlignementH(),
            .nVertical = clTexte->nGetAlignementV()};
}

void CStyleElementLibelle::EcritValeur(IApparence& clCible, const stENTREEVALEUR& st)
{
    PourChaque(clCible, [&](ILibelle& cl) { EcritPositionLibelle(cl, st); });
}

// For a list without LIBELLE_GAUCHE, a caption on the left is reported as LIBELLE_DESSUS. If that
// result is written back through EcritValeur, the caption moves above.
bool CStyleElementLibelle::bLitValeur(IApparence& clSource, stENTREEVALEUR& st)
{
    st = stLitPositionLibelle(*clGetPremiere(clSource));
    // Some lists only tell whether the caption stands outside.
    if (st.nCode == LIBELLE_GAUCHE && !std::ranges::count(m_tabPositions, LIBELLE_GAUCHE, &stENTREEVALEUR::nCode))
        st.nCode = LIBELLE_DESSUS;
    return true;
}

void CStyleElementLibelleICadreLibelleBase::DeclareSections()
{
    CStyleElementLibelle::DeclareSections();
    if (bAOption(ELTSTYLE_COULEURPOLICE)) AfficheZonesVoletStyle(false, {ZONESTYLE_CADRE});
    CStyleElementDecrit::DeclareSections();
}

void CStyleElementLibelleICadreLibelleBase::EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition)
{
    stENTREEVALEUR st = stPosition;
    // Any visible position becomes the one inside the frame: LIBELLE_GAUCHE is written as
    // LIBELLE_DANSCADRE, while LIBELLE_AUCUN still hides the caption. The alignment passes
    // unchanged.
    if (st.nCode != LIBELLE_AUCUN) st.nCode = LIBELLE_DANSCADRE;
    CStyleElementLibelle::EcritValeur(clCible, st);
}
