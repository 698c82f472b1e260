/*
 * Holds the state that compile errors share: a fixed block of codes and identifiers, two texts,
 * filters and corrective actions. Lifetime is counted by AddRef and Release, and Release tells the
 * host's list when a followed error falls back to one reference. Filters live in two places, a
 * list by key and one set of global marks, and the methods that add or remove marks choose between
 * them by the key. EcritCplErreur and LitCplErreur mirror each other field by field, inside nested
 * sized blocks, so a change to one needs the same change in the other.
 */
#include "checks/compile/compile_error_complement.h"

#include "base/buffers/checked_fields.h"
#include "base/host/host_services.h"
#include "objects/project/editor_object.h"

#include <algorithm>

namespace {
// From this version on, the global filter marks follow the actions in the stored form.
constexpr DWORD VERSION_FILTRESGLOBAUX = 2;
constexpr int ACTION_HOTE = 1;

// Which family each range of 65,536 categories belongs to.
constexpr struct
{
    DWORD dwBase;
    int nFamille;
} s_tabFamilles[] = {{0x00100000, 1}, {0x00200000, 2}, {0x01000000, 3}, {0x02000000, 4},
                     {0x04000000, 5}, {0x08000000, 6}, {0x10000000, 5}};
constexpr int FAMILLE_AUTRE = 6;

// Turns a failed text read into the exception that callers of LitCplErreur catch, so that a
// damaged form has one way of failing.
void LitTexte(CKXBuffer& clBuffer, CXYString& sTexte)
{
    if (!clBuffer.bLitXYString(sTexte)) throw CErreurLectureBuffer();
}
} // namespace

int CCplErreurBase::Release()
{
    // The new count is kept in a local because m_nReferences may have changed again, or be gone
    // with the object, by the time it is tested or returned.
    const int nReste = --m_nReferences;
    if (nReste == 0) {
        delete this;
    } else if (nReste == 1 && m_bSuivi) {
        // Nothing may touch a member after this call; the return below uses the local count alone.
        if (auto* pclListe = nAppelleApplicationHote<IListeErreursHote>(SERVICE_ERREURS))
            pclListe->ErreurRelachee(*this); // which may end this error
    }
    return nReste;
}

int CCplErreurBase::nGetFamilleErreur()
{
    // The subtraction is unsigned, so one comparison tests both ends of a range: a category below
    // the base wraps to a huge number. 0x00200005 gives 0x00100005 against the first base, which
    // is too large, then 5 against the second, hence family 2.
    for (const auto& st : s_tabFamilles)
        if (m_stBloc.dwCategorie - st.dwBase <= 0xFFFF) return st.nFamille;
    return FAMILLE_AUTRE;
}

// ---- The element ----------------------------------------------------------------------------------------------------

void CCplErreurBase::FixeElement(IEdObjet* pclObjet)
{
    // Owner and element get the same identifier here; pGetObjet later looks the object up by the
    // owner. 0 stands for no element.
    m_stBloc.ullElement = m_stBloc.ullProprietaire = pclObjet ? pclObjet->nGetIdentifiant() : 0;
    m_stBloc.nTypeObjet = pclObjet ? pclObjet->nGetType() : -1;
}

IEdObjet* CCplErreurBase::pGetObjet()
{
    auto* pclObjets = nAppelleApplicationHote<IObjetsOuvertsHote>(SERVICE_OBJETSOUVERTS);
    return pclObjets && m_stBloc.ullProprietaire ? pclObjets->pGetObjet(m_stBloc.ullProprietaire) : nullptr;
}

// ---- Corrections ----------------------------------------------------------------------------------------------------

void CCplErreurBase::VideActions() { m_tabActions.clear(); }

CXYString CCplErreurBase::sGetLibelleAction(int nIndice)
{
    return nIndice >= 0 && nIndice < nGetNbActions() ? m_tabActions[nIndice]->sGetLibelle() : CXYString();
}

bool CCplErreurBase::bExecuteAction(int nIndice)
{
    if (nIndice < 0 || nIndice >= nGetNbActions()) return false;
    const CTReference<CActionErreur> clAction = m_tabActions[nIndice]; // the list may be compiled again by it
    return clAction->bExecute(*this);
}

// Returns null for a type that can't be made, which LitCplErreur takes as a reason to pass over
// the action. Derived classes can override this to make further types.
CTReference<CActionErreur> CCplErreurBase::pCreeActionParType(int nType, CKXBuffer& clBuffer)
{
    auto* pclActions = nAppelleApplicationHote<IActionsErreurHote>(SERVICE_ACTIONSERREUR);
    return pclActions && nType == ACTION_HOTE ? pclActions->pCreeAction(*this, nType, clBuffer) : nullptr;
}

// ---- Filters --------------------------------------------------------------------------------------------------------

