/*
 * Draws common screen sizes to scale with the open windows on them, and lets the user drag a
 * window to a new initial position or pick its opening mode from a menu. m_tabFenetres is kept in
 * drawing order, the window activated last at the end and so in front. Painting computes the scale
 * and origin and stores the rectangle of each miniature, which the mouse and the menu then search.
 * A finished drag is turned back into screen pixels and run as changes of the document. Which
 * sizes are shown is read from a setting at construction and written back at destruction.
 */
#include "view/panes/position_preview.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/menus.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "modifications/properties/window_property_change.h"
#include "module/entry/module_object.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/application/colours.h"
#include "platform/host/interface/application/docked_panes.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/module_host.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/window_opening.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t* REGLAGE = u"AP_RESOVISIBLE";
constexpr UINT TEXTE_DEPLACEMENT = 6697;
constexpr int COULEUR_CADRE = 79, COULEUR_REFERENCE = 83, COULEUR_FOND = 84; // the host's

// The order of these values matters to OnUpdateMenu, which tells the groups apart by comparison.
// The references start at 33690 and the visible sizes at 33697, so each group has room for seven
// sizes before it runs into the next.
constexpr UINT ID_TOUTES = 33687, ID_ACTUELLE = 33688, ID_TEXTE = 33689, ID_REFERENCE = 33690, ID_VISIBLE = 33697,
               ID_PREMIERMODE = 33704, ID_DERNIERMODE = 33709;
constexpr UINT NOMBRE = CResolutionsApercu::NOMBRE;

// What stands in the middle of a window.
constexpr unsigned SYMBOLE_CROIX = 1, SYMBOLE_DIAGONALES = 2, SYMBOLE_CARRE = 4, SYMBOLE_ARRONDI = 8;

// The position in this table is the value of the opening mode, so the entries can't be reordered:
// mode 2 has the command 33704. Painting looks up the symbol by mode, and the menu looks up the
// mode by command.
constexpr struct
{
    UINT nCommande;
    unsigned uSymbole;
} s_tabModes[] = {
    {33706, 0},
    {33707, SYMBOLE_CARRE},
    {33704, SYMBOLE_CROIX | SYMBOLE_ARRONDI},
    {33705, SYMBOLE_CROIX | SYMBOLE_CARRE},
    {33709, 0},
    {33708, SYMBOLE_DIAGONALES},
};

// Exists from the start step on, often before it has a window, so that it knows the open windows
// when the pane is first shown.
std::unique_ptr<CApercuPosFenetre> s_pclApercu;

const CEtapeModule s_clDebut(eETAPEMODULE::Declarations, [](CEditFenetre& clModule) {
    IApplicationHote* pclHote = pGetApplicationHote();
    if (!pclHote || !pclHote->bVoletsAncres()) return true;
    s_pclApercu = std::make_unique<CApercuPosFenetre>(clModule.pGetHote()->sGetSectionModule());
    auto* pclVolets = dynamic_cast<IVoletsAncres*>(pclHote);
    // The object stays without a pane in these cases; it goes on keeping its list, and Redessine
    // does nothing.
    if (!pclVolets || bEditionMobile()) return true;
    pclVolets->bEnregistreVolet({.nIdentifiant = CApercuPosFenetre::IDENTIFIANT,
                                 .sTitre = sTexteRessource(CApercuPosFenetre::IDENTIFIANT).sGetChaine(),
                                 .pfnOuvre = [](HWND hParent) -> HWND {
                                     return s_pclApercu && s_pclApercu->bCree(hParent) ? s_pclApercu->m_hWnd : nullptr;
                                 }});
    return true;
});
// Destroying the object also saves its setting.
const CEtapeModule s_clFin(eETAPEMODULE::FinPanneaux, [](CEditFenetre&) { return s_pclApercu.reset(), true; });

SIZE tailleEcran() { return {GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)}; }

CXYString sTaille(SIZE taille) { return sChaineFormatee(u"%d x %d", taille.cx, taille.cy); }

COLORREF clHote(int nRole)
{
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    // Without the colour service, everything asked of the host is black.
    return pclCouleurs ? pclCouleurs->nGetCouleur(nRole) : 0;
}

void Trace(CDC& clDC, int nStyle, COLORREF cl, std::initializer_list<POINT> tabPoints)
{
    // The pen is declared before clEtat, so the DC gets its old pen back before this one is
    // deleted.
    CPen clPlume(nStyle, 1, cl);
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPlume);
    // Needs at least one point. The first LineTo goes to the starting point itself and adds
    // nothing.
    clDC.MoveTo(*tabPoints.begin());
    for (const POINT& pt : tabPoints) clDC.LineTo(pt);
}

