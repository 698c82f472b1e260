// Controls that share out room: layouts, dockable panels, drawers and splitters.
#include "platform/live/drawing/type_routines.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_panel.h"

#include <algorithm>
#include <numeric>

namespace {
constexpr int MESURE_MAX = 32000;
constexpr COLORREF CL_FILET = RGB(200, 204, 210), CL_BANDE = RGB(222, 230, 241), CL_GLYPHE = RGB(72, 72, 72);

// ---- Layouts --------------------------------------------------------------------------------------------------------

// What the cells ask for. The anchored one takes what is left; all give way together when they must fit.
std::vector<LONG> tabMesureCellules(const CObjetVivant& cl, bool bColonne, LONG nPlace)
{
    std::vector<LONG> tab;
    for (const auto& clCellule : cl.tabGet(eListeVivante::CELLULES)) {
        const int n = clCellule->nReglage(bColonne ? REGLAGE_HAUTEURCELLULE : REGLAGE_LARGEURCELLULE);
        tab.push_back(clCellule->bVisible() ? std::clamp(n, 0, MESURE_MAX) : 0);
    }
    const LONG nTotal = std::accumulate(tab.begin(), tab.end(), LONG{0});
    const int nAncree = cl.nReglage(PROP_ATTNUMCELLULEANCREE);
    if (nTotal < nPlace && nAncree >= 1 && nAncree <= std::ssize(tab))
        tab[static_cast<std::size_t>(nAncree - 1)] += nPlace - nTotal;
    if (nTotal > nPlace && cl.nReglage(PROP_ATTDEBORDEMENTREDUIT))
        for (LONG& n : tab) n = static_cast<LONG>(std::int64_t{n} * nPlace / nTotal);
    return tab;
}

void DisposeLayout(const stMESURE& st)
{
    const bool bColonne = st.cl.nProp(PROP_DISPOSITION);
    const CCote clCote(bColonne ? CCote::GAUCHE : CCote::HAUT, st.st.rcCorps);
    const auto& tabCellules = st.cl.tabGet(eListeVivante::CELLULES);
    // When the window runs, some may be hidden.
    const auto nNb =
        static_cast<int>(std::ranges::count_if(tabCellules, [](const auto& cl) { return cl->bVisible(); }));
    const LONG nMarge = std::clamp(st.cl.nProp(PROP_MARGEINTERCELLULES), 0, MESURE_MAX);
    const LONG nPlace = std::max<LONG>(0, clCote.nLongueur() - nMarge * (nNb - 1));
    const std::vector<LONG> tab = tabMesureCellules(st.cl, bColonne, nPlace);
    LONG n = 0;
    if (st.cl.nReglage(PROP_ATTDISPOSITIONALIGNE) == 1)
        n = clCote.nLongueur() - std::accumulate(tab.begin(), tab.end(), nMarge * (nNb - 1));
    for (std::size_t i = 0; i < tab.size(); ++i) {
        st.st.tabPlaces.push_back(
            {tabCellules[i].pclGet(), static_cast<int>(i), clCote.rc(n, n + tab[i], 0, clCote.nProfondeur())});
        if (tabCellules[i]->bVisible()) n += tab[i] + nMarge;
    }

    // Cells that don't fit are reached by a scroll bar, which lies over them; fingers need none.
    constexpr int DEBORDEMENT_ASCENSEUR = 1;
    const LONG nTotal = std::accumulate(tab.begin(), tab.end(), nMarge * std::max(0, nNb - 1));
    if (nTotal > clCote.nLongueur() && st.cl.nReglage(PROP_ATTDISPOSITIONDEBORDEMENT) == DEBORDEMENT_ASCENSEUR &&
        !st.cl.nReglage(REGLAGE_TOUTESCELLULES))
        st.AjouteAscenseur(bColonne ? ZONE_ASCENSEURV : ZONE_ASCENSEURH,
                           clCote.rc(0, clCote.nLongueur(),
                                     std::max<LONG>(0, clCote.nProfondeur() - st.clApparence.nDense(LARGEURASCENSEUR)),
                                     clCote.nProfondeur()),
                           nTotal, clCote.nLongueur());
}

// Where its cells are is for those who place controls in them.
void DessineContourEdition(const stDESSIN& st, const RECT& rc)
{
    if (!st.cl.nReglage(REGLAGE_ENCOURS)) st.clToile.Contour(rc, CL_FILET);
}

void DessineLayout(const stDESSIN& st)
{
    std::optional<CDecoupe> clDecoupe;
    if (!st.cl.nReglage(REGLAGE_TOUTESCELLULES)) clDecoupe.emplace(st.clToile.hGet(), st.st.rcCorps);
    DessineContourEdition(st, st.st.rcCorps);
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, st.bEnfants);
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
}

