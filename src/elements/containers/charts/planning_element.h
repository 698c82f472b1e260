#pragma once

#include "elements/containers/charts/agenda_base_element.h"

// A time scale across resources, whose zones people size with the mouse.
class CEChampARessources : public CEChampPlanningTimelineBase
{
public:
    enum eCADRE
    {
        CADRE_ENTETE, // of the resources
        CADRE_JOUR,
        CADRE_RUPTURE, // the band above a day
        CADRE_RESSOURCE,
        NB_CADRES
    };

    void ModifieRect(const RECT& rc) override; // days that fill the control go on doing so

protected:
    using CEChampPlanningTimelineBase::CEChampPlanningTimelineBase;

    int nGetNbCadres() const override { return NB_CADRES; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;

    int nGetTailleJour(const RECT& rcJour) const; // of a day whose cell is that large
    void RemplitRessources(UINT nIdNom);          // with numbered names

private:
    bool bEnColonnes() const { return nGetModeAffichagePlanning() != RESSOURCES_EN_LIGNES; }
    int nGetNbJoursAjustes() const; // number of days that can be made to fill the control; 0: none
    int nGetPlaceJours() const;
    stCADRE stGetCadreJour() const;
};

// Appointments against resources, which stand in rows or in columns.
class CEChampPlanning final : public CEChampARessources
{
public:
    static constexpr int TYPE = 80;

    explicit CEChampPlanning(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    double rGetTailleJourCourante() const;

private:
    stCADRE stGetCadre(int nCadre) const override;
    void RemplitDonneesExemple() override;
    void LitLiaisonComplexe(const IObjetVivant& clVivant, CAny& clValeur) const override;
    bool EcritLiaisonComplexe(IObjetVivant& clVivant, const CAny& clValeur) override;
};
