// Check boxes and radio buttons: one or more options, in columns.
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/input_areas.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <numeric>

namespace {
// The control may have a picture of its own in place of the system's box or disc: unchecked, then checked.
QImage clImageCoche(const CObjetVivant& cl, int nEtat)
{
    // When the control has no picture the result is a null image, which callers test before they
    // fall back on the box or disc.
    return clEtatImage(clImageObjet(cl, cl.sProp(PROP_IMAGE)), nEtat, cl.nReglage(PROP_ATTIMAGEETAT),
                       cl.nReglage(PROP_ATTNBETAPEANIMATION));
}

// The native box, which is that of phones, slides from one side to the other.
bool bGlissiere(const CObjetVivant& cl) { return cl.nGetType() == TYPE_INTERRUPTEUR && cl.nProp(PROP_ATTCHAMPNATIF); }

void DessineGlissiere(const stDESSIN& st, const RECT& rc, bool bActive)
{
    // The box that it stands for may have colours of its own: the sign's while it is on, else the frame's.
    QColor clFond = bActive ? QColor(52, 168, 83) : QColor(189, 189, 189), clBouton = Qt::white;
    const stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_CADRECOCHE);
    // A value above 0xFFFFFF is not a plain colour and leaves the default in place. The frame's
    // fill colours the knob, not the track.
    if (const bool bCadre = st.clApparence.bModifiee(PARTIE_CADRECOCHE); bCadre && stCadre.clFond <= 0xFFFFFF)
        clBouton = clDepuisCOLORREF(stCadre.clFond);
    // The track's colour depends on the state: the sign's own while on, the frame's first colour
    // while off.
    const COLORREF clPropre =
        bActive ? st.clApparence.clLitCouleur(PARTIE_COCHE, ATTRIBUT_COULEUR, COULEUR_AUCUNE) : stCadre.cl1;
    // The part that gave the colour must also have been changed; otherwise the default green or
    // grey stays.
    if (st.clApparence.bModifiee(bActive ? PARTIE_COCHE : PARTIE_CADRECOCHE) && clPropre <= 0xFFFFFF)
        clFond = clDepuisCOLORREF(clPropre);
    // Comes last because a greyed control drops both the default colours and its own. Text other
    // than black on the surroundings tells that they are dark.
    if (st.bGrise()) {
        const bool bSombre = nTexteSur(nFondAutour(st.cl)) != 0;
        clFond = bSombre ? QColor(70, 70, 70) : QColor(225, 225, 225);
        clBouton = bSombre ? QColor(130, 130, 130) : Qt::white;
    }
    // The colours are captured by value, and the shape is measured from the rectangle handed to
    // the painter, not from rc.
    st.clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcPeint) {
        // Turned into a QRectF because right() of a QRect falls one short of the edge: for a width
        // of 36 from 0 it gives 35, here 36.
        const QRectF rcFond = rcPeint;
        const double dCote = rcFond.height();
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clFond);
        clPeintre.drawRoundedRect(rcFond, dCote / 2, dCote / 2);
        clPeintre.setBrush(clBouton);
        // The knob is as wide as the track is high, less 2 on each side. In a track of 36 by 20 it
        // spans 18 to 34 when on and 2 to 18 when off.
        clPeintre.drawEllipse(QRectF(bActive ? rcFond.right() - dCote : rcFond.left(), rcFond.top(), dCote, dCote)
                                  .adjusted(2, 2, -2, -2));
    });
}

// Of a picture beside an option, which is no wider than the control says.
SIZE TailleImageOption(const CObjetVivant& cl, const CApparence& clApparence, const QImage& clImage)
{
    // The picture must not be null, since its width divides below; callers test that first. The
    // height follows the width: 64 by 32 held to 16 wide becomes 16 by 8.
    const int nLarge = std::clamp<int>(cl.nReglage(PROP_ATTLARGEURIMAGE), 1, clApparence.nDense(clImage.width()));
    return {nLarge, MulDiv(clImage.height(), nLarge, clImage.width())};
}

