// Properties of controls as changes.

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_width.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/property_records.h"
#include "features/templates/applying_template_window.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/modifications/fenetre_modifiee.h"

#include <array>

class CProprietesModifiees : public CFenetreModifiee
{
protected:
    std::unique_ptr<CFoncUtil> pclModif(CEBase& clElement, int nPropriete, const CAny& clValeur)
    {
        return pCreeModifPropChamp(clElement, nPropriete, clValeur, 0);
    }
    // Fields below each other; without a caption, one keeps that of a new field.
    CListeElementsBase tabAjouteColonne(int x, int nPas, std::initializer_list<const char16_t*> tabLibelles)
    {
        CListeElementsBase tab;
        for (const char16_t* psz : tabLibelles) {
            const int y = 20 + nPas * static_cast<int>(tab.size());
            EXPECT_TRUE(bExecute(pclDepuisScript(
                sChaineFormatee(u"AjouteChamp(2, Rect(%d,%d,%d,%d))", x, y, x + 200, y + 24).sGetChaine())));
            tab.push_back(tabGetSelection(m_pclVue).front());
            if (psz) {
                EXPECT_TRUE(bExecute(pclModif(*tab.back(), PROP_LIBELLE, CAny(psz))));
            }
        }
        return tab;
    }
};

TEST_F(CProprietesModifiees, EveryPropertyOfEveryControlComesBack)
{
    int nX = 10;
    for (const int nType : {2, 3, 4, 5, 6, 7, 8, 14, 22, 133}) {
        CEBase* pcl = pAjoute(*m_pclDoc, nType, nullptr, sChaineFormatee(u"CHP_%d", nType));
        if (!pcl) continue;
        pcl->ModifieRect({nX, 20, nX + 60, 44});
        nX += 70;
        Selectionne({pcl});
        for (const auto tabIds : {pcl->pGetListePropHote(), pcl->pGetListePropType()})
            for (const int nId : tabIds) {
                CAny clAvant;
                if (nId == PROP_NOM || !pcl->LitPropElement(nId, clAvant)) continue;
                for (const int nValeur : {0, 1, 2, 5}) {
                    SCOPED_TRACE(testing::Message() << "type " << nType << " property " << nId << " value " << nValeur);
                    const CEtat tabAvant = tabEtat();
                    if (!bExecute(pclModif(*pcl, nId, CAny(nValeur)))) continue;
                    const CEtat tabApres = tabEtat();
                    m_pclDoc->Annule(1);
                    Compare(tabAvant, "undone");
                    m_pclDoc->Refait(1);
                    Compare(tabApres, "redone");
                    m_pclDoc->Annule(1);
                }
            }
    }
}

TEST_F(CProprietesModifiees, ADateIsNoValueOfANumber)
{
    CEBase& clSaisie = *pAjoute(*m_pclDoc, TYPE_SAISIE, nullptr, u"SAI_A");
    const auto sValeurs = [&] {
        return s8Bits(clSaisie.sLitProp(PROP_VALEURINITIALE).sGetChaine()) + "|" +
               s8Bits(clSaisie.sLitProp(PROP_BORNEMIN).sGetChaine());
    };
    clSaisie.bEcritProp(PROP_VALEURINITIALE, u"15/06/2026");
    clSaisie.bEcritProp(PROP_BORNEMIN, u"12");
    ASSERT_TRUE(bVerifie(pclModif(clSaisie, PROP_TYPESAISIE, CAny(int{SAISIE_NUMERIQUE}))));
    EXPECT_EQ(sValeurs(), "|12");
    m_pclDoc->Annule(1);
    EXPECT_EQ(sValeurs(), "15/06/2026|12");
    clSaisie.bEcritProp(PROP_VALEURINITIALE, u"02:30");
    ASSERT_TRUE(bVerifie(pclModif(clSaisie, PROP_TYPESAISIE, CAny(int{SAISIE_DUREE}))));
    EXPECT_EQ(sValeurs(), "02:30|") << "as it would be refused when typed";
}

TEST_F(CProprietesModifiees, ATextWithoutItsFormatKeepsItsWordsInEveryLanguage)
{
    constexpr auto* RICHE = u"{\\rtf1 Coque {\\b neuve}}";
    constexpr std::tuple<int, int, int> CAS[] = {{TYPE_LIBELLE, PROP_RICHEDIT, PROP_LIBELLE},
                                                 {TYPE_SAISIE, PROP_RICHEDIT, PROP_VALEURINITIALE},
                                                 {TYPE_SELECTEUR, PROP_ATTOPTIONRTF, PROP_LIBELLE}};
    for (const auto& [nType, nFormat, nTexte] : CAS) {
        CEBase& clChamp = *pAjoute(*m_pclDoc, nType, nullptr, u"CHP");
        CEBase& cl = nFormat == PROP_ATTOPTIONRTF ? *clChamp.pGetEnfantBase(1) : clChamp;
        clChamp.bEcritProp(nFormat, 1);
        cl.bEcritPropTousAgencements(nTexte, CAny(RICHE));
        ASSERT_TRUE(bVerifie(pclModif(clChamp, nFormat, CAny(0))));
        for (int i = 0; i < cl.nGetNbAgencements(); ++i) {
            CAny clTexte;
            cl.LitPropAgencement(nTexte, cl.nGetNumeroAgencement(i), clTexte);
            EXPECT_EQ(clTexte.sVersTexte(), u"Coque neuve");
        }
        m_pclDoc->Annule(1);
        EXPECT_EQ(cl.sLitProp(nTexte), RICHE);
    }
}

TEST_F(CProprietesModifiees, SeveralChosenRowsAreOneOfTheModesOfATable)
{
    constexpr int MULTIPLE = 4, SANS_SELECTION = 5;
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CEBase& cl = *pAjoute(*m_pclDoc, nType, nullptr, u"CHP");
        cl.bEcritProp(PROP_ATTMODESAISIE, SANS_SELECTION);
        ASSERT_TRUE(bVerifie(pclModif(cl, PROP_MULTISELECTION, CAny(1))));
        EXPECT_EQ(cl.nLitProp(PROP_ATTMODESAISIE), MULTIPLE);
        EXPECT_EQ(cl.nLitProp(PROP_MULTISELECTION), 1);
        m_pclDoc->Annule(1);
        EXPECT_EQ(cl.nLitProp(PROP_ATTMODESAISIE), SANS_SELECTION);
    }
}

TEST_F(CProprietesModifiees, OptionsStayWholeInOtherColumns)
{
    CEBase& clCases = *pAjoute(*m_pclDoc, TYPE_INTERRUPTEUR, nullptr, u"INT_A");
    clCases.pCastCEChampSelecteurInterrupteurBase()->CreeOptionsNumerotees(4, 0);
    SIZE taille;
    RECT rc;
    for (const auto& [nAvant, nApres] : {std::pair(4, 1), {1, 4}}) {
        clCases.bEcritProp(PROP_ATTNBCOLONNE, nAvant);
        ASSERT_TRUE(clCases.bGetTailleAjustee(taille, rc, true));
        clCases.ModifieRect(rc);
        ASSERT_TRUE(bVerifie(pclModif(clCases, PROP_ATTNBCOLONNE, CAny(nApres))));
        ASSERT_TRUE(clCases.bGetTailleAjustee(taille, rc, true));
        EXPECT_TRUE(clCases.GetRect().right >= rc.right && clCases.GetRect().bottom >= rc.bottom) << nApres;
    }
    ASSERT_TRUE(bVerifie(pclModif(*clCases.pGetEnfantBase(0), PROP_ATTHAUTEUROPTION, CAny(300))));
    EXPECT_GT(clCases.GetTaille().cy, 300);
}

TEST_F(CProprietesModifiees, TheTitleAboveOptionsStaysInOneLineWhereThereIsRoom)
{
    CEBase& clCases = clAjoute(TYPE_INTERRUPTEUR, u"INT_A", {20, 20, 100, 60});
    clAjoute(TYPE_BOUTON, u"BTN_A", {300, 20, 380, 60});
    const auto nDeTrop = [&](const char16_t* pszScript) { // by how much it became higher
        const RECT rc = clCases.GetRect();
        Selectionne({&clCases});
        EXPECT_TRUE(bVerifie(pclDepuisScript(pszScript)));
        EXPECT_GT(clCases.GetRect().right, rc.right);
        return clCases.GetTaille().cy - rc.nHauteur();
    };
    EXPECT_EQ(nDeTrop(u"Propriete(\"LIBELLE\", \"Mode de paiement\")"), 0);
    EXPECT_LT(nDeTrop(u"ModifAttStyle(1, 2, -16)"), 16);
    EXPECT_GT(nDeTrop(u"Propriete(\"LIBELLE\", \"Mode de paiement préféré du client qui passe une commande\")"), 16);
    EXPECT_LE(clCases.GetRect().right, 300);
}

