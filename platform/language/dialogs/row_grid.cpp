/*
 * Shows the rows of a table as tiles or as lines of controls, with bars that begin groups of rows.
 * Dispose lays the visible rows and bars out as cells in m_tabCases, in coordinates of the whole
 * content; painting, mouse and keys work from these cells and allow for the scroll position
 * m_nDefile. Labels and images are painted, while other controls are child windows that exist just
 * for rows in view and are kept in m_tabRangees. After a change of the rows Actualise has to run:
 * it lays out first, then ActualiseChamps brings the child windows in line. What the user does
 * goes out through gestes and the executor.
 */
#include "platform/language/dialogs/row_grid.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/language/dialogs/row_marks.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <map>
#include <QApplication>
#include <QCursor>
#include <QPainter>
#include <QToolTip>

namespace {
constexpr const char16_t* CLASSE = u"GRILLELIGNES";
constexpr UINT MSG_LISTEIMAGE_DESSIN = 0x741, MSG_LISTEIMAGE_MAJ = 0x745;
// HAUTEUR_LIGNE is the least height of a row without a height of its own, HAUTEUR_RUPTURE a
// default that a break can replace. PAS is the scroll step of the arrows.
constexpr int ECART = 4, HAUTEUR_LIGNE = 22, HAUTEUR_RUPTURE = 22, HAUTEUR_LEGENDE = 18, PAS = 24;

bool bRupture(const CChampDialogue& cl) { return bGenre(cl, u"break"); }
// Leaves out cells, containers and whatever stands inside a break, whose texts go into the title
// of its bar instead.
bool bDeLigne(const CChampDialogue& cl) // a control of each row
{
    return cl.stGetGenre().eValeur != eVALEURCHAMP::Cellule && !cl.stGetGenre().bContient &&
           !bRupture(*cl.pclGetParent());
}
// These have no window: PeintLigne draws them and ActualiseChamps passes them by.
bool bPeint(const CChampDialogue& cl)
{
    return cl.stGetGenre().eChamp == enCHAMP::Libelle || cl.stGetGenre().eChamp == enCHAMP::Image;
}
bool bAvecChamps(const CChampDialogue& cl)
{
    return std::ranges::any_of(cl.tabGetFils(), [](const CChampDialogue* pcl) { return bDeLigne(*pcl); });
}
bool bVisibleEn(CChampDialogue& cl, int nLigne)
{
    // A control is visible unless a value says otherwise, so a missing value must not be read as
    // 0.
    const tVALEUR clVisible = clProprieteVue(cl, PROP_VISIBLE, nLigne);
    return bSansValeur(clVisible) || nEntierDe(clVisible);
}
// What this one row was given, else an empty value, so that callers can tell "not set" from 0.
tVALEUR clProprieteLigne(CChampDialogue& cl, int nPropriete, int nLigne)
{
    const tVALEUR* pcl = cl.pclGetProprieteLigne(nPropriete, nLigne);
    return pcl ? *pcl : tVALEUR();
}

// "18x18", until the program gives its rows another size; nothing without.
SIZE tailleTuile(const CChampDialogue& cl)
{
    const auto tab = tabDecoupe(cl.stGetDescription().sGetMot(u"tile"), u'x');
    const SIZE taille{nEntier32De(tab.front()), nEntier32De(tab.back())};
    // The size that the program gives counts only when the file names a tile; with a width of 0
    // here those properties aren't read.
    return taille.cx
               ? SIZE{cl.nGetPropriete(PROP_LARGEURLIGNE, taille.cx), cl.nGetPropriete(PROP_HAUTEURLIGNE, taille.cy)}
               : taille;
}

// Of a label or an image: what the row gives it, else what the file does.
tVALEUR clContenu(CChampDialogue& cl, int nLigne)
{
    const tVALEUR clValeur = cl.clLit(VALEUR_CHAMP, nLigne);
    // A std::string counts as content even when it is empty, whereas an empty text falls back to
    // the icon or the title.
    if (std::holds_alternative<std::string>(clValeur) || !sTexteDe(clValeur).empty()) return clValeur;
    return cl.stGetGenre().eChamp == enCHAMP::Image ? cl.stGetDescription().sGetMot(u"icon") : cl.sTitre();
}

// The first text of a row in capitals without accents, as keys tell them.
std::u16string sEnTouches(CChampDialogue& clZone, int nLigne)
{
    for (CChampDialogue* pcl : clZone.tabGetFils()) {
        if (pcl->stGetGenre().eChamp != enCHAMP::Libelle || !bVisibleEn(*pcl, nLigne)) continue;
        const QString s = QString::fromStdU16String(stLitLigne(sTexteDe(clContenu(*pcl, nLigne))).sTexte);
        QString sTouches;
        // Form D splits "é" into "e" and a mark. Without the mark, and in capitals, "été" becomes
        // "ETE", which can be compared with the key codes that bCherche collects.
        for (const QChar c : s.normalized(QString::NormalizationForm_D))
            if (!c.isMark()) sTouches += c.toUpper();
        // A label that is empty in this row lets the next one try.
        if (!sTouches.isEmpty()) return sTouches.toStdU16String();
    }
    return {};
}

std::u16string sLibelleEn(CChampDialogue& cl, int nLigne)
{
    const tVALEUR clLibelle = clProprieteVue(cl, PROP_LIBELLE, nLigne);
    return stLitLigne(bSansValeur(clLibelle) ? cl.sTitre() : sTexteDe(clLibelle)).sTexte;
}

SIZE tailleNaturelle(CChampDialogue& cl, int nLigne) // a width of 0 takes what is left
{
    constexpr int CASE = 20, BOUTON = 26, TOUR_TEXTE = 12, HAUTEUR_TEXTES = 60;
    const enCHAMP e = cl.stGetGenre().eChamp;
    // A title 50 pixels wide counts as 62. A check box then asks for 20 + 62 = 82 and a button for
    // 26 + 62 = 88, while an edit or a combo asks for 0 unless a width is set.
    const int nTexte = cl.sTitre().empty() ? 0 : tailleMarques(cl.sTitre()).cx + TOUR_TEXTE;
    const int nLargeur = e == enCHAMP::Case     ? CASE + nTexte
                         : e == enCHAMP::Bouton ? BOUTON + nTexte
                         : e == enCHAMP::Image  ? CASE
                                                : 0;
    const int nHauteur = uOptionsVoulues(cl) & CHAMP_MULTILIGNE ? HAUTEUR_TEXTES
                         : e == enCHAMP::Image                  ? CASE
                                                                : cl.stGetGenre().nHauteur;
    // The height that the row gives comes first, then the property of the control, then the
    // natural height.
    const int nVoulue = nEntier32De(clProprieteLigne(cl, PROP_HAUTEURVIVANTE, nLigne)); // the row's own height
    // An image that grows asks for width 0 whatever width was set, so that tabPlaces gives it a
    // share of the rest.
    if (e == enCHAMP::Image && (cl.stGetDescription().uPlace & PLACE_GRANDIT)) return {0, nHauteur};
    return {cl.nGetPropriete(PROP_LARGEURVIVANTE, nLargeur),
            nVoulue > 0 ? nVoulue : cl.nGetPropriete(PROP_HAUTEURVIVANTE, nHauteur)};
}

// ---- Breaks -------------------------------------------------------------------------------------

std::u16string sValeurRupture(CChampDialogue& clRupture, int nLigne)
{
    // The word "for" names the control whose value makes the groups. If no control has that name,
    // the value is empty for all rows, and the break begins just at row 1 or together with an
    // outer one.
    const std::u16string sAttribut = sCle(clRupture.stGetDescription().sGetMot(u"for"));
    for (CChampDialogue* pcl : clRupture.pclGetTable()->tabGetFils())
        if (sCle(pcl->sNom()) == sAttribut) return sTexteDe(pcl->clLit(VALEUR_CHAMP, nLigne));
    return {};
}

// A break begins where its value changes, and where one before it in the file begins.
bool bDebutRupture(CChampDialogue& clRupture, int nLigne)
{
    // With a break for the country before one for the town, a new country begins both, even if the
    // town has the same name. The loop ends at clRupture, so breaks after it have no influence.
    // Row 1 begins any break, which also keeps nLigne - 1 from reaching row 0.
    for (CChampDialogue* pcl : clRupture.pclGetTable()->tabGetFils()) {
        if (bRupture(*pcl) && (nLigne == 1 || sValeurRupture(*pcl, nLigne) != sValeurRupture(*pcl, nLigne - 1)))
            return true;
        if (pcl == &clRupture) break;
    }
    return false;
}

// The state is kept on the first row of the group, so nDebut must be that row. A true
// PROP_TIROIROUVERT means folded here, whatever its name suggests.
bool bPliee(CChampDialogue& clRupture, int nDebut)
{
    return nEntierDe(clProprieteLigne(clRupture, PROP_TIROIROUVERT, nDebut));
}

// The texts of its labels, else its attribute.
std::u16string sTitreRupture(CChampDialogue& clRupture, int nLigne)
{
    std::u16string s;
    // The contents are joined in the order of the file with nothing between them.
    for (CChampDialogue* pcl : clRupture.pclGetTable()->tabGetFils())
        if (pcl->pclGetParent() == &clRupture) s += sTexteDe(clContenu(*pcl, nLigne));
    return s.empty() ? sValeurRupture(clRupture, nLigne) : s;
}
} // namespace

