#pragma once

#include "platform/windows/types.h"

class CFrameWnd;
class CMDIChildWnd;
class CMenu;

// The document frames inside the host's main window.
class ICadresHote
{
public:
    virtual CMDIChildWnd* pGetCadreActif() = 0; // null without a document
    virtual void ActiveCadre(CFrameWnd* pclCadre) = 0;
    virtual HWND hGetZoneDocuments() = 0; // the area that holds the frames
    virtual bool bCadresMaximises() = 0;
    virtual void AfficheStatut(int nVolet, LPCWSTR pszTexte) = 0; // a pane of the status line, counted from 0
    virtual void PrendMenu(CMenu& /*clMenu*/) {} // of a kind of documents, loaded now: the host adds its own commands

protected:
    virtual ~ICadresHote() = default;
};
