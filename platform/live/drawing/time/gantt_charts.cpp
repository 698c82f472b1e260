#include "platform/live/drawing/time/gantt_charts.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/tables/records.h"
#include "platform/live/drawing/time/appointments.h"
#include "platform/live/drawing/time/cells.h"
#include "platform/live/drawing/time/dates.h"
#include "platform/live/drawing/time/scales.h"
#include "platform/live/interface/own_colours.h"

#include <algorithm>
#include <cmath>

namespace temps {
namespace {
// The ends of a task's bar, in pixels from the first day.
std::pair<LONG, LONG> GetBarre(const CObjetVivant& clGantt, const CObjetVivant& clTache)
{
    const auto [dDe, dA] = CPositions(clGantt).GetPeriode(clTache);
    const stHEURES stHeures(clGantt);
    const auto x = [&](double dJours) {
        return static_cast<LONG>(stHeures.dPlace(dJours) * static_cast<double>(nGetTailleJour(clGantt)));
    };
    return {x(dDe), std::max(x(dA), x(dDe) + EPAISSEUR_MIN)};
}

bool bSuit(const CObjetVivant& clTache, const CObjetVivant& clAvant)
{
    return clTache.sReglage(REGLAGE_TACHEPREALABLE) == clAvant.sReglage(REGLAGE_IDTACHE);
}

// Nothing of the bar is drawn there, nor the shadow of one that ends there.
void ExclutJoursChomes(HDC hdc, const CObjetVivant& cl, const RECT& rc, const RECT& rcBarre)
{
    const LONG nJour = nGetTailleJour(cl);
    for (LONG x = rc.left, i = 0; x < rc.right; x += nJour, i++) {
        const int nPartie = nGetPartieJour(cl, clDateMontree(cl).addDays(i));
        if (nPartie && nPartie != PARTIE_AUJOURDHUI)
            ExcludeClipRect(hdc, x, rc.top, x + nJour + (rcBarre.right <= x + nJour ? OMBRE : 0), rc.bottom);
    }
}

constexpr int COUDE = 6; // from the bar of a task to the link to the next one

// How much of a task is done; samples have more or less of it.
void DessineAvancement(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rcBarre, int nRangee,
                       const CObjetVivant* pclTache)
{
    const bool bExemple = !pclTache || pclTache->sReglage(REGLAGE_AVANCEMENTTACHE).bEstVide();
    const int nFait = bExemple ? 200 / (3 + nRangee) : pclTache->nReglage(REGLAGE_AVANCEMENTTACHE);
    const RECT rcFait{rcBarre.left + 2, rcBarre.bottom - 4, // where it strikes no title through
                      rcBarre.left + rcBarre.nLargeur() * std::min(nFait, 100) / 100, rcBarre.bottom - 1};
    stCADRESTYLE stFait = clLooks.stGetCadre(PARTIE_AVANCEMENT);
    if (nFait > 0) clToile.Cadre(rcFait, stFait);
}

// On its bar, or behind it, where that is too short; before it, where the last days have no room for it.
RECT rcTitreTache(const RECT& rc, const RECT& rcBarre, bool bDehors, LONG nTitre)
{
    if (!bDehors) return rcGonfle(rcBarre, -MARGE_TACHE, 0);
    const LONG nDe = rcBarre.right + 2 * COUDE, nAvant = rcBarre.left - 2 * MARGE_TACHE - nTitre;
    return nDe + nTitre > rc.right && nAvant >= rc.left ? RECT{nAvant, rc.top, nAvant + nTitre, rc.bottom}
                                                        : RECT{nDe, rc.top, rc.right, rc.bottom};
}

void DessineTitreTache(const CToile& clToile, const CLooksTemps& clLooks, const RECT& rc, const RECT& rcBarre,
                       const CObjetVivant* pclTache, bool bChoisie, stTEXTESTYLE stTexte)
{
    const CApparence& clLook = clLooks.clGet();
    const int nPartie = bChoisie ? PARTIE_RENDEZVOUSSELECTION : PARTIE_RENDEZVOUS;
    const bool bPropre = clLook.bModifiee(nPartie) || clLook.bModifiee(PARTIE_RENDEZVOUS);
    const CObjetVivant* pclTable = clLooks.pGetTable();
    const bool bDeTable = pclTable && clLook.bAutomatique({nPartie, ATTRIBUT_COULEURTEXTE}) &&
                          nResoutCouleur(static_cast<COLORREF>(pclTable->nProp(PROP_COULEUR))) <= 0xFFFFFF;
    if (bPropre) {
        const COLORREF clLigne = stTexte.clTexte;
        stTexte = clLooks.stGetTexte(nPartie);
        if (bDeTable) {
            stTexte.clTexte = clLigne;
            stTexte.bAutomatique = false;
        }
    } else
        stTexte = clLooks.stAvecDefaut(stTexte);
    stTexte.nH = 0;
    stTexte.nV = 1;
    const CXYString sTitre = pclTache ? pclTache->sProp(PROP_LIBELLE) : u"Tâche";
    const LONG nTitre = TailleTexte(stTexte.stPolice, sTitre, 0, false).cx;
    const bool bDehors =
        clLook.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_LIBELLEEXTERNE) || nTitre > rcBarre.nLargeur() - 2 * MARGE_TACHE;
    const RECT rcTitre = rcTitreTache(rc, rcBarre, bDehors, nTitre);
    if (!bDehors && !bPropre) stTexte.bAutomatique = true; // rows have colours for their own ground
    stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(clToile.hGet(), rcTitre));
    clToile.Texte(rcTitre, sTitre, stTexte);
}
} // namespace

