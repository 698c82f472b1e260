#include "dialogs/pictures/image_browser.h"

#include "base/files/paths.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/tools/image_chooser.h"

bool CParcoursImageFen::ChoisitImage(char16_t (&szChemin)[nTAILLE_CHEMIN_IMAGE]) const
{
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurImageHote>(FABRIQUE_IMAGE);
    CXYString sChemin = szChemin;
    const stCHOIXIMAGE stChoix{hGetDernierePopupActive(), m_tabRepertoires, m_pclContexte, m_bChampImage};
    if (!pclSelecteur || !pclSelecteur->bChoisit(stChoix, sChemin)) return false;
    const CXYString sDossier = m_tabRepertoires.empty() ? CXYString() : m_tabRepertoires.front();
    char16_t szRelatif[MAX_PATH + 1];
    if (!sDossier.bEstVide() && bCheminRelatif(szRelatif, sChemin, sDossier, true) &&
        !std::u16string_view(szRelatif).starts_with(u".."))
        sChemin = szRelatif;
    if (sChemin.nGetLongueur() >= nTAILLE_CHEMIN_IMAGE) return false; // half a path would name another file
    nCopieChaineCapacite(szChemin, nTAILLE_CHEMIN_IMAGE, sChemin);
    return true;
}
