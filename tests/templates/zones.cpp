// The zones of a window's pattern, edited in its view.

#include "base/buffers/buffer_variants.h"
#include "base/errors/error_records.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "features/templates/rad_zone_element.h"
#include "features/templates/template_zones.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "module/entry/module_object.h"
#include "platform/host/automation/macro_recorder.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/window_rad_information.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

namespace {
// Edits the zones of a window's pattern in the running editor and checks what the document then
// holds. Each test starts from a new window FEN_A with two buttons. Changes come as function
// objects run by the document, as menu commands, keys and mouse drags, as scripts, or through the
// description dialog. Results are read back from the pattern information and from the properties
// that tie controls to zones. For undo and redo, many tests compare a snapshot of both, taken as
// bytes before and after a step.
constexpr UINT ID_DESCRIPTION = 32900, ID_MODE = 33249, ID_ANNULE = 57643, ID_REFAIT = 57644;

class Zones : public CProgrammeEssai
{
protected:
    Zones() : CProgrammeEssai(false) {}

    // Creates the window without its selection dialog: a replaced hook answers in its place with
    // the name FEN_A. The two buttons are placed for the zones to come, BTN_Dedans within {20, 20,
    // 200, 120} and BTN_Dehors to the right of it.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        // The hook is a plain function pointer, so the lambda can't capture anything. The former
        // one is kept to be put back.
        const PFNCHOIXFENETRE pfnAvant = std::exchange(g_pfnChoixFenetre, [](CDocFenTemplate&, stNOUVELLEFENETRE& st) {
            st.nOuverture = OUVERTURE_NOMMEE;
            st.sNom = u"FEN_A";
            return true;
        });
        constexpr int TYPE_FENETRE = 2;
        ASSERT_TRUE(pGetDocTemplateParType(TYPE_FENETRE)->OpenDocumentFile(nullptr));
        // The hook is global and is needed just while the document opens.
        g_pfnChoixFenetre = pfnAvant;
        bureau::Travaille();
        AjouteBouton(u"BTN_Dedans", {30, 30, 110, 54});
        AjouteBouton(u"BTN_Dehors", {230, 30, 310, 54});
    }
    // Place and name are set before the document takes the element, and the position is applied to
    // it afterwards.
    void AjouteBouton(const char16_t* pszNom, const RECT& rc)
    {
        CEBase* pcl = CreeEChampSelonType(TYPE_BOUTON, clDoc().pGetElementRacine(), nullptr, true);
        pcl->ModifieRect(rc);
        pcl->FixeNom(pszNom);
        ASSERT_TRUE(clDoc().bAjouteNouvelElement(*pcl, false));
        pcl->AppliquePosition(true);
    }
    // The cast is unchecked: the active view has to be the one of a window.
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    // Fetched from the document at each call, so that it also holds after a window was closed and
    // opened again. A reference kept across that would not.
    CGabaritInfo& clInfo() { return *clDoc().pGetObjetFenetre()->pGetGabaritInfo(); }
    CEBase& clElement(const char16_t* pszNom) { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    // SendMessage returns when the command is done, dialogs included. Travaille then lets the work
    // that is still waiting run before the test looks at results.
    void Commande(UINT nId)
    {
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, nId);
        bureau::Travaille();
    }
    // Takes the way of a user's change, through the document and with the view, so the step can be
    // undone. Anything but FAIT is a failure.
    void Execute(std::unique_ptr<CFoncUtil> pclFonc)
    {
        EXPECT_EQ(clDoc().bExecuteFoncUtil(std::move(pclFonc), &clVue()), eEXECUTION::FAIT);
    }
    void Modifie(int nIndice, const CFoncModifZoneGabarit::stDESCZONE& st)
    {
        Execute(std::make_unique<CFoncModifZoneGabarit>(nIndice, st));
    }
    // Adds a zone with the same rectangle in every layout, which is why a test can later change
    // one layout and find the others as they were. The index is -1 because there is no zone yet to
    // point at.
    void AjouteZone(const char16_t* pszNom, const RECT& rc)
    {
        CFoncModifZoneGabarit::stDESCZONE st;
        st.sNom = pszNom;
        st.tabRect.fill(rc);
        st.tabValeur[0] = 8;
        st.eOperation = CFoncModifZoneGabarit::AJOUTEE;
        Modifie(-1, st);
    }
    // From a corner of what is framed there.
    void TireCoin(const RECT& rc, int dx, int dy)
    {
        const HWND hVue = clVue().m_hWnd;
        const int x = rc.right + 1, y = rc.bottom + 1;
        bureau::Souris(hVue, bureau::enSOURIS::Appuie, x, y);
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, x + dx / 2, y + dy / 2); });
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, x + dx, y + dy); });
        bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Relache, x + dx, y + dy); });
        bureau::Travaille();
    }
    // Hides the base's method to release the pilot after each script, as commands and mouse input
    // follow directly in these tests.
    std::string sLance(const std::string& sLignes)
    {
        const std::string s = CProgrammeEssai::sLance(sLignes);
        m_pclProgramme->clGetModules().LiberePilote();
        return s;
    }
    // The zones as the file has them, and what the controls are in them.
    std::string sOctets()
    {
        // First the pattern as it is written to a file, then three numbers for each control in the
        // order of the window. Two equal strings therefore mean equal zones and equal ties of the
        // controls.
        OnStack<CKXBuffer> clOctets;
        clInfo().bEcrit(clOctets);
        for (int i = 0; CEBase* pcl = clDoc().pGetObjetFenetre()->pGetElement(i); ++i)
            for (const int nId : {PROP_ATTTYPERAD, PROP_ATTANCRAGEGABARIT, PROP_ATTZONEGABARIT})
                clOctets.EcritEntier(pcl->nLitProp(nId));
        // The length is passed along, since the bytes may contain zeros.
        return {reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetTaille()};
    }
};
} // namespace

