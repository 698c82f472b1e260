#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/drawing/space_charts.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/chart_kinds.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/chart_series.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>
#include <numbers>
#include <numeric>
#include <QPainterPath>
#include <set>
#include <span>

namespace {
constexpr COLORREF CL_FILET = RGB(171, 173, 179), CL_GRILLE = RGB(224, 227, 231), CL_BLANC = RGB(255, 255, 255);
constexpr int LIGNE = 18, MARGE = 8, TAILLEMAX = 10000;

enum class eTRACE
{
    BARRES,
    SECTEURS,
    COURBES,
    AIRES,
    POINTS,
    RADAR,
    ENTONNOIR,
    ESPACE
};

eTRACE eTraceDuType(int nType)
{
    switch (stGetGenreGraphe(nType).eGroupe) {
    case GRAPHE_SECTEUR:
    case GRAPHE_BEIGNET:
    case GRAPHE_HEMICYCLE:
    case GRAPHE_SECTEURMULTI:
        return eTRACE::SECTEURS;
    case GRAPHE_COURBE:
        return eTRACE::COURBES;
    case GRAPHE_AIRE:
        return eTRACE::AIRES;
    case GRAPHE_NUAGE:
    case GRAPHE_BULLES:
        return eTRACE::POINTS;
    case GRAPHE_SURFACE:
    case GRAPHE_NUAGE3D:
        return eTRACE::ESPACE;
    case GRAPHE_RADAR:
        return eTRACE::RADAR;
    case GRAPHE_ENTONNOIR:
    case GRAPHE_PYRAMIDE:
        return eTRACE::ENTONNOIR;
    default:
        return eTRACE::BARRES;
    }
}

// A number in a format that may be a mask, or else a unit to stand behind it.
CXYString sFormate(const CXYString& sFormat, double d)
{
    constexpr int NB_CHIFFRES = 5;
    if (sFormat.nCherche(u"9") >= 0)
        return sAfficheMasque(sFormat, QString::number(d, 'g', 12).toStdU16String().c_str());
    return sChaineFormatee(sFormat.bEstVide() ? u"%s%s" : u"%s %s", sMesure(d, NB_CHIFFRES).sGetChaine(),
                           sFormat.sGetChaine());
}

constexpr double SANS_VALEUR = std::numeric_limits<double>::quiet_NaN();

// What is drawn where a series has no value.
enum
{
    NULLES_ABSENTES,
    NULLES_IGNOREES, // the line goes on to the next value
    NULLES_AZERO
};

// "10;;16": the values of a series, one of which is missing. Empty for a text that holds none.
std::vector<double> tabLitValeurs(const stSERIE& st, const QString& sDonnees)
{
    std::vector<double> tab;
    const bool bEcrites = st.nTypeSource == SOURCESERIE_PROGRAMME;
    for (QString s : (bEcrites ? QString::fromUtf16(st.tabSources[0].sGetChaine()) : sDonnees).split(';')) {
        bool bNombre = false;
        const double d = s.replace(',', '.').toDouble(&bNombre);
        const bool bNulle = s.trimmed().isEmpty() || (!bEcrites && !bNombre); // each record has its place
        if ((bNulle || (bNombre && std::isfinite(d))) && tab.size() < NB_VALEURS_SERIE)
            tab.push_back(bNulle ? SANS_VALEUR : d);
    }
    while (!tab.empty() && std::isnan(tab.back())) tab.pop_back();
    return tab;
}

// The least-squares polynomial through the values, at each of these places.
std::vector<double> tabRegression(std::vector<double> tabValeurs, std::vector<double> tabPlaces, int nDegre)
{
    std::ranges::replace_if(
        tabValeurs, [](double d) { return std::isnan(d); }, 0.);
    tabPlaces.resize(tabValeurs.size());
    constexpr int N = 3;
    double tabSysteme[N][N + 1]{};
    const int n = std::min({nDegre + 1, N, static_cast<int>(std::set(tabPlaces.begin(), tabPlaces.end()).size())});
    for (std::size_t x = 0; x < tabValeurs.size(); x++)
        for (int i = 0; i < n; i++) {
            for (int j = 0; j < n; j++) tabSysteme[i][j] += std::pow(tabPlaces[x], i + j);
            tabSysteme[i][N] += std::pow(tabPlaces[x], i) * tabValeurs[x];
        }
    for (int i = 0; i < n; i++) // it is positive definite: no pivot is 0
        for (int k = 0; k < n; k++) {
            const double d = k == i ? 0 : tabSysteme[k][i] / tabSysteme[i][i];
            for (int j = 0; j <= N; j++) tabSysteme[k][j] -= d * tabSysteme[i][j];
        }
    std::vector<double> tab(tabValeurs.size());
    for (std::size_t x = 0; x < tab.size(); x++)
        for (int i = 0; i < n; i++) tab[x] += tabSysteme[i][N] / tabSysteme[i][i] * std::pow(tabPlaces[x], i);
    return tab;
}

// Values that only the program knows are samples, until the window runs: then there are none. A series without any
// isn't drawn.
struct stGRAPHE
{
    struct stECHELLE
    {
        double dPlace(double d) const
        {
            return std::clamp(bLogarithmique
                                  ? std::log(std::max(d, dMinimum) / dMinimum) / std::log(dMaximum / dMinimum)
                                  : (d - dMinimum) / (dMaximum - dMinimum),
                              0., 1.);
        }
        // From one graduation to the next.
        double dEcart() const
        {
            return tabGraduations.size() < 2 ? 1 : dPlace(tabGraduations[1]) - dPlace(tabGraduations[0]);
        }
        // At the multiples of a step: that one, or the finest round one of which five are enough. Bounds that nobody
        // chose go to one of them.
        void Gradue(double dPasChoisi, bool bBasChoisi = false, bool bHautChoisi = false);
        void EnDecades(double dPlusPetit); // of the values above 0

        double dMinimum = 0, dMaximum = 0, dPas = 0;
        std::vector<double> tabGraduations;
        bool bSansSigne = false, bLogarithmique = false;
    };
    struct stENTREE
    {
        CXYString sTitre;
        COLORREF clCouleur;
        eTRACE eTrace;
        stSERIE stSerie;
        std::vector<double> tabValeurs;

        // Its own, or that of the chart.
        int nOpacite(int nDuGraphe = 255) const
        {
            return stSerie.nOpacite < 0 ? nDuGraphe : std::min(stSerie.nOpacite, 255);
        }
        QColor clPeinte() const
        {
            QColor cl = clDepuisCOLORREF(clCouleur);
            cl.setAlpha(nOpacite());
            return cl;
        }
    };

    explicit stGRAPHE(const CObjetVivant& cl)
        : stGenre(stGetGenreGraphe(cl.nReglage(PROP_ATTTYPEGRAPHE))),
          eTrace(eTraceDuType(cl.nReglage(PROP_ATTTYPEGRAPHE)))
    {
        CAny clSeries;
        cl.LitReglage(PROP_ATTSERIES, clSeries);
        const stSERIESGRAPHE stLues = stLitSeries(clSeries);
        const QStringList tabDonnees = QString::fromUtf16(cl.sReglage(REGLAGE_VALEURSSERIES).sGetChaine()).split('\n');
        if (stLues.stEtiquettes && stLues.stEtiquettes->nTypeSource == SOURCESERIE_PROGRAMME)
            tabCategories =
                QString::fromUtf16(stLues.stEtiquettes->tabSources[0].sGetChaine()).split(';', Qt::SkipEmptyParts);
        else if (!tabDonnees.first().isEmpty())
            tabCategories = tabDonnees.first().split(';').replaceInStrings(QChar(POINTVIRGULE_ETIQUETTE), QChar(';'));
        LitSeries(cl, stLues.tabSeries, tabDonnees);
        if (tabEntrees.empty()) return;
        LimiteAbscisses(cl);
        PlaceAbscisses();
        CalculeBornes(cl);
        if (eTrace != eTRACE::SECTEURS && eTrace != eTRACE::ENTONNOIR) return;
        // These show the first series, an entry for each of its values.
        const stENTREE stPremiere = tabEntrees.front();
        if (bEst(GRAPHE_SECTEURMULTI)) tabNiveaux = tabEntrees;
        tabEntrees.clear();
        stSERIE stPart;
        stPart.nOpacite = stPremiere.stSerie.nOpacite;
        for (int i = 0; i < std::ssize(stPremiere.tabValeurs); i++) {
            const double d = stPremiere.tabValeurs[i];
            tabEntrees.push_back(
                {sGetCategorie(i), nGetTeinte(cl, i), eTrace, stPart, {std::isnan(d) ? 0 : std::abs(d)}});
        }
    }

    bool bEst(eGROUPEGRAPHE eGroupe) const { return stGenre.eGroupe == eGroupe; }
    // Bars of a kind of their own: the series are opening, highest, lowest and closing values.
    bool bCotations() const { return bEst(GRAPHE_CHANDELIER) || bEst(GRAPHE_BARCHART) || bEst(GRAPHE_MINMAX); }
    // Their scale begins near the least value: it is about small differences.
    bool bSerre() const { return bCotations() || bEst(GRAPHE_HEATMAP); }
    bool bEmpile() const { return stGenre.eDisposition == BARRES_EMPILEES; }
    bool bEnFile() const { return stGenre.eDisposition == BARRES_ENFILE; }
    // In pixels, towards the top right; those in space always have some.
    int nGetProfondeur(const CObjetVivant& cl) const
    {
        constexpr int DANS_LESPACE = 12, PROFONDEUR_MAX = 40, TOUT = 100;
        if (eTrace >= eTRACE::POINTS || bCotations() || bEst(GRAPHE_SECTEURMULTI) || bEst(GRAPHE_HEATMAP)) return 0;
        const int n = (std::clamp(cl.nReglage(PROP_ATTPROFONDEUR), 0, TOUT) * PROFONDEUR_MAX + TOUT - 1) / TOUT;
        return stGenre.b3D ? std::max(n, DANS_LESPACE) : n;
    }
    int nGetProfondeurTotale(const CObjetVivant& cl) const { return nGetProfondeur(cl) * (bEnFile() ? nGetNb() : 1); }
    bool bCouche() const { return stGenre.bCouche(); } // its bars lie down
    bool bAvecAxes() const { return eTrace != eTRACE::SECTEURS && eTrace < eTRACE::RADAR; }
    int nGetNb() const { return static_cast<int>(tabEntrees.size()); }
    // The colour of a cell of a heat map: the greater its value, the stronger.
    QColor clCellule(double dPlace) const
    {
        QColor cl = clDepuisCOLORREF(tabEntrees[0].clCouleur);
        cl.setAlphaF(static_cast<float>(.1 + .9 * dPlace));
        return cl;
    }
    struct stREPERE
    {
        CXYString sTexte;
        QColor clPastille; // none where the series has no colour of its own
    };
    std::vector<stREPERE> tabGetLegende(const CObjetVivant& cl) const;
    CXYString sGetCategorie(int i) const
    {
        i += nPremiere;
        return tabCategories.isEmpty() ? sChaineFormatee(u"%c", u'A' + i % 26)
                                       : CXYString(tabCategories.value(i).toStdU16String().c_str());
    }
    bool bNoms() const // and not only dates or numbers
    {
        return std::ranges::any_of(tabCategories, [](const QString& s) {
            return std::ranges::any_of(s, [](QChar c) { return c.isLetter(); });
        });
    }
    const stECHELLE& stGetEchelle(int nSerie) const
    {
        return tabEchelles[bAvecSecondaire && tabEntrees[nSerie].stSerie.bEchelleSecondaire];
    }
    double dGetValeur(int nSerie, int i) const { return bNulle(nSerie, i) ? 0 : tabEntrees[nSerie].tabValeurs[i]; }
    bool bNulle(int nSerie, int i) const
    {
        const std::vector<double>& tab = tabEntrees[nSerie].tabValeurs;
        return i >= std::ssize(tab) || std::isnan(tab[i]);
    }

    // Series of another kind than the chart, such as a line over bars, aren't stacked with them.
    bool bEmpilee(int nSerie) const { return bEmpile() && tabEntrees[nSerie].eTrace == eTrace; }
    // Which of its stacks holds a series: those of the second scale have one of their own.
    int nGetPile(int nSerie) const
    {
        return bEmpilee(nSerie) ? static_cast<int>(&stGetEchelle(nSerie) - tabEchelles) : 0;
    }
    // Where a stacked value begins. Bars above zero stand on each other, and those below hang from each other.
    double dGetBase(int nSerie, int i) const
    {
        double d = 0;
        const auto bMemeCote = [&](int j) {
            return eTrace != eTRACE::BARRES || (dGetValeur(j, i) < 0) == (dGetValeur(nSerie, i) < 0);
        };
        for (int j = 0; j < nSerie && bEmpilee(nSerie); j++)
            if (bEmpilee(j) && nGetPile(j) == nGetPile(nSerie) && bMemeCote(j)) d += dGetValeur(j, i);
        return d;
    }

    const stGENREGRAPHE& stGenre;
    eTRACE eTrace;
    std::vector<stENTREE> tabEntrees; // of the legend: series, or else categories
    std::vector<stENTREE> tabNiveaux; // the rings of a pie that has several
    QStringList tabCategories;
    int nNbCategories = 0, nPremiere = 0;  // those that are seen, and how many come before them
    int nPasAbscisses = 1, nPasSeries = 1; // from one that is named to the next
    std::vector<double> tabAbscisses;      // the middle of each, from 0 to 1
    double dLargeCategorie = 1;
    bool bTemps = false;      // they lie as far from each other as their dates
    stECHELLE tabEchelles[2]; // the second one for the series that ask for it
    bool bAvecSecondaire = false;

private:
    void LitSeries(const CObjetVivant& cl, std::vector<stSERIE> tabSeries, const QStringList& tabDonnees)
    {
        constexpr std::size_t NB_EXEMPLES = 3, NB_MAX = 100;
        tabSeries.resize(tabSeries.empty() ? NB_EXEMPLES : std::min(tabSeries.size(), NB_MAX));
        const QStringList tabTitres = QString::fromUtf16(cl.sReglage(PROP_ATTSERIESTITRE).sGetChaine()).split("\r\n");
        double dPlusGrand = 0;
        for (const stSERIE& st : tabSeries) {
            const int i = nGetNb();
            const std::u16string sTitre = tabTitres.value(i).toStdU16String();
            const char16_t* pszSansTitre = bParleFrancais(cl) ? u"Série %d" : u"Series %d";
            const eTRACE ePropre = eTraceDuType(st.nType);
            const bool bPropre = st.nType >= 0 && bAvecAxes() && ePropre != eTRACE::SECTEURS && ePropre < eTRACE::RADAR;
            tabEntrees.push_back({sTitre.empty() ? sChaineFormatee(pszSansTitre, i + 1) : CXYString(sTitre.c_str()),
                                  st.nCouleur < 0 ? nGetTeinte(cl, i) : static_cast<COLORREF>(st.nCouleur) & 0xFFFFFF,
                                  bPropre ? ePropre : eTrace, st, tabLitValeurs(st, tabDonnees.value(i + 1))});
            for (const double d : tabEntrees.back().tabValeurs) dPlusGrand = std::max(dPlusGrand, d);
            nNbCategories = std::max(nNbCategories, static_cast<int>(tabEntrees.back().tabValeurs.size()));
        }
        if (!cl.nReglage(REGLAGE_ENCOURS)) InventeValeurs(tabDonnees, dPlusGrand > 0 ? dPlusGrand : 100);
        for (int i = 0; i < nNbCategories; i++) tabAbscisses.push_back(i);
        if (cl.nReglage(PROP_ATTECHELLETEMPS)) RangeParMoments(cl);
        for (stENTREE& st : tabEntrees)
            if (st.stSerie.nTypeSource == SOURCESERIE_TENDANCE) CalculeTendance(st);
        std::erase_if(tabEntrees, [](const stENTREE& st) { return st.tabValeurs.empty(); });
    }

