#include "platform/host/application.h"
#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <cstdlib>
#include <filesystem>
#include <iostream>
#include <optional>

// atelier [--projet FOLDER] [--script FILE]... [WINDOW]...

namespace fs = std::filesystem;

namespace {
struct stARGUMENTS
{
    std::string sProjet;
    std::vector<std::string> tabScripts;
    std::vector<std::string> tabFenetres;
};

std::optional<stARGUMENTS> Arguments(int argc, char** argv)
{
    stARGUMENTS st;
    for (int i = 1; i < argc; i++) {
        const std::string s = argv[i];
        if (!s.starts_with("--")) {
            st.tabFenetres.push_back(s);
        } else if (i + 1 < argc && s == "--projet") {
            st.sProjet = argv[++i];
        } else if (i + 1 < argc && s == "--script") {
            st.tabScripts.emplace_back(argv[++i]);
        } else {
            std::cerr << "atelier [--projet FOLDER] [--script FILE]... [WINDOW]...\n";
            return {};
        }
    }
    if (st.sProjet.empty()) st.sProjet = sDossierDonnees() + "/projet";
    return st;
}

std::u16string sNomSysteme(const std::string& sChemin)
{
    return sCheminSysteme(fs::absolute(sChemin).lexically_normal().string());
}

// A file, where there is one of that name, else an element of the project.
std::u16string sElement(const std::string& sNom) { return fs::exists(sNom) ? sNomSysteme(sNom) : sLarge(sNom); }

std::u16string sFichierReglages()
{
    const char* pszConfiguration = std::getenv("XDG_CONFIG_HOME");
    const char* pszMaison = std::getenv("HOME");
    if (!pszConfiguration && !pszMaison) return {};
    const fs::path clDossier =
        (pszConfiguration ? fs::path(pszConfiguration) : fs::path(pszMaison) / ".config") / "atelier";
    std::error_code eErreur;
    fs::create_directories(clDossier, eErreur);
    return eErreur ? std::u16string() : sNomSysteme(clDossier / "reglages.tsv");
}

int nTravaille(CApplicationHote& clApplication, const stARGUMENTS& st)
{
    CPilotageHote& clPilotage = clApplication.clGetPilotage();
    if (!clApplication.InitInstance()) return 1;
    clApplication.bOuvreProjet(sNomSysteme(st.sProjet));
    for (const std::string& s : st.tabFenetres) clApplication.bOuvreElement(sElement(s));
    if (st.tabFenetres.empty() && st.tabScripts.empty()) clApplication.RouvreDocuments();
    for (const std::string& s : st.tabScripts) clPilotage.AjouteScript(s);
    if (!st.tabScripts.empty()) clPilotage.Demarre();
    return clApplication.Run();
}
} // namespace

int main(int argc, char** argv)
{
    const std::optional<stARGUMENTS> st = Arguments(argc, argv);
    if (!st) return 2;
    const bool bScript = !st->tabScripts.empty();
    const bool bEcran = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
    if (bScript && !bEcran) setenv("QT_QPA_PLATFORM", "offscreen", 0);
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    if (bScript) bureau::Commence();
    int nResultat = 0;
    std::string sEchec;
    {
        CApplicationHote clApplication({.bAutomate = bScript, .sReglages = bScript ? u"" : sFichierReglages()});
        try {
            nResultat = nTravaille(clApplication, *st);
        } catch (const bureau::CEchec& e) {
            clApplication.clGetPilotage().Echoue(e.what());
        }
        clApplication.Termine();
        sEchec = clApplication.clGetPilotage().sGetEchec();
    }
    if (bScript && sEchec.empty()) sEchec = bureau::sBilan();
    if (!sEchec.empty()) std::cerr << sEchec << "\n";
    return sEchec.empty() ? nResultat : 1;
}
