#pragma once
// Hands a remote client's commands to the modules. The client is a script: what it asks and what it is told stay here.

#include "platform/host/interface/automation/remote_commands.h"

#include <memory>
#include <string>

class CComposantes;
class CModulesHote;

struct stDEMANDEDISTANTE
{
    WORD wCommande = 0;
    int nTypeObjet = 0;
    CXYString sCible;
    CXYString sParametres; // JSON; for a picture the file that it goes to
};

// The answer, then a line for each notification. False when no module knows the command, and when it has no picture.
bool bExecuteDistant(CModulesHote& clModules, const stDEMANDEDISTANTE& stDemande, std::string& sReponse);

std::unique_ptr<IObjetHote> pCreeNotificationDistante();
void DeclareJSON(CComposantes& clObjets);
