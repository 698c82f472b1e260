#pragma once
// What the live object of a dockable panel adds. Panels of a window are docked in groups: each group takes a strip at
// one side of what the earlier ones have left, and shows one of its panels, with a tab for each.

#include "platform/live/interface/live_object.h"

// Sides, also as bits of the positions that a panel allows.
constexpr int DOCK_HAUT = 0x1, DOCK_BAS = 0x2, DOCK_GAUCHE = 0x4, DOCK_DROITE = 0x8, DOCK_FLOTTANT = 0x10,
              DOCK_ONGLET = 0x20;

// Among the allowed sides of a free area that one at which something is docked when it is let go there; 0 when it
// floats.
int nCoteDockSousPoint(POINT pt, RECT rcLibre, int nPermis);

// The buttons of its title, by their index in ZONE_BOUTON.
constexpr int BOUTONPANNEAU_FERMER = 0, BOUTONPANNEAU_REPLIER = 1;

// Who has a panel dragged.
class IChangeDock
{
public:
    virtual void EffaceChangement() = 0;
    virtual void MarqueChangement() = 0; // the panel ended elsewhere
    virtual bool bPlacement() const = 0; // the button isn't down yet: a click puts the panel down
    virtual void MontreEtape() = 0;      // panels have moved

protected:
    ~IChangeDock() = default;
};

class IChampPanneauDockable
{
public:
    virtual int nGetCote() const = 0;
    virtual void Libere() = 0;             // floats again
    virtual RECT GetZoneLibre() const = 0; // what all docked panels leave of the window's client area

    // ---- Its group; a floating panel is alone in one
    virtual int nGetNbVolets() const = 0;
    virtual int nGetIndiceVolet() const = 0;
    virtual IObjetVivant* pGetVolet(int nIndice) const = 0; // borrowed; null outside
    virtual int nGetVoletCourant() const = 0;
    virtual void FixeVoletCourant(int nIndice) = 0;
    virtual bool bVoletsEmpiles() const = 0;      // the tabs stand one above the other
    virtual void DeplaceVolet(bool bVersFin) = 0; // by one place, where there is one

    virtual bool bReplie() const = 0; // only the title is left of its group
    virtual void BasculeRepli() = 0;

    // Follows the mouse until the button is let go; a drag that is given up leaves all as it was. The point, where the
    // panel is held, and the rectangle in which the view shows the whole window are on the screen.
    virtual void SuitDock(HWND hVue, POINT ptEcran, const RECT& rcFenetre, IChangeDock& clRappel) = 0;

protected:
    ~IChampPanneauDockable() = default;
};

// The room that docked panels leave in a window, for its toolbars.
inline RECT rcEntrePanneaux(const IObjetVivant& clFenetre)
{
    for (int i = 0; const IObjetVivant* pcl = clFenetre.pGet(eListeVivante::CHAMPS, i); ++i)
        if (const auto* pclPanneau = dynamic_cast<const IChampPanneauDockable*>(pcl))
            return pclPanneau->GetZoneLibre(); // by all of them
    const SIZE taille = clFenetre.GetRectClient().GetTaille();
    return {0, 0, taille.cx, taille.cy};
}
