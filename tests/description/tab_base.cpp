// What all description tabs do: opening, applying, stacking, and lists of parts.

#include "description/framework/open_tabs.h"
#include "description/framework/property_tab.h"
#include "description/framework/stacked_tabs.h"
#include "description/framework/sub_element_editing.h"
#include "description/sections/context_menu_section.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/panels/pane_control_base.h"
#include "features/arrange/group_features.h"
#include "modifications/parts/panes.h"
#include "module/services/editor_options.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "tests/support/pictures.h"
#include "tests/support/projet.h"
#include "tests/view/vue_fenetre.h"
#include "view/document/window_document_factory.h"
#include "view/editview/commands/window_view_commands.h"

namespace {

// Also edits the panes of a tab control.
class COngletEssai : public CFOngletBaseProp, public CFOngletPourSubElement
{
public:
    // CFOngletBaseProp is built first, so the second base can be handed *this while this
    // constructor still runs. The dialogue is called OngletEssai for buttons and tab controls
    // alike, which lets clDecrit() wait for one fixed name.
    explicit COngletEssai(const stCREATIONONGLET& st)
        : CFOngletBaseProp({st.pclDocument, st.clElement, st.hParent, u"OngletEssai"}), CFOngletPourSubElement(*this, 1)
    {
    }
    // Has the signature that pfnDeclareOnglet() takes: once declared for a type, opening the
    // description of such an element builds this class.
    static std::unique_ptr<CFOngletBase> pNouveau(const stCREATIONONGLET& st)
    {
        return std::make_unique<COngletEssai>(st);
    }

    // Counts the runs of MajEtatSuite(). The read-only test expects 1 after opening: however many
    // fields the filling writes, the states are worked out once.
    int m_nPasses = 0;

protected:
    tACTIONS pGetTableActions() override
    {
        using C = COngletEssai;
        // Built on the first call and shared by later ones. The base table is passed in because a
        // table with these codes alone would lose the actions that CFOngletBaseProp defines.
        static const CActions s_cl(CFOngletBaseProp::pGetTableActions(), {{u"LST", &C::OnListe},
                                                                          {u"NEW", &C::OnNouveau},
                                                                          {u"INS", &C::OnInsere},
                                                                          {u"DEL", &C::OnSupprime},
                                                                          {u"DP-", &C::OnRemonte},
                                                                          {u"DP+", &C::OnDescend},
                                                                          {u"VOLETCHANGE", &C::OnMajTout}});
        return s_cl;
    }
    void nInitDialogue() override
    {
        // The base prepares its part of the dialogue before the state handlers, the menu section
        // and the list of parts are added to it.
        CFOngletBaseProp::nInitDialogue();
        AjouteMajUI<&COngletEssai::MajEtatSuite>(u"SAI_SUITE");
        AjouteMajUI<&COngletEssai::MajEtatSupprime>(u"Supprimer");
        AjouteMajUI<&COngletEssai::MajEtatRemonte>(u"DPMoins");
        clGetSectionMenu().Remplit();
        // Set before Remplit(), so that the filling starts on the first part; the pane test relies
        // on it when it finds DPMoins inactive at once.
        m_nCourant = 0;
        Remplit();
    }
    // The comma counts the pass before the state is set, whatever INT_SUITE holds. SAI_SUITE is
    // active just when INT_SUITE is 0.
    void MajEtatSuite(CKXDialUICmd& cl) { ++m_nPasses, DefinitEtatActivation(cl, nLitValeurChamp(u"INT_SUITE") == 0); }
    // These three hooks tie the list of parts to the common apply: its changes are counted,
    // written, then reread with Recharge(), so that OK right after an apply finds nothing more to
    // write.
    int nGetNbModifsSpecifiques() override { return nCalculeModifications(); }
    bool bAppliqueModifsSpecifiques() override { return bApplique(); }
    bool ApresApplication(bool) override { return Recharge(), true; }

