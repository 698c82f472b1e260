// Templates are made from what is there: a container, or another template. Windows then follow the one through the
// other.

#include "module/entry/module_object.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "templates/model/template_layer_places.h"
#include "templates/update/project_update.h"
#include "tests/modifications/modeles_essai.h"
#include "tests/support/pictures.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

// A container that is selected alone hands its own name, place and properties to the template, so
// the instance CMOD_A must look as SC_Boite did.
TEST_F(CModeles, AContainerBecomesTheTemplate)
{
    // Both values are set before the conversion, so that what the instance shows afterwards can
    // only have come through the template.
    Change(cl(u"SC_Boite"), PROP_ATTMENUCONTEXTUEL, CAny(u"Le sien"));
    FixeCode(cl(u"SC_Boite.BTN_Dedans"), u"Info(5)");
    const RECT rc = cl(u"SC_Boite").GetRect();
    SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&cl(u"SC_Boite")});
    // The script's rectangle of 10 by 10 is not the one the instance gets: it must end up with rc,
    // the container's rectangle read beforehand.
    VerifieUnPas([&] { ASSERT_EQ(sLance("AjouteChamp(43, Rect(0,0,10,10), \"CMOD_A\", -12)"), ""); });
    EXPECT_EQ(pGetTemplatePorte(cl(u"CMOD_A"))->sGetNom(), u"SC_Boite");
    EXPECT_EQ(cl(u"CMOD_A").GetRect(), rc);
    EXPECT_EQ(cl(u"CMOD_A").sLitProp(PROP_ATTMENUCONTEXTUEL), u"Le sien");
    // This is the rectangle that SetUp gave the button, so its move into the template has not
    // shifted it.
    EXPECT_EQ(cl(u"CMOD_A.BTN_Dedans").GetRect(), (RECT{210, 110, 290, 134}));
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Dedans")), u"Info(5)");
    // BTN_Un, BTN_Deux and the instance. SC_Boite is gone, because the instance stands in its
    // stead.
    EXPECT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 3);
}

// A new template begins as one of the project, and passes on what changes in that.
TEST_F(CModelesDialogues, ATemplateIsMadeFromAnother)
{
    CreeModele();
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    ASSERT_TRUE(m_pclModele->DoFileSave());
    // The script above has just run, so its driver is let go before the dialog opens, as Commande
    // does.
    m_pclProgramme->clGetModules().LiberePilote();
    AttendDialogue(u"NouvModele", [&](CFenetrePilotee& f) {
        f.Choisit(u"ZR_VIERGE", 2);
        f.Clique(u"BTN_OK");
    });
    CDocFenetre* pclNouveau =
        static_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELECHAMPS))->pOuvreDocument(OUVERTURE_CHOIX);
    ASSERT_TRUE(pclNouveau);
    CObjetFenetre& clNouveau = *pclNouveau->pGetObjetFenetre();
    ASSERT_EQ(clNouveau.nGetNbTemplates(), 1);
    // Taking over the other template belongs to the creation, so the new document has no step to
    // undo yet.
    EXPECT_FALSE(pclNouveau->clGetContremaitre().bAnnulationPossible());
    EXPECT_EQ(clNouveau.pGetElementPrincipal()->GetTaille(), clSupport().GetTaille());
    ASSERT_TRUE(pclNouveau->DoSave(u"C:\\projet\\MDLC_Derive.kxt"));

    ASSERT_TRUE(m_pclDoc->bCreeChamp(
        nullptr, {.nType = INSTANCE, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = clNouveau.sGetNom()}, {10, 300}));
    // The name of the new instance isn't known here, so it is taken as the last child, where an
    // added control lands, and then named.
    CEBase& clInstance = *clObjet().pGetFenetre()->pGetEnfantBase(clObjet().pGetFenetre()->nGetNbEnfants() - 1);
    clInstance.FixeNom(u"CMOD_D");
    ASSERT_TRUE(m_pclDoc->DoFileSave());
    // Both changes are made in the first template, while CMOD_D is an instance of the derived one.
    // They have to pass through that one to reach the window.
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Du fond"));
    Place(clSupport(), {0, 0, 350, 150});
    ASSERT_TRUE(m_pclModele->DoFileSave());
    AttendDialogue(u"ImpactTemplate", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.nLignes(u"TableHElementMonoTemplate"), 3) << "the window twice, once through the other template";
        f.Clique(u"BTN_FERME");
    });
    CReactualisationTemplate().AfficheImpactModele(m_sModele);
    ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
    // A single call must settle both levels. If the window were handled before the derived
    // template, an outdated element would be left to count.
    EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 0);
    EXPECT_EQ(cl(u"CMOD_D.BTN_Un").sLitProp(PROP_LIBELLE), u"Du fond");
    EXPECT_EQ(cl(u"CMOD_D").GetTaille(), (SIZE{350, 150}));
}

