/*
 * Drives the executor from both ends: m_cl makes the calls of a module, while CFenetrePilotee
 * types, clicks and looks as a person would. Function 1 of family 1 returns once its dialog is
 * closed, so what the person does has to be registered with AttendDialogue beforehand. Function 11
 * leaves the window open, and the test then reaches it through clDialogueOuvert. Tests that
 * provoke failures on the desk read its account themselves, before the fixture's destructor
 * demands an empty one. The two client methods that the header only declares are defined here as
 * well.
 */
#include "tests/language/client_essai.h"

#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/language/interface/engine.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

int CClientEssai::nOuvreBibliotheque(const std::string& sFichier)
{
    return nKSEOuvreKXL(&m_stContexte, sCheminSysteme(sFichier).c_str());
}

std::string CClientEssai::sErreur()
{
    // Operation 6 has to come first, as the message is read from m_stErreur right after it.
    nKSEOperation(&m_stContexte, 6, KSE_TEXTE, 0);
    return s8Bits(m_stErreur.pszMessage);
}

TEST(ExecuteurLangage, IsFoundByTheNamesOfItsFunctions)
{
    const HMODULE hModule = LoadLibraryW(u"C:\\Programme\\kx250vm.dll");
    // Equal addresses show that looking up a name in the loaded module leads to the very functions
    // linked into this program.
    EXPECT_EQ(GetProcAddress(hModule, "nKSEAppelle"), pfnExport(nKSEAppelle));
    EXPECT_EQ(GetProcAddress(hModule, "pKSERestaureContexteElement"), pfnExport(pKSERestaureContexteElement));
    FreeLibrary(hModule);

    IBibliothequesLangage* pclBibliotheques = nullptr;
    ASSERT_EQ(nKSEGetLibShop(nullptr, &pclBibliotheques), 0);
    CXError clErreur;
    // A library that isn't there gives null and fills the error object.
    EXPECT_EQ(pclBibliotheques->pOuvre(1, 0, 22, 1, u"Absente", 355, &clErreur), nullptr);
    EXPECT_TRUE(clErreur.bErreur());
    IBibliothequeDonnees* pcl = pclBibliotheques->pOuvre(1, 0, 22, 1, u"LANGAGE", 355, nullptr);
    ASSERT_TRUE(pcl);
    CXYBuffer clContenu;
    EXPECT_EQ(pcl->nLitFichier(u"question.txt", clContenu), 0);
    EXPECT_GT(clContenu.nGetLongueur(), 0);
    // A name that leads out of the library is refused.
    EXPECT_NE(pcl->nLitFichier(u"../strings.tsv", clContenu), 0);
}

// ---- Opening, acting, closing -------------------------------------------------------------------

TEST_F(EssaiDialogue, ADialogIsFilledUsedAndClosed)
{
    std::u16string sRecu;
    // Registered before the opening, which doesn't return until this lambda has closed the dialog.
    AttendDialogue(u"AjoutEssai", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"NOMLOGIQUE"), u"FEN_A");
        EXPECT_TRUE(cl.bExiste(u"lib_commun"));
        EXPECT_FALSE(cl.bActif(u"LIB_ERREUR"));
        cl.Saisit(u"NOMLOGIQUE", u"FEN_B");
        EXPECT_THROW(cl.Saisit(u"SAI_B", u"x"), bureau::CEchec); // hidden
        EXPECT_THROW(cl.Choisit(u"TABLE_L", 1), bureau::CEchec); // on another pane
        cl.Clique(u"BTN_OK");
        EXPECT_FALSE(cl.bOuverte());
    });
    // "Creation" runs during the opening, so FEN_A is in the field before the driver looks. In the
    // "NOM" action, MoiMeme stands for the field that the event came from, and property 136 gives
    // its full name. The click on BTN_OK ends in "RET", hence the 1.
    EXPECT_EQ(nOuvreModal({
                  {u"Creation", [&] { m_cl.nEcrit(u"NOMLOGIQUE", -1, u"FEN_A"); }},
                  {u"NOM", [&] { sRecu = m_cl.sLit(u"MoiMeme") + u"/" + m_cl.sLit(u"MoiMeme", 136); }},
              }),
              1);
    EXPECT_EQ(sRecu, u"FEN_B/AjoutEssai.NOMLOGIQUE");
    EXPECT_NE(bureau::sBilan(), ""); // the two refusals
}

TEST_F(EssaiDialogue, ADialogMayCloseItselfWhenItIsMade)
{
    // The window goes before "RET" or "ESC" can run, so the answer stays 0, and no driver has to
    // be registered.
    EXPECT_EQ(nOuvreModal({{u"Creation", [&] { m_cl.nAppelle(1, 2, 0); }}}), 0);
}

