#include "platform/host/analysis/column_types.h"

#include "binding/model/item_types.h"
#include "platform/host/analysis/data_sources.h"
#include "platform/host/analysis/query_texts.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <regex>
#include <vector>

namespace {
constexpr std::string_view CONTRAINTES[] = {"CONSTRAINT", "PRIMARY", "NOT",        "NULL",      "UNIQUE", "CHECK",
                                            "DEFAULT",    "COLLATE", "REFERENCES", "GENERATED", "AS"};

bool bContrainte(std::string_view sMot)
{
    return std::ranges::any_of(CONTRAINTES, [&](std::string_view s) { return bMemeMot(s, sMot); });
}

// The definition of a table with another type for that column, from its first parenthesis on; empty without it.
std::string sDefinition(const std::string& sSql, const std::string& sColonne, const std::string& sType)
{
    const auto tab = tabGetMots(sSql);
    const auto itCorps = std::ranges::find(tab, "(", &stMOT::sTexte);
    if (itCorps == tab.end()) return {};
    bool bNom = true; // at the head of a column
    for (auto it = itCorps + 1; it != tab.end() && it->nProfondeur > 0; ++it) {
        const bool bTrouvee = bNom && it->nProfondeur == 1 && bMemeMot(it->sTexte, sColonne);
        bNom = it->nProfondeur == 1 && it->sTexte == ",";
        if (!bTrouvee) continue;
        auto itFin = it + 1;
        while (itFin != tab.end() && itFin->nProfondeur > 0 &&
               (itFin->nProfondeur > 1 || (itFin->sTexte != "," && !bContrainte(itFin->sTexte))))
            ++itFin;
        const std::size_t nApresType = (itFin - 1)->nFin;
        return sSql.substr(itCorps->nDebut, it->nFin - itCorps->nDebut) + " " + sType + sSql.substr(nApresType);
    }
    return {};
}

std::vector<std::string> tabLit(CBaseSqlite& clBase, const char* pszSql, const std::string& sTable)
{
    std::vector<std::string> tab;
    CRequeteSqlite cl = clBase.clPrepare(pszSql);
    cl.clLie(1, sTable);
    while (cl.bSuivante()) tab.push_back(cl.sTexte(0));
    return tab;
}

// Where the database never gives a number twice, records that are gone keep theirs.
bool bGardeNumeros(CBaseSqlite& clBase, const std::string& sTable, const char* pszCopie)
{
    CRequeteSqlite cl = clBase.clPrepare("UPDATE sqlite_sequence SET seq = (SELECT seq FROM sqlite_sequence WHERE name "
                                         "= ?1) WHERE name = ?2");
    if (!cl.bPrete()) return true; // no file does so
    cl.clLie(1, sTable).clLie(2, pszCopie).bSuivante();
    return !cl.bEchec();
}
} // namespace

bool bTypePossible(std::string_view sType)
{
    static const std::regex s_clForme(R"(([A-Za-z]+)( ?\( ?[0-9]{1,5} ?(, ?[0-9]{1,2} ?)?\))?)");
    std::match_results<std::string_view::const_iterator> clTrouve;
    return std::regex_match(sType.begin(), sType.end(), clTrouve, s_clForme) && !bContrainte(clTrouve[1].str());
}

// A text that has become a number, and no longer tells all that it did: "01000", "+33...", "12E3", twenty digits; or a
// number that has lost its last digits. Large tables have to answer in time, so that the first one is enough, and what
// most values fail is looked at first. False when there was no time.
static bool bChercheAbime(CBaseSqlite& clBase, const std::string& sTable, const std::string& sColonne,
                          const char* pszCopie, std::string& sAbime)
{
    const std::string s = sNomCite(sColonne);
    CRequeteSqlite cl = clBase.clPrepare(
        "SELECT c FROM (SELECT " + s + " AS c FROM " + sNomCite(sTable) +
        " NOT INDEXED) WHERE (typeof(c) = 'text' AND (c GLOB '0[0-9]*' OR c GLOB '+*' OR c GLOB '*[eE]*' OR length(c) "
        "> 18) AND c = CAST(c AS NUMERIC) AND c <> CAST(CAST(c AS NUMERIC) AS TEXT)) OR (typeof(c) = 'integer' AND c "
        "NOT BETWEEN -9007199254740992 AND 9007199254740992 AND c <> CAST(CAST(c AS REAL) AS INTEGER))");
    if (!cl.bSuivante()) return !cl.bEchec();
    CRequeteSqlite clReste =
        clBase.clPrepare("SELECT 1 FROM " + std::string(pszCopie) + " WHERE CAST(" + s + " AS TEXT) = ?1");
    if (!clReste.clLie(1, cl.sTexte(0)).bSuivante()) sAbime = cl.sTexte(0);
    return !clReste.bEchec();
}

