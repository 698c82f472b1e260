#pragma once
// The style sheet of the generated template: the master's, with each style made anew.

#include "base/containers/reference_counting.h"
#include "templates/generation/generation_state.h"

class CEBase;
class CGabaritFile;
struct CGabaritChamp;

// A copy of the master's at that path. Null, and the run is given up, when the master can't be read.
CTReference<CGabaritFile> pOuvreFeuilleStyle(stETATGENERATION& st, const CXYString& sChemin);
void GenereStyles(stETATGENERATION& st, CGabaritFile& clFeuille);
bool EnregistreFeuilleStyle(stETATGENERATION& st, CGabaritFile& clFeuille); // under the template's identifier
void EcritIniGabaritUtilisateur(const stETATGENERATION& st);                // the template isn't the product's own

// ---- Adding the styles of another sheet, which lies beside the master
bool bVerifieSourcesFusion(const CXYString& sMaitre, HWND hParent); // tells what is missing
void FusionneFeuilleStyle(stETATGENERATION& st, CGabaritFile& clFeuille);

// ---- One style
void GenereStyleElement(stETATGENERATION& st, CGabaritFile& clFeuille, CGabaritChamp& clStyle, bool bSurcharge);
void AdapteTailleChampPlateforme(stETATGENERATION& st, CEBase& clElement, const CGabaritChamp& clStyle);
void AjusteTailleBoutonImage(CEBase& clElement);
void GenereStyleActionBar(stETATGENERATION& st, CGabaritChamp& clStyle);
