// Simple controls: edit, static text, button, options, combo, lists, images, shapes.
#include "platform/live/dessin_types.h"

#include "platform/live/images.h"
#include "platform/live/interface/reglages.h"
#include "platform/live/masques.h"

#include <algorithm>
#include <cmath>
#include <QPainterPath>
#include <QStyleOption>

namespace {
constexpr int MARGETEXTE = 3; // between a frame and the text in it
// Between a check box, a disc or a switch and its caption.
constexpr int ECARTCOCHE = 5;
// The frame of an input area and the room for the text in it.
RECT rcZoneSaisie(const stDESSIN& st)
{
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    // A greyed control gets this light ground whatever its style says.
    if (st.bGrise()) stCadre.clFond = RGB(240, 240, 240);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    const int n = nGetEpaisseurCadre(stCadre);
    // The text margin applies to the sides only: in a body 100 wide with a frame of 1, the text
    // runs from 4 to 96.
    RECT rc = rcGonfle(st.st.rcCorps, -n - MARGETEXTE, -n);
    rc.left += st.cl.nProp(PROP_RETRAITGAUCHE);
    // The zone exists only if the layout step added a button; the text then stops one pixel before
    // it.
    if (const RECT* prcBouton = st.pGetZone(ZONE_BOUTON)) rc.right = prcBouton->left - 1;
    return rc;
}

// A button at the right end of an input area, inside its frame.
RECT rcBoutonSaisie(const stMESURE& st)
{
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, -n, -n);
    // The lower bound keeps the button inside the frame when the area is narrower than
    // LARGEURBOUTON.
    return {std::max<LONG>(rc.left, rc.right - LARGEURBOUTON), rc.top, rc.right, rc.bottom};
}
} // namespace

// Gives the text to show in an input area and, in nPartie, the part whose style it takes. The
// value comes first, then the initial value, then the mask and last the hint. nPartie is set on
// every path, so callers may pass it uninitialised.
CXYString sEchantillon(const stDESSIN& st, int& nPartie)
{
    nPartie = PARTIE_TEXTE;
    for (const int nId : {PROP_VALEUR, PROP_VALEURINITIALE})
        if (CXYString s = st.cl.sProp(nId); bTexteNonVide(s)) {
            // A password gives one dot per character instead, so "abc" shows as three dots.
            if (!st.cl.nProp(PROP_MOTDEPASSE)) return sAffiche(st.cl, s);
            CXYString sPoints;
            for (int i = 0; i < s.nGetLongueur(); i++) sPoints.nAjouteCaractere(u'●');
            return sPoints;
        }
    nPartie = PARTIE_CONSEIL;
    CAny clMasque;
    // The test on the type keeps out values below TYPEANY_DSTRW even when they can be read as a
    // string; the hint is used then.
    if (CXYString s; st.cl.bLitPropriete(PROP_MASQUE, clMasque) && clMasque.nLitChaineW(&s) == ANY_OK &&
                     clMasque.nGetType() >= TYPEANY_DSTRW && bTexteNonVide(s))
        return s;
    return st.cl.sProp(PROP_CONSEIL);
}

// ---- Edit -----------------------------------------------------------------------------------------------------------

void DisposeSaisie(const stMESURE& st)
{
    // Drawing looks for this zone to know whether there is a button, so the layout must have run
    // before it.
    if (st.cl.nProp(PROP_BOUTONCALENDRIER)) st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st));
}

void DessineSaisie(const stDESSIN& st)
{
    // This also paints the frame, so it has to come before the text.
    const RECT rc = rcZoneSaisie(st);
    int nPartie;
    const CXYString sTexte = sEchantillon(st, nPartie);
    stTEXTESTYLE stTexte = st.stGetTexte(nPartie);
    // The horizontal alignment is that of the control and replaces the one in the style.
    stTexte.nH = st.cl.nProp(PROP_CADRAGEH);
    const bool bLignes = st.cl.nProp(PROP_MULTILIGNE);
    stTexte.nV = bLignes ? 0 : 1;
    // Content is no caption, so it has no access key letter, on one line or on several.
    const int nLignes = bLignes ? CToile::PLUSIEURSLIGNES | CToile::SANSLETTREAPPEL : CToile::SANSLETTREAPPEL;
    st.clToile.Texte(bLignes ? rcGonfle(rc, 0, -1) : rc, sTexte, stTexte, st.nOptionsTexte(nLignes));

    const RECT* prcBouton = st.pGetZone(ZONE_BOUTON);
    if (!prcBouton) return;
    // A small calendar page, 12 by 12: a solid band of 4 pixels at the top, then two rows of three
    // squares.
    const RECT rcPage = rcCentre(*prcBouton, {12, 12});
    st.clToile.Contour(rcPage, RGB(96, 96, 96));
    st.clToile.Remplit({rcPage.left, rcPage.top, rcPage.right, rcPage.top + 4}, RGB(96, 96, 96));
    for (int i = 0; i < 6; i++) {
        // Square 4 is in column 1 of row 1, hence at 5 from the left and 8 from the top of the
        // page.
        const LONG x = rcPage.left + 2 + i % 3 * 3, y = rcPage.top + 5 + i / 3 * 3;
        st.clToile.Remplit({x, y, x + 2, y + 2}, RGB(96, 96, 96));
    }
}