TEST_F(CProprietesModifiees, ControlsThatGrewForALongOptionAreNarrowAgainOnceItHasSeveralLines)
{
    CEBase& clCases = clAjoute(TYPE_INTERRUPTEUR, u"INT_A", {20, 20, 220, 60});
    CEBase& clOption = *clCases.pGetEnfantBase(0);
    ASSERT_TRUE(bVerifie(pclModif(clOption, PROP_LIBELLE, CAny(u"J'autorise l'école à publier les photos"))));
    const RECT rcLarge = clCases.GetRect();
    EXPECT_GT(rcLarge.nLargeur(), 200);
    ASSERT_TRUE(bVerifie(pclModif(clCases, PROP_ATTOPTIONMULTILIGNE, CAny(1))));
    EXPECT_EQ(clCases.GetTaille().cx, 200);
    EXPECT_GT(clCases.GetTaille().cy, rcLarge.nHauteur());
    ASSERT_TRUE(bVerifie(pclModif(clCases, PROP_ATTOPTIONMULTILIGNE, CAny(0))));
    EXPECT_EQ(clCases.GetRect(), rcLarge);
}

TEST_F(CProprietesModifiees, OptionsThatNeedMoreRoomMoveOnlyWhatTheyWouldCover)
{
    constexpr LONG BAS = 90;
    CEBase& clCases = *pAjoute(*m_pclDoc, TYPE_INTERRUPTEUR, nullptr, u"INT_A");
    clCases.pCastCEChampSelecteurInterrupteurBase()->CreeOptionsNumerotees(5, 0);
    clCases.bEcritProp(PROP_ATTNBCOLONNE, 5);
    clCases.ModifieRect({220, 10, 620, 50});
    CEBase &clDessous = clAjoute(TYPE_BOUTON, u"BTN_A", {240, BAS, 320, BAS + 24}),
           &clEnRang = clAjoute(TYPE_BOUTON, u"BTN_B", {10, BAS, 90, BAS + 24}),
           &clACote = clAjoute(TYPE_BOUTON, u"BTN_C", {10, 60, 90, 84}),
           &clAutrePlan = clAjoute(TYPE_BOUTON, u"BTN_D", {340, BAS, 420, BAS + 24}),
           &clMenu = clAjoute(TYPE_BOUTON, u"BTN_E", {110, 160, 190, 184}),
           &clAutreColonne = clAjoute(TYPE_BOUTON, u"BTN_F", {110, 310, 190, 334});
    clAjoute(TYPE_BOUTON, u"BTN_G", {110, 340, 190, 364});
    clAjoute(TYPE_TABLE, u"TABLE_A", {220, 130, 620, 300});
    clCases.bEcritProp(PROP_PLAN, 1);
    clAutrePlan.bEcritProp(PROP_PLAN, 2);
    ASSERT_TRUE(bVerifie(pclModif(clCases, PROP_ATTNBCOLONNE, CAny(1))));
    EXPECT_GE(clDessous.GetPosition().y, clCases.GetRect().bottom);
    EXPECT_EQ(clEnRang.GetPosition().y, clDessous.GetPosition().y);
    EXPECT_EQ(clACote.GetPosition().y, 60);
    EXPECT_EQ(clAutrePlan.GetPosition().y, BAS);
    EXPECT_EQ(clMenu.GetPosition().y, 160);
    EXPECT_EQ(clAutreColonne.GetPosition().y, 310);
}

TEST_F(CProprietesModifiees, AButtonWidensForItsCaptionUnlessAnotherOneIsSeenBesideIt)
{
    for (const int nPlanAutre : {1, 2}) {
        CEBase &cl = clBouton(u"BTN_A", {10, 40 * nPlanAutre, 90, 40 * nPlanAutre + 24}),
               &clAutre = clBouton(u"BTN_B", {94, 40 * nPlanAutre, 174, 40 * nPlanAutre + 24});
        cl.bEcritProp(PROP_PLAN, 1);
        clAutre.bEcritProp(PROP_PLAN, nPlanAutre);
        ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Imprimer la liste des clients"))));
        EXPECT_EQ(cl.GetTaille().cx > 80, nPlanAutre != 1);
    }
}

TEST_F(CProprietesModifiees, WhatGrowsSideBySideGivesTheRoomBackInAnyOrderAndFramesGrowWithIt)
{
    constexpr int OPTIONS = 5;
    CEBase& clCadre = clAjoute(TYPE_FORME, u"FRM", {10, 10, 620, 60});
    CEBase* tabCases[2];
    for (int i = 0; i < 2; ++i) {
        tabCases[i] =
            &clAjoute(TYPE_INTERRUPTEUR, sChaineFormatee(u"INT_%d", i), {20 + 300 * i, 14, 300 + 300 * i, 54});
        tabCases[i]->pCastCEChampSelecteurInterrupteurBase()->CreeOptionsNumerotees(OPTIONS - i, 0);
        tabCases[i]->bEcritProp(PROP_ATTNBCOLONNE, OPTIONS);
        tabCases[i]->ModifieRect({20 + 300 * i, 14, 300 + 300 * i, 54});
    }
    CEBase &clDessous = clBouton(u"BTN", {20, 70, 100, 94}), &clLoin = clBouton(u"LOIN", {20, 300, 100, 324});
    for (const bool bCadre : {true, false}) {
        if (!bCadre) clCadre.ModifieRect({630, 10, 632, 12});
        const std::vector tabAvant{clCadre.GetRect(), clDessous.GetRect(), clFenetre().GetRect()};
        for (const int nPremier : {0, 1}) {
            for (CEBase* pcl : tabCases) {
                ASSERT_TRUE(bVerifie(pclModif(*pcl, PROP_ATTNBCOLONNE, CAny(1))));
                EXPECT_EQ(bDedans(pcl->GetRect(), clCadre.GetRect()), bCadre);
                EXPECT_GT(clDessous.GetRect().top, pcl->GetRect().bottom);
                EXPECT_EQ(clLoin.GetRect().top, 300) << "there is room enough above it";
            }
            for (const int i : {nPremier, 1 - nPremier})
                ASSERT_TRUE(bVerifie(pclModif(*tabCases[i], PROP_ATTNBCOLONNE, CAny(OPTIONS))));
            EXPECT_EQ((std::vector{clCadre.GetRect(), clDessous.GetRect(), clFenetre().GetRect()}), tabAvant);
        }
    }
    for (CEBase* pcl : {&clDessous, &clLoin}) pcl->ModifieRect({622, 14, 632, 24});
    ASSERT_TRUE(bExecute(std::make_unique<CChangeTailleFenetre>(SIZE{640, 70}, TAILLEFENETRE_CLIENT)));
    for (CEBase* pcl : tabCases) ASSERT_TRUE(bVerifie(pclModif(*pcl, PROP_ATTNBCOLONNE, CAny(1))));
    ASSERT_TRUE(bVerifie(pclModif(*tabCases[0], PROP_ATTNBCOLONNE, CAny(OPTIONS))));
    EXPECT_GE(clFenetre().GetRectLocal().bottom - tabCases[1]->GetRect().bottom, 16) << "the margin of the window";
}

TEST_F(CProprietesModifiees, ASwitchGrowsWithItsCaptions)
{
    CEBase& clBascule = clAjoute(TYPE_BASCULE, u"BAS_A", {20, 20, 120, 44});
    ASSERT_TRUE(bVerifie(pclModif(*clBascule.pGetEnfantBase(1), PROP_LIBELLE, CAny(u"Avec gravure"))));
    EXPECT_GT(clBascule.GetTaille().cx, 100);
    EXPECT_EQ(clBascule.GetTaille().cy, 24);
    Selectionne({&clBascule});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(90, 2, -30)"))); // the letters beside it
    EXPECT_GT(clBascule.GetTaille().cy, 30);
}