// A raised edge of one pixel.
void DessineBord(CDC& clDC, const RECT& rc, int nClaire, int nSombre)
{
    Trace(clDC, PS_SOLID, GetSysColor(nClaire), {{rc.left, rc.bottom}, {rc.left, rc.top}, {rc.right, rc.top}});
    // LineTo leaves out its end pixel, so the right edge runs to one above the top in order to
    // colour the corner. The border lies on rc.right and rc.bottom themselves, not just inside
    // them.
    Trace(clDC, PS_SOLID, GetSysColor(nSombre), {{rc.left, rc.bottom}, {rc.right, rc.bottom}, {rc.right, rc.top - 1}});
}

void DessineSymboleMode(CDC& clDC, const RECT& rc, unsigned uSymbole)
{
    constexpr int COTE_MINI = 7, DEMI_MAXI = 10, DEMI_MINI_CARRE = 3;
    const int nLargeur = rc.nLargeur(), nHauteur = rc.nHauteur();
    if (nLargeur < COTE_MINI || nHauteur < COTE_MINI) return;
    // Half the size of the symbol: a third of the miniature, up to 10. A width of 24 gives 8, a
    // width of 60 gives 10 instead of 20.
    const int hx = std::min(nLargeur / 3, DEMI_MAXI), hy = std::min(nHauteur / 3, DEMI_MAXI);
    const int x = rc.left + nLargeur / 2, y = rc.top + nHauteur / 2;
    // One pixel more on the right and below makes the symbol symmetrical about its centre: with a
    // half of 8 it is 17 pixels wide.
    const RECT rcSymbole{x - hx, y - hy, x + hx + 1, y + hy + 1};

    CPen clPlume(PS_SOLID, 1, GetSysColor(COLOR_ACTIVECAPTION));
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clPlume);
    const auto Trait = [&](int x1, int y1, int x2, int y2) { clDC.MoveTo(x1, y1), clDC.LineTo(x2, y2); };
    if (uSymbole & SYMBOLE_CROIX) {
        Trait(x, rcSymbole.top, x, rcSymbole.bottom);
        Trait(rcSymbole.left, y, rcSymbole.right, y);
    }
    if (uSymbole & SYMBOLE_DIAGONALES) {
        Trait(rcSymbole.left, rcSymbole.top, rcSymbole.right, rcSymbole.bottom);
        // Starts on the last row inside and aims one above the top, as the end pixel isn't drawn;
        // the line thus ends in the top right corner.
        Trait(rcSymbole.left, rcSymbole.bottom - 1, rcSymbole.right, rcSymbole.top - 1);
    }
    // The square or circle inside is left out when the halves are under 3 pixels, while the lines
    // above are still drawn.
    if (!(uSymbole & (SYMBOLE_CARRE | SYMBOLE_ARRONDI)) || hx < DEMI_MINI_CARRE || hy < DEMI_MINI_CARRE) return;
    // Half of the half, but at least 2: 3 gives 1 + 1, 4 gives 2, 10 gives 5.
    const int rx = hx / 2 + (hx < 4), ry = hy / 2 + (hy < 4);
    const RECT rcCarre{x - rx, y - ry, x + rx + 1, y + ry + 1};
    // The shape stays hollow, so the cross drawn before shows through.
    clDC.SelectStockObject(NULL_BRUSH);
    if (uSymbole & SYMBOLE_ARRONDI)
        clDC.RoundRect(rcCarre.left, rcCarre.top, rcCarre.right, rcCarre.bottom, rx, ry);
    else
        clDC.Rectangle(&rcCarre);
}
} // namespace

// Null before the start step, after the end step, and when the host has no docked panes.
CApercuPosFenetre* pGetApercuPosFenetre() { return s_pclApercu.get(); }

// ---- Screens --------------------------------------------------------------------------------------------------------

