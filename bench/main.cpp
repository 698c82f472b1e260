#include "platform/language/services/services_texte.h"

#include <benchmark/benchmark.h>
#include <QApplication>

// Same surroundings as the tests have, so that the figures compare from machine to machine.
int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("QT_FONT_DPI", "96");
    qunsetenv("QT_SCALE_FACTOR");
    QApplication clApplication(argc, argv);
    QApplication::setStyle("Fusion");
    InstalleServicesTexte();

    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
