/*
 * Presents an SQLite database as an analysis: its tables and views become files with items, keys
 * and links, and it can rename, delete, retype and describe them. Loading takes just the names
 * from the schema; a file reads its columns, indexes and own descriptions when somebody asks for
 * them. Files share one schema object with the connection and what was learned for all of them,
 * and each load makes a new one. Changes go through a second connection, in a transaction that is
 * committed, or rolled back after a trial or a failure. A committed change loads the names again,
 * so pointers to files found earlier shouldn't be kept across it.
 */
#include "platform/host/analysis/database_analysis.h"

#include "base/containers/name_tables.h"
#include "platform/host/analysis/analysis_texts.h"
#include "platform/host/analysis/column_types.h"
#include "platform/host/analysis/query_texts.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <array>
#include <span>

namespace {
// Tables of ours, which aren't files. Both tell their file and their item.
constexpr const char *TABLE_INFOS = "analyse_infos", *TABLE_CHAMPS = "analyse_champs";
// Charge keeps these names out of the list of files, and bMetAJourPropres follows a renamed or
// deleted file or item in each of them.
constexpr const char* TABLES_PROPRES[] = {TABLE_INFOS, TABLE_CHAMPS};
// Given to a single primary key declared INTEGER; bChangeType refuses any other type for such an
// item.
constexpr int TYPE_IDENTIFIANT = 24;
constexpr DWORD ATTENTE_ESSAI = 2000; // ms before a file that couldn't be opened is tried again

std::string sUtf8(const CXYString& s) { return s8Bits(s.sGetChaine()); }

// Makes the key under which m_tabNoms holds a file. Storing in Charge and looking up in pTrouve
// and pCherche both pass here, so a change of the mapping applies to both sides at once.
std::u16string sCleNom(const CXYString& sNom)
{
    const std::u16string sSource = sNomLiaison(sNom).sGetChaine();
    // The mapping may give more characters than it gets, hence the room for three times as many;
    // the length that it returns then cuts the buffer to what was written.
    std::u16string s(sSource.size() * 3 + 1, u'\0');
    s.resize(LCMapStringW(LOCALE_FRENCH, LCMAP_LOWERCASE | NORM_IGNORENONSPACE, sSource.data(),
                          static_cast<int>(sSource.size()), s.data(), static_cast<int>(s.size())));
    return s;
}

} // namespace

// Letters, digits and underscores, without a digit in front: "Ventes_2024" passes, "2024_Ventes"
// and an empty name don't. A point has to be refused, since pTrouve and bSepare take it for the
// border between file and item.
bool bNomAnalysePossible(const std::u16string& s)
{
    const auto bPossible = [](char16_t c) { return c == u'_' || iswalnum(c); };
    return !s.empty() && !iswdigit(s.front()) && std::ranges::all_of(s, bPossible);
}

// A row with an empty rubrique describes the file itself, the others describe its items. The
// primary key over both names is what lets bDecrit insert or update with one statement. It can be
// called when the table exists already.
bool bPrepareInfosAnalyse(CBaseSqlite& clBase)
{
    return clBase.bExecute("CREATE TABLE IF NOT EXISTS analyse_infos (fichier TEXT NOT NULL, rubrique TEXT NOT NULL "
                           "DEFAULT '', libelle TEXT, masque TEXT, dimension INTEGER, note TEXT, conseil TEXT, PRIMARY "
                           "KEY (fichier, rubrique))");
}

// A name that Charge didn't record gets its binding form directly, without the number that a clash
// with another name would have added.
CXYString stSCHEMA::sGetNom(const std::string& sTable) const
{
    const auto it = tabNoms.find(sTable); // a foreign key may write it in other letters
    return it == tabNoms.end() ? sNomLiaison(sXYStringDepuisUTF8(sTable.c_str())) : it->second;
}

// ---- Files ----------------------------------------------------------------------------------------------------------

CFichierSqlite::CFichierSqlite(std::shared_ptr<stSCHEMA> pstSchema, const std::string& sNom, bool bVue,
                               ULONGLONG nIdentifiant)
    : CSourceDonnees(pstSchema->pclBase, sNom),
      m_pstSchema(std::move(pstSchema)),
      m_bVue(bVue),
      m_nIdentifiant(nIdentifiant)
{
}

// Counts the items without reading them, so that a list of files stays quick. The result has to
// agree with what tabLitRubriques would build: five columns, one index on a single column and one
// on two columns give 6, as the index on two columns adds an item.
WORD CFichierSqlite::nGetNbRubriques()
{
    if (bRubriquesLues()) return CSourceDonnees::nGetNbRubriques();
    if (m_nNbRubriques <= 0) {
        // One statement serves all files of the schema: it is prepared once and bound to another
        // name each time. Partial indexes and those on an expression, whose cid is negative, are
        // left out as in LitCles.
        std::unique_ptr<CRequeteSqlite>& pcl = m_pstSchema->pclCompte;
        if (!pcl || !pcl->bPrete())
            pcl = std::make_unique<CRequeteSqlite>(m_pclBase->clPrepare(
                "SELECT (SELECT count(*) FROM pragma_table_xinfo(?1) WHERE hidden <> 1) + (SELECT count(*) FROM "
                "pragma_index_list(?1) l WHERE l.partial = 0 AND (SELECT count(*) > 1 AND min(cid) >= 0 FROM "
                "pragma_index_info(l.name))), (SELECT max(seq) FROM pragma_foreign_key_list(?1))"));
        m_nNbRubriques = pcl->clLie(1, m_sNom).bSuivante() ? static_cast<int>(pcl->nEntier(0)) : 0;
        // seq counts the columns of a foreign key from 0, so a maximum above 0 means that one
        // spans several. LitCles adds an item for it unless an index has the same columns, which
        // this count can't tell: the items are then really read.
        const bool bLiensComposes = pcl->nEntier(1) > 0; // which may be keys, too
        pcl->Recommence();                               // other programs may write again
        if (bLiensComposes) return CSourceDonnees::nGetNbRubriques();
    }
    return static_cast<WORD>(m_nNbRubriques);
}

