/*
 * Turns the settings of a chart object into series, category places and scales that are ready to
 * draw. The constructor runs everything in a fixed order: it reads the category names and series,
 * cuts them down to the part that is shown, places the categories from 0 to 1, and only then
 * measures the values to set the scales. Each step works on what the one before left in
 * tabEntrees, nNbCategories and tabAbscisses, so the steps can't change places. Pies and funnels
 * go through the same steps, and their entries are then rebuilt, one for each value. The small
 * queries, such as nGetPile, dGetBase and bNulle, read this state and also serve while the scales
 * are computed.
 */
#include "platform/live/drawing/charts/contents.h"

#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/objects/masks.h"
#include "platform/windows/gdi/surface.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <set>

namespace {
// Many kinds share one way of drawing, and those that aren't named here, such as waterfalls and
// heat maps, are drawn as bars. bAvecAxes and nGetProfondeur compare the result with < and >=, so
// the order of eTRACE matters as much as this mapping.
eTRACE eTraceDuGenre(const stGENREGRAPHE& st)
{
    switch (st.eGroupe) {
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
    case GRAPHE_CHANDELIER:
    case GRAPHE_BARCHART:
    case GRAPHE_MINMAX:
        return eTRACE::COTATIONS;
    default:
        return eTRACE::BARRES;
    }
}

// "10;;16": the values of a series, one of which is missing. Empty for a text that holds none.
std::vector<double> tabLitValeurs(const stSERIE& st, const QString& sDonnees)
{
    std::vector<double> tab;
    // Written values come from the series itself, the others from its line of the data.
    // "10;abc;16" gives 10 and 16 when written, but 10, a gap and 16 when it comes from records,
    // since each record must stay under its own category.
    const bool bEcrites = st.nTypeSource == SOURCESERIE_PROGRAMME;
    for (QString s : (bEcrites ? QString::fromUtf16(st.tabSources[0].sGetChaine()) : sDonnees).split(';')) {
        bool bNombre = false;
        const double d = s.replace(',', '.').toDouble(&bNombre);
        const bool bNulle = s.trimmed().isEmpty() || (!bEcrites && !bNombre); // records keep their places
        // A number that isn't finite is left out, for it would spoil the scale. Values beyond
        // NB_VALEURS_SERIE are ignored.
        if ((bNulle || (bNombre && std::isfinite(d))) && tab.size() < NB_VALEURS_SERIE)
            tab.push_back(bNulle ? SANS_VALEUR : d);
    }
    while (!tab.empty() && std::isnan(tab.back())) tab.pop_back();
    // Gaps at the end are gone by now, so a series of nothing but gaps is empty, which is how
    // LitSeries knows that it has nothing to draw.
    return tab;
}

// The least-squares polynomial through the values, at each of these places.
std::vector<double> tabRegression(std::vector<double> tabValeurs, std::vector<double> tabPlaces, int nDegre)
{
    // A missing value counts as 0 in the fit. Left as NaN, a single one would make every
    // coefficient NaN.
    std::ranges::replace_if(
        tabValeurs, [](double d) { return std::isnan(d); }, 0.);
    tabPlaces.resize(tabValeurs.size());
    constexpr int N = 3;
    double tabSysteme[N][N + 1]{};
    // The number of coefficients: degree 1 needs two, and three is the most. There can't be more
    // of them than distinct places, or the system would have no single solution: two points with
    // degree 2 get a straight line.
    const int n = std::min({nDegre + 1, N, static_cast<int>(std::set(tabPlaces.begin(), tabPlaces.end()).size())});
    for (std::size_t x = 0; x < tabValeurs.size(); x++)
        for (int i = 0; i < n; i++) {
            // Adds up the normal equations: sums of powers of the places on the left, and of
            // powers times values in the last column. Places 0, 1, 2 with values 1, 3, 5 and
            // degree 1 give the rows 3 3 | 9 and 3 5 | 13.
            for (int j = 0; j < n; j++) tabSysteme[i][j] += std::pow(tabPlaces[x], i + j);
            tabSysteme[i][N] += std::pow(tabPlaces[x], i) * tabValeurs[x];
        }
    for (int i = 0; i < n; i++) // the system is positive definite: no pivot is 0
        for (int k = 0; k < n; k++) {
            // Clears column i in all rows but its own, where a factor of 0 leaves the row as it
            // is. The example ends as 3 0 | 3 and 0 2 | 4.
            const double d = k == i ? 0 : tabSysteme[k][i] / tabSysteme[i][i];
            for (int j = 0; j <= N; j++) tabSysteme[k][j] -= d * tabSysteme[i][j];
        }
    std::vector<double> tab(tabValeurs.size());
    // Only the diagonal is left, so each coefficient is the last column divided by its pivot: 3/3
    // = 1 and 4/2 = 2 in the example, which is 1 + 2x.
    for (std::size_t x = 0; x < tab.size(); x++)
        for (int i = 0; i < n; i++) tab[x] += tabSysteme[i][N] / tabSysteme[i][i] * std::pow(tabPlaces[x], i);
    return tab;
}
} // namespace

