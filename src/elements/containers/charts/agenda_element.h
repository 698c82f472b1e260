#pragma once

#include "elements/containers/charts/agenda_base_element.h"

// Appointments by day, week or month.
class CEChampAgenda final : public CEChampAgendaBase
{
public:
    static constexpr int TYPE = 76;

    explicit CEChampAgenda(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    using CEChampAgendaBase::pCastCEChampAgenda;
    CEChampAgenda* pCastCEChampAgenda() override { return this; }

    void InitialiseNouvelElement() override;

private:
    void LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const override;
    bool EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur) override;
};
