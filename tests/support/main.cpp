#include "platform/language/services/services_texte.h"
#include "platform/language/value_operations.h"
#include "platform/windows/user.h"

#include <cstdlib>
#include <gtest/gtest.h>

// Every test program: no screen, and the windowing system before the first test.
int main(int argc, char** argv)
{
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
