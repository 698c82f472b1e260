#pragma once
// A cell of a layout control. The layout decides its place and its life.

#include "elements/base/container_element.h"

class CECelluleLayoutCommon : public CTElementConteneur<CEBase>
{
public:
    CECelluleLayoutCommon(CElementSelection* pclParent, IObjetVivant* pclCellule); // takes a reference
    ~CECelluleLayoutCommon() override;

    IObjetVivant* pGetObjetAssocie() const override { return m_pclCellule; }
    bool bGetRectClient(RECT& rc, int nOption = 0) const override;
    void ModifieRect(const RECT& rc) override; // the tracker, and the children
    void AppliquePosition(bool bTransmet) override;

    CXYString sGetNom() const override { return pGetParent()->sGetNom(); }
    CXYString sGetNomChemin() const override { return {}; } // no place in dotted names
    bool bEtatActif(DWORD dwMasque) const override;

    std::unique_ptr<CCadreTracker> pCreeTrackerCadre() override;
    DWORD dwGetEtatTracker() const override; // by how the parent arranges and aligns its cells
    void ActualiseTracker();                 // after the parent arranges or aligns them otherwise

private:
    IObjetVivant* m_pclCellule;
};

// The window editor's cell.
class CECelluleLayout : public CECelluleLayoutCommon
{
public:
    using CECelluleLayoutCommon::CECelluleLayoutCommon;

    static constexpr int TYPE = 127;
    int nGetTypeElement() const override { return TYPE; }
    CElementSelection* pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const override; // on the plane shown

    // Width and height of a cell are what it asks for; of the two, the layout takes the one that goes its way.
    int nGetProprieteEtendue() const;
    RECT rcGetContenu() const; // where the cell's controls lie in it
    // Of a row that becomes a column, or back: its controls keep their distance to those before and behind them.
    int nGetEtendueTournee(bool bColonne) const;
    bool LitPropBase(int nId, CAny& clValeur) const override;
    bool bEcritPropBase(int nId, const CAny& clValeur) override;
    void ModifieRect(const RECT& rc) override; // changes the size that goes the layout's way
    void TransmetAncrage(int dx, int dy);      // the layout grew by that much
    RECT GetRect() const override;
    HWND pGetHwnd(const CEBase* pclEnfant = nullptr) const override;
};
