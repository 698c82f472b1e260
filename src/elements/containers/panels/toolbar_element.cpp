/*
 * Lines up the children of a toolbar one after the other, along the side the bar is docked to or,
 * when it is free, along its longer side. Changes of size, dock side, order or children go to the
 * base class first and then to DisposeEnfants, which works out the positions anew from the client
 * rectangle. m_bDispose keeps that layout from starting inside itself; CFigee sets the same flag
 * to hold the children still.
 */
#include "elements/containers/panels/toolbar_element.h"

#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementCadreBarreOutil", 1}};
const CTypeFabrique s_clType(CEBarreOutil::TYPE, pNouvelElement<CEBarreOutil>, PARTIES);
constexpr int POSITION_GAUCHE = 2, POSITION_LIBRE = 4;
} // namespace

CEBarreOutil::CEBarreOutil(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur<CEChamp>(pclParent, pclVivant)
{
    Construit();
}

void CEBarreOutil::InitialiseChamp(bool bNouveau)
{
    nSetEtat(dwGetEtat() | ETAT_CONTENEUR_SIGNALE);
    CTElementConteneur<CEChamp>::InitialiseChamp(bNouveau);
}

int CEBarreOutil::nGetOrientation() const
{
    const int nPosition = nLitProp(PROP_ATTPOSITIONDOCK);
    // A docked bar gives its dock position as it stands. A free one is judged by its shape: 200 by
    // 30 gives 0, 30 by 200 gives 2, and a square counts as lying.
    if (nPosition != POSITION_LIBRE) return nPosition;
    const SIZE taille = GetTaille();
    return taille.cx >= taille.cy ? 0 : POSITION_GAUCHE;
}

bool CEBarreOutil::bGetRectClient(RECT& rc, int) const
{
    const IObjetVivant* pclVivant = pGetObjetAssocie();
    if (!pclVivant) return false;
    const RECT rcBarre = GetRect();
    rc = pclVivant->GetRectClient();
    // The live rectangle counts from the bar's own corner, so it is shifted to the coordinates of
    // GetRect.
    OffsetRect(&rc, rcBarre.left, rcBarre.top);
    return true;
}

bool CEBarreOutil::bAccepteEnfantType(int nType) const
{
    return nType != TYPE && CTElementConteneur<CEChamp>::bAccepteEnfantType(nType);
}

void CEBarreOutil::FixeSousType(int nSousType) { bEcritPropBase(PROP_ATTPOSITIONDOCK, CAny(nSousType)); }

int CEBarreOutil::nIndiceElementSousPoint(POINT pt, bool& bApres) const
{
    int nAvant = -1;
    // Stays empty when there is no live object; no child is hit then, and the search ends with the
    // last one that begins before the point.
    RECT rcClient{};
    bGetRectClient(rcClient);
    bApres = false;
    for (int i = 0; i < nGetNbFils(); ++i) {
        RECT rc = pGetFils(i)->GetRect();
        const bool bAvant = bEstHorizontale() ? rc.left <= pt.x : rc.top <= pt.y;
        if (bEstHorizontale()) // also beside children that are thinner than the bar
            rc.top = rcClient.top, rc.bottom = rcClient.bottom;
        else
            rc.left = rcClient.left, rc.right = rcClient.right;
        if (PtInRect(&rc, pt)) return i;
        // With children at 0 to 20 and 20 to 50, x = 20 hits the second, as right edges don't
        // count, and x = 60 gives 1 with bApres set.
        if (bAvant) nAvant = i;
    }
    bApres = true;
    return nAvant;
}

// ---- Layout ---------------------------------------------------------------------------------------------------------

// Lines the children up; in a bar that lies, lower ones stand in its middle, and texts clear of what is before them.
void CEBarreOutil::DisposeEnfants()
{
    constexpr LONG ECART_TEXTE = 6;
    RECT rcClient;
    if (m_bDispose || !bGetRectClient(rcClient)) return;
    m_bDispose = true; // the children report their moves
    POINT pt = {rcClient.left, rcClient.top};
    for (CEBase* pclFils : m_tabFils) {
        // A hidden child takes no room and keeps its old position.
        if (pclFils->bEstCache()) continue;
        const SIZE taille = pclFils->GetTaille();
        const POINT ptAvant = pclFils->GetPosition();
        // The gap comes before the text, even a first one: after a button 24 wide, a text starts
        // at 30.
        if (bEstHorizontale() && (pclFils->bACadreInterne() || bPasseALaLigne(*pclFils))) pt.x += ECART_TEXTE;
        // Worked out from the top each time: a child of 20 in a height of 40 goes 10 down, and one
        // that is higher than the bar starts at its top.
        if (bEstHorizontale()) pt.y = rcClient.top + std::max<LONG>((rcClient.nHauteur() - taille.cy) / 2, 0);
        if (ptAvant.x != pt.x || ptAvant.y != pt.y) pclFils->Deplace(pt);
        (bEstHorizontale() ? pt.x : pt.y) += bEstHorizontale() ? taille.cx : taille.cy;
    }
    m_bDispose = false;
}

// The children follow the side of the bar, whoever changes it.
bool CEBarreOutil::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CTElementConteneur<CEChamp>::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_ATTPOSITIONDOCK) DisposeEnfants();
    return true;
}

int CEBarreOutil::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAncien = CTElementConteneur<CEChamp>::DeplaceEnfant(pclEnfant, nIndice);
    DisposeEnfants();
    return nAncien;
}

void CEBarreOutil::ModifieRect(const RECT& rc)
{
    CTElementConteneur<CEChamp>::ModifieRect(rc);
    DisposeEnfants();
}

void CEBarreOutil::AppliquePosition(bool bTransmet)
{
    // The children take their places before the base class applies the position.
    DisposeEnfants();
    CTElementConteneur<CEChamp>::AppliquePosition(bTransmet);
}

void CEBarreOutil::OnFilsAjoute(CEBase* pclFils, int nIndice)
{
    CTElementConteneur<CEChamp>::OnFilsAjoute(pclFils, nIndice);
    DisposeEnfants();
}

void CEBarreOutil::OnFilsRetire(CEBase* pclFils, int nIndice)
{
    CTElementConteneur<CEChamp>::OnFilsRetire(pclFils, nIndice);
    DisposeEnfants();
}
