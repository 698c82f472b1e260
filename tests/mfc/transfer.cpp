/*
 * Checks data transfer by clipboard and by dragging. A source offers one format with its data
 * ready, one made on request and one it refuses; readers fetch them through COleDataObject, and
 * the drop target keeps a journal of what it is told. Static counters show how often data was made
 * and how many sources still live. Drags run a loop of their own, so their mouse and key steps are
 * queued before they start.
 */
#include "platform/mfc/ole.h"
#include "platform/windows/kernel.h"
#include "tests/mfc/bureau.h"

#include <cstring>

namespace {

// The block has no closing null; its size alone says where the text ends. It belongs to whoever
// receives it.
HGLOBAL hBloc(const char* psz)
{
    const HGLOBAL h = ::GlobalAlloc(GMEM_MOVEABLE, std::strlen(psz));
    std::memcpy(::GlobalLock(h), psz, std::strlen(psz));
    ::GlobalUnlock(h);
    return h;
}

// Takes the block over: the text is copied while it is locked, then the block is freed, so the
// handle is of no use to the caller afterwards.
std::string sPrend(HGLOBAL h)
{
    if (!h) return "(none)";
    const std::string s(static_cast<const char*>(::GlobalLock(h)), ::GlobalSize(h));
    ::GlobalUnlock(h);
    ::GlobalFree(h);
    return s;
}

const CLIPFORMAT g_nPret = CF_UNICODETEXT, g_nDemande = 0xC101, g_nRefuse = 0xC102;

// One format ready, one made when asked for, one that can't be made.
class CSource : public COleDataSource
{
public:
    CSource()
    {
        s_nVivantes++;
        // Readers list the formats in the order of these three calls, whether the data is ready or
        // not.
        DelayRenderData(g_nDemande);
        CacheGlobalData(g_nPret, hBloc("prêt"));
        DelayRenderData(g_nRefuse);
    }
    ~CSource() override { s_nVivantes--; }
    BOOL OnRenderData(FORMATETC* pFormat, STGMEDIUM* pMedium) override
    {
        // Any medium other than TYMED_NULL was brought by the caller to be filled; the source only
        // makes new blocks.
        if (pFormat->cfFormat != g_nDemande || pMedium->tymed != TYMED_NULL) return FALSE;
        s_nDemandes++;
        pMedium->tymed = TYMED_HGLOBAL;
        pMedium->hGlobal = hBloc("fait");
        return TRUE;
    }
    inline static int s_nVivantes = 0, s_nDemandes = 0;
};

class CCibleDepot : public COleDropTarget
{
public:
    DROPEFFECT OnDragEnter(CWnd*, COleDataObject* pObjet, DWORD dwTouches, POINT pt) override
    {
        m_clJournal += u"entre ";
        // Entering decides like moving over, so the two can't give different effects; only
        // entering leaves a word in the journal.
        return OnDragOver(nullptr, pObjet, dwTouches, pt);
    }
    DROPEFFECT OnDragOver(CWnd*, COleDataObject* pObjet, DWORD dwTouches, POINT) override
    {
        if (!pObjet->IsDataAvailable(g_nDemande)) return DROPEFFECT_NONE;
        return dwTouches & MK_CONTROL ? DROPEFFECT_COPY : DROPEFFECT_MOVE;
    }
    DROPEFFECT OnDropEx(CWnd*, COleDataObject* pObjet, DROPEFFECT dwEffet, DROPEFFECT, POINT pt) override
    {
        EXPECT_EQ(::GetCapture(), nullptr) << "the drag is over";
        // The data is fetched during the drop, which makes the source render it. sPrend frees the
        // block.
        m_clJournal.AppendFormat(u"pose %d,%d %S", pt.x, pt.y, sPrend(pObjet->GetGlobalData(g_nDemande)).c_str());
        return dwEffet;
    }
    void OnDragLeave(CWnd*) override { m_clJournal += u"sort "; }
    CString m_clJournal;
};

} // namespace

class CTransfert : public CSurBureau
{
protected:
    // The count is static and would otherwise include the requests of earlier tests.
    CTransfert() { CSource::s_nDemandes = 0; }
};

TEST_F(CTransfert, ReadersGetCopiesInTheOrderOffered)
{
    auto* pSource = new CSource;
    COleDataObject cl;
    cl.Attach(pSource);
    // Gives up the creator's reference. From here the reader alone keeps the source alive, until
    // Release ends it.
    pSource->InternalRelease(); // the reader keeps it
    std::vector<CLIPFORMAT> tab;
    for (FORMATETC st; cl.GetNextFormat(&st);) tab.push_back(st.cfFormat);
    EXPECT_EQ(tab, (std::vector{g_nDemande, g_nPret, g_nRefuse}));
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nPret)), "prêt");
    // Asked twice because sPrend freed the first block: the source must have given a copy and kept
    // its own.
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nPret)), "prêt");
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nDemande)), "fait");
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nRefuse)), "(none)");
    EXPECT_EQ(sPrend(cl.GetGlobalData(CF_DIB)), "(none)");
    cl.Release();
    EXPECT_EQ(CSource::s_nVivantes, 0);
}

