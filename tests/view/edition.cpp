// The editing surface as the user has it, with the program's own menus and keys.

#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "base/host/host_services.h"
#include "editing/layers/information_layer.h"
#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/following_values.h"
#include "elements/window/message_bar_element.h"
#include "modifications/properties/window_property_change.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/tools/property_pane.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "tests/view/vue_fenetre.h"
#include "view/editview/commands/window_view_commands.h"

#include <set>

namespace {
// These type numbers go to pPose, which puts a control straight into the window. The POSE_ numbers
// below are commands instead, and go through clPose, which places with the mouse.
constexpr int SAISIE = 2, LIBELLE = 3, BOUTON = 4, LISTE = 7, IMAGE = 8, TABLE = 9, COMBO = 14, ONGLET = 16,
              AGENDA = 76;
constexpr UINT ID_REQUETES = 35570;
// The POSE_ commands leave a control hanging on the mouse, so they need the steps that Depose
// prepares. The others act at once, on the selection or on the menu under the mouse.
constexpr UINT POSE_SAISIE = 32772, POSE_LIBELLE = 32773, POSE_BOUTON = 32839, POSE_TABLE = 32926, POSE_COMBO = 33027,
               POSE_ONGLET = 33086, BARRE_MESSAGE = 34165, COLONNE_TEXTE = 33202, BORD_GAUCHE = 33064,
               BORD_HAUT = 33076;
using CNoms = std::vector<std::u16string>;

// Reads one property of the direct children in index order, without going deeper. The order
// counts: tests compare whole lists to see that panes or cells have changed places. With
// PROP_LIBELLE or PROP_TITRE it collects captions or titles instead of names.
CNoms tabEnfants(const CEBase& clParent, int nPropriete = PROP_NOM)
{
    CNoms tab;
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i)
        tab.emplace_back(clParent.pGetEnfantBase(i)->sLitProp(nPropriete).sGetChaine());
    return tab;
}

// Flattens a menu depth first into command numbers. Separators have the number 0 and are left out.
// With bPermises greyed commands are left out too, so a missing number means absent or not
// permitted. The state of a submenu's own entry isn't looked at, just that of the commands in it.
void ListeCommandes(const CMenu& clMenu, std::vector<UINT>& tab, bool bPermises)
{
    for (int i = 0; i < static_cast<int>(clMenu.GetMenuItemCount()); ++i)
        if (const CMenu* pclSous = clMenu.GetSubMenu(i))
            ListeCommandes(*pclSous, tab, bPermises);
        else if (clMenu.GetMenuItemID(i) && !(bPermises && (clMenu.GetMenuState(i, MF_BYPOSITION) & MF_GRAYED)))
            tab.push_back(clMenu.GetMenuItemID(i));
}
} // namespace

// Drives the program by mouse, keys and commands, then reads the result from the document. Menus,
// dialogs and mouse tracking keep control until they are answered, so the answer (RepondMenu,
// AttendDialogue, RepondFichier, Etape) has to be prepared before the action that needs it.
// Swapping the two would leave the action with nothing to answer it.
class CEdition : public CVues
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override // whose dialogs wait for the user
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    // The base goes first, because PrendVueActive already needs the running program and its open
    // view.
    void SetUp() override
    {
        CVues::SetUp();
        PrendVueActive();
    }
    // Binds m_pclVue and m_pclDoc to the active view, which must exist since it is used at once.
    // Both pointers go stale when the document is closed, so a test that opens one again has to
    // call this again. The focus is set because keys are meant for the view.
    void PrendVueActive()
    {
        m_pclVue = static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
        m_pclDoc = m_pclVue->pGetDocFenetre();
        m_pclVue->SetFocus();
        Travaille();
    }
    // Gives the control just placed, pasted or duplicated, since that is what is selected
    // afterwards. The reference is to the control itself and not to the place in the selection, so
    // it can be kept while others get selected. Something must be selected.
    CEBase& clPremier() { return *tabSelection().at(0); }
    // The choice is stored first, because the click opens the menu and comes back once it has been
    // answered.
    void MenuSur(POINT pt, UINT nCommande)
    {
        bureau::RepondMenu(nCommande);
        Clique(pt, MK_RBUTTON);
    }
    // Returns the permitted commands of the menu at that point. The handler reads the menu while
    // it is open, as its handle is of use just then, and answers with an empty reply so that no
    // command is carried out. The click still selects what a right click selects.
    std::vector<UINT> tabMenuSur(POINT pt)
    {
        std::vector<UINT> tab;
        bureau::Repond(bureau::enQUESTION::Menu, [&](const bureau::stQUESTION& st) {
            ListeCommandes(*CMenu::FromHandle(static_cast<HMENU>(st.pObjet)), tab, true);
            return bureau::stREPONSE{};
        });
        Clique(pt, MK_RBUTTON);
        return tab;
    }
    // What follows the mouse is put down there.
    void Depose(POINT pt)
    {
        // The handle is copied into a local so that the steps hold a value of their own. They run
        // after this method has returned, so they must not refer to its variables.
        const HWND hVue = m_pclVue->m_hWnd;
        // Stops 30 pixels short in both directions, so that the next step is a real movement to
        // the point and what hangs on the mouse gets there before the click.
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, pt.x - 30, pt.y - 30); });
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, pt.x, pt.y); });
        bureau::Etape([=] { bureau::Clique(hVue, pt.x, pt.y); });
    }
    // Places a control as the user does: the mouse steps are queued, then the command starts the
    // tracking that uses them up. The coordinates are those of the window and ptVue turns them
    // into those of the view. The new control is taken from the selection.
    CEBase& clPose(UINT nCommande, int x, int y)
    {
        Depose(ptVue(x, y));
        Commande(nCommande);
        Travaille(1000);
        return clPremier();
    }
    // Space opens a field over the caption of the selected control, or over the title of the
    // window when nothing is selected, and Enter accepts the text. The focus must have left the
    // view by then, else the letters would reach the view as keys. The assertion leaves just this
    // helper, so the test goes on after it fails.
    void TapeLibelle(const char16_t* pszTexte)
    {
        Touche("Space");
        ASSERT_NE(::GetFocus(), m_pclVue->m_hWnd) << "nothing to type in";
        bureau::FrappeEcran(::GetFocus(), pszTexte);
        Touche("Enter");
    }
    // Takes a picture when the variable IMAGES names a folder, and does nothing else otherwise, so
    // no result may depend on it. No window is handed over, since the dialog in front isn't the
    // view.
    void PhotographieDialogue(const char* pszNom)
    {
        Travaille();
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/" + pszNom).c_str());
    }
};

TEST_F(CEdition, WhatLiesOverALooperWithoutBelongingToItIsDroppedWhereTheMouseIs)
{
    constexpr LONG PLUS = 150; // below the first row
    CEBase& clZone = *pPose(TYPE_ZONEREPETEE, u"ZR", 20, 20);
    clZone.ModifieRect({20, 20, 320, 320});
    clZone.bEcritProp(PROP_HAUTEURLIGNE, 60);
    CEBase& clBouton = *pPose(BOUTON, u"BTN", 400, 30);
    // It was made beside the looper and is moved over it afterwards by its coordinates, so it lies
    // on the looper while its parent is still the window.
    clBouton.Deplace({100, 30});
    const POINT pt = ptMilieu(clBouton);
    Selectionne({&clBouton});
    // The looper starts at 20 with rows of 60. The button goes from 30 to 180, which is within the
    // third row (140 to 200), where something belonging to the looper couldn't simply be put.
    Glisse(pt, {pt.x, pt.y + PLUS});
    EXPECT_EQ(clBouton.pGetParent(), &clFenetre());
    EXPECT_NEAR(clBouton.GetPosition().y, 30 + PLUS, 10);
}

TEST_F(CEdition, ControlsAreCopiedCutPastedAndDuplicated)
{
    CEBase* pclBouton = pPose(BOUTON, u"BTN_Un", 40, 40);
    Selectionne({pclBouton});
    // Nothing has been copied yet, so there is nothing to paste.
    EXPECT_FALSE(clEtat(ID_COLLER).m_bPermis);
    Touche("Ctrl+C");
    // Ctrl+V lets the copy hang on the mouse, so the place where it is put down has to be queued
    // before the key.
    Depose(ptVue(300, 100));
    Touche("Ctrl+V");
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 2);
    EXPECT_NE(clPremier().sGetNom(), u"BTN_Un");
    EXPECT_NEAR(clPremier().GetPosition().x, 260, 50);
    EXPECT_EQ(clPremier().GetTaille(), pclBouton->GetTaille());

    // Cuts the pasted copy, which is the one selected. The original stays, and the clipboard now
    // holds the copy.
    Touche("Ctrl+X");
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 1);
    // Unlike Ctrl+V, this puts the upper left corner exactly at the point of the right click.
    MenuSur(ptVue(200, 200), ID_COLLER_ICI);
    EXPECT_EQ(clPremier().GetPosition(), (POINT{200, 200}));

    Selectionne({pclBouton, &clPremier()});
    Touche("Ctrl+D");
    ASSERT_EQ(tabSelection().size(), 2u);
    const POINT pt = clPremier().GetPosition();
    EXPECT_GT(pt.x, 40);
    // The originals lie at (40, 40) and (200, 200), so the duplicates must keep the same distance
    // of 160 in both directions, wherever the first one is put.
    EXPECT_EQ(tabSelection()[1]->GetPosition(), (POINT{pt.x + 160, pt.y + 160}));

    // Four controls are there now. Undoing takes back the duplicates (2), the paste by menu (1),
    // the cut (2) and the first paste (1), each as one step.
    for (const int nReste : {2, 1, 2, 1}) {
        Touche("Ctrl+Z");
        EXPECT_EQ(clFenetre().nGetNbEnfants(), nReste);
    }
}

