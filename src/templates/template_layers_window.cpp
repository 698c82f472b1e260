/*
 * Stores a template's layer and reads it back, whatever version wrote it. What follows the base
 * layer stands in a sized block, with the members in a sized block of their own, so that a reader
 * can jump over what it doesn't use. The version that the base class reads decides which fields
 * are expected, so writer and reader must keep the same order.
 */
#include "templates/template_layers_window.h"

#include "base/buffers/checked_fields.h"
#include "base/files/file_object.h"

CTemplateBase::CTemplateBase(int nType) : m_qwIdentifiant(nGenereIdentifiant()), m_nType(nType) {}

// The identifier from the constructor stays; only name, path and kind change.
void CTemplateBase::InitDepuisNom(const CXYString& sNom, const CXYString& sChemin, int nType)
{
    FixeNom(sNom);
    m_sChemin = sChemin;
    m_nType = nType;
}

// ---- Storage -------------------------------------------------------------------------------------------------
// The layer, and behind its size: path, two words, stamp, options, records of the members, a word, qualified name,
// kind, identifier.

bool CTemplateBase::bEcritCalque(CKXBuffer& clBuffer, const CElementSelection* pclRacine, DWORD dwOptions) const
{
    constexpr DWORD VERSION_MEMBRES = 5;
    constexpr int VALEUR = 5;
    if (!CElementCalque::bEcritCalque(clBuffer, pclRacine, dwOptions)) return false;
    const DWORD nReste = clBuffer.nDebutBlocTaille();
    clBuffer.EcritXYString(m_sChemin);
    for (int i = 0; i < 4; ++i) clBuffer.EcritEntier(0);
    clBuffer.EcritEnteteBloc(VERSION_MEMBRES, 0);
    const DWORD nMembres = clBuffer.nDebutBlocTaille();
    // An empty member list; the inner size lets the reader skip it without knowing its contents.
    clBuffer.pEcritPaireEntiers(0, 0).pEcritOctet(0);
    clBuffer.nFinBlocTaille(nMembres);
    clBuffer.EcritEntier(VALEUR).EcritXYString(sGetNom()).EcritEntier(m_nType);
    EcritEntier64(clBuffer, m_qwIdentifiant);
    clBuffer.nFinBlocTaille(nReste);
    return true;
}

bool CTemplateBase::bLitCalque(CKXBuffer& clBuffer, CElementSelection& clRacine, int* pnVersion)
{
    constexpr int AVEC_MEMBRES = 2, AVEC_VALEUR = 6, AVEC_GENRE = 7, AVEC_IDENTIFIANT = 10;
    int nVersion = 0;
    if (!CElementCalque::bLitCalque(clBuffer, clRacine, &nVersion)) return false;
    // Handed out before the rest is read, so it is set even when a later field fails.
    if (pnVersion) *pnVersion = nVersion;
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (!clBuffer.bLitXYString(m_sChemin)) return false;
    // Version 0 has one word less here.
    for (int i = 0; i < (nVersion >= 1 ? 4 : 3); ++i) clBuffer.LitEntier();
    if (nVersion >= AVEC_MEMBRES) {
        if (clBuffer.nLitEnteteBloc(0, 0) != 0) return false;
        clBuffer.SePositionne(nLitBlocEntier(clBuffer));
    }
    if (nVersion >= AVEC_VALEUR) clBuffer.LitEntier();
    if (nVersion >= AVEC_GENRE) {
        // Read only to reach the kind behind it; the name isn't kept.
        CXYString sNomQualifie;
        if (!clBuffer.bLitXYString(sNomQualifie)) return false;
        clBuffer.LitEntier(m_nType);
    }
    // Layers before version 10 keep the identifier that the constructor generated.
    if (nVersion >= AVEC_IDENTIFIANT) m_qwIdentifiant = qwLitEntier64(clBuffer);
    // Jumps over whatever a later version wrote behind the known fields.
    clBuffer.SePositionne(nFin);
    return true;
}
