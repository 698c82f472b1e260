#include "base/files/memory_streams.h"

#include <algorithm>
#include <cstring>
#include <limits>

// ---- Own or attached block -----------------------------------------------------------------------------------------

int CMemoryStream::nOuvre(const char16_t* pszChemin, DWORD dwAcces, DWORD, DWORD dwCreation, DWORD, BOOL* pbCree)
{
    m_sNom = pszChemin ? pszChemin : u"";
    if (dwAcces != GENERIC_READ && dwAcces != GENERIC_WRITE && dwAcces != (GENERIC_READ | GENERIC_WRITE)) return 0;
    if (dwCreation != CREATE_ALWAYS && (dwCreation != OPEN_EXISTING || m_eEtat != eETAT::Attache)) return 0;

    const bool bCree = dwCreation == CREATE_ALWAYS;
    if (bCree) LibereBloc();
    if (pbCree) *pbCree = bCree;
    m_dwAcces = dwAcces;
    m_eEtat = bCree ? eETAT::Cree : eETAT::Ouvert;
    return 1;
}

LONGLONG CMemoryStream::llPart(DWORD dwTaille, bool bPartiel)
{
    const LONGLONG llReste = nGetTaille() - static_cast<LONGLONG>(nGetPosition());
    if (dwTaille <= llReste) return dwTaille;
    return bPartiel ? std::max<LONGLONG>(llReste, 0) : -1;
}

int CMemoryStream::nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits)
{
    if (!bPeut(GENERIC_WRITE)) return 0;
    const ULONGLONG ullFin = ULONGLONG{m_nPosition} + dwTaille;
    if (m_eEtat == eETAT::Cree && ullFin > m_nTaille) {
        if (ullFin > std::numeric_limits<DWORD>::max()) return 0;
        bRedimensionne(static_cast<DWORD>(ullFin), 0);
    }
    const LONGLONG llPartie = llPart(dwTaille, pdwEcrits != nullptr);
    if (llPartie < 0) return 0;
    if (llPartie > 0) std::memcpy(m_pBloc + m_nPosition, pDonnees, static_cast<size_t>(llPartie));
    m_nPosition += static_cast<DWORD>(llPartie);
    if (pdwEcrits) *pdwEcrits = static_cast<DWORD>(llPartie);
    return 1;
}

int CMemoryStream::nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus)
{
    const LONGLONG llPartie = bPeut(GENERIC_READ) ? llPart(dwTaille, pdwLus != nullptr) : -1;
    if (llPartie < 0) return 0;
    if (llPartie > 0) std::memcpy(pDonnees, m_pBloc + m_nPosition, static_cast<size_t>(llPartie));
    m_nPosition += static_cast<DWORD>(llPartie);
    if (pdwLus) *pdwLus = static_cast<DWORD>(llPartie);
    return 1;
}

LONGLONG CMemoryStream::llCible(LONGLONG llDecalage, int nOrigine)
{
    if (llDecalage < -LONGLONG{0xFFFFFFFF} || llDecalage > 0xFFFFFFFF) return -1;
    if (nOrigine == nORIGINE_DEBUT) return llDecalage;
    if (nOrigine == nORIGINE_COURANTE) return static_cast<LONGLONG>(nGetPosition()) + llDecalage;
    return nOrigine == nORIGINE_FIN ? nGetTaille() - std::abs(llDecalage) : 0;
}

int CMemoryStream::nPositionne(LONGLONG llDecalage, int nOrigine)
{
    const LONGLONG llPlace = llCible(llDecalage, nOrigine);
    if (llPlace < 0 || llPlace > m_nTaille) return 0;
    m_nPosition = static_cast<DWORD>(llPlace);
    return 1;
}

int CMemoryStream::bAttache(void* pBloc, DWORD nTaille)
{
    if (m_eEtat != eETAT::Ferme) return 0;
    LibereBloc();
    m_pBloc = static_cast<BYTE*>(pBloc);
    m_nTaille = nTaille;
    m_eEtat = eETAT::Attache;
    return 1;
}

void CMemoryStream::LibereBloc()
{
    m_tabBloc = {};
    m_pBloc = nullptr;
    m_nPosition = m_nTaille = 0;
}

int CMemoryStream::bRedimensionne(DWORD nTaille, int nRelatif)
{
    const ULONGLONG ullTaille = ULONGLONG{nTaille} + (nRelatif ? m_nTaille : 0);
    const bool bAutrui = m_pBloc && m_tabBloc.empty();
    if ((nRelatif != 0 && nRelatif != 1) || bAutrui || ullTaille > std::numeric_limits<DWORD>::max()) return 0;
    m_tabBloc.resize(ullTaille);
    m_pBloc = ullTaille > 0 ? m_tabBloc.data() : nullptr;
    m_nTaille = static_cast<DWORD>(ullTaille);
    m_nPosition = std::min(m_nPosition, m_nTaille);
    return 1;
}

// ---- Serialisation buffer ------------------------------------------------------------------------------------------

CMemoryStreamKXBuff::CMemoryStreamKXBuff(CKXBuffer* pclTampon) : m_clTampon(pclTampon)
{
    pclTampon->ChargeSuite();
    m_eEtat = eETAT::Attache;
}

int CMemoryStreamKXBuff::nEcrit(const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits)
{
    if (!bPeut(GENERIC_WRITE)) return 0;
    m_clTampon->Ecrit(pDonnees, dwTaille);
    if (pdwEcrits) *pdwEcrits = dwTaille;
    return 1;
}

int CMemoryStreamKXBuff::nLit(void* pDonnees, DWORD dwTaille, DWORD* pdwLus)
{
    const LONGLONG llPartie = bPeut(GENERIC_READ) ? llPart(dwTaille, pdwLus != nullptr) : -1;
    if (llPartie < 0) return 0;
    m_clTampon->nLit(pDonnees, static_cast<DWORD>(llPartie));
    if (pdwLus) *pdwLus = static_cast<DWORD>(llPartie);
    return 1;
}

int CMemoryStreamKXBuff::nPositionne(LONGLONG llDecalage, int nOrigine)
{
    const LONGLONG llPlace = llCible(llDecalage, nOrigine);
    if (llPlace < 0 || llPlace > std::numeric_limits<int>::max()) return 0;
    m_clTampon->Deplace(static_cast<int>(llPlace));
    return 1;
}

// The buffer's own measure would move its cursor.
LONGLONG CMemoryStreamKXBuff::nGetTaille()
{
    return m_clTampon->ChargeSuite() ? LONGLONG{m_clTampon->nGetTailleActuelle()} : -1;
}

const BYTE* CMemoryStreamKXBuff::pGetDonnees()
{
    m_clTampon->ChargeSuite();
    return m_clTampon->pGetDonnees();
}
