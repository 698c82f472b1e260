#pragma once

#include "platform/mfc/wnd.h"
#include "view/frame/layout_support_dialogs.h"

class CVueFenetre;
class IImagePeinture;

// Holds the view of one layout, below the bar that tells which. It ends with its window.
class CWndSupportVueAgencement : public CWnd
{
    DECLARE_DYNAMIC(CWndSupportVueAgencement)
public:
    static CWndSupportVueAgencement* pCree(CWnd& clParent, UINT nId); // null when the bar couldn't be made

    void AttacheVue(CVueFenetre& clVue, std::uint64_t qwAgencement);
    void DetacheVue(CWnd& clCadre); // the view is the only one of that frame then
    CVueFenetre* pGetVue() const { return m_pclVue; }

    // The view with the live window shows the current layout. Before that leaves it, it is told which one it had.
    std::uint64_t qwGetAgencement() const;
    void FixeAgencement(std::uint64_t qwAgencement) { m_qwAgencement = qwAgencement; }
    void DemandeMiseAJourTitre();
    void PlaceVue(); // below the bar, before the dialog's own windows, which fill it

    void PostNcDestroy() override
    {
        m_pclDialogue->OublieFenetre();
        delete this;
    }
    void OnSize(UINT nType, int cx, int cy);
    DECLARE_MESSAGE_MAP()

private:
    CWndSupportVueAgencement() = default;
    bool bCree(CWnd& clParent, UINT nId);

    std::unique_ptr<CFSupportVueAgencement> m_pclDialogue;
    CVueFenetre* m_pclVue = nullptr;
    std::uint64_t m_qwAgencement = 0;
};

// Only one layout at a time is on the live window: a view of another shows the last picture of it. Null for the view of
// the current one.
IImagePeinture* pGetImageAutreAgencement(const CVueFenetre& clVue);
RECT GetRectImageAgencement(const CVueFenetre& clVue, const IImagePeinture& clImage); // in pixels of the window
