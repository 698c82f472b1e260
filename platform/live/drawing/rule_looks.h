#pragma once
// What the conditional formats of a control change in its looks, for the value that it shows.

#include "platform/live/drawing/canvas.h"
#include "platform/live/objects/drawn_row.h"

class CObjetVivant;

struct stLOOKSREGLES
{
    COLORREF clTexte = COULEUR_AUCUNE, clFond = COULEUR_AUCUNE;
    bool bGras = false, bItalique = false, bBarre = false, bGrise = false, bCache = false;
    bool bEtoileGauche = false, bEtoileDroite = false;
    CValeursDonnees tabProprietes; // properties besides those above

    void Habille(stTEXTESTYLE& stTexte) const;
};
// What follows the record: of a control that a looper repeats, in the row that is drawn, or of a column.
stLOOKSREGLES stGetLooksLies(const CObjetVivant& cl);
stLOOKSREGLES stGetLooksLies(const CObjetVivant& clColonne, int nRangee);
// With what the rules change in these. The value as it is stored, not as a mask shows it.
stLOOKSREGLES stGetLooksRegles(const CObjetVivant& cl, const CXYString& sValeur, stLOOKSREGLES stLooks = {});
stLOOKSREGLES stGetLooksRegles(const CObjetVivant& cl); // of a control by itself: all of that
