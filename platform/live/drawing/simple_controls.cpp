// Simple controls: edit, static text, button, options, combo, lists, images, shapes.
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/type_routines.h"

#include "base/drawing/free_positions.h"
#include "base/files/paths.h"
#include "base/text/dates_and_colours.h"
#include "elements/looks/default_image_cache.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <QPainterPath>
#include <QStyleOption>

namespace {
constexpr int MARGETEXTE = 3;   // between a frame and the text in it
constexpr LONG MARGELIGNES = 2; // the same above and below several lines
// Stands between a box and its words, and also between the slide of a switch and a caption beside
// it.
constexpr int ECARTCOCHE = 5;
// The grey of small signs such as arrows, crosses and keys where the text gives them no colour to
// follow.
constexpr COLORREF CL_SIGNE = RGB(84, 84, 84);

// An arrow in the colour of the text beside it.
COLORREF clFleche(const stDESSIN& st, COLORREF clTexte)
{
    // Greyed wins over everything. A text colour of 0, or one above 0xFFFFFF, which is no plain
    // RGB value, falls back to CL_SIGNE; every other colour is taken as it is.
    return st.bGrise() ? CL_SIGNEGRISE : clTexte == 0 || clTexte > 0xFFFFFF ? CL_SIGNE : clTexte;
}

// The frame of an input area and the room for the text in it.
RECT rcZoneSaisie(const stDESSIN& st)
{
    // Paints as well as measures: the frame and its ground are on the canvas when this returns, so
    // whatever reads the painted ground, such as the stars or the text colour, has to come after
    // it.
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    if (st.bGrise() && stCadre.clFond <= 0xFFFFFF) stCadre.clFond = clVersLeGris(stCadre.clFond);
    // A rule's ground comes after the greying, so it shows as chosen even in a greyed control. The
    // gradient goes with the old ground, as the rule asks for one plain colour.
    if (st.stRegles.clFond <= 0xFFFFFF) stCadre.clFond = st.stRegles.clFond, stCadre.stDegrade.reset();
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    const int n = nGetEpaisseurCadre(stCadre);
    RECT rc = rcGonfle(st.st.rcCorps, -n - st.clApparence.nDense(MARGETEXTE), -n);
    // The indent takes at most half of the room: with 100 pixels left, an indent of 20 moves the
    // text by 20, and one of 80 moves it by 50.
    rc.left += std::min<LONG>(st.cl.nProp(PROP_RETRAITGAUCHE), rc.nLargeur() / 2); // the text keeps some room
    // The zone of the button comes from the layout. The text ends one pixel before it, and min
    // leaves rc as it is where the button begins further right.
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON)) rc.right = std::min(rc.right, prc->left - 1);
    return rc;
}

// Beside the control.
void Etoiles(const stDESSIN& st)
{
    // Both stars lie outside the text's own room: the right one in the last 10 pixels of the body,
    // the left one in the 10 pixels before it.
    constexpr LONG COTE = 10;
    const RECT& rc = st.st.rcCorps;
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    const auto Dessine = [&](const RECT& rcEtoile) {
        // The red is shifted as far as it needs to be seen on what is already painted in that
        // spot, so the colour is worked out for each star and not once for both.
        stTexte.clTexte = clLisibleSur(RGB(204, 0, 0), clGetFondPeint(st.clToile.hGet(), rcEtoile), ECART_VISIBLE);
        st.clToile.Texte(rcEtoile, u"*", stTexte);
    };
    if (st.stRegles.bEtoileDroite) Dessine({rc.right - COTE, rc.top, rc.right, rc.bottom});
    stTexte.nH = 2; // there is little room behind the caption
    // The left star can't begin before the control's own edge. With a body that starts at 4 it
    // gets the 4 pixels from 0 to 4, and being aligned to the right it stays next to the body.
    if (st.stRegles.bEtoileGauche) Dessine({std::max<LONG>(0, rc.left - COTE), rc.top, rc.left, rc.bottom});
}

// Hints may stand elsewhere than what is typed.
stTEXTESTYLE stGetTexteSaisi(const stDESSIN& st, int nPartie, const RECT& rc, const CXYString& sTexte)
{
    // The order matters: the alignment is settled first, because rcMots needs it to tell where the
    // words will lie, and the colour is then chosen for the ground at that very place.
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    const auto bConseil = [&](int nAttribut) { return !st.clApparence.clLit(PARTIE_CONSEIL, nAttribut).bEstVide(); };
    // A hint keeps the alignment of its looks where these hold both attributes, the one for a hint
    // of its own and the alignment itself. If one is missing, it follows the control like typed
    // text.
    if (nPartie != PARTIE_CONSEIL || !bConseil(ATTRIBUT_CONSEILPERSO) || !bConseil(ATTRIBUT_ALIGNEMENTH))
        stTexte.nH = st.cl.nProp(PROP_CADRAGEH);
    stTexte.clTexte = st.stGetTexte(nPartie, rcMots(rc, sTexte, stTexte)).clTexte;
    return stTexte;
}

// Rich texts and HTML may always have their tools in sight.
bool bAvecOutils(const CObjetVivant& cl, const RECT& rc)
{
    // Besides the setting, the height counts: the bar is left out unless more than twice its own
    // height is there, so that at least as much remains for the text. DisposeSaisie and
    // DessineSaisie both ask here, to agree on where the text begins.
    constexpr int TOUJOURS = 2;
    return (cl.nProp(PROP_RICHEDIT) || cl.nProp(PROP_FORMATHTML)) && cl.nReglage(PROP_ATTBARREOUTILSRTF) == TOUJOURS &&
           rc.nHauteur() > 2 * HAUTEUR_OUTILS;
}

// A button at the right end of an input area, inside its frame.
RECT rcBoutonSaisie(const stMESURE& st)
{
    // The frame's thickness is taken off first, so the button doesn't cover the frame. In a
    // control narrower than the button, max stops it at the inner left edge and it takes the whole
    // width.
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, -n, -n);
    return {std::max<LONG>(rc.left, rc.right - st.clApparence.nDense(LARGEURBOUTON)), rc.top, rc.right, rc.bottom};
}
} // namespace

namespace {
// The innermost row that is being drawn on this thread, or null outside of rows. The objects
// themselves form the list: each one points to the row around it.
thread_local const CRangeeDessinee* t_pclRangee = nullptr; // previews are drawn beside the windows
} // namespace

// Puts this row on top and remembers the one that was there. The objects must end in the reverse
// order of their creation and on the same thread, as local variables do, or the list would point
// to a row that is gone.
CRangeeDessinee::CRangeeDessinee(int nRangee) : m_nRangee(nRangee), m_pclAutour(std::exchange(t_pclRangee, this)) {}
// Gives the place back to the row around this one, or to null after the outermost.
CRangeeDessinee::~CRangeeDessinee() { t_pclRangee = m_pclAutour; }
// Outside of rows the answer is 0, so that callers which pick data by row number get the first
// one.
int nGetRangeeDessinee() { return t_pclRangee ? t_pclRangee->nGet() : 0; }

// Leaves out the nSans innermost rows and then joins nNb numbers, the outermost first. With row 4
// inside row 2 inside row 1, nSans = 1 and nNb = 2 give "1.2": 4 is skipped, 2 is written, and 1
// goes before it.
std::u16string sGetRangeesDessinees(int nSans, int nNb)
{
    std::u16string s;
    const CRangeeDessinee* pcl = t_pclRangee;
    // Where there are fewer rows than asked for, pcl stays null and a 0 is written, so the result
    // has nNb numbers whatever the depth.
    for (int i = 0; i < nSans + nNb; i++, pcl = pcl ? pcl->pGetAutour() : nullptr)
        if (i >= nSans)
            s = std::u16string(sChaineFormatee(u"%d", pcl ? pcl->nGet() : 0)) + (s.empty() ? u"" : u".") + s;
    return s;
}

CXYString sDonneeReelle(const CObjetVivant& cl)
{
    // The rows go round the data: with 3 items, row 4 shows item 1. So a preview with more rows
    // than data still has something in each of them; without items the result is empty, which also
    // keeps the modulo away from 0.
    const auto& tab = cl.tabGet(eListeVivante::ITEMS);
    return tab.empty() ? CXYString()
                       : tab[static_cast<std::size_t>(nGetRangeeDessinee()) % tab.size()]->sProp(PROP_LIBELLE);
}

CXYString sEnPoints(const CXYString& sMotDePasse)
{
    // The number of dots is the length of the password, so the width of the drawn text follows
    // what was typed.
    return std::u16string(static_cast<std::size_t>(sMotDePasse.nGetLongueur()), u'●').c_str();
}

int nOptionsRiches(const CObjetVivant& cl)
{
    // Flags for CToile::Texte and TailleTexteRiche. Measuring and drawing have to get the same
    // ones, or the room wouldn't fit the text; 0 is plain text.
    const bool bHTML = cl.nProp(PROP_FORMATHTML) || cl.nGetType() == TYPE_HTML;
    return (cl.nProp(PROP_RICHEDIT) ? CToile::RTF : 0) | (bHTML ? CToile::HTML : 0);
}

// The caption may stand in place of the hint.
static bool bLibelleEnConseil(const CObjetVivant& cl)
{
    return CApparence::clDe(cl)->nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL) != 0;
}

// Until the control has a value, that caption is read, not a sample or the first row.
static bool bLibelleAvantExemple(const CObjetVivant& cl)
{
    // Four conditions together: the looks want the caption as hint, REGLAGE_ENCOURS is not set,
    // there is no initial value, and the control is not linked to data. sEchantillon and
    // pGetLigneChoisie then pass over the value and the chosen row.
    return bLibelleEnConseil(cl) && !cl.nReglage(REGLAGE_ENCOURS) && !bTexteNonVide(cl.sProp(PROP_VALEURINITIALE)) &&
           !bTexteNonVide(cl.sProp(PROP_LIENOB));
}

// Gives the text that the control shows now and, in nPartie, the part whose looks it has. The
// first that isn't blank wins: data or value, initial value, caption as hint, hint, hint of the
// mask. nPartie is PARTIE_CONSEIL even when nothing at all was found, so callers must not take it
// as a sign that there is a text.
CXYString sEchantillon(const CObjetVivant& cl, int& nPartie)
{
    nPartie = PARTIE_TEXTESAISIE;
    // An edit with items shows the item of its row and nothing else: a blank one doesn't fall back
    // to the value, which would look like data of that row. A password is kept out of this and
    // uses its value.
    const bool bEnregistrement =
        cl.nGetType() == TYPE_SAISIE && !cl.nProp(PROP_MOTDEPASSE) && !cl.tabGet(eListeVivante::ITEMS).empty();
    const CXYString sValeur = bLibelleAvantExemple(cl) ? CXYString() : cl.sProp(PROP_VALEUR);
    // Passwords become dots before any formatting; other values go through sAffiche, so this is
    // the text as displayed. sValeurStockee gives the bare one.
    for (const CXYString& s :
         bEnregistrement ? std::vector{sDonneeReelle(cl)} : std::vector{sValeur, cl.sProp(PROP_VALEURINITIALE)})
        if (bTexteNonVide(s)) return cl.nProp(PROP_MOTDEPASSE) ? sEnPoints(s) : sAffiche(cl, s);
    nPartie = PARTIE_CONSEIL;
    if (bLibelleEnConseil(cl)) return cl.sProp(PROP_LIBELLE);
    // Numbers and dates only have one when they may be blank, and web pages none.
    const bool bConseil = cl.nGetType() != TYPE_SAISIE ||
                          (cl.nProp(PROP_TYPESAISIE) ? cl.nReglage(PROP_ATTMISEABLANC) : !cl.nProp(PROP_FORMATHTML));
    if (const CXYString sConseil = sAvecBornes(cl, cl.sProp(PROP_TEXTECONSEIL), PROP_ATTAFFBORNETEXTECONSEIL);
        bConseil && bTexteNonVide(sConseil))
        return sConseil;
    // A row whose item is blank stays blank here: the hint of a mask would fill a whole column
    // with it.
    if (bEnregistrement) return {};
    CAny clMasque;
    // The mask counts when it could be read as a string, is of a string type, and isn't blank; a
    // number there is no mask to build a hint from.
    if (CXYString s; cl.bLitPropriete(PROP_MASQUESAISIE, clMasque) && clMasque.nLitChaineW(&s) == ANY_OK &&
                     clMasque.nGetType() >= TYPEANY_DSTRW && bTexteNonVide(s))
        return sConseilMasque(cl);
    return {};
}

// ---- Edit -----------------------------------------------------------------------------------------------------------

