#pragma once

#include "elements/containers/tables/olap_hierarchy.h"
#include "elements/containers/tables/olap_part_element.h"

// A level of one of the table's hierarchies, on one of its axes.
struct stENTREEAXE
{
    int nAxe = 0, nHierarchie = -1, nNiveau = -1;
    bool operator==(const stENTREEAXE&) const = default;
};

// A header or a filter of a pivot table. It has no place of its own.
class CEDimensionOLAP final : public CEPartieOLAP
{
public:
    static constexpr int TYPE = 108;

    CEDimensionOLAP(CElementSelection* pclTable, IObjetVivant* pclVivant) : CEPartieOLAP(pclTable, pclVivant, TYPE) {}
    int nGetTypeElement() const override { return TYPE; }

    stENTREEAXE stGetEntreeAxe() const;
    void FixeEntreeAxe(const stENTREEAXE& stEntree);

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void AjouteNomsSources(std::vector<CXYString>& tabNoms) const override;

    RECT GetRect() const override { return {}; }
    void ModifieRect(const RECT&) override {}

private:
    // The level that keeps its source and its filter, among the table's hierarchies, which are read for it. May be
    // null.
    stNIVEAUOLAP* pGetNiveauSource(CHierarchiesOlap& tabHierarchies) const;
};