TEST_F(CTransfert, TheClipboardOutlivesTheSourceOnceFlushed)
{
    (new CSource)->SetClipboard();
    EXPECT_EQ(CSource::s_nDemandes, 0); // nobody asked yet
    EXPECT_TRUE(::IsClipboardFormatAvailable(g_nDemande));

    // Others read the plain clipboard, which has it made once.
    ASSERT_TRUE(::OpenClipboard(nullptr));
    EXPECT_NE(::GetClipboardData(g_nDemande), nullptr);
    ::CloseClipboard();
    // Both GetClipboardData and the test for the format ran before this, but only fetching the
    // data makes it.
    EXPECT_EQ(CSource::s_nDemandes, 1);

    COleDataSource::FlushClipboard();
    // Flushing has put the data itself on the clipboard, so "fait" can be read below although no
    // source is left to make it.
    EXPECT_EQ(CSource::s_nVivantes, 0);
    EXPECT_EQ(COleDataSource::GetClipboardOwner(), nullptr);
    COleDataObject cl;
    ASSERT_TRUE(cl.AttachClipboard());
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nPret)), "prêt");
    EXPECT_EQ(sPrend(cl.GetGlobalData(g_nDemande)), "fait");

    // Whoever fills it next drops the source that was there.
    (new CSource)->SetClipboard();
    (new CSource)->SetClipboard();
    // Two were made; the second took the clipboard and thereby released the first.
    EXPECT_EQ(CSource::s_nVivantes, 1);
}

TEST_F(CTransfert, DragsAskTheTargetAndDrop)
{
    auto* pCadre = pOuvreCadre();
    const HWND hWnd = pCadre->m_hWnd;
    CCibleDepot clCible;
    ASSERT_TRUE(clCible.Register(pCadre));
    // A window has one target at a time, so the second registration must fail.
    EXPECT_FALSE(CCibleDepot().Register(pCadre));
    POINT ptEcran{30, 40};
    // The scripted drag wants screen coordinates, while the target is told the place within its
    // window, again 30,40.
    pCadre->ClientToScreen(&ptEcran);

    CSource clSource;
    bureau::RepondGlisser(DROPEFFECT_COPY, ptEcran);
    EXPECT_EQ(clSource.DoDragDrop(), DROPEFFECT_COPY);
    EXPECT_EQ(std::exchange(clCible.m_clJournal, CString()), CString(u"entre pose 30,40 fait"));
    bureau::RepondGlisser(DROPEFFECT_COPY, ptEcran);
    // The script answers with a copy, but only moving is allowed, so there is no effect in common.
    EXPECT_EQ(clSource.DoDragDrop(DROPEFFECT_MOVE), DROPEFFECT_NONE); // the source allows no copy
    clCible.m_clJournal.Empty();

    // The same by the mouse, step by step; then with Escape.
    const auto Souris = [hWnd](bureau::enSOURIS eAction, int x, int y) {
        bureau::Etape([=] { bureau::Souris(hWnd, eAction, x, y); });
    };
    // The button must be down before the drag starts, since the drag lasts as long as it is held.
    bureau::Souris(hWnd, bureau::enSOURIS::Appuie, 10, 10);
    bureau::Travaille();
    Souris(bureau::enSOURIS::Bouge, 60, 60);
    Souris(bureau::enSOURIS::Bouge, 70, 80);
    Souris(bureau::enSOURIS::Relache, 70, 80);
    EXPECT_EQ(clSource.DoDragDrop(), DROPEFFECT_MOVE);
    // Two moves give a single "entre", and without Ctrl the target chooses to move.
    EXPECT_EQ(std::exchange(clCible.m_clJournal, CString()), CString(u"entre pose 70,80 fait"));

    bureau::Souris(hWnd, bureau::enSOURIS::Appuie, 10, 10);
    bureau::Travaille();
    Souris(bureau::enSOURIS::Bouge, 60, 60);
    bureau::Etape([] { bureau::bTouche("Escape"); });
    EXPECT_EQ(clSource.DoDragDrop(), DROPEFFECT_NONE);
    // Escape ends the drag by leaving the target: no drop, so no data is fetched.
    EXPECT_EQ(clCible.m_clJournal, CString(u"entre sort "));
    EXPECT_EQ(::GetCapture(), nullptr);
}

// The mouse rests near the border: after the delay the view scrolls, until its end.
TEST_F(CTransfert, DragsScrollTheViewUnderThem)
{
    class CVue : public CScrollView
    {
    public:
        void OnDraw(CDC*) override {}
        // The view is a local variable. MFC's own version deletes the view here, which must not
        // happen to an object on the stack.
        void PostNcDestroy() override {}
    };
    auto* pCadre = pOuvreCadre();
    CVue clVue;
    clVue.Create(nullptr, nullptr, WS_VISIBLE, RECT{0, 0, 200, 200}, pCadre, 1);
    clVue.SetScrollSizes(MM_TEXT, {100, 400}, {0, 0}, {0, 50});
    COleDropTarget clCible;
    clCible.Register(&clVue);
    CSource clSource;
    const HWND hWnd = clVue.m_hWnd;
    bureau::Souris(hWnd, bureau::enSOURIS::Appuie, 50, 50);
    bureau::Travaille();
    bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Bouge, 50, 100); });
    // 195 is 5 pixels from the lower edge at 200. The move before it went to the middle, where
    // nothing scrolls.
    bureau::Etape([=] { bureau::Souris(hWnd, bureau::enSOURIS::Bouge, 50, 195); });
    // Nothing else to do: the clock goes on until the view has no more to scroll, then the test would
    // wait for ever.
    EXPECT_THROW(clSource.DoDragDrop(), bureau::CEchec);
    EXPECT_EQ(clVue.GetScrollPosition().y, clVue.GetScrollLimit(SB_VERT));
    // Without this the comparison above would also hold for a view that can't scroll, 0 being
    // equal to 0.
    EXPECT_GT(clVue.GetScrollLimit(SB_VERT), 0);
    // The drag that never ended leaves an entry in the desk's report. It is taken out here, as the
    // fixture expects an empty one at the end.
    EXPECT_NE(bureau::sBilan(), "");
}
