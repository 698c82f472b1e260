// Readers of the files that a host keeps, and that people edit or send each other.
#include "tests/fuzz/cibles.h"

#include "base/errors/error_records.h"
#include "objects/files/environment_file.h"
#include "platform/host/analysis/code_browser.h"
#include "platform/host/application/notifications.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/automation/script.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/project/business_rules.h"
#include "platform/host/project/project.h"
#include "platform/host/project/source_repository.h"
#include "platform/host/tools/reports.h"
#include "platform/host/tools/translation_table.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/images/films.h"
#include "platform/live/objects/exchange_rates.h"
#include "platform/windows/file.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "wizards/prefab/business_controls.h"
#include "wizards/prefab/prefab_description_file.h"

#include <cmath>
#include <fstream>

namespace {
// Hands the bytes of one input to one reader of host files. tabFichiersHote puts a row's index in
// front of its sound sample; LitFichierHote takes that byte off again to choose the row and passes
// on the rest. The readers put their bytes with Pose into the folder that the drive shows, open
// them by their path on C:, and check with Exige what must hold afterwards. So a CMilieuFuzz has
// to be alive while they run. Files stay in place between runs, and Pose replaces those of the
// same name.
void Pose(const char* pszFichier, const std::string& s)
{
    const std::filesystem::path clFichier = CMilieuFuzz::clGetDossier() / pszFichier;
    // A stream opens files but makes no folders, and names such as projet/projet.tsv need one.
    std::filesystem::create_directories(clFichier.parent_path());
    // The stream is a temporary, so the file is written out and closed before a reader opens it.
    // Binary mode keeps line ends and zero bytes as they were given.
    std::ofstream(clFichier, std::ios::binary) << s;
}

// ---- One reader for each kind ------------------------------------------------------------------------------------

void LitProjet(const std::string& s)
{
    Pose("projet/projet.tsv", s);
    CNotificationsHote clNotifications;
    _CXErrorModule355 clErreur;
    const auto clProjet = clCreeCompte<CProjetHote>(clNotifications, u"C:\\projet");
    if (!clProjet->bOuvre(clErreur)) return Exige(clErreur.bErreur(), "a refusal tells why");
    // The paths aren't compared with anything: looking up whatever name the file gave must merely
    // come back without throwing.
    for (const CXYString& sNom : clProjet->tabGetElements(0)) clProjet->sGetCheminElement(sNom);
    clProjet->Ferme();
}

// A refusal ends the run without a check. What was accepted is written over the damaged file and
// read once more, so the reader may not take in anything that the writer can't express.
void LitEtat(const std::string& s)
{
    constexpr const char16_t* ETAT = u"C:\\a.kxe";
    Pose("a.kxe", s);
    stCHAMPIMPRIME st;
    _CXErrorModule355 clErreur;
    if (bLitEtat(ETAT, st))
        Exige(bEcritEtat(ETAT, st, &clErreur) && bLitEtat(ETAT, st), "it can be written and read again");
}

// There is no refusal here: whatever the file held, the settings take a new value and can be
// saved.
void LitReglages(const std::string& s)
{
    Pose("reglages.tsv", s);
    CReglagesHote clReglages(u"C:\\reglages.tsv");
    clReglages.Ecrit(u"cle", u"section", 3);
    Exige(clReglages.bEnregistre(), "settings can be written");
    // A second object has to read the file again. The key absent stands in no sample, so the
    // default of 5 must come back.
    Exige(CReglagesHote(u"C:\\reglages.tsv").nLitEntier(u"absent", 5) == 5, "and read again");
}

void LitEnvironnement(const std::string& s)
{
    // The file's name is made of the project and the user that bOuvre is given: projet and moi.
    Pose("projet.moi.env", s);
    CFileEnv clFichier;
    if (!clFichier.bOuvre(u"C:\\", u"projet", u"moi")) return;
    clFichier.EcritEntier(u"section", u"cle", 7);
    // Closing comes first, since the 7 below has to come from the file and not from memory.
    Exige(clFichier.Ferme() && clFichier.bOuvre(u"C:\\", u"projet", u"moi"), "it can be written and read again");
    Exige(clFichier.nLitEntier(u"section", u"cle") == 7, "and holds what was put in");
}

void LitIni(const std::string& s)
{
    constexpr const char16_t* INI = u"C:\\a.ini";
    Pose("a.ini", s);
    char16_t szValeur[40];
    // Without a section and a key, this asks for the names of the sections. There is room for 40
    // characters, so a longer list has to be cut.
    GetPrivateProfileStringW(nullptr, nullptr, nullptr, szValeur, 40, INI);
    Exige(WritePrivateProfileStringW(u"section", u"cle", u"7", INI), "a value can be written");
    // The default is 0, so a 7 can only have been found in the file.
    Exige(GetPrivateProfileIntW(u"section", u"cle", 0, INI) == 7, "and read again");
}

void LitDeclarations(const std::string& s)
{
    Pose("declarations.tsv", s);
    // This reader gets the host's own path, not the one on C:. The three functions answer with
    // nothing, which leaves the file as the one source of declarations.
    CNavigateurProjet cl((CMilieuFuzz::clGetDossier() / "declarations.tsv").string(),
                         {[](const CXYString&) { return 0; },
                          [](const CXYString&) { return std::vector<CDeclaration>(); },
                          [](const CXYString&, const CXYString&) { return nullptr; }});
    cl.pGetElementProjet();
    // The names asked for from here on are those of the sound sample, so that a lightly damaged
    // one still leads to its records. Nothing is compared; the calls must come back.
    cl.pCherche(u"ST_Adresse.sVille");
    cl.tabGetElements(u"FEN_Client");
    cl.sGetNouveauNom(u"FEN_Client", u"gnAncien");
    CXYString sDeclaration;
    cl.bGetDeclaration(u"COL_Calculs", u"Remise", sDeclaration);
    cl.sCree(u"COL_Calculs", u"n est un entier");
}

void LitRegles(const std::string& s)
{
    Pose("regles.tsv", s);
    const std::size_t nAvant = tabGetReglesFenetre(u"C:", u"FEN_A").size();
    RenommeRegles(u"C:", u"FEN_A", u"FEN_NOUVELLE");
    // More rules than before are allowed, because the file may already hold some for FEN_NOUVELLE.
    Exige(tabGetReglesFenetre(u"C:", u"FEN_NOUVELLE").size() >= nAvant, "rules follow their window");
}

// What the project follows, an empty line, then what others did. Nothing beside the two folders may change.
void LitDepot(const std::string& s)
{
    namespace fs = std::filesystem;
    const fs::path clZone = CMilieuFuzz::clGetDossier() / "zone";
    // Files that an earlier run left would be counted below.
    fs::remove_all(clZone);
    // Without an empty line, find gives npos and the minimum is the whole length: everything is
    // then the project's list.
    const std::size_t nFin = std::min(s.find("\n\n"), s.size());
    Pose("zone/projet/depot.tsv", s.substr(0, nFin));
    Pose("zone/projet/FEN_A.kxw", "a");
    // The two line ends are skipped. For 10 bytes without an empty line, nFin is 10 and the
    // minimum of 12 and 10 keeps substr within the text, which gives an empty history.
    Pose("zone/depot/historique.tsv", s.substr(std::min(nFin + 2, s.size())));
    Pose("zone/depot/FEN_A.kxw.extrait", s);
    Pose("zone/depot/FEN_B.kxw", "b");
    // The sample's lists point at this file through "..", once from the project and once from the
    // history.
    Pose("zone/dehors/doc.txt", "a");
    const CDepotSources clDepot(u"C:\\zone\\projet", u"C:\\zone\\depot");
    clDepot.stMetToutAJour();
    for (const CXYString& sChemin : clDepot.tabGetExtraits()) clDepot.eRend(sChemin, {});
    clDepot.sGetDetenteur(u"C:\\zone\\projet\\FEN_A.kxw");
    std::size_t nDehors = 0;
    for (const auto& cl : fs::recursive_directory_iterator(clZone)) {
        const std::string sPremier = *cl.path().lexically_relative(clZone).begin();
        nDehors += sPremier != "projet" && sPremier != "depot";
    }
    // The folder dehors and its doc.txt are the two entries outside, and the file still has its
    // one byte.
    Exige(nDehors == 2 && fs::file_size(clZone / "dehors/doc.txt") == 1, "nothing outside is touched");
}

void LitScript(const std::string& s)
{
    std::u16string sTexte = sLarge(s);
    for (std::size_t n = 0; n < sTexte.size();) {
        const std::size_t nFin = std::min(sTexte.find(u'\n', n), sTexte.size());
        stLIGNESCRIPT st;
        const int nColonne = nAnalyseLigne(sTexte.substr(n, nFin - n), st);
        // For a line of 5 characters, 0 to 6 is accepted: an error may also stand just behind the
        // end.
        Exige(nColonne >= 0 && static_cast<std::size_t>(nColonne) <= nFin - n + 1, "an error stands in the line");
        // After a last line without a line end, n is one past the size, and the loop stops.
        n = nFin + 1;
    }
}

void LitTexteRiche(const std::string& s) { sTexteSimple(sLarge(s)); }

// A description that is refused gives null and passes. One that is accepted may not have a
// thumbnail whose path climbs with "\..\".
void LitPrefabrique(const std::string& s)
{
    Pose("metier/description.json", s);
    CChampPrefaManagerFEN clManager(false);
    if (const auto pclPrefa = clManager.pCreeSource()->pLitDescription(u"C:\\metier\\description.json"))
        Exige(pclPrefa->clGetSource().sGetCheminVignette().nCherche(u"\\..\\") < 0, "no name leads out of its folder");
}

void LitTraductions(const std::string& s)
{
    constexpr const char16_t* TABLE = u"C:\\textes.tsv";
    Pose("textes.tsv", s);
    stTABLEAUTEXTES st, stEncore;
    std::vector<stLIGNEREFUSEE> tabRefusees, tabEncore;
    // A table may be accepted with some lines refused. Only when nothing was read must there be
    // such a line to tell why.
    if (!bLitTableauTextes(TABLE, st, tabRefusees)) return Exige(!tabRefusees.empty(), "a refusal tells why");
    Exige(bEcritTableauTextes(TABLE, st, nullptr) && bLitTableauTextes(TABLE, stEncore, tabEncore),
          "it can be written and read again");
    // What was just written must be read without a refused line, and with as many texts.
    Exige(stEncore.tabTextes.size() == st.tabTextes.size() && tabEncore.empty(), "and nothing of it is lost");
}

void LitDevises(const std::string& s)
{
    Pose("devises.tsv", s);
    FixeProjetTauxDeChange(u"C:");
    const stTABLETAUXDECHANGE& st = *OBJ_pclGetTauxDeChange();
    // This also keeps the table from being empty: with no currency, no index is below the number.
    Exige(st.wDefaut < st.wNombre, "the project's currency is one of them");
    for (int i = 0; i < st.wNombre; ++i) Exige(std::isfinite(st.pstTaux[i].rPourUnEuro), "rates are numbers");
}

// The format that is decoded here; all others are the drawing library's.
void LitBitmap(const std::string& s)
{
    Pose("image.bmp", s);
    // With 0 for both sizes the picture keeps its own.
    const HANDLE hBitmap = LoadImageW(nullptr, u"C:\\image.bmp", IMAGE_BITMAP, 0, 0, LR_LOADFROMFILE);
    if (!hBitmap) return;
    BITMAP st{};
    GetObjectW(hBitmap, sizeof st, &st);
    // A bitmap's header may give a negative height, for rows from the top down; the loaded one
    // must report a positive height.
    Exige(st.bmWidth > 0 && st.bmHeight > 0, "a picture has a size");
    DeleteObject(hBitmap);
}

void LitFilm(const std::string& s)
{
    Pose("film", s);
    const SIZE taille = TailleFilm(u"C:\\film");
    Exige(taille.cx >= 0 && taille.cy >= 0, "a film has a size, or none");
}

// ---- All of them: a byte says which one ----------------------------------------------------------------------------

struct stFICHIERHOTE
{
    void (*pfnLit)(const std::string&);
    std::string_view sSain;
};
using namespace std::string_view_literals;
// The place in this table is what the first byte of an input means, so moving a row changes what
// stored inputs test. A reader may have several rows, one for each form of its data. Samples with
// zero bytes need the sv suffix, or they would end at the first of them.
constexpr stFICHIERHOTE FICHIERS[] = {
    {LitProjet,
     "nom\tEssai\nidentifiant\t0x12\nforme\t2\ngabarit\tAzur#KX\nlangue\tfr-FR\nlangue\ten-GB\tfacultative\n"
     "unite\t1\ntaille\t640\t480\necrans\t360\t640\nanalyse\tdonnees.sqlite\ncomposant\tautre\nedition\t0x7\n"
     "configuration\tTéléphone\tandroid\t2029,2030\nelement\t1\tFEN_A\tsous/FEN_A.kxw\nsource\tlogo.png\n"},
    {LitEtat,
     "fenetre\tFEN_A\nchamp\tTABLE_A\ncolonne\tNom\t120\tClient.Nom\ncouleurs\t#102030\t#FFFFFF\nimage\ta.png\n"},
    {LitReglages, "section\tcle\tentier\t12\n\ttexte\ttexte\tab\\tc\nsection\toctets\toctets\t00ff7f\n"},
    {LitEnvironnement, "[section]\r\ncle=valeur\\=1\r\n[autre]\r\na=1\r\n"},
    {LitIni, "; note\r\n[section]\r\ncle = \"valeur\"\r\n[Autre]\r\na=1\r\n"},
    {LitDeclarations,
     "structure\tST_Adresse\nmembre\tST_Adresse\tsVille\tchaîne\nvariable\tFEN_Client\tgtab\tST_Adresse[10]\n"
     "procedure\tCOL_Calculs\tRemise\tréel\trMontant:réel,nQuantite:entier\n"
     "requete\tFEN_Client\treqVilles\tSELECT ville FROM client\nrenommee\tFEN_Client\tgnAncien\tgnNumero\n"},
    {LitRegles, "FEN_A.BTN_Ok\tEst grisé sans nom\nFEN_A.SAI_Nom\tObligatoire\n"},
    {LitDepot, "C:\\\\zone\\\\depot\nFEN_A.kxw\tnouveau\t\nFEN_B.kxw\tparti\t71BEEFF9\tsous\\\\FEN_C.kxw\n"
               "..\\\\dehors\\\\doc.txt\trecu\tE8B7BE43\n\n2026-01-01 00:00:00\tsuppression\t../dehors/doc.txt\n"
               "2026-01-01 00:00:00\trenommage\tFEN_B.kxw\t\tFEN_C.kxw\n"},
    {LitScript, "Ajoute(4,Rect(1,2,30,40),\"BTN_\"\"A\")\n#if ChampExiste(\"BTN_OK\")\nTouche('Ctrl+Z', -5) // note\n"},
    {LitTexteRiche,
     "{\\rtf1\\ansi{\\fonttbl{\\f0 Arial;}}\\b Gras\\b0 \\'e9t\\'e9\\par \\u233?{\\*\\x y}\\tab\\{a\\}}"},
    {LitTraductions,
     "textes\t1\tfr-FR\ten-GB\t1\n#Nom\tType\nFEN_A\t1\tBTN_B\t0\t0\t18\tLibellé\ta.png\t1,2 3x4\tOui\tYes\\n\n"},
    {LitDevises, "projet\t2\n3\t1.5\n#\n4\t-1\n"},
    {LitPrefabrique,
     R"({"Title":{"fr-FR":"Adresse","en-US":"Address"},"Category":["Saisie"],"Thumbnail":"a.png",)"
     R"("Main":"description.json","Keywords":["ville"],"ID":"7","fRepExe":["b"],"IDTypeControl":[2,4]})"},
    {LitBitmap, "BMJ\0\0\0\0\0\0\0\076\0\0\0\050\0\0\0\011\0\0\0\003\0\0\0\001\0\001\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0"
                "\0\0\0\0\0\0\0\0\0\0\0\0\0\377\377\377\0\245\200\0\0Z\0\0\0\245\200\0\0"sv},
    {LitBitmap, "BMJ\0\0\0\0\0\0\0B\0\0\0\050\0\0\0\002\0\0\0\376\377\377\377\001\0\020\0\003\0\0\0\0\0\0\0\0\0\0\0"
                "\0\0\0\0\0\0\0\0\0\0\0\0\0\370\0\0\340\007\0\0\037\0\0\0\021\042\063DU\146\167\001"sv},
    {LitFilm,
     "\0\0\0\x10"
     "ftypisom\0\0\2\0\0\0\0\x34moov\0\0\0\x2ctrak\0\0\0\x24tkhd\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\2\x80\0\0\1\xE0\0\0"sv},
    {LitFilm,
     "RIFF\0\0\0\0AVI LIST\0\0\0\0hdrlavih\x38\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\x80\2\0\0\xE0\1\0\0"sv},
};

std::vector<std::string> tabFichiersHote()
{
    std::vector<std::string> tab;
    // The index has to fit into one byte, which limits the table to 256 rows.
    for (std::size_t i = 0; i < std::size(FICHIERS); ++i)
        tab.push_back(static_cast<char>(i) + std::string(FICHIERS[i].sSain));
    return tab;
}

void LitFichierHote(const std::string& s)
{
    // The cast comes first, because a negative char would give a wrong row. With 17 rows, byte 20
    // chooses row 3, LitEnvironnement. An empty input has no such byte and does nothing.
    if (!s.empty()) FICHIERS[static_cast<unsigned char>(s[0]) % std::size(FICHIERS)].pfnLit(s.substr(1));
}

constexpr stCIBLEFUZZ s_tabCibles[] = {{"hote", tabFichiersHote, LitFichierHote}};
} // namespace

std::span<const stCIBLEFUZZ> tabGetCiblesHote() { return s_tabCibles; }