// The columns come first and in their order, so that an item's index is also its column number;
// LitCles relies on this, and composite keys are appended after them. Descriptions are read last,
// when the items that they may concern are there.
std::vector<stRUBRIQUESOURCE> CFichierSqlite::tabLitRubriques()
{
    std::vector<stRUBRIQUESOURCE> tab;
    int nPrimaires = 0;
    std::string sTypePrimaire;
    std::vector<std::string> tabTypes;
    CRequeteSqlite cl = m_pclBase->clPrepare("SELECT name, type, pk FROM pragma_table_xinfo(?1) WHERE hidden <> 1");
    cl.clLie(1, m_sNom);
    std::size_t nPrimaire = 0;
    while (cl.bSuivante()) {
        // pk is 0 outside the primary key and otherwise the position in it, from 1. The place and
        // the type kept here are those of the last such column, and are used below when there is
        // just one.
        if (cl.nEntier(2)) {
            nPrimaire = tab.size();
            nPrimaires++;
            sTypePrimaire = cl.sTexte(1);
        }
        tabTypes.push_back(cl.sTexte(1));
        tab.push_back(stRubriqueColonne(cl.sTexte(0), tabTypes.back()));
    }
    JugeTextes(tab, tabTypes);
    std::vector<std::size_t> tabSansType;
    for (std::size_t n = 0; n < tabTypes.size(); n++)
        if (tabTypes[n].empty()) tabSansType.push_back(n);
    if (!tabSansType.empty()) {
        // While rows are read to judge the untyped columns, this source is marked as being read.
        // pChercheFichier refuses marked names, which stops views that depend on each other from
        // going round without end. The mark has to be taken off again afterwards.
        m_pstSchema->tabEnLecture.push_back(m_sNom);
        bool bEcrit;
        CRequeteSqlite clLignes = m_pclBase->clPrepareLecture("SELECT * FROM " + sNomCite(m_sNom), bEcrit);
        CRequeteSqlite clVue =
            m_pclBase->clPrepare("SELECT sql FROM sqlite_schema WHERE type = 'view' AND name = ?1 COLLATE NOCASE");
        // A view gives its statement to help the judgement; for a table the query finds no row and
        // the text is empty.
        JugeCalculs(tab, tabSansType, clVue.clLie(1, m_sNom).bSuivante() ? clVue.sTexte(0) : "", clLignes);
        m_pstSchema->tabEnLecture.pop_back();
    }
    // SQLite numbers the rows of a table by its only key, when that is a plain integer.
    if (nPrimaires == 1) {
        tab[nPrimaire].nCle = CLE_UNIQUE;
        if (_wcsicmp(sLarge(sTypePrimaire).c_str(), u"INTEGER") == 0) tab[nPrimaire].nType = TYPE_IDENTIFIANT;
    }
    if (m_bVue)
        PrendDescriptions(tab);
    else
        LitCles(tab);
    // This comes after PrendDescriptions, so that a caption or a mask written for the view itself
    // replaces the one taken from its origin.
    if (m_pstSchema->bInfos) LitInfos(tab);
    return tab;
}

// What a view shows as it is stored has the caption and the mask of its item.
void CFichierSqlite::PrendDescriptions(std::vector<stRUBRIQUESOURCE>& tabRubriques)
{
    // Captions and masks of a table's items come from analyse_infos, so without that table there
    // is nothing to take over.
    if (!m_pstSchema->bInfos) return;
    bool bEcrit;
    const CRequeteSqlite cl = m_pclBase->clPrepareLecture("SELECT * FROM " + sNomCite(m_sNom), bEcrit);
    for (int i = 0; i < std::min(cl.nGetNbColonnes(), static_cast<int>(tabRubriques.size())); i++) {
        const CRequeteSqlite::stCOLONNE st = cl.stGetColonne(i);
        // A column that is computed has no table of origin and keeps its empty texts, as does one
        // whose file is being read already.
        const auto clFichier = st.sTable.empty() ? nullptr : pChercheFichier(st.sTable);
        auto* pclFichier = dynamic_cast<CSourceDonnees*>(clFichier.pclGet());
        const int n = pclFichier ? pclFichier->nCherche(sXYStringDepuisUTF8(st.sRubrique.c_str())) : -1;
        if (n < 0) continue;
        const stRUBRIQUESOURCE& stOrigine = pclFichier->tabGetRubriques()[static_cast<std::size_t>(n)];
        tabRubriques[static_cast<std::size_t>(i)].sLibelle = stOrigine.sLibelle;
        tabRubriques[static_cast<std::size_t>(i)].sMasque = stOrigine.sMasque;
    }
}

// Finds a file for a view, which may read other views, though none that waits for itself.
CTReference<IFichierGenerique> CFichierSqlite::pChercheFichier(const std::string& sNom)
{
    // Compared by bMemeMot rather than exactly, since a statement may write the name in other
    // letters than the schema does.
    const auto bEnLecture = [&](const std::string& s) { return bMemeMot(s, sNom); };
    if (std::ranges::any_of(m_pstSchema->tabEnLecture, bEnLecture)) return nullptr;
    // The file is made for this use and isn't among those that the analysis lists. It shares the
    // schema, hence the marks in tabEnLecture: if A reads B and B reads A, the search for A from
    // within B gives nullptr.
    return clCreeCompte<CFichierSqlite>(m_pstSchema, sNom, false, ULONGLONG{0});
}

// The new item is named after its components: "client" and "jour" give "client_jour". The
// components are kept as indices into the same list, which appending doesn't disturb; each must
// already be a valid index.
static void AjouteCleComposee(std::vector<stRUBRIQUESOURCE>& tabRubriques, const std::vector<WORD>& tabColonnes,
                              int nCle)
{
    stRUBRIQUESOURCE st{.nType = TYPE_CLECOMPOSEE, .nCle = nCle, .tabComposantes = tabColonnes};
    for (const WORD n : tabColonnes) st.sNom += (st.sNom.empty() ? "" : "_") + tabRubriques[n].sNom;
    tabRubriques.push_back(std::move(st));
}

// An index on one column makes a key of its item, one on several adds an item that they make up.
void CFichierSqlite::LitCles(std::vector<stRUBRIQUESOURCE>& tabRubriques)
{
    // One index with its columns in order. bNommee tells one made by CREATE INDEX, whose origin is
    // 'c', from those that SQLite makes for a UNIQUE or PRIMARY KEY constraint.
    struct stCLE
    {
        std::string sNom;
        bool bUnique, bNommee;
        std::vector<WORD> tabColonnes;
    };
    std::vector<stCLE> tabCles;
    // Gives one row for each column of each index. The order keeps the rows of one index together,
    // which the grouping by name below needs, and its columns in their sequence. Partial indexes
    // are left out, as they don't cover every row.
    CRequeteSqlite cl =
        m_pclBase->clPrepare("SELECT l.name, l.\"unique\", l.origin = 'c', i.cid FROM pragma_index_list(?1) l JOIN "
                             "pragma_index_info(l.name) i WHERE l.partial = 0 ORDER BY l.seq DESC, i.seqno");
    cl.clLie(1, m_sNom);
    while (cl.bSuivante()) {
        if (tabCles.empty() || tabCles.back().sNom != cl.sTexte(0))
            tabCles.push_back({cl.sTexte(0), cl.nEntier(1) != 0, cl.nEntier(2) != 0, {}});
        // SQLite gives a negative cid to what isn't a column: -2 for an expression becomes 65534
        // as a WORD, far beyond the number of columns, and the test below drops the whole index.
        tabCles.back().tabColonnes.push_back(static_cast<WORD>(cl.nEntier(3)));
    }
    // Taken before the loop, because composite items are appended in it and would make larger
    // numbers look like columns.
    const std::size_t nColonnes = tabRubriques.size();
    for (const stCLE& st : tabCles) {
        if (std::ranges::any_of(st.tabColonnes, [&](WORD n) { return n >= nColonnes; })) continue; // an expression
        const int nCle = st.bUnique ? CLE_UNIQUE : CLE_DOUBLONS;
        if (st.tabColonnes.size() == 1) {
            // Unique wins whatever the order of the indexes: a column with both a unique index and
            // a plain one stays CLE_UNIQUE.
            int& nActuelle = tabRubriques[st.tabColonnes[0]].nCle;
            if (nActuelle != CLE_UNIQUE) nActuelle = nCle;
            continue;
        }
        AjouteCleComposee(tabRubriques, st.tabColonnes, nCle);
        // The item takes the name of its index, because bSupprime builds DROP INDEX from the
        // item's name. A key that comes from a constraint keeps the joined names of its columns.
        if (st.bNommee) tabRubriques.back().sNom = st.sNom;
    }
    // Files are linked through keys, so that a foreign key is one, with or without an index.
    std::vector<std::vector<WORD>> tabLiens;
    // The rows of a foreign key must follow each other with seq 0 first, since that row opens a
    // new entry in tabLiens.
    CRequeteSqlite clLiens =
        m_pclBase->clPrepare("SELECT \"from\", seq FROM pragma_foreign_key_list(?1) ORDER BY id DESC, seq");
    clLiens.clLie(1, m_sNom);
    while (clLiens.bSuivante()) {
        const auto it = std::ranges::find(tabRubriques, clLiens.sTexte(0), &stRUBRIQUESOURCE::sNom);
        if (!clLiens.nEntier(1)) tabLiens.emplace_back();
        if (it != tabRubriques.end()) tabLiens.back().push_back(static_cast<WORD>(it - tabRubriques.begin()));
    }
    // A single column that has a key already keeps it. Several columns add an item unless one has
    // the same components in the same order: with an index on (b, a), a foreign key on (a, b)
    // still adds its own.
    for (const std::vector<WORD>& tab : tabLiens)
        if (tab.size() == 1 && tabRubriques[tab[0]].nCle == CLE_AUCUNE)
            tabRubriques[tab[0]].nCle = CLE_DOUBLONS;
        else if (tab.size() > 1 && !std::ranges::count(tabRubriques, tab, &stRUBRIQUESOURCE::tabComposantes))
            AjouteCleComposee(tabRubriques, tab, CLE_DOUBLONS);
}