TEST_F(Zones, AWindowWithoutAPatternAsksForOneAndCanRefuse)
{
    // Dialog handlers are registered before the command, which doesn't come back until the dialog
    // is closed.
    AttendDialogue(u"MODELRAD", [](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Fenêtre vierge (D)");
        cl.Clique(u"BTN_ANNULE");
    });
    Commande(ID_MODE);
    // A refused pattern leaves the mode off.
    EXPECT_FALSE(clVue().bModeGabarit());
    AttendDialogue(u"MODELRAD", [](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Fenêtre vierge (D)");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_MODE);
    EXPECT_TRUE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::VIERGE);
    // Choosing the pattern and entering the mode are one step: a single undo takes back both, and
    // a single redo brings back both.
    Commande(ID_ANNULE);
    EXPECT_FALSE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::AUCUN) << "undone as a whole";
    Commande(ID_REFAIT);
    EXPECT_TRUE(clVue().bModeGabarit());
    // Leaving the mode keeps the pattern.
    Commande(ID_MODE);
    EXPECT_FALSE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::VIERGE);
}

TEST_F(Zones, AZoneTakesItsControlsWithIt)
{
    AjouteZone(u"Fiche", {20, 20, 200, 120});
    AjouteZone(u"Boutons", {20, 130, 300, 170});
    // Gives BTN_Dedans its attributes in the pattern. BTN_Dehors gets none, and so it must stay
    // where it is when the zone moves.
    Execute(std::make_unique<CFoncModifInfoBaseGabarit>(clElement(u"BTN_Dedans"), 2, 8, 0));
    Commande(ID_MODE);
    ASSERT_TRUE(clVue().bModeGabarit());
    CCalquePoigneeFenetre& clPoignees = *clVue().pGetCalquePoignee();
    // While zones are edited, the handles work on the pattern information instead of the window's
    // root, so a click finds zones and not controls. Leaving the mode turns this round and empties
    // the selection.
    EXPECT_EQ(clPoignees.pGetRacine(), &clInfo());
    // This point is in Fiche but beside BTN_Dedans.
    ASSERT_TRUE(clPoignees.SelectionneAuPoint(0, {100, 100}, 0));
    ASSERT_EQ(clPoignees.pGetPrincipal(), clInfo().pGetEnfant(0));
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "zones");
    const POINT ptDedans = clElement(u"BTN_Dedans").GetPosition(), ptDehors = clElement(u"BTN_Dehors").GetPosition();

    // The last undo entry is compared by address: the same one afterwards means that the keys
    // recorded no step.
    const auto* pclDerniere = clDoc().clGetContremaitre().pGetDerniereEntree();
    clVue().RedimensionneSelectionClavier(5, 0, false);
    EXPECT_EQ(clDoc().clGetContremaitre().pGetDerniereEntree(), pclDerniere) << "keys don't size it";
    clVue().DeplaceSelectionClavier(10, -5, 0);
    // Moved by 10, -5 from {20, 20, 200, 120}. The button goes the same way, and one undo brings
    // both back.
    EXPECT_EQ(clInfo().clGetZone(0).tabRect[0], (RECT{30, 15, 210, 115}));
    EXPECT_EQ(clElement(u"BTN_Dedans").GetPosition(), (POINT{ptDedans.x + 10, ptDedans.y - 5}));
    EXPECT_EQ(clElement(u"BTN_Dehors").GetPosition(), ptDehors);
    Commande(ID_ANNULE);
    EXPECT_EQ(clInfo().clGetZone(0).tabRect[0], (RECT{20, 20, 200, 120}));
    EXPECT_EQ(clElement(u"BTN_Dedans").GetPosition(), ptDedans);

    ASSERT_TRUE(clPoignees.SelectionneAuPoint(0, {100, 150}, 0));
    Execute(std::make_unique<CChangePosTailleZoneRAD>(static_cast<CEZoneRad&>(*clInfo().pGetEnfant(1)),
                                                      RECT{20, 130, 120, 150}));
    EXPECT_EQ(clInfo().clGetZone(1).tabRect[0], (RECT{20, 130, 120, 150}));
    EXPECT_EQ(clElement(u"BTN_Dedans").GetPosition(), ptDedans) << "resizing leaves the controls";

    RECT rc;
    ASSERT_TRUE(clVue().bGetRectElement(clInfo().pGetEnfant(1), rc));
    TireCoin(rc, 40, 30);
    // Only the dragged corner moves: 120 + 40 is 160 and 150 + 30 is 180, while left and top stay.
    EXPECT_EQ(clInfo().clGetZone(1).tabRect[0], (RECT{20, 130, 160, 180}));

    Commande(ID_MODE);
    EXPECT_EQ(clPoignees.pGetRacine(), clVue().pGetElementRacine());
    EXPECT_EQ(clPoignees.nGetNbSelection(), 0);
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "zones_quittees");
}