TEST_F(EssaiDialogue, ADialogBelongsToTheWindowInFront)
{
    const HWND hwnd = CreateWindowExW(0, u"STATIC", nullptr, WS_POPUP | WS_VISIBLE, 0, 0, 100, 100, nullptr, nullptr,
                                      nullptr, nullptr);
    // The active window becomes the dialog's owner: it is disabled while the dialog is open and
    // enabled again once nOuvreModal returns.
    SetActiveWindow(hwnd);
    AttendDialogue(u"AjoutEssai", [&](CFenetrePilotee& cl) {
        EXPECT_FALSE(IsWindowEnabled(hwnd));
        cl.Clique(u"BTN_OK");
    });
    nOuvreModal();
    EXPECT_TRUE(IsWindowEnabled(hwnd));
    DestroyWindow(hwnd);
}

TEST_F(EssaiDialogue, NobodyToAnswerFailsAndTheWindowIsGone)
{
    EXPECT_THROW(nOuvreModal(), bureau::CEchec);
    AttendDialogue(u"AjoutEssai", [](CFenetrePilotee&) {});
    EXPECT_THROW(nOuvreModal(), bureau::CEchec); // nothing closed it
    // Closing by name fails because the window was already taken down when the exception passed
    // through.
    EXPECT_EQ(m_cl.nAppelle(1, 2, 1, u"AjoutEssai"), KSE_ERREUR_FENETRE);
    EXPECT_NE(bureau::sBilan(), "");
}

TEST_F(EssaiDialogue, ErrorsStayUntilTheyAreCleared)
{
    const CDialoguesTolerants clTolerants;
    EXPECT_EQ(m_cl.nOuvre(1, u"Inconnue", {}), 1027);
    EXPECT_EQ(m_cl.m_stErreur.nCode, 1027);
    // The call succeeds and returns 0, yet the stored code remains 1027 until KSEReprise. The
    // return value tells about this call, m_stErreur about the first failure not yet cleared.
    EXPECT_EQ(m_cl.nOuvre(11, u"Autre", {}), 0);
    EXPECT_EQ(m_cl.m_stErreur.nCode, 1027);
    KSEReprise(&m_cl.m_stContexte);
    EXPECT_EQ(m_cl.m_stErreur.nCode, 0);
    EXPECT_NE(m_cl.nEcrit(u"SAI_INCONNU", -1, 1), 0);
    // The arguments of a call that failed are not those of the next.
    EXPECT_NE(m_cl.nAppelle(1, 18, 0, u"SAI_INCONNU"), 0);
    // Nothing was pushed for this write. It would succeed if the name left by the failed call were
    // still on the stack.
    EXPECT_NE(nKSEEcritPropElem(&m_cl.m_stContexte, u"SAI_AUTRE", -1), 0);
    // Asking whether a name exists is no error when it doesn't: the call returns 0, and so does
    // the answer.
    EXPECT_EQ(m_cl.nAppelle(0, 95, 0, u"SAI_INCONNU"), 0);
    EXPECT_EQ(m_cl.m_stResultat.nEntier, 0);
}

// ---- Values and names ---------------------------------------------------------------------------

