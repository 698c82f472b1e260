// What compiling finds in windows for computers: for each error a window that has it, and the same once it is mended.

#include "base/files/binary_file_header.h"
#include "checks/compile/check_questions.h"
#include "checks/compile/compile_error_kinds.h"
#include "elements/properties/conditional_formatting.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/menus/context_menus.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "tests/checks/compile_essai.h"

#include <fstream>

namespace {
// Compiles windows for computers and checks, mostly in pairs, that a fault is told and that it
// goes once mended. The fixture gives the project a screen of 800 by 600 before the program is set
// up, and its helpers resize the window or place a control inside another. Each count or message
// compiles FEN_A anew, so a change to the open window shows without saving; the check of the
// file's format is the exception, since it looks at the file on disk. Controls and settings stay
// until the test ends, and later steps build on them.
class CompileWindows : public CCompileEssai
{
protected:
    CompileWindows() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\necrans\t800\t600\n"); }
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    void Taille(LONG cx, LONG cy) { clFenetre().ModifieTaille({cx, cy}, false); }
    CEBase& clDans(int nType, const std::string& sNom, const std::string& sConteneur, const std::string& sRect)
    {
        // The script places the control in sConteneur itself. EXPECT is used because ASSERT can't
        // leave a function that returns a reference.
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(" + sRect + "),\"" + sNom + "\",1,\"" +
                         sConteneur + "\")"),
                  "");
        return clElement(sLarge(sNom).c_str());
    }
};

CAny clEtoile(int nCode)
{
    // One condition with one action. As the action, 1 puts the star on the right and 0 on the
    // left.
    return clEcritMisesEnForme({{.tabConditions = {{.nCode = 5}}, .tabActions = {{.nCode = nCode}}}});
}
} // namespace

TEST_F(CompileWindows, ThatAreTooLargeOrDontFollowTheirSize)
{
    // 800 and 600 with five percent more are 840 and 630: both limits are still allowed, and one
    // pixel more in width is enough for the error.
    Taille(840, 630);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_TROPGRANDE), 0) << "five percent more than the screens are allowed";
    Taille(841, 630);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_TROPGRANDE), 1);
    // These are 36 bytes but 35 characters, because ê takes two in UTF-8; the rest of the message
    // is left open.
    EXPECT_EQ(sMessage(ERRIHM_FENETRE_TROPGRANDE).substr(0, 36), "La fenêtre 'FEN_A' est trop grande ");

    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    clBouton.bEcritProp(PROP_AUTOEXTENSION, 0);
    clFenetre().bEcritProp(PROP_ATTREDIMEN, 1);
    // The window may be resized while its only control follows nothing. Either side mends it: a
    // fixed size, or a button that is anchored.
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_SANSANCRAGE), 1);
    clFenetre().bEcritProp(PROP_ATTREDIMEN, 0);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_SANSANCRAGE), 0);
    clFenetre().bEcritProp(PROP_ATTREDIMEN, 1);
    clBouton.bEcritProp(PROP_AUTOEXTENSION, 4);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_SANSANCRAGE), 0);

    CEBase& clTable = clAjoute(TYPE_TABLE, "TABLE_A");
    clTable.bEcritProp(PROP_AUTOEXTENSION, 8);
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 0);
    // The table itself grows with the window, but none of its columns would take up the new room.
    EXPECT_EQ(nErreurs(ERRIHM_TABLE_SANSCOLONNEANCREE), 1);
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    EXPECT_EQ(nErreurs(ERRIHM_TABLE_SANSCOLONNEANCREE), 0);
}

