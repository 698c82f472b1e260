#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "elements/base/element.h"
#include "elements/base/shared_element_base.h"
#include "module/entry/module_object.h"
#include "module/services/command_pictures.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "objects/project/editor_object.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/windows/user.h"
#include "styles/values/colour_roles.h"
#include "tests/module_life/hote_module_essai.h"
#include "view/frame/document_frame.h"

namespace {
// What a folder of the editor adds to the life of the module.
std::string s_sEtapes;
bool s_bRefuse = false;

const CEtapeModule s_clModeles(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) {
    s_sEtapes += "modeles ";
    clModule.DeclareModeleFenetre(GENRE_FENETREINTERNE,
                                  std::make_unique<CDocKXTemplate>(11444, RUNTIME_CLASS(CDocumentObjetKX),
                                                                   RUNTIME_CLASS(CFrameObjetKX), nullptr, 8));
    return true;
});
const CEtapeModule s_clCaches(eETAPEMODULE::Caches, [](CEditFenetre&) { return s_sEtapes += "caches ", !s_bRefuse; });
const CEtapeModule s_clProprietes(eETAPEMODULE::Proprietes,
                                  [](CEditFenetre&) { return s_sEtapes += "proprietes ", true; });
const CEtapeModule s_clPanel(eETAPEMODULE::PanelVisu, [](CEditFenetre&) { return s_sEtapes += "panel ", true; });
const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) { return s_sEtapes += "fin ", false; });
const CEtapeModule s_clFin2(eETAPEMODULE::FinModeles, [](CEditFenetre&) { return s_sEtapes += "fin ", false; });
} // namespace

class CVieModule : public CModuleEssai
{
protected:
    CVieModule()
    {
        s_sEtapes.clear();
        s_bRefuse = false;
    }
};

TEST_F(CVieModule, StartsWorksAndEndsTwiceInOneProcess)
{
    for (int i = 0; i < 2; i++) {
        s_sEtapes.clear();
        m_pclHote = nullptr;
        m_pclHote = std::make_unique<CHoteModuleEssai>();
        ASSERT_TRUE(bDemarre());
        EXPECT_EQ(s_sEtapes, "modeles caches proprietes ");
        EXPECT_EQ(m_pclModule->nGetVersionCmd(), 119);

        EXPECT_EQ(m_pclHote->m_tabModeles, (std::vector<UINT>{11444, 4391, 6139, 190, 14099, 14673}));
        EXPECT_EQ(m_pclHote->m_clCode.m_tabPrefixes[18], u"FENMOD_");
        EXPECT_EQ(m_pclHote->m_nCommandeOptions, 34919u);
        EXPECT_EQ(m_pclHote->m_nTaches, 6);
        EXPECT_EQ(m_pclHote->m_sDictionnaire, u"Champs.dic");

        ASSERT_TRUE(g_pclEditFenetre && g_pclPasserelle && g_pclComposanteCode);
        EXPECT_EQ(g_wParamMasqueA, u',');
        EXPECT_EQ(pGetDocTemplateParType(259), g_pclEditFenetre->pGetModeleDocument(GENRE_FENETREINTERNE));
        EXPECT_EQ(pGetDocTemplateParType(3), nullptr);

        Decharge();
        EXPECT_EQ(s_sEtapes, "modeles caches proprietes fin fin ");
        EXPECT_FALSE(g_pclEditFenetre || g_pclPasserelle || g_pclComposanteCode || GetModuleHandleW(u"kxfen.dll"));
    }
}