// Spreads the rows of analyse_infos: the one with an empty rubrique goes to m_stInfos, the others
// to the item of that name. Rows for items that aren't in the list are passed over.
void CFichierSqlite::LitInfos(std::vector<stRUBRIQUESOURCE>& tabRubriques)
{
    CRequeteSqlite cl = m_pclBase->clPrepare("SELECT rubrique, libelle, masque, dimension, note, conseil FROM "
                                             "analyse_infos WHERE fichier = ?1 COLLATE NOCASE");
    cl.clLie(1, m_sNom);
    // Filled even when no row follows, so that stGetInfos doesn't query again for a file without
    // descriptions.
    m_stInfos.emplace();
    while (cl.bSuivante()) {
        const std::string sRubrique = cl.sTexte(0);
        const auto it = std::ranges::find_if(tabRubriques, [&](const stRUBRIQUESOURCE& st) {
            return _wcsicmp(sLarge(st.sNom).c_str(), sLarge(sRubrique).c_str()) == 0;
        });
        if (!sRubrique.empty() && it == tabRubriques.end()) continue;
        stRUBRIQUESOURCE& st = sRubrique.empty() ? *m_stInfos : *it;
        if (const std::string s = cl.sTexte(1); !s.empty()) st.sLibelle = sLarge(s); // else that of a view's origin
        if (const std::string s = cl.sTexte(2); !s.empty()) st.sMasque = sLarge(s);
        // Keeps the dimension between 1 and 32767: a stored 0 or -3 gives 1, a simple item, and
        // 40000 gives 32767.
        st.nDimension = static_cast<int>(std::clamp(cl.nEntier(3), 1LL, 32767LL));
        st.sNote = sLarge(cl.sTexte(4));
        st.sConseil = sLarge(cl.sTexte(5));
    }
}

// Gets what is written about the file itself, read once. Both branches below fill m_stInfos, so
// the reference returned has something behind it.
const stRUBRIQUESOURCE& CFichierSqlite::stGetInfos()
{
    if (!m_stInfos) {
        // With an empty list LitInfos skips the rows of items, so that asking for the note of a
        // file doesn't make it read its columns.
        std::vector<stRUBRIQUESOURCE> tabAucune;
        if (m_pstSchema->bInfos)
            LitInfos(tabAucune);
        else
            m_stInfos.emplace();
    }
    return *m_stInfos;
}

CTStringPL CFichierSqlite::clGetNote()
{
    const std::u16string& sNote = stGetInfos().sNote;
    return sNote.empty() ? CTStringPL() : CTStringPL(sNote.c_str());
}

// The advice decides: a file counts as obsolete as soon as its row has a text in conseil, and not
// without one.
void CFichierSqlite::GetObsolete(stOBSOLETE& stObsolete)
{
    const std::u16string& sConseil = stGetInfos().sConseil;
    stObsolete = {sConseil.empty() ? 0u : 1u, CXYString(sConseil.c_str())};
}

// A foreign key on several columns joins the composite keys that these make up.
std::vector<stLIENFICHIERS> CFichierSqlite::tabGetLiens(ULONGLONG nRubrique)
{
    // The number carries the file's identifier above the lowest 16 bits and the item's index plus
    // one in them: 0x50003 is the item with index 2 of file 5. Low bits of 0 wrap round to a huge
    // index, which the next line refuses.
    const std::size_t nIndice = (nRubrique & 0xFFFF) - 1;
    if (nRubrique >> 16 != m_nIdentifiant || nIndice >= tabGetRubriques().size()) return {};
    const stRUBRIQUESOURCE& stRubrique = tabGetRubriques()[nIndice];
    // The foreign keys of the whole database are read at the first question and kept in the schema
    // for all files, until Charge puts a new schema in its place.
    if (!m_pstSchema->tabCles) {
        m_pstSchema->tabCles.emplace();
        // A key written as "REFERENCES client" names no target column; coalesce then takes the
        // primary key column at the same position, seq from 0 against pk from 1. The order keeps
        // together the rows of one key, which the loop further down gathers.
        CRequeteSqlite cl = m_pclBase->clPrepare(
            "SELECT m.name, f.\"from\", f.\"table\", coalesce(f.\"to\", (SELECT name FROM "
            "pragma_table_info(f.\"table\") "
            "WHERE pk = f.seq + 1)), f.id FROM sqlite_schema m JOIN pragma_foreign_key_list(m.name) f WHERE m.type = "
            "'table' ORDER BY m.rowid, f.id DESC, f.seq");
        while (cl.bSuivante())
            m_pstSchema->tabCles->push_back(
                {cl.sTexte(0), cl.sTexte(1), cl.sTexte(2), cl.sTexte(3), static_cast<int>(cl.nEntier(4))});
        // A list cut short would look complete to the later calls, so it is dropped and the next
        // question reads it again.
        if (!cl.bPrete() || cl.bEchec()) { // while another program has locked them
            m_pstSchema->tabCles.reset();
            return {};
        }
    }
    const auto bMeme = [](const std::string& a, const std::string& b) {
        return _wcsicmp(sLarge(a).c_str(), sLarge(b).c_str()) == 0;
    };
    // Finds the item that stands for one end of a key: the column itself when it is alone, else
    // the composite item with these components in this order. An empty result means that there is
    // none, and the link is left out.
    const auto sComposee = [&](const std::string& sTable, const std::vector<std::string>& tabColonnes) {
        if (tabColonnes.size() == 1) return tabColonnes[0];
        CFichierSqlite clFichier(m_pstSchema, sTable, false, 0);
        const auto& tab = clFichier.tabGetRubriques();
        for (const stRUBRIQUESOURCE& st : tab)
            if (std::ranges::equal(st.tabComposantes, tabColonnes,
                                   [&](WORD n, const std::string& s) { return bMeme(tab[n].sNom, s); }))
                return st.sNom;
        return std::string();
    };
    std::vector<stLIENFICHIERS> tabLiens;
    const auto& tabCles = *m_pstSchema->tabCles;
    for (std::size_t i = 0; i < tabCles.size();) {
        const stSCHEMA::stCLEETRANGERE& st = tabCles[i];
        std::vector<std::string> tabDe, tabVers;
        // Moves i past the whole key, so that the outer loop goes from key to key. Ids are
        // numbered anew in each table, so the table has to match as well as the id.
        for (; i < tabCles.size() && tabCles[i].sTable == st.sTable && tabCles[i].nNumero == st.nNumero; i++) {
            tabDe.push_back(tabCles[i].sColonne);
            tabVers.push_back(tabCles[i].sColonneCible);
        }
        // Both can be true, for a file that refers to itself. Keys that don't touch this file are
        // dropped before sComposee, which may have to read the items of another file.
        const bool bDe = bMeme(st.sTable, m_sNom), bVers = bMeme(st.sTableCible, m_sNom);
        if (!bDe && !bVers) continue;
        const std::string sDe = sComposee(st.sTable, tabDe), sVers = sComposee(st.sTableCible, tabVers);
        if (sDe.empty() || sVers.empty()) continue;
        // Of the keys of this file, those remain that have the item asked for at one end, on
        // whichever side the file stands.
        if (!(bDe && bMeme(sDe, stRubrique.sNom)) && !(bVers && bMeme(sVers, stRubrique.sNom))) continue;
        const auto Texte = [](const std::string& s) { return sNomLiaison(sXYStringDepuisUTF8(s.c_str())); };
        // The referring side comes first, then the target: "commande.client_id REFERENCES
        // client(id)" gives commande with client_id, then client with id, in the names that
        // bindings know.
        tabLiens.push_back(
            {{{m_pstSchema->sGetNom(st.sTable), Texte(sDe)}, {m_pstSchema->sGetNom(st.sTableCible), Texte(sVers)}}});
    }
    return tabLiens;
}

