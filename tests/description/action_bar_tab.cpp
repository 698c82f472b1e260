// The description of the action bar: its buttons, its views, and the options of the window's menu.

#include "description/tabs/window/menu_preview.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/menus/action_bar.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

class OngletActionBar : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        PasseSurTelephone();
        // A fatal failure in SetUp keeps the test body from running, so clBarre() can dereference
        // the bar without checking again.
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjouteActionBar>(), nullptr);
        ASSERT_TRUE(clFenetre().pGetActionBar());
    }
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    CEActionBar& clBarre() { return *clFenetre().pGetActionBar(); }
    static void Ouvre(CFenetrePilotee& cl, const std::u16string& sBouton, const std::u16string& sAttendu)
    {
        cl.Clique(sBouton);
        EXPECT_TRUE(cl.bVisible(sAttendu));
        Photographie(cl, "OngletActionBar-" + s8Bits(sBouton));
    }
    // Walks the children of the main menu in their order and keeps the captions of those whose
    // flag equals nDansBarre, 1 for the bar and 0 for the menu. Because the order is kept, moves
    // can be checked as well; without a menu the list is empty.
    std::vector<std::string> tabOptions(int nDansBarre)
    {
        std::vector<std::string> tab;
        const CEBase* pclMenu = clFenetre().pGetElementMenuPrincipal();
        for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i)
            if (const CEBase& cl = *pclMenu->pGetEnfantBase(i); cl.nLitProp(PROP_ATTOPTIONDANSACTIONBAR) == nDansBarre)
                tab.push_back(s8Bits(cl.sLitProp(PROP_LIBELLE).sGetChaine()));
        return tab;
    }
    using tTEXTES = std::vector<std::string>;
};

// Works through views and options in one dialog and confirms once, so that a single undo must
// restore the bytes of sAvant and a single redo those of sApres. The passes at the end reuse
// sApres as their starting point.
TEST_F(OngletActionBar, ViewsAndOptionsChangeInOneStep)
{
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBarre());
    Photographie(cl, "OngletActionBar");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BtnVue_Vues")), "");

    Ouvre(cl, u"BTN_EditerTabBar", u"LIB_AucuneVue");
    cl.Clique(u"Nouveau");
    EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_BOUTON")), "Vue 1");
    EXPECT_FALSE(cl.bActif(u"ATTFENETREINTERNE_BOUTON"));
    cl.Coche(u"ATTAVECZONEIFRAME_", true);
    cl.Choisit(u"ATTFENETREINTERNE_BOUTON", u"FI_A");
    cl.Clique(u"Nouveau");
    cl.Saisit(u"LIBELLE_BOUTON", u"Clients");
    // The new view is second; moving it up puts Clients at index 0 and leaves the view with FI_A
    // at index 1, as checked after BTN_OK.
    cl.Clique(u"DPMoins");
    Photographie(cl, "OngletActionBar-vues");
    cl.Clique(u"BTN_EditerTabBar_Dest");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BtnVue_Vues")), "2 vues définies");

    Ouvre(cl, u"BTN_EditerMenuHaut", u"LIB_AucuneOption");
    for (const auto* psz : {u"Imprimer", u"Exporter", u"Aide"}) {
        cl.Clique(u"BTN_AddDsMenu");
        cl.Saisit(u"LIBELLE_OPTMENU", psz);
    }
    cl.Clique(u"BTN_AddDsActionBar");
    cl.Saisit(u"LIBELLE_OPTMENU", u"Chercher");
    cl.Choisit(u"ATTPICTOPREDEFINIMOBILE_OPTMENU", u"Rechercher");
    EXPECT_EQ(nCoteImageMenu(clBarre(), clDoc().pGetObjetFenetre()), 22) << "pictures stand beside pictograms";
    EXPECT_FALSE(cl.bActif(u"BTN_UpDsActionBar"));
    cl.Choisit(u"TABLE_DsMenu", 2);
    EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_OPTMENU")), "Exporter");
    cl.Clique(u"BTN_Menu2ActionBar"); // behind the one that the bar has
    // With Exporter moved to the bar, the menu holds Imprimer and Aide, so row 2 is now Aide.
    // Moving it up gives Aide, Imprimer; in the first row it has nowhere further to go and the
    // button goes inactive.
    cl.Choisit(u"TABLE_DsMenu", 2);
    cl.Clique(u"BTN_UpDsMenu");
    EXPECT_FALSE(cl.bActif(u"BTN_UpDsMenu"));
    Photographie(cl, "OngletActionBar-options");
    cl.Clique(u"BTN_EditerMenuHaut_Dest");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BtnMenu_OptionEnHaut")), "2 options");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(cl.bOuverte());

    ASSERT_EQ(clBarre().nGetNbBoutons(), 2);
    EXPECT_EQ(s8Bits(clBarre().pGetBouton(0)->sLitProp(PROP_LIBELLE).sGetChaine()), "Clients");
    EXPECT_EQ(s8Bits(clBarre().pGetBouton(1)->sLitProp(PROP_ATTFENETREINTERNE).sGetChaine()), "FI_A");
    EXPECT_EQ(tabOptions(1), (tTEXTES{"Chercher", "Exporter"}));
    EXPECT_EQ(tabOptions(0), (tTEXTES{"Aide", "Imprimer"}));
    const std::string sApres = sOctets();
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
    clDoc().Refait(1);
    EXPECT_EQ(sEcart(sApres, sOctets()), "");

    // Options that are there are changed, moved and deleted; leaving the tab forgets all of it.
    for (const bool bValide : {false, true}) {
        clDoc().OuvreDescription(*clBarre().pGetBouton(1)); // opens that of its bar
        CFenetrePilotee clEncore = clDialogueOuvert(u"OngletActionBar");
        clEncore.Clique(u"BTN_EditerMenuBas");
        // Chercher, first in the bar, goes behind Aide and Imprimer in the menu; then row 1 of the
        // menu, Aide, is deleted. This leaves Exporter in the bar and Imprimer, Chercher in the
        // menu.
        clEncore.Choisit(u"TABLE_DsActionBar", 1);
        clEncore.Clique(u"BTN_ActionBar2Menu");
        clEncore.Choisit(u"TABLE_DsMenu", 1);
        clEncore.Clique(u"BTN_SupDsMenu");
        clEncore.Clique(bValide ? u"BTN_OK" : u"ESC");
        // The pass with ESC comes first because it must leave the bytes of sApres untouched, which
        // the pass with BTN_OK then needs as its start.
        EXPECT_EQ(sOctets() == sApres, !bValide);
    }
    EXPECT_EQ(tabOptions(1), (tTEXTES{"Exporter"}));
    EXPECT_EQ(tabOptions(0), (tTEXTES{"Imprimer", "Chercher"}));
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sApres, sOctets()), "");
}