TEST_F(CVieModule, MissingOrForeignPartsOfTheHostStopTheStartAndSayWhy)
{
    struct stCAS
    {
        int nService;
        int nVersion; // 0: there is none
        const char16_t* pszMessage;
    };
    constexpr stCAS s_tabCas[] = {
        {SERVICE_GROUPES, 0, u"Editeur de fenêtre :\nImpossible d'initialiser KXDND.dll"},
        {SERVICE_GROUPES, 1, u"KXDND.dll\nProblème d'interface (v1 au lieu de v2)"},
        {SERVICE_OBJETS, 0, u"kx250obj.dll\nPas de gestionnaire de composante"},
        {SERVICE_CODE, 0, u"KXCOD.dll"},
        {SERVICE_CODE, 19, u"KXCOD.dll\nProblème d'interface (v19 au lieu de v18)"},
    };
    for (const stCAS& st : s_tabCas) {
        m_pclHote = nullptr;
        m_pclHote = std::make_unique<CHoteModuleEssai>();
        if (!st.nVersion) m_pclHote->m_tabServices.erase(st.nService);
        (st.nService == SERVICE_GROUPES ? m_pclHote->m_clGroupes.m_nVersion : m_pclHote->m_clCode.m_nVersion) =
            st.nVersion;
        if (st.nService == SERVICE_OBJETS) m_pclHote->m_clCode.m_nVersion = 18;
        bureau::RepondMessage(IDOK, st.pszMessage);
        EXPECT_FALSE(bDemarre());
        Decharge();
        EXPECT_EQ(g_pclPasserelle, nullptr);
    }

    // Image components without their parts go to the host's own error display.
    m_pclHote = nullptr;
    m_pclHote = std::make_unique<CHoteModuleEssai>();
    m_pclHote->m_tabServices[SERVICE_COMPOSANTES] = &m_pclHote->m_clObjets;
    EXPECT_FALSE(bDemarre());
    EXPECT_EQ(m_pclHote->m_nErreurs, 1);
    Decharge();

    s_bRefuse = true;
    EXPECT_FALSE(bDemarre());
}

TEST_F(CVieModule, ProductAndVersionOfTheHostDecideWhatIsBrought)
{
    const auto nAvec = [this](int nImage) {
        return std::ranges::count_if(m_pclHote->m_tabBoutons, [=](const auto& st) { return st.nIndice == nImage; });
    };
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(m_pclHote->m_tabBoutons.size(), 41u);
    EXPECT_EQ(m_pclHote->m_tabBoutons[0].nTable, -1);
    EXPECT_EQ(nAvec(51), 0); // HTML stands in the drop-down
    for (const stBOUTONDEFAUT& st : m_pclHote->m_tabBoutons) {
        CXYString sTexte;
        const bool bBouton = st.nTable == TABLE_IMAGESCOMMANDES;
        EXPECT_EQ(bBouton, bBouton && ChargeChaineDansXYString(tabImagesCommandes()[st.nIndice].nCommande, sTexte));
    }
    EXPECT_EQ(g_nMasqueProduit, 9);
    Decharge();

    m_pclHote = nullptr;
    m_pclHote = std::make_unique<CHoteModuleEssai>();
    m_pclHote->m_nProduit = 6;
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(m_pclHote->m_tabBoutons.size(), 45u);
    EXPECT_EQ(nAvec(51), 1);
    EXPECT_TRUE(g_bModeMobile && g_bModeEditeur);
    Decharge();

    m_pclHote = nullptr;
    m_pclHote = std::make_unique<CHoteModuleEssai>();
    m_pclHote->m_nProduit = 20;
    m_pclHote->m_tabServices.erase(SERVICE_CODE);
    s_sEtapes.clear();
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(s_sEtapes, "proprietes ");
    EXPECT_TRUE(m_pclHote->m_tabModeles.empty() && m_pclHote->m_tabBoutons.empty() && !g_pclEditFenetre);
    Decharge();

    m_pclHote = nullptr;
    m_pclHote = std::make_unique<CHoteModuleEssai>();
    m_pclHote->m_nVersion = 69;
    Charge();
    EXPECT_TRUE(m_pclModule->bChargeModule(*m_pclHote));
    EXPECT_TRUE(m_pclHote->m_tabModeles.empty() && !g_pclEditFenetre);
}

TEST(Enregistrements, MessagesAndFormatsAreThoseOfTheirNames)
{
    EXPECT_EQ(g_nMsgDescUndo, RegisterWindowMessageW(u"DescUndo"));
    EXPECT_EQ(g_cfKXGroup, RegisterClipboardFormatW(u"CF_KXGROUP6"));
    EXPECT_NE(g_cfGroupExp, g_cfAidPageMinimal);
    EXPECT_EQ(stGetEspacement(false).nEcartX, 6);
    EXPECT_EQ(stGetEspacement(true).nDecalageTexte, 2);
}

TEST_F(CVieModule, ColourRolesAreFoundAndNamed)
{
    ASSERT_TRUE(bDemarre());
    ASSERT_EQ(TableRolesCouleur().size(), 134u);
    EXPECT_EQ(pstGetRoleCouleur(0)->sGetNom(), u"Général (Fond 1)");
    EXPECT_EQ(pstGetRoleCouleur(0)->clDefaut, CLR_INVALID);
    EXPECT_EQ(pstGetRoleCouleur(99)->clDefaut, 0xDEC05Bu);
    EXPECT_EQ(pstGetRoleCouleur(133), &TableRolesCouleur().back());
    EXPECT_EQ(pstGetRoleCouleur(134), nullptr);
}

