#pragma once
// Pictures that controls name: where they lie, and how large they are.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <cstring>

class CEBase;

// A relative path starts at the folder of the window's file.
CXYString sCheminImage(const CEBase& clElement, const CXYString& sImage);
// The way back, for files below that folder: they go with the window wherever the project goes. Others stay as they
// are.
CXYString sCheminImageGarde(const CEBase& clElement, const CXYString& sAbsolu);
// False for a file that can't be read.
bool bGetTailleImage(const CXYString& sChemin, SIZE& taille);
// A record that a property keeps as bytes; zeros for any other value.
template <class T>
T stLitEnregistrement(const CAny& clValeur)
{
    T st{};
    CXYBuffer clOctets;
    if (clValeur.nLitBinaire(&clOctets) == ANY_OK && clOctets.nGetLongueur() == int{sizeof st})
        std::memcpy(&st, clOctets.pGetDonnees(), sizeof st);
    return st;
}
template <class T>
CAny clEcritEnregistrement(const T& st)
{
    CAny clValeur;
    clValeur.FixeBuffer(&st, sizeof st);
    return clValeur;
}
// The nine-image decor of a new control, as its platform can draw it.
void EffaceTripletPropriete(CEBase& clElement, int nPropriete);
// The path under which a picture goes along with the looks of its control: one from elsewhere is taken into the folder.
// Without a folder it stays as it is.
CXYString sCheminPasse(const CXYString& sImage, const CXYString& sRepertoire);
