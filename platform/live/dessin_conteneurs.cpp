// Tab controls and tables. What stands along their headers and across them is worked out once for every direction.
#include "platform/live/dessin_types.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/interface/reglages.h"

#include <algorithm>
#include <numeric>

namespace {
// Only the line that closes the title band takes this grey; rows and columns read theirs from the
// style.
constexpr COLORREF CL_FILET = RGB(171, 173, 179);

// A rectangle by its distances along an edge and from it.
class CCote
{
public:
    // The order is fixed: REGLAGE_COTEVOLETS is used as one of these values, and nGetHauteurPropre
    // adds the value to an image number.
    enum eCOTE
    {
        HAUT,
        BAS,
        GAUCHE,
        DROITE
    };
    CCote(int nCote, const RECT& rc) : m_nCote(nCote), m_rc(rc) {}

    bool bCouche() const { return m_nCote == HAUT || m_nCote == BAS; }
    LONG nLongueur() const { return bCouche() ? nLargeur(m_rc) : nHauteur(m_rc); }
    LONG nProfondeur() const { return bCouche() ? nHauteur(m_rc) : nLargeur(m_rc); }
    // nDe and nA count from the left or the top, nPres and nLoin from the edge inwards. In {0, 0,
    // 100, 50}, rc(10, 30, 0, 20) gives {10, 30, 30, 50} for BAS and {80, 10, 100, 30} for DROITE.
    // Nothing is clamped: callers also pass distances that reach past the rectangle, such as the
    // separators and the current header.
    RECT rc(LONG nDe, LONG nA, LONG nPres, LONG nLoin) const
    {
        switch (m_nCote) {
        case HAUT:
            return {m_rc.left + nDe, m_rc.top + nPres, m_rc.left + nA, m_rc.top + nLoin};
        case BAS:
            return {m_rc.left + nDe, m_rc.bottom - nLoin, m_rc.left + nA, m_rc.bottom - nPres};
        case GAUCHE:
            return {m_rc.left + nPres, m_rc.top + nDe, m_rc.left + nLoin, m_rc.top + nA};
        default:
            return {m_rc.right - nLoin, m_rc.top + nDe, m_rc.right - nPres, m_rc.top + nA};
        }
    }

private:
    int m_nCote;
    RECT m_rc;
};

// Numbers out of range go to the nearest end: -1 counts as HAUT, 7 as DROITE.
int nGetCoteVolets(const CObjetVivant& cl) { return std::clamp(cl.nReglage(REGLAGE_COTEVOLETS), 0, 3); }
} // namespace

// ---- Tab control ----------------------------------------------------------------------------------------------------

