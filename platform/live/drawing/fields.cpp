// Fields in which people type.
#include "platform/live/drawing/input_areas.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/tokens.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr LONG MARGELIGNES = 2; // equal above and below several lines

// Rich texts and HTML may always have their tools in sight.
bool bAvecOutils(const CObjetVivant& cl, const RECT& rc)
{
    constexpr int TOUJOURS = 2;
    // The height must exceed twice that of the tools, so that more than half of it is left for the
    // text.
    return (cl.nProp(PROP_RICHEDIT) || cl.nProp(PROP_FORMATHTML)) && cl.nReglage(PROP_ATTBARREOUTILSRTF) == TOUJOURS &&
           rc.nHauteur() > 2 * HAUTEUR_OUTILS;
}

enum eBOUTONSAISIE
{
    SANSBOUTON,
    CALENDRIER,
    CALCULATRICE,
    SUPPRESSION
};
// A field has one button at most. The one that clears is for plain single lines of text;
// passwords, rich texts, HTML and several lines go without it.
eBOUTONSAISIE eGetBouton(const CObjetVivant& cl)
{
    constexpr int TEXTE = 0, DATE = 2;
    const int nType = cl.nProp(PROP_TYPESAISIE);
    const bool bNombre = nType == 1 || nType == 4 || nType == 7;
    if (nType == DATE && cl.nProp(PROP_BOUTONCALENDRIER)) return CALENDRIER;
    if (bNombre && cl.nProp(PROP_BOUTONCALCULATRICE)) return CALCULATRICE;
    const bool bLigneDeTexte = nType == TEXTE && !cl.nProp(PROP_MOTDEPASSE) && !cl.nProp(PROP_RICHEDIT) &&
                               !cl.nProp(PROP_FORMATHTML) && !cl.nProp(PROP_MULTILIGNE);
    return bLigneDeTexte && cl.nProp(PROP_BOUTONSUPPRESSION) ? SUPPRESSION : SANSBOUTON;
}

// A calendar's page and a calculator are both a heading above rows of keys.
void DessineBoutonSaisie(const stDESSIN& st, const RECT& rc)
{
    const eBOUTONSAISIE eBouton = eGetBouton(st.cl);
    if (eBouton == SUPPRESSION) return st.Croix(rc);
    const COLORREF cl = st.clSigneSur(rc);
    const bool bPage = eBouton == CALENDRIER;
    // A picture from the style replaces the drawn page; the drawing below is used when
    // bDessineImage reports that it drew none.
    if (bPage && bDessineImage(st, rc, st.clApparence.sLit(PARTIE_BOUTON, ATTRIBUT_IMAGECALENDRIER), 0, IMAGE_REDUITE))
        return;
    const auto n = [&](LONG nPoints) { return st.clApparence.nDense(nPoints); };
    const RECT rcPage = rcCentre(rc, {n(12), n(bPage ? 12 : 15)});
    const auto Remplit = [&](LONG x, LONG y, LONG cx, LONG cy) {
        const RECT rcPartie{n(x), n(y), n(x + cx), n(y + cy)};
        st.clToile.Remplit(rcDecale(rcPartie, rcPage.left, rcPage.top), cl);
    };
    st.clToile.Contour(rcPage, cl);
    // The heading fills the whole width of a page, but is a small display inset by 2 on a
    // calculator.
    bPage ? Remplit(0, 0, 12, 4) : Remplit(2, 2, 8, 2);
    // Three keys to a row, each 2 wide and 3 from the next. The sixth key, i = 5, stands at 8, 8
    // and ends at 10 in a page of 12; the ninth stands at 8, 11 and ends at 13 in a calculator of
    // 15.
    for (int i = 0; i < (bPage ? 6 : 9); i++) Remplit(2 + i % 3 * 3, 5 + i / 3 * 3, 2, 2);
}

// In lines of that width.
LONG nGetHauteurSaisie(const CObjetVivant& cl, const CApparence& clApparence, LONG nLargeur)
{
    int nPartie;
    const CXYString sTexte = sEchantillon(cl, nPartie);
    LOGFONTW stPolice;
    clApparence.LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
    // Margins can leave a width of zero or less in a narrow field, and neither reaches the
    // measuring.
    nLargeur = std::max<LONG>(nLargeur, 1);
    return bAvecJetons(cl, nPartie)
               ? nGetHauteurJetons(cl, sTexte, stPolice, nLargeur)
               : TailleTexteRiche(stPolice, sTexte, nOptionsRiches(cl) | CToile::SANSLETTREAPPEL, nLargeur).cy;
}

