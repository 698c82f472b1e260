// Compiling the user interface of a window: it must grow in a straight line with its controls, also with those that lie
// above each other, that grow with their content, or that are bound to data.
#include "bench/programme.h"

#include "platform/live/interface/property_ids.h"

#include <benchmark/benchmark.h>

namespace {
constexpr int PAR_FICHIER = 40; // each control has an item of its own

enum eCONTENU
{
    SIMPLE,
    CROISSANT, // towards the controls at its right
    SUPERPOSE,
    LIE, // half of them to items, the others to variables that nobody has
};

void Prepare(CDocFenetre& clDoc, eCONTENU eContenu)
{
    constexpr int EN_LARGEUR = 2;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    clObjet.pGetFenetre()->ModifieTaille({4000, clObjet.nGetNbElements()}, false); // they are all in sight
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i) {
        if (eContenu == CROISSANT) pcl->bEcritProp(PROP_ANCRAGEAUCONTENU, EN_LARGEUR);
        if (eContenu == SUPERPOSE) {
            RECT rc = pcl->GetRect();
            rc.right += 50;
            rc.bottom += 20;
            pcl->ModifieRect(rc);
        }
        if (eContenu == LIE)
            pcl->bEcritProp(PROP_LIENOB, CAny((i % 2 ? sFormate(u"F%d.r%d", i / PAR_FICHIER, 1 + i % PAR_FICHIER)
                                                     : sFormate(u":gn%d", i))
                                                  .c_str()));
    }
}

void CompileFenetre(benchmark::State& clEtat, eCONTENU eContenu)
{
    const int nChamps = static_cast<int>(clEtat.range(0));
    CAtelier clAtelier(nChamps, true, 1 + nChamps / PAR_FICHIER);
    clAtelier.Ouvre();
    Prepare(clAtelier.clGetDoc(), eContenu);
    IEdObjet& clObjet = *clAtelier.clGetDoc().pGetObjetFenetre();
    for (auto _ : clEtat)
        if (!clObjet.nCompileIHM()) clEtat.SkipWithError("nothing was compiled");
    clEtat.SetComplexityN(clEtat.range(0));
    clAtelier.Ferme();
}
void Tailles(benchmark::internal::Benchmark* pcl)
{
    pcl->RangeMultiplier(10)->Range(1000, 10000)->Unit(benchmark::kMillisecond)->Complexity(benchmark::oN);
}
BENCHMARK_CAPTURE(CompileFenetre, simple, SIMPLE)->Apply(Tailles);
BENCHMARK_CAPTURE(CompileFenetre, growing, CROISSANT)->Apply(Tailles);
BENCHMARK_CAPTURE(CompileFenetre, overlapping, SUPERPOSE)->Apply(Tailles);
BENCHMARK_CAPTURE(CompileFenetre, bound, LIE)->Apply(Tailles);
} // namespace
