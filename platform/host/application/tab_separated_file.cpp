/*
 * Reads and writes tables as text, one line per row with tabs between the fields, and merges
 * changes into a file that others may write too. Reading goes from the bytes to UTF-8, then to
 * lines, to fields and last to the characters behind the escapes; writing goes the other way.
 * Merging and renaming hold a lock object from before the read until after the write. Merging
 * compares rows by a key from the caller, while renaming works on the raw lines to keep what the
 * parser leaves out.
 */
#include "platform/host/application/tab_separated_file.h"

#include "platform/host/application/text_encoding.h"
#include "platform/host/application/texts.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "platform/windows/folder_lock.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <set>
#include <sstream>

namespace {
// Each pair is a character and the letter that stands for it after a backslash. AjouteChamp
// searches the first half and sSansEchappement the second, so one table serves both ways. The
// backslash has to be in it, or a field holding a backslash and a "t" would come back as a tab.
constexpr std::pair<char, char> s_tabEchappements[] = {{'\\', '\\'}, {'\t', 't'}, {'\n', 'n'}, {'\r', 'r'}};

void AjouteChamp(std::string& sLigne, std::string_view sChamp)
{
    for (const char c : sChamp) {
        const auto it = std::ranges::find(s_tabEchappements, c, &std::pair<char, char>::first);
        if (it == std::end(s_tabEchappements))
            sLigne += c;
        else
            (sLigne += '\\') += it->second;
    }
}

// Takes what comes before the separator out of the text.
std::string_view sPremier(std::string_view& sTexte, char cSeparateur)
{
    // Without a separator the whole text is returned and nothing is left, which ends the loops of
    // the caller. "a\tb" gives "a" and leaves "b".
    const std::size_t n = std::min(sTexte.find(cSeparateur), sTexte.size());
    const std::string_view s = sTexte.substr(0, n);
    sTexte.remove_prefix(std::min(n + 1, sTexte.size()));
    return s;
}
} // namespace

std::string sSansEchappement(std::string_view sChamp)
{
    std::string s;
    for (std::size_t i = 0; i < sChamp.size(); i++) {
        // A backslash at the very end stands for itself. Before an unknown letter it is dropped
        // and the letter stays.
        if (sChamp[i] == '\\' && i + 1 < sChamp.size()) {
            const char cCode = sChamp[++i];
            const auto it = std::ranges::find(s_tabEchappements, cCode, &std::pair<char, char>::second);
            s += it == std::end(s_tabEchappements) ? cCode : it->first;
        } else
            s += sChamp[i];
    }
    return s;
}

bool bLitFichierEntier(const char16_t* pszChemin, std::string& sContenu, LONGLONG llMaxi)
{
    constexpr UINT TEXTE_TROPGROS = 465;
    const HANDLE h =
        CreateFileW(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr);
    if (h == INVALID_HANDLE_VALUE) return false;
    LONGLONG llTaille = 0;
    if (!GetFileSizeEx(h, &llTaille) || llTaille > llMaxi) {
        // Closed before the message box, so the file isn't held open while the user reads.
        CloseHandle(h);
        static std::set<std::u16string> s_tabDits;
        // insert tells whether the path is new, which limits the message to one per path while the
        // program runs. The shift by 20 turns bytes into megabytes: TAILLE_TABLEAU is shown as 64.
        if (s_tabDits.insert(pszChemin).second)
            AfxMessageBox(sTexteHote(TEXTE_TROPGROS, pszChemin, static_cast<int>(llMaxi >> 20)).c_str(),
                          MB_OK | MB_ICONEXCLAMATION);
        return false;
    }
    std::string s(static_cast<std::size_t>(llTaille), '\0');
    DWORD nLus = 0;
    const bool bLu = ReadFile(h, s.data(), static_cast<DWORD>(s.size()), &nLus, nullptr) != FALSE;
    CloseHandle(h);
    if (!bLu) return false;
    // The file may have become shorter since its size was asked for. The caller's string is
    // replaced only after a successful read.
    s.resize(nLus);
    sContenu = std::move(s);
    return true;
}

std::vector<CLigneTableau> tabAnalyseTableau(std::string_view sContenu)
{
    // The views below point into this string, so it has to live until the last field is copied.
    const std::string sUtf8 = sEnUtf8(std::string(sContenu));
    sContenu = sUtf8;
    std::vector<CLigneTableau> tabLignes;
    while (!sContenu.empty()) {
        std::string_view sLigne = sPremier(sContenu, '\n');
        if (sLigne.ends_with('\r')) sLigne.remove_suffix(1);
        if (sLigne.empty() || sLigne.front() == '#') continue;
        // Fields are split before their escapes are resolved, so a tab inside a field doesn't
        // split it. "a\t\tb" gives three fields, but an empty field at the end of the line is not
        // returned: callers must check the number of fields.
        CLigneTableau& tabChamps = tabLignes.emplace_back();
        while (!sLigne.empty()) tabChamps.push_back(sLarge(sSansEchappement(sPremier(sLigne, '\t'))));
    }
    return tabLignes;
}

