#pragma once
// The modeless tabs of all documents, as one. In global mode, which their lock buttons switch, the description of
// another element validates the one open tab, and takes its place and its pane.

#include "description/framework/waiting_tab.h"

class CDocFenetre;
class CEBase;
class IFOngletEmpile;

class CGestionnaireOngletsEmpiles
{
public:
    static CGestionnaireOngletsEmpiles& clGet();

    void ChargeOptions();
    void OuvreDescription(CEBase& clElement, CDocFenetre& clDoc);

    // Told by the tabs, each in the context of its window.
    void OnInitOnglet(IFOngletEmpile& clOnglet);
    void OnFinOnglet(IFOngletEmpile& clOnglet, const stPlacementOnglet& stPlacement);
    void MajBoutonsCadenas() const;
    void OnChangeBtnCadenas();

private:
    bool bRemplaceOngletUnique(CEBase& clElement, CDocFenetre& clDoc); // false: it is to open beside the others
    void SauvePosition() const;

    bool m_bModeGlobal = false;
    IFOngletEmpile* m_pclOngletRemplace = nullptr; // is being validated to make room
    bool m_bRemplace = false;                      // and has ended
    std::unique_ptr<CFOngletAttente> m_pclOngletAttente;
    stPlacementOnglet m_stPlacement;
};