void DessineCellule(const stDESSIN& st) { DessineContourEdition(st, {0, 0, st.taille.cx, st.taille.cy}); }

// ---- Dockable panels ------------------------------------------------------------------------------------------------

constexpr LONG BOUTONTITRE = 18;

// The tabs of its group share one side.
void DisposeVoletsPanneau(const stMESURE& st, int nNb)
{
    constexpr LONG LARGEUR_VOLET = 110, LARGEUR_EMPILES = 70;
    const int nPropre = std::clamp(st.clApparence.nLit(PARTIE_IMAGESVOLETS, ATTRIBUT_HAUTEUR), 0, MESURE_MAX);
    const LONG nHauteurVolet = nPropre ? nPropre : 22;
    const CCote clCote(std::clamp(st.cl.nReglage(PROP_ATTPOSVOLET), 0, 3), st.st.rcCorps);
    const LONG nBandeau = std::min(clCote.bCouche() ? nHauteurVolet : LARGEUR_EMPILES, clCote.nProfondeur());
    const LONG nVolet = std::min(clCote.bCouche() ? LARGEUR_VOLET : nHauteurVolet, clCote.nLongueur() / nNb);
    st.AjouteZone(ZONE_BANDEAU, -1, clCote.rc(0, clCote.nLongueur(), 0, nBandeau));
    for (int i = 0; i < nNb; i++) st.AjouteZone(ZONE_VOLET, i, clCote.rc(i * nVolet, (i + 1) * nVolet, 0, nBandeau));
    st.st.rcCorps = clCote.rc(0, clCote.nLongueur(), nBandeau, clCote.nProfondeur());
}

// A preview has sample tabs: the captions are its value, a line for each.
std::vector<CXYString> tabGetVoletsExemple(const CObjetVivant& cl)
{
    std::vector<CXYString> tab;
    CXYString sTexte = cl.sProp(PROP_VALEUR), sLigne;
    sTexte.Remplace(u"\r\n", u"\n");
    for (int i = 0; !sTexte.bEstVide() && sTexte.bChamp(i, u"\n", sLigne); ++i) tab.push_back(sLigne);
    return tab;
}

void DisposeTitrePanneau(const stMESURE& st, RECT rc)
{
    st.AjouteZone(ZONE_LIBELLE, -1, rc);
    const bool bDebout = rc.nHauteur() > rc.nLargeur(); // folded at the left or at the right
    for (const auto& [nReglage, nBouton] : {std::pair{PROP_ATTAVECBOUTONFERMETURE, BOUTONPANNEAU_FERMER},
                                            std::pair{PROP_ATTAVECBOUTONREPLIER, BOUTONPANNEAU_REPLIER}})
    {
        if (!st.cl.nReglage(nReglage) || (bDebout && nBouton == BOUTONPANNEAU_FERMER)) continue;
        const RECT rcBouton = bDebout ? RECT{rc.left, rc.top, rc.right, rc.top + BOUTONTITRE}
                                      : RECT{rc.right - BOUTONTITRE, rc.top, rc.right, rc.bottom};
        st.AjouteZone(ZONE_BOUTON, nBouton, rcBouton);
        rc.right = rcBouton.left;
    }
}