    // Those without a date have no place.
    void RangeParMoments(const CObjetVivant& cl)
    {
        if (stGenre.eGroupe < GRAPHE_HISTOGRAMME || stGenre.eGroupe > GRAPHE_NUAGE) return;
        std::vector<std::pair<double, int>> tabMoments;
        for (const QString& s : QString::fromUtf16(cl.sReglage(REGLAGE_MOMENTSSERIES).sGetChaine()).split(';')) {
            bool bLu = false;
            const double d = s.toDouble(&bLu);
            tabMoments.emplace_back(bLu ? d : SANS_VALEUR, static_cast<int>(tabMoments.size()));
        }
        tabMoments.resize(std::min<std::size_t>(tabMoments.size(), nNbCategories));
        std::erase_if(tabMoments, [](const auto& moment) { return std::isnan(moment.first); });
        std::ranges::sort(tabMoments);
        const double dDuree = tabMoments.empty() ? 0 : tabMoments.back().first - tabMoments.front().first;
        if (!(dDuree > 0)) return;
        if (const double dVue = cl.dReglage(PROP_ATTGRAPHETEMPSREEL); dVue > 0 && dVue < dDuree) { // the last seconds
            constexpr int BALAYAGE = 1;
            const double dPremier = tabMoments.front().first, dDernier = tabMoments.back().first;
            const bool bBalayage = cl.nReglage(PROP_ATTMODEAFFICHAGEECHELLETEMPORELLE) == BALAYAGE;
            std::erase_if(tabMoments, [=](const auto& st) {
                return bBalayage ? st.first <= dDernier - dVue : st.first < dDernier - dVue;
            });
            if (bBalayage) { // the newest replace the oldest from the left on, with a gap where they meet
                tabMoments.emplace_back(dDernier, nNbCategories);
                for (auto& st : tabMoments) st.first = std::fmod(st.first - dPremier, dVue);
                std::ranges::sort(tabMoments);
            }
        }
        bTemps = true;
        nNbCategories = static_cast<int>(tabMoments.size());
        tabAbscisses.clear();
        QStringList tabNoms;
        for (const auto& [d, i] : tabMoments) {
            tabAbscisses.push_back((d - tabMoments.front().first) / dDuree);
            tabNoms << tabCategories.value(i);
        }
        tabCategories = tabNoms;
        for (stENTREE& st : tabEntrees) {
            if (st.tabValeurs.empty()) continue;
            const std::vector<double> tabAvant = std::exchange(st.tabValeurs, {});
            for (const auto& [d, i] : tabMoments)
                st.tabValeurs.push_back(i < std::ssize(tabAvant) ? tabAvant[i] : SANS_VALEUR);
        }
    }

    // Of those that are seen. On a time scale bars are as wide as the closest of them allow.
    void PlaceAbscisses()
    {
        constexpr double BORD = .05, LARGE_MIN = .01;
        tabAbscisses.erase(tabAbscisses.begin(), tabAbscisses.begin() + nPremiere);
        tabAbscisses.resize(nNbCategories);
        const double dDe = tabAbscisses.front(), dEtendue = tabAbscisses.back() - dDe;
        dLargeCategorie = bTemps ? 2 * BORD : 1. / nNbCategories;
        for (int i = 0; i < nNbCategories; i++) {
            double& d = tabAbscisses[i];
            d = !bTemps        ? (i + .5) / nNbCategories
                : dEtendue > 0 ? std::lerp(BORD, 1 - BORD, (d - dDe) / dEtendue)
                               : .5;
            if (const double dEcart = i ? d - tabAbscisses[i - 1] : 0; bTemps && dEcart > 0)
                dLargeCategorie = std::clamp(dEcart, LARGE_MIN, dLargeCategorie);
        }
    }

    // Charts may show a part of their values only. The abscissa of the first one is 1.
    void LimiteAbscisses(const CObjetVivant& cl)
    {
        const bool bEspace = eTrace == eTRACE::ESPACE;
        if (!(bAvecAxes() || bEspace) || bEst(GRAPHE_WATERFALL)) return; // there each bar stands on all those before it
        const auto Limite = [&](int nDe, int nA, int nPas, int nNb) {    // the first one, their number, and the step
            constexpr double AUTOMATIQUE = -2e9;
            const double dDe = cl.dReglage(nDe), dA = cl.dReglage(nA), dNb = nNb;
            const double dAvant = dDe > AUTOMATIQUE ? std::clamp(std::ceil(dDe) - 1, 0., dNb - 1) : 0,
                         dFin = dA > AUTOMATIQUE ? std::clamp(std::floor(dA), dAvant + 1, dNb) : dNb;
            return std::array{static_cast<int>(dAvant), static_cast<int>(dFin - dAvant),
                              static_cast<int>(std::clamp(std::round(cl.dReglage(nPas)), 1., dNb))};
        };
        std::tie(nPremiere, nNbCategories, nPasAbscisses) =
            std::tuple_cat(Limite(PROP_ATTORIGINEXMIN, PROP_ATTORIGINEXMAX, PROP_ATTGRADUATIONX, nNbCategories));
        if (bEspace) { // where series follow one another along the axis Y
            int nAvant, nNb;
            std::tie(nAvant, nNb, nPasSeries) =
                std::tuple_cat(Limite(PROP_ATTORIGINEYMIN, PROP_ATTORIGINEYMAX, PROP_ATTGRADUATIONY, nGetNb()));
            tabEntrees = std::vector(tabEntrees.begin() + nAvant, tabEntrees.begin() + nAvant + nNb);
        }
        for (stENTREE& st : tabEntrees) {
            st.tabValeurs.erase(st.tabValeurs.begin(),
                                st.tabValeurs.begin() + std::min<std::ptrdiff_t>(nPremiere, std::ssize(st.tabValeurs)));
            if (std::ssize(st.tabValeurs) > nNbCategories) st.tabValeurs.resize(nNbCategories);
        }
    }

    void InventeValeurs(const QStringList& tabDonnees, double dPlusGrand)
    {
        constexpr double EXEMPLES[] = {.52, .78, .64, .92, .71, .33, .46, .58, .4,
                                       .62, .21, .3,  .27, .5,  .36, .85, .15};
        constexpr int NB_CATEGORIES = 5;
        if (!nNbCategories) // no more than have a name
            nNbCategories =
                tabCategories.isEmpty() ? NB_CATEGORIES : std::min<int>(NB_CATEGORIES, tabCategories.size());
        for (int i = 0; i < nGetNb(); i++)
            if (std::vector<double>& tab = tabEntrees[i].tabValeurs; tab.empty() && tabDonnees.value(i + 1).isEmpty())
                for (int j = 0; j < nNbCategories; j++) {
                    const int nSerie = bCotations() && j % 2 ? nGetNb() - 1 - i : i; // some quotations rise
                    tab.push_back(EXEMPLES[(nSerie * nNbCategories + j) % std::size(EXEMPLES)] * dPlusGrand);
                }
    }

    void CalculeTendance(stENTREE& st) const
    {
        const stSERIE& stSerie = st.stSerie;
        const int nReference = static_cast<int>(std::clamp(stSerie.dCalcul, 1., 1. * nGetNb())) - 1;
        if (stSerie.nCalcul == CALCUL_CONSTANTE)
            st.tabValeurs.assign(nNbCategories, stSerie.dCalcul);
        else if (&tabEntrees[nReference] != &st)
            st.tabValeurs =
                tabRegression(tabEntrees[nReference].tabValeurs, tabAbscisses, CALCUL_MOYENNE - stSerie.nCalcul);
    }

    // Only the first scale has bounds and steps of its own.
    void CalculeBornes(const CObjetVivant& cl)
    {
        constexpr double AUTOMATIQUE = -2e9;
        const auto bSecondaire = [](const stENTREE& st) { return st.stSerie.bEchelleSecondaire; };
        bAvecSecondaire = bAvecAxes() && !bEst(GRAPHE_HISTOCOMPARATIF) &&
                          std::ranges::any_of(tabEntrees, bSecondaire) && !std::ranges::all_of(tabEntrees, bSecondaire);
        constexpr double INFINI = std::numeric_limits<double>::infinity();
        if (bSerre()) std::tie(tabEchelles[0].dMinimum, tabEchelles[0].dMaximum) = std::pair(INFINI, -INFINI);
        for (int i = 0; i < nGetNb(); i++) {
            stECHELLE& st = tabEchelles[&stGetEchelle(i) - tabEchelles];
            double dCascade = 0;
            for (int j = 0; j < nNbCategories; j++) {
                if (bSerre() && bNulle(i, j)) continue;
                const double dValeur = dGetValeur(i, j),
                             d = bEst(GRAPHE_WATERFALL) ? dCascade += dValeur : dGetBase(i, j) + dValeur;
                st.dMinimum = std::min(st.dMinimum, d);
                st.dMaximum = std::max(st.dMaximum, d);
            }
        }
        const bool bValeurs = bAvecAxes() && !bCouche() && !bEmpile() && !cl.sReglage(PROP_ATTFORMATVALEURS).bEstVide();
        for (stECHELLE& st : tabEchelles) {
            const double dEtendue = st.dMaximum - st.dMinimum;
            if (bEst(GRAPHE_BULLES)) st.dMaximum += dEtendue / 8; // the largest one needs room above its middle
            if (bValeurs && st.dMinimum < 0) st.dMinimum -= dEtendue / 10; // the lowest value is written below its bar
        }
        tabEchelles[1].Gradue(0);
        stECHELLE& st = tabEchelles[0];
        const bool bEspace = eTrace == eTRACE::ESPACE; // values go along its third axis
        const double dBas = cl.dReglage(bEspace ? PROP_ATTORIGINEZMIN : PROP_ATTORIGINEYMIN),
                     dHaut = cl.dReglage(bEspace ? PROP_ATTORIGINEZMAX : PROP_ATTORIGINEYMAX),
                     dPas = cl.dReglage(bEspace ? PROP_ATTGRADUATIONZ : PROP_ATTGRADUATIONY);
        const bool bHaut = dHaut > AUTOMATIQUE && dHaut > std::max(dBas, st.dMinimum),
                   bBas = dBas > AUTOMATIQUE && dBas < (bHaut ? dHaut : st.dMaximum) && !bEst(GRAPHE_HISTOCOMPARATIF);
        if (bHaut) st.dMaximum = dHaut;
        if (bBas) st.dMinimum = dBas;
        st.Gradue(dPas, bBas, bHaut);
        if (cl.nReglage(PROP_ATTECHELLELOG) && st.dMaximum > 0) {
            double dPlusPetit = st.dMaximum;
            for (int i = 0; i < nGetNb(); i++)
                for (int j = 0; j < nNbCategories; j++)
                    if (const double d = dGetValeur(i, j); d > 0) dPlusPetit = std::min(dPlusPetit, d);
            return st.EnDecades(dPlusPetit);
        }
        if (!bEst(GRAPHE_HISTOCOMPARATIF)) return;
        st.dMinimum = -st.dMaximum;
        st.Gradue(st.dPas, true, true);
        st.bSansSigne = true;
    }
};

void stGRAPHE::stECHELLE::EnDecades(double dPlusPetit)
{
    constexpr double NB_MAX = 20;
    const double dPremiere = std::floor(std::log10(dPlusPetit));
    const int nDecades = static_cast<int>(std::clamp(std::ceil(std::log10(dMaximum) - dPremiere), 1., NB_MAX));
    tabGraduations.clear();
    for (int i = 0; i <= nDecades; i++) tabGraduations.push_back(std::pow(10, dPremiere + i));
    dMinimum = tabGraduations.front();
    dMaximum = tabGraduations.back();
    bLogarithmique = true;
}

void stGRAPHE::stECHELLE::Gradue(double dPasChoisi, bool bBasChoisi, bool bHautChoisi)
{
    constexpr double NB_MIN = .1, NB_MAX = 40, MARGE_CALCUL = 1e-9;
    if (!std::isfinite(dMaximum - dMinimum)) dMinimum = dMaximum = 0;
    if (dMaximum <= dMinimum) dMaximum = dMinimum + std::max(1., std::fabs(dMinimum) / 1000);
    const double dEtendue = dMaximum - dMinimum, dNombre = dEtendue / dPasChoisi;
    const double dUnite = std::pow(10, std::floor(std::log10(dEtendue)) - 1);
    dPas = 100 * dUnite;
    for (const int n : {50, 20, 10, 5, 2})
        if (dEtendue <= 5 * n * dUnite) dPas = n * dUnite;
    if (dNombre >= NB_MIN && dNombre <= NB_MAX) dPas = dPasChoisi;
    const double dPremiere = std::floor(dMinimum / dPas + MARGE_CALCUL),
                 dDerniere = std::ceil(dMaximum / dPas - MARGE_CALCUL);
    if (!bBasChoisi) dMinimum = dPremiere * dPas;
    if (!bHautChoisi) dMaximum = dDerniere * dPas;
    tabGraduations.clear();
    for (int i = 0; i <= std::min(dDerniere - dPremiere, NB_MAX + 1); i++)
        if (const double d = (dPremiere + i) * dPas, dMarge = MARGE_CALCUL * dPas;
            d >= dMinimum - dMarge && d <= dMaximum + dMarge)
            tabGraduations.push_back(d);
}

// ---- Charts: their zones --------------------------------------------------------------------------------------------

constexpr int PASTILLE = 14; // before an entry of the legend

// Distances that nobody chose yet are -1, and sizes 0: those stay as the chart would have them.
LONG nALaMain(const CObjetVivant& cl, int nReglage, LONG nAutomatique, int nSans = -1)
{
    const int n = cl.nReglage(PROP_ATTPOSITIONNEMENTMANUEL) ? cl.nReglage(nReglage) : nSans;
    return n == nSans ? nAutomatique : std::clamp(n, nSans ? -TAILLEMAX : 1, TAILLEMAX);
}

// What was placed by hand follows a chart of another size: what lay in the middle stays there, the rest keeps its
// distance to the nearer side. It is at least as large as its texts need: a title around its middle.
RECT rcALaMain(const stMESURE& st, int nReglage, RECT rc, bool bAvecTaille)
{
    const bool bTitre = nReglage == PROP_ATTTITREY;
    const auto Place = [&](int nPlace, int nReference, LONG nTaille, LONG nMin, LONG nMax, LONG& nDebut, LONG& nFin) {
        constexpr int AUCUNE = -1;
        const LONG nPlacee = nALaMain(st.cl, nPlace, AUCUNE);
        if (nPlacee == AUCUNE) return;
        const LONG nBesoin = nFin - nDebut, nChoisie = nALaMain(st.cl, nPlace + 1, nBesoin, 0),
                   nLongueur = bAvecTaille ? std::max(nChoisie, nBesoin) : nBesoin,
                   nPlus = nTaille - nALaMain(st.cl, nReference, nTaille, 0),
                   nTiers = 3 * (nPlacee + nChoisie / 2) / std::max<LONG>(nMax - nMin - nPlus, 1);
        nDebut =
            nMin + nPlacee + nPlus * std::clamp<LONG>(nTiers, 0, 2) / 2 - (bTitre ? (nLongueur - nChoisie) / 2 : 0);
        nDebut = std::max(nMin, std::min(nDebut, nMax - nLongueur));
        nFin = std::min(nDebut + nLongueur, nMax);
    };
    const RECT& rcCorps = st.st.rcCorps;
    Place(nReglage, PROP_ATTHAUTEURREF, st.taille.cy, rcCorps.top, rcCorps.bottom, rc.top, rc.bottom);
    Place(nReglage + 2, PROP_ATTLARGEURREF, st.taille.cx, rcCorps.left, rcCorps.right, rc.left, rc.right);
    return rc;
}

bool bLegendeEnLigne(const CObjetVivant& cl) { return cl.nReglage(PROP_ATTLEGENDE) > 2; }

LONG nGetLigneTexte(const LOGFONTW& stPolice)
{
    return std::max<LONG>(LIGNE, TailleTexte(stPolice, u"Ag", 0, false).cy);
}

std::vector<stGRAPHE::stREPERE> stGRAPHE::tabGetLegende(const CObjetVivant& cl) const
{
    std::vector<stREPERE> tab;
    const stECHELLE& st = tabEchelles[0];
    if (bEst(GRAPHE_HEATMAP) && !tabEntrees.empty())
        for (const double d : st.tabGraduations)
            tab.push_back({sFormate(cl.sReglage(PROP_ATTFORMATGRADUATIONS), d), clCellule(st.dPlace(d))});
    for (const stENTREE& stEntree : tabEntrees)
        if (!bEst(GRAPHE_HEATMAP))
            tab.push_back({stEntree.sTitre, bCotations() ? Qt::transparent : clDepuisCOLORREF(stEntree.clCouleur)});
    return tab;
}

// Entries that don't fit below each other, or side by side, go on in further columns or lines.
struct stGRILLELEGENDE
{
    SIZE tailleEntree{};
    int nColonnes, nLignes;

