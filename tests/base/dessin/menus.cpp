// Menus that are copied and pruned, and the window that drops down under a button.

#include "dialogs/runtime/menus.h"
#include "base/host/host_services.h"
#include "base/ui/drop_down_window.h"
#include "platform/host/application/application.h"
#include "tests/mfc/bureau.h"

namespace {

// A letter becomes ID_A plus its distance from 'A', so ID_B has to remain ID_A + 1. Headings share
// the one id ID_TITRE.
constexpr UINT ID_A = 40001, ID_B = 40002, ID_TITRE = 35360;

// "A", "-", "#" for a heading, "(" and ")" around a submenu.
void Remplit(CMenu& clMenu, const char*& psz)
{
    // psz is shared by reference between the nested calls. The inner call stops on ')' without
    // passing it, and the outer loop's ++psz then steps over it: in "A(B)C" the outer call goes on
    // at C.
    for (; *psz && *psz != ')'; ++psz) {
        if (*psz == '-')
            clMenu.AppendMenu(MF_SEPARATOR);
        else if (*psz == '(') {
            CMenu clSousMenu;
            clSousMenu.CreatePopupMenu();
            Remplit(clSousMenu, ++psz);
            // Detach hands the submenu over to the parent menu; otherwise the destructor of
            // clSousMenu would destroy it at the end of this block.
            clMenu.AppendMenu(MF_POPUP, reinterpret_cast<UINT_PTR>(clSousMenu.Detach()), u"Sous-menu");
        } else
            clMenu.AppendMenu(MF_STRING, *psz == '#' ? ID_TITRE : ID_A + *psz - 'A', u"Élément");
    }
}
// Returns its argument so that a menu can be built inside the expression that uses it.
CMenuEx& clCree(CMenuEx& clMenu, const char* psz)
{
    clMenu.CreatePopupMenu();
    Remplit(clMenu, psz);
    return clMenu;
}
// The reverse of Remplit: writes a menu back in the same notation, so a test can compare whole
// structures as text.
std::string sForme(const CMenu& clMenu)
{
    std::string s;
    for (UINT i = 0; i < clMenu.GetMenuItemCount(); ++i) {
        // A submenu has no command id of its own and gives -1 here, which is why GetSubMenu is
        // asked before nId is used.
        const UINT nId = clMenu.GetMenuItemID(static_cast<int>(i));
        if (const CMenu* pclSousMenu = clMenu.GetSubMenu(static_cast<int>(i)))
            s += "(" + sForme(*pclSousMenu) + ")";
        else
            s += nId == 0 ? '-' : nId == ID_TITRE ? '#' : static_cast<char>('A' + nId - ID_A);
    }
    return s;
}

class CCadreCommandes : public CFrameWnd
{
public:
    void OnB() { ++m_nCommandes; }
    DECLARE_MESSAGE_MAP()
    int m_nCommandes = 0;
};
BEGIN_MESSAGE_MAP(CCadreCommandes, CFrameWnd)
ON_COMMAND(ID_B, &CCadreCommandes::OnB)
END_MESSAGE_MAP()

} // namespace

class CMenus : public CSurBureau
{
protected:
    // No delete follows: a CFrameWnd deletes itself once its window is destroyed.
    ~CMenus() override { m_pclCadre->DestroyWindow(); }
    CCadreCommandes* m_pclCadre = pOuvreCadre<CCadreCommandes>();
};

TEST_F(CMenus, PruningLeavesNoLooseSeparators)
{
    // The result is the number of elements removed. Taking C from "AB-C" leaves a separator at the
    // end, which goes too, so 2. Taking B from "A#B-C" leaves a heading with nothing under it,
    // again 2. A separator that comes to stand first stays, as in "-B", and a position past the
    // end removes nothing.
    const struct
    {
        const char* pszAvant;
        UINT nPosition;
        int nResultat;
        const char* pszApres;
    } tabCas[] = {
        {"AB-C", 3, 2, "AB"}, {"ABC", 1, 1, "AC"}, {"A#B-C", 2, 2, "A-C"},
        {"A-B", 0, 1, "-B"},  {"A", 5, 0, "A"},    {"A-BC", 2, 1, "A-C"},
    };
    for (const auto& st : tabCas) {
        CMenuEx clMenu;
        EXPECT_EQ(clCree(clMenu, st.pszAvant).nSupprimeElement(st.nPosition), st.nResultat) << st.pszAvant;
        EXPECT_EQ(sForme(clMenu), st.pszApres);
    }
}

