#pragma once
// A line of a multi-line zone: as wide as the zone, with a height and controls of its own.

#include "elements/base/container_element.h"
#include "elements/base/live_part_element.h"
#include "elements/base/reserved_block.h"

class CELigneZoneMultiligne final : public CTElementConteneur<CTAvecBlocReserve<CEPartieVivante>>
{
public:
    static constexpr int TYPE = 98;

    // Around a live line its controls come with it; without one it is a new line.
    CELigneZoneMultiligne(CEBase& clZone, IObjetVivant* pclLigne);
    int nGetTypeElement() const override { return TYPE; }
    using CTElementConteneur::pCastCELigneZoneMultiligne;
    CELigneZoneMultiligne* pCastCELigneZoneMultiligne() override { return this; }

    // Stands for another live line, which gets the controls that the element has.
    void RemplaceLigne(IObjetVivant& clLigne);
    bool bAccepteEnfantType(int nType) const override;

    CXYString sGetNom() const override { return pGetParent()->sGetNom(); }
    CXYString sGetNomChemin() const override { return {}; }
    void DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe) override; // only its controls
    HWND pGetHwnd(const CEBase* = nullptr) const override { return pGetParentBase()->pGetHwnd(this); }
    void Dessine(CDC* pclDC, DWORD dwOptions) override;

    // ---- Geometry. Only its height is its own.
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void ModifieRect(const RECT&) override { AppliquePosition(false); }
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;

    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;
    std::unique_ptr<CFoncUtil> pCreeModifPosTaille(const RECT& rc, bool bContenu) override;
};
