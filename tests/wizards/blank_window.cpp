// The wizard of a new window for the desktop, as whoever makes the window uses it.

#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "view/document/window_document_factory.h"

// Drives the dialogue that sets up a blank window, and compares the window's properties and bytes
// before and after. bOuvre runs a script of clicks on a wizard made for the open document; the
// script gathers the choices, bApplique then writes them, and sGetNom tells the name. The last
// test goes through the document template instead, which opens the dialogue itself and gives a
// document or null.
class AssistantFenetreVierge : public CDescriptionEssai
{
protected:
    bool bOuvre(std::function<void(CFenetrePilotee&)> pfn)
    {
        auto& clModele = *static_cast<CDocFenTemplate*>(clDoc().GetDocTemplate());
        m_pclAssistant = pCreeAssistantFenetre(ASSISTANT_BUREAU, clModele, *clDoc().pGetObjetFenetre());
        // The script has to be waiting before the dialogue opens, since bOuvre comes back once it
        // has closed: true when finished, false after BTN_ANNULE.
        AttendDialogue(u"AssFenVierge", std::move(pfn));
        return m_pclAssistant->bOuvre();
    }
    int nLit(int nId) { return clDoc().pGetElementRacine()->nLitProp(nId); }

    // Outlives the dialogue because bApplique and sGetNom are called after it; another bOuvre
    // destroys the previous wizard.
    std::unique_ptr<IAssistantFenetre> m_pclAssistant;
};

TEST_F(AssistantFenetreVierge, EachKindBringsItsFrameAndTheListFollowsTheSize)
{
    ASSERT_TRUE(bOuvre([](CFenetrePilotee& cl) {
        Photographie(cl, "AssFenVierge-1");
        cl.Clique(u"IMAGE3");
        cl.Clique(u"SUIVANT");
        cl.Choisit(u"SELTAILLE", 3);
        EXPECT_EQ(cl.sTexte(u"LARGEURINITIALE_"), u"800");
        cl.Saisit(u"LARGEURINITIALE_", u"1024");
        // 1024 no longer fits row 3, whose width is 800, so the list falls back to row 1; 768 then
        // completes the size of row 4.
        EXPECT_EQ(cl.nValeur(u"SELTAILLE"), 1);
        cl.Saisit(u"HAUTEURINITIALE_", u"768");
        EXPECT_EQ(cl.nValeur(u"SELTAILLE"), 4);
        Photographie(cl, "AssFenVierge-8");
        cl.Clique(u"SUIVANT");
        Photographie(cl, "AssFenVierge-9");
        cl.Clique(u"SUIVANT");
        Photographie(cl, "AssFenVierge-20");
        cl.Saisit(u"NOM_", u"FEN_Choisie");
        cl.Clique(u"SUITERMINER");
    }));
    EXPECT_EQ(nLit(PROP_ATTBARREDETITRE), 1); // not before it is applied
    ASSERT_TRUE(m_pclAssistant->bApplique());
    EXPECT_EQ(m_pclAssistant->sGetNom(), CXYString(u"FEN_Choisie"));
    EXPECT_EQ(nLit(PROP_ATTBARREDETITRE), 0);
    EXPECT_EQ(nLit(PROP_ATTDEPLACECLIENT), 1);
    EXPECT_EQ(nLit(PROP_LARGEURINITIALE), 1024);
    EXPECT_EQ(nLit(PROP_ATTMODEOUVREDESKTOP), 3);
}

TEST_F(AssistantFenetreVierge, ANameThatIsTakenIsReplacedOnlyWhenTheUserAgrees)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Prise\")\nSauveFenetre()\nFermeFenetre()"), "");
    ASSERT_TRUE(bOuvre([](CFenetrePilotee& cl) {
        cl.Clique(u"IMAGE2"); // the parent of other windows opens as large as the screen
        for (int i = 0; i < 3; ++i) cl.Clique(u"SUIVANT");
        cl.Saisit(u"NOM_", u"FEN_Prise");
        // The answer is laid ready before the click that raises the message. No keeps the wizard
        // on page 20; Yes lets it end, but under another name than FEN_Prise.
        bureau::RepondMessage(IDNO, u"FEN_Prise");
        cl.Clique(u"SUITERMINER");
        EXPECT_EQ(cl.nPlan(), 20);
        bureau::RepondMessage(IDYES, u"FEN_Prise");
        cl.Clique(u"SUITERMINER");
    }));
    ASSERT_TRUE(m_pclAssistant->bApplique());
    EXPECT_FALSE(m_pclAssistant->sGetNom() == CXYString(u"FEN_Prise"));
    EXPECT_EQ(nLit(PROP_ATTMODEOUVREDESKTOP), 4);

    // Taken after bApplique, so that the comparison sees what the cancelled wizard alone did.
    const std::string sAvant = sOctets();
    EXPECT_FALSE(bOuvre([](CFenetrePilotee& cl) {
        cl.Clique(u"IMAGE1");
        cl.Clique(u"SUIVANT");
        cl.Clique(u"BTN_ANNULE");
    }));
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(AssistantFenetreVierge, ANewWindowIsOpenedUnderTheNameThatItsWizardGaveIt)
{
    auto& clModele = *static_cast<CDocFenTemplate*>(clDoc().GetDocTemplate());
    AttendDialogue(u"AssFenVierge", [](CFenetrePilotee& cl) {
        cl.Clique(u"IMAGE3");
        for (int i = 0; i < 3; ++i) cl.Clique(u"SUIVANT");
        cl.Saisit(u"NOM_", u"FEN_Neuve");
        cl.Clique(u"SUITERMINER");
    });
    CDocFenetre* pclDoc = clModele.pOuvreDocument(OUVERTURE_ASSISTANT);
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->sGetNom(), CXYString(u"FEN_Neuve"));
    EXPECT_EQ(pclDoc->pGetElementRacine()->nLitProp(PROP_ATTBARREDETITRE), 0);
    EXPECT_FALSE(pclDoc->pGetObjetFenetre()->sGetRepertoireDependance().bEstVide()) << "where its pictures are";
    pclDoc->OnCloseDocument();

    // Giving up yields no document at all.
    AttendDialogue(u"AssFenVierge", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_ANNULE"); });
    EXPECT_FALSE(clModele.pOuvreDocument(OUVERTURE_ASSISTANT));
}