int nDebutRupture(CChampDialogue& clRupture, int nLigne)
{
    // The row must exist, or the loop below might not end: it goes up until a row begins the
    // break, at the latest row 1. A result of 0 means that there is no such group.
    if (!bRupture(clRupture) || !clRupture.pclGetTable() || !clRupture.pclGetTable()->clGetLignes().pstLigne(nLigne))
        return 0;
    while (!bDebutRupture(clRupture, nLigne)) --nLigne;
    return nLigne;
}

void PlieRupture(CChampDialogue& clRupture, int nLigne, bool bPlie)
{
    // Any row of the group will do, as the state is written to its first one.
    if (const int nDebut = nDebutRupture(clRupture, nLigne)) clRupture.Ecrit(PROP_TIROIROUVERT, nDebut, bPlie);
}

// ---- The window ---------------------------------------------------------------------------------

bool CGrilleLignes::bPour(const CChampDialogue& cl)
{
    // The value of the control must be a row. Then "across" or "tile" is enough, and a looper
    // without these words needs at least one child that isn't a plain cell.
    if (cl.stGetGenre().eValeur != eVALEURCHAMP::Ligne) return false;
    const stDESCCHAMP& st = cl.stGetDescription();
    return st.bMot(u"across") || st.bMot(u"tile") ||
           (bGenre(cl, u"looper") && std::ranges::any_of(cl.tabGetFils(), [](const CChampDialogue* pcl) {
                return pcl->stGetGenre().eValeur != eVALEURCHAMP::Cellule;
            }));
}

namespace {
// Tiles side by side stand on the dialog itself, without frame or scroll bar.
bool bAjustee(const CChampDialogue& cl)
{
    // Several places depend on this together: the border, the background, the wheel, the scroll
    // bar and the size in tailleAjustee. A height set in the file makes it an ordinary grid that
    // scrolls.
    const stDESCCHAMP& st = cl.stGetDescription();
    return st.bMot(u"across") && st.bMot(u"tile") && !st.tabProprietes.contains(PROP_HAUTEURVIVANTE);
}
} // namespace

std::optional<SIZE> CGrilleLignes::tailleAjustee(CChampDialogue& cl)
{
    if (!bAjustee(cl)) return {};
    const SIZE taille = tailleTuile(cl);
    const int nColonnes = std::max(1, cl.stGetDescription().nGetMot(u"across", 1));
    // Rounded up: 7 rows in 3 columns take (7 + 2) / 3 = 3 lines. A grid without rows keeps the
    // height of one.
    const int nRangees = std::max(1, (cl.clGetLignes().nNombre() + nColonnes - 1) / nColonnes);
    return SIZE{nColonnes * taille.cx, nRangees * taille.cy};
}

HWND CGrilleLignes::hCree(CChampDialogue& cl, HWND hParent, const RECT& rc)
{
    [[maybe_unused]] static const ATOM s_nClasse = [] {
        WNDCLASSW wc{};
        wc.style = CS_DBLCLKS;
        // Room for the pointer to the object, which hCree stores and WM_NCDESTROY takes back.
        wc.cbWndExtra = sizeof(CGrilleLignes*);
        wc.lpfnWndProc = &CGrilleLignes::Procedure;
        wc.lpszClassName = CLASSE;
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        return RegisterClassW(&wc);
    }();
    // With child windows in its rows the grid is a mere parent for them and no tab stop. If
    // everything in it is painted, it takes the focus itself.
    const bool bChamps =
        std::ranges::any_of(cl.tabGetFils(), [](const CChampDialogue* pcl) { return bDeLigne(*pcl) && !bPeint(*pcl); });
    const DWORD dwStyle =
        WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN | (bChamps ? 0 : WS_TABSTOP) | (bAjustee(cl) ? 0 : WS_BORDER);
    const HWND hWnd = CreateWindowExW(bChamps ? WS_EX_CONTROLPARENT : 0, CLASSE, nullptr, dwStyle, rc.left, rc.top,
                                      rc.nLargeur(), rc.nHauteur(), hParent, nullptr, nullptr, nullptr);
    // From here on the window owns the object. Messages sent during its creation came before this,
    // so Procedure has to cope with a null pointer.
    if (hWnd) SetWindowLongPtrW(hWnd, 0, reinterpret_cast<LONG_PTR>(new CGrilleLignes(cl, hWnd)));
    return hWnd;
}

CGrilleLignes* CGrilleLignes::pclDe(HWND hWnd)
{
    // The class is checked first because the extra bytes of another window mean something else.
    // The buffer holds 15 characters and the final zero; a longer class name would be cut and
    // would not match.
    char16_t szClasse[16] = {};
    GetClassNameW(hWnd, szClasse, std::ssize(szClasse));
    return szClasse == std::u16string_view(CLASSE) ? reinterpret_cast<CGrilleLignes*>(GetWindowLongPtrW(hWnd, 0))
                                                   : nullptr;
}

LRESULT CGrilleLignes::Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // The control can be gone before its window, hence the test with bVivant before bTraite may
    // use m_cl.
    CGrilleLignes* pcl = pclDe(hWnd);
    if (pcl && uMsg == WM_NCDESTROY) {
        // The last message of the window. The pointer is cleared before pclFin deletes the object
        // at the end of the block, so a later pclDe gives null.
        const std::unique_ptr<CGrilleLignes> pclFin(pcl);
        SetWindowLongPtrW(hWnd, 0, 0);
    } else if (uMsg == WM_GETDLGCODE) {
        // For this message wParam holds the key in question. The arrows are wanted in any case,
        // Enter only when it counts as a click on a row; otherwise the dialog keeps it.
        return DLGC_WANTARROWS | (pcl && wParam == VK_RETURN && pcl->bPrendEntree() ? DLGC_WANTALLKEYS : 0);
    } else if (pcl && CElementDialogue::bVivant(&pcl->m_cl) && pcl->bTraite(uMsg, wParam, lParam)) {
        return 0;
    }
    return DefWindowProcW(hWnd, uMsg, wParam, lParam);
}

