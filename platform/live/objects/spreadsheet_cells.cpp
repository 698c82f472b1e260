/*
 * Calculates spreadsheet cells on demand from rows of tab-separated texts.
 * CFeuilleTableur::stGetValeur takes a cell as a formula, a forced text, a date, a number or a
 * text, and keeps the result in m_tabValeurs. Formulas go to CFormule, which calculates while it
 * reads, one method per level of precedence, and asks stGetValeur for the cells it meets, so the
 * two call each other. Errors travel as values, not exceptions. Rows should be complete before the
 * first value is asked for, since AjouteRangee leaves kept results as they are.
 */
#include "platform/live/objects/spreadsheet_cells.h"

#include "platform/windows/text.h"

#include <QDate>

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {
using eGENRE = stVALEURCELLULE::eGENRE;

// At this depth stTerme answers #VALEUR! instead of going deeper, which bounds the use of the
// stack.
constexpr int PROFONDEUR_MAX = 200; // of brackets and of cells that need others

constexpr const char16_t *BOUCLE = u"#REF!", *DIVISION = u"#DIV/0!", *NOM = u"#NOM?", *VALEUR = u"#VALEUR!",
                         *NOMBRE_IMPOSSIBLE = u"#NOMBRE!";

stVALEURCELLULE stErreur(const char16_t* pszErreur) { return {eGENRE::ERREUR, 0, pszErreur}; }
stVALEURCELLULE stTexte(std::u16string s) { return {eGENRE::TEXTE, 0, std::move(s)}; }

constexpr bool bChiffre(char16_t c) { return c >= u'0' && c <= u'9'; }
constexpr char16_t cMajuscule(char16_t c) { return c >= u'a' && c <= u'z' ? static_cast<char16_t>(c - 32) : c; }
constexpr bool bLettre(char16_t c) { return cMajuscule(c) >= u'A' && cMajuscule(c) <= u'Z'; }

// Of the numbers among its arguments.
struct stAGREGAT
{
    const char16_t *pszNom, *pszAnglais;
    double (*pfnCalcule)(const std::vector<double>&); // of at least one
    bool bVideNul;                                    // 0 without any; else it can't be told
    bool bDate;                                       // of dates, it is one
};
double dSomme(const std::vector<double>& tab)
{
    double dSomme = 0;
    for (const double d : tab) dSomme += d;
    return dSomme;
}
// Without a single number, MOYENNE gives #DIV/0! and the others 0. A mean, minimum or maximum of
// dates is a date; a sum or a count of them is a plain number.
constexpr stAGREGAT AGREGATS[] = {
    {u"SOMME", u"SUM", dSomme, true, false},
    {u"MOYENNE", u"AVERAGE", [](const std::vector<double>& tab) { return dSomme(tab) / double(tab.size()); }, false,
     true},
    {u"MIN", u"MIN", [](const std::vector<double>& tab) { return *std::ranges::min_element(tab); }, true, true},
    {u"MAX", u"MAX", [](const std::vector<double>& tab) { return *std::ranges::max_element(tab); }, true, true},
    {u"NB", u"COUNT", [](const std::vector<double>& tab) { return double(tab.size()); }, true, false},
};

// Reads a formula from left to right and calculates it on the way.
class CFormule
{
public:
    // The depth is shared by the formulas that need each other.
    CFormule(CFeuilleTableur& clFeuille, std::u16string_view s, int& nProfondeur)
        : m_clFeuille(clFeuille), m_s(s), m_nProfondeur(nProfondeur)
    {
    }

    stVALEURCELLULE stCalcule()
    {
        stVALEURCELLULE st = stComparaison();
        SauteBlancs();
        // Text left over, as in "1 2", makes the formula invalid. An error found earlier wins,
        // because reading may have stopped in the middle then.
        return m_s.empty() || st.eGenre == eGENRE::ERREUR ? st : stErreur(VALEUR);
    }

private:
    // For a text of nothing but blanks the search gives npos, which min cuts to the length.
    void SauteBlancs() { m_s.remove_prefix(std::min(m_s.find_first_not_of(u' '), m_s.size())); }
    // Blanks are skipped even when the sign isn't there, and callers that look at m_s[0]
    // afterwards count on that.
    bool bPrend(std::u16string_view sSigne)
    {
        SauteBlancs();
        if (!m_s.starts_with(sSigne)) return false;
        m_s.remove_prefix(sSigne.size());
        return true;
    }

    // A text counts as the number that it names.
    template <class F>
    stVALEURCELLULE stOpere(stVALEURCELLULE stA, stVALEURCELLULE stB, const F& fCalcule) const
    {
        // Both sides are copies, so a text can be replaced by its number here. The left side is
        // checked first, and its error hides one on the right.
        for (stVALEURCELLULE* pst : {&stA, &stB}) {
            if (pst->eGenre == eGENRE::TEXTE) *pst = m_clFeuille.stLit(pst->sTexte);
            if (pst->eGenre == eGENRE::TEXTE) return stErreur(VALEUR);
            if (pst->eGenre == eGENRE::ERREUR) return *pst;
        }
        return fCalcule(stA, stB);
    }
    stVALEURCELLULE stOpereNombres(const stVALEURCELLULE& stA, const stVALEURCELLULE& stB,
                                   double (*pfnCalcule)(double, double)) const
    {
        return stOpere(stA, stB, [&](const auto& st1, const auto& st2) {
            return m_clFeuille.stNombre(pfnCalcule(st1.dNombre, st2.dNombre));
        });
    }

    int nCompare(stVALEURCELLULE stA, stVALEURCELLULE stB) const
    {
        if (stA.bDate != stB.bDate) // "12/03/2027" stands for that day
            for (stVALEURCELLULE* pst : {&stA, &stB})
                if (pst->eGenre == eGENRE::TEXTE) *pst = m_clFeuille.stLit(pst->sTexte);
        // One text is enough to compare both sides by their texts, code unit by code unit: 10 <
        // "9" is true, since "1" comes before "9".
        if (stA.eGenre == eGENRE::TEXTE || stB.eGenre == eGENRE::TEXTE) return stA.sTexte.compare(stB.sTexte);
        return (stA.dNombre > stB.dNombre) - (stA.dNombre < stB.dNombre);
    }

    stVALEURCELLULE stComparaison()
    {
        // Signs of two characters have to come first: if "<" were tried before "<=", it would
        // leave "=" to the right side.
        static constexpr struct
        {
            const char16_t* pszSigne;
            bool (*pfnVrai)(int);
        } SIGNES[] = {{u"<>", [](int n) { return n != 0; }}, {u"<=", [](int n) { return n <= 0; }},
                      {u">=", [](int n) { return n >= 0; }}, {u"=", [](int n) { return n == 0; }},
                      {u"<", [](int n) { return n < 0; }},   {u">", [](int n) { return n > 0; }}};
        stVALEURCELLULE stA = stChaine();
        for (const auto& st : SIGNES) {
            if (!bPrend(st.pszSigne)) continue;
            const stVALEURCELLULE stB = stChaine();
            if (stA.eGenre == eGENRE::ERREUR) return stA;
            // A comparison gives 1 or 0. Only one is read at each level, so 1<2<3 leaves "<3"
            // behind and ends as #VALEUR!.
            return stB.eGenre == eGENRE::ERREUR ? stB : m_clFeuille.stNombre(st.pfnVrai(nCompare(stA, stB)));
        }
        return stA;
    }

    stVALEURCELLULE stChaine()
    {
        stVALEURCELLULE stA = stSomme();
        while (bPrend(u"&")) {
            const stVALEURCELLULE stB = stSomme();
            // The first error stays, but the loop goes on, so that the operands after it are read
            // too and a closing bracket can still be found.
            if (stA.eGenre == eGENRE::ERREUR) continue;
            stA = stB.eGenre == eGENRE::ERREUR ? stB : stTexte(stA.sTexte + stB.sTexte);
        }
        return stA;
    }

    // Days after a date, or before it, are another date.
    stVALEURCELLULE stSomme()
    {
        stVALEURCELLULE st = stProduit();
        for (;;) {
            const int nSigne = bPrend(u"+") ? 1 : bPrend(u"-") ? -1 : 0;
            if (!nSigne) return st;
            st = stOpere(st, stProduit(), [&](const auto& stA, const auto& stB) {
                // Exactly one date among the two makes a date. With 12/03/2027 in A1, A1+1 is
                // 13/03/2027, while A1-A1 is the plain number 0.
                return m_clFeuille.stNombre(stA.dNombre + nSigne * stB.dNombre, stA.bDate != stB.bDate);
            });
        }
    }

    stVALEURCELLULE stProduit()
    {
        stVALEURCELLULE st = stSigne();
        for (;;) {
            if (bPrend(u"*"))
                st = stOpereNombres(st, stSigne(), [](double dA, double dB) { return dA * dB; });
            else if (bPrend(u"/"))
                st = stOpere(st, stSigne(), [&](const auto& stA, const auto& stB) {
                    // Tested before dividing, because stNombre would report the infinity as
                    // #NOMBRE! instead.
                    return stB.dNombre == 0 ? stErreur(DIVISION) : m_clFeuille.stNombre(stA.dNombre / stB.dNombre);
                });
            else
                return st;
        }
    }

    stVALEURCELLULE stSigne()
    {
        bool bMoins = false;
        // Signs are counted in a loop, not by recursion, so a long row of them needs no depth; two
        // minus signs cancel out.
        for (;;) {
            if (bPrend(u"-"))
                bMoins = !bMoins;
            else if (!bPrend(u"+"))
                break;
        }
        stVALEURCELLULE st = stPuissance();
        // The sign is applied after the power: -2^2 is -4. The default value only fills the unused
        // left side, so it must be neither a text nor an error.
        return bMoins ? stOpereNombres({}, st, [](double, double d) { return -d; }) : st;
    }

    stVALEURCELLULE stPuissance()
    {
        stVALEURCELLULE st = stPourcentage();
        // Powers group from the left: 2^3^2 is 8^2, so 64.
        while (bPrend(u"^"))
            st = stOpereNombres(st, stPourcentage(), [](double dA, double dB) { return std::pow(dA, dB); });
        return st;
    }

    stVALEURCELLULE stPourcentage()
    {
        stVALEURCELLULE st = stTerme();
        while (bPrend(u"%")) st = stOpereNombres(st, {}, [](double d, double) { return d / 100; });
        return st;
    }

    stVALEURCELLULE stTerme()
    {
        // Brackets, arguments and the formulas of other cells all nest through here. The counter
        // goes down again on the way out, so it limits nesting and not the number of terms.
        if (m_nProfondeur >= PROFONDEUR_MAX) return stErreur(VALEUR);
        ++m_nProfondeur;
        stVALEURCELLULE st = stTermeSeul();
        --m_nProfondeur;
        return st;
    }

    stVALEURCELLULE stTermeSeul()
    {
        if (bPrend(u"(")) {
            stVALEURCELLULE st = stComparaison();
            return bPrend(u")") || st.eGenre == eGENRE::ERREUR ? st : stErreur(VALEUR);
        }
        if (bPrend(u"\"")) return stTexteCite();
        if (!m_s.empty() && (bChiffre(m_s[0]) || m_s[0] == u'.' || m_s[0] == u',')) {
            // The whole run is taken at once, so "1.2.3" reaches bLitNombre in one piece and is
            // refused, rather than being read as 1.2 with a rest.
            const std::size_t n = std::min(m_s.find_first_not_of(u"0123456789.,"), m_s.size());
            double d;
            const bool bNombre = CFeuilleTableur::bLitNombre(m_s.substr(0, n), d);
            m_s.remove_prefix(n);
            return bNombre ? m_clFeuille.stNombre(d) : stErreur(VALEUR);
        }
        int nColonne, nRangee;
        // Cell names can be tried before functions because nLitNomCellule refuses a name followed
        // by a bracket, or letters without a row number.
        if (const std::size_t n = CFeuilleTableur::nLitNomCellule(m_s, nColonne, nRangee)) {
            m_s.remove_prefix(n);
            return m_clFeuille.stGetValeur(nColonne, nRangee);
        }
        return stFonction();
    }

    // Two quotes stand for one.
    stVALEURCELLULE stTexteCite()
    {
        std::u16string s;
        for (;;) {
            const std::size_t n = m_s.find(u'"');
            if (n == m_s.npos) return stErreur(VALEUR);
            s += m_s.substr(0, n);
            m_s.remove_prefix(n + 1);
            // A second quote right after this one belongs to the text; anything else means that
            // the text has ended. Blanks inside are kept, as SauteBlancs isn't called here.
            if (!m_s.starts_with(u'"')) return stTexte(std::move(s));
            s += u'"';
            m_s.remove_prefix(1);
        }
    }

    // An argument may be a range.
    std::vector<stVALEURCELLULE> tabArgument()
    {
        SauteBlancs();
        int x, y, xFin, yFin;
        const std::size_t n = CFeuilleTableur::nLitNomCellule(m_s, x, y);
        // Nothing is taken from m_s until both corners are read. In "A1+1" there is no colon, so
        // the argument is calculated from its start as an ordinary expression.
        const std::size_t nFin =
            n && m_s.substr(n).starts_with(u':') ? CFeuilleTableur::nLitNomCellule(m_s.substr(n + 1), xFin, yFin) : 0;
        if (!nFin) return {stComparaison()};
        m_s.remove_prefix(n + 1 + nFin);
        std::vector<stVALEURCELLULE> tab;
        // Corners may come in either order: B3:A1 covers the same cells as A1:B3. The range is cut
        // to the rows and cells that exist, so A1:A9999999 costs no more than the sheet is long.
        const int yDernier = std::min(std::max(y, yFin), m_clFeuille.nGetNbRangees() - 1);
        for (int nRangee = std::min(y, yFin); nRangee <= yDernier; nRangee++) {
            const int xDernier = std::min(std::max(x, xFin), m_clFeuille.nGetNbCellules(nRangee) - 1);
            for (int nColonne = std::min(x, xFin); nColonne <= xDernier; nColonne++)
                tab.push_back(m_clFeuille.stGetValeur(nColonne, nRangee));
        }
        return tab;
    }

    stVALEURCELLULE stFonction()
    {
        std::u16string sNom;
        while (!m_s.empty() && bLettre(m_s[0])) {
            sNom += cMajuscule(m_s[0]);
            m_s.remove_prefix(1);
        }
        if (sNom.empty()) return stErreur(VALEUR);
        // Letters that are neither a cell nor followed by a bracket are an unknown name.
        if (!bPrend(u"(")) return stErreur(NOM);
        std::vector<std::vector<stVALEURCELLULE>> tabArguments;
        if (!bPrend(u")")) {
            // Semicolons separate arguments because a comma belongs to a number: SOMME(1,5;2) is
            // 3.5.
            do tabArguments.push_back(tabArgument());
            while (bPrend(u";"));
            if (!bPrend(u")")) return stErreur(VALEUR);
        }
        // The arguments are already calculated, and stSi only picks one: SI(1;2;1/0) gives 2, as
        // the error isn't in the chosen branch.
        if (sNom == u"SI" || sNom == u"IF") return stSi(tabArguments);
        for (const stAGREGAT& st : AGREGATS)
            if (sNom == st.pszNom || sNom == st.pszAnglais) return stAgrege(st, tabArguments);
        return stErreur(NOM);
    }

    static stVALEURCELLULE stSi(const std::vector<std::vector<stVALEURCELLULE>>& tabArguments)
    {
        // Each argument has to be a single value, so a range of several cells, or one that lies
        // outside the sheet, is refused.
        if (tabArguments.size() < 2 || tabArguments.size() > 3 ||
            std::ranges::any_of(tabArguments, [](const auto& tab) { return tab.size() != 1; }))
            return stErreur(VALEUR);
        const stVALEURCELLULE& stCondition = tabArguments[0][0];
        if (stCondition.eGenre == eGENRE::ERREUR) return stCondition;
        if (stCondition.eGenre == eGENRE::TEXTE) return stErreur(VALEUR);
        if (stCondition.dNombre != 0) return tabArguments[1][0];
        return tabArguments.size() == 3 ? tabArguments[2][0] : stVALEURCELLULE{};
    }

    stVALEURCELLULE stAgrege(const stAGREGAT& stFonction,
                             const std::vector<std::vector<stVALEURCELLULE>>& tabArguments) const
    {
        std::vector<double> tabNombres;
        bool bDate = stFonction.bDate;
        for (const auto& tab : tabArguments)
            for (const stVALEURCELLULE& st : tab) {
                if (st.eGenre == eGENRE::ERREUR) return st;
                // Texts and empty cells are passed over, even a text such as "12" that an operator
                // would read as a number.
                if (st.eGenre != eGENRE::NOMBRE) continue;
                tabNombres.push_back(st.dNombre);
                // One plain number among the dates makes the result a plain number.
                bDate = bDate && st.bDate;
            }
        if (!tabNombres.empty()) return m_clFeuille.stNombre(stFonction.pfnCalcule(tabNombres), bDate);
        return stFonction.bVideNul ? m_clFeuille.stNombre(0) : stErreur(DIVISION);
    }

    CFeuilleTableur& m_clFeuille;
    // It points into text that the caller owns, so that text must stay unchanged until stCalcule
    // returns.
    std::u16string_view m_s; // what is left of it
    int& m_nProfondeur;
};
} // namespace

