#include "platform/atelier/exemple.h"
#include "platform/windows/desk.h"

#include <cstring>
#include <fstream>
#include <iostream>
#include <sstream>

// Opens the drawing program, for a person or for a script. A line of a script is a command and its
// parameters, separated by spaces: touche Ctrl+Z, souris appuie 50 60, capture image.png.

namespace {

bool bSouris(const std::string& sAction, int x, int y)
{
    using enum bureau::enSOURIS;
    constexpr std::pair<const char*, bureau::enSOURIS> tabActions[] = {
        {"appuie", Appuie}, {"bouge", Bouge}, {"relache", Relache}, {"double", Double}};
    const CVueExemple* pVue = static_cast<CAppExemple*>(AfxGetApp())->pVueActive();
    for (const auto& [pszNom, eAction] : tabActions)
        if (pVue && sAction == pszNom) return bureau::Souris(pVue->m_hWnd, eAction, x, y), true;
    return false;
}

bool bExecute(const std::string& sLigne)
{
    std::istringstream clLigne(sLigne);
    std::string sCommande, sTexte;
    if (!(clLigne >> sCommande) || sCommande[0] == '#') return true;
    clLigne >> sTexte;
    if (sCommande == "touche") return bureau::bTouche(sTexte.c_str());
    if (sCommande == "capture") return bureau::bCapture(AfxGetMainWnd()->m_hWnd, sTexte.c_str());
    int x, y;
    return sCommande == "souris" && clLigne >> x >> y && bSouris(sTexte, x, y);
}

// Each line runs when the program has nothing else to do.
int nDeroule(CAppExemple& clApp, const char* pszFichier)
{
    std::ifstream clFichier(pszFichier);
    if (!clFichier) {
        std::cerr << pszFichier << ": no such script\n";
        return 1;
    }
    std::string sEchec;
    for (std::string sLigne; std::getline(clFichier, sLigne);)
        bureau::Etape([&sEchec, sLigne] {
            if (sEchec.empty() && !bExecute(sLigne)) sEchec = sLigne;
        });
    bureau::Etape([] { ::PostQuitMessage(0); });
    clApp.Run();
    if (!sEchec.empty()) std::cerr << "failed: " << sEchec << "\n";
    return sEchec.empty() ? 0 : 1;
}

} // namespace

int main(int argc, char** argv)
{
    CInterface clInterface(argc, argv);
    const char* pszScript = argc > 2 && std::strcmp(argv[1], "--script") == 0 ? argv[2] : nullptr;
    if (pszScript) bureau::Commence();
    CAppExemple clApp;
    if (!clApp.InitInstance()) return 1;
    if (!pszScript) return clApp.Run();
    const int nResultat = nDeroule(clApp, pszScript);
    const std::string sBilan = bureau::sBilan();
    std::cerr << sBilan;
    return sBilan.empty() ? nResultat : 1;
}
