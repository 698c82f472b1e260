// Plannings and time lines: resources with their appointments, along a scale or, in plannings, with the days down.
// Gantt charts outside of tables have their place here, too.

#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/time/appointments.h"
#include "platform/live/drawing/time/cells.h"
#include "platform/live/drawing/time/dates.h"
#include "platform/live/drawing/time/gantt_charts.h"
#include "platform/live/drawing/time/scales.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/settings.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace temps {
namespace {
constexpr COLORREF CL_REGLETTE = RGB(222, 72, 60);
// From this height on, a band above a day bears the day's name; a lower one only parts the days,
// and the name goes beside the grid. nGetHauteurRupture and NommeJoursEnLignes both decide by it,
// so they have to keep to the same value.
constexpr int BANDE_NOMMEE = 14;
constexpr LONG ECART_NOM = 5; // of a day or a resource, at both sides

// ---- Resources ------------------------------------------------------------------------------------------------------

// The rows or columns of the resources, and where their events are. Rows grow until each title can be read, as they can
// be scrolled.
constexpr SIZE MARGE_EVENEMENT{1, 2};

// The result of the layout for one resource. nDebut counts across the days, from the first
// resource and without scrolling, while the places count along the days from the start of the
// grid. Timed events are in tabPlaces, all-day ones in tabJournees, and each list is divided into
// parts by itself.
struct stRESSOURCE
{
    LONG nDebut, nBande = 0; // of a row; days have theirs in columns
    std::vector<stPLACE> tabPlaces, tabJournees;
};

// LIGNES_MAX counts in title heights. It limits the room first asked for beside an event and the
// parts that titles may cause in a row, and tells from which width on a day is a wide one.
constexpr LONG LIGNES_MAX = 5, MARGES_TITRE = 10; // at both sides
SIZE GetTailleTitre(const CXYString& sTitre, const CLooksTemps& clLooks, LONG nLargeur)
{
    return TailleTexte(clLooks.stGetTexte(PARTIE_RENDEZVOUS).stPolice, sTitre, nLargeur, false);
}
// The margins are included, so the answer can be compared with the length of an event. A width of
// 0 measures the title in one line; a width of 1 makes it break wherever it can, which leaves the
// length of its longest word.
LONG nGetLongueurTitre(const CXYString& sTitre, const CLooksTemps& clLooks, LONG nLargeur = 0)
{
    return GetTailleTitre(sTitre, clLooks, nLargeur).cx + MARGES_TITRE;
}

// The constructor does the whole layout, and afterwards the object is only read. Layout and
// drawing each build their own, so they agree only as long as both pass the rectangle of all days,
// not just the visible part, and the same nRupture.
class CRessources
{
public:
    // A day is made up of the band above it, the band of all-day events and the hours. With 120
    // for the day, 14 for nRupture and 20 for m_nBande, 86 are left for the hours. In rows both
    // bands are 0 here, as days have none of their own there, and the hours take the whole day.
    CRessources(const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rcGrille, LONG nRupture)
        : m_cl(cl),
          m_clHeures(cl),
          m_dJour(dGetTailleCase(cl, rcGrille, nRupture)),
          m_nJour(static_cast<LONG>(m_dJour)),
          m_nBande(bEnColonnes(cl) ? nGetBandeJournee(cl, m_nJour - nRupture) : 0),
          m_dHeures(m_dJour - static_cast<double>(nRupture + m_nBande)),
          m_nPas(cl.nGetType() == TYPE_TIMELINE ? nGetPasTimeLine(cl, rcGrille.nLargeur()) : 1)
    {
        const bool bColonnes = bEnColonnes(cl), bEntiers = bJoursEntiers(cl),
                   bSuperpose = !bColonnes && cl.nReglage(PROP_ATTMODESUPERPOSEVENEMENT); // nobody makes room there
        const CPositions clPositions(cl);
        // The drawing takes MARGE_EVENEMENT off both ends of a timed event, so the minimum adds it
        // twice, and EPAISSEUR_MIN is left of even the shortest. Along the days that is cy in
        // columns and cx in rows.
        const LONG nMini = EPAISSEUR_MIN + 2 * (bColonnes ? MARGE_EVENEMENT.cy : MARGE_EVENEMENT.cx),
                   nTaille = nGetTailleRessource(cl, rcGrille), nTitre = nGetHauteurTitre(clLooks),
                   nFin = bColonnes ? rcGrille.nHauteur() : rcGrille.nLargeur(),
                   nBande = nGetBandeJournee(cl, bColonnes ? m_nJour - nRupture : nTaille);
        LONG nDebut = 0;
        for (const auto& clRessource : cl.tabGet(eListeVivante::ITEMS)) {
            // The reference holds only until the next emplace_back, which may move the table;
            // nothing in this pass of the loop adds another resource.
            stRESSOURCE& st = m_tab.emplace_back(nDebut);
            const auto& tabItems = clRessource->tabGet(eListeVivante::ITEMS);
            for (std::size_t i = 0; i < tabItems.size(); ++i) {
                // With bEntiers an event is shown over whole days, yet whether it belongs into the
                // band is decided by dPeriode, its real period. Testing dVue instead would judge a
                // short appointment by its widened days.
                const auto dPeriode = clPositions.GetPeriode(*tabItems[i]),
                           dVue = bEntiers ? GetJours(dPeriode) : dPeriode;
                if (!m_clHeures.bMontre(dVue)) continue;
                const auto [nDe, nA] = GetEtendue(dVue);
                const LONG nApres = std::max(nA, nDe + nMini);
                // Events wholly before or after the grid are dropped here. stPLACE keeps the index
                // in tabItems, so the places may have gaps in their numbers and still find their
                // items.
                if (nDe >= nFin || nApres <= 0) continue;
                const stPLACE stIci{i, nDe, nApres};
                if (!nBande || !bDansBandeJournee(cl, dPeriode))
                    st.tabPlaces.push_back(
                        bSuperpose ? stIci : stAvecTitre(stIci, tabItems[i]->sProp(PROP_LIBELLE), clLooks, nFin));
                else if (!bColonnes)
                    st.tabJournees.push_back(stIci);
                else
                    for (LONG n = std::max<LONG>(nDe / m_nJour, 0) * m_nJour; n < std::min(nA, nFin); n += m_nJour)
                        st.tabJournees.push_back({i, n, n + m_nBande});
            }
            // Titles beside their events already belong to the places, so the sharing keeps other
            // events off them. The steps that follow move the ends of places and read nNb, which
            // is why each needs a sharing before it and, if it changed something, another one
            // after it.
            Partage(cl, st.tabPlaces);
            if (!bColonnes && !bSuperpose && bEcarteTitres(st.tabPlaces, tabItems, clLooks, nTaille - nBande, nFin))
                Partage(cl, st.tabPlaces);
            // Titles from one thin day to the next would need ever more parts; those of a wide one have what they need.
            const bool bLarges = !bColonnes && m_nJour >= LIGNES_MAX * nTitre;
            // In columns a part shall stay at least two title heights wide: a resource of 120 with
            // titles of 15 allows 4 parts. Events that need more lose the titles beside them, but
            // not their places.
            if (!bLarges && bRetireTitres(st.tabPlaces, bColonnes ? nTaille / (2 * nTitre) : LIGNES_MAX))
                Partage(cl, st.tabPlaces);
            Partage(cl, st.tabJournees);
            LONG nVoulue = 0;
            if (!bColonnes) {
                // The band of a row grows with the all-day events that lie side by side in it.
                // Without a band for the control it stays 0, and tabJournees is empty.
                st.nBande = nBande ? std::max(nBande, nGetNbParts(st.tabJournees) * nTitre) : 0;
                const LONG nHeures = nGetNbParts(st.tabPlaces) * nTitre;
                // One layer of events without a band asks for nothing, so the row keeps its usual
                // height. Three layers with titles of 15 ask for 45 and twice the margin of 2,
                // which makes 49; a row of 40 grows to that, one of 60 stays.
                nVoulue = st.nBande + (nHeures > nTitre || nBande ? nHeures + 2 * MARGE_EVENEMENT.cy : 0);
            }
            const LONG nRangee = std::max(nTaille, nVoulue);
            // This has to come last: it needs the final parts and the final height of the row. It
            // changes lengths only, within the room that the others leave, so the parts needn't be
            // shared again.
            if (!bColonnes) PlaceTitres(st.tabPlaces, tabItems, clLooks, nRangee - st.nBande, nFin);
            nDebut += nRangee;
        }
        m_nTotal = nDebut;
    }

