/*
 * Holds a project in memory and keeps it in step with its table on disk. bOuvre reads the table
 * through bLitLigne, or scans the folder where there is none; Enregistre merges the changes made
 * here into what the file holds by then. m_tabTable is the table as last seen, m_tabReglages the
 * settings as last taken over, and comparing with them tells changes made here from those of
 * others. Elements are found through two maps, by name and by file, that have to change together.
 * Lines that lead out of the folder wait in m_tabDehors until OuvreLieux.
 */
#include "platform/host/project/project.h"

#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/files/binary_file_header.h"
#include "base/files/file_system_operations.h"
#include "base/files/file_type.h"
#include "base/files/paths.h"
#include "base/files/streams.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/language_catalogue_numbers.h"
#include "objects/files/files_by_path.h"
#include "objects/files/text_file.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/application/notifications.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/automation/element_tests.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/automation/test_service.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/project/project_fonts.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/host/tools/post_its.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "platform/windows/folder_lock.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <array>
#include <filesystem>
#include <functional>
#include <iterator>
#include <random>
#include <set>
#include <sys/stat.h>

namespace {

// Words of the table that say what compiling leaves out, and looks for.
constexpr const char16_t *LANGUE_FACULTATIVE = u"facultative", *ACCES_PARCODE = u"code", *MODELES_SUIVIS = u"auto",
                         *POUR_MOBILE = u"mobile";

// Consulted when a file exists but no type can be read from it: what the file says of itself
// counts for more than its extension.
constexpr struct
{
    const char16_t* pszExtension;
    int nType;
} s_tabExtensions[] = {{u".kxw", TYPEELEMENT_FENETRE},
                       {u".kxt", TYPEELEMENT_MODELE},
                       {u".sty", TYPEELEMENT_FEUILLESTYLE},
                       {u".sql", TYPEELEMENT_REQUETE},
                       {u".kxe", TYPEELEMENT_ETAT}};

// Type words of files, and the kinds that they stand for.
constexpr std::pair<DWORD, int> s_tabTypesFichier[] = {{258, TYPEELEMENT_FENETRE},
                                                       {259, TYPEELEMENT_FENETREINTERNE},
                                                       {260, TYPEELEMENT_MODELE},
                                                       {261, TYPEELEMENT_MODELECHAMPS}};

// Gives the keys of m_tabFichiers. A path has to go through here before it is looked up, added or
// erased there, or the same file could be missed under another spelling.
std::u16string sNormalise(const std::u16string& sChemin)
{
    std::u16string s;
    NormaliseChemin(s, sChemin.c_str());
    return s;
}

// Paths of the table: inside the project's folder as seen from it, with slashes.
std::u16string sVersTable(const std::u16string& sChemin, const CXYString& sRepertoire)
{
    char16_t szRelatif[nTAILLE_CHEMIN];
    // A path for which no relative one can be made goes into the table as it is, backslashes
    // included. Otherwise .\Win\A.kxw becomes Win/A.kxw.
    if (!bCheminRelatif(szRelatif, sChemin.c_str(), sRepertoire, false)) return sChemin;
    std::u16string s(szRelatif);
    if (s.starts_with(u".\\")) s.erase(0, 2);
    std::ranges::replace(s, u'\\', u'/');
    return s;
}

bool bDepuisTable(std::u16string s, const CXYString& sRepertoire, std::u16string& sChemin)
{
    std::ranges::replace(s, u'/', u'\\');
    // The reverse of sVersTable: Win/A.kxw becomes .\Win\A.kxw before it is made absolute against
    // the project's folder. What starts with a dot, a backslash or a drive gets no prefix, so
    // ..\Commun\B.kxw still leads out of the folder.
    if (!s.starts_with(u'.') && !s.starts_with(u'\\') && !bCommenceParLecteur(s.c_str())) s.insert(0, u".\\");
    char16_t szChemin[nTAILLE_CHEMIN];
    if (!bCheminAbsolu(szChemin, s.c_str(), sRepertoire)) return false;
    sChemin = szChemin;
    return true;
}

CXYString sNomSansExtension(const CXYString& sChemin)
{
    CCheminLong clNom(sChemin);
    clNom.GardeNomSansExtension();
    return clNom.pszGetTexte();
}

// As the element itself says: its file keeps the name that it had when the element got another one, since that was
// taken. What says nothing bears the name of its file.
CXYString sNomDansFichier(const CXYString& sChemin)
{
    CEnteteObjetKX clEntete;
    const bool bNomme = nLitEnteteFichierObjet(sChemin, clEntete, nullptr) > 0 && !clEntete.m_sNom.bEstVide();
    return bNomme ? clEntete.m_sNom : sNomSansExtension(sChemin);
}

bool bElement(const CLigneTableau& tabChamps) { return tabChamps[0] == u"element"; }

// Configurations change one by one.
std::u16string sCleReglage(const CLigneTableau& tabChamps)
{
    // Lines with the same key count as the same setting when two tables are compared. A
    // configuration is known by its name, and the template for mobiles has the key "gabarit", tab,
    // "mobile", so that it doesn't replace the plain one. Lines such as those of languages share
    // one key and so are treated as one setting.
    if (tabChamps[0] == u"configuration" && tabChamps.size() > 1) return tabChamps[0] + u"\t" + tabChamps[1];
    const bool bMobile = tabChamps.size() > 2 && tabChamps[2] == POUR_MOBILE;
    return bMobile ? sFormate(u"%s\t%s", tabChamps[0].c_str(), POUR_MOBILE) : tabChamps[0];
}

CLigneTableau tabReglage(const std::vector<CLigneTableau>& tabTable, const std::u16string& sCle)
{
    const auto it = std::ranges::find(tabTable, sCle, sCleReglage);
    CLigneTableau tab = it == tabTable.end() ? CLigneTableau() : *it;
    // There are at least two fields even when the table has no such line, so callers can read the
    // second one and get an empty text.
    tab.resize(std::max<std::size_t>(tab.size(), 2));
    return tab;
}

// The settings that the table has already: the first save adds the others.
std::vector<CLigneTableau> tabPresents(std::vector<CLigneTableau> tabReglages,
                                       const std::vector<CLigneTableau>& tabTable)
{
    // Compared by key and not by value. What is missing from the result differs from
    // tabGetReglages at the next save and so counts as changed here, which is how a default gets
    // into the table.
    std::erase_if(tabReglages, [&](const CLigneTableau& tab) {
        return std::ranges::find(tabTable, sCleReglage(tab), sCleReglage) == tabTable.end();
    });
    return tabReglages;
}

// By kind and name. The elements of a configuration are told themselves.
std::set<std::u16string> tabDifferents(std::vector<CLigneTableau> tabA, std::vector<CLigneTableau> tabB)
{
    constexpr std::size_t ELEMENTS = 4;
    std::set<std::u16string> tab;
    // Both tables are brought to four fields, so that what follows in a line makes no difference.
    // The lists are copies, since this changes them.
    for (auto* ptab : {&tabA, &tabB})
        for (CLigneTableau& st : *ptab) st.resize(ELEMENTS);
    // Looks both ways, for lines that came and lines that went. A changed line is found twice, but
    // the set keeps one text: "langue fr-FR" with and without its optional mark gives one entry.
    for (const auto& [tabIci, tabLa] : {std::pair(&tabA, &tabB), {&tabB, &tabA}})
        for (const CLigneTableau& st : *tabIci)
            if (!std::ranges::count(*tabLa, st)) tab.insert(st[0] + u" " + st[1]);
    return tab;
}

// Base 0 takes the notation from the text: "0x10" is 16 and "16" is 16 too. Text that is no number
// gives 0, which bLitLigne refuses for shapes and sizes.
int nEntier(const std::u16string& s) { return static_cast<int>(wcstol(s.c_str(), nullptr, 0)); }

// The table may name none.
void CompleteLangues(std::vector<int>& tabLangues)
{
    int nFrancais = 0;
    if (tabLangues.empty() && bLangueDepuisCulture(u"fr-FR", &nFrancais)) tabLangues.push_back(nFrancais);
}
} // namespace

int nTypeElementFichier(const char16_t* pszChemin)
{
    // The type stored in the file wins over the extension: 258 gives a window whatever the file is
    // called. A type that isn't in the list is returned as it stands. 0 means no element, or no
    // file.
    if (const DWORD dwType = dwLitTypeFichier(pszChemin)) {
        const auto it = std::ranges::find(s_tabTypesFichier, dwType, &std::pair<DWORD, int>::first);
        return it == std::end(s_tabTypesFichier) ? static_cast<int>(dwType) : it->second;
    }
    if (!bFichierExiste(pszChemin)) return 0;
    for (const auto& st : s_tabExtensions)
        if (_wcsicmp(pGetExtension(pszChemin), st.pszExtension) == 0) return st.nType;
    return 0;
}