// Enter is a click on the row; where a click only chooses, and a double click says yes, it is the dialog's.
bool CGrilleLignes::bPrendEntree() const
{
    const auto& tabActions = m_cl.stGetDescription().tabActions;
    return tabActions.contains(EVT_CLIC) && !(tabActions.contains(EVT_DOUBLECLIC) &&
                                              m_cl.clGetFenetre().clGetRacine().eGetGenre() == eOUVERTURE::Modale);
}

// The height of its tiles when there is room for one row of them, as in a ribbon: it scrolls by whole rows. Else 0.
int CGrilleLignes::nRangeeSeule() const
{
    RECT rc{};
    GetClientRect(m_hWnd, &rc);
    const int nTuile = static_cast<int>(tailleTuile(m_cl).cy);
    // With tiles of 60, a window 100 high gives 60, as 100 is less than 120. From 120 on two rows
    // fit and the answer is 0, as it is without a tile size.
    return rc.bottom < 2 * nTuile ? nTuile : 0;
}

bool CGrilleLignes::bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // Taken for any message, but it means a point only for those of the mouse buttons and moves.
    const POINT pt{GET_X_LPARAM(lParam), GET_Y_LPARAM(lParam)};
    switch (uMsg) {
    case WM_PAINT:
        return Peint(), true;
    case WM_ERASEBKGND:
        return true;
    case WM_KILLFOCUS: // not for a field of one of its rows
        InvalidateRect(m_hWnd, nullptr, false);
        // wParam is the window that gets the focus. Going into a field of a row doesn't leave the
        // grid.
        if (!IsChild(m_hWnd, reinterpret_cast<HWND>(wParam))) CExecuteur::clGet().Evenement(m_cl, EVT_SORTIE);
        return true;
    case WM_SETFOCUS:
    case MSG_LISTEIMAGE_MAJ:
        return InvalidateRect(m_hWnd, nullptr, false), true;
    // The client hands over its drawing function and the data for it, which later paints use.
    // Nothing is redrawn here; MSG_LISTEIMAGE_MAJ asks for that.
    case MSG_LISTEIMAGE_DESSIN:
        m_pfnDessin = reinterpret_cast<PFNDESSIN>(wParam);
        m_pDonneeDessin = reinterpret_cast<void*>(lParam);
        return true;
    case WM_VSCROLL: {
        RECT rc{};
        GetClientRect(m_hWnd, &rc);
        const int nRangee = nRangeeSeule(), nCode = LOWORD(wParam);
        // A whole row of tiles if just one fits, else the height of the window for a page and PAS
        // for an arrow.
        const int nPas = nRangee ? nRangee : nCode == SB_PAGEUP || nCode == SB_PAGEDOWN ? int{rc.bottom} : PAS;
        // The thumb gives an absolute position, while the codes below move from the present one.
        if (nCode == SB_THUMBTRACK || nCode == SB_THUMBPOSITION) return Defile(HIWORD(wParam)), true;
        if (nCode != SB_ENDSCROLL) Defile(m_nDefile + (nCode == SB_PAGEUP || nCode == SB_LINEUP ? -nPas : nPas));
        return true;
    }
    case WM_MOUSEWHEEL:
        // A notch of 120 moves by 60 pixels, or by a row of tiles where just one fits; a positive
        // delta goes up. A fitted grid returns false, so that DefWindowProcW passes the wheel on
        // to the parent.
        return !bAjustee(m_cl) &&
               (Defile(m_nDefile - GET_WHEEL_DELTA_WPARAM(wParam) *
                                       (nRangeeSeule() ? nRangeeSeule() : WHEEL_DELTA / 2) / WHEEL_DELTA),
                true);
    case WM_LBUTTONDOWN:
    case WM_RBUTTONDOWN:
        return Appuie(pt, wParam, uMsg == WM_RBUTTONDOWN), true;
    case WM_LBUTTONUP:
        return Relache(pt), true;
    case WM_LBUTTONDBLCLK:
        if (const int nLigne = nLigneSous(pt)) gestes::DoubleClique(m_cl, nLigne);
        return true;
    case WM_MOUSEMOVE:
        return bEmporte(pt, wParam) || (Survole(pt), true);
    case WM_KEYDOWN:
        return bTouche(static_cast<int>(wParam));
    default:
        return false;
    }
}

// ---- Places -------------------------------------------------------------------------------------

int CGrilleLignes::nColonnes() const
{
    RECT rc{};
    GetClientRect(m_hWnd, &rc);
    const int nLargeur = tailleTuile(m_cl).cx;
    // "across" sets the number; without it as many tiles as fit: 500 / 120 gives 4. The result is
    // at least 1 because Dispose divides by it.
    return std::max(1, m_cl.stGetDescription().nGetMot(u"across", nLargeur > 0 ? rc.right / nLargeur : 1));
}

// Controls stand side by side, and a line begins at each one that is "below". An overlay lies under the next one.
CGrilleLignes::tPLACES CGrilleLignes::tabPlaces(int nLigne, const RECT& rc) const
{
    const bool bVertical = m_cl.stGetDescription().uOptions & CHAMP_VERTICAL;
    std::vector<std::vector<CChampDialogue*>> tabLignes;
    std::map<const CChampDialogue*, CChampDialogue*> tabDessous;
    CChampDialogue* pclDessous = nullptr;
    for (CChampDialogue* pcl : m_cl.tabGetFils()) {
        if (!bDeLigne(*pcl) || !bVisibleEn(*pcl, nLigne)) continue;
        // An overlay takes no room in a line. It waits here and gets the rectangle of the next
        // control; with no control after it, it has no place.
        if (pcl->stGetDescription().uPlace & PLACE_LIBRE) {
            pclDessous = pcl;
            continue;
        }
        if (pclDessous) tabDessous[pcl] = std::exchange(pclDessous, nullptr);
        // In a vertical grid each control has a line to itself.
        if (tabLignes.empty() || bVertical || pcl->stGetDescription().bMot(u"below")) tabLignes.emplace_back();
        tabLignes.back().push_back(pcl);
    }
    tPLACES tab;
    int y = rc.top + MARGE_RANGEE;
    for (const auto& tabChamps : tabLignes) {
        // Each control takes off its width and a gap, though the last one has no gap after it, so
        // one ECART is added beforehand. The rest is shared evenly by the nSouples controls of
        // width 0: 120 left for two gives 60 each.
        int nLibre = rc.nLargeur() - 2 * MARGE_RANGEE + ECART, nSouples = 0, nHauteur = 0;
        for (CChampDialogue* pcl : tabChamps) {
            const SIZE taille = tailleNaturelle(*pcl, nLigne);
            nLibre -= taille.cx + ECART;
            nSouples += !taille.cx;
            nHauteur = std::max<int>(nHauteur, taille.cy);
        }
        // The last line takes what is left of a row that is higher, and so do its texts of several lines.
        if (&tabChamps == &tabLignes.back()) nHauteur = std::max<int>(nHauteur, rc.bottom - MARGE_RANGEE - y);
        // Only a vertical line of fixed widths is centred, since a flexible control fills the line
        // by itself.
        int x = rc.left + MARGE_RANGEE + (bVertical && !nSouples ? nLibre / 2 : 0);
        for (CChampDialogue* pcl : tabChamps) {
            SIZE taille = tailleNaturelle(*pcl, nLigne);
            // nSouples can't be 0 here: the first pass asked for the same size and counted this
            // control.
            if (!taille.cx) taille.cx = std::max(0, nLibre / nSouples);
            // These take the full height of the line; the others keep theirs and are centred in it
            // through nHaut.
            if (pcl->stGetGenre().eChamp == enCHAMP::Libelle || (uOptionsVoulues(*pcl) & CHAMP_MULTILIGNE) ||
                (pcl->stGetDescription().uPlace & PLACE_GRANDIT))
                taille.cy = nHauteur;
            const int nHaut = y + (nHauteur - taille.cy) / 2;
            const RECT rcChamp{x, nHaut, x + taille.cx, nHaut + taille.cy};
            // PeintLigne goes through the list in order, so a painted overlay ends up under its
            // control. Relache uses the same order, and so tries the overlay first for a click.
            if (const auto it = tabDessous.find(pcl); it != tabDessous.end()) tab.push_back({it->second, rcChamp});
            tab.push_back({pcl, rcChamp});
            x += taille.cx + ECART;
        }
        y += nHauteur + 2;
    }
    return tab;
}