    int nGetTypeSousElement() override { return TYPE_VOLET; }
    tPROPSOUSELEMENTS pGetTableProprietes() override
    {
        // The first number is the slot of a value in CInfoPourSubElement, so slot 1 here and the 1
        // in InitialiseNouvelleInfo() have to stay the same.
        static constexpr stPROPSOUSELEMENT s_tab[] = {{0, PROP_LIBELLE, u"LIBELLE_VOLET"},
                                                      {1, PROP_VISIBLEINITIAL, u"VISIBLEINITIAL_VOLET"}};
        return s_tab;
    }
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override
    {
        // The cast is dereferenced unchecked: this may be reached only for an element that has
        // panes, although the same class also describes buttons here.
        return std::make_unique<CFoncVoletBase>(*m_pclElement->pCastCEChampAvecVolet(), tabGetIndicesSource());
    }
    // Slot 1 is PROP_VISIBLEINITIAL in the table above, so a new pane starts out visible.
    void InitialiseNouvelleInfo(CInfoPourSubElement& cl, int, int) override { cl.SetValeur(1, CAny(1)); }
    void RemplitListe() override
    {
        // Emptied first, or the new rows would follow the old ones. They all read the same, since
        // only their number and rank matter here.
        nListeVide(u"LISTE");
        for (int i = 0; i < nGetNbInfos(); ++i) nListeAjoute(u"LISTE", u"Volet");
    }
    // Parts count from 0 and rows from 1: part 0 is row 1. OnListe() does the reverse, so row 2
    // selects part 1.
    void SelectionneDansListe(int n) override { nListeSelectionne(u"LISTE", n + 1); }
    // Rebuilding the whole list after an insertion or a removal keeps row n + 1 standing for part
    // n.
    void OnInfoInseree(CInfoPourSubElement&, int) override { RemplitListe(); }
    void OnInfoSupprimee(int, CInfoPourSubElement&) override { RemplitListe(); }

    void OnListe() { SelectionneInfo(nLitValeurChamp(u"LISTE") - 1); }
    void OnNouveau() { Nouveau(); }
    void OnInsere() { Insere(); }
    void OnSupprime() { Supprime(); }
    void OnRemonte() { Remonte(); }
    void OnDescend() { Descend(); }
};

// Gives a test a document with two buttons, both described by COngletEssai, and a mark in the
// history to compare with. A test that closes the document itself has to set m_pclDoc to null.
class Onglets : public CVues
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    void SetUp() override
    {
        CVues::SetUp();
        namespace fs = std::filesystem;
        // Both folders end up in one. Existing directories are accepted, but fs::copy without an
        // overwrite option fails on an existing file, so the test dialogues can't share a file
        // name with the others.
        for (const char* pszDossier : {"/data/dialogues", "/tests/description/dialogues"})
            fs::copy(sFichierProjet(pszDossier), m_clDossier / "dialogues", fs::copy_options::recursive);
        ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), 0);
        for (const int nType : {TYPE_BOUTON, TYPE_ONGLET}) {
            // Declaring returns the previous factory, which is kept for TearDown(): the
            // declarations outlive the fixture, and other tests would otherwise get the test tab.
            m_tabAvant.emplace_back(nType, pfnDeclareOnglet(nType, &COngletEssai::pNouveau));
            // Forgets the pane remembered for the type, or the one chosen in an earlier test would
            // decide where this one opens.
            CFOngletBase::OublieOngletMemorise(nType);
        }
        m_pclA = pPose(TYPE_BOUTON, u"BTN_A", 10, 10);
        m_pclB = pPose(TYPE_BOUTON, u"BTN_B", 10, 60);
        // Taken after both buttons are placed, so that bIntact() ignores the steps which placed
        // them.
        m_pclDepart = clHistorique().pGetDerniereEntree();
    }
    void TearDown() override
    {
        for (const auto& [nType, pfn] : m_tabAvant) pfnDeclareOnglet(nType, pfn);
        // Null when the test has already closed the document.
        if (m_pclDoc) m_pclDoc->OnCloseDocument();
    }

    CFenetrePilotee clDecrit(CEBase* pclElement)
    {
        // Opens without waiting for the end of the description, so it suits only the non-modal
        // mode; the modal test calls OuvreDescription() itself.
        m_pclDoc->OuvreDescription(*pclElement);
        return clDialogueOuvert(u"OngletEssai");
    }
    CContremaitre& clHistorique() { return m_pclDoc->clGetContremaitre(); }
    // Compares entries, not contents: it holds when no step was added, and again once the added
    // ones are undone.
    bool bIntact() { return clHistorique().pGetDerniereEntree() == m_pclDepart; }
    static std::u16string sLit(const CEBase* pcl, int nId) { return pcl->sLitProp(nId).sGetChaine(); }
    static std::size_t nOuverts() { return tabGetOngletsNonModaux().size(); }

    std::vector<std::pair<int, PFNNOUVELONGLET>> m_tabAvant;
    CEBase *m_pclA = nullptr, *m_pclB = nullptr;
    CFoncUtil* m_pclDepart = nullptr;
};

