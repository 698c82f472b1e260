// Tab controls. What stands along their headers and across them is worked out once for every direction.
#include "platform/live/drawing/type_routines.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/pane_pictures.h"
#include "platform/live/interface/settings.h"

#include <algorithm>
#include <numeric>

namespace {
int nGetCoteVolets(const CObjetVivant& cl) { return std::clamp(cl.nReglage(PROP_ATTPOSVOLET), 0, 3); }
} // namespace

std::vector<int> tabGetVoletsMontres(const CObjetVivant& cl)
{
    std::vector<int> tab;
    for (int i = 0; const auto& clVolet : cl.tabGet(eListeVivante::VOLETS)) {
        if (!cl.nReglage(REGLAGE_ENCOURS) || clVolet->nProp(PROP_VISIBLEINITIAL)) tab.push_back(i);
        ++i;
    }
    return tab;
}

// ---- Tab control ----------------------------------------------------------------------------------------------------

namespace {
constexpr int MARGEVOLET = 10, IMAGEVOLET = 20; // beside a header's caption; room for its picture
constexpr int BOUTONVOLET = 16, BORDBOUTON = 4; // of the buttons in a header; behind the last one
constexpr int SANSBANDEAU = 2;

// Where the looks put the pictures of panes, beside their captions.
enum eCOTEIMAGE
{
    GAUCHE,
    DROITE,
    HAUT,
    BAS
};

bool bImageEmpilee(const CApparence& clApparence)
{
    const int nCote = clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_POSITIONIMAGE);
    return nCote == HAUT || nCote == BAS;
}

struct stENTETES
{
    std::vector<int> tabVolets;     // whose they are
    std::vector<LONG> tabLongueurs; // along the band
    LONG nRangee = 0;               // thickness of one row
    int nParRangee = 1;
};

constexpr int MODE_BOUTONS = 1;

// The style image for the side and the kind of the headers; empty for plain ones.
CXYString sImageEntetes(const CObjetVivant& cl, const CApparence& clApparence)
{
    constexpr int IMAGE_COTES = 2, IMAGE_BOUTONS = 6;
    const int nCote = nGetCoteVolets(cl);
    const bool bBoutons = cl.nReglage(PROP_ATTMODEBOUTONONGLET) == MODE_BOUTONS;
    return clApparence.sGetImageStyle(bBoutons ? IMAGE_BOUTONS + (nCote != CCote::HAUT) : IMAGE_COTES + nCote);
}

// The last header of a dynamic tab control is no pane. It has the button that adds one, and in the editor also the one
// that closes them; in a window that runs each pane has its own.
bool bAjouteVolets(const CObjetVivant& cl, const CObjetVivant& clVolet)
{
    return cl.nProp(PROP_ONGLETDYNAMIQUE) && &clVolet == cl.tabGet(eListeVivante::VOLETS).back().pclGet();
}

bool bBoutonNouveau(const CObjetVivant& cl, const CObjetVivant& clVolet)
{
    return bAjouteVolets(cl, clVolet) && cl.nProp(PROP_AVECBOUTONNOUVEAU);
}

bool bBoutonFermer(const CObjetVivant& cl, const CObjetVivant& clVolet)
{
    return cl.nProp(PROP_ONGLETDYNAMIQUE) && cl.nProp(PROP_AVECBOUTONFERMETURE) &&
           bAjouteVolets(cl, clVolet) != (cl.nReglage(REGLAGE_ENCOURS) != 0);
}

int nGetNbBoutons(const CObjetVivant& cl, const CObjetVivant& clVolet)
{
    return bBoutonNouveau(cl, clVolet) + bBoutonFermer(cl, clVolet);
}