TEST_F(CProprietesModifiees, ALabelTakesTheRoomOfItsTextAsFarAsThereIsSome)
{
    CEBase& clLibelle = *pAjoute(*m_pclDoc, TYPE_LIBELLE, nullptr, u"LIB_A");
    const CAny clTexte(u"Visites guidées tous les mercredis");
    clLibelle.ModifieRect({10, 20, 110, 40});
    ASSERT_TRUE(bVerifie(pclModif(clLibelle, PROP_LIBELLE, clTexte)));
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(clLibelle.bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(clLibelle.GetRect().right, rc.right);
    m_pclDoc->Annule(1);
    clLibelle.bEcritProp(PROP_POLICETAILLEMIN, 5);
    ASSERT_TRUE(bVerifie(pclModif(clLibelle, PROP_LIBELLE, clTexte)));
    EXPECT_EQ(clLibelle.GetRect(), (RECT{10, 20, 110, 40})) << "its letters shrink";
    m_pclDoc->Annule(1);
    clLibelle.bEcritProp(PROP_POLICETAILLEMIN, 0);
    pAjoute(*m_pclDoc, TYPE_BOUTON, nullptr, u"BTN_A")->ModifieRect({130, 20, 200, 40});
    ASSERT_TRUE(bExecute(pclModif(clLibelle, PROP_LIBELLE, clTexte)));
    EXPECT_LE(clLibelle.GetRect().right, 130);
    EXPECT_GT(clLibelle.GetRect().right, 110);
    // An aligned text stays where it was.
    const RECT rcAvant{200, 60, 300, 80};
    for (const int nCadrage : {CADRAGE_DROITE, CADRAGE_CENTRE}) {
        CEBase& cl = *pAjoute(*m_pclDoc, TYPE_LIBELLE, nullptr, sChaineFormatee(u"LIB_%d", nCadrage));
        cl.ModifieRect(rcAvant);
        cl.bEcritProp(PROP_CADRAGEH, nCadrage);
        ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, clTexte)));
        const RECT rcApres = cl.GetRect();
        EXPECT_LT(rcApres.left, rcAvant.left);
        EXPECT_EQ(rcApres.right - rcAvant.right, nCadrage == CADRAGE_DROITE ? 0 : rcAvant.left - rcApres.left);
        m_pclDoc->Annule(1);
        cl.ModifieRect({200, 200, 300, 220});
    }
}

TEST_F(CProprietesModifiees, ALabelHasRoomForItsBoldWordsOnceItShowsThem)
{
    const std::pair<int, CAny> GRAS{PROP_LIBELLE, CAny(u"{\\rtf1 Prochain {\\b rendez-vous du vendredi}}")},
        RICHE{PROP_RICHEDIT, CAny(1)};
    LONG nLargeur = 0;
    for (const auto& tab : {std::array{GRAS, RICHE}, {RICHE, GRAS}}) {
        ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(3, Rect(20,20,100,37))")));
        CEBase& clLibelle = *tabGetSelection(m_pclVue).front();
        for (const auto& [nId, clValeur] : tab) ASSERT_TRUE(bExecute(pclModif(clLibelle, nId, clValeur)));
        if (!nLargeur) nLargeur = clLibelle.GetTaille().cx;
        EXPECT_EQ(clLibelle.GetTaille().cx, nLargeur);
        ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    }
}

TEST_F(CProprietesModifiees, ButtonsAndOptionsHaveRoomForTheirBoldWords)
{
    const CAny clSimple(u"Réserver maintenant pour vendredi"),
        clGras(u"{\\rtf1{\\b Réserver maintenant pour vendredi}}");
    for (const int nType : {TYPE_BOUTON, TYPE_INTERRUPTEUR}) {
        CEBase& cl = *pAjoute(*m_pclDoc, nType, nullptr, sChaineFormatee(u"CHP_%d", nType));
        cl.ModifieRect({20, 20, 100, 44});
        CEBase& clTexte = nType == TYPE_BOUTON ? cl : *cl.pGetEnfantBase(0);
        ASSERT_TRUE(bExecute(pclModif(clTexte, PROP_LIBELLE, clSimple)));
        const LONG nAvant = cl.GetTaille().cx;
        if (nType == TYPE_INTERRUPTEUR) {
            ASSERT_TRUE(bExecute(pclModif(cl, PROP_ATTOPTIONRTF, CAny(1))));
        }
        ASSERT_TRUE(bVerifie(pclModif(clTexte, PROP_LIBELLE, clGras)));
        EXPECT_GT(cl.GetTaille().cx, nAvant + 10) << nType;
        cl.ModifieRect({20, 200, 100, 240});
    }
}

TEST_F(CProprietesModifiees, AButtonIsWideEnoughForItsWordsWhereThereIsRoomForAllOfThem)
{
    const LONG xFin = clFenetre().GetRectLocal().right;
    struct
    {
        RECT rc;
        bool bGrandit;
        const char* pszCas;
    } const CAS[] = {{{20, 20, 100, 44}, true, "alone"},
                     {{20, 60, 100, 120}, false, "in several lines"},
                     {{20, 130, 100, 154}, false, "beside another"},
                     {{108, 130, 188, 154}, true, "the last of its row"},
                     {{xFin - 90, 130, xFin - 10, 154}, true, "at the edge"}};
    CListeElementsBase tab;
    for (const auto& st : CAS) tab.push_back(&clBouton(sChaineFormatee(u"B%d", int(tab.size())), st.rc));
    for (std::size_t i = 0; i < tab.size(); ++i) {
        ASSERT_TRUE(bVerifie(pclModif(*tab[i], PROP_LIBELLE, CAny(u"Enregistrer et fermer"))));
        EXPECT_EQ(tab[i]->GetTaille().cx > 80, CAS[i].bGrandit) << CAS[i].pszCas;
        ASSERT_TRUE(bExecute(pclModif(*tab[i], PROP_LIBELLE, CAny(u"OK"))));
        EXPECT_EQ(tab[i]->GetRect(), CAS[i].rc) << CAS[i].pszCas;
    }
    ASSERT_TRUE(
        bExecute(pclModif(*tab[1], PROP_LIBELLE, CAny(u"{\\rtf1\\ansi\\deff0{\\fonttbl{\\f0 Arial;}}\\f0 OK}"))));
    EXPECT_EQ(tab[1]->GetRect(), CAS[1].rc) << "rich";

    constexpr LONG ECART = 4; // that remains before the next one
    ASSERT_TRUE(bExecute(pclModif(*tab[0], PROP_LIBELLE, CAny(u"Enregistrer et fermer"))));
    const LONG xLibre = tab[0]->GetRect().right;
    ASSERT_TRUE(bExecute(pclModif(*tab[0], PROP_LIBELLE, CAny(u"OK"))));
    clBouton(u"Suivant", {xLibre, 20, xLibre + 80, 44});
    ASSERT_TRUE(bVerifie(pclModif(*tab[0], PROP_LIBELLE, CAny(u"Enregistrer et fermer"))));
    EXPECT_EQ(tab[0]->GetRect().right, xLibre - ECART) << "with less room around the words";
}

TEST_F(CProprietesModifiees, AButtonKeepsItsWordsInSightBesideItsPictureAndItsArrow)
{
    CEBase& cl = clBouton(u"B", {20, 20, 100, 44});
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Enregistrer et fermer"))));
    const RECT rcAvant = cl.GetRect();
    for (const auto& [nId, clAvec, clSans] :
         {std::tuple{PROP_IMAGE, CAny(u"a.png"), CAny(u"")}, {PROP_ATTMODEBOUTONFLECHE, CAny(1), CAny(0)}})
    {
        ASSERT_TRUE(bVerifie(pclModif(cl, nId, clAvec)));
        EXPECT_GT(cl.GetTaille().cx, rcAvant.nLargeur()) << nId;
        ASSERT_TRUE(bVerifie(pclModif(cl, nId, clSans)));
        EXPECT_EQ(cl.GetRect(), rcAvant) << nId;
    }
    clBouton(u"C", {rcAvant.right + 8, 20, rcAvant.right + 88, 44});
    clBouton(u"D", {2, 20, rcAvant.left - 8, 44});
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_IMAGE, CAny(u"a.png"))));
    EXPECT_EQ(cl.GetRect(), rcAvant) << "as wide as it was, at least";
}

TEST_F(CProprietesModifiees, AButtonWithAPictureStaysAsItIsWhenATranslationIsShorter)
{
    CEBase& cl = clBouton(u"B", {20, 20, 130, 52});
    for (int i = 0; i < cl.nGetNbAgencements(); ++i)
        ASSERT_TRUE(bExecute(pCreeModifPropChamp(cl, PROP_LIBELLE, CAny(u"Valider"), cl.nGetNumeroAgencement(i))));
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_IMAGE, CAny(u"a.png"))));
    const RECT rcAvant = cl.GetRect();
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"OK"))));
    EXPECT_EQ(cl.GetRect(), rcAvant);
}

