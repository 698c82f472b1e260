#pragma once
// The way from the source of a pivot table to the files whose items make one header. Each file is a cell, the source
// first: its items, the key by which the cell before leads to it, and the key that leads on.

#include "binding/model/binding_source.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/host/interface/project/database.h"

#include <functional>
#include <optional>
#include <vector>

class CDocFenetre;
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
        CInfoLiaisonDimensionOlapEd* pclLiaison = nullptr; // that it was made from; null for a new one
    };
    using CNiveaux = std::vector<stHierachieOlap>;

    CFIChainageOlap(CDocFenetre* pclDoc, IKXDialChamp* pclParent);

    void AfficheHierarchie(const CNiveaux& tabNiveaux);
    void InitialiseDepuisSource(const CXYString& sSource); // one cell, to go on from
    CNiveaux LitHierarchie() const;
    bool bEstValide() const; // every file is there, and the keys between them

    std::function<void()> m_fSurChangement;
    bool m_bAffichageDernier = false; // only the last cell shows an item

protected:
    tACTIONS pGetTableActions() override;

private:
    struct stCELLULE
    {
        CXYString sNom;
        int nNiveau = -1; // whose values it took

        CXYString sChamp(const char16_t* pszChamp) const;
        CXYString sLit(const char16_t* pszChamp) const;
        void Ecrit(const char16_t* pszChamp, const CXYString& sTexte) const;
    };

    void OnFichier();
    void OnCle();
    void OnAffichage();
    void OnClicLien();

    IAnalyseGenerique* pGetAnalyse() const;
    int nCelluleCourante() const; // -1 without
    CAttSourceRubVarProc_RubAffDimension clGetAffichage(const stCELLULE& st) const;
    bool bDate(const stCELLULE& st) const;

    void Vide();
    void AjouteCellule();
    void Raccourcit(int nNb);
    std::optional<stLIENFICHIERS::stBOUT> stGetFichierLie() const; // by the last key
    void Prolonge(const std::optional<stLIENFICHIERS::stBOUT>& stLie);
    void ProposeCleSource(stCELLULE& st);
    void ProposeLignes(const stCELLULE& st) const;
    void ChercheNiveau(stCELLULE& st, bool bAussiAffichage);
    void AppliqueNiveau(const stCELLULE& st) const;
    void ReglesAffichage(stCELLULE& st);
    void Actualise() const;
    void Notifie();

    CDocFenetre* const m_pclDoc;
    std::vector<stCELLULE> m_tabCellules;
    CNiveaux m_tabNiveaux; // as they were given
    int m_nSuivante = 1;   // number of the next cell's name
};
