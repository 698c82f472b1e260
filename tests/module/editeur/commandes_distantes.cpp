// A client elsewhere reads and edits windows: each command, what it answers, what the client is told, and what it can't
// reach.

#include "autres/commun_editeur/documents/document_base.h"
#include "base/containers/json_nodes.h"
#include "base/drawing/painting_service_access.h"
#include "base/values/json_values.h"
#include "base/values/multilingual_value.h"
#include "module/automation/window_remote_commands.h"
#include "platform/host/interface/project/project.h"
#include "platform/live/interface/image_component.h"
#include "tests/module/editeur/programme_essai.h"

#include <fstream>
#include <set>

namespace {
// The whole answer to a command that succeeds with nothing more to say. ErrorCode is 0 in failures
// too, so the level, 1 or 3, is what tells them apart.
constexpr const char* OK = R"({"Status":{"ErrorLevel":1,"ErrorCode":0,"UserMessage":""}})";
constexpr const char* ECHEC = R"({"Status":{"ErrorLevel":3,"ErrorCode":0,"UserMessage":""}})";
} // namespace

// Fixture for the remote commands. SetUp makes a window with three controls, sDistant sends one
// command through a script, and sLit and sEcrit wrap the reading and writing of a property.
class CCommandesDistantes : public CProgrammeEssai
{
protected:
    // The edition is a parameter so that a derived fixture can run the same window under another
    // one.
    explicit CCommandesDistantes(int nEdition = EDITIONHOTE_BUREAU) : CProgrammeEssai(true, nEdition) {}
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        // Later tests count on these places. The rectangles are given by edges, so BTN_A from
        // 10,10 to 90,34 is told as 80 wide and 24 high. The window is saved, as one test closes
        // it and goes on with the file.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                         "AjouteChamp(2,Rect(10,50,210,74),\"SAI_B\")\nAjouteChamp(40,Rect(10,90,210,240),\"SUP_C\")\n"
                         "SauveFenetre()"),
                  "");
    }

    // Returns the answer, followed by a line for each message told to the client, such as "\n2013
    // 2 FEN_A.BTN_A {...}". The JSON stands between single quotes in the script, so it can't
    // contain one itself.
    std::string sDistant(int nCommande, const char* pszCible, const std::string& sJSON = "")
    {
        std::string s = sLance("Distant(" + std::to_string(nCommande) + ",2,\"" + pszCible + "\",'" + sJSON + "')");
        // Takes off the last line break, so that an answer without messages can be compared with
        // OK or ECHEC directly.
        if (s.ends_with('\n')) s.pop_back();
        return s;
    }
    // The keys are in small letters here and in capitals elsewhere: the command accepts both.
    std::string sLit(const char* pszCible, const char* pszPropriete)
    {
        return sDistant(2013, pszCible, std::string(R"({"props":[")") + pszPropriete + R"("],"version":1})");
    }
    // sValeur goes in as raw JSON, so a text has to bring its own double quotes.
    std::string sEcrit(const char* pszCible, const std::string& sPropriete, const std::string& sValeur)
    {
        return sDistant(2034, pszCible,
                        R"({"PROPS":[{"PROP":")" + sPropriete + R"(","VALUE":)" + sValeur + R"(}],"VERSION":7})");
    }
};

// Both macros print the searched text when they fail. That second mention of sTexte is evaluated
// just in this case.
#define CONTIENT(sTexte, sPiece) EXPECT_NE((sTexte).find(sPiece), std::string::npos) << (sTexte)
#define SANS(sTexte, sPiece)     EXPECT_EQ((sTexte).find(sPiece), std::string::npos) << (sTexte)