TEST_F(CEdition, TabChoosesOneControlAlsoAmongSeveral)
{
    CEBase *pclUn = pPose(BOUTON, u"BTN_Un", 40, 40), *pclDeux = pPose(BOUTON, u"BTN_Deux", 40, 100);
    Selectionne({pclUn, pclDeux});
    Touche("Tab");
    ASSERT_EQ(tabSelection().size(), 1u);
    EXPECT_EQ(tabSelection()[0], pclDeux);
}

TEST_F(CEdition, ADragWithTheRightButtonEndsWithAQuestion)
{
    CEBase* pclBouton = pPose(BOUTON, u"BTN_Un", 40, 40);
    // The cases build on each other: cancelling leaves one button at 40, copying adds a second and
    // leaves the first at 40, moving takes the first to 240 and adds none.
    for (const auto& [nReponse, nChamps, x] :
         {std::tuple{ID_DEPOT_ANNULE, 1, 40}, {ID_DEPOT_COPIE, 2, 40}, {ID_DEPOT_DEPLACE, 2, 240}})
    {
        const POINT pt = ptMilieu(*pclBouton);
        bureau::RepondMenu(nReponse);
        // The drop lies 50 lower for each control there is. The copy is dropped 50 below, the
        // later move 100 below, so the moved button isn't dropped on its copy.
        Glisse(pt, {pt.x + 200, pt.y + 50 * clFenetre().nGetNbEnfants()}, MK_RBUTTON);
        EXPECT_EQ(clFenetre().nGetNbEnfants(), nChamps);
        EXPECT_EQ(pclBouton->GetPosition().x, x);
    }
}

TEST_F(CEdition, AnIndexedCopyOfAnEditLiesBelowItAndIsEditedByItself)
{
    Selectionne({pPose(BOUTON, u"BTN_Un", 40, 140)});
    // With a button selected the command is greyed; the edit placed next is what it works for.
    EXPECT_FALSE(clEtat(ID_DUPLIQUER_INDICE).m_bPermis);
    CEBase* pclSaisie = pPose(SAISIE, u"SAI_Ligne", 40, 40);
    Selectionne({pclSaisie});
    pclSaisie->bEcritProp(PROP_LIBELLE, u"Ligne");
    Commande(ID_DUPLIQUER_INDICE);
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 3);
    // Index 2 is the copy, after the button (0) and the edit (1).
    CEBase& clCopie = *clFenetre().pGetEnfantBase(2);
    // The copy keeps the left edge of the edit and starts 6 below its bottom.
    const POINT ptCopie{40, pclSaisie->GetRect().bottom + 6};
    EXPECT_EQ(clCopie.GetPosition(), ptCopie);

    // Its name is that of the other one, and yet it's the copy that is moved and captioned.
    const POINT pt = ptMilieu(clCopie);
    Glisse(pt, {pt.x + 200, pt.y});
    EXPECT_EQ(clCopie.GetPosition(), (POINT{240, ptCopie.y}));
    EXPECT_EQ(clCopie.sLitProp(PROP_LIBELLE), u"Ligne") << "without a letter of its own";
    TapeLibelle(u"Mercredi");
    EXPECT_EQ(clCopie.sLitProp(PROP_LIBELLE), u"Mercredi");
    EXPECT_EQ(pclSaisie->sGetNom(), u"SAI_Ligne") << "they share it";

    constexpr UINT ID_SUPERCHAMP = 33639;
    // The copy was the last one moved and captioned, yet the edit it was made from has to go into
    // the new parent with it.
    Commande(ID_SUPERCHAMP);
    const RECT rc = clPremier().GetRect();
    for (const CEBase* pcl : {pclSaisie, &clCopie}) {
        EXPECT_EQ(pcl->pGetParent(), &clPremier());
        const RECT rcChamp = pcl->GetRect();
        // A field lies wholly inside its parent exactly when their common part equals the field. A
        // field that sticks out would give a smaller common part, and one outside gives none.
        RECT rcCommun;
        EXPECT_TRUE(IntersectRect(&rcCommun, &rc, &rcChamp) && rcCommun == rcChamp) << "in sight";
    }
}

TEST_F(CEdition, PasteSpecialOffersWhatIsOnTheClipboard)
{
    Selectionne({pPose(BOUTON, u"BTN_Un", 40, 40)});
    Touche("Ctrl+C");
    // Two answers are needed for one click: the menu takes the command, and the command then opens
    // the dialog that is awaited below.
    bureau::RepondMenu(ID_COLLAGE_SPECIAL_ICI);
    AttendDialogue(u"CollageSpecial", [&](CFenetrePilotee& cl) {
        EXPECT_GE(cl.nLignes(u"LISTEFORMAT"), 1);
        PhotographieDialogue("collage.png");
        cl.Clique(u"BTN_OK");
    });
    Clique(ptVue(200, 120), MK_RBUTTON);
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 2);
    // The point of the right click is kept through the dialog and becomes the corner of the pasted
    // button.
    EXPECT_EQ(clPremier().GetPosition(), (POINT{200, 120}));
}

TEST_F(CEdition, TheNameFollowsTheCaptionThatItCameFrom)
{
    struct stCAS
    {
        int nType;
        const char16_t *pszNom, *pszAvant, *pszApres, *pszNouveauNom;
    };
    // The name follows if it could have come from the old caption. "&Valider" matches BTN_Valider
    // without its ampersand, and Valider2 matches without its number, even with no prefix. BTN_Ok
    // doesn't match "Valider" and stays. "P." gives no new name. The long caption is cut after a
    // whole word, with underscores for its spaces, and the prefix is kept.
    constexpr stCAS s_tabCas[] = {
        {BOUTON, u"BTN_Valider", u"&Valider", u"Enregistrer", u"BTN_Enregistrer"},
        {BOUTON, u"Valider2", u"Valider", u"Fermer", u"Fermer"},
        {BOUTON, u"BTN_Ok", u"Valider", u"Annuler", u"BTN_Ok"},
        {BOUTON, u"BTN_Plus", u"Plus", u"P.", u"BTN_Plus"},
        {LIBELLE, u"LIB_Nom", u"Nom", u"Nom du client principal et adresse", u"LIB_Nom_du_client_principal"}};
    for (const stCAS& st : s_tabCas) {
        CEBase* pcl = pPose(st.nType, st.pszNom, 40, 40);
        // Writing the caption as a property leaves the name alone, so each case starts with
        // exactly the pair that the table gives.
        m_pclVue->bEcritProprieteElements({pcl}, PROP_LIBELLE, CAny(CXYString(st.pszAvant)));
        Selectionne({pcl});
        TapeLibelle(st.pszApres);
        EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), st.pszApres);
        EXPECT_EQ(pcl->sGetNom(), st.pszNouveauNom);
        while (pcl->sLitProp(PROP_LIBELLE) == st.pszApres && clEtat(ID_EDIT_UNDO).m_bPermis) Touche("Ctrl+Z");
        // The loop above undoes until the typed caption is gone, however many steps typing took,
        // and stops when nothing is left to undo. The old name must have come back by then.
        EXPECT_EQ(pcl->sGetNom(), st.pszNom) << "with its caption";
        // Empties the place again, since the next case puts its control at the same point.
        Selectionne({pcl});
        Touche("Delete");
    }
}

TEST_F(CEdition, TheTitleOfTheWindowIsTypedInItsPlace)
{
    const CXYString sAvant = clFenetre().sLitProp(PROP_TITRE);
    // With no control selected, Space is about the window itself, and the text typed goes into its
    // title.
    Selectionne({});
    TapeLibelle(u"Fiche client");
    EXPECT_EQ(clFenetre().sLitProp(PROP_TITRE), u"Fiche client");
    Touche("Ctrl+Z");
    EXPECT_EQ(clFenetre().sLitProp(PROP_TITRE), sAvant);
}

TEST_F(CEdition, AControlBesideTheWindowHasAnOutline)
{
    CEBase* pclBouton = pPose(BOUTON, u"BTN_Dehors", -160, 60);
    m_pclDoc->UpdateAllViews(nullptr);
    // Nothing may be selected, so that the marks of a selection aren't taken for the outline.
    Selectionne({});
    Travaille();
    const RECT rc = pclBouton->GetRect();
    // Looks at ten pixels in one column, from 2 to 11 below the top of the button. Plain ground or
    // a solid line gives one colour, a dotted line gives at least two.
    const auto bTrace = [&](int x) {
        const POINT pt = ptVue(x, rc.top);
        std::set<COLORREF> tab;
        for (int y = 2; y < 12; ++y) tab.insert(bureau::nPixel(m_pclVue->m_hWnd, pt.x, pt.y + y));
        return tab.size() > 1; // dots
    };
    EXPECT_TRUE(bTrace(rc.left));
    // Six to the left there must be plain ground, which shows that the colours found at the edge
    // come from the outline.
    EXPECT_FALSE(bTrace(rc.left - 6));
}

