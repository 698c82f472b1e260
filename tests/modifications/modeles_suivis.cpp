// Instances follow their template through any changes of both: what the window overrode or added stays, everything else
// is the template's.

#include "base/drawing/nested_rectangles.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/group_features.h"
#include "features/layouts/adding_layout.h"
#include "features/layouts/followed_room.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/update/project_update.h"
#include "templates/update/template_containers.h"
#include "tests/modifications/modeles_essai.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document_factory.h"

#include <random>

namespace {
class CModelesSuivis : public CModeles
{
protected:
    using CCle = std::pair<std::u16string, int>; // full name in the window, property
    static constexpr int X = 30, Y = 31, LARGEUR = 32, HAUTEUR = 33;

    CXYString sValeur(const CEBase& clElement, int nPropriete) const
    {
        const POINT pt = clElement.pGetParent() && clElement.pGetParent()->pGetParent()
                             ? clElement.pGetParentBase()->GetPosition()
                             : POINT{};
        const RECT rc = clElement.GetRect();
        switch (nPropriete) {
        case X:
            return sChaineFormatee(u"%d", rc.left - pt.x);
        case Y:
            return sChaineFormatee(u"%d", rc.top - pt.y);
        case LARGEUR:
            return sChaineFormatee(u"%d", rc.nLargeur());
        case HAUTEUR:
            return sChaineFormatee(u"%d", rc.nHauteur());
        case CLIC:
            return sCode(clElement);
        default:
            return clElement.sLitProp(nPropriete);
        }
    }
    // The property gets another value, whoever it belongs to.
    void ChangeAuHasard(CEBase& clElement, int nPropriete)
    {
        const int n = static_cast<int>(m_clHasard() % 40);
        const RECT rc = clElement.GetRect();
        switch (nPropriete) {
        case X:
        case Y: {
            RECT rcNouveau = rc;
            OffsetRect(&rcNouveau, nPropriete == X ? 1 + n : 0, nPropriete == Y ? 1 + n : 0);
            return Place(clElement, rcNouveau);
        }
        case LARGEUR:
            return Place(clElement, {rc.left, rc.top, rc.right + 1 + n, rc.bottom});
        case HAUTEUR:
            return Place(clElement, {rc.left, rc.top, rc.right, rc.bottom + 1 + n});
        case CLIC:
            return FixeCode(clElement, sChaineFormatee(u"Info(%d)", ++m_nSerie).sGetChaine());
        default:
            return Change(clElement, nPropriete, CAny(sChaineFormatee(u"Texte %d", ++m_nSerie).sGetChaine()));
        }
    }
    CEBase* pclDansModele(const std::u16string& sNom)
    {
        return m_pclModele->pGetObjetFenetre()->pChercheElementParNom(
            (std::u16string(m_sModele.sGetChaine()) + u'.' + sNom).c_str(), true);
    }

    // A second layout, and the instance in it, become narrower as when one pulls the edge of the window.
    void AjouteEtroit(LONG nMoins)
    {
        stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
        CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
        const SIZE taille = clFenetre.GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx - nMoins, taille.cy}, TAILLEFENETRE_ANCRE));
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    }

    // The box of the template, which becomes high, with a table that follows its height.
    CEBase& clBoiteAvecTable(int yTable, int nHauteurTable)
    {
        CEBase& clBoite = clDuModele(u"SC_Boite");
        const POINT pt = clBoite.GetPosition();
        Place(clBoite, {pt.x, pt.y, pt.x + 200, pt.y + 300});
        stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(
            clAjoute(clBoite, TABLE, u"TABLE_A", {pt.x + 10, pt.y + yTable}, {180, nHauteurTable}));
        return clBoite;
    }

    std::mt19937 m_clHasard;
    int m_nSerie = 0;
};
} // namespace

TEST_F(CModelesSuivis, EveryOverrideStaysAndEverythingElseFollows)
{
    constexpr int PROPRIETES[] = {PROP_LIBELLE, X, Y, LARGEUR, HAUTEUR, CLIC};
    constexpr const char16_t *INSTANCES[] = {u"CMOD_A.", u"CMOD_B."}, *BOITE = u"SC_Boite";
    CreeModele(); // its controls lie so far apart that none ever covers another one
    Place(clDuModele(u"BTN_Deux"), {0, 200, 80, 224});
    Place(clDuModele(u"SC_Boite"), {400, 0, 600, 100});
    clAjoute(clSupport(), ONGLET, u"ONG_O", {0, 400}, {200, 90});
    clAjoute(*clDuModele(u"ONG_O").pGetEnfantBase(0), BOUTON, u"BTN_Volet", {5, 440});
    clAjoute(clSupport(), TABLE, u"TABLE_T", {0, 700}, {90, 60});
    clAjoute(clSupport(), SELECTEUR, u"SEL_S", {0, 1000});
    ASSERT_TRUE(bMetAJour());
    clAjouteInstance("CMOD_B");
    std::vector<std::u16string> tabNoms = {u"BTN_Un",          u"BTN_Deux", u"SC_Boite", u"SC_Boite.BTN_Dedans",
                                           u"ONG_O.BTN_Volet", u"TABLE_T",  u"SEL_S"};
    std::map<CCle, CXYString> tabGardes;
    std::vector<std::u16string> tabAjouts;
    for (unsigned nGraine = 1; nGraine <= 12; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        // The developer's part
        for (int i = 0; i < 4; ++i) {
            const std::u16string sNom = INSTANCES[nTire(2)] + tabNoms[nTire(tabNoms.size())];
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            CEBase& clElement = cl(sNom.c_str());
            if (clElement.bEstConteneur() && (nPropriete == PROP_LIBELLE || nPropriete == CLIC)) continue;
            ASSERT_TRUE(clElement.bHeriteDeGabarit() || bFait<CFoncSurchargeChamp>(*m_pclDoc, clElement));
            ChangeAuHasard(clElement, nPropriete);
            tabGardes[{sNom, nPropriete}] = sValeur(clElement, nPropriete);
        }
        tabAjouts.push_back(std::u16string(INSTANCES[nTire(2)]) + BOITE + u".BTN_Propre" +
                            sChaineFormatee(u"%u", nGraine).sGetChaine());
        const std::u16string& sAjout = tabAjouts.back();
        const std::size_t nPoint = sAjout.rfind(u'.');
        clAjoute(cl(sAjout.substr(0, nPoint).c_str()), BOUTON, sAjout.substr(nPoint + 1).c_str(), {210, 300});
        // The template's
        for (int i = 0; i < 5; ++i) {
            CEBase& clElement = clExige(pclDansModele(tabNoms[nTire(tabNoms.size())]));
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            if (!clElement.bEstConteneur() || (nPropriete != PROP_LIBELLE && nPropriete != CLIC))
                ChangeAuHasard(clElement, nPropriete);
        }
        tabNoms.push_back(sChaineFormatee(u"SAI_Neuf%u", nGraine).sGetChaine());
        clAjoute(clSupport(), SAISIE, tabNoms.back().c_str(), {0, 1000 + static_cast<int>(nGraine) * 300}, {200, 24});

        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour());
        const CEtat tabApres = tabEtat();
        for (const std::u16string sInstance : INSTANCES)
            for (const std::u16string& sNom : tabNoms) {
                const CEBase& clElement = cl((sInstance + sNom).c_str());
                for (const int nPropriete : PROPRIETES) {
                    const auto it = tabGardes.find({sInstance + sNom, nPropriete});
                    const CXYString sAttendu =
                        it != tabGardes.end() ? it->second : sValeur(clExige(pclDansModele(sNom)), nPropriete);
                    EXPECT_EQ(sValeur(clElement, nPropriete), sAttendu)
                        << s8Bits((sInstance + sNom).c_str()) << " " << nPropriete;
                }
            }
        for (const std::u16string& sNom : tabAjouts) EXPECT_TRUE(pcl(sNom.c_str())) << s8Bits(sNom.c_str());

        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        if (HasFailure()) return;
    }
}

