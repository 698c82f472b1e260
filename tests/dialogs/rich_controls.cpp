// Controls that show more than a text, and the texts and images of several languages.
#include "base/host/host_services.h"
#include "base/text/highlighted_ranges.h"
#include "base/text/language_text_array.h"
#include "base/text/multilingual_string_lists.h"
#include "description/framework/neutral_tab.h"
#include "dialogs/controls/multilingual_text_editor.h"
#include "dialogs/fields/edit_popup_support.h"
#include "dialogs/fields/language_selector.h"
#include "dialogs/pictures/image_popups.h"
#include "platform/host/application/dialog_inputs.h"
#include "platform/host/interface/tools/programming_standard.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/fields.h"
#include "tests/dialogs/dialogues_essai.h"
#include "tests/support/pictures.h"

#include <filesystem>
#include <fstream>
#include <regex>
#include <unistd.h>

namespace {
// These numbers are also the three-digit prefixes in the lists of texts: "001Oui|004Yes" is
// French, then English.
constexpr int FRANCAIS = 1, ALLEMAND = 3, ANGLAIS = 4;

// The order of adding is the order of rows in the language tables: French, English, German, and
// not that of the numbers. Tests that expect English in second place depend on it.
CListeLangue clLangues()
{
    CListeLangue cl;
    for (const int n : {FRANCAIS, ANGLAIS, ALLEMAND}) cl.nAjouteLangue(n);
    return cl;
}

// A modeless window whose controls the test reaches by their names.
class CFOuverte : public CKXDialogPilot
{
public:
    explicit CFOuverte(const char16_t* pszNom) : CKXDialogPilot(pszNom, nullptr) {}
    // Undoes the context that Ouvre activated, so that names aren't looked up in this window once
    // it is gone.
    ~CFOuverte() override { pAppelHoteRestaureContexteElement(nullptr); }
    void Ouvre()
    {
        // Activating the context after the opening is what lets tests use bare control names such
        // as ZR_Tuiles.
        ASSERT_EQ(nOuvreNonModal(), 0);
        pActiveContexteElement();
    }
    void OnChangeChemin(const ISaisieImageFDCOption::STUserChangeChemin* pst) { m_sRecu += pst->sChemin; }
    void OnOptions(IFDCSaisieImage*) { m_sRecu += u"options"; }

    // The events of controls and the callbacks of inputs are appended to this one text, so a
    // single comparison checks their order, their number and that nothing else came.
    CXYString m_sRecu;

private:
    bool bTraiteActionSpecifique(const char16_t* pszAction) override
    {
        // wcscmp gives 0 for equal texts, so this turns away whatever is neither CLIC nor CHANGE,
        // leaving it unhandled by this class.
        if (wcscmp(pszAction, u"CLIC") && wcscmp(pszAction, u"CHANGE")) return false;
        m_sRecu.nAjouteFormate(u"%s:%s ", pszAction, sNomChampEnCours());
        return true;
    }
};

void Clique(HWND hWnd, int x, int y)
{
    // Pending work is done first, so that the client area is measured in its final size, and again
    // after the click, so that its effects can be checked at once.
    bureau::Travaille();
    RECT rc{};
    GetClientRect(hWnd, &rc);
    // A negative x counts from the right edge: -10 in a control 200 wide is 190. Buttons at the
    // right end are reached this way whatever the width.
    bureau::CliqueEcran(hWnd, x < 0 ? rc.right + x : x, y);
    bureau::Travaille();
}

// The windows of the program, with those of this folder that are named.
void OuvreFenetresDuProgramme(std::initializer_list<const char*> tabEnPlus = {})
{
    namespace fs = std::filesystem;
    // The process number keeps test programs that run side by side out of each other's folder.
    // Within one process the folder is used again, which is why copying may overwrite.
    const fs::path dossier = fs::temp_directory_path() / ("fenetres" + std::to_string(getpid()));
    fs::create_directories(dossier);
    constexpr auto COPIE = fs::copy_options::recursive | fs::copy_options::overwrite_existing;
    fs::copy(sFichierProjet("/data/dialogues"), dossier / "dialogues", COPIE);
    // The folder dialogues exists by now, so each file is copied into it under its own name.
    // Without the copy above, the target would be taken for a file name.
    for (const char* pszNom : tabEnPlus)
        fs::copy(sFichierProjet("/tests/dialogs/dialogues/") + pszNom, dossier / "dialogues", COPIE);
    ASSERT_EQ(nAppelHoteOuvreKXL(sCheminSysteme((dossier / "KXFEN.KXL").string()).c_str()), KSE_SUCCES);
}
} // namespace

