// Ribbons with their groups, and side bars.
#include "platform/live/drawing/type_routines.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr LONG MARGE = 10, PICTO = 16, PICTO_ECART = PICTO + 4;

// With the largest type of these parts.
SIZE TailleEntete(const CApparence& clLooks, std::initializer_list<int> tabParties, const CXYString& sTexte)
{
    SIZE taille{};
    for (const int nPartie : tabParties) {
        const SIZE t = TailleTexte(clLooks.stGetTexte(nPartie).stPolice, bTexteNonVide(sTexte) ? sTexte : CXYString());
        taille = {std::max(taille.cx, t.cx), std::max(taille.cy, t.cy)};
    }
    return taille;
}

// The control's own colours are those of a side bar's open pane, and of what stands beside a ribbon's.
stTEXTESTYLE stTexteEntete(const stDESSIN& st, const RECT& rc, bool bActif)
{
    return st.stGetTexteSur(rc, bActif ? PARTIE_VOLETACTIF : PARTIE_VOLETINACTIF,
                            bActif != (st.cl.nGetType() == TYPE_RUBAN));
}

// Picture and caption of a pane.
void DessineEntete(const stDESSIN& st, const RECT& rcEntete, int nVolet)
{
    RECT rc = rcGonfle(rcEntete, 2 - MARGE, 0);
    const CObjetVivant& clVolet = *st.cl.tabGet(eListeVivante::VOLETS)[nVolet];
    const RECT rcImage = rcCentre({rc.left, rc.top, rc.left + PICTO, rc.bottom}, {PICTO, PICTO});
    const bool bActif = nVolet == st.cl.nGetNumeroVolet();
    const stTEXTESTYLE stTexte = stTexteEntete(st, rc, bActif);
    if (bDessinePictoVolet(st, rcImage, clVolet, bActif)) rc.left += PICTO_ECART;
    st.clToile.Texte(rc, clVolet.sProp(PROP_LIBELLE), stTexte,
                     st.nOptionsTexte(clVolet.nProp(PROP_ETATINITIAL) == 4 ? CToile::GRISE : 0));
    if (bActif) DessineLiseret(st, rcEntete);
}

void DessineVoletCourant(const stDESSIN& st)
{
    const int nCourant = st.cl.nGetNumeroVolet();
    if (!st.bEnfants || nCourant < 0) return;
    DessineVivant(*st.cl.tabGet(eListeVivante::VOLETS)[nCourant], st.clToile.hGet(), st.st.rcClient, true);
}

// ---- Ribbon ---------------------------------------------------------------------------------------------------------

void DisposeRuban(const stMESURE& st)
{
    const RECT& rc = st.st.rcCorps;
    const auto Taille = [&](const CXYString& sTexte) {
        return TailleEntete(st.clApparence, {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF}, sTexte);
    };
    const LONG yVolets = std::min(rc.bottom, rc.top + Taille(u"Ag").cy + 9);
    st.AjouteZone(ZONE_BANDEAU, -1, {rc.left, rc.top, rc.right, yVolets});
    st.st.rcClient = {rc.left, yVolets, rc.right, rc.bottom};
    LONG x = rc.left + std::clamp<LONG>(st.cl.nReglage(PROP_ATTDECALAGEVOLET), 0, rc.nLargeur());
    const auto& tabVolets = st.cl.tabGet(eListeVivante::VOLETS);
    for (int i = 0; const auto& clVolet : tabVolets) st.st.tabPlaces.push_back({clVolet.pclGet(), i++, st.st.rcClient});
    for (const int i : tabGetVoletsMontres(st.cl)) {
        const CObjetVivant& clVolet = *tabVolets[static_cast<std::size_t>(i)];
        const LONG xFin = x + 2 * MARGE + Taille(clVolet.sProp(PROP_LIBELLE)).cx +
                          (bTexteNonVide(clVolet.sProp(PROP_IMAGE)) ? PICTO_ECART : 0);
        if (x < rc.right) st.AjouteZone(ZONE_VOLET, i, {x, rc.top + 2, std::min(xFin, rc.right), yVolets});
        x = xFin;
    }
}

void DessineRuban(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_LIBELLE));
    stCADRESTYLE stInterne = st.clApparence.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcClient, stInterne);
    if (bCadreArrondi(stInterne.nType)) {
        const CDecoupe clSousEntetes(st.clToile.hGet(), rcSousEntetes(st.st, CCote::HAUT, stInterne));
        stInterne.arrondi = {};
        st.clToile.Cadre(st.st.rcClient, stInterne);
    }
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_VOLET) continue;
        const RECT& rc = stZone.rc;
        const bool bActif = stZone.nIndice == st.cl.nGetNumeroVolet();
        if (!clImage.isNull())
            st.clToile.NeufImages(
                rc,
                clEtatImage(clImage, bActif, st.cl.nProp(PROP_IMAGE_ETAT), st.cl.nReglage(PROP_ATTNBETAPEANIMATION)),
                stCADRESTYLE().stDecor);
        else if (bActif) { // the current tab opens on its pane
            const stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_VOLETACTIF);
            st.clToile.Cadre({rc.left, rc.top, rc.right, rc.bottom + 1}, stCadre);
            st.clToile.Remplit({rc.left + 1, rc.bottom, rc.right - 1, rc.bottom + 1}, stCadre.clFond);
        }
        DessineEntete(st, rc, stZone.nIndice);
    }
    DessineVoletCourant(st);
}

