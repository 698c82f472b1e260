/*
 * Styles the parts of a toggle, which exist once for each position and, for frames, for each
 * state. RegroupeElementsStyleIAB() replaces the parts of one kind in the list by a single
 * CStyleElementMulti, which keeps them as members. Two lists in the pane, for position and states,
 * decide which members are chosen. Reading the source fills all members, while writing reaches the
 * chosen ones, and a look counts as common only if the chosen members agree on it.
 * DevientCourant() must run after a change in the lists, because the choice is stored and not
 * worked out at each call.
 */
#include "styles/parts/toggle_parts.h"

#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "styles/parts/text_colour_parts.h"

#include <algorithm>
#include <cstring>

namespace {
using enum eSaisieStyle;
// Each number stands for one kind of part. All members of a CStyleElementMulti share it, and it
// selects the special cases further down.
constexpr int GLISSIERES = 182, CURSEURS = 183, INTERNES = 184, EXTERNES = 185;
constexpr int SECONDE_POSITION = 10; // added to the state of a part in the control's list

// ---- One of them ----------------------------------------------------------------------------------------------------

class IPartieBascule
{
public:
    virtual stPOSITIONBASCULE stGetPosition() const = 0;

protected:
    // Protected and not virtual: a part is owned as a CStyleElement and can't be deleted through
    // this interface.
    ~IPartieBascule() = default;
};

class CStyleElementCadrePourMulti final : public CStyleElementCadre, public IPartieBascule
{
public:
    // The state in the control's list holds both position and state. 3 gives the inactive position
    // and state 2; 13 gives the active position and the same state 2. A multiple of 10 would give
    // state -1, so the last digit has to start at 1.
    explicit CStyleElementCadrePourMulti(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCadre(st),
          m_stPosition{st.stPartie.nEtat > SECONDE_POSITION, st.stPartie.nEtat % SECONDE_POSITION - 1}
    {
        // The part of the active position has the number right after that of the inactive one,
        // hence the bool in the sum.
        m_tabParties = {{st.nPartie + m_stPosition.bActive, 0, m_stPosition.nEtat}};
    }

    stPOSITIONBASCULE stGetPosition() const override { return m_stPosition; }

    // The picture of a position is that of all its states. A dialog of its own edits it.
    void LitEtatSource(IApparence& clSource, bool) override
    {
        for (const auto& [nAttribut, pclValeur] : tabGetValeurs())
            *pclValeur = clLitStyle(clSource, stPlace(nAttribut));
    }
    void EcritEtatSource(IApparence& clCible) override
    {
        for (const auto& [nAttribut, pclValeur] : tabGetValeurs()) EcritStyle(clCible, stPlace(nAttribut), *pclValeur);
    }
    // Compares with the last MemoriseEtat() instead of reading controls: the picture changes
    // through FixeImage(), not through the pane.
    bool bRelitEtat() override
    {
        return !bMemeValeurStyle(m_clImage, m_clImageMemorisee) || !bMemeValeurStyle(m_clDecor, m_clDecorMemorise);
    }
    void MemoriseEtat() override
    {
        CStyleElementCadre::MemoriseEtat();
        m_clImageMemorisee = m_clImage;
        m_clDecorMemorise = m_clDecor;
    }
    // Left empty because CStyleElementMulti::EcritEtatVolet() sums up the pictures of all frames
    // together.
    void EcritEtatVolet() override {}

    CXYString sGetImage() const { return m_clImage.sVersTexte(); }
    stDECOR9IMAGE stGetDecor() const { return stRecordValeur<stDECOR9IMAGE>(m_clDecor); }
    // Changes this object alone. The caller has to follow with EcritEtatSource() for the picture
    // to reach the control's looks, as FixeImages() does.
    void FixeImage(const CXYString& sImage, const stDECOR9IMAGE& stDecor)
    {
        m_clImage.AffecteChaine(sImage);
        m_clDecor = clValeurRecord(stDecor);
    }

private:
    std::array<std::pair<int, CAny*>, 2> tabGetValeurs()
    {
        return {{{ATTRIBUT_IMAGE, &m_clImage}, {ATTRIBUT_DECORIMAGE, &m_clDecor}}};
    }
    // Names no state, so the frames of one position all read and write the same picture.
    stPLACESTYLE stPlace(int nAttribut) const { return {m_tabParties.front().nPartie, nAttribut}; }
    const stPOSITIONBASCULE m_stPosition;
    CAny m_clImage, m_clDecor, m_clImageMemorisee, m_clDecorMemorise;
};

// The second colour of a toggle's text is that of the text which doesn't apply; inside, a position whose text stands
// alone has a third one.
class CStyleElementLibelleIABPourMulti final : public CStyleElementCouleurSimple, public IPartieBascule
{
public:
    // Unlike frames, a label has no state: 10 by itself already means the active position, hence
    // >= here. The places that the base constructor chose are replaced, so that both colours come
    // from the part of this position.
    explicit CStyleElementLibelleIABPourMulti(const stCREATIONELEMENTSTYLE& st)
        : CStyleElementCouleurSimple(st), m_bActive(st.stPartie.nEtat >= SECONDE_POSITION)
    {
        const int nPartie = st.nPartie + m_bActive;
        m_tabParties = {{nPartie}};
        m_stCouleur = {nPartie, ATTRIBUT_COULEURTEXTE};
        m_stCouleur2 = {nPartie, ATTRIBUT_COULEURTEXTE2};
    }