// The height that was set, on the device that the tab is shown for; 0 without. Headers with an image keep that of it.
LONG nGetHauteurPropre(const stMESURE& st)
{
    const int nHauteur = std::clamp(st.cl.nReglage(REGLAGE_HAUTEURVOLET), 0, 10000);
    const int nPourcentage = st.cl.nReglage(REGLAGE_POURCENTAGE);
    const bool bSelonAppareil = nPourcentage > 0 && !bTexteNonVide(sImageEntetes(st.cl, st.clApparence));
    return bSelonAppareil ? MulDiv(nHauteur, nPourcentage, 100) : nHauteur;
}

stENTETES stMesureEntetes(const stMESURE& st, bool bCouche)
{
    stENTETES stEntetes;
    stEntetes.tabVolets = tabGetVoletsMontres(st.cl);
    // The looks of either the current pane or the others may turn the captions.
    LOGFONTW tabPolices[2];
    st.clApparence.LitPolice(PARTIE_VOLETACTIF, 0, tabPolices[0]);
    st.clApparence.LitPolice(PARTIE_VOLETINACTIF, 0, tabPolices[1]);
    const auto Taille = [&](const CXYString& s) {
        const SIZE a = TailleTexte(tabPolices[0], s), b = TailleTexte(tabPolices[1], s);
        return SIZE{std::max(a.cx, b.cx), std::max(a.cy, b.cy)};
    };
    const bool bTourne = tabPolices[0].lfEscapement || tabPolices[1].lfEscapement;
    const auto nDense = [&](LONG n) { return st.clApparence.nDense(n); };
    const LONG nTexte = Taille(u"Ag").cy + nDense(7);
    LONG nPlusLarge = 0, nPlusHaut = nTexte;
    for (const int nVolet : stEntetes.tabVolets) {
        const auto& clVolet = st.cl.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(nVolet)];
        const CXYString sLibelle = clVolet->sProp(PROP_LIBELLE);
        const SIZE taille = bTexteNonVide(sLibelle) ? Taille(sLibelle) : SIZE{};
        LONG nHaut = bTourne ? std::max(nTexte, taille.cy + nDense(7)) : nTexte,
             nLarge = 2 * nDense(MARGEVOLET) + taille.cx;
        if (bTexteNonVide(clVolet->sProp(PROP_IMAGE)))
            (bImageEmpilee(st.clApparence) ? nHaut : nLarge) += nDense(IMAGEVOLET);
        nLarge += BOUTONVOLET * nGetNbBoutons(st.cl, *clVolet);
        nPlusLarge = std::max(nPlusLarge, nLarge);
        nPlusHaut = std::max(nPlusHaut, nHaut);
        stEntetes.tabLongueurs.push_back(bCouche ? nLarge : nHaut);
    }
    stEntetes.nRangee = nGetHauteurPropre(st);
    if (!stEntetes.nRangee) stEntetes.nRangee = bCouche ? nPlusHaut : nPlusLarge;
    const int nVolets = static_cast<int>(stEntetes.tabLongueurs.size());
    const int nParRangee = st.cl.nReglage(PROP_ATTNBVOLETLIGNE);
    stEntetes.nParRangee = nParRangee > 0 ? std::min(nParRangee, nVolets) : nVolets;
    return stEntetes;
}

