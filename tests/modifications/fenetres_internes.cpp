// Internal windows, the controls that show them, dashboards, and the bars of a window; in the whole program.

#include "base/buffers/buffer_variants.h"
#include "base/files/file_system_operations.h"
#include "description/tabs/window/window_mobile_modes.h"
#include "dialogs/controls/internal_window_combo_controller.h"
#include "dialogs/controls/small_choice_dialogs.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/dashboard_mouse.h"
#include "elements/containers/panels/dashboard_control_element.h"
#include "elements/controls/embedded/internal_window_controls.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/property_modifier.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/message_bar_element.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/clipboard/copy.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/document_from_controls.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/message_bar_separator.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/project/platform.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/host/tools/project_search.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

class CFenetresInternes : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        Lance("CreeFenetre(\"FEN_Hote\")");
    }
    static std::string sDe(const char16_t* psz) { return s8Bits(psz); }
    // By the program's own pilot, so that the lines fill dialogs.
    void Lance(const std::string& sLignes)
    {
        CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage();
        clPilotage.AjouteLignes("essai", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        ASSERT_EQ(clPilotage.sGetEchec(), "") << sLignes;
    }

    CVueFenetre& clVue() { return *static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive()); }
    CDocFenetre& clDoc() { return *clVue().pGetDocFenetre(); }
    CObjetFenetre& clObjet() { return *clDoc().pGetObjetFenetre(); }
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    CEBase& clGet(const char16_t* pszNom)
    {
        CEBase* pcl = clObjet().pChercheElementParNom(pszNom);
        return pcl ? *pcl : throw std::runtime_error(sDe(pszNom));
    }
    CEBase& clSelectionne() { return *tabGetSelection(&clVue()).at(0); }
    CXYString sCode(const CEBase& clElement, int nEvenement)
    {
        CXYString s;
        clObjet().pGetObjetCode()->bGetCode(clElement.NomComplet(), nEvenement, s);
        return s;
    }

    // Everything that would be stored.
    std::vector<BYTE> tabEtat()
    {
        OnStack<CKXBufferMark> cl;
        clObjet().pGetObjetCode()->Ecrit(cl);
        for (int i = 0; CEBase* pcl = clFenetre().pGetEnfantBase(i); ++i)
            pcl->bToBuffer(cl, TAMPON_LANGUES | TAMPON_ENFANTS);
        if (CEBase* pcl = clFenetre().pGetActionBar()) pcl->bToBuffer(cl, TAMPON_LANGUES | TAMPON_ENFANTS);
        cl.EcritEntier(clObjet().nGetNbElements());
        clFenetre().pGetObjetAssocie()->Ecrit(cl, ECRITVIVANT_GROUPANT);
        return {cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle()};
    }
    // The lines are one step, which goes back and forth exactly.
    void UnPas(const std::string& sLignes)
    {
        SCOPED_TRACE(sLignes);
        const auto tabAvant = tabEtat();
        Lance(sLignes);
        const auto tabApres = tabEtat();
        EXPECT_FALSE(tabApres == tabAvant);
        clDoc().Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        clDoc().Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
    }
    // Between points of the window.
    std::string sGlisse(POINT ptDe, POINT ptA)
    {
        const auto sSouris = [&](const char* pszAction, POINT pt) {
            RECT rc{pt.x, pt.y, pt.x, pt.y};
            clVue().ConvertitRectClient(rc);
            return std::string("Souris(\"") + pszAction + "\"," + std::to_string(rc.left) + "," +
                   std::to_string(rc.top) + ")\n";
        };
        return sSouris("appuie", ptDe) + sSouris("bouge", ptA) + sSouris("relache", ptA);
    }
    COLORREF clPixel(CEBase& clElement, POINT pt)
    {
        CClientDC clEcran(nullptr);
        CBitmap clBitmap;
        CDC clDC;
        clDC.CreateCompatibleDC(&clEcran);
        clBitmap.CreateCompatibleBitmap(&clEcran, 500, 400);
        CBitmap* pclAvant = clDC.SelectObject(&clBitmap);
        clDC.FillSolidRect(0, 0, 500, 400, RGB(255, 255, 255));
        clElement.Dessine(&clDC, 0);
        const COLORREF cl = clDC.GetPixel(pt.x, pt.y);
        clDC.SelectObject(pclAvant);
        return cl;
    }
    // A saved and closed one of 200 x 100, filled by a label of that colour.
    std::string sCreeInterne(COLORREF cl)
    {
        Lance("AjouteChamp(3,Rect(0,0,200,100),\"LIB_Fond\")\nPropriete(\"COULEURFOND\"," + std::to_string(cl) +
              ")\nMenu(34642)");
        const std::string sNom = sDe(clSelectionne().sLitProp(PROP_ATTFENETREINTERNE));
        Lance("SupprimeSelection()\nOuvreFenetre(\"" + sNom + "\",1)\nFermeFenetre()");
        return sNom;
    }
    void Rouvre()
    {
        const std::string sNom = sDe(clObjet().sGetNom());
        Lance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"" + sNom + "\",1)");
    }

    static constexpr COLORREF ROUGE = RGB(255, 0, 0), BLEU = RGB(0, 0, 255);
    static constexpr const char* DEUX_BOUTONS = "AjouteChamp(4,Rect(140,100,220,124),\"BTN_A\")\n"
                                                "AjouteChamp(4,Rect(100,160,180,184),\"BTN_B\")\nMenu(32834)\n";
};

// ---- From the selection ---------------------------------------------------------------------------------------------

TEST_F(CFenetresInternes, ControlsMoveIntoANewInternalWindowAndComeBack)
{
    constexpr int ALLEMAND = 3;
    Lance(DEUX_BOUTONS);
    clObjet().pGetObjetCode()->FixeCode(clGet(u"BTN_A").NomComplet(), 18, u"Info(1)");
    clGet(u"BTN_B").bEcritProp(PROP_PLAN, 2);
    clDoc().pGetListeLangues()->nAjouteLangue(ALLEMAND); // which the project lacks
    clDoc().bSynchroniseLangues();
    clGet(u"BTN_A").bEcritPropAgencement(PROP_LIBELLE, {ALLEMAND, CAny(u"Drucken")});
    const CDocFenetre* pclDoc = &clDoc();
    UnPas("Menu(34642)");
    ASSERT_EQ(&clDoc(), pclDoc);
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1);
    const CEBase& clChamp = *clFenetre().pGetEnfantBase(0);
    EXPECT_EQ(clChamp.nGetTypeElement(), 31);
    EXPECT_EQ(clChamp.GetRect(), (RECT{100, 100, 220, 184}));

    Lance("Menu(34320)");
    Rouvre();
    EXPECT_EQ(clObjet().nGetType(), FENETRE_INTERNE);
    EXPECT_EQ(clObjet().pGetElementPrincipal()->GetTaille(), (SIZE{120, 84}));
    EXPECT_EQ(clGet(u"BTN_A").GetRect(), (RECT{40, 0, 120, 24}));
    EXPECT_EQ(clGet(u"BTN_B").GetRect(), (RECT{0, 60, 80, 84}));
    EXPECT_EQ(clGet(u"BTN_B").nLitProp(PROP_PLAN), 0);
    CAny clTexte;
    EXPECT_TRUE(clGet(u"BTN_A").LitPropAgencement(PROP_LIBELLE, ALLEMAND, clTexte));
    EXPECT_EQ(clTexte.sVersTexte(), u"Drucken");
    EXPECT_EQ(sCode(clGet(u"BTN_A"), 18), u"Info(1)");
}