    stPOSITIONBASCULE stGetPosition() const override { return {m_bActive}; }

    void LitEtatSource(IApparence& clSource, bool) override
    {
        // Only inner labels have the third colour. It goes through stSeule(), which follows the
        // position, because the place in COULEUR_SEULE names PARTIE_INTERNENON whatever the
        // position is.
        if (bInterne()) FixeValeur(0, clLitStyle(clSource, stSeule()));
    }
    void EcritEtatSource(IApparence& clCible) override
    {
        if (bInterne()) EcritStyle(clCible, stSeule(), clGetValeur(0));
    }

private:
    bool bInterne() const { return nGetIdentifiant() == INTERNES; }
    stPLACESTYLE stSeule() const { return {m_tabParties.front().nPartie, ATTRIBUT_COULEURTEXTE3}; }
    const bool m_bActive;
};

constexpr const char16_t *IMAGES = u"GR_IMAGESBASCULE", *CHOIX_IMAGES = u"FIStyle_SEL_ChoixCadre";
constexpr stVALEURPROPRE COULEUR_SEULE[] = {{u"COULEURPERSO", COULEUR, {PARTIE_INTERNENON, ATTRIBUT_COULEURTEXTE3}}};

const CElementsStyle s_clCadres(pNouvelElementStyle<CStyleElementCadrePourMulti>,
                                {{u"CStyleElementCadreGlissiereIAB", CATEGORIESTYLE_AUTRE, GLISSIERES, 0xB007C, IMAGES},
                                 {u"CStyleElementCadreCurseurIAB", CATEGORIESTYLE_AUTRE, CURSEURS, 0xB007C, IMAGES}});
const CElementsStyle s_clLibelles(
    pNouvelElementStyle<CStyleElementLibelleIABPourMulti>,
    {{u"CStyleElementLibelleIABInterne", CATEGORIESTYLE_AUTRE, INTERNES, 0x4D, u"COULEURPERSO", COULEUR_SEULE},
     {u"CStyleElementLibelleIABExterne", CATEGORIESTYLE_AUTRE, EXTERNES, 0x4D, u"FIStyle_CBX_ValeurIAB"}});

// ---- Sizes: 0 leaves them to the control ----------------------------------------------------------------------------

constexpr stVALEURPROPRE TAILLES[] = {
    {u"FIStyle_LargeurGlissiere", VALEUR, {PARTIE_GLISSIERE, ATTRIBUT_LARGEUR}},
    {u"FIStyle_HauteurGlissiere", VALEUR, {PARTIE_GLISSIERE, ATTRIBUT_HAUTEUR}},
    {u"FIStyle_LargeurCurseur", VALEUR, {PARTIE_CURSEUR, ATTRIBUT_LARGEUR}},
    {u"FIStyle_HauteurCurseur", VALEUR, {PARTIE_CURSEUR, ATTRIBUT_HAUTEUR}},
    {u"FIStyle_RetraitTexteGlissiere", VALEUR, {PARTIE_GLISSIERE, ATTRIBUT_RETRAITTEXTE}},
    {u"FIStyle_DebordementCurseur", VALEUR, {PARTIE_CURSEUR, ATTRIBUT_DEBORDEMENT}},
};
// The sizes apply to the toggle as a whole, so this part has no position and
// RegroupeElementsStyleIAB() leaves it as it is.
const CElementsStyle
    s_clTailles(pNouvelElementStyle<CStyleElementValeurs>,
                {{u"CStyleElementTaillePosIAB", CATEGORIESTYLE_AUTRE, 186, 0x304, u"GR_TAILLEBASCULE", TAILLES}});

constexpr const char16_t *LISTE_ETATS = u"FIStyle_CBX_Etat", *LISTE_POSITIONS = u"FIStyle_CBX_ValeurIAB";
} // namespace

// A group isn't an IPartieBascule, so it is asked first; it answers with the position of its
// reference member, through this same function. The second cast goes sideways from CStyleElement
// to the interface and gives null for parts that aren't of a toggle, which get the default
// position.
stPOSITIONBASCULE stGetPositionBascule(const CStyleElement& clPartie)
{
    if (const auto* pclMulti = dynamic_cast<const CStyleElementMulti*>(&clPartie)) return pclMulti->stGetPosition();
    const auto* pcl = dynamic_cast<const IPartieBascule*>(&clPartie);
    return pcl ? pcl->stGetPosition() : stPOSITIONBASCULE{};
}

// ---- Several together -----------------------------------------------------------------------------------------------

CStyleElementMulti::CStyleElementMulti(const CTReference<CStyleElement>& clPremier)
    : CStyleElement(CATEGORIESTYLE_AUTRE, clPremier->nGetIdentifiant(), 0, u""), m_clReference(clPremier)
{
    CopieDefinition(*clPremier);
    Ajoute(clPremier);
}

// A new member counts as chosen at once. The lists of the pane have no say until DevientCourant()
// runs.
void CStyleElementMulti::Ajoute(const CTReference<CStyleElement>& clMembre)
{
    m_tabMembres.push_back(clMembre);
    m_tabChoisis.push_back(clMembre);
}

namespace {
// A mask of the five states is at most 31, so 256 can't be mistaken for one.
constexpr int PLUSIEURS = 256; // states: the note of the list tells which

// What is chosen in a list that the window has filled.
int nLitChoix(const char16_t* pszListe, int nSinon)
{
    // Without the control, or with nothing selected in it, the caller's present value stays in
    // force.
    const bool bChoix = bChampExiste(pszListe) && nLitValeurChamp(pszListe) > 0;
    return bChoix ? _wtoi(sListeValeurSelectionnee(pszListe)) : nSinon;
}
} // namespace

// Gives a mask with one bit for each state. For the entry PLUSIEURS the mask is the decimal number
// in the note of the list.
int CStyleElementMulti::nGetEtatsChoisis() const
{
    const int nEtats = nLitChoix(LISTE_ETATS, m_nEtats);
    return nEtats == PLUSIEURS ? _wtoi(sLitPropChaineChamp(LISTE_ETATS, PROP_NOTE)) : nEtats;
}

int CStyleElementMulti::nGetPositionChoisie() const
{
    // The result serves as an index into tables of three texts, so a value out of range must not
    // get through.
    return std::clamp<int>(nLitChoix(LISTE_POSITIONS, m_nPosition), POSITION_INACTIVE, LES_DEUX);
}

void CStyleElementMulti::LitSelectionMembres()
{
    m_nEtats = nGetEtatsChoisis();
    m_nPosition = nGetPositionChoisie();
}

bool CStyleElementMulti::bAutreSelection() const
{
    // Compares without storing anything, so that m_nEtats and m_nPosition still describe the old
    // choice until ChangeSelection() takes the new one.
    return m_nEtats != nGetEtatsChoisis() || m_nPosition != nGetPositionChoisie();
}

// The values of the other members count from what the pane will show of them.
void CStyleElementMulti::ChangeSelection()
{
    // The question comes before the reset, which would wipe out the answer. The reset is that of
    // the base class: the override would also reset the members and clear both flags just set.
    m_bAutresModifies |= bEstModifie();
    m_bNouvelleSelection = true;
    CStyleElement::RazValeurs();
    DevientCourant();
}

bool CStyleElementMulti::bChoisi(const CStyleElement& clMembre) const
{
    const stPOSITIONBASCULE st = stGetPositionBascule(clMembre);
    // A part without state passes for any choice of states. With a mask of 5, states 0 and 2 are
    // chosen: 5 >> 2 & 1 is 1, while 5 >> 1 & 1 is 0.
    return (st.nEtat < 0 || (m_nEtats >> st.nEtat & 1)) && (m_nPosition == LES_DEUX || m_nPosition == st.bActive);
}

stPOSITIONBASCULE CStyleElementMulti::stGetPosition() const { return stGetPositionBascule(*m_clReference); }

void CStyleElementMulti::DevientCourant()
{
    // Has to come first, since bChoisi() tests against the two values that it stores.
    LitSelectionMembres();
    m_tabChoisis.clear();
    std::ranges::copy_if(m_tabMembres, std::back_inserter(m_tabChoisis), [&](const auto& cl) { return bChoisi(*cl); });
    // The choice can be empty, but the reference can't: it falls back to the first member, so that
    // the pane still has a part to ask for its sections and labels.
    m_clReference = m_tabChoisis.empty() ? m_tabMembres.front() : m_tabChoisis.front();
}

void CStyleElementMulti::RazValeurs()
{
    m_bAutresModifies = m_bNouvelleSelection = false;
    CStyleElement::RazValeurs();
    for (const auto& cl : m_tabMembres) cl->RazValeurs();
}

void CStyleElementMulti::MemoriseValeurs()
{
    CStyleElement::MemoriseValeurs();
    // The first call after ChangeSelection() only records what the pane now shows. It uses up the
    // flag and leaves the members and m_bAutresModifies alone, so changes made under the earlier
    // choice still count; the next call clears them.
    if (std::exchange(m_bNouvelleSelection, false)) return;
    m_bAutresModifies = false;
    for (const auto& cl : m_tabMembres) cl->MemoriseValeurs();
}

void CStyleElementMulti::Notifie()
{
    // Goes to all members, as those no longer chosen may have been changed under an earlier
    // choice.
    for (const auto& cl : m_tabMembres) cl->Notifie();
}

void CStyleElementMulti::PrepareControles(const stCONTEXTEPALETTE* pstContexte)
{
    constexpr stCHOIXSTYLE POSITIONS[] = {{72240, POSITION_INACTIVE}, {72241, POSITION_ACTIVE}, {43659, LES_DEUX}};
    constexpr stCHOIXSTYLE ETATS[] = {{3570, 1 << ETATSTYLE_NORMAL},
                                      {3572, 1 << ETATSTYLE_ENFONCE},
                                      {43658, 1 << ETATSTYLE_GRISE},
                                      {40622, 1 << ETATSTYLE_FOCUS},
                                      {3571, 1 << ETATSTYLE_SURVOL},
                                      {43659, TOUS_LES_ETATS},
                                      {43660, PLUSIEURS}};
    constexpr UINT SEUL[] = {72237, 72238, 72239};
    const auto Remplit = [](const char16_t* pszListe, std::span<const stCHOIXSTYLE> tabChoix, int nChoisi) {
        // A list that already has entries is left alone, which preserves what the user selected in
        // it.
        if (!bChampExiste(pszListe) || nListeNombre(pszListe) > 0) return;
        for (const stCHOIXSTYLE& st : tabChoix) AjouteElementListeResValeur(pszListe, st.nIdTexte, st.nValeur);
        nListeSelectionne(pszListe, nListeCherche(pszListe, nChoisi));
    };
    Remplit(LISTE_POSITIONS, POSITIONS, m_nPosition);
    // Must precede the filling of the list, as the test for an empty list would fail afterwards.
    // The note gives nGetEtatsChoisis() the mask when PLUSIEURS is the selected entry.
    if (bChampExiste(LISTE_ETATS) && nListeNombre(LISTE_ETATS) == 0)
        EcritPropChamp(LISTE_ETATS, PROP_NOTE, sChaineFormatee(u"%d", m_nEtats));
    Remplit(LISTE_ETATS, ETATS, m_nEtats);
    if (nGetIdentifiant() == INTERNES)
        EcritPropChamp(u"COULEURPERSO", PROP_LIBELLE, sTexteRessource(SEUL[m_nPosition]));
    // Each part reads the controls; the one that is shown is the last to take them.
    for (const auto& cl : m_tabChoisis)
        if (&*cl != &clReference()) cl->PrepareControles(pstContexte);
    clReference().PrepareControles(pstContexte);
}

void CStyleElementMulti::DeclareSections() { clReference().DeclareSections(); }

void CStyleElementMulti::AfficheVolet(const CXYString& sControle)
{
    CStyleElement::AfficheVolet(sControle);
    CStyleElement::AfficheVolet(LISTE_POSITIONS);
    // Labels have no state, so the list of states would mean nothing for them.
    if (stGetPosition().nEtat >= 0) CStyleElement::AfficheVolet(LISTE_ETATS);
}

void CStyleElementMulti::MasqueVolet(const CXYString& sControle)
{
    // Hides the list of states even if AfficheVolet() left it out, as the reference may have
    // changed in between.
    for (const CXYString& s : {sControle, CXYString(LISTE_POSITIONS), CXYString(LISTE_ETATS)})
        CStyleElement::MasqueVolet(s);
}

void CStyleElementMulti::EcritEtatVolet()
{
    constexpr int LES_UNES = 0, IMAGES_CHOISIES = 1, DESSINE = 2; // the first for one position of two
    if (!bEstCadre()) {
        clReference().EcritEtatVolet();
        // The reference has just shown its own third colour. Where the chosen members differ in
        // it, -1 replaces that colour, so that the pane doesn't present one member's value as
        // common to all.
        if (nGetIdentifiant() == INTERNES && !bMemeCouleurSeule())
            pGetOptionCouleur(COULEUR_SEULE[0].pszControle)->SelectionneCouleur(static_cast<COLORREF>(-1));
        return;
    }
    const stIMAGESBASCULE st = stGetImages();
    // A picture counts only for a position that is chosen. With both chosen, two pictures give
    // IMAGES_CHOISIES, one gives LES_UNES and none gives DESSINE. At least one position is always
    // wanted, so the button is off when there is no picture.
    const auto bImage = [&](int i) { return st.tabVoulues[i] && !st.tabImages[i].bEstVide(); };
    const int nImages = bImage(0) + bImage(1), nVoulues = st.tabVoulues[0] + st.tabVoulues[1];
    EcritValeurChampEntier(CHOIX_IMAGES, !nImages ? DESSINE : nImages == nVoulues ? IMAGES_CHOISIES : LES_UNES);
    ActiveDesactiveChamp(u"FIStyle_BtnParamBoutonCadre", nImages == nVoulues);
}

bool CStyleElementMulti::bMemeCouleurSeule() const
{
    const auto clCouleur = [](const CTReference<CStyleElement>& cl) {
        // The cast to a reference throws for other types; the one caller asks for inner labels,
        // which derive from CStyleElementDecrit. With nothing chosen the answer is true and
        // front() isn't reached.
        return dynamic_cast<const CStyleElementDecrit&>(*cl).clGetValeur(0);
    };
    return std::ranges::all_of(
        m_tabChoisis, [&](const auto& cl) { return bMemeValeurStyle(clCouleur(cl), clCouleur(m_tabChoisis.front())); });
}

bool CStyleElementMulti::bRelitEtat()
{
    bool bModifie = m_bAutresModifies;
    // Frames are all asked, as their pictures don't come from the pane; for labels only the chosen
    // ones are. The |= doesn't stop at the first change, so each of them gets its call.
    for (const auto& cl : bEstCadre() ? m_tabMembres : m_tabChoisis) bModifie |= cl->bRelitEtat();
    return bModifie;
}

void CStyleElementMulti::MemoriseEtat()
{
    for (const auto& cl : m_tabMembres) cl->MemoriseEtat();
}

void CStyleElementMulti::LitEtatSource(IApparence& clSource, bool bAjouteLigne)
{
    // Members that aren't chosen are read too, so that they hold the right values when a later
    // choice brings them in.
    for (const auto& cl : m_tabMembres) cl->LitEtatSource(clSource, bAjouteLigne);
}

void CStyleElementMulti::EcritEtatSource(IApparence& clCible)
{
    for (const auto& cl : m_tabChoisis) cl->EcritEtatSource(clCible);
}

UINT CStyleElementMulti::nGetIdLibellePremiereCouleur() const
{
    constexpr UINT INTERNE[] = {72227, 72228, 72229}, EXTERNE[] = {72231, 72232, 72233};
    return nGetIdentifiant() == INTERNES   ? INTERNE[m_nPosition]
           : nGetIdentifiant() == EXTERNES ? EXTERNE[m_nPosition]
                                           : clReference().nGetIdLibellePremiereCouleur();
}

UINT CStyleElementMulti::nGetIdLibelleSecondeCouleur() const
{
    // Mirrors the texts of the first colour: what is the first colour for one position is the
    // second for the other, the text that doesn't apply.
    constexpr UINT INTERNE[] = {72228, 72227, 72230}, EXTERNE[] = {72235, 72234, 72236};
    return nGetIdentifiant() == INTERNES   ? INTERNE[m_nPosition]
           : nGetIdentifiant() == EXTERNES ? EXTERNE[m_nPosition]
                                           : clReference().nGetIdLibelleSecondeCouleur();
}

bool CStyleElementMulti::bEstCadre() const { return nGetIdentifiant() == GLISSIERES || nGetIdentifiant() == CURSEURS; }

stIMAGESBASCULE CStyleElementMulti::stGetImages() const
{
    stIMAGESBASCULE st;
    for (const auto& cl : m_tabMembres)
        if (const auto* pcl = dynamic_cast<const CStyleElementCadrePourMulti*>(cl.pclGet())) {
            // Index 0 is the inactive position and 1 the active one. Frames of several states land
            // in the same slot, the last one winning; they share one place for the picture, so
            // they agree.
            st.tabImages[pcl->stGetPosition().bActive] = pcl->sGetImage();
            st.tabDecors[pcl->stGetPosition().bActive] = pcl->stGetDecor();
        }
    st.tabVoulues = {m_nPosition != POSITION_ACTIVE, m_nPosition != POSITION_INACTIVE};
    st.bCurseur = nGetIdentifiant() == CURSEURS;
    return st;
}

void CStyleElementMulti::FixeImages(const stIMAGESBASCULE& stImages, IApparence& clCible)
{
    for (const auto& cl : m_tabMembres)
        if (auto* pcl = dynamic_cast<CStyleElementCadrePourMulti*>(cl.pclGet())) {
            const bool bActive = pcl->stGetPosition().bActive;
            // Only wanted positions are touched, but in each of them the frames of all states,
            // chosen or not. Otherwise their copies of the shared picture would drift apart, and a
            // later write could bring the old one back.
            if (!stImages.tabVoulues[bActive]) continue;
            pcl->FixeImage(stImages.tabImages[bActive], stImages.tabDecors[bActive]);
            pcl->EcritEtatSource(clCible);
        }
}

// ---- Their looks ----------------------------------------------------------------------------------------------------

template <class T, class F>
bool CStyleElementMulti::bLitCommun(T& valeur, F&& fLit) const
{
    // False also means that the members disagree, in which case valeur still holds what the first
    // one gave: 5, 5 and 7 leave 5. Members that can't give the value are passed over instead of
    // spoiling the agreement.
    if (m_tabChoisis.empty() || !fLit(*m_tabChoisis.front(), valeur)) return false;
    return std::ranges::all_of(m_tabChoisis, [&](const auto& cl) {
        T autre = valeur;
        return !fLit(*cl, autre) || autre == valeur;
    });
}

COLORREF CStyleElementMulti::AppliqueSurbrillance(IApparence& clSource, COLORREF cl)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->AppliqueSurbrillance(clSource, cl);
    // The members' return values are dropped; the caller gets that of the base class for the
    // group.
    return CStyleElement::AppliqueSurbrillance(clSource, cl);
}