    stGRILLELEGENDE(const CObjetVivant& cl, const LOGFONTW& stPolice, const std::vector<stGRAPHE::stREPERE>& tabReperes,
                    SIZE place)
    {
        for (const auto& stRepere : tabReperes)
            tailleEntree.cx = std::max(tailleEntree.cx, TailleTexte(stPolice, stRepere.sTexte, 0, false).cx);
        tailleEntree.cx += PASTILLE + MARGE;
        tailleEntree.cy = nGetLigneTexte(stPolice);
        const int nNb = static_cast<int>(tabReperes.size());
        const bool bEnLigne = bLegendeEnLigne(cl);
        if (!bEnLigne) // closer to each other rather than in two columns
            tailleEntree.cy =
                std::clamp(place.cy / std::max(nNb, 1), TailleTexte(stPolice, u"Ag", 0, false).cy, tailleEntree.cy);
        const LONG nTiennent = bEnLigne ? place.cx / tailleEntree.cx : place.cy / tailleEntree.cy;
        const auto nRangs = [=](int n) { return (nNb + n - 1) / n; };
        const int nAutres = nRangs(std::clamp(static_cast<int>(nTiennent), 1, nNb));
        nColonnes = bEnLigne ? nRangs(nAutres) : nAutres;
        nLignes = bEnLigne ? nAutres : nRangs(nAutres);
    }
};

void DisposeGraphe(const stMESURE& st)
{
    constexpr int COTES[] = {CCote::DROITE, CCote::GAUCHE, CCote::HAUT, CCote::BAS}, EN_BAS = 4;
    const RECT& rcCorps = st.st.rcCorps;
    RECT rc = rcGonfle(rcCorps, -MARGE, -MARGE);
    const stGRAPHE stGraphe(st.cl);

    if (const int nPlace = st.cl.nReglage(PROP_ATTTITREPOSITION); nPlace && bTexteNonVide(st.cl.sProp(PROP_TITRE))) {
        const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_TITREGRAPHE).stPolice;
        const LONG nLigne = nGetLigneTexte(stPolice),
                   nTitre = TailleTexte(stPolice, st.cl.sProp(PROP_TITRE), 0, false).cx;
        const RECT rcBande = rcPrend(rc, nPlace == EN_BAS ? CCote::BAS : CCote::HAUT, nLigne + MARGE);
        const SIZE taille{std::min(nTitre + 2 * MARGE, rcBande.nLargeur()), nLigne + 2};
        st.AjouteZone(ZONE_TITREGRAPHE, -1, rcALaMain(st, PROP_ATTTITREY, rcCentre(rcBande, taille), true));
    }
    if (const int nPlace = st.cl.nReglage(PROP_ATTLEGENDE); nPlace >= 1 && nPlace <= 4 && stGraphe.nGetNb()) {
        const bool bLigne = bLegendeEnLigne(st.cl);
        const std::vector<stGRAPHE::stREPERE> tabReperes = stGraphe.tabGetLegende(st.cl);
        stGRILLELEGENDE stGrille(st.cl, st.clApparence.stGetTexte(PARTIE_LEGENDE).stPolice, tabReperes,
                                 {rc.nLargeur() - 4, rc.nHauteur() - 4});
        const auto [nEntree, nLigne] = stGrille.tailleEntree;
        const bool bSelonContenu = st.cl.nReglage(PROP_ATTTAILLELEGENDEAUTO);
        if (const LONG nHaut = bSelonContenu ? 0 : nALaMain(st.cl, PROP_ATTLEGENDEHAUTEUR, 0, 0)) {
            const int nNb = static_cast<int>(tabReperes.size()); // as many lines as it was given room for
            stGrille.nLignes = std::clamp(static_cast<int>((nHaut - 4) / nLigne), 1, nNb);
            stGrille.nColonnes = (nNb + stGrille.nLignes - 1) / stGrille.nLignes;
        }
        const SIZE taille{std::min(nEntree * stGrille.nColonnes + 4, rc.nLargeur() / (bLigne ? 1 : 2)),
                          nLigne * stGrille.nLignes + 4};
        // A small chart does without, unless it was given its place.
        const LONG nTrace = stGraphe.bAvecAxes() ? 3 * LIGNE : LIGNE;
        const bool bTient = bLigne ? taille.cy + nTrace <= rc.nHauteur()
                                   : taille.cy <= rc.nHauteur() && taille.cx + nTrace <= rc.nLargeur() &&
                                         taille.cx / stGrille.nColonnes >= std::min<LONG>(nEntree, 3 * PASTILLE);
        if (bTient || st.cl.nReglage(PROP_ATTPOSITIONNEMENTMANUEL)) {
            const RECT rcBande = rcPrend(rc, COTES[nPlace - 1], (bLigne ? taille.cy : taille.cx) + MARGE);
            st.AjouteZone(ZONE_LEGENDE, -1, rcALaMain(st, PROP_ATTLEGENDEY, rcCentre(rcBande, taille), !bSelonContenu));
        }
    }
    rc = {rcCorps.left + nALaMain(st.cl, PROP_ATTMARGEHAUT + 2, rc.left - rcCorps.left),
          rcCorps.top + nALaMain(st.cl, PROP_ATTMARGEHAUT, rc.top - rcCorps.top),
          rcCorps.right - nALaMain(st.cl, PROP_ATTMARGEHAUT + 3, rcCorps.right - rc.right),
          rcCorps.bottom - nALaMain(st.cl, PROP_ATTMARGEHAUT + 1, rcCorps.bottom - rc.bottom)};
    st.AjouteZone(ZONE_TRACE, -1, {rc.left, rc.top, std::max(rc.left, rc.right), std::max(rc.top, rc.bottom)});
}

// ---- Charts: their figures ------------------------------------------------------------------------------------------

// What is at each pixel of a chart: nothing, the bar of that number, or what no value may cover. So each value looks at
// its own place only, however many there are.
class COccupation
{
public:
    static constexpr QRgb LIBRE = 0xFF000000, PRIS = 0xFFFFFFFF;

    explicit COccupation(const QRectF& rc)
        : m_clImage(rc.size().toSize(), QImage::Format_RGB32), m_ptDebut(rc.topLeft())
    {
        m_clImage.fill(LIBRE);
    }

    template <class F>
    void Marque(const F& Dessine)
    {
        QPainter clPeintre(&m_clImage);
        clPeintre.translate(-m_ptDebut);
        Dessine(clPeintre);
    }
    // A place where nothing else is than that.
    bool bPrend(const QRectF& rcTexte, QRgb nSol)
    {
        const double d = nSol == LIBRE ? 0 : 1; // the edges of bars fall between pixels
        const QRect rc = rcTexte.translated(-m_ptDebut).adjusted(d, d, -d, -d).toRect();
        if (!m_clImage.rect().contains(rc)) return false;
        for (int y = rc.top(); y <= rc.bottom(); y++) {
            const auto* p = reinterpret_cast<const QRgb*>(std::as_const(m_clImage).scanLine(y));
            if (std::any_of(p + rc.left(), p + rc.right() + 1, [=](QRgb n) { return n != nSol; })) return false;
        }
        Marque([&](QPainter& clPeintre) { clPeintre.fillRect(rcTexte, QColor(PRIS)); });
        return true;
    }

private:
    QImage m_clImage;
    QPointF m_ptDebut;
};

class CTrace
{
public:
    // What has relief reaches beyond the rectangle.
    CTrace(const CObjetVivant& cl, const stGRAPHE& st, QPainter& clPeintre, const QRectF& rc)
        : m_cl(cl), m_st(st), m_clPeintre(clPeintre), m_rc(rc), m_nProfondeur(st.nGetProfondeur(cl))
    {
        clPeintre.setRenderHint(QPainter::Antialiasing, cl.nReglage(PROP_ATTANTIALIASING));
        if (st.eTrace == eTRACE::SECTEURS && st.tabNiveaux.empty() && bEtiquettes()) m_tailleDehors = GetTailleDehors();
        if (st.eTrace == eTRACE::RADAR) m_dToile = dGetToile();
    }

    // Bars stand behind the lines of other series, and values before all of them.
    void Dessine() const
    {
        if (m_st.eTrace == eTRACE::ESPACE) return Espace();
        if (m_st.bCotations()) return Cotations();
        if (m_st.bEst(GRAPHE_HEATMAP)) return Damier();
        if (m_st.eTrace == eTRACE::RADAR && m_cl.nReglage(PROP_ATTQUADRILLAGEY)) Toile();
        if (m_st.eTrace == eTRACE::SECTEURS) return Secteurs();
        PourBarres([&](int nSerie, int i) { Barre(nSerie, i); });
        for (int i = 0; i < m_st.nGetNb(); i++)
            if (!bBarre(i)) DessineEntree(i);
        Valeurs();
        for (int i = 0; m_st.eTrace == eTRACE::RADAR && bEtiquettes() && i < m_st.nNbCategories; i++) NomRayon(i);
    }

private:
    static constexpr int PILES[] = {0, 1}; // side by side

    eTRACE eGetTrace(int i) const { return m_st.tabEntrees[i].eTrace; }
    bool bBarre(int i) const { return eGetTrace(i) == eTRACE::BARRES; }
    // In relief each hides the side of the one before it.
    template <class F>
    void PourBarres(const F& Fais) const
    {
        const int nNb = m_st.nGetNb();
        const bool bFile = m_st.bEnFile() && m_nProfondeur;
        const auto nSerie = [&](int i) { return bFile ? nNb - 1 - i : i; }; // the last one stands at the back
        for (int n = 0; n < m_st.nNbCategories && m_st.bAvecAxes(); n++)
            for (const int nPile : PILES)
                for (int i = 0; i < nNb; i++)
                    if (bBarre(nSerie(i)) && m_st.nGetPile(nSerie(i)) == nPile && !m_st.bNulle(nSerie(i), n))
                        Fais(nSerie(i), n);
    }
    const stSERIE& stGetSerie(int i) const { return m_st.tabEntrees[i].stSerie; }

    void DessineEntree(int i) const
    {
        Choisit(i);
        if (eGetTrace(i) == eTRACE::ENTONNOIR) return Etage(i);
        Ligne(i);
    }

    int nGetOpacite(const stGRAPHE::stENTREE& st) const
    {
        CAny clDuGraphe;
        m_cl.LitReglage(REGLAGE_OPACITEGRAPHE, clDuGraphe);
        return st.nOpacite(clDuGraphe.bEstVide() ? 255 : std::clamp(clDuGraphe.nVersEntier(), 0, 85) * 3);
    }

