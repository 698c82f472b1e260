// The menus of an edited window, changed in their place.

#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "modifications/properties/window_property_change.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/menus/menu_bar.h"

namespace {
// Drives the menu of an edited window by keys, mouse and commands, and compares the resulting tree
// of options, the number of undo entries and the recorded states. sArbre reads the menu from the
// model, while clBarre is the window that shows it, so many tests check both sides. Many tests
// start with Construit, which leaves Fichier at index 0 and Aide at index 1, with Aide chosen;
// their indices and keys rely on that. Answers to popup menus and message boxes are given before
// the action that brings them up.
constexpr UINT COPIER = 57634, COLLER_APRES = 33151, MONTER = 34581;

// "Fichier(Ouvrir -) Aide"
std::u16string sArbre(const CEOptionMenu& clMenu)
{
    // Children are read until pGetOption gives null, and submenus are added in brackets by
    // recursion. A menu Fichier holding Ouvrir, a separator and Quitter reads as Fichier(Ouvrir |
    // Quitter).
    std::u16string s;
    for (int i = 0; const CEOptionMenu* pcl = clMenu.pGetOption(i); ++i) {
        if (i) s += u' ';
        // The separator attribute is looked at before the caption, so a real separator reads as |
        // while an option whose caption is dashes reads as those dashes.
        s += pcl->nLitProp(PROP_ATTMENUSEPARATEUR) ? u"|" : pcl->sLitProp(PROP_LIBELLE).sGetChaine();
        if (pcl->bASousMenu()) s += u'(' + sArbre(*pcl) + u')';
    }
    return s;
}
} // namespace

class CMenuEdite : public CFenetreModifiee
{
protected:
    CEOptionMenu& clMenu() { return *clFenetre().pGetElementMenu(); }
    // Needs a bar on the screen. A test that has removed the menu asks m_pclVue->pGetBarreMenu()
    // itself, as the pointer is followed here without a check.
    CBarreMenu& clBarre() { return *m_pclVue->pGetBarreMenu(); }
    // The first key has to open a field, the text goes to whatever then has the focus, and the
    // last key closes it: Enter keeps the text, Escape abandons it. A failed assertion leaves this
    // function, not the test that called it.
    void Tape(const char* pszTouche, const char16_t* pszTexte, const char* pszFin = "Enter")
    {
        Touche(pszTouche);
        // If the focus were still on a bar, the characters would reach it as keys instead of as
        // text.
        ASSERT_FALSE(dynamic_cast<CBarreMenu*>(CWnd::FromHandle(::GetFocus()))) << "nothing to type in";
        bureau::FrappeEcran(::GetFocus(), pszTexte);
        Touche(pszFin);
    }
    // Gives a point of the option in the coordinates of the view, 3 pixels inside its left edge
    // and at half its height. A rectangle from (10, 0) to (60, 20), once mapped, gives (13, 10).
    POINT ptOption(CBarreMenu& clDans, int nIndice)
    {
        RECT rc = clDans.GetRectOption(nIndice);
        clDans.MapWindowPoints(m_pclVue, &rc);
        return {rc.left + 3, (rc.top + rc.bottom) / 2};
    }
    // The choice in the popup menu is prepared before the right click that opens it. A command of
    // 0 is passed where only the click matters.
    void MenuSur(CBarreMenu& clDans, int nIndice, UINT nCommande)
    {
        bureau::RepondMenu(nCommande);
        Clique(ptOption(clDans, nIndice), MK_RBUTTON);
    }
    // Gives the common starting point. Space retypes the chosen option, Enter goes into a new
    // submenu or on to a next option, and Left returns to the bar, where Tab adds Aide beside
    // Fichier.
    void Construit()
    {
        Commande(ID_MENU_PRINCIPAL);
        Tape("Space", u"Fichier");
        Tape("Enter", u"Ouvrir");
        // Two dashes make a separator; four stay a caption, as ChaqueEtapeSAnnuleEtSeRefait shows.
        Tape("Enter", u"--");
        Tape("Enter", u"Quitter");
        Touche("Left");
        Tape("Tab", u"Aide");
        ASSERT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Quitter) Aide");
    }
};

TEST_F(CMenuEdite, WhatIsTypedIsThatOfOtherLanguagesToo)
{
    constexpr int ANGLAIS = 3;
    // The language is added before the menu exists, so that the text typed later has a second
    // layout to reach.
    m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS);
    Commande(ID_MENU_PRINCIPAL);
    Tape("Space", u"Fichier");
    CAny clAnglais;
    // Reads the caption of that layout directly, without changing the current language of the
    // document.
    clMenu().pGetOption(0)->LitPropAgencement(PROP_LIBELLE, ANGLAIS, clAnglais);
    EXPECT_EQ(clAnglais.sVersTexte(), u"Fichier");
}