bool bDansGabarits(const CXYString& sProjet, const CXYString& sChemin)
{
    return std::ranges::any_of(std::array{u"Gabarits", u"Templates"}, [&](const char16_t* psz) {
        return bCheminDansRepertoire(sChaineFormatee(u"%s\\%s", sProjet.sGetChaine(), psz), sChemin);
    });
}

// ---- Opening --------------------------------------------------------------------------------------------------------

CProjetHote::CProjetHote(CNotificationsHote& clNotifications, const CXYString& sRepertoire, bool bComposant)
    : m_clNotifications(clNotifications),
      m_sRepertoire(sRepertoire),
      m_bComposant(bComposant),
      m_bDehors(bComposant),
      m_clClos(sRepertoire.sGetChaine())
{
}

CProjetHote::~CProjetHote() = default;

CXYString CProjetHote::sGetTable() const
{
    CCheminLong clTable(m_sRepertoire);
    clTable.AjouteChemin(NOM_TABLEPROJET);
    return CXYString(clTable.pszGetTexte());
}

// False if the folder is missing or a line can't be used; m_bActif then stays as it was, which is
// how a component that failed to open is recognised. A missing or empty table is no error, as the
// folder is then searched for elements.
bool CProjetHote::bOuvre(CXError& clErreur)
{
    constexpr UINT TEXTE_TROPLONG = 449;
    if (!bRepertoireExiste(m_sRepertoire)) {
        clErreur.nFixeErreur(ERREUR_FATALE);
        clErreur.AjouteLigneMessage(sTexteHote(TEXTEHOTE_SANSDOSSIER, m_sRepertoire).c_str());
        return false;
    }
    // The folder's name serves until a line "nom" replaces it.
    m_sNom = pGetNomFichier(m_sRepertoire);
    std::vector<CLigneTableau> tabLignes;
    if (bLitTableau(sGetTable(), tabLignes) && !tabLignes.empty()) {
        for (std::size_t i = 0; i < tabLignes.size(); i++) {
            if (bLitLigne(tabLignes[i])) continue;
            clErreur.nFixeErreur(ERREUR_FATALE);
            // Tells two causes apart for the message. A folder of 200 characters and a last field
            // of 60 reach MAX_PATH, which is 260, and are reported as too long; otherwise the line
            // is named, counted from 1.
            const bool bTropLong = m_sRepertoire.nGetLongueur() + tabLignes[i].back().size() >= MAX_PATH;
            clErreur.AjouteLigneMessage(
                bTropLong
                    ? sTexteHote(TEXTE_TROPLONG, m_sRepertoire).c_str()
                    : sTexteHote(TEXTEHOTE_LIGNEPROJET, sGetTable(), static_cast<int>(i + 1), tabLignes[i][0]).c_str());
            return false;
        }
        // Kept once each line has been accepted, as the base for later comparisons.
        m_tabTable = std::move(tabLignes);
    } else
        ParcourtRepertoire();
    // A project without an identifier gets one from its name. The table has no such line, so
    // tabPresents leaves it out of m_tabReglages and the next save writes it.
    if (!m_ullIdentifiant) m_ullIdentifiant = std::hash<std::u16string>()(sCleNom(m_sNom));
    CompleteLangues(m_tabLangues);
    ChoisitConfiguration();
    m_tabReglages = tabPresents(tabGetReglages(), m_tabTable);
    return m_bActif = true;
}

void CProjetHote::Ferme()
{
    // If this fails too, the project closes all the same.
    if (m_bAEcrire) Enregistre(); // the last chance
    m_pclPolices.reset();
    m_bActif = false;
}

void CProjetHote::ChargePolices()
{
    // The callback uses this project, so the fonts must not outlive it; Ferme drops them.
    m_pclPolices = std::make_unique<CPolicesProjet>(m_sRepertoire, [this] {
        m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_ENVIRONNEMENT, .dwSousCode = SOUSCODE_POLICES});
    });
}

bool CProjetHote::OuvrePolicesPerso()
{
    if (m_pclPolices) m_pclPolices->Edite();
    return m_pclPolices != nullptr;
}

bool CProjetHote::bSourceExterne(const CXYString& sNom)
{
    return std::ranges::any_of(m_tabSourcesExternes,
                               [&](const std::u16string& s) { return bMemeNom(s.c_str(), sNom); });
}

// Without a table, no name is looked for.
CXYString CProjetHote::sGetErreurCondition(const CXYString& sCondition)
{
    constexpr const char* ABSENTE = "absente";
    // The condition is prepared and not run. Its table doesn't exist in the empty base, so SQLite
    // reports a syntax error if the text is malformed, and otherwise the missing table, which here
    // means that the condition is well formed. "prix > 3" gives an empty text, "prix >" an error.
    // Columns aren't checked, as the table is missed first.
    CBaseSqlite cl;
    if (!cl.bOuvreMemoire()) return {};
    (void)cl.clPrepare(std::string("SELECT 1 FROM ") + ABSENTE + " WHERE " + s8Bits(sCondition.sGetChaine()));
    const std::string s = cl.sGetErreur();
    return s == sTraduitErreur(std::string("no such table: ") + ABSENTE) ? CXYString() : CXYString(sLarge(s).c_str());
}

// A name and what it stands for. Names that a later version may add are no error.
bool CProjetHote::bLitLigne(const CLigneTableau& tabChamps)
{
    // Serves for whole tables and also for single lines that others changed, so it has to cope
    // with a project that already has its values. False means that the line can't be used; an
    // unknown first word falls through to the last return and is accepted.
    const std::u16string& sGenre = tabChamps[0];
    const std::u16string sValeur = tabChamps.size() > 1 ? tabChamps[1] : std::u16string();
    // The kinds of lines whose last field is a file that gets opened. One that leads out of the
    // folder is put aside as it stands while m_bDehors is false, and counts as read. The
    // repository isn't among them: its path is merely noted here, and OuvreLieux opens it.
    const bool bFichier = sGenre == u"styles" || sGenre == u"analyse" || (bElement(tabChamps) && tabChamps.size() == 4);
    if (std::u16string sChemin;
        !m_bDehors && bFichier && bDepuisTable(tabChamps.back(), m_sRepertoire, sChemin) && bDehors(sChemin))
    {
        m_tabDehors.push_back(tabChamps);
        return true;
    }
    if (sGenre == u"nom") {
        m_sNom = sValeur;
        return !m_sNom.empty();
    }
    if (sGenre == u"identifiant") {
        m_ullIdentifiant = wcstoull(sValeur.c_str(), nullptr, 0);
        // 0 stands for "no identifier yet" in bOuvre, so it is refused, and with it a text that is
        // no number.
        return m_ullIdentifiant != 0;
    }
    if (sGenre == u"premiere") m_sPremiere = sValeur;
    if (sGenre == u"gabarit") {
        const bool bMobile = tabChamps.size() > 2 && tabChamps[2] == POUR_MOBILE;
        (bMobile ? m_sGabaritMobile : m_sGabarit) = sValeur;
    }
    if (sGenre == u"analyse") return bDepuisTable(sValeur, m_sRepertoire, m_sAnalyse);
    if (sGenre == u"depot") return bDepuisTable(sValeur, m_sRepertoire, m_sDepot);
    if (sGenre == u"styles") return bDepuisTable(sValeur, m_sRepertoire, m_sFeuilleStyle);
    if (sGenre == u"forme") {
        m_nForme = nEntier(sValeur);
        return m_nForme == 1 || m_nForme == 2;
    }
    if (sGenre == u"taille" || sGenre == u"ecrans") {
        SIZE& taille = sGenre == u"taille" ? m_tailleFenetre : m_tailleEcrans;
        // Both numbers are needed: a line with another count of fields gives 0 x 0, which the next
        // line refuses.
        taille = tabChamps.size() == 3 ? SIZE{nEntier(sValeur), nEntier(tabChamps[2])} : SIZE{};
        return taille.cx > 0 && taille.cy > 0;
    }
    if (sGenre == u"unite") {
        m_nUniteTailles = nEntier(sValeur);
        return m_nUniteTailles == 0 || m_nUniteTailles == 1;
    }
    if (sGenre == u"modeles") m_bModelesSuivis = sValeur == MODELES_SUIVIS;
    if (sGenre == u"langue") {
        int nLangue = 0;
        if (!bLangueDepuisCulture(sValeur.c_str(), &nLangue)) return false;
        // A second line for a language is accepted but changes nothing: the first one decides
        // whether the language is optional.
        if (std::ranges::count(m_tabLangues, nLangue)) return true;
        m_tabLangues.push_back(nLangue);
        if (tabChamps.size() > 2 && tabChamps[2] == LANGUE_FACULTATIVE) m_tabLanguesFacultatives.push_back(nLangue);
    }
    if (sGenre == u"acces") m_bAccesParCode = sValeur == ACCES_PARCODE;
    if (sGenre == u"edition") m_dwEdition = static_cast<DWORD>(nEntier(sValeur));
    if (sGenre == u"source") m_tabSourcesExternes.push_back(sValeur);
    if (sGenre == u"courante") m_sConfiguration = sValeur;
    if (sGenre == u"configuration") {
        std::optional<CConfigurationHote> clConfiguration = CConfigurationHote::pLit(tabChamps);
        if (!clConfiguration) return false;
        m_tabConfigurations.push_back(std::move(*clConfiguration));
        // Tells configurations of the table from the default one that ChoisitConfiguration adds.
        // tabGetReglages writes them when this is set.
        m_bConfigurationsEcrites = true;
    }
    // A component accepts such lines without opening them, so nesting ends after one level and two
    // projects that name each other don't open without end.
    if (sGenre == u"composant") return m_bComposant || bAjouteComposant(sValeur);
    if (sGenre == u"element") {
        std::u16string sChemin;
        // bAjoute refuses a name or file that is taken already, so a table that lists one twice
        // fails to open.
        return tabChamps.size() == 4 && bDepuisTable(tabChamps[3], m_sRepertoire, sChemin) &&
               bAjoute(tabChamps[2], sChemin, nEntier(sValeur));
    }
    return true;
}

