#pragma once

#include "base/files/streams.h"

// The new content of a file, written beside it and put in its place once it is whole. Until bTermine succeeds the
// file stays as it was; giving up leaves nothing behind.
class CFichierRemplacant
{
public:
    CFichierRemplacant() = default;
    ~CFichierRemplacant() { Abandonne(); }
    CFichierRemplacant(const CFichierRemplacant&) = delete;
    CFichierRemplacant& operator=(const CFichierRemplacant&) = delete;

    // An empty file beside the path, open for reading and writing. Its messages name the path.
    int bCree(const char16_t* pszChemin);
    CDiskFile* pGetFlux() const { return m_clFlux.pclGet(); } // null before; after a failure it has the error
    bool bOuvert() const { return m_clFlux && m_clFlux->bEstOuvert(); }
    const char16_t* sGetNom() const { return m_clChemin; }

    // Down to the disk, then into the place of the file. Whoever has that open must share its writing.
    int bTermine(CXError* pclErreur);
    void Abandonne();

private:
    int bRecopie(CXError* pclErreur);

    CCheminLong m_clChemin;
    CTReference<CDiskFile> m_clFlux;
};