// Each call of Etape records one more state, and the two loops at the end walk through all of them
// backwards and forwards.
TEST_F(CMenuEdite, ChaqueEtapeSAnnuleEtSeRefait)
{
    std::vector<CEtat> tabEtats{tabEtat()};
    const auto Etape = [&](const char16_t* pszAttendu) {
        EXPECT_EQ(sArbre(clMenu()), pszAttendu);
        // The list already holds the state before the first command, so its size equals the number
        // of entries expected: after the first step both are 1. A step that made two entries, or
        // none, would fail here.
        EXPECT_EQ(nEntrees(), std::ssize(tabEtats));
        tabEtats.push_back(tabEtat());
    };
    Commande(ID_MENU_PRINCIPAL), Etape(u"Menu");
    Tape("Space", u"Fichier"), Etape(u"Fichier");
    Tape("Enter", u"Ouvrir"), Etape(u"Fichier(Ouvrir)");
    Tape("Enter", u"----"), Etape(u"Fichier(Ouvrir ----)");
    // The separator goes in before the chosen option, which stays chosen: the next Tab gives it a
    // submenu.
    Touche("Pause"), Etape(u"Fichier(Ouvrir | ----)");
    Tape("Tab", u"Tout"), Etape(u"Fichier(Ouvrir | ----(Tout))");
    Tape("Insert", u"Rien"), Etape(u"Fichier(Ouvrir | ----(Rien Tout))");
    Photographie("menu_ouvert.png");
    // Copying has no Etape because it must not make an undo entry; if it did, the count checked
    // after the paste would be one too high.
    MenuSur(clBarre(), 0, COPIER);
    MenuSur(clBarre(), 0, COLLER_APRES), Etape(u"Fichier(Ouvrir | ----(Rien Tout)) Fichier(Ouvrir | ----(Rien Tout))");
    // A pasted option needs a name of its own, and the options inside it need numbers of their
    // own, or the two copies could not be told apart.
    EXPECT_NE(clMenu().pGetOption(0)->sGetNom(), clMenu().pGetOption(1)->sGetNom());
    EXPECT_NE(clMenu().pGetOption(0)->pGetOption(0)->nGetNumero(), clMenu().pGetOption(1)->pGetOption(0)->nGetNumero());
    Touche("Delete"), Etape(u"Fichier(Ouvrir | ----(Rien Tout))");
    Touche("Ctrl+C");
    Touche("Ctrl+V"), Etape(u"Fichier(Ouvrir | ----(Rien Tout)) Fichier(Ouvrir | ----(Rien Tout))");
    Touche("Ctrl+X"), Etape(u"Fichier(Ouvrir | ----(Rien Tout))");
    Commande(ID_COPIER); // by the ribbon
    Commande(ID_COLLER), Etape(u"Fichier(Ouvrir | ----(Rien Tout)) Fichier(Ouvrir | ----(Rien Tout))");
    Commande(ID_SUPPRIMER), Etape(u"Fichier(Ouvrir | ----(Rien Tout))");
    // Opens the submenu first, since the next line follows pGetSousBarre without a check. Index 2
    // there is the option with the dashes, which moves up past the separator.
    Clique(ptOption(clBarre(), 0));
    MenuSur(*clBarre().pGetSousBarre(), 2, MONTER), Etape(u"Fichier(Ouvrir ----(Rien Tout) |)");
    Touche("Right");
    Touche("Delete"), Etape(u"Fichier(Ouvrir ----(Tout) |)");
    Touche("Delete"), Etape(u"Fichier(Ouvrir ---- |)");
    // The same command that made the menu removes it, after a question whose answer must be ready
    // beforehand.
    bureau::RepondMessage(IDYES, u"supprimer le menu principal");
    Commande(ID_MENU_PRINCIPAL), Etape(u"");
    EXPECT_FALSE(m_pclVue->pGetBarreMenu());

    // The last state is the present one, so the first undo must lead to the one before it. With 3
    // states the loop visits 1, then 0.
    for (std::size_t i = tabEtats.size() - 1; i-- > 0;) {
        Touche("Ctrl+Z");
        Compare(tabEtats[i], ("undone to " + std::to_string(i)).c_str());
    }
    for (std::size_t i = 1; i < tabEtats.size(); ++i) {
        Touche("Ctrl+Y");
        Compare(tabEtats[i], ("redone to " + std::to_string(i)).c_str());
    }
}

