/*
 * Wraps a std::vector in arrays that take int indexes and offer the MFC calls. Indexed access and
 * removal test their numbers before they touch the vector, so a wrong one throws with the array
 * unchanged. The typed pointer array stores nothing of its own: it casts on the way into and out
 * of its base, and removing a pointer doesn't delete what it points to. References, data pointers
 * and iterators may go stale as soon as the array changes its size.
 */
#pragma once

#include "platform/mfc/cstring.h"
#include "platform/mfc/object.h"

#include <algorithm>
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
    int GetUpperBound() const { return GetSize() - 1; }
    bool IsEmpty() const { return m_tab.empty(); }

    void SetSize(int nTaille, int nPas = -1)
    {
        Verifie(nTaille >= 0);
        // The step serves this call and isn't kept. With a capacity of 10, SetSize(12, 8) reserves
        // at least 20 places, so the next 8 calls of Add move no element.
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

    int Add(ARG_TYPE newElement)
    {
        m_tab.push_back(newElement);
        return GetUpperBound();
    }
    void Copy(const CArray& tabAutre) { m_tab = tabAutre.m_tab; }

    // Beyond the end the array grows as far as needed.
    void InsertAt(int nIndice, ARG_TYPE newElement, int nNombre = 1)
    {
        Verifie(nIndice >= 0 && nNombre > 0);
        // The argument may refer to an element of this very array. Growing or shifting the vector
        // could then free or change it before it is inserted, hence the copy.
        const TYPE copie(newElement);
        // With 2 elements, InsertAt(5, x) first fills places 2 to 4 with default values, then puts
        // x at 5, which makes 6.
        if (nIndice > GetSize()) m_tab.resize(nIndice);
        m_tab.insert(m_tab.begin() + nIndice, nNombre, copie);
    }
    void RemoveAt(int nIndice, int nNombre = 1)
    {
        // The subtraction can't overflow, as nIndice + nNombre could. An index past the end makes
        // it negative, and no count passes then.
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
    // Gives the stored void pointer itself, seen as a TYPE, so that tab[i] = p writes into the
    // array. On a const array operator[] gives a copy.
    TYPE& ElementAt(int nIndice) { return reinterpret_cast<TYPE&>(BASE_CLASS::ElementAt(nIndice)); }
    TYPE& operator[](int nIndice) { return ElementAt(nIndice); }
    void SetAt(int nIndice, TYPE ptr) { BASE_CLASS::SetAt(nIndice, ptr); }
    int Add(TYPE newElement) { return BASE_CLASS::Add(newElement); }
    void Copy(const CTypedPtrArray& tabAutre) { BASE_CLASS::Copy(tabAutre); }
    void InsertAt(int nIndice, TYPE newElement, int nNombre = 1) { BASE_CLASS::InsertAt(nIndice, newElement, nNombre); }

    // Casts at each step and yields the pointer by value, so a loop variable can't change the
    // array.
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
