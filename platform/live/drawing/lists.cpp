// Lists of texts, lists of images, and trees.
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/scrolled_contents.h"

#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr int MARGE = 3, RETRAIT = 16;

int nReglageBorne(const CObjetVivant& cl, int nId) { return std::clamp(cl.nReglage(nId), 0, 2000); }
int nHauteurTexte(const CApparence& cl, int nPartie) { return std::max(1, cl.nLit(nPartie, ATTRIBUT_HAUTEURLIGNE)); }

// ---- Where the items lie --------------------------------------------------------------------------------------------

struct stITEM
{
    const CObjetVivant* pcl;
    int nNiveau;
};

// The items that are seen: those of a list, and those below items that are unfolded.
void Deroule(const CObjetVivant& cl, int nNiveau, std::vector<stITEM>& tab)
{
    for (const auto& clItem : cl.tabGet(eListeVivante::ITEMS)) {
        tab.push_back({clItem.pclGet(), nNiveau});
        if (clItem->nReglage(REGLAGE_ITEMDEROULE)) Deroule(*clItem, nNiveau + 1, tab);
    }
}

std::vector<stITEM> tabGetItems(const CObjetVivant& cl)
{
    std::vector<stITEM> tab;
    Deroule(cl, 0, tab);
    return tab;
}

RECT rcCouche(const RECT& rc, bool bCouche) { return bCouche ? RECT{rc.top, rc.left, rc.bottom, rc.right} : rc; }

// Row by row, each as many cells as fit; cells without a width share the row among the columns. A list that lies does
// the same column by column. Texts that are wider than their only column are reached as rows are.
void DisposeItems(const stMESURE& st, SIZE cellule, bool bCouchee, LONG nTexte = 0)
{
    const auto nItems = static_cast<LONG>(tabGetItems(st.cl).size());
    RECT rcVue = rcDansCadre(st.clApparence, st.st.rcCorps), rc = rcCouche(rcVue, bCouchee);
    const SIZE pas = bCouchee ? SIZE{cellule.cy, cellule.cx} : cellule;
    const auto nColonnes = [&] {
        const LONG nVoulues = nReglageBorne(st.cl, PROP_ATTNBCOLONNE),
                   nPlace = pas.cx ? rc.nLargeur() / pas.cx : nVoulues;
        return std::max<LONG>(1, nVoulues > 0 && !bCouchee ? std::min(nVoulues, nPlace) : nPlace);
    };
    const auto nLignes = [&] { return (nItems + nColonnes() - 1) / nColonnes(); };
    const auto bDeborde = [&] { return nLignes() > std::max<LONG>(1, rc.nHauteur() / pas.cy); };
    if (nColonnes() > 1) nTexte = 0;

    const LONG nAscenseur = nGetLargeurAscenseur(st.clApparence);
    constexpr int MODES[] = {PROP_ATTMODEASCHORIZ, PROP_ATTMODEASCVERT};
    const bool bTravers = rc.nHauteur() > 2 * nAscenseur &&
                          st.bAvecAscenseur(MODES[bCouchee], nTexte > rc.nLargeur() - (bDeborde() ? nAscenseur : 0));
    if (bTravers) rc.bottom -= nAscenseur;
    const bool bLong = rc.nLargeur() > 2 * nAscenseur && st.bAvecAscenseur(MODES[!bCouchee], bDeborde());
    const auto fAscenseurs = fPlaceAscenseurs(st, rcVue, bCouchee ? bLong : bTravers, bCouchee ? bTravers : bLong);
    rc = rcCouche(rcVue, bCouchee);

    const LONG nParLigne = nColonnes(), nTout = nLignes() * pas.cy;
    LONG nLarge = pas.cx ? pas.cx : rc.nLargeur() / nParLigne, nDefile = 0, nDecale = 0;
    st.st.rcClient = rcVue;
    st.st.tailleContenu = bCouchee ? SIZE{nTout, 0} : SIZE{bTravers ? nTexte : 0, nTout};
    if (st.cl.nReglage(REGLAGE_ENCOURS)) { // users reach the items out of sight
        for (LONG i = 0; i < nItems; ++i) st.st.tabRangees.push_back(i / nParLigne * pas.cy);
        nDefile = st.nGetDefilement(bCouchee ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, nTout, rc.nHauteur());
    }
    if (bTravers && nTexte > nLarge) {
        nLarge = nTexte;
        nDecale = st.nGetDefilement(ZONE_ASCENSEURH, nTexte, rc.nLargeur());
    }
    const auto rcItem = [&](LONG i) {
        return rcCouche(rcDecale({0, 0, nLarge, pas.cy}, rc.left + i % nParLigne * nLarge - nDecale,
                                 rc.top + i / nParLigne * pas.cy - nDefile),
                        bCouchee);
    };
    st.st.tabZones.insert(st.st.tabZones.begin(), {ZONE_PASITEM, -1, rcItem(0)});
    for (LONG i = nDefile / pas.cy * nParLigne; i < nItems && i / nParLigne * pas.cy - nDefile < rc.nHauteur(); i++)
        st.AjouteZone(ZONE_ITEM, i, rcItem(i));
    fAscenseurs();
}

