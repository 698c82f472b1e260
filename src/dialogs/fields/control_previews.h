#pragma once
// Small pictures of the control that a dialog describes, drawn by the control itself. Each fills a placeholder of the
// dialog, and shows its subject as large as fits.

#include "base/containers/reference_counting.h"
#include "base/drawing/double_buffered_painting.h"
#include "platform/mfc/wnd.h"

// A control that can be shown in a preview. It answers WM_PRINTCLIENT.
class IObjetApercu
{
public:
    virtual void Detache() = 0; // another control takes its place
    virtual HWND hGetFenetre() = 0;
    virtual bool bAttache(HWND hHote, bool bHoteDonne) = 0; // not given: the preview itself is the host
    virtual void Redimensionne(int nLargeur, int nHauteur) = 0;
    virtual SIZE GetTaille() = 0; // at 100 %

protected:
    virtual ~IObjetApercu() = default;
};

class IMenuApercu
{
public:
    virtual SIZE GetTaille(HDC hDC) = 0;
    virtual void Dessine(HDC hDC, const RECT& rc) = 0;

protected:
    virtual ~IMenuApercu() = default;
};

class IListViewApercu : public IInterfaceAddRefRelease
{
public:
    virtual HWND hGetFenetre() = 0;
    virtual void GetRectangles(RECT& rcTout, RECT& rcPremiereCellule) = 0;
    virtual void DessineVignette(HDC hDC) = 0;
};

// How large, and where, something is shown.
struct stPLACEAPERCU
{
    int nZoom = 100;
    SIZE taille{};
    POINT ptDecalage{};
};
constexpr int ZOOM_ADAPTE = -1;     // the control takes the size of the preview
constexpr int ZOOM_AUTOMATIQUE = 0; // as large as fits, never larger than 100 %
// The display's scale makes 100 % another percentage.
stPLACEAPERCU stPlaceApercu(SIZE tailleClient, SIZE tailleObjet, int nZoomDemande, int nCentPourCent);

class CStaticAcceuil : public CStatic
{
public:
    // Flags: what of the control is drawn (PRF_CLIENT and its kin).
    CStaticAcceuil(UINT nOptionsImpression, int nZoom);

    // Without a host the control's window lives in the preview. Null: nothing is shown.
    bool bCree(IObjetApercu* pclObjet, HWND hHote, CWnd* pclParent);
    void Redimensionne(); // to the placeholder; redraws
    void LibereCache();   // what is kept between two paintings

    void FixeFond(COLORREF cl) { m_clFond = cl; }
    void FixeOpacite(int nPourCent) { m_nOpacite = nPourCent; }
    void FixeZoom(int nZoom) { m_nZoomDemande = nZoom; }
    int nGetZoom() const { return m_nZoom; } // of the last painting
    POINT ptDansObjet(POINT pt) const;       // from a point of the picture
    using PFNDESSIN = void (*)(CStaticAcceuil* pclStatic, void* pDonnee, CDC* pclDC);
    void FixeDessin(PFNDESSIN pfn, void* pDonnee) // after the control
    {
        m_pfnDessin = pfn;
        m_pDonneeDessin = pDonnee;
    }

    void OnPaint();
    DECLARE_MESSAGE_MAP()

protected:
    void Place(CDC* pclDC, const stPLACEAPERCU& stPlace);

    IObjetApercu* m_pclObjet = nullptr;
    COLORREF m_clFond;
    int m_nZoom;
    int m_nZoomDemande;
    POINT m_ptOrigine{};

private:
    void DessineObjet(CDC* pclDC, const RECT& rcClient);
    bool bDessineTranslucide(CDC* pclDC, const stPLACEAPERCU& stPlace);
    bool bRienDeVisible(CDC& clDC) const;

    UINT m_nOptionsImpression;
    int m_nOpacite = 100;
    STDCMemoire m_stCache;
    PFNDESSIN m_pfnDessin = nullptr;
    void* m_pDonneeDessin = nullptr;
};

class CStaticAcceuilMenu : public CStaticAcceuil
{
public:
    CStaticAcceuilMenu();
    bool bCree(IMenuApercu* pclMenu, CWnd* pclParent);

    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    IMenuApercu* m_pclMenu = nullptr;
};

// Enlarged until a cell can be read, with four numbered arrows: a cell's width and height, and the margins.
class CStaticAcceuilListView : public CStatic
{
public:
    bool bCree(IListViewApercu* pclListe, CWnd* pclParent);
    void Redimensionne();
    int nGetZoom() const { return m_nZoom; }

    void OnPaint();
    DECLARE_MESSAGE_MAP()

private:
    CTReference<IListViewApercu> m_clListe;
    int m_nZoom = 100;
};

void DessineCotesListView(CDC* pclDC, const RECT& rcTout, const RECT& rcCellule);
