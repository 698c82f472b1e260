// What the file of a window keeps, whatever the user does meanwhile.
#include "tests/module/editeur/programme_essai.h"

#include "platform/mfc/doc.h"
#include "platform/mfc/frame.h"

#include <regex>

namespace {
// Common ground for tests that compare the saved bytes of window F or read its properties back
// after user actions.
class CFichierFidele : public CProgrammeEssai
{
protected:
    // GoogleTest builds the fixture before calling SetUp, so the project file is already in place
    // by then.
    CFichierFidele() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nforme\t2\n"); }
    void Joue(const std::string& sCommandes)
    {
        // Turns each semicolon followed by a space into a line break, so "A(); B()" runs as two
        // commands. That pair must not occur inside a quoted text. Commands that print make this
        // fail; tests expecting output call sLance directly.
        ASSERT_EQ(sLance(std::regex_replace(sCommandes, std::regex("; "), "\n")), "");
    }
    std::string sFichier() const { return sOctets("projet/F.kxw"); }
};

// pszAvant builds the window before the first save; pszSansEffet is what must leave the file as it
// was.
struct stCAS
{
    const char *pszNom, *pszAvant, *pszSansEffet;
};
// A row whose actions change the window has to undo each of them. Altitude moves A and then
// deletes B, hence two Undo(); hovering, refreshing and reopening need none.
const stCAS s_tabCas[] = {
    {"LargeurDeZone", R"x(AjouteChamp(2, Rect(4,4,204,28), "A"); AjouteChamp(30, Rect(4,40,304,200), "Z"))x",
     R"x(Selection("A","Z"); Menu(33066); Undo())x"},
    {"Altitude",
     R"x(AjouteChamp(4, Rect(4,4,68,28), "A"); AjouteChamp(4, Rect(100,40,200,80), "B"); AjouteChamp(4, Rect(150,60,250,100), "C"))x",
     R"x(Propriete("ZORDER",3,"A"); Selection("B"); SupprimeSelection(); Undo(); Undo())x"},
    {"SaisieEtroite", R"x(AjouteChamp(2, Rect(4,4,68,28), "A"))x",
     R"x(Souris("appuie",84,62); Souris("bouge",70,62); Souris("bouge",40,62); Souris("relache",40,62); Undo())x"},
    {"Survol", R"x(AjouteChamp(4, Rect(100,40,200,80), "B"))x", R"x(Souris("bouge",130,95))x"},
    {"Rafraichissement", R"x(AjouteChamp(4, Rect(100,40,200,80), "B"))x", "Menu(33651)"},
    {"Reouverture", R"x(AjouteChamp(4, Rect(100,40,200,80), "B"))x", R"x(FermeFenetre(); OuvreFenetre("F", 1))x"},
    {"Groupes", R"x(AjouteChamp(4, Rect(100,40,200,80), "B"); ModifieGroupe("G","C"); Propriete("GROUPE","G"))x",
     R"x(ModifieGroupe("G","R","H"); Undo())x"},
    {"Ancrage", R"x(AjouteChamp(4, Rect(100,40,200,80), "B"))x", "AncrageSelection(1,15,500,-1,-1,-1,0); Undo()"},
};

class CSansEffet : public CFichierFidele, public testing::WithParamInterface<stCAS>
{
};
} // namespace

TEST_P(CSansEffet, LaisseLeFichierTelQuel)
{
    Joue(std::string(R"x(CreeFenetre("F"); )x") + GetParam().pszAvant + "; SauveFenetre()");
    const std::string sAvant = sFichier();
    // Without this check, two empty reads would compare equal and the case would pass with nothing
    // saved.
    ASSERT_NE(sAvant, "");
    // The second save is essential: it rewrites the file from the window's present state, so any
    // leftover of the actions shows up as a byte difference.
    Joue(GetParam().pszSansEffet + std::string("; SauveFenetre()"));
    EXPECT_EQ(sFichier(), sAvant);
}
// The row's name becomes part of the test's name, so it must be unique and made of letters and
// digits only.
INSTANTIATE_TEST_SUITE_P(, CSansEffet, testing::ValuesIn(s_tabCas), [](const auto& st) { return st.param.pszNom; });

