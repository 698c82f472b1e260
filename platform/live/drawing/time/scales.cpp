#include "platform/live/drawing/time/scales.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/time/appointments.h"
#include "platform/live/drawing/time/cells.h"
#include "platform/live/drawing/time/dates.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace temps {
namespace {
constexpr LONG JOUR_MIN = 4;

constexpr const char *MASQUE_HEURES = "H", *MASQUE_SEMAINES = "S", *MASQUE_LETTRES = "L",
                     *NUMERO_SEMAINE = "9"; // without the letter that stands before it

bool bNommeJour(const QString& sMasque)
{
    return sMasque.contains(u'J', Qt::CaseInsensitive) || sMasque.contains(u'L');
}

// Masks of the lines of the scale. Weeks stand above the days.
QStringList tabGetMasques(const CObjetVivant& cl)
{
    QStringList tab =
        sAvecMois(cl, sMasqueOu(cl.sProp(PROP_MASQUETITREDATE), "J"), "Mmmm AAAA|", "").split(u'|').mid(0, 4);
    if (cl.nReglage(PROP_ATTAVECNUMEROSEMAINE))
        tab.insert(std::ranges::find_if(tab, bNommeJour) - tab.begin(), MASQUE_SEMAINES);
    if (cl.nReglage(PROP_ATTAVECHEURE)) tab.push_back(MASQUE_HEURES);
    return tab;
}

// Of the scale, with room for its letters.
LONG nGetHauteurLigne(const CObjetVivant& cl)
{
    const CLooksTemps clLooks(cl);
    LONG n = std::max<LONG>(nGetHauteurTitresJours(clLooks), nGetLigne(cl));
    for (const int nPartie : {PARTIE_ENTETEMOIS, PARTIE_ENTETESEMAINE, PARTIE_PLAGEHORAIRE})
        n = std::max(n, TailleTexte(clLooks.stGetTexte(nPartie).stPolice, u"Ag").cy);
    return n;
}

// As many as there is room for.
void DessineHeures(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc,
                   const RECT& rcVue, const stTEXTESTYLE& stColonne)
{
    const stTEXTESTYLE stTexte = clLooks.stGetTexteEchelle(PARTIE_PLAGEHORAIRE, stColonne);
    const stHEURES stHeures(cl);
    const double dJour = dGetTailleJour(cl, rc);
    const LONG nNb = stHeures.nGetNb(),
               nNom = TailleTexte(stTexte.stPolice, sFormateHeure(cl, 20, MASQUE_HEURES)).cx + 6;
    const int nPas = nGetPasHeures(static_cast<LONG>(dJour), nNb, nNom);
    const auto PourHeures = [&](const auto& f) {
        for (LONG i = nPremierVu(rc.left, rcVue.left, dJour), xJour;
             (xJour = rc.left + nPlaceJour(dJour, i)) < rcVue.right; i++)
        {
            const LONG nJour = rc.left + nPlaceJour(dJour, i + 1) - xJour;
            for (LONG n = 0; n < nNb; n += nPas)
                f(RECT{xJour + n * nJour / nNb, rc.top, xJour + std::min(n + nPas, nNb) * nJour / nNb, rc.bottom}, n);
        }
    };
    PourHeures([&](const RECT& rcHeure, LONG) { Cellule(clToile, rcHeure, clLooks, PARTIE_PLAGEHORAIRE); });
    PourHeures([&](RECT rcHeure, LONG n) {
        const bool bPremiere = rcHeure.left <= rc.left;
        const auto nDecalage = nDecalageHeure(clLooks.bHeuresSurTrait(), bPremiere, rcHeure.nLargeur(), nNom);
        const stTEXTESTYLE stHeure = clLooks.stLisible(stTexte, clToile, rcHeure);
        if (nDecalage.value_or(0)) {
            clToile.Remplit({rcHeure.left - 1, rcHeure.top, rcHeure.left, rcHeure.bottom - TIRET},
                            clGetFondPeint(clToile.hGet(), rcHeure));
            rcHeure = {rcHeure.left + *nDecalage, rcHeure.top, rcHeure.left + *nDecalage + nNom, rcHeure.bottom};
        }
        const bool bEcourtee = nNb - n < nPas && static_cast<LONG>(dJour) * (nNb - n) / nNb < nNom;
        if (nDecalage && (*nDecalage || !bEcourtee)) // the last ones of a day may have less room
            clToile.Texte(rcGonfle(rcHeure, -2, 0), sFormateHeure(cl, stHeures.nDe + n, MASQUE_HEURES), stHeure);
    });
}

// Months stand for days that have no room for their letter, or else their number.
void RemplaceJours(const CObjetVivant& cl, const LOGFONTW& stPolice, double dJour, QStringList& tabMasques)
{
    const QDate clJour(2000, 1, 26); // with a wide letter
    const char* pszCourt = tabMasques.contains(MASQUE_LETTRES) ? MASQUE_LETTRES : "J";
    if (std::ranges::none_of(tabMasques, bNommeJour) ||
        TailleTexte(stPolice, sFormateDate(cl, clJour, pszCourt), 0, false).cx <= dJour)
        return;
    tabMasques.removeIf(bNommeJour);
    if (std::ranges::none_of(tabMasques, [](const QString& s) { return s.contains(u'M', Qt::CaseInsensitive); }))
        tabMasques.push_front("Mmmm AAAA");
}

CXYString sTitre(const CObjetVivant& cl, QDate clDate, const QString& sForme)
{
    if (sForme != MASQUE_SEMAINES && sForme != NUMERO_SEMAINE) return sFormateDate(cl, clDate, sForme);
    QString s = sVersQt(sNumeroSemaine(cl, clDate));
    if (sForme == NUMERO_SEMAINE) s.removeIf([](QChar c) { return !c.isDigit(); });
    return sDepuisQt(s);
}

// All titles of a line have the longest form that fits, in smaller letters where none does; without room, none.
QString sChoisitForme(const CObjetVivant& cl, const QString& sMasque, double dJour, LOGFONTW& stPolice)
{
    constexpr int NB_MESURES = 12, JOUR_LONG = 17, SEMAINE = 7, JOURS_MOIS = 28;
    constexpr double MARGE = 6;
    const bool bParJour = bNommeJour(sMasque), bParSemaine = sMasque == MASQUE_SEMAINES;
    QStringList tabFormes{sMasque};
    if (bParSemaine)
        tabFormes << NUMERO_SEMAINE;
    else if (!bParJour)
        tabFormes << "Mmm AA"
                  << "Mmm";
    else if (sMasque != MASQUE_LETTRES)
        for (const char* psz : TITRES_JOURS) tabFormes << psz;
    const QDate clMontree = clDateMontree(cl), clMois = clMontree.addDays(1 - clMontree.day());
    const auto bTiennent = [&](const QString& s) {
        const double dPlace = bParJour      ? dJour - (s == tabFormes.last() ? 1 : MARGE)
                              : bParSemaine ? SEMAINE * dJour - 1
                                            : JOURS_MOIS * dJour;
        return std::ranges::all_of(std::views::iota(0, NB_MESURES), [&](int i) {
            const QDate clDate = bParJour ? clMois.addDays(JOUR_LONG + i) : clMois.addMonths(i);
            return TailleTexte(stPolice, sTitre(cl, clDate, s), 0, false).cx <= dPlace;
        });
    };
    do
        if (const auto it = std::ranges::find_if(tabFormes, bTiennent); it != tabFormes.end()) return *it;
    while (bRapetisse(stPolice));
    return bParJour || bParSemaine ? "" : "M";
}
} // namespace

