#pragma once
// The parts of a table that people style one by one.

#include "styles/parts/table_parts.h"

class CEBase;

// Null past the last one; tells how many the table's platform has.
CStyleElement* pCreePartieStyleTable(CEBase& clTable, int nIndice, int& nNb);
CStyleElement* pCreePartieStyleTableHierarchique(CEBase& clTable, int nIndice, int& nNb);

class CStyleElementLibelleTitreColonneTable final : public CStyleElementLibelleTitreColonneBase
{
public:
    explicit CStyleElementLibelleTitreColonneTable(const CEBase& clTable);
    void EcritValeur(IApparence& clCible, const stENTREEVALEUR& stPosition) override;
    bool bLitValeur(IApparence& clSource, stENTREEVALEUR& stPosition) override;

private:
    CTReference<ILibelle> pGetObjetPartie(IApparence& clSource) const override;
};

class CStyleElementCadreLigneSurvol final : public CStyleElementCadreLigneBase
{
public:
    CStyleElementCadreLigneSurvol() : CStyleElementCadreLigneBase(4, 22, 12) {}
};