TEST_F(DialoguesEditeur, RowsShowTheirMarksAndLoopersHoldRealControls)
{
    CFOuverte cl(u"FEN_Riches");
    cl.Ouvre();
    nListeAjoute(u"COMBO_Couleur", u"\033X40\033Y0 Rouge\033R(3,2,38,13,RVB(255,0,0),N)\033K1\033K");
    nListeSelectionne(u"COMBO_Couleur", 1);
    for (int i = 0; i < 8; ++i) nTableAjoute(u"ZR_Tuiles", sChaineFormatee(u"\033A(%d,%d,0,2)", 30 * i, 30 * i));
    nTableAjoute(u"TABLE_Cellules",
                 u"\033BNfolder[]\033PG+Gras\033PG- et \033FRVB(255,255,0)trouvé\033FT\t2\t65280\tstar");
    nTableAjoute(u"TABLE_Cellules", u"Barré\t3");
    EcritPropChampInd(u"TABLE_Cellules", 2, 112, 1);
    // The second cell puts the first two rows under A and the third under B, which the folding of
    // a header relies on further down.
    for (const char16_t* psz : {u"un\tA", u"deux\tA\t14745599", u"trois\tB"}) nTableAjoute(u"ZR_Options", psz);
    for (const char16_t* psz : {u"\033BNhome[]Accueil", u"Dessinée"}) nListeAjoute(u"LISTE_Images", psz);
    // The plus sign turns the lambda into a plain function pointer, which can then travel in a
    // WPARAM. Items count from 0, so index 1 is the row Dessinée, painted black, and the others
    // get 0.
    const auto pfnDessine = +[](HDC hDC, SIZE* pTaille, int nIndice, void*) {
        return nIndice == 1 ? PatBlt(hDC, 0, 0, pTaille->cx, pTaille->cy, BLACKNESS) : 0;
    };
    SendMessageW(pHandleChamp(u"LISTE_Images"), 0x741, reinterpret_cast<WPARAM>(pfnDessine), 0);
    Photographie(cl.pHandleFenetre(), "riches");

    const HWND hTuiles = pHandleChamp(u"ZR_Tuiles"), hOptions = pHandleChamp(u"ZR_Options");
    EXPECT_EQ(nLitPropEntierChamp(u"ZR_Tuiles", PROP_HAUTEURVIVANTE), 40);
    EXPECT_EQ(bureau::nPixel(hTuiles, 30, 30), RGB(210, 0, 0));
    EXPECT_EQ(bureau::nPixel(pHandleChamp(u"LISTE_Images"), 130, 20), RGB(0, 0, 0));
    // Row and column count from 0 here. The cell was given the number 2 and shows the text of that
    // choice.
    EXPECT_EQ(sCellule(pHandleChamp(u"TABLE_Cellules"), 0, 1), u"Deux");
    Clique(hTuiles, 30, 30);
    bureau::bTouche("Up");
    bureau::Travaille();
    EXPECT_EQ(nLitValeurChamp(u"ZR_Tuiles"), 2);

    // Taken along by the mouse, a row isn't clicked.
    bureau::Glisse(hTuiles, {50, 10}, {70, 10});
    bureau::Travaille();
    EXPECT_EQ(nLitValeurChamp(u"ZR_Tuiles"), 3);

    // Typing in a row makes it current and reaches its attribute.
    nTableSelectionne(u"ZR_Options", 2);
    // The handle is taken while row 2 is current, so it is that row's own control. Row 1 is then
    // made current, so that only the typing can bring row 2 back.
    const HWND hSaisie = pHandleChamp(u"SAI_Option");
    nTableSelectionne(u"ZR_Options", 1);
    // Clicking near the right edge puts the caret behind the text, so the typed sign gives deux!
    // and doesn't land inside the word.
    Clique(hSaisie, -10, 10);
    bureau::FrappeEcran(hSaisie, u"!");
    bureau::Travaille();
    EXPECT_EQ(nLitValeurChamp(u"ZR_Options"), 2);
    EXPECT_EQ(sLitValeurChampInd(u"ATT_Nom", 2), u"deux!");
    // The drag above added no second CLIC.
    EXPECT_EQ(cl.m_sRecu, u"CLIC:ZR_Tuiles CHANGE:ZR_Tuiles CHANGE:SAI_Option ");

    // A click on a header folds its rows.
    EXPECT_EQ(nAppelleEntierKSE(1, 294, 0, u"HautFamille", 2), 1);
    EXPECT_EQ(nTableLigneSousPoint(u"ZR_Options", 1, 50), 1);
    Clique(hOptions, 100, 10);
    // The same point now falls on row 3: rows 1 and 2 share the header A that was clicked and no
    // longer take up any height.
    EXPECT_EQ(nTableLigneSousPoint(u"ZR_Options", 1, 50), 3);
    // Folding destroys the controls of the hidden rows, so a handle obtained earlier must not be
    // used after it.
    EXPECT_FALSE(IsWindow(hSaisie));
}

