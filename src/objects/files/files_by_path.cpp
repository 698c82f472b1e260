#include "objects/files/files_by_path.h"

#include "autres/commun_editeur/documents/element_rename_record.h"
#include "base/buffers/growable_buffer.h"
#include "base/files/file_system_operations.h"
#include "base/files/file_type.h"
#include "base/text/interface_language.h"
#include "objects/files/text_file.h"
#include "objects/files/window_project_file.h"
#include "platform/windows/file.h"

#include <cstring>

namespace {
constexpr DWORD dwPARTAGE = FILE_SHARE_READ | FILE_SHARE_WRITE;

// Answers of nLitEnteteFichier.
constexpr int ENTETE_PAS_OUVERT = 0, ENTETE_LU = 2;

bool bEstTypeElement(DWORD dwType)
{
    constexpr DWORD dwDERNIER = 0x10007, dwFEUILLE = 0xB0005, dwAUTRE = 0x40000004;
    return (dwType >= 1 && dwType <= dwDERNIER) || dwType == dwFEUILLE || dwType == dwAUTRE;
}

bool bOuvrePourLire(CEltProjetFile& clFichier, const char16_t* pszChemin)
{
    return clFichier.nOuvre(pszChemin, 0, GENERIC_READ, dwPARTAGE, OPEN_EXISTING, FILE_FLAG_RANDOM_ACCESS) != 0;
}

// Null for a file of the other form, or of none.
std::unique_ptr<CFichierTexte> pLitTexte(IXStream& clFlux)
{
    auto pclTexte = std::make_unique<CFichierTexte>();
    _CXErrorModule355 clErreur;
    return !bEstFormeBinaire(clFlux) && pclTexte->bLit(clFlux, clErreur) ? std::move(pclTexte) : nullptr;
}

bool bLitRenommage(CFichierTexte& clTexte, int nPartie, stInfoRenommage& stInfo)
{
    CKXBuffer clRenommage;
    clTexte.clGetParties().bLitPartie(nPartie, 0, clRenommage);
    return stInfo.bLit(clRenommage);
}

// An empty part stands for no record.
bool bLitRenommage(CEltProjetFile& clFichier, int nPartie, stInfoRenommage& stInfo)
{
    CKXBuffer clRenommage;
    return clFichier.bLitPartie(nPartie, clRenommage) && stInfo.bLit(clRenommage);
}
} // namespace

// ---- Element files -------------------------------------------------------------------------------------------

int nLitEnteteFichierObjet(const char16_t* pszChemin, CEnteteObjetKX& clEntete, stInfoRenommage* pstRenommage)
{
    const auto clFlux = clCreeCompte<CDiskFile>();
    stENTETEBINAIRE stEntete;
    if (nLitEnteteFichier(stEntete, *clFlux, pszChemin) == ENTETE_PAS_OUVERT) return -1;
    if (const auto pclTexte = pLitTexte(*clFlux)) {
        clEntete = pclTexte->clGetEntete();
        if (pstRenommage && !bLitRenommage(*pclTexte, PARTIE_RENOMMAGE, *pstRenommage)) return 0;
        return static_cast<int>(nNormaliseTypeFenetre(static_cast<DWORD>(std::max(pclTexte->nGetType(), 0))));
    }
    CEltProjetFileEditeur clFichier(0);
    CKXBuffer clBuffer;
    if (!bOuvrePourLire(clFichier, pszChemin)) return 0;
    if (!clFichier.bLitPartie(PARTIE_ENTETE, clBuffer) || !clEntete.bLit(clBuffer)) return 0;
    if (pstRenommage && !bLitRenommage(clFichier, PARTIE_RENOMMAGE, *pstRenommage)) return 0;
    return static_cast<int>(nNormaliseTypeFenetre(stEntete.dwType));
}

bool bLitFichierElement(const char16_t* pszChemin, CSimpleBuffer& clContenu)
{
    CDiskFile clFichier;
    stENTETEBINAIRE stEntete;
    CCheminLong clComplet;
    int nLu = nLitEnteteFichier(stEntete, clFichier, pszChemin);
    if (nLu == ENTETE_PAS_OUVERT) {
        clComplet.FixeCheminComplet(pszChemin);
        nLu = nLitEnteteFichier(stEntete, clFichier, clComplet);
    }
    const bool bElement =
        nLu == ENTETE_LU ? bEstTypeElement(stEntete.dwType) : nLu != ENTETE_PAS_OUVERT && pLitTexte(clFichier);
    const LONGLONG llTaille = bElement ? clFichier.nGetTaille() : 0;
    if (llTaille <= 0 || llTaille > INT32_MAX) return false;
    CSimpleBuffer clLu(static_cast<DWORD>(llTaille));
    if (!clFichier.nLitA(0, clLu.pGetDonnees(), clLu.nGetTaille())) return false;
    clContenu = clLu;
    return true;
}