    LONG nGetDebut(std::size_t nRessource) const
    {
        // An index behind the last resource answers the total. Callers rely on this when they take
        // nGetDebut(i + 1) as the end of resource i.
        return nRessource < m_tab.size() ? m_tab[nRessource].nDebut : m_nTotal;
    }
    LONG nGetTotal() const { return m_nTotal; }
    // The index isn't checked; it has to be one of the items of the control for which this was
    // built.
    const stRESSOURCE& stGet(std::size_t nRessource) const { return m_tab[nRessource]; }

    // Of a period along the days. The hours of a day lie below its bands; one that ends with a day doesn't reach into
    // the band of the next.
    std::pair<LONG, LONG> GetEtendue(std::pair<double, double> dJours) const
    {
        // A start belongs to the day that begins there, an end to the day before. With days of
        // 100, a band of 20 and 80 for the hours, a start at 1.5 gives 100 + 20 + 40 = 160. An end
        // at 2.0 counts as the end of day 1 and gives 200; with floor it would be 220, below the
        // band of day 2.
        const auto n = [&](double d, bool bFin) {
            d = m_cl.nGetType() == TYPE_PLANNING ? m_clHeures.dPlace(d) : d / m_nPas;
            const double dJour = bFin ? std::ceil(d) - 1 : std::floor(d);
            // Periods may lie far outside of the grid. The limits keep the cast within the range
            // of LONG, and the order of starts and ends is kept.
            return static_cast<LONG>(std::clamp(dJour * m_dJour + m_nBande + (d - dJour) * m_dHeures, -1e9, 1e9));
        };
        return {n(dJours.first, false), n(dJours.second, true)};
    }

private:
    // The highest nNb of the places; it is 0 for an empty list, which then asks for no height.
    static LONG nGetNbParts(const std::vector<stPLACE>& tab)
    {
        std::size_t nParts = 0;
        for (const stPLACE& st : tab) nParts = std::max(nParts, st.nNb);
        return static_cast<LONG>(nParts);
    }

    // An event that is too short for its title, as an hour in a narrow day, has it beside it: after it, or else before
    // it. In a low day, where not each would have that room, it is as high as its title; one that is too low for that
    // lets it go on into the next days.
    stPLACE stAvecTitre(stPLACE st, const CXYString& sTitre, const CLooksTemps& clLooks, LONG nFin,
                        bool bTropBas = false) const
    {
        constexpr LONG LIGNES_MIN = 3;
        const bool bColonnes = bEnColonnes(m_cl);
        // nMots is the length from which on an event can bear its title in several lines: its
        // longest word has to fit, and it must measure at least three title heights.
        const LONG nLigne = nGetHauteurTitre(clLooks), nHaute = nLigne + 2 * MARGE_EVENEMENT.cy,
                   nMots = std::max(nGetLongueurTitre(sTitre, clLooks, 1), LIGNES_MIN * nLigne);
        // bTropBas leaves out the test for nMots. bEcarteTitres sets it for events that are long
        // enough, but whose part of the row is too low for several lines.
        if (sTitre.bEstVide() || (!bTropBas && st.nA - st.nDe >= nMots)) return st; // the words stand below each other
        // In a day that is high enough the title may not leave the hours of that day. With days of
        // 100, a band of 20 and an event at 250, the limits are 220 and 300. Otherwise the whole
        // grid is open to it.
        const bool bDansJour = bColonnes && m_nJour >= nHaute;
        const LONG nTitre = bColonnes ? nLigne : std::min(nGetLongueurTitre(sTitre, clLooks), LIGNES_MAX * nLigne),
                   nDebut = bDansJour ? st.nDe / m_nJour * m_nJour + m_nBande : 0,
                   nFinIci = bDansJour ? nDebut + static_cast<LONG>(m_dHeures) : nFin;
        if (st.nA - st.nDe >= nTitre) return st;
        if (bDansJour && m_dHeures < static_cast<double>(3 * nLigne)) {
            // The event grows downwards first and, where the day ends, upwards. With hours from 0
            // to 40 and nHaute 19, one from 30 to 34 first ends at 40 and then starts at 21.
            // Neither nTitreAvant nor nTitreApres is set, so the title is drawn on the event
            // itself.
            st.nA = std::max(st.nA, std::min(st.nDe + nHaute, nFinIci));
            st.nDe = std::max(nDebut, std::min(st.nDe, st.nA - nHaute));
            return st;
        }
        // After the event is preferred; before it is taken only if more room is there. With a grid
        // of 500, a title of 75 and an event from 440 to 450, only 50 are left after it, so the
        // place becomes 365 to 450 with 75 for nTitreAvant.
        const LONG nApres = nFinIci - st.nA, nAvant = st.nDe - nDebut,
                   nPlace = std::min(nTitre, std::max(nApres, nAvant));
        // A title that could show less than two title heights of its length, or less than itself
        // if it is shorter, isn't worth the room.
        if (nPlace < std::min(nTitre, 2 * nLigne)) return st;
        // The place grows by the title, and the matching field remembers by how much. So the event
        // itself always lies from nDe + nTitreAvant to nA - nTitreApres, and the later steps and
        // the drawing get it back that way. Only one of both fields is set.
        if (nPlace <= nApres)
            st.nA += st.nTitreApres = nPlace;
        else
            st.nDe -= st.nTitreAvant = nPlace;
        return st;
    }

    // Whether the whole title fits on its event, in one line or in several.
    static bool bSurEvenement(const CXYString& sTitre, const CLooksTemps& clLooks, LONG nLargeur, LONG nPart)
    {
        constexpr LONG MARGES = 8; // above and below its lines
        // One line needs only the length. Several need the longest word to fit in the length, and
        // all lines, broken at the width without margins, to fit in the height of the part.
        return nGetLongueurTitre(sTitre, clLooks) <= nLargeur ||
               (nGetLongueurTitre(sTitre, clLooks, 1) <= nLargeur &&
                GetTailleTitre(sTitre, clLooks, nLargeur - MARGES_TITRE).cy <= nPart - MARGES);
    }

