// The header cells above a table's column titles, and their texts in one language.
#pragma once

#include "base/text/multilingual_string_lists.h"
#include "base/text/simple_heap_text.h"
#include "platform/windows/types.h"

#include <vector>

class CAny;
class CKXBuffer;
class IObjetCellules;

// A cell among the headers. What another cell covers is a cell of 0 x 0.
struct stCelluleSurEntete
{
    int nColonnes = 1;
    int nLignes = 1;
    CTStringPL clTextes;
    std::vector<BYTE> tabStyle; // the cell's own style, as the style pane made it

    static stCelluleSurEntete Couverte() { return {0, 0, {}, {}}; }
    bool bCouverte() const { return nColonnes <= 0 || nLignes <= 0; }
};

// The texts of a grid in one language, row after row.
class CGrilleTextes
{
public:
    void InitGrilleTextes(int nLignes, int nColonnes) { RedimensionneTextes({}, nLignes, nColonnes); }
    void RedimensionneTextes(const CTString& sTexte, int nLignes, int nColonnes);
    int nGetColonnes() const { return m_nColonnes; }
    int nGetLignes() const { return m_nColonnes ? static_cast<int>(m_tabTextes.size()) / m_nColonnes : 0; }
    bool bDansGrille(int nLigne, int nColonne) const;
    // Outside the grid nothing is set, and the text is empty.
    void FixeTexteGrille(int nLigne, int nColonne, const char16_t* pszTexte);
    const char16_t* sGetTexte(int nLigne, int nColonne) const;

    void EcritGrilleTextes(CKXBuffer& clTampon) const;
    // False, and an empty grid, for damaged content. An empty buffer is an empty grid.
    bool LitGrilleTextes(CKXBuffer& clTampon);
    // As the binary data of a value; false when it holds none.
    void EcritGrilleTextesValeur(CAny& clValeur) const;
    bool bLitGrilleTextesValeur(const CAny& clValeur);

private:
    void LitCellules(CKXBuffer& clTampon);

    std::vector<CTString> m_tabTextes;
    int m_nColonnes = 0;
};

// The grid itself. Positions must lie inside it.
class CGrilleSurEntete
{
public:
    // Cells of 1 x 1, a column for each of the values that the table's columns have.
    void InitGrilleSurEntete(int nLignes, const std::vector<int>& tabValeurs);
    void RedimensionneGrille(const stCelluleSurEntete& stCellule, int nLignes, int nColonnes);
    int nGetColonnes() const { return m_nColonnes; }
    int nGetLignes() const { return m_nColonnes ? static_cast<int>(m_tabCellules.size()) / m_nColonnes : 0; }
    bool bDansGrille(int nLigne, int nColonne) const;
    const std::vector<int>& tabGetValeurs() const { return m_tabValeurs; }

    // More than one row, or a cell over several columns. Any other grid is stored without cells.
    bool bGrilleUtilisee() const;

    const stCelluleSurEntete& GetCellule(int nLigne, int nColonne) const
    {
        return m_tabCellules[nIndice(nLigne, nColonne)];
    }
    stCelluleSurEntete& GetCellule(int nLigne, int nColonne) { return m_tabCellules[nIndice(nLigne, nColonne)]; }
    void FixeCellule(const stCelluleSurEntete& stCellule, int nLigne, int nColonne)
    {
        GetCellule(nLigne, nColonne) = stCellule;
    }
    void RemplitZone(const stCelluleSurEntete& stCellule, int nLigne, int nColonne, int nLignes, int nColonnes);
    // Makes one cell of the rectangle, without texts.
    void FusionneCellules(int nColonne, int nLigne, int nColonnes, int nLignes);

    void AjouteColonne(const CTStringPL& clTextes);
    void InsereColonne(int nColonne, const CTStringPL& clTextes);
    void SupprimeColonne(int nColonne);
    // A column can't leave a cell that it shares with a neighbour, nor be put inside another one.
    bool bDeplacementPossible(int nDe, int nVers) const;
    void DeplaceColonne(int nDe, int nVers);

    // The texts of one language, into and out of the cells.
    void AppliqueTextesLangue(const CGrilleTextes& clTextes, int nLangue);
    CGrilleTextes clGetTextesLangue(int nLangue) const;

    void EcritGrilleSurEntete(CKXBuffer& clTampon) const;
    // False, and an empty grid, for damaged content.
    bool LitGrilleSurEntete(CKXBuffer& clTampon);
    void EcritGrilleSurEnteteValeur(CAny& clValeur) const;
    bool bLitGrilleSurEnteteValeur(const CAny& clValeur);

private:
    size_t nIndice(int nLigne, int nColonne) const { return static_cast<size_t>(nLigne) * m_nColonnes + nColonne; }
    void InsereColonneCellules(int nColonne, const CTStringPL& clTextes);
    std::vector<size_t> CalculeProprietaires() const;
    void LitContenu(CKXBuffer& clTampon);
    void LitCellule(CKXBuffer& clTampon, DWORD nVersion, int nLigne, int nColonne);

    std::vector<stCelluleSurEntete> m_tabCellules; // row after row
    std::vector<int> m_tabValeurs;                 // a value for each column of the table
    int m_nColonnes = 0;
};

// ---- The grid of a table's value follows its columns. False, and the value stays, when there is nothing to change.
// ----

bool InsereColonneSurEntete(CAny& clValeur, int nColonne, const CTStringPL& clTextes);
bool SupprimeColonneSurEntete(CAny& clValeur, int nColonne);
bool AjouteColonneSurEntete(CAny& clValeur, const CTStringPL& clTextes);
bool bPeutDeplacerColonne(const CAny& clValeur, int nDe, int nVers);
bool DeplaceColonneSurEntete(CAny& clValeur, int nDe, int nVers);

// ---- The texts of a live table's cells, as they are shown. Positions that the grid hasn't become empty. ----

CGrilleTextes ConstruitGrilleTextesTable(const IObjetCellules& clCellules);
void AppliqueGrilleTextesTable(IObjetCellules& clCellules, const CGrilleTextes& clTextes);
