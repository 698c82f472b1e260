#pragma once
// What a document tells its views when it calls UpdateAllViews: bits, and an object that goes with some of them.

#include "elements/base/selection_array.h"

constexpr LPARAM MAJ_ELEMENTS = 0x1;        // elements came, went or changed: everything is looked at again
constexpr LPARAM MAJ_SELECTIONNE = 0x2;     // and those of the object become the selection
constexpr LPARAM MAJ_SELECTIONNETOUS = 0x4; // the same, as one list: a selection of just these stays as it is
constexpr LPARAM MAJ_POSITION = 0x8;        // places or sizes changed
constexpr LPARAM MAJ_GUIDES = 0x80;
constexpr LPARAM MAJ_RECT = 0x100; // only the rectangle of the object needs drawing

class CIndicationElements : public CObject
{
    DECLARE_DYNAMIC(CIndicationElements)
public:
    explicit CIndicationElements(CElementSelection* pclElement) { m_tabElements.Add(pclElement); }
    explicit CIndicationElements(const CElementSelectionArrayEx& tabElements) { m_tabElements.Copy(tabElements); }

    CElementSelectionArrayEx m_tabElements;
};

class CIndicationRect : public CObject
{
    DECLARE_DYNAMIC(CIndicationRect)
public:
    explicit CIndicationRect(const RECT& rc) : m_rc(rc) {} // in pixels of the edited window

    RECT m_rc;
};
