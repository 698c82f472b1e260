#include "base/buffers/growable_buffer.h"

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

CSimpleBuffer::~CSimpleBuffer() { std::free(m_pDonnees); }

void CSimpleBuffer::SetSize(DWORD nTaille)
{
    if (nTaille == m_nTaille) return;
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
    const DWORD nCopies = std::min(nNombre, m_nTaille);
    if (nCopies > 0) std::memcpy(m_pDonnees, pOctets, nCopies);
}

void CSimpleBufferConveyorForSimpleBuffer::Montre(const void* pOctets, DWORD nTaille)
{
    m_pDonnees = static_cast<BYTE*>(const_cast<void*>(pOctets));
    m_nTaille = nTaille;
}
