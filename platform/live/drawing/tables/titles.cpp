#include "platform/live/drawing/tables/titles.h"

#include "base/buffers/header_cell_style.h"
#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/tables/calculations.h"
#include "platform/live/drawing/time/scales.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"

#include <cmath>
#include <numbers>

static constexpr int PICTO = 12, MARGETITRE = 5;

stTITRES::stTITRES(const CObjetVivant& cl, const CApparence& clApparence)
    : nRangee(clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_LIBELLEAFFICHE)
                  ? std::clamp(clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR), 0, 10000)
                  : 0)
{
    CAny clValeur;
    cl.LitReglage(PROP_ATTSURENTETE, clValeur);
    const int nColonnes = cl.nNb(eListeVivante::COLONNES);
    if (!clGrille.bLitGrilleSurEnteteValeur(clValeur) || clGrille.nGetColonnes() != nColonnes)
        clGrille.InitGrilleSurEntete(1, std::vector<int>(static_cast<std::size_t>(nColonnes), 1));
    const double dAngle = cl.nProp(PROP_ANGLETITRE) * std::numbers::pi / 180;
    const LOGFONTW stPolice = dAngle ? clApparence.stGetTexte(PARTIE_TITRECOLONNE).stPolice : LOGFONTW{};
    for (int i = 0; nRangee && i < nColonnes; i++) {
        const CObjetVivant& clColonne = cl.clGet(eListeVivante::COLONNES, i);
        LONG nBesoin = 0;
        if (dAngle) {
            const SIZE taille = TailleTexte(stPolice, clColonne.sProp(PROP_TITRE), 0, false);
            nBesoin = std::lround(std::abs(taille.cx * std::sin(dAngle)) + std::abs(taille.cy * std::cos(dAngle))) +
                      2 * MARGETITRE;
        }
        if (const CObjetVivant* pcl = bColonnesCouchees(cl) ? pGetContenu(clColonne) : nullptr;
            pcl && pcl->nGetType() == TYPE_GANTT)
            nBesoin = std::max<LONG>(nBesoin, temps::nGetHauteurEchelle(*pcl));
        nAjout = std::max(nAjout, nBesoin - (nGetLignes() - nGetLigneTitre(i)) * nRangee);
    }
}

// The row where the column's own title begins; -1 when it has none.
int stTITRES::nGetLignePropre(int nColonne) const
{
    for (int i = 0; i < clGrille.nGetLignes(); i++) {
        const stCelluleSurEntete& st = clGrille.GetCellule(i, nColonne);
        if (st.nColonnes == 1 && i + st.nLignes == nGetLignes()) return i;
    }
    return -1;
}

int stTITRES::nGetLigneTitre(int nColonne) const
{
    const int nPropre = nGetLignePropre(nColonne);
    return nPropre < 0 ? nGetLignes() - 1 : nPropre;
}