TEST_F(CEdition, ZoomingKeepsWhatIsUnderTheMouse)
{
    m_pclVue->FixeZoom(300);
    m_pclVue->CentreSur({900, 700});
    Travaille();
    // The point in the view stays fixed, and what lies there in the window is noted before
    // zooming, to be compared afterwards.
    const POINT pt{400, 300}, ptAvant = m_pclVue->ptFenetre(pt);
    for (const int nCran : {WHEEL_DELTA, WHEEL_DELTA, -WHEEL_DELTA}) {
        // The wheel message has the keys in its low word and the turn in its high word. The cast
        // keeps the bits of the negative turn, which would otherwise not fit the word.
        bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Roule, pt.x, pt.y,
                       MAKELONG(MK_CONTROL, static_cast<WORD>(nCran)));
        Travaille();
    }
    // Two notches in and one out leave one notch, which takes 300 to 305.
    EXPECT_EQ(m_pclVue->nGetZoom(), 305);
    // Rounding to whole pixels and units may shift the point a little, so 2 are allowed.
    EXPECT_NEAR(m_pclVue->ptFenetre(pt).x, ptAvant.x, 2);
    EXPECT_NEAR(m_pclVue->ptFenetre(pt).y, ptAvant.y, 2);
}

TEST_F(CEdition, TheContextMenuIsAboutWhatLiesUnderTheMouse)
{
    CEBase *pclBouton = pPose(BOUTON, u"BTN_Un", 40, 40), *pclImage = pPose(IMAGE, u"IMG_Une", 40, 100);
    // Asks for exactly one entry, so a command that stands in the menu twice fails as well as one
    // that is missing or greyed.
    const auto bOffre = [&](POINT pt, UINT nId) { return std::ranges::count(tabMenuSur(pt), nId) == 1; };
    EXPECT_TRUE(bOffre(ptMilieu(*pclImage), ID_CHOISIT_IMAGE));
    EXPECT_FALSE(bOffre(ptMilieu(*pclBouton), ID_CHOISIT_IMAGE));
    // Opening the menu has selected the button in place of the picture, whose menu was opened
    // before.
    EXPECT_EQ(tabSelection(), CListeElementsBase{pclBouton});
    EXPECT_TRUE(bOffre(ptVue(300, 200), ID_ADAPTE_FENETRE));
    // A right click on empty ground drops the selection, so that the menu is about the window.
    EXPECT_TRUE(tabSelection().empty());

    Selectionne({pclBouton, pclImage});
    EXPECT_TRUE(bOffre(ptMilieu(*pclImage), ID_GROUPE));
    Touche("Alt+V");
    // The selection of both is dropped so that the next menu is about the button alone. The
    // picture then survives when the button is deleted through its menu.
    Selectionne({});
    MenuSur(ptMilieu(*pclBouton), ID_DEVERROUILLE);
    EXPECT_FALSE(pclBouton->bTesteEtat(ETAT_VERROUILLE));
    MenuSur(ptMilieu(*pclBouton), ID_SUPPRIMER);
    EXPECT_EQ(tabEnfants(clFenetre()), CNoms{u"IMG_Une"});

    CEBase* pclListe = pPose(LISTE, u"LISTE_Une", 240, 40);
    // The list now gets its rows from a query that belongs to the window, which brings the command
    // for queries into its menu.
    m_pclVue->bEcritProprieteElements({pclListe}, PROP_FICHIERPARCOURU, CAny(CXYString(u"FEN_Une_1$Requête")));
    EXPECT_TRUE(bOffre(ptMilieu(*pclListe), ID_REQUETES)) << "filled by a query of the window";
}

TEST_F(CEdition, ATableShowsTheSumThatAColumnIsGiven)
{
    CEBase* pclTable = pPose(TABLE, u"TABLE_Une", 40, 40);
    // The change is made to the first column, but the table has to follow: its own mode goes from
    // 0 to 2. Both are one step, so a single undo sets the mode back to 0.
    m_pclVue->bEcritProprieteElements({pclTable->pGetEnfantBase(0)}, PROP_ATTTYPECALCUL, CAny(1));
    EXPECT_EQ(pclTable->nLitProp(PROP_ATTMODEAFFCALCUL), 2) << "also of more rows than are seen";
    Touche("Ctrl+Z");
    EXPECT_EQ(pclTable->nLitProp(PROP_ATTMODEAFFCALCUL), 0);
}

