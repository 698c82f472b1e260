// Buttons with their words, pictures and arrows.
#include "base/drawing/free_positions.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/input_areas.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/picture_stretching.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <cmath>
#include <QStyleOption>

namespace {
constexpr int MARGEBOUTON = 4;
constexpr LONG COTEMIN = 16, COTEUSUEL = 32; // of pictures

// The caption may be rich text. While the window runs, the seconds may follow after which the button presses itself.
CXYString sLibelleBouton(const CObjetVivant& cl, const CApparence& clApparence)
{
    if (!clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE)) return {};
    const CXYString sLibelle = cl.sProp(PROP_LIBELLE);
    const int nSecondes = cl.nReglage(PROP_ATTVALIDEAUTO);
    return nSecondes > 0 ? sChaineFormatee(u"%s (%d)", sTexteSansRTF(sLibelle), nSecondes) : sLibelle;
}

// The side of a picture that shares the height with the caption; 0 when they stand side by side. Unless the looks say
// where, the height of the button decides, not the size of the picture: in equal buttons all stand alike.
LONG nCoteEmpile(const stMESURE& st, LONG nHauteur, LONG nCote, LONG nLigne, LONG nTexte)
{
    constexpr LONG COTEMIN = 8;
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_JUXTAPOSE)) return 0;
    const bool bPlace = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV) == CADRAGE_CENTRE
                            ? nHauteur - nLigne >= std::min(nCote, st.clApparence.nDense(COTEUSUEL))
                            : nHauteur - nTexte >= COTEMIN;
    return bPlace ? std::min(nCote, nHauteur - nTexte) : 0;
}

// In a ribbon, buttons below each other may all begin at the left, however long their words are.
bool bAligneRuban(const stMESURE& st)
{
    const CObjetVivant* pclParent = st.cl.pGetParentVivant();
    return pclParent && pclParent->nGetType() == TYPE_REGROUPEMENT &&
           st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_ALIGNEMENTRUBAN);
}

// Of a picture that the words leave all its room: a square, unless it is wider than high, as a sign is.
SIZE GetTaillePicto(const stMESURE& st, const RECT& rc)
{
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    const LONG nVoulu = st.clApparence.nDense(clImage.isNull() ? COTEUSUEL : std::max<LONG>(clImage.height(), 1)),
               nCote = std::max<LONG>(1, std::min({rc.nHauteur(), rc.nLargeur(), nVoulu}));
    // A picture of the catalogue comes before the number of its states.
    const QImage clEtat = clEtatImage(clImage, 0, nEtatsSigne(clImage, 0, st.cl.nProp(PROP_IMAGE_ETAT)),
                                      st.cl.nReglage(PROP_ATTNBETAPEANIMATION));
    if (clEtat.width() <= clEtat.height()) return {nCote, nCote};
    return {std::clamp<LONG>(MulDiv(nCote, clEtat.width(), clEtat.height()), nCote, std::max(nCote, rc.nLargeur())),
            nCote};
}

// Above or below a picture, words take as many whole lines as they need: it shrinks for them.
LONG nHauteurMots(const RECT& rc, LONG nCote, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    const LONG nLigne = std::max<LONG>(TailleTexte(stPolice, sTexte).cy, 1),
               nLignes = (rc.nHauteur() - MARGEBOUTON - std::min(nCote, COTEMIN)) / nLigne;
    return std::max(nLigne, std::min(nLignes * nLigne, TailleTexte(stPolice, sTexte, rc.nLargeur()).cy));
}

LONG nSeule(const RECT& rc, const LOGFONTW& stPolice, const CXYString& sTexte) // beside the words in one line
{
    return rc.nLargeur() - MARGEBOUTON - TailleTexte(stPolice, sTexte).cx - 1;
}

// Beside the words, a large picture leaves them their room, which may be on several lines.
LONG nCoteACote(const RECT& rc, LONG nCote, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    const LONG nReste = rc.nLargeur() - nCote - MARGEBOUTON;
    const SIZE taillePliee = TailleTexte(stPolice, sTexte, std::max<LONG>(nReste, 1));
    const bool bTient = taillePliee.cx <= nReste && taillePliee.cy <= rc.nHauteur();
    return bTient ? nCote : std::min(nCote, std::max(COTEMIN, nSeule(rc, stPolice, sTexte)));
}

// A picture that is wider than high is so only as far as the words keep their line.
LONG nLargeACote(const RECT& rc, SIZE taille, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    return std::max(nCoteACote(rc, taille.cy, stPolice, sTexte), std::min(taille.cx, nSeule(rc, stPolice, sTexte)));
}

