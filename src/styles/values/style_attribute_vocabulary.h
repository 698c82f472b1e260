#pragma once
// What people call the parts, attributes and values of looks, and which sort of value an attribute takes. Everything is
// asked by style identifier.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CAny;

struct stNOMSTYLE
{
    int nNumero = 0;
    UINT nIdNom = 0;
};
// Null for what has no name.
const stNOMSTYLE* pInfoPartieStyle(DWORD dwIdentifiant);
const stNOMSTYLE* pInfoAttributStyle(DWORD dwIdentifiant);
const stNOMSTYLE* pInfoEtatStyle(DWORD dwIdentifiant);

bool bAttributCouleur(DWORD dwIdentifiant);
bool bAttributImage(DWORD dwIdentifiant);
bool bAttributTaille(DWORD dwIdentifiant);
bool bAttributAlignementHorizontal(DWORD dwIdentifiant);
bool bAttributAlignementVertical(DWORD dwIdentifiant);
bool bAttributCadre(DWORD dwIdentifiant);

// "Creux" for a frame of kind 4. False, and the text stays, for a value that is no integer or has no name.
bool bTexteValeurAttribut(DWORD dwIdentifiant, const CAny& clValeur, CXYString& sTexte);