namespace {
constexpr int MARGEVOLET = 10, IMAGEVOLET = 20; // beside a header's caption; room for its picture
// With this value of REGLAGE_MODEVOLETS no header gets a zone and the pane takes the whole body.
constexpr int SANSBANDEAU = 2;

struct stENTETES
{
    // One entry for each pane, in the order of VOLETS, so that an index here is also the index of
    // the pane and of its zone.
    std::vector<LONG> tabLongueurs; // along the band
    LONG nRangee = 0;               // thickness of one row
    // DisposeOnglet and PlaceEntetes divide by it. stMesureEntetes makes it at least 1 as long as
    // there is a pane, which DisposeOnglet checks before it measures.
    int nParRangee = 1;
};

// The height that was set, on the device that the tab is shown for; 0 without. Headers with an image keep that of it.
LONG nGetHauteurPropre(const stMESURE& st)
{
    constexpr int MODE_BOUTONS = 1, IMAGE_COTES = 2, IMAGE_BOUTONS = 6;
    const int nCote = nGetCoteVolets(st.cl), nHauteur = std::clamp(st.cl.nReglage(REGLAGE_HAUTEURVOLET), 0, 10000);
    const bool bBoutons = st.cl.nReglage(REGLAGE_MODEVOLETS) == MODE_BOUTONS;
    // Buttons have two images, 6 at the top and 7 on the other sides; plain headers have one for
    // each side, from 2 for HAUT to 5 for DROITE.
    const int nImage = bBoutons ? IMAGE_BOUTONS + (nCote != CCote::HAUT) : IMAGE_COTES + nCote;
    const int nPourcentage = st.cl.nReglage(REGLAGE_POURCENTAGE);
    const bool bSelonAppareil = nPourcentage > 0 && !bTexteNonVide(st.clApparence.sGetImageStyle(nImage));
    // A height of 40 at 150 percent becomes 60. A height of 0 stays 0 at any percentage, which
    // stMesureEntetes takes as not set.
    return bSelonAppareil ? MulDiv(nHauteur, nPourcentage, 100) : nHauteur;
}

// Captions are written horizontally on every side. In a band at the top or bottom a header is
// therefore as long as its caption and a row as thick as a line of text; in a band at the left or
// right it is the other way round.
stENTETES stMesureEntetes(const stMESURE& st, bool bCouche)
{
    stENTETES stEntetes;
    LOGFONTW stPolice;
    // All headers are measured in the font of the current one, so their lengths don't change when
    // another pane becomes current.
    st.clApparence.LitPolice(PARTIE_VOLETACTIF, 0, stPolice);
    const LONG nTexte = TailleTexte(stPolice, u"Ag").cy + 7;
    LONG nPlusLarge = 0;
    for (const auto& clVolet : st.cl.tabGet(eListeVivante::VOLETS)) {
        const CXYString sLibelle = clVolet->sProp(PROP_LIBELLE);
        // A caption 50 wide with a picture needs 20 + 50 + 20 = 90; without either, the margins
        // remain and the header is 20 wide.
        LONG nLarge = 2 * MARGEVOLET + (bTexteNonVide(sLibelle) ? TailleTexte(stPolice, sLibelle).cx : 0);
        if (bTexteNonVide(clVolet->sProp(PROP_IMAGE))) nLarge += IMAGEVOLET;
        nPlusLarge = std::max(nPlusLarge, nLarge);
        stEntetes.tabLongueurs.push_back(bCouche ? nLarge : nTexte);
    }
    stEntetes.nRangee = nGetHauteurPropre(st);
    // In an upright band the row must hold the widest caption, which is known only after the loop.
    if (!stEntetes.nRangee) stEntetes.nRangee = bCouche ? nTexte : nPlusLarge;
    const int nVolets = static_cast<int>(stEntetes.tabLongueurs.size());
    const int nParRangee = st.cl.nReglage(REGLAGE_NBVOLETSLIGNE);
    // 0 or less puts all the headers in one row. The upper limit lets PlaceEntetes recognise a
    // single row by comparing with the number of panes: 5 panes at 2 per row stay 2, at 9 per row
    // they become 5.
    stEntetes.nParRangee = nParRangee > 0 ? std::min(nParRangee, nVolets) : nVolets;
    return stEntetes;
}

// Headers that don't fit are reached by two buttons at the band's end; the current one is always in sight.
void PlaceEntetes(const stMESURE& st, const CCote& clCote, const stENTETES& stEntetes, LONG nDe, LONG nA)
{
    const auto& tab = stEntetes.tabLongueurs;
    const int nVolets = static_cast<int>(tab.size()), nCourant = std::max(0, st.cl.nGetNumeroVolet());
    const bool bUneRangee = stEntetes.nParRangee == nVolets;
    // Several rows share out the band equally whatever the setting says; the measured lengths
    // count only in a single row.
    const bool bEgaux = !bUneRangee || st.cl.nReglage(REGLAGE_VOLETSPROPORTIONNELS);
    int nPremier = 0;
    if (bUneRangee && !bEgaux && std::accumulate(tab.begin(), tab.end(), 0L) > nA - nDe) {
        // The buttons take their room before the headers are counted. The limit keeps the end from
        // falling before the start in a band narrower than two buttons.
        nA = std::max(nDe, nA - 2 * LARGEURBOUTON);
        LONG nVus = 0;
        // Goes back from the current header as long as the headers fit. With four of 60, room for
        // 150 and the last one current, 3 and 2 fit, 1 would make 180, and the loop stops there.
        for (nPremier = nCourant; nPremier >= 0 && nVus + tab[static_cast<std::size_t>(nPremier)] <= nA - nDe;
             nPremier--)
            nVus += tab[static_cast<std::size_t>(nPremier)];
        // The loop stops one before the first header that fits, or at -1 if all fit, hence the +
        // 1. If not even the current one fits, nothing was counted, and the minimum keeps it
        // first, to be cut at the band's end.
        nPremier = std::min(nPremier + 1, nCourant);
        st.AjouteZone(ZONE_VOLETPRECEDENT, -1, clCote.rc(nA, nA + LARGEURBOUTON, 0, stEntetes.nRangee));
        st.AjouteZone(ZONE_VOLETSUIVANT, -1,
                      clCote.rc(nA + LARGEURBOUTON, nA + 2 * LARGEURBOUTON, 0, stEntetes.nRangee));
    }
    LONG x = nDe;
    for (int i = nPremier; i < nVolets; i++) {
        const int nRangee = i / stEntetes.nParRangee, nDansRangee = i % stEntetes.nParRangee;
        LONG xFin = x + tab[static_cast<std::size_t>(i)];
        if (bEgaux) {
            // Both ends come from the same formula, so neighbours meet without a gap and rounding
            // doesn't add up: 100 for three headers gives the limits 0, 33, 67 and 100. A last row
            // that isn't full leaves its remaining places empty.
            x = nDe + MulDiv(nA - nDe, nDansRangee, stEntetes.nParRangee);
            xFin = nDe + MulDiv(nA - nDe, nDansRangee + 1, stEntetes.nParRangee);
        }
        // Headers that would start past the end get no zone, and so DessineOnglet doesn't draw
        // them.
        if (x >= nA) break;
        const LONG nPres = nRangee * stEntetes.nRangee;
        st.AjouteZone(ZONE_VOLET, i, clCote.rc(x, std::min(xFin, nA), nPres, nPres + stEntetes.nRangee));
        x = xFin;
    }
}
} // namespace