TEST_F(CProprietesModifiees, InABarTheOthersGiveWayToAButtonWithMoreWords)
{
    for (const int nType : {TYPE_BARREOUTIL, TYPE_RUBAN}) {
        ASSERT_TRUE(bExecute(pclDepuisScript(
            sChaineFormatee(u"AjouteChamp(%d, Rect(0,0,500,34), \"C%d\")", nType, nType).sGetChaine())));
        CEBase* pclDans = tabGetSelection(m_pclVue).front();
        while (pclDans->nGetNbEnfants()) pclDans = pclDans->pGetEnfantBase(0); // a group of the ribbon
        const auto [x, y] = pclDans->GetPosition();
        const auto clAjouteBouton = [&](LONG dx) -> CEBase& {
            const stCREATIONCHAMP st{4, -1, {34, 34}};
            EXPECT_TRUE(bExecute(std::make_unique<CAjouteChamp>(st, pclDans, POINT{x + dx, y}, false)));
            return *tabGetSelection(m_pclVue).front();
        };
        CEBase &clPremier = clAjouteBouton(0), &clSuivant = clAjouteBouton(34);
        ASSERT_TRUE(bExecute(pclModif(clPremier, PROP_LIBELLE, CAny(u"OK"))));
        const RECT rcPremier = clPremier.GetRect(), rcSuivant = clSuivant.GetRect();
        ASSERT_TRUE(bVerifie(pclModif(clPremier, PROP_LIBELLE, CAny(u"Enregistrer"))));
        EXPECT_GT(clPremier.GetTaille().cx, rcPremier.nLargeur()) << nType;
        EXPECT_EQ(clSuivant.GetRect().left, clPremier.GetRect().right) << nType;
        ASSERT_TRUE(bExecute(pclModif(clPremier, PROP_LIBELLE, CAny(u"OK"))));
        EXPECT_EQ(clPremier.GetRect(), rcPremier) << nType;
        EXPECT_EQ(clSuivant.GetRect(), rcSuivant) << nType;
    }
}

TEST_F(CProprietesModifiees, ALabelWithoutRoomBesideItGrowsDownwards)
{
    constexpr LONG LARGE = 100;
    const LONG xFin = clFenetre().GetRectLocal().right;
    const CAny clTexte(u"Votre bague sera prête dans notre boutique de Lyon à partir de lundi matin");
    CEBase& clDessous = clBouton(u"BTN", {20, 200, 120, 224});
    const auto GetApres = [&](const RECT& rc) {
        CEBase& cl = clAjoute(TYPE_LIBELLE, u"LIB", rc);
        EXPECT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, clTexte)));
        const SIZE taille = cl.GetTaille();
        EXPECT_LE(cl.GetRect().bottom, clDessous.GetRect().top);
        m_pclDoc->Annule(1);
        cl.ModifieRect({0, 0, 2, 2});
        return taille;
    };
    EXPECT_GT(GetApres({xFin - 150, 20, xFin - 50, 40}).cy, 50) << "at the edge";
    EXPECT_EQ(GetApres({xFin - 316, 20, xFin - 16, 40}).cx, 300) << "in two lines, however near it came to the edge";
    const SIZE tailleLignes = GetApres({20, 20, 20 + LARGE, 50});
    EXPECT_TRUE(tailleLignes.cx == LARGE && tailleLignes.cy > 60) << "one of several lines";
    clDessous.ModifieRect({20, 52, 120, 76});
    EXPECT_EQ(GetApres({20, 20, 20 + LARGE, 50}), tailleLignes) << "above another control";
    CEBase& cl = clAjoute(TYPE_LIBELLE, u"LIB", {20, 20, 20 + LARGE, 50});
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, clTexte)));
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Votre bague sera prête dans notre boutique"))));
    EXPECT_GE(clDessous.GetPosition().y, cl.GetRect().bottom) << "once more after an undone change";
}

TEST_F(CProprietesModifiees, AFrameGrowsWithItsTextAndWhatLiesOnOthersStays)
{
    CEBase &cl = clAjoute(TYPE_LIBELLE, u"LIB", {20, 20, 220, 44}),
           &clCadre = clAjoute(TYPE_FORME, u"FORME", {10, 10, 330, 90}), &clDedans = clBouton(u"A", {20, 52, 120, 76}),
           &clDessous = clBouton(u"B", {20, 100, 120, 124});
    clAjoute(TYPE_IMAGE, u"IMG", {350, 10, 600, 200});
    const CEBase& clAilleurs = clBouton(u"C", {360, 100, 460, 124});
    cl.bEcritProp(PROP_LIBELLE, u"Livraison");
    const auto tabPlaces = [&] {
        std::vector<RECT> tab;
        for (const CEBase* pcl : {&cl, &clCadre, &clDedans, &clDessous}) tab.push_back(pcl->GetRect());
        return tab;
    };
    const std::vector<RECT> tabAvant = tabPlaces();
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE,
                                  CAny(u"Votre bague sera prête dans notre boutique de Lyon à "
                                       u"partir de lundi matin, votre collier et les deux autres un jour plus tard"))));
    EXPECT_LE(cl.GetRect().right, clCadre.GetRect().right);
    const LONG nDescente = clDedans.GetRect().top - 52;
    EXPECT_GT(nDescente, 0);
    EXPECT_EQ(clCadre.GetRect().bottom, 90 + nDescente);
    EXPECT_EQ(clDessous.GetRect().top, 100 + nDescente);
    EXPECT_EQ(clAilleurs.GetRect().top, 100);
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Livraison"))));
    EXPECT_EQ(tabPlaces(), tabAvant);
}

// As if it had been aligned before it was written.
TEST_F(CProprietesModifiees, ALabelThatGrewWithItsTextIsAlignedWhereItWas)
{
    CEBase& cl = clAjoute(TYPE_LIBELLE, u"LIB", {200, 20, 300, 40});
    for (const auto* psz : {u"Date de livraison prévue", u"Date de livraison prévue aujourd'hui"})
        ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(psz))));
    for (const int nCadrage : {CADRAGE_DROITE, CADRAGE_CENTRE, CADRAGE_GAUCHE, CADRAGE_DROITE}) {
        ASSERT_TRUE(bVerifie(pclModif(cl, PROP_CADRAGEH, CAny(nCadrage))));
        const RECT rc = cl.GetRect();
        const LONG tabEcarts[] = {rc.left - 200, (rc.left + rc.right) / 2 - 250, rc.right - 300};
        EXPECT_EQ(tabEcarts[nCadrage], 0) << nCadrage;
    }
}

TEST_F(CProprietesModifiees, LooksThatAreTakenBackLeaveTheControlAsItWas)
{
    struct
    {
        int nType, nAttribut;
        std::vector<int> tabEssais;
    } const CAS[] = {{TYPE_SAISIE, ATTRIBUT_TAILLEPOLICE, {-30, -20}},
                     {TYPE_SAISIE, ATTRIBUT_POSITIONLIBELLE, {LIBELLE_AUCUN, LIBELLE_DESSUS}},
                     {TYPE_COMBO, ATTRIBUT_TAILLEPOLICE, {-30}},
                     {TYPE_LIBELLE, ATTRIBUT_TAILLEPOLICE, {-30}},
                     {TYPE_BOUTON, ATTRIBUT_TAILLEPOLICE, {-30}},
                     {TYPE_NOTATION, ATTRIBUT_TAILLEPOLICE, {-30}},
                     {TYPE_NOTATION, ATTRIBUT_POSITIONLIBELLE, {LIBELLE_GAUCHE, LIBELLE_AUCUN}},
                     {TYPE_ZONEREPETEE, ATTRIBUT_TAILLEPOLICE, {-30}},
                     {TYPE_ZONEREPETEE, ATTRIBUT_POSITIONLIBELLE, {LIBELLE_AUCUN}}};
    for (const auto& [nType, nAttribut, tabEssais] : CAS)
        for (const LONG nPlusLarge : {0, 20}) { // as the user sizes it meanwhile
            SCOPED_TRACE(testing::Message() << nType << " " << nAttribut << " " << nPlusLarge);
            CEBase& cl = clAjoute(nType, u"CHP", {20, 20, 180, 44});
            Selectionne({&cl});
            ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Essai")))); // some show it only now
            const RECT rcPlace = cl.GetRect(), rcInterne = cl.GetRectInterne();
            CAny clAvant;
            ASSERT_TRUE(bLitProprieteStyleChamp(cl, dwIdentifiantStyle(PARTIE_LIBELLE, nAttribut), clAvant));
            const auto Change = [&](int n) {
                ASSERT_TRUE(bVerifie(pclDepuisScript(
                    sChaineFormatee(u"ModifAttStyle(%d, %d, %d)", PARTIE_LIBELLE, nAttribut, n).sGetChaine())));
            };
            for (const int n : tabEssais) Change(n);
            RECT rc = cl.GetRect();
            EXPECT_TRUE(rc != rcPlace || cl.GetRectInterne() != rcInterne);
            rc.right += nPlusLarge;
            cl.ModifieRect(rc);
            Change(clAvant.nVersEntier());
            if (nPlusLarge) {
                EXPECT_EQ(cl.GetRect().right, rc.right);
                EXPECT_TRUE(cl.GetRect().bottom == rcPlace.bottom || !cl.bACadreInterne());
            } else
                EXPECT_TRUE(cl.GetRect() == rcPlace && cl.GetRectInterne() == rcInterne);
            cl.ModifieRect({400, 400, 410, 410});
        }
}

