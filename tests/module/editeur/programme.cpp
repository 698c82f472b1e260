// What the module brings to the program around the documents.

#include "elements/base/element.h"
#include "module/entry/module_object.h"
#include "module/services/module_state.h"
#include "objects/files/object_files.h"
#include "platform/host/application/main_window.h"
#include "tests/module/editeur/held_window.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

// Checks what the editor module adds to the program around a document: menu commands, kept
// versions, repeating a change, reopening windows and the status line. Each test starts from
// FEN_A, saved, active and holding two buttons with the same left edge, BTN_A above BTN_B. Scripts
// do the user's part, and the tests then read the active document, view or status line directly.
// The status line needs a call of OnIdle first, since its texts are brought up to date there.
class CModuleDansProgramme : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                         "AjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\nSauveFenetre()"),
                  "");
    }
    CFenetreHote& clPrincipale() { return static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd); }
};

TEST_F(CModuleDansProgramme, EachKindOfWindowsHasItsCommand)
{
    for (const auto& [nCommande, nType] : {std::pair(34945, 8), {34780, 18}, {34781, 20}}) {
        // SendMessage returns after the command has been handled, so the new window is already the
        // active one on the next line.
        clPrincipale().SendMessage(WM_COMMAND, nCommande);
        EXPECT_EQ(clDoc().pGetObjetFenetre()->nGetType(), nType);
    }
    int nErreur = 0;
    constexpr int EDITEUR = 1;
    // With CHOSE_TYPE the type number itself travels in the pointer argument; nothing lies at that
    // address.
    EXPECT_TRUE(g_pclEditFenetre->pGetInterfaceObjet(reinterpret_cast<void*>(18), CHOSE_TYPE, EDITEUR, &nErreur));
    EXPECT_FALSE(g_pclEditFenetre->pGetInterfaceObjet(reinterpret_cast<void*>(3), CHOSE_TYPE, EDITEUR, &nErreur));
    EXPECT_EQ(nErreur, INTERFACE_INCONNUE);
}

TEST_F(CModuleDansProgramme, VersionsAreKeptOpenedAndDeleted)
{
    // Reads versions from 1 up until bLitVersion fails, and keeps only those saved with a comment.
    const auto sVersions = [&] {
        CXYString s;
        stENTETEVERSION st;
        for (int i = 1; clDoc().pGetObjet()->bLitVersion(i, st); ++i)
            if (st.nGenre == SAUVEGARDE_COMMENTEE) s.nAjouteFormate(u"%s;", st.sCommentaire);
        return s;
    };
    // The comment is read back before BTN_OK, while the field still exists.
    const auto sGarde = [&](const std::string& sCommentaire) {
        return sLance("EditeVersion()\nCliqueChamp(\"BTN_NOUV\")\nEcritChamp(\"Commentaire\",\"" + sCommentaire +
                      "\")\nLitChamp(\"Commentaire\",s)\nCliqueChamp(\"BTN_OK\")\nAffiche(s)");
    };
    EXPECT_EQ(sGarde("deux boutons"), "deux boutons\n");
    // Makes the two versions differ: two buttons in the first, three in the second.
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(10,90,90,114),\"BTN_C\")"), "");
    EXPECT_EQ(sGarde("trois"), "trois\n");
    EXPECT_EQ(sVersions(), u"deux boutons;trois;");

    const std::string sChoisit = "EditeVersion()\nEcritChamp(\"TABLEVERSION\",2)\n"; // below the present state
    const std::string sSupprime = "Repond(\"oui\",\"supprimer la version\")\nCliqueChamp(\"BTN_SUPP\")\n"
                                  "CliqueChamp(\"BTN_FERME\")";
    // Row 2 is the newest kept version, trois, as the dialog lists from newest to oldest while
    // sVersions goes the other way.
    EXPECT_EQ(sLance(sChoisit + sSupprime), "");
    EXPECT_EQ(sVersions(), u"deux boutons;") << "the newest comes first";
    EXPECT_FALSE(clDoc().IsModified());
    // No row is chosen this time, so the present state itself is deleted.
    EXPECT_EQ(sLance("EditeVersion()\n" + sSupprime), "");
    EXPECT_TRUE(clDoc().IsModified()) << "the present state stands in no file now";
    EXPECT_EQ(sLance("SauveFenetre()"), "");
    EXPECT_EQ(sVersions(), u"deux boutons;") << "which this leaves alone";
    EXPECT_EQ(sLance(sChoisit + "CliqueChamp(\"BTN_OUVRE\")"), "");
    EXPECT_NE(clDoc().pGetObjet()->nGetVersionOuverte(), 0);
    // Back to the version from before BTN_C.
    EXPECT_EQ(clDoc().pGetObjetFenetre()->nGetNbElements(), 2);
    EXPECT_NE(sLance("CliqueChamp(\"BTN_OUVRE\")").find("BTN_OUVRE"), std::string::npos) << "no dialog is open";
}

