#pragma once
// Tables of the data folder: one row a line, fields parted by tabs; the first line names the columns.

#include <string>
#include <string_view>
#include <vector>

class CTableDonnees
{
public:
    // Throws std::runtime_error, with the name of the file, for one that is missing, empty or ragged.
    explicit CTableDonnees(const char* pszFichier);
    CTableDonnees(const CTableDonnees&) = delete;
    CTableDonnees& operator=(const CTableDonnees&) = delete;

    int nGetNbLignes() const { return static_cast<int>(m_tabChamps.size() / m_tabColonnes.size()) - 1; }
    // A column that the table lacks is thrown, too. An empty field is the number 0.
    std::string_view sGet(int nLigne, std::string_view sColonne) const;
    int nGet(int nLigne, std::string_view sColonne) const;
    std::vector<int> tabGetNombres(int nLigne, std::string_view sColonne) const; // parted by spaces

private:
    [[noreturn]] void Erreur(std::string_view sCause) const;

    std::string m_sFichier, m_sTexte;
    std::vector<std::string_view> m_tabColonnes;
    std::vector<std::string_view> m_tabChamps; // with the first line
};

// The parts between the separators; none for an empty text.
std::vector<std::string_view> tabCoupe(std::string_view s, char cSeparateur);
int nEntier(std::string_view s); // 0 for what is no number