// The picture stands at the side that the looks give it; else before the caption, or above or below it where the button
// is tall or the looks say so.
RECT rcPlacePicto(const stMESURE& st, RECT& rcTexte, SIZE taille, const LOGFONTW& stPolice, const CXYString& sTexte)
{
    const RECT rc = rcTexte;
    const auto Haute = [&](LONG n) { return SIZE{MulDiv(n, taille.cx, taille.cy), n}; };
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE)) {
        const int nH = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTIMAGEH);
        if (nH != 1) taille.cx = std::max(taille.cy, nLargeACote(rc, taille, stPolice, sTexte));
        if (nH == 0) rcTexte.left += taille.cx + MARGEBOUTON;
        if (nH == 2) rcTexte.right -= taille.cx + MARGEBOUTON;
        return rcAligne(rc, taille, nH, st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTIMAGEV));
    }
    if (!bTexteNonVide(sTexte)) return rcCentre(rc, taille);
    const SIZE tailleTexte = TailleTexte(stPolice, sTexte);
    const int nH = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTH),
              nV = st.clApparence.nLit(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV);
    const LONG nMots = nHauteurMots(rc, taille.cy, stPolice, sTexte);
    const LONG nTexte = nMots, nACote = MulDiv(nLargeACote(rc, taille, stPolice, sTexte), taille.cy, taille.cx);
    if (const LONG n = nCoteEmpile(st, rc.nHauteur() - MARGEBOUTON, taille.cy, tailleTexte.cy, nTexte); n > 0) {
        rcTexte = rcCentre(rc, {rc.nLargeur(), n + MARGEBOUTON + nTexte});
        const RECT rcImage = rcAligne(rcTexte, Haute(n), nH, nV == CADRAGE_HAUT ? CADRAGE_BAS : CADRAGE_HAUT);
        rcTexte.top = nV == CADRAGE_HAUT ? rcImage.top - MARGEBOUTON - nMots : rcImage.bottom + MARGEBOUTON;
        rcTexte.bottom = rcTexte.top + nMots;
        return rcImage;
    }
    if (rc.nLargeur() - COTEMIN - MARGEBOUTON < std::min(tailleTexte.cx, TailleTexte(stPolice, u"M…").cx)) {
        rcTexte.left = rcTexte.right; // not one letter could be read
        return rcCentre(rc, taille);
    }
    const SIZE tailleACote = Haute(nACote);
    const LONG nLargeur = std::min(rc.nLargeur(), tailleACote.cx + MARGEBOUTON + tailleTexte.cx + 1);
    rcTexte = rcAligne(rc, {nLargeur, rc.nHauteur()}, bAligneRuban(st) ? int{CADRAGE_GAUCHE} : nH, 0);
    const RECT rcImage = rcAligne(rcTexte, tailleACote, 0, 1);
    rcTexte.left = rcImage.right + MARGEBOUTON;
    return rcImage;
}

int nPartieEtat(const CObjetVivant& cl) { return PARTIES_BOUTON[std::clamp(cl.nGetEtatDessin(), 0, ETATDESSIN_FOCUS)]; }

// A state without looks of its own has those of the button at rest.
int nPartieTexte(const CObjetVivant& cl, const CApparence& clApparence)
{
    const int nPartie = nPartieEtat(cl);
    return clApparence.bModifiee(nPartie) ? nPartie : PARTIE_LIBELLE;
}

void DessineFaceBouton(const stDESSIN& st, const RECT& rc, const stCADRESTYLE& stCadre, int nEtat)
{
    if (!stCadre.bTheme) {
        const CTransparence clPale(st.clToile.hGet(), rc, st.nOpacitePale());
        return st.clToile.Cadre(rc, stCadre);
    }
    QStyleOptionButton stOption;
    stOption.state.setFlag(QStyle::State_MouseOver, nEtat == 1);
    stOption.state.setFlag(QStyle::State_Sunken, nEtat == 2);
    stOption.state.setFlag(QStyle::State_Raised, nEtat != 2);
    stOption.state.setFlag(QStyle::State_HasFocus, nEtat == ETATDESSIN_FOCUS);
    stOption.state.setFlag(QStyle::State_KeyboardFocusChange, nEtat == ETATDESSIN_FOCUS);
    st.clToile.Controle(rc, QStyle::CE_PushButtonBevel, stOption, st.bGrise());
    if (stCadre.clFond <= 0xFFFFFF) st.clToile.Remplit(rcGonfle(rc, -2, -2), stCadre.clFond);
}