TEST_F(Zones, MacrosChangeTheZonesThatWereChanged)
{
    AjouteZone(u"Fiche", {20, 20, 200, 120});
    AjouteZone(u"Boutons", {20, 130, 300, 170});
    Commande(ID_MODE);
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    clMacro.Commence();
    // Selects Boutons and moves it to {30, 135, 310, 175} while the macro records.
    clVue().pGetCalquePoignee()->SelectionneAuPoint(0, {100, 150}, 0);
    clVue().DeplaceSelectionClavier(10, 5, 0);
    clVue().pGetCalquePoignee()->SelectionneDansRect({0, 0, 400, 400}, false, false);
    ASSERT_EQ(clVue().pGetCalquePoignee()->nGetNbSelection(), 2);
    // Both zones are selected, yet each drag sizes one of them. After both drags each has grown
    // once by 40, 30, whatever the order.
    for (int i = 1; i >= 0; --i) { // whichever the mouse takes of both
        RECT rc;
        ASSERT_TRUE(clVue().bGetRectElement(clInfo().pGetEnfant(i), rc));
        TireCoin(rc, 40, 30);
    }
    clMacro.Termine();
    // Copies, because the undo below changes the zones themselves.
    const CZoneGabarit tabZones[] = {clInfo().clGetZone(0), clInfo().clGetZone(1)};
    EXPECT_EQ(tabZones[0].tabRect[0], (RECT{20, 20, 240, 150}));
    EXPECT_EQ(tabZones[1].tabRect[0], (RECT{30, 135, 350, 205}));
    std::string sMacro;
    for (const std::u16string& sLigne : clMacro.tabGetLignes()) sMacro += s8Bits(sLigne) + "\n";
    // Three steps were recorded: one move and two drags.
    for (int i = 0; i < 3; ++i) Commande(ID_ANNULE);
    // The other zone is selected before the macro runs. It still has to change the right ones, so
    // it can't lean on the selection of the moment.
    clVue().pGetCalquePoignee()->SelectionneAuPoint(0, {100, 100}, 0);
    EXPECT_EQ(sLance(sMacro), "") << sMacro;
    for (int i = 0; i < 2; ++i) EXPECT_EQ(clInfo().clGetZone(i), tabZones[i]) << sMacro;
}

