// Scroll bars, arrows, marks and lines that types share.
#include "platform/live/drawing/type_routines.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/interface/settings.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <QStyleOption>
#include <string>

// A width from the looks is held between 0 and 200 and used as it stands. A 0 means that they give
// none, and the usual width then goes through nDense.
LONG nGetLargeurAscenseur(const CApparence& clApparence)
{
    const int nPropre = std::clamp(clApparence.nLit(PARTIE_ASCENSEUR, ATTRIBUT_LARGEUR), 0, 200);
    return nPropre ? nPropre : clApparence.nDense(LARGEURASCENSEUR);
}

// Adds the bar as a whole under index -1, then up to five parts along it under 0 to 4: button,
// track before, thumb, track after, button. With a length of 200, buttons of 20, 100 visible out
// of 400 and position 150, the track is 160 and the thumb 160 * 100 / 400 = 40. It begins at 20 +
// 120 * 150 / 300 = 80, so the bounds are 0, 20, 80, 120, 180 and 200.
void stMESURE::AjouteAscenseur(int nZone, const RECT& rc, LONG nTotal, LONG nVisible, LONG nPosition) const
{
    const bool bVertical = nZone == ZONE_ASCENSEURV;
    const eDEFILEMENTRAPIDE eRapide = bVertical ? eGetDefilementRapide(cl) : RAPIDE_SANS;
    // In this mode the bar stays a single zone without parts. Ascenseur makes the same test and
    // draws letters there, so the two must agree.
    if (eRapide == RAPIDE_LETTRES) return AjouteZone(nZone, -1, rc);
    const LONG nDebut = bVertical ? rc.top : rc.left, nLongueur = bVertical ? rc.nHauteur() : rc.nLargeur();
    const CXYString sImage = clApparence.sLit(PARTIE_ASCENSEUR, bVertical ? ATTRIBUT_IMAGEASCV : ATTRIBUT_IMAGEASCH);
    const bool bBoutons = clApparence.nLit(PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES) || bTexteNonVide(sImage);
    // A button takes at most half of the length, so the track cannot become negative: a bar of 30
    // with buttons of 17 gets two of 15 and a track of 0.
    const LONG nBouton = bBoutons ? std::min<LONG>(clApparence.nDense(LARGEURASCENSEUR), nLongueur / 2) : 0,
               nPiste = nLongueur - 2 * nBouton;
    // However long the content, the thumb keeps 12 pixels, or a scaled 40 when fast scrolling is
    // on, to remain easy to grasp. The outer minimum has the last word and keeps it inside a track
    // that is shorter than that. An empty total gives 0 here, which also avoids a division by
    // zero.
    const LONG nCurseur =
        std::min<LONG>(nPiste, std::max<LONG>(eRapide ? clApparence.nDense(40) : 12,
                                              nTotal > 0 ? MulDiv(nPiste, std::min(nVisible, nTotal), nTotal) : 0));
    // A negative position asks for the one that the control holds, already limited to what can be
    // scrolled. One that the caller gives is not limited here: it has to lie between 0 and nTotal
    // - nVisible, or the thumb leaves its track.
    if (nPosition < 0) nPosition = nGetDefilement(nZone, nTotal, nVisible);
    // The test for 0 is needed: when everything is visible, nTotal - nVisible is 0 and cannot
    // divide. A limited position is 0 in that case.
    const LONG nAvant = nBouton + (nPosition ? MulDiv(nPiste - nCurseur, nPosition, nTotal - nVisible) : 0);
    const LONG tabBornes[] = {0, nBouton, nAvant, nAvant + nCurseur, nLongueur - nBouton, nLongueur};
    AjouteZone(nZone, -1, rc);
    for (int i = 0; i < 5; i++) {
        const LONG nDe = nDebut + tabBornes[i], nA = nDebut + tabBornes[i + 1];
        // Empty parts get no zone. Without buttons 0 and 4 are missing, and at the very start 1
        // is, so whoever looks up a part must expect to find none.
        if (nDe < nA)
            AjouteZone(nZone, i, bVertical ? RECT{rc.left, nDe, rc.right, nA} : RECT{nDe, rc.top, nA, rc.bottom});
    }
}