COLORREF CStyleElementMulti::RetireSurbrillance(IApparence& clSource)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->RetireSurbrillance(clSource);
    return CStyleElement::RetireSurbrillance(clSource);
}

void CStyleElementMulti::EcritPolice(IApparence& clCible, const LOGFONTW& stPolice)
{
    for (const auto& cl : m_tabChoisis) {
        // Each member starts from a fresh copy of the wanted font, so that what is completed from
        // one member's own font doesn't carry over to the next.
        LOGFONTW stPropre{}, st = stPolice;
        cl->bLitPolice(clCible, stPropre);
        CompletePolice(st, stPropre);
        cl->EcritPolice(clCible, st);
    }
}

bool CStyleElementMulti::bLitPolice(IApparence& clSource, LOGFONTW& stPolice)
{
    if (m_tabChoisis.empty() || !m_tabChoisis.front()->bLitPolice(clSource, stPolice)) return false;
    // AccordePolice() adjusts the result to each member in turn. If it still equals the first font
    // byte for byte, the members agree; if not, the caller gets false along with the adjusted
    // font.
    const LOGFONTW stPremiere = stPolice;
    for (const auto& cl : m_tabChoisis)
        if (LOGFONTW st{}; cl->bLitPolice(clSource, st)) AccordePolice(stPolice, st);
    return std::memcmp(&stPolice, &stPremiere, sizeof stPolice) == 0;
}

