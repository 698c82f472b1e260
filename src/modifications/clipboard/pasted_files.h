#pragma once
// What pasted controls and windows need from where they come: files travel with them, styles of a project don't.

#include "base/text/shared_text.h"

class CEBase;
class CObjetFenetre;
class IKXGroup;

// What follows the element's entry in the group and isn't in the folder yet is written there, and the element names it
// there. Nothing without a folder. A file that has the name, and is another one, stays. What belongs to the templates
// of the program may be used where it is.
void CopieFichiersColles(CEBase& clElement, const IKXGroup& clGroupe, int nEntree, const CXYString& sRepertoire,
                         bool bSaufGabarits = false);

// The folder for them; empty in a window that has neither a file nor a project.
CXYString sGetRepertoireFichiers(CObjetFenetre& clObjet);
// As a control of that window keeps the name of a file that was pasted or dropped.
CXYString sCheminColle(CObjetFenetre& clObjet, const CXYString& sFichier);

// The styles of the project that the group comes from are missing in others: there the element, and what is in it, keep
// the looks that these gave them.
void QuitteStylesOrigine(CEBase& clElement, const IKXGroup& clGroupe);

// What came with a window that was read from the group: files go into the folder of its project, queries into itself.
void ColleDependancesFenetre(CObjetFenetre& clObjet, const IKXGroup& clGroupe, int nEntree);
