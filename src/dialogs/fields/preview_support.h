#pragma once
// Takes a control of a dialog over and paints a picture into it, frame after frame when it has several.

#include "base/containers/reference_counting.h"
#include "base/drawing/image_styles.h"
#include "platform/mfc/wnd.h"

class IImagePeinture;

// What such a control shows.
class IApercuAnime : public IInterfaceAddRefRelease
{
public:
    virtual IStyleImage& clGetStyle() = 0;
    virtual void Dessine(HDC hDC, const RECT& rc) = 0;
    virtual void PrepareAnimation(int nIntervalle) = 0; // in milliseconds
    virtual void Demarre(HWND hWnd, UINT_PTR nMinuterie) = 0;
    virtual void Avance(HWND hWnd) = 0; // at a tick of that timer
    virtual void Arrete() = 0;
};
// The frames stand side by side, and below each other. It is made smaller where it doesn't fit, never larger.
CTReference<IApercuAnime> pCreeApercuImage(IImagePeinture& clImage, int nColonnes = 1, int nLignes = 1);

class CWndSupportSimpleApercu : public CWnd
{
public:
    ~CWndSupportSimpleApercu() override { FixeApercu(nullptr); }

    void FixeApercu(const CTReference<IApercuAnime>& clApercu); // null: nothing is shown

    void OnPaint();
    void OnTimer(UINT_PTR nMinuterie);
    DECLARE_MESSAGE_MAP()

private:
    CTReference<IApercuAnime> m_pApercu;
};