// ---- Interfaces of what the module holds ---------------------------------------------------------------------

namespace {
struct CDocumentEssai : CDocumentObjetKX
{
    CObjetKX* pGetObjet() override { return m_pclObjet; }
    CObjetKX* m_pclObjet = nullptr;
};

struct CCadreEssai : CFrameObjetKX
{
    CDocument* GetActiveDocument() override { return m_pclDocument; }
    CDocument* m_pclDocument = nullptr;
};
} // namespace

TEST_F(CVieModule, WalksFromAFrameToTheInterfaceWanted)
{
    ASSERT_TRUE(bDemarre());
    IEdModuleTarget* pclCible = m_pclModule->pGetInterfaceModule(7);
    ASSERT_TRUE(pclCible);
    EXPECT_EQ(m_pclModule->pGetInterfaceModule(8), nullptr);
    EXPECT_EQ(pclCible->nGetNumeroModule(), 355);
    EXPECT_EQ(pclCible->pszGetNomModule(1), nullptr);

    const CTReference<CObjetKX> clObjet = pGetManipParType(258)->pCreeObjetDepuisBuffer(u"FEN_Essai");
    ASSERT_TRUE(clObjet);
    CCadreEssai clCadre;
    CDocumentEssai clDocument;
    clDocument.m_pclObjet = clObjet.pclGet();

    int nErreur = 0;
    const auto nTrouve = [&](CObject& clChose, int nGenre, int nIdentifiant) {
        nErreur = 0;
        IEdInterface* p = pclCible->pGetInterfaceObjet(&clChose, nGenre, nIdentifiant, &nErreur);
        const int nTrouve = p ? p->nGetIdentifiantInterface() : 0;
        if (p) p->nRelease();
        return nTrouve;
    };
    EXPECT_EQ(nTrouve(clCadre, CHOSE_CADRE, 4), 0);
    EXPECT_EQ(nErreur, INTERFACE_SANSDOCUMENT);
    clCadre.m_pclDocument = &clDocument;
    for (const int nIdentifiant : {4, 3, 2}) EXPECT_EQ(nTrouve(clCadre, CHOSE_CADRE, nIdentifiant), nIdentifiant);
    EXPECT_EQ(nTrouve(clDocument, CHOSE_DOCUMENT, 4), 0); // the way leads down only
    EXPECT_EQ(nErreur, INTERFACE_INACCESSIBLE);
    EXPECT_EQ(nTrouve(clCadre, CHOSE_DOCUMENT, 3), 0);
    EXPECT_EQ(nErreur, INTERFACE_INCONNUE);
    EXPECT_EQ(clCadre.nAddRef(), 1); // every interface on the way was released
    EXPECT_EQ(clObjet->nAddRef(), 2);
    clObjet->nRelease();
}

TEST_F(CVieModule, OpensAnElementForTheHostByItsRecord)
{
    ASSERT_TRUE(bDemarre());
    const CTReference<CObjetKX> clObjet = pGetManipParType(2)->pCreeObjetDepuisBuffer(u"FEN_Essai");
    IEdModuleTarget* pclCible = m_pclModule->pGetInterfaceModule(7);
    int nErreur = 0;
    STInfoExplorateur stInfo{.pszNom = u"FEN_Essai.kxw", .dwType = 2};
    IEdInterface* p = pclCible->pGetInterfaceObjet(&stInfo, CHOSE_ELEMENT, 2, &nErreur);
    ASSERT_EQ(p, static_cast<IEdInterface*>(clObjet->pGetIEdObjet()));
    p->nRelease();
    stInfo.pszNom = u"FEN_Absente";
    EXPECT_EQ(pclCible->pGetInterfaceObjet(&stInfo, CHOSE_ELEMENT, 2, &nErreur), nullptr);
    EXPECT_EQ(nErreur, INTERFACE_INCONNUE);
    stInfo.dwType = 19;
    EXPECT_EQ(pclCible->pGetInterfaceObjet(&stInfo, CHOSE_ELEMENT, 2, nullptr), nullptr);
}