// The window follows a template that holds an instance of another. What each of the two overrode is its own.
TEST_F(CModelesSuivis, OverridesOfBothLevelsStayInNestedTemplates)
{
    constexpr int PROPRIETES[] = {PROP_LIBELLE, X, Y, LARGEUR, HAUTEUR, CLIC};
    CreeModele();
    m_pclIntermediaire = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELECHAMPS))
                             ->pOuvreDocument(OUVERTURE_NOMMEE, u"MDLC_Entre");
    ASSERT_TRUE(m_pclIntermediaire);
    Place(*m_pclIntermediaire->pGetObjetFenetre()->pGetElementPrincipal(), {0, 0, 400, 300});
    const auto Instancie = [](CDocFenetre& clDoc, const CXYString& sModele, const char16_t* pszNom, POINT pt) {
        auto pclAjout = std::make_unique<CAjouteChamp>(
            stCREATIONCHAMP{.nType = INSTANCE, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = sModele}, nullptr, pt,
            false);
        pclAjout->FixeNom(pszNom);
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pclAjout), nullptr);
    };
    ASSERT_TRUE(Instancie(*m_pclIntermediaire, m_sModele, u"CMOD_N", {10, 20}));
    clAjoute(*m_pclIntermediaire->pGetObjetFenetre()->pGetElementPrincipal(), BOUTON, u"BTN_Entre", {0, 200});
    ASSERT_TRUE(m_pclIntermediaire->DoSave(u"C:\\projet\\MDLC_Entre.kxt"));
    ASSERT_TRUE(Instancie(*m_pclDoc, u"MDLC_Entre", u"CMOD_E", {5, 250}));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));

    const auto clEntre = [&](const std::u16string& sNom) -> CEBase& {
        return clExige(
            m_pclIntermediaire->pGetObjetFenetre()->pChercheElementParNom((u"MDLC_Entre." + sNom).c_str(), true));
    };
    const std::u16string NOMS[] = {u"CMOD_N.BTN_Un", u"CMOD_N.BTN_Deux", u"CMOD_N.SC_Boite.BTN_Dedans", u"BTN_Entre"};
    std::map<CCle, CXYString> tabEntre, tabFenetre;
    for (unsigned nGraine = 1; nGraine <= 8; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        const auto Surcharge = [&](CEBase& clElement, const std::u16string& sNom, auto& tab) {
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            ASSERT_TRUE(clElement.bHeriteDeGabarit() || bFait<CFoncSurchargeChamp>(clDocDe(clElement), clElement));
            ChangeAuHasard(clElement, nPropriete);
            tab[{sNom, nPropriete}] = sValeur(clElement, nPropriete);
        };
        const std::u16string sEntre = NOMS[nTire(3)], sFenetre = NOMS[nTire(std::size(NOMS))];
        Surcharge(clEntre(sEntre), sEntre, tabEntre);
        Surcharge(cl((u"CMOD_E." + sFenetre).c_str()), sFenetre, tabFenetre);
        for (int i = 0; i < 3; ++i)
            ChangeAuHasard(clExige(pclDansModele(NOMS[nTire(3)].substr(7))), PROPRIETES[nTire(std::size(PROPRIETES))]);
        ChangeAuHasard(clEntre(u"BTN_Entre"), PROPRIETES[nTire(std::size(PROPRIETES))]);

        for (CDocFenetre* pclDoc : {m_pclModele, m_pclIntermediaire, m_pclDoc}) ASSERT_TRUE(pclDoc->DoFileSave());
        ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
        EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 0);
        for (const std::u16string& sNom : NOMS)
            for (const int nPropriete : PROPRIETES) {
                const CEBase& clMilieu = clEntre(sNom);
                if (sNom.starts_with(u"CMOD_N.")) {
                    EXPECT_EQ(sValeur(clMilieu, nPropriete),
                              tabEntre.contains({sNom, nPropriete})
                                  ? tabEntre.at({sNom, nPropriete})
                                  : sValeur(clExige(pclDansModele(sNom.substr(7))), nPropriete))
                        << s8Bits(sNom.c_str()) << " " << nPropriete << " between";
                }
                EXPECT_EQ(sValeur(cl((u"CMOD_E." + sNom).c_str()), nPropriete), tabFenetre.contains({sNom, nPropriete})
                                                                                    ? tabFenetre.at({sNom, nPropriete})
                                                                                    : sValeur(clMilieu, nPropriete))
                    << s8Bits(sNom.c_str()) << " " << nPropriete << " in the window";
            }
        if (HasFailure()) return;
    }
}

// What isn't a plain property: looks, columns, breaks, groups.
TEST_F(CModelesSuivis, LooksAndPartsThatTheWindowGaveSurvive)
{
    CreeModele();
    clAjoute(clSupport(), TABLE, u"TABLE_T", {0, 70}, {90, 60});
    clAjoute(clSupport(), 30, u"ZR_Z", {0, 140}, {120, 90});
    AjouteGroupe(*m_pclModele, u"GRP_Du_Modele");
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bChercheGroupeDansListe(tabGetGroupesFenetre(clObjet()).at(0), u"GRP_Du_Modele"));

    for (const char16_t* pszNom : {u"CMOD_A.BTN_Un", u"CMOD_A.TABLE_T", u"CMOD_A.ZR_Z"})
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszNom)));
    const DWORD dwFond = nIdentifiantStyleElement(cl(u"CMOD_A.BTN_Un"), PROP_COULEURFOND);
    ASSERT_TRUE(dwFond);
    CAny clAncien, clRouge;
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clAncien));
    ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(u"CMOD_A.BTN_Un"), dwFond, CAny(0x2020F0)));
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clRouge));
    ASSERT_FALSE(clRouge.bEgal(clAncien));
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, cl(u"CMOD_A.TABLE_T"), 1, CFoncColonneInsere::CONTENU_SAISIE, -1,
                                          u"COL_Propre"));
    // The table names a column of the window's own.
    CEChampTableBase* pclTable = cl(u"CMOD_A.TABLE_T").pCastCEChampTableBase();
    ASSERT_TRUE((bFait<CFoncRuptureZone>(
        *m_pclDoc, *pclTable, std::vector<CDescriptionRupture>{{CFoncListeParties::NOUVEAU, u"RUPT_TH", u"RUPT_TB"}},
        std::vector<int>{})));
    Change(*pclTable, PROP_ATTCOLONNEVARIABLE, CAny(2));
    Change(*pclTable->pGetRupture(0, true), PROP_ATTATTRIBUTRUPTURE, CAny(1));
    const auto VerifieColonnes = [&] {
        pclTable = cl(u"CMOD_A.TABLE_T").pCastCEChampTableBase();
        const int nPropre = pclTable->nIndiceColonne(pcl(u"CMOD_A.TABLE_T.COL_Propre"));
        ASSERT_GE(nPropre, 1);
        EXPECT_EQ(pclTable->nLitProp(PROP_ATTCOLONNEVARIABLE), nPropre + 1);
        EXPECT_EQ(pclTable->pGetRupture(0, true)->nLitProp(PROP_ATTATTRIBUTRUPTURE), nPropre);
    };
    VerifieColonnes();
    CGestionERuptureZone& clZone = *cl(u"CMOD_A.ZR_Z").pCastCGestionERuptureZone();
    ASSERT_TRUE((bFait<CFoncRuptureZone>(
        *m_pclDoc, clZone, std::vector<CDescriptionRupture>{{CFoncListeParties::NOUVEAU, u"RUPT_H", u"RUPT_B"}},
        std::vector<int>{})));
    clAjoute(*clZone.pGetRupture(0, true), 3, u"LIB_Titre", {4, 2}, {40, 12});

    // Procedures of a super-control: one of each side, and one of both.
    const auto Procedure = [](CEBase& clElement, const char16_t* pszNom, const char16_t* pszCode) {
        clElement.pGetObjetFenetre()->pGetObjetCode()->FixeCode(
            sChaineFormatee(u"%s.PROCEDURE.%s", clElement.NomComplet().sGetChaine(), pszNom), 0, pszCode);
    };
    const auto sProcedure = [&](const char16_t* pszNom) {
        CXYString s;
        clObjet().pGetObjetCode()->bGetCode(
            sChaineFormatee(u"%s.PROCEDURE.%s", cl(u"CMOD_A.SC_Boite").NomComplet().sGetChaine(), pszNom), 0, s);
        return s;
    };
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.SC_Boite")));
    Procedure(cl(u"CMOD_A.SC_Boite"), u"Sienne", u"1");
    Procedure(cl(u"CMOD_A.SC_Boite"), u"Deux", u"2");
    Procedure(clDuModele(u"SC_Boite"), u"Deux", u"3");
    Procedure(clDuModele(u"SC_Boite"), u"Modele", u"4");

    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Neuf"));
    const CEtat tabAvant = tabEtat();
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(sProcedure(u"Sienne"), u"1");
        EXPECT_EQ(sProcedure(u"Deux"), u"2");
        EXPECT_EQ(sProcedure(u"Modele"), u"4");
        CAny clFond;
        ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clFond));
        EXPECT_TRUE(clFond.bEgal(clRouge));
        EXPECT_EQ(cl(u"CMOD_A.BTN_Un").sLitProp(PROP_LIBELLE), u"Neuf");
        VerifieColonnes();
        const CGestionERuptureZone& clRefaite = *cl(u"CMOD_A.ZR_Z").pCastCGestionERuptureZone();
        ASSERT_TRUE(clRefaite.pGetRupture(0, true));
        EXPECT_EQ(clRefaite.pGetRupture(0, false)->sGetNom(), u"RUPT_B");
        EXPECT_EQ(clRefaite.pGetRupture(0, true)->nGetNbEnfants(), 1);
        if (i == 0) {
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant);
        }
    }

    // Given back, it has the template's looks again.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.BTN_Un"))); });
    CAny clRendu;
    ASSERT_TRUE(bLitProprieteStyleChamp(cl(u"CMOD_A.BTN_Un"), dwFond, clRendu));
    EXPECT_TRUE(clRendu.bEgal(clAncien));
}

