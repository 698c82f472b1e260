#pragma once
// What the commands of a window document have in common, from menus and from scripts.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CCmdUI;
class CDocFenetre;
class CObjetFenetre;
class CEFenetre;
class IKXGroup;
class IPiloteCommande;
struct CNomEdition;

void SignaleIndisponible(); // tells the user that this version can't do what he asked for

// An item leaves its menu, with the separator above it if asked; elsewhere it is disabled.
void RetireCommande(CCmdUI& clCommande, bool bAvecSeparateur);

// The user chooses a control template; an instance is made at once, or held by the mouse.
void InsereModeleChamps(CDocFenetre& clDoc, UINT nCommande);

bool bPlateformeAvecActionBar(const CObjetFenetre& clObjet);
// Saves the window and has it run. False when nobody runs it.
bool bTesteFenetre(CDocFenetre& clDoc);

// What happens to the copy leaves the window alone. Null when it can't be made.
CTReference<CObjetFenetre> pCopieFenetre(CDocFenetre& clDoc);
// The files that the window names are copied to the folder, and named there.
void EmporteDependances(CObjetFenetre& clObjet, const CXYString& sRepertoire);
CXYString sGetGabaritAssocie(const CDocFenetre& clDoc); // the template's name; empty without
bool bSuitModele(const CObjetFenetre& clObjet);         // the window was built on a pattern

// The item that the first three parameters name: dictionary, category, item. Null when there is none.
std::unique_ptr<IKXGroup> pLitElementDico(IPiloteCommande& clCommande);
