#pragma once
// The list in which people switch automatic features of applications on and off.

#include "elements/properties/application_features.h"

#include <vector>

// The type whose features a control has; -1 when it has none.
int nTypeFAA(int nType);

// Drives the looper "ZRFAA": a row for each feature, and its sub-features below it.
class CZRFAAChamp
{
public:
    // Of a project: the combo "COMBO_OBJET" chooses the type.
    explicit CZRFAAChamp(CReglagesFAA& clReglages) : m_clReglages(clReglages) {}
    // Of a control: what the project switches off can't be switched on.
    CZRFAAChamp(CReglagesFAA& clReglages, const CReglagesFAA& clProjet, int nType)
        : m_clReglages(clReglages), m_pclProjet(&clProjet), m_nType(nTypeFAA(nType))
    {
    }

    void InitialiseZRFAA() { RemplitZRFAA(false); }
    void BasculeActifLigneCourante();
    void ChangeTypeObjet() { RemplitZRFAA(false); }
    void ActiveTout(bool bActive);

private:
    void RemplitComboObjet() const;
    void RemplitZRFAA(bool bGardeLigne);
    void AjouteLignesFAA(int nIdParent, int nNiveau, bool bForcees);

    CReglagesFAA& m_clReglages;
    const CReglagesFAA* m_pclProjet = nullptr;
    int m_nType = -1;
    std::vector<int> m_tabIds; // of the rows
};
