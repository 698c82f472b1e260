/*
 * Runs the sample drawing program on a simulated desktop and looks at its shapes, its pixels and
 * its files. Input is queued as steps or sent as commands, then pending work is run before
 * anything is checked. Replies to dialogs are prepared beforehand, since a dialog opens while the
 * input is being handled. The desktop and a temporary folder standing for drive C are set up
 * before the application, and the folder is removed after it.
 */
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "tests/exemple/exemple.h"

#include <filesystem>
#include <gtest/gtest.h>

// The drawing program as a person uses it: mouse, keys and commands through the whole framework.
class CDessin : public testing::Test
{
protected:
    CDessin()
    {
        bureau::Commence();
        std::filesystem::create_directories(m_sDossier);
        MonteLecteur(u'C', m_sDossier);
        m_pApp = std::make_unique<CAppExemple>();
        // Not an ASSERT, which returns from the function and so can't be used in a constructor.
        EXPECT_TRUE(m_pApp->InitInstance());
        bureau::Travaille();
    }
    ~CDessin() override
    {
        // Asked while the application is still alive. The application then goes before the drive
        // and the folder that its documents may use.
        EXPECT_EQ(bureau::sBilan(), "");
        m_pApp.reset();
        DemonteLecteurs();
        std::filesystem::remove_all(m_sDossier);
    }

    // Null once the last drawing is closed. The helpers that read shapes or pixels dereference the
    // view or the document, so they need one open.
    CVueExemple* pVue() const { return m_pApp->pVueActive(); }
    const CFormes& tabFormes() const { return m_pApp->pDocActif()->tabFormes(); }
    RECT rcForme(int n) const { return tabFormes().at(n).rc; }
    COLORREF nPixel(int x, int y) const { return bureau::nPixel(pVue()->m_hWnd, x, y); }
    void Touche(const char* pszTouche)
    {
        EXPECT_TRUE(bureau::bTouche(pszTouche));
        bureau::Travaille();
    }
    void Commande(UINT nID)
    {
        m_pApp->m_pMainWnd->SendMessage(WM_COMMAND, nID);
        bureau::Travaille();
    }
    // Press, way and release, each when the program has nothing else to do.
    void Glisse(std::vector<POINT> tabPoints)
    {
        const HWND hWnd = pVue()->m_hWnd;
        // Steps run later, when the loop is idle, so the window and the point are copied into
        // them. A reference would outlive the call.
        const auto Etape = [hWnd](bureau::enSOURIS eAction, POINT pt) {
            bureau::Etape([=] { bureau::Souris(hWnd, eAction, pt.x, pt.y); });
        };
        Etape(bureau::enSOURIS::Appuie, tabPoints.front());
        // The first point is also moved to, after the press: three points give five steps. An
        // empty list is not allowed, as front() and back() need an element.
        for (const POINT pt : tabPoints) Etape(bureau::enSOURIS::Bouge, pt);
        Etape(bureau::enSOURIS::Relache, tabPoints.back());
        bureau::Travaille();
    }

    const std::string m_sDossier = testing::TempDir() + "dessin";
    std::unique_ptr<CAppExemple> m_pApp;
};

constexpr COLORREF ROUGE = RGB(220, 80, 60), BLANC = RGB(255, 255, 255);

TEST_F(CDessin, DrawsAtThreeZooms)
{
    Touche("F2"); // (40, 40) to (160, 120)
    struct stZOOM
    {
        UINT nID;
        POINT ptDedans, ptDehors;
    };
    // The shape's corners scale with the zoom: (20, 20) to (80, 60) at half size and (80, 80) to
    // (320, 240) at double. The first point lies just inside, the second just beyond the right
    // edge.
    for (const stZOOM& st : {stZOOM{ID_ZOOM_50, {22, 22}, {84, 30}}, stZOOM{ID_ZOOM_100, {42, 42}, {170, 60}},
                             stZOOM{ID_ZOOM_200, {84, 84}, {330, 100}}})
    {
        SCOPED_TRACE(st.nID);
        Commande(st.nID);
        EXPECT_EQ(nPixel(st.ptDedans.x, st.ptDedans.y), ROUGE);
        EXPECT_EQ(nPixel(st.ptDehors.x, st.ptDehors.y), BLANC);
    }
    // Scrolled by a notch of the wheel, the shape goes up by that much.
    const int nAvant = pVue()->GetScrollPosition().y;
    // The wheel's movement travels in the high word. It is made unsigned before the shift, and
    // negative means towards the user, so the view scrolls down.
    bureau::Souris(pVue()->m_hWnd, bureau::enSOURIS::Roule, 100, 100, static_cast<UINT>(-120) << 16);
    bureau::Travaille();
    const int nDefile = pVue()->GetScrollPosition().y - nAvant;
    // Without any scrolling the next check would read the same pixel as before and pass for
    // nothing.
    ASSERT_GT(nDefile, 0);
    EXPECT_EQ(nPixel(84, 84 - nDefile), ROUGE);
}