TEST_F(CModuleDansProgramme, TheLineAfterADialogSeesWhatItChanged)
{
    // Menu(2008) goes back to 100. Had it run before the dialog's 330 was applied, the zoom would
    // end at 330.
    ASSERT_EQ(sLance("Menu(32838)\nEcritChamp(\"nZoomPerso\",330)\nCliqueChamp(\"BTN_OK\")\nMenu(2008)"), "");
    EXPECT_EQ(static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive())->nGetZoom(), 100) << "the last one holds";
}

TEST_F(CModuleDansProgramme, TheLastChangeIsRepeatedOnAnotherControl)
{
    EXPECT_EQ(sLance("Selection(\"BTN_A\")\nDeplaceSelection(30,0)\nSelection(\"BTN_B\")\nTouche(\"F4\")"), "");
    // 10 at first, plus the 30 by which BTN_A was moved.
    EXPECT_EQ(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_B")->GetRect().left, 40);
}

TEST_F(CModuleDansProgramme, DocumentsAreOpenAgainWithTheirProject)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nSauveFenetre()\nFermeFenetre()"), "");
    // Opening the project, even the same one, closes the windows but remembers them for
    // RouvreDocuments.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    EXPECT_FALSE(m_pclProgramme->pGetVueActive());
    m_pclProgramme->RouvreDocuments();
    bureau::Travaille();
    EXPECT_EQ(sLance("Selection(\"BTN_B\")\nNomComplet(x)\nAffiche(x)\nFermeFenetre()"), "FEN_A.BTN_B\n");
    EXPECT_FALSE(m_pclProgramme->pGetVueActive());

    // One that somebody else had then can be changed once he has closed it.
    {
        // Holds FEN_A until the end of the block, so it is free again when the documents are
        // reopened.
        const CFenetreTenue clTenue;
        bureau::RepondMessage(IDOK, u"est bloqué par 'Zoé'");
        ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
        EXPECT_FALSE(clDoc().bEstModifiable());
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    }
    m_pclProgramme->RouvreDocuments();
    EXPECT_TRUE(clDoc().bEstModifiable());

    // The one that the user worked on lies in front, whatever their order.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\", 1)\nOuvreFenetre(\"FEN_A\", 1)"), "");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    m_pclProgramme->RouvreDocuments();
    EXPECT_EQ(clDoc().pGetObjet()->sGetNom(), u"FEN_A");
}

TEST_F(CModuleDansProgramme, TheStatusLineFollowsTheSelection)
{
    ASSERT_EQ(sLance("Selection(\"BTN_B\")\nAffiche()"), "\n");
    m_pclProgramme->OnIdle(0);
    std::u16string sVolets;
    for (int i = 1; i < clPrincipale().clGetStatut().nGetNbVolets(); ++i)
        sVolets += clPrincipale().clGetStatut().sGetTexte(i) + u"|";
    // From Rect(10,50,90,74): width 90 - 10 = 80, height 74 - 50 = 24.
    EXPECT_EQ(s8Bits(sVolets), "Français|BTN_B|10, 50|80x24|Plan 0|Zoom 100%|");

    // What it said of one window isn't said of the next.
    clPrincipale().clGetStatut().FixeTexte(0, u"Anglais");
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Suivante\")"), "");
    EXPECT_NE(clPrincipale().clGetStatut().sGetTexte(0), u"Anglais");

    // The language shown is named as long as the window in front has several.
    const auto sLangue = [&] {
        m_pclProgramme->OnIdle(0);
        return clPrincipale().clGetStatut().sGetTexte(1);
    };
    ASSERT_EQ(sLance("Menu(33769)\nCreeFenetre(\"FEN_Derniere\")"), "");
    EXPECT_EQ(sLangue(), u"Anglais");
    CListeLangue& clLangues = *clDoc().pGetListeLangues();
    while (clLangues.nGetNb() > 1) clLangues.SupprimeLangue(clLangues[0].nLangue);
    EXPECT_EQ(sLangue(), u"");
    // FEN_Derniere, FEN_Suivante and FEN_A; with no window left the status line keeps its first
    // pane alone.
    ASSERT_EQ(sLance("FermeFenetre()\nFermeFenetre()\nFermeFenetre()"), "");
    m_pclProgramme->OnIdle(0);
    EXPECT_EQ(clPrincipale().clGetStatut().nGetNbVolets(), 1);
}
