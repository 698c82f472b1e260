#include "objects/files/object_files.h"

#include "base/buffers/checked_fields.h"
#include "base/files/file_system_operations.h"
#include "base/files/memory_streams.h"
#include "base/host/host_services.h"
#include "objects/files/editor_file.h"
#include "objects/files/text_file.h"

namespace {
constexpr DWORD dwVERSION_ENTETE = 1;
constexpr DWORD ENTETE_CODE_INTEGRE = 1;
constexpr UINT MSG_VERSION_ABSENTE = 28428;

// Who writes keeps other writers away.
DWORD dwGetPartage(DWORD dwAcces)
{
    return dwAcces & GENERIC_WRITE ? FILE_SHARE_READ : FILE_SHARE_READ | FILE_SHARE_WRITE;
}

CTReference<IXStream> clCreeFluxMemoire(const char16_t* pszNom)
{
    const auto clFlux = clCreeCompte<CMemoryStreamKXBuff>(clCreeCompte<CKXBuffer>().pclGet());
    clFlux->nOuvre(pszNom, GENERIC_READ | GENERIC_WRITE, 0, CREATE_ALWAYS, 0);
    return clFlux;
}

bool bRemplaceContenu(const char16_t* pszChemin, IXStream& clContenu, CXError* pclErreur)
{
    CFichierRemplacant clFichier;
    if (clFichier.bCree(pszChemin) && clContenu.nPositionne(0, nORIGINE_DEBUT) &&
        clContenu.nCopieDepuis(clFichier.pGetFlux(), -1))
        return clFichier.bTermine(pclErreur);
    if (pclErreur) pclErreur->Copie(*clFichier.pGetFlux()->pGetErreur());
    return false;
}
} // namespace

eFORME eGetForme(CObjetKX& clObjet)
{
    constexpr int AVEC_CHOIX = 21;
    const DWORD nLue = clObjet.bEstNouveau() ? 0 : clObjet.nGetFormeLue(); // a new one may come from a template's file
    if (const DWORD n = clObjet.nModeStockage() ? clObjet.nModeStockage() : nLue)
        return n == FORME_TEXTE ? FORME_TEXTE : FORME_BINAIRE;
    IProjetHote* pclProjet = clObjet.pGetProjet() ? clObjet.pGetProjet() : pGetProjetCourant();
    const bool bTexte =
        pclProjet && pclProjet->nGetVersion() >= AVEC_CHOIX && pclProjet->nGetFormeElements() == FORME_TEXTE;
    return bTexte ? FORME_TEXTE : FORME_BINAIRE;
}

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

CFichierObjetKX::CFichierObjetKX(CObjetKX& clObjet) : m_clObjet(clObjet), m_clMagasin(&clObjet) {}
CFichierObjetKX::~CFichierObjetKX() { Ferme(); }

bool CFichierObjetKX::bEchec()
{
    m_clErreur.Copie(*m_pclFichier->pGetErreur());
    Ferme();
    return false;
}

bool CFichierObjetKX::bOuvre(DWORD dwAcces, DWORD dwCreation, int nVersion)
{
    OublieTexte();
    m_pclFichier = m_clObjet.pCreeEltProjetFile(nVersion);
    m_clMagasin.FixeFichier(m_pclFichier.get());
    return m_pclFichier->nOuvre(m_sChemin, m_clObjet.nGetVersionContenu(), dwAcces, dwGetPartage(dwAcces), dwCreation,
                                FILE_FLAG_RANDOM_ACCESS) ||
           bEchec();
}

// What doesn't begin as binary files do is taken for a text.
bool CFichierObjetKX::bOuvreExistant(DWORD dwAcces)
{
    const CTReference<IXStream> clFlux(pCreeFluxEditeur());
    if (!clFlux->nOuvre(m_sChemin, dwAcces, dwGetPartage(dwAcces), OPEN_EXISTING, FILE_FLAG_SEQUENTIAL_SCAN) ||
        bEstFormeBinaire(*clFlux))
    {
        clFlux->Ferme();
        return bOuvre(dwAcces, OPEN_EXISTING, m_nVersion);
    }
    if (m_nVersion > 0) {
        m_clErreur.nFixeErreur(ERREUR_NON_FATALE);
        m_clErreur.AjouteMessageRes(gstErrorDef, MSG_VERSION_ABSENTE, m_nVersion);
        return false;
    }
    return bLitTexte(*clFlux);
}

bool CFichierObjetKX::bLitTexte(IXStream& clFlux)
{
    if (!m_pclTexte || m_pclTexte->nGetEmpreinte() != nEmpreinteTexte(clFlux)) {
        auto pclTexte = std::make_unique<CFichierTexte>();
        if (!pclTexte->bLit(clFlux, m_clErreur)) return false;
        if (!m_sChemin.bEstVide()) pclTexte->LitCache(m_sChemin);
        m_pclTexte = std::move(pclTexte);
    }
    m_eForme = FORME_TEXTE;
    m_clFluxTexte = CTReference<IXStream>(&clFlux);
    m_clMagasin.FixeFichier(nullptr);
    m_clMagasin.FixeSource(&m_pclTexte->clGetParties());
    m_pclFichier.reset();
    return true;
}

