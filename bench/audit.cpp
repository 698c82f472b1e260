// Auditing a window and switching off all that was found: both must grow in a straight line with its controls.
#include "bench/programme.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"

#include <benchmark/benchmark.h>

namespace {
constexpr int ORTHOGRAPHE = 24;

class CAtelierFautif : public CAtelier
{
public:
    explicit CAtelierFautif(int nChamps) : CAtelier(nChamps)
    {
        Ouvre();
        // pGetElement() gives null past the last control, which ends the loop. Each control gets
        // the same misspelt text, so what there is to find grows with their number.
        for (int i = 0; CEBase* pcl = clGetDoc().pGetObjetFenetre()->pGetElement(i); ++i)
            pcl->bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    }
    ~CAtelierFautif() { Ferme(); }
    CAuditHote& clGetAudit() { return static_cast<CApplicationHote*>(AfxGetApp())->clGetAudit(); }
};

void AuditeFenetre(benchmark::State& clEtat)
{
    CAtelierFautif clAtelier(static_cast<int>(clEtat.range(0)));
    for (auto _ : clEtat) clAtelier.clGetAudit().AuditeFenetre();
    clEtat.SetComplexityN(clEtat.range(0));
}
// Beside both ends this takes the powers of 4 between them: 250, 256, 1024 and 4000 controls.
BENCHMARK(AuditeFenetre)->RangeMultiplier(4)->Range(250, 4000)->Unit(benchmark::kMillisecond)->Complexity();

void IgnoreTout(benchmark::State& clEtat)
{
    CAtelierFautif clAtelier(static_cast<int>(clEtat.range(0)));
    // Done before the clock starts, so that the loop times only the switching off.
    clAtelier.clGetAudit().AuditeFenetre();
    for (auto _ : clEtat)
        for (const auto& cl : clAtelier.clGetAudit().tabGetControles())
            if (cl->nGetIdentifiant() == ORTHOGRAPHE && cl->DesactiveTout() != 1) clEtat.SkipWithError("refused");
    clEtat.SetComplexityN(clEtat.range(0));
}
// One iteration, as the audit isn't run again: a second pass would meet what the first has already
// switched off.
BENCHMARK(IgnoreTout)->RangeMultiplier(4)->Range(250, 4000)->Iterations(1)->Unit(benchmark::kMillisecond)->Complexity();
} // namespace
