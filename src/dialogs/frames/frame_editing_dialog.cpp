/*
 * Turns mouse events on a drawing surface into a selection of lines and corners, and into new
 * roundings for the corners. Initialise binds the surface to its owner's frame description; from
 * then on the zones are placed from GetRectCadre whenever the size changes. A press updates the
 * selection and may hold a corner, a move drags the held corner and writes to the description, and
 * the release lets it go. Editors learn of this through m_tabSurSelection and m_tabSurCoinDeplace
 * and ask for the selection as a mask of four bits.
 */
#include "dialogs/frames/frame_editing_dialog.h"

#include "dialogs/frames/frame_editors.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {

constexpr DWORD DELAI_DEPLACEMENT = 70; // milliseconds; a shorter press is only a click
constexpr unsigned TOUS = 0xF;

// Gives a mask with one bit for each selected zone: with zones 0 and 3 selected it is 1 | 8 = 9,
// and with all four it equals TOUS.
template <class T>
unsigned nChoisies(const T& tabZones)
{
    unsigned n = 0;
    for (const CZoneTrackingBase& cl : tabZones) n |= unsigned{cl.m_bSelectionnee} << cl.nGetNumero();
    return n;
}

// The first zone in the array that contains the point, or null. The pointer leads into the
// caller's array, which is why m_pclCoinTenu can keep it between messages.
template <class T>
auto* pclZoneSous(T& tabZones, POINT pt)
{
    const auto it = std::ranges::find_if(tabZones, [&](const auto& cl) { return cl.bContientPoint(pt); });
    return it == tabZones.end() ? nullptr : &*it;
}

} // namespace

void CKXDialEditCadreMain::FixeTailleCadre(SIZE taille, int nZoom)
{
    m_tailleCadre = taille;
    m_stEchelle.nZoom = std::max(nZoom, 1);
    RecalculeZones();
}

void CKXDialEditCadreMain::Initialise(const char16_t* pszChamp, IDescriptionCadre* pclCadre)
{
    // A null frame detaches the surface: all zones are deselected, the window is released and the
    // method ends there. Otherwise the description must outlive its use here, because only the
    // pointer is kept. The zones are placed after Prend, since GetRectCadre gives an empty
    // rectangle while there is no window.
    m_pclCadre = pclCadre;
    m_pclCoinTenu = nullptr;
    for (CZoneTrackingBase* pcl : tabZones())
        pcl->m_bSelectionnee =
            pclCadre && (pcl->bEstTrait() ? pclCadre->m_bTraitsModifiables : pclCadre->m_bCoinsModifiables);
    CWndSubMereEditInPlace& cl = m_clSurface;
    cl.Relache();
    if (!pclCadre) return;
    cl.Ajoute(cl.m_tabPaint, this, &CKXDialEditCadreMain::OnPaint);
    cl.Ajoute(cl.m_tabSize, this, &CKXDialEditCadreMain::OnSize);
    cl.Ajoute(cl.m_tabMouseMove, this, &CKXDialEditCadreMain::OnMouseMove);
    cl.Ajoute(cl.m_tabLButtonDown, this, &CKXDialEditCadreMain::OnLButtonDown);
    cl.Ajoute(cl.m_tabLButtonUp, this, &CKXDialEditCadreMain::OnLButtonUp);
    cl.Ajoute(cl.m_tabLButtonDblClk, this, &CKXDialEditCadreMain::OnLButtonDblClk);
    cl.Prend(pszChamp);
    RecalculeZones();
}

void CKXDialEditCadreMain::AssocieEditeurs(CKXDialEditCadreCoin& clCoins, CKXDialEditCadreTrait& clTraits)
{
    // The redraw is hooked up on the first call only, so that associating the editors again
    // doesn't redraw twice for one change.
    if (!std::exchange(m_bEditeursAssocies, true))
        for (tCALLBACKSVOID* ptab : {&clCoins.m_tabSurModification, &clTraits.m_tabSurModification})
            AjouteCallBack(*ptab, this, &CKXDialEditCadreMain::Redessine);
    clCoins.AssocieCadre(*this);
    clTraits.AssocieCadre(*this);
}

