/*
 * Reads one line of script text into a name and typed parameters, then serves these to whoever
 * runs the command. nAnalyseLigne puts a reader over the line, whose functions move one shared
 * position forward; where reading stops, that position becomes the column of the error. A command
 * object keeps the parsed line and a reference to the script's variables. Those are looked up when
 * a parameter is asked for, not while parsing, so a command sees what earlier ones stored.
 */
#include "platform/host/automation/script.h"

#include "base/values/variant_value.h"
#include "platform/host/automation/recorded_line_break.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <map>
#include <utility>

namespace {
constexpr struct
{
    const char16_t* pszNom;
    eTYPEPARAMETRE eType;
    int nNombre;
} s_tabFormes[] = {
    {u"Rect", TYPEPARAMETRE_RECT, 4}, {u"Point", TYPEPARAMETRE_POINT, 2}, {u"Size", TYPEPARAMETRE_TAILLE, 2}};

bool bDebutNom(char16_t c) { return iswalpha(c) || c == u'_' || c == u'#'; }
bool bSuiteNom(char16_t c) { return bDebutNom(c) || iswdigit(c) || c == u'.'; }

// Reads one line from its start on. Operations answer false where they can't go on, and the position stays there.
class CLecteurLigne
{
public:
    explicit CLecteurLigne(const std::u16string& sLigne) : m_s(sLigne) {}

    // True with an empty name for a blank line or a comment. Parameters are appended, so the line
    // handed in has to be empty.
    bool bLit(stLIGNESCRIPT& st)
    {
        if (bFin()) return true;
        if (!bNom(st.sNom)) return false;
        if (bFin()) return true;
        // A condition stands without parentheses: #if ChampExiste("BTN_OK")
        if (st.sNom.front() == u'#') return bCondition(st);
        return bParametres(st) && bFin();
    }
    int nGetColonne() const { return static_cast<int>(m_n) + 1; }

private:
    char16_t c() const { return m_n < m_s.size() ? m_s[m_n] : u'\0'; }
    char16_t cApresBlancs()
    {
        while (iswspace(c())) m_n++;
        return c();
    }
    bool bFin()
    {
        cApresBlancs();
        return m_n >= m_s.size() || m_s.compare(m_n, 2, u"//") == 0;
    }
    // Blanks are passed even when the character is missing, so the error column points at what
    // stands there instead.
    bool bPrend(char16_t cAttendu)
    {
        if (cApresBlancs() != cAttendu) return false;
        m_n++;
        return true;
    }

    bool bNom(std::u16string& sNom)
    {
        if (!bDebutNom(cApresBlancs())) return false;
        const std::size_t nDebut = m_n;
        while (bSuiteNom(c())) m_n++;
        sNom = m_s.substr(nDebut, m_n - nDebut);
        return true;
    }

    // The test becomes the first parameter and its own ones follow: #if ChampExiste("BTN_OK")
    // gives the name #if and the texts ChampExiste and BTN_OK. stTest isn't touched once
    // bParametres has started, for the vector may move it.
    bool bCondition(stLIGNESCRIPT& st)
    {
        stPARAMETRESCRIPT& stTest = st.tabParametres.emplace_back();
        stTest.eType = TYPEPARAMETRE_TEXTE;
        return bNom(stTest.sTexte) && (bFin() || (bParametres(st) && bFin()));
    }

    // () gives no parameter, but (a,,b) gives three, the middle one of type TYPEPARAMETRE_VIDE.
    // bNoms goes first, since bParametre would take TEXT for a form that it doesn't know.
    bool bParametres(stLIGNESCRIPT& st)
    {
        if (!bPrend(u'(')) return false;
        const std::size_t nDebut = m_n;
        if (cApresBlancs() != u')') {
            do
                if (!bNoms(st) && !bParametre(st.tabParametres.emplace_back())) return false;
            while (bPrend(u','));
        }
        st.sParametres = m_s.substr(nDebut, m_n - nDebut);
        return bPrend(u')');
    }

    // TEXT(a,b), as a selection is recorded: each name is a parameter.
    bool bNoms(stLIGNESCRIPT& st)
    {
        constexpr std::u16string_view DEBUT = u"TEXT(";
        cApresBlancs();
        const std::size_t nFin = m_s.compare(m_n, DEBUT.size(), DEBUT) == 0 ? m_s.find(u')', m_n) : m_s.npos;
        if (nFin == m_s.npos) return false;
        // TEXT(a,b) from position 0: the first name starts at 5 and stops before 6, the second
        // starts at 7 and stops before 8, which is nFin; then m_n is 9 and the loop ends. TEXT()
        // gives one empty text.
        for (m_n += DEBUT.size(); m_n <= nFin;) {
            const std::size_t nSuite = m_s.find_first_of(u",)", m_n);
            stPARAMETRESCRIPT& stNom = st.tabParametres.emplace_back();
            stNom.eType = TYPEPARAMETRE_TEXTE;
            stNom.sTexte = m_s.substr(m_n, nSuite - m_n);
            m_n = nSuite + 1;
        }
        return true;
    }

