#include "base/files/binary_file_header.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <cstring>
#include <iterator>

namespace {
constexpr UINT nMSG_ECRITURE = 28009, nMSG_TAILLE = 28011, nMSG_TYPE = 28259, nMSG_FORMAT = 28555;
constexpr BYTE nREMPLISSAGE = 0xCD; // what a file too short to fill the header leaves in it

template <class T>
void Place(BYTE*& pOctets, T nValeur)
{
    std::memcpy(pOctets, &nValeur, sizeof nValeur);
    pOctets += sizeof nValeur;
}

template <class T>
void Prend(const BYTE*& pOctets, T& nValeur)
{
    std::memcpy(&nValeur, pOctets, sizeof nValeur);
    pOctets += sizeof nValeur;
}

void DebuteErreur(CXError& clErreur)
{
    clErreur.nFixeErreur(ERREUR_AUCUNE);
    clErreur.FixeInfosModule(gstErrorDef, true);
    clErreur.nFixeErreur(ERREUR_FATALE);
    clErreur.FixeCodeSysteme(0);
}
} // namespace

void stENTETEBINAIRE::Ecrit(BYTE* p) const
{
    Place(p, dwSignature);
    Place(p, dwTailleEntete);
    Place(p, dwType);
    Place(p, wReserve);
    Place(p, nGeneration);
    Place(p, nProduit);
    Place(p, wVersionContenu);
    Place(p, wLangue);
}

void stENTETEBINAIRE::Lit(const BYTE* p)
{
    Prend(p, dwSignature);
    Prend(p, dwTailleEntete);
    Prend(p, dwType);
    Prend(p, wReserve);
    Prend(p, nGeneration);
    Prend(p, nProduit);
    Prend(p, wVersionContenu);
    Prend(p, wLangue);
}

int CKXFileBinary::nOuvre(const char16_t* pszChemin, WORD wVersionContenu, DWORD dwAcces, DWORD dwPartage,
                          DWORD dwCreation, DWORD dwAttributs)
{
    BOOL bCree = FALSE;
    if (!Ouvre(pszChemin, dwAcces, dwPartage, dwCreation, dwAttributs, &bCree)) return 0;
    const bool bNouveau =
        dwCreation == CREATE_ALWAYS || (dwCreation == OPEN_ALWAYS && (bCree || GetLastError() != ERROR_ALREADY_EXISTS));
    ULONGLONG ullPosition = 0;
    if (bNouveau) m_stEntete.wVersionContenu = wVersionContenu;
    if (bNouveau ? bEcritEntete(ullPosition) : bLitEntete(ullPosition)) return 1;
    Ferme();
    return 0;
}

// ---- Reading -------------------------------------------------------------------------------------------------

bool CKXFileBinary::bLitEntete(ULONGLONG& ullPosition)
{
    BYTE tabOctets[stENTETEBINAIRE::dwTAILLE];
    std::memset(tabOctets, nREMPLISSAGE, sizeof tabOctets);
    DWORD dwLus = 0;
    if (!nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT)) return false;
    if (!nLit(tabOctets, sizeof tabOctets, &dwLus)) return false;

    stENTETEBINAIRE stLu;
    stLu.Lit(tabOctets);
    if (stLu.dwSignature != stENTETEBINAIRE::dwSIGNATURE) {
        CXError& clErreur = *pGetErreur();
        ErreurFormat(dwLus, clErreur);
        clErreur.AjouteDebug(u"##(CKXFile)-Signature geree=<%u>, signature lue=<%u>##", stENTETEBINAIRE::dwSIGNATURE,
                             stLu.dwSignature);
        clErreur.nFixeInfo(EIT_SRCFILE, sGetNom());
        return false;
    }
    if (dwLus < stENTETEBINAIRE::dwTAILLE) return bErreurTaille(dwLus);
    CopieEntete(stLu);
    if (!bVerifieType(stLu.dwType)) return false;
    if (stLu.dwTailleEntete < stENTETEBINAIRE::dwTAILLE) return bErreurTaille(stLu.dwTailleEntete);
    ullPosition += stLu.dwTailleEntete; // a newer writer may have lengthened it
    return true;
}

// All but the type, which has its own rules.
void CKXFileBinary::CopieEntete(const stENTETEBINAIRE& stEntete)
{
    const DWORD dwType = m_stEntete.dwType;
    m_stEntete = stEntete;
    m_stEntete.dwType = dwType;
}

