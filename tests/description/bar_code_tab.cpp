/*
 * Runs the description dialog of a bar code control. One test goes through the kinds and expects
 * for each a starting value without an error text; the other enters letters where they don't fit
 * and leaves with ESC.
 */
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

using OngletCodeBarre = CDescriptionEssai;
const std::u16string GENRE = u"ATTTYPECODEBARRE_", VALEUR = u"VALEURINITIALE_";

TEST_F(OngletCodeBarre, EachKindGetsAValueThatItCanHold)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_CODEBARRE));
    int nAvecContenu = 0;
    for (int i = cl.nLignes(GENRE); i >= 1; --i) {
        cl.Choisit(GENRE, i);
        SCOPED_TRACE(s8Bits(cl.sTexte(GENRE)));
        EXPECT_NE(s8Bits(cl.sTexte(VALEUR)), "");
        EXPECT_EQ(s8Bits(cl.sLibelle(u"LIBERREUR")), "");
        nAvecContenu += cl.bVisible(u"ATTSOUSTYPEENCODAGECODEBARRE_");
    }
    EXPECT_EQ(nAvecContenu, 1);
    cl.Clique(u"ESC");
}

TEST_F(OngletCodeBarre, AWrongValueIsToldAndLeavingKeepsNothing)
{
    CEBase& clChamp = clAjoute(TYPE_CODEBARRE);
    // Taken once the control is added, so the comparison at the end covers the dialog alone.
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Choisit(GENRE, 2);
    cl.Saisit(VALEUR, u"lettres");
    EXPECT_NE(s8Bits(cl.sLibelle(u"LIBERREUR")), "");
    cl.Clique(u"ESC");
    EXPECT_TRUE(sOctets() == sAvant);
}

} // namespace