TEST_F(CProprietesModifiees, ASmallFieldGrowsForItsCaptionAlone)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,20,90,44))")));
    CEBase& cl = *tabGetSelection(m_pclVue).front();
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Nom"))));
    const LONG nInterne = cl.GetRectInterne().nLargeur();
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Nom du client"))));
    EXPECT_LE(cl.GetRectInterne().nLargeur(), nInterne);
}

TEST_F(CProprietesModifiees, AnEmptiedCaptionLeavesItsRoomToAFieldInLineWithNoOther)
{
    for (const int nAutres : {0, 1}) {
        const int x = 20 + 250 * nAutres;
        const CListeElementsBase tab =
            nAutres ? tabAjouteColonne(x, 40, {nullptr, nullptr}) : tabAjouteColonne(x, 40, {nullptr});
        CEBase& cl = *tab[0];
        const RECT rcInterne = cl.GetRectInterne();
        for (int i = 0; i < cl.nGetNbAgencements(); ++i)
            ASSERT_TRUE(bVerifie(pCreeModifPropChampMulti({&cl}, PROP_LIBELLE, CAny(u""), cl.nGetNumeroAgencement(i))));
        EXPECT_EQ(cl.GetRectInterne().left, nAutres ? rcInterne.left : x);
        ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Rue"))));
        EXPECT_EQ(cl.GetRectInterne(), rcInterne);
    }
}

TEST_F(CProprietesModifiees, ACaptionInAToolbarHasJustTheRoomThatItNeedsClearOfWhatIsBeforeIt)
{
    clAjoute(TYPE_BARREOUTIL, u"BAR", {0, 0, 600, 30});
    CListeElementsBase tab;
    for (const auto* psz : {u"4, Rect(0,0,90,24), \"BTN\"", u"14, Rect(100,0,250,24), \"COMBO\""}) {
        ASSERT_TRUE(bExecute(pclDepuisScript(sChaineFormatee(u"AjouteChamp(%s, 0, \"BAR\")", psz).sGetChaine())));
        tab.push_back(tabGetSelection(m_pclVue).front());
    }
    CEBase& cl = *tab[1];
    EXPECT_GT(cl.GetRect().left, tab[0]->GetRect().right);
    const LONG nInterne = cl.GetRectInterne().nLargeur();
    EXPECT_GE(nInterne, INTERIEUR_LISIBLE);
    for (int i = 0; i < cl.nGetNbAgencements(); ++i)
        ASSERT_TRUE(bVerifie(pCreeModifPropChampMulti({&cl}, PROP_LIBELLE, CAny(u"A"), cl.nGetNumeroAgencement(i))));
    EXPECT_GT(cl.GetRectInterne().nLargeur(), nInterne);
}

TEST_F(CProprietesModifiees, AColumnStaysInLineAndComesBackWhicheverOfItsFieldsGetOtherLettersOrCaptions)
{
    CListeElementsBase tab;
    for (const int nType : {TYPE_SAISIE, TYPE_SAISIE, TYPE_COMBO, TYPE_SAISIE}) {
        const int y = 20 + 32 * static_cast<int>(tab.size());
        ASSERT_TRUE(bExecute(
            pclDepuisScript(sChaineFormatee(u"AjouteChamp(%d, Rect(20,%d,240,%d))", nType, y, y + 24).sGetChaine())));
        tab.push_back(tabGetSelection(m_pclVue).front());
        ASSERT_TRUE(bExecute(pclModif(*tab.back(), PROP_LIBELLE, CAny(u"Nom"))));
    }
    ASSERT_TRUE(bExecute(pclModif(*tab[1], PROP_TYPESAISIE, CAny(int{SAISIE_DATE}))));
    const auto tabGetPlaces = [&] {
        std::vector<std::pair<RECT, RECT>> tabPlaces;
        for (const CEBase* pcl : tab) tabPlaces.emplace_back(pcl->GetRect(), pcl->GetRectInterne());
        return tabPlaces;
    };
    const auto tabAvant = tabGetPlaces();
    const auto Change = [&](int i, bool bGrand) {
        const auto Lettres = [&](int nPartie) {
            Selectionne({tab[i]});
            return pclDepuisScript(
                sChaineFormatee(u"ModifAttStyle(%d, 2, %d)", nPartie, bGrand ? -19 : -11).sGetChaine());
        };
        ASSERT_TRUE(bVerifie(i == 0
                                 ? pclModif(*tab[i], PROP_LIBELLE, CAny(bGrand ? u"Date de livraison prévue" : u"Nom"))
                                 : Lettres(i == 3 ? PARTIE_LIBELLE : PARTIE_TEXTESAISIE)));
        for (const CEBase* pcl : tab) {
            EXPECT_EQ(pcl->GetRectInterne().left, tab[0]->GetRectInterne().left) << i;
            EXPECT_EQ(pcl->GetRect().right, tab[0]->GetRect().right) << i;
        }
        for (int n = 1; n < 4; ++n) EXPECT_GE(tab[n]->GetRect().top - tab[n - 1]->GetRect().bottom, 4) << i;
    };
    for (const auto& tabOrdre : {std::array{0, 1, 2, 3}, {3, 1, 0, 2}, {2, 0, 3, 1}}) {
        for (int i = 0; i < 4; ++i) Change(i, true);
        EXPECT_GT(tab[2]->GetRectInterne().left, tabAvant[2].second.left);
        for (const int i : tabOrdre) Change(i, false);
        EXPECT_EQ(tabGetPlaces(), tabAvant);
    }
    Change(0, true);
    const LONG xFin = tab[0]->GetRect().right;
    ASSERT_GT(xFin, 240);
    ASSERT_TRUE(bVerifie(pclModif(*tab[0], PROP_MULTILIGNE, CAny(1))));
    for (const CEBase* pcl : tab) EXPECT_EQ(pcl->GetRect().right, xFin) << "only what is below gives way";
}

TEST_F(CProprietesModifiees, AColumnStaysInLineWhenAFieldWithItsCaptionAboveGetsOtherLetters)
{
    const CListeElementsBase tab = tabAjouteColonne(20, 40, {u"Nom", u"Numéro du dossier", u"Date", u"Au-dessus"});
    const auto Change = [&](CEBase* pcl, int nAttribut, int nValeur) {
        Selectionne({pcl});
        ASSERT_TRUE(
            bVerifie(pclDepuisScript(sChaineFormatee(u"ModifAttStyle(1, %d, %d)", nAttribut, nValeur).sGetChaine())));
    };
    Change(tab[3], ATTRIBUT_POSITIONLIBELLE, LIBELLE_DESSUS);
    for (const int i : {1, 3}) Change(tab[i], ATTRIBUT_TAILLEPOLICE, -16);
    for (const int i : {0, 2}) EXPECT_EQ(tab[i]->GetRectInterne().left, tab[1]->GetRectInterne().left) << i;
}

