// People learn from the sample projects: compiling them finds nothing.

#include "platform/host/application/application.h"
#include "platform/host/application/main_window.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"

namespace {
class SampleProject : public CProgrammeEssai
{
protected:
    explicit SampleProject(int nEdition = EDITIONHOTE_BUREAU, const char* pszProjet = "/data/projet")
        : CProgrammeEssai(false, nEdition)
    {
        // The base constructor has run, so m_clDossier is there. An existing project is removed
        // first, as a copy without an overwrite option throws on a file that exists. Compiling
        // works on this copy and not on the sample.
        std::filesystem::remove_all(m_clDossier / "projet");
        std::filesystem::copy(sFichierProjet(pszProjet), m_clDossier / "projet",
                              std::filesystem::copy_options::recursive);
    }
    void Compile()
    {
        // Any text returned by the script ends Compile here, so results are read only after a run
        // that reported nothing.
        ASSERT_EQ(sLance("Menu(57863)"), "");
        auto* pclFenetre = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd);
        // Only errors and warnings fail the test; other kinds of result may be present.
        for (const stRESULTAT& st : pclFenetre->clGetResultats().tabGetResultats())
            EXPECT_FALSE(st.eGenre == enRESULTAT::Erreur || st.eGenre == enRESULTAT::Avertissement)
                << s8Bits(st.sTexte.c_str());
    }
};

class SampleMobileProject : public SampleProject
{
protected:
    SampleMobileProject() : SampleProject(EDITIONHOTE_MOBILE, "/data/projet_mobile") {}
};
} // namespace

TEST_F(SampleProject, CompilesWithoutErrors) { Compile(); }
TEST_F(SampleMobileProject, CompilesWithoutErrors) { Compile(); }
