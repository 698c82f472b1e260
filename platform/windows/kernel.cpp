/*
 * Implements system calls on top of the standard library and the C time functions: last error,
 * version, tick count, dates, time zone and memory blocks. Tick count and current date both go
 * through CHorloge, which either follows the real clock or stands still until it is moved forward.
 * Dates are handled as milliseconds since 1970 in universal time and converted at the edges.
 * Memory blocks live in one table under a mutex, where each has a count of owners.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"
#include "platform/windows/shared_blocks.h"

#include <atomic>
#include <chrono>
#include <cstring>
#include <ctime>
#include <unordered_map>

// ---- Last error, error mode, version --------------------------------------------------------------------------------

namespace {
// One per thread, so a failure in one thread doesn't overwrite what another is about to read.
thread_local DWORD t_nErreur = 0;
std::atomic<UINT> s_nModeErreur{0};
} // namespace

void SetLastError(DWORD nErreur) { t_nErreur = nErreur; }
DWORD GetLastError() { return t_nErreur; }
UINT SetErrorMode(UINT nMode) { return s_nModeErreur.exchange(nMode); }

BOOL GetVersionExW(OSVERSIONINFOW* pstVersion)
{
    // The caller must fill in the size beforehand; it is kept while the other fields are replaced.
    if (!pstVersion || pstVersion->dwOSVersionInfoSize < sizeof(OSVERSIONINFOW))
        return SetLastError(ERROR_INSUFFICIENT_BUFFER), FALSE;
    *pstVersion = {pstVersion->dwOSVersionInfoSize, 6, 1, 7601, 2, {}};
    return TRUE;
}

// ---- Clock ----------------------------------------------------------------------------------------------------------

namespace {
using namespace std::chrono;

QWORD nReel()
{
    // The start is set at the first call, which therefore gives about 10,000. A steady clock isn't
    // moved when the system's date is changed.
    static const auto s_tDebut = steady_clock::now() - seconds(10); // no tick count is 0
    return static_cast<QWORD>(duration_cast<milliseconds>(steady_clock::now() - s_tDebut).count());
}

std::int64_t nDateReelle() { return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count(); }

struct stHORLOGE
{
    std::atomic<DWORD> nConducteur{0};       // thread that made the clock stand still; 0: it runs
    std::atomic<QWORD> nInstant{0};          // while it stands
    std::atomic<QWORD> nDecalage{0};         // while it runs: ahead of the real one
    std::atomic<std::int64_t> nDateMoins{0}; // universal time less clock, while it stands
} s_stHorloge;
} // namespace

CHorloge& CHorloge::clGet()
{
    static CHorloge s_cl;
    return s_cl;
}

bool CHorloge::bManuelle() const { return s_stHorloge.nConducteur != 0; }
bool CHorloge::bConduite() const { return s_stHorloge.nConducteur == GetCurrentThreadId(); }

QWORD CHorloge::nMaintenant() const
{
    return bManuelle() ? s_stHorloge.nInstant.load() : nReel() + s_stHorloge.nDecalage;
}

// The instant and the date are stored before the thread number, which is what tells other threads
// that the clock stands. Called again, it keeps the instant but makes the caller the driver and
// takes the date from the real clock anew, undoing FixeDate.
void CHorloge::Manuelle()
{
    const QWORD n = nMaintenant();
    s_stHorloge.nInstant = n;
    s_stHorloge.nDateMoins = nDateReelle() - static_cast<std::int64_t>(n);
    s_stHorloge.nConducteur = GetCurrentThreadId();
}

void CHorloge::Reelle()
{
    if (!bManuelle()) return;
    const QWORD n = s_stHorloge.nInstant, nVrai = nReel();
    // Keeps the count from going back. Standing at 50,000 with the real one at 42,000, the clock
    // runs on 8,000 ahead; with the real one at 60,000 it jumps there and the lead is 0.
    s_stHorloge.nDecalage = n > nVrai ? n - nVrai : 0;
    s_stHorloge.nConducteur = 0;
}

void CHorloge::Avance(QWORD nMillisecondes) { AvanceJusqua(nMaintenant() + nMillisecondes); }

// Does nothing while the clock runs, and an instant already passed is ignored: time goes forward
// only.
void CHorloge::AvanceJusqua(QWORD nInstant)
{
    if (!bManuelle()) return;
    const CChangementEtat clChangement; // waits of other threads look at their limits again
    if (nInstant > s_stHorloge.nInstant) s_stHorloge.nInstant = nInstant;
}

// Cut to 32 bits, so it starts again from 0 after about 49.7 days; unsigned subtraction of two
// counts still gives the right interval.
DWORD GetTickCount() { return static_cast<DWORD>(CHorloge::clGet().nMaintenant()); }

// ---- Dates ----------------------------------------------------------------------------------------------------------

namespace {
constexpr std::int64_t nMsParJour = 86'400'000;
constexpr std::int64_t nEcart1601 = 11'644'473'600'000; // milliseconds from 1601 to 1970

SYSTEMTIME stDate(std::int64_t nMs)
{
    const sys_time<milliseconds> t{milliseconds(nMs)};
    // Rounded down rather than towards zero, so instants before 1970 work: -1 gives 31 December
    // 1969 at 23:59:59.999.
    const sys_days tJour = floor<days>(t);
    const year_month_day clJour(tJour);
    const hh_mm_ss clHeure(t - tJour);
    return {
        static_cast<WORD>(static_cast<int>(clJour.year())), static_cast<WORD>(static_cast<unsigned>(clJour.month())),
        static_cast<WORD>(weekday(tJour).c_encoding()),     static_cast<WORD>(static_cast<unsigned>(clJour.day())),
        static_cast<WORD>(clHeure.hours().count()),         static_cast<WORD>(clHeure.minutes().count()),
        static_cast<WORD>(clHeure.seconds().count()),       static_cast<WORD>(clHeure.subseconds().count())};
}

// False for a date that doesn't exist.
bool bInstant(const SYSTEMTIME* pst, std::int64_t& nMs)
{
    if (!pst) return false;
    // The weekday isn't looked at. ok() refuses days such as 31 April, and nMs is left alone on
    // failure.
    const year_month_day clJour{year(pst->wYear), month(pst->wMonth), day(pst->wDay)};
    if (!clJour.ok() || pst->wYear < 1601 || pst->wHour > 23 || pst->wMinute > 59 || pst->wSecond > 59 ||
        pst->wMilliseconds > 999)
        return false;
    nMs = sys_days(clJour).time_since_epoch().count() * nMsParJour + pst->wHour * 3'600'000LL +
          pst->wMinute * 60'000LL + pst->wSecond * 1000LL + pst->wMilliseconds;
    return true;
}

// What local time is ahead of universal time at that instant.
std::int64_t nAvance(std::int64_t nMsUniversel, bool* pbEte = nullptr)
{
    const std::time_t t = floor<seconds>(milliseconds(nMsUniversel)).count();
    // Zeroed first, so that a failed conversion counts as no difference from universal time.
    std::tm stTm{};
    localtime_r(&t, &stTm);
    if (pbEte) *pbEte = stTm.tm_isdst > 0;
    return stTm.tm_gmtoff * 1000LL;
}

std::int64_t nVersUniversel(std::int64_t nMsLocal)
{
    // The first guess reads local time as if it were universal. Where summer time (+2 h after +1
    // h) starts at 01:00 universal, local 01:30 is first taken as +2 h, giving 23:30 the day
    // before; the difference there is +1 h, so the result is 00:30.
    const std::int64_t n = nMsLocal - nAvance(nMsLocal);
    return nMsLocal - nAvance(n); // once more, for the hours around a change
}

std::int64_t nDateCourante()
{
    // While the clock stands, the date advances with it, by the same milliseconds.
    if (!CHorloge::clGet().bManuelle()) return nDateReelle();
    return s_stHorloge.nDateMoins + static_cast<std::int64_t>(CHorloge::clGet().nMaintenant());
}

bool bFileTime(const FILETIME* pft, std::int64_t& n100ns)
{
    if (!pft) return false;
    n100ns = static_cast<std::int64_t>(static_cast<QWORD>(pft->dwHighDateTime) << 32 | pft->dwLowDateTime);
    // A value with its top bit set turns negative here and is refused.
    return n100ns >= 0;
}

BOOL bRendFileTime(std::int64_t n100ns, FILETIME* pft)
{
    if (!pft || n100ns < 0) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    *pft = {static_cast<DWORD>(n100ns), static_cast<DWORD>(n100ns >> 32)};
    return TRUE;
}
} // namespace

// Has an effect only while the clock stands, and must come after Manuelle, which sets the date
// itself. A date that doesn't exist is ignored.
void CHorloge::FixeDate(const SYSTEMTIME& st)
{
    std::int64_t nMs = 0;
    if (bInstant(&st, nMs)) s_stHorloge.nDateMoins = nMs - static_cast<std::int64_t>(nMaintenant());
}

void GetSystemTime(SYSTEMTIME* pst) { *pst = stDate(nDateCourante()); }

void GetLocalTime(SYSTEMTIME* pst)
{
    const std::int64_t n = nDateCourante();
    *pst = stDate(n + nAvance(n));
}

BOOL SystemTimeToFileTime(const SYSTEMTIME* pst, FILETIME* pft)
{
    std::int64_t nMs = 0;
    if (!bInstant(pst, nMs)) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    // FILETIME counts units of 100 ns from 1601, 10,000 to the millisecond: the start of 1970
    // becomes 116,444,736,000,000,000.
    return bRendFileTime((nMs + nEcart1601) * 10'000, pft);
}

BOOL FileTimeToSystemTime(const FILETIME* pft, SYSTEMTIME* pst)
{
    std::int64_t n = 0;
    if (!bFileTime(pft, n) || !pst) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    *pst = stDate(n / 10'000 - nEcart1601);
    return TRUE;
}

BOOL SystemTimeToTzSpecificLocalTime(const TIME_ZONE_INFORMATION* pstZone, const SYSTEMTIME* pst, SYSTEMTIME* pstLocal)
{
    std::int64_t nMs = 0;
    // Only the system's own zone is known, so the zone argument must be null.
    if (pstZone || !pstLocal || !bInstant(pst, nMs)) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    *pstLocal = stDate(nMs + nAvance(nMs));
    return TRUE;
}

BOOL TzSpecificLocalTimeToSystemTime(const TIME_ZONE_INFORMATION* pstZone, const SYSTEMTIME* pstLocal, SYSTEMTIME* pst)
{
    std::int64_t nMs = 0;
    if (pstZone || !pst || !bInstant(pstLocal, nMs)) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    *pst = stDate(nVersUniversel(nMs));
    return TRUE;
}

// ---- Time zone ------------------------------------------------------------------------------------------------------

namespace {
// "The second Sunday of March at 2:00", from one year's change; week 5 is the last one. The hour is the local time
// that the change put an end to.
SYSTEMTIME stRegle(std::int64_t nMsChange)
{
    // The difference in force one second earlier gives the old local time: for a change at 01:00
    // universal in a zone at +1 h, the rule says 2:00, not 3:00.
    SYSTEMTIME st = stDate(nMsChange + nAvance(nMsChange - 1000));
    const year_month_day_last clFin(year(st.wYear), month_day_last(month(st.wMonth)));
    // A day is in the last week if 7 more would leave the month. With 31 days, 25 gives week 5,
    // while 24 gives (24 - 1) / 7 + 1 = 4.
    const bool bDerniere = st.wDay + 7u > static_cast<unsigned>(clFin.day());
    st.wDay = static_cast<WORD>(bDerniere ? 5 : (st.wDay - 1) / 7 + 1);
    // Year 0 tells the reader of the structure that this is a yearly rule, not a date.
    st.wYear = 0;
    return st;
}

// The instant, to the second, between two of which one is in summer time and the other isn't.
std::int64_t nChange(std::int64_t nAvant, std::int64_t nApres)
{
    bool bEteAvant = false;
    nAvance(nAvant, &bEteAvant);
    // Halves the span while nAvant keeps the old state and nApres the new one, so the change stays
    // between them. Middles are whole seconds; a day takes about 17 rounds.
    while (nApres - nAvant > 1000) {
        const std::int64_t nMilieu = (nAvant + nApres) / 2000 * 1000;
        bool bEte = false;
        nAvance(nMilieu, &bEte);
        (bEte == bEteAvant ? nAvant : nApres) = nMilieu;
    }
    return nApres;
}

void CopieNomZone(WCHAR (&szDest)[32], const char* psz)
{
    // At most 31 characters are copied and no terminator is written: the destination must be
    // zeroed beforehand, as the caller does.
    for (std::size_t i = 0; psz && psz[i] && i < 31; i++) szDest[i] = static_cast<unsigned char>(psz[i]);
}
} // namespace

DWORD GetTimeZoneInformation(TIME_ZONE_INFORMATION* pstZone)
{
    if (!pstZone) return SetLastError(ERROR_INVALID_PARAMETER), TIME_ZONE_ID_INVALID;
    *pstZone = {};
    // tzname is filled by tzset, so the call must come before the names are read.
    tzset();
    CopieNomZone(pstZone->StandardName, tzname[0]);
    CopieNomZone(pstZone->DaylightName, tzname[1]);

    const std::int64_t nMaintenant = nDateCourante();
    SYSTEMTIME stJanvier = stDate(nMaintenant);
    stJanvier = {stJanvier.wYear, 1, 0, 1, 0, 0, 0, 0};
    std::int64_t nDebut = 0;
    bInstant(&stJanvier, nDebut);

    // Both start from today's difference; each change found below then replaces the one for the
    // season it begins.
    std::int64_t nHiver = nAvance(nMaintenant), nEte = nHiver;
    bool bEtePrecedent = false, bTrouve = false;
    nAvance(nDebut, &bEtePrecedent);
    // Walks through the year a day at a time and refines the instant only where summer time starts
    // or ends between two steps.
    for (int nJour = 1; nJour < 366; nJour++) {
        const std::int64_t n = nDebut + nJour * nMsParJour;
        bool bEte = false;
        const std::int64_t nDecalage = nAvance(n, &bEte);
        if (bEte == bEtePrecedent) continue;
        (bEte ? nEte : nHiver) = nDecalage;
        (bEte ? pstZone->DaylightDate : pstZone->StandardDate) = stRegle(nChange(n - nMsParJour, n));
        bEtePrecedent = bEte;
        bTrouve = true;
    }
    // Windows counts the minutes to add to local time to reach universal time, hence the sign: a
    // zone at +1 h gives -60. With summer at +2 h, DaylightBias is -60 as well.
    pstZone->Bias = static_cast<LONG>(-nHiver / 60'000);
    if (!bTrouve) return TIME_ZONE_ID_UNKNOWN;
    pstZone->DaylightBias = static_cast<LONG>((nHiver - nEte) / 60'000);
    bool bEte = false;
    nAvance(nMaintenant, &bEte);
    return bEte ? TIME_ZONE_ID_DAYLIGHT : TIME_ZONE_ID_STANDARD;
}

// ---- Memory blocks --------------------------------------------------------------------------------------------------

namespace {
constexpr SIZE_T nTailleMax = SIZE_T{1} << 36; // beyond this a size is a mistake

// nTaille is the size asked for, which may be 0 although a byte is held. nVerrous counts for
// movable blocks only; nProprietaires is how many GlobalFree calls the block takes.
struct stBLOC
{
    std::unique_ptr<BYTE[]> pOctets;
    SIZE_T nTaille;
    bool bMobile;
    UINT nVerrous = 0;
    int nProprietaires = 1;
};

struct stBLOCS
{
    std::mutex clVerrou;
    std::unordered_map<HANDLE, std::unique_ptr<stBLOC>> tab; // by address for a fixed block, else by its record's
};

stBLOCS& stBlocs()
{
    // Never destroyed, so blocks can still be freed by destructors that run at exit.
    static stBLOCS& s_st = *new stBLOCS;
    return s_st;
}

// The caller must hold the lock, and keep it while it uses the record.
stBLOC* pBloc(stBLOCS& st, HGLOBAL h)
{
    const auto it = st.tab.find(h);
    if (it != st.tab.end()) return it->second.get();
    ErreurHandle();
    return nullptr;
}
} // namespace

HGLOBAL GlobalAlloc(UINT nOptions, SIZE_T nTaille)
{
    // Even an empty block gets one byte, so its address is its own and can serve as a handle.
    const SIZE_T nPlace = nTaille ? nTaille : 1;
    std::unique_ptr<BYTE[]> pOctets(nPlace < nTailleMax ? new (std::nothrow) BYTE[nPlace] : nullptr);
    if (!pOctets) return SetLastError(ERROR_NOT_ENOUGH_MEMORY), nullptr;
    if (nOptions & GMEM_ZEROINIT) std::memset(pOctets.get(), 0, nPlace);

    const bool bMobile = (nOptions & GMEM_MOVEABLE) != 0;
    auto pst = std::make_unique<stBLOC>(stBLOC{std::move(pOctets), nTaille, bMobile});
    // A fixed block's handle is the address of its bytes, usable without GlobalLock; a movable one
    // must be locked to get at them. It is read before the record moves into the table.
    const HGLOBAL h = bMobile ? static_cast<void*>(pst.get()) : pst->pOctets.get();
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    st.tab.emplace(h, std::move(pst));
    return h;
}

void* GlobalLock(HGLOBAL h)
{
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    stBLOC* pst = pBloc(st, h);
    if (!pst) return nullptr;
    if (pst->bMobile) pst->nVerrous++;
    return pst->pOctets.get();
}

BOOL GlobalUnlock(HGLOBAL h)
{
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    stBLOC* pst = pBloc(st, h);
    if (!pst) return FALSE;
    if (!pst->bMobile) return TRUE;
    // FALSE has two meanings, told apart by the last error. After two locks, the first call
    // returns TRUE, the second FALSE with ERROR_SUCCESS, and a third FALSE with ERROR_NOT_LOCKED.
    SetLastError(pst->nVerrous ? ERROR_SUCCESS : ERROR_NOT_LOCKED);
    if (!pst->nVerrous) return FALSE;
    return --pst->nVerrous != 0;
}

SIZE_T GlobalSize(HGLOBAL h)
{
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    const stBLOC* pst = pBloc(st, h);
    return pst ? pst->nTaille : 0;
}

// Null means success, an unknown handle comes back as it is. The memory goes with the last owner,
// whatever locks remain.
HGLOBAL GlobalFree(HGLOBAL h)
{
    if (!h) return nullptr;
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    stBLOC* pst = pBloc(st, h);
    if (!pst) return h;
    if (--pst->nProprietaires == 0) st.tab.erase(h);
    return nullptr;
}

// Adds an owner without copying: after one call, the first GlobalFree leaves the block in place
// and the second releases it. Null for an unknown handle.
HGLOBAL hPartageBloc(HGLOBAL h)
{
    stBLOCS& st = stBlocs();
    const std::lock_guard clGarde(st.clVerrou);
    stBLOC* pst = pBloc(st, h);
    if (!pst) return nullptr;
    pst->nProprietaires++;
    return h;
}

HLOCAL LocalAlloc(UINT nOptions, SIZE_T nTaille) { return GlobalAlloc(nOptions, nTaille); }
HLOCAL LocalFree(HLOCAL h) { return GlobalFree(h); }
