#include "base/text/interface_language.h"

#include "base/text/simple_heap_text.h"

namespace {
constexpr unsigned ID_CODE_LANGUE = 7195;
constexpr int LANGUE_FRANCAIS = 12;

// Two digits of the text that tells the language; the default when it has none there.
int nChampCodeLangue(int nPosition, int nBase, int nDefaut)
{
    CTString sCode;
    sCode.bChargeRessource(ID_CODE_LANGUE);
    if (sCode.nLongueur() < nPosition + 2) return nDefaut;
    const char16_t szChamp[] = {sCode.pszGetChaine()[nPosition], sCode.pszGetChaine()[nPosition + 1], 0};
    return static_cast<int>(wcstol(szChamp, nullptr, nBase));
}
} // namespace

int nGetLangueInterface() { return nChampCodeLangue(0, 16, LANGUE_FRANCAIS); }
int nExtraitNombreChaineRessource() { return nChampCodeLangue(2, 10, 0); }
int nExtraitNombreHexaChaineRessource() { return nChampCodeLangue(6, 16, 1); }
