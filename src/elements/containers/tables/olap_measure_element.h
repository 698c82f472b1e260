#pragma once

#include "elements/containers/tables/olap_part_element.h"

struct stSOURCEOLAP;

// A value of a pivot table: what its cells compute. It lies on the first of them.
class CEMesureOLAP final : public CEPartieOLAP
{
public:
    static constexpr int TYPE = 106;

    CEMesureOLAP(CElementSelection* pclTable, IObjetVivant* pclVivant) : CEPartieOLAP(pclTable, pclVivant, TYPE) {}
    int nGetTypeElement() const override { return TYPE; }

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void AjouteNomsSources(std::vector<CXYString>& tabNoms) const override;

    RECT GetRect() const override;
    void ModifieRect(const RECT& rc) override; // only the size counts

private:
    stSOURCEOLAP stGetSource() const;
};
