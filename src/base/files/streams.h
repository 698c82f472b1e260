#pragma once
// The one byte-stream interface of the module, and its implementation over a disk file.

#include "base/containers/reference_counting.h"
#include "base/files/paths.h"
#include "platform/windows/text.h"
#include "platform/windows/types.h"

#include <string>

class CDiskFile;
class CXError;

// Where a move counts from.
constexpr int nORIGINE_DEBUT = 0, nORIGINE_COURANTE = 1, nORIGINE_FIN = 2;

// Options of the line readers.
constexpr DWORD nLIGNE_CRLF_SEUL = 1; // only a carriage return followed by a line feed ends a line

// Bytes read and written at a 64-bit position. Operations answer non-zero for success, and 0 for a
// failure that the error record of the stream explains. One thread at a time uses a stream.
class IXStream : public CKXUnknown
{
public:
    IXStream();
    ~IXStream() override;
    IXStream(const IXStream&) = delete;
    IXStream& operator=(const IXStream&) = delete;

    // Access, share mode, creation mode and attributes are those of CreateFileW.
    virtual int nOuvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
                       BOOL* pbCree = nullptr) = 0;
    virtual void Ferme() = 0;
    virtual int nReouvre(DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs) = 0;

    virtual int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) = 0;
    virtual int nEcritA(ULONGLONG ullPosition, const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr);
    // Without a count of the bytes read, the whole size must come.
    virtual int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) = 0;
    virtual int nLitA(ULONGLONG ullPosition, void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr);

    virtual int nPositionne(LONGLONG llDecalage, int nOrigine) = 0;
    virtual LONGLONG nGetTaille() = 0; // -1 for a failure
    virtual LONGLONG nVaALaFin() = 0;  // the new position, -1 for a failure
    virtual int nVideTampons() = 0;
    virtual int nFixeFin(LONGLONG llDecalage, int nDepuisFin) = 0;
    virtual int nFixeTaille(ULONGLONG ullAjout) = 0; // grows the stream by that many bytes

    // Formatted texts are cut at 1,023 characters. Nothing is written around them.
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
    virtual int nEcritFormateListeW(const char16_t* pszFormat, CListeArguments clArguments);
    virtual int nEcritFormateAListe(const char* pszFormat, CListeArguments clArguments);

    // Reads one line without its end. A line that doesn't fit is cut, and the next call goes on with its rest.
    virtual int nLitLigneW(char16_t* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions = 0);
    virtual int nLitLigneA(char* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions = 0);

    // Copies from this stream's position into the target; a negative count means everything left.
    virtual int nCopieDepuis(IXStream* pclCible, LONGLONG llTaille);

    virtual int nVerrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) = 0;
    virtual int nDeverrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) = 0;
    virtual BOOL bVerrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) = 0;
    virtual BOOL bDeverrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) = 0;

    virtual const char16_t* sGetNom() = 0;
    virtual ULONGLONG nGetPosition() = 0;
    virtual BOOL bEstOuvert() = 0;
    virtual CXError* pGetErreur();
    virtual int FixeNom(const char16_t* pszNom) = 0; // the name that messages show in place of the path
    virtual DWORD nGetAcces() = 0;

    // The file's drive and path on its volume, into MAX_PATH characters.
    virtual int nGetInformationsFichier(char16_t* pszNom) = 0;
    virtual int nVerrouilleEx(BOOL bVerrouille, BOOL bExclusif) = 0; // waits until the lock is granted
    virtual int nFixeDonneesValides(ULONGLONG ullTaille) = 0;
    virtual CDiskFile* pCastCDiskFile() { return nullptr; }

protected:
    int nCopieParBlocs(IXStream* pclCible, LONGLONG llTaille, DWORD dwBloc);

private:
    CTReference<CXError> m_pclErreur;
};

// A stream over a file of the disk. The path stays known after closing, so the file can be opened again.
class CDiskFile : public IXStream
{
public:
    CDiskFile();
    ~CDiskFile() override;

    int nOuvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
               BOOL* pbCree = nullptr) override;
    void Ferme() override;
    int nReouvre(DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs) override;
    int nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits = nullptr) override;
    int nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus = nullptr) override;
    int nPositionne(LONGLONG llDecalage, int nOrigine) override;
    LONGLONG nGetTaille() override;
    LONGLONG nVaALaFin() override;
    int nVideTampons() override;
    int nFixeFin(LONGLONG llDecalage, int nDepuisFin) override;
    int nFixeTaille(ULONGLONG ullAjout) override;
    int nVerrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) override;
    int nDeverrouilleRapporte(ULONGLONG ullPosition, ULONGLONG ullTaille) override;
    BOOL bVerrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) override;
    BOOL bDeverrouille(ULONGLONG ullPosition, ULONGLONG ullTaille) override;
    const char16_t* sGetNom() override;
    ULONGLONG nGetPosition() override { return m_ullPosition; }
    BOOL bEstOuvert() override { return m_hFichier != INVALID_HANDLE_VALUE; }
    int FixeNom(const char16_t* pszNom) override;
    DWORD nGetAcces() override { return m_dwAcces; }
    int nGetInformationsFichier(char16_t* pszNom) override;
    int nVerrouilleEx(BOOL bVerrouille, BOOL bExclusif) override;
    int nFixeDonneesValides(ULONGLONG ullTaille) override;
    CDiskFile* pCastCDiskFile() override { return this; }

    // Copies part of this file into a new one; a copy that fails leaves no new file.
    int nExtraitVersFichier(const char16_t* pszChemin, ULONGLONG ullPosition, ULONGLONG ullTaille);
    // Appends part of another file to this one.
    int nAjouteDepuisFichier(const char16_t* pszChemin, ULONGLONG ullPosition, ULONGLONG ullTaille);

    // The display name when one was given, else the path.
    const char16_t* sNomPourMessage();

private:
    HANDLE hOuvreSysteme(DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs, BOOL* pbCree);
    void EffaceErreur();
    void DebuteErreur(DWORD dwCodeSysteme); // what every record says first
    template <class... A>
    void TermineErreur(UINT nIdMessage, const A&... a); // the record's message, and the file
    template <class... A>
    int nEchec(UINT nIdMessage, const A&... a); // a whole record, for the last system error

    CCheminLong m_clChemin;
    HANDLE m_hFichier = INVALID_HANDLE_VALUE;
    ULONGLONG m_ullPosition = 0;
    DWORD m_dwAcces = 0;
    std::u16string m_sNomAffiche;
};