// Tables may have thousands of lines, in a few folders.
bool CProjetHote::bDehors(const std::u16string& sChemin) const
{
    // A new entry starts as false and is worked out once for each folder; further files of that
    // folder reuse the answer.
    const auto [it, bNouveau] = m_tabDossiers.try_emplace(sChemin.substr(0, sChemin.rfind(u'\\')));
    if (bNouveau) it->second = !bCheminDansRepertoire(m_sRepertoire, it->first.c_str());
    std::error_code eErreur;
    // The folder lies inside, but the file itself may be a link that leads out. With an error
    // code, is_symlink answers false for a missing file and doesn't throw.
    return it->second || (std::filesystem::is_symlink(sCheminReel(sChemin), eErreur) &&
                          !bCheminDansRepertoire(m_sRepertoire, sChemin.c_str()));
}

// With bEnAttente, the folders that the project asks for and that aren't opened yet; without it,
// those outside that are in use. Links are resolved, and the set leaves each folder once, in
// sorted order.
std::vector<std::u16string> CProjetHote::tabGetLieux(bool bEnAttente) const
{
    std::set<std::u16string> tabLieux;
    const auto Ajoute = [&](const std::u16string& sFichier) {
        if (sFichier.empty() || !bDehors(sFichier)) return;
        const std::u16string s = sCheminSansLiens(sFichier);
        tabLieux.insert(s.substr(0, s.rfind(u'\\')));
    };
    // The repository counts as waiting while m_clDepot is empty, and as in use afterwards.
    if (!m_sDepot.empty() && bEnAttente == !m_clDepot) tabLieux.insert(sCheminSansLiens(m_sDepot));
    if (!bEnAttente) {
        Ajoute(m_sAnalyse);
        Ajoute(m_sFeuilleStyle);
        for (const auto& [sCle, st] : m_tabElements) Ajoute(st.sChemin);
    }
    for (const CLigneTableau& tab : bEnAttente ? m_tabDehors : CLignes())
        if (std::u16string s; bDepuisTable(tab.back(), m_sRepertoire, s)) Ajoute(s);
    return {tabLieux.begin(), tabLieux.end()};
}

// While the repository can't be reached, what is checked out can be worked on. One that holds the project itself would
// share its files with themselves.
void CProjetHote::OuvreLieux()
{
    // Has to come before the lines are read again: with m_bDehors false, bLitLigne would put them
    // back into m_tabDehors while that list is being erased from. Lines that it refuses stay aside
    // and are still saved.
    m_bDehors = true;
    std::erase_if(m_tabDehors, [this](const CLigneTableau& tab) { return bLitLigne(tab); });
    if (!m_sDepot.empty() && !bCheminDansRepertoire(m_sDepot.c_str(), m_sRepertoire))
        m_clDepot.emplace(m_sRepertoire, m_sDepot);
    // Comes after the lines were read and the repository opened, since tabGetLieux(false) lists
    // what is in use by now. The permits stay with the project in m_tabPermis.
    for (const std::u16string& s : tabGetLieux(false)) m_tabPermis.push_back(std::make_unique<CDossierPermis>(s));
    // The style sheet and the analysis may just have moved from m_tabDehors to their members.
    // Taken as the new base, that doesn't count as a change made here.
    m_tabReglages = tabPresents(tabGetReglages(), m_tabTable);
}

// A component that can't be opened, as its folder is away, stays the project's: it does without its windows until then.
bool CProjetHote::bAjouteComposant(const std::u16string& sDossier)
{
    std::u16string sChemin;
    CXError clErreur;
    if (!bDepuisTable(sDossier, m_sRepertoire, sChemin)) return false;
    auto clComposant = clCreeCompte<CProjetHote>(m_clNotifications, CXYString(sChemin.c_str()), true);
    // The result isn't needed: m_bActif keeps it, and tabGetComposants and tabGetComposantsAbsents
    // go by that. The line itself fails only when its path can't be made absolute.
    clComposant->bOuvre(clErreur);
    m_tabComposants.push_back(std::move(clComposant));
    return true;
}

// ---- Running windows ------------------------------------------------------------------------------------------------

CXYString CProjetHote::sGetRepertoireExecution()
{
    const CXYString sDossier = sChaineFormatee(u"%s\\Execution", m_sRepertoire.sGetChaine());
    return bRepertoireExiste(sDossier) ? sDossier : CXYString();
}

// 0 would be the usual permissions: a project that allows nothing answers a bit that permits nothing.
DWORD CProjetHote::dwGetEditionDefaut()
{
    constexpr DWORD RIEN_PERMIS = 0x40000000;
    // No line in the table gives 0, a stored 5 gives 5, and a stored 0 gives 0x40000000.
    return !m_dwEdition ? 0 : *m_dwEdition ? *m_dwEdition : RIEN_PERMIS;
}

void CProjetHote::FixeEditionDefaut(DWORD dwDroits)
{
    // The usual permissions are kept as no value at all, so that the table gets no line "edition"
    // for them.
    bFixeReglage(m_dwEdition, dwDroits == EDITIONAEXEC_DEFAUT ? std::optional<DWORD>() : dwDroits);
}

std::vector<IProjetHote*> CProjetHote::tabGetComposants()
{
    std::vector<IProjetHote*> tab;
    for (const CTReference<CProjetHote>& cl : m_tabComposants)
        if (cl->m_bActif) tab.push_back(cl.pclGet());
    return tab;
}

std::vector<CXYString> CProjetHote::tabGetComposantsAbsents() const
{
    std::vector<CXYString> tab;
    for (const CTReference<CProjetHote>& cl : m_tabComposants)
        if (!cl->m_bActif) tab.push_back(cl->m_sRepertoire);
    return tab;
}

namespace {
// The path passed to f lies in a buffer that the next file overwrites, so f has to copy what it
// keeps.
void PourElementsDuDossier(const CXYString& sRepertoire,
                           const std::function<void(const CXYString& sNom, const char16_t* pszChemin, int nType)>& f)
{
    CParseDir clParcours;
    char16_t szChemin[nTAILLE_CHEMIN];
    for (int n = clParcours.nPremier(sRepertoire, u"*.*", false, szChemin, nTAILLE_CHEMIN, false); n;
         n = clParcours.nSuivant(szChemin, nTAILLE_CHEMIN))
        if (const int nType = nTypeElementFichier(szChemin);
            nType && *pGetNomFichier(szChemin) != u'$') // the lock of an open one
            f(sNomSansExtension(szChemin), szChemin, nType);
}
} // namespace

void CProjetHote::ParcourtRepertoire()
{
    // What bAjoute refuses is passed over. Of A.kxw and A.sql, which both give the name A, the one
    // found first becomes the element.
    PourElementsDuDossier(m_sRepertoire, [this](const CXYString& sNom, const char16_t* pszChemin, int nType) {
        bAjoute(sNom.sGetChaine(), pszChemin, nType);
    });
}

// ---- Configurations -------------------------------------------------------------------------------------------------

namespace {
bool bHoteMobile()
{
    constexpr int PRODUIT_MOBILE = 6;
    const IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote && const_cast<IApplicationHote*>(pclHote)->nGetCodeProduit() == PRODUIT_MOBILE;
}
} // namespace