TEST_F(CompileWindows, WhoseControlsHideEachOther)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    clSaisie.bEcritProp(PROP_ATTMISEENFORMECONDITIONNEL, clEtoile(1));
    EXPECT_EQ(nErreurs(ERRIHM_ETOILE_DROITE), 1) << "the input area reaches to the right edge";
    clSaisie.bEcritProp(PROP_ATTMISEENFORMECONDITIONNEL, clEtoile(0));
    EXPECT_EQ(nErreurs(ERRIHM_ETOILE_DROITE) + nErreurs(ERRIHM_ETOILE_GAUCHE), 0) << "on the left is the caption";

    CEBase& clLibelle = clAjoute(TYPE_LIBELLE, "LIB_A");
    clLibelle.ModifieRect({300, 20, 400, 40});
    clAjoute(TYPE_BOUTON, "BTN_DESSOUS").ModifieRect({350, 60, 450, 84});
    clAjoute(TYPE_BOUTON, "BTN_PLUSBAS").ModifieRect({300, 100, 400, 124});
    // The caption spans 300 to 400 across. The two buttons before begin at 350 and 300 below it
    // and are in its way if it grows; this one begins at 460 and isn't, hence 2 errors.
    clAjoute(TYPE_BOUTON, "BTN_ACOTE").ModifieRect({460, 60, 500, 84});
    clLibelle.bEcritProp(PROP_ANCRAGEAUCONTENU, 1);
    EXPECT_EQ(nErreurs(ERRIHM_ANCRECONTENU_HORSDISPOSITION), 2);
    // sMessage gives the first error of the code, here the one for the nearer button.
    EXPECT_NE(sMessage(ERRIHM_ANCRECONTENU_HORSDISPOSITION).find("Le champ <BTN_DESSOUS> risque d'être écrasé"),
              std::string::npos)
        << sMessage(ERRIHM_ANCRECONTENU_HORSDISPOSITION);
    clLibelle.bEcritProp(PROP_ANCRAGEAUCONTENU, 0);
    EXPECT_EQ(nErreurs(ERRIHM_ANCRECONTENU_HORSDISPOSITION), 0);
}

TEST_F(CompileWindows, WhoseMenusLookDifferent)
{
    for (const char16_t* psz : {u"MENU_A", u"MENU_B"})
        clDoc().bExecuteFoncUtilSansContexte(std::make_unique<CFoncAjoutMenuContextuel>(psz), nullptr);
    ASSERT_EQ(clFenetre().nGetNbMenusContextuels(), 2);
    EXPECT_EQ(nErreurs(ERRIHM_LOOKMENU_PRINCIPAL) + nErreurs(ERRIHM_LOOKMENU_CONTEXTUEL), 0);
    CEOptionMenu& clB = *clFenetre().pGetElementListe(1);
    // Turned round from whatever it was, so the second menu surely differs. That is told twice
    // over, against the main menu's look and among the context menus.
    clB.bEcritProp(PROP_ATTMENUOFFICEXP, !clB.nLitProp(PROP_ATTMENUOFFICEXP));
    EXPECT_EQ(nErreurs(ERRIHM_LOOKMENU_PRINCIPAL), 1);
    EXPECT_EQ(nErreurs(ERRIHM_LOOKMENU_CONTEXTUEL), 1);
}

