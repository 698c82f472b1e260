#pragma once

#include "platform/mfc/doc.h"
#include "platform/mfc/ole.h"

#include <vector>

// A small drawing program on the framework: shapes in a scrolled view, with zoom, undo, clipboard
// and files.

struct stFORME
{
    RECT rc;
    COLORREF nCouleur;
    bool bEllipse;
    bool operator==(const stFORME&) const = default;
};
using CFormes = std::vector<stFORME>;

enum : UINT
{
    ID_ZOOM_50 = 40001,
    ID_ZOOM_100,
    ID_ZOOM_200,
    ID_AJOUTE_RECTANGLE,
    ID_AJOUTE_ELLIPSE,
};

// Formes as bytes, for files and clipboard. Reading answers false for anything that isn't whole.
std::vector<BYTE> tabEcritFormes(const CFormes& tabFormes);
bool bLitFormes(const BYTE* pOctets, size_t nTaille, CFormes& tabFormes);

class CDocExemple : public CDocument
{
    DECLARE_DYNCREATE(CDocExemple)
public:
    const CFormes& tabFormes() const { return m_tabFormes; }
    void Modifie(CFormes tabFormes); // undoable

    void DeleteContents() override;
    BOOL OnOpenDocument(LPCWSTR lpszPathName) override;
    BOOL OnSaveDocument(LPCWSTR lpszPathName) override;

    void OnAnnule();
    void OnRefait();
    void OnUpdateAnnule(CCmdUI* pCmdUI) { pCmdUI->Enable(!m_tabAvant.empty()); }
    void OnUpdateRefait(CCmdUI* pCmdUI) { pCmdUI->Enable(!m_tabApres.empty()); }
    DECLARE_MESSAGE_MAP()

private:
    void Echange(std::vector<CFormes>& tabDe, std::vector<CFormes>& tabVers);

    CFormes m_tabFormes;
    std::vector<CFormes> m_tabAvant, m_tabApres; // the states before and after this one
};

class CVueExemple : public CScrollView
{
    DECLARE_DYNCREATE(CVueExemple)
public:
    CDocExemple* pDoc() const { return static_cast<CDocExemple*>(GetDocument()); }
    int nZoom() const { return m_nZoom; }
    int nSelection() const { return m_nSelection; } // -1: none

    void OnPrepareDC(CDC* pDC, void* pInfo = nullptr) override;
    void OnDraw(CDC* pDC) override;
    void OnUpdate(CView* pSender, LPARAM lHint, CObject* pHint) override;

    void OnLButtonDown(UINT nFlags, POINT point);
    BOOL OnSetCursor(CWnd* pWnd, UINT nHitTest, UINT message);
    void OnZoom(UINT nID);
    void OnUpdateZoom(CCmdUI* pCmdUI);
    void OnAjoute(UINT nID);
    void OnCopie();
    void OnColle();
    void OnEfface();
    void OnUpdateSelection(CCmdUI* pCmdUI) { pCmdUI->Enable(m_nSelection >= 0); }
    void OnUpdateColle(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    RECT rcEcran(const RECT& rc) const; // in the client area, at this zoom and position
    RECT rcDocument(const RECT& rc) const;
    CRectTracker clCadre() const;
    void Selectionne(int nForme);

    int m_nZoom = 100;
    int m_nSelection = -1;
};

class CFenetreExemple : public CMDIFrameWnd
{
    DECLARE_DYNCREATE(CFenetreExemple)
};

class CAppExemple : public CWinApp
{
    DECLARE_DYNAMIC(CAppExemple)
public:
    CAppExemple() : CWinApp(u"Exemple") {}
    BOOL InitInstance() override; // opens the main window, and an empty drawing

    CDocExemple* pDocActif() const;
    CVueExemple* pVueActive() const;
    DECLARE_MESSAGE_MAP()
};
