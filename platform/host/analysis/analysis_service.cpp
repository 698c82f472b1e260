/*
 * Turns the description of a file into a table of the current project's SQLite database.
 * bCreeFichier checks the names, then hands bCree to the analysis' bChange. bCree gathers columns
 * and indexes in one pass, runs them as one script and then stores labels and notes in
 * analyse_infos. Whatever fails ends as a message to the user and a false result. The service
 * keeps no state: each call asks the host again for the current project and its analysis.
 */
#include "platform/host/analysis/analysis_service.h"

#include "base/errors/error_records.h"
#include "binding/model/item_types.h"
#include "platform/host/analysis/analysis_changes.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/database_analysis.h"
#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/project/analysis_service.h"
#include "platform/host/interface/project/binary_memo.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
// TAILLE_TEXTE is the length of a text whose description gives 0: it becomes VARCHAR(50).
constexpr int TAILLE_TEXTE = 50, TYPE_MEMOBINAIRE = 30;

// How a column is declared for an item of that type; texts aren't listed. One without sign takes the next larger type.
constexpr std::pair<int, const char*> DECLARATIONS[] = {
    {3, "SMALLINT"},  {4, "TINYINT"},   {5, "INTEGER"},   {6, "REAL"},     {7, "DOUBLE"},
    {9, "INTEGER"},   {11, "TIME"},     {14, "DATE"},     {17, "MONEY"},   {25, "BIGINT"},
    {26, "BIGINT"},   {27, "BIGINT"},   {28, "BLOB"},     {29, "CLOB"},    {30, "BLOB"},
    {34, "DATETIME"}, {35, "DURATION"}, {36, "SMALLINT"}, {37, "BOOLEAN"}, {40, "CLOB"}};

std::string sUtf8(const CXYString& s) { return s8Bits(s.sGetChaine()); }

// The database numbers the records by it.
bool bIdentifiant(const IAnalyseHote::stRUBRIQUE& st)
{
    const CInfoType* pst = pGetInfoTypeRubrique(st.nType);
    return pst && (pst->dwDrapeaux & TYPERUBRIQUE_AUTOMATIQUE);
}

// The order of the tests matters: an automatic number must win over its plain type, and a memo's
// kind over the general BLOB of type 30. A type that no test knows becomes a VARCHAR.
std::string sDeclaration(const IAnalyseHote::stRUBRIQUE& st)
{
    if (bIdentifiant(st)) return "INTEGER PRIMARY KEY";
    constexpr const char* MEMOS[] = {"BLOB", "SOUNDBLOB", "OLEBLOB", "OTHERBLOB"};
    // Kinds count from 1, so kind 2 reads MEMOS[1], "SOUNDBLOB". Kinds outside the range fall
    // through to the list above, where type 30 gives "BLOB".
    if (st.nType == TYPE_MEMOBINAIRE && st.nGenreMemo > GENREMEMO_IMAGE && st.nGenreMemo <= std::ssize(MEMOS))
        return MEMOS[st.nGenreMemo - 1];
    const auto* p = std::ranges::find(DECLARATIONS, st.nType, &std::pair<int, const char*>::first);
    if (p != std::end(DECLARATIONS)) return p->second;
    return "VARCHAR(" + std::to_string(st.nTaille ? st.nTaille : TAILLE_TEXTE) + ")";
}

// The number that the database gives to each record, under a name that no item has.
std::string sNomIdentifiant(const IAnalyseHote::stFICHIER& st)
{
    // For a file "Client" this gives "IDClient", or "IDClient_" if an item is already called
    // "idclient". Case is ignored because SQLite ignores it in column names.
    std::u16string sNom = std::u16string(u"ID") + st.sNom.sGetChaine();
    const auto bPris = [&](const IAnalyseHote::stRUBRIQUE& stRubrique) {
        return _wcsicmp(stRubrique.sNom.sGetChaine(), sNom.c_str()) == 0;
    };
    while (std::ranges::any_of(st.tabRubriques, bPris)) sNom += u'_';
    return s8Bits(sNom);
}

// Indexes and files share their names, and keep them when a file gets another.
std::string sNomIndex(CBaseSqlite& clBase, std::string sNom)
{
    // Asks the schema again after each added underscore: if "Client_Nom" is taken, "Client_Nom_"
    // is tried next.
    while (clBase.clPrepare("SELECT 1 FROM sqlite_schema WHERE name = ?1 COLLATE NOCASE").clLie(1, sNom).bSuivante())
        sNom += '_';
    return sNom;
}

// An empty sRubrique describes the file itself. An INSERT answers with no row, so success is read
// from the state of the query and not from bSuivante.
bool bDecrit(CBaseSqlite& clBase, const std::string& sFichier, const CXYString& sRubrique, const CXYString& sLibelle,
             const CXYString& sNote = {})
{
    CRequeteSqlite cl = clBase.clPrepare(
        "INSERT OR REPLACE INTO analyse_infos (fichier, rubrique, libelle, note) VALUES (?1, ?2, ?3, ?4)");
    cl.clLie(1, sFichier).clLie(2, sUtf8(sRubrique)).clLie(3, sUtf8(sLibelle)).clLie(4, sUtf8(sNote)).bSuivante();
    return cl.bPrete() && !cl.bEchec();
}

