#pragma once
// Automatic application features ("FAA"): what a running program adds to a control by itself, mostly in its context
// menu. They are listed in data/fonctionnalites_automatiques.tsv, and are on unless someone switches them off.

#include "base/values/variant_value.h"

#include <set>
#include <string>
#include <vector>

// Which features are off, for a control or for all controls of a project.
class CReglagesFAA
{
public:
    CReglagesFAA() = default;
    explicit CReglagesFAA(const CAny& clValeur); // what can't be read is on
    CAny clGetValeur() const;                    // bytes

    bool bActive(int nType, int nId) const { return !m_tabInactives.contains({nType, nId}); }
    void Active(int nType, int nId, bool bActive);
    bool operator==(const CReglagesFAA&) const = default;

private:
    std::set<std::pair<int, int>> m_tabInactives;
};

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