TEST_F(CDessin, DragsUndoesAndRedoes)
{
    Touche("F2");
    Glisse({{100, 80}, {150, 100}, {200, 180}});
    // From (100, 80) to (200, 180) is 100 both ways, so 40, 40, 160, 120 becomes 140, 140, 260,
    // 220. The stop on the way adds nothing.
    EXPECT_EQ(rcForme(0), (RECT{140, 140, 260, 220}));
    EXPECT_EQ(nPixel(100, 80), BLANC); // no trace of the way
    EXPECT_EQ(nPixel(150, 100), BLANC);
    EXPECT_EQ(nPixel(200, 180), ROUGE);

    Touche("Ctrl+Z");
    EXPECT_EQ(rcForme(0), (RECT{40, 40, 160, 120}));
    Touche("Ctrl+Y");
    EXPECT_EQ(rcForme(0), (RECT{140, 140, 260, 220}));

    // Escape puts it back, and leaves nothing to undo twice.
    const HWND hWnd = pVue()->m_hWnd;
    // Made step by step because Glisse leaves no room for a key between the last move and the
    // release. That release comes after Escape and must not drop the shape at (300, 300).
    bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Appuie, 200, 180); });
    bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Bouge, 300, 300); });
    bureau::Etape([] { bureau::bTouche("Escape"); });
    bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Relache, 300, 300); });
    bureau::Travaille();
    EXPECT_EQ(rcForme(0), (RECT{140, 140, 260, 220}));
    EXPECT_EQ(nPixel(300, 300), BLANC);
}

TEST_F(CDessin, ChoosesWithARubberBand)
{
    Touche("F2");
    Touche("F3");
    // Drawn upwards, so its corners come in the wrong order and have to be sorted before the band
    // can contain (40, 40) to (160, 120).
    Glisse({{20, 200}, {90, 150}, {200, 20}}); // from below, around the first one
    EXPECT_EQ(pVue()->nSelection(), 0);
    // A band around nothing clears the selection, which is then -1.
    Glisse({{400, 300}, {420, 320}});
    EXPECT_EQ(pVue()->nSelection(), -1);
}

TEST_F(CDessin, CopiesBetweenDrawings)
{
    Commande(ID_EDIT_COPY); // nothing chosen: disabled, does nothing
    EXPECT_EQ(COleDataSource::GetClipboardOwner(), nullptr);
    Touche("F2");
    Touche("Ctrl+C");
    CDocExemple* pPremier = m_pApp->pDocActif();
    Touche("Ctrl+N");
    ASSERT_NE(m_pApp->pDocActif(), pPremier);
    Touche("Ctrl+V");
    ASSERT_EQ(tabFormes().size(), 1u);
    // Pasted 20 pixels further right and down than the original, so that the copy doesn't hide
    // what it came from.
    EXPECT_EQ(rcForme(0), (RECT{60, 60, 180, 140}));
    EXPECT_EQ(pPremier->tabFormes().size(), 1u);
}

TEST_F(CDessin, SavesAndReopens)
{
    Touche("F2");
    Touche("F3");
    // A copy, not a reference: the document that owns the shapes is closed before the comparison.
    const CFormes tabAvant = tabFormes();
    bureau::RepondFichier({u"C:\\essai"});
    Touche("Ctrl+S");
    EXPECT_FALSE(m_pApp->pDocActif()->IsModified());
    // The name was given without an extension, and saving adds it.
    EXPECT_EQ(m_pApp->pDocActif()->GetPathName(), CString(u"C:\\essai.formes"));

    // Changed, closed without saving, and opened again as it was.
    Touche("F2");
    // Cancel must keep the drawing open with its unsaved third shape. The second attempt answers
    // no and closes it.
    bureau::RepondMessage(IDCANCEL, u"essai.formes");
    Commande(ID_FILE_CLOSE);
    ASSERT_EQ(tabFormes().size(), 3u);
    bureau::RepondMessage(IDNO);
    Commande(ID_FILE_CLOSE);
    ASSERT_EQ(m_pApp->pVueActive(), nullptr);
    // Written in other letter case than when saved, and still the same file.
    bureau::RepondFichier({u"C:\\ESSAI.formes"});
    Touche("Ctrl+O");
    EXPECT_EQ(tabFormes(), tabAvant);
}

TEST_F(CDessin, RefusesDamagedFiles)
{
    std::vector<BYTE> tab = tabEcritFormes({{{1, 2, 3, 4}, ROUGE, true}});
    CFormes tabLues;
    EXPECT_TRUE(bLitFormes(tab.data(), tab.size(), tabLues));
    EXPECT_FALSE(bLitFormes(tab.data(), tab.size() - 1, tabLues));
    tab[7] = 0xFF; // a count that the file can't hold
    EXPECT_FALSE(bLitFormes(tab.data(), tab.size(), tabLues));
    // The bytes written are those with the false count, so opening fails on the contents and not
    // because the file is missing.
    const HANDLE h = ::CreateFileW(u"C:\\abime.formes", GENERIC_WRITE, 0, nullptr, CREATE_ALWAYS, 0, nullptr);
    DWORD nEcrits;
    ::WriteFile(h, tab.data(), static_cast<DWORD>(tab.size()), &nEcrits, nullptr);
    ::CloseHandle(h);

    bureau::RepondMessage(IDOK, u"Impossible d'ouvrir");
    EXPECT_EQ(m_pApp->OpenDocumentFile(u"C:\\abime.formes"), nullptr);
    EXPECT_NE(m_pApp->pVueActive(), nullptr); // the empty drawing is still there
}

TEST_F(CDessin, AsksBeforeItEnds)
{
    Touche("F2");
    bureau::RepondMessage(IDCANCEL, u"Dessin1");
    // Sent, so the question has been answered by the time this returns, and the window must still
    // be there.
    m_pApp->m_pMainWnd->SendMessage(WM_CLOSE);
    ASSERT_NE(m_pApp->m_pMainWnd, nullptr);
    bureau::RepondMessage(IDNO);
    // Posted from a step because Run has to be in its loop to receive it. Sent before, it would
    // end the program with no loop to leave.
    bureau::Etape([this] { m_pApp->m_pMainWnd->PostMessage(WM_CLOSE); });
    EXPECT_EQ(m_pApp->Run(), 0);
    EXPECT_EQ(m_pApp->m_pMainWnd, nullptr);
}
