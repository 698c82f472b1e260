/*
 * Runs the same templates on CXYString and std::u16string, so that the two results of a pair
 * differ by the type alone. The overloads of Ajoute hide the two ways of appending; the other
 * templates need just construction from a char16_t pointer, copying and ==.
 */
#include "base/text/shared_text.h"

#include <benchmark/benchmark.h>
#include <string>

// The module's text beside std::u16string: appending, comparing, and passing by value.
namespace {
constexpr const char16_t* MORCEAU = u"BTN_Valider;";

void Ajoute(CXYString& cl) { cl.nAjoute(MORCEAU, 12); }
void Ajoute(std::u16string& s) { s.append(MORCEAU, 12); }

template <class T>
void BM_Ajoute(benchmark::State& stEtat)
{
    for (auto _ : stEtat) {
        // A new text each time, so growing from empty and freeing are measured too.
        T texte;
        for (int i = 0; i < stEtat.range(0); ++i) Ajoute(texte);
        benchmark::DoNotOptimize(texte);
    }
    // Makes the reported rate one of appends, not of whole texts.
    stEtat.SetItemsProcessed(stEtat.iterations() * stEtat.range(0));
}
BENCHMARK_TEMPLATE(BM_Ajoute, CXYString)->Arg(4)->Arg(1000);
BENCHMARK_TEMPLATE(BM_Ajoute, std::u16string)->Arg(4)->Arg(1000);

// Equal texts in buffers of their own, so that every character counts.
template <class T>
void BM_Compare(benchmark::State& stEtat)
{
    const std::u16string s(stEtat.range(0), u'x');
    const T a(s.c_str()), b(s.c_str());
    for (auto _ : stEtat) benchmark::DoNotOptimize(a == b);
}
BENCHMARK_TEMPLATE(BM_Compare, CXYString)->Arg(16)->Arg(1000);
BENCHMARK_TEMPLATE(BM_Compare, std::u16string)->Arg(16)->Arg(1000);

template <class T>
void BM_Copie(benchmark::State& stEtat)
{
    const T a(u"A label of usual length, thirty-nine long");
    for (auto _ : stEtat) {
        T b(a);
        benchmark::DoNotOptimize(b);
    }
}
BENCHMARK_TEMPLATE(BM_Copie, CXYString);
BENCHMARK_TEMPLATE(BM_Copie, std::u16string);
} // namespace