TEST_F(Onglets, ValiderFaitUnSeulPasEtAnnulerAucun)
{
    // ESC comes first: the checks at the top of the second round, name and history alike, show
    // that it kept nothing of what was typed. BTN_OK then applies the same input.
    for (const char16_t* pszBouton : {u"ESC", u"BTN_OK"}) {
        CFenetrePilotee cl = clDecrit(m_pclA);
        EXPECT_EQ(cl.sTexte(u"NOM_"), u"BTN_A");
        EXPECT_TRUE(m_pclA->bTesteEtat(ETAT_FIXE_PAR_MODELE));
        EXPECT_TRUE(bIntact());
        cl.Saisit(u"NOM_", u"BTN_Neuf");
        cl.Saisit(u"LIBELLE_", u"Neuf");
        cl.Clique(pszBouton);
        EXPECT_FALSE(cl.bOuverte());
        EXPECT_FALSE(m_pclA->bTesteEtat(ETAT_FIXE_PAR_MODELE));
    }
    EXPECT_EQ(sLit(m_pclA, PROP_NOM), u"BTN_Neuf");
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"Neuf");
    // Name and label were changed together, so one undo has to take back both.
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bIntact());
    EXPECT_EQ(sLit(m_pclA, PROP_NOM), u"BTN_A");
    // OK on an untouched description must add no step.
    clDecrit(m_pclA).Clique(u"BTN_OK");
    EXPECT_TRUE(bIntact());
}

TEST_F(Onglets, AppliquerLaisseOuvertEtNeSeRefaitPas)
{
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Saisit(u"LIBELLE_", u"Un");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"Un");
    cl.Saisit(u"LIBELLE_", u"Deux");
    // "Deux" is dropped by closing. Had it been applied, there would be two steps and the single
    // undo below would not reach the starting point.
    cl.Ferme();
    EXPECT_EQ(nOuverts(), 0u);
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bIntact());
}

TEST_F(Onglets, UnNomRefuseLaisseLaFenetreOuverte)
{
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Saisit(u"LIBELLE_", u"Gardé");
    // Lives outside the loop because the list of cases holds only a pointer to its characters.
    const std::u16string sLong(300, u'A');
    // Four ways to be refused, with a word from the message for each. "btn_b" clashes with BTN_B,
    // so names are compared without regard to case.
    for (const auto& [pszNom, pszMessage] :
         {std::pair{u"btn_b", u"conflit"}, {u"a b", u"invalides"}, {u"", u"vide"}, {sLong.c_str(), u"trop long"}})
    {
        cl.Saisit(u"NOM_", pszNom);
        // The handler is set up before the click, since the conflict dialogue opens and closes
        // within it. ESC there refuses to rename, which must leave the description open, the typed
        // name in place and the history alone.
        AttendDialogue(u"ConflitNom", [psz = pszMessage](CFenetrePilotee& clConflit) {
            EXPECT_NE(clConflit.sTexte(u"LIBMESSAGE").find(psz), std::u16string::npos);
            clConflit.Action(u"ESC");
        });
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte());
        EXPECT_EQ(cl.sTexte(u"NOM_"), pszNom);
        EXPECT_TRUE(bIntact());
    }
    // This time a free name is given in the conflict dialogue, and the same click goes on to
    // apply. The label typed before the four refusals is written with it.
    AttendDialogue(u"ConflitNom", [](CFenetrePilotee& clConflit) {
        clConflit.Saisit(u"NOUVNOMLOGIQUE", u"BTN_C");
        clConflit.Action(u"RET");
    });
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLit(m_pclA, PROP_NOM), u"BTN_C");
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"Gardé");
}

