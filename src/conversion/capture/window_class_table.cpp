#include "conversion/capture/window_class_table.h"

#include "conversion/capture/capture_engine.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <bit>
#include <initializer_list>
#include <memory>
#include <vector>

namespace {
using CModeles = std::vector<std::unique_ptr<_stMODELE_CHAMP>>;
CModeles s_tabModeles; // by class
CModeles s_tabChoisis; // by the user: nobody looks for them
int s_nUtilisateurs = 0;

constexpr int SANS_CHAMP = 0;

_stMODELE_CHAMP& CreeModeleChamp(std::u16string_view svClasse, int nType, eCOMPLETIONASPIRE eCompletion)
{
    auto pst = std::make_unique<_stMODELE_CHAMP>();
    pst->sClasse = svClasse;
    pst->nTypeChamp = nType;
    pst->eCompletion = eCompletion;
    return *s_tabModeles.emplace_back(std::move(pst));
}

// A control begins with the size that it was captured with as its only one.
void FixeSourcesDefaut(_stMODELE_CHAMP& st)
{
    const auto Fixe = [&](eSOURCEASPIRE eSource, std::initializer_list<int> tabProprietes) {
        for (const int n : tabProprietes) st.tabSources[n] = {eSource, 0};
    };
    Fixe(SOURCE_TEXTE, {PROP_LIBELLE});
    Fixe(SOURCE_GAUCHE, {PROP_XINITIAL, PROP_XVIVANT});
    Fixe(SOURCE_HAUT, {PROP_YINITIAL, PROP_YVIVANT});
    Fixe(SOURCE_LARGEUR, {PROP_LARGEURINITIALE, PROP_LARGEURMIN, PROP_LARGEURMAX, PROP_LARGEURVIVANTE});
    Fixe(SOURCE_HAUTEUR, {PROP_HAUTEURINITIALE, PROP_HAUTEURMIN, PROP_HAUTEURMAX, PROP_HAUTEURVIVANTE});
}

_stMODELE_CHAMP& CreeModeleChampDefaut(std::u16string_view svClasse, int nType, eCOMPLETIONASPIRE eCompletion)
{
    _stMODELE_CHAMP& st = CreeModeleChamp(svClasse, nType, eCompletion);
    FixeSourcesDefaut(st);
    return st;
}

// ---- Classes without regard to their styles -------------------------------------------------------------------------

constexpr int SANS_PROPRIETE = -1;
struct stFAMILLE
{
    int nType;
    eCOMPLETIONASPIRE eCompletion;
    std::initializer_list<std::u16string_view> tabClasses;
    int nPropriete = SANS_PROPRIETE; // another property that this family has
    stSOURCEPROPRIETE stSource = {};
};

constexpr stSOURCEPROPRIETE OUI = {SOURCE_PARAMETRE, 1}, NON = {SOURCE_PARAMETRE, 0};

void AjouteFamille(const stFAMILLE& st, std::u16string_view svPrefixe = {})
{
    for (const std::u16string_view sv : st.tabClasses) {
        _stMODELE_CHAMP& stModele =
            CreeModeleChampDefaut(std::u16string(svPrefixe) + std::u16string(sv), st.nType, st.eCompletion);
        if (st.nPropriete != SANS_PROPRIETE) stModele.tabSources[st.nPropriete] = st.stSource;
    }
}

const stFAMILLE s_tabWindows[] = {
    {TYPE_IMAGE, COMPLETION_IMAGEFENETRE, {u""}},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"Edit", u"Afx:400000:8", u"Afx:400000:8:10013:6:0"}},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"RichEdit20W"}, PROP_RICHEDIT, OUI},
    {TYPE_SAISIE, COMPLETION_AUCUNE, {u"_WwG"}},
    {TYPE_LIBELLE, COMPLETION_LIBELLE, {u"Static", u"AfxFrameOrView42u"}},
    {TYPE_BOUTON, COMPLETION_BOUTON, {u"Button", u"ToolChild"}},
    {TYPE_LISTE, COMPLETION_LISTE, {u"ListBox"}},
    {TYPE_TABLE, COMPLETION_TABLE, {u"SysListView32", u"EXCEL7"}},
    {TYPE_JAUGE, COMPLETION_JAUGE, {u"msctls_progress32"}},
    {TYPE_POTAR, COMPLETION_POTAR, {u"msctls_trackbar32"}},
    {TYPE_COMBO, COMPLETION_COMBO, {u"ComboBox"}},
    {TYPE_ONGLET, COMPLETION_ONGLET, {u"SysTabControl32", u"Afx:400000:8:10013:10:0"}},
    {TYPE_ARBRE, COMPLETION_ARBRE, {u"SysTreeControl32", u"SysTreeView32", u"Afx:400000:8:10013:0:0"}},
    {TYPE_HTML, COMPLETION_HTML, {u"Internet Explorer_Server"}},
    {TYPE_IMAGE, COMPLETION_IMAGE, {u"SysAnimate32"}},
    {SANS_CHAMP,
     COMPLETION_BARRE,
     {u"Afx:400000:b:10013:10:0", u"Afx:400000:0:10013:10:0", u"Ctrl_MenuBar32", u"Ctrl_ToolBarExt32",
      u"Ctrl_StatusBarExt32\t"}},
};

