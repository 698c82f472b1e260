// Hash tables, a linked list with a cursor, and a lock for readers and writers.
#pragma once

#include "platform/windows/types.h"

#include "base/containers/reference_counting.h"

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

// Bucket counts, each about twice the one before. A table holds at most half as many entries.
constexpr DWORD s_tabPremiers[] = {
    17,       53,       97,        193,       389,       769,       1543,       3079,       6151,      12289,
    24593,    49157,    98317,     196613,    393241,    786433,    1572869,    3145739,    6291469,   12582917,
    25165843, 50331653, 100663319, 201326611, 402653189, 805306457, 1610612741, 3221225473, 4294967291};

// ---------------------------------------------------------------------------------------------
// How keys are hashed and compared.

// Integers and enumerations by their value; 64-bit ones as the exclusive or of their halves.
template <class CLE>
struct CHashCompDefault
{
    DWORD nHache(const CLE& cle) const
    {
        const QWORD n = static_cast<QWORD>(cle);
        return sizeof(CLE) > 4 ? static_cast<DWORD>(n ^ (n >> 32)) : static_cast<DWORD>(n);
    }
    bool bEgal(const CLE& a, const CLE& b) const { return a == b; }
};

template <class CLE>
struct CHashCompValuePtr
{
    DWORD nHache(CLE p) const { return CHashCompDefault<UINT_PTR>().nHache(reinterpret_cast<UINT_PTR>(p)); }
    bool bEgal(CLE a, CLE b) const { return a == b; }
};

// Texts, exactly; and without regard to case. Keys are not copied: their owner keeps them alive.
struct CHashCompString
{
    DWORD nHache(const char16_t* psz) const;
    bool bEgal(const char16_t* pszA, const char16_t* pszB) const;
};
struct CHashCompStringI
{
    DWORD nHache(const char16_t* psz) const;
    bool bEgal(const char16_t* pszA, const char16_t* pszB) const;
};

// ---------------------------------------------------------------------------------------------
// A table from keys to values. All entries stand in one array and are chained by their numbers, which count from 1.
// Adding doesn't look for an equal key: of two, the later one is found first. Memory that runs out throws.
template <class CLE, class VALEUR, class COMP = CHashCompDefault<CLE>>
class CTemplateHashTable
{
public:
    struct stENTREE
    {
        DWORD nPrecedent = s_nLibre;
        DWORD nSuivant = 0;
        CLE cle{};
        VALEUR valeur{};
    };

    explicit CTemplateHashTable(COMP clComp = COMP()) : m_clComp(std::move(clComp)) {}

    DWORD nGetNombreElements() const { return m_nNombre; }
    DWORD nGetCapacite() const { return static_cast<DWORD>(m_tabEntrees.size()); }
    DWORD nGetNombreSeaux() const { return static_cast<DWORD>(m_tabSeaux.size()); }
    bool bEstVide() const { return m_nNombre == 0; }

    bool bAjoute(CLE cle, VALEUR valeur = VALEUR())
    {
        if (m_nPremierLibre == 0 && !bAgrandit()) return false;
        const DWORD nEntree = m_nPremierLibre;
        stENTREE& stEntree = Entree(nEntree);
        m_nPremierLibre = stEntree.nSuivant;
        stEntree.cle = std::move(cle);
        stEntree.valeur = std::move(valeur);
        Chaine(nEntree);
        ++m_nNombre;
        return true;
    }

    // False, and nothing changed, when the key is there already.
    bool bAjouteSiAbsent(CLE cle, VALEUR valeur = VALEUR())
    {
        return !pCherche(cle) && bAjoute(std::move(cle), std::move(valeur));
    }

    VALEUR* pCherche(const CLE& cle)
    {
        const DWORD nEntree = nCherche(cle);
        return nEntree ? &Entree(nEntree).valeur : nullptr;
    }
    const VALEUR* pCherche(const CLE& cle) const { return const_cast<CTemplateHashTable*>(this)->pCherche(cle); }

    // The entry itself, for a caller that wants the key as it is stored.
    const stENTREE* pChercheEntree(const CLE& cle) const
    {
        const DWORD nEntree = nCherche(cle);
        return nEntree ? &m_tabEntrees[nEntree - 1] : nullptr;
    }

    bool bRecherche(const CLE& cle, VALEUR* pValeur = nullptr) const
    {
        const VALEUR* pTrouvee = pCherche(cle);
        if (pTrouvee && pValeur) *pValeur = *pTrouvee;
        return pTrouvee != nullptr;
    }