// ---- Groups: side by side, each as wide as its caption and its controls need ----------------------------------------

constexpr LONG BOUTON = 14;

// Groups look as their ribbon says.
CTReference<CApparence> clGetLooksRuban(const CObjetVivant& cl)
{
    const CObjetVivant* pclRuban = &cl;
    while (pclRuban->nGetType() != TYPE_RUBAN && pclRuban->pGetParentVivant()) pclRuban = pclRuban->pGetParentVivant();
    const CTReference<CApparence> clRuban = CApparence::clDe(*pclRuban);
    return clRuban ? clRuban : CApparence::clDe(cl);
}

void DisposeVoletRuban(const stMESURE& st)
{
    constexpr LONG BORD = 1, LARGEUR_MIN = 40, APRES_CHAMPS = 6;
    const CTReference<CApparence> clLooks = clGetLooksRuban(st.cl);
    LONG x = BORD;
    for (int i = -1; const auto& clGroupe : st.cl.tabGet(eListeVivante::REGROUPEMENTS)) {
        ++i;
        if (!clGroupe->bVisible()) continue;
        LONG nLarge = std::max(LARGEUR_MIN,
                               TailleEntete(*clLooks, {PARTIE_LIBELLEREGROUPEMENT}, clGroupe->sProp(PROP_LIBELLE)).cx +
                                   MARGE + (clGroupe->nReglage(PROP_ATTAVECBOUTON) ? BOUTON : 0));
        for (const auto& clChamp : clGroupe->tabGet(eListeVivante::CHAMPS))
            nLarge = std::max(nLarge, clChamp->GetPosition().x + clChamp->GetTaille().cx + APRES_CHAMPS);
        st.st.tabPlaces.push_back({clGroupe.pclGet(), i, {x, BORD, x + nLarge, std::max(BORD, st.taille.cy - BORD)}});
        x += nLarge;
    }
}

void DessineVoletRuban(const stDESSIN& st)
{
    if (st.bEnfants) DessineEnfants(st, eListeVivante::REGROUPEMENTS, {});
}

void DisposeRegroupement(const stMESURE& st)
{
    constexpr LONG BANDE_MIN = 17;
    const LONG nTexte = TailleEntete(*clGetLooksRuban(st.cl), {PARTIE_LIBELLEREGROUPEMENT}, u"Ag").cy;
    RECT rcBande = st.st.rcCorps;
    rcBande.top = st.st.rcClient.bottom = std::max(rcBande.top, rcBande.bottom - std::max(nTexte + 2, BANDE_MIN));
    if (st.cl.nReglage(PROP_ATTAVECBOUTON)) {
        rcBande.right -= BOUTON;
        st.AjouteZone(ZONE_BOUTON, -1, {rcBande.right, rcBande.top, rcBande.right + BOUTON, rcBande.bottom});
    }
    st.AjouteZone(ZONE_LIBELLE, -1, rcBande);
}

void DessineRegroupement(const stDESSIN& st)
{
    const RECT& rc = st.st.rcCorps;
    const CTReference<CApparence> clRuban = clGetLooksRuban(st.cl);
    const CApparence& clLooks = *clRuban;
    st.clToile.Cadre(rc, clLooks.stGetCadre(PARTIE_REGROUPEMENT));
    st.clToile.Cadre({rc.left, st.st.rcClient.bottom, rc.right, rc.bottom},
                     clLooks.stGetCadre(PARTIE_LIBELLEREGROUPEMENT));
    st.clToile.Remplit({rc.right - 1, rc.top, rc.right, rc.bottom},
                       clTraitSur(RGB(206, 212, 220), clLooks.stGetCadre(PARTIE_REGROUPEMENT).clFond));
    const RECT& rcLibelle = *st.pGetZone(ZONE_LIBELLE);
    stTEXTESTYLE stTexte = clLooks.stGetTexte(PARTIE_LIBELLEREGROUPEMENT);
    stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rcLibelle));
    st.clToile.Texte(rcLibelle, st.cl.sProp(PROP_LIBELLE), stTexte, st.nOptionsTexte());
    if (const RECT* prc = st.pGetZone(ZONE_BOUTON)) st.Fleche(*prc, SENS_DROITE);
}

// ---- Side bar -------------------------------------------------------------------------------------------------------