TEST_F(DialoguesEditeur, ACellThatIsLeftKeepsWhatWasTypedOrChosen)
{
    CFOuverte cl(u"FEN_Riches");
    cl.Ouvre();
    EcritPropChamp(u"COL_Choix", PROP_CONTENU, u"a\r\nb\r\nc");
    nTableAjoute(u"TABLE_Cellules", u"x\t1");
    nTableSelectionne(u"TABLE_Cellules", 1);
    bureau::Travaille();
    // Each column has the key that changes it: Delete clears the selected x, and Down goes from
    // choice 1 to choice 2.
    const std::pair<const char16_t*, const char*> tabCas[] = {{u"COL_Nom", "Delete"}, {u"COL_Choix", "Down"}};
    for (const auto& [pszColonne, pszTouche] : tabCas) {
        nAppelleKSE(1, 41, 1, pszColonne);
        bureau::Travaille();
        // The key goes to whatever has the focus, so the work caused by the call before it has to
        // be finished first.
        bureau::bTouche(pszTouche);
        bureau::Travaille();
        nAppelleKSE(1, 263, 1, pszColonne);
    }
    EXPECT_EQ(sLitValeurChampInd(u"COL_Nom", 1), u"");
    EXPECT_EQ(nLitValeurChampInd(u"COL_Choix", 1), 2);
}

TEST_F(DialoguesEditeur, RichTextKeepsItsLooksAndItsOddCharacters)
{
    CFOuverte cl(u"FEN_Riches");
    cl.Ouvre();
    const CXYString sGras = sAppelleTexteKSE(1, 143, 4, u"é{\\}\r\nb", 0, 1, 1, 1);
    EXPECT_GE(sGras.nCherche(u"{\\b \\u233?}"), 0) << testing::PrintToString(sGras);
    // Reading back gives a single line feed where the text had a carriage return and a line feed.
    EXPECT_EQ(sAppelleTexteKSE(1, 180, 0, sGras), u"é{\\}\nb");
    EXPECT_LT(sGras.nCherche(u"\\ql"), 0) << "the control places it";

    const char16_t* pszEtranger = u"{\\rtf1{\\colortbl;\\red255\\green0\\blue0;}{\\*\\x y}\\qc\\cf1 rouge\\par}";
    EcritValeurChamp(u"SAI_Riche", pszEtranger);
    const HWND hWnd = pHandleChamp(u"SAI_Riche");
    bureau::Travaille();
    // Until somebody edits it, the control gives back the very text it was given, including the
    // group \x that it needn't understand.
    EXPECT_EQ(sLitValeurChamp(u"SAI_Riche"), pszEtranger);
    bSelectionneTexte(hWnd, 0, 2);
    bChangeAttributRiche(hWnd, enATTRIBUTRICHE::Italique);
    bureau::Travaille();
    // Once edited, the text is written anew: the italic splits the run after two letters, while
    // the centring and the colour table with its first entry, red, are kept.
    EXPECT_GE(sLitValeurChamp(u"SAI_Riche").nCherche(u"\\red255\\green0\\blue0;}\\pard\\qc{\\i\\cf1 ro}{\\cf1 uge}}"),
              0);
}

