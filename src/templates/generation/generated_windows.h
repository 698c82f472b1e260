#pragma once
// The windows that come with a generated template: the blank one, of which its sheet keeps the looks, those of the
// product, and the example that lists show.

#include "templates/generation/generation_state.h"

class CDocFenetre;
class CGabaritFile;

void FixeIdentifiantGabaritListe(const stETATGENERATION& st, CGabaritFile& clFeuille); // windows know it by that

// ---- Steps of the run
void EnregistreFenetreVierge(stETATGENERATION& st, CGabaritFile& clFeuille);
void AppliqueGabaritFenetresPredefinies(stETATGENERATION& st, CGabaritFile& clFeuille);
void GenereFenetreExemple(stETATGENERATION& st, CGabaritFile& clFeuille); // with its pictures, in French and in English

// ---- One window
constexpr DWORD FENETRE_LISTEE = 1;  // among the generated files
constexpr DWORD FENETRE_MODELES = 2; // takes the window templates of the source folder
constexpr DWORD FENETRE_MARGES = 4;  // the window's controls make room for the margins of its templates
DWORD nDrapeauxFenetre(const CXYString& sFichier);
CXYString sNomFenetreGeneree(const stETATGENERATION& st, const CXYString& sFichier);
CXYString sRepertoireFenetreGeneree(const stETATGENERATION& st, const CXYString& sFichier); // makes the folder

void AppliqueGabaritFenetrePredefinie(stETATGENERATION& st, const CXYString& sSource, CGabaritFile& clFeuille);
// The window's pictures are the template's then, and lie beside it.
void AppliqueGabaritFenetre(stETATGENERATION& st, CDocFenetre& clDoc, const CXYString& sChemin,
                            const CXYString& sSource, DWORD dwDrapeaux);
void ReappliqueGabaritsChamps(CDocFenetre& clDoc, CGabaritFile& clFeuille); // only controls that follow the master
void ReappliqueModelesFenetre(stETATGENERATION& st, CDocFenetre& clDoc, DWORD dwDrapeaux);
bool bFenetresDetourees(stETATGENERATION& st); // the template's windows are cut out along their background