    // Moves titles beside their events whose words would have stood below each other, where the others leave no room
    // for that.
    bool bEcarteTitres(std::vector<stPLACE>& tab, const CObjetVivant::TabVivants& tabItems, const CLooksTemps& clLooks,
                       LONG nRangee, LONG nFin) const
    {
        bool bEcarte = false;
        for (stPLACE& st : tab) {
            const CXYString sTitre = tabItems[st.nItem]->sProp(PROP_LIBELLE);
            // An event that has the row for itself keeps its title, as does one whose title
            // already stands beside it. nNb comes from the sharing before this; being at least 2
            // here, it can also be divided by.
            if (st.nNb < 2 || st.nTitreAvant || st.nTitreApres ||
                bSurEvenement(sTitre, clLooks, st.nA - st.nDe, nRangee / static_cast<LONG>(st.nNb)))
                continue;
            const stPLACE stEcartee = stAvecTitre(st, sTitre, clLooks, nFin, true);
            // stAvecTitre may find no room and answer the place as it was. Only a real change asks
            // the caller for another sharing.
            bEcarte |= stEcartee.nDe != st.nDe || stEcartee.nA != st.nA;
            st = stEcartee;
        }
        return bEcarte;
    }

    // Takes titles away from events that would need more parts for them, as one event after the other in thin days.
    static bool bRetireTitres(std::vector<stPLACE>& tab, LONG nPartsMax)
    {
        bool bRetire = false;
        for (stPLACE& st : tab) {
            if (static_cast<LONG>(st.nNb) <= nPartsMax || (!st.nTitreAvant && !st.nTitreApres)) continue;
            // exchange answers the room of the title and clears the field in one step, so the
            // place shrinks back to the event and isn't shortened twice. All events with too many
            // neighbours lose theirs in the same pass, as nNb is only renewed by the next sharing.
            st.nDe += std::exchange(st.nTitreAvant, 0);
            st.nA -= std::exchange(st.nTitreApres, 0);
            bRetire = true;
        }
        return bRetire;
    }

    // A title has all the room beside its event that the others in its part of the row leave, and so have those that
    // would be cut on their events, if they fit there.
    static void PlaceTitres(std::vector<stPLACE>& tab, const CObjetVivant::TabVivants& tabItems,
                            const CLooksTemps& clLooks, LONG nRangee, LONG nFin)
    {
        // Whether two parts of a row overlap, though they may be counted in different numbers of
        // parts. Multiplying crosswise avoids fractions: part 0 of 2 and part 2 of 3 don't meet,
        // as 2 * 2 isn't below 1 * 3, but part 1 of 2 and part 2 of 3 do. Parts that only touch
        // don't count.
        const auto bSeCroisent = [](const stPLACE& a, const stPLACE& b) {
            return a.nPart * b.nNb < (b.nPart + 1) * a.nNb && b.nPart * a.nNb < (a.nPart + 1) * b.nNb;
        };
        // The places change while the loop runs: a later event sees the titles that earlier ones
        // have been given, and so doesn't take the same room a second time.
        for (stPLACE& st : tab) {
            const CXYString sTitre = tabItems[st.nItem]->sProp(PROP_LIBELLE);
            const LONG nVoulue = nGetLongueurTitre(sTitre, clLooks);
            const bool bACote = st.nTitreAvant || st.nTitreApres;
            if (!bACote && bSurEvenement(sTitre, clLooks, st.nA - st.nDe, nRangee / static_cast<LONG>(st.nNb)))
                continue;
            // The event without its title. The room is measured anew from here, as the first
            // attempt had limited the title to LIGNES_MAX title heights and knew nothing of the
            // neighbours.
            const LONG nDe = st.nDe + st.nTitreAvant, nA = st.nA - st.nTitreApres;
            LONG nAvant = nDe, nApres = nFin - nA;
            for (const stPLACE& stAutre : tab) {
                if (&stAutre == &st || !bSeCroisent(st, stAutre)) continue;
                // An event that lies over this one goes on there.
                if (stAutre.nDe < nDe) nAvant = std::min(nAvant, std::max<LONG>(nDe - stAutre.nA, 0));
                // The room ends where the next event or its title begins. One that starts within
                // this event but ends later gives a negative distance, which counts as no room.
                if (stAutre.nA > nA) nApres = std::min(nApres, std::max<LONG>(stAutre.nDe - nA, 0));
            }
            // A title that stands before its event may be scrolled out by half: only the last days have it there.
            const bool bAvant = st.nTitreAvant || (nVoulue > nApres && nVoulue <= nAvant && nApres == nFin - nA);
            // A title that lies on its event and fits on neither side stays where it is and is cut
            // there, which shows more than a short piece beside it.
            if (!bACote && !bAvant && nVoulue > nApres) continue;
            st.nTitreAvant = bAvant ? std::min(nVoulue, nAvant) : 0;
            st.nTitreApres = bAvant ? 0 : std::min(nVoulue, nApres);
            st.nDe = nDe - st.nTitreAvant;
            st.nA = nA + st.nTitreApres;
        }
    }

