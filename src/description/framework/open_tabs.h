#pragma once
// The modeless description tabs that are open on the documents. While one is open, undo stops where it was opened; it
// closes with its document, and when its element leaves the window.

#include "platform/windows/user.h"

#include <memory>
#include <vector>

class CDocFenetre;
class CEBase;
class CFOngletBase;

// Checks that the element may be described now, and makes its tab. Null when it may not: the user has been told.
std::unique_ptr<CFOngletBase> pCreeOngletDescription(CDocFenetre& clDoc, CEBase& clElement);
bool bRefuseDescriptionProduit(const char16_t* pszNom); // tells why; developers may go on

void EnregistreOngletNonModal(CDocFenetre& clDoc, CFOngletBase& clOnglet);
void RetireOngletNonModal(CFOngletBase& clOnglet);   // nothing for one that isn't open
std::vector<CFOngletBase*> tabGetOngletsNonModaux(); // of all documents, the oldest first

CFOngletBase* pChercheOngletNonModal(const CEBase* pclElement);
bool bOngletOuvertSurDescendant(const CEBase& clElement);
bool bOngletOuvertSurAncetre(const CEBase& clElement);
bool bPreTraiteMessageOnglets(CDocFenetre& clDoc, MSG& stMessage); // true when a tab took it
void FermeOngletsNonModaux(CDocFenetre& clDoc);                    // nothing is applied

// Has a tab's window run an action; the number is found in its variable glParamUser.
void EnvoieActionOnglet(HWND hOnglet, const char16_t* pszAction, int nParametre = 0);
void PosteActionOnglet(HWND hOnglet, const char16_t* pszAction); // the text must last
