#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CTreeMaj;
struct CTreeMajNode;

// Shows the elements that use templates. Unless it only tells the impact, the user ticks those that are updated.
class CFMajAllTemplate : public CKXDialogPilot
{
public:
    CFMajAllTemplate(CTreeMaj& clArbre, HWND hParent, bool bImpact)
        : CKXDialogPilot(bImpact ? u"ImpactTemplate" : u"MajAllTemplate", hParent),
          m_clArbre(clArbre),
          m_bImpact(bImpact)
    {
    }

    void Valide() override; // with nothing ticked it is left

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void AjouteLignes(const CTreeMajNode& clNoeud, int nLigneParent);
    CTreeMajNode* pGetNoeud(int nLigne) const;
    void MontreCoches() const;
    void CocheElements(bool bCoche);
    void CocheModeles(bool bCoche);

    void OnSelTemplate();
    void OnChangeCoche();
    void OnTousTemplate() { CocheModeles(true); }
    void OnAucunTemplate() { CocheModeles(false); }
    void OnTousElement() { CocheElements(true); }
    void OnAucunElement() { CocheElements(false); }

    CTreeMaj& m_clArbre;
    const bool m_bImpact;
    CXYString m_sTable, m_sCoche, m_sNoeud; // a single template has a table of its own, without a list beside it
};