std::u16string sErreurAnglaise(std::u16string sErreur)
{
    constexpr std::pair<const char16_t*, const char16_t*> ANGLAISES[] = {
        {NOM, u"#NAME?"}, {VALEUR, u"#VALUE!"}, {NOMBRE_IMPOSSIBLE, u"#NUM!"}};
    for (const auto& [pszFrancaise, pszAnglaise] : ANGLAISES)
        if (sErreur == pszFrancaise) return pszAnglaise;
    return sErreur; // other errors have the same name
}

void CFeuilleTableur::AjouteRangee(std::u16string_view sRangee)
{
    std::vector<std::u16string>& tab = m_tabRangees.emplace_back();
    for (;;) {
        const std::size_t n = sRangee.find(u'\t');
        // An empty row still gets one empty cell, and a tab at the end adds another.
        tab.emplace_back(sRangee.substr(0, n));
        if (n == sRangee.npos) return;
        sRangee.remove_prefix(n + 1);
    }
}

// Reads a name such as A1 or $B$12 at the start of the text and returns its length, or 0 if there
// is none; the indexes mean something only in the first case. They count from 0: for AB12, the
// column is 1*26+2-1 = 27 and the row 11.
std::size_t CFeuilleTableur::nLitNomCellule(std::u16string_view s, int& nColonne, int& nRangee)
{
    constexpr int LETTRES_MAX = 3, CHIFFRES_MAX = 7;
    std::size_t n = s.starts_with(u'$');
    const std::size_t nLettres = n;
    for (nColonne = 0; n < s.size() && bLettre(s[n]) && n - nLettres < LETTRES_MAX; n++)
        nColonne = nColonne * 26 + (cMajuscule(s[n]) - u'A' + 1);
    if (n == nLettres) return 0;
    if (s.substr(n).starts_with(u'$')) ++n;
    const std::size_t nChiffres = n;
    for (nRangee = 0; n < s.size() && bChiffre(s[n]) && n - nChiffres < CHIFFRES_MAX; n++)
        nRangee = nRangee * 10 + (s[n] - u'0');
    // The name has to end here. A further digit, letter or bracket means a longer word or a
    // function, and rows are numbered from 1.
    if (nRangee == 0 || (n < s.size() && (bChiffre(s[n]) || bLettre(s[n]) || s[n] == u'('))) return 0;
    --nColonne;
    --nRangee;
    return n;
}

