#pragma once
// Files that come with the sources. Only projet.cpp knows where those lie: all other objects are the same in every
// clone, so that the compiler's cache serves them all.

#include <string>

std::string sFichierProjet(const char* pszChemin); // "/data/projet", from the root of the sources
