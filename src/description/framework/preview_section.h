#pragma once
// What stands around the preview of a tab: its background and zoom, and choosing a visual part by a click on it.

#include "platform/windows/types.h"

class CFOngletBase;

class CSectionApercu
{
public:
    explicit CSectionApercu(CFOngletBase& clOnglet) : m_clOnglet(clOnglet) {}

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

private:
    void SelectionneLigneFond(bool bAvecFond) const;
    int nPartieSousPoint(POINT pt, SIZE taille);
    COLORREF clLitPixel(POINT pt, SIZE taille, COLORREF clFond);

    CFOngletBase& m_clOnglet;
    COLORREF m_nCouleurFondApercu = 0xFFFFFF;
};