// Or the next template would paint over it.
TEST_F(CModelesSuivis, AColourOfItsOwnIsStillToldFromTheStyle)
{
    CreeModele();
    clDuModele(u"BTN_Un").clGetSurchargesStyle().FixeGabarit(7, 5, u"BTN_Style");
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.BTN_Un")));
    Change(cl(u"CMOD_A.BTN_Un"), PROP_COULEURFOND, CAny(0x2020F0));
    for (const char16_t* pszLibelle : {u"Neuf", u"Encore"}) {
        EXPECT_EQ(cl(u"CMOD_A.BTN_Un").clGetSurchargesStyle().nGetNb(), std::ssize(PARTIES_BOUTON));
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(pszLibelle));
        ASSERT_TRUE(bMetAJour());
    }
    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").clGetSurchargesStyle().nGetNb(), std::ssize(PARTIES_BOUTON));
    EXPECT_EQ(cl(u"CMOD_A.BTN_Deux").clGetSurchargesStyle().nGetNb(), 0);
}

TEST_F(CModelesSuivis, WhatALayoutHidesStaysHiddenThere)
{
    constexpr const char* INVISIBLE = "Selection(\"CMOD_A.BTN_Un\")\nMenu(35516)";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    const auto bVisible = [&](int n) {
        const CAgencementTemporaire clBascule(*m_pclDoc->pGetElementRacine(),
                                              clAgencements.pGetAgencement(n)->qwGetIdentifiant());
        return cl(u"CMOD_A.BTN_Un").nLitProp(PROP_VISIBLEINITIAL) != 0;
    };
    ASSERT_EQ(clAgencements.nGetIndiceCourant(), 0);
    ASSERT_EQ(sLance(INVISIBLE), "");
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(bVisible(0)) << i;
        EXPECT_TRUE(bVisible(1)) << i;
        if (i == 1) clAgencements.bSelectionneAgencementIndice(1);
        Change(clDuModele(u"BTN_Deux"), PROP_LIBELLE, CAny(sChaineFormatee(u"Neuf %d", i).sGetChaine()));
        ASSERT_TRUE(bMetAJour());
    }
}

TEST_F(CModelesSuivis, EachLayoutKeepsItsPlacesWhicheverIsShown)
{
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"BTN_Un"));
    ASSERT_TRUE(bMetAJour());
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    const auto clAgencements = [&]() -> CAgencementEdManager& {
        return m_pclDoc->pGetElementRacine()->clGetAgencements();
    };
    const SIZE taille = clAgencements().pGetAgencement(1)->clGetExec().GetTaille();
    clAgencements().pGetAgencement(1)->clGetExec().FixeTaille({taille.cx - 30, taille.cy});
    const auto tabPlaces = [&] {
        std::vector<RECT> tab;
        for (const int n : {0, 1})
            for (const char16_t* pszNom : {u"CMOD_A", u"CMOD_A.BTN_Un", u"CMOD_A.SC_Boite.BTN_Dedans"})
                tab.push_back(DansAgencement(n, [&] { return cl(pszNom).GetRect(); }));
        return tab;
    };
    clAgencements().DissociePosition(cl(u"CMOD_A"));
    DansAgencement(1, [&] { cl(u"CMOD_A").Deplace({20, 30}); });
    const std::vector<RECT> tabAvant = tabPlaces();
    ASSERT_NE(tabAvant[0], tabAvant[3]);
    for (const bool bNouveau : {false, true}) {
        if (bNouveau) clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, 70});
        clAgencements().bSelectionneAgencementIndice(bNouveau);
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(bNouveau ? u"Deux" : u"Un"));
        EXPECT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        m_pclDoc->Annule(1);
        EXPECT_EQ(tabPlaces(), tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_EQ(tabPlaces(), tabAvant) << "redone";
    }
}

// It is narrower where the window is: an update gives it neither the width nor the height of the template.
TEST_F(CModelesSuivis, AnAnchoredInstanceGrowsAsItsTemplateInEachLayout)
{
    constexpr int MOINS = 80, PLUS = 40;
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(cl(u"CMOD_A"));
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({clFenetre.GetTaille().cx - MOINS, clFenetre.GetTaille().cy}, true);
    const SIZE taille = clSupport().GetTaille();
    for (int n = 1; n <= 2; ++n) {
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(n % 2);
        Place(clSupport(), {0, 0, taille.cx, taille.cy + n * PLUS});
        const std::u16string sNom = u"BTN_Neuf" + std::u16string(1, static_cast<char16_t>(u'0' + n));
        clAjoute(clSupport(), BOUTON, sNom.c_str(), {0, static_cast<int>(taille.cy) + (n - 1) * PLUS});
        EXPECT_TRUE(bMetAJour());
        for (const int i : {0, 1}) {
            const SIZE ici = DansAgencement(i, [&] { return cl(u"CMOD_A").GetTaille(); });
            EXPECT_EQ(ici.cx, taille.cx - i * MOINS);
            EXPECT_GE(ici.cy, taille.cy + n * PLUS) << "in a narrow one its rows may be broken";
            EXPECT_EQ(DansAgencement(i, [&] { return cl((u"CMOD_A." + sNom).c_str()).GetTaille(); }), (SIZE{60, 24}));
        }
    }
}

TEST_F(CModelesSuivis, AControlTemplateGrowsForWhatAnotherOneInItGets)
{
    CreeModele();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(43, Rect(20,20,30,30), \"CMOD_B\", -11, , \"" +
                     s8Bits(m_sModele.sGetChaine()) + "\")"),
              "");
    m_pclDoc = pGetActif();
    const RECT rc = cl(u"CMOD_B").GetRect();
    clAjoute(*m_pclDoc->pGetElementRacine(), SAISIE, u"SAI_Dessous", {20, static_cast<int>(rc.bottom) + 8}, {100, 24});
    ASSERT_EQ(sLance("Selection(\"CMOD_B\",\"SAI_Dessous\")\nMenu(34791)\nActiveDocument(\"MDLC_ModeleChamps2\")"), "");
    m_pclDoc = pGetActif();
    CEBase& clContact = *clObjet().pGetElementPrincipal();
    ASSERT_FALSE(clContact.pCastCEFenetre());
    const LONG nHauteur = clContact.GetTaille().cy;
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 32});
    clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, static_cast<int>(taille.cy) + 8}, {100, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(clObjet().pChercheElementParNom(u"SAI_Dessous")->GetRect().top,
              clObjet().pChercheElementParNom(u"SAI_Neuf")->GetRect().bottom);
    EXPECT_NEAR(clContact.GetTaille().cy, nHauteur + 32, 2);
}

TEST_F(CModelesSuivis, AWindowBecomesWiderForABlockAtItsRight)
{
    constexpr LONG PLUS = 80;
    CreeModele();
    const LONG nFin = clObjet().pGetFenetre()->GetRectLocal().right;
    RECT rc = cl(u"CMOD_A").GetRect();
    OffsetRect(&rc, nFin - 10 - rc.right, 0);
    Place(cl(u"CMOD_A"), rc);
    stANCRAGE{}.Ecrit(cl(u"CMOD_A"));
    const SIZE taille = clSupport().GetTaille();
    for (int nAgencements = 1; nAgencements <= 2; ++nAgencements) {
        for (const LONG nPlus : {PLUS, LONG{0}}) {
            Place(clSupport(), {0, 0, taille.cx + nPlus, taille.cy});
            VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
            EXPECT_EQ(cl(u"CMOD_A").GetRect().right, rc.right + nPlus) << nAgencements;
            EXPECT_EQ(clObjet().pGetFenetre()->GetRectLocal().right, nFin + nPlus) << nAgencements;
        }
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    }
}

TEST_F(CModelesSuivis, AnInstanceThatWasPulledWiderGoesBackWithWhatIsAnchoredInIt)
{
    constexpr int PLUS = 100;
    CreeModele();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"BTN_Un"));
    ASSERT_TRUE(bMetAJour());
    const auto tabLargeurs = [&] {
        return std::array{cl(u"CMOD_A").GetTaille().cx, cl(u"CMOD_A.BTN_Un").GetTaille().cx};
    };
    const auto tabAvant = tabLargeurs();
    for (const auto& [dwMode, bMisAJour] : {std::pair{0u, false}, {CHANGETAILLE_CONTENU, false}, {0u, true}}) {
        RECT rc = cl(u"CMOD_A").GetRect();
        rc.right += PLUS;
        ASSERT_TRUE(m_pclDoc->bExecuteFoncUtilSansContexte(
            pCreeChangePosTailleChamp(cl(u"CMOD_A"), rc, nullptr, dwMode), nullptr));
        if (bMisAJour) {
            Change(clDuModele(u"BTN_Deux"), PROP_LIBELLE, CAny(u"Deux"));
            ASSERT_TRUE(bMetAJour());
            EXPECT_EQ(tabLargeurs(), (std::array{tabAvant[0] + PLUS, tabAvant[1] + PLUS}));
        }
        CHeritage& clHeritage = *cl(u"CMOD_A").pGetLienModele();
        VerifieUnPas(
            [&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeElem>(*m_pclDoc, clHeritage, tabGetItems(clHeritage))); });
        EXPECT_EQ(tabLargeurs(), tabAvant) << dwMode << bMisAJour;
    }
}