TEST_F(CEdition, OnlyACaptionThatIsDrawnCanBeClicked)
{
    stLIBELLEDESSIN st;
    for (const auto& [nType, pszNom, bDessine] :
         {std::tuple{BOUTON, u"BTN_Un", true}, std::tuple{AGENDA, u"AGD_Un", false}})
    {
        // The second control is put on the first, which does no harm: the question goes to the
        // control itself and not to what lies on top there.
        const CEBase* pcl = pPose(nType, pszNom, 40, 40);
        const RECT rc = pcl->GetRect();
        const POINT pt{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
        // With a point the answer is whether the caption is drawn there, here at the middle of the
        // control. Without one it is whether there is a caption to edit at all, which both types
        // have.
        EXPECT_EQ(pcl->bGetInfoLibelleSousPoint(st, &pt), bDessine) << nType;
        EXPECT_TRUE(pcl->bGetInfoLibelleSousPoint(st, nullptr)) << nType;
    }
    ASSERT_TRUE(pPose(CEChampGraphe::TYPE, u"GRF_Un", 40, 40)->bGetInfoLibelleSousPoint(st, nullptr));
    // The call also reports which property holds the text, so that typing changes the right one.
    // For a chart it is the title.
    EXPECT_EQ(st.nPropriete, PROP_TITRE) << "what a chart shows";
    EXPECT_FALSE(pPose(TYPE_BASCULE, u"INT_Un", 40, 40)->bGetInfoLibelleSousPoint(st, nullptr)) << "never shown";
}

TEST_F(CEdition, TheMenuOfAControlOpensItsCode)
{
    CEBase* pclBouton = pPose(BOUTON, u"BTN_Un", 40, 40);
    bureau::RepondMenu(ID_CODE);
    // The dialog has to be closed from here, else the click below wouldn't come back.
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_2"); });
    Clique(ptMilieu(*pclBouton), MK_RBUTTON);
}

TEST_F(CEdition, OneOfOverlappingControlsIsChosenFromAList)
{
    CEBase *pclDessous = pPose(BOUTON, u"BTN_Dessous", 40, 40), *pclDessus = pPose(BOUTON, u"BTN_Dessus", 44, 44);
    bureau::RepondMenu(ID_SUPERPOSES);
    AttendDialogue(u"PopupMenuProfondeur", [&](CFenetrePilotee& cl) {
        // The assertion leaves just this handler. The rows are counted from 1, and both buttons
        // must be there before row 2 is chosen.
        ASSERT_EQ(cl.nLignes(u"ZRListeChamp"), 2);
        PhotographieDialogue("profondeur.png");
        EXPECT_EQ(cl.sCellule(u"ZRListeChamp", 1), u"BTN_Dessus") << "the topmost comes first";
        cl.Choisit(u"ZRListeChamp", 2);
        // Choosing the row isn't enough; the click on the list takes the choice and closes the
        // popup.
        cl.Clique(u"ZRListeChamp");
        EXPECT_FALSE(cl.bOuverte());
    });
    Clique(ptMilieu(*pclDessus), MK_RBUTTON);
    // The right click selected the upper button, and the choice from the list adds the lower one
    // to it instead of replacing it.
    EXPECT_EQ(tabSelection(), (CListeElementsBase{pclDessus, pclDessous}));

    // The two lie 4 apart, so the middle of the upper one is over the lower one too. Since the
    // lower one is selected and lies under the mouse, the click keeps it, and it is the one
    // deleted.
    Selectionne({pclDessous});
    MenuSur(ptMilieu(*pclDessus), ID_SUPPRIMER);
    EXPECT_EQ(tabEnfants(clFenetre()), CNoms{u"BTN_Dessus"}) << "the right button keeps what is selected there";
}

TEST_F(CEdition, DialogsAnchorAlignAndZoom)
{
    CEBase *pclUn = pPose(BOUTON, u"BTN_Un", 40, 40), *pclDeux = pPose(BOUTON, u"BTN_Deux", 70, 100);
    Selectionne({pclUn, pclDeux});
    AttendDialogue(u"SelAncrage75", [&](CFenetrePilotee& cl) {
        cl.Clique(u"IMAGE4");
        EXPECT_EQ(cl.nValeur(u"INT_ANCRAGE_1"), 1);
        PhotographieDialogue("ancrage.png");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ANCRAGE);
    // IMAGE4 stands for the right side at half rate: 4 is the bit of that side, and the rate is
    // kept in tenths of a percent, so 500 is 50.
    EXPECT_EQ(pclDeux->nLitProp(PROP_AUTOEXTENSION), 4);
    EXPECT_EQ(pclDeux->nLitProp(PROP_TAUXANCRAGEDROITE), 500);
    // Both controls were changed by one command, so one undo must free both.
    Touche("Ctrl+Z");
    EXPECT_EQ(pclUn->nLitProp(PROP_AUTOEXTENSION), 0);
    EXPECT_EQ(pclDeux->nLitProp(PROP_AUTOEXTENSION), 0);

    Selectionne({pclUn, pclDeux});
    AttendDialogue(u"AlgPerso", [&](CFenetrePilotee& cl) {
        // The second control is the reference. It lies at x = 70, so the first goes from 40 to 70
        // and keeps its y.
        cl.Choisit(u"COMBO_REF", 2);
        cl.Choisit(u"SELECT_ALG", 1);
        cl.Choisit(u"COMBO_ALG_H", 1);
        PhotographieDialogue("alignement.png");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ALIGNEMENT_PERSO);
    EXPECT_EQ(pclUn->GetPosition(), (POINT{70, 40}));

    AttendDialogue(u"Zoom perso", [](CFenetrePilotee& cl) {
        cl.Saisit(u"nZoomPerso", u"130");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ZOOM_PERSO);
    // At 130 percent 100 units are 130 pixels. Taking the difference of two points removes the
    // origin of the view, which may have moved with the zoom.
    EXPECT_EQ(ptVue(100, 0).x - ptVue(0, 0).x, 130);
}

TEST_F(CEdition, AWindowTakesTheSizeOfItsContent)
{
    const SIZE tailleAvant = m_pclDoc->pGetElementRacine()->GetTaille();
    pPose(BOUTON, u"BTN_Un", 12, 20);
    CEBase& clDeux = *pPose(BOUTON, u"BTN_Deux", 70, 100);
    const RECT rc = clDeux.GetRect();
    // This button would grow and move with the window. Fitting the size must leave it where it is,
    // although the window changes around it.
    stANCRAGE{.nBits = ANCRAGE_LARGEUR | ANCRAGE_BAS}.Ecrit(clDeux);
    Selectionne({});
    Commande(ID_ADAPTETAILLE);
    EXPECT_EQ(clDeux.GetRect(), rc);
    // The free space at the left (12) and at the top (20), given by the first button, is repeated
    // at the right of and below the second one.
    EXPECT_EQ(m_pclDoc->pGetElementRacine()->GetRectLocal().GetTaille(), (SIZE{rc.right + 12, rc.bottom + 20}));
    Touche("Ctrl+Z");
    EXPECT_EQ(m_pclDoc->pGetElementRacine()->GetTaille(), tailleAvant);
}

TEST_F(CEdition, TheAnchoringWindowFollowsTheSelection)
{
    CEBase *pclUn = pPose(BOUTON, u"BTN_Un", 40, 40), *pclDeux = pPose(BOUTON, u"BTN_Deux", 70, 100);
    Selectionne({pclUn});
    Commande(ID_ANCRAGE_NONMODAL);
    // This dialog doesn't hold up the program, so it is fetched once it is open, and the selection
    // can change while it stays.
    CFenetrePilotee cl = clDialogueOuvert(u"SelAncrage75");
    cl.Clique(u"IMAGE5");
    cl.Clique(u"IMAGE3");
    Selectionne({pclDeux});
    // Gives the dialog time to notice the new selection; it must then show the second button,
    // which has no anchoring yet.
    Travaille(1000);
    EXPECT_EQ(pclUn->nLitProp(PROP_AUTOEXTENSION), 4);
    EXPECT_EQ(cl.nValeur(u"INT_ANCRAGE_1"), 0);
    cl.Clique(u"IMAGE2");
    cl.Clique(u"BTN_OK");
    Travaille();
    EXPECT_EQ(pclDeux->nLitProp(PROP_AUTOEXTENSION), 8);
    EXPECT_FALSE(cl.bOuverte());
    // Two steps cover three choices: one for the second button, and one for IMAGE5 and IMAGE3
    // together on the first.
    m_pclDoc->Annule(2);
    EXPECT_EQ(pclUn->nLitProp(PROP_AUTOEXTENSION), 0) << "choices for the same controls are undone as one";
}

TEST_F(CEdition, TheAnchoringCanBeAskedOnceBesideItsWindow)
{
    CEBase* pclUn = pPose(BOUTON, u"BTN_Un", 40, 40);
    const auto nAncrage = [=] { return pclUn->nLitProp(PROP_AUTOEXTENSION); };
    Selectionne({pclUn});
    Commande(ID_ANCRAGE_NONMODAL);
    CFenetrePilotee clSuiveuse = clDialogueOuvert(u"SelAncrage75");
    clSuiveuse.Clique(u"IMAGE3");
    // The same command opens a second dialog, which waits, because the first one is still there.
    // It starts with what the first has already applied.
    AttendDialogue(u"SelAncrage75", [&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sValeur(u"IMAGE3"), u"1");
        cl.Clique(u"IMAGE2");
        // A choice in the waiting dialog changes nothing before it is accepted, while the one that
        // follows the selection applies at once.
        EXPECT_EQ(nAncrage(), ANCRAGE_DROITE);
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ANCRAGE_NONMODAL);
    EXPECT_EQ(nAncrage(), ANCRAGE_LARGEUR);
    ASSERT_TRUE(clSuiveuse.bOuverte());
    EXPECT_EQ(clSuiveuse.sValeur(u"IMAGE2"), u"1") << "it shows what was chosen beside it";
    clSuiveuse.Clique(u"IMAGE3");
    EXPECT_EQ(nAncrage(), ANCRAGE_DROITE);
    // What it shows is already applied, so accepting adds no step of its own. The undoing below
    // relies on that.
    clSuiveuse.Clique(u"BTN_OK");
    Travaille();
    EXPECT_EQ(nAncrage(), ANCRAGE_DROITE);
    // Undoing the three choices gives the width set in the waiting dialog, then the right side set
    // before it, then nothing. The two choices in the open window aren't merged here, since
    // another change lies between them.
    for (const int nAvant : {ANCRAGE_LARGEUR, ANCRAGE_DROITE, 0}) {
        m_pclDoc->Annule(1);
        EXPECT_EQ(nAncrage(), nAvant) << "each choice was applied once";
    }
}

TEST_F(CEdition, WhatIsDoneAgainWarnsOfNoAnchoringThatIsRight)
{
    constexpr UINT SUPERPOSITIONS = 11189;
    const auto bAvertit = [&] {
        // The text of the status bar is looked for in the resource, not the other way round, so a
        // part of the message counts too. An empty status is ruled out first, because it says
        // nothing.
        const std::u16string sStatut =
            static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetStatut().sGetTexte(0);
        return !sStatut.empty() && sTexteRessource(SUPERPOSITIONS).nCherche(sStatut.c_str()) >= 0;
    };
    clPose(POSE_SAISIE, 500, 200);
    clPose(POSE_TABLE, 310, 100); // it grows with the window, and the field makes way
    EXPECT_FALSE(bAvertit());
    // Undoing and redoing the table has to bring back the anchoring of the field along with it.
    // With the table's alone the two would run into each other and the warning would show.
    m_pclDoc->Annule(1);
    m_pclDoc->Refait(1);
    EXPECT_FALSE(bAvertit());
}

TEST_F(CEdition, AnAnchoringThatRunsIntoOthersIsMarked)
{
    // The second button lies to the right at the same height, so letting the first grow in width
    // makes it run into the second.
    CEBase* pclUn = pPose(BOUTON, u"BTN_Un", 20, 40);
    pPose(BOUTON, u"BTN_Deux", 180, 40);
    Selectionne({pclUn});
    AttendDialogue(u"SelAncrage75", [&](CFenetrePilotee& cl) {
        // Without a conflict there is no button for one, and the boxes of the sides are hidden
        // until the details are asked for.
        EXPECT_FALSE(cl.bVisible(u"BTN_CONFLIT") || cl.bVisible(u"INT_ANCRAGE_1"));
        cl.Clique(u"IMAGE2");
        EXPECT_TRUE(cl.bVisible(u"BTN_CONFLIT"));
        PhotographieDialogue("ancrage_conflit.png");
        // The button for the conflict asks a question first, so the answer is stored before the
        // click.
        bureau::RepondMessage(IDYES, u"ancrage optimal sans conflit");
        cl.Clique(u"BTN_CONFLIT");
        EXPECT_FALSE(cl.bVisible(u"BTN_CONFLIT"));
        cl.Clique(u"BTN_DETAIL");
        // Clears the four sides one by one, so that what is chosen afterwards can come from the
        // typed rate alone.
        for (int i = 1; i <= 4; ++i) cl.Coche(u"INT_ANCRAGE_" + sLarge(std::to_string(i)), false);
        EXPECT_EQ(cl.sValeur(u"TAUXLARGEUR"), u"") << "a side that isn't chosen has no rate";
        cl.Saisit(u"TAUXDROITE", u"50"); // chooses its side
        EXPECT_EQ(cl.sValeur(u"IMAGE4"), u"1");
        PhotographieDialogue("ancrage_detail.png");
        cl.Saisit(u"TAUXDROITE", u"33,3");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ANCRAGE);
    // A rate of 33,3 percent is kept as 333, in tenths. The rate of 50 typed before it is simply
    // replaced.
    EXPECT_EQ(pclUn->nLitProp(PROP_TAUXANCRAGEDROITE), 333) << "decimals behind a comma count";
}

TEST_F(CEdition, AControlFollowsItsContentInsteadOfTheBottom)
{
    CEBase* pclLibelle = pPose(LIBELLE, u"LIB_Un", 40, 40);
    Selectionne({pclLibelle});
    AttendDialogue(u"SelAncrage75", [&](CFenetrePilotee& cl) {
        cl.Clique(u"IMAGE11");
        cl.Choisit(u"COMBO_TYPEANCRAGE", 2);
        // Choosing to follow the content swaps the picture for another one in its place, and the
        // choice made on the first must be carried over to the second.
        EXPECT_TRUE(cl.bVisible(u"Image3_H") && !cl.bVisible(u"IMAGE11"));
        EXPECT_EQ(cl.sValeur(u"Image3_H"), u"1");
        PhotographieDialogue("ancrage_contenu.png");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ANCRAGE);
    EXPECT_EQ(pclLibelle->nLitProp(PROP_AUTOEXTENSION), 6);
    // The property is one less than the row in the list: row 2 gives 1, and row 3 below gives 2.
    EXPECT_EQ(pclLibelle->nLitProp(PROP_ANCRAGEAUCONTENU), 1);
    Touche("Ctrl+Z");
    EXPECT_EQ(pclLibelle->nLitProp(PROP_ANCRAGEAUCONTENU), 0) << "both are one step";
    EXPECT_EQ(pclLibelle->nLitProp(PROP_AUTOEXTENSION), 0);

    // After the undo no side is chosen, and changing the type alone must still be applied.
    AttendDialogue(u"SelAncrage75", [](CFenetrePilotee& cl) {
        cl.Choisit(u"COMBO_TYPEANCRAGE", 3);
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ANCRAGE);
    EXPECT_EQ(pclLibelle->nLitProp(PROP_ANCRAGEAUCONTENU), 2);
}

TEST_F(CEdition, OptionsApplyToTheViewAndBecomeDefaultsOnRequest)
{
    CEBase *pclUn = pPose(BOUTON, u"BTN_Un", 20, 20), *pclDeux = pPose(BOUTON, u"BTN_Deux", 20, 60);
    Selectionne({pclDeux});
    AttendDialogue(u"OPTIONELEMENT_FEN", [&](CFenetrePilotee& cl) {
        // Nothing has been changed yet, so there is nothing to store as default.
        EXPECT_FALSE(cl.bActif(u"BTNDEFAUT"));
        cl.Coche(u"OPTIONGLOBAL1", true);
        PhotographieDialogue("options_1.png");
        // Stores what has been ticked so far. What is changed further down is meant for this view,
        // which is why the stored grid is still 12 at the end.
        cl.Clique(u"BTNDEFAUT");
        // Row 2 is about the buttons as a type. Though one was selected at the start, both are
        // selected afterwards, and the layers reach the other one as well.
        cl.Choisit(u"LISTEELEMENT", 2);
        cl.Coche(u"OPTELEMENT", true, 3);
        cl.Coche(u"OPTELEMENT", true, 4);
        cl.Clique(u"BTN_VOIR");
        cl.Choisit(u"ONG", 2);
        cl.Coche(u"OPTREGLE1", true);
        // Takes back the rulers ticked just before, so they aren't shown at the end. The grid has
        // to be set after this, or it would be lost in the same way.
        cl.Clique(u"BTNRESTAUREDEFAUT");
        cl.Coche(u"OPTGRILLE1", true);
        cl.Saisit(u"GRILLE_HORZ", u"30");
        cl.Choisit(u"GRILLE_VERT", 3);
        // The popup opens from within the dialog, so its handler is set inside the outer one,
        // right before the click that opens it.
        AttendDialogue(u"PopupChoixCouleurAvecDegrade", [](CFenetrePilotee& clPopup) {
            constexpr int ROUGE = 18;
            clPopup.Choisit(u"ZR_CoulStd", ROUGE);
            clPopup.Clique(u"ZR_CoulStd");
        });
        cl.Clique(u"COULEURGRILLE");
        PhotographieDialogue("options_2.png");
        cl.Choisit(u"ONG", 5);
        EXPECT_FALSE(cl.bVisible(u"BTNDEFAUT"));
        PhotographieDialogue("options_5.png");
        cl.Clique(u"BTN_OK");
    });
    Touche("F12");
    EXPECT_TRUE(m_pclVue->bAffiche(INFO_NOMS) && m_pclVue->bAffiche(INFO_PLAN));
    EXPECT_EQ(nGetOptionAffichage(), 0x14);
    EXPECT_EQ(tabSelection().size(), 2u);
    EXPECT_TRUE(pclUn->bTesteEtat(ETAT_CALQUE_4) && !pclUn->bTesteEtat(ETAT_CALQUE_8));
    EXPECT_FALSE(clCadre().bReglesAffichees());
    EXPECT_EQ(m_pclVue->dwGetEtatGrille(), GRILLE_AIMANTE);
    m_pclVue->OnGrille();
    // The 30 was typed, and the 24 is the third entry in the list for the other direction.
    EXPECT_EQ((SIZE{clFenetre().nGetPasGrilleX(), clFenetre().nGetPasGrilleY()}), (SIZE{30, 24}));
    EXPECT_EQ(clFenetre().nGetCouleurGrille(), RGB(255, 0, 0));
    EXPECT_EQ(nGetGrillePasX(), 12) << "only for this window";

    // The module's command edits what is stored.
    for (const char16_t* pszBouton : {u"BTN_ANNULE", u"BTN_OK"}) {
        // Holds in both rounds: before cancelling nothing has been changed, and afterwards the 8
        // typed must have been dropped. It becomes the stored value in the second round, by
        // BTN_OK.
        EXPECT_EQ(nGetGrillePasX(), 12);
        AttendDialogue(u"OPTIONELEMENT_FEN", [&](CFenetrePilotee& cl) {
            cl.Saisit(u"GRILLE_HORZ", u"8");
            // What is edited here are the defaults themselves, so the means to store defaults and
            // the options of a single view are hidden.
            EXPECT_FALSE(cl.bVisible(u"BTNDEFAUT") || cl.bVisible(u"BTN_EDITE") || cl.bVisible(u"OPTIONGLOBAL1"));
            cl.Clique(pszBouton);
        });
        Commande(34919);
    }
    EXPECT_EQ(nGetGrillePasX(), 8);
    EXPECT_EQ(nGetOptionAffichage(), 0x14);
    // A new default doesn't reach a window that has its own grid already.
    EXPECT_EQ(clFenetre().nGetPasGrilleX(), 30);
}

TEST_F(CEdition, DescriptionsOpenOnceTheOptionsHaveClosed)
{
    pPose(BOUTON, u"BTN_Un", 20, 20);
    // Prepares the answer but opens nothing; the F12 after it does. The button for editing has to
    // close the options at once, since the description may not open over them.
    const auto Demande = [](int nLigne) {
        AttendDialogue(u"OPTIONELEMENT_FEN", [=](CFenetrePilotee& cl) {
            cl.Choisit(u"LISTEELEMENT", nLigne);
            cl.Clique(u"BTN_EDITE");
            EXPECT_FALSE(cl.bOuverte());
        });
    };
    Demande(1);
    // The description of the window waits for its answer and is awaited beforehand. That of the
    // button doesn't, so it is fetched when open, after the program has had time to show it.
    AttendDialogue(u"OngletFenetre", [](CFenetrePilotee& cl) { cl.Clique(u"ESC"); });
    Touche("F12");
    Demande(2);
    Touche("F12");
    Travaille();
    clDialogueOuvert(u"OngletBouton").Clique(u"ESC");
}

TEST_F(CEdition, PanesComeGoAndMoveWithTheirControls)
{
    CEBase& clOnglet = clPose(POSE_ONGLET, 200, 160);
    const CNoms tabAvant = tabEnfants(clOnglet);
    ASSERT_GE(tabAvant.size(), 2u);
    CEBase* pclBouton = pPose(BOUTON, u"BTN_Un", 180, 150);
    Selectionne({pclBouton});
    AttendDialogue(u"VersOngletMulti", [&](CFenetrePilotee& cl) {
        // Row 3 of the list is the first pane of the tab control, as the check of the parent below
        // shows.
        cl.Choisit(u"TABLEHELEMENT", 3);
        PhotographieDialogue("vers_onglet.png");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_VERS_ONGLET);
    CEBase* pclVolet = clOnglet.pGetEnfantBase(0);
    ASSERT_EQ(pclBouton->pGetParentBase(), pclVolet);

    Selectionne({&clOnglet});
    // The first pane is shown, and nothing lies to the left of it.
    EXPECT_FALSE(clEtat(ID_VOLET_GAUCHE).m_bPermis);
    Commande(ID_VOLET_DROITE);
    EXPECT_EQ(pclVolet->nIndiceDansParent(), 1);
    Commande(ID_VOLET_SUPPRIME);
    // Deleting a pane takes the controls on it out of the window.
    EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->bContientElement(pclBouton));
    Selectionne({&clOnglet});
    Commande(ID_VOLET_INSERE);
    EXPECT_EQ(tabEnfants(clOnglet).size(), tabAvant.size());
    const CNoms tabApres = tabEnfants(clOnglet);

    // Three steps are undone: moving, deleting and inserting. Putting the button on the pane came
    // earlier and stays done. The pointers to the pane and the button must be good again, so a
    // deleted element has to come back as the same object.
    m_pclDoc->Annule(3);
    EXPECT_EQ(tabEnfants(clOnglet), tabAvant);
    EXPECT_EQ(pclBouton->pGetParentBase(), pclVolet);
    m_pclDoc->Refait(3);
    EXPECT_EQ(tabEnfants(clOnglet), tabApres);
}

TEST_F(CEdition, CellsOfTheMessageBarComeGoAndMove)
{
    Commande(BARRE_MESSAGE);
    Commande(ID_ADAPTE_FENETRE);
    const CEBarreMessage* pclBarre = clFenetre().pGetBarreMessage();
    ASSERT_TRUE(pclBarre);
    const auto ptCase = [&](int i) {
        // The cell is given relative to the bar, so the corner of the bar is added before going to
        // the coordinates of the view.
        const RECT rc = pclBarre->GetRectCase(i), rcBarre = pclBarre->GetRect();
        return ptVue(rcBarre.left + (rc.left + rc.right) / 2, rcBarre.top + (rc.top + rc.bottom) / 2);
    };
    const CNoms tabAvant = tabEnfants(*pclBarre);
    ASSERT_EQ(tabAvant.size(), 1u);
    Photographie("barre.png");
    EXPECT_EQ(std::ranges::count(tabMenuSur(ptCase(0)), ID_CASE_SUPPRIME), 0) << "the last one stays";
    MenuSur(ptCase(0), ID_CASE_INSERE);
    const CNoms tabDeux = tabEnfants(*pclBarre);
    ASSERT_EQ(tabDeux.size(), 2u);
    // The new cell comes before the one clicked, which moves on to the second place.
    EXPECT_NE(tabDeux[0], tabAvant[0]);
    MenuSur(ptCase(0), ID_CASE_DROITE);
    EXPECT_EQ(tabEnfants(*pclBarre), (CNoms{tabDeux[1], tabDeux[0]}));
    MenuSur(ptCase(0), ID_CASE_SUPPRIME);
    // After the swap the first cell is the one that was there from the start. Deleting it leaves
    // the cell that was inserted.
    EXPECT_EQ(tabEnfants(*pclBarre), CNoms{tabDeux[0]});
    m_pclDoc->Annule(3);
    EXPECT_EQ(tabEnfants(*pclBarre), tabAvant);
    m_pclDoc->Refait(3);
    EXPECT_EQ(tabEnfants(*pclBarre), CNoms{tabDeux[0]});
}

TEST_F(CEdition, LooksAreGivenByAClick)
{
    CEBase *pclUn = pPose(LIBELLE, u"LIB_Un", 40, 40), *pclDeux = pPose(LIBELLE, u"LIB_Deux", 40, 100);
    // Fetches the style anew at each call, so a check after undoing sees the present state and not
    // one kept from before.
    const auto clTexte = [](CEBase* pcl) {
        return CTReference<ITexteStyle>::Adopte(dynamic_cast<CEChamp&>(*pcl).pGetPoliceSousObjet(5, 0));
    };
    const COLORREF nAvant = clTexte(pclDeux)->nGetCouleurTexte();
    // Set directly on the style and not as a step, so the Ctrl+Z below takes back the look given
    // to the other label.
    clTexte(pclUn)->FixeCouleurTexte(255);
    Selectionne({pclUn});
    Touche("Ctrl+Shift+C");
    Clique(ptMilieu(*pclDeux));
    EXPECT_EQ(clTexte(pclDeux)->nGetCouleurTexte(), 255u);
    Touche("Ctrl+Z");
    EXPECT_EQ(clTexte(pclDeux)->nGetCouleurTexte(), nAvant);

    Selectionne({pclUn});
    Touche("Ctrl+Shift+C");
    // Puts down the copied look, so the click selects again as usual and colours nothing.
    Touche("Escape");
    Clique(ptMilieu(*pclDeux));
    EXPECT_EQ(clTexte(pclDeux)->nGetCouleurTexte(), nAvant);
    EXPECT_EQ(tabSelection(), CListeElementsBase{pclDeux});
}

TEST_F(CEdition, APictureIsChosenAmongFiles)
{
    Pose("projet/logo.png", "");
    CEBase* pclImage = pPose(IMAGE, u"IMG_Logo", 40, 40);
    Selectionne({pclImage});
    bureau::RepondFichier({u"C:\\projet\\logo.png"});
    Touche("Ctrl+Shift+P");
    // The file lies in the folder of the project, so its path is kept relative to it.
    EXPECT_EQ(pclImage->sLitProp(PROP_VALEURINITIALE), u".\\logo.png");
    Touche("Ctrl+Z");
    EXPECT_EQ(pclImage->sLitProp(PROP_VALEURINITIALE), u"");
}

TEST_F(CEdition, TheCatalogueOfPicturesFillsTheSelectedControl)
{
    CEBase *pclImage = pPose(IMAGE, u"IMG_Logo", 40, 40), *pclBouton = pPose(BOUTON, u"BTN_Aime", 40, 200),
           *pclSaisie = pPose(SAISIE, u"SAI_Nom", 200, 200);
    auto& clFenetreHote = static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd);
    clFenetreHote.SendMessage(WM_COMMAND, ID_HOTE_IMAGES, 0);
    CVoletImages& clVolet = clFenetreHote.clGetImages();
    Clique(ptMilieu(*pclSaisie));
    EXPECT_FALSE(clVolet.bPrend(u"star.png")) << "it shows no picture";

    Clique(ptMilieu(*pclImage));
    EXPECT_TRUE(clVolet.bPrend(u"star.png"));
    // The file holds five states side by side but a picture control shows one, so a file with a
    // single state is made and used under a name of its own.
    EXPECT_EQ(pclImage->sLitProp(PROP_VALEURINITIALE), u".\\star-1.png") << "one state of five";
    m_pclDoc->Annule(1);
    EXPECT_EQ(pclImage->sLitProp(PROP_VALEURINITIALE), u"");

    const CXYString sAvant = pclBouton->sLitProp(PROP_IMAGE);
    const int nAvant = pclBouton->nLitProp(PROP_IMAGE_ETAT);
    Clique(ptMilieu(*pclBouton));
    // While the template decides the look, the catalogue must refuse. The state is taken back at
    // once so that the same button can be filled next.
    pclBouton->bModifieEtat(ETAT_FIXE_PAR_MODELE, true);
    EXPECT_FALSE(clVolet.bPrend(u"heart.png")) << "its template decides";
    pclBouton->bModifieEtat(ETAT_FIXE_PAR_MODELE, false);
    Photographie("catalogue.png");
    EXPECT_TRUE(clVolet.bPrend(u"heart.png"));
    EXPECT_EQ(pclBouton->sLitProp(PROP_IMAGE), u".\\heart.png");
    EXPECT_EQ(pclBouton->nLitProp(PROP_IMAGE_ETAT), 5);
    Photographie("catalogue_pris.png");
    // The number of states goes with the file: star-1.png was made with one, heart.png has five. A
    // count left over from the file before would cut the picture wrongly.
    for (const auto& [pszFichier, nEtats] : {std::pair(u"star-1.png", 1), std::pair(u"heart.png", 5)}) {
        bureau::RepondFichier({std::u16string(u"C:\\projet\\") + pszFichier});
        Touche("Ctrl+Shift+P");
        EXPECT_EQ(pclBouton->nLitProp(PROP_IMAGE_ETAT), nEtats) << "as the chosen file has them";
    }
    // One step for the catalogue and two for the files chosen. Each holds the picture and its
    // number of states, so both are back after three.
    for (int i = 0; i < 3; ++i) m_pclDoc->Annule(1);
    EXPECT_EQ(pclBouton->sLitProp(PROP_IMAGE), sAvant);
    EXPECT_EQ(pclBouton->nLitProp(PROP_IMAGE_ETAT), nAvant) << "in one step";
    CEBase* pclCase = pPose(TYPE_INTERRUPTEUR, u"INT_Aime", 40, 300);
    // Asks which changes must follow a new picture without making them. For this type the number
    // of states is in another property than for a button.
    const auto tabSuite = tabSuitePropriete(*pclCase, PROP_IMAGE, CAny(u".\\heart.png"));
    ASSERT_EQ(tabSuite.size(), 1U);
    EXPECT_EQ(std::pair(tabSuite[0].first, tabSuite[0].second.clValeur.nVersEntier()), std::pair(PROP_ATTIMAGEETAT, 5));

    Clique(ptMilieu(*pclBouton));
    bureau::RepondFichier({u"C:\\projet\\FEN_Vue1.kxv"});
    Touche("F9");
    EXPECT_FALSE(clVolet.bPrend(u"heart.png")) << "nobody would see it";
    m_pclDoc->SetModifiedFlag(FALSE);
    // MFC destroys the document with its frames here unless told otherwise, so m_pclDoc and
    // m_pclVue may not be used after this line.
    m_pclDoc->OnCloseDocument();
    EXPECT_FALSE(clVolet.bPrend(u"heart.png")) << "its window is closed";
}

TEST_F(CEdition, OtherToolsSelectAndChangeControlsByName)
{
    CEBase *pclUn = pPose(BOUTON, u"BTN_Un", 40, 40), *pclDeux = pPose(BOUTON, u"BTN_Deux", 40, 100);
    // The order of the names decides the order of the selection, and a name that nobody has is
    // passed over.
    m_pclVue->SelectionneChampsParNom({u"BTN_Deux", u"Personne", u"BTN_Un"});
    EXPECT_EQ(tabSelection(), (CListeElementsBase{pclDeux, pclUn}));

    const CXYString sAvant = pclUn->sLitProp(PROP_LIBELLE);
    stREQUETEDISTANTE st{{u"BTN_Un", u"BTN_Deux"}, u"LIBELLE", CAny(CXYString(u"Oui"))};
    EXPECT_TRUE(m_pclVue->bEcritProprieteChamps(st));
    EXPECT_EQ(tabEnfants(clFenetre(), PROP_LIBELLE), (CNoms{u"Oui", u"Oui"}));
    st.sPropriete = u"Inconnue";
    // A property that isn't known is refused without leaving a step, so the one undo that follows
    // reaches the change made before it.
    EXPECT_FALSE(m_pclVue->bEcritProprieteChamps(st));
    m_pclDoc->Annule(1);
    EXPECT_EQ(pclUn->sLitProp(PROP_LIBELLE), sAvant) << "all in one step";

    CEChampTableBase* pclTable = pPose(TABLE, u"TABLE_Une", 200, 40)->pCastCEChampTableBase();
    // The same call takes styles as well as properties, and tells them apart by the number.
    EXPECT_TRUE(m_pclVue->bEcritProprieteElements({pclTable}, CEChampTableBase::STYLE_HAUTEURTITRE, CAny(41)));
    EXPECT_EQ(pclTable->nGetHauteurTitre(), 41) << "a look rather than a property";

    CEBase* pclSaisie = pPose(SAISIE, u"SAI_Une", 40, 160);
    // Gives -1 when the style can't be read, so a failed reading can't pass for the 24 expected
    // later.
    const auto nGenreCadre = [&] {
        constexpr DWORD GENRE_CADREINTERNE = 0x5015;
        CAny clGenre;
        return bLitProprieteStyleChamp(*pclSaisie, GENRE_CADREINTERNE, clGenre) ? clGenre.nVersEntier() : -1;
    };
    const int nAvant = nGenreCadre();
    // The picture of the frame shows with one kind of frame only, so the kind is changed along
    // with it, in the same step.
    EXPECT_TRUE(m_pclVue->bEcritProprieteElements({pclSaisie}, PROP_ATTIMAGESTYLECADRE1, CAny(u"cadre.png")));
    EXPECT_EQ(nGenreCadre(), 24) << "else the picture wouldn't be seen";
    m_pclDoc->Annule(1);
    EXPECT_EQ(nGenreCadre(), nAvant);
}

TEST_F(CEdition, ChangesFromElsewhereAreMadeWhereTheyAreMeantFor)
{
    // A tree of changes that stands in for what another document sends. The nodes are owned by the
    // vector of their parent, so the pointers given out hold as long as the list does. The end is
    // told by nullptr.
    struct CSyn final : ISynModification, IListeSynModification
    {
        CSyn(DWORD nType, CEBase* pcl, std::vector<CSyn> tab = {}) : m_nType(nType), m_pcl(pcl), m_tab(std::move(tab))
        {
        }
        ISynModification* pGetModification(int i) override { return i < std::ssize(m_tab) ? &m_tab[i] : nullptr; }
        DWORD nGetTypeCible() const override { return m_nType; }
        bool bAssocieDocument(CDocument&) override { return true; }
        std::unique_ptr<CFoncUtil> pCreeFonc() override
        {
            return pCreeModifProp(*m_pcl, PROP_LIBELLE, CAny(CXYString(u"Suivi")), 0);
        }
        DWORD m_nType;
        CEBase* m_pcl;
        std::vector<CSyn> m_tab;
    };
    CEBase* tab[4];
    for (CEBase*& pcl : tab) pcl = pPose(BOUTON, u"", 40, 40);
    const DWORD ICI = m_pclDoc->nGetTypeElement(), AILLEURS = ICI + 1;
    // Below the root is button 0, meant for this document. Under it are button 1, meant for
    // another, with button 2 beneath it, and button 3.
    CSyn clListe(0, nullptr, {{ICI, tab[0], {{AILLEURS, tab[1], {{ICI, tab[2]}}}, {ICI, tab[3]}}}});
    m_pclDoc->AppliqueModificationsPropagees(clListe);
    // Buttons 2 and 3 change. Number 0 is of the right type but has changes below it and isn't
    // applied itself; number 1 is meant for elsewhere, yet what lies below it is still reached.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(tab[i]->sLitProp(PROP_LIBELLE) == u"Suivi", i >= 2) << i;
}

TEST_F(CEdition, WhatIsPlacedByMouseComesAsItsOutlineShowsIt)
{
    constexpr LONG X = 300, GUIDES = 3;
    for (const auto& [nCommande, y] : {std::pair{POSE_SAISIE, 60}, {POSE_COMBO, 120}}) {
        const RECT rc = clPose(nCommande, X, y).GetRect();
        // Guides may draw the outline aside by a few units, so 3 are allowed around the mouse.
        EXPECT_NEAR((rc.left + rc.right) / 2, X, GUIDES) << nCommande << ": around the mouse";
    }
    constexpr UINT POSE_RUBAN = 35241;
    const CEBase& clRuban = clPose(POSE_RUBAN, X, 250);
    EXPECT_EQ(clRuban.GetPosition(), POINT{}) << "it has one place";
}

TEST_F(CEdition, ACustomerFormIsMadeByMouseAndKeysSavedAndOpenedAgain)
{
    const auto clNouveau = [&](UINT nCommande, int x, int y, const char16_t* pszLibelle) -> CEBase& {
        CEBase& cl = clPose(nCommande, x, y);
        if (pszLibelle) TapeLibelle(pszLibelle);
        return cl;
    };
    clNouveau(POSE_LIBELLE, 70, 20, u"Fiche client");
    CEBase& clNom = clNouveau(POSE_SAISIE, 120, 60, u"Nom");
    CEBase& clPrenom = clNouveau(POSE_SAISIE, 150, 96, u"Prenom");
    CEBase& clPays = clNouveau(POSE_COMBO, 135, 132, u"Pays");
    // The drag starts on empty ground and draws a frame around the three fields. The heading lies
    // above it and must not be caught.
    Glisse(ptVue(4, 42), ptVue(290, 160));
    ASSERT_EQ(tabSelection().size(), 3u);
    Commande(BORD_GAUCHE);
    EXPECT_EQ(clPrenom.GetPosition().x, clNom.GetPosition().x);
    EXPECT_EQ(clPays.GetPosition().x, clNom.GetPosition().x);

    CEBase& clValider = clNouveau(POSE_BOUTON, 470, 400, u"Valider");
    // The copy is selected after duplicating, so clPremier gives it and the caption typed next is
    // its own.
    Touche("Ctrl+D");
    CEBase& clAnnuler = clPremier();
    TapeLibelle(u"Annuler");
    const POINT pt = ptMilieu(clAnnuler);
    // The 7 downwards put the copy out of line on purpose, so that the alignment at the top has
    // something to do.
    Glisse(pt, {pt.x + 90, pt.y + 7});
    Clique(ptMilieu(clValider));
    Clique(ptMilieu(clAnnuler), MK_CONTROL);
    Commande(BORD_HAUT);
    EXPECT_EQ(clAnnuler.GetPosition().y, clValider.GetPosition().y);
    EXPECT_GT(clAnnuler.GetPosition().x, clValider.GetRect().right);

    CEBase& clTable = clNouveau(POSE_TABLE, 200, 270, u"Commandes");
    const RECT rcTable = clTable.GetRect();
    // Adds as many columns as are lacking up to three, each through the menu of the header.
    for (int i = clTable.nGetNbEnfants(); i < 3; ++i) MenuSur(ptVue(rcTable.left + 20, rcTable.top + 8), COLONNE_TEXTE);
    const CNoms tabTitres{u"Date", u"Article", u"Montant"};
    ASSERT_EQ(clTable.nGetNbEnfants(), 3);
    for (int i = 0; i < 3; ++i) {
        m_pclVue->AssureVisible(clTable.pGetEnfantBase(i)); // the new ones are in view, at the end
        Clique(ptVue(clTable.pGetEnfantBase(i)->GetRect().left + 12, rcTable.top + 28));
        Travaille(1000);
        ASSERT_EQ(&clPremier(), clTable.pGetEnfantBase(i));
        TapeLibelle(tabTitres[i].c_str());
        const RECT rc = clPremier().GetRect();
        if (i == 0) { // which has taken all the room
            // The edge is let go one unit short of the right edge of the combo box above, which
            // attracts it, so the two must match exactly.
            Glisse(ptVue(rc.right - 1, (rc.top + rc.bottom) / 2),
                   ptVue(clPays.GetRect().right - 1, (rc.top + rc.bottom) / 2));
            ASSERT_EQ(clPremier().GetRect().right, clPays.GetRect().right) << "attracted by it";
        } else {
            // The key widens the column by one step of the grid.
            Touche("Ctrl+Alt+Right");
            EXPECT_EQ(clPremier().GetRect().right, rc.right + clFenetre().nGetPasGrilleX());
        }
    }
    EXPECT_EQ(tabEnfants(clTable, PROP_TITRE), tabTitres);

    CEBase& clOnglet = clNouveau(POSE_ONGLET, 430, 76, u"Notes");
    const RECT rcOnglet = clOnglet.GetRect();
    CEBase& clNote = clNouveau(POSE_LIBELLE, rcOnglet.left + 80, rcOnglet.top + 60, u"Bon payeur");
    EXPECT_EQ(clNote.pGetParentBase(), clOnglet.pGetEnfantBase(0));

    // Describes each element by name, caption and rectangle. The lines are sorted, as the order of
    // the elements may differ after undoing or loading. It reads m_pclDoc at each call, so it also
    // works on the document opened later.
    const auto tabDecrit = [&] {
        std::vector<std::u16string> tab;
        CObjetFenetre& clObjet = *m_pclDoc->pGetObjetFenetre();
        for (int i = 0; i < clObjet.nGetNbElements(); ++i) {
            const CEBase& cl = *clObjet.pGetElement(i);
            const RECT rc = cl.GetRect();
            CXYString s;
            s.nFormate(u"%s '%s' %d %d %d %d", cl.NomRelatif(&clFenetre()), cl.sLitProp(PROP_LIBELLE), rc.left, rc.top,
                       rc.right, rc.bottom);
            tab.emplace_back(s.sGetChaine());
        }
        std::ranges::sort(tab);
        return tab;
    };
    const CNoms tabFaite = tabDecrit();
    while (clEtat(ID_EDIT_UNDO).m_bPermis) Touche("Ctrl+Z");
    // Undoing until nothing is left must empty the window, and redoing to the end must give the
    // same form again.
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 0);
    while (clEtat(ID_EDIT_REDO).m_bPermis) Touche("Ctrl+Y");
    EXPECT_EQ(tabDecrit(), tabFaite);

    bureau::RepondFichier({u"C:\\projet\\FEN_Client.kxv"});
    Touche("Ctrl+S");
    // The path is copied while the document is there, since closing does away with it.
    const CString sChemin = m_pclDoc->GetPathName();
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, ID_FILE_CLOSE, 0);
    Travaille();
    ASSERT_FALSE(m_pclProgramme->pGetVueActive());
    ASSERT_TRUE(m_pclVues->OpenDocumentFile(sChemin));
    // The members still point to the closed document; the references to its controls, such as
    // clNom, may not be used any more either.
    PrendVueActive();
    EXPECT_EQ(tabDecrit(), tabFaite);
    Photographie("client.png");
}

TEST_F(CEdition, TheTitleHidesNothingAndTheWindowComesBackToItsPlace)
{
    const POINT ptOrigine = m_pclVue->GetOrigine();
    pPose(BOUTON, u"BTN_Dehors", 40, -200);
    Travaille();
    // A control at -200 moves the origin of the view down, so what lies above the window can be
    // reached. Undoing must move it back exactly.
    EXPECT_GT(m_pclVue->GetOrigine().y, ptOrigine.y) << "there is room for what lies above it";
    Touche("Ctrl+Z");
    EXPECT_EQ(m_pclVue->GetOrigine(), ptOrigine);

    // The mouse is at -12, on the title, so the button is pushed down to 0 where it can be seen.
    // Pasting there follows the same rule.
    Selectionne({&clPose(POSE_BOUTON, 100, -12)});
    EXPECT_EQ(clPremier().GetPosition().y, 0);
    Touche("Ctrl+C");
    MenuSur(ptVue(300, -12), ID_COLLER_ICI);
    EXPECT_EQ(clPremier().GetPosition().y, 0);
}

TEST_F(CEdition, ThePasteOfTheRightButtonGoesOntoThePaneThere)
{
    CEBase& clOnglet = clPose(POSE_ONGLET, 200, 150);
    Selectionne({&clPose(POSE_BOUTON, 40, 40)});
    Touche("Ctrl+C");
    const RECT rc = clOnglet.GetRect();
    MenuSur(ptVue(rc.left + 30, rc.bottom - 50), ID_COLLER_ICI);
    // The button was copied from the window itself, so its new parent comes from the place of the
    // mouse and not from where it was.
    EXPECT_EQ(clPremier().pGetParent(), clOnglet.pGetEnfantBase(0));
}

TEST_F(CEdition, APaneThatIsShownHidesWhatWasSelectedAndSelectsNothing)
{
    CEBase& clOnglet = clPose(POSE_ONGLET, 200, 150);
    const RECT rc = clOnglet.GetRect();
    CEBase& clBouton = clPose(POSE_BOUTON, rc.left + 60, rc.top + 80);
    ASSERT_EQ(clBouton.pGetParent(), clOnglet.pGetEnfantBase(0));
    Selectionne({&clBouton});
    POINT pt{rc.left, rc.top + 6};
    while (pt.x < rc.right && !clOnglet.bPointSurPartieInterne(pt)) ++pt.x; // the header of the second pane
    // The loop above walks along the headers until the control claims the point for itself, which
    // is where the second header begins. Eight more put the click well inside it.
    Clique(ptVue(pt.x + 8, pt.y));
    EXPECT_TRUE(tabGetSelection(m_pclVue).empty());
}

TEST_F(CEdition, TheHeadersOfTabsHideNothing)
{
    const CEBase& clOnglet = clPose(POSE_ONGLET, 200, 150);
    const RECT rc = clOnglet.GetRect();
    // A point in the row of headers near the right edge, above the area of the panes, as the
    // assertion below makes sure.
    const POINT ptEntetes{rc.right - 50, rc.top + 6};
    RECT rcVolets;
    ASSERT_TRUE(clOnglet.bGetRectClient(rcVolets));
    ASSERT_LT(ptEntetes.y, rcVolets.top);
    CEBase& clBouton = clPose(POSE_BOUTON, ptEntetes.x, ptEntetes.y);
    // On the headers the button would be covering them, so its top is moved down to where the
    // panes begin.
    EXPECT_EQ(clBouton.GetRect().top, rcVolets.top);

    clBouton.Deplace({ptEntetes.x - 100, rcVolets.top + 60});
    const RECT rcAvant = clBouton.GetRect();
    Glisse(ptMilieu(clBouton), ptVue(ptEntetes.x, ptEntetes.y));
    EXPECT_EQ(clBouton.GetRect().top, rcVolets.top);
    Touche("Ctrl+Z");
    EXPECT_EQ(clBouton.GetRect(), rcAvant);

    // With the one that is grabbed comes another, above it.
    CEBase& clDessus = clPose(POSE_BOUTON, 300, 20);
    clDessus.Deplace({rcAvant.left, rcAvant.top - 40});
    Selectionne({&clDessus, &clBouton});
    Glisse(ptMilieu(clBouton), ptVue(ptEntetes.x, rcVolets.top + 20));
    // Held by its middle at 20 below the top of the panes, the button would carry the other one,
    // 40 higher, onto the headers. Both are pushed down together, so the upper one stops at the
    // top and their distance of 40 is kept.
    EXPECT_EQ(clDessus.GetRect().top, rcVolets.top);
    EXPECT_EQ(clBouton.GetRect().top, rcVolets.top + 40);
    EXPECT_LT(clBouton.nIndiceDansParent(), clDessus.nIndiceDansParent()) << "over each other as before";
}

TEST_F(CEdition, AnOutlineShowsWhereANewControlWillBe)
{
    const POINT pt = ptVue(200, 100);
    // Counts the rows, within 20 above and below the point, where two neighbouring pixels differ.
    // A dotted horizontal line does so once, plain ground or a solid line doesn't, so the upper
    // and lower edge of the outline give 2.
    const auto nTraits = [&] {
        int n = 0;
        for (int y = pt.y - 20; y < pt.y + 20; ++y)
            n += bureau::nPixel(m_pclVue->m_hWnd, pt.x, y) != bureau::nPixel(m_pclVue->m_hWnd, pt.x + 1, y);
        return n;
    };
    EXPECT_EQ(nTraits(), 0);
    const HWND hVue = m_pclVue->m_hWnd;
    bureau::Etape([&] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, pt.x - 30, pt.y - 30); });
    bureau::Etape([&] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, pt.x, pt.y); });
    // Checks from inside the tracking, as the outline is there just while the button hangs on the
    // mouse. Escape then ends it, so the command returns without placing anything.
    bureau::Etape([&] {
        EXPECT_EQ(nTraits(), 2) << "dotted, above and below";
        bureau::bTouche("Escape");
    });
    Commande(POSE_BOUTON);
    EXPECT_EQ(nTraits(), 0);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 0);
}
