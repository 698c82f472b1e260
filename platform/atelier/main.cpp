/*
 * Starts the editor from the command line, for a user at a screen or for scripts without one. main
 * reads the arguments, settles Qt's platform through the environment, which has to happen before
 * the interface is made, and then hands the application to nTravaille, which opens the project and
 * its windows, queues the scripts and runs the loop. Failures are collected as a text and printed
 * at the end, after the application is gone. The program returns 2 when it can't begin as asked,
 * and 1 when something fails later.
 */
#include "platform/host/application/application.h"
#include "platform/host/automation/test_player.h"
#include "platform/host/tools/foreign_window.h"
#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/session_end.h"

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>

namespace fs = std::filesystem;

namespace {
constexpr const char* s_pszUsage =
    R"(atelier [--edition mobile] [--projet DOSSIER] [--script FICHIER]... [--etrangere FICHIER] [FENÊTRE]...

  FENÊTRE            une fenêtre du projet, ou un fichier, à ouvrir
  --edition mobile   pour les téléphones et les tablettes ; sinon, celle du bureau
  --projet DOSSIER   le dossier qui contient projet.tsv ; sans lui, celui de la dernière
                     fois, ou d'abord une copie de l'exemple
  --script FICHIER   exécute une commande par ligne puis quitte ; "-" lit l'entrée standard
                     (la commande ListeCommandes() les donne toutes)
  --etrangere FICHIER  ouvre aussi une fenêtre qui n'est pas de l'éditeur, à capturer ;
                     data/fenetre_etrangere.tsv en décrit une
  -h, --help         cette aide
)";

// An empty project or foreign window means that none was given.
struct stARGUMENTS
{
    bool bAide = false;
    bool bMobile = false;
    std::string sProjet;
    std::vector<std::string> tabScripts;
    std::vector<std::string> tabFenetres;
    std::string sEtrangere;
};

// Gives nothing for an unknown option, an unknown edition, or an option at the end that lacks its
// value. Asking for help doesn't stop the reading, so a mistake further on still counts.
std::optional<stARGUMENTS> Arguments(int argc, char** argv)
{
    stARGUMENTS st;
    for (int i = 1; i < argc; i++) {
        const std::string s = argv[i];
        if (s == "-h" || s == "--help") {
            st.bAide = true;
        } else if (!s.starts_with("-")) {
            // The value of an option never gets here, as its branch skips it. So "--script -" is
            // read as a script, while "-" alone is refused.
            st.tabFenetres.push_back(s);
        } else if (i + 1 < argc && s == "--projet") {
            st.sProjet = argv[++i];
        } else if (i + 1 < argc && s == "--etrangere") {
            st.sEtrangere = argv[++i];
        } else if (i + 1 < argc && s == "--edition") {
            const std::string sEdition = argv[++i];
            if (sEdition != "mobile" && sEdition != "bureau") return {};
            st.bMobile = sEdition == "mobile";
        } else if (i + 1 < argc && s == "--script") {
            st.tabScripts.emplace_back(argv[++i]);
        } else {
            return {};
        }
    }
    return st;
}

// The file needn't exist: ".." is resolved in the text alone, and links aren't followed.
std::u16string sNomSysteme(const std::string& sChemin)
{
    std::error_code eErreur; // the current folder may be gone
    const fs::path clAbsolu = fs::absolute(sChemin, eErreur);
    return sCheminSysteme((eErreur ? fs::path(sChemin) : clAbsolu).lexically_normal().string());
}

// A file, where there is one of that name, else an element of the project.
std::u16string sElement(const std::string& sNom) { return fs::exists(sNom) ? sNomSysteme(sNom) : sLarge(sNom); }

// One of the user's folders, made if need be; empty when it can't be had.
fs::path DossierUtilisateur(const char* pszVariable, const char* pszDansMaison)
{
    const char *pszChoisi = std::getenv(pszVariable), *pszMaison = std::getenv("HOME");
    if (pszChoisi && *pszChoisi != '/') pszChoisi = nullptr; // it would be another one in each folder
    if (!pszChoisi && !pszMaison) return {};
    // XDG_CONFIG_HOME=/x gives /x/atelier; with only HOME=/home/u it is /home/u/.config/atelier.
    const fs::path clDossier = (pszChoisi ? fs::path(pszChoisi) : fs::path(pszMaison) / pszDansMaison) / "atelier";
    std::error_code eErreur;
    fs::create_directories(clDossier, eErreur);
    return eErreur ? fs::path() : clDossier;
}

std::u16string sFichierReglages()
{
    const fs::path clDossier = DossierUtilisateur("XDG_CONFIG_HOME", ".config");
    return clDossier.empty() ? std::u16string() : sNomSysteme(clDossier / "reglages.tsv");
}