// ---- The analysis ---------------------------------------------------------------------------------------------------

CAnalyseSqlite::CAnalyseSqlite(const std::string& sChemin) { Ouvre(sChemin); }
// Takes over a connection that is open already, so the state is set rather than found out, and no
// path is recorded.
CAnalyseSqlite::CAnalyseSqlite(std::shared_ptr<CBaseSqlite> pclBase) : m_eEtat(eETATBASE::Ouverte)
{
    m_pstSchema->pclBase = std::move(pclBase);
    Charge();
}

// Starts again with a new schema object; files handed out before hold the former one and its
// connection. Charge runs even if opening failed, since it empties the lists and counts the
// change.
void CAnalyseSqlite::Ouvre(const std::string& sChemin)
{
    m_sChemin = sChemin;
    m_pstSchema = std::make_shared<stSCHEMA>();
    m_eEtat = m_pstSchema->pclBase->eOuvre(m_sChemin);
    m_dwEssai = GetTickCount();
    Charge();
}

// Brings the analysis up to date with the file on disk. A database that didn't open is tried again
// after a pause, one that was replaced is opened anew, and one whose schema has another version
// has its names read again. Changes to rows alone don't alter that version.
void CAnalyseSqlite::Actualise()
{
    if (!bValide()) {
        // The unsigned difference stays right when the tick counter starts over: from 0xFFFFFF00
        // to 0x100 it is 512 ms.
        if (GetTickCount() - m_dwEssai < ATTENTE_ESSAI) return;
        // Copied before Ouvre overwrites both. Charge raises the version even for a failed
        // attempt; without putting it back, each retry with the same result would look like a
        // change.
        const auto [eEtat, nVersion] = std::pair(m_eEtat, m_nVersion);
        Ouvre(m_sChemin);
        if (m_eEtat == eEtat) m_nVersion = nVersion; // nobody needs to look again
        return;
    }
    if (pGetBase()->bRemplacee()) return Ouvre(m_sChemin); // by a copy that was kept, for instance
    CRequeteSqlite cl = pGetBase()->clPrepare("PRAGMA schema_version");
    const bool bLu = cl.bSuivante();
    if (!bLu && pGetBase()->eGetEtat() == eETATBASE::Refusee) return Ouvre(m_sChemin); // a writer was cut off
    if (!bLu)
        m_nSchema = -1; // what is read while another program has locked it isn't all there is
    else if (cl.nEntier(0) != m_nSchema)
        Charge();
}

// Only names: items are read with their file.
void CAnalyseSqlite::Charge()
{
    // Raised before the check, as a database that can't be read any more is a change too: its
    // lists are empty from here on.
    m_nVersion++;
    m_tabFichiers.clear();
    m_tabVues.clear();
    m_tabNoms.clear();
    if (!bValide()) return;
    auto pstSchema = std::make_shared<stSCHEMA>(); // files given before keep what they know
    pstSchema->pclBase = m_pstSchema->pclBase;
    m_pstSchema = std::move(pstSchema);
    CRequeteSqlite clVersion = pGetBase()->clPrepare("PRAGMA schema_version");
    m_nSchema = clVersion.bSuivante() ? clVersion.nEntier(0) : -1;
    // The underscore is escaped because LIKE takes it for any character, and "sqlite_" is the
    // prefix that SQLite reserves. noms isn't one of its built-in collations, so the connection
    // has to provide it.
    CRequeteSqlite cl = pGetBase()->clPrepare(
        "SELECT name, type = 'view', rowid FROM sqlite_schema WHERE type IN "
        "('table', 'view') AND name NOT LIKE 'sqlite\\_%' ESCAPE '\\' AND name NOT IN (SELECT name FROM "
        "pragma_table_list WHERE type = 'shadow') ORDER BY name COLLATE noms"); // without what a search needs inside
    std::vector<stRUBRIQUESOURCE> tabNoms;
    while (cl.bSuivante()) {
        const std::string sNom = cl.sTexte(0);
        // Our own tables aren't listed, but that analyse_infos exists is noted. Files created
        // earlier in this loop see the flag as well, since they hold the same schema object.
        if (std::ranges::count(TABLES_PROPRES, sNom)) {
            m_pstSchema->bInfos |= sNom == TABLE_INFOS;
            continue;
        }
        const bool bVue = cl.nEntier(1) != 0;
        (bVue ? m_tabVues : m_tabFichiers)
            .push_back(clCreeCompte<CFichierSqlite>(m_pstSchema, sNom, bVue, static_cast<ULONGLONG>(cl.nEntier(2))));
        tabNoms.push_back({.sNom = sNom});
    }
    // Tables and views are named together, so that a view whose binding name equals that of a
    // table gets a number. The item structure merely carries the two names here.
    NommePourLiaisons(tabNoms);
    for (const stRUBRIQUESOURCE& st : tabNoms) m_pstSchema->tabNoms[st.sNom] = st.sLien.c_str();
    // Should two names still give the same key, the first stays; files come before views.
    for (const CFichiers& tab : {m_tabFichiers, m_tabVues})
        for (const auto& clFichier : tab) m_tabNoms.try_emplace(sCleNom(clFichier->sGetNom()), clFichier);
}

