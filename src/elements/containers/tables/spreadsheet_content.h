#pragma once
// What is typed into the cells of a spreadsheet, as its initial content holds it: a line for each row, with tabs
// between the cells. With several sheets each begins with a form feed and its name, on a line of its own.

#include <string>
#include <string_view>
#include <vector>

class CAny;

class CContenuTableur
{
public:
    struct stFEUILLE
    {
        std::u16string sNom;
        std::vector<std::vector<std::u16string>> tabRangees;

        std::u16string sGetCellule(int nColonne, int nRangee) const; // empty beside what there is
        void FixeCellule(int nColonne, int nRangee, std::u16string_view sContenu);
    };

    CContenuTableur() : CContenuTableur(std::u16string_view()) {}
    explicit CContenuTableur(std::u16string_view sContenu);
    explicit CContenuTableur(const CAny& clContenu);

    std::u16string sGetTexte() const;                              // without what is empty at the ends
    std::vector<std::u16string> tabGetRangees(int nFeuille) const; // with tabs between the cells
    std::u16string sGetNoms() const;                               // of the sheets, a line each

    int nGetNbFeuilles() const { return static_cast<int>(m_tabFeuilles.size()); }
    stFEUILLE& clGetFeuille(int n) { return m_tabFeuilles[n]; }
    const stFEUILLE& clGetFeuille(int n) const { return m_tabFeuilles[n]; }
    int nAjouteFeuille(); // under the next free name

private:
    std::vector<stFEUILLE> m_tabFeuilles; // at least one
};

// As people read and type that text: the name of each sheet on a line such as "=== Feuille2 ===", which no cell holds.
std::u16string sFeuillesLisibles(std::u16string_view sContenu);
std::u16string sFeuillesStockees(std::u16string_view sLisible); // what stands above the first name goes into its sheet