// Headers that don't fit are reached by two buttons at the band's end; the current one is always in sight.
void PlaceEntetes(const stMESURE& st, const CCote& clCote, const stENTETES& stEntetes, LONG nDe, LONG nA)
{
    const auto& tab = stEntetes.tabLongueurs;
    const int nVolets = static_cast<int>(tab.size());
    const auto itCourant = std::ranges::find(stEntetes.tabVolets, st.cl.nGetNumeroVolet());
    const int nCourant =
        itCourant == stEntetes.tabVolets.end() ? 0 : static_cast<int>(itCourant - stEntetes.tabVolets.begin());
    const bool bUneRangee = stEntetes.nParRangee == nVolets;
    const bool bEgaux =
        !bUneRangee || st.cl.nReglage(PROP_ATTVOLETPROPOR) || st.cl.nReglage(PROP_ATTMODEBOUTONONGLET) == MODE_BOUTONS;
    int nPremier = 0;
    if (bUneRangee && !bEgaux && std::accumulate(tab.begin(), tab.end(), 0L) > nA - nDe) {
        const LONG nBouton = st.clApparence.nDense(LARGEURBOUTON);
        nA = std::max(nDe, nA - 2 * nBouton);
        // Behind the last pane there is room for the button that adds one.
        const auto& clDernier =
            st.cl.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(stEntetes.tabVolets.back())];
        LONG nVus = st.cl.nReglage(REGLAGE_ENCOURS) && bBoutonNouveau(st.cl, *clDernier) ? tab.back() : 0;
        for (nPremier = nCourant; nPremier >= 0 && nVus + tab[static_cast<std::size_t>(nPremier)] <= nA - nDe;
             nPremier--)
            nVus += tab[static_cast<std::size_t>(nPremier)];
        nPremier = std::min(nPremier + 1, nCourant);
        st.AjouteZone(ZONE_VOLETPRECEDENT, -1, clCote.rc(nA, nA + nBouton, 0, stEntetes.nRangee));
        st.AjouteZone(ZONE_VOLETSUIVANT, -1, clCote.rc(nA + nBouton, nA + 2 * nBouton, 0, stEntetes.nRangee));
    }
    LONG x = nDe;
    for (int i = nPremier; i < nVolets; i++) {
        const int nRangee = i / stEntetes.nParRangee, nDansRangee = i % stEntetes.nParRangee;
        LONG xFin = x + tab[static_cast<std::size_t>(i)];
        if (bEgaux) {
            x = nDe + MulDiv(nA - nDe, nDansRangee, stEntetes.nParRangee);
            xFin = nDe + MulDiv(nA - nDe, nDansRangee + 1, stEntetes.nParRangee);
        }
        if (x >= nA) break;
        const LONG nPres = nRangee * stEntetes.nRangee;
        const int nVolet = stEntetes.tabVolets[static_cast<std::size_t>(i)];
        const RECT rc = clCote.rc(x, std::min(xFin, nA), nPres, nPres + stEntetes.nRangee);
        st.AjouteZone(ZONE_VOLET, nVolet, rc);
        if (st.cl.nReglage(REGLAGE_ENCOURS) && rc.nLargeur() >= 2 * BOUTONVOLET &&
            bBoutonFermer(st.cl, *st.cl.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(nVolet)]))
            st.AjouteZone(ZONE_BOUTON, nVolet,
                          {rc.right - BORDBOUTON - BOUTONVOLET, rc.top, rc.right - BORDBOUTON, rc.bottom});
        x = xFin;
    }
}
} // namespace

static void DisposeOnglet(const stMESURE& st)
{
    const int nCote = nGetCoteVolets(st.cl), nVolets = st.cl.nNb(eListeVivante::VOLETS);
    const CCote clCote(nCote, st.st.rcCorps);
    LONG nBandeau = 0;
    if (const stENTETES stEntetes = stMesureEntetes(st, clCote.bCouche());
        stEntetes.nParRangee && st.cl.nReglage(PROP_ATTMODEBOUTONONGLET) != SANSBANDEAU)
    {
        const int nEntetes = static_cast<int>(stEntetes.tabVolets.size());
        const int nRangees = (nEntetes + stEntetes.nParRangee - 1) / stEntetes.nParRangee;
        nBandeau = std::min<LONG>(nRangees * stEntetes.nRangee + 2, clCote.nProfondeur());
        st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, clCote.nLongueur(), 0, nBandeau));
        for (int i = 0; i < nRangees; i++)
            st.AjouteZone(ZONE_BANDEAU, i,
                          clCote.rc(0, clCote.nLongueur(), i * stEntetes.nRangee, (i + 1) * stEntetes.nRangee));
        const LONG nRetrait = std::clamp<LONG>(st.cl.nReglage(PROP_ATTDECALAGEVOLET), 0, clCote.nLongueur());
        PlaceEntetes(st, clCote, stEntetes, nRetrait, clCote.nLongueur());
    }
    st.st.rcClient = clCote.rc(0, clCote.nLongueur(), nBandeau, clCote.nProfondeur());
    for (int i = 0; i < nVolets; i++)
        st.st.tabPlaces.push_back(
            {st.cl.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(i)].pclGet(), i, st.st.rcClient});
}

