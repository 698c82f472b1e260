/*
 * Edits the frame and the caption of a button, either for one state or for all of them at once.
 * Both parts work on a list of button parts chosen by the state: writing goes through that list,
 * and reading gives a value only when its members agree. For captions, the fixed positions are
 * flags and alignments in the looks, while free positions travel as bytes through the note of a
 * button in the pane.
 */
#include "styles/parts/button_parts.h"

#include "base/text/text_coding.h"
#include "base/text/text_helpers.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "styles/parts/text_colour_parts.h"

#include <optional>

namespace {
constexpr const char16_t* BOUTON_POSITIONS = u"BTN_PERSOPOSLIBELLE";
constexpr int CATEGORIE_LIBELLEPRINCIPAL = 0;

// A state is an index into PARTIES_BOUTON, and ETATSBOUTON_TOUS takes them all. Any other number
// gives an empty list, on which the later calls of front() would be invalid.
std::vector<stPLACESTYLE> tabGetParties(int nEtat)
{
    std::vector<stPLACESTYLE> tab;
    for (int i = 0; i < std::ssize(PARTIES_BOUTON); i++)
        if (nEtat == i || nEtat == ETATSBOUTON_TOUS) tab.push_back({PARTIES_BOUTON[i]});
    return tab;
}

// Ignores the state in the request: this variant handles all the states together.
CStyleElement* pNouveauCadreBoutonLiseret(const stCREATIONELEMENTSTYLE& st)
{
    return new CStyleElementCadreBouton(st, ETATSBOUTON_TOUS);
}

constexpr stVALEURPROPRE LISERET[] = {
    {u"AVECLISERET", eSaisieStyle::OPTION, {PARTIE_DIVERS, ATTRIBUT_AVECLISERET}, 24},
    {nullptr, eSaisieStyle::AUCUNE, {PARTIE_DIVERS, ATTRIBUT_LISERETENCADRE}, 25},
};
constexpr stVALEURPROPRE SEPARATEUR[] = {
    {u"OpaciteSeparateurFleche", eSaisieStyle::POURCENTAGE, {PARTIE_DIVERS, ATTRIBUT_OPACITESEPARATEUR}}};
constexpr stVALEURPROPRE RUBAN[] = {
    {u"IntAlignementRuban", eSaisieStyle::VALEUR, {PARTIE_DIVERS, ATTRIBUT_ALIGNEMENTRUBAN}}};

const CElementsStyle s_clCadre(pNouvelElementStyle<CStyleElementCadreBouton>,
                               {{u"CStyleElementCadreBouton", CATEGORIESTYLE_CADRE, 84, 0xB2478}});
const CElementsStyle s_clLiseret(pNouveauCadreBoutonLiseret, {{u"CStyleElementCadreBoutonLiseret", CATEGORIESTYLE_CADRE,
                                                               84, 0xB247C, u"AVECLISERET", LISERET}});
const CElementsStyle s_clLibelle(pNouvelElementStyle<CStyleElementLibelleBouton>,
                                 {{u"CStyleElementLibelleBouton", CATEGORIE_LIBELLEPRINCIPAL, 83, 0x10004F}});
const CElementsStyle s_clSeparateur(pNouvelElementStyle<CStyleElementCouleurSimple>,
                                    {{.pszClasse = u"CStyleElementBoutonSeparateurFleche",
                                      .nCategorie = CATEGORIESTYLE_AUTRE,
                                      .nIdentifiant = 147,
                                      .dwOptions = 0x10C,
                                      .pszControle = u"GR_OPACITESEPARATEURFLECHE",
                                      .tabValeurs = SEPARATEUR,
                                      .stCouleur = {PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEUR}}});
const CElementsStyle s_clRuban(pNouvelElementStyle<CStyleElementValeurs>,
                               {{u"CStyleElementBoutonPourRuban", CATEGORIESTYLE_AUTRE, 148, ELTSTYLE_VOLET,
                                 u"IntAlignementRuban", RUBAN}});
} // namespace