TEST_F(DialoguesEditeur, TheHostsInputsKeepEveryLanguage)
{
    CFOuverte cl(u"FEN_Riches");
    // cl is declared before the options and inputs that hold its address, so it is destroyed after
    // them.
    const auto pclOptions = clCreeCompte<CSaisieImageFDCOptionBase>();
    pclOptions->m_sRepertoire = sCheminSysteme("/images/").c_str();
    pclOptions->AjouteChangeChemin(&cl, &CFOuverte::OnChangeChemin);
    pclOptions->FixeActionBouton(ISaisieImageFDCOption::BOUTON_OPTIONS, &cl, &CFOuverte::OnOptions);
    // Both inputs are attached to the fields of cl before the window is opened.
    const CPtrObjetChampHote pclImage = pCreeObjetChampHote(u"SAI_Image", cl.clGetChamps(), pclOptions);
    const CPtrSaisieMultilangue pclNom = pCreeSaisieMultilangue(u"SAI_Nom", cl.clGetChamps());
    cl.Ouvre();
    pclNom->FixeTextes(CTStringPL(u"001Oui|004Yes"));
    pclImage->FixeTextes(CTStringPL(u"001a.png|004a.png"));
    const HWND hNom = pHandleChamp(u"SAI_Nom"), hImage = pHandleChamp(u"SAI_Image");
    Photographie(cl.pHandleFenetre(), "saisies");

    // The menu's answer is prepared before the click that opens it. Typing Si then changes French
    // only: switching to English still shows Yes, and French keeps Si.
    bureau::RepondMenu(FRANCAIS);
    Clique(hNom, 12, 12);
    clDialogueOuvert(u"FEN_Riches").Saisit(u"SAI_Nom", u"Si");
    bureau::RepondMenu(ANGLAIS);
    Clique(hNom, 12, 12);
    EXPECT_EQ(sTexteChamp(hNom), u"Yes");
    EXPECT_EQ(pChercheSaisieMultilangue(u"SAI_Nom")->sGetTexte(FRANCAIS), u"Si");

    // An image that all languages share changes for all, and is kept relative to the images' folder.
    bureau::RepondFichier({sCheminSysteme("/images/b.png")});
    // Two buttons stand at the right end: the one at -32 asks for a file, the one at -12 is for
    // the options. The received text shows both, in this order.
    Clique(hImage, -32, 12);
    Clique(hImage, -12, 12);
    CTStringPL clChemins;
    pclImage->GetTextes(clChemins);
    EXPECT_TRUE(clChemins.bEgal(CTStringPL(u"001.\\b.png|004.\\b.png")));
    EXPECT_EQ(cl.m_sRecu, u".\\b.pngoptions");
    EXPECT_FALSE(pChercheSaisieImage(u"BTN_OK"));

    EcritValeurChamp(u"SAI_Image", u"C:\\ailleurs\\c.png");
    EXPECT_EQ(sTexteChamp(pHandleChamp(u"SAI_Image")), u"/ailleurs/c.png") << "as the machine names it";
}

