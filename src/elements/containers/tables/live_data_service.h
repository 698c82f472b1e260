#pragma once
// The real data of the project, for the controls that are bound to them.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <functional>
#include <span>
#include <utility>
#include <vector>

class CEBase;
class CObjetFenetre;

class IServiceDonneesReelles
{
public:
    using CTextes = std::vector<CXYString>;
    // Of a table, then each of its columns: what the first rows show, column by column. False when its source can't
    // be found.
    virtual bool bLitDonnees(std::span<CEBase* const> tabElements, std::vector<CTextes>& tabColonnes) = 0;
    virtual void MontreDonnees(CEBase&) {} // in place of the sample of a control that is bound
    // The control has left, or is bound in another way: others show the records that belong together now.
    virtual void LiaisonPartie(CObjetFenetre&, const CEBase&) {}
    // Calls the function that fills the control: where its lines depend on the row of a looper, once for each.
    virtual void PourRangees(CEBase&, const std::function<void()>& fRemplit) { fRemplit(); }
    // The control that shows this internal window, whose own controls then belong to the records around it; null: it
    // stands by itself again.
    virtual void FixeMontrant(CObjetFenetre&, CEBase* /*pclMontrant*/) {}
    // Captions, colours and other properties of a control that are bound to items: what the record has for them.
    virtual std::vector<std::pair<int, CAny>> tabGetProprietesLiees(CEBase&) { return {}; }

protected:
    ~IServiceDonneesReelles() = default;
};

// The controls that a looper repeats, or a break has between the rows, show its records anew.
void RafraichitChamps(const CEBase* pclZone);
// The controls of the zone's breaks show, and compute, what the records of each group have.
void RafraichitRuptures(const CEBase* pclZone);

// Null in a host that has no data to show.
extern IServiceDonneesReelles* g_pclServiceDonneesReelles;