TEST_F(CCommandesDistantes, PropertiesAreReadWrittenAndTold)
{
    // A property comes back under the name as it was asked for, here in small letters. Names that
    // are empty or unknown to the control are left out without making the command fail, and the
    // version 12 returns unchanged.
    EXPECT_EQ(
        sDistant(2013, "FEN_A.BTN_A", R"({"PROPS":["rect_element","TAB_RECT_ACTION","","RIEN","X"],"VERSION":12})"),
        R"({"PROPS":{"rect_element":{"X":10,"Y":10,"Largeur":80,"Hauteur":24},"X":10},"VERSION":12,)"
        R"("Status":{"ErrorLevel":1,"ErrorCode":0,"UserMessage":""}})");

    // A language that isn't known, "xx", doesn't stop the others from being written.
    std::string s = sEcrit("FEN_A.BTN_A", "LIBELLE", R"({"fr-FR":"Été","xx":"?"})");
    EXPECT_TRUE(s.starts_with(OK)) << s;
    CONTIENT(s, "\n2013 2 FEN_A.BTN_A {\"PROPS\":{\"INDICE_IMAGE\":");
    // The message to the client carries the version of the command that caused it, the 7 that
    // sEcrit sends.
    CONTIENT(s, "\"VERSION\":0,\"VERSION\":7}");
    CONTIENT(sLit("FEN_A.BTN_A", "LIBELLE"), R"("fr-FR":"\u00c9t\u00e9")");

    // The space isn't allowed in a name and becomes an underscore. The message already addresses
    // the control by its new name, and so must all that follows.
    s = sEcrit("FEN_A.BTN_A", "NOM", R"("BTN NEUF")");
    CONTIENT(s, "\n2013 2 FEN_A.BTN_NEUF {\"PROPS\":{\"NOM\":\"BTN_NEUF\"}");
    CONTIENT(sLance("Undo()\nValeurPropriete(0,x,\"BTN_NEUF\")\nAffiche(x)"), "BTN_NEUF"); // not in the history

    // A choice travels as its place among those that the client gets.
    CONTIENT(sDistant(2036, "FEN_A.BTN_NEUF"), R"("ETATINITIAL":{"Libelle":"Etat initial","Type":6,"TypeCombo":1})");
    const std::string sCombos = sDistant(2041, "");
    CONTIENT(sCombos, R"({"TypeCombo":1,"TabValeurs":["Actif","Inactif","Gris\u00e9"]})");
    CONTIENT(sCombos, R"({"TypeCombo":139,"TabValeurs":[]}]})");
    // The 2 is a place counted from 0 in the list Actif, Inactif, Grisé, so it chooses Grisé. The
    // property itself then holds 4, which shows that the place was translated and not stored.
    EXPECT_TRUE(sEcrit("FEN_A.BTN_NEUF", "ETATINITIAL", "2").starts_with(OK));
    CONTIENT(sLance("ValeurPropriete(29,x,\"BTN_NEUF\")\nAffiche(x)"), "4");
}

