#pragma once

#include "dialogs/runtime/dialog_window_base.h"

#include <array>
#include <functional>
#include <optional>

class CEBase;
class CVueFenetre;

// The first two selected controls, as far as a link can join them; null from the first one on that it can't.
std::array<CEBase*, 2> tabExtremitesSelectionnees(CVueFenetre& clVue);

// Tells when the application is left or entered, and when the window that it listens to is disabled or enabled.
class CFenSubClassActiveApp : public CWnd
{
public:
    explicit CFenSubClassActiveApp(std::function<void(bool)> fRappel) : m_fRappel(std::move(fRappel)) {}
    LRESULT WindowProc(UINT nMessage, WPARAM wParam, LPARAM lParam) override;

private:
    std::function<void(bool)> m_fRappel;
};

// Stands in the corner of a view while the user selects there the two controls of a link.
class CFCreationChampFil : public CKXDialog
{
public:
    CFCreationChampFil(CVueFenetre& clVue, HWND hParent);

    // Opens the window and runs the editor until the user has chosen, or turned to something else. The view may be gone
    // then, unless the answer is DIALOGUE_VALIDE.
    int nChoisit();

protected:
    void nInitDialogue() override;

private:
    void MajLibelles();
    bool bPeutContinuer() const;
    int nTraiteMessage();

    CVueFenetre& m_clVue;
    const HWND m_hVue;
    std::optional<std::array<CEBase*, 2>> m_tabMontres;
    bool m_bActive = true; // the application
};