TEST_F(DialoguesEditeur, LanguageTablesGiveBackTheirTextsInEachLayout)
{
    CFOuverte cl(u"FEN_Langues");
    cl.Ouvre();
    const CListeLangue clListe = clLangues();
    // Texts chosen to be mistaken for structure: one has line breaks, a blank line and a table's
    // name in it, the other is two RTF documents in a row.
    const char16_t *pszSimple = u"a\vb\r\n\r\nTABLE_Simple", *pszRiche = u"{\\rtf1 x}{\\rtf1 y}";
    const struct
    {
        const char16_t* pszTable;
        CTableMulti::eDISPOSITION eDisposition;
        int nLignes, nLigneAnglaise;
    } tabCas[] = {{u"TABLE_Colonne", CTableMulti::COLONNE_LANGUE, 3, 2},
                  {u"TABLE_Simple", CTableMulti::LIGNE_LANGUE, 6, 4},
                  {u"TABLE_Marques", CTableMulti::LIGNE_LANGUE, 9, 6}};
    for (const auto& st : tabCas) {
        // One object writes and another reads, so the texts can come only from the table. The
        // reader is set to no flags, which must not disturb the reading.
        CTableMulti clEcrite(&clListe, IMAGES_DRAPEAUX, st.eDisposition),
            clLue(&clListe, SANS_DRAPEAUX, st.eDisposition);
        clEcrite.RemplitTable(st.pszTable);
        clEcrite.FixeTexte(ANGLAIS, pszSimple);
        clEcrite.FixeTexte(ALLEMAND, pszRiche);
        clEcrite.AfficheTable(st.pszTable);
        clLue.LitTable(st.pszTable);
        EXPECT_EQ(nTableNombre(st.pszTable), st.nLignes);
        EXPECT_EQ(nGetLangueLigneTable(st.pszTable, st.nLigneAnglaise, clListe), ANGLAIS);
        EXPECT_EQ(CXYString(clLue.pszGetTexte(FRANCAIS)), u"");
        EXPECT_EQ(CXYString(clLue.pszGetTexte(ANGLAIS)), pszSimple);
        EXPECT_EQ(CXYString(clLue.pszGetTexte(ALLEMAND)), pszRiche);
    }
    Photographie(cl.pHandleFenetre(), "tables");
}

TEST_F(DialoguesEditeur, TextsAreTranslatedByTheHostsToolWhenItHasOne)
{
    struct COutil : COutilTraductionHote
    {
        bool bDisponible() override { return true; }
        int nGetLangueSource() override { return FRANCAIS; }
        int nGetLangueCible() override { return ANGLAIS; }
        bool bInstantanee() override { return true; }
        bool bTraduit(const CXYString& s, CXYString& sTraduction) override
        {
            return bTraduitVers(s, 1, sTraduction, 4);
        }
        bool bTraduitVers(const CXYString& s, int nDe, CXYString& sTraduction, int nVers) override
        {
            // The made-up translation adds the two language numbers, so a result such as "Oui 1>4"
            // proves which direction was asked for.
            return sTraduction.nFormate(u"%s %d>%d", s, nDe, nVers) == TEXTE_OK;
        }
    };
    struct CHote : CApplicationHote
    {
        CHote() : CApplicationHote({}) {}
        std::unique_ptr<IObjetHote> pCreeService(int n) override
        {
            // Only the request for the translation tool is answered here, the others go on to the
            // ordinary host.
            return n == FABRIQUE_OUTILTRADUCTION ? std::make_unique<COutil>() : CApplicationHote::pCreeService(n);
        }
    };
    struct CFTable : CTableMultiDialog
    {
        CFTable() : CTableMultiDialog(u"FEN_Langues", nullptr) {}
        ~CFTable() override { pAppelHoteRestaureContexteElement(nullptr); }
        const CListeLangue* pGetListeLangues() override { return &m_clLangues; }
        int nGetImagesDrapeaux() override { return IMAGES_DRAPEAUX; }
        CXYString sGetNomTableMulti() override { return u"TABLE_Simple"; }
        const CListeLangue m_clLangues = clLangues();
    };
    CTStringPL clListe(u"001Oui|004");
    bureau::RepondMessage(IDOK);
    // The host has no tool at this point, so the list can't be translated and the message box that
    // appears needs the answer prepared above.
    EXPECT_FALSE(bTraduitListe(clListe, nullptr));

    // The former host is destroyed before the next is built. Assigning alone would construct the
    // new one while the old still exists.
    m_pclHote.reset();
    m_pclHote = std::make_unique<CHote>();
    CFTable cl;
    ASSERT_EQ(cl.nOuvreNonModal(), 0);
    cl.pActiveContexteElement();
    CTableMulti clTextes(&cl.m_clLangues, IMAGES_DRAPEAUX, CTableMulti::LIGNE_LANGUE);
    clTextes.FixeTexte(FRANCAIS, u"Oui");
    clTextes.RemplitTable(u"TABLE_Simple");
    clDialogueOuvert(u"FEN_Langues").Action(u"TRAD");
    // Row 4 is the English text row, below the label row 3.
    EXPECT_EQ(sLitValeurChampInd(u"TABLE_Simple.COLCHAINE", 4), u"Oui 1>4");

    // The icon at the end of a label row offers the other languages.
    const HWND hTable = pHandleChamp(u"TABLE_Simple");
    bureau::Travaille();
    RECT rc{};
    ASSERT_TRUE(bRectLigne(hTable, 0, rc));
    // The menu's entries are numbered from 40101 plus the language, so this picks 40105, English,
    // as the source. French, in row 2, becomes the English text with 4>1 added.
    bureau::RepondMenu(40101 + ANGLAIS);
    Clique(hTable, -30, rc.top + 5);
    EXPECT_EQ(sLitValeurChampInd(u"TABLE_Simple.COLCHAINE", 2), u"Oui 1>4 4>1");
}