// ---- Static text ----------------------------------------------------------------------------------------------------

void DisposeLibelle(const stMESURE& st)
{
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const CXYString sTexte = st.cl.sProp(PROP_TEXTEAFFICHE);
    // An empty text leaves the content size as it was.
    if (bTexteNonVide(sTexte)) st.st.tailleContenu = TailleTexte(stPolice, sTexte);
}

void DessineLibelle(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    // The outer frame goes around the whole control, so the rectangle comes from its size and not
    // from rcCorps.
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    st.clToile.Cadre(rc, stCadre);
    const int n = nGetEpaisseurCadre(stCadre);
    const CXYString sTexte = st.cl.sProp(PROP_TEXTEAFFICHE);
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    // Zero means that the control sets no alignment, and that of the style stays.
    if (const int nH = st.cl.nProp(PROP_CADRAGEH)) stTexte.nH = nH;
    stTexte.nV = st.cl.nProp(PROP_CADRAGEV);
    // Words go to the next line where there is room for one.
    const RECT rcTexte = rcGonfle(rc, n ? -n - MARGETEXTE : 0, -n);
    const bool bLignes = nHauteur(rcTexte) >= 2 * TailleTexte(stTexte.stPolice, u"Ag").cy;
    // A vertical alignment of 0 is kept for wrapped text only; a single line gets 1 in its place.
    if (!bLignes && !stTexte.nV) stTexte.nV = 1;
    st.clToile.Texte(rcTexte, sTexte, stTexte, st.nOptionsTexte(bLignes ? CToile::PLUSIEURSLIGNES : 0));
}

// ---- Button ---------------------------------------------------------------------------------------------------------

void DisposeBouton(const stMESURE& st)
{
    constexpr int MARGE = 4;
    const RECT rc = rcGonfle(st.st.rcCorps, -MARGE, -MARGE);
    RECT rcTexte = rc;
    const CXYString sTexte = st.cl.sProp(PROP_LIBELLE);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const SIZE tailleTexte = bTexteNonVide(sTexte) ? TailleTexte(stPolice, sTexte) : SIZE{};
    if (bTexteNonVide(st.cl.sProp(PROP_IMAGE))) {
        // The picture stands before the caption, or above it where the button is tall.
        const LONG nCote = std::min<LONG>(nHauteur(rc), 32);
        // The picture side is at most 32. A button 60 high leaves 52 inside the margins, enough
        // for 32 + 15 + 4 = 51 with a caption 15 high, so the picture goes above. At 58 high only
        // 50 are left, and it goes beside the caption.
        const bool bDessus = bTexteNonVide(sTexte) && nHauteur(rc) >= nCote + tailleTexte.cy + MARGE;
        RECT rcImage = rcCentre(rc, {nCote, nCote});
        if (bDessus) {
            // Picture, margin and caption are centred together as one block: half of the height
            // left over goes above the picture.
            rcImage = rcDecale(rcImage, 0, rc.top - rcImage.top + (nHauteur(rc) - nCote - tailleTexte.cy - MARGE) / 2);
            rcTexte.top = rcImage.bottom + MARGE;
            rcTexte.bottom = rcTexte.top + tailleTexte.cy;
        } else if (bTexteNonVide(sTexte)) {
            // With 100 inside the margins, a picture of 32 and a caption of 40, 24 are left over,
            // so the picture starts at 12. The floor of 0 makes a caption that is too long start
            // from the left edge instead of pushing the picture out.
            const LONG nReste = std::max<LONG>(0, nLargeur(rc) - nCote - MARGE - tailleTexte.cx);
            rcImage = rcDecale(rcImage, rc.left + nReste / 2 - rcImage.left, 0);
            rcTexte.left = rcImage.right + MARGE;
            // A long caption is cut at the margin of the button.
            rcTexte.right = std::min(rc.right, rcTexte.left + tailleTexte.cx);
        }
        st.AjouteZone(ZONE_PICTO, -1, rcImage);
    }
    st.AjouteZone(ZONE_LIBELLE, -1, rcTexte);
    // A caption of 40 by 15 asks for 56 by 23: two margins on each side, but one above and one
    // below.
    st.st.tailleContenu = {tailleTexte.cx + 4 * MARGE, tailleTexte.cy + 2 * MARGE};
}