TEST_F(CProprietesModifiees, ALongTextStaysInLineWithItsColumnWhereOthersOfThatHaveNoRoom)
{
    const CListeElementsBase tab = tabAjouteColonne(20, 40, {u"Nom", u"Email"});
    clBouton(u"BTN", {230, 20, 310, 44});
    ASSERT_TRUE(bExecute(pclModif(*tab[1], PROP_TAILLE, CAny(13))));
    Selectionne({tab[1]});
    ASSERT_TRUE(
        bVerifie(pclDepuisScript(sChaineFormatee(u"ModifAttStyle(%d, 2, -14)", PARTIE_TEXTESAISIE).sGetChaine())));
    EXPECT_EQ(tab[1]->GetRect().right, tab[0]->GetRect().right);
    const LONG xAvant = tab[1]->GetRectInterne().left;
    ASSERT_TRUE(bVerifie(pclModif(*tab[0], PROP_LIBELLE, CAny(u"Numéro du dossier"))));
    EXPECT_GT(tab[1]->GetRectInterne().left, xAvant);
    EXPECT_EQ(tab[1]->GetRectInterne().left, tab[0]->GetRectInterne().left);
    EXPECT_EQ(tab[1]->GetRect().right, tab[0]->GetRect().right);
}

TEST_F(CProprietesModifiees, AComboStaysInLineWithFieldsThatNeedItsRoomAndComesBackWithThem)
{
    ASSERT_TRUE(bExecute(pCreeFoncGabarit(*m_pclDoc->pGetObjetFenetre(), {u"250 Azur"}, APPLIQUE_CHAMPS)));
    CListeElementsBase tab;
    for (const auto* psz : {u"AjouteChamp(14, Rect(16,20,400,44))", u"AjouteChamp(2, Rect(16,84,250,108))"}) {
        ASSERT_TRUE(bExecute(pclDepuisScript(psz)));
        tab.push_back(tabGetSelection(m_pclVue).front());
        ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Prix\")")));
    }
    ASSERT_TRUE(bExecute(pclModif(*tab[1], PROP_TYPESAISIE, CAny(int{SAISIE_DATE}))));
    ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"MASQUESAISIE\", \"JJ MMMM AAAA\")")));
    clBouton(u"BTN", {254, 84, 400, 108});
    const LONG xAvant = tab[0]->GetRectInterne().left;
    for (const int nCorps : {-15, -11}) {
        Selectionne({tab[1]});
        ASSERT_TRUE(bVerifie(
            pclDepuisScript(sChaineFormatee(u"ModifAttStyle(%d, 2, %d)", PARTIE_TEXTESAISIE, nCorps).sGetChaine())));
        EXPECT_EQ(tab[0]->GetRectInterne().left, tab[1]->GetRectInterne().left) << nCorps;
        EXPECT_EQ(tab[0]->GetRectInterne().left < xAvant, nCorps == -15);
    }
}

TEST_F(CProprietesModifiees, ACaptionForWhichOthersOfItsColumnHaveNoRoomStandsOutAloneAndComesBack)
{
    const CListeElementsBase tab = tabAjouteColonne(20, 40, {u"Date", u"Date"});
    clBouton(u"BTN", {224, 20, 304, 44});
    for (const auto& [nType, pszLong] : {std::pair{int{SAISIE_DATE}, u"Date de livraison prévue pour le client"},
                                         std::pair{int{SAISIE_TEXTE}, u"Instructions à la livraison"}})
    {
        ASSERT_TRUE(bExecute(pclModif(*tab[0], PROP_TYPESAISIE, CAny(nType))));
        const RECT rcAvant = tab[0]->GetRectInterne();
        for (const auto* psz : {pszLong, u"Date"}) {
            ASSERT_TRUE(bVerifie(pclModif(*tab[1], PROP_LIBELLE, CAny(psz))));
            EXPECT_EQ(tab[0]->GetRectInterne(), rcAvant) << "what is typed there is seen";
        }
        EXPECT_EQ(tab[1]->GetRectInterne().left, rcAvant.left);
    }
}

TEST_F(CProprietesModifiees, ALongerCaptionLeavesRoomForAWordAndSoDoFieldsThatComeBelowIt)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,20,220,44), \"A\")")));
    CEBase& cl = *tabGetSelection(m_pclVue).front();
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Mode de règlement préféré"))));
    EXPECT_GE(cl.GetRectInterne().nLargeur(), INTERIEUR_LISIBLE);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,60,220,84), \"B\")")));
    const CEBase& clDessous = *tabGetSelection(m_pclVue).front();
    EXPECT_EQ(clDessous.GetRectInterne().left, cl.GetRectInterne().left);
    EXPECT_EQ(clDessous.GetRect().right, cl.GetRect().right);
}

TEST_F(CProprietesModifiees, AFieldThatGrewForItsCaptionIsAsWideWithSeveralLines)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,20,220,44), \"A\")")));
    CEBase& cl = *tabGetSelection(m_pclVue).front();
    cl.bEcritProp(PROP_TAILLE, 9);
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Mode de règlement préféré"))));
    const LONG xFin = cl.GetRect().right;
    ASSERT_GT(cl.GetRectInterne().nLargeur(), INTERIEUR_LISIBLE);
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_MULTILIGNE, CAny(1))));
    EXPECT_EQ(cl.GetRect().right, xFin);
}

TEST_F(CProprietesModifiees, WhatMadeWayForAChangeIsNotSelectedWhenThatIsUndoneOrRedone)
{
    const CListeElementsBase tab = tabAjouteColonne(20, 40, {u"Notes", u"Type"});
    const LONG yAvant = tab[1]->GetPosition().y;
    Selectionne({tab[0]});
    m_pclDoc->clGetContremaitre().DebutModification(u"");
    ASSERT_TRUE(bExecute(pclModif(*tab[0], PROP_MULTILIGNE, CAny(1))));
    m_pclDoc->clGetContremaitre().bFinModification();
    ASSERT_GT(tab[1]->GetPosition().y, yAvant);
    for (const bool bRefait : {false, true}) {
        bRefait ? m_pclDoc->Refait(1) : m_pclDoc->Annule(1);
        EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{tab[0]});
    }
}

TEST_F(CProprietesModifiees, AFieldIsAsLargeAsBeforeOnceLinesLettersCaptionAndMaskAreInAnyOrder)
{
    CEBase& cl = *tabAjouteColonne(20, 40, {u"Livraison"}).front();
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_TYPESAISIE, CAny(int{SAISIE_DATE}))));
    const RECT rcAvant = cl.GetRect();
    const std::array<std::array<const char16_t*, 2>, 4> tabChoix{{
        {u"Propriete(\"MULTILIGNE\", 1)", u"Propriete(\"MULTILIGNE\", 0)"},
        {u"ModifAttStyle(4, 2, -21)", u"ModifAttStyle(4, 2, -11)"},
        {u"ModifAttStyle(1, 43, 0)", u"ModifAttStyle(1, 43, 1)"},
        {u"Propriete(\"MASQUESAISIE\", \"JJ MMMM AAAA\")", u"Propriete(\"MASQUESAISIE\", \"JJ/MM/AAAA\")"},
    }};
    for (std::array tabOrdre{0, 1, 2, 3}; std::ranges::next_permutation(tabOrdre).found;) {
        for (const auto& [pszAvec, pszSans] : tabChoix) {
            ASSERT_TRUE(bVerifie(pclDepuisScript(pszAvec)));
            int cx, cy;
            ASSERT_TRUE(cl.pCastCEChamp()->bGetTailleContenu(cx, cy));
            EXPECT_GE(cl.GetRectInterne().nLargeur(), cx) << "the date is seen whole";
        }
        for (const int i : tabOrdre) ASSERT_TRUE(bVerifie(pclDepuisScript(tabChoix[i][1])));
        EXPECT_EQ(cl.GetRect(), rcAvant);
    }
}

TEST_F(CProprietesModifiees, AFieldGrowsForAButtonInItAndIsAsWideAsBeforeWithoutIt)
{
    CEBase& cl = *tabAjouteColonne(20, 40, {u"Code"}).front();
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_TAILLE, CAny(9))));
    for (const auto& [nType, nBouton] : {std::pair{int{SAISIE_TEXTE}, int{PROP_BOUTONSUPPRESSION}},
                                         std::pair{int{SAISIE_NUMERIQUE}, int{PROP_BOUTONCALCULATRICE}},
                                         std::pair{int{SAISIE_DATE}, int{PROP_BOUTONCALENDRIER}}})
    {
        ASSERT_TRUE(bExecute(pclModif(cl, PROP_TYPESAISIE, CAny(nType))));
        int cx, cy;
        ASSERT_TRUE(cl.pCastCEChamp()->bGetTailleContenu(cx, cy));
        RECT rc = cl.GetRect();
        rc.right += cx - cl.GetRectInterne().nLargeur();
        cl.ModifieRect(rc);
        ASSERT_TRUE(bVerifie(pclModif(cl, nBouton, CAny(1))));
        EXPECT_GT(cl.GetRect().right, rc.right) << nType;
        ASSERT_TRUE(bVerifie(pclModif(cl, nBouton, CAny(0))));
        EXPECT_EQ(cl.GetRect(), rc) << nType;
    }
}