// Empty when all is well. A database that opened but whose schema couldn't be read, which
// m_nSchema below 0 shows, is told as locked although its state says open.
CXYString CAnalyseSqlite::sGetErreur()
{
    const bool bVerrouillee = bValide() && m_nSchema < 0; // since it was opened
    if (bValide() && !bVerrouillee) return {};
    const UINT nTexte = m_eEtat == eETATBASE::Absente                       ? TEXTEANALYSE_ABSENTE
                        : m_eEtat == eETATBASE::Verrouillee || bVerrouillee ? TEXTEANALYSE_VERROUILLEE
                        : m_eEtat == eETATBASE::Abimee                      ? TEXTEANALYSE_ABIMEE
                                                                            : TEXTEANALYSE_REFUSEE;
    return CXYString(sTexteHote(nTexte, sLarge(m_sChemin).c_str()).c_str());
}

CTReference<IFichierGenerique> CAnalyseSqlite::pGetFichier(WORD nIndice)
{
    return nIndice < m_tabFichiers.size() ? CTReference<IFichierGenerique>(m_tabFichiers[nIndice]) : nullptr;
}

CTReference<IFichierGenerique> CAnalyseSqlite::pGetVue(WORD nIndice)
{
    return nIndice < m_tabVues.size() ? CTReference<IFichierGenerique>(m_tabVues[nIndice]) : nullptr;
}

// With bVue only a view is accepted; without it the search finds tables and views alike.
CTReference<IFichierGenerique> CAnalyseSqlite::pCherche(const CXYString& sNom, bool bVue)
{
    const auto it = m_tabNoms.find(sCleNom(sNom));
    if (it == m_tabNoms.end() || (bVue && it->second->nGetGenre() != GENREFICHIER_VUE)) return nullptr;
    return CTReference<IFichierGenerique>(it->second);
}

// ---- Changes --------------------------------------------------------------------------------------------------------

CFichierSqlite* CAnalyseSqlite::pTrouve(const CXYString& sChemin) const
{
    const std::u16string s = sChemin.sGetChaine();
    // "client.nom" is looked up as "client"; without a point, the whole path is the file's name.
    // The pointer belongs to the reference in m_tabNoms and lasts until Charge clears the lists,
    // unless somebody else holds the file.
    const auto it = m_tabNoms.find(sCleNom(CXYString(s.substr(0, s.find(u'.')).c_str())));
    return it == m_tabNoms.end() ? nullptr : it->second.pclGet();
}

// Splits "file.item" at the first point and gives both names as the database writes them. For a
// file alone sRubrique isn't touched, so callers pass it empty and tell the two cases apart by
// that. False when the file or the item is unknown.
bool CAnalyseSqlite::bSepare(const CXYString& sChemin, std::string& sFichier, std::string& sRubrique, bool& bVue)
{
    const std::u16string s = sChemin.sGetChaine();
    const std::size_t nPoint = s.find(u'.');
    CFichierSqlite* pclFichier = pTrouve(sChemin);
    if (!pclFichier) return false;
    sFichier = pclFichier->sGetNomBase();
    bVue = pclFichier->nGetGenre() == GENREFICHIER_VUE;
    if (nPoint == s.npos) return true;
    const int n = pclFichier->nCherche(CXYString(s.substr(nPoint + 1).c_str()));
    if (n >= 0) sRubrique = pclFichier->tabGetRubriques()[n].sNom;
    return n >= 0;
}

// Makes a change on a connection of its own, entirely or not at all. With fEssai the caller is
// shown the changed database before everything is rolled back, so that a trial tells what a real
// change would give and leaves nothing behind.
bool CAnalyseSqlite::bChange(const std::function<bool(CBaseSqlite&)>& fChange, CXYString& sErreur, const CEssai& fEssai)
{
    CBaseSqlite clBase;
    const eETATBASE eEtat = clBase.eOuvre(m_sChemin, true);
    const auto bTermine = [&] {
        if (fEssai) fEssai(clBase);
        return clBase.bExecute(fEssai ? "ROLLBACK" : "COMMIT");
    };
    // BEGIN IMMEDIATE takes the right to write at once, rather than halfway through fChange. The
    // chain stops at the first failure, so nothing is committed and no trial is shown after a
    // change that didn't succeed.
    if (eEtat == eETATBASE::Ouverte && clBase.bExecute("BEGIN IMMEDIATE") && fChange(clBase) && bTermine()) {
        if (!fEssai) Charge(); // our own tables tell of items, too, and their rows don't count as the schema
        return true;
    }
    // Being locked can show at the opening or at a later statement, hence the two tests.
    const bool bVerrou = eEtat == eETATBASE::Verrouillee || clBase.eGetEtat() == eETATBASE::Verrouillee;
    sErreur =
        clBase.bOuverte() && !bVerrou
            ? sXYStringDepuisUTF8(clBase.sGetErreur().c_str())
            : CXYString(sTexteHote(bVerrou ? TEXTEANALYSE_VERROUILLEE : TEXTEANALYSE_REFUSEE, sLarge(m_sChemin).c_str())
                            .c_str());
    // This comes after the message was taken, because another statement can replace it. Its result
    // isn't used: there may be no transaction, if BEGIN itself failed.
    clBase.bExecute("ROLLBACK");
    return false;
}