stRectPositionTaille CKXDialEditCadreMain::GetRectCadre() const
{
    if (!m_clSurface.GetSafeHwnd()) return {};
    RECT rcClient{};
    m_clSurface.GetClientRect(&rcClient);
    // With a client area of 600 by 240 and a frame of 560 by 100, x is 20 and y is 70, which gives
    // 20, 70, 580, 170. A frame size of 0 by 0 takes the whole client area less the margins: 20,
    // 20, 580, 220.
    const SIZE taille = m_tailleCadre.cx || m_tailleCadre.cy ? m_tailleCadre : SIZE{rcClient.right, rcClient.bottom};
    const LONG x = std::max<LONG>((rcClient.right - taille.cx) / 2, MARGE);
    const LONG y = std::max<LONG>((rcClient.bottom - taille.cy) / 2, MARGE);
    return stRectPositionTaille(
        RECT{x, y, std::min(x + taille.cx, rcClient.right - MARGE), std::min(y + taille.cy, rcClient.bottom - MARGE)});
}

// ---- Zones ---------------------------------------------------------------------------------------------------------

std::vector<CZoneTrackingBase*> CKXDialEditCadreMain::tabZones()
{
    // The order matters to OnPaint: corners come last and are drawn over the lines. The pointers
    // lead to the members themselves, so changes made through them stay.
    std::vector<CZoneTrackingBase*> tab;
    for (CTrait& cl : m_tabTraits) tab.push_back(&cl);
    for (CCoin& cl : m_tabCoins) tab.push_back(&cl);
    return tab;
}

void CKXDialEditCadreMain::RecalculeZones()
{
    for (CZoneTrackingBase* pcl : tabZones()) pcl->Place(GetRectCadre(), m_pclCadre, m_stEchelle);
}

CZoneTrackingBase* CKXDialEditCadreMain::pGetZone(tCOTES nCotes)
{
    for (CZoneTrackingBase* pcl : tabZones())
        if (pcl->GetCotes() == nCotes) return pcl;
    return nullptr;
}

unsigned CKXDialEditCadreMain::nGetCoinsChoisis() const { return nChoisies(m_tabCoins); }
unsigned CKXDialEditCadreMain::nGetTraitsChoisis() const { return nChoisies(m_tabTraits); }

void CKXDialEditCadreMain::ChangeZone(tCOTES nCotes, bool bSelectionnee)
{
    CZoneTrackingBase* pclZone = pGetZone(nCotes);
    // A zone that already has the wanted state calls nobody back. This also ends the round trip
    // when an editor answers a selection by setting its own buttons.
    if (!pclZone || std::exchange(pclZone->m_bSelectionnee, bSelectionnee) == bSelectionnee) return;
    nAppelleCallBacks(m_tabSurSelection);
    Redessine();
}

void CKXDialEditCadreMain::Survole(tCOTES nCotes, bool bSurvolee)
{
    if (CZoneTrackingBase* pclZone = pGetZone(nCotes)) pclZone->m_bSurvolee = bSurvolee;
    Redessine();
}

void CKXDialEditCadreMain::Choisit(CZoneTrackingBase& clZone, bool bMultiple)
{
    // Without a modifier key the zone is cleared with the others and then flipped, so it always
    // ends up selected, alone. With one, it is flipped and the others keep their state.
    if (!bMultiple)
        for (CZoneTrackingBase* pcl : tabZones()) pcl->m_bSelectionnee = false;
    clZone.m_bSelectionnee = !clZone.m_bSelectionnee;
}

// ---- Painting and mouse --------------------------------------------------------------------------------------------

void CKXDialEditCadreMain::OnPaint(STCallbackPaint& st)
{
    for (const auto& pcl : std::vector(m_tabPaint)) pcl->Appelle(st);
    for (const CZoneTrackingBase* pcl : tabZones()) pcl->Dessine(st.clDC);
}

