#pragma once

#include "base/host/editor_interface.h"
#include "base/text/shared_text.h"
#include "platform/mfc/frame.h"

class CDocumentObjetKX;
class IEdDocumentObjet;

// The frame of a document, as the host sees it.
class IEdFrameObjet : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 2; }
    int nGetIdentifiantInterface() override { return 4; }

    // With one host reference. Null, with error 2, for a frame without a document.
    virtual IEdDocumentObjet* pGetDocument(int* pnErreur = nullptr) = 0;
    virtual void LitTitre(CString& sTitre) = 0; // the document's; unchanged without one
    // A picture of what the frame shows, for lists of windows. False: there is none.
    virtual bool bGetTailleApercu(SIZE& /*szTaille*/, int /*nGenre*/) { return false; }
    virtual bool bDessineApercu(HDC, int /*nGenre*/) { return false; }
};

// Shows an element that is open for editing. Its caption tells the element's version, whether it is modified and who
// else has it; the pointer on the caption shows the element's whole name.
class CFrameObjetKX : public CMDIChildWnd, public IEdFrameObjet
{
    DECLARE_DYNCREATE(CFrameObjetKX)
public:
    // Appends the caption of a document.
    virtual void FormateTitre(CDocumentObjetKX& clDoc, CXYString& sTitre);
    virtual bool bMarqueLectureSeule() { return true; } // whether the caption tells who has the element

    // The count keeps nothing alive: the frame lives as long as its window.
    virtual IEdFrameObjet* pGetInterface(int* pnErreur = nullptr);
    virtual int nAddRef() { return ++m_nReferences; }
    int nRelease() override { return --m_nReferences; }
    IEdDocumentObjet* pGetDocument(int* pnErreur = nullptr) override;
    void LitTitre(CString& sTitre) override;

    BOOL PreTranslateMessage(MSG* pMsg) override;
    BOOL LoadFrame(UINT nIdRessource, DWORD dwStyle, CWnd* pclParent, CCreateContext* pclContexte = nullptr) override;
    void ActivateFrame(int nCmdShow = -1) override;
    void OnUpdateFrameTitle(BOOL bAddToTitle) override;

    int OnCreate(CREATESTRUCTW* pstCreation);
    void OnDestroy();
    void OnSize(UINT nType, int cx, int cy);
    void OnMDIActivate(BOOL bActive, CWnd* pclActivee, CWnd* pclDesactivee);
    BOOL OnTexteBulle(UINT nId, NMHDR* pstNotification, LRESULT* plResultat);
    DECLARE_MESSAGE_MAP()

private:
    CDocumentObjetKX* pGetDocumentObjet();
    RECT rcLegende(int nLargeur) const;

    CToolTipCtrl m_clBulle; // over the caption
    int m_nReferences = 0;
};