TEST_F(CompileWindows, WithContentThatTheirControlsCantShow)
{
    struct stCAS
    {
        // Unlike the helper for phones, each case also names a type, because it gets a control of
        // its own.
        DWORD nCode;
        int nType;
        std::vector<std::pair<int, CAny>> tabCause;
        std::pair<int, CAny> Remede;
    };
    const stCAS s_tab[] = {
        {ERRIHM_TABLE_DETAILDIRECT,
         TYPE_TABLE,
         {{PROP_ATTSOURCEREMPLISSAGE, CAny(1)}, {PROP_FENETREDETAILLIGNE, CAny(u"FI_A")}},
         {PROP_ATTSOURCEREMPLISSAGE, CAny(2)}},
        {ERRIHM_GALERIE_DIRECTE,
         TYPE_ZONEREPETEE,
         {{PROP_ATTMODEAFFICHAGEZR, CAny(2)}, {PROP_ATTSOURCEREMPLISSAGE, CAny(1)}},
         {PROP_ATTSOURCEREMPLISSAGE, CAny(2)}},
        {ERRIHM_GALERIE_SANSREFERENCE,
         TYPE_ZONEREPETEE,
         {{PROP_ATTMODEAFFICHAGEZR, CAny(1)}},
         {PROP_ATTMODEAFFICHAGEZR, CAny(2)}},
        {ERRIHM_GALERIE_REFERENCEABSENTE,
         TYPE_ZONEREPETEE,
         {{PROP_ATTMODEAFFICHAGEZR, CAny(1)}, {PROP_ATTCHAMPPOURGALERIE, CAny(u"IMG_X")}},
         {PROP_ATTMODEAFFICHAGEZR, CAny(0)}},
        {ERRIHM_JETONS_SANSRETOUR,
         TYPE_SAISIE,
         {{PROP_JETONACTIF, CAny(1)}, {PROP_ATTDEFILEMENTH, CAny(1)}, {PROP_ANCRAGEAUCONTENU, CAny(1)}},
         {PROP_ATTDEFILEMENTH, CAny(0)}},
    };
    // The controls CHP_1 to CHP_5 stay in the window. The 0 before each cause shows that the new
    // control and the mended ones before it are free of the error.
    for (int i = 0; const stCAS& st : s_tab) {
        CEBase& cl = clAjoute(st.nType, "CHP_" + std::to_string(++i));
        EXPECT_EQ(nErreurs(st.nCode), 0) << st.nCode;
        for (const auto& [nId, clValeur] : st.tabCause) EXPECT_TRUE(cl.bEcritProp(nId, clValeur)) << nId;
        EXPECT_EQ(nErreurs(st.nCode), 1) << st.nCode;
        cl.bEcritProp(st.Remede.first, st.Remede.second);
        EXPECT_EQ(nErreurs(st.nCode), 0) << st.nCode;
    }

    clAjoute(TYPE_ZONEREPETEE, "ZR_A");
    CEBase& clJetons = clDans(TYPE_SAISIE, "SAI_JETONS", "ZR_A", "30,30,120,50");
    clJetons.bEcritProp(PROP_JETONACTIF, 1);
    EXPECT_EQ(nErreurs(ERRIHM_JETONS_REPETES), 1);
    // The token property is still set; being a password field outweighs it.
    clJetons.bEcritProp(PROP_MOTDEPASSE, 1);
    EXPECT_EQ(nErreurs(ERRIHM_JETONS_REPETES), 0) << "it isn't one for tokens any more";
}

TEST_F(CompileWindows, WhoseBackgroundNeedsMoreRoom)
{
    // Nine zones, of which only the middle one is set, and the four margins.
    stDECOR9IMAGE st{{0, 0, 0, 0, 1, 0, 0, 0, 0}, {200, 300, 200, 300}};
    for (const int nId : {PROP_ATTDETOURE, PROP_ATTMODE9IMAGES}) clFenetre().bEcritProp(nId, 1);
    clFenetre().bEcritPropTousAgencements(PROP_IMAGEFOND, CAny(u"fond.png"));
    clFenetre().bEcritProp(PROP_ATTOPTION9IMAGES, clValeurRecord(st));
    Taille(400, 500);
    // Compiles twice and gives one digit each, width first: "01" means that only the height is too
    // small.
    const auto sFond = [&] {
        return std::to_string(nErreurs(ERRIHM_FOND_LARGEUR)) + std::to_string(nErreurs(ERRIHM_FOND_HAUTEUR));
    };
    EXPECT_EQ(sFond(), "00") << "the middle alone gives way";
    st.tabZones.fill(1);
    clFenetre().bEcritProp(PROP_ATTOPTION9IMAGES, clValeurRecord(st));
    // With all zones set the margins need 200 + 200 = 400 across and 300 + 300 = 600 down. A
    // window of 400 by 500 fails in height only, one of 399 by 600 in width only.
    EXPECT_EQ(sFond(), "01");
    Taille(399, 600);
    EXPECT_EQ(sFond(), "10");
}