    // Its colour, as far as it covers what lies behind.
    QColor clGetTeinte(int i) const
    {
        QColor cl = clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur);
        cl.setAlpha(nGetOpacite(m_st.tabEntrees[i]));
        return cl;
    }

    int nGetTrait(int i) const { return std::clamp(stGetSerie(i).nEpaisseur, 1, 40); }
    double dGetPoint(int i) const
    {
        const int n = stGetSerie(i).nTaillePoints;
        return std::clamp(n > 0 ? n : m_cl.nReglage(PROP_ATTTAILLEPOINTS), 0, 40);
    }

    void Choisit(int i) const
    {
        constexpr Qt::PenStyle TRAITS[] = {Qt::SolidLine, Qt::DashLine, Qt::DotLine, Qt::DashDotLine};
        const stSERIE& stSerie = stGetSerie(i);
        QColor clCouleur = clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur);
        const bool bLignes = eGetTrace(i) >= eTRACE::COURBES && eGetTrace(i) <= eTRACE::RADAR;
        m_clPeintre.setPen(QPen(bLignes ? m_st.tabEntrees[i].clPeinte() : clGetBordure(clCouleur),
                                bLignes ? nGetTrait(i) : 1, TRAITS[std::clamp(stSerie.nTypeTrait, 0, 3)]));
        const bool bVoile = eGetTrace(i) == eTRACE::AIRES || eGetTrace(i) == eTRACE::RADAR;
        clCouleur.setAlpha(nGetOpacite(m_st.tabEntrees[i]) / (bVoile ? 3 : 1));
        const bool bPleine = !bLignes || bVoile || eGetTrace(i) == eTRACE::POINTS;
        m_clPeintre.setBrush(bPleine && !m_nProfondeur ? clDevant(clCouleur) : clCouleur);
    }

    // A gradient goes from end to end of each figure; in relief the other sides have none.
    QBrush clDevant(const QColor& cl) const
    {
        if (!m_cl.nReglage(PROP_ATTDEGRADE)) return cl;
        const bool bHorizontal = m_st.bCouche() != (m_cl.nReglage(PROP_ATTDEGRADEHORIZONTAL) != 0);
        QLinearGradient clDegrade(0, 0, bHorizontal, !bHorizontal);
        clDegrade.setCoordinateMode(QGradient::ObjectMode);
        clDegrade.setColorAt(0, cl.lighter(150));
        clDegrade.setColorAt(1, cl);
        return clDegrade;
    }

    // From the least to the greatest of the series: a line with two ends, or what happened from the first to the last.
    void Cotations() const
    {
        const int n = m_st.nNbCategories, nDerniere = m_st.nGetNb() - 1;
        const QColor clHausse = clDepuisCOLORREF(
            CApparence::clDe(m_cl)->clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURHAUSSE, RGB(66, 160, 95)));
        for (int i = 0; i < n; i++) {
            std::vector<double> tab;
            for (int j = 0; j <= nDerniere; j++)
                if (!m_st.bNulle(j, i)) tab.push_back(m_st.dGetValeur(j, i));
            if (tab.empty()) continue;
            const auto [itBas, itHaut] = std::ranges::minmax_element(tab);
            const double x = (i + .5) / n, dx = dGetOccupe(.44) / 2 / n;
            const bool bMinMax = m_st.bEst(GRAPHE_MINMAX);
            const QColor cl = bMinMax                     ? clDepuisCOLORREF(m_st.tabEntrees[0].clCouleur)
                              : tab.back() >= tab.front() ? clHausse
                                                          : QColor(208, 78, 70);
            m_clPeintre.setPen(QPen(cl, 2));
            m_clPeintre.setBrush(clDevant(cl));
            const auto Trait = [&](double x1, double y1, double x2, double y2) {
                m_clPeintre.drawLine(pt(0, x1, y1), pt(0, x2, y2));
            };
            Trait(x, *itBas, x, *itHaut);
            if (m_st.bEst(GRAPHE_CHANDELIER))
                m_clPeintre.drawRect(QRectF(pt(0, x - dx, tab.front()), pt(0, x + dx, tab.back())).normalized());
            else if (bMinMax)
                for (const double d : {*itBas, *itHaut}) Trait(x - dx, d, x + dx, d);
            else {
                Trait(x - dx, tab.front(), x, tab.front());
                Trait(x, tab.back(), x + dx, tab.back());
            }
        }
    }

    void ChoisitPolice(int nPartie) const
    {
        const LOGFONTW stPolice = CApparence::clDe(m_cl)->stGetTexte(nPartie).stPolice;
        QFont clPolice(QString::fromUtf16(stPolice.lfFaceName));
        clPolice.setPixelSize(std::clamp(static_cast<int>(std::abs(stPolice.lfHeight)), 6, 40));
        clPolice.setBold(stPolice.lfWeight >= FW_BOLD);
        clPolice.setItalic(stPolice.lfItalic);
        clPolice.setUnderline(stPolice.lfUnderline);
        clPolice.setStrikeOut(stPolice.lfStrikeOut);
        m_clPeintre.setFont(clPolice);
    }

    // What a part of the figure stands for, where that is wanted: around the point, in the colour that the looks have
    // for it, unless it is lost on the ground. Without one, in a readable colour.
    void Inscrit(const QPointF& pt, const QString& sTexte, const QColor& clLisible, COLORREF clFond) const
    {
        const auto clApparence = CApparence::clDe(m_cl);
        const bool bPropre = !clApparence->clLit(PARTIE_VALEURS, ATTRIBUT_COULEURTEXTE).bEstVide();
        ChoisitPolice(PARTIE_VALEURS);
        m_clPeintre.setPen(bPropre
                               ? clDepuisCOLORREF(clLisibleSur(clApparence->stGetTexte(PARTIE_VALEURS).clTexte, clFond))
                               : clLisible);
        Ecrit(pt, sTexte);
    }
    void InscritDehors(const QPointF& pt, const QString& sTexte) const // on the ground
    {
        Inscrit(pt, sTexte, clDepuisCOLORREF(nTexteSur(nFond())), nFond());
    }
    void Ecrit(const QPointF& pt, const QString& sTexte) const
    {
        m_clPeintre.drawText(QRectF(pt - QPointF(60, 20), QSizeF(120, 40)), Qt::AlignCenter | Qt::TextDontClip, sTexte);
    }
    // On the ground.
    QColor clGetTexte(int nPartie) const
    {
        return clDepuisCOLORREF(clLisibleSur(CApparence::clDe(m_cl)->stGetTexte(nPartie), nFond()));
    }
    COLORREF nFond() const
    {
        const auto clChoisie = static_cast<COLORREF>(m_cl.nProp(PROP_COULEURFOND));
        const COLORREF clPropre = clChoisie == COULEUR_TRANSPARENT ? nFondAutour(m_cl) : nResoutCouleur(clChoisie),
                       clFond = clPropre <= 0xFFFFFF ? clPropre
                                                     : CApparence::clDe(m_cl)->stGetCadre(PARTIE_CADREEXTERNE).clFond;
        return clFond > 0xFFFFFF ? nFondAutour(m_cl) : clFond;
    }
    // In a part of the figure, through which the ground may show. White is usual on vivid colours.
    void InscritDedans(const QPointF& pt, const QString& sTexte, const QColor& clPart, bool bVive = false) const
    {
        const QColor clSol = clDepuisCOLORREF(nFond());
        const auto n = [&](int nDessus, int nDessous) {
            return static_cast<int>(std::lerp(nDessous, nDessus, clPart.alphaF()));
        };
        const COLORREF clVue =
            RGB(n(clPart.red(), clSol.red()), n(clPart.green(), clSol.green()), n(clPart.blue(), clSol.blue()));
        const bool bBlanc = bVive && 255 - nGris(clVue) >= ECART_LISIBLE;
        Inscrit(pt, sTexte, clDepuisCOLORREF(bBlanc ? RGB(255, 255, 255) : nTexteSur(clVue)), clVue);
    }
    void InscritDedans(const QPointF& pt, const QString& sTexte, int i) const
    {
        const QColor clPart = clGetTeinte(i);
        InscritDedans(pt, sTexte, clPart, clPart.alpha() == 255);
    }
    bool bEtiquettes() const { return m_cl.nReglage(PROP_ATTETIQUETTES); }

    void Espace() const
    {
        const auto sVersQt = [](const CXYString& s) { return QString::fromUtf16(s.sGetChaine()); };
        const stGRAPHE::stECHELLE& stEchelle = m_st.tabEchelles[0];
        const auto clApparence = CApparence::clDe(m_cl);
        stGRAPHEESPACE st;
        st.sTitreX = sVersQt(m_cl.sReglage(PROP_ATTTITREAXEX));
        st.sTitreY = sVersQt(m_cl.sReglage(PROP_ATTTITREAXEY));
        ChoisitPolice(PARTIE_AXES);
        st.clPoliceTitres = m_clPeintre.font();
        st.clTitres = clGetTexte(PARTIE_AXES);
        st.clNoms = clGetTexte(PARTIE_ETIQUETTES);
        st.clAxes = clDepuisCOLORREF(clApparence->clLitCouleur(PARTIE_AXES, ATTRIBUT_COULEUR, RGB(128, 128, 128)));
        st.nPasCategories = m_st.nPasAbscisses;
        st.nPasSeries = m_st.nPasSeries;
        st.bSurface = m_st.bEst(GRAPHE_SURFACE);
        st.clQuadrillage = clDepuisCOLORREF(clApparence->clLitTrait(ATTRIBUT_COULEURQUADRILLAGE, CL_GRILLE));
        for (int i = 0; i < m_st.nNbCategories; i++) st.tabCategories << sVersQt(m_st.sGetCategorie(i));
        for (const double d : stEchelle.tabGraduations) {
            st.tabGraduations << sVersQt(sFormate(m_cl.sReglage(PROP_ATTFORMATGRADUATIONS), d));
            st.tabHauteurs.push_back(stEchelle.dPlace(d));
        }
        for (int j = 0; j < m_st.nGetNb(); j++) {
            st.tabSeries << sVersQt(m_st.tabEntrees[j].sTitre);
            st.tabCouleurs.push_back(clGetTeinte(j));
            std::vector<double>& tab = st.tabPlaces.emplace_back();
            for (int i = 0; i < m_st.nNbCategories; i++)
                tab.push_back(m_st.bNulle(j, i) ? SANS_VALEUR : stEchelle.dPlace(m_st.dGetValeur(j, i)));
        }
        ChoisitPolice(PARTIE_ETIQUETTES);
        DessineGrapheEspace(m_cl, m_clPeintre, m_rc, st);
    }

    // A row of cells for each series, with their values if those have a format.
    void Damier() const
    {
        const int n = m_st.nNbCategories, nNb = m_st.nGetNb();
        const CXYString sFormat = m_cl.sReglage(PROP_ATTFORMATVALEURS);
        for (int i = 0; i < nNb; i++)
            for (int j = 0; j < n; j++) {
                if (m_st.bNulle(i, j)) continue;
                const double d = m_st.dGetValeur(i, j);
                const QColor cl = m_st.clCellule(m_st.stGetEchelle(i).dPlace(d));
                const QRectF rc(m_rc.width() * j / n, m_rc.height() * i / nNb, m_rc.width() / n, m_rc.height() / nNb);
                m_clPeintre.setPen(QPen(Qt::white, 1));
                m_clPeintre.setBrush(cl);
                m_clPeintre.drawRect(rc);
                const QString sTexte = QString::fromUtf16(sFormate(sFormat, d).sGetChaine());
                const QSizeF taille = GetTailleEtiquette(sTexte);
                if (!sFormat.bEstVide() && taille.width() <= rc.width() && taille.height() <= rc.height())
                    InscritDedans(rc.center(), sTexte, cl);
            }
    }

    // By the categories from 0 to 1, and a value.
    QPointF pt(int nSerie, double dCategorie, double dValeur) const
    {
        return ptPlace(dCategorie, m_st.stGetEchelle(nSerie).dPlace(dValeur));
    }
    QPointF ptPlace(double dCategorie, double dPlace) const
    {
        return m_st.bCouche() ? QPointF(m_rc.width() * dPlace, m_rc.height() * dCategorie)
                              : QPointF(m_rc.width() * dCategorie, m_rc.height() * (1 - dPlace));
    }

    // Of bars, sectors and levels: the looks' colour, unless the series' own is wanted. Without either it is a bit
    // darker.
    QColor clGetBordure(const QColor& clSerie) const
    {
        if (m_cl.nReglage(PROP_ATTCOULEURBORDUREAUTO)) return clSerie;
        const COLORREF cl =
            CApparence::clDe(m_cl)->clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURBORDURE, COULEUR_AUCUNE);
        return cl <= 0xFFFFFF ? clDepuisCOLORREF(cl) : clSerie.darker(125);
    }

    // The part of its category that a mark takes, unless another space was chosen.
    double dGetOccupe(double dUsuel) const
    {
        const int nEspace = std::clamp(m_cl.nReglage(PROP_ATTESPACEMENT), 0, 90);
        return nEspace ? 1 - nEspace / 100. : dUsuel;
    }

    // Of one value of a series.
    QRectF rcBarre(int nSerie, int i) const
    {
        int nNbBarres = 0, nRang = 0;
        std::set<int> tabPiles;
        double dBase = m_st.dGetBase(nSerie, i);
        for (int j = 0; j < m_st.nGetNb(); j++) {
            if (!bBarre(j)) continue;
            nNbBarres++;
            nRang += j < nSerie;
            tabPiles.insert(m_st.nGetPile(j));
        }
        double dValeur = m_st.dGetValeur(nSerie, i);
        if (bAGauche(nSerie)) dValeur = -dValeur;
        for (int j = 0; m_st.bEst(GRAPHE_WATERFALL) && j < i; j++) dBase += m_st.dGetValeur(nSerie, j);
        const bool bFile = m_st.bEnFile() && m_nProfondeur;
        const int nCote = m_st.bEmpilee(nSerie)                        ? static_cast<int>(tabPiles.size())
                          : bFile || m_st.bEst(GRAPHE_HISTOCOMPARATIF) ? 1
                                                                       : nNbBarres,
                  nPlace = (m_st.bEmpilee(nSerie) ? m_st.nGetPile(nSerie) : nRang) % nCote;
        constexpr double ECART = .15; // between neighbours
        const double dLarge = dGetOccupe(.7) * m_st.dLargeCategorie / nCote,
                     dDebut = m_st.tabAbscisses[i] + dLarge * (nPlace + (ECART - nCote) / 2);
        const QRectF rc =
            QRectF(pt(nSerie, dDebut, dBase), pt(nSerie, dDebut + dLarge * (1 - ECART), dBase + dValeur)).normalized();
        return bFile ? rc.translated(nRang * m_nProfondeur, -nRang * m_nProfondeur) : rc;
    }
    bool bAGauche(int nSerie) const { return m_st.bEst(GRAPHE_HISTOCOMPARATIF) && nSerie % 2 == 0; }

    void Barre(int nSerie, int i) const
    {
        Choisit(nSerie);
        const QRectF rc = rcBarre(nSerie, i);
        if (m_nProfondeur) Volume(rc);
        if (!bImage(nSerie, rc) && !(m_nProfondeur && m_st.stGenre.bCylindres)) m_clPeintre.drawRect(rc);
    }

    struct stVALEUR
    {
        int nSerie;
        QRgb nSol;       // its bar, among what is occupied
        QRectF rcMarque; // this bar, or the point
        QPoint sens;     // away from what it stands on
        QString sTexte;
        QRectF rcTexte{};
        bool bDedans = false;
    };
    // In the format that was chosen for them.
    std::vector<stVALEUR> tabGetValeurs() const
    {
        const CXYString sFormat = m_cl.sReglage(PROP_ATTFORMATVALEURS);
        const int nNb = m_nProfondeur && m_st.bEnFile() ? 1 : m_st.nGetNb(); // the first one hides the others
        std::vector<stVALEUR> tab;
        for (int nSerie = 0; nSerie < nNb; nSerie++)
            for (int i = 0; i < m_st.nNbCategories; i++) {
                if (m_st.bNulle(nSerie, i) || stGetSerie(nSerie).nTypeSource == SOURCESERIE_TENDANCE) continue;
                const double d = m_st.dGetValeur(nSerie, i), dPoint = dGetPoint(nSerie) / 2;
                const QPointF ptValeur = pt(nSerie, m_st.tabAbscisses[i], m_st.dGetBase(nSerie, i) + d);
                const int nSens = (d < 0) != bAGauche(nSerie) ? -1 : 1;
                tab.push_back({nSerie, nGetSol(nSerie, i),
                               bBarre(nSerie) ? rcBarre(nSerie, i)
                                              : QRectF(ptValeur, QSizeF()).adjusted(-dPoint, -dPoint, dPoint, dPoint),
                               m_st.bCouche() ? QPoint(nSens, 0) : QPoint(0, -nSens),
                               QString::fromUtf16(sFormate(sFormat, d).sGetChaine())});
            }
        return tab;
    }
    QRgb nGetSol(int nSerie, int i) const { return COccupation::LIBRE + 1 + nSerie * m_st.nNbCategories + i; }

    // Values may rise towards the title, and reach beyond the right end, but stay off the names and numbers.
    COccupation clGetOccupation() const
    {
        const double dDessus = m_nProfondeur + LIGNE - 2;
        COccupation clOccupation(m_rc.adjusted(0, -dDessus, m_nProfondeur + 2 * MARGE, 0));
        clOccupation.Marque([&](QPainter& clPeintre) {
            PourBarres([&](int nSerie, int i) {
                const QRectF rc = rcBarre(nSerie, i);
                for (int n = m_nProfondeur; n > 0; n--)
                    clPeintre.fillRect(rc.translated(n, -n), QColor(COccupation::PRIS));
                clPeintre.fillRect(rc | QRectF(rc.topLeft(), QSizeF(1, 1)), QColor(nGetSol(nSerie, i)));
            });
            for (int i = 0; i < m_st.nGetNb(); i++) {
                if (bBarre(i) || bBulles(i)) continue;
                const std::vector<QPolygonF> tab = tabTroncons(i), tabPieds = tabTroncons(i, true);
                for (std::size_t j = 0; j < tab.size(); j++) {
                    clPeintre.setPen(QPen(QColor(COccupation::PRIS), dGetPoint(i), Qt::SolidLine, Qt::RoundCap));
                    clPeintre.drawPoints(tab[j]);
                    if (eGetTrace(i) == eTRACE::POINTS) continue;
                    clPeintre.setPen(QPen(QColor(COccupation::PRIS), nGetTrait(i)));
                    const QPainterPath clTrait = clContour(i, tab[j], tabPieds[j]);
                    for (int n = m_nProfondeur; n >= 0; n--) clPeintre.drawLines(tabTraits(clTrait.translated(n, -n)));
                }
            }
        });
        return clOccupation;
    }
    bool bBulles(int i) const { return m_st.bEst(GRAPHE_BULLES) && eGetTrace(i) == eTRACE::POINTS; }

    // Where its value stands from the middle of a bar or point: so far towards its end, and aside; beyond it or in it.
    struct stPLACE
    {
        int nAvant, nCote;
        bool bDedans = false;
    };
    std::span<const stPLACE> tabGetPlaces(int nSerie, double dLarge, bool bDebout) const
    {
        static constexpr stPLACE PILE[] = {{0, 0, true}}, BARRE[] = {{1, 0, true}, {1, 0}, {1, 0, true}},
                                 BULLE[] = {{0, 0},   {1, 0},  {-1, 0}, {1, -1}, {1, 1},
                                            {-1, -1}, {-1, 1}, {0, 1},  {0, -1}};
        if (bBarre(nSerie)) // narrow ones hold upright values only
            return m_st.bEmpilee(nSerie) ? std::span<const stPLACE>(PILE) : std::span(BARRE).subspan(!bDebout);
        // What is wider than the way to the next point would seem to be the value of that one.
        const std::span tab =
            std::span(BULLE).first(dLarge < m_rc.width() * m_st.dLargeCategorie ? std::size(BULLE) : 3);
        return tab.subspan(!bBulles(nSerie));
    }

    // Each takes the first of its places where it covers nothing, or else is left out.
    std::vector<stVALEUR> tabPlace(const std::vector<stVALEUR>& tabValeurs, COccupation clOccupation,
                                   bool bDebout) const
    {
        constexpr double ECART = 3, BORD = .5;
        ChoisitPolice(PARTIE_VALEURS);
        const QFontMetricsF clMesure(m_clPeintre.font());
        std::vector<stVALEUR> tab;
        for (stVALEUR st : tabValeurs) {
            const double dLarge = clMesure.horizontalAdvance(st.sTexte);
            const auto bTient = [&](const stPLACE& stPlace) {
                // On the same ground they have a gap, or else 28 beside 34 would read 2834.
                QSizeF taille(dLarge + (stPlace.bDedans ? 0 : ECART), clMesure.capHeight());
                if (bDebout) taille.transpose();
                const int nRelief = stPlace.bDedans ? 0 : m_nProfondeur;
                const QRectF rc = st.rcMarque | st.rcMarque.translated(nRelief, -nRelief);
                const QSizeF d = (rc.size() + (taille + 2 * QSizeF(ECART, ECART)) * (stPlace.bDedans ? -1 : 1)) / 2;
                const QPoint sens = stPlace.nAvant * st.sens + stPlace.nCote * st.sens.transposed();
                st.rcTexte = QRectF({}, taille);
                st.rcTexte.moveCenter(rc.center() + QPointF(sens.x() * d.width(), sens.y() * d.height()));
                if (!m_st.bCouche()) st.rcTexte.moveLeft(std::max(st.rcTexte.left(), 1.)); // beside the numbers
                st.bDedans = stPlace.bDedans;
                if (!st.bDedans) return clOccupation.bPrend(st.rcTexte, COccupation::LIBRE);
                return st.rcMarque.adjusted(-BORD, -BORD, BORD, BORD).contains(st.rcTexte) &&
                       clOccupation.bPrend(st.rcTexte, st.nSol);
            };
            if (std::ranges::any_of(tabGetPlaces(st.nSerie, dLarge, bDebout), bTient)) tab.push_back(st);
        }
        return tab;
    }

    // Those of narrow bars stand upright, if more of them have room then.
    void Valeurs() const
    {
        if (!m_st.bAvecAxes() ||
            (m_st.bEst(GRAPHE_BULLES) ? !bEtiquettes() : m_cl.sReglage(PROP_ATTFORMATVALEURS).bEstVide()))
            return;
        const std::vector<stVALEUR> tabValeurs = tabGetValeurs();
        const COccupation clOccupation = clGetOccupation();
        std::vector<stVALEUR> tab = tabPlace(tabValeurs, clOccupation, false);
        bool bDebout = false;
        if (m_st.eTrace == eTRACE::BARRES && !m_st.bCouche() && tab.size() < tabValeurs.size()) {
            std::vector<stVALEUR> tabDebout = tabPlace(tabValeurs, clOccupation, true);
            bDebout = tabDebout.size() > std::max(tab.size(), tabValeurs.size() / 2);
            if (bDebout) tab = std::move(tabDebout);
        }
        for (const stVALEUR& st : tab) {
            m_clPeintre.save();
            m_clPeintre.translate(st.rcTexte.center());
            if (bDebout) m_clPeintre.rotate(-90);
            st.bDedans ? InscritDedans({}, st.sTexte, clGetTeinte(st.nSerie)) : InscritDehors({}, st.sTexte);
            m_clPeintre.restore();
        }
    }

    void Volume(const QRectF& rc) const
    {
        const QBrush clFace = m_clPeintre.brush();
        const QPointF d(m_nProfondeur, -m_nProfondeur);
        if (m_st.stGenre.bCylindres) {
            const double h = std::min<double>(m_nProfondeur, rc.height()) / 2;
            QLinearGradient clRond(rc.topLeft(), rc.topRight());
            clRond.setColorAt(0, clFace.color().darker(130));
            clRond.setColorAt(.35, clFace.color().lighter(125));
            clRond.setColorAt(1, clFace.color().darker(150));
            QPainterPath clCorps;
            clCorps.moveTo(rc.topLeft());
            clCorps.lineTo(rc.bottomLeft() - QPointF(0, h));
            clCorps.arcTo(rc.left(), rc.bottom() - 2 * h, rc.width(), 2 * h, 180, 180);
            clCorps.lineTo(rc.topRight());
            clCorps.closeSubpath();
            m_clPeintre.fillPath(clCorps, clRond);
            m_clPeintre.setBrush(clFace.color().lighter(135));
            m_clPeintre.drawEllipse(QRectF(rc.left(), rc.top() - h, rc.width(), 2 * h));
        } else {
            m_clPeintre.setBrush(clFace.color().lighter(125));
            m_clPeintre.drawPolygon(QPolygonF{rc.topLeft(), rc.topLeft() + d, rc.topRight() + d, rc.topRight()});
            m_clPeintre.setBrush(clFace.color().darker(135));
            m_clPeintre.drawPolygon(
                QPolygonF{rc.topRight(), rc.topRight() + d, rc.bottomRight() + d, rc.bottomRight()});
        }
        m_clPeintre.setBrush(clDevant(clFace.color()));
    }

    // Bars may show a picture in place of their colour.
    bool bImage(int nSerie, const QRectF& rc) const
    {
        const stSERIE& stSerie = stGetSerie(nSerie);
        QImage clImage = clImageObjet(m_cl, stSerie.sImage);
        if (clImage.isNull()) return false;
        stAFFICHAGEIMAGE stAffichage;
        stAffichage.nTransparence = stSerie.nTransparence + 1;
        clImage = clPrepare(clImage, stAffichage);
        PeintNeufImages(m_clPeintre, rc.toAlignedRect(), clImage, stSerie.stDecor);
        return true;
    }

    void Point(const QPointF& pt, int nForme, double d) const
    {
        if (nForme == 1)
            m_clPeintre.drawPolygon(
                QPolygonF{{pt.x(), pt.y() - d}, {pt.x() + d, pt.y()}, {pt.x(), pt.y() + d}, {pt.x() - d, pt.y()}});
        if (nForme == 2)
            m_clPeintre.drawPolygon(
                QPolygonF{{pt.x(), pt.y() - d}, {pt.x() + d, pt.y() + d}, {pt.x() - d, pt.y() + d}});
        if (nForme == 3) m_clPeintre.drawRect(QRectF(pt.x() - d, pt.y() - d, 2 * d, 2 * d));
        if (nForme == 4) {
            m_clPeintre.drawLine(pt - QPointF(d, d), pt + QPointF(d, d));
            m_clPeintre.drawLine(pt - QPointF(d, -d), pt + QPointF(d, -d));
        }
        if (nForme == 0) m_clPeintre.drawEllipse(pt, d, d);
    }

    // Through the points, with the slope of their neighbours.
    static QPainterPath clCourbe(const QPolygonF& tab)
    {
        QPainterPath cl(tab.front());
        const auto ptPente = [&](qsizetype i) {
            return (tab[std::min(i + 1, tab.size() - 1)] - tab[std::max<qsizetype>(i - 1, 0)]) / 6;
        };
        for (qsizetype i = 1; i < tab.size(); i++) cl.cubicTo(tab[i - 1] + ptPente(i - 1), tab[i] - ptPente(i), tab[i]);
        return cl;
    }

    // On the ray of a category, from the middle (0) to its end (1).
    QPointF ptRayon(int i, double dPlace) const { return m_rc.center() + ptSensRayon(i) * m_dToile * dPlace; }
    QPointF ptSensRayon(int i) const
    {
        const double dAngle = 2 * std::numbers::pi * i / m_st.nNbCategories;
        return {std::sin(dAngle), -std::cos(dAngle)};
    }

    // A radar leaves room for the names around it; long ones end in an ellipsis.
    double dGetToile() const
    {
        const double dMax = std::min(m_rc.width(), m_rc.height()) / 2;
        double d = dMax;
        for (int i = 0; bEtiquettes() && i < m_st.nNbCategories; i++) {
            const QSizeF taille = GetTailleNom(sGetNom(i));
            const double dCote = std::abs(ptSensRayon(i).x());
            d = std::min({d, dMax - taille.height(), (m_rc.width() / 2 - taille.width()) / std::max(dCote, .5)});
        }
        return std::max(d, dMax * 2 / 3);
    }
    QString sGetNom(int i) const { return QString::fromUtf16(m_st.sGetCategorie(i).sGetChaine()); }
    QSizeF GetTailleNom(const QString& sNom) const
    {
        constexpr int POINT = 4; // the marks of the greatest values reach beyond the rays
        return GetTailleEtiquette(sNom, PARTIE_ETIQUETTES) + QSizeF(POINT, POINT);
    }
    void NomRayon(int i) const
    {
        const QPointF ptBout = ptRayon(i, 1), ptSens = ptSensRayon(i);
        const double dLibre = m_rc.width() / 2 - std::abs(ptBout.x() - m_rc.center().x()),
                     dCote = std::clamp(2 * ptSens.x(), -1., 1.); // but for the upper and lower ones it stands beside
        ChoisitPolice(PARTIE_ETIQUETTES);
        const QString sNom = m_clPeintre.fontMetrics().elidedText(sGetNom(i), Qt::ElideRight,
                                                                  static_cast<int>(dLibre * (2 - std::abs(dCote))));
        const QSizeF taille = GetTailleNom(sNom);
        m_clPeintre.setPen(clGetTexte(PARTIE_ETIQUETTES));
        Ecrit(ptBout + QPointF(dCote * taille.width(), ptSens.y() * taille.height()) / 2, sNom);
    }

    // A radar's rays, and a line around them at each graduation.
    void Toile() const
    {
        m_clPeintre.setBrush(Qt::NoBrush);
        m_clPeintre.setPen(
            clDepuisCOLORREF(CApparence::clDe(m_cl)->clLitTrait(ATTRIBUT_COULEURQUADRILLAGE, CL_GRILLE)));
        for (const double d : m_st.tabEchelles[0].tabGraduations) {
            QPolygonF tab;
            for (int i = 0; i < m_st.nNbCategories; i++) tab << ptRayon(i, m_st.tabEchelles[0].dPlace(d));
            m_clPeintre.drawPolygon(tab);
        }
        for (int i = 0; i < m_st.nNbCategories; i++) m_clPeintre.drawLine(m_rc.center(), ptRayon(i, 1));
    }

    // The stretches of the line, and the places of its values; or of what they stand on.
    std::vector<QPolygonF> tabTroncons(int nSerie, bool bPied = false) const
    {
        const int nPropre = stGetSerie(nSerie).nValeursNulles,
                  nGraphe = std::max(m_cl.nReglage(PROP_ATTDESSINVALEURSNULLES) - 1, int{NULLES_ABSENTES});
        const int nNulles = nPropre >= 0 ? nPropre : nGraphe;
        const int n = m_st.nNbCategories;
        const bool bRadar = eGetTrace(nSerie) == eTRACE::RADAR;
        std::vector<QPolygonF> tab(1);
        for (int i = !bRadar && m_cl.nReglage(PROP_ATTPREMIEREVALEURNONDESSINEE); i < n; i++) {
            if (m_st.bNulle(nSerie, i) && nNulles != NULLES_AZERO) {
                if (nNulles == NULLES_ABSENTES && !tab.back().isEmpty()) tab.emplace_back();
                continue;
            }
            const double d = m_st.dGetBase(nSerie, i) + (bPied ? 0 : m_st.dGetValeur(nSerie, i));
            tab.back() << (bRadar ? ptRayon(i, m_st.stGetEchelle(nSerie).dPlace(d))
                                  : pt(nSerie, m_st.tabAbscisses[i], d));
        }
        if (tab.back().isEmpty()) tab.pop_back();
        return tab;
    }

    void Ligne(int nSerie) const
    {
        m_clPeintre.save();
        if (m_nProfondeur && m_st.bEnFile()) m_clPeintre.translate(nSerie * m_nProfondeur, -nSerie * m_nProfondeur);
        const std::vector<QPolygonF> tab = tabTroncons(nSerie);
        if (eGetTrace(nSerie) == eTRACE::RADAR) {
            QPolygonF tabPoints;
            for (const QPolygonF& tabTroncon : tab) tabPoints << tabTroncon;
            m_clPeintre.drawPolygon(tabPoints);
            Points(nSerie, tabPoints);
        } else {
            const std::vector<QPolygonF> tabPieds = tabTroncons(nSerie, true);
            for (std::size_t i = 0; i < tab.size(); ++i) Troncon(nSerie, tab[i], tabPieds[i]);
        }
        m_clPeintre.restore();
    }

    // In relief a line is a ribbon, and an area has an upper side.
    void Ruban(const QPolygonF& tabPoints, const QColor& clFace) const
    {
        const QPointF d(m_nProfondeur, -m_nProfondeur);
        m_clPeintre.save();
        m_clPeintre.setPen(QPen(clFace.darker(140), 1));
        for (qsizetype i = 1; i < tabPoints.size(); i++) {
            m_clPeintre.setBrush(tabPoints[i].y() < tabPoints[i - 1].y() ? clFace.lighter(115) : clFace.darker(120));
            m_clPeintre.drawPolygon(QPolygonF{tabPoints[i - 1], tabPoints[i - 1] + d, tabPoints[i] + d, tabPoints[i]});
        }
        m_clPeintre.restore();
    }

    QPainterPath clLigne(int nSerie, const QPolygonF& tab) const
    {
        const int nLissage = stGetSerie(nSerie).nLissage;
        if (nLissage < 0 ? m_cl.nReglage(PROP_ATTLISSAGE) : nLissage) return clCourbe(tab);
        QPainterPath cl(tab.front());
        cl.addPolygon(tab);
        return cl;
    }

    // Of an area, all its sides.
    QPainterPath clContour(int nSerie, const QPolygonF& tabPoints, const QPolygonF& tabPieds) const
    {
        QPainterPath cl = clLigne(nSerie, tabPoints);
        if (eGetTrace(nSerie) != eTRACE::AIRES) return cl;
        cl.connectPath(clLigne(nSerie, tabPieds).toReversed());
        cl.closeSubpath();
        return cl;
    }

    static QList<QLineF> tabTraits(const QPainterPath& clChemin)
    {
        QList<QLineF> tab;
        for (const QPolygonF& tabPoints : clChemin.toSubpathPolygons())
            for (qsizetype i = 1; i < tabPoints.size(); i++) tab << QLineF(tabPoints[i - 1], tabPoints[i]);
        return tab;
    }
    // Thousands of stretches would take seconds as one line.
    void Trait(const QPainterPath& clChemin) const
    {
        QPen clTrait = m_clPeintre.pen();
        if (m_st.nNbCategories <= m_rc.width()) return m_clPeintre.strokePath(clChemin, clTrait);
        const int nOpacite = clTrait.color().alpha();
        clTrait.setColor(clTrait.color().rgb());
        Voile(nOpacite, [&](QPainter& clPeintre) {
            double dAvant = 0; // the dashes go on from one stretch to the next
            for (const QLineF& clLigne : tabTraits(clChemin)) {
                clTrait.setDashOffset(dAvant / clTrait.widthF());
                clPeintre.setPen(clTrait);
                clPeintre.drawLine(clLigne);
                dAvant += clLigne.length();
            }
        });
    }
    // Points that share a pixel along the axis, as one in their middle.
    QPolygonF tabParPixel(const QPolygonF& tabPoints) const
    {
        const auto dPixel = [this](const QPointF& pt) { return std::floor(m_st.bCouche() ? pt.y() : pt.x()); };
        QPolygonF tab;
        for (auto it = tabPoints.begin(); it != tabPoints.end();) {
            const auto itFin =
                std::find_if(it, tabPoints.end(), [&, d = dPixel(*it)](const QPointF& pt) { return dPixel(pt) != d; });
            tab << std::accumulate(it, itFin, QPointF()) / static_cast<double>(itFin - it);
            it = itFin;
        }
        return tab;
    }

    void Troncon(int nSerie, const QPolygonF& tabPoints, const QPolygonF& tabPieds) const
    {
        const eTRACE eTrace = eGetTrace(nSerie);
        const QColor clCouleur = m_st.tabEntrees[nSerie].clPeinte();
        for (const QPolygonF& tab : clLigne(nSerie, tabPoints).toSubpathPolygons()) // none of a single point
            if (m_nProfondeur) Ruban(tab, clCouleur);
        if (eTrace == eTRACE::AIRES) {
            const QPointF ptFin = tabPoints.back(), ptBase = tabPieds.back(), d(m_nProfondeur, -m_nProfondeur);
            if (m_nProfondeur) {
                m_clPeintre.setBrush(clCouleur.darker(135));
                m_clPeintre.drawPolygon(QPolygonF{ptFin, ptFin + d, ptBase + d, ptBase});
                m_clPeintre.setBrush(clDevant(clCouleur)); // what lies behind doesn't show through
            }
            // Its line hides what the pixels leave out.
            m_clPeintre.fillPath(clContour(nSerie, tabParPixel(tabPoints), tabParPixel(tabPieds)), m_clPeintre.brush());
            Trait(clContour(nSerie, tabPoints, tabPieds));
        } else if (eTrace == eTRACE::COURBES)
            Trait(clContour(nSerie, tabPoints, tabPieds));
        bBulles(nSerie) ? Bulles(nSerie, tabPoints) : Points(nSerie, tabPoints);
    }

    // Hundreds of them would hide their own line.
    void Points(int nSerie, const QPolygonF& tabPoints) const
    {
        const stSERIE& stSerie = stGetSerie(nSerie);
        const double dTaille = dGetPoint(nSerie);
        const bool bSeuls = eGetTrace(nSerie) == eTRACE::POINTS,
                   bNombreux = stSerie.nTaillePoints <= 0 && dTaille * m_st.nNbCategories > 2 * m_rc.width();
        // On an area in relief only points that were chosen for its series: the next one covers half of them.
        const bool bCouverts = m_nProfondeur && stSerie.nTaillePoints <= 0 && eGetTrace(nSerie) == eTRACE::AIRES;
        if (stSerie.nTypeSource == SOURCESERIE_TENDANCE || (bNombreux && !bSeuls) || bCouverts) return;
        if (!bSeuls) m_clPeintre.setBrush(clGetTeinte(nSerie));
        const QPen clTrait = m_clPeintre.pen();
        m_clPeintre.setPen(QPen(clTrait.brush(), clTrait.widthF())); // dashes are for the line
        for (const QPointF& ptValeur : tabPoints) Point(ptValeur, stSerie.nTypePoint, dTaille / 2);
        m_clPeintre.setPen(clTrait);
    }

    // As large as their values, which give the area or the radius.
    void Bulles(int nSerie, const QPolygonF& tabPoints) const
    {
        constexpr int RAYON = 1;
        const int nEchelle = m_cl.nReglage(PROP_ATTECHELLEBULLE);
        const double dMax =
            std::min(m_rc.width(), m_rc.height()) / 10 * (nEchelle > 0 ? std::min(nEchelle, 1000) / 100. : 1);
        const double dPuissance = m_cl.nReglage(PROP_ATTALGOBULLE) == RAYON ? 1 : .5;
        QColor cl = clGetTeinte(nSerie);
        cl.setAlpha(cl.alpha() / 2);
        m_clPeintre.setBrush(clDevant(cl));
        for (const QPointF& ptValeur : tabPoints) {
            const double d =
                dMax * std::pow(std::clamp(1 - ptValeur.y() / std::max(1., m_rc.height()), .03, 1.), dPuissance);
            Point(ptValeur, std::max(0, stGetSerie(nSerie).nTypePoint), d);
        }
    }

    // So much of the way to white.
    static QColor clPali(const QColor& cl, double d)
    {
        const auto n = [d](int nTeinte) { return static_cast<int>(std::lround(nTeinte + d * (255 - nTeinte))); };
        return {n(cl.red()), n(cl.green()), n(cl.blue())};
    }

    // A ring for each series, from the inside outwards, each a little paler. However many there are, all can be seen.
    void Anneaux() const
    {
        constexpr double PALEUR = .55;
        const int nNiveaux = static_cast<int>(m_st.tabNiveaux.size());
        const double dRayon = std::min(m_rc.width(), m_rc.height()) / 2 - 2, dTrou = dGetTrou(dRayon),
                     dPas = (dRayon - dTrou) / std::max(1, nNiveaux);
        std::vector<std::tuple<QPointF, QString, QColor>> tabTextes;
        m_clPeintre.setPen(QPen(Qt::white, 1));
        for (int n = nNiveaux - 1; n >= 0; n--) {
            const auto dValeur = [&](double d) { return std::isnan(d) ? 0 : std::abs(d); };
            const std::vector<double>& tab = m_st.tabNiveaux[n].tabValeurs;
            double dTotal = 0, dDebut = dGetOrigine();
            for (const double d : tab) dTotal += dValeur(d);
            const double r = dTrou + dPas * (n + 1);
            for (std::size_t i = 0; dTotal > 0 && i < tab.size() && i < m_st.tabEntrees.size(); i++) {
                const double dPart = dValeur(tab[i]) / dTotal, dArc = 360 * dPart;
                QColor cl = clPali(clDepuisCOLORREF(m_st.tabEntrees[i].clCouleur), PALEUR * n / nNiveaux);
                cl.setAlpha(nGetOpacite(m_st.tabNiveaux[n]));
                m_clPeintre.setBrush(cl);
                m_clPeintre.drawPath(clAnneau({m_rc.center(), r, dDebut, dArc}, r - dPas, r));
                const double dMilieu = (dDebut - dArc / 2) * std::numbers::pi / 180, dDistance = r - dPas / 2;
                if (bEtiquettes() && (bChevauchent() || dPart * 2 * std::numbers::pi * dDistance >= LARGEUR_TEXTE))
                    tabTextes.emplace_back(m_rc.center() + dDistance * QPointF(std::cos(dMilieu), -std::sin(dMilieu)),
                                           sEtiquette(tab[i], dPart), cl);
                dDebut -= dArc;
            }
        }
        std::vector<QRectF> tabPris;
        for (const auto& [pt, sTexte, cl] : tabTextes) {
            QRectF rcTexte({}, GetTailleEtiquette(sTexte));
            rcTexte.moveCenter(pt);
            if (bChevauchent() || bPrendPlace(tabPris, rcTexte)) InscritDedans(pt, sTexte, cl);
        }
    }

    static constexpr int LARGEUR_TEXTE = 30; // that a share needs

    // Texts may touch those above and below.
    static bool bPrendPlace(std::vector<QRectF>& tabPris, const QRectF& rcTexte)
    {
        const QRectF rcPris = rcTexte.adjusted(1, 4, -1, -4);
        if (std::ranges::any_of(tabPris, [&](const QRectF& rc) { return rc.intersects(rcPris); })) return false;
        tabPris.push_back(rcTexte);
        return true;
    }

    void Secteurs() const
    {
        if (!m_st.tabNiveaux.empty()) return Anneaux();
        const int nOpacite = nGetOpacite(m_st.tabEntrees[0]); // all have the same
        const QTransform clVue = m_nProfondeur && nOpacite < 255 ? clDisquePale(nOpacite) : clDisque();
        std::vector<QRectF> tabPris;
        for (int i = 0; bEtiquettes() && i < m_st.nGetNb(); i++) Etiquette(i, clVue, tabPris);
    }

    // What lies behind shows through, but nothing of the drawing itself.
    template <class F>
    void Voile(int nOpacite, const F& Dessine) const
    {
        const QPaintDevice& clSurface = *m_clPeintre.device();
        QImage clCalque(clSurface.width(), clSurface.height(), QImage::Format_ARGB32_Premultiplied);
        clCalque.fill(Qt::transparent);
        QPainter clPeintre(&clCalque);
        clPeintre.setRenderHints(m_clPeintre.renderHints());
        clPeintre.setTransform(m_clPeintre.deviceTransform());
        Dessine(clPeintre);
        clPeintre.end();
        m_clPeintre.save();
        m_clPeintre.setOpacity(nOpacite / 255.);
        m_clPeintre.setTransform(m_clPeintre.transform() * m_clPeintre.deviceTransform().inverted());
        m_clPeintre.drawImage(0, 0, clCalque);
        m_clPeintre.restore();
    }

    QTransform clDisquePale(int nOpacite) const
    {
        stGRAPHE stPlein = m_st;
        for (auto& stEntree : stPlein.tabEntrees) stEntree.stSerie.nOpacite = 255;
        QTransform clVue;
        Voile(nOpacite, [&](QPainter& clPeintre) { clVue = CTrace(m_cl, stPlein, clPeintre, m_rc).clDisque(); });
        return clVue;
    }

    // In relief it is thick, and seen from above. Answers how that changes places.
    QTransform clDisque() const
    {
        constexpr double INCLINAISON = .7;
        const QTransform clAvant = m_clPeintre.transform();
        m_clPeintre.save();
        const auto Tous = [&](int nDecalage) {
            for (int i = 0; i < m_st.nGetNb(); i++) {
                Choisit(i);
                if (nDecalage) {
                    m_clPeintre.setBrush(m_clPeintre.brush().color().darker(140));
                    m_clPeintre.setPen(m_clPeintre.brush().color());
                } else if (m_nProfondeur)
                    m_clPeintre.setBrush(clDevant(m_clPeintre.brush().color()));
                Secteur(i);
            }
        };
        if (m_nProfondeur) {
            m_clPeintre.translate(0, m_rc.center().y() * (1 - INCLINAISON) + m_nProfondeur / 2.);
            m_clPeintre.scale(1, INCLINAISON);
            for (int n = m_nProfondeur; n > 0; n--) {
                Tous(n);
                m_clPeintre.translate(0, -1 / INCLINAISON);
            }
        }
        Tous(0);
        for (int i = 0; m_cl.nReglage(PROP_ATTPHONG) && i < m_st.nGetNb(); i++) Lumiere(i);
        const QTransform clVue = m_clPeintre.transform() * clAvant.inverted();
        m_clPeintre.restore();
        return clVue;
    }

    // Where the first sector begins, in degrees.
    double dGetOrigine() const
    {
        return 90 - std::fmod(m_cl.dReglage(REGLAGE_ANGLEGRAPHE) * 180 / std::numbers::pi, 360);
    }

    struct stSECTEUR
    {
        QPointF ptCentre{};
        double dRayon = 0, dDebut = 0, dArc = 0, dPart = 0; // angles in degrees
    };
    stSECTEUR stGetSecteur(int i) const
    {
        double dAvant = 0, dTotal = 0;
        for (int j = 0; j < m_st.nGetNb(); j++) {
            dAvant += j < i ? m_st.dGetValeur(j, 0) : 0;
            dTotal += m_st.dGetValeur(j, 0);
        }
        if (!(dTotal > 0)) return {};
        const bool bDemi = m_st.bEst(GRAPHE_HEMICYCLE);
        const double dX = m_rc.width() / 2 - 2, dY = m_rc.height() / (bDemi ? 1 : 2) - 2,
                     dRayon = std::max(std::min(dX - m_tailleDehors.width(), dY - m_tailleDehors.height()),
                                       std::min(dX, dY) / 3),
                     dTour = bDemi ? 180 : 360, dPart = m_st.dGetValeur(i, 0) / dTotal;
        const double dDebut = (bDemi ? 180 : dGetOrigine()) - dTour * dAvant / dTotal;
        const double dEcart = std::clamp<double>(m_cl.nReglage(PROP_ATTEXCENTRAGE), 0, std::max(dRayon / 2, 0.));
        if (!std::isfinite(dDebut) || dRayon <= 0) return {};
        const double dArc = dTour * dPart, dMilieu = (dDebut - dArc / 2) * std::numbers::pi / 180;
        return {m_rc.center() + QPointF(0, bDemi ? dRayon / 2 : 0) +
                    dEcart * QPointF(std::cos(dMilieu), -std::sin(dMilieu)),
                dRayon - dEcart, dDebut, dArc, dPart};
    }

    // What labels need beside the sectors: where that is chosen, or a ring is narrower than they are. Else nothing.
    QSizeF GetTailleDehors() const
    {
        QSizeF taille(0, 0);
        bool bDehors = m_cl.nReglage(PROP_ATTETIQUETTESSECTEUREXTERIEURES);
        for (int i = 0; i < m_st.nGetNb(); i++) {
            const stSECTEUR st = stGetSecteur(i);
            if (st.dPart < dPartMini()) continue;
            const QSizeF tailleTexte = GetTailleEtiquette(sEtiquette(m_st.dGetValeur(i, 0), st.dPart));
            bDehors |= !m_st.bEst(GRAPHE_SECTEUR) && tailleTexte.width() > st.dRayon - dGetTrou(st.dRayon);
            taille = taille.expandedTo(tailleTexte);
        }
        return bDehors ? taille : QSizeF(0, 0);
    }
    QSizeF GetTailleEtiquette(const QString& sTexte, int nPartie = PARTIE_VALEURS) const
    {
        constexpr int ECART = 4;
        ChoisitPolice(nPartie);
        return m_clPeintre.fontMetrics().size(0, sTexte) + QSizeF(ECART, ECART);
    }

    // Its share, as far as there is room.
    void Etiquette(int i, const QTransform& clVue, std::vector<QRectF>& tabPris) const
    {
        const auto [ptCentre, dRayon, dDebut, dArc, dPart] = stGetSecteur(i);
        if (dPart < dPartMini()) return;
        const double dAngle = (dDebut - dArc / 2) * std::numbers::pi / 180;
        const QPointF ptSens(std::cos(dAngle), -std::sin(dAngle));
        const QString sTexte = sEtiquette(m_st.dGetValeur(i, 0), dPart);
        const bool bDedans = m_tailleDehors.isEmpty();
        QRectF rcTexte({}, GetTailleEtiquette(sTexte));
        if (bDedans) { // thin sectors have more room near their end
            const double dUsuelle = .7 * dRayon, dLarge = rcTexte.width();
            const bool bMince = dArc * std::numbers::pi / 180 * dUsuelle < dLarge;
            const double dDistance = bMince ? std::clamp(dRayon - dLarge / 2, dUsuelle, .85 * dRayon) : dUsuelle;
            rcTexte.moveCenter(clVue.map(ptCentre + std::max(dDistance, (dRayon + dGetTrou(dRayon)) / 2) * ptSens));
        } else { // beyond the tangent
            const double dEcart =
                (std::abs(ptSens.x()) * rcTexte.width() + std::abs(ptSens.y()) * rcTexte.height()) / 2;
            const QPointF ptEpaisseur(0, ptSens.y() > 0 ? m_nProfondeur : 0);
            rcTexte.moveCenter(clVue.map(ptCentre + dRayon * ptSens) + ptEpaisseur + dEcart * ptSens);
        }
        if (!bChevauchent() && !bPrendPlace(tabPris, rcTexte)) return;
        bDedans ? InscritDedans(rcTexte.center(), sTexte, i) : InscritDehors(rcTexte.center(), sTexte);
    }
    bool bChevauchent() const { return m_cl.nReglage(PROP_ATTAUTORISECHEVAUCHEMENTETIQUETTES); }
    // That has a label, unless these may lie over each other.
    double dPartMini() const { return bChevauchent() ? 0 : .04; }

    // What a format was chosen for: the value, its share, or both.
    QString sEtiquette(double dValeur, double dPart) const
    {
        const CXYString sValeurs = m_cl.sReglage(PROP_ATTFORMATVALEURS),
                        sParts = m_cl.sReglage(PROP_ATTFORMATPOURCENTAGE);
        const bool bMasquePart = sParts.nCherche(u"%") >= 0 && sParts.nCherche(u"%%") < 0 && sParts.nCherche(u"9") >= 0;
        QStringList tab;
        if (!sValeurs.bEstVide()) tab << QString::fromUtf16(sFormate(sValeurs, dValeur).sGetChaine());
        if (!sParts.bEstVide())
            tab << QString::fromUtf16(sFormate(sParts, bMasquePart ? dPart : 100 * dPart).sGetChaine());
        return tab.isEmpty() ? QString::number(std::lround(100 * dPart)) + " %" : tab.join('\n');
    }

    double dGetTrou(double dRayon) const
    {
        return m_st.bEst(GRAPHE_SECTEUR) ? 0
                                         : dRayon * std::clamp(m_cl.nReglage(PROP_ATTPOURCENTAGETROU), 10, 90) / 100;
    }

    static QPainterPath clAnneau(const stSECTEUR& st, double dDedans, double dDehors)
    {
        const auto rcCercle = [&](double d) { return QRectF(st.ptCentre - QPointF(d, d), QSizeF(2 * d, 2 * d)); };
        QPainterPath clChemin;
        clChemin.arcMoveTo(rcCercle(dDehors), st.dDebut);
        clChemin.arcTo(rcCercle(dDehors), st.dDebut, -st.dArc);
        clChemin.arcTo(rcCercle(dDedans + .01), st.dDebut - st.dArc, st.dArc);
        clChemin.closeSubpath();
        return clChemin;
    }

    void Secteur(int i) const
    {
        const stSECTEUR st = stGetSecteur(i);
        if (st.dRayon > 0) m_clPeintre.drawPath(clAnneau(st, dGetTrou(st.dRayon), st.dRayon));
    }

    // It comes from the upper left, and shows how the bevel falls away.
    void Lumiere(int i) const
    {
        const stSECTEUR st = stGetSecteur(i);
        if (st.dRayon <= 0) return;
        const QPointF ptCoin(st.dRayon * .7, st.dRayon * .7);
        QRadialGradient clReflet(st.ptCentre, st.dRayon, st.ptCentre - ptCoin * .6);
        clReflet.setColorAt(0, QColor(255, 255, 255, 150));
        clReflet.setColorAt(.6, QColor(255, 255, 255, 0));
        clReflet.setColorAt(1, QColor(0, 0, 0, 70));
        const double dTrou = dGetTrou(st.dRayon);
        m_clPeintre.fillPath(clAnneau(st, dTrou, st.dRayon), clReflet);
        const int nBiseau = std::clamp(m_cl.nReglage(PROP_ATTPOURCENTAGEBISEAU), 0, 100);
        if (!nBiseau) return;
        QLinearGradient clPente(st.ptCentre - ptCoin, st.ptCentre + ptCoin);
        clPente.setColorAt(0, QColor(255, 255, 255, 100));
        clPente.setColorAt(1, QColor(0, 0, 0, 80));
        m_clPeintre.fillPath(clAnneau(st, std::lerp(st.dRayon, dTrou, nBiseau / 200.), st.dRayon), clPente);
    }

    // A funnel narrows downwards to its spout, a pyramid upwards. Levels go from 0 at the top to 1.
    struct stENTONNOIR
    {
        double dHaut = .48, dBas = .08, dEmbout = 1; // half the widths, and the level where the spout begins

        double dMoitie(double d) const { return std::lerp(dHaut, dBas, dEmbout > 0 ? std::min(d / dEmbout, 1.) : 1); }
        double dAire(double d) const // above that level
        {
            const double dCone = std::min(d, dEmbout);
            return (dHaut + dMoitie(dCone)) / 2 * dCone + dBas * std::max(d - dEmbout, 0.);
        }
    };
    stENTONNOIR stGetEntonnoir() const
    {
        const auto dPart = [&](int nReglage) { return std::clamp(m_cl.nReglage(nReglage), 0, 100) / 100.; };
        if (m_st.bEst(GRAPHE_PYRAMIDE)) return {0, .48, 1};
        stENTONNOIR st;
        if (const double d = dPart(PROP_ATTPOURCENTAGELARGEUREMBOUT); d > 0) st.dBas = st.dHaut * d;
        st.dEmbout = 1 - dPart(PROP_ATTPOURCENTAGEHAUTEUREMBOUT);
        return st;
    }

    // Each value takes its share of the height that the gaps leave, or of the area.
    void Etage(int i) const
    {
        constexpr int AIRE = 1, ECART = 4, HAUTEUR_TEXTE = 11;
        constexpr double ECARTS_MAX = .5; // of the height
        const stENTONNOIR st = stGetEntonnoir();
        double dAvant = 0, dTotal = 0;
        int nAvant = 0, nEtages = 0;
        for (int j = 0; j < m_st.nGetNb(); j++) {
            const double d = m_st.dGetValeur(j, 0);
            dAvant += j < i ? d : 0;
            dTotal += d;
            nAvant += j < i && d > 0;
            nEtages += d > 0;
        }
        if (!(m_st.dGetValeur(i, 0) > 0)) return;
        const auto dNiveau = [&](double dPart) {
            if (m_cl.nReglage(PROP_ATTALGOENTONNOIR) != AIRE) return dPart;
            double dDe = 0, dA = 1;
            for (int n = 0; n < 24; n++) (st.dAire((dDe + dA) / 2) < dPart * st.dAire(1) ? dDe : dA) = (dDe + dA) / 2;
            return dA;
        };
        const int nEspace = m_cl.nReglage(PROP_ATTESPACEMENT);
        const double dEcart = std::min((nEspace > 0 ? nEspace : ECART) / std::max(m_rc.height(), 1.),
                                       ECARTS_MAX / std::max(nEtages - 1, 1)),
                     dReste = 1 - (nEtages - 1) * dEcart, dHaut = dNiveau(dAvant / dTotal) * dReste + nAvant * dEcart,
                     dBas = dNiveau((dAvant + m_st.dGetValeur(i, 0)) / dTotal) * dReste + nAvant * dEcart;
        QPolygonF tab;
        const auto Bord = [&](double d, int nSens) { tab << ptPlace(.5 + nSens * st.dMoitie(d), 1 - d); };
        const double dCoude = std::clamp(st.dEmbout, dHaut, dBas);
        for (const double d : {dHaut, dCoude, dBas}) Bord(d, 1);
        for (const double d : {dBas, dCoude, dHaut}) Bord(d, -1);
        m_clPeintre.drawPolygon(tab);
        const double dMilieu = (dHaut + dBas) / 2;
        const bool bDedans = 2 * st.dMoitie(dMilieu) * m_rc.width() >= LARGEUR_TEXTE;
        if (!bEtiquettes() || (dBas - dHaut) * m_rc.height() < HAUTEUR_TEXTE) return;
        const QPointF ptTexte = ptPlace(.5, 1 - dMilieu);
        const QString sTexte = sEtiquette(m_st.dGetValeur(i, 0), m_st.dGetValeur(i, 0) / dTotal);
        bDedans ? InscritDedans(ptTexte, sTexte, i) : InscritDehors(ptTexte, sTexte);
    }

    const CObjetVivant& m_cl;
    const stGRAPHE& m_st;
    QPainter& m_clPeintre;
    const QRectF m_rc;
    const int m_nProfondeur;
    QSizeF m_tailleDehors{0, 0}; // of the largest label, if they stand beside the sectors
    double m_dToile = 0;         // the length of a radar's rays
};