// Fills in what DessineOnglet reads later: the zones of the band and its headers, the client area,
// and a place for each pane. The band is cut from the side where the headers stand, and what
// remains is the client area.
void DisposeOnglet(const stMESURE& st)
{
    const int nCote = nGetCoteVolets(st.cl), nVolets = st.cl.nNb(eListeVivante::VOLETS);
    const CCote clCote(nCote, st.st.rcCorps);
    // Stays 0 without panes or without a band, so that rcClient below becomes the whole body.
    LONG nBandeau = 0;
    if (nVolets && st.cl.nReglage(REGLAGE_MODEVOLETS) != SANSBANDEAU) {
        const stENTETES stEntetes = stMesureEntetes(st, clCote.bCouche());
        const int nRangees = (nVolets + stEntetes.nParRangee - 1) / stEntetes.nParRangee;
        // Five panes at 2 per row make 3 rows; at 20 each the band is 62 deep. The limit keeps the
        // client area from turning inside out in a low control.
        nBandeau = std::min<LONG>(nRangees * stEntetes.nRangee + 2, clCote.nProfondeur());
        // Index -1 stands for the whole band, 0 and up for its rows.
        st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, clCote.nLongueur(), 0, nBandeau));
        for (int i = 0; i < nRangees; i++)
            st.AjouteZone(ZONE_BANDEAU, i,
                          clCote.rc(0, clCote.nLongueur(), i * stEntetes.nRangee, (i + 1) * stEntetes.nRangee));
        // Clamped to the band's length, so that the headers' start can't pass their end in
        // PlaceEntetes.
        const LONG nRetrait = std::clamp<LONG>(st.cl.nReglage(REGLAGE_RETRAITVOLETS), 0, clCote.nLongueur());
        PlaceEntetes(st, clCote, stEntetes, nRetrait, clCote.nLongueur());
    }
    st.st.rcClient = clCote.rc(0, clCote.nLongueur(), nBandeau, clCote.nProfondeur());
    // The panes lie on top of each other: each gets the same rectangle, the current one and the
    // others alike.
    for (int i = 0; i < nVolets; i++)
        st.st.tabPlaces.push_back(
            {st.cl.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(i)].pclGet(), i, st.st.rcClient});
}

namespace {
// Controls of the other panes that are on this one, too: a property of theirs lists the panes, "2,1,3".
void DessineAssocies(const stDESSIN& st, int nCourant)
{
    constexpr int PROP_VOLETSASSOCIES = 263;
    // The lists count panes from 1, nCourant from 0. Commas on both sides keep 2 from being found
    // in 12: for the second pane ",2," is in ",2,1,3," but not in ",12,3,".
    const std::u16string sCherche = sChaineFormatee(u",%d,", nCourant + 1).sGetChaine();
    const auto& tabVolets = st.cl.tabGet(eListeVivante::VOLETS);
    for (std::size_t i = 0; i < tabVolets.size(); i++) {
        // The current pane's own controls are drawn with the pane itself; here they would come
        // twice.
        if (static_cast<int>(i) == nCourant) continue;
        for (const auto& clEnfant : tabVolets[i]->tabGet(eListeVivante::CHAMPS)) {
            std::u16string sVolets = clEnfant->sProp(PROP_VOLETSASSOCIES).sGetChaine();
            // Only a value with a comma counts as a list; a lone number is passed over.
            if (sVolets.find(u',') == sVolets.npos) continue;
            // Without this, "1, 2" would hold ", 2" and the search would miss it.
            std::erase(sVolets, u' ');
            if ((u"," + sVolets + u",").find(sCherche) == sVolets.npos) continue;
            // The position is relative to the control's own pane, but since all panes share one
            // rectangle it holds in the current one as well.
            const POINT pt = clEnfant->GetPosition();
            const SIZE taille = clEnfant->GetTaille();
            const LONG x = st.st.rcClient.left + pt.x, y = st.st.rcClient.top + pt.y;
            DessineVivant(*clEnfant, st.clToile.hGet(), {x, y, x + taille.cx, y + taille.cy}, true);
        }
    }
}
} // namespace

