#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "tests/module_life/hote_module_essai.h"

#include "platform/language/interface/running_program.h"

#include <bit>

namespace {
std::u16string s_sTrace;
std::vector<int> s_tabTailles;

void Trace(UINT nId, LPCWSTR pszModule) { s_sTrace += sFormate(u"%d %s;", nId, pszModule); }

// Knows a long text and a short one.
int nCrochet(UINT nId, LPWSTR pszTampon, int nTaille)
{
    s_tabTailles.push_back(nTaille);
    const std::u16string sTexte(nId == 1 ? 300 : nId == 2 ? 3 : 0, u'x');
    sTexte.copy(pszTampon, nTaille);
    return static_cast<int>(sTexte.size());
}

const std::u16string s_sFautes = u"%1!d! faute\n\u00A7\n%1!d! fautes";
int nCrochetFautes(UINT nId, LPWSTR pszTampon, int nTaille)
{
    return nId == 3 ? static_cast<int>(s_sFautes.copy(pszTampon, nTaille)) : 0;
}
} // namespace

class CTextesModule : public CModuleEssai
{
protected:
    void SetUp() override
    {
        s_sTrace.clear();
        s_tabTailles.clear();
        m_pclHote->m_pfnTrace = Trace;
        Charge();
        ASSERT_TRUE(m_pclModule->bChargeModule(*m_pclHote));
        s_sTrace.clear();
    }
    int nCommande(int nCode, void* p) { return pfnExporte<int(int, void*)>("CommandeComposante")(nCode, p); }
};

TEST_F(CTextesModule, TheHostReplacesTextsAndIsToldOfThem)
{
    EXPECT_EQ(nCommande(COMPOSANTE_CROCHETCHAINES, std::bit_cast<void*>(&nCrochet)), 1);
    CXYString sTexte;
    EXPECT_TRUE(ChargeChaineDansXYString(1, sTexte));
    EXPECT_EQ(sTexte.nGetLongueur(), 300);
    EXPECT_EQ(s_tabTailles, (std::vector<int>{256, 300}));
    CTString sDirect; // texts that load themselves
    EXPECT_TRUE(sDirect.bChargeRessource(2));
    EXPECT_EQ(sDirect, u"xxx");

    CTString sT;
    EXPECT_TRUE(ChargeChaineDansTString(166, sT)); // left to the module
    EXPECT_EQ(sT, u"Fenêtre");
    CString s;
    EXPECT_FALSE(bChargeChaine(2, s)); // never the host's
    EXPECT_TRUE(bChargeChaine(166, s));
    EXPECT_EQ(s, u"Fenêtre");
    EXPECT_FALSE(ChargeChaineDansXYString(9, sTexte));
    EXPECT_TRUE(sTexte.bEstVide());
    EXPECT_EQ(s_sTrace, u"1 KXFEN;2 KXFEN;166 KXFEN;2 KXFEN;166 KXFEN;9 KXFEN;");

    char16_t szTampon[20];
    stDEMANDECHAINE st{0, 166, szTampon, 20, -1};
    EXPECT_EQ(nCommande(COMPOSANTE_CHAINE, &st), 7);
    EXPECT_EQ(st.nLongueur, 7);
    st.nId = 9;
    EXPECT_EQ(nCommande(COMPOSANTE_CHAINE, &st), 0);
    EXPECT_EQ(st.nLongueur, 0);
    st = {0, 1, szTampon, 20, 0};
    EXPECT_EQ(nCommande(COMPOSANTE_CHAINE, &st), 20); // no more than there is room for
}

TEST_F(CTextesModule, FormatsWithInsertsAndSections)
{
    CXYString sXY;
    EXPECT_TRUE(bFormateRessourceXY(134, sXY, u"FEN_A"));
    EXPECT_EQ(sXY, u"Fermeture de FEN_A");
    CString s = u"reste";
    EXPECT_FALSE(bFormateRessource(9, s, 1));
    EXPECT_EQ(s, u"reste");
    LPWSTR pszAlloue = nullptr;
    EXPECT_EQ(nFormateRessourceAlloue(134, &pszAlloue, u"A"), 14);
    EXPECT_EQ(CString(pszAlloue), u"Fermeture de A");
    LocalFree(pszAlloue);
    EXPECT_EQ(nFormateMessageDansXYString(u"%1!z", sXY, Arguments(1)), 0);
    EXPECT_TRUE(sXY.bEstVide());

    FixeCrochetChaines(nCrochetFautes);
    CTString sT;
    EXPECT_TRUE(bFormateSectionRessourceT(1, 3, sT, 3));
    EXPECT_EQ(sT, u"3 fautes");
    EXPECT_TRUE(bFormateSectionRessource(0, 3, s, 1));
    EXPECT_EQ(s, u"1 faute");
    EXPECT_FALSE(bFormateSectionRessource(2, 3, s, 1));
    EXPECT_FALSE(bChargeSectionRessource(1, 166, sT)); // a text of one section
}

class COptionsModule : public CModuleEssai
{
protected:
    void Fixe(LPCWSTR pszSection, LPCWSTR pszCle, int n)
    {
        CContexteEssai(m_pclHote->m_tabReglages).EcritEntierSection(pszCle, n, pszSection);
    }
    int nLit(LPCWSTR pszSection, LPCWSTR pszCle)
    {
        int n = -1000;
        CContexteEssai(m_pclHote->m_tabReglages).bLitEntierSection(pszCle, &n, pszSection);
        return n;
    }
};

