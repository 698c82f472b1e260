#pragma once

#include "elements/containers/panels/pane_handle_base.h"

// A band of headers over panes that hold groups of controls. Its frame inside is the room before the first header.
class CEChampRuban : public CEChampVoletsAPoignee
{
public:
    static constexpr int TYPE = 87;

    explicit CEChampRuban(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    int nGetTypeVolet() const override { return 89; }
    void CreeVoletsDefaut(int nLangue) override; // panes with one group each
    void RafraichitVolets();                     // the groups of all panes are laid out again

    void InitialiseNouvelElement() override;
    SIZE GetTailleDefaut(const CFenPlateformeBase* pclPlateforme = nullptr) const override; // as wide as its window
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // empty: only its groups have room for controls
    void DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const override; // and those of the groups

protected:
    void InitialiseChamp(bool bNouveau) override;
    RECT GetRectPoignee() const override;
    void ContraintPoignee(RECT& rc) const override;
    int nGetValeurPoignee(const RECT& rc) const override { return rc.left - GetPosition().x; }
    void LitDonneesFormat(CKXBuffer& clBuffer, BYTE nFormat, const CXYString& sSource,
                          const CXYString& sCible) override;

private:
    static const stGENRE s_stGenre;
};
