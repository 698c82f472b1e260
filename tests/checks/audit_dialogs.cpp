// The windows in which the findings of the audit are corrected, or switched off.
#include "checks/audit/spelling_check.h"
#include "elements/properties/property_ids.h"
#include "features/arrange/group_features.h"
#include "objects/window/window_object.h"
#include "platform/host/main_window.h"
#include "styles/dialogs/style_operations.h"
#include "tests/description/description_essai.h"

namespace {
constexpr int ORTHOGRAPHE = 24, GROUPES = 4, HAUTEUR = 43, GRANDEPOLICE = 72, STYLES = 51, STYLESINUTILISES = 7;

class DialoguesAudit : public CDescriptionEssai
{
protected:
    void AuditeProjet()
    {
        EXPECT_EQ(sLance("SauveFenetre()"), "");
        m_pclProgramme->clGetAudit().AuditeProjet();
    }
    IInfoAuditStatique& clControle(int nIdentifiant)
    {
        for (const auto& cl : m_pclProgramme->clGetAudit().tabGetControles())
            if (cl->nGetIdentifiant() == nIdentifiant) return *cl;
        throw std::runtime_error("no check " + std::to_string(nIdentifiant));
    }
    CFenetrePilotee clOuvre(int nIdentifiant, const std::u16string& sFenetre)
    {
        clControle(nIdentifiant).AfficheResultats(nullptr);
        bureau::Travaille();
        CFenetrePilotee cl = clDialogueOuvert(sFenetre);
        if (const char* pszDossier = std::getenv("IMAGES_ESSAIS"))
            cl.bCapture(std::string(pszDossier) + "/" + s8Bits(sFenetre.c_str()) + ".png");
        return cl;
    }
};
} // namespace

TEST_F(DialoguesAudit, AFindingIsCorrectedOrIgnoredAndStaysSo)
{
    for (const char* psz : {"COMBO_A", "COMBO_B"}) clAjoute(TYPE_COMBO, psz).bEcritProp(PROP_ATTHAUTEURDEROULE, 100);
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(HAUTEUR, u"AuditStatiqueAmeliorationIHM");
    ASSERT_EQ(cl.nLignes(u"Table"), 3);
    EXPECT_FALSE(cl.bActif(u"BTN_AppliqueModifs"));
    cl.Choisit(u"Table", 2);
    cl.EcritCellule(u"Table", 2, 2, u"1");
    cl.Choisit(u"Table", 3);
    cl.EcritCellule(u"Table", 3, 2, u"1");
    cl.EcritCellule(u"Table", 3, 3, u"1"); // one excludes the other
    EXPECT_EQ(cl.sCellule(u"Table", 3, 2), u"0");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_FALSE(cl.bOuverte()) << "nothing is left";
    EXPECT_EQ(clElement(u"COMBO_A").nLitProp(PROP_ATTHAUTEURDEROULE), 0);
    EXPECT_EQ(clElement(u"COMBO_B").nLitProp(PROP_ATTHAUTEURDEROULE), 100);

    AuditeProjet();
    cl = clOuvre(HAUTEUR, u"AuditStatiqueAmeliorationIHM");
    EXPECT_EQ(cl.nValeur(u"SEL_Active"), 2) << "what is ignored is all that there is";
    ASSERT_EQ(cl.nLignes(u"Table"), 2);
    cl.Choisit(u"Table", 2);
    cl.EcritCellule(u"Table", 2, 3, u"1");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(cl.nValeur(u"SEL_Active"), 1);
    EXPECT_EQ(cl.nLignes(u"Table"), 2);
    cl.Clique(u"BTN_FERMER");
    EXPECT_FALSE(cl.bOuverte());
}

TEST_F(DialoguesAudit, GroupsWithoutControlsAreDeletedUnlessTheCodeNamesThem)
{
    AjouteGroupe(clDoc(), u"Vide");
    AjouteGroupe(clDoc(), u"Code");
    clDoc().pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A", 18, u"Code..Visible = Faux");
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(GROUPES, u"AuditStatiqueGroupe");
    ASSERT_EQ(cl.nLignes(u"Table"), 3);
    cl.Clique(u"BTN_SansCode");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(cl.nLignes(u"Table"), 2);
    const auto tabGroupes = tabGetGroupesFenetre(*clDoc().pGetObjetFenetre());
    ASSERT_EQ(tabGroupes.size(), 1u);
    EXPECT_EQ(tabGroupes[0], u"Code");
    cl.Clique(u"BTN_FERMER");
}

TEST_F(DialoguesAudit, ATextIsCorrectedBelowTheList)
{
    clAjoute(TYPE_BOUTON, "BTN_A").bEcritProp(PROP_LIBELLE, u"Enregistrer le fichié");
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(ORTHOGRAPHE, u"AuditStatiqueOrtho");
    ASSERT_EQ(cl.nLignes(u"TableOrtho"), 2);
    cl.Choisit(u"TableOrtho", 2);
    EXPECT_EQ(cl.sTexte(u"SAI_Texte"), u"Enregistrer le fichié");
    cl.Saisit(u"SAI_Texte", u"Enregistrer le fichier");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(clElement(u"BTN_A").sLitProp(PROP_LIBELLE), u"Enregistrer le fichier");
    EXPECT_FALSE(cl.bOuverte());
}

TEST_F(DialoguesAudit, WindowsTakeTheLargeFontsThatAreTickedAndUnusedStylesGo)
{
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    pAjouteStyle(*clFeuille, *clAjoute(TYPE_BOUTON, "BTN_A").pCastCEChamp(), u"Rare");
    const int nAvant = clDoc().pGetElementRacine()->nLitProp(PROP_ATTGRANDEPOLICE);
    AuditeProjet();
    CFenetrePilotee cl = clOuvre(GRANDEPOLICE, u"AuditStatiqueGrandePolice");
    int nLigne = 1;
    while (cl.sCellule(u"TBL_Audit", nLigne) != u"FEN_A") ASSERT_LT(nLigne++, cl.nLignes(u"TBL_Audit"));
    cl.Choisit(u"TBL_Audit", nLigne);
    cl.EcritCellule(u"TBL_Audit", nLigne, nAvant ? 3 : 2, u"1");
    EXPECT_EQ(cl.sCellule(u"TBL_Audit", nLigne), u"FEN_A*");
    cl.Clique(u"BTN_AppliqueModifs");
    EXPECT_EQ(cl.sCellule(u"TBL_Audit", nLigne), u"FEN_A");
    EXPECT_NE(clDoc().pGetElementRacine()->nLitProp(PROP_ATTGRANDEPOLICE), nAvant);
    cl.Clique(u"BTN_FERMER");

    cl = clOuvre(STYLESINUTILISES, u"AuditStatiqueStyle");
    ASSERT_GE(cl.nLignes(u"TableStyle"), 1);
    cl.EcritCellule(u"TableStyle", 1, 4, u"1");
    bureau::RepondMessage(1, u"style"); // yes
    cl.Clique(u"BtnApplique");
    EXPECT_FALSE(clFeuille->pGetGabaritParNom(u"Rare"));
    if (cl.bOuverte()) cl.Clique(u"BTN_FERMER");
}
