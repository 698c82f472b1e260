// Orders of the keyboard and of templates; anchoring; guides; what a control keeps against its template.

#include "features/arrange/anchoring_feature.h"
#include "features/arrange/guide_features.h"
#include "features/arrange/tab_order_commands.h"
#include "modifications/controls/control_creation_helper.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/update/order_merge.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "view/frame/ruler_frame.h"

namespace {
class COrdreLettres : public CISynchroTmplOrderArray
{
public:
    struct CLettre final : CISynchoTmplOrderItem
    {
        explicit CLettre(char cLettre) : c(cLettre) {}
        const void* pGetIdentite() const override { return std::strchr(s_szLettres, c); }
        static constexpr char s_szLettres[] = "abcdxy";
        char c;
    };
    explicit COrdreLettres(std::string_view s) : m_tab(s.begin(), s.end()) {}
    int nGetNbItems() const override { return static_cast<int>(m_tab.size()); }
    CISynchoTmplOrderItem* pGetItem(int n) const override { return &m_tab[n]; }

private:
    mutable std::vector<CLettre> m_tab;
};

class COrdres : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        for (const char16_t* pszNom : {u"A", u"B", u"C", u"D", u"E"}) {
            const int y = 200 - 40 * static_cast<int>(m_tab.size());
            m_tab.push_back(&clBouton(pszNom, {y, y, y + 30, y + 24}));
        }
    }
    std::vector<int> tabLit(int nId)
    {
        std::vector<int> tab;
        for (const CEBase* pcl : m_tab) tab.push_back(pcl->nLitProp(nId));
        return tab;
    }
    CListeElementsBase m_tab;
};
} // namespace

TEST(OrdresGabarit, WhatBothSidesChangedIsMerged)
{
    constexpr struct
    {
        const char *pszReference, *pszGabarit, *pszFenetre, *pszResultat;
    } s_tab[] = {{"abc", "abc", "abc", "abc"},       {"abc", "abc", "bac", "bac"},   {"abc", "acb", "abc", "acb"},
                 {"abcd", "axbcd", "cdab", "cdaxb"}, {"abc", "abc", "aybc", "aybc"}, {"abc", "ac", "abc", "abc"},
                 {"ab", "xab", "yab", "yxab"},       {"ab", "abx", "aby", "abxy"},   {"abc", "abxc", "ac", "ac"}};
    for (const auto& st : s_tab) {
        const COrdreLettres clReference(st.pszReference), clGabarit(st.pszGabarit), clFenetre(st.pszFenetre);
        CSynchOrderResult tab;
        const bool bChange = bSynchroniseOrdre(tab, clReference, clGabarit, clFenetre);
        std::string s;
        for (const auto* pcl : tab) s += static_cast<const COrdreLettres::CLettre*>(pcl)->c;
        EXPECT_EQ(s, st.pszResultat) << st.pszGabarit << " " << st.pszFenetre;
        EXPECT_EQ(bChange, s != st.pszFenetre);
    }
}

TEST_F(COrdres, TheKeyboardFollowsTheSelectionOrThePlaces)
{
    Selectionne({m_tab[1], m_tab[3]});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"OrdreNavSelection()")));
    EXPECT_EQ(tabLit(PROP_ORDRE), (std::vector{1, 4, 2, 5, 3}));

    m_tab[4]->bEcritProp(PROP_PLAN, 2);
    m_tab[2]->bEcritProp(PROP_ORDRE, 0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"OrdreNavAutomatique('',0)")));
    EXPECT_EQ(tabLit(PROP_ORDRE), (std::vector{3, 2, 0, 1, 4}));
    EXPECT_FALSE(pclDepuisScript(u"OrdreNavAutomatique('A',0)")) << "no container";

    // The editor's own controls join the others at their place, too.
    clFenetre().bEcritProp(PROP_ATTORDREAUTO, 1);
    CHelperChampCreation clAide;
    clAide.Initialise(*m_pclDoc->pGetObjetFenetre(), m_pclDoc, 0);
    m_tab.push_back(clAide.pAjouteElement(
        clAide.pCreeChamp(clFenetre(), m_tab[0]->nGetTypeElement(), u"F", {}, {2, 2, 32, 26}), clFenetre()));
    EXPECT_EQ(tabLit(PROP_ORDRE).back(), 1);
}

