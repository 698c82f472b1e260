/*
 * Notes the text colours of a control together with the ground that each is seen on, and later
 * lets those give way that are lost on other grounds. The constructor has to run before the
 * control moves, Cede after it. Both learn the grounds from the texts that the live object reports
 * as drawn, collected by stTEXTESVUS; m_tab carries the choices from one to the other.
 */
#include "templates/model/chosen_texts.h"

#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/control_element.h"
#include "elements/looks/shared_colours.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"

#include <algorithm>

namespace {
struct stTEXTESVUS : IVisiteurTexteDessine
{
    explicit stTEXTESVUS(CEChamp& clChamp)
    {
        clChamp.RafraichitContenuInitial(); // without a view it has no samples
        dynamic_cast<const ITextesDessines&>(*g_pclPasserelle).VisiteTextes(*clChamp.pGetObjetAssocie(), *this);
    }
    void Visite(int nPartie, COLORREF clTexte, COLORREF clFond) override { tab.push_back({nPartie, clTexte, clFond}); }

    // Of letters of that colour, in a part or anywhere.
    std::vector<COLORREF> tabFonds(int nPartie, COLORREF cl) const
    {
        std::vector<COLORREF> tabFonds;
        for (const stTEXTE& st : tab)
            if ((!nPartie || st.nPartie == nPartie) && st.clTexte == nResoutCouleur(cl)) tabFonds.push_back(st.clFond);
        return tabFonds;
    }

    struct stTEXTE
    {
        int nPartie;
        COLORREF clTexte, clFond;
    };
    std::vector<stTEXTE> tab;
};
} // namespace

CTextesChoisis::CTextesChoisis(CEChamp& clChamp, CEChamp& clVu) : m_pclChamp(&clChamp), m_pclVu(&clVu)
{
    const IApparence& clLooks = *clChamp.pGetObjetChamp();
    // Leaves out what isn't an RGB colour, and a colour that already has a ground on record unless
    // it is to be noted again.
    const auto Ajoute = [&](int nPartie, const stPLACESTYLE& stNotee, COLORREF cl, bool bDeNouveau = false) {
        if (bEstCouleurRGB(cl) && (bDeNouveau || clChoisieSur(clLooks, stNotee, cl) == COULEUR_AUCUNE))
            m_tab.push_back({nPartie, stNotee, cl});
    };
    for (const stPLACESTYLE& st : TEXTES_ADAPTES)
        if (!bTexteDuStyle(clLooks, st)) Ajoute(st.nPartie, stPlaceDuStyle(st), clLitCouleurStyle(clLooks, st));
    // Only the success of reading TEXTE_CEDE counts: a control that has such a value gets its
    // common colour noted anew.
    if (CAny clCedee; !stPlaceCouleurPropre(clChamp.nGetTypeElement(), true))
        Ajoute(0, TEXTE_CEDE, clChamp.LitPropValeur(PROP_COULEUR).nVersEntierNonSigne(),
               clLooks.bLitAttribut(TEXTE_CEDE.nPartie, TEXTE_CEDE.nAttribut, 0, clCedee));
    if (m_tab.empty()) return;
    const stTEXTESVUS stVus(clVu);
    // The first ground seen stands for all of them. A colour that no drawn text has keeps
    // COULEUR_AUCUNE, and Cede then records nothing for it.
    for (stCHOIX& st : m_tab)
        if (const auto tabFonds = stVus.tabFonds(st.nPartie, st.cl); !tabFonds.empty()) st.clFond = tabFonds.front();
}

void CTextesChoisis::Cede() const
{
    IApparence& clLooks = *m_pclChamp->pGetObjetChamp();
    for (const stCHOIX& st : m_tab)
        if (st.clFond != COULEUR_AUCUNE) NoteChoisieSur(clLooks, st.stNotee, st.cl, st.clFond);
    // One bad ground is enough. A ground like the recorded one never counts as lost; without a
    // record, the ground seen now is also taken as the one expected.
    const auto bPerdu = [&](const stTEXTESVUS& stVus, int nPartie, const stPLACESTYLE& stNotee, COLORREF cl) {
        const COLORREF clPrevu = clChoisieSur(clLooks, stNotee, cl);
        return std::ranges::any_of(stVus.tabFonds(nPartie, cl), [&](COLORREF clFond) {
            return !bFondsPareils(clPrevu, clFond) &&
                   bPerduAilleurs(cl, clPrevu == COULEUR_AUCUNE ? clFond : clPrevu, clFond);
        });
    };
    CedeTexteCommun(*m_pclChamp, [&](COLORREF cl) { return bPerdu(stTEXTESVUS(*m_pclVu), 0, TEXTE_CEDE, cl); });
    // Collected again, since CedeTexteCommun may just have changed the letters.
    const stTEXTESVUS stVus(*m_pclVu);
    for (const stPLACESTYLE& st : TEXTES_ADAPTES)
        if (const COLORREF cl = clLitCouleurStyle(clLooks, st);
            bPerdu(stVus, st.nPartie, stPlaceDuStyle(st), cl) &&
            clLitCouleurStyle(clLooks, stPlaceDuStyle(st)) != COULEUR_CHOISIE)
            NoteTexteDuStyle(clLooks, st, cl);
}
