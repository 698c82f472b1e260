#pragma once
// What the planes of a window look like: drawn from a copy, so that the window itself stays as it is shown.

#include "base/containers/reference_counting.h"
#include "elements/window/support_window.h"

#include <memory>

class CObjetFenetre;
class IImagePeinture;

class CImagesPlans
{
public:
    static constexpr int PLAN_NU = 1000; // what all planes show: no control stands on this one alone

    explicit CImagesPlans(CObjetFenetre& clObjet); // with Ctrl held down, there are no pictures
    ~CImagesPlans();
    CImagesPlans(const CImagesPlans&) = delete;
    CImagesPlans& operator=(const CImagesPlans&) = delete;

    bool bPretes() const { return m_pclSupport != nullptr; }
    // In the window's own size; null when there are none. Live controls are drawn on the interface thread only.
    CTReference<IImagePeinture> pDessine(int nPlan, HWND hWnd);

private:
    CTReference<CObjetFenetre> m_clCopie;
    std::unique_ptr<CXAutoCreateSCSupport> m_pclSupport;
};
