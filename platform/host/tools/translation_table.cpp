/*
 * Writes texts and their translations as a table of cells, and reads it back after a spreadsheet
 * may have changed its separator, its quotes or the order of its columns. The first line holds the
 * mark, version, languages and modes, the second the titles, and each further line one text.
 * Reading cuts the content into cells, finds the columns by their titles and only then looks at
 * the heading, whose cells move along with the columns. A fault in the heading or a missing column
 * refuses the whole table, while an unreadable line is noted and the rest goes on. What writing
 * adds to a cell, reading has to take off in the reverse order.
 */
#include "platform/host/tools/translation_table.h"

#include "base/files/whole_files.h"
#include "base/text/language_catalogue_numbers.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/application/text_encoding.h"
#include "platform/host/application/texts.h"

#include <algorithm>

namespace {
enum eTEXTE : UINT
{
    TEXTE_ENTETE = 400,
    TEXTE_PASUNTABLEAU = 401,
    TEXTE_LIGNEILLISIBLE = 402,
    TEXTE_LANGUEINCONNUE = 409,
    TEXTE_COLONNEABSENTE = 410,
};

// The first line.
constexpr const char16_t* MARQUE_TABLEAU = u"textes";
// Compared for equality when reading, so a table with any other number is refused whole.
constexpr int VERSION_TABLEAU = 1;
enum eENTETE
{
    // These serve as column numbers too when the heading is read, so there can't be more of them
    // than columns.
    ENTETE_MARQUE,
    ENTETE_VERSION,
    ENTETE_SOURCE,
    ENTETE_CIBLE,
    ENTETE_MODES,
    NB_ENTETE
};

// The columns of the table. People read the last ones, and may move or remove them.
enum eCOLONNE
{
    // The order has to match the titles in TEXTE_ENTETE, which are paired with these numbers one
    // by one.
    COL_OBJET,
    COL_TYPE,
    COL_CLE,
    COL_GENRE,
    COL_PARAM,
    COL_PROPRIETE,
    COL_NATURE,
    COL_IMAGE,
    COL_PLACE,
    COL_SOURCE,
    COL_TRADUCTION,
    NB_COLONNES
};

std::u16string sEntier(int n) { return sChaineFormatee(u"%d", n).sGetChaine(); }

std::u16string sCulture(int nLangue)
{
    const char16_t* psz = pszCultureLangue(nLangue);
    // A string can't be built from a null pointer, so an unknown language becomes an empty cell.
    return psz ? psz : u"";
}

// ---- As spreadsheets read and write it ------------------------------------------------------------------------------

// A cell that begins with a quote stands between quotes, and those in it are doubled.
std::u16string sCite(std::u16string sCellule)
{
    // Quotes further inside need nothing, because sPrendCellule gives a meaning only to one at the
    // start.
    if (!sCellule.starts_with(u'"')) return sCellule;
    // The step of 2 passes the new quote and the old one; a step of 1 would find the old one again
    // without end. The text "a" b becomes """a"" b".
    for (std::size_t n = 0; (n = sCellule.find(u'"', n)) != sCellule.npos; n += 2) sCellule.insert(n, 1, u'"');
    return u'"' + sCellule + u'"';
}

// What begins like a formula gets a space in front, or else it would come back as what the formula gives: "#NAME?".
bool bCommeFormule(const std::u16string& s)
{
    // Spaces in front are skipped, so a text that already has one gets another and comes back
    // exact: " =A" is written as "  =A" and read as " =A".
    const std::size_t n = s.find_first_not_of(u' ');
    return n != s.npos && std::u16string_view(u"=+-@").find(s[n]) != std::u16string_view::npos;
}
std::u16string sPourTableur(const CXYString& sTexte)
{
    const std::u16string s = sTexte.sGetChaine();
    return bCommeFormule(s) ? u' ' + s : s;
}
std::u16string sDeTableur(std::u16string s) { return bCommeFormule(s) && s.starts_with(u' ') ? s.substr(1) : s; }

// The cell at the beginning of the text. Quotes that don't end with the cell are its own.
std::string sPrendCellule(std::string_view& sTexte, char cSeparateur)
{
    const auto bFin = [&](std::size_t n) {
        return n >= sTexte.size() || sTexte[n] == cSeparateur || sTexte[n] == '\n' || sTexte[n] == '\r';
    };
    std::string s;
    std::size_t n = 0;
    if (sTexte.starts_with('"'))
        for (n = 1; n < sTexte.size(); ++n) {
            // A quote followed by another is one quote of the text; a single one ends the cell. "a
            // ""b""" thus gives a "b".
            if (sTexte[n] == '"' && !(n + 1 < sTexte.size() && sTexte[n + 1] == '"')) break;
            if (sTexte[n] == '"') ++n;
            // Line breaks inside quotes come back as \n alone.
            if (sTexte[n] != '\r') s += sTexte[n];
        }
    // Read again as plain text when no quote opens the cell, none closes it, or something follows
    // the closing one. "Oui" non keeps its quotes this way, and a quote left open doesn't swallow
    // the lines after it.
    if (n == 0 || n >= sTexte.size() || !bFin(++n)) {
        for (n = 0; !bFin(n);) ++n;
        s = sTexte.substr(0, n);
    }
    // The separator or line break stays in the text, for the caller to tell whether another cell
    // follows.
    sTexte.remove_prefix(n);
    return sSansEchappement(s);
}

// Cells are separated by what follows the first word. Empty lines are left out.
std::vector<CLigneTableau> tabAnalyseFeuille(const std::string& sContenu)
{
    std::vector<CLigneTableau> tabLignes;
    std::string_view sReste = sContenu;
    // "textes;1;..." gives the semicolon. A content without any of the three is taken as separated
    // by tabs.
    const std::size_t nSeparateur = sReste.find_first_of("\t;,");
    const char cSeparateur = nSeparateur == sReste.npos ? '\t' : sReste[nSeparateur];
    while (!sReste.empty()) {
        CLigneTableau tab;
        // A separator promises another cell, even an empty one: a;;b gives three cells.
        do tab.push_back(sLarge(sPrendCellule(sReste, cSeparateur)));
        while (sReste.starts_with(cSeparateur) && (sReste.remove_prefix(1), true));
        // Takes the whole run of line breaks, or all that remains at the end. This also moves the
        // loop on when the content begins with an empty line.
        sReste.remove_prefix(std::min(sReste.find_first_not_of("\r\n"), sReste.size()));
        // Lines with nothing but separators go too, so the heading is the first line that has
        // content.
        if (std::ranges::any_of(tab, [](const std::u16string& s) { return !s.empty(); }))
            tabLignes.push_back(std::move(tab));
    }
    return tabLignes;
}

CLigneTableau tabTitres()
{
    CLigneTableau tab;
    CXYString sTitre;
    for (int i = 0; CXYString(sTexteHote(TEXTE_ENTETE).c_str()).bChamp(i, u"|", sTitre); ++i)
        tab.emplace_back(sTitre.sGetChaine());
    return tab;
}

CLigneTableau tabLigne(const stTEXTE& st)
{
    CLigneTableau tab(NB_COLONNES);
    tab[COL_OBJET] = st.stInfo.sNomObjet.sGetChaine();
    tab[COL_TYPE] = sEntier(st.stInfo.nTypeObjet);
    tab[COL_CLE] = st.stInfo.sCle.sGetChaine();
    tab[COL_GENRE] = sEntier(st.stInfo.nGenre);
    tab[COL_PARAM] = sEntier(st.stInfo.nParam);
    tab[COL_PROPRIETE] = sEntier(st.stInfo.nPropriete);
    tab[COL_NATURE] = st.sNature;
    tab[COL_IMAGE] = st.sImage;
    tab[COL_PLACE] = st.sPlace;
    tab[COL_SOURCE] = sPourTableur(st.sSource);
    tab[COL_TRADUCTION] = sPourTableur(st.sTraduction);
    // Comes last, so that the space set before a formula stands inside the quotes.
    std::ranges::transform(tab, tab.begin(), sCite);
    return tab;
}

// Where the columns are by now, as the line with their titles tells. Who gives a column another title leaves it in its
// place.
class CColonnes
{
public:
    explicit CColonnes(const std::vector<CLigneTableau>& tabLignes)
    {
        const CLigneTableau tabConnus = tabTitres();
        const auto nPlace = [](const CLigneTableau& tab, const std::u16string& s) {
            return static_cast<std::size_t>(std::ranges::find(tab, s) - tab.begin());
        };
        const CLigneTableau tabLus = tabLignes.size() > 1 ? tabLignes[1] : CLigneTableau();
        constexpr int ASSEZ = 3; // a text may read like a title
        // Fewer known titles than this mean that the second line is already a text, and the
        // columns are then taken in their original order.
        m_bTitres =
            std::ranges::count_if(tabLus, [&](const auto& s) { return std::ranges::count(tabConnus, s) > 0; }) >= ASSEZ;
        for (std::size_t i = 0; i < NB_COLONNES; ++i) {
            // With COL_IMAGE removed, for example, COL_PLACE is found at 7 instead of 8.
            m_tabPlaces[i] = m_bTitres ? nPlace(tabLus, tabConnus[i]) : i;
            if (m_tabPlaces[i] < tabLus.size() || !m_bTitres) continue;
            m_tabPlaces[i] = i;
            // The title wasn't found. An unknown title in the column's own place is taken for a
            // new name of it; another column's title there, or no cell at all, means that it is
            // gone.
            const bool bPrise = i >= tabLus.size() || std::ranges::count(tabConnus, tabLus[i]);
            // Nature, image and place may be missing because bLitLigne doesn't read them. Only the
            // first needed column is reported.
            if (bPrise && m_sAbsente.empty() && i != COL_NATURE && i != COL_IMAGE && i != COL_PLACE)
                m_sAbsente = tabConnus[i];
        }
    }
    bool bTitres() const { return m_bTitres; }
    const std::u16string& sGetAbsente() const { return m_sAbsente; } // a needed column that is missing
    // Spreadsheets drop empty cells at the end of a line.
    std::u16string s(const CLigneTableau& tab, int nColonne) const
    {
        const std::size_t n = m_tabPlaces[nColonne];
        return n < tab.size() ? tab[n] : std::u16string();
    }

private:
    std::size_t m_tabPlaces[NB_COLONNES];
    bool m_bTitres;
    std::u16string m_sAbsente;
};

// The translator typed what begins like a formula.
bool bFormuleRatee(const CXYString& s) { return s == u"#NOM?" || s == u"#NAME?"; }

// False when one of the four numbers can't be read, the source is empty or the translation is a
// failed formula. An empty translation passes here, and the caller leaves it out.
bool bLitLigne(const CColonnes& clColonnes, const CLigneTableau& tab, stTEXTE& st)
{
    const auto s = [&](int nColonne) { return clColonnes.s(tab, nColonne); };
    st.stInfo.sNomObjet = s(COL_OBJET).c_str();
    st.stInfo.sCle = s(COL_CLE).c_str();
    st.sSource = sDeTableur(s(COL_SOURCE)).c_str();
    st.sTraduction = sDeTableur(s(COL_TRADUCTION)).c_str();
    return bNombreChamp(s(COL_TYPE), st.stInfo.nTypeObjet) && bNombreChamp(s(COL_GENRE), st.stInfo.nGenre) &&
           bNombreChamp(s(COL_PARAM), st.stInfo.nParam) && bNombreChamp(s(COL_PROPRIETE), st.stInfo.nPropriete) &&
           !st.sSource.bEstVide() && !bFormuleRatee(st.sTraduction);
}
} // namespace