    // The members are initialised in the order in which they stand here: m_nBande takes m_nJour,
    // and m_dHeures takes m_dJour and m_nBande, so moving one would read a value that isn't set
    // yet. m_dJour keeps its fraction, as otherwise the error would grow with each day. The
    // control is only referred to and has to outlive this object.
    const CObjetVivant& m_cl;
    const stHEURES m_clHeures;
    const double m_dJour;
    const LONG m_nJour, m_nBande;
    const double m_dHeures;
    const LONG m_nPas;
    LONG m_nTotal;
    std::vector<stRESSOURCE> m_tab;
};

// ---- Places ---------------------------------------------------------------------------------------------------------

LONG nGetLargeurEntete(const stMESURE& st)
{
    if (st.cl.nGetType() == TYPE_GANTT) return 0;
    return st.cl.nReglage(PROP_ATTLARGEURZONERESAUTO) ? nGetLargeurRessources(st.cl)
                                                      : nGetTaille(st.cl, PROP_ATTLARGEURZONERESINITIALE, 0);
}

// The mask of days that lie below each other.
QString sMasqueJours(const CObjetVivant& cl)
{
    QString sMasque = sMasqueOu(cl.sProp(PROP_MASQUETITREDATE), "JJJ JJ");
    if (sMasque.contains(u'|')) sMasque = "JJJ JJ"; // a mask for a scale in several lines
    return sAvecMois(cl, sMasque, "", " mmmm");
}

// Beside the grid, for the names of the days, unless they are so long that they go on above it.
LONG nGetLargeurNomsJours(const stMESURE& st)
{
    // 4 and 7 have no common divisor, so any seven samples in a row fall on seven different days
    // of the week, and they span less than 28 days.
    constexpr int ANNEE = 366, PAS = 4; // meets each day of the week in each month
    const LONG nUsuelle = st.clApparence.nDense(72);
    if (st.cl.nGetType() != TYPE_PLANNING) return nUsuelle;
    const CLooksTemps clLooks(st.cl);
    const stTEXTESTYLE stJours = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    const QString sMasque = sMasqueJours(st.cl);
    LONG cx = 0;
    for (int i = 0; i < ANNEE; i += PAS) {
        const QDate clDate = clDateMontree(st.cl).addDays(i);
        const stTEXTESTYLE stTexte = clLooks.stGetTitreJour(nGetPartieJour(st.cl, clDate), stJours);
        cx = std::max(cx, TailleTexte(stTexte.stPolice, sFormateDate(st.cl, clDate, sMasque)).cx + 2 * ECART_NOM);
    }
    // In a body of 300, names of up to 100 widen the margin. Longer ones leave it at the usual
    // width, so that one long mask doesn't take the grid's room.
    return cx > st.st.rcCorps.nLargeur() / 3 ? nUsuelle : std::max(nUsuelle, cx);
}

LONG nGetRupture(const stDESSIN& st)
{
    // DisposeEchelle adds this zone only in columns and only if the band has a height. Without it
    // the answer is 0, the same value with which the layout was made.
    const RECT* prc = st.pGetZone(ZONE_RUPTUREJOUR);
    return prc ? prc->nHauteur() : 0;
}

LONG nGetLongueurJours(const CObjetVivant& cl, const RECT& rc)
{
    return bEnColonnes(cl) ? rc.nHauteur() : rc.nLargeur();
}

// The day with which a planning opens: the one that its records or its buttons chose, or one before it from which on
// further appointments are seen, too.
QDate clPremierVu(const CObjetVivant& cl, int nJoursVus)
{
    const QDate clDepart = clDateReglage(cl, REGLAGE_JOURDEPART).date(),
                clPremier = clDateReglage(cl, REGLAGE_PREMIERJOUR).date(),
                clDernier = clDateReglage(cl, REGLAGE_DERNIERJOUR).date();
    if (!clPremier.isValid() || clDernier < clDepart) return clDepart;
    // With 14 days in sight, a departure on the 15th, a first appointment on the 3rd and the last
    // on the 20th, this opens on the 7th, so that the 20th is the last day seen. It never opens
    // after the departure.
    return std::min(std::max(clPremier, clDernier.addDays(1 - nJoursVus)), clDepart);
}

// Where all days lie of which a part is seen, or all seconds.
RECT rcTousJours(const stMESURE& st, RECT rc, LONG nRupture)
{
    // rc is the visible part. The answer has the same size across the days but reaches along them
    // over everything that can be scrolled to, so it may begin before rc and end after it.
    const LONG nVisible = nGetLongueurJours(st.cl, rc);
    if (bSansAscenseurJours(st.cl)) return rc;
    const bool bColonnes = bEnColonnes(st.cl);
    // rc begins below the band of the first day, so one nRupture is taken off the sum of the days.
    // The total is never less than what is visible, which the limits for nAvant below rely on. A
    // time line grows in proportion: 60 seconds, of which 20 are seen in 400, make 1200.
    const LONG nTotal =
        st.cl.nGetType() != TYPE_TIMELINE
            ? std::max(nVisible, nPlaceJour(dGetTailleJour(st.cl, rc, nRupture), nGetNbJours(st.cl)) - nRupture)
        : bColonnes ? nVisible
                    : static_cast<LONG>(nVisible * nGetEtendue(st.cl) / nGetEtendueVisible(st.cl));
    LONG nAvant = st.nGetDefilement(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, nTotal, nVisible);
    if (st.cl.nGetType() == TYPE_PLANNING &&
        st.cl.sReglage(bColonnes ? REGLAGE_DEFILEMENTV : REGLAGE_DEFILEMENTH).bEstVide())
    { // until someone scrolls
        const double dJour = dGetTailleJour(st.cl, rc, nRupture);
        const QDate clVu = clPremierVu(st.cl, static_cast<int>(nVisible / dJour));
        // The first day is brought to the edge, but not so far that there would be empty room
        // after the last one. As soon as a scroll position is stored, that one counts instead.
        nAvant = std::clamp<LONG>(nPlaceJour(dJour, static_cast<LONG>(clDateMontree(st.cl).daysTo(clVu))), 0,
                                  nTotal - nVisible);
    }
    (bColonnes ? rc.top : rc.left) -= nAvant;
    (bColonnes ? rc.bottom : rc.right) += nTotal - nVisible - nAvant;
    // With 400 visible of 1000 and 100 scrolled away, a part from 0 to 400 becomes -100 to 900:
    // its length is the total, and its start tells the scrolling.
    return rc;
}

// The bar that leads there stands at the far edge.
bool bPrendBarreJours(const stMESURE& st, RECT& rc, LONG nRupture)
{
    const bool bColonnes = bEnColonnes(st.cl);
    // The bar is taken from the side across the days, so their visible length is the same with and
    // without it, and the test needn't be repeated afterwards.
    const bool bDeborde = nGetLongueurJours(st.cl, rcTousJours(st, rc, nRupture)) > nGetLongueurJours(st.cl, rc);
    if ((!bDeborde && st.cl.nGetType() != TYPE_TIMELINE) ||
        !st.bAvecAscenseur(bColonnes ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ, bDeborde))
        return false;
    (bColonnes ? rc.right : rc.bottom) -= nGetLargeurAscenseur(st.clApparence);
    // Only the room is taken here. The caller has to keep the answer and call AjouteBarreJours
    // once the resources have been laid out, as the grid may still change until then.
    return true;
}

void AjouteBarreJours(const stMESURE& st, const RECT& rcBarre, const RECT& rcGrille, LONG nRupture)
{
    const bool bColonnes = bEnColonnes(st.cl);
    // A reference into the state of the control: the assignment below also stores the size of the
    // contents in the direction of the days.
    LONG& nTotal = bColonnes ? st.st.tailleContenu.cy : st.st.tailleContenu.cx;
    const RECT rcTous = rcTousJours(st, rcGrille, nRupture);
    nTotal = nGetLongueurJours(st.cl, rcTous);
    st.AjouteAscenseur(bColonnes ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, rcBarre, nTotal,
                       nGetLongueurJours(st.cl, rcGrille),
                       bColonnes ? rcGrille.top - rcTous.top : rcGrille.left - rcTous.left);
}

void DisposeRessources(const stMESURE& st, RECT& rcGrille, LONG nRupture)
{
    DisposeDefilement(st, rcGrille, [&](const RECT& rc) {
        if (st.cl.nGetType() == TYPE_GANTT) return nGetTailleRessource(st.cl, rc) * st.cl.nNb(eListeVivante::ITEMS);
        // How high the rows become is known only after all titles have been measured, so a whole
        // layout is made for the rectangle that is asked about. It runs over all days, as the
        // drawing does, or the total wouldn't fit what is drawn.
        return CRessources(st.cl, CLooksTemps(st.cl), rcTousJours(st, rc, nRupture), nRupture).nGetTotal();
    });
}

// Answers the grid. The scale is as wide.
RECT rcDisposeEnLignes(const stMESURE& st, RECT rc)
{
    const bool bSecondes = st.cl.nGetType() == TYPE_TIMELINE;
    constexpr LONG REGLE = 6; // below the seconds
    const LONG nTexte = TailleTexte(CLooksTemps(st.cl).stGetTexte(PARTIE_PLAGEHORAIRE).stPolice, u"0").cy;
    const LONG nEchelle = bSecondes ? std::max<LONG>(nGetEntete(st.cl), nTexte + REGLE) : nGetHauteurEchelle(st.cl);
    rc.left += nGetLargeurEntete(st);
    // The bar goes first: the rows may only use what is left above it, and its place is later
    // found again just below rc.bottom.
    const bool bBarre = bPrendBarreJours(st, rc, 0);
    const bool bEnBas = st.clApparence.nLit(PARTIE_OBJET, ATTRIBUT_BARRETEMPSENBAS);
    const CCote clCote(bEnBas ? CCote::BAS : CCote::HAUT, rc);
    // A control that is lower than its scale gets a grid without height instead of one that is
    // turned over.
    RECT rcGrille = clCote.rc(0, clCote.nLongueur(), nEchelle, std::max(nEchelle, clCote.nProfondeur()));
    DisposeRessources(st, rcGrille, 0);
    if (bBarre)
        AjouteBarreJours(st,
                         {rcGrille.left, rc.bottom, rcGrille.right, rc.bottom + nGetLargeurAscenseur(st.clApparence)},
                         rcGrille, 0);
    // Only now is the final width of the grid known, after the resources may have taken room for
    // their own bar.
    st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, rcGrille.nLargeur(), 0, nEchelle));
    return rcGrille;
}