TEST_F(EssaiDialogue, EveryValueHasAllItsForms)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    EXPECT_EQ(m_cl.nLit(u"SAI_TAILLE"), 12);
    // One text gives several forms at once: 3.5 as a real number and 3 as an integer. An empty
    // text is read back as null.
    m_cl.nEcrit(u"SAI_TAILLE", -1, u"3.5");
    EXPECT_EQ(m_cl.nLit(u"SAI_TAILLE"), 3);
    EXPECT_EQ(m_cl.m_stResultat.dReel, 3.5);
    m_cl.nEcrit(u"SAI_TAILLE", -1, u"");
    m_cl.nLit(u"SAI_TAILLE");
    EXPECT_TRUE(m_cl.m_stResultat.bNul);

    // The number needs more than 32 bits, so it would be damaged if the value went through an int
    // on its way.
    CAny clAny(u"0x7ffe12345678");
    nKSEEmpile(&m_cl.m_stContexte, &clAny, KSE_ANY);
    nKSEEcritPropElem(&m_cl.m_stContexte, u"NOMLOGIQUE", -1);
    EXPECT_EQ(m_cl.sLit(u"NOMLOGIQUE"), u"0x7ffe12345678");
    nKSELitPropElemAny(&m_cl.m_stContexte, u"POT_X", -1, &clAny);
    EXPECT_EQ(clAny.nVersEntier(), 5); // its smallest

    // Several boxes have a value each; a third state has to be asked for.
    m_cl.nEcrit(u"INT_SUITE", -1, 1, 3);
    m_cl.nEcrit(u"INT_SUITE", -1, -1, 2);
    m_cl.nEcrit(u"INT_SUITE", 90, 1, 1);
    m_cl.nEcrit(u"INT_SUITE", -1, -1, 1);
    // Box 1 was allowed its third state through property 90 and keeps -1. Box 2 was given -1
    // without that and reads 1, and box 3 was set to 1. Joined as texts, they make "-111".
    EXPECT_EQ(m_cl.sLit(u"INT_SUITE", -1, 1) + m_cl.sLit(u"INT_SUITE", -1, 2) + m_cl.sLit(u"INT_SUITE", -1, 3),
              u"-111");
    EXPECT_EQ(m_cl.nLit(u"INT_SUITE", 26), 3);
    EXPECT_EQ(m_cl.nLit(u"INT_SUITE", 2), 5);

    EXPECT_EQ(m_cl.nLit(u"SEL_SENS"), -1);
    m_cl.nEcrit(u"SEL_SENS", -1, 2);
    EXPECT_EQ(m_cl.nLit(u"SEL_SENS"), 2);
    // A number written to this combo is taken as text, not as a row: "11" matches no row and gives
    // -1, while "10" is found in row 2.
    m_cl.nEcrit(u"COMBO_LIBRE", -1, 11);
    EXPECT_EQ(m_cl.sLit(u"COMBO_LIBRE"), u"11");
    EXPECT_EQ(m_cl.nDemande(9, 0, u"COMBO_LIBRE"), -1);
    m_cl.nEcrit(u"COMBO_LIBRE", -1, u"10");
    EXPECT_EQ(m_cl.nDemande(9, 0, u"COMBO_LIBRE"), 2);
}

TEST_F(EssaiDialogue, NamesLeadFromWhereTheEventIs)
{
    // The part before the equals sign is the name under which the window is known from here on.
    // Autre is opened last, so short names start from there, and fields of the first window need
    // the "A." in front.
    m_cl.nOuvre(11, u"A=AjoutEssai", {});
    m_cl.nOuvre(11, u"Autre", {});
    static constexpr struct
    {
        const char16_t *pszNom, *pszComplet;
    } s_tab[] = {
        {u"sai_autre", u"Autre.SAI_AUTRE"},
        {u"MaFenetre", u"Autre"},
        {u"A.COL_Nom", u"A.TABLE_L.COL_Nom"},
        {u"A.TABLE_L.COL_Nom", u"A.TABLE_L.COL_Nom"},
        {u"A.SAI_DEDANS", u"A.FI_DEDANS.SAI_DEDANS"},
        {u"A.FI_DEDANS.SAI_DEDANS", u"A.FI_DEDANS.SAI_DEDANS"},
        {u"A.gnOnglet", u"A.gnOnglet"},
    };
    // Property 136 answers the full name. It shows that case doesn't matter and that a column or
    // an inner field may be named without the control that holds it.
    for (const auto& [pszNom, pszComplet] : s_tab) EXPECT_EQ(m_cl.sLit(pszNom, 136), pszComplet);
    EXPECT_EQ(m_cl.nAppelle(0, 95, 0, u"NOMLOGIQUE"), 0);
    EXPECT_EQ(m_cl.m_stResultat.nEntier, 0); // of the other window

    // Equal places have equal addresses, however they are named, and short names follow the place.
    ContexteKSE* pst = &m_cl.m_stContexte;
    void* pDedans = pKSEChercheContexteElement(pst, nullptr, u"A.FI_DEDANS");
    EXPECT_EQ(pKSEChercheContexteElement(pst, pKSEChercheContexteElement(pst, nullptr, u"A"), u"FI_DEDANS"), pDedans);
    // Moves the place from which short names are looked up, and returns the former one, which must
    // be handed back to pKSERestaureContexteElement.
    void* pAvant = pKSEModifieContexteElement(pst, pDedans);
    EXPECT_EQ(m_cl.sLit(u"SAI_DEDANS", 0), u"SAI_DEDANS");
    EXPECT_EQ(m_cl.sLit(u"gsNom"), u"a b"); // of the window around it
    pKSERestaureContexteElement(pst, pAvant);
    m_cl.nAppelle(1, 2, 1, u"A");
    // pDedans belonged to the window just closed. An old place has to be recognised as such and
    // answered with null.
    EXPECT_EQ(pKSEChercheContexteElement(pst, pDedans, u"SAI_DEDANS"), nullptr); // no longer anybody's
}

