#include "dialogs/fields/docked_dialog.h"

#include "dialogs/runtime/dialog_window_base.h"

CDockKXDial::~CDockKXDial()
{
    if (m_hWnd) UnsubclassWindow();
}

bool CDockKXDial::bAttacheDialogue()
{
    const HWND hDialogue =
        m_pclDialogue && m_pclDialogue->nOuvreIntegre() == 0 ? m_pclDialogue->pHandleFenetre() : nullptr;
    if (!hDialogue || !SubclassWindow(hDialogue)) return false;
    SetWindowPos(nullptr, 0, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    return true;
}
