/*
 * Reads and writes a tab's pending values through the modifier in use, passing the property's id
 * and the element's type with each call. Integer and text setters wrap their value in a CAny and
 * end in SetPropriete. A separate guard switches the element context to a dialog's and later puts
 * back the previous one.
 */
#include "description/framework/tab_property_access.h"

#include "description/framework/tab_base.h"
#include "dialogs/runtime/executor_client.h"
#include "elements/base/element.h"

CContexteElementTemporaire::CContexteElementTemporaire(CKXDialog* pclDialogue)
{
    void* pContexte = pclDialogue ? pclDialogue->clGetChamps().pGetContexteElement() : nullptr;
    // Stays false for a null dialog or one without a context, so the destructor won't restore what
    // was never replaced.
    m_bChange = pContexte != nullptr;
    if (m_bChange) m_pContexte = pAppelHoteModifieContexteElement(pContexte);
}

void CContexteElementTemporaire::Restaure()
{
    // Clearing the flag as it is tested leaves the destructor nothing to do after an early call.
    if (std::exchange(m_bChange, false)) pAppelHoteRestaureContexteElement(m_pContexte);
}

const char16_t* pszGetNomChampPropriete(int nId)
{
    const stPROPCONNUE* pstProp = pGetProprieteConnue(nId);
    // The text belongs to the property's record and is not a copy.
    return pstProp ? pstProp->sControle.c_str() : u"";
}

// ---- Pending values of a tab ----------------------------------------------------------------------------------------

bool CFOngletBase::bGetValeurPropriete(int nId, CAny& clValeur)
{
    // Reading into a local keeps the caller's value intact when the read fails.
    CAny clLue;
    if (!pGetModifieur()->bLitValeurPropriete(nId, m_pclElement->nGetTypeElement(), clLue, false, -1)) return false;
    clValeur = clLue;
    return true;
}

int CFOngletBase::nGetPropriete(int nId) { return pGetModifieur()->nLitEntier(nId, m_pclElement->nGetTypeElement()); }

int CFOngletBase::nGetProprieteDefaut(int nId, int nDefaut)
{
    return pGetModifieur()->nLitEntierDefaut(nId, m_pclElement->nGetTypeElement(), nDefaut);
}

int CFOngletBase::nGetProprieteConvertie(int nId)
{
    return pGetModifieur()->nLitBooleen(nId, m_pclElement->nGetTypeElement());
}

CXYString CFOngletBase::sGetPropriete(int nId)
{
    return pGetModifieur()->sLitTexte(nId, m_pclElement->nGetTypeElement());
}

CXYString CFOngletBase::sGetProprieteLangue(int nId, int nLangue)
{
    return pGetModifieur()->sLitTexteLangue(nId, m_pclElement->nGetTypeElement(), nLangue);
}

int CFOngletBase::nLitProprieteCommune(int nId, int nDefaut)
{
    CAny clValeur;
    const bool bLue = pGetModifieur()->bLitValeurPropriete(nId, m_pclElement->nGetTypeElement(), clValeur, true, -1);
    // The default answers only a failed read; a value that was read is converted, whatever it
    // holds.
    return bLue ? clValeur.nVersEntier() : nDefaut;
}

void CFOngletBase::SetPropriete(int nId, const CAny& clValeur)
{
    pGetModifieur()->AfficheValeurPropriete(nId, m_pclElement->nGetTypeElement(), clValeur);
}

void CFOngletBase::SetProprieteEntier(int nId, int nValeur) { SetPropriete(nId, CAny(nValeur)); }

void CFOngletBase::SetProprieteTexte(int nId, const CXYString& sValeur)
{
    CAny clValeur;
    clValeur.AffecteChaine(sValeur);
    SetPropriete(nId, clValeur);
}

void CFOngletBase::SetProprieteEntierCommune(int nId, int nValeur)
{
    CAny clValeur(nValeur);
    // -1 goes out as null, while 0 or 5 goes out as that integer.
    if (nValeur == -1) clValeur.FixeNul();
    SetPropriete(nId, clValeur);
}
