// The bars around contents that are larger than their control, and super-controls, which are little else.
#include "platform/live/drawing/scrolled_contents.h"

#include <algorithm>

// Works in two steps. At once it shrinks the rectangle and adds the view zone; the zones of the
// bars come only when the answer is called, after the caller has added those of the content. The
// answer refers to the measure, which must still exist by then.
std::function<void()> fPlaceAscenseurs(const stMESURE& st, RECT& rc, bool bH, bool bV)
{
    const RECT rcTout = rc;
    const LONG nLarge = nGetLargeurAscenseur(st.clApparence);
    if (bH) rc.bottom = std::max(rc.top, rc.bottom - nLarge);
    if (bV) rc.right = std::max(rc.left, rc.right - nLarge);
    st.AjouteZone(ZONE_VUE, -1, rc);
    return [&st, rc, rcTout, bH, bV] {
        // Read at the call, so the size of the content may still be set between the two steps. It
        // is raised to that of the view below, which gives a thumb that fills the track.
        const SIZE taille = st.st.tailleContenu;
        if (bH)
            st.AjouteAscenseur(ZONE_ASCENSEURH, {rc.left, rc.bottom, rc.right, rcTout.bottom},
                               std::max(taille.cx, rc.nLargeur()), rc.nLargeur());
        if (bV)
            st.AjouteAscenseur(ZONE_ASCENSEURV, {rc.right, rc.top, rcTout.right, rc.bottom},
                               std::max(taille.cy, rc.nHauteur()), rc.nHauteur());
    };
}

POINT ptPlaceContenu(const stMESURE& st, RECT& rcVue, SIZE taille)
{
    const bool bLarge = taille.cx > rcVue.nLargeur(), bHaut = taille.cy > rcVue.nHauteur();
    // One bar can make the other necessary. In a view of 100 by 100 with bars of 17, a content of
    // 90 by 150 needs the vertical bar; that leaves 83 for a width of 90, so the horizontal one
    // comes too.
    const bool bH = bLarge || (bHaut && taille.cx > rcVue.nLargeur() - nGetLargeurAscenseur(st.clApparence));
    const bool bV = bHaut || (bLarge && taille.cy > rcVue.nHauteur() - nGetLargeurAscenseur(st.clApparence));
    // Must be set before the next line, where the bars read it.
    st.st.tailleContenu = taille;
    fPlaceAscenseurs(st, rcVue, bH, bV)();
    return {rcVue.left - st.nGetDefilement(ZONE_ASCENSEURH, taille.cx, rcVue.nLargeur()),
            rcVue.top - st.nGetDefilement(ZONE_ASCENSEURV, taille.cy, rcVue.nHauteur())};
}

void DessineAscenseurs(const stDESSIN& st)
{
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
    const RECT *prcH = st.pGetZone(ZONE_ASCENSEURH), *prcV = st.pGetZone(ZONE_ASCENSEURV);
    if (!prcH || !prcV) return;
    const COLORREF clPiste = st.clApparence.stGetCadre(PARTIE_FONDASCENSEUR).clFond;
    // Fills the corner where the two bars meet, which belongs to neither.
    st.clToile.Remplit({prcV->left, prcH->top, prcV->right, prcH->bottom},
                       clPiste > 0xFFFFFF ? RGB(240, 240, 240) : clPiste);
}

// Controls inside a super-control lie in the outer zone, which is the body until it has a size of its own.
static void DisposeSuperChamp(const stMESURE& st)
{
    RECT rcVue = st.st.rcCorps;
    SIZE taille{st.cl.nReglage(PROP_ATTLARGEUREXTERNE), st.cl.nReglage(PROP_ATTHAUTEUREXTERNE)};
    if (taille.cx <= 0 || taille.cy <= 0) taille = rcVue.GetTaille();
    const POINT pt = ptPlaceContenu(st, rcVue, taille);
    // The client rectangle is the whole content moved by the scrolling, so it may begin outside
    // the view.
    st.st.rcClient = {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    st.st.rcVueChamps = rcVue;
}

static void DessineSuperChamp(const stDESSIN& st)
{
    DessineAscenseurs(st);
    const bool bPerdu = !st.cl.nNb(eListeVivante::CHAMPS) && !st.cl.nReglage(REGLAGE_ENCOURS) &&
                        !nGetEpaisseurCadre(st.stGetCadre(PARTIE_CADREEXTERNE));
    if (bPerdu)
        st.clToile.Contour({0, 0, st.taille.cx, st.taille.cy}, CL_TRAITFIN); // an empty one is to be found again
}

static const stINSCRIPTION s_stTypes{{TYPE_SUPERCHAMP, DisposeSuperChamp, DessineSuperChamp}};
