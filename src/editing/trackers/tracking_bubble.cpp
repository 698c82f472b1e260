/*
 * Shows small windows with position, size and offset while a frame is moved or resized.
 * AfficheDeplacement and AfficheRedim are called for each step; the first call creates the one
 * current object in s_pclCourante, and later calls update its texts and its place. Keys arrive
 * through bGereTouche, or through bScruteClavier, which polls the keyboard. Cache ends the display
 * by destroying the object with its windows. The chosen opacity and the place for resizing are
 * kept outside the object, so the next drag starts with them.
 */
#include "editing/trackers/tracking_bubble.h"

#include "editing/trackers/position_bubble_window.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <array>
#include <cstdint>

namespace {
// ChangeOpacite goes through these in turn and returns to the first after the last.
constexpr std::array OPACITES{90, 20, 5};
constexpr UINT DELAI_PREMIER = 3000, DELAI_TOUCHE = 1500;
// Points 0 to 3 are the corners, clockwise from the top left, and 4 to 7 are the top, right,
// bottom and left sides. CENTRE comes right after them. DELTA is the character code of the Greek
// capital letter, written with %c.
constexpr int CENTRE = 8, DELTA = 0x394;
constexpr const char16_t* GRIS = u"\x1BTRVB(160,160,160)";

// How far from a window's corner its anchor lies: outside, per axis -1 before it, 0 around it, 1 behind it.
constexpr POINT s_tabSens[CENTRE] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {0, -1}, {1, 0}, {0, 1}, {-1, 0}};

// Never destroyed: when the program ends during a drag, the list of open dialogs goes first.
std::unique_ptr<CBullePourTracker>& s_pclCourante = *new std::unique_ptr<CBullePourTracker>;
// An index into OPACITES.
std::size_t s_nOpacite = 0;

// Where resize bubbles stand: beside the handle, inside the rectangle, or on its other side.
enum ePLACEREDIM
{
    PLACE_POIGNEE,
    PLACE_DEDANS,
    PLACE_OPPOSE
};
ePLACEREDIM s_ePlaceRedim = PLACE_POIGNEE;

// The one of that kind; null when it can't be made.
template <class T, class... A>
T* pGetCourante(bool bDeplacement, const RECT& rcEcran, A... arg)
{
    // An object of the other kind has to go first, because the static_cast below relies on the
    // kind matching T.
    if (s_pclCourante && s_pclCourante->bPourDeplacement() != bDeplacement) s_pclCourante.reset();
    if (!s_pclCourante) {
        // The arguments count only here. While the object lives, other options passed for a move
        // have no effect.
        s_pclCourante = std::make_unique<T>(arg...);
        s_pclCourante->Demarre(ptAncreRect(rcEcran, CENTRE));
        // This clears key presses from before the drag, which would otherwise act on the new
        // bubble.
        CBullePourTracker::bScruteClavier(false);
    }
    return static_cast<T*>(s_pclCourante.get());
}

bool bSousCurseur(POINT pt, SIZE taille)
{
    POINT ptCurseur;
    ::GetCursorPos(&ptCurseur);
    // There is more room to the right and below because the arrow hangs there from its tip. A
    // pointer at (100,100) takes up 94 to 120 on both axes.
    const RECT rcCurseur{ptCurseur.x - 6, ptCurseur.y - 6, ptCurseur.x + 20, ptCurseur.y + 20};
    const RECT rc{pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    RECT rcCommun;
    return ::IntersectRect(&rcCommun, &rc, &rcCurseur);
}
} // namespace

// ---- Places ---------------------------------------------------------------------------------------------------------

POINT ptAncreRect(const RECT& rc, int nPoint)
{
    const POINT ptMilieu{rc.left + rc.nLargeur() / 2, rc.top + rc.nHauteur() / 2};
    if (nPoint < 0 || nPoint >= CENTRE) return ptMilieu;
    const auto [nX, nY] = s_tabSens[nPoint];
    // Point 4 has the directions {0, -1} and gives the middle of the top side.
    return {nX < 0 ? rc.left : nX > 0 ? rc.right : ptMilieu.x, nY < 0 ? rc.top : nY > 0 ? rc.bottom : ptMilieu.y};
}