TEST_F(EssaiDialogue, PlanesPanesAndGroupsDecideWhatIsSeen)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    CFenetrePilotee cl = clDialogueOuvert(u"AjoutEssai");
    EXPECT_FALSE(cl.bVisible(u"SAI_PLAN2"));
    m_cl.nEcrit(u"MaFenetre", 36, 2);
    EXPECT_TRUE(cl.bVisible(u"SAI_PLAN2"));
    m_cl.nEcrit(u"ONGINFO", -1, 2);
    // SAI_PLAN2 needs both its plane and its pane: plane 2 is still set, but pane 2 is now in
    // front.
    EXPECT_FALSE(cl.bVisible(u"SAI_PLAN2"));
    m_cl.nEcrit(u"ONGINFO", -1, 7); // there is no such pane
    // The pane that doesn't exist is ignored, and the tabs stay on 2.
    EXPECT_EQ(cl.nValeur(u"ONGINFO"), 2);

    EXPECT_FALSE(cl.bVisible(u"BTN_DEDANS"));
    // Inside FI_DEDANS, plane and state apply to the window it holds, so its button follows them.
    m_cl.nEcrit(u"FI_DEDANS", 36, 2);
    EXPECT_TRUE(cl.bVisible(u"BTN_DEDANS"));
    m_cl.nEcrit(u"FI_DEDANS", 22, 4);
    EXPECT_FALSE(cl.bActif(u"BTN_DEDANS"));

    // Writing to a group reaches its members: SAI_B is shown, and then SAI_A is disabled.
    m_cl.nEcrit(u"GR_SUITE", 73, 1);
    EXPECT_TRUE(cl.bVisible(u"SAI_B"));
    m_cl.nEcrit(u"GR_SUITE", 22, 4);
    EXPECT_FALSE(cl.bActif(u"SAI_A"));

    // Fields have places and handles before anybody sees them.
    RECT rc{};
    // The handle is answered as an int, so it is widened to the size of a pointer before the cast.
    const HWND hNom = reinterpret_cast<HWND>(static_cast<std::intptr_t>(m_cl.nDemande(30, 1, u"NOMLOGIQUE")));
    EXPECT_TRUE(GetWindowRect(hNom, &rc));
    EXPECT_EQ(rc.nLargeur(), m_cl.nLit(u"NOMLOGIQUE", 11));
    EXPECT_GT(m_cl.nLit(u"SAI_TAILLE", 9), m_cl.nLit(u"NOMLOGIQUE", 9));
    m_cl.nEcrit(u"SAI_TAILLE", 8, 77);
    EXPECT_EQ(m_cl.nLit(u"SAI_TAILLE", 8), 77);
    EXPECT_NE(m_cl.nLit(u"SAI_TAILLE", 30), 77);
}

// ---- Windows inside, popups, messages -----------------------------------------------------------

TEST_F(EssaiDialogue, AWindowIsLoadedIntoAControlForTheOneThatListens)
{
    std::u16string sRecu;
    CClientEssai::tACTIONS tabInterne{{u"Creation", [&] { sRecu += u"C:" + m_cl.sLit(u"MaFenetre", 136); }},
                                      {u"DEDANS", [&] { sRecu += u" D:" + m_cl.sLit(u"SAI_DEDANS"); }}};
    m_cl.nOuvre(11, u"AjoutEssai", {{u"DEDANS", [&] { sRecu += u"autour "; }}});
    CFenetrePilotee cl = clDialogueOuvert(u"AjoutEssai");
    // The field can be typed into only once its pane is in front.
    cl.Choisit(u"ONGINFO", 2);
    cl.Saisit(u"SAI_DEDANS", u"x");
    // Set before the load, so that the listener already receives the "Creation" of the inner
    // window.
    nKSESetCallbackModule(&m_cl.m_stContexte, CClientEssai::Recoit, &tabInterne);
    EXPECT_EQ(m_cl.nAppelle(1, 261, 0, u"FI_DEDANS", u"Dedans"), 0);
    cl.Saisit(u"SAI_DEDANS", u"y");
    // The first typing goes to the window's own actions and adds "autour ". Loading adds the "C:"
    // part, and the second typing reaches just the new listener, which adds " D:y".
    EXPECT_EQ(sRecu, u"autour C:AjoutEssai.FI_DEDANS D:y");
}

