#include "platform/host/analysis/query_renaming.h"

#include "platform/host/analysis/database_analysis.h"
#include "platform/host/analysis/query_texts.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <vector>

namespace {
constexpr const char *REQUETE = "requete_a_renommer", *MARQUE = "'parametre_a_rendre_";

bool bDansNom(char c)
{
    return c == '_' || static_cast<unsigned char>(c) >= 0x80 || isalnum(static_cast<unsigned char>(c));
}

// Behind a text, a quoted name or a comment that begins there; the same place for anything else.
std::size_t nPasseCite(const std::string& s, std::size_t n)
{
    const std::string_view sReste = std::string_view(s).substr(n);
    const auto nFin = [&](std::string_view sMarque, std::size_t nDebut) {
        const std::size_t i = s.find(sMarque, n + nDebut);
        return i == s.npos ? s.size() : i + sMarque.size();
    };
    if (sReste.starts_with("--")) return nFin("\n", 2);
    if (sReste.starts_with("/*")) return nFin("*/", 2);
    if (sReste[0] == '[') return nFin("]", 1);
    if (sReste[0] == '\'' || sReste[0] == '"' || sReste[0] == '`') return nFin({&s[n], 1}, 1);
    return n;
}

// A view has no parameters: texts stand in their places.
std::string sSansParametres(const std::string& s, std::vector<std::string>& tabParametres)
{
    std::string sResultat;
    for (std::size_t n = 0; n < s.size();) {
        if (const std::size_t nSuite = nPasseCite(s, n); nSuite != n) {
            sResultat.append(s, n, nSuite - n);
            n = nSuite;
            continue;
        }
        const bool bParametre = s[n] == '?' || ((s[n] == ':' || s[n] == '@' || s[n] == '$') && n + 1 < s.size() &&
                                                bDansNom(s[n + 1]) && (n == 0 || !bDansNom(s[n - 1])));
        if (!bParametre) {
            sResultat += s[n++];
            continue;
        }
        std::size_t nFin = n + 1;
        while (nFin < s.size() && bDansNom(s[nFin])) ++nFin;
        sResultat += MARQUE + std::to_string(tabParametres.size()) + "'";
        tabParametres.push_back(s.substr(n, nFin - n));
        n = nFin;
    }
    return sResultat;
}

std::string sAvecParametres(std::string s, const std::vector<std::string>& tabParametres)
{
    for (std::size_t i = 0; i < tabParametres.size(); ++i) {
        const std::string sMarque = MARQUE + std::to_string(i) + "'";
        if (const std::size_t n = s.find(sMarque); n != s.npos) s.replace(n, sMarque.size(), tabParametres[i]);
    }
    return s;
}

// Empty for what the database doesn't have. Where it has the new name already, as somebody who shares it has renamed
// it, sRetour gives the former one back.
std::string sRenomme(CAnalyseSqlite& clAnalyse, const CXYString& sAncien, const CXYString& sNouveau,
                     std::string& sRetour)
{
    const auto sDernier = [](const CXYString& s) {
        const std::string sChemin = s8Bits(s.sGetChaine());
        return sChemin.substr(sChemin.find('.') + 1);
    };
    const auto sChange = [](const std::string& sFichier, const std::string& sRubrique, const std::string& sVers) {
        return "ALTER TABLE " + sNomCite(sFichier) + " RENAME " +
               (sRubrique.empty() ? std::string() : "COLUMN " + sNomCite(sRubrique)) + " TO " + sNomCite(sVers);
    };
    std::string sFichier, sRubrique;
    bool bVue = false;
    if (clAnalyse.bSepare(sAncien, sFichier, sRubrique, bVue)) return sChange(sFichier, sRubrique, sDernier(sNouveau));
    if (!clAnalyse.bSepare(sNouveau, sFichier, sRubrique, bVue) || bVue) return {};
    const std::string sAvant = sDernier(sAncien);
    sRetour = sChange(sFichier, sRubrique, sAvant);
    return sRubrique.empty() ? sChange(sAvant, {}, sFichier) : sChange(sFichier, sAvant, sRubrique);
}

std::vector<std::string> tabGetColonnes(CBaseSqlite& clBase, const std::string& sTable)
{
    const CRequeteSqlite cl = clBase.clPrepare("SELECT * FROM " + sNomCite(sTable));
    std::vector<std::string> tab;
    for (int i = 0; i < cl.nGetNbColonnes(); ++i) tab.push_back(cl.stGetColonne(i).sNom);
    return tab;
}

std::string sUtf8(const CXYString& s) { return s8Bits(s.sGetChaine()); }

// Renaming also puts single quotes around what the database takes for a text: in a query that has the new name already,
// that is the name itself.
bool bMemesMots(const std::string& sAvant, const std::string& sApres)
{
    return std::ranges::equal(tabGetMots(sAvant), tabGetMots(sApres), {}, &stMOT::sTexte, &stMOT::sTexte);
}

// A view may give the new name on to those who read it, and only columns of tables can be renamed: tables take the
// place of the views. What has to be renamed, these columns included.
std::string sRemplaceVues(CBaseSqlite& clEssai, const std::string& sChangement)
{
    std::vector<std::pair<std::string, std::vector<std::string>>> tabVues;
    {
        CRequeteSqlite cl = clEssai.clPrepare("SELECT name FROM sqlite_schema WHERE type = 'view'");
        while (cl.bSuivante()) tabVues.emplace_back(cl.sTexte(0), tabGetColonnes(clEssai, cl.sTexte(0)));
    }
    std::string sTables, sRenommages = sChangement;
    clEssai.bExecute("BEGIN");
    clEssai.bExecute(sChangement);
    for (const auto& [sVue, tabAvant] : tabVues) {
        const std::vector<std::string> tabApres = tabGetColonnes(clEssai, sVue);
        sTables += "DROP VIEW " + sNomCite(sVue) + ";";
        for (std::size_t i = 0; i < tabAvant.size(); ++i) {
            sTables += (i ? ", " : "CREATE TABLE " + sNomCite(sVue) + " (") + sNomCite(tabAvant[i]);
            if (tabApres.size() == tabAvant.size() && tabApres[i] != tabAvant[i])
                sRenommages += "; ALTER TABLE " + sNomCite(sVue) + " RENAME COLUMN " + sNomCite(tabAvant[i]) + " TO " +
                               sNomCite(tabApres[i]);
        }
        if (!tabAvant.empty()) sTables += ");";
    }
    clEssai.bExecute("ROLLBACK");
    clEssai.bExecute(sTables);
    return sRenommages;
}
} // namespace