int nPointOppose(int nPoint)
{
    if (nPoint < 0 || nPoint >= CENTRE) return nPoint;
    // Swaps 0 with 2, 1 with 3, 4 with 6 and 5 with 7.
    return nPoint ^ 2; // within the corners, and within the sides
}

POINT ptFenetreAuPoint(const RECT& rc, int nPoint, SIZE taille, bool bDedans, int nMarge)
{
    const POINT pt = ptAncreRect(rc, nPoint);
    if (nPoint < 0 || nPoint >= CENTRE) return pt;
    // Works on one axis. With the right side at 300, a width of 80 and a margin of 10, a window at
    // point 5 starts at 310 outside and at 300 - 10 - 80 = 210 inside. Along a side it is centred
    // on the anchor.
    const auto nDecale = [&](LONG nSens, LONG nTaille) -> LONG {
        if (nSens == 0) return -(nTaille / 2);
        return (nSens < 0) != bDedans ? -nMarge - nTaille : nMarge;
    };
    return {pt.x + nDecale(s_tabSens[nPoint].x, taille.cx), pt.y + nDecale(s_tabSens[nPoint].y, taille.cy)};
}

// Chooses the pair of opposite corners for two bubbles, so that they stand near actual rectangles
// and not at empty corners of the area around them. The result 0 means top left and bottom right,
// BULLE_DEPUISBAS the other two.
DWORD CBullePourTracker::nChoisitDiagonale(const std::vector<RECT>& tabRects)
{
    if (tabRects.size() < 2) return 0;
    RECT rcTout = tabRects.front();
    for (const RECT& rc : tabRects) ::UnionRect(&rcTout, &rcTout, &rc);
    std::array<std::int64_t, 4> tabDistances;
    for (int nCoin = 0; nCoin < 4; ++nCoin) {
        tabDistances[nCoin] = INT64_MAX;
        const POINT ptTout = ptAncreRect(rcTout, nCoin);
        for (const RECT& rc : tabRects) {
            const POINT pt = ptAncreRect(rc, nCoin);
            // Squares of screen distances can exceed 32 bits, so they are computed in 64.
            const std::int64_t dx = pt.x - ptTout.x, dy = pt.y - ptTout.y;
            tabDistances[nCoin] = std::min(tabDistances[nCoin], dx * dx + dy * dy);
        }
    }
    const auto [nHautGauche, nHautDroite, nBasDroite, nBasGauche] = tabDistances;
    // Zero means that a rectangle fills this corner. Rectangles at (50,0) and (0,50), each 10 wide
    // and high, leave the top left empty at a distance of 2500 but fill the bottom left, so the
    // result is BULLE_DEPUISBAS.
    if (nHautGauche == 0) return 0;
    if (nBasGauche == 0 || nHautDroite == 0) return BULLE_DEPUISBAS;
    return std::min(nHautGauche, nBasDroite) <= std::min(nHautDroite, nBasGauche) ? 0 : BULLE_DEPUISBAS;
}

// ---- The one of the drag that runs ----------------------------------------------------------------------------------

bool CBullePourTracker::AfficheDeplacement(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage, DWORD dwOptions)
{
    auto* pcl = pGetCourante<CBullePourTracker_Deplace>(true, rcEcran, dwOptions);
    pcl->MetAJour(rcEcran, rc, tailleDecalage);
    // pOuvre adds only windows that did open, so an empty list tells the caller that there is
    // nothing to see. Opening isn't tried again until a new object is made.
    return !pcl->m_tabBulles.empty();
}

