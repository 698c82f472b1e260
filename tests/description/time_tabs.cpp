// Agendas, plannings, calendars, Gantt charts and time lines: what their tabs do beyond showing and applying fields.

#include "description/framework/tab_factory.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"

namespace {

// Adds to the shared fixture a helper for tabs whose settings sit behind a button: Edite clicks
// it, works in the dialog that comes up and closes that dialog, but leaves the tab itself open. A
// caller still has to press BTN_OK or ESC on the tab.
class DescriptionTemps : public CDescriptionEssai
{
protected:
    // Presses OK after the changes.
    static void Edite(CFenetrePilotee& clOnglet, const char16_t* pszBouton, auto&& fChange)
    {
        // The visitor has to stand before the click, since the dialog comes and goes while Clique
        // runs. The flag does two jobs: std::exchange lets the first visit through and turns later
        // ones away, so fChange runs once, and the check after the click fails when the button
        // opened nothing.
        bool bOuvert = false;
        const CVisiteDialogues clVisite([&](CFenetrePilotee& cl) {
            if (std::exchange(bOuvert, true)) return;
            fChange(cl);
            cl.Clique(u"BTN_OK");
        });
        clOnglet.Clique(pszBouton);
        EXPECT_TRUE(bOuvert);
    }
};

TEST_F(DescriptionTemps, GranularityOfAnAgenda)
{
    CEBase& clAgenda = clAjoute(76);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clAgenda);
    Edite(cl, u"BTN_ModeAffichageAgenda", [](CFenetrePilotee& clDialogue) {
        // Choosing 4 is expected to bring a granularity of 12, shown in hours, whereas the
        // property read after OK holds 12 * 60 = 720.
        clDialogue.Choisit(u"SelModeZoom", 4);
        EXPECT_EQ(s8Bits(clDialogue.sValeur(u"SAI_GranulariteDeplacement")), "12"); // hours
    });
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clAgenda.nLitProp(PROP_ATTMODEAFFAGENDA), 2);
    EXPECT_EQ(clAgenda.nLitProp(PROP_GRANULARITEDEPLACEMENT), 720);
    // A single undo has to take back the mode and the granularity together, down to the same bytes
    // as before the tab was opened.
    clDoc().Annule(1);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(DescriptionTemps, ANumberOfDaysBringsTheSizeOfADayAlong)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_PLANNING));
    Edite(cl, u"BTN_ModeAffichagePlanning", [](CFenetrePilotee& clDialogue) {
        // Number and unit are joined into one string, so a change in either of them counts as
        // another size.
        const auto sTaille = [&](int nJours) {
            clDialogue.Regle(u"NombreJours", nJours);
            return clDialogue.sValeur(u"SAI_DimMinimal") + clDialogue.sValeur(u"CBX_UniteDimMinimal");
        };
        clDialogue.Choisit(u"SelModeZoom", u"Un nombre de jours");
        // Kept before the second call, which overwrites the fields that were just read.
        const std::u16string sUnJour = sTaille(1);
        EXPECT_NE(sTaille(10), sUnJour);
    });
    cl.Clique(u"ESC");
}

TEST_F(DescriptionTemps, OnlyDaysInRowsHaveATitleWithAHeight)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_PLANNING));
    // Both layouts are tried in the same tab, so the field must be seen disabled for 1 and then
    // enabled for 2.
    for (const int nDisposition : {1, 2}) {
        cl.Choisit(u"ATTMODEAFFPLANNING_", nDisposition);
        EXPECT_EQ(cl.bActif(u"ATTHAUTEURRUPTUREJOURS_"), nDisposition == 2);
    }
    cl.Clique(u"ESC");
}