bool bEcritTableauTextes(const char16_t* pszFichier, const stTABLEAUTEXTES& st, CXError* pclErreur)
{
    // The cells follow the order of eENTETE.
    std::vector<CLigneTableau> tabLignes{{MARQUE_TABLEAU, sEntier(VERSION_TABLEAU), sCulture(st.nLangueSource),
                                          sCulture(st.nLangueCible), sEntier(st.nModes)},
                                         tabTitres()};
    for (const stTEXTE& stTexte : st.tabTextes) tabLignes.push_back(tabLigne(stTexte));
    return bEcritFichierEntier(pszFichier, std::string(MARQUE_UTF8) + sTexteTableau(tabLignes), pclErreur);
}

// When this returns false, tabRefusees has got the one reason, and st may already hold part of the
// heading.
bool bLitTableauTextes(const char16_t* pszFichier, stTABLEAUTEXTES& st, std::vector<stLIGNEREFUSEE>& tabRefusees)
{
    std::string sContenu;
    int nVersion = 0;
    // A failed reading doesn't return here: through bLu it makes bTableau false below.
    const bool bLu = bLitFichierEntier(pszFichier, sContenu, TAILLE_TABLEAU);
    const std::vector<CLigneTableau> tabLignes = tabAnalyseFeuille(sEnUtf8(std::move(sContenu)));
    const CColonnes clColonnes(tabLignes);
    CLigneTableau tabEntete(NB_ENTETE); // the heading's cells were moved with the columns
    for (int i = 0; i < NB_ENTETE && !tabLignes.empty(); ++i) tabEntete[i] = clColonnes.s(tabLignes[0], i);
    const bool bTableau = bLu && tabEntete[ENTETE_MARQUE] == MARQUE_TABLEAU &&
                          bNombreChamp(tabEntete[ENTETE_VERSION], nVersion) && nVersion == VERSION_TABLEAU &&
                          bNombreChamp(tabEntete[ENTETE_MODES], st.nModes);
    // Tested before bTableau, because a missing column can spoil the heading as well: without
    // COL_TYPE the version is lost, and naming the column tells the user more.
    if (!clColonnes.sGetAbsente().empty())
        return tabRefusees.push_back({sTexteHote(TEXTE_COLONNEABSENTE, clColonnes.sGetAbsente().c_str()), {}}), false;
    if (!bTableau) return tabRefusees.push_back({sTexteHote(TEXTE_PASUNTABLEAU, pszFichier), {}}), false;
    for (const auto& [nColonne, pnLangue] :
         {std::pair(ENTETE_SOURCE, &st.nLangueSource), std::pair(ENTETE_CIBLE, &st.nLangueCible)})
        if (const char16_t* pszCulture = tabEntete[nColonne].c_str(); !bLangueDepuisCulture(pszCulture, pnLangue))
            return tabRefusees.push_back({sTexteHote(TEXTE_LANGUEINCONNUE, pszCulture), {}}), false;
    // The texts begin after the heading, and after the titles if there are any.
    for (std::size_t i = clColonnes.bTitres() ? 2 : 1; i < tabLignes.size(); ++i) {
        const std::u16string sObjet = clColonnes.s(tabLignes[i], COL_OBJET);
        stTEXTE stTexte;
        if (sObjet.empty() || sObjet.starts_with(u'#')) continue; // a remark
        // Only unreadable lines are reported. Those without a translation are passed over in
        // silence, as work not yet done.
        if (!bLitLigne(clColonnes, tabLignes[i], stTexte))
            tabRefusees.push_back({sTexteHote(TEXTE_LIGNEILLISIBLE, static_cast<int>(i) + 1), sObjet});
        else if (!stTexte.sTraduction.bEstVide())
            st.tabTextes.push_back(std::move(stTexte));
    }
    return true;
}
