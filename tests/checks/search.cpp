// Texts of a project: where they are found, and what replacing them does to open and closed windows.

#include "base/values/column_header_grid.h"
#include "description/framework/open_tabs.h"
#include "description/framework/tab_base.h"
#include "elements/base/element.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/chart_series.h"
#include "features/templates/template_update_feature.h"
#include "objects/window/window_object.h"
#include "platform/host/application/main_window.h"
#include "platform/host/tools/project_search.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

namespace {
// Writes each place as start-end, the end being the index after the last character, so that one
// string holds the whole expectation.
std::string sPlages(const char16_t* pszTexte, const char16_t* pszCherche, bool bCasse, bool bMot, bool bLibelle = false)
{
    std::string s;
    for (const stPLAGETEXTE& st : tabCherche(pszTexte, pszCherche, bCasse, bMot, bLibelle))
        s += std::to_string(st.nDebut) + "-" + std::to_string(st.nFin) + " ";
    return s;
}

TEST(Recherche, FindsPlacesWithoutOverlaps)
{
    // The search goes on after the end of a match, so 1-3 isn't found.
    EXPECT_EQ(sPlages(u"aaaa", u"aa", false, false), "0-2 2-4 ");
    EXPECT_EQ(sPlages(u"Nom, nom, NOMS", u"nom", false, false), "0-3 5-8 10-13 ");
    EXPECT_EQ(sPlages(u"Nom, nom, NOMS", u"nom", true, false), "5-8 ");
    // A letter before or an underscore after makes it part of a longer word: prénom and nom_1 are
    // left out, and so is NOMS.
    EXPECT_EQ(sPlages(u"Nom, nom, NOMS prénom nom_1", u"nom", false, true), "0-3 5-8 ");
    // The & of a shortcut is skipped in comparing but counted in the range: V&alider is 8
    // characters long.
    EXPECT_EQ(sPlages(u"V&alider && &aller", u"valider", false, true, true), "0-8 ") << "as it is read";
    EXPECT_EQ(sPlages(u"V&alider && &aller", u"& aller", false, true, true), "");
    EXPECT_EQ(sPlages(u"", u"nom", false, false) + sPlages(u"nom", u"", false, false), "");
}

// Prepares a window with a button and a selector and, as the receiver of a search, collects what
// the window offers. Enumere must run before a test uses m_tabOfferts, m_clRemplace or m_clClic,
// as Soumet fills them.
class RechercheProjet : public CProgrammeEssai, public IReceveurRecherche
{
protected:
    explicit RechercheProjet(bool bAutomate = true) : CProgrammeEssai(bAutomate) {}
    void Prepare()
    {
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\n"
                         "Propriete(\"LIBELLE\", \"ABCDEFG\")\nAjouteChamp(6, Rect(20,80,220,160), \"SEL_B\")\n"
                         "SauveFenetre()\n"),
                  "");
        m_pclProgramme->clGetModules().LiberePilote();
    }
    ICodeObjet& clCode() { return *clDoc().pGetObjetFenetre()->pGetObjetCode(); }
    // Looks the button up anew on each call, so it also reads the right one after the window was
    // closed and opened again. BTN_A must exist in the current document.
    CXYString sLibelle() { return clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A")->sLitProp(5); }

    // Everything that the window offers.
    void Soumet(IElementRecherche& cl, const stDEMANDERECHERCHE&) override
    {
        m_tabOfferts.insert(s8Bits(cl.sGetEmplacement().sGetChaine()) + ": " + s8Bits(cl.sGetTexte().sGetChaine()));
        // The action is kept in a member because the tests use it after the enumeration is over.
        if (cl.sGetTexte() == CXYString(u"ABCDEFG")) m_clRemplace = cl.pCreeActionRemplacer();
        if (cl.sGetTexte() == CXYString(u"Une bulle")) m_clClic = cl.pCreeActionClic();
        const bool bFixe = cl.nGetGenre() == GENRETEXTE_LIAISON || cl.nGetGenre() == GENRETEXTE_SIMPLE;
        // Links and simple texts must offer no replacement, and every other kind must offer one:
        // the two flags have to differ.
        EXPECT_NE(cl.pCreeActionRemplacer() != nullptr, bFixe);
    }
    void Enumere()
    {
        IClientRechercheTexte* pclClient = m_pclProgramme->clGetRecherche().pGetClient(FENETRE_NORMALE);
        ASSERT_TRUE(pclClient);
        STInfoExplorateur stInfo;
        stInfo.pszNom = u"FEN_A";
        const auto clObjet = pclClient->pOuvreObjet(stInfo);
        ASSERT_TRUE(clObjet);
        // The test is the receiver for this one search only; Soumet is called while RechercheObjet
        // runs.
        m_pclProgramme->clGetRecherche().FixeReceveur(this);
        pclClient->RechercheObjet(*clObjet, {});
        m_pclProgramme->clGetRecherche().FixeReceveur(nullptr);
        stInfo.pszNom = u"FEN_Absente";
        EXPECT_FALSE(pclClient->pOuvreObjet(stInfo));
    }
    std::set<std::string> m_tabOfferts;
    CTReference<IActionOnRemplacer> m_clRemplace;
    CTReference<IActionOnClicRecherche> m_clClic;
};