TEST_F(CMenuEdite, CeQuiEstAbandonneNeChangeRien)
{
    Construit();
    const CEtat tabAvant = tabEtat();
    const int nAvant = nEntrees();
    // Enter on Aide opens a submenu for the new option; Escape must take both away again.
    Tape("Enter", u"Index", "Escape");
    EXPECT_FALSE(clBarre().pGetSousBarre());
    Tape("Insert", u"");
    // Typing the caption that is already there must not count as a change, so no undo entry is
    // expected.
    Tape("Space", u"Aide");
    Touche("Space");
    bureau::bToucheEcran(::GetFocus(), "Delete");
    // The answer to the refusal is prepared before Enter tries to accept the emptied caption.
    bureau::RepondMessage(IDOK, u"ne peut pas être vide");
    Touche("Enter");
    EXPECT_NE(::GetFocus(), clBarre().m_hWnd) << "it is asked for again";
    Touche("Escape");
    EXPECT_EQ(clBarre().pGetOptionSelectionnee(), clMenu().pGetOption(1));
    EXPECT_EQ(nEntrees(), nAvant);
    Compare(tabAvant, "abandoned");

    // The first Delete removes Aide. The second meets Fichier, the only option left on the bar,
    // and must change nothing.
    Touche("Delete");
    Touche("Delete");
    EXPECT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Quitter)") << "a menu keeps its last option";
}

TEST_F(CMenuEdite, LaSourisOuvreChoisitEtQuitte)
{
    Construit();
    Clique(ptOption(clBarre(), 1));
    EXPECT_FALSE(clBarre().pGetSousBarre());
    // Once the bar is in use, moving over Fichier is enough to open its submenu, without a click.
    const POINT ptFichier = ptOption(clBarre(), 0);
    bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Bouge, ptFichier.x, ptFichier.y);
    Travaille();
    ASSERT_TRUE(clBarre().pGetSousBarre());
    // Index 2 is Quitter, as the separator counts as index 1. Its colour at rest is read before
    // the click, to see that choosing it changes the drawing.
    const POINT pt = ptOption(*clBarre().pGetSousBarre(), 2);
    const COLORREF clRepos = clPoint(pt);
    Clique(pt);
    EXPECT_NE(clPoint(pt), clRepos);
    Travaille(1000);
    // A second click on the option already chosen starts the typing of its caption.
    Clique(pt);
    Travaille(1000);
    bureau::FrappeEcran(::GetFocus(), u"Sortir");
    Photographie("menu_saisie.png");
    // A click outside the menu keeps what was typed, closes the submenu and gives the focus back
    // to the view.
    Clique(ptVue(300, 200));
    EXPECT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Sortir) Aide");
    EXPECT_FALSE(clBarre().pGetSousBarre());
    EXPECT_EQ(::GetFocus(), m_pclVue->m_hWnd);
}

// Del is for what is chosen last: an option, or else the controls.
TEST_F(CMenuEdite, LesTouchesVontACeQuiEstChoisi)
{
    Construit();
    clBouton(u"BTN_A", {100, 100, 180, 124});
    // Runs once with Aide merely chosen and once with its field open. Each time the button must go
    // and the menu must stay; the undo brings the button back for what follows.
    for (const bool bSaisie : {false, true}) {
        Clique(ptOption(clBarre(), 1));
        if (bSaisie) Touche("Space");
        m_pclVue->OnCmdSelectionnerTout();
        Touche("Delete");
        EXPECT_TRUE(clFenetre().nGetNbEnfants() == 0);
        EXPECT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Quitter) Aide");
        m_pclDoc->Annule(1);
    }
    EXPECT_FALSE(tabGetSelection(m_pclVue).empty());
    // Choosing an option empties the selection of controls, so the next Delete takes Aide and not
    // the button.
    Clique(ptOption(clBarre(), 1));
    EXPECT_TRUE(tabGetSelection(m_pclVue).empty());
    Touche("Delete");
    EXPECT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Quitter)");
}