TEST_F(CFenetresInternes, ASizeThatIsTypedIsThatOfTheWholeWindow)
{
    Lance("OuvreFenetre(\"" + sCreeInterne(ROUGE) + "\",1)");
    SelectionneElement(&clVue(), *clObjet().pGetElementPrincipal());
    UnPas("Propriete(\"LARGEURINITIALE\",300)");
    EXPECT_EQ(clFenetre().GetTaille(), (SIZE{300, 100}));
    clDoc().Annule(1);
    EXPECT_EQ(clFenetre().GetTaille(), (SIZE{200, 100}));
}

TEST_F(CFenetresInternes, MembersOfAnArrayArriveAsSuch)
{
    Lance("AjouteChamp(2,Rect(10,10,200,34),\"SAI\")\nMenu(33793)\nMenu(33793)\n"
          "AjouteChamp(2,Rect(10,200,200,224),\"SAI1\")");
    clObjet().pGetObjetCode()->FixeCode(clGet(u"SAI").NomComplet(), 16, u"Info(2)");
    Lance("Menu(32834)");
    UnPas("Menu(34642)");
    Lance("Menu(34320)");
    Rouvre();
    std::u16string sNoms;
    for (int i = 0; const CEBase* pcl = clObjet().pGetElementPrincipal()->pGetEnfantBase(i); ++i)
        (sNoms += pcl->sGetNomChemin().sGetChaine()) += u' ';
    EXPECT_EQ(sNoms, u"SAI[1] SAI[2] SAI[3] SAI1 ");
    EXPECT_EQ(clGet(u"SAI").pCastCEChampSaisie()->tabGetMembres().size(), 3u);
    EXPECT_EQ(sCode(clGet(u"SAI"), 16), u"Info(2)");
}

TEST_F(CFenetresInternes, AFailedSaveLeavesEverythingInPlace)
{
    Lance(std::string(DEUX_BOUTONS) + "SauveFenetre()");
    const CDocFenetre* pclDoc = &clDoc();
    bureau::RepondMessage(IDOK, u"trop long"); // with such a path the project wouldn't open again
    EXPECT_FALSE(clDoc().DoSave((u"C:\\projet\\" + std::u16string(MAX_PATH - 14, u'n') + u".kxw").c_str()));
    const CFoncUtil* pclDernier = clDoc().clGetContremaitre().pGetDerniereEntree();
    const auto tabAvant = tabEtat();
    std::filesystem::rename(m_clDossier / "projet", m_clDossier / "ailleurs");
    Pose("projet", "no folder");
    for (const char* pszLigne : {"Menu(34642)", "Menu(34643)"}) {
        sLance(pszLigne);
        ASSERT_EQ(&clDoc(), pclDoc);
        EXPECT_TRUE(tabEtat() == tabAvant);
        EXPECT_EQ(clDoc().clGetContremaitre().pGetDerniereEntree(), pclDernier);
        EXPECT_TRUE(clProjet().tabGetElements(FENETRE_INTERNE).empty());
    }
}

TEST_F(CFenetresInternes, AControlTemplateKeepsTheMenusBesideThoseOfTheWindow)
{
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_1"), nullptr);
    Lance("AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nPropriete(\"ATTMENUCONTEXTUEL\",\"MENU_1\")");
    UnPas("Menu(34791)");
    ASSERT_EQ(clFenetre().nGetNbMenusContextuels(), 2);
    EXPECT_EQ(clGet(u"BTN_A").sLitProp(PROP_ATTMENUCONTEXTUEL), clFenetre().pGetElementListe(1)->sGetNom());
    EXPECT_EQ(clFenetre().pGetElementListe(1)->nGetNbEnfants(), 1);
}

TEST_F(CFenetresInternes, NothingStaysOfADocumentThatItsSourceRefuses)
{
    Lance(DEUX_BOUTONS);
    CXYString sChemin;
    EXPECT_FALSE(bCreeDocumentDeChamps(clDoc(), {.nType = FENETRE_MODELECHAMPS,
                                                 .tabElements = tabGetSelection(&clVue()),
                                                 .rc = {0, 0, 300, 300},
                                                 .fnRemplace = [&](const CXYString& sNom) {
                                                     sChemin = clProjet().sGetCheminElement(sNom);
                                                     return false;
                                                 }}));
    EXPECT_FALSE(sChemin.bEstVide());
    EXPECT_FALSE(bFichierExiste(sChemin));
    EXPECT_TRUE(clProjet().tabGetElements(FENETRE_MODELECHAMPS).empty());
}

TEST_F(CFenetresInternes, WhatIsMadeOfControlsOfATabStaysInTheirPane)
{
    constexpr int SUPERCHAMP = 33639, ZONE = 34569, FENETREINTERNE = 34642, MODELE = 34791;
    Lance("AjouteChamp(16,Rect(10,10,410,310),\"ONG_A\")");
    const CEBase& clVolet = *clGet(u"ONG_A").pGetEnfantBase(0);
    Lance("AjouteChamp(4,Rect(40,100,120,124),\"BTN_A\",0,\"ONG_A\")\n"
          "AjouteChamp(4,Rect(40,140,120,164),\"BTN_B\",0,\"ONG_A\")");
    for (const int nCommande : {SUPERCHAMP, ZONE, FENETREINTERNE, MODELE}) {
        Lance("Selection(\"BTN_A\",\"BTN_B\")");
        ASSERT_EQ(clVolet.nGetNbEnfants(), 2);
        UnPas("Menu(" + std::to_string(nCommande) + ")");
        EXPECT_EQ(clSelectionne().pGetParentBase(), &clVolet) << nCommande;
        clDoc().Annule(1);
    }
}

TEST_F(CFenetresInternes, ASuperControlIsMadeAndDissolvedUnlessANameIsTaken)
{
    Lance(DEUX_BOUTONS);
    UnPas("Menu(33639)");
    CEBase& clSuper = *clFenetre().pGetEnfantBase(0);
    ASSERT_EQ(clSuper.nGetNbEnfants(), 2);
    const CEBase* pclBouton = clSuper.pGetEnfantBase(clSuper.pGetEnfantBase(1)->sGetNom() == u"BTN_B");
    clObjet().pGetObjetCode()->FixeCode(pclBouton->NomComplet(), 18, u"Info(1)");

    Lance("AjouteChamp(4,Rect(0,0,80,24),\"BTN_B\")");
    SelectionneElement(&clVue(), clSuper);
    bureau::RepondMessage(IDOK, u"('BTN_B')");
    Lance("Menu(33646)");
    EXPECT_EQ(clSuper.nGetNbEnfants(), 2);
    clDoc().Annule(1);

    SelectionneElement(&clVue(), clSuper);
    UnPas("Menu(33646)");
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 2);
    EXPECT_EQ(pclBouton, &clGet(u"BTN_B"));
    EXPECT_EQ(clGet(u"BTN_B").GetRect(), (RECT{100, 160, 180, 184}));
    EXPECT_EQ(sCode(clGet(u"BTN_B"), 18), u"Info(1)");
}

