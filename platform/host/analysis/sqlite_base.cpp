/*
 * Wraps SQLite in connections, which open, create and run scripts, and in statements, which hand
 * out rows. A connection gets its size limits as it opens, and steps and scripts run under a
 * CLimiteSql, so that endless work ends as an error. clPrepare takes any statement,
 * clPrepareLecture only a single one that reads. Errors stay in the connection: eGetEtat and
 * sGetErreur tell about its last call, so they are asked before anything else runs on it and
 * before it closes.
 */
#include "platform/host/analysis/sqlite_base.h"

#include "base/containers/name_tables.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/windows/file.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <fstream>
#include <sqlite3.h>

namespace {
constexpr int ATTENTE_VERROU = 150; // ms

// Databases, their views and queries come from anybody: what they compute must end.
using CHorloge = std::chrono::steady_clock;
constexpr std::chrono::seconds DUREE_REQUETE{2}, DUREE_SCRIPT{10};
constexpr std::size_t TAILLE_LIGNES = 64 << 20; // of one value, and of all that is read of a query
constexpr std::uintmax_t TAILLE_BASE = 1 << 30; // of a new one
// SQLite counts this for the whole process, not for each connection.
constexpr int MEMOIRE = 256 << 20;              // of all databases together

// While it lives, a statement that runs beyond its time fails; so does one that makes the file too large.
class CLimiteSql
{
public:
    // A connection has a single progress handler: a second limit on it would replace this one, and
    // the end of either leaves none. So limits on one connection must not overlap. The handler is
    // given the address of the object, which therefore can't be copied.
    CLimiteSql(sqlite3* pclBase, CHorloge::duration clDuree, std::string sFichier = {})
        : m_pclBase(pclBase), m_clFin(CHorloge::now() + clDuree), m_sFichier(std::move(sFichier))
    {
        // Steps of SQLite's virtual machine between two looks at the clock: a small number costs
        // time, a large one lets a statement overrun further.
        constexpr int INSTRUCTIONS = 10'000;
        sqlite3_progress_handler(m_pclBase, INSTRUCTIONS, bDepasse, this);
    }
    ~CLimiteSql() { sqlite3_progress_handler(m_pclBase, 0, nullptr, nullptr); }
    CLimiteSql(const CLimiteSql&) = delete;
    CLimiteSql& operator=(const CLimiteSql&) = delete;

private:
    static int bDepasse(void* p)
    {
        const auto& cl = *static_cast<const CLimiteSql*>(p);
        std::error_code eErreur;
        const std::uintmax_t nTaille = cl.m_sFichier.empty() ? 0 : std::filesystem::file_size(cl.m_sFichier, eErreur);
        // Anything but zero interrupts the statement, which then fails with "interrupted". When
        // file_size fails it answers the largest number there is, so the size counts only without
        // an error.
        return CHorloge::now() > cl.m_clFin || (!eErreur && nTaille > TAILLE_BASE);
    }
    sqlite3* const m_pclBase;
    const CHorloge::time_point m_clFin;
    const std::string m_sFichier;
};

// SQLite deletes the file that such a journal names at its end, whatever it is. Ours name none.
bool bJournalNommeFichier(const std::string& sChemin)
{
    constexpr std::string_view MARQUE = "\xD9\xD5\x05\xF9\x20\xA1\x63\xD7";
    char tabFin[MARQUE.size()] = {};
    std::ifstream cl(sChemin + "-journal", std::ios::binary);
    // Without a journal, or with one shorter than the mark, nothing is read: tabFin keeps its
    // zeros and doesn't match.
    cl.seekg(-std::ssize(tabFin), std::ios::end).read(tabFin, std::size(tabFin));
    return std::string_view(tabFin, std::size(tabFin)) == MARQUE;
}

// SQLite reads what lies beside the database, and would wait for a pipe for good.
bool bVoisinsLisibles(const std::string& sChemin)
{
    return std::ranges::all_of(std::array{"-journal", "-wal", "-shm"}, [&](const char* psz) {
        std::error_code eErreur;
        const std::filesystem::file_status st = std::filesystem::status(sChemin + psz, eErreur);
        // A neighbour that doesn't exist is fine; a directory, a pipe or a device isn't.
        return !std::filesystem::exists(st) || std::filesystem::is_regular_file(st);
    });
}

// Length and attached files are limits of one connection, so whatever opens one has to call this
// before it runs any SQL.
void LimiteTailles(sqlite3* pclBase)
{
    sqlite3_limit(pclBase, SQLITE_LIMIT_ATTACHED, 0); // a script reaches no other file
    sqlite3_limit(pclBase, SQLITE_LIMIT_LENGTH, TAILLE_LIGNES);
    sqlite3_hard_heap_limit64(MEMOIRE);
}

// Scripts that other programs write begin with settings and a transaction of their own. Both are passed over.
int nPasseReglages(void*, int nAction, const char*, const char*, const char*, const char*)
{
    // SQLITE_IGNORE compiles such a statement to nothing, without an error. So a COMMIT in the
    // script can't end the transaction that bCree has put around it.
    return nAction == SQLITE_PRAGMA || nAction == SQLITE_TRANSACTION ? SQLITE_IGNORE : SQLITE_OK;
}

int nCompareTextes(void*, int nOctetsA, const void* pA, int nOctetsB, const void* pB)
{
    // SQLite gives lengths in bytes and no terminating zero, but the comparison wants terminated
    // texts: 6 bytes become a copy of 3 characters.
    const auto s = [](const void* p, int nOctets) {
        return std::u16string(static_cast<const char16_t*>(p), static_cast<std::size_t>(nOctets) / sizeof(char16_t));
    };
    return nCompareNomLogique(s(pA, nOctetsA).c_str(), s(pB, nOctetsB).c_str());
}

// SQLite answers null for NULL values and for names that don't exist; here both are empty texts.
std::string sTexteDe(const void* psz) { return psz ? static_cast<const char*>(psz) : std::string(); }

// What a query may do: read, and call functions that only compute.
int nAutoriseLecture(void* pbEcrit, int nAction, const char* pszTable, const char* pszFonction, const char*,
                     const char*)
{
    switch (nAction) {
    case SQLITE_SELECT:
    case SQLITE_READ:
    case SQLITE_RECURSIVE:
        return SQLITE_OK;
    case SQLITE_FUNCTION:
        // The name of the function comes in the second text; the first is null for this action.
        // This refusal doesn't count as writing.
        return sqlite3_stricmp(pszFonction, "load_extension") == 0 ? SQLITE_DENY : SQLITE_OK;
    case SQLITE_UPDATE: // so the database declares json_each and the like; whoever means it changes nothing either
        if (sqlite3_stricmp(pszTable, "sqlite_master") == 0) return SQLITE_OK;
        [[fallthrough]];
    default:
        *static_cast<bool*>(pbEcrit) = true;
        return SQLITE_DENY;
    }
}
} // namespace