TEST_F(CCommandesDistantes, WhatIsWrongChangesNothing)
{
    // Each row has one thing wrong: an unknown target, a missing field, broken JSON, a plane out
    // of range, a container put into itself, a path in place of a name. Two coordinates of
    // 2000000000 add up to 4000000000, more than a 32-bit int holds. A list with one unknown
    // element is refused as a whole, so BTN_A must neither move nor disappear with FEN_A.Z beside
    // it.
    const std::tuple<int, const char*, const char*> tabEchecs[] = {
        {2013, "FEN_A.BTN_Z", R"({"PROPS":["X"],"VERSION":1})"},
        {2013, "FEN_Z", R"({"PROPS":["X"],"VERSION":1})"},
        {2013, "FEN_A", R"({"PROPS":["X"]})"},
        {2013, "FEN_A", "{"},
        {2034, "FEN_A.BTN_A", R"({"PROPS":[{"PROP":"X"}],"VERSION":1})"},
        {2028, "FEN_A.BTN_A", R"({"X":1})"},
        {2030, "FEN_A", R"({"NNUMPLAN":300})"},
        {2030, "FEN_A.BTN_A", R"({"NNUMPLAN":1})"},
        {2035, "FEN_A",
         R"({"ELEMENTS":["FEN_A.BTN_A","FEN_A.Z"],"OFFSET":{"X":1,"Y":1},"ELEMENTPARENT":"","VERSION":1})"},
        {2035, "FEN_A",
         R"({"ELEMENTS":["FEN_A.SUP_C"],"OFFSET":{"X":1,"Y":1},"ELEMENTPARENT":"FEN_A.SUP_C","VERSION":1})"},
        {2039, "FEN_A", R"({"SID":"4_0","RECTPOSITION":{"X":1,"Y":1,"LARGEUR":9}})"},
        {2039, "FEN_A", R"({"SID":"4_99","RECTPOSITION":{"X":1,"Y":1,"LARGEUR":9,"HAUTEUR":9}})"},
        {2039, "FEN_A", R"({"SID":"4_0","RECTPOSITION":{"X":2000000000,"Y":1,"LARGEUR":2000000000,"HAUTEUR":9}})"},
        {2040, "FEN_A", R"({"ELEMENTS":["FEN_A.BTN_A","FEN_A.Z"]})"},
        {2040, "FEN_A", R"({"ELEMENTS":["FEN_A"]})"},
        {2010, "..\\projet\\FEN_A", ""},
        {2012, "FEN_Z", ""},
    };
    for (const auto& [n, pszCible, pszJSON] : tabEchecs) EXPECT_EQ(sDistant(n, pszCible, pszJSON), ECHEC) << pszJSON;
    // Without a host that takes it, a command unknown to the editor is answered with its number.
    CONTIENT(sDistant(2037, "FEN_A"), "2037") << "nobody's";

    // Values that the property can't take, and files that aren't the project's.
    const std::pair<const char*, const char*> tabValeurs[] = {{"X", R"("abc")"},
                                                              {"ETATINITIAL", "99"},
                                                              {"LIBELLE", R"("sans langue")"},
                                                              {"IMAGE", R"({"fr-FR":"..\\..\\secret.png"})"},
                                                              {"IMAGE", R"({"fr-FR":"C:\\ailleurs\\secret.png"})"},
                                                              {"IMAGE", R"({"fr-FR":"\\\\serveur\\secret.png"})"},
                                                              {"RECT_ELEMENT", R"({"X":1,"Y":1})"}};
    // The values are wrong in type, beyond the list of choices, without a language or incomplete,
    // and the pictures lie outside the project's folder. The answer names the command 2034, and
    // the two reads below show the old values still in place.
    for (const auto& [pszNom, pszValeur] : tabValeurs) CONTIENT(sEcrit("FEN_A.BTN_A", pszNom, pszValeur), "2034");
    CONTIENT(sLit("FEN_A.BTN_A", "RECT_ELEMENT"), R"({"X":10,"Y":10,"Largeur":80,"Hauteur":24})");
    CONTIENT(sLit("FEN_A.BTN_A", "ETATINITIAL"), R"("ETATINITIAL":0)");
}

class CCommandesTelephone : public CCommandesDistantes
{
protected:
    // Runs the window of the base fixture under the mobile edition.
    CCommandesTelephone() : CCommandesDistantes(EDITIONHOTE_MOBILE) {}
};

TEST_F(CCommandesTelephone, OnlyControlsThatTheWindowCanHaveAreOffered)
{
    // An identifier begins with the control type: "4_0" is a button, type 4 in the script of
    // SetUp.
    const std::string s = sDistant(2038, "FEN_A");
    CONTIENT(s, "\"4_0\"");
    SANS(s, "\"99_0\""); // the time line
}

TEST_F(CCommandesDistantes, AWindowThatMayOnlyBeReadStaysAsItIs)
{
    // The cast to a reference throws if the active document is of another kind, so the test can't
    // go on with a wrong one.
    auto& clDoc = dynamic_cast<CDocumentObjetKX&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    clDoc.PasseEnLectureSeule();
    // Place and caption are joined into one string, to be compared after the attempts. The answers
    // of the two writes aren't looked at; what counts is that this string is the same.
    const std::string sAvant = sLit("FEN_A.BTN_A", "RECT_ELEMENT") + sLit("FEN_A.BTN_A", "LIBELLE");
    sEcrit("FEN_A.BTN_A", "RECT_ELEMENT", R"({"X":20,"Y":30,"LARGEUR":100,"HAUTEUR":40})");
    sEcrit("FEN_A.BTN_A", "LIBELLE", R"({"fr-FR":"Non"})");
    EXPECT_EQ(sDistant(2040, "FEN_A", R"({"ELEMENTS":["FEN_A.SAI_B"]})"), ECHEC);
    EXPECT_NE(sLance("AjouteChamp(4,Rect(10,250,90,274),\"BTN_Z\")"), "") << "nor do scripts change it";
    EXPECT_EQ(sLit("FEN_A.BTN_A", "RECT_ELEMENT") + sLit("FEN_A.BTN_A", "LIBELLE"), sAvant);
    // The failed read shows that the script made no BTN_Z, and the next one that the refused
    // deletion left SAI_B where it was.
    EXPECT_EQ(sLit("FEN_A.BTN_Z", "X"), ECHEC);
    EXPECT_NE(sLit("FEN_A.SAI_B", "X"), ECHEC);
    EXPECT_FALSE(clDoc.IsModified());
}

