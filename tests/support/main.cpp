#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/user.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

namespace {

// Test programs run side by side: each has a temporary folder of its own, which goes with it.
class CDossierTemporaire
{
public:
    CDossierTemporaire()
    {
        if (!mkdtemp(m_sChemin.data())) std::abort();
        setenv("TMPDIR", m_sChemin.c_str(), 1);
        setenv("TEST_TMPDIR", (m_sChemin + "/").c_str(), 1);
    }
    ~CDossierTemporaire()
    {
        std::error_code eErreur;
        std::filesystem::remove_all(m_sChemin, eErreur);
    }

private:
    std::string m_sChemin = std::filesystem::temp_directory_path() / "essais.XXXXXX";
};

} // namespace

// The leak check misreads the thread storage of a picture library that is loaded late, and gives up.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// Every test program: no screen, and the windowing system before the first test.
int main(int argc, char** argv)
{
    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    const CDossierTemporaire clDossier;
    const CInterface clInterface(argc, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    testing::InitGoogleTest(&argc, argv);
    return RUN_ALL_TESTS();
}
