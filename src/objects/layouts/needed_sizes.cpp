#include "objects/layouts/needed_sizes.h"

#include "elements/properties/anchoring_values.h"
#include "objects/layouts/layout.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <vector>

namespace {
constexpr LONG SANS_LIMITE = 0x7FFF, MARGE = 16; // below the lowest control

enum class eSENSTAILLE
{
    HAUTEUR,
    LARGEUR
};

struct stSUIVI
{
    RECT rc;                  // on its side where the width counts: a container always becomes lower
    LONG nTauxHaut, nTauxBas; // how far its top and its bottom follow what it lies in, in thousandths
};

RECT rcCouche(const RECT& rc) { return {rc.top, rc.left, rc.bottom, rc.right}; }

stSUIVI stGetSuivi(const IObjetVivant& cl, eSENSTAILLE eSens)
{
    const bool bLargeur = eSens == eSENSTAILLE::LARGEUR;
    const std::array<int, 4> tabTaux = CAncresVivantes::tabGetTaux(cl);
    const LONG nTauxHaut = tabTaux[bLargeur ? 0 : 1], nTauxHauteur = tabTaux[bLargeur ? 2 : 3];
    RECT rc = rcDansParent(cl);
    OffsetRect(&rc, cl.GetDecalage().x, cl.GetDecalage().y);
    return {bLargeur ? rcCouche(rc) : rc, nTauxHaut, nTauxHaut + nTauxHauteur};
}

constexpr LONG nGetEcart(eSENSTAILLE eSens) { return eSens == eSENSTAILLE::LARGEUR ? 8 : 10; } // as buttons have it

LONG nGetBaisse(const IObjetVivant& clConteneur, LONG yBas, eSENSTAILLE eSens, LONG nMarge);

// Of a control that holds others, all panes count. The row of a looper has a height of its own.
LONG nGetBaisseDedans(const IObjetVivant& cl, const RECT& rc, eSENSTAILLE eSens)
{
    if (cl.nGetType() == TYPE_ZONEREPETEE) return SANS_LIMITE;
    const RECT rcClient = cl.GetRectClient();
    const LONG yBas = rc.top + (eSens == eSENSTAILLE::LARGEUR ? rcClient.right : rcClient.bottom);
    LONG nBaisse = nGetBaisse(cl, yBas, eSens, nGetEcart(eSens));
    for (int i = 0; const IObjetVivant* pclVolet = cl.pGet(eListeVivante::VOLETS, i); ++i)
        nBaisse = std::min(nBaisse, nGetBaisse(*pclVolet, yBas, eSens, nGetEcart(eSens)));
    return nBaisse;
}

// How much of one that follows has to be left.
LONG nGetReste(const IObjetVivant& cl, const RECT& rc, LONG yBas, eSENSTAILLE eSens)
{
    constexpr LONG RESTE = 80;
    constexpr int SANS_LIBELLE[] = {TYPE_FORME, TYPE_IMAGE, TYPE_LIBELLE, TYPE_BARREOUTIL, TYPE_RUBAN};
    if (eSens == eSENSTAILLE::LARGEUR)
        return std::ranges::count(SANS_LIBELLE, cl.nGetType()) ? RESTE
                                                               : std::max(RESTE, rc.nHauteur() * 2 / 3); // + caption
    // Nobody knows here what an internal window holds: a low one shows it all.
    return cl.nGetType() == TYPE_FENETREINTERNE ? std::max(RESTE, yBas / 3) : RESTE;
}

// By how much the container may be lower: something is left of the controls that follow it, none comes over those
// above it, and what is seen whole between its sides stays so, with that margin.
LONG nGetBaisse(const IObjetVivant& clConteneur, LONG yBas, eSENSTAILLE eSens, LONG nMarge)
{
    LONG nBaisse = SANS_LIMITE;
    const auto Garde = [&](LONG nPlace, LONG nTaux) {
        if (nTaux > 0) nBaisse = std::min(nBaisse, std::max<LONG>(nPlace, 0) * TAUX_ENTIER / nTaux);
    };
    std::vector<stSUIVI> tab;
    for (int i = 0; const IObjetVivant* pcl = clConteneur.pGet(eListeVivante::CHAMPS, i); ++i) {
        const stSUIVI st = tab.emplace_back(stGetSuivi(*pcl, eSens));
        if (pcl->nGetType() == TYPE_FORME) // a shape's lower side stays below what lies on it
            tab.push_back({{st.rc.left, st.rc.bottom, st.rc.right, st.rc.bottom}, st.nTauxBas, st.nTauxBas});
        if (const LONG nTauxHauteur = st.nTauxBas - st.nTauxHaut; nTauxHauteur > 0)
            Garde(
                std::min(st.rc.nHauteur() - nGetReste(*pcl, st.rc, yBas, eSens), nGetBaisseDedans(*pcl, st.rc, eSens)),
                nTauxHauteur);
        if (st.rc.bottom <= yBas) Garde(yBas - st.rc.bottom - nMarge, TAUX_ENTIER - st.nTauxBas);
        if (st.rc.top >= 0) Garde(st.rc.top - nMarge, st.nTauxHaut);
    }
    constexpr LONG nPres = nGetEcart(eSENSTAILLE::LARGEUR) / 2; // would touch beside each other
    for (const stSUIVI& stDessous : tab) {
        if (stDessous.nTauxHaut == 0) continue; // few move, of many
        for (const stSUIVI& st : tab)
            if (stDessous.rc.top >= st.rc.bottom && stDessous.rc.left < st.rc.right + nPres &&
                stDessous.rc.right > st.rc.left - nPres)
                Garde(stDessous.rc.top - st.rc.bottom - nGetEcart(eSens), stDessous.nTauxHaut - st.nTauxBas);
    }
    return nBaisse;
}
} // namespace

