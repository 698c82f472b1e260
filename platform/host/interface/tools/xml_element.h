#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

// An element of an XML document. Names and attributes are UTF-8; what pointers point to lives until the element
// changes.
class IElementXML : public IInterfaceAddRefRelease
{
public:
    virtual const char* pszGetNom() const = 0;
    virtual CXYString sGetTexte() const = 0;
    virtual const char* pszGetAttribut(const char* pszNom) const = 0; // null when absent
    virtual void FixeAttribut(const char* pszNom, const char* pszValeur) = 0;

    virtual CTReference<IElementXML> pGetEnfant(int nIndice) const = 0;            // null past the last
    virtual CTReference<IElementXML> pChercheEnfant(const char* pszNom) const = 0; // the first of that name
    virtual CTReference<IElementXML> pAjouteEnfant(const char* pszNom) = 0;        // null: it can't be added
    virtual void AjouteEnfantTexte(const char* pszNom, const char16_t* pszTexte) = 0;
};
