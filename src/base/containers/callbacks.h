#pragma once
// Counted objects with which one object hands another a member function to call later. The target isn't counted: it
// must outlive the callback, or be taken out of it.

#include "base/containers/reference_counting.h"

#include <vector>

template <class P>
class ISimpleCallBack : public CKXUnknown
{
public:
    virtual void Appelle(P parametre) = 0;
};

class ISimpleCallBackVOID : public CKXUnknown
{
public:
    virtual void Appelle() = 0;
};

template <class P, class R>
class ISimpleCallBackRet : public CKXUnknown
{
public:
    // The default comes back when there is nobody to call.
    virtual R Appelle(P parametre, R defaut = R()) = 0;
};

template <class C, class P>
class CImplSimpleCallBack_1Param : public ISimpleCallBack<P>
{
public:
    using PFN = void (C::*)(P);
    explicit CImplSimpleCallBack_1Param(C* pclCible = nullptr, PFN pfn = nullptr) : m_pclCible(pclCible), m_pfn(pfn) {}

    void Appelle(P parametre) override
    {
        if (m_pclCible && m_pfn) (m_pclCible->*m_pfn)(static_cast<P>(parametre));
    }

private:
    C* m_pclCible;
    PFN m_pfn;
};

template <class C>
class CImplSimpleCallBack_VOID : public ISimpleCallBackVOID
{
public:
    using PFN = void (C::*)();
    explicit CImplSimpleCallBack_VOID(C* pclCible = nullptr, PFN pfn = nullptr) : m_pclCible(pclCible), m_pfn(pfn) {}

    void Appelle() override
    {
        if (m_pclCible && m_pfn) (m_pclCible->*m_pfn)();
    }

private:
    C* m_pclCible;
    PFN m_pfn;
};

template <class C, class P, class R>
class CImplSimpleCallBackRet_1Param : public ISimpleCallBackRet<P, R>
{
public:
    using PFN = R (C::*)(P);
    explicit CImplSimpleCallBackRet_1Param(C* pclCible = nullptr, PFN pfn = nullptr) : m_pclCible(pclCible), m_pfn(pfn)
    {
    }

    R Appelle(P parametre, R defaut = R()) override
    {
        return m_pclCible && m_pfn ? (m_pclCible->*m_pfn)(static_cast<P>(parametre)) : defaut;
    }

private:
    C* m_pclCible;
    PFN m_pfn;
};

// Holds a callback that may be missing or change.
template <class P>
class CSimpleCallBack_1Param : public ISimpleCallBack<P>
{
public:
    explicit CSimpleCallBack_1Param(ISimpleCallBack<P>* pclTenu = nullptr) : m_pclTenu(pclTenu) {}

    bool bEstVide() const { return !m_pclTenu; }
    void Fixe(ISimpleCallBack<P>* pclTenu) { m_pclTenu = CTReference<ISimpleCallBack<P>>(pclTenu); }
    void Appelle(P parametre) override
    {
        if (m_pclTenu) m_pclTenu->Appelle(static_cast<P>(parametre));
    }

private:
    CTReference<ISimpleCallBack<P>> m_pclTenu;
};

template <class P, class R>
class CSimpleCallBackRet_1Param : public ISimpleCallBackRet<P, R>
{
public:
    explicit CSimpleCallBackRet_1Param(ISimpleCallBackRet<P, R>* pclTenu = nullptr) : m_pclTenu(pclTenu) {}

    bool bEstVide() const { return !m_pclTenu; }
    void Fixe(ISimpleCallBackRet<P, R>* pclTenu) { m_pclTenu = CTReference<ISimpleCallBackRet<P, R>>(pclTenu); }
    R Appelle(P parametre, R defaut = R()) override
    {
        return m_pclTenu ? m_pclTenu->Appelle(static_cast<P>(parametre), defaut) : defaut;
    }

private:
    CTReference<ISimpleCallBackRet<P, R>> m_pclTenu;
};

// Calls all of a list. Each may take itself or others out of it.
template <class I, class... A>
void nAppelleCallBacks(const std::vector<CTReference<I>>& tabCallBacks, A... arg)
{
    for (const CTReference<I>& pcl : std::vector(tabCallBacks)) pcl->Appelle(arg...);
}