TEST_F(Onglets, AnEmptiedNameComesBack)
{
    const std::u16string sNom = sLit(m_pclA, PROP_NOM);
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Saisit(u"NOM_", u"");
    // The conflict dialogue proposes the name that the element still has, and accepting it
    // unchanged must not count as a clash with itself.
    AttendDialogue(u"ConflitNom", [&](CFenetrePilotee& clConflit) {
        EXPECT_EQ(clConflit.sTexte(u"NOUVNOMLOGIQUE"), sNom);
        clConflit.Action(u"RET");
    });
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sLit(m_pclA, PROP_NOM), sNom);
}

TEST_F(Onglets, EnModalCeluiQuiOuvreApplique)
{
    FixeOption(u"OptionOngletModal", 1);
    // In modal mode OuvreDescription() returns only when the window is closed, so its handler has
    // to be waiting beforehand. The label can be read right after the call, without letting
    // messages run.
    AttendDialogue(u"OngletEssai", [](CFenetrePilotee& cl) {
        cl.Saisit(u"LIBELLE_", u"Modal");
        cl.Clique(u"BTN_OK");
    });
    m_pclDoc->OuvreDescription(*m_pclA);
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"Modal");
}

TEST_F(Onglets, PlusieursOuvertsBloquentLAnnulationJusquAuDernier)
{
    CFenetrePilotee clA = clDecrit(m_pclA);
    // Describing the same element twice gives no second window. The padlock is active only as long
    // as a single description is open.
    m_pclDoc->OuvreDescription(*m_pclA);
    EXPECT_EQ(nOuverts(), 1u);
    EXPECT_TRUE(clA.bActif(u"BTN_CADENAS"));
    CFenetrePilotee clB = clDecrit(m_pclB);
    EXPECT_FALSE(clA.bActif(u"BTN_CADENAS"));
    clA.Saisit(u"LIBELLE_", u"A");
    clB.Saisit(u"LIBELLE_", u"B");
    clA.Clique(u"BTN_OK"); // the older one first
    EXPECT_TRUE(clB.bOuverte() && clB.bActif(u"BTN_CADENAS"));
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"A");
    // A's step has been added since, yet the barrier stays at the entry from before both openings
    // as long as B is open. It goes with the last window, even one left with ESC.
    EXPECT_EQ(clHistorique().pGetBarriere(), m_pclDepart);
    clB.Clique(u"ESC");
    EXPECT_EQ(clHistorique().pGetBarriere(), nullptr);
}