// The names of these classes are listed with each of three prefixes.
const stFAMILLE s_tabThunderRT[] = {
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"TextBox"}},
    {TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR, {u"CheckBox"}},
    {TYPE_SELECTEUR, COMPLETION_SELECTEUR, {u"OptionButton"}},
    {TYPE_LIBELLE, COMPLETION_LIBELLE, {u"Frame"}},
    {TYPE_BOUTON, COMPLETION_BOUTON, {u"CommandButton"}},
    {TYPE_LISTE, COMPLETION_LISTE, {u"ListBox"}},
    {TYPE_COMBO, COMPLETION_COMBO, {u"ComboBox"}},
    {TYPE_ASCENSEUR, COMPLETION_ASCENSEUR, {u"HScrollBar"}, PROP_VERTICAL, NON},
    {TYPE_ASCENSEUR, COMPLETION_ASCENSEUR, {u"VScrollBar"}, PROP_VERTICAL, OUI},
    {TYPE_IMAGE, COMPLETION_IMAGE, {u"PictureBoxDC"}},
};

const stFAMILLE s_tabComposants[] = {
    {TYPE_POTAR, COMPLETION_POTAR, {u"ProgressBarWndClass"}},
    {TYPE_ONGLET, COMPLETION_ONGLET, {u"SSTabCtlWndClass"}},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"TMaskEdit", u"TDateTimePicker"}},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"TMemo", u"TFlatMemo", u"TDBMemo"}, PROP_MULTILIGNE, OUI},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"TEdit", u"TFlatEdit", u"TDBEdit"}, PROP_MULTILIGNE, NON},
    {TYPE_SAISIE, COMPLETION_SAISIE, {u"TRichEdit", u"TDBRichEdit"}, PROP_RICHEDIT, OUI},
    {TYPE_LIBELLE,
     COMPLETION_LIBELLE,
     {u"TRadioGroup", u"TGroupBox", u"TStaticText", u"THyperlink", u"THeader", u"TNotebook", u"TTabbedNotebook",
      u"TOutLine", u"TDBRadioGroup", u"TQRLabel", u"TQRText", u"TQRExpr", u"TQRSysData", u"TQRMemo", u"TQRExprMemo"}},
    {TYPE_LIBELLE, COMPLETION_LIBELLE, {u"TQRRichTest", u"TQRDBRichTest"}, PROP_RICHEDIT, OUI},
    {TYPE_BOUTON, COMPLETION_BOUTON, {u"TButton", u"TFlatButton", u"TBitBtn"}},
    {TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR, {u"TCheckBox", u"TFlatCheckBox", u"TDBCheckBox"}},
    {TYPE_SELECTEUR, COMPLETION_SELECTEUR, {u"TRadioButton", u"TFlatRadioButton"}},
    {TYPE_LISTE,
     COMPLETION_LISTE,
     {u"TListBox", u"TFlatListBox", u"TDirectoryListBox", u"TFileListBox", u"TDBListBox", u"TDBLookupListBox"}},
    {TYPE_IMAGE,
     COMPLETION_IMAGE,
     {u"TChart", u"TDBImage", u"TDBChart", u"TQRShape", u"TQRImage", u"TQRDBImage", u"TQRChart"}},
    {TYPE_TABLE,
     COMPLETION_TABLE,
     {u"TCheckListBox", u"TDrawGrid", u"TStringGrid", u"TListView", u"TSuperListView", u"TDBGrid"}},
    {TYPE_JAUGE, COMPLETION_JAUGE, {u"TProgressBar"}, PROP_VERTICAL, {SOURCE_STYLE, 0x4}},
    {TYPE_SPIN, COMPLETION_SPIN, {u"TUpDown", u"TSpinEdit", u"TSpinButton"}},
    {TYPE_POTAR, COMPLETION_POTAR, {u"TTrackBar"}, PROP_VERTICAL, {SOURCE_STYLE, 0x2}},
    {TYPE_COMBO,
     COMPLETION_COMBO,
     {u"TComboBox", u"TFlatComboBox", u"TFilterComboBox", u"TDriveComboBox", u"TDBComboBox", u"TDBLookupComboBox"}},
    {TYPE_ONGLET, COMPLETION_ONGLET, {u"TTabControl", u"TPageControl"}},
    {TYPE_ACTIVEX, COMPLETION_AUCUNE, {u"TOleContainer"}},
    {TYPE_ASCENSEUR, COMPLETION_ASCENSEUR, {u"TScrollBar"}, PROP_VERTICAL, {SOURCE_STYLE, 0x5}},
    {TYPE_ARBRE, COMPLETION_ARBRE, {u"TTreeView", u"TXDirTree", u"TDirectoryOutline"}},
    {TYPE_HTML, COMPLETION_HTML, {u"Shell Embedding"}},
    {TYPE_WEBCAM, COMPLETION_ANIMATION, {u"TAnimate"}},
    {SANS_CHAMP, COMPLETION_AUCUNE, {u"SpdBr", u"SizableRebar"}},
    {TYPE_SAISIE, COMPLETION_AUCUNE, {u"EditWindClass"}},
    {TYPE_ARBRE, COMPLETION_AUCUNE, {u"BorTree"}},
    {TYPE_IMAGE, COMPLETION_AUCUNE, {u"Bulletin"}},
    {TYPE_BOUTON, COMPLETION_AUCUNE, {u"BoldeBtn"}},
    {SANS_CHAMP, COMPLETION_VOLET, {u"TTabSheet"}},
};

