// What the program's own menus do with windows: macros, the pane "Projet", warnings for those who maintain the product.

#include "elements/window/window_element.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/host/code_links.h"
#include "platform/host/main_window.h"
#include "platform/windows/fields.h"
#include "templates/patches/environment_templates.h"
#include "templates/patches/internal_patches.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/program_panes.h"
#include "view/document/window_document.h"

class CMenusProgramme : public CProgrammeEssai
{
protected:
    CMenusProgramme() : CProgrammeEssai(false) {}
    CFenetreHote& clPrincipale() { return static_cast<CFenetreHote&>(*m_pclProgramme->m_pMainWnd); }
    void Commande(UINT nCommande) { clPrincipale().SendMessage(WM_COMMAND, nCommande); }
    CDocFenetre& clDoc() { return static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument()); }
};

TEST_F(CMenusProgramme, MacrosHoldWhatMenusDoToDocuments)
{
    constexpr UINT POSE_BOUTON = 32913;
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()"), "");
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    Commande(ID_HOTE_MACRO);
    Commande(ID_EDIT_UNDO);
    Commande(ID_EDIT_CUT); // nothing is selected
    Commande(ID_FILE_SAVE);
    Commande(ID_HOTE_RESULTATS); // a pane of the program
    Commande(POSE_BOUTON);       // tells what it does itself
    EXPECT_EQ(clMacro.tabGetLignes(), (std::vector<std::u16string>{u"Menu(57643)", u"SauveDocument()",
                                                                   u"AjouteChamp(4,Rect(12,12,92,36))"}));
    clMacro.AjoutePas(u"KXFEN", u"SauveDocument", u"%s", Arguments(u"C:\\projet\\FEN_C.kxw"));
    bureau::RepondFichier({u"C:\\essai.script"});
    Commande(ID_HOTE_MACRO);
    EXPECT_FALSE(bExiste("projet/FEN_C.kxw"));
    EXPECT_EQ(sLance(sOctets("essai.script")), "");
    EXPECT_TRUE(bExiste("projet/FEN_C.kxw"));
    EXPECT_EQ(clDoc().pGetObjetFenetre()->nGetNbElements(), 1);
}

TEST_F(CMenusProgramme, ThePaneOfTheProjectUpdatesOpenWindows)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,48), 'BTN_A')\nSauveFenetre()\n"
                     "AjouteChamp(4, Rect(20,60,120,88), 'BTN_B')"),
              "");
    clPrincipale().MontreVolet(ID_HOTE_PROJET, true);
    auto* pclVolet = pChercheFenetre<CVoletProjet>(clPrincipale().m_hWnd);
    ASSERT_TRUE(pclVolet);
    pclVolet->SendMessage(WM_IDLEUPDATECMDUI, TRUE);
    const HWND hArbre = GetWindow(pclVolet->m_hWnd, GW_CHILD);
    POINT pt{30, 1};
    while (pt.y < 200 && nLigneSousPoint(hArbre, pt) != 1) ++pt.y; // the first is the family
    pt.y += 3;
    ClientToScreen(hArbre, &pt);
    const auto fChoisit = [&](int nCommande, bool bDemande) {
        constexpr int ACTIONS = 100;
        bureau::RepondMenu(ACTIONS + nCommande);
        if (bDemande) bureau::RepondMessage(IDYES);
        pclVolet->SendMessage(WM_CONTEXTMENU, reinterpret_cast<WPARAM>(hArbre), MAKELPARAM(pt.x, pt.y));
    };
    fChoisit(COMMANDECODE_METAJOUR, true);
    EXPECT_FALSE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_B")) << "as the file has it";
    EXPECT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"BTN_A"));
}

TEST_F(CMenusProgramme, MaintainersLearnOnceThatAStyleSheetOfTheProductIsMissing)
{
    ASSERT_EQ(sLance("CreeFenetre('FEN_A')"), "");
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    VerifieGabaritEnvironnement(clObjet);
    const bool bAvant = std::exchange(g_bModeInterne, true);
    VerifieGabaritEnvironnement(clObjet); // follows another sheet
    clObjet.pGetFenetre()->FixeIdentifiantGabaritFenetre(GABARIT_ASSISTANT);
    bureau::RepondMessage(IDNO, u"Gabarit Assistant ou Editeur non trouvé");
    VerifieGabaritEnvironnement(clObjet);
    VerifieGabaritEnvironnement(clObjet);
    g_bModeInterne = bAvant;
}
