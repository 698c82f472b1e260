#pragma once
// Styles are dragged out of a sheet's document, and data dropped into it become styles.

#include "editing/transfer/data_sources.h"

#include <memory>

class CCalquePoignee;
class CDocFenetre;
class CGabaritFile;

class COleGabaritDataSource final : public COleChampDataSource
{
public:
    COleGabaritDataSource(const CObjetFenetre* pclObjet, std::span<CEBase* const> tabChamps, POINT ptPrise,
                          bool bGlisser, const CGabaritFile& clFeuille)
        : COleChampDataSource(pclObjet, tabChamps, ptPrise, bGlisser), m_clFeuille(clFeuille)
    {
    }

protected:
    CXYString sGetNomGabarit() const override;

private:
    const CGabaritFile& m_clFeuille;
};

// What the drop target asks of the view over which it lies. Points are in the edited window.
class IVueDepotGabarit
{
public:
    virtual CView& clGetVue() = 0;
    virtual CDocFenetre* pGetDocFenetre() const = 0; // null without a window
    virtual CCalquePoignee* pGetCalqueSelection() const = 0;
    virtual POINT ptFenetre(POINT ptEcran) const = 0; // from the view's client area
    virtual int nGetZoom() const = 0;
    // Into the control at the point, when it is a container.
    virtual bool bDepose(CEBase* pclParent, COleDataObject& clDonnees, POINT pt, UINT nFormat) = 0;
    virtual void DeplaceSelectionVue(int dx, int dy, CEBase* pclParent) = 0;

protected:
    virtual ~IVueDepotGabarit() = default;
};

class CGabaritDropTarget final : public COleDropTarget
{
public:
    explicit CGabaritDropTarget(IVueDepotGabarit& clVue);
    ~CGabaritDropTarget() override;

    DROPEFFECT OnDragEnter(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point) override;
    DROPEFFECT OnDragOver(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point) override;
    DROPEFFECT OnDropEx(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT dropList,
                        POINT point) override;
    void OnDragLeave(CWnd* pWnd) override;

    static bool bFormatConnu(COleDataObject& clDonnees); // something that a sheet can take

    static constexpr UINT_PTR TIMER_SURVOL = 0x6000; // of the view's: a pane over which the mouse rests opens
    void OnTimerSurvol();

    // The commands of the menu that ends a drag with the right button.
    bool bOffre(UINT nCommande) const;
    void Choisit(UINT nCommande);

private:
    struct stGLISSER;

    void Termine();
    void Survole(POINT pt);
    void FixeCible(CEBase* pclCible);
    void RedessineVue();
    DWORD dwGetPermis() const;
    void MajRetour(POINT pt);
    void InvalideRetour() const;
    void Dessine(CDC& clDC);
    void AfficheEtat(DROPEFFECT dwEffet) const;
    DROPEFFECT nMenuDepot(DROPEFFECT dwDefaut, POINT pt);
    void DeplaceDansVue(POINT pt);

    IVueDepotGabarit& m_clVue;
    std::unique_ptr<stGLISSER> m_pst; // null while nothing that it takes is over the view
};
