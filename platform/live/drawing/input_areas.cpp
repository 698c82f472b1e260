#include "platform/live/drawing/input_areas.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/masks.h"

#include <algorithm>

RECT rcZoneSaisie(const stDESSIN& st)
{
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    if (st.bGrise() && stCadre.clFond <= 0xFFFFFF) stCadre.clFond = clVersLeGris(stCadre.clFond);
    if (st.stRegles.clFond <= 0xFFFFFF) stCadre.clFond = st.stRegles.clFond, stCadre.stDegrade.reset();
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    const int n = nGetEpaisseurCadre(stCadre);
    RECT rc = rcGonfle(st.st.rcCorps, -n - st.clApparence.nDense(MARGETEXTE), -n);
    rc.left += std::min<LONG>(st.cl.nProp(PROP_RETRAITGAUCHE), rc.nLargeur() / 2); // the text keeps some room
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON)) rc.right = std::min(rc.right, prc->left - 1);
    return rc;
}

void DessineEtoiles(const stDESSIN& st)
{
    if (!st.stRegles.bEtoileDroite && !st.stRegles.bEtoileGauche) return;
    constexpr LONG COTE = 10;
    const RECT& rc = st.st.rcCorps;
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    const auto Dessine = [&](const RECT& rcEtoile) {
        stTexte.clTexte = clLisibleSur(RGB(204, 0, 0), clGetFondPeint(st.clToile.hGet(), rcEtoile));
        st.clToile.Texte(rcEtoile, u"*", stTexte);
    };
    if (st.stRegles.bEtoileDroite) Dessine({rc.right - COTE, rc.top, rc.right, rc.bottom});
    stTexte.nH = 2; // there is little room behind the caption
    if (st.stRegles.bEtoileGauche) Dessine({std::max<LONG>(0, rc.left - COTE), rc.top, rc.left, rc.bottom});
}

stTEXTESTYLE stGetTexteSaisi(const stDESSIN& st, int nPartie, const RECT& rc, const CXYString& sTexte)
{
    stTEXTESTYLE stTexte = st.clApparence.stGetTexte(nPartie);
    const auto bConseil = [&](int nAttribut) { return !st.clApparence.clLit(PARTIE_CONSEIL, nAttribut).bEstVide(); };
    if (nPartie != PARTIE_CONSEIL || !bConseil(ATTRIBUT_CONSEILPERSO) || !bConseil(ATTRIBUT_ALIGNEMENTH))
        stTexte.nH = st.cl.nProp(PROP_CADRAGEH);
    stTexte.clTexte = st.stGetTexte(nPartie, rcMots(rc, sTexte, stTexte)).clTexte;
    return stTexte;
}

RECT rcBoutonSaisie(const stMESURE& st)
{
    const int n = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    const RECT rc = rcGonfle(st.st.rcCorps, -n, -n);
    return {std::max<LONG>(rc.left, rc.right - st.clApparence.nDense(LARGEURBOUTON)), rc.top, rc.right, rc.bottom};
}

CXYString sEnPoints(const CXYString& sMotDePasse)
{
    return std::u16string(static_cast<std::size_t>(sMotDePasse.nGetLongueur()), u'●').c_str();
}

int nOptionsRiches(const CObjetVivant& cl)
{
    const bool bHTML = cl.nProp(PROP_FORMATHTML) || cl.nGetType() == TYPE_HTML;
    return (cl.nProp(PROP_RICHEDIT) ? CToile::RTF : 0) | (bHTML ? CToile::HTML : 0);
}

bool bLibelleEnConseil(const CObjetVivant& cl)
{
    return CApparence::clDe(cl)->nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL) != 0;
}

bool bLibelleAvantExemple(const CObjetVivant& cl)
{
    return bLibelleEnConseil(cl) && !cl.nReglage(REGLAGE_ENCOURS) && !bTexteNonVide(cl.sProp(PROP_VALEURINITIALE)) &&
           !bTexteNonVide(cl.sProp(PROP_LIENOB));
}

CXYString sEchantillon(const CObjetVivant& cl, int& nPartie)
{
    nPartie = PARTIE_TEXTESAISIE;
    const bool bEnregistrement =
        cl.nGetType() == TYPE_SAISIE && !cl.nProp(PROP_MOTDEPASSE) && !cl.tabGet(eListeVivante::ITEMS).empty();
    const CXYString sValeur = bLibelleAvantExemple(cl) ? CXYString() : cl.sProp(PROP_VALEUR);
    for (const CXYString& s :
         bEnregistrement ? std::vector{sDonneeReelle(cl)} : std::vector{sValeur, cl.sProp(PROP_VALEURINITIALE)})
        if (bTexteNonVide(s)) return cl.nProp(PROP_MOTDEPASSE) ? sEnPoints(s) : sAffiche(cl, s);
    nPartie = PARTIE_CONSEIL;
    if (bLibelleEnConseil(cl)) return cl.sProp(PROP_LIBELLE);
    // Numbers and dates only have one when they may be blank, and web pages none.
    const bool bConseil = cl.nGetType() != TYPE_SAISIE ||
                          (cl.nProp(PROP_TYPESAISIE) ? cl.nReglage(PROP_ATTMISEABLANC) : !cl.nProp(PROP_FORMATHTML));
    if (const CXYString sConseil = sAvecBornes(cl, cl.sProp(PROP_TEXTECONSEIL), PROP_ATTAFFBORNETEXTECONSEIL);
        bConseil && bTexteNonVide(sConseil))
        return sConseil;
    if (bEnregistrement) return {};
    CAny clMasque;
    if (CXYString s; cl.bLitPropriete(PROP_MASQUESAISIE, clMasque) && clMasque.nLitChaineW(&s) == ANY_OK &&
                     clMasque.nGetType() >= TYPEANY_DSTRW && bTexteNonVide(s))
        return sConseilMasque(cl);
    return {};
}

int nOptionEllipse(const CObjetVivant& cl, const stTEXTESTYLE& stTexte, const CXYString& sLigne, const RECT& rc)
{
    const int n = cl.nProp(PROP_ELLIPSE);
    if (n == DT_PATH_ELLIPSIS) return CToile::COUPEMILIEU;
    const bool bSansDebut = stTexte.nH && TailleTexte(stTexte.stPolice, sLigne).cx > rc.nLargeur();
    return n == DT_END_ELLIPSIS || bSansDebut ? 0 : CToile::COUPE;
}