TEST_F(DescriptionTemps, ThePreviewShowsHoursAndWeeksWhileTheirLooksAreChosen)
{
    CEBase& clPlanning = clAjoute(TYPE_PLANNING);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clPlanning);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    // The second pass also expects the hours to be off again, so what the preview displays for one
    // part must not linger when the next one is chosen.
    for (const auto& [pszElement, bHeures, bSemaines] :
         {std::tuple{u"Plage horaire", true, false}, {u"Entête pour le numéro de semaine", false, true}})
    {
        cl.Choisit(u"Element", pszElement);
        // Looked up again in each pass, after the choice, so that no reference to a live object is
        // held while the part changes.
        const IObjetVivant& clApercu =
            *pChercheOngletNonModal(&clPlanning)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
        EXPECT_EQ(clApercu.nReglage(PROP_ATTAVECHEURE) != 0, bHeures);
        EXPECT_EQ(clApercu.nReglage(PROP_ATTAVECNUMEROSEMAINE) != 0, bSemaines);
    }
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "the control itself stays as it was";
}

TEST_F(DescriptionTemps, ColumnWithAGanttChart)
{
    CEBase& clTable = clAjoute(9);
    // The column is read back with back(), so the assertion on its content type stops the test if
    // the last column isn't the inserted one. The bytes are taken after the insertion, which
    // therefore doesn't count as a difference.
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, -1, CONTENU_GANTT, 0), nullptr);
    CEColonneDeTable& clColonne = *clTable.pCastCEChampTableBase()->tabGetColonnes().back();
    ASSERT_EQ(clColonne.nGetTypeContenu(), CONTENU_GANTT);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clColonne);
    for (const int nVolet : cl.tabVolets(u"ONGINFO")) {
        cl.Choisit(u"ONGINFO", nVolet);
        Photographie(cl, "Gantt-" + std::to_string(nVolet));
    }
    for (int i = 1; i <= cl.nLignes(u"Element"); ++i) {
        cl.Choisit(u"Element", i);
        Photographie(cl, "Gantt-part-" + std::to_string(i));
    }
    // OK rather than ESC: walking through the panes and parts must leave nothing to write even
    // when the tab is applied.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(DescriptionTemps, DurationsFollowTheUnitOfATimeLine)
{
    CFenetrePilotee cl = clDecrit(clAjoute(99));
    // Read before the mode is touched, which shows that the change to milliseconds comes from the
    // choice below.
    EXPECT_EQ(s8Bits(cl.sTexte(u"UNITE_GRANULARITEDUREE")), "s");
    cl.Choisit(u"ATTMODEZOOMTIMELINE_", 2);
    EXPECT_EQ(s8Bits(cl.sTexte(u"UNITE_GRANULARITEDUREE")), "ms");
    EXPECT_EQ(s8Bits(cl.sTexte(u"ATTMASQUETITREHEURE")), "Automatique");
    EXPECT_EQ(cl.nLignes(u"ATTMASQUETITREHEURE"), 6); // that, and five that show milliseconds
    cl.Clique(u"ESC");
}

TEST_F(DescriptionTemps, ARefusedNumberGivesWayToTheFormerOne)
{
    CFenetrePilotee cl = clDecrit(clAjoute(99));
    for (const auto& [pszChamp, pszRefusee] :
         {std::pair(u"ATTDIMZONEJOURSMIN_", u"0"), {u"FINETENDUEVISIBLE_", u"11"}}) // more than there is
    {
        const std::u16string sAvant = cl.sTexte(pszChamp);
        cl.Saisit(pszChamp, pszRefusee);
        // The answer is prepared before the click that brings up the message.
        bureau::RepondMessage(IDOK, u"doit être un nombre");
        cl.Clique(u"BTN_OK");
        // The next pass goes on in the same tab, so a refused OK must leave it open. The former
        // number must be back as well: if the 0 stayed in the first field, the second OK would
        // meet two wrong values instead of the 11 alone.
        ASSERT_TRUE(cl.bOuverte());
        EXPECT_EQ(cl.sTexte(pszChamp), sAvant);
    }
    cl.Clique(u"ESC");
}

} // namespace
