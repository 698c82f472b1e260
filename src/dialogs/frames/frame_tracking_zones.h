#pragma once
// What the mouse takes hold of in the frame editor: a handle for each corner, a band for each line.

#include "base/drawing/custom_frame_record.h"
#include "base/drawing/drawing_description_records.h"

class CDC;
class CSimpleBuffer;

// A zone is named by the set of its sides: one for a line, two for a corner.
using tCOTES = unsigned;
constexpr tCOTES nCotesTrait(int nCote) { return 1u << nCote; }
constexpr int nCoteVertical(int nCoin) { return nCoin & COINCADRE_DROITE ? COTECADRE_DROITE : COTECADRE_GAUCHE; }
constexpr int nCoteHorizontal(int nCoin) { return nCoin & COINCADRE_BAS ? COTECADRE_BAS : COTECADRE_HAUT; }
constexpr tCOTES nCotesCoin(int nCoin)
{
    return nCotesTrait(nCoteVertical(nCoin)) | nCotesTrait(nCoteHorizontal(nCoin));
}

// The frame that is edited.
class CDescriptionCadre : public stCADREPERSO
{
public:
    // Data that hold no frame give four thin lines of that colour.
    void Charge(const CSimpleBuffer& clDonnees, COLORREF clDefaut);
    CSimpleBuffer clGetDonnees() const;

    bool m_bTraitsModifiables = true, m_bCoinsModifiables = true;
};
using IDescriptionCadre = CDescriptionCadre;

// Between the lengths of a frame and the pixels that show it.
struct CConvertisseurPeintreFen
{
    int nZoom = 100;
    int nPixels(double dLongueur) const { return static_cast<int>(dLongueurCadre(dLongueur) * nZoom / 100); }
    double dLongueur(int nPixels) const { return nPixels * 100.0 / nZoom; }
};

class CZoneTrackingBase
{
public:
    explicit CZoneTrackingBase(int nNumero) : m_nNumero(nNumero) {}
    virtual ~CZoneTrackingBase() = default;

    void Place(const stRectPositionTaille& rcCadre, IDescriptionCadre* pclCadre, CConvertisseurPeintreFen stEchelle);
    int nGetNumero() const { return m_nNumero; } // of the zone's side, or of its corner

    virtual bool bContientPoint(POINT pt) const = 0;
    virtual void Dessine(CDC& clDC) const = 0;
    virtual tCOTES GetCotes() const = 0;
    virtual bool bEstTrait() const = 0;
    virtual stRectPositionTaille GetRectZone() const = 0;

    bool m_bSelectionnee = false, m_bSurvolee = false;

protected:
    int nEpaisseur(int nCote) const { return m_stEchelle.nPixels(m_pclCadre->tabTraits[nCote].dEpaisseur); }

    const int m_nNumero;
    stRectPositionTaille m_rcCadre;
    IDescriptionCadre* m_pclCadre = nullptr;
    CConvertisseurPeintreFen m_stEchelle;
};

// A corner. Its rectangle goes from the frame's corner to the point where the rounding ends.
class CZoneTrackingDraggable final : public CZoneTrackingBase
{
public:
    using CZoneTrackingBase::CZoneTrackingBase;

    bool bContientPoint(POINT pt) const override { return rcGetPoignee().bContientPoint(pt); }
    void Dessine(CDC& clDC) const override;
    tCOTES GetCotes() const override { return nCotesCoin(m_nNumero); }
    bool bEstTrait() const override { return false; }
    stRectPositionTaille GetRectZone() const override;

    void AppliquePoint(POINT pt); // when the zone is selected
    // Keeps the point off the other roundings, whose rectangles are given, and out of the lines.
    void ContraintPoint(POINT& pt, const std::array<stRectPositionTaille, 4>& tabCoins) const;
    void ContraintProportion(POINT& pt, POINT ptOrigine) const;

private:
    POINT ptGetCoin() const;
    SIZE tailleArrondi() const;
    SIZE tailleJusque(POINT pt) const; // from the frame's corner, inwards
    POINT ptA(SIZE taille) const;      // the point at that distance from the frame's corner
    stRectPositionTaille rcGetPoignee() const;
};

// A line. Its band lies between the roundings of its two corners.
class CZoneTrackingBaseTrait final : public CZoneTrackingBase
{
public:
    using CZoneTrackingBase::CZoneTrackingBase;

    bool bContientPoint(POINT pt) const override { return GetRectZone().bContientPoint(pt); }
    void Dessine(CDC& clDC) const override;
    tCOTES GetCotes() const override { return nCotesTrait(m_nNumero); }
    bool bEstTrait() const override { return true; }
    stRectPositionTaille GetRectZone() const override;

private:
    bool bHorizontal() const { return m_nNumero == COTECADRE_HAUT || m_nNumero == COTECADRE_BAS; }
    bool bSecond() const { return m_nNumero >= COTECADRE_DROITE; }
};