void CStyleElementMulti::EcritPremiereCouleur(IApparence& clCible, COLORREF cl)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->EcritPremiereCouleur(clCible, cl);
}

bool CStyleElementMulti::bLitPremiereCouleur(IApparence& clSource, COLORREF& cl)
{
    return bLitCommun(cl, [&](CStyleElement& e, COLORREF& c) { return e.bLitPremiereCouleur(clSource, c); });
}

void CStyleElementMulti::EcritSecondeCouleur(IApparence& clCible, COLORREF cl1, COLORREF cl2)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->EcritSecondeCouleur(clCible, cl1, cl2);
}

bool CStyleElementMulti::bLitSecondeCouleur(IApparence& clSource, COLORREF& cl1, COLORREF& cl2)
{
    // bLitCommun() compares one value with ==, so the two colours travel as a pair and agree only
    // if both do. They are copied back even when the answer is false.
    std::pair paire(cl1, cl2);
    const bool bLue =
        bLitCommun(paire, [&](CStyleElement& e, auto& p) { return e.bLitSecondeCouleur(clSource, p.first, p.second); });
    std::tie(cl1, cl2) = paire;
    return bLue;
}

void CStyleElementMulti::EcritTypeCadre(IApparence& clCible, int nType)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->EcritTypeCadre(clCible, nType);
}