TEST_F(CFenetresInternes, WhatIsMadeOfControlsIsReachedWhereTheFirstOfThemWas)
{
    constexpr int SUPERCHAMP = 33639, DISPOSITION = 35875, PANNEAU = 35958, FENETREINTERNE = 34642, MODELE = 34791;
    Lance("AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nAjouteChamp(4,Rect(10,50,90,74),\"BTN_B\")\n"
          "AjouteChamp(4,Rect(10,90,90,114),\"BTN_C\")\nAjouteChamp(4,Rect(10,130,90,154),\"BTN_D\")\n"
          "Selection(\"BTN_A\",\"BTN_C\",\"BTN_B\",\"BTN_D\")\nMenu(33226)");
    const auto nOrdre = [&](const char16_t* pszNom) { return clGet(pszNom).nLitProp(PROP_ORDRE); };
    for (const int nCommande : {SUPERCHAMP, DISPOSITION, PANNEAU, FENETREINTERNE, MODELE}) {
        SCOPED_TRACE(nCommande);
        Lance("Selection(\"BTN_B\",\"BTN_C\")");
        UnPas("Menu(" + std::to_string(nCommande) + ")");
        const int nNouveau = clSelectionne().nLitProp(PROP_ORDRE);
        EXPECT_GT(nNouveau, nOrdre(u"BTN_A"));
        EXPECT_LT(nNouveau, nOrdre(u"BTN_D"));
        if (nCommande == FENETREINTERNE) {
            Lance("Menu(34320)");
            EXPECT_FALSE(clFenetre().nLitProp(PROP_ATTORDREAUTO));
        }
        EXPECT_LT(nOrdre(u"BTN_C"), nOrdre(u"BTN_B"));
        if (nCommande == FENETREINTERNE) Lance("FermeFenetre()");
        clDoc().Annule(1);
    }

    Lance("Selection(\"BTN_B\",\"BTN_C\")\nMenu(33639)");
    clGet(u"BTN_C").bEcritProp(PROP_ORDRE, 1); // as if they had been made in it
    clGet(u"BTN_B").bEcritProp(PROP_ORDRE, 2);
    UnPas("Menu(33646)");
    EXPECT_LT(nOrdre(u"BTN_A"), nOrdre(u"BTN_C"));
    EXPECT_LT(nOrdre(u"BTN_C"), nOrdre(u"BTN_B"));
    EXPECT_LT(nOrdre(u"BTN_B"), nOrdre(u"BTN_D"));
}

TEST_F(CFenetresInternes, ContainersSurroundTheirControlsInEveryLayoutOfTheWindow)
{
    constexpr UINT SUPERCHAMP = 33639, ZONE = 34569;
    constexpr RECT rcA{20, 20, 120, 48}, rcB{200, 10, 300, 60}, rcBIci{300, 200, 400, 250};
    for (const UINT nMenu : {SUPERCHAMP, ZONE}) {
        SCOPED_TRACE(nMenu);
        Lance("CreeFenetre(\"FEN_" + std::to_string(nMenu) +
              "\")\nAjouteChamp(4,Rect(20,20,120,48),\"BTN_A\")\nAjouteChamp(4,Rect(200,10,300,60),\"BTN_B\")\n"
              "Menu(35501)\nCliqueChamp(\"BTNAjouter\")\nCliqueChamp(\"BTN_OK\")\nActiveAgencement(1)\n"
              "Selection(\"BTN_B\")\nMenu(35506)\nChangeTailleChamp(Rect(300,200,400,250),\"BTN_B\")\n"
              "Selection(\"BTN_A\",\"BTN_B\")");
        UnPas("Menu(" + std::to_string(nMenu) + ")");
        EXPECT_EQ(clGet(u"BTN_A").GetRect(), rcA);
        EXPECT_EQ(clGet(u"BTN_B").GetRect(), rcBIci);
        Lance("ActiveAgencement(0)");
        EXPECT_EQ(clGet(u"BTN_A").GetRect(), rcA);
        EXPECT_EQ(clGet(u"BTN_B").GetRect(), rcB);
    }
}

TEST_F(CFenetresInternes, AnInternalWindowMadeOfControlsHasThemInEveryLayout)
{
    Lance("AjouteChamp(4,Rect(20,20,120,48),\"BTN_A\")\nAjouteChamp(4,Rect(200,10,300,60),\"BTN_B\")\n"
          "AjouteChamp(4,Rect(140,20,180,48),\"BTN_Entre\")\nMenu(35501)\nCliqueChamp(\"BTNAjouter\")\n"
          "CliqueChamp(\"BTN_OK\")\nActiveAgencement(1)\nSelection(\"BTN_B\")\nMenu(35506)\nMenu(35507)\n"
          "ChangeTailleChamp(Rect(30,200,70,250),\"BTN_B\")\nActiveAgencement(0)\nSelection(\"BTN_A\",\"BTN_B\")");
    UnPas("Menu(34642)");
    EXPECT_EQ(clFenetre().pGetEnfantBase(1), &clGet(u"BTN_Entre")) << "hidden by the window";
    Lance("ActiveAgencement(1)");
    EXPECT_EQ(clSelectionne().GetRect(), (RECT{20, 20, 120, 250}));
    Lance("Menu(34320)");
    Rouvre();
    for (const auto& [nAgencement, rcA, rcB] :
         {std::tuple(0, RECT{0, 10, 100, 38}, RECT{180, 0, 280, 50}), {1, {0, 0, 100, 28}, {10, 180, 50, 230}}})
    {
        Lance("ActiveAgencement(" + std::to_string(nAgencement) + ")");
        EXPECT_EQ(clGet(u"BTN_A").GetRect(), rcA);
        EXPECT_EQ(clGet(u"BTN_B").GetRect(), rcB);
        EXPECT_EQ(clFenetre().GetRectLocal(), UnionRectangles(CListeElementsBase{&clGet(u"BTN_A"), &clGet(u"BTN_B")}));
    }
}

TEST_F(CFenetresInternes, WhatIsAddedToAnInternalWindowIsSeenInEveryLayout)
{
    constexpr RECT RC{16, 80, 106, 104};
    Lance("CreeFenetre(\"FI_A\", 1)\nChangeTailleFenetre(Size(560,220), 0)\nMenu(35501)\nCliqueChamp(\"BTNAjouter\")\n"
          "CliqueChamp(\"BTN_OK\")\nAjouteChamp(4,Rect(16,80,106,104),\"BTN_A\")");
    for (const char* pszAgencement : {"ActiveAgencement(0)", "ActiveAgencement(1)"}) {
        Lance(pszAgencement);
        EXPECT_EQ(clGet(u"BTN_A").GetRect(), RC) << pszAgencement;
    }
}

// ---- The control ----------------------------------------------------------------------------------------------------

