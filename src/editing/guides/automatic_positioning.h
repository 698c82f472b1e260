#pragma once
// Attracts the sides of an element that the mouse resizes to its neighbours and to the margins of its container.

#include "editing/guides/guide_candidates.h"
#include "editing/guides/positioning_guides.h"

#include <map>
#include <memory>
#include <tuple>

class CPositionAuto : public CCandidatsGuides
{
public:
    using CCandidatsGuides::CCandidatsGuides;

    // Without an element its type counts. Not whole: what is dragged is the inside of the element.
    void SetElementPositionne(IElemGuide* pclElement, int nType, bool bEntier);
    void SetCadreDefaut(IElemGuide* pclCadre) { m_pclCadreDefaut = pclCadre; }
    void AjustePoint(POINT& pt, DWORD dwCotes);
    // Moves the rectangle onto the line of the nearest other caption; null when none attracts it.
    const CGuide* pAjusteTexte(RECT& rc) const;

    // The guides that attracted it last, where the rectangle still lies on them.
    using CListeTrouves = std::vector<const CGuide*>;
    CListeTrouves tabGetTrouves(const RECT& rc) const;
    const std::vector<int>& tabGetLignesPositionnees() const { return m_tabLignes; } // of the captions, from its top

    // What belongs between the element and its container, and between it and its neighbours.
    void GetMargesEspacement(IElemGuide& clElement, RECT& rcMarges, SIZE& tailleEspace);

protected:
    using CListeGuides = std::vector<std::unique_ptr<CGuide>>;

    // Moves the point to the guide that attracts it most; null when none does.
    virtual const CGuide* pChercheGuide(POINT& pt, bool bDebut, const CListeGuides& tabGuides) const;
    virtual int nGetPoidsMarge(const IElemGuide&) const { return 20; }

    CGuide* pChercheGuideExistant(const CGuide::stGUIDE& st) const; // of that place, side and family
    CGuide& clAjouteGuide(std::unique_ptr<CGuide> pclGuide);

    void VideGuides() override;
    void AjouteGuidesElement(IElemGuide& clElement) override;
    void AjouteGuidesTexte(IElemGuide& clElement); // the lines on which its captions stand
    void AjouteGuidesMarge(IElemGuide& clConteneur, const stINTERIEUR& st) override;

private:
    template <class T = CGuide>
    void PartageGuide(const CGuide::stGUIDE& st, IElemGuide& clElement);

    CListeGuides m_tabHorizontaux, m_tabVerticaux; // guides that fix a y, and an x
    std::map<std::tuple<int, DWORD, DWORD>, CGuide*> m_tabIndex;
    const CGuide *m_pclTrouveY = nullptr, *m_pclTrouveX = nullptr;
    std::vector<const CGuide*> m_tabTextes; // among the horizontal ones
    IElemGuide* m_pclElement = nullptr;
    std::vector<int> m_tabLignes;
    bool m_bEntier = true;
    IElemGuide* m_pclCadreDefaut = nullptr;
};

// For a control that is moved, whose sides are attracted otherwise.
class CPositionTextes final : public CPositionAuto
{
public:
    using CPositionAuto::CPositionAuto;

protected:
    void AjouteGuidesElement(IElemGuide& clElement) override { AjouteGuidesTexte(clElement); }
};
