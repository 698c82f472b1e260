#pragma once
// Places the caption and the picture of a button freely, in each of its states, over a picture of the button.

#include "dialogs/controls/free_position_controller.h"
#include "dialogs/runtime/dialog_pilot.h"

#include <memory>

class CApercuChamp;
class CDC;
class CDocFenetre;
class CEBase;
class CStaticAcceuil;
class IApparence;

class CFPositionnementLibreBtn : public CKXDialogPilot
{
public:
    // State 4 stands for all of them. For a description, the caller takes the positions; otherwise they can be applied
    // to the button, which stands in that document.
    CFPositionnementLibreBtn(CEBase& clBouton, int nEtat, CDocFenetre* pclDoc, bool bOnglet, HWND hParent);
    ~CFPositionnementLibreBtn() override;

    void CopiePositionsLibres(IApparence& clCible) const;
    bool bAppliquePositionsLibres(); // as one undoable change; false when that can't begin

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnApplique();
    void OnRedimensionne();
    void OnChangeEtat();
    void AfficheEtat();
    void OnChangePosition();
    IApparence& clLooks() const;
    int nEtatMontre() const;
    static void DessineCadres(CStaticAcceuil*, void* pDialogue, CDC* pclDC);

    CEBase& m_clBouton;
    int m_nEtat;
    CDocFenetre* const m_pclDocument;
    const bool m_bOnglet;
    std::unique_ptr<CApercuChamp> m_pclApercu;
    CFDCPositionLibre m_clLibelle, m_clImage;
    bool m_bChange = false; // something was typed
};