// The user's own copy of the sample project. What he has changed there stays.
std::string sCopieExemple(bool bMobile)
{
    const char* pszExemple = bMobile ? "exemple_mobile" : "exemple";
    fs::path clDossier = DossierUtilisateur("XDG_DATA_HOME", ".local/share");
    clDossier = (clDossier.empty() ? fs::temp_directory_path() : clDossier) / pszExemple;
    std::error_code eErreur; // the opening of the project tells of it
    // Files already there are skipped, so changes survive, but a file that was deleted from the
    // copy comes back.
    fs::copy(sDossierDonnees() + (bMobile ? "/projet_mobile" : "/projet"), clDossier,
             fs::copy_options::recursive | fs::copy_options::skip_existing, eErreur);
    return clDossier;
}

int nTravaille(CApplicationHote& clApplication, const stARGUMENTS& st)
{
    CPilotageHote& clPilotage = clApplication.clGetPilotage();
    if (!clApplication.InitInstance()) return 1;
    // The function holds a reference to the application; main takes it back before the application
    // goes.
    SuitFinDemandee([&clApplication] { return clApplication.bFinDemandee(); });
    // The project named on the command line comes first, then the last one, then the sample.
    std::u16string sProjet = st.sProjet.empty() ? clApplication.sGetDernierProjet() : sNomSysteme(st.sProjet);
    if (sProjet.empty()) sProjet = sNomSysteme(sCopieExemple(st.bMobile));
    clApplication.bOuvreProjet(sProjet);
    for (const std::string& s : st.tabFenetres) clApplication.bOuvreElement(sElement(s));
    if (!st.sEtrangere.empty() && !hOuvreFenetreEtrangere(sNomSysteme(st.sEtrangere))) {
        std::cerr << st.sEtrangere << " : pas de fenêtre.\n";
        return 1;
    }
    if (st.tabFenetres.empty() && st.tabScripts.empty()) clApplication.RouvreDocuments();
    // All scripts are queued before the start, and run in the order given.
    for (const std::string& s : st.tabScripts) clPilotage.AjouteScript(s);
    if (!st.tabScripts.empty()) clPilotage.Demarre();
    return clApplication.Run();
}
} // namespace

#ifdef __SANITIZE_ADDRESS__
// Else its check for leaks gives up, now and then, over picture libraries that are loaded late.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
#endif

int main(int argc, char** argv)
{
    if (argc > 1 && std::string_view(argv[1]) == OPTION_ESSAI) return nJoueEssai(argc - 2, argv + 2);
    const std::optional<stARGUMENTS> st = Arguments(argc, argv);
    // Help that was asked for goes to the standard output with 0; after a mistake the same text
    // goes to the error output with 2.
    if (!st || st->bAide) {
        (st ? std::cout : std::cerr) << s_pszUsage;
        return st ? 0 : 2;
    }
    const bool bScript = !st->tabScripts.empty();
    const bool bEcran = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    if (!bScript && !bEcran && !std::getenv("QT_QPA_PLATFORM")) {
        std::cerr << "Pas d'écran (ni DISPLAY ni WAYLAND_DISPLAY) : seul --script est possible.\n";
        return 2;
    }
    // The last 0 keeps a platform that the user has chosen himself. This line needs DISPLAY to be
    // unset and the next one needs it set, so they never compete.
    if (bScript && !bEcran) setenv("QT_QPA_PLATFORM", "offscreen", 0);
    // Wayland lets no program place its windows, as drawers, bubbles and torn-off panes are.
    if (std::getenv("DISPLAY")) setenv("QT_QPA_PLATFORM", "xcb", 0);
    if (!fs::exists(sDossierDonnees() + "/atelier.tsv")) {
        std::cerr << "Le dossier \"data\" manque à côté ou au-dessus du programme.\n";
        return 2;
    }
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    if (bScript) bureau::Commence();
    int nResultat = 0;
    // It outlives the block below, at whose end the application is destroyed.
    std::string sEchec;
    {
        CApplicationHote clApplication({.bAutomate = bScript,
                                        .sReglages = bScript ? u"" : sFichierReglages(),
                                        .nProduit = st->bMobile ? EDITIONHOTE_MOBILE : EDITIONHOTE_BUREAU});
        // A script runs without the user's settings, but for this one section.
        if (bScript) clApplication.clGetReglages().LitSection(sFichierReglages(), SECTION_LIEUX);
        // A failure is noted rather than passed on, so that the application is still ended in
        // order below.
        try {
            nResultat = nTravaille(clApplication, *st);
        } catch (const bureau::CEchec& e) {
            clApplication.clGetPilotage().Echoue(e.what());
        }
        SuitFinDemandee({});
        clApplication.Termine();
        sEchec = clApplication.clGetPilotage().sGetEchec();
    }
    // The balance of the desk is asked for only when nothing failed before, and so never hides an
    // earlier failure.
    if (bScript && sEchec.empty()) sEchec = bureau::sBilan();
    if (!sEchec.empty()) std::cerr << s8Bits(sAvecCheminsReels(sLarge(sEchec))) << "\n";
    // A failure wins over the result of the loop.
    return sEchec.empty() ? nResultat : 1;
}
