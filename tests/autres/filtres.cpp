#include "base/host/editor_interface.h"
#include "base/values/variant_value.h"
#include "features/filters/feature_filter_base.h"
#include "features/filters/platform_answers.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/notifications.h"
#include "platform/host/application/settings.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/autres/hote_essai.h"
#include "tests/base/files/lecteur.h"

#include <array>

namespace {

// Knows two control types and two properties.
class CFiltre : public CFilterFoncGen
{
public:
    CFiltre(DWORD dwCible, const char16_t* pszSuffixe, DWORD dwTable) : m_dwCible(dwCible), m_pszSuffixe(pszSuffixe)
    {
        m_tabChamps.fill(DISPO_NON);
        m_tabChamps[TYPE_BOUTON - 1] = DISPO_OUI;
        m_tabChamps[TYPE_TABLE - 1] = dwTable;
        m_tabProps.assign((PROP_CADRAGEH + 1) * NB_TYPES, DISPO_NON);
        m_tabProps[PROP_CADRAGEH * NB_TYPES + TYPE_BOUTON - 1] = DISPO_OUI | DISPO_VALEURS;
        m_tabProps[PROP_CADRAGEH * NB_TYPES + TYPE_TABLE - 1] = DISPO_OUI | DISPO_VALEURS | 1 << 16;
        m_tabEtendues.assign(27 * NB_TYPES, DISPO_OUI);
    }
    DWORD nGetMasqueCible() override { return m_dwCible; }
    const char16_t* pszGetSuffixeFenetre() override { return m_pszSuffixe; }

protected:
    std::span<const DWORD> pGetTableChamps() override { return m_tabChamps; }
    std::span<const DWORD> pGetTablePropAtt() override { return m_tabProps; }
    std::span<const DWORD> pGetTablePropEtendue() override { return m_tabEtendues; }
    std::span<const stLISTEVALEURSFILTRE> pGetListesValeursPropAtt() override
    {
        static constexpr int s_tabValeurs[] = {0, 1, 2, 3};
        static constexpr stLISTEVALEURSFILTRE s_tabListes[] = {{PROP_CADRAGEH, TYPE_BOUTON, false, s_tabValeurs},
                                                               {PROP_CADRAGEH, TYPE_TABLE, true, s_tabValeurs}};
        return s_tabListes;
    }
    DWORD nChampDispoSpecifique(int, IFFContextGen*) override { return DISPO_OUI; }

private:
    DWORD m_dwCible;
    const char16_t* m_pszSuffixe;
    std::array<DWORD, NB_TYPES> m_tabChamps;
    std::vector<DWORD> m_tabProps, m_tabEtendues;
};

CTReference<IFilterFoncGen> clFiltre(DWORD dwCible, const char16_t* pszSuffixe, DWORD dwTable)
{
    return clCreeCompte<CFiltre>(dwCible, pszSuffixe, dwTable);
}
} // namespace

TEST(Filtres, TablesAnswer)
{
    CFiltre cl(1, u"", DISPO_DEMANDE);
    EXPECT_EQ(cl.nChampDispo(TYPE_BOUTON, nullptr), DISPO_OUI);
    EXPECT_EQ(cl.nChampDispo(TYPE_TABLE, nullptr), DISPO_OUI); // by its own operation
    for (int nType : {0, 5, 134, -1}) EXPECT_EQ(cl.nChampDispo(nType, nullptr), DISPO_NON) << nType;
    EXPECT_EQ(cl.nPropAttDispo(PROP_ATTTYPEBOUTON, TYPE_BOUTON, nullptr), DISPO_OUI);
    for (int nPropriete : {PROP_ATTTYPEBOUTON + 1, 41, -1, INT_MAX, INT_MIN})
        EXPECT_EQ(cl.nPropAttDispo(nPropriete, TYPE_BOUTON, nullptr), DISPO_NON) << nPropriete;

    const std::tuple<int, CAny, DWORD> tab[] = {{TYPE_BOUTON, CAny(2), DISPO_OUI},
                                                {TYPE_BOUTON, CAny(7), DISPO_NON},
                                                {TYPE_BOUTON, CAny(u"texte"), DISPO_OUI}, // counts as 0
                                                {TYPE_TABLE, CAny(2), DISPO_NON},         // all are refused
                                                {5, CAny(2), DISPO_NON}};
    for (const auto& [nType, clValeur, dwAttendu] : tab)
        EXPECT_EQ(cl.nValeurPropAttDispo(PROP_CADRAGEH, nType, clValeur, nullptr), dwAttendu) << nType;
}