enum eETATITEM
{
    ITEM_REPOS,
    ITEM_SURVOL,
    ITEM_CHOISI
};
eETATITEM eGetEtatItem(const stDESSIN& st, const CObjetVivant& clItem, const stZONEDISPOSEE& stZone)
{
    const int nValeur = st.cl.nGetType() == TYPE_ARBRE ? -1 : st.cl.nGetNumeroVolet();
    const bool bChoisi = bItemChoisi(st.cl, st.clToile.hGet(), stZone.rc, &clItem, stZone.nIndice == 0);
    if (bChoisi || (stZone.nIndice == nValeur && bMarqueChoisis(st.cl))) return ITEM_CHOISI;
    return bItemSurvole(st.cl, &clItem, stZone.nIndice == 0) ? ITEM_SURVOL : ITEM_REPOS;
}

// The frame and the scroll bars; then each item that is seen, with its place and state.
template <class F>
void DessineItems(const stDESSIN& st, F&& fItem)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    DessineAscenseurs(st);
    const std::vector<stITEM> tabItems = tabGetItems(st.cl);
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcClient);
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_ITEM || stZone.nIndice >= std::ssize(tabItems)) continue;
        const stITEM& stItem = tabItems[static_cast<std::size_t>(stZone.nIndice)];
        fItem(stItem, stZone, eGetEtatItem(st, *stItem.pcl, stZone));
    }
}

// What is chosen in a greyed control is greyed, too.
stCADRESTYLE stCadreChoisi(const stDESSIN& st, int nPartie)
{
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie);
    if (st.bGrise()) {
        stCadre.clFond = clVersLeGris(clVersLeGris(st.clGetFondPale()));
        stCadre.stDegrade.reset();
    }
    return stCadre;
}

void EcritItem(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& stTexte)
{
    st.clToile.Texte(rc, sTexte, stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

LONG nGetLargeurLibelle(const CObjetVivant& clItem, const LOGFONTW& stPolice)
{
    return TailleTexte(stPolice, clItem.sProp(PROP_LIBELLE), 0, false).cx;
}

void DisposeListe(const stMESURE& st)
{
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_ELEMENT).stPolice;
    LONG nTexte = 0;
    for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS))
        nTexte = std::max(nTexte, nGetLargeurLibelle(*clItem, stPolice));
    DisposeItems(st, {0, nHauteurTexte(st.clApparence, PARTIE_ELEMENT)}, false,
                 nTexte + 2 * st.clApparence.nDense(MARGE));
}

void DessineListe(const stDESSIN& st)
{
    const stTEXTESTYLE stTexte = st.clApparence.stGetTexte(PARTIE_ELEMENT);
    DessineItems(st, [&](const stITEM& stItem, const stZONEDISPOSEE& stZone, eETATITEM eEtat) {
        if (eEtat == ITEM_CHOISI) st.clToile.Cadre(stZone.rc, stCadreChoisi(st, PARTIE_SELECTION));
        const RECT rc = rcGonfle(stZone.rc, -st.clApparence.nDense(MARGE), 0);
        const CXYString sTexte = stItem.pcl->sProp(PROP_LIBELLE);
        EcritItem(st, rc, sTexte,
                  eEtat == ITEM_CHOISI ? st.stGetTexteSur(stZone.rc, PARTIE_SELECTION)
                                       : st.stGetTexte(PARTIE_ELEMENT, rcMots(rc, sTexte, stTexte)));
    });
}

