#include "base/containers/hash_tables.h"

#include "platform/windows/text.h"

#include <condition_variable>
#include <cstring>
#include <functional>
#include <mutex>
#include <new>
#include <thread>

namespace {
constexpr DWORD s_nGraineTexte = 5381;

void Rend(const UINT_PTR* pnSource, UINT_PTR* pnCible)
{
    if (pnCible) *pnCible = *pnSource;
}
} // namespace

// ---- Keys ----------------------------------------------------------------------------------------------------------

DWORD CHashCompString::nHache(const char16_t* psz) const
{
    DWORD nHache = s_nGraineTexte;
    for (; *psz; ++psz) nHache = nHache * 33 + *psz;
    return nHache;
}

bool CHashCompString::bEgal(const char16_t* pszA, const char16_t* pszB) const { return wcscmp(pszA, pszB) == 0; }

DWORD CHashCompStringI::nHache(const char16_t* psz) const
{
    DWORD nHache = s_nGraineTexte;
    for (; *psz; ++psz) nHache = nHache * 33 + towupper(*psz);
    return nHache;
}

// Compared by the same letters as it is hashed, so that equal keys always meet in one bucket.
bool CHashCompStringI::bEgal(const char16_t* pszA, const char16_t* pszB) const
{
    while (*pszA && towupper(*pszA) == towupper(*pszB)) ++pszA, ++pszB;
    return *pszA == *pszB;
}

// ---- Table with functions ------------------------------------------------------------------------------------------

bool CHashTableBounce::bCherche(UINT_PTR nCle, UINT_PTR* pnValeur, UINT_PTR* pnCle) const
{
    const auto* pstEntree = m_clTable.pChercheEntree(nCle);
    if (!pstEntree) return false;
    Rend(&pstEntree->valeur, pnValeur);
    Rend(&pstEntree->cle, pnCle);
    return true;
}

void CHashTableBounce::Compacte(DWORD nNombre)
{
    if (m_clTable.bEstVide()) return;
    m_clTable.Vide();
    m_clTable.Reserve(nNombre ? nNombre : 7);
}

bool CHashTableBounce::bFixeValeurIndex(DWORD nNumero, UINT_PTR nValeur, UINT_PTR* pnAncienne)
{
    auto* pstEntree = m_clTable.pGetEntree(nNumero);
    if (!pstEntree) return false;
    Rend(&pstEntree->valeur, pnAncienne);
    pstEntree->valeur = nValeur;
    return true;
}

bool CHashTableBounce::bFixeCleIndex(DWORD nNumero, UINT_PTR nCle, UINT_PTR* pnAncienne)
{
    auto* pstEntree = m_clTable.pGetEntree(nNumero);
    if (!pstEntree) return false;
    Rend(&pstEntree->cle, pnAncienne);
    pstEntree->cle = nCle;
    return true;
}

// ---- List ----------------------------------------------------------------------------------------------------------

void* CListeChainee::pGetCourant() const { return m_pCourant ? m_pCourant->pElement() : nullptr; }

void CListeChainee::Suivant() { pSuivant(); }

void* CListeChainee::pSuivant()
{
    if (!m_pCourant || !m_pCourant->pSuivant) return nullptr;
    m_pCourant = m_pCourant->pSuivant;
    ++m_nIndice;
    return m_pCourant->pElement();
}

void* CListeChainee::pVaA(int nIndice)
{
    const int nNombre = static_cast<int>(m_nNombre);
    if (nIndice < 0 || nIndice >= nNombre) return nullptr;
    if (nIndice < m_nIndice - nIndice)
        m_pCourant = m_pTete, m_nIndice = 0;
    else if (nNombre - 1 - nIndice < nIndice - m_nIndice)
        m_pCourant = m_pQueue, m_nIndice = nNombre - 1;
    for (; m_nIndice < nIndice; ++m_nIndice) m_pCourant = m_pCourant->pSuivant;
    for (; m_nIndice > nIndice; --m_nIndice) m_pCourant = m_pCourant->pPrecedent;
    return m_pCourant->pElement();
}