LONG nGetTaille(const CObjetVivant& cl, int nReglage, int nMin)
{
    return std::clamp(cl.nReglage(nReglage), nMin, TAILLEMAX);
}

LONG nGetLargeurRessources(const CObjetVivant& cl)
{
    constexpr LONG MARGES = 12;
    const LOGFONTW stPolice = CLooksTemps(cl).stGetTexte(PARTIE_RESSOURCES).stPolice;
    LONG cx = 0;
    for (const auto& clItem : cl.tabGet(eListeVivante::ITEMS))
        cx = std::max(cx, TailleTexte(stPolice, clItem->sProp(PROP_LIBELLE), 0, false).cx);
    return cx + MARGES;
}

LONG nGetTailleRessource(const CObjetVivant& cl, const RECT& rcGrille)
{
    if (cl.nGetType() == TYPE_GANTT)
        return std::max(nGetEntete(cl), nGetHauteurTitre(CLooksTemps(cl)) + 2 * MARGE_TACHE);
    const LONG nMini = nGetTaille(cl, PROP_ATTDIMZONERESSOURCEMIN, 4), nNb = cl.nNb(eListeVivante::ITEMS);
    if (!nNb) return nMini;
    const LONG nPart = (bEnColonnes(cl) ? rcGrille.nLargeur() : rcGrille.nHauteur()) / nNb;
    if (cl.nReglage(PROP_ATTAVECANCRAGERESSOURCE)) return std::max(nMini, nPart);
    // The names of columns have what room they need, as long as all columns are seen.
    return nPart > nMini && bEnColonnes(cl) ? std::clamp(nGetLargeurRessources(cl), nMini, nPart) : nMini;
}