// Of the band above a day. One that names the day has room for its letters, and leaves room for those of an event; in
// low days the name stands beside them.
LONG nGetHauteurRupture(const CObjetVivant& cl, LONG nJour)
{
    const CLooksTemps clLooks(cl);
    const LONG n = nGetTaille(cl, PROP_ATTHAUTEURRUPTUREJOURS, 0), nTitre = nGetHauteurTitresJours(clLooks),
               nEvenement = nGetHauteurTitre(clLooks) + 2 * MARGE_EVENEMENT.cy;
    // A band without a name gives way to the day's title: a wish of 10 in a day of 20 with titles
    // of 14 leaves 6, and in a day of 14 none.
    if (n < BANDE_NOMMEE) return std::clamp<LONG>(nJour - nTitre, 0, n);
    // Below 28 a named band and an event couldn't both be read. Above, with a wish of 30, titles
    // of 14 and 19 for an event, a day of 40 gets 21. In a day of 30 only 11 would be left beside
    // the event, so the band takes 14 for its letters.
    return nJour < 2 * BANDE_NOMMEE ? 0 : std::max(std::min(n, nJour - nEvenement), std::min(nTitre, nJour / 2));
}

// The band above a day counts in its size.
void DisposeEchelle(const stMESURE& st)
{
    RECT rc = st.st.rcCorps;
    SIZE tailleJour{};
    LONG nRupture = 0;
    if (bEnColonnes(st.cl)) {
        rc.top += nGetEntete(st.cl);
        // The first size is without a band, and from it the height of the band follows. All later
        // sizes are given nRupture, as the grid then starts below the band of the first day.
        const LONG nJour = nGetTailleJour(st.cl, rc);
        nRupture = nGetHauteurRupture(st.cl, nJour);
        if (nRupture) st.AjouteZone(ZONE_RUPTUREJOUR, -1, {rc.left, rc.top, rc.right, rc.top + nRupture});
        // From here on rc lacks the band of the first day only; those of the others lie within the
        // grid. That is why the drawing goes back by nRupture to find where a day begins.
        rc = {rc.left + nGetLargeurNomsJours(st), rc.top + nRupture, rc.right, rc.bottom};
        const bool bBarre = bPrendBarreJours(st, rc, nRupture);
        DisposeRessources(st, rc, nRupture);
        if (bBarre)
            AjouteBarreJours(st, {rc.right, rc.top, rc.right + nGetLargeurAscenseur(st.clApparence), rc.bottom}, rc,
                             nRupture);
        tailleJour = {nGetTailleRessource(st.cl, rc), nGetTailleJour(st.cl, rc, nRupture) - nRupture};
    } else {
        rc = rcDisposeEnLignes(st, rc);
        tailleJour = {nGetTailleJour(st.cl, rc), nGetTailleRessource(st.cl, rc)};
    }
    const RECT rcCoin{st.st.rcCorps.left, st.st.rcCorps.top, rc.left, st.st.rcCorps.top + nGetEntete(st.cl)};
    // The buttons need a corner that is at least twice as wide as it is high; otherwise they are
    // left out.
    if (st.cl.nReglage(PROP_ATTAVECBOUTONCHANGEPERIODE) && rcCoin.nLargeur() >= 2 * nGetEntete(st.cl))
        DisposeBoutonsPeriode(st, rcCoin);
    // ZONE_VUE is what can be seen of the grid, ZONE_GRILLE all days including those scrolled
    // away. The drawing places by the second and clips to the first.
    st.AjouteZone(ZONE_VUE, -1, rc);
    const POINT ptVue{rc.left, rc.top};
    rc = rcTousJours(st, rc, nRupture);
    st.AjouteZone(ZONE_GRILLE, -1, rc);
    // Rounds the hidden length up to whole days, which leads to the first day that is seen from
    // its beginning: 250 hidden with days of 100 give 300, 200 stay 200. A day without size gives
    // 0, so nothing is divided by it.
    const auto nEntiers = [](LONG nCache, LONG nJour) { return nJour > 0 ? (nCache + nJour - 1) / nJour * nJour : 0; };
    const LONG x = rc.left + nEntiers(ptVue.x - rc.left, tailleJour.cx),
               y = rc.top + nEntiers(ptVue.y - rc.top, tailleJour.cy + nRupture);
    st.AjouteZone(ZONE_PREMIERJOUR, -1, {x, y, x + tailleJour.cx, y + tailleJour.cy});
    // The bars lie on the days that go on below them.
    std::ranges::stable_partition(st.st.tabZones, [](const auto& stZone) {
        // The partition is stable, so all other zones keep the order in which they were added.
        return stZone.nZone != ZONE_ASCENSEURV && stZone.nZone != ZONE_ASCENSEURH;
    });
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

// Draws the headers of the resources, and the lines between them.
void DessineRessources(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const bool bColonnes = bEnColonnes(st.cl);
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    // clCote lets rows and columns share this code: the first two values run along the resources,
    // the last two from the header across the grid.
    const CCote clCote(bColonnes ? CCote::HAUT : CCote::GAUCHE, bColonnes
                                                                    ? RECT{rcVue.left, rc.top, rc.right, rc.bottom}
                                                                    : RECT{rc.left, rcVue.top, rc.right, rcVue.bottom});
    const CDecoupe clDecoupe(st.clToile.hGet(), clCote.rc(0, clCote.nLongueur(), 0, clCote.nProfondeur()));
    const LONG nEntete = bColonnes ? nGetEntete(st.cl) : rcVue.left - rc.left;
    const CRessources clRessources(st.cl, clLooks, rcGrille, nGetRupture(st));
    LONG n = -nGetDefilement(st);
    for (std::size_t i = 0; const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS)) {
        if (n >= clCote.nLongueur()) break;
        const LONG nTaille = clRessources.nGetDebut(i + 1) - clRessources.nGetDebut(i);
        const RECT rcEntete = clCote.rc(n, n + nTaille, 0, nEntete);
        // The counter moves on in this condition, whether or not there is a band. So the size of
        // the resource has to be read before it, and nothing below may use i for this resource.
        if (const LONG nBande = clRessources.stGet(i++).nBande)
            Cellule(st.clToile, clCote.rc(n, n + nBande, nEntete, clCote.nProfondeur()),
                    clLooks.nGetFond({PARTIE_PLAGEHORAIRE}));
        n += nTaille;
        // The last pixel of each resource belongs to its line; it is drawn even where there is no
        // header.
        st.clToile.Remplit(clCote.rc(n - 1, n, 0, clCote.nProfondeur()), clLooks.clGetTrait());
        if (bVide(rcEntete)) continue;
        Cellule(st.clToile, rcEntete, clLooks, PARTIE_RESSOURCES);
        // A row may be higher than the control; its name stays in sight.
        const RECT rcVu = rcCommun(rcEntete, clCote.rc(0, clCote.nLongueur(), 0, nEntete));
        // If less than a line of the header is still in sight, the name is placed in the whole
        // header again, so it is cut at the edge instead of being pressed into the rest.
        st.clToile.Texte(rcGonfle(rcVu.nHauteur() < nGetLigne(st.cl) ? rcEntete : rcVu, -ECART_NOM, 0),
                         clItem->sProp(PROP_LIBELLE), clLooks.stGetTexte(PARTIE_RESSOURCES));
    }
}