// Its title is meant by the keys again once the right button or the mouse was there, and what was chosen last is after
// a dialog.
TEST_F(CMenuEdite, UneSeuleOptionEstChoisieALaFois)
{
    Construit();
    const auto sChoisie = [&] {
        const CEOptionMenu* pcl = clBarre().pGetOptionTravaillee();
        return pcl ? pcl->sLitProp(PROP_LIBELLE) : CXYString();
    };
    Clique(ptOption(clBarre(), 0));
    Clique(ptOption(*clBarre().pGetSousBarre(), 0));
    EXPECT_EQ(sChoisie(), u"Ouvrir");
    // The view is left, the focus is dropped and the view comes back, as around a dialog. The
    // focus must return to the open submenu, not to the bar.
    m_pclVue->OnActivateView(FALSE, m_pclVue, m_pclVue);
    ::SetFocus(nullptr);
    m_pclVue->OnActivateView(TRUE, m_pclVue, m_pclVue);
    EXPECT_EQ(::GetFocus(), clBarre().pGetSousBarre()->m_hWnd);
    MenuSur(clBarre(), 0, 0);
    EXPECT_EQ(sChoisie(), u"Fichier");
}

TEST_F(CMenuEdite, LeCodeDuParentRevientEtToutSeRelit)
{
    Construit();
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    // The full name is the key of the code, and is kept to ask for the same code after each
    // change.
    const CXYString sAide = clMenu().pGetOption(1)->NomComplet();
    clCode.FixeCode(sAide, EVENEMENT_MENU, u"Info(1)");
    EXPECT_FALSE(pclDepuisScript(u"AjouteOptionMenu(\"Personne\")"));
    // Once Aide has a submenu, its own menu event code is gone; undo brings it back. The redo
    // further down puts Index in place before the window is saved.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteOptionMenu(\"OPT_Aide\", 7, \"Index\")")));
    CXYString sCode;
    EXPECT_FALSE(clCode.bGetCode(sAide, EVENEMENT_MENU, sCode));
    Touche("Ctrl+Z");
    EXPECT_TRUE(clCode.bGetCode(sAide, EVENEMENT_MENU, sCode));
    Touche("Ctrl+Y");

    ASSERT_TRUE(m_pclDoc->OnSaveDocument(u"C:\\projet\\FEN_Menu.kxv"));
    // Closing ends the use of the document, its view and clCode. Both members are set again from
    // the reopened file before the fixture's helpers use them.
    m_pclDoc->OnCloseDocument();
    Travaille();
    m_pclDoc = static_cast<CDocFenetre*>(m_pclVues->OpenDocumentFile(u"C:\\projet\\FEN_Menu.kxv"));
    ASSERT_TRUE(m_pclDoc);
    Travaille();
    m_pclVue = static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
    ASSERT_TRUE(clFenetre().pGetElementMenu());
    EXPECT_EQ(sArbre(clMenu()), u"Fichier(Ouvrir | Quitter) Aide(Index)");
    EXPECT_TRUE(m_pclVue->pGetBarreMenu());
}

TEST_F(CMenuEdite, LesNouvellesOptionsRessemblentAuMenu)
{
    constexpr COLORREF VERT = RGB(0, 128, 0);
    constexpr stPLACESTYLE FOND{PARTIE_MENU, ATTRIBUT_COULEURFOND};
    Construit();
    EcritCouleurStyle(*clMenu().pGetObjetChamp(), FOND, VERT);
    // The tree becomes Clients Fichier Aide. Aide, now at index 2, is copied and pasted after
    // index 0, giving Clients Aide Fichier Aide: the two new options are at 0 and 1.
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutOptionMenu>(&clMenu(), 0, u"Clients")));
    MenuSur(clBarre(), 2, COPIER);
    MenuSur(clBarre(), 0, COLLER_APRES);
    ASSERT_EQ(clMenu().nGetNbEnfants(), 4);
    for (const int i : {0, 1}) EXPECT_EQ(clLitCouleurStyle(*clMenu().pGetOption(i)->pGetObjetChamp(), FOND), VERT) << i;
}

TEST_F(CMenuEdite, UneBarreTropLongueSEtendAuClic)
{
    Commande(ID_MENU_PRINCIPAL);
    // The caption is made wider than the bar, so that part of it is cut off.
    Tape("Space", std::u16string(120, u'm').c_str());
    RECT rc;
    clBarre().GetClientRect(&rc);
    EXPECT_LT(rc.right, clBarre().GetRectOption(0).right);
    TOOLINFOW stOutil{};
    // Away from the right end there is no tool, and the null pointer shows that nothing is written
    // on a miss.
    EXPECT_EQ(clBarre().OnToolHitTest({5, 5}, nullptr), -1);
    EXPECT_EQ(clBarre().OnToolHitTest({rc.right - 5, 5}, &stOutil), 1);
    EXPECT_STREQ(s8Bits(stOutil.lpszText).c_str(), "Basculer l'affichage de la suite du menu");
    clBarre().SendMessage(WM_LBUTTONDOWN, 0, MAKELPARAM(rc.right - 5, 5));
    clBarre().GetClientRect(&rc);
    // After the click the client area is read again: the bar has grown until the whole option
    // fits.
    EXPECT_GT(rc.right, clBarre().GetRectOption(0).right);
}