TEST_F(CModelesSuivis, AFieldTakesItsCaptionAlongWhoeverMovesIt)
{
    CreeModele();
    clAjoute(clDuModele(u"SC_Boite"), SAISIE, u"SAI_M", {220, 150}, {120, 24});
    ASSERT_TRUE(bMetAJour());
    constexpr const char16_t* CHAMP = u"CMOD_A.SC_Boite.SAI_M";
    const auto Decale = [&](CEBase& clChamp) {
        RECT rc = clChamp.GetRect();
        OffsetRect(&rc, 30, 0);
        Place(clChamp, rc);
    };
    const auto nLibelle = [&] { return cl(CHAMP).GetRectInterne().left - cl(CHAMP).GetRect().left; };
    const CHeritage& clHeritage = *cl(CHAMP).pGetHeritage(true);
    Decale(cl(CHAMP));
    EXPECT_EQ(clHeritage.nGetNb(), 1) << "its place alone";
    Change(cl(CHAMP), PROP_ATTXINTERNE, CAny(static_cast<int>(cl(CHAMP).GetRectInterne().left) - 10));
    const LONG nAvant = nLibelle();
    Decale(clDuModele(u"SAI_M"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(nLibelle(), nAvant);
}

TEST_F(CModelesSuivis, WhatIsAddedToAnInstanceFollowsItsSizeInEachLayout)
{
    CreeModele();
    const RECT rc = cl(u"CMOD_A").GetRect();
    stANCRAGE{ANCRAGE_BAS}.Ecrit(
        clAjoute(cl(u"CMOD_A"), BOUTON, u"BTN_Propre", {rc.left + 10, rc.bottom - 30}, {60, 24}));
    AjouteEtroit(80);
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 40});
    ASSERT_TRUE(bMetAJour());
    for (const int i : {0, 1})
        EXPECT_EQ(DansAgencement(
                      i, [&] { return cl(u"CMOD_A").GetRect().bottom - cl(u"CMOD_A.BTN_Propre").GetRect().bottom; }),
                  6)
            << i;
}

TEST_F(CModelesSuivis, WhatLiesBelowAnInstanceThatGrowsGoesDownInAnotherLayout)
{
    constexpr const char16_t *INSTANCE = u"CMOD_A", *DESSOUS = u"SAI_Dessous";
    CreeModele();
    clAjoute(*m_pclDoc->pGetElementRacine(), SAISIE, DESSOUS, {10, 400});
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissociePosition(cl(DESSOUS));
    const RECT rc = rcLa(INSTANCE);
    DansAgencement(1, [&] { cl(DESSOUS).Deplace({rc.left, rc.bottom + 5}); });
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 40});
    clAjoute(clSupport(), BOUTON, u"BTN_Neuf", {0, static_cast<int>(taille.cy)});
    EXPECT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(INSTANCE).bottom, rc.bottom + 40);
    EXPECT_GE(rcLa(DESSOUS).top, rc.bottom + 40);
}

TEST_F(CModelesSuivis, WhatLiesBelowAnInstanceThatGrowsGoesDownWhicheverLayoutIsShown)
{
    constexpr const char16_t *INSTANCE = u"CMOD_A", *COTE = u"SAI_Cote", *DESSOUS = u"SAI_Dessous";
    CreeModele();
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    const SIZE taille = clSupport().GetTaille();
    const RECT rc = cl(INSTANCE).GetRect();
    clFenetre.ModifieTaille({rc.right + 260, rc.bottom + 200}, false);
    clAjoute(clFenetre, SAISIE, COTE, {rc.right + 20, rc.top}, {200, 24});
    clAjoute(clFenetre, SAISIE, DESSOUS, {rc.left, rc.bottom + 4}, {200, 24});
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{rc.right + 20, rc.bottom + 200}, TAILLEFENETRE_ANCRE));
    ASSERT_GE(cl(COTE).GetPosition().y, rc.bottom);
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 40});
    ASSERT_TRUE(bMetAJour());
    for (const int n : {0, 1})
        DansAgencement(n, [&] { EXPECT_GE(cl(DESSOUS).GetPosition().y, cl(INSTANCE).GetRect().bottom) << n; });
}

TEST_F(CModelesSuivis, ATableBelowAnInstanceThatBecomesWiderStaysAsWideAsItsLayout)
{
    CreeModele();
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    const SIZE modele = clSupport().GetTaille();
    const RECT rc{20, 20, 20 + modele.cx, 20 + modele.cy};
    Place(cl(u"CMOD_A"), rc);
    clFenetre.ModifieTaille({rc.right + 300, rc.bottom + 180}, false);
    clAjoute(clFenetre, TABLE, u"TABLE_A", {20, rc.bottom + 20}, {modele.cx + 270, 120});
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{rc.right + 60, rc.bottom + 240}, TAILLEFENETRE_ANCRE));
    const LONG nLargeur = cl(u"TABLE_A").GetTaille().cx;
    clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {5, 5}, {modele.cx + 50, 24});
    Place(clSupport(), {0, 0, modele.cx + 60, modele.cy});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(u"TABLE_A").nLargeur(), nLargeur);
}

TEST_F(CModelesSuivis, WhatLiesBelowAnInstanceOnAnotherPlaneStaysWhereItIs)
{
    constexpr const char16_t *INSTANCE = u"CMOD_A", *DESSOUS = u"SAI_Dessous", *AILLEURS = u"SAI_Ailleurs";
    CreeModele();
    const RECT rc = cl(INSTANCE).GetRect();
    for (const char16_t* psz : {DESSOUS, AILLEURS})
        clAjoute(*clObjet().pGetFenetre(), SAISIE, psz, {rc.left, rc.bottom + 8}, {200, 24});
    for (const char16_t* psz : {INSTANCE, DESSOUS}) cl(psz).bEcritProp(PROP_PLAN, 2);
    cl(AILLEURS).bEcritProp(PROP_PLAN, 1);
    Place(clSupport(), {0, 0, clSupport().GetTaille().cx, clSupport().GetTaille().cy + 40});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(DESSOUS).GetPosition().y, rc.bottom + 40);
    EXPECT_EQ(cl(AILLEURS).GetPosition().y, rc.bottom + 8);
}

TEST_F(CModelesSuivis, WhatLiesOnTheFreeFootOfAnInstanceGivesWayToWhatComesThere)
{
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    Place(clSupport(), {0, 0, modele.cx, modele.cy + 40});
    ASSERT_TRUE(bMetAJour());
    const RECT rc = cl(u"CMOD_A").GetRect();
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Dessus", {rc.left, rc.bottom - 30}, {100, 24});
    ASSERT_EQ(cl(u"SAI_Dessus").pGetParentBase(), clObjet().pGetFenetre());
    clAjoute(clSupport(), BOUTON, u"BTN_Neuf", {0, modele.cy + 8});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(u"SAI_Dessus").GetPosition().y, cl(u"CMOD_A.BTN_Neuf").GetRect().bottom);
}

TEST_F(CModelesSuivis, AnInstanceThatWasPulledLowerGrowsForWhatItWouldHideAndBecomesAsLowAgain)
{
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    Place(clSupport(), {0, 0, modele.cx, modele.cy + 40});
    ASSERT_TRUE(bMetAJour());
    RECT rc = cl(u"CMOD_A").GetRect();
    OffsetRect(&rc, 40, 120);
    rc.bottom -= 44;
    Place(cl(u"CMOD_A"), rc);
    CEBase& clNeuf = clAjoute(clSupport(), BOUTON, u"BTN_Neuf", {0, modele.cy + 8});
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bDedans(cl(u"CMOD_A.BTN_Neuf").GetRect(), cl(u"CMOD_A").GetRect()));
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"CMOD_A").GetRect(), rc);
}

TEST_F(CModelesSuivis, AnInstanceGrowsForWhatItKeepsAndWhatLiesBelowItGoesDown)
{
    constexpr const char16_t *INSTANCE = u"CMOD_A", *GARDE = u"CMOD_A.BTN_Deux", *DESSOUS = u"SAI_Dessous";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(GARDE)));
    clAjoute(*m_pclDoc->pGetElementRacine(), SAISIE, DESSOUS, {110, cl(INSTANCE).GetRect().bottom + 1});
    const RECT rc = clDuModele(u"BTN_Deux").GetRect();
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Deux")));
    clAjoute(clSupport(), BOUTON, u"BTN_Neuf", {rc.left, rc.top}, {80, 50});
    ASSERT_TRUE(bMetAJour());
    CEBase* pclGarde = clObjet().pChercheElementParNom(u"BTN_Deux");
    EXPECT_FALSE(bSeCroisent(clExige(pclGarde).GetRect(), cl(u"CMOD_A.BTN_Neuf").GetRect()));
    EXPECT_TRUE(bDedans(pclGarde->GetRect(), cl(INSTANCE).GetRect()));
    EXPECT_GE(cl(DESSOUS).GetRect().top, cl(INSTANCE).GetRect().bottom);
}