// The one that was in use, if this edition can do anything with it; else the first that it can.
void CProjetHote::ChoisitConfiguration()
{
    // Afterwards the list has at least one configuration and m_nConfiguration is a valid index;
    // bPourMobile relies on that when it uses the current one without a test.
    const bool bMobile = bHoteMobile();
    if (m_tabConfigurations.empty()) m_tabConfigurations.push_back(CConfigurationHote::clDefaut(bMobile));
    int nChoix = -1;
    // Runs backwards, so that nChoix ends on the first usable configuration unless the one last
    // used turns up and stops the loop. If 1 and 2 are usable and the last one used is gone,
    // nChoix goes from 2 to 1. If none is usable, -1 becomes 0.
    for (int i = nGetNbConfigurations() - 1; i >= 0; --i) {
        CConfigurationHote& cl = m_tabConfigurations[static_cast<std::size_t>(i)];
        if (cl.sGetNom() == m_sConfiguration && cl.bEditable(bMobile)) {
            nChoix = i;
            break;
        }
        if (cl.bEditable(bMobile)) nChoix = i;
    }
    m_nConfiguration = std::max(nChoix, 0);
}

IConfigurationProjet* CProjetHote::pGetConfiguration(int nIndice)
{
    return nIndice >= 0 && nIndice < nGetNbConfigurations() ? &m_tabConfigurations[static_cast<std::size_t>(nIndice)]
                                                            : nullptr;
}

bool CProjetHote::bFixeConfigurationCourante(int nIndice)
{
    if (nIndice == m_nConfiguration || !pGetConfiguration(nIndice)) return false;
    m_nConfiguration = nIndice;
    // The name goes into the table and leads ChoisitConfiguration at the next opening; an index
    // could mean another configuration by then.
    m_sConfiguration = sGetNomConfiguration(nIndice);
    bModifie();
    m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_CONFIGURATIONS, .nClasse = CLASSE_PROJET});
    return true;
}

bool CProjetHote::bCree(const CXYString& sRepertoire, CXError& clErreur)
{
    const CXYString sTable = sChaineFormatee(u"%s\\%s", sRepertoire, NOM_TABLEPROJET);
    if (bFichierExiste(sTable)) {
        clErreur.nFixeErreur(ERREUR_NON_FATALE);
        clErreur.AjouteLigneMessage(sTexteHote(TEXTESHELL_PROJETEXISTE, sRepertoire).c_str());
        return false;
    }
    CreateDirectoryW(sRepertoire, nullptr); // where it isn't there yet; what follows tells of a failure
    const std::u16string sDossier = sRepertoire.sGetChaine();
    std::random_device clHasard;
    // The last bit is set, so the identifier can't be 0, which bLitLigne would refuse.
    const ULONGLONG ullIdentifiant = (static_cast<ULONGLONG>(clHasard()) << 32 | clHasard()) | 1;
    // Without a backslash rfind returns npos, and adding 1 wraps to 0, so the whole text becomes
    // the name.
    CLignes tabLignes = {{u"nom", sDossier.substr(sDossier.rfind(u'\\') + 1)},
                         {u"identifiant", sFormate(u"%I64u", ullIdentifiant)},
                         {u"langue", u"fr-FR"},
                         // The other edition would take the project's windows for its own kind.
                         CConfigurationHote::clDefaut(bHoteMobile()).GetLigne()};
    // The windows that lie there already are the project's, and so are its styles.
    std::set<std::u16string> tabNoms;
    // Each name is listed once, since a second line with it would keep the table from opening.
    // Backup copies are left out, and a style sheet becomes a setting and no element.
    PourElementsDuDossier(sRepertoire, [&](const CXYString& sNom, const char16_t* pszChemin, int nType) {
        const std::u16string sFichier = sVersTable(pszChemin, sRepertoire);
        if (nType == TYPEELEMENT_FEUILLESTYLE)
            tabLignes.push_back({u"styles", sFichier});
        else if (!bCopieDeSecours(pszChemin) && tabNoms.insert(sCleNom(sNom.sGetChaine())).second)
            tabLignes.push_back({u"element", sFormate(u"%d", nType), sNom.sGetChaine(), sFichier});
    });
    return bEcritTableau(sTable, tabLignes, &clErreur);
}

// ---- Elements -------------------------------------------------------------------------------------------------------

bool CProjetHote::bAjoute(const std::u16string& sNom, const std::u16string& sChemin, int nType)
{
    // Changes the two maps and nothing else: saving, configurations and events are the caller's
    // part. An empty name or path, type 0, or a name or file that is taken is refused before
    // either map is touched, so a file belongs to one element at most.
    const std::u16string sCle = sCleNom(sNom);
    const std::u16string sFichier = sNormalise(sChemin);
    if (sCle.empty() || sChemin.empty() || nType == 0 || m_tabElements.contains(sCle) ||
        m_tabFichiers.contains(sFichier))
        return false;
    m_tabElements[sCle] = {sNom, sChemin, nType};
    m_tabFichiers[sFichier] = sCle;
    return true;
}

CXYString CProjetHote::sGetCheminElement(const CXYString& sNom)
{
    const auto it = m_tabElements.find(sCleNom(sNom.sGetChaine()));
    return it == m_tabElements.end() ? CXYString() : CXYString(it->second.sChemin.c_str());
}

// Also of an element that is left aside until the user trusts the project: its name is taken.
int CProjetHote::nGetTypeElement(const CXYString& sNom)
{
    const std::u16string sCle = sCleNom(sNom.sGetChaine());
    if (const auto it = m_tabElements.find(sCle); it != m_tabElements.end()) return it->second.nType;
    // Element lines in m_tabDehors have four fields, as bLitLigne puts no others aside, so fields
    // 1 and 2 can be read directly.
    const auto it = std::ranges::find_if(
        m_tabDehors, [&](const CLigneTableau& tab) { return bElement(tab) && sCleNom(tab[2]) == sCle; });
    return it == m_tabDehors.end() ? 0 : nEntier((*it)[1]);
}

CProjetHote::CElements::iterator CProjetHote::itFichier(const CXYString& sChemin)
{
    // Two steps, from the file to the key of the name and from there to the element. A miss in
    // either map gives m_tabElements.end(), the one value that callers compare with.
    const auto it = m_tabFichiers.find(sNormalise(sChemin.sGetChaine()));
    return it == m_tabFichiers.end() ? m_tabElements.end() : m_tabElements.find(it->second);
}

CXYString CProjetHote::sGetElementDuFichier(const CXYString& sChemin)
{
    const auto it = itFichier(sChemin);
    return it == m_tabElements.end() ? CXYString() : CXYString(it->second.sNom.c_str());
}

// ---- Elements that come in ------------------------------------------------------------------------------------------

// An element whose file was moved within the project's folder by hand is the one that it was.
int CProjetHote::nAccueille(const STInfoExplorateur& stElement, const CXYString& sChemin)
{
    const auto it = m_tabElements.find(sCleNom(stElement.pszNom));
    if (it == m_tabElements.end()) return ACCUEIL_AJOUTE;
    // Three signs together show a move: the type is the same, the old file is gone, and the new
    // one lies in the project's folder. If the old file is still there, the newcomer is another
    // element with the same name and is set aside.
    const bool bDeplace = it->second.nType == nTypeElementFichier(sChemin) &&
                          !bFichierExiste(it->second.sChemin.c_str()) && bCheminDansRepertoire(m_sRepertoire, sChemin);
    return bDeplace && bFixeCheminElement(stElement.pszNom, sChemin) ? ACCUEIL_ENREGISTRE : ACCUEIL_ECARTE;
}

// Two elements can't bear one name. The other one may still be looked at, and saved under a name of its own.
bool CProjetHote::bResoutNom(const STInfoExplorateur& stElement, const CXYString& sChemin, bool& bAbandon)
{
    constexpr UINT TEXTE_NOMPRIS = 443;
    IApplicationHote* pclHote = pGetApplicationHote();
    // The return value is false in each case, as no free name is found here; the user's answer is
    // in bAbandon. Without an application, or under automation, nobody is asked and bAbandon is
    // false.
    bAbandon = pclHote && !pclHote->bSousAutomate() &&
               AfxMessageBox(sTexteHote(TEXTE_NOMPRIS, stElement.pszNom, sChemin).c_str(),
                             MB_OKCANCEL | MB_ICONQUESTION) != IDOK;
    return false;
}