bool bLitTableau(const char16_t* pszChemin, std::vector<CLigneTableau>& tabLignes)
{
    std::string sContenu;
    if (!bLitFichierEntier(pszChemin, sContenu, TAILLE_TABLEAU)) return false;
    tabLignes = tabAnalyseTableau(sContenu);
    return true;
}

std::string sTexteTableau(const std::vector<CLigneTableau>& tabLignes)
{
    std::string sContenu;
    for (const CLigneTableau& tabChamps : tabLignes) {
        for (const std::u16string& sChamp : tabChamps) {
            AjouteChamp(sContenu, s8Bits(sChamp));
            sContenu += '\t';
        }
        // The tab after the last field becomes the line break. A row without fields writes
        // nothing, and without this check it would overwrite the end of the row before.
        if (!tabChamps.empty()) sContenu.back() = '\n';
    }
    return sContenu;
}

std::vector<CLigneTableau> tabReporteChangements(const std::vector<CLigneTableau>& tabAvant,
                                                 const std::vector<CLigneTableau>& tabApres,
                                                 std::vector<CLigneTableau> tabActuel,
                                                 std::u16string (*pfnCle)(const CLigneTableau&))
{
    // Nobody else changed anything, so the new state holds as it is, with its order.
    if (tabActuel == tabAvant) return tabApres;
    // For each key, the rows before and after. Say k=1, j=2 became k=5, j=2, and the file now has
    // k=1, m=9, j=3: only k changed here, so the result is k=5, m=9, j=3.
    std::map<std::u16string, std::array<std::vector<CLigneTableau>, 2>> tabReglages;
    for (const CLigneTableau& tab : tabAvant) tabReglages[pfnCle(tab)][0].push_back(tab);
    for (const CLigneTableau& tab : tabApres) tabReglages[pfnCle(tab)][1].push_back(tab);
    // A setting that wasn't changed here must not be found below, or it would undo what somebody
    // else did to it.
    std::erase_if(tabReglages, [](const auto& st) { return st.second[0] == st.second[1]; });
    std::vector<CLigneTableau> tabLignes; // what changed stays where it stood
    // Emptying the list makes the first row with a key bring in all new rows of that key, and
    // further ones nothing. A setting that was removed has an empty list, so its rows vanish.
    const auto Prend = [&](std::vector<CLigneTableau>& tab) {
        std::ranges::move(tab, std::back_inserter(tabLignes));
        tab.clear();
    };
    for (CLigneTableau& tab : tabActuel) {
        const auto it = tabReglages.find(pfnCle(tab));
        if (it == tabReglages.end())
            tabLignes.push_back(std::move(tab));
        else
            Prend(it->second[1]);
    }
    // What is left are changed settings the file no longer has, or never had. They go to the end
    // in the order of their keys.
    for (auto& [sCle, tab] : tabReglages) Prend(tab[1]);
    return tabLignes;
}

bool bReporteTableau(const char16_t* pszChemin, const std::vector<CLigneTableau>& tabAvant,
                     const std::vector<CLigneTableau>& tabApres, std::u16string (*pfnCle)(const CLigneTableau&),
                     CXError* pclErreur)
{
    const CVerrouDossier clVerrou(pszChemin);
    std::vector<CLigneTableau> tabActuel;
    bLitTableau(pszChemin, tabActuel);
    // With the current state equal to the old one, tabReporteChangements returns the whole new
    // state.
    if (tabActuel.empty()) tabActuel = tabAvant;
    return bEcritTableau(pszChemin, tabReporteChangements(tabAvant, tabApres, std::move(tabActuel), pfnCle), pclErreur);
}

bool bEcritTableau(const char16_t* pszChemin, const std::vector<CLigneTableau>& tabLignes, CXError* pclErreur)
{
    return bEcritFichierEntier(pszChemin, sTexteTableau(tabLignes), pclErreur);
}

void RenommeDansColonne(const std::u16string& sTable, std::size_t nColonne,
                        const std::function<bool(std::u16string& sNom)>& fRenomme)
{
    const CVerrouDossier clVerrou(sTable);
    std::string sAvant, sApres;
    if (!bLitFichierEntier(sTable.c_str(), sAvant)) return;
    std::istringstream clLignes(sAvant);
    // The step of the loop adds the line, and it runs after "continue" too: remarks, empty lines
    // and rows that aren't renamed are copied as they stand.
    for (std::string sLigne; std::getline(clLignes, sLigne); sApres += sLigne + '\n') {
        std::vector<CLigneTableau> tab = tabAnalyseTableau(sLigne);
        if (tab.empty() || tab[0].size() <= nColonne || !fRenomme(tab[0][nColonne])) continue;
        sLigne = sTexteTableau(tab);
        // The loop adds the line break again.
        sLigne.pop_back();
    }
    if (sApres != sAvant && !bEcritFichierEntier(sTable.c_str(), sApres, nullptr))
        SignaleFichierNonEcrit(sTable.c_str());
}