// ---- Frame ----------------------------------------------------------------------------------------------------------

namespace {
// Gradient frames have a kind of their own for a button that is hovered, and one for the other states.
int nGetTypeDansEtat(int nTypeRepos, int nPartie)
{
    // With TYPECADRE_DEGRADE, for example, PARTIE_LIBELLE keeps that type, the hovered part gets
    // TYPECADRE_DEGRADESURVOL and the others TYPECADRE_DEGRADESELECTION. Types without gradient
    // are the same everywhere.
    if (nPartie == PARTIE_LIBELLE) return nTypeRepos;
    const bool bSurvol = nPartie == PARTIE_BOUTONSURVOL;
    if (nTypeRepos == TYPECADRE_DEGRADE) return bSurvol ? TYPECADRE_DEGRADESURVOL : TYPECADRE_DEGRADESELECTION;
    if (nTypeRepos != TYPECADRE_DEMIDEGRADE) return nTypeRepos;
    return bSurvol ? TYPECADRE_DEMIDEGRADESURVOL : TYPECADRE_DEMIDEGRADESELECTION;
}

// The value that all those who have one agree on.
template <class T>
struct stACCORD
{
    std::optional<T> valeur;
    bool bDesaccord = false;

    void Ajoute(const T& autre)
    {
        // Comparing with the previous value is enough because the flag is never cleared: 1, 1, 2,
        // 1 disagrees from the third value on.
        bDesaccord |= valeur && *valeur != autre;
        valeur = autre;
    }
    template <class A, class B>
    bool bDonne(A& a, B& b) const
    {
        // Having received no value counts as no answer too. In both cases a and b keep what they
        // held.
        if (!valeur || bDesaccord) return false;
        std::tie(a, b) = *valeur;
        return true;
    }
};
} // namespace

CStyleElementCadreBouton::CStyleElementCadreBouton(const stCREATIONELEMENTSTYLE& st, int nEtat)
    : CStyleElementCadre(st), m_nEtat(nEtat)
{
    m_tabParties = tabGetParties(nEtat);
    m_bAccordExige = true;
}

COLORREF CStyleElementCadreBouton::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    // The highlight is drawn on the first part only, even when the pane handles all states.
    SurligneCadre(clSource, m_tabParties.front(), cl);
    return CStyleElement::AppliqueSurbrillance(clSource, cl);
}

void CStyleElementCadreBouton::EcritTypeCadre(IApparence& clCible, int nType)
{
    // Type 0 leaves the frames as they are.
    if (!nType) return;
    // A single state takes the type exactly as given; the gradient variants are worked out only
    // when all states are written together.
    if (m_nEtat != ETATSBOUTON_TOUS) return ChangeTypeCadre(*clGetPremiere(clCible), nType);
    for (const int nPartie : PARTIES_BOUTON) {
        const CTReference<ILibelle> clCadre = clLibelleStyle(clCible, nPartie);
        ChangeTypeCadre(*clCadre, nGetTypeDansEtat(nType, nPartie));
        // Every part of a simple frame is brought to the same thickness of 1.
        if (nType == TYPECADRE_SIMPLE) clCadre->FixeEpaisseur(1);
    }
}

bool CStyleElementCadreBouton::bLitTypeCadre(IApparence& clSource, int& nType)
{
    // The first part gives the type, and each other part may have either the same one or the
    // variant that EcritTypeCadre would give it. If the first is TYPECADRE_DEGRADE, a hovered
    // TYPECADRE_DEGRADESURVOL agrees, while a hovered TYPECADRE_DEGRADESELECTION makes the answer
    // false and leaves nType unset.
    const int nPremier = clGetPremiere(clSource)->nGetTypeCadre();
    for (const stPLACESTYLE& st : m_tabParties) {
        const int n = nLitStyle(clSource, {st.nPartie, ATTRIBUT_TYPECADRE});
        if (n != nPremier && n != nGetTypeDansEtat(nPremier, st.nPartie)) return false;
    }
    nType = nPremier;
    return true;
}

