/*
 * Edits the series of a chart and the labels of its categories. Initialise reads the series
 * through the chart engine and the titles from a property of their own, keeps a copy of both, and
 * fills the lists and the table. Named actions from the window then change the selected series,
 * with shared window variables carrying a source to and from its popup, until bSauve compares the
 * result with the copies. Series and titles are parallel lists, so whatever adds, removes or moves
 * an entry in one must do the same in the other.
 */
#include "description/tabs/charts/series_section.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/live_data.h"
#include "description/framework/tab_base.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_browser.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_types.h"
#include "elements/looks/control_pictures.h"
#include "objects/platforms/filter_context.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/chart_kinds.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace {

constexpr int TYPE = CEChampGraphe::TYPE;
constexpr const char16_t *SERIES = u"SERIES", *TYPESERIE = u"SERIE_TYPESERIE", *VALEUR = u"SERIE_TYPE_VALEUR",
                         *REFERENCE = u"SERIE_TYPE_REFERENCE", *ETIQUETTES = u"ETIQUETTES_SOURCE",
                         *DONNEES = u"ETIQUETTES_DONNEES", *IMAGE = u"SERIE_NOMIMAGE";
constexpr int IMAGES_SOURCES = 46, IMAGES_TYPES = 75;

struct stSOURCE
{
    int nSource; // eSOURCESERIE
    UINT nIdLibelle;
    int nImage;
};
// In the order of their rows, which are also the planes of the popup that edits them.
constexpr stSOURCE SOURCES[] = {{SOURCESERIE_PROGRAMME, 12032, 2}, {SOURCESERIE_FICHIER, 12034, 3},
                                {SOURCESERIE_COLONNE, 12037, 4},   {SOURCESERIE_LISTE, 12036, 5},
                                {SOURCESERIE_TABLEAU, 12035, 6},   {SOURCESERIE_TENDANCE, 41507, 7}};

// Gives the row of the source from 1, or -1 for one that isn't listed: SOURCESERIE_COLONNE is
// third in the table and gives 3.
int nGetIndiceType(const stSERIE& st)
{
    const auto* pst = std::ranges::find(SOURCES, st.nTypeSource, &stSOURCE::nSource);
    return pst == std::end(SOURCES) ? -1 : static_cast<int>(pst - SOURCES) + 1;
}

// How a series is drawn, with the plane of its options: 0 none, 1 of bars, 2 of lines.
struct stTYPESERIE
{
    // nCalcul is -1 for an ordinary type; trend curves are told apart by it.
    int nType, nCalcul, nPlan;
    const char16_t* pszLibelle;
    int nImage;
};
constexpr stTYPESERIE TYPES[] = {{2, -1, 2, u"Courbe", 10},           {24, -1, 2, u"Aire", 14},
                                 {1, -1, 1, u"Histogramme", 21},      {9, -1, 1, u"Histogramme empilé", 17},
                                 {7, -1, 0, u"BarChart", 15},         {6, -1, 0, u"Chandelier japonais", 16},
                                 {35, -1, 0, u"Waterfall", 30},       {8, -1, 0, u"Minimum Maximum", 22},
                                 {32, -1, 0, u"Graphe à bulles", 28}, {5, -1, 2, u"Nuage de points", 23}};
// The four share drawing type 2, so a search by type alone couldn't tell them apart.
constexpr stTYPESERIE TENDANCES[] = {{2, CALCUL_CONSTANTE, 2, u"Courbe constante", 34},
                                     {2, CALCUL_MOYENNE, 2, u"Moyenne", 35},
                                     {2, CALCUL_REGRESSIONLINEAIRE, 2, u"Régression linéaire", 36},
                                     {2, CALCUL_REGRESSIONQUADRATIQUE, 2, u"Régression quadratique", 37}};

// Without a series, the ordinary types are returned.
std::span<const stTYPESERIE> tabTypes(const stSERIE* pst)
{
    if (pst && pst->nTypeSource == SOURCESERIE_TENDANCE) return TENDANCES;
    return TYPES;
}

// 0 for one that isn't in the list. A series without a type of its own has that of its chart, which may be in space.
int nGetIndiceTypeSerie(const stSERIE& st, int nTypeGraphe)
{
    const std::span<const stTYPESERIE> tab = tabTypes(&st);
    const bool bTendance = st.nTypeSource == SOURCESERIE_TENDANCE;
    // A negative type stands for the chart's. Ordinary types are compared with bMemeSerie rather
    // than by number, so a type absent from the list can still find its row. Trend curves are
    // compared by their calculation.
    const stGENREGRAPHE& stGenre = stGetGenreGraphe(st.nType < 0 ? nTypeGraphe : st.nType);
    const auto it = std::ranges::find_if(tab, [&](const stTYPESERIE& stType) {
        return bTendance ? stType.nCalcul == st.nCalcul : stGetGenreGraphe(stType.nType).bMemeSerie(stGenre);
    });
    return it == tab.end() ? 0 : static_cast<int>(it - tab.begin()) + 1;
}

// Index 0, for a type outside the list, gives a neutral record with type -1 and plane 0. Other
// indexes count from 1 and must come from the list of the same series.
stTYPESERIE stGetTypeSerie(const stSERIE& st, int nIndice)
{
    return nIndice ? tabTypes(&st)[nIndice - 1] : stTYPESERIE{-1, -1, 0, nullptr, 0};
}

// Lists whose rows stand for the values from the first one on.
struct stCHOIX
{
    // nPremiere is the value behind row 1. For SERIE_TYPEPOINT it is -1, so row 2, the circle,
    // stores 0; for SERIE_TYPETRAIT it is 0, so row 1 stores 0.
    const char16_t* pszListe;
    int stSERIE::*pn;
    int nPremiere, nImages;
    std::vector<std::pair<const char16_t*, int>> tabLignes;
};
std::span<const stCHOIX> tabChoix()
{
    // Built at the first call and kept, because the span returned refers to it and its rows are
    // vectors.
    static const stCHOIX s_tab[] = {
        {u"SERIE_TYPEPOINT",
         &stSERIE::nTypePoint,
         -1,
         45,
         {{u"Non dessiné", 1}, {u"Cercle", 2}, {u"Losange", 3}, {u"Triangle", 4}, {u"Carré", 5}, {u"Croix", 6}}},
        {u"SERIE_LISSAGE", &stSERIE::nLissage, -1, 76, {{u"Indéfini", 2}, {u"Pas de lissage", 4}, {u"Lissée", 3}}},
        {u"SERIE_DESSINVALEURSNULLES",
         &stSERIE::nValeursNulles,
         -1,
         32,
         {{u"Indéfini", 1}, {u"Non dessinées", 2}, {u"Ignorées", 3}, {u"Retour à zéro", 4}}},
        {u"SERIE_TYPETRAIT",
         &stSERIE::nTypeTrait,
         0,
         77,
         {{u"Continu", 2}, {u"Tirets", 3}, {u"Pointillés", 4}, {u"Mixte", 5}}}};
    return s_tab;
}

