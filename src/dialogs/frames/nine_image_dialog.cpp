/*
 * Lets the user cut a picture into nine zones by four margins, hide zones, and choose between
 * stretching and repeating, with an optional preview window. The controls lead: dragging a bar or
 * clicking a zone writes to a control, then LitChamps reads the controls back into the decor,
 * redraws the surface and refreshes the preview. Margins are in pixels of one cell of the picture,
 * which the surface may show reduced. The preview reads picture and decor from the dialog by
 * reference, so the dialog closes it before closing itself.
 */
#include "dialogs/frames/nine_image_dialog.h"

#include "base/drawing/painting_service_access.h"
#include "base/text/dates_and_colours.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/module_state.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/filter_marks.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr UINT TEXTE_DIMENSION = 11338;
constexpr int FONCTION_REPETITION = 9, FONCTION_ZONES = 12;
constexpr int OPTION_REPETE = 1, OPTION_ETIRE = 2;
constexpr int MARGE_CLIQUABLE = 8;                           // a smaller zone has its check box
constexpr int BORD = 12;                                     // around the picture, where the bars end
constexpr int PRISE = 3;                                     // how near a bar is taken
constexpr SIZE SURFACE_MINI{320, 340}, IMAGE_MAXI{640, 480}; // a larger picture is drawn smaller
constexpr DWORD AFFICHAGE_ETIRE = 3, AFFICHAGE_REPETE = 4;
constexpr const char16_t* SURFACE = u"IMG_APERCU_100";

// The order left, top, right, bottom matters: an odd index means a bar that moves vertically, and
// index ^ 2 gives the facing side, 0 with 2 and 1 with 3.
constexpr struct
{
    const char16_t* pszChamp;
    LONG RECT::*pnMarge;
} s_tabMarges[] = {
    {u"MGAUCHE", &RECT::left}, {u"MHAUT", &RECT::top}, {u"MDROITE", &RECT::right}, {u"MBAS", &RECT::bottom}};

constexpr struct
{
    const char16_t* pszChamp;
    int stDECOR9IMAGE::*pnMode;
} s_tabModes[] = {{u"MODELARGEUR", &stDECOR9IMAGE::nModeLargeur},
                  {u"MODECENTRE", &stDECOR9IMAGE::nModeCentre},
                  {u"MODEHAUTEUR", &stDECOR9IMAGE::nModeHauteur}};

// Zones count from 0 and their check boxes from 1: the centre, zone 4, has INT_5.
CXYString sCocheZone(int nZone) { return sChaineFormatee(u"INT_%d", nZone + 1); }

// The zone that the inner rectangle's edges cut out of the outer one.
RECT rcZoneEntre(const RECT& rcTout, const RECT& rcCentre, int nZone)
{
    // Zones run row by row: zone 5 has column 2 and row 1, the right end of the middle row.
    const LONG x[] = {rcTout.left, rcCentre.left, rcCentre.right, rcTout.right};
    const LONG y[] = {rcTout.top, rcCentre.top, rcCentre.bottom, rcTout.bottom};
    return {x[nZone % 3], y[nZone / 3], x[nZone % 3 + 1], y[nZone / 3 + 1]};
}

// A margin that is larger than the rectangle counts as none.
RECT rcDansMarges(const RECT& rc, const RECT& rcMarges)
{
    // Each margin is tested alone, so two of 30 in a length of 40 are both kept and the centre
    // comes out inverted. Code that uses the zones has to accept such a rectangle as empty.
    const auto n = [](LONG nMarge, LONG nLongueur) { return nMarge < 0 || nMarge > nLongueur ? 0 : nMarge; };
    const LONG cx = rc.nLargeur(), cy = rc.nHauteur();
    return {rc.left + n(rcMarges.left, cx), rc.top + n(rcMarges.top, cy), rc.right - n(rcMarges.right, cx),
            rc.bottom - n(rcMarges.bottom, cy)};
}

