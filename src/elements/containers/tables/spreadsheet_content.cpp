/*
 * Turns the text of a spreadsheet into sheets of cells and back. Tabs part cells and line feeds
 * part rows; a text that starts with a form feed holds named sheets, each introduced by that
 * character and its name. A lone sheet with the default name is written without either, so plain
 * text stays plain. The last two functions work on the text alone, and swap the form feeds for
 * title lines that people can read and type.
 */
#include "elements/containers/tables/spreadsheet_content.h"

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr char16_t FEUILLE = u'\f';
constexpr std::u16string_view PREMIERE = u"Feuille1", AVANT_NOM = u"=== ", APRES_NOM = u" ===";

std::u16string sJoint(const std::vector<std::u16string>& tabTextes, char16_t cSeparateur)
{
    std::u16string s;
    for (const std::u16string& sTexte : tabTextes) (s += sTexte) += cSeparateur;
    // Empty texts at the end vanish with their separators, those in between stay: "a", "", "b", ""
    // gives a, two separators, b. If all are empty, the search finds nothing, its result plus one
    // is 0, and the whole text is erased.
    return s.erase(s.find_last_not_of(cSeparateur) + 1);
}

std::vector<std::u16string> tabCoupe(std::u16string_view s, char16_t cSeparateur)
{
    std::vector<std::u16string> tab;
    // An empty text gives no parts at all, not one empty part; the constructor below has to allow
    // for that.
    for (const auto clPartie : std::views::split(s, cSeparateur)) tab.emplace_back(clPartie.begin(), clPartie.end());
    return tab;
}

std::u16string sTexteDe(const CAny& clContenu)
{
    const CXYString s = clContenu.sVersTexte();
    return s.sGetChaine();
}
} // namespace

// ---- A sheet --------------------------------------------------------------------------------------------------------

std::u16string CContenuTableur::stFEUILLE::sGetCellule(int nColonne, int nRangee) const
{
    // Rows have lengths of their own, so a cell beyond the end of its row is simply empty. Neither
    // index may be negative.
    if (nRangee >= std::ssize(tabRangees) || nColonne >= std::ssize(tabRangees[nRangee])) return {};
    return tabRangees[nRangee][nColonne];
}

// What parts the cells can't stand in one.
void CContenuTableur::stFEUILLE::FixeCellule(int nColonne, int nRangee, std::u16string_view sContenu)
{
    std::u16string s(sContenu);
    // A tab, a line feed or a form feed inside a cell would be read back as a border, so each
    // control character becomes a space.
    std::ranges::replace_if(
        s, [](char16_t c) { return c < u' '; }, u' ');
    // Also keeps the sheet from growing when an empty text is written beyond its end.
    if (s == sGetCellule(nColonne, nRangee)) return;
    if (nRangee >= std::ssize(tabRangees)) tabRangees.resize(nRangee + 1);
    auto& tabRangee = tabRangees[nRangee];
    if (nColonne >= std::ssize(tabRangee)) tabRangee.resize(nColonne + 1);
    tabRangee[nColonne] = std::move(s);
}

// ---- All of them ----------------------------------------------------------------------------------------------------

CContenuTableur::CContenuTableur(std::u16string_view sContenu)
{
    std::u16string sTexte(sContenu);
    // Lines that end in a carriage return and a line feed are thus read like those with a line
    // feed alone.
    std::erase(sTexte, u'\r');
    const bool bNommees = sTexte.starts_with(FEUILLE);
    // The leading form feed is skipped, as it would give an empty sheet in front. Text without
    // names is cut at the null character, which leaves it whole unless it contains one.
    for (const std::u16string& sFeuille :
         tabCoupe(std::u16string_view(sTexte).substr(bNommees), bNommees ? FEUILLE : u'\0'))
    {
        std::vector<std::u16string> tabRangees = tabCoupe(sFeuille, u'\n');
        stFEUILLE& st = m_tabFeuilles.emplace_back();
        st.sNom = PREMIERE;
        // Two form feeds in a row give a sheet without even a name line; it keeps the default
        // name.
        if (bNommees && !tabRangees.empty()) {
            st.sNom = std::move(tabRangees.front());
            tabRangees.erase(tabRangees.begin());
        }
        for (const std::u16string& sRangee : tabRangees) st.tabRangees.push_back(tabCoupe(sRangee, u'\t'));
    }
    // Empty text gives no parts, yet there has to be a sheet: sGetTexte relies on sheet 0.
    if (m_tabFeuilles.empty()) m_tabFeuilles.push_back({std::u16string(PREMIERE), {}});
}

