/*
 * Checks how window descriptions are read, by writing small texts into a temporary directory and
 * comparing the resulting tree, or the message of the exception, with what is expected. The two
 * helpers walk the tree of fields, since fields can hold others. One test leaves the temporary
 * files aside and goes through the program's own catalogue. The last goes the other way: a client
 * uses a window that has no description, and the draft which the executor writes is read back.
 */
#include "platform/language/dialogs/dialog_description.h"
#include "platform/language/runtime/executor.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "tests/language/client_essai.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {
class EssaiDescription : public testing::Test
{
protected:
    EssaiDescription() { fs::create_directories(m_dossier); }
    ~EssaiDescription() override { fs::remove_all(m_dossier); }

    std::string sEcrit(const char* pszNom, const std::string& sTexte)
    {
        // The stream is a temporary, so the file is flushed and closed before its path is handed
        // to the reader.
        std::ofstream(m_dossier / pszNom) << sTexte;
        return (m_dossier / pszNom).string();
    }
    std::string sErreur(const std::string& sTexte)
    {
        try {
            pLitDescription(sEcrit("F.txt", sTexte));
            return "none";
        } catch (const CErreurDescription& e) {
            // The message begins with the full path, which differs from run to run. Cutting the
            // directory and one separator leaves, for example, "F.txt:2: a name is missing".
            return std::string(e.what()).substr(m_dossier.string().size() + 1);
        }
    }
    // The process number keeps test processes that run side by side from deleting each other's
    // files.
    const fs::path m_dossier = fs::temp_directory_path() / ("descriptions" + std::to_string(GetCurrentProcessId()));
};

int nChamps(const std::vector<stDESCCHAMP>& tab)
{
    // A field counts as one plus whatever it holds, so a table with one column makes 2.
    int n = 0;
    for (const stDESCCHAMP& st : tab) n += 1 + nChamps(st.tabFils);
    return n;
}

// Searches depth first, a field before its children. The pointer leads into tab, so the
// description must outlive it; null means that no field has the name.
const stDESCCHAMP* pstCherche(const std::vector<stDESCCHAMP>& tab, const std::u16string& sNom)
{
    for (const stDESCCHAMP& st : tab)
        if (const stDESCCHAMP* pst = st.sNom == sNom ? &st : pstCherche(st.tabFils, sNom)) return pst;
    return nullptr;
}
} // namespace

TEST_F(EssaiDescription, ADamagedOneTellsFileLineAndCause)
{
    static constexpr struct
    {
        const char *pszTexte, *pszErreur;
    } s_tab[] = {
        {"", "F.txt:1: no window"},
        {"# only this\nedit A", "F.txt:2: expected one \"window\" line, with all others indented below"},
        {"window F\nedit A", "F.txt:2: expected one \"window\" line, with all others indented below"},
        {"window F\n  edit A\n  button a", "F.txt:3: a second \"a\""},
        {"window F\n  edit A \"text", "F.txt:2: a text isn't closed"},
        {"window F\n  edit A clik=RET", "F.txt:2: unknown \"clik\""},
        {"window F\n  edit", "F.txt:2: a name is missing"},
        {"window F\n  edit A\n    edit B", "F.txt:3: no control goes inside \"A\""},
        {"window F\n  pane ONG 1\n    edit A", "F.txt: panes of \"ong\", which isn't there"},
        {"window F\n  pane ONG x", "F.txt:2: no number \"x\""},
        {"window F\n  var gnA integer 1", "F.txt:2: unknown type \"integer\""},
        {"window F\n  include F2", "F.txt:2: no file for \"F2\""},
        {"window F\n  include ../F", "F.txt:2: a name, not a path, is included"},
        {"window F\n  include boucle", "boucle.inc:1: files include each other"},
        {"window F\n\tedit A", "F.txt:2: a tab; indent with spaces, write \\t in texts"},
        {"window F\n  message 0 X", "F.txt:2: no message number \"0\""},
    };
    // This file includes itself, so the error names it and its own line rather than F.txt.
    sEcrit("boucle.inc", "include boucle");
    for (const auto& [pszTexte, pszErreur] : s_tab) EXPECT_EQ(sErreur(pszTexte), pszErreur);
}

