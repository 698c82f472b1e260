// Over a mobile window, the screens that it will be seen on: that of its own device, and of the smallest among those
// that the project is made for.

#include "base/drawing/lightness.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/control_information_layer.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr int SOCLE = 80; // how far the base line goes beyond the screen; the texts stand on it
constexpr UINT TEXTE_PORTRAIT = 23133, TEXTE_PAYSAGE = 23134, TEXTE_CONSEILLEE = 41354;
constexpr int COULEUR_MARQUE = 79, COULEUR_CADRE = 84, COULEUR_PROPRE = 90;
constexpr int PORTRAIT_SEUL = 2, PAYSAGE_SEUL = 3; // orientations of a mobile window
constexpr int OUVERTURE_PLACEE = 4, OUVERTURE_CENTREE = 5;

// The work area is light, as some of these colours are.
COLORREF clGetCouleur(int nRole)
{
    constexpr int CLAIR = 150;
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    const COLORREF cl = pclCouleurs ? pclCouleurs->nGetCouleur(nRole) : 0;
    // Light colours have their channels halved, so RGB(200, 180, 240) becomes RGB(100, 90, 120).
    // The frame colour is exempt, and without a colour service the result is black.
    const bool bClair = nGris(cl) > CLAIR;
    return bClair && nRole != COULEUR_CADRE ? RGB(GetRValue(cl) / 2, GetGValue(cl) / 2, GetBValue(cl) / 2) : cl;
}
} // namespace

// A window can get two marks, one from the rules of its own platform and one from the smallest
// platform in the list for its object. Another root gets one mark at most, around its client
// rectangle. A root that isn't a CEBase, or has no mobile platform, gets none.
void CCalqueInfoChamp::DessineMarquesTaille(CDC* pclDC)
{
    auto* pclRacine = dynamic_cast<CEBase*>(m_pclRacine);
    const CFenPlateformeBase* pclRegles =
        pclRacine && pclRacine->bPlateformeMobile() ? pclRacine->pGetPlateformeElement() : nullptr;
    if (!pclRegles || pclRegles->clGetDescription().nGetAppareil() == APPAREIL_SANSECRAN) return;
    const bool bOptimale = nGetAfficheMarqueTailleOptimale() != 0, bTaille = nGetAfficheMarqueTaille() != 0;
    if (!bOptimale && !bTaille) return;

    if (const CEFenetre* pclFenetre = pclRacine->pCastCEFenetre()) {
        CTReference<CFenPlateformeBase> clConseillee;
        // clConseillee stays null without an object or while the layout is changing. The window's
        // own mark then takes the usual colour and chooses its side by the room there is.
        if (bOptimale && pclFenetre->pGetObjet() && !pclFenetre->bChangementAgencement()) {
            CListePlateformePourFenetre clListe;
            clListe.RemplitPourObjet(*pclFenetre->pGetObjet());
            clConseillee = pCreeFenPlateforme(clListe.pGetPlateformePlusPetite(*pclFenetre).pclGet());
        }
        // With two marks, the own one has its base line and texts on the right and the other on
        // the left, so that the texts keep apart.
        if (bTaille)
            DessineMarquesTailleFenetre(*pclDC, *pclFenetre, *pclRegles,
                                        clGetCouleur(clConseillee ? COULEUR_PROPRE : COULEUR_MARQUE), {},
                                        clConseillee ? eCOTEMARQUE::DROITE : eCOTEMARQUE::SELONPLACE);
        if (clConseillee)
            DessineMarquesTailleFenetre(*pclDC, *pclFenetre, *clConseillee, clGetCouleur(COULEUR_MARQUE),
                                        sTexteRessource(TEXTE_CONSEILLEE), eCOTEMARQUE::GAUCHE);
        return;
    }
    RECT rcMarque = pclRacine->GetRect();
    if (bTaille && pclRacine->bGetRectClient(rcMarque))
        DessineMarqueTaille(*pclDC, pclRacine->GetRect(), rcMarque, eGetCote(*pclDC, rcMarque),
                            clGetCouleur(COULEUR_MARQUE), {});
}

eCOTEMARQUE CCalqueInfoChamp::eGetCote(const CDC& clDC, const RECT& rcMarque) const
{
    // Left only if the whole base line is in view there. A left side of 100 at 50 percent gives 50
    // - 80 = -30: with a window origin of -40 that is left, with one of 0 it is right.
    return nZoomValeur(rcMarque.left, m_nZoom) - SOCLE > clDC.GetWindowOrg().x ? eCOTEMARQUE::GAUCHE
                                                                               : eCOTEMARQUE::DROITE;
}

