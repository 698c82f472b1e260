#pragma once
// Where the templates that the user generates are remembered, and what the program brings to begin one.

#include "base/text/shared_text.h"

#include <vector>

class CXError;
struct stPARAMETRESGENERATION;

struct stGABARITGENERE
{
    CXYString sVersion, sNom;
    CXYString sParametres; // path of its parameter file
};
CXYString sVersionCourte(const stPARAMETRESGENERATION& st); // of the product, as the list shows it: "25" for 250
CXYString sCheminListeGabarits();                           // makes the list's folder
// Templates whose parameter file is still there, each once.
std::vector<stGABARITGENERE> tabLitListeGabarits();
bool bEcritListeGabarits(const std::vector<stGABARITGENERE>& tab, CXError& clErreur);

void SupprimeThumbsDb(const CXYString& sDossier); // what a file manager left among the pictures of a tree

// Empty when the host brings no templates.
CXYString sCheminMaitreParDefaut();     // style sheet
CXYString sCheminParametresProduit();   // of the template that new ones begin as
CXYString sRepertoireSourcesLivrees();  // of the source folders of the templates that ship
CXYString sRepertoireGabaritsProduit(); // where templates go unless the user says otherwise

// Copies the pictures that the program brings into the template's source folder, and writes its parameter file there.
// The colours stay; the template has the name and source folder given. False when the program brings none (the error
// is then empty), or something can't be written; the settings are as before.
bool bCreeGabaritDepuisProduit(stPARAMETRESGENERATION& st, const CXYString& sNom, const CXYString& sSource,
                               HWND hParent, CXError& clErreur);
