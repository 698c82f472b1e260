#pragma once
// The header that every binary file of the product begins with.

#include "base/files/file_object.h"

// The header's fields, as they follow each other in its 20 bytes.
struct stENTETEBINAIRE
{
    static constexpr DWORD dwTAILLE = 20;
    static constexpr DWORD dwSIGNATURE = 0x0058564E; // "NVX" and a zero
    static constexpr BYTE nGENERATION = 25;

    DWORD dwSignature = dwSIGNATURE;
    DWORD dwTailleEntete = dwTAILLE;
    DWORD dwType = 0;
    WORD wReserve = 0;
    BYTE nGeneration = nGENERATION;
    BYTE nProduit = 0;
    WORD wVersionContenu = 0;
    WORD wLangue = 0;

    void Ecrit(BYTE* pOctets) const;
    void Lit(const BYTE* pOctets);
};

// Type of a file that is any window; such a file is written with the type of a plain one.
constexpr DWORD dwTYPE_TOUTE_FENETRE = 0x20001, dwTYPE_FENETRE = 2;

// A file with that header: written when the file is made, read and checked when it is opened.
class CKXFileBinary : public CXFile
{
public:
    // Type 0 takes any file, and becomes the type of the file read.
    explicit CKXFileBinary(DWORD dwType = 0) { m_stEntete.dwType = dwType; }

    // When the header is refused, the file is closed and its error record tells why.
    int nOuvre(const char16_t* pszChemin, WORD wVersionContenu, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation,
               DWORD dwAttributs);

    // Reading and writing the header move the position behind it.
    virtual bool bLitEntete(ULONGLONG& ullPosition);
    virtual bool bEcritEntete(ULONGLONG& ullPosition);
    virtual bool bEcritEnteteBinaire(ULONGLONG& ullPosition, stENTETEBINAIRE& stEntete);

    virtual bool bTypeAccepte(DWORD dwType) { return dwType == nGetType(); }
    virtual bool bAdopteTypeLu() { return false; } // whether an accepted type becomes the object's own
    virtual DWORD nGetType() const { return m_stEntete.dwType; }
    void FixeType(DWORD dwType) { m_stEntete.dwType = dwType; }
    void FixeVersionContenu(WORD wVersion) { m_stEntete.wVersionContenu = wVersion; } // for the next header written

    const stENTETEBINAIRE& stGetEntete() const { return m_stEntete; }

protected:
    virtual void ErreurFormat(DWORD dwLus, CXError& clErreur);
    virtual void ErreurType(CXError& clErreur);

private:
    bool bVerifieType(DWORD dwTypeLu);
    bool bErreurTaille(DWORD dwTaille);
    void CopieEntete(const stENTETEBINAIRE& stEntete);

    stENTETEBINAIRE m_stEntete; // of the file as read or written
};

// Looks at a file's header without a file object. 0: it could not be opened; 1: no header of the product; 2: read.
// With a path, a closed stream is opened on it, and stays open.
int nLitEnteteFichier(stENTETEBINAIRE& stEntete, IXStream& clFlux, const char16_t* pszChemin);