// Adding a check box that stores a flag takes one pair here: AfficheOptions and ChangeOptionsSerie
// both walk this table.
constexpr std::pair<const char16_t*, bool stSERIE::*> COCHES[] = {
    {u"SERIE_MAJAUTOMATIQUE", &stSERIE::bMajAuto}, {u"SERIE_ECHELLESECONDAIRE", &stSERIE::bEchelleSecondaire}};

// ChangeSerie activates these together, when a series is selected and the tab can be modified.
constexpr const char16_t* OPTIONS[] = {
    u"SERIE_OPTIONS",        u"SERIE_MAJAUTOMATIQUE",      u"SERIE_ECHELLESECONDAIRE",
    u"SERIE_EPAISSEURTRAIT", u"SERIE_EPAISSEURTRAIT_SPIN", u"SERIE_COULEUR",
    u"SERIE_TYPEPOINT",      u"SERIE_TYPESERIE",           u"SERIE_OPACITE",
    u"SERIE_OPACITE_SPIN",   u"SERIE_TAILLEPOINTS",        u"SERIE_TAILLEPOINTS_SPIN",
    u"SERIE_LISSAGE",        u"SERIE_DESSINVALEURSNULLES", u"SERIE_TYPETRAIT",
    u"GR_MODE9IMAGES"};

constexpr int OPACITE_PLEINE = 255;

bool bAvecEchelleSecondaire(int nType)
{
    constexpr int GROUPES[] = {GRAPHE_HISTOGRAMME, GRAPHE_HISTOHORIZONTAL, GRAPHE_COURBE, GRAPHE_AIRE};
    // The type must be known before its kind is looked up, hence the order of the tests. Types in
    // space have no secondary scale.
    return bGenreGrapheConnu(nType) && !stGetGenreGraphe(nType).b3D &&
           std::ranges::count(GROUPES, stGetGenreGraphe(nType).eGroupe);
}
// Relies on the order of the groups: those up to GRAPHE_HEMICYCLE count as sectors.
bool bSecteurs(int nType) { return bGenreGrapheConnu(nType) && stGetGenreGraphe(nType).eGroupe <= GRAPHE_HEMICYCLE; }

CXYString sTexte(const CAny& clValeur) { return clValeur.bEstNul() ? CXYString() : clValeur.sVersTexte(); }

// A number with the spin beside it.
void EcritNombre(const char16_t* pszChamp, int n)
{
    EcritValeurChampEntier(pszChamp, n);
    EcritValeurChampEntier(sChaineFormatee(u"%s_SPIN", pszChamp), n);
}

// Titles are equal when there are as many series and languages, in the same order, with the same
// texts. A null value equals an empty text.
bool bMemesTitres(const std::vector<CSectionSeriesGraphe::tTITRES>& tabA,
                  const std::vector<CSectionSeriesGraphe::tTITRES>& tabB)
{
    return std::ranges::equal(tabA, tabB, [](const auto& tab1, const auto& tab2) {
        return std::ranges::equal(tab1, tab2, [](const stANYMULTI& st1, const stANYMULTI& st2) {
            return st1.nLangue == st2.nLangue && sTexte(st1.clValeur) == sTexte(st2.clValeur);
        });
    });
}

} // namespace

// Names that the window's code calls, each with its method. A new action needs its entry here to
// be found by bExecuteAction.
const CSectionSeriesGraphe::stACTION CSectionSeriesGraphe::ACTIONS[] = {
    {u"CHANGESERIE", &CSectionSeriesGraphe::ChangeSerie},
    {u"CHANGEOPTIONSSERIE", &CSectionSeriesGraphe::ChangeOptionsSerie},
    {u"ADDSERIE", &CSectionSeriesGraphe::AjouteSerie},
    {u"SUPSERIE", &CSectionSeriesGraphe::SupprimeSerie},
    {u"UPSERIE", &CSectionSeriesGraphe::MonteSerie},
    {u"DOWNSERIE", &CSectionSeriesGraphe::DescendSerie},
    {u"MODIFSERIENOM", &CSectionSeriesGraphe::ModifieNomSerie},
    {u"MODIFSERIETYPE", &CSectionSeriesGraphe::ModifieTypeSerie},
    {u"MODIFSERIESOURCE", &CSectionSeriesGraphe::ModifieSourceSerie},
    {u"SERIEFOCUS", &CSectionSeriesGraphe::FocusSerie},
    {u"ETIQUETTESFOCUS", &CSectionSeriesGraphe::FocusEtiquettes},
    {u"MODIFETIQUETTESTYPE", &CSectionSeriesGraphe::ModifieTypeEtiquettes},
    {u"MODIFETIQUETTESSOURCE", &CSectionSeriesGraphe::ModifieSourceEtiquettes},
    {u"MODIFETIQUETTESMAJ", &CSectionSeriesGraphe::ModifieMajEtiquettes},
    {u"OnParcoursImageSerie", &CSectionSeriesGraphe::ParcourtImageSerie},
    {u"SERIEIMAGE9", &CSectionSeriesGraphe::EditeImage9Serie},
    {u"CatalogueImageSerie", &CSectionSeriesGraphe::CatalogueImageSerie},
    {u"LISTRUBRIQUE", &CSectionSeriesGraphe::ListeRubriques},
    {u"LISTERUBRIQUEPAR", &CSectionSeriesGraphe::ListeRubriquesParcours},
    {u"LISTCOLONNE", &CSectionSeriesGraphe::ListeColonnes},
    {u"LISTLISTE", &CSectionSeriesGraphe::ListeListes},
    {u"LISTTABLEAU", &CSectionSeriesGraphe::ListeTableaux},
    {u"OUVRESOURCE", &CSectionSeriesGraphe::OuvreSource},
    {u"VALIDESOURCE", &CSectionSeriesGraphe::ValideSource}};

