#pragma once
// What a document tells its views when it calls UpdateAllViews: bits, and an object that goes with some of them.

#include "elements/selection/selection_array.h"

constexpr LPARAM MAJ_ELEMENTS = 0x1;        // elements came, went or changed: everything is looked at again
constexpr LPARAM MAJ_SELECTIONNE = 0x2;     // and those of the object become the selection
constexpr LPARAM MAJ_SELECTIONNETOUS = 0x4; // as MAJ_SELECTIONNE, as one list: a selection of just these stays as it is
constexpr LPARAM MAJ_POSITION = 0x8;        // places or sizes changed
constexpr LPARAM MAJ_GUIDES = 0x80;
constexpr LPARAM MAJ_RECT = 0x100;       // only the rectangle of the object needs drawing
constexpr LPARAM MAJ_ENREGISTRE = 0x800; // saved; with MAJ_ELEMENTS also those that other windows take controls from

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

// What only concerns the views of windows.
constexpr LPARAM MAJ_CALQUES = 0x7F;            // any of these bits concerns the layers over the window
constexpr LPARAM MAJ_MENU = 0x200;              // the looks of a menu
constexpr LPARAM MAJ_CADREMENU = 0x400;         // the room that a menu takes
constexpr LPARAM MAJ_MENUCREE = 0x1000;         // the window has a main menu now
constexpr LPARAM MAJ_ACTIONBAR = 0x2000;        // where the menu of a mobile window is shown
constexpr LPARAM MAJ_GARDEDISPOSITION = 0x4000; // the window keeps its place in the views
constexpr LPARAM MAJ_DISPOSITION = 0x8000;      // and here it is placed again