TEST_F(COptionsModule, OwnSectionThenCommonThenDefault)
{
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(nGetGrillePasX(), 12);
    FixeGrillePasX(12); // in force already
    EXPECT_EQ(nLit(u"KXFEN", u"GrillePasX"), -1000);
    Fixe(nullptr, u"GrillePasX", 8);
    EXPECT_EQ(nGetGrillePasX(), 8);
    FixeGrillePasX(16);
    EXPECT_EQ(nGetGrillePasX(), 16);
    EXPECT_EQ(nLit(nullptr, u"GrillePasX"), 8);

    Fixe(u"KXFEN", u"TailleSaisie", 5); // belongs to the common section only
    EXPECT_EQ(nGetTailleSaisie(), 0);
    FixeTailleSaisie(7);
    EXPECT_EQ(nLit(nullptr, u"TailleSaisie"), 7);
    EXPECT_EQ(nGetRegleCouleur(), 0xFF0080);
    EXPECT_FALSE(bModeInterne() || bModeTestDev());

    EXPECT_EQ(LitOptionIDPlateformeFenetreVierge(), 0u);
    EcritOptionIDPlateformeFenetreVierge(0x3FA28BA63A51C4D4);
    EXPECT_EQ(LitOptionIDPlateformeFenetreVierge(), 0x3FA28BA63A51C4D4u);
    EXPECT_EQ(LitOptionVignetteFenetre().nZoom, 40);
    m_pclHote->m_tabReglages[{u"", u"VignetteFenetre"}] = {50, 0x2C, 1, 0xC8, 0};
    EXPECT_EQ(LitOptionVignetteFenetre().nLargeurMax, 300);
}

TEST_F(COptionsModule, StartMigratesOnceAndFollowsTheTheme)
{
    Fixe(nullptr, u"OuvreFenIntChamp", 0);
    Fixe(u"KXFEN", u"OuvreFenIntChamp", 0);
    Fixe(u"KXFEN", u"StyleFond", 1);
    m_pclHote->m_clTheme = RGB(128, 128, 128);
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(nLit(nullptr, u"OuvreFenIntChamp"), -1000);
    EXPECT_EQ(nLit(u"KXFEN", u"OuvreFenIntChamp"), -1000);
    EXPECT_EQ(nLit(nullptr, u"VersionModule"), 1);
    EXPECT_EQ(nLit(u"KXFEN", u"VersionUserModule"), 1);
    EXPECT_EQ(nLit(u"KXFEN", u"StyleFond"), -1000);
    Decharge();

    Fixe(nullptr, u"OuvreFenIntChamp", 0);
    m_pclHote->m_clTheme = RGB(127, 127, 127);
    ASSERT_TRUE(bDemarre());
    EXPECT_EQ(nGetOuvreFenIntChamp(), 0);
    EXPECT_EQ(nGetStyleFond(), 1);
    EXPECT_EQ(nGetStyleCouleurFond(), 0xF5F5F5);
}

// ---- Execution -----------------------------------------------------------------------------------------------

namespace {
class CExecutionEssai : public IExecutionLangage
{
public:
    int nGetVersion() override { return 2; }
    void TraiteErreur(const CXError&, int, int, int) override {}
} s_clExecution;

INT_PTR nExecutionAppelant(int nCode, INT_PTR nService)
{
    const bool bDemande = nCode == EXECUTION_SERVICE && nService == SERVICELANGAGE_EXECUTION;
    return bDemande ? reinterpret_cast<INT_PTR>(static_cast<IExecutionLangage*>(&s_clExecution)) : 0;
}
} // namespace

TEST_F(CModuleEssai, TakesTheLanguageServicesOfWhoeverStartsTheExecution)
{
    const auto stAvant = g_stServicesTexte;
    Charge();
    const auto nExecute = [this](int nCode, const stDEBUTEXECUTION* pst = nullptr) {
        return pfnExporte<INT_PTR(int, INT_PTR)>("Execution")(nCode, reinterpret_cast<INT_PTR>(pst));
    };
    EXPECT_EQ(nExecute(4963), 2); // nothing runs yet
    EXPECT_EQ(nExecute(EXECUTION_FIN), 1);

    const stDEBUTEXECUTION stSourd{DeclareModule({.pszNom = u"sourd.dll"})};
    EXPECT_EQ(nExecute(EXECUTION_DEBUT, &stSourd), 0);
    const stDEBUTEXECUTION st{
        DeclareModule({.pszNom = u"appelant.dll", .tabExports = {{"Execution", pfnExport(nExecutionAppelant)}}})};
    EXPECT_EQ(nExecute(EXECUTION_DEBUT, &st), 1);
    EXPECT_EQ(g_stServicesTexte.pclExecution, &s_clExecution);
    EXPECT_EQ(g_stServicesTexte.pclTexte, stAvant.pclTexte); // the caller has none
    EXPECT_EQ(nExecute(EXECUTION_DEBUT, &st), 1);
    EXPECT_EQ(nExecute(EXECUTION_FIN), 1);
    EXPECT_EQ(nExecute(4963), 1);
    EXPECT_EQ(nExecute(EXECUTION_FIN), 1);
    EXPECT_EQ(nExecute(4963), 2);
    g_stServicesTexte = stAvant;
}