namespace {
// Paints the ground of a button, with the style of the platform when the frame is themed and as a
// plain frame otherwise. The state counts as in DessineBouton: 0 at rest, 1 under the mouse, 2
// pressed, 3 with the focus.
void DessineFaceBouton(const stDESSIN& st, const RECT& rc, const stCADRESTYLE& stCadre, int nEtat)
{
    if (!stCadre.bTheme) return st.clToile.Cadre(rc, stCadre);
    QStyleOptionButton stOption;
    stOption.state.setFlag(QStyle::State_MouseOver, nEtat == 1);
    stOption.state.setFlag(QStyle::State_Sunken, nEtat == 2);
    // Raised and sunken exclude each other, so only the pressed state loses this flag.
    stOption.state.setFlag(QStyle::State_Raised, nEtat != 2);
    stOption.state.setFlag(QStyle::State_HasFocus, nEtat == 3);
    stOption.state.setFlag(QStyle::State_KeyboardFocusChange, nEtat == 3);
    st.clToile.Controle(rc, QStyle::CE_PushButtonBevel, stOption, st.bGrise());
    // A value above 0xFFFFFF is no colour. A real one is laid two pixels inside, which leaves the
    // themed edge visible.
    if (stCadre.clFond <= 0xFFFFFF) st.clToile.Remplit(rcGonfle(rc, -2, -2), stCadre.clFond);
}
} // namespace

void DessineBouton(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    // The order must follow the values of nEtat, which indexes this table.
    constexpr int s_tabParties[] = {PARTIE_LIBELLE, PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE, PARTIE_BOUTONFOCUS};
    // The clamp keeps the index within the four entries, whatever state the control reports.
    const int nEtat = std::clamp(st.cl.nGetEtatDessin(), 0, 3);
    // A state without looks of its own has those of the button at rest.
    stCADRESTYLE stCadre = st.stGetCadre(s_tabParties[nEtat]);
    if (stCadre.bTheme) stCadre = st.stGetCadre(PARTIE_LIBELLE);
    // The text is decided apart from the frame, so a state may change the one and keep the other.
    const int nPartieTexte = st.clApparence.bModifiee(s_tabParties[nEtat]) ? s_tabParties[nEtat] : PARTIE_LIBELLE;

    // A background picture takes the place of the face, which is painted only when no picture was
    // drawn.
    if (!bDessineImage(st, rc, st.cl.sProp(PROP_IMAGEFOND), REGLAGE_OPTIONIMAGEFOND, IMAGE_ETIREE,
                       st.cl.nProp(PROP_IMAGEFONDETATS)))
        DessineFaceBouton(st, rc, stCadre, nEtat);
    if (const RECT* prc = st.pGetZone(ZONE_PICTO))
        bDessineImage(st, *prc, st.cl.sProp(PROP_IMAGE), REGLAGE_OPTIONIMAGE, IMAGE_REDUITE,
                      st.cl.nProp(PROP_IMAGEETATS));
    if (const RECT* prc = st.pGetZone(ZONE_LIBELLE)) {
        const CXYString sLibelle = st.cl.sProp(PROP_LIBELLE);
        stTEXTESTYLE stTexte = st.stGetTexte(nPartieTexte);
        // The alignment is read from the part at rest in every state, so that the caption doesn't
        // jump sideways when the state changes.
        stTexte.nH = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH);
        const SIZE taille = TailleTexte(stTexte.stPolice, sLibelle);
        // A caption wraps only if it is too wide and has room for two lines: one of 120 by 15 in a
        // zone 100 wide needs a height of 30.
        const bool bLignes = taille.cx > nLargeur(*prc) && nHauteur(*prc) >= 2 * taille.cy;
        // A pressed button moves its caption by one pixel right and down.
        st.clToile.Texte(nEtat == 2 ? rcDecale(*prc, 1, 1) : *prc, sLibelle, stTexte,
                         st.nOptionsTexte(bLignes ? CToile::PLUSIEURSLIGNES : 0));
    }
}

// ---- Check box and radio buttons ------------------------------------------------------------------------------------

namespace {
// The control may have a picture of its own in place of the system's box or disc: unchecked, then checked.
SIZE TailleCoche(const CObjetVivant& cl)
{
    // Layout and drawing both call this, so the room kept for the box is the size in which it is
    // drawn.
    const QImage clImage = clImageObjet(cl, cl.sProp(PROP_IMAGE));
    if (clImage.isNull()) return {TAILLECOCHE, TAILLECOCHE};
    const int nEtats = std::max(1, cl.nReglage(REGLAGE_ETATSCOCHE));
    // The picture holds its states side by side: 64 pixels with 4 states give 16 each. The inner
    // max keeps the upper bound at 1 or more, because std::clamp requires that it not be below the
    // lower one.
    return {std::clamp(clImage.width() / nEtats, 1, std::max(1, cl.nReglage(REGLAGE_LARGEURIMAGE))), clImage.height()};
}

// What the box takes of an option's width.
LONG nLargeurCoche(const CObjetVivant& cl, SIZE tailleCoche)
{
    // With this setting the column is at least REGLAGE_LARGEURIMAGE wide, and DessineOptions
    // centres a narrower box in it.
    return cl.nReglage(REGLAGE_LOOKVISTA) ? std::max<LONG>(tailleCoche.cx, cl.nReglage(REGLAGE_LARGEURIMAGE))
                                          : tailleCoche.cx;
}

// With its second line, in smaller type.
SIZE TailleOption(const stMESURE& st, const CObjetVivant& clOption, const LOGFONTW& stPolice)
{
    SIZE taille = TailleTexte(stPolice, clOption.sProp(PROP_LIBELLE));
    if (const CXYString sSous = clOption.sProp(PROP_SOUSLIBELLE); bTexteNonVide(sSous)) {
        LOGFONTW stSous;
        st.clApparence.LitPolice(PARTIE_SOUSLIBELLE, 0, stSous);
        const SIZE tailleSous = TailleTexte(stSous, sSous);
        // The wider line sets the width and the heights add up: 80 by 15 over 110 by 12 gives 110
        // by 27.
        taille = {std::max(taille.cx, tailleSous.cx), taille.cy + tailleSous.cy};
    }
    return taille;
}
} // namespace

