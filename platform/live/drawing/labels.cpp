// Labels, and the boxes around other controls that they can be.
#include "platform/live/drawing/input_areas.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/masks.h"

#include <algorithm>

namespace {
// With its caption above the frame or across it, it is a box around other controls.
bool bEstEncadrement(const CApparence& clApparence)
{
    const int nPosition = clApparence.nGetPositionLibelle();
    return nPosition == LIBELLE_DESSUS || nPosition == LIBELLE_ACHEVAL;
}

// Smaller, as far as the text allows it, until it fits.
void ReduitPolice(LOGFONTW& stPolice, int nPointsMin, const CXYString& sTexte, const RECT& rc)
{
    const LONG nMin = MulDiv(nPointsMin, 96, 72);
    while (nMin > 0 && -stPolice.lfHeight > nMin) {
        const SIZE taille = TailleTexte(stPolice, sTexte, rc.nLargeur());
        if (taille.cx <= rc.nLargeur() && taille.cy <= rc.nHauteur()) return;
        stPolice.lfHeight = std::max(stPolice.lfHeight + 1, -4 * rc.nHauteur());
    }
}

void DisposeLibelle(const stMESURE& st)
{
    LOGFONTW stPolice;
    st.clApparence.LitPolice(PARTIE_LIBELLE, 0, stPolice);
    const CXYString sTexte = st.cl.sProp(PROP_TEXTEAFFICHE);
    if (bTexteNonVide(sTexte))
        st.st.tailleContenu = st.cl.nProp(PROP_RICHEDIT)
                                  ? TailleTexteRiche(stPolice, st.cl.sProp(PROP_LIBELLE), CToile::RTF)
                                  : TailleTexte(stPolice, sTexte);
    const RECT rc = st.st.rcCadre;
    const bool bEncadrement = bEstEncadrement(st.clApparence);
    if (bEncadrement) st.clApparence.PlaceLibelle(rc, st.st.rcLibelle, st.st.rcCadre, st.st.rcCorps);
    if (bEncadrement && !bVide(st.st.rcLibelle)) return st.AjouteZone(ZONE_LIBELLE, -1, st.st.rcLibelle);
    st.st.rcCadre = st.clApparence.rcSansPourtour(rc);
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREEXTERNE));
    st.AjouteZone(ZONE_LIBELLE, -1, rcGonfle(st.st.rcCadre, n ? -n - st.clApparence.nDense(MARGETEXTE) : 0, -n));
}
} // namespace

CXYString sTexteLibelle(const CObjetVivant& cl)
{
    if (cl.nNb(eListeVivante::ITEMS)) return sAffiche(cl, sDonneeReelle(cl));
    return cl.sProp(cl.nProp(PROP_RICHEDIT) ? PROP_LIBELLE : PROP_TEXTEAFFICHE);
}

static void DessineLibelle(const stDESSIN& st)
{
    const stLOOKSREGLES& stLies = st.stRegles;
    if (bEstEncadrement(st.clApparence)) return DessineCadreEtLibelle(st);
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    if (stLies.clFond <= 0xFFFFFF) stCadre.clFond = stLies.clFond, stCadre.stDegrade.reset();
    st.clToile.Cadre(st.st.rcCadre, stCadre);
    if (!st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE)) return;
    const bool bRTF = st.cl.nProp(PROP_RICHEDIT);
    const bool bDonnee = st.cl.nNb(eListeVivante::ITEMS);
    CXYString sTexte = sTexteLibelle(st.cl);
    const bool bConseil = !bTexteNonVide(sTexte);
    if (bConseil) sTexte = st.cl.sProp(PROP_TEXTECONSEIL);
    const RECT* const prcTexte = st.pGetZone(ZONE_LIBELLE);
    if (!prcTexte) return;
    const RECT& rcTexte = *prcTexte;
    const int nPartie = bConseil ? PARTIE_CONSEIL : PARTIE_LIBELLE;
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    if (const int nH = st.cl.nProp(PROP_CADRAGEH)) stTexte.nH = nH;
    stTexte.nV = st.cl.nProp(PROP_CADRAGEV);
    if (!bRTF) ReduitPolice(stTexte.stPolice, st.cl.nProp(PROP_POLICETAILLEMIN), sTexte, rcTexte);
    // Words go to the next line where there is room for one.
    const bool bLignes = rcTexte.nHauteur() >= 2 * TailleTexte(stTexte.stPolice, u"Ag").cy;
    if (!bLignes && !stTexte.nV) stTexte.nV = 1;
    stTexte.clTexte = st.stGetTexte(nPartie, rcMots(rcTexte, sTexte, stTexte)).clTexte;
    if (stLies.clTexte <= 0xFFFFFF || stLies.clFond <= 0xFFFFFF) stLies.Habille(stTexte);
    const int nEllipse = nOptionEllipse(st.cl, stTexte, bLignes ? CXYString() : sTexte, rcTexte);
    st.clToile.Texte(rcTexte, sTexte, stTexte,
                     st.nOptionsTexte(nEllipse | (bLignes ? CToile::PLUSIEURSLIGNES : 0) | (bRTF ? CToile::RTF : 0) |
                                      (bDonnee ? CToile::SANSLETTREAPPEL : 0)));
}

static const stINSCRIPTION s_stTypes{{TYPE_LIBELLE, DisposeLibelle, DessineLibelle}};