    // A name with ( directly behind it has to be a form; another name is a variable, of which
    // sTexte keeps the name and not the value.
    bool bParametre(stPARAMETRESCRIPT& st)
    {
        const char16_t cDebut = cApresBlancs();
        if (cDebut == u',' || cDebut == u')') return true;
        if (cDebut == u'"' || cDebut == u'\'') return bTexte(st);
        const std::size_t nDebut = m_n;
        if (bDebutNom(cDebut))
            return bNom(st.sTexte) && (c() == u'(' ? bForme(st, nDebut) : (st.eType = TYPEPARAMETRE_VARIABLE, true));
        if (!bEntier(st.tabValeurs[0])) return false;
        st.eType = TYPEPARAMETRE_ENTIER;
        st.sTexte = m_s.substr(nDebut, m_n - nDebut);
        return true;
    }

    bool bEntier(int& nValeur)
    {
        char16_t* pszFin = nullptr;
        cApresBlancs();
        // Base 0 takes 0x10 as 16 and 010 as 8. Values up to UINT32_MAX keep their bits, so
        // 0xFFFFFFFF becomes -1; beyond that the number is refused and m_n stays.
        const std::int64_t n = wcstoll(m_s.c_str() + m_n, &pszFin, 0);
        const std::size_t nFin = static_cast<std::size_t>(pszFin - m_s.c_str());
        if (nFin == m_n || n < INT32_MIN || n > UINT32_MAX) return false;
        nValeur = static_cast<int>(n);
        m_n = nFin;
        return true;
    }

    bool bForme(stPARAMETRESCRIPT& st, std::size_t nDebut)
    {
        const auto it = std::ranges::find_if(
            s_tabFormes, [&](const auto& stForme) { return _wcsicmp(stForme.pszNom, st.sTexte.c_str()) == 0; });
        if (it == std::end(s_tabFormes)) return false;
        for (int i = 0; i < it->nNombre; i++)
            if (!bPrend(i == 0 ? u'(' : u',') || !bEntier(st.tabValeurs[i])) return false;
        if (!bPrend(u')')) return false;
        st.eType = it->eType;
        st.sTexte = m_s.substr(nDebut, m_n - nDebut);
        return true;
    }

    // Recorded texts stand in single quotes as they are: such a quote ends the text only where the line can go on, or
    // else at the first comma or end behind one. Between double quotes, two of them stand for one.
    bool bTexte(stPARAMETRESCRIPT& st)
    {
        const char16_t cGuillemet = m_s[m_n++];
        const std::size_t nDebut = m_n;
        std::size_t nPremiereFin = 0;
        st.eType = TYPEPARAMETRE_TEXTE;
        for (; m_n < m_s.size(); m_n++) {
            if (m_s[m_n] != cGuillemet) {
                st.sTexte += m_s[m_n] == SAUT_DANS_TEXTE ? u'\n' : m_s[m_n];
            } else if (cGuillemet == u'"' && m_s[m_n + 1] == u'"') {
                // Adds the first of two quotes; the loop's own step passes the second, so "a""b"
                // gives a"b. At the last character, m_n + 1 reads the string's closing zero.
                st.sTexte += m_s[m_n++];
            } else if (cGuillemet == u'"' || (bFinChamp(m_n + 1) && bResteLisible(m_n + 1))) {
                m_n++;
                return true;
            } else {
                if (!nPremiereFin && bFinChamp(m_n + 1)) nPremiereFin = m_n;
                st.sTexte += m_s[m_n];
            }
        }
        if (!nPremiereFin) return false;
        // Texts in single quotes get here with a place noted, and there one character was added
        // for one read, so the difference of positions is the length of the text.
        st.sTexte.resize(nPremiereFin - nDebut);
        m_n = nPremiereFin + 1;
        return true;
    }
    // Tries the rest of the line from behind a quote, then puts the position back and drops what
    // it read. Results are kept by position, since the trial meets further quotes that ask the
    // same again. Past NB_MAX places it answers true untried, which limits the depth of the calls.
    bool bResteLisible(std::size_t n)
    {
        constexpr std::size_t NB_MAX = 100; // of texts in one line
        if (m_tabRestes.size() >= NB_MAX) return true;
        const auto [it, bNouveau] = m_tabRestes.try_emplace(n, false);
        if (!bNouveau) return it->second;
        const std::size_t nIci = std::exchange(m_n, n);
        stLIGNESCRIPT st;
        bool bLisible = true;
        while (bLisible && bPrend(u',')) bLisible = bNoms(st) || bParametre(st.tabParametres.emplace_back());
        bLisible = bLisible && bPrend(u')') && bFin();
        m_n = nIci;
        // The iterator outlives the nested calls, as a std::map doesn't move its entries on
        // insertion.
        return it->second = bLisible;
    }
    bool bFinChamp(std::size_t n) const
    {
        while (n < m_s.size() && iswspace(m_s[n])) n++;
        return n < m_s.size() && (m_s[n] == u',' || m_s[n] == u')');
    }