    bool bRetireCle(const CLE& cle, VALEUR* pValeur = nullptr, CLE* pCle = nullptr)
    {
        const DWORD nEntree = nCherche(cle);
        if (nEntree == 0) return false;
        Donne(nEntree, pValeur, pCle);
        SupprimeEntree(nEntree);
        ReduitSiCreux();
        return true;
    }

    // Walks the entries in their order, from position 0 on, and removes them on the way when asked. A caller that
    // stops before the answer is false calls DecrementeCompteur: until then the table doesn't shrink.
    bool bSuivant(DWORD& nPosition, bool bRetire, VALEUR* pValeur = nullptr, CLE* pCle = nullptr)
    {
        if (nPosition == 0) ++m_nParcours;
        while (nPosition < m_tabEntrees.size() && m_tabEntrees[nPosition].nPrecedent == s_nLibre) ++nPosition;
        if (nPosition >= m_tabEntrees.size()) {
            DecrementeCompteur();
            return false;
        }
        const DWORD nEntree = ++nPosition;
        Donne(nEntree, pValeur, pCle);
        if (bRetire) SupprimeEntree(nEntree);
        return true;
    }
    void DecrementeCompteur()
    {
        if (m_nParcours > 0 && --m_nParcours == 0) ReduitSiCreux();
    }

    // Forgets everything, memory included.
    void Vide()
    {
        m_tabEntrees = {};
        m_tabSeaux = {};
        m_nPremierLibre = m_nNombre = 0;
        m_nTaille = -1;
    }

    // Makes room for that many entries in an empty table.
    void Reserve(DWORD nNombre)
    {
        int nTaille = m_nTaille < 0 ? 0 : m_nTaille;
        while (nTaille < s_nDerniereTaille && nNombre > s_tabPremiers[nTaille] / 2) ++nTaille;
        if (nTaille != m_nTaille) ChangeTaille(nTaille);
    }

    // The used entries in their order: for (const auto& stEntree : clTable) ... Nothing may be added or removed
    // meanwhile.
    template <class TABLE, class ENTREE>
    class CIterateur
    {
    public:
        CIterateur(TABLE* pclTable, size_t nIndice) : m_pclTable(pclTable), m_nIndice(nIndice) { SauteLibres(); }
        ENTREE& operator*() const { return m_pclTable->m_tabEntrees[m_nIndice]; }
        ENTREE* operator->() const { return &**this; }
        CIterateur& operator++()
        {
            ++m_nIndice;
            SauteLibres();
            return *this;
        }
        bool operator==(const CIterateur& clAutre) const { return m_nIndice == clAutre.m_nIndice; }

    private:
        void SauteLibres()
        {
            const auto& tab = m_pclTable->m_tabEntrees;
            while (m_nIndice < tab.size() && tab[m_nIndice].nPrecedent == s_nLibre) ++m_nIndice;
        }
        TABLE* m_pclTable;
        size_t m_nIndice;
    };
    auto begin() { return CIterateur<CTemplateHashTable, stENTREE>(this, 0); }
    auto end() { return CIterateur<CTemplateHashTable, stENTREE>(this, m_tabEntrees.size()); }
    auto begin() const { return CIterateur<const CTemplateHashTable, const stENTREE>(this, 0); }
    auto end() const { return CIterateur<const CTemplateHashTable, const stENTREE>(this, m_tabEntrees.size()); }

    // An entry by its number from 1 on, or null; for callers that keep numbers.
    stENTREE* pGetEntree(DWORD nNumero)
    {
        return nNumero == 0 || nNumero > m_tabEntrees.size() ? nullptr : &Entree(nNumero);
    }

    COMP& GetComparaison() { return m_clComp; }

    bool bAgrandit()
    {
        if (m_nTaille >= s_nDerniereTaille) return false;
        ChangeTaille(m_nTaille + 1);
        return true;
    }

    bool bReduit()
    {
        int nTaille = m_nTaille - 1;
        while (nTaille > 0 && m_nNombre < s_tabPremiers[nTaille - 1] / 2) --nTaille;
        if (nTaille < 0) return false;
        Compacte(s_tabPremiers[nTaille] / 2);
        ChangeTaille(nTaille);
        return true;
    }

private:
    static constexpr DWORD s_nLibre = 0xFFFFFFFF;
    static constexpr int s_nDerniereTaille = static_cast<int>(std::size(s_tabPremiers)) - 1;