TEST_F(Onglets, SousCadenasLeSuivantPrendLaPlaceEtLeVolet)
{
    CFenetrePilotee clA = clDecrit(m_pclA);
    clA.Clique(u"BTN_CADENAS");
    EXPECT_EQ(nGetOngletGlobaleMode(), 1);
    // With the padlock on, opening another element first applies the current one. BTN_B is taken
    // and the conflict is not resolved, so the change of element is given up and no tab exists for
    // B.
    clA.Saisit(u"NOM_", u"BTN_B");
    AttendDialogue(u"ConflitNom", [](CFenetrePilotee& cl) { cl.Action(u"ESC"); });
    m_pclDoc->OuvreDescription(*m_pclB);
    EXPECT_EQ(pChercheOngletNonModal(m_pclB), nullptr);

    // A valid name lets the replacement go through. The pane and the window position set here must
    // be found again in the next tab, though it describes another type of element.
    clA.Saisit(u"NOM_", u"BTN_Z");
    clA.Choisit(u"ONGINFO", 2);
    SetWindowPos(pChercheOngletNonModal(m_pclA)->pHandleFenetre(), nullptr, 123, 45, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    CEBase* pclOnglet = pPose(TYPE_ONGLET, u"ONG_A", 200, 10);
    CFenetrePilotee clSuivant = clDecrit(pclOnglet);
    EXPECT_FALSE(clA.bOuverte());
    EXPECT_EQ(sLit(m_pclA, PROP_NOM), u"BTN_Z");
    EXPECT_EQ(clSuivant.nValeur(u"ONGINFO"), 2);
    RECT rc;
    GetWindowRect(pChercheOngletNonModal(pclOnglet)->pHandleFenetre(), &rc);
    EXPECT_EQ((POINT{rc.left, rc.top}), (POINT{123, 45}));

    // Only 50 pixels stay on the screen: with a width of 1920 the window begins at 1870. The next
    // one may not simply take over that place; it is moved left until its right edge is at 1920.
    SetWindowPos(pChercheOngletNonModal(pclOnglet)->pHandleFenetre(), nullptr, GetSystemMetrics(SM_CXSCREEN) - 50, 45,
                 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    clDecrit(m_pclB);
    GetWindowRect(pChercheOngletNonModal(m_pclB)->pHandleFenetre(), &rc);
    EXPECT_EQ(rc.right, GetSystemMetrics(SM_CXSCREEN)) << "whole on the screen";
}

TEST_F(Onglets, LeVoletEstRetenuOuDemande)
{
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Choisit(u"ONGINFO", 2);
    cl.Clique(u"ESC");
    // Pairs of requested and expected pane, after pane 2 was left open. 9 falls back on the
    // retained 2, 3 is granted, and 6 leads to the first pane rather than to the 3 shown just
    // before.
    for (const auto& [nDemande, nVolet] : {std::pair{9, 2}, {3, 3}, {6, 1}}) {
        CFOngletBase::FixeDemandeOuverture(CFOngletBase::eOUVERTURE::VOLET, nDemande);
        cl = clDecrit(m_pclB);
        EXPECT_EQ(cl.nValeur(u"ONGINFO"), nVolet);
        cl.Clique(u"ESC");
    }
}

TEST_F(Onglets, ParentEtFilsNeSontPasDecritsEnsemble)
{
    CEBase* pclOnglet = pPose(TYPE_ONGLET, u"ONG_A", 200, 10);
    CEBase* pclFils = pAjoute(*m_pclDoc, TYPE_BOUTON, pclOnglet->pGetEnfantBase(0), u"BTN_Fils");
    CFenetrePilotee cl = clDecrit(pclFils);
    // The replies are prepared before the call that brings up the message. With the child
    // described, its parent can be neither described nor deleted; the second half tries the
    // opposite order.
    bureau::RepondMessage(IDOK, u"champs fils");
    m_pclDoc->OuvreDescription(*pclOnglet);
    Selectionne({pclOnglet});
    bureau::RepondMessage(IDOK, u"Impossible de supprimer 'ONG_A'");
    Commande(ID_SUPPRIMER);
    cl.Clique(u"ESC");

    clDecrit(pclOnglet);
    bureau::RepondMessage(IDOK, u"champs parent");
    m_pclDoc->OuvreDescription(*pclFils);
    EXPECT_EQ(nOuverts(), 1u);
}

TEST_F(Onglets, IlsNeSurviventNiALeurElementNiALeurDocument)
{
    // Deleting and undoing leaves a deletion to redo. Opening the description adds no step, so
    // Refait() can still remove the element beneath its open tab, and Travaille() lets that tab
    // close.
    Selectionne({m_pclA});
    Commande(ID_SUPPRIMER);
    m_pclDoc->Annule(1);
    clDecrit(m_pclA);
    m_pclDoc->Refait(1);
    Travaille();
    EXPECT_EQ(nOuverts(), 0u);

    CFenetrePilotee cl = clDecrit(m_pclB);
    // The pointer is emptied before the call, so TearDown() doesn't close the document a second
    // time.
    std::exchange(m_pclDoc, nullptr)->OnCloseDocument();
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(nOuverts(), 0u);
}

TEST_F(Onglets, EnLectureSeuleRienNEstActiveNiEcrit)
{
    // The tab is created by hand because read-only mode has to be set before it opens. The cast
    // holds as SetUp() declared COngletEssai for buttons, and the reference outlives the move
    // because only ownership changes hands.
    std::unique_ptr<CFOngletBase> pclOnglet = pCreeOngletDescription(*m_pclDoc, *m_pclA);
    auto& clOnglet = static_cast<COngletEssai&>(*pclOnglet);
    clOnglet.FixeLectureSeule(true);
    ASSERT_TRUE(CFOngletBase::bOuvreAutonome(std::move(pclOnglet)));
    CFenetrePilotee cl = clDialogueOuvert(u"OngletEssai");
    EXPECT_EQ(clOnglet.m_nPasses, 1); // of all the scopes of the filling
    for (const char16_t* psz : {u"NOM_", u"SAI_SUITE", u"BTN_APPLIQUE"}) EXPECT_FALSE(cl.bActif(psz));
    EXPECT_TRUE(cl.bVisible(u"RADStatus"));
    {
        // The context lasts for this block only and is over before the tab is validated. Writing a
        // property inside it must leave the element alone, and a property without a control gives
        // back the default passed in.
        const CContexteElementTemporaire clContexte(&clOnglet);
        clOnglet.SetProprieteTexte(PROP_LIBELLE, u"Non");
        EXPECT_EQ(clOnglet.nGetProprieteDefaut(PROP_IMAGE_ETAT, 7), 7); // has no control
    }
    clOnglet.ValideDepuisExterne();
    // The tab closes while messages are handled, so clOnglet isn't used from here on.
    Travaille();
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_TRUE(bIntact());
}

TEST_F(Onglets, LesFonctionnalitesAutomatiquesSeChoisissentDansLePopupDuMenu)
{
    constexpr int PREMIERE = 1;
    // Reads the property anew at every call, to compare the settings before and after the undo
    // with the default ones.
    const auto clReglages = [&] { return CReglagesFAA(m_pclA->LitPropValeur(PROP_ATTIFAATABLE)); };
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Choisit(u"ONGINFO", 2);
    AttendDialogue(u"PopupMenuContextuel", [](CFenetrePilotee& clPopup) {
        EXPECT_EQ(clPopup.nValeur(u"gnModeAffichageFAA") & 2, 2);
        // Set up from within the popup's handler, as this dialogue opens above it. What is chosen
        // there stays in the description: the history is intact until its own OK.
        AttendDialogue(u"FAAChamp", [](CFenetrePilotee& clFAA) {
            clFAA.Choisit(u"ZRFAA", PREMIERE);
            clFAA.ModifieDansLigne(u"INT_Actif", PREMIERE, u"0");
            clFAA.Clique(u"BTN_OK");
        });
        clPopup.Clique(u"BTN_FAA");
        // The popup may have closed by itself after the button.
        if (clPopup.bOuverte()) clPopup.Action(u"ESC");
    });
    cl.Clique(u"COMBO_MENUCONTEXTUEL");
    EXPECT_TRUE(bIntact());
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(clReglages() == CReglagesFAA());
    m_pclDoc->Annule(1);
    EXPECT_TRUE(clReglages() == CReglagesFAA());
}

TEST_F(Onglets, LeCodeDemandeDAppliquerAvant)
{
    CFenetrePilotee cl = clDecrit(m_pclA);
    cl.Saisit(u"LIBELLE_", u"Code");
    // Cancelling the question leaves the window open and the label unwritten. Answering yes,
    // below, applies it and goes on to the code.
    bureau::RepondMessage(IDCANCEL, u"avant d'éditer le code");
    cl.Clique(u"BTN_CODE");
    EXPECT_TRUE(cl.bOuverte() && bIntact());
    bureau::RepondMessage(IDYES);
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"tapé");
        f.Clique(u"BTN_2");
    });
    // Closing the editor with text typed asks whether to keep it. IDCANCEL brings the editor back
    // with that text, hence the second handler for the same dialogue; IDNO then leaves without it.
    // Replies and handlers are used in the order given.
    bureau::RepondMessage(IDCANCEL, u"garder les modifications");
    AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
        EXPECT_EQ(f.sValeur(u"SAI_TEXTE"), u"tapé") << "what was typed is there again";
        f.Clique(u"BTN_2");
    });
    bureau::RepondMessage(IDNO, u"garder les modifications");
    cl.Clique(u"BTN_CODE");
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(sLit(m_pclA, PROP_LIBELLE), u"Code");
}