// Each step is undone and done again, also when the element of a zone is another one by then.
TEST_F(Zones, ZonesComeChangeAndGoWithUndo)
{
    AjouteZone(u"A", {0, 0, 100, 100});
    Commande(ID_MODE);
    AjouteZone(u"B", {0, 100, 100, 200});
    ASSERT_EQ(clInfo().nGetNbEnfants(), 2);
    // Numbers start at 0, so the second zone has 1.
    EXPECT_EQ(clInfo().clGetZone(1).nNumero, 1);
    clVue().pGetCalquePoignee()->SelectionneAuPoint(0, {50, 150}, 0);
    clVue().DeplaceSelectionClavier(5, 0, 0);
    CFoncModifZoneGabarit::stDESCZONE st;
    // Copies the zone's attributes into the base part of the description. The change below then
    // differs from the present zone in its name alone.
    static_cast<stATTRIBUTSZONE&>(st) = clInfo().clGetZone(1);
    st.sNom = u"C";
    st.eOperation = CFoncModifZoneGabarit::MODIFIEE;
    Modifie(1, st);
    EXPECT_EQ(clInfo().pGetEnfant(1)->sGetNom(), u"C");
    st.eOperation = CFoncModifZoneGabarit::SUPPRIMEE;
    // Removes A by its index, although st still describes C. The zone that stays moves up to index
    // 0.
    Modifie(0, st);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().pGetEnfant(0)->sGetNom(), u"C");

    // A copy of the final state, to compare with after everything was undone and done again.
    const std::vector<CZoneGabarit> tabFin = clInfo().pGetZonesSauvees().tabZones;
    // The four steps are adding B, moving it, renaming it and removing A. Undoing them leaves A
    // alone.
    for (int i = 0; i < 4; ++i) Commande(ID_ANNULE);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().pGetEnfant(0)->sGetNom(), u"A");
    // The move and the new name now apply to an element that was created again by the redo.
    for (int i = 0; i < 4; ++i) Commande(ID_REFAIT);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().clGetZone(0), static_cast<const stATTRIBUTSZONE&>(tabFin[0]));
    // B's rectangle {0, 100, 100, 200} after the move by 5.
    EXPECT_EQ(clInfo().clGetZone(0).tabRect[0], (RECT{5, 100, 105, 200}));
}

TEST_F(Zones, TheWindowIsResizedAmongItsZones)
{
    AjouteZone(u"A", {0, 0, 100, 100});
    Commande(ID_MODE);
    const SIZE taille = clDoc().pGetElementRacine()->GetTaille();
    Execute(std::make_unique<CChangeTailleGabarit>(SIZE{500, 400}, TAILLEFENETRE_ANCRE));
    EXPECT_EQ(clDoc().pGetElementRacine()->GetTaille(), (SIZE{500, 400}));
    Commande(ID_ANNULE);
    EXPECT_EQ(clDoc().pGetElementRacine()->GetTaille(), taille);

    // With the window itself selected, the frame to drag is that of the pattern information, and
    // dragging it sizes the window.
    clVue().pGetCalquePoignee()->SelectionneFenetre(true);
    RECT rc;
    ASSERT_TRUE(clVue().bGetRectElement(&clInfo(), rc));
    TireCoin(rc, -40, -30);
    EXPECT_EQ(clDoc().pGetElementRacine()->GetTaille(), (SIZE{taille.cx - 40, taille.cy - 30}));
}

