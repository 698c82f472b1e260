/*
 * Shows or hides one tab of a QTabWidget field, enables or greys it and sets its bubble, with the
 * widget's signals blocked meanwhile.
 */
#include "platform/windows/fields/tabs.h"

#include "platform/windows/user/window.h"

#include <QTabWidget>

bool bFixeEtatOnglet(HWND hWnd, int nOnglet, bool bVisible, bool bActif, LPCWSTR pszBulle)
{
    const CFenetre* pFen = pFenetre(hWnd);
    // Null both for an unknown window and for another kind of widget.
    auto* pOnglets = pFen ? qobject_cast<QTabWidget*>(pFen->pChamp.data()) : nullptr;
    if (!pOnglets || nOnglet < 0 || nOnglet >= pOnglets->count()) return false;
    const QSignalBlocker silence(pOnglets); // another tab may come to the front
    if (pOnglets->isTabVisible(nOnglet) != bVisible) pOnglets->setTabVisible(nOnglet, bVisible);
    if (pOnglets->isTabEnabled(nOnglet) != bActif) pOnglets->setTabEnabled(nOnglet, bActif);
    pOnglets->setTabToolTip(nOnglet, QString::fromUtf16(pszBulle));
    return true;
}
