// Long random sequences of changes: undoing and redoing them is exact, and their macro makes the same window.

#include "tests/modifications/suites.h"

TEST_P(CSuites, UndoingAndRedoingGiveTheSavedBytesBack)
{
    Meuble();
    m_pclDoc->clGetContremaitre().VideHistorique();
    clMacro().Commence();
    std::vector<stETAT> tabEtats{{"start", sArbre(), sEnregistre()}}; // after so many entries of the history
    for (int i = 0; i < NB_PAS; ++i) {
        const int nAvant = nEntrees();
        const bool bFait = bExecute(pUnChangement(false));
        SCOPED_TRACE((bFait ? "done: " : "refused: ") + m_sDernier);
        if (!bFait) {
            ASSERT_TRUE(bRetrouve(tabEtats[nEntrees()]));
            continue;
        }
        const bool bMemeEntree = nEntrees() == nAvant; // merged, or nothing to undo
        const std::string sPas = (bMemeEntree ? tabEtats[nAvant].sPas + ", " : "") + m_sDernier;
        tabEtats.resize(nEntrees());
        tabEtats.push_back({sPas, sArbre(), sEnregistre()});
        if (nEntre(0, 19) || tabEtats.size() < 3) continue;
        m_pclDoc->Annule(2); // and the next change drops them for good
        ASSERT_TRUE(bRetrouve(tabEtats[nEntrees()])) << "and " << tabEtats.end()[-2].sPas;
    }
    const int nFin = nEntrees();
    ASSERT_GT(nFin, NB_PAS / 2);
    for (int i = nFin; i > 0; --i) {
        m_pclDoc->Annule(1);
        ASSERT_TRUE(bRetrouve(tabEtats[i - 1])) << "undone: " << tabEtats[i].sPas;
    }
    for (int i = 1; i <= nFin; ++i) {
        m_pclDoc->Refait(1);
        ASSERT_TRUE(bRetrouve(tabEtats[i])) << "redone: " << tabEtats[i].sPas;
    }
}

TEST_P(CSuites, TheMacroMakesTheSameWindow)
{
    m_bMontre = true;
    clMacro().Commence();
    Meuble();
    for (int i = 0; i < NB_PAS; ++i) bExecute(pUnChangement(true));
    clMacro().Termine();
    const std::string sFin = sArbre();
    m_pclDoc->SetModifiedFlag(FALSE);
    m_pclDoc->OnCloseDocument();

    CreeFenetre();
    std::string sAvant; // the last steps, for whoever reads a failure
    for (const stETAT& st : m_tabMacro) {
        ASSERT_EQ(sLance(st.sPas), "") << sAvant << " " << st.sPas;
        sAvant = sAvant.substr(sAvant.size() - std::min<std::size_t>(sAvant.size(), 300)) + st.sPas + " ";
        ASSERT_TRUE(st.sArbre.empty() || bRetrouve(st)) << sAvant << sDifference(sArbre(), st.sArbre);
    }
    EXPECT_EQ(sArbre(), sFin);
}

INSTANTIATE_TEST_SUITE_P(Seeds, CSuites, testing::Values(2u, 8u, 100u, 108u, 207u, 233u));