void DessineDamier(CDC& clDC, const RECT& rc)
{
    constexpr int CASE = 6;
    // The squares are counted from the rectangle's own corner and cut at its far edges; an empty
    // or inverted rectangle draws nothing.
    for (LONG y = rc.top; y < rc.bottom; y += CASE)
        for (LONG x = rc.left; x < rc.right; x += CASE)
            clDC.FillSolidRect(x, y, std::min<int>(CASE, rc.right - x), std::min<int>(CASE, rc.bottom - y),
                               ((x - rc.left) / CASE + (y - rc.top) / CASE) % 2 ? RGB(200, 200, 200)
                                                                                : RGB(255, 255, 255));
}

void DessineImage(CDC& clDC, IImagePeinture& clImage, const RECT& rc, DWORD dwAffichage, int nTransparence)
{
    // Without the painting service no options can be made, and the picture is drawn with those it
    // has.
    if (g_pclImageMain) {
        const auto pclOptions = CTReference<IOptionsDessin>::Adopte(g_pclImageMain->pCreeOptionsDessin());
        pclOptions->FixeDrapeaux(dwAffichage);
        pclOptions->FixeMode(nTransparence);
        clImage.FixeOptionsDessin(pclOptions.pclGet());
    }
    clImage.FixeRectangle(rc);
    clImage.Dessine(clDC.GetSafeHdc());
}

} // namespace

// The starting decor is kept apart for Annule. When the given one is blank the default takes its
// place in both copies, so cancelling gives the default and not the blank record.
CFDecor9Image::CFDecor9Image(const CXYString& sImage, const RECT& rcChamp, const stDECOR9IMAGE& stDecor,
                             const stINFOIMAGE9& stInfo, HWND hParent, IFilterFoncEd* pclFiltre)
    : CKXDialogPilot(u"Decor9Images", hParent),
      m_sImage(sImage),
      m_rcChamp(rcChamp),
      m_stInitial(stDecor == stDECOR9IMAGE{} ? DECOR9IMAGE_DEFAUT : stDecor), // none was chosen yet
      m_stDecor(m_stInitial),
      m_stInfo(stInfo),
      m_pclFiltre(pclFiltre)
{
    // The picture's size is divided by these numbers, and the clamps in OnRechargeImage need an
    // upper bound of at least 1.
    m_stInfo.nColonnes = std::max(m_stInfo.nColonnes, 1);
    m_stInfo.nLignes = std::max(m_stInfo.nLignes, 1);
}

CFDecor9Image::~CFDecor9Image() = default;

CKXDialog::tACTIONS CFDecor9Image::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OUVREAPERCU", &CFDecor9Image::OnOuvreApercu},
                                {u"MODIFMARGE", &CFDecor9Image::LitChamps},
                                {u"DEPLACEFENETRE", &CFDecor9Image::OnDeplaceFenetre},
                                {u"MODIFZONEVISIBLE", &CFDecor9Image::LitChamps},
                                {u"RechargeImage", &CFDecor9Image::OnRechargeImage}});
    return s_cl;
}

CTReference<IImagePeinture> CFDecor9Image::pCreeImageSelectionnee() const
{
    // The result is null when there is no file name, no empty picture can be made, or the file
    // does not load; callers have to test it.
    CTReference<IImagePeinture> pclImage = m_sImage.bEstVide() ? nullptr : pCreeImageVide();
    if (!pclImage || !pclImage->bChargeFichier(m_sImage)) return nullptr;
    if (m_stInfo.nColonnes == 1 && m_stInfo.nLignes == 1) return pclImage;
    // Columns and rows count from 1: with 3 columns in a width of 302, a cell is 100 wide and
    // column 2 covers 100 to 200. The 2 pixels left over belong to no cell.
    const int cx = pclImage->nGetLargeur() / m_stInfo.nColonnes, cy = pclImage->nGetHauteur() / m_stInfo.nLignes;
    return CTReference<IImagePeinture>::Adopte(
        pclImage->pCoupe({(m_nColonne - 1) * cx, (m_nLigne - 1) * cy, m_nColonne * cx, m_nLigne * cy}));
}

// ---- Controls ------------------------------------------------------------------------------------------------------