namespace {
// What an edit can have at its right end. There is one at most, since eGetBouton returns the first
// that applies.
enum eBOUTONSAISIE
{
    SANSBOUTON,
    CALENDRIER,
    CALCULATRICE,
    SUPPRESSION
};
// Layout and drawing both ask here, so the zone that DisposeSaisie makes and the sign that
// DessineBoutonSaisie paints belong to the same button.
eBOUTONSAISIE eGetBouton(const CObjetVivant& cl)
{
    constexpr int TEXTE = 0, DATE = 2;
    const int nType = cl.nProp(PROP_TYPESAISIE);
    const bool bNombre = nType == 1 || nType == 4 || nType == 7;
    if (nType == DATE && cl.nProp(PROP_BOUTONCALENDRIER)) return CALENDRIER;
    if (bNombre && cl.nProp(PROP_BOUTONCALCULATRICE)) return CALCULATRICE;
    // The cross is for one plain line of text. Passwords, rich text, HTML and several lines don't
    // get it, whatever PROP_BOUTONSUPPRESSION says.
    const bool bLigneDeTexte = nType == TEXTE && !cl.nProp(PROP_MOTDEPASSE) && !cl.nProp(PROP_RICHEDIT) &&
                               !cl.nProp(PROP_FORMATHTML) && !cl.nProp(PROP_MULTILIGNE);
    return bLigneDeTexte && cl.nProp(PROP_BOUTONSUPPRESSION) ? SUPPRESSION : SANSBOUTON;
}

// A calendar's page and a calculator are both a heading above rows of keys.
void DessineBoutonSaisie(const stDESSIN& st, const RECT& rc)
{
    const eBOUTONSAISIE eBouton = eGetBouton(st.cl);
    const COLORREF cl = st.bGrise() ? CL_SIGNEGRISE : clSigneACote(CL_SIGNE, st.stGetTexte(PARTIE_TEXTESAISIE).clTexte);
    if (eBouton == SUPPRESSION) return st.Croix(rc, cl);
    const bool bPage = eBouton == CALENDRIER;
    // The looks may bring a picture for the calendar; where none could be drawn, the page is drawn
    // by hand below.
    if (bPage && bDessineImage(st, rc, st.clApparence.sLit(PARTIE_BOUTON, ATTRIBUT_IMAGECALENDRIER), 0, IMAGE_REDUITE))
        return;
    // The signs have fixed sizes and are centred in the button: the page is 12 by 12, the
    // calculator 12 by 15, with room for one more row of keys.
    const RECT rcPage = rcCentre(rc, {12, bPage ? 12 : 15});
    st.clToile.Contour(rcPage, cl);
    // For the page, the heading is a bar across the full width, 4 pixels high. For the calculator,
    // the 6 pixels at the top lose 2 on each side, which leaves a display of 8 by 2 inside the
    // outline.
    st.clToile.Remplit(
        rcGonfle({rcPage.left, rcPage.top, rcPage.right, rcPage.top + 4 + 2 * !bPage}, -2 * !bPage, -2 * !bPage), cl);
    // Keys of 2 by 2 pixels stand 3 apart, three in a row. Six of them end 10 pixels below the top
    // of the page of 12, nine end 13 below that of the calculator of 15, so both stay inside the
    // outline.
    for (int i = 0; i < (bPage ? 6 : 9); i++) {
        const LONG x = rcPage.left + 2 + i % 3 * 3, y = rcPage.top + 5 + i / 3 * 3;
        st.clToile.Remplit({x, y, x + 2, y + 2}, cl);
    }
}

// ---- Tokens: each part of the text, up to the end of its line or a separator, is in a pill of its own

constexpr int MARGEJETON = 6, CROIXJETON = 10;

// A hint is not cut into pills, which is why nPartie is asked for. Passwords would show where
// their parts end, and rich text or HTML can't be split at a plain character.
bool bAvecJetons(const CObjetVivant& cl, int nPartie)
{
    return nPartie == PARTIE_TEXTESAISIE && cl.nProp(PROP_JETONACTIF) && !cl.nProp(PROP_MOTDEPASSE) &&
           !cl.nProp(PROP_RICHEDIT) && !cl.nProp(PROP_FORMATHTML);
}

// One pill: its text without the spaces around it, and its whole rectangle with margins and cross.
struct stJETON
{
    CXYString sTexte;
    RECT rc;
};

// As many as there is room for, and one more. In a field of several lines they go on below.
std::vector<stJETON> tabDisposeJetons(const CObjetVivant& cl, const RECT& rc, CXYString sTexte,
                                      const LOGFONTW& stPolice, int nH)
{
    constexpr int MARGEHAUT = 3;
    // A pair of carriage return and line feed counts as one line end, and then every separator
    // becomes one too. So "a;b" with ";" in the list is read as the two lines "a" and "b" by the
    // loop below.
    sTexte.Remplace(u"\r\n", u"\n");
    const CXYString sSeparateurs = cl.sProp(PROP_JETONLISTESEPARATEUR);
    for (int i = 0; i < sSeparateurs.nGetLongueur(); i++)
        sTexte.Remplace(std::u16string(1, sSeparateurs[i]).c_str(), u"\n");

    const bool bLignes = cl.nProp(PROP_MULTILIGNE);
    // What a pill needs besides its words: 12 pixels of margins, or 22 with the cross.
    // DessineJetons places words and cross with the same constants, so they must change together.
    const LONG nAutour = 2 * MARGEJETON + (cl.nProp(PROP_JETONSUPPRIMABLE) ? CROIXJETON : 0);
    std::vector<stJETON> tab;
    std::size_t nDebutLigne = 0;
    // Moves the finished line into place: nH is 0 for left, 1 for the middle and 2 for right. With
    // the last pill ending at 60 in a room up to 100, 40 are free: 20 are added for the middle, 40
    // for right. Afterwards nDebutLigne stands behind the line, so the next call doesn't move it
    // again. It must run before the first pill of the next line is added, as it reads the end of
    // the last pill.
    const auto AligneLigne = [&] {
        const LONG nReste = tab.empty() ? 0 : std::max<LONG>(rc.right - tab.back().rc.right, 0);
        for (; nDebutLigne < tab.size(); nDebutLigne++) OffsetRect(&tab[nDebutLigne].rc, nReste * nH / 2, 0);
    };
    LONG x = rc.left, y = rc.top + MARGEHAUT;
    CXYString sJeton;
    // In one line, x goes past the right edge after the last pill that begins in the room; that
    // one may stick out and is clipped when drawn. Blank parts, such as those between two
    // separators in a row, make no pill.
    for (int i = 0; x < rc.right && y < rc.bottom && sTexte.bChamp(i, u"\n", sJeton); i++) {
        sJeton.SupprimeEspaces();
        if (sJeton.bEstVide()) continue;
        const SIZE taille = TailleTexte(stPolice, sJeton, 0, false);
        const LONG nLarge = taille.cx + nAutour, nHaut = std::min(rc.nHauteur() - 2, taille.cy + 3);
        // A pill that doesn't fit goes to the next line, except at the beginning of one: there it
        // would be no better off and would leave an empty line behind. In a room of 100, a pill of
        // 60 leaves x at 63; one of 50 would end at 113, so it begins the next line.
        if (!bLignes)
            y = rc.top + (rc.nHauteur() - nHaut) / 2;
        else if (x > rc.left && x + nLarge > rc.right) {
            AligneLigne();
            x = rc.left;
            y += nHaut + MARGEHAUT;
        }
        tab.push_back({sJeton, {x, y, x + nLarge, y + nHaut}});
        x += nLarge + MARGETEXTE;
        // Without this, x beyond the edge would end the loop. Held one pixel before it, the loop
        // goes on, and the next pill finds too little room and wraps.
        if (bLignes) x = std::min(x, rc.right - 1); // the next one begins a line
    }
    // The last line has no successor that would align it in the loop.
    AligneLigne();
    return tab;
}

void DessineJetons(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte)
{
    // The looks of the pills give their text a colour once they were changed; until then it is
    // that of the field's text.
    const stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_JETONS);
    if (st.clApparence.bModifiee(PARTIE_JETONS)) stTexte.clTexte = st.clApparence.stGetTexte(PARTIE_JETONS).clTexte;
    const bool bDeFortune = bTexteDeFortune(st.clApparence, {PARTIE_JETONS, ATTRIBUT_COULEURTEXTE});
    const CXYString sCroix = st.clApparence.sLit(PARTIE_JETONS, ATTRIBUT_IMAGEFERMER);
    const CDecoupe clDecoupe(st.clToile.hGet(), rc);
    // The alignment is meant for the row of pills and is given to the layout. Inside a pill the
    // words begin at the left, after the margin.
    const int nH = std::exchange(stTexte.nH, 0);
    // Scrolling is done by starting the layout higher: with the field's top at 10 and 40 scrolled,
    // it begins at -30 and goes on to the visible bottom. nDefile is set to 0 at the same time, or
    // the words would move a second time inside their pills. The clip keeps the part above the
    // field unseen.
    const RECT rcTout{rc.left, rc.top - std::exchange(stTexte.nDefile, 0), rc.right, rc.bottom};
    for (const auto& [sJeton, rcJeton] : tabDisposeJetons(st.cl, rcTout, sTexte, stTexte.stPolice, nH)) {
        st.clToile.Cadre(rcJeton, stCadre);
        // The frame of the pill has to be painted before this, because the colour is chosen for
        // the ground found on the canvas.
        if (bDeFortune) // it suits the ground of the field
            stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rcJeton), ECART_VISIBLE);
        st.clToile.Texte({rcJeton.left + MARGEJETON, rcJeton.top - 1, rcJeton.right, rcJeton.bottom}, sJeton, stTexte,
                         st.nOptionsTexte(CToile::SANSLETTREAPPEL));
        // The cross takes the last 16 pixels: its own 10 and the right margin of 6, which is the
        // room that nAutour left for it.
        const RECT rcCroix{rcJeton.right - CROIXJETON - MARGEJETON, rcJeton.top, rcJeton.right, rcJeton.bottom};
        // A picture from the looks comes first, and the drawn cross stands in for it where there
        // is none.
        if (st.cl.nProp(PROP_JETONSUPPRIMABLE) &&
            !bDessineImage(st, rcCroix, sCroix, 0, IMAGE_REDUITE,
                           std::max(1, st.clApparence.nLit(PARTIE_JETONS, ATTRIBUT_NBETATS))))
            st.Croix(rcCroix, clSigneACote(CL_SIGNE, stTexte.clTexte));
    }
}

// In lines of that width.
LONG nGetHauteurSaisie(const CObjetVivant& cl, const CApparence& clApparence, LONG nLargeur)
{
    // As tall as no field is, so that the loop in tabDisposeJetons is ended by the text and not by
    // the bottom of the room. The rectangle begins at 0, so the bottom of the last pill is the
    // height.
    constexpr LONG SANSFIN = 30000;
    int nPartie;
    const CXYString sTexte = sEchantillon(cl, nPartie);
    LOGFONTW stPolice;
    clApparence.LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
    // Elsewhere here a width of 0 is passed for text that isn't wrapped, so a field without room
    // still asks for one pixel.
    nLargeur = std::max<LONG>(nLargeur, 1);
    if (!bAvecJetons(cl, nPartie))
        return TailleTexteRiche(stPolice, sTexte, nOptionsRiches(cl) | CToile::SANSLETTREAPPEL, nLargeur).cy;
    const auto tabJetons = tabDisposeJetons(cl, {0, 0, nLargeur, SANSFIN}, sTexte, stPolice, 0);
    return tabJetons.empty() ? 0 : tabJetons.back().rc.bottom;
}
} // namespace

// Only several lines scroll; they are cut at the width.
void DisposeSaisie(const stMESURE& st)
{
    // With a button there is one line, so nothing to scroll: the button is the sole zone.
    // DessineSaisie finds no view then and keeps the room that rcZoneSaisie computed, which
    // already ends before the button.
    if (eGetBouton(st.cl) != SANSBOUTON) return st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st));
    if (!st.cl.nProp(PROP_MULTILIGNE)) return;
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    RECT rc = rcGonfle(st.st.rcCorps, -n, -n);
    if (bAvecOutils(st.cl, rc)) rc.top += HAUTEUR_OUTILS;
    const LONG nAscenseur = st.clApparence.nDense(LARGEURASCENSEUR);
    // Bars are left out where the shorter side isn't more than twice their width, as they would
    // leave too little of the text.
    const bool bPlace = std::min(rc.nLargeur(), rc.nHauteur()) > 2 * nAscenseur;
    // The view for a given right and bottom end. It needs the same margin and the same cap on the
    // indent as rcZoneSaisie, because DessineSaisie replaces that room by this one.
    const auto rcTexte = [&](LONG x, LONG y) {
        RECT rcVue = rcGonfle({rc.left, rc.top, x, y}, -st.clApparence.nDense(MARGETEXTE), 0);
        rcVue.left += std::min<LONG>(st.cl.nProp(PROP_RETRAITGAUCHE), rcVue.nLargeur() / 2);
        return rcVue;
    };
    const auto nHauteur = [&](const RECT& rcVue) { return nGetHauteurSaisie(st.cl, st.clApparence, rcVue.nLargeur()); };
    // The horizontal bar is decided first: it takes height away, and whether the vertical one is
    // needed depends on the height that remains.
    const LONG y = rc.bottom - (bPlace && st.bAvecAscenseur(PROP_ATTMODEASCHORIZ, false) ? nAscenseur : 0);
    // Whether the text overflows is tried with the full width, as if there were no vertical bar.
    // HTML gets no such bar here.
    const bool bVertical = bPlace && !st.cl.nProp(PROP_FORMATHTML) &&
                           st.bAvecAscenseur(PROP_ATTMODEASCVERT, nHauteur(rcTexte(rc.right, y)) > y - rc.top);
    const LONG x = rc.right - (bVertical ? nAscenseur : 0);
    const RECT rcVue = rcTexte(x, y);
    st.AjouteZone(ZONE_VUE, -1, rcVue);
    if (bVertical) {
        // Measured again, because the bar has made the lines narrower and so perhaps more
        // numerous; the height from the test above could be too small to scroll to the end. The
        // margins are those that DessineSaisie leaves above and below the lines.
        st.st.tailleContenu = {rcVue.nLargeur(), nHauteur(rcVue) + 2 * MARGELIGNES};
        st.AjouteAscenseur(ZONE_ASCENSEURV, {x, rc.top, rc.right, y}, st.st.tailleContenu.cy, rcVue.nHauteur());
    }
    // Content and view are both given as 1, so there is nothing to scroll sideways: the lines are
    // wrapped at the width. The bar ends at x and leaves the corner to neither.
    if (y < rc.bottom) st.AjouteAscenseur(ZONE_ASCENSEURH, {rc.left, y, x, rc.bottom}, 1, 1);
}

// How a text ends that doesn't fit. A line that isn't on the left would lose its beginning, and a number become another
// one: dots tell that something is missing.
static int nOptionEllipse(const CObjetVivant& cl, const stTEXTESTYLE& stTexte, const CXYString& sLigne, const RECT& rc)
{
    // A path loses its middle, so its beginning and the file's name stay. Otherwise COUPE, the
    // plain cut, is left to lines that fit or begin at the left, and 0 leaves the ending to the
    // canvas.
    const int n = cl.nProp(PROP_ELLIPSE);
    if (n == DT_PATH_ELLIPSIS) return CToile::COUPEMILIEU;
    const bool bSansDebut = stTexte.nH && TailleTexte(stTexte.stPolice, sLigne).cx > rc.nLargeur();
    return n == DT_END_ELLIPSIS || bSansDebut ? 0 : CToile::COUPE;
}