// Whoever works on another project reads this one as it is.
bool CProjetHote::bAccepteElement(const STInfoExplorateur&, const CXYString& sChemin, CXError& clErreur)
{
    constexpr UINT TEXTE_COMPOSANT = 444;
    if (!m_bComposant) return true;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(TEXTE_COMPOSANT, pGetNomFichier(sChemin), m_sNom).c_str());
    return false;
}

std::set<std::u16string> CProjetHote::tabReunitReglages()
{
    // The settings that an open project takes over at once. The configurations are handled by
    // SuitConfigurations; other lines aren't applied here.
    constexpr std::u16string_view AUSSITOT[] = {u"langue",  u"gabarit", u"premiere", u"unite",
                                                u"modeles", u"acces",   u"edition",  u"source"};
    CLignes tabLignes;
    // Changes that aren't written yet come first: while m_bAEcrire is set, nothing is taken over.
    // An empty result means that nothing was applied or nothing differs.
    if (m_bAEcrire || !m_clDepot || !m_clDepot->bReunitReglages() || !bLitTableau(sGetTable(), tabLignes)) return {};
    const CLignes tabAvant = m_tabReglages;
    // bLitLigne adds to these three lists, so they are emptied before their lines are read again;
    // otherwise an entry that went would stay.
    m_tabLangues.clear(); // a language may have gone
    m_tabLanguesFacultatives.clear();
    m_tabSourcesExternes.clear();
    for (const CLigneTableau& tabChamps : tabLignes)
        if (std::ranges::count(AUSSITOT, tabChamps[0])) bLitLigne(tabChamps);
    CompleteLangues(m_tabLangues);
    SuitConfigurations(tabLignes);
    m_tabReglages = tabPresents(tabGetReglages(), tabLignes);
    return tabDifferents(tabAvant, m_tabReglages);
}

// Some may have come or gone, or changed.
void CProjetHote::SuitConfigurations(const CLignes& tabLues)
{
    const auto tabLignes = [this] {
        CLignes tab;
        for (const CConfigurationHote& cl : m_tabConfigurations) tab.push_back(cl.GetLigne());
        return tab;
    };
    const CLignes tabLignesAvant = tabLignes();
    // Remembered by name, as the index may mean another configuration once the list is rebuilt.
    const std::u16string sCourante = sGetNomConfiguration(m_nConfiguration);
    // The list is rebuilt in the order of the lines read. Configurations that are known move back
    // from tabAvant; those whose line is gone stay in it and disappear with it.
    std::vector<CConfigurationHote> tabAvant = std::exchange(m_tabConfigurations, {});
    if (!std::exchange(m_bConfigurationsEcrites, false)) tabAvant.clear(); // only the default one was there
    for (const CLigneTableau& tabChamps : tabLues) {
        if (tabChamps[0] != u"configuration" || tabChamps.size() < 2) continue;
        const auto it = std::ranges::find(tabAvant, tabChamps[1], &CConfigurationHote::sGetNom);
        if (it == tabAvant.end()) {
            bLitLigne(tabChamps);
            continue;
        }
        // m_tabTable still holds the line as it was before, so Suit gets the old and the new state
        // side by side.
        it->Suit(tabReglage(m_tabTable, sCleReglage(tabChamps)), tabChamps);
        m_tabConfigurations.push_back(std::move(*it));
        m_bConfigurationsEcrites = true;
        // Its content was moved away, so the empty shell must not be found by a later line.
        tabAvant.erase(it);
    }
    // Fills the list if it is empty and goes by the saved name; the lines below then return to the
    // configuration that was in use here, if it still exists.
    ChoisitConfiguration();
    const auto it = std::ranges::find(m_tabConfigurations, sCourante, &CConfigurationHote::sGetNom);
    if (it != m_tabConfigurations.end()) m_nConfiguration = static_cast<int>(it - m_tabConfigurations.begin());
    if (tabLignes() != tabLignesAvant)
        m_clNotifications.DiffuseEvenement({.dwSousCode = EVENEMENTPROJET_CONFIGURATIONS, .nClasse = CLASSE_PROJET});
}

void CProjetHote::PrendNouveautes()
{
    constexpr int EXEMPLE_STYLES = 0x000B0002; // the window that comes with a style sheet
    if (!m_clDepot) return;
    // Comes first, so that the elements that arrive meet the configurations as they are now.
    tabReunitReglages();
    // Not the files of templates and components.
    const auto bDuProjet = [&](const CXYString& sChemin) {
        const int nType = nTypeElementFichier(sChemin);
        return nType && nType != EXEMPLE_STYLES && !bDansGabarits(m_sRepertoire, sChemin) &&
               std::ranges::none_of(m_tabComposants, [&](const CTReference<CProjetHote>& cl) {
                   return bCheminDansRepertoire(cl->m_sRepertoire, sChemin);
               });
    };
    // Picks out files that could be elements of this project and that no element has yet. Style
    // sheets are left out here, as they are mostly handled as a setting.
    m_stNouveautes = m_clDepot->stMetToutAJour([&](const CXYString& sChemin) {
        return bDuProjet(sChemin) && nTypeElementFichier(sChemin) != TYPEELEMENT_FEUILLESTYLE &&
               sGetElementDuFichier(sChemin).bEstVide();
    });
    const CDepotSources::stNOUVEAUTES& st = m_stNouveautes;
    // Needs the old paths to lead to their elements still, so it comes before the loops below,
    // which change paths and names.
    SuitRenommages();
    std::ranges::copy(st.tabRenommesAnalyse, std::back_inserter(m_tabRenommesAnalyse));
    // Changes are gathered until FinModifications, so that the table is written once and not for
    // each file.
    DebutModifications();
    for (const auto& [sChemin, sNouveau] : st.tabPartis) {
        // The cached copy goes first. Then the element follows its file to the new place; with no
        // new place, or if it can't follow, it leaves the project.
        if (const CXYString s = sCheminCache(sChemin); bFichierExiste(s)) bSupprimeFichier(s, nullptr);
        const CXYString sNom = sGetElementDuFichier(sChemin);
        if (!sNom.bEstVide() && !bSuitFichier(sNom, sNouveau)) bRetireElement(sNom);
    }
    // A file that is no element gives an empty name, which bRenommeElement doesn't find, so
    // nothing changes.
    for (const CXYString& sChemin : st.tabCapitales) bSuitFichier(sGetElementDuFichier(sChemin), sChemin);
    for (const CXYString& sChemin : st.tabNouveaux) {
        const int nType = nTypeElementFichier(sChemin);
        if (!bDuProjet(sChemin)) continue;
        // Who has no styles yet works with those of the others from now on.
        if (nType == TYPEELEMENT_FEUILLESTYLE && (m_sFeuilleStyle.empty() || sGetFeuilleStyle() == sChemin))
            FixeFeuilleStyle(sChemin);
        else
            AjouteRecu(sChemin, nType);
    }
    FinModifications();
    const auto bGabarit = [&](const CXYString& sChemin) { return bDansGabarits(m_sRepertoire, sChemin); };
    if (std::ranges::any_of(st.tabNouveaux, bGabarit)) AnnonceModification(true); // templates are no elements
}

void CProjetHote::SuitRenommages()
{
    const CDepotSources::stNOUVEAUTES& st = m_stNouveautes;
    for (auto it = st.tabRenommes.begin(); it != st.tabRenommes.end(); ++it) {
        // Follows later renames to the present place: with A to B and then B to C in the list, the
        // first entry ends at C. Looking at later entries alone keeps a rename back to A from
        // going in circles.
        CXYString sPlace = it->sNouveau; // today
        for (auto itSuite = it + 1; itSuite != st.tabRenommes.end(); ++itSuite)
            if (bMemeChemin(itSuite->sAncien, sPlace)) sPlace = itSuite->sNouveau;
        const CXYString sElement = sGetElementDuFichier(it->sAncien);
        const CXYString sAncien = sElement.bEstVide() ? sNomSansExtension(it->sAncien) : sElement;
        // Skipped when no element lies at the final place, or when an entry marked bSien has an
        // old name that an element still bears.
        if (!nTypeElementFichier(sPlace) || (it->bSien && nGetTypeElement(sAncien))) continue; // another element
        // Tests that only this user has, or has changed.
        const CXYString sTests = sTestsACoteDe(it->sAncien), sCible = sTestsACoteDe(sPlace);
        // Tests lie beside the old file while the repository holds some beside the new one. In
        // that case alone bCedeA is asked first, and a refusal leaves the tests where they are.
        const bool bDeux = !it->bSien && bFichierExiste(sTests) && m_clDepot->bContient(sCible);
        if (auto* pclTests = nAppelleApplicationHote<IServiceTestsHote>(SERVICE_TESTS);
            pclTests && (!bDeux || m_clDepot->bCedeA(sTests, sCible)))
            pclTests->FichierRenomme(it->sAncien, sPlace);
        if (bDeux && !bFichierExiste(sTests)) m_clDepot->bRetire(sTests, sCible);
        // One pair for each step, A to B and then B to C, whereas the tests go straight to the
        // last place.
        m_tabRenommes.emplace_back(sAncien, sNomDansFichier(it->sNouveau));
    }
}