CResolutionsApercu::CResolutionsApercu(SIZE ecran, std::u16string_view sReglage)
{
    // The first size that holds the whole screen in both directions.
    const auto it =
        std::ranges::find_if(TAILLES, [=](SIZE taille) { return taille.cx >= ecran.cx && taille.cy >= ecran.cy; });
    const int nEcran = static_cast<int>(it - TAILLES.begin()); // past the last for a larger screen
    // A stored character decides for its size, X meaning shown; sizes beyond the end of the
    // setting are shown up to that of the user's screen. With "X X", size 1 is hidden and size 3
    // follows the screen.
    for (int i = 0; i < NOMBRE; ++i) m_tabVisibles[i] = i < std::ssize(sReglage) ? sReglage[i] == u'X' : i <= nEcran;
    // A setting that hides every size gets the last one back. Either way the reference ends up
    // visible, which Bascule and nGetDerniere count on.
    if (std::ranges::none_of(m_tabVisibles, std::identity()))
        FixeReference(NOMBRE - 1);
    else
        FixeReference(nEcran < NOMBRE ? nEcran : 0);
}

std::u16string CResolutionsApercu::sGetReglage() const
{
    std::u16string s;
    // One character per size, in the form the constructor reads.
    for (const bool b : m_tabVisibles) s += b ? u'X' : u' ';
    return s;
}

int CResolutionsApercu::nGetDerniere() const
{
    // Stops at 0 without testing it; the visible reference ensures that a visible size is found.
    int n = NOMBRE - 1;
    while (n > 0 && !m_tabVisibles[n]) --n;
    return n;
}

void CResolutionsApercu::Bascule(int n)
{
    // The reference can't be hidden, so at least one size remains to scale by.
    if (n != m_nReference) m_tabVisibles[n] = !m_tabVisibles[n];
}

void CResolutionsApercu::FixeReference(int n)
{
    m_nReference = n;
    // The former reference isn't hidden again; it goes on as an ordinary visible size.
    m_tabVisibles[n] = true;
}

void CResolutionsApercu::FixeActuelle(SIZE ecran)
{
    // Asks for an exact match, unlike the constructor, and falls back on the last size.
    const auto it =
        std::ranges::find_if(TAILLES, [=](SIZE taille) { return taille.cx == ecran.cx && taille.cy == ecran.cy; });
    FixeReference(it == TAILLES.end() ? NOMBRE - 1 : static_cast<int>(it - TAILLES.begin()));
}

// ---- The pane -------------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CApercuPosFenetre, CWnd)
ON_WM_PAINT()
ON_WM_CONTEXTMENU()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_MOUSEMOVE()
ON_COMMAND(ID_TOUTES, &CApercuPosFenetre::OnToutes)
ON_COMMAND(ID_ACTUELLE, &CApercuPosFenetre::OnActuelle)
ON_COMMAND(ID_TEXTE, &CApercuPosFenetre::OnTexte)
ON_COMMAND_RANGE(ID_REFERENCE, ID_REFERENCE + NOMBRE - 1, &CApercuPosFenetre::OnReference)
ON_COMMAND_RANGE(ID_VISIBLE, ID_VISIBLE + NOMBRE - 1, &CApercuPosFenetre::OnVisible)
ON_COMMAND_RANGE(ID_PREMIERMODE, ID_DERNIERMODE, &CApercuPosFenetre::OnModeOuverture)
ON_UPDATE_COMMAND_UI_RANGE(ID_TEXTE, ID_DERNIERMODE, &CApercuPosFenetre::OnUpdateMenu)
END_MESSAGE_MAP()

namespace {
std::u16string sLitReglage(const CXYString& sSection)
{
    char16_t szValeur[NOMBRE + 1] = {};
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    // Without a context or a stored value the result is empty, and the constructor then goes by
    // the screen alone. The buffer has one place more for the terminating zero.
    if (!pclContexte || !pclContexte->bLitChaineSection(REGLAGE, szValeur, std::ssize(szValeur), sSection)) return {};
    return szValeur;
}
} // namespace

CApercuPosFenetre::CApercuPosFenetre(const CXYString& sSection)
    : m_sSection(sSection), m_clResolutions(tailleEcran(), sLitReglage(sSection))
{
}

CApercuPosFenetre::~CApercuPosFenetre()
{
    if (IContexteThread* pclContexte = pGetContexteThreadCourant())
        pclContexte->EcritChaineSection(REGLAGE, m_clResolutions.sGetReglage().c_str(), m_sSection);
}

