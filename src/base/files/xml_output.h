#pragma once

#include "platform/host/interface/tools/xml_document.h"

// Writes a document's bytes into the file of a path, which must live as long. A failure leaves the file as it was.
class CContenuXMLSortie : public IDocumentXML::IContenuXMLSortie
{
public:
    explicit CContenuXMLSortie(const char16_t* pszChemin) : m_pszChemin(pszChemin) {}

    BOOL bEcrit(const void* pDonnees, DWORD dwTaille, CXError* pclErreur) override;

private:
    const char16_t* m_pszChemin;
};

BOOL SauveDocumentXML(IDocumentXML& clDocument, const char16_t* pszChemin, CXError* pclErreur);