void DessineSaisie(const stDESSIN& st)
{
    // The frame is painted here, before anything that lies in it. Tools, view, bars and button
    // follow, and the text comes last because its colour depends on the ground below it.
    RECT rc = rcZoneSaisie(st);
    Etoiles(st);
    if (bAvecOutils(st.cl, rc)) {
        const int n = nGetEpaisseurCadre(st.stGetCadre(PARTIE_CADREINTERNE));
        const RECT rcDedans = rcGonfle(st.st.rcCorps, -n, -n);
        DessineOutils(st, {rcDedans.left, rc.top, rcDedans.right, rc.top + HAUTEUR_OUTILS}, sSignesTexte(st.cl));
        rc.top += HAUTEUR_OUTILS;
    }
    // The view made by DisposeSaisie wins over the room computed here. It already leaves out the
    // tools and the bars, so lines wrap at the width they were measured with.
    if (const RECT* prcVue = st.pGetZone(ZONE_VUE)) rc = *prcVue;
    st.Ascenseur(ZONE_ASCENSEURV);
    st.Ascenseur(ZONE_ASCENSEURH);
    if (const RECT* prcBouton = st.pGetZone(ZONE_BOUTON)) DessineBoutonSaisie(st, *prcBouton);

    int nPartie;
    const CXYString sTexte = sEchantillon(st.cl, nPartie);
    stTEXTESTYLE stTexte = stGetTexteSaisi(st, nPartie, rc, sTexte);
    // The rules come after the looks, so that they have the last word on the text.
    st.stRegles.Habille(stTexte);
    stTexte.nDefile = st.nGetDefilement(ZONE_ASCENSEURV);
    const int nRiche = nOptionsRiches(st.cl);
    // Pills do their own clipping, scrolling and alignment, so this branch comes before the
    // vertical placing of plain text.
    if (bAvecJetons(st.cl, nPartie)) return DessineJetons(st, rc, sTexte, stTexte);
    const bool bLignes = st.cl.nProp(PROP_MULTILIGNE);
    stTexte.nV = bLignes ? 0 : 1;
    // Links are looked for in plain text on several lines. The text is then turned into HTML; if
    // that comes back empty, the plain way below draws it instead.
    if (bLignes && !nRiche && st.cl.nProp(PROP_LIENAUTOMATIQUE)) {
        const QColor clLien = nTexteSur(stTexte.clTexte) ? QColor(5, 99, 193) : QColor(138, 180, 248);
        if (const QString s = sHTMLAvecLiens(sTexte, clLien); !s.isEmpty())
            return st.clToile.Texte(rcGonfle(rc, 0, -MARGELIGNES), s.toStdU16String().c_str(), stTexte,
                                    st.nOptionsTexte(CToile::HTML));
    }
    // The test whether a single line overflows makes no sense for wrapped text, so no line is
    // given for it and the property of the control decides.
    const int nEllipse = nOptionEllipse(st.cl, stTexte, bLignes ? CXYString() : sTexte, rc);
    st.clToile.Texte(
        bLignes ? rcGonfle(rc, 0, -MARGELIGNES) : rc, sTexte, stTexte,
        st.nOptionsTexte(nRiche | CToile::SANSLETTREAPPEL | nEllipse | (bLignes ? CToile::PLUSIEURSLIGNES : 0)));
}

// ---- Static text ----------------------------------------------------------------------------------------------------

namespace {
// With its caption above the frame or across it, it is a box around other controls.
bool bEstEncadrement(const CApparence& clApparence)
{
    const int nPosition = clApparence.nGetPositionLibelle();
    return nPosition == LIBELLE_DESSUS || nPosition == LIBELLE_ACHEVAL;
}

// Smaller, as far as the text allows it, until it fits.
void ReduitPolice(LOGFONTW& stPolice, int nPointsMin, const CXYString& sTexte, const RECT& rc)
{
    // Points become pixels at 96 to the inch: 9 points are 12 pixels. With 0 points there is no
    // lower limit to go to, and the font is left alone.
    const LONG nMin = MulDiv(nPointsMin, 96, 72);
    while (nMin > 0 && -stPolice.lfHeight > nMin) {
        const SIZE taille = TailleTexte(stPolice, sTexte, rc.nLargeur());
        if (taille.cx <= rc.nLargeur() && taille.cy <= rc.nHauteur()) return;
        // A negative lfHeight is a height of letters in pixels, so adding 1 makes them one pixel
        // smaller. Letters far too tall are first brought down to four times the height of the
        // room: 200 pixels in a room of 20 become 80 at once, which saves 120 rounds of measuring.
        stPolice.lfHeight = std::max(stPolice.lfHeight + 1, -4 * rc.nHauteur());
    }
}
} // namespace

// Gives the natural size of the text in tailleContenu, without wrapping, and the zone that
// DessineLibelle writes into. For a box around other controls it also splits the room into
// caption, frame and body.
void DisposeLibelle(const stMESURE& st)
{
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const CXYString sTexte = st.cl.sProp(PROP_TEXTEAFFICHE);
    if (bTexteNonVide(sTexte))
        st.st.tailleContenu = st.cl.nProp(PROP_RICHEDIT)
                                  ? TailleTexteRiche(stPolice, st.cl.sProp(PROP_LIBELLE), CToile::RTF)
                                  : TailleTexte(stPolice, sTexte);
    // A copy, because PlaceLibelle may write to rcCadre while the full room is still needed for
    // the other case below.
    const RECT rc = st.st.rcCadre;
    const bool bEncadrement = bEstEncadrement(st.clApparence);
    if (bEncadrement) st.clApparence.PlaceLibelle(rc, st.st.rcLibelle, st.st.rcCadre, st.st.rcCorps);
    // A box whose caption got no room falls through and is laid out like a plain text.
    if (bEncadrement && !bVide(st.st.rcLibelle)) return st.AjouteZone(ZONE_LIBELLE, -1, st.st.rcLibelle);
    st.st.rcCadre = st.clApparence.rcSansPourtour(rc);
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREEXTERNE));
    // The margin at the sides goes with a frame. Without one, the words begin at the very edge, so
    // they line up with the controls above and below.
    st.AjouteZone(ZONE_LIBELLE, -1, rcGonfle(st.st.rcCadre, n ? -n - st.clApparence.nDense(MARGETEXTE) : 0, -n));
}

static CXYString sTexteLibelle(const CObjetVivant& cl)
{
    // Data comes first and is formatted for display. A rich text is taken from its source in
    // PROP_LIBELLE, which DessineLibelle then draws as RTF.
    if (cl.nNb(eListeVivante::ITEMS)) return sAffiche(cl, sDonneeReelle(cl));
    return cl.sProp(cl.nProp(PROP_RICHEDIT) ? PROP_LIBELLE : PROP_TEXTEAFFICHE);
}

void DessineLibelle(const stDESSIN& st)
{
    const stLOOKSREGLES& stLies = st.stRegles;
    // The box around other controls is drawn by the common routine for frames and captions, which
    // ends the work here.
    if (bEstEncadrement(st.clApparence)) return DessineCadreEtLibelle(st);
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    if (stLies.clFond <= 0xFFFFFF) stCadre.clFond = stLies.clFond, stCadre.stDegrade.reset();
    st.clToile.Cadre(st.st.rcCadre, stCadre);
    if (!st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE)) return;
    const bool bRTF = st.cl.nProp(PROP_RICHEDIT);
    const bool bDonnee = st.cl.nNb(eListeVivante::ITEMS);
    CXYString sTexte = sTexteLibelle(st.cl);
    // A blank text makes way for the hint, which has looks of its own; the part chosen below
    // follows this.
    const bool bConseil = !bTexteNonVide(sTexte);
    if (bConseil) sTexte = st.cl.sProp(PROP_TEXTECONSEIL);
    const RECT* const prcTexte = st.pGetZone(ZONE_LIBELLE);
    if (!prcTexte) return;
    const RECT& rcTexte = *prcTexte;
    const int nPartie = bConseil ? PARTIE_CONSEIL : PARTIE_LIBELLE;
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    // An alignment of 0 on the control leaves the one from the looks, so a plain left on the
    // control doesn't override them.
    if (const int nH = st.cl.nProp(PROP_CADRAGEH)) stTexte.nH = nH;
    stTexte.nV = st.cl.nProp(PROP_CADRAGEV);
    // Rich text brings its own sizes of letters, so the font of the looks isn't shrunk for it.
    // This must come before the test for several lines, which needs the final font.
    if (!bRTF) ReduitPolice(stTexte.stPolice, st.cl.nProp(PROP_POLICETAILLEMIN), sTexte, rcTexte);
    // Words go to the next line where there is room for one.
    const bool bLignes = rcTexte.nHauteur() >= 2 * TailleTexte(stTexte.stPolice, u"Ag").cy;
    if (!bLignes && !stTexte.nV) stTexte.nV = 1;
    // Font and alignment are final now, so rcMots gives the place where the words will lie, and
    // the colour suits the ground there. The rules come after it, where they bring a colour.
    stTexte.clTexte = st.stGetTexte(nPartie, rcMots(rcTexte, sTexte, stTexte)).clTexte;
    if (stLies.clTexte <= 0xFFFFFF || stLies.clFond <= 0xFFFFFF) stLies.Habille(stTexte);
    const int nEllipse = nOptionEllipse(st.cl, stTexte, bLignes ? CXYString() : sTexte, rcTexte);
    st.clToile.Texte(rcTexte, sTexte, stTexte,
                     st.nOptionsTexte(nEllipse | (bLignes ? CToile::PLUSIEURSLIGNES : 0) | (bRTF ? CToile::RTF : 0) |
                                      (bDonnee ? CToile::SANSLETTREAPPEL : 0)));
}

// The size the control would need to show its whole text: its present size, plus the text, minus
// the room for it. A control 100 wide with 88 for the text and a text of 120 gives 132. The result
// may be smaller than the control, too.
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
        // The room inside is the frame, the margin at the sides and, with several lines, the
        // margin above and below: the same as in drawing, or the text would still be cut at the
        // new size.
        rc = rcGonfle(rc, -n - clApparence->nDense(MARGETEXTE), -n - (bLignes ? MARGELIGNES : 0));
        // Pills wrap at the present width, so the width is kept and the height alone changes.
        if (bLignes && bAvecJetons(cl, nPartie))
            return {cl.GetTaille().cx,
                    cl.GetTaille().cy + nGetHauteurSaisie(cl, *clApparence, rc.nLargeur()) - rc.nHauteur()};
    } else if (cl.nGetType() != TYPE_LIBELLE || !cl.bGetRectZone(ZONE_LIBELLE, -1, rc))
        return {};
    else {
        sTexte = sTexteLibelle(cl);
        clApparence->LitPolice(PARTIE_LIBELLE, 0, stPolice);
    }
    const SIZE taille = cl.GetTaille();
    const int nOptions = bSaisie ? nOptionsRiches(cl) | CToile::SANSLETTREAPPEL : 0;
    // The width is that of the unwrapped text, but the height is measured with lines wrapped at
    // the present width. They answer two questions, how wide or how tall to become, and aren't
    // meant to be needed both at once.
    return {taille.cx + TailleTexteRiche(stPolice, sTexte, nOptions).cx - rc.nLargeur(),
            taille.cy + TailleTexteRiche(stPolice, sTexte, nOptions, bLignes ? rc.nLargeur() : 0).cy - rc.nHauteur()};
}

// ---- Button ---------------------------------------------------------------------------------------------------------

namespace {
constexpr int MARGEBOUTON = 4;
constexpr LONG COTEMIN = 16, COTEUSUEL = 32; // of pictures

// It may be rich text. While its window runs, the seconds may follow after which that presses it.
CXYString sLibelleBouton(const CObjetVivant& cl, const CApparence& clApparence)
{
    // Empty when the looks hide the caption, so that layout and drawing treat the button as one
    // without words.
    if (!clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE)) return {};
    const CXYString sLibelle = cl.sProp(PROP_LIBELLE);
    const int nSecondes = cl.nReglage(PROP_ATTVALIDEAUTO);
    // With seconds left the caption is put together as plain text, such as "OK (5)", so the codes
    // of a rich text are taken out first. Without them it is returned with its codes, and callers
    // that measure strip these themselves.
    return nSecondes > 0 ? sChaineFormatee(u"%s (%d)", sTexteSansRTF(sLibelle), nSecondes) : sLibelle;
}

// The side of a picture that shares the height with the caption; 0 when they stand side by side. Unless the looks say
// where, the height of the button decides, not the size of the picture: in equal buttons all stand alike.
LONG nCoteEmpile(const stMESURE& st, LONG nHauteur, LONG nCote, LONG nLigne, LONG nTexte)
{
    // Smaller than the COTEMIN outside, which it hides in this function: a picture above words may
    // shrink to 8, one beside them to 16.
    constexpr LONG COTEMIN = 8;
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_JUXTAPOSE)) return 0;
    // A caption centred in height means that the looks don't say where, and one line of text must
    // leave room for a usual picture. With 48 pixels, a line of 15 and a picture of 32, 33 are
    // left: it stands above. With 28, 13 are left: side by side. A caption at the top or bottom
    // needs only 8 pixels beside its text.
    const bool bPlace = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV) == CADRAGE_CENTRE
                            ? nHauteur - nLigne >= std::min(nCote, st.clApparence.nDense(COTEUSUEL))
                            : nHauteur - nTexte >= COTEMIN;
    // The side is what the words leave, and callers must be ready for 0, which means beside each
    // other.
    return bPlace ? std::min(nCote, nHauteur - nTexte) : 0;
}

// In a ribbon, buttons below each other may all begin at the left, however long their words are.
bool bAligneRuban(const stMESURE& st)
{
    const CObjetVivant* pclParent = st.cl.pGetParentVivant();
    return pclParent && pclParent->nGetType() == TYPE_REGROUPEMENT &&
           st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_ALIGNEMENTRUBAN);
}

// The side of a picture that the words leave all its room.
LONG nCotePicto(const stMESURE& st, const RECT& rc)
{
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    // The picture is placed in a square as high as the picture itself, or of the usual side where
    // it can't be read, so the layout doesn't depend on the file being there. The room of the
    // button is the upper limit.
    const LONG nVoulu = st.clApparence.nDense(clImage.isNull() ? COTEUSUEL : std::max<LONG>(clImage.height(), 1));
    return std::max<LONG>(0, std::min({rc.nHauteur(), rc.nLargeur(), nVoulu}));
}