namespace {
// Runs a statement on each of our own tables that there is: ?1 is the file, ?2 the item.
bool bMetAJourPropres(CBaseSqlite& clBase, const std::string& sDebut, const std::string& sFin,
                      std::span<const std::string> tabValeurs)
{
    // A table that doesn't exist has nothing to update and counts as done. The values are bound in
    // their order from ?1, so sFin must use the numbers that match tabValeurs.
    return std::ranges::all_of(TABLES_PROPRES, [&](const char* pszTable) {
        CRequeteSqlite clExiste = clBase.clPrepare("SELECT 1 FROM sqlite_schema WHERE name = ?1");
        if (!clExiste.clLie(1, pszTable).bSuivante()) return true;
        CRequeteSqlite cl = clBase.clPrepare(sDebut + pszTable + sFin);
        for (int i = 1; const std::string& s : tabValeurs) cl.clLie(i++, s);
        // These statements give no rows, so the result of the step says nothing; whether they
        // worked is read from the statement itself.
        cl.bSuivante();
        return cl.bPrete() && !cl.bEchec();
    });
}

// Why an item or a file has to stay, or to keep its name. The database says it in English, with the name of what
// needs it.
CXYString sMotifRefus(const CXYString& sChemin, const CXYString& sErreur, UINT nBesoin)
{
    // Recognises SQLite's messages by their wording and returns unchanged what it doesn't know.
    // nBesoin is the text to use when something else still needs the element.
    const std::u16string s = sErreur.sGetChaine();
    const auto sTexte = [&](UINT nTexte, const std::u16string& sAutre = {}) {
        return CXYString(sTexteHote(nTexte, sChemin, sAutre.c_str()).c_str());
    };
    if (s.find(u"foreign key") != s.npos) return sTexte(TEXTEANALYSE_ESTLIEN);
    // Tested before "cannot ", since "cannot drop PRIMARY KEY column" begins that way too and
    // would get the less exact text.
    if (s.find(u"PRIMARY KEY") != s.npos || s.find(u"UNIQUE") != s.npos) return sTexte(TEXTEANALYSE_ESTCLE);
    if (s.starts_with(u"cannot ")) { // of the items of a search, or of the only one
        const std::u16string sElement = sChemin.sGetChaine();
        return sTexte(nBesoin, sElement.substr(0, sElement.find(u'.')));
    }
    constexpr std::u16string_view DEBUT = u"error in ";
    if (!s.starts_with(DEBUT)) return sErreur;
    // In "error in view v_ventes after drop column: no such column: prix" the kind starts at 9,
    // the name at 14, and " after drop column" at 22, which leaves "v_ventes".
    const std::size_t nNom = s.find(u' ', DEBUT.size()) + 1, // "index", "view" stand before it
        nFin = std::min({s.find(u" after drop column"), s.find(u" after rename"), s.find(u": ")});
    if (nFin == s.npos || nNom > nFin) return sErreur;
    const std::u16string sNom = s.substr(nNom, nFin - nNom);
    // A space at nFin means one of the "after" forms, so the change is to blame; so it is when the
    // table reported missing is the very one concerned. Other messages tell of a fault of the
    // element's own, translated below.
    if (s[nFin] == u' ' || s.ends_with(u": no such table: main." + std::u16string(sChemin.sGetChaine())))
        return sTexte(nBesoin, sNom);
    // What is named there couldn't be read before, for a reason of its own.
    return CXYString((u"<" + sNom + u"> : " + sLarge(sTraduitErreur(s8Bits(s.substr(nFin + 2))))).c_str());
}

// A search may keep no texts of its own, and read them from a file by its name and by those of its items: the database
// only finds out when somebody searches.
std::vector<CXYString> tabGetRecherchesPerdues(CBaseSqlite& clBase)
{
    std::vector<CXYString> tab;
    CRequeteSqlite cl = clBase.clPrepare("SELECT name FROM sqlite_schema WHERE sql LIKE 'CREATE VIRTUAL %'");
    while (cl.bSuivante()) {
        CRequeteSqlite clRecherche = clBase.clPrepare("SELECT * FROM " + sNomCite(cl.sTexte(0)) + " LIMIT 1");
        // Whether a row comes doesn't matter, as a search may be empty: a failure is what counts.
        // It is worded like SQLite's own messages, so that sMotifRefus can take the name out of
        // it.
        clRecherche.bSuivante();
        if (!clRecherche.bPrete() || clRecherche.bEchec())
            tab.push_back(sXYStringDepuisUTF8(("error in table " + cl.sTexte(0) + " after rename").c_str()));
    }
    return tab;
}

// A fault that wasn't there before; empty without any.
CXYString sNouveauDefaut(const std::vector<CXYString>& tabAvant, const std::vector<CXYString>& tabApres)
{
    // Compares texts exactly. What was broken before the change is in both lists and doesn't
    // prevent it; the first text found only afterwards is returned.
    const auto it =
        std::ranges::find_if(tabApres, [&](const CXYString& s) { return !std::ranges::count(tabAvant, s); });
    return it == tabApres.end() ? CXYString() : *it;
}
} // namespace

bool CAnalyseSqlite::bRenomme(const CXYString& sChemin, const CXYString& sNouveau, CXYString& sErreur,
                              const CEssai& fEssai)
{
    const auto Refuse = [&](UINT nTexte, const CXYString& s) {
        sErreur = sTexteHote(nTexte, s).c_str();
        return false;
    };
    std::string sFichier, sRubrique;
    bool bVue = false;
    if (!bSepare(sChemin, sFichier, sRubrique, bVue)) return Refuse(TEXTEANALYSE_INCONNU, sChemin);
    if (bVue) return Refuse(TEXTEANALYSE_VUE, sChemin);
    if (!bNomAnalysePossible(sNouveau.sGetChaine())) return Refuse(TEXTEANALYSE_NOM, sNouveau);
    // The new name has no point, as was checked just before, so pTrouve takes all of it for a
    // file's name.
    CFichierSqlite *pclFichier = pTrouve(sChemin), *pclPris = pTrouve(sNouveau);
    const int nPrise = sRubrique.empty() ? -1 : pclFichier->nCherche(sNouveau);
    const int nActuelle = sRubrique.empty() ? -1 : pclFichier->nCherche(sXYStringDepuisUTF8(sRubrique.c_str()));
    // Finding the element itself under the new name isn't a clash: "client" may become "Client".
    if (sRubrique.empty() ? pclPris && pclPris != pclFichier : nPrise >= 0 && nPrise != nActuelle)
        return Refuse(TEXTEANALYSE_PRIS, sNouveau);
    if (nActuelle >= 0 && !pclFichier->tabGetRubriques()[nActuelle].tabComposantes.empty())
        return Refuse(TEXTEANALYSE_CLECOMPOSEE, sChemin);
    // Set inside the change but needed after it: when it isn't empty, the SQL worked and it was
    // the check of the searches that refused.
    CXYString sManque;
    const bool bRenomme = bChange(
        [&](CBaseSqlite& clBase) {
            const std::string sNom = sUtf8(sNouveau);
            // Taken before the renaming, to have something to compare with.
            const std::vector<CXYString> tabAvant = tabGetRecherchesPerdues(clBase);
            const auto bNomme = [&](const std::string& sDe, const std::string& sVers) {
                return clBase.bExecute("ALTER TABLE " + sNomCite(sDe) + " RENAME " + sVers);
            };
            const auto bRecherches = [&] {
                sManque = sNouveauDefaut(tabAvant, tabGetRecherchesPerdues(clBase));
                return sManque.bEstVide();
            };
            // What is left of a file or an item that another program deleted gives way.
            if (sRubrique.empty()) {
                // The database takes the same name in other letters for another file's.
                constexpr const char* PROVISOIRE = "analyse_provisoire";
                // After the two renamings, rows left under the new name are deleted before ours
                // take it. The second condition spares our own when only the case changes: from
                // client to Client nothing is deleted, and the update rewrites the rows.
                return bNomme(sFichier, std::string("TO ") + PROVISOIRE) &&
                       bNomme(PROVISOIRE, "TO " + sNomCite(sNom)) && bRecherches() &&
                       bMetAJourPropres(clBase, "DELETE FROM ",
                                        " WHERE fichier = ?2 COLLATE NOCASE AND fichier <> ?1 COLLATE NOCASE",
                                        std::array{sFichier, sNom}) &&
                       bMetAJourPropres(clBase, "UPDATE ", " SET fichier = ?2 WHERE fichier = ?1 COLLATE NOCASE",
                                        std::array{sFichier, sNom});
            }
            // A row left in analyse_infos under the new item name would break its primary key; OR
            // REPLACE removes it in favour of the one that is renamed.
            return bNomme(sFichier, "COLUMN " + sNomCite(sRubrique) + " TO " + sNomCite(sNom)) && bRecherches() &&
                   bMetAJourPropres(
                       clBase, "UPDATE OR REPLACE ",
                       " SET rubrique = ?3 WHERE fichier = ?1 COLLATE NOCASE AND rubrique = ?2 COLLATE NOCASE",
                       std::array{sFichier, sRubrique, sNom});
        },
        sErreur, fEssai);
    if (!bRenomme && std::u16string_view(sErreur.sGetChaine()).starts_with(u"there is already another"))
        return Refuse(TEXTEANALYSE_PRIS, sNouveau); // by an index
    // Prefers the fault found by the check, since the database reported no error of its own in
    // that case.
    if (!bRenomme) sErreur = sMotifRefus(sChemin, sManque.bEstVide() ? sErreur : sManque, TEXTEANALYSE_NOMNECESSAIRE);
    return bRenomme;
}