// Down the margin beside a day, as many as there is room for, with a line through the grid.
void DessineHeuresEnColonne(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcMarge, LONG xFin)
{
    const stHEURES stHeures(st.cl);
    const int nNb = stHeures.nGetNb();
    stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
    stTexte.nH = CADRAGE_DROITE;
    const LONG nLigne = TailleTexte(stTexte.stPolice, u"00").cy;
    const int nPas = nGetPasHeures(rcMarge.nHauteur(), nNb, nLigne);
    for (int i = 0; i < nNb; i += nPas) {
        // Multiplying before dividing keeps the rounding from adding up: hour 6 of 24 in a height
        // of 100 lies at 25, while a rounded step of 4 would lead to 24.
        const LONG y = rcMarge.top + rcMarge.nHauteur() * i / nNb;
        const auto nDecalage = nDecalageHeure(clLooks.bHeuresSurTrait(), !i, rcMarge.nHauteur() * nPas / nNb, nLigne);
        // A label that is moved off its line has only a short stroke at the grid. One on its line,
        // or an hour without a label, has the line through the whole margin.
        const LONG xDebut = nDecalage.value_or(0) ? rcMarge.right - TIRET : rcMarge.left;
        if (i)
            st.clToile.Remplit({xDebut, y, xFin, y + 1},
                               clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, clLooks.clGetTrait()));
        // A label that would reach below its day is left out, so it can't run into the next one.
        if (nDecalage && y + *nDecalage + nLigne <= rcMarge.bottom)
            st.clToile.Texte({rcMarge.left, y + *nDecalage, rcMarge.right - TIRET - 1, y + *nDecalage + nLigne + 1},
                             sFormateHeure(st.cl, stHeures.nDe + i, "HH:MM"), stTexte, CToile::SANSLETTREAPPEL);
    }
}

bool bColoree(COLORREF cl)
{
    constexpr int GRIS = 12;
    // Values above 0xFFFFFF aren't plain colours and count as uncoloured. The saturation goes from
    // 0 to 255, so greys and hardly tinted tones stay below the limit.
    return cl <= 0xFFFFFF && clDepuisCOLORREF(cl).hsvSaturation() > GRIS;
}

// In their bands, or else beside the grid.
void NommeJoursEnLignes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const RECT& rc = st.st.rcCorps;
    const LONG nRupture = nGetRupture(st), yDebut = rcGrille.top - nRupture,
               nJour = nGetTailleJour(st.cl, rcGrille, nRupture);
    const CDecoupe clDecoupe(st.clToile.hGet(),
                             {rc.left, rc.top + nGetEntete(st.cl), rc.right, st.pGetZone(ZONE_VUE)->bottom});
    const bool bBande = nRupture >= BANDE_NOMMEE;
    const stTEXTESTYLE stJours = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    const LONG nPremier = nPremierVu(yDebut, rc.top, nJour), nLigne = nHauteurChiffres(clLooks, PARTIE_JOURSSEMAINE);
    const QString sMasque = sMasqueJours(st.cl);
    if (st.cl.nGetType() == TYPE_PLANNING && !bBande && nJour < nLigne) { // months stand for days without room
        QDate clDate = clDateMontree(st.cl).addDays(nPremier);
        for (LONG y = yDebut + nPremier * nJour, yFin; y < rc.bottom; y = yFin, clDate = clDate.addMonths(1)) {
            // The first block covers only the rest of its month: from the 20th of a month with 30
            // days these are 11 days, 44 high if a day has 4.
            yFin = y + (clDate.daysInMonth() - clDate.day() + 1) * nJour;
            if (yFin - y > nLigne)
                TexteEntete(st.clToile, {rc.left, y, rcGrille.left, yFin}, sFormateDate(st.cl, clDate, "Mmm AAAA"),
                            stJours);
            // Back to the first of the month before the loop adds one. The next block then covers
            // its month from the first day, and addMonths never has to shorten a 31st.
            clDate = clDate.addDays(1 - clDate.day());
        }
        return;
    }
    for (LONG i = nPremier, y; (y = yDebut + i * nJour) < rc.bottom; i++) {
        const CXYString sNom = st.cl.nGetType() == TYPE_TIMELINE
                                   ? sInstant(st.cl, i)
                                   : sFormateDate(st.cl, clDateMontree(st.cl).addDays(i), sMasque);
        // With a named band the name may run over the whole width of the body; without one it has
        // the margin beside its own day.
        const RECT rcNom =
            bBande ? RECT{rc.left, y, rc.right, y + nRupture} : RECT{rc.left, y + nRupture, rcGrille.left, y + nJour};
        const int nPartie =
            st.cl.nGetType() == TYPE_TIMELINE ? 0 : nGetPartieJour(st.cl, clDateMontree(st.cl).addDays(i));
        stCADRESTYLE stBande = clLooks.stGetCadre(PARTIE_JOURSSEMAINE);
        if (!bColoree(stBande.clFond)) stBande = stSansFond(stBande); // a grey one would be lost among the rows
        if (bBande) st.clToile.Cadre(rcNom, stBande);
        const stTEXTESTYLE stTexte = clLooks.stGetTitreJour(nPartie, stJours);
        RECT rcTexte = rcGonfle(rcNom, -ECART_NOM, 0);
        // Where there is room beside the grid, no appointment covers it.
        if (const LONG xFin = rcGrille.left - ECART_NOM; TailleTexte(stTexte.stPolice, sNom).cx <= xFin - rcTexte.left)
            rcTexte.right = xFin;
        st.clToile.Texte(rcTexte, sNom, stTexte);
    }
}

