#pragma once

// Identity of a class while the program runs. Its address tells classes apart.
struct stCLASSERUNTIME
{
    const stCLASSERUNTIME* pstBase;
};

// Gives a class an identity of its own. Without it, objects count as their nearest ancestor that has one.
#define DECLARE_CLASSE_RUNTIME(base)                                                                                   \
public:                                                                                                                \
    static constexpr stCLASSERUNTIME s_stClasseRuntime{&base::s_stClasseRuntime};                                      \
    const stCLASSERUNTIME* pGetClasseRuntime() const override { return &s_stClasseRuntime; }

// Root of the objects whose class can be asked for: modifications, style elements, trackers, comparison items.
class CKXRuntimeObject
{
public:
    static constexpr stCLASSERUNTIME s_stClasseRuntime{nullptr};

    virtual const stCLASSERUNTIME* pGetClasseRuntime() const { return &s_stClasseRuntime; }
    virtual ~CKXRuntimeObject() = 0;

    // True for the object's class and for those that it derives from: bIsKindOf(&CGroupeFoncUtil::s_stClasseRuntime).
    bool bIsKindOf(const stCLASSERUNTIME* pstClasse) const;

protected:
    CKXRuntimeObject() = default;
    CKXRuntimeObject(const CKXRuntimeObject&) = default;
    CKXRuntimeObject& operator=(const CKXRuntimeObject&) = default;
};