CSectionSeriesGraphe::CSectionSeriesGraphe(CFOngletBase& clOnglet)
    : m_clOnglet(clOnglet),
      m_clOptionImage(OPTIMAGE_TRANSPARENCE, u"_1"),
      m_clCouleur(u"SERIE_COULEUR", OPTCOULEUR_USUELLES | OPTCOULEUR_AUTOMATIQUE)
{
}

bool CSectionSeriesGraphe::bMoteurGraphe()
{
    // The engine is asked for when first needed, and again at later calls as long as it wasn't
    // obtained. Callers must test the result before using it.
    if (!m_pclMoteur) m_pclMoteur = pGetComposantGraphe();
    return static_cast<bool>(m_pclMoteur);
}

bool CSectionSeriesGraphe::bExecuteAction(const char16_t* pszAction)
{
    // The name is compared without regard to case. True means that the action exists and was run,
    // not that it changed anything.
    const auto* pst = std::ranges::find_if(
        ACTIONS, [&](const stACTION& st) { return nCompareChaineSansCasse(st.pszNom, pszAction) == 0; });
    if (pst == std::end(ACTIONS)) return false;
    (this->*pst->pfn)();
    return true;
}

// ---- Loading and storing --------------------------------------------------------------------------------------------

void CSectionSeriesGraphe::Initialise(const CAny& clValeur)
{
    m_clOptionImage.Remplit();
    // Titles are loaded after the series, because their list is sized on the number of series. The
    // labels get an empty series when the value held none.
    if (bMoteurGraphe()) {
        m_bEntier = LitSeries(*m_pclMoteur, clValeur);
        ChargeTitres();
        if (!m_pEtiquettes) m_pEtiquettes = m_pclMoteur->pCreeSerie();
    }
    // The reference for later comparison is what EcritSeries writes, not clValeur itself. bSauve
    // then compares two results of the same writer, and a mere difference of form in the value
    // received isn't taken for a change.
    EcritSeries(m_clAvant);
    m_tabTitresAvant = m_tabTitres;
    RemplitListes();
    MasqueChamp(VALEUR);
    MasqueChamp(REFERENCE);
    RemplitTableSeries(1);
    AfficheEtiquettes();
    AfficheMasqueChamp(u"LIB_SERIESINCOMPLETES", !m_bEntier);
    // A chart that was read only in part is shown but can't be edited, and bSauve refuses to store
    // it.
    if (m_bEntier) return;
    for (const char16_t* psz : {u"GR_SERIES", u"GR_DETAILSERIES"}) DesactiveChamp(psz);
    ActiveChamp(u"LIB_SERIESINCOMPLETES"); // the label says why
}

// The property has one text per language with one line per series; this turns it into one list per
// series with one title per language. For two series, "Ventes, Achats" on two lines in one
// language and "Sales" alone in another give {Ventes, Sales} and {Achats, empty}.
void CSectionSeriesGraphe::ChargeTitres()
{
    CProprieteModifieur& clModifieur = *m_clOnglet.pGetModifieur();
    tTITRES tabTextes;
    clModifieur.bLitValeursPropriete(PROP_ATTSERIESTITRE, TYPE, tabTextes);
    m_tabTitres.assign(m_tabSeries.size(), {});
    m_nLangueCourante = 0;
    for (std::size_t i = 0; i < tabTextes.size(); ++i) {
        // Keeps the position of the language, not its code. It stays 0 when the current language
        // isn't among the texts.
        if (tabTextes[i].nLangue == clModifieur.nGetLangue()) m_nLangueCourante = static_cast<int>(i);
        CXYString sTextes = sTexte(tabTextes[i].clValeur);
        sTextes.Remplace(u"\r\n", u"\n");
        std::u16string_view sv = sTextes.sGetChaine();
        for (tTITRES& tabTitres : m_tabTitres) {
            // The last line has no break after it: find gives npos, which is brought down to the
            // size, and the prefix removed then empties the view. Later series get empty titles,
            // and lines beyond the last series are dropped.
            const std::size_t n = std::min(sv.find(u'\n'), sv.size());
            tabTitres.push_back({tabTextes[i].nLangue, CAny(std::u16string(sv.substr(0, n)).c_str())});
            sv.remove_prefix(std::min(n + 1, sv.size()));
        }
    }
}

CSectionSeriesGraphe::tTITRES CSectionSeriesGraphe::tabNouveauxTitres(const CXYString& sTitre) const
{
    tTITRES tab;
    tTITRES tabLangues;
    // The languages come from the property, in the order that ChargeTitres uses, so
    // m_nLangueCourante is also valid for a new series.
    m_clOnglet.pGetModifieur()->bLitValeursPropriete(PROP_ATTSERIESTITRE, TYPE, tabLangues);
    for (const stANYMULTI& st : tabLangues) tab.push_back({st.nLangue, CAny(sTitre.sGetChaine())});
    return tab;
}

// A chart that nobody changed keeps its bytes, also those that the engine couldn't read.
bool CSectionSeriesGraphe::bSauve(CAny& clValeur)
{
    if (!bMoteurGraphe() || !m_bEntier) return false;
    // Titles go to their property directly and don't affect the result, so false can be returned
    // after titles alone were stored.
    if (!bMemesTitres(m_tabTitres, m_tabTitresAvant)) {
        // Called with an empty title to get the list of languages; its texts are replaced in the
        // loop.
        tTITRES tabTextes = tabNouveauxTitres({});
        for (std::size_t i = 0; i < tabTextes.size(); ++i) {
            CXYString s;
            // Lines are joined again for one language, in the order of the series. A series
            // without a title in it still writes its line break, or the titles after it would move
            // up to the wrong series.
            for (const tTITRES& tab : m_tabTitres) {
                if (i < tab.size()) s += sTexte(tab[i].clValeur);
                s += u"\r\n";
            }
            tabTextes[i].clValeur = CAny(s.sGetChaine());
        }
        m_clOnglet.pGetModifieur()->AfficheValeursPropriete(PROP_ATTSERIESTITRE, TYPE, tabTextes);
        m_tabTitresAvant = m_tabTitres;
    }
    CAny clSeries;
    EcritSeries(clSeries);
    // Unchanged series return false and leave clValeur untouched. Otherwise the copy is renewed,
    // so a second save without edits stores nothing.
    if (clSeries.bEgal(m_clAvant)) return false;
    m_clAvant = clSeries;
    clValeur = clSeries;
    return true;
}

// ---- Lists and table ------------------------------------------------------------------------------------------------

