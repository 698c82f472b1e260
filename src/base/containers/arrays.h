#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/simple_heap_text.h"

#include <algorithm>
#include <cassert>
#include <memory>
#include <type_traits>

// Growable block of elements of one size, moved bytewise. It grows by a fixed step, never by
// doubling: most arrays of the editor are many and small. Indices are the caller's to check.
class CTableauDeBuffer
{
public:
    CTableauDeBuffer(int nTailleElement, int nPas);
    CTableauDeBuffer(const CTableauDeBuffer& cl);
    CTableauDeBuffer(CTableauDeBuffer&& cl) noexcept;
    CTableauDeBuffer& operator=(const CTableauDeBuffer& cl);
    CTableauDeBuffer& operator=(CTableauDeBuffer&& cl) noexcept;
    virtual ~CTableauDeBuffer();

    // Makes room for one more step. False without memory, the elements being kept.
    virtual bool Agrandit();
    // Fills an empty array with n copies of one element.
    virtual void InitialiseRepete(const void* pElement, int n);
    // Gives back the room that isn't used; answers the count.
    virtual int nLibereExces();

    int nGetNb() const { return m_nNb; }
    int nGetCapacite() const { return m_nCapacite; }
    bool bEstVide() const { return m_nNb == 0; }

    // The element must not be one of this array.
    bool Ajoute(const void* pElement) { return Insere(pElement, m_nNb); }
    bool Insere(const void* pElement, int nIndice);
    void ModifieElement(const void* pElement, int nIndice);
    // Answers the new count; an index outside the array removes nothing.
    int nSupprime(int nIndice);
    void SupprimeFin(int n);
    void EchangeElements(int i, int j);
    void DeplaceElement(int nDe, int nVers);
    // Makes room for n elements in all, or for k more.
    bool Reserve(int n);
    bool PrevoitAjouts(int k);
    void CopieDepuis(const CTableauDeBuffer& clAutre);
    void PrendDepuis(CTableauDeBuffer& clAutre);
    void Trie(int (*pfnCompare)(const void*, const void*));
    // Forgets the elements and gives the memory back.
    void Vide();

protected:
    void* pAdresse(int nIndice) const
    {
        assert(nIndice >= 0 && nIndice < m_nNb);
        return m_pDonnees + static_cast<std::size_t>(nIndice) * m_nTailleElement;
    }
    void* pGetDonnees() const { return m_pDonnees; }

private:
    bool bFixeCapacite(int nCapacite);

    int m_nTailleElement;
    int m_nNb = 0;
    int m_nCapacite = 0;
    int m_nPas;
    char* m_pDonnees = nullptr;
};

// Array of plain values.
template <class T>
class CTTableau : public CTableauDeBuffer
{
    static_assert(std::is_trivially_copyable_v<T>, "elements are moved bytewise");

public:
    explicit CTTableau(int nPas = 1) : CTableauDeBuffer(sizeof(T), nPas) {}

    T& operator[](int nIndice) { return *static_cast<T*>(pAdresse(nIndice)); }
    const T& operator[](int nIndice) const { return *static_cast<const T*>(pAdresse(nIndice)); }
    T* begin() { return static_cast<T*>(pGetDonnees()); }
    T* end() { return begin() + nGetNb(); }
    const T* begin() const { return static_cast<const T*>(pGetDonnees()); }
    const T* end() const { return begin() + nGetNb(); }

    // By value: the element may be one of this array, which growing would move.
    bool Ajoute(T element) { return CTableauDeBuffer::Ajoute(&element); }
    bool Insere(T element, int nIndice) { return CTableauDeBuffer::Insere(&element, nIndice); }
    void ModifieElement(const T& element, int nIndice) { CTableauDeBuffer::ModifieElement(&element, nIndice); }
    void InitialiseRepete(const T& element, int n) { CTableauDeBuffer::InitialiseRepete(&element, n); }

    // Index of the first equal element from nDebut on, or -1.
    int nCherche(const T& element, int nDebut = 0) const
    {
        for (int i = std::max(nDebut, 0); i < nGetNb(); ++i)
            if ((*this)[i] == element) return i;
        return -1;
    }

    // Sorts by a function of two elements that answers below 0, 0 or above 0. Equals keep their order.
    template <class F>
    void Trie(F fnCompare)
    {
        std::stable_sort(begin(), end(), [&](const T& a, const T& b) { return fnCompare(a, b) < 0; });
    }
};

inline bool bEgalValeur32(int a, int b) { return a == b; }

// Array of pointers to objects that others own.
template <class T>
class CTTableauPtr : public CTTableau<T*>
{
public:
    using CTTableau<T*>::CTTableau;