// Below the mouse and pressed, a button whose looks have the same ground for that as at rest answers by a shade of it.
void DessineReponse(const stDESSIN& st, const RECT& rc, stCADRESTYLE stCadre, int nEtat)
{
    constexpr int VOILE = 10; // percent below the mouse, twice that when pressed
    const bool bRepond = nEtat == 0 || nEtat == ETATDESSIN_FOCUS || stCadre.bTheme || !stCadre.sImage.bEstVide();
    if (bRepond || stCadre.clFond != st.stGetCadre(PARTIE_LIBELLE).clFond) return;
    stCadre.clFond = nTexteSur(clGetFondPeint(st.clToile.hGet(), rc));
    stCadre.stDegrade.reset();
    const CTransparence clVoile(st.clToile.hGet(), rc, nEtat * VOILE);
    st.clToile.Cadre(rc, stCadre);
}

// The halo of the picture lies around the button. False without a picture.
bool bDessineFondBouton(const stDESSIN& st, RECT rc)
{
    constexpr int HALOMAX = 100;
    QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGEFOND));
    if (clImage.isNull()) return false;
    const int nEtats = st.cl.nProp(PROP_IMAGEFOND_ETAT);
    const CTransparence clPale(st.clToile.hGet(), rc, st.nOpaciteImage(0, nEtats));
    clImage = clEtatImage(clImage, st.nGetEtatImage(), nEtats, st.cl.nReglage(PROP_ATTNBETAPEANIMATION));
    const auto nHalo = [&](int nReglage) { return std::clamp(st.cl.nReglage(nReglage), 0, HALOMAX); };
    clImage = clImage.copy(clImage.rect().adjusted(nHalo(PROP_ATTLARGEURHALO), nHalo(PROP_ATTHAUTEURHALO),
                                                   -nHalo(PROP_ATTLARGEURHALO), -nHalo(PROP_ATTHAUTEURHALO)));
    const int nEtirement = st.cl.nReglage(PROP_ATTMODEETIREMENTIMAGE), nTiers = clImage.width() / 3;
    if (nEtirement == ETIREMENT_9IMAGES)
        st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
    else if (nEtirement == ETIREMENT_LARGEUR)
        st.clToile.NeufImages(rc, clImage, {{0, 0, 0, 1, 1, 1}, {nTiers, 0, nTiers, 0}});
    else {
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        const SIZE taille{clImage.width(), clImage.height()};
        st.clToile.Peint(
            nEtirement == ETIREMENT_AUCUN ? rcCentre(rc, taille) : rc, [&](QPainter& clPeintre, const QRect& rcQt) {
                PeintImage(clPeintre, rcQt, clImage, stGetAffichage(st.cl, PROP_ATTOPTIONIMAGEFOND, IMAGE_ETIREE));
            });
    }
    return true;
}

void DessineFlecheBouton(const stDESSIN& st, const RECT& rc, COLORREF clTexte)
{
    constexpr int SEPAREE = 2;
    const COLORREF cl = st.clSigneSur(rc, clTexte);
    st.Fleche(rc, SENS_BAS, cl);
    if (st.cl.nReglage(PROP_ATTMODEBOUTONFLECHE) != SEPAREE) return;
    const RECT rcTrait{rc.left, rc.top + MARGEBOUTON, rc.left + 1, rc.bottom - MARGEBOUTON};
    const CTransparence clTransparence(
        st.clToile.hGet(), rcTrait, MulDiv(st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_OPACITESEPARATEUR), 100, 255));
    st.clToile.Remplit(rcTrait, st.clApparence.clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEUR, cl));
}

