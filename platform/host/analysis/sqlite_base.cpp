#include "platform/host/analysis/sqlite_base.h"

#include <algorithm>
#include <filesystem>
#include <sqlite3.h>

namespace {
constexpr int ATTENTE_VERROU = 150; // ms

std::string sTexteDe(const void* psz) { return psz ? static_cast<const char*>(psz) : std::string(); }

// What a query may do: read, and call functions that only compute.
int nAutoriseLecture(void* pbEcrit, int nAction, const char*, const char* pszFonction, const char*, const char*)
{
    switch (nAction) {
    case SQLITE_SELECT:
    case SQLITE_READ:
    case SQLITE_RECURSIVE:
        return SQLITE_OK;
    case SQLITE_FUNCTION:
        return sqlite3_stricmp(pszFonction, "load_extension") == 0 ? SQLITE_DENY : SQLITE_OK;
    default:
        *static_cast<bool*>(pbEcrit) = true;
        return SQLITE_DENY;
    }
}
} // namespace

std::string sNomCite(std::string_view sNom)
{
    std::string s = "\"";
    for (const char c : sNom) s.append(c == '"' ? 2 : 1, c);
    return s + '"';
}

// ---- Statements -----------------------------------------------------------------------------------------------------

CRequeteSqlite::~CRequeteSqlite() { sqlite3_finalize(m_pst); }

CRequeteSqlite& CRequeteSqlite::clLie(int nParametre, std::string_view sValeur)
{
    if (m_pst) sqlite3_bind_text(m_pst, nParametre, sValeur.data(), static_cast<int>(sValeur.size()), SQLITE_TRANSIENT);
    return *this;
}

CRequeteSqlite& CRequeteSqlite::clLie(int nParametre, long long nValeur)
{
    if (m_pst) sqlite3_bind_int64(m_pst, nParametre, nValeur);
    return *this;
}

bool CRequeteSqlite::bSuivante()
{
    const int n = m_pst ? sqlite3_step(m_pst) : SQLITE_MISUSE;
    m_bEchec = n != SQLITE_ROW && n != SQLITE_DONE;
    return n == SQLITE_ROW;
}

void CRequeteSqlite::Recommence()
{
    if (m_pst) sqlite3_reset(m_pst);
}

int CRequeteSqlite::nGetNbColonnes() const { return m_pst ? sqlite3_column_count(m_pst) : 0; }
int CRequeteSqlite::nGetNbParametres() const { return m_pst ? sqlite3_bind_parameter_count(m_pst) : 0; }
std::string CRequeteSqlite::sTexte(int n) const { return sTexteDe(sqlite3_column_text(m_pst, n)); }
long long CRequeteSqlite::nEntier(int n) const { return sqlite3_column_int64(m_pst, n); }
bool CRequeteSqlite::bNul(int n) const { return sqlite3_column_type(m_pst, n) == SQLITE_NULL; }
bool CRequeteSqlite::bOctets(int n) const { return sqlite3_column_type(m_pst, n) == SQLITE_BLOB; }
std::string_view CRequeteSqlite::sOctets(int n) const
{
    const auto* p = static_cast<const char*>(sqlite3_column_blob(m_pst, n));
    return {p, p ? static_cast<std::size_t>(sqlite3_column_bytes(m_pst, n)) : 0};
}
std::string CRequeteSqlite::sGetParametre(int n) const { return sTexteDe(sqlite3_bind_parameter_name(m_pst, n)); }

CRequeteSqlite::stCOLONNE CRequeteSqlite::stGetColonne(int n) const
{
    return {sTexteDe(sqlite3_column_name(m_pst, n)), sTexteDe(sqlite3_column_table_name(m_pst, n)),
            sTexteDe(sqlite3_column_origin_name(m_pst, n)), sTexteDe(sqlite3_column_decltype(m_pst, n))};
}

// ---- The file -------------------------------------------------------------------------------------------------------