// The zones come and go with the pattern, smaller if need be, and controls join those under them.
TEST_F(Zones, APatternBringsItsZones)
{
    // Makes the window narrower than the pattern expects, so that its zones have to be fitted. The
    // snapshot comes after this, which lets one undo of the pattern lead back to it.
    Execute(std::make_unique<CChangeTailleFenetre>(SIZE{300, 460}, 0));
    const std::string sAvant = sOctets();
    AttendDialogue(u"MODELRAD", [](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Table (B)");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_MODE);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 3);
    const CZoneGabarit& clTable = clInfo().clGetZone(1);
    EXPECT_EQ(clTable.sNom, u"Table");
    EXPECT_EQ(clTable.nType, ZONE_TABLE);
    EXPECT_EQ(nGetGenreAffiche(clInfo().clGetZone(0)), GENREZONE_RECHERCHE);
    EXPECT_EQ(clTable.tabRect[0].right, 298) << "not beyond the window";
    // The button was there before the pattern and takes the number of the first zone, under which
    // it lies.
    EXPECT_EQ(clElement(u"BTN_Dedans").nLitProp(PROP_ATTZONEGABARIT), clInfo().clGetZone(0).nNumero);
    const std::string sApres = sOctets();
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "zones_modele");
    Commande(ID_ANNULE);
    // Compared inside EXPECT_TRUE so that a failure doesn't print the raw bytes.
    EXPECT_TRUE(sOctets() == sAvant);
    Commande(ID_REFAIT);
    EXPECT_TRUE(sOctets() == sApres);
}

TEST_F(Zones, ControlsJoinTheZoneIntoWhichTheyMove)
{
    AjouteZone(u"A", {0, 0, 200, 200});
    AjouteZone(u"B", {200, 0, 400, 200});
    // Reads the property anew each time, as the control's zone changes with every move.
    const auto Zone = [&](const char16_t* psz) { return clElement(psz).nLitProp(PROP_ATTZONEGABARIT); };
    EXPECT_EQ(sLance("AjouteChamp(4,Rect(220,80,300,104),\"BTN_Nouveau\")"), "");
    // The left edge at 220 lies in B, which begins at 200. Moved to 20, 80 the button is in A, and
    // at 20, 300 it is below both, where -1 stands for no zone.
    EXPECT_EQ(Zone(u"BTN_Nouveau"), 1);
    Execute(std::make_unique<CDeplaceSelection>(clElement(u"BTN_Nouveau"), POINT{20, 80}));
    EXPECT_EQ(Zone(u"BTN_Nouveau"), 0);
    Execute(std::make_unique<CDeplaceSelection>(clElement(u"BTN_Nouveau"), POINT{20, 300}));
    EXPECT_EQ(Zone(u"BTN_Nouveau"), -1);
    // Takes back both moves at once, and the zone returns with the place.
    clDoc().Annule(2);
    EXPECT_EQ(Zone(u"BTN_Nouveau"), 1);
}

// All that a person can say of zones and controls is kept by the file, and undone in one step.
TEST_F(Zones, ZonesAreDescribedInADialog)
{
    AjouteZone(u"Liste", {20, 20, 200, 120});
    Commande(ID_MODE);
    const std::string sAvant = sOctets();
    AttendDialogue(u"DESCRIPTIONGABARIT", [&](CFenetrePilotee& cl) {
        Photographie(cl, "gabarit_champs");
        EXPECT_EQ(cl.nLignes(u"TABLECHAMP"), 2);
        cl.Choisit(u"ONGLGAB", u"Zones");
        cl.Clique(u"BTN_AJOUTEZONE");
        EXPECT_EQ(cl.sCellule(u"TABLEZONE", 2, 2), u"Zone2");
        // Zone2 refers to the first zone while that is still called Liste. The new name given to
        // it below has to reach this reference.
        cl.Choisit(u"ZONEASSOCIE1", u"Liste");
        cl.Saisit(u"LIBELLEZONE1", u"Les boutons");
        cl.Choisit(u"FICHIERASSOCIE1", u"Fichier B");
        cl.EcritCellule(u"TABLEZONE", 1, 2, u"Clients");
        // One choice sets two values: the type ZONE_BOUTONS and the mark for search buttons.
        cl.EcritCellule(u"TABLEZONE", 2, 3, u"Zone boutons de recherche");
        cl.Choisit(u"TABLEZONE", 2);
        EXPECT_EQ(cl.sTexte(u"ZONEASSOCIE1"), u"Clients") << "references follow a new name";
        cl.Choisit(u"ANCRAGEZONE", u"Droite et bas");
        Photographie(cl, "gabarit_zones");
        cl.Choisit(u"ONGLGAB", u"Mise en page");
        cl.EcritCellule(u"TABLEZONE_M", 2, 3, u"210,10");
        cl.EcritCellule(u"TABLEZONE_M", 2, 4, u"150 x"); // one number: the size stays
        // From here the table shows the second layout. The new size of the first zone goes to
        // tabRect[1] only, where 50x20 from 20, 20 gives {20, 20, 70, 40}.
        cl.Choisit(u"SELMISEENPAGE", 2);
        cl.EcritCellule(u"TABLEZONE_M", 1, 4, u"50x20");
        cl.Choisit(u"SELMISEENPAGE", 1);
        Photographie(cl, "gabarit_places");
        cl.Choisit(u"ONGLGAB", u"Champs");
        cl.Choisit(u"TABLECHAMP", 2);
        cl.Choisit(u"ATTTYPERAD", u"Bouton OK");
        cl.Choisit(u"ATTZONEGABARIT", u"Zone2");
        cl.Choisit(u"ATTANCRAGEGABARIT", u"Droite");
        cl.Coche(u"INT_IGNORERAD", true);
        EXPECT_EQ(cl.sCellule(u"TABLECHAMP", 2, 3), u"Droite, ignoré par le RAD");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_DESCRIPTION);

    ASSERT_EQ(clInfo().nGetNbEnfants(), 2);
    // A copy, since its number is still needed after the window was closed and opened again.
    const CZoneGabarit clBoutons = clInfo().clGetZone(1);
    EXPECT_EQ(clBoutons.nType, ZONE_BOUTONS);
    EXPECT_EQ(clBoutons.nBoutonsRecherche, 1);
    EXPECT_EQ(clBoutons.tabLibelle[0], u"Les boutons");
    EXPECT_EQ(clBoutons.tabZoneAssociee[0], u"Clients");
    EXPECT_EQ(clBoutons.tabFichier[0], 2);
    EXPECT_EQ(clBoutons.tabValeur[0], 5);
    // The new position with the size the zone was created with, 100 x 100.
    EXPECT_EQ(clBoutons.tabRect[0], (RECT{210, 10, 310, 110}));
    EXPECT_EQ(clInfo().clGetZone(0).tabRect[1], (RECT{20, 20, 70, 40}));
    EXPECT_EQ(clElement(u"BTN_Dehors").nLitProp(PROP_ATTTYPERAD), 2);
    EXPECT_EQ(clElement(u"BTN_Dehors").nLitProp(PROP_ATTZONEGABARIT), clBoutons.nNumero);
    // One number holds both the anchoring to the right and the mark that the control is ignored.
    EXPECT_EQ(clElement(u"BTN_Dehors").nLitProp(PROP_ATTANCRAGEGABARIT), 20);

    const std::string sApres = sOctets();
    Commande(ID_ANNULE);
    EXPECT_TRUE(sOctets() == sAvant) << "one step";
    Commande(ID_REFAIT);
    EXPECT_TRUE(sOctets() == sApres);

    // Copied before the window closes, to compare with what is read from the saved file.
    const CGabarit clGabarit = clInfo().pGetZonesSauvees();
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    EXPECT_TRUE(clInfo().pGetZonesSauvees() == clGabarit);
    EXPECT_EQ(clElement(u"BTN_Dehors").nLitProp(PROP_ATTZONEGABARIT), clBoutons.nNumero);

    Commande(ID_MODE);
    AttendDialogue(u"DESCRIPTIONGABARIT", [&](CFenetrePilotee& cl) {
        cl.Choisit(u"ONGLGAB", u"Zones");
        cl.Choisit(u"TABLEZONE", 2);
        cl.Clique(u"BTN_SUPPRIMEZONE");
        cl.Clique(u"BTN_AJOUTEZONE");
        cl.Clique(u"BTN_SUPPRIMEZONE"); // it was never there
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_DESCRIPTION);
    EXPECT_EQ(clInfo().nGetNbEnfants(), 1);
    // A control whose zone is removed belongs to none.
    EXPECT_EQ(clElement(u"BTN_Dehors").nLitProp(PROP_ATTZONEGABARIT), -1);
}

// Zones of a pattern can only be anchored. Another pattern brings others.
TEST_F(Zones, ThePatternIsChangedInTheDialog)
{
    AjouteZone(u"Liste", {20, 20, 200, 120});
    Commande(ID_MODE);
    const std::string sAvant = sOctets();
    AttendDialogue(u"DESCRIPTIONGABARIT", [&](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Fiche et lignes (D)");
        // The controls are assigned as soon as the pattern is chosen, before the dialog is
        // confirmed.
        EXPECT_EQ(cl.sCellule(u"TABLECHAMP", 1, 4), u"Fiche");
        cl.Choisit(u"ONGLGAB", u"Zones");
        EXPECT_FALSE(cl.bVisible(u"BTN_AJOUTEZONE"));
        // With this pattern the third column takes the anchoring. In a window with zones of its
        // own, the same column took the type.
        cl.EcritCellule(u"TABLEZONE", 1, 3, u"Largeur et hauteur");
        Photographie(cl, "gabarit_modele");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_DESCRIPTION);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 3);
    EXPECT_EQ(clInfo().clGetZone(0).tabValeur[0], 10);
    EXPECT_EQ(clInfo().clGetZone(1).nNumeroLie, 2) << "a zone with two parts";
    EXPECT_EQ(clElement(u"BTN_Dedans").nLitProp(PROP_ATTZONEGABARIT), 0);
    // Undoes the new pattern and the anchoring together. The mode stays on because it was entered
    // in a step before.
    Commande(ID_ANNULE);
    EXPECT_TRUE(sOctets() == sAvant);
    EXPECT_TRUE(clVue().bModeGabarit());
}

TEST_F(Zones, LookingAtTheDescriptionChangesNothing)
{
    for (const auto& [nModele, nVariante] : {std::pair{0, 1}, {3, 1}, {2, 3}}) {
        Execute(std::make_unique<CChangeModeEditionGabarit>(true, nModele, nVariante));
        if (nModele == 0) AjouteZone(u"", {20, 20, 200, 120}); // as old files have them
        const std::string sAvant = sOctets();
        // The preparation has modified the document. Clearing the flag here makes the check at the
        // end speak for the dialog alone.
        clDoc().SetModifiedFlag(FALSE);
        AttendDialogue(u"DESCRIPTIONGABARIT", [](CFenetrePilotee& cl) {
            // Goes through every tab and then every row, as each selection fills controls that
            // might write something back.
            for (const int nVolet : cl.tabVolets(u"ONGLGAB")) cl.Choisit(u"ONGLGAB", nVolet);
            cl.Choisit(u"ONGLGAB", u"Zones");
            for (int i = cl.nLignes(u"TABLEZONE"); i > 0; --i) cl.Choisit(u"TABLEZONE", i);
            cl.Clique(u"BTN_FENETRE");
        });
        // Both handlers must be waiting before the command: the button in the first dialog leads
        // to the second one, which is left with Escape.
        AttendDialogue(u"OngletFenetre", [](CFenetrePilotee& cl) { cl.Clique(u"ESC"); });
        Commande(ID_DESCRIPTION);
        EXPECT_TRUE(sOctets() == sAvant) << nModele;
        EXPECT_FALSE(clDoc().IsModified()) << nModele;
    }
}

// Files of before tell only the places of zones: the pattern knows the rest. What they say holds.
TEST_F(Zones, OldFilesLeaveTheirNamesToThePattern)
{
    Execute(std::make_unique<CChangeModeEditionGabarit>(true, 1, 1));
    // Gives one zone a place of its own. It has to survive the completion below, which may fill in
    // only what the file doesn't tell.
    Execute(std::make_unique<CChangePosTailleZoneRAD>(static_cast<CEZoneRad&>(*clInfo().pGetEnfant(1)),
                                                      RECT{500, 10, 600, 300}));
    OnStack<CKXBuffer> clOctets;
    // A reference to the live pattern, which is stripped in place to write an old kind of file.
    // The copy beside it serves for the comparison and puts everything back at the end.
    CGabarit& clGabarit = clInfo().pGetZonesSauvees();
    const CGabarit clAvant = clGabarit;
    for (CZoneGabarit& clZone : clGabarit.tabZones) {
        stATTRIBUTSZONE st;
        st.tabRect[0] = clZone.tabRect[0];
        st.tabValeur[0] = clZone.tabValeur[0];
        // Assigns just the base part: all attributes but the first rectangle and first value
        // return to their defaults, and what CZoneGabarit adds itself stays.
        static_cast<stATTRIBUTSZONE&>(clZone) = st;
    }
    clInfo().bEcrit(clOctets);
    CGabaritInfo clLue(clDoc().pGetElementRacine());
    // The same buffer was just written, so reading has to begin at its start.
    clOctets.SePositionne(0);
    CXError clErreur;
    ASSERT_TRUE(clLue.bLit(clOctets, clErreur));
    // Reading alone brings back places without names; this step takes the rest from the pattern.
    clLue.CompleteZones();
    EXPECT_TRUE(clLue.pGetZonesSauvees() == clAvant);
    clGabarit = clAvant;
}

// The host hands over a pattern itself: its zones are described whole, with both of their parts.
TEST_F(Zones, ZonesWithTwoPartsAreDescribed)
{
    Execute(std::make_unique<CChangeModeEditionGabarit>(true, 3, 1));
    // Set before the dialog opens, to have the zones described in full and not just anchored.
    clInfo().AjouteDrapeaux(GABARITINFO_DEPUISGABARIT);
    ASSERT_TRUE(clVue().pGetCalquePoignee()->SelectionneAuPoint(0, {100, 300}, 0));
    AttendDialogue(u"DESCRIPTIONGABARIT", [&](CFenetrePilotee& cl) {
        EXPECT_TRUE(cl.bVisible(u"LIBELLEZONE1")) << "the selected zone comes first";
        EXPECT_EQ(cl.sTexte(u"LIBELLEZONE1"), u"Lignes");
        cl.Choisit(u"ONGLGAB", u"Champs");
        // The second part of a zone can be chosen like a zone and is shown with a (2) after the
        // name.
        cl.Choisit(u"ATTZONEGABARIT", u"Lignes (2)");
        EXPECT_EQ(cl.sCellule(u"TABLECHAMP", 1, 4), u"Lignes (2)");
        cl.Choisit(u"ONGLGAB", u"Zones");
        cl.Choisit(u"TABLEZONE", 2);
        // Switches to the second part, whose controls have names that end in 2.
        cl.Choisit(u"ONGLETLIEN", 2);
        EXPECT_EQ(cl.sTexte(u"LIBELLEZONE2"), u"Autres lignes");
        EXPECT_EQ(cl.sTexte(u"FICHIERASSOCIE2"), u"Fichier C");
        cl.Choisit(u"TYPEFICHIER2", u"Sauf relation");
        Photographie(cl, "gabarit_liees");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_DESCRIPTION);
    // The second part has index 1 in the arrays of the zone.
    EXPECT_EQ(clInfo().clGetZone(1).tabTypeFichier[1], 2);
    // The control holds the number of the second part, not that of the zone it is linked to.
    EXPECT_EQ(clElement(u"BTN_Dedans").nLitProp(PROP_ATTZONEGABARIT), clInfo().clGetZone(1).nNumeroLie);
}
