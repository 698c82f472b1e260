/*
 * Declares the table control as a set of overrides on CEChampTableBase, which it falls back on for
 * the rest.
 */
#pragma once

#include "elements/containers/table_element_base.h"

class CEChampTable : public CEChampTableBase
{
public:
    static constexpr int TYPE = 9;

    explicit CEChampTable(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }
    bool bTypeCompatible(int nType) const override; // the looks of a hierarchical table, too
    bool bSensVertical() const override;

    void InitialiseNouvelElement() override;
    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;

    // Reads the current values of the element, so it has to run again after one of them changes.
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;
    bool bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int nPropriete) const override;

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    // pwVersion may be null; it is set only when the read succeeds.
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;

protected:
    CStyleElement* pCreeElementStyleTable(int nIndice, int& nNb) override;
};