CContenuTableur::CContenuTableur(const CAny& clContenu) : CContenuTableur(sTexteDe(clContenu)) {}

std::vector<std::u16string> CContenuTableur::tabGetRangees(int nFeuille) const
{
    std::vector<std::u16string> tab;
    // Empty cells at the end of a row are dropped. nFeuille has to be a valid index.
    for (const auto& tabRangee : m_tabFeuilles[nFeuille].tabRangees) tab.push_back(sJoint(tabRangee, u'\t'));
    return tab;
}

std::u16string CContenuTableur::sGetTexte() const
{
    // A lone sheet under another name takes the long form, or its name would be lost.
    if (m_tabFeuilles.size() == 1 && m_tabFeuilles[0].sNom == PREMIERE) return sJoint(tabGetRangees(0), u'\n');
    std::u16string s;
    for (int i = 0; i < nGetNbFeuilles(); ++i) {
        (s += FEUILLE) += m_tabFeuilles[i].sNom;
        // A sheet without content is its name alone: A with the cell 1 and an empty B give form
        // feed, A, line feed, 1, form feed, B.
        if (const std::u16string sRangees = sJoint(tabGetRangees(i), u'\n'); !sRangees.empty())
            (s += u'\n') += sRangees;
    }
    return s;
}

std::u16string CContenuTableur::sGetNoms() const
{
    std::vector<std::u16string> tab;
    for (const stFEUILLE& st : m_tabFeuilles) tab.push_back(st.sNom);
    return sJoint(tab, u'\n');
}

int CContenuTableur::nAjouteFeuille()
{
    std::u16string sNom;
    // Starts from the number of sheets plus one and goes on while the name is taken: beside
    // Feuille1 and Feuille3, Feuille3 is tried first, then Feuille4 is used.
    for (int n = nGetNbFeuilles() + 1; sNom.empty() || std::ranges::count(m_tabFeuilles, sNom, &stFEUILLE::sNom); ++n) {
        const std::string sNumero = std::to_string(n);
        sNom = std::u16string(u"Feuille").append(sNumero.begin(), sNumero.end());
    }
    m_tabFeuilles.push_back({std::move(sNom), {}});
    return nGetNbFeuilles() - 1;
}

// ---- For people -----------------------------------------------------------------------------------------------------

std::u16string sFeuillesLisibles(std::u16string_view sContenu)
{
    if (!sContenu.starts_with(FEUILLE)) return std::u16string(sContenu);
    std::u16string s;
    for (const std::u16string& sFeuille : tabCoupe(sContenu.substr(1), FEUILLE)) {
        // Without a line break the search gives npos, and the minimum makes the whole sheet its
        // name.
        const std::size_t nNom = std::min(sFeuille.find_first_of(u"\r\n"), sFeuille.size());
        if (!s.empty()) s += u'\n';
        ((s += AVANT_NOM) += sFeuille.substr(0, nNom)) += APRES_NOM;
        // The rest still begins with its own line break, so none is added after the title.
        s += sFeuille.substr(nNom);
    }
    return s;
}

std::u16string sFeuillesStockees(std::u16string_view sLisible)
{
    std::u16string sDessus, s;
    for (std::u16string& sLigne : tabCoupe(sLisible, u'\n')) {
        // The carriage return is left out for the title test only; other lines keep theirs.
        const std::u16string_view sTexte = std::u16string_view(sLigne).substr(0, sLigne.find(u'\r'));
        // The size test asks for a name of at least one character. It also stops "=== ===", where
        // the two marks share the space in the middle.
        if (sTexte.starts_with(AVANT_NOM) && sTexte.ends_with(APRES_NOM) &&
            sTexte.size() > AVANT_NOM.size() + APRES_NOM.size()) {
            // Lines above the first title move into the first sheet, below its name: x, then the
            // title of A, then 1 gives a sheet A with the rows x and 1.
            const bool bPremiere = s.empty();
            (s += FEUILLE) += sTexte.substr(AVANT_NOM.size(), sTexte.size() - AVANT_NOM.size() - APRES_NOM.size());
            if (bPremiere) s += sDessus;
        } else
            (s.empty() ? sDessus : s).append(1, u'\n') += sLigne;
    }
    // Without a single title the text goes back unchanged, as plain content.
    return s.empty() ? std::u16string(sLisible) : s;
}