void CSectionSeriesGraphe::RemplitListes()
{
    for (const stCHOIX& st : tabChoix()) {
        nListeVide(st.pszListe);
        for (const auto& [pszLibelle, nImage] : st.tabLignes)
            AjouteElementListeImage(st.pszListe, pszLibelle, st.nImages, nImage);
    }
    // Labels can't come from a trend curve. That source is the last of the table, so leaving it
    // out doesn't shift the other rows and nGetIndiceType remains valid for this list.
    nListeVide(ETIQUETTES);
    for (const stSOURCE& st : SOURCES)
        if (st.nSource != SOURCESERIE_TENDANCE)
            AjouteElementListeResImage(ETIQUETTES, st.nIdLibelle, IMAGES_SOURCES, st.nImage);
    m_clCouleur.RemplitPalette(m_clOnglet.pHandleFenetre());
    RemplitTypesSerie(nullptr);
}

void CSectionSeriesGraphe::RemplitTableSeries(int nLigne)
{
    const CBasculeProprieteChamp clSansDessin(SERIES);
    nListeVide(u"SERIES.SerieType");
    // Filled in the order of SOURCES, because EcritLigneSerie writes the number given by
    // nGetIndiceType into this column.
    for (const stSOURCE& st : SOURCES) nListeAjoute(u"SERIES.SerieType", sTexteRessource(st.nIdLibelle));
    nTableVide(SERIES);
    for (int i = 0; i < std::ssize(m_tabSeries); ++i) EcritLigneSerie(i);
    AjouteLigneVide();
    nTableDeselectionne(SERIES);
    // The row asked for is raised to at least 1: removing the first series asks for row 0 and
    // selects the new first one. ChangeSerie is then called directly to show the selection.
    if (!m_tabSeries.empty()) nTableSelectionne(SERIES, std::max(nLigne, 1));
    ChangeSerie();
}

// In which a new series can be named.
void CSectionSeriesGraphe::AjouteLigneVide()
{
    // The blank row is added only when there are as many rows as series, so repeated calls leave
    // just one.
    if (nTableNombre(SERIES) == std::ssize(m_tabSeries)) nTableAjoute(SERIES, u"");
}

CXYString CSectionSeriesGraphe::sTitreCourant(int nSerie) const
{
    // nSerie must be a valid index. A series with fewer titles than the current language needs
    // gives an empty text.
    const tTITRES& tab = m_tabTitres[nSerie];
    return m_nLangueCourante < std::ssize(tab) ? sTexte(tab[m_nLangueCourante].clValeur) : CXYString();
}

void CSectionSeriesGraphe::EcritLigneSerie(int nSerie)
{
    constexpr int IMAGES_LANGUES = 5;
    stSERIE& st = m_tabSeries[nSerie]->stGetReglages();
    const int nLigne = nSerie + 1;
    // A series that takes over the blank row finds it already there; otherwise the row is created.
    if (nLigne > nTableNombre(SERIES)) nTableAjoute(SERIES, u"");
    EcritValeurChampInd(u"SERIES.SerieNom", nLigne, sTitreCourant(nSerie));
    EcritValeurChampInd(u"SERIES.SerieMultilangue", nLigne, sImageElement(IMAGES_LANGUES, 1));
    EcritValeurChampIndEntier(u"SERIES.SerieType", nLigne, nGetIndiceType(st));
    // This call can change the series as well as show it, since it is allowed to empty sources
    // that aren't numbers.
    EcritValeurChampInd(u"SERIES.SerieSource", nLigne, sGetTexteSource(st, true));
    // A trend curve takes no source of its own, so its cell can't be edited.
    ActiveDesactiveChampInd(u"SERIES.SerieSource", nLigne, st.nTypeSource != SOURCESERIE_TENDANCE);
}

// Values are numbers: letters in them are left from another kind of source, and go when the row is written.
CXYString CSectionSeriesGraphe::sGetTexteSource(stSERIE& st, bool bNettoie)
{
    const CXYString &s1 = st.tabSources[0], &s2 = st.tabSources[1];
    if (st.nTypeSource == SOURCESERIE_TENDANCE) return {};
    if (s1.bEstVide()) return u"Cliquer ici pour définir les données";
    switch (st.nTypeSource) {
    case SOURCESERIE_PROGRAMME:
        if (bNettoie &&
            std::ranges::any_of(std::u16string_view(s1.sGetChaine()), [](char16_t c) { return iswalpha(c) != 0; }))
            for (CXYString& s : st.tabSources) s.Vide();
        return s1;
    case SOURCESERIE_FICHIER:
        return sChaineFormatee(u"%s.%s", s1, s2);
    case SOURCESERIE_TABLEAU:
        // _wtoi gives 0 for a text that isn't a number, which separates a column number from a
        // member name. For an array t, a second source of 2 gives t[2][x], none gives t[x], and
        // nom gives t[x]:nom.
        if (_wtoi(s2)) return sChaineFormatee(u"%s[%s][x]", s1, s2);
        return s2.bEstVide() ? sChaineFormatee(u"%s[x]", s1) : sChaineFormatee(u"%s[x]:%s", s1, s2);
    default:
        return s1;
    }
}

void CSectionSeriesGraphe::RemplitTypesSerie(const stSERIE* pst)
{
    nListeVide(TYPESERIE);
    for (const stTYPESERIE& st : tabTypes(pst))
        AjouteElementListeImage(TYPESERIE, st.pszLibelle, IMAGES_TYPES, st.nImage);
}

void CSectionSeriesGraphe::RemplitReferencesSerie()
{
    nListeVide(REFERENCE);
    for (int i = 0; i < std::ssize(m_tabSeries); ++i) {
        // A series is shown by its own name, else by its title in the current language, else by
        // its number. Rows follow the order of the series, so the selected row is the number that
        // a trend curve stores in dCalcul.
        CXYString sNom = m_tabSeries[i]->stGetReglages().sNom;
        if (sNom.bEstVide()) sNom = sTitreCourant(i);
        nListeAjoute(REFERENCE, sNom.bEstVide() ? sChaineFormatee(u"%d", i + 1) : sNom);
    }
}

// ---- The selected series --------------------------------------------------------------------------------------------

int CSectionSeriesGraphe::nGetSerie() const
{
    // Gives an index from 0, and -1 both when nothing is selected and when the blank row is.
    // Callers that must tell these two apart read the table's row themselves.
    const int nLigne = nTableSelection(SERIES, 1);
    return nLigne >= 1 && nLigne <= std::ssize(m_tabSeries) ? nLigne - 1 : -1;
}

