#include "editing/trackers/position_bubble_window.h"

#include "base/ui/screen_place.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/tracking_bubble.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/frame.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <iterator>
#include <string>

namespace {
constexpr UINT PAS_ANIMATION = 10;
constexpr const char16_t *LIGNES[] = {u"LIB_COORD1", u"LIB_COORD2", u"LIB_COORD3"}, *REDUIT = u"LIB_REDUIT",
                         *INFORMATION = u"LIB_INFO";

// The text without the marks that give it colours.
CXYString sSansCouleurs(const CXYString& sTexte)
{
    std::u16string s(sTexte.sGetChaine());
    for (std::size_t n; (n = s.find(u'\x1B')) != s.npos;) s.erase(n, s.find(u')', n) - n + 1);
    return s.c_str();
}
} // namespace

CFBullePositionTracker::CFBullePositionTracker(CBullePourTracker& clProprietaire, const CXYString& sNom)
    : CKXDialog(u"BullePositionTracker", AfxGetMainWnd()->GetSafeHwnd(), sNom),
      m_clProprietaire(clProprietaire),
      m_clEtape([this] { Avance(); })
{
}

bool CFBullePositionTracker::bOuvre() { return nOuvreNonModal() == 0 && m_hWnd; }

void CFBullePositionTracker::nInitDialogue()
{
    EcritPropChamp(sGetNom(), PROP_VISIBLE, false);
    const int nCouleur = std::max(nLitPropEntierChamp(LIGNES[0], PROP_COULEUR), 0); // none of its own: black
    m_sCouleurNormale =
        sChaineFormatee(u"\x1BTRVB(%d,%d,%d)", nCouleur & 0xFF, nCouleur >> 8 & 0xFF, nCouleur >> 16 & 0xFF);
    CKXDialog::nInitDialogue();
}

// For the first time it tells its size, too.
void CFBullePositionTracker::Place(POINT pt)
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    SetWindowPos(m_hWnd, nullptr, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    m_taille = {nLitPropEntierChamp(sGetNom(), PROP_LARGEURVIVANTE),
                nLitPropEntierChamp(sGetNom(), PROP_HAUTEURVIVANTE)};
    m_nLargeurMin = m_taille.cx;
    m_nHauteurPleine = m_taille.cy;
    m_nMargeTexte = m_taille.cx - nLitPropEntierChamp(LIGNES[0], PROP_LARGEURVIVANTE);
}

void CFBullePositionTracker::Affiche()
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    EcritPropChamp(sGetNom(), PROP_VISIBLE, true);
    m_bAffichee = true;
}

void CFBullePositionTracker::FixeOpacite(int nPourcent)
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    EcritPropChamp(sGetNom(), PROP_OPACITE, nPourcent);
}

// What lies below comes up.
void CFBullePositionTracker::MasqueLignes(DWORD dwLignes)
{
    const DWORD dwNouvelles = m_dwLignes & ~dwLignes;
    if (dwNouvelles == m_dwLignes) return;
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    int nCache = 0;
    for (int i = 0; i < std::ssize(LIGNES); ++i) {
        if (nCache) EcritPropChamp(LIGNES[i], PROP_YVIVANT, nLitPropEntierChamp(LIGNES[i], PROP_YINITIAL) - nCache);
        const bool bVisible = dwNouvelles >> i & 1;
        if (!bVisible) nCache += nLitPropEntierChamp(LIGNES[i], PROP_HAUTEURVIVANTE);
        AfficheMasqueChamp(LIGNES[i], bVisible);
    }
    for (const char16_t* psz : {REDUIT, INFORMATION})
        EcritPropChamp(psz, PROP_YVIVANT, nLitPropEntierChamp(psz, PROP_YINITIAL) - nCache);
    const int nDeja = m_nHauteurPleine - m_taille.cy;
    m_nHauteurPleine -= nCache;
    m_dwLignes = dwNouvelles;
    FixeHauteur(m_nHauteurPleine - nDeja);
}

void CFBullePositionTracker::EcritLigne(int nLigne, const CXYString& sTexte)
{
    if (!(m_dwLignes >> nLigne & 1)) return;
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    EcritValeurChamp(LIGNES[nLigne], sChaineFormatee(u"\x1B"
                                                     u"CCV(\x1E%s\x1E)",
                                                     sTexte));
    m_tabTextes[nLigne] = sSansCouleurs(sTexte);
}

