/*
 * Lets the user pick a PNG from the program's catalogue folder, copies it into the folder given in
 * stChoix and fills in its name and number of states. stChoix stays unchanged when the choice is
 * cancelled or fails.
 */
#include "platform/host/image_catalogue.h"

#include "base/drawing/painting_service_access.h"
#include "base/files/file_system_operations.h"
#include "base/files/paths.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>

bool CCatalogueImagesHote::bChoisit(HWND hParent, stCHOIX& stChoix)
{
    const CXYString sCatalogue((sCheminSysteme(sDossierDonnees()) + u"\\catalogue").c_str());
    CFileDialog clDialogue(TRUE, u"png", nullptr, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST, u"Images|*.png||",
                           CWnd::FromHandle(hParent));
    clDialogue.m_ofn.lpstrInitialDir = sCatalogue;
    if (clDialogue.DoModal() != IDOK) return false;

    const CXYString sSource = clDialogue.GetPathName().GetString();
    stSourceImage stImage(sSource);
    const IImagePeinture* pclImage = stImage.pGetImage();
    // The height is a divisor below, so zero has to be refused here.
    if (!pclImage || pclImage->nGetHauteur() <= 0) return false;
    CCheminLong clCible(stChoix.sRepertoire);
    clCible.AjouteChemin(pGetNomFichier(sSource));
    // One that the project has already may have been changed since.
    if (!bFichierExiste(clCible) && !bCopieFichier(clCible, sSource, nullptr)) return false;
    stChoix.sImage = pGetNomFichier(sSource);
    // States are as wide as they are high: 96 by 32 gives 3. A picture narrower than its height
    // would give 0 and counts as one state.
    stChoix.nNbEtats = std::max(1, pclImage->nGetLargeur() / pclImage->nGetHauteur());
    return true;
}