TEST_F(CFenetresInternes, TheControlShowsItsWindowVeiledAndFollowsItsName)
{
    const std::string sRouge = sCreeInterne(ROUGE), sBleue = sCreeInterne(BLEU);
    Lance("AjouteChamp(31,Rect(10,10,310,210),\"CFI_A\")");
    auto& clChamp = static_cast<CEChampIFrame&>(clSelectionne());
    int cx, cy;
    EXPECT_FALSE(clChamp.bGetTailleContenu(cx, cy));
    UnPas("Propriete(\"ATTFENETREINTERNE\",\"" + sRouge + "\")");
    EXPECT_EQ(sDe(clChamp.sGetNomFenetreInterne()), sRouge);
    const COLORREF clVoilee = clPixel(clChamp, {150, 5});
    EXPECT_NEAR(GetRValue(clVoilee), 218, 2);
    EXPECT_NEAR(GetBValue(clVoilee), 52, 2);
    EXPECT_EQ(clPixel(clChamp, {250, 5}), RGB(255, 255, 255)) << "at its real size";

    Lance("Propriete(\"ATTFENETREINTERNE\",\"" + sBleue + "\")");
    EXPECT_NEAR(GetBValue(clPixel(clChamp, {150, 5})), 218, 2);
    Lance("ChangeTailleChamp(Rect(10,10,110,60))");
    UnPas("AdapteTaille()");
    EXPECT_EQ(clChamp.GetTaille(), (SIZE{200, 100}));
    const LONG xFin = clFenetre().GetRectLocal().right;
    clChamp.ModifieRect({xFin - 100, 10, xFin - 20, 110});
    UnPas("AdapteTaille()");
    EXPECT_LT(clChamp.GetRect().right, xFin);
    Lance("Propriete(\"ATTFENETREINTERNE\",\"FI_Absente\")");
    EXPECT_EQ(clPixel(clChamp, {150, 5}), RGB(255, 255, 255));

    clChamp.bEcritProp(PROP_ATTAPERCUFENINT100, 1);
    EXPECT_FALSE(clChamp.nLitProp(PROP_ATTMEMEINSTANCEPARLIGNEZR)) << "each row of a looper shows its own record";
    clChamp.bEcritProp(PROP_ATTMEMEINSTANCEPARLIGNEZR, 1);
    Rouvre();
    EXPECT_TRUE(clGet(u"CFI_A").nLitProp(PROP_ATTAPERCUFENINT100));
    EXPECT_TRUE(clGet(u"CFI_A").nLitProp(PROP_ATTMEMEINSTANCEPARLIGNEZR));
    EXPECT_EQ(clGet(u"CFI_A").sLitProp(PROP_ATTFENETREINTERNE), u"FI_Absente");
}

TEST_F(CFenetresInternes, ATextThatIsReplacedInAClosedOneIsShownAtOnce)
{
    Lance("AjouteChamp(3,Rect(0,0,200,24),\"LIB_A\")\nPropriete(\"LIBELLE\",\"MMMMMMMM\")\nMenu(34642)");
    const std::string sNom = sDe(clSelectionne().sLitProp(PROP_ATTFENETREINTERNE));
    Lance("OuvreFenetre(\"" + sNom + "\",1)\nFermeFenetre()");
    CEBase& clChamp = *clFenetre().pGetEnfantBase(0);
    const auto bEncre = [&] {
        for (int x = 0; x < 40; ++x)
            if (GetRValue(clPixel(clChamp, {x, 12})) < 120) return true;
        return false;
    };
    EXPECT_TRUE(bEncre());
    CRechercheProjet cl(*m_pclProgramme);
    cl.Cherche({.sTexte = u"MMMMMMMM", .sPar = u" "});
    EXPECT_EQ(cl.nRemplaceTout(), 1);
    EXPECT_FALSE(bEncre());
}

TEST_F(CFenetresInternes, OneThatIsKeptAsTextIsKnownAndShown)
{
    Lance("SauveFenetre()");
    std::filesystem::create_directory(m_clDossier / "texte");
    Pose("texte/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nforme\t2\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\texte"));
    Lance("CreeFenetre(\"FEN_Texte\")");
    const std::string sRouge = sCreeInterne(ROUGE);
    Lance("AjouteChamp(111,Rect(0,0,490,320),\"TDB_A\")\nTableauDeBord('" + sRouge +
          "')\nSauveFenetre()\nFermeFenetre()");
    ASSERT_EQ(sOctets("texte/FEN_Texte.kxw").at(0), '#');
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\texte"));
    Lance("OuvreFenetre(\"FEN_Texte\",1)");
    EXPECT_EQ(clProjet().tabGetElements(FENETRE_INTERNE).size(), 1u);
    EXPECT_EQ(clPixel(clGet(u"TDB_A"), {100, 15}), ROUGE);
}

TEST_F(CFenetresInternes, ExamplesOfEmptyControlsAreSeenWhileTheirWindowIsClosed)
{
    for (const int nType : {TYPE_TABLEAUDEBORD, TYPE_CUBE, TYPE_DOCUMENTTEXTE}) {
        Lance("AjouteChamp(" + std::to_string(nType) + ",Rect(0,0,200,100))\nMenu(34642)");
        const std::string sNom = sDe(clSelectionne().sLitProp(PROP_ATTFENETREINTERNE)),
                          sChamp = sDe(clSelectionne().sGetNom());
        Lance("OuvreFenetre(\"" + sNom + "\",1)\nFermeFenetre()");
        Rouvre();
        CEBase& cl = clGet(sLarge(sChamp).c_str());
        bool bBleu = false; // some of it is, on grey
        for (int i = 0; i < 40 && !bBleu; ++i) {
            const COLORREF clPoint = clPixel(cl, {20 + i * 4, 14 + i * 2});
            bBleu = GetBValue(clPoint) > GetRValue(clPoint) + 10;
        }
        EXPECT_TRUE(bBleu) << nType;
        Lance("Selection(\"" + sChamp + "\")\nSupprimeSelection()");
    }
}

TEST_F(CFenetresInternes, WindowsThatShowEachOtherAreDrawnToAnEnd)
{
    const std::string sRouge = sCreeInterne(ROUGE), sBleue = sCreeInterne(BLEU);
    for (const auto& [sHote, sMontree] : {std::pair{sRouge, sBleue}, {sBleue, sRouge}})
        Lance("OuvreFenetre(\"" + sHote +
              "\",1)\nAjouteChamp(31,Rect(20,20,180,90))\nPropriete(\"ATTFENETREINTERNE\",\"" + sMontree +
              "\")\nSauveFenetre()");
    Lance("Menu(34321)");
    EXPECT_GT(GetRValue(clPixel(clSelectionne(), {5, 5})), 200);
}

