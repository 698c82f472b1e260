#pragma once

#include "base/text/shared_text.h"

// The text of this command stands in the first pane while there is nothing else to say.
constexpr UINT STATUT_REPOS = 0xE001;
// The text of this command names the language shown, in a document with several.
constexpr UINT STATUT_LANGUE = 0xE002;

// The host's main window has it: what the pane of a command says in the status line, or what the user has just typed
// there when that command is sent.
class IStatutSaisi
{
public:
    virtual CXYString sGetValeurStatut(UINT nCommande) = 0; // empty without such a pane

protected:
    virtual ~IStatutSaisi() = default;
};
