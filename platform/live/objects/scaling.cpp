/*
 * Converts the lengths stored in live objects from percentage nDe to nVers. An object scales its
 * settings, its place and its appearance, then its children, and reports the change last. Lengths
 * above 0 go through stECHELLEVIVANTE::clMet, which, given a table of roundings, remembers what a
 * lossy conversion started from, so that a window going back and forth doesn't drift.
 */
#include "platform/live/objects/scaling.h"

#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/live_object_impl.h"

#include <algorithm>

namespace {
// Integers from here on stay as they are: from 100 to 150, 19999 becomes 29999, but 20000 stays
// 20000.
constexpr int SANS_LIMITE = 20000;

CAny clEchelle(const CAny& clValeur, int nDe, int nVers)
{
    CAny clNouvelle(clValeur);
    if (RECT rc; bLitOctets(clValeur, &rc, sizeof rc)) {
        for (LONG* pn : {&rc.left, &rc.top, &rc.right, &rc.bottom}) *pn = MulDiv(*pn, nVers, nDe);
        clNouvelle.FixeBuffer(&rc, sizeof rc);
    } else if (const int n = clValeur.nVersEntier(); n > 0 && n < SANS_LIMITE)
        clNouvelle.AffecteEntier(MulDiv(n, nVers, nDe));
    return clNouvelle;
}
} // namespace

CAny stECHELLEVIVANTE::clMet(std::uint64_t qwObjet, int nId, const CAny& clValeur) const
{
    if (!ptabArrondis) return clEchelle(clValeur, nDe, nVers);
    // An earlier call stored its entry under the percentage it went to, which is nDe now. The
    // entry counts only while the value still equals that call's result; a length changed since
    // then is scaled afresh.
    if (const auto it = ptabArrondis->find({qwObjet, nId, nDe});
        it != ptabArrondis->end() && it->second.second.bEgal(clValeur))
        return it->second.first;
    CAny clNouvelle = clEchelle(clValeur, nDe, nVers);
    // Only what can't be calculated back is kept. From 100 to 50, 5 becomes 3, which would return
    // as 6, so the pair is stored and 3 gives 5 again.
    if (!clEchelle(clNouvelle, nVers, nDe).bEgal(clValeur))
        (*ptabArrondis)[{qwObjet, nId, nVers}] = {clValeur, clNouvelle};
    return clNouvelle;
}

void CApparence::MetAEchelle(const stECHELLEVIVANTE& st, std::uint64_t qwObjet)
{
    constexpr int LONGUEURS[] = {ATTRIBUT_MARGES,         ATTRIBUT_HAUTEURLIGNE, ATTRIBUT_HAUTEUR,
                                 ATTRIBUT_LARGEUR,        ATTRIBUT_INTERCADREH,  ATTRIBUT_INTERCADREV,
                                 ATTRIBUT_RETRAITGAUCHE,  ATTRIBUT_MARGEHAUT,    ATTRIBUT_MARGEBAS,
                                 ATTRIBUT_MARGEGAUCHE,    ATTRIBUT_MARGEDROITE,  ATTRIBUT_RETRAITTEXTE,
                                 ATTRIBUT_MARGESPICTOS,   ATTRIBUT_MARGESCORPS,  ATTRIBUT_TAILLELIBELLE1,
                                 ATTRIBUT_TAILLELIBELLE2, ATTRIBUT_AJOUTGAUCHE};
    // The low 12 bits of a place tell the attribute. The negated place serves as the id, apart
    // from the positive ids of settings under the same object key.
    for (auto& [nPlace, clValeur] : tabChange())
        if (std::ranges::count(LONGUEURS, nPlace & 0xFFF)) clValeur = st.clMet(qwObjet, -nPlace, clValeur);
}

void CObjetVivant::MetAEchelle(const stECHELLEVIVANTE& st)
{
    constexpr int REGLAGES[] = {REGLAGE_LIGNEX1,      REGLAGE_LIGNEY1,        REGLAGE_LIGNEX2,
                                REGLAGE_LIGNEY2,      REGLAGE_LARGEURCELLULE, REGLAGE_HAUTEURCELLULE,
                                REGLAGE_AUTREHAUTEUR, REGLAGE_HAUTEURLIGNEZML};
    const std::uint64_t qwCle = qwCleVivante(*this);
    const auto Reglage = [&](int nId) {
        CAny clValeur;
        LitReglage(nId, clValeur);
        if (!clValeur.bEstVide()) FixeReglage(nId, st.clMet(qwCle, nId, clValeur));
    };
    for (const auto& [nId, stPropriete] : tabGetProprietesVivantes())
        if (stPropriete.bLongueur && stPropriete.bExistePour(nGetType())) Reglage(nId);
    std::ranges::for_each(REGLAGES, Reglage);
    if (m_tabValeurs.contains(REGLAGE_POURCENTAGE)) // the headers of its panes follow that
        FixeReglage(REGLAGE_POURCENTAGE, st.nVers);
    else
        Reglage(REGLAGE_HAUTEURVOLET);
    const auto Pose = [this](POINT pt, SIZE taille) {
        FixePosition(pt);
        FixeTaille(taille);
    };
    if (m_eListe == eListeVivante::CHAMPS && st.pclAncres)
        st.pclAncres->MetAEchelle(*this, st.nDe, st.nVers, Pose);
    else if (m_eListe != eListeVivante::WIDGETS) { // widgets have a place on a grid
        const auto nMet = [&](int nId, LONG n) {
            // clMet leaves 0 and negative numbers alone, but a coordinate may be negative and
            // still has to move: -10 becomes -15 from 100 to 150.
            return n > 0 ? LONG{st.clMet(qwCle, nId, CAny(int{n})).nVersEntier()} : MulDiv(n, st.nVers, st.nDe);
        };
        Pose({nMet(PROP_XINITIAL, m_ptPosition.x), nMet(PROP_YINITIAL, m_ptPosition.y)},
             {nMet(PROP_LARGEURINITIALE, m_taille.cx), nMet(PROP_HAUTEURINITIALE, m_taille.cy)});
    }
    if (m_pclApparence) static_cast<CApparence*>(m_pclApparence)->MetAEchelle(st, qwCle);
    for (const TabVivants& tab : tabGetListes())
        for (const auto& cl : tab) cl->MetAEchelle(st);
    OnChange();
}
