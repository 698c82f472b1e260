#pragma once

#include "platform/mfc/cstring.h"
#include "platform/mfc/object.h"

#include <algorithm>
#include <list>
#include <unordered_map>
#include <vector>

// A place in a collection, to walk it with. Null is its end.
struct AFX_POSITION;
using POSITION = AFX_POSITION*;

// A growing array. Every access is checked: an index outside throws CInvalidArgException.
// New places hold zero, or what the default constructor gives.
template <class TYPE, class ARG_TYPE = const TYPE&>
class CArray
{
    static_assert(!std::is_same_v<TYPE, bool>, "use BOOL: bool has no address in an array");

public:
    int GetSize() const { return static_cast<int>(m_tab.size()); }
    int GetCount() const { return GetSize(); }
    int GetUpperBound() const { return GetSize() - 1; }
    bool IsEmpty() const { return m_tab.empty(); }

    void SetSize(int nTaille, int nPas = -1)
    {
        Verifie(nTaille >= 0);
        if (nPas > 0 && static_cast<size_t>(nTaille) > m_tab.capacity()) m_tab.reserve(nTaille + nPas);
        m_tab.resize(nTaille);
    }
    void RemoveAll() { m_tab.clear(); }

    const TYPE& GetAt(int nIndice) const { return m_tab[nVerifie(nIndice)]; }
    TYPE& GetAt(int nIndice) { return m_tab[nVerifie(nIndice)]; }
    TYPE& ElementAt(int nIndice) { return GetAt(nIndice); }
    const TYPE& operator[](int nIndice) const { return GetAt(nIndice); }
    TYPE& operator[](int nIndice) { return GetAt(nIndice); }
    void SetAt(int nIndice, ARG_TYPE newElement) { GetAt(nIndice) = newElement; }
    const TYPE* GetData() const { return m_tab.data(); }
    TYPE* GetData() { return m_tab.data(); }

    void SetAtGrow(int nIndice, ARG_TYPE newElement)
    {
        Verifie(nIndice >= 0);
        TYPE copie(newElement); // the argument may lie in this very array
        if (nIndice >= GetSize()) m_tab.resize(nIndice + 1);
        m_tab[nIndice] = std::move(copie);
    }
    int Add(ARG_TYPE newElement)
    {
        m_tab.push_back(newElement);
        return GetUpperBound();
    }
    int Append(const CArray& tabAutre)
    {
        const int nPremier = GetSize();
        const std::vector<TYPE> copie(tabAutre.m_tab);
        m_tab.insert(m_tab.end(), copie.begin(), copie.end());
        return nPremier;
    }
    void Copy(const CArray& tabAutre) { m_tab = tabAutre.m_tab; }

    // Beyond the end the array grows as far as needed.
    void InsertAt(int nIndice, ARG_TYPE newElement, int nNombre = 1)
    {
        Verifie(nIndice >= 0 && nNombre > 0);
        const TYPE copie(newElement);
        if (nIndice > GetSize()) m_tab.resize(nIndice);
        m_tab.insert(m_tab.begin() + nIndice, nNombre, copie);
    }
    void InsertAt(int nIndice, const CArray* ptabAutre)
    {
        Verifie(nIndice >= 0 && ptabAutre);
        const std::vector<TYPE> copie(ptabAutre->m_tab);
        if (copie.empty()) return;
        if (nIndice > GetSize()) m_tab.resize(nIndice);
        m_tab.insert(m_tab.begin() + nIndice, copie.begin(), copie.end());
    }
    void RemoveAt(int nIndice, int nNombre = 1)
    {
        Verifie(nIndice >= 0 && nNombre >= 0 && nNombre <= GetSize() - nIndice);
        m_tab.erase(m_tab.begin() + nIndice, m_tab.begin() + nIndice + nNombre);
    }

    auto begin() { return m_tab.begin(); }
    auto end() { return m_tab.end(); }
    auto begin() const { return m_tab.begin(); }
    auto end() const { return m_tab.end(); }

private:
    static void Verifie(bool bValide)
    {
        if (!bValide) AfxThrowInvalidArgException();
    }
    int nVerifie(int nIndice) const
    {
        Verifie(nIndice >= 0 && nIndice < GetSize());
        return nIndice;
    }

    std::vector<TYPE> m_tab;
};

class CUIntArray : public CArray<UINT, UINT>
{
};
class CPtrArray : public CArray<void*, void*>
{
};
class CStringArray : public CArray<CString, const CString&>
{
};