void DisposeOptions(const stMESURE& st)
{
    const int nOptions = st.cl.nNb(eListeVivante::OPTIONS);
    // Without options the clamp below would have an upper bound under its lower one.
    if (!nOptions) return;
    const RECT& rc = st.st.rcCorps;
    const int nColonnes = std::clamp(st.cl.nReglage(REGLAGE_NBCOLONNES), 1, nOptions);
    // Rounded up, and options run down each column before the next: 7 options in 3 columns make 3
    // rows, with 0 to 2, 3 to 5, then 6 alone.
    const int nLignes = (nOptions + nColonnes - 1) / nColonnes;
    const LONG nPart = nHauteur(rc) / nLignes;
    const bool bAuto = st.cl.nReglage(REGLAGE_HAUTEURAUTO);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const SIZE tailleCoche = TailleCoche(st.cl);
    const LONG nLigne = std::max(TailleTexte(stPolice, u"Ag").cy, tailleCoche.cy);

    for (int nColonne = 0; nColonne < nColonnes; nColonne++) {
        // Both edges are computed from the full width, so neighbouring columns share an edge and
        // rounding leaves no gap: a width of 100 in 3 columns is cut at 33 and 67.
        const LONG xGauche = rc.left + MulDiv(nLargeur(rc), nColonne, nColonnes);
        const LONG xDroite = rc.left + MulDiv(nLargeur(rc), nColonne + 1, nColonnes);
        LONG y = rc.top;
        // The bound stops a last column that is only partly filled, and skips one left empty: 5
        // options in 4 columns make 2 rows, so the fourth column would start at 6.
        for (int i = nColonne * nLignes; i < std::min((nColonne + 1) * nLignes, nOptions); i++) {
            const CObjetVivant& clOption = *st.cl.tabGet(eListeVivante::OPTIONS)[static_cast<std::size_t>(i)];
            const int nPropre = clOption.nReglage(REGLAGE_HAUTEUROPTION);
            const SIZE taille = TailleOption(st, clOption, stPolice);
            const LONG nNaturelle = std::max(nLigne, taille.cy) + 5;
            // In automatic mode all rows are equal. Otherwise a height set on the option wins, and
            // the natural one is capped at an equal share: three rows in a body of 45 get at most
            // 15 each, even if 20 would be natural. The floor of 1 keeps a row from vanishing in a
            // very low body.
            const LONG nHaut = bAuto ? nPart : nPropre > 0 ? nPropre : std::min(nNaturelle, std::max<LONG>(nPart, 1));
            const RECT rcOption{xGauche, y, xDroite, y + nHaut};
            // DessineOptions draws from these places. They keep the address of each option, so the
            // options must still exist when it runs.
            st.st.tabPlaces.push_back({&clOption, i, rcOption});
            st.AjouteZone(ZONE_OPTION, i, rcOption);
            y += nHaut;
            // The left edge of the column is included, so the result reaches to the end of the
            // widest option in the last column.
            st.st.tailleContenu.cx = std::max(st.st.tailleContenu.cx,
                                              xGauche + nLargeurCoche(st.cl, tailleCoche) + ECARTCOCHE + taille.cx + 2);
            st.st.tailleContenu.cy = std::max(st.st.tailleContenu.cy, y);
        }
    }
}