// A file is only read when something is asked of it: its list of tables tells whether it is a database.
eETATBASE CBaseSqlite::eOuvre(const std::string& sChemin, bool bEcriture)
{
    Ferme();
    std::error_code eErreur;
    if (!std::filesystem::is_regular_file(sChemin, eErreur)) return eETATBASE::Absente;
    const int nMode = bEcriture ? SQLITE_OPEN_READWRITE : SQLITE_OPEN_READONLY;
    const int n = sqlite3_open_v2(sChemin.c_str(), &m_pclBase, nMode, nullptr);
    eETATBASE eEtat = n == SQLITE_OK ? eETATBASE::Ouverte : eETATBASE::Refusee;
    if (n == SQLITE_OK) {
        sqlite3_busy_timeout(m_pclBase, ATTENTE_VERROU);
        sqlite3_limit(m_pclBase, SQLITE_LIMIT_ATTACHED, 0); // a script reaches no other file
        CRequeteSqlite cl = clPrepare("SELECT count(*) FROM sqlite_schema");
        if (!cl.bSuivante()) eEtat = eGetEtat();
    }
    if (eEtat != eETATBASE::Ouverte) Ferme();
    return eEtat;
}

bool CBaseSqlite::bCree(const std::string& sChemin, const std::string& sScript, std::string& sErreur)
{
    Ferme();
    const std::string sProvisoire = sChemin + ".nouveau";
    std::error_code eErreur;
    std::filesystem::remove(sProvisoire, eErreur);
    bool bFait = sqlite3_open_v2(sProvisoire.c_str(), &m_pclBase, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE,
                                 nullptr) == SQLITE_OK;
    if (bFait) {
        sqlite3_limit(m_pclBase, SQLITE_LIMIT_ATTACHED, 0);
        bFait = bExecute("BEGIN;" + sScript + "\n;COMMIT");
    }
    if (!bFait) sErreur = sGetErreur();
    Ferme();
    if (bFait) std::filesystem::rename(sProvisoire, sChemin, eErreur);
    if (bFait && !eErreur) return true;
    if (bFait) sErreur = eErreur.message();
    std::filesystem::remove(sProvisoire, eErreur);
    return false;
}

bool CBaseSqlite::bOuvreMemoire()
{
    Ferme();
    if (sqlite3_open_v2(":memory:", &m_pclBase, SQLITE_OPEN_READWRITE | SQLITE_OPEN_MEMORY, nullptr) != SQLITE_OK)
        Ferme();
    else
        sqlite3_limit(m_pclBase, SQLITE_LIMIT_ATTACHED, 0);
    return bOuverte();
}

void CBaseSqlite::Ferme()
{
    sqlite3_close_v2(std::exchange(m_pclBase, nullptr)); // really closed with its last statement
}

CRequeteSqlite CBaseSqlite::clPrepare(std::string_view sSql)
{
    sqlite3_stmt* pst = nullptr;
    if (m_pclBase) sqlite3_prepare_v2(m_pclBase, sSql.data(), static_cast<int>(sSql.size()), &pst, nullptr);
    return {pst, m_pclBase};
}

CRequeteSqlite CBaseSqlite::clPrepareLecture(std::string_view sSql, bool& bEcrit)
{
    bEcrit = false;
    if (!m_pclBase) return {nullptr, nullptr};
    sqlite3_stmt* pst = nullptr;
    const char* pszSuite = nullptr;
    sqlite3_set_authorizer(m_pclBase, nAutoriseLecture, &bEcrit);
    sqlite3_prepare_v2(m_pclBase, sSql.data(), static_cast<int>(sSql.size()), &pst, &pszSuite);
    // Behind the statement only comments may follow.
    sqlite3_stmt* pstSuite = nullptr;
    const char* pszFin = sSql.data() + sSql.size();
    const bool bSeule = !pst || (sqlite3_prepare_v2(m_pclBase, pszSuite, static_cast<int>(pszFin - pszSuite), &pstSuite,
                                                    nullptr) == SQLITE_OK &&
                                 !pstSuite);
    sqlite3_finalize(pstSuite);
    sqlite3_set_authorizer(m_pclBase, nullptr, nullptr);
    if (pst && bSeule && sqlite3_column_count(pst) > 0 && sqlite3_stmt_readonly(pst)) return {pst, m_pclBase};
    bEcrit |= pst != nullptr;
    sqlite3_finalize(pst);
    return {nullptr, m_pclBase};
}

bool CBaseSqlite::bExecute(const std::string& sSql)
{
    return m_pclBase && sqlite3_exec(m_pclBase, sSql.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

std::string CBaseSqlite::sGetErreur() const { return m_pclBase ? sqlite3_errmsg(m_pclBase) : std::string(); }

eETATBASE CBaseSqlite::eGetEtat() const
{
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