TEST_F(CMenus, CopiesShareNothing)
{
    CMenuEx clMenu, clSource;
    clCree(clMenu, "AB");
    clCree(clSource, "C(D(-E))");
    EXPECT_TRUE(clMenu.bCopieMenu(clSource, 1));
    // The copy is read after its source is destroyed, so nested submenus must have been duplicated
    // and not just referred to.
    clSource.DestroyMenu();
    EXPECT_EQ(sForme(clMenu), "AC(D(-E))B");
    // The title is matched without regard to case, and the result is a position: A is 0, C is 1,
    // the submenu 2.
    EXPECT_EQ(clMenu.nChercheSousMenu(u"SOUS-menu"), 2);
    // "Élément" is the text of commands, and those are not searched.
    EXPECT_EQ(clMenu.nChercheSousMenu(u"Élément"), -1);
    EXPECT_TRUE(clMenu.bFixeTexte(0, u"Autre"));
    CString sTexte;
    clMenu.GetMenuString(0, sTexte, MF_BYPOSITION);
    EXPECT_EQ(sTexte, CString(u"Autre"));

    CSubMenuEx clPartie;
    clCree(clPartie, "A(B(C))");
    // Each selection starts from the one before: first into "(B(C))", then into "(C)". Position 0
    // there is a command, so the call fails and the selection stays.
    EXPECT_TRUE(clPartie.bSelectionneSousMenu(1));
    EXPECT_TRUE(clPartie.bSelectionneSousMenu(1));
    EXPECT_FALSE(clPartie.bSelectionneSousMenu(0));
    EXPECT_EQ(sForme(clPartie), "C");
    // Goes back to the whole menu from two levels down in one step; a second call has nothing left
    // to undo and returns false.
    EXPECT_TRUE(clPartie.bSelectionneSousMenu(-1));
    EXPECT_EQ(sForme(clPartie), "A(B(C))");
    EXPECT_FALSE(clPartie.bSelectionneSousMenu(-1));
}

TEST_F(CMenus, CommandsThatCanRunAreFoundAndRun)
{
    CMenuEx clSans, clAvec, clAffiche;
    // The frame has a handler for ID_B alone, so A, C and the heading do not count. In the next
    // menu B is found two levels down.
    EXPECT_FALSE(bMenuACommandeActive(clCree(clSans, "A-#(AC)")));
    EXPECT_TRUE(bMenuACommandeActive(clCree(clAvec, "A(A-(B))")));
    // The answer is prepared beforehand, because the next call returns only with the choice made.
    // That call both returns the id and runs the command, as the counter shows.
    bureau::RepondMenu(ID_B);
    EXPECT_EQ(nAfficheMenuContextuel(clCree(clAffiche, "B"), 0, 10, 10, m_pclCadre), ID_B);
    EXPECT_EQ(m_pclCadre->m_nCommandes, 1);
    EXPECT_EQ(AfxGetThreadState()->m_hTrackingMenu, nullptr);
}

// ---- Drop-down window ----------------------------------------------------------------------------------------------

