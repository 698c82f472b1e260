// What compiling finds in windows for phones: for each error a window that has it, and the same once it is mended.

#include "checks/compile/compile_error_kinds.h"
#include "elements/containers/tables/break_element.h"
#include "elements/window/action_bar_element.h"
#include "objects/layouts/layout_manager.h"
#include "platform/host/interface/tools/external_check.h"
#include "platform/live/interface/property_ids.h"
#include "tests/checks/compile_essai.h"

namespace {
// Compiles windows for phones and watches and checks that each fault is told, and no longer once
// it is mended. The fixture writes a project file with the target system before the program is set
// up; the derived fixtures differ in that target, and one also puts in a program that answers as
// an external checking tool. Tests change properties, sizes or parents of controls and count one
// error code after each change, with Verifie for the usual round of none, one, none. Within a test
// the changes add up, so later checks rest on earlier ones.
class CompilePhones : public CCompileEssai
{
protected:
    explicit CompilePhones(const char* pszCible = "android\t2029\t\t") : CCompileEssai(EDITIONHOTE_MOBILE)
    {
        // Written in the constructor, which googletest runs before SetUp. pszCible is the end of
        // the configuration line: its tabs divide it into fields, and the last one may hold an
        // option such as barre-opaque.
        Pose("projet/projet.tsv",
             std::string("nom\tEssai\nlangue\tfr-FR\nconfiguration\tTéléphones\t") + pszCible + "\n");
    }
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    CEBase& clDans(int nType, const std::string& sNom, const std::string& sConteneur)
    {
        // EXPECT and not ASSERT, because a function that returns a reference can't be left by
        // ASSERT's empty return.
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(30,30,90,60),\"" + sNom + "\",1,\"" +
                         sConteneur + "\")"),
                  "");
        return clElement(sLarge(sNom).c_str());
    }

    // The element has the error once it has the first values, and hasn't with the last one.
    struct stCAS
    {
        DWORD nCode;
        // All of them are written, in this order, before the error is expected; some errors need
        // two at once.
        std::vector<std::pair<int, CAny>> tabCause;
        // One property is enough to mend it, and it need not be one of the cause. Its value stays,
        // so the next case starts from it.
        std::pair<int, CAny> Remede;
    };
    void Verifie(CEBase& cl, const std::vector<stCAS>& tab)
    {
        for (const stCAS& st : tab) {
            // Counted before the cause is written, so that the 1 below can't come from an earlier
            // case or from the control as it was made.
            EXPECT_EQ(nErreurs(st.nCode), 0) << st.nCode;
            for (const auto& [nId, clValeur] : st.tabCause) EXPECT_TRUE(cl.bEcritProp(nId, clValeur)) << nId;
            EXPECT_EQ(nErreurs(st.nCode), 1) << st.nCode;
            EXPECT_TRUE(cl.bEcritProp(st.Remede.first, st.Remede.second)) << st.Remede.first;
            EXPECT_EQ(nErreurs(st.nCode), 0) << st.nCode;
        }
    }
};

// Somebody's own tool, which has a word about the window or about its button.
class CProgrammeVerifie : public CApplicationHote, public IVerificationExterne
{
public:
    using CApplicationHote::CApplicationHote;
    IObjetHote* pGetService(int nNumero) override
    {
        // Only this one service is replaced; the program keeps its own answer for the others.
        return nNumero == SERVICE_VERIFICATIONEXTERNE ? static_cast<IVerificationExterne*>(this)
                                                      : CApplicationHote::pGetService(nNumero);
    }
    bool bVerifie(CDocTemplate&, IEdObjet&, stPROBLEME& st) override
    {
        // Read before st is overwritten, since m_st brings its own pclElement. The answer is false
        // only when st came without an element and m_st has a code: with code 7 and no element it
        // is false, with code 0 it is true.
        const bool bDit = st.pclElement != nullptr;
        st = m_st;
        return bDit || m_st.nCode == 0;
    }
    // What the tool will answer next; a test changes it between two compilations.
    stPROBLEME m_st;
};
class CompileWatches : public CompilePhones
{
protected:
    CompileWatches() : CompilePhones("montre\t7001\t\t")
    {
        // The former program is destroyed first. With the assignment alone the new one would be
        // constructed while the old one still exists.
        m_pclProgramme.reset();
        m_pclProgramme = std::make_unique<CProgrammeVerifie>(
            CApplicationHote::stCONDITIONS{.pclSortie = &m_clSortie, .nProduit = EDITIONHOTE_MOBILE});
    }
};

class CompilePlainWatches : public CompilePhones
{
protected:
    // The same target as CompileWatches, but with the ordinary program, which has no external tool
    // put in.
    CompilePlainWatches() : CompilePhones("montre\t7001\t\t") {}
};