void DisposePanneau(const stMESURE& st)
{
    const auto& clPanneau = static_cast<const CPanneauVivant&>(st.cl);
    const int nExemples = static_cast<int>(tabGetVoletsExemple(st.cl).size());
    if (const int nNb = std::max(clPanneau.nGetNbVolets(), nExemples); nNb > 1 && !clPanneau.bReplie())
        DisposeVoletsPanneau(st, nNb);
    RECT rc = st.st.rcCorps;
    if (st.cl.nReglage(PROP_ATTBARREDETITRE)) {
        LOGFONTW stPolice;
        st.clApparence.LitPolice(PARTIE_TITREPANNEAU, 0, stPolice);
        const LONG nHauteur = std::max<LONG>(std::clamp(st.cl.nProp(PROP_HAUTEURTITRE), 0, MESURE_MAX),
                                             TailleTexte(stPolice, u"Ag").cy + 2); // large letters aren't cut
        const LONG yBas = clPanneau.bReplie() ? rc.bottom : rc.top + nHauteur;
        DisposeTitrePanneau(st, {rc.left, std::exchange(rc.top, yBas), rc.right, yBas});
    }
    st.st.rcVueChamps = st.st.rcClient = rcGonfle(rc, -1, -1);
}

// Where it folds to, or from where it comes back.
int nSensRepli(const CPanneauVivant& clPanneau)
{
    if (!clPanneau.bReplie()) return SENS_BAS;
    const int nCote = clPanneau.nGetCote();
    return nCote == DOCK_GAUCHE   ? SENS_DROITE
           : nCote == DOCK_DROITE ? SENS_GAUCHE
           : nCote == DOCK_BAS    ? SENS_HAUT
                                  : SENS_BAS;
}

int nImageSens(int nSens)
{
    return nSens == SENS_HAUT     ? ATTRIBUT_IMAGEHAUT
           : nSens == SENS_BAS    ? ATTRIBUT_IMAGEBAS
           : nSens == SENS_GAUCHE ? ATTRIBUT_IMAGEGAUCHE
                                  : ATTRIBUT_IMAGEDROITE;
}

void DessineTitrePanneau(const stDESSIN& st, RECT rc)
{
    st.clToile.Cadre(rc, st.stGetCadre(PARTIE_TITREPANNEAU));
    const int nEtats = std::max(1, st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_NBETATS));
    const auto bImage = [&](const RECT& rcImage, int nAttribut) {
        return bDessineImage(st, rcImage, st.clApparence.sLit(PARTIE_DIVERS, nAttribut), 0, IMAGE_REDUITE, nEtats);
    };
    const stTEXTESTYLE stTexte = st.stGetTexteSur(rc, PARTIE_TITREPANNEAU);
    const RECT *prcCroix = st.pGetZone(ZONE_BOUTON, BOUTONPANNEAU_FERMER),
               *prcFleche = st.pGetZone(ZONE_BOUTON, BOUTONPANNEAU_REPLIER);
    if (prcCroix && !bImage(*prcCroix, ATTRIBUT_IMAGEFERMER)) st.Croix(*prcCroix);
    const int nSens = nSensRepli(static_cast<const CPanneauVivant&>(st.cl));
    if (prcFleche && !bImage(*prcFleche, nImageSens(nSens)) && !bImage(*prcFleche, ATTRIBUT_IMAGEFLECHES))
        st.Fleche(*prcFleche, nSens);
    for (const RECT* prc : {prcCroix, prcFleche})
        if (prc) rc.right = std::min(rc.right, prc->left);
    rc.left += 5;
    const RECT rcIcone = rcCentre({rc.left, rc.top, rc.left + 16, rc.bottom}, {16, 16});
    if (bDessineImage(st, rcIcone, st.cl.sProp(PROP_ICONEVIVANTE), 0, IMAGE_REDUITE, st.cl.nReglage(PROP_ATTIMAGEETAT)))
        rc.left += 20;
    if (st.clApparence.nLit(PARTIE_TITREPANNEAU, ATTRIBUT_LIBELLEAFFICHE))
        st.clToile.Texte(rc, st.cl.sProp(PROP_TITRE), stTexte, st.nOptionsTexte());
}

// At the side that faces the window.
void DessineSeparateurPanneau(const stDESSIN& st)
{
    constexpr LONG EPAISSEUR = 3;
    const LONG nDemandee = std::clamp(st.cl.nReglage(PROP_ATTEPAISSEUR), 0, 100); // by a preview
    if (!nDemandee && !st.clApparence.bCadreModifie(PARTIE_SEPARATEUR)) return;
    const int nCote = static_cast<const CPanneauVivant&>(st.cl).nGetCote();
    const CCote clCote(nCote == DOCK_GAUCHE ? CCote::DROITE
                       : nCote == DOCK_HAUT ? CCote::BAS
                       : nCote == DOCK_BAS  ? CCote::HAUT
                                            : CCote::GAUCHE,
                       st.st.rcCadre);
    st.clToile.Cadre(clCote.rc(0, clCote.nLongueur(), 0, nDemandee ? nDemandee : EPAISSEUR),
                     st.clApparence.stGetCadre(PARTIE_SEPARATEUR));
}

