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

    // ---- The drawer as it is shown; it follows its initial value
    bool bOuvert() const;
    void Ouvre(bool bOuvre);
    void FixeValeurApercu(const CAny& clValeur) override;
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // children in sight

    // ---- The band
    bool bACadreInterne() const override { return true; }
    bool bCadreInterneRedimensionnable() const override { return true; }
    RECT GetRectInterne() const override;
    void ModifieRectInterne(const RECT& rc) override; // sets the band's height, and only while the drawer is open

    CCadreTracker* pGetTrackerBande() const { return pGetCadre(0); } // null while it is closed
    void ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    int nGetNbCadres() const override { return 1; }
    std::unique_ptr<CCadreTracker> pCreeCadre(int nCadre) override;
    stCADRE stGetCadre(int nCadre) const override;
    std::unique_ptr<CFoncUtil> pCreeModifCadre(int nCadre, const RECT& rc) override;
};

// The room in a container for what lies at that height: below the band of an open drawer, nothing reaches into it.
void SortDeBande(const CElementSelection& clConteneur, LONG y, RECT& rcPlace);
