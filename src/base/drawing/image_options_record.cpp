/*
 * Moves the display options of an image between a live object's style block, the record and a
 * generic value. The reserved fields are zeroed on the way in and out of the object, so what they
 * held isn't passed on.
 */
#include "base/drawing/image_options_record.h"

#include "base/drawing/block_records.h"
#include "base/values/variant_value.h"

#include <algorithm>

void LitOptionAffImage(const IOptionAffImageObjet& clObjet, stOPTIONAFFIMAGE& stOptions)
{
    if (!bLitBlocStyle(clObjet, stOptions)) stOptions = {.dwAffichage = 1, .nTransparence = 1};
    stOptions.tabReserve = {};
}

void EcritOptionAffImage(const stOPTIONAFFIMAGE& stOptions, IOptionAffImageObjet& clObjet)
{
    stOPTIONAFFIMAGE st = stOptions;
    st.tabReserve = {};
    EcritBlocStyle(clObjet, st);
}

void LitOptionAffImageDansAny(const IOptionAffImageObjet& clObjet, CAny& clValeur)
{
    stOPTIONAFFIMAGE st;
    LitOptionAffImage(clObjet, st);
    clValeur.FixeBuffer(&st, sizeof st);
}

void EcritOptionAffImageDepuisAny(IOptionAffImageObjet& clObjet, const CAny& clValeur)
{
    EcritOptionAffImage(stOptionAffImageDepuisAny(clValeur), clObjet);
}

stOPTIONAFFIMAGE stOptionAffImageDepuisAny(const CAny& clValeur)
{
    stOPTIONAFFIMAGE st;
    CXYBuffer clOctets;
    // A short value fills only the first fields: 8 bytes set dwAffichage and nTransparence, and
    // the rest stays 0. Bytes beyond the record are ignored.
    if (clValeur.nLitBinaire(&clOctets) == ANY_OK && !clOctets.bEstVide())
        std::memcpy(static_cast<void*>(&st), clOctets.pGetDonnees(),
                    std::min<size_t>(sizeof st, clOctets.nGetLongueur()));
    return st;
}
