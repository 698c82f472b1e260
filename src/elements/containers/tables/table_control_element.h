#pragma once

#include "elements/base/reserved_block.h"
#include "elements/containers/tables/table_element_base.h"

class CEChampTable : public CTAvecBlocReserve<CEChampTableBase>
{
public:
    static constexpr int TYPE = 9;

    explicit CEChampTable(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bTypeCompatible(int nType) const override; // the looks of a hierarchical table, too
    bool bSensVertical() const override;

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;

protected:
    CStyleElement* pCreeElementStyleTable(int nIndice, int& nNb) override;
};

// The optional events of a control with rows: those of swiping one, and all of them.
void MajEtatCommandesBalayage(const CEBase& clChamp, CContexteEtatCommandes& clContexte);
void MajEtatCommandesLignes(const CEBase& clChamp, CContexteEtatCommandes& clContexte);