int CGrilleLignes::nHauteurLigne(int nLigne) const
{
    // The first positive one counts: the height of this row, then that of the rows in general,
    // then the tile.
    for (const int n : {nEntier32De(clProprieteLigne(m_cl, PROP_HAUTEURVIVANTE, nLigne)),
                        m_cl.nGetPropriete(PROP_HAUTEURLIGNE, 0), static_cast<int>(tailleTuile(m_cl).cy)})
        if (n > 0) return n;
    int nHauteur = HAUTEUR_LIGNE;
    // Laid out in an empty rectangle at 0, the lowest bottom edge plus the margin is the height
    // that the controls need.
    for (const auto& [pcl, rc] : tabPlaces(nLigne, {})) nHauteur = std::max<int>(nHauteur, rc.bottom + MARGE_RANGEE);
    return nHauteur;
}

void CGrilleLignes::Dispose()
{
    RECT rcClient{};
    GetClientRect(m_hWnd, &rcClient);
    // Whole pixels: 500 in 3 columns gives 166 each and leaves 2 free at the right.
    const int nParLigne = nColonnes(), nLargeur = rcClient.right / nParLigne;
    int nColonne = 0, y = 0, nBas = 0;
    const CChampDialogue* pclPliee = nullptr; // hides the rows and the breaks below it
    m_tabCases.clear();
    for (int i = 1; i <= m_cl.clGetLignes().nNombre(); ++i) {
        for (CChampDialogue* pcl : m_cl.tabGetFils()) {
            // While a break is folded, those further in, with a higher nGetColonne, are passed
            // over. One at the same level or further out is looked at again and can end the fold.
            if (!bRupture(*pcl) || (pclPliee && pcl->nGetColonne() > pclPliee->nGetColonne()) ||
                !bDebutRupture(*pcl, i))
                continue;
            // Set before the test for visibility, so a fold hides its rows even if the break shows
            // no bar.
            pclPliee = bPliee(*pcl, i) ? pcl : nullptr;
            const int nHauteur = pcl->nGetPropriete(PROP_HAUTEURVIVANTE, HAUTEUR_RUPTURE);
            if (!pcl->bVisible() || nHauteur <= 0) continue;
            m_tabCases.push_back({{0, nBas, rcClient.right, nBas + nHauteur}, i, pcl});
            // The bar takes the full width below all cells so far, and the next row begins a new
            // line under it.
            y = nBas += nHauteur;
            nColonne = 0;
        }
        const tVALEUR clVisible = clProprieteLigne(m_cl, PROP_VISIBLE, i);
        // Hidden and folded rows get no cell, so neither the mouse nor the keys reach them.
        if (pclPliee || (!bSansValeur(clVisible) && !nEntierDe(clVisible))) continue;
        // The next line begins under the highest cell of the last one: after heights of 20 and 35
        // it starts 35 lower.
        if (nColonne == nParLigne) nColonne = 0, y = nBas;
        m_tabCases.push_back({{nColonne * nLargeur, y, (nColonne + 1) * nLargeur, y + nHauteurLigne(i)}, i, nullptr});
        nBas = std::max<int>(nBas, m_tabCases.back().rc.bottom);
        ++nColonne;
    }
    if (bAjustee(m_cl)) return;
    // The end of the range is inclusive, hence nBas - 1: content of 300 in a window of 300 gives 0
    // to 299 with a page of 300, which needs no scroll bar.
    const SCROLLINFO st{
        sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE, 0, std::max(0, nBas - 1), static_cast<UINT>(rcClient.bottom), 0, 0};
    SetScrollInfo(m_hWnd, SB_VERT, &st, true);
    // Windows pulls the position back when the content has become shorter, so it is read again.
    m_nDefile = GetScrollPos(m_hWnd, SB_VERT);
}

RECT CGrilleLignes::rcVu(const stCASE& st) const
{
    RECT rcClient{}, rc = st.rc;
    GetClientRect(m_hWnd, &rcClient);
    OffsetRect(&rc, 0, -m_nDefile);
    // An empty rectangle tells callers that the cell is out of view. One that is partly in view
    // comes back whole, not clipped.
    return rc.bottom > 0 && rc.top < rcClient.bottom ? rc : RECT{};
}

const CGrilleLignes::stCASE* CGrilleLignes::pstCaseSous(POINT pt) const
{
    // Cells stay as they were until the next Dispose, while rows may already be gone from the
    // store; hence the second test.
    for (const stCASE& st : m_tabCases)
        if (PtInRect(&st.rc, {pt.x, pt.y + m_nDefile}) && m_cl.clGetLignes().pstLigne(st.nLigne)) return &st;
    return nullptr;
}

int CGrilleLignes::nLigneSous(POINT pt) const
{
    // The bar of a break carries the number of the row below it but isn't that row, so it gives 0.
    const stCASE* pst = pstCaseSous(pt);
    return pst && !pst->pclRupture ? pst->nLigne : 0;
}

RECT CGrilleLignes::rcLigne(int nLigne) const
{
    const auto it =
        std::ranges::find_if(m_tabCases, [&](const stCASE& st) { return st.nLigne == nLigne && !st.pclRupture; });
    return it == m_tabCases.end() ? RECT{} : rcVu(*it);
}

int nLigneAuPoint(HWND hWnd, POINT pt)
{
    const CGrilleLignes* pcl = CGrilleLignes::pclDe(hWnd);
    // Rows count from 1 in the grid and from 0 in the other windows.
    return pcl ? pcl->nLigneSous(pt) : nLigneSousPoint(hWnd, pt) + 1;
}

RECT CGrilleLignes::rcChamp(const CChampDialogue& clFils, int nLigne) const
{
    const RECT rc = rcLigne(nLigne);
    // A control without a place, for instance one hidden in this row, gets the rectangle of the
    // whole row. If the row is out of view the result is empty.
    const tPLACES tab = IsRectEmpty(&rc) ? tPLACES() : tabPlaces(nLigne, rc);
    const auto it = std::ranges::find(tab, &clFils, [](const auto& st) { return st.first; });
    return it == tab.end() ? rc : it->second;
}

bool bRectDeCellule(HWND hWnd, const CChampDialogue& clColonne, int nLigne, RECT& rc)
{
    if (const CGrilleLignes* pcl = CGrilleLignes::pclDe(hWnd)) {
        rc = pcl->rcChamp(clColonne, nLigne);
        return !IsRectEmpty(&rc);
    }
    if (!bRectLigne(hWnd, nLigne - 1, rc)) return false;
    // Only the left edge moves past the columns before this one; the right edge stays that of the
    // row.
    for (int i = 0; i < clColonne.nGetColonne(); ++i) rc.left += nLargeurColonne(hWnd, i);
    return true;
}

int CGrilleLignes::nPremiereVue() const
{
    // Cells are stored from top to bottom, so the first that ends below the scroll position is the
    // first in view. It may be a bar, whose nLigne is the first row of its group.
    const auto it = std::ranges::find_if(m_tabCases, [&](const stCASE& st) { return st.rc.bottom > m_nDefile; });
    return it == m_tabCases.end() ? 0 : it->nLigne;
}

