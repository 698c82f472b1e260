// The looks of one control are given to others, of its own type and of others.

#include "base/text/dates_and_colours.h"
#include "elements/controls/input/edit_control_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/template_style_commands.h"
#include "modifications/properties/style_copy.h"
#include "modifications/properties/window_property_change.h"
#include "platform/live/drawing/series_colours.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_access.h"
#include "templates/model/default_look.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_inheritance.h"
#include "tests/modifications/modeles_essai.h"

namespace {
class CLooksCopies : public CModeles
{
};
} // namespace

// Some have no part in common: nothing changes then.
TEST_F(CLooksCopies, AreTakenBackToTheByteWhateverTheTypes)
{
    constexpr int TYPES[] = {2, 3, 4, 5, 7, 9, 10, 14, 16, 30, 33, 47, 76, 132}, PAS = 4;
    CListeElementsBase tabChamps;
    for (const int nType : TYPES) {
        const std::string sNom = "CHAMP_" + std::to_string(nType);
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(20,20,220,120), \"" + sNom + "\")"), "");
        tabChamps.push_back(&cl(std::u16string(sNom.begin(), sNom.end()).c_str()));
    }
    for (std::size_t i = 0; i < tabChamps.size(); ++i) {
        COrigineStyle::Choisit(*tabChamps[i]);
        for (std::size_t j = i % PAS; j < tabChamps.size(); j += PAS) {
            if (i == j) continue;
            SCOPED_TRACE(testing::Message() << "from " << TYPES[i] << " to " << TYPES[j]);
            const CEtat tabAvant = tabEtat();
            const bool bCommuns = m_pclDoc->bExecuteFoncUtil(COrigineStyle::pGet()->pCreeCopie(*tabChamps[j]),
                                                             nullptr) == eEXECUTION::FAIT;
            const CEtat tabApres = tabEtat();
            if (bCommuns) m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
            if (bCommuns) m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        }
    }
}

TEST_F(CLooksCopies, CaptionBesideItsFieldStaysOnTheSameLine)
{
    constexpr stPLACESTYLE HAUTEUR{PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV};
    ASSERT_EQ(sLance("AjouteChamp(2, Rect(20,20,220,60), \"SAI_A\")\nAjouteChamp(2, Rect(20,70,220,94), \"SAI_B\")\n"
                     "ModifAttStyle(1,43,0,\"SAI_A\")\nModifAttStyle(1,45,0,\"SAI_A\")"),
              "");
    const int nAvant = nLitStyle(*cl(u"SAI_B").pGetObjetChamp(), HAUTEUR);
    ASSERT_NE(nLitStyle(*cl(u"SAI_A").pGetObjetChamp(), HAUTEUR), nAvant);
    COrigineStyle::Choisit(cl(u"SAI_A"));
    ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(COrigineStyle::pGet()->pCreeCopie(cl(u"SAI_B")), nullptr), eEXECUTION::FAIT);
    EXPECT_EQ(nLitStyle(*cl(u"SAI_B").pGetObjetChamp(), HAUTEUR), nAvant);
}

// The template may give its control a style later.
TEST_F(CLooksCopies, WhatAWindowKeepsAgainstItsTemplateStaysAgainstItsStyles)
{
    CreeModele();
    CEBase& clBouton = cl(u"CMOD_A.BTN_Un");
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clBouton));
    Change(clBouton, PROP_COULEURFOND, CAny(0x80FFFF));
    clBouton.pGetLienModele()->MemoriseValeurs();
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*cl(u"CMOD_A.BTN_Deux").pCastCEChamp(), {});
    clStyle.clSurcharges.FixeGabarit(7, 1, u"BTN_Plat");
    for (const bool bDuModele : {true, false}) { // then it is brought up to date
        ASSERT_TRUE(bAppliqueGabaritChamp(clBouton, nullptr, clStyle,
                                          bDuModele ? GABARIT_USUEL : GABARIT_USUEL | GABARIT_GARDESURCHARGES));
        if (bDuModele) clBouton.pGetLienModele()->AppliqueSurcharges(clBouton);
        for (const int nPartie : PARTIES_BOUTON)
            EXPECT_EQ(nLitStyle(*clBouton.pGetObjetChamp(), {nPartie, ATTRIBUT_COULEURFOND}), 0x80FFFF)
                << bDuModele << nPartie;
    }
}

// A language that comes back begins anew: what the window overrode in the former one no longer counts.
TEST_F(CLooksCopies, OverridesGoWithTheirLanguage)
{
    constexpr int ANGLAIS = 3;
    CreeModele();
    CEBase& clBouton = cl(u"CMOD_A.BTN_Un");
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clBouton));
    ASSERT_TRUE(clObjet().bAjouteLangueEtHeritage(ANGLAIS));
    ASSERT_TRUE(clBouton.pGetLienModele()->bAjouteSurchargeProp(PROP_LIBELLE, ANGLAIS));
    ASSERT_TRUE(clObjet().bSupprimeLangue(ANGLAIS));
    ASSERT_TRUE(clObjet().bAjouteLangueEtHeritage(ANGLAIS));
    EXPECT_FALSE(clBouton.pGetLienModele()->bEstSurcharge(PROP_LIBELLE, ANGLAIS));
}