bool CBullePourTracker::AfficheRedim(int nPoignee, const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage,
                                     int nOptions)
{
    auto* pcl = pGetCourante<CBullePourTracker_Redim>(false, rcEcran);
    // Unlike the options of a move, these are taken anew at each step.
    pcl->FixeOptions(nOptions);
    pcl->MetAJour(nPoignee, rcEcran, rc, tailleDecalage);
    return !pcl->m_tabBulles.empty();
}

void CBullePourTracker::Cache() { s_pclCourante.reset(); }

bool CBullePourTracker::bGereTouche(UINT nTouche)
{
    if (!s_pclCourante || s_pclCourante->m_tabBulles.empty()) return false;
    // Other keys wake the bubbles even if nobody handles them afterwards.
    if (nTouche != VK_SHIFT && nTouche != VK_CONTROL) s_pclCourante->Reveille();
    if (nTouche != 'O') return s_pclCourante->bTraiteTouche(nTouche);
    s_pclCourante->ChangeOpacite();
    return true;
}

bool CBullePourTracker::bScruteClavier(bool bAgit)
{
    if (!s_pclCourante) return false;
    // The low bit tells whether the key went down since the last query, and asking clears it.
    const auto bPressee = [](int nTouche) { return (::GetAsyncKeyState(nTouche) & 1) != 0; };
    std::string sTouches = "O";
    sTouches += s_pclCourante->pszGetTouches();
    // bPressee comes first in the condition so that the key is queried, and its press forgotten,
    // even when bAgit is false. After a handled key the loop ends, and the keys behind it keep
    // their state for the next call. The characters serve as virtual key codes, which for letters
    // are the capitals.
    for (const char c : sTouches)
        if (bPressee(c) && bAgit && bGereTouche(static_cast<UINT>(c))) return true;
    return false;
}

// ---- All bubbles ----------------------------------------------------------------------------------------------------

CBullePourTracker::CBullePourTracker() : m_clReduit([this] { Reduit(); }) {}
// Defined here because deleting the windows in m_tabBulles needs their full type.
CBullePourTracker::~CBullePourTracker() = default;

CFBullePositionTracker* CBullePourTracker::pOuvre(const char16_t* pszNom, POINT pt)
{
    // The list owns the window. The pointer returned is only borrowed and must not outlive this
    // object; a window that fails to open is deleted on return.
    auto pcl = std::make_unique<CFBullePositionTracker>(*this, pszNom);
    if (!pcl->bOuvre()) return nullptr;
    pcl->Place(pt);
    return m_tabBulles.emplace_back(std::move(pcl)).get();
}

void CBullePourTracker::Demarre(POINT pt)
{
    // Affiche belongs to the derived class, so it can't be called from the base constructor;
    // pGetCourante calls Demarre once the object is complete.
    Affiche(pt);
    for (const auto& pcl : m_tabBulles) pcl->FixeOpacite(OPACITES[s_nOpacite]);
    if (!m_tabBulles.empty()) m_clReduit.Programme(DELAI_PREMIER);
}

void CBullePourTracker::Reveille()
{
    for (const auto& pcl : m_tabBulles) pcl->Restaure();
    m_clReduit.Programme(DELAI_TOUCHE);
}

void CBullePourTracker::ChangeOpacite()
{
    s_nOpacite = (s_nOpacite + 1) % OPACITES.size();
    for (const auto& pcl : m_tabBulles) pcl->FixeOpacite(OPACITES[s_nOpacite]);
}

void CBullePourTracker::Reduit()
{
    for (const auto& pcl : m_tabBulles) pcl->Reduit(static_cast<int>(m_tabBulles.size()));
}

bool CBullePourTracker::bNote(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage)
{
    m_st.rcEcran = rcEcran;
    // A change of rcEcran alone doesn't count, since the texts don't use it and the place is
    // worked out at each step anyway. Values equal to the initial ones give false even at the
    // first call, which is why callers also test bPremier.
    const bool bNouveau =
        rc != m_st.rc || tailleDecalage.cx != m_st.tailleDecalage.cx || tailleDecalage.cy != m_st.tailleDecalage.cy;
    m_st.rc = rc;
    m_st.tailleDecalage = tailleDecalage;
    return bNouveau;
}