namespace {
LONG nGetPlaceImage(const CObjetVivant& clColonne)
{
    constexpr int PLACE_IMAGE = 20;
    return clColonne.sProp(PROP_IMAGETITRE).bEstVide() ? 0 : PLACE_IMAGE;
}

// The signs of a column's title, each at its place around the text: a pin, the search, and the order of its rows. They
// are empty where there is none; narrow columns have no room for them.
struct stSIGNESTITRE
{
    RECT rcFixation, rcLoupe, rcTri, rcTexte;
};

// What a column does without has a sign only if these switches are asked for.
stSIGNESTITRE stPlaceSignes(const CObjetVivant& cl, const CApparence& clApparence, int nColonne, const RECT& rcTitre,
                            bool bInterrupteurs)
{
    constexpr int A_DROITE = 5;
    constexpr SIZE PLACES[] = {{0, 0}, {1, 0}, {2, 0}, {0, 1}, {2, 1}, {0, 2}, {1, 2}, {2, 2}}; // row after row
    const LONG nPicto = clApparence.nDense(PICTO);
    const int nAngle = cl.nProp(PROP_ANGLETITRE);
    const LONG nAutour = nAngle ? 1 : clApparence.nDense(MARGETITRE);
    const RECT rcBlanc = clApparence.rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGES);
    stSIGNESTITRE st{};
    st.rcTexte = {rcTitre.left + nAutour + rcBlanc.left, rcTitre.top + rcBlanc.top,
                  rcTitre.right - nAutour - rcBlanc.right, rcTitre.bottom - rcBlanc.bottom};
    if (rcTitre.nLargeur() < 6 * nPicto || rcTitre.nHauteur() < nPicto) return st;
    const RECT rcMarges = clApparence.rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGESPICTOS);
    const RECT rc{rcTitre.left + PRISE_SEPARATEUR + rcMarges.left, rcTitre.top + rcMarges.top,
                  rcTitre.right - PRISE_SEPARATEUR - rcMarges.right, rcTitre.bottom - rcMarges.bottom};
    LONG tabPris[3]{};                                                 // at the left, in the middle, at the right
    const bool bMonte = std::sin(nAngle * std::numbers::pi / 90) >= 0; // to the right
    const auto rcPlace = [&](int nPlace) {
        const auto [nH, nVoulu] = PLACES[std::clamp<int>(nPlace, 1, std::size(PLACES)) - 1];
        // Turned titles need the whole width, and leave two corners free.
        const LONG nV = !nAngle ? nVoulu : bMonte == (nH == CADRAGE_DROITE) ? CADRAGE_BAS : CADRAGE_HAUT;
        const LONG nPris = std::exchange(tabPris[nH], tabPris[nH] + nPicto);
        const RECT rcSigne = rcDecale(rcAligne(rc, {nPicto, nPicto}, nH, nV), nH == CADRAGE_DROITE ? -nPris : nPris, 0);
        if (nAngle) return rcSigne;
        if (nH == CADRAGE_GAUCHE) st.rcTexte.left = std::max(st.rcTexte.left, rcSigne.right + 2);
        if (nH == CADRAGE_DROITE) st.rcTexte.right = std::min(st.rcTexte.right, rcSigne.left);
        return rcSigne;
    };
    const CObjetVivant& clColonne = cl.clGet(eListeVivante::COLONNES, nColonne);
    const auto bMontre = [&](int nId) { return bInterrupteurs || clColonne.nReglage(nId); };
    if (nColonne + 1 < cl.nNb(eListeVivante::COLONNES) && bMontre(PROP_ATTFIXEAGAUCHE))
        st.rcFixation = rcPlace(A_DROITE);
    if (!clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_AVECPICTOTRI)) return st;
    const auto rcSelonStyle = [&](int nAttribut) { return rcPlace(clApparence.nLit(PARTIE_TITRECOLONNE, nAttribut)); };
    const bool bRecherche = bRechercheParTitre(cl.nGetType(), cl.nReglage(PROP_ATTASCENSEURPROP) != 0,
                                               cl.nReglage(PROP_ATTSOURCEREMPLISSAGE));
    if (cl.nProp(PROP_MODELOUPE) && bRecherche && bMontre(PROP_ATTCOLRECHERCHE))
        st.rcLoupe = rcSelonStyle(ATTRIBUT_POSITIONLOUPE);
    if (clColonne.nProp(PROP_TRIEE) || clColonne.nProp(PROP_TRIABLE))
        st.rcTri = rcSelonStyle(clColonne.nProp(PROP_TRIEE) ? ATTRIBUT_POSITIONTRIE : ATTRIBUT_POSITIONTRIABLE);
    return st;
}

