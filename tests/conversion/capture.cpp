// What windows of other programs become: every class that is known, and the buttons that are found in the picture of a
// bar.

#include "conversion/capture/capture_engine.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "platform/host/tools/foreign_window.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <gtest/gtest.h>

#include <sstream>

// Checks what captured windows of other programs are turned into. A window's class and styles
// choose a model, which gives the type of control, its completion and the sources of its
// properties; stModele asks for it, and tables hold what is expected. Toolbar buttons are found by
// grouping the columns of a picture that have something in them. The last test goes the whole way:
// a described window is opened, seized with the capture dialog and compared with the document that
// comes out.
class CCapture : public testing::Test
{
protected:
    // The reference outlives the local description, so ChoisitModele has to return a model that
    // isn't stored in it.
    static const _stMODELE_CHAMP& stModele(const std::u16string& sClasse, DWORD dwStyle = 0, DWORD dwStyleEtendu = 0)
    {
        _stCHAMP_ASPIRE st;
        st.sClasse = sClasse;
        st.dwStyle = dwStyle;
        st.dwStyleEtendu = dwStyleEtendu;
        return ChoisitModele(st);
    }

    CMoteurAspirateur m_clMoteur;
};

TEST_F(CCapture, EveryKnownClassHasItsControl)
{
    constexpr int SANS = -1;
    struct stLIGNE // with a property that the control gets besides
    {
        // Both numbers are needed, as they don't run in step: type 14 goes with completion 13, and
        // type 4 with 4 or 0. Type 0 is for classes that are known but have no type of control.
        int nType, nCompletion;
        const char* pszClasses;
        int nPropriete = SANS, nSource = 0, nParametre = 0;
    };
    // The first row is a class that nobody knows: it gets type 8 all the same, and completion 1 is
    // what tells it from the known classes of that type.
    const stLIGNE s_tab[] = {
        {8, 1, "Inconnue"},
        {2, 2, "Edit;Afx:400000:8;Afx:400000:8:10013:6:0;TMaskEdit;TDateTimePicker"},
        {2, 2, "RichEdit20W;TRichEdit;TDBRichEdit", 42, 7, 1},
        {2, 2, "TMemo;TFlatMemo;TDBMemo", 39, 7, 1},
        {2, 2, "TEdit;TFlatEdit;TDBEdit", 39, 7, 0},
        {2, 0, "_WwG;EditWindClass"},
        {3, 3, "Static;AfxFrameOrView42u;TRadioGroup;TGroupBox;TStaticText;THyperlink;THeader;TNotebook"},
        {3, 3, "TTabbedNotebook;TOutLine;TDBRadioGroup;TQRLabel;TQRText;TQRExpr;TQRSysData;TQRMemo;TQRExprMemo"},
        {3, 3, "TQRRichTest;TQRDBRichTest", 42, 7, 1},
        {4, 4, "Button;ToolChild;TButton;TFlatButton;TBitBtn"},
        {4, 0, "BoldeBtn"},
        {5, 5, "TCheckBox;TFlatCheckBox;TDBCheckBox"},
        {6, 6, "TRadioButton;TFlatRadioButton"},
        {7, 7, "ListBox;TListBox;TFlatListBox;TDirectoryListBox;TFileListBox;TDBListBox;TDBLookupListBox"},
        {8, 8, "SysAnimate32;TChart;TDBImage;TDBChart;TQRShape;TQRImage;TQRDBImage;TQRChart"},
        {8, 0, "Bulletin"},
        {9, 9, "SysListView32;EXCEL7;TCheckListBox;TDrawGrid;TStringGrid;TListView;TSuperListView;TDBGrid"},
        {10, 10, "msctls_progress32"},
        {10, 10, "TProgressBar", 60, 5, 4},
        {11, 11, "TUpDown;TSpinEdit;TSpinButton"},
        {12, 12, "msctls_trackbar32;ProgressBarWndClass"},
        {12, 12, "TTrackBar", 60, 5, 2},
        {14, 13, "ComboBox;TComboBox;TFlatComboBox;TFilterComboBox;TDriveComboBox;TDBComboBox;TDBLookupComboBox"},
        {16, 14, "SysTabControl32;Afx:400000:8:10013:10:0;SSTabCtlWndClass;TTabControl;TPageControl"},
        {17, 0, "TOleContainer"},
        {18, 15, "TScrollBar", 60, 5, 5},
        {19, 16, "SysTreeControl32;SysTreeView32;Afx:400000:8:10013:0:0;TTreeView;TXDirTree;TDirectoryOutline"},
        {19, 0, "BorTree"},
        {23, 18, "Internet Explorer_Server;Shell Embedding"},
        {24, 17, "TAnimate"},
        {0, 21, "Afx:400000:b:10013:10:0;Afx:400000:0:10013:10:0;Ctrl_MenuBar32;Ctrl_ToolBarExt32"},
        {0, 21, "Ctrl_StatusBarExt32\t;ToolbarWindow32;TToolBar;TLightBar;TMenuBar;MsoCommandBar;AVL_AVView"},
        {0, 19, "msctls_statusbar32;TStatusBar"},
        {0, 20, "(Dialog);TTabSheet"},
        {0, 0, "SpdBr;SizableRebar;ReBarWindow32;SHELLDLL_DefView;BaseBar;TScrollBox;TControlBar;TMonthCalendar"},
        {0, 0, "THotKey;TQuickRep;TQRSubDetail;TQRBand;TQRStringBand;TQRChildBand;TQRGroup;TQRPreview;TTabSet"},
        {0, 0, "TCalendar;TColorGrid;TPanel;ME_DocHost;Outlook Express Message List;Outlook Express Message View"},
        {0, 0, "ThorTreeViewWndClass;ThorFrontPageWndClass;Outlook Express Pane Frame;FolderBar Frame;WorkerW"},
        {0, 0, "Outlook Express Navigation Pane;ComboBoxEx32;MDIClient;TTab95Control;MsoCommandBarDock"},
    };
    // Class names are cut at semicolons alone, so colons, spaces and the tab after
    // Ctrl_StatusBarExt32 belong to the name.
    const auto Verifie = [](const stLIGNE& st, const std::string& sPrefixe) {
        std::istringstream clClasses(st.pszClasses);
        for (std::string s; std::getline(clClasses, s, ';');) {
            const std::string sClasse = sPrefixe + s;
            const _stMODELE_CHAMP& stTrouve = stModele(std::u16string(sClasse.begin(), sClasse.end()));
            EXPECT_EQ(stTrouve.bInconnue(), st.nCompletion == 1) << sClasse;
            EXPECT_EQ(stTrouve.nTypeChamp, st.nType) << sClasse;
            EXPECT_EQ(stTrouve.eCompletion, st.nCompletion) << sClasse;
            if (st.nPropriete == SANS) continue;
            const auto it = stTrouve.tabSources.find(st.nPropriete);
            // Stops before the end iterator is read. That leaves the rest of this row unchecked,
            // but the next rows still run.
            ASSERT_NE(it, stTrouve.tabSources.end()) << sClasse;
            EXPECT_EQ(it->second.eSource, st.nSource) << sClasse;
            EXPECT_EQ(it->second.dwParametre, static_cast<DWORD>(st.nParametre)) << sClasse;
        }
    };
    for (const stLIGNE& st : s_tab) Verifie(st, "");
    // The two scroll bars differ by the parameter alone, 0 for the horizontal and 1 for the
    // vertical one.
    const stLIGNE s_tabPrefixees[] = {{2, 2, "TextBox"},
                                      {5, 5, "CheckBox"},
                                      {6, 6, "OptionButton"},
                                      {3, 3, "Frame"},
                                      {4, 4, "CommandButton"},
                                      {7, 7, "ListBox"},
                                      {14, 13, "ComboBox"},
                                      {8, 8, "PictureBoxDC"},
                                      {18, 15, "HScrollBar", 60, 7, 0},
                                      {18, 15, "VScrollBar", 60, 7, 1}};
    // The shortest prefix also begins the other two: ThunderRT6TextBox must not be read as
    // ThunderRT followed by 6TextBox.
    for (const char* psz : {"ThunderRT6", "ThunderRT5", "ThunderRT"})
        for (const stLIGNE& st : s_tabPrefixees) Verifie(st, psz);
}