void CFDecor9Image::nInitDialogue()
{
    ChangePlanFenetre(m_stInfo.nMode ? 1 : 2);
    CKXDialogPilot::nInitDialogue();
    for (const auto& [pszChamp, nNombre] : {std::pair(u"IMAGEX", m_stInfo.nColonnes), {u"IMAGEY", m_stInfo.nLignes}}) {
        EcritPropChamp(pszChamp, PROP_BORNEMAX, nNombre);
        EcritValeurChampEntier(pszChamp, 1);
    }
    AfficheMasqueChamp(u"GRImageXY", m_stInfo.nColonnes > 1 || m_stInfo.nLignes > 1);
    // The controls must be filled before LitChamps runs at the end, since it overwrites the decor
    // with what they hold.
    RemplitChamps();
    PrepareSurface();
    if (CXYString sTexte; !IsRectEmpty(&m_rcChamp)) {
        bFormateRessourceXY(TEXTE_DIMENSION, sTexte, m_rcChamp.nLargeur(), m_rcChamp.nHauteur());
        EcritValeurChamp(u"LIBINFO", sTexte);
    }
    if (m_pclFiltre) MarqueSelonFiltre();
    for (const auto& st : s_tabModes) AfficheMasqueChamp(st.pszChamp, m_stInfo.bAvecModes);
    LitChamps();
}

void CFDecor9Image::RemplitChamps()
{
    for (int i = 0; i < std::ssize(m_stDecor.tabZones); ++i)
        EcritBooleenChampLigne1(sCocheZone(i), m_stDecor.tabZones[i] != 0);
    for (const auto& st : s_tabMarges) EcritValeurChampEntier(st.pszChamp, m_stDecor.rcMarges.*st.pnMarge);
    // Any mode other than 0 selects the repeating row; LitChamps does the reverse and takes
    // everything but that row as stretching.
    for (const auto& st : s_tabModes)
        EcritValeurChampEntier(st.pszChamp, m_stDecor.*st.pnMode ? OPTION_REPETE : OPTION_ETIRE);
}

void CFDecor9Image::MarqueSelonFiltre()
{
    const stFFReponse stRepete = stFiltreFoncPourElement(*m_pclFiltre, FONCTION_REPETITION, nullptr, nullptr);
    // Only the repeating row of each list is marked, whereas the answer for the zones applies to
    // whole groups of controls.
    for (const auto& st : s_tabModes) nColoreLigneFiltre(stRepete, st.pszChamp, OPTION_REPETE);
    const stFFReponse stZones = stFiltreFoncPourElement(*m_pclFiltre, FONCTION_ZONES, nullptr, nullptr);
    for (const char16_t* pszGroupe : {u"GR_ZONESVISIBLES", u"GR_LEGENDE"}) nAppliqueEtatFiltre(pszGroupe, stZones);
}

void CFDecor9Image::PrepareSurface()
{
    m_pclImage = pCreeImageSelectionnee();
    // Without a picture the former cell size stays, because rcGetImage divides by it.
    if (m_pclImage) m_tailleCellule = {m_pclImage->nGetLargeur(), m_pclImage->nGetHauteur()};
    const RECT rcImage = rcGetImage();
    // The surface has to hold the whole picture and its border: a picture 640 wide starts at 12
    // and ends at 652, which asks for 664.
    EcritPropChamp(SURFACE, PROP_LARGEURMIN, std::max<int>(SURFACE_MINI.cx, rcImage.right + BORD));
    EcritPropChamp(SURFACE, PROP_HAUTEURMIN, std::max<int>(SURFACE_MINI.cy, rcImage.bottom + BORD));
    m_clSurface.Ajoute(m_clSurface.m_tabPaint, this, &CFDecor9Image::OnPaint);
    m_clSurface.Ajoute(m_clSurface.m_tabMouseMove, this, &CFDecor9Image::OnMouseMove);
    m_clSurface.Ajoute(m_clSurface.m_tabLButtonDown, this, &CFDecor9Image::OnLButtonDown);
    // Windows sends a double click message in place of the second press of a quick pair; without
    // this line that press would neither toggle a zone nor take a bar.
    m_clSurface.Ajoute(m_clSurface.m_tabLButtonDblClk, this, &CFDecor9Image::OnLButtonDown);
    m_clSurface.Ajoute(m_clSurface.m_tabLButtonUp, this, &CFDecor9Image::OnLButtonUp);
    m_clSurface.Prend(SURFACE);
}