CXYString sInstant(const CObjetVivant& cl, LONG n)
{
    constexpr const char16_t* UNITES[] = {u"s", u"ms", u"µs"};
    enum eUNITE
    {
        SECONDES,
        MILLISECONDES,
        MICROSECONDES
    };
    const int nUnite = std::clamp(cl.nReglage(PROP_ATTMODENBJOURSPLANNING), 6, 8) - 6;
    const QString sMasque = sVersQt(cl.sProp(PROP_ATTMASQUETITREHEURE));
    if (nUnite == MICROSECONDES && sMasque.contains(u'9'))
        return sAfficheMasque(cl.sProp(PROP_ATTMASQUETITREHEURE), sChaineFormatee(u"%d", n));
    constexpr std::pair<char16_t, int> PARTS[] = {{u'H', 3'600'000}, {u'M', 60'000}, {u'S', 1000}, {u'C', 1}};
    const auto bNommee = [&](const auto& stPart) { return sMasque.contains(stPart.first); };
    if (nUnite == MICROSECONDES || sMasque.contains("Mask") || std::ranges::none_of(PARTS, bNommee))
        return sChaineFormatee(u"%d %s", n, UNITES[nUnite]);
    QString sTexte;
    std::int64_t nReste = std::int64_t{n} * (nUnite == SECONDES ? 1000 : 1);
    for (qsizetype i = 0, nLettres; i < sMasque.size(); i += nLettres) {
        for (nLettres = 1; i + nLettres < sMasque.size() && sMasque[i + nLettres] == sMasque[i];) nLettres++;
        const auto* pstPart = std::ranges::find(PARTS, sMasque[i], &std::pair<char16_t, int>::first);
        if (pstPart == std::end(PARTS)) {
            sTexte += sMasque.mid(i, nLettres);
            continue;
        }
        const int nPart = pstPart->first == u'C' && nLettres == 2 ? 10 : pstPart->second;
        sTexte += QString("%1").arg(nReste / nPart, static_cast<int>(nLettres), 10, QChar(u'0'));
        nReste %= nPart;
    }
    return sDepuisQt(sTexte);
}

std::int64_t nGetEtendueVisible(const CObjetVivant& cl)
{
    return std::clamp(cl.nProp(PROP_FINETENDUEVISIBLE), 1, 1'000'000'000);
}

std::int64_t nGetEtendue(const CObjetVivant& cl)
{
    constexpr int ECRANS_MAX = 1000;
    const std::int64_t nVisible = nGetEtendueVisible(cl);
    return bSansAscenseurJours(cl)
               ? nVisible
               : std::clamp<std::int64_t>(cl.nProp(PROP_FINETENDUETOTALE), nVisible, ECRANS_MAX * nVisible);
}

LONG nGetPasTimeLine(const CObjetVivant& cl, LONG nLargeur)
{
    const std::int64_t nVisible = nGetEtendue(cl);
    for (std::int64_t nDecade = 1;; nDecade *= 10)
        for (const int n : {1, 2, 5})
            if (nDecade * n >= nVisible || nDecade * n * nLargeur / nVisible >= nGetTailleJour(cl))
                return static_cast<LONG>(nDecade * n);
}

LONG nGetTailleJour(const CObjetVivant& cl)
{
    const double d = cl.dReglage(PROP_ATTDIMZONEJOURSMIN);
    const LONG nMin = cl.nGetType() == TYPE_GANTT ? 1 : JOUR_MIN; // a year of tasks may be seen at once
    return d >= nMin ? static_cast<LONG>(std::min<double>(d, TAILLEMAX)) : JOUR_MIN;
}

int nGetNbJours(const CObjetVivant& cl)
{
    constexpr qint64 NB_MAX = 100'000; // a date may have a wrong year
    if (QDate clDernier = clJourExtreme(cl, REGLAGE_DERNIERJOUR); clDernier.isValid()) {
        clDernier = std::max(clDernier, clDateReglage(cl, REGLAGE_JOURDEPART).date());
        return static_cast<int>(std::min(clDateMontree(cl).daysTo(clDernier) + 1, NB_MAX));
    }
    if (cl.nGetType() != TYPE_PLANNING || cl.nReglage(PROP_ATTNBJOURSELONTAILLE)) return 0;
    const int nMode = cl.nReglage(PROP_ATTMODENBJOURSPLANNING);
    return nMode == PLANNING_MOIS ? clDateMontree(cl).daysInMonth()
                                  : std::max(nGetJoursPlanning(nMode, cl.nReglage(PROP_ATTNBJOURSPLANNINGLIBRE)), 0);
}

double dGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture)
{
    const bool bColonnes = bEnColonnes(cl);
    const double dVoulue = cl.dReglage(PROP_ATTDIMZONEJOURSMIN);
    const double dMini = cl.nGetType() == TYPE_PLANNING && !bColonnes && dVoulue > 0 && dVoulue < JOUR_MIN
                             ? dVoulue
                             : nGetTailleJour(cl);
    const LONG nJours = nGetNbJours(cl), nPlace = bColonnes ? rcGrille.nHauteur() + nRupture : rcGrille.nLargeur();
    const bool bTout = cl.nReglage(PROP_ATTMODENBJOURSPLANNING) == PLANNING_TOUT; // free ones may follow
    if (!nJours || bTout || nJours * dMini > nPlace + nGetLargeurAscenseur(*CApparence::clDe(cl)))
        return std::max(dMini, 1.);
    return bColonnes ? std::max<LONG>(nPlace / nJours, JOUR_MIN) : std::max(1. * nPlace / nJours, 1.);
}

LONG nGetTailleJour(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture)
{
    return static_cast<LONG>(dGetTailleJour(cl, rcGrille, nRupture));
}

LONG nPlaceJour(double dJour, LONG i) { return static_cast<LONG>(std::lround(i * dJour)); }

double dGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture)
{
    if (cl.nGetType() != TYPE_TIMELINE || bEnColonnes(cl)) return dGetTailleJour(cl, rcGrille, nRupture);
    const LONG nLargeur = rcGrille.nLargeur();
    return std::max<double>(
        JOUR_MIN, std::lround(1. * nLargeur * nGetPasTimeLine(cl, nLargeur) / static_cast<double>(nGetEtendue(cl))));
}

LONG nGetTailleCase(const CObjetVivant& cl, const RECT& rcGrille, LONG nRupture)
{
    return static_cast<LONG>(dGetTailleCase(cl, rcGrille, nRupture));
}

LONG nGetBandeJournee(const CObjetVivant& cl, LONG nPlace)
{
    const int n = cl.nReglage(PROP_ATTHAUTEURZONEJOURNEEENTIERE);
    if (cl.nGetType() != TYPE_PLANNING || !cl.nReglage(PROP_ATTJOURNEEENTIERE)) return 0;
    return std::clamp<LONG>(n < 0 ? nGetLigne(cl) : n, 0, nPlace / 2);
}

int nGetPasHeures(LONG nJour, int nHeures, LONG nNom)
{
    for (const int n : {1, 2, 3, 4, 6, 12})
        if (nJour * n / nHeures >= nNom) return n;
    return nHeures;
}

LONG nPremierVu(LONG nDebut, LONG nVue, double dJour)
{
    return std::max<LONG>(static_cast<LONG>((nVue - nDebut) / dJour), 0);
}

bool bSepareDuSuivant(const CObjetVivant& cl, LONG i, double dJour)
{
    constexpr double SEPARE = 6;
    return dJour >= SEPARE || clDateMontree(cl).addDays(i + 1).day() == 1;
}

LONG nGetHauteurTitresJours(const CLooksTemps& clLooks)
{
    LONG n = std::clamp(clLooks.clGet().nLit(PARTIE_JOURSSEMAINE, ATTRIBUT_HAUTEUR), 0, TAILLEMAX);
    constexpr int AUCUNE = 0, JOURS[] = {AUCUNE, PARTIE_AUJOURDHUI, PARTIE_SAMEDI, PARTIE_DIMANCHE, PARTIE_FERIE};
    const stTEXTESTYLE stJours = clLooks.stGetTexte(PARTIE_JOURSSEMAINE);
    for (const int nPartie : JOURS)
        n = std::max(n, TailleTexte(clLooks.stGetTitreJour(nPartie, stJours).stPolice, u"Ag").cy);
    return n;
}

LONG nGetHauteurEchelle(const CObjetVivant& cl)
{
    return nGetHauteurLigne(cl) * static_cast<LONG>(tabGetMasques(cl).size());
}

// A line that names no day has a cell for each week or month.
void DessineEchelleJours(const CToile& clToile, const CObjetVivant& cl, RECT rc, stTEXTESTYLE stTexte,
                         const RECT& rcVue)
{
    const CDecoupe clDecoupe(clToile.hGet(), rcVue);
    QStringList tabMasques = tabGetMasques(cl);
    const int nPlaces = rc.nHauteur() / (nGetLigne(cl) - 2);
    const CLooksTemps clLooks(cl);
    if (tabMasques.last() == MASQUE_HEURES) {
        tabMasques.removeLast();
        if (const int nToutes = static_cast<int>(tabMasques.size()) + 1; nToutes <= nPlaces) {
            DessineHeures(clToile, cl, clLooks, rcRangee(rc, nToutes - 1, nToutes), rcVue, stTexte);
            rc.bottom = rcRangee(rc, nToutes - 1, nToutes).top;
        }
    }
    const double dJour = dGetTailleJour(cl, rc);
    RemplaceJours(cl, clLooks.stGetTexteEchelle(PARTIE_JOURSSEMAINE, stTexte).stPolice, dJour, tabMasques);
    const int nTous = static_cast<int>(tabMasques.size()), nLignes = std::clamp(nPlaces, 1, nTous);
    const QDate clPremier = clDateMontree(cl);
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        const QString sMasque = tabMasques[nTous - nLignes + nLigne];
        const bool bParJour = bNommeJour(sMasque), bParSemaine = sMasque == MASQUE_SEMAINES;
        const int nPartie = bParJour                ? PARTIE_JOURSSEMAINE
                            : nLigne || bParSemaine ? PARTIE_ENTETESEMAINE
                                                    : PARTIE_ENTETEMOIS;
        const stTEXTESTYLE stLigne = clLooks.stGetTexteEchelle(nPartie, stTexte);
        LOGFONTW stPolice = stLigne.stPolice;
        const QString sForme = sChoisitForme(cl, sMasque, dJour, stPolice);
        RECT rcCellule = rcRangee(rc, nLigne, nLignes);
        for (QDate clDate = clPremier; rcCellule.left < rcVue.right; rcCellule.left = rcCellule.right) {
            const int nJours = bParJour      ? 1
                               : bParSemaine ? static_cast<int>(clDate.daysTo(clDebutSemaine(cl, clDate).addDays(7)))
                                             : clDate.daysInMonth() - clDate.day() + 1;
            const auto nDepuis = static_cast<LONG>(clPremier.daysTo(clDate));
            rcCellule.right = rc.left + nPlaceJour(dJour, nDepuis + nJours);
            if (rcCellule.right > rcVue.left) {
                Cellule(clToile, rcCellule, clLooks, nPartie);
                stTEXTESTYLE stTitre = clLooks.stGetTitreJour(bParJour ? nGetPartieJour(cl, clDate) : 0, stLigne);
                stTitre.stPolice.lfHeight += stPolice.lfHeight - stLigne.stPolice.lfHeight;
                CXYString sTexte = sTitre(cl, clDate, sForme);
                if (bParJour && sForme.size() > 1 && TailleTexte(stTitre.stPolice, sTexte).cx > rcCellule.nLargeur())
                    sTexte = sTitre(cl, clDate, "J"); // in a larger font, or a longer month
                TexteEntete(clToile, bParJour ? rcCellule : rcCommun(rcCellule, rcVue), sTexte,
                            clLooks.stLisible(stTitre, clToile, rcCellule));
            }
            clDate = clDate.addDays(nJours);
        }
    }
}

