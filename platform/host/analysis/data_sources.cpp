/*
 * Presents tables and SQL queries of a SQLite database as sources with typed items, and reads
 * their rows as texts. The list of items is read on first use, then given names for links and,
 * where nothing is declared, decimals judged from the data. A query derives its items from its
 * prepared statement, and its parameters and sort order are filled by that same reading, so their
 * getters ask for the items first. For rows, the item names, keys, condition and order become one
 * SELECT around what sGetTable returns, which for a query is its own text in parentheses.
 */
#include "platform/host/analysis/data_sources.h"

#include "base/containers/name_tables.h"
#include "base/text/durations.h"
#include "binding/model/item_types.h"
#include "module/services/resource_strings.h"
#include "platform/host/analysis/computed_items.h"
#include "platform/host/analysis/query_texts.h"
#include "platform/host/analysis/stored_files.h"
#include "platform/host/interface/project/binary_memo.h"
#include "platform/host/interface/project/item_captions.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <charconv>

namespace {
// How declared types begin, the longer ones first where they begin alike; others have one of them inside, as
// "MEDIUMINT" and "LONGTEXT".
constexpr struct
{
    // In capitals, since the declared type is converted before it is compared.
    std::string_view sDebut;
    int nType;
    int nGenreMemo = GENREMEMO_IMAGE;
} TYPESDECLARES[] = {{"BOOL", 37},
                     {"BIT", 37},
                     {"TINYINT", 4},
                     {"SMALLINT", 3},
                     {"BIGINT", 25},
                     {"BIG INT", 25},
                     {"INTERVAL", 35},
                     {"INT", 5},
                     {"REAL", 7},
                     {"DOUBLE", 7},
                     {"FLOAT", 7},
                     {"DEC", 41},
                     {"NUM", 41},
                     {"MONEY", 17},
                     {"CURRENCY", 17},
                     {"DATETIME", 34},
                     {"TIMESTAMP", 34},
                     {"DATE", 14},
                     {"TIME", 11},
                     {"DURATION", 35},
                     {"UUID", 44},
                     {"JSON", 48},
                     {"BLOB", 30},
                     {"BINARY", 30},
                     {"SOUNDBLOB", 30, GENREMEMO_SON},
                     {"OLEBLOB", 30, GENREMEMO_DOCUMENT},
                     {"OTHERBLOB", 30, GENREMEMO_AUTRE},
                     {"CHAR", 39},
                     {"VARCHAR", 39},
                     {"NCHAR", 39},
                     {"NVARCHAR", 39},
                     {"TEXT", 40},
                     {"CLOB", 40}};
// The same numbers as in the table above; a change there has to be made here too.
constexpr int TYPE_REEL = 7, TYPE_HEURE = 11, TYPE_DATE = 14, TYPE_DATEHEURE = 34, TYPE_DUREE = 35, TYPE_BOOLEEN = 37,
              TYPE_CHAINE = 39, TYPE_MEMO = 40, TYPE_DECIMAL = 41;

std::string sMajuscules(std::string s)
{
    // Bytes above 127 stay as they are, so UTF-8 names inside a type aren't damaged.
    std::ranges::transform(s, s.begin(), [](unsigned char c) { return c >= 'a' && c <= 'z' ? c - 32 : c; });
    return s;
}

// "0830", which the database may keep as the number 830.
std::string sHeure(std::string s)
{
    constexpr std::size_t HHMM = 4, HHMMSS = 6, HHMMSSCC = 8;
    // "8:30:00" lacks the zero that "08:30:00" has.
    if (s.find(':') == 1) return "0" + s;
    if (s.empty() || s.size() > HHMMSSCC || s.find_first_not_of("0123456789") != s.npos) return s;
    // At least four digits, then an even count: "830" becomes "0830" and "83000" becomes "083000".
    // The resize that follows adds missing seconds or cuts off hundredths, so that "0830" ends as
    // "08:30:00".
    s.insert(0, s.size() < HHMM ? HHMM - s.size() : s.size() % 2, '0');
    s.resize(HHMMSS, '0');
    return s.substr(0, 2) + ":" + s.substr(2, 2) + ":" + s.substr(4);
}

// Times are "08:30:00" and durations "26:15:00", whatever form the database has for them.
CXYString sValeur(const CRequeteSqlite& cl, int nColonne, int nType)
{
    if (cl.bOctets(nColonne)) return sValeurOctets(cl.sOctets(nColonne));
    const std::string s = cl.sTexte(nColonne);
    double dSecondes = 0;
    if (nType == TYPE_DUREE && !s.empty()) {
        const auto stLu = std::from_chars(s.data(), s.data() + s.size(), dSecondes);
        // The whole text has to be a number. "26:15:00" stops the reading at its first colon and
        // is passed on as it is stored.
        if (stLu.ec == std::errc() && stLu.ptr == s.data() + s.size()) return sDuree(dSecondes).c_str();
    }
    return sXYStringDepuisUTF8((nType == TYPE_HEURE ? sHeure(s) : s).c_str());
}

// A caption as it is stored: "001Nom|004Name" for several languages, else the same for all of them.
CTStringPL clSepareLangues(const std::u16string& sLibelle)
{
    constexpr std::size_t NUMERO = 3; // digits of a language, which begin with a zero
    // A caption of three characters or fewer, or one that begins with another digit than zero,
    // such as "24 heures", counts as plain text.
    const bool bNumero =
        sLibelle.size() > NUMERO && sLibelle[0] == u'0' &&
        std::all_of(sLibelle.begin(), sLibelle.begin() + NUMERO, [](char16_t c) { return c >= u'0' && c <= u'9'; });
    return bNumero ? CTStringPL(sLibelle.c_str()) : CTStringPL();
}

CXYString sLibelleCourant(const std::u16string& sLibelle)
{
    // psz may point into cl, which therefore has to live until the result is built.
    const CTStringPL cl = clSepareLangues(sLibelle);
    const char16_t* psz = cl.nGetNb() ? cl.pszGetTexteDisponible(nullptr, 0) : sLibelle.c_str();
    return psz ? CXYString(psz) : CXYString();
}

// An item of a source. It keeps the source, whose data it reads.
class CRubriqueDonnees : public CImplAddRefRelease<IRubriqueGenerique>, public IRubriqueMultilingue, public IMemoBinaire
{
public:
    // The item keeps a copy of its description, which doesn't depend on the list of the source
    // afterwards. An index out of range throws in at().
    CRubriqueDonnees(CSourceDonnees& clSource, int nIndice)
        : m_clSource(&clSource), m_st(clSource.tabGetRubriques().at(nIndice)), m_nIndice(nIndice)
    {
    }
    int nGetGenreFichier() override { return m_clSource->nGetGenre(); }
    ULONGLONG nGetIdentifiant() override
    {
        const ULONGLONG nSource = m_clSource->nGetIdentifiant();
        // The low 16 bits hold the index plus one, so that the first item differs from the bare
        // shifted number: source 5 and index 2 give 5 * 65536 + 3 = 327683. A source without an
        // identifier gives 0 for its items as well.
        return nSource ? nSource << 16 | (m_nIndice + 1) : 0;
    }
    WORD nGetNumero() override { return static_cast<WORD>(m_nIndice); }
    CXYString sGetNom() override { return m_st.sLien.c_str(); }
    CXYString sGetLibelle() override
    {
        // Without a caption, the real column name is shown where the name for links had to differ
        // from it; where both are alike the caption stays empty.
        return m_st.sLibelle.empty() && sGetNom() != sGetColonne() ? sGetColonne() : sLibelleCourant(m_st.sLibelle);
    }
    CTStringPL clGetLibelles() override { return clSepareLangues(m_st.sLibelle); }
    CTStringPL clGetNote() override { return m_st.sNote.empty() ? CTStringPL() : CTStringPL(m_st.sNote.c_str()); }
    WORD nGetType() override { return static_cast<WORD>(m_st.nType); }
    int nGetGenreMemo() override { return m_st.nGenreMemo; }
    WORD nGetTypeLangage() override
    {
        const CInfoType* pst = pGetInfoTypeRubrique(m_st.nType);
        return pst ? pst->nTypeLangage : 0;
    }
    WORD nGetTailleOctets() override
    {
        const CInfoType* pst = pGetInfoTypeRubrique(m_st.nType);
        // The declared length goes before the size that the type has by itself.
        return static_cast<WORD>(m_st.nTaille ? m_st.nTaille : pst ? pst->nTaille : 0);
    }
    CXYString sGetFormat() override { return CXYString(m_st.sMasque.c_str()); }
    stFORMATRUBRIQUE stGetFormat() override
    {
        return {static_cast<WORD>(m_st.nTaille), static_cast<BYTE>(m_st.nEntiers), static_cast<BYTE>(m_st.nDecimales)};
    }
    WORD nGetGenreCle() override { return static_cast<WORD>(m_st.nCle); }
    short nGetDimension() override { return static_cast<short>(m_st.nDimension); }
    bool bCleComposee() override { return !m_st.tabComposantes.empty(); }
    CXYString sGetDescriptionType() override
    {
        const CInfoType* pst = pGetInfoTypeRubrique(m_st.nType);
        CXYString sNom;
        if (pst) ChargeChaineDansXYString(pst->nIdNom, sNom);
        if (m_st.nType == TYPE_CHAINE && m_st.nTaille) sNom.nAjouteFormate(u" (%d)", m_st.nTaille);
        return sNom;
    }
    CTReference<IFichierGenerique> pGetFichier() override { return m_clSource; }
    void GetObsolete(stOBSOLETE& st) override
    {
        st = {m_st.sConseil.empty() ? 0u : 1u, CXYString(m_st.sConseil.c_str())};
    }
    std::vector<WORD> tabGetComposantes() override { return m_st.tabComposantes; }

private:
    CXYString sGetColonne() const { return sXYStringDepuisUTF8(m_st.sNom.c_str()); }