TEST_F(OngletActionBar, OptionsThatAreUndoneWhileTheyAreDescribedAreAppliedAgain)
{
    CFenetrePilotee cl = clDecrit(clBarre());
    cl.Clique(u"BTN_EditerMenuBas");
    for (const auto* psz : {u"Imprimer", u"Exporter", u"Aide"}) {
        cl.Clique(u"BTN_AddDsMenu");
        cl.Saisit(u"LIBELLE_OPTMENU", psz);
    }
    cl.Clique(u"BTN_APPLIQUE");
    cl.Choisit(u"TABLE_DsMenu", 1);
    cl.Clique(u"BTN_SupDsMenu");
    cl.Clique(u"BTN_APPLIQUE");
    clDoc().Annule(1);
    EXPECT_EQ(tabOptions(0), (tTEXTES{"Imprimer", "Exporter", "Aide"}));
    // The undo has brought Imprimer back into the document while the dialog still works without
    // it. Confirming must write the dialog's list again, although nothing was changed in it since
    // the last BTN_APPLIQUE.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabOptions(0), (tTEXTES{"Exporter", "Aide"}));
}

TEST_F(OngletActionBar, TheLeftButtonShowsWhatItsActionLeaves)
{
    // Written before sAvant is taken, so the final undo is compared with a bar whose right button
    // is visible already.
    clBarre().bEcritProp(PROP_ATTVISIBLE_BTNACTIONBAR_DROITE, CAny(true));
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBarre());
    EXPECT_TRUE(cl.bVisible(u"GR_BOUTONADROITE"));
    Ouvre(cl, u"BTN_EditerBtnGauche", u"ATTACTIONICONEACTIONBAR_");
    cl.Coche(u"ATTVISIBLE_BTNACTIONBAR_GAUCHE_", true);
    cl.Saisit(u"ATTLIBELLE_BTNACTIONBAR_GAUCHE_", u"Fermer");
    EXPECT_EQ(s8Bits(cl.sTexte(u"ImgExempleBtnGauche_LibRetourIos")), "Fermer");
    // Choosing Retour takes over the caption: the field goes inactive and the preview shows Retour
    // in place of the Fermer typed before.
    cl.Choisit(u"ATTACTIONICONEACTIONBAR_", u"Retour");
    EXPECT_FALSE(cl.bActif(u"ATTLIBELLE_BTNACTIONBAR_GAUCHE_"));
    EXPECT_EQ(s8Bits(cl.sTexte(u"ImgExempleBtnGauche_LibRetourIos")), "Retour");
    Photographie(cl, "OngletActionBar-boutons");
    cl.Clique(u"BTN_EditerBtnGauche_Dest");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BtnGauche_Action")), "Retour");
    AttendDialogue(u"StyleBarresMobile", [](CFenetrePilotee& f) {
        f.Coche(u"INT_IconesColorees", !f.nValeur(u"INT_IconesColorees"));
        f.Saisit(u"IMAGEFOND_AB", u"ciel.png");
        f.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_StyleBarres");
    // Read after the style dialog was confirmed but before the tab is: the bar must still have its
    // former value here, or the later EXPECT_NE would fail.
    const int nMonochromes = clBarre().nLitProp(PROP_ATTICONEMENUMONOCHROME);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clBarre().nLitProp(PROP_ATTACTIONICONEACTIONBAR), 1);
    EXPECT_NE(clBarre().nLitProp(PROP_ATTICONEMENUMONOCHROME), nMonochromes);
    EXPECT_EQ(s8Bits(clBarre().sLitProp(PROP_IMAGEFOND).sGetChaine()), "ciel.png");
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

} // namespace
