#pragma once
// A window that keeps its own size takes the margins of its template: it grows around the room for its controls, and
// every control keeps its place in that room, or in the margin where it lies.

#include "platform/windows/types.h"

class CEBase;

class CZoneClienteChamp
{
public:
    explicit CZoneClienteChamp(CEBase& clFenetre); // as it is before

    static bool bLitMarges(const CEBase& clElement, RECT& rcMarges); // false without any
    static RECT GetZone(const CEBase& clElement);                    // what they leave
    const RECT& GetZoneAvant() const { return m_rcZone; }
    bool bApplique(const RECT& rcMarges); // false, and nothing moved, when the window can't have margins

private:
    RECT GetMarges(const RECT& rcZone) const; // from the edges of the window, frame included

    CEBase& m_clFenetre;
    const RECT m_rcFenetre, m_rcZone, m_rcMarges;
};
