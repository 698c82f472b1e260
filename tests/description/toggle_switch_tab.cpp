#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "elements/properties/property_ids.h"
#include "tests/description/description_essai.h"

#include <set>

namespace {

using OngletBascule = CDescriptionEssai;
const std::u16string MODE = u"ATTMODEAFFICHAGEINTERRUPTEURBASCULE_", DANS_GLISSIERE = u"ATTCADRAGEHLIBELLEOPTION_INTERNE_",
                     AUTOUR = u"ATTCADRAGEHLIBELLEOPTION_", DEMI = u"ATTLARGEURCURSEUR_DEMIGLISSIERE_";

TEST_F(OngletBascule, BothPositionsChangeInOneStep)
{
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBascule);
    cl.Saisit(u"LIBELLE_OPTION_OFF_", u"Non");
    cl.Saisit(u"LIBELLE_OPTION_ON_", u"Oui");
    cl.Saisit(u"VALEURRENVOYEE_OPTION_ON_", u"O");
    cl.Clique(u"BTN_OK");
    const auto sLit = [&](int nOption, int nId) {
        return std::u16string(clBascule.pGetEnfantBase(nOption)->sLitProp(nId).sGetChaine());
    };
    EXPECT_EQ(sLit(0, PROP_LIBELLE), u"Non");
    EXPECT_EQ(sLit(1, PROP_LIBELLE), u"Oui");
    EXPECT_EQ(sLit(1, PROP_VALEURRENVOYEE), u"O");
    clDoc().Annule(1);
    EXPECT_TRUE(sOctets() == sAvant);
}

TEST_F(OngletBascule, TheDisplayModeLeavesWhatItDoesntDecide)
{
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    CFenetrePilotee cl = clDecrit(clBascule);
    std::set<std::u16string> tabCroquis;
    for (int i = 1; i <= cl.nLignes(MODE); ++i) {
        cl.Choisit(MODE, i);
        SCOPED_TRACE(s8Bits(cl.sTexte(MODE)));
        EXPECT_EQ(cl.bActif(DANS_GLISSIERE), i > 1);
        EXPECT_EQ(cl.bActif(DEMI), i > 1);
        EXPECT_EQ(cl.bVisible(AUTOUR), i > 2);
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clBascule));
        tabCroquis.insert(sLitValeurChamp(u"IMG_ApercuIAB").sGetChaine());
    }
    EXPECT_EQ(std::ssize(tabCroquis), cl.nLignes(MODE));
    cl.Clique(u"ESC");
}

// The first colour of the captions is seen in the position that the list tells; several states are ticked in a dialog.
TEST_F(OngletBascule, ThePreviewIsInThePositionAndStateThatAreStyled)
{
    const std::u16string ETATS = u"FIStyle_CBX_Etat", POSITIONS = u"FIStyle_CBX_ValeurIAB";
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBascule);
    ASSERT_TRUE(cl.bMontre(ETATS));
    EXPECT_EQ(cl.sTexte(ETATS), u"<Tous>");
    EXPECT_EQ(cl.sTexte(POSITIONS), u"OFF");
    Photographie(cl, "bascule_off");

    const auto ChoisitPlusieurs = [&](bool bValide) {
        AttendDialogue(u"ChoixMultipleEtatChamp", [=](CFenetrePilotee& clChoix) {
            for (const int nLigne : {3, 4, 5}) clChoix.EcritCellule(u"TABLE_ChoixMultiple", nLigne, 1, u"0");
            clChoix.Clique(bValide ? u"BTN_OK" : u"BTN_ANNULE");
        });
        cl.Choisit(ETATS, u"<Multiple>");
    };
    ChoisitPlusieurs(false);
    EXPECT_EQ(cl.sTexte(ETATS), u"<Tous>");
    ChoisitPlusieurs(true);
    EXPECT_EQ(cl.sTexte(ETATS), u"<Multiple>");
    {
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clBascule));
        EXPECT_EQ(std::u16string(sLitProp7Champ(ETATS.c_str()).sGetChaine()), u"3");
    }
    cl.Choisit(ETATS, u"Grisé");
    cl.Choisit(POSITIONS, u"ON");
    Photographie(cl, "bascule_on_grise");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "looking changes nothing";
}

} // namespace