    const CTReference<CSourceDonnees> m_clSource;
    const stRUBRIQUESOURCE m_st;
    const int m_nIndice;
};
} // namespace

stRUBRIQUESOURCE stRubriqueColonne(const std::string& sNom, const std::string& sTypeDeclare)
{
    // A type that is missing or matches nothing leaves a text without a length, which
    // computed_items.cpp takes as the sign of an unknown type.
    stRUBRIQUESOURCE st{.sNom = sNom, .nType = TYPE_CHAINE};
    const std::string sType = sMajuscules(sTypeDeclare);
    // Beginnings are tried over the whole table before anything inside a type is. "SOUNDBLOB"
    // would otherwise stop at "BLOB", which stands earlier, and become an image.
    const auto* p =
        std::ranges::find_if(TYPESDECLARES, [&](const auto& stType) { return sType.starts_with(stType.sDebut); });
    // Here too the first entry wins: "UNSIGNED BIG INT" meets "BIG INT" before "INT" and gets 25,
    // not 5.
    if (p == std::end(TYPESDECLARES))
        p = std::ranges::find_if(TYPESDECLARES,
                                 [&](const auto& stType) { return sType.find(stType.sDebut) != sType.npos; });
    if (p != std::end(TYPESDECLARES)) {
        st.nType = p->nType;
        st.nGenreMemo = p->nGenreMemo;
    }
    int tabNombres[2] = {};
    if (const std::size_t n = sType.find('('); n != sType.npos) {
        const char *psz = sType.data() + n + 1, *pszFin = sType.data() + sType.size();
        // "DECIMAL(10,2)" gives 10 and 2, "VARCHAR(40)" gives 40 and 0. What can't be read, or
        // lies outside 0 to 32767, counts as 0, which means not told.
        for (int& nNombre : tabNombres) {
            const auto stLu = std::from_chars(psz, pszFin, nNombre);
            if (stLu.ec != std::errc() || nNombre < 0 || nNombre > 32767) nNombre = 0;
            psz = std::find_if(stLu.ptr, pszFin, [](char c) { return c >= '0' && c <= '9'; });
        }
    }
    if (st.nType == TYPE_DECIMAL && tabNombres[0]) {
        // The first number counts all digits: DECIMAL(10,2) has 10 - 2 = 8 whole ones. The clamp
        // keeps DECIMAL(2,4) from getting a negative count.
        st.nEntiers = std::clamp(tabNombres[0] - tabNombres[1], 0, 38);
        st.nDecimales = std::min(tabNombres[1], 38);
    } else if (st.nType == TYPE_CHAINE || st.nType == TYPE_MEMO) {
        st.nTaille = tabNombres[0];
        // A length makes a text out of a memo: "TEXT(40)" is treated like "VARCHAR(40)".
        if (st.nTaille) st.nType = TYPE_CHAINE;
    }
    return st;
}

