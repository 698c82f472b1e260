#pragma once
// A control that puts its cells one after the other, in a row or in a column. The live control says where they lie.

#include "elements/containers/panels/plane_container.h"

class CAgencementEd;
class CECelluleLayout;

class CEChampLayoutCommun : public CEChampConteneur
{
public:
    bool bColonne() const;
    bool bAligneFin() const; // the cells are gathered at the right, or at the bottom

    // ---- Cells
    CECelluleLayout* pGetCellule(int nIndice) const; // null outside
    CECelluleLayout* pAjouteCellule(int nIndice);    // an empty one, which the document doesn't know yet
    // With the room up to the next one; null for none.
    CECelluleLayout* pChercheCelluleSousPoint(POINT pt) const;
    std::vector<RECT> tabGetIntervalles() const; // between the cells, as far as they are seen
    // The change that makes the layout, or one of its cells, as long as what it holds; null when there is none to make.
    std::unique_ptr<CFoncUtil> pCreeModifAjusteTaille(CEBase& clElement) const;

    bool bGetRectClient(RECT& rc, int nOption = 0) const override; // what the cells leave
    RECT GetRectEnfants() const override;
    bool bGetTailleContenu(int& cx, int& cy) const override;
    int nGetMasqueCadreExterne() const override;
    bool bEcritPropElement(int nId, const CAny& clValeur) override;
    bool bEcritPropType(int nId, const CAny& clValeur) override;

    // ---- Working on all cells, also those that don't fit
    bool bModeEditionInterne() const override { return m_bEditionInterne; }
    void FixeModeEditionInterne(bool bEdition) override;

    // ---- Frames: its own, and those of the cells that are seen whole
    DWORD dwGetEtatTracker() const override;
    void DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI) override;
    void CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const override;
    bool bPositionneCurseur(CWnd* pclCalque, UINT nZoneTouchee, POINT ptOrigine, int nZoom) override;
    int nTestePoigneeElement(CWnd* pclCalque, POINT pt, int nOption, int nZoom) override;
    bool bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                      std::unique_ptr<CFoncUtil>& pclModif) override;

protected:
    using CEChampConteneur::CEChampConteneur;
    void InitialiseChamp(bool bNouveau) override;
    eListeVivante eGetListeEnfants() const override { return eListeVivante::CELLULES; }
    CECelluleLayout* pAjouteCelluleExistante(IObjetVivant* pclCellule, int nIndice);
    RECT GetRectVu() const { return m_bEditionInterne ? GetRectEnglobant() : GetRect(); }

private:
    std::vector<CEBase*> tabGetCellulesVisibles() const;

    bool m_bEditionInterne = false;
};