TEST(Filtres, FiltersThatDisagreeAreMixed)
{
    CFilterFoncMixer cl({clFiltre(1, u"", DISPO_OUI), clFiltre(4, u"06", DISPO_NON)}, 5);
    EXPECT_TRUE(cl.bChampDispo(TYPE_BOUTON, nullptr));
    EXPECT_FALSE(cl.bChampDispo(TYPE_TABLE, nullptr));
    stFFReponse st = cl.GetChampDispo(TYPE_TABLE, nullptr);
    EXPECT_EQ(st.dwVerdict, DISPO_MIXTE);
    EXPECT_EQ(st.dwMasqueDisponible | st.dwMasqueIndisponible, 0u);
    EXPECT_EQ(cl.GetPropAttDispo(PROP_CADRAGEH, TYPE_BOUTON, nullptr).dwDetail, 1u);
    EXPECT_EQ(CXYString(cl.pszGetSuffixeFenetre()), u"");

    cl.FixeCollecteComplete(true);
    st = cl.GetChampDispo(TYPE_TABLE, nullptr);
    EXPECT_EQ(st.dwMasqueDisponible, 1u);
    EXPECT_EQ(st.dwMasqueIndisponible, 4u);
    // Where the control doesn't exist, its properties don't lack.
    EXPECT_EQ(cl.GetPropAttDispoChampNonDispo(PROP_CADRAGEH, TYPE_TABLE, nullptr).dwVerdict, DISPO_OUI);
    EXPECT_EQ(cl.GetPropAttDispoChampNonDispo(PROP_CADRAGEH, 5, nullptr).dwVerdict, DISPO_OUI);

    const stFFReponse stOui{DISPO_OUI, 1}, stNon{DISPO_NON}, stMixte{DISPO_MIXTE, 1};
    EXPECT_EQ(CombineReponses(stOui, stNon).dwVerdict, DISPO_NON);
    EXPECT_EQ(CombineReponses(stNon, stMixte).dwVerdict, DISPO_MIXTE);
    EXPECT_EQ(CombineReponses(stNon, stMixte).dwDetail, 0u);
    EXPECT_EQ(CombineReponsesStrict(stOui, stNon).dwVerdict, DISPO_MIXTE);
}

// ---- Which filters apply --------------------------------------------------------------------------------------------

namespace {
// Has one filter for Windows and one for devices; the default is one that is empty.
class CFabrique : public IFilterFoncFactory
{
public:
    std::vector<CTReference<IFilterFoncGen>> pGetFiltres(IFFFactoryParam& clParam) override
    {
        std::vector<CTReference<IFilterFoncGen>> tab;
        if (clParam.nGetTypeObjet() != 2) return tab;
        if (clParam.nGetMasqueCible() & 1) tab.push_back(clFiltre(1, u"", DISPO_OUI));
        if (clParam.nGetMasqueCible() & 4) tab.push_back(clFiltre(4, u"06", DISPO_NON));
        return tab;
    }
    CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFFactoryParam& clParam) override
    {
        return clParam.nGetTypeObjet() == 2 ? clFiltre(1, u"d", DISPO_NON) : nullptr;
    }
};

// As the first ones were: one filter at most. That for the second target is too old to be asked.
class CFabriqueAncienne : public IFilterFoncFactory
{
    struct CFiltreAncien : CFiltre
    {
        CFiltreAncien() : CFiltre(8, u"", DISPO_OUI) {}
        int nGetVersion() override { return 3; }
    };

public:
    int nGetVersion() override { return 1; }
    CTReference<IFilterFoncGen> pGetFiltre(IFFFactoryParam& clParam) override
    {
        if (clParam.nGetMasqueCible() & 8) return clCreeCompte<CFiltreAncien>();
        return clParam.nGetMasqueCible() & 2 ? clFiltre(2, u"", DISPO_OUI) : nullptr;
    }
    std::vector<CTReference<IFilterFoncGen>> pGetFiltres(IFFFactoryParam&) override { throw 1; }
    CTReference<IFilterFoncGen> pGetFiltreDefaut(IFFFactoryParam&) override { return nullptr; }
};
} // namespace

TEST_F(Lecteur, FiltersFollowTheTargetsOfTheProject)
{
    CHoteEditeurEssai clHote;
    CFilterFoncManager clManager;
    clManager.AjouteFactory(clCreeCompte<CFabrique>(), true);
    STInfoExplorateur stFenetre, stAutre;
    stFenetre.dwType = 2;
    CFFParamEd clFenetre(stFenetre, -1), clAutre(stAutre, -1);

    // Without a project: the default filter, or one that lets everything pass.
    EXPECT_EQ(CXYString(clManager.pCreeFiltre(clFenetre)->pszGetSuffixeFenetre()), u"d");
    EXPECT_TRUE(clManager.pCreeFiltreConfigCourante(clAutre)->bChampDispo(133, nullptr));
    EXPECT_FALSE(clManager.pCreeFiltrePourCompilation(5, 2, -1));

    CReglagesHote clReglages;
    CNotificationsHote clNotifications;
    CEnvironnementHote clEnvironnement(clReglages, clNotifications);
    CXError clErreur;
    ASSERT_TRUE(clEnvironnement.bOuvreProjet(u"C:\\", clErreur));
    clHote.m_pclEnvironnement = &clEnvironnement;
    for (const auto& cl : {clManager.pCreeFiltre(clFenetre), clManager.pCreeFiltreConfigCourante(clFenetre)}) {
        EXPECT_EQ(cl->nGetMasqueCible(), 1u);
        EXPECT_TRUE(cl->bChampDispo(TYPE_TABLE, nullptr));
    }
    const auto clCompilation = clManager.pCreeFiltrePourCompilation(5, 2, -1);
    ASSERT_TRUE(clCompilation);
    EXPECT_EQ(clCompilation->nGetNbFiltres(), 2);
    EXPECT_EQ(clCompilation->GetChampDispo(TYPE_TABLE, nullptr).dwMasqueIndisponible, 4u);
    EXPECT_FALSE(clManager.pCreeFiltrePourCompilation(5, 3, -1));

    clManager.AjouteFactory(clCreeCompte<CFabriqueAncienne>(), false);
    for (const auto& [dwMasque, nFiltres] : {std::pair{5u, 2}, {7u, 3}, {13u, 2}})
        EXPECT_EQ(clManager.pCreeFiltrePourCompilation(dwMasque, 2, -1)->nGetNbFiltres(), nFiltres) << dwMasque;
}
