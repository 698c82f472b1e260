#include "platform/language/dialogs/pictures.h"

#include "base/containers/reference_counting.h"
#include "platform/live/images/image_service_access.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

HBITMAP hImageDeValeur(const tVALEUR& clValeur)
{
    const auto* psOctets = std::get_if<std::string>(&clValeur);
    const std::u16string sFichier = psOctets ? u"" : stLitLigne(sTexteDe(clValeur)).sTexte;
    if (!psOctets && sFichier.empty()) return nullptr;
    IComposantImage* pclComposant = pGetComposantImageVivant();
    IImagePeinture* pclImage =
        psOctets ? pclComposant->pChargeDonnees(psOctets->data(), static_cast<DWORD>(psOctets->size()), nullptr)
                 : pclComposant->pChargeFichier(sFichier.c_str(), nullptr);
    pclComposant->Release();
    if (!pclImage) return nullptr;

    const SIZE taille{pclImage->nGetLargeur(), pclImage->nGetHauteur()};
    const HDC hEcran = GetDC(nullptr), hDC = CreateCompatibleDC(hEcran);
    const HBITMAP hBitmap = CreateCompatibleBitmap(hEcran, taille.cx, taille.cy);
    const HGDIOBJ hAvant = SelectObject(hDC, hBitmap);
    const RECT rc{0, 0, taille.cx, taille.cy};
    FillRect(hDC, &rc, GetSysColorBrush(COLOR_BTNFACE));
    pclImage->Dessine(hDC);
    pclImage->Release();
    SelectObject(hDC, hAvant);
    DeleteDC(hDC);
    ReleaseDC(nullptr, hEcran);
    return hBitmap;
}