TEST_F(RechercheProjet, OffersEachTextWithItsPlace)
{
    Prepare();
    Enumere();
    for (const char* psz : {"FEN_A: FEN_A", "FEN_A: BTN_A", "FEN_A, champ BTN_A, Libellé (Français): ABCDEFG",
                            "FEN_A, champ SEL_B[2], Libellé (Français): Option 2"})
        EXPECT_TRUE(m_tabOfferts.contains(psz)) << psz;
    ASSERT_TRUE(m_clRemplace);
    // The end is exclusive: D and E at 3 and 4 go, and xy takes their place.
    EXPECT_TRUE(m_clRemplace->bRemplacePlage({3, 5}, u"xy"));
    EXPECT_EQ(sLibelle(), CXYString(u"ABCxyFG"));
    clDoc().Annule(1);
    EXPECT_EQ(sLibelle(), CXYString(u"ABCDEFG"));

    // One that has gone isn't replaced.
    ASSERT_EQ(sLance("Selection(\"BTN_A\")\nSupprimeSelection()\n"), "");
    EXPECT_FALSE(m_clRemplace->bRemplaceTout(u"perdu"));
    m_clRemplace = nullptr;
}

class RechercheParPersonne : public RechercheProjet // whose dialogs stay open
{
protected:
    RechercheParPersonne() : RechercheProjet(false) {}
};

