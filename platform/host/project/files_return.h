#pragma once

#include "base/text/shared_text.h"

#include <span>
#include <vector>

class CApplicationHote;
class CDepotSources;
class CDocument;
class CEnvironnementHote;
class CXError;

// Documents on these files get, or lose, the right to write them. True when one was opened again, as it showed another
// version, or closed. The project's styles are read again if their sheet is among them.
bool bRelitDocuments(std::span<const CXYString> tabChemins);

// Documents that show the file let go of it, as another version may take its place. False: changes can't be saved.
bool bLibereDocuments(const CXYString& sChemin);

// A document on this file has changes that the user hasn't saved.
bool bNonEnregistre(const CXYString& sChemin);

// Documents on the file close, once the user has saved his changes or given them up. False: he goes on with them.
bool bFermeDocumentsDe(const CXYString& sChemin);

// Before a tool changes an element that nobody has open: one of the repository is checked out, in its latest version.
// False: the error says why it has to stay as it is.
bool bPrendFichier(CApplicationHote& clHote, const CXYString& sChemin, CXError& clErreur);

// Hands the files that were checked out in to the project's repository, once the user agrees, and lists what became of
// each.
void RendFichiersExtraits(CApplicationHote& clHote);

// What the others did to the project's files since: open documents follow. Who asks reads also that there is nothing.
void PrendNouveautesDepot(CApplicationHote& clHote, bool bDemande = true);

// Gives up what the user changed in a file that he has checked out, once he agrees.
void ReprendDuDepot(CApplicationHote& clHote, CDocument& clDoc);

// The sheet of the project's styles, and the window that shows them as samples.
CXYString sGetFeuilleDeExemple(const CXYString& sChemin); // the style sheet of a sample; empty for other files
std::vector<CXYString> tabGetFichiersStyles(CEnvironnementHote& clEnvironnement);

void SignaleDepotAbsent(CApplicationHote& clHote); // if it is, and the project has one
void SignaleComposantsAbsents(CApplicationHote& clHote);
// Before a change that reaches other elements: they are as everybody has them by now.
void ActualiseElements(CApplicationHote& clHote);
// Before an element goes for everybody: the others may use it. False when it has gone already.
bool bEncoreLaPourTous(CApplicationHote& clHote, const CXYString& sElement);
// What had to follow a change, and wasn't checked out before, is everybody's again at once.
void RendSuivis(const CDepotSources& clDepot, std::span<const CXYString> tabAvant);
void SuitRenommes(CApplicationHote& clHote);      // what was renamed, in windows of those who did not know
void SignaleNouveautes(CApplicationHote& clHote); // of a project that has just been opened, if there are any
