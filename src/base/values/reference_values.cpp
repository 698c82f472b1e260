/*
 * Holds byte data in three ways: in a CXYBuffer, in identifiers of a fixed length, and as a mere
 * pointer and size over memory of the caller. nFixeDonnees takes bytes with their size, FixeValeur
 * the value in its own form, and PrendValeurBrute reads a raw representation from memory.
 * Identifiers ignore data of another size yet answer ANY_OK, so the code does not tell a caller
 * whether anything changed.
 */
#include "base/values/reference_values.h"

// The size of the value itself, one pointer; nGetTailleDonnees gives that of the bytes.
int CAny_KSBIN::nGetTaille(int* pnTaille) const
{
    *pnTaille = sizeof(void*);
    return ANY_OK;
}

int CAny_KSBIN::nGetAdresse(const void** ppAdresse) const
{
    *ppAdresse = &m_clDonnees;
    return ANY_OK;
}

// The target must be a constructed CXYBuffer, because it is assigned to and not merely filled.
int CAny_KSBIN::nGetValeur(void* pValeur) const
{
    *static_cast<CXYBuffer*>(pValeur) = m_clDonnees;
    return ANY_OK;
}

int CAny_KSBIN::nGetTailleDonnees(int* pnTaille) const
{
    *pnTaille = m_clDonnees.nGetLongueur();
    return ANY_OK;
}

int CAny_KSBIN::nGetAdresseDonnees(const void** ppDonnees) const
{
    *ppDonnees = m_clDonnees.pGetDonnees();
    return ANY_OK;
}

// The caller provides room for nGetTailleDonnees bytes. Empty data leave it untouched.
int CAny_KSBIN::nCopieDonnees(void* pDonnees) const
{
    if (!m_clDonnees.bEstVide())
        std::memcpy(pDonnees, m_clDonnees.pGetDonnees(), static_cast<std::size_t>(m_clDonnees.nGetLongueur()));
    return ANY_OK;
}

int CAny_KSBIN::nFixeDonnees(const void* pDonnees, int nTaille) { return m_clDonnees.nAffecte(pDonnees, nTaille); }

void CAny_KSBIN::FixeValeur(const void* pValeur) { m_clDonnees = *static_cast<const CXYBuffer*>(pValeur); }

void CAny_KSBIN::PrendValeurBrute(const void* pValeur)
{
    unsigned char* pDonnees = nullptr;
    // pValeur is the address of a pointer to the data and not of the data; the pointer is read out
    // and handed over without copying the bytes.
    std::memcpy(&pDonnees, pValeur, sizeof(pDonnees));
    m_clDonnees.Attache(pDonnees);
}

int CAny_KSUUID_256::nFixeDonnees(const void* pDonnees, int nTaille)
{
    return nTaille == TAILLE ? CAny_KSBIN::nFixeDonnees(pDonnees, nTaille) : ANY_OK;
}

void CAny_KSUUID_256::FixeValeur(const void* pValeur)
{
    // The test comes before the assignment, so the 32 bytes held since construction stay when the
    // size is wrong.
    if (static_cast<const CXYBuffer*>(pValeur)->nGetLongueur() == TAILLE) CAny_KSBIN::FixeValeur(pValeur);
}

int CAny_KSUUID_128::nFixeDonnees(const void* pDonnees, int nTaille)
{
    if (nTaille == sizeof(m_Valeur)) FixeValeur(pDonnees);
    return ANY_OK;
}

void CAny_KSBUFFER::CopieVers(CAny& clDest) const
{
    CopieValeurVers(clDest, m_Valeur.pDonnees);
    // Must follow the copy of the address: FixeValeur takes an address alone and sets the size to
    // 0.
    clDest.Interne().nFixeDonnees(m_Valeur.pDonnees, m_Valeur.nTaille);
}

int CAny_KSBUFFER::nGetTailleDonnees(int* pnTaille) const
{
    *pnTaille = m_Valeur.nTaille;
    return ANY_OK;
}

int CAny_KSBUFFER::nGetAdresseDonnees(const void** ppDonnees) const
{
    *ppDonnees = m_Valeur.pDonnees;
    return ANY_OK;
}

int CAny_KSBUFFER::nCopieDonnees(void* pDonnees) const
{
    if (m_Valeur.nTaille > 0) std::memcpy(pDonnees, m_Valeur.pDonnees, static_cast<std::size_t>(m_Valeur.nTaille));
    return ANY_OK;
}

int CAny_KSBUFFER::nFixeDonnees(const void* pDonnees, int nTaille)
{
    // Refused before anything is stored, since nCopieDonnees relies on the size.
    if (nTaille < 0) return ANY_TAILLE;
    m_Valeur = {pDonnees, nTaille};
    return ANY_OK;
}

void CAny_KSBUFFER::FixeValeur(const void* pValeur) { m_Valeur = {pValeur, 0}; }

// Reads pointer and size together from a stANYBUFFER, unlike FixeValeur.
void CAny_KSBUFFER::PrendValeurBrute(const void* pValeur) { std::memcpy(&m_Valeur, pValeur, sizeof(m_Valeur)); }
