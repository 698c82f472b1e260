#pragma once
// What the cells of a spreadsheet hold: a text, a number, a date, or a formula, which begins with "=". Formulas
// calculate with + - * / ^ & %, comparisons, other cells (B2, $B$2), ranges (A1:C4) and functions, whose arguments
// semicolons part.

#include <map>
#include <string>
#include <string_view>
#include <vector>

struct stVALEURCELLULE
{
    enum eGENRE
    {
        VIDE,
        NOMBRE,
        TEXTE,
        ERREUR // named by the text
    };
    eGENRE eGenre = VIDE;
    double dNombre = 0;    // of a date, the days since 30/12/1899
    std::u16string sTexte; // as it is shown
    bool bDate = false;
};
std::u16string sErreurAnglaise(std::u16string sErreur); // French ones are what cells come to

class CFeuilleTableur
{
public:
    explicit CFeuilleTableur(char16_t cDecimale) : m_cDecimale(cDecimale) {}

    void AjouteRangee(std::u16string_view sRangee); // with tabs between its cells
    int nGetNbRangees() const { return static_cast<int>(m_tabRangees.size()); }
    int nGetNbCellules(int nRangee) const { return static_cast<int>(m_tabRangees[nRangee].size()); }

    std::u16string sGetContenu(int nColonne, int nRangee) const; // as it was typed
    // Empty beside what there is. Formulas that need themselves come to an error.
    const stVALEURCELLULE& stGetValeur(int nColonne, int nRangee);

    stVALEURCELLULE stCalcule(std::u16string_view sFormule); // without its "="
    stVALEURCELLULE stNombre(double dNombre, bool bDate = false) const;
    stVALEURCELLULE stLit(const std::u16string& s) const; // the number or the date that it names, else the text

    // "AB12", with or without "$". Answers how much of the text names the cell; 0 for none.
    static std::size_t nLitNomCellule(std::u16string_view s, int& nColonne, int& nRangee);
    static bool bLitNombre(std::u16string_view s, double& dNombre); // with a point or a comma; "20%"

private:
    const char16_t m_cDecimale;
    std::vector<std::vector<std::u16string>> m_tabRangees;
    std::map<std::pair<int, int>, stVALEURCELLULE> m_tabValeurs; // an error while they are being calculated
    int m_nProfondeur = 0;
};
