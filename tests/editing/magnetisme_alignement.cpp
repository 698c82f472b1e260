// Selected controls are lined up, and go or grow into the room that is free around them.

#include "editing/alignment/alignment_engine.h"
#include "elements/properties/anchoring_values.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"

#include <initializer_list>

namespace {

// Lays out a few controls, runs alignment operations on them and compares the rectangles they end
// up with. The selection is kept in m_tabElements, and its order matters: it decides which control
// is the first or last reference, and results are read back in the same order. tabApres really
// moves the controls, so tests with several cases put them back before each one.
class CAlignements : public CVues
{
protected:
    using RECTS = std::vector<RECT>;
    static constexpr int SAISIE = 2, BOUTON = 4;

    void SetUp() override
    {
        CVues::SetUp();
        clFenetre().ModifieTaille({500, 330}, false);
    }
    CEBase* pPose(const RECT& rc, int nType = BOUTON)
    {
        CEBase* pclChamp = pAjoute(*m_pclDoc, nType);
        pclChamp->ModifieRect(rc);
        return pclChamp;
    }
    RECTS tabApres(DWORD dwOperations, int nReference = REFERENCE_PREMIER)
    {
        // A new engine for each call, so one case can't pass anything on to the next.
        CAligneFen().Aligne(m_tabElements, dwOperations, nReference, clFenetre());
        RECTS tabRects;
        for (const CElementSelection* pclElement : m_tabElements) tabRects.push_back(pclElement->GetRect());
        return tabRects;
    }
    RECT rcDedans()
    {
        RECT rc;
        // Asked of the window rather than written as numbers, because the client area needn't be
        // as large as the window.
        EXPECT_TRUE(clFenetre().bGetRectClient(rc));
        return rc;
    }

    CElementSelectionArrayEx m_tabElements;
};

} // namespace

TEST_F(CAlignements, SidesSizesAndPlaces)
{
    // Entry i belongs to element i of the selection, here and in the expected rectangles.
    const RECTS tabDepart{{10, 10, 60, 30}, {100, 50, 180, 90}, {60, 200, 80, 215}};
    for (const RECT& rc : tabDepart) m_tabElements.Add(pPose(rc));
    const struct
    {
        DWORD dwOperations;
        // Tells whose edges or size the others take. The largest is the second, 80 by 40, so right
        // sides go to 180 and the first begins at 180 - 50 = 130. The last one ends at 215, so the
        // first goes down to 195. With 9, which is no known reference, nothing moves.
        int nReference;
        // Spacing keeps the outermost two and shares what is free. Vertically, 205 from 10 to 215
        // less heights of 75 leaves 130, two gaps of 65, so the second begins at 30 + 65 = 95.
        // Horizontally the order is that of the left sides, not of the selection: the third lies
        // between the others and goes to 70. Middles may push a control beyond the edge, as 35 -
        // 40 = -5 shows. In an exchange each takes the corner of the next, and the last that of
        // the first.
        RECTS tabAttendus;
    } tabCas[] = {
        {ALIGNE_GAUCHE, REFERENCE_PREMIER, {{10, 10, 60, 30}, {10, 50, 90, 90}, {10, 200, 30, 215}}},
        {ALIGNE_DROITE, REFERENCE_PLUSGRAND, {{130, 10, 180, 30}, {100, 50, 180, 90}, {160, 200, 180, 215}}},
        {ALIGNE_BAS, REFERENCE_DERNIER, {{10, 195, 60, 215}, {100, 175, 180, 215}, {60, 200, 80, 215}}},
        {ALIGNE_LARGEUR | ALIGNE_HAUTEUR,
         REFERENCE_PREMIER,
         {{10, 10, 60, 30}, {100, 50, 150, 70}, {60, 200, 110, 220}}},
        {ALIGNE_ESPACEV, REFERENCE_PREMIER, {{10, 10, 60, 30}, {100, 95, 180, 135}, {60, 200, 80, 215}}},
        {ALIGNE_MILIEUX, REFERENCE_PREMIER, {{10, 10, 60, 30}, {-5, 50, 75, 90}, {25, 200, 45, 215}}},
        {ALIGNE_ECHANGEH | ALIGNE_ECHANGEV,
         REFERENCE_PREMIER,
         {{100, 50, 150, 70}, {60, 200, 140, 240}, {10, 10, 30, 25}}},
        {ALIGNE_ESPACEH, REFERENCE_PREMIER, {{10, 10, 60, 30}, {100, 50, 180, 90}, {70, 200, 90, 215}}},
        {ALIGNE_GAUCHE, 9, tabDepart},
    };
    for (const auto& st : tabCas) {
        for (int i = 0; i < m_tabElements.GetSize(); ++i) m_tabElements.GetAt(i)->ModifieRect(tabDepart[i]);
        EXPECT_EQ(tabApres(st.dwOperations, st.nReference), st.tabAttendus) << std::hex << st.dwOperations;
    }
}