// In the second layout the box stands below the buttons that it stands beside in the template.
TEST_F(CModelesSuivis, WhatATemplateChangesKeepsItsOrderInEachLayout)
{
    constexpr const char16_t *UN = u"CMOD_A.BTN_Un", *DEUX = u"CMOD_A.BTN_Deux", *BOITE = u"CMOD_A.SC_Boite",
                             *NEUF = u"CMOD_A.BTN_Neuf";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    for (const char16_t* psz : {DEUX, BOITE})
        m_pclDoc->pGetElementRacine()->clGetAgencements().DissociePosition(cl(psz));
    DansAgencement(1, [&] { cl(BOITE).Deplace({rcLa(DEUX).left, rcLa(DEUX).bottom + 6}); });
    const auto Deforme = [&](const char16_t* psz, const RECT& rcPlus) {
        const RECT rc = clDuModele(psz).GetRect();
        Place(clDuModele(psz),
              {rc.left + rcPlus.left, rc.top + rcPlus.top, rc.right + rcPlus.right, rc.bottom + rcPlus.bottom});
    };
    const auto VerifieOrdre = [&](std::initializer_list<const char16_t*> tab) {
        ASSERT_TRUE(bMetAJour());
        for (const auto* it = tab.begin() + 1; it != tab.end(); ++it)
            EXPECT_LE(rcLa(it[-1]).bottom, rcLa(*it).top) << s8Bits(*it);
        EXPECT_GE(rcLa(u"CMOD_A").bottom, rcLa(BOITE).bottom);
    };
    Deforme(u"BTN_Deux", {0, 0, 0, 20});
    VerifieOrdre({UN, DEUX, BOITE});
    const LONG yUn = rcLa(UN).top;
    for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"}) Deforme(psz, {0, 40, 0, 40});
    clAjoute(clSupport(), BOUTON, u"BTN_Neuf", {0, 0});
    VerifieOrdre({NEUF, UN, DEUX, BOITE});
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Neuf")));
    for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"}) Deforme(psz, {0, -40, 0, -40});
    VerifieOrdre({UN, DEUX, BOITE});
    EXPECT_EQ(rcLa(UN).top, yUn) << "no hole is left";
    const RECT rc = rcLa(DEUX);
    Deforme(u"BTN_Deux", {20, 0, 0, 0});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(DEUX), (RECT{rc.left + 20, rc.top, rc.right, rc.bottom})) << "the side that stays";
    DansAgencement(1, [&] { cl(DEUX).Deplace({rc.left + 20, rc.top + 5}); });
    clAjoute(clSupport(), BOUTON, u"BTN_Cote", {0, static_cast<int>(clDuModele(u"BTN_Deux").GetPosition().y)},
             {16, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(u"CMOD_A.BTN_Cote").top, rc.top + 5) << "in its row";
}

TEST_F(CModelesSuivis, RowsOfANarrowerLayoutGoDownTogetherAndWhatBecomesTooWideGoesBelowThem)
{
    constexpr const char16_t *UN = u"CMOD_A.BTN_Un", *DEUX = u"CMOD_A.BTN_Deux";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    clAgencements.DissocieTaille(cl(u"CMOD_A"));
    clAgencements.DissociePosition(cl(DEUX));
    DansAgencement(1, [&] {
        cl(u"CMOD_A").ModifieTaille({200, cl(u"CMOD_A").GetTaille().cy}, false);
        cl(DEUX).Deplace({cl(UN).GetRect().right + 10, cl(UN).GetPosition().y});
    });
    for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux"}) {
        RECT rc = clDuModele(psz).GetRect();
        OffsetRect(&rc, 0, 40);
        Place(clDuModele(psz), rc);
    }
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(UN).top, rcLa(DEUX).top);
    const RECT rc = clDuModele(u"BTN_Deux").GetRect();
    Place(clDuModele(u"BTN_Deux"), {rc.left, rc.top, rc.right + 100, rc.bottom});
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(bSeCroisent(rcLa(UN), rcLa(DEUX)));
    EXPECT_LE(rcLa(DEUX).right, rcLa(u"CMOD_A").right);
}

TEST_F(CModelesSuivis, WhatATemplateAddsOrTakesAwayIsReadInTheSameOrderInANarrowerLayout)
{
    constexpr const char16_t *FICHIER = u"CMOD_A.SAI_Fichier", *PARCOURIR = u"CMOD_A.BTN_Parcourir",
                             *DATE = u"CMOD_A.SAI_Date", *SUITE = u"CMOD_A.SAI_Suite";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissocieTaille(cl(u"CMOD_A"));
    DansAgencement(1, [&] { cl(u"CMOD_A").ModifieTaille({200, cl(u"CMOD_A").GetTaille().cy}, false); });
    const SIZE taille = clSupport().GetTaille();
    const int y = static_cast<int>(taille.cy);
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 80});
    clAjoute(clSupport(), SAISIE, u"SAI_Fichier", {0, y}, {150, 24});
    clAjoute(clSupport(), BOUTON, u"BTN_Parcourir", {156, y}, {50, 24});
    clAjoute(clSupport(), SAISIE, u"SAI_Date", {212, y}, {80, 24});
    clAjoute(clSupport(), SAISIE, u"SAI_Suite", {0, y + 34}, {150, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(PARCOURIR).top, rcLa(FICHIER).top);
    EXPECT_EQ(rcLa(PARCOURIR).left, rcLa(FICHIER).right + 6);
    EXPECT_LE(rcLa(PARCOURIR).right, rcLa(u"CMOD_A").right);
    const RECT rcDate = rcLa(DATE);
    EXPECT_GE(rcDate.top, rcLa(FICHIER).bottom);
    EXPECT_GE(rcLa(SUITE).top, rcDate.bottom);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Date")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(SUITE).top, rcDate.top);
}

