// A short round of damaged samples for each reader, always the same ones. `make fuzz` goes further.
#include "platform/live/objects/gateway_impl.h"
#include "tests/fuzz/cibles.h"
#include "tests/fuzz/mutations.h"

#include <gtest/gtest.h>

// Runs each reader on its sound samples and then on 300 changed ones drawn from them, and checks
// that no more live objects are left than there were before.
class Lecteurs : public testing::TestWithParam<stCIBLEFUZZ>
{
};

TEST_P(Lecteurs, TakeOrRefuseDamagedData)
{
    const CMilieuFuzz clMilieu;
    // Counted once clMilieu is there, so that its own objects don't seem left over.
    const std::size_t nVivants = CPasserelle::clGet().nGetNbObjets();
    const std::vector<std::string> tabSains = GetParam().pfnSains();
    for (const std::string& s : tabSains) GetParam().pfnLit(s);
    CMutations clMutations;
    for (int i = 0; i < 300; ++i)
        GetParam().pfnLit(clMutations.sChange(tabSains[clMutations.nHasard(tabSains.size())]));
    EXPECT_EQ(CPasserelle::clGet().nGetNbObjets(), nVivants);
}

INSTANTIATE_TEST_SUITE_P(Fuzz, Lecteurs, testing::ValuesIn(tabGetCiblesFuzz().begin(), tabGetCiblesFuzz().end()),
                         [](const auto& stCas) { return stCas.param.pszNom; });