// Above or below a picture, words take as many whole lines as they need: it shrinks for them.
LONG nHauteurMots(const RECT& rc, LONG nCote, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    // The lines are counted as if the picture took 16 pixels at most. With 60 pixels, a line of 15
    // and a picture of 32, (60 - 4 - 16) / 15 gives 2 lines, so words get up to 30. The line is at
    // least 1 high, which keeps the division from 0, and one line is granted even without room.
    const LONG nLigne = std::max<LONG>(TailleTexte(stPolice, sTexte).cy, 1),
               nLignes = (rc.nHauteur() - MARGEBOUTON - std::min(nCote, COTEMIN)) / nLigne;
    return std::max(nLigne, std::min(nLignes * nLigne, TailleTexte(stPolice, sTexte, rc.nLargeur()).cy));
}

// Beside the words, a large picture leaves them their room, which may be on several lines.
LONG nCoteACote(const RECT& rc, LONG nCote, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    // What remains beside the words on one line. In 100 pixels with a picture of 48 and words of
    // 60, this is 35 and nReste is 48. If the words can be folded into 48 and fit in height, the
    // picture keeps its 48; otherwise it shrinks to 35, but not below 16.
    const LONG nSeule = rc.nLargeur() - MARGEBOUTON - TailleTexte(stPolice, sTexte).cx - 1;
    const LONG nReste = rc.nLargeur() - nCote - MARGEBOUTON;
    const SIZE taillePliee = TailleTexte(stPolice, sTexte, std::max<LONG>(nReste, 1));
    const bool bTient = taillePliee.cx <= nReste && taillePliee.cy <= rc.nHauteur();
    return bTient ? nCote : std::min(nCote, std::max(COTEMIN, nSeule));
}

// Equal buttons side by side have equal pictures, which leave the words of each of them their room: tells the room
// inside each, its letters and its words.
template <typename FONCTION>
void ParcourtRangee(const stMESURE& st, const FONCTION& pfn)
{
    // Shared widths may differ by a rounding or two, so buttons up to 2 pixels apart still count
    // as equal. Position, height and the presence of a picture must match exactly.
    constexpr LONG A_PEINE = 2; // where a width was shared out
    const CObjetVivant* pclParent = st.cl.pGetParentVivant();
    if (!pclParent) return;
    for (const auto& cl : pclParent->tabGet(eListeVivante::CHAMPS)) {
        const SIZE taille = cl->GetTaille();
        if (cl->nGetType() != TYPE_BOUTON || cl->GetPosition().y != st.cl.GetPosition().y ||
            taille.cy != st.taille.cy || std::abs(taille.cx - st.taille.cx) > A_PEINE ||
            !bTexteNonVide(cl->sProp(PROP_IMAGE)))
            continue;
        const auto clApparence = CApparence::clDe(*cl);
        LOGFONTW stPolice;
        // The font is that of the button at rest, so the state in which one neighbour happens to
        // be doesn't resize the pictures of the row.
        clApparence->LitPolice(PARTIE_LIBELLE, 0, stPolice);
        pfn(rcGonfle({0, 0, taille.cx, taille.cy}, -MARGEBOUTON, -MARGEBOUTON), stPolice,
            sTexteSansRTF(sLibelleBouton(*cl, *clApparence)));
    }
}

// The picture stands at the side that the looks give it; else before the caption, or above or below it where the button
// is tall or the looks say so.
RECT rcPlacePicto(const stMESURE& st, RECT& rcTexte, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    // rcTexte comes in as the whole room and goes out as the room of the words; the return value
    // is the place of the picture. Callers must therefore place the picture before they use
    // rcTexte.
    const RECT rc = rcTexte;
    const LONG nCote = nCotePicto(st, rc);
    const SIZE taille{nCote, nCote};
    // The looks place the picture on its own. At the left or right the words give way to it; in
    // the middle they keep the whole room and lie over it.
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE)) {
        const int nH = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTIMAGEH);
        if (nH == 0) rcTexte.left += nCote + MARGEBOUTON;
        if (nH == 2) rcTexte.right -= nCote + MARGEBOUTON;
        return rcAligne(rc, taille, nH, st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTIMAGEV));
    }
    if (!bTexteNonVide(sTexte)) return rcCentre(rc, taille);
    const SIZE tailleTexte = TailleTexte(stPolice, sTexte);
    const int nH = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH),
              nV = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV);
    const LONG nMots = nHauteurMots(rc, nCote, stPolice, sTexte);
    LONG nTexte = nMots, nACote = nCoteACote(rc, nCote, stPolice, sTexte);
    // The whole row counts: the tallest words decide how much a picture above them may take, and
    // the tightest button decides the side of one beside them. So equal buttons get equal
    // pictures.
    ParcourtRangee(st, [&](const RECT& rcAutre, const LOGFONTW& stAutre, const CXYString& sAutre) {
        nTexte = std::max(nTexte, nHauteurMots(rcAutre, nCote, stAutre, sAutre));
        nACote = std::min(nACote, nCoteACote(rcAutre, nCote, stAutre, sAutre));
    });
    if (const LONG n = nCoteEmpile(st, rc.nHauteur() - MARGEBOUTON, nCote, tailleTexte.cy, nTexte); n > 0) {
        // Picture, margin and words are centred as one block. Its height uses the tallest words of
        // the row, not those of this button, so the pictures of the row stand at the same height.
        rcTexte = rcCentre(rc, {rc.nLargeur(), n + MARGEBOUTON + nTexte});
        // Words at the top push the picture to the bottom of the block; otherwise it stands at the
        // top and the words follow. The words' own height nMots is then measured from the picture,
        // so they stay close to it.
        const RECT rcImage = rcAligne(rcTexte, {n, n}, nH, nV == CADRAGE_HAUT ? CADRAGE_BAS : CADRAGE_HAUT);
        rcTexte.top = nV == CADRAGE_HAUT ? rcImage.top - MARGEBOUTON - nMots : rcImage.bottom + MARGEBOUTON;
        rcTexte.bottom = rcTexte.top + nMots;
        return rcImage;
    }
    // Even with the picture at its smallest, there is no room for the words or for one letter with
    // dots. The words get an empty zone and the picture the middle of the button.
    if (rc.nLargeur() - COTEMIN - MARGEBOUTON < std::min(tailleTexte.cx, TailleTexte(stPolice, u"M…").cx)) {
        rcTexte.left = rcTexte.right; // not one letter could be read
        return rcCentre(rc, taille);
    }
    // Picture and words are as wide together as they need and are aligned as a group, so the
    // picture stays beside its words instead of at the edge. In an aligned ribbon the group begins
    // at the left.
    const LONG nLargeur = std::min(rc.nLargeur(), nACote + MARGEBOUTON + tailleTexte.cx + 1);
    rcTexte = rcAligne(rc, {nLargeur, rc.nHauteur()}, bAligneRuban(st) ? int{CADRAGE_GAUCHE} : nH, 0);
    const RECT rcImage = rcAligne(rcTexte, {nACote, nACote}, 0, 1);
    rcTexte.left = rcImage.right + MARGEBOUTON;
    return rcImage;
}

// The clamp keeps an unexpected state inside the table of parts.
int nPartieEtat(const CObjetVivant& cl) { return PARTIES_BOUTON[std::clamp(cl.nGetEtatDessin(), 0, ETATDESSIN_FOCUS)]; }

// A state without looks of its own has those of the button at rest.
int nPartieTexte(const CObjetVivant& cl, const CApparence& clApparence)
{
    // Colour and font follow the state where its part was changed. DisposeBouton and DessineBouton
    // both ask here, so words are measured with the font they are drawn in.
    const int nPartie = nPartieEtat(cl);
    return clApparence.bModifiee(nPartie) ? nPartie : PARTIE_LIBELLE;
}

void DessineFaceBouton(const stDESSIN& st, const RECT& rc, const stCADRESTYLE& stCadre, int nEtat)
{
    // Without the theme the frame of the looks is painted, paler where the control is. clPale
    // works for as long as it lives, so it has to be declared before the drawing.
    if (!stCadre.bTheme) {
        const CTransparence clPale(st.clToile.hGet(), rc, st.nOpacitePale());
        return st.clToile.Cadre(rc, stCadre);
    }
    // The system's style paints the bevel from these flags: state 1 is below the mouse, 2 is
    // pressed, and the button is raised in all but the latter.
    QStyleOptionButton stOption;
    stOption.state.setFlag(QStyle::State_MouseOver, nEtat == 1);
    stOption.state.setFlag(QStyle::State_Sunken, nEtat == 2);
    stOption.state.setFlag(QStyle::State_Raised, nEtat != 2);
    stOption.state.setFlag(QStyle::State_HasFocus, nEtat == ETATDESSIN_FOCUS);
    stOption.state.setFlag(QStyle::State_KeyboardFocusChange, nEtat == ETATDESSIN_FOCUS);
    st.clToile.Controle(rc, QStyle::CE_PushButtonBevel, stOption, st.bGrise());
    // A colour of its own fills the inside and leaves 2 pixels all round, so that the system's
    // border can still be seen.
    if (stCadre.clFond <= 0xFFFFFF) st.clToile.Remplit(rcGonfle(rc, -2, -2), stCadre.clFond);
}

// Below the mouse and pressed, a button whose looks have the same ground for that as at rest answers by a shade of it.
void DessineReponse(const stDESSIN& st, const RECT& rc, stCADRESTYLE stCadre, int nEtat)
{
    constexpr int VOILE = 10; // percent below the mouse, twice that when pressed
    // True where nothing is to be added: at rest, with the focus, in the system's theme, which
    // reacts by itself, and with a picture as frame.
    const bool bRepond = nEtat == 0 || nEtat == ETATDESSIN_FOCUS || stCadre.bTheme || !stCadre.sImage.bEstVide();
    // A different ground in this state is an answer already, and a shade on top would spoil the
    // chosen colour.
    if (bRepond || stCadre.clFond != st.stGetCadre(PARTIE_LIBELLE).clFond) return;
    // The shade is a colour that stands out from the ground now on the canvas, so the face must be
    // painted before. It is laid on at 10 percent below the mouse and 20 when pressed.
    stCadre.clFond = clLisibleSur(0, clGetFondPeint(st.clToile.hGet(), rc), ECART_VISIBLE);
    stCadre.stDegrade.reset();
    const CTransparence clVoile(st.clToile.hGet(), rc, nEtat * VOILE);
    st.clToile.Cadre(rc, stCadre);
}

// Its halo lies around the button. False without a picture.
bool bDessineFondBouton(const stDESSIN& st, RECT rc)
{
    constexpr int HALOMAX = 100;
    // When this returns false nothing was painted, and the caller has to paint the face itself.
    QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGEFOND));
    if (clImage.isNull()) return false;
    const int nEtats = st.cl.nProp(PROP_IMAGEFOND_ETAT);
    const CTransparence clPale(st.clToile.hGet(), rc, st.nOpaciteImage(0, nEtats));
    clImage = clEtatImage(clImage, st.nGetEtatImage(), nEtats, st.cl.nReglage(PROP_ATTNBETAPEANIMATION));
    const auto nHalo = [&](int nReglage) { return std::clamp(st.cl.nReglage(nReglage), 0, HALOMAX); };
    // The halo is cut off, from 0 to 100 pixels on each side: a picture of 120 by 60 with a halo
    // of 10 and 5 leaves 100 by 50. This comes after the choice of the state, since the halo
    // surrounds each state and not the whole strip.
    clImage = clImage.copy(clImage.rect().adjusted(nHalo(PROP_ATTLARGEURHALO), nHalo(PROP_ATTHAUTEURHALO),
                                                   -nHalo(PROP_ATTLARGEURHALO), -nHalo(PROP_ATTHAUTEURHALO)));
    // Taken from the cut picture. When stretched in width, the outer thirds serve as fixed ends
    // and the middle one is stretched.
    const int nEtirement = st.cl.nReglage(PROP_ATTMODEETIREMENTIMAGE), nTiers = clImage.width() / 3;
    if (nEtirement == ETIREMENT_9IMAGES)
        st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
    else if (nEtirement == ETIREMENT_LARGEUR)
        st.clToile.NeufImages(rc, clImage, {{0, 0, 0, 1, 1, 1}, {nTiers, 0, nTiers, 0}});
    else {
        // A picture that isn't stretched may be larger than the button, and the clip keeps it
        // inside.
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        const SIZE taille{clImage.width(), clImage.height()};
        st.clToile.Peint(
            nEtirement == ETIREMENT_AUCUN ? rcCentre(rc, taille) : rc, [&](QPainter& clPeintre, const QRect& rcQt) {
                PeintImage(clPeintre, rcQt, clImage, stGetAffichage(st.cl, PROP_ATTOPTIONIMAGEFOND, IMAGE_ETIREE));
            });
    }
    return true;
}

void DessineFlecheBouton(const stDESSIN& st, const RECT& rc, COLORREF clTexte)
{
    constexpr int SEPAREE = 2;
    // The arrow follows the colour of the caption, which the caller has already adapted to the
    // ground.
    const COLORREF cl = clFleche(st, clTexte);
    st.Fleche(rc, SENS_BAS, cl);
    if (st.cl.nReglage(PROP_ATTMODEBOUTONFLECHE) != SEPAREE) return;
    // A line one pixel wide, shorter than the button by a margin above and below. Its opacity is
    // stored from 0 to 255 and used in percent: 128 becomes 50. Without a colour in the looks it
    // has that of the arrow.
    const RECT rcTrait{rc.left, rc.top + MARGEBOUTON, rc.left + 1, rc.bottom - MARGEBOUTON};
    const CTransparence clTransparence(
        st.clToile.hGet(), rcTrait, MulDiv(st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_OPACITESEPARATEUR), 100, 255));
    st.clToile.Remplit(rcTrait, st.clApparence.clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEUR, cl));
}
} // namespace

