// Elements that take over each other's names.
#include "view/document/element_renaming.h"
#include "tests/view/document_fenetre.h"

#include <cwctype>
#include <set>

using Renaming = CProgrammeFenetres;

// Three controls pass their names on, and a fourth takes one that differs by its case alone.
TEST_F(Renaming, SiblingsNeverShareANameOnTheWay)
{
    CDocFenetre& clDoc = *pNouvelle();
    CEBase& clRacine = *clDoc.pGetElementRacine();
    std::vector<CEBase*> tab;
    for (const char16_t* psz : {u"BTN_A", u"BTN_B", u"BTN_C", u"BTN_D"}) tab.push_back(pAjoute(clDoc, 4, nullptr, psz));
    CTraiteRenommageElementDependant clRenommage(clRacine);
    // With no wish added yet, the renaming has nothing to do and must give null, which is also
    // what ends the loop below.
    EXPECT_FALSE(clRenommage.pCreeModifSuivante());
    // The first three wishes form a ring: each name is still held by another control, so whichever
    // were renamed first would clash unless an interim name came between.
    const char16_t* tabVoulus[] = {u"BTN_B", u"BTN_C", u"BTN_A", u"btn_d"};
    for (int i = 0; i < 4; ++i) clRenommage.AjouteRenommage(*tab[i], tabVoulus[i]);
    while (auto pclModif = clRenommage.pCreeModifSuivante()) {
        ASSERT_EQ(clDoc.bExecuteFoncUtil(std::move(pclModif), nullptr), eEXECUTION::FAIT);
        std::set<std::u16string> tabNoms;
        for (const CEBase* pcl : tab) {
            std::u16string s = pcl->sGetNom().sGetChaine();
            // Names are compared in upper case, so btn_d and BTN_D would count as the same name
            // and make insert fail.
            for (char16_t& c : s) c = static_cast<char16_t>(towupper(c));
            EXPECT_TRUE(tabNoms.insert(s).second) << s8Bits(s);
        }
    }
    for (int i = 0; i < 4; ++i) EXPECT_EQ(s8Bits(tab[i]->sGetNom().sGetChaine()), s8Bits(tabVoulus[i]));
}