TEST_F(DialoguesEditeur, TheEditorOfAllLanguagesKeepsEachPropertysTexts)
{
    OuvreFenetresDuProgramme();
    const CListeLangue clListe = clLangues();
    // The two arrays run side by side: the property at one index has its label at the same index
    // in the next.
    const int tabIds[] = {PROP_BULLE, PROP_ATTTEXTEFENAIDE};
    const CXYString tabLibelles[] = {u"Bulle", u"Aide"};
    CFEditeMultilangue cl(tabIds, tabLibelles, FRANCAIS, &clListe, u"Titre\tTexte", nullptr);
    cl.FixeTextes(CTStringPL(u"001Oui|004Yes|003"));
    AttendDialogue(u"EDITEMULTILANGUE", [&](CFenetrePilotee& clFenetre) {
        EXPECT_EQ(clFenetre.sTexte(u"RADTITRE"), u"Titre");
        EXPECT_EQ(clFenetre.sLibelle(u"LISTEPROP"), u"Texte");
        // Row 3 is German, third in the language list, which had no text yet.
        clFenetre.EcritCellule(u"TABLE_", 3, 4, u"Ja");
        // Leaving the first property and coming back shows that its unsaved text is kept apart
        // from the second's, and isn't lost before OK is clicked.
        clFenetre.Choisit(u"LISTEPROP", 2);
        EXPECT_EQ(clFenetre.sCellule(u"TABLE_", 1, 2), u"");
        clFenetre.Choisit(u"LISTEPROP", 1);
        Photographie(cl.pHandleFenetre(), "editeur");
        clFenetre.Clique(u"BTN_OK");
    });
    ASSERT_EQ(cl.nOuvreModal(), DIALOGUE_VALIDE);
    CTStringPL clTextes;
    cl.GetTextes(clTextes);
    EXPECT_TRUE(clTextes.bEgal(CTStringPL(u"001Oui|004Yes|003Ja")));
}

TEST_F(DialoguesEditeur, AnImagePopupEditsTheNoteOfItsButtonUnlessItIsLeft)
{
    struct COnglet : CIFOngletBaseDoNothing
    {
        CTReference<CSaisieImageFDCOptionBase> pCreeSaisieImage() override
        {
            return clCreeCompte<CSaisieImageFDCOptionBase>();
        }
    } clOnglet;
    OuvreFenetresDuProgramme({"FEN_Images.txt"});
    CFOuverte cl(u"FEN_Images");
    // Attached before the window opens. The tab object it is given is declared earlier and so
    // outlives it.
    CFDCPopupImagePlusMoinsOnglet clPopup(u"BTN_IMAGEBTNPM", &cl.clGetChamps(), clOnglet);
    cl.Ouvre();
    EcritPropChamp(u"BTN_IMAGEBTNPM", PROP_NOTE, u"plus.png\r\nmoins.png\r\n9");
    // Leaving comes first, because it must change nothing: the pass with OK then starts from the
    // same note.
    for (const bool bAbandon : {true, false}) {
        AttendDialogue(u"PopupImagePlusMoins", [&](CFenetrePilotee& clFenetre) {
            EXPECT_EQ(clFenetre.sLibelle(u"IMAGEPLUS"), u"Bouton suivant");
            clFenetre.Coche(u"INTBTNPLUSMOINS", false);
            EXPECT_FALSE(clFenetre.bActif(u"IMAGEMOINS"));
            clFenetre.Clique(bAbandon ? u"BTN_ANNULE" : u"BTN_OK");
        });
        clDialogueOuvert(u"FEN_Images").Clique(u"BTN_IMAGEBTNPM");
        EXPECT_EQ(sLitPropChaineChamp(u"BTN_IMAGEBTNPM", PROP_NOTE),
                  bAbandon ? u"plus.png\r\nmoins.png\r\n9" : u"plus.png\r\n\r\n5");
    }
}