// A quote inside the name is doubled, so that it can't end it: a"b becomes "a""b".
std::string sNomCite(std::string_view sNom)
{
    std::string s = "\"";
    for (const char c : sNom) s.append(c == '"' ? 2 : 1, c);
    return s + '"';
}

// ---- Statements -----------------------------------------------------------------------------------------------------

CRequeteSqlite::~CRequeteSqlite() { sqlite3_finalize(m_pst); }

// Parameters count from 1. SQLITE_TRANSIENT makes SQLite copy the value, so a temporary may be
// bound. Without a statement nothing happens, and a chain of calls goes on to bSuivante, which
// reports the failure.
CRequeteSqlite& CRequeteSqlite::clLie(int nParametre, std::string_view sValeur)
{
    if (m_pst) sqlite3_bind_text(m_pst, nParametre, sValeur.data(), static_cast<int>(sValeur.size()), SQLITE_TRANSIENT);
    return *this;
}

bool CRequeteSqlite::bSuivante()
{
    // Stays so without a statement, which thus counts as a failure and not as an empty answer.
    int n = SQLITE_MISUSE;
    if (m_pst) {
        const CHorloge::time_point clDebut = CHorloge::now();
        // The time is for all steps together: after 1.5 s in earlier ones, 0.5 s remain. What the
        // caller does between two steps isn't counted.
        const CLimiteSql clLimite(m_pclBase, DUREE_REQUETE - m_clDuree);
        n = sqlite3_step(m_pst);
        m_clDuree += CHorloge::now() - clDebut;
        // Controls ask one after the other: a lock that lasts is waited for once.
        sqlite3_busy_timeout(m_pclBase, n == SQLITE_BUSY ? 0 : ATTENTE_VERROU);
    }
    // Adds up the texts and blobs of all rows so far; numbers are free.
    for (int i = 0; n == SQLITE_ROW && i < sqlite3_column_count(m_pst); i++)
        if (const int nType = sqlite3_column_type(m_pst, i); nType == SQLITE_TEXT || nType == SQLITE_BLOB)
            m_nOctets += static_cast<std::size_t>(sqlite3_column_bytes(m_pst, i));
    // False from bSuivante means the end or an error, and only m_bEchec tells which. A row that
    // exceeds the total is withheld, though SQLite has delivered it.
    m_bEchec = (n != SQLITE_ROW && n != SQLITE_DONE) || m_nOctets > TAILLE_LIGNES;
    return n == SQLITE_ROW && !m_bEchec;
}

