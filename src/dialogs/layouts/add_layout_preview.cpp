#include "dialogs/layouts/add_layout_preview.h"

#include "base/buffers/growable_buffer.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_window.h"

#include <algorithm>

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
        pclEnsemble->Retire(pclEnsemble->nGetNb() - 1);
    }
    CSimpleBuffer clOctets;
    if (clImage) {
        const LONG cx = std::max(clImage->nGetLargeur(), 1), cy = std::max(clImage->nGetHauteur(), 1);
        const bool bLarge = cx * PLACE.cy > cy * PLACE.cx;
        const SIZE taille = bLarge ? SIZE{PLACE.cx, cy * PLACE.cx / cx} : SIZE{cx * PLACE.cy / cy, PLACE.cy};
        const auto clReduite = CTReference<IImagePeinture>::Adopte(clImage->pCopieTaille(taille));
        if (clReduite) clReduite->bExporte(clOctets);
    }
    EcritValeurChampTypee(APERCU, clOctets.pGetDonnees(), static_cast<int>(clOctets.nGetTaille()));
}