// Decides whether TEXT means a short text or a memo. A table that declares some column as a text,
// say VARCHAR(40), tells the two apart, and its TEXT stays a memo. In one with just INTEGER and
// TEXT columns, TEXT becomes a plain text. Both lists run in parallel, and tabRubriques has to be
// at least as long as tabTypes.
void JugeTextes(std::vector<stRUBRIQUESOURCE>& tabRubriques, const std::vector<std::string>& tabTypes)
{
    for (std::size_t i = 0; i < tabTypes.size(); i++)
        if (tabRubriques[i].nType == TYPE_CHAINE && !tabTypes[i].empty()) return;
    // The exact word is needed: "LONGTEXT" and "CLOB" stay memos.
    for (std::size_t i = 0; i < tabTypes.size(); i++)
        if (sMajuscules(tabTypes[i]) == "TEXT") tabRubriques[i].nType = TYPE_CHAINE;
}

// ---- Sources --------------------------------------------------------------------------------------------------------

CXYString sNomLiaison(CXYString sNom)
{
    // "adresse.ville" becomes "adresse_ville", and "tel[2]" becomes "tel_2_".
    for (const char16_t* psz : {u".", u":", u"[", u"]"}) sNom.Remplace(psz, u"_");
    return sNom;
}

CXYString CSourceDonnees::sGetNom() { return sNomLiaison(sXYStringDepuisUTF8(m_sNom.c_str())); }

