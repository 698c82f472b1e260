/*
 * Keeps the last control asked about and tells whether the next call names the same one.
 */
#include "editing/automatic_anchoring.h"

#include <utility>

bool CAncrageAuto::bCalcule(CElementSelection* pclElement)
{
    m_bInchange = std::exchange(m_pclElement, pclElement) == pclElement;
    return !m_tabConflits.IsEmpty();
}

void CAncrageAuto::Vide()
{
    m_pclElement = nullptr;
    m_tabConflits.RemoveAll();
}
