#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>

namespace {
constexpr COLORREF CL_BLANC = RGB(255, 255, 255);
constexpr int LIGNE = 18;

struct stTUILE
{
    std::u16string sNom;
    double dPoids = 0;
    COLORREF clCouleur = COULEUR_AUCUNE;
    const CObjetVivant* pclItem = nullptr; // null for groups
    std::vector<stTUILE> tabDedans{};

    void Ajoute(std::u16string_view sChemin, const CObjetVivant& clItem, COLORREF clAjout)
    {
        const double dAjout = clItem.dReglage(REGLAGE_POIDSITEM);
        dPoids += dAjout;
        const std::u16string sPremier(sChemin.substr(0, sChemin.find(u'\\')));
        if (sPremier.size() == sChemin.size()) return tabDedans.push_back({sPremier, dAjout, clAjout, &clItem});
        auto it = std::ranges::find(tabDedans, sPremier, &stTUILE::sNom);
        if (it == tabDedans.end()) it = tabDedans.insert(it, {sPremier});
        it->Ajoute(sChemin.substr(sPremier.size() + 1), clItem, clAjout);
    }
};

double dGetPoids(std::span<const stTUILE> tabTuiles)
{
    return std::accumulate(tabTuiles.begin(), tabTuiles.end(), 0., [](double d, auto& st) { return d + st.dPoids; });
}

// The longer side is cut where the weights are halved.
void DessineTuiles(const stDESSIN& st, std::span<const stTUILE> tabTuiles, RECT rc, double dTotal,
                   bool bPremiere = true)
{
    constexpr int TOUJOURS = 1, JAMAIS = 2;
    const double dPoids = dGetPoids(tabTuiles);
    if (bVide(rc) || dPoids <= 0) return;
    if (tabTuiles.size() > 1) {
        std::size_t n = 1;
        while (n + 1 < tabTuiles.size() && dGetPoids(tabTuiles.first(n + 1)) <= dPoids * .6) n++;
        const bool bLarge = rc.nLargeur() >= rc.nHauteur();
        const double dPart = dGetPoids(tabTuiles.first(n)) / dPoids * (bLarge ? rc.nLargeur() : rc.nHauteur());
        DessineTuiles(st, tabTuiles.first(n), rcPrend(rc, bLarge ? CCote::GAUCHE : CCote::HAUT, std::lround(dPart)),
                      dTotal, bPremiere);
        return DessineTuiles(st, tabTuiles.subspan(n), rc, dTotal, false);
    }
    const stTUILE& stTuile = tabTuiles.front();
    rc = rcGonfle(rc, -1, -1);
    const bool bChoisie = bItemChoisi(st.cl, st.clToile.hGet(), rc, stTuile.pclItem, bPremiere);
    if (!stTuile.tabDedans.empty()) {
        const int nGroupe = bChoisie ? PARTIE_GROUPESELECTION : PARTIE_GROUPE;
        st.clToile.Cadre(rc, st.clApparence.stGetCadre(nGroupe));
        const RECT rcNom = rcGonfle(rcPrend(rc, CCote::HAUT, st.nGetLigne(nGroupe, LIGNE)), -4, 0);
        if (st.clApparence.nLit(nGroupe, ATTRIBUT_LIBELLEAFFICHE))
            st.TexteLigne(rcNom, stTuile.sNom.c_str(), nGroupe, st.clApparence.nLit(nGroupe, ATTRIBUT_ALIGNEMENTH));
        return DessineTuiles(st, stTuile.tabDedans, rcGonfle(rc, -1, -1), dTotal, bPremiere);
    }
    // A tile has the colour of its item, unless the looks have one.
    const int nPartie = bChoisie ? PARTIE_SELECTION : PARTIE_ELEMENT;
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie);
    if (stCadre.clFond > 0xFFFFFF) stCadre.clFond = stTuile.clCouleur;
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_ENRELIEF) && stCadre.nType == TYPECADRE_AUCUN)
        stCadre.nType = TYPECADRE_DEGRADE;
    st.clToile.Cadre(rc, stCadre);
    CXYString sTexte = stTuile.sNom.c_str();
    if (const CXYString sMasque = st.cl.sProp(PROP_MASQUESAISIE); !sMasque.bEstVide() && sMasque != u"0") {
        const CXYString sPoids = QString::number(dPoids, 'g', 15).toStdU16String().c_str();
        sTexte += sChaineFormatee(u" : %s", sAfficheMasque(sMasque, sPoids).sGetChaine());
    }
    if (st.cl.nReglage(PROP_ATTTREEMAPPOURCENTAGE))
        sTexte += sChaineFormatee(u" (%d %%)", static_cast<int>(std::lround(100 * dPoids / dTotal)));
    const int nLibelle = st.cl.nReglage(PROP_ATTMODEAFFLIBELLETREEMAP);
    const LONG nLigne = st.nGetLigne(nPartie, LIGNE);
    const bool bLibelle = nLibelle == TOUJOURS || (nLibelle != JAMAIS && rc.nHauteur() >= nLigne - 4);
    if (bLibelle && st.clApparence.nLit(nPartie, ATTRIBUT_LIBELLEAFFICHE)) {
        const LONG nHauteur = std::min(rc.nHauteur(), nLigne);
        const RECT rcTexte = rcAligne(rcGonfle(rc, -2, 0), {rc.nLargeur() - 4, nHauteur}, 0,
                                      st.clApparence.nLit(nPartie, ATTRIBUT_ALIGNEMENTV));
        st.TexteLigne(rcTexte, sTexte, nPartie, st.clApparence.nLit(nPartie, ATTRIBUT_ALIGNEMENTH));
    }
}

void DessineTreeMap(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    stTUILE stTout;
    std::size_t nTeinte = 0;
    for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS)) {
        const COLORREF clPale = (nGetTeinte(st.cl, nTeinte) >> 1 & 0x7F7F7F) + 0x808080,
                       clSerie = clSerieDesLooks(st.clApparence, nTeinte++).value_or(clPale);
        stTout.Ajoute(clItem->sProp(PROP_LIBELLE).sGetChaine(), *clItem, clGetCouleurItem(*clItem, clSerie));
    }
    DessineTuiles(st, stTout.tabDedans, rcGonfle(st.st.rcCorps, -2, -2), stTout.dPoids);
}

const stINSCRIPTION s_stTypes{{TYPE_TREEMAP, nullptr, DessineTreeMap}};
} // namespace
