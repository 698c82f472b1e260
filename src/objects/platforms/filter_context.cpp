#include "objects/platforms/filter_context.h"

#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/type_codes.h"

CFilterFoncGenContextFen::CFilterFoncGenContextFen(CObjetFenetre* pclObjet, CEBaseCommun* pclElement)
    : m_pclObjet(pclObjet), m_pclElement(!pclElement && pclObjet ? pclObjet->pGetFenetre() : pclElement)
{
}

int CFilterFoncGenContextFen::nGetTypeElement() const { return m_pclElement ? m_pclElement->nGetTypeElement() : -1; }

int CFilterFoncGenContextFen::nGetTypeElementSecondaire() const
{
    return m_pclElement ? m_pclElement->nGetTypeObjetHote() : -1;
}

bool CFilterFoncGenContextFen::bEstDansColonne() const
{
    if (!m_pclElement) return false;
    const CElementSelection* pclParent = m_pclElement->pGetParent();
    return m_pclElement->nGetTypeElement() == TYPE_COLONNE || (pclParent && pclParent->nGetType() == TYPE_COLONNE);
}

DWORD CFilterFoncGenContextFen::nGetValeur(int nIndice) const
{
    if (nIndice < 0 || nIndice >= nGetNbValeurs()) AfxThrowInvalidArgException();
    return m_tabValeurs[nIndice];
}