SIZE TailleCoche(const CObjetVivant& cl, const CApparence& clApparence)
{
    // The slider has a fixed size, whatever picture the control may have; the other cases follow
    // only when it is not one.
    if (bGlissiere(cl)) return {clApparence.nDense(36), clApparence.nDense(20)};
    const QImage clImage = clImageCoche(cl, 0);
    if (clImage.isNull()) return {clApparence.nDense(TAILLECOCHE), clApparence.nDense(TAILLECOCHE)};
    return TailleImageOption(cl, clApparence, clImage);
}

// An option may have a picture of its own in place of its box.
QImage clImagePropre(const CObjetVivant& cl, const CObjetVivant& clOption)
{
    // Outside the look with pictures the result is a null image, so callers fall back on the usual
    // sign without asking for the look themselves.
    if (!cl.nReglage(PROP_ATTLOOKVISTA)) return {};
    const QImage clImage = clImageObjet(cl, clOption.sProp(PROP_IMAGE));
    return clEtatImage(clImage, 0, nEtatsSigne(clImage, 0, cl.nReglage(PROP_ATTIMAGEETAT)));
}

LONG nHauteurImagePropre(const CObjetVivant& cl, const CApparence& clApparence, const CObjetVivant& clOption)
{
    const QImage clImage = clImagePropre(cl, clOption);
    // The 2 pixels are the one above and the one below that DessineCoche leaves around the
    // picture. Zero means that the picture asks for no height.
    return clImage.isNull() ? 0 : TailleImageOption(cl, clApparence, clImage).cy + 2;
}

// What the boxes take of each option's width: with pictures, the column that the user gave these.
LONG nLargeurCoche(const CObjetVivant& cl, SIZE tailleCoche)
{
    // Layout and drawing both take the width from here, so that the sign and the words agree on
    // where they meet.
    return std::max<LONG>(tailleCoche.cx, cl.nReglage(PROP_ATTLOOKVISTA) ? cl.nReglage(PROP_ATTLARGEURIMAGE) : 0);
}

LONG nGetEcartSousLibelle(const CApparence& clApparence) // from the line above it
{
    // Held at 0 or more, so that the second line cannot climb onto the first.
    return std::clamp(clApparence.nLit(PARTIE_SOUSLIBELLE, ATTRIBUT_MARGEHAUT), 0, 100);
}

SIZE TailleLibelleOption(const stMESURE& st, const CObjetVivant& clOption, const LOGFONTW& stPolice, LONG nLarge)
{
    return TailleTexteRiche(stPolice, clOption.sProp(PROP_LIBELLE),
                            st.cl.nReglage(PROP_ATTOPTIONRTF) ? int{CToile::RTF} : 0, nLarge);
}

// With its second line, in smaller type. With a width, captions that may take several lines do.
SIZE TailleOption(const stMESURE& st, const CObjetVivant& clOption, const LOGFONTW& stPolice, LONG nLarge = 0)
{
    // A width of 0 stands for no wrapping. Captions on one line ignore the width they are given,
    // and a column too narrow for its box, whose width would be negative, also ends up at 0.
    nLarge = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE) ? std::max<LONG>(nLarge, 0) : 0;
    SIZE taille = TailleLibelleOption(st, clOption, stPolice, nLarge);
    if (const CXYString sSous = clOption.sProp(PROP_SOUSLIBELLE); bTexteNonVide(sSous)) {
        LOGFONTW stSous;
        st.clApparence.LitPolice(PARTIE_SOUSLIBELLE, 0, stSous);
        const SIZE tailleSous = TailleTexte(stSous, sSous, nLarge);
        // The wider line sets the width, and the heights add up: 80 by 14 and 60 by 11 with a gap
        // of 2 make 80 by 27.
        taille = {std::max(taille.cx, tailleSous.cx), taille.cy + nGetEcartSousLibelle(st.clApparence) + tailleSous.cy};
    }
    return taille;
}

