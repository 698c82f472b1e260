/*
 * Checks small helpers against literal expected values: a record of a renamed element, template
 * names, a keyword filter, dates, text values, process launch and the probing of command states.
 * The two rename tests start from the same record, built afresh by stExemple(), while the others
 * set up what they need locally. The last test brings its own frame window with a message map,
 * which the probe reaches through the main window of the test host.
 */
#include "autres/commun_editeur/documents/element_rename_record.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/host/program_launch.h"
#include "base/text/interface_language.h"
#include "base/text/keyword_filter.h"
#include "base/text/local_dates.h"
#include "base/ui/command_state_probe.h"
#include "base/values/text_values.h"
#include "base/values/variant_value.h"
#include "platform/mfc/frame.h"
#include "templates/model/template_name.h"
#include "tests/autres/hote_essai.h"

#include <filesystem>
#include <fstream>

// ---- Rename record --------------------------------------------------------------------------------------------------

namespace {
stInfoRenommage stExemple() { return {true, u"{ID}", u"C:\\P\\Projet.wpj", u"Été", u"C:\\P\\Fen\\F.kxw", 7}; }
} // namespace

TEST(Renommage, IsReadBackWholeOrNotAtAll)
{
    CKXBuffer clBuffer;
    stExemple().Ecrit(clBuffer);
    stInfoRenommage st;
    // No rewind stands between Ecrit and bLit, so the pair has to handle the buffer position
    // itself.
    ASSERT_TRUE(st.bLit(clBuffer));
    EXPECT_TRUE(st.bValide);
    EXPECT_EQ(st.sNomProjet, u"Été");
    EXPECT_EQ(st.sCheminElement, u"C:\\P\\Fen\\F.kxw");
    EXPECT_EQ(st.dwValeur, 7u);

    // The record is refilled with the example before each read, so a false bValide or an empty
    // sProjet afterwards comes from the read itself.
    const auto bLit = [&](CKXBuffer& cl) { return (st = stExemple()).bLit(cl); };
    CKXBuffer clVide;
    // An empty buffer is no error: the read succeeds and gives a record that isn't valid. Damaged
    // content, tested below, makes the read fail as well.
    EXPECT_TRUE(bLit(clVide));
    EXPECT_FALSE(st.bValide);
    CKXBuffer clVersion(clBuffer), clReserve(clBuffer), clCoupe(clBuffer);
    // Each copy is spoilt in one place only: the integer at offset 0, the integer at offset 4, or
    // the last two bytes, which are cut off.
    clVersion.EcritEntierEnPosition(0, 0x10000);
    clReserve.EcritEntierEnPosition(4, 1);
    clCoupe.FixeTaille(clCoupe.nGetTaille() - 2);
    for (CKXBuffer* pcl : {&clVersion, &clReserve, &clCoupe}) {
        EXPECT_FALSE(bLit(*pcl));
        EXPECT_FALSE(st.bValide);
        EXPECT_TRUE(st.sProjet.bEstVide());
    }
}