// The popup that edits a source takes it from there, and gives it back.
void CSectionSeriesGraphe::PubliePourPopup(const stSERIE& st) const
{
    // The type is published twice, as a value and as the plane that the popup shows. The sources
    // go to gsSerieSource1, gsSerieSource2 and so on, from where ModifieSourceSerie reads them
    // back.
    EcritValeurChampEntier(u"gnSerieType", nGetIndiceType(st));
    EcritValeurChampEntier(u"gnSerieTypePlanPopup", nGetIndiceType(st));
    for (int i = 0; i < std::ssize(st.tabSources); ++i)
        EcritValeurChamp(sChaineFormatee(u"gsSerieSource%d", i + 1), st.tabSources[i]);
}

// The popup of the labels publishes theirs. Values that are typed while no row is selected make a new series.
void CSectionSeriesGraphe::FocusSerie()
{
    // With no selection the blank row is chosen, its number being one more than the count of
    // series. nGetSerie then gives -1 and an empty series is published, so the popup doesn't show
    // the source of another one.
    if (nTableSelection(SERIES, 1) < 1) nTableSelectionne(SERIES, static_cast<int>(m_tabSeries.size()) + 1);
    const int nSerie = nGetSerie();
    PubliePourPopup(nSerie < 0 ? stSERIE{} : m_tabSeries[nSerie]->stGetReglages());
}

void CSectionSeriesGraphe::ChangeSerie()
{
    // The names offered as references are refreshed first, since AfficheOptions selects one of
    // them.
    RemplitReferencesSerie();
    const int nSerie = nGetSerie();
    for (const char16_t* psz : OPTIONS) ActiveDesactiveChamp(psz, nSerie >= 0 && m_clOnglet.bModifiable());
    // With three series, the first can go down but not up and the last up but not down. The blank
    // row, where nSerie is -1, allows none of the four buttons.
    for (const auto& [psz, bPossible] : {std::pair(u"BTN_SUPSERIE", nSerie >= 0),
                                         {u"BTN_TITRESERIE", nSerie >= 0},
                                         {u"BTN_UPSERIE", nSerie > 0},
                                         {u"BTN_DOWNSERIE", nSerie >= 0 && nSerie + 1 < std::ssize(m_tabSeries)}})
        ActiveDesactiveChamp(psz, bPossible && m_clOnglet.bModifiable());
    if (nSerie >= 0) return AfficheOptions(m_tabSeries[nSerie]->stGetReglages());
    PubliePourPopup({});
}

int CSectionSeriesGraphe::nGetOpaciteGraphe() const
{
    const char16_t* pszOpacite = pszGetNomChampPropriete(PROP_OPACITE);
    // Falls back to 100 percent when the property has no control name or the window lacks that
    // control.
    return *pszOpacite && m_clOnglet.bChampExiste(pszOpacite) ? m_clOnglet.nGetPropriete(PROP_OPACITE) : 100;
}

void CSectionSeriesGraphe::AfficheOptions(const stSERIE& st)
{
    // The types depend on whether the series is a trend curve, so the list is rebuilt before a row
    // is selected in it below.
    RemplitTypesSerie(&st);
    for (const auto& [pszCoche, pb] : COCHES) EcritValeurChampIndEntier(pszCoche, 1, st.*pb);
    EcritNombre(u"SERIE_EPAISSEURTRAIT", st.nEpaisseur);
    EcritValeurChamp(IMAGE, st.sImage);
    // The stored mode counts from 0 and the list from 1; ChangeOptionsSerie takes the 1 off again.
    m_clOptionImage.SelectionneTransparence(st.nTransparence + 1);
    if (st.nCouleur < 0)
        m_clCouleur.SelectionneCouleur(COULEUR_AUTOMATIQUE);
    else
        m_clCouleur.SelectionneCouleur(static_cast<COLORREF>(st.nCouleur));
    PubliePourPopup(st);
    // A negative opacity means that the series follows the chart, whose value is shown. An own one
    // is converted from 0 to 255 into percent: 128 gives 50.
    EcritNombre(u"SERIE_OPACITE", st.nOpacite < 0 ? nGetOpaciteGraphe()
                                                  : static_cast<int>(std::lround(st.nOpacite * 100. / OPACITE_PLEINE)));
    EcritNombre(u"SERIE_TAILLEPOINTS", std::max(st.nTaillePoints, 0));
    for (const stCHOIX& stChoix : tabChoix()) {
        // The inverse of the conversion in ChangeOptionsSerie. A stored value that has no row
        // selects the first one.
        const int nLigne = st.*stChoix.pn - stChoix.nPremiere + 1;
        nListeSelectionne(stChoix.pszListe, nLigne >= 1 && nLigne <= std::ssize(stChoix.tabLignes) ? nLigne : 1);
    }
    const int nType = nGetIndiceTypeSerie(st, m_nTypeGraphe);
    const stTYPESERIE stType = stGetTypeSerie(st, nType);
    nListeSelectionne(TYPESERIE, nType);
    AfficheCalcul(stType.nCalcul, st);
    AfficheOptionsType(stType.nType, stType.nPlan);
}

// A trend curve has a value, or follows another series.
void CSectionSeriesGraphe::AfficheCalcul(int nCalcul, const stSERIE& st)
{
    // dCalcul has two uses: the value of a constant curve, or the number, from 1, of the series
    // that is followed. The test relies on the codes that follow a series being no greater than
    // CALCUL_MOYENNE.
    const bool bReference = nCalcul <= CALCUL_MOYENNE;
    AfficheMasqueChamp(VALEUR, nCalcul == CALCUL_CONSTANTE);
    AfficheMasqueChamp(REFERENCE, bReference);
    if (nCalcul == CALCUL_CONSTANTE) EcritValeurChampReel(VALEUR, st.dCalcul);
    if (bReference) nListeSelectionne(REFERENCE, std::max(1, static_cast<int>(st.dCalcul)));
}

void CSectionSeriesGraphe::AfficheOptionsType(int nType, int nPlan)
{
    // Type -1 stands for the chart's own. Planes count from 1 in the window, so plane 2, of the
    // lines, is written as 3.
    const int n = nType == -1 ? m_nTypeGraphe : nType;
    EcritPlanChamp(u"FI_SeriesGraphe", nPlan + 1);
    AfficheMasqueChamp(u"SERIE_ECHELLESECONDAIRE", bAvecEchelleSecondaire(n));
    // Two captions share the labels' place, chosen by the type of the chart rather than by that of
    // the series.
    AfficheMasqueChamp(u"ETIQUETTES_LIB", !bSecteurs(m_nTypeGraphe));
    AfficheMasqueChamp(u"ETIQUETTES_LIB_SECTEUR", bSecteurs(m_nTypeGraphe));
}