// Upright, and turned when that is allowed and higher or lower by more than a trifle.
void CCalqueInfoChamp::DessineMarquesTailleFenetre(CDC& clDC, const CEFenetre& clFenetre,
                                                   const CFenPlateformeBase& clRegles, COLORREF cl,
                                                   const CXYString& sTexte, eCOTEMARQUE eCote)
{
    constexpr int MEME_HAUTEUR = 10;
    const CFenPlateformeMobile* pclMobile = clRegles.pGetPlateformeMobile();
    if (!pclMobile) return;
    stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    // Copied now, because rcGetEcran overwrites the orientation in stCadre each time it asks for a
    // size.
    const int nOrientation = stCadre.nOrientation;
    const bool bTourne = clRegles.bRegleSaufMontreEtWidget();
    const CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const int nAgencement = clManager.pGetCourant() ? clManager.pGetCourant()->nGetOrientation() : ORIENTATION_LIBRE;
    const RECT rcDedans = clFenetre.GetRectLocal(), rcFenetre = clFenetre.GetRect();

    const auto rcGetEcran = [&](int nSens) {
        stCadre.nOrientation = nSens;
        const SIZE taille = pclMobile->GetTailleUtile(stCadre, false);
        // Negative sizes become 0, which makes the rectangle empty, and the tests below then leave
        // that mark out.
        RECT rc{0, 0, std::max<LONG>(taille.cx, 0), std::max<LONG>(taille.cy, 0)};
        OffsetRect(&rc, rcDedans.left, rcDedans.top);
        // The window stays where it is and the screen moves around it: with initial positions of
        // 20 and 30, the screen starts 20 to the left of the window's inner corner and 30 above
        // it.
        if (stCadre.nModeOuverture == OUVERTURE_PLACEE)
            OffsetRect(&rc, -clFenetre.nLitProp(PROP_XINITIAL), -clFenetre.nLitProp(PROP_YINITIAL));
        // Half of the excess goes to each side: a screen 400 wide around a window 300 wide moves
        // by -(400 - 300) / 2 = -50.
        if (stCadre.nModeOuverture == OUVERTURE_CENTREE)
            OffsetRect(&rc, -(taille.cx - rcFenetre.nLargeur()) / 2, -(taille.cy - rcFenetre.nHauteur()) / 2);
        return rc;
    };
    const auto Marque = [&](const RECT& rc, UINT nIdTexte) {
        // eCote is captured by reference, so the first mark drawn settles the side and a second
        // one follows it.
        if (eCote == eCOTEMARQUE::SELONPLACE) eCote = eGetCote(clDC, rc);
        CXYString sLegende = sTexteRessource(nIdTexte);
        if (!sTexte.bEstVide()) sLegende.nAjouteFormate(u"\r\n%s", sTexte);
        DessineMarqueTaille(clDC, rcDedans, rc, eCote, cl, sLegende);
    };
    const RECT rcPortrait = rcGetEcran(PORTRAIT_SEUL), rcPaysage = rcGetEcran(PAYSAGE_SEUL);
    // A window that is only landscape still gets the upright mark when the rules don't allow
    // turning, unless its current layout is a landscape one.
    const bool bPortrait =
        !(bTourne && nOrientation == PAYSAGE_SEUL) && nAgencement != ORIENTATION_PAYSAGE && !IsRectEmpty(&rcPortrait);
    if (bPortrait) Marque(rcPortrait, TEXTE_PORTRAIT);
    // Heights of 640 and 360 differ by 280, so both marks are drawn; with a difference of 10 or
    // less the upright one stands for both. If that one was left out, the difference doesn't
    // count.
    const int nEcart = rcPaysage.nHauteur() - rcPortrait.nHauteur();
    if (bTourne && nOrientation != PORTRAIT_SEUL && nAgencement != ORIENTATION_PORTRAIT && !IsRectEmpty(&rcPaysage) &&
        (!bPortrait || std::abs(nEcart) > MEME_HAUTEUR))
        Marque(rcPaysage, TEXTE_PAYSAGE);
}