TEST_F(CFichierFidele, UnNomNeSeLitPasCommeUnBooleen)
{
    Joue(R"x(CreeFenetre("F"); AjouteChamp(4, Rect(20,20,120,48), "yes"); SauveFenetre())x");
    // Unquoted, the name yes could be read back as a boolean.
    EXPECT_NE(sFichier().find("\"yes\""), std::string::npos);
}

TEST_F(CFichierFidele, UneFenetreDeGabaritEstUnTexteAussi)
{
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nforme\t2\ngabarit\t250 Azur#KX\n");
    // The project is opened explicitly here so that the added gabarit line is taken into account.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    Joue("Menu(57600); SauveFenetre()");
    const std::string s = sOctets("projet/FEN_Fenetre1.kxw");
    // A text file holds no zero byte. The test for emptiness comes first because an empty string
    // would also contain none.
    EXPECT_TRUE(!s.empty() && s.find('\0') == s.npos);
}

TEST_F(CFichierFidele, LesReferencesSuiventUnRenommage)
{
    // L refers to B by name, so renaming B must rewrite the property held by L.
    Joue(R"x(CreeFenetre("F"); AjouteChamp(4, Rect(4,4,68,28), "B"); AjouteChamp(7, Rect(4,40,200,99), "L"); )x"
         R"x(Propriete("DOUBLECLIC","B","L"); Propriete("NOM","BTN_Autre","B"))x");
    const std::string sLit = "ValeurPropriete(\"DOUBLECLIC\", v, \"L\")\nAffiche(v)";
    EXPECT_EQ(sLance(sLit), "BTN_Autre\n");
    // A single Undo() must bring back the old reference along with the rename.
    EXPECT_EQ(sLance("Undo()\n" + sLit), "B\n");
}

TEST_F(CFichierFidele, LaLectureSeuleNEnregistrePasSansDemander)
{
    // The deletion comes after the save, so the window and its file differ when the command at
    // 33722 runs.
    Joue(R"x(CreeFenetre("F"); AjouteChamp(4, Rect(4,4,68,28), "B"); SauveFenetre(); SupprimeSelection())x");
    const std::string sAvant = sFichier();
    // The reply is prepared before the command that asks. A refusal leaves the file alone, and the
    // change is still pending for the second attempt.
    Joue(R"x(Repond("non", "lecture seule"); Menu(33722))x");
    EXPECT_EQ(sFichier(), sAvant);
    Joue(R"x(Repond("oui", "lecture seule"); Menu(33722))x");
    EXPECT_NE(sFichier(), sAvant);
    CString clTitre;
    m_pclProgramme->pGetCadreActif()->GetWindowText(clTitre);
    // The first letter is left out of the search so that either case of it matches.
    EXPECT_GE(clTitre.Find(u"ecture seule"), 0) << s8Bits(clTitre.clVue());
}

TEST_F(CFichierFidele, UnLibelleEnCoursDeFrappeNEstPasPerdu)
{
    // Closes and reopens F before reading, so the label comes from what was saved and not from the
    // editor's memory.
    const auto sEnregistre = [&] {
        return sLance(
            "FermeFenetre()\nOuvreFenetre(\"F\", 1)\nSelection(\"B\")\nValeurPropriete(\"LIBELLE\", v)\nAffiche(v)");
    };
    // The shortcut arrives while the label is still being typed; the text must be committed before
    // the window is written.
    Joue(R"x(CreeFenetre("F"); AjouteChamp(4, Rect(4,4,99,28), "B"); SauveFenetre(); )x"
         R"x(Touche("Space"); Frappe("Premier"); Touche("Ctrl+S"))x");
    EXPECT_EQ(sEnregistre(), "Premier\n");

    Joue(R"x(Touche("Space"); Frappe("Second"); Repond("oui", "enregistrer"))x");
    m_pclProgramme->SaveAllModified();
    EXPECT_EQ(sEnregistre(), "Second\n");

    // The third way out of typing is F9, checked by the title of the active frame and not by the
    // file.
    Joue(R"x(Touche("Space"); Frappe("Dernier"); Touche("F9"))x");
    CString clTitre;
    m_pclProgramme->pGetCadreActif()->GetWindowText(clTitre);
    EXPECT_GE(clTitre.Find(u"Test de F"), 0) << s8Bits(clTitre.clVue());
}

// The only check is the one inside Joue: the script must end without printing anything.
TEST_F(CFichierFidele, QuitterResteDemandePendantLaPoseDUnChamp) { Joue(R"x(CreeFenetre("F"); Menu(32839))x"); }