namespace {
// Controls of the other panes that are on this one, too: a property of theirs lists the panes, "2,1,3".
void DessineAssocies(const stDESSIN& st, int nCourant)
{
    const std::u16string sCherche = sChaineFormatee(u",%d,", nCourant + 1).sGetChaine();
    const auto& tabVolets = st.cl.tabGet(eListeVivante::VOLETS);
    for (std::size_t i = 0; i < tabVolets.size(); i++) {
        if (static_cast<int>(i) == nCourant) continue;
        for (const auto& clEnfant : tabVolets[i]->tabGet(eListeVivante::CHAMPS)) {
            std::u16string sVolets = clEnfant->sProp(PROP_VOLETSASSOCIES).sGetChaine();
            if (sVolets.find(u',') == sVolets.npos) continue;
            std::erase(sVolets, u' ');
            if ((u"," + sVolets + u",").find(sCherche) == sVolets.npos) continue;
            const POINT pt = clEnfant->GetPosition();
            const SIZE taille = clEnfant->GetTaille();
            const LONG x = st.st.rcClient.left + pt.x, y = st.st.rcClient.top + pt.y;
            DessineVivant(*clEnfant, st.clToile.hGet(), {x, y, x + taille.cx, y + taille.cy}, true);
        }
    }
}

// The current header covers the line between the band and the pane; the others stand back from it. Buttons stand apart
// from the pane. Answers where the caption goes.
RECT rcDessineFondEntete(const stDESSIN& st, const RECT& rcEntete, bool bActif)
{
    const CCote cl(nGetCoteVolets(st.cl), rcEntete);
    const LONG nLongueur = cl.nLongueur(), nProfondeur = cl.nProfondeur();
    if (const QImage clImage = clImageObjet(st.cl, sImageEntetes(st.cl, st.clApparence)); !clImage.isNull()) {
        st.clToile.NeufImages(cl.rc(0, nLongueur, 0, nProfondeur + 2),
                              clEtatImage(clImage, bActif, st.cl.nProp(PROP_IMAGE_ETAT)), stCADRESTYLE().stDecor);
        return rcEntete;
    }
    const bool bCommun = bActif && !bEntetePropre(st.clApparence);
    stCADRESTYLE stCadre = bCommun ? st.stGetCadre(PARTIE_VOLETACTIF)
                                   : st.clApparence.stGetCadre(bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF);
    const bool bDernier = cl.bCouche() ? rcEntete.right >= st.taille.cx : rcEntete.bottom >= st.taille.cy;
    const LONG nFin = nLongueur + !bDernier; // neighbours share a line
    if (st.cl.nReglage(PROP_ATTMODEBOUTONONGLET) == MODE_BOUTONS) {
        if (bActif && stCadre.bTheme) stCadre.clFond = RGB(204, 228, 247);
        st.clToile.Cadre(cl.rc(0, nFin, 0, nProfondeur), stCadre);
        return rcEntete;
    }
    st.clToile.Cadre(cl.rc(0, nFin, bActif ? 0 : 2, nProfondeur + 3), stCadre);
    if (bActif) st.clToile.Remplit(cl.rc(1, nFin - 1, nProfondeur, nProfondeur + 3), stCadre.clFond);
    return cl.rc(0, nLongueur, bActif ? 0 : 2, nProfondeur + 2);
}

// Takes the room of the picture from that of the text, at the side that the looks give it.
void DessineImageVolet(const stDESSIN& st, const CObjetVivant& clVolet, const RECT& rcEntete, RECT& rc,
                       const stTEXTESTYLE& stTexte, bool bActif)
{
    if (!bTexteNonVide(clVolet.sProp(PROP_IMAGE))) return;
    const LONG nPlace = st.clApparence.nDense(IMAGEVOLET), nImage = st.clApparence.nDense(IMAGEVOLET - 4);
    const int nCote = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_POSITIONIMAGE);
    const bool bEmpilee =
        bImageEmpilee(st.clApparence) && rc.nHauteur() > 2 * nImage; // a height of its own may be less
    RECT rcImage = rc;
    if (bEmpilee && nCote == HAUT)
        rcImage.bottom = rc.top += nPlace;
    else if (bEmpilee)
        rcImage.top = rc.bottom -= nPlace;
    else if (nCote == DROITE)
        rcImage.left = rc.right -= nPlace;
    else
        rcImage.right = rc.left += nPlace;
    // The picture stands beside the words, unless it is apart from them, or they take all the room.
    const CXYString sTexte = clVolet.sProp(PROP_LIBELLE);
    if (!bEmpilee && bTexteNonVide(sTexte) && TailleTexte(stTexte.stPolice, sTexte).cx <= rc.nLargeur() &&
        !st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE))
    {
        const RECT rcTexte = rcGonfle(rcMots(rc, sTexte, stTexte), 2, 0);
        rcImage = rcDecale(rcImage, nCote == DROITE ? rcTexte.right - rc.right : rcTexte.left - rc.left, 0);
    }
    const CDecoupe clDecoupe(st.clToile.hGet(), rcEntete); // which may end before it
    bDessinePictoVolet(st, rcCentre(rcImage, {nImage, nImage}), clVolet, bActif);
}