CXYString sFormate(const CXYString& sFormat, double d)
{
    constexpr int NB_CHIFFRES = 5;
    // A 9 marks the format as a mask, which gets the number with up to 12 significant digits. Any
    // other text is a unit, set apart by a space that an empty format does without.
    if (sFormat.nCherche(u"9") >= 0)
        return sAfficheMasque(sFormat, QString::number(d, 'g', 12).toStdU16String().c_str());
    return sChaineFormatee(sFormat.bEstVide() ? u"%s%s" : u"%s %s", sMesure(d, NB_CHIFFRES).sGetChaine(),
                           sFormat.sGetChaine());
}

QColor stGRAPHE::stENTREE::clPeinte() const
{
    QColor cl = clDepuisCOLORREF(clCouleur);
    // Without an opacity of its own the series is opaque here, as nOpacite is called without that
    // of the chart.
    cl.setAlpha(nOpacite());
    return cl;
}

stGRAPHE::stGRAPHE(const CObjetVivant& cl)
    : stGenre(stGetGenreGraphe(cl.nReglage(PROP_ATTTYPEGRAPHE))), eTrace(eTraceDuGenre(stGenre))
{
    CAny clSeries;
    cl.LitReglage(PROP_ATTSERIES, clSeries);
    const stSERIESGRAPHE stLues = stLitSeries(clSeries);
    // The first line holds the names of the categories, and line i + 1 the values of series i.
    // Splitting gives at least one line, even for an empty text, so first() is valid.
    const QStringList tabDonnees = QString::fromUtf16(cl.sReglage(REGLAGE_VALEURSSERIES).sGetChaine()).split('\n');
    if (stLues.stEtiquettes && stLues.stEtiquettes->nTypeSource == SOURCESERIE_PROGRAMME)
        tabCategories =
            QString::fromUtf16(stLues.stEtiquettes->tabSources[0].sGetChaine()).split(';', Qt::SkipEmptyParts);
    else if (!tabDonnees.first().isEmpty())
        tabCategories = tabDonnees.first().split(';').replaceInStrings(QChar(POINTVIRGULE_ETIQUETTE), QChar(';'));
    LitSeries(cl, stLues.tabSeries, tabDonnees);
    // The steps below need at least one series and one category: PlaceAbscisses reads the first
    // and last places without a check.
    if (tabEntrees.empty()) return;
    LimiteAbscisses(cl);
    PlaceAbscisses();
    CalculeBornes(cl);
    if (eTrace != eTRACE::SECTEURS && eTrace != eTRACE::ENTONNOIR) return;
    // Pies and funnels show the first series, an entry for each of its values.
    const stENTREE stPremiere = tabEntrees.front();
    // The rings keep all series with their values, before the entries are replaced by those of the
    // first series.
    if (bEst(GRAPHE_SECTEURMULTI)) tabNiveaux = tabEntrees;
    tabEntrees.clear();
    stSERIE stPart;
    stPart.nOpacite = stPremiere.stSerie.nOpacite;
    for (int i = 0; i < std::ssize(stPremiere.tabValeurs); i++) {
        const double d = stPremiere.tabValeurs[i];
        // Each entry has a single value, the one that dGetTaille reads at index 0. A gap becomes 0
        // and still gets an entry, so names and colours stay in step with the values.
        tabEntrees.push_back({sGetCategorie(i), nGetTeinte(cl, i), eTrace, stGenre, stPart, {std::isnan(d) ? 0 : d}});
    }
}