// Where marks stand too close for their texts, some have none.
void DessineSecondes(const stDESSIN& st, const CLooksTemps& clLooks, const RECT& rc, const RECT& rcVue)
{
    constexpr LONG MARGE = 4;
    const CDecoupe clDecoupe(st.clToile.hGet(), rcGonfle(rcVue, 1, 1));
    const LONG nSeconde = nGetTailleCase(st.cl, rc), nPas = nGetPasTimeLine(st.cl, rc.nLargeur());
    st.clToile.Cadre(rc, clLooks.stGetCadre(PARTIE_PLAGEHORAIRE));
    st.clToile.Contour(rcGonfle(rc, 1, 0), clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, clLooks.clGetTrait()));
    const COLORREF clFilet = clLooks.clGetTraitChoisi({PARTIE_PLAGEHORAIRE}, CL_TRAITFIN);
    const stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_PLAGEHORAIRE);
    const LONG nTexte =
        TailleTexte(stTexte.stPolice, sInstant(st.cl, static_cast<LONG>(nGetEtendue(st.cl)))).cx + MARGE;
    constexpr LONG SAUTS[] = {1, 2, 5, 10};
    const LONG nSaut = *std::find_if(SAUTS, std::end(SAUTS) - 1, [=](LONG n) { return n * nSeconde >= nTexte; });
    for (LONG i = std::max<LONG>(0, (rcVue.left - rc.left) / nSeconde - nSaut), x;
         (x = rc.left + i * nSeconde) < rcVue.right; i++)
    {
        if (i) {
            st.clToile.Remplit({x - 1, rc.bottom - 7, x, rc.bottom}, clFilet);
            if (i % nSaut == 0)
                TexteCentre(st.clToile, {x - nSaut * nSeconde / 2, rc.top, x + nSaut * nSeconde / 2, rc.bottom - 6},
                            sInstant(st.cl, i * nPas), stTexte);
        }
        st.clToile.Remplit({x + nSeconde / 2 - 1, rc.bottom - 4, x + nSeconde / 2, rc.bottom}, clFilet);
    }
}