// Bars, pages and frames: no control of their own, so no properties.
const stFAMILLE s_tabBarres[] = {
    {SANS_CHAMP,
     COMPLETION_BARRE,
     {u"ToolbarWindow32", u"TToolBar", u"TLightBar", u"TMenuBar", u"MsoCommandBar", u"AVL_AVView"}},
    {SANS_CHAMP, COMPLETION_BARREETAT, {u"msctls_statusbar32", u"TStatusBar"}},
    {SANS_CHAMP, COMPLETION_VOLET, {u"(Dialog)"}},
    {SANS_CHAMP,
     COMPLETION_AUCUNE,
     {u"ReBarWindow32",
      u"SHELLDLL_DefView",
      u"BaseBar",
      u"TScrollBox",
      u"TControlBar",
      u"TMonthCalendar",
      u"THotKey",
      u"TQuickRep",
      u"TQRSubDetail",
      u"TQRBand",
      u"TQRStringBand",
      u"TQRChildBand",
      u"TQRGroup",
      u"TQRPreview",
      u"TTabSet",
      u"TCalendar",
      u"TColorGrid",
      u"TPanel",
      u"ME_DocHost",
      u"Outlook Express Message List",
      u"Outlook Express Message View",
      u"ThorTreeViewWndClass",
      u"ThorFrontPageWndClass",
      u"Outlook Express Pane Frame",
      u"Outlook Express Navigation Pane",
      u"FolderBar Frame",
      u"WorkerW",
      u"ComboBoxEx32",
      u"MDIClient",
      u"TTab95Control",
      u"MsoCommandBarDock"}},
};