// The stored position is limited when it is read and not changed. With 500 stored, a content of
// 600 and a view of 200, the answer is 400; if the content grows again, the 500 counts again. The
// inner maximum keeps the upper limit from falling below the lower one, which std::clamp does not
// allow.
static LONG nDefilement(const CObjetVivant& cl, int nZone, LONG nTotal, LONG nVisible)
{
    const int nVoulu = cl.nReglage(nZone == ZONE_ASCENSEURV ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH);
    return std::clamp<LONG>(nVoulu, 0, std::max<LONG>(0, nTotal - nVisible));
}

LONG stMESURE::nGetDefilement(int nZone, LONG nTotal, LONG nVisible) const
{
    return nDefilement(cl, nZone, nTotal, nVisible);
}

// Takes the lengths from what the layout left behind, the view zone and the size of the content,
// and applies the same limits as during layout. Thus what is drawn agrees with where the thumb was
// placed.
LONG stDESSIN::nGetDefilement(int nZone) const
{
    const RECT* prc = pGetZone(ZONE_VUE);
    if (!prc) return 0;
    const SIZE& tout = st.tailleContenu;
    return nZone == ZONE_ASCENSEURV ? nDefilement(cl, nZone, tout.cy, prc->nHauteur())
                                    : nDefilement(cl, nZone, tout.cx, prc->nLargeur());
}

// A mode other than the two named means no bar. The letters of fast scrolling need the vertical
// one, so they have it whatever the mode and even when nothing overflows.
bool stMESURE::bAvecAscenseur(int nReglage, bool bDeborde) const
{
    enum
    {
        AUTOMATIQUE,
        TOUJOURS
    };
    const int nMode = cl.nReglage(nReglage);
    if (nReglage == PROP_ATTMODEASCVERT && eGetDefilementRapide(cl) == RAPIDE_LETTRES) return true;
    return nMode == TOUJOURS || (nMode == AUTOMATIQUE && bDeborde);
}

// A picture for the direction holds five equal cells along it: button, track, thumb, track, button.
void stDESSIN::Ascenseur(int nZone) const
{
    const RECT* prc = pGetZone(nZone);
    // The layout decides whether there is a bar; without its zone nothing is drawn.
    if (!prc) return;
    const bool bVertical = nZone == ZONE_ASCENSEURV;
    const eDEFILEMENTRAPIDE eRapide = bVertical ? eGetDefilementRapide(cl) : RAPIDE_SANS;
    if (eRapide == RAPIDE_LETTRES) return DessineLettres(*this, *prc);
    const QImage clImage =
        clImageObjet(cl, clApparence.sLit(PARTIE_ASCENSEUR, bVertical ? ATTRIBUT_IMAGEASCV : ATTRIBUT_IMAGEASCH));
    if (!clImage.isNull()) {
        constexpr int CASES = 5;
        // A vertical picture of 17 by 100 gives cells of 17 by 20. Cell i goes to part i of the
        // zones that AjouteAscenseur made, so the order of the cells and that of the bounds there
        // have to remain the same.
        const QSize taille(clImage.width() / (bVertical ? 1 : CASES), clImage.height() / (bVertical ? CASES : 1));
        for (int i = 0; i < CASES; i++) {
            const QPoint pt = bVertical ? QPoint(0, i * taille.height()) : QPoint(i * taille.width(), 0);
            // A part that the layout left out as empty is skipped, and its cell is not used.
            if (const RECT* prcCase = pGetZone(nZone, i))
                clToile.NeufImages(*prcCase, clImage.copy({pt, taille}), stCADRESTYLE().stDecor);
        }
        return;
    }

    // A scroll bar that is a control has parts of its own for buttons and thumb, and a frame that may have a ground.
    const bool bChamp = cl.nGetType() == TYPE_ASCENSEUR || cl.nGetType() == TYPE_RANGESLIDER;
    stCADRESTYLE stPiste = clApparence.stGetCadre(PARTIE_FONDASCENSEUR);
    // Values above 0xFFFFFF are not plain colours. The ground is then looked for in two steps: the
    // outer frame, for a scroll bar that is itself a control, and after that a light grey.
    if (stPiste.clFond > 0xFFFFFF && bChamp) stPiste.clFond = stGetCadre(PARTIE_CADREEXTERNE).clFond;
    if (stPiste.clFond > 0xFFFFFF) stPiste.clFond = RGB(240, 240, 240);
    clToile.Cadre(*prc, stPiste);
    if (const RECT* prcCurseur = pGetZone(nZone, ASCENSEUR_CURSEUR)) {
        constexpr int ETAT_CURSEUR = 2;
        // Inside other controls one part of the looks serves for both buttons and the thumb, told
        // apart by state: 0 for the button before, 1 for the one after, 2 for the thumb.
        stCADRESTYLE stCurseur = bChamp ? clApparence.stGetCadre(PARTIE_CURSEURASCENSEUR)
                                        : clApparence.stGetCadre(PARTIE_ASCENSEUR, ETAT_CURSEUR);
        // The usual thumb is narrower than the bar; one in the colour of the buttons stands apart from them.
        const int nLong = stCurseur.bTheme ? 0 : -1, nLarge = stCurseur.bTheme && !eRapide ? -2 : 0;
        if (stCurseur.clFond > 0xFFFFFF) stCurseur.clFond = RGB(205, 205, 205);
        // The two amounts change places with the direction, so that nLong works along the bar and
        // nLarge across it. A themed thumb loses 2 pixels on both long sides, except with fast
        // scrolling; one with a look of its own loses 1 at both ends.
        clToile.Cadre(rcGonfle(*prcCurseur, bVertical ? nLarge : nLong, bVertical ? nLong : nLarge), stCurseur);
    }
    if (!clApparence.nLit(PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES)) return;
    const int nBoutons = bChamp ? PARTIE_BOUTONSASCENSEUR : PARTIE_ASCENSEUR;
    const COLORREF clFleche = clApparence.clLitChoisie(nBoutons, ATTRIBUT_COULEURFLECHE);
    for (const bool bApres : {false, true})
        if (const RECT* prcBouton = pGetZone(nZone, bApres ? ASCENSEUR_LIGNEAPRES : ASCENSEUR_LIGNEAVANT)) {
            const stCADRESTYLE stBouton = clApparence.stGetCadre(nBoutons, bApres);
            clToile.Cadre(*prcBouton, stBouton);
            // The numbers are those of Fleche. A vertical bar gets 1, up, and then 0, down; a
            // horizontal one gets 3, left, and then 2, right.
            Fleche(*prcBouton, (bVertical ? 1 : 3) - bApres, clFleche);
        }
}

