#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/user.h"

#include <benchmark/benchmark.h>
#include <cstdlib>

// Same surroundings as the tests have, so that the figures compare from machine to machine.
int main(int argc, char** argv)
{
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();

    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