void CRequeteSqlite::Recommence()
{
    // Bound values survive a reset: the statement runs again with the same ones unless clLie
    // changes them. Time and size start afresh.
    if (m_pst) sqlite3_reset(m_pst);
    m_clDuree = {};
    m_nOctets = 0;
}

int CRequeteSqlite::nGetNbColonnes() const { return m_pst ? sqlite3_column_count(m_pst) : 0; }
int CRequeteSqlite::nGetNbParametres() const { return m_pst ? sqlite3_bind_parameter_count(m_pst) : 0; }
// The values belong to the current row: they are read after bSuivante has answered true, and
// columns count from 0.
std::string CRequeteSqlite::sTexte(int n) const { return sTexteDe(sqlite3_column_text(m_pst, n)); }
long long CRequeteSqlite::nEntier(int n) const { return sqlite3_column_int64(m_pst, n); }
bool CRequeteSqlite::bOctets(int n) const { return sqlite3_column_type(m_pst, n) == SQLITE_BLOB; }
// Amounts are kept as whole numbers where they are.
std::vector<std::string> CRequeteSqlite::tabGetTypesValeurs()
{
    // The rows read here are used up; whoever wants them calls Recommence first.
    constexpr int LIGNES_LUES = 100;
    // The order matters, as std::max keeps the widest type seen. A column with 3, NULL and 2.5
    // goes from ENTIER to REEL and gives "REAL"; a single text or blob makes it TEXTE for good.
    // Text, and columns with nothing but NULL, give an empty type.
    enum eTYPE
    {
        AUCUN,
        ENTIER,
        REEL,
        TEXTE
    };
    std::vector<eTYPE> tab(static_cast<std::size_t>(nGetNbColonnes()), AUCUN);
    for (int nLigne = 0; nLigne < LIGNES_LUES && bSuivante(); ++nLigne)
        for (int i = 0; i < nGetNbColonnes(); ++i) {
            const int nType = sqlite3_column_type(m_pst, i);
            const eTYPE eType = nType == SQLITE_NULL      ? AUCUN
                                : nType == SQLITE_INTEGER ? ENTIER
                                : nType == SQLITE_FLOAT   ? REEL
                                                          : TEXTE;
            tab[static_cast<std::size_t>(i)] = std::max(tab[static_cast<std::size_t>(i)], eType);
        }
    std::vector<std::string> tabTypes;
    for (const eTYPE e : tab) tabTypes.emplace_back(e == ENTIER ? "INTEGER" : e == REEL ? "REAL" : "");
    return tabTypes;
}
// The view points into SQLite's own memory and ends with the next step, a reset or the statement;
// copy what has to last. An empty blob comes as null, hence the size 0.
std::string_view CRequeteSqlite::sOctets(int n) const
{
    const auto* p = static_cast<const char*>(sqlite3_column_blob(m_pst, n));
    return {p, p ? static_cast<std::size_t>(sqlite3_column_bytes(m_pst, n)) : 0};
}
std::string CRequeteSqlite::sGetParametre(int n) const { return sTexteDe(sqlite3_bind_parameter_name(m_pst, n)); }
std::string CRequeteSqlite::sGetSql() const { return sTexteDe(m_pst ? sqlite3_sql(m_pst) : nullptr); }