void CSectionSeriesGraphe::ChangeOptionsSerie()
{
    const int nSerie = nGetSerie();
    if (nSerie < 0) return;
    // Reads every option back into the selected series, so the controls must already show that
    // series when this runs, or the values of another one would be stored.
    stSERIE& st = m_tabSeries[nSerie]->stGetReglages();
    for (const auto& [pszCoche, pb] : COCHES) st.*pb = nLitValeurChampInd(pszCoche, 1) != 0;
    st.nEpaisseur = nLitValeurChamp(u"SERIE_EPAISSEURTRAIT");
    st.sImage = sLitValeurChamp(IMAGE);
    // A mode outside 1 to 3 leaves the stored one as it is.
    if (const int nMode = m_clOptionImage.nGetTransparence(); nMode >= 1 && nMode <= 3) st.nTransparence = nMode - 1;
    const COLORREF clCouleur = m_clCouleur.nGetCouleurSelection();
    // Colours beyond 0xFFFFFF aren't plain RGB values and are stored as -1, which AfficheOptions
    // shows as automatic.
    st.nCouleur = clCouleur > 0xFFFFFF ? -1 : static_cast<int>(clCouleur);
    // A negative size is shown as 0. Reading back that 0 mustn't turn it into a size of its own,
    // so it is stored only when the series already had one.
    if (const int n = nLitValeurChamp(u"SERIE_TAILLEPOINTS"); n > 0 || st.nTaillePoints >= 0) st.nTaillePoints = n;
    // An opacity that follows the chart is kept while the control still shows the chart's value;
    // otherwise any change of option would freeze it. A percentage is limited to 0 to 100 and
    // converted: 50 gives 127.5, rounded to 128.
    if (const int n = nLitValeurChamp(u"SERIE_OPACITE"); st.nOpacite >= 0 || n != nGetOpaciteGraphe())
        st.nOpacite = static_cast<int>(std::lround(std::clamp(n, 0, 100) * OPACITE_PLEINE / 100.));
    for (const stCHOIX& stChoix : tabChoix())
        if (const int nLigne = nLitValeurChamp(stChoix.pszListe);
            nLigne >= 1 && nLigne <= std::ssize(stChoix.tabLignes))
            st.*stChoix.pn = nLigne - 1 + stChoix.nPremiere;

    const std::span<const stTYPESERIE> tab = tabTypes(&st);
    const int nType = nLitValeurChamp(TYPESERIE);
    // Without a valid row the type and its calculation stay as they are; the options above are
    // already stored.
    if (nType < 1 || nType > std::ssize(tab)) return;
    const stTYPESERIE& stType = tab[nType - 1];
    // A series that follows the type of its chart does so until another one is chosen.
    if (nType != nGetIndiceTypeSerie(st, m_nTypeGraphe)) st.nType = stType.nType;
    if (stType.nCalcul != -1) {
        // Must be worked out before nCalcul is overwritten. Between a constant and a followed
        // series, the old number would change its meaning, so it starts again at 0 or 1: a
        // constant of 250 turned into an average follows series 1, not series 250. Within the same
        // kind the control's value is read.
        const bool bMemeGenre = (st.nCalcul == CALCUL_CONSTANTE) == (stType.nCalcul == CALCUL_CONSTANTE);
        st.nType = stType.nType;
        st.nCalcul = stType.nCalcul;
        if (bMemeGenre)
            st.dCalcul = stType.nCalcul == CALCUL_CONSTANTE ? pLitValeurChampReel(VALEUR) : nLitValeurChamp(REFERENCE);
        else
            st.dCalcul = stType.nCalcul == CALCUL_CONSTANTE ? 0 : 1;
        AfficheCalcul(stType.nCalcul, st);
    }
    AfficheOptionsType(stType.nType, stType.nPlan);
}

// ---- The list -------------------------------------------------------------------------------------------------------

CTReference<ISerie> CSectionSeriesGraphe::pCreeSerie() { return bMoteurGraphe() ? m_pclMoteur->pCreeSerie() : nullptr; }

void CSectionSeriesGraphe::AjouteSerie()
{
    const CTReference<ISerie> pclSerie = pCreeSerie();
    if (!pclSerie) return;
    m_tabSeries.push_back(pclSerie);
    const int nNombre = static_cast<int>(m_tabSeries.size());
    // The new series has the same title in every language, such as S3 for the third.
    m_tabTitres.push_back(tabNouveauxTitres(sChaineFormatee(u"S%d", nNombre)));
    stSERIE& st = pclSerie->stGetReglages();
    // Sample values, separated by semicolons as the program source writes them.
    st.tabSources[0] = u"10;15;16;14;18";
    st.nType = m_nTypeGraphe;
    // The table is rebuilt and the new row selected before the input goes to its name.
    RemplitTableSeries(nNombre);
    nChampReprendSaisie(u"SERIES.SerieNom");
}

void CSectionSeriesGraphe::CreeSerieNouvelleLigne()
{
    // Does nothing unless the blank row is selected, so the methods that edit a cell can call it
    // without a test. The new series takes over that row and another blank one is added below.
    if (nTableSelection(SERIES, 1) != std::ssize(m_tabSeries) + 1) return;
    const CTReference<ISerie> pclSerie = pCreeSerie();
    if (!pclSerie) return;
    m_tabSeries.push_back(pclSerie);
    m_tabTitres.push_back(tabNouveauxTitres({}));
    EcritLigneSerie(static_cast<int>(m_tabSeries.size()) - 1);
    AjouteLigneVide();
    ChangeSerie();
}

// Trend curves follow a series by its number.
void CSectionSeriesGraphe::SupprimeSerie()
{
    const int nSerie = nGetSerie();
    if (nSerie < 0) return;
    // Series and titles are erased at the same index to stay in step.
    m_tabSeries.erase(m_tabSeries.begin() + nSerie);
    m_tabTitres.erase(m_tabTitres.begin() + nSerie);
    // nSerie is an index from 0 and references count from 1. Removing series 2, whose index is 1,
    // makes a curve that followed series 3 follow series 2, which is the same series as before.
    for (const CTReference<ISerie>& pcl : m_tabSeries)
        if (stSERIE& st = pcl->stGetReglages(); st.nCalcul <= CALCUL_MOYENNE && st.dCalcul > nSerie + 1) --st.dCalcul;
    // The index of the removed series, read as a row number, is the row just above it.
    RemplitTableSeries(nSerie);
}

