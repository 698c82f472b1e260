#pragma once
// For which data of the project a window is made; the editor makes it.

#include "platform/host/interface/project/window_plan.h"

// Asks for the files, the items and the name. False when the user gives up, or there is no data.
bool bDemandeGeneration(stPLANFENETRE& st, HWND hParent);
// Buttons and what else the window says. Those of a table lead to the forms of that model.
void FixeTextesGeneration(stPLANFENETRE& st, const stMODELERAD* pstFiche);
void ChoisitPremierFichier(stPLANFENETRE& st, IAnalyseGenerique& clAnalyse);      // with those that are linked to it
CXYString sNomPropose(const stMODELERAD& stModele, IFichierGenerique& clFichier); // of a window for that file

// Files that are linked to this one, those that depend on it first.
std::vector<CTReference<IFichierGenerique>> tabGetFichiersLies(IAnalyseGenerique& clAnalyse,
                                                               IFichierGenerique& clFichier);
// The items that a window shows: a composite key only repeats its parts.
std::vector<stRUBRIQUEPLAN> tabGetRubriquesFiche(IFichierGenerique& clFichier);
IAnalyseGenerique* pGetAnalyseProjet(); // null without one that can be used