namespace {
// What is wrong with views and triggers, as the database says it: it looks at all of them when it renames, but for the
// items that triggers write, which it only looks for when they are to run.
std::vector<CXYString> tabGetDefauts(CBaseSqlite& clBase)
{
    // Lists what is broken now; bSupprime calls it before and after its change and compares. The
    // faults are put into the wording that sMotifRefus understands.
    std::vector<CXYString> tab = tabGetRecherchesPerdues(clBase);
    // Renaming a table made for the purpose has SQLite go through the views and triggers. The
    // savepoint undoes this without ending the transaction around it, and the error is read before
    // the rollback can replace it.
    if (!clBase.bExecute("SAVEPOINT essai; CREATE TABLE analyse_essai (a); ALTER TABLE analyse_essai RENAME TO "
                         "analyse_essayee"))
        tab.push_back(sXYStringDepuisUTF8(clBase.sGetErreur().c_str()));
    clBase.bExecute("ROLLBACK TO essai; RELEASE essai");
    const auto Signale = [&](const char* pszGenre, const std::string& sNom) {
        tab.push_back(sXYStringDepuisUTF8(
            (std::string("error in ") + pszGenre + ' ' + sNom + " after drop column: " + clBase.sGetErreur()).c_str()));
    };
    clBase.AccepteTextesCites(false); // else it doesn't miss a name in double quotes
    CRequeteSqlite clVue = clBase.clPrepare("SELECT name FROM sqlite_schema WHERE type = 'view'");
    // Preparing is enough: it resolves the names that the view uses, without reading a row.
    while (clVue.bSuivante())
        if (!clBase.clPrepare("SELECT * FROM " + sNomCite(clVue.sTexte(0))).bPrete()) Signale("view", clVue.sTexte(0));
    // Preparing a statement also compiles the triggers that it would fire, so nothing is run. The
    // UPDATE sets each ordinary column to itself, to reach triggers on certain columns as well. A
    // statement that the table can't take, such as an INSERT into a view with just a DELETE
    // trigger, fails before and after alike and so isn't seen as new.
    CRequeteSqlite cl = clBase.clPrepare(
        "SELECT name, printf('INSERT INTO \"%w\" DEFAULT VALUES', tbl_name), printf('DELETE FROM \"%w\"', tbl_name), "
        "(SELECT printf('UPDATE \"%w\" SET ', tbl_name) || group_concat(printf('\"%w\" = \"%w\"', c.name, c.name)) "
        "FROM pragma_table_xinfo(tbl_name) c WHERE hidden = 0) FROM sqlite_schema WHERE type = 'trigger'");
    constexpr int NB_EVENEMENTS = 3;
    while (cl.bSuivante())
        for (int i = 1; i <= NB_EVENEMENTS; i++)
            if (!clBase.clPrepare(cl.sTexte(i)).bPrete()) Signale("trigger", cl.sTexte(0));
    // Has to be put back, as the caller goes on with this connection.
    clBase.AccepteTextesCites(true);
    return tab;
}

// The database keeps an item while an index names it: one on this item alone goes with it, unless other files refer to
// the item.
std::string sSqlSansIndex(CBaseSqlite& clBase, const std::string& sFichier, const std::string& sRubrique)
{
    // Gives a row of DROP INDEX statements to run ahead of the DROP COLUMN, or nothing. Indexes of
    // UNIQUE and PRIMARY KEY constraints are left out, as DROP INDEX can't remove them; SQLite
    // then refuses to drop the column and sMotifRefus says that it is a key.
    CRequeteSqlite cl = clBase.clPrepare(
        "SELECT group_concat(printf('DROP INDEX \"%w\";', l.name), '') FROM pragma_index_list(?1) l "
        "WHERE l.origin = 'c' AND (SELECT count(*) = 1 AND min(i.name) = ?2 COLLATE NOCASE "
        "FROM pragma_index_info(l.name) i) AND NOT EXISTS (SELECT 1 FROM sqlite_schema m JOIN "
        "pragma_foreign_key_list(m.name) f ON f.\"table\" = ?1 COLLATE NOCASE AND f.\"to\" = ?2 COLLATE NOCASE)");
    return cl.clLie(1, sFichier).clLie(2, sRubrique).bSuivante() ? cl.sTexte(0) : std::string();
}
} // namespace

bool CAnalyseSqlite::bSupprime(const CXYString& sChemin, CXYString& sErreur, const CEssai& fEssai)
{
    std::string sFichier, sRubrique;
    bool bVue = false;
    if (!bSepare(sChemin, sFichier, sRubrique, bVue)) {
        sErreur = sTexteHote(TEXTEANALYSE_INCONNU, sChemin).c_str();
        return false;
    }
    // Nothing could be added to a file that refers to one that is gone.
    const CXYString sLie = sCherche(
        "SELECT group_concat(name, ', ') FROM (SELECT DISTINCT m.name FROM sqlite_schema m JOIN "
        "pragma_foreign_key_list(m.name) f ON f.\"table\" = ?1 COLLATE NOCASE WHERE ?2 = '' AND m.name <> ?1 COLLATE "
        "NOCASE ORDER BY m.name)",
        sChemin);
    // The names are those of other files that refer to this one. The query looks for them when a
    // whole file goes, as ?2 is then empty; a file that refers to itself may be deleted.
    if (!sLie.bEstVide()) {
        sErreur = sTexteHote(TEXTEANALYSE_REFERENCE, sChemin, sLie).c_str();
        return false;
    }
    const auto bCle = [&] { // on several items
        const auto& tab = pTrouve(sChemin)->tabGetRubriques();
        const auto it = std::ranges::find(tab, sRubrique, &stRUBRIQUESOURCE::sNom);
        return it != tab.end() && !it->tabComposantes.empty();
    };
    // A composite item isn't a column but stands for an index, so it goes with that index. Where
    // it comes from a constraint or a foreign key no index has its name, and the error becomes the
    // text that says it is a key.
    if (!sRubrique.empty() && bCle()) {
        const std::string sSql = "DROP INDEX " + sNomCite(sRubrique);
        if (bChange([&](CBaseSqlite& clBase) { return clBase.bExecute(sSql); }, sErreur, fEssai)) return true;
        if (sErreur.nCherche(u"no such index") >= 0) sErreur = sTexteHote(TEXTEANALYSE_ESTCLE, sChemin).c_str();
        return false;
    }
    // Nor could anything be renamed while a view reads what is gone, or be added where a trigger writes it.
    CXYString sManque;
    const bool bSupprimee = bChange(
        [&](CBaseSqlite& clBase) {
            std::string sSql = (bVue ? "DROP VIEW " : "DROP TABLE ") + sNomCite(sFichier);
            if (!sRubrique.empty())
                sSql = sSqlSansIndex(clBase, sFichier, sRubrique) + "ALTER TABLE " + sNomCite(sFichier) +
                       " DROP COLUMN " + sNomCite(sRubrique);
            // The state before must be taken ahead of the statement, in the same transaction, so
            // that both lists differ by nothing but this change.
            const std::vector<CXYString> tabAvant = tabGetDefauts(clBase);
            if (!clBase.bExecute(sSql)) return false;
            sManque = sNouveauDefaut(tabAvant, tabGetDefauts(clBase));
            // An empty ?2 removes the descriptions of the file and of its items together;
            // otherwise just those of the one item go.
            return sManque.bEstVide() &&
                   bMetAJourPropres(clBase, "DELETE FROM ",
                                    " WHERE fichier = ?1 COLLATE NOCASE AND (?2 = '' OR rubrique = ?2 COLLATE NOCASE)",
                                    std::array{sFichier, sRubrique});
        },
        sErreur, fEssai);
    if (!bSupprimee) sErreur = sMotifRefus(sChemin, sManque.bEstVide() ? sErreur : sManque, TEXTEANALYSE_SERTENCORE);
    return bSupprimee;
}