void DessineOptions(const stDESSIN& st)
{
    // Type 6 has discs, of which one is chosen by index; other types have boxes, each with its own
    // value.
    const bool bRadio = st.cl.nGetType() == 6;
    const int nChoix = st.cl.nGetNumeroVolet();
    const stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    const int nOptions = st.nOptionsTexte(st.cl.nReglage(REGLAGE_OPTIONMULTILIGNE) ? CToile::PLUSIEURSLIGNES : 0);
    const SIZE tailleCoche = TailleCoche(st.cl);
    // The value of a check box alone may be that of its control.
    const bool bSeule =
        st.st.tabPlaces.size() == 1 && (st.cl.nProp(PROP_VALEUR) > 0 || st.cl.nProp(PROP_VALEURINITIALE) > 0);
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) {
        const CObjetVivant& clOption = *stPlace.pclObjet;
        const RECT& rc = stPlace.rc;
        // The maximum lets a control's own value tick its only box, while an option value such as
        // 2 still goes through to the drawing.
        const int nValeur = bRadio ? stPlace.nIndice == nChoix : std::max<int>(bSeule, clOption.nProp(PROP_VALEUR));
        const RECT rcColonne{rc.left, rc.top, rc.left + nLargeurCoche(st.cl, tailleCoche), rc.bottom};
        const RECT rcCoche = rcCentre(rcColonne, tailleCoche);
        // Without a picture of its own, the control gets the usual box or disc. With one, only the
        // first two states are used here, for values of 0 and above 0.
        if (const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE)); clImage.isNull())
            st.Case(rcCoche, nValeur, bRadio);
        else
            DessineEtatImage(st, rcCoche, clImage, REGLAGE_OPTIONIMAGE, IMAGE_REDUITE, nValeur > 0,
                             st.cl.nReglage(REGLAGE_ETATSCOCHE));

        RECT rcTexte{rcColonne.right + ECARTCOCHE, rc.top, rc.right, rc.bottom};
        if (const CXYString sSous = clOption.sProp(PROP_SOUSLIBELLE); bTexteNonVide(sSous)) {
            const LONG nPremiere = TailleTexte(stTexte.stPolice, u"Ag").cy;
            const LONG yMilieu =
                rc.top + (nHauteur(rc) - nPremiere - TailleTexte(stTexte.stPolice, sSous).cy) / 2 + nPremiere;
            st.clToile.Texte({rcTexte.left, yMilieu, rcTexte.right, rcTexte.bottom}, sSous,
                             st.clApparence.stGetTexte(PARTIE_SOUSLIBELLE), nOptions);
            // The caption keeps only the part above the second line, so that the two don't
            // overlap.
            rcTexte.bottom = yMilieu;
        }
        st.clToile.Texte(rcTexte, clOption.sProp(PROP_LIBELLE), stTexte, nOptions);
    }
}

// ---- Toggle switch --------------------------------------------------------------------------------------------------

namespace {
// The track is twice as wide as high, at the left and centred vertically. A body 30 high gives 40
// by 20, starting 5 down; one 16 high gives 32 by 16.
RECT rcGlissiere(const RECT& rcCorps)
{
    const LONG nHaut = std::min<LONG>(nHauteur(rcCorps), 20);
    return rcCentre({rcCorps.left, rcCorps.top, rcCorps.left + 2 * nHaut, rcCorps.bottom}, {2 * nHaut, nHaut});
}
CXYString sPosition(const CObjetVivant& cl, bool bSeconde)
{
    const auto& tab = cl.tabGet(eListeVivante::OPTIONS);
    // The first option captions the switch when off, the second when on, so fewer than two give no
    // caption at all.
    return tab.size() > 1 ? tab[bSeconde]->sProp(PROP_LIBELLE) : CXYString();
}
} // namespace

// Wide enough for both captions.
void DisposeBascule(const stMESURE& st)
{
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const RECT rc = rcGlissiere(st.st.rcCorps);
    // The track alone is the least size; captions can only widen it.
    st.st.tailleContenu = {rc.right, nHauteur(rc)};
    // Both captions are measured, so the size doesn't change when the switch is turned.
    for (const bool bSeconde : {false, true})
        if (const CXYString s = sPosition(st.cl, bSeconde); bTexteNonVide(s))
            st.st.tailleContenu.cx =
                std::max(st.st.tailleContenu.cx, rc.right + ECARTCOCHE + TailleTexte(stPolice, s).cx + 2);
}

void DessineBascule(const stDESSIN& st)
{
    const RECT rc = rcGlissiere(st.st.rcCorps);
    // Either value is enough: an initial value of 1 shows the switch on even while its value is 0.
    const bool bActive = st.cl.nProp(PROP_VALEUR) > 0 || st.cl.nProp(PROP_VALEURINITIALE) > 0;
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        constexpr double MARGE = 3;
        const double h = rcQt.height();
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(st.bGrise() ? QColor(200, 200, 200) : bActive ? QColor(0, 120, 215) : QColor(140, 146, 154));
        // A radius of half the height makes both ends round.
        clPeintre.drawRoundedRect(rcQt, h / 2, h / 2);
        clPeintre.setBrush(Qt::white);
        // The disc stays 3 pixels inside the track: in one of 40 by 20 it is 14 across and starts
        // at 3 when off, at 23 when on.
        clPeintre.drawEllipse(QRectF(bActive ? rcQt.width() - h + MARGE : MARGE, MARGE, h - 2 * MARGE, h - 2 * MARGE));
    });
    st.clToile.Texte({rc.right + ECARTCOCHE, st.st.rcCorps.top, st.st.rcCorps.right, st.st.rcCorps.bottom},
                     sPosition(st.cl, bActive), st.stGetTexte(PARTIE_LIBELLE), st.nOptionsTexte());
}

// ---- Combo ----------------------------------------------------------------------------------------------------------