// The mark reaches at least 6 pixels into the control from its top left corner. At 7 across the
// point belongs to the control itself, and one pixel left of the edge it hits nothing.
TEST_F(CModelesDialogues, TheMarkOfAControlIsToldFromItsInside)
{
    CreeModele();
    const CTemplateBase& clTemplate = *pGetTemplatePorte(cl(u"CMOD_A"));
    CEBase& clBouton = cl(u"CMOD_A.BTN_Un");
    const RECT rc = clBouton.GetRect();
    CEBase* pclMembre = nullptr;
    EXPECT_EQ(nTestePoint(clTemplate, {rc.left + 6, rc.top + 6}, &pclMembre), POINTMODELE_MARQUE);
    EXPECT_EQ(pclMembre, &clBouton);
    EXPECT_EQ(nTestePoint(clTemplate, {rc.left + 7, rc.top}), POINTMODELE_MEMBRE);
    EXPECT_EQ(nTestePoint(clTemplate, {rc.left - 1, rc.top}), POINTMODELE_HORS);
    RECT rcLibre{};
    EXPECT_TRUE(clTemplate.bGetRectClient(rcLibre)) << "for controls beside them";
}

// What the user ticks stays the window's, and one step takes all of it back.
TEST_F(CModelesDialogues, InheritingFromATemplateIsOneStep)
{
    CreeModele();
    // The command leaves another document active, which is saved here and closed by the script
    // below.
    Commande(34708);
    CDocFenetre* pclSource = pGetActif();
    const CXYString sSource = pclSource->pGetObjetFenetre()->sGetNom();
    ASSERT_TRUE(pclSource->DoFileSave());
    ASSERT_EQ(sLance("FermeFenetre()\nCreeFenetre(\"FEN_B\")"), "");
    // From here on cl, clObjet and the snapshots of VerifieUnPas refer to FEN_B.
    m_pclDoc = pGetActif();
    Change(*clObjet().pGetFenetre(), PROP_TITRE, CAny(u"A moi"));
    VerifieUnPas([&] {
        // The answers are laid ready in the order in which they will be needed, because the
        // command at the end brings up its dialogs while it is still running.
        AttendDialogue(u"SelTemplate", [&](CFenetrePilotee& f) { f.Clique(u"BTN_OK"); });
        bureau::RepondMessage(IDYES, u"mettre à jour les propriétés");
        AttendDialogue(u"SELPROPSURCHARGE", [](CFenetrePilotee& f) {
            EXPECT_EQ(f.nLignes(u"TABLE_PROP"), 1) << "nothing else differs";
            f.Clique(u"BTN_CONSEIL");
            f.Clique(u"BTN_OK");
        });
        Commande(34671);
    });
    // The controls have come through the inheritance, while the ticked title has remained that of
    // FEN_B.
    EXPECT_TRUE(pcl(u"CMOD_A.BTN_Un"));
    EXPECT_EQ(clObjet().pGetFenetre()->sLitProp(PROP_TITRE), u"A moi");
}

// Closing a changed template offers to update who uses it; cancelled, it stays open.
TEST_F(CModelesDialogues, AClosedTemplatePassesItsChangesOn)
{
    CreeModele();
    ASSERT_TRUE(m_pclDoc->DoFileSave());
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Neuf"));
    m_pclProgramme->clGetModules().LiberePilote();
    bureau::RepondMessage(IDCANCEL, u"utilisant ce modèle");
    // Cancelling the question must stop the closing and leave the template marked as changed, or
    // the second attempt below would have nothing to ask.
    EXPECT_FALSE(m_pclModele->SaveModified());
    EXPECT_TRUE(m_pclModele->IsModified());
    bureau::RepondMessage(IDYES, u"utilisant ce modèle");
    AttendDialogue(u"MajAllTemplate", [](CFenetrePilotee& f) {
        ::Photographie(f, "modeles_maj");
        EXPECT_EQ(f.sCellule(u"TableHElementMonoTemplate", 1, 2), u"FEN_A");
        f.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(m_pclModele->SaveModified());
    EXPECT_FALSE(m_pclModele->IsModified());
    // The window is updated although bMetAJour is never called: the accepted dialog did it.
    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").sLitProp(PROP_LIBELLE), u"Neuf");
}