int stGRAPHE::nGetProfondeur(const CObjetVivant& cl) const
{
    constexpr int DANS_LESPACE = 12, PROFONDEUR_MAX = 40, TOUT = 100;
    // Must come before the next test, which gives all quotation charts a depth of 0.
    if (bEst(GRAPHE_MINMAX) && stGenre.b3D) return DANS_LESPACE;
    if (eTrace >= eTRACE::POINTS || bCotations() || bEst(GRAPHE_SECTEURMULTI) || bEst(GRAPHE_HEATMAP)) return 0;
    // A percentage of 40 pixels, rounded up so that 1% still shows: 1 gives 139 / 100 = 1, and 50
    // gives 2099 / 100 = 20.
    const int n = (std::clamp(cl.nReglage(PROP_ATTPROFONDEUR), 0, TOUT) * PROFONDEUR_MAX + TOUT - 1) / TOUT;
    return stGenre.b3D ? std::max(n, DANS_LESPACE) : n;
}

QColor stGRAPHE::clCellule(double dPlace) const
{
    QColor cl = clDepuisCOLORREF(tabEntrees[0].clCouleur);
    // The least value keeps a tenth of the opacity, so its cell stays visible; a place of .5 gives
    // .55.
    cl.setAlphaF(static_cast<float>(.1 + .9 * dPlace));
    return cl;
}

CXYString stGRAPHE::sGetCategorie(int i) const
{
    // Callers count from the first category that is shown, but the names aren't cut down by
    // LimiteAbscisses. Without any names letters stand in, and start again at A after Z.
    i += nPremiere;
    return tabCategories.isEmpty() ? sChaineFormatee(u"%c", u'A' + i % 26)
                                   : CXYString(tabCategories.value(i).toStdU16String().c_str());
}

bool stGRAPHE::bNoms() const
{
    return std::ranges::any_of(
        tabCategories, [](const QString& s) { return std::ranges::any_of(s, [](QChar c) { return c.isLetter(); }); });
}

bool stGRAPHE::bNulle(int nSerie, int i) const
{
    // A series may be shorter than the number of categories; what lies past its end counts as
    // missing, and dGetValeur makes it 0.
    const std::vector<double>& tab = tabEntrees[nSerie].tabValeurs;
    return i >= std::ssize(tab) || std::isnan(tab[i]);
}

int stGRAPHE::nGetPile(int nSerie) const
{
    if (!bEmpilee(nSerie)) return nSerie;
    int i = 0;
    // Only series drawn the same way and on the same scale share a pile. The search needs no
    // bound, as it stops at nSerie itself at the latest.
    while (!bEmpilee(i) || tabEntrees[i].eTrace != tabEntrees[nSerie].eTrace ||
           &stGetEchelle(i) != &stGetEchelle(nSerie))
        i++;
    return i;
}

double stGRAPHE::dGetBase(int nSerie, int i) const
{
    double d = 0;
    const int nPile = nGetPile(nSerie);
    const auto bMemeCote = [&](int j) {
        // Bars pile up by sign, other traces add up everything: with 5, -3 and 4 the third value
        // begins at 5 as a bar, but at 2 as an area.
        return tabEntrees[nSerie].eTrace != eTRACE::BARRES || (dGetValeur(j, i) < 0) == (dGetValeur(nSerie, i) < 0);
    };
    for (int j = 0; j < nSerie && bEmpilee(nSerie); j++)
        if (nGetPile(j) == nPile && bMemeCote(j)) d += dGetValeur(j, i);
    return d;
}

