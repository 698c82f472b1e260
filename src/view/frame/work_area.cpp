/*
 * Paints what surrounds an edited window. The background tries a picture file beside the program,
 * then a vertical gradient, then one plain colour, and stops at the first that works. The shadow
 * comes from a picture in the resources, made fainter and cut into nine parts that are stretched
 * around the window. Pictures are loaded at first use and kept in shared variables until a closing
 * step of the module empties them.
 */
#include "view/frame/work_area.h"

#include "base/drawing/gradient_fill.h"
#include "base/drawing/saved_dc.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "platform/host/interface/application/colours.h"
#include "platform/live/interface/image_component.h"
#include "platform/mfc/core.h"
#include "platform/mfc/gdi.h"

#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "view/document/background_colour.h"
#include "view/document/window_document_factory.h"

#include <algorithm>
#include <array>
#include <string>
#include <utility>
#include <vector>

namespace {
// Looked for once, until the module ends: a damaged file is no picture, and stays none.
bool s_bImageCherchee = false;
CTReference<IImagePeinture> s_clImage;
std::vector<CTReference<IImagePeinture>> s_tabOmbre; // the nine parts of the shadow, row by row
// Releases the pictures at this step and not when static objects are destroyed. The flag is reset
// too, so a later use looks for the file again.
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    s_bImageCherchee = false;
    s_clImage = nullptr;
    s_tabOmbre.clear();
    return true;
});

IImagePeinture* pGetImageFond()
{
    // exchange gives the former flag, so the search runs at most once between two resets.
    if (std::exchange(s_bImageCherchee, true) || !g_pclPeintureMain) return s_clImage.pclGet();
    char16_t szProgramme[MAX_PATH];
    std::u16string sChemin(szProgramme, GetModuleFileNameW(nullptr, szProgramme, MAX_PATH));
    // Keeps the folder and its separator: in "C:\KX\a.exe" the last one is at 5, and erasing from
    // 6 leaves "C:\KX\".
    sChemin.erase(sChemin.find_last_of(u"/\\") + 1);
    sChemin += u"KXFen_back.jpg";
    if (GetFileAttributesW(sChemin.c_str()) != INVALID_FILE_ATTRIBUTES)
        s_clImage = CTReference<IImagePeinture>::Adopte(g_pclPeintureMain->pCreeImageFichier(sChemin.c_str(), nullptr));
    return s_clImage.pclGet();
}

// Corners keep their size, as far as there is room; what lies between them is stretched.
RECT rcPartieOmbre(const RECT& rc, int nPartie)
{
    constexpr LONG BORD = 32;
    const auto tabCoupes = [](LONG nDebut, LONG nFin) {
        // From 0 to 100 the cuts are 0, 32, 68 and 100; from 0 to 40 they are 0, 20, 20 and 40,
        // with an empty middle. The plus sign makes BORD a plain value, so the lambda needn't
        // capture it.
        const LONG nBord = std::min(+BORD, (nFin - nDebut) / 2);
        return std::array{nDebut, nDebut + nBord, nFin - nBord, nFin};
    };
    const auto x = tabCoupes(rc.left, rc.right), y = tabCoupes(rc.top, rc.bottom);
    // Part 5, for example, is column 2 of row 1: the right edge between the corners.
    return {x[nPartie % 3], y[nPartie / 3], x[nPartie % 3 + 1], y[nPartie / 3 + 1]};
}

// Scales only the fourth byte of each pixel, its opacity: 200 at 70 percent becomes 140.
bool bAttenue(IImagePeinture& clImage, int nPourcent)
{
    const SIZE taille{clImage.nGetLargeur(), clImage.nGetHauteur()};
    std::vector<BYTE> tab(std::size_t{4} * taille.cx * taille.cy);
    if (!clImage.bLitPixels(tab.data(), static_cast<DWORD>(tab.size()))) return false;
    for (std::size_t n = 3; n < tab.size(); n += 4) tab[n] = static_cast<BYTE>(tab[n] * nPourcent / 100);
    return clImage.ChargePixels(tab.data(), taille);
}

// The list is filled only after everything has loaded, so a failure leaves it empty and the next
// drawing tries again. A negative option means the default opacity, and more than 100 counts as
// 100.
bool bChargeOmbre()
{
    constexpr int IMAGE_OMBRE = 40609, OPACITE_DEFAUT = 70;
    if (!g_pclPeintureMain) return false;
    const auto tabFichier = tabRessource(AfxGetResourceHandle(), MAKEINTRESOURCEW(IMAGE_OMBRE), u"RT_IIMAGE");
    const auto clImage = CTReference<IImagePeinture>::Adopte(g_pclPeintureMain->pclCreeImage());
    const int nOpacite = nGetAlphaShadow() < 0 ? OPACITE_DEFAUT : std::min(nGetAlphaShadow(), 100);
    if (!clImage->bChargeDonnees(tabFichier.data(), static_cast<DWORD>(tabFichier.size())) ||
        !bAttenue(*clImage, nOpacite))
        return false;
    const RECT rc{0, 0, clImage->nGetLargeur(), clImage->nGetHauteur()};
    for (int n = 0; n < 9; ++n)
        s_tabOmbre.push_back(CTReference<IImagePeinture>::Adopte(clImage->pCoupe(rcPartieOmbre(rc, n))));
    return true;
}
} // namespace

void DessineFondEspaceTravail(CDC& clDC, const RECT& rc, CDocTemplate* pclModele)
{
    IImagePeinture* pclImage = pGetImageFond();
    if (pclImage) pclImage->FixeRectangle(rc);
    if (pclImage && pclImage->Dessine(clDC)) return;
    COLORREF cl;
    auto* pclFenetres = bGetCouleurTheme(cl) ? nullptr : dynamic_cast<CDocFenTemplate*>(pclModele);
    if (pclFenetres) {
        const auto& tab = pclFenetres->tabGetCouleursType();
        // A gradient needs two different colours; otherwise the plain fill below does.
        if (tab[COULEURTYPE_HAUT] != tab[COULEURTYPE_BAS] &&
            bRemplitDegradeVertical(&clDC, rc, tab[COULEURTYPE_HAUT], tab[COULEURTYPE_BAS]))
            return;
    }
    clDC.FillSolidRect(&rc, clGetCouleurFond(pclModele));
}

bool bDessineOmbreImage(CDC& clDC, const RECT& rcFenetre)
{
    constexpr int AVANT = 18, APRES = 17, CENTRE = 4;
    if (s_tabOmbre.empty() && !bChargeOmbre()) return false;
    const CEtatDC clEtat(&clDC);
    // Corners reach under the window: for a left side at 100 the shadow starts at 82 and its
    // corner ends at 114. Clipping keeps the inside clean, and clEtat lifts it on return.
    clDC.ExcludeClipRect(&rcFenetre);
    const RECT rc{rcFenetre.left - AVANT, rcFenetre.top - AVANT, rcFenetre.right + APRES, rcFenetre.bottom + APRES};
    for (int n = 0; n < 9; ++n)
        if (const RECT rcPartie = rcPartieOmbre(rc, n); n != CENTRE && s_tabOmbre[n] && !IsRectEmpty(&rcPartie)) {
            s_tabOmbre[n]->FixeRectangle(rcPartie);
            s_tabOmbre[n]->Dessine(clDC);
        }
    return true;
}