void CGrilleLignes::Defile(int nVers)
{
    if (bAjustee(m_cl)) return;
    SetScrollPos(m_hWnd, SB_VERT, nVers, true);
    // Windows keeps the position within the range, so what it accepted counts, not nVers. At
    // either end nothing changes and the fields are left alone.
    if (const int n = GetScrollPos(m_hWnd, SB_VERT); std::exchange(m_nDefile, n) != n) ActualiseChamps();
}

void CGrilleLignes::Montre(int nLigne)
{
    RECT rcClient{};
    GetClientRect(m_hWnd, &rcClient);
    // Scrolls no farther than needed. A row from 300 to 340 in a window 200 high at position 50
    // gives max(50, 140) = 140, then min(300, 140) = 140. If a row is higher than the window, its
    // top wins. A row without a cell changes nothing.
    for (const stCASE& st : m_tabCases)
        if (st.nLigne == nLigne && !st.pclRupture)
            return Defile(std::min<int>(st.rc.top, std::max<int>(m_nDefile, st.rc.bottom - rcClient.bottom)));
}

void CGrilleLignes::Actualise()
{
    RECT rcAvant{}, rc{};
    // The answer isn't used, as the whole grid is laid out anew below.
    m_cl.clGetLignes().stPrendChangements();
    GetClientRect(m_hWnd, &rcAvant);
    Dispose();
    GetClientRect(m_hWnd, &rc);
    if (rc.right != rcAvant.right) Dispose(); // the scroll bar came or went
    // Scrolls only when another row has become the current one; otherwise any refresh would undo
    // the user's own scrolling.
    if (const int n = m_cl.clGetLignes().nCourante(); std::exchange(m_nCourante, n) != n) Montre(n);
    ActualiseChamps();
}

// ---- Fields of the rows -------------------------------------------------------------------------

void CGrilleLignes::ActualiseChamps()
{
    // Windows that are still wanted move from tabAvant to the new m_tabRangees, and those left
    // over are destroyed at the end. Reuse lets a field keep the focus through a refresh.
    auto tabAvant = std::exchange(m_tabRangees, {});
    HWND hAvant = HWND_TOP;
    for (const stCASE& st : m_tabCases) {
        const RECT rcRangee = rcVu(st);
        if (st.pclRupture || IsRectEmpty(&rcRangee) || !m_cl.clGetLignes().pstLigne(st.nLigne)) continue;
        for (const auto& [pcl, rc] : tabPlaces(st.nLigne, rcRangee)) {
            if (bPeint(*pcl)) continue;
            // This adds a null entry for a control that had no window, which is why the last loop
            // tests hWnd.
            HWND hWnd = tabAvant[st.nLigne][pcl];
            // With other options a new window is made; the old one stays in tabAvant and goes with
            // the rest.
            if (hWnd && uOptionsChamp(hWnd) == uOptionsVoulues(*pcl))
                tabAvant[st.nLigne].erase(pcl);
            else
                hWnd = hCreeChampLigne(*pcl, rc);
            // Each window is put behind the one before it. A dialog follows this order with the
            // Tab key, so it has to match the places in the rows.
            SetWindowPos(hWnd, std::exchange(hAvant, hWnd), rc.left, rc.top, rc.nLargeur(), rc.nHauteur(),
                         SWP_NOACTIVATE);
            ActualiseChamp(*pcl, m_tabRangees[st.nLigne][pcl] = hWnd, st.nLigne);
        }
    }
    for (const auto& [nLigne, tabChamps] : tabAvant)
        for (const auto& [pcl, hWnd] : tabChamps)
            if (hWnd) DestroyWindow(hWnd);
    InvalidateRect(m_hWnd, nullptr, false);
}

HWND CGrilleLignes::hCreeChampLigne(CChampDialogue& clFils, const RECT& rc)
{
    const HWND hWnd = hCreeChamp(clFils.stGetGenre().eChamp, m_hWnd, 0, rc, uOptionsVoulues(clFils));
    // Holds the window handle instead of this and looks the grid up at each event, because the
    // grid or the control may be gone by then.
    EcouteChamp(hWnd, [hGrille = m_hWnd, pcl = &clFils](const stEVTCHAMP& st) {
        CGrilleLignes* pclGrille = pclDe(hGrille);
        if (pclGrille && CElementDialogue::bVivant(pcl)) pclGrille->TraiteChamp(*pcl, st);
    });
    CVueDialogue::Surveille(clFils, hWnd);
    return hWnd;
}

void CGrilleLignes::ActualiseChamp(CChampDialogue& clFils, HWND hWnd, int nLigne)
{
    const tVALEUR clValeur = clFils.clLit(VALEUR_CHAMP, nLigne);
    const enCHAMP e = clFils.stGetGenre().eChamp;
    const int nEtat = nEntier32De(clProprieteVue(clFils, PROP_ETAT, nLigne));
    const auto FixeTexte = [&](const std::u16string& s) {
        // Leaves a text alone that is already right, such as that of a field being typed in.
        if (sTexteChamp(hWnd) != s) SetWindowTextW(hWnd, s.c_str());
    };
    if (e == enCHAMP::Saisie) {
        // A refused entry stays as it was typed, but only in the row where it was typed: the other
        // rows share clFils and show their own values.
        const bool bEnSaisie = clFils.m_sSaisieRefusee && nLigne == clFils.m_nLigneSaisie;
        FixeTexte(bEnSaisie ? *clFils.m_sSaisieRefusee : sTexteLu(clValeur));
        bFixeLectureSeule(hWnd, nEtat == ETAT_INACTIF || (clFils.stGetDescription().uOptions & CHAMP_LECTURE));
    } else if (const tVALEUR* pclChoix =
                   e == enCHAMP::Combo ? clFils.pclGetProprieteLigne(PROP_CONTENU, nLigne) : nullptr) {
        // This row has choices of its own, one on each line of a text. Without the carriage
        // returns "A\r\nB" gives "A" and "B".
        std::u16string sChoix = sTexteDe(*pclChoix);
        std::erase(sChoix, u'\r');
        const std::vector<std::u16string> tabChoix = tabDecoupe(sChoix, u'\n');
        // With the same number of lines the texts are replaced in place; otherwise the list is
        // emptied and bFixeCellule, failing for each line, has it added.
        if (nLignesChamp(hWnd) != std::ssize(tabChoix)) bVideLignes(hWnd);
        for (int i = 0; i < std::ssize(tabChoix); ++i) {
            const std::u16string s = stLitLigne(tabChoix[i]).sTexte;
            if (!bFixeCellule(hWnd, i, 0, s.c_str())) nAjouteLigne(hWnd, {s});
        }
        bFixeAspectCellules(hWnd, pfnAspectTextes(tabChoix));
        bFixeValeurChamp(hWnd, std::max(nEntier32De(clValeur), 0) - 1);
    } else if (e == enCHAMP::Combo) {
        // Without choices of its own the row shows those that the control has for all rows.
        const CMagasinLignes& clChoix = clFils.clGetLignes();
        if (nLignesChamp(hWnd) != clChoix.nNombre()) bVideLignes(hWnd);
        for (int i = 1; i <= clChoix.nNombre(); ++i) {
            const std::u16string s = stLitLigne(clChoix.pstLigne(i)->sTexte()).sTexte;
            if (!bFixeCellule(hWnd, i - 1, 0, s.c_str())) nAjouteLigne(hWnd, {s});
        }
        bFixeAspectCellules(hWnd, pfnAspectCellules(clFils));
        bFixeValeurChamp(hWnd, std::max(nEntier32De(clValeur), 0) - 1);
    } else {
        if (e == enCHAMP::Case || e == enCHAMP::Bouton)
            FixeTexte(bGenre(clFils, u"colour") ? u"" : sLibelleEn(clFils, nLigne));
        // The bounds go in before the value, so that it meets the new ones; 0 to 100 unless they
        // are set.
        bFixeBornesChamp(hWnd, clFils.nGetPropriete(PROP_BORNEMIN, 0), clFils.nGetPropriete(PROP_BORNEMAX, 100));
        bFixeValeurChamp(hWnd, nEntier32De(clValeur));
    }
    ActualiseAspect(clFils, hWnd, nLigne);
    // An inactive text field stays enabled and was made read-only above; other inactive controls
    // are disabled. An inactive grid disables them all.
    EnableWindow(hWnd, m_cl.bActif() && (nEtat == ETAT_ACTIF || (nEtat == ETAT_INACTIF && e == enCHAMP::Saisie)));
}