LONG stDESSIN::nGetLigne(int nPartie, LONG nAuMoins) const
{
    return std::max<LONG>(nAuMoins, clApparence.nGetHauteurTexte(nPartie));
}

void stDESSIN::TexteLigne(const RECT& rc, const CXYString& sTexte, int nPartie, int nH, COLORREF clTexte) const
{
    if (bVide(rc)) return;
    stTEXTESTYLE stTexte = clApparence.stGetTexte(nPartie);
    stTexte.nH = nH;
    stTexte.nV = CADRAGE_CENTRE;
    // Without a colour from the caller, the text takes one that suits the ground behind the words
    // themselves, not behind the whole rectangle, which may be painted in several colours.
    stTexte.clTexte = clTexte != COULEUR_AUCUNE ? clTexte : stGetTexteSur(rcMots(rc, sTexte, stTexte), nPartie).clTexte;
    clToile.Texte(rc, sTexte, stTexte, nOptionsTexte(CToile::SANSLETTREAPPEL) & ~CToile::AUTREFOND);
}

bool bAvecTraitsArbre(const CApparence& cl)
{
    constexpr int POINTILLE = 0;
    return cl.nLit(PARTIE_DIVERS, ATTRIBUT_TRAITHIERARCHIE) == POINTILLE;
}

