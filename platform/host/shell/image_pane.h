#pragma once
// The pane "Catalogue d'images": the pictures that come with the program. A double click puts one into the control that
// is selected.

#include "platform/host/interface/tools/image_catalogue.h"
#include "platform/mfc/wnd.h"

#include <string>
#include <vector>

class CVoletImages : public CWnd
{
public:
    BOOL Create(CWnd* pclParent);
    void FixeDemande(CTReference<INotifCatalogue> clDemande);

    // The picture is put beside the window, with as many states as are wanted. False when the control is gone, or takes
    // none, or the picture can't be written.
    bool bPrend(const std::u16string& sImage);

    void OnSize(UINT nType, int cx, int cy);
    LRESULT OnIdle(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    void Remplit();
    void Decrit();

    CTReference<INotifCatalogue> m_clDemande;
    HWND m_hDemande = nullptr, m_hListe = nullptr;
    std::vector<std::u16string> m_tabImages;
    std::u16string m_sDecrit;
};
