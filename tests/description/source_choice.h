#pragma once

#include "platform/language/dialogs/dialog_driver.h"

// A person clicks a source button, and chooses that branch in its dialog.
inline void ChoisitSource(CFenetrePilotee& cl, const std::u16string& sBouton, const std::u16string& sBranche)
{
    AttendDialogue(u"SelRubVarProcParametres", [&](CFenetrePilotee& f) {
        for (std::size_t n = 0; (n = sBranche.find(u'\t', n + 1)) != sBranche.npos;)
            f.Deplie(u"TVANALYSE", sBranche.substr(0, n));
        f.Choisit(u"TVANALYSE", sBranche);
        f.Clique(u"BTN_OK");
    });
    cl.Clique(sBouton + u".BtnSourceRubVarProc");
}