void DessinePanneau(const stDESSIN& st)
{
    if (stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE); stCadre.clFond == COULEUR_AUCUNE) {
        stCadre.clFond = nFondAutour(st.cl); // a panel hides what lies under it
        st.clToile.Cadre(st.st.rcCadre, stCadre);
    }
    if (const RECT* prc = st.pGetZone(ZONE_LIBELLE)) DessineTitrePanneau(st, *prc);
    DessineSeparateurPanneau(st);
    const auto tabGroupe = static_cast<const CPanneauVivant&>(st.cl).tabGetGroupe();
    const std::vector<CXYString> tabExemples = tabGetVoletsExemple(st.cl);
    const int nImage = ATTRIBUT_IMAGEVOLETHAUT + std::clamp(st.cl.nReglage(PROP_ATTPOSVOLET), 0, 3);
    const QImage clFond = clImageObjet(st.cl, st.clApparence.sLit(PARTIE_IMAGESVOLETS, nImage));
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_VOLET) continue;
        const auto n = static_cast<std::size_t>(stZone.nIndice);
        const bool bActif = tabExemples.empty() ? tabGroupe[n] == &st.cl : n == 0;
        const int nPartie = bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF;
        if (clFond.isNull())
            st.clToile.Cadre(stZone.rc, st.clApparence.stGetCadre(nPartie));
        else
            st.clToile.NeufImages(stZone.rc, clFond, stCADRESTYLE().stDecor);
        st.clToile.Texte(rcGonfle(stZone.rc, -4, 0),
                         tabExemples.empty() ? tabGroupe[n]->sProp(PROP_TITRE) : tabExemples[n],
                         st.clApparence.stGetTexte(nPartie));
    }
}

// ---- Drawers and splitters ------------------------------------------------------------------------------------------

// The band is what stays of it when it is rolled up.
void DessineTiroir(const stDESSIN& st)
{
    RECT rcBande = st.st.rcCorps;
    if (!st.cl.nReglage(REGLAGE_TIROIRFERME))
        rcBande.bottom = std::min<LONG>(rcBande.bottom, st.cl.nReglage(REGLAGE_AUTREHAUTEUR));
    if (st.stGetCadre(PARTIE_CADREEXTERNE).clFond == COULEUR_AUCUNE) st.clToile.Remplit(rcBande, CL_BANDE);
}

void DessineSplitter(const stDESSIN& st)
{
    constexpr int PAS = 4, NB_POINTS = 5;
    const RECT& rc = st.st.rcCorps;
    if (st.stGetCadre(PARTIE_CADREEXTERNE).clFond == COULEUR_AUCUNE) st.clToile.Remplit(rc, CL_FILET);
    if (bDessineImage(st, rc, st.cl.sProp(PROP_IMAGE), PROP_ATTOPTIONIMAGE, IMAGE_REDUITE)) return;
    const bool bVertical = st.cl.nProp(PROP_VERTICAL);
    const COLORREF clPoints = clLisibleSur(CL_GLYPHE, clGetFondPeint(st.clToile.hGet(), rc));
    for (int n = -PAS * (NB_POINTS / 2); n <= PAS * (NB_POINTS / 2); n += PAS)
        st.clToile.Remplit(rcCommun(rc, rcDecale(rcCentre(rc, {2, 2}), bVertical ? 0 : n, bVertical ? n : 0)),
                           clPoints);
}

const stINSCRIPTION s_stTypes{
    {TYPE_SPLITTER, nullptr, DessineSplitter},
    {TYPE_TIROIR, nullptr, DessineTiroir},
    {TYPE_LAYOUT, DisposeLayout, DessineLayout},
    {TYPE_CELLULELAYOUT, nullptr, DessineCellule},
    {CPanneauVivant::TYPE, DisposePanneau, DessinePanneau},
};
} // namespace
