#pragma once

#include "elements/base/reserved_block_control.h"

#include <climits>
#include <initializer_list>

// A control whose zones have frames of their own, by which the mouse sizes them. The frames come and go with that of
// the control, and are placed whenever they are looked at.
class CEChampACadres : public CEChampReserve
{
public:
    ~CEChampACadres() override;

    CCadreTracker* pGetCadre(int nCadre) const; // null while it isn't shown

    void CreeTracker() override;
    void DetruitTracker() override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    bool bGetRectTracker(RECT& rc, int nZoom) const override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    struct stCADRE
    {
        RECT rc{};
        DWORD dwOptions = 0; // of its tracker; none: not shown
        SIZE tailleMax{INT_MAX, INT_MAX};
    };

    CEChampACadres(CElementSelection* pclParent, IObjetVivant* pclVivant);
    void InitialiseChamp(bool bNouveau) override;

    // Frames are numbered in the order in which the mouse tries them.
    virtual int nGetNbCadres() const { return 0; }
    virtual std::unique_ptr<CCadreTracker> pCreeCadre() const;
    virtual stCADRE stGetCadre(int) const { return {}; }
    virtual std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc); // dragged there; may be null
    int nIndiceCadre(const CCadreTracker* pclTracker) const;                        // -1 for any other

    RECT GetRectCorps() const; // what the caption leaves
    void EcritValeurs(std::initializer_list<std::pair<int, int>> tabValeurs);
    void AncreEnLargeurEtHauteur(); // it grows with its container

private:
    std::vector<std::unique_ptr<CCadreTracker>> m_tabCadres;
};