// The editor has the switches, where they leave the title whole.
stSIGNESTITRE stPlaceSignes(const CObjetVivant& cl, const CApparence& clApparence, int nColonne, const RECT& rcTitre)
{
    if (!cl.nReglage(REGLAGE_ENCOURS)) {
        const stSIGNESTITRE st = stPlaceSignes(cl, clApparence, nColonne, rcTitre, true);
        const CObjetVivant& clColonne = cl.clGet(eListeVivante::COLONNES, nColonne);
        const LONG nPlace = st.rcTexte.nLargeur() - nGetPlaceImage(clColonne);
        const SIZE taille =
            TailleTexte(clApparence.stGetTexte(PARTIE_TITRECOLONNE).stPolice, clColonne.sProp(PROP_TITRE),
                        cl.nReglage(PROP_ATTTITRECOLMULTI) ? std::max<LONG>(nPlace, 1) : 0, false);
        if (cl.nProp(PROP_ANGLETITRE) || (taille.cx <= nPlace && taille.cy <= st.rcTexte.nHauteur())) return st;
    }
    return stPlaceSignes(cl, clApparence, nColonne, rcTitre, false);
}

// The title of a column with the signs that people click.
void DisposeTitreColonne(const stMESURE& st, const stTITRES& stTitres, int i, const RECT& rcColonne)
{
    const CCote clColonne = clCoteTitres(st.cl, rcColonne);
    const RECT rc =
        clColonne.rc(0, clColonne.nLongueur(), stTitres.nGetDebut(stTitres.nGetLigneTitre(i)), stTitres.nGetBandeau());
    st.AjouteZone(ZONE_TITRECOLONNE, i, rc);
    const CObjetVivant* pclContenu = pGetContenu(st.cl.clGet(eListeVivante::COLONNES, i));
    if (pclContenu && pclContenu->nGetType() == TYPE_GANTT) {
        const LONG x = std::min(rc.left + temps::nGetTailleJour(*pclContenu), rc.right);
        return st.AjouteZone(ZONE_SEPARATEURJOUR, i, {x - PRISE_SEPARATEUR, rc.top, x + PRISE_SEPARATEUR, rc.bottom});
    }
    if (stTitres.nGetLignePropre(i) < 0) return;
    const stSIGNESTITRE stSignes = stPlaceSignes(st.cl, st.clApparence, i, rc);
    if (!bVide(stSignes.rcFixation)) st.AjouteZone(ZONE_FIXATION, i, stSignes.rcFixation);
    if (!bVide(stSignes.rcLoupe)) st.AjouteZone(ZONE_LOUPE, i, stSignes.rcLoupe);
}
} // namespace

void DisposeTitres(const stMESURE& st, const stTITRES& stTitres, const CCote& clCote,
                   std::span<const stZONEDISPOSEE> tabVisibles)
{
    const LONG nBandeau = stTitres.nGetBandeau();
    if (nBandeau) {
        for (const stZONEDISPOSEE& stColonne : tabVisibles)
            DisposeTitreColonne(st, stTitres, stColonne.nIndice, stColonne.rc);
        st.AjouteZone(ZONE_SEPARATEURTITRE, -1,
                      clCote.rc(0, clCote.nLongueur(), nBandeau - PRISE_SEPARATEUR, nBandeau + PRISE_SEPARATEUR));
    }
    for (const stZONEDISPOSEE& stColonne : tabVisibles) {
        // Breaks lie over the columns, and with them the controls that people want to take.
        const CCote clColonne = clCoteTitres(st.cl, stColonne.rc);
        const LONG nFin = st.st.tabPlaces.empty() ? clColonne.nProfondeur() : nBandeau;
        st.AjouteZone(
            ZONE_SEPARATEURCOLONNE, stColonne.nIndice,
            clColonne.rc(clColonne.nLongueur() - PRISE_SEPARATEUR, clColonne.nLongueur() + PRISE_SEPARATEUR, 0, nFin));
    }
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

stTEXTESTYLE stGetTexteTitre(const stDESSIN& st, const RECT& rc)
{
    return st.stGetTexteSur(rc, PARTIE_TITRECOLONNE, false);
}

int nOptionsTitre(const stDESSIN& st, int nOptions)
{
    return st.nOptionsTexte(CToile::SANSLETTREAPPEL | nOptions) & ~CToile::AUTREFOND;
}

namespace {
COLORREF clGetFondTitres(const stDESSIN& st)
{
    return st.bGrise() ? st.clGetFondPale() : st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond;
}

enum eSIGNE
{
    FIXATION,
    LOUPE,
    TRI
};
// Faint while the column does without. Rows that aren't in order may be ordered either way.
void DessineSigne(const stDESSIN& st, const RECT& rc, eSIGNE eSigne, bool bActif)
{
    constexpr int PALE = 40;
    if (bVide(rc)) return;
    const CTransparence clPale(st.clToile.hGet(), rc, bActif ? 100 : PALE);
    const CXYString sImage = st.clApparence.sLit(PARTIE_TITRECOLONNE, ATTRIBUT_IMAGEPICTOTITRE);
    if (eSigne == LOUPE && bDessineImage(st, rc, sImage, 0, IMAGE_REDUITE)) return;
    const COLORREF clSigne = clLisibleSur(RGB(40, 90, 150), clGetFondTitres(st));
    if (eSigne == LOUPE) return st.Loupe(rc, clSigne);
    st.clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcPeint) {
        const QColor cl = clDepuisCOLORREF(clSigne);
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.scale(rcPeint.width() / double{PICTO}, rcPeint.height() / double{PICTO});
        clPeintre.setPen(QPen(cl, 1.3, Qt::SolidLine, Qt::RoundCap));
        if (eSigne == TRI) {
            const QPointF tabHaut[] = {{3, 5}, {9, 5}, {6, 2}}, tabBas[] = {{3, 7}, {9, 7}, {6, 10}};
            clPeintre.setPen(Qt::NoPen);
            clPeintre.setBrush(cl);
            clPeintre.drawPolygon(tabHaut, 3);
            if (!bActif) clPeintre.drawPolygon(tabBas, 3);
        } else {
            clPeintre.drawRect(QRectF(4, 2, 4, 4.5));
            clPeintre.drawLine(QPointF(2.8, 6.5), QPointF(9.2, 6.5));
            clPeintre.drawLine(QPointF(6, 6.5), QPointF(6, 10.5));
        }
    });
}

