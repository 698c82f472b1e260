/*
 * Stores an element's outside link as nested blocks with their sizes, reads it back, and words it
 * as text. CInfoLienExterne writes the kind and the frame, and the link object writes its own
 * fields inside. On reading, the kind comes first because it decides which object is made to read
 * the rest. Fields are read in the order in which they were written, so both sides must change
 * together.
 */
#include "binding/model/business_control_link.h"

#include "base/buffers/checked_fields.h"
#include "base/text/simple_heap_text.h"

namespace {
constexpr unsigned TEXTE_DESCRIPTION = 44261; // identifier and version
constexpr DWORD VERSION_BLOC = 1;

DWORD dwHaut(std::uint64_t qw) { return static_cast<DWORD>(qw >> 32); }
} // namespace

CXYString CInfoLienExterneData_ChampMetier::sGetTexte() const
{
    const auto qwDate = static_cast<std::uint64_t>(m_nDateCreation);
    // Numbers of 64 bits are printed as two halves, the high one first: 0x100000002 comes out as
    // 0000000100000002.
    return sChaineFormatee(u"CM ID=%s Version=%d Qw=%08lx%08lx Time=%08lx%08lx", m_sIdentifiant.sGetChaine(),
                           m_nVersion, dwHaut(m_qwIdentifiant), static_cast<DWORD>(m_qwIdentifiant), dwHaut(qwDate),
                           static_cast<DWORD>(qwDate));
}

CXYString CInfoLienExterneData_ChampMetier::sGetDescription() const
{
    CTString clModele, clTexte;
    clModele.bChargeRessource(TEXTE_DESCRIPTION);
    clTexte.FormateMessage(clModele, m_sIdentifiant.sGetChaine(), m_nVersion);
    return CXYString(clTexte);
}

void CInfoLienExterneData_ChampMetier::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION_BLOC);
    // The size is known only once the fields are written, so the value returned here must go to
    // nFinBlocTaille at the end.
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritTexte(m_sIdentifiant);
    clBuffer.EcritEntier(m_nVersion).EcritEntier(m_nCatalogue);
    EcritEntier64(clBuffer, m_qwIdentifiant);
    EcritEntier64(clBuffer, static_cast<std::uint64_t>(m_nDateCreation));
    clBuffer.nFinBlocTaille(nBloc);
}

void CInfoLienExterneData_ChampMetier::bLit(CKXBuffer& clBuffer)
{
    // The version is read to get past it and isn't used.
    clBuffer.LitEntier<DWORD>();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    clBuffer.bLitXYString(m_sIdentifiant);
    clBuffer.LitEntier(m_nVersion).LitEntier(m_nCatalogue);
    m_qwIdentifiant = qwLitEntier64(clBuffer);
    m_nDateCreation = static_cast<std::int64_t>(qwLitEntier64(clBuffer));
    // Going to the end of the block steps over fields that follow the known ones, and leaves the
    // caller at the right place.
    clBuffer.SePositionne(nFin);
}

std::unique_ptr<CInfoLienExterneData> CInfoLienExterne::pCreeLien(int nType)
{
    // Null stands for an unknown kind and also for 0, which nGetTypeLien gives when there is no
    // link.
    if (nType == CInfoLienExterneData_ChampMetier::TYPE) return std::make_unique<CInfoLienExterneData_ChampMetier>();
    return nullptr;
}

CInfoLienExterneData_ChampMetier& CInfoLienExterne::pCreeChampMetier()
{
    m_pclLien = pCreeLien(CInfoLienExterneData_ChampMetier::TYPE);
    // The object was just made with this TYPE, whose pGetChampMetier returns itself, so the
    // pointer isn't null.
    return *m_pclLien->pGetChampMetier();
}

// Version, size, kind; then the sized link, with a version and a size of its own when there is one.
void CInfoLienExterne::bEcrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(VERSION_BLOC);
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(nGetTypeLien());
    // This block is written even without a link; it is then empty, and the reader finds a size in
    // either case.
    const DWORD nPartie = clBuffer.nDebutBlocTaille();
    if (m_pclLien) {
        clBuffer.EcritEntier(VERSION_BLOC);
        const DWORD nLien = clBuffer.nDebutBlocTaille();
        m_pclLien->bEcrit(clBuffer);
        clBuffer.nFinBlocTaille(nLien);
    }
    clBuffer.nFinBlocTaille(nPartie);
    clBuffer.nFinBlocTaille(nBloc);
}

void CInfoLienExterne::bLit(CKXBuffer& clBuffer)
{
    Vide();
    clBuffer.LitEntier<DWORD>();
    const DWORD nFin = nLitBlocEntier(clBuffer);
    // A null result skips the reading below but isn't an error.
    m_pclLien = pCreeLien(clBuffer.LitEntier());
    nLitBlocEntier(clBuffer);
    if (m_pclLien) {
        clBuffer.LitEntier<DWORD>();
        nLitBlocEntier(clBuffer);
        m_pclLien->bLit(clBuffer);
    }
    // The end was taken from the outer block, so a link of unknown kind is passed over whole and
    // what follows the element's link can still be read.
    clBuffer.SePositionne(nFin);
}
