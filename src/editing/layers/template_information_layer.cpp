/*
 * Paints over the style sheet in unzoomed window coordinates and leaves the scaling to the device
 * context. DessineCalque sets up the mapping, font and text colour that both drawing methods rely
 * on, so neither can be called without it. The style names depend on an information flag, while
 * the rows are drawn whenever positions were given. Without a root element nothing is drawn.
 */
#include "editing/layers/template_information_layer.h"

#include "base/drawing/saved_dc.h"
#include "base/text/interface_language.h"
#include "elements/base/element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/part_style.h"

#include <algorithm>

namespace {
constexpr int LARGEUR_MIN = 100, MARGE = 100; // the margin lies left of the window

// Developers see the identifiers of the styles; in other languages their other names count.
CXYString sGetNomStyle(CEBase& clElement, bool bIdentifiants, bool bAutresNoms)
{
    const DWORD dwStyle = clElement.clGetSurchargesStyle().GetGabarit().dwA;
    if (bIdentifiants) return sChaineFormatee(u"%08X", dwStyle);
    // A style of 0 has no other name to look up, and an empty other name falls back to the
    // element's own.
    const CXYString sAutre = bAutresNoms && dwStyle ? clElement.sGetNomObjetChamp() : CXYString();
    return sAutre.bEstVide() ? clElement.sGetNom() : sAutre;
}
} // namespace

// In pixels of the window: everything grows with the zoom, the texts too.
void CCalqueInfoGab::DessineCalque(CDC* pclDC, bool)
{
    if (!m_pclRacine) return;
    const CEtatDC clEtat(pclDC);
    const POINT ptFenetre = pclDC->GetWindowOrg(), ptVue = pclDC->GetViewportOrg();
    pclDC->SetMapMode(MM_ISOTROPIC);
    pclDC->SetWindowExt(100, 100);
    // 100 units become m_nZoom pixels: at zoom 150 a length of 100 is drawn 150 pixels long.
    pclDC->SetViewportExt(m_nZoom, m_nZoom);
    pclDC->SetWindowOrg(0, 0);
    // The scroll offset goes wholly into the viewport origin, which is in pixels. Left in the
    // window origin, it would be scaled by the zoom as well.
    pclDC->SetViewportOrg(ptVue.x - ptFenetre.x, ptVue.y - ptFenetre.y);
    pclDC->SelectStockObject(DEFAULT_GUI_FONT);
    pclDC->SetTextColor(0);
    pclDC->SetBkMode(TRANSPARENT);
    if (dwGetInfos() & INFO_NOMS) DessineNomsZones(*pclDC);
    DessineBandes(*pclDC);
}

void CCalqueInfoGab::DessineNomsZones(CDC& clDC) const
{
    constexpr COLORREF FOND = 0xF0F0F0, CADRE = 0x808080, DEFAUT = RGB(255, 0, 0);
    constexpr int HAUTEUR = 20, ECART = 4, ARRONDI = 2, MARQUE = 5, INTERNE = 0x100;
    const bool bIdentifiants = nLitOption(u"XModeInterne") & INTERNE,
               bAutresNoms = nExtraitNombreChaineRessource() != 0;
    CBrush clFond;
    CPen clCadre(PS_SOLID, 1, CADRE);
    clFond.CreateSolidBrush(FOND);
    // Declared after the brush and pen, it goes out of scope before them, so they are no longer
    // selected when they are destroyed.
    const CEtatDC clEtat(&clDC);
    clDC.SelectObject(&clFond);
    clDC.SelectObject(&clCadre);
    stPOSITIONPARCOURS stPosition;
    while (CElementSelection* pclEnfant = m_pclRacine->pEnfantSuivant(stPosition)) {
        auto* pclElement = dynamic_cast<CEBase*>(pclEnfant);
        if (!pclElement || !pclElement->bEstChamp()) continue;
        RECT rc = pclElement->GetRect();
        // Together with the widening of the right side below, this centres the label: a control
        // from 100 to 160 gets one from 80 to 180.
        if (const int nLargeur = rc.nLargeur(); nLargeur < LARGEUR_MIN) rc.left -= (LARGEUR_MIN - nLargeur) / 2;
        rc.bottom = rc.top - ECART;
        rc.top = rc.bottom - HAUTEUR;
        rc.right = std::max(rc.right, rc.left + LARGEUR_MIN);
        if (!clDC.RectVisible(&rc)) continue;
        clDC.RoundRect(rc.left, rc.top, rc.right, rc.bottom, ARRONDI, ARRONDI);
        if (pclElement->nLitProp(PROP_STYLEDEFAUT)) clDC.FillSolidRect(rc.left + 1, rc.top + 1, MARQUE, MARQUE, DEFAUT);
        // The text keeps clear of the frame, which has been drawn already.
        InflateRect(&rc, -2, -2);
        clDC.DrawText(sGetNomStyle(*pclElement, bIdentifiants, bAutresNoms), -1, &rc,
                      DT_SINGLELINE | DT_LEFT | DT_BOTTOM | DT_END_ELLIPSIS | DT_NOPREFIX);
    }
}

void CCalqueInfoGab::DessineBandes(CDC& clDC) const
{
    constexpr int ECART = 4;
    const CEtatDC clEtat(&clDC);
    clDC.SelectStockObject(BLACK_PEN);
    const int nDroite = m_pclRacine->GetRect().right, nNb = static_cast<int>(m_tabPositions.size());
    const auto Trait = [&](int x1, int y1, int x2, int y2) {
        clDC.MoveTo(x1, y1);
        clDC.LineTo(x2, y2);
    };
    for (int i = 0; i < nNb; ++i) {
        const int y = m_tabPositions[i];
        Trait(-MARGE, y, -ECART, y);
        Trait(0, y, nDroite, y);
        CXYString sLibelle;
        // The last position only closes the row above it, so n positions make n - 1 rows. The test
        // also keeps the access to i + 1 below within the vector. A row without a text still has
        // its lines.
        if (i + 1 == nNb || i >= std::ssize(m_tabLibelles) || !ChargeChaineDansXYString(m_tabLibelles[i], sLibelle))
            continue;
        RECT rc{-MARGE + ECART, y + ECART, 0, m_tabPositions[i + 1]};
        if (clDC.RectVisible(&rc))
            clDC.DrawText(sLibelle, -1, &rc, DT_LEFT | DT_WORDBREAK | DT_END_ELLIPSIS | DT_NOPREFIX);
    }
    if (nNb == 0) return;
    Trait(0, 0, 0, m_tabPositions.back());
    // LineTo leaves out its end point, so the row lines stop short of the right edge; one more
    // unit closes the lower corner.
    Trait(nDroite, 0, nDroite, m_tabPositions.back() + 1);
}
