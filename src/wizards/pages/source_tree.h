#pragma once
// The tree in which a wizard's user picks the file or query that fills the new control. It stands in an inner window.

#include "binding/dialogs/binding_tree.h"
#include "dialogs/runtime/dialog_control_controllers.h"

class CMDLArbreElementLiaison : public CKXDialChamp
{
public:
    static constexpr const char16_t* NOM = u"ArbreFICHIERPARCOURU";

    CMDLArbreElementLiaison(CGestionElementLiaison& clGestion, IKXDialChamp* pclParent)
        : CKXDialChamp(NOM, pclParent),
          m_clArbre(u"TV_ArbreSource", u"TABLE_IndicePourVariable", clGestion, CArbreElementLiaison::INDICES_ADROITE)
    {
    }

    CArbreElementLiaison& clGetArbre() { return m_clArbre; } // names its controls: see the functions below

    // Functions of the tree, from anywhere in the dialog.
    bool bArbreExiste();
    void Vide();
    void AjouteRacine(const CPtrElementLiaison& clRacine);
    void TermineRemplissage();
    bool bSelectionneChemin(const CXYString& sChemin);
    bool bOuvreRacine(CGIElementLiaison::eGIEL_Type eRacine);
    bool bGetCheminSelection(CXYString* psChemin = nullptr);
    bool bSelectionValide();
    CPtrElementLiaison pGetElementSelection();

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnSelection() { m_clArbre.OnSelection(); }
    void OnDeroulement() { m_clArbre.OnDeroulement(); }
    void OnModifIndice() { m_clArbre.OnModifIndice(); }

    CArbreElementLiaison m_clArbre;
};