// Needs the zones and rcClient from DisposeOnglet. The order of drawing matters: the pane's frame,
// then the headers that overlap it, then the pane's contents, and last the controls borrowed from
// other panes.
void DessineOnglet(const stDESSIN& st)
{
    const int nCote = nGetCoteVolets(st.cl), nCourant = std::max(0, st.cl.nGetNumeroVolet());
    const stCADRESTYLE stActif = st.stGetCadre(PARTIE_VOLETACTIF),
                       stInactif = st.clApparence.stGetCadre(PARTIE_VOLETINACTIF);
    st.clToile.Cadre(st.st.rcClient, stActif);
    const auto& tabVolets = st.cl.tabGet(eListeVivante::VOLETS);
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_VOLET) continue;
        const CObjetVivant& clVolet = *tabVolets[static_cast<std::size_t>(stZone.nIndice)];
        const bool bActif = stZone.nIndice == nCourant;
        // The current header covers the line between the band and the pane; the others stand back from it.
        const CCote clEntete(nCote, stZone.rc);
        const LONG nProfondeur = clEntete.nProfondeur();
        // One more along the band makes neighbours share a line. In depth, a single row of 20 has
        // its client area start at 22, and the header reaches to 23, just over the first line of
        // the pane's frame.
        const RECT rc = clEntete.rc(0, clEntete.nLongueur() + 1, bActif ? 0 : 2, nProfondeur + 3);
        st.clToile.Cadre(rc, bActif ? stActif : stInactif);
        // Opens the current header towards the pane by painting over the line between them. The
        // fill starts at 1 and ends before the last line, so the header's side lines stay. A value
        // above 0xFFFFFF is no plain RGB colour, and then nothing is filled.
        if (bActif && stActif.clFond <= 0xFFFFFF)
            st.clToile.Remplit(clEntete.rc(1, clEntete.nLongueur(), nProfondeur, nProfondeur + 3), stActif.clFond);
        const int nPartie = bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF;
        // The text is set in by 8 on each side although 10 was measured, which leaves it 4 to
        // spare.
        RECT rcTexte =
            rcGonfle(clEntete.rc(0, clEntete.nLongueur(), bActif ? 0 : 2, nProfondeur + 2), -MARGEVOLET + 2, 0);
        const RECT rcImage = rcCentre({rcTexte.left, rcTexte.top, rcTexte.left + 16, rcTexte.bottom}, {16, 16});
        // The caption moves over only if a picture was drawn, while stMesureEntetes reserves the
        // room as soon as a name is set.
        if (bDessineImage(st, rcImage, clVolet.sProp(PROP_IMAGE), 0, IMAGE_REDUITE)) rcTexte.left += IMAGEVOLET;
        stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
        // The pane's own colour replaces that of the style only if it resolves to a plain RGB
        // value.
        const COLORREF clPropre = nResoutCouleur(static_cast<COLORREF>(clVolet.nProp(PROP_COULEUR)));
        if (clPropre <= 0xFFFFFF) stTexte.clTexte = clPropre;
        st.clToile.Texte(rcTexte, clVolet.sProp(PROP_LIBELLE), stTexte, st.nOptionsTexte());
    }
    // Only the side matters for this question, so the rectangle is left empty.
    const bool bCouche = CCote(nCote, {}).bCouche();
    if (const RECT* prc = st.pGetZone(ZONE_VOLETPRECEDENT)) st.Fleche(*prc, bCouche ? 3 : 1, RGB(72, 72, 72));
    if (const RECT* prc = st.pGetZone(ZONE_VOLETSUIVANT)) st.Fleche(*prc, bCouche ? 2 : 0, RGB(72, 72, 72));
    // The second test also covers a control without panes, where nCourant is 0 and so is the size.
    if (!st.bEnfants || nCourant >= static_cast<int>(tabVolets.size())) return;
    // The pane goes first, as its background could otherwise cover the associated controls.
    DessineVivant(*tabVolets[static_cast<std::size_t>(nCourant)], st.clToile.hGet(), st.st.rcClient, true);
    DessineAssocies(st, nCourant);
}

