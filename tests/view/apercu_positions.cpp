// The pane that shows where windows open on the screen.
#include "view/panes/position_preview.h"

#include "elements/window/window_element.h"
#include "modifications/properties/window_property_change.h"
#include "platform/host/application/main_window.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"

#include <gtest/gtest.h>

namespace {
// Checks the pane that shows windows as miniatures on a screen, and the list of resolutions behind
// it. The list is tested alone, from a table of screens and saved settings. The other tests show
// the real pane in the main window, work it with its menu and the mouse, and compare three things:
// the miniatures, the window's position in its document, and the order of the windows. After each
// input the waiting messages have to run, because the pane catches up only then.
TEST(CResolutionsApercuTest, FollowTheScreenAndWhatTheUserLeft)
{
    // A setting has six places, with X for a resolution that is shown. An empty one is filled from
    // the screen, a short one is padded, and the reference is always marked: "X X   " with
    // reference 4 becomes "X X X ". Six blanks are not the same as an empty setting and gain only
    // the reference.
    struct
    {
        SIZE ecran;
        const char16_t* pszAvant;
        const char16_t* pszApres;
        int nReference, nActuelle;
    } const tab[] = {
        {{1366, 768}, u"", u"XXXXXX", 5, 5},  {{1024, 600}, u"", u"XXX   ", 2, 5},
        {{1280, 1024}, u"", u"XXXXX ", 4, 4}, {{1280, 1024}, u"X X   ", u"X X X ", 4, 4},
        {{800, 600}, u" X", u" X    ", 1, 1}, {{1024, 768}, u"      ", u"     X", 5, 2},
        {{1920, 1080}, u"", u"XXXXXX", 0, 5}, {{1920, 1080}, u"  X   ", u"X X   ", 0, 5},
    };
    for (const auto& st : tab) {
        SCOPED_TRACE(testing::Message() << st.ecran.cx << " x " << st.ecran.cy);
        CResolutionsApercu cl(st.ecran, st.pszAvant);
        EXPECT_EQ(cl.sGetReglage(), st.pszApres);
        EXPECT_EQ(cl.nGetReference(), st.nReference);
        // Toggling the reference must not clear its mark.
        cl.Bascule(cl.nGetReference());
        EXPECT_EQ(cl.sGetReglage(), st.pszApres) << "the reference never goes";
        // Taking the screen as the current one can move the reference, as from 2 to 5 for 1024 x
        // 600.
        cl.FixeActuelle(st.ecran);
        EXPECT_EQ(cl.nGetReference(), st.nActuelle);
        EXPECT_GE(cl.nGetDerniere(), st.nActuelle);
    }
}

class CApercuPositions : public CVues
{
protected:
    // Shows the pane and brings the window to a known state: a fixed resolution, so that results
    // don't depend on the machine's screen, and a start position of 100, 80.
    void SetUp() override
    {
        CVues::SetUp();
        auto& clPrincipale = *static_cast<CFenetreHote*>(AfxGetMainWnd());
        clPrincipale.MontreVolet(clPrincipale.nGetVoletModule(CApercuPosFenetre::IDENTIFIANT), true);
        Travaille();
        m_pclApercu = pGetApercuPosFenetre();
        ASSERT_TRUE(m_pclApercu && m_pclApercu->m_hWnd);
        Menu({}, 33692); // 1024 x 768
        // Mode 0 makes the two coordinates below count. A centred window has mode 2.
        Ecrit(*m_pclDoc, PROP_ATTMODEOUVREDESKTOP, 0);
        Ecrit(*m_pclDoc, PROP_XINITIAL, 100);
        Ecrit(*m_pclDoc, PROP_YINITIAL, 80);
        Travaille();
    }
    // Writes through an undoable change, as a user would, and not directly into the element.
    static void Ecrit(CDocFenetre& clDoc, int nPropriete, int nValeur)
    {
        clDoc.bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(nPropriete, CAny(nValeur), 0),
                               clDoc.pGetVueFenetre());
    }
    // A point three pixels inside the miniature. It is looked up each time because the miniatures
    // move. The document must be in the pane's list, since the search result is dereferenced at
    // once.
    POINT ptDans(const CDocFenetre& clDoc) const
    {
        const auto& tab = m_pclApercu->tabGetFenetres();
        const RECT rc = std::ranges::find(tab, &clDoc, &CApercuPosFenetre::stFENETRE::pclDoc)->rc;
        return {rc.left + 3, rc.top + 3};
    }
    // The choice is prepared first, as the menu waits for it while the message is handled.
    // WM_CONTEXTMENU carries screen coordinates, hence the conversion.
    void Menu(POINT pt, UINT nCommande)
    {
        bureau::RepondMenu(nCommande);
        m_pclApercu->ClientToScreen(&pt);
        m_pclApercu->SendMessage(WM_CONTEXTMENU, reinterpret_cast<WPARAM>(m_pclApercu->m_hWnd), MAKELPARAM(pt.x, pt.y));
        Travaille();
    }
    void Glisse(POINT pt, int dx, int dy)
    {
        bureau::Glisse(m_pclApercu->m_hWnd, pt, {pt.x + dx, pt.y + dy});
        Travaille();
    }
    // Reads the position from the document, independently of what the pane draws.
    static POINT ptPosition(CDocFenetre& clDoc)
    {
        const RECT rc = clDoc.pGetElementRacine()->LitRectFenetre();
        return {rc.left, rc.top};
    }