bool CStyleElementMulti::bLitTypeCadre(IApparence& clSource, int& nType)
{
    return bLitCommun(nType, [&](CStyleElement& e, int& n) { return e.bLitTypeCadre(clSource, n); });
}

void CStyleElementMulti::EcritArrondi(IApparence& clCible, double dHauteur, double dLargeur)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->EcritArrondi(clCible, dHauteur, dLargeur);
}

bool CStyleElementMulti::bLitArrondi(IApparence& clSource, double& dHauteur, double& dLargeur)
{
    std::pair paire(dHauteur, dLargeur);
    const bool bLu =
        bLitCommun(paire, [&](CStyleElement& e, auto& p) { return e.bLitArrondi(clSource, p.first, p.second); });
    std::tie(dHauteur, dLargeur) = paire;
    return bLu;
}

void CStyleElementMulti::EcritDegradeCouleur(IApparence& clCible, const stVALEURDEGRADEE& stDegrade)
{
    for (const auto& clMembre : m_tabChoisis) clMembre->EcritDegradeCouleur(clCible, stDegrade);
}

bool CStyleElementMulti::bLitDegradeCouleur(IApparence& clSource, stVALEURDEGRADEE& stDegrade)
{
    // Works without bLitCommun(), because gradients are compared by bMemeDegradeValeur() and a
    // disagreement must leave an empty gradient, not that of the first member.
    stDegrade = {};
    if (m_tabChoisis.empty() || !m_tabChoisis.front()->bLitDegradeCouleur(clSource, stDegrade)) return false;
    const bool bAccord = std::ranges::all_of(m_tabChoisis, [&](const auto& cl) {
        stVALEURDEGRADEE st;
        return !cl->bLitDegradeCouleur(clSource, st) || bMemeDegradeValeur(st, stDegrade);
    });
    if (!bAccord) stDegrade = {};
    return bAccord;
}