stCADRESTYLE stGetFondEchelle(const CObjetVivant& cl, const CLooksTemps& clLooks, int nJour)
{
    if (nJour == 1 && clLooks.bMontreChoisi() && cl.sReglage(REGLAGE_DATEMONTREE).bEstVide())
        return clLooks.stGetFond({PARTIE_SELECTION});
    if (cl.nGetType() == TYPE_TIMELINE) return clLooks.stGetFond({PARTIE_DEFAUT});
    int nPartie = nGetPartieJour(cl, clDateMontree(cl).addDays(nJour));
    if (nPartie == PARTIE_SAMEDI && cl.nGetType() == TYPE_GANTT) nPartie = PARTIE_DIMANCHE; // one sort of free days
    // Where no other day is shown, today is marked only in a colour that somebody chose.
    if (nPartie == PARTIE_AUJOURDHUI && nGetNbJours(cl) == 1 && !clLooks.clGet().bFondChoisi(nPartie)) nPartie = 0;
    return clLooks.stGetFond({nPartie, PARTIE_LIGNEIMPAIRE, PARTIE_DEFAUT});
}

void DessineHorsOuvrables(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks,
                          const CCote& clJour)
{
    if (cl.nGetType() == TYPE_TIMELINE || !cl.nReglage(PROP_ATTAVECHEURE)) return;
    const stHEURES stHeures(cl);
    const stCADRESTYLE stFond = clLooks.stGetFond({PARTIE_HORSBORNES});
    for (int i = 0, n = stHeures.nGetNb(); i < n; i++)
        if (!stHeures.bOuvrable(stHeures.nDe + i)) {
            const RECT rcHeure =
                clJour.rc(clJour.nLongueur() * i / n, clJour.nLongueur() * (i + 1) / n, 0, clJour.nProfondeur());
            const CDecoupe clDecoupe(clToile.hGet(), rcHeure);
            clToile.Cadre(stFond.stDegrade ? clJour.rc(0, clJour.nLongueur(), 0, clJour.nProfondeur()) : rcHeure,
                          stFond);
        }
}

