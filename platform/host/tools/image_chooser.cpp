/*
 * Asks for an image file, starting at the path given and in the first of the folders, if there are
 * some. The path changes only when the user confirms.
 */
#include "platform/host/tools/image_chooser.h"

#include "platform/mfc/wnd.h"

bool CSelecteurImageHote::bChoisit(const stCHOIXIMAGE& stChoix, CXYString& sChemin)
{
    CFileDialog clDialogue(
        TRUE, nullptr, sChemin, OFN_HIDEREADONLY | OFN_FILEMUSTEXIST,
        u"Images|*.png;*.jpg;*.jpeg;*.gif;*.bmp;*.ico;*.svg;*.webp;*.tif;*.tiff|Tous les fichiers|*.*||",
        CWnd::FromHandle(stChoix.hwndParent));
    if (!stChoix.tabRepertoires.empty()) clDialogue.m_ofn.lpstrInitialDir = stChoix.tabRepertoires.front();
    if (clDialogue.DoModal() != IDOK) return false;
    sChemin = clDialogue.GetPathName().GetString();
    return true;
}