bool CApercuPosFenetre::bCree(HWND hParent)
{
    // The scale depends on both dimensions, so any resizing must repaint the whole pane. No
    // background brush is given, as OnPaint fills everything itself.
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(CS_HREDRAW | CS_VREDRAW, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
    // Created hidden and at a provisional size.
    return CreateEx(0, pszClasse, u"WndApercuPosFenetre", WS_CHILD, 0, 0, 200, 200, hParent, nullptr) != FALSE;
}

void CApercuPosFenetre::Redessine()
{
    if (m_hWnd) Invalidate();
}

// ---- The windows ----------------------------------------------------------------------------------------------------

std::vector<CApercuPosFenetre::stFENETRE>::iterator CApercuPosFenetre::itCherche(const CDocFenetre* pclDoc)
{
    // Gives end() for an unknown document and for null, which callers use when no window was under
    // the menu.
    return std::ranges::find(m_tabFenetres, pclDoc, &stFENETRE::pclDoc);
}

void CApercuPosFenetre::AjouteFenetre(CDocFenetre& clDoc)
{
    if (itCherche(&clDoc) != m_tabFenetres.end()) return;
    // A new window goes in front. Its rectangle is empty until it is painted, so the mouse can't
    // hit it before.
    m_tabFenetres.push_back({{}, false, OUVERTURE_ECRAN, &clDoc});
    MetAJourFenetre(clDoc);
}

void CApercuPosFenetre::RetireFenetre(CDocFenetre& clDoc)
{
    const auto it = itCherche(&clDoc);
    if (it == m_tabFenetres.end()) return;
    // Must come before the entry is erased: InvalideGlissee uses the entry of the dragged document
    // without testing that it exists.
    if (m_pclGlisse == &clDoc) FinitGlisser();
    if (m_pclMenu == &clDoc) m_pclMenu = nullptr;
    m_tabFenetres.erase(it);
    Redessine();
}

void CApercuPosFenetre::MetAJourFenetre(CDocFenetre& clDoc)
{
    const auto it = itCherche(&clDoc);
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    if (it == m_tabFenetres.end() || !pclFenetre) return;
    // Painting and the menu work with these copies, so each change of the window has to come
    // through here to be seen.
    it->bBarreTitre = pclFenetre->nLitProp(PROP_ATTBARREDETITRE) != 0;
    it->nModeOuverture = pclFenetre->nLitProp(PROP_ATTMODEOUVREDESKTOP);
    Redessine();
}

void CApercuPosFenetre::ActiveFenetre(CDocFenetre& clDoc)
{
    const auto it = itCherche(&clDoc);
    if (it == m_tabFenetres.end() || it + 1 == m_tabFenetres.end()) return;
    // Moves the window to the end and keeps the others in order: activating B in A B C D gives A C
    // D B.
    std::rotate(it, it + 1, m_tabFenetres.end());
    Redessine();
}

void CApercuPosFenetre::FenetreActualisee(CDocFenetre& clDoc)
{
    if (clDoc.bEstDocumentActif()) ActiveFenetre(clDoc);
    MetAJourFenetre(clDoc); // the window's name may be new, too
}

int CApercuPosFenetre::nFenetreSousPoint(POINT pt) const
{
    // Searched from the end, as the miniature drawn last covers the others.
    for (int i = static_cast<int>(m_tabFenetres.size()) - 1; i >= 0; --i)
        if (PtInRect(&m_tabFenetres[i].rc, pt)) return i;
    return -1;
}

// ---- Painting -------------------------------------------------------------------------------------------------------

void CApercuPosFenetre::OnPaint()
{
    // Made before the early return, because it validates the area; otherwise an empty pane would
    // go on receiving paint messages.
    CPaintDC clPeinture(this);
    RECT rc;
    GetClientRect(&rc);
    if (IsRectEmpty(&rc)) return;
    CDCDoubleBufferWnd clDC(&clPeinture, this);
    clDC.FillSolidRect(&rc, clHote(COULEUR_FOND));
    // All drawing below relies on this scale and origin, and so does the mouse until the next
    // painting.
    CalculeEchelle({rc.right, rc.bottom});
    clDC.SetBkMode(TRANSPARENT);
    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetTextColor(clHote(COULEUR_CADRE));
    for (int i = 0; i < CResolutionsApercu::NOMBRE; ++i)
        if (m_clResolutions.bVisible(i) && i != m_clResolutions.nGetReference()) DessineResolution(clDC, i);
    // The reference comes last: all screens share their top left corner, and its solid line must
    // not be covered by the dotted ones.
    DessineResolution(clDC, m_clResolutions.nGetReference());
    if (m_bTexte) DessineTextes(clDC);
    DessineFenetres(clDC);
    clDC.Recopie();
}

// The largest screen fills nine tenths of the pane in one direction, and stands in the middle of the other.
void CApercuPosFenetre::CalculeEchelle(SIZE taille)
{
    const SIZE ecran = CResolutionsApercu::TAILLES[m_clResolutions.nGetDerniere()];
    const SIZE marge{taille.cx / 10, taille.cy / 10};
    // Screen pixels per pixel of the pane. For 1440 x 900 in a pane of 400 x 400, 360 pixels
    // remain each way, giving 4 across and 2.5 down; the larger, 4, lets both fit.
    const float fX = static_cast<float>(ecran.cx) / static_cast<float>(taille.cx - marge.cx);
    const float fY = static_cast<float>(ecran.cy) / static_cast<float>(taille.cy - marge.cy);
    m_fEchelle = std::max(fX, fY);
    const auto nReste = [this](int nPlace, int nEcran) {
        return static_cast<int>(static_cast<float>(nPlace) - static_cast<float>(nEcran) / m_fEchelle) / 2;
    };
    // In that example x starts at the half margin, 20, and y at (400 - 225) / 2, rounded down to
    // 87.
    m_ptOrigine =
        fX > fY ? POINT{marge.cx / 2, nReste(taille.cy, ecran.cy)} : POINT{nReste(taille.cx, ecran.cx), marge.cy / 2};
}

void CApercuPosFenetre::DessineResolution(CDC& clDC, int nResolution) const
{
    const bool bReference = nResolution == m_clResolutions.nGetReference();
    const SIZE taille = CResolutionsApercu::TAILLES[nResolution];
    // Every screen starts at the same origin, so smaller ones lie in the top left of larger ones.
    const int x1 = m_ptOrigine.x, y1 = m_ptOrigine.y, x2 = x1 + static_cast<int>(taille.cx / m_fEchelle),
              y2 = y1 + static_cast<int>(taille.cy / m_fEchelle);
    Trace(clDC, bReference ? PS_SOLID : PS_DOT, clHote(bReference ? COULEUR_REFERENCE : COULEUR_CADRE),
          {{x1, y1}, {x2, y1}, {x2, y2}, {x1, y2}, {x1, y1}});
}

// Writes each size above the lower edge of its screen; of those that would lie over each other, the larger screen's.
void CApercuPosFenetre::DessineTextes(CDC& clDC) const
{
    std::vector<RECT> tabEcrits;
    const auto Ecrit = [&](int nResolution) {
        const SIZE taille = CResolutionsApercu::TAILLES[nResolution];
        const CXYString sTexte = sTaille(taille);
        const SIZE tailleTexte = clDC.GetTextExtent(sTexte, sTexte.nGetLongueur());
        const int xMilieu = m_ptOrigine.x + static_cast<int>(taille.cx / m_fEchelle) / 2,
                  yBas = m_ptOrigine.y + static_cast<int>(taille.cy / m_fEchelle);
        RECT rc{xMilieu - tailleTexte.cx / 2, yBas - tailleTexte.cy, xMilieu + tailleTexte.cx / 2, yBas};
        RECT rcCommun;
        // Just the texts really written are remembered, so one that was left out doesn't block
        // another.
        if (std::ranges::any_of(tabEcrits,
                                [&](const RECT& rcAutre) { return IntersectRect(&rcCommun, &rc, &rcAutre); }))
            return;
        clDC.DrawText(sTexte, sTexte.nGetLongueur(), &rc, DT_CENTER | DT_BOTTOM | DT_SINGLELINE | DT_NOCLIP);
        tabEcrits.push_back(rc);
    };
    // The reference is written first and so keeps its text even against a larger screen.
    Ecrit(m_clResolutions.nGetReference());
    for (int i = CResolutionsApercu::NOMBRE; i-- > 0;)
        if (m_clResolutions.bVisible(i) && i != m_clResolutions.nGetReference()) Ecrit(i);
}

void CApercuPosFenetre::DessineFenetres(CDC& clDC)
{
    // A window goes from one platform to another while it is open.
    const auto bMontree = [](const stFENETRE& st) {
        // A window needs a view and a platform that isn't mobile to be drawn.
        const CEFenetre* pclFenetre = st.pclDoc->pGetVueFenetre() ? st.pclDoc->pGetElementRacine() : nullptr;
        return pclFenetre && !pclFenetre->bPlateformeMobile();
    };
    const stFENETRE* pstActive = nullptr;
    // The last one that can be shown counts as active, even if hidden ones follow it in the list.
    for (const stFENETRE& st : m_tabFenetres)
        if (bMontree(st)) pstActive = &st;
    for (stFENETRE& st : m_tabFenetres) {
        if (!bMontree(st)) {
            // An emptied rectangle keeps the mouse from hitting a window that isn't drawn.
            st.rc = {};
        } else if (st.pclDoc == m_pclGlisse) {
            // The stored rectangle stays at the starting place during the drag, since the offset
            // is counted from there; just this copy is moved.
            RECT rc = st.rc;
            OffsetRect(&rc, m_ptDecalage.x, m_ptDecalage.y);
            DessineMiniature(clDC, st, true, rc);
        } else {
            DessineFenetre(clDC, st, &st == pstActive);
        }
    }
}

void CApercuPosFenetre::DessineFenetre(CDC& clDC, stFENETRE& st, bool bActive) const
{
    RECT rc = st.pclDoc->pGetElementRacine()->LitRectFenetre();
    // Such a window has no position of its own and is centred on the reference: 300 x 200 on 800 x
    // 600 comes to 250, 200. Another reference therefore moves it.
    if (st.nModeOuverture == OUVERTURE_CENTREECRAN) {
        const SIZE ecran = CResolutionsApercu::TAILLES[m_clResolutions.nGetReference()];
        OffsetRect(&rc, (ecran.cx - rc.nLargeur()) / 2 - rc.left, (ecran.cy - rc.nHauteur()) / 2 - rc.top);
    }
    const auto nPlace = [this](int n, int nOrigine) { return static_cast<int>(n / m_fEchelle) + nOrigine; };
    // Kept for the mouse, which works with what was painted last.
    st.rc = {nPlace(rc.left, m_ptOrigine.x), nPlace(rc.top, m_ptOrigine.y), nPlace(rc.right, m_ptOrigine.x),
             nPlace(rc.bottom, m_ptOrigine.y)};
    DessineMiniature(clDC, st, bActive, st.rc);
}

void CApercuPosFenetre::DessineMiniature(CDC& clDC, const stFENETRE& st, bool bActive, RECT rc) const
{
    DessineBord(clDC, rc, COLOR_3DFACE, COLOR_WINDOWFRAME);
    InflateRect(&rc, -1, -1);
    DessineBord(clDC, rc, COLOR_3DHIGHLIGHT, COLOR_3DSHADOW);
    // The inner border covers rc.right and rc.bottom themselves, so the area ends just before
    // them: a border from 10 to 50 leaves 11 to 49.
    RECT rcClient{rc.left + 1, rc.top + 1, rc.right, rc.bottom};
    InflateRect(&rc, -1, -1);
    if (IsRectEmpty(&rcClient)) return;

    if (st.bBarreTitre) {
        // The height of a real title bar at this scale, at least one pixel and not beyond the
        // area: 23 at scale 4 gives 5.
        const int nHauteur = std::max(static_cast<int>(GetSystemMetrics(SM_CYCAPTION) / m_fEchelle), 1);
        RECT rcTitre = rcClient;
        rcClient.top = rcTitre.bottom = std::min<int>(rcClient.top + nHauteur, rcClient.bottom);
        clDC.FillSolidRect(&rcTitre, GetSysColor(bActive ? COLOR_ACTIVECAPTION : COLOR_INACTIVECAPTION));
    }
    // Without a title bar to show the state, an inactive window is told apart by a darker area.
    clDC.FillSolidRect(&rcClient, GetSysColor(bActive || st.bBarreTitre ? COLOR_3DFACE : COLOR_3DSHADOW));
    // The mode comes from a property; a value outside the table gets no symbol.
    if (st.nModeOuverture >= 0 && st.nModeOuverture < std::ssize(s_tabModes))
        DessineSymboleMode(clDC, rc, s_tabModes[st.nModeOuverture].uSymbole);

    const CString& sTitre = st.pclDoc->GetTitle();
    const SIZE taille = clDC.GetTextExtent(sTitre);
    // A title that doesn't fit is left out rather than cut.
    if (taille.cx >= rc.nLargeur() || taille.cy >= rc.nHauteur()) return;
    const CEtatDC clEtat(&clDC);
    clDC.SetTextColor(GetSysColor(COLOR_WINDOWTEXT));
    clDC.DrawText(sTitre, &rc, DT_CENTER | DT_BOTTOM | DT_SINGLELINE | DT_NOPREFIX);
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

bool CApercuPosFenetre::bDedans(POINT pt) const
{
    RECT rc;
    GetClientRect(&rc);
    return PtInRect(&rc, pt) != FALSE;
}

void CApercuPosFenetre::InvalideGlissee()
{
    RECT rc = itCherche(m_pclGlisse)->rc;
    // One pixel more on each side, because the border is drawn on the right and bottom
    // coordinates, which a rectangle leaves out.
    InflateRect(&rc, 1, 1);
    OffsetRect(&rc, m_ptDecalage.x, m_ptDecalage.y);
    InvalidateRect(&rc);
}

void CApercuPosFenetre::FinitGlisser()
{
    m_pclGlisse = nullptr;
    // The capture may already belong to another window when OnMouseMove ends the drag, and must
    // then be left there.
    if (::GetCapture() == m_hWnd) ::ReleaseCapture();
    Redessine();
}

void CApercuPosFenetre::OnLButtonDown(UINT, POINT pt)
{
    int n = nFenetreSousPoint(pt);
    if (n < 0) return;
    // The reference to the document survives a new order of the list; the index n doesn't.
    CDocFenetre& clDoc = *m_tabFenetres[n].pclDoc;
    POSITION pos = clDoc.GetFirstViewPosition();
    CView* pclVue = pos ? clDoc.GetNextView(pos) : nullptr;
    CFrameWnd* pclCadre = pclVue ? pclVue->GetParentFrame() : nullptr;
    if (!pclCadre) return;
    if (ICadresHote* pclCadres = pGetApplicationHote()->pGetCadres()) pclCadres->ActiveCadre(pclCadre);
    // SetActiveView ignores a view that is already active, so null is set first to make it
    // activate again.
    pclCadre->SetActiveView(nullptr);
    pclCadre->SetActiveView(pclVue);

    n = nFenetreSousPoint(pt); // the windows may have changed their order
    // A centred window is activated but can't be dragged, as its place isn't taken from a
    // position.
    if (n < 0 || m_tabFenetres[n].nModeOuverture == OUVERTURE_CENTREECRAN) return;
    m_ptDepart = pt;
    m_ptDecalage = {};
    m_pclGlisse = m_tabFenetres[n].pclDoc;
    ::SetCapture(m_hWnd);
}

// Outside the pane the window goes back to where it was.
void CApercuPosFenetre::OnMouseMove(UINT, POINT pt)
{
    if (!m_pclGlisse) return;
    if (::GetCapture() != m_hWnd) return FinitGlisser(); // something else took the mouse
    if (!bDedans(pt)) pt = m_ptDepart;
    // Both places need repainting: this call uses the old offset, the one after the assignment
    // uses the new one.
    InvalideGlissee();
    m_ptDecalage = {pt.x - m_ptDepart.x, pt.y - m_ptDepart.y};
    InvalideGlissee();
}

void CApercuPosFenetre::OnLButtonUp(UINT, POINT pt)
{
    // Kept aside, since FinitGlisser clears the member.
    CDocFenetre* pclDoc = m_pclGlisse;
    if (!pclDoc) return;
    FinitGlisser();
    if (!bDedans(pt)) return;
    // Back to screen pixels: 10 in the pane at scale 4 are 40. A plain click gives 0 and 0, which
    // Deplace ignores.
    Deplace(*pclDoc, static_cast<int>((pt.x - m_ptDepart.x) * m_fEchelle),
            static_cast<int>((pt.y - m_ptDepart.y) * m_fEchelle));
}

void CApercuPosFenetre::Deplace(CDocFenetre& clDoc, int dx, int dy)
{
    if (dx == 0 && dy == 0) return;
    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    // Both coordinates are changed within one modification, so they belong together as one step
    // under the text of TEXTE_DEPLACEMENT.
    if (clContremaitre.DebutModificationId(TEXTE_DEPLACEMENT) != eEXECUTION::FAIT) return;
    // Read once, before the first change, so that both coordinates start from the same rectangle.
    const RECT rc = clDoc.pGetElementRacine()->LitRectFenetre();
    const auto bEcrit = [&](int nPropriete, int nAvant, int nEcart) {
        // A direction without movement counts as done and leaves its property alone.
        return nEcart == 0 ||
               clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nPropriete, CAny(nAvant + nEcart), 0),
                                      clDoc.pGetVueFenetre()) == eEXECUTION::FAIT;
    };
    // The vertical change is tried when the horizontal one has succeeded; the modification is
    // closed in either case.
    if (bEcrit(PROP_XINITIAL, rc.left, dx)) bEcrit(PROP_YINITIAL, rc.top, dy);
    clContremaitre.bFinModification();
}