TEST_F(CFenetresInternes, SwipeAndDynamicTabsComeFromTheirCommands)
{
    UnPas("Menu(34293)");
    EXPECT_FALSE(clSelectionne().nLitProp(PROP_ATTAVECSWIPE));
    UnPas("Menu(35568)");
    EXPECT_TRUE(clSelectionne().nLitProp(PROP_ATTAVECSWIPE));
    EXPECT_EQ(clSelectionne().nLitProp(PROP_ATTNBELEMENTCACHESWIPE), 3);
    EXPECT_GE(sCode(clSelectionne(), 33).nCherche(u"FIListeAjoute"), 0);
    UnPas("Menu(35544)");
    EXPECT_TRUE(clSelectionne().nLitProp(PROP_ONGLETDYNAMIQUE));
    CXYString sParametres;
    clDoc().clGetContremaitre().pGetDerniereEntree()->bGetParametres(sParametres);
    Lance("AjouteChamp(" + sDe(sParametres) + ")");
    EXPECT_TRUE(clSelectionne().nLitProp(PROP_ONGLETDYNAMIQUE)) << "as a macro has it";
}

// ---- One kind of window into the other ------------------------------------------------------------------------------

TEST_F(CFenetresInternes, AWindowBecomesAnInternalOneAndAWindowAgain)
{
    Lance(std::string(DEUX_BOUTONS) + "Menu(34165)\nSauveFenetre()");
    const std::string sFichier = sOctets("projet/FEN_Hote.kxw");
    const RECT rcInterieur = clFenetre().GetRectLocal();
    clObjet().pGetObjetCode()->FixeCode(clFenetre().NomComplet(), 34, u"Ouvre()");
    clObjet().pGetObjetCode()->FixeCode(clGet(u"BTN_A").NomComplet(), 18, u"Info(1)");
    for (const auto& [nType, pszNom, nEvenement] :
         {std::tuple{FENETRE_INTERNE, u"FI_Hote", 14}, {FENETRE_NORMALE, u"FEN_Hote1", 34}})
    {
        Lance("Menu(34643)");
        EXPECT_FALSE(clDoc().IsModified());
        Lance("FermeFenetre()");
        EXPECT_FALSE(m_pclProgramme->pGetVueActive()) << "the source is closed";
        Lance("OuvreFenetre(\"" + sDe(pszNom) + "\",1)");
        CEBase& clPrincipal = *clObjet().pGetElementPrincipal();
        EXPECT_EQ(clObjet().nGetType(), nType);
        EXPECT_EQ(clProjet().nGetTypeElement(pszNom), nType);
        EXPECT_EQ(clPrincipal.GetRectLocal(), rcInterieur);
        EXPECT_EQ(clPrincipal.nGetNbEnfants(), 2);
        EXPECT_EQ(clGet(u"BTN_A").GetRect(), (RECT{140, 100, 220, 124}));
        EXPECT_EQ(sCode(clGet(u"BTN_A"), 18), u"Info(1)");
        EXPECT_EQ(sCode(clPrincipal, nEvenement), u"Ouvre()");
    }
    EXPECT_EQ(sOctets("projet/FEN_Hote.kxw"), sFichier);
}

// ---- Dashboards -----------------------------------------------------------------------------------------------------

class CTableauDeBord : public CFenetresInternes
{
protected:
    void SetUp() override
    {
        CFenetresInternes::SetUp();
        Lance("AjouteChamp(111,Rect(0,0,490,320),\"TDB_A\")");
    }
    CEChampTableauDeBord& clTableau() { return static_cast<CEChampTableauDeBord&>(clGet(u"TDB_A")); }
    RECT rcWidget(int nIndice)
    {
        RECT rc;
        clTableau().bGetRectZone(ZONE_WIDGET, nIndice, rc);
        return rc;
    }
    std::u16string sWidgets()
    {
        std::u16string s;
        for (int i = 0; const CEBase* pcl = clTableau().pGetEnfantBase(i); ++i)
            s += pcl->sLitProp(PROP_ATTFENETREINTERNE).sGetChaine();
        return s;
    }
};

TEST_F(CTableauDeBord, WidgetsComeGoAndChangePlacesAndAreKept)
{
    UnPas("TableauDeBord('A','B','C')");
    EXPECT_EQ(rcWidget(1), (RECT{130, 10, 240, 155}));
    UnPas("TableauDeBord(3,'D',1,'E')");
    EXPECT_EQ(sWidgets(), u"CDAE");
    EXPECT_NE(sLance("TableauDeBord(1,5)"), "");
    EXPECT_FALSE(clTableau().pGetEnfantBase(0)->bEcritProp(PROP_VISIBLE, 0));
    UnPas("DeplaceSelection(10,10)");
    UnPas("Menu(33219)");
    EXPECT_EQ(clSelectionne().nGetNbEnfants(), 4);
    UnPas("SupprimeSelection()");
    Rouvre();
    EXPECT_EQ(sWidgets(), u"CDAE");
    EXPECT_EQ(rcWidget(1), (RECT{140, 20, 250, 165}));
}

TEST_F(CTableauDeBord, AChosenWindowIsShownWithoutVeil)
{
    const std::string sBleue = sCreeInterne(BLEU);
    Lance("Selection(\"TDB_A\")");
    UnPas("TableauDeBord('" + sBleue + "')");
    EXPECT_EQ(clPixel(clTableau(), {100, 15}), BLEU);
}

TEST_F(CTableauDeBord, TheMouseSizesTheCellsAndArrangesTheWidgets)
{
    EXPECT_EQ(clTableau().GetTailleCellule(1), (SIZE{110, 300}));
    EXPECT_EQ(clTableau().GetTailleCellule(20).cy, 5);
    Lance("TableauDeBord('A','B')");
    UnPas(sGlisse({65, 155}, {65, 105}));
    EXPECT_EQ(clTableau().nLitProp(PROP_HAUTEURELEMENT), 93) << "three rows fill it";

    Lance("Menu(35510)");
    EXPECT_EQ(CSourisTDB(clTableau()).nGetCurseur({118, 50}), IDC_SIZEWE);
    const CFoncUtil* pclDernier = clDoc().clGetContremaitre().pGetDerniereEntree();
    const auto tabAvant = tabEtat();
    Lance(sGlisse({60, 50}, {80, 60}));
    EXPECT_EQ(clDoc().clGetContremaitre().pGetDerniereEntree(), pclDernier) << "the same cell";
    EXPECT_TRUE(tabEtat() == tabAvant);
    UnPas(sGlisse({180, 50}, {60, 50}));
    EXPECT_EQ(rcWidget(1), (RECT{10, 10, 120, 103}));
    EXPECT_EQ(rcWidget(0), (RECT{10, 113, 120, 206})) << "it makes room";
    UnPas(sGlisse({118, 50}, {238, 50}));
    EXPECT_EQ(rcWidget(1), (RECT{10, 10, 240, 103}));
    Lance(sGlisse({550, 380}, {550, 380}));
    EXPECT_FALSE(clTableau().bModeEditionInterne());
}

