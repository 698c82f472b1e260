#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <vector>

// A text that windows keep for each of their languages.
struct stTEXTELANGUE
{
    int nLangue = 0;
    CXYString sLangue; // the language's name
    CXYString sTexte;
};

// What is typed, and where.
struct stEDITIONENPLACE
{
    HWND hVue = nullptr; // shows the field, and is told how it ends
    UINT nMsgValide = 0, nMsgAnnule = 0;
    RECT rc{}; // in its client area
    LOGFONTW stPolice{};
    int nAlignement = 0; // 0 left, 1 centred, 2 right
    bool bMultiligne = false;
    bool bRTF = false;
    CXYString sTexte;
    std::vector<stTEXTELANGUE> tabLangues; // the user can go from one to the next; empty: there is only sTexte
    int nLangue = 0;                       // the one to begin with
};

// A field over a text of the edited window, in which that text is changed. Enter, or a click elsewhere, accepts it;
// Escape leaves it. One at a time.
class IEditeurTexteEnPlace : public IObjetHote
{
public:
    virtual HWND hEdite(const stEDITIONENPLACE& st) = 0;              // null when no field can be shown
    virtual CXYString sGetTexte() = 0;                                // as it stands
    virtual std::vector<stTEXTELANGUE> tabGetChanges() { return {}; } // the languages whose text is another one now
    virtual void Ferme() = 0;                                         // tells nobody
};