void CFDecor9Image::LitChamps()
{
    for (int i = 0; i < std::ssize(m_stDecor.tabZones); ++i)
        m_stDecor.tabZones[i] = nLitValeurChampInd(sCocheZone(i), 1);
    // Tells whether some margin is too narrow for its zones to be clicked on the picture, in which
    // case the check boxes are shown. The loop also stores each margin inside its test; |=
    // evaluates it for every side, where a short-circuit would skip some.
    bool bPetiteMarge = false;
    for (const auto& st : s_tabMarges)
        bPetiteMarge |= (m_stDecor.rcMarges.*st.pnMarge = nLitValeurChamp(st.pszChamp)) < MARGE_CLIQUABLE;
    for (std::size_t i = 0; m_pclImage && i < std::size(s_tabMarges); ++i) { // up to the bar that faces it
        // All four margins were stored by the loop above, so the facing one is current. In a cell
        // 100 wide with a right margin of 30, the left one may go to 70; if it is already 80 the
        // bound is 80, so that the present value stays within it.
        const LONG nMarge = m_stDecor.rcMarges.*s_tabMarges[i].pnMarge,
                   nEnFace = m_stDecor.rcMarges.*s_tabMarges[i ^ 2].pnMarge,
                   nPlace = (i % 2 ? m_tailleCellule.cy : m_tailleCellule.cx) - std::max<LONG>(nEnFace, 0);
        EcritPropChamp(s_tabMarges[i].pszChamp, PROP_BORNEMAX, static_cast<int>(std::max(nMarge, nPlace)));
    }
    for (const auto& st : s_tabModes) m_stDecor.*st.pnMode = nLitValeurChamp(st.pszChamp) == OPTION_REPETE;
    AfficheMasqueChamp(u"GR_ZONESVISIBLES", bPetiteMarge);
    m_clSurface.Redessine();
    // Comes last because the preview paints from the decor that was just read.
    if (bApercuOuvert()) m_pclApercu->RafraichitApercu();
}

void CFDecor9Image::OnRechargeImage()
{
    // The typed number may lie outside the grid, and the cut would then fall outside the picture.
    // The cell size is not measured again, as the cells are all equal.
    m_nColonne = std::clamp(nLitValeurChamp(u"IMAGEX"), 1, m_stInfo.nColonnes);
    m_nLigne = std::clamp(nLitValeurChamp(u"IMAGEY"), 1, m_stInfo.nLignes);
    m_pclImage = pCreeImageSelectionnee();
    LitChamps();
}

void CFDecor9Image::OnOuvreApercu()
{
    // The same action opens and closes the preview. The object remains after its window has
    // closed, so it is destroyed here in both cases before a new one is made.
    const bool bFerme = bApercuOuvert();
    if (bFerme) m_pclApercu->nFinDialogue();
    m_pclApercu.reset();
    if (bFerme) return;
    const SIZE taille = rcGetImage().GetTaille();
    m_pclApercu = std::make_unique<CFApercu9Images>(RECT{0, 0, taille.cx + 2, taille.cy + 2}, *this, pHandleFenetre());
    m_pclApercu->m_nModeAffichage = m_stInfo.nModeAffichage;
    m_bApercuFerme = false;
    // A preview that fails to open still exists, so the flag is what keeps it from being treated
    // as open.
    if (m_pclApercu->nOuvreNonModal() != 0) m_bApercuFerme = true;
}

void CFDecor9Image::OnDeplaceFenetre()
{
    if (bApercuOuvert()) m_pclApercu->PlaceACoteDuDecor();
}

void CFDecor9Image::Valide()
{
    // Takes in what was typed last, even if no change action was sent for it.
    LitChamps();
    CKXDialogPilot::Valide();
}

void CFDecor9Image::Annule()
{
    // A caller that asks for the decor after a cancel gets the one the dialog started with.
    m_stDecor = m_stInitial;
    CKXDialogPilot::Annule();
}