// Items that can keep their own name do so.
void NommePourLiaisons(std::vector<stRUBRIQUESOURCE>& tabRubriques)
{
    CHashNomLogique clPris(true);
    // Pointers into tabRubriques, which must not grow or shrink before the second loop is done.
    std::vector<stRUBRIQUESOURCE*> tabAutres;
    for (stRUBRIQUESOURCE& st : tabRubriques) {
        const CXYString sColonne = sXYStringDepuisUTF8(st.sNom.c_str());
        st.sLien = sNomLiaison(sColonne).sGetChaine();
        // A changed name isn't reserved yet. With the columns "a.b" and "a_b", the first one
        // waits, the second keeps "a_b", and the first then becomes "a_b2".
        if (sColonne != st.sLien.c_str() || !clPris.bAjouteNom(sColonne, 0)) tabAutres.push_back(&st);
    }
    for (stRUBRIQUESOURCE* pst : tabAutres) {
        const std::u16string sBase = pst->sLien;
        for (int i = 2; !clPris.bAjouteNom(pst->sLien.c_str(), 0); ++i) pst->sLien = sBase + sFormate(u"%d", i);
    }
}

const std::vector<stRUBRIQUESOURCE>& CSourceDonnees::tabGetRubriques()
{
    // An empty list isn't kept as an answer: the next call reads again.
    if (!m_tabRubriques || m_tabRubriques->empty()) { // another program may have locked the database
        m_tabRubriques = tabLitRubriques();
        NommePourLiaisons(*m_tabRubriques);
        JugeDecimales(*m_tabRubriques);
    }
    return *m_tabRubriques;
}

void CSourceDonnees::JugeDecimales(std::vector<stRUBRIQUESOURCE>& tabRubriques)
{
    constexpr const char* LIGNES_LUES = "100";
    std::vector<stRUBRIQUESOURCE*> tab;
    std::string sColonnes;
    for (stRUBRIQUESOURCE& st : tabRubriques) {
        if ((st.nType != TYPE_REEL && st.nType != TYPE_DECIMAL) || st.nEntiers + st.nDecimales > 0) continue;
        const std::string sCentimes = sNomCite(st.sNom) + " * 100";
        sColonnes += (tab.empty() ? "" : ", ") + ("max(abs(" + sCentimes) + " - round(" + sCentimes + "))) < 0.0001";
        // The order in tab is that of the result's columns, by which the loop at the end finds
        // them again.
        tab.push_back(&st);
    }
    if (tab.empty()) return;
    bool bEcrit;
    CRequeteSqlite cl = m_pclBase->clPrepareLecture(
        "SELECT " + sColonnes + " FROM (SELECT * FROM " + sGetTable() + " LIMIT " + LIGNES_LUES + ")", bEcrit);
    if (!cl.bSuivante()) return;
    for (int i = 0; i < std::ssize(tab); i++) {
        if (!cl.nEntier(i)) continue;
        tab[i]->nEntiers = 10; // as many as the type has by itself
        tab[i]->nDecimales = 2;
    }
}