bool CAnalyseSqlite::bChangeType(const CXYString& sChemin, const CXYString& sType, CXYString& sErreur,
                                 const CEssai& fEssai, CXYString* psAbime)
{
    const std::string sVoulu = sUtf8(sType);
    std::string sFichier, sRubrique;
    bool bVue = false;
    // The database numbers records by an INTEGER alone, and keeps more for a search than what the table shows.
    const auto bFixe = [&] {
        // The name comes from this same list through bSepare, so the search finds it. An INTEGER
        // key may be given INTEGER again but nothing else, and items of virtual tables keep their
        // type.
        const auto& tab = pTrouve(sChemin)->tabGetRubriques();
        const auto it = std::ranges::find(tab, sRubrique, &stRUBRIQUESOURCE::sNom);
        return (it->nType == TYPE_IDENTIFIANT && _wcsicmp(sType.sGetChaine(), u"INTEGER") != 0) ||
               !sCherche("SELECT 1 FROM sqlite_schema WHERE name = ?1 AND sql LIKE 'CREATE VIRTUAL %'", sChemin)
                    .bEstVide();
    };
    // The order matters: bFixe takes for granted that the file exists and that an item was named,
    // which the first test makes sure of. 0 means that nothing stands against the change.
    const UINT nRefus = !bSepare(sChemin, sFichier, sRubrique, bVue) || sRubrique.empty() ? TEXTEANALYSE_INCONNU
                        : bVue                                                            ? TEXTEANALYSE_VUE
                        : !bTypePossible(sVoulu)                                          ? TEXTEANALYSE_TYPE
                        : bFixe()                                                         ? UINT{TEXTEANALYSE_TYPEFIXE}
                                                                                          : 0;
    if (nRefus) {
        sErreur = sTexteHote(nRefus, nRefus == TEXTEANALYSE_TYPE ? sType : sChemin).c_str();
        return false;
    }
    std::string sAbime;
    const bool bFait =
        bChange([&](CBaseSqlite& clBase) { return bChangeTypeColonne(clBase, sFichier, sRubrique, sVoulu, sAbime); },
                sErreur, fEssai);
    // Handed over whether the change worked or not; a caller that doesn't want it passes null.
    if (psAbime) *psAbime = sXYStringDepuisUTF8(sAbime.c_str());
    const std::u16string_view sMotif = sErreur.sGetChaine();
    const auto bDit = [&](std::u16string_view s) { return sMotif.find(s) != sMotif.npos; };
    // Messages about values or types that a table won't take, such as "cannot store TEXT value in
    // INTEGER column", become one text that names the item and the type. Other errors are passed
    // on as they are.
    if (!bFait && (bDit(u"constraint failed") || bDit(u"datatype mismatch") || bDit(u"cannot store") ||
                   bDit(u"unknown datatype")))
        sErreur = sTexteHote(TEXTEANALYSE_VALEURS, sChemin, sType.sGetChaine()).c_str();
    return bFait;
}

// The value of eTexte is the index here, so the names must stand in the order of the enumeration.
// They go into the SQL text itself, which bound parameters can't do for a column name.
static const char* pszColonne(CAnalyseSqlite::eTEXTE eTexte)
{
    static constexpr const char* s_tabColonnes[] = {"libelle", "masque", "note"};
    return s_tabColonnes[static_cast<int>(eTexte)];
}

// Runs a query with the file as ?1 and the item as ?2, and returns the first column of its first
// row. An unknown path, no row and an empty value all give an empty string, so callers can't tell
// them apart.
CXYString CAnalyseSqlite::sCherche(const std::string& sSql, const CXYString& sChemin)
{
    std::string sFichier, sRubrique;
    bool bVue = false;
    if (!bSepare(sChemin, sFichier, sRubrique, bVue)) return {};
    CRequeteSqlite cl = pGetBase()->clPrepare(sSql);
    return cl.clLie(1, sFichier).clLie(2, sRubrique).bSuivante() ? sXYStringDepuisUTF8(cl.sTexte(0).c_str())
                                                                 : CXYString();
}

// Gives what was written for this very element. A caption that a view takes over from its origin
// isn't stored there and so doesn't appear.
CXYString CAnalyseSqlite::sGetDescription(const CXYString& sChemin, eTEXTE eTexte)
{
    return sCherche(std::string("SELECT ") + pszColonne(eTexte) +
                        " FROM analyse_infos WHERE fichier = ?1 COLLATE NOCASE AND rubrique = ?2 COLLATE NOCASE",
                    sChemin);
}

// The type as it was declared, such as "VARCHAR(40)". It is empty for a file without an item and
// for a composite key, which isn't a column.
CXYString CAnalyseSqlite::sGetType(const CXYString& sRubrique)
{
    return sCherche("SELECT type FROM pragma_table_info(?1) WHERE name = ?2 COLLATE NOCASE", sRubrique);
}

bool CAnalyseSqlite::bDecrit(const CXYString& sChemin, eTEXTE eTexte, const CXYString& sTexte, CXYString& sErreur,
                             const CEssai& fEssai)
{
    const std::string sColonne = pszColonne(eTexte);
    std::string sFichier, sRubrique;
    bool bVue = false;
    if (!bSepare(sChemin, sFichier, sRubrique, bVue)) {
        sErreur = sTexteHote(TEXTEANALYSE_INCONNU, sChemin).c_str();
        return false;
    }
    return bChange(
        [&](CBaseSqlite& clBase) {
            // Created within the same transaction, so that a trial doesn't leave an empty table
            // behind. After a real change Charge finds the table and sets bInfos.
            if (!bPrepareInfosAnalyse(clBase)) return false;
            // Touches the one column: describing the note of an item keeps its caption and mask.
            // An empty text is stored as such, and LitInfos then leaves a view's item the caption
            // or mask of its origin.
            CRequeteSqlite cl =
                clBase.clPrepare("INSERT INTO analyse_infos (fichier, rubrique, " + sColonne +
                                 ") VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET " + sColonne + " = ?3");
            cl.clLie(1, sFichier).clLie(2, sRubrique).clLie(3, sUtf8(sTexte)).bSuivante();
            return cl.bPrete() && !cl.bEchec();
        },
        sErreur, fEssai);
}
