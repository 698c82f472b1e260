#include "elements/controls/embedded/placeholder_painting.h"

#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "module/services/module_state.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/language/interface/engine.h"
#include "platform/live/interface/image_component.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

bool bLitFichierProduit(const char16_t* pszNom, CXYBuffer& clContenu)
{
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    auto* pclFichiers =
        pclComposantes ? pclComposantes->pInterroge<IBibliothequeDonnees>(u"VMData", 1, nullptr) : nullptr;
    return pclFichiers && pclFichiers->nLitFichier(pszNom, clContenu) == 0;
}

CESubPaintEx::CESubPaintEx() = default;
CESubPaintEx::~CESubPaintEx() = default;

void CESubPaintEx::InitialisePeinture(const char16_t* pszImage, CEBase& clElement, DWORD dwAffichage)
{
    m_dwAffichage = dwAffichage ? dwAffichage : AFFICHAGE_DEFAUT;
    m_pclElementPeint = &clElement;
    if (m_bEnregistre) EnregistreRappel(true);
    ChargeImage(pszImage);
}

void CESubPaintEx::TerminePeinture()
{
    EnregistreRappel(false);
    m_pclElementPeint = nullptr;
}

void CESubPaintEx::FixeEnregistrement(bool bEnregistre)
{
    m_bEnregistre = bEnregistre;
    EnregistreRappel(bEnregistre);
}

void CESubPaintEx::EnregistreRappel(bool bEnregistre)
{
    const ICallBackPaintEd* pclRappel = bEnregistre ? this : nullptr;
    if (const HWND hwnd = m_pclElementPeint ? m_pclElementPeint->pGetHwnd() : nullptr)
        SendMessageW(hwnd, WM_VIVANT_PEINTRE, reinterpret_cast<WPARAM>(pclRappel), 0);
}

void CESubPaintEx::ChargeImage(const char16_t* pszImage)
{
    if (pszImage && nCompareChaine(pszImage, m_sImage, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0) return;
    m_sImage = pszImage;
    m_clImage = nullptr;
    if (m_sImage.bEstVide()) return;

    if (CXYBuffer clOctets; g_pclImageMain && bLitFichierProduit(pszImage, clOctets))
        m_clImage = CTReference<IImagePeinture>::Adopte(
            g_pclImageMain->pChargeDonnees(clOctets.pGetDonnees(), clOctets.nGetLongueur(), nullptr));
    if (m_clImage) {
        const auto clOptions = CTReference<IOptionsDessin>::Adopte(g_pclImageMain->pCreeOptionsDessin());
        clOptions->FixeDrapeaux(m_dwAffichage);
        m_clImage->FixeOptionsDessin(clOptions.pclGet());
    }
    if (const HWND hwnd = m_pclElementPeint ? m_pclElementPeint->pGetHwnd() : nullptr)
        InvalidateRect(hwnd, nullptr, TRUE);
}

void CESubPaintEx::Peint(HDC hdc, int nLargeur, int nHauteur)
{
    if (!m_clImage) return;
    const RECT rc{0, 0, nLargeur, nHauteur};
    FillRect(hdc, &rc, static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH)));
    m_clImage->FixeRectangle(rc);
    m_clImage->Dessine(hdc);
}