void CFBullePositionTracker::AjusteLargeur()
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    int nLargeur = 0;
    for (int i = 0; i < std::ssize(LIGNES); ++i)
        if (m_dwLignes >> i & 1) nLargeur = std::max(nLargeur, nFonctionFamille8No61(LIGNES[i], m_tabTextes[i]));
    nLargeur = std::max(nLargeur + m_nMargeTexte, m_nLargeurMin);
    if (nLargeur == m_taille.cx) return;
    m_taille.cx = nLargeur;
    EcritPropChamp(sGetNom(), PROP_LARGEURVIVANTE, nLargeur);
    for (const char16_t* psz : LIGNES) EcritPropChamp(psz, PROP_LARGEURVIVANTE, nLargeur - m_nMargeTexte);
}

// ---- Animations -----------------------------------------------------------------------------------------------------

void CFBullePositionTracker::Glisse(POINT pt, bool bAnime, int nDiviseur)
{
    constexpr int ETAPES = 300, DUREE = 400;
    pt = ptSurEcran(pt, m_taille); // what the screen doesn't show tells nothing
    if (m_bGlisse && bAnime && pt == m_stGlissement.ptFin) return;
    RECT rc;
    GetWindowRect(m_hWnd, &rc);
    m_bGlisse = false;
    if (pt.x == rc.left && pt.y == rc.top) return;
    m_stGlissement.ptDebut = {rc.left, rc.top};
    m_stGlissement.ptFin = pt;
    if (!bAnime) {
        SetWindowPos(m_hWnd, HWND_TOP, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE | SWP_NOSENDCHANGING);
        return;
    }
    m_bGlisse = m_stGlissement.bDemarreAnimation(ETAPES, DUREE / nDiviseur);
    m_clEtape.Programme(PAS_ANIMATION);
}

void CFBullePositionTracker::FixeHauteur(int nHauteur)
{
    if (nHauteur == m_taille.cy) return;
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    EcritPropChamp(sGetNom(), PROP_HAUTEURVIVANTE, nHauteur);
    m_taille.cy = nHauteur;
}

void CFBullePositionTracker::AnimeHauteur(int nHauteur, int nDiviseur)
{
    constexpr int ETAPES = 100, DUREE = 200;
    m_bChangeHauteur = false;
    if (nHauteur == m_taille.cy) return;
    m_stHauteur.nDebut = m_taille.cy;
    m_stHauteur.nFin = nHauteur;
    m_bChangeHauteur = m_stHauteur.bDemarreAnimation(ETAPES, DUREE / nDiviseur);
    m_clEtape.Programme(PAS_ANIMATION);
}

void CFBullePositionTracker::Reduit(int nDiviseur)
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    RECT rcFenetre, rcClient;
    GetWindowRect(m_hWnd, &rcFenetre);
    GetClientRect(m_hWnd, &rcClient);
    const int nBord = rcFenetre.nHauteur() - rcClient.bottom;
    AnimeHauteur(nLitPropEntierChamp(REDUIT, PROP_YVIVANT) + nBord, nDiviseur);
}

void CFBullePositionTracker::Restaure() { AnimeHauteur(m_nHauteurPleine, 1); }

// By the time that has gone, while the drag goes on.
void CFBullePositionTracker::Avance()
{
    if (m_bGlisse) {
        m_bGlisse = m_stGlissement.bEtapeSuivanteAnimation();
        const stGLISSEMENT& st = m_stGlissement;
        const auto nEntre = [&](int nDebut, int nFin) {
            return m_bGlisse ? nDebut + st.nValeurAnimation(nFin - nDebut, COURBE_RALENTIE) : nFin;
        };
        SetWindowPos(m_hWnd, HWND_TOP, nEntre(st.ptDebut.x, st.ptFin.x), nEntre(st.ptDebut.y, st.ptFin.y), 0, 0,
                     SWP_NOSIZE | SWP_NOACTIVATE | SWP_NOSENDCHANGING);
    }
    if (m_bChangeHauteur) {
        m_bChangeHauteur = m_stHauteur.bEtapeSuivanteAnimation();
        const stHAUTEUR& st = m_stHauteur;
        if (m_bChangeHauteur) {
            FixeHauteur(st.nDebut + st.nValeurAnimation(st.nFin - st.nDebut, COURBE_LINEAIRE));
        } else {
            const CContexteNote clContexte(clGetChamps().pGetContexteElement());
            const CBasculeProprieteChamp clSansDessin(sGetNom());
            FixeHauteur(st.nFin);
        }
        if (!m_bGlisse) m_clProprietaire.Replace();
    }
    if (m_bGlisse || m_bChangeHauteur) m_clEtape.Programme(PAS_ANIMATION);
}
