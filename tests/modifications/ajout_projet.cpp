// What the project, the host and wizards add to a new control.

#include "base/buffers/buffer_variants.h"
#include "base/files/file_system_operations.h"
#include "elements/controls/basic/button_element.h"
#include "elements/window/window_element.h"
#include "modifications/controls/adding_control.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "wizards/base/creation_wizard.h"

namespace {
constexpr int BOUTON = 4;

// The button's own wizard; what comes after its changes may fail.
class CFAssBouton : public CFAssCreation
{
public:
    // The cast holds only for window documents. The name AssSplitter is the one the test waits for
    // when it drives the dialogue.
    CFAssBouton(CDocument* pclDoc, CEBase& clBouton, HWND hParent, bool bFin)
        : CFAssCreation({static_cast<CDocFenetre*>(pclDoc), clBouton, hParent, u"AssSplitter"}), m_bFin(bFin)
    {
    }

protected:
    bool bLitChoixComplementaires() override { return true; }
    bool bCreationComplementaire() override { return m_bFin; }

private:
    const bool m_bFin;
};
} // namespace

// Starts a whole program and edits a window created in it. Additions run once through the
// document, without the check by undo and redo.
class CAjoutProjet : public CProgrammeEssai
{
protected:
    explicit CAjoutProjet(bool bAutomate = true) : CProgrammeEssai(bAutomate) {}
    void SetUp() override
    {
        // The program must be running before sLance can create the window, and the cast below
        // relies on that window's view being the active one.
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_Ajout\")"), "");
        m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    }
    CEBase* pExecute(std::unique_ptr<CAjouteChamp> pclAjout)
    {
        const CAjouteChamp& clAjout = *pclAjout;
        // Null unless the command was carried out, so a cancelled or failed addition can be told
        // from a finished one.
        return m_pclDoc->bExecuteFoncUtil(std::move(pclAjout), nullptr) == eEXECUTION::FAIT ? clAjout.pGetElement()
                                                                                            : nullptr;
    }
    CEBase& clAjoute(int nType, POINT pt, SIZE taille)
    {
        // Dereferenced at once, so this is only for additions that are bound to succeed.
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
    // The folder has to exist before the template is saved into it.
    std::filesystem::create_directories(m_clDossier / "projet/Gabarits" / s8Bits(clNom.sGetCodeEdition()) / "Sobre");
    const auto clFeuille = clCreeCompte<CGabaritFile>(pGetGabaritManager()->sGetCheminPourEcrire(clNom));
    CEChamp& clEncadre = *clAjoute(TYPE_SUPERCHAMP, {10, 320}, {200, 100}).pCastCEChamp();
    clEncadre.pGetObjetChamp()->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_SIMPLE));
    for (const CEChamp* pcl : {&clModele, &clEncadre}) {
        CGabaritChamp clStyle;
        clStyle.PrendChamp(*pcl, clFeuille->GetRepertoireFichier());
        clFeuille->AjouteChamp(clStyle);
    }
    // Given before saving, so that the file holds the identifier by which the window refers to it
    // below.
    clFeuille->NouvelIdentifiant();
    ASSERT_TRUE(clFeuille->bEnregistre(m_pclDoc->clGetErreur()));
    // The template is on disk, but the window does not name it yet, so its style must not show.
    EXPECT_NE(clAjoute(ONGLET, {10, 100}, {200, 100}).nLitProp(PROP_ATTPOSVOLET), A_GAUCHE);

    m_pclDoc->pGetElementRacine()->FixeIdentifiantGabaritFenetre(clFeuille->qwGetIdentifiant());
    const CEBase& clNouveau = clAjoute(ONGLET, {10, 250}, {200, 100});
    EXPECT_EQ(clNouveau.nLitProp(PROP_ATTPOSVOLET), A_GAUCHE);
    // The model was 400 x 300; the style brings its tab position, not its size.
    EXPECT_EQ(clNouveau.GetTaille(), (SIZE{200, 100}));
    const CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, {220, 320}, {200, 100});
    // The simple frame takes one pixel on each side: 200 - 2 and 100 - 2.
    EXPECT_EQ(clSuper.GetRectExterne().GetTaille(), (SIZE{198, 98})) << "within its frame, without scroll bars";
}

class CAjoutParPersonne : public CAjoutProjet
{
protected:
    CAjoutParPersonne() : CAjoutProjet(false) {}
};

TEST_F(CAjoutParPersonne, AWizardSetsTheControlUpOrLeavesNothing)
{
    struct stBOUTON : CEChampBouton
    {
        stBOUTON(CEBase* pclParent, bool bFin) : CEChampBouton(pclParent, nullptr), m_bFin(bFin) {}
        // The element supplies its own wizard, which is how the test gets one whose last step can
        // be made to fail.
        CFAssCreation* pCreeAssistantCreation(CDocument* pclDoc, HWND hParent, int) override
        {
            return new CFAssBouton(pclDoc, *this, hParent, m_bFin);
        }
        const bool m_bFin;
    };
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    m_pclProgramme->clGetModules().LiberePilote(); // a person answers
    // Cancelled, then completed with a failing last step, then completed. The one success comes
    // last, so the number of children needs no reset between runs.
    for (const auto& [bChoix, bFin] : {std::pair{false, true}, {true, false}, {true, true}}) {
        // Set up before the command runs, since the wizard opens during the addition and must find
        // its answers ready.
        AttendDialogue(u"AssSplitter", [&](CFenetrePilotee& cl) {
            if (!bChoix) return cl.Clique(u"BTN_ANNULE");
            while (cl.nPlan() != 20) cl.Clique(u"SUIVANT");
            cl.Saisit(u"NOM_", u"BTN_Choisi");
            cl.Clique(u"SUITERMINER");
        });
        const stCREATIONCHAMP stCreation{.nType = BOUTON, .taille = {80, 24}, .nGenre = GENRE_ASSISTANT};
        const CEBase* pcl = pExecute(
            std::make_unique<CAjouteChamp>(std::make_unique<stBOUTON>(&clFenetre, bFin), stCreation, nullptr, POINT{}));
        ASSERT_EQ(clFenetre.nGetNbEnfants(), bChoix && bFin ? 1 : 0);
        // The first two runs give null; only the third has a name to check, the one typed into the
        // wizard.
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
    // NomComplet is asked again after the renaming, so the code must be found under the name that
    // is valid now. The event number must be the one it was stored with.
    clObjet.pGetObjetCode()->bGetCode(clBouton.NomComplet(), 18, sCode);
    EXPECT_EQ(sCode, u"Info(1)");
}
