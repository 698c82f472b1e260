#pragma once

#include "elements/containers/charts/agenda_base_element.h"

struct stDateHeure;

// Tasks as bars on a time scale. Mostly the content of a table's column, whose rows are the tasks.
class CEChampDiagrammeDeGantt final : public CEChampPlanningTimelineBase
{
public:
    static constexpr int TYPE = 110;

    explicit CEChampDiagrammeDeGantt(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseChamp(bool bNouveau) override;
    void InitialiseNouvelElement() override;

    // Three tasks from today on, each of which waits for the one before.
    static void RemplitExempleTaches(IObjetVivant& clVivant);
    // From HHMMSS and a fraction of a second; what is missing is 0. Answers the milliseconds since midnight.
    static std::uint32_t FixeHeureTexte(stDateHeure& stDate, std::u16string_view sHeure);

private:
    void LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const override;
    bool EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur) override;
};