bool CFeuilleTableur::bLitNombre(std::u16string_view s, double& dNombre)
{
    constexpr std::size_t LONGUEUR_MAX = 40;
    const bool bPourcentage = s.ends_with(u'%');
    s.remove_suffix(bPourcentage);
    // std::from_chars takes no plus sign, so it is removed. It stays in "+-5", which is refused
    // that way.
    if (s.starts_with(u'+') && s.size() > 1 && s[1] != u'-') s.remove_prefix(1);
    // The list of characters also keeps out "inf" and "nan", which std::from_chars would accept,
    // and makes the conversion to char below lossless.
    if (s.empty() || s.size() > LONGUEUR_MAX || s.find_first_not_of(u"0123456789+-.,eE") != s.npos) return false;
    std::string sNombre(s.begin(), s.end());
    std::ranges::replace(sNombre, ',', '.');
    const char* pFin = sNombre.data() + sNombre.size();
    const auto [p, eErreur] = std::from_chars(sNombre.data(), pFin, dNombre);
    if (bPourcentage) dNombre /= 100;
    return eErreur == std::errc() && p == pFin && std::isfinite(dNombre);
}

// As a Julian day, which is how QDate counts; 01/01/1900 is therefore day 2.
static constexpr qint64 JOUR_ZERO = 2'415'019; // 30/12/1899