// ---- Table ----------------------------------------------------------------------------------------------------------

namespace {
constexpr int PRISE = 3; // reach of a separator on each side, where the mouse takes it
// Side of a marker's square. The shapes in DessinePictoTitre have fixed coordinates for 12 and
// don't follow a change here.
constexpr int PICTO = 12;

// Columns side by side, or one under the other.
bool bColonnesCouchees(const CObjetVivant& cl) { return cl.nGetType() == 35 || cl.nProp(PROP_VERTICAL); }

struct stRANGEE
{
    LONG nTotale; // with margins and line
    // Four separate margins kept in the fields of a rectangle, not a place.
    RECT rcMarges;
    bool bTrait;
};
// Layout and drawing both take the row's measure from here, so the row separator lies where the
// first row ends. nTotale is at least 1, without which the loop in DessineRangees wouldn't
// advance.
stRANGEE stGetRangee(const CObjetVivant& cl, const CApparence& clApparence)
{
    const auto nMarge = [&](int nId) -> LONG { return std::clamp(cl.nReglage(nId), 0, 1000); };
    stRANGEE st;
    st.rcMarges = {nMarge(REGLAGE_MARGELIGNEGAUCHE), nMarge(REGLAGE_MARGELIGNEHAUT), nMarge(REGLAGE_MARGELIGNEDROITE),
                   nMarge(REGLAGE_MARGELIGNEBAS)};
    st.bTrait = clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) != 0;
    // Only the margins in the direction in which rows follow one another add to the thickness: top
    // and bottom for columns side by side, left and right for stacked ones.
    const LONG nMarges =
        bColonnesCouchees(cl) ? st.rcMarges.top + st.rcMarges.bottom : st.rcMarges.left + st.rcMarges.right;
    // The line counts as 1 because bTrait is a bool: a height of 20 with margins of 2 and 3 and a
    // line makes 26.
    st.nTotale = std::clamp(cl.nReglage(REGLAGE_HAUTEURLIGNE), 1, 10000) + nMarges + st.bTrait;
    return st;
}

// The inside of the frame without scroll bars; along it stand the columns.
CCote clCoteColonnes(const CObjetVivant& cl, const RECT& rcClient)
{
    // Also used on the rectangle of a single column, where the length is then the column's own
    // width and the depth runs across the rows.
    return {bColonnesCouchees(cl) ? CCote::HAUT : CCote::GAUCHE, rcClient};
}

// 0 means no titles at all. DisposeTable and DessineTable both ask here with the same client area,
// so the titles drawn fit the zones.
LONG nGetTitre(const CApparence& clApparence, const CCote& clCote)
{
    return std::clamp<LONG>(clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR), 0, clCote.nProfondeur());
}

// The title of a column with its markers, for which narrow columns have no room.
void DisposeTitreColonne(const stMESURE& st, const CCote& clCote, int i, const RECT& rcColonne, LONG nTitre)
{
    const CCote clColonne(clCote.bCouche() ? CCote::HAUT : CCote::GAUCHE, rcColonne);
    const RECT rc = clColonne.rc(0, clColonne.nLongueur(), 0, nTitre);
    st.AjouteZone(ZONE_TITRECOLONNE, i, rc);
    // Below 60 by 12 the title keeps its zone but gets no markers; DessineTitres finds none and
    // leaves the text the whole width.
    if (nLargeur(rc) < 5 * PICTO || nHauteur(rc) < PICTO) return;
    // Counted from the right edge, the magnifying glass lies from 27 to 15 and the pin from 15 to
    // 3. The last 3 stay free for the column's separator.
    const RECT rcLoupe =
        rcCentre({rc.right - 2 * PICTO - PRISE, rc.top, rc.right - PICTO - PRISE, rc.bottom}, {PICTO, PICTO});
    st.AjouteZone(ZONE_LOUPE, i, rcLoupe);
    if (i + 1 < st.cl.nNb(eListeVivante::COLONNES)) st.AjouteZone(ZONE_FIXATION, i, rcDecale(rcLoupe, PICTO, 0));
}
} // namespace

