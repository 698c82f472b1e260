// Controls show their content again after the changes that alter it, and while the switch is on.

#include "elements/base/initial_content_guard.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_collee.h"

class CContenus : public CFenetreCollee
{
protected:
    // Hears of every control that showed its content.
    struct CTemoin final : IServiceDonneesReelles
    {
        // The witness puts itself in the global service pointer and the destructor sets that to
        // null without restoring an earlier one, so only one witness can live at a time.
        CTemoin() { g_pclServiceDonneesReelles = this; }
        ~CTemoin() { g_pclServiceDonneesReelles = nullptr; }
        bool bLitDonnees(std::span<CEBase* const>, std::vector<CTextes>&) override { return false; }
        // Only addresses are kept, in the order of the calls, and a control shown twice stands in
        // the list twice.
        void MontreDonnees(CEBase& cl) override { tabMontres.push_back(&cl); }
        std::vector<CEBase*> tabMontres;
    };
    // The property gets back the value it already has, so a showing that is heard comes from the
    // write alone and not from a new value. The control written and the one expected to show may
    // differ, as with a column and its table.
    static bool bMontre(CTemoin& clTemoin, CEBase& clEcrit, int nId, const CEBase& clMontre)
    {
        const CAny clValeur = clEcrit.LitPropValeur(nId);
        // Emptied after the read and just before the write, so that nothing shown earlier, while
        // controls were made or read, is counted.
        clTemoin.tabMontres.clear();
        EXPECT_TRUE(clEcrit.bEcritProp(nId, clValeur)) << clEcrit.nGetTypeElement() << " " << nId;
        return std::ranges::count(clTemoin.tabMontres, &clMontre) != 0;
    }
};

TEST_F(CContenus, TheyAreShownAgainAfterTheChangesThatAlterThem)
{
    // Each row pairs a type number with property numbers. For {3, {16, 61, 10134}} one control of
    // type 3 is made, and each of the three properties it has is written twice, with the switch on
    // and then off.
    const struct
    {
        int nType;
        std::vector<int> tabIds;
    } tabCas[] = {
        {9, {48, 49, 50, 62, 63, 66, 68, 10271}},
        {35, {48, 62, 63, 10261, 10271}},
        {30, {48, 49, 50, 63, 155, 10271}},
        {7, {48, 49, 50, 62, 63, 155, 10019, 10119, 10271}},
        {27, {48, 49, 50, 60, 62, 63, 107, 10019, 10119, 10271}},
        {14, {48, 49, 50, 62, 63, 10119, 10271}},
        {2, {16, 17, 42, 43, 61, 184}},
        {3, {16, 61, 10134}},
        {8, {32, 33, 10028, 10134, 10465, 10537}},
        {33, {10028}},
        {85, {44, 57}},
        {5, {52, 10019, 10157, 10163, 10189, 10286, 10427}},
        {6, {52, 10019, 10157, 10163, 10189, 10286, 10287}},
        {76, {10271}},
        {80, {10271}},
        {99, {10271}},
        {110, {10271}},
        {86, {10271}},
        {111, {10299}},
    };
    CTemoin clTemoin;
    for (const auto& st : tabCas) {
        CEBase& cl = clAjoute(st.nType, u"CHAMP", {20, 20, 300, 200});
        for (const int nId : st.tabIds) {
            // A property the type lacks is passed over without a word, so a number listed here is
            // tested only if the control has it.
            if (!cl.bProprieteExiste(nId)) continue;
            EXPECT_TRUE(bMontre(clTemoin, cl, nId, cl)) << st.nType << " " << nId;
            // The guard lives to the end of this turn of the loop. It must come after the check
            // above, and be gone before the next property expects its content to be shown.
            const CSansContenuInitial clSans;
            EXPECT_FALSE(bMontre(clTemoin, cl, nId, cl)) << "switched off: " << st.nType << " " << nId;
        }
        // Outside the inner loop no guard is alive, so silence here is due to property 30 and not
        // to the switch.
        EXPECT_FALSE(bMontre(clTemoin, cl, 30, cl)) << st.nType << ": where it stands changes nothing";
    }
}

