#pragma once
// The project's analysis: what its SQLite file holds. Tables, views, indexes and foreign keys are files, views, keys
// and links; the table "analyse_infos" of the same file adds what SQL has no place for.

#include "platform/host/analysis/data_sources.h"

#include <functional>
#include <map>

// Names of files and items, which binding texts part with signs, have none.
bool bNomAnalysePossible(const std::u16string& sNom);
bool bPrepareInfosAnalyse(CBaseSqlite& clBase); // makes that table, if need be

// Shared by an analysis and the files that it has given, which may live longer.
struct stSCHEMA
{
    struct stCLEETRANGERE // one column of a foreign key
    {
        std::string sTable, sColonne, sTableCible, sColonneCible;
        int nNumero; // of the key, in its table
    };
    std::shared_ptr<CBaseSqlite> pclBase = std::make_shared<CBaseSqlite>();
    std::unique_ptr<CRequeteSqlite> pclCompte; // of items; made once, since it takes longer to prepare than to run
    bool bInfos = false;
    std::optional<std::vector<stCLEETRANGERE>> tabCles;
    std::map<std::string, CXYString> tabNoms; // of files, as bindings know them, by those in the database
    std::vector<std::string> tabEnLecture;    // views whose items are found out now
    CXYString sGetNom(const std::string& sTable) const;
};

class CFichierSqlite : public CSourceDonnees
{
public:
    CFichierSqlite(std::shared_ptr<stSCHEMA> pstSchema, const std::string& sNom, bool bVue, ULONGLONG nIdentifiant);

    ULONGLONG nGetIdentifiant() override { return m_nIdentifiant; }
    CXYString sGetNom() override { return m_pstSchema->sGetNom(m_sNom); }
    int nGetGenre() override { return m_bVue ? GENREFICHIER_VUE : GENREFICHIER_DONNEES; }
    CXYString sGetLibelle() override { return CXYString(stGetInfos().sLibelle.c_str()); }
    CTStringPL clGetNote() override;
    void GetObsolete(stOBSOLETE& stObsolete) override;
    WORD nGetNbRubriques() override; // without reading them
    std::vector<stLIENFICHIERS> tabGetLiens(ULONGLONG nRubrique) override;

protected:
    std::vector<stRUBRIQUESOURCE> tabLitRubriques() override;
    CTReference<IFichierGenerique> pChercheFichier(const std::string& sNom) override;

private:
    const stRUBRIQUESOURCE& stGetInfos();
    void LitCles(std::vector<stRUBRIQUESOURCE>& tabRubriques);
    void PrendDescriptions(std::vector<stRUBRIQUESOURCE>& tabRubriques);
    void LitInfos(std::vector<stRUBRIQUESOURCE>& tabRubriques);

    const std::shared_ptr<stSCHEMA> m_pstSchema;
    const bool m_bVue;
    const ULONGLONG m_nIdentifiant;
    int m_nNbRubriques = -1;
    std::optional<stRUBRIQUESOURCE> m_stInfos; // of the file itself
};

constexpr int TYPE_CLECOMPOSEE = 28; // of an item: a key on several others

class CAnalyseSqlite : public CImplAddRefRelease<IAnalyseGenerique>
{
public:
    explicit CAnalyseSqlite(const std::string& sChemin);           // a real path
    explicit CAnalyseSqlite(std::shared_ptr<CBaseSqlite> pclBase); // open already, as during a trial

    void Ouvre(const std::string& sChemin); // another file in place of this one
    void Actualise(); // takes what another program has changed, or a file that couldn't be opened before
    eETATBASE eGetEtat() const { return m_eEtat; }
    const std::string& sGetChemin() const { return m_sChemin; }
    std::shared_ptr<CBaseSqlite> pGetBase() const { return m_pstSchema->pclBase; }
    DWORD nGetVersion() const { return m_nVersion; } // another number after each change
    void RelitRequetes() { m_nVersion++; }           // queries of the project read something else now

    // In the file itself. An item is "file.item". False, and the reason, when nothing was changed. With a
    // trial, nothing changes: that only sees the file as it would be.
    using CEssai = std::function<void(CBaseSqlite&)>;
    bool bRenomme(const CXYString& sChemin, const CXYString& sNouveau, CXYString& sErreur, const CEssai& fEssai = {});
    bool bSupprime(const CXYString& sChemin, CXYString& sErreur, const CEssai& fEssai = {});
    // Tells a text that the type would cut short, if there is one.
    bool bChangeType(const CXYString& sRubrique, const CXYString& sType, CXYString& sErreur, const CEssai& fEssai = {},
                     CXYString* psAbime = nullptr);
    enum class eTEXTE // what SQL has no place for
    {
        LIBELLE,
        MASQUE,
        NOTE
    };
    bool bDecrit(const CXYString& sChemin, eTEXTE eTexte, const CXYString& sTexte, CXYString& sErreur,
                 const CEssai& fEssai = {});
    CXYString sGetDescription(const CXYString& sChemin, eTEXTE eTexte); // as people wrote it, or empty
    CXYString sGetType(const CXYString& sRubrique);                     // in SQL
    // The names that a path has in the database; the second is empty for a file. False when they are gone.
    bool bSepare(const CXYString& sChemin, std::string& sFichier, std::string& sRubrique, bool& bVue);
    // Anything else, as one transaction.
    bool bChange(const std::function<bool(CBaseSqlite&)>& fChange, CXYString& sErreur, const CEssai& fEssai = {});

    bool bValide() override { return m_eEtat == eETATBASE::Ouverte; }
    CXYString sGetErreur() override;
    WORD nGetNbFichiers() override { return static_cast<WORD>(m_tabFichiers.size()); }
    // By their name, views are found as files, too.
    bool bFichierExiste(const CXYString& sNom) override { return bool(pGetFichier(sNom)); }
    CTReference<IFichierGenerique> pGetFichier(const CXYString& sNom) override { return pCherche(sNom, false); }
    CTReference<IFichierGenerique> pGetFichier(WORD nIndice) override;
    WORD nGetNbVues() override { return static_cast<WORD>(m_tabVues.size()); }
    CTReference<IFichierGenerique> pGetVue(const CXYString& sNom) override { return pCherche(sNom, true); }
    CTReference<IFichierGenerique> pGetVue(WORD nIndice) override;
    bool bVueMaterialisee(const CXYString&) override { return false; } // there are none

private:
    using CFichiers = std::vector<CTReference<CFichierSqlite>>;
    void Charge();
    CTReference<IFichierGenerique> pCherche(const CXYString& sNom, bool bVueSeule);
    CFichierSqlite* pTrouve(const CXYString& sChemin) const;               // the file, also of an item
    CXYString sCherche(const std::string& sSql, const CXYString& sChemin); // ?1 is the file, ?2 the item

    std::string m_sChemin;
    std::shared_ptr<stSCHEMA> m_pstSchema = std::make_shared<stSCHEMA>();
    eETATBASE m_eEtat = eETATBASE::Absente;
    long long m_nSchema = -1;
    DWORD m_nVersion = 0;
    DWORD m_dwEssai = 0; // when it was last opened in vain
    CFichiers m_tabFichiers, m_tabVues;
    std::map<std::u16string, CTReference<CFichierSqlite>> m_tabNoms; // by name without case and accents
};