TEST_F(CProprietesModifiees, AnotherCaptionIsWholeWhereOneOfItsWidthWasCut)
{
    CEBase& cl = *tabAjouteColonne(20, 40, {u"Adresse de Nantes"}).front();
    const LONG xInterne = cl.GetRectInterne().left;
    RECT rcInterne = cl.GetRectInterne();
    rcInterne.left -= 40;
    cl.pCastCEChamp()->ModifieRectAvecInterieur(cl.GetRect(), rcInterne);
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Nantes de Adresse"))));
    EXPECT_GE(cl.GetRectInterne().left, xInterne);
}

TEST_F(CProprietesModifiees, AWidthMadeByHandStaysWhateverChangesInTheColumn)
{
    const CListeElementsBase tab = tabAjouteColonne(20, 60, {nullptr, nullptr});
    for (CEBase* pcl : tab) pcl->bEcritProp(PROP_TAILLE, 9);
    ASSERT_TRUE(bVerifie(pclModif(*tab[0], PROP_LIBELLE, CAny(u"Mode de règlement préféré"))));
    Selectionne({tab[1]});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ChangeTailleSelection(-40,0)")));
    for (const int nLignes : {1, 0}) {
        ASSERT_TRUE(bVerifie(pclModif(*tab[1], PROP_MULTILIGNE, CAny(nLignes))));
        ASSERT_TRUE(bVerifie(
            pclModif(*tab[0], PROP_LIBELLE, CAny(nLignes ? u"Mode de règlement" : u"Mode de règlement préféré"))));
        EXPECT_LT(tab[1]->GetRect().right, tab[0]->GetRect().right - 20) << nLignes;
    }
}

TEST_F(CProprietesModifiees, AFieldThatWasPulledWiderStaysSoWhenAnotherOneOfItsColumnChanges)
{
    const CListeElementsBase tab = tabAjouteColonne(35, 60, {u"Remarques", u"Prix", u"Adresse de livraison du client"});
    Selectionne({tab[1]});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ChangeTailleSelection(20,0)")));
    const LONG xFin = tab[1]->GetRect().right;
    for (const auto& [nId, clValeur] : {std::pair{PROP_MULTILIGNE, CAny(1)}, {PROP_LIBELLE, CAny(u"Remarque")}}) {
        ASSERT_TRUE(bVerifie(pclModif(*tab[0], nId, clValeur)));
        EXPECT_EQ(tab[1]->GetRect().right, xFin) << nId;
    }
}

TEST_F(CProprietesModifiees, FieldsEndInLineWhenEachGetsItsMaskBeforeTheNextOneIsDrawn)
{
    CListeElementsBase tab;
    for (const auto* psz :
         {u"Propriete(\"MASQUESAISIE\", \"JJ MMMM AAAA\")", u"Propriete(\"MASQUESAISIE\", \"JJJJ JJ MMMM AAAA\")"})
    {
        const int y = 20 + 40 * static_cast<int>(tab.size());
        ASSERT_TRUE(
            bExecute(pclDepuisScript(sChaineFormatee(u"AjouteChamp(2, Rect(20,%d,200,%d))", y, y + 24).sGetChaine())));
        tab.push_back(tabGetSelection(m_pclVue).front());
        ASSERT_TRUE(bExecute(pclModif(*tab.back(), PROP_TYPESAISIE, CAny(int{SAISIE_DATE}))));
        ASSERT_TRUE(bVerifie(pclDepuisScript(psz)));
        EXPECT_GT(tab[0]->GetRect().right, 200);
        EXPECT_EQ(tab.back()->GetRect().right, tab[0]->GetRect().right);
    }
}

TEST_F(CProprietesModifiees, FieldsStayLinedUpWhenATranslationNeedsMoreRoom)
{
    constexpr int ANGLAIS = 3;
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    for (const auto* psz : {u"AjouteChamp(2, Rect(20,20,320,44), \"A\")", u"AjouteChamp(2, Rect(20,60,320,84), \"B\")"})
        ASSERT_TRUE(bExecute(pclDepuisScript(psz)));
    CEBase &clA = *m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A"),
           &clB = *m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"B");
    const LONG nAvant = clA.GetRectInterne().left;
    ASSERT_EQ(clB.GetRectInterne().left, nAvant);
    clB.bEcritProp(PROP_TAILLE, 100); // more than it shows
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clA, PROP_LIBELLE, CAny(u"Full name of the customer"), ANGLAIS)));
    EXPECT_GT(clA.GetRectInterne().left, nAvant);
    EXPECT_EQ(clB.GetRectInterne().left, clA.GetRectInterne().left);
    EXPECT_EQ(clB.GetRect().right, clA.GetRect().right);
}

TEST_F(CProprietesModifiees, AFieldThatFollowedTheLettersOfOthersInItsColumnGoesBackWithThem)
{
    CEBase &cl = clAjoute(TYPE_SAISIE, u"CHP", {20, 20, 320, 44}),
           &clAutre = clAjoute(TYPE_SAISIE, u"AUTRE", {20, 60, 320, 84});
    CEBase* const tab[] = {&cl, &clAutre};
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Raison sociale"))));
    clAutre.bEcritProp(PROP_LIBELLE, u"Nom");
    clAutre.ModifieRectInterne({cl.GetRectInterne().left, 60, 320, 84});
    const LONG nAvant = clAutre.GetRectInterne().left;
    const DWORD dwCorps = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE);
    CAny clAvant;
    ASSERT_TRUE(bLitProprieteStyleChamp(cl, dwCorps, clAvant));
    for (const int nCorps : {-30, clAvant.nVersEntier()}) {
        const CChampsAlignes clAlignes(tab);
        CSuitLibelle clSuit(cl);
        ASSERT_TRUE(bEcritProprieteStyleChamp(cl, dwCorps, CAny(nCorps)));
        clSuit.Ajuste();
        clAlignes.Aligne();
        EXPECT_EQ(clAutre.GetRectInterne().left, cl.GetRectInterne().left);
        EXPECT_EQ(clAutre.GetRectInterne().left == nAvant, nCorps != -30);
        Selectionne({&clAutre});
        ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(1, 2, -12)"))); // alone, and no wider than there
        EXPECT_EQ(clAutre.GetRectInterne().left, cl.GetRectInterne().left);
        m_pclDoc->Annule(1);
    }
}

TEST_F(CProprietesModifiees, AFieldStaysInTheColumnThatANewOneMadeWiderWhateverItsCaption)
{
    CEBase &cl = clAjoute(TYPE_SAISIE, u"CHP", {20, 20, 320, 44}),
           &clVenu = clAjoute(TYPE_SAISIE, u"VENU", {400, 60, 700, 84});
    ASSERT_TRUE(bExecute(pclModif(clVenu, PROP_LIBELLE, CAny(u"Date de la première commande"))));
    clVenu.ModifieRect({20, 60, 320, 84});
    const LONG nColonne = clVenu.GetRectInterne().left;
    ASSERT_LT(cl.GetRectInterne().left, nColonne);
    CEBase* const tabVenus[] = {&clVenu};
    CChampsAlignes::clRejoints(tabVenus).Aligne();
    ASSERT_EQ(cl.GetRectInterne().left, nColonne);
    for (const auto* psz : {u"Date de la toute première commande du client", u"Nom"}) {
        CSuitLibelle clSuit(cl);
        cl.bEcritProp(PROP_LIBELLE, CAny(psz));
        clSuit.Ajuste();
    }
    EXPECT_EQ(cl.GetRectInterne().left, nColonne);
}

