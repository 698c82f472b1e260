#pragma once
// The user drags a dockable panel. Its live control follows the mouse; what comes of it is one change of the document.

#include "platform/windows/types.h"

class CDocEdite;
class CDocument;
class CEChampPanneauDockable;
class CVueFenetre;

class CContexteChangeDock
{
public:
    explicit CContexteChangeDock(CEChampPanneauDockable& clPanneau) : m_clPanneau(clPanneau) {}

    // From a point of the view's client area. True when the panel ended elsewhere.
    bool bSuitDock(CVueFenetre& clVue, POINT pt, bool bPlacement);
    // The mouse holds it by its title, until a click. False when the user works elsewhere.
    bool bPlaceNouveauPanneau(const CDocument& clDoc);

private:
    CEChampPanneauDockable& m_clPanneau;
};

// False unless a panel is all that is selected.
bool bDebuteChangeDock(CVueFenetre& clVue, POINT pt);
// The controls of a new panel stood in that rectangle. When they had a strip along one side of the window for
// themselves, the window gives that strip up.
void RetailleFenetrePourPanneau(CDocEdite& clDoc, const CEChampPanneauDockable& clPanneau, const RECT& rcSelection);
