#include "editing/trackers/panel_dock_drag.h"

#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/parts/dockable_panel_commands.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
class CChangeDock final : public IChangeDock
{
public:
    CChangeDock(CVueFenetre& clVue, CEBase& clPanneau, bool bPlacement)
        : m_clVue(clVue), m_clGarde(clVue.pGetCheckDeleteThis()), m_clPanneau(clPanneau), m_bPlacement(bPlacement)
    {
    }
    bool bChange() const { return m_bChange && m_clGarde->bVivant(); }

    void EffaceChangement() override { m_bChange = false; }
    void MarqueChangement() override { m_bChange = true; }
    bool bPlacement() const override { return m_bPlacement; }
    void MontreEtape() override
    {
        if (!m_clGarde->bVivant()) return;
        RecalculePanneauxDockables(*m_clPanneau.pGetParentBase());
        m_clVue.RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW);
    }

private:
    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde; // messages go on meanwhile
    CEBase& m_clPanneau;
    const bool m_bPlacement;
    bool m_bChange = false;
};

class CCurseurTemporaire
{
public:
    explicit CCurseurTemporaire(int nCurseur)
    {
        const HCURSOR hCurseur = LoadCursorW(AfxGetInstanceHandle(), MAKEINTRESOURCEW(nCurseur));
        m_hAvant = SetCursor(hCurseur ? hCurseur : LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)));
    }
    CCurseurTemporaire(const CCurseurTemporaire&) = delete;
    CCurseurTemporaire& operator=(const CCurseurTemporaire&) = delete;
    ~CCurseurTemporaire() { SetCursor(m_hAvant); }

private:
    HCURSOR m_hAvant;
};
} // namespace

bool CContexteChangeDock::bSuitDock(CVueFenetre& clVue, POINT pt, bool bPlacement)
{
    const CEFenetre& clFenetre = *clVue.pGetElementFenetre();
    RECT rcFenetre = clFenetre.GetRect();
    clVue.ConvertitRectClient(rcFenetre);
    clVue.ClientToScreen(&rcFenetre);
    clVue.ClientToScreen(&pt);

    IChampPanneauDockable& clDock = m_clPanneau.clGetDock();
    const CXYString sAvant = clFenetre.pGetFenetreVivante()->sGetConfigurationDock();
    const RECT rcAvant = clDock.GetZoneLibre();
    CChangeDock clRappel(clVue, m_clPanneau, bPlacement);
    clDock.SuitDock(clVue.m_hWnd, pt, rcFenetre, clRappel);
    if (!clRappel.bChange()) return false;
    const RECT* prcAvant = GetKeyState(VK_SHIFT) < 0 ? nullptr : &rcAvant;
    clVue.pGetDocFenetre()->bExecuteFoncUtil(
        std::make_unique<CFoncConfigPanneauDockable>(sAvant, prcAvant, m_clPanneau), &clVue);
    return true;
}

bool CContexteChangeDock::bPlaceNouveauPanneau(const CDocument& clDoc)
{
    CVueFenetre* pclVue = pGetVueFenetreActive(clDoc);
    if (!pclVue) return false;
    constexpr int CURSEUR_CREATION = 17005;
    POINT pt;
    GetCursorPos(&pt);
    pclVue->ScreenToClient(&pt);
    const POINT ptSouris = pclVue->ptFenetre(pt);
    m_clPanneau.Deplace(
        {ptSouris.x - m_clPanneau.GetTaille().cx / 2, ptSouris.y - m_clPanneau.nLitProp(PROP_HAUTEURTITRE) / 2});
    const CCurseurTemporaire clCurseur(CURSEUR_CREATION);
    return bSuitDock(*pclVue, pt, true);
}

bool bDebuteChangeDock(CVueFenetre& clVue, POINT pt)
{
    const CListeElementsBase tabSelection = tabGetSelection(&clVue);
    auto* pclPanneau = tabSelection.size() == 1 ? dynamic_cast<CEChampPanneauDockable*>(tabSelection.front()) : nullptr;
    if (!pclPanneau) return false;
    // The panel moves before the document is asked to keep that.
    if (clVue.bSelectionModifiable() &&
        clVue.pGetDocFenetre()->clGetContremaitre().eVerifieModifiable() == eEXECUTION::FAIT)
        CContexteChangeDock(pclPanneau->clGetVoletCourant()).bSuitDock(clVue, pt, false);
    return true;
}

void RetailleFenetrePourPanneau(CDocEdite& clDoc, const CEChampPanneauDockable& clPanneau, const RECT& rcSelection)
{
    constexpr int PART = 60; // of a side, in percent
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const RECT rcFenetre = clFenetre.GetRect();
    RECT rcBande;
    UnionRect(&rcBande, &rcFenetre, &rcSelection);
    if (clFenetre.clGetAgencements().bAAgencements() || rcBande != rcFenetre) return;

    SIZE taille = clFenetre.GetTaille();
    const bool bDebout = rcSelection.nHauteur() >= MulDiv(taille.cy, PART, 100);
    if (!bDebout && rcSelection.nLargeur() < MulDiv(taille.cx, PART, 100)) return;
    const auto pnDebut = bDebout ? &RECT::left : &RECT::top, pnFin = bDebout ? &RECT::right : &RECT::bottom;
    const bool bAuDebut = rcSelection.*pnDebut + rcSelection.*pnFin < rcFenetre.*pnDebut + rcFenetre.*pnFin;
    const auto pnInterieur = bAuDebut ? pnFin : pnDebut;
    rcBande.*pnInterieur = rcSelection.*pnInterieur;
    const auto bGene = [&](const CEBase* pcl) {
        RECT rc = pcl->GetRect();
        return pcl != &clPanneau && IntersectRect(&rc, &rc, &rcBande);
    };
    if (std::ranges::any_of(tabGetEnfants(clFenetre), bGene)) return;

    (bDebout ? taille.cx : taille.cy) -= rcSelection.*pnFin - rcSelection.*pnDebut;
    const SIZE taillePanneau = clPanneau.GetTaille(); // the panel floats until it is docked
    if (bDebout ? taille.cx < taillePanneau.cx : taille.cy < taillePanneau.cy) return;
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CChangeTailleFenetre>(taille, bAuDebut ? TAILLEFENETRE_DECALE | TAILLEFENETRE_DEFILE : 0),
        pGetVueFenetreActive(clDoc));
}