void DessineTitreColonne(const stDESSIN& st, int i, const RECT& rc, stTEXTESTYLE stTexte)
{
    const CObjetVivant& clColonne = st.cl.clGet(eListeVivante::COLONNES, i);
    if (st.pGetZone(ZONE_SEPARATEURJOUR, i))
        return temps::DessineEchelleJours(st.clToile, *pGetContenu(clColonne), rc, stTexte, rc);
    const stSIGNESTITRE stSignes = stPlaceSignes(st.cl, st.clApparence, i, rc);
    DessineSigne(st, stSignes.rcLoupe, LOUPE, clColonne.nReglage(PROP_ATTCOLRECHERCHE));
    DessineSigne(st, stSignes.rcFixation, FIXATION, clColonne.nReglage(PROP_ATTFIXEAGAUCHE));
    DessineSigne(st, stSignes.rcTri, TRI, clColonne.nProp(PROP_TRIEE));
    RECT rcTexte = stSignes.rcTexte;
    const RECT rcImage = rcCentre({rcTexte.left, rc.top, rcTexte.left + 16, rc.bottom}, {16, 16});
    if (bDessinePicto(st, rcImage, clColonne.sProp(PROP_IMAGETITRE), 0, 0)) rcTexte.left += nGetPlaceImage(clColonne);
    const CXYString sTitre = clColonne.sProp(PROP_TITRE);
    if (const int nAngle = st.cl.nProp(PROP_ANGLETITRE))
        return st.clToile.TexteTourne(rcTexte, sTitre, stTexte, nAngle);
    // A word that is wider than its column would only be cut, and so would a second line without its whole height.
    const bool bLignes = st.cl.nReglage(PROP_ATTTITRECOLMULTI) &&
                         rcTexte.nHauteur() >= 2 * TailleTexte(stTexte.stPolice, u"Ag").cy &&
                         TailleTexte(stTexte.stPolice, sTitre, rcTexte.nLargeur(), false).cx <= rcTexte.nLargeur();
    st.clToile.Texte(rcTexte, sTitre, stTexte, nOptionsTitre(st, bLignes ? CToile::PLUSIEURSLIGNES : 0));
}

