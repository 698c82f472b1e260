#pragma once
// What the window has at the right of an instance goes on standing there when an update makes that wider. What they lie
// in becomes wider for them, up to the window, as far as they were in sight before.

#include "platform/windows/types.h"

#include <vector>

class CEBase;

class CVoisinsADroite
{
public:
    explicit CVoisinsADroite(const CEBase& cl); // before it becomes wider
    void Suivent() const;                       // after that; what is anchored follows its container instead

private:
    const CEBase& m_cl;
    const RECT m_rcAvant;
    std::vector<CEBase*> m_tab;
    LONG m_nEcart; // up to the nearest beside it
};
