// Properties of controls as changes.

#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/property_records.h"
#include "features/templates/applying_template_window.h"
#include "modifications/properties/control_property_change.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/modifications/fenetre_modifiee.h"

class CProprietesModifiees : public CFenetreModifiee
{
protected:
    std::unique_ptr<CFoncUtil> pclModif(CEBase& clElement, int nPropriete, const CAny& clValeur)
    {
        return pCreeModifPropChamp(clElement, nPropriete, clValeur, 0);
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

TEST_F(CProprietesModifiees, TextsLettersAndOptionsChangeNoSizeAndNoPlace)
{
    CListeElementsBase tab;
    for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE, TYPE_BOUTON, TYPE_INTERRUPTEUR, TYPE_COMBO, TYPE_TABLE}) {
        const LONG y = 10 + 50 * static_cast<LONG>(tab.size());
        ASSERT_TRUE(bExecute(
            pclDepuisScript(sChaineFormatee(u"AjouteChamp(%d, Rect(20,%d,180,%d))", nType, y, y + 40).sGetChaine())));
        tab.push_back(tabGetSelection(m_pclVue).front());
    }
    const auto tabPlaces = [&] {
        std::vector<RECT> tabRects{clFenetre().GetRect()};
        for (const CEBase* pcl : tab) {
            tabRects.push_back(pcl->GetRect());
            tabRects.push_back(pcl->GetRectInterne());
        }
        return tabRects;
    };
    const std::vector<RECT> tabAvant = tabPlaces();
    for (CEBase* pcl : tab) {
        Selectionne({pcl});
        for (const auto& [nId, clValeur] : {std::pair{PROP_LIBELLE, CAny(u"Date de livraison prévue pour le client")},
                                            {PROP_MULTILIGNE, CAny(1)},
                                            {PROP_RICHEDIT, CAny(1)},
                                            {PROP_IMAGE, CAny(u"a.png")}})
            bExecute(pclModif(*pcl, nId, clValeur));
        bExecute(pclDepuisScript(u"ModifAttStyle(1, 2, -30)"));
        EXPECT_EQ(tabPlaces(), tabAvant) << pcl->nGetTypeElement();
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