CTReference<CKXBuffer> pChargeFichierObjet(const char16_t* pszChemin)
{
    CSimpleBuffer clContenu;
    if (!bLitFichierElement(pszChemin, clContenu)) return nullptr;
    auto clBuffer = clCreeCompte<CKXBuffer>();
    clBuffer->Remplace(clContenu.pGetDonnees(), clContenu.nGetTaille());
    return clBuffer;
}

LONGLONG nTamponFichierObjet(const char16_t* pszChemin)
{
    CDiskFile clFichier;
    stENTETEBINAIRE stEntete;
    DWORD dwCompteur = 0;
    const int nLu = nLitEnteteFichier(stEntete, clFichier, pszChemin);
    if (nLu != ENTETE_LU)
        return nLu == ENTETE_PAS_OUVERT || bEstFormeBinaire(clFichier) ? -1 : LONGLONG{nEmpreinteTexte(clFichier)};
    return clFichier.nLitA(stEntete.dwTailleEntete, &dwCompteur, sizeof dwCompteur) ? LONGLONG{dwCompteur} : -1;
}

bool bFixeOctetEtatEntete(CEltProjetFile& clFichier, BYTE nGenre)
{
    if (clFichier.nGetTaillePartie(PARTIE_ENTETE) <= CEnteteObjetKX::dwPOSITION_GENRE) return false;
    const ULONGLONG ullPosition = clFichier.nGetPositionPartie(PARTIE_ENTETE) + CEnteteObjetKX::dwPOSITION_GENRE;
    return clFichier.nEcritA(ullPosition, &nGenre, sizeof nGenre) != 0;
}

void RetireVersionProvisoire(const char16_t* pszChemin)
{
    CEnteteObjetKX clEntete;
    CEltProjetFileEditeur clFichier(0);
    if (nLitEnteteFichierObjet(pszChemin, clEntete, nullptr) > 0 &&
        clEntete.m_stVersion.nGenre == SAUVEGARDE_AUTOMATIQUE &&
        clFichier.nOuvre(pszChemin, 0, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, OPEN_EXISTING, 0))
        clFichier.bSupprimeVersion(0);
}

bool bLitInfoExtractionFichier(const char16_t* pszChemin, stInfoRenommage& stInfo, CXError& clErreur, IProjetHote*)
{
    CDiskFile clFlux;
    if (clFlux.nOuvre(pszChemin, GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0))
        if (const auto pclTexte = pLitTexte(clFlux)) return bLitRenommage(*pclTexte, PARTIE_EXTRACTION, stInfo);
    CEltProjetFileEditeur clFichier(0);
    if (bOuvrePourLire(clFichier, pszChemin) && bLitRenommage(clFichier, PARTIE_EXTRACTION, stInfo)) return true;
    clErreur = *clFichier.pGetErreur();
    return false;
}

CXYString sGetRepertoireSauvegardeProjet()
{
    constexpr int FRANCAIS = 12;
    return nGetLangueInterface() == FRANCAIS ? u"Sauvegarde" : u"Backup";
}

// ---- Picture -------------------------------------------------------------------------------------------------

CTReference<CKXBuffer> pLitApercuFichier(const char16_t* pszChemin)
{
    CEltProjetFileEditeur clFichier(0);
    auto clImage = clCreeCompte<CKXBuffer>();
    const bool bLu = (bOuvrePourLire(clFichier, pszChemin) || bOuvrePourLire(clFichier, sCheminCache(pszChemin))) &&
                     clFichier.nChercheEntree(pszENTREE_APERCU) >= 0 &&
                     clFichier.bLitEntreeParNom(pszENTREE_APERCU, *clImage);
    return bLu ? clImage : nullptr;
}

bool bEcritApercu(CEltProjetFile& clFichier, CKXBuffer& clImage)
{
    clFichier.FixeNbEntrees(1);
    return clFichier.bEcritEntree(0, clImage, pszENTREE_APERCU);
}

// The header of a BMP file, then the bitmap as it is.
bool bEcritBMP(CKXBuffer& clImage, const void* pBitmap, SIZE_T nTaille)
{
    constexpr DWORD dwENTETE_FICHIER = 14, dwMASQUES = 12, dwCOULEUR = 4;
    BITMAPINFOHEADER st;
    if (!pBitmap || nTaille < sizeof st || nTaille > INT32_MAX) return false;
    std::memcpy(&st, pBitmap, sizeof st);
    const DWORD nCouleurs = st.biClrUsed ? st.biClrUsed : st.biBitCount <= 8 ? 1u << st.biBitCount : 0;
    const ULONGLONG ullDebut = ULONGLONG{dwENTETE_FICHIER} + st.biSize + ULONGLONG{dwCOULEUR} * nCouleurs +
                               (st.biCompression == BI_BITFIELDS && st.biSize == sizeof st ? dwMASQUES : 0);
    if (ullDebut > dwENTETE_FICHIER + nTaille) return false;
    const auto dwTaille = static_cast<DWORD>(nTaille);
    clImage.Ecrit("BM", 2).EcritEntier(dwENTETE_FICHIER + dwTaille).EcritEntier(0u);
    clImage.EcritEntier(static_cast<DWORD>(ullDebut)).Ecrit(pBitmap, dwTaille);
    return true;
}

