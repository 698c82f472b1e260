/*
 * Stands for a live object and reads name, place and size from it at each call, so there is no
 * second copy to keep in step. When there is no live object, the name is empty, the rectangle is
 * all zeros and writes to it are dropped.
 */
#include "elements/base/live_part_element.h"

#include "platform/live/interface/gateway.h"

CEPartieVivante::CEPartieVivante(CElementSelection* pclParent, IObjetVivant* pclVivant, int nGenreVivant)
    : CEBase(pclParent), m_clVivant(pclVivant)
{
    // Without a gateway the reference stays null, which is why the methods below test it.
    if (!m_clVivant && g_pclPasserelle)
        m_clVivant = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nGenreVivant));
}

CXYString CEPartieVivante::sGetNom() const { return m_clVivant ? m_clVivant->sGetNom() : CXYString(); }

void CEPartieVivante::FixeNom(const CXYString& sNom)
{
    if (m_clVivant) m_clVivant->FixeNom(sNom);
}

RECT CEPartieVivante::GetRect() const
{
    if (!m_clVivant) return {};
    const POINT ptDecalage = m_clVivant->GetDecalage(), pt = m_clVivant->GetPosition();
    const SIZE taille = m_clVivant->GetTaille();
    const int x = ptDecalage.x + pt.x, y = ptDecalage.y + pt.y;
    return {x, y, x + taille.cx, y + taille.cy};
}

void CEPartieVivante::ModifieRect(const RECT& rc)
{
    // Only the size is passed on; the base then gets the rectangle that the live object reports,
    // not rc.
    if (m_clVivant) m_clVivant->FixeTaille(rc.GetTaille());
    CEBase::ModifieRect(GetRect());
}

void CEPartieVivante::ReappliqueStyle()
{
    if (m_clVivant) m_clVivant->TermineLot();
}