void CStyleElementCadreBouton::EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur)
{
    PourChaque(clCible, [&](ICadre& cl) {
        // Frames of other types are left out here and in bLitArrondi, so a state with a square
        // frame neither receives a rounding nor spoils the agreement.
        if (bCadreArrondi(cl.nGetTypeCadre())) cl.FixeArrondi(dHauteur, dLargeur);
    });
}

bool CStyleElementCadreBouton::bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur)
{
    // Height and width are compared as a pair: two frames that share only one of them disagree.
    stACCORD<std::pair<double, double>> st;
    PourChaque(clSource, [&](ICadre& cl) {
        if (bCadreArrondi(cl.nGetTypeCadre())) st.Ajoute({cl.dGetArrondiHauteur(), cl.dGetArrondiLargeur()});
    });
    return st.bDonne(dHauteur, dLargeur);
}

void CStyleElementCadreBouton::EcritCadreRond(IApparence& clCible, int nEpaisseur, int nTypeTrait)
{
    const bool bUnEtat = m_nEtat != ETATSBOUTON_TOUS;
    PourChaque(clCible, [&](ICadre& cl) {
        if (cl.nGetTypeCadre() != TYPECADRE_ROND) return;
        // When all states are written, a negative thickness or a line type below 1 means "leave
        // it", and each state keeps its own. A thickness of 0 is still written. For a single state
        // both values are written whatever they are.
        if (bUnEtat || nEpaisseur >= 0) cl.FixeEpaisseur(nEpaisseur);
        if (bUnEtat || nTypeTrait >= 1) cl.FixeTypeTrait(nTypeTrait);
    });
}

bool CStyleElementCadreBouton::bLitCadreRond(IApparence& clSource, int& nEpaisseur, int& nTypeTrait)
{
    stACCORD<std::pair<int, int>> st;
    PourChaque(clSource, [&](ICadre& cl) {
        if (cl.nGetTypeCadre() == TYPECADRE_ROND) st.Ajoute({cl.nGetEpaisseur(), cl.nGetTypeTrait()});
    });
    return st.bDonne(nEpaisseur, nTypeTrait);
}

// ---- Caption --------------------------------------------------------------------------------------------------------

namespace {
// Choices of the list of positions that are flags of the whole button.
constexpr int POSITION_LIBRE = -5, POSITION_JUXTAPOSEE = -6;
constexpr stPLACESTYLE AFFICHE{PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE},
    LIBRE{PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES}, JUXTAPOSE{PARTIE_DIVERS, ATTRIBUT_JUXTAPOSE},
    IMAGE_APART{PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE};
} // namespace

// Free positions exist only away from mobile platforms. With m_bPositionLibre false, the methods
// below neither read nor write them.
CStyleElementLibelleBouton::CStyleElementLibelleBouton(const stCREATIONELEMENTSTYLE& st)
    : CStyleElementLibelle(st), m_nEtat(st.stPartie.nEtat), m_bPositionLibre(!st.clElement.bPlateformeMobile())
{
    m_tabParties = tabGetParties(m_nEtat);
    m_bAccordExige = true;
}

void CStyleElementLibelleBouton::Notifie()
{
    for (const auto& clCallback : m_tabCallbacks) clCallback->Appelle();
}

void CStyleElementLibelleBouton::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    PourChaque(clCible, [&](ILibelle& cl) {
        // Each caption starts again from a fresh copy of the requested font, because
        // CompletePolice fills it in from that caption's own font. With one shared copy, details
        // of the first caption would pass to the next.
        LOGFONTW stPropre, st = stPolice;
        clTexteStyle(cl)->GetPolice(stPropre);
        CompletePolice(st, stPropre);
        clTexteStyle(cl)->FixePolice(st);
    });
}