TEST_F(DialoguesEditeur, TheChosenLanguageHasTheHighRow)
{
    OuvreFenetresDuProgramme({"FEN_Images.txt"});
    CFOuverte cl(u"FEN_Images");
    cl.Ouvre();
    const CListeLangue clListe = clLangues();
    CFISelecteurLangue clSelecteur;
    clSelecteur.RemplitLangues(clListe, 40);
    EXPECT_EQ(clSelecteur.nLangueSelectionnee(), FRANCAIS);
    nTableSelectionne(u"TABLE_LANGUE", 2);
    // Nothing links the selector to the window's events in this test, so the action is passed on
    // by hand after the row has been selected.
    EXPECT_TRUE(clSelecteur.bTraiteActionLangue(u"__onslselection"));
    EXPECT_EQ(clSelecteur.nLangueSelectionnee(), ANGLAIS);
    EXPECT_EQ(nLitPropEntierChampInd(u"TABLE_LANGUE", 1, PROP_HAUTEURVIVANTE), 30);
    EXPECT_GT(nLitPropEntierChampInd(u"TABLE_LANGUE", 2, PROP_HAUTEURVIVANTE), 45);
    Photographie(cl.pHandleFenetre(), "langues");
}

TEST_F(DialoguesEditeur, TheHostEditsAProgrammingStandard)
{
    CXYBuffer clNorme;
    // The standard is kept as bytes: one for a, and two once é has been typed, as in UTF-8.
    clNorme.nAffecte("a", 1);
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& clFenetre) {
        EXPECT_EQ(clFenetre.sTexte(u"SAI_TEXTE"), u"a");
        clFenetre.Saisit(u"SAI_TEXTE", u"é");
        clFenetre.Clique(u"BTN_1");
    });
    EXPECT_TRUE(nAppelleApplicationHote<IServiceNormeProgrammation>(SERVICE_NORMEPROGRAMMATION)
                    ->bEdite(u"FEN", clNorme, nullptr));
    EXPECT_EQ(clNorme.nGetLongueur(), 2);
}

TEST_F(DialoguesEditeur, APopupSlidesBesideItsAnchorThenTellsWhoWaits)
{
    struct CAttend : ISimpleCallBackVOID
    {
        void Appelle() override { ++m_nAppels; }
        int m_nAppels = 0;
    };
    const auto pclAttend = clCreeCompte<CAttend>();
    CFSupportPopupEditInPlace cl(u"FEN_Glisse", nullptr);
    cl.FixeAncre({100, 200, 150, 220});
    cl.m_nCote = CFSupportPopupEditInPlace::COTE_DROITE;
    // Whoever waits is added before the opening and must be called exactly once, when the slide is
    // over.
    cl.m_tabCallBacksFin.push_back(pclAttend);
    ASSERT_EQ(cl.nOuvreNonModal(), 0);
    bureau::Travaille(10);
    RECT rc{};
    GetWindowRect(cl.pHandleFenetre(), &rc);
    // The popup stands 5 to the right of its anchor, at 150 + 5, and level with its top at 200.
    EXPECT_EQ(std::pair(rc.left, rc.top), std::pair(155, 200));
    EXPECT_EQ(pclAttend->m_nAppels, 1);

    // This only computes a place and doesn't move the window, so various anchors can be tried with
    // the size measured above.
    const auto ptPres = [&](const RECT& rcAncre, int nCote) {
        cl.FixeAncre(rcAncre);
        cl.m_nCote = nCote;
        POINT pt{};
        cl.CalculePositionFinale(pt);
        return pt;
    };
    const LONG nHauteur = rc.nHauteur();
    // There is no room on the left of x = 10, so the popup goes to the edge at 0 and below the
    // anchor, at 220 + 5. Near the bottom it goes above instead, ending 5 before the anchor's top
    // at 1000.
    EXPECT_EQ(ptPres({10, 200, 60, 220}, CFSupportPopupEditInPlace::COTE_GAUCHE), (POINT{0, 225}));
    EXPECT_EQ(ptPres({10, 1000, 60, 1070}, CFSupportPopupEditInPlace::COTE_GAUCHE), (POINT{0, 995 - nHauteur}));
    // The popup would pass the right edge, so it is moved back until it ends at 1920, and its top
    // stays at the anchor's.
    EXPECT_EQ(ptPres({1900, 200, 1915, 220}, CFSupportPopupEditInPlace::COTE_DESSUS),
              (POINT{1920 - rc.nLargeur(), 200}));
}