    stENTREE& Entree(DWORD nNumero) { return m_tabEntrees[nNumero - 1]; }
    DWORD& Seau(const CLE& cle) { return m_tabSeaux[m_clComp.nHache(cle) % static_cast<DWORD>(m_tabSeaux.size())]; }

    DWORD nCherche(const CLE& cle) const
    {
        if (m_nNombre == 0) return 0;
        DWORD nEntree = const_cast<CTemplateHashTable*>(this)->Seau(cle);
        while (nEntree != 0) {
            const stENTREE& stEntree = m_tabEntrees[nEntree - 1];
            if (m_clComp.bEgal(cle, stEntree.cle)) break;
            nEntree = stEntree.nSuivant;
        }
        return nEntree;
    }

    void Donne(DWORD nEntree, VALEUR* pValeur, CLE* pCle)
    {
        if (pValeur) *pValeur = Entree(nEntree).valeur;
        if (pCle) *pCle = Entree(nEntree).cle;
    }

    void Chaine(DWORD nEntree)
    {
        stENTREE& stEntree = Entree(nEntree);
        DWORD& nTete = Seau(stEntree.cle);
        stEntree.nPrecedent = 0;
        stEntree.nSuivant = nTete;
        if (nTete) Entree(nTete).nPrecedent = nEntree;
        nTete = nEntree;
    }

    void SupprimeEntree(DWORD nEntree)
    {
        stENTREE& stEntree = Entree(nEntree);
        if (stEntree.nSuivant) Entree(stEntree.nSuivant).nPrecedent = stEntree.nPrecedent;
        (stEntree.nPrecedent ? Entree(stEntree.nPrecedent).nSuivant : Seau(stEntree.cle)) = stEntree.nSuivant;
        stEntree = stENTREE();
        stEntree.nSuivant = m_nPremierLibre;
        m_nPremierLibre = nEntree;
        --m_nNombre;
    }

    void ReduitSiCreux()
    {
        if (m_nParcours == 0 && m_nTaille > 0 && m_nNombre < s_tabPremiers[m_nTaille - 1] / 4) bReduit();
    }

    // Moves the entries at or above the limit into free places below it.
    void Compacte(DWORD nLimite)
    {
        DWORD nLibre = 0;
        for (size_t n = m_tabEntrees.size(); n > nLimite; --n) {
            if (m_tabEntrees[n - 1].nPrecedent == s_nLibre) continue;
            while (m_tabEntrees[nLibre].nPrecedent != s_nLibre) ++nLibre;
            std::swap(m_tabEntrees[nLibre], m_tabEntrees[n - 1]);
        }
    }

    // The entries above the new capacity must be free.
    void ChangeTaille(int nTaille)
    {
        m_tabSeaux.reserve(s_tabPremiers[nTaille]);
        m_tabEntrees.resize(s_tabPremiers[nTaille] / 2);
        m_tabSeaux.resize(s_tabPremiers[nTaille]);
        m_nTaille = nTaille;
        Rehache();
    }

    // Builds all chains anew, in the order of the entries, and the list of the free ones.
    void Rehache()
    {
        std::fill(m_tabSeaux.begin(), m_tabSeaux.end(), 0);
        DWORD* pnDernierLibre = &m_nPremierLibre;
        for (DWORD n = 1; n <= m_tabEntrees.size(); ++n) {
            if (Entree(n).nPrecedent != s_nLibre) {
                Chaine(n);
                continue;
            }
            *pnDernierLibre = n;
            pnDernierLibre = &Entree(n).nSuivant;
        }
        *pnDernierLibre = 0;
    }

    std::vector<stENTREE> m_tabEntrees;
    std::vector<DWORD> m_tabSeaux; // the number of each chain's first entry, or 0
    DWORD m_nPremierLibre = 0;
    DWORD m_nNombre = 0;
    DWORD m_nParcours = 0; // walks in progress
    int m_nTaille = -1;    // index into the prime numbers
    [[no_unique_address]] COMP m_clComp;
};

template <class VALEUR>
using CTemplateHashTableKeyDWORD = CTemplateHashTable<DWORD, VALEUR>;
template <class VALEUR>
using CTemplateHashTableKeyINT64 = CTemplateHashTable<LONGLONG, VALEUR>;
template <class CLE, class VALEUR>
using CTemplateHashTableKeyPtr = CTemplateHashTable<CLE, VALEUR, CHashCompValuePtr<CLE>>;
template <class VALEUR>
using CTemplateHashTableChaine = CTemplateHashTable<const char16_t*, VALEUR, CHashCompString>;
template <class VALEUR>
using CTemplateHashTableChaineI = CTemplateHashTable<const char16_t*, VALEUR, CHashCompStringI>;