HWND CGrilleLignes::hGetChamp(CChampDialogue& clFils)
{
    const int nLigne = m_cl.clGetLignes().nCourante();
    // Fields exist only for rows in view, and scrolling there creates them through Defile.
    Montre(nLigne);
    const auto it = m_tabRangees.find(nLigne);
    // Null for a painted control, one hidden in this row, or when no row is current. The test with
    // contains avoids adding an empty entry.
    return it != m_tabRangees.end() && it->second.contains(&clFils) ? it->second[&clFils] : nullptr;
}

// Whatever is done in a row makes it the current one first. Any event may close the window.
void CGrilleLignes::TraiteChamp(CChampDialogue& clFils, const stEVTCHAMP& st)
{
    // The same clFils serves all rows, so the window tells which row is meant. Events from a
    // window not filed in m_tabRangees, or for a row that is gone, end here.
    const auto it = std::ranges::find_if(
        m_tabRangees, [&](const auto& cl) { return cl.second.contains(&clFils) && cl.second.at(&clFils) == st.hWnd; });
    if (it == m_tabRangees.end() || !m_cl.clGetLignes().pstLigne(it->first)) return;
    const int nLigne = it->first;
    const enCHAMP e = clFils.stGetGenre().eChamp;
    // Read before anything else runs, as selecting the row may refresh or destroy the field.
    const tVALEUR clValeur = e == enCHAMP::Saisie ? tVALEUR(sTexteChamp(st.hWnd))
                                                  : std::int64_t{nValeurChamp(st.hWnd) + (e == enCHAMP::Combo)};
    CExecuteur& clExecuteur = CExecuteur::clGet();
    const CExecuteur::CGarde clGarde(clExecuteur);
    // Leaving must not select: going from a field in row 2 to one in row 5 would otherwise make
    // row 2 current again.
    if (st.eGenre != enEVTCHAMP::Sortie) gestes::SelectionneLignes(m_cl, {nLigne}, nLigne);
    // The selection may have run code of the program that destroyed the field.
    if (!IsWindow(st.hWnd)) return;
    if (st.eGenre == enEVTCHAMP::Entree) clExecuteur.Evenement(clFils, EVT_ENTREE);
    if (st.eGenre == enEVTCHAMP::Sortie) return clFils.clGetFenetre().clGetVue().Quitte(clFils);
    if (st.eGenre == enEVTCHAMP::Modification) gestes::ModifieDansLigne(clFils, nLigne, clValeur);
    if (st.eGenre == enEVTCHAMP::Clic) gestes::Clique(clFils);
    if (st.eGenre == enEVTCHAMP::Accessoire) CliqueAccessoire(clFils, st.hWnd, st.nColonne);
}

// ---- Painting -----------------------------------------------------------------------------------

void CGrilleLignes::Peint()
{
    PAINTSTRUCT ps{};
    const HDC hDC = BeginPaint(m_hWnd, &ps);
    RECT rcClient{};
    GetClientRect(m_hWnd, &rcClient);
    FillRect(hDC, &rcClient, GetSysColorBrush(bAjustee(m_cl) ? COLOR_BTNFACE : COLOR_WINDOW));
    if (const COLORREF nFond = nCouleurDe(m_cl.clLit(PROP_COULEURFOND, 0)); nFond != CLR_INVALID)
        if (CPeintreDC peintre(hDC); peintre) peintre->fillRect(Rect(rcClient), clDepuisCOLORREF(nFond));
    // Goes through a copy, so that a new layout while a row is drawn can't upset the loop. For the
    // same reason each row is looked up again just before its turn.
    for (const stCASE& st : std::vector(m_tabCases))
        if (const RECT rc = rcVu(st); !IsRectEmpty(&rc) && m_cl.clGetLignes().pstLigne(st.nLigne)) PeintLigne(hDC, st);
    EndPaint(m_hWnd, &ps);
}

void CGrilleLignes::PeintLigne(HDC hDC, const stCASE& st)
{
    const RECT rc = rcVu(st);
    const int nLigne = st.nLigne;
    // The painter lives in this block only, so it has finished before the client draws on the same
    // hDC below.
    if (CPeintreDC peintre(hDC); peintre) {
        peintre->setFont(QApplication::font());
        if (st.pclRupture) return PeintRupture(*peintre, st);
        const auto Couleur = [&](const tVALEUR& cl, COLORREF nDefaut) {
            return clDepuisCOLORREF(nCouleurDe(cl) == CLR_INVALID ? nDefaut : nCouleurDe(cl));
        };
        const COLORREF nFond = nCouleurDe(clProprieteLigne(m_cl, PROP_COULEURFOND, nLigne));
        if (nFond != CLR_INVALID) peintre->fillRect(Rect(rc), clDepuisCOLORREF(nFond));
        if (m_cl.clGetLignes().pstLigne(nLigne)->bSelection) {
            QColor couleur = QApplication::palette().color(QPalette::Highlight);
            peintre->setPen(couleur);
            // The selection is a translucent film that lets the colour of the row show through,
            // stronger while the grid has the focus.
            couleur.setAlpha(GetFocus() == m_hWnd ? 70 : 40);
            peintre->fillRect(Rect(rc), couleur);
            peintre->drawRect(Rect(rc).adjusted(0, 0, -1, -1));
        }
        const COLORREF nTexte = GetSysColor(m_cl.bActif() ? COLOR_WINDOWTEXT : COLOR_GRAYTEXT);
        peintre->setPen(Couleur(clProprieteLigne(m_cl, PROP_COULEUR, nLigne), nTexte));
        if (!bAvecChamps(m_cl)) PeintTuile(*peintre, nLigne, rc);
        for (const auto& [pcl, rcChamp] : tabPlaces(nLigne, rc)) {
            if (!bPeint(*pcl)) continue;
            const tVALEUR clValeur = clContenu(*pcl, nLigne);
            const COLORREF nFondChamp = nCouleurDe(clProprieteVue(*pcl, PROP_COULEURFOND, nLigne));
            if (nFondChamp != CLR_INVALID) peintre->fillRect(Rect(rcChamp), clDepuisCOLORREF(nFondChamp));
            const QImage image = pcl->stGetGenre().eChamp == enCHAMP::Image ? imageDeValeur(clValeur) : QImage();
            // An image control shows its value as text only if that has visible marks, and only
            // when no picture came of it.
            const bool bTexte = pcl->stGetGenre().eChamp == enCHAMP::Libelle || bMarquesVisibles(sTexteDe(clValeur));
            peintre->setPen(Couleur(clProprieteVue(*pcl, PROP_COULEUR, nLigne), nTexte));
            const tVALEUR clOpacite = clProprieteVue(*pcl, PROP_OPACITE, nLigne);
            // Given in percent: 50 becomes 0.5. It applies to the image alone, as it is set back
            // to 1 before the text.
            if (!bSansValeur(clOpacite)) peintre->setOpacity(nEntierDe(clOpacite) / 100.0);
            DessineImage(*peintre, image, rcChamp);
            peintre->setOpacity(1);
            const std::u16string sTexte = image.isNull() && bTexte ? sTexteLu(clValeur) : std::u16string();
            // Wrapped text goes through Qt, which knows nothing of marks, so a text with visible
            // marks is left to DessineMarques even in a control of several lines.
            if ((uOptionsVoulues(*pcl) & CHAMP_MULTILIGNE) && !bMarquesVisibles(sTexte)) {
                const UINT uCote = uAlignementDe(*pcl);
                const int nCote = uCote & DT_CENTER  ? Qt::AlignHCenter
                                  : uCote & DT_RIGHT ? Qt::AlignRight
                                                     : Qt::AlignLeft;
                peintre->drawText(Rect(rcChamp), nCote | Qt::AlignVCenter | Qt::TextWordWrap,
                                  QString::fromStdU16String(sTexte));
            } else {
                DessineMarques(*peintre, rcChamp, sTexte, uAlignementDe(*pcl));
            }
        }
    }
    // Comes last and so covers what was painted there, except for the strip of the caption at the
    // bottom.
    if (m_pfnDessin)
        PeintImageDuClient(
            hDC, nLigne,
            {rc.left + MARGE_RANGEE, rc.top + MARGE_RANGEE, rc.right - MARGE_RANGEE, rc.bottom - HAUTEUR_LEGENDE});
}

