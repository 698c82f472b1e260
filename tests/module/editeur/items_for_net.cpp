// What another module gets for items in a project that is built for .NET.

#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/project/project.h"
#include "tests/description/description_essai.h"
#include "tests/modifications/fichier_essai.h"

namespace {
// An item that tells by which control it is shown.
class CRubriqueDecrite : public CRubriqueEssai, public IDescriptionChamp
{
public:
    explicit CRubriqueDecrite(CEBase& clChamp) : CRubriqueEssai(u"Nom", 2, 1)
    {
        clChamp.nDeclareElement(*m_pclGroupe, false, true, nullptr, nullptr);
    }
    IKXGroup& clGetGroupe() override { return *m_pclGroupe; }
    std::vector<stTEXTE> tabGetTextes() override { return {}; }

private:
    const std::unique_ptr<IKXGroup> m_pclGroupe =
        nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pCreeGroupe();
};

class QuestionsPourNet : public CDescriptionEssai
{
protected:
    QuestionsPourNet()
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tPC\twindows\nconfiguration\tNet\tnet\n");
    }
};
} // namespace

// There a window only has the controls that every host can show.
TEST_F(QuestionsPourNet, ItemsAreOnlyShownByControlsThatTheTargetHas)
{
    CEditeurFenetreInterf& clEd = *pGetEditeurParType(FENETRE_NORMALE);
    CObjetFenetre& clFen = *clDoc().pGetObjetFenetre();
    CEBase &clNotation = clAjoute(TYPE_NOTATION, "NOTE"), &clBouton = clAjoute(TYPE_BOUTON, "BTN");
    const auto clNote = clCreeCompte<CRubriqueDecrite>(clNotation),
               clUsuelle = clCreeCompte<CRubriqueDecrite>(clBouton);
    EXPECT_TRUE(clEd.pCreeChampPourRubrique(clFen, *clNote, u"A", {}));
    ASSERT_TRUE(static_cast<CProjetHote&>(clProjet()).bFixeConfigurationCourante(1));
    EXPECT_FALSE(clEd.pCreeChampPourRubrique(clFen, *clNote, u"B", {}));
    EXPECT_TRUE(clEd.pCreeChampPourRubrique(clFen, *clUsuelle, u"C", {}));
}