void CSectionSeriesGraphe::DeplaceSerie(int nSens)
{
    const int nSerie = nGetSerie(), nVers = nSerie + nSens;
    // The tests cover a missing selection and both ends of the list, so the exchanges below work
    // on two valid indexes.
    if (nSerie < 0 || nVers < 0 || nVers >= std::ssize(m_tabSeries)) return;
    std::swap(m_tabSeries[nSerie], m_tabSeries[nVers]);
    std::swap(m_tabTitres[nSerie], m_tabTitres[nVers]);
    for (const CTReference<ISerie>& pcl : m_tabSeries) {
        stSERIE& st = pcl->stGetReglages();
        if (st.nCalcul > CALCUL_MOYENNE) continue;
        // Both numbers are handled in one chain, so a reference changed once isn't changed back.
        // Moving series 2 up turns references to 2 into 1 and references to 1 into 2; others stay.
        if (st.dCalcul == nSerie + 1)
            st.dCalcul = nVers + 1;
        else if (st.dCalcul == nVers + 1)
            st.dCalcul = nSerie + 1;
    }
    RemplitTableSeries(nVers + 1);
}

void CSectionSeriesGraphe::ModifieNomSerie()
{
    const int nLigne = nTableSelection(SERIES, 1);
    if (nLigne < 1) return;
    // Read before CreeSerieNouvelleLigne, which rewrites the row with the empty title of the new
    // series.
    const CXYString sNom = sLitValeurChampInd(u"SERIES.SerieNom", nLigne);
    // Leaving the blank row without a name doesn't create a series.
    if (nLigne > std::ssize(m_tabSeries) && sNom.bEstVide()) return;
    CreeSerieNouvelleLigne();
    // The row is still beyond the list when no series could be created.
    if (nLigne > std::ssize(m_tabSeries)) return;
    m_tabSeries[nLigne - 1]->stGetReglages().sNom = sNom;
    // Only the title in the current language follows the name; those in other languages stay.
    if (tTITRES& tab = m_tabTitres[nLigne - 1]; m_nLangueCourante < std::ssize(tab))
        tab[m_nLangueCourante].clValeur = CAny(sNom.sGetChaine());
    EcritLigneSerie(nLigne - 1);
    RemplitReferencesSerie();
}

// Another kind of source begins without any source. Values that the program fills need no update.
void CSectionSeriesGraphe::ChangeTypeSource(stSERIE& st)
{
    const int nLigne = nLitValeurChamp(u"gnSerieType");
    // Choosing the kind that the source already has returns here, so its sources aren't lost.
    if (nLigne < 1 || nLigne > std::ssize(SOURCES) || SOURCES[nLigne - 1].nSource == st.nTypeSource) return;
    const int nAvant = std::exchange(st.nTypeSource, SOURCES[nLigne - 1].nSource);
    for (CXYString& s : st.tabSources) s.Vide();
    // Leaving the program source turns automatic update on and going to it turns it off. Both
    // kinds can't be the program, since equal ones returned above. A change between two other
    // sources keeps the user's choice.
    if (nAvant == SOURCESERIE_PROGRAMME || st.nTypeSource == SOURCESERIE_PROGRAMME)
        st.bMajAuto = nAvant == SOURCESERIE_PROGRAMME;
    // A new trend curve is a constant one. Any other source clears the calculation, or the series
    // would still be taken for a curve that follows another.
    st.nCalcul = st.nTypeSource == SOURCESERIE_TENDANCE ? CALCUL_CONSTANTE : CALCUL_AUCUN;
    if (st.nTypeSource == SOURCESERIE_TENDANCE) st.nType = TENDANCES[0].nType;
}

void CSectionSeriesGraphe::ModifieTypeSerie()
{
    const int nLigne = nTableSelection(SERIES, 1), nType = nLitValeurChamp(u"gnSerieType");
    if (nLigne < 1) return;
    CreeSerieNouvelleLigne();
    if (nLigne > std::ssize(m_tabSeries)) return;
    // Creating a series calls ChangeSerie, which publishes the type of that new series over the
    // one chosen in the popup. The choice was read beforehand and is put back here for
    // ChangeTypeSource.
    EcritValeurChampEntier(u"gnSerieType", nType);
    ChangeTypeSource(m_tabSeries[nLigne - 1]->stGetReglages());
    RemplitTableSeries(nLigne);
}

void CSectionSeriesGraphe::ModifieSourceSerie()
{
    const int nLigne = nTableSelection(SERIES, 1);
    if (nLigne < 1) return;
    CXYString tabSources[3];
    // Copied before a series may be created, because that publishes the sources of the new series
    // in the same variables.
    for (int i = 0; i < 3; ++i) tabSources[i] = sLitValeurChamp(sChaineFormatee(u"gsSerieSource%d", i + 1));
    CreeSerieNouvelleLigne();
    if (nLigne > std::ssize(m_tabSeries)) return;
    stSERIE& st = m_tabSeries[nLigne - 1]->stGetReglages();
    std::ranges::move(tabSources, st.tabSources);
    EcritLigneSerie(nLigne - 1);
    // Published after the row is written, since writing it can empty sources that contain letters.
    PubliePourPopup(st);
}

// A trend curve keeps its type. While the type isn't known, nothing is changed by learning it.
void CSectionSeriesGraphe::FixeTypeGraphe(int nType)
{
    const int nAvant = std::exchange(m_nTypeGraphe, nType);
    const auto nLit = [this](int nId) { return m_clOnglet.nGetPropriete(nId); };
    // A previous type of -1 means that the type wasn't known yet. Properties that depend on the
    // type are then left alone, so opening the description changes nothing.
    if (nAvant != -1)
        for (const auto& [nId, n] : tabSuiteTypeGraphe(nAvant, nType, nLit)) m_clOnglet.SetProprieteEntier(nId, n);
    // Shows the options for the chart's own type first, which is what remains when no series is
    // selected.
    AfficheOptionsType(-1, 0);
    const int nSerie = nGetSerie();
    if (nAvant != -1 && nAvant != nType) FixeType(nType);
    if (nSerie < 0) return;
    const stSERIE& st = m_tabSeries[nSerie]->stGetReglages();
    // Worked out with the new type, because the row of a series that follows its chart depends on
    // it.
    const int nLigne = nGetIndiceTypeSerie(st, m_nTypeGraphe);
    nListeSelectionne(TYPESERIE, nLigne);
    const stTYPESERIE stType = stGetTypeSerie(st, nLigne);
    AfficheOptionsType(stType.nType, stType.nPlan);
}

