#pragma once
// The parameters that a procedure is called with, one below the other: fixed ones first, then those for which the user
// chooses an item. They stand in the group "FIParametre" of a dialog (procedure_parameters.inc).

#include "binding/dialogs/binding_popups.h"

#include <memory>

class CFSCSupportParametreProcedure : public CKXDialChamp
{
public:
    using FRAPPEL = std::function<void()>;

    CFSCSupportParametreProcedure(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent);
    ~CFSCSupportParametreProcedure() override;

    // ---- Filling, in this order
    void InitialiseCellules(DWORD dwOptions); // options of a source; there are no cells then
    void FixeElementCourant(const CXYString& sElement) { m_sElement = sElement; } // whose items are offered
    void AjouteCelluleReserve(const CXYString& sTexte);
    void AjouteCelluleLien(const CXYString& sLiaison);
    void TermineCellules();

    // Cells get the names of the procedure's parameters, and there are as many, but for those that were filled. Null
    // without a procedure.
    void FixeProcedure(const CPtrElementLiaison& clProcedure);

    void RemplitLiens(std::vector<CXYString>& tabLiens) const;
    // A missing name is made from what the cell is bound to; all differ.
    void CalculeNomsParametres(std::vector<CXYString>& tabNoms) const;

    void AjouteSurChangement(FRAPPEL f) { m_tabSurChangement.push_back(std::move(f)); }
    void AjouteSurCompletion(FRAPPEL f) { m_tabSurCompletion.push_back(std::move(f)); } // of the procedure's code

protected:
    tACTIONS pGetTableActions() override;

private:
    struct _STParametreLienCombo
    {
        CXYString sNom;                                   // of the copied controls
        std::unique_ptr<CComboPopupChainette> pclCombo{}; // null for a fixed one
        bool bChainette = true;

        CXYString sChamp(const char16_t* pszChamp) const;
        CXYString sLiaison() const { return pclCombo ? pclCombo->sGetValeur() : CXYString(); }
        bool bVerrouillee() const; // the item goes through links, which another place may not have
    };

    void OnMonter() { Echange(nCelluleCourante(), -1); }
    void OnDescendre() { Echange(nCelluleCourante(), 1); }
    void OnSupprime();
    void OnAjoute();
    void OnComplete();
    void OnChoix(const CComboPopupElementLiaison& clCombo);

    int nCelluleCourante() const; // -1 without
    int nNombre() const { return static_cast<int>(m_tabCellules.size()); }
    bool bEstLien(int n) const { return n >= 0 && n < nNombre() && m_tabCellules[n].pclCombo; }
    _STParametreLienCombo& stCreeCellule(const char16_t* pszModele);
    void CreeCelluleLien(const CXYString& sLiaison);
    void Echange(int nCellule, int nSens);
    void SupprimeCellule(int nCellule);
    void DetruitCopies();
    int nGetNbParametres() const;
    CXYString sGetNomParametre(int nParametre) const; // as the procedure declares it; empty past its last one

    void MajLibelles(int nPremier);
    void MajType(int nCellule) const;
    void MajBoutons(int nPremier, int nDernier) const;
    void Notifie(const std::vector<FRAPPEL>& tab) const;

    CGestionElementLiaison& m_clGestion;
    std::vector<_STParametreLienCombo> m_tabCellules;
    std::vector<CXYString> m_tabCopiesRetirees; // hidden: one of them may be handling an event
    CXYString m_sElement;
    CPtrElementLiaison m_clProcedure;
    int m_nRemplies = 0; // cells before that one stay, however few parameters the procedure has
    DWORD m_dwOptions = 0;
    std::vector<FRAPPEL> m_tabSurChangement, m_tabSurCompletion;
};
