#pragma once

#include "dialogs/fields/drawing_surface.h"
#include "dialogs/frames/frame_tracking_zones.h"
#include "dialogs/runtime/dialog_control_controllers.h"

class CKXDialEditCadreCoin;
class CKXDialEditCadreTrait;

using tCALLBACKSVOID = std::vector<CTReference<ISimpleCallBackVOID>>;
template <class C>
void AjouteCallBack(tCALLBACKSVOID& tab, C* pclCible, void (C::*pfn)())
{
    tab.push_back(clCreeCompte<CImplSimpleCallBack_VOID<C>>(pclCible, pfn));
}

// The surface on which the lines and corners of a frame are picked, and roundings dragged. It changes the frame in
// place; its owner draws the frame, in the middle of the surface, from a paint callback.
class CKXDialEditCadreMain : public CKXDialChamp
{
public:
    using STCallbackPaint = CWndSubMereEditInPlace::STCallbackPaint;
    static constexpr int MARGE = 20; // kept free around the frame

    using CKXDialChamp::CKXDialChamp;

    void FixeTailleCadre(SIZE taille, int nZoom = 100);                     // in pixels; 0 by 0: the whole surface
    void Initialise(const char16_t* pszChamp, IDescriptionCadre* pclCadre); // with all that can be edited selected
    void AssocieEditeurs(CKXDialEditCadreCoin& clCoins, CKXDialEditCadreTrait& clTraits);
    stRectPositionTaille GetRectCadre() const;
    IDescriptionCadre* pGetCadre() const { return m_pclCadre; }
    void Redessine() { m_clSurface.Redessine(); }

    CZoneTrackingBase* pGetZone(tCOTES nCotes); // null for sides that make none; the next four then do nothing
    void SelectionneZone(tCOTES nCotes) { ChangeZone(nCotes, true); }
    void DeselectionneZone(tCOTES nCotes) { ChangeZone(nCotes, false); }
    void DebutSurvolZone(tCOTES nCotes) { Survole(nCotes, true); }
    void FinSurvolZone(tCOTES nCotes) { Survole(nCotes, false); }
    // Sets of corners and sides: a bit for each number.
    unsigned nGetCoinsChoisis() const;
    unsigned nGetTraitsChoisis() const;

    tCALLBACKSVOID m_tabSurSelection, m_tabSurCoinDeplace;
    CWndSubMereEditInPlace::tLISTE<STCallbackPaint> m_tabPaint;

protected:
    void OnAvantFinDialogue(int) override { m_clSurface.Relache(); }

private:
    using STSouris = CWndSubMereEditInPlace::STCallbackMouseEvent;

    std::vector<CZoneTrackingBase*> tabZones(); // lines first
    void RecalculeZones();
    void ChangeZone(tCOTES nCotes, bool bSelectionnee);
    void Survole(tCOTES nCotes, bool bSurvolee);
    void Choisit(CZoneTrackingBase& clZone, bool bMultiple);
    void DeplaceCoin(POINT pt, bool bProportion);

    void OnPaint(STCallbackPaint& st);
    void OnSize(CWndSubMereEditInPlace::STCallbackOnSize&) { RecalculeZones(); }
    void OnMouseMove(STSouris& st);
    void OnLButtonDown(STSouris& st);
    void OnLButtonUp(STSouris&) { m_pclCoinTenu = nullptr; }
    void OnLButtonDblClk(STSouris& st);

    CWndSubMereEditInPlace m_clSurface;
    IDescriptionCadre* m_pclCadre = nullptr; // the owner's
    SIZE m_tailleCadre{};
    CConvertisseurPeintreFen m_stEchelle;
    using CCoin = CZoneTrackingDraggable;
    using CTrait = CZoneTrackingBaseTrait;
    std::array<CCoin, 4> m_tabCoins{CCoin(0), CCoin(1), CCoin(2), CCoin(3)};
    std::array<CTrait, 4> m_tabTraits{CTrait(0), CTrait(1), CTrait(2), CTrait(3)};
    CCoin* m_pclCoinTenu = nullptr;
    POINT m_ptAppui{};
    DWORD m_dwAppui = 0;
    bool m_bEditeursAssocies = false;
};