TEST_F(COrdres, AWindowTakesTheNewOrderOfItsTemplate)
{
    CDocFenetre& clGabarit = *pNouvelle();
    std::vector<stCORRESPONDANCEGABARIT> tabPaires{{&clFenetre(), clGabarit.pGetElementRacine()}};
    std::vector<stORDREHERITE> tabAvant;
    for (const int i : {0, 2, 1}) tabPaires.push_back({m_tab[i], pAjoute(clGabarit, 4)});
    for (const int i : {0, 1, 2}) tabAvant.push_back({std::uint64_t(i + 1), 0, m_tab[i], i, i + 1});
    CCorrespondances tabCorrespondances;
    for (const auto& st : tabPaires) tabCorrespondances[st.pclFenetre] = tabCorrespondances[st.pclGabarit] = &st;

    CZTabOrderMajChamp clMaj;
    for (const int nVersion : {2, 3}) {
        EXPECT_EQ(tabLit(PROP_ORDRE), (std::vector{1, 2, 3, 4, 5}));
        clMaj.Construit(tabCorrespondances, nVersion, tabAvant, clFenetre(), *clGabarit.pGetElementRacine(), 0);
        clMaj.Applique(tabCorrespondances, *m_pclDoc);
    }
    EXPECT_EQ(tabLit(PROP_ORDRE), (std::vector{1, 3, 2, 4, 5}));
    EXPECT_EQ(clFenetre().pGetEnfant(1), m_tab[2]);
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->stGetEnfant(1).pclObjet, m_tab[2]->pGetObjetAssocie());
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabLit(PROP_ORDRE), (std::vector{1, 2, 3, 4, 5}));
}

TEST_F(COrdres, AnchoringRatesGrowAlongTheRow)
{
    Selectionne(m_tab);
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAncrage>(m_tab, 4, 0xF, stTAUXANCRAGE{.nDroite = -3}), false));
    EXPECT_EQ(tabLit(PROP_TAUXANCRAGEDROITE), (std::vector{800, 600, 400, 200, 0}));

    auto pclAncrage = std::make_unique<CFoncAncrage>(*m_tab[0], 1, stTAUXANCRAGE{.nDroite = 5, .nBas = 6});
    pclAncrage->FixeTauxSelonAncrage();
    ASSERT_TRUE(bExecute(std::move(pclAncrage)));
    EXPECT_EQ(m_tab[0]->nLitProp(PROP_TAUXANCRAGEDROITE), 800);
    EXPECT_EQ(m_tab[0]->nLitProp(PROP_TAUXANCRAGEBAS), 6);
}

TEST_F(COrdres, GuidesComeGoAndMoveWithTheirControls)
{
    const auto& tabGuides = clCadre().clGetRegles().clGetBarre(true).GetGuides();
    for (const int n : {200, 60}) ASSERT_TRUE(bExecute(std::make_unique<CFoncCreeGuide>(true, n)));
    auto pclDeplace = std::make_unique<CFoncDepGuide>(true, 0, 200, 230);
    pclDeplace->Empile(m_tab[0]->pCreeModifPosTaille({230, 200, 260, 224}, true));
    EXPECT_EQ(pclDeplace->tabGetPas().size(), 3U) << "macros take the control along";
    ASSERT_TRUE(bExecute(std::move(pclDeplace)));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeGuide>(true, 230)));
    EXPECT_EQ(tabGuides, std::vector{60});
    m_pclDoc->Annule(2);
    EXPECT_EQ(tabGuides, (std::vector{200, 60}));
    EXPECT_EQ(m_tab[0]->GetRect().left, 200);
    m_pclDoc->Refait(1);
    EXPECT_EQ(m_tab[0]->GetRect().left, 230);
}

TEST_F(COrdres, WhatTheUserChangedOutlivesANewTemplate)
{
    CEBase& cl = *m_tab[0];
    CHeritage& clHeritage = *cl.pGetHeritage(true, 7);
    ASSERT_TRUE(bExecute(cl.pCreeModifPosTaille({205, 200, 235, 224}, true)));
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAncrage>(cl, 4, stTAUXANCRAGE())));
    ASSERT_EQ(clHeritage.nGetNb(), 2);
    EXPECT_EQ(clHeritage.pGetItem(1)->sLibelle(), u"Ancrage");

    clHeritage.MemoriseValeurs();
    cl.ModifieRect({10, 10, 90, 34});
    cl.bEcritProp(PROP_AUTOEXTENSION, 0);
    clHeritage.AppliqueSurcharges(cl);
    EXPECT_EQ(cl.GetRect(), (RECT{205, 10, 285, 34}));
    EXPECT_EQ(cl.nLitProp(PROP_AUTOEXTENSION), 4);
}
