#pragma once

#include "base/files/project_element_file.h"

// What the numbered parts of an element's file hold. Some have items, one for each language.
enum ePARTIE : int
{
    PARTIE_ENTETE = 0,
    PARTIE_EXECUTION = 1, // an item for each language
    PARTIE_CODE = 2,
    PARTIE_EDITION = 3,
    PARTIE_EMPREINTE = 4, // in a cache: of the text that it goes with
    PARTIE_TEXTE = 5,     // of the host, like the next one
    PARTIE_TEXTE2 = 6,
    PARTIE_DEPENDANCES = 7, // an item for each language
    PARTIE_RENOMMAGE = 8,
    PARTIE_NOMMEES = 9, // the named parts
    PARTIE_EXTRACTION = 10,
    PARTIE_TESTS = 11,
    PARTIE_NOMBRE = 12,
};

// Named entry of the element's picture.
constexpr const char16_t* pszENTREE_APERCU = u"Apercu";

// The file of a project element of one kind. Its stream comes from the host.
class CEltProjetFileEditeur : public CEltProjetFile
{
public:
    using CEltProjetFile::CEltProjetFile;

    bool bForceEcritureEntete() override { return true; } // the header tells which product wrote the file last

protected:
    IXStream* pCreeFlux() override;
};

// The file beside an element in text form: it holds only what can be made again.
class CEltProjetFileEditeurCache : public CEltProjetFileEditeur
{
public:
    using CEltProjetFileEditeur::CEltProjetFileEditeur;
};
