#include "view/document/background_colour.h"

#include "base/host/host_services.h"
#include "platform/host/interface/application/colours.h"
#include "platform/windows/user.h"
#include "view/document/window_document_factory.h"

bool bGetCouleurTheme(COLORREF& cl)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote && pclHote->bGetCouleurTheme(cl);
}

COLORREF clGetCouleurFond(CDocTemplate* pclModele)
{
    constexpr int ROLE_ESPACETRAVAIL = 85;
    COLORREF cl;
    if (bGetCouleurTheme(cl)) return cl;
    if (auto* pcl = dynamic_cast<CDocFenTemplate*>(pclModele)) return pcl->tabGetCouleursType()[COULEURTYPE_FOND];
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    return pclCouleurs ? pclCouleurs->nGetCouleur(ROLE_ESPACETRAVAIL) : GetSysColor(COLOR_APPWORKSPACE);
}