TEST_F(EssaiDescription, AWindowTakesWhatOthersShareAndLeavesOutTheRest)
{
    sEcrit("commun.inc", "edit A\ntabs ONG\npane ONG 1\n  edit B\n  edit C\n");
    const auto pst =
        pLitDescription(sEcrit("F.txt", "window F \"Titre\" width=300\n  without B\n  include commun\n"
                                        "  pane ONG 3 \"Trois\"\n    list B rows=\"x|y\" p7=5 value=\"7\"\n"));
    // A, ONG and C come from the shared file and B from the window itself, which makes 4; the
    // shared B is left out. Pane lines add no field but give a number to those below them.
    EXPECT_EQ(nChamps(pst->tabChamps), 4);
    const stDESCCHAMP& stB = pst->tabChamps.back();
    EXPECT_EQ(stB.nVolet, 3);
    EXPECT_EQ(stB.tabLignes.size(), 2u);
    EXPECT_EQ(nEntierDe(stB.tabProprietes.at(7)), 5);
    // The place in the list is the pane's number: pane 1 has no title, pane 2 isn't described, and
    // pane 3 is "Trois".
    EXPECT_EQ(pst->tabChamps[1].tabLignes, (std::vector<std::u16string>{u"", u"", u"Trois"}));
}

TEST_F(EssaiDescription, AnElementsWindowHasAControlForEachOfItsProperties)
{
    const auto pst = pLitDescription(
        sEcrit("OngletSaisie.txt", "window OngletSaisie\n  button NOM_ \"mine\"\n  properties shown\n"));
    const auto pstChamp = [&](const char16_t* pszNom) { return pstCherche(pst->tabChamps, pszNom); };
    EXPECT_GT(nChamps(pst->tabChamps), 40);
    ASSERT_TRUE(pstChamp(u"MESSAGE_"));
    EXPECT_EQ(pstChamp(u"MESSAGE_")->sLibelle, u"Message");
    // NOM_ stays the button that the text declares, although the properties would bring a field of
    // that name too.
    EXPECT_EQ(pstChamp(u"NOM_")->pstGenre->nType, 4);
    EXPECT_FALSE(pstChamp(u"ATTBOUCLE_")); // of spin buttons
}

// Every window of the program can be read, and what it opens inside exists.
TEST(DescriptionsDuProgramme, AllAreSound)
{
    CCatalogueDialogues cl;
    ASSERT_TRUE(cl.bOuvre(sDossierDonnees() + "/dialogues"));
    // A std::function, because the lambda has to call itself for the fields inside a field.
    const std::function<void(const std::vector<stDESCCHAMP>&)> pfnVerifie = [&](const std::vector<stDESCCHAMP>& tab) {
        for (const stDESCCHAMP& st : tab) {
            for (const std::u16string& s : {st.sFenetre, st.sPopup})
                EXPECT_TRUE(s.empty() || cl.pGet(s)) << s8Bits(s) << ", of " << s8Bits(st.sNom);
            pfnVerifie(st.tabFils);
        }
    };
    // A window that throws is reported by its name, and the loop goes on to the next.
    for (const std::u16string& s : cl.tabGetNoms()) EXPECT_NO_THROW(pfnVerifie(cl.pGet(s)->tabChamps)) << s8Bits(s);
}

TEST_F(EssaiDescription, WhatADialogAsksForBecomesItsDraft)
{
    // This fixture doesn't prepare the desk as EssaiDialogue does, so the test starts it and
    // checks its account itself.
    bureau::Commence();
    CExecuteur::clGet().EnregistreDescriptions(m_dossier.string());
    {
        // The inner block ends the client before the draft is read.
        CClientEssai cl;
        cl.nOuvre(11, u"FenetreSansFichier", {});
        cl.nEcrit(u"COMBO_Genre", -1, 1);
        cl.nLit(u"gnPlan");
        cl.nAppelle(1, 20, 1, u"TABLE_Liste", u"a");
        cl.nEcrit(u"TABLE_Liste.COL_Nom", -1, u"b", 1);
        cl.nAppelle(1, 2, 0);
    }
    // The executor is shared and outlives this test, so it must not keep a directory that the
    // fixture is about to delete.
    CExecuteur::clGet().EnregistreDescriptions({});
    EXPECT_EQ(bureau::sBilan(), "");
    const auto pst = pLitDescription((m_dossier / "FenetreSansFichier.txt").string());
    // The three are COMBO_Genre, TABLE_Liste and its column COL_Nom; gnPlan becomes the one
    // variable.
    EXPECT_EQ(nChamps(pst->tabChamps), 3);
    EXPECT_EQ(pst->tabVariables.size(), 1u);
}
