#pragma once
// What a generation tells the author of its pictures: the files that it made, the pictures that it found, missed or
// never used. And what he tells it: names of styles that the template isn't to have.

#include "templates/generation/generation_state.h"

void AjouteFichierGenere(stETATGENERATION& st, const CXYString& sNom); // nothing for an empty name

// "Exclusion.txt", beside the pictures.
void ChargeExclusions(stETATGENERATION& st);
bool bEstExclu(const stETATGENERATION& st, const CXYString& sNom);

// The list lies beside the template, the reports beside its pictures. False when a file can't be written: nobody is
// told.
bool bEcritListeFichiersGeneres(const stETATGENERATION& st);
bool bEcritRapportDependances(const stETATGENERATION& st, const CListeTriplets& clListe, const char16_t* pszFichier);
bool bEcritImagesInutilisees(const stETATGENERATION& st);