// A handle lies over the bands: it alone is taken, so that a selection of corners can be dragged together.
void CKXDialEditCadreMain::OnLButtonDown(STSouris& st)
{
    const bool bMultiple = st.nTouches & (MK_SHIFT | MK_CONTROL);
    CCoin* pclCoin = pclZoneSous(m_tabCoins, st.pt);
    // A plain press on a corner that is already selected changes nothing, which keeps the group
    // for the drag. With Shift or Ctrl it is deselected, and then it isn't held either.
    if (pclCoin && (bMultiple || !pclCoin->m_bSelectionnee)) Choisit(*pclCoin, bMultiple);
    for (CTrait& cl : m_tabTraits)
        if (!pclCoin && cl.bContientPoint(st.pt)) Choisit(cl, bMultiple);
    m_pclCoinTenu = pclCoin && pclCoin->m_bSelectionnee ? pclCoin : nullptr;
    m_ptAppui = st.pt;
    m_dwAppui = GetTickCount();
    nAppelleCallBacks(m_tabSurSelection);
    Redessine();
}

void CKXDialEditCadreMain::OnMouseMove(STSouris& st)
{
    // The subtraction is unsigned and stays right when the tick count wraps around. The button is
    // tested as well, in case its release never reached the surface.
    const bool bDeplace =
        m_pclCoinTenu && (st.nTouches & MK_LBUTTON) && GetTickCount() - m_dwAppui >= DELAI_DEPLACEMENT;
    for (CTrait& cl : m_tabTraits) cl.m_bSurvolee = !bDeplace && cl.bContientPoint(st.pt);
    if (bDeplace) DeplaceCoin(st.pt, st.nTouches & MK_SHIFT);
    Redessine();
}

void CKXDialEditCadreMain::DeplaceCoin(POINT pt, bool bProportion)
{
    constexpr int PASSES_MAXI = 16; // the two constraints may never agree
    std::array<stRectPositionTaille, 4> tabRects;
    // The handles' rectangles are taken once, before the point moves. The two constraints are then
    // applied in turn until a pass leaves the point as it was; after 16 passes the last point is
    // used.
    std::ranges::transform(m_tabCoins, tabRects.begin(), &CCoin::GetRectZone);
    for (int i = 0; i < PASSES_MAXI; ++i) {
        const POINT ptAvant = pt;
        if (bProportion) m_pclCoinTenu->ContraintProportion(pt, m_ptAppui);
        m_pclCoinTenu->ContraintPoint(pt, tabRects);
        if (pt == ptAvant) break;
    }
    // The held corner gets its rounding first, because its whole record is then copied to the
    // other selected corners. Callers must hold a corner, as OnMouseMove checks.
    m_pclCoinTenu->AppliquePoint(pt);
    for (const CCoin& cl : m_tabCoins)
        if (cl.m_bSelectionnee)
            m_pclCadre->tabCoins[cl.nGetNumero()] = m_pclCadre->tabCoins[m_pclCoinTenu->nGetNumero()];
    nAppelleCallBacks(m_tabSurCoinDeplace);
}

// Selects all zones of the kind that was clicked, or none when all were selected.
void CKXDialEditCadreMain::OnLButtonDblClk(STSouris& st)
{
    const auto Bascule = [&](auto& tabZones) {
        // A mask of 7 selects all four, a mask of 15 clears them. The other kind of zone keeps its
        // selection.
        const bool bToutes = nChoisies(tabZones) != TOUS;
        for (CZoneTrackingBase& cl : tabZones) cl.m_bSelectionnee = bToutes;
    };
    if (pclZoneSous(m_tabCoins, st.pt))
        Bascule(m_tabCoins);
    else if (pclZoneSous(m_tabTraits, st.pt))
        Bascule(m_tabTraits);
    nAppelleCallBacks(m_tabSurSelection);
    Redessine();
}