// ---- Images ---------------------------------------------------------------------------------------------------------

SIZE tailleImage(const CObjetVivant& cl)
{
    return {nReglageBorne(cl, PROP_ATTLARGEURIMAGE), nReglageBorne(cl, PROP_ATTHAUTEURIMAGE)};
}

SIZE tailleBordure(const CObjetVivant& cl)
{
    return {nReglageBorne(cl, PROP_ATTBORDUREHORIZONTALE), nReglageBorne(cl, PROP_ATTBORDUREVERTICALE)};
}

void DisposeListeImage(const stMESURE& st)
{
    if (!st.cl.nProp(PROP_MODELISTVIEW)) return DisposeListe(st); // a list with texts alone
    const SIZE image = tailleImage(st.cl), bordure = tailleBordure(st.cl);
    const int nTexte = nReglageBorne(st.cl, PROP_ATTNBLIGNELISTVIEW) * nHauteurTexte(st.clApparence, PARTIE_CELLULE);
    DisposeItems(st,
                 {std::max<LONG>(1, image.cx + 2 * bordure.cx), std::max<LONG>(1, image.cy + nTexte + 2 * bordure.cy)},
                 !st.cl.nProp(PROP_VERTICAL));
}

// The caption's own lines. One that is too long breaks between its words, as long as there is room for more lines.
std::vector<CXYString> tabCoupeLignes(const CXYString& sLibelle, int nLignes, const RECT& rc,
                                      const stTEXTESTYLE& stTexte)
{
    std::vector<CXYString> tab;
    CXYString sLigne;
    for (int i = 0; i < nLignes && sLibelle.bChamp(i, u"\r\n", sLigne); i++) tab.push_back(sLigne);
    while (!tab.empty() && std::ssize(tab) < nLignes) {
        const std::u16string s = tab.back().sGetChaine();
        std::size_t n = s.size();
        while (n != s.npos && TailleTexte(stTexte.stPolice, s.substr(0, n).c_str()).cx > rc.nLargeur())
            n = n ? s.rfind(u' ', n - 1) : s.npos;
        if (n == s.npos) n = s.find(u' '); // a word that is too long alone has a line of its own
        if (n == s.npos || n == s.size()) break;
        tab.back() = s.substr(0, n).c_str();
        tab.emplace_back(s.substr(n + 1).c_str());
    }
    return tab;
}

