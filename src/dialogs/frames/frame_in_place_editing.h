#pragma once
// The frame of a control, edited over the view: a window covers the control, and two popups stand beside it.

#include "base/drawing/double_buffered_painting.h"
#include "dialogs/fields/edit_popup_support.h"
#include "dialogs/frames/frame_editors.h"

class CCopieVivante;
class CEBase;
class CFoncUtil;
class CVueFenetre;

// Covers a part of its parent, in which it is opened with nOuvreIntegre.
class CFMereEditInPlace : public CKXDialogPilot
{
public:
    explicit CFMereEditInPlace(HWND hParent) : CKXDialogPilot(u"FEN_MereEditInPlace", hParent) {}

    void nFinDialogue() override;

    tCALLBACKSVOID m_tabSurFermeture;

protected:
    void nInitDialogue() override;
    virtual void LibereAvantFermeture() {}
    virtual RECT CalculeRectFenetre() = 0;
    void Place();
};

// A popup that holds one controller's internal window.
template <class C>
class CFPopupEditInPlaceDialChamp : public CFSupportPopupEditInPlace
{
public:
    CFPopupEditInPlaceDialChamp(const CXYString& sFenetre, HWND hParent) : CFSupportPopupEditInPlace(sFenetre, hParent)
    {
        m_bPilotage = false; // the popup lives as long as the window beside it, also under a script
    }

    C m_clEditeur{pszNomFenetreEditInPlace(), &clGetChamps()};
};
using CFPopupEditCadreCoin = CFPopupEditInPlaceDialChamp<CKXDialEditCadreCoin>;
using CFPopupEditCadreTrait = CFPopupEditInPlaceDialChamp<CKXDialEditCadreTrait>;

class CFEditInPlaceCadreBase : public CFMereEditInPlace
{
public:
    explicit CFEditInPlaceCadreBase(HWND hParent);

    void SetObjet(CEBase* pclElement);
    CEBase* pGetObjet() const { return m_pclElement; }
    void ReplacePopups(); // the view has scrolled, or has another size

protected:
    void nInitDialogue() override;
    void LibereAvantFermeture() override;
    RECT CalculeRectFenetre() override;

    virtual bool bCadreModifiable() = 0;
    virtual RECT GetRectCadre() = 0; // in the parent
    virtual int nGetZoom() = 0;
    virtual void OnObjetChange() = 0;
    virtual void OnPeintZone(CKXDialEditCadreMain::STCallbackPaint& st) = 0;

    CDescriptionCadre m_clCadre;
    CEBase* m_pclElement = nullptr;

private:
    void AjusteSurface();
    void AncrePopups();

    CKXDialEditCadreMain m_clSurface{u"IMG_ZoneDessin", &clGetChamps()};
    CFPopupEditCadreCoin m_clPopupCoins;
    CFPopupEditCadreTrait m_clPopupTraits;
};

// Works on a copy of the control: the control itself only changes by the modification made at the end.
class CFEditInPlaceCadre final : public CFEditInPlaceCadreBase
{
public:
    explicit CFEditInPlaceCadre(CVueFenetre& clVue);
    ~CFEditInPlaceCadre() override;

    std::unique_ptr<CFoncUtil> pCreeModification() const; // null when the frame is as it was

private:
    bool bCadreModifiable() override { return m_pclApercu != nullptr; }
    RECT GetRectCadre() override;
    int nGetZoom() override;
    void OnObjetChange() override;
    void OnPeintZone(CKXDialEditCadreMain::STCallbackPaint& st) override;
    void DessineFond(CDC& clDC, const RECT& rcZone);

    CVueFenetre& m_clVue;
    std::unique_ptr<CCopieVivante> m_pclApercu;
    stCADREPERSO m_stInitial;
    int m_nTypeInitial = 0;
    STDCMemoire m_stFond; // the window without the control
};