// Replaces the entries listed in tabSansType by what their expressions tell. Files named anywhere
// in the statement supply the known items; columns of the inner selects are then worked out and
// added, so that the outer ones can refer to them.
void CSourceDonnees::JugeCalculs(std::vector<stRUBRIQUESOURCE>& tabRubriques,
                                 const std::vector<std::size_t>& tabSansType, const std::string& sSql,
                                 CRequeteSqlite& clLignes)
{
    if (tabSansType.empty()) return;
    std::vector<stRUBRIQUESOURCE> tabCitees;
    for (const stMOT& st : tabGetMots(sSql))
        if (const auto clFichier = pChercheFichier(st.sTexte))
            if (auto* pcl = dynamic_cast<CSourceDonnees*>(clFichier.pclGet()))
                tabCitees.insert(tabCitees.end(), pcl->tabGetRubriques().begin(), pcl->tabGetRubriques().end());
    std::vector<std::vector<stCOLONNEREQUETE>> tabListes = tabGetColonnes(sSql);
    std::vector<stCOLONNEREQUETE> tabColonnes;
    if (!tabListes.empty()) {
        // The last list is the one whose columns the query returns; those before it serve as
        // sources for it.
        tabColonnes = std::move(tabListes.back());
        tabListes.pop_back();
    }
    // Each result joins tabCitees at once, so a later expression can build on an earlier one. The
    // order of the lists matters for that.
    for (const auto& tabListe : tabListes)
        for (const stCOLONNEREQUETE& st : tabListe)
            if (!st.sNom.empty()) tabCitees.push_back(stRubriqueCalculee(st.sNom, st.tabMots, {}, tabCitees));
    const std::vector<std::string> tabLus = clLignes.tabGetTypesValeurs();
    // "SELECT *, a + b AS t" has two written columns but more in the result, so positions no
    // longer agree and columns are found by name. One that isn't written out is looked up as if
    // its own name were the expression.
    const bool bEtoile = tabColonnes.size() != tabLus.size(); // what that stands for has its own names
    for (const std::size_t n : tabSansType) {
        if (n >= tabLus.size()) continue;
        const std::string sNom = tabRubriques[n].sNom;
        const auto it = std::ranges::find(tabColonnes, sNom, &stCOLONNEREQUETE::sNom);
        const std::vector<stMOT> tabMots = !bEtoile                  ? tabColonnes[n].tabMots
                                           : it != tabColonnes.end() ? it->tabMots
                                                                     : std::vector{stMOT{.sTexte = sNom}};
        tabRubriques[n] = stRubriqueCalculee(sNom, tabMots, tabLus[n], tabCitees);
    }
}