void stGRAPHE::LitSeries(const CObjetVivant& cl, std::vector<stSERIE> tabSeries, const QStringList& tabDonnees)
{
    constexpr std::size_t NB_EXEMPLES = 3, NB_MAX = 100;
    // A chart without series gets three default ones, which InventeValeurs can fill.
    tabSeries.resize(tabSeries.empty() ? NB_EXEMPLES : std::min(tabSeries.size(), NB_MAX));
    const QStringList tabTitres = QString::fromUtf16(cl.sReglage(PROP_ATTSERIESTITRE).sGetChaine()).split("\r\n");
    double dPlusGrand = 0;
    for (const stSERIE& st : tabSeries) {
        // The entry about to be added gets this index, which also finds its title and its line of
        // data.
        const int i = nGetNb();
        const std::u16string sTitre = tabTitres.value(i).toStdU16String();
        const char16_t* pszSansTitre = bParleFrancais(cl) ? u"Série %d" : u"Series %d";
        const stGENREGRAPHE& stPropre = st.nType < 0 ? stGenre : stGetGenreGraphe(st.nType);
        const eTRACE ePropre = eTraceDuGenre(stPropre);
        // A series may differ from its chart only where both are drawn along axes; otherwise it
        // takes the chart's kind.
        const bool bPropre =
            bAvecAxes() && ePropre != eTRACE::SECTEURS && ePropre < eTRACE::RADAR && !stPropre.bMemeSerie(stGenre);
        tabEntrees.push_back({sTitre.empty() ? sChaineFormatee(pszSansTitre, i + 1) : CXYString(sTitre.c_str()),
                              st.nCouleur < 0 ? nGetTeinte(cl, i) : static_cast<COLORREF>(st.nCouleur) & 0xFFFFFF,
                              bPropre ? ePropre : eTrace, bPropre ? stPropre : stGenre, st,
                              tabLitValeurs(st, tabDonnees.value(i + 1))});
        // The order of the arguments matters: comparing with NaN is false, so std::max keeps its
        // first argument and gaps are passed over.
        for (const double d : tabEntrees.back().tabValeurs) dPlusGrand = std::max(dPlusGrand, d);
        nNbCategories = std::max(nNbCategories, static_cast<int>(tabEntrees.back().tabValeurs.size()));
    }
    // Samples come before the places, because they may be what sets the number of categories.
    if (!cl.nReglage(REGLAGE_ENCOURS)) InventeValeurs(tabDonnees, dPlusGrand > 0 ? dPlusGrand : 100);
    for (int i = 0; i < nNbCategories; i++) tabAbscisses.push_back(i);
    if (cl.nReglage(PROP_ATTECHELLETEMPS)) RangeParMoments(cl);
    // Trends wait until the values are sorted by moment, as they are fitted at those places. Empty
    // series are removed only afterwards, since a trend names its reference by number.
    for (stENTREE& st : tabEntrees)
        if (st.stSerie.nTypeSource == SOURCESERIE_TENDANCE) CalculeTendance(st);
    std::erase_if(tabEntrees, [](const stENTREE& st) { return st.tabValeurs.empty(); });
}