// The frame of a cell with looks of its own; its text gets what it has.
int nStyleCellule(const stDESSIN& st, const stSTYLESURENTETE& stStyle, const RECT& rc, stTEXTESTYLE& stTexte)
{
    const auto clPeinte = [](COLORREF cl) {
        const COLORREF clResolue = nResoutCouleur(cl);
        return clResolue > 0xFFFFFF ? COULEUR_AUCUNE : clResolue;
    };
    const auto bFixe = [&](DWORD dw) { return (stStyle.dwFixes & dw) != 0; };
    stStyle.AppliquePolice(stTexte.stPolice);
    if (bFixe(stSTYLESURENTETE::FIXE_TEXTE)) stTexte.clTexte = clPeinte(stStyle.clTexte);
    if (bFixe(stSTYLESURENTETE::FIXE_ALIGNEMENT)) stTexte.nH = stStyle.nH, stTexte.nV = stStyle.nV;

    constexpr DWORD CADRE = stSTYLESURENTETE::FIXE_FOND | stSTYLESURENTETE::FIXE_COULEURCADRE;
    if (!bFixe(CADRE | stSTYLESURENTETE::FIXE_TYPECADRE)) return 0;
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
    stCadre.bTheme = false;
    if (bFixe(stSTYLESURENTETE::FIXE_FOND)) {
        stCadre.clFond = clPeinte(stStyle.clFond);
        stCadre.stDegrade.reset();
        if (stStyle.bDegrade) stCadre.stDegrade = stStyle.stDegrade;
    }
    if (bFixe(stSTYLESURENTETE::FIXE_COULEURCADRE))
        stCadre.cl1 = clPeinte(stStyle.clCadre1), stCadre.cl2 = clPeinte(stStyle.clCadre2);
    if (bFixe(stSTYLESURENTETE::FIXE_TYPECADRE)) {
        const auto nArrondi = [](double d) { return static_cast<LONG>(std::clamp(d, 0.0, 1000.0)); };
        stCadre.nType = stStyle.nTypeCadre;
        stCadre.arrondi = {nArrondi(stStyle.dArrondiLargeur), nArrondi(stStyle.dArrondiHauteur)};
        stCadre.sImage = stStyle.nTypeCadre == TYPECADRE_IMAGE ? sCheminImageObjet(st.cl, stStyle.sImage.pszGetChaine())
                                                               : CXYString();
        stCadre.nEtatsImage = std::max(1, stStyle.nEtatsImage);
        stCadre.stDecor = stStyle.stDecor;
    }
    st.clToile.Cadre(rc, stCadre);
    if (!bFixe(stSTYLESURENTETE::FIXE_TEXTE)) stTexte.clTexte = stGetTexteTitre(st, rc).clTexte;
    return nGetEpaisseurCadre(stCadre);
}
} // namespace

