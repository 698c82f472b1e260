/*
 * Compares gradients and moves them to and from the style block of a live object. Writing and
 * reading pass through the same step, which resets the stops that the number of colours leaves
 * out, so leftovers neither reach a block nor come out of one.
 */
#include "base/drawing/gradient_records.h"

#include "base/drawing/block_records.h"
#include "base/text/dates_and_colours.h"

bool bMemeDegrade(const stDESCDEGRADE& a, const stDESCDEGRADE& b)
{
    if (a.nGenre != b.nGenre || a.cl1 != b.cl1 || a.cl2 != b.cl2 || a.nAngle != b.nAngle) return false;
    if (a.nGenre > 2 && (a.clEtape1 != b.clEtape1 || a.nPositionEtape1 != b.nPositionEtape1)) return false;
    return a.nGenre <= 3 || (a.clEtape2 == b.clEtape2 && a.nPositionEtape2 == b.nPositionEtape2);
}

bool bMemeDegradeValeur(const stVALEURDEGRADEE& a, const stVALEURDEGRADEE& b)
{
    return a.bPresent == b.bPresent && (!a.bPresent || bMemeDegrade(a, b));
}

stDESCDEGRADE stSansEtapesInutiles(stDESCDEGRADE st)
{
    // The comma keeps both assignments under the condition. With 3 colours the first stop stays
    // and only the second is reset.
    if (st.nGenre <= 2) st.clEtape1 = COULEUR_INVALIDE, st.nPositionEtape1 = -1;
    if (st.nGenre <= 3) st.clEtape2 = COULEUR_INVALIDE, st.nPositionEtape2 = -1;
    return st;
}

void EcritDegrade(const stDESCDEGRADE& stDegrade, IDegradeObjet& clObjet)
{
    EcritBlocStyle(clObjet, stSansEtapesInutiles(stDegrade));
}

void LitDegrade(const IDegradeObjet& clObjet, stDESCDEGRADE& stDegrade)
{
    stDESCDEGRADE st{.cl1 = COULEUR_INVALIDE, .cl2 = COULEUR_INVALIDE, .nGenre = 2};
    bLitBlocStyle(clObjet, st);
    stDegrade = stSansEtapesInutiles(st);
}
