#pragma once

#include "platform/language/dialogs/dialog_driver.h"

// Texts joined by tabs; each branch is opened on the way.
inline void ChoisitBranche(CFenetrePilotee& f, const std::u16string& sArbre, const std::u16string& sBranche)
{
    for (std::size_t n = 0; (n = sBranche.find(u'\t', n + 1)) != sBranche.npos;)
        f.Deplie(sArbre, sBranche.substr(0, n));
    f.Choisit(sArbre, sBranche);
}

// A person clicks a source button, and chooses that branch in its dialog.
inline void ChoisitSource(CFenetrePilotee& cl, const std::u16string& sBouton, const std::u16string& sBranche)
{
    AttendDialogue(u"SelRubVarProcParametres", [&](CFenetrePilotee& f) {
        ChoisitBranche(f, u"TVANALYSE", sBranche);
        f.Clique(u"BTN_OK");
    });
    cl.Clique(sBouton + u".BtnSourceRubVarProc");
}

// The same in the popup of a combo.
inline void ChoisitLiaison(CFenetrePilotee& cl, const std::u16string& sCombo, const std::u16string& sBranche,
                           const std::u16string& sPopup = u"PopupElementLiaison")
{
    AttendDialogue(sPopup, [&](CFenetrePilotee& f) {
        ChoisitBranche(f, u"TV_VARIABLES", sBranche);
        f.Clique(u"BTN_SelectVariable");
    });
    cl.Clique(sCombo);
}