TEST(ValeursDialogues, EveryIconThatTheWindowsNameExists)
{
    // Two ways to name an icon: after icon=, or as the second column of a line whose columns are
    // separated by tabs.
    const std::regex icone(R"((?:icon=|^\S+\t)([a-z][a-z0-9-]*))");
    for (const auto& fichier : std::filesystem::recursive_directory_iterator(sFichierProjet("/data/dialogues"))) {
        if (fichier.path().extension() == ".png") continue;
        std::ifstream flux(fichier.path());
        std::smatch trouve;
        // is_regular_file is tested before each getline, so folders met on the way are passed over
        // without being read.
        for (std::string s; fichier.is_regular_file() && std::getline(flux, s);)
            if ((s.find("icon=") != s.npos || fichier.path().extension() == ".tsv") &&
                std::regex_search(s, trouve, icone)) {
                EXPECT_NE(HBITMAP(clBitmapDeValeur(sLarge(trouve.str(1)), {16, 16})), nullptr)
                    << fichier.path() << ": " << s;
            }
    }
}

TEST(ValeursDialogues, ImagesWithStatesReadTheirTexts)
{
    // The number is kept between 1 and 5: 9 becomes 5, while 0 and -2 become 1. A text without the
    // later lines gets them on writing, and single line feeds are accepted on reading.
    const std::pair<const char16_t*, const char16_t*> tabCas[] = {{u"a\r\nb\r\n9", u"a\r\nb\r\n5"},
                                                                  {u"a\n\n0", u"a\r\n\r\n1"},
                                                                  {u"a", u"a\r\n\r\n1"},
                                                                  {u"a\r\nb\r\n-2", u"a\r\nb\r\n1"}};
    for (const auto& [pszLu, pszEcrit] : tabCas) EXPECT_EQ(stIMAGEPLUSMOINS::stDepuisTexte(pszLu).sTexte(), pszEcrit);
    EXPECT_TRUE(stIMAGEETATS::stDepuisTexte(u"a.png\r\n3") == (stIMAGEETATS{u"a.png", 3}));
}

TEST(ValeursDialogues, PlacesThatTouchAreMarkedAsOne)
{
    // Each pair is a position from 0 and a length, in no order. 1, 2 to 3 and 4 to 5 touch and
    // become one mark over bcdef, and {8, 5} is cut at the end of the text, leaving i.
    const CTableauPositionTexte tabGroupes[] = {{{4, 2}, {8, 5}}, {{1, 1}, {2, 2}}};
    EXPECT_EQ(sMarqueRangsTexte(u"abcdefghi", tabGroupes, RGB(1, 2, 3)),
              u"a\033FRVB(1,2,3)bcdef\033FTgh\033FRVB(1,2,3)i\033FT");
}

TEST(ValeursDialogues, EachLanguageHasOneText)
{
    CXStringArrayLangue tab;
    // 999 leaves no element behind: languages 1 to 11 fill the indexes 0 to 10, and index 11 is
    // refused. The second text for 11 replaces the first, so index 10 gives y.
    for (const int nLangue : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 999}) tab.AjouteTexte(u"x", nLangue);
    tab.AjouteTexte(u"y", 11);
    int nLangue = 0;
    CXYString s;
    EXPECT_TRUE(tab.bGetElement(10, nLangue, s));
    EXPECT_EQ(s, u"y");
    EXPECT_FALSE(tab.bGetElement(11, nLangue, s));
}
