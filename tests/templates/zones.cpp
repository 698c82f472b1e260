// The zones of a window's pattern, edited in its view.

#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element_factory.h"
#include "elements/window/window_element.h"
#include "features/templates/rad_zone_element.h"
#include "features/templates/template_zones.h"
#include "modifications/geometry/window_resize.h"
#include "module/entry/module_object.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/window_rad_information.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

namespace {
constexpr UINT ID_MODE = 33249, ID_ANNULE = 57643, ID_REFAIT = 57644;

class Zones : public CProgrammeEssai
{
protected:
    Zones() : CProgrammeEssai(false) {}

    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        const PFNCHOIXFENETRE pfnAvant =
            std::exchange(g_pfnChoixFenetre, [](CDocFenTemplate&, stNOUVELLEFENETRE& st) {
                st.nOuverture = OUVERTURE_NOMMEE;
                st.sNom = u"FEN_A";
                return true;
            });
        constexpr int TYPE_FENETRE = 2;
        ASSERT_TRUE(pGetDocTemplateParType(TYPE_FENETRE)->OpenDocumentFile(nullptr));
        g_pfnChoixFenetre = pfnAvant;
        bureau::Travaille();
        AjouteBouton(u"BTN_Dedans", {30, 30, 110, 54});
        AjouteBouton(u"BTN_Dehors", {230, 30, 310, 54});
    }
    void AjouteBouton(const char16_t* pszNom, const RECT& rc)
    {
        CEBase* pcl = CreeEChampSelonType(TYPE_BOUTON, clDoc().pGetElementRacine(), nullptr, true);
        pcl->ModifieRect(rc);
        pcl->FixeNom(pszNom);
        ASSERT_TRUE(clDoc().bAjouteNouvelElement(*pcl, false));
        pcl->AppliquePosition(true);
    }
    CDocFenetre& clDoc() { return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument()); }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    CGabaritInfo& clInfo() { return *clDoc().pGetObjetFenetre()->pGetGabaritInfo(); }
    CEBase& clElement(const char16_t* pszNom) { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    void Commande(UINT nId)
    {
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, nId);
        bureau::Travaille();
    }
    void Execute(std::unique_ptr<CFoncUtil> pclFonc)
    {
        EXPECT_EQ(clDoc().bExecuteFoncUtil(std::move(pclFonc), &clVue()), eEXECUTION::FAIT);
    }
    void Modifie(int nIndice, const CFoncModifZoneGabarit::stDESCZONE& st)
    {
        Execute(std::make_unique<CFoncModifZoneGabarit>(nIndice, st));
    }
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
    void Photographie(const char* pszNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES_ONGLETS"))
            bureau::bCapture(m_pclProgramme->m_pMainWnd->m_hWnd,
                             (pszDossier + ("/" + std::string(pszNom) + ".png")).c_str());
    }
};
} // namespace

TEST_F(Zones, AWindowWithoutAPatternAsksForOneAndCanRefuse)
{
    AttendDialogue(u"MODELRAD", [](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Fenêtre vierge");
        cl.Clique(u"BTN_ANNULE");
    });
    Commande(ID_MODE);
    EXPECT_FALSE(clVue().bModeGabarit());
    AttendDialogue(u"MODELRAD", [](CFenetrePilotee& cl) {
        cl.Choisit(u"MODELE", u"Fenêtre vierge");
        cl.Clique(u"BTN_OK");
    });
    Commande(ID_MODE);
    EXPECT_TRUE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::VIERGE);
    Commande(ID_ANNULE);
    EXPECT_FALSE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::AUCUN) << "undone as a whole";
    Commande(ID_REFAIT);
    EXPECT_TRUE(clVue().bModeGabarit());
    Commande(ID_MODE);
    EXPECT_FALSE(clVue().bModeGabarit());
    EXPECT_EQ(clInfo().nGetIdentifiant(), CGabaritInfo::VIERGE);
}

TEST_F(Zones, AZoneTakesItsControlsWithIt)
{
    AjouteZone(u"Fiche", {20, 20, 200, 120});
    AjouteZone(u"Boutons", {20, 130, 300, 170});
    Execute(std::make_unique<CFoncModifInfoBaseGabarit>(clElement(u"BTN_Dedans"), 2, 8, 0));
    Commande(ID_MODE);
    ASSERT_TRUE(clVue().bModeGabarit());
    CCalquePoigneeFenetre& clPoignees = *clVue().pGetCalquePoignee();
    EXPECT_EQ(clPoignees.pGetRacine(), &clInfo());
    ASSERT_TRUE(clPoignees.SelectionneAuPoint(0, {100, 100}, 0));
    ASSERT_EQ(clPoignees.pGetPrincipal(), clInfo().pGetEnfant(0));
    Photographie("zones");
    const POINT ptDedans = clElement(u"BTN_Dedans").GetPosition(), ptDehors = clElement(u"BTN_Dehors").GetPosition();

    clVue().DeplaceSelectionClavier(10, -5, 0);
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
    EXPECT_EQ(clInfo().clGetZone(1).tabRect[0], (RECT{20, 130, 160, 180}));

    Commande(ID_MODE);
    EXPECT_EQ(clPoignees.pGetRacine(), clVue().pGetElementRacine());
    EXPECT_EQ(clPoignees.nGetNbSelection(), 0);
    Photographie("zones_quittees");
}

// Each step is undone and done again, also when the element of a zone is another one by then.
TEST_F(Zones, ZonesComeChangeAndGoWithUndo)
{
    AjouteZone(u"A", {0, 0, 100, 100});
    Commande(ID_MODE);
    AjouteZone(u"B", {0, 100, 100, 200});
    ASSERT_EQ(clInfo().nGetNbEnfants(), 2);
    EXPECT_EQ(clInfo().clGetZone(1).nNumero, 1);
    clVue().pGetCalquePoignee()->SelectionneAuPoint(0, {50, 150}, 0);
    clVue().DeplaceSelectionClavier(5, 0, 0);
    CFoncModifZoneGabarit::stDESCZONE st;
    static_cast<stATTRIBUTSZONE&>(st) = clInfo().clGetZone(1);
    st.sNom = u"C";
    st.eOperation = CFoncModifZoneGabarit::MODIFIEE;
    Modifie(1, st);
    EXPECT_EQ(clInfo().pGetEnfant(1)->sGetNom(), u"C");
    st.eOperation = CFoncModifZoneGabarit::SUPPRIMEE;
    Modifie(0, st);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().pGetEnfant(0)->sGetNom(), u"C");

    const std::vector<CZoneGabarit> tabFin = clInfo().pGetZonesSauvees().tabZones;
    for (int i = 0; i < 4; ++i) Commande(ID_ANNULE);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().pGetEnfant(0)->sGetNom(), u"A");
    for (int i = 0; i < 4; ++i) Commande(ID_REFAIT);
    ASSERT_EQ(clInfo().nGetNbEnfants(), 1);
    EXPECT_EQ(clInfo().clGetZone(0), static_cast<const stATTRIBUTSZONE&>(tabFin[0]));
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

    clVue().pGetCalquePoignee()->SelectionneFenetre(true);
    RECT rc;
    ASSERT_TRUE(clVue().bGetRectElement(&clInfo(), rc));
    TireCoin(rc, -40, -30);
    EXPECT_EQ(clDoc().pGetElementRacine()->GetTaille(), (SIZE{taille.cx - 40, taille.cy - 30}));
}