TEST_F(EssaiDialogue, APopupOfTheWindowItselfGivesItsValueToTheControl)
{
    std::u16string sRecu;
    // INITPOPUP notes which control asked. CHOIX puts the chosen row into property 45 of the popup
    // and closes it, and POPUP then finds that value in the control, which gives "BTN_POPUP=Vert".
    m_cl.nOuvre(
        11, u"AjoutEssai",
        {{u"INITPOPUP", [&] { sRecu = m_cl.sLit(u"MonChampPopup", 0); }},
         {u"CHOIX",
          [&] { m_cl.nEcrit(u"MaFenetre", 45, m_cl.sLit(u"LISTE_CHOIX", 46).c_str()), m_cl.nAppelle(1, 2, 0); }},
         {u"POPUP", [&] { sRecu += u"=" + m_cl.sLit(u"MoiMeme"); }}});
    // Has to be registered before the click, since the popup is opened and closed within it.
    AttendDialogue(u"PopupEssai", [](CFenetrePilotee& cl) { cl.Choisit(u"LISTE_CHOIX", u"Vert"); });
    clDialogueOuvert(u"AjoutEssai").Clique(u"BTN_POPUP");
    EXPECT_EQ(sRecu, u"BTN_POPUP=Vert");
}

TEST_F(EssaiDialogue, ActionsComeByMessageAndByProcedure)
{
    std::u16string sRecu;
    m_cl.nOuvre(11, u"AjoutEssai",
                {{u"__OnMessage", [&] { sRecu += u"m"; }}, {u"VOLETCHANGE", [&] { sRecu += u"v"; }}, {u"APP", [&] {
                                                                                                          sRecu += u"a";
                                                                                                      }}});
    const HWND hWnd = reinterpret_cast<HWND>(static_cast<std::intptr_t>(m_cl.nDemande(30, 0)));
    SendMessageW(hWnd, 0x408, 0, 0);
    // The action's name travels as a pointer in the message. SendMessageW returns after the
    // handling, so the text stays valid long enough.
    SendMessageW(hWnd, 0x4F7, reinterpret_cast<WPARAM>(u"APP"), 3);
    EXPECT_EQ(m_cl.nAppelle(0, 0, 0, u"ONGINFO", 17), 0);
    // The order is that of the three calls: message 0x408 runs "__OnMessage", 0x4F7 the action it
    // names, and the procedure call "VOLETCHANGE".
    EXPECT_EQ(sRecu, u"mav");
    m_cl.Empile(u"gTabEssai").Empile(10).Empile(u"x");
    EXPECT_EQ(nKSEAppelle(&m_cl.m_stContexte, 0, 0, 0, 0), 0x3E9); // told to take none: the name is missing
    m_cl.nAppelle(0, 0, 0, u"TableauAjoute_Chaine", 10, u"gTabEssai", u"x");
    m_cl.nAppelle(0, 0, 0, u"nTableauOccurence_Chaine", 10, u"gTabEssai");
    // One addition, one occurrence: the refused call added nothing, and its three values didn't
    // get into the calls after it.
    EXPECT_EQ(m_cl.m_stResultat.nEntier, 1);
}

TEST_F(EssaiDialogue, QuestionsAreAnsweredLikeMessagesOrLikeDialogs)
{
    // The answer is prepared beforehand, because the question with two buttons appears as a system
    // message. IDNO stands for the second button, hence 2.
    bureau::RepondMessage(IDNO, u"Effacer");
    m_cl.nAppelle(0, 0, 0, u"KFQuestion2Btn", 10, 32, u"Effacer ?", u"Oui", u"Non");
    EXPECT_EQ(m_cl.m_stResultat.nEntier, 2);
    AttendDialogue(u"Question", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"LIB_MESSAGE"), u"Lequel ?");
        // Three captions are given, so the fourth button stays hidden. The answer is the number of
        // the button clicked.
        EXPECT_FALSE(cl.bVisible(u"BTN_4"));
        cl.Clique(u"BTN_3");
    });
    m_cl.nAppelle(0, 0, 0, u"KFQuestion3Btn", 10, 32, u"Lequel ?", u"A", u"B", u"C");
    EXPECT_EQ(m_cl.m_stResultat.nEntier, 3);
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& cl) {
        // The field starts with the text passed in, "STYLE", and the driver adds "2" to it.
        cl.Saisit(u"SAI_TEXTE", cl.sTexte(u"SAI_TEXTE") + u"2");
        cl.Clique(u"BTN_1");
    });
    m_cl.nAppelle(0, 0, 0, u"SQ_pszSaisieTexte", 10, u"Nom", u"STYLE");
    // The result has to be asked for as text before pszTexte is read.
    nKSEOperation(&m_cl.m_stContexte, 5, KSE_TEXTE, 0);
    EXPECT_EQ(std::u16string(m_cl.m_stResultat.pszTexte), u"STYLE2");
}