void DisposeCombo(const stMESURE& st) { st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st)); }

void DessineCombo(const stDESSIN& st)
{
    const RECT rc = rcZoneSaisie(st);
    const auto& tabItems = st.cl.tabGet(eListeVivante::ITEMS);
    // The text is that of the chosen item, failing that the sample, and failing that the first
    // item.
    const int nItem = st.cl.nGetNumeroVolet();
    int nPartie = PARTIE_TEXTE;
    CXYString sTexte;
    // An index outside the list, such as -1, means that no item is chosen.
    if (nItem >= 0 && nItem < static_cast<int>(tabItems.size()))
        sTexte = tabItems[static_cast<std::size_t>(nItem)]->sProp(PROP_LIBELLE);
    else
        sTexte = sEchantillon(st, nPartie);
    // This also covers a chosen item whose caption is empty. The part is set again because
    // sEchantillon may have left that of the hint.
    if (!bTexteNonVide(sTexte) && !tabItems.empty()) {
        sTexte = tabItems[0]->sProp(PROP_LIBELLE);
        nPartie = PARTIE_TEXTE;
    }
    // The style is read only now, when the part is final.
    stTEXTESTYLE stTexte = st.stGetTexte(nPartie);
    stTexte.nH = st.cl.nProp(PROP_CADRAGEH);
    st.clToile.Texte(rc, sTexte, stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON))
        st.Fleche(*prc, 0, st.bGrise() ? RGB(160, 160, 160) : RGB(72, 72, 72));
}

// ---- Lists and trees ------------------------------------------------------------------------------------------------

namespace {
// One item of a list or tree once flattened, with its depth: 0 for a top item. The item is only
// pointed to, so it must outlive the vector.
struct stITEM
{
    const CObjetVivant* pcl;
    int nNiveau;
};
int nHauteurItem(const CApparence& clApparence)
{
    // Never below 1, because DisposeListe divides by it.
    return std::max(1, clApparence.nLit(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE));
}
// Every item with those below it.
void Deroule(const CObjetVivant& cl, int nNiveau, std::vector<stITEM>& tab)
{
    // A parent comes right before its descendants: A with children B and C, then D, gives A, B, C,
    // D at depths 0, 1, 1, 0. The zones of items carry positions in this list, so layout and
    // drawing must both build it here.
    for (const auto& clItem : cl.tabGet(eListeVivante::ITEMS)) {
        tab.push_back({clItem.pclGet(), nNiveau});
        Deroule(*clItem, nNiveau + 1, tab);
    }
}
} // namespace

void DisposeListe(const stMESURE& st)
{
    std::vector<stITEM> tabItems;
    Deroule(st.cl, 0, tabItems);
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    RECT rc = rcGonfle(st.st.rcCorps, -nCadre, -nCadre);
    const LONG nLigne = nHauteurItem(st.clApparence);
    const int nColonnes = std::max(1, st.cl.nReglage(REGLAGE_NBCOLONNES));
    const auto nItems = static_cast<LONG>(tabItems.size());
    // Rows are rounded up, so 10 items in 3 columns make 4. Visible rows count only whole ones,
    // after the pixel left free at the top: a height of 100 with rows of 18 holds 5.
    const LONG nTotal = (nItems + nColonnes - 1) / nColonnes,
               nVisibles = std::max<LONG>(1, (nHauteur(rc) - 1) / nLigne);
    // A list no wider than two scroll bars gets none, as little room would be left for the items.
    if (nLargeur(rc) > 2 * LARGEURASCENSEUR && st.bAvecAscenseur(REGLAGE_MODEASCV, nTotal > nVisibles)) {
        const RECT rcAscenseur{rc.right - LARGEURASCENSEUR, rc.top, rc.right, rc.bottom};
        // Taken off before the columns are computed, so that no item runs under the bar.
        rc.right = rcAscenseur.left;
        st.AjouteAscenseur(ZONE_ASCENSEURV, rcAscenseur, nTotal, nVisibles);
    }
    st.st.rcClient = rc;
    // One row more than the whole ones is laid out, to show the one cut by the lower edge.
    for (LONG i = 0; i < std::min((nVisibles + 1) * nColonnes, nItems); i++) {
        // With 3 columns and rows of 18, item 7 is in column 1 of row 2, 37 below the top.
        const LONG nColonne = i % nColonnes, y = rc.top + 1 + i / nColonnes * nLigne;
        // The extra row is dropped when nothing of it would show.
        if (y >= rc.bottom) break;
        st.AjouteZone(ZONE_ITEM, static_cast<int>(i),
                      {rc.left + MulDiv(nLargeur(rc), nColonne, nColonnes), y,
                       rc.left + MulDiv(nLargeur(rc), nColonne + 1, nColonnes), std::min(rc.bottom, y + nLigne)});
    }
}

