#pragma once

#include "base/containers/reference_counting.h"
#include "platform/host/interface/tools/xml_element.h"
#include "platform/windows/types.h"

class CXError;

// An XML document in memory, which writes itself as UTF-8.
class IDocumentXML : public IInterfaceAddRefRelease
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

    virtual CTReference<IElementXML> pGetRacine() = 0;                    // null in an empty document
    virtual CTReference<IElementXML> pCreeRacine(const char* pszNom) = 0; // of an empty document
    virtual BOOL bEcrit(IContenuXMLSortie& clSortie, CXError* pclErreur) = 0;
};

// The component of that name.
constexpr const char16_t* COMPOSANT_XML = u"GestionnaireXML";
constexpr int VERSION_XML = 10;
class IGestionnaireXML
{
public:
    // Null, with the reason and its line, for a file that can't be read or isn't XML. No entity of its own is expanded,
    // and nothing that it names is fetched.
    virtual CTReference<IDocumentXML> pChargeDocument(const char16_t* pszChemin, CXError& clErreur) = 0;
    virtual CTReference<IDocumentXML> pNouveauDocument() = 0;

protected:
    ~IGestionnaireXML() = default;
};