void CFichierObjetKX::OublieTexte()
{
    m_eForme = FORME_BINAIRE;
    m_clMagasin.FixeSource(nullptr);
    m_pclTexte.reset();
}

bool CFichierObjetKX::Ouvre(const char16_t* pszChemin, DWORD dwAcces, int nVersion)
{
    Ferme();
    m_sChemin = pszChemin;
    m_nVersion = nVersion;
    if (!bOuvreExistant(dwAcces)) return false;
    m_clConnu.Note(m_sChemin);
    return true;
}

bool CFichierObjetKX::OuvreFlux(IXStream& clFlux)
{
    Ferme();
    m_sChemin.Vide();
    if (!bEstFormeBinaire(clFlux)) return bLitTexte(clFlux);
    OublieTexte();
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
    return bOuvreExistant(dwAcces);
}

void CFichierObjetKX::Ferme()
{
    if (m_eForme == FORME_TEXTE) {
        if (m_clFluxTexte && !m_sChemin.bEstVide()) m_clFluxTexte->Ferme();
        m_clFluxTexte = nullptr;
        m_pclFichier.reset();
    } else if (m_bEnCours) {
        Abandonne();
    } else if (m_sChemin.bEstVide()) { // a stream stays its owner's
        m_clMagasin.FixeFichier(nullptr);
        m_pclFichier.reset();
    } else if (m_pclFichier) {
        m_pclFichier->Ferme();
    }
}

bool CFichierObjetKX::bEstOuvert() const { return m_clFluxTexte || (m_pclFichier && m_pclFichier->bEstOuvert()); }

bool CFichierObjetKX::bEnEcriture() const
{
    return bEstOuvert() && (m_clFluxTexte ? m_clFluxTexte->nGetAcces() : m_pclFichier->nGetAcces()) & GENERIC_WRITE;
}

void CFichierObjetKX::ChargePourEcrire()
{
    if (bEnEcriture() && m_eForme == FORME_BINAIRE) m_clMagasin.bChargeTout();
}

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

bool CFichierObjetKX::bCreeTexte(const char16_t* pszChemin)
{
    if (!bCreeFlux(*clCreeFluxMemoire(pszChemin))) return false;
    m_eForme = FORME_TEXTE;
    m_sChemin = pszChemin;
    m_nVersion = 0;
    m_clFluxTexte = clCreeFluxMemoire(pszChemin);
    return true;
}

bool CFichierObjetKX::bCreeFlux(IXStream& clFlux)
{
    Ferme();
    m_sChemin.Vide();
    OublieTexte();
    m_pclFichier = m_clObjet.pCreeEltProjetFile(0);
    m_pclFichier->AttacheFlux(&clFlux);
    ULONGLONG ullPosition = 0;
    return m_pclFichier->bEcritEntete(ullPosition) || bEchec();
}

// The text is enough: a cache that can't be written is done without.
bool CFichierObjetKX::bMetTexteEnPlace()
{
    const bool bEcrit = bRemplaceContenu(m_sChemin, *m_clFluxTexte, &m_clErreur);
    if (bEcrit) bRemplaceContenu(sCheminCache(m_sChemin), *m_pclFichier->pGetFlux(), nullptr);
    Ferme();
    if (bEcrit) m_clConnu.Note(m_sChemin);
    return bEcrit;
}

bool CFichierObjetKX::bMetEnPlace()
{
    if (m_eForme == FORME_TEXTE) return bMetTexteEnPlace();
    if (!m_pclFichier->bTermineEcriture()) return bEchec();
    if (m_bNouveau && !m_pclFichier->nVideTampons()) return bEchec();
    m_bEnCours = m_bNouveau = false;
    m_clConnu.Note(m_sChemin);
    if (const CXYString sCache = sCheminCache(m_sChemin); bFichierExiste(sCache)) bSupprimeFichier(sCache, nullptr);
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
    if (m_pclTexte) return m_pclTexte->clGetParties().nGetTaillePartie(nNumero) > 0 ? nNumero : -1;
    return bEstOuvert() && m_pclFichier->nGetTaillePartie(nNumero) > 0 ? nNumero : -1;
}

bool CFichierObjetKX::bLitEntete(CEnteteObjetKX& clEntete)
{
    if (m_pclTexte) {
        clEntete = m_pclTexte->clGetEntete();
        return true;
    }
    CKXBuffer clBuffer;
    if (!bEstOuvert() || !m_pclFichier->bLitPartie(PARTIE_ENTETE, clBuffer)) return false;
    return clEntete.bLit(clBuffer);
}