// Only several lines scroll; they are cut at the width.
void DisposeSaisie(const stMESURE& st)
{
    // A button ends the layout here: such a field gets no view and no scroll bars, and
    // DessineSaisie then keeps to the area from rcZoneSaisie.
    if (eGetBouton(st.cl) != SANSBOUTON) return st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st));
    if (!st.cl.nProp(PROP_MULTILIGNE)) return;
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    RECT rc = rcGonfle(st.st.rcCorps, -n, -n);
    if (bAvecOutils(st.cl, rc)) rc.top += HAUTEUR_OUTILS;
    const LONG nAscenseur = st.clApparence.nDense(LARGEURASCENSEUR);
    // Bars are left out unless the shorter side is more than twice as long as a bar is thick.
    const bool bPlace = std::min(rc.nLargeur(), rc.nHauteur()) > 2 * nAscenseur;
    const auto rcTexte = [&](LONG x, LONG y) {
        RECT rcVue = rcGonfle({rc.left, rc.top, x, y}, -st.clApparence.nDense(MARGETEXTE), 0);
        // The indent takes at most half of the width, so a large one can't push the text out of a
        // narrow field.
        rcVue.left += std::min<LONG>(st.cl.nProp(PROP_RETRAITGAUCHE), rcVue.nLargeur() / 2);
        return rcVue;
    };
    const auto nHauteur = [&](const RECT& rcVue) { return nGetHauteurSaisie(st.cl, st.clApparence, rcVue.nLargeur()); };
    // The horizontal bar is settled first, since it lowers y, and the vertical one depends on
    // whether the text is higher than what is left above y.
    const LONG y = rc.bottom - (bPlace && st.bAvecAscenseur(PROP_ATTMODEASCHORIZ, false) ? nAscenseur : 0);
    // The text is measured here in the full width, as if there were no bar. Measuring it beside
    // the bar at once would show a bar for texts that fit without one.
    const bool bVertical = bPlace && !st.cl.nProp(PROP_FORMATHTML) &&
                           st.bAvecAscenseur(PROP_ATTMODEASCVERT, nHauteur(rcTexte(rc.right, y)) > y - rc.top);
    const LONG x = rc.right - (bVertical ? nAscenseur : 0);
    const RECT rcVue = rcTexte(x, y);
    st.AjouteZone(ZONE_VUE, -1, rcVue);
    if (bVertical) {
        // Beside the bar the lines are shorter and may wrap more often, hence the second
        // measurement. The two margins are those by which DessineSaisie insets the lines; without
        // them the end of the text couldn't be scrolled fully into view.
        st.st.tailleContenu = {rcVue.nLargeur(), nHauteur(rcVue) + 2 * MARGELIGNES};
        st.AjouteAscenseur(ZONE_ASCENSEURV, {x, rc.top, rc.right, y}, st.st.tailleContenu.cy, rcVue.nHauteur());
    }
    // Lines are cut at the width, so content and view are given as equal and there is nothing to
    // scroll sideways.
    if (y < rc.bottom) st.AjouteAscenseur(ZONE_ASCENSEURH, {rc.left, y, x, rc.bottom}, 1, 1);
}