class CompileIPhones : public CompilePhones
{
protected:
    explicit CompileIPhones(const char* psz = "ios\t4003\t\t") : CompilePhones(psz) {}
};
class CompileOpaquePhones : public CompileIPhones
{
protected:
    CompileOpaquePhones() : CompileIPhones("ios\t4003\t\tbarre-opaque") {}
};
class CompilePlainPhones : public CompilePhones
{
protected:
    CompilePlainPhones() : CompilePhones("android\t2029\t\tsans-material") {}
};
} // namespace

TEST_F(CompilePhones, WhoseWindowsDontFitOrScrollTwice)
{
    clFenetre().bEcritProp(PROP_ATTASCENSEURAUTO, 0);
    // Far to the right of the window, so that the list is there but can't be seen.
    const RECT rcAilleurs{5000, 20, 5100, 90};
    CEBase &clImage = clAjoute(TYPE_IMAGE, "IMG_A"), &clListe = clAjoute(TYPE_LISTE, "LISTE_A");
    clAjoute(TYPE_GRAPHE, "GRF_A"); // it doesn't scroll
    clListe.ModifieRect(rcAilleurs);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_TROPGRANDEMOBILE), 0) << "as the program makes them";
    const SIZE taille = clFenetre().GetTailleFenetre();
    // Twice the height is too much only while the window doesn't scroll; switching its scrollbars
    // on mends it without changing the size.
    clFenetre().ModifieTaille({taille.cx, taille.cy * 2}, false);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_TROPGRANDEMOBILE), 1);
    clFenetre().bEcritProp(PROP_ATTASCENSEURAUTO, 1);
    EXPECT_EQ(nErreurs(ERRIHM_FENETRE_TROPGRANDEMOBILE), 0);

    Verifie(clImage,
            {{ERRIHM_ASCENSEURS_IMAGE, {{PROP_ATTSCROLLZOOMDOIGT, CAny(1)}}, {PROP_ATTSCROLLZOOMDOIGT, CAny(0)}}});
    EXPECT_EQ(nErreurs(ERRIHM_ASCENSEURS_CHAMPS), 0) << "beside the window nobody sees it";
    // The window scrolls since the last change to it, and now a list that scrolls lies visibly
    // inside it.
    clListe.ModifieRect({20, 20, 120, 90});
    EXPECT_EQ(nErreurs(ERRIHM_ASCENSEURS_CHAMPS), 1);

    Verifie(
        clFenetre(),
        {{ERRIHM_RAFRAICHISSEMENT_ASCENSEURS, {{PROP_ATTPULLTOREFRESH, CAny(1)}}, {PROP_ATTPULLTOREFRESH, CAny(0)}}});
    // The same setting that was an error a moment ago is none once the list is out of sight.
    clFenetre().bEcritProp(PROP_ATTPULLTOREFRESH, 1);
    clListe.ModifieRect(rcAilleurs);
    EXPECT_EQ(nErreurs(ERRIHM_RAFRAICHISSEMENT_ASCENSEURS), 0);
    // The window still has its own pull to refresh from above, so the table's makes the second
    // one.
    clFenetre().bEcritProp(PROP_ATTASCENSEURAUTO, 0);
    Verifie(clAjoute(TYPE_TABLE, "TABLE_A"),
            {{ERRIHM_RAFRAICHISSEMENT_DOUBLE, {{PROP_ATTPULLTOREFRESH, CAny(1)}}, {PROP_ATTPULLTOREFRESH, CAny(0)}}});
}

TEST_F(CompilePhones, WhoseControlsAskTooMuchOfThem)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, "TABLE_A");
    // The error needs both this state and source 2. The source is written as the cause, and the
    // state mends it while the source stays at 2.
    clTable.bEcritProp(PROP_ETATINITIAL, 0);
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 0);
    Verifie(clTable,
            {{ERRIHM_SAISIE_TABLEMOBILE, {{PROP_ATTSOURCEREMPLISSAGE, CAny(2)}}, {PROP_ETATINITIAL, CAny(1)}}});
    Verifie(clAjoute(TYPE_GRAPHE, "GRF_A"),
            {{ERRIHM_VALEUR_INCOMPATIBLE, {{PROP_ATTTYPEGRAPHE, CAny(17)}}, {PROP_ATTTYPEGRAPHE, CAny(1)}}});
    // Either property alone is accepted: the error comes with both and goes when PROP_SECURITEHTML
    // is taken back.
    Verifie(clAjoute(TYPE_HTML, "HTM_A"), {{ERRIHM_ANCRECONTENU_HTML,
                                            {{PROP_ANCRAGEAUCONTENU, CAny(1)}, {PROP_SECURITEHTML, CAny(1)}},
                                            {PROP_SECURITEHTML, CAny(0)}}});

    clAjoute(TYPE_CARTE, "CARTE_A");
    EXPECT_EQ(nErreurs(ERRIHM_PLUSIEURS_CARTES), 0);
    clAjoute(TYPE_CARTE, "CARTE_B");
    // One map is accepted; the second gives an error that names both.
    EXPECT_NE(sMessage(ERRIHM_PLUSIEURS_CARTES).find("(FEN_A.CARTE_A et FEN_A.CARTE_B)"), std::string::npos)
        << sMessage(ERRIHM_PLUSIEURS_CARTES);

    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    EXPECT_EQ(nErreurs(ERRIHM_BOUTON_TROPPETIT), 0);
    clBouton.ModifieTaille({15, 15}, false);
    EXPECT_EQ(nErreurs(ERRIHM_BOUTON_TROPPETIT), 1);
    // One long side is enough: 15 by 15 is too small, 15 by 40 isn't.
    clBouton.ModifieTaille({15, 40}, false);
    EXPECT_EQ(nErreurs(ERRIHM_BOUTON_TROPPETIT), 0);
}

