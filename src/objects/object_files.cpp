#include "objects/object_files.h"

#include "base/buffers/checked_fields.h"
#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"

namespace {
constexpr DWORD dwVERSION_ENTETE = 1;
constexpr DWORD ENTETE_CODE_INTEGRE = 1;
} // namespace

// ---- Header --------------------------------------------------------------------------------------------------

void CEnteteObjetKX::Ecrit(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEnteteBloc(dwVERSION_ENTETE, dwVERSION_ENTETE);
    clBuffer.pEcritOctet(m_stVersion.nGenre);
    EcritEntier64(clBuffer, static_cast<std::uint64_t>(m_stVersion.llDate));
    clBuffer.EcritXYString(m_stVersion.sCommentaire).EcritXYString(m_sNom).EcritXYString(m_sDescription);
    clBuffer.EcritEntier(m_dwSousType).EcritEntier(m_bCodeIntegre ? ENTETE_CODE_INTEGRE : 0);
}

bool CEnteteObjetKX::bLit(CKXBuffer& clBuffer)
try {
    CEnteteObjetKX cl;
    if (clBuffer.nLitEnteteBloc(dwVERSION_ENTETE, dwVERSION_ENTETE) != 0) return false;
    cl.m_stVersion.nGenre = clBuffer.nLitOctet();
    cl.m_stVersion.llDate = static_cast<LONGLONG>(qwLitEntier64(clBuffer));
    for (CXYString* psTexte : {&cl.m_stVersion.sCommentaire, &cl.m_sNom, &cl.m_sDescription})
        if (!clBuffer.bLitXYString(*psTexte)) return false;
    clBuffer.LitEntier(cl.m_dwSousType);
    cl.m_bCodeIntegre = clBuffer.LitEntier<DWORD>() & ENTETE_CODE_INTEGRE;
    *this = cl;
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}

// ---- Opening -------------------------------------------------------------------------------------------------

CFichierObjetKX::~CFichierObjetKX() { Ferme(); }

bool CFichierObjetKX::bEchec()
{
    m_clErreur.Copie(*m_pclFichier->pGetErreur());
    Ferme();
    return false;
}

bool CFichierObjetKX::bOuvre(DWORD dwAcces, DWORD dwCreation, int nVersion)
{
    m_pclFichier = m_clObjet.pCreeEltProjetFile(nVersion);
    m_clMagasin.FixeFichier(m_pclFichier.get());
    const DWORD dwPartage = dwAcces & GENERIC_WRITE ? FILE_SHARE_READ : FILE_SHARE_READ | FILE_SHARE_WRITE;
    return m_pclFichier->nOuvre(m_sChemin, m_clObjet.nGetVersionContenu(), dwAcces, dwPartage, dwCreation,
                                FILE_FLAG_RANDOM_ACCESS) ||
           bEchec();
}

bool CFichierObjetKX::Ouvre(const char16_t* pszChemin, DWORD dwAcces, int nVersion)
{
    Ferme();
    m_sChemin = pszChemin;
    m_nVersion = nVersion;
    return bOuvre(dwAcces, OPEN_EXISTING, nVersion);
}

bool CFichierObjetKX::OuvreFlux(IXStream& clFlux)
{
    Ferme();
    m_sChemin.Vide();
    m_pclFichier = m_clObjet.pCreeEltProjetFile(0);
    m_pclFichier->AttacheFlux(&clFlux);
    m_clMagasin.FixeFichier(m_pclFichier.get());
    ULONGLONG ullPosition = 0;
    return m_pclFichier->bLitEntete(ullPosition) || bEchec();
}

bool CFichierObjetKX::bReouvre(DWORD dwAcces)
{
    if (m_sChemin.bEstVide()) return false;
    Ferme();
    return bOuvre(dwAcces, OPEN_EXISTING, m_nVersion);
}

void CFichierObjetKX::Ferme()
{
    if (m_bEnCours) {
        Abandonne();
    } else if (m_sChemin.bEstVide()) { // a stream stays its owner's
        m_clMagasin.FixeFichier(nullptr);
        m_pclFichier.reset();
    } else if (m_pclFichier) {
        m_pclFichier->Ferme();
    }
}

bool CFichierObjetKX::bEstOuvert() const { return m_pclFichier && m_pclFichier->bEstOuvert(); }
bool CFichierObjetKX::bEnEcriture() const { return bEstOuvert() && m_pclFichier->nGetAcces() & GENERIC_WRITE; }

// ---- New content ---------------------------------------------------------------------------------------------

bool CFichierObjetKX::bCree(const char16_t* pszChemin, bool bGardeVersions)
{
    Ferme();
    m_sChemin = pszChemin;
    m_nVersion = 0;
    m_bNouveau = !bFichierExiste(pszChemin);
    // The file that is there is only read: its new content is written beside it.
    const DWORD dwAcces = m_bNouveau ? GENERIC_READ | GENERIC_WRITE : GENERIC_READ;
    m_bEnCours = true;
    if (!bOuvre(dwAcces, bGardeVersions && !m_bNouveau ? OPEN_EXISTING : CREATE_ALWAYS, 0)) return false;
    m_pclFichier->FixeVersionContenu(m_clObjet.nGetVersionContenu());
    return true;
}

