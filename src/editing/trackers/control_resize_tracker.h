#pragma once

#include "editing/alignment/group_resize.h"
#include "editing/trackers/element_trackers.h"
#include "modifications/common/saved_geometry.h"

#include <memory>

class CEBase;

// The frame of a control: the mouse resizes the control itself, not a rectangle in its place. Others that are selected
// with it follow as they are anchored. With Shift the insides of containers wait until the end.
class CCadreTrackerFenResizeChamp : public CCadreTrackerFen
{
    DECLARE_CLASSE_RUNTIME(CCadreTrackerFen)
public:
    CCadreTrackerFenResizeChamp(const RECT& rc, UINT nStyle) : CCadreTrackerFen(rc, nStyle, true, true) {}

    // After a drag that several controls followed: those that it changed, and where they would lie.
    using CListe = std::vector<std::pair<CEBase*, RECT>>;
    CListe tabRecupereModifications() const;

    void FixeRect(const RECT& rc) override; // not while the mouse drags: the control tells what it was told
    void Dessine(CDC* pclDC, int nAspect) override { DessineCadre(pclDC, nAspect); }

protected:
    void OnChangedRect(const RECT& rcAvant) override;
    void DebutSuivi(int nPoignee) override;
    void FinSuivi() override;
    void AvantEffacementFinal() override;
    void DessineRectGlisse(CDC*, RECT, SIZE, RECT, SIZE) override {}
    void DebutPoignee(int, POINT pt) override { m_ptPresse = pt; }
    bool bSuitPoint(int nPoignee, POINT pt) override;

private:
    CEBase& clGetChamp() const;
    void AppliqueRect(const RECT& rc, bool bVif);
    void RetablitDepart(bool bVif);
    void Redessine(bool bToutesVues);

    // What a drag takes; its result stays until the next one.
    struct stGLISSE
    {
        bool bVif = true;          // the insides follow at each step
        CGeometrieSauvee clDepart; // rectangles alone don't bring back the margins that the drag has cut
        RECT rcDepart{};
        CRedimGroupe clGroupe;         // empty: the control alone
        std::vector<CEBase*> tabLiens; // elements that follow what is resized
        RECT rcPeint{}, rcAPeindre{};
    };

    bool m_bSuivi = false;
    POINT m_ptPresse{};
    std::unique_ptr<stGLISSE> m_pstGlisse;
};