void CCplErreurBase::AjouteFiltre(int nCle, DWORD dwMarques)
{
    if (nCle == FILTRE_GLOBAL) {
        m_dwFiltresGlobaux |= dwMarques;
        return;
    }
    // Keys stay unique: marks 1 and then 4 for the same key leave one entry with marks 5.
    const auto it = std::ranges::find(m_tabFiltres, nCle, &stFILTRE::nCle);
    if (it == m_tabFiltres.end())
        m_tabFiltres.push_back({nCle, dwMarques});
    else
        it->dwMarques |= dwMarques;
}

bool CCplErreurBase::bRetireFiltre(int nCle, DWORD dwMarques)
{
    // The result speaks of the place that was changed: for the global key, that no global marks
    // are left; for another key, that the list has become empty. An unknown key gives false.
    if (nCle == FILTRE_GLOBAL) return (m_dwFiltresGlobaux &= ~dwMarques) == 0;
    const auto it = std::ranges::find(m_tabFiltres, nCle, &stFILTRE::nCle);
    if (it == m_tabFiltres.end()) return false;
    if ((it->dwMarques &= ~dwMarques) == 0) m_tabFiltres.erase(it);
    return m_tabFiltres.empty();
}

bool CCplErreurBase::bAFiltre(int nCle)
{
    return std::ranges::find(m_tabFiltres, nCle, &stFILTRE::nCle) != m_tabFiltres.end();
}

CXYString CCplErreurBase::sDecritFiltres()
{
    CXYString sTexte;
    for (const stFILTRE& st : m_tabFiltres) {
        // Keys 3 without marks and 7 with marks 5 give "3, 7 (5)". Global marks aren't described.
        sTexte.nAjouteFormate(sTexte.bEstVide() ? u"%d" : u", %d", st.nCle);
        if (st.dwMarques) sTexte.nAjouteFormate(u" (%u)", st.dwMarques);
    }
    return sTexte;
}

// ---- Stored form ----------------------------------------------------------------------------------------------------

void CCplErreurBase::EcritCplErreur(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.Ecrit(&m_stBloc, sizeof m_stBloc);
    clBuffer.EcritXYString(m_sNomSource).EcritXYString(m_sSecondTexte);
    clBuffer.EcritEntier(static_cast<DWORD>(m_tabFiltres.size()));
    for (const stFILTRE& st : m_tabFiltres) clBuffer.EcritEntier(st.nCle).EcritEntier(st.dwMarques);

    // Collected beforehand because the count is written ahead of the actions. Actions of type 0
    // are left out, since the type is what the reader makes them from.
    std::vector<const CActionErreur*> tabStockables;
    for (const CTReference<CActionErreur>& cl : m_tabActions)
        if (cl->bStockable() && cl->nGetType()) tabStockables.push_back(cl.pclGet());
    clBuffer.EcritEntier(VERSION_FILTRESGLOBAUX).EcritEntier(static_cast<DWORD>(tabStockables.size()));
    for (const CActionErreur* pcl : tabStockables) {
        // Each action has a sized block of its own, so a reader that doesn't know its type can
        // still find the next one.
        const DWORD nAction = clBuffer.nDebutBlocTaille();
        clBuffer.EcritEntier(pcl->nGetType());
        pcl->Ecrit(clBuffer);
        clBuffer.nFinBlocTaille(nAction);
    }
    clBuffer.EcritEntier(m_dwFiltresGlobaux);
    clBuffer.nFinBlocTaille(nBloc);
}

void CCplErreurBase::LitCplErreur(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    const auto bReste = [&] { return clBuffer.nGetPosition() < nFin; };
    // A shorter block fills the leading fields and leaves the others alone: with 40 bytes,
    // everything up to ullProprietaire is read, while ullElement and dwReserve2 keep their values.
    clBuffer.nLit(&m_stBloc, std::min<DWORD>(sizeof m_stBloc, nFin - clBuffer.nGetPosition()));
    if (bReste()) LitTexte(clBuffer, m_sNomSource);
    if (bReste()) LitTexte(clBuffer, m_sSecondTexte);

    // Unlike the texts, both lists are emptied even when the stored form ends before them.
    m_tabFiltres.clear();
    m_tabActions.clear();
    for (DWORD n = bReste() ? clBuffer.LitEntier<DWORD>() : 0; n > 0; --n) {
        const int nCle = clBuffer.LitEntier<int>();
        m_tabFiltres.push_back({nCle, clBuffer.LitEntier<DWORD>()});
    }
    const DWORD nVersion = bReste() ? clBuffer.LitEntier<DWORD>() : 0;
    for (DWORD n = bReste() ? clBuffer.LitEntier<DWORD>() : 0; n > 0; --n) {
        const DWORD nFinAction = nLitBlocEntier(clBuffer);
        const int nType = clBuffer.LitEntier<int>();
        if (const CTReference<CActionErreur> clAction = pCreeActionParType(nType, clBuffer)) AjouteAction(clAction);
        // Moves to the end of the action's block whether it was made or not, and however much of
        // it was read.
        clBuffer.SePositionne(nFinAction);
    }
    if (nVersion >= VERSION_FILTRESGLOBAUX && bReste()) clBuffer.LitEntier(m_dwFiltresGlobaux);
    // Skips whatever a longer form holds after the known fields.
    clBuffer.SePositionne(nFin);
}
