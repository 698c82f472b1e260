#pragma once
// A control whose body is a window onto a larger zone: the outer zone, in which its controls lie. A second frame shows
// that zone; dragging it, or the scroll bars, changes it.

#include "elements/base/control_element.h"
#include "elements/containers/live_scroll_bar.h"

class CEChampCadreExt : public CEChamp
{
public:
    ~CEChampCadreExt() override;
    using CEChamp::pCastCEChampCadreExt;
    CEChampCadreExt* pCastCEChampCadreExt() override { return this; }

    // ---- The two zones, in pixels of the edited window. They are the same until the outer one gets a size of its own.
    virtual RECT GetRectZoneVisible() const = 0; // the body, with the room of the scroll bars
    bool bACadreExterne() const override { return true; }
    RECT GetRectExterne() const override;
    void ModifieRectExterne(const RECT& rc) override;              // where it lies tells how far it is scrolled
    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // the outer zone while that is edited
    void DecalePointDefilement(POINT& pt) const;
    struct stASCENSEURS
    {
        bool bHorizontal = false, bVertical = false;
        int nHauteur = 0, nLargeur = 0; // of the two; both known as soon as one is needed
    };
    stASCENSEURS bScrollBarsNecessaires() const;

    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override; // shows all its controls
    std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bContenu) override;

    // ---- Working in the outer zone
    int nGetEditionSpecifique() const override { return 7; } // by Space, Enter and the mouse
    int nGetLibelleEditionSpecifique() const override;
    bool bModeEditionInterne() const override { return m_bEditionInterne; }
    void FixeModeEditionInterne(bool bEdition) override { m_bEditionInterne = bEdition; }

    // ---- Frames and mouse
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    void ContraintZoneExterne(RECT& rc, int nPoignee) const; // the outer frame covers what is seen
    bool bGereClicInterne(CWnd* pclCalque, POINT pt, UINT nTouches, int nZoom, bool bGauche,
                          std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    CEChampCadreExt(CElementSelection* pclParent, IObjetVivant* pclVivant);
    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
    bool bCadreEntierSuit() const override { return !m_bEditionInterne; }
    CAscenseurVivant clGetAscenseur(bool bVertical) const { return {*pGetChampVivant(), bVertical}; }

private:
    bool m_bEditionInterne = false;
};
