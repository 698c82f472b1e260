// Plain blocks of bytes: owned, borrowed, and shared with another process by name.
#pragma once

#include "platform/windows/types.h"

// A block of bytes that one may read.
class CSimpleConstBufferBase
{
public:
    const BYTE* pGetDonnees() const { return m_pDonnees; } // null when empty
    DWORD nGetTaille() const { return m_nTaille; }
    bool bEstVide() const { return m_nTaille == 0; }

protected:
    BYTE* m_pDonnees = nullptr;
    DWORD m_nTaille = 0;
};

// A block of bytes that one may change in place.
class CSimpleBufferBase : public CSimpleConstBufferBase
{
public:
    using CSimpleConstBufferBase::pGetDonnees;
    BYTE* pGetDonnees() { return m_pDonnees; }
};

// An owned block: exactly as large as its content, without cursor or spare room.
class CSimpleBuffer : public CSimpleBufferBase
{
public:
    CSimpleBuffer() = default;
    explicit CSimpleBuffer(DWORD nTaille) { SetSize(nTaille); }
    CSimpleBuffer(const void* pOctets, DWORD nNombre) { Copie(pOctets, nNombre); }
    CSimpleBuffer(const CSimpleBuffer& clAutre);
    CSimpleBuffer& operator=(const CSimpleBuffer& clAutre);
    virtual ~CSimpleBuffer();

    // Another size loses the content, and the new bytes hold anything. Throws std::bad_alloc.
    virtual void SetSize(DWORD nTaille);

    // Takes a copy of the bytes. A borrowed block takes as many as it has room for.
    void Copie(const void* pOctets, DWORD nNombre);
};

// Hands a range of bytes to code that expects a CSimpleBuffer. The bytes stay their owner's: never freed or resized.
class CSimpleBufferConveyorForSimpleBuffer : public CSimpleBuffer
{
public:
    CSimpleBufferConveyorForSimpleBuffer() = default;
    CSimpleBufferConveyorForSimpleBuffer(const void* pOctets, DWORD nTaille) { Montre(pOctets, nTaille); }
    CSimpleBufferConveyorForSimpleBuffer(const CSimpleBufferConveyorForSimpleBuffer&) = delete;
    CSimpleBufferConveyorForSimpleBuffer& operator=(const CSimpleBufferConveyorForSimpleBuffer&) = delete;
    ~CSimpleBufferConveyorForSimpleBuffer() override { Montre(nullptr, 0); }

    void Montre(const void* pOctets, DWORD nTaille);
    void SetSize(DWORD) override {}
};

// A named block of memory that another process opens by its name: 8 bytes of header ("NVX", a zero, the data
// size), then the data. It lives until the last process has closed it.
class CMemoirePartagee
{
public:
    CMemoirePartagee() = default;
    CMemoirePartagee(const CMemoirePartagee&) = delete;
    CMemoirePartagee& operator=(const CMemoirePartagee&) = delete;
    ~CMemoirePartagee() { Ferme(); }

    bool bCree(const char16_t* pszNom, DWORD nTailleDonnees);
    void Ferme();
    BYTE* pGetDonnees() const; // null when closed
    DWORD nGetTaille() const { return m_nTailleDonnees; }

private:
    BYTE* m_pVue = nullptr;
    HANDLE m_hProjection = nullptr;
    DWORD m_nTailleDonnees = 0;
};