void CFDecor9Image::nFinDialogue()
{
    // The preview holds a reference to this dialog and paints from it, so it goes first.
    if (bApercuOuvert()) m_pclApercu->nFinDialogue();
    m_clSurface.Relache();
    CKXDialogPilot::nFinDialogue();
}

// ---- The picture and its bars --------------------------------------------------------------------------------------

// The picture stays where it is when the window grows, which may happen while a bar is held.
RECT CFDecor9Image::rcGetImage() const
{
    // One scale for both directions, never above 1: a cell of 1280 by 480 gives 0.5 and is shown
    // as 640 by 240.
    const double dEchelle = std::min({1.0, static_cast<double>(IMAGE_MAXI.cx) / m_tailleCellule.cx,
                                      static_cast<double>(IMAGE_MAXI.cy) / m_tailleCellule.cy});
    // At least one pixel, because BougeMarge divides by the size shown and a very long, thin
    // picture could round to 0.
    const LONG cx = std::max(1, nArrondi(m_tailleCellule.cx * dEchelle)),
               cy = std::max(1, nArrondi(m_tailleCellule.cy * dEchelle));
    // Centred in the smallest surface and not in the present one, which is what keeps the picture
    // still. The picture of 640 by 240 starts at x = 12, the border, and y = 50.
    const LONG x = std::max<LONG>(BORD, (SURFACE_MINI.cx - cx) / 2);
    const LONG y = std::max<LONG>(BORD, (SURFACE_MINI.cy - cy) / 2);
    return {x, y, x + cx, y + cy};
}

RECT CFDecor9Image::rcGetBarres() const
{
    const RECT rcImage = rcGetImage(),
               rc = rcDansMarges({0, 0, m_tailleCellule.cx, m_tailleCellule.cy}, m_stDecor.rcMarges);
    // Turns a place in the cell into one on the surface: in a cell 1280 wide shown as 640 from x =
    // 12, a right margin of 100 is at 1180, which gives 590 and then 602.
    const auto x = [&](LONG n) { return rcImage.left + MulDiv(n, rcImage.nLargeur(), m_tailleCellule.cx); };
    const auto y = [&](LONG n) { return rcImage.top + MulDiv(n, rcImage.nHauteur(), m_tailleCellule.cy); };
    return {x(rc.left), y(rc.top), x(rc.right), y(rc.bottom)};
}

RECT CFDecor9Image::rcGetZone(int nZone) const { return rcZoneEntre(rcGetImage(), rcGetBarres(), nZone); }

int CFDecor9Image::nBarreSous(POINT pt) const
{
    const RECT rcBarres = rcGetBarres();
    // One more than the reach, as the test is strict: distances of 0 to 3 count. At equal distance
    // the first in the table wins, so left goes before right when the two meet.
    int nProche = -1, nDistanceMin = PRISE + 1;
    for (int i = 0; i < 4; ++i)
        if (const int n = std::abs((i % 2 ? pt.y : pt.x) - rcBarres.*s_tabMarges[i].pnMarge); n < nDistanceMin)
            nProche = i, nDistanceMin = n;
    return nProche;
}

int CFDecor9Image::nZoneSous(POINT pt) const
{
    for (int i = 0; i < std::ssize(m_stDecor.tabZones); ++i)
        if (const RECT rc = rcGetZone(i); PtInRect(&rc, pt)) return i;
    return -1;
}

