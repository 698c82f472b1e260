#pragma once
// Attracts the sides of an element that the mouse resizes to its neighbours and to the margins of its container.

#include "editing/positioning_guides.h"

#include <map>
#include <memory>
#include <tuple>
#include <unordered_set>
#include <vector>

struct STEspacementPlateforme;

class CPositionAuto
{
public:
    explicit CPositionAuto(IElemGuide& clRacine); // inside which neighbours are looked for
    CPositionAuto(const CPositionAuto&) = delete;
    CPositionAuto& operator=(const CPositionAuto&) = delete;
    virtual ~CPositionAuto() = default;

    // Without an element its type counts. Not whole: what is dragged is the inside of the element.
    void SetElementPositionne(IElemGuide* pclElement, int nType, bool bEntier);
    void SetCadreDefaut(IElemGuide* pclCadre) { m_pclCadreDefaut = pclCadre; }
    // The margins of the outermost container go to the sides of that area.
    void FixeZoneMarqueurs(const RECT& rc) { m_rcMarqueurs = rc; }

    void bInitialise(IElemGuide* pclDeplace); // builds the guides: they don't follow later changes
    void AjustePoint(POINT& pt, DWORD dwCotes) const;

    // What belongs between the element and its container, and between it and its neighbours.
    void GetMargesEspacement(IElemGuide& clElement, RECT& rcMarges, SIZE& tailleEspace);

    virtual RECT GetRectElement(const IElemGuide& clElement) const;

protected:
    using CListeGuides = std::vector<std::unique_ptr<CGuide>>;

    virtual void InitRacine(IElemGuide* pclDeplace);
    virtual void _vInitConteneur(IElemGuide& clConteneur);
    // Moves the point to the guide that attracts it most; null when none does.
    virtual const CGuide* pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const;
    virtual int nGetPoidsMarge(const IElemGuide&) const { return 20; }

    IElemGuide& clGetRacine() const { return m_clRacine; }
    bool bExclu(IElemGuide* pclElement) const { return m_tabExclus.contains(pclElement); }
    void CalculeMarges(const IElemGuide& clConteneur, RECT& rcMarges, SIZE& tailleEspace) const;
    CGuide* pChercheGuideExistant(const CGuide::stGUIDE& st) const; // of that place, side and family
    CGuide& clAjouteGuide(std::unique_ptr<CGuide> pclGuide);

private:
    void AjouteGuidesElement(IElemGuide& clElement, bool bComplet);
    void AjouteGuidesMarge(IElemGuide& clConteneur);
    void PartageGuide(const CGuide::stGUIDE& st, IElemGuide& clElement);

    CListeGuides m_tabHorizontaux, m_tabVerticaux; // those that fix a y, and an x
    std::map<std::tuple<int, DWORD, DWORD>, CGuide*> m_tabIndex;
    IElemGuide& m_clRacine;
    std::unordered_set<IElemGuide*> m_tabExclus; // with what they hold
    IElemGuide* m_pclElement = nullptr;
    int m_nType = -1;
    bool m_bEntier = true;
    IElemGuide* m_pclCadreDefaut = nullptr;
    RECT m_rcMarqueurs{};
    bool m_bMobile;
    const STEspacementPlateforme& m_stEspacement;
};
