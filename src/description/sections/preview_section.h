#pragma once
// What stands around the preview of a tab: its background and zoom, and choosing a visual part by a click on it.

#include "platform/windows/types.h"

#include <memory>

class CFOngletBase;
class CListePlansZR;

class CSectionApercu
{
public:
    explicit CSectionApercu(CFOngletBase& clOnglet);
    ~CSectionApercu();

    void Remplit();  // as the user's options say
    void Applique(); // all that follows, and the chosen part
    void SauveOptions() const;

    void OnValeur();
    void OnZoom();
    void OnFond();
    void OnChoisitFond();
    void OnLigneFond();
    void OnClic();
    void OnTaille();
    void OnAfficheLigneChamp(); // the picture of the control that a row of a looper names

    // ---- The popup with the planes of the window
    void OnInitPlans();
    void OnFermePlans();
    void OnAfficheLignePlan();

private:
    void SelectionneLigneFond(bool bAvecFond) const;
    int nPartieSousPoint(POINT pt, SIZE taille);
    COLORREF clLitPixel(POINT pt, SIZE taille, COLORREF clFond);

    CFOngletBase& m_clOnglet;
    COLORREF m_nCouleurFondApercu = 0xFFFFFF;
    std::unique_ptr<CListePlansZR> m_pclPopupPlanInitial; // while the popup is open
};
