#pragma once

#include "platform/language/runtime/values.h"

#include <functional>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

// A row of a list, table, tree or looper, or an option of a check box, a radio button or a tab control.
struct stLIGNEMAGASIN
{
    std::vector<tVALEUR> tabCellules;     // as written, with their marks
    std::u16string sIdentifiant;          // tells rows of a tree with equal texts apart
    std::map<int, tVALEUR> tabProprietes; // by number, those of a cell by nCleCellule
    bool bSelection = false;
    bool bPliee = false;
    bool bVue = false;

    stLIGNEMAGASIN* pstParent = nullptr; // null at the top
    int nProfondeur = 0;
    int nDescendants = 0;
    mutable int nIndice = 0; // where it was seen last

    const tVALEUR& clCellule(int nColonne) const; // columns count from 0
    std::u16string sTexte() const { return sTexteDe(clCellule(0)); }
};

constexpr int nCleCellule(int nColonne, int nPropriete) { return (nColonne + 1) * 0x10000 + nPropriete; }

// The rows behind every control that has any. They count from 1, in the order in which a wholly unfolded tree shows
// them; a call with another number changes nothing and answers 0, null or false.
class CMagasinLignes
{
public:
    explicit CMagasinLignes(bool bMultiselection = false) : m_bMulti(bMultiselection) {}
    CMagasinLignes(const CMagasinLignes&) = delete;
    CMagasinLignes& operator=(const CMagasinLignes&) = delete;

    bool bMultiselection() const { return m_bMulti; }
    void FixeMultiselection(bool bMultiselection) { m_bMulti = bMultiselection; }

    int nNombre() const { return static_cast<int>(m_tab.size()); }
    stLIGNEMAGASIN* pstLigne(int n) { return n >= 1 && n <= nNombre() ? m_tab[n - 1].get() : nullptr; }
    const stLIGNEMAGASIN* pstLigne(int n) const { return const_cast<CMagasinLignes*>(this)->pstLigne(n); }
    int nIndice(const stLIGNEMAGASIN* pst) const; // 0 for null

    // Inserts before row nAvant, beside it; at the end for a number outside. Answers the new row.
    int nInsere(std::vector<tVALEUR> tabCellules, int nAvant = 0);
    // Last below a parent, or right before one of its children; parent 0 is the top.
    int nAjouteFils(int nParent, std::vector<tVALEUR> tabCellules, int nAvant = 0);
    bool bSupprime(int n); // with what is below it
    void SupprimeFils(int n);
    void Vide();
    bool bDeplace(int n, int nVers);                      // a row to the place of another one with the same parent
    bool bDeplaceSous(int n, int nParent, bool bPremier); // false below itself
    void FixeCellule(int n, int nColonne, tVALEUR clValeur);
    // Rows with the same parent change places; equal ones keep theirs.
    void Trie(const std::function<bool(const stLIGNEMAGASIN&, const stLIGNEMAGASIN&)>& pfnAvant);

    int nPremierFils(int nParent) const;
    int nFrereSuivant(int n) const;
    int nFilsDeNom(int nParent, const std::u16string& sTexte) const; // text without marks
    int nFilsDIdentifiant(int nParent, const std::u16string& sIdentifiant) const;

    // The current row is the one selected last. Without multiple selection it is the only one.
    int nCourante() const { return nIndice(m_pstCourante); }
    bool bSelectionne(int n);
    void Deselectionne(int n); // 0: all of them
    const std::vector<int>& tabSelection() const;

    // While the window prepares a row that is about to be seen, cells without a row are those of that one.
    int m_nAffichee = 0;

    // Children are walked with a memory: the one answered last, by parent.
    std::unordered_map<const stLIGNEMAGASIN*, const stLIGNEMAGASIN*> m_tabEnumerations;

    // What changed since it was asked last, for those who show the rows.
    struct stCHANGEMENTS
    {
        bool bLignes = false; // rows came, went or moved
        bool bSelection = false;
        std::vector<stLIGNEMAGASIN*> tabModifiees;
    };
    stCHANGEMENTS stPrendChangements();
    void SignaleLigne(int n); // somebody changed its properties
    void FixeObservateur(std::function<void()> pfn) { m_pfnChange = std::move(pfn); }

private:
    using tENFANT = std::pair<const stLIGNEMAGASIN*, std::u16string>;
    struct CHache
    {
        std::size_t operator()(const tENFANT& cl) const
        {
            return std::hash<const void*>()(cl.first) * 31 + std::hash<std::u16string>()(cl.second);
        }
    };

    int nInsereEn(int nPlace, stLIGNEMAGASIN* pstParent, std::unique_ptr<stLIGNEMAGASIN> pst);
    int nFin(int n) const { return n + m_tab[n - 1]->nDescendants; }
    void Indexe(stLIGNEMAGASIN& st);
    void Desindexe(const stLIGNEMAGASIN& st);
    void Change(bool bLignes);

    bool m_bMulti;
    std::vector<std::unique_ptr<stLIGNEMAGASIN>> m_tab;
    std::unordered_multimap<tENFANT, stLIGNEMAGASIN*, CHache> m_tabEnfants; // by parent and text
    stLIGNEMAGASIN* m_pstCourante = nullptr;
    mutable std::vector<int> m_tabSelection;
    mutable bool m_bSelectionJuste = true;
    stCHANGEMENTS m_stChangements;
    std::function<void()> m_pfnChange;
};
