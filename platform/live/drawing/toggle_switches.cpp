// Toggle switches: a knob that slides between two positions.
#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
// Where the captions of the two positions stand.
enum eMODEBASCULE
{
    DEUX_DEDANS,
    UN_DEDANS, // only the caption of the current position
    UN_APRES,
    UN_AVANT,
    DEUX_DEHORS
};

CXYString sPosition(const CObjetVivant& cl, bool bSeconde)
{
    const auto& tab = cl.tabGet(eListeVivante::OPTIONS);
    return tab.size() > 1 ? tab[bSeconde]->sProp(PROP_LIBELLE) : CXYString();
}

bool bTextesDedans(int nMode) { return nMode == DEUX_DEDANS || nMode == UN_DEDANS; }

// The part whose looks the caption of a position has.
int nPartiePosition(int nMode, bool bSeconde)
{
    return (bTextesDedans(nMode) ? PARTIE_INTERNENON : PARTIE_EXTERNENON) + bSeconde;
}

// Slides and knobs have round ends until their frame is changed.
void DessinePilule(const stDESSIN& st, const RECT& rc, int nPartie, int nEtat)
{
    if (const QImage clImage = clImageObjet(st.cl, st.clApparence.sLit(nPartie, ATTRIBUT_IMAGE)); !clImage.isNull()) {
        stDECOR9IMAGE stDecor = stCADRESTYLE().stDecor;
        bLitOctets(st.clApparence.clLit(nPartie, ATTRIBUT_DECORIMAGE), &stDecor, sizeof stDecor);
        constexpr int NB_ETATS = 5; // side by side
        return st.clToile.NeufImages(rc, clEtatImage(clImage, nEtat, NB_ETATS), stDecor);
    }
    if (!st.clApparence.bCadreModifie(nPartie, nEtat)) nEtat = ETATSTYLE_NORMAL;
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie, nEtat);
    if (st.clApparence.clLit(nPartie, ATTRIBUT_TYPECADRE, nEtat).bEstVide())
        stCadre.arrondi = {rc.nHauteur(), rc.nHauteur()};
    if (st.bGrise() && nPartie <= PARTIE_GLISSIEREOUI && nEtat != ETATSTYLE_GRISE)
        stCadre.clFond = nTexteSur(nFondAutour(st.cl)) ? RGB(80, 80, 80) : RGB(200, 200, 200);
    const CTransparence clPale(st.clToile.hGet(), rc, nEtat == ETATSTYLE_GRISE ? 100 : st.nOpacitePale());
    st.clToile.Cadre(rc, stCadre);
}
constexpr int MARGEBASCULE = 3;

struct stPLACESBASCULE
{
    RECT rcCurseur, rcReste; // the knob, and what it leaves of the slide
};

stPLACESBASCULE stGetPlaces(const CObjetVivant& cl, const CApparence& clApparence, const RECT& rc, bool bOui)
{
    const int nLargeurPropre = std::clamp(clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_LARGEUR), 0, 10000),
              nHauteurPropre = std::clamp(clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_HAUTEUR), 0, 10000);
    const bool bMoitie = cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE) == DEUX_DEDANS ||
                         cl.nReglage(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE);
    const LONG nCurseur = nLargeurPropre ? nLargeurPropre : bMoitie ? rc.nLargeur() / 2 : rc.nHauteur();
    return {rcAligne(rc, {nCurseur, nHauteurPropre ? nHauteurPropre : rc.nHauteur()}, bOui ? 2 : 0, 1),
            rcAligne(rc, {rc.nLargeur() - nCurseur, rc.nHauteur()}, bOui ? 0 : 2, 0)};
}

bool bEstOui(const CObjetVivant& cl) { return cl.nProp(nGetValeur(cl)) > 0; }

// The captions that are seen now.
void PlaceTextesBascule(const stMESURE& st, const RECT& rc)
{
    const RECT& rcCorps = st.st.rcCorps;
    const bool bOui = bEstOui(st.cl);
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    const stPLACESBASCULE stPlaces = stGetPlaces(st.cl, st.clApparence, rc, bOui);
    const auto Place = [&](bool bSeconde, const RECT& rcTexte) { st.AjouteZone(ZONE_TEXTEOPTION, bSeconde, rcTexte); };
    if (nMode == UN_AVANT || nMode == DEUX_DEHORS)
        Place(nMode == UN_AVANT && bOui, {rcCorps.left, rcCorps.top, rc.left - ECARTCOCHE, rcCorps.bottom});
    if (nMode == UN_APRES || nMode == DEUX_DEHORS)
        Place(nMode == DEUX_DEHORS || bOui, {rc.right + ECARTCOCHE, rcCorps.top, rcCorps.right, rcCorps.bottom});
    if (nMode == DEUX_DEDANS) {
        Place(bOui, stPlaces.rcCurseur);
        Place(!bOui, stPlaces.rcReste);
    }
    const LONG nRetrait = std::clamp(st.clApparence.nLit(PARTIE_GLISSIERE, ATTRIBUT_RETRAITTEXTE), 0, 1000);
    if (nMode == UN_DEDANS) Place(bOui, rcGonfle(stPlaces.rcReste, -MARGEBASCULE - nRetrait, 0));
}

