#pragma once
// The file object that most code holds by value, the trace service of the language runtime, and small system helpers.

#include "base/files/streams.h"

#include <source_location>

// Owns one stream, whose operations it offers as its own. Without a given stream, opening makes one over a disk file.
// Only Ouvre, Ferme, sGetNom, bEstOuvert, pGetErreurFlux and nGetAcces may be called before there is a stream.
class CXFile
{
public:
    CXFile() = default;
    explicit CXFile(IXStream* pclFlux) : m_clFlux(pclFlux) {}
    virtual ~CXFile();
    CXFile(const CXFile&) = delete;
    CXFile& operator=(const CXFile&) = delete;

    virtual int Ouvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
                      BOOL* pbCree = nullptr);
    virtual void Ferme(); // the stream stays: its path and its error can still be read
    virtual int nReouvre(DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs)
    {
        return m_clFlux->nReouvre(dwAcces, dwPartage, dwCreation, dwAttributs);
    }
    virtual int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr)
    {
        return m_clFlux->nEcrit(pDonnees, dwTaille, pdwEcrits);
    }
    virtual int nEcritA(ULONGLONG ullPosition, const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr)
    {
        return m_clFlux->nEcritA(ullPosition, pDonnees, dwTaille, pdwEcrits);
    }
    virtual int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr)
    {
        return m_clFlux->nLit(pDonnees, dwTaille, pdwLus);
    }
    virtual int nLitA(ULONGLONG ullPosition, void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr)
    {
        return m_clFlux->nLitA(ullPosition, pDonnees, dwTaille, pdwLus);
    }
    virtual int nPositionne(LONGLONG llDecalage, int nOrigine) { return m_clFlux->nPositionne(llDecalage, nOrigine); }
    virtual LONGLONG nGetTaille() { return m_clFlux->nGetTaille(); }
    virtual LONGLONG nVaALaFin() { return m_clFlux->nVaALaFin(); }
    virtual int nVideTampons() { return m_clFlux->nVideTampons(); }
    virtual int nFixeFin(LONGLONG llDecalage, int nDepuisFin) { return m_clFlux->nFixeFin(llDecalage, nDepuisFin); }
    virtual int nFixeTaille(ULONGLONG ullAjout) { return m_clFlux->nFixeTaille(ullAjout); }

    template <class... A>
    int nEcritFormateW(const char16_t* pszFormat, const A&... a)
    {
        return nEcritFormateListeW(pszFormat, Arguments(a...));
    }
    template <class... A>
    int nEcritFormateA(const char* pszFormat, const A&... a)
    {
        return nEcritFormateAListe(pszFormat, Arguments(a...));
    }
    virtual int nEcritFormateListeW(const char16_t* pszFormat, CListeArguments clArguments)
    {
        return m_clFlux->nEcritFormateListeW(pszFormat, clArguments);
    }
    virtual int nEcritFormateAListe(const char* pszFormat, CListeArguments clArguments)
    {
        return m_clFlux->nEcritFormateAListe(pszFormat, clArguments);
    }
    virtual int nLitLigneW(char16_t* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions = 0)
    {
        return m_clFlux->nLitLigneW(pszLigne, nTaille, pbTronquee, dwOptions);
    }
    virtual int nLitLigneA(char* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions = 0)
    {
        return m_clFlux->nLitLigneA(pszLigne, nTaille, pbTronquee, dwOptions);
    }
    int nLitLigne(char16_t* pszLigne, int nTaille, BOOL* pbTronquee)
    {
        return nLitLigneW(pszLigne, nTaille, pbTronquee);
    }

    // From this file's position into the target; a negative count means everything left.
    virtual int nCopieVers(CXFile& clCible, LONGLONG llTaille);

    virtual int nVerrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille)
    {
        return m_clFlux->nVerrouilleRapporte(ullPosition, ullTaille);
    }
    virtual int nDeverrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille)
    {
        return m_clFlux->nDeverrouilleRapporte(ullPosition, ullTaille);
    }
    virtual BOOL bVerrouille(ULONGLONG ullPosition, ULONGLONG ullTaille)
    {
        return m_clFlux->bVerrouille(ullPosition, ullTaille);
    }
    virtual BOOL bDeverrouille(ULONGLONG ullPosition, ULONGLONG ullTaille)
    {
        return m_clFlux->bDeverrouille(ullPosition, ullTaille);
    }

    virtual const char16_t* sGetNom() const { return m_clFlux ? m_clFlux->sGetNom() : nullptr; }
    virtual ULONGLONG nGetPosition() { return m_clFlux->nGetPosition(); }
    virtual BOOL bEstOuvert() const { return m_clFlux && m_clFlux->bEstOuvert(); }
    virtual CXError* pGetErreurFlux() { return m_clFlux ? m_clFlux->pGetErreur() : nullptr; }
    virtual CXError* pGetErreur() { return m_clFlux->pGetErreur(); }
    virtual DWORD nGetAcces() const { return m_clFlux ? m_clFlux->nGetAcces() : 0; }

    virtual void Libere(); // gives the stream up
    void AttacheFlux(IXStream* pclFlux);
    IXStream* pGetFlux() const { return m_clFlux.pclGet(); }
    bool bFluxCree() const { return m_bFluxCree; } // made here, at opening

protected:
    virtual IXStream* pCreeFlux(); // a new stream, without a reference
    // Goes on with another stream, as if it had been this one from the start.
    void RemplaceFlux(CTReference<IXStream> clFlux) { m_clFlux = std::move(clFlux); }

private:
    CTReference<IXStream> m_clFlux;
    bool m_bFluxCree = false;
};

// ---- Trace service of the language runtime: absent without the runtime, and then silent ----------------------

void ChargeServiceTrace();
void LibereServiceTrace();

// Reports how long its scope lasts.
class CTraceVM
{
public:
    explicit CTraceVM(const char16_t* pszTexte = nullptr,
                      const std::source_location& stLieu = std::source_location::current());
    ~CTraceVM() { Termine(); }
    CTraceVM(const CTraceVM&) = delete;
    CTraceVM& operator=(const CTraceVM&) = delete;

    void Termine();

private:
    bool m_bTermine = false;
};

// ---- System --------------------------------------------------------------------------------------------------

bool bVersionWindowsAuMoins(DWORD dwMineure); // 6 and that minor version, or any later one
inline bool bWindowsVistaOuPlus() { return bVersionWindowsAuMoins(0); }
inline bool bWindows7OuPlus() { return bVersionWindowsAuMoins(1); }
void FixeLocaleHeureC();

// The hexadecimal digits at the start of the text; the count of them goes out.
ULONGLONG nLitHexa(const char16_t* pszTexte, int* pnChiffres);
// At most n characters and a zero after them: the buffer holds n + 1.
int nFormateBorneListe(char16_t* pszTexte, int n, const char16_t* pszFormat, CListeArguments clArguments);
template <class... A>
int nFormateBorne(char16_t* pszTexte, int n, const char16_t* pszFormat, const A&... a)
{
    return nFormateBorneListe(pszTexte, n, pszFormat, Arguments(a...));
}
int nLongueurTexteBornee(const char16_t* pszTexte, int nMaximum);

// Unique within one run of the program. Those of a module that set a base bear its top bit.
ULONGLONG nGenereIdentifiant();
void FixeBaseIdentifiants();