// ---- The menu -------------------------------------------------------------------------------------------------------

void CApercuPosFenetre::OnContextMenu(CWnd*, POINT pt)
{
    // Loaded afresh each time, so the sizes inserted below don't pile up.
    CMenu clMenu;
    if (!clMenu.LoadMenu(IDENTIFIANT)) return;
    CMenu& clPopup = *clMenu.GetSubMenu(0);
    for (int i = 0; i < CResolutionsApercu::NOMBRE; ++i) {
        const CXYString sTexte = sTaille(CResolutionsApercu::TAILLES[i]);
        // Inserting at i puts the sizes in front of what the submenu already has, in the order of
        // TAILLES. The first submenu shows or hides, the second sets the reference.
        clPopup.GetSubMenu(0)->InsertMenu(i, MF_BYPOSITION | MF_STRING, ID_VISIBLE + i, sTexte);
        clPopup.GetSubMenu(1)->InsertMenu(i, MF_BYPOSITION | MF_STRING, ID_REFERENCE + i, sTexte);
    }
    POINT ptClient = pt;
    // The menu is placed in screen coordinates, the miniatures are stored in those of the pane.
    ScreenToClient(&ptClient);
    const int n = nFenetreSousPoint(ptClient);
    // Remembered for the commands of the menu, which carry no window; RetireFenetre clears it when
    // the window goes.
    m_pclMenu = n < 0 ? nullptr : m_tabFenetres[n].pclDoc;
    nAfficheMenuContextuel(clPopup, TPM_RIGHTBUTTON, pt.x, pt.y, this);
}