// The element belongs to the configurations in which others have it, else to the current one.
void CProjetHote::AjouteRecu(const CXYString& sChemin, int nType)
{
    CXYString sNom = sNomDansFichier(sChemin);
    // Tries the name stored in the file, then the file's own name, then that name with a number.
    // If a file Copie.kxw says that it is Client and both names are taken, it becomes Copie1, then
    // Copie2. Names of elements that are left aside count as taken.
    if (nGetTypeElement(sNom)) sNom = sNomSansExtension(sChemin); // a copy that was made by hand
    for (int n = 1; nGetTypeElement(sNom); ++n) sNom = sChaineFormatee(u"%s%d", sNomSansExtension(sChemin), n);
    CLignes tabLignes;
    // Read from disk and not taken from m_tabTable, so that the configurations are seen as the
    // table has them at this moment.
    bLitTableau(sGetTable(), tabLignes);
    std::set<std::u16string> tabSiennes;
    for (const CLigneTableau& tabChamps : tabLignes)
        if (tabChamps[0] == u"configuration")
            if (std::optional<CConfigurationHote> cl = CConfigurationHote::pLit(tabChamps);
                cl && cl->bContientElement({.pszNom = sNom}))
                tabSiennes.insert(cl->sGetNom());
    // The test for backup copies stands in the second branch because bAjouteElement makes it
    // itself and bAjouteA doesn't.
    if (tabSiennes.empty())
        bAjouteElement(sNom, sChemin, nType);
    else if (!bCopieDeSecours(sChemin))
        bAjouteA(sNom, sChemin, nType, [&](CConfigurationHote& cl) { return tabSiennes.contains(cl.sGetNom()); });
}

// A colleague gave the element another name, or moved it.
bool CProjetHote::bSuitFichier(const CXYString& sNom, const CXYString& sNouveau)
{
    if (sNouveau.bEstVide() || !bFichierExiste(sNouveau)) return false;
    const CXYString sNouveauNom = sNomDansFichier(sNouveau);
    // The name changes before the path, since bFixeCheminElement looks the element up under its
    // new name. If that name is taken by another element, the path stays as it was.
    return (sNom == sNouveauNom || bRenommeElement(sNom, sNouveauNom)) && bFixeCheminElement(sNouveauNom, sNouveau);
}

std::vector<CXYString> CProjetHote::tabGetElements(int nType)
{
    std::vector<CXYString> tab;
    for (const auto& [sCle, st] : m_tabElements)
        if (nType == 0 || st.nType == nType) tab.emplace_back(st.sNom.c_str());
    return tab;
}

bool bCopieDeSecours(const CXYString& sChemin)
{
    const std::u16string_view s = ::pGetExtension(sChemin);
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sChemin);
    clDossier.RetireSeparateurFinal();
    // Second and third letters decide: .bkw and .tkt are backups, .kxw isn't. The size is tested
    // first, so short extensions aren't read past their end. A file directly in the folder of
    // conflicts counts too, whatever its extension.
    return (s.size() > 2 && (towlower(s[1]) == u'b' || towlower(s[1]) == u't') && towlower(s[2]) == u'k') ||
           _wcsicmp(pGetNomFichier(clDossier), DOSSIER_CONFLITS) == 0;
}

bool CProjetHote::bAjouteElement(const CXYString& sNom, const CXYString& sChemin, int nType)
{
    return !bCopieDeSecours(sChemin) && bAjouteElementConfiguration(sNom, sChemin, nType, m_nConfiguration);
}

bool CProjetHote::bAjouteElementConfiguration(const CXYString& sNom, const CXYString& sChemin, int nType,
                                              int nConfiguration)
{
    // The configuration is recognised by its address. An index out of range gives null, which
    // matches none: the element then joins the project without being in a configuration.
    return bAjouteA(sNom, sChemin, nType,
                    [&](const CConfigurationHote& cl) { return &cl == pGetConfiguration(nConfiguration); });
}

bool CProjetHote::bAjouteCopie(const CXYString& sOriginal, const CXYString& sNom, const CXYString& sChemin, int nType)
{
    const auto bSienne = [&](CConfigurationHote& cl) { return cl.bContientElement({.pszNom = sOriginal}); };
    // A copy goes where its original is. If no configuration has the original, the copy goes to
    // the current one.
    if (std::ranges::none_of(m_tabConfigurations, bSienne)) return bAjouteElement(sNom, sChemin, nType);
    return !bCopieDeSecours(sChemin) && bAjouteA(sNom, sChemin, nType, bSienne);
}

bool CProjetHote::bAjouteA(const CXYString& sNom, const CXYString& sChemin, int nType,
                           const std::function<bool(CConfigurationHote&)>& bSienne)
{
    // Comes first, so that a refused element leaves the configurations untouched.
    if (!bAjoute(sNom.sGetChaine(), sChemin.sGetChaine(), nType)) return false;
    bool bChange = false;
    // Each configuration chosen gets the element, but the event is sent only if the current one
    // changed.
    for (CConfigurationHote& cl : m_tabConfigurations)
        if (bSienne(cl) && cl.bAjouteElement(sNom.sGetChaine())) bChange |= &cl == pGetConfigurationCourante();
    bModifie();
    // Points to the caller's text and lives on the stack, so listeners must not keep the pointer
    // after the event.
    const STInfoExplorateur stElement{.pszNom = sNom, .dwType = static_cast<DWORD>(nType), .pclProjet = this};
    if (bChange)
        m_clNotifications.DiffuseEvenement(
            {.pstElement = &stElement, .dwSousCode = EVENEMENTPROJET_ELEMENT, .nClasse = CLASSE_PROJET});
    return true;
}

int CProjetHote::nConfigurationPour(CProjetHote& clOrigine, const CXYString& sElement)
{
    // A configuration here fits if one of the other project has the element and the same platform.
    // The current one is preferred, then the first that fits; if none does, the current one is
    // used anyway.
    const auto bConvient = [&](CConfigurationHote& clIci) {
        return std::ranges::any_of(clOrigine.m_tabConfigurations, [&](CConfigurationHote& cl) {
            return cl.bContientElement({.pszNom = sElement}) && cl.bMemePlateforme(clIci);
        });
    };
    if (bConvient(m_tabConfigurations[static_cast<std::size_t>(m_nConfiguration)])) return m_nConfiguration;
    const auto it = std::ranges::find_if(m_tabConfigurations, bConvient);
    return it == m_tabConfigurations.end() ? m_nConfiguration : static_cast<int>(it - m_tabConfigurations.begin());
}

namespace {
// Where elements stand alone or before a dot and one of their controls.
void RenommeDansTable(const std::u16string& sTable, std::size_t nColonne, const CXYString& sAncien,
                      const CXYString& sNouveau)
{
    RenommeDansColonne(sTable, nColonne, [&](std::u16string& sNom) {
        // A text without a dot is compared as a whole. When Client becomes Acheteur, Client.Nom
        // turns into Acheteur.Nom, while Clients.Nom stays.
        const std::size_t nPoint = std::min(sNom.find(u'.'), sNom.size());
        if (!bMemeNom(sNom.substr(0, nPoint).c_str(), sAncien)) return false;
        sNom.replace(0, nPoint, sNouveau.sGetChaine());
        return true;
    });
}
} // namespace

bool CProjetHote::bRenommeElement(const CXYString& sAncien, const CXYString& sNouveau)
{
    const std::u16string sCleAncien = sCleNom(sAncien.sGetChaine());
    const std::u16string sCleNouveau = sCleNom(sNouveau.sGetChaine());
    const auto it = m_tabElements.find(sCleAncien);
    if (it == m_tabElements.end() || sCleNouveau.empty()) return false;
    // The same key is allowed, so a name can change in what sCleNom ignores.
    if (sCleNouveau != sCleAncien && m_tabElements.contains(sCleNouveau)) return false;
    // Copied before the entry is erased. st.sNom has to stay the old name until the first window
    // and the configurations have been compared with it.
    stELEMENT st = it->second;
    m_tabElements.erase(it);
    if (m_sPremiere == st.sNom) m_sPremiere = sNouveau.sGetChaine();
    for (CConfigurationHote& cl : m_tabConfigurations) cl.RenommeElement(st.sNom, sNouveau.sGetChaine());
    st.sNom = sNouveau.sGetChaine();
    // The file keeps its path; what changes is the name to which that path leads.
    m_tabFichiers[sNormalise(st.sChemin)] = sCleNouveau;
    m_tabElements[sCleNouveau] = std::move(st);
    // The rules, notes and tables name the element as well. They are rewritten at once, even while
    // changes of the project's own table are being gathered.
    RenommeRegles(m_sRepertoire.sGetChaine(), sAncien.sGetChaine(), sNouveau.sGetChaine());
    RenommePostIts(m_sRepertoire.sGetChaine(), sAncien.sGetChaine(), sNouveau.sGetChaine());
    // What its code declares, and what was measured in it
    for (const auto& [pszTable, nColonne] : {std::pair{u"\\declarations.tsv", 1}, std::pair{u"\\telemetrie.tsv", 2}})
        RenommeDansTable(m_sRepertoire.sGetChaine() + std::u16string(pszTable), nColonne, sAncien, sNouveau);
    return bModifie();
}

