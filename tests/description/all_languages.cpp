#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_ids.h"
#include "tests/description/description_essai.h"

namespace {

using ToutesLangues = CDescriptionEssai;

TEST_F(ToutesLangues, ATextIsEditedInEachSideBySide)
{
    constexpr int FRANCAIS = 1, ANGLAIS = 2;
    constexpr UINT EDITER_TOUTES = 1001;
    CEBase& clChamp = clAjoute(TYPE_CODEBARRE);
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Saisit(u"LIBELLE_", u"Bonjour");
    bureau::RepondMenu(EDITER_TOUTES);
    AttendDialogue(u"EDITEMULTILANGUE", [](CFenetrePilotee& clTextes) {
        EXPECT_EQ(clTextes.nLignes(u"TABLE_"), 2);
        clTextes.ModifieDansLigne(u"SAI_Texte", 2, u"Hello");
        clTextes.Clique(u"BTN_OK");
    });
    {
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clChamp));
        bureau::CliqueEcran(pHandleChamp(u"LIBELLE_"), 12, 12);
    }
    bureau::Travaille();
    cl.Clique(u"BTN_OK");
    for (const auto& [nLangue, pszTexte] : {std::pair(FRANCAIS, u"Bonjour"), std::pair(ANGLAIS, u"Hello")}) {
        CAny clTexte;
        ASSERT_TRUE(clChamp.LitPropAgencement(PROP_LIBELLE, nLangue, clTexte));
        EXPECT_TRUE(clTexte.bEgal(CAny(pszTexte))) << nLangue;
    }
}

} // namespace