void CApercuPosFenetre::OnUpdateMenu(CCmdUI* pCmdUI)
{
    const UINT nId = pCmdUI->m_nID;
    if (nId == ID_TEXTE) {
        pCmdUI->Enable();
        pCmdUI->SetCheck(m_bTexte);
    } else if (nId >= ID_PREMIERMODE) {
        // Without a window under the mouse this gives end(), and all modes are disabled.
        const auto it = itCherche(m_pclMenu);
        const bool bFenetre = it != m_tabFenetres.end();
        pCmdUI->Enable(bFenetre);
        pCmdUI->SetRadio(bFenetre && it->nModeOuverture >= 0 && it->nModeOuverture < std::ssize(s_tabModes) &&
                         s_tabModes[it->nModeOuverture].nCommande == nId);
    } else if (nId >= ID_VISIBLE && nId < ID_VISIBLE + NOMBRE) {
        const int n = static_cast<int>(nId - ID_VISIBLE);
        // The reference stays checked and can't be unchecked, matching Bascule.
        pCmdUI->Enable(n != m_clResolutions.nGetReference());
        pCmdUI->SetCheck(m_clResolutions.bVisible(n));
    } else if (nId < ID_REFERENCE + NOMBRE) {
        pCmdUI->Enable();
        pCmdUI->SetRadio(static_cast<int>(nId - ID_REFERENCE) == m_clResolutions.nGetReference());
    }
}

