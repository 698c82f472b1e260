// Live objects that come to a window whose texts are larger, or smaller: they keep their proportions.
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/appearance.h"
#include "platform/live/objects/live_object_impl.h"

#include <algorithm>

namespace {
constexpr int SANS_LIMITE = 20000;

// Lengths, and margins on four sides. What isn't above 0 stands for something else.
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

void CApparence::MetAEchelle(int nDe, int nVers)
{
    constexpr int LONGUEURS[] = {ATTRIBUT_MARGES,         ATTRIBUT_HAUTEURLIGNE, ATTRIBUT_HAUTEUR,
                                 ATTRIBUT_LARGEUR,        ATTRIBUT_INTERCADREH,  ATTRIBUT_INTERCADREV,
                                 ATTRIBUT_RETRAITGAUCHE,  ATTRIBUT_MARGEHAUT,    ATTRIBUT_MARGEBAS,
                                 ATTRIBUT_MARGEGAUCHE,    ATTRIBUT_MARGEDROITE,  ATTRIBUT_RETRAITTEXTE,
                                 ATTRIBUT_MARGESPICTOS,   ATTRIBUT_MARGESCORPS,  ATTRIBUT_TAILLELIBELLE1,
                                 ATTRIBUT_TAILLELIBELLE2, ATTRIBUT_AJOUTGAUCHE};
    for (auto& [nPlace, clValeur] : m_tabAttributs)
        if (std::ranges::count(LONGUEURS, nPlace & 0xFFF)) clValeur = clEchelle(clValeur, nDe, nVers);
}

void CObjetVivant::MetAEchelle(int nDe, int nVers)
{
    constexpr int REGLAGES[] = {REGLAGE_LIGNEX1,      REGLAGE_LIGNEY1,        REGLAGE_LIGNEX2,
                                REGLAGE_LIGNEY2,      REGLAGE_LARGEURCELLULE, REGLAGE_HAUTEURCELLULE,
                                REGLAGE_AUTREHAUTEUR, REGLAGE_HAUTEURLIGNEZML};
    const auto Reglage = [&](int nId) {
        CAny clValeur;
        LitReglage(nId, clValeur);
        if (!clValeur.bEstVide()) FixeReglage(nId, clEchelle(clValeur, nDe, nVers));
    };
    for (const auto& [nId, st] : tabGetProprietesVivantes())
        if (st.bLongueur && st.bExistePour(nGetType())) Reglage(nId);
    std::ranges::for_each(REGLAGES, Reglage);
    if (m_tabValeurs.contains(REGLAGE_POURCENTAGE)) // the headers of its panes follow that
        FixeReglage(REGLAGE_POURCENTAGE, nVers);
    else
        Reglage(REGLAGE_HAUTEURVOLET);
    if (m_eListe != eListeVivante::WIDGETS) { // those have a place on a grid
        FixePosition({MulDiv(m_ptPosition.x, nVers, nDe), MulDiv(m_ptPosition.y, nVers, nDe)});
        FixeTaille({MulDiv(m_taille.cx, nVers, nDe), MulDiv(m_taille.cy, nVers, nDe)});
    }
    if (m_pclApparence) static_cast<CApparence*>(m_pclApparence)->MetAEchelle(nDe, nVers);
    for (const TabVivants& tab : tabGetListes())
        for (const auto& cl : tab) cl->MetAEchelle(nDe, nVers);
    OnChange();
}