void* CListeChainee::pInsere(const void* pElement, bool bAvant)
{
    auto* pNoeud = static_cast<stNOEUD*>(::operator new(sizeof(stNOEUD) + m_nTailleElement));
    std::memcpy(pNoeud->pElement(), pElement, m_nTailleElement);
    pNoeud->pPrecedent = m_pCourant && bAvant ? m_pCourant->pPrecedent : m_pCourant;
    pNoeud->pSuivant = !m_pCourant ? nullptr : bAvant ? m_pCourant : m_pCourant->pSuivant;
    (pNoeud->pPrecedent ? pNoeud->pPrecedent->pSuivant : m_pTete) = pNoeud;
    (pNoeud->pSuivant ? pNoeud->pSuivant->pPrecedent : m_pQueue) = pNoeud;
    m_pCourant = pNoeud;
    if (!bAvant || m_nIndice < 0) ++m_nIndice;
    ++m_nNombre;
    return pNoeud->pElement();
}

void CListeChainee::SupprimeCourant()
{
    if (!m_pCourant) return;
    stNOEUD* pNoeud = m_pCourant;
    (pNoeud->pPrecedent ? pNoeud->pPrecedent->pSuivant : m_pTete) = pNoeud->pSuivant;
    (pNoeud->pSuivant ? pNoeud->pSuivant->pPrecedent : m_pQueue) = pNoeud->pPrecedent;
    m_pCourant = pNoeud->pPrecedent ? pNoeud->pPrecedent : m_pTete;
    if (pNoeud->pPrecedent || !m_pTete) --m_nIndice;
    --m_nNombre;
    ::operator delete(pNoeud);
}

void CListeChainee::Vide()
{
    while (m_pTete) {
        stNOEUD* pNoeud = m_pTete;
        m_pTete = pNoeud->pSuivant;
        ::operator delete(pNoeud);
    }
    m_pQueue = m_pCourant = nullptr;
    m_nNombre = 0;
    m_nIndice = -1;
}

// ---- Table of lists ------------------------------------------------------------------------------------------------

CHashTableListes::CHashTableListes()
{
    m_tabSeaux.reserve(s_nSeaux);
    for (DWORD n = 0; n < s_nSeaux; ++n) m_tabSeaux.push_back(std::make_unique<CListeChainee>(sizeof(stPAIRE)));
}

void CHashTableListes::Ajoute(UINT_PTR nCle, UINT_PTR nValeur)
{
    const stPAIRE stPaire{nCle, nValeur};
    m_tabSeaux[nHache(nCle) % s_nSeaux]->pInsere(&stPaire, true);
    ++m_nNombre;
}

CHashTableListes::stPAIRE* CHashTableListes::pChercheCle(UINT_PTR nCle) const
{
    CListeChainee& clSeau = *m_tabSeaux[nHache(nCle) % s_nSeaux];
    for (void* p = clSeau.pVaA(0); p; p = clSeau.pSuivant())
        if (auto* pPaire = static_cast<stPAIRE*>(p); bCorrespond(pPaire->nCle, nCle)) return pPaire;
    return nullptr;
}

CHashTableListes::stPAIRE* CHashTableListes::pGetPaire(DWORD nIndice) const
{
    for (const auto& pclSeau : m_tabSeaux) {
        if (nIndice < pclSeau->nGetNombre()) return static_cast<stPAIRE*>(pclSeau->pVaA(static_cast<int>(nIndice)));
        nIndice -= pclSeau->nGetNombre();
    }
    return nullptr;
}

bool CHashTableListes::bCherche(UINT_PTR nCle, UINT_PTR* pnValeur, UINT_PTR* pnCle) const
{
    const stPAIRE* pPaire = pChercheCle(nCle);
    if (!pPaire) return false;
    Rend(&pPaire->nValeur, pnValeur);
    Rend(&pPaire->nCle, pnCle);
    return true;
}

