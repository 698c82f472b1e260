/*
 * Declares the time line as a sibling of the planning: both take their draggable zones and day
 * fitting from CEChampARessources. The overrides redirect a few properties, keep one of them
 * through a save and restore pair, and supply the defaults, sample tracks and binding.
 */
#pragma once

#include "elements/containers/charts/planning_element.h"

// Events on tracks, along a scale of seconds.
class CEChampTimeLine final : public CEChampARessources
{
public:
    static constexpr int TYPE = 99;

    explicit CEChampTimeLine(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

private:
    void RemplitDonneesExemple() override;
    void LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const override;
    bool EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur) override;
};
