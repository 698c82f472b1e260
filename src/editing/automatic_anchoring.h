#pragma once

#include "elements/base/selection_array.h"

// Finds the controls into which one would run when its window grows, as they are anchored.
class CAncrageAuto
{
public:
    bool bCalcule(CElementSelection* pclElement); // true when there are some
    void Vide();

    CElementSelection* pGetElement() const { return m_pclElement; }
    bool bInchange() const { return m_bInchange; } // the same control as before, with the same ones in its way
    const CElementSelectionArrayEx& tabGetConflits() const { return m_tabConflits; }

private:
    CElementSelection* m_pclElement = nullptr;
    bool m_bInchange = true;
    CElementSelectionArrayEx m_tabConflits;
};
