#pragma once

#include "platform/windows/types.h"

class CXError;
class IElementXML;

// An XML document in memory, which writes itself.
class IDocumentXML
{
public:
    // Where a document's bytes go.
    class IContenuXMLSortie
    {
    public:
        virtual ~IContenuXMLSortie() = default;

        virtual BOOL bValide() { return TRUE; }
        // Called once, with the whole text.
        virtual BOOL bEcrit(const void* pDonnees, DWORD dwTaille, CXError* pclErreur) = 0;
    };

    virtual void Libere() = 0;
    virtual IElementXML* pGetRacine(int nOption) = 0;
    virtual void CreeRacine(const char* pszNom, int nOption) = 0;
    virtual void FixeEncodage(const char* pszEncodage) = 0;
    virtual BOOL bEcrit(IContenuXMLSortie& clSortie, int nOption1, int nOption2) = 0;

protected:
    ~IDocumentXML() = default;
};