// The caption stands below the picture or above it, and inside the frame, outside or across its line.
void DessineListeImage(const stDESSIN& st)
{
    if (!st.cl.nProp(PROP_MODELISTVIEW)) return DessineListe(st);
    const SIZE image = tailleImage(st.cl), bordure = tailleBordure(st.cl);
    const int nLigne = nHauteurTexte(st.clApparence, PARTIE_CELLULE),
              nLignes = nReglageBorne(st.cl, PROP_ATTNBLIGNELISTVIEW);
    const auto nPlace = [&](int nAttribut) { return st.clApparence.nLit(PARTIE_CELLULE, nAttribut); };
    const bool bAuDessus = nPlace(ATTRIBUT_ALIGNEMENTV) == CADRAGE_HAUT, bTexte = nPlace(ATTRIBUT_LIBELLEAFFICHE);
    const LONG nTexte = nLigne * nLignes, nPosition = nPlace(ATTRIBUT_POSITIONLIBELLE),
               nDehors = nPosition == LIBELLE_DESSUS    ? nTexte
                         : nPosition == LIBELLE_ACHEVAL ? nTexte / 2
                                                        : 0;
    constexpr int CELLULES[] = {PARTIE_CELLULE, PARTIE_CELLULESURVOL, PARTIE_CELLULESELECTION};
    DessineItems(st, [&](const stITEM& stItem, const stZONEDISPOSEE& stZone, eETATITEM eEtat) {
        const RECT& rc = stZone.rc;
        const int nParite = stZone.nIndice % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE, nCellule = CELLULES[eEtat];
        st.clToile.Remplit(rc, st.clApparence.stGetCadre(nParite).cl1);
        const RECT rcCadre{rc.left, rc.top + bAuDessus * nDehors, rc.right, rc.bottom - !bAuDessus * nDehors};
        st.clToile.Cadre(rcCadre,
                         eEtat == ITEM_CHOISI ? stCadreChoisi(st, nCellule) : st.clApparence.stGetCadre(nCellule));
        // Outside the frame, a text without a colour of its own would be white on white.
        const bool bSansCouleur = nDehors && st.clApparence.clLit(nCellule, ATTRIBUT_COULEURTEXTE).bEstVide();
        const stTEXTESTYLE stDedans = st.stGetTexteSur(rcCadre, nCellule);
        stTEXTESTYLE stTexte = nDehors ? st.stGetTexte(bSansCouleur ? PARTIE_CELLULE : nCellule) : stDedans;
        if (eEtat == ITEM_REPOS) stTexte.clTexte = st.stGetTexteSur(rc, nParite).clTexte;
        const LONG yImage = rc.top + bordure.cy + bAuDessus * nTexte;
        const RECT rcImage = rcDecale({0, 0, image.cx, image.cy}, rc.left + bordure.cx, yImage);
        const auto bImage = [&](const CXYString& sImage) {
            return bDessineImage(st, rcImage, sImage, PROP_ATTOPTIONIMAGELISTVIEW, IMAGE_REDUITE);
        };
        if (!bImage(stItem.pcl->sReglage(REGLAGE_ITEMIMAGE)) && !bImage(st.cl.sReglage(PROP_ATTIMAGEDEFAUT)) &&
            !st.cl.nReglage(REGLAGE_ENCOURS))
        {
            st.clToile.Remplit(rcImage, RGB(236, 239, 243));
            st.clToile.Contour(rcImage, RGB(206, 212, 219));
        }
        stTexte.nH = nPlace(ATTRIBUT_ALIGNEMENTH);
        const CXYString sLibelle = stItem.pcl->sProp(PROP_LIBELLE);
        const LONG yTexte = bAuDessus ? yImage - nTexte : rcImage.bottom;
        const std::vector<CXYString> tabLignes = tabCoupeLignes(sLibelle, bTexte ? nLignes : 0, rc, stTexte);
        for (int i = 0; i < std::ssize(tabLignes); i++) {
            const RECT rcLigne = rcDecale({rc.left, 0, rc.right, nLigne}, 0, yTexte + i * nLigne);
            stTEXTESTYLE stLigne = stTexte;
            if (eEtat != ITEM_REPOS && rcLigne.top >= rcCadre.top && rcLigne.bottom <= rcCadre.bottom)
                stLigne.clTexte = stDedans.clTexte; // across the line, some are on the frame's ground
            EcritItem(st, rcLigne, tabLignes[static_cast<std::size_t>(i)], stLigne);
        }
    });
}

// ---- Trees ----------------------------------------------------------------------------------------------------------

// Roots may do without the sign that unfolds them.
bool bAvecSigne(const CApparence& cl, int nNiveau)
{
    return nNiveau > 0 || cl.nLit(PARTIE_ELEMENT, ATTRIBUT_PLUSMOINSRACINE);
}
// Where it stands in the row of a branch, and what has none begins.
RECT rcSigneBranche(const CObjetVivant& cl, const CApparence& clApparence, int nNiveau, const RECT& rcLigne)
{
    const int nPremier = !bAvecSigne(clApparence, 0);
    const LONG nMarge =
                   nReglageBorne(cl, PROP_ATTMARGEGENERIQUEGAUCHE) + std::clamp(cl.nProp(PROP_RETRAITGAUCHE), 0, 2000),
               nRetrait = clApparence.nDense(RETRAIT),
               x = rcLigne.left + nMarge + nRetrait * std::max(0, nNiveau - nPremier);
    return {x, rcLigne.top, x + nRetrait, rcLigne.bottom};
}

// From the left side of the tree to the end of its text.
LONG nLargeurBranche(const stMESURE& st, const stITEM& stItem, const LOGFONTW& stPolice)
{
    const int nSignes = bAvecSigne(st.clApparence, stItem.nNiveau) + (st.cl.nReglage(PROP_ATTAVECCOCHE) != 0) +
                        (stItem.pcl->nReglage(REGLAGE_ITEMPICTO) != 0);
    return rcSigneBranche(st.cl, st.clApparence, stItem.nNiveau, {}).left + nSignes * st.clApparence.nDense(RETRAIT) +
           nGetLargeurLibelle(*stItem.pcl, stPolice) + 2 * st.clApparence.nDense(MARGE) +
           nReglageBorne(st.cl, PROP_ATTMARGEGENERIQUEDROITE);
}

