#pragma once
// An element's file in text form. Its parts stand in the text, but for those that can be made again: they are in a
// binary file beside it, the cache, which may be missing.

#include "objects/files/object_files.h"
#include "objects/yaml/yaml_reader.h"

class CFichierTexte
{
public:
    // False, with the place in the error, for a text that isn't an element's.
    bool bLit(IXStream& clFlux, CXError& clErreur);
    void LitCache(const char16_t* pszChemin); // of the file at that path; one left by another text is passed over

    IEdDeserializer& clGetLecteur() { return m_clLecteur; }
    const CEnteteObjetKX& clGetEntete() const { return m_clEntete; }
    int nGetType() const { return m_nType; }
    DWORD nGetEmpreinte() const { return m_nEmpreinte; }
    CEltProjetFilePartieMemoire& clGetParties() { return m_clParties; } // parts that all kinds of element have
    CEltProjetFilePartieMemoire& clGetCache() { return m_clCache; }

    // ---- Writing. What the kind of element adds goes between the two.
    static void EcritInfo(IEdSerializer& clTexte, const CEnteteObjetKX& clEntete, int nType);
    static bool bEcritParties(IEdSerializer& clTexte, CEltProjetFilePartieMemoire& clParties);
    static bool bEcritDocument(const CEdSerializerYAML& clTexte, IXStream& clFlux, CXError& clErreur);
    // Leaves to the store what the cache holds, with the stamp of the text that it goes with.
    static void GardeCache(CEltProjetFilePartieMemoire& clParties, DWORD nEmpreinte);

private:
    void LitInfo(IEdDeserializerObject& clInfo);
    void LitParties();

    CEdDeserializerYAML m_clLecteur;
    CEnteteObjetKX m_clEntete;
    int m_nType = 0;
    DWORD m_nEmpreinte = 0;
    CEltProjetFilePartieMemoire m_clParties, m_clCache;
};

bool bEstFormeBinaire(IXStream& clFlux); // by its first bytes
DWORD nEmpreinteTexte(IXStream& clFlux); // of all its bytes
CXYString sCheminCache(const char16_t* pszChemin);