void DisposeBouton(const stMESURE& st)
{
    RECT rcTexte = rcGonfle(st.st.rcCorps, -MARGEBOUTON, -MARGEBOUTON);
    const CXYString sLibelle = sLibelleBouton(st.cl, st.clApparence), sTexte = sTexteSansRTF(sLibelle);
    LOGFONTW stPolice;
    st.clApparence.LitPolice(nPartieTexte(st.cl, st.clApparence), 0, stPolice);
    const SIZE tailleTexte = bTexteNonVide(sTexte) ? TailleTexteRiche(stPolice, sLibelle, CToile::RTF) : SIZE{};
    st.st.tailleContenu = {tailleTexte.cx + 4 * MARGEBOUTON, tailleTexte.cy + 2 * MARGEBOUTON};
    if (st.cl.nReglage(PROP_ATTMODEBOUTONFLECHE)) {
        const RECT& rc = st.st.rcCorps;
        const LONG nBouton = st.clApparence.nDense(LARGEURBOUTON);
        st.AjouteZone(ZONE_BOUTON, -1, {rc.right - nBouton - 2, rc.top, rc.right - 1, rc.bottom});
        rcTexte.right -= nBouton;
        st.st.tailleContenu.cx += nBouton;
    }
    stPairePositionLibre stLibres;
    const bool bLibres =
        st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_AVECPOSITIONSLIBRES) &&
        bLitOctets(st.clApparence.clLit(nPartieEtat(st.cl), ATTRIBUT_POSITIONSLIBRES), &stLibres, sizeof stLibres);
    if (bTexteNonVide(st.cl.sProp(PROP_IMAGE))) {
        const SIZE taille = GetTaillePicto(st, rcTexte);
        st.st.tailleContenu.cx += taille.cx + MARGEBOUTON;
        st.AjouteZone(ZONE_PICTO, -1,
                      bLibres ? stLibres.stImage.stPour(st.taille).GetRect()
                              : rcPlacePicto(st, rcTexte, taille, stPolice, sTexte));
    } else if (bAligneRuban(st))
        rcTexte.right = std::min(rcTexte.right, rcTexte.left + tailleTexte.cx + 1);
    st.AjouteZone(ZONE_LIBELLE, -1, bLibres ? stLibres.stLibelle.stPour(st.taille).GetRect() : rcTexte);
}

void DessineBouton(const stDESSIN& st)
{
    const RECT rc{0, 0, st.taille.cx, st.taille.cy};
    const int nEtat = std::clamp(st.cl.nGetEtatDessin(), 0, ETATDESSIN_FOCUS), nPartie = nPartieEtat(st.cl);
    const stCADRESTYLE stCadre = st.stGetCadre(st.clApparence.bCadreModifie(nPartie) ? nPartie : PARTIE_LIBELLE);
    const int nPartieLettres = nPartieTexte(st.cl, st.clApparence);
    stTEXTESTYLE stTexte = st.stGetTexte(nPartieLettres);

    const CXYString sLibelle = sLibelleBouton(st.cl, st.clApparence), sMots = sTexteSansRTF(sLibelle);
    const RECT* prcLibelle = st.pGetZone(ZONE_LIBELLE);
    const bool bFondImage = bDessineFondBouton(st, rc);
    const COLORREF clFond = bFondImage && prcLibelle
                                ? clGetFondPeint(st.clToile.hGet(), rcMots(*prcLibelle, sMots, stTexte))
                                : stCadre.clFond;
    // A state without a colour and a background of its own has the letters of the button at rest.
    const auto clLettres = [&](int n) { return st.clApparence.nLit(n, ATTRIBUT_COULEURTEXTE); };
    const bool bMemesLettres = clLettres(nPartieLettres) == clLettres(PARTIE_LIBELLE);
    if (bMemesLettres) stTexte.bAutomatique = st.stGetTexte(PARTIE_LIBELLE).bAutomatique;
    stTexte.clTexte = clLisibleSur(stTexte, clFond);
    if (!bFondImage) {
        DessineFaceBouton(st, rc, stCadre, nEtat);
        // A transparent one that is empty lies unseen over something else, such as a place on a map; links answer by
        // their letters.
        if (stCadre.clFond <= 0xFFFFFF || (bMemesLettres && (bTexteNonVide(sMots) || st.pGetZone(ZONE_PICTO))))
            DessineReponse(st, rc, stCadre, nEtat);
    }
    if (const RECT* prc = st.pGetZone(ZONE_PICTO))
        bDessinePicto(st, *prc, st.cl.sProp(PROP_IMAGE), PROP_ATTOPTIONIMAGE, st.nGetEtatImage());
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON)) DessineFlecheBouton(st, *prc, stTexte.clTexte);
    if (prcLibelle) {
        const SIZE taille = TailleTexteRiche(stTexte.stPolice, sLibelle, CToile::RTF);
        const bool bLignes = sLibelle.nCherche(u"\n") >= 0 ||
                             (taille.cx > prcLibelle->nLargeur() && prcLibelle->nHauteur() >= 2 * taille.cy);
        st.clToile.Texte(nEtat == 2 ? rcDecale(*prcLibelle, 1, 1) : *prcLibelle, sLibelle, stTexte,
                         st.nOptionsTexte(CToile::RTF | (bLignes ? CToile::PLUSIEURSLIGNES : 0)));
    }
    DessineLiseret(st, rc); // last: texts look at what lies under them
}

const stINSCRIPTION s_stTypes{{TYPE_BOUTON, DisposeBouton, DessineBouton}};
} // namespace