    T* pGetElement(int nIndice) const { return (*this)[nIndice]; }
};

// What giving up one element means.
template <class T>
struct CTReleaser_Release
{
    static void Relache(T* pcl) { pcl->Release(); }
};
template <class T>
using CTReleaser_dwRelease = CTReleaser_Release<T>;
template <class T>
using CTReleaser_vRelease = CTReleaser_Release<T>;

template <class T>
struct CTReleaser_DeleteRCV
{
    static void Relache(T* pcl) { delete pcl; }
};

// Array of pointers that owns its objects (one reference, or the object itself). Emptying and
// destroying it gives them up; nSupprime only takes a pointer out, which is then the caller's.
template <class T, class RELEASER>
class CTTableauPtr_ReleaseMeth : public CTTableauPtr<T>
{
public:
    using CTTableauPtr<T>::CTTableauPtr;
    CTTableauPtr_ReleaseMeth(const CTTableauPtr_ReleaseMeth&) = delete;
    CTTableauPtr_ReleaseMeth& operator=(const CTTableauPtr_ReleaseMeth&) = delete;
    CTTableauPtr_ReleaseMeth(CTTableauPtr_ReleaseMeth&&) noexcept = default;
    CTTableauPtr_ReleaseMeth& operator=(CTTableauPtr_ReleaseMeth&& cl) noexcept
    {
        if (this == &cl) return *this;
        RelacheTout();
        this->PrendDepuis(cl);
        return *this;
    }
    ~CTTableauPtr_ReleaseMeth() override { RelacheTout(); }

    // Gives every object up; the room stays.
    void RelacheTout()
    {
        for (T* pcl : *this)
            if (pcl) RELEASER::Relache(pcl);
        this->SupprimeFin(this->nGetNb());
    }
    void SupprimeTout() { RelacheTout(); }
    void Vide()
    {
        RelacheTout();
        CTableauDeBuffer::Vide();
    }
    // Gives one object up and closes the gap.
    void RelacheElement(int nIndice)
    {
        T* pcl = (*this)[nIndice];
        this->nSupprime(nIndice);
        if (pcl) RELEASER::Relache(pcl);
    }
};

template <class T, class RELEASER = CTReleaser_Release<T>>
using CTTableauPtr_Release = CTTableauPtr_ReleaseMeth<T, RELEASER>;
template <class T, class RELEASER = CTReleaser_dwRelease<T>>
using CTTableauPtr_dwRelease = CTTableauPtr_ReleaseMeth<T, RELEASER>;
template <class T, class RELEASER = CTReleaser_vRelease<T>>
using CTTableauPtr_vRelease = CTTableauPtr_ReleaseMeth<T, RELEASER>;
template <class T, class RELEASER = CTReleaser_DeleteRCV<T>>
using CTTableauPtr_DeleteRCV = CTTableauPtr_ReleaseMeth<T, RELEASER>;

// Array of texts, which it owns. An item may have no text; it then counts as empty.
class CTStringArray : public CTTableau<CTString*>
{
public:
    explicit CTStringArray(int nPas = 20) : CTTableau<CTString*>(nPas) {}
    CTStringArray(const CTStringArray& cl) : CTTableau<CTString*>(20) { AjouteTableau(cl); }
    CTStringArray(CTStringArray&&) noexcept = default;
    CTStringArray& operator=(const CTStringArray& cl);
    CTStringArray& operator=(CTStringArray&& cl) noexcept;
    ~CTStringArray() override;

    virtual void AjouteTableau(const CTStringArray& clAutre);
    virtual void Ajoute(const char16_t* pszTexte);
    virtual void Ajoute(const CTString& clTexte);
    virtual void Insere(const char16_t* pszTexte, int nIndice);
    virtual void Insere(const CTString& clTexte, int nIndice);
    // Replaces the item at the index.
    virtual void Place(const char16_t* pszTexte, int nIndice);
    virtual void Place(const CTString& clTexte, int nIndice);
    virtual void Supprime(int nIndice);
    virtual void SupprimeTout();
    virtual CTString* pGetElement(int nIndice) const;
    // First item from nDebut on that equals the text, or -1. Without bCasse, case and accents don't count.
    virtual int nCherche(const char16_t* pszTexte, bool bCasse, int nDebut = 0) const;
    virtual void Trie();
    virtual void TrieSansCasse();
    virtual void TrieDecroissant();
    // All texts with the separator between them. Without items the output stays as it was.
    virtual bool bJoint(CTString& clSortie, const char16_t* pszSeparateur) const;
    // Replaces the items by the pieces of the text. An empty separator leaves the array empty.
    virtual void Decoupe(const char16_t* pszTexte, const char16_t* pszSeparateur);
    virtual void Decoupe(const CTString& clTexte, const char16_t* pszSeparateur);
    virtual void AjouteRepete(const char16_t* pszTexte, int n);
    // Appends at most the first n characters.
    virtual void AjouteN(const char16_t* pszTexte, int n);
    virtual void SupprimeDerniers(int n);

