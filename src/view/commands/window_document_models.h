#pragma once
// What a window does about the templates that it follows, and a template about the windows that follow it.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CDocFenetre;
class CEBase;
class CTemplateBase;
class CVueFenetre;
enum class eEXECUTION;

// A new window begins as that template of the project, and follows it. False, and the user is told, when it can't.
bool bMajDepuisGabaritCreation(CDocFenetre& clDoc, const CXYString& sModele);
void OnInsererModele(CDocFenetre& clDoc);
void OnListeModeles(CDocFenetre& clDoc);
void OnMajFenetresAssociees(CDocFenetre& clDoc, bool bForce);
void OnImpactModele(CDocFenetre& clDoc);
void OnRetroModelisation(CDocFenetre& clDoc);
bool bRetroModelisationPossible(CDocFenetre& clDoc);
bool bPeutDevenirModele(CDocFenetre& clDoc);
void OnEnregistrerCommeModele(CDocFenetre& clDoc); // the document is closed afterwards

void OuvreDocumentModele(const CTemplateBase& clTemplate);

// May the window change as the program proposed? PERDU: the document was read again. The user has nothing to do again
// then, as he would after a change of his own.
eEXECUTION ePermetProposition(const CDocFenetre& clDoc);
// Offers to update a window that is behind its templates; unless asked to, not twice for the same change. True when the
// question was put.
bool bVerifieModelesAJour(CDocFenetre& clDoc, bool bToujours);
