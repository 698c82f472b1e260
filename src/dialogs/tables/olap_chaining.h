#pragma once
// The way from the source of a pivot table to the files whose items make one header. Each file is a cell, the source
// first: its items, the key by which the cell before leads to it, and the key that leads on.

#include "binding/dialogs/binding_popups.h"
#include "binding/dialogs/source_button.h"
#include "platform/host/interface/project/database.h"

#include <optional>

class CInfoLiaisonDimensionOlapEd;

class CFIChainageOlap : public CKXDialChamp
{
public:
    // A level, as its owner keeps it: from the last cell to the source.
    struct stHierachieOlap
    {
        CXYString sFichier{}, sCleSource{}, sCleDestination{}; // the keys with their file
        CAttSourceRubVarProc_RubAffDimension clAffichage{};
        CAttSourceRubVarProc_ProcFiltreDimension clFiltre{};
        int nSens = 1;  // ascending
        int nDates = 0; // of a date: CInfoLiaisonDimensionOlapEd::MASQUE_DATE with the bits of its parts
        CInfoLiaisonDimensionOlapEd* pclLiaison = nullptr; // the link that this level was made from; null for a new one
    };
    using CNiveaux = std::vector<stHierachieOlap>;

    CFIChainageOlap(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent);

    void AfficheHierarchie(const CNiveaux& tabNiveaux, const CXYString& sSource);
    void InitialiseDepuisSource(const CXYString& sSource); // a single cell, to go on from
    CNiveaux LitHierarchie() const;
    bool bEstValide() const; // every file is there, the keys between them, and the item that is expected
    void FixeAttendu(const CXYString& sFichier, const CXYString& sRubrique); // some cell is to show it; empty: none
    static void CalculeOptionsDate(IAnalyseGenerique* pclAnalyse, stHierachieOlap& st); // parts of a new level's date

    std::function<void()> m_fSurChangement;
    bool m_bAffichageDernier = false; // only the last cell shows an item
    bool m_bSansFiltre = false;       // nor procedures

protected:
    tACTIONS pGetTableActions() override;

private:
    struct _stCelluleHiearchyOlap
    {
        _stCelluleHiearchyOlap(const CXYString& sNom, CGestionElementLiaison& clGestion, IKXDialChamp* pclParent);

        const CXYString sNom;
        CComboPopupElementLiaison clFichier, clCleSource, clCleDestination;
        CBtnSelectionRubVarProc clAffichage, clFiltre;
        int nNiveau = -1; // the level whose values the cell took

        CXYString sChamp(const char16_t* pszChamp) const;
        CXYString sFichier() const { return clFichier.sGetValeur(); }
    };
    using stCELLULE = _stCelluleHiearchyOlap;

    void OnFichier(int nCellule);
    void OnCleSource(int) { Notifie(); }
    void OnCleDestination(int nCellule);
    void OnAffichage(int nCellule);
    void OnClicLien();

    IAnalyseGenerique* pGetAnalyse() const;
    int nCelluleDe(const CXYString& sChamp) const; // by the name of a control in it; -1 without
    void RemplitFichiers(CArbreElementLiaison& clArbre) const;
    void RemplitCles(CArbreElementLiaison& clArbre, const stCELLULE& st) const;
    CAttSourceRubVarProc_RubAffDimension clGetAffichage(const stCELLULE& st) const;
    bool bDate(const stCELLULE& st) const;
    bool bMontreAttendue(const stCELLULE& st) const;
    void MontreDerniere() const;

    void Vide();
    void AjouteCellule();
    void Raccourcit(int nNb);
    std::optional<stLIENFICHIERS::stBOUT> stGetFichierLie() const; // by the last key
    void Prolonge(const std::optional<stLIENFICHIERS::stBOUT>& stLie);
    void ProposeCleSource(stCELLULE& st);
    void ChercheNiveau(stCELLULE& st, bool bAussiAffichage);
    void AppliqueNiveau(stCELLULE& st) const;
    void ReglesAffichage(stCELLULE& st);
    void Actualise();
    void Notifie();

    CGestionElementLiaison& m_clGestion;
    std::vector<std::unique_ptr<stCELLULE>> m_tabCellules;
    CXYString m_sSource; // of the table
    CXYString m_sFichierAttendu, m_sRubriqueAttendue;
    CNiveaux m_tabNiveaux; // as they were given
    int m_nSuivante = 1;   // number of the next cell's name
};