// Without controls a row shows its first cell; in a tile that is high enough, the image above the text.
void CGrilleLignes::PeintTuile(QPainter& peintre, int nLigne, const RECT& rc)
{
    const std::u16string s = m_cl.clGetLignes().pstLigne(nLigne)->sTexte();
    const stTEXTELIGNE st = stLitLigne(s);
    // High enough means that the image keeps at least as much height as the caption.
    const bool bLegende = tailleTuile(m_cl).cy >= 2 * HAUTEUR_LEGENDE + MARGE_RANGEE && !st.sTexte.empty();
    // With a client that draws, even a low tile takes the form with a caption, because the picture
    // goes above it.
    if (!bLegende && !m_pfnDessin) {
        const RECT rcContenu{rc.left + 1, rc.top + 1, rc.right - 1, rc.bottom - 1};
        if (st.sTexte.empty() && !st.sImage.empty())
            return DessineImage(peintre, imageDeReference(st.sImage), rcContenu);
        return DessineMarques(peintre, rcContenu, s);
    }
    const QRect rcLegende(rc.left + 1, rc.bottom - HAUTEUR_LEGENDE, rc.nLargeur() - 2, HAUTEUR_LEGENDE);
    DessineImage(peintre, imageDeReference(st.sImage),
                 {rc.left + MARGE_RANGEE, rc.top + MARGE_RANGEE, rc.right - MARGE_RANGEE, rcLegende.top()});
    const QString sLegende = QString::fromStdU16String(st.sTexte).trimmed();
    peintre.drawText(rcLegende, Qt::AlignCenter,
                     peintre.fontMetrics().elidedText(sLegende, Qt::ElideRight, rcLegende.width()));
}

// The client draws from (0, 0), and answers 0 where it has no picture.
void CGrilleLignes::PeintImageDuClient(HDC hDC, int nLigne, const RECT& rc)
{
    SIZE taille = rc.GetTaille();
    if (taille.cx <= 0 || taille.cy <= 0) return;
    // A bitmap of its own puts (0, 0) at the corner of this picture and keeps the client from
    // drawing over other rows.
    const HDC hMemoire = CreateCompatibleDC(hDC);
    const HBITMAP hBitmap = CreateCompatibleBitmap(hDC, taille.cx, taille.cy);
    const HGDIOBJ hAvant = SelectObject(hMemoire, hBitmap);
    const RECT rcTout{0, 0, taille.cx, taille.cy};
    FillRect(hMemoire, &rcTout, GetSysColorBrush(COLOR_WINDOW));
    // The client counts rows from 0. It gets the address of taille and may change it, so the copy
    // goes by rcTout.
    if (m_pfnDessin(hMemoire, &taille, nLigne - 1, m_pDonneeDessin))
        BitBlt(hDC, rc.left, rc.top, rcTout.right, rcTout.bottom, hMemoire, 0, 0, SRCCOPY);
    // A bitmap can't be deleted while it is selected in a DC, so the former one goes back first.
    SelectObject(hMemoire, hAvant);
    DeleteObject(hBitmap);
    DeleteDC(hMemoire);
}

void CGrilleLignes::PeintRupture(QPainter& peintre, const stCASE& st)
{
    const RECT rc = rcVu(st);
    const std::u16string sFleche = bPliee(*st.pclRupture, st.nLigne) ? u"chevron-right" : u"chevron-down";
    peintre.fillRect(Rect(rc), clDepuisCOLORREF(GetSysColor(COLOR_BTNFACE)));
    peintre.setPen(clDepuisCOLORREF(GetSysColor(COLOR_BTNTEXT)));
    DessineMarques(peintre, rc, u"\033BN" + sFleche + u"[]\033PG+" + sTitreRupture(*st.pclRupture, st.nLigne));
}

// ---- Mouse and keys -----------------------------------------------------------------------------

bool CGrilleLignes::bLigneActive(int nLigne) const
{
    return nEntier32De(clProprieteLigne(m_cl, PROP_ETAT, nLigne)) == ETAT_ACTIF;
}

// The row that a drag from there makes higher or lower; 0 for none.
int CGrilleLignes::nLigneAuBord(POINT pt) const
{
    constexpr int BORD = 3;
    if (!m_cl.stGetDescription().tabActions.contains(EVT_HAUTEURLIGNE)) return 0;
    // Cells are in coordinates of the content, hence m_nDefile. An edge at 100 answers from 97 to
    // 103, across the full width of the grid; of several cells that end there the first counts.
    for (const stCASE& st : m_tabCases)
        if (!st.pclRupture && std::abs(st.rc.bottom - (pt.y + m_nDefile)) <= BORD) return st.nLigne;
    return 0;
}

void CGrilleLignes::Appuie(POINT pt, WPARAM wTouches, bool bDroit)
{
    SetFocus(m_hWnd);
    // On an edge the press begins a stretch and nothing else. The capture brings the moves and the
    // release here even from outside the window, until Relache gives it back.
    if ((m_nEtiree = wTouches & MK_LBUTTON ? nLigneAuBord(pt) : 0)) return void(SetCapture(m_hWnd));
    const stCASE* pst = pstCaseSous(pt);
    m_nAppuyee = nLigneSous(pt);
    m_ptAppuyee = pt;
    if (!pst) return;
    // nLigneSous gave 0 for the bar, so letting the button go is no click on a row.
    if (pst->pclRupture) return PlieRupture(*pst->pclRupture, pst->nLigne, !bPliee(*pst->pclRupture, pst->nLigne));
    if (!bLigneActive(m_nAppuyee)) return;
    const CMagasinLignes& clLignes = m_cl.clGetLignes();
    const bool bMulti = clLignes.bMultiselection();
    const bool bAjoute = bMulti && (wTouches & MK_CONTROL), bEtend = bMulti && (wTouches & MK_SHIFT);
    // Several rows stay selected for a menu, and where the mouse may drag them.
    const bool bPourTous = bDroit || m_cl.stGetDescription().tabActions.contains(EVT_APPUI);
    if (bPourTous && !bAjoute && !bEtend && clLignes.pstLigne(m_nAppuyee)->bSelection) return;
    std::vector<int> tab = bAjoute ? clLignes.tabSelection() : std::vector<int>();
    // Shift takes the rows from the current to the pressed one without the inactive ones: from 2
    // to 5 with 4 inactive gives 2, 3, 5. With Ctrl as well, they join the present selection.
    if (bEtend && clLignes.nCourante()) {
        const auto [nDe, nA] = std::minmax(clLignes.nCourante(), m_nAppuyee);
        for (int i = nDe; i <= nA; ++i)
            if (bLigneActive(i) && !std::ranges::count(tab, i)) tab.push_back(i);
        std::ranges::sort(tab);
    } else if (!std::erase(tab, m_nAppuyee)) {
        // Ctrl on a selected row has just taken it out. Any other is put in its place so that the
        // list stays sorted: 4 into 2, 7 gives 2, 4, 7. Without Ctrl the list was empty and now
        // holds the pressed row alone.
        tab.insert(std::ranges::upper_bound(tab, m_nAppuyee), m_nAppuyee);
    }
    gestes::SelectionneLignes(m_cl, tab, m_nAppuyee);
}

