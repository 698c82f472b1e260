#pragma once
// Attracts what is dragged over an edited window to its elements: their sides, middles, margins and gaps.

#include "editing/guides/equal_spacing_calculator.h"
#include "editing/guides/guide_candidates.h"
#include "elements/selection/selection_base.h"

#include <map>
#include <memory>
#include <tuple>
#include <unordered_set>

// Where a rectangle was attracted, and by which guides.
class CMagnetisme_Resultat
{
public:
    using CListeGuides = std::vector<CTReference<CMagnetisme_Guide>>;
    CMagnetisme_Resultat(const RECT& rc, CListeGuides tabGuides) : m_rc(rc), m_tabGuides(std::move(tabGuides)) {}

    const RECT& GetRect() const { return m_rc; }
    const CListeGuides& tabGetGuides() const { return m_tabGuides; }
    void Dessine(IMagnetisme_ContextDessin& clContexte) const;
    void Invalide(IMagnetisme_ContextDessin& clContexte) const;
    // Whether both show the same; each may be null.
    static bool bEgal(const CMagnetisme_Resultat* pcl1, const CMagnetisme_Resultat* pcl2);

private:
    RECT m_rc;
    CListeGuides m_tabGuides;
};

// Made anew for each drag: its guides don't follow later changes of the window. Results may outlive it, elements must
// not be destroyed before them.
class CMagnetisme_Positionneur : public CCandidatsGuides
{
public:
    using CCandidatsGuides::CCandidatsGuides;

    // What else is attracted than an element of the window.
    void SetElementPositionne(IElemGuide* pclElement, int nType)
    {
        FixeType(pclElement ? pclElement->nGetType() : nType);
    }
    void SetTypePositionne(int nType) { FixeType(nType); }
    // Where the rectangle is taken to be when it is over nothing.
    void SetCadreDefaut(IElemGuide* pclCadre) { m_pclCadreDefaut = pclCadre; }

    // The target is the element under the mouse. True: the rectangle was moved onto the guides of the result.
    static constexpr DWORD AXE_Y = 0x1, AXE_X = 0x2;
    bool bCalcule(IElemGuide* pclCible, RECT& rc, std::unique_ptr<CMagnetisme_Resultat>& pclResultat, DWORD dwAxes);

protected:
    void VideGuides() override;
    void AjouteGuidesElement(IElemGuide& clElement) override;
    void AjouteGuidesMarge(IElemGuide& clConteneur, const stINTERIEUR& st) override;

private:
    using CListeGuides = CMagnetisme_Resultat::CListeGuides;
    using CEnsemble = std::unordered_set<const IElemGuide*>;

    void PartageGuide(CMagnetisme_Guide::enGENRE eGenre, DWORD dwCote, int nPosition, IElemGuide& clElement);
    // Elements inside other outer frames than that of the target don't attract.
    void ChoisitActifs(const IElemGuide* pclCadre);
    void ExclutDescendants(IElemGuide& clConteneur, const IElemGuide* pclCadre, bool bExclut, CEnsemble& tabExclus);
    void ChercheMeilleursGuides(RECT& rc, bool bVertical, CListeGuides& tabTrouves);

    CListeGuides m_tabGuides;
    std::map<std::tuple<CMagnetisme_Guide::enGENRE, bool, int, DWORD>, CMagnetisme_Guide*> m_tabIndex;
    std::vector<CMagnetisme_RefElemItem> m_tabElements;
    IElemGuide* m_pclCadreDefaut = nullptr;

    // Guides and elements that may attract while the mouse stays in the same outer frame.
    bool m_bActifsConnus = false;
    const IElemGuide* m_pclCadreActifs = nullptr;
    std::vector<CMagnetisme_Guide*> m_tabGuidesActifs;
    std::vector<CMagnetisme_RefElemItem> m_tabElementsActifs;
    CMagnetisme_GuideCalculateurMemeEspace m_clEspacesX{m_tabElementsActifs, true};
    CMagnetisme_GuideCalculateurMemeEspace m_clEspacesY{m_tabElementsActifs, false};
};