    CApercuPosFenetre* m_pclApercu = nullptr;
};

TEST_F(CApercuPositions, AWindowIsMovedByItsMiniature)
{
    const POINT ptAvant = ptPosition(*m_pclDoc);
    ASSERT_EQ(ptAvant.x, 100);
    ASSERT_EQ(ptAvant.y, 80);
    const POINT pt = ptDans(*m_pclDoc);
    Photographie("apercu_positions.png");

    Glisse(pt, 20, 10);
    const POINT ptApres = ptPosition(*m_pclDoc);
    // The pane is smaller than the screen it shows, so 20 pixels in it are more than 20 for the
    // window.
    EXPECT_GT(ptApres.x, ptAvant.x + 20);
    // The drag was 20 by 10, so the window goes twice as far across as down. One pixel is left for
    // rounding.
    EXPECT_NEAR(ptApres.x - ptAvant.x, 2 * (ptApres.y - ptAvant.y), 1) << "both ways at the same scale";
    EXPECT_NEAR(ptDans(*m_pclDoc).x, pt.x + 20, 1) << "the pane follows";
    m_pclDoc->Annule(1);
    Travaille();
    EXPECT_EQ(ptPosition(*m_pclDoc).x, 100);
    EXPECT_EQ(ptPosition(*m_pclDoc).y, 80) << "undone in one step";
    EXPECT_EQ(ptDans(*m_pclDoc).x, pt.x);

    // Ends far above the pane, and such a drag changes nothing.
    Glisse(pt, 0, -2000);
    EXPECT_EQ(ptPosition(*m_pclDoc).y, 80) << "let go outside";

    Menu(pt, 33704);
    EXPECT_EQ(m_pclDoc->pGetElementRacine()->nLitProp(PROP_ATTMODEOUVREDESKTOP), 2);
    Photographie("apercu_centree.png");
    // The miniature has moved to the centre, so the point to drag is looked up again.
    Glisse(ptDans(*m_pclDoc), 20, 10);
    EXPECT_EQ(ptPosition(*m_pclDoc).x, 100) << "a centred window stays there";
}

TEST_F(CApercuPositions, WindowsComeToTheFrontAndGo)
{
    auto* pclAutre = static_cast<CDocFenetre*>(m_pclVues->OpenDocumentFile(nullptr));
    Ecrit(*pclAutre, PROP_ATTMODEOUVREDESKTOP, 0);
    Ecrit(*pclAutre, PROP_XINITIAL, 300);
    Ecrit(*pclAutre, PROP_YINITIAL, 200);
    Travaille();
    ASSERT_EQ(m_pclApercu->tabGetFenetres().size(), 2u);
    // The list runs from the window at the back to the one in front, so the last entry is the one
    // on top.
    EXPECT_EQ(m_pclApercu->tabGetFenetres().back().pclDoc, pclAutre);
    Photographie("apercu_deux.png");

    // The other window starts further right and down, so this corner is not covered by it.
    const POINT pt = ptDans(*m_pclDoc);
    bureau::Clique(m_pclApercu->m_hWnd, pt.x, pt.y);
    Travaille();
    EXPECT_TRUE(m_pclDoc->bEstDocumentActif());
    EXPECT_EQ(m_pclApercu->tabGetFenetres().back().pclDoc, m_pclDoc);

    // Changes the element directly and not through the document, so the pane is told to redraw by
    // hand.
    pclAutre->pGetObjetFenetre()->FixePlateforme(
        CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    m_pclApercu->Invalidate();
    Travaille();
    // The window keeps its entry in the list but has an empty rectangle.
    EXPECT_TRUE(IsRectEmpty(&m_pclApercu->tabGetFenetres().front().rc)) << "it is for a phone now";

    // Pressed and not released, so the document closes in the middle of a drag. The pane then has
    // to give up the mouse and drop the entry.
    bureau::Souris(m_pclApercu->m_hWnd, bureau::enSOURIS::Appuie, pt.x, pt.y);
    Travaille();
    m_pclDoc->OnCloseDocument();
    Travaille();
    EXPECT_NE(::GetCapture(), m_pclApercu->m_hWnd) << "closed while it was dragged";
    ASSERT_EQ(m_pclApercu->tabGetFenetres().size(), 1u);
    EXPECT_EQ(m_pclApercu->tabGetFenetres().back().pclDoc, pclAutre);
}
} // namespace