void DessineListe(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    st.Ascenseur(ZONE_ASCENSEURV);
    // Only type 19 is indented and gets arrows; other types show the same flattened list flush
    // left.
    const bool bArbre = st.cl.nGetType() == 19;
    const int nChoix = st.cl.nGetNumeroVolet();
    const LONG nLigne = nHauteurItem(st.clApparence);
    std::vector<stITEM> tabItems;
    Deroule(st.cl, 0, tabItems);
    const stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_ELEMENT), stChoisi = st.stGetTexte(PARTIE_SELECTION);
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_ITEM) continue;
        // The position is valid only if the items haven't changed since DisposeListe laid out
        // these zones.
        const stITEM& stItem = tabItems[static_cast<std::size_t>(stZone.nIndice)];
        const bool bChoisi = stZone.nIndice == nChoix;
        if (bChoisi) st.clToile.Remplit(stZone.rc, st.clApparence.stGetCadre(PARTIE_SELECTION).clFond);
        // The full row height is used even in a zone that is cut, so that the text of the last row
        // sits as in the others and is clipped, not moved.
        RECT rc{stZone.rc.left + MARGETEXTE, stZone.rc.top, stZone.rc.right - MARGETEXTE, stZone.rc.top + nLigne};
        if (bArbre) {
            // Each level adds 16, and the room for the arrow is kept even for an item without
            // children, so that siblings line up. At depth 2 the text starts 32 + 14 = 46 further
            // right.
            rc.left += 16 * stItem.nNiveau;
            if (stItem.pcl->nNb(eListeVivante::ITEMS))
                st.Fleche({rc.left, rc.top, rc.left + 12, rc.bottom}, 0,
                          bChoisi ? RGB(255, 255, 255) : RGB(96, 96, 96));
            rc.left += 14;
        }
        const CRepere clRepere(st.clToile.hGet(), stZone.rc, nHauteur(stZone.rc) < nLigne); // the last line may be cut
        // clRepere puts the origin at the corner of the zone, so the rectangle is shifted back by
        // as much.
        st.clToile.Texte(rcDecale(rc, -stZone.rc.left, -stZone.rc.top), stItem.pcl->sProp(PROP_LIBELLE),
                         bChoisi ? stChoisi : stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));
    }
}

// ---- Image ----------------------------------------------------------------------------------------------------------

void DessineImage(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    // The first of the two that can be drawn ends the work, so the initial value shows only when
    // the value gives no picture.
    for (const int nId : {PROP_VALEUR, PROP_VALEURINITIALE})
        if (bDessineImage(st, rc, st.cl.sProp(nId), REGLAGE_OPTIONIMAGE, IMAGE_PROPORTION)) return;
    if (ICallBackPaintEd* pclPeintre = st.cl.pGetPeintre()) {
        // It has to stay alive during the call below, so that the painter works from the corner of
        // the body and within it.
        const CRepere clRepere(st.clToile.hGet(), rc, true);
        return pclPeintre->Peint(st.clToile.hGet(), nLargeur(rc), nHauteur(rc));
    }

    // Without a picture: a landscape, so that it is seen as a place for one.
    if (!st.cl.nReglage(REGLAGE_MIRE)) return;
    st.clToile.Remplit(rc, RGB(236, 239, 243));
    st.clToile.Contour(rc, RGB(206, 212, 219));
    // Two thirds of the smallest of width, height and 96, so at most 64. An area of 200 by 60
    // gives 40; under 10 the drawing would be too small, and only the ground and outline remain.
    const LONG nCote = std::min<LONG>({nLargeur(rc), nHauteur(rc), 96}) * 2 / 3;
    if (nCote < 10) return;
    st.clToile.Peint(rcCentre(rc, {nCote, nCote * 3 / 4}), [](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(QColor(170, 180, 192));
        const double w = rcQt.width(), h = rcQt.height();
        clPeintre.drawEllipse(QPointF(w * 0.24, h * 0.22), w * 0.1, w * 0.1);
        // Points are fractions of the rectangle, so the drawing scales with it.
        const QPointF tab[] = {{0, h}, {w * 0.3, h * 0.5}, {w * 0.42, h * 0.66}, {w * 0.68, h * 0.22}, {w, h}};
        clPeintre.drawPolygon(tab, 5);
    });
}

// ---- Shape ----------------------------------------------------------------------------------------------------------