void DisposeBouton(const stMESURE& st)
{
    // The room inside the margins is handed on from step to step: the arrow takes its part at the
    // right, then the picture, and what is left becomes the zone of the caption.
    RECT rcTexte = rcGonfle(st.st.rcCorps, -MARGEBOUTON, -MARGEBOUTON);
    const CXYString sTexte = sTexteSansRTF(sLibelleBouton(st.cl, st.clApparence));
    LOGFONTW stPolice;
    st.clApparence.LitPolice(nPartieTexte(st.cl, st.clApparence), 0, stPolice);
    const SIZE tailleTexte = bTexteNonVide(sTexte) ? TailleTexte(stPolice, sTexte) : SIZE{};
    // The margins are counted twice at the sides, so the button asks for 16 pixels more than its
    // words in width and 8 in height. Arrow and picture are added below.
    st.st.tailleContenu = {tailleTexte.cx + 4 * MARGEBOUTON, tailleTexte.cy + 2 * MARGEBOUTON};
    if (st.cl.nReglage(PROP_ATTMODEBOUTONFLECHE)) {
        const RECT& rc = st.st.rcCorps;
        const LONG nBouton = st.clApparence.nDense(LARGEURBOUTON);
        st.AjouteZone(ZONE_BOUTON, -1, {rc.right - nBouton - 2, rc.top, rc.right - 1, rc.bottom});
        rcTexte.right -= nBouton;
        st.st.tailleContenu.cx += nBouton;
    }
    stPairePositionLibre stLibres;
    // The looks may store the places of picture and caption. They are used when the looks ask for
    // it and the stored bytes could be read; otherwise stLibres isn't touched again.
    const bool bLibres =
        st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES) &&
        bLitOctets(st.clApparence.clLit(nPartieEtat(st.cl), ATTRIBUT_POSITIONSLIBRES), &stLibres, sizeof stLibres);
    // The picture goes first, because rcPlacePicto narrows rcTexte for the caption. With free
    // positions it isn't called, and both places come from the stored ones, fitted to the present
    // size of the button.
    if (bTexteNonVide(st.cl.sProp(PROP_IMAGE))) {
        st.st.tailleContenu.cx += nCotePicto(st, rcTexte) + MARGEBOUTON;
        st.AjouteZone(ZONE_PICTO, -1,
                      bLibres ? stLibres.stImage.stPour(st.taille).GetRect()
                              : rcPlacePicto(st, rcTexte, stPolice, sTexte));
    } else if (bAligneRuban(st))
        rcTexte.right = std::min(rcTexte.right, rcTexte.left + tailleTexte.cx + 1);
    st.AjouteZone(ZONE_LIBELLE, -1, bLibres ? stLibres.stLibelle.stPour(st.taille).GetRect() : rcTexte);
}

void DessineBouton(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    const int nEtat = std::clamp(st.cl.nGetEtatDessin(), 0, ETATDESSIN_FOCUS), nPartie = nPartieEtat(st.cl);
    // A state without a frame of its own keeps the frame at rest. Frame and letters are asked
    // separately, as a state may change one of them alone.
    const stCADRESTYLE stCadre = st.stGetCadre(st.clApparence.bCadreModifie(nPartie) ? nPartie : PARTIE_LIBELLE);
    const int nPartieLettres = nPartieTexte(st.cl, st.clApparence);
    stTEXTESTYLE stTexte = st.stGetTexte(nPartieLettres);

    const CXYString sLibelle = sLibelleBouton(st.cl, st.clApparence), sMots = sTexteSansRTF(sLibelle);
    const RECT* prcLibelle = st.pGetZone(ZONE_LIBELLE);
    // Painted before the colour of the letters is chosen. On a picture the ground is read from the
    // canvas at the place of the words; on a plain face, the colour of the frame is enough, and
    // the face can be painted later.
    const bool bFondImage = bDessineFondBouton(st, rc);
    const COLORREF clFond = bFondImage && prcLibelle
                                ? clGetFondPeint(st.clToile.hGet(), rcMots(*prcLibelle, sMots, stTexte))
                                : stCadre.clFond;
    // A state without a colour and a background of its own has the letters of the button at rest.
    const auto clLettres = [&](int n) { return st.clApparence.nLit(n, ATTRIBUT_COULEURTEXTE); };
    const bool bMemesLettres = clLettres(nPartieLettres) == clLettres(PARTIE_LIBELLE);
    // Letters that are the same as at rest, on a picture or on a like ground, go through the
    // colour adapted for the button at rest, so they don't change while the mouse passes. Others
    // are just made readable on their ground.
    if (bMemesLettres && (bFondImage || bFondsPareils(clFond, st.stGetCadre(PARTIE_LIBELLE).clFond)))
        stTexte.clTexte =
            st.clAdapte({PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE}, st.stGetTexte(PARTIE_LIBELLE).clTexte, clFond);
    else
        stTexte.clTexte = clLisibleSur(stTexte, clFond, ECART_VISIBLE);
    if (!bFondImage) {
        DessineFaceBouton(st, rc, stCadre, nEtat);
        // A transparent one that is empty lies unseen over something else, such as a place on a map; links answer by
        // their letters.
        if (stCadre.clFond <= 0xFFFFFF || (bMemesLettres && (bTexteNonVide(sMots) || st.pGetZone(ZONE_PICTO))))
            DessineReponse(st, rc, stCadre, nEtat);
    }
    if (const RECT* prc = st.pGetZone(ZONE_PICTO))
        bDessinePicto(st, *prc, st.cl.sProp(PROP_IMAGE), PROP_ATTOPTIONIMAGE, stTexte.clTexte, st.nGetEtatImage());
    // Picture and arrow take the colour of the letters, so they come after the choice above.
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON)) DessineFlecheBouton(st, *prc, stTexte.clTexte);
    if (prcLibelle) {
        const SIZE taille = TailleTexte(stTexte.stPolice, sMots);
        // Several lines are used when the caption has a line break, or when it is too wide and the
        // zone is at least two lines high. A caption that is too wide for a lower zone stays on
        // one line.
        const bool bLignes = sLibelle.nCherche(u"\n") >= 0 ||
                             (taille.cx > prcLibelle->nLargeur() && prcLibelle->nHauteur() >= 2 * taille.cy);
        // Pressed, the caption moves one pixel to the right and down, while the picture stays
        // where it is.
        st.clToile.Texte(nEtat == 2 ? rcDecale(*prcLibelle, 1, 1) : *prcLibelle, sLibelle, stTexte,
                         st.nOptionsTexte(CToile::RTF | CToile::FONDPALE | (bLignes ? CToile::PLUSIEURSLIGNES : 0)));
    }
    DessineLiseret(st, rc); // last: texts look at what lies under them
}

// ---- Check box and radio buttons ------------------------------------------------------------------------------------

namespace {
// The control may have a picture of its own in place of the system's box or disc: unchecked, then checked.
QImage clImageCoche(const CObjetVivant& cl, int nEtat)
{
    return clEtatImage(clImageObjet(cl, cl.sProp(PROP_IMAGE)), nEtat, cl.nReglage(PROP_ATTIMAGEETAT),
                       cl.nReglage(PROP_ATTNBETAPEANIMATION));
}

// The native box, which is that of phones, slides from one side to the other.
bool bGlissiere(const CObjetVivant& cl) { return cl.nGetType() == TYPE_INTERRUPTEUR && cl.nProp(PROP_ATTCHAMPNATIF); }

void DessineGlissiere(const stDESSIN& st, const RECT& rc, bool bActive)
{
    // The box that it stands for may have colours of its own: the sign's while it is on, else the frame's.
    QColor clFond = bActive ? QColor(52, 168, 83) : QColor(189, 189, 189), clBouton = Qt::white;
    // The colours of the looks count only for a part that was changed there; otherwise the usual
    // green, grey and white stay. Greying comes after both and replaces them.
    const stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_CADRECOCHE);
    if (const bool bCadre = st.clApparence.bModifiee(PARTIE_CADRECOCHE); bCadre && stCadre.clFond <= 0xFFFFFF)
        clBouton = clDepuisCOLORREF(stCadre.clFond);
    const COLORREF clPropre =
        bActive ? st.clApparence.clLitCouleur(PARTIE_COCHE, ATTRIBUT_COULEUR, COULEUR_AUCUNE) : stCadre.cl1;
    if (st.clApparence.bModifiee(bActive ? PARTIE_COCHE : PARTIE_CADRECOCHE) && clPropre <= 0xFFFFFF)
        clFond = clDepuisCOLORREF(clPropre);
    if (st.bGrise()) clFond = QColor(225, 225, 225), clBouton = Qt::white;
    st.clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcPeint) {
        // As a QRectF the right end is x plus the width, whereas that of a QRect is one pixel
        // less. The knob therefore ends exactly at the edge when it is on.
        const QRectF rcFond = rcPeint;
        const double dCote = rcFond.height();
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clFond);
        clPeintre.drawRoundedRect(rcFond, dCote / 2, dCote / 2);
        clPeintre.setBrush(clBouton);
        // The knob is as wide as the slide is high, less 2 pixels all round: on a slide of 36 by
        // 20 it is 16 across and moves by 16.
        clPeintre.drawEllipse(QRectF(bActive ? rcFond.right() - dCote : rcFond.left(), rcFond.top(), dCote, dCote)
                                  .adjusted(2, 2, -2, -2));
    });
}

// Of a picture beside an option, which is no wider than the control says.
SIZE TailleImageOption(const CObjetVivant& cl, const CApparence& clApparence, const QImage& clImage)
{
    // The picture must not be null: its width is the upper limit of the clamp and the divisor
    // below. Proportions are kept: one of 64 by 32 with a setting of 16 becomes 16 by 8. A setting
    // of 0 or less gives a width of 1.
    const int nLarge = std::clamp<int>(cl.nReglage(PROP_ATTLARGEURIMAGE), 1, clApparence.nDense(clImage.width()));
    return {nLarge, MulDiv(clImage.height(), nLarge, clImage.width())};
}

SIZE TailleCoche(const CObjetVivant& cl, const CApparence& clApparence)
{
    // The slide comes first, then the control's picture for unchecked, then the system's box. The
    // size of the unchecked picture is used for both states, so the words don't move when an
    // option is ticked.
    if (bGlissiere(cl)) return {clApparence.nDense(36), clApparence.nDense(20)};
    const QImage clImage = clImageCoche(cl, 0);
    if (clImage.isNull()) return {clApparence.nDense(TAILLECOCHE), clApparence.nDense(TAILLECOCHE)};
    return TailleImageOption(cl, clApparence, clImage);
}

// An option may have a picture of its own in place of its box.
QImage clImagePropre(const CObjetVivant& cl, const CObjetVivant& clOption)
{
    // Null outside the look with pictures. Callers take that as the order to draw the usual box.
    if (!cl.nReglage(PROP_ATTLOOKVISTA)) return {};
    const QImage clImage = clImageObjet(cl, clOption.sProp(PROP_IMAGE));
    return clEtatImage(clImage, 0, nEtatsSigne(clImage, 0, cl.nReglage(PROP_ATTIMAGEETAT)));
}

LONG nHauteurImagePropre(const CObjetVivant& cl, const CApparence& clApparence, const CObjetVivant& clOption)
{
    const QImage clImage = clImagePropre(cl, clOption);
    // The 2 pixels are the one above and the one below that DessineCoche leaves free around the
    // picture.
    return clImage.isNull() ? 0 : TailleImageOption(cl, clApparence, clImage).cy + 2;
}

// What the boxes take of each option's width: with pictures, the column that the user gave these.
LONG nLargeurCoche(const CObjetVivant& cl, SIZE tailleCoche)
{
    return std::max<LONG>(tailleCoche.cx, cl.nReglage(PROP_ATTLOOKVISTA) ? cl.nReglage(PROP_ATTLARGEURIMAGE) : 0);
}

LONG nGetEcartSousLibelle(const CApparence& clApparence) // from the line above it
{
    return std::clamp(clApparence.nLit(PARTIE_SOUSLIBELLE, ATTRIBUT_MARGEHAUT), 0, 100);
}

// With its second line, in smaller type. With a width, captions that may take several lines do.
SIZE TailleOption(const stMESURE& st, const CObjetVivant& clOption, const LOGFONTW& stPolice, LONG nLarge = 0)
{
    // A width counts only where options may take several lines; otherwise 0 asks for the size on
    // one line.
    nLarge = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE) ? std::max<LONG>(nLarge, 0) : 0;
    const CXYString sLibelle = clOption.sProp(PROP_LIBELLE);
    // Rich captions are measured by their bare words, without the codes.
    SIZE taille = TailleTexte(stPolice, st.cl.nReglage(PROP_ATTOPTIONRTF) ? sTexteSansRTF(sLibelle) : sLibelle, nLarge);
    if (const CXYString sSous = clOption.sProp(PROP_SOUSLIBELLE); bTexteNonVide(sSous)) {
        LOGFONTW stSous;
        st.clApparence.LitPolice(PARTIE_SOUSLIBELLE, 0, stSous);
        const SIZE tailleSous = TailleTexte(stSous, sSous, nLarge);
        // The second line makes the option as wide as the wider of both, and taller by the gap and
        // its own height.
        taille = {std::max(taille.cx, tailleSous.cx), taille.cy + nGetEcartSousLibelle(st.clApparence) + tailleSous.cy};
    }
    return taille;
}

// Where each column begins, and the last one ends: all alike, or each as wide as its options need.
std::vector<LONG> tabBordsColonnes(const stMESURE& st, const RECT& rc, const LOGFONTW& stPolice, int nColonnes,
                                   int nLignes, LONG nCoche)
{
    const auto& tabOptions = st.cl.tabGet(eListeVivante::OPTIONS);
    // Each column begins with a weight of 1, so without the setting all get the same share. The 1
    // also stays for a column without options, and the total can't be 0 for the division below.
    std::vector<LONG> tab(static_cast<std::size_t>(nColonnes) + 1, 1);
    tab[0] = 0;
    for (std::size_t i = 0; st.cl.nReglage(PROP_ATTCOLONNEPROP) && i < tabOptions.size(); i++) {
        // Options fill the columns from top to bottom, so the column is the number divided by the
        // lines.
        LONG& nLarge = tab[1 + i / static_cast<std::size_t>(nLignes)];
        nLarge = std::max(nLarge, nCoche + TailleOption(st, *tabOptions[i], stPolice).cx);
    }
    // Weights become running sums, which are then scaled to the room. Columns that need 60 and 140
    // in a room of 100 give 0, 60, 200 and then 0, 30, 100. Scaling the sums, not the widths,
    // makes the last edge meet the right end exactly.
    std::partial_sum(tab.begin(), tab.end(), tab.begin());
    const LONG nTotal = tab.back();
    for (LONG& x : tab) x = rc.left + MulDiv(rc.nLargeur(), x, nTotal);
    return tab;
}