// The text of a graduation may be slanted or upright, and takes another room then.
int nGetAngle(const CObjetVivant& cl, int nReglage)
{
    constexpr int ANGLES[] = {0, 0, 45, 90};
    return ANGLES[std::clamp(cl.nReglage(nReglage), 0, 3)];
}
SIZE TailleTournee(SIZE taille, int nAngle)
{
    const double d = nAngle * std::numbers::pi / 180, dCos = std::cos(d), dSin = std::sin(d);
    return {static_cast<LONG>(std::lround(taille.cx * dCos + taille.cy * dSin)),
            static_cast<LONG>(std::lround(taille.cx * dSin + taille.cy * dCos))};
}

// Only lines that lie are cut where they are drawn.
CXYString sAbrege(const LOGFONTW& stPolice, CXYString sTexte, LONG nLarge)
{
    for (int n = sTexte.nGetLongueur(); n > 0 && TailleTexte(stPolice, sTexte, 0, false).cx > nLarge; n--)
        sTexte = sChaineFormatee(u"%s…", sTexte.Gauche(n - 1).sGetChaine());
    return sTexte;
}

// Their lines, what stands along them, and their titles. X are the categories, wherever they lie.
class CAxes
{
public:
    CAxes(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rc)
        : m_st(st),
          m_stGraphe(stGraphe),
          m_bCouche(stGraphe.bCouche()),
          m_bNoms(stGraphe.bNoms()),
          m_bSeries(stGraphe.bEst(GRAPHE_HEATMAP)),
          m_stPolice(st.clApparence.stGetTexte(PARTIE_ETIQUETTES).stPolice),
          m_nHautTexte(nGetLigneTexte(m_stPolice)),
          m_nLarge(rc.nLargeur()),
          m_rc(rc)
    {
    }