// ---- Who writes ----------------------------------------------------------------------------------------------

namespace {
// A lock lies beside the file, with a "$" before its name: 14 digits, the process, then two texts.
CCheminLong clCheminVerrou(const char16_t* pszChemin)
{
    CCheminLong clChemin(pszChemin);
    clChemin.ChangeNomFichier((std::u16string(u"$") + pGetNomFichier(pszChemin)).c_str());
    return clChemin;
}

CXYString sGetNomSysteme(BOOL (*pfnNom)(LPWSTR, DWORD*))
{
    char16_t szNom[257] = {};
    DWORD dwTaille = 257;
    return pfnNom(szNom, &dwTaille) ? szNom : u"";
}
} // namespace

void CVerrouFichierObjet::Pose(const char16_t* pszChemin)
{
    Leve();
    const CCheminLong clChemin = clCheminVerrou(pszChemin);
    bSupprimeFichierForce(clChemin, nullptr); // refused while somebody holds it
    if (!m_clFichier.Ouvre(clChemin, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, CREATE_ALWAYS,
                           FILE_FLAG_DELETE_ON_CLOSE | FILE_FLAG_OPEN_REPARSE_POINT))
        return; // who reads the element is only told less
    SYSTEMTIME st;
    GetSystemTime(&st);
    char szEmpreinte[stDETENTEUR::nTAILLE_EMPREINTE + 1];
    std::snprintf(szEmpreinte, sizeof szEmpreinte, "%04u%02u%02u%02u%02u%02u", st.wYear % 10000u, st.wMonth % 100u,
                  st.wDay % 100u, st.wHour % 100u, st.wMinute % 100u, st.wSecond % 100u);
    CKXBuffer clVerrou;
    clVerrou.Ecrit(szEmpreinte, stDETENTEUR::nTAILLE_EMPREINTE).EcritEntier(GetCurrentProcessId());
    clVerrou.EcritXYString(sGetNomSysteme(GetUserNameW)).EcritXYString(sGetNomSysteme(GetComputerNameW));
    clVerrou.bEcritDansFlux(m_clFichier);
}

void CVerrouFichierObjet::Leve() { m_clFichier.Ferme(); }

bool bVerifieVerrouFichier(const char16_t* pszChemin, stDETENTEUR& stDetenteur, bool bVerrouilleAvant)
try {
    const CCheminLong clChemin = clCheminVerrou(pszChemin);
    if (!bFichierExiste(clChemin)) return false;
    // A file that nobody holds was left by a program that ended badly. This removes it.
    CDiskFile clVerrou;
    if (clVerrou.nOuvre(clChemin, GENERIC_WRITE, FILE_SHARE_READ, OPEN_EXISTING,
                        FILE_FLAG_DELETE_ON_CLOSE | FILE_FLAG_OPEN_REPARSE_POINT))
        return false;

    constexpr DWORD dwMAXIMUM = 65536;
    CKXBuffer clContenu;
    if (!clVerrou.nOuvre(clChemin, GENERIC_READ, dwPARTAGE, OPEN_EXISTING, 0) || clVerrou.nGetTaille() > dwMAXIMUM ||
        !clContenu.bLitDepuisFlux(clVerrou, static_cast<DWORD>(clVerrou.nGetTaille())))
        return false;
    stDETENTEUR st;
    clContenu.VerifieLecture(stDETENTEUR::nTAILLE_EMPREINTE);
    clContenu.nLit(st.tabEmpreinte, stDETENTEUR::nTAILLE_EMPREINTE);
    if (bVerrouilleAvant && std::memcmp(st.tabEmpreinte, stDetenteur.tabEmpreinte, sizeof st.tabEmpreinte) == 0)
        return true;
    const auto dwProcessus = clContenu.LitEntier<DWORD>();
    if (!clContenu.bLitXYString(st.sUtilisateur) || !clContenu.bLitXYString(st.sPoste)) return false;
    if (dwProcessus == GetCurrentProcessId() && st.sPoste == sGetNomSysteme(GetComputerNameW)) return false; // ours
    stDetenteur = st;
    return true;
} catch (const CErreurLectureBuffer&) {
    return false;
}
