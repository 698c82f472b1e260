/*
 * Puts the sources' root before a path starting with "/".
 */
#include "tests/support/projet.h"

std::string sFichierProjet(const char* pszChemin) { return std::string(DOSSIER_PROJET) + pszChemin; }
