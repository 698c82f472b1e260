#pragma once

#include "platform/mfc/gdi.h"

// Puts a device context back as it was, objects, colours, mapping and clipping, at the end of the scope. Objects that
// are selected meanwhile must live longer: declare them first.
class CEtatDC
{
public:
    explicit CEtatDC(CDC* pclDC) : m_pclDC(pclDC), m_nEtat(pclDC->SaveDC()) {}
    CEtatDC(const CEtatDC&) = delete;
    CEtatDC& operator=(const CEtatDC&) = delete;
    ~CEtatDC() { m_pclDC->RestoreDC(m_nEtat); }

private:
    CDC* m_pclDC;
    int m_nEtat;
};