TEST_F(CCommandesDistantes, PicturesOfTheProjectAreToldFromItsFolder)
{
    // In JSON the two backslashes stand for one, so the path is images\ok.png, relative to the
    // project.
    EXPECT_TRUE(sEcrit("FEN_A.BTN_A", "IMAGE", R"({"fr-FR":"images\\ok.png"})").starts_with(OK));
    CONTIENT(sLit("FEN_A.BTN_A", "IMAGE"), R"(images\\ok.png)");
    SANS(sLit("FEN_A.BTN_A", "IMAGE"), "projet");
    // The property holds the full path. The client is told the part below the project folder,
    // which is why "projet" mustn't appear in what it reads.
    CONTIENT(sLance("ValeurPropriete(52,x,\"BTN_A\")\nAffiche(x)"), "C:\\projet\\images\\ok.png");
}

TEST_F(CCommandesDistantes, EditsOfTheDrawingCanBeUndone)
{
    const auto sRect = [&](const char* psz) { return sLit(psz, "RECT_ELEMENT"); };
    std::string s = sEcrit("FEN_A.BTN_A", "RECT_ELEMENT", R"({"X":20,"Y":30,"LARGEUR":100,"HAUTEUR":40})");
    // RECT_ORIGINE is the same size placed at 0,0, and is told along with the new rectangle.
    CONTIENT(s, R"("RECT_ORIGINE":{"X":0,"Y":0,"Largeur":100,"Hauteur":40})");
    CONTIENT(sRect("FEN_A.BTN_A"), R"({"X":20,"Y":30,"Largeur":100,"Hauteur":40})");
    EXPECT_EQ(sLance("Undo()"), "");
    CONTIENT(sRect("FEN_A.BTN_A"), R"({"X":10,"Y":10,"Largeur":80,"Hauteur":24})");

    // Into a container: places count from there.
    s = sDistant(2035, "FEN_A",
                 R"({"ELEMENTS":["FEN_A.BTN_A"],"OFFSET":{"X":10,"Y":100},"ELEMENTPARENT":"FEN_A.SUP_C","VERSION":3})");
    CONTIENT(s, R"("VERSION":0,"VERSION":3})");
    // The button stood at 10,10 and the offset of 10,100 brings it to 20,110 in the window. The
    // container starts at 10,90, so inside it the place is 10,20.
    CONTIENT(s, R"({"X":10,"Y":20,"Largeur":80,"Hauteur":24})");
    EXPECT_EQ(sLance("Undo()"), "");

    s = sDistant(2039, "FEN_A", R"({"SID":"12_0","RECTPOSITION":{"X":300,"Y":20,"LARGEUR":100,"HAUTEUR":25}})");
    // The client gives a type and a rectangle, and learns the name of the new control from the
    // answer.
    EXPECT_EQ(s, R"({"SNomLogiqueElementCree":"FEN_A.POT_1"})");
    CONTIENT(sRect("FEN_A.POT_1"), R"({"X":300,"Y":20,"Largeur":100,"Hauteur":25})");
    // Both controls go in one command, and a single Undo brings the button back.
    EXPECT_EQ(sDistant(2040, "FEN_A", R"({"ELEMENTS":["FEN_A.POT_1","FEN_A.BTN_A"]})"), OK);
    EXPECT_EQ(sRect("FEN_A.POT_1"), ECHEC);
    EXPECT_EQ(sLance("Undo()"), "");
    CONTIENT(sRect("FEN_A.BTN_A"), R"("X":10)");

    // Changing the plane changes what can be seen, so the client is told the visibility of a
    // control that the command didn't name.
    CONTIENT(sDistant(2030, "FEN_A", R"({"NNUMPLAN":1})"), "2013 2 FEN_A.SAI_B {\"PROPS\":{\"VISIBLE_EDITEUR\":1}");
    EXPECT_EQ(sDistant(2028, "FEN_A.BTN_A", R"({"X":3,"Y":3})"), R"({"BEffet":false})");
}