TEST_F(CCapture, StylesTellWhatAWindowIs)
{
    // The kind sits in the low bits of the style: 0x5000000D is 13 with the bits of a visible
    // child window on top, and 0x10 on a button leaves 0. EDIT, and Ctrl_StatusBarExt32 without
    // its tab, get type 8, as an unknown class does, because names are compared exactly.
    const std::tuple<const char16_t*, DWORD, DWORD, int> s_tab[] = {
        {u"Static", 3, 0, 8},    {u"Static", 0x5000000D, 0, 8},
        {u"Static", 14, 0, 8},   {u"Static", 15, 0, 8},
        {u"Static", 2, 0, 3},    {u"Button", 1, 0, 4},
        {u"Button", 2, 0, 5},    {u"Button", 3, 0, 5},
        {u"Button", 4, 0, 6},    {u"Button", 9, 0, 6},
        {u"Button", 5, 0, 5},    {u"Button", 6, 0, 5},
        {u"Button", 7, 0, 4},    {u"Button", 7, 0xF, 3},
        {u"EDIT", 0, 0, 8},      {u"Ctrl_StatusBarExt32", 0, 0, 8},
        {u"Button", 0x10, 0, 4}, {u"msctls_updown32", 0, 0, 11}};
    for (const auto& [pszClasse, dwStyle, dwEtendu, nType] : s_tab)
        EXPECT_EQ(stModele(pszClasse, dwStyle, dwEtendu).nTypeChamp, nType) << dwStyle;
    // A missing property makes at() throw, which fails the test as well. With the bit 0x40 the
    // control lies flat: 0 is horizontal, as for the scroll bars.
    EXPECT_EQ(stModele(u"msctls_updown32", 0x40).tabSources.at(60).dwParametre, 0u);
    EXPECT_EQ(stModele(u"msctls_updown32", 0).tabSources.at(60).dwParametre, 1u);
    EXPECT_EQ(stModele(u"Button", 6).tabSources.at(90).dwParametre, 1u);
    EXPECT_EQ(stModele(u"Button", 3).tabSources.at(10018).eSource, SOURCE_TEXTE);
    // A source that is added to the model of a list box has to be counted here.
    EXPECT_EQ(stModele(u"ListBox").tabSources.size(), 13u);
    EXPECT_TRUE(stModele(u"TPanel").tabSources.empty());

    // Upper and lower case are the same here. A name may still have to match to its end: kxclass
    // is one, KXClass2 isn't.
    for (const char16_t* psz : {u"korvexobject", u"KORVEX12", u"selvarX", u"KXRBF", u"kxclass", u"progman"})
        EXPECT_TRUE(bEstFenetreEnvironnement(psz));
    for (const char16_t* psz : {u"Korve", u"KXClass2", u"Notepad", u""}) EXPECT_FALSE(bEstFenetreEnvironnement(psz));
}