// ---- The list of parts ----------------------------------------------------------------------------------------------

void RegroupeElementsStyleIAB(std::vector<CTReference<CStyleElement>>& tabParties)
{
    // The group takes the place of the first part of its kind, and the order of the others is
    // kept: with two sliders, A, G1, B, G2 becomes A, a group of G1 and G2, B. A kind with a
    // single part is wrapped as well.
    for (const int nIdentifiant : {GLISSIERES, CURSEURS, INTERNES, EXTERNES}) {
        const auto bDuGenre = [=](const auto& cl) { return cl->nGetIdentifiant() == nIdentifiant; };
        const auto itPremier = std::ranges::find_if(tabParties, bDuGenre);
        if (itPremier == tabParties.end()) continue;
        const CTReference<CStyleElementMulti> clMulti(new CStyleElementMulti(*itPremier));
        for (auto it = itPremier + 1; it != tabParties.end(); ++it)
            if (bDuGenre(*it)) clMulti->Ajoute(*it);
        *itPremier = CTReference<CStyleElement>(clMulti.pclGet());
        // Starts after the group, which has the identifier of its members and would be removed
        // with them. Erasing comes last, once the group holds references to the parts.
        tabParties.erase(std::remove_if(itPremier + 1, tabParties.end(), bDuGenre), tabParties.end());
    }
}