    // Answers what they leave to the figures.
    RECT rcDessine()
    {
        Titres();
        Mesure();
        Place();
        if (bVide(m_rc)) return m_rc;
        if (m_nSeconde) SecondeEchelle();
        for (const bool bVertical : {false, true}) Graduations(bVertical);
        Traits();
        return m_rc;
    }

private:
    using stECHELLE = stGRAPHE::stECHELLE;

    // That of the vertical axis stands above it, the other one below the labels.
    void Titres()
    {
        CXYString sVertical = m_st.cl.sReglage(PROP_ATTTITREAXEY), sHorizontal = m_st.cl.sReglage(PROP_ATTTITREAXEX);
        if (m_bCouche) std::swap(sVertical, sHorizontal);
        const LONG nTitre = nGetLigneTexte(m_st.clApparence.stGetTexte(PARTIE_AXES).stPolice);
        if (bTexteNonVide(sVertical)) m_st.TexteLigne(rcPrend(m_rc, CCote::HAUT, nTitre), sVertical, PARTIE_AXES, 0);
        if (bTexteNonVide(sHorizontal)) m_st.TexteLigne(rcPrend(m_rc, CCote::BAS, nTitre), sHorizontal, PARTIE_AXES, 1);
    }

    static int nNombre(const stECHELLE& stEchelle) { return static_cast<int>(stEchelle.tabGraduations.size()); }
    CXYString sGraduation(const stECHELLE& stEchelle, int i) const
    {
        const double d = stEchelle.tabGraduations[i];
        return sFormate(m_st.cl.sReglage(PROP_ATTFORMATGRADUATIONS), stEchelle.bSansSigne ? std::abs(d) : d);
    }
    template <class F>
    LONG nLargeurTextes(int nNb, const F& sTexte) const
    {
        LONG n = 0;
        for (int i = 0; i < nNb; i++) n = std::max(n, TailleTexte(m_stPolice, sTexte(i), 0, false).cx);
        return n;
    }
    // Names may be cut short, numbers would say nothing then.
    static LONG nPlaceAxe(LONG nTexte, LONG nMax)
    {
        constexpr LONG LARGEUR_MIN = 28, ECART_AXE = 6;
        return std::clamp(nTexte + ECART_AXE, LARGEUR_MIN, std::max(nMax, LARGEUR_MIN));
    }
    LONG nLargeurEchelle(const stECHELLE& stEchelle) const
    {
        return nPlaceAxe(nLargeurTextes(nNombre(stEchelle), [&](int i) { return sGraduation(stEchelle, i); }),
                         m_nLarge * 2 / 3);
    }