bool CStyleElementLibelleBouton::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    CStyleElementLibelle::bLitPolice(clSource, stPolice);
    // Keeps the font as the base class read it. AccordePolice then changes stPolice wherever a
    // caption differs, so equal bytes at the end mean that all captions have the same font.
    const LOGFONTW stPremiere = stPolice;
    PourChaque(clSource, [&](ILibelle& cl) {
        LOGFONTW st;
        clTexteStyle(cl)->GetPolice(st);
        AccordePolice(stPolice, st);
    });
    return std::memcmp(&stPolice, &stPremiere, sizeof stPolice) == 0;
}

void CStyleElementLibelleBouton::EcritValeur(IApparence& clCible, const stENTREEVALEUR& st)
{
    // Remembered for the pane, which shows the button for free positions only with this choice.
    m_bLibreChoisie = st.nCode == POSITION_LIBRE;
    EcritStyle(clCible, AFFICHE, st.nCode != LIBELLE_AUCUN);
    EcritStyle(clCible, LIBRE, m_bLibreChoisie);
    // A hidden or freely placed caption needs no alignment, so the flags and alignments below keep
    // their former values.
    if (st.nCode == LIBELLE_AUCUN || m_bLibreChoisie) return;
    EcritStyle(clCible, JUXTAPOSE, st.nCode == POSITION_JUXTAPOSEE);
    EcritStyle(clCible, IMAGE_APART, st.bSecond);
    for (const stPLACESTYLE& stPartie : m_tabParties) {
        // Caption alignments are written only when the entry carries some, and image alignments
        // only when the image is placed on its own.
        if (st.bAlignement) clTexteStyle(clCible, stPartie.nPartie)->FixeAlignement(st.nVertical, st.nHorizontal);
        if (!st.bSecond) continue;
        EcritStyle(clCible, {stPartie.nPartie, ATTRIBUT_ALIGNEMENTIMAGEH}, st.nSecond1);
        EcritStyle(clCible, {stPartie.nPartie, ATTRIBUT_ALIGNEMENTIMAGEV}, st.nSecond2);
    }
}

bool CStyleElementLibelleBouton::bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition)
{
    // A hidden caption wins over the free flag: with both set, the position read is LIBELLE_AUCUN.
    // These flags belong to the whole button, so there is no agreement to check.
    if (!nLitStyle(clSource, AFFICHE) || nLitStyle(clSource, LIBRE)) {
        stPosition = {.nCode = nLitStyle(clSource, AFFICHE) ? POSITION_LIBRE : LIBELLE_AUCUN};
        return true;
    }
    const bool bImageAPart = nLitStyle(clSource, IMAGE_APART);
    const auto tabLit = [&](const stPLACESTYLE& st) {
        const auto n = [&](int nAttribut) { return nLitStyle(clSource, {st.nPartie, nAttribut}); };
        // Image alignments are multiplied by the flag, so they read as 0 unless the image is
        // placed on its own. Two states with unused image alignments 1 and 2 then still agree.
        return std::array{n(ATTRIBUT_ALIGNEMENTH), n(ATTRIBUT_ALIGNEMENTV), bImageAPart * n(ATTRIBUT_ALIGNEMENTIMAGEH),
                          bImageAPart * n(ATTRIBUT_ALIGNEMENTIMAGEV)};
    };
    const auto tab = tabLit(m_tabParties.front());
    // One state that differs in any of the four numbers makes the position undecided, and
    // stPosition is left alone.
    if (!std::ranges::all_of(m_tabParties, [&](const stPLACESTYLE& st) { return tabLit(st) == tab; })) return false;
    // Code 0 stands for an ordinary position, which the alignments describe.
    stPosition = {.nCode = nLitStyle(clSource, JUXTAPOSE) ? POSITION_JUXTAPOSEE : 0,
                  .nHorizontal = tab[0],
                  .nVertical = tab[1],
                  .bSecond = bImageAPart,
                  .nSecond1 = tab[2],
                  .nSecond2 = tab[3]};
    return true;
}

