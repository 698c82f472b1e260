#pragma once

#include "base/text/multilingual_string_lists.h"
#include "dialogs/fields/host_inputs.h"
#include "dialogs/runtime/dialog_pilot.h"

// For developers: what users may change in windows that run, tried on buttons that hold the rights in their notes.
class CFTestDivers : public CKXDialog
{
public:
    explicit CFTestDivers(HWND hParent) : CKXDialog(u"TestDivers", hParent) {}

protected:
    tACTIONS pGetTableActions() override;

private:
    void OnEditionUser();
};

// For developers: texts in several languages, on one line and on several.
class CFTestExternePV : public CKXDialogPilot
{
public:
    explicit CFTestExternePV(HWND hParent);

    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    const CPtrSaisieMultilangue m_pclMonoLigne, m_pclMultiLigne;
    CTStringPL m_clTextes;
};
