/*
 * Turns a text into an element name by way of a fixed buffer of 256 characters.
 */
#include "elements/base/name_scope.h"

#include "base/files/paths.h"

CXYString sNomElementValide(const CXYString& sTexte)
{
    char16_t szNom[256] = {};
    nVerifieNom(szNom, static_cast<int>(std::size(szNom)), sTexte, sTexte.nGetLongueur(), false);
    return szNom;
}
