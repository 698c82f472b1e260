// Streams over memory. They fill no error record: their answers say it all, and a refused operation changes nothing.
#pragma once

#include "base/buffers/serialisation_buffer.h"
#include "base/files/streams.h"

#include <string>
#include <vector>

// Works on a block of its own that grows, or on a caller's block of fixed size.
// To write: nOuvre(name, access, 0, CREATE_ALWAYS, 0). To read a block: bAttache, then nOuvre with OPEN_EXISTING.
class CMemoryStream : public IXStream
{
public:
    int nOuvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
               BOOL* pbCree = nullptr) override;
    void Ferme() override { m_eEtat = eETAT::Ferme; } // the block stays readable through pGetDonnees
    int nReouvre(DWORD, DWORD, DWORD, DWORD) override { return 1; }
    // A block that doesn't grow takes what fits when a count is given, and else refuses.
    int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) override;
    int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) override;
    // Never past the end. From the end, an offset of either sign counts back.
    int nPositionne(LONGLONG llDecalage, int nOrigine) override;
    LONGLONG nGetTaille() override { return m_nTaille; }
    LONGLONG nVaALaFin() override { return nGetTaille(); } // doesn't move
    int nVideTampons() override { return 1; }
    int nFixeFin(LONGLONG, int) override { return 1; }
    int nFixeTaille(ULONGLONG) override { return 1; }
    int nCopieDepuis(IXStream* pclCible, LONGLONG llTaille) override { return nCopieParBlocs(pclCible, llTaille, 512); }
    int nVerrouilleRapporte(ULONGLONG, ULONGLONG) override { return 1; }
    int nDeverrouilleRapporte(ULONGLONG, ULONGLONG) override { return 1; }
    BOOL bVerrouille(ULONGLONG, ULONGLONG) override { return 1; }
    BOOL bDeverrouille(ULONGLONG, ULONGLONG) override { return 1; }
    const char16_t* sGetNom() override { return m_sNom.c_str(); }
    ULONGLONG nGetPosition() override { return m_nPosition; }
    BOOL bEstOuvert() override { return m_eEtat == eETAT::Cree || m_eEtat == eETAT::Ouvert; }
    int FixeNom(const char16_t*) override { return 1; }
    DWORD nGetAcces() override { return m_dwAcces; }
    int nGetInformationsFichier(char16_t*) override { return 0; }
    int nVerrouilleEx(BOOL, BOOL) override { return 1; }
    int nFixeDonneesValides(ULONGLONG) override { return 1; }

    // Only a closed stream takes a block. It stays the caller's.
    virtual int bAttache(void* pBloc, DWORD nTaille);
    virtual const BYTE* pGetDonnees() { return m_pBloc; }
    // Frees an own block, forgets a caller's.
    virtual void LibereBloc();
    // A number of bytes, or that many more. A caller's block can't change.
    virtual int bRedimensionne(DWORD nTaille, int nRelatif);

protected:
    enum class eETAT
    {
        Ferme,
        Attache, // on a block, but not open
        Cree,
        Ouvert
    };
    bool bPeut(DWORD dwAcces) { return bEstOuvert() && (m_dwAcces & dwAcces); }
    // The place that a move leads to; below 0 for an impossible one.
    LONGLONG llCible(LONGLONG llDecalage, int nOrigine);
    // How much of a transfer fits into what is left: all, or with a count the rest; -1 refuses.
    LONGLONG llPart(DWORD dwTaille, bool bPartiel);

    eETAT m_eEtat = eETAT::Ferme;

private:
    DWORD m_dwAcces = 0;
    std::vector<BYTE> m_tabBloc; // the own block
    BYTE* m_pBloc = nullptr;     // the own block or the caller's
    DWORD m_nPosition = 0;
    DWORD m_nTaille = 0;
    std::u16string m_sNom;
};

// Works on a serialisation buffer, with the buffer's own cursor, and keeps a reference on it.
// Open it with OPEN_EXISTING, or with CREATE_ALWAYS to write the buffer anew. A buffer that isn't made by new must be
// an OnStack<CKXBuffer>.
class CMemoryStreamKXBuff : public CMemoryStream
{
public:
    explicit CMemoryStreamKXBuff(CKXBuffer* pclTampon);

    int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) override;
    int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) override;
    int nPositionne(LONGLONG llDecalage, int nOrigine) override; // past the end the buffer grows
    LONGLONG nGetTaille() override;
    ULONGLONG nGetPosition() override { return m_clTampon->nGetPosition(); }

    int bAttache(void*, DWORD) override { return 0; }
    const BYTE* pGetDonnees() override;
    void LibereBloc() override { m_clTampon->Remplace(nullptr, 0); }
    int bRedimensionne(DWORD, int) override { return 1; }

private:
    CTReference<CKXBuffer> m_clTampon;
};