// Where each column begins, and the last one ends: all alike, or each as wide as its options need.
std::vector<LONG> tabBordsColonnes(const stMESURE& st, const RECT& rc, const LOGFONTW& stPolice, int nColonnes,
                                   int nLignes, LONG nCoche)
{
    const auto& tabOptions = st.cl.tabGet(eListeVivante::OPTIONS);
    // One more edge than columns. Equal widths of 1 after a leading 0 add up to 0, 1, 2, 3, which
    // spaces the columns evenly when they are not fitted to their options.
    std::vector<LONG> tab(static_cast<std::size_t>(nColonnes) + 1, 1);
    tab[0] = 0;
    for (std::size_t i = 0; st.cl.nReglage(PROP_ATTCOLONNEPROP) && i < tabOptions.size(); i++) {
        // Options fill a column downwards before the next one, so the column is the index divided
        // by the number of lines; slot 0 is the left edge.
        LONG& nLarge = tab[1 + i / static_cast<std::size_t>(nLignes)];
        nLarge = std::max(nLarge, nCoche + TailleOption(st, *tabOptions[i], stPolice).cx);
    }
    // Widths become running totals, then shares of the room: needs of 60 and 40 give 0, 60, 100,
    // and in a width of 200 the edges 0, 120, 200. The total is at least 1, so it can divide.
    std::partial_sum(tab.begin(), tab.end(), tab.begin());
    const LONG nTotal = tab.back();
    for (LONG& x : tab) x = rc.left + MulDiv(rc.nLargeur(), x, nTotal);
    return tab;
}

// Beside the box.
RECT rcTextesOption(const CApparence& clApparence, RECT rc, LONG nCoche)
{
    // Callers pass the width of the box without the gap, which is taken off here, on the side
    // where the box stands.
    if (clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE))
        rc.right -= nCoche + clApparence.nDense(ECARTCOCHE);
    else
        rc.left += nCoche + clApparence.nDense(ECARTCOCHE);
    return rc;
}

// What the band covers, as the setting gives it: 0 the whole option, 1 its words only, 2 no band.
enum eBANDEAU
{
    BANDEAU_OPTION,
    BANDEAU_LIBELLE,
    BANDEAU_AUCUN
};

stTEXTESTYLE stGetTexteOption(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, int nPartie, bool bChoisie)
{
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    const RECT rcTexte = rcMots(rc, sTexte, stTexte);
    // Only the main caption has its style read again for the place where its words fall.
    if (nPartie == PARTIE_TEXTESAISIE) stTexte = st.stGetTexte(nPartie, rcTexte);
    // The colour is fitted to what is already painted behind the words, so the band must be drawn
    // before this is called.
    stTexte.clTexte = st.clAdapte({nPartie, ATTRIBUT_COULEURTEXTE}, stTexte.clTexte,
                                  clGetFondPeint(st.clToile.hGet(), rcTexte)); // the band may lie there
    // Read last, so that the colour set for a chosen option wins; the fitted colour remains when
    // there is none.
    if (bChoisie && st.cl.nReglage(PROP_ATTLOOKVISTA))
        stTexte.clTexte = st.clApparence.clLitCouleur(nPartie, ATTRIBUT_COULEURSELECTIONIMAGE, stTexte.clTexte);
    return stTexte;
}

