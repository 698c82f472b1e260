#pragma once

#include "dialogs/runtime/dialog_pilot.h"

class CDocFenetre;

// Shows a window as its users will see it, without running it, beside a small dialog that goes through its planes. What
// is shown is a copy: the window may be edited meanwhile.
class CFTelecommande : public CKXDialogPilot
{
public:
    CFTelecommande(CDocFenetre& clDoc, HWND hParent);
    ~CFTelecommande() override;

    bool bOuverte() const { return m_pclApercu != nullptr; }
    HWND hGetApercu() const; // null once it is closed
    void nFinDialogue() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    class CApercu;

    void MontrePlan(int nPlan);
    void OnPlan();
    void OnPlanPlus();
    void OnPlanMoins();

    CDocFenetre& m_clDoc;
    std::unique_ptr<CApercu> m_pclApercu;
};
