// g++ tells of each block of code that runs by a call, where libFuzzer expects counters: these are kept here.
#include <cstdint>

namespace {
constexpr int BITS = 17;
[[gnu::used, gnu::section("__libfuzzer_extra_counters")]] alignas(64) std::uint8_t s_tabCompteurs[1 << BITS];
} // namespace

// The libraries are linked to call this in place of libFuzzer's own, which refuses.
extern "C" [[gnu::no_sanitize("address", "undefined")]] void __wrap___sanitizer_cov_trace_pc()
{
    constexpr std::uint64_t MELANGE = 0x9E3779B97F4A7C15;
    ++s_tabCompteurs[reinterpret_cast<std::uintptr_t>(__builtin_return_address(0)) * MELANGE >> (64 - BITS)];
}

// It has no use for comparisons of reals.
extern "C" void __sanitizer_cov_trace_cmpf(float, float) {}
extern "C" void __sanitizer_cov_trace_cmpd(double, double) {}
