#pragma once
// A stack of lines, which are its only children and hold the controls. It is as high as they are together.

#include "elements/base/control_element.h"
#include "elements/containers/panels/multi_line_zone_row.h"

class CEChampZoneMultiligne final : public CTElementConteneur<CTAvecBlocReserve<CEChamp>>
{
public:
    static constexpr int TYPE = 97;

    explicit CEChampZoneMultiligne(CElementSelection* pclParent, IObjetVivant* pclVivant = nullptr);
    int nGetTypeElement() const override { return TYPE; }

    // ---- Lines. New ones are as high as the zone wants its lines.
    bool bAccepteEnfantType(int nType) const override { return nType == CELigneZoneMultiligne::TYPE; }
    CELigneZoneMultiligne& pAjouteLigne(int nPosition); // -1: the end
    void AjouteLignes(int nNb);
    void EchangeLignes(int i, int j);
    int DeplaceEnfant(CElementSelection* pclEnfant, int nIndice) override;

    // ---- Geometry
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    void CorrigeRect(RECT& rc) const override;
    void ModifieRect(const RECT& rc) override;
    void AppliquePosition(bool bTransmet) override;
    void ReappliqueStyle() override;

    // ---- The frames of the lines come before its own
    DWORD dwGetEtatTracker() const override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

    // ---- Values
    void InitialiseNouvelElement() override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    void MajEtatCommandes(CContexteEtatCommandes& clContexte) override;

private:
    void InitialiseChamp(bool bNouveau) override;
    void ReconstruitSousElements() override;
    void OnFilsAjoute(CEBase* pclFils, int nIndice) override;
    void OnFilsRetire(CEBase* pclFils, int nIndice) override;
};

// Null for any other element.
inline CEChampZoneMultiligne* pCastCEChampZoneMultiligne(CEBase* pclElement)
{
    return dynamic_cast<CEChampZoneMultiligne*>(pclElement);
}