TEST(BoutonsBarre, RunsOfColumnsAreButtons)
{
    const auto tab = [](const char* psz, int nHauteur) {
        std::vector<bool> tabColonnes;
        for (; *psz; ++psz) tabColonnes.push_back(*psz == '#');
        return DetecteBoutonsBarre(tabColonnes, nHauteur);
    };
    using T = std::vector<stBOUTONBARRE>;
    // Columns 0 and 1 touch the left edge and are dropped. The runs 4 to 8 and 10 to 14 are two
    // apart and join; the end is one past the last column.
    EXPECT_EQ(tab("##..####..####", 30), (T{{4, 14}})) << "two columns apart are one";
    EXPECT_EQ(tab("...####...####.", 30), (T{{3, 7}, {10, 14}})) << "three are two";
    EXPECT_EQ(tab("...####..####..####.", 30), (T{{3, 19}}));
    // Nine columns at a height of 3. The 16 columns above pass at a height of 30, so the limit
    // depends on the height.
    EXPECT_EQ(tab(".#########.", 3), T{}) << "too long";
    EXPECT_EQ(tab("", 30), T{});
    EXPECT_EQ(tab("####", 30), T{}) << "cut by the edge";
    // With 30 pixels of height, 24 filled ones are content and 25 are a rule; with 60 the limit is
    // 57. The share isn't the same, so both heights are checked.
    for (const auto& [nHauteur, nSeuil] : {std::pair{30, 25}, std::pair{60, 57}}) {
        EXPECT_TRUE(bColonneContenu(nSeuil - 1, nHauteur));
        EXPECT_FALSE(bColonneContenu(nSeuil, nHauteur)) << "a rule";
        EXPECT_FALSE(bColonneContenu(0, nHauteur));
    }
}

// ---- In the program -------------------------------------------------------------------------------------------------

class CCaptureFenetre : public CProgrammeEssai
{
protected:
    CCaptureFenetre() : CProgrammeEssai(false) {}
};