TEST_F(CMenuEdite, UnMenuContextuelSEditeDansSaVue)
{
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A")));
    m_pclDoc->OuvreMenuContextuel(u"MENU_A");
    Travaille();
    Tape("Space", u"Un");
    Tape("Enter", u"Deux");
    Photographie("menu_contextuel.png");
    EXPECT_EQ(sArbre(*clFenetre().pGetElementListe(0)), u"Un Deux");
    // Three entries are undone: the adding of the menu, Un and Deux. No context menu may remain.
    m_pclDoc->Annule(3);
    Travaille();
    EXPECT_EQ(clFenetre().nGetNbMenusContextuels(), 0);
}

TEST_F(CMenuEdite, CeQuiEstTapeDansLeMenuDUneActionBarEstDansCetteBarre)
{
    m_pclDoc->pGetObjetFenetre()->FixePlateforme(
        CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    // The action bar depends on these three properties, set one after the other; the assertion
    // below stops the test if they were not enough.
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR, PROP_ATTMODEOUVREMOBILE})
        ASSERT_TRUE(bExecute(std::make_unique<CModifPropFenetre>(nId, CAny(1), 0)));
    ASSERT_TRUE(clFenetre().bAvecActionBar());
    Commande(ID_MENU_PRINCIPAL);
    const CEtat tabAvant = tabEtat();
    const int nAvant = nEntrees();
    Tape("Enter", u"Partager");
    Tape("Enter", u"Effacer");
    ASSERT_EQ(sArbre(clMenu()), u"Menu Partager Effacer");
    EXPECT_EQ(clMenu().pGetOption(0)->nLitProp(PROP_ATTOPTIONDANSACTIONBAR), 0);
    for (const int i : {1, 2}) EXPECT_EQ(clMenu().pGetOption(i)->nLitProp(PROP_ATTOPTIONDANSACTIONBAR), 1) << i;
    // The caption and the place in the action bar come as one entry per option, so two undos are
    // enough at the end.
    EXPECT_EQ(nEntrees(), nAvant + 2);
    Photographie("menu_actionbar.png");

    // The button that opens the menu, for the one option that isn't in the bar; and beside it the two that are.
    Clique(ptVue(100, 300));
    ASSERT_FALSE(clBarre().IsWindowVisible());
    const RECT rc = clFenetre().pGetActionBar()->GetRect();
    std::vector<int> tabItems;
    // Goes from right to left, 10 pixels below the top, and notes a number when it differs from
    // the last one noted. Item 0, which opens the menu, is rightmost, followed by 2 and 1.
    for (LONG x = rc.right - 1; x > rc.left; --x)
        if (int n; clFenetre().pGetActionBar()->bItemSousPoint({x, rc.top + 10}, &n) &&
                   (tabItems.empty() || tabItems.back() != n))
            tabItems.push_back(n);
    EXPECT_EQ(tabItems, (std::vector{0, 2, 1}));
    Clique(ptVue(rc.right - 5, rc.top + 10));
    EXPECT_TRUE(clBarre().IsWindowVisible());
    EXPECT_EQ(clBarre().pGetOptionSelectionnee(), clMenu().pGetOption(0));
    Photographie("menu_actionbar_ouvert.png");

    m_pclDoc->Annule(2);
    Compare(tabAvant, "undone");
}

// Old phones show the menu of a window at the lower edge of their screen.
TEST_F(CMenuEdite, EnBasDeLEcranLesMenusSOuvrentVersLeHaut)
{
    m_pclDoc->pGetObjetFenetre()->FixePlateforme(
        CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    Construit();
    // The click on Aide puts the bar in use, so that moving over Fichier then opens its submenu.
    Clique(ptOption(clBarre(), 1));
    const POINT pt = ptOption(clBarre(), 0);
    bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Bouge, pt.x, pt.y);
    Travaille();
    Photographie("menu_telephone.png");
    const CBarreMenu* pclOuverte = clBarre().pGetSousBarre();
    ASSERT_TRUE(pclOuverte);
    RECT rc, rcBarre;
    pclOuverte->GetWindowRect(&rc);
    clBarre().GetWindowRect(&rcBarre);
    // The submenu ends where the bar begins; one pixel of overlap is allowed for a shared border.
    EXPECT_LE(rc.bottom, rcBarre.top + 1);
}
