// Records of what follows from a change: their actions, and how they are found and sorted out.
#include "autres/commun_editeur/documents/synchronisation_records.h"
#include "binding/model/item_types.h"

#include <gtest/gtest.h>

namespace {
// The tests count positions in this list from zero, so position 2 gives 7, and position 4, one
// past the end, must give -1.
constexpr int ACTIONS[] = {0, 12, 7, 99};

// Supplies the two names a record is searched by; they are fixed at construction, so only the
// chosen action can change a record's category here.
class CFiche : public CSynModification
{
public:
    CFiche(const char16_t* pszPorteur, const char16_t* pszElement, int nDefaut = 12)
        : CSynModification(nullptr, ACTIONS, nDefaut), m_sPorteur(pszPorteur), m_sElement(pszElement)
    {
    }
    CXYString sGetNomPorteur() const override { return m_sPorteur; }
    CXYString sGetNomElement() const override { return m_sElement; }

private:
    const CXYString m_sPorteur, m_sElement;
};
} // namespace

TEST(SynchronisationRecords, OfferActionsAndAreFoundByName)
{
    const auto cl = clCreeCompte<CFiche>(u"FEN_Client", u"SAI_Nom");
    EXPECT_TRUE(cl->bCategorieConcernee(0) && cl->bCategorieConcernee(1) && !cl->bCategorieConcernee(2));
    EXPECT_EQ(cl->nGetActionProposee(2), 7);
    EXPECT_EQ(cl->nGetActionProposee(4), -1);
    // The default action 12 gives category 0; choosing 7 below moves the same record to category
    // 1.
    EXPECT_EQ(cl->nGetCategorie(), 0);
    cl->ChoisitAction(7);
    EXPECT_EQ(cl->nGetCategorie(), 1);
    EXPECT_EQ(cl->sGetNomComplet(), CXYString(u"FEN_Client.SAI_Nom"));

    const auto clListe = clCreeCompte<CListeSynModification>();
    // An empty list passes, as no record contradicts the condition.
    EXPECT_TRUE(clListe->bToutesCategorie6());
    const auto clFenetre = clCreeCompte<CFiche>(u"FEN_Client", u"");
    clListe->Ajoute(clFenetre);
    // The parent is already in the list when it receives its child, so the list must see changes
    // made after Ajoute.
    clFenetre->AjouteModification(0, cl);
    EXPECT_EQ(cl->pGetParent(), clFenetre.pclGet());
    EXPECT_TRUE(clListe->bAModificationsInduites());
    // The lower-case search must still match the mixed-case names.
    EXPECT_EQ(clListe->pFiltreParNom(u"fen_client.sai_nom", true)->nGetNb(), 1) << "what holds it";
    EXPECT_EQ(clListe->pFiltreParNom(u"fen_client.sai_nom", false)->nGetNb(), 2) << "and the control itself";
    // No match gives a result that tests false, not an empty list, so test it before
    // dereferencing.
    EXPECT_FALSE(clListe->pFiltreParNom(u"FEN_Autre", false));
    clListe->GardeSiCheminsDans({});
    EXPECT_EQ(clListe->nGetNb(), 1) << "without a path it stays";
    clFenetre->VideModifications();
    // The local reference keeps the child alive after removal, so its cleared parent link can be
    // checked.
    EXPECT_FALSE(cl->pGetParent());
}

TEST(ItemTypes, KnowTheirMaskAndImage)
{
    EXPECT_EQ(pGetInfoTypeRubrique(5)->sMasqueDefaut(), CXYString(u"±999 999 999"));
    EXPECT_EQ(pGetInfoTypeRubrique(7)->sMasqueDefaut(), CXYString(u"±9 999 999 999 999,99"));
    EXPECT_EQ(pGetInfoTypeRubrique(9)->sMasqueDefaut(), CXYString(u"9 999"));
    EXPECT_FALSE(pGetInfoTypeRubrique(1));
    // Language types are numbered separately from item types: 8 maps to 5, the type whose mask is
    // checked first.
    EXPECT_EQ(nTypeRubriqueDeTypeLangage(8), 5);
    EXPECT_EQ(nTypeRubriqueDeTypeLangage(13), 41);
    EXPECT_EQ(IOBIcon::nGetIconeType(30, 1), IOBIcon::IMAGE);
    EXPECT_EQ(IOBIcon::nGetIconeType(30, 0), IOBIcon::TEXTE);
    EXPECT_EQ(IOBIcon::nGetIconeType(28, 0, true), IOBIcon::BINAIRE_CLE);
    EXPECT_EQ(IOBIcon::nGetIconeType(1), IOBIcon::AUCUNE);
}
