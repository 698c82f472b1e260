/*
 * Gives classes a runtime description and builds type checks and checked casts on it. A DECLARE
 * macro adds a static descriptor and the virtual function that returns it; the matching IMPLEMENT
 * macro, placed in one source file, defines the descriptor and links it to that of the base.
 * IsKindOf follows those links and compares addresses, not names. The framework's exception
 * classes are here too.
 */
#pragma once

#include "platform/windows/types.h"

#include <exception>

class CObject;

// What is known of a class while the program runs: its name, its base, and how to make one.
struct CRuntimeClass
{
    const char* m_lpszClassName;
    CObject* (*m_pfnCreateObject)(); // null when objects can't be made from the class alone
    // Null ends the walk in IsDerivedFrom, as it does for CObject.
    const CRuntimeClass* m_pBaseClass;

    // A new object, which the caller owns; null when the class can't make one.
    CObject* CreateObject() const { return m_pfnCreateObject ? m_pfnCreateObject() : nullptr; }
    bool IsDerivedFrom(const CRuntimeClass* pBaseClass) const;
};

class CObject
{
public:
    virtual ~CObject() = default;
    // This also bars copies of derived classes, unless they define their own.
    CObject(const CObject&) = delete;
    CObject& operator=(const CObject&) = delete;

    virtual CRuntimeClass* GetRuntimeClass() const { return &classCObject; }
    bool IsKindOf(const CRuntimeClass* pClass) const { return GetRuntimeClass()->IsDerivedFrom(pClass); }

    static CRuntimeClass classCObject;

protected:
    CObject() = default;
};

#define RUNTIME_CLASS(class_name) (&class_name::class##class_name)

// Members that follow the macro in a class are public until another access specifier comes.
#define DECLARE_DYNAMIC(class_name)                                                                                    \
public:                                                                                                                \
    static CRuntimeClass class##class_name;                                                                            \
    CRuntimeClass* GetRuntimeClass() const override { return &class##class_name; }

#define DECLARE_DYNCREATE(class_name)                                                                                  \
    DECLARE_DYNAMIC(class_name)                                                                                        \
    static CObject* CreateObject();

// constinit has the descriptor ready before any dynamic initialisation, so static objects of other
// source files can use it while the program starts.
#define IMPLEMENT_DYNAMIC(class_name, base_class_name)                                                                 \
    constinit CRuntimeClass class_name::class##class_name                                                              \
    {                                                                                                                  \
#class_name, nullptr, RUNTIME_CLASS(base_class_name)                                                           \
    };

// The class needs a default constructor, which may be protected since a member calls it, and can't
// be abstract.
#define IMPLEMENT_DYNCREATE(class_name, base_class_name)                                                               \
    CObject* class_name::CreateObject() { return new class_name; }                                                     \
    constinit CRuntimeClass class_name::class##class_name                                                              \
    {                                                                                                                  \
#class_name, &class_name::CreateObject, RUNTIME_CLASS(base_class_name)                                         \
    };

// The object as another class of its family; null when it isn't one.
template <class T>
T* AfxDynamicDownCast(const CRuntimeClass* pClass, CObject* pObject)
{
    // The check vouches for the static_cast as long as pClass describes T, which the macro below
    // ensures. An object whose class lacks a descriptor of its own passes as its nearest base that
    // has one.
    return pObject && pObject->IsKindOf(pClass) ? static_cast<T*>(pObject) : nullptr;
}
#define DYNAMIC_DOWNCAST(class_name, object) AfxDynamicDownCast<class_name>(RUNTIME_CLASS(class_name), object)

// The framework's exceptions are thrown by value and caught by reference.
class CException : public std::exception
{
public:
    const char* what() const noexcept override { return "framework exception"; }
};

class CInvalidArgException : public CException
{
public:
    const char* what() const noexcept override { return "invalid argument"; }
};

class CResourceException : public CException
{
public:
    const char* what() const noexcept override { return "resource not available"; }
};

// Callers may end a path with these calls and return no value after them.
[[noreturn]] void AfxThrowInvalidArgException();
[[noreturn]] void AfxThrowResourceException();
