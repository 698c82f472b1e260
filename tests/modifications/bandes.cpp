// Bands along a side of the window stay there, from end to end, whatever happens to the controls.

#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

namespace {
class CBandes : public CProgrammeEssai
{
protected:
    CBandes() : CProgrammeEssai(false) {}
    CDocFenetre& clDoc() { return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument()); }
    CObjetFenetre& clObjet() { return *clDoc().pGetObjetFenetre(); }
    RECT rcDe(const char16_t* pszNom) { return clObjet().pChercheElementParNom(pszNom)->GetRect(); }
    SIZE tailleClient() { return clDoc().pGetElementRacine()->GetRectLocal().GetTaille(); }

    void CreeForm(const std::string& sNom, const std::string& sBande)
    {
        ASSERT_EQ(sLance("CreeFenetre(\"" + sNom + "\")\nChangeTailleFenetre(Size(700,330), 0)\n" + sBande + R"(
AjouteChamp(3, Rect(30,32,130,50), "LIB_Titre")
AjouteChamp(2, Rect(30,52,310,76), "SAI_Nom")
AjouteChamp(2, Rect(330,52,620,76), "SAI_Tel")
AjouteChamp(4, Rect(580,256,680,280), "BTN_Valider"))"),
                  "");
        ASSERT_NE(clDoc().CreeAgencementPourFormat(clObjet().pGetPlateforme(), 0), 0u);
    }
};

constexpr const char* PLUS_DE_LIGNES =
    "Propriete(\"LIBELLE\", \"Merci de remplir tous les champs avant de valider la fiche, sans quoi elle sera perdue "
    "et devra être saisie une nouvelle fois\", \"LIB_Titre\")";
} // namespace

TEST_F(CBandes, StayAtTheirSideFromEndToEnd)
{
    const struct
    {
        const char* pszBande;
        bool bDebout;
    } tabBandes[] = {{"AjouteChamp(20, Rect(0,0,12,300), \"BANDE\")", true},
                     {"AjouteChamp(20, Rect(0,0,700,14), \"BANDE\")", false}};
    const char* const tabActions[] = {PLUS_DE_LIGNES,
                                      "ChangeTailleFenetre(Size(720,430), 0)",
                                      "ChangeTailleFenetre(Size(720,430), 2)",
                                      "Touche(\"Ctrl+A\")\nDeplaceSelection(20,20)",
                                      "Touche(\"Ctrl+A\")\nAligneSelection(1)",
                                      "Selection(0)\nMenu(33247)",
                                      "AjouteChamp(87, Rect(0,0,500,100), \"RUB_A\")",
                                      "ActiveAgencement(1)\nChangeTailleFenetre(Size(340,400), 2)"};
    int nFenetre = 0;
    for (const auto& [pszBande, bDebout] : tabBandes)
        for (const char* pszAction : tabActions) {
            SCOPED_TRACE(std::string(pszBande) + "\n" + pszAction);
            CreeForm("FEN_" + std::to_string(++nFenetre), pszBande);
            ASSERT_EQ(sLance(pszAction), "");
            const RECT rc = rcDe(u"BANDE");
            const SIZE taille = tailleClient();
            EXPECT_EQ(rc.left, 0);
            EXPECT_EQ(rc.nLargeur() >= taille.cx - 2, !bDebout);
            EXPECT_EQ(rc.bottom >= taille.cy - 2, bDebout);
            EXPECT_LE(rcDe(u"SAI_Tel").right, taille.cx);
            EXPECT_GE(rcDe(u"SAI_Nom").left, bDebout ? rc.right : 0);
        }
}

TEST_F(CBandes, AWindowThatGrowsKeepsTheMarginBelowItsControls)
{
    CreeForm("FEN_A", "");
    const LONG nMarge = tailleClient().cy - rcDe(u"BTN_Valider").bottom;
    ASSERT_EQ(sLance(PLUS_DE_LIGNES), "");
    EXPECT_GT(rcDe(u"BTN_Valider").top, 256);
    EXPECT_EQ(tailleClient().cy - rcDe(u"BTN_Valider").bottom, nMarge);
}