void BoutonEntete(const stDESSIN& st, const RECT& rc, bool bNouveau)
{
    const auto sImage = [&](int nAttribut) { return st.clApparence.sLit(PARTIE_NOUVEAUFERMER, nAttribut); };
    const auto nEtats = [&](int nAttribut) {
        return std::max(1, st.clApparence.nLit(PARTIE_NOUVEAUFERMER, nAttribut));
    };
    const auto sCadre = sImage(ATTRIBUT_IMAGECADRENOUVEAU);
    if (bNouveau && sCadre == IMAGE_VOLETINACTIF)
        rcDessineFondEntete(st, rc, false);
    else if (bNouveau)
        bDessineImage(st, rc, sCadre, 0, IMAGE_ETIREE, nEtats(ATTRIBUT_NBETATS3));
    if (!bDessineImage(st, rc, sImage(bNouveau ? ATTRIBUT_IMAGENOUVEAU : ATTRIBUT_IMAGEFERMER), 0, IMAGE_REDUITE,
                       nEtats(bNouveau ? ATTRIBUT_NBETATS : ATTRIBUT_NBETATS2)))
        st.Croix(rc, COULEUR_AUCUNE, bNouveau);
}

void DessineEntete(const stDESSIN& st, const CObjetVivant& clVolet, const RECT& rcEntete, bool bActif)
{
    RECT rc = rcGonfle(rcDessineFondEntete(st, rcEntete, bActif), -st.clApparence.nDense(MARGEVOLET) + 2, 0);
    if (st.cl.nReglage(REGLAGE_ENCOURS) && bBoutonNouveau(st.cl, clVolet)) return BoutonEntete(st, rc, true);
    // A header that is cut off at the band's end has no room for them.
    for (int i = 0; i < nGetNbBoutons(st.cl, clVolet) && rc.nLargeur() >= BOUTONVOLET; i++, rc.right -= BOUTONVOLET)
        BoutonEntete(st, {rc.right - BOUTONVOLET + BORDBOUTON, rc.top, rc.right + BORDBOUTON, rc.bottom},
                     i == 0 && bBoutonNouveau(st.cl, clVolet));
    // The control's own colours are those of the pane that is open.
    stTEXTESTYLE stTexte = st.stGetTexteSur(rcEntete, bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF, bActif);
    const COLORREF clPropre = nResoutCouleur(static_cast<COLORREF>(clVolet.nProp(PROP_COULEUR)));
    if (clPropre <= 0xFFFFFF) stTexte.clTexte = clPropre, stTexte.bAutomatique = false;
    DessineImageVolet(st, clVolet, rcEntete, rc, stTexte, bActif);
    st.clToile.Texte(rc, clVolet.sProp(PROP_LIBELLE), stTexte,
                     st.nOptionsTexte(clVolet.nProp(PROP_ETATINITIAL) == 4 ? CToile::GRISE : 0));
    // Last: texts look at what lies under them.
    if (bActif) DessineLiseret(st, rcEntete);
}
} // namespace

