// Compiling the user interface of a window: it must grow in a straight line with its controls.
#include "bench/programme.h"

#include <benchmark/benchmark.h>

namespace {
void CompileFenetre(benchmark::State& clEtat)
{
    CAtelier clAtelier(static_cast<int>(clEtat.range(0)));
    clAtelier.Ouvre();
    IEdObjet& clObjet = *clAtelier.clGetDoc().pGetObjetFenetre();
    for (auto _ : clEtat)
        if (!clObjet.nCompileIHM()) clEtat.SkipWithError("nothing was compiled");
    clEtat.SetComplexityN(clEtat.range(0));
    clAtelier.Ferme();
}
BENCHMARK(CompileFenetre)
    ->RangeMultiplier(10)
    ->Range(1000, 10000)
    ->Unit(benchmark::kMillisecond)
    ->Complexity(benchmark::oN);
} // namespace