void DessineSaisie(const stDESSIN& st)
{
    RECT rc = rcZoneSaisie(st);
    DessineEtoiles(st);
    if (bAvecOutils(st.cl, rc)) {
        const int n = nGetEpaisseurCadre(st.stGetCadre(PARTIE_CADREINTERNE));
        const RECT rcDedans = rcGonfle(st.st.rcCorps, -n, -n);
        DessineOutils(st, {rcDedans.left, rc.top, rcDedans.right, rc.top + HAUTEUR_OUTILS}, sSignesTexte(st.cl));
        rc.top += HAUTEUR_OUTILS;
    }
    // The view from DisposeSaisie already leaves out tools, bars and margins, so it replaces what
    // was worked out above. Fields without one keep their own area.
    if (const RECT* prcVue = st.pGetZone(ZONE_VUE)) rc = *prcVue;
    st.Ascenseur(ZONE_ASCENSEURV);
    st.Ascenseur(ZONE_ASCENSEURH);
    if (const RECT* prcBouton = st.pGetZone(ZONE_BOUTON)) DessineBoutonSaisie(st, *prcBouton);

    int nPartie;
    const CXYString sTexte = sEchantillon(st.cl, nPartie);
    // Bars and button are drawn before this, so that an empty field shows them too.
    if (!bTexteNonVide(sTexte)) return;
    stTEXTESTYLE stTexte = stGetTexteSaisi(st, nPartie, rc, sTexte);
    st.stRegles.Habille(stTexte);
    stTexte.nDefile = st.nGetDefilement(ZONE_ASCENSEURV);
    const int nRiche = nOptionsRiches(st.cl);
    if (bAvecJetons(st.cl, nPartie)) return DessineJetons(st, rc, sTexte, stTexte);
    const bool bLignes = st.cl.nProp(PROP_MULTILIGNE);
    stTexte.nV = bLignes ? 0 : 1;
    if (bLignes && !nRiche && st.cl.nProp(PROP_LIENAUTOMATIQUE)) {
        // A dark blue or a light one, chosen by the colour of the text, so that links stand out on
        // the same background as the text does.
        const QColor clLien = nTexteSur(stTexte.clTexte) ? QColor(5, 99, 193) : QColor(138, 180, 248);
        // An empty result falls through to the plain drawing below.
        if (const QString s = sHTMLAvecLiens(sTexte, clLien); !s.isEmpty())
            return st.clToile.Texte(rcGonfle(rc, 0, -MARGELIGNES), s.toStdU16String().c_str(), stTexte,
                                    st.nOptionsTexte(CToile::HTML));
    }
    const int nEllipse = nOptionEllipse(st.cl, stTexte, bLignes ? CXYString() : sTexte, rc);
    st.clToile.Texte(
        bLignes ? rcGonfle(rc, 0, -MARGELIGNES) : rc, sTexte, stTexte,
        st.nOptionsTexte(nRiche | CToile::SANSLETTREAPPEL | nEllipse | (bLignes ? CToile::PLUSIEURSLIGNES : 0)));
}
} // namespace

// The size that the whole control needs for its text: its present size, plus that of the text,
// minus the area the text has now. With a control 100 wide, an area of 90 and a text of 130, the
// width becomes 140; a shorter text gives a smaller size. Controls other than fields and captions,
// and captions without an area, give an empty size.
SIZE GetTailleTexteEntier(const CObjetVivant& cl)
{
    const bool bSaisie = cl.nGetType() == TYPE_SAISIE, bLignes = !bSaisie || cl.nProp(PROP_MULTILIGNE);
    const auto clApparence = CApparence::clDe(cl);
    RECT rc = cl.stGetDisposition().rcCorps;
    LOGFONTW stPolice;
    CXYString sTexte;
    if (bSaisie) {
        int nPartie;
        sTexte = sEchantillon(cl, nPartie);
        clApparence->LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
        const int n = nGetEpaisseurCadre(clApparence->stGetCadre(PARTIE_CADREINTERNE));
        // These insets have to follow those of DisposeSaisie and DessineSaisie, or the result is
        // off by the difference.
        rc = rcGonfle(rc, -n - clApparence->nDense(MARGETEXTE), -n - (bLignes ? MARGELIGNES : 0));
        if (bAvecJetons(cl, nPartie)) {
            SIZE taille = cl.GetTaille();
            // Tokens change one direction only: several lines grow in height at the present width,
            // a single line grows in width.
            if (bLignes)
                taille.cy += nGetHauteurSaisie(cl, *clApparence, rc.nLargeur()) - rc.nHauteur();
            else
                taille.cx += nGetLargeurJetons(cl, sTexte, stPolice) - rc.nLargeur();
            return taille;
        }
    } else if (cl.nGetType() != TYPE_LIBELLE || !cl.bGetRectZone(ZONE_LIBELLE, -1, rc))
        return {};
    else {
        sTexte = sTexteLibelle(cl);
        clApparence->LitPolice(PARTIE_LIBELLE, 0, stPolice);
    }
    const SIZE taille = cl.GetTaille();
    const int nOptions = bSaisie ? nOptionsRiches(cl) | CToile::SANSLETTREAPPEL : 0;
    // The width is that of the text without a limit, while the height of several lines is taken at
    // the present width, so the two answer separate questions and needn't fit each other.
    return {taille.cx + TailleTexteRiche(stPolice, sTexte, nOptions).cx - rc.nLargeur(),
            taille.cy + TailleTexteRiche(stPolice, sTexte, nOptions, bLignes ? rc.nLargeur() : 0).cy - rc.nHauteur()};
}

// Both functions are local to their namespace here, so this entry is how the rest of the program
// reaches them for TYPE_SAISIE.
static const stINSCRIPTION s_stTypes{{TYPE_SAISIE, DisposeSaisie, DessineSaisie}};