void DisposeArbre(const stMESURE& st)
{
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_ELEMENT).stPolice;
    const std::vector<stITEM> tabItems = tabGetItems(st.cl);
    LONG nLarge = 0;
    for (const stITEM& stItem : tabItems) nLarge = std::max(nLarge, nLargeurBranche(st, stItem, stPolice));
    int nLigne = 0;
    for (const int nId : {PROP_ATTHAUTEURLIGNESANSMARGE, PROP_ATTMARGEGENERIQUEHAUT, PROP_ATTMARGEGENERIQUEBAS})
        nLigne += nReglageBorne(st.cl, nId);
    const LONG nTexte = st.clApparence.nGetHauteurTexte(PARTIE_ELEMENT);
    DisposeItems(st, {0, std::max<LONG>(nTexte, nLigne)}, false, nLarge);
    for (const stZONEDISPOSEE& stZone : std::vector(st.st.tabZones)) {
        if (stZone.nZone != ZONE_ITEM) continue;
        const auto& [pcl, nNiveau] = tabItems[static_cast<std::size_t>(stZone.nIndice)];
        if (pcl->nNb(eListeVivante::ITEMS) && bAvecSigne(st.clApparence, nNiveau))
            st.AjouteZone(ZONE_BOUTON, stZone.nIndice, rcSigneBranche(st.cl, st.clApparence, nNiveau, stZone.rc));
    }
}

void DessineDossier(const stDESSIN& st, const RECT& rc)
{
    const CTransparence clPale(st.clToile.hGet(), rc, st.nOpacitePale());
    const LONG nLargeur = st.clApparence.nDense(14);
    st.clToile.Peint(rcCentre(rc, {nLargeur, st.clApparence.nDense(12)}), [=](QPainter& clPeintre, const QRect&) {
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.scale(nLargeur / 14.0, nLargeur / 14.0);
        clPeintre.setPen(QColor(200, 156, 50));
        clPeintre.setBrush(QColor(255, 216, 120));
        const QPointF tab[] = {{0.5, 0.5}, {5, 0.5}, {7, 2.5}, {13.5, 2.5}, {13.5, 11.5}, {0.5, 11.5}};
        clPeintre.drawPolygon(tab, 6);
    });
}