TEST_F(CTableauDeBord, AHiddenOneTellsWhereWidgetsWouldStand)
{
    const char tabCles[4] = {};
    CTDBPlacement cl;
    cl.Cree();
    cl.FixeNbColonnes(CAny(2));
    const auto sPlaces = [&] {
        std::string s;
        POINT pt;
        for (int i = 0; const void* p = cl.pParcourtWidgets(i, &pt, nullptr);)
            s += {char('A' + (static_cast<const char*>(p) - tabCles)), char('0' + pt.x), char('0' + pt.y), ' '};
        return s;
    };
    cl.AjouteWidget(true, {}, {1, 1}, u"A", tabCles);
    cl.AjouteWidget(true, {}, {INT_MAX, 1}, u"B", tabCles + 1);
    cl.AjouteWidget(true, {9, 3}, {1, 1}, u"C", tabCles + 2);
    cl.Reprend();
    cl.SupprimeWidget(tabCles + 3);
    EXPECT_EQ(sPlaces(), "A11 B12 C23 ");
    cl.SupprimeWidget(tabCles + 1);
    EXPECT_EQ(sPlaces(), "A11 C23 ");
    cl.FixeCompacte(CAny(1));
    EXPECT_EQ(sPlaces(), "A11 C21 ");
    EXPECT_EQ(cl.pGetCellule({12, 12}), (POINT{1, 1}));
    cl.Vide();
    EXPECT_EQ(sPlaces(), "");
}

// ---- Bars -----------------------------------------------------------------------------------------------------------

TEST(CasesBarre, ALineTakesFromItsNeighbours)
{
    const std::vector<int> tab{50, 30, 100, 40};
    EXPECT_EQ(RecalculeLargeursCases(tab, 2, 120, false), (std::vector{50, 30, 120, 40}));
    EXPECT_EQ(RecalculeLargeursCases(tab, 2, 120, true), (std::vector{50, 30, 120, 20}));
    EXPECT_EQ(RecalculeLargeursCases(tab, 2, 200, true), (std::vector{50, 30, 200, 8}));
    EXPECT_EQ(RecalculeLargeursCases(tab, 2, -30, true), (std::vector{34, 8, 8, 40}));
    EXPECT_EQ(RecalculeLargeursCases(tab, 2, INT_MIN, false), (std::vector{8, 8, 8, 40}));
}

TEST_F(CFenetresInternes, TheLinesOfTheMessageBarAreDragged)
{
    clFenetre().ModifieTaille({500, 300}, false);
    UnPas("Menu(34165)");
    const CEBarreMessage& clBarre = *clFenetre().pGetBarreMessage();
    const LONG y = clBarre.GetRect().top + 8;
    clVue().FixeDernierClic({20, y});
    UnPas("Menu(34169)");
    const LONG x = clBarre.pGetEnfant(0)->GetRect().right;
    UnPas(sGlisse({x, y}, {150, y}));
    EXPECT_EQ(clBarre.pGetEnfantBase(0)->GetTaille().cx, 150);
    EXPECT_EQ(clBarre.pGetEnfant(1)->GetRect().right, clBarre.GetRect().right);
    UnPas("DeplaceSeparateurCaseBarre(1,60)");
    EXPECT_EQ(clBarre.pGetEnfantBase(1)->GetTaille().cx, 60);
    EXPECT_NE(sLance("DeplaceSeparateurCaseBarre(2,60)"), "");
}

TEST_F(CFenetresInternes, AListMakesRoomForTheViewsBelowIt)
{
    const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    clObjet().FixePlateforme(clTelephone);
    Lance("ProprieteFenetre(\"ATTACTIONBAR\",1)\nProprieteFenetre(\"ATTBARREDETITRE\",1)\n"
          "AjouteChamp(7,Rect(0,0,200,200),\"LISTE_A\")");
    FixeTailleDedans(clFenetre(), {360, nGetHauteurPleine(clFenetre(), nullptr)});
    CEBase& clListe = *clFenetre().pGetEnfantBase(0);
    stANCRAGE{.nBits = ANCRAGE_HAUTEUR}.Ecrit(clListe);
    UnPas("BoutonActionBar('','')");
    EXPECT_LT(clListe.GetTaille().cy, 200);
    clDoc().Annule(1);
    EXPECT_EQ(clListe.GetTaille().cy, 200);
}

// The bar stays: each window has its own.
TEST_F(CFenetresInternes, WhatIsCopiedWithTheActionBarLeavesNoRoomForIt)
{
    clObjet().FixePlateforme(CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    Lance("ProprieteFenetre(\"ATTACTIONBAR\",1)\nProprieteFenetre(\"ATTBARREDETITRE\",1)\n"
          "AjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")");
    ASSERT_TRUE(CopieSelectionDansPressePapier(
        clDoc(), CListeElementsBase{clFenetre().pGetActionBar(), clFenetre().pGetEnfantBase(0)}));
    UnPas("CollePressePapier(2,Point(50,100))");
    EXPECT_EQ(clFenetre().pGetEnfantBase(1)->GetRect(), (RECT{50, 100, 130, 124}));
}

TEST_F(CFenetresInternes, TheActionBarComesAndGoesWithItsViewsAndItsZone)
{
    const std::string sRouge = sCreeInterne(ROUGE);
    const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    clObjet().FixePlateforme(clTelephone);
    CEActionBar& clBarre = *clFenetre().pGetActionBar();
    Lance("ProprieteFenetre(\"ATTBARREDETITRE\",0)\nProprieteFenetre(\"ATTACTIONBAR\",1)");
    EXPECT_FALSE(clObjet().bContientElement(&clBarre));
    clFenetre().bEcritProp(PROP_ATTFISWIPEMENUGAUCHE, u"FI_Menu");
    UnPas("ProprieteFenetre(\"ATTBARREDETITRE\",1)");
    EXPECT_TRUE(clObjet().bContientElement(&clBarre));
    EXPECT_EQ(clBarre.nLitProp(PROP_ATTACTIONICONEACTIONBAR), 3);

    UnPas("BoutonActionBar('" + sRouge + "','B')");
    const CEBase* pclPremier = clBarre.pGetBouton(0);
    UnPas("BoutonActionBar('C',2,1)");
    EXPECT_EQ(clBarre.pGetBouton(2), pclPremier);
    EXPECT_EQ(clBarre.nLitProp(PROP_VALEUR), 3) << "the same one is current";
    SelectionneElement(&clVue(), clBarre);
    UnPas("Propriete(\"ATTAVECZONEIFRAME\",1)");
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1);
    auto& clZone = dynamic_cast<CEChampIFrameActionBar&>(*clFenetre().pGetEnfantBase(0));
    SIZE taille;
    EXPECT_EQ(sDe(clZone.sGetNomFenetreInterne()), sRouge);
    EXPECT_TRUE(clZone.bGetTailleFenetreInterne(taille) && taille == (SIZE{200, 100}));

    UnPas("Menu(35320)");
    EXPECT_EQ(clObjet().nGetNbElements(), 0);
    clDoc().Annule(1);
    EXPECT_EQ(clBarre.pGetBouton(2), pclPremier);
    EXPECT_EQ(clFenetre().pGetEnfantBase(0), &clZone);
    SelectionneElement(&clVue(), clBarre);
    UnPas("Touche(\"Delete\")");
    EXPECT_FALSE(clObjet().bContientElement(&clBarre));
}

