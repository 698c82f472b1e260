#pragma once
// What a wizard asks of tables, loopers and combos: which items or members become columns.

#include "wizards/pages/list_page.h"

class CFImpOngletContenuAssistantTable : public CFImpOngletContenuAssistantBase
{
public:
    using CFImpOngletContenuAssistantBase::CFImpOngletContenuAssistantBase;

    void OnAjouteColonne() override;
    void OnRetireColonne() override;
    void OnSelectionColonneVariable() override;
    void MajPageAffiche() override;

    // ---- For the wizard
    int nColonnesCochees(); // among the items of a file
    void GetColonnesCochees(std::vector<CXYString>& tabRubriques, const char16_t* pszColonne = u"Valeur");
    void GetColonnesVariables(std::vector<CXYString>& tabMembres);
    void FixeModeCoche(CTableRubMultiElementLiaison::eCOCHE eMode); // which items are ticked at first

protected:
    void CreeChamps(CGestionElementLiaison& clGestion) override;
    void InitialiseVolet() override;
    void VideRubriques() override;
    void RemplitRubriques(CGIElementLiaison& clFichier) override;
    std::vector<CArbreElementLiaison*> tabGetArbres() override;
    void PrepareMembres() override;
    void VerifieVariable(const CXYString& sChemin, bool& bOk) override;
    void MajSuivant(CArbreElementLiaison& clArbre) override;
    void ApresChoixVariable(CGIElementLiaison& clVariable, const CXYString& sChemin, bool& bSimple) override;

private:
    struct stCOLONNES
    {
        explicit stCOLONNES(CGestionElementLiaison& clGestion);
        CTableRubMultiElementLiaison clRubriques;
        CArbreElementLiaison clMembres;
        CComboElementLiaison clChoisis; // rows hide the whole path, and show what follows the array
    };
    bool bAjouteColonne(const CXYString& sChemin);
    bool bAjouteColonnes(const CXYString& sChemin); // all that lies in it
    void AjouteLigne(const CXYString& sChemin);
    void MajListeColonnes();
    void CochePremierTexte();

    std::optional<stCOLONNES> m_stColonnes;
};