// A set of addresses: CHashKeyPtr<CElement*>. Add with bAjouteSiAbsent, ask with bRecherche.
template <class CLE>
using CHashKeyPtr = CTemplateHashTableKeyPtr<CLE, BYTE>;

// ---------------------------------------------------------------------------------------------
// The same table for keys and values that are words or addresses, hashed and compared by functions given at run time.
// Both must be set before the first insertion.
class CHashTableBounce
{
public:
    using FCompare = int (*)(UINT_PTR nCleDemandee, UINT_PTR nCleRangee); // 0 when equal
    using FHache = DWORD (*)(UINT_PTR nCle);

    CHashTableBounce() { m_clTable.Reserve(7); }
    virtual ~CHashTableBounce() = default;

    virtual FCompare FixeOption1(FCompare pfCompare) { return m_clTable.GetComparaison().pfCompare = pfCompare; }
    virtual void FixeOption2(FHache pfHache) { m_clTable.GetComparaison().pfHache = pfHache; }
    virtual DWORD nGetNombreElements() const { return m_clTable.nGetNombreElements(); }
    virtual bool bAjoute(UINT_PTR nCle, UINT_PTR nValeur) { return m_clTable.bAjoute(nCle, nValeur); }
    virtual bool bSupprime(UINT_PTR nCle, UINT_PTR* pnValeur = nullptr, UINT_PTR* pnCle = nullptr)
    {
        return m_clTable.bRetireCle(nCle, pnValeur, pnCle);
    }
    // *pnCle receives the key as it is stored.
    virtual bool bCherche(UINT_PTR nCle, UINT_PTR* pnValeur = nullptr, UINT_PTR* pnCle = nullptr) const;
    // See CTemplateHashTable::bSuivant.
    virtual bool bSuivant(DWORD& nPosition, bool bRetire, UINT_PTR* pnValeur = nullptr, UINT_PTR* pnCle = nullptr)
    {
        return m_clTable.bSuivant(nPosition, bRetire, pnValeur, pnCle);
    }
    virtual void DecrementeCompteur() { m_clTable.DecrementeCompteur(); }
    virtual UINT_PTR* pGetAdresseValeur(UINT_PTR nCle) { return m_clTable.pCherche(nCle); }
    virtual FCompare nGetOption1() { return m_clTable.GetComparaison().pfCompare; }
    virtual FHache nGetOption2() { return m_clTable.GetComparaison().pfHache; }
    // Empties a table that holds something, and makes room for that many entries (7 for 0).
    virtual void Compacte(DWORD nNombre);
    // Entries by their number from 1 on; false outside the table. A changed key stays in the chain of the old one.
    virtual bool bFixeValeurIndex(DWORD nNumero, UINT_PTR nValeur, UINT_PTR* pnAncienne = nullptr);
    virtual bool bFixeCleIndex(DWORD nNumero, UINT_PTR nCle, UINT_PTR* pnAncienne = nullptr);

    DWORD nGetCapacite() const { return m_clTable.nGetCapacite(); }
    DWORD nGetNombreSeaux() const { return m_clTable.nGetNombreSeaux(); }

private:
    struct stFONCTIONS
    {
        FCompare pfCompare = nullptr;
        FHache pfHache = nullptr;
        DWORD nHache(UINT_PTR nCle) const { return pfHache(nCle); }
        bool bEgal(UINT_PTR a, UINT_PTR b) const { return pfCompare(a, b) == 0; }
    };
    CTemplateHashTable<UINT_PTR, UINT_PTR, stFONCTIONS> m_clTable;
};

// ---------------------------------------------------------------------------------------------
// A linked list of elements of one size, copied byte for byte, with a cursor.
class CListeChainee
{
public:
    explicit CListeChainee(DWORD nTailleElement) : m_nTailleElement(nTailleElement) {}
    CListeChainee(const CListeChainee&) = delete;
    CListeChainee& operator=(const CListeChainee&) = delete;
    ~CListeChainee() { Vide(); }

    DWORD nGetNombre() const { return m_nNombre; }
    int nGetIndice() const { return m_nIndice; } // -1 without a current element

    void* pGetCourant() const; // null in an empty list
    void Suivant();            // stays on the last element
    void* pSuivant();          // null at the end, where the cursor stays
    void* pVaA(int nIndice);   // null, and the cursor stays, outside the list