void DessineJoursEnLignes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    const bool bHeures = st.cl.nGetType() == TYPE_PLANNING && st.cl.nReglage(PROP_ATTAVECHEURE);
    const RECT& rc = st.st.rcCorps;
    const LONG nRupture = nGetRupture(st), yDebut = rcGrille.top - nRupture,
               nJour = nGetTailleJour(st.cl, rcGrille, nRupture);
    const CDecoupe clDecoupe(st.clToile.hGet(),
                             {rc.left, rc.top + nGetEntete(st.cl), rc.right, st.pGetZone(ZONE_VUE)->bottom});
    // Starts with the first day of which something is seen and goes on to the lower edge of the
    // body, so the work depends on what is visible and not on the number of days.
    for (LONG i = nPremierVu(yDebut, rc.top, nJour), y; (y = yDebut + i * nJour) < rc.bottom; i++) {
        RECT rcMarge{rc.left, y + nRupture, rcGrille.left, y + nJour};
        RECT rcJour{rcGrille.left, rcMarge.top, rc.right, rcMarge.bottom};
        FondJour(st.clToile, rcJour, stGetFondEchelle(st.cl, clLooks, i), rcJour);
        const int nPartieMarge = bHeures ? PARTIE_PLAGEHORAIRE : PARTIE_JOURSSEMAINE;
        const bool bSepare = bSepareDuSuivant(st.cl, i, nJour);
        bSepare ? Cellule(st.clToile, rcMarge, clLooks, nPartieMarge)
                : st.clToile.Cadre(rcMarge, clLooks.stGetCadre(nPartieMarge));
        if (const LONG nBande = nGetBandeJournee(st.cl, rcJour.nHauteur())) {
            // rcPrendHaut cuts the band off rcJour. The margin follows, so that the hours beside
            // the grid are spread over the same height as the events. The frame for today further
            // down therefore starts from y again, as it has to include the band.
            Cellule(st.clToile, rcPrendHaut(rcJour, nBande), clLooks.nGetFond({PARTIE_PLAGEHORAIRE}));
            rcMarge.top = rcJour.top;
        }
        DessineHorsOuvrables(st.clToile, st.cl, clLooks, {CCote::GAUCHE, rcJour});
        if (bHeures) DessineHeuresEnColonne(st, clLooks, rcMarge, rc.right);
        if (st.cl.nGetType() == TYPE_PLANNING && clDateMontree(st.cl).addDays(i) == QDate::currentDate())
            CadreAujourdhui(st.clToile, clLooks, {rcGrille.left, y + nRupture, rc.right, y + nJour});
        st.clToile.Remplit({rc.left, y, rc.right, y + nRupture}, clLooks.clGetBande());
        if (bSepare)
            st.clToile.Remplit({rc.left, y + nJour - clLooks.nGetSeparateurJours(), rc.right, y + nJour},
                               clLooks.clGetTrait());
    }
}

// The selected range, and the events of each resource. False when there are none.
bool bDessineApercu(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    // The visible range is widened by this much at both ends, so that the rounded corners of an
    // event that goes on outside are clipped away and it looks cut, not ended.
    constexpr LONG DEHORS = 3; // round corners
    const CRessources clRessources(st.cl, clLooks, rcGrille, nGetRupture(st));
    const LONG nDefilement = nGetDefilement(st);
    const auto rcPlace = [&](std::size_t nRessource, LONG nDe, LONG nA) {
        // Resources are scrolled by nDefilement here, while the days are already shifted, as
        // rcGrille begins before the view. The last pixel is left to the line between the
        // resources.
        const LONG nDebut = clRessources.nGetDebut(nRessource) - nDefilement,
                   nFin = clRessources.nGetDebut(nRessource + 1) - nDefilement - 1;
        return rcDecale(bEnColonnes(st.cl) ? RECT{nDebut, nDe, nFin, nA} : RECT{nDe, nDebut, nA, nFin}, rcGrille.left,
                        rcGrille.top);
    };
    const auto& tabRessources = st.cl.tabGet(eListeVivante::ITEMS);
    if (const QDateTime clDebut = clDateReglage(st.cl, REGLAGE_DEBUTCHOISI); clDebut.isValid()) {
        const CPositions clPositions(st.cl);
        const auto [nDe, nA] = clRessources.GetEtendue(
            {clPositions.dGet(clDebut), clPositions.dGet(clDateReglage(st.cl, REGLAGE_FINCHOISI))});
        // The range is filled before the events, which thus lie over it, and it is placed in the
        // first resource. GetEtendue measures it like an event, so both end at the same hours.
        st.clToile.Remplit(rcPlace(0, nDe, nA), clLooks.nGetFond({PARTIE_SELECTION}));
    }
    const bool bColonnes = bEnColonnes(st.cl);
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    const LONG nVueDe = (bColonnes ? rcVue.top - rcGrille.top : rcVue.left - rcGrille.left) - DEHORS,
               nVueA = nVueDe + (bColonnes ? rcVue.nHauteur() : rcVue.nLargeur()) + 2 * DEHORS;
    const auto Dessine = [&](std::size_t i, const stPLACE& stPlace, bool bJournee) {
        // The title of one that goes on outside stands in sight.
        const LONG nDe = std::max(stPlace.nDe + stPlace.nTitreAvant, nVueDe),
                   nA = std::min(stPlace.nA - stPlace.nTitreApres, nVueA);
        if (nDe >= nA) return;
        const auto& clItem = tabRessources[i]->tabGet(eListeVivante::ITEMS)[stPlace.nItem];
        const auto rcIci = [&](LONG nDe, LONG nA) {
            RECT rc = rcPlace(i, nDe, nA);
            // For a timed event this call matters for what it leaves in rc, the row below its
            // band. In columns nBande stays 0, and nothing is cut off.
            const RECT rcBande = rcPrendHaut(rc, clRessources.stGet(i).nBande);
            if (bJournee && !bColonnes) rc = rcBande;
            rc = rcGonfle(rc, -MARGE_EVENEMENT.cx, bJournee ? 0 : -MARGE_EVENEMENT.cy);
            return rcPart(rc, bColonnes, stPlace.nPart, stPlace.nNb);
        };
        const CXYString sTitre = clItem->sProp(PROP_LIBELLE);
        const bool bACote = stPlace.nTitreAvant || stPlace.nTitreApres;
        DessineEvenement(st, clLooks, rcIci(nDe, nA), bACote ? CXYString() : sTitre, i, *clItem);
        if (!bACote || clLooks.pGetFenetre()) return;
        // The title lies between the outer end of the place and the event. In rows one that stands
        // before its event is aligned to the right below, to stay next to it.
        const RECT rcTitre = stPlace.nTitreAvant ? rcIci(stPlace.nDe, nDe) : rcIci(nA, stPlace.nA);
        stTEXTESTYLE stTexte = stGetTexteSansEvenement(st, clLooks, rcTitre);
        if (stPlace.nTitreAvant && !bColonnes) stTexte.nH = CADRAGE_DROITE;
        TextesEvenement(st.clToile, rcTitre, sTitre, stTexte);
    };
    for (std::size_t i = 0; i < tabRessources.size(); ++i) {
        for (const stPLACE& stPlace : clRessources.stGet(i).tabPlaces) Dessine(i, stPlace, false);
        for (const stPLACE& stPlace : clRessources.stGet(i).tabJournees) Dessine(i, stPlace, true);
    }
    // Asks for items, not for drawn ones: a control whose events are all scrolled out of sight
    // still answers true and gets no samples.
    return std::ranges::any_of(tabRessources, [](const auto& cl) { return cl->nNb(eListeVivante::ITEMS) > 0; });
}