void DessineFondJours(const CToile& clToile, const CObjetVivant& cl, const CLooksTemps& clLooks, const RECT& rc)
{
    const double dJour = dGetTailleCase(cl, rc);
    const bool bRangees = cl.nGetType() == TYPE_GANTT; // drawn one after the other: a day's frame goes on in the next
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    RECT rcVu;
    GetClipBox(clToile.hGet(), &rcVu);
    for (LONG i = nPremierVu(rc.left, rcVu.left, dJour), x; (x = rc.left + nPlaceJour(dJour, i)) < rcVu.right; i++) {
        const RECT rcJour{x, rc.top, rc.left + nPlaceJour(dJour, i + 1), rc.bottom};
        clToile.Cadre(rcJour, stGetFondEchelle(cl, clLooks, i));
        DessineHorsOuvrables(clToile, cl, clLooks, {CCote::HAUT, rcJour});
        if (bSepareDuSuivant(cl, i, dJour))
            clToile.Remplit(
                rcCommun(rc, {rcJour.right - clLooks.nGetSeparateurJours(), rc.top, rcJour.right, rc.bottom}),
                clLooks.clGetTrait());
        if (cl.nGetType() != TYPE_TIMELINE && clDateMontree(cl).addDays(i) == QDate::currentDate())
            CadreAujourdhui(clToile, clLooks, bRangees ? rcGonfle(rcJour, 0, rcJour.nHauteur()) : rcJour);
    }
}
} // namespace temps