TEST_F(CModelesSuivis, ButtonsThatATemplateChangesStandInANarrowerLayoutAsIfItHadOnlyNowBecomeNarrow)
{
    constexpr int Y = 140;
    CreeModele();
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, Y + 60});
    const auto Ajoute = [&](const char16_t* psz, LONG x, LONG y) { clAjoute(clSupport(), BOUTON, psz, {x, y}); };
    for (const auto& [psz, x] : {std::pair(u"A", 0), {u"B", 70}, {u"C", 140}, {u"D", 240}}) Ajoute(psz, x, Y);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clDuModele(u"D"));
    ASSERT_TRUE(bMetAJour());
    AjouteEtroit(100);
    const auto sLignes = [&] {
        std::map<std::pair<LONG, LONG>, char> tab;
        const RECT rcAutour = DansAgencement(1, [&] { return cl(u"CMOD_A").GetRect(); });
        for (const char c : std::string("ABCDE"))
            if (const CEBase* pclBouton = pcl((std::u16string(u"CMOD_A.") + char16_t(c)).c_str())) {
                const RECT rc = DansAgencement(1, [&] { return pclBouton->GetRect(); });
                EXPECT_TRUE(bDedans(rc, rcAutour)) << c;
                tab.emplace(std::pair(rc.top, rc.left), c);
            }
        std::string s;
        for (LONG yAvant = 0; const auto& [pt, c] : tab) {
            if (yAvant && std::exchange(yAvant, pt.first) != pt.first) s += '/';
            yAvant = pt.first;
            s += c;
        }
        return s;
    };
    EXPECT_EQ(sLignes(), "ABC/D");
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"B")));
    Place(clDuModele(u"C"), {70, Y, 130, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(sLignes(), "ACD") << "they close up";
    Place(clDuModele(u"C"), {0, Y, 60, Y + 24});
    Place(clDuModele(u"A"), {70, Y, 130, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(sLignes(), "CAD");
    Ajoute(u"B", 140, Y);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(sLignes(), "CAB/D");
    Ajoute(u"E", 240, Y + 34);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clDuModele(u"E"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(sLignes(), "CAB/D/E");
    EXPECT_EQ(DansAgencement(1, [&] { return cl(u"CMOD_A").GetRect().right - cl(u"CMOD_A.E").GetRect().right; }), 0);
}

TEST_F(CModelesSuivis, SumsStayTogetherInANarrowerLayoutWhateverATemplatePutsBesideThem)
{
    CreeModele();
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, 240});
    for (const auto& [psz, y] : {std::pair(u"SAI_HT", 140), {u"SAI_TVA", 170}, {u"SAI_TTC", 200}})
        stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(clAjoute(clSupport(), SAISIE, psz, {160, y}, {130, 24}));
    ASSERT_TRUE(bMetAJour());
    AjouteEtroit(100);
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clSupport(), SAISIE, u"SAI_Acompte", {0, 200}, {130, 24}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_LE(rcLa(u"CMOD_A.SAI_Acompte").bottom, rcLa(u"CMOD_A.SAI_HT").top);
}

TEST_F(CModelesSuivis, ANarrowBlockGrowsForWhatATemplateAddsAndPushesWhatLiesBelowIt)
{
    constexpr const char16_t *BOITE = u"CMOD_A.SC_Boite", *DEUX = u"CMOD_A.BTN_Deux";
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    clAgencements.DissocieTaille(cl(BOITE));
    clAgencements.DissociePosition(cl(DEUX));
    DansAgencement(1, [&] {
        const RECT rc = cl(BOITE).GetRect();
        cl(BOITE).ModifieTaille({110, rc.nHauteur()}, false);
        cl(DEUX).Deplace({rc.left, rc.bottom + 6});
    });
    CEBase& clBoite = clDuModele(u"SC_Boite");
    const int x = static_cast<int>(clBoite.GetPosition().x), y = static_cast<int>(clBoite.GetPosition().y) + 60;
    clAjoute(clBoite, BOUTON, u"BTN_Gauche", {x + 10, y}, {80, 24});
    clAjoute(clBoite, BOUTON, u"BTN_Droite", {x + 96, y}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(rcLa(u"CMOD_A.SC_Boite.BTN_Droite").top, rcLa(u"CMOD_A.SC_Boite.BTN_Gauche").bottom);
    EXPECT_LE(rcLa(u"CMOD_A.SC_Boite.BTN_Droite").bottom, rcLa(BOITE).bottom);
    EXPECT_GE(rcLa(DEUX).top, rcLa(BOITE).bottom);
}

TEST_F(CModelesSuivis, ATableInAControlMakesRoomForWhatATemplateAddsAboveItInEachLayout)
{
    constexpr const char16_t *TABLE_A = u"CMOD_A.SC_Boite.TABLE_A", *NEUF = u"CMOD_A.SC_Boite.BTN_Neuf";
    CreeModele();
    CEBase& clBoite = clBoiteAvecTable(80, 200);
    const POINT pt = clBoite.GetPosition();
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    clAgencements.DissociePosition(cl(TABLE_A));
    clAgencements.DissocieTaille(cl(TABLE_A));
    const RECT rc = rcLa(TABLE_A);
    DansAgencement(1, [&] { cl(TABLE_A).ModifieRect({rc.left, rc.top - 40, rc.right, rc.bottom}); });
    clAjoute(clBoite, BOUTON, u"BTN_Neuf", {pt.x + 10, pt.y + 45}, {180, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_LE(rcLa(u"CMOD_A.SC_Boite.BTN_Dedans").bottom, rcLa(NEUF).top);
    EXPECT_LE(rcLa(NEUF).bottom, rcLa(TABLE_A).top);
    EXPECT_LE(rcLa(TABLE_A).bottom, rcLa(u"CMOD_A.SC_Boite").bottom);
}

TEST_F(CModelesSuivis, ATableTakesTheRoomOfARowThatIsGoneBelowItInANarrowerLayout)
{
    constexpr const char16_t *TABLE_A = u"CMOD_A.SC_Boite.TABLE_A", *BAS = u"CMOD_A.SC_Boite.BTN_Bas";
    CreeModele();
    CEBase& clBoite = clBoiteAvecTable(45, 180);
    const POINT pt = clBoite.GetPosition();
    for (const auto& [psz, y] : {std::pair(u"BTN_Milieu", 235), {u"BTN_Bas", 266}})
        stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clBoite, BOUTON, psz, {pt.x + 10, pt.y + y}));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    for (const char16_t* psz : {TABLE_A, BAS}) clAgencements.DissociePosition(cl(psz));
    clAgencements.DissocieTaille(cl(TABLE_A));
    DansAgencement(1, [&] { cl(TABLE_A).ModifieTaille({150, 180}, false); });
    const RECT rcTable = rcLa(TABLE_A), rcBas = rcLa(BAS);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Milieu")));
    Place(clDuModele(u"BTN_Bas"), {pt.x + 10, pt.y + 235, pt.x + 70, pt.y + 259});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcLa(BAS), rcBas);
    EXPECT_EQ(rcLa(TABLE_A).bottom, rcTable.bottom + 31);
}

TEST_F(CModelesSuivis, ALabelThatATemplateMakesLongerGoesOnInTheNextLineOfANarrowerLayout)
{
    constexpr int LIBELLE = 3;
    constexpr const char16_t *TITRE = u"CMOD_A.LIB_Titre", *DESSOUS = u"CMOD_A.BTN_Dessous";
    CreeModele();
    const SIZE taille = clSupport().GetTaille();
    CEBase& clTitre = clAjoute(clSupport(), LIBELLE, u"LIB_Titre", {10, taille.cy - 60}, {100, 20});
    clAjoute(clSupport(), BOUTON, u"BTN_Dessous", {10, taille.cy - 32});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    clFenetre.clGetAgencements().DissocieTaille(cl(u"CMOD_A"));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({320, clFenetre.GetTaille().cy}, false);
    cl(u"CMOD_A").ModifieTaille({200, taille.cy}, false);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    Place(clTitre, {10, taille.cy - 60, 290, taille.cy - 40});
    ASSERT_TRUE(bMetAJour());
    Change(clTitre, PROP_LIBELLE, CAny(u"Too long for a layout as narrow as that"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_LE(rcLa(TITRE).right, rcLa(u"CMOD_A").right);
    EXPECT_GE(rcLa(TITRE).nHauteur(), 26) << "two lines";
    EXPECT_LE(rcLa(TITRE).bottom, rcLa(DESSOUS).top);
    EXPECT_EQ(cl(TITRE).GetTaille().cy, 20);
}

TEST_F(CModelesSuivis, ANewColumnOfATemplateIsSeenInANarrowerLayout)
{
    constexpr const char16_t* TABLE_A = u"CMOD_A.TABLE_A";
    CreeModele();
    CEBase& clModele = clAjoute(clSupport(), TABLE, u"TABLE_A", {0, 70}, {290, 60});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    const auto clTable = [&]() -> CEChampTableBase& { return *cl(TABLE_A).pCastCEChampTableBase(); };
    CAgencementEdManager& clAgencements = m_pclDoc->pGetElementRacine()->clGetAgencements();
    for (CEBase* pcl : {&cl(TABLE_A), clTable().pGetFils(0)}) clAgencements.DissocieTaille(*pcl);
    DansAgencement(1, [&] {
        clTable().ModifieTaille({200, 60}, false);
        clTable().pGetColonneDeTable(0)->EcritLargeur(190);
    });
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clModele, 1, CFoncColonneInsere::CONTENU_SAISIE, -1, u"COL_B"));
    ASSERT_TRUE(bMetAJour());
    DansAgencement(1, [&] {
        int dx = 0, dy = 0;
        clTable().bGetTailleContenu(dx, dy);
        EXPECT_EQ(clTable().nGetNbColonnes(), 2);
        EXPECT_LE(dx, 0) << "no scroll bar";
    });
}

TEST_F(CModelesSuivis, AFrameSurroundsTheSameControlsInANarrowerLayout)
{
    constexpr int FORME = 20;
    constexpr const char16_t *CADRE = u"CMOD_A.FRM_A", *DEDANS[] = {u"CMOD_A.BTN_Gauche", u"CMOD_A.BTN_Droite"};
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissocieTaille(cl(u"CMOD_A"));
    DansAgencement(1, [&] { cl(u"CMOD_A").ModifieTaille({200, cl(u"CMOD_A").GetTaille().cy}, false); });
    const SIZE taille = clSupport().GetTaille();
    Place(clSupport(), {0, 0, taille.cx, taille.cy + 80});
    clAjoute(clSupport(), FORME, u"FRM_A", {0, static_cast<int>(taille.cy) + 10}, {290, 60});
    for (int i = 0; i < 2; ++i)
        clAjoute(clSupport(), BOUTON, DEDANS[i] + 7, {10 + i * 150, static_cast<int>(taille.cy) + 25}, {120, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : DEDANS) EXPECT_TRUE(bDedans(rcLa(psz), rcLa(CADRE))) << s8Bits(psz);
    EXPECT_FALSE(bSeCroisent(rcLa(DEDANS[0]), rcLa(DEDANS[1])));
}

TEST_F(CModelesSuivis, WhatLayInAContainerThatIsGoneStaysWhereItWasInEachLayout)
{
    CreeModele();
    const CXYString sNom = clAjoute(cl(u"CMOD_A.SC_Boite"), SAISIE, u"SAI_Propre", {205, 160}).sGetNom();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    const auto pGet = [&] { return static_cast<CEBase*>(clObjet().pChercheElementParNom(sNom)); };
    m_pclDoc->pGetElementRacine()->clGetAgencements().DissociePosition(*pGet());
    DansAgencement(1, [&] { pGet()->Deplace({215, 150}); });
    const auto tabPlaces = [&] {
        return std::pair(DansAgencement(0, [&] { return pGet()->GetRect(); }),
                         DansAgencement(1, [&] { return pGet()->GetRect(); }));
    };
    const auto tabAvant = tabPlaces();
    ASSERT_NE(tabAvant.first, tabAvant.second);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SC_Boite")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(tabPlaces(), tabAvant);
}

// A template of a template: its changes reach the window through both. The window keeps its title and its own controls,
// which stay in the room that the template leaves them.
TEST_F(CModelesDialogues, AWindowFollowsItsTemplateAndThatOneFollowsAnother)
{
    CreeModele();
    Commande(34708);
    CDocFenetre* pclFenetreModele = m_pclDoc = pGetActif(); // the window itself is closed
    clAjouteInstance("CMOD_N");
    ASSERT_TRUE(pclFenetreModele->DoFileSave());
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4, Rect(300,10,380,34), \"BTN_Propre\")"), "");
    m_pclDoc = pGetActif();
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"Modèle_FEN_A"), nullptr, MAJMODELE_PRINCIPAL));
    Change(*clObjet().pGetFenetre(), PROP_TITRE, CAny(u"A moi"));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_B.kxw"));
    const POINT ptPropre = cl(u"BTN_Propre").GetPosition();

    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Du fond"));
    ASSERT_TRUE(m_pclModele->DoFileSave());
    CEBase& clFenetre = *pclFenetreModele->pGetObjetFenetre()->pGetFenetre();
    const RECT rcMarges{5, 30, 0, 0};
    CAny clMarges;
    clMarges.FixeBuffer(&rcMarges, sizeof rcMarges);
    for (const auto& [nId, clValeur] :
         {std::pair(PROP_TITRE, CAny(u"Du modèle")), std::pair(PROP_ATTMARGEZONECLIENTECHP, clMarges)})
        ASSERT_TRUE(
            pclFenetreModele->bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clFenetre, nId, clValeur, 0), nullptr));
    ASSERT_TRUE(pclFenetreModele->DoFileSave());
    EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 3) << "both windows, and the template between";
    ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
    EXPECT_EQ(CReactualisationTemplate().nCompteElementsPasAJour(), 0);

    EXPECT_EQ(cl(u"CMOD_N.BTN_Un").sLitProp(PROP_LIBELLE), u"Du fond");
    EXPECT_EQ(clObjet().pGetFenetre()->sLitProp(PROP_TITRE), u"A moi");
    EXPECT_EQ(cl(u"BTN_Propre").GetPosition(), (POINT{ptPropre.x + 5, ptPropre.y + 30}));

    EXPECT_FALSE(m_pclDoc->IsModified());
    Change(cl(u"BTN_Propre"), PROP_LIBELLE, CAny(u"Pas encore enregistré"));
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Autre"));
    ASSERT_TRUE(m_pclModele->DoFileSave());
    ASSERT_TRUE(CReactualisationTemplate().bMajTousModeles(false, false));
    EXPECT_EQ(cl(u"CMOD_N.BTN_Un").sLitProp(PROP_LIBELLE), u"Autre");
    EXPECT_TRUE(m_pclDoc->IsModified()) << "only the developer saves what he has begun";
}

