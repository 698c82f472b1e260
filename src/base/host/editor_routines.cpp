#include "base/host/editor_routines.h"

#include "base/text/simple_heap_text.h"
#include "base/text/text_helpers.h"
#include "base/values/variant_value.h"
#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <ctime>
#include <locale.h>
#include <string>

// ---- Language of the interface -------------------------------------------------------------------------------------

namespace {
constexpr unsigned ID_CODE_LANGUE = 7195;
constexpr int LANGUE_FRANCAIS = 12;

// Two digits of the text that tells the language; the default when it has none there.
int nChampCodeLangue(int nPosition, int nBase, int nDefaut)
{
    CTString sCode;
    sCode.bChargeRessource(ID_CODE_LANGUE);
    if (sCode.nLongueur() < nPosition + 2) return nDefaut;
    const char16_t szChamp[] = {sCode.pszGetChaine()[nPosition], sCode.pszGetChaine()[nPosition + 1], 0};
    return static_cast<int>(wcstol(szChamp, nullptr, nBase));
}
} // namespace

int nGetLangueInterface() { return nChampCodeLangue(0, 16, LANGUE_FRANCAIS); }
int nExtraitNombreChaineRessource() { return nChampCodeLangue(2, 10, 0); }
int nExtraitNombreHexaChaineRessource() { return nChampCodeLangue(6, 16, 1); }

// ---- Names and texts -----------------------------------------------------------------------------------------------

const char16_t* pszSautePrefixeVersion(const char16_t* pszNom, int* pnVersion)
{
    constexpr int VERSION_MIN = 8, VERSION_SANS = 13; // there was never a version 13
    if (pnVersion) *pnVersion = 0;
    const char16_t* psz = pszNom;
    long long nNombre = 0;
    for (; *psz >= u'0' && *psz <= u'9'; ++psz) nNombre = std::min(nNombre * 10 + (*psz - u'0'), 1'000'000'000LL);
    const int nVersion = static_cast<int>(nNombre / 10);
    if (*psz != u' ' || !psz[1] || nVersion < VERSION_MIN || nVersion == VERSION_SANS) return pszNom;
    if (pnVersion) *pnVersion = nVersion;
    return psz + 1;
}

namespace {
CXYString sReplie(const CXYString& sTexte)
{
    CXYString sReplie;
    const int nLongueur = sTexte.nGetLongueur();
    if (nLongueur == 0) return sReplie;
    const int nPlace = 2 * nLongueur + 1; // room for ligatures that come apart
    sReplie.nReserve(nPlace);
    const int nEcrits =
        nMappeChaineLocale(COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, sReplie.pGetTampon(), nPlace, sTexte, nLongueur);
    if (nEcrits <= 0) return sTexte;
    sReplie.FixeLongueur(nEcrits);
    return sReplie;
}
} // namespace

void CFiltreMotsCles::FixeMotif(const CXYString& sMotif)
{
    CXYString sMots(sMotif);
    sMots.Remplace(u"*", u" ");
    sMots = sReplie(sMots);
    m_tabMots.clear();
    CXYString sMot;
    for (int i = 0; sMots.bChamp(i, u" ", sMot); ++i)
        if (!sMot.bEstVide()) m_tabMots.push_back(sMot);
}

void CFiltreMotsCles::Propose(const CXYString& sTexte)
{
    if (m_tabRestants.empty()) return;
    const CXYString s = sReplie(sTexte);
    std::erase_if(m_tabRestants, [&](const CXYString& sMot) { return s.nCherche(sMot) >= 0; });
}

CXYString sFormatePointeur(const void* p) { return sChaineFormatee(u"%p", p); }

CXYString sFormateDateLocale(long long nHeure, const char16_t* pszMotif)
{
    const time_t t = nHeure;
    tm stHeure;
    if (!pszMotif || !localtime_r(&t, &stHeure)) return {};

    // Its own locale object: the program's, which numbers are read with, stays as it is.
    locale_t hLocale = newlocale(LC_ALL_MASK, "", nullptr);
    if (!hLocale) hLocale = newlocale(LC_ALL_MASK, "C", nullptr);
    char szDate[512];
    CXYStringA sMotif;
    sMotif.nAffecteUTF8(pszMotif);
    const std::size_t nLongueur = strftime_l(szDate, sizeof szDate, sMotif, &stHeure, hLocale);
    freelocale(hLocale);
    return sXYStringDepuisUTF8Longueur(szDate, static_cast<int>(nLongueur));
}

void ConvertitTexte8BitsEnUnicode(CAny& clValeur, unsigned nCodePage)
{
    const int nType = clValeur.nGetType();
    const char* pszTexte = nullptr;
    if (nType != TYPEANY_PSTRA && nType != TYPEANY_DSTRA) return;
    if (clValeur.Interne().nGetChaineA(&pszTexte) >= ANY_ERREUR || !pszTexte) return;
    clValeur.AffecteChaine(sXYStringDepuisMultiOctet(pszTexte, static_cast<int>(nCodePage)));
}

// ---- Messages ------------------------------------------------------------------------------------------------------

bool PompeMessages()
{
    MSG stMsg;
    while (::PeekMessageW(&stMsg, nullptr, 0, 0, PM_NOREMOVE)) {
        if (AfxGetThread()->PumpMessage()) continue;
        ::PostQuitMessage(static_cast<int>(stMsg.wParam));
        return false;
    }
    return true;
}

// ---- Programs ------------------------------------------------------------------------------------------------------

int nLanceProcessus(const char16_t* pszCommande)
{
    constexpr int LANCE = 33, PAS_UN_PROGRAMME = 11;
    constexpr DWORD ATTENTE_MAX = 30'000;
    std::u16string sCommande(pszCommande);
    STARTUPINFOW stDemarrage;
    stDemarrage.cb = sizeof stDemarrage;
    stDemarrage.dwFlags = STARTF_USESHOWWINDOW;
    stDemarrage.wShowWindow = SW_SHOW;
    PROCESS_INFORMATION stProcessus;
    if (::CreateProcessW(nullptr, sCommande.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr, &stDemarrage,
                         &stProcessus))
    {
        ::WaitForInputIdle(stProcessus.hProcess, ATTENTE_MAX);
        ::CloseHandle(stProcessus.hThread);
        ::CloseHandle(stProcessus.hProcess);
        return LANCE;
    }
    switch (const DWORD dwErreur = ::GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND:
        return static_cast<int>(dwErreur);
    case ERROR_BAD_EXE_FORMAT:
        return PAS_UN_PROGRAMME;
    default:
        return 0;
    }
}
