#pragma once
// Lines to which elements are attracted while they are dragged over an edited window, in its pixels.

#include "base/containers/reference_counting.h"
#include "editing/guides/positioning_guides.h"

class CDC;
class CVueFenetre;

// Where guides are shown.
class IMagnetisme_ContextDessin
{
public:
    // Pixels of the edited window, times the zoom, are those of the device context.
    virtual CDC& clGetDC() const = 0;
    virtual int nGetZoom() const = 0;
    virtual int nGetPointsParPouce() const = 0;
    virtual void Invalide(const RECT& rc) = 0; // of the window: it will be drawn again

    POINT ptVersEcran(POINT pt) const;
    RECT rcVersEcran(RECT rc) const;
    int nEchelle(int n) const { return MulDiv(n, nGetPointsParPouce(), 96); }

protected:
    ~IMagnetisme_ContextDessin() = default;
};

// Over the editing view. Without a device context it only invalidates.
class CMagnetisme_ContextDessinFenPage : public IMagnetisme_ContextDessin
{
public:
    CMagnetisme_ContextDessinFenPage(CVueFenetre& clVue, CDC* pclDC) : m_clVue(clVue), m_pclDC(pclDC) {}

    CDC& clGetDC() const override { return *m_pclDC; }
    int nGetZoom() const override;
    int nGetPointsParPouce() const override;
    void Invalide(const RECT& rc) override;

private:
    CVueFenetre& m_clVue;
    CDC* m_pclDC;
};

// Dots over a rectangle of the window; what lies between them stays.
void RemplitMotifGuide(IMagnetisme_ContextDessin& clContexte, const RECT& rc, COLORREF cl);

class CMagnetisme_Guide : public CAddRefRelease
{
public:
    enum class enGENRE
    {
        Bord,     // of an element
        Saisie,   // of the input zone of an element
        Centre,   // of an element
        Ecart,    // the usual gap beside an element
        Marge,    // the usual one inside a container
        Distance, // a gap that others have
    };
    static constexpr int HORS_PORTEE = INT_MAX;

    CMagnetisme_Guide(enGENRE eGenre, DWORD dwCote, int nPosition)
        : m_eGenre(eGenre), m_dwCote(dwCote), m_nPosition(nPosition)
    {
    }

    enGENRE eGetGenre() const { return m_eGenre; }
    DWORD dwGetCote() const { return m_dwCote; }
    int nGetPosition() const { return m_nPosition; }
    bool bVertical() const { return m_dwCote & COTES_X; } // fixes an x
    void AjouteElement(IElemGuide* pclElement) { m_tabElements.push_back(pclElement); }
    const std::vector<IElemGuide*>& tabGetElements() const { return m_tabElements; } // whose places the guide marks

    // What brings the rectangle onto the guide; HORS_PORTEE when it has nothing to do with it.
    virtual int nDistance(const RECT& rc) const = 0;
    // With the rectangle as it was attracted.
    virtual void Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const = 0;
    virtual void Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const = 0;
    virtual bool bEgal(const CMagnetisme_Guide& clAutre) const { return this == &clAutre; }

protected:
    // Sides of a rectangle across the line, and along it.
    int nDebut(const RECT& rc) const { return bVertical() ? rc.left : rc.top; }
    int nFin(const RECT& rc) const { return bVertical() ? rc.right : rc.bottom; }
    int nDebutLong(const RECT& rc) const { return bVertical() ? rc.top : rc.left; }
    int nFinLong(const RECT& rc) const { return bVertical() ? rc.bottom : rc.right; }
    RECT rcBande(int nDebut, int nFin, int nDebutLong, int nFinLong) const;
    // Along the line, around the rectangle and the elements.
    void GetSegment(const RECT& rc, int& nDebutSegment, int& nFinSegment) const;

private:
    enGENRE m_eGenre;
    DWORD m_dwCote;
    int m_nPosition;
    std::vector<IElemGuide*> m_tabElements;
};

// Sides that lie on one line.
class CMagnetisme_GuideAlignement : public CMagnetisme_Guide
{
public:
    using CMagnetisme_Guide::CMagnetisme_Guide;

    int nDistance(const RECT& rc) const override; // of the nearest side
    void Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;
    void Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;

protected:
    void DessineLigne(IMagnetisme_ContextDessin& clContexte, const RECT& rc, int nStyle) const;
};

// The middle of an element attracts middles, and sides that are nearer.
class CMagnetisme_GuideAlignementCentre : public CMagnetisme_GuideAlignement
{
public:
    CMagnetisme_GuideAlignementCentre(DWORD dwCote, int nPosition)
        : CMagnetisme_GuideAlignement(enGENRE::Centre, dwCote, nPosition)
    {
    }

    int nDistance(const RECT& rc) const override;
    void Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;
};

// The place that belongs between an element and its container, or its neighbour.
class CMagnetisme_GuideMarge : public CMagnetisme_Guide
{
public:
    CMagnetisme_GuideMarge(DWORD dwCote, int nPosition) : CMagnetisme_Guide(enGENRE::Ecart, dwCote, nPosition) {}
    // A container's margin attracts only what lies inside its extent along the line.
    CMagnetisme_GuideMarge(DWORD dwCote, int nPosition, int nDebutPortee, int nFinPortee)
        : CMagnetisme_Guide(enGENRE::Marge, dwCote, nPosition), m_nDebutPortee(nDebutPortee), m_nFinPortee(nFinPortee)
    {
    }

    int nDistance(const RECT& rc) const override;
    void Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;
    void Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;

private:
    int nGetReference() const; // the side of the element on which the guide lies

    int m_nDebutPortee = INT_MIN, m_nFinPortee = INT_MAX;
};