void CApercuPosFenetre::OnToutes()
{
    m_clResolutions.MontreToutes();
    Redessine();
}

void CApercuPosFenetre::OnActuelle()
{
    // The screen is measured now, as its size may have changed since the start.
    m_clResolutions.FixeActuelle(tailleEcran());
    Redessine();
}

void CApercuPosFenetre::OnTexte()
{
    m_bTexte = !m_bTexte;
    Redessine();
}

void CApercuPosFenetre::OnReference(UINT nCommande)
{
    m_clResolutions.FixeReference(static_cast<int>(nCommande - ID_REFERENCE));
    Redessine();
}

void CApercuPosFenetre::OnVisible(UINT nCommande)
{
    m_clResolutions.Bascule(static_cast<int>(nCommande - ID_VISIBLE));
    Redessine();
}

void CApercuPosFenetre::OnModeOuverture(UINT nCommande)
{
    // The table has an entry for each of the six commands of the range, so the search succeeds,
    // and the position found is the mode.
    const auto it = std::ranges::find(s_tabModes, nCommande, [](const auto& st) { return st.nCommande; });
    ChangeModeOuverture(static_cast<int>(it - std::begin(s_tabModes)));
}

void CApercuPosFenetre::ChangeModeOuverture(int nMode)
{
    const auto it = itCherche(m_pclMenu);
    // Choosing the current mode again makes no change of the document.
    if (it == m_tabFenetres.end() || it->nModeOuverture == nMode) return;
    CDocFenetre& clDoc = *it->pclDoc;
    // The entry's own mode isn't set here; MetAJourFenetre reads it back from the window.
    clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_ATTMODEOUVREDESKTOP, CAny(nMode), 0),
                           clDoc.pGetVueFenetre());
}