// In the look with pictures a band tells which option is chosen, and one that has a picture shows it in place of its
// box.
void DessineCoche(const stDESSIN& st, const stPLACEDISPOSEE& stPlace, const RECT& rcColonne, int nValeur)
{
    const int nBandeau = st.cl.nReglage(PROP_ATTBANDEAUOPTION);
    // Any value other than 0 brings the band, while the picture and the slider further down take
    // only values above 0 as checked.
    if (nValeur && st.cl.nReglage(PROP_ATTLOOKVISTA) && nBandeau != BANDEAU_AUCUN) {
        const RECT rcMarges = st.clApparence.rcLit(PARTIE_BANDEAU, ATTRIBUT_MARGES);
        const RECT rcOption =
            nBandeau == BANDEAU_LIBELLE ? rcTextesOption(st.clApparence, stPlace.rc, rcColonne.nLargeur()) : stPlace.rc;
        st.clToile.Cadre({rcOption.left + rcMarges.left, rcOption.top + rcMarges.top, rcOption.right - rcMarges.right,
                          rcOption.bottom - rcMarges.bottom},
                         st.clApparence.stGetCadre(PARTIE_BANDEAU));
    }
    const CObjetVivant& clOption = *stPlace.pclObjet;
    const RECT* prcTexte = st.pGetZone(ZONE_TEXTEOPTION, stPlace.nIndice);
    // A picture of its own replaces the box altogether, hence the return. It fills the column less
    // one pixel above and below, and the band already drawn stays behind it.
    if (const QImage clPropre = clImagePropre(st.cl, clOption); !clPropre.isNull() && prcTexte) {
        return DessineEtatImage(st, rcGonfle(rcColonne, 0, -1), clPropre, PROP_ATTOPTIONIMAGE, IMAGE_REDUITE, 0, 1);
    }
    // Beside several lines of text it stands where the looks say. A large picture shrinks to its option.
    SIZE tailleCoche = TailleCoche(st.cl, st.clApparence);
    // Only the height is held to that of the option; the width remains the one that layout allowed
    // for.
    tailleCoche.cy = std::min(tailleCoche.cy, rcColonne.nHauteur());
    // Tests whether the position is set rather than its value, as 0 is a position too; one that is
    // not set counts as 1.
    const int nHauteurCoche = st.clApparence.clLit(PARTIE_CADRECOCHE, ATTRIBUT_POSITIONCOCHE).bEstVide()
                                  ? 1
                                  : st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_POSITIONCOCHE);
    const RECT rc = rcAligne(rcColonne, tailleCoche, 1, nHauteurCoche);
    // The control's picture comes before the slider, and the system's sign is drawn only when
    // neither applies.
    if (const QImage clImage = clImageCoche(st.cl, nValeur > 0); !clImage.isNull())
        return DessineEtatImage(st, rc, clImage, PROP_ATTOPTIONIMAGE, IMAGE_REDUITE, 0, 1);
    if (bGlissiere(st.cl)) return DessineGlissiere(st, rc, nValeur > 0);
    // The value goes on as it is, not as a yes or no, unlike for the picture and the slider.
    st.Case(rc, nValeur, st.cl.nGetType() == TYPE_SELECTEUR);
}

// The second line follows the first one, and both stand in the middle.
void PlaceTextesOption(const stMESURE& st, const CObjetVivant& clOption, int nIndice, RECT rc,
                       std::vector<stZONEDISPOSEE>& tabTextes)
{
    if (const CXYString sSous = clOption.sProp(PROP_SOUSLIBELLE); bTexteNonVide(sSous)) {
        LOGFONTW stPolice, stSous;
        st.clApparence.LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
        st.clApparence.LitPolice(PARTIE_SOUSLIBELLE, 0, stSous);
        // The same rule as in TailleOption, so that the text is wrapped here as it was when the
        // option's height was chosen.
        const LONG nLarge = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE) ? rc.nLargeur() : 0;
        const LONG nPremier = TailleLibelleOption(st, clOption, stPolice, nLarge).cy;
        const LONG nEcart = nGetEcartSousLibelle(st.clApparence);
        // Half of the spare height goes above: in 40, lines of 14 and 11 with a gap of 2 leave 13,
        // hence 6. When the lines are too tall they start at the top.
        rc.top += std::max<LONG>(0, rc.nHauteur() - nPremier - nEcart - TailleTexte(stSous, sSous, nLarge).cy) / 2;
        tabTextes.push_back({ZONE_SOUSLIBELLE, nIndice, {rc.left, rc.top + nPremier + nEcart, rc.right, rc.bottom}});
        // The old top is used for the bottom, then moves up by one: with a top of 6 and a line of
        // 14 the caption gets 5 to 20. The second line's zone was set before, so it keeps its
        // place.
        rc.bottom = std::min(rc.bottom, rc.top-- + nPremier);
    }
    tabTextes.push_back({ZONE_TEXTEOPTION, nIndice, rc});
}