// Each pane lies where it opens: under its header, above those of the panes behind it. Where the headers leave no room,
// some around the current one are shown, and two buttons at the foot lead to the others.
void DisposeBoite(const stMESURE& st)
{
    constexpr LONG OUVERT_MIN = 40;
    RECT rc = st.st.rcCorps;
    const std::vector<int> tabMontres = tabGetVoletsMontres(st.cl);
    const auto nRangDe = [&](int i) {
        return static_cast<int>(std::ranges::count_if(tabMontres, [=](int n) { return n < i; }));
    };
    const int nVolets = static_cast<int>(tabMontres.size()), nCourant = st.cl.nGetNumeroVolet();
    const LONG nEntete = std::clamp<LONG>(st.cl.nReglage(PROP_ATTHAUTEURVOLET), 1, std::max<LONG>(1, rc.nHauteur()));
    int nMontres = nVolets, nPremier = 0;
    if (nVolets * nEntete > rc.nHauteur()) {
        rc.bottom = std::max(rc.top, rc.bottom - BOUTON);
        const LONG xMilieu = (rc.left + rc.right) / 2;
        st.AjouteZone(ZONE_VOLETPRECEDENT, -1, {rc.left, rc.bottom, xMilieu, rc.bottom + BOUTON});
        st.AjouteZone(ZONE_VOLETSUIVANT, -1, {xMilieu, rc.bottom, rc.right, rc.bottom + BOUTON});
        nMontres = static_cast<int>(std::clamp<LONG>((rc.nHauteur() - OUVERT_MIN) / nEntete, 1, nVolets));
        nPremier = std::clamp(nRangDe(nCourant) - nMontres / 2, 0, nVolets - nMontres);
    }
    const LONG nOuvert = std::max<LONG>(0, rc.nHauteur() - nMontres * nEntete);
    for (int i = 0; const auto& clVolet : st.cl.tabGet(eListeVivante::VOLETS)) {
        const int nRang = nRangDe(i) - nPremier;
        const LONG y = rc.top + std::clamp(nRang, 0, std::max(nMontres - 1, 0)) * nEntete;
        const RECT rcEntete{rc.left, y, rc.right, y + nEntete};
        const RECT rcVolet{rc.left, rcEntete.bottom, rc.right, rcEntete.bottom + nOuvert};
        if (nRang >= 0 && nRang < nMontres && std::ranges::binary_search(tabMontres, i))
            st.AjouteZone(ZONE_VOLET, i, rcDecale(rcEntete, 0, nCourant >= 0 && i > nCourant ? nOuvert : 0));
        if (i == nCourant) st.st.rcClient = rcVolet;
        st.st.tabPlaces.push_back({clVolet.pclGet(), i++, rcVolet});
    }
}

void DessineBoite(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    DessineVoletCourant(st);
    const QImage clImage = clImageObjet(st.cl, st.cl.sProp(PROP_IMAGE));
    if (const RECT* prc = st.pGetZone(ZONE_VOLETPRECEDENT)) st.Fleche(*prc, SENS_HAUT);
    if (const RECT* prc = st.pGetZone(ZONE_VOLETSUIVANT)) st.Fleche(*prc, SENS_BAS);
    for (const stZONEDISPOSEE& stZone : st.st.tabZones) {
        if (stZone.nZone != ZONE_VOLET) continue;
        const bool bActif = stZone.nIndice == st.cl.nGetNumeroVolet();
        RECT rc = stZone.rc;
        const int nEtats = st.cl.nProp(PROP_IMAGE_ETAT);
        if (clImage.isNull()) { // neighbours share a line
            st.clToile.Cadre({rc.left, rc.top - (rc.top > 0), rc.right, rc.bottom},
                             bActif ? st.stGetCadre(PARTIE_VOLETACTIF)
                                    : st.clApparence.stGetCadre(PARTIE_VOLETINACTIF));
            st.Fleche({rc.right - PICTO_ECART, rc.top, rc.right, rc.bottom}, bActif ? SENS_BAS : SENS_DROITE);
            rc.right -= PICTO;
        } else if (st.cl.nReglage(PROP_ATTIMAGE3IMAGES))
            st.clToile.NeufImages(rc, clEtatImage(clImage, bActif, nEtats), stCADRESTYLE().stDecor);
        else
            DessineEtatImage(st, rc, clImage, 0, IMAGE_ETIREE, bActif, nEtats);
        DessineEntete(st, rc, stZone.nIndice);
    }
}

const stINSCRIPTION s_stTypes{{TYPE_BOITEAOUTILS, DisposeBoite, DessineBoite},
                              {TYPE_RUBAN, DisposeRuban, DessineRuban},
                              {TYPE_REGROUPEMENT, DisposeRegroupement, DessineRegroupement},
                              {TYPE_VOLETRUBAN, DisposeVoletRuban, DessineVoletRuban}};
} // namespace