// An array of pointers that gives them back with their type.
template <class BASE_CLASS, class TYPE>
class CTypedPtrArray : public BASE_CLASS
{
public:
    TYPE GetAt(int nIndice) const { return static_cast<TYPE>(BASE_CLASS::GetAt(nIndice)); }
    TYPE operator[](int nIndice) const { return GetAt(nIndice); }
    TYPE& ElementAt(int nIndice) { return reinterpret_cast<TYPE&>(BASE_CLASS::ElementAt(nIndice)); }
    TYPE& operator[](int nIndice) { return ElementAt(nIndice); }
    void SetAt(int nIndice, TYPE ptr) { BASE_CLASS::SetAt(nIndice, ptr); }
    void SetAtGrow(int nIndice, TYPE newElement) { BASE_CLASS::SetAtGrow(nIndice, newElement); }
    int Add(TYPE newElement) { return BASE_CLASS::Add(newElement); }
    int Append(const CTypedPtrArray& tabAutre) { return BASE_CLASS::Append(tabAutre); }
    void Copy(const CTypedPtrArray& tabAutre) { BASE_CLASS::Copy(tabAutre); }
    void InsertAt(int nIndice, TYPE newElement, int nNombre = 1) { BASE_CLASS::InsertAt(nIndice, newElement, nNombre); }
    void InsertAt(int nIndice, const CTypedPtrArray* ptabAutre) { BASE_CLASS::InsertAt(nIndice, ptabAutre); }

    class iterator
    {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = TYPE;
        explicit iterator(void* const* pp = nullptr) : m_pp(pp) {}
        TYPE operator*() const { return static_cast<TYPE>(*m_pp); }
        iterator& operator++() { return ++m_pp, *this; }
        iterator operator++(int) { return iterator(m_pp++); }
        bool operator==(const iterator&) const = default;

    private:
        void* const* m_pp;
    };
    iterator begin() const { return iterator(this->GetData()); }
    iterator end() const { return iterator(this->GetData() + this->GetSize()); }
};

// Values found by a key. Walking gives them in the order in which their keys came in.
template <class KEY, class ARG_KEY, class VALUE, class ARG_VALUE>
class CMap
{
    struct stASSOCIATION
    {
        KEY key;
        VALUE value;
    };
    using CListe = std::list<stASSOCIATION>;

public:
    explicit CMap(int /*nBlocs*/ = 10) {}
    CMap(const CMap&) = delete;
    CMap& operator=(const CMap&) = delete;

    int GetCount() const { return static_cast<int>(m_liste.size()); }
    int GetSize() const { return GetCount(); }
    bool IsEmpty() const { return m_liste.empty(); }

    bool Lookup(ARG_KEY key, VALUE& rValue) const
    {
        const auto it = m_index.find(key);
        if (it == m_index.end()) return false;
        rValue = it->second->value;
        return true;
    }
    // The value of the key, which is entered with an empty one when it is new.
    VALUE& operator[](ARG_KEY key)
    {
        const auto it = m_index.find(key);
        if (it != m_index.end()) return it->second->value;
        m_liste.push_back({KEY(key), VALUE()});
        m_index.emplace(m_liste.back().key, std::prev(m_liste.end()));
        return m_liste.back().value;
    }
    void SetAt(ARG_KEY key, ARG_VALUE newValue) { (*this)[key] = newValue; }
    bool RemoveKey(ARG_KEY key)
    {
        const auto it = m_index.find(key);
        if (it == m_index.end()) return false;
        const auto itListe = it->second;
        m_index.erase(it);
        m_liste.erase(itListe);
        return true;
    }
    void RemoveAll()
    {
        m_index.clear();
        m_liste.clear();
    }

    // The association just given may be removed while walking, no other one.
    POSITION GetStartPosition() const { return m_liste.empty() ? nullptr : clPosition(m_liste.begin()); }
    void GetNextAssoc(POSITION& rNextPosition, KEY& rKey, VALUE& rValue) const
    {
        if (!rNextPosition) AfxThrowInvalidArgException();
        const auto* pstAssociation = reinterpret_cast<const stASSOCIATION*>(rNextPosition);
        typename CListe::const_iterator it = m_index.find(pstAssociation->key)->second;
        rKey = it->key;
        rValue = it->value;
        rNextPosition = ++it == m_liste.end() ? nullptr : clPosition(it);
    }

private:
    static POSITION clPosition(typename CListe::const_iterator it)
    {
        return reinterpret_cast<POSITION>(const_cast<stASSOCIATION*>(&*it));
    }

    CListe m_liste;
    std::unordered_map<KEY, typename CListe::iterator> m_index;
};

class CMapStringToPtr : public CMap<CString, const CString&, void*, void*>
{
public:
    using CMap::CMap;
};
