#pragma once
// The horizontal and the vertical ruler of a window, with their guides.

#include "objects/window/ruler.h"

class CDocument;
class CElementSelection;

class CRegle
{
public:
    CRegleBar& clGetBarreH() { return m_clBarreH; }
    CRegleBar& clGetBarreV() { return m_clBarreV; }
    CRegleBar& clGetBarre(bool bHorizontale) { return bHorizontale ? m_clBarreH : m_clBarreV; }
    void RecalculeDepuisElement(const CElementSelection& clElement, int nZoom = 100);
    void GetRectMarges(RECT& rc) const; // between the margin markers
    void DecaleGuides(POINT ptDelta);
    // To guides and margins, while the rulers are shown.
    bool bAimanteRect(const RECT& rc, RECT& rcSortie) const;
    bool bAimantePoint(POINT pt, POINT& ptSortie) const;

    bool bGetAffichee() const { return m_bAffichee; }
    void FixeAffichee(bool bAffichee) { m_bAffichee = bAffichee; }
    COLORREF GetCouleurGuides() const { return m_clGuides; }
    void FixeCouleurGuides(COLORREF clGuides) { m_clGuides = clGuides; }

    void Ecrit(CKXBuffer& clBuffer) const;
    void Lit(CKXBuffer& clBuffer); // a record of another kind changes nothing

private:
    static constexpr COLORREF GUIDES_DEFAUT = RGB(128, 0, 255);

    CRegleBar m_clBarreH, m_clBarreV;
    bool m_bAffichee = false;
    COLORREF m_clGuides = GUIDES_DEFAUT;
};

// A frame around a window's view that shows its rulers; the user changes those.
class ICadreAvecRegles
{
public:
    virtual CRegle& clGetRegles() = 0;
    virtual const CRegle& clGetRegles() const = 0;
    virtual void RedessineRegles() = 0; // guides or margins have changed

protected:
    virtual ~ICadreAvecRegles() = default;
};
// Frames around the views of a document.
std::vector<ICadreAvecRegles*> tabGetCadresAvecRegles(const CDocument& clDoc);