TEST_F(CProprietesModifiees, ACaptionThatIsShownHasAsMuchRoomAsThoseOfItsColumn)
{
    CEBase &cl = clAjoute(TYPE_SAISIE, u"CHP", {20, 20, 320, 44}),
           &clAutre = clAjoute(TYPE_SAISIE, u"AUTRE", {20, 60, 320, 84});
    clAutre.ModifieRectInterne({160, 60, 320, 84});
    cl.pCastCEChamp()->pGetObjetLibelle()->FixeAffiche(false);
    Selectionne({&cl});
    ASSERT_TRUE(bVerifie(pclDepuisScript(
        sChaineFormatee(u"ModifAttStyle(%d, %d, %d)", PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE, LIBELLE_GAUCHE)
            .sGetChaine())));
    EXPECT_EQ(cl.GetRectInterne().left, clAutre.GetRectInterne().left);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(14, Rect(20,100,320,124), \"NOUVEAU\")")));
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"NOUVEAU")->GetRectInterne().left, 160);
}

TEST_F(CProprietesModifiees, AFieldThatIsTooNarrowForItsCaptionGrowsWhereThereIsRoom)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,20,220,44), \"A\")")));
    CEBase &cl = *m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A"),
           &clADroite = clBouton(u"BTN", {230, 20, 300, 44});
    const RECT rcAvant = cl.GetRect();
    const auto bEntier = [&] {
        std::vector<stTAILLETEXTE> tabTailles;
        cl.pCastCEChamp()->CalculeTaillesTexte(tabTailles);
        return tabTailles[0].taille.cx <= cl.GetRectInterne().left - cl.GetRect().left;
    };
    const auto Ecrit = [&](const char16_t* psz) { ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(psz)))); };
    Ecrit(u"Fin de la garantie du constructeur");
    EXPECT_EQ(cl.GetRect(), rcAvant) << "no room";
    EXPECT_EQ(cl.GetRectInterne().nLargeur(), INTERIEUR_LISIBLE) << "the caption has the rest";
    clADroite.ModifieRect({230, 60, 300, 84});
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LARGEURINITIALE, CAny(300))));
    EXPECT_TRUE(bEntier()) << "typed";
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bVerifie(cl.pCreeModifPosTaille({20, 20, 320, 44}, false)));
    EXPECT_TRUE(bEntier()) << "dragged";
    m_pclDoc->Annule(1);
    for (const auto* psz : {u"Fin de la garantie du fabricant", u"Fin de la garantie prolongée du constructeur"}) {
        Ecrit(psz);
        EXPECT_TRUE(bEntier());
        EXPECT_GE(cl.GetRectInterne().nLargeur(), 40);
    }
    Ecrit(u"Fin");
    EXPECT_EQ(cl.GetRect(), rcAvant);
}

TEST_F(CProprietesModifiees, TotalsAndButtonsStayInLineWithTheirTableWhateverTheirCaptionAndLetters)
{
    clAjoute(TYPE_TABLE, u"TABLE", {20, 20, 400, 100});
    CEBase* tabTotaux[2];
    for (int i = 0; i < 2; ++i) {
        const LONG y = 110 + 30 * i;
        ASSERT_TRUE(
            bExecute(pclDepuisScript(sChaineFormatee(u"AjouteChamp(2, Rect(200,%d,400,%d))", y, y + 24).sGetChaine())));
        tabTotaux[i] = tabGetSelection(m_pclVue).front();
    }
    CEBase& cl = *tabTotaux[1];
    const RECT rcAvant = cl.GetRect(), rcInterne = cl.GetRectInterne();
    ASSERT_TRUE(bVerifie(pclModif(cl, PROP_LIBELLE, CAny(u"Total toutes taxes comprises"))));
    EXPECT_LT(cl.GetRect().left, rcAvant.left);
    EXPECT_EQ(cl.GetRectInterne(), rcInterne);
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Total TTC"))));
    EXPECT_EQ(cl.GetRect(), rcAvant);
    CEBase& clBas = clBouton(u"BTN", {320, 170, 400, 194});
    ASSERT_TRUE(bVerifie(pclModif(clBas, PROP_LIBELLE, CAny(u"Enregistrer et fermer"))));
    EXPECT_TRUE(clBas.GetTaille().cx > 80 && clBas.GetRect().right == 400);
    cl.bEcritProp(PROP_TAILLE, 9);
    Selectionne({&cl});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(4, 2, -24)")));
    EXPECT_LT(cl.GetRect().left, rcAvant.left);
    EXPECT_EQ(cl.GetRect().right, rcAvant.right);
}

TEST_F(CProprietesModifiees, ACaptionThatIsTooLongKeepsItsRoomWithLargerLetters)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,20,220,44), \"A\")")));
    CEBase& cl = *m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A");
    ASSERT_TRUE(bExecute(pclModif(cl, PROP_LIBELLE, CAny(u"Date de livraison prévue"))));
    const LONG xAvant = cl.GetRectInterne().left;
    Selectionne({&cl});
    ASSERT_TRUE(bExecute(pclDepuisScript(
        sChaineFormatee(u"ModifAttStyle(%d, %d, -16)", PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE).sGetChaine())));
    EXPECT_GE(cl.GetRectInterne().left, xAvant);
}

TEST_F(CProprietesModifiees, LargerHeadersLeaveWhatIsOnTheirPanesWhole)
{
    for (const int nType : {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN}) {
        ASSERT_TRUE(bExecute(pclDepuisScript(
            sChaineFormatee(u"AjouteChamp(%d, Rect(20,20,220,140), \"C%d\")", nType, nType).sGetChaine())));
        CEBase& cl = *tabGetSelection(m_pclVue).front();
        CEBase* pclDans = cl.pGetEnfantBase(0);
        if (nType == TYPE_RUBAN) pclDans = pclDans->pGetEnfantBase(0);
        const IObjetVivant& clConteneur = *pclDans->pGetObjetAssocie();
        CEBase& clDedans = clBouton(sChaineFormatee(u"B%d", nType), {30, 70, 100, 114}, pclDans);
        const auto nReste = [&] {
            const IObjetVivant& clVivant = *clDedans.pGetObjetAssocie();
            return clConteneur.GetRectClient().nHauteur() - clVivant.GetPosition().y - clVivant.GetTaille().cy;
        };
        ASSERT_GE(nReste(), 0) << nType;
        Selectionne({&cl});
        const RECT rcAvant = clDedans.GetRect();
        ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(24, 2, -40)")));
        EXPECT_GE(nReste(), 0) << nType;
        EXPECT_GT(cl.GetTaille().cy, 120) << nType;
        ASSERT_TRUE(bExecute(pclDepuisScript(u"ModifAttStyle(24, 2, -11)")));
        EXPECT_TRUE(cl.GetTaille().cy == 120 && clDedans.GetRect() == rcAvant) << nType << " with the letters it had";
        m_pclDoc->Annule(1);
        if (nType == TYPE_RUBAN) continue;
        // Without room below, what is anchored gives way.
        m_pclDoc->Annule(1);
        stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clDedans);
        CEBase& clDessous = clBouton(u"DESSOUS", {20, 144, 100, 168});
        Selectionne({&cl});
        ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(24, 2, -18)")));
        EXPECT_GE(nReste(), 0) << nType;
        EXPECT_LE(cl.GetRect().bottom, clDessous.GetRect().top) << nType;
        clDessous.ModifieRect({300, 144, 320, 168});
        cl.ModifieRect({20, 300, 220, 420});
    }
}

// A step names the control that isn't selected, and the language that isn't shown.
TEST_F(CProprietesModifiees, MacrosWriteTheTextThatWasWritten)
{
    constexpr int ANGLAIS = 3;
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    CEBase &clA = clBouton(u"BTN_A", {10, 10, 90, 34}), &clB = clBouton(u"BTN_B", {10, 50, 90, 74});
    CAny clTexte;
    clTexte.AffecteChaine(CXYString(u"Text"));
    for (const int nLangue : {0, ANGLAIS})
        for (CEBase* pclSelection : {&clA, &clB}) {
            Selectionne({pclSelection});
            auto pclFonc = pCreeModifPropChamp(clA, PROP_LIBELLE, clTexte, nLangue);
            CXYString sParametres;
            ASSERT_TRUE(pclFonc->bGetParametres(sParametres));
            ASSERT_TRUE(bExecute(std::move(pclFonc)));
            const CEtat tabApres = tabEtat();
            m_pclDoc->Annule(1);
            Selectionne({pclSelection});
            ASSERT_TRUE(bExecute(pclDepuisScript(std::u16string(u"Propriete(") + sParametres.sGetChaine() + u")")));
            Compare(tabApres, "played");
            m_pclDoc->Annule(1);
        }
}
