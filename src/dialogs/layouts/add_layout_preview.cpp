/*
 * Shows what a window would look like in a layout that doesn't exist yet. A temporary layout is
 * created in the live window, initialised from the window, draws itself for the chosen platform
 * and orientation, and is removed again. The picture is then scaled to its place, framed and
 * exported as bytes into the image control.
 */
#include "dialogs/layouts/add_layout_preview.h"

#include "base/buffers/growable_buffer.h"
#include "base/drawing/painting_service_access.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_window.h"

#include <algorithm>

namespace {
// With a line around it: windows are often as light as what lies behind them.
CTReference<IImagePeinture> pEncadre(const IImagePeinture& clImage)
{
    constexpr COLORREF TRAIT = RGB(0xA0, 0xA0, 0xA0);
    const RECT rc{1, 1, clImage.nGetLargeur() + 1, clImage.nGetHauteur() + 1};
    const auto clService = pGetServicePeinture();
    const auto clSurface = CTReference<ISurfacePeinture>::Adopte(
        clService ? clService->pCreeSurface({rc.right + 1, rc.bottom + 1}) : nullptr);
    if (!clSurface) return nullptr;
    // The line's colour fills the whole surface first, then the image covers all but one pixel on
    // each side: 100 x 50 gives a surface of 102 x 52.
    clSurface->Remplit({0, 0, rc.right + 1, rc.bottom + 1}, TRAIT, 255);
    clSurface->DessineImage(clImage, rc, 0);
    return CTReference<IImagePeinture>::Adopte(clSurface->pGetImage());
}
} // namespace

void CApercuAjoutAgencement::AfficheFond()
{
    constexpr int HAUT = 0xDCDCDC, BAS = 0xF0F0F0, ANGLE = 90;
    // The literal is cut after the escape because A is a hexadecimal digit and would be read as
    // part of it.
    EcritValeurChamp(u"IMG_FOND", sChaineFormatee(u"\x1B"
                                                  u"A(%d,%d,%d,2)",
                                                  HAUT, BAS, ANGLE));
}

void CApercuAjoutAgencement::MajApercu(const stPARAMETRESAGENCEMENT& st, SIZE tailleLibre)
{
    constexpr const char16_t* APERCU = u"IMG_APERCU";
    constexpr SIZE PLACE{236, 300};
    IFenetreVivante* pclVivante = m_clFenetre.pGetFenetreVivante();
    IAgencementsVivants* pclEnsemble = pclVivante ? pclVivante->pGetAgencements() : nullptr;
    CTReference<IImagePeinture> clImage;
    if (st.clPlateforme && pclEnsemble) {
        // Among those of the window only while it draws.
        const auto clExec = CTReference<IAgencementVivant>::Adopte(pclEnsemble->pCree());
        const auto clAgencement = clCreeCompte<CAgencementEd>(m_clFenetre.clGetAgencements(), clExec, nullptr);
        clAgencement->InitialiseDepuisFenetre(m_clFenetre);
        clImage = clAgencement->pCreeApercu(m_clFenetre, *st.clPlateforme, st.nOrientation == ORIENTATION_PAYSAGE,
                                            tailleLibre);
        // Removal goes by position, so the temporary layout must still be the last one here.
        pclEnsemble->Retire(pclEnsemble->nGetNb() - 1);
    }
    CSimpleBuffer clOctets;
    if (clImage) {
        const LONG cx = std::max(clImage->nGetLargeur(), 1), cy = std::max(clImage->nGetHauteur(), 1);
        // Compares proportions without dividing: 800 x 600 gives 240000 > 141600, so the width
        // fills the place and the result is 236 x 177; 400 x 800 becomes 150 x 300.
        const bool bLarge = cx * PLACE.cy > cy * PLACE.cx;
        const SIZE taille = bLarge ? SIZE{PLACE.cx, cy * PLACE.cx / cx} : SIZE{cx * PLACE.cy / cy, PLACE.cy};
        const auto clReduite = CTReference<IImagePeinture>::Adopte(clImage->pCopieTaille(taille));
        if (const auto clCadre = clReduite ? pEncadre(*clReduite) : nullptr) clCadre->bExporte(clOctets);
    }
    // Written even without a picture: zero bytes then replace the former preview.
    EcritValeurChampTypee(APERCU, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
}