TEST_F(CCaptureFenetre, AForeignWindowIsNeverLargerThanScreensAre)
{
    Pose("geante.tsv", "fenetre\t0\t0\t30032\t268435456\tGeante\n");
    const HWND hFenetre = hOuvreFenetreEtrangere(u"C:\\geante.tsv");
    RECT rc;
    ASSERT_TRUE(GetWindowRect(hFenetre, &rc));
    EXPECT_LE(rc.nLargeur(), 4096);
    EXPECT_LE(rc.nHauteur(), 4096);
    DestroyWindow(hFenetre);
}

TEST_F(CCaptureFenetre, TheUserChoosesWhatTheControlsBecome)
{
    // Menu lines give a state and a path whose parts are cut at slashes; lines of controls give
    // class, two styles, place, size and text. Bit 0x100 of the combo box is the one for sorting,
    // and menu state 8 is a tick.
    Pose("autre.tsv", "fenetre\t10\t10\t400\t300\tCarnet\nmenu\t0\t&Fichier\nmenu\t8\t&Fichier/"
                      "&Ouvrir\nmenu\t0\t&Fichier/-\nmenu\t0\t&Fichier/&Récents/Un\n"
                      "Edit\t0x10000000\t0\t10\t10\t100\t20\tDurand\nStatic\t0x10000000\t0\t10\t40\t100\t20\tNom\n"
                      "Vignette\t0x10000000\t0\t10\t70\t60\t16\t\nButton\t0x10000000\t0\t10\t100\t80\t24\tOK\n"
                      "ComboBox\t0x10000100\t0\t10\t130\t80\t24\t\nListBox\t0x10000000\t0\t10\t160\t80\t60\t\n");
    const HWND hAutre = hOuvreFenetreEtrangere(u"C:\\autre.tsv");
    // Has to be set up before pOuvreChoix, during which the dialog opens and the lambda works it.
    AttendDialogue(u"ManipImageFen", [](CFenetrePilotee& cl) {
        constexpr const char16_t* CHAMPS = u"TAB_CHAMPS";
        ASSERT_EQ(cl.nLignes(CHAMPS), 6);
        // Rows count from 1, so 4 is the button. The choice is undone by BTN_DEFAUT, and the cell
        // reads as the number of the type although it is written as a caption.
        cl.EcritCellule(CHAMPS, 4, 3, u"Aucun champ");
        cl.Clique(u"BTN_DEFAUT");
        EXPECT_EQ(cl.sCellule(CHAMPS, 4, 3), sFormate(u"%d", TYPE_BOUTON));
        cl.EcritCellule(CHAMPS, 1, 3, u"Libellé");
        cl.EcritCellule(CHAMPS, 3, 3, u"Aucun champ");
        cl.Clique(u"BTN_OK");
    });
    stNOUVELLEFENETRE st;
    st.nOuverture = OUVERTURE_CAPTURE;
    st.sNom = u"FEN_Carnet";
    st.hAspiree = hAutre;
    // The foreign window has to exist until the capture has returned, and is destroyed straight
    // after.
    const CDocFenetre* pclDoc = static_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_NORMALE))->pOuvreChoix(st);
    DestroyWindow(hAutre);
    ASSERT_TRUE(pclDoc);
    const CEFenetre& clFenetre = *pclDoc->pGetElementRacine();
    std::vector<int> tabTypes, tabTriees;
    for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i) {
        tabTypes.push_back(clFenetre.pGetEnfantBase(i)->nGetTypeElement());
        tabTriees.push_back(clFenetre.pGetEnfantBase(i)->nLitProp(PROP_TRIEE));
    }
    // Six windows give five controls: the edit control became a label, and the one of row 3 was
    // left out.
    EXPECT_EQ(tabTypes, (std::vector<int>{TYPE_LIBELLE, TYPE_LIBELLE, TYPE_BOUTON, TYPE_COMBO, TYPE_LISTE}));
    EXPECT_EQ(tabTriees, (std::vector<int>{0, 0, 0, 1, 0}));
    const CEBase* pclFichier = clFenetre.pGetElementMenu()->pGetEnfantBase(0);
    ASSERT_TRUE(pclFichier && pclFichier->nGetNbEnfants() == 3);
    EXPECT_EQ(pclFichier->pGetEnfantBase(0)->sLitProp(PROP_LIBELLE), u"&Ouvrir");
    EXPECT_TRUE(pclFichier->pGetEnfantBase(0)->nLitProp(PROP_ATTMENUCOCHE));
    EXPECT_TRUE(pclFichier->pGetEnfantBase(1)->nLitProp(PROP_ATTMENUSEPARATEUR));
    EXPECT_EQ(pclFichier->pGetEnfantBase(2)->nGetNbEnfants(), 1) << "a menu in the menu";
}
