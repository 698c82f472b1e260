/*
 * Lays out and draws a month as seven columns of days and up to six rows of weeks. stGRILLEMOIS
 * works out which weeks fit and where each day lies. DisposeCalendrier turns those places into
 * zones, and DessineCalendrier builds the same grid again from the body and the zone of the today
 * button, so that what is drawn lies where the zones are. DessineMois draws the names of the days,
 * picks the part of the looks for each day and leaves its painting to a callback.
 */
#include "platform/live/drawing/time/calendars.h"

#include "platform/live/drawing/time/dates.h"

#include <algorithm>

namespace temps {
stGRILLEMOIS::stGRILLEMOIS(const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc)
    : clMontree(clDateMontree(cl)), clPremier(clDebutSemaine(cl, clMontree.addDays(1 - clMontree.day()))), rcJours(rc)
{
    // A height of 0 in the looks means that none is set; the usual line plus 4 pixels is taken
    // then.
    const int nHaut = std::clamp(clLooks.clGet().nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX);
    rcNoms = rcPrendHaut(rcJours, nHaut ? nHaut : nGetLigne(cl) + 4);
    // At least one week is kept, however low the place is; nHauteurChiffres never returns 0, so
    // the division holds.
    nNombre = std::clamp<int>(rcJours.nHauteur() / nHauteurChiffres(clLooks, PARTIE_LIGNEPAIRE), 1, SEMAINES);
    // The weeks begin with the first one unless the shown day would fall below the last row. With
    // room for 3 weeks and a day 25 days after clPremier, its week is 25 / 7 = 3 and nDebut
    // becomes 3 + 1 - 3 = 1, so weeks 1 to 3 are shown. With room for all six, nDebut is 0.
    nDebut = std::clamp(static_cast<int>(clPremier.daysTo(clMontree)) / 7 + 1 - nNombre, 0, SEMAINES - nNombre);
}

void DessineMois(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcMois, const char* pszMasqueJours,
                 const std::function<void(const RECT&, QDate, int, int)>& fJour)
{
    const stGRILLEMOIS stGrille(st.cl, clLooks, rcMois);
    const RECT &rcNoms = stGrille.rcNoms, &rc = stGrille.rcJours;
    // When the looks ask for a selection to be seen, the day after the shown one stands in for the
    // real selection.
    const QString sChoisis =
        clLooks.bMontreChoisi() ? stGrille.clMontree.addDays(1).toString(FORMAT_JOUR) : sJoursChoisis(st.cl);
    st.clToile.Cadre(rcNoms, clLooks.stGetCadre(PARTIE_JOURSSEMAINE));
    const stTEXTESTYLE stNoms = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    const auto sNom = [&](int i) { return sFormateDate(st.cl, stGrille.clPremier.addDays(i), pszMasqueJours); };
    // sNom refers to the mask itself, so once one name is too wide, the rest of this loop and the
    // drawing below use initials.
    for (int i = 0; i < 7; i++) // all have their initials where one of the names doesn't fit
        if (TailleTexte(stNoms.stPolice, sNom(i), 0, false).cx > rcColonne(rcNoms, i, 7).nLargeur())
            pszMasqueJours = "L";
    for (int i = 0; i < 7 && clLooks.bLibelle(PARTIE_JOURSSEMAINE); i++) {
        const RECT rcNom = rcColonne(rcNoms, i, 7);
        TexteEntete(st.clToile, rcNom, sNom(i), clLooks.stLisible(stNoms, st.clToile, rcNom));
    }
    st.clToile.Remplit({rc.left, rc.top - 1, rc.right, rc.top}, clLooks.clGetTrait());
    stGrille.PourJours([&](const RECT& rcJour, QDate clDate, int nSemaine) {
        const bool bHorsMois = clDate.month() != stGrille.clMontree.month();
        // Weeks count from 0, so the first one has the looks of an odd row. The number belongs to
        // the week and not to its place on screen, so a week keeps its colour when those before it
        // are left out.
        const int nLigne = nSemaine % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE,
                  nJour = nGetPartieJour(st.cl, clDate);
        // The first match wins: a selected day looks selected even outside the month, and a day
        // outside the month shows nothing of its own part.
        const int nPartie = sChoisis.contains(clDate.toString(FORMAT_JOUR)) ? PARTIE_SELECTION
                            : bHorsMois                                     ? PARTIE_HORSMOIS
                            : nJour                                         ? nJour
                                                                            : nLigne;
        fJour(rcJour, clDate, nPartie, nLigne);
    });
}

namespace {
RECT rcMoisCalendrier(const RECT& rc) { return rcGonfle(rc, -2, -1); }

// The days of a calendar are items, whose indices are their dates.
void DisposeCalendrier(const stMESURE& st)
{
    const CLooksTemps clLooks(st.cl);
    RECT rc = st.st.rcCorps;
    DisposeBoutonsPeriode(st, rcPrendHaut(rc, nGetEntete(st.cl)));
    stGRILLEMOIS stGrille(st.cl, clLooks, rcMoisCalendrier(rc));
    if (st.cl.nReglage(PROP_ATTBOUTONAUJOURDHUI)) { // where it leaves room for all weeks
        const auto stDessus = [&](LONG nBouton) {
            return stGRILLEMOIS(st.cl, clLooks, rcMoisCalendrier({rc.left, rc.top, rc.right, rc.bottom - nBouton}));
        };
        LONG nBouton = std::min<LONG>(nGetEntete(st.cl), rc.nHauteur());
        // The button is tried at its full height first, and is given up altogether if fewer than
        // six weeks would remain.
        stGRILLEMOIS stMois = stDessus(nBouton);
        if (stMois.nNombre == stGRILLEMOIS::SEMAINES) {
            // Lower where they would touch each other.
            const LONG nSemaine = nHauteurChiffres(clLooks, PARTIE_LIGNEPAIRE) + 2,
                       nManque = stGRILLEMOIS::SEMAINES * nSemaine - stMois.rcJours.nHauteur(),
                       nMin = std::min(nBouton, TailleTexte(clLooks.stGetTexte(PARTIE_BOUTON).stPolice, u"Ag").cy + 2);
            // The button gives up what the rows lack, down to the height of its text plus 2. With
            // digits 12 high, six rows want 6 * 14 = 84; if 78 are left above a button of 26, it
            // shrinks to 20. The new height is stored in nBouton because the zone below needs it
            // too.
            if (nManque > 0) stMois = stDessus(nBouton = std::max(nMin, nBouton - nManque));
            stGrille = stMois;
            st.AjouteZone(ZONE_AUJOURDHUI, -1, {rc.left, rc.bottom - nBouton, rc.right, rc.bottom});
        }
    }
    stGrille.PourJours([&](const RECT& rcJour, QDate clDate, int) {
        st.AjouteZone(ZONE_ITEM, clDate.toString(FORMAT_JOUR).toInt(), rcJour);
    });
}

void DessineCalendrier(const stDESSIN& st)
{
    // Must stay a named variable: its clipping is meant to last for all the drawing that follows.
    const CInterieur clInterieur(st);
    const CLooksTemps clLooks(st.cl);
    RECT rc = st.st.rcCorps;
    st.clToile.Cadre(rc, clLooks.stGetCadre(PARTIE_DEFAUT));
    const QString sMasque = sMasqueOu(st.cl.sReglage(PROP_AFFFORMATAFFICHAGEMOIS), "Mmmm AAAA");
    const CXYString sMois = sFormateDate(st.cl, clDateMontree(st.cl), sMasque);
    // Only a mask with MMMM in capitals gives a title in capitals; the default one doesn't.
    BandeauPeriode(st, clLooks, rcPrendHaut(rc, nGetEntete(st.cl)),
                   sMasque.contains(u"MMMM") ? sDepuisQt(sVersQt(sMois).toUpper()) : sMois);
    // The grid has to end where the button begins, as it did in the layout; otherwise the days
    // would be drawn beside their zones.
    if (const RECT* prc = st.pGetZone(ZONE_AUJOURDHUI)) {
        rc.bottom = prc->top;
        st.clToile.Remplit({rc.left, rc.bottom, rc.right, rc.bottom + 1}, clLooks.clGetTrait());
        st.clToile.Cadre(rcGonfle(*prc, -1, -1), clLooks.stGetCadre(PARTIE_BOUTON));
        stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_BOUTON);
        stTexte.nH = stTexte.nV = 1;
        st.clToile.Texte(rcGonfle(*prc, -4, 0), st.cl.sReglage(PROP_ATTLIBELLEAUJORDHUI), stTexte,
                         CToile::SANSLETTREAPPEL); // shortened if need be
    }
    // Taken from the narrowest column, as columns may differ by a pixel, so that the digits get
    // the same room on each day.
    const LONG nPlace = rcMoisCalendrier(rc).nLargeur() / 7 - 2;
    DessineMois(st, clLooks, rcMoisCalendrier(rc), "L", [&](const RECT& rcJour, QDate clDate, int nPartie, int nLigne) {
        const bool bHorsMois = nPartie == PARTIE_HORSMOIS;
        if (bHorsMois && st.cl.nReglage(PROP_ATTHORSMOISMASQUE)) return;
        // The part falls back to that of the row here, before the comparison with nLigne below, so
        // that such a day is treated as an ordinary one.
        if (bHorsMois && !st.cl.nReglage(PROP_ATTHORSMOISSTYLE)) nPartie = nLigne;
        // The ground of the row fills the whole cell, since the frame of the day is drawn a pixel
        // further in and would leave a gap around it.
        st.clToile.Cadre(rcJour, clLooks.stGetFond({nLigne}));
        stCADRESTYLE stCadre = clLooks.stGetCadre(nPartie);
        if (nPartie == nLigne) stCadre = stSansFond(stCadre);                           // the ground is there already
        const bool bEcart = rcJour.nHauteur() > nHauteurChiffres(clLooks, nPartie) + 2; // else it would be too low
        st.clToile.Cadre(rcGonfle(rcJour, -1, -bEcart), stCadre);
        stTEXTESTYLE stTexte = clLooks.stGetTexte(nPartie, nLigne);
        Rapetisse(stTexte.stPolice, u"30", nPlace); // all alike
        TexteCentre(st.clToile, rcJour, sChaineFormatee(u"%d", clDate.day()),
                    clLooks.stLisible(stTexte, st.clToile, rcJour));
    });
}

// Both functions are local to this file, so this entry is what makes them reachable for the type.
const stINSCRIPTION s_stTypes{{TYPE_CALENDRIER, DisposeCalendrier, DessineCalendrier}};
} // namespace
} // namespace temps
