/*
 * Runs script commands and tests by name through a pilot and compares its answers, and what it
 * told the host, with literal texts. The derived pilot adds one command and one test through its
 * tables, while a registered function that writes a letter stands for the functions that edit a
 * document. The fixture declares that function, creates the pilot and offers sLance() to run a
 * command and collect the outcome. Tests that need a document create it themselves, as several
 * answers depend on there being none.
 */
#include "autres/commun_editeur/automation/automation_pilot.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "tests/autres/document_essai.h"

namespace {
// Writes the letter that the script gives.
class CEcritPilote : public CEcrit
{
public:
    // The question mark only fills the place until the script's parameter replaces it.
    CEcritPilote() : CEcrit('?') {}
    // Returning false stops the command before it runs, and the pilot then reports a failed
    // initialisation with the error text set here. The letter '!' passes this step but makes the
    // execution fail, which gives the other kind of report.
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*) override
    {
        if (clParametres.nGetNbParametre() == 0) {
            clParametres.FixeErreur(u"100 % d'erreur"); // no format
            return false;
        }
        m_c = static_cast<char>(clParametres.sGetParametre(0).sGetChaine()[0]);
        m_bEchoue = m_c == '!';
        return true;
    }
};

class CPilote : public CPiloteEditeur
{
public:
    using CPiloteEditeur::CPiloteEditeur;

    std::span<const STCommandePilote> pGetTableCommandes() override
    {
        // The table is static because the returned span only refers to it. The command leaves a
        // remark although it succeeds; the host must not be told of it, so the expected answer is
        // just "1 ".
        static constexpr STCommandePilote s_tab[] = {{u"Reussit", [](CPiloteEditeur&, IPiloteCommande& cl) {
                                                          cl.FixeErreur(u"remarque");
                                                          return true;
                                                      }}};
        return s_tab;
    }
    std::span<const STTestPilote> pGetTableTests() override
    {
        static constexpr STTestPilote s_tab[] = {
            {u"NbParametres", [](CPiloteEditeur&, IPiloteCommande& cl, CDocUndoRedo* pclDoc, CView*) {
                 // The message and the result are independent: without a document the error is
                 // set, but the number of parameters is still returned.
                 if (!pclDoc) cl.FixeErreur(u"sans document");
                 return cl.nGetNbParametre();
             }}};
        return s_tab;
    }
};
} // namespace

class Pilote : public CAvecCadre
{
protected:
    Pilote()
        : CAvecCadre(new CDocKXTemplate(0, RUNTIME_CLASS(CDocMemoire), RUNTIME_CLASS(CMDIChildWnd),
                                        RUNTIME_CLASS(CVueMemoire), 2))
    {
        // m_clListe is a member and so is built before this body runs. The pilot must therefore
        // find a function that was declared after the list's construction.
        CListeFoncUtil::Declare(u"Propriete",
                                []() -> std::unique_ptr<CFoncUtil> { return std::make_unique<CEcritPilote>(); });
        m_clPilote = clCreeCompte<CPilote>(m_clListe, std::vector{static_cast<CDocKXTemplate*>(m_pclModele)});
    }
    // Declare is static, so the maker would outlast the fixture if it weren't replaced by nullptr
    // here.
    ~Pilote() override { CListeFoncUtil::Declare(u"Propriete", nullptr); }

    // The answer, and what the host was told.
    std::string sLance(const char16_t* pszNom, std::vector<std::u16string> tabParametres = {})
    {
        CCommandeEssai clCommande(std::move(tabParametres), pszNom);
        // The answer starts with 1 or 0 and is followed by the messages, so that one comparison
        // covers both.
        const std::string sResultat = m_clPilote->bExecuteCommande(clCommande) ? "1 " : "0 ";
        return sResultat + sDit();
    }
    // The exchange empties the host's output, so each call returns only what was said since the
    // last one.
    std::string sDit() { return sUTF8(std::exchange(m_clHote.m_clSortie.m_s, {})); }

    const CListeFoncUtil m_clListe;
    CTReference<CPilote> m_clPilote;
};

TEST_F(Pilote, ANameIsLookedForEverywhere)
{
    EXPECT_EQ(CPiloteEditeur::pGetCourant(), m_clPilote.pclGet());
    // Without a document, Propriete is known but can't run, whereas Undo isn't even known, because
    // it belongs to the commands of the active document.
    EXPECT_EQ(sLance(u"Propriete", {u"A"}), "0 E:Pas de document actif pour l'exécution de la macro 'Propriete'\n");
    EXPECT_EQ(sLance(u"Undo"), "0 E:Commande inconnue 'Undo'\n");

    CDocMemoire* pclDoc = pNouveau();
    // Names are found whatever their case. Each letter is a step of its own, so one undo removes B
    // and leaves A.
    EXPECT_EQ(sLance(u"propriete", {u"A"}), "1 ");
    EXPECT_EQ(sLance(u"propriete", {u"B"}), "1 ");
    EXPECT_EQ(sLance(u"undo"), "1 ");
    EXPECT_EQ(pclDoc->m_s, "A");
    // Here the initialisation succeeds and the execution fails. The next call, without a
    // parameter, fails earlier and also passes on the function's own text, percent sign included.
    EXPECT_EQ(sLance(u"Propriete", {u"!"}), "0 M:Pb lors de l'exécution de la macro 'Propriete'\n");
    EXPECT_EQ(sLance(u"Propriete"), "0 E:Pb lors de l'init de la macro 'Propriete'\nM:100 % d'erreur\n");
    // This undo takes back A and the next finds nothing, which shows that the two failed functions
    // left no step in the history.
    EXPECT_EQ(sLance(u"Undo"), "1 ");
    EXPECT_EQ(sLance(u"Undo"), "0 M:Pas de undo disponible\n");
    EXPECT_EQ(sLance(u"Reussit"), "1 ");
    // A failing command of the pilot gives two lines: the first names it with its parameters in
    // brackets, the second holds the reason it gave.
    EXPECT_EQ(sLance(u"Commun_AllocTotal", {u"x"}),
              "0 E:Pb execution commande 'Commun_AllocTotal' (x)\nM:Pas de paramètre\n");
    EXPECT_EQ(sLance(u"Commun_AllocDump"),
              "0 E:Pb execution commande 'Commun_AllocDump' ()\nM:1 paramètre : nom du dump à générer\n");
}

