/*
 * Hands the present path to the host's image chooser and copies the chosen one into the caller's
 * buffer once it is known to fit.
 */
#include "dialogs/pictures/image_browser.h"

#include "base/host/host_services.h"
#include "base/host/kept_paths.h"
#include "base/text/text_helpers.h"
#include "platform/host/interface/tools/image_chooser.h"

bool CParcoursImageFen::ChoisitImage(char16_t (&szChemin)[nTAILLE_CHEMIN_IMAGE]) const
{
    const auto pclSelecteur = pCreeServiceApplicationHote<ISelecteurImageHote>(FABRIQUE_IMAGE);
    CXYString sChemin = szChemin;
    const stCHOIXIMAGE stChoix{hGetDernierePopupActive(), m_tabRepertoires, m_pclContexte, m_bChampImage};
    if (!pclSelecteur || !pclSelecteur->bChoisit(stChoix, sChemin)) return false;
    const CXYString sDossier = m_tabRepertoires.empty() ? CXYString() : m_tabRepertoires.front();
    sChemin = sCheminGarde(sChemin, sDossier);
    // The closing zero needs a place too: 259 characters fit into 260, and 260 are refused.
    if (sChemin.nGetLongueur() >= nTAILLE_CHEMIN_IMAGE) return false; // half a path would name another file
    nCopieChaineCapacite(szChemin, nTAILLE_CHEMIN_IMAGE, sChemin);
    return true;
}
