#include "platform/live/drawing/tokens.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/input_areas.h"
#include "platform/live/interface/token_margins.h"

#include <algorithm>

bool bAvecJetons(const CObjetVivant& cl, int nPartie)
{
    return nPartie == PARTIE_TEXTESAISIE && cl.nProp(PROP_JETONACTIF) && !cl.nProp(PROP_TYPESAISIE) &&
           !cl.nProp(PROP_MOTDEPASSE) && !cl.nProp(PROP_RICHEDIT) && !cl.nProp(PROP_FORMATHTML);
}

namespace {
constexpr LONG SANSFIN = 30000;

struct stJETON
{
    CXYString sTexte;
    RECT rc;
};

// As many as there is room for, and one more. In a field of several lines they go on below.
std::vector<stJETON> tabDisposeJetons(const CObjetVivant& cl, const RECT& rc, CXYString sTexte,
                                      const LOGFONTW& stPolice, int nH)
{
    sTexte.Remplace(u"\r\n", u"\n");
    const CXYString sSeparateurs = cl.sProp(PROP_JETONLISTESEPARATEUR);
    for (int i = 0; i < sSeparateurs.nGetLongueur(); i++)
        sTexte.Remplace(std::u16string(1, sSeparateurs[i]).c_str(), u"\n");

    const bool bLignes = cl.nProp(PROP_MULTILIGNE);
    const LONG nAutour = nLargeurAutourJeton(cl.nProp(PROP_JETONSUPPRIMABLE));
    std::vector<stJETON> tab;
    std::size_t nDebutLigne = 0;
    const auto AligneLigne = [&] {
        const LONG nReste = tab.empty() ? 0 : std::max<LONG>(rc.right - tab.back().rc.right, 0);
        for (; nDebutLigne < tab.size(); nDebutLigne++) OffsetRect(&tab[nDebutLigne].rc, nReste * nH / 2, 0);
    };
    LONG x = rc.left, y = rc.top + MARGEHAUTJETON;
    CXYString sJeton;
    for (int i = 0; x < rc.right && y < rc.bottom && sTexte.bChamp(i, u"\n", sJeton); i++) {
        sJeton.SupprimeEspaces();
        if (sJeton.bEstVide()) continue;
        const SIZE taille = TailleTexte(stPolice, sJeton, 0, false);
        const LONG nLarge = taille.cx + nAutour, nHaut = std::min(rc.nHauteur() - 2, taille.cy + 3);
        if (!bLignes)
            y = rc.top + (rc.nHauteur() - nHaut) / 2;
        else if (x > rc.left && x + nLarge > rc.right) {
            AligneLigne();
            x = rc.left;
            y += nHaut + MARGEHAUTJETON;
        }
        tab.push_back({sJeton, {x, y, x + nLarge, y + nHaut}});
        x += nLarge + MARGETEXTE;
        if (bLignes) x = std::min(x, rc.right - 1); // the next one begins a line
    }
    AligneLigne();
    return tab;
}
} // namespace

void DessineJetons(const stDESSIN& st, const RECT& rc, const CXYString& sTexte, stTEXTESTYLE stTexte)
{
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_JETONS);
    if (st.clApparence.bModifiee(PARTIE_JETONS)) {
        const stTEXTESTYLE stJetons = st.clApparence.stGetTexte(PARTIE_JETONS);
        stTexte.clTexte = stJetons.clTexte;
        stTexte.bAutomatique = stJetons.bAutomatique;
    } else // pale tokens would glare in a dark field
        stCadre.clFond = clTraitSur(stCadre.clFond, st.clGetFondContenu(rc));
    const CXYString sCroix = st.clApparence.sLit(PARTIE_JETONS, ATTRIBUT_IMAGEFERMER);
    const CDecoupe clDecoupe(st.clToile.hGet(), rc);
    const int nH = std::exchange(stTexte.nH, 0);
    const RECT rcTout{rc.left, rc.top - std::exchange(stTexte.nDefile, 0), rc.right, rc.bottom};
    for (const auto& [sJeton, rcJeton] : tabDisposeJetons(st.cl, rcTout, sTexte, stTexte.stPolice, nH)) {
        st.clToile.Cadre(rcJeton, stCadre);
        stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rcJeton));
        st.clToile.Texte({rcJeton.left + MARGEJETON, rcJeton.top - 1, rcJeton.right, rcJeton.bottom}, sJeton, stTexte,
                         st.nOptionsTexte(CToile::SANSLETTREAPPEL));
        const RECT rcCroix{rcJeton.right - CROIXJETON - MARGEJETON, rcJeton.top, rcJeton.right, rcJeton.bottom};
        if (st.cl.nProp(PROP_JETONSUPPRIMABLE) &&
            !bDessineImage(st, rcCroix, sCroix, 0, IMAGE_REDUITE,
                           std::max(1, st.clApparence.nLit(PARTIE_JETONS, ATTRIBUT_NBETATS))))
            st.Croix(rcCroix);
    }
}

LONG nGetHauteurJetons(const CObjetVivant& cl, const CXYString& sTexte, const LOGFONTW& stPolice, LONG nLargeur)
{
    const auto tabJetons = tabDisposeJetons(cl, {0, 0, nLargeur, SANSFIN}, sTexte, stPolice, 0);
    return tabJetons.empty() ? 0 : tabJetons.back().rc.bottom;
}

LONG nGetLargeurJetons(const CObjetVivant& cl, const CXYString& sTexte, const LOGFONTW& stPolice)
{
    const auto tabJetons = tabDisposeJetons(cl, {0, 0, SANSFIN, SANSFIN}, sTexte, stPolice, 0);
    return tabJetons.empty() ? 0 : tabJetons.back().rc.right;
}
