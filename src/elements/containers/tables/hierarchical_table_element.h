/*
 * Declares the tree variant of the table element, which overrides what a tree does otherwise and
 * leaves the rest to the table base.
 */
#pragma once
// A table whose rows form a tree, which one of its columns shows.

#include "elements/containers/tables/table_control_element.h"

class CEChampTableHierarchique final : public CTAvecBlocReserve<CEChampTableBase>
{
public:
    static constexpr int TYPE = 35;

    explicit CEChampTableHierarchique(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    // Also accepts the type of the plain table; this says nothing of the other direction.
    bool bTypeCompatible(int nType) const override { return nType == TYPE || nType == CEChampTable::TYPE; }
    // Constant: no property is asked, unlike in an element that can turn its rows.
    bool bSensVertical() const override { return true; }

    void InitialiseNouvelElement() override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override { MajEtatCommandesLignes(*this, clContexte); }
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;

private:
    CStyleElement* pCreeElementStyleTable(int nIndice, int& nNb) override;
};