bool CProjetHote::bFixePremiereFenetre(const CXYString& sNom)
{
    // An empty name is accepted and means that no first window is set; another name has to belong
    // to an element.
    if (!sNom.bEstVide() && !m_tabElements.contains(sCleNom(sNom.sGetChaine()))) return false;
    return bFixeReglage(m_sPremiere, std::u16string(sNom.sGetChaine()));
}

void CProjetHote::AjouteLangue(int nLangue)
{
    // Works on a copy, because bFixeReglage compares the old value with the new one and may have
    // to put the old one back.
    std::vector<int> tab = m_tabLangues;
    if (!std::ranges::count(tab, nLangue)) tab.push_back(nLangue);
    bFixeReglage(m_tabLangues, std::move(tab));
}

bool CProjetHote::bFixeCheminElement(const CXYString& sNom, const CXYString& sChemin)
{
    const auto it = m_tabElements.find(sCleNom(sNom.sGetChaine()));
    const auto itOccupant = itFichier(sChemin);
    if (it == m_tabElements.end() || sChemin.bEstVide()) return false;
    // A file of another element is refused. The element's own path in the same spelling is a
    // success with nothing to save; in another spelling it goes on, so that the new spelling is
    // stored.
    if (itOccupant != m_tabElements.end() && (itOccupant != it || it->second.sChemin == sChemin.sGetChaine()))
        return itOccupant == it;
    // Erased before the new key is set: two spellings of one path can have the same key, and
    // erasing afterwards would remove the new entry.
    m_tabFichiers.erase(sNormalise(it->second.sChemin));
    it->second.sChemin = sChemin.sGetChaine();
    m_tabFichiers[sNormalise(it->second.sChemin)] = it->first;
    return bModifie();
}

bool CProjetHote::bVerifieInscriptible(CXError& clErreur) const
{
    // The lock keeps another instance that also takes it from saving between the read and the
    // write, whose table would then be overwritten with the older bytes.
    const CVerrouDossier clVerrou(sGetTable().sGetChaine());
    std::string sOctets;
    // Writing back the bytes just read shows whether the table can be written without altering it.
    // If there is nothing to read, the answer is yes.
    return !bLitFichierEntier(sGetTable(), sOctets) || bEcritFichierEntier(sGetTable(), sOctets, &clErreur);
}

bool CProjetHote::bRetireElement(const CXYString& sNom)
{
    const auto it = m_tabElements.find(sCleNom(sNom.sGetChaine()));
    if (it == m_tabElements.end()) return false;
    Oublie(it);
    return bModifie();
}

void CProjetHote::Oublie(CElements::iterator it)
{
    // The steps before the last one still read the name and path through the iterator, so the
    // element itself is erased at the end.
    m_tabFichiers.erase(sNormalise(it->second.sChemin));
    for (CConfigurationHote& cl : m_tabConfigurations) cl.RenommeElement(it->second.sNom, {});
    if (m_sPremiere == it->second.sNom) m_sPremiere.clear(); // or the project would look for it when it opens
    m_tabElements.erase(it);
}

// ---- Data -----------------------------------------------------------------------------------------------------------

CDonneesProjet& CProjetHote::clGetDonnees()
{
    // Made at the first use with the analysis chosen by then; bChoisitAnalyse passes on a later
    // choice through OuvreBase.
    if (!m_pclDonnees) m_pclDonnees = std::make_unique<CDonneesProjet>(*this, m_sAnalyse);
    return *m_pclDonnees;
}

CAnalyseSqlite* CProjetHote::pGetAnalyseSqlite() { return clGetDonnees().pGetAnalyse(); }
bool CProjetHote::bChoisitAnalyse(const std::u16string& sBase, CXYString& sErreur)
{
    // Opened on trial first: the base in use stays until the new one has proved valid. sErreur is
    // set in both cases.
    const auto clEssai = clCreeCompte<CAnalyseSqlite>(sCheminReel(sBase));
    sErreur = clEssai->sGetErreur();
    if (!clEssai->bValide()) return false;
    clGetDonnees().OuvreBase(sBase);
    m_sAnalyse = sBase;
    return bModifie();
}
IAnalyseGenerique* CProjetHote::pGetAnalyse() { return pGetAnalyseSqlite(); }
INavigateurCode* CProjetHote::pGetNavigateur() { return clGetDonnees().pGetNavigateur(); }
IRepertoireElements* CProjetHote::pGetRepertoireElements() { return &clGetDonnees(); }
CTReference<IFournisseurDonnees> CProjetHote::pCreeFournisseurDonnees() { return clGetDonnees().pCreeFournisseur(); }

// ---- Changes of the table -------------------------------------------------------------------------------------------

// A table that can't be written is tried again with the next change; meanwhile the user knows.
bool CProjetHote::bModifie()
{
    // The flag stays set until a save succeeds. While changes are gathered, nothing is written
    // here. True says that the change was made in memory, not that it is on disk; bFixeReglage
    // looks at m_bAEcrire for that.
    m_bAEcrire = true;
    if (m_nModifications == 0) Enregistre();
    return true;
}

// What the table can't take isn't shown as done.
template <class T>
bool CProjetHote::bFixeReglage(T& clReglage, T clNouveau)
{
    if (clReglage == clNouveau) return true;
    const bool bAEcrire = m_bAEcrire;
    // After the swap clNouveau holds the old value, ready to be put back if the save fails.
    std::swap(clReglage, clNouveau);
    bModifie();
    // While changes are gathered, success is assumed, since nothing was written yet and the
    // outcome isn't known.
    if (!m_bAEcrire || m_nModifications) return true;
    std::swap(clReglage, clNouveau);
    // Back to what it was before: a setting that was undone needs no new attempt, but earlier
    // changes that still wait do. The second announcement lets listeners read the old value again,
    // since Enregistre announced the new one.
    m_bAEcrire = bAEcrire;
    AnnonceModification(true);
    return false;
}

void CProjetHote::AnnonceModification(bool bReglages)
{
    m_clNotifications.DiffuseEvenement({.ullCode = EVENEMENT_PROJETMODIFIE, .dwSousCode = bReglages});
}

void CProjetHote::FinModifications()
{
    // Calls can be nested: the last one to end writes the table, if something changed. A call too
    // many does nothing, as the count doesn't go below 0.
    if (m_nModifications > 0 && --m_nModifications == 0 && m_bAEcrire) Enregistre();
}

void CProjetHote::FixeFeuilleStyle(const CXYString& sChemin)
{
    bFixeReglage(m_sFeuilleStyle, std::u16string(sChemin.sGetChaine()));
}

bool CProjetHote::bPourMobile() { return bGenerationMobile(pGetConfigurationCourante()->nGetCodeGeneration()); }

CXYString CProjetHote::sGetGabarit(bool bMobile) const
{
    // A mobile configuration without a template of its own gets the plain one.
    return (bMobile && !m_sGabaritMobile.empty() ? m_sGabaritMobile : m_sGabarit).c_str();
}

void CProjetHote::FixeGabarit(const CXYString& sGabarit)
{
    bFixeReglage(bPourMobile() ? m_sGabaritMobile : m_sGabarit, std::u16string(sGabarit.sGetChaine()));
}

