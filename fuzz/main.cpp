// fuzzeur READER FOLDER [options of libFuzzer]: the folder keeps the inputs that led somewhere new, from run to run.
// Without arguments it lists the readers.
#include "platform/language/runtime/text_services.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/windows/user.h"
#include "tests/fuzz/cibles.h"

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iostream>

extern "C" int LLVMFuzzerRunDriver(int* pnArguments, char*** pptabArguments,
                                   int (*pfnEssai)(const std::uint8_t*, std::size_t));

namespace {
const stCIBLEFUZZ* s_pstCible = nullptr;

int nEssaie(const std::uint8_t* pOctets, std::size_t nTaille)
{
    s_pstCible->pfnLit({pOctets, pOctets + nTaille});
    return 0;
}
} // namespace

// The driver ends the program with the fonts still in use.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }

int main(int argc, char** argv)
{
    for (const stCIBLEFUZZ& st : tabGetCiblesFuzz()) {
        if (argc == 1) std::cout << st.pszNom << '\n';
        if (argc > 2 && std::string_view(argv[1]) == st.pszNom) s_pstCible = &st;
    }
    if (!s_pstCible) return argc != 1;

    setenv("QT_QPA_PLATFORM", "offscreen", 0);
    int nSeul = 1;
    const CInterface clInterface(nSeul, argv);
    InstalleServicesTexte();
    InstalleOperationsValeurs();
    static const CMilieuFuzz s_clMilieu; // the driver doesn't return

    int n = 0;
    if (const std::filesystem::path clDossier = argv[2]; !std::filesystem::is_regular_file(clDossier))
    { // else: once more
        std::filesystem::create_directories(clDossier);
        for (const std::string& s : s_pstCible->pfnSains())
            std::ofstream(clDossier / ("sain" + std::to_string(++n)), std::ios::binary) << s;
    }
    argv[1] = argv[0];
    --argc, ++argv;
    return LLVMFuzzerRunDriver(&argc, &argv, nEssaie);
}
