#pragma once

#include "base/ui/deferred_procedures.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "editing/trackers/frame_tracker.h"

#include <array>

// The window in which the place and size of a tracked frame are typed. It follows the handle.
class CFPopupPositionTracker final : public CKXDialog, public ISaisieTracker
{
public:
    CFPopupPositionTracker(const CCadreTracker& clTracker, POINT ptSouris);

    HWND hGetFenetre() const override { return m_hWnd; }
    void Place(CWnd& clVue, POINT ptOrigine, bool bAvecCurseur) override;
    void AfficheValeurs() override;
    POINT ptGetSouris(int nPousse) override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;

private:
    void OnModifSaisieTimer();
    void OnModifSaisieDirect();
    RECT rcLogique() const;

    const CCadreTracker& m_clTracker;
    const POINT m_ptDepart;
    RECT m_rcDepart{};
    std::array<int, 4> m_tabMontrees{}; // x, y, width and height as they were shown last
    CProcDiffere m_clMaj;
};

// Null when it can't be opened.
std::unique_ptr<ISaisieTracker> pCreePopupPositionTracker(const CCadreTracker& clTracker, POINT ptSouris);