    // Takes the characters over; the given text is empty afterwards.
    void AjoutePrend(CTString& clTexte);

    int nSupprime(int nIndice);
    void Vide();
    // Text of an item, never null.
    const char16_t* pszGetTexte(int nIndice) const;
};

// Plain list of 32-bit values; new slots hold 0.
class CTVecteur
{
public:
    explicit CTVecteur(int nPas = 1) : m_nPas(static_cast<unsigned short>(nPas)) {}
    CTVecteur(const CTVecteur&) = delete;
    CTVecteur& operator=(const CTVecteur&) = delete;
    ~CTVecteur() { LibereDonnees(); }

    int nGetNb() const { return m_nNb; }
    int nGetCapacite() const { return m_nCapacite; }
    int& operator[](int nIndice)
    {
        assert(nIndice >= 0 && nIndice < m_nNb);
        return m_pnDonnees[nIndice];
    }

    bool FixeTaille(int n);
    bool FixeCapacite(int n);
    bool Insere(int nIndice, int nValeur);
    // Address of slot i, or of the first one when i is outside; null without data.
    int* pElementOuPremier(int nIndice) const;
    void VideTampon();

private:
    void LibereDonnees();

    int m_nNb = 0;
    int* m_pnDonnees = nullptr;
    int m_nCapacite = 0;
    unsigned short m_nPas;
};

// List with a cursor. It owns its nodes, not what they may point to.
template <class T>
class CTListe
{
public:
    CTListe() = default;
    CTListe(const CTListe&) = delete;
    CTListe& operator=(const CTListe&) = delete;
    ~CTListe() { Vide(); }

    void Ajoute(const T& valeur)
    {
        auto* pstNoeud = new stNOEUD{valeur, nullptr};
        (m_pstDernier ? m_pstDernier->pstSuivant : m_pstPremier) = pstNoeud;
        m_pstDernier = pstNoeud;
        ++m_nNb;
    }
    void Vide()
    {
        while (m_pstPremier) delete std::exchange(m_pstPremier, m_pstPremier->pstSuivant);
        m_pstDernier = m_pstCourant = nullptr;
        m_nNb = 0;
    }
    int nGetNb() const { return m_nNb; }

    // The first or next value, where the cursor then stands; null at the end.
    T* pPremier() { return pPlace(m_pstPremier); }
    T* pSuivant() { return pPlace(m_pstCourant ? m_pstCourant->pstSuivant : nullptr); }

private:
    struct stNOEUD
    {
        T valeur;
        stNOEUD* pstSuivant;
    };
    T* pPlace(stNOEUD* pstNoeud)
    {
        m_pstCourant = pstNoeud;
        return pstNoeud ? &pstNoeud->valeur : nullptr;
    }

    stNOEUD* m_pstPremier = nullptr;
    stNOEUD* m_pstDernier = nullptr;
    stNOEUD* m_pstCourant = nullptr;
    int m_nNb = 0;
};

// Read-only view of an array, as interfaces hand it out.
template <class T>
class ITTableau
{
public:
    virtual ~ITTableau() = default;
    virtual int AddRef() = 0;
    virtual int Release() = 0;
    virtual int nGetNb() const = 0;
    virtual T GetElement(int nIndice) const = 0;
};

// Offers an array that lives elsewhere; releasing it does nothing.
template <class T, class TABLEAU = CTTableau<T>>
class CITTableauBase : public ITTableau<T>
{
public:
    explicit CITTableauBase(const TABLEAU& cl) : m_cl(cl) {}
    int AddRef() override { return 1; }
    int Release() override { return 1; }
    int nGetNb() const override { return m_cl.nGetNb(); }
    T GetElement(int nIndice) const override { return m_cl[nIndice]; }

private:
    const TABLEAU& m_cl;
};

// Array on the heap that its one holder releases.
template <class T, class TABLEAU = CTTableau<T>>
class CITTableauRelease : public ITTableau<T>
{
public:
    int AddRef() override { return 1; }
    int Release() override
    {
        delete this;
        return 0;
    }
    int nGetNb() const override { return m_cl.nGetNb(); }
    T GetElement(int nIndice) const override { return m_cl[nIndice]; }

    TABLEAU& clGetTableau() { return m_cl; }

private:
    TABLEAU m_cl;
};
