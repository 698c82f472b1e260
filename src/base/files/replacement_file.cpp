#include "base/files/replacement_file.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

// What programs that ended badly left beside the file. Nobody takes away what another one writes now.
static void RetireRestes(const CCheminLong& clFichier)
{
    CRechercheFichier stRecherche;
    CCheminLong clMotif(clFichier), clReste(clFichier);
    clMotif.Ajoute(u".*.~");
    for (int n = bPremierFichier(clMotif, stRecherche, 0, FILE_ATTRIBUTE_DIRECTORY); n;
         n = bFichierSuivant(stRecherche)) {
        clReste.ChangeNomFichier(stRecherche.szNom);
        bSupprimeFichierForce(clReste, nullptr);
    }
}

int CFichierRemplacant::bCree(const char16_t* pszChemin)
{
    Abandonne();
    m_clChemin.FixeCheminComplet(pszChemin);
    // A link stays one, unless it leads where nothing may be written: then the file takes its place.
    if (std::string sReel = sCheminReel(m_clChemin.pszGetTexte()); bEcriturePermise(sReel))
        if (const std::u16string s = sCheminSysteme(sReel); bFichierExiste(s.c_str()))
            m_clChemin.FixeCheminComplet(s.c_str());
    CCheminLong clProvisoire(m_clChemin);
    if (!clProvisoire.bEstVide()) { // another program may write the same file now
        RetireRestes(m_clChemin);
        clProvisoire.Ajoute(sFormate(u".%X.~", GetCurrentProcessId()).c_str());
    }
    m_clFlux = clCreeCompte<CDiskFile>();
    m_clFlux->FixeNom(m_clChemin);
    return m_clFlux->nOuvre(clProvisoire, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, CREATE_ALWAYS,
                            FILE_FLAG_SEQUENTIAL_SCAN | FILE_FLAG_OPEN_REPARSE_POINT);
}

int CFichierRemplacant::bTermine(CXError* pclErreur)
{
    const int bEcrit = m_clFlux->nVideTampons();
    if (!bEcrit && pclErreur) *pclErreur = *m_clFlux->pGetErreur();
    m_clFlux->Ferme();
    if (bEcrit) {
        if (bRemplaceFichier(m_clChemin, m_clFlux->sGetNom(), pclErreur)) return 1;
        if (GetLastError() == ERROR_SHARING_VIOLATION) return bRecopie(pclErreur);
    }
    bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
    return 0;
}

// Somebody reads the file and lets it be written, but not replaced. The new content stays beside until its copy is
// whole; without room for that, nothing is touched.
int CFichierRemplacant::bRecopie(CXError* pclErreur)
{
    constexpr DWORD dwPARTAGE = FILE_SHARE_READ | FILE_SHARE_WRITE;
    CDiskFile clCible;
    if (!clCible.nOuvre(m_clChemin, GENERIC_WRITE, dwPARTAGE, OPEN_EXISTING, 0)) {
        if (pclErreur) *pclErreur = *clCible.pGetErreur();
        bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
        return 0;
    }
    const int bLu = m_clFlux->nReouvre(GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0);
    const LONGLONG llTaille = m_clFlux->nGetTaille();
    if (bLu && llTaille > clCible.nGetTaille() && !clCible.nFixeFin(llTaille, 0)) {
        if (pclErreur) *pclErreur = *clCible.pGetErreur();
        Abandonne();
        return 0;
    }
    const int bCopie = bLu && clCible.nPositionne(0, nORIGINE_DEBUT) && m_clFlux->nCopieDepuis(&clCible, -1) &&
                       clCible.nFixeFin(static_cast<LONGLONG>(clCible.nGetPosition()), 0) && clCible.nVideTampons();
    const bool bCible = bCopie || clCible.pGetErreur()->bErreur(); // else the new content couldn't be read
    if (pclErreur) *pclErreur = *(bCible ? clCible : *m_clFlux).pGetErreur();
    m_clFlux->Ferme();
    if (bCopie) bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
    return bCopie;
}

void CFichierRemplacant::Abandonne()
{
    if (!bOuvert()) return;
    m_clFlux->Ferme();
    bSupprimeFichier(m_clFlux->sGetNom(), nullptr);
}
