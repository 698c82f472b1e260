#pragma once
// Properties of elements as the documentation of a project tells them: by their labels, with values as people read
// them.

#include "elements/properties/property_modifier.h"

#include <vector>

class CTStringPL;
class ITableDossier;

// The properties that were written for an element, so that none comes twice.
using CProprietesEcrites = std::vector<int>;

constexpr DWORD DOCPROP_SANSVIDE = 0x20; // empty values are left out

class CDocumentationProprietes
{
public:
    explicit CDocumentationProprietes(const CProprieteModifieur& clModifieur) : m_clModifieur(clModifieur) {}

    // Empty for a property without a label, and for what isn't to be read by people.
    static CXYString sGetLibelle(int nId, int nType);
    // Writes the value into the table. False, and nothing is written, for a property that the element hasn't.
    bool bEcritValeur(const CEBaseCommun& clElement, int nId, ITableDossier& clTable, int nColonne,
                      DWORD dwOptions = 0) const;
    // Writes a row of its own: label, value.
    bool bEcritLigne(const CEBaseCommun& clElement, int nId, ITableDossier& clTable, DWORD dwOptions = 0) const;
    // Writes all other properties, by category, each under its title.
    void ListeProprietesDocumentation(const CEBaseCommun& clElement, ITableDossier& clTable,
                                      const CProprietesEcrites& tabEcrites, DWORD dwOptions) const;

private:
    bool bLitTextes(const CEBaseCommun& clElement, int nId, CTStringPL& clTextes) const;
    CXYString sGetTexte(const CEBaseCommun& clElement, int nId, const CAny& clValeur) const;

    const CProprieteModifieur& m_clModifieur;
};