// Draws the dotted lines of one item of a tree, given the levels of the items in the order shown.
// The sign's rectangle lies at the item's own level, and a level further out is one width of it to
// the left. With levels 0, 1, 1, 0, the second item has a line that passes through for level 0 and
// one that goes on below for level 1. The third one's own line stops at its middle, since no other
// item of level 1 follows in that branch.
void DessineTraitsArbre(const CToile& clToile, std::span<const int> tabNiveaux, int nIndice, int nPremier,
                        const RECT& rcSigne, bool bAvecSigne)
{
    constexpr COLORREF CL_POINTS = RGB(150, 154, 160);
    constexpr SIZE PAS{2, 2};
    const int nNiveau = tabNiveaux[nIndice];
    if (nNiveau < nPremier) return;
    // The search stops at the first later item of level n or further out. If that is exactly n the
    // branch goes on; if it is further out the branch has ended, even when level n comes back
    // later under another parent.
    const auto bSuite = [&](int n) { // another item of that branch comes later
        const auto tabApres = tabNiveaux.subspan(nIndice + 1);
        const auto it = std::ranges::find_if(tabApres, [n](int nAutre) { return nAutre <= n; });
        return it != tabApres.end() && *it == n;
    };
    // The lines stop 6 pixels short of the centre when a sign is drawn there, so that dots do not
    // run through it.
    const LONG xMilieu = (rcSigne.left + rcSigne.right) / 2, yMilieu = (rcSigne.top + rcSigne.bottom) / 2,
               nVide = bAvecSigne ? 6 : 0;
    // These columns belong to the levels above the item and cross its full height, which joins
    // them to the lines of the rows before and after.
    for (int n = nPremier; n < nNiveau; n++)
        if (const LONG x = xMilieu - (nNiveau - n) * rcSigne.nLargeur(); bSuite(n))
            clToile.Points({x, rcSigne.top, x + 1, rcSigne.bottom}, PAS, CL_POINTS);
    // The first item has nothing above it to be joined to.
    if (nIndice) clToile.Points({xMilieu, rcSigne.top, xMilieu + 1, yMilieu - nVide}, PAS, CL_POINTS);
    if (bSuite(nNiveau)) clToile.Points({xMilieu, yMilieu + nVide, xMilieu + 1, rcSigne.bottom}, PAS, CL_POINTS);
    clToile.Points({xMilieu + nVide, yMilieu, rcSigne.right, yMilieu + 1}, PAS, CL_POINTS);
}

void DessineLiseret(const stDESSIN& st, const RECT& rc)
{
    if (st.cl.nGetEtatDessin() != ETATDESSIN_FOCUS || !st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_AVECLISERET)) return;
    // The outline lies 3 pixels inside the rectangle.
    const auto [x, y, xFin, yFin] = rcGonfle(rc, -3, -3);
    // White between black dots is seen on any ground, also on greys and photographs.
    st.clToile.Contour({x, y, xFin, yFin}, RGB(255, 255, 255));
    // The sides are strips one pixel thick, set one pixel back at the right and the bottom, where
    // the bounds are exclusive. They come after the white outline, which would otherwise cover the
    // dots.
    for (const RECT& rcCote :
         {RECT{x, y, xFin, y + 1}, {x, yFin - 1, xFin, yFin}, {x, y, x + 1, yFin}, {xFin - 1, y, xFin, yFin}})
        st.clToile.Points(rcCote, {2, 2}, 0);
}

// Signs for bold, italic and underlined, as the language abbreviates them. DessineOutils turns
// each character into a button, in the order of the string.
std::u16string sSignesTexte(const CObjetVivant& cl) { return bParleFrancais(cl) ? u"GIS" : u"BIU"; }

void DessineOutils(const stDESSIN& st, const RECT& rc, std::u16string_view sSignes)
{
    constexpr LONG MARGE = 2;
    const CDecoupe clDecoupe(st.clToile.hGet(), rc);
    st.clToile.Remplit(rc, st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond);
    stTEXTESTYLE stTexte = st.stGetTexteSur(rc, PARTIE_TITRECOLONNE, false);
    stTexte.nH = stTexte.nV = CADRAGE_CENTRE;
    // Buttons are HAUTEUR_OUTILS less two margins wide and follow each other at HAUTEUR_OUTILS
    // less one, which leaves one margin between them. If that height were 24, buttons of 20 would
    // begin every 22 pixels.
    RECT rcOutil{rc.left + MARGE, rc.top + MARGE, rc.left + HAUTEUR_OUTILS - MARGE, rc.bottom - MARGE};
    for (const char16_t cSigne : sSignes) {
        st.clToile.Contour(rcOutil, st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURH));
        st.clToile.Texte(rcOutil, std::u16string(1, cSigne).c_str(), stTexte);
        rcOutil = rcDecale(rcOutil, HAUTEUR_OUTILS - MARGE, 0);
    }
}

// A chosen colour counts only while the control is not greyed. Otherwise the colour is worked out
// from what is already painted in the rectangle, so the ground must be painted before this is
// called.
COLORREF stDESSIN::clSigneSur(const RECT& rc, COLORREF clChoisie) const
{
    constexpr COLORREF CL_SIGNE = RGB(84, 84, 84);
    if (!bGrise() && clChoisie <= 0xFFFFFF) return clChoisie;
    const COLORREF clFond = clGetFondPeint(clToile.hGet(), rc);
    return bGrise() ? clPaleSur(clFond) : clLisibleSur(CL_SIGNE, clFond);
}