// ---- Free positions: those of the four states stand in the note of their button, in hexadecimal ---------------------

void CStyleElementLibelleBouton::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    CStyleElementLibelle::LitEtatSource(clSource, bAjouteLigne);
    m_bLibreChoisie = nLitStyle(clSource, LIBRE);
    // m_tabLibres runs parallel to PARTIES_BOUTON. All its entries are read, even when the pane
    // handles a single state, because the note carries them together.
    for (std::size_t i = 0; m_bPositionLibre && i < m_tabLibres.size(); i++)
        m_tabLibres[i] = stLitPositionsLibres(clSource, PARTIES_BOUTON[i]);
}

void CStyleElementLibelleBouton::EcritEtatSource(IApparence& clCible)
{
    CStyleElementLibelle::EcritEtatSource(clCible);
    for (std::size_t i = 0; m_bPositionLibre && i < m_tabLibres.size(); i++)
        EcritPositionsLibres(clCible, PARTIES_BOUTON[i], m_tabLibres[i]);
    AfficheMasqueChampSiExiste(BOUTON_POSITIONS, m_bLibreChoisie);
}

void CStyleElementLibelleBouton::MemoriseEtat()
{
    CStyleElementLibelle::MemoriseEtat();
    // bRelitEtat compares with this copy to tell whether a position has changed.
    m_tabLibresMemorisees = m_tabLibres;
}

void CStyleElementLibelleBouton::EcritEtatVolet()
{
    CStyleElementLibelle::EcritEtatVolet();
    if (!m_bPositionLibre || !bChampExiste(BOUTON_POSITIONS)) return;
    // The note holds the raw bytes of the whole array, so whatever edits it depends on the exact
    // layout and order of m_tabLibres.
    EcritPropChamp(BOUTON_POSITIONS, PROP_NOTE, sOctetsEnHexa(std::as_bytes(std::span(m_tabLibres))).c_str());
}

bool CStyleElementLibelleBouton::bRelitEtat()
{
    // Called first and on every path, so the other fields are read back even if the positions have
    // changed too.
    const bool bModifie = CStyleElementLibelle::bRelitEtat();
    if (!m_bPositionLibre || !bChampExiste(BOUTON_POSITIONS)) return bModifie;
    std::vector<BYTE> tabLus;
    const auto tabLibres = std::as_writable_bytes(std::span(m_tabLibres));
    // The note is taken over only if it decodes and has exactly the size of the array. Otherwise
    // the former positions stay, rather than being overwritten in part.
    if (bLitOctetsHexa(sLitPropChaineChamp(BOUTON_POSITIONS, PROP_NOTE).sGetChaine(), tabLus) &&
        tabLus.size() == tabLibres.size())
        std::ranges::copy(std::as_bytes(std::span(tabLus)), tabLibres.begin());
    // A change of position alone is enough to report the state as modified.
    return bModifie || !std::ranges::equal(tabLibres, std::as_bytes(std::span(m_tabLibresMemorisees)));
}

void CStyleElementLibelleBouton::AfficheVolet(const CXYString& sControle)
{
    CStyleElementLibelle::AfficheVolet(sControle);
    if (!bChampExiste(BOUTON_POSITIONS)) return;
    // The cast gives both branches the type void, which the conditional expression needs.
    m_bLibreChoisie ? AfficheChampSelonLecture(BOUTON_POSITIONS) : static_cast<void>(MasqueChamp(BOUTON_POSITIONS));
}

void CStyleElementLibelleBouton::MasqueVolet(const CXYString& sControle)
{
    CStyleElementLibelle::MasqueVolet(sControle);
    // The button does not belong to the control named by sControle, so it has to be hidden
    // separately.
    AfficheMasqueChampSiExiste(BOUTON_POSITIONS, false);
}
