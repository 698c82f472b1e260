// The dialog in which controls are put into the order of the keyboard.

#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/information_layer.h"
#include "features/arrange/tab_order_commands.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "tests/view/vue_fenetre.h"

namespace {
constexpr int BOUTON = 4;
constexpr UINT EDITE_ORDRE = 33242;
constexpr const char16_t* TABLE = u"TABLEHCHAMP";
} // namespace

// Every test starts from A, B and C directly in the window and X and Y in the frame CADRE. The
// tests open the dialog by its command, work its table, and compare the rows or the order numbers
// that the document holds afterwards.
class COrdreClavier : public CVues
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override // whose dialogs wait for the user
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    void SetUp() override
    {
        CVues::SetUp();
        clFenetre().bEcritProp(PROP_ATTORDREAUTO, 0);
        m_pclCadre = &clConteneur(*m_pclDoc, u"CADRE");
        m_pclCadre->bEcritProp(PROP_ORDRE, 0);
        int nOrdre = 3;
        // The increment comes before the use, so A, B and C get 5, 7 and 9. The gaps tell these
        // stored numbers from the ranks 1, 2 and 3 that the dialog shows.
        for (const char16_t* psz : {u"A", u"B", u"C"}) Pose(psz, nOrdre += 2, nullptr);
        Pose(u"X", 1, m_pclCadre);
        Pose(u"Y", 2, m_pclCadre);
    }
    void Pose(const char16_t* pszNom, int nOrdre, CEBase* pclParent)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, BOUTON, pclParent, pszNom);
        pcl->bEcritProp(PROP_ORDRE, nOrdre);
        // Controls directly in the window are spread by their number: 5 gives {70, 170} and 7
        // gives {90, 230}. Those in the frame stay where they were placed.
        if (!pclParent) pcl->Deplace({20 + nOrdre * 10, 20 + nOrdre * 30});
    }
    int nOrdre(const char16_t* pszNom)
    {
        return m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(pszNom)->nLitProp(PROP_ORDRE);
    }
    static std::u16string sLignes(const CFenetrePilotee& cl)
    {
        std::u16string s;
        // Rows count from 1. The name and the number in column 2 are joined without a gap, so a
        // frame, whose number is empty, reads as its bare name.
        for (int i = 1; i <= cl.nLignes(TABLE); ++i) s += cl.sCellule(TABLE, i) + cl.sCellule(TABLE, i, 2) + u" ";
        return s;
    }
    CEBase* m_pclCadre = nullptr;
};

TEST_F(COrdreClavier, ControlsAreMovedAndNumbered)
{
    // The steps are handed over before Commande opens the dialog; they work it while it is open,
    // and the checks after Commande see what it left.
    AttendDialogue(u"OrdreNavigationFen", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(sLignes(cl), u"A1 B2 C3 CADRE X1 Y2 ");
        cl.Choisit(TABLE, 1);
        cl.Clique(u"BTN_DESCENDRE");
        EXPECT_EQ(sLignes(cl), u"B1 A2 C3 CADRE X1 Y2 ");
        // The selection has gone along with A, so this moves A again, now behind C to the end of
        // its container.
        cl.Clique(u"BTN_BAS");
        EXPECT_EQ(sLignes(cl), u"B1 C2 A3 CADRE X1 Y2 ");
        EXPECT_TRUE(m_pclVue->bAffiche(INFO_ORDRENAVIGATION));
        Photographie("ordre_clavier.png");
        cl.Choisit(TABLE, 6);
        // A fraction, an empty text and a number too large for 32 bits must all leave the table as
        // it was.
        for (const char16_t* psz : {u"2.1", u"", u"99999999999"}) cl.EcritCellule(TABLE, 6, 2, psz);
        EXPECT_EQ(sLignes(cl), u"B1 C2 A3 CADRE X1 Y2 ");
        // Row 6 is Y. A rank below the first puts it at the head of its container, whose rows are
        // then numbered from 1 again.
        cl.EcritCellule(TABLE, 6, 2, u"0");
        EXPECT_EQ(sLignes(cl), u"B1 C2 A3 CADRE Y1 X2 ");
        cl.Saisit(u"Recherche", u"c");
        cl.Clique(u"Suivant");
        cl.Clique(u"BTN_APPLIQUE");
        // Applying writes to the document while the dialog is still open, hence the check in here.
        EXPECT_EQ(nOrdre(u"Y"), 1);
        // A stands in row 3 by now; sent to the top it gives A1 B2 C3, which OK then writes.
        cl.Choisit(TABLE, 3);
        cl.Clique(u"BTN_HAUT");
        cl.Clique(u"BTN_OK");
    });
    Commande(EDITE_ORDRE);
    EXPECT_EQ((std::array{nOrdre(u"A"), nOrdre(u"B"), nOrdre(u"C"), nOrdre(u"X"), nOrdre(u"Y")}),
              (std::array{1, 2, 3, 2, 1}));
    EXPECT_FALSE(m_pclVue->bAffiche(INFO_ORDRENAVIGATION));
    EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A")->bTesteEtat(ETAT_MARQUE));
    // Applying and OK made one step each, so two are taken back to reach 5, 7 and 1 again.
    m_pclDoc->Annule(2);
    EXPECT_EQ((std::array{nOrdre(u"A"), nOrdre(u"B"), nOrdre(u"X")}), (std::array{5, 7, 1}));
}