    // The new element becomes the current one.
    void* pInsere(const void* pElement, bool bAvant = false);
    // The cursor goes to the element before, or to the new first one.
    void SupprimeCourant();
    void Vide();

private:
    struct stNOEUD
    {
        stNOEUD* pSuivant;
        stNOEUD* pPrecedent;
        void* pElement() { return this + 1; }
    };

    stNOEUD* m_pTete = nullptr;
    stNOEUD* m_pQueue = nullptr;
    stNOEUD* m_pCourant = nullptr;
    DWORD m_nTailleElement;
    DWORD m_nNombre = 0;
    int m_nIndice = -1;
};

// A small table of 43 lists. A derived class says how keys are hashed and matched.
class CHashTableListes
{
public:
    CHashTableListes();
    virtual ~CHashTableListes() = default;

    void Ajoute(UINT_PTR nCle, UINT_PTR nValeur);
    bool bCherche(UINT_PTR nCle, UINT_PTR* pnValeur = nullptr, UINT_PTR* pnCle = nullptr) const;
    // Takes out the first pair from that bucket on, and moves nSeau to where it was; 0 when none is left.
    UINT_PTR RetireSuivant(DWORD& nSeau);
    DWORD nGetNombre() const { return m_nNombre; }

protected:
    virtual DWORD nHache(UINT_PTR nCle) const = 0;
    virtual bool bCorrespond(UINT_PTR nCleRangee, UINT_PTR nCleDemandee) const = 0;

    struct stPAIRE
    {
        UINT_PTR nCle;
        UINT_PTR nValeur;
    };
    stPAIRE* pChercheCle(UINT_PTR nCle) const;
    stPAIRE* pGetPaire(DWORD nIndice) const; // in the order of the buckets; null past the last

private:
    static constexpr DWORD s_nSeaux = 43;

    std::vector<std::unique_ptr<CListeChainee>> m_tabSeaux;
    DWORD m_nNombre = 0;
};

// A small table from integers or enumerations to addresses; it doesn't own what they show.
template <class VALEUR, class CLE>
class CTHashTable : public CHashTableListes
{
public:
    // Replaces the value of a key that is there.
    void FixeValeur(CLE cle, VALEUR valeur)
    {
        const UINT_PTR nCle = static_cast<UINT_PTR>(cle), nValeur = reinterpret_cast<UINT_PTR>(valeur);
        if (stPAIRE* pPaire = pChercheCle(nCle))
            pPaire->nValeur = nValeur;
        else
            Ajoute(nCle, nValeur);
    }
    // Null when absent.
    VALEUR pCherche(CLE cle) const
    {
        const stPAIRE* pPaire = pChercheCle(static_cast<UINT_PTR>(cle));
        return pPaire ? reinterpret_cast<VALEUR>(pPaire->nValeur) : nullptr;
    }
    // for (DWORD n = 0; clTable.bSuivant(n, &valeur);) ...
    bool bSuivant(DWORD& nPosition, VALEUR* pValeur, CLE* pCle = nullptr) const
    {
        const stPAIRE* pPaire = pGetPaire(nPosition);
        if (!pPaire) return false;
        ++nPosition;
        if (pValeur) *pValeur = reinterpret_cast<VALEUR>(pPaire->nValeur);
        if (pCle) *pCle = static_cast<CLE>(pPaire->nCle);
        return true;
    }

protected:
    DWORD nHache(UINT_PTR nCle) const override { return static_cast<DWORD>(nCle); }
    bool bCorrespond(UINT_PTR nCleRangee, UINT_PTR nCleDemandee) const override { return nCleRangee == nCleDemandee; }
};

// ---------------------------------------------------------------------------------------------
// A lock that many readers or one writer hold. A thread may take both kinds several times, and write while it reads;
// it releases as many times as it took. Waits have no limit; a writer that waits holds new readers back.
// Of two readers that want to write at once the second waits until the first has released everything, so what it
// had read may have changed by then.
class CRWLock : public CKXUnknown
{
public:
    CRWLock();
    ~CRWLock() override;

    bool bVerrouilleLecture();
    void DeverrouilleLecture();
    bool bVerrouilleEcriture();
    void DeverrouilleEcriture();

private:
    struct _stTHREADINFO // how many times a thread holds the lock
    {
        DWORD nLectures = 0;
        DWORD nEcritures = 0;
    };
    struct stETAT;
    std::unique_ptr<stETAT> m_pclEtat;
};
