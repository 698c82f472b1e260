#include "base/files/data_table.h"

#include "platform/windows/kernel.h"

#include <algorithm>
#include <charconv>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>

std::vector<std::string_view> tabCoupe(std::string_view s, char cSeparateur)
{
    std::vector<std::string_view> tab;
    if (s.empty()) return tab;
    for (;;) {
        const std::size_t n = s.find(cSeparateur);
        tab.push_back(s.substr(0, n));
        if (n == s.npos) return tab;
        s.remove_prefix(n + 1);
    }
}

int nEntier(std::string_view s)
{
    int n = 0;
    std::from_chars(s.data(), s.data() + s.size(), n);
    return n;
}

CTableDonnees::CTableDonnees(const char* pszFichier) : m_sFichier(pszFichier)
{
    std::ifstream clFichier(std::filesystem::path(sDossierDonnees()) / pszFichier, std::ios::binary);
    m_sTexte.assign(std::istreambuf_iterator<char>(clFichier), {});

    for (std::string_view sLigne : tabCoupe(m_sTexte, '\n')) {
        if (sLigne.empty()) continue;
        const auto tabLigne = tabCoupe(sLigne, '\t');
        if (m_tabColonnes.empty()) m_tabColonnes = tabLigne;
        if (tabLigne.size() != m_tabColonnes.size()) Erreur(sLigne);
        m_tabChamps.insert(m_tabChamps.end(), tabLigne.begin(), tabLigne.end());
    }
    if (m_tabChamps.size() == m_tabColonnes.size()) Erreur("no data");
}

void CTableDonnees::Erreur(std::string_view sCause) const
{
    throw std::runtime_error(m_sFichier + ": " + std::string(sCause));
}

std::string_view CTableDonnees::sGet(int nLigne, std::string_view sColonne) const
{
    const auto it = std::ranges::find(m_tabColonnes, sColonne);
    if (it == m_tabColonnes.end()) Erreur(sColonne);
    return m_tabChamps[(nLigne + 1) * m_tabColonnes.size() + (it - m_tabColonnes.begin())];
}

int CTableDonnees::nGet(int nLigne, std::string_view sColonne) const { return nEntier(sGet(nLigne, sColonne)); }

std::vector<int> CTableDonnees::tabGetNombres(int nLigne, std::string_view sColonne) const
{
    std::vector<int> tab;
    for (const std::string_view s : tabCoupe(sGet(nLigne, sColonne), ' ')) tab.push_back(nEntier(s));
    return tab;
}
