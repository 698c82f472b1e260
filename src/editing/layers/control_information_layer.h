#pragma once

#include "editing/layers/information_layer.h"

class CCorrelationTabOrder;
class CEFenetre;
class CFenPlateformeBase;

// Shown whatever the user has switched on, while he edits controls.
constexpr DWORD INFOS_TOUJOURS =
    INFO_MARQUESTAILLE | INFO_FILTRE | INFO_DEBORDEMENTS | INFO_PLAN | INFO_MARQUESMODELES | INFO_MARQUESETAT;

// Where the texts of a screen's mark stand.
enum class eCOTEMARQUE
{
    GAUCHE,
    DROITE,
    SELONPLACE,
};

// What is shown over the controls of an edited window: how they are anchored, the grid, the plane.
class CCalqueInfoChamp : public CCalqueInfo
{
public:
    explicit CCalqueInfoChamp(CWnd* pclVue); // with what the user has switched on
    ~CCalqueInfoChamp() override;

    // Shows another order than the window's, such as one that is being edited; null for the window's own again.
    void FixeCorrelationOrdre(const CTReference<CCorrelationTabOrder>& clOrdre);

    // The plane's number stays in the corner of what is seen.
    void DefileHorizontal(int nAnciennePosition) override;
    void DefileVertical(int nAnciennePosition) override;

protected:
    std::span<const DWORD> pGetListeInfos() const override;
    void AjusteNom(CElementSelection*, CXYString&) override {}
    void PrepareDessin(CDC* pclDC) override;
    void DessineOrdreNavigation(CDC* pclDC) override;
    void DessineAncrages(CDC* pclDC) override;
    void DessineAncragesZones(CDC* pclDC) override;
    void DessineGrille(CDC* pclDC) override;
    void DessineMarquesTaille(CDC* pclDC) override; // screen_size_marks.cpp
    void DessineMarquesGabarit(CDC* pclDC) override;
    void DessineDebordements(CDC* pclDC) override;
    void DessinePlan(CDC* pclDC) override;
    void DessineMarquesModeles(CDC* pclDC) override;

private:
    void DessineAncrage(CDC& clDC, const CElementSelection& clElement, int nAncrage, CPen& clTrait,
                        CPen& clOmbre) const;
    void SuitDefilement(int dx, int dy);
    void DessineMarquesTailleFenetre(CDC& clDC, const CEFenetre& clFenetre, const CFenPlateformeBase& clRegles,
                                     COLORREF cl, const CXYString& sTexte, eCOTEMARQUE eCote);
    void DessineMarqueTaille(CDC& clDC, RECT rcDedans, RECT rcMarque, eCOTEMARQUE eCote, COLORREF cl,
                             const CXYString& sLegende);
    eCOTEMARQUE eGetCote(const CDC& clDC, const RECT& rcMarque) const;

    CTReference<CCorrelationTabOrder> m_clOrdre, m_clOrdreExterne;
    bool m_bTest = false; // a window of the project ran when this was drawn last
    RECT m_rcPlan{};      // where the plane was drawn last, in the view's client area
};