// Returns the index of an item, or -1. A name with characters that links can't have is first
// compared with the real columns: "a.b" must find its own column, even though another one may hold
// the link name "a_b".
int CSourceDonnees::nCherche(const CXYString& sNom)
{
    const auto& tab = tabGetRubriques();
    const CXYString sLien = sNomLiaison(sNom);
    const std::string sColonne = sLien == sNom ? std::string() : s8Bits(sNom.sGetChaine()); // as the database has it
    auto it = sColonne.empty() ? tab.end() : std::ranges::find(tab, sColonne, &stRUBRIQUESOURCE::sNom);
    if (it == tab.end())
        it = std::ranges::find_if(tab, [&](const stRUBRIQUESOURCE& st) { return bMemeNom(st.sLien.c_str(), sLien); });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

CTReference<IRubriqueGenerique> CSourceDonnees::pGetRubrique(const CXYString& sNom)
{
    const int n = nCherche(sNom);
    return n < 0 ? nullptr : pGetRubrique(static_cast<WORD>(n));
}

CTReference<IRubriqueGenerique> CSourceDonnees::pGetRubrique(WORD nIndice)
{
    if (nIndice >= tabGetRubriques().size()) return nullptr;
    return clCreeCompte<CRubriqueDonnees>(*this, int{nIndice});
}

// The items that count as keys. A query has a version of its own, which returns the items it is
// sorted by.
std::vector<int> CSourceDonnees::tabCles()
{
    std::vector<int> tab;
    for (std::size_t i = 0; i < tabGetRubriques().size(); i++)
        if (tabGetRubriques()[i].nCle != CLE_AUCUNE) tab.push_back(static_cast<int>(i));
    return tab;
}

WORD CSourceDonnees::nGetNbCles() { return static_cast<WORD>(tabCles().size()); }

CTReference<IRubriqueGenerique> CSourceDonnees::pGetCle(WORD nIndice)
{
    const std::vector<int> tab = tabCles();
    return nIndice < tab.size() ? pGetRubrique(static_cast<WORD>(tab[nIndice])) : nullptr;
}

std::string CSourceDonnees::sGetErreur()
{
    // The statement is prepared but not run, which is enough for the database to report a table or
    // column that it can't find.
    return m_pclBase->clPrepare("SELECT * FROM " + sGetTable()).bPrete() ? std::string() : m_pclBase->sGetErreur();
}

// Each index has an order of its own, and controls that show items of one file have to show the same record.
std::string CSourceDonnees::sGetTable() { return sNomCite(m_sNom) + " NOT INDEXED"; }

// An item that is gone leaves its place empty. A composite key reads as its parts, one behind the other, by which links
// find their records.
std::string CSourceDonnees::sGetColonne(const CXYString& sRubrique)
{
    std::u16string sNom = sRubrique.sGetChaine();
    int nElement = 1;
    if (const std::size_t n = sNom.find(u'['); n != sNom.npos) {
        // Elements count from 1 in names and from 0 in JSON: "tel[3]" reads '$[2]'. Without a
        // bracket, or with an unusable number, the first element is meant.
        nElement = std::max(1, _wtoi(sNom.c_str() + n + 1));
        sNom.resize(n);
    }
    const int nIndice = nCherche(CXYString(sNom.c_str()));
    // The column still takes its place in the SELECT, so the others keep their positions.
    if (nIndice < 0) return "NULL";
    const stRUBRIQUESOURCE& st = tabGetRubriques()[nIndice];
    std::string sComposee;
    // In SQL, one part that is NULL makes the whole key NULL.
    for (const WORD n : st.tabComposantes)
        sComposee += (sComposee.empty() ? "" : " || char(160) || ") + sNomCite(tabGetRubriques().at(n).sNom);
    if (!sComposee.empty()) return sComposee;
    const std::string s = sNomCite(st.sNom);
    // A text that isn't valid JSON gives NULL here, where json_extract alone would make the
    // statement fail.
    if (st.nDimension > 1)
        return "CASE WHEN json_valid(" + s + ") THEN json_extract(" + s + ", '$[" + std::to_string(nElement - 1) +
               "]') END";
    if (st.nType == TYPE_BOOLEEN)
        return "CASE WHEN lower(" + s + ") IN ('true', 't', 'yes', 'y', 'oui', 'vrai') THEN 1 ELSE " + s + " END";
    // The limits leave other whole numbers alone: 20220101 lies below 100000000, and
    // 20220101083000 above 9999999999.
    if (st.nType == TYPE_DATEHEURE) // also in seconds since 1970, which no other number for a date can be
        return "CASE WHEN typeof(" + s + ") = 'integer' AND " + s + " BETWEEN 100000000 AND 9999999999 THEN datetime(" +
               s + ", 'unixepoch') ELSE " + s + " END";
    return s;
}

// Compared with a date, '20220101' is what fields return for '2022-01-01', which the database has.
static std::string sAvecDates(CSourceDonnees& clSource, std::string sCondition)
{
    constexpr std::size_t MOIS = 5, JOUR = 8, AAAAMMJJ = 8; // with the quotation mark
    int nDate = -1; // how deep in parentheses the last item is that was named, if it is a date
    std::size_t nPlus = 0;
    for (const stMOT& st : tabGetMots(sCondition)) {
        // Words carry their places in the text as it was at first, and each date changed so far
        // has moved the rest by two characters.
        const std::size_t n = st.nDebut + nPlus;
        if (sCondition[n] != '\'') {
            const int nRubrique = clSource.nCherche(sXYStringDepuisUTF8(st.sTexte.c_str()));
            const int nType = nRubrique < 0 ? 0 : clSource.tabGetRubriques()[nRubrique].nType;
            // Words that aren't items, such as "=" or "AND", leave nDate as it is. In "d =
            // '20220101' AND nom = '12345678'" the item nom sets it back to -1, so the second text
            // isn't changed.
            if (nRubrique >= 0) nDate = nType == TYPE_DATE || nType == TYPE_DATEHEURE ? st.nProfondeur : -1;
        } else if (nDate >= 0 && st.nProfondeur >= nDate && st.sTexte.size() == AAAAMMJJ &&
                   st.sTexte.find_first_not_of("0123456789") == st.sTexte.npos)
        {
            // Counted from the quotation mark, '2022 takes five characters and '2022-01 takes
            // eight. The second place already includes the first hyphen, so the order of the two
            // insertions matters.
            sCondition.insert(n + MOIS, "-").insert(n + JOUR, "-");
            nPlus += 2;
        }
    }
    return sCondition;
}

// Builds the ORDER BY clause. A composite key is sorted part by part, each with the direction
// asked for, and not by its joined text. The source's own order follows and decides between
// records that are equal in the item asked for.
std::string CSourceDonnees::sGetOrdre(const stPARCOURSLIGNES& stParcours)
{
    std::vector<std::string> tabColonnes;
    if (const int nCle = nCherche(stParcours.sOrdre); nCle >= 0)
        for (const WORD n : tabGetRubriques()[nCle].tabComposantes)
            tabColonnes.push_back(sNomCite(tabGetRubriques().at(n).sNom));
    if (tabColonnes.empty()) tabColonnes.push_back(sGetColonne(stParcours.sOrdre));
    std::string s;
    for (const std::string& sColonne : tabColonnes)
        s += (s.empty() ? " ORDER BY " : ", ") + sColonne + " COLLATE " + COLLATION_NOMS +
             (stParcours.bDescendant ? " DESC" : "");
    // For a query, a new order would otherwise lose the one written in its SQL.
    for (const stTRI& st : tabGetTriPropre())
        s += ", " + sNomCite(tabGetRubriques().at(static_cast<std::size_t>(st.nRubrique)).sNom) + " COLLATE " +
             COLLATION_NOMS + (st.bDescendant ? " DESC" : "");
    return s;
}

std::vector<std::vector<CXYString>> CSourceDonnees::tabGetLignes(const std::vector<CXYString>& tabRubriques,
                                                                 const stPARCOURSLIGNES& stParcours)
{
    std::string sColonnes;
    std::vector<int> tabTypes;
    for (const CXYString& s : tabRubriques) {
        sColonnes += (sColonnes.empty() ? "" : ", ") + sGetColonne(s);
        const int nIndice = nCherche(s);
        // An item that is gone has type 0, so that tabTypes stays in step with the columns.
        tabTypes.push_back(nIndice < 0 ? 0 : tabGetRubriques()[nIndice].nType);
    }
    std::vector<std::vector<CXYString>> tabLignes;
    if (sColonnes.empty()) return tabLignes;
    constexpr std::size_t LONGUEUR_CLES = 900'000; // a longer statement is refused: then all records are read
    std::string sCles;
    for (CXYString s : stParcours.tabCles) {
        // Doubled apostrophes keep a key such as "l'an" inside its SQL text.
        s.Remplace(u"'", u"''");
        sCles += (sCles.empty() ? "'" : ",'") + s8Bits(s.sGetChaine()) + "'";
    }
    if (sCles.size() > LONGUEUR_CLES) sCles.clear();
    // Appending '' turns the column into text. The keys are texts, and a stored number 12 wouldn't
    // equal '12' otherwise.
    if (!sCles.empty()) sCles = "(" + sGetColonne(stParcours.sCle) + ") || '' IN (" + sCles + ")";
    const auto Prepare = [&](const std::string& sFiltre) {
        bool bEcrit;
        const std::string sOu = sCles.empty() ? sFiltre : (sFiltre.empty() ? " WHERE " : sFiltre + " AND ") + sCles;
        return m_pclBase->clPrepareLecture("SELECT " + sColonnes + " FROM " + sGetTable() + sOu +
                                               (stParcours.sOrdre.bEstVide() ? "" : sGetOrdre(stParcours)) + " LIMIT " +
                                               std::to_string(stParcours.nNombre),
                                           bEcrit);
    };
    std::string sFiltre = sAvecDates(*this, s8Bits(stParcours.sFiltre.sGetChaine()));
    if (!sFiltre.empty()) {
        // The line break ends a "--" comment at the end of the condition, which would swallow the
        // closing parenthesis.
        sFiltre = " WHERE (" + sFiltre + "\n)";
        const CRequeteSqlite clFiltrees = Prepare(sFiltre);
        // A condition that doesn't compile, or that brings parameters beyond those of the source
        // itself, is dropped, and the rows come without it. The second Prepare supplies the count
        // to compare with, as a query can have parameters of its own.
        if (!clFiltrees.bPrete() || clFiltrees.nGetNbParametres() > Prepare({}).nGetNbParametres()) sFiltre.clear();
    }
    CRequeteSqlite cl = Prepare(sFiltre);
    while (cl.bSuivante()) {
        std::vector<CXYString> tab;
        for (int i = 0; i < cl.nGetNbColonnes(); i++) tab.push_back(sValeur(cl, i, tabTypes[i]));
        tabLignes.push_back(std::move(tab));
    }
    return tabLignes;
}

// ---- Queries --------------------------------------------------------------------------------------------------------

WORD CRequeteDonnees::nGetNbParametres()
{
    // Called for its effect: reading the items fills m_tabParametres.
    tabGetRubriques();
    return static_cast<WORD>(m_tabParametres.size());
}

CXYString CRequeteDonnees::sGetNomParametre(WORD nIndice)
{
    return nIndice < nGetNbParametres() ? m_tabParametres[nIndice] : CXYString();
}

// Reads the items from the prepared statement and, in passing, fills m_tabParametres and m_tabTri,
// which other methods rely on. Columns taken straight from a file inherit its item, typed ones go
// by their type, and those with neither type nor table are left to JugeCalculs.
std::vector<stRUBRIQUESOURCE> CRequeteDonnees::tabLitRubriques()
{
    std::vector<stRUBRIQUESOURCE> tab;
    bool bEcrit;
    CRequeteSqlite cl = m_pclBase->clPrepareLecture(m_sSql, bEcrit);
    m_tabParametres.clear();
    // SQLite counts parameters from 1. ":ville" loses its first character, and a bare "?" without
    // a name is called by its number.
    for (int i = 1; i <= cl.nGetNbParametres(); i++) {
        const std::string sNom = cl.sGetParametre(i);
        m_tabParametres.push_back(sXYStringDepuisUTF8(sNom.size() > 1 ? sNom.c_str() + 1 : std::to_string(i).c_str()));
    }
    // Of two columns with one name, the second is only found by the name that it has for other queries.
    const CRequeteSqlite clNoms = m_pclBase->clPrepareLecture("SELECT * FROM " + sGetTable(), bEcrit);
    std::vector<std::string> tabOrigines;
    std::vector<std::size_t> tabSansType;
    for (int i = 0; i < cl.nGetNbColonnes(); i++) {
        CRequeteSqlite::stCOLONNE st = cl.stGetColonne(i);
        if (clNoms.bPrete()) st.sNom = clNoms.stGetColonne(i).sNom;
        if (st.sType.empty() && st.sTable.empty()) tabSansType.push_back(tab.size());
        tab.push_back(stRubriqueColonne(st.sNom, st.sType));
        // Stays parallel to tab, so that an ORDER BY on the stored name still finds a column that
        // has been renamed.
        tabOrigines.push_back(st.sRubrique);
        // What is shown as it is stored has the caption and the mask of its item.
        const auto clFichier = st.sTable.empty() ? nullptr : pChercheFichier(st.sTable);
        auto* pclFichier = dynamic_cast<CSourceDonnees*>(clFichier.pclGet());
        const int n = pclFichier ? pclFichier->nCherche(sXYStringDepuisUTF8(st.sRubrique.c_str())) : -1;
        // The file isn't known or lacks the column: what the declared type told remains.
        if (n < 0) continue;
        tab.back() = pclFichier->tabGetRubriques()[n];
        // The copy brings the name and key of the file's item; the query has its own name for it,
        // and a key of the file isn't one here.
        tab.back().sNom = st.sNom;
        tab.back().nCle = CLE_AUCUNE;
    }
    // Waits until the loop is done, as tabSansType holds positions in tab.
    JugeCalculs(tab, tabSansType, m_sSql, cl);
    m_tabTri.clear();
    for (const stTRIREQUETE& st : tabGetTri(m_sSql)) {
        // "ORDER BY 2" gives index 1. A name gives -1 and is looked up, first among the names
        // shown, then among the stored ones.
        int n = atoi(st.sColonne.c_str()) - 1;
        const auto bNommee = [&](const std::string& s) { return bMemeMot(s, st.sColonne); };
        if (n < 0) n = static_cast<int>(std::ranges::find_if(tab, bNommee, &stRUBRIQUESOURCE::sNom) - tab.begin());
        if (n >= std::ssize(tab))
            n = static_cast<int>(std::ranges::find_if(tabOrigines, bNommee) - tabOrigines.begin());
        if (st.sColonne.empty() || n >= std::ssize(tab)) break; // what follows only sorts within it
        m_tabTri.push_back({n, st.bDescendant});
    }
    return tab;
}

CTReference<IFichierGenerique> CRequeteDonnees::pChercheFichier(const std::string& sNom)
{
    return m_clAnalyse->pGetFichier(sXYStringDepuisUTF8(sNom.c_str()));
}

std::vector<CSourceDonnees::stTRI> CRequeteDonnees::tabGetTriPropre()
{
    // Called for its effect: reading the items fills m_tabTri.
    tabGetRubriques();
    return m_tabTri;
}

std::vector<int> CRequeteDonnees::tabCles()
{
    std::vector<int> tab;
    for (const stTRI& st : tabGetTriPropre()) tab.push_back(st.nRubrique);
    return tab;
}

std::string CRequeteDonnees::sGetTable()
{
    bool bEcrit;
    std::string s = m_pclBase->clPrepareLecture(m_sSql, bEcrit).sGetSql();
    // The text goes into parentheses, where a semicolon would be an error.
    if (s.ends_with(';')) s.pop_back();
    const std::vector<stTRIREQUETE> tabTri = tabGetTri(s);
    // Going from the last term to the first keeps the places of those still to come valid, since
    // each replacement lengthens the text. "ORDER BY nom" becomes "ORDER BY (nom) COLLATE" with
    // the collation of names; a term with a collation of its own keeps it.
    for (auto it = tabTri.rbegin(); it != tabTri.rend(); ++it) // texts come as lists sort them
        if (!it->bCollation)
            s.replace(it->nDebut, it->nFin - it->nDebut,
                      "(" + s.substr(it->nDebut, it->nFin - it->nDebut) + ") COLLATE " + COLLATION_NOMS);
    return "(" + s + "\n) AS " + sNomCite(m_sNom); // conditions may write the name in front
}
