/*
 * Each Release decides by the result of its one atomic step, so a single thread deletes the
 * object.
 */
#include "base/containers/reference_counting.h"

int CKXUnknown::Release()
{
    const int nReste = --m_nReference;
    if (nReste == 0) delete this;
    return nReste;
}

int CAddRefReleaseNoCheck::Release()
{
    const int nAvant = m_nReference--;
    if (nAvant == 1) delete this;
    return nAvant;
}
