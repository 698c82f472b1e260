/*
 * Measures the body of a control that holds others directly, and hands its children to the live
 * control. The client area is moved to the control's position, so that it can be compared with the
 * children's rectangles.
 */
#include "elements/containers/panels/plane_container.h"

#include "platform/windows/user.h"

std::vector<CEBase*> tabGetEnfants(const CEBase& clConteneur)
{
    std::vector<CEBase*> tab;
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i) tab.push_back(pcl);
    return tab;
}

bool CEChampConteneur::bGetRectClient(RECT& rc, int) const
{
    rc = pGetChampVivant()->GetRectClient();
    OffsetRect(&rc, GetPosition().x, GetPosition().y);
    return true;
}

bool CEChampConteneur::bGetTailleContenu(int& cx, int& cy) const
{
    RECT rcEnfants, rcClient;
    for (const CEBase* pclFils : m_tabFils) {
        const RECT rc = pclFils->GetRect();
        UnionRect(&rcEnfants, &rcEnfants, &rc);
    }
    cx = cy = 0;
    if (IsRectEmpty(&rcEnfants) || !bGetRectClient(rcClient)) return false;
    const RECT rcCorps = pGetObjetLibelle()->GetRectCorps(GetRect());
    // The body grows or shrinks by the distance from the client edge to the outermost child. A
    // body 400 wide, a client edge at 390 and a child ending at 450 give 460.
    cx = rcCorps.nLargeur() + rcEnfants.right - rcClient.right;
    cy = rcCorps.nHauteur() + rcEnfants.bottom - rcClient.bottom;
    return cx > 0 && cy > 0;
}

// Controls that are there take the place of those that were read.
void CEChampConteneur::ReconstruitSousElements()
{
    // Without children here, the live list is left alone.
    if (nGetNbFils() > 0) pGetChampVivant()->Vide(eGetListeEnfants());
    for (const CEBase* pclFils : m_tabFils)
        pGetChampVivant()->Insere(eGetListeEnfants(), -1, pclFils->pGetObjetAssocie());
}

void CacheLibelle(CEChamp& clChamp)
{
    constexpr int A_GAUCHE = 4;
    clChamp.pGetObjetLibelle()->FixeAffiche(false);
    clChamp.pGetObjetLibelle()->FixeModePosition(A_GAUCHE);
}