UINT_PTR CHashTableListes::RetireSuivant(DWORD& nSeau)
{
    while (nSeau < s_nSeaux && m_tabSeaux[nSeau]->nGetNombre() == 0) ++nSeau;
    if (nSeau >= s_nSeaux) return 0;
    const UINT_PTR nValeur = static_cast<stPAIRE*>(m_tabSeaux[nSeau]->pVaA(0))->nValeur;
    m_tabSeaux[nSeau]->SupprimeCourant();
    --m_nNombre;
    return nValeur;
}

// ---- Lock ----------------------------------------------------------------------------------------------------------

struct CRWLock::stETAT
{
    struct CHashComp_YTHREAD_ID
    {
        DWORD nHache(std::thread::id nThread) const
        {
            return static_cast<DWORD>(std::hash<std::thread::id>()(nThread));
        }
        bool bEgal(std::thread::id a, std::thread::id b) const { return a == b; }
    };

    std::mutex clVerrou; // guards all that follows
    std::condition_variable clChange;
    CTemplateHashTable<std::thread::id, _stTHREADINFO, CHashComp_YTHREAD_ID> tabThreads;
    DWORD nLecteurs = 0;      // threads that read and don't write
    DWORD nEcrivains = 0;     // threads that write or wait for it
    bool bPlacePrise = false; // a thread writes, or is the next to
};

CRWLock::CRWLock() : m_pclEtat(std::make_unique<stETAT>()) {}
CRWLock::~CRWLock() = default;

bool CRWLock::bVerrouilleLecture()
{
    stETAT& st = *m_pclEtat;
    std::unique_lock clGarde(st.clVerrou);
    if (_stTHREADINFO* pstInfo = st.tabThreads.pCherche(std::this_thread::get_id())) {
        ++pstInfo->nLectures;
        return true;
    }
    st.clChange.wait(clGarde, [&] { return st.nEcrivains == 0; });
    ++st.nLecteurs;
    return st.tabThreads.bAjoute(std::this_thread::get_id(), {1, 0});
}

void CRWLock::DeverrouilleLecture()
{
    stETAT& st = *m_pclEtat;
    std::lock_guard clGarde(st.clVerrou);
    _stTHREADINFO* pstInfo = st.tabThreads.pCherche(std::this_thread::get_id());
    if (!pstInfo || pstInfo->nLectures == 0 || --pstInfo->nLectures > 0 || pstInfo->nEcritures > 0) return;
    st.tabThreads.bRetireCle(std::this_thread::get_id());
    if (--st.nLecteurs == 0) st.clChange.notify_all();
}

bool CRWLock::bVerrouilleEcriture()
{
    stETAT& st = *m_pclEtat;
    std::unique_lock clGarde(st.clVerrou);
    _stTHREADINFO* pstInfo = st.tabThreads.pCherche(std::this_thread::get_id());
    if (pstInfo && pstInfo->nEcritures > 0) {
        ++pstInfo->nEcritures;
        return true;
    }
    ++st.nEcrivains;
    if (pstInfo) {
        // A reader takes the next place before the other readers have left, so that no writer comes between.
        --st.nLecteurs;
        st.clChange.notify_all();
        st.clChange.wait(clGarde, [&] { return !st.bPlacePrise; });
        st.bPlacePrise = true;
        st.clChange.wait(clGarde, [&] { return st.nLecteurs == 0; });
        st.tabThreads.pCherche(std::this_thread::get_id())->nEcritures = 1;
        return true;
    }
    st.clChange.wait(clGarde, [&] { return !st.bPlacePrise && st.nLecteurs == 0; });
    st.bPlacePrise = true;
    return st.tabThreads.bAjoute(std::this_thread::get_id(), {0, 1});
}

void CRWLock::DeverrouilleEcriture()
{
    stETAT& st = *m_pclEtat;
    std::lock_guard clGarde(st.clVerrou);
    _stTHREADINFO* pstInfo = st.tabThreads.pCherche(std::this_thread::get_id());
    if (!pstInfo || pstInfo->nEcritures == 0 || --pstInfo->nEcritures > 0) return;
    if (pstInfo->nLectures > 0)
        ++st.nLecteurs;
    else
        st.tabThreads.bRetireCle(std::this_thread::get_id());
    st.bPlacePrise = false;
    --st.nEcrivains;
    st.clChange.notify_all();
}