void DessineTextesOption(const stDESSIN& st, const CObjetVivant& clOption, int nIndice, bool bChoisie)
{
    // These must match the flags used for measuring, or the words would not fit the zones made for
    // them. An initial state of 4 greys this option alone.
    const int nOptions = st.nOptionsTexte((st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE) ? CToile::PLUSIEURSLIGNES : 0) |
                                          (st.cl.nReglage(PROP_ATTOPTIONRTF) ? CToile::RTF : 0) |
                                          (clOption.nProp(PROP_ETATINITIAL) == 4 ? CToile::GRISE : 0));
    const auto Dessine = [&](int nZone, int nTexte, int nPartie) {
        const RECT* prc = st.pGetZone(nZone, nIndice);
        const CXYString sTexte = clOption.sProp(nTexte);
        // An option without a second line has no zone for it, and nothing is drawn.
        if (prc) st.clToile.Texte(*prc, sTexte, stGetTexteOption(st, *prc, sTexte, nPartie, bChoisie), nOptions);
    };
    Dessine(ZONE_SOUSLIBELLE, PROP_SOUSLIBELLE, PARTIE_SOUSLIBELLE);
    Dessine(ZONE_TEXTEOPTION, PROP_LIBELLE, PARTIE_TEXTESAISIE);
}

// What the options need is counted from the control's corner to the other one, with a caption above them.
void CompteAutour(const stMESURE& st, const RECT& rcOptions)
{
    SIZE& taille = st.st.tailleContenu;
    // Adds what lies to the right of and below the options: a control 200 wide whose options end
    // at 190 adds 10.
    taille.cx += st.taille.cx - rcOptions.right;
    taille.cy += st.taille.cy - rcOptions.bottom;
    const RECT& rcTitre = st.st.rcLibelle;
    // Only a caption above the options widens the need; one that is empty or reaches below the top
    // of the body is left out.
    if (bVide(rcTitre) || rcTitre.bottom > st.st.rcCorps.top) return;
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const LONG nTitre = TailleTexte(stPolice, st.cl.sProp(PROP_LIBELLE)).cx + 2;
    // The text plus all of the control that is not caption: a text of 220 in a caption 180 wide,
    // within a control of 200, needs 222 + 20 = 242.
    taille.cx = std::max(taille.cx, nTitre + st.taille.cx - rcTitre.nLargeur());
}