// Beside the box.
RECT rcTextesOption(const CApparence& clApparence, RECT rc, LONG nCoche)
{
    // nCoche is the width of the box alone; the gap is added here, so callers mustn't include it.
    if (clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE))
        rc.right -= nCoche + clApparence.nDense(ECARTCOCHE);
    else
        rc.left += nCoche + clApparence.nDense(ECARTCOCHE);
    return rc;
}

// What the band of the chosen option covers: the whole option, its words, or nothing.
enum eBANDEAU
{
    BANDEAU_OPTION,
    BANDEAU_LIBELLE,
    BANDEAU_AUCUN
};

stTEXTESTYLE stGetTexteOption(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, int nPartie, bool bChoisie)
{
    // The colour is chosen from what is painted under the words, so an option's band must be on
    // the canvas first. DessineOptions keeps to that by calling DessineCoche before
    // DessineTextesOption.
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    const RECT rcTexte = rcMots(rc, sTexte, stTexte);
    if (nPartie == PARTIE_TEXTESAISIE) stTexte = st.stGetTexte(nPartie, rcTexte);
    stTexte.clTexte = st.clAdapte({nPartie, ATTRIBUT_COULEURTEXTE}, stTexte.clTexte,
                                  clGetFondPeint(st.clToile.hGet(), rcTexte)); // the band may lie there
    // A chosen option may have a colour for its letters in the look with pictures. It comes last
    // and isn't adapted to the ground again.
    if (bChoisie && st.cl.nReglage(PROP_ATTLOOKVISTA))
        stTexte.clTexte = st.clApparence.clLitCouleur(nPartie, ATTRIBUT_COULEURSELECTIONIMAGE, stTexte.clTexte);
    return stTexte;
}

// In the look with pictures a band tells which option is chosen, and one that has a picture shows it in place of its
// box.
void DessineCoche(const stDESSIN& st, const stPLACEDISPOSEE& stPlace, const RECT& rcColonne, int nValeur)
{
    // Paints the band first, then one sign: the option's own picture, else the control's picture,
    // else the slide, else the system's box. rcColonne is the column of the box, without the gap
    // to the words.
    const int nBandeau = st.cl.nReglage(PROP_ATTBANDEAUOPTION);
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
    // The picture is coloured like the words beside it, so it needs their zone; without that zone
    // the usual sign is drawn.
    if (const QImage clPropre = clImagePropre(st.cl, clOption); !clPropre.isNull() && prcTexte) {
        const COLORREF clTexte =
            stGetTexteOption(st, *prcTexte, clOption.sProp(PROP_LIBELLE), PARTIE_TEXTESAISIE, nValeur > 0).clTexte;
        return DessineEtatImage(st, rcGonfle(rcColonne, 0, -1), clPicto(st, rcColonne, clPropre, clTexte, st.bGrise()),
                                PROP_ATTOPTIONIMAGE, IMAGE_REDUITE, 0, 1);
    }
    // Beside several lines of text it stands where the looks say. A large picture shrinks to its option.
    SIZE tailleCoche = TailleCoche(st.cl, st.clApparence);
    tailleCoche.cy = std::min(tailleCoche.cy, rcColonne.nHauteur());
    // An attribute that is missing means the middle, which a plain nLit could not tell from a
    // stored value.
    const int nHauteurCoche = st.clApparence.clLit(PARTIE_CADRECOCHE, ATTRIBUT_POSITIONCOCHE).bEstVide()
                                  ? 1
                                  : st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_POSITIONCOCHE);
    const RECT rc = rcAligne(rcColonne, tailleCoche, 1, nHauteurCoche);
    if (const QImage clImage = clImageCoche(st.cl, nValeur > 0); !clImage.isNull())
        return DessineEtatImage(st, rc, clImage, PROP_ATTOPTIONIMAGE, IMAGE_REDUITE, 0, 1);
    if (bGlissiere(st.cl)) return DessineGlissiere(st, rc, nValeur > 0);
    // The box gets the value itself and not just whether it is above 0, so that it can tell more
    // than two states apart.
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
        // The width is given only where lines may wrap, as in TailleOption: the option was made as
        // high as that function said.
        const LONG nLarge = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE) ? rc.nLargeur() : 0;
        const LONG nPremier = TailleTexte(stPolice, sTexteSansRTF(clOption.sProp(PROP_LIBELLE)), nLarge).cy;
        const LONG nEcart = nGetEcartSousLibelle(st.clApparence);
        // The free height is shared above and below both lines. In 50 pixels with lines of 15 and
        // 13 and a gap of 2, 20 are free: the first line begins 10 down, the second 27 down. Too
        // little room leaves both at the top.
        rc.top += std::max<LONG>(0, rc.nHauteur() - nPremier - nEcart - TailleTexte(stSous, sSous, nLarge).cy) / 2;
        tabTextes.push_back({ZONE_SOUSLIBELLE, nIndice, {rc.left, rc.top + nPremier + nEcart, rc.right, rc.bottom}});
        // The bottom is computed with the old top, which then moves up by one: the first line gets
        // one pixel more than measured, above it.
        rc.bottom = std::min(rc.bottom, rc.top-- + nPremier);
    }
    tabTextes.push_back({ZONE_TEXTEOPTION, nIndice, rc});
}

void DessineTextesOption(const stDESSIN& st, const CObjetVivant& clOption, int nIndice, bool bChoisie)
{
    // One set of options serves both lines, so an option whose initial state is 4 is greyed with
    // its second line.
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
} // namespace

// What the options need is counted from the control's corner to the other one, with a caption above them.
static void CompteAutour(const stMESURE& st, const RECT& rcOptions)
{
    // Until now the size was the right and bottom end of the options. What lies beyond their room
    // is added, so the result can be compared with the size of the whole control: with a width of
    // 200 and options ending at 190, 10 are added.
    SIZE& taille = st.st.tailleContenu;
    taille.cx += st.taille.cx - rcOptions.right;
    taille.cy += st.taille.cy - rcOptions.bottom;
    const RECT& rcTitre = st.st.rcLibelle;
    // A caption beside the options doesn't compete with them for width, so the rest is for one
    // that ends above the body.
    if (bVide(rcTitre) || rcTitre.bottom > st.st.rcCorps.top) return;
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const LONG nTitre = TailleTexte(stPolice, st.cl.sProp(PROP_LIBELLE)).cx + 2;
    taille.cx = std::max(taille.cx, nTitre + st.taille.cx - rcTitre.nLargeur());
}

void DisposeOptions(const stMESURE& st)
{
    const int nOptions = st.cl.nNb(eListeVivante::OPTIONS);
    // Without options there are no places and no zones, and DessineOptions has nothing to go
    // through. It also keeps the clamp of the columns valid below.
    if (!nOptions) return;
    const auto bCadre = [&](int nPartie) { return nGetEpaisseurCadre(st.clApparence.stGetCadre(nPartie)) > 0; };
    const bool bMarge = bCadre(PARTIE_CADREEXTERNE) ||
                        (st.clApparence.bCadreModifie(PARTIE_CADREINTERNE) && bCadre(PARTIE_CADREINTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, bMarge ? -2 * st.clApparence.nDense(MARGETEXTE) : 0, 0);
    // No more columns than options. The lines are rounded up: 7 options in 3 columns make 3 lines,
    // filled with 3, 3 and 1.
    const int nColonnes = std::clamp(st.cl.nReglage(PROP_ATTNBCOLONNE), 1, nOptions);
    const int nLignes = (nOptions + nColonnes - 1) / nColonnes;
    const LONG nPart = rc.nHauteur() / nLignes;
    const bool bAuto = st.cl.nReglage(PROP_ATTHAUTEUROPTIONAUTO), bLignes = st.cl.nReglage(PROP_ATTOPTIONMULTILIGNE);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_TEXTESAISIE, 0, stPolice);
    const SIZE tailleCoche = TailleCoche(st.cl, st.clApparence);
    // A line is at least as high as its letters or its box, whichever is taller, even where a
    // caption is blank.
    const LONG nLigne = std::max(TailleTexte(stPolice, u"Ag").cy, tailleCoche.cy);
    // From here on nCoche includes the gap to the words; it is taken off again for rcTextesOption,
    // which adds its own.
    const LONG nEcart = st.clApparence.nDense(ECARTCOCHE), nCoche = nLargeurCoche(st.cl, tailleCoche) + nEcart;
    // A tick at the right stands apart from the next column's words.
    const LONG nEntre = nEcart * (st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE) ? 3 : 1);
    const std::vector<LONG> tabBords = tabBordsColonnes(st, rc, stPolice, nColonnes, nLignes, nCoche + nEntre);

    LONG y = 0;
    const int nH = std::clamp(st.cl.nProp(PROP_CADRAGEH), 0, 2), nV = std::clamp(st.cl.nProp(PROP_CADRAGEV), 0, 2);
    std::vector<stZONEDISPOSEE> tabTextes;
    std::vector<LONG> tabLargeurs(static_cast<std::size_t>(nColonnes)); // that the columns need, however wide they are
    for (int i = 0; i < nOptions; i++) {
        const auto nColonne = static_cast<std::size_t>(i / nLignes);
        const bool bDerniere = nColonne + 1 == static_cast<std::size_t>(nColonnes);
        // Between columns nEntre is left free, of which nEcart is already part of the box's share.
        // With the tick at the left the difference is 0; at the right it is two gaps. The last
        // column goes up to the end of the room.
        const LONG xGauche = tabBords[nColonne], xDroite = tabBords[nColonne + 1] - (bDerniere ? 0 : nEntre - nEcart);
        // Each column starts at the top again; within one, the options follow each other by their
        // real heights.
        if (i % nLignes == 0) y = rc.top;
        const CObjetVivant& clOption = *st.cl.tabGet(eListeVivante::OPTIONS)[static_cast<std::size_t>(i)];
        const int nPropre = clOption.nReglage(PROP_ATTHAUTEUROPTION);
        const SIZE taille = TailleOption(st, clOption, stPolice, xDroite - xGauche - nCoche);
        const LONG nNaturelle =
            std::max({nLigne, taille.cy, nHauteurImagePropre(st.cl, st.clApparence, clOption)}) + nEcart;
        // Captions on one line are squeezed to an equal share of the height if they need more, so
        // that all stay in the control. Those on several lines keep what they need and may go
        // beyond it.
        const LONG nLibre = bLignes ? nNaturelle : std::min(nNaturelle, std::max<LONG>(nPart, 1));
        // What is free beside the option moves it to the middle or the right. Box and words move
        // together, as the option's left end is shifted.
        const LONG nJeu = std::max<LONG>(0, xDroite - xGauche - nCoche - taille.cx - 2) * nH / 2;
        // The automatic height gives equal shares and wins over a height of the option's own,
        // which in turn wins over the computed one.
        const RECT rcOption{xGauche + nJeu, y, xDroite, y + (bAuto ? nPart : nPropre > 0 ? nPropre : nLibre)};
        // The places are what DessineOptions goes through; the zones are for finding an option or
        // its text by number. Both hold the same rectangle.
        st.st.tabPlaces.push_back({&clOption, i, rcOption});
        st.AjouteZone(ZONE_OPTION, i, rcOption);
        PlaceTextesOption(st, clOption, i, rcTextesOption(st.clApparence, rcOption, nCoche - nEcart), tabTextes);
        y = rcOption.bottom;
        LONG& nLargeur = tabLargeurs[nColonne];
        nLargeur = std::max(nLargeur, rc.left - st.st.rcCorps.left + nCoche + taille.cx + 2);
        st.st.tailleContenu.cy = std::max(st.st.tailleContenu.cy, y);
    }
    // Columns by need add up their own widths; equal ones must all be as wide as the widest, with
    // a gap between them but none after the last.
    st.st.tailleContenu.cx =
        st.st.rcCorps.left + (st.cl.nReglage(PROP_ATTCOLONNEPROP)
                                  ? std::accumulate(tabLargeurs.begin(), tabLargeurs.end(), nEntre * nColonnes)
                                  : nColonnes * (std::ranges::max(tabLargeurs) + nEntre) - nEntre);
    st.st.tabZones.insert(st.st.tabZones.begin(), tabTextes.begin(), tabTextes.end()); // the options are hit
    // Taken before CompteAutour, because the height still means the bottom of the last option
    // here. Options that overflow give 0 and stay at the top.
    const LONG nDescente = std::max<LONG>(0, rc.bottom - st.st.tailleContenu.cy) * nV / 2;
    CompteAutour(st, rc);
    if (!nDescente) return;
    // Places and zones move by the same amount, or the drawn options would part from the ones that
    // are clicked. The control's own caption isn't among the options and stays.
    for (stPLACEDISPOSEE& stPlace : st.st.tabPlaces) OffsetRect(&stPlace.rc, 0, nDescente);
    for (stZONEDISPOSEE& stZone : st.st.tabZones)
        if (stZone.nZone != ZONE_LIBELLE) OffsetRect(&stZone.rc, 0, nDescente);
}

void DessineOptions(const stDESSIN& st)
{
    const bool bRadio = st.cl.nGetType() == TYPE_SELECTEUR;
    const bool bValeur = bTexteNonVide(st.cl.sProp(PROP_VALEURINITIALE)) || bTexteNonVide(st.cl.sProp(PROP_VALEUR));
    // Without a value the first button of a group counts as chosen. With a value that matches no
    // option, a negative number stays and none is shown as chosen.
    const int nChoix = bValeur ? st.cl.nGetNumeroVolet() : std::max(0, st.cl.nGetNumeroVolet());
    if (st.clApparence.bCadreModifie(PARTIE_CADREINTERNE))
        st.clToile.Cadre(st.st.rcCorps, st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    // The same width of the box as in the layout, without the gap, so that box and words meet
    // where the zones were put.
    const LONG nCoche = nLargeurCoche(st.cl, TailleCoche(st.cl, st.clApparence));
    const bool bADroite = st.clApparence.nLit(PARTIE_CADRECOCHE, ATTRIBUT_COCHEADROITE);
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) {
        const CObjetVivant& clOption = *stPlace.pclObjet;
        // Options that begin below the control aren't seen, so the work for them is saved.
        if (stPlace.rc.top >= st.taille.cy) continue;
        RECT rcColonne = stPlace.rc;
        if (bADroite)
            rcColonne.left = rcColonne.right - nCoche;
        else
            rcColonne.right = rcColonne.left + nCoche;
        // The value of a check box alone may be that of its control.
        const bool bDuChamp = st.st.tabPlaces.size() == 1 && clOption.sProp(PROP_VALEUR).bEstVide();
        // A radio button compares its number with the choice. A single box without a value of its
        // own takes the control's, as 0 or 1; in other cases the option's own value goes through
        // unchanged.
        const int nValeur = bRadio     ? stPlace.nIndice == nChoix
                            : bDuChamp ? st.cl.nProp(nGetValeur(st.cl)) > 0
                                       : clOption.nProp(PROP_VALEUR);
        DessineCoche(st, stPlace, rcColonne, nValeur);
        DessineTextesOption(st, clOption, stPlace.nIndice, nValeur > 0);
    }
}

