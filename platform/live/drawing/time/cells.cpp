/*
 * Provides the pieces that calendars and agendas are built from: equal columns and rows, cells
 * with lines, texts that shrink or vanish when room is short, the band with the buttons for other
 * periods, and the scroll bar. Layout functions take stMESURE and add zones; their drawing
 * counterparts take stDESSIN and look up the same zones, so layout has to come first. Functions
 * that take a RECT by reference cut their share off it, which makes the order of calls matter.
 */
#include "platform/live/drawing/time/cells.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/time/dates.h"

#include <algorithm>
#include <utility>

namespace temps {
namespace {
void TraitsCellule(const CToile& clToile, const RECT& rc, COLORREF clFond, COLORREF clTrait)
{
    // Without a colour of its own, the line is derived from the ground. A value above 0xFFFFFF is
    // no plain RGB colour, so the ground is then read from what is painted already.
    if (clTrait == COULEUR_AUCUNE)
        clTrait = clTraitSur(CL_GRILLE, clFond <= 0xFFFFFF ? clFond : clGetFondPeint(clToile.hGet(), rc));
    // Both lines lie inside the cell, at its right and bottom only, so neighbours that share an
    // edge have one line between them and not two.
    clToile.Remplit({rc.right - 1, rc.top, rc.right, rc.bottom}, clTrait);
    clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clTrait);
}
} // namespace

RECT rcColonne(const RECT& rc, int i, int n)
{
    // Multiplying before dividing makes each column end exactly where the next begins, and spreads
    // the remainder. A width of 100 in 7 columns gives edges at 0, 14, 28, 42, 57, 71, 85 and 100.
    return {rc.left + rc.nLargeur() * i / n, rc.top, rc.left + rc.nLargeur() * (i + 1) / n, rc.bottom};
}

RECT rcRangee(const RECT& rc, int i, int n)
{
    return {rc.left, rc.top + rc.nHauteur() * i / n, rc.right, rc.top + rc.nHauteur() * (i + 1) / n};
}

RECT rcPrendHaut(RECT& rc, LONG nHaut)
{
    // Moves the top of the caller's rectangle down and keeps the old one for the band. A band
    // higher than what is left takes all of it, and rc ends up empty.
    const LONG y = std::exchange(rc.top, std::min(rc.top + nHaut, rc.bottom));
    return {rc.left, y, rc.right, rc.top};
}

void Cellule(const CToile& clToile, const RECT& rc, COLORREF clFond)
{
    clToile.Remplit(rc, clFond);
    TraitsCellule(clToile, rc, clFond, COULEUR_AUCUNE);
}

void Cellule(const CToile& clToile, const RECT& rc, const CLooksTemps& clLooks, int nPartie)
{
    const stCADRESTYLE stCadre = clLooks.stGetCadre(nPartie);
    TraitsCellule(clToile, rc, stCadre.clFond, clLooks.clGetTraitCellule(nPartie));
    // One pixel less at the right and below, or the frame would cover the lines just drawn.
    clToile.Cadre({rc.left, rc.top, rc.right - 1, rc.bottom - 1}, stCadre);
}

void FondJour(const CToile& clToile, const RECT& rc, const stCADRESTYLE& stFond, const RECT& rcJour)
{
    // The frame is drawn for the whole day but clipped to this part, so that a gradient runs on
    // from one part to the next instead of starting anew.
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    clToile.Cadre(rcJour, stFond);
}

std::optional<LONG> nDecalageHeure(bool bSurTrait, bool bPremiere, LONG nPas, LONG nNom)
{
    // Centred on its line. The first name starts at its line instead, and needs a step of four
    // thirds of its height: a name of 12 is left out at a step of 15 and shown at 16.
    if (bSurTrait && !bPremiere) return -nNom / 2;
    return bSurTrait && nPas < nNom + nNom / 3 ? std::nullopt : std::optional<LONG>(0);
}

bool bRapetisse(LOGFONTW& stPolice)
{
    constexpr LONG HAUTEUR_MIN = 8;
    if (std::abs(stPolice.lfHeight) <= HAUTEUR_MIN) return false;
    // Font heights may be negative or positive, depending on what they measure; both move towards
    // zero.
    stPolice.lfHeight += stPolice.lfHeight < 0 ? 1 : -1;
    return true;
}

// Measures again after each step and stops at the smallest height even if the text is still too
// wide. Callers can't rely on it fitting; TexteEntete then leaves it out.
void Rapetisse(LOGFONTW& stPolice, const CXYString& sTexte, LONG nPlace)
{
    while (TailleTexte(stPolice, sTexte, 0, false).cx > nPlace && bRapetisse(stPolice)) continue;
}

void TexteEntete(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte)
{
    constexpr LONG MARGE = 4;
    stTexte.nV = 1;
    const LONG nLibre = rc.nLargeur() - TailleTexte(stTexte.stPolice, sTexte, 0, false).cx;
    // The margin takes at most half of the free room on either side, so it never makes a fitting
    // text too wide: with 6 pixels free it is 3 and not 4.
    if (nLibre >= 0)
        clToile.Texte(rcGonfle(rc, -std::min(MARGE, nLibre / 2), 0), sTexte, stTexte, CToile::SANSLETTREAPPEL);
}

void TexteCentre(const CToile& clToile, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte, COLORREF clTexte)
{
    stTexte.nH = 1;
    if (clTexte != COULEUR_AUCUNE) stTexte.clTexte = clTexte;
    TexteEntete(clToile, rc, sTexte, stTexte);
}