    const std::u16string& m_s;
    std::size_t m_n = 0;
    std::map<std::size_t, bool> m_tabRestes; // whether what follows a place can be read
};
} // namespace

int nAnalyseLigne(const std::u16string& sLigne, stLIGNESCRIPT& stLigne)
{
    CLecteurLigne clLecteur(sLigne);
    return clLecteur.bLit(stLigne) ? 0 : clLecteur.nGetColonne();
}

// ---- A command ------------------------------------------------------------------------------------------------------

// The parameter given becomes the name.
void CCommandeScript::Initialise(IPiloteCommande& clCommande, int nPremierParametre)
{
    // The source has to be of this class too, for the cast isn't checked. A variable as the first
    // parameter is resolved, so the name may come from one; the others keep their type and can
    // still be written to. sParametres stays the source's whole text.
    const auto& clSource = static_cast<const CCommandeScript&>(clCommande);
    const auto& tab = clSource.m_stLigne.tabParametres;
    m_stLigne = {clSource.sTexte(nPremierParametre), {}, clSource.m_stLigne.sParametres};
    for (std::size_t i = nPremierParametre + 1; i < tab.size(); i++) m_stLigne.tabParametres.push_back(tab[i]);
}

// An index out of range gets the shared empty parameter, which reads as empty text and 0, so
// optional parameters need no test of the count.
const stPARAMETRESCRIPT& CCommandeScript::stParametre(int nIndice) const
{
    static const stPARAMETRESCRIPT s_stVide;
    const auto& tab = m_stLigne.tabParametres;
    return nIndice >= 0 && nIndice < static_cast<int>(tab.size()) ? tab[nIndice] : s_stVide;
}

std::u16string CCommandeScript::sTexte(int nIndice) const
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    if (st.eType != TYPEPARAMETRE_VARIABLE) return st.sTexte;
    const auto it = m_clVariables.find(st.sTexte);
    return it == m_clVariables.end() ? std::u16string() : it->second;
}

// False for a parameter left out, yet true with an empty text for a variable that isn't set.
bool CCommandeScript::GetParametreTexte(int nIndice, CXYString& sSortie)
{
    if (stParametre(nIndice).eType == TYPEPARAMETRE_VIDE) return false;
    sSortie = sTexte(nIndice).c_str();
    return true;
}

// Other kinds go through _wtoi: "12" gives 12, "abc" gives 0.
int CCommandeScript::nGetParametreEntier(int nIndice)
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    return st.eType == TYPEPARAMETRE_ENTIER ? st.tabValeurs[0] : _wtoi(sTexte(nIndice).c_str());
}

bool CCommandeScript::bGetParametreRect(int nIndice, RECT& rc)
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    if (st.eType != TYPEPARAMETRE_RECT) return false;
    rc = {st.tabValeurs[0], st.tabValeurs[1], st.tabValeurs[2], st.tabValeurs[3]};
    return true;
}

bool CCommandeScript::bGetParametrePoint(int nIndice, POINT& pt)
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    if (st.eType != TYPEPARAMETRE_POINT) return false;
    pt = {st.tabValeurs[0], st.tabValeurs[1]};
    return true;
}

bool CCommandeScript::bGetParametreTaille(int nIndice, SIZE& taille)
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    if (st.eType != TYPEPARAMETRE_TAILLE) return false;
    taille = {st.tabValeurs[0], st.tabValeurs[1]};
    return true;
}

// Fails for something other than a bare name, as there is nowhere to put the value.
bool CCommandeScript::bFixeVariable(int nIndice, const CXYString& sValeur)
{
    const stPARAMETRESCRIPT& st = stParametre(nIndice);
    if (st.eType != TYPEPARAMETRE_VARIABLE) return false;
    m_clVariables[st.sTexte] = sValeur.sGetChaine();
    return true;
}

void CCommandeScript::FixeErreur(LPCWSTR pszErreur)
{
    m_sErreur = pszErreur ? pszErreur : u"";
    m_bErreur = pszErreur != nullptr;
}

void CCommandeScript::FixeErreurFormat(LPCWSTR pszFormat, CListeArguments clArguments)
{
    m_sErreur = sFormateListe(pszFormat, clArguments);
    m_bErreur = true;
}

void CCommandeScript::FixeResultat(const CAny& clValeur, int)
{
    const CXYString sTexte = clValeur.sVersTexte();
    m_clVariables[VARIABLE_RESULTAT] = sTexte.sGetChaine();
}
