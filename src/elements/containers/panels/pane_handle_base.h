#pragma once
// What ribbons and side bars share: one frame beside their own, by which a setting of the headers is dragged, and their
// stored form.

#include "elements/containers/panels/pane_control_base.h"

class CEChampVoletsAPoignee : public CEChampAvecVolet
{
public:
    ~CEChampVoletsAPoignee() override;

    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;

    bool bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions) override;
    bool bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion) override;
    // Behind the looks: the format, the picture of the headers, and the numbers of the type.
    void bEcritDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoire) const override;
    eLECTURE nLitDonneesChamp(CKXBuffer& clBuffer, const CXYString& sRepertoireSource,
                              const CXYString& sRepertoireCible, DWORD dwOptions) override;

protected:
    struct stGENRE
    {
        UINT nStylePoignee;
        DWORD dwOptionsPoignee;
        int nProprietePoignee;
        std::span<const int> tabConservees; // through a change of style
        BYTE nFormat;                       // of the looks
        int tabNombres[2];                  // the properties that go with them
    };
    CEChampVoletsAPoignee(CElementSelection* pclParent, IObjetVivant* pclVivant, const stGENRE& stGenre);

    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int) const override { return {GetRectPoignee(), m_stGenre.dwOptionsPoignee}; }
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
    virtual RECT GetRectPoignee() const = 0;
    virtual void ContraintPoignee(RECT& rc) const = 0;
    virtual int nGetValeurPoignee(const RECT& rc) const = 0; // the property's value when the frame is there
    virtual void LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                                  const CXYString& sCible) = 0;
    bool bLitImageEntetes(CKXBuffer& clBuffer, const CXYString& sSource, const CXYString& sCible); // false for none

private:
    const stGENRE& m_stGenre;
};