TEST_F(COrdreClavier, RowsAreDraggedWithinTheirContainer)
{
    AttendDialogue(u"OrdreNavigationFen", [&](CFenetrePilotee& cl) {
        const HWND h = pHandleChamp(TABLE);
        // Selects the rows of tab, drags from the first of them to row nVers and returns the table
        // as it then reads. Each call goes on from the order that the one before it left.
        const auto Glisse = [&](std::initializer_list<int> tab, int nVers) {
            const auto ptLigne = [&](int n) { // behind the last one: below it
                RECT rc{};
                // Rows count from 1 here and from 0 in bRectLigne. Row 7 doesn't exist: it takes
                // the rectangle of row 6 and a point 30 pixels below its middle.
                EXPECT_TRUE(bRectLigne(h, std::min(n, 6) - 1, rc));
                return POINT{rc.left + 60, (rc.top + rc.bottom) / 2 + (n > 6 ? 30 : 0)};
            };
            using bureau::enSOURIS;
            for (UINT uTouches = 0; const int n : tab) {
                // The exchange gives 0 for the first click and Ctrl for the later ones, so the
                // first starts a new selection and the others add to it.
                bureau::CliqueEcran(h, ptLigne(n).x, ptLigne(n).y, std::exchange(uTouches, MK_CONTROL | MK_LBUTTON));
                bureau::Travaille();
            }
            const POINT pt = ptLigne(*tab.begin()), ptVers = ptLigne(nVers);
            bureau::SourisEcran(h, enSOURIS::Appuie, pt.x, pt.y);
            bureau::SourisEcran(h, enSOURIS::Bouge, ptVers.x, ptVers.y, MK_LBUTTON);
            bureau::SourisEcran(h, enSOURIS::Relache, ptVers.x, ptVers.y);
            bureau::Travaille();
            return sLignes(cl);
        };
        EXPECT_EQ(Glisse({1}, 3), u"B1 A2 C3 CADRE X1 Y2 ") << "before the row that it is dropped on";
        EXPECT_EQ(Glisse({3}, 1), u"C1 B2 A3 CADRE X1 Y2 ");
        // Row 4 is the frame, which follows the last of the outer controls; C and B land before it
        // and keep their order.
        EXPECT_EQ(Glisse({1, 2}, 4), u"A1 C2 B3 CADRE X1 Y2 ") << "all that is selected, behind the last one";
        EXPECT_EQ(Glisse({1}, 6), u"A1 C2 B3 CADRE X1 Y2 ") << "not into another container";
        EXPECT_EQ(Glisse({5}, 7), u"A1 C2 B3 CADRE Y1 X2 ") << "below all rows";
        EXPECT_EQ(Glisse({5}, 2), u"A1 C2 B3 CADRE Y1 X2 ");
        cl.Clique(u"BTN_ANNULE");
    });
    Commande(EDITE_ORDRE);
}

TEST_F(COrdreClavier, PlanesFilterWhatIsShown)
{
    // Only B and the frame are put on plane 2; X and Y are still listed later, along with their
    // frame.
    m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"B")->bEcritProp(PROP_PLAN, 2);
    m_pclCadre->bEcritProp(PROP_PLAN, 2);
    AttendDialogue(u"OrdreNavigationFen", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.nLignes(u"CBX_PLAN"), 3);
        // The popup opens from within the dialog, so its steps must be waiting before the click on
        // CBX_PLAN.
        AttendDialogue(u"PopupListePlanFiltre", [&](CFenetrePilotee& clPopup) {
            clPopup.Choisit(u"ZRListePerso", 3);
            EXPECT_EQ(clPopup.sCellule(u"ZRListePerso", 3), u"Plan 2 : 3 champs");
            clPopup.Clique(u"BTN_CHOISIR");
        });
        cl.Clique(u"CBX_PLAN");
        // B keeps the number 2 that it has among all controls; the filter hides rows without
        // numbering the rest anew.
        EXPECT_EQ(sLignes(cl), u"B2 CADRE X1 Y2 ");
        EXPECT_EQ(m_pclVue->nGetPlan(), 2);
        cl.Choisit(TABLE, 1);
        cl.Clique(u"BTN_MONTER");
        EXPECT_EQ(sLignes(cl), u"B2 CADRE X1 Y2 ") << "no other control of that plane";
        cl.Coche(u"INT_DEFINIRENAUTOMATIQUE", true);
        EXPECT_FALSE(cl.bActif(u"BTN_MONTER"));
        cl.Clique(u"BTN_OK");
    });
    Commande(EDITE_ORDRE);
    EXPECT_TRUE(bOrdreNavAutomatique(*m_pclDoc));

    // Read only after the first dialog has closed, as the automatic order may have given Y another
    // number.
    const int nAvant = nOrdre(u"Y");
    AttendDialogue(u"OrdreNavigationFen", [&](CFenetrePilotee& cl) {
        cl.Coche(u"INT_DEFINIRENAUTOMATIQUE", false);
        // The last row is Y in the frame. Moving it needs the automatic order off, since the move
        // buttons are inactive while it is on.
        cl.Choisit(TABLE, cl.nLignes(TABLE));
        cl.Clique(u"BTN_HAUT");
        cl.Clique(u"BTN_OK");
    });
    Commande(EDITE_ORDRE);
    EXPECT_NE(nOrdre(u"Y"), nAvant);
    m_pclDoc->Annule(1);
    EXPECT_EQ(nOrdre(u"Y"), nAvant);
    EXPECT_TRUE(bOrdreNavAutomatique(*m_pclDoc)) << "one step for both";
}