TEST_F(CompileWindows, ThatCantBeRead)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    clBouton.bEcritProp(PROP_LIBELLE, u"Valider");
    clAjoute(TYPE_SAISIE, "SAI_A").bEcritProp(PROP_VALEURINITIALE, u"Texte");
    clAjoute(TYPE_TABLE, "TABLE_A");
    // The text is repeated in the failure, so that it tells which default colours are too close.
    EXPECT_EQ(nErreurs(ERRIHM_COULEURS_PROCHES), 0)
        << "as the program makes them: " << sMessage(ERRIHM_COULEURS_PROCHES);
    clBouton.bEcritProp(PROP_COULEURFOND, RGB(250, 250, 250));
    clBouton.bEcritProp(PROP_COULEUR, RGB(240, 240, 255));
    EXPECT_EQ(sMessage(ERRIHM_COULEURS_PROCHES),
              "Les couleurs du champ FEN_A.BTN_A (Bouton au repos) rendent le texte peu lisible");
    clBouton.bEcritProp(PROP_COULEUR, RGB(0, 0, 80));
    EXPECT_EQ(nErreurs(ERRIHM_COULEURS_PROCHES), 0);

    CEBase &clBande = clAjoute(TYPE_FORME, "FRM_BANDE"), &clTitre = clAjoute(TYPE_LIBELLE, "LIB_TITRE");
    clBande.ModifieRect({300, 20, 500, 60});
    clBande.bEcritProp(PROP_COULEURFOND, RGB(0, 0, 80));
    // Lies wholly within the band, so the check must take the band's colour as the background and
    // not the window's.
    clTitre.ModifieRect({310, 30, 400, 50});
    clTitre.bEcritProp(PROP_LIBELLE, u"Clients");
    clTitre.bEcritProp(PROP_COULEUR, RGB(255, 255, 255));
    EXPECT_EQ(nErreurs(ERRIHM_COULEURS_PROCHES), 0) << "white on a dark band";
    // The band ends at 60 and the title now starts at 70, so its white text stands on the window
    // itself.
    clTitre.ModifieRect({310, 70, 400, 90});
    EXPECT_EQ(nErreurs(ERRIHM_COULEURS_PROCHES), 1) << "below it";
    clTitre.bEcritProp(PROP_COULEUR, RGB(0, 0, 0));

    // Dark text asks a little less than light text; two dark colours never do.
    const auto Gris = [](int n) { return RGB(n, n, n); };
    EXPECT_TRUE(bCouleursLisibles(Gris(255), Gris(0)) && bCouleursLisibles(Gris(0), Gris(255)));
    EXPECT_TRUE(bCouleursLisibles(Gris(200), Gris(245)));
    EXPECT_FALSE(bCouleursLisibles(Gris(245), Gris(202)));
    // The plain difference isn't the measure: 45 steps are enough between 200 and 245, while 96
    // above black aren't and 102 are.
    EXPECT_FALSE(bCouleursLisibles(Gris(96), Gris(0)));
    EXPECT_TRUE(bCouleursLisibles(Gris(102), Gris(0)));
}

TEST_F(CompileWindows, WithLayoutsThatAreAlike)
{
    auto& clAgencements = clFenetre().clGetAgencements();
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    EXPECT_EQ(nErreurs(ERRIHM_AGENCEMENTS_INUTILES), 0);
    // The new layout is the same as the one before it, which makes it useless.
    ASSERT_TRUE(clAgencements.pCreeAgencement());
    EXPECT_EQ(nErreurs(ERRIHM_AGENCEMENTS_INUTILES), 1);
    // It is enough that the button may have a position for each layout; it hasn't been moved in
    // either.
    clAgencements.DissociePosition(clBouton);
    EXPECT_EQ(nErreurs(ERRIHM_AGENCEMENTS_INUTILES), 0);
}