TEST_F(CModelesSuivis, ContainersBecomeHigherWithAnInstanceInThemAndAsLowAgain)
{
    constexpr LONG X = 40, Y = 60, PLUS = 40;
    constexpr SIZE TAILLE{280, 24};
    CreeModele();
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"CMOD_A")));
    const SIZE modele = clSupport().GetTaille();
    for (const int nType : {ONGLET, SUPERCHAMP, TYPE_ZONEREPETEE}) {
        SCOPED_TRACE(nType);
        const LONG yDessous = Y + modele.cy + 8, yFin = yDessous + TAILLE.cy + 8;
        CEBase& clBoite = clAjoute(*clObjet().pGetFenetre(), nType, u"BOITE", {20, 20}, {400, yFin - 20});
        stANCRAGE{0}.Ecrit(clBoite);
        if (nType == TYPE_ZONEREPETEE) Change(clBoite, PROP_HAUTEURLIGNE, CAny(yFin - 22));
        ASSERT_EQ(sLance("AjouteChamp(43, Rect(40,60,50,70), \"CMOD_B\", -11, \"BOITE\", \"" +
                         s8Bits(m_sModele.sGetChaine()) + "\")"),
                  "");
        clAjoute(*pGetCorps(clBoite), SAISIE, u"SAI_Dedans", {X, yDessous}, TAILLE);
        clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Dessous", {X, yFin + 8}, TAILLE);
        const auto tabPlaces = [&] {
            std::vector<RECT> tab;
            for (const char16_t* psz : {u"BOITE.CMOD_B", u"BOITE.SAI_Dedans", u"BOITE", u"SAI_Dessous"})
                tab.push_back(cl(psz).GetRect());
            return tab;
        };
        const std::vector<RECT> tabAvant = tabPlaces();
        const int nRangee = clBoite.nLitProp(PROP_HAUTEURLIGNE);
        clSupport().ModifieTaille({modele.cx, modele.cy + PLUS}, false);
        CEBase& clNeuf = clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, modele.cy + 8}, TAILLE);
        ASSERT_TRUE(bMetAJour());
        const std::vector<RECT> tab = tabPlaces();
        for (std::size_t n = 1; n < tab.size(); ++n) EXPECT_GT(tab[n].bottom, tab[n - 1].bottom) << n;
        EXPECT_GE(tab[1].top, tab[0].bottom);
        EXPECT_GE(tab[3].top, tab[2].bottom);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
        clSupport().ModifieTaille(modele, false);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        EXPECT_EQ(clBoite.nLitProp(PROP_HAUTEURLIGNE), nRangee);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, CListeElementsBase{&cl(u"SAI_Dessous"), &cl(u"BOITE")}));
    }
}

TEST_F(CModelesSuivis, WhatStandsBelowAnInstanceInItsCellMakesRoomThereAndComesBack)
{
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    const RECT rc = cl(u"CMOD_A").GetRect();
    CEBase& clDessous = clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Dessous", {rc.left, rc.bottom + 2}, {200, 24});
    ASSERT_EQ(sLance("Selection(\"CMOD_A\",\"SAI_Dessous\")\nMenu(35875)"), "");
    for (const LONG nPlus : {40, 0}) {
        clSupport().ModifieTaille({modele.cx, modele.cy + nPlus}, false);
        Change(clSupport(), PROP_BULLE, CAny(static_cast<int>(nPlus)));
        ASSERT_TRUE(bMetAJour());
        if (nPlus)
            EXPECT_GE(clDessous.GetRect().top, rc.bottom + nPlus);
        else
            EXPECT_EQ(clDessous.GetRect().top, rc.bottom + 2);
        EXPECT_EQ(clDessous.pGetParentBase()->GetRect().bottom, clDessous.GetRect().bottom);
    }
}

TEST_F(CModelesSuivis, WhatStandsAtTheRightOfAnInstanceMakesRoomThereAndComesBack)
{
    constexpr LONG Y = 60, PLUS = 60;
    constexpr SIZE TAILLE{100, 24};
    CreeModele();
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"CMOD_A")));
    const SIZE modele = clSupport().GetTaille();
    const LONG xDedans = 40 + modele.cx + 8, xFin = xDedans + TAILLE.cx + 8;
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.ModifieTaille({xFin + TAILLE.cx + 20, modele.cy + 200}, false);
    for (const int nType : {ONGLET, SUPERCHAMP}) {
        SCOPED_TRACE(nType);
        CEBase& clBoite = clAjoute(clFenetre, nType, u"BOITE", {20, 20}, {xFin - 20, modele.cy + 60});
        stANCRAGE{0}.Ecrit(clBoite);
        ASSERT_EQ(sLance("AjouteChamp(43, Rect(40,60,50,70), \"CMOD_B\", -11, \"BOITE\", \"" +
                         s8Bits(m_sModele.sGetChaine()) + "\")"),
                  "");
        clAjoute(*pGetCorps(clBoite), SAISIE, u"SAI_Dedans", {xDedans, Y}, TAILLE);
        clAjoute(clFenetre, SAISIE, u"SAI_Dehors", {xFin + 8, Y}, TAILLE);
        const auto tabPlaces = [&] {
            std::vector<RECT> tab;
            for (const char16_t* psz : {u"BOITE.CMOD_B", u"BOITE.SAI_Dedans", u"BOITE", u"SAI_Dehors"})
                tab.push_back(cl(psz).GetRect());
            tab.push_back(clFenetre.GetRectLocal());
            return tab;
        };
        const std::vector<RECT> tabAvant = tabPlaces();
        for (const LONG nPlus : {PLUS, LONG{0}}) {
            clSupport().ModifieTaille({modele.cx + nPlus, modele.cy}, false);
            Change(clSupport(), PROP_BULLE, CAny(static_cast<int>(nPlus)));
            ASSERT_TRUE(bMetAJour());
            std::vector<RECT> tabVoulues = tabAvant;
            for (RECT& rc : tabVoulues) rc.right += nPlus;
            for (const int n : {1, 3}) tabVoulues[n].left += nPlus;
            EXPECT_EQ(tabPlaces(), tabVoulues);
        }
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, CListeElementsBase{&cl(u"SAI_Dehors"), &cl(u"BOITE")}));
    }
}