namespace {
// Between the two ends of the line, with a head at its end, its start or both. A line that was never laid out crosses
// the middle.
void DessineLigne(const stDESSIN& st, QPainter& clPeintre, bool bFleche, int nEpaisseur, const QColor& clTrait)
{
    QLine clEntiere(st.cl.nReglage(REGLAGE_LIGNEX1), st.cl.nReglage(REGLAGE_LIGNEY1), st.cl.nReglage(REGLAGE_LIGNEX2),
                    st.cl.nReglage(REGLAGE_LIGNEY2));
    // A QLine is null when its two ends are the same point, as when all four settings are 0.
    if (clEntiere.isNull()) clEntiere = {0, st.taille.cy / 2, st.taille.cx, st.taille.cy / 2};
    const QLineF clLigne = QLineF(clEntiere).translated(0.5, 0.5); // pixel centres
    clPeintre.drawLine(clLigne);
    if (!bFleche) return;
    enum
    {
        // The order gives the values of REGLAGE_TYPEFLECHE. A value outside the list acts like
        // FIN, since only DEBUT leaves out the head at the end.
        FIN,
        DEBUT,
        DEUX
    };
    const int nType = st.cl.nReglage(REGLAGE_TYPEFLECHE);
    // The head grows with the line: 8 for a thickness of 1, 12 for 3.
    const double dTaille = 6 + 2 * nEpaisseur;
    // The tip is at ptVers, and the two other corners lie 155 degrees away from the direction of
    // the arrow, that is behind the tip, 25 degrees to either side of the line.
    const auto Pointe = [&](const QPointF& ptVers, double dAngle) {
        const QPointF ptGauche = QLineF::fromPolar(dTaille, dAngle + 155).p2(),
                      ptDroite = QLineF::fromPolar(dTaille, dAngle - 155).p2();
        const QPointF tab[] = {ptVers, ptVers + ptGauche, ptVers + ptDroite};
        clPeintre.drawPolygon(tab, 3);
    };
    // Heads are filled without an outline, which would enlarge them by the thickness of the pen.
    clPeintre.setPen(Qt::NoPen);
    clPeintre.setBrush(clTrait);
    if (nType != DEBUT) Pointe(clLigne.p2(), clLigne.angle());
    // At the start the direction is reversed, so that this head points away from the line.
    if (nType == DEBUT || nType == DEUX) Pointe(clLigne.p1(), clLigne.angle() + 180);
}
} // namespace

void DessineForme(const stDESSIN& st)
{
    enum
    {
        // The order gives the values of REGLAGE_FORME. RECTANGLE has no case of its own below: it
        // shares the default with any unknown value.
        LIGNE,
        FLECHE,
        SEPARATEUR,
        RECTANGLE,
        ELLIPSE,
        LOSANGE
    };
    const int nForme = st.cl.nReglage(REGLAGE_FORME), n = std::clamp(st.cl.nReglage(REGLAGE_EPAISSEUR), 1, 100);
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    // The groove has fixed colours and is two pixels thick; the frame style and the thickness
    // setting play no part in it.
    if (nForme == SEPARATEUR) {
        // Dark above light: a groove, as between groups of controls.
        const bool bVertical = st.cl.nReglage(REGLAGE_TRAITVERTICAL);
        st.clToile.Remplit(bVertical ? RECT{0, 0, 1, rc.bottom} : RECT{0, 0, rc.right, 1}, RGB(160, 160, 160));
        st.clToile.Remplit(bVertical ? RECT{1, 0, 2, rc.bottom} : RECT{0, 1, rc.right, 2}, RGB(255, 255, 255));
        return;
    }
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        const QColor clTrait = clDepuisCOLORREF(stCadre.cl1);
        // A value above 0xFFFFFF is no colour: the shape then has no outline, and likewise no
        // filling on the next line.
        clPeintre.setPen(stCadre.cl1 > 0xFFFFFF ? QPen(Qt::NoPen)
                                                : QPen(clTrait, n, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
        clPeintre.setBrush(stCadre.clFond > 0xFFFFFF ? QBrush() : QBrush(clDepuisCOLORREF(stCadre.clFond)));
        const double d = n / 2.0;
        // A pen draws half its thickness on either side of the path, so the shape is drawn in by
        // that much to stay within the control: 2 on each side for a thickness of 4.
        const QRectF rcTrait = QRectF(rcQt).adjusted(d, d, -d, -d);
        const QPointF ptCentre = rcTrait.center();
        switch (nForme) {
        case ELLIPSE:
            clPeintre.drawEllipse(rcTrait);
            break;
        case LOSANGE: {
            // The corners are the middles of the four sides, from the top clockwise.
            const QPointF tab[] = {{ptCentre.x(), rcTrait.top()},
                                   {rcTrait.right(), ptCentre.y()},
                                   {ptCentre.x(), rcTrait.bottom()},
                                   {rcTrait.left(), ptCentre.y()}};
            clPeintre.drawPolygon(tab, 4);
            break;
        }
        case LIGNE:
        case FLECHE:
            DessineLigne(st, clPeintre, nForme == FLECHE, n, clTrait);
            break;
        default: {
            // A third of the height, up to 12: a height of 30 gives a radius of 10, one of 60
            // gives 12.
            const double dRayon = st.cl.nReglage(REGLAGE_ANGLESRONDS) ? std::min(12.0, rcTrait.height() / 3) : 0;
            // With square corners, smoothing goes off for an odd thickness at scale 1, which keeps
            // the edges sharp. A thickness of 2 or a scale of 1.5 leaves it on.
            if (!dRayon)
                clPeintre.setRenderHint(QPainter::Antialiasing, n % 2 == 0 || clPeintre.transform().m11() != 1);
            clPeintre.drawRoundedRect(rcTrait, dRayon, dRayon);
        }
        }
    });
}
