// Notes that a developer sticks on a window.

#include "platform/host/application/tab_separated_file.h"
#include "platform/host/interface/tools/post_it_service.h"
#include "platform/windows/fields.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
class Notes : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        // Leaves FEN_A open and saved, for clVue() and tabNotes() to work on. An ASSERT in SetUp()
        // keeps the test's body from running when this fails.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\n"), "");
        m_pclProgramme->clGetModules().LiberePilote();
    }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    IServicePostIt& clService() { return dynamic_cast<IServicePostIt&>(*m_pclProgramme->pGetService(SERVICE_POSTIT)); }
    std::vector<stPOSTIT> tabNotes(const char16_t* pszFenetre = u"FEN_A")
    {
        return clService().tabGetNotes(pszFenetre, 3);
    }
    static std::string sTable()
    {
        std::string s;
        bLitFichierEntier(u"C:\\projet\\notes.tsv", s);
        return s;
    }
    // A note is the child of the view whose own first child is a text field. Gives the first one
    // found, or null, and is asked anew after each change since a refresh may make other windows.
    HWND hNote()
    {
        for (HWND h = ::GetWindow(clVue().m_hWnd, GW_CHILD); h; h = ::GetWindow(h, GW_HWNDNEXT))
            if (HWND hChamp = ::GetWindow(h, GW_CHILD); hChamp && bEstChamp(hChamp)) return h;
        return nullptr;
    }
};

TEST_F(Notes, AreKeptWithTheirPlaceAndText)
{
    clVue().FixeDernierClic({60, 40});
    clVue().OnNouvellePersoNote();
    ASSERT_TRUE(hNote());
    // Holds a line break, a tab and a backslash before an n: characters that a table with one line
    // per note has to tell apart.
    const std::u16string sTexte = u"Une ligne\r\nUne autre\\n\tici";
    ::SetWindowTextW(::GetWindow(hNote(), GW_CHILD), sTexte.c_str());

    // Dropped on a view that shows twice the size.
    clVue().FixeZoom(200);
    // The place is in pixels of the view. At 200 % the point 400,300 is 200,150 in the window,
    // which is what must be kept.
    clVue().SendMessage(WM_POSTIT_DEPLACE, reinterpret_cast<WPARAM>(hNote()), MAKELPARAM(400, 300));
    ASSERT_EQ(tabNotes().size(), 1u);
    EXPECT_EQ(tabNotes()[0].pt, (POINT{200, 150}));
    // An empty rectangle at the place kept, turned back into pixels by the view and compared with
    // where the note really stands.
    RECT rc, rcAttendu{200, 150, 200, 150};
    ::GetWindowRect(hNote(), &rc);
    clVue().ScreenToClient(&rc);
    clVue().ConvertitRectClient(rcAttendu);
    EXPECT_EQ(rc.left, rcAttendu.left);
    EXPECT_EQ(rc.top, rcAttendu.top);

    clVue().RafraichitPersoNotes();
    EXPECT_EQ(sTexteChamp(::GetWindow(hNote(), GW_CHILD)), sTexte);
    // The notes go along with the window: none is left under the old name.
    EXPECT_TRUE(clProjet().bRenommeElement(u"FEN_A", u"FEN_B"));
    EXPECT_EQ(tabNotes().size(), 0u);
    EXPECT_EQ(tabNotes(u"FEN_B").size(), 1u);

    clVue().SendMessage(WM_POSTIT_SUPPRIME, reinterpret_cast<WPARAM>(hNote()), 0);
    EXPECT_FALSE(hNote());
    EXPECT_EQ(tabNotes(u"FEN_B").size(), 0u);
}

TEST_F(Notes, KeepWhatIsTypedWhateverHappensToTheirTable)
{
    clVue().OnNouvellePersoNote();
    ASSERT_TRUE(hNote());
    const std::string sFusion = "<<<<<<< HEAD\n1\t3\tFEN_A\t10\tx\ttexte\n";
    // Puts two lines of somebody else in front of the note's own, while the note is open. The
    // second names FEN_A and yet must not count as a note, but both have to survive the next
    // writing.
    Pose("projet/notes.tsv", sFusion + sTable());
    ::SetWindowTextW(::GetWindow(hNote(), GW_CHILD), u"Saisi");
    EXPECT_EQ(sLance("Menu(57603)\n"), "");
    ASSERT_EQ(tabNotes().size(), 1u);
    EXPECT_EQ(tabNotes()[0].sTexte, u"Saisi");
    EXPECT_TRUE(sTable().starts_with(sFusion));

    // A table that can't be written: the window stays, until it can, or the text is given up.
    std::filesystem::remove(m_clDossier / "projet/notes.tsv");
    // A folder of the same name makes it impossible to write the table.
    std::filesystem::create_directory(m_clDossier / "projet/notes.tsv");
    ::SetWindowTextW(::GetWindow(hNote(), GW_CHILD), u"Encore");
    // The first answer goes to the message about the table, the second to the question that quotes
    // the note. With "non" the text isn't given up, so the window stays open.
    EXPECT_EQ(sLance("Repond('ok', 'notes.tsv')\nRepond('non', 'Encore')\nMenu(57602)\n"), "");
    std::filesystem::remove(m_clDossier / "projet/notes.tsv");
    // The same command without any prepared answer: once the table can be written nothing is
    // asked, and the text arrives.
    EXPECT_EQ(sLance("Menu(57602)\n"), "");
    ASSERT_EQ(tabNotes().size(), 1u);
    EXPECT_EQ(tabNotes()[0].sTexte, u"Encore");
}
} // namespace