TEST_F(Onglets, LesVoletsChangentEnUnSeulPas)
{
    CEBase* pclOnglet = pPose(TYPE_ONGLET, u"ONG_A", 200, 10);
    const auto sVolets = [&] {
        std::u16string s;
        for (int i = 0; i < pclOnglet->nGetNbEnfants(); ++i)
            s += sLit(pclOnglet->pGetEnfantBase(i), PROP_LIBELLE) + u"|";
        return s;
    };
    const std::u16string sAvant = sVolets();
    // Taken again because the mark from SetUp() dates from before the tab control was placed.
    m_pclDepart = clHistorique().pGetDerniereEntree();
    CFenetrePilotee cl = clDecrit(pclOnglet);
    cl.Choisit(u"ONGINFO", 3);
    EXPECT_FALSE(cl.bActif(u"DPMoins"));
    // Down and up again, then added and deleted: the panes are as before, so applying must find
    // nothing to record.
    for (const char16_t* psz : {u"DPPlus", u"DPMoins", u"Nouveau", u"Supprimer", u"BTN_APPLIQUE"}) cl.Clique(psz);
    EXPECT_TRUE(bIntact());

    while (cl.bActif(u"Supprimer")) cl.Clique(u"Supprimer");
    // One pane is left and becomes "Ancien". Nouveau puts "Dernier" after it, Inserer puts
    // "Premier" before the current "Dernier", and DPMoins moves it up: Ancien, Premier, Dernier
    // turns into Premier, Ancien, Dernier. Row 2 is then "Ancien".
    cl.Saisit(u"LIBELLE_VOLET", u"Ancien");
    cl.Clique(u"Nouveau");
    cl.Saisit(u"LIBELLE_VOLET", u"Dernier");
    cl.Clique(u"Inserer");
    cl.Saisit(u"LIBELLE_VOLET", u"Premier");
    cl.Clique(u"DPMoins");
    cl.Choisit(u"LISTE", 2);
    EXPECT_EQ(cl.sTexte(u"LIBELLE_VOLET"), u"Ancien");
    cl.Clique(u"BTN_APPLIQUE");
    // Everything was already applied, so OK adds no step and one undo restores all the panes.
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sVolets(), u"Premier|Ancien|Dernier|");
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bIntact());
    EXPECT_EQ(sVolets(), sAvant);
}

