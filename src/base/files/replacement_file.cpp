#include "base/files/replacement_file.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"

int CFichierRemplacant::bCree(const char16_t* pszChemin)
{
    Abandonne();
    m_clChemin.FixeCheminComplet(pszChemin);
    CCheminLong clProvisoire(m_clChemin);
    clProvisoire.Ajoute(u".~");
    m_clFlux = clCreeCompte<CDiskFile>();
    m_clFlux->FixeNom(m_clChemin);
    return m_clFlux->nOuvre(clProvisoire, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, CREATE_ALWAYS,
                            FILE_FLAG_SEQUENTIAL_SCAN);
}

int CFichierRemplacant::bTermine(CXError* pclErreur)
{
    const int bEcrit = m_clFlux->nVideTampons();
    if (!bEcrit && pclErreur) *pclErreur = *m_clFlux->pGetErreur();
    m_clFlux->Ferme();
    if (bEcrit && bRemplaceFichier(m_clChemin, m_clFlux->sGetNom(), pclErreur)) return 1;
    bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
    return 0;
}

void CFichierRemplacant::Abandonne()
{
    if (!bOuvert()) return;
    m_clFlux->Ferme();
    bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
}
