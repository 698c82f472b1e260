#pragma once
// The order in which the keyboard goes through the controls of a window: each container's controls are moved among
// themselves, or numbered. Meanwhile the view shows the numbers, and marks what is selected here.

#include "dialogs/runtime/dialog_pilot.h"
#include "modifications/common/selected_elements.h"

#include <memory>
#include <set>

class CDocFenetre;
class CVueFenetre;
class CZRListePlanFiltre;

// A control with a number, or a container that has none itself.
struct CTabOrderNode
{
    CEBase* pclElement = nullptr;
    CTabOrderNode* pclParent = nullptr;
    int nOrdreLu = -1; // -1: none
    int nPlan = 0;     // on which it is seen; 0: on all of them
    int nNumero = -1;  // among the ordered siblings, from 1
    std::vector<std::unique_ptr<CTabOrderNode>> tabFils{};

    bool bOrdonne() const { return nOrdreLu > 0; }
    int nIndice() const;       // among all siblings
    CXYString sNumero() const; // "2.1"
    CXYString sNom() const;
};

class CFOrdreNavigationCommun : public CKXDialogPilot
{
public:
    void Valide() override;
    void nFinDialogue() override;

protected:
    // What became of a change.
    enum class eECRITURE
    {
        ECRITE,
        INUTILE,
        PERDU, // with the document
    };
    CFOrdreNavigationCommun(CDocFenetre& clDoc, CVueFenetre& clVue, HWND hParent);
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

    virtual bool bAutomatiqueLu() = 0;                                        // as the window has it
    virtual std::unique_ptr<CTabOrderNode> pCreeNoeud(CEBase& clElement) = 0; // null leaves out what is in it, too
    virtual void RemplitListePlans() {}
    virtual int nGetPlanFiltre() { return 0; } // -1: all of them
    virtual eECRITURE eAppliqueOrdreManuel() = 0;
    virtual eECRITURE eAppliqueAutomatique(bool bAutomatique) = 0;

    void RecupereChangements(const CTabOrderNode& clNoeud, CListeElementsBase& tabElements,
                             std::vector<int>& tabNumeros) const;
    void RemplitTable(const std::set<CEBase*>& tabChoisis);
    std::set<CEBase*> tabGetChoisis() const; // all the selected rows
    void OnSelChamp();

    CDocFenetre& m_clDoc;
    CVueFenetre& m_clVue;
    std::unique_ptr<CTabOrderNode> m_pclRacine;

private:
    enum class eSENS
    {
        DEBUT,
        AVANT,
        APRES,
        FIN,
    };
    void ConstruitArbre();
    void AjouteEnfants(CTabOrderNode& clNoeud);
    static void Renumerote(CTabOrderNode& clNoeud);
    void AjouteLignes(const CTabOrderNode& clNoeud, int nLigneParent, int nPlan);
    std::vector<CTabOrderNode*> RecupereSelection() const; // ordered siblings
    void Deplace(eSENS eSens);
    bool bDeplaceNoeud(CTabOrderNode& clNoeud, eSENS eSens, const CTabOrderNode* pclPrecedent);
    struct stDEPOT
    {
        bool bPermis = false;
        CTabOrderNode* pclAvant = nullptr; // null: behind all its siblings
    };
    stDEPOT stGetDepot(int nLigne) const;      // of the selection at that row
    bool bPasse(const CTabOrderNode& clNoeud); // counts for moves under the filter
    eECRITURE eEcrit();
    void MajEtats();
    void Cherche(bool bSuivant);

    void OnMonte() { Deplace(eSENS::AVANT); }
    void OnDescend() { Deplace(eSENS::APRES); }
    void OnHaut() { Deplace(eSENS::DEBUT); }
    void OnBas() { Deplace(eSENS::FIN); }
    void OnApplique();
    void OnSortieNum();
    void OnDndSurvol();
    void OnDoDnd();
    void OnDefinirEnAutomatique() { MajEtats(); }
    void OnRecherche() { Cherche(false); }
    void OnSuivant() { Cherche(true); }

    std::vector<CTabOrderNode*> m_tabLignes; // of the table
    std::set<CEBase*> m_tabMarques;          // in the view
    bool m_bOrdreAffiche = true;             // before the dialog
    bool m_bVueUtilisable = false;
};

class CFOrdreNavigationFen final : public CFOrdreNavigationCommun
{
public:
    CFOrdreNavigationFen(CDocFenetre& clDoc, CVueFenetre& clVue, HWND hParent);
    ~CFOrdreNavigationFen() override;

private:
    tACTIONS pGetTableActions() override;
    bool bAutomatiqueLu() override;
    std::unique_ptr<CTabOrderNode> pCreeNoeud(CEBase& clElement) override;
    void RemplitListePlans() override;
    int nGetPlanFiltre() override;
    eECRITURE eAppliqueOrdreManuel() override;
    eECRITURE eAppliqueAutomatique(bool bAutomatique) override;

    void OnSelPlan();
    void OnInitPopupListePlanFiltre();
    void OnAffichePopupListePlanFiltre();
    void OnFermePopupListePlanFiltre();

    struct stPLAN
    {
        CXYString sTexte;
        int nPlan;
    };
    std::vector<stPLAN> m_tabPlans; // rows of the filter
    std::unique_ptr<CZRListePlanFiltre> m_pclPopup;
};