// ---- Moves ----------------------------------------------------------------------------------------------------------

void CBullePourTracker_Deplace::Affiche(POINT pt)
{
    m_pclPremiere = pOuvre(u"BulleLeftOrAlone", pt);
    if (!m_pclPremiere || !(m_dwOptions & BULLE_DOUBLE)) return;
    m_pclSeconde = pOuvre(u"BulleRight", pt);
    // Two bubbles stand outside at opposite corners: the first at 0 or 3, the second at 2 or 1.
    m_bDehors = true;
    m_nPoint = m_dwOptions & BULLE_DEPUISBAS ? 3 : 0;
}

void CBullePourTracker_Deplace::MetAJour(const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage)
{
    if (!m_pclPremiere) return;
    // At the first step the lines are masked, the texts written and the place set before the
    // window is shown, so it doesn't appear empty or elsewhere.
    const bool bPremier = !m_pclPremiere->bAffichee();
    if (bPremier) {
        m_pclPremiere->MasqueLignes(LIGNE_TAILLE | (m_dwOptions & BULLE_DECALAGE ? 0 : LIGNE_DECALAGE));
        if (m_pclSeconde) m_pclSeconde->MasqueLignes(LIGNE_TAILLE | LIGNE_DECALAGE);
    }
    if (bNote(rcEcran, rc, tailleDecalage) || bPremier) EcritTextes();
    PlaceBulles(false);
    if (!bPremier) return;
    m_pclPremiere->Affiche();
    if (m_pclSeconde) m_pclSeconde->Affiche();
}

// Each bubble tells the corner beside which it stands.
void CBullePourTracker_Deplace::EcritTextes()
{
    const auto Ecrit = [&](CFBullePositionTracker* pcl, int nPoint) {
        if (!pcl) return;
        const POINT pt = ptAncreRect(m_st.rc, nPoint);
        const SIZE& taille = m_st.tailleDecalage;
        pcl->EcritLigne(0, sChaineFormatee(u"%d , %d", pt.x, pt.y));
        pcl->EcritLigne(2, sChaineFormatee(u"%c: %+d , %+d", DELTA, taille.cx, taille.cy));
        // The width follows the new texts. PlaceBulles reads it through tailleGet and therefore
        // has to run afterwards.
        pcl->AjusteLargeur();
    };
    Ecrit(m_pclPremiere, m_nPoint);
    Ecrit(m_pclSeconde, nPointOppose(m_nPoint));
}

bool CBullePourTracker_Deplace::bDedansPossible() const
{
    const SIZE taille1 = m_pclPremiere->tailleGet(), taille2 = m_pclSeconde ? m_pclSeconde->tailleGet() : SIZE{};
    const RECT& rc = m_st.rcEcran;
    const SIZE taille = rc.GetTaille();
    constexpr int UNE = 2 * MARGE_BULLE, DEUX = 3 * MARGE_BULLE;
    // A bubble needs its own size and a margin on both sides of it, in width and in height.
    if (taille.cx < std::max(taille1.cx, taille2.cx) + UNE || taille.cy < std::max(taille1.cy, taille2.cy) + UNE)
        return false;
    return !m_pclSeconde ||
           (taille.cx >= taille1.cx + taille2.cx + DEUX && taille.cy >= taille1.cy + taille2.cy + DEUX);
}