TEST_F(RechercheParPersonne, AClickOpensTheDescriptionWhereTheTextIs)
{
    Prepare();
    // Written before Enumere, as Soumet keeps a click action only for this very text.
    clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A")->bEcritProp(PROP_BULLE, CAny(u"Une bulle"));
    Enumere();
    ASSERT_TRUE(m_clClic);
    // The argument decides: with false the click reports that nothing was done, with true the
    // description opens.
    EXPECT_FALSE(m_clClic->bClique(false));
    EXPECT_TRUE(m_clClic->bClique(true));
    bureau::Travaille();
    CFOngletBase* pclOnglet = pChercheOngletNonModal(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A"));
    ASSERT_TRUE(pclOnglet);
    CFenetrePilotee cl = clDialogueOuvert(pclOnglet->sGetNom().sGetChaine());
    EXPECT_TRUE(cl.bVisible(u"BULLE_")) << "its pane is chosen";
    EXPECT_EQ(cl.sTexte(u"BULLE_"), u"Une bulle");
    cl.Ferme();
}

TEST_F(RechercheProjet, ReplacesCaptionsAndCodeOfOpenAndClosedWindows)
{
    Prepare();
    clCode().FixeCode(u"FEN_A.BTN_A", 18, u"Info(\"ABCDEFG\")\nInfo(\"abcdefg\")");
    CRechercheProjet cl(*m_pclProgramme);
    cl.Cherche({.sTexte = u"cde", .sPar = u"-"});
    // Counts texts, not places: the caption is one and the button's code the other, although the
    // code holds cde twice.
    EXPECT_EQ(cl.nGetNombre(), 2);
    EXPECT_EQ(cl.nRemplaceTout(), 2);
    CXYString sCode;
    clCode().bGetCode(u"FEN_A.BTN_A", 18, sCode);
    EXPECT_EQ(sCode, CXYString(u"Info(\"AB-FG\")\nInfo(\"ab-fg\")"));
    EXPECT_EQ(sLibelle(), CXYString(u"AB-FG"));
    // Renames there and back. Code is reached by window and control name, so the window must be
    // FEN_A again before the lookups below.
    clDoc().pGetObjetFenetre()->Renomme(u"FEN_Z", 0);
    EXPECT_TRUE(clCode().bGetCode(u"FEN_Z.BTN_A", 18, sCode)) << "changed code follows its window, too";
    clDoc().pGetObjetFenetre()->Renomme(u"FEN_A", 0);
    // One step takes back the code and the caption together.
    clDoc().Annule(1);
    clCode().bGetCode(u"FEN_A.BTN_A", 18, sCode);
    EXPECT_EQ(sCode, CXYString(u"Info(\"ABCDEFG\")\nInfo(\"abcdefg\")"));
    EXPECT_EQ(sLibelle(), CXYString(u"ABCDEFG"));

    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    // The same search replaces a second time, now that its texts are back and the window is
    // closed. Afterwards it has nothing left to offer, hence the 0.
    EXPECT_EQ(cl.nRemplaceTout(), 2);
    EXPECT_EQ(cl.nGetNombre(), 0);
    // Opened again to read what the replacement left in the saved window.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    EXPECT_EQ(sLibelle(), CXYString(u"AB-FG"));
    clCode().bGetCode(u"FEN_A.BTN_A", 18, sCode);
    EXPECT_EQ(sCode, CXYString(u"Info(\"AB-FG\")\nInfo(\"ab-fg\")"));
}

TEST_F(RechercheProjet, CodeStillNamesTheControlsAfterItsTextsWereReplaced)
{
    Prepare();
    // btn stands here as a variable, in a string and at the start of a control's name. The first
    // two change; BTN_A must not, or the code would name a control that isn't there. Both changed
    // places lie in one code text, so the count is 1.
    clCode().FixeCode(u"FEN_A.BTN_A", 18, u"btn = 1\nInfo(\"btn\", BTN_A..Bulle)");
    CRechercheProjet cl(*m_pclProgramme);
    cl.Cherche({.sTexte = u"btn", .sPar = u"bouton"});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    CXYString sCode;
    clCode().bGetCode(u"FEN_A.BTN_A", 18, sCode);
    EXPECT_EQ(sCode, CXYString(u"bouton = 1\nInfo(\"bouton\", BTN_A..Bulle)"));
}

TEST_F(RechercheProjet, FindsWhatQueriesSay)
{
    Prepare();
    Pose("projet/REQ_A.sql", "SELECT Nom\nFROM Client");
    IProjetHote& clProjet = *m_pclProgramme->clGetEnvironnement().pGetProjetCourant();
    ASSERT_TRUE(clProjet.bAjouteElement(u"REQ_A", u"C:\\projet\\REQ_A.sql", TYPEELEMENT_REQUETE));
    CRechercheProjet cl(*m_pclProgramme);
    // Case isn't asked for, so client finds Client. Being found and being replaceable differ: the
    // query is counted, then left as it is.
    cl.Cherche({.sTexte = u"client", .sPar = u"personne"});
    EXPECT_EQ(cl.nGetNombre(), 1);
    EXPECT_EQ(cl.nRemplaceTout(), 0) << "the database has its own way to rename";
}

TEST_F(RechercheParPersonne, ReplacesInAWindowThatWasNeverSavedAndInAControlThatIsBeingDescribed)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Neuve\")\nAjouteChamp(4, Rect(20,20,120,44), \"BTN_Neuf\")\n"
                     "Propriete(\"LIBELLE\", \"&Commander\")\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    CEBase& clBouton = *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_Neuf");
    // The description must be open when the replacement runs, as its closing is part of what is
    // tested.
    clDoc().OuvreDescription(clBouton);
    ASSERT_TRUE(pChercheOngletNonModal(&clBouton));
    CRechercheProjet cl(*m_pclProgramme);
    // The shortcut of &Commander is C. In Acheter the first c is the second letter, which gives
    // A&cheter. Modifier has no c, so its first letter takes the mark.
    cl.Cherche({.sTexte = u"Commander", .sPar = u"Acheter"});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    EXPECT_FALSE(pChercheOngletNonModal(&clBouton)) << "it would take the old text back";
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"A&cheter") << "by the same key";
    cl.Cherche({.sTexte = u"Acheter", .sPar = u"Modifier"});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"&Modifier") << "which isn't in there";
    // A doubled & is read as a plain one and marks no shortcut, so none is carried over to
    // Commerce.
    clBouton.bEcritProp(PROP_LIBELLE, u"Achats && ventes");
    cl.Cherche({.sTexte = u"Achats && ventes", .sPar = u"Commerce"});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"Commerce") << "that was no key";
}