// ---- Toggle switch --------------------------------------------------------------------------------------------------

namespace {
// Where the captions of the two positions stand.
enum eMODEBASCULE
{
    DEUX_DEDANS,
    UN_DEDANS, // that of the current position
    UN_APRES,
    UN_AVANT,
    DEUX_DEHORS
};

CXYString sPosition(const CObjetVivant& cl, bool bSeconde)
{
    // The two captions are those of the first two options. With fewer than two there is no caption
    // for either position.
    const auto& tab = cl.tabGet(eListeVivante::OPTIONS);
    return tab.size() > 1 ? tab[bSeconde]->sProp(PROP_LIBELLE) : CXYString();
}

bool bTextesDedans(int nMode) { return nMode == DEUX_DEDANS || nMode == UN_DEDANS; }

// The part whose looks the caption of a position has.
int nPartiePosition(int nMode, bool bSeconde)
{
    // The parts for off and on must have consecutive numbers, off first. DessineBascule counts on
    // the same for slides and knobs.
    return (bTextesDedans(nMode) ? PARTIE_INTERNENON : PARTIE_EXTERNENON) + bSeconde;
}

// Slides and knobs have round ends until their frame is changed.
void DessinePilule(const stDESSIN& st, const RECT& rc, int nPartie, int nEtat)
{
    if (const QImage clImage = clImageObjet(st.cl, st.clApparence.sLit(nPartie, ATTRIBUT_IMAGE)); !clImage.isNull()) {
        // Starts with the usual cutting of a frame, which stays if the looks hold none for this
        // picture.
        stDECOR9IMAGE stDecor = stCADRESTYLE().stDecor;
        bLitOctets(st.clApparence.clLit(nPartie, ATTRIBUT_DECORIMAGE), &stDecor, sizeof stDecor);
        constexpr int NB_ETATS = 5; // side by side
        return st.clToile.NeufImages(rc, clEtatImage(clImage, nEtat, NB_ETATS), stDecor);
    }
    // A state without a frame of its own is drawn as the normal one. The greying below looks at
    // the changed nEtat, so it steps in exactly where the looks have no greyed frame.
    if (!st.clApparence.bCadreModifie(nPartie, nEtat)) nEtat = ETATSTYLE_NORMAL;
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie, nEtat);
    // Rounding by the full height gives half circles at the ends. A frame type in the looks, once
    // set, keeps its own corners.
    if (st.clApparence.clLit(nPartie, ATTRIBUT_TYPECADRE, nEtat).bEstVide())
        stCadre.arrondi = {rc.nHauteur(), rc.nHauteur()};
    if (st.bGrise() && nPartie <= PARTIE_GLISSIEREOUI && nEtat != ETATSTYLE_GRISE)
        stCadre.clFond = nTexteSur(nFondAutour(st.cl)) ? RGB(80, 80, 80) : RGB(200, 200, 200);
    // A greyed frame from the looks is already as pale as it should be and is painted in full;
    // others are made paler here.
    const CTransparence clPale(st.clToile.hGet(), rc, nEtat == ETATSTYLE_GRISE ? 100 : st.nOpacitePale());
    st.clToile.Cadre(rc, stCadre);
}
constexpr int MARGEBASCULE = 3;

struct stPLACESBASCULE
{
    // Knob and rest are always at opposite ends, and their widths add up to that of the slide.
    RECT rcCurseur, rcReste; // the knob, and what it leaves of the slide
};

stPLACESBASCULE stGetPlaces(const CObjetVivant& cl, const CApparence& clApparence, const RECT& rc, bool bOui)
{
    const int nLargeurPropre = std::clamp(clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_LARGEUR), 0, 10000),
              nHauteurPropre = std::clamp(clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_HAUTEUR), 0, 10000);
    const bool bMoitie = cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE) == DEUX_DEDANS ||
                         cl.nReglage(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE);
    // The knob's own width comes first, then half of the slide, then a width equal to the height.
    // A slide of 60 by 20 that is on, without the first two, has its knob from 40 to 60 and the
    // rest from 0 to 40.
    const LONG nCurseur = nLargeurPropre ? nLargeurPropre : bMoitie ? rc.nLargeur() / 2 : rc.nHauteur();
    return {rcAligne(rc, {nCurseur, nHauteurPropre ? nHauteurPropre : rc.nHauteur()}, bOui ? 2 : 0, 1),
            rcAligne(rc, {rc.nLargeur() - nCurseur, rc.nHauteur()}, bOui ? 0 : 2, 0)};
}

// One test for layout and drawing, so that the captions stand where the knob is.
bool bEstOui(const CObjetVivant& cl) { return cl.nProp(nGetValeur(cl)) > 0; }

// The captions that are seen now.
void PlaceTextesBascule(const stMESURE& st, const RECT& rc)
{
    // The zones depend on the value: when the switch changes, knob and captions trade places, and
    // the layout has to be done again. The number of a zone is the position whose caption it
    // holds, 0 or 1.
    const RECT& rcCorps = st.st.rcCorps;
    const bool bOui = bEstOui(st.cl);
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    const stPLACESBASCULE stPlaces = stGetPlaces(st.cl, st.clApparence, rc, bOui);
    const auto Place = [&](bool bSeconde, const RECT& rcTexte) { st.AjouteZone(ZONE_TEXTEOPTION, bSeconde, rcTexte); };
    // Before the slide stands the caption of the current position, or the first one where both are
    // outside. After the slide it is the current one or the second.
    if (nMode == UN_AVANT || nMode == DEUX_DEHORS)
        Place(nMode == UN_AVANT && bOui, {rcCorps.left, rcCorps.top, rc.left - ECARTCOCHE, rcCorps.bottom});
    if (nMode == UN_APRES || nMode == DEUX_DEHORS)
        Place(nMode == DEUX_DEHORS || bOui, {rc.right + ECARTCOCHE, rcCorps.top, rcCorps.right, rcCorps.bottom});
    if (nMode == DEUX_DEDANS) {
        // The current caption lies on the knob and the other one in the rest of the slide.
        Place(bOui, stPlaces.rcCurseur);
        Place(!bOui, stPlaces.rcReste);
    }
    const LONG nRetrait = std::clamp(st.clApparence.nLit(PARTIE_GLISSIERE, ATTRIBUT_RETRAITTEXTE), 0, 1000);
    if (nMode == UN_DEDANS) Place(bOui, rcGonfle(stPlaces.rcReste, -MARGEBASCULE - nRetrait, 0));
}
} // namespace

// The slide is the zone of its button; there is room for both captions.
void DisposeBascule(const stMESURE& st)
{
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    const auto GetPlace = [&](bool bSeconde) -> SIZE {
        const CXYString s = sPosition(st.cl, bSeconde);
        if (!bTexteNonVide(s)) return {};
        LOGFONTW stPolice;
        st.clApparence.LitPolice(nPartiePosition(nMode, bSeconde), 0, stPolice);
        const SIZE taille = TailleTexte(stPolice, s);
        // The gap to the slide is part of the caption's width here. A blank caption takes nothing
        // at all, not even the gap.
        return {taille.cx + ECARTCOCHE + 2, taille.cy};
    };
    const RECT& rc = st.st.rcCorps;
    const auto nPropre = [&](int nPartie, int nAttribut, LONG nSinon) -> LONG {
        const int n = st.clApparence.nLit(nPartie, nAttribut);
        return n > 0 ? std::min(n, 10000) : nSinon;
    };
    // Both captions are measured, whichever is shown, so the slide doesn't change its size or
    // place when the switch is turned.
    const auto [nNon, nHautNon] = GetPlace(false);
    const auto [nOui, nHautOui] = GetPlace(true);
    const LONG nTexte = std::max(nNon, nOui), nHautTexte = std::max(nHautNon, nHautOui);
    const bool bDedans = bTextesDedans(nMode);
    // The height wanted is at least 20 and, with captions inside, that of the letters. The body
    // then limits what is drawn, while tailleContenu below keeps the wanted height.
    const LONG nHautVoulu = nPropre(PARTIE_GLISSIERE, ATTRIBUT_HAUTEUR,
                                    std::max<LONG>(st.clApparence.nDense(20), bDedans ? nHautTexte : 0)),
               nHaut = std::min(rc.nHauteur(), nHautVoulu);
    const bool bMoities = nMode == DEUX_DEDANS || st.cl.nReglage(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE);
    // At least twice as wide as high. A caption of 30 counts as 37 with its gap: in halves the
    // slide needs 2 * (37 + 10) = 94, and with one caption beside a round knob, at a height of 20,
    // 20 + 37 + 5 = 62.
    const LONG nLarge = nPropre(PARTIE_GLISSIERE, ATTRIBUT_LARGEUR,
                                std::max(2 * nHaut, !bDedans   ? 0
                                                    : bMoities ? 2 * (nTexte + 2 * ECARTCOCHE)
                                                               : nHaut + nTexte + ECARTCOCHE));
    const LONG nAvant = nMode == DEUX_DEHORS ? nNon : nMode == UN_AVANT ? nTexte : 0;
    const LONG nApres = nMode == DEUX_DEHORS ? nOui : nMode == UN_APRES ? nTexte : 0;
    st.st.tailleContenu = {rc.left + nAvant + nLarge + nApres, std::max(nHautVoulu, nHautTexte)};
    const LONG x = rc.left + nAvant;
    // The slide begins after the caption before it and is cut at the right end of the body.
    const RECT rcGlissiere = rcAligne({x, rc.top, rc.right, rc.bottom}, {std::min(nLarge, rc.right - x), nHaut}, 0, 1);
    PlaceTextesBascule(st, rcGlissiere);
    st.AjouteZone(ZONE_BOUTON, -1, rcGlissiere);
}

void DessineBascule(const stDESSIN& st)
{
    // The zone is the slide itself, so DisposeBascule must have run before. The place of the knob
    // is computed again from it and isn't stored.
    const RECT& rc = *st.pGetZone(ZONE_BOUTON);
    const bool bOui = bEstOui(st.cl);
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE), nEtat = st.nGetEtatImage();
    const bool bCurseurPropre = st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_LARGEUR) > 0 ||
                                st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_HAUTEUR) > 0;
    // A knob of the usual size is drawn 3 pixels smaller all round than its place, so the slide
    // shows around it. One with a size of its own is drawn at that size, and the looks may let it
    // grow or shrink further.
    const int nDebord = std::clamp(st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_DEBORDEMENT), -100, 100) -
                        (bCurseurPropre ? 0 : MARGEBASCULE);
    const RECT rcCurseur = stGetPlaces(st.cl, st.clApparence, rc, bOui).rcCurseur;
    // The slide goes first, the knob on top of it and the captions last, as their colour is read
    // from what is under them.
    DessinePilule(st, rc, PARTIE_GLISSIERENON + bOui, nEtat);
    DessinePilule(st, rcGonfle(rcCurseur, nDebord, nDebord), PARTIE_CURSEURNON + bOui, nEtat);

    // The position that counts has the colours: its text the first one, the other one the second; white ones lie on the
    // slide.
    for (const bool bSeconde : {false, true}) {
        const RECT* prc = st.pGetZone(ZONE_TEXTEOPTION, bSeconde);
        if (!prc) continue;
        const CXYString sTexte = sPosition(st.cl, bSeconde);
        const bool bDedans = bTextesDedans(nMode), bCourante = bSeconde == bOui;
        stTEXTESTYLE stTexte = st.stGetTexte(nPartiePosition(nMode, bSeconde));
        // Where each caption has a half to itself it is centred; otherwise the control says how it
        // stands, with one setting for inside and one for outside.
        stTexte.nH = nMode == DEUX_DEDANS ? 1
                                          : st.cl.nReglage(bDedans ? PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE
                                                                   : PROP_ATTCADRAGEHLIBELLEOPTION);
        const bool bBlanc = nMode == UN_DEDANS || (bDedans && !bCourante);
        if (bBlanc) stTexte.clTexte = RGB(255, 255, 255);
        // A caption on the slide takes this way even if the control has a colour of its own, since
        // that colour was meant for the ground outside.
        if (bBlanc || st.nGetCouleurPropre(PROP_COULEUR, COULEUR_AUCUNE) > 0xFFFFFF) {
            // The part is that of the current position for both captions; the attribute tells them
            // apart. An attribute that isn't set leaves the white or the colour found before,
            // which is then adapted to the ground.
            const stPLACESTYLE stCouleur{nPartiePosition(nMode, bOui), nMode == UN_DEDANS ? ATTRIBUT_COULEURTEXTE3
                                                                       : bCourante        ? ATTRIBUT_COULEURTEXTE
                                                                                          : ATTRIBUT_COULEURTEXTE2};
            if (const CAny cl = st.clApparence.clLit(stCouleur.nPartie, stCouleur.nAttribut); !cl.bEstVide())
                stTexte.clTexte = nResoutCouleur(cl.nVersEntierNonSigne());
            stTexte.clTexte = st.clAdapte(stCouleur, stTexte.clTexte,
                                          clGetFondPeint(st.clToile.hGet(), rcMots(*prc, sTexte, stTexte)));
        }
        st.clToile.Texte(*prc, sTexte, stTexte, st.nOptionsTexte());
    }
}

// ---- Combo ----------------------------------------------------------------------------------------------------------

void DisposeCombo(const stMESURE& st) { st.AjouteZone(ZONE_BOUTON, -1, rcBoutonSaisie(st)); }