void DisposeOptions(const stMESURE& st)
{
    const int nOptions = st.cl.nNb(eListeVivante::OPTIONS);
    // With no options there is nothing to place, and their number is both a limit and a divisor
    // below.
    if (!nOptions) return;
    const auto bCadre = [&](int nPartie) { return nGetEpaisseurCadre(st.clApparence.stGetCadre(nPartie)) > 0; };
    // The outer frame counts as soon as it has a thickness; the inner one only if it was changed
    // as well.
    const bool bMarge = bCadre(PARTIE_CADREEXTERNE) ||
                        (st.clApparence.bCadreModifie(PARTIE_CADREINTERNE) && bCadre(PARTIE_CADREINTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, bMarge ? -2 * st.clApparence.nDense(MARGETEXTE) : 0, 0);
    const int nColonnes = std::clamp(st.cl.nReglage(PROP_ATTNBCOLONNE), 1, nOptions);
    // Rounded up: 7 options in 3 columns make 3 lines, and the columns hold 3, 3 and 1.
    const int nLignes = (nOptions + nColonnes - 1) / nColonnes;
    const LONG nPart = rc.nHauteur() / nLignes;
    const bool bAuto = st.cl.nReglage(PROP_ATTHAUTEUROPTIONAUTO), bLignes = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
    const SIZE tailleCoche = TailleCoche(st.cl, st.clApparence);
    // The sample has a capital and a letter that goes below the line, so even an option with an
    // empty caption gets a full line.
    const LONG nLigne = std::max(TailleTexte(stPolice, u"Ag").cy, tailleCoche.cy);
    // Here nCoche includes the gap after the box. DessineOptions has a variable of the same name
    // without it.
    const LONG nEcart = st.clApparence.nDense(ECARTCOCHE), nCoche = nLargeurCoche(st.cl, tailleCoche) + nEcart;
    // A tick at the right stands apart from the next column's words.
    const LONG nEntre = nEcart * (st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE) ? 3 : 1);
    const std::vector<LONG> tabBords = tabBordsColonnes(st, rc, stPolice, nColonnes, nLignes, nCoche + nEntre);

    LONG y = 0;
    const int nH = std::clamp(st.cl.nProp(PROP_CADRAGEH), 0, 2), nV = std::clamp(st.cl.nProp(PROP_CADRAGEV), 0, 2);
    std::vector<stZONEDISPOSEE> tabTextes;
    std::vector<LONG> tabLargeurs(static_cast<std::size_t>(nColonnes)); // what the columns need, however wide they are
    for (int i = 0; i < nOptions; i++) {
        const auto nColonne = static_cast<std::size_t>(i / nLignes);
        const bool bDerniere = nColonne + 1 == static_cast<std::size_t>(nColonnes);
        // With boxes at the right, each column but the last gives up twice the gap: 8 pixels for a
        // gap of 4. With boxes at the left nothing is taken.
        const LONG xGauche = tabBords[nColonne], xDroite = tabBords[nColonne + 1] - (bDerniere ? 0 : nEntre - nEcart);
        if (i % nLignes == 0) y = rc.top;
        const CObjetVivant& clOption = *st.cl.tabGet(eListeVivante::OPTIONS)[static_cast<std::size_t>(i)];
        const int nPropre = clOption.nReglage(PROP_ATTHAUTEUROPTION);
        const SIZE taille = TailleOption(st, clOption, stPolice, xDroite - xGauche - nCoche);
        const LONG nNaturelle =
            std::max({nLigne, taille.cy, nHauteurImagePropre(st.cl, st.clApparence, clOption)}) + nEcart;
        // Captions on one line are pressed into their share of the height: a need of 24 with a
        // share of 20 gives 20, and never less than 1. Wrapped captions keep what they need.
        const LONG nLibre = bLignes ? nNaturelle : std::min(nNaturelle, std::max<LONG>(nPart, 1));
        // Spare width is shifted by none, half or all of it: with 40 to spare and nH at 1 the
        // option starts 20 further right. Its right edge does not move.
        const LONG nJeu = std::max<LONG>(0, xDroite - xGauche - nCoche - taille.cx - 2) * nH / 2;
        // Equal shares come before the option's own height, which comes before the measured one.
        const RECT rcOption{xGauche + nJeu, y, xDroite, y + (bAuto ? nPart : nPropre > 0 ? nPropre : nLibre)};
        st.st.tabPlaces.push_back({&clOption, i, rcOption});
        st.AjouteZone(ZONE_OPTION, i, rcOption);
        // The gap is taken off nCoche because rcTextesOption adds it again. The text zones wait in
        // a list of their own until the options' zones are all in place.
        PlaceTextesOption(st, clOption, i, rcTextesOption(st.clApparence, rcOption, nCoche - nEcart), tabTextes);
        y = rcOption.bottom;
        LONG& nLargeur = tabLargeurs[nColonne];
        // The need is taken from the natural text and not from the column's edges, so it holds
        // whatever width the control has now.
        nLargeur = std::max(nLargeur, rc.left - st.st.rcCorps.left + nCoche + taille.cx + 2);
        st.st.tailleContenu.cy = std::max(st.st.tailleContenu.cy, y);
    }
    // Fitted columns add up, equal ones all follow the widest. For needs of 60 and 40 with 4
    // between: 100 + 8 = 108 when fitted, 2 * 64 - 4 = 124 when equal.
    st.st.tailleContenu.cx =
        st.st.rcCorps.left + (st.cl.nReglage(PROP_ATTCOLONNEPROP)
                                  ? std::accumulate(tabLargeurs.begin(), tabLargeurs.end(), nEntre * nColonnes)
                                  : nColonnes * (std::ranges::max(tabLargeurs) + nEntre) - nEntre);
    st.st.tabZones.insert(st.st.tabZones.begin(), tabTextes.begin(), tabTextes.end()); // the options are hit
    // Must be worked out before CompteAutour, which adds the control's surroundings to the same
    // height. An nV of 1 moves the options down by half the spare room, 2 by all of it.
    const LONG nDescente = std::max<LONG>(0, rc.bottom - st.st.tailleContenu.cy) * nV / 2;
    CompteAutour(st, rc);
    if (!nDescente) return;
    for (stPLACEDISPOSEE& stPlace : st.st.tabPlaces) OffsetRect(&stPlace.rc, 0, nDescente);
    // The control's caption is not one of the options and stays where it is; the other zones move
    // with their places.
    for (stZONEDISPOSEE& stZone : st.st.tabZones)
        if (stZone.nZone != ZONE_LIBELLE) OffsetRect(&stZone.rc, 0, nDescente);
}