    void Mesure()
    {
        constexpr LONG NOM_LISIBLE = 4 * LIGNE;
        const auto sSerie = [&](int i) { return m_stGraphe.tabEntrees[i].sTitre; };
        m_nValeurs = m_bSeries ? nPlaceAxe(nLargeurTextes(m_stGraphe.nGetNb(), sSerie), m_nLarge / 4)
                               : nLargeurEchelle(m_stGraphe.tabEchelles[0]);
        m_nSeconde = m_stGraphe.bAvecSecondaire ? nLargeurEchelle(m_stGraphe.tabEchelles[1]) : 0;
        const LONG nNoms = nLargeurTextes(m_stGraphe.nNbCategories, [&](int i) { return m_stGraphe.sGetCategorie(i); }),
                   nHaut = m_rc.nHauteur(),
                   nNomMax =
                       m_bCouche ? m_nLarge * 2 / 5 : std::min(std::max(nHaut / 2, NOM_LISIBLE), nHaut - 2 * LIGNE),
                   nPas = (m_nLarge - m_nValeurs) * m_stGraphe.nPasAbscisses / m_stGraphe.nNbCategories;
        m_nEntier = nNoms + std::abs(m_stPolice.lfHeight) / 3;
        m_nCategories = nPlaceAxe(nNoms, nNomMax);
        // Names that don't fit side by side are slanted by themselves, where enough of their letters have room so.
        const bool bOblique = !m_st.cl.nReglage(PROP_ATTORIENTATIONGRADUATIONX) && m_bNoms && !m_bCouche &&
                              !m_stGraphe.bTemps && m_nEntier > nPas && nPas >= m_nHautTexte &&
                              nNomMax >= std::min(nNoms, NOM_LISIBLE);
        m_nAngleX = bOblique ? 45 : nGetAngle(m_st.cl, PROP_ATTORIENTATIONGRADUATIONX);
        m_nAngleY = nGetAngle(m_st.cl, PROP_ATTORIENTATIONGRADUATIONY);
    }