bool CKXFileBinary::bVerifieType(DWORD dwTypeLu)
{
    static constexpr DWORD s_tabFenetres[] = {2, 8, 18, 20, 258, 259, 260, 261};
    const DWORD dwType = m_stEntete.dwType;
    const bool bFenetre =
        dwType == dwTYPE_TOUTE_FENETRE &&
        std::find(std::begin(s_tabFenetres), std::end(s_tabFenetres), dwTypeLu) != std::end(s_tabFenetres);
    if (dwType == 0 || bFenetre) {
        m_stEntete.dwType = dwTypeLu;
        return true;
    }
    if (bTypeAccepte(dwTypeLu)) {
        if (bAdopteTypeLu()) m_stEntete.dwType = dwTypeLu;
        return true;
    }
    CXError& clErreur = *pGetErreur();
    ErreurType(clErreur);
    clErreur.AjouteDebug(u"##(CKXFile)-Type demande=<%u>, type lu=<%u>##", dwType, dwTypeLu);
    clErreur.nFixeInfo(EIT_SRCFILE, sGetNom());
    return false;
}

bool CKXFileBinary::bErreurTaille(DWORD dwTaille)
{
    CXError& clErreur = *pGetErreur();
    DebuteErreur(clErreur);
    clErreur.AjouteDebug(u"##(CKXFile)-Taille entete attendue=<%u>, Taille entete lue=<%u>##",
                         stENTETEBINAIRE::dwTAILLE, dwTaille);
    clErreur.InsereMessageRes(gstErrorDef, nMSG_TAILLE, sGetNom());
    clErreur.nFixeInfo(EIT_SRCFILE, sGetNom());
    return false;
}

void CKXFileBinary::ErreurFormat(DWORD, CXError& clErreur)
{
    DebuteErreur(clErreur);
    clErreur.InsereMessageRes(gstErrorDef, nMSG_FORMAT, u"25.0", sGetNom());
}

void CKXFileBinary::ErreurType(CXError& clErreur)
{
    DebuteErreur(clErreur);
    clErreur.InsereMessageRes(gstErrorDef, nMSG_TYPE, sGetNom());
}

// ---- Writing -------------------------------------------------------------------------------------------------

bool CKXFileBinary::bEcritEntete(ULONGLONG& ullPosition)
{
    stENTETEBINAIRE stEntete;
    return bEcritEnteteBinaire(ullPosition, stEntete);
}

bool CKXFileBinary::bEcritEnteteBinaire(ULONGLONG& ullPosition, stENTETEBINAIRE& stEntete)
{
    const WORD wVersionContenu = m_stEntete.wVersionContenu;
    const DWORD dwType = nGetType();
    m_stEntete = {};
    m_stEntete.dwType = dwType == dwTYPE_TOUTE_FENETRE ? dwTYPE_FENETRE : dwType;
    m_stEntete.nProduit = CodeProduitHote;
    m_stEntete.wVersionContenu = wVersionContenu;
    m_stEntete.wLangue = GetUserDefaultLangID();
    stEntete = m_stEntete;

    BYTE tabOctets[stENTETEBINAIRE::dwTAILLE];
    stEntete.Ecrit(tabOctets);
    DWORD dwEcrits = 0;
    if (!nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT)) return false;
    if (!nEcrit(tabOctets, sizeof tabOctets, &dwEcrits)) return false;
    if (dwEcrits < sizeof tabOctets) {
        CXError& clErreur = *pGetErreur();
        DebuteErreur(clErreur);
        clErreur.AjouteDebug(u"##(IXStream)-A ecrire=<%u>, ecrit=<%u>##", stENTETEBINAIRE::dwTAILLE, dwEcrits);
        clErreur.InsereMessageRes(gstErrorDef, nMSG_ECRITURE, sGetNom());
        clErreur.nFixeInfo(EIT_SRCFILE, sGetNom());
        return false;
    }
    ullPosition += stENTETEBINAIRE::dwTAILLE;
    return true;
}

// ---- Looking at a file ---------------------------------------------------------------------------------------

int nLitEnteteFichier(stENTETEBINAIRE& stEntete, IXStream& clFlux, const char16_t* pszChemin)
{
    constexpr DWORD dwTYPE_TEXTE = 0x70002, dwTYPE_AUTRE_TEXTE = 0x70006;
    if (pszChemin && !clFlux.bEstOuvert() &&
        !clFlux.nOuvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                       FILE_FLAG_RANDOM_ACCESS))
        return 0;
    BYTE tabOctets[stENTETEBINAIRE::dwTAILLE];
    std::memset(tabOctets, nREMPLISSAGE, sizeof tabOctets);
    const int bLu = clFlux.nLitA(0, tabOctets, sizeof tabOctets);
    stEntete.Lit(tabOctets);
    if (!bLu || stEntete.dwSignature != stENTETEBINAIRE::dwSIGNATURE) return 1;
    const char16_t* pszExtension = pGetExtension(clFlux.sGetNom());
    if (stEntete.dwType == dwTYPE_TEXTE && *pszExtension && _wcsicmp(pszExtension, u".ftx") != 0)
        stEntete.dwType = dwTYPE_AUTRE_TEXTE;
    return 2;
}