bool CFichierObjetKX::bCreeFlux(IXStream& clFlux)
{
    Ferme();
    m_sChemin.Vide();
    m_pclFichier = m_clObjet.pCreeEltProjetFile(0);
    m_pclFichier->AttacheFlux(&clFlux);
    ULONGLONG ullPosition = 0;
    return m_pclFichier->bEcritEntete(ullPosition) || bEchec();
}

bool CFichierObjetKX::bMetEnPlace()
{
    if (!m_pclFichier->bTermineEcriture()) return bEchec();
    if (m_bNouveau && !m_pclFichier->nVideTampons()) return bEchec();
    m_bEnCours = m_bNouveau = false;
    return true;
}

void CFichierObjetKX::Abandonne()
{
    m_pclFichier->AbandonneEcriture();
    m_pclFichier->Ferme();
    if (m_bNouveau) bSupprimeFichier(m_sChemin, nullptr);
    m_bEnCours = m_bNouveau = false;
}

// ---- What it says of itself ----------------------------------------------------------------------------------

int CFichierObjetKX::nGetPartie(int nNumero) const
{
    return bEstOuvert() && m_pclFichier->nGetTaillePartie(nNumero) > 0 ? nNumero : -1;
}

bool CFichierObjetKX::bLitEntete(CEnteteObjetKX& clEntete)
{
    CKXBuffer clBuffer;
    if (!bEstOuvert() || !m_pclFichier->bLitPartie(PARTIE_ENTETE, clBuffer)) return false;
    return clEntete.bLit(clBuffer);
}

DWORD CFichierObjetKX::nGetEmpreinte() const
{
    DWORD dwCompteur = 0;
    if (!bEstOuvert() ||
        !m_pclFichier->nLitA(m_pclFichier->stGetEntete().dwTailleEntete, &dwCompteur, sizeof dwCompteur))
        return 0;
    return dwCompteur;
}

BYTE CFichierObjetKX::nGetVersionMajeure() const { return m_pclFichier ? m_pclFichier->stGetEntete().nGeneration : 0; }
WORD CFichierObjetKX::nGetVersionMineure() const { return m_pclFichier ? m_pclFichier->stGetEntete().wReserve : 0; }
WORD CFichierObjetKX::nGetVersionContenu() const
{
    return m_pclFichier ? m_pclFichier->stGetEntete().wVersionContenu : 0;
}

// ---- One save ------------------------------------------------------------------------------------------------

CEcritureObjetKX::~CEcritureObjetKX() = default;

void CEcritureObjetKX::Initialise(int, CObjetKX& clObjet)
{
    m_clObjet = CTReference<CObjetKX>(&clObjet);
    m_eForme = FORME_BINAIRE;
    m_pclParties = std::make_unique<CEltProjetFilePartieMemoire>(&clObjet);
    m_pclParties->FixeSource(&clObjet.pGetMagasinParties());
}

void CEcritureObjetKX::EcritPartie(int, int nPartie, int nNumero, int, const CKXBuffer& clBuffer, bool bPremiere)
{
    m_pclParties->EcritPartie(nPartie, clBuffer, bPremiere, nNumero);
}

bool CEcritureObjetKX::bSauve(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete)
{
    return bSauveBinaire(*clFichier.pGetEltProjetFile(), clEntete);
}

bool CEcritureObjetKX::bSauveBinaire(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete)
{
    clFichier.FixeNbParties(PARTIE_NOMBRE);
    return bEcritEntete(clFichier, clEntete) && m_pclParties->bEcritDans(clFichier, PARTIE_NOMBRE) &&
           m_clObjet->nEcritContenu(clFichier);
}

bool CEcritureObjetKX::bEcritEntete(CEltProjetFile& clFichier, const CEnteteObjetKX& clEntete)
{
    CKXBuffer clBuffer;
    clEntete.Ecrit(clBuffer);
    return clFichier.bEcritPartie(PARTIE_ENTETE, clBuffer);
}

// ---- Reading -------------------------------------------------------------------------------------------------

eFORME CDeserializerObjetKX::nGetForme() const
{
    return m_clObjet->pGetFichier() ? m_clObjet->pGetFichier()->nGetForme() : FORME_AUCUNE;
}

CEltProjetFile* CDeserializerObjetKX::pGetEltProjetFile() const
{
    return m_clObjet->pGetFichier() ? m_clObjet->pGetFichier()->pGetEltProjetFile() : nullptr;
}

bool CDeserializerObjetKX::bLitPartie(int, int nPartie, int, CKXBuffer& clBuffer)
{
    return clGetMagasin().bLitPartie(nPartie, CEltProjetFilePartieMemoire::nPREMIERE, clBuffer);
}

bool CDeserializerObjetKX::bLitEntete(CEnteteObjetKX& clEntete)
{
    return m_clObjet->pGetFichier() && m_clObjet->pGetFichier()->bLitEntete(clEntete);
}
