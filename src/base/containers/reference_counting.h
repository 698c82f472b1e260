#pragma once

#include <atomic>
#include <type_traits>
#include <utility>

// Base of the library's counted objects. The counter starts at 0: whoever keeps the object
// takes a reference, and the last Release destroys it. Copying an object leaves both counters alone.
class CKXUnknown
{
public:
    CKXUnknown() = default;
    CKXUnknown(const CKXUnknown&) {}
    CKXUnknown& operator=(const CKXUnknown&) { return *this; }
    virtual ~CKXUnknown() = default;

    int AddRef() { return ++m_nReference; }
    // Gives the references left; at 0 the object is gone.
    virtual int Release();
    int nGetReferences() const { return m_nReference; }

private:
    std::atomic<int> m_nReference{0};
};

// A counted object that lives in a frame. It keeps a reference on itself, so that those who take and release
// references, such as a stream over a buffer, never destroy it.
template <class T>
class OnStack : public T
{
public:
    template <class... A>
    explicit OnStack(A&&... arg) : T(std::forward<A>(arg)...)
    {
        this->AddRef();
    }
    OnStack(const OnStack&) = delete;
    OnStack& operator=(const OnStack&) = delete;
};

// The operations that counted interfaces begin with.
class IInterfaceAddRefRelease
{
public:
    virtual int AddRef() = 0;
    virtual int Release() = 0;

protected:
    virtual ~IInterfaceAddRefRelease() = default;
};

class IAddRefRelease
{
public:
    virtual int AddRef() = 0;
    virtual int Release() = 0;

protected:
    virtual ~IAddRefRelease() = default;
};

// Counted object that belongs to its creator: the counter starts at 1.
// AddRef and Release give the count from before the call.
class CAddRefReleaseNoCheck
{
public:
    CAddRefReleaseNoCheck() = default;
    CAddRefReleaseNoCheck(const CAddRefReleaseNoCheck&) {}
    CAddRefReleaseNoCheck& operator=(const CAddRefReleaseNoCheck&) { return *this; }
    virtual ~CAddRefReleaseNoCheck() = default;

    int AddRef() { return m_nReference++; }
    int Release();
    int nGetReferences() const { return m_nReference; }

private:
    std::atomic<int> m_nReference{1};
};

class CAddRefRelease : public CAddRefReleaseNoCheck
{
};

// Implements the first two operations of the counted interface I.
template <class I, class BASE = CAddRefRelease>
class CImplInterfaceAddRefRelease : public I, public BASE
{
public:
    int AddRef() override { return BASE::AddRef(); }
    int Release() override { return BASE::Release(); }
};

template <class I>
class CImplAddRefRelease : public CImplInterfaceAddRefRelease<I, CAddRefRelease>
{
};

// Gives back one reference, if there is an object.
template <class T>
void dwReleaseObjet(T* pclObjet)
{
    if (pclObjet) pclObjet->Release();
}

// Keeps one reference on a counted object of any kind above, or none.
template <class T>
class CTReference
{
public:
    CTReference() = default;
    CTReference(std::nullptr_t) {}
    explicit CTReference(T* pclObjet) : m_pclObjet(pclObjet) { Prend(); }
    CTReference(const CTReference& cl) : m_pclObjet(cl.m_pclObjet) { Prend(); }
    CTReference(CTReference&& cl) noexcept : m_pclObjet(std::exchange(cl.m_pclObjet, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> CTReference(const CTReference<U>& cl) : m_pclObjet(cl.pclGet()) { Prend(); }
    ~CTReference() { dwReleaseObjet(m_pclObjet); }

    CTReference& operator=(CTReference cl) noexcept
    {
        std::swap(m_pclObjet, cl.m_pclObjet);
        return *this;
    }

    // Takes over a reference that the caller already owns, such as that of a new CAddRefRelease object.
    static CTReference Adopte(T* pclObjet)
    {
        CTReference cl;
        cl.m_pclObjet = pclObjet;
        return cl;
    }
    // Hands the reference over to the caller.
    T* pclDetache() { return std::exchange(m_pclObjet, nullptr); }

    T* pclGet() const { return m_pclObjet; }
    T* operator->() const { return m_pclObjet; }
    T& operator*() const { return *m_pclObjet; }
    explicit operator bool() const { return m_pclObjet != nullptr; }
    bool operator==(const CTReference& cl) const { return m_pclObjet == cl.m_pclObjet; }

private:
    void Prend()
    {
        if (m_pclObjet) m_pclObjet->AddRef();
    }

    T* m_pclObjet = nullptr;
};

// Makes a counted object; the answer holds its only reference, wherever its counter starts.
template <class T, class... A>
CTReference<T> clCreeCompte(A&&... arg)
{
    auto* pclObjet = new T(std::forward<A>(arg)...);
    if constexpr (std::is_base_of_v<CKXUnknown, T>)
        return CTReference<T>(pclObjet);
    else
        return CTReference<T>::Adopte(pclObjet);
}
