// A template is generated from the master that comes with the program.

#include "base/containers/name_tables.h"
#include "elements/base/control_element.h"
#include "features/templates/style_replacement.h"
#include "module/services/module_state.h"
#include "platform/live/interface/image_component.h"
#include "templates/generation/colour_markers.h"
#include "templates/generation/generation_run.h"
#include "templates/generation/parameter_file.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/projet.h"

#include <algorithm>

namespace fs = std::filesystem;

namespace {
class Generation : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        const fs::path clModele = sFichierProjet("/data/Patterns/Gabarits/KX");
        fs::copy(clModele / "Source", m_clDossier / "source", fs::copy_options::recursive);
        fs::copy(clModele / "Maitre", m_clDossier / "maitre", fs::copy_options::recursive);
        ASSERT_TRUE(bLitParametres(u"C:\\source\\My Project.kmg", m_st, nullptr, {}));
        m_st.sNom = m_st.sPrefixe = u"Essai";
        m_st.sMaitre = u"C:\\maitre\\Projet_Maitre.sty";
        m_st.sDestination = u"C:\\projet\\Gabarits\\KX\\250 Essai";
    }
    fs::path clDestination() const { return m_clDossier / "projet/Gabarits/KX/250 Essai"; }
    CTReference<CGabaritFile> clFeuille()
    {
        return pGetGabaritManager()->pGetFeuilleLue(u"C:\\projet\\Gabarits\\KX\\250 Essai\\Essai.sty");
    }
    using CFichiers = std::map<std::string, std::string>;
    CFichiers tabFichiers() const
    {
        CFichiers tab;
        for (const auto& cl : fs::recursive_directory_iterator(clDestination()))
            if (cl.is_regular_file()) {
                std::ifstream clFlux(cl.path(), std::ios::binary);
                tab[fs::relative(cl.path(), clDestination())] = {std::istreambuf_iterator<char>(clFlux), {}};
            }
        return tab;
    }

    stPARAMETRESGENERATION m_st;
};
} // namespace

TEST_F(Generation, MakesATemplateWithoutAnyColourOfTheMaster)
{
    ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE);
    const auto clSienne = clFeuille();
    ASSERT_TRUE(clSienne);
    const auto clMaitre = pGetGabaritManager()->pGetFeuilleLue(m_st.sMaitre);
    ASSERT_EQ(std::ranges::distance(clSienne->tabGetChamps()), std::ranges::distance(clMaitre->tabGetChamps()));
    for (const CGabaritChamp& clStyle : clSienne->tabGetChamps()) {
        const auto pclChamp = clStyle.pCreeChamp();
        if (!pclChamp) continue;
        CEBase* tab[] = {pclChamp.get()};
        for (const COLORREF cl : tabGetCouleursUtilisees(tab)) {
            if (cl == 0) continue; // the marker of one text, but also what was never painted
            const int n = nIndiceMarqueurCouleur(cl);
            const bool bChoisie = std::ranges::count(m_st.tabCouleurs, cl) > 0;
            EXPECT_TRUE(n < 0 || bChoisie)
                << s8Bits(clStyle.sNom.sGetChaine()) << ": " << TabMarqueursCouleur[std::max(n, 0)].pszCle;
        }
    }
}