class CDeroules : public testing::Test
{
protected:
    CDeroules()
    {
        // Comes first, which is why the host is created in this body and not by a member
        // initialiser.
        bureau::Commence();
        m_pclHote = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = true});
        CreeTableContextesThread();
        m_pclCadre->Create(nullptr, u"Cadre", WS_OVERLAPPEDWINDOW | WS_VISIBLE, {20, 20, 420, 320});
        m_pclHote->m_pMainWnd = m_pclCadre;
        m_clBouton.Create(nullptr, u"", WS_CHILD | WS_VISIBLE, {10, 10, 60, 30}, m_pclCadre, 1);
        bureau::Travaille();
    }
    ~CDeroules() override
    {
        // The window goes while the host and the context table still exist. The table is freed
        // next, and the host last, as a member destroyed after this body.
        m_pclCadre->DestroyWindow();
        EXPECT_EQ(bureau::sBilan(), "");
        LibereTableContextesThread();
    }
    // Opens one, does something with it, and gives what came of it.
    int nOuvre(const std::function<void(CDeroule&)>& f)
    {
        CDeroule cl;
        EXPECT_TRUE(cl.bCree(220, 140, true, m_clBouton, 0));
        cl.GetWindowRect(&m_rc);
        // Queued before the loop starts, since RunModalLoop does not return until the window is
        // done. The references to f and cl hold, as both outlive the loop.
        bureau::Etape([&] { f(cl); });
        const int nResultat = cl.RunModalLoop();
        EXPECT_EQ(nResultat, cl.GetSafeHwnd() ? 0 : cl.nGetResultat());
        return nResultat;
    }

    std::unique_ptr<CApplicationHote> m_pclHote;
    struct CCadre : CFrameWnd
    {
        // Counts the key presses that reach the frame's own translation, where shortcuts would be
        // recognised, and then passes the message on.
        BOOL PreTranslateMessage(MSG* pMsg) override
        {
            nTouches += pMsg->message == WM_KEYDOWN;
            return CFrameWnd::PreTranslateMessage(pMsg);
        }
        int nTouches = 0;
    };
    CCadre* m_pclCadre = new CCadre;
    CWnd m_clBouton;
    // Position of the last window opened, kept because the window itself is gone when nOuvre
    // returns.
    RECT m_rc{};
};

TEST_F(CDeroules, ItClosesAsTheUserTurnsAway)
{
    EXPECT_EQ(nOuvre([](CDeroule& cl) { cl.Valide(); }), DEROULE_VALIDE);
    RECT rcBouton;
    m_clBouton.GetWindowRect(&rcBouton);
    // The window hangs under the button: left edges aligned, its top on the button's bottom edge.
    EXPECT_EQ(m_rc.left, rcBouton.left);
    EXPECT_EQ(m_rc.top, rcBouton.bottom);
    EXPECT_EQ(nOuvre([](CDeroule& cl) {
                  cl.SetFocus();
                  bureau::bTouche("Escape");
              }),
              DEROULE_ANNULE);
    EXPECT_EQ(nOuvre([&](CDeroule&) { bureau::Clique(m_clBouton, 5, 5); }), DEROULE_ANNULE);
    EXPECT_EQ(nOuvre([](CDeroule& cl) {
                  bureau::Clique(cl, 50, 50); // inside: it stays
                  // The second step is queued from within the first, so the click is dealt with
                  // before Valide. Had the click closed the window, the result would be
                  // DEROULE_ANNULE.
                  bureau::Etape([&] { cl.Valide(); });
              }),
              DEROULE_VALIDE);
    EXPECT_EQ(nOuvre([](CDeroule& cl) {
                  cl.SetFocus();
                  bureau::bTouche("Ctrl+N");
                  bureau::Etape([&] { cl.Valide(); });
              }),
              DEROULE_VALIDE);
    EXPECT_EQ(m_pclCadre->nTouches, 0) << "no shortcut of the window behind";
}

TEST_F(CDeroules, ItKeepsTheSizeThatTheUserGave)
{
    nOuvre([](CDeroule& cl) {
        // The size outlives both the cancelling and the CDeroule object, which is local to nOuvre.
        // The second opening asks for 220 by 140 again and still gets 300 by 200.
        cl.SetWindowPos(nullptr, 0, 0, 300, 200, SWP_NOMOVE | SWP_NOZORDER);
        cl.Annule();
    });
    nOuvre([](CDeroule& cl) { cl.Annule(); });
    EXPECT_EQ(m_rc.nLargeur(), 300);
    EXPECT_EQ(m_rc.nHauteur(), 200);
}