int CSectionSeriesGraphe::nGetDecimales() const
{
    constexpr int NB_MAX = 3; // shares and averages may have any number
    int nDecimales = 0;
    const auto Compte = [&](std::u16string_view s, int nAuMoins) {
        // A point and a comma both count as the separator. A value without one leaves the result
        // alone.
        const std::size_t nVirgule = s.find_first_of(u".,");
        if (nVirgule == s.npos) return;
        // The result can rise but not fall, and stops at 3. "15.25" gives 2 digits, and 39.9 from
        // a record has 1 digit, raised to 2 by nAuMoins.
        nDecimales = std::clamp(std::max(static_cast<int>(s.size() - nVirgule) - 1, nAuMoins), nDecimales, NB_MAX);
    };
    for (const CTReference<ISerie>& pclSerie : m_tabSeries) {
        const stSERIE& st = pclSerie->stGetReglages();
        // Kept as a string of its own, because the views below point into it. Other sources give
        // an empty text.
        const std::u16string sEcrites = st.nTypeSource == SOURCESERIE_PROGRAMME ? st.tabSources[0].sGetChaine() : u"";
        for (const auto clValeur : std::views::split(std::u16string_view(sEcrites), u';'))
            Compte({clValeur.begin(), clValeur.end()}, 0);
        // Values from the data are added when live data exist; without them, the written values
        // alone decide.
        if (g_pclLiveData) // records hold 39.9 for an amount of 39,90
            for (const auto& tab : g_pclLiveData->tabGetValeursSerie(*m_clOnglet.pGetElement(), st))
                Compte(tab[0].sGetChaine(), 2);
    }
    return nDecimales;
}

// ---- Labels of the categories ---------------------------------------------------------------------------------------

void CSectionSeriesGraphe::AfficheEtiquettes()
{
    // The labels have no series when the engine couldn't be obtained, so the methods of this
    // section test for it.
    if (!m_pEtiquettes) return;
    stSERIE& st = m_pEtiquettes->stGetReglages();
    nListeSelectionne(ETIQUETTES, nGetIndiceType(st));
    nListeVide(DONNEES);
    // The list has this one row, the text of the source. It isn't cleaned as for a series, since
    // labels may contain letters.
    nListeAjoute(DONNEES, sGetTexteSource(st, false));
    nListeSelectionne(DONNEES, 1);
    EcritValeurChampIndEntier(u"ETIQUETTES_MAJAUTOMATIQUE", 1, st.bMajAuto);
}

void CSectionSeriesGraphe::FocusEtiquettes()
{
    // Done when the labels take the focus, so that the popup shared with the series shows their
    // source.
    if (m_pEtiquettes) PubliePourPopup(m_pEtiquettes->stGetReglages());
}

void CSectionSeriesGraphe::ModifieTypeEtiquettes()
{
    if (!m_pEtiquettes) return;
    // Uses the same rules as a series: a new kind of source empties the old sources, and the
    // choice is read from gnSerieType.
    ChangeTypeSource(m_pEtiquettes->stGetReglages());
    AfficheEtiquettes();
}

void CSectionSeriesGraphe::ModifieSourceEtiquettes()
{
    if (!m_pEtiquettes) return;
    // Takes back the three sources that the popup published, then refreshes the text shown.
    for (int i = 0; i < 3; ++i)
        m_pEtiquettes->stGetReglages().tabSources[i] = sLitValeurChamp(sChaineFormatee(u"gsSerieSource%d", i + 1));
    AfficheEtiquettes();
}

void CSectionSeriesGraphe::ModifieMajEtiquettes()
{
    if (m_pEtiquettes)
        m_pEtiquettes->stGetReglages().bMajAuto = nLitValeurChampInd(u"ETIQUETTES_MAJAUTOMATIQUE", 1) != 0;
}

// ---- Image ----------------------------------------------------------------------------------------------------------

void CSectionSeriesGraphe::ParcourtImageSerie()
{
    char16_t szChemin[CParcoursImageFen::nTAILLE_CHEMIN_IMAGE];
    // The browser starts from the image already written in the control, in a buffer of the size it
    // expects.
    nCopieChaineCapacite(szChemin, std::size(szChemin), sLitValeurChamp(IMAGE));
    // Declared before the browser, which is given its address, and so destroyed after it.
    CFilterFoncGenContextFen clContexte(m_clOnglet.pGetObjetFenetre(), m_clOnglet.pGetElement());
    CParcoursImageFen clParcours;
    clParcours.FixeContexte(&clContexte);
    clParcours.AjouteRepertoire(m_clOnglet.sGetRepertoireImagesDefaut());
    // A cancelled choice or an empty path leaves the control as it was. The options are then read
    // back in either case, which stores a new image in the series.
    if (clParcours.ChoisitImage(szChemin) && *szChemin) EcritValeurChamp(IMAGE, szChemin);
    ChangeOptionsSerie();
}

void CSectionSeriesGraphe::EditeImage9Serie()
{
    const int nSerie = nGetSerie();
    if (nSerie < 0) return;
    stSERIE& st = m_tabSeries[nSerie]->stGetReglages();
    // The dialogue takes the path from the control and the display mode from the stored
    // transparency, limited to 0 to 2 and then counted from 1. The series receives the new
    // settings only if the dialogue is accepted.
    CFDecor9Image clDialogue(sCheminImage(*m_clOnglet.pGetElement(), sLitValeurChamp(IMAGE)), {}, st.stDecor,
                             {.nModeAffichage = std::clamp(st.nTransparence, 0, 2) + 1}, m_clOnglet.pHandleFenetre());
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) st.stDecor = clDialogue.stGetDecor();
}

void CSectionSeriesGraphe::CatalogueImageSerie()
{
    const auto pclCatalogue = pCreeServiceApplicationHote<ICatalogueImagesHote>(FABRIQUE_CATALOGUEIMAGES);
    ICatalogueImagesHote::stCHOIX st{
        .sRepertoire = m_clOnglet.sGetRepertoireImagesDefaut(), .sImage = {}, .nEtatsMax = 1};
    // A missing catalogue service, a cancelled choice and an empty image all end here without
    // touching the series.
    if (!pclCatalogue || !pclCatalogue->bChoisit(m_clOnglet.pHandleFenetre(), st) || st.sImage.bEstVide()) return;
    // The image goes through the control, because ChangeOptionsSerie reads it from there into the
    // selected series.
    EcritValeurChamp(IMAGE, st.sImage);
    ChangeOptionsSerie();
}
