#pragma once

#include "dialogs/runtime/dialog_window_base.h"

// Asks for a zoom, in percent; 0 stands for the one at which the whole window is seen.
class CFZoomPerso : public CKXDialog
{
public:
    CFZoomPerso(HWND hParent, int nZoom) : CKXDialog(u"Zoom perso", hParent), m_nZoom(nZoom) {}

    int nGetZoom() const { return m_nZoom; }
    void Valide() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnSaisie();

    int m_nZoom;
};