bool bCree(CBaseSqlite& clBase, const IAnalyseHote::stFICHIER& st)
{
    const std::string sFichier = sUtf8(st.sNom);
    std::string sColonnes, sIndex;
    const auto Ajoute = [&](const std::string& sColonne) { sColonnes += (sColonnes.empty() ? "" : ", ") + sColonne; };
    // A table can have only one primary key, so the number is added only if no item is automatic
    // already.
    if (st.bIdentifiantAuto && std::ranges::none_of(st.tabRubriques, bIdentifiant))
        Ajoute(sNomCite(sNomIdentifiant(st)) + " INTEGER PRIMARY KEY");
    for (const IAnalyseHote::stRUBRIQUE& stRubrique : st.tabRubriques) {
        const std::string sNom = sUtf8(stRubrique.sNom);
        Ajoute(sNomCite(sNom) + " " + sDeclaration(stRubrique));
        // An INTEGER PRIMARY KEY is SQLite's own row number and needs no index.
        if (stRubrique.nCle == CLE_AUCUNE || bIdentifiant(stRubrique)) continue;
        // Any key other than CLE_DOUBLONS is unique.
        sIndex += stRubrique.nCle == CLE_DOUBLONS ? "CREATE INDEX " : "CREATE UNIQUE INDEX ";
        sIndex += sNomCite(sNomIndex(clBase, sFichier + "_" + sNom)) + " ON " + sNomCite(sFichier) + " (" +
                  sNomCite(sNom) + ");";
    }
    // The table stands before its indexes in the script, as they refer to it.
    if (!clBase.bExecute("CREATE TABLE " + sNomCite(sFichier) + " (" + sColonnes + ");" + sIndex)) return false;
    if (!bPrepareInfosAnalyse(clBase) || !bDecrit(clBase, sFichier, {}, st.sLibelle, st.sEnregistrement)) return false;
    // The file got its row even without a label; items get one only if they have a label. The
    // first failure stops the rest.
    return std::ranges::all_of(st.tabRubriques, [&](const IAnalyseHote::stRUBRIQUE& stRubrique) {
        return stRubrique.sLibelle.bEstVide() || bDecrit(clBase, sFichier, stRubrique.sNom, stRubrique.sLibelle);
    });
}

class CServiceAnalyse final : public IAnalyseHote
{
public:
    bool bPeutCreerFichier() override
    {
        const CAnalyseSqlite* pclAnalyse = pGetAnalyse();
        return pclAnalyse && pclAnalyse->eGetEtat() == eETATBASE::Ouverte;
    }

    bool bCreeFichier(const stFICHIER& stFichier) override
    {
        CAnalyseSqlite* pclAnalyse = pGetAnalyse();
        CXYString sErreur;
        // Points to the name to be shown in the message. If several are impossible, the last item
        // wins over earlier ones and over the file.
        const CXYString* psFautif = nullptr;
        if (!bNomAnalysePossible(stFichier.sNom.sGetChaine())) psFautif = &stFichier.sNom;
        for (const stRUBRIQUE& st : stFichier.tabRubriques)
            if (!bNomAnalysePossible(st.sNom.sGetChaine())) psFautif = &st.sNom;
        // The missing analysis is tested first because the later branches use the pointer. The
        // database is changed only once all names have passed.
        if (!pclAnalyse)
            sErreur = sTexteHote(TEXTEANALYSE_INCONNU, stFichier.sNom).c_str();
        else if (psFautif)
            sErreur = sTexteHote(TEXTEANALYSE_NOM, *psFautif).c_str();
        else if (pclAnalyse->bFichierExiste(stFichier.sNom) || bEstRequete(*pGetHote(), stFichier.sNom))
            sErreur = sTexteHote(TEXTEANALYSE_PRIS, stFichier.sNom).c_str();
        else if (pclAnalyse->bChange([&](CBaseSqlite& clBase) { return bCree(clBase, stFichier); }, sErreur))
            return true;
        // Every branch that fails arrives here with its text in sErreur.
        _CXErrorModule355 clErreur;
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteLigneMessage(sErreur);
        pGetHote()->AfficheErreur(clErreur);
        return false;
    }

    void MontreFichier(const CXYString& sNom) override
    {
        // Without a main window of this type the cast gives null and nothing is shown.
        if (auto* pclFenetre = dynamic_cast<CFenetreHote*>(AfxGetMainWnd())) pclFenetre->MontreFichierAnalyse(sNom);
    }

private:
    static CApplicationHote* pGetHote() { return static_cast<CApplicationHote*>(AfxGetApp()); }
    static CAnalyseSqlite* pGetAnalyse()
    {
        auto* pclProjet = pGetHote()->clGetEnvironnement().pGetProjetCourant();
        return pclProjet ? pclProjet->pGetAnalyseSqlite() : nullptr;
    }
};
} // namespace

IObjetHote& clGetServiceAnalyse()
{
    static CServiceAnalyse s_cl;
    return s_cl;
}