void stGRAPHE::RangeParMoments(const CObjetVivant& cl)
{
    if (stGenre.eGroupe < GRAPHE_HISTOGRAMME || stGenre.eGroupe > GRAPHE_NUAGE) return;
    std::vector<std::pair<double, int>> tabMoments;
    for (const QString& s : QString::fromUtf16(cl.sReglage(REGLAGE_MOMENTSSERIES).sGetChaine()).split(';')) {
        bool bLu = false;
        const double d = s.toDouble(&bLu);
        // The index goes along with the moment, to find its name and values again once they are
        // sorted.
        tabMoments.emplace_back(bLu ? d : SANS_VALEUR, static_cast<int>(tabMoments.size()));
    }
    tabMoments.resize(std::min<std::size_t>(tabMoments.size(), nNbCategories));
    // NaN has no order, so it must go before the sort.
    std::erase_if(tabMoments, [](const auto& moment) { return std::isnan(moment.first); });
    std::ranges::sort(tabMoments);
    const double dDuree = tabMoments.empty() ? 0 : tabMoments.back().first - tabMoments.front().first;
    // With fewer than two different moments there is no distance to show, and the categories stay
    // evenly spaced.
    if (!(dDuree > 0)) return;
    if (const double dVue = cl.dReglage(PROP_ATTGRAPHETEMPSREEL); dVue > 0 && dVue < dDuree) { // the last seconds
        constexpr int BALAYAGE = 1;
        const double dPremier = tabMoments.front().first, dDernier = tabMoments.back().first;
        const bool bBalayage = cl.nReglage(PROP_ATTMODEAFFICHAGEECHELLETEMPORELLE) == BALAYAGE;
        std::erase_if(tabMoments, [=](const auto& st) {
            // When sweeping, a moment exactly dVue before the last one would fall on the same
            // place as it, so that one is left out too.
            return bBalayage ? st.first <= dDernier - dVue : st.first < dDernier - dVue;
        });
        if (bBalayage) { // the newest replace the oldest from the left on, with a gap where they meet
            // The index nNbCategories lies past the end of every series, so this entry reads as a
            // gap. For moments 0 to 10 and a view of 4, the moments 7, 8, 9, 10 land at 3, 0, 1,
            // 2; the gap also lands at 2 and sorts after 10, which cuts the line between the
            // newest value and the oldest.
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
        // Filled with gaps, an empty series would no longer be empty and would escape the removal
        // at the end of LitSeries.
        if (st.tabValeurs.empty()) continue;
        const std::vector<double> tabAvant = std::exchange(st.tabValeurs, {});
        for (const auto& [d, i] : tabMoments)
            st.tabValeurs.push_back(i < std::ssize(tabAvant) ? tabAvant[i] : SANS_VALEUR);
    }
}

void stGRAPHE::PlaceAbscisses()
{
    constexpr double BORD = .05, LARGE_MIN = .01;
    tabAbscisses.erase(tabAbscisses.begin(), tabAbscisses.begin() + nPremiere);
    tabAbscisses.resize(nNbCategories);
    const double dDe = tabAbscisses.front(), dEtendue = tabAbscisses.back() - dDe;
    // On a time scale the width starts at twice the margin, so that a bar centred at .05 reaches
    // from 0 to .1 and stays inside.
    dLargeCategorie = bTemps ? 2 * BORD : 1. / nNbCategories;
    for (int i = 0; i < nNbCategories; i++) {
        double& d = tabAbscisses[i];
        // Four even categories lie at .125, .375, .625 and .875. Moments are spread from .05 to
        // .95, or put in the middle if they are all the same.
        d = !bTemps ? (i + .5) / nNbCategories : dEtendue > 0 ? std::lerp(BORD, 1 - BORD, (d - dDe) / dEtendue) : .5;
        // The place to the left is already final here. The smallest distance wins, but not below
        // .01, and equal moments don't count.
        if (const double dEcart = i ? d - tabAbscisses[i - 1] : 0; bTemps && dEcart > 0)
            dLargeCategorie = std::clamp(dEcart, LARGE_MIN, dLargeCategorie);
    }
}

void stGRAPHE::LimiteAbscisses(const CObjetVivant& cl)
{
    const bool bEspace = eTrace == eTRACE::ESPACE;
    if (!(bAvecAxes() || bEspace) || bEst(GRAPHE_WATERFALL)) return; // a waterfall's bar stands on all those before it
    const auto Limite = [&](int nDe, int nA, int nPas, int nNb) {    // the first one, their number, and the step
        constexpr double AUTOMATIQUE = -2e9;
        const double dDe = cl.dReglage(nDe), dA = cl.dReglage(nA), dNb = nNb;
        // Bounds count from 1 and include both ends: 3 to 7 out of 10 skips 2 and shows 5.
        // Reversed bounds such as 7 to 3 still leave one, the seventh.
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
        // Series outside the bounds are dropped for good, so from here on indices count the
        // remaining ones.
        tabEntrees = std::vector(tabEntrees.begin() + nAvant, tabEntrees.begin() + nAvant + nNb);
    }
    // Moves the values so that index 0 is the first category shown. A series that ends before it
    // becomes empty but stays an entry, with nothing but missing values.
    for (stENTREE& st : tabEntrees) {
        st.tabValeurs.erase(st.tabValeurs.begin(),
                            st.tabValeurs.begin() + std::min<std::ptrdiff_t>(nPremiere, std::ssize(st.tabValeurs)));
        if (std::ssize(st.tabValeurs) > nNbCategories) st.tabValeurs.resize(nNbCategories);
    }
}

void stGRAPHE::InventeValeurs(const QStringList& tabDonnees, double dPlusGrand)
{
    constexpr double EXEMPLES[] = {.52, .78, .64, .92, .71, .33, .46, .58, .4, .62, .21, .3, .27, .5, .36, .85, .15};
    constexpr int NB_CATEGORIES = 5;
    if (!nNbCategories) // no more than have a name
        nNbCategories = tabCategories.isEmpty() ? NB_CATEGORIES : std::min<int>(NB_CATEGORIES, tabCategories.size());
    // Samples are only for series without values whose line of data is empty too.
    for (int i = 0; i < nGetNb(); i++)
        if (std::vector<double>& tab = tabEntrees[i].tabValeurs; tab.empty() && tabDonnees.value(i + 1).isEmpty())
            for (int j = 0; j < nNbCategories; j++) {
                const int nSerie = bCotations() && j % 2 ? nGetNb() - 1 - i : i; // some quotations rise
                // Each series goes on in the table where the one before ended, and starts again
                // past its end: with 5 categories, series 1 takes entry 7 for category 2, which is
                // .58, or 58 for a greatest value of 100.
                tab.push_back(EXEMPLES[(nSerie * nNbCategories + j) % std::size(EXEMPLES)] * dPlusGrand);
            }
}

void stGRAPHE::CalculeTendance(stENTREE& st) const
{
    const stSERIE& stSerie = st.stSerie;
    // dCalcul is the number of the reference series, counted from 1 and kept within those that
    // exist. For a constant it is the value itself.
    const int nReference = static_cast<int>(std::clamp(stSerie.dCalcul, 1., 1. * nGetNb())) - 1;
    // A trend that refers to itself keeps the values it has. The degree is the distance below
    // CALCUL_MOYENNE, so the mean itself is degree 0.
    if (stSerie.nCalcul == CALCUL_CONSTANTE)
        st.tabValeurs.assign(nNbCategories, stSerie.dCalcul);
    else if (&tabEntrees[nReference] != &st)
        st.tabValeurs =
            tabRegression(tabEntrees[nReference].tabValeurs, tabAbscisses, CALCUL_MOYENNE - stSerie.nCalcul);
}

void stGRAPHE::LaissePlace(const CObjetVivant& cl)
{
    const CXYString sFormat = cl.sReglage(PROP_ATTFORMATVALEURS);
    const bool bValeurs = bAvecAxes() && !bEmpile() && !sFormat.bEstVide();
    const LOGFONTW stPolice = CApparence::clDe(cl)->stGetTexte(PARTIE_VALEURS).stPolice;
    for (stECHELLE& st : tabEchelles) {
        const double dEtendue = st.dMaximum - st.dMinimum;
        const auto dTexte = [&](double d) { // bars that lie have about half of the width
            constexpr double PART_MAX = .5;
            // Text of 30 pixels on a chart 300 wide takes .2 of the range, so 0 to 100 grows to
            // 120. From a quarter of the width on, nothing is added, or the bars would have too
            // little left.
            const double dPart =
                2. * TailleTexte(stPolice, sFormate(sFormat, d)).cx / std::max<LONG>(cl.GetTaille().cx, 1);
            return dPart < PART_MAX ? dPart * dEtendue : 0;
        };
        if (bEst(GRAPHE_BULLES)) st.dMaximum += dEtendue / 8;
        if (bValeurs && bCouche()) st.dMaximum += dTexte(st.dMaximum);
        if (bValeurs && st.dMinimum < 0) st.dMinimum -= bCouche() ? dTexte(st.dMinimum) : dEtendue / 10;
    }
}

void stGRAPHE::CalculeBornes(const CObjetVivant& cl)
{
    constexpr double AUTOMATIQUE = -2e9;
    const auto bSecondaire = [](const stENTREE& st) { return st.stSerie.bEchelleSecondaire; };
    // If all series ask for the second scale, the first one serves them all.
    bAvecSecondaire = bAvecAxes() && !bEst(GRAPHE_HISTOCOMPARATIF) && std::ranges::any_of(tabEntrees, bSecondaire) &&
                      !std::ranges::all_of(tabEntrees, bSecondaire);
    constexpr double INFINI = std::numeric_limits<double>::infinity();
    // Starting inside out lets the first value set both ends, where other charts keep the scale's
    // starting bounds in the range.
    if (bSerre()) std::tie(tabEchelles[0].dMinimum, tabEchelles[0].dMaximum) = std::pair(INFINI, -INFINI);
    for (int i = 0; i < nGetNb(); i++) {
        stECHELLE& st = tabEchelles[&stGetEchelle(i) - tabEchelles];
        double dCascade = 0;
        for (int j = 0; j < nNbCategories; j++) {
            // Read as 0, a missing value would pull a tight scale down to zero.
            if (bSerre() && bNulle(i, j)) continue;
            const double dValeur = dGetValeur(i, j),
                         d = bSerieEst(i, GRAPHE_WATERFALL) ? dCascade += dValeur : dGetBase(i, j) + dValeur;
            st.dMinimum = std::min(st.dMinimum, d);
            st.dMaximum = std::max(st.dMaximum, d);
        }
    }
    // Room is added before the bounds from the settings are applied, so those stay exactly as
    // given.
    LaissePlace(cl);
    tabEchelles[1].Gradue(0);
    stECHELLE& st = tabEchelles[0];
    const bool bEspace = eTrace == eTRACE::ESPACE; // values go along its third axis
    const double dBas = cl.dReglage(bEspace ? PROP_ATTORIGINEZMIN : PROP_ATTORIGINEYMIN),
                 dHaut = cl.dReglage(bEspace ? PROP_ATTORIGINEZMAX : PROP_ATTORIGINEYMAX),
                 dPas = cl.dReglage(bEspace ? PROP_ATTGRADUATIONZ : PROP_ATTGRADUATIONY);
    // A bound that contradicts the rest is ignored: with values from 0 to 80, a minimum of 50 and
    // a maximum of 20, only the 50 counts.
    const bool bHaut = dHaut > AUTOMATIQUE && dHaut > std::max(dBas, st.dMinimum),
               bBas = dBas > AUTOMATIQUE && dBas < (bHaut ? dHaut : st.dMaximum) && !bEst(GRAPHE_HISTOCOMPARATIF);
    if (bHaut) st.dMaximum = dHaut;
    if (bBas) st.dMinimum = dBas;
    st.Gradue(dPas, bBas, bHaut);
    if (cl.nReglage(PROP_ATTECHELLELOG) && st.dMaximum > 0) {
        // Zero and negative values have no logarithm, so the decades start from the least positive
        // one.
        double dPlusPetit = st.dMaximum;
        for (int i = 0; i < nGetNb(); i++)
            for (int j = 0; j < nNbCategories; j++)
                if (const double d = dGetValeur(i, j); d > 0) dPlusPetit = std::min(dPlusPetit, d);
        return st.EnDecades(dPlusPetit);
    }
    if (!bEst(GRAPHE_HISTOCOMPARATIF)) return;
    // Both sides get the same length, which puts zero in the middle. The scale is then graded
    // again with its own step and both ends fixed.
    st.dMinimum = -st.dMaximum;
    st.Gradue(st.dPas, true, true);
    st.bSansSigne = true;
}
