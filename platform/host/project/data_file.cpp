/*
 * Holds the data of one file in memory between opening and saving. Opening in LECTURE loads and
 * checks the whole file at once; in another mode it only makes sure that the target isn't
 * read-only and that its folder exists. Parts are then read from and written to m_tabDonnees, and
 * the disk changes only when bValide writes header, size and data in one go through a replacement
 * file.
 */
#include "platform/host/project/data_file.h"

#include "base/buffers/buffer_variants.h"
#include "base/files/binary_file_header.h"
#include "base/files/file_system_operations.h"
#include "base/files/replacement_file.h"
#include "platform/host/project/project.h"

namespace {
constexpr int PARTIE_DONNEES = 2;

bool bEchec(CXError& clErreur, DWORD dwCause)
{
    // bRapporteErreurSysteme is given no cause, so it has to be set as the thread's last error
    // first.
    SetLastError(dwCause);
    bRapporteErreurSysteme(&clErreur);
    return false;
}
} // namespace

bool CFichierDonneesHote::bLitFichier()
{
    CKXFileBinary clFichier(TYPEELEMENT_FEUILLESTYLE);
    BYTE tabTaille[sizeof(DWORD)];
    if (!clFichier.nOuvre(m_sChemin, 0, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING, 0) ||
        !clFichier.nLit(tabTaille, sizeof tabTaille))
        return false;
    const DWORD nTaille = OnStack<CKXBufferOwnerMemory>(tabTaille, DWORD{sizeof tabTaille}).LitEntier<DWORD>();
    // The stored size must account for exactly what follows the header and the size itself: for 10
    // bytes of data, the file is header + 4 + 10 bytes long. Checked before the resize, so a
    // damaged size can't ask for a huge buffer; summed in 64 bits, so it can't wrap.
    if (LONGLONG{nTaille} + stENTETEBINAIRE::dwTAILLE + LONGLONG{sizeof tabTaille} != nTailleFichier(m_sChemin))
        return false;
    m_tabDonnees.resize(nTaille);
    return nTaille == 0 || clFichier.nLit(m_tabDonnees.data(), nTaille);
}

bool CFichierDonneesHote::bOuvre(const CXYString& sChemin, eMODE eMode, CXError& clErreur)
{
    m_sChemin = sChemin;
    m_eMode = eMode;
    m_tabDonnees.clear();
    if (eMode == LECTURE) return bLitFichier() || bEchec(clErreur, ERROR_BAD_FORMAT);
    if (DWORD dw = 0; nLitAttributsFichier(&dw, sChemin, nullptr) && (dw & FILE_ATTRIBUTE_READONLY))
        return bEchec(clErreur, ERROR_ACCESS_DENIED);
    CCheminLong clRepertoire;
    clRepertoire.AffecteRepertoire(sChemin);
    clRepertoire.RetireSeparateurFinal();
    return bRepertoireExiste(clRepertoire) || bCreeRepertoire(clRepertoire, &clErreur);
}

bool CFichierDonneesHote::bLitPartie(int nPartie, std::vector<BYTE>& tabDonnees)
{
    if (nPartie != PARTIE_DONNEES) return false;
    tabDonnees = m_tabDonnees;
    return true;
}

void CFichierDonneesHote::EcritPartie(int nPartie, std::span<const BYTE> tabDonnees)
{
    // Replaces what was there; other part numbers are dropped without an error.
    if (nPartie == PARTIE_DONNEES) m_tabDonnees.assign(tabDonnees.begin(), tabDonnees.end());
}

bool CFichierDonneesHote::bValide(CXError& clErreur)
{
    if (m_eMode != ECRITURE) return bEchec(clErreur, ERROR_ACCESS_DENIED);
    BYTE tabEntete[stENTETEBINAIRE::dwTAILLE];
    stENTETEBINAIRE{.dwType = TYPEELEMENT_FEUILLESTYLE}.Ecrit(tabEntete);
    const auto nTaille = static_cast<DWORD>(m_tabDonnees.size());
    OnStack<CKXBuffer> clTout;
    clTout.Ecrit(tabEntete, sizeof tabEntete).EcritEntier(nTaille).Ecrit(m_tabDonnees.data(), nTaille);

    CFichierRemplacant clFichier;
    if (clFichier.bCree(m_sChemin) && clFichier.pGetFlux()->nEcrit(clTout.pGetDonnees(), clTout.nGetTailleActuelle()))
        return clFichier.bTermine(&clErreur);
    return bEchec(clErreur, GetLastError());
}
