/*
 * Paints the background of the work area, with a picture from the folder of the program when there
 * is one, else with a plain colour. The drawing asks for the picture, which is looked up on the
 * first call and then shared in static state. It falls back on the colour when there is no picture
 * or the picture fails to draw. The colour comes from the host's theme, then from its colour
 * service, then from Windows.
 */
#include "view/work_area.h"

#include "base/ui/host_services.h"
#include "module/module_state.h"
#include "module/module_steps.h"
#include "platform/host/interface/service_couleur_hote.h"
#include "platform/live/interface/composant_image.h"
#include "platform/mfc/gdi.h"

#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <string>
#include <utility>

namespace {
constexpr int ROLE_ESPACETRAVAIL = 85;

// Looked for once, until the module ends: a damaged file is no picture, and stays none.
bool s_bImageCherchee = false;
CTReference<IImagePeinture> s_clImage;
// Flag and picture are reset together; with the flag left set, a later call would not search
// again.
const CEtapeModule s_clFin(eETAPEMODULE::FinOutils, [](CEditFenetre&) {
    s_bImageCherchee = false;
    s_clImage = nullptr;
    return true;
});

IImagePeinture* pGetImageFond()
{
    if (std::exchange(s_bImageCherchee, true) || !g_pclPeintureMain) return s_clImage.pclGet();
    char16_t szProgramme[MAX_PATH];
    std::u16string sChemin(szProgramme, GetModuleFileNameW(nullptr, szProgramme, MAX_PATH));
    // "C:\App\prog.exe" becomes "C:\App\", as the last separator itself is kept.
    sChemin.erase(sChemin.find_last_of(u"/\\") + 1);
    sChemin += u"KXFen_back.jpg";
    if (GetFileAttributesW(sChemin.c_str()) != INVALID_FILE_ATTRIBUTES)
        s_clImage = CTReference<IImagePeinture>::Adopte(g_pclPeintureMain->pCreeImageFichier(sChemin.c_str(), nullptr));
    return s_clImage.pclGet();
}
} // namespace

COLORREF clGetCouleurFond()
{
    COLORREF cl;
    IApplicationHote* pclHote = pGetApplicationHote();
    if (pclHote && pclHote->bGetCouleurTheme(cl)) return cl;
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? pclCouleurs->nGetCouleur(ROLE_ESPACETRAVAIL) : GetSysColor(COLOR_APPWORKSPACE);
}

void DessineFondEspaceTravail(CDC& clDC, const RECT& rc)
{
    IImagePeinture* pclImage = pGetImageFond();
    if (pclImage) pclImage->FixeRectangle(rc);
    if (!pclImage || !pclImage->Dessine(clDC)) clDC.FillSolidRect(&rc, clGetCouleurFond());
}
