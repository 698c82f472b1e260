#pragma once
// A container that the user of the window rolls up to a band. While it is shown open, an inner frame tells how high
// that band is.

#include "elements/base/reserved_block.h"
#include "elements/containers/panels/plane_container.h"

class CEChampTiroir final : public CTAvecBlocReserve<CEChampConteneur>
{
public:
    static constexpr int TYPE = 34;

    explicit CEChampTiroir(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    ~CEChampTiroir() override;
    int nGetTypeElement() const override { return TYPE; }
    CStyleElement* pCreeElementStyle(int nIndice) override;

    // ---- As it is shown; it follows its initial value
    bool bOuvert() const;
    void Ouvre(bool bOuvre);
    void FixeValeurApercu(const CAny& clValeur) override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // those in sight

    // ---- The band
    bool bACadreInterne() const override { return true; }
    bool bCadreInterneRedimensionnable() const override { return true; }
    RECT GetRectInterne() const override;
    void ModifieRectInterne(const RECT& rc) override; // its height, and only while the drawer is open
    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;

    CCadreTracker* pGetTrackerBande() const { return m_pclTrackerBande.get(); }
    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    void MajTrackerBande();

    std::unique_ptr<CCadreTracker> m_pclTrackerBande;
};