CRequeteSqlite::stCOLONNE CRequeteSqlite::stGetColonne(int n) const
{
    // In SELECT a AS b FROM t these are b, t, a and the declared type of a. A computed column such
    // as count(*) has only its name; the rest is empty.
    return {sTexteDe(sqlite3_column_name(m_pst, n)), sTexteDe(sqlite3_column_table_name(m_pst, n)),
            sTexteDe(sqlite3_column_origin_name(m_pst, n)), sTexteDe(sqlite3_column_decltype(m_pst, n))};
}

// ---- The file -------------------------------------------------------------------------------------------------------

// A file is only read when something is asked of it: its list of tables tells whether it is a database.
eETATBASE CBaseSqlite::eOuvre(std::string sChemin, bool bEcriture)
{
    // The former connection goes first, even if the new file then can't be opened.
    Ferme();
    std::error_code eErreur;
    if (!std::filesystem::is_regular_file(sChemin, eErreur)) return eETATBASE::Absente;
    if (bEcriture && (!bEcriturePermise(sChemin) || bJournalNommeFichier(sChemin))) return eETATBASE::Refusee;
    if (!bVoisinsLisibles(sChemin)) return eETATBASE::Refusee;
    // Without SQLITE_OPEN_CREATE a file that vanishes meanwhile isn't made anew. Writing refuses
    // symbolic links, reading follows them.
    const int nMode = bEcriture ? SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOFOLLOW : SQLITE_OPEN_READONLY;
    const int n = sqlite3_open_v2(sChemin.c_str(), &m_pclBase, nMode, nullptr);
    eETATBASE eEtat = n == SQLITE_OK ? eETATBASE::Ouverte : eETATBASE::Refusee;
    // True when a journal has to be rolled back, which a connection that only reads can't do. A
    // second one, opened for writing, does it with its first read; then this one opens again.
    bool bInachevee = false;
    if (n == SQLITE_OK) {
        sqlite3_busy_timeout(m_pclBase, ATTENTE_VERROU);
        LimiteTailles(m_pclBase);
        // Known to this connection only: a statement that names the collation fails on one without
        // it.
        sqlite3_create_collation(m_pclBase, COLLATION_NOMS, SQLITE_UTF16_ALIGNED, nullptr, nCompareTextes);
        CRequeteSqlite cl = clPrepare("SELECT count(*) FROM sqlite_schema");
        // SQLite reads the file only now, so a locked or damaged one shows here and not in
        // sqlite3_open_v2.
        if (!cl.bSuivante()) eEtat = eGetEtat();
        bInachevee = sqlite3_extended_errcode(m_pclBase) == SQLITE_READONLY_ROLLBACK;
    }
    // Even a failed open can leave a handle that has to be closed. The statement above is gone by
    // now, as its block has ended.
    if (eEtat != eETATBASE::Ouverte) Ferme();
    // Who wrote it was cut off. Its last good state comes back to the first who may write.
    if (bInachevee && !bEcriture && CBaseSqlite().eOuvre(sChemin, true) == eETATBASE::Ouverte) return eOuvre(sChemin);
    return eEtat;
}

