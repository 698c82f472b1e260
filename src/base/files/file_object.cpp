/*
 * Gives CXFile its stream, and holds the link to the runtime's trace service and some small
 * helpers for versions, texts and identifiers. A CXFile makes a disk stream at its first opening
 * unless one was attached, and keeps it over later openings until Libere. The trace functions
 * share s_pclTrace, which ChargeServiceTrace must set first; while it is null they do nothing.
 */
#include "base/files/file_object.h"

#include "base/errors/error_records.h"
#include "base/files/stream_copy.h"
#include "platform/language/interface/trace_service.h"
#include "platform/windows/kernel.h"

#include <atomic>
#include <clocale>
#include <ctime>

// ---- CXFile --------------------------------------------------------------------------------------------------

CXFile::~CXFile() { CXFile::Libere(); }

int CXFile::Ouvre(const char16_t* pszChemin, DWORD dwAcces, DWORD dwPartage, DWORD dwCreation, DWORD dwAttributs,
                  BOOL* pbCree)
{
    if (!m_clFlux) {
        m_clFlux = CTReference<IXStream>(pCreeFlux());
        if (!m_clFlux) return 0;
        m_bFluxCree = true;
    }
    return m_clFlux->nOuvre(pszChemin, dwAcces, dwPartage, dwCreation, dwAttributs, pbCree);
}

void CXFile::Ferme()
{
    if (m_clFlux) m_clFlux->Ferme();
}

void CXFile::Libere()
{
    m_clFlux = nullptr;
    m_bFluxCree = false;
}

void CXFile::AttacheFlux(IXStream* pclFlux)
{
    const CTReference<IXStream> clFlux(pclFlux); // pclFlux may be the present stream
    CXFile::Libere();
    m_clFlux = clFlux;
}

IXStream* CXFile::pCreeFlux() { return new CDiskFile; }

int CXFile::nCopieVers(CXFile& clCible, LONGLONG llTaille) { return nCopieOctets(*this, clCible, llTaille, 65536); }

// ---- Trace service -------------------------------------------------------------------------------------------

namespace {
// Null when the runtime or its function is absent.
IServiceTrace* s_pclTrace = nullptr;
}

void ChargeServiceTrace()
{
    constexpr int nPARAMETRE_TRACE = 1047;
    using PFNPARAMETRE = void* (*)(int, int);
    // Stays loaded, since the service lives in that library.
    const HMODULE hRuntime = LoadLibraryW(u"kx250vm.dll");
    const auto pfnParametre =
        reinterpret_cast<PFNPARAMETRE>(hRuntime ? GetProcAddress(hRuntime, "KS_SetParam") : nullptr);
    s_pclTrace = pfnParametre ? static_cast<IServiceTrace*>(pfnParametre(nPARAMETRE_TRACE, 0)) : nullptr;
    if (s_pclTrace) s_pclTrace->Enregistre(MODULE_KXFEN);
}

void LibereServiceTrace()
{
    if (s_pclTrace) s_pclTrace->Desenregistre(MODULE_KXFEN);
    s_pclTrace = nullptr;
}

CTraceVM::CTraceVM(const char16_t* pszTexte, const std::source_location& stLieu)
{
    if (s_pclTrace)
        s_pclTrace->DebutPortee(MODULE_KXFEN, stLieu.file_name(), static_cast<int>(stLieu.line()),
                                stLieu.function_name(), pszTexte);
}

void CTraceVM::Termine()
{
    // The flag lets a scope be ended early without the destructor reporting its end a second time.
    if (!m_bTermine && s_pclTrace) s_pclTrace->FinPortee(MODULE_KXFEN);
    m_bTermine = true;
}

// ---- System --------------------------------------------------------------------------------------------------

bool bVersionWindowsAuMoins(DWORD dwMineure)
{
    constexpr DWORD dwPLATEFORME_NT = 2;
    OSVERSIONINFOW st{};
    st.dwOSVersionInfoSize = sizeof st;
    if (!GetVersionExW(&st) || st.dwPlatformId != dwPLATEFORME_NT) return false;
    // With dwMineure 1, versions 6.1 and 10.0 pass and 6.0 doesn't; from 7 on the minor number no
    // longer counts.
    return st.dwMajorVersion >= 7 || (st.dwMajorVersion == 6 && st.dwMinorVersion >= dwMineure);
}

void FixeLocaleHeureC() { std::setlocale(LC_TIME, "C"); }

ULONGLONG nLitHexa(const char16_t* pszTexte, int* pnChiffres)
{
    ULONGLONG ullValeur = 0;
    const char16_t* psz = pszTexte;
    for (;; ++psz) {
        // The bit turns capitals into small letters and leaves digits as they are. It would also
        // turn characters 0x10 to 0x19 into digits, hence the second look at *psz. "1Fg" gives 31
        // and a count of 2; without digits both are 0. Beyond 16 digits the first ones are shifted
        // out.
        const char16_t c = *psz | 0x20;
        if (c >= u'0' && c <= u'9' && *psz >= u'0')
            ullValeur = ullValeur << 4 | (c - u'0');
        else if (c >= u'a' && c <= u'f')
            ullValeur = ullValeur << 4 | (c - u'a' + 10);
        else
            break;
    }
    *pnChiffres = static_cast<int>(psz - pszTexte);
    return ullValeur;
}

int nFormateBorneListe(char16_t* pszTexte, int n, const char16_t* pszFormat, CListeArguments clArguments)
{
    return vswprintf(pszTexte, static_cast<size_t>(n) + 1, pszFormat, clArguments);
}

int nLongueurTexteBornee(const char16_t* pszTexte, int nMaximum)
{
    // A negative maximum would become a huge one as an unsigned size.
    return nMaximum > 0 ? static_cast<int>(wcsnlen(pszTexte, nMaximum)) : 0;
}

namespace {
std::atomic<DWORD> s_dwBaseIdentifiants{0};
}

// Identifiers made before this call lack the top bit.
void FixeBaseIdentifiants() { s_dwBaseIdentifiants = 0x80000000; }

ULONGLONG nGenereIdentifiant()
{
    static std::atomic<WORD> s_wCompteur{0};
    // The seconds are cut to 28 bits, so adding the base can't carry: 0x6A1B2C3D becomes
    // 0x0A1B2C3D, or 0x8A1B2C3D with it.
    const DWORD dwHaut = (static_cast<DWORD>(std::time(nullptr)) & 0x0FFFFFFF) + s_dwBaseIdentifiants;
    // Within one second the counter tells identifiers apart, for up to 65,536 of them. It is
    // widened before the shift, which would otherwise overflow a signed int.
    const DWORD dwBas = static_cast<DWORD>(++s_wCompteur) << 16 | LOWORD(GetTickCount());
    return static_cast<ULONGLONG>(dwHaut) << 32 | dwBas;
}
