#pragma once
// The mouse on a live spreadsheet. Points count from the control's corner.

#include "platform/windows/types.h"

#include <memory>
#include <optional>

class IObjetVivant;

constexpr int COLONNE_TABLEUR_MAX = 16383, RANGEE_TABLEUR_MAX = 32766;

std::optional<POINT> pCelluleSousPoint(const IObjetVivant& clTableur, POINT pt); // column and row, from 0
// A press on one of its scroll bars: a cell or a page further. False beside them.
bool bDefileTableur(IObjetVivant& clTableur, POINT pt);

// The thumb of one of its scroll bars, from the press until it is let go. A sheet goes on as far as one scrolls, but
// not while the thumb is held: it would run away from the mouse.
class CCurseurTableur
{
public:
    static std::unique_ptr<CCurseurTableur> pPrend(IObjetVivant& clTableur, POINT pt); // null beside them

    void Va(POINT pt) const;
    void Lache() const;

private:
    CCurseurTableur(IObjetVivant& clTableur, bool bH, POINT pt) : m_clTableur(clTableur), m_bH(bH), m_ptDepart(pt) {}

    IObjetVivant& m_clTableur;
    const bool m_bH;
    const POINT m_ptDepart;
    int m_nDepart = 0, m_nMax = 0, m_nCourse = 0; // pixels of the sheet, and those that the thumb has for them
};