TEST_F(CModelesSuivis, ContainersHoldAnInstanceThatStandsAloneInThem)
{
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    std::vector<CEBase*> tab;
    for (const int nType : {ONGLET, TYPE_ZONEREPETEE}) {
        const LONG x = tab.empty() ? 10 : 330;
        CEBase& clBoite =
            *tab.emplace_back(&clAjoute(*clObjet().pGetFenetre(), nType, u"BOITE", {x, 220}, {310, modele.cy + 50}));
        stANCRAGE{0}.Ecrit(clBoite);
        if (nType == TYPE_ZONEREPETEE) Change(clBoite, PROP_HAUTEURLIGNE, CAny(modele.cy + 40));
        ASSERT_EQ(sLance("AjouteChamp(43, Rect(" + std::to_string(x + 4) + ",250,350,260), \"CMOD_B\", -11, \"" +
                         s8Bits(clBoite.sGetNom().sGetChaine()) + "\", \"" + s8Bits(m_sModele.sGetChaine()) + "\")"),
                  "");
    }
    clSupport().ModifieTaille({modele.cx, modele.cy + 60}, false);
    Change(clSupport(), PROP_BULLE, CAny(1));
    ASSERT_TRUE(bMetAJour());
    for (CEBase* pcl : tab)
        EXPECT_LE(tabGetEnfants(*pGetCorps(*pcl)).front()->GetRect().bottom, rcGetClient(*pGetCorps(*pcl)).bottom)
            << pcl->nGetTypeElement();
}

TEST_F(CModelesSuivis, ALooperThatBecameLowerForAnInstanceKeepsTheHeightOfItsRows)
{
    constexpr int RANGEE = 60;
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    const RECT rc = cl(u"CMOD_A").GetRect();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.ModifieTaille({rc.right + 100, rc.bottom + 160}, false);
    CEBase& clZone = clAjoute(clFenetre, TYPE_ZONEREPETEE, u"ZR_A", {rc.left, rc.bottom + 4}, {200, 110});
    Change(clZone, PROP_HAUTEURLIGNE, CAny(RANGEE));
    const RECT rcZone = clZone.GetRect();
    for (const LONG nPlus : {40, 0}) {
        Place(clSupport(), {0, 0, modele.cx, modele.cy + nPlus});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clZone.GetTaille().cy<rcZone.nHauteur(), nPlus> 0);
        EXPECT_EQ(clZone.nLitProp(PROP_HAUTEURLIGNE), RANGEE);
    }
    EXPECT_EQ(clZone.GetRect(), rcZone);
}

TEST_F(CModelesSuivis, WhatStandsBelowTwoInstancesComesUpAgainWithBoth)
{
    CreeModele();
    const SIZE modele = clSupport().GetTaille();
    clAjouteInstance("CMOD_B");
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Bas", {100, 248 + modele.cy}, {200, 24});
    const LONG yBas = cl(u"SAI_Bas").GetPosition().y, yB = cl(u"CMOD_B").GetPosition().y;
    for (const LONG nPlus : {80, 0}) {
        clSupport().ModifieTaille({modele.cx, modele.cy + nPlus}, false);
        Change(clSupport(), PROP_BULLE, CAny(static_cast<int>(nPlus)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_GE(cl(u"SAI_Bas").GetPosition().y, yBas + nPlus);
    }
    EXPECT_EQ(cl(u"CMOD_B").GetPosition().y, yB);
    EXPECT_EQ(cl(u"SAI_Bas").GetPosition().y, yBas);
}

// Controls of the template come, go, change their names and their containers. The instances have the same tree then,
// and the window's own controls besides.
TEST_F(CModelesSuivis, InstancesTakeEveryShapeThatTheTemplateTakes)
{
    CreeModele();
    clAjoute(clSupport(), SUPERCHAMP, u"SC_Autre", {0, 150}, {200, 90});
    ASSERT_TRUE(bMetAJour());
    clAjouteInstance("CMOD_B");
    // Own controls that lose their container are seen where they were, in the instance; so are those that the window
    // had overridden and the template dropped.
    const auto tabArbre = [&](CEBase& clRacine) {
        std::vector<std::u16string> tab;
        for (CEBase* pcl : tabGetArbre(clRacine))
            if (const std::u16string s = pcl->NomRelatif(&clRacine).sGetChaine();
                pcl != &clRacine && pcl->bEstChamp() && (&clRacine == &clSupport() || pcl->bACalque()))
                tab.push_back(s);
        std::ranges::sort(tab);
        return tab;
    };
    for (unsigned nGraine = 1; nGraine <= 25; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto pclTire = [&](CEBase& clRacine, auto&& bVoulu) -> CEBase* {
            std::vector<CEBase*> tab = tabGetArbre(clRacine);
            std::erase_if(tab, [&](CEBase* pcl) { return pcl == &clRacine || !pcl->bEstChamp() || !bVoulu(*pcl); });
            return tab.empty() ? nullptr : tab[m_clHasard() % tab.size()];
        };
        const auto bTous = [](const CEBase&) { return true; };
        const auto bBoite = [](CEBase& cl) { return cl.pCastCESuperChamp() != nullptr; };
        const std::u16string sNumero = sChaineFormatee(u"%u", nGraine).sGetChaine();

        for (const char16_t* pszInstance : {u"CMOD_A", u"CMOD_B"}) {
            CEBase* pclBoite = pclTire(cl(pszInstance), bBoite);
            if (pclBoite && m_clHasard() % 2)
                clAjoute(*pclBoite, BOUTON, (u"BTN_Propre" + sNumero + pszInstance).c_str(), {15, 15});
            CEBase* pclMembre = pclTire(cl(pszInstance), [](const CEBase& cl) { return cl.bACalque(); });
            ASSERT_TRUE(!pclMembre || pclMembre->bHeriteDeGabarit() ||
                        bFait<CFoncSurchargeChamp>(*m_pclDoc, *pclMembre));
        }
        for (int i = 0; i < 4; ++i) {
            CEBase* pcl = pclTire(clSupport(), bTous);
            CEBase* pclBoite = pclTire(clSupport(), bBoite);
            const std::u16string sNom = u"BTN_" + sNumero + char16_t(u'a' + i);
            switch (m_clHasard() % 4) {
            case 0:
                if (pcl) bFait<CSuppChamp>(*m_pclModele, *pcl);
                break;
            case 1:
                if (pcl) Change(*pcl, PROP_NOM, CAny(sNom.c_str()));
                break;
            case 2:
                if (pcl && pclBoite && pcl != pclBoite && !pclBoite->bEstDescendantDe(pcl))
                    bFait<CFoncAssoParent>(*m_pclModele, *pcl, m_clHasard() % 3 ? pclBoite : &clSupport());
                break;
            default:
                clAjoute(pclBoite && m_clHasard() % 2 ? *pclBoite : clSupport(), m_clHasard() % 4 ? BOUTON : SUPERCHAMP,
                         sNom.c_str(), {5, 5}, {90, 60});
            }
        }
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        for (const char16_t* pszInstance : {u"CMOD_A", u"CMOD_B"})
            EXPECT_EQ(tabArbre(cl(pszInstance)), tabArbre(clSupport())) << s8Bits(pszInstance);
        if (tabApres != tabAvant) {
            m_pclDoc->Annule(1);
            EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
            m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        }
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        if (HasFailure()) return;
    }
}

// All that stands in the way is told at once, and nothing changes.
TEST_F(CModelesSuivis, ArraysStayArrays)
{
    CreeModele();
    CEBase &clUn = clAjoute(clSupport(), SAISIE, u"SAI_M", {0, 400}),
           &clDeux = clAjoute(clSupport(), SAISIE, u"SAI_N", {0, 430});
    ASSERT_TRUE(bFait<CModifChampIndice>(*m_pclModele, clDeux, true, &clUn));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"CMOD_A.SAI_M[2]").GetPosition().y - cl(u"CMOD_A.SAI_M[1]").GetPosition().y, 30);
    VerifieUnPas([&] {
        Change(clDeux, PROP_LIBELLE, CAny(u"Second"));
        ASSERT_TRUE(bMetAJour());
    });
    EXPECT_EQ(cl(u"CMOD_A.SAI_M[2]").sLitProp(PROP_LIBELLE), u"Second");
}

TEST_F(CModelesSuivis, NamesThatCollideAreAllTold)
{
    CreeModele();
    for (const char16_t* pszNom : {u"BTN_A", u"BTN_B"}) clAjoute(cl(u"CMOD_A"), BOUTON, pszNom, {110, 180});
    for (const char16_t* pszNom : {u"BTN_B", u"BTN_A"}) clAjoute(clSupport(), BOUTON, pszNom, {0, 60});
    clAjoute(clSupport(), BOUTON, u"BTN_C", {0, 60});
    const CEtat tabAvant = tabEtat();
    EXPECT_FALSE(bMetAJour());
    EXPECT_TRUE(tabEtat() == tabAvant);
    const CXYString sMessage(m_pclDoc->clGetErreur().sGetMessage());
    const int nB = sMessage.nCherche(u"'BTN_B'"), nA = sMessage.nCherche(u"'BTN_A'");
    EXPECT_TRUE(nB > 0 && nA > nB && sMessage.nCherche(u"'BTN_C'") < 0) << s8Bits(sMessage.sGetChaine());
}
