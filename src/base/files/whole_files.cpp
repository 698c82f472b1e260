#include "base/files/whole_files.h"

#include "base/errors/error_records.h"
#include "base/files/paths.h"
#include "base/files/replacement_file.h"
#include "base/files/streams.h"
#include "base/host/host_services.h"
#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "platform/mfc/cstring.h"

bool bLitFichierDansBuffer(CXYBuffer& clContenu, const char16_t* pszChemin, CXError* pclErreur)
{
    CDiskFile clFichier;
    CXYBuffer clLu;
    bool bLu = clFichier.nOuvre(pszChemin, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, OPEN_EXISTING,
                                FILE_FLAG_RANDOM_ACCESS);
    const LONGLONG llTaille = bLu ? clFichier.nGetTaille() : -1;
    bLu = llTaille >= 0 && llTaille <= INT32_MAX;
    if (bLu && llTaille > 0) {
        clLu.nFixeTailleBuffer(static_cast<int>(llTaille));
        bLu = clFichier.nLit(clLu.pGetTampon(), static_cast<DWORD>(llTaille));
    }
    if (!bLu && pclErreur) pclErreur->Copie(*clFichier.pGetErreur());
    if (bLu) clContenu = clLu;
    return bLu;
}

bool bEcritFichierEntier(const char16_t* pszChemin, std::string_view sContenu, CXError* pclErreur)
{
    CFichierRemplacant clFichier;
    const bool bEcrit = clFichier.bCree(pszChemin) &&
                        clFichier.pGetFlux()->nEcrit(sContenu.data(), static_cast<DWORD>(sContenu.size()));
    if (bEcrit) return clFichier.bTermine(pclErreur) != 0;
    if (pclErreur) pclErreur->Copie(*clFichier.pGetFlux()->pGetErreur());
    return false;
}

bool bEcritFichierEntier(const char16_t* pszChemin, const void* pOctets, std::size_t nTaille, CXError* pclErreur)
{
    return bEcritFichierEntier(pszChemin, std::string_view(static_cast<const char*>(pOctets), nTaille), pclErreur);
}

void SignaleFichierNonEcrit(const char16_t* pszChemin)
{
    constexpr UINT TEXTE_NON_ECRIT = 28008;
    _CXErrorModule355 clErreur;
    clErreur.nFixeErreur(ERREUR_NON_FATALE);
    clErreur.InsereMessageRes(gstErrorDef, TEXTE_NON_ECRIT, pszChemin);
    if (IApplicationHote* pclHote = pGetApplicationHote()) pclHote->AfficheErreur(clErreur);
}

bool bCheminRelatif(const char16_t* pszChemin)
{
    const std::u16string_view sv(pszChemin);
    if (sv.empty()) return true;
    return sv.front() != u'\\' && sv.front() != u'/' && sv.back() != u':' && !bCommenceParLecteur(pszChemin);
}

namespace {
template <class T>
bool bRend(T& sChemin, const char16_t* pszActuel, const char16_t* pszRepertoire)
{
    char16_t szRelatif[MAX_PATH + 1];
    if (!bCheminRelatif(szRelatif, pszActuel, pszRepertoire, true)) return false;
    sChemin = szRelatif;
    return true;
}
} // namespace

bool bRendCheminRelatif(CTString& sChemin, const char16_t* pszRepertoire)
{
    return bRend(sChemin, sChemin.pszGetChaine(), pszRepertoire);
}

bool bRendCheminRelatif(CString& sChemin, const char16_t* pszRepertoire)
{
    return bRend(sChemin, sChemin.GetString(), pszRepertoire);
}
