#include "base/files/stream_window.h"

LONGLONG CXStreamOffset::llDansFenetre(LONGLONG llPosition) const
{
    const LONGLONG llDebut = static_cast<LONGLONG>(m_ullDebut);
    return llPosition < llDebut ? -1 : llPosition - llDebut;
}

// Counted here, so that no move leaves the window at its start.
int CXStreamOffset::nPositionne(LONGLONG llDecalage, int nOrigine)
{
    LONGLONG llBase = 0;
    if (nOrigine == nORIGINE_COURANTE)
        llBase = static_cast<LONGLONG>(nGetPosition());
    else if (nOrigine == nORIGINE_FIN)
        llBase = nGetTaille();
    if (llBase < 0 || llBase + llDecalage < 0) return 0;
    return m_clFlux->nPositionne(static_cast<LONGLONG>(m_ullDebut) + llBase + llDecalage, nORIGINE_DEBUT);
}

int CXStreamOffset::nFixeFin(LONGLONG llDecalage, int nDepuisFin)
{
    const LONGLONG llBase = nDepuisFin ? nGetTaille() : 0;
    if (llBase < 0 || llBase + llDecalage < 0) return 0;
    return m_clFlux->nFixeFin(static_cast<LONGLONG>(m_ullDebut) + llBase + llDecalage, 0);
}
