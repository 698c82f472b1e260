#pragma once

#include "platform/windows/user/window.h"

// The part of a top-level window that the screen knows: it shows the surface and hands on input.
class CToile : public QWidget
{
public:
    CToile(const CFenetre& fen, std::shared_ptr<CSurface> pSurface);
    ~CToile() override;
    QPoint ptEcran() const;   // of the window's corner
    void SuitCurseur() const; // where no move tells of it: it went onto a field, or left the program
    void Place(const QRect& rc);

protected:
    void paintEvent(QPaintEvent* pEvt) override;
    bool event(QEvent* pEvt) override;
    void closeEvent(QCloseEvent* pEvt) override;
    bool focusNextPrevChild(bool) override { return false; } // Tab is a key like any other

private:
    void Depose(QDropEvent& evt);

    HWND m_hWnd;
    std::shared_ptr<CSurface> m_pSurface;
    QRect m_rcPosee; // the last place that the program gave it
};