// Two events in the first rows, so that their looks are seen.
void DessineEvenements(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille)
{
    constexpr LONG JOUR_VU = 16;
    const CDecoupe clDecoupe(st.clToile.hGet(), *st.pGetZone(ZONE_VUE));
    if (bDessineApercu(st, clLooks, rcGrille) || st.cl.nReglage(REGLAGE_ENCOURS)) return;
    const CXYString sTexte = st.cl.nGetType() == TYPE_TIMELINE ? u"Evénement" : u"Rendez-vous";
    const LONG nRupture = nGetRupture(st), nRangee = nGetTailleRessource(st.cl, rcGrille),
               nPlace = bEnColonnes(st.cl) ? rcGrille.nHauteur() : rcGrille.nLargeur(),
               nJour =
                   std::min(std::max(nGetTailleCase(st.cl, rcGrille, nRupture), JOUR_VU), nPlace / 2); // both in a day
    for (int i = 0; i < std::min(2, st.cl.nNb(eListeVivante::ITEMS)); i++) {
        // In columns each has a day, whose caption stands above it.
        const LONG nDe = nJour * (bEnColonnes(st.cl) ? i * 2 : i + 1) / 2, y = i * nRangee - nGetDefilement(st),
                   nA = nDe + (bEnColonnes(st.cl) ? nJour - nRupture
                                                  : std::max(nJour * 3 / 2, nGetLongueurTitre(sTexte, clLooks)));
        const RECT rc =
            bEnColonnes(st.cl) ? RECT{y + 2, nDe, y + nRangee - 4, nA} : RECT{nDe, y + 2, nA, y + nRangee - 4};
        DessineEvenement(st.clToile, clLooks, rcDecale(rc, rcGrille.left, rcGrille.top), sTexte,
                         i == 1 && clLooks.bMontreChoisi(), static_cast<std::size_t>(i));
    }
}

void DessineTaches(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rcGrille, const RECT& rcVue)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
    const LONG nTache = nGetTailleRessource(st.cl, rcGrille);
    for (LONG y = rcVue.top - nGetDefilement(st), i = 0; y < rcVue.bottom; y += nTache, i++) {
        const RECT rc{rcGrille.left, y, rcGrille.right, y + nTache};
        // Rows outside of the clipping cost nothing, but y and i still move on, so each row keeps
        // its own number.
        if (!RectVisible(st.clToile.hGet(), &rc)) continue;
        DessineRangeeGantt(st.clToile, st.cl, {rc.left, rc.top, rc.right, rc.bottom - 1}, i,
                           clLooks.stGetTexte(PARTIE_DEFAUT), rcVue.left);
        st.clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clLooks.clGetTrait());
    }
}

void DessineEchelle(const stDESSIN& st)
{
    const CInterieur clInterieur(st);
    const CLooksTemps clLooks(st.cl);
    // The zones are used without a test, so DisposeEchelle has to have run before. It adds
    // ZONE_GRILLE and ZONE_VUE for all types, but ZONE_BANDEAU only in rows.
    const RECT &rc = st.st.rcCorps, &rcGrille = *st.pGetZone(ZONE_GRILLE);
    if (bEnColonnes(st.cl)) {
        DessineJoursEnLignes(st, clLooks, rcGrille);
        DessineRessources(st, clLooks, rcGrille);
        NommeJoursEnLignes(st, clLooks, rcGrille); // over the lines of the resources
        BoutonsPeriode(st, clLooks);
        DessineEvenements(st, clLooks, rcGrille);
        st.Ascenseur(ZONE_ASCENSEURV);
        return st.Ascenseur(ZONE_ASCENSEURH);
    }
    const RECT& rcEchelle = *st.pGetZone(ZONE_BANDEAU);
    // The scale is only as wide as the grid; these two cells fill the strip above the headers and
    // above the bar, if there is one.
    for (const auto& [x, xFin] : {std::pair(rc.left, rcEchelle.left), std::pair(rcEchelle.right, rc.right)})
        Cellule(st.clToile, {x, rcEchelle.top, xFin, rcEchelle.bottom}, clLooks, PARTIE_PLAGEHORAIRE);
    BoutonsPeriode(st, clLooks);
    // The scale of all days, also of those scrolled away; rcEchelle is passed with it as the part
    // that is seen.
    const RECT rcTous{rcGrille.left, rcEchelle.top, rcGrille.right, rcEchelle.bottom};
    if (st.cl.nGetType() == TYPE_TIMELINE)
        DessineSecondes(st, clLooks, rcTous, rcEchelle);
    else
        DessineEchelleJours(st.clToile, st.cl, rcTous, clLooks.stGetTexte(PARTIE_JOURSSEMAINE), rcEchelle);
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    if (st.cl.nGetType() == TYPE_GANTT) {
        DessineTaches(st, clLooks, rcGrille, rcVue);
        st.Ascenseur(ZONE_ASCENSEURH);
        return st.Ascenseur(ZONE_ASCENSEURV);
    }
    {
        const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
        DessineFondJours(st.clToile, st.cl, clLooks, rcGrille);
    }
    DessineRessources(st, clLooks, rcGrille);
    DessineEvenements(st, clLooks, rcGrille);
    if (st.cl.nProp(PROP_REGLETTEVISIBLE)) {
        constexpr LONG DEPASSE = 3;
        // The clipping begins a little above the grid, so that the round end of the line can stand
        // out into the scale.
        const CDecoupe clDecoupe(st.clToile.hGet(), {rcVue.left, rcVue.top - DEPASSE, rcVue.right, rcVue.bottom});
        // Two and a half days after the start of the grid, 100 with days of 40. It is tied to the
        // grid and so moves when the days are scrolled.
        const LONG x = rcGrille.left + nGetTailleCase(st.cl, rcGrille) * 5 / 2;
        st.clToile.Remplit({x - 1, rcGrille.top, x, rcGrille.bottom}, CL_REGLETTE);
        Pastille(st.clToile, {x - 4, rcGrille.top - DEPASSE, x + 3, rcGrille.top + 5}, CL_REGLETTE);
    }
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
}

// All three types share one layout and one drawing; what differs between them is asked inside by
// nGetType and bEnColonnes. A new type added here passes through all those branches.
const stINSCRIPTION s_stTypes{
    {TYPE_PLANNING, DisposeEchelle, DessineEchelle},
    {TYPE_TIMELINE, DisposeEchelle, DessineEchelle},
    {TYPE_GANTT, DisposeEchelle, DessineEchelle},
};
} // namespace
} // namespace temps