TEST_F(CAlignements, CaptionsBecomeAsWideAsTheWidest)
{
    std::vector<RECT> tabInternes;
    for (const int nLibelle : {60, 90, 75}) {
        const int y = 20 + 40 * m_tabElements.GetSize();
        CEBase* const pclSaisie = pPose({10 + nLibelle, y, 210 + nLibelle, y + 24}, SAISIE);
        // The whole is 200 wide and the caption takes nLibelle of it. For 60 it goes from 60 to
        // 260 with the entry from 120, for 90 from 90 to 290 with the entry from 180.
        pclSaisie->ModifieRectAvecInterieur({nLibelle, y, 200 + nLibelle, y + 24},
                                            {2 * nLibelle, y, 200 + nLibelle, y + 24});
        m_tabElements.Add(pclSaisie);
    }
    // Element 1 has the widest caption, 90, and is the model for the others. It is read before the
    // alignment, which could change it.
    const RECT rc = m_tabElements.GetAt(1)->GetRect(),
               rcInterne = static_cast<CEBase*>(m_tabElements.GetAt(1))->GetRectInterne();
    tabApres(ALIGNE_GAUCHES | ALIGNE_LARGEUR, REFERENCE_LIBELLE);
    for (CElementSelection* pclElement : m_tabElements) {
        const RECT rcApres = pclElement->GetRect(), rcInterneApres = static_cast<CEBase*>(pclElement)->GetRectInterne();
        // SIZE merely serves to compare two numbers at once, the left and right edges; the rows
        // differ.
        EXPECT_EQ((SIZE{rcApres.left, rcApres.right}), (SIZE{rc.left, rc.right}));
        EXPECT_EQ((SIZE{rcInterneApres.left, rcInterneApres.right}), (SIZE{rcInterne.left, rcInterne.right}));
    }
}

TEST_F(CAlignements, ALongCaptionLeavesRoomForItsEntry)
{
    for (const int nLibelle : {20, 90}) {
        const int y = 20 + 40 * m_tabElements.GetSize();
        CEBase* const pclSaisie = pPose({10, y, 210, y + 24}, SAISIE);
        // The entry is 60 wide in both, so the whole is 80 wide with the short caption and 150
        // with the long one.
        pclSaisie->ModifieRectAvecInterieur({10, y, 10 + nLibelle + 60, y + 24},
                                            {10 + nLibelle, y, 10 + nLibelle + 60, y + 24});
        m_tabElements.Add(pclSaisie);
    }
    tabApres(ALIGNE_LARGEUR, REFERENCE_PREMIER);
    const auto nEntree = [&](int i) {
        return static_cast<CEBase*>(m_tabElements.GetAt(i))->GetRectInterne().nLargeur();
    };
    // The width itself isn't fixed at the 80 of the reference, because a caption of 90 wouldn't
    // fit into that at all. What counts is that wholes and entries match.
    EXPECT_EQ(m_tabElements.GetAt(1)->GetRect().nLargeur(), m_tabElements.GetAt(0)->GetRect().nLargeur());
    EXPECT_EQ(nEntree(1), nEntree(0));
}

TEST_F(CAlignements, GroupsGoAndGrowAsFarAsTheyCan)
{
    const RECT rcPlace = rcDedans();
    pPose({200, 40, 260, 64}); // in the way to the right
    const RECT rcDepart{40, 50, 100, 74};
    m_tabElements.Add(pPose(rcDepart));
    const struct
    {
        DWORD dwOperations;
        // A gap of 6 is kept from the edges and from what is in the way. To the right the control
        // at 200 stops it at 194: pushed, it keeps its width of 60 and begins at 134; extended, it
        // keeps its left edge at 40. Downwards that control isn't in the way, as the columns 40 to
        // 100 and 200 to 260 don't meet. Centring looks at the width of the window alone.
        RECT rcAttendu;
    } tabCas[] = {
        {ALIGNE_POUSSEGAUCHE, {6, 50, 66, 74}},
        {ALIGNE_POUSSEGAUCHE | ALIGNE_POUSSEHAUT, {6, 6, 66, 30}},
        {ALIGNE_POUSSEDROITE, {134, 50, 194, 74}},
        {ALIGNE_POUSSEBAS, {40, rcPlace.bottom - 30, 100, rcPlace.bottom - 6}},
        {ALIGNE_ETENDDROITE, {40, 50, 194, 74}},
        {ALIGNE_ETENDGAUCHE | ALIGNE_ETENDHAUT, {6, 6, 100, 74}},
        {ALIGNE_REMPLIT, {6, 6, 194, rcPlace.bottom - 6}},
        {ALIGNE_CENTREH, {(rcPlace.right - 60) / 2, 50, (rcPlace.right + 60) / 2, 74}},
    };
    for (const auto& st : tabCas) {
        m_tabElements.GetAt(0)->ModifieRect(rcDepart);
        EXPECT_EQ(tabApres(st.dwOperations), RECTS{st.rcAttendu}) << std::hex << st.dwOperations;
    }

    // What shares the width of its row grows alone here: its other edge stays.
    auto& clChamp = static_cast<CEBase&>(*m_tabElements.GetAt(0));
    stANCRAGE{.nBits = ANCRAGE_DROITE | ANCRAGE_LARGEUR, .nTauxDroite = 333, .nTauxLargeur = 333}.Ecrit(clChamp);
    clChamp.ModifieRect(rcDepart);
    EXPECT_EQ(tabApres(ALIGNE_ETENDDROITE), (RECTS{{40, 50, 194, 74}}));

    // On another plane there is nothing in the way.
    static_cast<CEBase*>(m_tabElements.GetAt(0))->bEcritProp(PROP_PLAN, 2);
    // Child 0 is the control placed first, the one that was in the way.
    clFenetre().pGetEnfantBase(0)->bEcritProp(PROP_PLAN, 1);
    m_tabElements.GetAt(0)->ModifieRect(rcDepart);
    EXPECT_EQ(tabApres(ALIGNE_POUSSEDROITE).front().right, rcPlace.right - 6);
}

TEST_F(CAlignements, CommandsTellWhatTheyDo)
{
    const stCOMMANDEALIGNEMENT* const pst = pChercheCommandeAlignement(33077);
    // An unknown number gives null, as 1 does below, so the pointer is checked before it is read.
    ASSERT_TRUE(pst);
    EXPECT_EQ(pst->dwOperations, 0x440U);
    EXPECT_EQ(pst->nNbMin, 2);
    EXPECT_FALSE(pChercheCommandeAlignement(1));
}