// Around the whole day; its hours stay in sight.
void CadreAujourdhui(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rcJour)
{
    if (clLooks.clGet().bCadreModifie(PARTIE_AUJOURDHUI))
        clToile.Cadre(rcJour, stSansFond(clLooks.stGetCadre(PARTIE_AUJOURDHUI)));
}

// Runs while CInterieur is being constructed, before its clipping exists, so the frame itself
// isn't cut off. What it returns is the inside that later drawing is kept to.
RECT CInterieur::rcCadre(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    return rcGonfle(st.st.rcCorps, -nGetEpaisseurCadre(stCadre), -nGetEpaisseurCadre(stCadre));
}

void DisposeBoutonsPeriode(const stMESURE& st, const RECT& rc)
{
    st.AjouteZone(ZONE_PERIODEPRECEDENTE, -1, {rc.left, rc.top, rc.left + nGetEntete(st.cl), rc.bottom});
    st.AjouteZone(ZONE_PERIODESUIVANTE, -1, {rc.right - nGetEntete(st.cl), rc.top, rc.right, rc.bottom});
}

void BoutonsPeriode(const stDESSIN& st, const CLooksTemps& clLooks)
{
    const stTEXTESTYLE stBoutons = clLooks.stGetTexte(PARTIE_SUIVANTPRECEDENT);
    for (const bool bSuivant : {false, true}) {
        const RECT* prc = st.pGetZone(bSuivant ? ZONE_PERIODESUIVANTE : ZONE_PERIODEPRECEDENTE);
        // The two zones are added together, so if one is missing there are no buttons to draw.
        if (!prc) return;
        const RECT& rcBouton = *prc;
        if (st.clApparence.bCadreModifie(PARTIE_SUIVANTPRECEDENT))
            st.clToile.Cadre(rcGonfle(rcBouton, -3, -3), clLooks.stGetCadre(PARTIE_SUIVANTPRECEDENT));
        const int nImage = bSuivant ? ATTRIBUT_IMAGESUIVANT : ATTRIBUT_IMAGEPRECEDENT;
        // The arrow is drawn only when no image could be.
        if (!bDessineImage(st, rcBouton, st.clApparence.sLit(PARTIE_SUIVANTPRECEDENT, nImage), 0, IMAGE_REDUITE))
            st.Fleche(rcBouton, bSuivant ? SENS_DROITE : SENS_GAUCHE, stBoutons.clChoisie());
    }
}

void BandeauPeriode(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const CXYString& sTitre)
{
    const int nPartie = st.cl.nGetType() == TYPE_AGENDA ? PARTIE_JOURSSEMAINE : PARTIE_MOIS; // agendas have no other
    Cellule(st.clToile, rc, clLooks, nPartie);
    // The title may reach 6 pixels into each button's place: with buttons 26 wide it is inset by
    // 20.
    const RECT rcTitre = rcGonfle(rc, -nGetEntete(st.cl) + 6, 0);
    stTEXTESTYLE stTitre = clLooks.stGetTexte(nPartie);
    if (nPartie != PARTIE_MOIS) stTitre.stPolice.lfWeight = FW_BOLD;
    Rapetisse(stTitre.stPolice, sTitre, rcTitre.nLargeur());
    if (clLooks.bLibelle(PARTIE_MOIS)) TexteEntete(st.clToile, rcTitre, sTitre, stTitre);
    BoutonsPeriode(st, clLooks);
}

// Digits leave a quarter of their line free.
LONG nHauteurChiffres(const CLooksTemps& clLooks, int nPartie)
{
    // At least 1, since the month grid divides by it. A line of 16 gives 12.
    return std::max<LONG>(TailleTexte(clLooks.stGetTexte(nPartie).stPolice, u"8").cy * 3 / 4, 1);
}

void DisposeDefilement(const stMESURE& st, RECT& rc, const std::function<LONG(const RECT&)>& nGetTotal)
{
    const bool bCouche = bEnColonnes(st.cl);
    const LONG nVisible = bCouche ? rc.nLargeur() : rc.nHauteur();
    // Without a bar, neither rc nor the size of the content is touched.
    if (!st.bAvecAscenseur(bCouche ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT, nGetTotal(rc) > nVisible)) return;
    const RECT rcBarre =
        CCote(bCouche ? CCote::BAS : CCote::DROITE, rc).rc(0, nVisible, 0, nGetLargeurAscenseur(st.clApparence));
    (bCouche ? rc.bottom : rc.right) = bCouche ? rcBarre.top : rcBarre.left;
    // Asked again because rc has just become narrower across, which may change the total. nVisible
    // still holds, as the bar takes nothing along the direction of scrolling.
    const LONG nTotal = nGetTotal(rc);
    (bCouche ? st.st.tailleContenu.cx : st.st.tailleContenu.cy) = nTotal;
    st.AjouteAscenseur(bCouche ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, rcBarre, nTotal, nVisible);
}

LONG nGetDefilement(const stDESSIN& st) // of the resources or hours
{
    // Has to choose the direction as DisposeDefilement does, or it would ask for a bar that was
    // never added.
    return st.nGetDefilement(bEnColonnes(st.cl) ? ZONE_ASCENSEURH : ZONE_ASCENSEURV);
}
} // namespace temps