TEST_F(CLooksCopies, ChartsShowTheSeriesColoursOfTheirTemplate)
{
    constexpr COLORREF ROUGE = 0x0000FF;
    ASSERT_EQ(sLance("AjouteChamp(33, Rect(20,20,220,120), \"GRF_Ventes\")"), "");
    CEBase& clGraphe = cl(u"GRF_Ventes");
    const auto clSerie = [&](std::size_t nSerie = 0) {
        return clSerieDesLooks(dynamic_cast<const CApparence&>(*clGraphe.pGetObjetChamp()), nSerie);
    };
    const auto clFeuille = clCreeCompte<CGabaritFile>(u"C:\\projet\\Essai.sty");
    CGabaritChamp clStyle;
    clStyle.PrendChamp(*clGraphe.pCastCEChamp(), {});
    const CGabaritChamp& clDansFeuille = clFeuille->AjouteChamp(std::move(clStyle));
    clFeuille->FixeCouleursSerie({ROUGE});
    EXPECT_EQ(clSerie(), std::nullopt);
    ASSERT_TRUE((bFait<CFoncChangeGabaritChamp>(*m_pclDoc, clGraphe, *clFeuille, clDansFeuille)));
    EXPECT_EQ(clSerie(), ROUGE);
    EXPECT_NE(clSerie(1), ROUGE) << "the next one cannot be told apart";
    m_pclDoc->Annule(1);
    EXPECT_EQ(clSerie(), std::nullopt);
}

// Texts are chosen for the picture behind them. What a button shows before its caption is as much its own as that, and
// so is a photograph behind it, unless the other one has a face there, drawn in several states.
TEST_F(CLooksCopies, PicturesOfAStyleGoWithItButNotThatOfAButton)
{
    struct stCAS
    {
        int nType, nPropriete;
        bool bDonne, bRemplace;
        int nEtats = 1;
    };
    for (const stCAS& st : {stCAS{4, PROP_IMAGEFOND, true, false}, stCAS{4, PROP_IMAGEFOND, true, true, 5},
                            stCAS{4, PROP_IMAGE, false, false}, stCAS{10, PROP_IMAGE, true, true},
                            stCAS{12, PROP_IMAGE, true, true}, stCAS{85, PROP_IMAGE, true, true}})
    {
        SCOPED_TRACE(testing::Message() << st.nType << " " << st.nPropriete);
        const std::string sType = std::to_string(st.nType),
                          sCas = sType + "_" + std::to_string(st.nPropriete) + "_" + std::to_string(st.nEtats);
        ASSERT_EQ(sLance("AjouteChamp(" + sType + ", Rect(20,20,220,44), \"DE_" + sCas + "\")\nAjouteChamp(" + sType +
                         ", Rect(20,60,220,84), \"A_" + sCas + "\")"),
                  "");
        const std::u16string sNom(sCas.begin(), sCas.end());
        CEBase &clDe = cl((u"DE_" + sNom).c_str()), &clA = cl((u"A_" + sNom).c_str());
        clDe.bEcritProp(st.nPropriete, u"de.png");
        if (st.nEtats > 1) clDe.bEcritProp(PROP_IMAGEFOND_ETAT, st.nEtats);
        for (const char16_t* pszAvant : {u"a.png", u""}) {
            clA.bEcritProp(st.nPropriete, pszAvant);
            const CEtat tabAvant = tabEtat();
            COrigineStyle::Choisit(clDe);
            ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(COrigineStyle::pGet()->pCreeCopie(clA), nullptr), eEXECUTION::FAIT);
            EXPECT_EQ(clA.sLitProp(st.nPropriete), (*pszAvant ? st.bRemplace : st.bDonne) ? u"de.png" : pszAvant);
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant);
        }
    }
}