void CFDecor9Image::OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st)
{
    constexpr COLORREF CL_FOND = RGB(250, 250, 250), CL_BARRE = RGB(220, 40, 40), CL_SURVOL = RGB(0, 120, 215);
    CDC& clDC = st.clDC;
    const RECT rcImage = rcGetImage(), rcBarres = rcGetBarres();
    const COLORREF clOmbre = GetSysColor(COLOR_BTNSHADOW);
    // Painting goes from back to front: the background, the picture, the chequers over hidden
    // zones, the frame of the zone under the mouse, and the bars on top.
    clDC.FillSolidRect(&st.rcClient, CL_FOND);
    clDC.Draw3dRect(&st.rcClient, clOmbre, clOmbre);
    clDC.Draw3dRect(rcImage.left - 1, rcImage.top - 1, rcImage.nLargeur() + 2, rcImage.nHauteur() + 2, clOmbre,
                    clOmbre);
    if (m_pclImage) DessineImage(clDC, *m_pclImage, rcImage, AFFICHAGE_ETIRE, 1);
    for (int i = 0; i < std::ssize(m_stDecor.tabZones); ++i)
        if (!m_stDecor.tabZones[i]) DessineDamier(clDC, rcGetZone(i));
    // With no zone under the mouse the rectangle is empty and nothing is framed; otherwise three
    // nested rectangles make a border 3 pixels thick.
    if (RECT rc = m_nZoneSurvolee < 0 ? RECT{} : rcGetZone(m_nZoneSurvolee); !IsRectEmpty(&rc))
        for (int i = 0; i < 3; ++i, InflateRect(&rc, -1, -1)) clDC.Draw3dRect(&rc, CL_SURVOL, CL_SURVOL);
    // The bars cross the whole surface, as nBarreSous looks at one coordinate only and lets them
    // be taken outside the picture as well.
    for (const LONG x : {rcBarres.left, rcBarres.right}) clDC.FillSolidRect(x, 0, 1, st.rcClient.bottom, CL_BARRE);
    for (const LONG y : {rcBarres.top, rcBarres.bottom}) clDC.FillSolidRect(0, y, st.rcClient.right, 1, CL_BARRE);
}

void CFDecor9Image::OnMouseMove(STSouris& st)
{
    // The button's state is checked as well, so that a release that was not received here does not
    // leave the bar following the mouse.
    if (m_nBarreTenue >= 0 && (st.nTouches & MK_LBUTTON)) return BougeMarge(st.pt);
    const int nBarre = nBarreSous(st.pt);
    SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(nBarre < 0 ? IDC_ARROW : nBarre % 2 ? IDC_SIZENS : IDC_SIZEWE)));
    // A bar within reach takes precedence over the zone below it, as it does for a click. The
    // surface is redrawn only when the zone changes, not at each move.
    if (const int nZone = nBarre < 0 ? nZoneSous(st.pt) : -1; std::exchange(m_nZoneSurvolee, nZone) != nZone)
        m_clSurface.Redessine();
}

void CFDecor9Image::OnLButtonDown(STSouris& st)
{
    m_nBarreTenue = nBarreSous(st.pt);
    const int nZone = nZoneSous(st.pt);
    if (m_nBarreTenue >= 0 || nZone < 0) return;
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    // The check box is changed and not the decor, which LitChamps would overwrite from the box.
    EcritBooleenChampLigne1(sCocheZone(nZone), !m_stDecor.tabZones[nZone]);
    LitChamps();
}

// A bar stops at its edge of the picture, and at the bar that faces it.
void CFDecor9Image::BougeMarge(POINT pt)
{
    const auto& stMarge = s_tabMarges[m_nBarreTenue];
    const RECT rcImage = rcGetImage();
    // The edge that the margin is measured from, and the bar that it must not pass.
    const LONG nBord = rcImage.*stMarge.pnMarge, nEnFace = rcGetBarres().*s_tabMarges[m_nBarreTenue ^ 2].pnMarge;
    // For the right and bottom bars the edge has the larger coordinate, so the bounds are put in
    // order first; std::clamp requires it.
    const LONG nPlace = std::clamp(m_nBarreTenue % 2 ? pt.y : pt.x, std::min(nBord, nEnFace), std::max(nBord, nEnFace));
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    // The zones change shape during the drag, and no zone should stay framed meanwhile; LitChamps
    // redraws.
    m_nZoneSurvolee = -1;
    const int nMarge = std::abs(nPlace - nBord);
    // Back from surface pixels to cell pixels: 100 on a picture shown 640 wide for a cell of 1280
    // gives a margin of 200.
    EcritValeurChampEntier(stMarge.pszChamp, m_nBarreTenue % 2
                                                 ? MulDiv(nMarge, m_tailleCellule.cy, rcImage.nHauteur())
                                                 : MulDiv(nMarge, m_tailleCellule.cx, rcImage.nLargeur()));
    LitChamps();
}

