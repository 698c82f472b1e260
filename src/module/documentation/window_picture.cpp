/*
 * Draws a whole window into a PNG, with given parts brought to the front, and tells where its
 * elements stand. The query on an element yields a text that names what must be in front; the
 * picture call takes such a text, applies it to the window, draws, then puts the former state
 * back. Both act on the window object itself, not on a copy. What the first picture prepares, a
 * support window if needed and the capture rectangle, stays with the generator for later ones.
 */
#include "module/documentation/window_picture.h"

#include "editing/layers/foreground_control.h"
#include "elements/looks/transparent_drawing.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "objects/window/window_outputs.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {
void Unit(RECT& rc, const RECT& rcAutre)
{
    // An empty rectangle would still stretch the union: {50,50,50,50} would turn {0,0,10,10} into
    // {0,0,50,50}.
    if (rcAutre.right <= rcAutre.left || rcAutre.bottom <= rcAutre.top) return;
    rc = {std::min(rc.left, rcAutre.left), std::min(rc.top, rcAutre.top), std::max(rc.right, rcAutre.right),
          std::max(rc.bottom, rcAutre.bottom)};
}

// Looks through all ancestors, since the pane may be several levels up; the element itself isn't
// tested.
bool bDansTiroir(const CEBase& clElement)
{
    for (const CEBase* pcl = clElement.pGetParentBase(); pcl; pcl = pcl->pGetParentBase())
        if (pcl->nGetTypeElement() == TYPE_BOITEAOUTILS) return true;
    return false;
}
} // namespace

// The flag exists so that the lambda runs during static initialisation and sets the function
// pointer.
static const bool s_bDeclare = [] {
    g_pfnCreeGenerateurHC = [](CObjetFenetre& clObjet) -> IGenereHCObjet* {
        return new CGenereHCObjetFenetre(clObjet);
    };
    return true;
}();

CGenereHCObjetFenetre::CGenereHCObjetFenetre(CObjetFenetre& clObjet) : m_clObjet(&clObjet) {}
CGenereHCObjetFenetre::~CGenereHCObjetFenetre() = default;

bool CGenereHCObjetFenetre::bGetInfoElement(const CXYString& sNom, CXYString& sPremierPlan, RECT* prc)
{
    CEBase* pclElement = sNom.bEstVide() ? m_clObjet->pGetFenetre() : m_clObjet->pChercheElementParNom(sNom, true);
    return pclElement && bGetInfoChamp(*pclElement, sPremierPlan, prc);
}

bool CGenereHCObjetFenetre::bGetInfoChamp(CEBase& clElement, CXYString& sPremierPlan, RECT* prc)
{
    const RECT rc = clElement.GetRect();
    // Nothing has been written to the outputs yet when an element without area is refused.
    if (rc.right <= rc.left || rc.bottom <= rc.top) return false;
    if (prc) *prc = rc;
    const CChampPremierPlan clPremierPlan(*m_clObjet);
    if (!clPremierPlan.bDecritPremierPlan(clElement, sPremierPlan)) sPremierPlan = m_clObjet->pGetFenetre()->sGetNom();
    // The rectangle read above is where the element lies now. It is read again with its text
    // applied, and the former state is put back at once.
    if (prc && bDansTiroir(clElement)) { // the element moves when its pane opens
        CChampPremierPlan::CListe tabAvant;
        clPremierPlan.AppliqueTextePremierPlan(sPremierPlan, &tabAvant);
        *prc = clElement.GetRect();
        clPremierPlan.AppliqueListePremierPlan(tabAvant);
    }
    return true;
}

// Must succeed before pDessine, which uses the window and m_rcCapture without testing them.
bool CGenereHCObjetFenetre::bPrepare()
{
    CEFenetre* pclFenetre = m_clObjet->pGetFenetre();
    if (!pclFenetre) return false;
    if (!pclFenetre->bFenetreExiste()) {
        m_pclSupport = std::make_unique<CXAutoCreateSCSupport>(pclFenetre);
        if (!m_pclSupport->bCree()) return false;
    }
    // Keeping the first rectangle gives all pictures of one generator the same size and origin,
    // whatever is in front.
    if (m_rcCapture) return true;
    RECT rc = pclFenetre->GetRect();
    // Children may stick out of the window: one that starts at x = -20 moves the left edge there,
    // and pDessine then draws the window 20 pixels further right.
    for (int i = 0; i < pclFenetre->nGetNbEnfants(); ++i) Unit(rc, pclFenetre->pGetEnfantBase(i)->GetRect());
    m_rcCapture = rc;
    return true;
}

CTReference<IImagePeinture> CGenereHCObjetFenetre::pDessine()
{
    CEFenetre& clFenetre = *m_clObjet->pGetFenetre();
    const RECT& rc = *m_rcCapture;
    const SIZE taille = rc.GetTaille();
    const RECT rcFenetre = clFenetre.GetRect();
    const POINT pt = {rcFenetre.left - rc.left, rcFenetre.top - rc.top};
    return pDessineTransparent(taille, [&](HDC hDC) { clFenetre.DessineDans(CDC::FromHandle(hDC), pt, 0); });
}

bool CGenereHCObjetFenetre::bGenereImage(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine)
{
    if (!bPrepare()) return false;
    ptOrigine = {-m_rcCapture->left, -m_rcCapture->top};
    // Only a window that already had its own handle is frozen, so that the change of front isn't
    // seen on screen.
    const HWND hEdition = m_pclSupport ? nullptr : m_clObjet->pGetFenetre()->pGetHwnd();
    if (hEdition) LockWindowUpdate(hEdition);
    const CChampPremierPlan clPremierPlan(*m_clObjet);
    CChampPremierPlan::CListe tabAvant;
    clPremierPlan.AppliqueTextePremierPlan(sPremierPlan, &tabAvant);
    const CTReference<IImagePeinture> clImage = pDessine();
    // Done before the image is tested, so a failed drawing also leaves the window as it was.
    clPremierPlan.AppliqueListePremierPlan(tabAvant);
    if (hEdition) LockWindowUpdate(nullptr);
    return clImage && clImage->bSauve(sFichier, FORMATIMAGE_PNG);
}