    void Place()
    {
        // Names that rise to their place begin further left.
        const LONG nAvant = m_nAngleX && !m_bCouche ? TailleTournee({m_nCategories, 0}, m_nAngleX).cx -
                                                          m_nLarge / 2 / m_stGraphe.nNbCategories
                                                    : 0;
        m_nGauche =
            std::max(TailleTournee({m_bCouche ? m_nCategories : m_nValeurs, m_nHautTexte}, m_nAngleY).cx, nAvant);
        m_rc.left += m_nGauche;
        m_rc.top += bSecondeDessus() ? m_nHautTexte : m_nHautTexte / 2;
        m_rc.right -= nGetDroite();
        m_rc.bottom -= TailleTournee({m_bCouche ? m_nValeurs : m_nCategories, m_nHautTexte}, m_nAngleX).cy;
        // Texts that are wider than their step reach beyond the axis: they stand below the lowest number there.
        const double dPas = static_cast<double>(m_rc.nLargeur()) * m_stGraphe.nPasAbscisses / m_stGraphe.nNbCategories;
        const bool bDepassent =
            !m_bCouche && !m_bSeries && !m_nAngleX && (m_stGraphe.bTemps || nPlaceNom(static_cast<LONG>(dPas)) > dPas);
        m_nSousNombre = bDepassent ? m_nHautTexte / 2 : 0;
        m_rc.bottom -= m_nSousNombre;
    }
    // The second scale stands on the right, or above.
    bool bSecondeDessus() const { return m_nSeconde && m_bCouche; }
    LONG nGetDroite() const { return m_nSeconde && !m_bCouche ? m_nSeconde : MARGE; }

    // Names side by side may keep some letters only while none is left out; dates and numbers are always whole.
    LONG nPlaceNom(LONG nPas) const
    {
        constexpr LONG LETTRES = 3;
        const LONG nLettres = LETTRES * std::abs(m_stPolice.lfHeight);
        return m_bNoms ? std::min(m_nEntier, nPas >= nLettres ? nLettres : std::max(nLettres, m_nLarge / 4))
                       : m_nEntier;
    }
    // Of texts that would lie closer than that, every second one is left, or fewer: hundreds may share a few pixels.
    static int nEcart(int n, double dPas, LONG nEcartMin)
    {
        return n * static_cast<int>(std::ceil(static_cast<double>(nEcartMin) / std::max(dPas, .01)));
    }
    // From one text above another.
    LONG nGetLigne() const { return std::max<LONG>(LIGNE - 4, TailleTexte(m_stPolice, u"0").cy); }

    void SecondeEchelle() const
    {
        const stECHELLE& st = m_stGraphe.tabEchelles[1];
        const bool bDessus = bSecondeDessus();
        const int nSaut =
            nEcart(1, st.dEcart() * (bDessus ? m_rc.nLargeur() : m_rc.nHauteur()), bDessus ? m_nSeconde : nGetLigne());
        for (int i = 0; i < nNombre(st); i += nSaut) {
            const double d = st.dPlace(st.tabGraduations[i]);
            const LONG x = m_rc.left + std::lround(m_rc.nLargeur() * d),
                       y = m_rc.bottom - std::lround(m_rc.nHauteur() * d);
            m_st.TexteLigne(
                bDessus ? RECT{x - m_nSeconde / 2, m_rc.top - m_nHautTexte, x + m_nSeconde / 2, m_rc.top}
                        : RECT{m_rc.right + 4, y - m_nHautTexte / 2, m_rc.right + nGetDroite(), y + m_nHautTexte / 2},
                sGraduation(st, i), PARTIE_ETIQUETTES, bDessus ? CADRAGE_CENTRE : CADRAGE_GAUCHE);
        }
    }

    // With the lines of the grid.
    void Graduations(bool bVertical) const
    {
        const RECT rc = m_rc;
        const stECHELLE& stValeurs = m_stGraphe.tabEchelles[0];
        const bool bNomsSeries = m_bSeries && bVertical, bValeurs = bVertical != m_bCouche && !bNomsSeries;
        const int n = bValeurs ? nNombre(stValeurs) : bNomsSeries ? m_stGraphe.nGetNb() : m_stGraphe.nNbCategories;
        const int nSaut = bValeurs || bNomsSeries ? 1 : m_stGraphe.nPasAbscisses;
        const double dPas = (bVertical ? rc.nHauteur() : rc.nLargeur()) * (bValeurs ? stValeurs.dEcart() : 1. / n);
        const bool bCote = !bVertical && !m_nAngleX; // side by side
        const int nSautTexte = nEcart(nSaut, dPas * nSaut,
                                      !bCote     ? nGetLigne()
                                      : bValeurs ? m_nValeurs
                                                 : nPlaceNom(static_cast<LONG>(dPas * nSaut)));
        // On a time scale each text that has room stands where its date is.
        const bool bTemps = m_stGraphe.bTemps && !bValeurs;
        const LONG nDate = bCote ? m_nEntier : nGetLigne();
        LONG nLibre = 0;
        const auto nPlace = [&](LONG nTaille, int i) {
            return bValeurs ? std::lround(nTaille * stValeurs.dPlace(stValeurs.tabGraduations[i]))
                   : bTemps ? std::lround(nTaille * m_stGraphe.tabAbscisses[i])
                            : nTaille * i / n;
        };
        const auto itZero = std::ranges::find(stValeurs.tabGraduations, 0.); // always has its text
        const int nZero = bValeurs && itZero != stValeurs.tabGraduations.end()
                              ? static_cast<int>(itZero - stValeurs.tabGraduations.begin())
                              : 0;
        for (int i = 0; i <= n - (bTemps || bValeurs); i += nSaut) {
            const LONG nHaut = nPlace(rc.nHauteur(), i), x = rc.left + nPlace(rc.nLargeur(), i),
                       y = bValeurs ? rc.bottom - nHaut : rc.top + nHaut;
            if (bTemps && (bVertical ? y : x) < nLibre) continue;
            nLibre = (bVertical ? y : x) + nDate;
            if (m_st.cl.nReglage(bVertical ? PROP_ATTQUADRILLAGEY : PROP_ATTQUADRILLAGEX))
                m_st.clToile.Remplit(bVertical ? RECT{rc.left, y, rc.right, y + 1} : RECT{x, rc.top, x + 1, rc.bottom},
                                     m_st.clApparence.clLitTrait(ATTRIBUT_COULEURQUADRILLAGE));
            if (!bTemps && ((!bValeurs && i == n) || (i - nZero) % nSautTexte)) continue;
            const LONG d = bValeurs || bTemps ? 0 : static_cast<LONG>(dPas / 2);
            const LONG nDemi = std::max(bTemps ? nDate : static_cast<LONG>(dPas * nSautTexte), m_nHautTexte) / 2;
            const CXYString sTexte = bValeurs      ? sGraduation(stValeurs, i)
                                     : bNomsSeries ? m_stGraphe.tabEntrees[i].sTitre
                                                   : m_stGraphe.sGetCategorie(i);
            bVertical ? Texte({rc.left - m_nGauche, y + d - m_nHautTexte / 2, rc.left - 4, y + d + m_nHautTexte / 2},
                              sTexte, true)
                      : Texte({x + d - nDemi, rc.bottom + m_nSousNombre, x + d + nDemi,
                               rc.bottom + m_nSousNombre + m_nHautTexte},
                              sTexte, false);
        }
    }

    void Texte(const RECT& rc, const CXYString& sTexte, bool bVertical) const
    {
        const int nAngle = bVertical ? m_nAngleY : m_nAngleX;
        if (!nAngle) return m_st.TexteLigne(rc, sTexte, PARTIE_ETIQUETTES, bVertical ? CADRAGE_DROITE : CADRAGE_CENTRE);
        const stTEXTESTYLE stTexte = m_st.stGetTexteSur(rc, PARTIE_ETIQUETTES);
        const CXYString sMontre = sAbrege(stTexte.stPolice, sTexte, bVertical == m_bCouche ? m_nCategories : m_nLarge);
        const SIZE taille =
            TailleTournee({TailleTexte(stTexte.stPolice, sMontre, 0, false).cx + 2, m_nHautTexte}, nAngle);
        // At the end that lies on the axis.
        const LONG nMontee = (taille.cx - TailleTournee({0, m_nHautTexte}, nAngle).cx) / 2;
        m_st.clToile.TexteTourne(bVertical ? rcAligne(rc, taille, CADRAGE_DROITE, CADRAGE_CENTRE)
                                           : rcDecale(rcAligne(rc, taille, CADRAGE_CENTRE, CADRAGE_HAUT), -nMontee, 0),
                                 sMontre, stTexte, nAngle);
    }

    void Traits() const
    {
        const CToile& cl = m_st.clToile;
        const auto clTrait = [&](int nAttribut) {
            return m_st.clApparence.clLitCouleur(PARTIE_AXES, nAttribut, COULEUR_AUCUNE);
        };
        if (!m_st.clApparence.clLit(PARTIE_AXES, ATTRIBUT_COULEUR2).bEstVide()) { // in relief
            cl.Remplit({m_rc.left + 1, m_rc.top, m_rc.left + 2, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR2));
            cl.Remplit({m_rc.left, m_rc.bottom - 1, m_rc.right, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR2));
        }
        cl.Remplit({m_rc.left, m_rc.top, m_rc.left + 1, m_rc.bottom}, clTrait(ATTRIBUT_COULEUR));
        cl.Remplit({m_rc.left, m_rc.bottom, m_rc.right, m_rc.bottom + 1}, clTrait(ATTRIBUT_COULEUR));
    }

    const stDESSIN& m_st;
    const stGRAPHE& m_stGraphe;
    const bool m_bCouche, m_bNoms, m_bSeries; // bars that lie; names below them; series one above the other
    const LOGFONTW m_stPolice;
    const LONG m_nHautTexte, m_nLarge;
    RECT m_rc;
    LONG m_nValeurs = 0, m_nCategories = 0, m_nSeconde = 0; // the room of their texts
    LONG m_nEntier = 0;                                     // of a whole name, with a gap to the next one
    LONG m_nGauche = 0, m_nSousNombre = 0;                  // beside the axis, and between it and the names below
    int m_nAngleX = 0, m_nAngleY = 0;
};

void DessineLegende(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rcLegende)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), rcLegende);
    constexpr SIZE ARRONDI{8, 8};
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_LEGENDE);
    const bool bArrondi = st.cl.nReglage(PROP_ATTBORDARRONDILEGENDE);
    stCadre.nType = bArrondi ? TYPECADRE_ARRONDI : TYPECADRE_SIMPLE;
    stCadre.arrondi = bArrondi ? ARRONDI : SIZE{};
    st.clToile.Cadre(rcLegende, stCadre);
    const RECT rc = rcGonfle(rcLegende, -2, -2);
    const std::vector<stGRAPHE::stREPERE> tabReperes = stGraphe.tabGetLegende(st.cl);
    const stGRILLELEGENDE stGrille(st.cl, st.clApparence.stGetTexte(PARTIE_LEGENDE).stPolice, tabReperes,
                                   {rc.nLargeur(), rc.nHauteur()});
    for (int i = 0; i < std::ssize(tabReperes); i++) {
        const bool bEnLigne = bLegendeEnLigne(st.cl);
        const int nColonne = bEnLigne ? i % stGrille.nColonnes : i / stGrille.nLignes,
                  nLigne = bEnLigne ? i / stGrille.nColonnes : i % stGrille.nLignes;
        RECT rcEntree{rc.left + rc.nLargeur() * nColonne / stGrille.nColonnes,
                      rc.top + rc.nHauteur() * nLigne / stGrille.nLignes,
                      rc.left + rc.nLargeur() * (nColonne + 1) / stGrille.nColonnes,
                      rc.top + rc.nHauteur() * (nLigne + 1) / stGrille.nLignes};
        st.clToile.Peint(rcCentre(rcPrend(rcEntree, CCote::GAUCHE, PASTILLE), {8, 8}),
                         [&](QPainter& clPeintre, const QRect& rcPastille) {
                             clPeintre.fillRect(rcPastille, tabReperes[i].clPastille);
                         });
        st.TexteLigne(rcEntree, tabReperes[i].sTexte, PARTIE_LEGENDE, 0);
    }
}

void DessineGraphe(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    const CXYString sFond = st.cl.sProp(bTexteNonVide(st.cl.sProp(PROP_IMAGE)) ? PROP_IMAGE : PROP_VALEUR);
    DessineImageFond(st, rcGonfle(st.st.rcCorps, -1, -1), sFond);
    if (const RECT* prc = st.pGetZone(ZONE_TITREGRAPHE))
        st.TexteLigne(*prc, st.cl.sProp(PROP_TITRE), PARTIE_TITREGRAPHE, 1);
    const stGRAPHE stGraphe(st.cl);
    if (stGraphe.tabEntrees.empty()) return;
    RECT rc = *st.pGetZone(ZONE_TRACE);
    const RECT rcZoomX = rcPrend(rc, CCote::BAS, st.cl.nReglage(PROP_TAILLEZOOMX));
    const RECT rcZoomY = rcPrend(rc, CCote::DROITE, st.cl.nReglage(PROP_TAILLEZOOMY));
    for (const RECT& rcZoom : {RECT{rcZoomX.left, rcZoomX.top, rc.right, rcZoomX.bottom}, rcZoomY}) {
        if (bVide(rcZoom)) continue;
        st.clToile.Remplit(rcZoom, CL_GRILLE);
        st.clToile.Remplit(rcGonfle(rcZoom, -3, -3), RGB(190, 205, 222));
    }
    LONG nRelief = 0; // what stands out of the axes
    if (stGraphe.bAvecAxes()) {
        nRelief = std::min<LONG>(stGraphe.nGetProfondeurTotale(st.cl), std::min(rc.nHauteur(), rc.nLargeur()) / 3);
        rc = CAxes(st, stGraphe, {rc.left, rc.top + nRelief, rc.right - nRelief, rc.bottom}).rcDessine();
    }
    st.clToile.Peint({rc.left, rc.top - nRelief, rc.right + nRelief, rc.bottom},
                     [&](QPainter& clPeintre, const QRect&) {
                         clPeintre.translate(0, nRelief);
                         CTrace(st.cl, stGraphe, clPeintre, QRectF(0, 0, rc.nLargeur(), rc.nHauteur())).Dessine();
                     });
    if (const RECT* prc = st.pGetZone(ZONE_LEGENDE)) DessineLegende(st, stGraphe, *prc);
}

const stINSCRIPTION s_stTypes{{TYPE_GRAPHE, DisposeGraphe, DessineGraphe}};
} // namespace