// A label or image with an action of its own takes the click.
void CGrilleLignes::Relache(POINT pt)
{
    // The end of a stretch is no click. Survole has already written the height, so the event only
    // tells that it is final.
    if (std::exchange(m_nEtiree, 0)) {
        ReleaseCapture();
        return CExecuteur::clGet().Evenement(m_cl, EVT_HAUTEURLIGNE);
    }
    const int nLigne = std::exchange(m_nAppuyee, 0);
    // A click needs the press and the release on the same row.
    if (!nLigne || nLigne != nLigneSous(pt)) return;
    for (const auto& [pcl, rc] : tabPlaces(nLigne, rcVu(*pstCaseSous(pt))))
        if (PtInRect(&rc, pt) && pcl->stGetDescription().tabActions.contains(EVT_CLIC)) return gestes::Clique(*pcl);
    gestes::Clique(m_cl);
}

// Farther than a click trembles.
bool CGrilleLignes::bEmporte(POINT pt, WPARAM wTouches)
{
    constexpr int TREMBLEMENT = 4;
    // The larger of the two distances counts: 3 across and 4 down makes 4, which is enough.
    const bool bLoin = std::max(std::abs(pt.x - m_ptAppuyee.x), std::abs(pt.y - m_ptAppuyee.y)) >= TREMBLEMENT;
    if (!m_nAppuyee || !bLoin || !(wTouches & MK_LBUTTON) || !m_cl.stGetDescription().tabActions.contains(EVT_EMPORTE))
        return false;
    // Cleared before the event, so that moves during its handler don't begin the drag again.
    m_nAppuyee = 0; // it isn't clicked any more
    CExecuteur::clGet().Evenement(m_cl, EVT_EMPORTE);
    return true;
}

void CGrilleLignes::Survole(POINT pt)
{
    constexpr int HAUTEUR_MIN = 24;
    if (m_nEtiree || nLigneAuBord(pt)) SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_SIZENS)));
    if (m_nEtiree) {
        const RECT rc = rcLigne(m_nEtiree);
        // The height follows the mouse at each move: with the top of the row at 100 and the mouse
        // at 150 it is 50, and not less than HAUTEUR_MIN.
        m_cl.Ecrit(PROP_HAUTEURVIVANTE, m_nEtiree, std::int64_t{std::max<LONG>(pt.y - rc.top, HAUTEUR_MIN)});
        return;
    }
    const int nLigne = nLigneSous(pt);
    // The tip changes only when the mouse reaches another row. Outside the rows the text is empty,
    // which makes Qt hide the tip.
    if (std::exchange(m_nSurvolee, nLigne) == nLigne) return;
    const std::u16string sBulle =
        nLigne ? stLitLigne(sTexteDe(clProprieteLigne(m_cl, PROP_BULLE, nLigne))).sTexte : u"";
    constexpr int DUREE = 3000;
    QToolTip::showText(QCursor::pos(), QString::fromStdU16String(sBulle), nullptr, {}, DUREE);
}

// Letters that follow each other quickly lead to the row that begins with them; the same one again, to the next such
// row.
bool CGrilleLignes::bCherche(char16_t cTouche, const std::vector<int>& tabVues)
{
    constexpr DWORD PAUSE = 400; // begins another search
    // The difference is unsigned, so it stays right when the tick count starts again from 0.
    if (GetTickCount() - m_dwFrappe > PAUSE) m_sFrappe.clear();
    // The key codes of letters are their capitals. A space belongs to a search that has begun;
    // otherwise bTouche takes it as a click.
    const bool bLettre = (cTouche >= u'A' && cTouche <= u'Z') || (cTouche == u' ' && !m_sFrappe.empty());
    if (!bLettre || GetKeyState(VK_CONTROL) < 0) return false;
    m_sFrappe += cTouche;
    m_dwFrappe = GetTickCount();
    // "A" and "AA" both look for "A", from the row after the current one; "AB" looks for "AB",
    // from the current one on, which may still fit.
    const bool bMeme = m_sFrappe.find_first_not_of(cTouche) == m_sFrappe.npos;
    const std::u16string sCherchee = bMeme ? std::u16string(1, cTouche) : m_sFrappe;
    const auto nNombre = static_cast<std::ptrdiff_t>(tabVues.size()),
               nRang = std::ranges::find(tabVues, m_cl.clGetLignes().nCourante()) - tabVues.begin();
    // Goes once round the visible rows. With the second of 4 rows current, a single letter tries
    // ranks 2, 3, 0, 1. If the current row isn't visible, nRang is 4 and the search begins at rank
    // 0.
    for (std::ptrdiff_t i = 0; i < nNombre; ++i)
        if (const int n = tabVues[static_cast<std::size_t>((nRang + i + (bMeme && nRang < nNombre)) % nNombre)];
            bLigneActive(n) && sEnTouches(m_cl, n).starts_with(sCherchee))
            return gestes::SelectionneLignes(m_cl, {n}, n), true;
    // Without a match a first letter is left to others, but later keys of a search are used up, so
    // that a space in it doesn't click the row.
    return m_sFrappe.size() > 1;
}

bool CGrilleLignes::bTouche(int nTouche)
{
    std::vector<int> tabVues;
    for (const stCASE& st : m_tabCases)
        if (!st.pclRupture) tabVues.push_back(st.nLigne);
    const int nCourante = m_cl.clGetLignes().nCourante(), nNombre = static_cast<int>(tabVues.size());
    // Comes before the test for a space, which may belong to a search.
    if (bCherche(static_cast<char16_t>(nTouche), tabVues)) return true;
    if ((nTouche == VK_RETURN || nTouche == VK_SPACE) && nCourante) return gestes::Clique(m_cl), true;
    const int nRang = static_cast<int>(std::ranges::find(tabVues, nCourante) - tabVues.begin());
    // Up and down move by a line of tiles: with 3 columns, down goes from rank 4 to rank 7. Home
    // and End step by the whole length, and the clamp below stops them at the ends.
    const std::map<int, int> tabPas = {{VK_LEFT, -1},          {VK_RIGHT, 1},       {VK_UP, -nColonnes()},
                                       {VK_DOWN, nColonnes()}, {VK_HOME, -nNombre}, {VK_END, nNombre}};
    if (!tabPas.contains(nTouche) || !nNombre) return false;
    const int nPas = tabPas.at(nTouche);
    // If the current row isn't among the visible ones, any of these keys begins at the first. The
    // loop then passes over inactive rows in the direction of the step.
    int nVers = nRang == nNombre ? 0 : std::clamp(nRang + nPas, 0, nNombre - 1);
    while (nVers >= 0 && nVers < nNombre && !bLigneActive(tabVues[nVers])) nVers += nPas < 0 ? -1 : 1;
    // No active row lies that way: the selection stays, yet the key counts as used.
    if (nVers < 0 || nVers >= nNombre) return true;
    return gestes::SelectionneLignes(m_cl, {tabVues[nVers]}, tabVues[nVers]), true;
}