void DessineOptions(const stDESSIN& st)
{
    const bool bRadio = st.cl.nGetType() == TYPE_SELECTEUR;
    const bool bValeur = bTexteNonVide(st.cl.sProp(PROP_VALEURINITIALE)) || bTexteNonVide(st.cl.sProp(PROP_VALEUR));
    // Without any value the first option counts as chosen. With a value the index is kept as it
    // is, and a negative one matches no option.
    const int nChoix = bValeur ? st.cl.nGetNumeroVolet() : std::max(0, st.cl.nGetNumeroVolet());
    if (st.clApparence.bCadreModifie(PARTIE_CADREINTERNE))
        st.clToile.Cadre(st.st.rcCorps, st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    // Worked out as in layout but without the gap, since this is the width of the column that the
    // box alone stands in.
    const LONG nCoche = nLargeurCoche(st.cl, TailleCoche(st.cl, st.clApparence));
    const bool bADroite = st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE);
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) {
        const CObjetVivant& clOption = *stPlace.pclObjet;
        // An option that begins below the control's bottom edge is left out; one that begins above
        // it is drawn even if it runs over.
        if (stPlace.rc.top >= st.taille.cy) continue;
        RECT rcColonne = stPlace.rc;
        if (bADroite)
            rcColonne.left = rcColonne.right - nCoche;
        else
            rcColonne.right = rcColonne.left + nCoche;
        // The value of a check box alone may be that of its control.
        const bool bDuChamp = st.st.tabPlaces.size() == 1 && clOption.sProp(PROP_VALEUR).bEstVide();
        // Radio buttons compare indices. A lone check box with no value of its own takes the
        // control's, as 0 or 1; the others keep their own value unchanged.
        const int nValeur = bRadio     ? stPlace.nIndice == nChoix
                            : bDuChamp ? st.cl.nProp(nGetValeur(st.cl)) > 0
                                       : clOption.nProp(PROP_VALEUR);
        // The sign and its band come before the words, whose colour depends on what is painted
        // under them.
        DessineCoche(st, stPlace, rcColonne, nValeur);
        DessineTextesOption(st, clOption, stPlace.nIndice, nValeur > 0);
    }
}

// Both types share the same two routines, which ask for the type only where a disc, a box or a
// slider makes a difference.
const stINSCRIPTION s_stTypes{{TYPE_INTERRUPTEUR, DisposeOptions, DessineOptions},
                              {TYPE_SELECTEUR, DisposeOptions, DessineOptions}};
} // namespace