// Works from the outside in: the frame is taken off, the scroll bars are decided on what is left,
// and the columns are then laid out in the remainder. The zones and rcClient are what DessineTable
// draws from.
void DisposeTable(const stMESURE& st)
{
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    // A reference, so that each change below goes straight into the layout's result.
    RECT& rc = st.st.rcClient;
    rc = rcGonfle(st.st.rcCorps, -nCadre, -nCadre);
    const bool bCouchees = bColonnesCouchees(st.cl);
    const auto& tabColonnes = st.cl.tabGet(eListeVivante::COLONNES);
    LONG nColonnes = 0;
    // Hidden columns count as 0. The width property is the length along the columns even when they
    // are stacked.
    for (const auto& clColonne : tabColonnes) nColonnes += clColonne->bVisible() ? clColonne->GetTaille().cx : 0;

    // Sample rows fill what there is: only the columns can be too long for it.
    const LONG nPlace = bCouchees ? nLargeur(rc) : nHauteur(rc);
    const bool bH = st.bAvecAscenseur(REGLAGE_MODEASCH, bCouchees && nColonnes > nPlace);
    const bool bV = st.bAvecAscenseur(REGLAGE_MODEASCV, !bCouchees && nColonnes > nPlace);
    // The inside before the bars are taken off; they stand in the strips between this and rc.
    const RECT rcTout = rc;
    if (bH) rc.bottom = std::max(rc.top, rc.bottom - LARGEURASCENSEUR);
    if (bV) rc.right = std::max(rc.left, rc.right - LARGEURASCENSEUR);
    const auto Ascenseur = [&](bool bAxeColonnes, int nZone, const RECT& rcAscenseur) {
        // Across the rows there is nothing to scroll, hence 1 of 1. Along the columns, 500 in a
        // place of 300 gives 500 and 300, while 200 gives 300 and 300, a bar with nothing to
        // scroll.
        st.AjouteAscenseur(nZone, rcAscenseur, bAxeColonnes ? std::max(nColonnes, nPlace) : 1,
                           bAxeColonnes ? nPlace : 1);
    };
    // Each bar ends where the other begins, so with both of them the corner stays free.
    if (bH) Ascenseur(bCouchees, ZONE_ASCENSEURH, {rcTout.left, rc.bottom, rc.right, rcTout.bottom});
    if (bV) Ascenseur(!bCouchees, ZONE_ASCENSEURV, {rc.right, rcTout.top, rcTout.right, rc.bottom});

    const CCote clCote = clCoteColonnes(st.cl, rc);
    const LONG nTitre = nGetTitre(st.clApparence, clCote);
    const LONG nRangee = stGetRangee(st.cl, st.clApparence).nTotale;
    // Copies of the zones, since the loops below add to tabZones while they go through these.
    std::vector<stZONEDISPOSEE> tabVisibles;
    LONG x = 0;
    for (int i = 0; i < static_cast<int>(tabColonnes.size()); i++) {
        const CObjetVivant& clColonne = *tabColonnes[static_cast<std::size_t>(i)];
        const LONG nLarge = clColonne.bVisible() ? clColonne.GetTaille().cx : 0;
        st.AjouteZone(ZONE_COLONNE, i, clCote.rc(x, x + nLarge, 0, clCote.nProfondeur()));
        // Has to follow AjouteZone directly, as it takes the zone just added. Only columns that
        // begin within the table get a title and separators: with widths of 100, 0, 250 and 80 in
        // 300, the first and the third are kept, and the last would start at 350.
        if (nLarge && x < clCote.nLongueur()) tabVisibles.push_back(st.st.tabZones.back());
        x += nLarge;
    }
    // A strip of 6 with the line in its middle: a title of 24 and a row of 20 put the row's
    // separator at 44, with a zone from 41 to 47.
    const auto Separateur = [&](int nZone, LONG y) {
        st.AjouteZone(nZone, -1, clCote.rc(0, clCote.nLongueur(), y - PRISE, y + PRISE));
    };
    Separateur(ZONE_SEPARATEURLIGNE, nTitre + nRangee);
    if (nTitre) {
        for (const stZONEDISPOSEE& stColonne : tabVisibles)
            DisposeTitreColonne(st, clCote, stColonne.nIndice, stColonne.rc, nTitre);
        Separateur(ZONE_SEPARATEURTITRE, nTitre);
    }
    for (const stZONEDISPOSEE& stColonne : tabVisibles) {
        const RECT& rcCol = stColonne.rc;
        st.AjouteZone(ZONE_SEPARATEURCOLONNE, stColonne.nIndice,
                      bCouchees ? RECT{rcCol.right - PRISE, rcCol.top, rcCol.right + PRISE, rcCol.bottom}
                                : RECT{rcCol.left, rcCol.bottom - PRISE, rcCol.right, rcCol.bottom + PRISE});
    }
}