// Of the forms in which people type them.
static bool bLitDate(const std::u16string& s, double& dJours)
{
    if (std::ranges::count(s, u'/') != 2) return false;
    const QString sDate = QString::fromStdU16String(s);
    QDate clDate = QDate::fromString(sDate, u"d/M/yyyy");
    // Qt places years of two digits in the 1900s, so 12/3/27 is read as 1927 and moved to 2027. An
    // invalid date stays invalid.
    if (!clDate.isValid()) clDate = QDate::fromString(sDate, u"d/M/yy").addYears(100); // of this century
    if (!clDate.isValid()) return false;
    dJours = static_cast<double>(clDate.toJulianDay() - JOUR_ZERO);
    return true;
}

stVALEURCELLULE CFeuilleTableur::stNombre(double dNombre, bool bDate) const
{
    constexpr double JOURS_MAX = 2'958'465; // 31/12/9999
    // Checked before the day is worked out, so that std::llround gets a number it can hold.
    if (!std::isfinite(dNombre) || (bDate && std::abs(dNombre) > JOURS_MAX)) return stErreur(NOMBRE_IMPOSSIBLE);
    if (bDate) {
        // The time of day isn't shown but stays in dNombre. Rounding down keeps it in its own day
        // before day 0 as well: -0.5 belongs to day -1.
        const QDate clDate = QDate::fromJulianDay(JOUR_ZERO + std::llround(std::floor(dNombre)));
        return {eGENRE::NOMBRE, dNombre, clDate.toString(u"dd/MM/yyyy").toStdU16String(), true};
    }
    // A negative zero would show as "-0". Ten digits hide binary remainders, so 0.1+0.2 shows 0.3,
    // while dNombre keeps its full precision.
    std::u16string s = sFormate(u"%.10g", dNombre == 0 ? 0.0 : dNombre);
    std::ranges::replace(s, u'.', m_cDecimale);
    return {eGENRE::NOMBRE, dNombre, std::move(s)};
}