// Which values "c" an item declared like that has no room for, in SQL. The database keeps them, controls don't.
static std::string sSansPlace(const std::string& sType)
{
    constexpr int LANGAGE_ENTIER = 9, LANGAGE_NOMBRE = 13; // the last of whole numbers, and of all
    const stRUBRIQUESOURCE st = stRubriqueColonne({}, sType);
    const CInfoType* pst = pGetInfoTypeRubrique(st.nType);
    if (st.nTaille) return "length(c) > " + std::to_string(st.nTaille);
    if (!pst || pst->nTypeLangage > LANGAGE_NOMBRE) return "0";
    const bool bBorne = pst->nTypeLangage <= LANGAGE_ENTIER || st.nEntiers + st.nDecimales > 0;
    return "(typeof(c) = 'text' AND trim(c) <> '')" +
           (bBorne ? " OR (typeof(c) = 'real' AND abs(c - round(c, " + std::to_string(st.nDecimales) + ")) > 0.000001)"
                   : std::string());
}

// Finds a value that had room before, and would have none.
static bool bChercheSansPlace(CBaseSqlite& clBase, const char* pszCopie, const std::string& sColonne,
                              const std::string& sAvant, const std::string& sApres, std::string& sAbime)
{
    CRequeteSqlite cl =
        clBase.clPrepare("SELECT c FROM (SELECT " + sNomCite(sColonne) + " AS c FROM " + pszCopie +
                         " NOT INDEXED) WHERE (" + sSansPlace(sApres) + ") AND NOT (" + sSansPlace(sAvant) + ")");
    if (cl.bSuivante()) sAbime = cl.sTexte(0);
    return !cl.bEchec();
}

bool bChangeTypeColonne(CBaseSqlite& clBase, const std::string& sTable, const std::string& sColonne,
                        const std::string& sType, std::string& sAbime)
{
    constexpr const char* PROVISOIRE = "analyse_provisoire";
    const auto tabSql = tabLit(clBase, "SELECT sql FROM sqlite_schema WHERE type = 'table' AND name = ?1", sTable);
    const auto tabSuite = tabLit(
        clBase,
        "SELECT sql FROM sqlite_schema WHERE type IN ('index', 'trigger') AND tbl_name = ?1 COLLATE NOCASE AND sql NOT "
        "NULL",
        sTable); // a trigger may write it in other letters
    std::string sColonnes;
    for (const std::string& s : tabLit(clBase, "SELECT name FROM pragma_table_xinfo(?1) WHERE hidden = 0", sTable))
        sColonnes += (sColonnes.empty() ? "" : ", ") + sNomCite(s);
    const std::string sCorps = tabSql.empty() ? std::string() : sDefinition(tabSql.front(), sColonne, sType);
    // Views read the table while it isn't there: they are looked at again when they are used.
    if (sCorps.empty() || !clBase.bExecute("PRAGMA legacy_alter_table = ON") ||
        !clBase.bExecute(std::string("CREATE TABLE ") + PROVISOIRE + " " + sCorps))
        return false;
    // A search finds the records by the numbers that they have even without an item for it.
    const auto tabNumero = tabLit(
        clBase,
        "SELECT column1 FROM (VALUES ('rowid'), ('_rowid_'), ('oid')), pragma_table_list l WHERE l.name = ?1 AND l.wr "
        "= 0 AND column1 NOT IN (SELECT lower(name) FROM pragma_table_xinfo(?1)) AND (SELECT count(*) <> 1 OR "
        "upper(max(type)) <> 'INTEGER' FROM pragma_table_xinfo(?1) WHERE pk)",
        PROVISOIRE);
    if (!tabNumero.empty()) sColonnes += ", " + tabNumero.front();
    if (!clBase.bExecute(std::string("INSERT INTO ") + PROVISOIRE + " (" + sColonnes + ") SELECT " + sColonnes +
                         " FROM " + sNomCite(sTable) + " NOT INDEXED"))
        return false;
    CRequeteSqlite clType = clBase.clPrepare("SELECT type FROM pragma_table_xinfo(?1) WHERE name = ?2 COLLATE NOCASE");
    const std::string sAvant = clType.clLie(1, sTable).clLie(2, sColonne).bSuivante() ? clType.sTexte(0) : "";
    clType.Recommence();
    return bChercheAbime(clBase, sTable, sColonne, PROVISOIRE, sAbime) &&
           (!sAbime.empty() || bChercheSansPlace(clBase, PROVISOIRE, sColonne, sAvant, sType, sAbime)) &&
           bGardeNumeros(clBase, sTable, PROVISOIRE) && clBase.bExecute("DROP TABLE " + sNomCite(sTable)) &&
           clBase.bExecute(std::string("ALTER TABLE ") + PROVISOIRE + " RENAME TO " + sNomCite(sTable)) &&
           std::ranges::all_of(tabSuite, [&](const std::string& s) { return clBase.bExecute(s); });
}