void DessineTitres(const stDESSIN& st, const stTITRES& stTitres, const CColonnesDessinees& clColonnes)
{
    if (!stTitres.nRangee) return;
    const stCADRESTYLE stBandeau = st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
    const COLORREF clFond = clGetFondTitres(st);
    const LONG yFin = stTitres.nGetBandeau();
    const int nCadre = nGetEpaisseurCadre(stBandeau);
    const RECT rcBandeau = clColonnes.rcBande(0, yFin), rcDedans = rcGonfle(rcBandeau, -nCadre, -nCadre);
    // Frames that were chosen keep their lines.
    const auto Trait = [&](RECT rc, const RECT& rcOu, COLORREF cl) {
        if (IntersectRect(&rc, &rc, &rcOu)) st.clToile.Remplit(rc, clTraitSur(cl, clFond));
    };
    {
        // Greyed titles are pale, not tinted by what lies behind them.
        if (st.bGrise() && stBandeau.clFond <= 0xFFFFFF) st.clToile.Remplit(rcBandeau, clFond);
        const CTransparence clPale(st.clToile.hGet(), rcBandeau, st.nOpacitePale());
        st.clToile.Cadre(rcBandeau, stBandeau);
    }
    const stTEXTESTYLE stTexte = stGetTexteTitre(st, rcBandeau);
    stTEXTESTYLE stCentre = stTexte;
    stCentre.nH = 1;
    CAny clValeur;
    CGrilleTextes clTextes;
    st.cl.LitReglage(PROP_ATTSURENTETES, clValeur);
    clTextes.bLitGrilleTextesValeur(clValeur);
    Trait(clColonnes.rcBande(yFin - 1, yFin), rcDedans, CL_TRAITFIN);
    for (int nLigne = 0; nLigne < stTitres.clGrille.nGetLignes(); nLigne++)
        for (int i = 0; i < clColonnes.nGetNb(); i++) {
            const stCelluleSurEntete& stCellule = stTitres.clGrille.GetCellule(nLigne, i);
            if (stCellule.bCouverte()) continue;
            const RECT rc =
                clColonnes.rcCellule(i, std::min(i + stCellule.nColonnes, clColonnes.nGetNb()) - 1,
                                     stTitres.nGetDebut(nLigne), stTitres.nGetDebut(nLigne + stCellule.nLignes));
            if (bVide(rc) || !RectVisible(st.clToile.hGet(), &rc)) continue;
            const bool bTitre = stTitres.nGetLignePropre(i) == nLigne;
            stTEXTESTYLE stTexteCellule = bTitre ? stTexte : stCentre;
            const int nPropre = nStyleCellule(st, stSTYLESURENTETE::Lit(stCellule.tabStyle), rc, stTexteCellule);
            if (bTitre) {
                DessineTitreColonne(st, i, rc, stTexteCellule);
            } else {
                int nLangue = 0;
                const CXYString sTexte = clTextes.bDansGrille(nLigne, i)
                                             ? clTextes.sGetTexte(nLigne, i)
                                             : stCellule.clTextes.pszGetTexteDisponible(&nLangue, 0);
                st.clToile.Texte(rcGonfle(rc, -MARGETITRE, 0), sTexte, stTexteCellule, nOptionsTitre(st));
            }
            RECT rcTraits;
            if (nPropre || !IntersectRect(&rcTraits, &rc, &rcDedans)) continue;
            Trait({rc.right - 1, rc.top, rc.right, rc.bottom}, rcTraits, CL_TRAITPALE);
            Trait({rc.left, rc.bottom - 1, rc.right, rc.bottom}, rcTraits, CL_TRAITPALE);
            Trait(clColonnes.rcBande(yFin - 1, yFin), rcTraits, CL_TRAITFIN);
        }
}

// With room for the switches beside it.
static LONG nGetLargeurTitre(const CObjetVivant& clColonne, const CApparence& clApparence)
{
    const RECT rcMarges = clApparence.rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGES);
    return TailleTexte(clApparence.stGetTexte(PARTIE_TITRECOLONNE).stPolice, clColonne.sProp(PROP_TITRE)).cx +
           2 * PICTO + rcMarges.left + rcMarges.right;
}

LONG nGetLargeurTextes(const CObjetVivant& clColonne)
{
    const CObjetVivant &clTable = *clColonne.pGetParentVivant(), *pclContenu = pGetContenu(clColonne);
    const auto clApparence = CApparence::clVue(clTable);
    const LOGFONTW stPolice = clApparence->stGetTexte(PARTIE_ELEMENT).stPolice;
    const RECT rcMarges = stGetRangee(clTable, *clApparence).rcMarges;
    LONG cx = nGetLargeurTitre(clColonne, *clApparence);
    for (const auto& clItem : clColonne.tabGet(eListeVivante::ITEMS))
        if (!pclContenu || pclContenu->nGetType() != TYPE_IMAGE)
            cx =
                std::max(cx, TailleTexte(stPolice, sTexteSansRTF(sDansColonne(pclContenu, clItem->sProp(PROP_LIBELLE))),
                                         0, false)
                                 .cx);
    if (clTable.nReglage(PROP_ATTMODEAFFCALCUL)) cx = std::max(cx, nGetLargeurCalculs(clColonne, stPolice));
    return cx + rcMarges.left + rcMarges.right;
}
