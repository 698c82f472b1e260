#include "checks/audit/disabled_findings.h"

#include "base/buffers/checked_fields.h"
#include "elements/window/window_element.h"
#include "objects/project/storage_point.h"
#include "objects/window/window_object.h"

// ---- One record -----------------------------------------------------------------------------------------------------

bool CDesactivationBase::bIdentique(const CDesactivationBase& clAutre) const
{
    return nGetType() == clAutre.nGetType() && bEgal(clAutre);
}

void CDesactivationBase::VersEntree(stEntreeDesactivation& stEntree) const
{
    constexpr DWORD VERSION = 1;
    OnStack<CKXBuffer> clBuffer;
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(VERSION);
    EcritChamps(clBuffer);
    clBuffer.nFinBlocTaille(nBloc);
    stEntree.nGenre = nGetType();
    stEntree.nVersion = nGetVersion();
    stEntree.clBloc.Copie(clBuffer.pGetDonnees(), clBuffer.nGetTaille());
}

void CDesactivationBase::DepuisDonnees(const CSimpleBuffer& clBloc)
{
    OnStack<CKXBuffer> clBuffer;
    clBuffer.Remplace(clBloc.pGetDonnees(), clBloc.nGetTaille());
    clBuffer.Deplace(0);
    nLitBlocEntier(clBuffer);
    if (clBuffer.LitEntier<DWORD>() >= 1) LitChamps(clBuffer);
}

// ---- Those of an element --------------------------------------------------------------------------------------------

namespace {
// Null for an entry that can't be read.
CTReference<CDesactivationBase> pLit(const STTypeDesactivation& stType, const stEntreeDesactivation& stEntree)
{
    const CTReference<CDesactivationBase> cl = stType.pfnCree();
    try {
        cl->DepuisDonnees(stEntree.clBloc);
    } catch (const CErreurLectureBuffer&) {
        return nullptr;
    }
    cl->m_pstEntree = &stEntree;
    return cl;
}

void Ajoute(CEBase& clElement, const CDesactivationBase& clModele)
{
    stEntreeDesactivation stEntree;
    clModele.VersEntree(stEntree);
    clElement.pGetPointStockage(true)->AjouteEntree(stEntree);
}

bool bPurgeElement(const STTypeDesactivation& stType, CObjetFenetre& clObjet, CEBase& clElement)
{
    const CTReference<CPointStockage> clPoint = clElement.pGetPointStockage(false);
    if (!clPoint) return false;
    bool bRetiree = false;
    const auto tabEntrees = clPoint->pGetEntrees(stType.nGenre);
    for (auto it = tabEntrees.rbegin(); it != tabEntrees.rend(); ++it) { // entries before stay where they are
        const auto cl = pLit(stType, **it);
        if (!cl || !cl->bEstObsolete(clObjet, clElement)) continue;
        clPoint->RetireEntree(*it);
        bRetiree = true;
    }
    return bRetiree;
}
} // namespace

CTReference<CDesactivationBase> pChercheDesactivation(const STTypeDesactivation& stType, CEBase& clElement,
                                                      const CDesactivationBase& clModele)
{
    const CTReference<CPointStockage> clPoint = clElement.pGetPointStockage(false);
    if (!clPoint) return nullptr;
    for (const stEntreeDesactivation* pst : clPoint->pGetEntrees(stType.nGenre))
        if (const auto cl = pLit(stType, *pst); cl && cl->bIdentique(clModele)) return cl;
    return nullptr;
}

bool bEstDesactive(const STTypeDesactivation& stType, CObjetFenetre& clObjet, CEBase& clElement,
                   const CDesactivationBase& clModele)
{
    const auto cl = pChercheDesactivation(stType, clElement, clModele);
    return cl && !cl->bEstObsolete(clObjet, clElement);
}

bool bModifieDesactivation(const STTypeDesactivation& stType, enMODEDESACTIVATION eMode, CObjetFenetre& clObjet,
                           CEBase& clElement, const CDesactivationBase& clModele)
{
    if (eMode == enMODEDESACTIVATION::Aucun) return false;
    const auto clTrouvee = pChercheDesactivation(stType, clElement, clModele);
    const bool bAjoute = eMode == enMODEDESACTIVATION::Ajoute;
    if (bAjoute ? clTrouvee && !clTrouvee->bEstObsolete(clObjet, clElement) : !clTrouvee) return false;
    if (clTrouvee) clElement.pGetPointStockage(false)->RetireEntree(clTrouvee->m_pstEntree);
    if (eMode != enMODEDESACTIVATION::Retire) Ajoute(clElement, clModele);
    return true;
}

bool bPurgePerimees(const STTypeDesactivation& stType, CObjetFenetre& clObjet)
{
    bool bRetiree = clObjet.pGetFenetre() && bPurgeElement(stType, clObjet, *clObjet.pGetFenetre());
    for (int i = 0; CEBase* pclElement = clObjet.pGetElement(i); ++i)
        bRetiree |= bPurgeElement(stType, clObjet, *pclElement);
    return bRetiree;
}
