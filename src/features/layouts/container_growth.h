#pragma once
// A container becomes larger in a layout for what comes into it there, as far as it can, or lower for what comes beside
// it.

#include "platform/windows/types.h"

class CEBase;

// By how much a control may become lower: some lines of a list are still seen; pictures, texts, buttons, options and
// calendars keep their size, and what a container holds stays whole.
LONG nGetJeu(const CEBase& cl);

class CCroissance
{
public:
    // What a model updates goes down below one that grows, and nothing stands below a new one yet: it has all room.
    CCroissance(CEBase& clConteneur, bool bSansLimite);
    bool bSansLimite() const { return m_bSansLimite; }
    bool bGrandit() const;                       // rows of loopers keep their height
    RECT rcGetVue() const;                       // what of it can be seen: a window may be narrower than the container
    RECT rcGetPlace() const;                     // with the height that it can gain
    void Elargit(LONG nManque) const;            // not for a few pixels
    LONG nAgrandit(const RECT& rcContenu) const; // answers how far down the window has to reach for that
    // Where it has to reach further down, with a margin: what follows its height makes room, and it grows for the rest,
    // with what is around it. Answers the same.
    LONG nFaitPlace(LONG yFin, LONG nMarge) const;

private:
    LONG nGetReserve() const;
    LONG nGetLibre(bool bDroite, LONG nFin) const;
    bool bGranditFenetre() const;

    CEBase& m_clConteneur;
    CEBase* const m_pclGrandit;
    const bool m_bFenetre, m_bSansLimite;
};
