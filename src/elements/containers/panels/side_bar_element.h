#pragma once

#include "elements/containers/panels/pane_handle_base.h"

// Headers one above the other, with the current pane open between them. Its frame inside is the first header.
class CEChampSideBar : public CEChampVoletsAPoignee
{
public:
    static constexpr int TYPE = 29;

    explicit CEChampSideBar(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    int nGetTypeVolet() const override { return 63; }
    int nGetPositionVolets() const override { return 2; }
    void SelectionneVolet(int nNumero) override; // at once, whatever its animation

protected:
    void InitialiseChamp(bool bNouveau) override;
    RECT GetRectPoignee() const override;
    void ContraintPoignee(RECT& rc) const override; // all headers fit
    int nGetValeurPoignee(const RECT& rc) const override;
    void LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                          const CXYString& sCible) override;

private:
    static const stGENRE s_stGenre;
};