// From left to right: the sign that unfolds it, its box, its picture, its text, which may have a frame of its own.
void DessineBranche(const stDESSIN& st, std::span<const int> tabNiveaux, const stITEM& stItem, int nIndice, RECT rc,
                    const stTEXTESTYLE& stTexte, const stCADRESTYLE* pstBandeau)
{
    const auto rcSuivant = [&, nRetrait = st.clApparence.nDense(RETRAIT)] {
        rc.left += nRetrait;
        return RECT{rc.left - nRetrait, rc.top, rc.left, rc.bottom};
    };
    const auto sImage = [&](int nAttribut) { return st.clApparence.sLit(PARTIE_DIVERS, nAttribut); };
    const bool bSigne = stItem.pcl->nNb(eListeVivante::ITEMS), // a leaf has nothing to unfold
        bDeroule = bSigne && stItem.pcl->nReglage(REGLAGE_ITEMDEROULE);
    rc.left = rcSigneBranche(st.cl, st.clApparence, stItem.nNiveau, rc).left;
    rc.right -= nReglageBorne(st.cl, PROP_ATTMARGEGENERIQUEDROITE);

    if (bAvecSigne(st.clApparence, stItem.nNiveau)) {
        const RECT rcSigne = rcSuivant();
        if (bAvecTraitsArbre(st.clApparence))
            DessineTraitsArbre(st.clToile, tabNiveaux, nIndice, !bAvecSigne(st.clApparence, 0), rcSigne, bSigne);
        const QImage clSignes = bSigne ? clImageObjet(st.cl, sImage(ATTRIBUT_IMAGEPLUSMOINS)) : QImage();
        if (!clSignes.isNull())
            DessineEtatImage(st, rcSigne, clSignes, 0, IMAGE_REDUITE, bDeroule, 2);
        else if (bSigne)
            st.Fleche(rcSigne, bDeroule ? SENS_BAS : SENS_DROITE, pstBandeau ? COULEUR_AUCUNE : stTexte.clChoisie());
    }
    const LONG nCoche = st.clApparence.nDense(TAILLECOCHE);
    // The sample shows how a ticked one looks.
    const bool bCochee = stItem.pcl->nReglage(REGLAGE_ITEMCHOISI) && !st.cl.nReglage(REGLAGE_ENCOURS);
    if (st.cl.nReglage(PROP_ATTAVECCOCHE)) st.Case(rcCentre(rcSuivant(), {nCoche, nCoche}), bCochee, false);
    if (stItem.pcl->nReglage(REGLAGE_ITEMPICTO)) {
        const RECT rcPicto = rcSuivant();
        if (!bDessinePicto(st, rcPicto, sImage(bDeroule ? ATTRIBUT_IMAGEDEROULEE : ATTRIBUT_IMAGEENROULEE), 0,
                           st.nGetEtatImage()))
            DessineDossier(st, rcPicto);
    }
    const LONG nMarge = st.clApparence.nDense(MARGE);
    rc.left += nMarge;
    const CXYString sLibelle = stItem.pcl->sProp(PROP_LIBELLE);
    const LONG xFin = rc.left + TailleTexte(stTexte.stPolice, sLibelle, 0, false).cx + nMarge;
    if (pstBandeau) st.clToile.Cadre({rc.left - nMarge, rc.top, std::min(xFin, rc.right), rc.bottom}, *pstBandeau);
    EcritItem(st, rc, sLibelle, stTexte);
}

void DessineArbre(const stDESSIN& st)
{
    std::vector<int> tabNiveaux;
    for (const stITEM& stItem : tabGetItems(st.cl)) tabNiveaux.push_back(stItem.nNiveau);
    const bool bSurLibelle = st.clApparence.nLit(PARTIE_SELECTION, ATTRIBUT_BANDEAUSURLIBELLE);
    DessineItems(st, [&](const stITEM& stItem, const stZONEDISPOSEE& stZone, eETATITEM eEtat) {
        const LONG xBranche = rcSigneBranche(st.cl, st.clApparence, stItem.nNiveau, stZone.rc).left;
        const RECT rcTexte = rcMots({xBranche, stZone.rc.top, stZone.rc.right, stZone.rc.bottom},
                                    stItem.pcl->sProp(PROP_LIBELLE), st.clApparence.stGetTexte(PARTIE_ELEMENT));
        const stCADRESTYLE stLigne = st.stGetLigne(stZone.nIndice, rcTexte);
        st.clToile.Remplit(stZone.rc, stLigne.clFond);
        const stCADRESTYLE stBandeau =
            eEtat == ITEM_CHOISI ? stCadreChoisi(st, PARTIE_SELECTION) : st.clApparence.stGetCadre(PARTIE_SURVOL);
        const bool bReduit = eEtat == ITEM_CHOISI && bSurLibelle;
        if (eEtat != ITEM_REPOS && !bReduit) st.clToile.Cadre(stZone.rc, stBandeau);
        stTEXTESTYLE stTexte =
            eEtat == ITEM_CHOISI ? st.stGetTexte(PARTIE_SELECTION) : st.stGetTexteSur(rcTexte, PARTIE_ELEMENT);
        if (eEtat == ITEM_CHOISI)
            stTexte.clTexte = clLisibleSur(stTexte, stBandeau.clFond);
        else if (stLigne.cl1 <= 0xFFFFFF)
            stTexte.clTexte = stLigne.cl1;
        DessineBranche(st, tabNiveaux, stItem, stZone.nIndice, stZone.rc, stTexte, bReduit ? &stBandeau : nullptr);
    });
}

const stINSCRIPTION s_stTypes{{TYPE_LISTE, DisposeListe, DessineListe},
                              {TYPE_LISTEIMAGE, DisposeListeImage, DessineListeImage},
                              {TYPE_ARBRE, DisposeArbre, DessineArbre}};
} // namespace
