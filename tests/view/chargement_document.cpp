// Window documents saved, closed and opened again.

#include "elements/base/property_ids.h"
#include "platform/windows/user.h"
#include "tests/view/document_fenetre.h"

TEST_F(CProgrammeFenetres, ASavedWindowIsOpenedAsItWas)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEBase* pclBouton = pAjoute(*pclDoc, 4, nullptr, u"BTN_Ok");
    ASSERT_TRUE(pclBouton && pAjoute(*pclDoc, 2, nullptr, u"SAI_Ville"));
    const RECT rc = pclBouton->GetRect();
    ASSERT_TRUE(pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw", TRUE));
    pclDoc->OnCloseDocument();

    pclDoc = static_cast<CDocFenetre*>(m_pclModele->OpenDocumentFile(u"C:\\projet\\FEN_A.kxw"));
    ASSERT_TRUE(pclDoc && pclDoc->pGetElementRacine());
    bureau::Travaille();
    EXPECT_FALSE(pclDoc->IsModified());
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->nGetNbElements(), 2);
    pclBouton = pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"BTN_Ok");
    ASSERT_TRUE(pclBouton);
    EXPECT_TRUE(IsWindowVisible(pclBouton->pGetHwnd()));
    const RECT rcLu = pclBouton->GetRect();
    EXPECT_TRUE(EqualRect(&rc, &rcLu));
    pclDoc->FixeLangueCourante(2);
    EXPECT_EQ(pclBouton->sLitProp(PROP_LIBELLE), u"Button");

    EXPECT_TRUE(pAjoute(*pclDoc, 3));
    ASSERT_TRUE(pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw", TRUE)) << "over its own file";
}