TEST_F(CContenus, PartsHaveTheirTableShowIt)
{
    // The tests below use column 0 without adding one, so the table must come with it.
    CEChampTableBase& clTable = *clAjoute(9, u"TABLE", {20, 20, 300, 200}).pCastCEChampTableBase();
    CEBase* const tabOptions[] = {&clAjoute(6, u"SEL", {20, 20, 300, 80}), &clAjoute(132, u"BAS", {20, 20, 300, 80})};
    CEChampTableOLAP& clCube = *pCastCEChampTableOLAP(&clAjoute(102, u"CUBE", {20, 20, 500, 300}));
    // Comes before dimension 0 and measure 0 are used below.
    clCube.CreeExemple();
    CTemoin clTemoin;
    EXPECT_TRUE(bMontre(clTemoin, *clTable.pGetColonneDeTable(0), 39, clTable));
    for (const int nId : {PROP_TRIEE, PROP_JETONACTIF})
        EXPECT_TRUE(bMontre(clTemoin, *clTable.pGetColonneDeTable(0), nId, clTable)) << nId;
    EXPECT_FALSE(bMontre(clTemoin, *clTable.pGetColonneDeTable(0), 30, clTable));
    clTable.pGetColonneDeTable(0)->bEcritProp(PROP_MOTDEPASSE, 1);
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->clGetContenu().sLitProp(PROP_VALEUR), u" ") << "hidden by a dot";
    // The option is written, but the whole control must show itself, hence the parent as the last
    // argument.
    for (const CEBase* pcl : tabOptions) EXPECT_TRUE(bMontre(clTemoin, *pcl->pGetEnfantBase(0), 45, *pcl));
    EXPECT_TRUE(bMontre(clTemoin, *clCube.pGetDimension(0), 218, clCube));
    for (const int nId : {218, 10066, 10467, 10468, 10476, 10477})
        EXPECT_TRUE(bMontre(clTemoin, *clCube.pGetMesure(0), nId, clCube)) << nId;
}

TEST_F(CContenus, AttributesHaveTheControlsOfTheirLooperShowIt)
{
    CEChampZoneRepete& clZone = *pCastCEChampZoneRepete(&clAjoute(30, u"ZR", {20, 20, 300, 200}));
    const CEBase& clSaisie = clAjoute(2, u"SAI", {30, 30, 200, 50}, &clZone);
    CEBase& clAttribut = *pCreeAttributZone(clZone, u"ATT").release();
    clZone.AjouteEnfant(&clAttribut, -1);
    CTemoin clTemoin;
    // The test itself ties the attribute to no control, yet SAI must be shown because it lies in
    // the same looper.
    for (const int nId : {PROP_LIENOB, PROP_ATTCHAMPASSOCIE, PROP_ATTPROPASSOCIE})
        EXPECT_TRUE(bMontre(clTemoin, clAttribut, nId, clSaisie)) << nId;
}

TEST_F(CContenus, WhatIsBoundHasNoSample)
{
    for (const int nType : {TYPE_LISTE, TYPE_COMBO}) {
        CEBase& cl = clAjoute(nType, u"CHAMP", {20, 20, 300, 100});
        cl.RafraichitContenuInitial();
        EXPECT_FALSE(cl.sLitProp(PROP_VALEUR).bEstVide()) << nType;
        cl.bEcritProp(PROP_LIENOB, u"gsNom");
        EXPECT_TRUE(cl.sLitProp(PROP_VALEUR).bEstVide()) << nType << " as when its window is opened again";
    }
    CEBase& clCode = clAjoute(TYPE_CODEBARRE, u"CAB", {20, 20, 300, 100});
    clCode.bEcritProp(PROP_LIENOB, u"gsNom");
    // Taken after the binding, so that a difference below can only come from the new type of bar
    // code.
    const CXYString sAvant = clCode.sLitProp(PROP_VALEUR);
    clCode.bEcritProp(PROP_ATTTYPECODEBARRE, 4);
    EXPECT_NE(clCode.sLitProp(PROP_VALEUR), sAvant) << "each type of bar codes has its own";
}
