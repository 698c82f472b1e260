#pragma once
// Base of the controls that show a caption beside an inner frame: the input area of an edit, the bar of a gauge. The
// inner frame has a rectangle of its own, which people resize apart.

#include "elements/base/control_element.h"

class CEChampCadreInt : public CEChamp
{
public:
    ~CEChampCadreInt() override;

    using CEChamp::pCastCEChampCadreInt;
    CEChampCadreInt* pCastCEChampCadreInt() override { return this; }

    // ---- Inner frame, in pixels of the edited window like the control itself
    bool bACadreInterne() const override { return true; }
    RECT GetRectInterne() const override;
    void ModifieRectInterne(const RECT& rc) override;
    bool bCadreInterneRedimensionnable() const override { return m_bVertical; }
    CTReference<ICadre> clGetCadreInterne() const; // the looks of the inner frame; null without live object

    // ---- Geometry: the inner frame stays inside the control
    void ModifieRectEx(const RECT& rc, int bGaucheLibre, int) override;
    std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bGaucheLibre) override;
    void AjusteLargeurLibelle(int nLargeur, bool bForce) override;

    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

protected:
    CEChampCadreInt(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;
    // Lets a class correct the margins around the inner frame just before they are set.
    virtual void PrepareMargesCadreInterne(RECT&) const {}
    virtual std::unique_ptr<CCadreTracker> pCreeTrackerInterne(); // null: no frame of its own
    CCadreTracker* pGetTrackerInterne() const { return pGetCadre(0); }
    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
    // Room for n characters in the font of the inner frame, and for that text, which may have wide ones; and what the
    // frame adds to it.
    SIZE TailleCaracteres(int n, bool bNumerique, const CXYString& sTexte = {}) const;
    int nGetBordsInternes() const;

    bool m_bVertical = false; // the inner frame may be resized vertically, too

private:
    int nGetPlaceLibelle() const; // what the caption takes of the width, 0 without
    // The inner frame after a change of the control's rectangle; false when it simply follows.
    bool bGetRectInterneApres(const RECT& rc, bool bGaucheLibre, RECT& rcInterne) const;
};
