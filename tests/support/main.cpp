#include "platform/language/services/services_texte.h"
#include "platform/language/value_operations.h"

#include <gtest/gtest.h>
#include <QApplication>

// Every test program: no screen, one pixel of ours for one of Qt's, the same fonts and look everywhere.
int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_ENABLE_HIGHDPI_SCALING", "0");
    qputenv("QT_FONT_DPI", "96");
    qunsetenv("QT_SCALE_FACTOR");
    QApplication clApplication(argc, argv);
    QApplication::setStyle("Fusion");
    QApplication::setQuitOnLastWindowClosed(false);

    InstalleServicesTexte();
    InstalleOperationsValeurs();
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