TEST_F(Onglets, LesGroupesSeCreentSeCochentEtSeDefontExactement)
{
    constexpr UINT ID_EDITE_GROUPES = 33240, ID_ASSOCIE = 33401, ID_PREMIER_GROUPE = 40000;
    const auto sListes = [&] { return sLit(m_pclA, PROP_GROUPE) + u"|" + sLit(m_pclB, PROP_GROUPE); };
    CFenetrePilotee clOnglet = clDecrit(m_pclA);
    clOnglet.Choisit(u"ONGINFO", 2);
    AttendDialogue(u"GroupeFen", [](CFenetrePilotee& cl) {
        for (const char16_t* psz : {u"BTN_AJOUTER", u"BTN_AJOUTER", u"BTN_OK"}) cl.Clique(psz);
    });
    clOnglet.Clique(u"BTN_GROUPE");
    clOnglet.Clique(u"BTN_OK");
    EXPECT_EQ(sListes(), u"GR_Groupe1,GR_Groupe2|");

    Selectionne({m_pclA, m_pclB});
    AttendDialogue(u"GroupeFen", [](CFenetrePilotee& cl) {
        // -1 marks a group that only part of the selection is in: A has it, B doesn't. That row is
        // left alone and changes nothing, while the 1 written in row 2 gives GR_Groupe2 to B as
        // well.
        EXPECT_EQ(cl.sCellule(u"TableGroupe", 1), u"-1");
        cl.EcritCellule(u"TableGroupe", 2, 1, u"1");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_ASSOCIE);
    EXPECT_EQ(sListes(), u"GR_Groupe1,GR_Groupe2|GR_Groupe2");
    // The command toggles the first group for both buttons. Since B lacks it, it is first added
    // there, at the end of the list; then both have it and lose it; then both get it, again at the
    // end.
    for (const char16_t* pszApres : {u"GR_Groupe1,GR_Groupe2|GR_Groupe2,GR_Groupe1", u"GR_Groupe2|GR_Groupe2",
                                     u"GR_Groupe2,GR_Groupe1|GR_Groupe2,GR_Groupe1"})
    {
        Commande(ID_PREMIER_GROUPE);
        EXPECT_EQ(sListes(), pszApres);
    }
    // Three commands, three steps. The order inside A's list comes back too, as the later
    // comparison shows.
    m_pclDoc->Annule(3);

    AttendDialogue(u"GroupeEditer", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sCellule(u"TABLECHAMP", 1), u"BTN_A");
        // Deletes the first group, so GR_Groupe2 moves up to row 1. Renaming it to BTN_B clashes
        // with a control, and Abandon restores the name in the cell before a free one is tried.
        cl.Clique(u"BTN_SUPPRIMER");
        bureau::RepondMessage(IDOK, u"conflit");
        cl.EcritCellule(u"TableGroupe", 1, 1, u"BTN_B");
        cl.Clique(u"BTN_OK");
        cl.Action(u"Abandon");
        EXPECT_EQ(cl.sCellule(u"TableGroupe", 1), u"GR_Groupe2");
        cl.EcritCellule(u"TableGroupe", 1, 1, u"Autre");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_EDITE_GROUPES);
    EXPECT_EQ(sListes(), u"Autre|Autre");
    m_pclDoc->Annule(1);
    EXPECT_EQ(sListes(), u"GR_Groupe1,GR_Groupe2|GR_Groupe2");
    // The window keeps its own list of groups besides the names in the buttons; the undo has to
    // restore both.
    EXPECT_TRUE(tabGetGroupesFenetre(*m_pclDoc->pGetObjetFenetre()) ==
                (std::vector<CXYString>{u"GR_Groupe1", u"GR_Groupe2"}));

    AttendDialogue(u"GroupeEditer", [](CFenetrePilotee& cl) {
        cl.Choisit(u"TableGroupe", 1);
        ::Photographie(cl, "groupes");
        cl.Clique(u"BTN_SELECTIONNER");
    });
    Commande(ID_EDITE_GROUPES);
    // Both buttons were selected before. Only A is in the first group, so B must have left the
    // selection.
    EXPECT_EQ(tabGetSelection(m_pclDoc->pGetVueFenetre()), CListeElementsBase{m_pclA});
}

TEST_F(Onglets, LesDocumentsOuvertsReviennentAvecLeProjet)
{
    CDocFenetre* pclDoc = static_cast<CDocFenTemplate*>(m_pclModele)->pOuvreDocument(OUVERTURE_VIERGE);
    ASSERT_TRUE(pclDoc->DoSave(u"C:\\projet\\FEN_Revient.kxw"));
    pclDoc->PasseEnLectureSeule();
    std::exchange(m_pclDoc, nullptr)->OnCloseDocument();
    // The document must still be open here, because this call records what was open and that it
    // was read-only. It is closed afterwards, so only that record can bring it back.
    ASSERT_TRUE(m_pclProgramme->SaveAllModified());
    pclDoc->OnCloseDocument();
    m_pclProgramme->RouvreDocuments();
    CDocumentObjetKX* pclRouvert = m_pclModele->pChercheDocumentParNomLogique(u"FEN_Revient");
    ASSERT_TRUE(pclRouvert);
    EXPECT_FALSE(pclRouvert->bEstModifiable());
}

} // namespace