// Those of its list; where that is a table, of the column that the field shows.
static const CObjetVivant::TabVivants& tabGetLignesCombo(const CObjetVivant& cl)
{
    // For a list in form of a table: the column named by the setting, or the first one if no
    // column has that name. Without a table or without columns the items of the control itself are
    // used. The result is a reference into the objects, so they must outlive it.
    const auto& tabContenu = cl.tabGet(eListeVivante::CONTENU);
    if (cl.nGetType() != TYPE_COMBOTABLE || tabContenu.empty()) return cl.tabGet(eListeVivante::ITEMS);
    const auto& tabColonnes = tabContenu[0]->tabGet(eListeVivante::COLONNES);
    if (tabColonnes.empty()) return cl.tabGet(eListeVivante::ITEMS);
    const CXYString sColonne = cl.sReglage(PROP_ATTNOMCOLRETOUR);
    const auto it = std::ranges::find_if(tabColonnes, [&](const auto& cl) { return cl->sGetNom() == sColonne; });
    return (it == tabColonnes.end() ? tabColonnes[0] : *it)->tabGet(eListeVivante::ITEMS);
}

// Null for other types, too.
static const CObjetVivant* pGetLigneChoisie(const CObjetVivant& cl)
{
    if (cl.nGetType() != TYPE_COMBO && cl.nGetType() != TYPE_COMBOTABLE) return nullptr;
    const auto& tabItems = tabGetLignesCombo(cl);
    // A caption that stands in for the value hides the chosen row, too. Numbers outside the list,
    // such as -1 for no choice, give null.
    const int nItem = bLibelleAvantExemple(cl) ? -1 : cl.nGetNumeroVolet();
    return nItem >= 0 && nItem < std::ssize(tabItems) ? tabItems[static_cast<std::size_t>(nItem)].pclGet() : nullptr;
}

CXYString sValeurStockee(const CObjetVivant& cl)
{
    // The value without the formatting for display and without dots. The order is the chosen row,
    // the data of an edit, the value, then the initial value, so that it agrees with what the
    // control shows.
    if (const CObjetVivant* pclLigne = pGetLigneChoisie(cl)) return pclLigne->sProp(PROP_LIBELLE);
    if (const CXYString s = sDonneeReelle(cl); cl.nGetType() == TYPE_SAISIE && bTexteNonVide(s)) return s;
    const CXYString s = cl.sProp(PROP_VALEUR);
    return bTexteNonVide(s) ? s : cl.sProp(PROP_VALEURINITIALE);
}

void DessineCombo(const stDESSIN& st)
{
    const auto& tabItems = tabGetLignesCombo(st.cl);
    const CObjetVivant* pclChoisie = pGetLigneChoisie(st.cl);
    const RECT rc = rcZoneSaisie(st);
    Etoiles(st);
    int nPartie = PARTIE_TEXTESAISIE;
    CXYString sTexte;
    // The value is a row number where nobody can type and the control is a plain combo or a table
    // without linked data. In other cases it is a text that sEchantillon can show.
    const bool bNumero = !st.cl.nReglage(PROP_ATTAVECSAISIE) &&
                         (st.cl.nGetType() == TYPE_COMBO || !bTexteNonVide(st.cl.sProp(PROP_LIENOB)));
    if (pclChoisie)
        sTexte = sAffiche(st.cl, pclChoisie->sProp(PROP_LIBELLE));
    else if (bNumero) { // its value is the number of a row that isn't there
        nPartie = PARTIE_CONSEIL;
        sTexte = st.cl.sProp(bLibelleEnConseil(st.cl) ? PROP_LIBELLE : PROP_TEXTECONSEIL);
    } else
        sTexte = sEchantillon(st.cl, nPartie);
    // With nothing else to show, the first row serves as a sample. A control linked to data is
    // left blank, since a row of the list would look like its value.
    if (!bTexteNonVide(sTexte) && !tabItems.empty() && !bTexteNonVide(st.cl.sProp(PROP_LIENOB))) {
        sTexte = sAffiche(st.cl, tabItems[0]->sProp(PROP_LIBELLE));
        nPartie = PARTIE_TEXTESAISIE;
    }
    stTEXTESTYLE stTexte = stGetTexteSaisi(st, nPartie, rc, sTexte);
    st.stRegles.Habille(stTexte);
    // A style that is being edited asks for a row of the list, or the chosen one.
    constexpr int LIGNES[] = {0, PARTIE_ELEMENT, PARTIE_SELECTION};
    if (const int nEtat = st.cl.nReglage(REGLAGE_ENCOURS) ? 0 : st.cl.nGetEtatDessin();
        nEtat > 0 && nEtat < std::ssize(LIGNES))
    {
        stTexte = st.clApparence.stGetTexte(LIGNES[nEtat]);
        st.clToile.Remplit(rc, st.clApparence.stGetCadre(LIGNES[nEtat]).clFond);
        if (nPartie == PARTIE_CONSEIL || !bTexteNonVide(sTexte)) sTexte = u"Elément";
    }
    st.clToile.Texte(rc, sTexte, stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));

    const RECT& rcBouton = *st.pGetZone(ZONE_BOUTON);
    // A picture for the button takes the place of its frame, its line and its arrow.
    if (bDessineImage(st, rcBouton, st.clApparence.sLit(PARTIE_BOUTON, ATTRIBUT_IMAGECADRE), 0, IMAGE_REDUITE)) return;
    const bool bCadre = st.clApparence.bCadreModifie(PARTIE_BOUTON);
    if (bCadre) {
        const CTransparence clPale(st.clToile.hGet(), rcBouton, st.nOpacitePale());
        st.clToile.Cadre(rcBouton, st.clApparence.stGetCadre(PARTIE_BOUTON));
    }
    if (!bCadre && st.cl.nReglage(PROP_ATTAVECSAISIE)) // the button stands apart from where people type
        st.clToile.Remplit({rcBouton.left, rcBouton.top, rcBouton.left + 1, rcBouton.bottom}, RGB(206, 208, 212));
    // In a frame of its own the arrow suits its ground, not the text, unless somebody chose a colour for it.
    COLORREF clSigne = st.clApparence.clLitCouleur(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE, CL_SIGNE);
    // Without a colour for the arrow, a button with a frame of its own reads the ground that was
    // just painted, so the frame has to come first. Without such a frame the arrow has the colour
    // of the typed text.
    if (st.clApparence.clLit(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE).bEstVide())
        clSigne = bCadre ? clLisibleSur(CL_SIGNE, clGetFondPeint(st.clToile.hGet(), rcBouton))
                         : st.stGetTexte(PARTIE_TEXTESAISIE).clTexte;
    st.Fleche(rcBouton, SENS_BAS, clFleche(st, clSigne));
}

// ---- Image ----------------------------------------------------------------------------------------------------------

// An animation has its images in rows.
static QImage clEtapeImage(const CObjetVivant& cl, const QImage& clImage)
{
    // The picture must not be null, as its size is the upper limit of both clamps. Images are
    // counted along the rows: in 4 columns and 2 rows, step 5 is the second image of the second
    // row.
    const int nColonnes = std::clamp(cl.nReglage(REGLAGE_IMAGESH), 1, clImage.width()),
              nRangees = std::clamp(cl.nReglage(REGLAGE_IMAGESV), 1, clImage.height());
    if (nColonnes * nRangees == 1) return clImage;
    // A step beyond the end stays on the last image. Pixels left over by the division, at the
    // right and below, belong to no image.
    const int n = std::clamp(cl.nProp(PROP_ETAPEANIMATION), 0, nColonnes * nRangees - 1);
    const int cx = clImage.width() / nColonnes, cy = clImage.height() / nRangees;
    return clImage.copy(n % nColonnes * cx, n / nColonnes * cy, cx, cy);
}

// The first one that can be read is shown.
static std::array<CXYString, 3> tabGetImages(const CObjetVivant& cl)
{
    // In order of rank: the data of the row, the value, the initial value. Path, size and picture
    // all go through this list.
    return {sDonneeReelle(cl), cl.sProp(PROP_VALEUR), cl.sProp(PROP_VALEURINITIALE)};
}

CXYString sCheminImageMontree(const CObjetVivant& cl)
{
    // Goes by the size that the file reports: a name whose file has no valid size is passed over
    // like an empty one.
    for (const CXYString& sImage : tabGetImages(cl))
        if (const CXYString sChemin = sCheminImageObjet(cl, sImage); TailleImageFichier(sChemin).isValid())
            return sChemin;
    return {};
}

SIZE GetTailleImage(const CObjetVivant& cl)
{
    const QSize taille = TailleImageFichier(sCheminImageMontree(cl), bRedressePhotos(cl));
    if (!taille.isValid()) return {};
    // The size of one image of an animation, not of the whole sheet: 400 by 200 in 4 columns and 2
    // rows gives 100 by 100. A setting of 0 counts as 1.
    return {taille.width() / std::max(cl.nReglage(REGLAGE_IMAGESH), 1),
            taille.height() / std::max(cl.nReglage(REGLAGE_IMAGESV), 1)};
}

// As it is at this moment; else the name of one that can't be read.
static QImage clImageMontree(const CObjetVivant& cl, CXYString& sAbsente)
{
    for (const CXYString& sImage : tabGetImages(cl)) {
        const QImage clImage = bTexteNonVide(sImage) ? clImageObjet(cl, sImage) : QImage();
        if (clImage.isNull()) {
            // Keeps the first name that isn't empty and failed. It may be filled even when a later
            // picture could be read, so callers look at the picture first.
            if (sAbsente.bEstVide()) sAbsente = sImage;
            continue;
        }
        // While the window runs, an animated file gives its image of this moment; the still one
        // takes over if there is none.
        const QImage clMoment = bFenetreEnCours(cl) ? clMomentImage(sCheminImageObjet(cl, sImage)) : QImage();
        return clEtapeImage(cl, clMoment.isNull() ? clImage : clMoment);
    }
    return {};
}

// A picture that is larger than its control scrolls there once the window runs, where that was chosen.
void DisposeImage(const stMESURE& st)
{
    if (!st.cl.nReglage(PROP_ATTASCZOOMAUTO) || st.cl.nReglage(PROP_ATTMODE9IMAGES) || !bFenetreEnCours(st.cl)) return;
    CXYString sAbsente;
    RECT rcVue = st.st.rcCorps;
    // The size at which the picture would be displayed in the chosen mode, not that of the file:
    // one that is fitted into the control needs no scrolling.
    const QSizeF taille =
        rcImageAffichee(stGetAffichage(st.cl, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION),
                        clImageMontree(st.cl, sAbsente).size(), QRectF(0, 0, rcVue.nLargeur(), rcVue.nHauteur()))
            .size();
    const SIZE tailleImage{static_cast<LONG>(taille.width()), static_cast<LONG>(taille.height())};
    // A picture that fits gets no view, and DessineImage then draws it in the body as usual.
    if (tailleImage.cx > rcVue.nLargeur() || tailleImage.cy > rcVue.nHauteur()) ptPlaceContenu(st, rcVue, tailleImage);
}

void DessineImage(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    CXYString sAbsente;
    if (QImage clImage = clImageMontree(st.cl, sAbsente); !clImage.isNull()) {
        clImage = CTextesRangee::clGetImage(st.clToile.hGet(), rc, clImage);
        // Cut into nine, the picture fills the body as a frame does, and neither colouring nor
        // scrolling applies; DisposeImage leaves such a control out, too.
        if (st.cl.nReglage(PROP_ATTMODE9IMAGES)) return st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
        if (!qAlpha(clImage.pixel(0, 0))) // a sign, which words beside it would have the colour of; no plain surface
            clImage = clPicto(st, rc, clImage, st.stGetTexteSur(rc, PARTIE_LIBELLE).clTexte, false);
        const RECT* prcVue = st.pGetZone(ZONE_VUE);
        if (!prcVue) return DessineEtatImage(st, rc, clImage, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION, 0, 1);
        DessineAscenseurs(st);
        // The bars are drawn before the clip is set, since they lie outside the view. The picture
        // gets a rectangle of the full content size, and the clip shows the part in the view.
        const CDecoupe clDecoupe(st.clToile.hGet(), *prcVue);
        const SIZE taille = st.st.tailleContenu;
        return DessineEtatImage(st, {prcVue->left, prcVue->top, prcVue->left + taille.cx, prcVue->top + taille.cy},
                                clImage, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION, 0, 1);
    }
    // Other content may take the place of a picture. What follows is reached when there is
    // neither.
    if (bPeintContenu(st, st.cl, rc)) return;

    // Without a picture: a landscape, so that it is seen as a place for one, or the name of the one that is missing.
    constexpr int MARGE = 4, TROP_PETIT = 10;
    if (!st.cl.nReglage(PROP_ATTAFFICHEMIRE_ED)) return;
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    // A round frame or one made of a picture is seen by itself, so it gets no ground and no
    // outline, and the landscape keeps a sixth away from each side: 20 and 10 pixels in 120 by 60.
    const bool bCadreVu = stCadre.nType == TYPECADRE_ROND || !stCadre.sImage.bEstVide();
    const LONG nTrait = stCadre.nType == TYPECADRE_AUCUN ? 0 : stCadre.nEpaisseur;
    // The pale ground is for a frame that paints none: no colour, no gradient. It stays inside the
    // line of the frame.
    if (!bCadreVu && stCadre.clFond > 0xFFFFFF && !stCadre.stDegrade)
        st.clToile.Remplit(rcGonfle(rc, -nTrait, -nTrait), RGB(236, 239, 243));
    if (!bCadreVu && !nTrait) st.clToile.Contour(rc, RGB(206, 212, 219));
    const RECT rcImage = bCadreVu ? rcGonfle(rc, -rc.nLargeur() / 6, -rc.nHauteur() / 6) : rcGonfle(rc, -MARGE, -MARGE);
    // The name alone is written, without its folders, and the landscape is left out, so a missing
    // file can be told from a control that has none.
    if (bTexteNonVide(sAbsente)) {
        stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_DEFAUT);
        stTexte.nH = stTexte.nV = 1;
        return st.clToile.Texte(rcImage, pGetNomFichier(sAbsente), stTexte, CToile::SANSLETTREAPPEL);
    }
    const CTransparence clPale(st.clToile.hGet(), rcImage, st.nOpacitePale());
    // Below 10 pixels on its shorter side the landscape would be a blot, so only ground and
    // outline mark the place.
    if (std::min(rcImage.nLargeur(), rcImage.nHauteur()) >= TROP_PETIT)
        clGetImagesDefaut().bDessine(st.clToile.hGet(), rcImage,
                                     stGetAffichage(st.cl, PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION).nMode);
}