void stDESSIN::Fleche(const RECT& rc, int nSens, COLORREF clChoisie) const
{
    const COLORREF clFleche = clSigneSur(rc, clChoisie);
    const auto nEchelle = static_cast<std::uint64_t>(clApparence.nDense(100)); // in percent
    // The key holds what the picture depends on besides its rectangle: the colour in the low 32
    // bits, the direction from bit 32, the scale from bit 36 and a mark of this kind of drawing in
    // the top four. Something new that changes the look has to go into it too, or arrows that
    // differ would share a key.
    clToile.PeintPartage(rc, 3ULL << 60 | nEchelle << 36 | static_cast<std::uint64_t>(nSens) << 32 | clFleche,
                         [&](QPainter& clPeintre, const QRect& rcQt) {
                             constexpr double DEMI = 3.5, PROFONDEUR = 2;
                             clPeintre.setRenderHint(QPainter::Antialiasing);
                             clPeintre.setPen(
                                 QPen(clDepuisCOLORREF(clFleche), 1.5, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
                             clPeintre.translate(QRectF(rcQt).center());
                             // The polyline points down, and Qt turns clockwise on the screen: 0
                             // is down, 1 up, 2 right, 3 left. The direction is used as an index
                             // without a check, so it must be one of these four.
                             constexpr int s_tabAngles[] = {0, 180, 270, 90};
                             clPeintre.rotate(s_tabAngles[nSens]);
                             clPeintre.scale(nEchelle / 100.0, nEchelle / 100.0);
                             const QPointF tab[] = {{-DEMI, -PROFONDEUR}, {0, PROFONDEUR}, {DEMI, -PROFONDEUR}};
                             clPeintre.drawPolyline(tab, 3);
                         });
}

void stDESSIN::Croix(const RECT& rc, COLORREF clChoisie, bool bPlus) const
{
    const COLORREF clCroix = clSigneSur(rc, clChoisie);
    const LONG nCote = clApparence.nDense(12);
    clToile.Peint(rcCentre(rc, {nCote, nCote}), [=](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(QPen(clDepuisCOLORREF(clCroix), 1.3, Qt::SolidLine, Qt::RoundCap));
        clPeintre.translate(QRectF(rcQt).center());
        // The strokes are those of a plus sign; an eighth of a turn makes a cross of them.
        clPeintre.rotate(bPlus ? 0 : 45);
        // The scale also applies to the pen that is already set. At 150 percent the side is 18,
        // the factor 1.5, and the line of 1.3 becomes 1.95 wide.
        clPeintre.scale(nCote / 12.0, nCote / 12.0);
        clPeintre.drawLine(-4, 0, 4, 0);
        clPeintre.drawLine(0, -4, 0, 4);
    });
}

void stDESSIN::Loupe(const RECT& rc, COLORREF cl) const
{
    constexpr double COTE = 12;
    clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcPeint) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        // Unlike Croix, this fills the rectangle that it is given and scales both directions
        // apart, so only a square one keeps the lens round.
        clPeintre.scale(rcPeint.width() / COTE, rcPeint.height() / COTE);
        clPeintre.setPen(QPen(clDepuisCOLORREF(cl), 1.3, Qt::SolidLine, Qt::RoundCap));
        clPeintre.drawEllipse(QRectF(2.5, 2.5, 5, 5));
        clPeintre.drawLine(QPointF(7.2, 7.2), QPointF(9.8, 9.8));
    });
}

