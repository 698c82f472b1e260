/*
 * Reads a number out of a value of any type, and spreads the texts of one multilingual string over
 * an element's languages.
 */
#include "elements/base/reserved_block_control.h"

#include "base/text/multilingual_string_lists.h"
#include "elements/properties/property_converters.h"

double dLitReel(const CAny& clValeur)
{
    // The conversion changes its argument, hence the copy; if it fails, d stays 0.
    CAny clReel(clValeur);
    double d = 0;
    if (bConvertitEnReel(clReel)) clReel.nLitReel(&d);
    return d;
}

void EcritTexteParLangue(CEBase& clElement, int nPropriete, UINT nIdTextes)
{
    const CTStringPL clTextes = CTStringPL::CTStringPLRessource(nIdTextes);
    for (int i = 0; i < clElement.nGetNbAgencements(); ++i) {
        const int nLangue = clElement.nGetNumeroAgencement(i);
        // An empty text is skipped, so that language keeps its value.
        if (const char16_t* pszTexte = clTextes.sGetTexteLangueRepli(nLangue); *pszTexte)
            clElement.bEcritPropAgencement(nPropriete, {nLangue, CAny(pszTexte)});
    }
}