namespace {
// What a column's control shows in one row: no frame and no caption of its own, and texts as the table has them.
void DessineCellule(const stDESSIN& st, const CObjetVivant& clContenu, const RECT& rc, const stTEXTESTYLE& stLigne)
{
    const auto clApparence = CApparence::clDe(clContenu);
    // Contents without an appearance, or a cell that the margins have used up, leave just the
    // row's background.
    if (!clApparence || bVide(rc)) return;
    const stDISPOSITION stVide;
    const stDESSIN stCellule{clContenu, *clApparence, {nLargeur(rc), nHauteur(rc)}, stVide, st.clToile, false};
    switch (clContenu.nGetType()) {
    case 5:
        stCellule.Case(rcCentre(rc, {TAILLECOCHE, TAILLECOCHE}), clContenu.nProp(PROP_VALEUR) > 0, false);
        break;
    case 8: {
        // The current value names the picture; the initial one serves only while that is empty.
        const CXYString sImage =
            clContenu.sProp(bTexteNonVide(clContenu.sProp(PROP_VALEUR)) ? PROP_VALEUR : PROP_VALEURINITIALE);
        bDessineImage(stCellule, rc, sImage, REGLAGE_OPTIONIMAGE, IMAGE_PROPORTION);
        break;
    }
    case 2:
    case 3:
    case 14:
    case 70: {
        int nPartie;
        // Must come before stGetTexte: this call sets nPartie, which has no value until then.
        const CXYString sTexte = sEchantillon(stCellule, nPartie);
        stTEXTESTYLE stTexte = stCellule.stGetTexte(nPartie);
        stTexte.stPolice = stLigne.stPolice;
        // The row's font replaces that of the control in any case, its colour only where the
        // control has 0. Black is 0 as well and so gives way to the row's colour; a text of
        // PARTIE_CONSEIL keeps its own.
        if (nPartie != PARTIE_CONSEIL && !stTexte.clTexte) stTexte.clTexte = stLigne.clTexte;
        stTexte.nH = clContenu.nProp(PROP_CADRAGEH);
        st.clToile.Texte(rc, sTexte, stTexte, stCellule.nOptionsTexte(CToile::SANSLETTREAPPEL));
        break;
    }
    default:
        // Other types have no short form and are drawn whole, as they would be outside a table.
        DessineVivant(clContenu, st.clToile.hGet(), rc, true);
    }
}

void DessineRangees(const stDESSIN& st, const CCote& clCote, LONG nTitre)
{
    const stRANGEE stRangee = stGetRangee(st.cl, st.clApparence);
    const auto clCouleur = [&](int nPropriete) {
        return static_cast<COLORREF>(st.clApparence.nLit(PARTIE_DIVERS, nPropriete));
    };
    const auto& tabColonnes = st.cl.tabGet(eListeVivante::COLONNES);
    const HDC hdc = st.clToile.hGet();
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_ELEMENT);
    // Rows go on until the depth is filled, whatever the data. The last may reach past the end,
    // where the clipping set by DessineTable cuts it.
    for (LONG y = nTitre, i = 0; y < clCote.nProfondeur(); y += stRangee.nTotale, i++) {
        const LONG yFin = y + stRangee.nTotale;
        const RECT rcRangee = clCote.rc(0, clCote.nLongueur(), y, yFin);
        // Skips the painting only; y and i still advance, so the alternation of colours doesn't
        // depend on which part is being redrawn.
        if (!RectVisible(hdc, &rcRangee)) continue;
        // i counts from 0, so the first row, with i = 0, is an odd one.
        const stCADRESTYLE stCadre = st.clApparence.stGetCadre(i % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE);
        st.clToile.Remplit(rcRangee, stCadre.clFond);
        stTexte.clTexte = stCadre.cl1; // of rows, the colour is that of the texts
        if (stRangee.bTrait)
            st.clToile.Remplit(clCote.rc(0, clCote.nLongueur(), yFin - 1, yFin),
                               clCouleur(ATTRIBUT_COULEURSEPARATEURH));
        for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
            if (stZone.nZone != ZONE_COLONNE || bVide(stZone.rc)) continue;
            const auto& tabContenu =
                tabColonnes[static_cast<std::size_t>(stZone.nIndice)]->tabGet(eListeVivante::CONTENU);
            if (tabContenu.empty()) continue;
            const CCote clColonne = clCoteColonnes(st.cl, stZone.rc);
            // y holds for the column too, since its zone starts at the same edge as the client
            // area. The cell stops before the line: a row from 24 to 50 with a line and margins of
            // 2 and 3 leaves 26 to 46, the 20 that were set.
            RECT rc = clColonne.rc(0, clColonne.nLongueur(), y, yFin - stRangee.bTrait);
            rc = {rc.left + stRangee.rcMarges.left, rc.top + stRangee.rcMarges.top, rc.right - stRangee.rcMarges.right,
                  rc.bottom - stRangee.rcMarges.bottom};
            DessineCellule(st, *tabContenu[0], rc, stTexte);
        }
    }
}

