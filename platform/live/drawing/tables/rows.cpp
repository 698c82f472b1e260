#include "platform/live/drawing/tables/rows.h"

#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/drawing/tables/columns.h"
#include "platform/live/drawing/tables/unfolding.h"

#include <algorithm>

stRANGEE stGetRangee(const CObjetVivant& cl, const CApparence& clApparence)
{
    const auto nMarge = [&](int nId) -> LONG { return std::clamp(cl.nReglage(nId), 0, 1000); };
    stRANGEE st;
    st.rcMarges = {nMarge(PROP_ATTMARGEGENERIQUEGAUCHE), nMarge(PROP_ATTMARGEGENERIQUEHAUT),
                   nMarge(PROP_ATTMARGEGENERIQUEDROITE), nMarge(PROP_ATTMARGEGENERIQUEBAS)};
    st.rcMarges.left += std::clamp(cl.nProp(PROP_RETRAITGAUCHE), 0, 1000); // besides those of its columns
    st.bTrait = clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) != 0;
    const bool bCouchees = bColonnesCouchees(cl);
    const LONG nMarges = bCouchees ? st.rcMarges.top + st.rcMarges.bottom : st.rcMarges.left + st.rcMarges.right,
               nVoulue = clApparence.clLit(PARTIE_ELEMENT, ATTRIBUT_HAUTEURLIGNE).nVersEntier(),
               nTexte = bCouchees ? std::max<LONG>(clApparence.nGetHauteurTexte(PARTIE_ELEMENT), nVoulue) : 1;
    st.nTotale =
        std::max(nTexte, std::clamp<LONG>(cl.nReglage(PROP_ATTHAUTEURLIGNESANSMARGE), 1, 10000)) + nMarges + st.bTrait;
    st.nCalcul = bCouchees ? std::min(st.nTotale, 2 * nTexte) : st.nTotale;
    return st;
}

void EcarteRangees(const stMESURE& st, LONG nRangee, LONG nPlace)
{
    const stDETAILS stDetails(st.cl);
    const bool bPareilles = !stDetails.nTous() && st.st.tabAjouts.empty();
    if (!st.st.tabPlaces.empty() || (bPareilles && eGetDefilementRapide(st.cl) != RAPIDE_LETTRES)) return;
    const bool bVides = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES);
    const auto nNb = static_cast<std::size_t>(nGetNbEnregistrements(st.cl));
    LONG y = 0;
    for (std::size_t n = 0; n < nNb || (bVides && y < nPlace); ++n) {
        st.st.tabRangees.push_back(y);
        y += nRangee + st.st.nAjout(n) + stDetails.n(n);
    }
}

void DessineTraitLignes(const stDESSIN& st, const RECT& rc)
{
    constexpr int POINTILLE = 3;
    const COLORREF cl = st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURH);
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) == POINTILLE)
        st.clToile.Points(rc, {2, 2}, cl);
    else
        st.clToile.Remplit(rc, cl);
}
