/*
 * Shows the Windows colour dialog with the custom colours, callback and no-colour option set
 * beforehand.
 */
#include "platform/host/tools/colour_chooser.h"

#include "platform/windows/colour_dialog.h"

bool CSelecteurCouleurHote::bChoisit(HWND hParent, COLORREF& cl)
{
    return bDialogueCouleur(hParent, cl, m_tabPerso, m_fSuivi, m_bAvecDefaut ? u"Sans couleur" : nullptr);
}
