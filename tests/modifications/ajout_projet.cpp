// What the project, the host and wizards add to a new control.

#include "base/buffers/buffer_variants.h"
#include "base/files/file_system_operations.h"
#include "elements/controls/basic/button_element.h"
#include "elements/properties/property_ids.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_control.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "wizards/base/creation_wizard_base.h"

namespace {
constexpr int BOUTON = 4;

struct stASSISTANT : CFAssCreation
{
    stASSISTANT(bool bChoix, bool bFin) : bChoix(bChoix), bFin(bFin) {}
    void FixeSource(int, const CXYString&) override {}
    bool bChoisit(std::unique_ptr<CEBase>& pclElement) override
    {
        pclElement->FixeNom(u"BTN_Choisi");
        return bChoix;
    }
    bool bTermine() override { return bFin; }

    const bool bChoix, bFin;
};
} // namespace

class CAjoutProjet : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_Ajout\")"), "");
        m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    }
    CEBase* pExecute(std::unique_ptr<CAjouteChamp> pclAjout)
    {
        const CAjouteChamp& clAjout = *pclAjout;
        return m_pclDoc->bExecuteFoncUtil(std::move(pclAjout), nullptr) == eEXECUTION::FAIT ? clAjout.pGetElement()
                                                                                            : nullptr;
    }
    CEBase& clAjoute(int nType, POINT pt, SIZE taille)
    {
        return *pExecute(
            std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = nType, .taille = taille}, nullptr, pt));
    }

    CDocFenetre* m_pclDoc = nullptr;
};

TEST_F(CAjoutProjet, ANewControlLooksAsItsWindowsTemplateSaysAndKeepsItsSize)
{
    constexpr int ONGLET = 16, A_GAUCHE = 2;
    CEChamp& clModele = *clAjoute(ONGLET, {10, 10}, {400, 300}).pCastCEChamp();
    clModele.bEcritProp(PROP_ATTPOSVOLET, A_GAUCHE);
    const CNomEdition clNom{u"Sobre"};
    std::filesystem::create_directories(m_clDossier / "projet/Gabarits" / s8Bits(clNom.sGetCodeEdition()) / "Sobre");
    const auto clFeuille = clCreeCompte<CGabaritFile>(pGetGabaritManager()->sGetCheminPourEcrire(clNom));
    CGabaritChamp clStyle;
    clStyle.PrendChamp(clModele, clFeuille->GetRepertoireFichier());
    clFeuille->AjouteChamp(clStyle);
    clFeuille->NouvelIdentifiant();
    ASSERT_TRUE(clFeuille->bEnregistre(m_pclDoc->clGetErreur()));
    EXPECT_NE(clAjoute(ONGLET, {10, 100}, {200, 100}).nLitProp(PROP_ATTPOSVOLET), A_GAUCHE);

    m_pclDoc->pGetElementRacine()->FixeIdentifiantGabaritFenetre(clFeuille->qwGetIdentifiant());
    const CEBase& clNouveau = clAjoute(ONGLET, {10, 250}, {200, 100});
    EXPECT_EQ(clNouveau.nLitProp(PROP_ATTPOSVOLET), A_GAUCHE);
    EXPECT_EQ(clNouveau.GetTaille(), (SIZE{200, 100}));
}

TEST_F(CAjoutProjet, AWizardSetsTheControlUpOrLeavesNothing)
{
    struct stBOUTON : CEChampBouton
    {
        stBOUTON(CEBase* pclParent, stASSISTANT st) : CEChampBouton(pclParent, nullptr), stAssistant(st) {}
        CFAssCreation* pCreeAssistantCreation(CDocument*, HWND, int) override { return new stASSISTANT(stAssistant); }
        const stASSISTANT stAssistant;
    };
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    for (const stASSISTANT& st : {stASSISTANT{false, true}, {true, false}, {true, true}}) {
        const stCREATIONCHAMP stCreation{.nType = BOUTON, .taille = {80, 24}, .nGenre = GENRE_ASSISTANT};
        const CEBase* pcl = pExecute(
            std::make_unique<CAjouteChamp>(std::make_unique<stBOUTON>(&clFenetre, st), stCreation, nullptr, POINT{}));
        ASSERT_EQ(clFenetre.nGetNbEnfants(), st.bChoix && st.bFin ? 1 : 0);
        EXPECT_TRUE(!pcl || pcl->sGetNom() == CXYString(u"BTN_Choisi"));
    }
}

TEST_F(CAjoutProjet, TheCodeOfAControlFollowsTheNameOfItsWindow)
{
    CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
    const CEBase& clBouton = clAjoute(BOUTON, {10, 10}, {80, 24});
    clObjet.pGetObjetCode()->FixeCode(clBouton.NomComplet(), 18, u"Info(1)");
    clObjet.Renomme(u"FEN_Autre");
    CXYString sCode;
    clObjet.pGetObjetCode()->bGetCode(clBouton.NomComplet(), 18, sCode);
    EXPECT_EQ(sCode, u"Info(1)");
}
