// Plain boxes for every type, and a window's frame.
#include "platform/live/dessin.h"

#include "platform/live/fenetre_vivante_impl.h"
#include "platform/windows/user.h"

namespace {
constexpr int nTITRE = 30, nBORD = 1, nMENU = 24;
} // namespace

void DisposeVivant(const CObjetVivant& clObjet, stDISPOSITION& stDisposition)
{
    const SIZE taille = clObjet.GetTaille();
    // These values stand for controls and for windows in support mode, which get neither frame nor
    // zones.
    stDisposition.rcCorps = stDisposition.rcClient = {0, 0, taille.cx, taille.cy};
    const auto* pclFenetre = dynamic_cast<const CFenetreVivante*>(&clObjet);
    if (!pclFenetre || pclFenetre->bModeSupport()) return;

    RECT& rc = stDisposition.rcClient;
    // A window of 400 by 300 starts with {1, 1, 399, 299}; a title moves the top to 31, and a menu
    // below it to 55.
    rc = {nBORD, nBORD, taille.cx - nBORD, taille.cy - nBORD};
    if (clObjet.nReglage(10042)) {
        stDisposition.tabZones.push_back({HTCAPTION, -1, {rc.left, rc.top, rc.right, rc.top + nTITRE}});
        rc.top += nTITRE;
    }
    if (pclFenetre->pGetMenu()) {
        stDisposition.tabZones.push_back({HTMENU, -1, {rc.left, rc.top, rc.right, rc.top + nMENU}});
        rc.top += nMENU;
    }
}

void DessineVivant(const CObjetVivant& clObjet, HDC hdc, const RECT& rc, bool bEnfants)
{
    // An invisible object hides its children too, since they are drawn further down.
    if (!clObjet.bVisible()) return;
    Rectangle(hdc, rc.left, rc.top, rc.right, rc.bottom);
    if (!bEnfants) return;
    // The children of a window are placed from the corner of rc itself; those of other objects are
    // shifted by the corner of their client area.
    const RECT rcClient = dynamic_cast<const CFenetreVivante*>(&clObjet) ? RECT{} : clObjet.GetRectClient();
    for (const auto& clEnfant : clObjet.tabGet(eListeVivante::CHAMPS)) {
        const POINT pt = clEnfant->GetPosition();
        const SIZE taille = clEnfant->GetTaille();
        const LONG x = rc.left + rcClient.left + pt.x, y = rc.top + rcClient.top + pt.y;
        DessineVivant(*clEnfant, hdc, {x, y, x + taille.cx, y + taille.cy}, true);
    }
}

void DessineCadreVivant(const CObjetVivant&, HDC hdc, const RECT& rc)
{
    Rectangle(hdc, rc.left, rc.top, rc.right, rc.bottom);
}

// No appearance objects exist here, so there is nothing to create, and nothing to detach below.
IApparence* pCreeApparence(CObjetVivant&) { return nullptr; }

void DetacheApparence(IApparence&) {}