// ---- Classes whose style says what they are -------------------------------------------------------------------------

struct stVARIANTE
{
    std::u16string_view svClasse;
    DWORD dwMasque, dwStyle;
    int nType;
    eCOMPLETIONASPIRE eCompletion;
    int nPropriete = SANS_PROPRIETE;
    stSOURCEPROPRIETE stSource = {};
    int nScore = 5;
    DWORD dwStyleEtendu = 0;
};

constexpr DWORD GENRE_STATIC = 0x1F, GENRE_BUTTON = 0xF, UDS_HORZ = 0x40;
constexpr stVARIANTE s_tabVariantes[] = {
    {u"Static", GENRE_STATIC, 3, TYPE_IMAGE, COMPLETION_IMAGE},
    {u"Static", GENRE_STATIC, 13, TYPE_IMAGE, COMPLETION_IMAGE},
    {u"Static", GENRE_STATIC, 14, TYPE_IMAGE, COMPLETION_IMAGE},
    {u"Static", GENRE_STATIC, 15, TYPE_IMAGE, COMPLETION_IMAGE},
    {u"Button", GENRE_BUTTON, 3, TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR},
    {u"Button", GENRE_BUTTON, 2, TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR},
    {u"Button", GENRE_BUTTON, 4, TYPE_SELECTEUR, COMPLETION_SELECTEUR},
    {u"Button", GENRE_BUTTON, 9, TYPE_SELECTEUR, COMPLETION_SELECTEUR},
    {u"Button", GENRE_BUTTON, 6, TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR, PROP_TROISETAT, OUI},
    {u"Button", GENRE_BUTTON, 5, TYPE_INTERRUPTEUR, COMPLETION_INTERRUPTEUR, PROP_TROISETAT, OUI},
    {u"Button", GENRE_BUTTON, 7, TYPE_LIBELLE, COMPLETION_LIBELLE, SANS_PROPRIETE, {}, 1, 0xF},
    {u"msctls_updown32", UDS_HORZ, UDS_HORZ, TYPE_SPIN, COMPLETION_SPIN, PROP_VERTICAL, NON, 1},
    {u"msctls_updown32", UDS_HORZ, 0, TYPE_SPIN, COMPLETION_SPIN, PROP_VERTICAL, OUI, 1},
};

void AjouteVariantes()
{
    for (const stVARIANTE& st : s_tabVariantes) {
        _stMODELE_CHAMP& stModele = CreeModeleChampDefaut(st.svClasse, st.nType, st.eCompletion);
        stModele.dwStyle = st.dwStyle;
        stModele.dwMasqueStyle = st.dwMasque;
        stModele.dwStyleEtendu = st.dwStyleEtendu;
        stModele.nScore = st.nScore;
        if (st.nPropriete != SANS_PROPRIETE) stModele.tabSources[st.nPropriete] = st.stSource;
        if (st.eCompletion == COMPLETION_INTERRUPTEUR || st.eCompletion == COMPLETION_SELECTEUR)
            stModele.tabSources[PROP_ATTLIBELLESOPTIONS] = {SOURCE_TEXTE, 0};
    }
}