void CBullePourTracker_Deplace::PlaceBulles(bool bAnime)
{
    if (!m_pclPremiere) return;
    const bool bDedans = !m_bDehors && bDedansPossible();
    const auto Place = [&](CFBullePositionTracker& cl, int nPoint) {
        POINT pt = ptFenetreAuPoint(m_st.rcEcran, nPoint, cl.tailleGet(), bDedans);
        // Under the pointer it would be what the control is dragged over. The rectangle may lie beside the pointer.
        constexpr int COINS = 4;
        // The first try is the same corner outside, then the next ones follow: from point 2 the
        // order is 2, 3, 0, 1. The fourth place is taken without a further test.
        for (int i = 0; i < COINS && bSousCurseur(pt, cl.tailleGet()); ++i)
            pt = ptFenetreAuPoint(m_st.rcEcran, (nPoint + i) % COINS, cl.tailleGet(), false);
        cl.Glisse(pt, bAnime, m_pclSeconde ? 4 : 1);
    };
    Place(*m_pclPremiere, m_nPoint);
    if (m_pclSeconde) Place(*m_pclSeconde, nPointOppose(m_nPoint));
}

// Round the corners inside, then round those outside; the pointer is never covered.
void CBullePourTracker_Deplace::CoinSuivant()
{
    constexpr int COINS = 4, ESSAIS = 8;
    for (int i = 0; i < ESSAIS; ++i) {
        m_nPoint = (m_nPoint + 1) % COINS;
        // A full round switches between inside and outside: from corner 3 outside the next is
        // corner 0 inside, provided there is room. Eight tries cover both rounds.
        if (m_nPoint == 0) m_bDehors = !m_bDehors;
        if (!m_bDehors && !bDedansPossible()) m_bDehors = true;
        const SIZE taille = m_pclPremiere->tailleGet();
        // A place outside is accepted at once, because PlaceBulles moves the bubble away from the
        // pointer itself.
        if (m_bDehors || !bSousCurseur(ptFenetreAuPoint(m_st.rcEcran, m_nPoint, taille, true), taille)) return;
    }
}

bool CBullePourTracker_Deplace::bTraiteTouche(UINT nTouche)
{
    if (!m_pclPremiere || (nTouche != 'B' && nTouche != 'E')) return false;
    if (nTouche == 'B') {
        if (m_pclSeconde) {
            // The second bubble takes the opposite corner, so the pair changes from 0 and 2 to 3
            // and 1, or back.
            m_nPoint = m_nPoint == 0 ? 3 : 0;
            m_bDehors = true;
        } else {
            CoinSuivant();
        }
    } else {
        if (m_pclSeconde) return false;
        const SIZE taille = m_pclPremiere->tailleGet();
        const bool bPeutEntrer =
            bDedansPossible() && !bSousCurseur(ptFenetreAuPoint(m_st.rcEcran, m_nPoint, taille, false), taille);
        // The key counts as handled although the bubble stays outside.
        if (m_bDehors && !bPeutEntrer) return true;
        m_bDehors = !m_bDehors;
    }
    // The corner may have changed, and with it the coordinates to tell and the width that the
    // placing needs.
    EcritTextes();
    PlaceBulles(true);
    return true;
}

// ---- Resizing -------------------------------------------------------------------------------------------------------

void CBullePourTracker_Redim::Affiche(POINT pt) { m_pclBulle = pOuvre(u"", pt); }

// What the handle can't change is grey; the place isn't told when it stays.
void CBullePourTracker_Redim::PremierAffichage()
{
    constexpr int BAS_DROITE = 2, HAUT = 4, DROITE = 5, BAS = 6, GAUCHE = 7;
    m_bGriseX = m_nPoignee == HAUT || m_nPoignee == BAS;
    m_bGriseY = m_nPoignee == DROITE || m_nPoignee == GAUCHE;
    // These three handles leave the left and top sides where they are.
    if (m_nPoignee == BAS_DROITE || m_nPoignee == DROITE || m_nPoignee == BAS) m_pclBulle->MasqueLignes(LIGNE_POSITION);
}

