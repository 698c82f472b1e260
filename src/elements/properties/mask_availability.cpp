#include "elements/properties/mask_availability.h"

#include "base/text/interface_language.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_catalogue.h"
#include "module/services/module_state.h"

namespace {
bool bDateDisponible(int nChamp, int nMasque)
{
    if (nMasque & ~nChamp & (MASQUE_DATERESTREINTE | MASQUE_TITREMOIS)) return false;
    if ((nMasque & MASQUE_AVECHEURE) && (nChamp & MASQUE_DATERESTREINTE)) return false;
    return !((nMasque & MASQUE_DATEHEURE) && (nChamp & MASQUE_TITREMOIS));
}
} // namespace

bool stCONTEXTEMASQUE::bMasqueDisponible(int nMasque) const
{
    constexpr int REFUSES =
        MASQUE_SIGNE | MASQUE_POURCENTAGE | MASQUE_DATEHEURE | MASQUE_ROULEAU | MASQUE_HEXA | MASQUE_DECIMALES;
    if (bEstTexte() && (nOptions & ~nMasque & MASQUE_TEXTERESTREINT)) return false;
    if (nGenre == SAISIE_DATE && ((nOptions ^ nMasque) & MASQUE_SANSJOUR)) return false;
    if ((nGenre == SAISIE_DATE || nGenre == SAISIE_HEURE) && !bDateDisponible(nOptions, nMasque)) return false;
    if ((nMasque & (MASQUE_FRANCAIS | MASQUE_HORSFRANCAIS)) &&
        (nMasque & (nExtraitNombreChaineRessource() == 0 ? MASQUE_HORSFRANCAIS : MASQUE_FRANCAIS)))
        return false;
    if (nMasque & ((nOptions & REFUSES) | (g_bModeMobile ? MASQUE_HORSMOBILE : MASQUE_MOBILE))) return false;
    return !(nMasque & MASQUE_DUREERELATIVE) || (nOptions & MASQUE_ROULEAU); // only where nothing is picked: displays
}

bool stCONTEXTEMASQUE::bAvecFormatsMemorises() const { return nGenre != SAISIE_DATE || !(nOptions & MASQUE_SANSJOUR); }

bool stCONTEXTEMASQUE::bEstTexte() const { return nGenre == SAISIE_TEXTE; }
