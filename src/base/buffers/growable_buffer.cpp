/*
 * Manages the memory behind three kinds of byte block: owned on the heap, borrowed from someone
 * else, and shared by name through a Windows file mapping. Copying goes through the virtual
 * SetSize, which a borrowed block overrides to do nothing, so the same code serves both.
 */
#include "base/buffers/growable_buffer.h"

#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <new>
#include <utility>

CSimpleBuffer::CSimpleBuffer(const CSimpleBuffer& clAutre) : CSimpleBufferBase()
{
    Copie(clAutre.m_pDonnees, clAutre.m_nTaille);
}

CSimpleBuffer& CSimpleBuffer::operator=(const CSimpleBuffer& clAutre)
{
    if (this != &clAutre) Copie(clAutre.m_pDonnees, clAutre.m_nTaille);
    return *this;
}

// A borrowed block has set its pointer to null by now, so its owner's bytes aren't freed.
CSimpleBuffer::~CSimpleBuffer() { std::free(m_pDonnees); }

void CSimpleBuffer::SetSize(DWORD nTaille)
{
    if (nTaille == m_nTaille) return;
    // Pointer and size are reset before the allocation, so a failure leaves a valid empty block.
    std::free(std::exchange(m_pDonnees, nullptr));
    m_nTaille = 0;
    if (nTaille == 0) return;
    m_pDonnees = static_cast<BYTE*>(std::malloc(nTaille));
    if (!m_pDonnees) throw std::bad_alloc();
    m_nTaille = nTaille;
}

void CSimpleBuffer::Copie(const void* pOctets, DWORD nNombre)
{
    SetSize(nNombre);
    // A borrowed block keeps its size, so 10 bytes copied into one of 6 are cut to 6.
    const DWORD nCopies = std::min(nNombre, m_nTaille);
    if (nCopies > 0) std::memcpy(m_pDonnees, pOctets, nCopies);
}

void CSimpleBufferConveyorForSimpleBuffer::Montre(const void* pOctets, DWORD nTaille)
{
    m_pDonnees = static_cast<BYTE*>(const_cast<void*>(pOctets));
    m_nTaille = nTaille;
}

// ---- Shared memory -------------------------------------------------------------------------------------------------

namespace {
constexpr char s_szSignature[4] = "NVX";
constexpr DWORD s_nEntete = sizeof(s_szSignature) + sizeof(DWORD);
} // namespace

bool CMemoirePartagee::bCree(const char16_t* pszNom, DWORD nTailleDonnees)
{
    Ferme();
    const DWORD nTaille = nTailleDonnees + s_nEntete;
    // Catches a sum that wraps: 0xFFFFFFFC + 8 gives 4.
    if (nTaille < nTailleDonnees) return false;
    m_hProjection = CreateFileMappingW(INVALID_HANDLE_VALUE, nullptr, PAGE_READWRITE, 0, nTaille, pszNom);
    if (m_hProjection) m_pVue = static_cast<BYTE*>(MapViewOfFile(m_hProjection, FILE_MAP_ALL_ACCESS, 0, 0, nTaille));
    if (!m_pVue) {
        Ferme();
        return false;
    }
    std::memcpy(m_pVue, s_szSignature, sizeof(s_szSignature));
    std::memcpy(m_pVue + sizeof(s_szSignature), &nTailleDonnees, sizeof(nTailleDonnees));
    m_nTailleDonnees = nTailleDonnees;
    return true;
}

// Can be called repeatedly or after a half-finished bCree, since each handle is cleared as it is
// released.
void CMemoirePartagee::Ferme()
{
    if (m_pVue) UnmapViewOfFile(std::exchange(m_pVue, nullptr));
    if (m_hProjection) CloseHandle(std::exchange(m_hProjection, nullptr));
    m_nTailleDonnees = 0;
}

BYTE* CMemoirePartagee::pGetDonnees() const { return m_pVue ? m_pVue + s_nEntete : nullptr; }