void CBullePourTracker_Redim::MetAJour(int nPoignee, const RECT& rcEcran, const RECT& rc, SIZE tailleDecalage)
{
    if (!m_pclBulle) return;
    // Set before PremierAffichage, which chooses the grey parts and the masked line from it. That
    // choice is made once, for the first step.
    m_nPoignee = nPoignee;
    const bool bPremier = !m_pclBulle->bAffichee();
    if (bPremier) PremierAffichage();
    if (bNote(rcEcran, rc, tailleDecalage) || bPremier) {
        const char16_t *pszX = m_bGriseX ? GRIS : u"", *pszY = m_bGriseY ? GRIS : u"";
        // Ends the grey of the first number, so that the separator and the second number start in
        // the normal colour.
        const char16_t* pszNormal = m_pclBulle->sGetCouleurNormale().sGetChaine();
        m_pclBulle->EcritLigne(0, sChaineFormatee(u"%s%d %s, %s%d", pszX, rc.left, pszNormal, pszY, rc.top));
        m_pclBulle->EcritLigne(1,
                               sChaineFormatee(u"%s%d %sx %s%d", pszX, rc.nLargeur(), pszNormal, pszY, rc.nHauteur()));
        m_pclBulle->EcritLigne(2, sChaineFormatee(u"%c: %s%+d %sx %s%+d", DELTA, pszX, tailleDecalage.cx, pszNormal,
                                                  pszY, tailleDecalage.cy));
        m_pclBulle->AjusteLargeur();
    }
    PlaceBulle(false);
    if (bPremier) m_pclBulle->Affiche();
}

bool CBullePourTracker_Redim::bAssezLarge() const
{
    return m_st.rcEcran.nLargeur() >= m_pclBulle->tailleGet().cx + 2 * MARGE_BULLE;
}

bool CBullePourTracker_Redim::bAssezHaut() const
{
    return m_st.rcEcran.nHauteur() > m_pclBulle->tailleGet().cy + 2 * MARGE_BULLE;
}

void CBullePourTracker_Redim::PlaceBulle(bool bAnime)
{
    if (!m_pclBulle) return;
    const RECT& rc = m_st.rcEcran;
    const SIZE taille = m_pclBulle->tailleGet();
    const POINT ptOppose = ptFenetreAuPoint(rc, nPointOppose(m_nPoignee), taille, false);
    POINT pt = ptOppose;
    if (s_ePlaceRedim == PLACE_DEDANS) {
        const POINT ptDedans = ptFenetreAuPoint(rc, m_nPoignee, taille, true);
        // Each axis is decided for itself. In a rectangle that is wide enough but too low, the
        // bubble takes x from the inside place and y from the opposite one.
        if (bAssezLarge()) pt.x = ptDedans.x;
        if (bAssezHaut()) pt.y = ptDedans.y;
        bAnime |= !bAssezLarge() || !bAssezHaut();
    } else if (s_ePlaceRedim == PLACE_POIGNEE) {
        pt = ptFenetreAuPoint(rc, m_nPoignee, taille, false);
        // With this option the bubble stands below the rectangle, flush with the side of the
        // handle: for the right handle at 300 and a width of 80, x is 220.
        if (m_nOptions & 1) pt = {ptFenetreAuPoint(rc, m_nPoignee, taille, true, 0).x, rc.bottom + MARGE_BULLE};
    }
    m_pclBulle->Glisse(pt, bAnime, 1);
}

bool CBullePourTracker_Redim::bTraiteTouche(UINT nTouche)
{
    if (!m_pclBulle || nTouche != 'B') return false;
    // Room on one axis is enough, as PlaceBulle falls back to the opposite place on the other.
    // With room the order is handle, inside, opposite, handle; without it the inside is left out.
    const bool bDedans = bAssezLarge() || bAssezHaut();
    if (s_ePlaceRedim == PLACE_POIGNEE)
        s_ePlaceRedim = bDedans ? PLACE_DEDANS : PLACE_OPPOSE;
    else if (s_ePlaceRedim == PLACE_DEDANS)
        s_ePlaceRedim = bDedans ? PLACE_OPPOSE : PLACE_POIGNEE;
    else
        s_ePlaceRedim = PLACE_POIGNEE;
    PlaceBulle(true);
    return true;
}