stVALEURCELLULE CFeuilleTableur::stLit(const std::u16string& s) const
{
    double d;
    if (bLitDate(s, d)) return {eGENRE::NOMBRE, d, s, true};
    if (!bLitNombre(s, d)) return stTexte(s);
    // The text stays as typed except for the decimal sign: 1.50 keeps its last zero, which
    // stNombre would drop.
    stVALEURCELLULE st{eGENRE::NOMBRE, d, s};
    std::ranges::replace(st.sTexte, u'.', m_cDecimale);
    return st;
}

stVALEURCELLULE CFeuilleTableur::stCalcule(std::u16string_view sFormule)
{
    return CFormule(*this, sFormule, m_nProfondeur).stCalcule();
}

std::u16string CFeuilleTableur::sGetContenu(int nColonne, int nRangee) const
{
    return nRangee < nGetNbRangees() && nColonne < nGetNbCellules(nRangee) ? m_tabRangees[nRangee][nColonne]
                                                                           : std::u16string();
}

const stVALEURCELLULE& CFeuilleTableur::stGetValeur(int nColonne, int nRangee)
{
    static const stVALEURCELLULE s_stVide;
    // Indexes must not be negative, as only the upper ends are checked. Cells outside the sheet
    // are empty and aren't kept in m_tabValeurs.
    if (nRangee >= nGetNbRangees() || nColonne >= nGetNbCellules(nRangee)) return s_stVide;
    const std::u16string& sCellule = m_tabRangees[nRangee][nColonne];
    if (sCellule.empty()) return s_stVide;
    // The entry holds #REF! while its formula is calculated. With =B1 in A1 and =A1 in B1, asking
    // for A1 leads through B1 back to A1, which finds this entry, and both cells end as #REF!.
    const auto [it, bNouvelle] = m_tabValeurs.try_emplace({nColonne, nRangee}, stErreur(BOUCLE));
    // This reference is held while the formula adds entries for other cells, so m_tabValeurs has
    // to be a container whose elements don't move.
    stVALEURCELLULE& st = it->second;
    if (!bNouvelle) return st;
    if (sCellule[0] == u'=')
        st = stCalcule(std::u16string_view(sCellule).substr(1));
    else
        st = sCellule[0] == u'\'' ? stTexte(sCellule.substr(1)) : stLit(sCellule); // the apostrophe asks for that
    return st;
}