void DessineRangeeGantt(const CToile& clToile, const CObjetVivant& cl, const RECT& rc, int nRangee,
                        stTEXTESTYLE stTexte, LONG xVu)
{
    constexpr int NB_EXEMPLES = 2;
    const CLooksTemps clLooks(cl, clGetFondPeint(clToile.hGet(), rc));
    DessineFondJours(clToile, cl, clLooks, rc);
    if (const QDateTime clDebut = clDateReglage(cl, REGLAGE_DEBUTCHOISI); clDebut.isValid()) {
        const auto x = [&](const QDateTime& cl1) {
            return rc.left + static_cast<LONG>(std::lround(CPositions(cl).dGet(cl1) * nGetTailleJour(cl)));
        };
        clToile.Remplit({x(clDebut), rc.top, x(clDateReglage(cl, REGLAGE_FINCHOISI)), rc.bottom},
                        clLooks.nGetFond({PARTIE_SELECTION}));
    }
    const auto& tabTaches = cl.tabGet(eListeVivante::ITEMS);
    const int nTaches = static_cast<int>(tabTaches.size()), nNb = bAvecExemples(cl) ? NB_EXEMPLES : nTaches;
    if (nRangee >= nNb) return;
    // Without tasks there are samples, one after the other, so that their looks are seen.
    const auto GetBarreRangee = [&](int i) {
        const LONG nJour = nGetTailleJour(cl);
        return nTaches ? GetBarre(cl, *tabTaches[static_cast<std::size_t>(i)])
                       : std::pair(nJour / 2 + 2 * i * nJour, nJour / 2 + 2 * (i + 1) * nJour);
    };
    const auto bApres = [&](int i) {
        return !nTaches || bSuit(*tabTaches[static_cast<std::size_t>(i)], *tabTaches[static_cast<std::size_t>(i) - 1]);
    };
    const CDecoupe clDecoupe(clToile.hGet(), rc);
    const auto [xDebut, xFin] = GetBarreRangee(nRangee);
    const RECT rcBarre{rc.left + xDebut, rc.top + MARGE_TACHE, rc.left + xFin, rc.bottom - MARGE_TACHE};
    const LONG y = (rc.top + rc.bottom) / 2;
    const auto* pclTache = nTaches ? &*tabTaches[static_cast<std::size_t>(nRangee)] : nullptr;
    const CObjetVivant* pclTable = clLooks.pGetTable();
    const bool bChoisie = bItemChoisi(pclTable ? *pclTable : cl, clToile.hGet(), rc,
                                      pclTable ? pGetItemLigne(*pclTable, nRangee) : pclTache, nRangee == 0);
    const CApparence& clLook = clLooks.clGet();
    const COLORREF clLien = clLook.clLit(PARTIE_TRAIT, ATTRIBUT_COULEUR).bEstVide()
                                ? clLisibleSur(CL_GRIS, clGetFondPeint(clToile.hGet(), rc))
                                : clLook.clLitCouleur(PARTIE_TRAIT, ATTRIBUT_COULEUR, CL_GRIS);
    const LONG nLien = std::clamp(clLook.nLit(PARTIE_TRAIT, ATTRIBUT_EPAISSEURTRAIT), 0, 20);
    {
        const CDecoupe clOuvres(clToile.hGet(), rc);
        if (clLook.nLit(PARTIE_RENDEZVOUS, ATTRIBUT_ATTENUE)) ExclutJoursChomes(clToile.hGet(), cl, rc, rcBarre);
        DessineEvenement(clToile, clLooks, rcBarre, {}, bChoisie, static_cast<std::size_t>(nRangee), pclTache);
        if (!clLooks.pGetFenetre()) DessineAvancement(clToile, clLooks, rcBarre, nRangee, pclTache);
    }
    if (nRangee > 0 && bApres(nRangee))
        for (LONG i = 0, x = rcBarre.left + COUDE; i < MARGE_TACHE; i++) // the head of the link
            clToile.Remplit({x - i, rcBarre.top - i - 1, x + i + 1, rcBarre.top - i}, clLien);
    if (nLien && nRangee + 1 < nNb && bApres(nRangee + 1)) {
        const LONG x = rc.left + GetBarreRangee(nRangee + 1).first + COUDE;
        clToile.Remplit({rcBarre.right, y, x, y + nLien}, clLien);
        clToile.Remplit({x, y, x + nLien, rc.bottom}, clLien);
    }
    if (!clLooks.pGetFenetre()) // a window for items has shown the title
        DessineTitreTache(clToile, clLooks, {xVu, rc.top, rc.right, rc.bottom},
                          {std::max(rcBarre.left, xVu), rcBarre.top, rcBarre.right, rcBarre.bottom}, pclTache, bChoisie,
                          stTexte);
}
} // namespace temps