TEST(Renommage, TheElementFollowsItsProject)
{
    stInfoRenommage st = stExemple();
    st.DeplaceProjet(u"D:\\Q\\R\\Projet.wpj");
    EXPECT_EQ(st.sCheminProjet, u"D:\\Q\\R\\Projet.wpj");
    // The part of the element's path below the old project folder is kept: Fen\F.kxw moves from
    // C:\P to D:\Q\R.
    EXPECT_EQ(st.sCheminElement, u"D:\\Q\\R\\Fen\\F.kxw");
    // Case and surrounding blanks don't count in the comparison. A default record belongs to no
    // project, even when the identifier asked for is empty too.
    EXPECT_TRUE(st.bEstDuProjet(u"  {id} "));
    EXPECT_FALSE(st.bEstDuProjet(u"{autre}"));
    EXPECT_FALSE(stInfoRenommage().bEstDuProjet(u""));
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

TEST(Petites, TemplateNamesLoseTheirVersion)
{
    // An accepted prefix loses its last digit: 150 gives 15 and 80 gives 8. Where the prefix is
    // refused, the whole text comes back with 0, as for 1a0 with its letter or "150 " with no name
    // after it. The twenty nines must give a bounded number instead of overflowing.
    const struct
    {
        const char16_t *pszNom, *pszReste;
        int nVersion;
    } tab[] = {{u"150 Bleu", u"Bleu", 15}, {u"80 A", u"A", 8},      {u"130 Bleu", u"130 Bleu", 0},
               {u"79 A", u"79 A", 0},      {u"1a0 A", u"1a0 A", 0}, {u"150 ", u"150 ", 0},
               {u"Bleu 1", u"Bleu 1", 0},  {u"", u"", 0},           {u"99999999999999999999 A", u"A", 100'000'000}};
    for (const auto& st : tab) {
        // Starting from -1 shows that the version is written even when there is no prefix.
        int nVersion = -1;
        EXPECT_EQ(CXYString(pszSautePrefixeVersion(st.pszNom, &nVersion)), st.pszReste);
        EXPECT_EQ(nVersion, st.nVersion) << "case " << &st - tab;
    }
}

TEST(Petites, WordsAreLookedForInAllTextsOfAnItem)
{
    // The same texts go through one filter twice and the second answer is returned, so the filter
    // must remain usable after bFinElement.
    const auto bTrouve = [](const char16_t* pszMotif, std::initializer_list<const char16_t*> tabTextes) {
        CFiltreMotsCles cl;
        cl.FixeMotif(pszMotif);
        for (int i = 0; i < 2; ++i) { // each item begins anew
            cl.DebutElement();
            for (const char16_t* psz : tabTextes) cl.Propose(psz);
            if (i == 1) break;
            cl.bFinElement();
        }
        return cl.bFinElement();
    };
    // The star separates two words that may lie in different texts: BOU is found inside "Un
    // bouton" and eté in "Été", whatever the case and accents.
    EXPECT_TRUE(bTrouve(u"BOU*eté", {u"Un bouton", u"Été"}));
    EXPECT_TRUE(bTrouve(u"", {}));
    EXPECT_TRUE(bTrouve(u"out", {u"Bouton"}));
    // One word that is found nowhere, here rouge, is enough to refuse the item.
    EXPECT_FALSE(bTrouve(u"bouton rouge", {u"Bouton", u"Bleu"}));
}

TEST(Petites, DatesValuesAndLanguage)
{
    // Fifteen days after the epoch it is 1970 in every time zone, whereas 0 would still be 1969
    // west of Greenwich.
    EXPECT_EQ(sFormateDateLocale(86400 * 15, u"%Y"), u"1970");
    EXPECT_TRUE(sFormateDateLocale(0, nullptr).bEstVide());
    EXPECT_TRUE(sFormateDateLocale(INT64_MAX, u"%Y").bEstVide());
    EXPECT_EQ(nGetLangueInterface(), 12);
    EXPECT_EQ(nExtraitNombreHexaChaineRessource(), 1);

    CAny clTexte, clNombre(5);
    clTexte.nChangeType(TYPEANY_DSTRA);
    clTexte.Interne().nFixeChaineASz("\xC3\xA9");
    ConvertitTexte8BitsEnUnicode(clTexte, CP_UTF8);
    CXYString s;
    EXPECT_EQ(clTexte.nGetTexteXY(&s), 0);
    EXPECT_EQ(s, u"é");
    // A value that holds no text must pass through the conversion with its type unchanged.
    ConvertitTexte8BitsEnUnicode(clNombre, CP_UTF8);
    EXPECT_EQ(clNombre.nGetType(), TYPEANY_I4);
}

// ---- Programs and commands ------------------------------------------------------------------------------------------

TEST(Petites, ProgramsAreStarted)
{
    const std::filesystem::path clTexte = std::filesystem::temp_directory_path() / "pas_un_programme";
    std::ofstream(clTexte) << "texte";
    // With the right to execute, the launch can only fail on the file's content, not on its
    // permissions.
    std::filesystem::permissions(clTexte, std::filesystem::perms::owner_all);
    // The results follow the WinExec convention: above 31 the program was started, 2 means that
    // the file wasn't found and 11 that it isn't a valid program.
    EXPECT_EQ(nLanceProcessus(u"/bin/true"), 33);
    EXPECT_EQ(nLanceProcessus(u"/bin/rien_du_tout"), 2);
    EXPECT_EQ(nLanceProcessus(clTexte.u16string().c_str()), 11);
    std::filesystem::remove(clTexte);
}

namespace {
// Its message map combines handlers in different ways: 1001 has a command only, 1002 a command
// that its update handler disables, 1003 a command that is checked, and 1004 an update handler
// without a command.
class CCadreCommandes : public CFrameWnd
{
public:
    void OnFait() {}
    void OnUpdateInactive(CCmdUI* pCmdUI) { pCmdUI->Enable(FALSE); }
    void OnUpdateCochee(CCmdUI* pCmdUI) { pCmdUI->SetCheck(1); }
    DECLARE_MESSAGE_MAP()
};
BEGIN_MESSAGE_MAP(CCadreCommandes, CFrameWnd)
ON_COMMAND_RANGE(1001, 1003, &CCadreCommandes::OnFait)
ON_UPDATE_COMMAND_UI(1002, &CCadreCommandes::OnUpdateInactive)
ON_UPDATE_COMMAND_UI(1003, &CCadreCommandes::OnUpdateCochee)
ON_UPDATE_COMMAND_UI(1004, &CCadreCommandes::OnUpdateCochee)
END_MESSAGE_MAP()
} // namespace

TEST(Petites, CommandsAreProbed)
{
    CHoteEditeurEssai clHote;
    // Without a main window there is nobody to ask, and the command counts as inactive.
    EXPECT_FALSE(CCmdUIGetEnabled(1001).bActive());
    CCadreCommandes clCadre;
    clHote.m_pMainWnd = &clCadre;
    // The last column is 1 for a checked command and 2 when no handler has set a check. 1004 is
    // checked but inactive, since an update handler alone doesn't make a command available.
    const std::tuple<UINT, bool, int> tab[] = {
        {1001, true, 2}, {1002, false, 2}, {1003, true, 1}, {1004, false, 1}, {1005, false, 2}};
    for (const auto& [nCommande, bActive, nCoche] : tab) {
        const CCmdUIGetEnabled cl(nCommande);
        EXPECT_EQ(cl.bActive(), bActive) << nCommande;
        EXPECT_EQ(cl.nGetCoche(), nCoche) << nCommande;
    }
}