// ---- Preview -------------------------------------------------------------------------------------------------------

CFApercu9Images::CFApercu9Images(const RECT& rcApercu, CFDecor9Image& clDecor, HWND hParent)
    : CKXDialogPilot(u"Apercu9Images", hParent), m_clDecor(clDecor), m_rcApercu(rcApercu)
{
}

void CFApercu9Images::PlaceACoteDuDecor()
{
    RECT rc{};
    GetWindowRect(m_clDecor.pHandleFenetre(), &rc);
    // The preview keeps its size and does not take the focus from the dialog, which calls this
    // again whenever it is moved.
    SetWindowPos(pHandleFenetre(), nullptr, rc.right, rc.top, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CFApercu9Images::nInitDialogue()
{
    constexpr int TAILLE_MIN = 100;
    PlaceACoteDuDecor();
    EcritPropChamp(MAFENETRE, PROP_HAUTEURVIVANTE, std::max<int>(TAILLE_MIN, m_rcApercu.nHauteur() + 120));
    EcritPropChamp(MAFENETRE, PROP_LARGEURVIVANTE, std::max<int>(TAILLE_MIN, m_rcApercu.nLargeur() + 20));
    CKXDialogPilot::nInitDialogue();
    m_clSurface.Ajoute(m_clSurface.m_tabPaint, this, &CFApercu9Images::OnPaint);
    m_clSurface.Prend(u"IMG_APERCU");
    // Loads the first picture; until then OnPaint has nothing to draw.
    RafraichitApercu();
}

void CFApercu9Images::RafraichitApercu()
{
    // When no picture can be made, the last good one stays on view.
    if (auto pclImage = m_clDecor.pCreeImageSelectionnee()) m_pclImage = std::move(pclImage);
    m_clSurface.Redessine();
}

void CFApercu9Images::OnPaint(CWndSubMereEditInPlace::STCallbackPaint& st)
{
    if (!m_pclImage) return;
    const stDECOR9IMAGE& stDecor = m_clDecor.stGetDecor();
    const RECT rcImage{0, 0, m_pclImage->nGetLargeur(), m_pclImage->nGetHauteur()};
    for (int i = 0; i < std::ssize(stDecor.tabZones); ++i) {
        const RECT rcDe = rcZoneEntre(rcImage, rcDansMarges(rcImage, stDecor.rcMarges), i);
        // The same margins apply to the picture and to the window, so the corners keep their size
        // and the middle takes the difference: with margins of 20, a centre 60 wide in a picture
        // of 100 becomes 260 in a window of 300.
        const RECT rcVers = rcZoneEntre(st.rcClient, rcDansMarges(st.rcClient, stDecor.rcMarges), i);
        if (!stDecor.tabZones[i] || IsRectEmpty(&rcDe) || IsRectEmpty(&rcVers)) continue;
        const bool bMilieuX = i % 3 == 1, bMilieuY = i / 3 == 1;
        // Zones 1 and 7 follow the width mode, 3 and 5 the height mode, and 4 the centre mode; the
        // four corners never repeat.
        const bool bRepete =
            bMilieuX ? (bMilieuY ? stDecor.nModeCentre : stDecor.nModeLargeur) : bMilieuY && stDecor.nModeHauteur;
        if (const auto pclZone = CTReference<IImagePeinture>::Adopte(m_pclImage->pCoupe(rcDe)))
            DessineImage(st.clDC, *pclZone, rcVers, bRepete ? AFFICHAGE_REPETE : AFFICHAGE_ETIRE, m_nModeAffichage);
    }
}

void CFApercu9Images::Annule()
{
    CKXDialogPilot::Annule();
    // The decor dialog still owns this object after it closes, so it is told here as well as in
    // nFinDialogue.
    m_clDecor.NotifieFermetureApercu();
}

void CFApercu9Images::nFinDialogue()
{
    // The paint handler refers to this object, so the surface is let go before the window ends.
    m_clSurface.Relache();
    m_clDecor.NotifieFermetureApercu();
    CKXDialogPilot::nFinDialogue();
}