TEST_F(CompilePhones, WhoseRepeatedControlsCantBeShown)
{
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, "ZR_A");
    clDans(TYPE_IMAGE, "IMG_A", "ZR_A").bEcritProp(PROP_ATTSCROLLZOOMDOIGT, 1);
    EXPECT_EQ(nErreurs(ERRIHM_ZOOM_REPETE), 1);
    EXPECT_EQ(nErreurs(ERRIHM_ZONE_IMBRIQUEE), 0);
    CEBase& clAutre = clAjoute(TYPE_ZONEREPETEE, "ZR_B"); // as a window for computers may have it
    // ZR_B is made outside and moved into ZR_A afterwards; the count was 0 while ZR_A held only
    // the image.
    clDoc().pGetObjetFenetre()->ChangeParentElement(&clAutre, &clZone, -1);
    EXPECT_EQ(nErreurs(ERRIHM_ZONE_IMBRIQUEE), 1);

    // The comparison is the value: PROP_ATTNBCOLONNE becomes 1 and the anchoring mode 0, a start
    // without either cause.
    for (const int nId : {PROP_ATTMODEANCRAGECOLZR, PROP_ATTNBCOLONNE})
        clZone.bEcritProp(nId, nId == PROP_ATTNBCOLONNE);
    auto* pclRuptures = clZone.pCastCGestionERuptureZone();
    auto st = pCreeRupturesZone(clZone, u"RUPT_H", u"RUPT_B", pclRuptures->clGetGestionRupture(), 0);
    // release() gives up both halves of the break, which belong to the zone from here on;
    // otherwise st would delete them at the end of the test.
    pclRuptures->InsereRupture(*st.pclHaut.release(), *st.pclBas.release(), 0);
    // The same error from two causes. The first case ends with one column, so the second comes
    // from the anchoring mode alone.
    Verifie(clZone,
            {{ERRIHM_RUPTURES_COLONNES, {{PROP_ATTNBCOLONNE, CAny(2)}}, {PROP_ATTNBCOLONNE, CAny(1)}},
             {ERRIHM_RUPTURES_COLONNES, {{PROP_ATTMODEANCRAGECOLZR, CAny(1)}}, {PROP_ATTMODEANCRAGECOLZR, CAny(0)}}});
}

TEST_F(CompilePhones, WhoseBarsAndSlidingWindowsDontWork)
{
    clAjoute(TYPE_CALENDRIER, "CAL_A");
    Verifie(clFenetre(), {{ERRIHM_EFFET_INCOMPATIBLE,
                           {{PROP_ATTAVECGESTURESWIPEMENUGAUCHE, CAny(1)}, {PROP_ATTMODESWIPEMENU, CAny(1)}},
                           {PROP_ATTMODESWIPEMENU, CAny(3)}}});

    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) clFenetre().bEcritProp(nId, 1);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    // Taken only after reopening, because a reference from before would belong to the window that
    // was closed.
    CEActionBar& clBarre = *clFenetre().pGetActionBar();
    // The left side is mended by hiding its button, the right side by taking its icon away: an
    // icon and a visible button make the error together.
    Verifie(clBarre, {{ERRIHM_ACTIONBAR_SANSGAUCHE,
                       {{PROP_ATTACTIONICONEACTIONBAR, CAny(3)}, {PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, CAny(1)}},
                       {PROP_ATTVISIBLE_BTNACTIONBAR_GAUCHE, CAny(0)}},
                      {ERRIHM_ACTIONBAR_SANSDROITE,
                       {{PROP_ATTACTIONICONEACTIONBAR_DROITE, CAny(4)}, {PROP_ATTVISIBLE_BTNACTIONBAR_DROITE, CAny(1)}},
                       {PROP_ATTACTIONICONEACTIONBAR_DROITE, CAny(0)}}});
    clBarre.bEcritProp(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT, 0);
    while (clBarre.nGetNbBoutons() < 5) clDoc().InsereBoutonBarreAction(clBarre, 0, nullptr);
    // The loop above fills the bar up to five buttons, which is still accepted; the sixth is one
    // too many.
    EXPECT_EQ(nErreurs(ERRIHM_VUES_TROPNOMBREUSES) + nErreurs(ERRIHM_VUES_SANSMATERIAL), 0);
    clDoc().InsereBoutonBarreAction(clBarre, 0, nullptr);
    EXPECT_EQ(nErreurs(ERRIHM_VUES_TROPNOMBREUSES), 1);
}

