// Part of a stream as a stream of its own.
#pragma once

#include "base/files/streams.h"

// Shows another stream from a fixed place on, which is position 0 of the window. It is as open as that stream, and
// neither opens nor closes it. Moves from the end go forward, as on a disk file.
class CXStreamOffset : public IXStream
{
public:
    CXStreamOffset(IXStream* pclFlux, ULONGLONG ullDebut) : m_clFlux(pclFlux), m_ullDebut(ullDebut) {}

    int nOuvre(const char16_t*, DWORD, DWORD, DWORD, DWORD, BOOL* = nullptr) override { return 1; }
    void Ferme() override {}
    int nReouvre(DWORD, DWORD, DWORD, DWORD) override { return 1; }

    int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) override
    {
        return m_clFlux->nEcrit(pDonnees, dwTaille, pdwEcrits);
    }
    int nEcritA(ULONGLONG ullPosition, const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) override
    {
        return m_clFlux->nEcritA(m_ullDebut + ullPosition, pDonnees, dwTaille, pdwEcrits);
    }
    int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) override
    {
        return m_clFlux->nLit(pDonnees, dwTaille, pdwLus);
    }
    int nLitA(ULONGLONG ullPosition, void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) override
    {
        return m_clFlux->nLitA(m_ullDebut + ullPosition, pDonnees, dwTaille, pdwLus);
    }

    int nPositionne(LONGLONG llDecalage, int nOrigine) override;
    LONGLONG nGetTaille() override { return llDansFenetre(m_clFlux->nGetTaille()); } // -1 for a stream that ends before
    LONGLONG nVaALaFin() override { return llDansFenetre(m_clFlux->nVaALaFin()); }
    int nVideTampons() override { return m_clFlux->nVideTampons(); }
    int nFixeFin(LONGLONG llDecalage, int nDepuisFin) override;
    int nFixeTaille(ULONGLONG ullAjout) override { return m_clFlux->nFixeTaille(ullAjout); }
    int nCopieDepuis(IXStream* pclCible, LONGLONG llTaille) override
    {
        return m_clFlux->nCopieDepuis(pclCible, llTaille);
    }

    int nVerrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) override
    {
        return m_clFlux->nVerrouilleRapporte(m_ullDebut + ullPosition, ullTaille);
    }
    int nDeverrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) override
    {
        return m_clFlux->nDeverrouilleRapporte(m_ullDebut + ullPosition, ullTaille);
    }
    BOOL bVerrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) override
    {
        return m_clFlux->bVerrouille(m_ullDebut + ullPosition, ullTaille);
    }
    BOOL bDeverrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) override
    {
        return m_clFlux->bDeverrouille(m_ullDebut + ullPosition, ullTaille);
    }

    const char16_t* sGetNom() override { return m_clFlux->sGetNom(); }
    ULONGLONG nGetPosition() override { return m_clFlux->nGetPosition() - m_ullDebut; }
    BOOL bEstOuvert() override { return m_clFlux->bEstOuvert(); }
    int FixeNom(const char16_t* pszNom) override { return m_clFlux->FixeNom(pszNom); }
    DWORD nGetAcces() override { return m_clFlux->nGetAcces(); }
    int nGetInformationsFichier(char16_t*) override { return 0; }
    int nVerrouilleEx(BOOL, BOOL) override { return 1; }
    int nFixeDonneesValides(ULONGLONG) override { return 1; }

private:
    LONGLONG llDansFenetre(LONGLONG llPosition) const;

    CTReference<IXStream> m_clFlux;
    ULONGLONG m_ullDebut;
};