void stDESSIN::Coche(const RECT& rc, COLORREF clCoche) const
{
    clToile.Peint(rcCentre(rc, {12, 12}), [clCoche](QPainter& clPeintre, const QRect&) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(QPen(clDepuisCOLORREF(clCoche), 1.6, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        const QPointF tab[] = {{2, 6.5}, {5, 9.5}, {10, 3}};
        clPeintre.drawPolyline(tab, 3);
    });
}

namespace {
// The marks that a style offers, in a field of 12.
void PeintCoche(QPainter& clPeintre, int nType, const QColor& cl)
{
    enum
    {
        CROIX = 1,
        CERCLE = 2,
        LOSANGE = 4,
        CROIX_LEGERE = 6,
        CARRE = 13,
        CERCLE_PLAT = 14
    };
    // Filled shapes are painted with the brush alone and the others with the pen alone, so no edge
    // adds to the size of the filled ones.
    const bool bPlein = nType == CERCLE || nType == CERCLE_PLAT || nType == LOSANGE || nType == CARRE;
    clPeintre.setRenderHint(QPainter::Antialiasing);
    clPeintre.setPen(bPlein ? QPen(Qt::NoPen) : QPen(cl, nType == CROIX_LEGERE ? 1 : 1.8, Qt::SolidLine, Qt::RoundCap));
    clPeintre.setBrush(bPlein ? QBrush(cl) : QBrush());
    if (nType == CERCLE || nType == CERCLE_PLAT) return clPeintre.drawEllipse(QPointF(6, 6), 3.2, 3.2);
    if (nType == CARRE) return clPeintre.drawRect(QRectF(3, 3, 6, 6));
    if (nType == LOSANGE) {
        const QPointF tab[] = {{6, 2}, {10, 6}, {6, 10}, {2, 6}};
        return clPeintre.drawPolygon(tab, 4);
    }
    if (nType == CROIX || nType == CROIX_LEGERE) {
        clPeintre.drawLine(QPointF(3, 3), QPointF(9, 9));
        return clPeintre.drawLine(QPointF(9, 3), QPointF(3, 9));
    }
    // Types not handled above end here as a tick. Case relies on that when it passes 3, which has
    // no name in the list.
    const QPointF tab[] = {{2.5, 6.5}, {5, 9}, {9.5, 3}};
    clPeintre.drawPolyline(tab, 3);
}
} // namespace

void stDESSIN::Case(const RECT& rc, int nValeur, bool bRonde) const
{
    constexpr int INDETERMINEE = 3;
    const CXYString sImage = clApparence.sLit(PARTIE_COCHE, ATTRIBUT_IMAGECOCHE); // of what is ticked
    // A picture stands for the whole box, frame included. When it cannot be drawn, or nothing is
    // ticked, the steps below do the work.
    if (nValeur && bDessineImage(*this, rc, sImage, 0, IMAGE_REDUITE)) return;
    // As long as the looks leave both the mark and its frame alone, the Qt style draws the box. A
    // change to either one leads to the drawing by hand below.
    if (!clApparence.bModifiee(PARTIE_COCHE) && !clApparence.bModifiee(PARTIE_CADRECOCHE)) {
        QStyleOptionButton stOption;
        stOption.state.setFlag(nValeur == INDETERMINEE ? QStyle::State_NoChange
                               : nValeur               ? QStyle::State_On
                                                       : QStyle::State_Off);
        return clToile.Primitive(rc, bRonde ? QStyle::PE_IndicatorRadioButton : QStyle::PE_IndicatorCheckBox, stOption,
                                 bGrise());
    }
    stCADRESTYLE stCadre = clApparence.stGetCadre(PARTIE_CADRECOCHE);
    // Looks that change the mark but name no frame still get one, or a box without a mark would
    // not be seen.
    if (stCadre.nType == TYPECADRE_AUCUN) stCadre.nType = bRonde ? TYPECADRE_ROND : TYPECADRE_SIMPLE;
    {
        // The block ends the paleness with the frame. The mark must not be made pale as well,
        // since clSigneSur already gives it a pale colour when the control is greyed.
        const CTransparence clPale(clToile.hGet(), rc, nOpacitePale());
        clToile.Cadre(rc, stCadre);
    }
    // The ground is read 3 pixels inside the box and after the frame is painted, so that the mark
    // suits the inside of the box and not its edge.
    const COLORREF cl = clSigneSur(rcGonfle(rc, -3, -3), clApparence.clLitChoisie(PARTIE_COCHE, ATTRIBUT_COULEUR));
    const int nType = nValeur == INDETERMINEE ? 13 : clApparence.nLit(PARTIE_COCHE, ATTRIBUT_TYPECOCHE);
    const LONG nCote = clApparence.nDense(12);
    if (nValeur)
        clToile.Peint(rcCentre(rc, {nCote, nCote}), [=](QPainter& clPeintre, const QRect&) {
            clPeintre.scale(nCote / 12.0, nCote / 12.0);
            // A type of 0 means that the looks leave the choice open: a disc for a round box, a
            // tick for a square one. The undecided value has already become 13, the square, for
            // both.
            PeintCoche(clPeintre, nType ? nType : bRonde ? 2 : 3, clDepuisCOLORREF(cl));
        });
}
