/*
 * Registers views with one shared notifier, which sends them a message about changes in a folder.
 * The notifier is made when the first view with a known folder registers, and dropped once it is
 * empty.
 */
#include "view/editview/commands/files.h"

#include "base/files/file_change_notifier.h"
#include "module/services/static_registrations.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <memory>

namespace {
std::unique_ptr<CFileChangeNotification> s_pclNotification; // while there are views
}

void SuitFichier(const CVueFenetre& clVue)
{
    CXYString sDossier = clVue.pGetDocFenetre()->sGetRepertoireFenetre();
    // The project's folder stands in when the window has none.
    if (sDossier.bEstVide()) clVue.pGetObjetFenetre()->bGetRepertoireProjet(sDossier);
    if (sDossier.bEstVide()) return;
    if (!s_pclNotification) s_pclNotification = std::make_unique<CFileChangeNotification>();
    s_pclNotification->Ajoute(sDossier, clVue.m_hWnd, g_nMsgFichierChange);
}

void OublieFichier(const CVueFenetre& clVue)
{
    if (!s_pclNotification) return;
    s_pclNotification->Retire(clVue.m_hWnd, g_nMsgFichierChange);
    if (s_pclNotification->bVide()) s_pclNotification.reset();
}
