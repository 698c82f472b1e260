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
