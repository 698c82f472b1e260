// Controls that bring parts of their own, in a document.

#include "document_fenetre.h"

#include "elements/base/property_ids.h"
#include "elements/controls/radio_button_element.h"

TEST_F(CProgrammeFenetres, OptionsComeAndGoWithTheirControl)
{
    CDocFenetre* pclDoc = pNouvelle();
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    CEBase* pclElement = pAjoute(*pclDoc, CEChampSelecteur::TYPE);
    ASSERT_TRUE(pclElement);
    auto& cl = static_cast<CEChampSelecteur&>(*pclElement);
    EXPECT_EQ(clObjet.nGetNbElements(), 3) << "the control and its two options";
    EXPECT_TRUE(cl.bFenetreExiste());

    // The table follows them, also out of the window and back.
    cl.RemplitOptionsDepuisTexte(u"A\r\nB\r\nC", 0, true);
    EXPECT_EQ(clObjet.nGetNbElements(), 4);
    EXPECT_TRUE(clObjet.bContientElement(cl.pGetFils(2)));
    pclDoc->Annule(1);
    EXPECT_EQ(clObjet.nGetNbElements(), 0);
    pclDoc->Refait(1);
    EXPECT_EQ(clObjet.nGetNbElements(), 4);
    cl.RemplitOptionsDepuisTexte(u"A", 0, true);
    EXPECT_EQ(clObjet.nGetNbElements(), 2);

    // Each language has its captions.
    cl.pGetFils(0)->bEcritPropAgencement(PROP_LIBELLE, {2, CAny(u"English")});
    EXPECT_EQ(cl.pGetFils(0)->sLitProp(PROP_LIBELLE), u"A");
    clObjet.SelectionneLangueTous(2);
    EXPECT_EQ(cl.pGetFils(0)->sLitProp(PROP_LIBELLE), u"English");
}