// What came, went or took another name there, by another instance of the program or by hand.
void CProjetHote::SuitElements(const CLignes& tabLues)
{
    const bool bPremiere = nGetTypeElement(m_sPremiere.c_str()) != 0; // colleagues may have another one already
    // Passes on the element lines of one table that the other lacks. An element that was renamed
    // or moved appears as one line gone and one line new.
    const auto Parcourt = [](const CLignes& tab, const CLignes& tabAutres, const auto& f) {
        for (const CLigneTableau& tabChamps : tab)
            if (bElement(tabChamps) && !std::ranges::count(tabAutres, tabChamps)) f(tabChamps);
    };
    // Lines that went come first: a renamed element keeps its file, and bAjoute would refuse the
    // new line while the old entry still holds that file. An element that was added here and not
    // saved yet isn't in m_tabTable and so stays.
    Parcourt(m_tabTable, tabLues, [&](const CLigneTableau& tabChamps) {
        std::erase(m_tabDehors, tabChamps);
        const auto it = tabChamps.size() == 4 ? m_tabElements.find(sCleNom(tabChamps[2])) : m_tabElements.end();
        if (it == m_tabElements.end()) return;
        m_tabFichiers.erase(sNormalise(it->second.sChemin));
        m_tabElements.erase(it);
    });
    const bool bDehors = std::exchange(m_bDehors, m_bComposant); // nobody was asked about new ones
    Parcourt(tabLues, m_tabTable, [&](const CLigneTableau& tabChamps) { bLitLigne(tabChamps); });
    m_bDehors = bDehors;
    // The settings that name elements were changed along with them.
    for (CConfigurationHote& cl : m_tabConfigurations) {
        // Has to be built as sCleReglage builds it, or the lines of the configuration aren't
        // found.
        const std::u16string sCle = u"configuration\t" + cl.sGetNom();
        cl.Suit(tabReglage(m_tabTable, sCle), tabReglage(tabLues, sCle));
    }
    // Taken over only if it wasn't changed here since the last table; a choice made here stays.
    if (m_sPremiere == tabReglage(m_tabTable, u"premiere")[1]) m_sPremiere = tabReglage(tabLues, u"premiere")[1];
    // Cleared when it named an element before the merge and no longer does. A name that was
    // unknown already is left alone.
    if (bPremiere && !nGetTypeElement(m_sPremiere.c_str())) m_sPremiere.clear();
}

void CProjetHote::SuitTable()
{
    struct stat st
    {
    };
    // With changes waiting, nothing is done here, since Enregistre merges the table itself when it
    // writes.
    if (m_bAEcrire || m_nModifications || ::stat(sCheminReel(sGetTable().sGetChaine()).c_str(), &st) != 0) return;
    // Seconds and nanoseconds in one number: 3 s and 5 ns give 3000000005.
    const long long nHeure = st.st_mtim.tv_sec * 1'000'000'000LL + st.st_mtim.tv_nsec;
    CLignes tabLignes;
    // The new time is stored before the other tests, so the same state of the file is read once. A
    // save made here changes the time too, but its lines equal m_tabTable and nothing follows. An
    // empty table is passed over, and the next save fills it again.
    if (std::exchange(m_nHeureTable, nHeure) == nHeure || !bLitTableau(sGetTable(), tabLignes) || tabLignes.empty() ||
        tabLignes == m_tabTable)
        return;
    // Needs the old m_tabTable to compare with, so that one is replaced afterwards.
    SuitElements(tabLignes);
    m_tabTable = std::move(tabLignes);
    AnnonceModification(false);
}

CProjetHote::CLignes CProjetHote::tabGetReglages() const
{
    // Writes settings in the form that bLitLigne reads. Several values that equal their default
    // get no line, so a missing line and the default mean the same.
    CLignes tabLignes = {{u"nom", m_sNom},
                         {u"identifiant", sFormate(u"%I64u", m_ullIdentifiant)},
                         {u"forme", sFormate(u"%d", m_nForme)},
                         {u"taille", sFormate(u"%d", m_tailleFenetre.cx), sFormate(u"%d", m_tailleFenetre.cy)}};
    for (const int nLangue : m_tabLangues) {
        tabLignes.push_back({u"langue", pszCultureLangue(nLangue)});
        if (std::ranges::find(m_tabLanguesFacultatives, nLangue) != m_tabLanguesFacultatives.end())
            tabLignes.back().push_back(LANGUE_FACULTATIVE);
    }
    if (m_nUniteTailles) tabLignes.push_back({u"unite", sFormate(u"%d", m_nUniteTailles)});
    if (m_bModelesSuivis) tabLignes.push_back({u"modeles", MODELES_SUIVIS});
    if (m_bAccesParCode) tabLignes.push_back({u"acces", ACCES_PARCODE});
    // Tests whether there is a value, not whether it is 0: "edition 0" allows nothing, while no
    // line means the usual permissions.
    if (m_dwEdition) tabLignes.push_back({u"edition", sFormate(u"%u", *m_dwEdition)});
    for (const std::u16string& sSource : m_tabSourcesExternes) tabLignes.push_back({u"source", sSource});
    if (m_tailleEcrans.cx)
        tabLignes.push_back({u"ecrans", sFormate(u"%d", m_tailleEcrans.cx), sFormate(u"%d", m_tailleEcrans.cy)});
    if (!m_sPremiere.empty()) tabLignes.push_back({u"premiere", m_sPremiere});
    if (!m_sAnalyse.empty()) tabLignes.push_back({u"analyse", sVersTable(m_sAnalyse, m_sRepertoire)});
    if (!m_sDepot.empty()) tabLignes.push_back({u"depot", sVersTable(m_sDepot, m_sRepertoire)});
    if (!m_sFeuilleStyle.empty()) tabLignes.push_back({u"styles", sVersTable(m_sFeuilleStyle, m_sRepertoire)});
    for (const CLigneTableau& tab : m_tabDehors) // but for what was chosen in its place
        if (!bElement(tab) && (tab[0] == u"styles" ? m_sFeuilleStyle : m_sAnalyse).empty()) tabLignes.push_back(tab);
    if (!m_sGabarit.empty()) tabLignes.push_back({u"gabarit", m_sGabarit});
    if (!m_sGabaritMobile.empty()) tabLignes.push_back({u"gabarit", m_sGabaritMobile, POUR_MOBILE});
    if (m_bConfigurationsEcrites)
        for (const CConfigurationHote& cl : m_tabConfigurations) tabLignes.push_back(cl.GetLigne());
    if (!m_sConfiguration.empty()) tabLignes.push_back({u"courante", m_sConfiguration});
    // Components that couldn't be opened are written as well, so their lines aren't lost while
    // their folder is away.
    for (const CTReference<CProjetHote>& cl : m_tabComposants)
        tabLignes.push_back({u"composant", sVersTable(cl->m_sRepertoire.sGetChaine(), m_sRepertoire)});
    return tabLignes;
}

// Whatever changed in the table meanwhile stays, but for the settings that were changed here.
void CProjetHote::Enregistre()
{
    // Held from the read to the write, so that another instance that takes the same lock can't
    // save in between and have its changes overwritten.
    std::optional<CVerrouDossier> clVerrou(sGetTable().sGetChaine());
    CLignes tabLignes;
    bLitTableau(sGetTable(), tabLignes);
    if (tabLignes.empty())
        tabLignes = m_tabTable; // somebody deleted or emptied it
    else if (tabLignes != m_tabTable) {
        // Uses m_tabTable as the state before, so the assignment has to follow and not precede it.
        SuitElements(tabLignes);
        m_tabTable = tabLignes;
    }
    // Element lines are dropped here and rebuilt below from m_tabElements, into which SuitElements
    // has already merged those of others.
    std::erase_if(tabLignes, bElement);
    // Read after SuitElements, which may have changed the first window and the configurations.
    CLignes tabReglages = tabGetReglages();
    const bool bReglagesChanges = tabReglages != m_tabReglages;
    // Carries over the differences between the last settings and the present ones, key by key. If
    // somebody else changed the unit while the template was changed here, the table gets both.
    tabLignes = tabReporteChangements(m_tabReglages, tabReglages, std::move(tabLignes), sCleReglage);
    for (const auto& [sCle, st] : m_tabElements)
        tabLignes.push_back({u"element", sFormate(u"%d", st.nType), st.sNom, sVersTable(st.sChemin, m_sRepertoire)});
    // Lines that still wait for OuvreLieux are written back as they were read, since m_tabElements
    // doesn't have them.
    std::ranges::copy_if(m_tabDehors, std::back_inserter(tabLignes), bElement);
    OnStack<CXError> clErreur;
    m_bAEcrire = !bEcritTableau(sGetTable(), tabLignes, &clErreur);
    // Released before an error is shown, so that other instances don't wait while the message is
    // open.
    clVerrou.reset();
    if (!m_bAEcrire) {
        // The bases move on after a successful write alone. After a failure the same differences
        // are found again at the next attempt.
        m_tabTable = std::move(tabLignes);
        m_tabReglages = std::move(tabReglages);
    }
    if (IApplicationHote* pclHote = m_bAEcrire ? pGetApplicationHote() : nullptr) pclHote->AfficheErreur(clErreur);
    AnnonceModification(bReglagesChanges);
}
