// Loaded in front of the program that makes the data. Dates and chance depend on the name of its script alone: the same
// scripts give the same files, and two files don't share their identifiers.
#include <chrono>
#include <ctime>
#include <random>
#include <string_view>

namespace {
unsigned s_nDate;

[[gnu::constructor]] void FixeDate(int nNb, char** ppszArguments, char**)
{
    constexpr unsigned DEBUT = 1'767'225'600, DUREE = 10'000'000; // months of 2026, in seconds
    std::string_view sNom(ppszArguments[nNb - 1]);
    sNom.remove_prefix(sNom.rfind('/') + 1);
    s_nDate = DEBUT + std::hash<std::string_view>()(sNom) % DUREE;
}
} // namespace

extern "C" std::time_t time(std::time_t* pt) noexcept
{
    if (pt) *pt = s_nDate;
    return s_nDate;
}
std::chrono::system_clock::time_point std::chrono::system_clock::now() noexcept { return from_time_t(s_nDate); }
std::random_device::result_type std::random_device::_M_getval() { return s_nDate; }
