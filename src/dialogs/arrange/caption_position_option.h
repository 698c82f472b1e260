#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "elements/looks/style_element_base.h"

// Edits where a caption stands and how it is aligned; the rest of the entry goes through unchanged.
class CFOptionPosition : public CKXDialogPilot
{
public:
    CFOptionPosition(const stENTREEVALEUR& stPosition, HWND hParent);

    const stENTREEVALEUR& stGetPosition() const { return m_stPosition; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnModif();

    stENTREEVALEUR m_stPosition;
};