bool CBaseSqlite::bCree(std::string sChemin, const std::string& sScript, std::string& sErreur)
{
    Ferme();
    const bool bPermis = bEcriturePermise(sChemin, true);
    // The base is built beside its place and renamed when complete: until then, and after any
    // failure, a file at sChemin stays as it was.
    const std::string sProvisoire = sChemin + ".nouveau";
    std::error_code eErreur;
    // What an interrupted attempt has left would make the script fail on tables that exist
    // already.
    std::filesystem::remove(sProvisoire, eErreur);
    constexpr int MODE = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOFOLLOW;
    bool bFait = bPermis && bVoisinsLisibles(sProvisoire) &&
                 sqlite3_open_v2(sProvisoire.c_str(), &m_pclBase, MODE, nullptr) == SQLITE_OK;
    if (bFait) {
        LimiteTailles(m_pclBase);
        // Covers the whole script, and ends with this block, before Ferme takes its connection
        // away.
        const CLimiteSql clLimite(m_pclBase, DUREE_SCRIPT, sProvisoire);
        // Not bExecute: its own limit would replace clLimite and remove the handler when it ends.
        const auto bExecuteTel = [this](const char* psz) {
            return sqlite3_exec(m_pclBase, psz, nullptr, nullptr, nullptr) == SQLITE_OK;
        };
        // The order counts. nPasseReglages would pass over our own BEGIN and COMMIT too, so it is
        // set after the one and taken away before the other. As && stops at the first failure, a
        // script that breaks off is never committed.
        bFait = bExecuteTel("BEGIN") && sqlite3_set_authorizer(m_pclBase, nPasseReglages, nullptr) == SQLITE_OK &&
                bExecuteTel(sScript.c_str()) && sqlite3_set_authorizer(m_pclBase, nullptr, nullptr) == SQLITE_OK &&
                bExecuteTel("COMMIT");
    }
    // Read before Ferme, since the message belongs to the connection.
    if (!bFait) sErreur = sGetErreur();
    Ferme();
    // Only a closed base is moved, so that nothing is still to be written to it.
    if (bFait) std::filesystem::rename(sProvisoire, sChemin, eErreur);
    if (bFait && !eErreur) return true;
    // Taken before the remove below, which overwrites eErreur.
    if (bFait) sErreur = eErreur.message();
    std::filesystem::remove(sProvisoire, eErreur);
    return false;
}

// The base starts empty and disappears with its connection.
bool CBaseSqlite::bOuvreMemoire()
{
    Ferme();
    if (sqlite3_open_v2(":memory:", &m_pclBase, SQLITE_OPEN_READWRITE | SQLITE_OPEN_MEMORY, nullptr) != SQLITE_OK)
        Ferme();
    else
        LimiteTailles(m_pclBase);
    return bOuverte();
}

void CBaseSqlite::Ferme()
{
    // The exchange leaves null, so closing twice does nothing.
    sqlite3_close_v2(std::exchange(m_pclBase, nullptr)); // really closed with its last statement
}

bool CBaseSqlite::bRemplacee() const
{
    int nDeplacee = 0;
    // True when the open file no longer lies under its path, so that the connection would go on
    // with the old one. If SQLite can't tell, it counts as not replaced.
    return sqlite3_file_control(m_pclBase, nullptr, SQLITE_FCNTL_HAS_MOVED, &nDeplacee) == SQLITE_OK && nDeplacee;
}

CRequeteSqlite CBaseSqlite::clPrepare(std::string_view sSql)
{
    sqlite3_stmt* pst = nullptr;
    // The length is passed, so sSql needs no terminating zero. Only its first statement is
    // compiled; when that fails, the result holds null and its bSuivante reports a failure.
    if (m_pclBase) sqlite3_prepare_v2(m_pclBase, sSql.data(), static_cast<int>(sSql.size()), &pst, nullptr);
    return {pst, m_pclBase};
}

CRequeteSqlite CBaseSqlite::clPrepareLecture(std::string_view sSql, bool& bEcrit)
{
    bEcrit = false;
    if (!m_pclBase) return {nullptr, nullptr};
    sqlite3_stmt* pst = nullptr;
    const char* pszSuite = nullptr;
    // SQLite asks the authorizer while it compiles, so it is needed only around the two calls of
    // prepare.
    sqlite3_set_authorizer(m_pclBase, nAutoriseLecture, &bEcrit);
    sqlite3_prepare_v2(m_pclBase, sSql.data(), static_cast<int>(sSql.size()), &pst, &pszSuite);
    // Behind the statement only comments may follow.
    sqlite3_stmt* pstSuite = nullptr;
    const char* pszFin = sSql.data() + sSql.size();
    // Blanks and comments compile to no statement without an error. SELECT 1; SELECT 2 gives a
    // second statement and is refused.
    const bool bSeule = !pst || (sqlite3_prepare_v2(m_pclBase, pszSuite, static_cast<int>(pszFin - pszSuite), &pstSuite,
                                                    nullptr) == SQLITE_OK &&
                                 !pstSuite);
    sqlite3_finalize(pstSuite);
    sqlite3_set_authorizer(m_pclBase, nullptr, nullptr);
    if (pst && bSeule && sqlite3_column_count(pst) > 0 && sqlite3_stmt_readonly(pst)) return {pst, m_pclBase};
    // It was compiled but isn't a single query that reads, so it is reported as writing. A mere
    // syntax error leaves bEcrit false, and the caller can tell the two apart.
    bEcrit |= pst != nullptr;
    sqlite3_finalize(pst);
    return {nullptr, m_pclBase};
}