bool bAvant(const std::unique_ptr<_stMODELE_CHAMP>& a, const std::unique_ptr<_stMODELE_CHAMP>& b)
{
    return a->sClasse < b->sClasse;
}
} // namespace

void ChargeModelesChamps()
{
    if (s_nUtilisateurs++) return;
    for (const stFAMILLE& st : s_tabWindows) AjouteFamille(st);
    AjouteVariantes();
    for (const std::u16string_view svPrefixe : {u"ThunderRT6", u"ThunderRT5", u"ThunderRT"})
        for (const stFAMILLE& st : s_tabThunderRT) AjouteFamille(st, svPrefixe);
    for (const stFAMILLE& st : s_tabComposants) AjouteFamille(st);
    for (const stFAMILLE& st : s_tabBarres)
        for (const std::u16string_view sv : st.tabClasses) CreeModeleChamp(sv, st.nType, st.eCompletion);
    std::ranges::stable_sort(s_tabModeles, bAvant);
}

void LibereModelesChamps()
{
    if (--s_nUtilisateurs) return;
    s_tabModeles.clear();
    s_tabChoisis.clear();
}

int nScoreModele(const _stMODELE_CHAMP& st, const _stCHAMP_ASPIRE& stChamp)
{
    const DWORD dwExiges = st.dwStyle & ~st.dwMasqueStyle;
    const bool bConvient = st.sClasse == stChamp.sClasse && (stChamp.dwStyle & dwExiges) == dwExiges &&
                           (stChamp.dwStyle & st.dwMasqueStyle) == (st.dwStyle & st.dwMasqueStyle) &&
                           (stChamp.dwStyleEtendu & st.dwStyleEtendu) == st.dwStyleEtendu;
    return bConvient ? st.nScore + std::popcount(dwExiges) + std::popcount(st.dwStyleEtendu) : 0;
}

const _stMODELE_CHAMP& ChoisitModele(const _stCHAMP_ASPIRE& stChamp)
{
    const auto tab = std::ranges::equal_range(
        s_tabModeles, stChamp.sClasse, {}, [](const auto& pst) -> const auto& { return pst->sClasse; });
    const _stMODELE_CHAMP* pstMeilleur = s_tabModeles.front().get(); // the one for all that are unknown
    int nMeilleur = 0;
    for (const auto& pst : tab)
        if (const int n = nScoreModele(*pst, stChamp); n > nMeilleur) {
            nMeilleur = n;
            pstMeilleur = pst.get();
        }
    return *pstMeilleur;
}

const _stMODELE_CHAMP& pCreeModeleChampStandard(const char16_t* pszClasse, int nTypeChamp,
                                                eCOMPLETIONASPIRE eCompletion)
{
    s_tabChoisis.push_back(std::make_unique<_stMODELE_CHAMP>());
    _stMODELE_CHAMP& st = *s_tabChoisis.back();
    st.sClasse = pszClasse;
    st.nTypeChamp = nTypeChamp;
    st.eCompletion = eCompletion;
    FixeSourcesDefaut(st);
    return st;
}

bool bEstFenetreEnvironnement(std::u16string_view svClasse)
{
    constexpr std::u16string_view NOMS[] = {u"KorvexObject", u"KXRBF",    u"KXEdit55Class", u"KXClass",
                                            u"KXAna55Class", u"DIALOGUE", u"Progman"};
    constexpr std::u16string_view DEBUTS[] = {u"Korvex", u"Selvar"};
    const std::u16string s(svClasse);
    return std::ranges::any_of(NOMS, [&](std::u16string_view sv) { return _wcsicmp(s.c_str(), sv.data()) == 0; }) ||
           std::ranges::any_of(DEBUTS,
                               [&](std::u16string_view sv) { return _wcsnicmp(s.c_str(), sv.data(), sv.size()) == 0; });
}
