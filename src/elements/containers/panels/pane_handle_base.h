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

    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;
    void ReappliqueStyle() override;
    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptDecalage, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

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

    virtual RECT GetRectPoignee() const = 0;
    virtual void ContraintPoignee(RECT& rc) const = 0;
    virtual int nGetValeurPoignee(const RECT& rc) const = 0; // that the property takes when the frame is there
    virtual void LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                                  const CXYString& sCible) = 0;
    bool bLitImageEntetes(CKXBuffer& clBuffer, const CXYString& sSource, const CXYString& sCible); // false for none

private:
    void PlacePoignee();

    const stGENRE& m_stGenre;
    std::unique_ptr<CCadreTracker> m_pclPoignee; // while the control has a frame
};
