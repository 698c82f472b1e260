#pragma once

#include "base/drawing/information_layer.h"

// What is shown over the controls of an edited window: how they are anchored, the grid, the plane.
class CCalqueInfoChamp : public CCalqueInfo
{
public:
    explicit CCalqueInfoChamp(CWnd* pclVue); // with what the user has switched on

    // The plane's number stays in the corner of what is seen.
    void DefileHorizontal(int nAnciennePosition) override;
    void DefileVertical(int nAnciennePosition) override;

protected:
    std::span<const DWORD> pGetListeInfos() const override;
    void AjusteNom(CElementSelection*, CXYString&) override {}
    void DessineAncrages(CDC* pclDC) override;
    void DessineGrille(CDC* pclDC) override;
    void DessinePlan(CDC* pclDC) override;

private:
    void DessineAncragesConteneur(CDC* pclDC, CElementSelection* pclConteneur);
    void SuitDefilement(int dx, int dy);

    RECT m_rcPlan{}; // where the plane was drawn last, in the view's client area
};