RECT rcSousEntetes(const stDISPOSITION& st, int nCote, const stCADRESTYLE& stCadre)
{
    RECT rcEntetes{};
    for (const stZONEDISPOSEE& stZone : st.tabZones)
        if (stZone.nZone == ZONE_VOLET) UnionRect(&rcEntetes, &rcEntetes, &stZone.rc);
    const CCote cl(nCote, rcEntetes);
    return cl.rc(0, cl.nLongueur(), 0, cl.nProfondeur() + std::max(stCadre.arrondi.cx, stCadre.arrondi.cy));
}

static void DessineOnglet(const stDESSIN& st)
{
    const int nCote = nGetCoteVolets(st.cl), nCourant = std::max(0, st.cl.nGetNumeroVolet());
    stCADRESTYLE stCadre =
        st.stGetCadre(st.clApparence.bModifiee(PARTIE_CADREINTERNE) ? PARTIE_CADREINTERNE : PARTIE_VOLETACTIF);
    st.clToile.Cadre(st.st.rcClient, stCadre);
    if (bCadreArrondi(stCadre.nType) && st.cl.nReglage(PROP_ATTMODEBOUTONONGLET) != MODE_BOUTONS) {
        const CDecoupe clDecoupe(st.clToile.hGet(), rcSousEntetes(st.st, nCote, stCadre));
        stCadre.arrondi = {};
        st.clToile.Cadre(st.st.rcClient, stCadre);
    }
    const auto& tabVolets = st.cl.tabGet(eListeVivante::VOLETS);
    for (const stZONEDISPOSEE& stZone : st.st.tabZones)
        if (stZone.nZone == ZONE_VOLET)
            DessineEntete(st, *tabVolets[static_cast<std::size_t>(stZone.nIndice)], stZone.rc,
                          stZone.nIndice == nCourant);
    const bool bCouche = CCote(nCote, {}).bCouche();
    const auto Defile = [&](int nZone, int nImage, int nSens) {
        const RECT* prc = st.pGetZone(nZone);
        const int nEtats = std::max(1, st.clApparence.nLit(PARTIE_SUIVANTPRECEDENT, ATTRIBUT_NBETATS));
        if (prc &&
            !bDessineImage(st, *prc, st.clApparence.sLit(PARTIE_SUIVANTPRECEDENT, nImage), 0, IMAGE_REDUITE, nEtats))
            st.Fleche(*prc, nSens, st.clApparence.clLitChoisie(PARTIE_SUIVANTPRECEDENT, ATTRIBUT_COULEURFLECHE));
    };
    Defile(ZONE_VOLETPRECEDENT, ATTRIBUT_IMAGESUIVANT, bCouche ? SENS_GAUCHE : SENS_HAUT);
    Defile(ZONE_VOLETSUIVANT, ATTRIBUT_IMAGEPRECEDENT, bCouche ? SENS_DROITE : SENS_BAS);
    if (!st.bEnfants || nCourant >= static_cast<int>(tabVolets.size())) return;
    DessineVivant(*tabVolets[static_cast<std::size_t>(nCourant)], st.clToile.hGet(), st.st.rcClient, true);
    DessineAssocies(st, nCourant);
}

static const stINSCRIPTION s_stTypes{{TYPE_ONGLET, DisposeOnglet, DessineOnglet}};
