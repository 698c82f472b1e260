// The project is compiled: windows that follow templates come up to date first, where the project wants it.

#include "tests/modifications/modeles_essai.h"

namespace {
class CCompilationModeles : public CModelesDialogues
{
protected:
    CCompilationModeles() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nmodeles\tauto\n"); }
    void ChangeModele()
    {
        ASSERT_TRUE(m_pclModele->bCreeChamp(nullptr, {.nType = BOUTON, .taille = {60, 24}}, {0, 70}));
        ASSERT_TRUE(m_pclModele->DoFileSave());
    }
};
} // namespace

TEST_F(CCompilationModeles, WindowsThatCameBackBehindTheirTemplateCatchUp)
{
    CreeModele();
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    const std::string sAvant = sOctets("projet/FEN_A.kxw");
    const auto bRattrape = [&] {
        Pose("projet/FEN_A.kxw", sAvant); // an older version, as a colleague had it
        m_pclProgramme->OnCompileProjet();
        return sOctets("projet/FEN_A.kxw") != sAvant;
    };
    ChangeModele();
    EXPECT_NE(sOctets("projet/FEN_A.kxw"), sAvant);
    EXPECT_TRUE(bRattrape());
    EXPECT_FALSE(bRattrape()) << "no template changed since";
    ChangeModele();
    EXPECT_TRUE(bRattrape());
}