// Takes the identifiers from the editor's own list and creates one control from each, so a type
// that is offered but can't be made shows up by its identifier.
TEST_F(CCommandesDistantes, EveryOfferedControlCanBeMade)
{
    const auto clListe = pAnalyseJSON(sDistant(2038, "FEN_A"));
    ASSERT_TRUE(clListe);
    const auto clEntrees = clListe->pGetMembre(u"TabCreationElement");
    std::set<std::string> tabNoms;
    for (int i = 0; i < clEntrees->nGetNb(); ++i) {
        CXYString sId, sLibelle;
        ASSERT_TRUE(bLitTexte(sId, *clEntrees->pGetElement(i)->pGetMembre(u"SId")));
        ASSERT_TRUE(bLitTexte(sLibelle, *clEntrees->pGetElement(i)->pGetMembre(u"SLibelle")));
        // A set, so that an identifier offered twice counts once and the size below is the number
        // of different ones.
        tabNoms.insert(s8Bits(sId.sGetChaine()));
    }
    EXPECT_GE(tabNoms.size(), 60u) << "each control has a number of its own";
    for (const std::string& sId : tabNoms) {
        // The controls pile up in the same window and at the same place, as none is removed
        // between two rounds.
        const std::string s = sDistant(
            2039, "FEN_A", R"({"SID":")" + sId + R"(","RECTPOSITION":{"X":300,"Y":20,"LARGEUR":90,"HAUTEUR":60}})");
        CONTIENT(s, "SNomLogiqueElementCree") << sId;
    }
}

TEST_F(CCommandesDistantes, ClosedWindowsAreOpenedWithoutAFrame)
{
    // Closing works once; the second time no window is open. From here to the 2010 command the
    // test works on a closed window.
    EXPECT_EQ(sDistant(2012, "FEN_A"), OK);
    EXPECT_EQ(sDistant(2012, "FEN_A"), ECHEC);
    // This command takes a file path where the others take JSON. The files are looked for below in
    // the test's own folder, which stands for the C: drive.
    CONTIENT(sDistant(4000, "FEN_A.BTN_A", "C:\\bouton.png"), "");
    CONTIENT(sDistant(4000, "FEN_A", "C:\\fenetre.png"), "");
    // Drawing the pictures must not have left a view of the window behind.
    EXPECT_EQ(m_pclProgramme->pGetVueActive(), nullptr);
    for (const char* psz : {"bouton.png", "fenetre.png"}) {
        std::ifstream clFichier(m_clDossier / psz, std::ios::binary);
        // Filled with spaces, so a file that is missing or too short can't match the four bytes
        // with which a PNG begins.
        std::string sDebut(4, ' ');
        clFichier.read(sDebut.data(), 4);
        EXPECT_EQ(sDebut, "\x89PNG") << psz;
    }
    CONTIENT(sDistant(4000, "FEN_A.SAI_B", "C:\\saisie.png"), "");
    const auto clImage =
        CTReference<IImagePeinture>::Adopte(pGetServicePeinture()->pCreeImageFichier(u"C:\\saisie.png", nullptr));
    ASSERT_TRUE(clImage);
    // One factor is widened before the multiplication, which is therefore done in size_t and not
    // in int.
    std::vector<DWORD> tabPixels(static_cast<std::size_t>(clImage->nGetLargeur()) * clImage->nGetHauteur());
    ASSERT_TRUE(clImage->bLitPixels(tabPixels.data(), static_cast<DWORD>(tabPixels.size() * sizeof(DWORD))));
    // Counts pixels at least half opaque whose colour is pure black. A fully transparent pixel, 0,
    // is black as well but fails the first condition, so the empty ground isn't counted.
    EXPECT_GT(std::ranges::count_if(tabPixels, [](DWORD dw) { return dw >= 0x80000000 && !(dw & 0xFFFFFF); }), 20)
        << "its caption is black, on nothing";
    CONTIENT(sDistant(4000, "FEN_A.BTN_Z", "C:\\rien.png"), "4000");
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "rien.png"));
    // Opens the window again; that it can now be closed once more proves it.
    EXPECT_EQ(sDistant(2010, "FEN_A"), OK);
    EXPECT_EQ(sDistant(2012, "FEN_A"), OK);
}

