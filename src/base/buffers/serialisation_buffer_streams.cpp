#include "base/buffers/serialisation_buffer.h"

#include "base/files/file_object.h"

#include <algorithm>

namespace {
// How much to ask for, so that a size that can't be true takes no memory: one byte more than the stream has left makes
// its read fail, with its own error.
template <class FLUX>
DWORD nTailleCroyable(FLUX& clFlux, ULONGLONG nPosition, DWORD nTaille)
{
    const LONGLONG nTotal = clFlux.nGetTaille();
    if (nTotal < 0) return nTaille;
    const ULONGLONG nReste = static_cast<ULONGLONG>(nTotal) - std::min<ULONGLONG>(nPosition, nTotal);
    return static_cast<DWORD>(std::min<ULONGLONG>(nTaille, nReste + 1));
}
} // namespace

bool CKXBuffer::bEcritDansFlux(IXStream& clFlux)
{
    Encode();
    return clFlux.nEcrit(m_pDonnees, m_nTaille) != 0;
}

bool CKXBuffer::bEcritDansFlux(CXFile& clFichier)
{
    Encode();
    return clFichier.nEcrit(m_pDonnees, m_nTaille) != 0;
}

bool CKXBuffer::bEcritDansFluxPosition(CXFile& clFichier, ULONGLONG nPosition)
{
    Encode();
    return clFichier.nEcritA(nPosition, m_pDonnees, m_nTaille) != 0;
}

// Replaces the content by what the read brings, in stored form; a failure leaves it empty.
template <class F>
bool CKXBuffer::bLitStocke(DWORD nTaille, F&& fLit)
{
    VideContenu();
    Reserve(nTaille);
    m_nTaille = nTaille;
    if (nTaille > 0 && !fLit(m_pDonnees)) m_nTaille = 0;
    m_bFormeStockee = true;
    return m_nTaille == nTaille;
}

bool CKXBuffer::bLitDepuisFlux(IXStream& clFlux, DWORD nTaille)
{
    const DWORD nDemande = nTailleCroyable(clFlux, clFlux.nGetPosition(), nTaille);
    return bLitStocke(nDemande, [&](BYTE* p) { return clFlux.nLit(p, nDemande); });
}

bool CKXBuffer::bLitDepuisFlux(CXFile& clFichier, DWORD nTaille)
{
    return bLitDepuisFlux(*clFichier.pGetFlux(), nTaille);
}

bool CKXBuffer::bLitDepuisFluxPosition(CXFile& clFichier, ULONGLONG nPosition, DWORD nTaille, DWORD* pnLus)
{
    const DWORD nDemande = nTailleCroyable(clFichier, nPosition, nTaille);
    DWORD nLus = 0;
    const bool bLu = bLitStocke(nDemande, [&](BYTE* p) { return clFichier.nLitA(nPosition, p, nDemande, &nLus); });
    m_nTaille = std::min(m_nTaille, nLus);
    if (pnLus) *pnLus = nLus;
    return bLu;
}

bool CKXBuffer::bAjouteDepuisFlux(CXFile& clFichier, DWORD nTaille)
{
    const DWORD nDemande = nTailleCroyable(clFichier, clFichier.nGetPosition(), nTaille);
    if (nDemande == 0) return true;
    if (!clFichier.nLit(pPlaceStockee(nDemande), nDemande)) return false;
    m_nPosition += nDemande;
    m_nTaille = std::max(m_nTaille, m_nPosition);
    return true;
}
