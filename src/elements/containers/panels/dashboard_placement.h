#pragma once
// Where the widgets of a dashboard come to stand is decided by its live control.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <vector>

class CAny;
class IObjetVivant;

// A dashboard that nobody sees, on which a list of widgets is tried. Each has a key of the caller's. Cells count
// from 1.
class CTDBPlacement
{
public:
    CTDBPlacement();
    ~CTDBPlacement();
    void Cree(); // nothing works before
    void Detruit();

    void FixeNbColonnes(const CAny& clNombre);
    void FixeCompacte(const CAny& clCompacte);
    void FixeTaille(int nLargeur, int nHauteur);
    void FixeTailleElements(const CAny& clLargeur, const CAny& clHauteur);
    void FixeMarges(const CAny& clLargeur, const CAny& clHauteur);
    void FixeModeAffichage(const CAny& clMode);

    void Vide();
    void AjouteWidget(bool bVisible, POINT ptCellule, SIZE taille, const CXYString& sNom, const void* pCle);
    void SupprimeWidget(const void* pCle);
    void FixeTailleWidget(const void* pCle, SIZE taille);
    void FixePositionWidget(const void* pCle, POINT ptCellule);
    void FixeVisibleWidget(const void* pCle, bool bVisible);
    void Reprend(); // the widgets keep the places that they got

    POINT pGetCellule(POINT pt) const;
    // The key of a widget, and where it stands; the index goes on. Null past the last one.
    const void* pParcourtWidgets(int& nIndice, POINT* pptCellule, SIZE* ptaille) const;
    int nChercheCouple(const void* pCle) const; // -1 for a stranger

private:
    void Ecrit(int nPropriete, const CAny& clValeur);
    IObjetVivant* pGetWidget(const void* pCle) const;

    CTReference<IObjetVivant> m_clTableauDeBord;
    std::vector<const void*> m_tabCles; // in the order of the widgets
};

// A widget that the mouse moves by its middle, or sizes by its edges. The point counts from the corner of the
// dashboard.
class CPriseWidget
{
public:
    CPriseWidget(IObjetVivant& clTableau, POINT pt);

    bool bTient() const { return m_nWidget >= 0; } // false: nothing else may be asked of it
    UINT nGetCurseur() const;                      // a cursor of the system; 0 beside the widgets
    // Moves the widget so many pixels from where it was taken. Others that are in the way make room, and come back when
    // it has gone by.
    void Tire(SIZE ecart);
    bool bPose(); // all widgets keep the places that they got; false when these are the old ones

private:
    void Etire(LONG& nDebut, LONG& nFin, int nCote, LONG nCellules) const;

    IObjetVivant& m_clTableau;
    int m_nWidget = -1;
    int m_nCoteH = 0, m_nCoteV = 0; // -1 left or top, 1 right or bottom
    std::vector<RECT> m_tabAvant;   // in cells
    SIZE m_pas{};                   // from one cell to the next
};