TEST_F(CompileWindows, WithControlsThatTheConfigurationLacks)
{
    CEBase& clPublicite = clAjoute(TYPE_PUBLICITE, "PUB_A");
    EXPECT_EQ(sMessage(ERRIHM_CHAMP_INDISPONIBLE),
              "Le champ <FEN_A.PUB_A> n'est pas disponible dans la configuration courante.");
    auto& clAgencements = clFenetre().clGetAgencements();
    ASSERT_TRUE(clAgencements.pCreeAgencement());
    // With several layouts the other error takes over, which names the layout concerned.
    EXPECT_EQ(nErreurs(ERRIHM_CHAMP_INDISPONIBLE), 0);
    EXPECT_NE(sMessage(ERRIHM_CHAMP_INDISPONIBLEAGENCEMENT).find("l'agencement #1"), std::string::npos);
    // Without this the visibility would be common to the layouts, and the loop below couldn't hide
    // the control in one at a time.
    clAgencements.DissocieGroupe(clPublicite, PROP_VISIBLEINITIAL);
    for (int i = 0; i < clAgencements.nGetNb(); ++i) {
        // Checked before hiding in layout i: with two layouts it is 1, then still 1 with the first
        // one hidden, and 0 only after the loop.
        EXPECT_EQ(nErreurs(ERRIHM_CHAMP_INDISPONIBLEAGENCEMENT), 1);
        clAgencements.bSelectionneAgencementIndice(i);
        clPublicite.bEcritProp(PROP_VISIBLEINITIAL, 0);
    }
    EXPECT_EQ(nErreurs(ERRIHM_CHAMP_INDISPONIBLEAGENCEMENT), 0);
}

TEST_F(CompileWindows, WhoseFilesNamesOrNotesAreWrong)
{
    CEBase& clModele = clAjoute(TYPE_MODELECHAMPS, "CMOD_A");
    const int nUnite = clFenetre().nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME);
    clModele.bEcritProp(PROP_ATTUNITEXYMULTIPLATEFORME, nUnite);
    EXPECT_EQ(nErreurs(ERRIHM_UNITES_DIFFERENTES), 0);
    // Any unit other than the window's will do, so the window's value is simply negated.
    clModele.bEcritProp(PROP_ATTUNITEXYMULTIPLATEFORME, !nUnite);
    EXPECT_EQ(nErreurs(ERRIHM_UNITES_DIFFERENTES), 1);

    EXPECT_EQ(nErreurs(ERRIHM_NOTE_SANSTRADUCTION), 0);
    // The check for notes only speaks up with this setting; the window had no note before either.
    m_pclProgramme->clGetReglages().Ecrit(u"ModeInterne", nullptr, 1);
    EXPECT_EQ(nErreurs(ERRIHM_NOTE_SANSTRADUCTION), 1);
    clFenetre().bEcritPropTousAgencements(PROP_NOTE, CAny(u"Des clients"));
    EXPECT_EQ(nErreurs(ERRIHM_NOTE_SANSTRADUCTION), 0);

    ASSERT_EQ(sLance("SauveFenetre()"), "");
    EXPECT_EQ(nErreurs(ERRIHM_FORMAT_PERIME), 0);
    // Opened for reading as well, because writing alone would empty the file instead of changing
    // two bytes in place.
    std::fstream clFichier(m_clDossier / "projet/FEN_A.kxw", std::ios::in | std::ios::out | std::ios::binary);
    constexpr int PLACE_TYPE = 8;
    // The stream stays open, so without flush the compilation could still read the old bytes.
    clFichier.seekp(PLACE_TYPE).write("\x02\x01", 2).flush();
    EXPECT_NE(sMessage(ERRIHM_FORMAT_PERIME).find("<FEN_A> n'a pas été mise à jour au format 25."), std::string::npos);
}

TEST_F(CompileWindows, WhoseNamesOrIdentifiersTheCodeCantTellApart)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE) + nErreurs(ERRIHM_ERREUR_INTERNE), 0);
    // The button's identifier is renewed and no longer the one the code knows, while its name
    // stays.
    clBouton.MajIdentifiant(false);
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 1);
    clSaisie.FixeNom(u"BTN_A");
    EXPECT_EQ(nErreurs(ERRIHM_NOM_DOUBLE), 1);
    // The button's identifier is as wrong as before, but the double name is told in its place.
    EXPECT_EQ(nErreurs(ERRIHM_ERREUR_INTERNE), 0) << "one of the two is enough";
    EXPECT_NE(sMessage(ERRIHM_NOM_DOUBLE).find("FEN_A.BTN_A [Champ de saisie ; Bouton])"), std::string::npos)
        << sMessage(ERRIHM_NOM_DOUBLE);
}
