#pragma once
// Tabs of controls that show days: most of their visual parts only change some attributes of the default font, and have
// font controls of their own for that.

#include "description/framework/control_tab_base.h"
#include "styles/dialogs/font_override_control.h"

class CFOngletPartiesJours : public CFOngletChamp
{
protected:
    using CFOngletChamp::CFOngletChamp;

    tACTIONS pGetTableActions() override;
    CChampPolice* pGetChampPolice() override;
    void OnChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau, int nIndice) override;
    bool bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau) override;

    // As the looks of the control number it; -1 for none.
    int nGetPartie(const CStyleElement* pclPartie) const;
    virtual std::span<const int> tabGetPartiesAvecPosition() const = 0; // parts whose text can be placed

private:
    void OnChoixPolice();
    void OnAttributPolice();

    CChampPoliceSurcharge m_clPoliceSurcharge;
    bool m_bPoliceSurcharge = false; // the current part uses it
    bool m_bPolicesListees = false;
};
