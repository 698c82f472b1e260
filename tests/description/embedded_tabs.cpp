// Controls that embed something foreign: what the host offers is chosen, edited and kept.

#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/desk.h"
#include "platform/windows/user.h"
#include "tests/description/description_essai.h"

namespace {

// A test adds a control, opens its description with clDecrit, drives the dialog, then compares the
// properties or bytes of the element with what was shown. Answers to messages, file choosers and
// inner dialogs are prepared before the click that brings them up.
class OngletsIncorpores : public CDescriptionEssai
{
protected:
    // Converted to 8 bits so that a failed comparison prints readable text.
    static std::string sProp(const CEBase& cl, int nId) { return s8Bits(cl.sLitProp(nId).sGetChaine()); }
};

TEST_F(OngletsIncorpores, AnActiveXKeepsThePropertiesOfItsOwnPages)
{
    CEBase& clChamp = clAjoute(TYPE_ACTIVEX);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Choisit(u"LISTE_ACTIVEX", u"Lecteur de plans");
    // The button of the properties brings up a message, which needs its answer ready before the
    // click.
    bureau::RepondMessage(IDOK);
    cl.Clique(u"BTN_PROPRIETES");
    cl.Clique(u"BTN_OK");
    // The choice is made by name, but what the element keeps is the class identifier of the
    // control.
    EXPECT_EQ(sProp(clChamp, PROP_VALEURINITIALE), "{5A8F3C1D-77E2-4B0B-9C6B-2F1E6A1D0C11}");
    // Taken before VerifieUnPas and compared at the end of the test, so that check has to leave
    // the control as it was described.
    const std::string sAvecProprietes = sOctets();
    VerifieUnPas(sAvant);

    // Another one has none of them; choosing the first again leaves them as they were.
    CFenetrePilotee clEncore = clDecrit(clChamp);
    EXPECT_EQ(s8Bits(clEncore.sTexte(u"LISTE_ACTIVEX")), "Lecteur de plans");
    bureau::RepondMessage(IDOK);
    clEncore.Clique(u"BTN_PROPRIETES");
    // Going to another control and back within one description must give the same bytes as never
    // having left.
    clEncore.Choisit(u"LISTE_ACTIVEX", u"Calendrier mensuel");
    clEncore.Choisit(u"LISTE_ACTIVEX", u"Lecteur de plans");
    clEncore.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvecProprietes, sOctets()), "");
}

TEST_F(OngletsIncorpores, ANewOLEObjectGetsAFile)
{
    constexpr const char16_t* FICHIER = u"C:\\projet\\objet.ole";
    CEBase& clChamp = clAjoute(TYPE_OLE);
    CFenetrePilotee cl = clDecrit(clChamp);
    // Confirming the list of servers without a choice must create nothing, hence the empty field
    // below and no file to answer for.
    AttendDialogue(u"SELSERVEUROLE", [](CFenetrePilotee& clListe) { clListe.Clique(u"BTN_OK"); }); // nothing chosen
    cl.Clique(u"BTN_NOUVEAU");
    EXPECT_EQ(s8Bits(cl.sTexte(u"VALEURINITIALE_")), "");
    // Server first, then file: both answers serve the single click on BTN_NOUVEAU that follows.
    AttendDialogue(u"SELSERVEUROLE", [](CFenetrePilotee& clListe) {
        clListe.Choisit(u"LISTESERVEUR", u"Equation.3");
        clListe.Clique(u"BTN_OK");
    });
    bureau::RepondFichier({FICHIER});
    cl.Clique(u"BTN_NOUVEAU");
    bureau::RepondMessage(IDOK);
    cl.Clique(u"BTN_EDITE");
    cl.Clique(u"BTN_OK");
    // The project lies in C:\projet, so C:\projet\objet.ole is stored relative to it as
    // .\objet.ole.
    EXPECT_EQ(sProp(clChamp, PROP_VALEURINITIALE), ".\\objet.ole") << "it is found again when the project has moved";
}