TEST_F(CFenetresInternes, AnUndoneSizeHasTheFrameOfTheConfiguration)
{
    Lance("ChangeTailleFenetre(Size(700,500),0)\nChangeTailleFenetre(Size(600,400),0)");
    Lance("ProprieteFenetre(\"HAUTEURINITIALE\",450)");
    const auto TailleDedans = [&] { return clFenetre().GetRectLocal().GetTaille(); };
    const SIZE taille = TailleDedans();
    ChangePlateforme(clObjet(), CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const SIZE ecart : {SIZE{0, -50}, SIZE{100, 50}}) {
        clDoc().Annule(1);
        EXPECT_EQ(TailleDedans(), (SIZE{taille.cx + ecart.cx, taille.cy + ecart.cy}));
    }
}

TEST_F(CFenetresInternes, ControlsEndAboveTheMenuThatTheSystemShowsBelowThem)
{
    CCatalogueAppareils clAppareils;
    clObjet().FixePlateforme(clAppareils.pGetEntree(PLATEFORME_IOS, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        clFenetre().bEcritProp(nId, 1);
    clFenetre().ModifieTaille(GetTailleUtile(clFenetre(), {1, true, true}, false, 0), false);
    Lance("AjouteChamp(4, Rect(20,300,140,340), \"BTN_Bas\")\n"
          "Propriete(\"AUTOEXTENSION\", 1)\nPropriete(\"TAUXANCRAGEBAS\", 1000)");
    const RECT rc = clGet(u"BTN_Bas").GetRect();
    UnPas("Menu(33198)");
    const LONG nBarre = clFenetre().GetMargesCadre().bottom;
    EXPECT_GT(nBarre, 0);
    EXPECT_EQ(clGet(u"BTN_Bas").GetRect().top, rc.top - nBarre);
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    ChangePlateforme(clObjet(), clAppareils.pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    EXPECT_EQ(clFenetre().GetMargesCadre().bottom, 0);
    EXPECT_EQ(clFenetre().GetRectLocal().GetTaille(), taille);
}

TEST_F(CFenetresInternes, WhatIsAnchoredStaysInPlaceWhenTheActionBarComes)
{
    constexpr int BAS = 1;
    clObjet().FixePlateforme(CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) clFenetre().bEcritProp(nId, 0);
    clFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE, 1);
    Lance("AjouteChamp(4, Rect(20,300,140,340), \"BTN_Bas\")");
    CEBase& clBouton = clGet(u"BTN_Bas");
    clBouton.bEcritProp(PROP_AUTOEXTENSION, BAS);
    clBouton.bEcritProp(PROP_TAUXANCRAGEBAS, 1000);
    const RECT rc = clBouton.GetRect();
    const SIZE taille = clFenetre().GetTaille();
    UnPas("Menu(35320)");
    EXPECT_GT(clFenetre().GetTaille().cy, taille.cy);
    EXPECT_EQ(clBouton.GetRect(), rc);
}

TEST_F(CFenetresInternes, AWindowThatFillsThePhoneStillDoesWithItsActionBar)
{
    clObjet().FixePlateforme(CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const auto& [nId, nValeur] :
         {std::pair(PROP_ATTMODEOUVREMOBILE, 1), {PROP_ATTBARREDETITRE, 1}, {PROP_ATTACTIONBAR, 0}})
        clFenetre().bEcritProp(nId, nValeur);
    const SIZE taille = GetTailleUtile(clFenetre(), {1, true, false}, false, 0),
               tailleAvecBarre = GetTailleUtile(clFenetre(), {1, true, true}, false, 0);
    clFenetre().ModifieTaille(taille, false);
    UnPas("Menu(35320)");
    EXPECT_EQ(clFenetre().GetTaille(), tailleAvecBarre);
    EXPECT_EQ(GetTailleUtile(clFenetre(), {1, true, false}, false, 0), taille);
}

TEST_F(CFenetresInternes, ControlsMakeRoomForTheViewsOfTheActionBarInEveryLayout)
{
    constexpr int TELEPHONE_DENSE = 2092;
    CCatalogueAppareils clAppareils;
    clObjet().FixePlateforme(clAppareils.pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE}) clFenetre().bEcritProp(nId, 1);
    clFenetre().ModifieTaille(GetTailleUtile(clFenetre(), {1, true, false}, false, 0), false);
    Lance("AjouteChamp(4, Rect(20,300,140,340), \"BTN_Bas\")\n"
          "Propriete(\"AUTOEXTENSION\", 1)\nPropriete(\"TAUXANCRAGEBAS\", 1000)");
    for (const auto& clFormat :
         {clAppareils.pGetEntree(PLATEFORME_ANDROID, APPAREIL_TABLETTE),
          nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT)->pGetPlateforme(TELEPHONE_DENSE)})
        ASSERT_NE(clDoc().CreeAgencementPourFormat(clFormat.pclGet(), ORIENTATION_PORTRAIT), 0u);
    std::array<LONG, 3> tabReste{};
    for (const char* pszPas : {"", "Menu(35320)", "BoutonActionBar('','')", "Menu(35320)"}) {
        if (*pszPas) UnPas(pszPas);
        for (int n = 0; n < 3; ++n) {
            SCOPED_TRACE(pszPas + std::to_string(n));
            Lance("ActiveAgencement(" + std::to_string(n) + ")");
            const LONG nHauteur = clFenetre().GetRectLocal().nHauteur(),
                       nReste = nHauteur - clGet(u"BTN_Bas").GetRect().bottom;
            EXPECT_EQ(nHauteur, nGetHauteurPleine(clFenetre(), clFenetre().clGetAgencements().pGetCourant()));
            EXPECT_EQ(nReste, *pszPas ? tabReste[n] : nReste);
            tabReste[n] = nReste;
        }
    }
}

TEST_F(CFenetresInternes, ControlsThatCantComeCloserLeaveTheFreeRoomBelowThemToTheActionBar)
{
    CCatalogueAppareils clAppareils;
    clObjet().FixePlateforme(clAppareils.pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE}) clFenetre().bEcritProp(nId, 1);
    clFenetre().ModifieTaille(GetTailleUtile(clFenetre(), {1, true, false}, false, 0), false);
    Lance("AjouteChamp(4, Rect(20,100,140,200), \"BTN_Haut\")\nAjouteChamp(4, Rect(20,212,140,250), \"BTN_Bas\")\n"
          "Propriete(\"AUTOEXTENSION\", 1)\nPropriete(\"TAUXANCRAGEBAS\", 1000)");
    for (const char* pszPas : {"Menu(35320)", "BoutonActionBar('','')"}) {
        UnPas(pszPas);
        EXPECT_GE(clGet(u"BTN_Bas").GetRect().top, clGet(u"BTN_Haut").GetRect().bottom) << pszPas;
    }
}

