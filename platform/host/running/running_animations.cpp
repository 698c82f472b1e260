/*
 * Plays the texts and images of a running window that move by themselves. The constructor walks
 * the window's tree once, and Prepare gives a control with a start animation a player in m_tab and
 * hides what would otherwise show at rest. After that the sign of nImageMoment divides the work:
 * from 0 up it is a frame number, which Avance writes into the control, and below 0 Dessine paints
 * the player's moment itself. Infinite gauges and animated files get no player, only the flag that
 * keeps bVide false.
 */
#include "platform/host/running/running_animations.h"

#include "elements/base/element.h"
#include "elements/looks/animation_parameters.h"
#include "elements/looks/control_pictures.h"
#include "objects/window/window_object.h"
#include "platform/host/running/running_controls.h"
#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/appearance.h"
#include "platform/mfc/gdi.h"

namespace {
// Where the control's text stands at rest, if it has a size.
RECT rcAnime(const CObjetVivant& cl, SIZE tailleTexte)
{
    const RECT rc = cl.GetRect();
    if (tailleTexte.cx <= 0) return rc;
    // 0 puts the text at the start of the space left, 1 in the middle, any other value at the end.
    // A control lower than two text heights counts as one line and is centred vertically when nV
    // is 0. With a text of 40 x 12 in a control of 100 x 20 at (10, 10), centred across, 20 < 24
    // gives the place (10 + 30, 10 + 4) = (40, 14).
    const auto nPlace = [](LONG nReste, int nCadrage) { return nCadrage == 1 ? nReste / 2 : nCadrage ? nReste : 0; };
    const bool bUneLigne = rc.nHauteur() < 2 * tailleTexte.cy;
    const int nV = cl.nProp(PROP_CADRAGEV);
    const POINT pt{rc.left + nPlace(rc.nLargeur() - tailleTexte.cx, cl.nProp(PROP_CADRAGEH)),
                   rc.top + nPlace(rc.nHauteur() - tailleTexte.cy, bUneLigne && !nV ? 1 : nV)};
    return {pt.x, pt.y, pt.x + tailleTexte.cx, pt.y + tailleTexte.cy};
}
} // namespace

CAnimationsExecution::CAnimationsExecution(IFenetreVivante& clFenetre, const CObjetFenetre& clSource)
    : m_clFenetre(clFenetre)
{
    // The lambda gets itself as an argument because it can't name itself, and the written return
    // type is needed for the call within its own body.
    const auto Parcourt = [&](const auto& fParcourt, const IObjetVivant& clConteneur) -> void {
        PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
            Prepare(cl, clSource);
            fParcourt(fParcourt, cl);
        });
    };
    Parcourt(Parcourt, clFenetre);
}

void CAnimationsExecution::Prepare(IObjetVivant& cl, const CObjetFenetre& clSource)
{
    if (cl.nGetType() == TYPE_JAUGEINFINIE) return void(m_bSeuls = true);
    if (cl.nGetType() == TYPE_IMAGE) {
        const CObjetVivant& clImage = *CObjetVivant::pDepuis(&cl);
        for (const int nId : {PROP_VALEUR, PROP_VALEURINITIALE})
            if (bImageAnimee(sCheminImageObjet(cl, clImage.sProp(nId)))) return void(m_bSeuls = true);
    }
    const bool bTexte = cl.nGetType() == TYPE_LIBELLE;
    const CEBase* pclElement = bTexte || cl.nGetType() == TYPE_IMAGE ? pGetElementDe(&clSource, cl) : nullptr;
    CAny clAnimation;
    stPARAMANIMATION st;
    // The order counts: LitPropElement fills clAnimation before bDepuisValeur reads it. Controls
    // other than texts and images leave here too, as their pclElement is null.
    if (!pclElement || !pclElement->nLitProp(PROP_ANIMATIONINITIAL) ||
        !pclElement->LitPropElement(PROP_ATTANIMPARAM, clAnimation) || !st.bDepuisValeur(clAnimation))
        return;
    constexpr int DEFILEMENT = 1;
    SIZE tailleTexte{};
    auto pcl = std::make_unique<CApercuAnimation>(bTexte);
    if (bTexte) {
        const stTEXTESTYLE stTexte = CApparence::clDe(cl)->stGetTexte(PARTIE_LIBELLE);
        const int nCadrage = CObjetVivant::pDepuis(&cl)->nProp(PROP_CADRAGEH); // numbered as for DrawText
        pcl->FixeTexte(stTexte.clTexte, stTexte.stPolice, static_cast<UINT>(nCadrage ? nCadrage : stTexte.nH));
        const CXYString sTexte = CObjetVivant::pDepuis(&cl)->sProp(PROP_TEXTEAFFICHE);
        pcl->FixeContenu(sTexte);
        // A scrolling text keeps the size 0, for which rcAnime answers the whole control.
        if (st.nType != DEFILEMENT) tailleTexte = TailleTexte(stTexte.stPolice, sTexte);
    } else
        pcl->FixeContenu(sCheminImage(*pclElement, pclElement->sLitProp(PROP_VALEURINITIALE)));
    pcl->Joue(st.nType, st.tabParametres);
    if (bTexte) // ground and frame of the text stay
        CTReference<IApparence>::Adopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE, 0, CAny(0));
    else if (pcl->nImageMoment() < 0)
        cl.bEcritPropriete(PROP_OPACITE, CAny(0));
    m_tab.emplace(cl.nGetIdentifiant(), stANIMATION{CTReference<IObjetVivant>(&cl), std::move(pcl), tailleTexte});
}

void CAnimationsExecution::Avance() const
{
    for (const auto& [qw, st] : m_tab)
        if (const int n = st.pcl->nImageMoment(); n >= 0) st.clChamp->bEcritPropriete(PROP_ETAPEANIMATION, CAny(n));
}

void CAnimationsExecution::Dessine(CDC& clDC) const
{
    const auto Parcourt = [&](const auto& fParcourt, const IObjetVivant& clConteneur) -> void {
        PourEnfants(clConteneur, false, [&](const IObjetVivant& clChamp) {
            const CObjetVivant& cl = *CObjetVivant::pDepuis(&clChamp);
            // Leaving here also skips everything inside a hidden control.
            if (!cl.bVisible()) return;
            if (const auto it = m_tab.find(cl.nGetIdentifiant());
                it != m_tab.end() && it->second.pcl->nImageMoment() < 0) {
                const RECT rc = rcAnime(cl, it->second.tailleTexte);
                // The player draws from (0, 0), so the origin moves first and the clip is then
                // given in the moved coordinates. RestoreDC undoes both, or the next control would
                // be shifted and cut by this one.
                const int nSauve = clDC.SaveDC();
                clDC.OffsetViewportOrg(rc.left, rc.top);
                clDC.IntersectClipRect(0, 0, rc.nLargeur(), rc.nHauteur());
                it->second.pcl->DessineMoment(clDC, {0, 0, rc.nLargeur(), rc.nHauteur()});
                clDC.RestoreDC(nSauve);
            }
            fParcourt(fParcourt, cl);
        });
    };
    Parcourt(Parcourt, m_clFenetre);
}
