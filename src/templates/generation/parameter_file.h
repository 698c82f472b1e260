#pragma once
// The file beside a template's pictures that keeps what the template was generated from.

#include "platform/host/interface/tools/xml_document.h"
#include "templates/generation/generation_settings.h"

#include <functional>

constexpr const char16_t* EXTENSION_PARAMETRES = u".kmg";

IGestionnaireXML* pGetComposantXML(); // null when the host has none

// In the template's source folder, under its name. Without bMaitre the file follows the master that the program brings.
CXYString sCheminParametres(const stPARAMETRESGENERATION& st);
bool bEcritParametres(stPARAMETRESGENERATION& st, bool bMaitre, CXError& clErreur);

// Files of the first versions give a font by its number, from 1, in the list that the wizard shows.
using PFNNOMPOLICE = std::function<CXYString(int nNumero)>;
// Takes the place of all settings; only colours that the file leaves out stay. A file that is refused changes nothing,
// and the user is told why.
bool bLitParametres(const CXYString& sChemin, stPARAMETRESGENERATION& st, HWND hParent, const PFNNOMPOLICE& pfnNom);

enum class eLECTUREPARAMETRES
{
    LUS,
    VERSION,  // too new
    INCORRECT // a name or a path in it leads out of the template's folder
};
eLECTUREPARAMETRES eLitDocumentParametres(IDocumentXML& clDocument, stPARAMETRESGENERATION& st,
                                          const PFNNOMPOLICE& pfnNom);

bool bEstFichierParametres(const char16_t* pszChemin); // by its extension
// Whether it can be chosen: it exists, and was written for this edition or for all. Tells the user what is wrong.
bool bVerifieFichierParametres(const CXYString& sChemin, HWND hParent);

constexpr int CATEGORIEEFFET_INCONNUE = 15;
int nIndiceCategorieEffet(const char* pszNom); // by its name in such files

// A name that files and folders are made of: it can't lead elsewhere.
bool bEstNomDeFichier(const CXYString& sNom);
