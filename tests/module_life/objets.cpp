#include "features/filters/feature_filters.h"
#include "platform/host/interface/automation/editor_pilot.h"
#include "tests/module_life/hote_module_essai.h"

TEST_F(CModuleEssai, GivesItsObjectsByNumber)
{
    ASSERT_TRUE(bDemarre());
    const auto pFiltres = [&] { return static_cast<IFilterFoncManager*>(m_pclModule->pGetObjetParCode(22)); };
    IFilterFoncManager* pclFiltres = pFiltres();
    ASSERT_TRUE(pclFiltres);
    EXPECT_EQ(pFiltres(), pclFiltres);
    EXPECT_EQ(pclFiltres->Release(), 2);
    EXPECT_EQ(pclFiltres->Release(), 1); // the module's own
    EXPECT_FALSE(m_pclModule->pGetObjetParCode(23));
    const auto clPilote = CTReference<IPiloteEditeur>::Adopte(m_pclModule->pCreePilotage(0));
    EXPECT_EQ(clPilote->nGetVersionPilote(), 11);
}
