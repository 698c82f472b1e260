#pragma once
// Compile errors of the user interface of windows and pages.

#include "checks/compile/compile_error_complement.h"

class CEBase;

class CCplErreurFenPageCommun : public CCplErreurBase
{
public:
    // What a check found. The second element may be null; it is known again by its identifier.
    void Fixe(int nLangue, const CXYString& sTexte1, const CXYString& sTexte2, int nNombre);
    void FixeElementReference(const CEBase* pclElement);

    // The record of one error; what older ones lack keeps its value.
    void EcritBuffer(CKXBuffer& clBuffer) const;
    bool bLitBuffer(CKXBuffer& clBuffer);
    bool bEgaleCle(const stCLEERREURCPL& stCle); // case counts

    CXYString sGetMessage() override; // made when first asked for, and the same ever after
    CXYString sGetNomElementReference() override;
    int nGetLangue() override { return m_nLangue; }
    bool bDesactive() override;
    void Ecrit(CKXBuffer& clBuffer) override; // as the manager reads it back
    bool bEstAccesBase() override;

protected:
    static constexpr int SANS_ELEMENT = -1;

    // The element's name now; empty when it is gone or can't be asked. Members of an array share the identifier: of
    // them the one that had the former name.
    virtual CXYString sChercheElement(int /*nIdentifiant*/, const CXYString& /*sAncien*/) { return {}; }

private:
    CXYString m_sMessage;
    int m_nIdElementReference = SANS_ELEMENT;
    CXYString m_sNomElementReference; // the last one found
    int m_nLangue = 0;
    CXYString m_sTexte1, m_sTexte2;
    int m_nNombre = 0;
};

int nIdentifiantReference(const CEBase& clElement); // by which errors know an element again
