#pragma once

#include "elements/containers/panels/dashboard_placement.h"

#include <memory>

class CEChamp;
class CFoncUtil;
class CWnd;

// Drags a widget in the editor, as a change of the document. Points are in pixels of the edited window.
class CSourisTDB
{
public:
    explicit CSourisTDB(CEChamp& clTableau) : m_clTableau(clTableau) {}

    UINT nGetCurseur(POINT pt) const { return clGetPrise(pt).nGetCurseur(); }
    bool bFixeCurseur(CWnd* pclCalque) const;
    // Until the button is let go. The change is the caller's to run; null when everything stands where it stood.
    std::unique_ptr<CFoncUtil> TraiteClic(CWnd* pclCalque, POINT pt) const;

private:
    CPriseWidget clGetPrise(POINT pt) const;

    CEChamp& m_clTableau;
};