// What ends beyond the window's own edge is for its user to arrange.
LONG nGetHauteurNecessaire(const IObjetVivant& clFenetre, LONG nHauteur)
{
    return std::max<LONG>(0, nHauteur - nGetBaisse(clFenetre, nHauteur, eSENSTAILLE::HAUTEUR, 0));
}

static LONG nGetLargeurNecessaire(const IObjetVivant& clFenetre, LONG nLargeur)
{
    return std::max<LONG>(0, nLargeur - nGetBaisse(clFenetre, nLargeur, eSENSTAILLE::LARGEUR, 0));
}

SIZE GetTailleNecessaire(const IFenetreVivante& clInterne)
{
    const IObjetVivant& clSupport = *clInterne.pGet(eListeVivante::CHAMPS, 0); // of all its controls
    const SIZE taille = GetTailleOccupee(clInterne);
    return {nGetLargeurNecessaire(clSupport, taille.cx), nGetHauteurNecessaire(clSupport, taille.cy)};
}

SIZE GetTailleOccupee(const IFenetreVivante& clInterne)
{
    const IObjetVivant& clSupport = *clInterne.pGet(eListeVivante::CHAMPS, 0);
    const SIZE taille = clSupport.GetTaille();
    SIZE fin{};
    for (int i = 0; const IObjetVivant* pcl = clSupport.pGet(eListeVivante::CHAMPS, i); ++i) {
        const RECT rc = rcDansParent(*pcl);
        fin = {std::max(fin.cx, rc.right), std::max(fin.cy, rc.bottom)};
    }
    const auto nMarge = [](LONG nLibre) { return nLibre <= 2 * MARGE ? std::max<LONG>(nLibre, 0) : MARGE; };
    return {fin.cx + nMarge(taille.cx - fin.cx), fin.cy + nMarge(taille.cy - fin.cy)};
}

// Whether the layout was made for that screen, held like that.
static bool bFaitPour(const IAgencementVivant& clAgencement, SIZE ecran)
{
    const SIZE taille = clAgencement.stGetAppareil().taille;
    const int nOrientation = clAgencement.nGetOrientation();
    return (nOrientation != ORIENTATION_PAYSAGE && ecran == taille) ||
           (nOrientation != ORIENTATION_PORTRAIT && ecran == SIZE{taille.cy, taille.cx});
}

LONG nGetHauteurSurAppareil(const IObjetVivant& clFenetre, LONG nHauteur, const IAgencementVivant* pclAgencement,
                            SIZE ecran)
{
    return pclAgencement && bFaitPour(*pclAgencement, ecran) ? nHauteur : nGetHauteurNecessaire(clFenetre, nHauteur);
}