// A magnifying glass, and a pin; faint while the column does without.
void DessinePictoTitre(const stDESSIN& st, const RECT& rc, bool bLoupe, bool bActif)
{
    st.clToile.Peint(rc, [=](QPainter& clPeintre, const QRect&) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(QPen(bActif ? QColor(40, 90, 150) : QColor(208, 211, 216), 1.3, Qt::SolidLine, Qt::RoundCap));
        if (bLoupe) {
            clPeintre.drawEllipse(QRectF(2.5, 2.5, 5, 5));
            clPeintre.drawLine(QPointF(7.2, 7.2), QPointF(9.8, 9.8));
        } else {
            clPeintre.drawRect(QRectF(4, 2, 4, 4.5));
            clPeintre.drawLine(QPointF(2.8, 6.5), QPointF(9.2, 6.5));
            clPeintre.drawLine(QPointF(6, 6.5), QPointF(6, 10.5));
        }
    });
}

void DessineTitres(const stDESSIN& st, const CCote& clCote, LONG nTitre)
{
    // Filled over the whole length, so the band goes on beyond the last column.
    st.clToile.Remplit(clCote.rc(0, clCote.nLongueur(), 0, nTitre),
                       st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond);
    const stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_TITRECOLONNE);
    const int nLignes = st.cl.nReglage(REGLAGE_TITREMULTILIGNE) ? CToile::PLUSIEURSLIGNES : 0;
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_TITRECOLONNE) continue;
        const CObjetVivant& clColonne =
            *st.cl.tabGet(eListeVivante::COLONNES)[static_cast<std::size_t>(stZone.nIndice)];
        RECT rcTexte = rcGonfle(stZone.rc, -5, 0);
        // The text ends where the magnifying glass begins, which leaves the pin free too, as it
        // lies further right.
        if (const RECT* prc = st.pGetZone(ZONE_LOUPE, stZone.nIndice)) {
            DessinePictoTitre(st, *prc, true, clColonne.nReglage(REGLAGE_COLONNERECHERCHE));
            rcTexte.right = prc->left;
        }
        if (const RECT* prc = st.pGetZone(ZONE_FIXATION, stZone.nIndice))
            DessinePictoTitre(st, *prc, false, clColonne.nReglage(REGLAGE_FIXEAGAUCHE));
        st.clToile.Texte(rcTexte, clColonne.sProp(PROP_TITRE), stTexte,
                         st.nOptionsTexte(nLignes | CToile::SANSLETTREAPPEL));
    }
    // Comes after the fill and the texts, so that they don't cover it. It is the last line inside
    // the band, which needs nTitre to be at least 1; DessineTable checks that.
    st.clToile.Remplit(clCote.rc(0, clCote.nLongueur(), nTitre - 1, nTitre), CL_FILET);
}
} // namespace

void DessineTable(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);

    // Holds until the function returns. The frame and the scroll bars lie outside rcClient and so
    // have to be drawn before it.
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcClient); // columns may be longer than the table
    const CCote clCote = clCoteColonnes(st.cl, st.st.rcClient);
    const LONG nTitre = nGetTitre(st.clApparence, clCote);
    DessineRangees(st, clCote, nTitre);
    if (nTitre) DessineTitres(st, clCote, nTitre);
    if (!st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV)) return;
    const auto cl = static_cast<COLORREF>(st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURV));
    // The column lines come last, because the rows and the title band are filled across all
    // columns and would paint over them. Each is the last pixel of its column and runs through the
    // titles as well.
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_COLONNE || bVide(stZone.rc)) continue;
        const CCote clColonne = clCoteColonnes(st.cl, stZone.rc);
        st.clToile.Remplit(clColonne.rc(clColonne.nLongueur() - 1, clColonne.nLongueur(), 0, clColonne.nProfondeur()),
                           cl);
    }
}