TEST_F(RechercheProjet, ReplacesInTheMemberOfAnArrayThatHasTheText)
{
    // After the menu command the second caption lands on member 2 of the array. The two members
    // thus have different texts, and a replacement written to the wrong one would show.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(2, Rect(20,20,320,44), \"SAI_M\")\n"
                     "Propriete(\"LIBELLE\", \"Mesure A\")\nMenu(33793)\nPropriete(\"LIBELLE\", \"Mesure B\")\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    CRechercheProjet cl(*m_pclProgramme);
    cl.Cherche({.sTexte = u"Mesure", .sPar = u"Cote"});
    cl.nRemplaceTout();
    EXPECT_EQ(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"SAI_M[1]")->sLitProp(PROP_LIBELLE), u"Cote A");
    EXPECT_EQ(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"SAI_M[2]")->sLitProp(PROP_LIBELLE), u"Cote B");
}

namespace {
class RechercheModeles : public RechercheProjet, public testing::WithParamInterface<bool>
{
protected:
    RechercheModeles()
    {
        // With the parameter true, the project is set to let windows follow their templates by
        // themselves. The constructor writes this, so it is in place before the test body creates
        // a window.
        if (GetParam()) Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nmodeles\tauto\n");
    }
};
INSTANTIATE_TEST_SUITE_P(FollowedByThemselves, RechercheModeles, testing::Bool());
} // namespace

TEST_P(RechercheModeles, LeavesTextsToTheTemplateThatBringsThem)
{
    Prepare();
    SuitLeModeleFaitDElle("FEN_B");
    ASSERT_TRUE(clDoc().DoFileSave());
    CRechercheProjet cl(*m_pclProgramme);
    cl.Cherche({.sTexte = u"cde", .sPar = u"-"});
    // The caption that the template brings into the window is counted but not replaced there. It
    // changes through the template: at once when windows follow by themselves, otherwise not yet.
    EXPECT_EQ(cl.nGetNombre(), 3);
    EXPECT_EQ(cl.nRemplaceTout(), 2) << "in the window that the template began as, and in the template";
    EXPECT_EQ(sLibelle(), CXYString(GetParam() ? u"AB-FG" : u"ABCDEFG")) << "until it is updated";
}

