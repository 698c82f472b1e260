#pragma once

#include "elements/base/framed_zones_control.h"

// A tree of items joined by lines. The frame of the first item sizes them all.
class CEChampOrganigramme final : public CEChampACadres
{
public:
    static constexpr int TYPE = 86;

    explicit CEChampOrganigramme(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void RemplitContenuExemple(const CAny& clContenu) override;

    // The people of a small firm, down to so many levels.
    static void RemplitExempleOrganigramme(IObjetVivant& clVivant, int nProfondeur = INT_MAX);

private:
    void InitialiseChamp(bool bNouveau) override;
    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
};