DWORD CFichierObjetKX::nGetEmpreinte() const
{
    if (m_pclTexte) return m_pclTexte->nGetEmpreinte();
    DWORD dwCompteur = 0;
    if (!bEstOuvert() ||
        !m_pclFichier->nLitA(m_pclFichier->stGetEntete().dwTailleEntete, &dwCompteur, sizeof dwCompteur))
        return 0;
    return dwCompteur;
}

BYTE CFichierObjetKX::nGetVersionMajeure() const
{
    if (m_pclTexte) return stENTETEBINAIRE::nGENERATION;
    return m_pclFichier ? m_pclFichier->stGetEntete().nGeneration : 0;
}

WORD CFichierObjetKX::nGetVersionMineure() const { return m_pclFichier ? m_pclFichier->stGetEntete().wReserve : 0; }

// ---- One save ------------------------------------------------------------------------------------------------

CEcritureObjetKX::CEcritureObjetKX() = default;
CEcritureObjetKX::~CEcritureObjetKX() = default;

void CEcritureObjetKX::Initialise(eFORME eForme, CObjetKX& clObjet)
{
    m_clObjet = CTReference<CObjetKX>(&clObjet);
    m_eForme = eForme;
    m_pclParties = std::make_unique<CEltProjetFilePartieMemoire>(&clObjet);
    m_pclParties->FixeSource(&clObjet.pGetMagasinParties());
    m_pclTexte.reset();
    if (m_eForme == FORME_BINAIRE) return;
    m_pclTexte = std::make_unique<CEdSerializerYAML>();
    m_pclTexte->pGetPartie(CLEYAML_INFO); // the first one, though it is filled last
    for (const int nPartie : {PARTIE_EXECUTION, PARTIE_EDITION}) m_pclParties->Retire(nPartie);
}

IEdSerializer* CEcritureObjetKX::pGetTexte() const { return m_pclTexte.get(); }

void CEcritureObjetKX::EcritPartie(int nCle, int nPartie, int nNumero, int nPremiereCle, const CKXBuffer& clBuffer,
                                   bool bPremiere)
{
    if (!m_pclTexte) return m_pclParties->EcritPartie(nPartie, clBuffer, bPremiere, nNumero);
    OnStack<CKXBuffer> clClair(clBuffer);
    m_pclTexte->pGetPartie(nCle).clGetRacine().EcritBloc(nPremiereCle, 0, clClair);
}

bool CEcritureObjetKX::bSauve(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete)
{
    return m_pclTexte ? bSauveTexte(clFichier, clEntete) : bSauveBinaire(*clFichier.pGetEltProjetFile(), clEntete);
}

bool CEcritureObjetKX::bSauveTexte(CFichierObjetKX& clFichier, const CEnteteObjetKX& clEntete)
{
    IXStream& clFlux = *clFichier.pGetFluxTexte();
    CFichierTexte::EcritInfo(*m_pclTexte, clEntete, m_clObjet->nGetType());
    if (!CFichierTexte::bEcritParties(*m_pclTexte, *m_pclParties) ||
        !CFichierTexte::bEcritDocument(*m_pclTexte, clFlux, clFichier.clGetErreur()))
        return false;
    CFichierTexte::GardeCache(*m_pclParties, nEmpreinteTexte(clFlux));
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

IEdDeserializer* CDeserializerObjetKX::pGetTexte() const
{
    CFichierTexte* pclTexte = m_clObjet->pGetFichier() ? m_clObjet->pGetFichier()->pGetTexte() : nullptr;
    return pclTexte ? &pclTexte->clGetLecteur() : nullptr;
}

CEltProjetFilePartieMemoire* CDeserializerObjetKX::pGetCache() const
{
    return pGetTexte() ? &m_clObjet->pGetFichier()->pGetTexte()->clGetCache() : nullptr;
}

bool CDeserializerObjetKX::bLitPartie(int nCle, int nPartie, int nPremiereCle, CKXBuffer& clBuffer)
{
    if (!pGetTexte()) return clGetMagasin().bLitPartie(nPartie, CEltProjetFilePartieMemoire::nPREMIERE, clBuffer);
    const IEdDeserializerPartie* pclPartie = pGetTexte()->pGetPartie(nCle);
    if (!pclPartie || !pclPartie->pGetRacine()) return false;
    const std::vector<BYTE>& tabOctets = pclPartie->pGetRacine()->pGetBloc(nPremiereCle, 0, true)->tabOctets;
    clBuffer.Remplace(tabOctets.data(), static_cast<DWORD>(tabOctets.size()));
    return true;
}

bool CDeserializerObjetKX::bLitEntete(CEnteteObjetKX& clEntete)
{
    return m_clObjet->pGetFichier() && m_clObjet->pGetFichier()->bLitEntete(clEntete);
}