TEST_F(Pilote, TestsAnswerConditions)
{
    // The first text is the name of the test and isn't counted: nbparametres with a and b gives 2.
    // An unknown test gives 0 and an error.
    const auto nTeste = [&](std::vector<std::u16string> tab) {
        CCommandeEssai clTest(std::move(tab));
        return m_clPilote->nEvalueTest(clTest);
    };
    EXPECT_EQ(nTeste({u"nbparametres", u"a", u"b"}), 2);
    EXPECT_EQ(sDit(), "E:Pb execution Test 'nbparametres'\nM:sans document\n");
    EXPECT_EQ(nTeste({u"Rien"}), 0);
    EXPECT_EQ(sDit(), "E:Test inconnu 'Rien'\n");
}

TEST_F(Pilote, DocumentsAreActivatedByTheirTitles)
{
    CDocMemoire* pclA = pNouveau();
    CDocMemoire* pclB = pNouveau();
    pclA->SetTitle(u"Été");
    // bActiveDocument is called directly here, so the error is read from the command object and
    // not from the host's output.
    const auto sActive = [&](std::vector<std::u16string> tab) {
        CCommandeEssai clCommande(std::move(tab));
        const std::string sResultat = m_clPilote->bActiveDocument(clCommande) ? "1" : "0";
        return sResultat + sUTF8(clCommande.pszGetErreur());
    };
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclB);
    EXPECT_EQ(sActive({u"été"}), "1");
    EXPECT_EQ(pGetVueActive()->GetDocument(), pclA);
    EXPECT_EQ(sActive({u"Rien"}), "0Pas de document 'Rien'");
    // More than one parameter is refused, even when the first is the title of an open document.
    EXPECT_EQ(sActive({u"été", u"b"}), "0");
}

TEST_F(Pilote, TheHostHasTheEventsOfDialogs)
{
    CSortieEssai& clSortie = m_clHote.m_clSortie;
    EXPECT_FALSE(m_clPilote->bACommandesDialogue());
    clSortie.m_tabEvenements = {u"BTN_A", u"RET"};
    EXPECT_TRUE(m_clPilote->bACommandesDialogue());
    std::string s;
    bool bFin = false;
    // The loop stops before its body when the call fails or sets bFin, so the event of that last
    // call isn't added to the text.
    for (CXYString sEvenement; m_clPilote->bCommandeSuivante(bFin, sEvenement) && !bFin;)
        s += sUTF8(sEvenement.sGetChaine()) + " ";
    EXPECT_EQ(s, "BTN_A RET ");
    m_clPilote->FinCommandesDialogue();
    m_clPilote->ArreteScript(u"assez");
    EXPECT_EQ(sDit(), "fin\nassez");
    EXPECT_EQ(m_clPilote->nInterrogeHote(2, u"abc", 4), 234);
    clSortie.m_nVersion = 1;
    EXPECT_EQ(m_clPilote->nInterrogeHote(2, u"abc", 4), 0) << "an older host knows no questions";
}

TEST_F(Pilote, EverythingIsListed)
{
    EXPECT_TRUE(m_clPilote->bListeCommandes());
    const std::string s = sDit();
    EXPECT_NE(s.find("I:Commandes Fonctionnalités : "), std::string::npos);
    EXPECT_NE(s.find("\nI:AjouteChamp()\n"), std::string::npos);
    // Searching for several lines in one piece also fixes their order, while the rest of the list
    // may vary.
    EXPECT_NE(
        s.find(
            "I:Commandes Document Actif : 0\nI: Aucun document Actif\nI:Commandes Pilotage derivé : 1\nI:Reussit()\n"),
        std::string::npos);
    EXPECT_NE(s.find("I:Commandes fonction de test #if : 1\nI:NbParametres\nI:----\n"), std::string::npos);
    pNouveau();
    m_clPilote->bListeCommandes();
    // Once a document is open its commands join the list: the count goes from 0 to 5, and Undo
    // comes first.
    EXPECT_NE(sDit().find("I:Commandes Document Actif : 5\nI:Undo()\n"), std::string::npos);
}