void CBaseSqlite::AccepteTextesCites(bool bOui) const
{
    // Decides whether "abc" is taken for a text in queries when no column has that name; otherwise
    // it is an error.
    if (m_pclBase) sqlite3_db_config(m_pclBase, SQLITE_DBCONFIG_DQS_DML, int{bOui}, nullptr);
}

bool CBaseSqlite::bExecute(const std::string& sSql)
{
    if (!m_pclBase) return false;
    // The time is for all statements of sSql together. sqlite3_exec stops at the first that fails,
    // and what ran before it stays unless the caller has begun a transaction.
    const CLimiteSql clLimite(m_pclBase, DUREE_SCRIPT);
    return sqlite3_exec(m_pclBase, sSql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::string sTraduitErreur(std::string_view sMessage)
{
    static constexpr struct
    {
        std::string_view sDebut, sFin; // around the name
        UINT nTexte;
    } MESSAGES[] = {{"near \"", "\": syntax error", TEXTEANALYSE_SQL_SYNTAXE},
                    {"unrecognized token: \"", "\"", TEXTEANALYSE_SQL_SYNTAXE},
                    {"incomplete input", "", TEXTEANALYSE_SQL_INACHEVE},
                    {"no such table: ", "", TEXTEANALYSE_SQL_SANSTABLE},
                    {"no such column: ", "", TEXTEANALYSE_SQL_SANSRUBRIQUE},
                    {"ambiguous column name: ", "", TEXTEANALYSE_SQL_AMBIGUE},
                    {"no such function: ", "", TEXTEANALYSE_SQL_SANSFONCTION},
                    {"wrong number of arguments to function ", "()", TEXTEANALYSE_SQL_ARGUMENTS},
                    {"misuse of aggregate function ", "()", TEXTEANALYSE_SQL_AGREGAT},
                    {"misuse of aggregate: ", "()", TEXTEANALYSE_SQL_AGREGAT},
                    {"interrupted", "", TEXTEANALYSE_SQL_TROPLONG},
                    {"out of memory", "", TEXTEANALYSE_SQL_TROPGROS},
                    {"string or blob too big", "", TEXTEANALYSE_SQL_TROPGROS},
                    {"attempt to write a readonly database", "", TEXTEANALYSE_LECTURESEULE},
                    {"unable to open database file", "", TEXTEANALYSE_SANSACCES},
                    {"database or disk is full", "", TEXTEANALYSE_DISQUEPLEIN}};
    for (const auto& [sDebut, sFin, nTexte] : MESSAGES) {
        // What stands between beginning and end is the name for the translated text: near "FORM":
        // syntax error leaves FORM. An empty sFin fits any message, and one that no entry fits
        // comes back unchanged.
        if (!sMessage.starts_with(sDebut) || !sMessage.ends_with(sFin)) continue;
        sMessage.remove_prefix(sDebut.size());
        sMessage.remove_suffix(sFin.size());
        return s8Bits(sTexteHote(nTexte, sLarge(sMessage).c_str()));
    }
    return std::string(sMessage);
}

std::string CBaseSqlite::sGetErreur() const
{
    return m_pclBase ? sTraduitErreur(sqlite3_errmsg(m_pclBase)) : std::string();
}

eETATBASE CBaseSqlite::eGetEtat() const
{
    // The low byte is the basic code, without its details: SQLITE_READONLY_ROLLBACK, 776, becomes
    // 8, SQLITE_READONLY, and so Refusee. A closed base counts as one that can't be opened.
    switch (m_pclBase ? sqlite3_errcode(m_pclBase) & 0xFF : SQLITE_CANTOPEN) {
    case SQLITE_OK:
    case SQLITE_ROW:
    case SQLITE_DONE:
        return eETATBASE::Ouverte;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return eETATBASE::Verrouillee;
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
        return eETATBASE::Abimee;
    default:
        return eETATBASE::Refusee;
    }
}
