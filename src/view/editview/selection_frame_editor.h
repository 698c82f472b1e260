#pragma once

#include "platform/windows/user.h"

#include <memory>

class CFCtxSelection;
class CFEditInPlaceCadre;
class CVueFenetre;

// A view's way to the in-place frame editor: a button beside the selected control, for as long as the Alt key is held.
// The editor closes when the user turns to anything else in the view, and its result is then one undoable change.
class CEditionCadreVue
{
public:
    explicit CEditionCadreVue(CVueFenetre& clVue);
    ~CEditionCadreVue();

    void OuvreEditeurCadre();
    void FermeEditeurCadre();
    void SuitSelection();
    void SuitMessage(const MSG& stMessage); // a message that the view is about to get
    void Replace();
    void CachePopup(); // until Alt is let go: the arrow keys need it too

private:
    bool bCadreEditable() const;
    void MajPopupContextuel();
    void OnFermetureEditeurCadre();

    CVueFenetre& m_clVue;
    std::unique_ptr<CFCtxSelection> m_pclPopup; // popup and editor are made once they are needed
    std::unique_ptr<CFEditInPlaceCadre> m_pclEditeur;
    bool m_bOuvert = false;
    bool m_bPopupCache = false;
};