TEST_F(OngletsIncorpores, ADotNetClassIsChosenInTheTreeOfAssemblies)
{
    CEBase& clChamp = clAjoute(TYPE_DOTNET);
    constexpr const char16_t *ARBRE = u"TableAssembly", *CLASSE = u"CbxClasseDotNet";
    // Describes the control, opens the tree of assemblies by clicking the field, lets pfn act
    // there, and returns what the field shows afterwards. The text is read before BTN_OK, which
    // ends the description.
    const auto Ouvre = [&](std::function<void(CFenetrePilotee&)> pfn) {
        CFenetrePilotee cl = clDecrit(clChamp);
        AttendDialogue(u"PopupAssembly", std::move(pfn));
        cl.Clique(CLASSE);
        const std::string sMontree = s8Bits(cl.sTexte(CLASSE));
        cl.Clique(u"BTN_OK");
        return sMontree;
    };
    // Assemblies without a class aren't offered; names come in their order, whatever their accents.
    EXPECT_NE(Ouvre([&](CFenetrePilotee& clArbre) {
                  EXPECT_EQ(clArbre.nLignes(ARBRE), 2);
                  bureau::RepondFichier({u"C:\\Outils.dll"}); // another one without
                  bureau::RepondMessage(IDOK);
                  clArbre.Clique(u"BTN_AJOUTE");
                  // Still two rows after the addition: an assembly without a class is answered by
                  // a message and left out.
                  EXPECT_EQ(clArbre.nLignes(ARBRE), 2);
                  // Closed without a choice, so the field must go on showing <Aucun>.
                  clArbre.Ferme();
              }).find("<Aucun>"),
              std::string::npos);

    const std::string sAvant = sOctets();
    std::u16string sClasse;
    Ouvre([&](CFenetrePilotee& clArbre) {
        // The name is read anew at each turn, because unfolding row 1 brings its first child into
        // row 2. Unfolding that one in turn puts a class in row 3.
        for (int i = 1; i <= 2; ++i) clArbre.Deplie(ARBRE, clArbre.sCellule(ARBRE, i));
        sClasse = clArbre.sCellule(ARBRE, 3);
        clArbre.Choisit(ARBRE, 3);
        clArbre.Clique(u"BTN_CHOISIR");
    });
    EXPECT_EQ(clChamp.sLitProp(PROP_ATTNOMCLASSDOTNET), sClasse.c_str());
    VerifieUnPas(sAvant);
    EXPECT_NE(Ouvre([&](CFenetrePilotee& clArbre) {
                  EXPECT_EQ(clArbre.sTexte(ARBRE), sClasse) << "the tree begins with the chosen one";
                  Photographie(clArbre, "PopupAssembly");
                  clArbre.Ferme();
              }).find(s8Bits(sClasse)),
              std::string::npos);
}

TEST_F(OngletsIncorpores, AFilmTellsWhetherItCanBeRead)
{
    CEBase& clChamp = clAjoute(TYPE_MULTIMEDIA);
    CFenetrePilotee cl = clDecrit(clChamp);
    // Without a film neither label has anything to tell.
    EXPECT_FALSE(cl.bVisible(u"LIB_CHARGEE") || cl.bVisible(u"LIB_NONCHARGEE"));
    cl.Choisit(u"MODEAFFICHAGEVIDEO", 3);
    cl.Saisit(u"VALEURINITIALE_", u"absent.avi");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTMODEAFFICHAGEVIDEO), 3);
    // Described again, so the label and the mode now come from what the element kept, not from
    // what was typed.
    CFenetrePilotee clEncore = clDecrit(clChamp);
    EXPECT_TRUE(clEncore.bVisible(u"LIB_NONCHARGEE"));
    EXPECT_EQ(clEncore.nValeur(u"MODEAFFICHAGEVIDEO"), 3);
    clEncore.Clique(u"ESC");
}

TEST_F(OngletsIncorpores, ANewInternalWindowIsMadeAsSoonAsItIsApplied)
{
    constexpr int NOUVELLE = 2;
    CEBase& clChamp = clAjoute(31);
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Choisit(u"ATTFENETREINTERNE_", NOUVELLE);
    // Applying is enough: the property is filled while the description is still open, and the
    // field shows the name that was given.
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_FALSE(clChamp.sLitProp(PROP_ATTFENETREINTERNE).bEstVide());
    EXPECT_EQ(s8Bits(cl.sTexte(u"ATTFENETREINTERNE_")), s8Bits(clChamp.sLitProp(PROP_ATTFENETREINTERNE).sGetChaine()));
    cl.Clique(u"ESC");
}

TEST_F(OngletsIncorpores, BoundsOfASplitterStayOnTheirSides)
{
    CEBase& clChamp = clAjoute(TYPE_SPLITTER);
    CFenetrePilotee cl = clDecrit(clChamp);
    // The two bounds are checked against this position: the lower one may not exceed it, nor the
    // upper one fall below it.
    ASSERT_EQ(s8Bits(cl.sTexte(u"POSITIONACTUELLE")), "20");
    cl.Saisit(u"BORNEMIN_", u"50");
    // The bound is corrected by the action of the field, not by the typing. 50 lies beyond the
    // position and comes back as 20; so does an upper bound of 10.
    cl.Action(u"BORNEMIN");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BORNEMIN_")), "20");
    cl.Saisit(u"BORNEMAX_", u"10");
    cl.Action(u"BORNEMAX");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BORNEMAX_")), "20");
    // -1 is below the position too, yet it is kept as typed.
    cl.Saisit(u"BORNEMAX_", u"-1");
    cl.Action(u"BORNEMAX");
    EXPECT_EQ(s8Bits(cl.sTexte(u"BORNEMAX_")), "-1");
    cl.Clique(u"BTN_OK");
    // The corrected value reaches the element, not the 50 that was typed.
    EXPECT_EQ(clChamp.nLitProp(PROP_BORNEMIN), 20);
}

} // namespace
