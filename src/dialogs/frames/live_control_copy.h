#pragma once

#include "platform/live/interface/appearance.h"
#include "platform/live/interface/live_window.h"

class CEBase;

// A live control for a dialog to draw and to try changes on, in a window of its own that is never shown.
class CCopieVivante
{
public:
    explicit CCopieVivante(const CEBase& clElement);                // as the element's is now
    CCopieVivante(const CEBase& clElement, int nType, SIZE taille); // a new one, for the element's platform

    IObjetVivant& clGetObjet() const { return *m_pclObjet; }
    IApparence& clGetApparence() const { return *m_pclApparence; }
    CTReference<ILibelle> pGetCadre() const; // the outer one
    void Dessine(HDC hDC, POINT pt, int nZoom = 100) const;

private:
    CTReference<IFenetreVivante> m_pclFenetre;
    CTReference<IObjetVivant> m_pclObjet;
    CTReference<IApparence> m_pclApparence;
};

// While this object lives, the point (0, 0) is that device point, and lengths are zoomed.
class CRepereZoom
{
public:
    CRepereZoom(HDC hDC, POINT ptOrigine, int nZoom);
    ~CRepereZoom();
    CRepereZoom(const CRepereZoom&) = delete;
    CRepereZoom& operator=(const CRepereZoom&) = delete;

private:
    HDC m_hDC;
    int m_nAvant;
};