TEST_F(CFenetresInternes, APageFullOfControlsBecomesHigherForTheActionBarHoweverThatComes)
{
    CCatalogueAppareils clAppareils;
    clObjet().FixePlateforme(clAppareils.pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE}) clFenetre().bEcritProp(nId, 1);
    clFenetre().ModifieTaille(GetTailleUtile(clFenetre(), {1, true, false}, false, 0), false);
    const LONG nPage = clFenetre().GetRectLocal().nHauteur();
    const auto sRect = [&](LONG y, LONG yBas) {
        return "Rect(20," + std::to_string(nPage - y) + ",140," + std::to_string(nPage - yBas) + ")";
    };
    Lance("AjouteChamp(4, " + sRect(100, 60) + ", \"BTN_Haut\")\nAjouteChamp(4, " + sRect(48, 8) +
          ", \"BTN_Bas\")\nPropriete(\"AUTOEXTENSION\", 1)\nPropriete(\"TAUXANCRAGEBAS\", 1000)");
    for (const std::string sPas : {"Menu(35320)", "Selection()\nEditeSelection()\nEcritChamp(\"CHOIXBARREMOBILE\", 3)\n"
                                                  "CliqueChamp(\"BTN_APPLIQUE\")\nCliqueChamp(\"BTN_OK\")"})
    {
        UnPas(sPas);
        UnPas("BoutonActionBar('','')");
        ASSERT_TRUE(clFenetre().bAvecActionBar());
        EXPECT_GE(clGet(u"BTN_Bas").GetRect().top, clGet(u"BTN_Haut").GetRect().bottom) << sPas;
        EXPECT_LE(clGet(u"BTN_Bas").GetRect().bottom, clFenetre().GetRectLocal().bottom) << sPas;
        UnPas("Menu(35320)");
        EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nGetHauteurPleine(clFenetre(), nullptr)) << sPas;
    }
}

TEST_F(CFenetresInternes, AListFillsThePopupThatItsPageBecomes)
{
    constexpr int POPUP_CENTREE = 5;
    clObjet().FixePlateforme(CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE));
    for (const int nId : {PROP_ATTMODEOUVREMOBILE, PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        clFenetre().bEcritProp(nId, 1);
    clFenetre().ModifieTaille(GetTailleUtile(clFenetre(), {1, true, true}, false, 0), false);
    Lance("AjouteChamp(7, Rect(0,0,200,200), \"LISTE_A\")");
    stANCRAGE{.nBits = ANCRAGE_HAUTEUR}.Ecrit(clGet(u"LISTE_A"));
    const auto nReste = [&] { return clFenetre().GetRectLocal().nHauteur() - clGet(u"LISTE_A").GetRect().bottom; };
    const LONG nAvant = nReste();
    const auto Ouvre = [&](int nMode) {
        UnPas("Selection()\nEditeSelection()\nEcritChamp(\"SEL_MAXI1\", " + std::to_string(nMode) +
              ")\nCliqueChamp(\"BTN_OK\")");
    };
    for (const int nMode : {2, 1}) {
        Ouvre(nMode);
        EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE) == POPUP_CENTREE, nMode == 2);
        EXPECT_EQ(nReste(), nAvant);
    }
    EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nGetHauteurPleine(clFenetre(), nullptr));
    for (const int nMode : {3, 1}) Ouvre(nMode); // a widget
    EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nGetHauteurPleine(clFenetre(), nullptr));
}

// ---- Dialogs --------------------------------------------------------------------------------------------------------

// It waits for its user although a script runs the program.
template <class T>
struct CAttentif : T
{
    template <class... A>
    explicit CAttentif(A&&... a) : T(std::forward<A>(a)...)
    {
        this->m_bPilotage = false;
    }
};

TEST_F(CFenetresInternes, SeveralWindowsAreChosenThroughAFilter)
{
    const std::string sPremiere = sCreeInterne(ROUGE), sSeconde = sCreeInterne(BLEU);
    CAttentif<CFChoixFI> clDialogue(&clDoc(), nullptr);
    AttendDialogue(u"FChoixFI", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_ANNULE);
    AttendDialogue(u"FChoixFI", [&](CFenetrePilotee& cl) {
        cl.Choisit(u"CBXRecherche", sLarge(sPremiere));
        EXPECT_EQ(cl.nLignes(u"ZRListeBrowseFI"), 1);
        cl.Saisit(u"SAI_Recherche", u"");
        cl.Choisit(u"ZRListeBrowseFI", 2);
        cl.Saisit(u"SAI_Recherche", u"nothing");
        EXPECT_EQ(cl.nLignes(u"ZRListeBrowseFI"), 1) << "what is selected stays";
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(sDe(clDialogue.tabGetChoisies().at(0)), sSeconde);
}

TEST_F(CFenetresInternes, StatesAreTickedAndSupportsDeleted)
{
    static_assert(nPremierEtatDuMasque(12) == 3 && nPremierEtatDuMasque(0) == 1 && AjouteEtatAuMasque(1, 6) == 1);
    CAttentif<CFChoixMultipleEtatChamp> clEtats(5, nullptr);
    AttendDialogue(u"ChoixMultipleEtatChamp", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    EXPECT_EQ(clEtats.nOuvreModal(), DIALOGUE_ANNULE);
    AttendDialogue(u"ChoixMultipleEtatChamp", [](CFenetrePilotee& cl) {
        for (const int nLigne : {1, 3}) cl.EcritCellule(u"TABLE_ChoixMultiple", nLigne, 1, u"0");
        EXPECT_FALSE(cl.bActif(u"BTN_OK"));
        cl.EcritCellule(u"TABLE_ChoixMultiple", 5, 1, u"1");
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clEtats.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clEtats.nGetMasque(), 16);

    Lance("AjouteChamp(21,Rect(0,0,1,1),\"A\")\nAjouteChamp(4,Rect(9,9,90,30))\nAjouteChamp(21,Rect(0,0,1,1),\"B\")");
    Rouvre();
    AttendDialogue(u"CHAMPINDICE", [](CFenetrePilotee& cl) {
        cl.Clique(u"BTN_SUPPRIMER");
        EXPECT_EQ(cl.sTexte(u"LISTECHAMPINDICE"), u"B");
        cl.Clique(u"BTN_SUPPRIMER");
    });
    EXPECT_EQ(CAttentif<CFChampIndice>(clDoc(), nullptr).nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 1);
}

TEST_F(CFenetresInternes, AComboKeepsAWindowThatIsNotFound)
{
    constexpr const char16_t* LISTE = u"LISTECHAMPINDICE"; // any list does
    sCreeInterne(ROUGE);
    Lance("AjouteChamp(31,Rect(0,0,90,90))\nPropriete(\"ATTFENETREINTERNE\",\"FI_Perdue\")");
    CCbxAttFenetreInterne clCombo(PROP_ATTFENETREINTERNE, LISTE);
    clCombo.AjouteDessinSimplifie({});
    clCombo.FixeFenetrePredefinie(u"Agenda\\FI_Livree");
    AttendDialogue(u"CHAMPINDICE", [&](CFenetrePilotee& cl) {
        clCombo.RemplitCombo(CProprieteModifieur(), &clDoc(), clSelectionne());
        EXPECT_EQ(cl.nLignes(LISTE), 4);
        EXPECT_EQ(cl.sTexte(LISTE), u"FI_Perdue (non trouvé)");
        EXPECT_EQ(clCombo.sGetValeur(), u"FI_Perdue");
        EXPECT_FALSE(clCombo.bGereChangement());
        cl.Clique(u"BTN_FERMER");
    });
    CAttentif<CFChampIndice>(clDoc(), nullptr).nOuvreModal();
}