// A table has colours for all its parts beside its looks. A style made of it shows them in the parts, one that is
// chosen for it ends them, and who takes its looks has them, too.
TEST_F(CLooksCopies, ColoursOfAWholeTableGoWithItsLooks)
{
    constexpr int JAUNE = 0x00FFFF;
    ASSERT_EQ(sLance("AjouteChamp(9, Rect(20,20,220,120), \"TAB_A\")\nAjouteChamp(9, Rect(20,140,220,240), \"TAB_B\")"),
              "");
    CEBase &clA = cl(u"TAB_A"), &clB = cl(u"TAB_B");
    const int nAucune = clB.nLitProp(PROP_COULEURFOND);
    clA.bEcritProp(PROP_COULEURFOND, JAUNE);
    COrigineStyle::Choisit(clA);
    ASSERT_EQ(sLance("Selection(\"TAB_B\")\nCopieStyleChamp()"), "");
    EXPECT_EQ(clB.nLitProp(PROP_COULEURFOND), JAUNE);
    m_pclDoc->Annule(1);
    EXPECT_EQ(clB.nLitProp(PROP_COULEURFOND), nAucune);

    const auto clFeuille = clCreeCompte<CGabaritFile>(u"C:\\projet\\Essai.sty");
    CGabaritChamp clStyle;
    clStyle.PrendStyle(*clA.pCastCEChamp(), {});
    const CGabaritChamp& clDansFeuille = clFeuille->AjouteChamp(std::move(clStyle));
    ASSERT_TRUE((bFait<CFoncChangeGabaritChamp>(*m_pclDoc, clA, *clFeuille, clDansFeuille)));
    const auto nFond = [&](int nPartie) {
        return dynamic_cast<const CApparence&>(*clA.pGetObjetChamp()).nLit(nPartie, ATTRIBUT_COULEURFOND);
    };
    const auto nLigne = [&] { return nFond(PARTIE_LIGNEPAIRE); };
    EXPECT_EQ(nLigne(), JAUNE);
    EXPECT_NE(nFond(PARTIE_JOURSSEMAINE), JAUNE) << "titles over a Gantt column";
    EXPECT_EQ(clA.nLitProp(PROP_COULEURFOND), nAucune);
    m_pclDoc->Annule(1);
    EXPECT_NE(nLigne(), JAUNE);
    EXPECT_EQ(clA.nLitProp(PROP_COULEURFOND), JAUNE);
}

TEST_F(CLooksCopies, APlainColourTakesThePlaceOfAGradient)
{
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(20,20,220,120), \"BTN_A\")"), "");
    auto& clApparence = dynamic_cast<CApparence&>(*cl(u"BTN_A").pGetObjetChamp());
    const auto tabLooks = [&](int nAttribut) { // at rest, hovered, pressed, with the focus
        std::vector<int> tab;
        for (const int nPartie : PARTIES_BOUTON) tab.push_back(clApparence.nLit(nPartie, nAttribut));
        return tab;
    };
    const std::vector<int> tabFonds = tabLooks(ATTRIBUT_COULEURFOND), tabTextes = tabLooks(ATTRIBUT_COULEURTEXTE);
    for (const int nPartie : PARTIES_BOUTON) clApparence.Ecrit(nPartie, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
    ASSERT_EQ(sLance("Selection(\"BTN_A\")\nPropriete(\"COULEURFOND\",255)\nPropriete(\"COULEUR\",77)"), "");
    EXPECT_EQ(tabLooks(ATTRIBUT_AVECDEGRADE), std::vector(4, 0));
    EXPECT_EQ(tabLooks(ATTRIBUT_COULEURFOND), std::vector(4, 255));
    EXPECT_EQ(tabLooks(ATTRIBUT_COULEURTEXTE), std::vector(4, 77));
    const std::string sVide = std::to_string(static_cast<int>(COULEUR_INVALIDE));
    ASSERT_EQ(sLance("Propriete(\"COULEURFOND\"," + sVide + ")"), "");
    EXPECT_EQ(tabLooks(ATTRIBUT_COULEURFOND), tabFonds) << "emptied";
    m_pclDoc->Annule(3);
    EXPECT_EQ(tabLooks(ATTRIBUT_AVECDEGRADE), std::vector(4, 1));
    EXPECT_EQ(tabLooks(ATTRIBUT_COULEURFOND), tabFonds);
    EXPECT_EQ(tabLooks(ATTRIBUT_COULEURTEXTE), tabTextes);

    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    const auto bDegrade = [&] {
        const CAny clValeur = clFenetre.LitPropValeur(PROP_ATTFONDDEGARDEFEN);
        stVALEURDEGRADEE st;
        return bLitOctets(clValeur, &st, sizeof st) && st.bPresent;
    };
    stVALEURDEGRADEE st;
    st.bPresent = true;
    CAny clValeur;
    clValeur.FixeBuffer(&st, sizeof st);
    clFenetre.bEcritProp(PROP_ATTFONDDEGARDEFEN, clValeur);
    ASSERT_TRUE(bDegrade());
    m_pclDoc->bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_COULEURFOND, CAny(255), 0), nullptr);
    EXPECT_FALSE(bDegrade());
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bDegrade());
}
TEST_F(CLooksCopies, ACaptionThatIsNotShownStaysSoForTheControlOfATemplate)
{
    CreeModele();
    const CEChamp& clInstance = *cl(u"CMOD_A").pCastCEChamp();
    EXPECT_FALSE(clInstance.pGetObjetLibelle()->bAffiche());
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(clInstance.pGetObjetLibelle()->bAffiche());
}
