// Comparing a window with a copy of itself, from their files to the list of what differs.
#include "bench/programme.h"
#include "platform/host/tools/comparison_pane.h"

#include <benchmark/benchmark.h>

namespace {
void FenetresComparees(benchmark::State& clEtat)
{
    constexpr const char16_t* COPIE = u"C:\\Copie.kxw";
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    CopyFileW(CAtelier::FICHIER, COPIE, FALSE);
    auto& clHote = *static_cast<CApplicationHote*>(AfxGetApp());
    for (auto _ : clEtat) {
        const CComparaisonVersions cl(clOuvreVersion(clHote, CAtelier::FICHIER), clOuvreVersion(clHote, COPIE), nullptr,
                                      [](UINT) { return std::u16string(); });
        if (!cl.tabGetDifferences().empty()) clEtat.SkipWithError("copies differ");
    }
    clEtat.SetComplexityN(clEtat.range(0));
}
BENCHMARK(FenetresComparees)
    ->Arg(1000)
    ->Arg(3000)
    ->Arg(10000)
    ->Unit(benchmark::kMillisecond)
    ->Complexity(benchmark::oN);
} // namespace
