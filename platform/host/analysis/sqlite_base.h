#pragma once
// A database file, through SQLite. Names are quoted and values bound here, for everybody else.

#include <chrono>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

std::string sNomCite(std::string_view sNom); // as an identifier of SQL
// What people get wrong, in their language; the rest as the database says it.
std::string sTraduitErreur(std::string_view sMessage);
constexpr const char* COLLATION_NOMS = "noms"; // texts as people sort them: neither case nor accents count

enum class eETATBASE
{
    Ouverte,
    Absente,
    Verrouillee, // by another program
    Abimee,      // or no database at all
    Refusee,
};

class CRequeteSqlite
{
public:
    CRequeteSqlite(sqlite3_stmt* pst, sqlite3* pclBase) : m_pst(pst), m_pclBase(pclBase) {}
    CRequeteSqlite(CRequeteSqlite&& cl) noexcept : m_pst(std::exchange(cl.m_pst, nullptr)), m_pclBase(cl.m_pclBase) {}
    CRequeteSqlite& operator=(CRequeteSqlite&&) = delete;
    ~CRequeteSqlite();

    bool bPrete() const { return m_pst; }
    CRequeteSqlite& clLie(int nParametre, std::string_view sValeur); // from 1
    bool bSuivante(); // the next row; false after the last, when it fails, and when it takes too long or too much room
    bool bEchec() const { return m_bEchec; }
    void Recommence();

    int nGetNbColonnes() const;
    int nGetNbParametres() const;
    std::string sTexte(int nColonne) const; // empty for nothing
    long long nEntier(int nColonne) const;
    // From the first rows on, which this reads: as a column declares it, and empty for texts and for no value.
    std::vector<std::string> tabGetTypesValeurs();
    bool bOctets(int nColonne) const;             // neither text nor number
    std::string_view sOctets(int nColonne) const; // the bytes; good until the next row

    // Of a column of the answer; table and item are empty for what is computed.
    struct stCOLONNE
    {
        std::string sNom, sTable, sRubrique, sType;
    };
    stCOLONNE stGetColonne(int nColonne) const;
    std::string sGetParametre(int nParametre) const; // from 1; with its mark, empty for "?"
    std::string sGetSql() const;                     // of this statement alone

private:
    sqlite3_stmt* m_pst;
    sqlite3* m_pclBase;
    bool m_bEchec = false;
    std::chrono::steady_clock::duration m_clDuree{}; // of all steps
    std::size_t m_nOctets = 0;                       // of all rows
};

class CBaseSqlite
{
public:
    CBaseSqlite() = default;
    CBaseSqlite(const CBaseSqlite&) = delete;
    CBaseSqlite& operator=(const CBaseSqlite&) = delete;
    ~CBaseSqlite() { Ferme(); }

    eETATBASE eOuvre(std::string sChemin, bool bEcriture = false); // an existing file, by its real path
    // A new file; none is left when it fails.
    bool bCree(std::string sChemin, const std::string& sScript, std::string& sErreur);
    bool bOuvreMemoire(); // an empty one, that no file keeps
    void Ferme();
    bool bOuverte() const { return m_pclBase; }
    bool bRemplacee() const; // another file has the database's name since, or none

    CRequeteSqlite clPrepare(std::string_view sSql); // not ready when it can't be read
    // Of people: one statement, that reads. Else not ready, and the error says why; bEcrit: it would write.
    CRequeteSqlite clPrepareLecture(std::string_view sSql, bool& bEcrit);
    // What stands in double quotes is a text where there is no such name; else the statement can't be read.
    void AccepteTextesCites(bool bOui) const;
    bool bExecute(const std::string& sSql);
    std::string sGetErreur() const;
    eETATBASE eGetEtat() const; // after a failure

private:
    sqlite3* m_pclBase = nullptr;
};