TEST_F(RechercheProjet, FindsTheCategoriesOfAChartAndTheCellsAboveHeaders)
{
    Prepare();
    ASSERT_EQ(sLance("AjouteChamp(33, Rect(20,200,220,300), \"GRF_A\")\n"
                     "AjouteChamp(9, Rect(20,320,420,400), \"TABLE_A\")\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    CEBase& clGraphe = *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"GRF_A");
    CEBase& clTable = *clDoc().pGetObjetFenetre()->pChercheElementParNom(u"TABLE_A");
    CSeriesGraphe clSeries;
    clSeries.m_pEtiquettes = pGetComposantGraphe()->pCreeSerie();
    // The categories are one text joined by semicolons, so a replacement has to change Avril
    // inside it and leave Mars alone.
    clSeries.m_pEtiquettes->stGetReglages().tabSources[0] = u"Mars;Avril";
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    ASSERT_TRUE(clGraphe.bEcritProp(PROP_ATTSERIES, clValeur));
    CGrilleTextes clTextes;
    clTextes.InitGrilleTextes(2, 2);
    clTextes.FixeTexteGrille(0, 0, u"Avril");
    clTextes.FixeTexteGrille(1, 1, u"Mars");
    clTextes.EcritGrilleTextesValeur(clValeur);
    clTable.bEcritProp(PROP_ATTSURENTETES, clValeur);
    // Reads both properties back from the elements on each call and joins them as categories, cell
    // 0,0 and cell 1,1, so one string shows the whole state.
    const auto sTextes = [&] {
        CSeriesGraphe cl;
        CGrilleTextes clGrille;
        EXPECT_TRUE(static_cast<CEChampGraphe&>(clGraphe).LitSeries(cl));
        EXPECT_TRUE(clGrille.bLitGrilleTextesValeur(clTable.LitPropValeur(PROP_ATTSURENTETES)));
        return s8Bits(cl.m_pEtiquettes->stGetReglages().tabSources[0].sGetChaine()) + "|" +
               s8Bits(clGrille.sGetTexte(0, 0)) + "|" + s8Bits(clGrille.sGetTexte(1, 1));
    };
    CRechercheProjet cl(*m_pclProgramme);
    // A third text with Avril. It raises the number found to 3 but not the number replaced, which
    // covers the chart's categories and the cell above the headers.
    clTable.bEcritProp(PROP_FILTRE, CAny(u"Mois = 'Avril'"));
    cl.Cherche({.sTexte = u"avril", .sPar = u"Mai"});
    EXPECT_EQ(cl.nGetNombre(), 3);
    EXPECT_EQ(cl.nRemplaceTout(), 2) << "a condition speaks of what the database holds";
    EXPECT_EQ(sTextes(), "Mars;Mai|Mai|Mars");
    // The chart and the table are taken back in one step, though they are different elements.
    clDoc().Annule(1);
    EXPECT_EQ(sTextes(), "Mars;Avril|Avril|Mars");
}

TEST_F(RechercheProjet, AReplacedPictureOfASeriesIsUndone)
{
    Prepare();
    ASSERT_EQ(sLance("AjouteChamp(33, Rect(20,200,220,300), \"GRF_A\")\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    auto& clGraphe = static_cast<CEChampGraphe&>(*clDoc().pGetObjetFenetre()->pChercheElementParNom(u"GRF_A"));
    CSeriesGraphe clSeries;
    clSeries.m_tabSeries.emplace_back(pGetComposantGraphe()->pCreeSerie())->stGetReglages().sImage = u"soleil.png";
    CAny clValeur;
    clSeries.EcritSeries(clValeur);
    ASSERT_TRUE(clGraphe.bEcritProp(PROP_ATTSERIES, clValeur));
    const auto sImage = [&] {
        CSeriesGraphe cl;
        // A failed read gives an empty string, which fails the comparison; at(0) throws if the
        // chart has lost its series.
        return clGraphe.LitSeries(cl) ? s8Bits(cl.m_tabSeries.at(0)->stGetReglages().sImage.sGetChaine()) : "";
    };
    CRechercheProjet cl(*m_pclProgramme);
    // soleil matches only a part of the file name, so the extension stays.
    cl.Cherche({.sTexte = u"soleil", .sPar = u"lune"});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    EXPECT_EQ(sImage(), "lune.png");
    clDoc().Annule(1);
    EXPECT_EQ(sImage(), "soleil.png");
}
} // namespace
