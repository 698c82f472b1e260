#include "module/documentation/window_picture.h"

#include "editing/layers/foreground_control.h"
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
#include <array>
#include <vector>

namespace {
constexpr std::size_t OCTETS_PIXEL = 4;

void Unit(RECT& rc, const RECT& rcAutre)
{
    if (rcAutre.right <= rcAutre.left || rcAutre.bottom <= rcAutre.top) return;
    rc = {std::min(rc.left, rcAutre.left), std::min(rc.top, rcAutre.top), std::max(rc.right, rcAutre.right),
          std::max(rc.bottom, rcAutre.bottom)};
}

bool bDansTiroir(const CEBase& clElement)
{
    for (const CEBase* pcl = clElement.pGetParentBase(); pcl; pcl = pcl->pGetParentBase())
        if (pcl->nGetTypeElement() == TYPE_BOITEAOUTILS) return true;
    return false;
}
} // namespace

void CalculeTransparence(const BYTE* pBlanc, const BYTE* pNoir, BYTE* pSortie, std::size_t nPixels)
{
    for (; nPixels-- > 0; pBlanc += OCTETS_PIXEL, pNoir += OCTETS_PIXEL, pSortie += OCTETS_PIXEL) {
        std::array<int, 3> tabOpacite;
        for (int c = 0; c < 3; ++c) tabOpacite[c] = std::clamp(255 - (pBlanc[c] - pNoir[c]), 0, 255);
        const bool bTrou = std::ranges::count(tabOpacite, 0) > 0;
        for (int c = 0; c < 3; ++c)
            pSortie[c] = bTrou ? 0 : static_cast<BYTE>(std::min(255, pNoir[c] * 255 / tabOpacite[c]));
        pSortie[3] = bTrou ? 0 : static_cast<BYTE>((tabOpacite[0] + tabOpacite[1] + tabOpacite[2]) / 3);
    }
}

CTReference<IImagePeinture> pRendTransparent(SIZE taille, const std::function<void(CDC& clDC)>& fDessine)
{
    constexpr int COTE_MAX = 0x7FFF;
    constexpr std::size_t PIXELS_MAX = std::size_t{1} << 26;
    if (taille.cx <= 0 || taille.cy <= 0 || taille.cx > COTE_MAX || taille.cy > COTE_MAX || !g_pclPeintureMain)
        return nullptr;
    const std::size_t nPixels = static_cast<std::size_t>(taille.cx) * static_cast<std::size_t>(taille.cy);
    if (nPixels > PIXELS_MAX) return nullptr;
    CClientDC clEcran(nullptr);
    const auto tabDessin = [&](COLORREF clFond) {
        std::vector<BYTE> tabPixels(nPixels * OCTETS_PIXEL);
        CDC clMemoire;
        CBitmap clBitmap;
        clMemoire.CreateCompatibleDC(&clEcran);
        clBitmap.CreateCompatibleBitmap(&clEcran, taille.cx, taille.cy);
        CBitmap* pclAvant = clMemoire.SelectObject(&clBitmap);
        clMemoire.FillSolidRect(0, 0, taille.cx, taille.cy, clFond);
        fDessine(clMemoire);
        clMemoire.SelectObject(pclAvant);
        BITMAPINFO stInfo{};
        stInfo.bmiHeader.biSize = sizeof stInfo.bmiHeader;
        stInfo.bmiHeader.biWidth = taille.cx;
        stInfo.bmiHeader.biHeight = -taille.cy; // from the top
        stInfo.bmiHeader.biPlanes = 1;
        stInfo.bmiHeader.biBitCount = 32;
        if (!GetDIBits(clMemoire, clBitmap, 0, static_cast<UINT>(taille.cy), tabPixels.data(), &stInfo, DIB_RGB_COLORS))
            tabPixels.clear();
        return tabPixels;
    };
    const std::vector<BYTE> tabBlanc = tabDessin(RGB(255, 255, 255)), tabNoir = tabDessin(0);
    if (tabBlanc.empty() || tabNoir.empty()) return nullptr;
    std::vector<BYTE> tabSortie(tabBlanc.size());
    CalculeTransparence(tabBlanc.data(), tabNoir.data(), tabSortie.data(), nPixels);
    auto clImage = CTReference<IImagePeinture>::Adopte(g_pclPeintureMain->pclCreeImage());
    return clImage && clImage->ChargePixels(tabSortie.data(), taille) ? clImage : nullptr;
}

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
    if (rc.right <= rc.left || rc.bottom <= rc.top) return false;
    if (prc) *prc = rc;
    const CChampPremierPlan clPremierPlan(*m_clObjet);
    if (!clPremierPlan.bDecritPremierPlan(clElement, sPremierPlan)) sPremierPlan = m_clObjet->pGetFenetre()->sGetNom();
    if (prc && bDansTiroir(clElement)) { // it moves when its pane opens
        CChampPremierPlan::CListe tabAvant;
        clPremierPlan.AppliqueTextePremierPlan(sPremierPlan, &tabAvant);
        *prc = clElement.GetRect();
        clPremierPlan.AppliqueListePremierPlan(tabAvant);
    }
    return true;
}

bool CGenereHCObjetFenetre::bPrepare()
{
    CEFenetre* pclFenetre = m_clObjet->pGetFenetre();
    if (!pclFenetre) return false;
    if (!pclFenetre->bFenetreExiste()) {
        m_pclSupport = std::make_unique<CXAutoCreateSCSupport>(pclFenetre);
        if (!m_pclSupport->bCree()) return false;
    }
    if (m_rcCapture) return true;
    RECT rc = pclFenetre->GetRect();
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
    return pRendTransparent(taille, [&](CDC& clDC) { clFenetre.DessineDans(&clDC, pt, 0); });
}

bool CGenereHCObjetFenetre::bGenereImage(const CXYString& sPremierPlan, const CXYString& sFichier, POINT& ptOrigine)
{
    if (!bPrepare()) return false;
    ptOrigine = {-m_rcCapture->left, -m_rcCapture->top};
    const HWND hEdition = m_pclSupport ? nullptr : m_clObjet->pGetFenetre()->pGetHwnd();
    if (hEdition) LockWindowUpdate(hEdition);
    const CChampPremierPlan clPremierPlan(*m_clObjet);
    CChampPremierPlan::CListe tabAvant;
    clPremierPlan.AppliqueTextePremierPlan(sPremierPlan, &tabAvant);
    const CTReference<IImagePeinture> clImage = pDessine();
    clPremierPlan.AppliqueListePremierPlan(tabAvant);
    if (hEdition) LockWindowUpdate(nullptr);
    return clImage && clImage->bSauve(sFichier, FORMATIMAGE_PNG);
}
