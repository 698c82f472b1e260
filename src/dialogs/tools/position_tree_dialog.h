#pragma once

#include "dialogs/runtime/dialog_window_base.h"

class CDocFenetre;
class CDocTemplate;

// For developers: how the controls of a window stand to one another, as nested rows and columns.
class CFArbrePositionnementChamp : public CKXDialog
{
public:
    CFArbrePositionnementChamp(CDocFenetre& clDoc, HWND hParent);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void AfficheArbrePosition();
    CDocFenetre* pGetDocument() const; // null once it was closed

    CDocTemplate* const m_pclModele;
    CDocFenetre* const m_pclDoc;
};
