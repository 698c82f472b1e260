#pragma once
// A control that is bound to an item of the analysis may keep that item's shared information in step with itself. Its
// tab shows how many other controls that would change.

class CFOngletChamp;

class CIndicateurImpact
{
public:
    explicit CIndicateurImpact(CFOngletChamp& clOnglet) : m_clOnglet(clOnglet) {}

    void Initialise(); // the indicator stays hidden for a control that isn't bound
    void MajBouton();
    void MajFeu(); // coloured while there are changes to share
    void RemplitPopup();
    void OuvreAnalyse();
    void EcritInfosPartagees();

private:
    bool bLieALAnalyse() const;
    bool bSynchronise() const;

    CFOngletChamp& m_clOnglet;
    int m_nNbChampsImpactes = 0, m_nNbElementsImpactes = 0; // 0 while the indicator is hidden
    bool m_bFeuImpact = false;
};
