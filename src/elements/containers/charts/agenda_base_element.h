#pragma once
// What the controls that lay events out in time have in common: agendas, plannings, time lines and Gantt charts.

#include "elements/base/framed_zones_control.h"

class CEChampAgendaBase : public CEChampACadres
{
public:
    using CEChampACadres::pCastCEChampAgendaBase;
    CEChampAgendaBase* pCastCEChampAgendaBase() override { return this; }

    void InitialiseNouvelElement() override; // after the defaults of the type
    void RemplitContenuExemple(const CAny&) override { RemplitDonneesExemple(); }

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

protected:
    using CEChampACadres::CEChampACadres;
    void InitialiseChamp(bool bNouveau) override;

    virtual void RemplitDonneesExemple() {}
    virtual void LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const = 0;
    virtual bool EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur) = 0; // false for a bad value
};

// Controls with a time scale.
class CEChampPlanningTimelineBase : public CEChampAgendaBase
{
public:
    enum eMODEAFFICHAGE
    {
        RESSOURCES_EN_LIGNES,
        RESSOURCES_EN_COLONNES
    };
    int nGetModeAffichagePlanning() const;

    // The size of a day is a whole number of pixels; a class may give it a fraction.
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

protected:
    using CEChampAgendaBase::CEChampAgendaBase;
    void EcritMasqueEchelle(); // months, then the days by their initials and their numbers
};