// Draws in three passes: a solid frame with a pattern over it, dotted lines outside the window
// only, and last the texts. Both rectangles come by value in unzoomed pixels and are scaled here.
void CCalqueInfoChamp::DessineMarqueTaille(CDC& clDC, RECT rcDedans, RECT rcMarque, eCOTEMARQUE eCote, COLORREF cl,
                                           const CXYString& sLegende)
{
    // One WORD for each row, since CreateBitmap expects the rows of a bitmap to be aligned to 16
    // bits.
    static constexpr WORD MOTIF[8] = {0x92, 0x49, 0x24, 0x92, 0x49, 0x24, 0x92, 0x49};
    // Formatted before the zoom, so that a screen of 360 x 640 is labelled that way at any scale.
    const CXYString sTaille = sChaineFormatee(u"%d x %d", rcMarque.nLargeur(), rcMarque.nHauteur());
    ZoomRect(rcMarque, m_nZoom);
    ZoomRect(rcDedans, m_nZoom);
    const bool bGauche = eCote == eCOTEMARQUE::GAUCHE;
    // The base line touches the screen from outside: with sides at 200 and 500 it runs from 120 to
    // 200 on the left, or from 500 to 580 on the right. The bottom is exclusive, so the last row
    // is one less.
    const LONG xSocle = bGauche ? rcMarque.left - SOCLE : rcMarque.right, ySocle = rcMarque.bottom - 1;

    const CEtatDC clEtat(&clDC);
    const COLORREF clCadre = clGetCouleur(COULEUR_CADRE);
    clDC.Draw3dRect(&rcMarque, clCadre, clCadre);
    clDC.FillSolidRect(xSocle, ySocle, SOCLE, 1, clCadre);
    CBitmap clMotif;
    clMotif.CreateBitmap(8, 8, 1, 1, MOTIF);
    CBrush clHachures;
    clHachures.CreatePatternBrush(&clMotif);
    clDC.SelectObject(&clHachures);
    const int nLargeur = rcMarque.nLargeur(), nHauteur = rcMarque.nHauteur();
    // PATINVERT combines the brush with the pixels already there by XOR, so the solid lines have
    // to be drawn first.
    clDC.PatBlt(xSocle, ySocle, SOCLE, 1, PATINVERT);
    for (const LONG y : {rcMarque.top, ySocle}) clDC.PatBlt(rcMarque.left, y, nLargeur, 1, PATINVERT);
    for (const LONG x : {rcMarque.left, rcMarque.right - 1}) clDC.PatBlt(x, rcMarque.top, 1, nHauteur, PATINVERT);

    // What is inside the window stays as it is.
    const int nAvant = clDC.SaveDC();
    // The clipping is one pixel wider than the window on each side. It holds for the dotted lines
    // alone, as RestoreDC lifts it before the texts and also takes clTrait out of the context
    // before the pen is destroyed.
    clDC.ExcludeClipRect(rcDedans.left - 1, rcDedans.top - 1, rcDedans.right + 1, rcDedans.bottom + 1);
    CPen clTrait(PS_DOT, 1, cl);
    clDC.SelectObject(&clTrait);
    // Without the null brush, Rectangle would fill the screen's area and cover what is drawn
    // there.
    clDC.SelectStockObject(NULL_BRUSH);
    clDC.SetBkMode(TRANSPARENT);
    clDC.MoveTo(xSocle, ySocle);
    clDC.LineTo(xSocle + SOCLE, ySocle);
    clDC.Rectangle(&rcMarque);
    clDC.RestoreDC(nAvant);

    clDC.SelectStockObject(DEFAULT_GUI_FONT);
    clDC.SetBkMode(TRANSPARENT);
    clDC.SetTextColor(cl);
    RECT rcTaille{}, rcLegende{};
    // DT_CALCRECT draws nothing. The rectangles start at 0, so right and bottom then hold the
    // width and height of the text.
    clDC.DrawText(sTaille, -1, &rcTaille, DT_CALCRECT | DT_SINGLELINE);
    if (!sLegende.bEstVide()) clDC.DrawText(sLegende, -1, &rcLegende, DT_CALCRECT);
    // Both texts share the width of the wider one and are aligned to the outer end of the base
    // line. On the right, with xSocle at 500 and a width of 60, they lie from 520 to 580. Texts
    // wider than the base line reach beyond its inner end, over the screen.
    const LONG nTexte = std::max(rcTaille.right, rcLegende.right), x = bGauche ? xSocle : xSocle + SOCLE - nTexte;
    const UINT nAlignement = bGauche ? DT_LEFT : DT_RIGHT;
    RECT rc{x, rcMarque.bottom - rcTaille.bottom, x + nTexte, rcMarque.bottom};
    clDC.DrawText(sTaille, -1, &rc, nAlignement | DT_SINGLELINE | DT_NOCLIP);
    // The size stands above the bottom edge of the screen, the legend 2 pixels below it. Without a
    // legend its height is 0.
    rc = {x, rcMarque.bottom + 2, x + nTexte, rcMarque.bottom + 2 + rcLegende.bottom};
    clDC.DrawText(sLegende, -1, &rc, nAlignement | DT_NOCLIP);
}