// The slide is the zone of its button; there is room for both captions.
void DisposeBascule(const stMESURE& st)
{
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE);
    const auto GetPlace = [&](bool bSeconde) -> SIZE {
        const CXYString s = sPosition(st.cl, bSeconde);
        if (!bTexteNonVide(s)) return {};
        LOGFONTW stPolice;
        st.clApparence.LitPolice(nPartiePosition(nMode, bSeconde), 0, stPolice);
        const SIZE taille = TailleTexte(stPolice, s);
        return {taille.cx + ECARTCOCHE + 2, taille.cy};
    };
    const RECT& rc = st.st.rcCorps;
    const auto nPropre = [&](int nPartie, int nAttribut, LONG nSinon) -> LONG {
        const int n = st.clApparence.nLit(nPartie, nAttribut);
        return n > 0 ? std::min(n, 10000) : nSinon;
    };
    const auto [nNon, nHautNon] = GetPlace(false);
    const auto [nOui, nHautOui] = GetPlace(true);
    const LONG nTexte = std::max(nNon, nOui), nHautTexte = std::max(nHautNon, nHautOui);
    const bool bDedans = bTextesDedans(nMode);
    const LONG nHautVoulu = nPropre(PARTIE_GLISSIERE, ATTRIBUT_HAUTEUR,
                                    std::max<LONG>(st.clApparence.nDense(20), bDedans ? nHautTexte : 0)),
               nHaut = std::min(rc.nHauteur(), nHautVoulu);
    const bool bMoities = nMode == DEUX_DEDANS || st.cl.nReglage(PROP_ATTLARGEURCURSEUR_DEMIGLISSIERE);
    const LONG nLarge = nPropre(PARTIE_GLISSIERE, ATTRIBUT_LARGEUR,
                                std::max(2 * nHaut, !bDedans   ? 0
                                                    : bMoities ? 2 * (nTexte + 2 * ECARTCOCHE)
                                                               : nHaut + nTexte + ECARTCOCHE));
    const LONG nAvant = nMode == DEUX_DEHORS ? nNon : nMode == UN_AVANT ? nTexte : 0;
    const LONG nApres = nMode == DEUX_DEHORS ? nOui : nMode == UN_APRES ? nTexte : 0;
    st.st.tailleContenu = {rc.left + nAvant + nLarge + nApres, std::max(nHautVoulu, nHautTexte)};
    const LONG x = rc.left + nAvant;
    const RECT rcGlissiere = rcAligne({x, rc.top, rc.right, rc.bottom}, {std::min(nLarge, rc.right - x), nHaut}, 0, 1);
    PlaceTextesBascule(st, rcGlissiere);
    st.AjouteZone(ZONE_BOUTON, -1, rcGlissiere);
}

void DessineBascule(const stDESSIN& st)
{
    const RECT& rc = *st.pGetZone(ZONE_BOUTON);
    const bool bOui = bEstOui(st.cl);
    const int nMode = st.cl.nReglage(PROP_ATTMODEAFFICHAGEINTERRUPTEURBASCULE), nEtat = st.nGetEtatImage();
    const bool bCurseurPropre = st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_LARGEUR) > 0 ||
                                st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_HAUTEUR) > 0;
    const int nDebord = std::clamp(st.clApparence.nLit(PARTIE_CURSEUR, ATTRIBUT_DEBORDEMENT), -100, 100) -
                        (bCurseurPropre ? 0 : MARGEBASCULE);
    const RECT rcCurseur = stGetPlaces(st.cl, st.clApparence, rc, bOui).rcCurseur;
    DessinePilule(st, rc, PARTIE_GLISSIERENON + bOui, nEtat);
    DessinePilule(st, rcGonfle(rcCurseur, nDebord, nDebord), PARTIE_CURSEURNON + bOui, nEtat);

    // The position that counts has the colours: its text the first one, the other one the second; white ones lie on the
    // slide.
    for (const bool bSeconde : {false, true}) {
        const RECT* prc = st.pGetZone(ZONE_TEXTEOPTION, bSeconde);
        if (!prc) continue;
        const CXYString sTexte = sPosition(st.cl, bSeconde);
        const bool bDedans = bTextesDedans(nMode), bCourante = bSeconde == bOui;
        stTEXTESTYLE stTexte = st.stGetTexte(nPartiePosition(nMode, bSeconde));
        stTexte.nH = nMode == DEUX_DEDANS ? 1
                                          : st.cl.nReglage(bDedans ? PROP_ATTCADRAGEHLIBELLEOPTION_INTERNE
                                                                   : PROP_ATTCADRAGEHLIBELLEOPTION);
        const bool bBlanc = nMode == UN_DEDANS || (bDedans && !bCourante);
        if (bBlanc) stTexte.clTexte = RGB(255, 255, 255);
        if (bBlanc || st.nGetCouleurPropre(PROP_COULEUR, COULEUR_AUCUNE) > 0xFFFFFF) {
            const stPLACESTYLE stCouleur{nPartiePosition(nMode, bOui), nMode == UN_DEDANS ? ATTRIBUT_COULEURTEXTE3
                                                                       : bCourante        ? ATTRIBUT_COULEURTEXTE
                                                                                          : ATTRIBUT_COULEURTEXTE2};
            if (const CAny cl = st.clApparence.clLit(stCouleur.nPartie, stCouleur.nAttribut); !cl.bEstVide())
                stTexte.clTexte = nResoutCouleur(cl.nVersEntierNonSigne());
            stTexte.clTexte = st.clAdapte(stCouleur, stTexte.clTexte,
                                          clGetFondPeint(st.clToile.hGet(), rcMots(*prc, sTexte, stTexte)));
        }
        st.clToile.Texte(*prc, sTexte, stTexte, st.nOptionsTexte());
    }
}

const stINSCRIPTION s_stTypes{{TYPE_BASCULE, DisposeBascule, DessineBascule}};
} // namespace
