#pragma once

#include "elements/base/reserved_block_control.h"

// A line between two controls of its container, which it names. It lies where they put it; only one that joins nothing
// has a place of its own.
class CEChampLienGraphique : public CEChampReserve
{
public:
    static constexpr int TYPE = 118;

    explicit CEChampLienGraphique(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // ---- Controls and their links
    static bool bPeutEtreRelie(const CEBase& clElement);
    static bool bLienRelie(const CEBase& clElement); // the link lies where its controls put it; else it has a place
    static bool bEstRelie(const CEBase& clElement);
    // The next two append the links beside the elements that aren't among them, and say whether there are any: links
    // with all their ends among them, and links with one at least.
    static bool bLiensInternes(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabLiens);
    static bool bLiensTouches(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabLiens);
    static void SuitRenommage(CEBase& clElement, const CXYString& sNom); // just before the element takes that name

    bool LitPropEtendue(int nId, CAny& clValeur) const override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void SauveProprietesConservees(CKXBuffer& clBuffer) const override;
    void RestaureProprietesConservees(CKXBuffer& clBuffer) override;

    int nGetPoints(std::vector<POINT>& tabPoints) const; // in pixels of the edited window
    bool bPointDans(POINT pt) const override;
    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool) override { MajRectLien(); }

    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override { return 1; }
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    bool bGetRectTracker(RECT& rc, int nZoom) const override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;

protected:
    void InitialiseChamp(bool bNouveau) override;

private:
    void MajRectLien() const; // the frame learns where the line is now
};