// A host with commands of its own gets those that the editor doesn't know.
class CHoteAvecCommandes : public CApplicationHote
{
public:
    using CApplicationHote::CApplicationHote;
    IObjetHote* pGetService(int nNumero) override
    {
        // While m_bActif is false the base class answers, so this host behaves like an ordinary
        // one until a test switches it on.
        return m_bActif && nNumero == SERVICE_CODE ? &m_clCommandes : CApplicationHote::pGetService(nNumero);
    }
    bool m_bActif = false;

private:
    struct CCommandes : IObjetHote, ICommandesDistantesHote
    {
        bool bExecuteCommandeDistante(ICloudCmdParam& clParam, ICloudCmdReponse& clReponse) override
        {
            // Returning false leaves the command unanswered, and the client then gets the same
            // kind of answer as without a host of this sort.
            if (clParam.nGetIdCommande() != 2037) return false;
            clReponse.FixeReponseJSON(CXYStringA("{\"Hote\":1}"));
            return true;
        }
    } m_clCommandes;
};

class CCommandesHote : public CCommandesDistantes
{
protected:
    CCommandesHote()
    {
        // The first program has to be gone before the second is built. Without the reset,
        // make_unique would construct the new one while the old still exists, since the assignment
        // comes last. SetUp runs after this and makes its window in the new program.
        m_pclProgramme.reset();
        m_pclProgramme = std::make_unique<CHoteAvecCommandes>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .pclSortie = &m_clSortie});
    }
};

TEST_F(CCommandesHote, UnknownCommandsGoToTheHost)
{
    // Valid because the constructor of the fixture put this very type there.
    auto& clHote = static_cast<CHoteAvecCommandes&>(*m_pclProgramme);
    clHote.m_bActif = true;
    const std::string sConnue = sDistant(2037, "FEN_A"), sInconnue = sDistant(2031, "FEN_A");
    // Switched off before the checks, so that whatever comes after them is served by the base
    // class again.
    clHote.m_bActif = false;
    EXPECT_EQ(sConnue, R"({"Hote":1})");
    CONTIENT(sInconnue, "2031");
}

TEST(ValeursJSON, TextsAreChosenByLanguage)
{
    // The text starts as "?", so a result of "?" means that nothing in the JSON suited and the
    // text was left alone.
    const auto sTexte = [](const char* pszJSON, int nLangue) {
        CXYString s(u"?");
        bLitTexteMultilingue(s, *pAnalyseJSON(pszJSON), nLangue);
        return s;
    };
    EXPECT_EQ(sTexte(R"({"US":"a"})", LANGUEJSON_CN), u"a");
    // The unknown "xx" is passed over even though it comes first, and the Spanish text serves for
    // French. With "xx" alone there is nothing to fall back on.
    EXPECT_EQ(sTexte(R"({"xx":"a","es":"b"})", LANGUEJSON_FR), u"b");
    EXPECT_EQ(sTexte("12", LANGUEJSON_FR), u"12");
    EXPECT_EQ(sTexte(R"({"xx":"a"})", LANGUEJSON_FR), u"?");
    // An object counts as true even when it is empty. A text that is no number gives the default,
    // 5.
    EXPECT_TRUE(bLitBooleen(*pAnalyseJSON("{}")));
    EXPECT_FALSE(bLitBooleen(*pAnalyseJSON("false")));
    EXPECT_EQ(bLitEntier(*pAnalyseJSON("\"x\""), 5), 5);
    CTabAnyML clValeurs;
    bRemplitMultilingueDepuisJSON(clValeurs, *pAnalyseJSON(R"({"fr-FR":"a","fr-fr":"b","xx":1,"en-GB":2})"));
    // "fr-FR" and "fr-fr" are one language and "xx" is none, so of the four entries French and
    // English remain.
    EXPECT_EQ(clValeurs.nGetNb(), 2);
}
