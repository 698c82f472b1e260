/*
 * Draws the planes of a window from a copy made once, by setting the copy's plane property before
 * each picture.
 */
#include "dialogs/arrange/plane_pictures.h"

#include "base/values/variant_value.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"

CImagesPlans::CImagesPlans(CObjetFenetre& clObjet)
{
    if (GetKeyState(VK_CONTROL) < 0) return;
    constexpr const char16_t* NOM_PROVISOIRE = u"__$$$_Plans";
    m_clCopie = CManipObjetFenetre::pCopieFenetre(clObjet, NOM_PROVISOIRE);
    if (!m_clCopie) return;
    m_pclSupport = std::make_unique<CXAutoCreateSCSupport>(m_clCopie->pGetFenetre());
    // bPretes looks at the support alone, so a failure here turns the pictures off just as a
    // missing copy does.
    if (!m_pclSupport->bCree()) m_pclSupport.reset();
}

CImagesPlans::~CImagesPlans() = default;

CTReference<IImagePeinture> CImagesPlans::pDessine(int nPlan, HWND hWnd)
{
    if (!bPretes()) return nullptr;
    // The copy keeps the plane drawn last, so this is written each time, with PLAN_NU for plane 0.
    m_clCopie->pGetFenetre()->bEcritProp(PROP_PLAN, CAny(nPlan > 0 ? nPlan : PLAN_NU));
    CClientDC clDC(nullptr);
    return m_clCopie->pCreeImageFenetre(clDC, hWnd, 0);
}