TEST_F(CompilePlainPhones, ThatHaveNoBarForViews)
{
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) clFenetre().bEcritProp(nId, 1);
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    clFenetre().pGetActionBar()->bEcritProp(PROP_ATTAFFICHERVUEDANSACTIONBARCOMPAT, 0);
    // For this target a single button is already an error, where the ordinary phone takes five.
    clDoc().InsereBoutonBarreAction(*clFenetre().pGetActionBar(), 0, nullptr);
    EXPECT_EQ(nErreurs(ERRIHM_VUES_SANSMATERIAL), 1);
}

TEST_F(CompilePhones, WhoseWidgetsStretchInProportion)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    clBouton.bEcritProp(PROP_AUTOEXTENSION, 8);
    clBouton.bEcritProp(PROP_TAUXANCRAGELARGEUR, 500);
    // A rate of 500 is fine in an ordinary window; the same button becomes an error only when the
    // window is made a widget.
    EXPECT_EQ(nErreurs(ERRIHM_WIDGET_ANCRAGE), 0);
    clFenetre().bEcritProp(PROP_ATTMODEWIDGETANDROID, 1);
    EXPECT_EQ(nErreurs(ERRIHM_WIDGET_ANCRAGE), 1);
    clBouton.bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    EXPECT_EQ(nErreurs(ERRIHM_WIDGET_ANCRAGE), 0) << "wholly, not in proportion";
}

TEST_F(CompileIPhones, WhoseSystemBarHidesTheWindow)
{
    clFenetre().bEcritProp(PROP_ATTACTIONBAR, 0);
    clFenetre().bEcritProp(PROP_ATTTRANSPBARRESYSTEME, 0);
    EXPECT_EQ(nErreurs(ERRIHM_BARRESYSTEME_OPAQUE), 1);
    clFenetre().bEcritProp(PROP_ATTTRANSPBARRESYSTEME, 1);
    EXPECT_EQ(nErreurs(ERRIHM_BARRESYSTEME_OPAQUE), 0);
}

TEST_F(CompileOpaquePhones, AreToldNothingOfTheirSystemBar)
{
    clFenetre().bEcritProp(PROP_ATTACTIONBAR, 0);
    clFenetre().bEcritProp(PROP_ATTTRANSPBARRESYSTEME, 0);
    // The same two settings as in the test before, but the project's barre-opaque option keeps the
    // error away.
    EXPECT_EQ(nErreurs(ERRIHM_BARRESYSTEME_OPAQUE), 0);
}

TEST_F(CompileWatches, AreCheckedByTheToolsOfTheirSystem)
{
    auto& st = static_cast<CProgrammeVerifie&>(*m_pclProgramme).m_st;
    EXPECT_EQ(nErreurs(ERRIHM_TEXTE_HOTE), 0);
    // The text has a percent sign and a <%1> of its own, which must reach the message unchanged
    // instead of being filled in.
    st = {.nCode = 7, .sTexte = u"100 % des boutons <%1> sont trop petits."};
    EXPECT_EQ(sMessage(ERRIHM_TEXTE_HOTE), "100 % des boutons <%1> sont trop petits.") << "whatever is in it";
    // Only the code changes; the text of the former answer is still in st and must not be told.
    st.nCode = IVerificationExterne::stPROBLEME::ABANDON;
    EXPECT_EQ(nErreurs(ERRIHM_TEXTE_HOTE), 0);
}

TEST_F(CompilePlainWatches, DontHaveAllControls)
{
    clAjoute(TYPE_BOUTON, "BTN_A");
    EXPECT_EQ(nErreurs(ERRIHM_TEXTE_HOTE), 0);
    clAjoute(TYPE_ARBRE, "ARBRE_A");
    EXPECT_EQ(sMessage(ERRIHM_TEXTE_HOTE), "Le champ <ARBRE_A> n'existe pas sur une montre.");
    clAjoute(TYPE_ARBRE, "ARBRE_B");
    // Told for each control that a watch lacks, not once for the window.
    EXPECT_EQ(nErreurs(ERRIHM_TEXTE_HOTE), 2);
}