// The database itself knows where a name stands in a statement: it rewrites its views. So the query becomes a view, in
// an empty copy of the tables.
stREQUETERENOMMEE stRenommeDansRequete(CAnalyseSqlite& clAnalyse, const std::string& sSql, const CXYString& sAncien,
                                       const CXYString& sNouveau)
{
    CBaseSqlite clEssai;
    std::string sRetour, sChangement = sRenomme(clAnalyse, sAncien, sNouveau, sRetour);
    if (sChangement.empty() || !clEssai.bOuvreMemoire()) return {};
    CRequeteSqlite clSchema = clAnalyse.pGetBase()->clPrepare(
        "SELECT sql FROM sqlite_schema WHERE type IN ('table', 'view') AND name NOT LIKE 'sqlite\\_%' ESCAPE '\\' "
        "ORDER BY type = 'view', rowid");
    while (clSchema.bSuivante()) clEssai.bExecute(clSchema.sTexte(0));
    if (!sRetour.empty() && !clEssai.bExecute(sRetour)) return {};
    sChangement = sRemplaceVues(clEssai, sChangement);
    std::vector<std::string> tabParametres;
    const std::string s = sSansParametres(sSql, tabParametres);
    const std::string sDebut = std::string("CREATE VIEW ") + REQUETE + " AS ";
    const auto tabColonnes = [&] {
        std::vector<CXYString> tab;
        for (const std::string& sNom : tabGetColonnes(clEssai, REQUETE))
            tab.push_back(sNomLiaison(sXYStringDepuisUTF8(sNom.c_str())));
        return tab;
    };
    const auto sGetTexte = [&] {
        CRequeteSqlite cl = clEssai.clPrepare("SELECT sql FROM sqlite_schema WHERE name = ?1");
        return cl.clLie(1, REQUETE).bSuivante() ? cl.sTexte(0) : std::string();
    };
    if (!clEssai.bExecute(sDebut + s)) return {};
    const std::string sAvant = sGetTexte(),
                      sFin = (sDebut + s).substr(sAvant.size()); // the end, and comments behind it
    const std::vector<CXYString> tabAvant = tabColonnes();
    if (!clEssai.bExecute(sChangement)) return {};
    stREQUETERENOMMEE st;
    const std::string sApres = sGetTexte();
    const bool bChange = sApres.starts_with(sDebut) && !bMemesMots(sAvant, sApres);
    if (bChange) st.sSql = sAvecParametres(sApres.substr(sDebut.size()) + sFin, tabParametres);
    const std::vector<CXYString> tabApres = tabColonnes();
    for (std::size_t i = 0; i < tabAvant.size() && tabApres.size() == tabAvant.size(); ++i)
        if (bChange ? tabApres[i] != tabAvant[i] : !bMemesMots(sUtf8(tabAvant[i]), sUtf8(tabApres[i])))
            st.tabColonnes.emplace_back(tabAvant[i], tabApres[i]);
    return st;
}
