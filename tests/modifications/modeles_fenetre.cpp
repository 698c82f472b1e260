// A window follows a template of windows through any changes of both: its own title, size and controls stay, everything
// else is the template's, and undo brings the former window back.

#include "base/drawing/nested_rectangles.h"
#include "editing/layers/control_information_layer.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/controls/input/selector_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "features/arrange/group_features.h"
#include "features/layouts/adding_layout.h"
#include "features/layouts/layout_parameters.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "features/templates/template_removal_feature.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/menus/action_bar.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/control_style_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/template_manager.h"
#include "templates/update/dropped_parts.h"
#include "templates/update/template_containers.h"
#include "tests/modifications/modeles_essai.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <numeric>
#include <random>

namespace {
class CFenetresSuivies : public CModeles
{
protected:
    explicit CFenetresSuivies(int nEdition = EDITIONHOTE_BUREAU) : CModeles(true, nEdition) {}
    static constexpr int LARGEUR = 32, HAUTEUR = 33;

    void SetUp() override
    {
        CModeles::SetUp();
        const CView* pclVue = m_pclProgramme->pGetVueActive();
        m_pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE))
                          ->pOuvreDocument(OUVERTURE_NOMMEE, u"MDLF_M");
        ASSERT_TRUE(m_pclModele);
        pclVue->GetParentFrame()->ActivateFrame();
        clAjoute(clRacine(), BOUTON, u"BTN_M", {10, 10});
        clAjoute(clRacine(), SUPERCHAMP, u"SC_M", {10, 50}, {150, 90});
        clAjoute(clDuModele(u"SC_M"), BOUTON, u"BTN_MDedans", {20, 60});
        ASSERT_TRUE(m_pclModele->DoSave(u"C:\\projet\\MDLF_M.kxt"));
        ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
        ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"MDLF_M"), nullptr, MAJMODELE_PRINCIPAL))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
    }
    CEFenetre& clRacine() { return *m_pclModele->pGetObjetFenetre()->pGetFenetre(); }
    static CXYString sValeur(const CEBase& clElement, int nPropriete)
    {
        const RECT rc = clElement.GetRect();
        return nPropriete == LARGEUR   ? sChaineFormatee(u"%d", rc.nLargeur())
               : nPropriete == HAUTEUR ? sChaineFormatee(u"%d", rc.nHauteur())
                                       : clElement.sLitProp(nPropriete);
    }
    void ChangeFenetre(CDocFenetre& clDoc, int nPropriete, int n)
    {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        const SIZE taille = clFenetre.GetTaille();
        if (nPropriete == LARGEUR || nPropriete == HAUTEUR)
            EXPECT_TRUE(bFait<CChangeTailleFenetre>(
                clDoc, nPropriete == LARGEUR ? SIZE{taille.cx + 1 + n, taille.cy} : SIZE{taille.cx, taille.cy + 1 + n},
                0U));
        else if (nPropriete == PROP_TITRE)
            Change(clFenetre, nPropriete, CAny(sChaineFormatee(u"Titre %d", ++m_nSerie).sGetChaine()));
        else
            Change(clFenetre, nPropriete, CAny(++m_nSerie));
    }

    void OteLesSiens()
    {
        for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    }
    void CreeEtroit(LONG nLargeur, LONG nPlusHaut = 0)
    {
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
        CEFenetre& clFenetre = *clObjet().pGetFenetre();
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{nLargeur, clFenetre.GetTaille().cy + nPlusHaut},
                                                TAILLEFENETRE_ANCRE));
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    }
    RECT rcEtroit(const char16_t* psz)
    {
        return DansAgencement(1, [&] { return cl(psz).GetRect(); });
    }
    void VerifieOrdre(std::initializer_list<const char16_t*> tab, LONG x)
    {
        ASSERT_TRUE(bMetAJour());
        LONG yFin = 0;
        for (const char16_t* psz : tab) {
            EXPECT_EQ(rcEtroit(psz).left, x) << s8Bits(psz);
            EXPECT_GT(rcEtroit(psz).top, yFin) << s8Bits(psz);
            yFin = rcEtroit(psz).bottom;
        }
    }

    std::mt19937 m_clHasard;
    int m_nSerie = 0;
};

class CFenetresMobilesSuivies : public CFenetresSuivies
{
protected:
    explicit CFenetresMobilesSuivies(const char* pszConfiguration = "Android\tandroid\t2029")
        : CFenetresSuivies(EDITIONHOTE_MOBILE)
    {
        Pose("projet/projet.tsv",
             std::string("nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nconfiguration\t") + pszConfiguration + "\n");
    }
};
class CFenetresIOSSuivies : public CFenetresMobilesSuivies
{
protected:
    CFenetresIOSSuivies() : CFenetresMobilesSuivies("iOS\tios\t4003") {}
};
} // namespace

TEST_F(CFenetresSuivies, UndoneTheWindowIsStillShownAsTheUserChose)
{
    auto& clVue = dynamic_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    clVue.FixeEtatGrille(clVue.dwGetEtatGrille() ^ GRILLE_AIMANTE);
    clVue.BasculeAffichage(INFO_ANCRAGES | INFO_NOMS);
    const DWORD dwInfos = clVue.pGetCalqueInfo()->dwGetInfos(), dwGrille = clVue.dwGetEtatGrille();
    m_pclDoc->Annule(1);
    EXPECT_EQ(clVue.pGetCalqueInfo()->dwGetInfos(), dwInfos);
    EXPECT_EQ(clVue.dwGetEtatGrille(), dwGrille);
}

// The template would bring it again beside what replaced it.
TEST_F(CFenetresSuivies, WhatTheTemplateGivesThemCantBeReplaced)
{
    constexpr int FENETREINTERNE = 34642, CARROUSEL = 34722, MODELE = 34791, DEFAIT = 33646;
    for (const auto& [nCommande, pszModele, pszPropre] : {std::tuple{FENETREINTERNE, u"BTN_M", u"BTN_Un"},
                                                          {CARROUSEL, u"BTN_M", u"BTN_Un"},
                                                          {MODELE, u"BTN_M", u"BTN_Un"},
                                                          {DEFAIT, u"SC_M", u"SC_Boite"}})
    {
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszModele)));
        for (const char16_t* psz : {pszModele, pszPropre}) {
            SelectionneElement(m_pclProgramme->pGetVueActive(), cl(psz));
            ASSERT_EQ(sLance("Menu(" + std::to_string(nCommande) + ")"), "");
            EXPECT_EQ(pcl(psz) != nullptr, psz == pszModele) << nCommande;
        }
        m_pclDoc->Annule(2);
    }
}

TEST_F(CFenetresSuivies, WhatTheyOverrideFollowsIntoAContainerOfTheTemplate)
{
    constexpr int DISPOSITION = 35875, MODELE = 34791;
    for (const auto& [pszNom, nCommande] : {std::pair{u"BTN_N", DISPOSITION}, {u"BTN_M", MODELE}}) {
        if (!pcl(pszNom)) clAjoute(clRacine(), BOUTON, pszNom, {10, 200});
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszNom)));
        Change(cl(pszNom), PROP_LIBELLE, CAny(u"Le mien"));
        Place(cl(pszNom), {300, 300, 360, 324});
        ASSERT_EQ(sLance("ActiveDocument(\"MDLF_M\")\nSelection(\"" + s8Bits(pszNom) + "\")\nMenu(" +
                         std::to_string(nCommande) + ")"),
                  "");
        ASSERT_TRUE(bMetAJour());
        const CEBase &clModele = clDuModele(pszNom), &clIci = clExige(clObjet().pChercheElementParNom(pszNom));
        EXPECT_EQ(clIci.GetRect(), clModele.GetRect());
        EXPECT_EQ(clIci.sLitProp(PROP_LIBELLE), u"Le mien");
    }
}

// As when all of a window is copied into another one with the same template. By itself it is.
TEST_F(CFenetresSuivies, WhatTheTemplateGivesThemIsNotPastedAlongWithTheirOwn)
{
    for (const CListeElementsBase& tab : {CListeElementsBase{&cl(u"BTN_M"), &cl(u"BTN_Un")}, {&cl(u"BTN_M")}}) {
        ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, tab));
        COleDataObject clDonnees;
        ASSERT_TRUE(clDonnees.AttachClipboard());
        const int nAvant = clObjet().nGetNbElements();
        ASSERT_TRUE(
            bFait<CFoncColleDataObjetCreation>(*m_pclDoc, nullptr, clDonnees, nullptr, g_cfKXGroup, POINT{300, 300}));
        EXPECT_EQ(clObjet().nGetNbElements(), nAvant + 1);
    }
}

TEST_F(CFenetresSuivies, WhatTheyMovedPushesTheirOwnControlsAsItBecomesHigherAndLetsThemComeBack)
{
    OteLesSiens();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"SC_M")));
    Place(cl(u"SC_M"), {60, 50, 210, 140});
    const RECT rcAvant = clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_A", {10, 150}, {200, 24}).GetRect();
    for (const LONG nPlus : {40, 0}) {
        Place(clDuModele(u"SC_M"), {10, 50, 160, 140 + nPlus});
        ASSERT_TRUE(bMetAJour());
        RECT rc = rcAvant;
        OffsetRect(&rc, 0, nPlus);
        EXPECT_EQ(cl(u"SAI_A").GetRect(), rc);
    }
}

TEST_F(CFenetresSuivies, AMessageBarOfTheirOwnLeavesTheFootWhereItIs)
{
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clDuModele(u"BTN_M"));
    ChangeFenetre(*m_pclDoc, HAUTEUR, 50);
    ASSERT_TRUE(bMetAJour());
    Change(*clObjet().pGetFenetre(), PROP_BARREDEMESSAGE, CAny(1));
    const RECT rc = cl(u"BTN_M").GetRect();
    for (int i = 1; i <= 2; ++i) {
        clAjoute(clRacine(), BOUTON, sChaineFormatee(u"BTN_%d", i).sGetChaine(), {200, 10 + 30 * i});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_M").GetRect(), rc);
    }
}

TEST_F(CFenetresSuivies, AreAsLargeAsTheTemplateAgainWithoutASizeOfTheirOwn)
{
    for (const int nPropriete : {LARGEUR, HAUTEUR}) ChangeFenetre(*m_pclDoc, nPropriete, 50);
    ASSERT_NE(clObjet().pGetFenetre()->GetTaille(), clRacine().GetTaille());
    CHeritage& clHeritage = *clObjet().pGetFenetre()->pGetLienModele();
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeElem>(*m_pclDoc, clHeritage, tabGetItems(clHeritage))); });
    EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), clRacine().GetTaille());
}

TEST_F(CFenetresSuivies, KeepWhatIsTheirsThroughEveryChangeOfTheTemplate)
{
    constexpr int PROPRIETES[] = {PROP_TITRE, PROP_LARGEURMIN, PROP_COULEURFOND, LARGEUR, HAUTEUR};
    std::map<int, CXYString> tabGardes;
    std::vector<std::u16string> tabPropres = {u"BTN_Un", u"SC_Boite"}, tabModele = {u"BTN_M", u"SC_M", u"BTN_MDedans"};
    for (unsigned nGraine = 1; nGraine <= 30; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        const std::u16string sNumero = sChaineFormatee(u"%u", nGraine).sGetChaine();
        if (nGraine % 4 == 0) {
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            ChangeFenetre(*m_pclDoc, nPropriete, static_cast<int>(nTire(40)));
            tabGardes[nPropriete] = sValeur(*clObjet().pGetFenetre(), nPropriete);
        }
        tabPropres.push_back(u"BTN_Propre" + sNumero);
        clAjoute(nTire(2) ? cl(u"SC_M") : *clObjet().pGetFenetre(), BOUTON, tabPropres.back().c_str(), {15, 70});

        for (int i = 0; i < 3; ++i)
            ChangeFenetre(*m_pclModele, PROPRIETES[nTire(std::size(PROPRIETES))], static_cast<int>(nTire(40)));
        const std::u16string sNeuf = u"BTN_Neuf" + sNumero;
        switch (nTire(7)) {
        case 0: // of the window's frame
            clAjoute(clRacine(), BOUTON, sNeuf.c_str(), {5, 5}).nFixeDrapeaux(5);
            tabModele.push_back(sNeuf);
            break;
        case 1:
            EXPECT_TRUE(bFait<CFoncAjoutMenuContextuel>(*m_pclModele, (u"MENU_" + sNumero).c_str()));
            break;
        case 2:
            AjouteGroupe(*m_pclModele, (u"GRP_" + sNumero).c_str());
            break;
        case 3: // it goes, unless the window has a control in it
            if (tabModele.size() > 3) {
                EXPECT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(tabModele.back().c_str())));
                tabModele.pop_back();
            }
            break;
        case 4:
            Change(clDuModele(tabModele.back().c_str()), PROP_NOM, CAny((u"BTN_Renomme" + sNumero).c_str()));
            tabModele.back() = u"BTN_Renomme" + sNumero;
            break;
        default:
            clAjoute(clRacine(), SAISIE, sNeuf.c_str(), {60, 5});
            tabModele.push_back(sNeuf);
        }
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        for (const int nPropriete : PROPRIETES)
            EXPECT_EQ(sValeur(*clObjet().pGetFenetre(), nPropriete),
                      tabGardes.contains(nPropriete) ? tabGardes.at(nPropriete) : sValeur(clRacine(), nPropriete))
                << nPropriete;
        for (const std::u16string& sNom : tabPropres)
            EXPECT_TRUE(clObjet().pChercheElementParNom(sNom.c_str())) << s8Bits(sNom.c_str());
        for (const std::u16string& sNom : tabModele) {
            const CEBase* pcl = clObjet().pChercheElementParNom(sNom.c_str());
            ASSERT_TRUE(pcl) << s8Bits(sNom.c_str());
            EXPECT_EQ(pcl->GetRect(), clDuModele(sNom.c_str()).GetRect()) << s8Bits(sNom.c_str());
        }
        EXPECT_EQ(clObjet().pGetFenetre()->nGetNbMenusContextuels(), clRacine().nGetNbMenusContextuels());

        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        if (nGraine % 5 == 0) { // stored and read, the window follows on
            Rouvre(nGraine % 2 + 1);
            ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
                << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        }
        if (HasFailure()) return;
    }
}

// Whichever layout is shown: one that has a control where the template had put it follows, the other one stays. Given
// back to the template, the control lies where that has it in both.
TEST_F(CFenetresSuivies, InEachLayoutWhatWasntMovedThereFollowsTheTemplate)
{
    constexpr POINT PT_PROPRE{25, 200};
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"BTN_M")));
    CAgencementEdManager& clManager = clObjet().pGetFenetre()->clGetAgencements();
    clManager.bSelectionneAgencementIndice(1);
    const SIZE taille = cl(u"BTN_M").GetTaille();
    ASSERT_TRUE(m_pclDoc->bExecuteFoncUtil(
                    cl(u"BTN_M").pCreeModifPosTaille(
                        {PT_PROPRE.x, PT_PROPRE.y, PT_PROPRE.x + taille.cx, PT_PROPRE.y + taille.cy}, false),
                    nullptr) == eEXECUTION::FAIT);
    const auto rcLa = [&](int n) { return DansAgencement(n, [&] { return cl(u"BTN_M").GetRect(); }); };
    for (const int nMontre : {1, 0}) {
        RECT rc = clDuModele(u"BTN_M").GetRect();
        rc = {rc.left + 30, rc.top + 5, rc.right + 50, rc.bottom + 5};
        Place(clDuModele(u"BTN_M"), rc);
        clManager.bSelectionneAgencementIndice(nMontre);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(rcLa(0), rc) << nMontre;
        EXPECT_EQ(rcLa(1), (RECT{PT_PROPRE.x, PT_PROPRE.y, PT_PROPRE.x + rc.nLargeur(), PT_PROPRE.y + rc.nHauteur()}))
            << nMontre;
    }
    constexpr int COIN = ANCRAGE_BAS | ANCRAGE_DROITE;
    stANCRAGE{COIN}.Ecrit(clDuModele(u"BTN_M"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(stANCRAGE::stLit(cl(u"BTN_M")).nBits, COIN);
    const std::array tabAvant{rcLa(0), rcLa(1)};
    ASSERT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(u"BTN_M")));
    EXPECT_EQ((std::array{rcLa(0), rcLa(1)}), (std::array{tabAvant[0], tabAvant[0]}));
    m_pclDoc->Annule(1);
    EXPECT_EQ((std::array{rcLa(0), rcLa(1)}), tabAvant);
}

TEST_F(CFenetresSuivies, WhatTheTemplateMovesStaysInSightInANarrowerLayout)
{
    constexpr int MOINS = 250;
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    const SIZE taille = clFenetre.GetTaille();
    clFenetre.ModifieTaille({taille.cx - MOINS, taille.cy}, true);
    for (const int nMontre : {1, 0}) {
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(nMontre);
        EXPECT_EQ(qwGetAgencementSuivi(*m_pclDoc), clFenetre.clGetAgencements().pGetAgencement(0)->qwGetIdentifiant());
        const LONG x = taille.cx - 100 - 5 * nMontre;
        Place(clDuModele(u"BTN_M"), {x, 10, x + 60, 34});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(DansAgencement(0, [&] { return cl(u"BTN_M").GetRect().left; }), x);
        EXPECT_LE(DansAgencement(1, [&] { return cl(u"BTN_M").GetRect().right; }), taille.cx - MOINS);
    }
    const RECT rcAvant = DansAgencement(1, [&] { return cl(u"SC_M").GetRect(); });
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"SC_M")); // it would be squeezed there
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(DansAgencement(1, [&] { return cl(u"SC_M").GetRect(); }), rcAvant);
    clAjoute(clRacine(), SAISIE, u"SAI_Gauche", {10, 200});
    for (const LONG n : {0, 1})
        clAjoute(clRacine(), BOUTON, n ? u"BTN_Fermer" : u"BTN_Valider", {taille.cx - 150 + 70 * n, 300});
    ASSERT_TRUE(bMetAJour());
    const RECT rc = rcLa(u"BTN_Valider");
    EXPECT_EQ(rcLa(u"BTN_Fermer"), (RECT{rc.left + 70, rc.top, rc.right + 70, rc.bottom})) << "side by side";
}

// Somebody else who makes the window as narrow now gets the same.
TEST_F(CFenetresSuivies, ANarrowerLayoutThatNobodyHasArrangedFollowsEveryChangeAsIfItWereNew)
{
    constexpr LONG ETROIT = 450, TETE = 150;
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const auto [xFin, yFin] = clRacine().GetRectLocal().GetTaille();
    CEBase& clPanneau = clAjoute(clRacine(), TYPE_FORME, u"FRM_Cote", {0, TETE}, {150, yFin - TETE - 50});
    clAjoute(clRacine(), BOUTON, u"BTN_OK", {xFin - 80, yFin - 40});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, SAISIE, u"SAI_A", {170, TETE + 10}, {200, 24});
    clAjoute(clFenetre, SAISIE, u"SAI_B", {390, TETE + 10}, {200, 24});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clFenetre, TABLE, u"TABLE_L", {170, TETE + 50}, {420, 120}));
    CreeEtroit(ETROIT);
    const auto tabPlaces = [&](int nAgencement) {
        return DansAgencement(nAgencement, [&] {
            std::vector<RECT> tab{clObjet().pGetFenetre()->GetRectLocal()};
            for (int i = 0; const CEBase* pcl = clObjet().pGetElement(i); ++i)
                if (pcl->bEstChamp()) tab.push_back(pcl->GetRect());
            return tab;
        });
    };
    const auto Verifie = [&](const char* pszQuoi) {
        ASSERT_TRUE(bMetAJour());
        const auto tabIci = tabPlaces(1);
        const LONG nLargeur = DansAgencement(1, [&] { return clObjet().pGetFenetre()->GetTaille().cx; });
        CAgencementEdManager& clManager = clObjet().pGetFenetre()->clGetAgencements();
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
        clManager.bSelectionneAgencementIndice(2);
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{nLargeur, clObjet().pGetFenetre()->GetTaille().cy},
                                                TAILLEFENETRE_ANCRE));
        EXPECT_EQ(tabPlaces(2), tabIci) << pszQuoi;
        m_pclDoc->Annule(2);
        clManager.bSelectionneAgencementIndice(0);
    };
    clAjoute(clRacine(), SAISIE, u"SAI_Neuf", {170, TETE + 10}, {200, 24});
    Verifie("a field");
    Place(clPanneau, {0, TETE, 190, yFin - 50});
    Verifie("a wider panel");
    Place(cl(u"SAI_A"), {250, TETE + 50, 420, TETE + 74});
    Rouvre(1);
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Bande", {190, TETE}, {xFin - 190, 40});
    Verifie("a band, once the window was arranged and reopened");

    clObjet().pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(1);
    RECT rc = cl(u"BTN_OK").GetRect();
    OffsetRect(&rc, -30, 0);
    Place(cl(u"BTN_OK"), rc);
    clObjet().pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(0);
    clAjoute(clRacine(), SAISIE, u"SAI_Encore", {210, TETE + 50}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcEtroit(u"BTN_OK").left, rc.left) << "where somebody put it";
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Encore", {190, TETE + 40}, {xFin - 190, 30});
    ASSERT_TRUE(bMetAJour());
    EXPECT_LT(rcEtroit(u"FRM_Encore").bottom, rcEtroit(u"TABLE_L").top);
    const auto tabAvant = tabPlaces(1);
    const auto nMarge = [&] { return tabPlaces(1).front().bottom - rcEtroit(u"BTN_OK").bottom; };
    const LONG nMargeAvant = nMarge();
    clAjoute(clRacine(), SAISIE, u"SAI_Passe", {210, TETE + 80}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(tabPlaces(1).front().bottom, tabAvant.front().bottom);
    EXPECT_EQ(nMarge(), nMargeAvant);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Passe")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(tabPlaces(1), tabAvant) << "once it is gone";
}

TEST_F(CFenetresSuivies, ATextAtTheFootOfTheTemplatesSidePanelIsThereInANarrowerLayout)
{
    OteLesSiens();
    const SIZE taille = clRacine().GetRectLocal().GetTaille();
    const int yPied = static_cast<int>(taille.cy) - 40;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Panneau", {0, 0}, {170, taille.cy});
    clAjoute(clRacine(), SAISIE, u"SAI_Nom", {190, 20}, {150, 24});
    CreeEtroit(clRacine().GetTaille().cx - 50);
    clAjoute(clRacine(), TYPE_LIBELLE, u"LIB_Pied", {10, yPied}, {140, 20});
    clAjoute(clRacine(), BOUTON, u"BTN_Aide", {190, yPied});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {u"LIB_Pied", u"BTN_Aide"}) EXPECT_EQ(rcEtroit(psz), cl(psz).GetRect());
}

TEST_F(CFenetresSuivies, WhatComesBackIntoANarrowerLayoutCoversNothing)
{
    constexpr LONG LARGEUR_LA = 400, MOITIE = LARGEUR_LA / 2, Y = 160, PLUS = 60;
    for (const int n : {0, 1})
        clAjoute(clRacine(), SAISIE, n ? u"SAI_Droite" : u"SAI_Gauche", {10 + MOITIE * n, Y}, {MOITIE - 20, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({LARGEUR_LA, clFenetre.GetTaille().cy}, true);
    for (const char16_t* psz : {u"SAI_Gauche", u"SAI_Droite"}) {
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        clFenetre.clGetAgencements().DissocieTaille(cl(psz));
    }
    Place(clDuModele(u"SAI_Gauche"), {10, Y, MOITIE - 10 + PLUS, Y + 24});
    Place(clDuModele(u"SAI_Droite"), {10 + MOITIE + PLUS, Y, LARGEUR_LA - 10 + PLUS, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(bSeCroisent(rcLa(u"SAI_Gauche"), rcLa(u"SAI_Droite")));
    EXPECT_LE(rcLa(u"SAI_Droite").right, LARGEUR_LA);
}

TEST_F(CFenetresSuivies, WhatTheTemplateMovesNeverCoversWhatALayoutHasElsewhere)
{
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    const SIZE taille = clFenetre.GetTaille();
    clFenetre.ModifieTaille({taille.cx - 250, taille.cy}, true);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    constexpr std::pair<const char16_t*, LONG> CHAMPS[] = {{u"SAI_Gauche", 10}, {u"SAI_Droite", 350}};
    for (const auto& [psz, x] : CHAMPS) clAjoute(clRacine(), SAISIE, psz, {x, 160}, {250, 24});
    ASSERT_TRUE(bMetAJour()); // in the narrow one they stand below each other
    for (const auto& [psz, x] : CHAMPS) Place(clDuModele(psz), {x, 190, x + 250, 214});
    ASSERT_TRUE(bMetAJour());
    const auto rcLa = [&](int i) { return DansAgencement(1, [&] { return cl(CHAMPS[i].first).GetRect(); }); };
    EXPECT_FALSE(bSeCroisent(rcLa(0), rcLa(1)));
}

TEST_F(CFenetresSuivies, ButtonsStayAtTheBottomOfANarrowerLayoutAndATableTakesTheRoomAboveThem)
{
    constexpr const char16_t *TABLE_A = u"TABLE_M", *BOUTONS[] = {u"BTN_Valider", u"BTN_Fermer"};
    for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"})
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    const LONG yFin = clRacine().GetRectLocal().bottom;
    for (const int n : {0, 1})
        clAjoute(clRacine(), SAISIE, n ? u"SAI_Droite" : u"SAI_Gauche", {10 + 220 * n, 160}, {200, 24});
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, TABLE_A, {10, 200}, {200, yFin - 260}));
    for (const int n : {0, 1})
        stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, BOUTONS[n], {10 + 70 * n, yFin - 40}));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clAgencements = clObjet().pGetFenetre()->clGetAgencements();
    clAgencements.bSelectionneAgencementIndice(1);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{260, clObjet().pGetFenetre()->GetTaille().cy},
                                            TAILLEFENETRE_ANCRE));
    clAgencements.bSelectionneAgencementIndice(0);
    const std::array tabAvant{rcLa(BOUTONS[0]), rcLa(BOUTONS[1])};
    const RECT rcTable = rcLa(TABLE_A);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Droite")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ((std::array{rcLa(BOUTONS[0]), rcLa(BOUTONS[1])}), tabAvant);
    EXPECT_LT(rcLa(TABLE_A).top, rcTable.top);
    EXPECT_NEAR(rcLa(TABLE_A).bottom, rcTable.bottom, 4);
    for (const int n : {0, 1}) { // beside the others, where the narrow one has no room
        Place(clDuModele(BOUTONS[n]), {230, 160 + 30 * n, 290, 184 + 30 * n});
        stANCRAGE{}.Ecrit(clDuModele(BOUTONS[n]));
    }
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clDuModele(TABLE_A));
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcLa(BOUTONS[0]).top, rcLa(TABLE_A).bottom);
    EXPECT_EQ(rcLa(BOUTONS[1]).bottom, tabAvant[1].bottom);
    const auto nBits = [&](const char16_t* psz) {
        return DansAgencement(1, [&] { return stANCRAGE::stLit(cl(psz)).nBits; });
    };
    EXPECT_TRUE(nBits(TABLE_A) & ANCRAGE_HAUTEUR);
    EXPECT_TRUE(nBits(BOUTONS[0]) & ANCRAGE_BAS) << "the table doesn't grow over them";
}

TEST_F(CFenetresSuivies, NewButtonsFollowTheLowerSideOfANarrowerLayoutWithTheirRow)
{
    constexpr const char16_t* BOUTONS[] = {u"BTN_Valider", u"BTN_Suivant", u"BTN_Precedent"}; // from the right
    OteLesSiens();
    const RECT rc = clRacine().GetRectLocal();
    const auto Ajoute = [&](int n) {
        stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(
            clAjoute(clRacine(), BOUTON, BOUTONS[n], {rc.right - 80 - 70 * n, rc.bottom - 40}));
    };
    Ajoute(0);
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(
        clAjoute(clFenetre, TABLE, u"TABLE_L", {10, 160}, {rc.right - 20, rc.bottom - 220}));
    CreeEtroit(250, 100);
    const RECT rcValider = rcEtroit(BOUTONS[0]);
    clFenetre.clGetAgencements().DissocieAncrage(cl(BOUTONS[0]));
    clFenetre.clGetAgencements().DissociePosition(cl(BOUTONS[0]));
    DansAgencement(1, [&] {
        stANCRAGE{ANCRAGE_BAS}.Ecrit(cl(BOUTONS[0]));
        cl(BOUTONS[0]).Deplace({rcValider.left, rcValider.top});
    });
    for (const int n : {2, 1}) Ajoute(n);
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : BOUTONS)
        EXPECT_EQ(DansAgencement(1, [&] { return stANCRAGE::stLit(cl(psz)).nBits; }), ANCRAGE_BAS) << s8Bits(psz);
}

// Neither with one layout nor in a narrower one: where the template has something now, what the window has of its own
// or kept goes down, or gives way where the window is full.
TEST_F(CFenetresSuivies, NothingOfTheirOwnIsCoveredByWhatTheTemplateBrings)
{
    constexpr int IMAGE = 8, BARRE = 22;
    constexpr SIZE TAILLE{200, 24};
    constexpr const char16_t *GARDEE = u"SAI_Gardee", *PROPRE = u"SAI_Propre", *TABLE_A = u"TABLE_Propre";
    clAjoute(clRacine(), SAISIE, GARDEE, {10, 160}, TAILLE);
    clAjoute(clRacine(), SAISIE, u"SAI_Suite", {10, 196}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"})
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(GARDEE)));
    clAjoute(clFenetre, SAISIE, PROPRE, {10, 232}, TAILLE);
    const LONG yFin = clFenetre.GetRectLocal().bottom;
    clAjoute(clFenetre, TABLE, TABLE_A, {10, 310}, {200, yFin - 320});
    const auto VerifieApres = [&](const char16_t* psz) {
        SCOPED_TRACE(s8Bits(psz));
        ASSERT_TRUE(bMetAJour());
        for (int n = 0; n < std::max(clFenetre.clGetAgencements().nGetNb(), 1); ++n) {
            const auto Verifie = [&] {
                const std::vector<CEBase*> tab = tabGetEnfants(clFenetre);
                for (const CEBase* pcl : tab) {
                    EXPECT_LE(pcl->GetRect().bottom, clFenetre.GetRectLocal().bottom)
                        << s8Bits(pcl->sGetNom().sGetChaine());
                    for (const CEBase* pclAutre : tab)
                        EXPECT_TRUE(pcl == pclAutre || !bSeCroisent(pcl->GetRect(), pclAutre->GetRect()))
                            << n << s8Bits(pcl->sGetNom().sGetChaine());
                }
            };
            clFenetre.clGetAgencements().nGetNb() ? DansAgencement(n, Verifie) : Verifie();
        }
    };
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(GARDEE)));
    clAjoute(clRacine(), SAISIE, u"SAI_Place", {10, 160}, TAILLE);
    VerifieApres(u"a new one in place of one that was kept");
    EXPECT_GT(cl(GARDEE).GetRect().top, cl(u"SAI_Suite").GetRect().top);
    EXPECT_GT(cl(PROPRE).GetRect().top, cl(GARDEE).GetRect().top);
    EXPECT_GT(cl(GARDEE).nLitProp(PROP_ORDRE), cl(u"SAI_Suite").nLitProp(PROP_ORDRE)) << "for the keyboard, too";
    clAjoute(clFenetre, BOUTON, u"BTN_Haut", {180, 5}, {40, 24});
    clAjoute(clRacine(), BARRE, u"BAR_M", {0, 0}, {400, 30});
    VerifieApres(u"a toolbar");
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({240, clFenetre.GetTaille().cy}, true);
    Place(clDuModele(u"SAI_Suite"), {10, 232, 210, 256});
    VerifieApres(u"one that moved");
    clAjoute(clRacine(), SAISIE, u"SAI_Derniere", {10, 304}, TAILLE);
    VerifieApres(u"one where the window is full");
    clAjoute(clRacine(), IMAGE, u"IMG_M", {175, cl(u"BTN_Haut").GetPosition().y - 2}, {50, 28});
    VerifieApres(u"a picture");
}

TEST_F(CFenetresSuivies, TheirButtonAtTheEndOfALongTitleMakesRoomForANewOne)
{
    constexpr POINT PLACE{340, 160};
    OteLesSiens();
    clAjoute(clRacine(), 3, u"LIB_M", {24, PLACE.y}, {400, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Propre", PLACE);
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_EQ(cl(u"BTN_Propre").GetPosition(), PLACE);
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", PLACE);
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(bSeCroisent(cl(u"BTN_Propre").GetRect(), cl(u"BTN_Neuf").GetRect()));
}

// One that was moved makes room for what the template puts there; one that was made larger where the template has it
// stays, and what comes from there goes below or beside it.
TEST_F(CFenetresSuivies, WhatTheyMovedOrMadeLargerIsSeenWithWhatTheTemplatePutsThere)
{
    constexpr SIZE TAILLE{200, 24};
    OteLesSiens();
    const LONG yBas = clObjet().pGetFenetre()->GetRectLocal().bottom - 40;
    const struct
    {
        const char* psz;
        int nType;
        POINT pt;
        RECT rcIci;              // as the window has it
        POINT ptNeuf;            // what the template gets
        POINT ptApres, ptNeufLa; // with it
    } CAS[] = {
        {"moved", SAISIE, {24, 200}, {250, 160, 450, 184}, {250, 160}, {250, 199}, {250, 160}},
        {"wider", SAISIE, {24, 160}, {24, 160, 450, 184}, {250, 160}, {24, 160}, {250, 190}},
        {"higher", SAISIE, {24, 160}, {24, 160, 224, 230}, {24, 192}, {24, 160}, {24, 236}},
        {"a wider button", BOUTON, {250, yBas}, {230, yBas, 450, yBas + 24}, {42, yBas}, {230, yBas}, {24, yBas}},
    };
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.psz);
        clAjoute(clRacine(), st.nType, u"Tenu", st.pt, TAILLE);
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"Tenu")));
        Place(cl(u"Tenu"), st.rcIci);
        clAjoute(clRacine(), st.nType, u"Neuf", st.ptNeuf, TAILLE);
        for (int i = 0; i < 2; ++i) { // the second time changes nothing
            ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE) && bMetAJour());
            EXPECT_EQ(cl(u"Tenu").GetPosition(), st.ptApres);
            EXPECT_EQ(cl(u"Neuf").GetPosition(), st.ptNeufLa);
        }
        for (const char16_t* psz : {u"Tenu", u"Neuf"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"Tenu"))); // the window kept it
    }
}

TEST_F(CFenetresSuivies, ButtonsThatTheyExchangedStayInTheCornerAsTheTemplateIsSized)
{
    constexpr const char16_t *UN = u"BTN_Valider", *DEUX = u"BTN_Annuler";
    OteLesSiens();
    const RECT rc = clRacine().GetRectLocal(), rcDeux{rc.right - 104, rc.bottom - 40, rc.right - 20, rc.bottom - 16},
               rcUn{rcDeux.left - 92, rcDeux.top, rcDeux.right - 92, rcDeux.bottom};
    for (const auto& [psz, rcBouton] : {std::pair(UN, rcUn), {DEUX, rcDeux}}) {
        CEBase& clBouton = clAjoute(clRacine(), BOUTON, psz, {rcBouton.left, rcBouton.top}, rcBouton.GetTaille());
        stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(clBouton);
    }
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, rcBouton] : {std::pair(UN, rcDeux), {DEUX, rcUn}}) {
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        Place(cl(psz), rcBouton);
    }
    for (const LONG n : {-80, 120, 40}) { // the last time with layouts
        SCOPED_TRACE(n);
        if (n == 40) CreeEtroit(300);
        const SIZE taille = clRacine().GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx + n, taille.cy + n}, TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(UN).GetRect(), clDuModele(DEUX).GetRect());
        EXPECT_EQ(cl(DEUX).GetRect(), clDuModele(UN).GetRect());
    }
}

TEST_F(CFenetresSuivies, ANewButtonOfTheTemplateJoinsTheRowThatTheyMoved)
{
    constexpr LONG X = 300, PAS = 80;
    constexpr const char16_t *FERMER = u"BTN_Fermer", *AIDE = u"BTN_Aide", *GAUCHE = u"BTN_Gauche";
    OteLesSiens();
    const LONG y = clRacine().GetRectLocal().bottom - 40;
    for (const SIZE ecart : {SIZE{100, 60}, {-100, -60}}) {
        SCOPED_TRACE(ecart.cx);
        clAjoute(clRacine(), BOUTON, FERMER, {X, y});
        ASSERT_TRUE(bMetAJour());
        const SIZE modele = clRacine().GetTaille(), taille{modele.cx + ecart.cx, modele.cy + ecart.cy};
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, taille, 0U));
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(FERMER)));
        const POINT pt{X + ecart.cx, y + ecart.cy};
        Place(cl(FERMER), {pt.x, pt.y, pt.x + 60, pt.y + 24});
        clAjoute(clRacine(), BOUTON, AIDE, {X - PAS, y});
        clAjoute(clRacine(), BOUTON, GAUCHE, {10, y});
        for (int i = 0; i < 2; ++i) { // the second time changes nothing
            VerifieUnPas([&] { ASSERT_TRUE(bMetAJour()); });
            EXPECT_EQ(cl(AIDE).GetPosition(), (POINT{pt.x - PAS, pt.y}));
            EXPECT_EQ(cl(GAUCHE).GetPosition(), (POINT{10, pt.y}));
            EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), taille);
            Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(i ? u"Un" : u"Deux"));
        }
        for (const char16_t* psz : {FERMER, AIDE, GAUCHE})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_FALSE(pcl(AIDE));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(FERMER))); // the window kept it
    }
}

TEST_F(CFenetresSuivies, WhatLiesOnABlockOfTheTemplateButNotInItMakesRoomThere)
{
    constexpr const char16_t *PROPRE = u"BTN_Propre", *NEUF = u"BTN_Neuf";
    OteLesSiens();
    CEBase& clBloc = clDuModele(u"SC_M");
    clBloc.ModifieRect({10, 50, 300, 250});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRE, {100, 100});
    clAjoute(clBloc, BOUTON, NEUF, {100, 100});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"SC_M.BTN_Neuf").GetPosition(), (POINT{100, 100}));
    EXPECT_GT(cl(PROPRE).GetRect().top, cl(u"SC_M.BTN_Neuf").GetRect().bottom);
    EXPECT_TRUE(bDedans(cl(PROPRE).GetRect(), cl(u"SC_M").GetRect()));
}

TEST_F(CFenetresSuivies, WhatTheyPutBelowAListThatTheyMadeLowerStaysBelowIt)
{
    constexpr const char16_t *LISTE = u"TABLE_M", *PROPRE = u"SAI_Propre";
    OteLesSiens();
    clAjoute(clRacine(), TABLE, LISTE, {24, 160}, {400, 200});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(LISTE)));
    Place(cl(LISTE), {24, 160, 424, 280});
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {24, 290}, {200, 24});
    Place(clDuModele(LISTE), {24, 192, 424, 360});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(LISTE).GetRect().top, 192);
    EXPECT_GT(cl(PROPRE).GetRect().top, cl(LISTE).GetRect().bottom);

    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clDuModele(LISTE));
    ASSERT_TRUE(bMetAJour());
    const LONG nHauteur = cl(LISTE).GetTaille().cy;
    const SIZE taille = clRacine().GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx, taille.cy + 60}, TAILLEFENETRE_ANCRE));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(LISTE).GetTaille().cy, nHauteur + 60);
}

TEST_F(CFenetresSuivies, WhatTheyPutAboveAListThatTheyMadeLowerStaysAboveIt)
{
    constexpr const char16_t *LISTE = u"TABLE_M", *PROPRE = u"SAI_Propre", *NEUVE = u"SAI_Neuve";
    constexpr LONG X = 24, X2 = 424, Y = 160, RANG = 36;
    OteLesSiens();
    const LONG yFin = clRacine().GetRectLocal().bottom - 20;
    clAjoute(clRacine(), TABLE, LISTE, {X, Y}, {X2 - X, yFin - Y});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(LISTE)));
    Place(cl(LISTE), {X, Y + RANG, X2, yFin});
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {X, Y}, {200, 24});
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    for (const LONG y : {Y + 2 * RANG, Y + RANG}) {
        Place(clDuModele(LISTE), {X, y, X2, yFin});
        ASSERT_TRUE(bMetAJour());
        EXPECT_GT(cl(PROPRE).GetRect().top, cl(NEUVE).GetRect().bottom);
        EXPECT_GT(cl(LISTE).GetRect().top, cl(PROPRE).GetRect().bottom);
        EXPECT_EQ(cl(LISTE).GetRect().bottom, yFin);
    }
}

TEST_F(CFenetresSuivies, TheirRowsAtTheLowerSideStayInOrderWhenTheTemplatePutsOneThere)
{
    constexpr const char16_t* PROPRES[] = {u"SAI_Un", u"SAI_Deux"};
    OteLesSiens();
    const LONG yBas = clObjet().pGetFenetre()->GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Bas", {24, yBas}));
    ASSERT_TRUE(bMetAJour());
    for (const LONG i : {0, 1})
        stANCRAGE{ANCRAGE_BAS}.Ecrit(
            clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRES[i], {24, yBas - 92 + 32 * i}, {426, 24}));
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {24, yBas - 50}, {200, 24}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(PROPRES[1]).GetRect().top, cl(PROPRES[0]).GetRect().bottom);
    EXPECT_FALSE(bSeCroisent(cl(PROPRES[1]).GetRect(), cl(u"SAI_Neuve").GetRect()));
}

TEST_F(CFenetresSuivies, TheirButtonsKeepTheirOrderBesideANewOneOfTheTemplate)
{
    constexpr SIZE TAILLE{80, 24};
    OteLesSiens();
    for (const int nAncre : {0, ANCRAGE_BAS | ANCRAGE_DROITE}) {
        SCOPED_TRACE(nAncre);
        ASSERT_TRUE(bMetAJour());
        const LONG yBas = clObjet().pGetFenetre()->GetRectLocal().bottom - 40;
        for (const auto& [psz, x] : {std::pair(u"BTN_Exporter", 200), {u"BTN_Imprimer", 290}})
            stANCRAGE{nAncre}.Ecrit(clAjoute(*clObjet().pGetFenetre(), BOUTON, psz, {x, yBas}, TAILLE));
        stANCRAGE{nAncre}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Fin", {380, yBas}, TAILLE));
        stANCRAGE{nAncre}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Aide", {290, yBas}, TAILLE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_LT(cl(u"BTN_Exporter").GetRect().right, cl(u"BTN_Imprimer").GetRect().left);
        EXPECT_LT(cl(u"BTN_Imprimer").GetRect().right, cl(u"BTN_Aide").GetRect().left);
        EXPECT_EQ(cl(u"BTN_Exporter").GetRect().top, yBas);
        for (const char16_t* psz : {u"BTN_Exporter", u"BTN_Imprimer"})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
        for (const char16_t* psz : {u"BTN_Fin", u"BTN_Aide"})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    }
    constexpr LONG X = 10, Y = 200, LARGEUR_LONG = 170;
    clAjoute(clRacine(), BOUTON, u"BTN_Fin", {X + 370, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, x] : {std::pair(u"BTN_Exporter", X), {u"BTN_Imprimer", X + 90}})
        clAjoute(*clObjet().pGetFenetre(), BOUTON, psz, {x, Y}, TAILLE);
    clAjoute(clRacine(), BOUTON, u"BTN_Long", {X, Y}, {LARGEUR_LONG, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(u"BTN_Exporter").GetPosition().x, X + LARGEUR_LONG) << "also to the right of one that covers both";
    EXPECT_LT(cl(u"BTN_Exporter").GetRect().right, cl(u"BTN_Imprimer").GetRect().left);
    EXPECT_EQ(cl(u"BTN_Imprimer").GetPosition().y, Y);
}

TEST_F(CFenetresSuivies, TheirButtonsStayInTheRowOrOnTheBandOfTheTemplateWhereItPutsAnother)
{
    constexpr LONG X = 24, Y = 160;
    constexpr SIZE TAILLE{80, 24};
    OteLesSiens();
    const LONG nLargeur = clRacine().GetRectLocal().right;
    clAjoute(clRacine(), BOUTON, u"BTN_Rang", {X, Y}, TAILLE);
    CEBase& clBande = clAjoute(clRacine(), 20, u"FRM_Tete", {}, {nLargeur - 80, 44});
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, pt] : {std::pair(u"Un", POINT{X + 88, Y}), {u"Deux", {nLargeur - 180, 10}}}) {
        SCOPED_TRACE(pt.y);
        clAjoute(*clObjet().pGetFenetre(), BOUTON, psz, pt, TAILLE);
        const SIZE taille = clObjet().pGetFenetre()->GetTaille();
        clBande.ModifieTaille({nLargeur, 44}, false); // it was there already
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(psz).GetPosition(), pt);
        EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), taille);
        clAjoute(clRacine(), BOUTON, u"BTN_Neuf", pt, TAILLE);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(psz).GetPosition().y, pt.y);
        EXPECT_FALSE(bSeCroisent(cl(psz).GetRect(), cl(u"BTN_Neuf").GetRect()));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Neuf")));
    }
    const LONG yPied = clRacine().GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, u"BTN_Pied", {X, yPied}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"Trois", {X + 100, yPied}, TAILLE);
    clAjoute(clRacine(), 20, u"FRM_Pied", {0, yPied - 10}, {nLargeur, 50});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"Trois").GetPosition(), (POINT{X + 100, yPied})) << "the band comes behind the row";
    CEBase& clChamp = clAjoute(clRacine(), SAISIE, u"SAI_Code", {X, Y + 40}, {160, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"Loupe", {X + 164, Y + 40}, {24, 24});
    clChamp.ModifieTaille({200, 24}, false);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"Loupe").GetPosition().y, Y + 40);
    EXPECT_GT(cl(u"Loupe").GetPosition().x, X + 200);
}

// It begins a little below them, as texts do.
TEST_F(CFenetresSuivies, ATextThatTheTemplatePutsBesideItsButtonsStaysInTheirRowBelowAButtonThatHasNoRoomThere)
{
    constexpr LONG X = 24, Y = 160, PLUS_BAS = 4, ECART = 14;
    constexpr const char16_t *BAS = u"BTN_Bas", *PROPRE = u"BTN_Propre", *LISTE = u"TABLE_Propre", *ETAT = u"LIB_Etat";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40, nReste = clFenetre.GetRectLocal().right - 2 * X - 210;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, BAS, {X + 210, yBas}, {nReste, 24}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, TABLE, LISTE, {X, Y}, {426, yBas - ECART - Y});
    clAjoute(clFenetre, BOUTON, PROPRE, {X, yBas}, {110, 24});
    clAjoute(clRacine(), TYPE_LIBELLE, ETAT, {X, yBas + PLUS_BAS}, {200, 18});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition().y, cl(LISTE).GetRect().bottom + ECART);
    EXPECT_GT(cl(BAS).GetPosition().y, cl(PROPRE).GetRect().bottom + PLUS_BAS);
    EXPECT_EQ(cl(ETAT).GetPosition().y, cl(BAS).GetPosition().y + PLUS_BAS);
    EXPECT_EQ(clFenetre.GetRectLocal().bottom, cl(BAS).GetPosition().y + 40) << "the margin below them";
}

TEST_F(CFenetresSuivies, TheirButtonsOnASidePanelStayWhenTheTemplatePutsAFieldBesideIt)
{
    constexpr LONG COTE = 120, Y = 160;
    OteLesSiens();
    clAjoute(clRacine(), 20, u"FRM_Cote", {}, {COTE, clRacine().GetRectLocal().bottom});
    ASSERT_TRUE(bMetAJour());
    CEBase& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, SAISIE, u"SAI_Propre", {COTE + 16, Y}, {200, 24});
    clAjoute(clFenetre, BOUTON, u"BTN_Propre", {16, Y + 4}, {80, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {COTE + 16, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(u"SAI_Propre").GetPosition().y, Y + 24);
    EXPECT_EQ(cl(u"BTN_Propre").GetPosition(), (POINT{16, Y + 4}));
}

TEST_F(CFenetresSuivies, TheirButtonsStayOnASidePanelThatBecomesNarrower)
{
    constexpr LONG LARGE = 140, ETROIT = 100, X = 12, Y = 160;
    constexpr SIZE TAILLE{LARGE - 2 * X, 24};
    constexpr struct
    {
        const char16_t *pszPanneau, *pszModele, *pszDessous, *pszSeul;
        bool bDroite;
    } COTES[] = {{u"FRM_G", u"BTN_G", u"BTN_GPropre", u"BTN_GSeul", false},
                 {u"FRM_D", u"BTN_D", u"BTN_DPropre", u"BTN_DSeul", true}};
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    const auto x = [&](const auto& st, LONG nLargeur) { return st.bDroite ? rcClient.right - nLargeur : 0; };
    for (const auto& st : COTES) {
        clAjoute(clRacine(), TYPE_FORME, st.pszPanneau, {x(st, LARGE), 0}, {LARGE, rcClient.bottom});
        clAjoute(clRacine(), BOUTON, st.pszModele, {x(st, LARGE) + X, Y}, TAILLE);
    }
    ASSERT_TRUE(bMetAJour());
    for (const auto& st : COTES) {
        clAjoute(*clObjet().pGetFenetre(), BOUTON, st.pszDessous, {x(st, LARGE) + X, Y + 32}, TAILLE);
        clAjoute(*clObjet().pGetFenetre(), BOUTON, st.pszSeul, {x(st, LARGE) + X, Y + 100}, TAILLE);
        Place(clDuModele(st.pszPanneau), {x(st, ETROIT), 0, x(st, ETROIT) + ETROIT, rcClient.bottom});
        Place(clDuModele(st.pszModele), {x(st, ETROIT) + 6, Y, x(st, ETROIT) + ETROIT - 6, Y + 24});
    }
    ASSERT_TRUE(bMetAJour());
    for (const auto& st : COTES) {
        const LONG xIci = x(st, ETROIT);
        EXPECT_EQ(cl(st.pszDessous).GetRect(), (RECT{xIci + 6, Y + 32, xIci + ETROIT - 6, Y + 56}));
        EXPECT_EQ(cl(st.pszSeul).GetRect(), (RECT{xIci + X, Y + 100, xIci + ETROIT - X, Y + 124}));
    }
}

TEST_F(CFenetresSuivies, TheirButtonsOnABandGoWithItsLeftSideAndBack)
{
    constexpr LONG PANNEAU = 120, PLUS = 40, PIED = 50;
    constexpr struct
    {
        const char16_t* psz;
        LONG x;
        int nAncrage;
    } BOUTONS[] = {{u"BTN_1", PANNEAU + 20, ANCRAGE_BAS},
                   {u"BTN_2", PANNEAU + 120, ANCRAGE_BAS},
                   {u"BTN_3", PANNEAU + 300, ANCRAGE_BAS | ANCRAGE_DROITE}};
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    const LONG y = rcClient.bottom - PIED;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Panneau", {}, {PANNEAU, rcClient.bottom});
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Pied", {PANNEAU, y}, {rcClient.right - PANNEAU, PIED});
    ASSERT_TRUE(bMetAJour());
    for (const auto& st : BOUTONS)
        stANCRAGE{st.nAncrage}.Ecrit(clAjoute(*clObjet().pGetFenetre(), BOUTON, st.psz, {st.x, y + 12}, {90, 26}));
    for (const LONG nPlus : {PLUS, LONG{0}}) {
        Place(clDuModele(u"FRM_Panneau"), {0, 0, PANNEAU + nPlus, rcClient.bottom});
        Place(clDuModele(u"FRM_Pied"), {PANNEAU + nPlus, y, rcClient.right, rcClient.bottom});
        ASSERT_TRUE(bMetAJour());
        for (const auto& st : BOUTONS)
            EXPECT_EQ(cl(st.psz).GetPosition(), (POINT{st.x + (st.nAncrage & ANCRAGE_DROITE ? 0 : nPlus), y + 12}));
    }
}

TEST_F(CFenetresSuivies, TheirRowsGoDownTogetherWhereTheyAreTooLongForWhatTheTemplatePutsThere)
{
    constexpr LONG X = 24, Y = 160;
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    const LONG nReste = clFenetre.GetRectLocal().right - X - 208 - X;
    struct stCHAMP
    {
        int nType;
        POINT pt;
        LONG nLargeur = 200;
    };
    const struct
    {
        const char* psz;
        std::vector<stCHAMP> tabPropres, tabNeufs;
    } CAS[] = {
        {"buttons", {{BOUTON, {X, yBas}}, {BOUTON, {X + 208, yBas}, nReste}}, {{BOUTON, {X, yBas}, 80}}},
        {"fields, and a button that has room beside the new one",
         {{SAISIE, {X, Y}}, {SAISIE, {X + 226, Y}}, {BOUTON, {X + 346, yBas}, 80}},
         {{SAISIE, {X, Y}}, {BOUTON, {X + 346, yBas}, 80}}},
        {"fields where a button of the lower side comes",
         {{SAISIE, {X, Y}}, {SAISIE, {X + 226, Y}}},
         {{BOUTON, {X + 346, Y}, 80}}},
        {"fields right above a button, the second of which has room beside the new one",
         {{SAISIE, {X, yBas - 32}}, {SAISIE, {X + 226, yBas - 32}, 180}},
         {{SAISIE, {X, yBas - 32}, 234}, {BOUTON, {X, yBas}, 80}}},
    };
    for (const auto& st : CAS) {
        SCOPED_TRACE(st.psz);
        ASSERT_TRUE(bMetAJour());
        std::vector<CXYString> tabNoms;
        const auto Ajoute = [&](CEBase& clDans, const stCHAMP& stChamp) {
            tabNoms.push_back(sChaineFormatee(u"Champ%d", static_cast<int>(tabNoms.size())));
            CEBase& clChamp =
                clAjoute(clDans, stChamp.nType, tabNoms.back().sGetChaine(), stChamp.pt, {stChamp.nLargeur, 24});
            if (stChamp.nType == BOUTON) stANCRAGE{ANCRAGE_BAS}.Ecrit(clChamp);
        };
        for (const stCHAMP& stChamp : st.tabPropres) Ajoute(clFenetre, stChamp);
        for (const stCHAMP& stChamp : st.tabNeufs) Ajoute(clRacine(), stChamp);
        ASSERT_TRUE(bMetAJour());
        for (const CXYString& s : tabNoms)
            for (const CXYString& sAutre : tabNoms)
                EXPECT_TRUE(s == sAutre ||
                            !bSeCroisent(cl(s.sGetChaine()).GetRect(), cl(sAutre.sGetChaine()).GetRect()));
        const POINT pt = cl(u"Champ0").GetPosition();
        EXPECT_EQ(pt.x, X);
        EXPECT_EQ(cl(u"Champ1").GetPosition(), (POINT{st.tabPropres[1].pt.x, pt.y}));
        for (std::size_t i = 0; i < tabNoms.size(); ++i)
            ASSERT_TRUE(i < st.tabPropres.size()
                            ? bFait<CSuppChamp>(*m_pclDoc, cl(tabNoms[i].sGetChaine()))
                            : bFait<CSuppChamp>(*m_pclModele, clDuModele(tabNoms[i].sGetChaine())));
    }
}

TEST_F(CFenetresSuivies, AButtonThatTheirCaptionMadeWiderStaysSoBesideANewOne)
{
    constexpr const char16_t *TENU = u"BTN_Tenu", *NEUF = u"BTN_Neuf";
    constexpr SIZE TAILLE{84, 24};
    OteLesSiens();
    const LONG yBas = clObjet().pGetFenetre()->GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, TENU, {270, yBas}, TAILLE);
    clAjoute(clRacine(), BOUTON, u"BTN_Bout", {362, yBas}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(TENU)));
    Change(cl(TENU), PROP_LIBELLE, CAny(u"Enregistrer et fermer"));
    const RECT rc = cl(TENU).GetRect();
    ASSERT_GT(rc.nLargeur(), TAILLE.cx);
    clAjoute(clRacine(), BOUTON, NEUF, {178, yBas}, TAILLE);
    for (int i = 0; i < 2; ++i) { // the second time changes nothing
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE) && bMetAJour());
        EXPECT_EQ(cl(TENU).GetRect(), rc);
        EXPECT_LT(cl(NEUF).GetRect().right, rc.left);
    }
}

TEST_F(CFenetresSuivies, TheirButtonsMakeRoomForAnOwnCaptionThatGetsLargerLetters)
{
    constexpr const char16_t* TENU = u"BTN_Tenu";
    constexpr SIZE TAILLE{84, 24};
    OteLesSiens();
    const LONG yBas = clObjet().pGetFenetre()->GetRectLocal().bottom - 40;
    CEBase& clModele = clAjoute(clRacine(), BOUTON, TENU, {20, yBas}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(TENU)));
    Change(cl(TENU), PROP_LIBELLE, CAny(u"Nouveau client"));
    const LONG xFin = cl(TENU).GetRect().right;
    for (const LONG n : {0, 1})
        clAjoute(*clObjet().pGetFenetre(), BOUTON, n ? u"BTN_Imprimer" : u"BTN_Aide", {xFin + 8 + 92 * n, yBas},
                 TAILLE);
    const DWORD dwLettres = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE);
    ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclModele, clModele, dwLettres, CAny(-20)));
    ASSERT_TRUE(bMetAJour());
    const RECT rc = cl(TENU).GetRect(), rcAide = cl(u"BTN_Aide").GetRect();
    EXPECT_GT(rc.right, xFin + 20);
    EXPECT_GT(rcAide.left, rc.right);
    EXPECT_GT(cl(u"BTN_Imprimer").GetRect().left, rcAide.right);
    EXPECT_EQ(cl(u"BTN_Imprimer").GetPosition().y, rc.top);
}

TEST_F(CFenetresSuivies, FieldsOfTheTemplateToWhichTheyGaveLargerLettersStayWhereTheyAreAndComeBack)
{
    constexpr const char16_t* NOMS[] = {u"SAI_Un", u"SAI_Deux", u"SAI_Trois"};
    OteLesSiens();
    for (int y = 20; const char16_t* psz : NOMS) clAjoute(clRacine(), SAISIE, psz, {20, y += 28}, {300, 23});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : NOMS) ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
    const auto tabGetPlaces = [&] {
        std::vector<std::array<LONG, 3>> tab;
        for (const char16_t* psz : NOMS)
            tab.push_back({cl(psz).GetRect().top, cl(psz).GetRect().bottom, cl(psz).GetRectInterne().left});
        return tab;
    };
    const auto tabAvant = tabGetPlaces();
    for (const int nCorps : {-24, -11}) {
        for (const int nPartie : {PARTIE_LIBELLE, PARTIE_TEXTESAISIE})
            for (const char16_t* psz : NOMS)
                ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(psz),
                                                  dwIdentifiantStyle(nPartie, ATTRIBUT_TAILLEPOLICE), CAny(nCorps)));
        const auto tab = tabGetPlaces();
        EXPECT_EQ(tab == tabAvant, nCorps == -11);
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(tabGetPlaces(), tab);
    }
}

// Deleted there by mistake and brought back.
TEST_F(CFenetresSuivies, WhatTheyOverrodeIsTheTemplatesAgainWhenThatHasItAgain)
{
    for (const auto& [nType, psz] : {std::pair(SAISIE, u"SAI_Ville"), {TABLE, u"TABLE_Lignes"}}) {
        clAjoute(clRacine(), nType, psz, {24, 160}, {200, 100});
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        Change(cl(psz), PROP_LIBELLE, CAny(u"Commune"));
        const int nParties = cl(psz).nGetNbEnfants();
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_FALSE(cl(psz).bACalque()) << "the window's own";
        Rouvre(1);
        m_pclModele->Annule(1);
        Place(clDuModele(psz), {30, 200, 230, 300});
        VerifieUnPas([&] { ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage()); });
        EXPECT_TRUE(cl(psz).bACalque() && cl(psz).bHeriteDeGabarit());
        EXPECT_EQ(cl(psz).sLitProp(PROP_LIBELLE), u"Commune");
        EXPECT_EQ(cl(psz).GetRect(), clDuModele(psz).GetRect());
        EXPECT_EQ(cl(psz).nGetNbEnfants(), nParties);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    }
}

TEST_F(CFenetresSuivies, ARowOfTheirOwnGoesDownForOneOfTheTemplateAndTheListOrTabsBelowItGiveWay)
{
    constexpr LONG X = 24, X2 = 250, Y = 160;
    constexpr const char16_t *NEUVE = u"TABLE_Neuve", *DESSUS = u"SAI_Dessus",
                             *PROPRES[] = {u"SAI_G", u"SAI_D", u"Bas"};
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, u"BTN_Bas", {X, yBas});
    constexpr LONG A_COTE = 500; // the foot needn't lie below the list
    for (const auto& [nType, xBas] : {std::pair(TABLE, X), {TYPE_ZONEREPETEE, X}, {ONGLET, X}, {ONGLET, A_COTE}}) {
        SCOPED_TRACE(nType);
        Place(clDuModele(u"BTN_Bas"), {xBas, yBas, xBas + 60, yBas + 24});
        ASSERT_TRUE(bMetAJour());
        clAjoute(clFenetre, SAISIE, PROPRES[0], {X, Y}, {200, 24});
        clAjoute(clFenetre, SAISIE, PROPRES[1], {X2, Y}, {200, 24});
        CEBase& clBas = clAjoute(clFenetre, nType, PROPRES[2], {X, Y + 36}, {426, yBas - Y - 46});
        const LONG yFin = clBas.GetRect().bottom;
        if (nType == TYPE_ZONEREPETEE) clAjoute(clBas, SAISIE, u"SAI_Z", {X + 4, Y + 40}, {100, 24});
        if (nType == ONGLET) {
            stANCRAGE{ANCRAGE_BAS}.Ecrit(
                clAjoute(*clBas.pGetEnfantBase(0), BOUTON, u"BTN_O", {X + 12, yFin - 34}, {100, 24}));
            clAjoute(clFenetre, SAISIE, DESSUS, {X + 12, Y + 100}, {200, 24});
        }
        clAjoute(clRacine(), TABLE, NEUVE, {X, Y}, {200, xBas == X ? (yFin - Y) / 3 : 24});
        ASSERT_TRUE(bMetAJour());
        const RECT rcGauche = cl(PROPRES[0]).GetRect(), rcBas = cl(PROPRES[2]).GetRect();
        EXPECT_GT(rcGauche.top, cl(NEUVE).GetRect().bottom);
        EXPECT_EQ(rcGauche.top, cl(PROPRES[1]).GetRect().top);
        EXPECT_GT(rcBas.top, rcGauche.bottom);
        EXPECT_EQ(rcBas.bottom, yFin);
        if (nType == ONGLET) {
            EXPECT_EQ(cl(u"Bas.BTN_O").GetRect().bottom, yFin - 10) << "what they hold is seen";
            EXPECT_EQ(cl(DESSUS).GetRect().top, rcBas.top + 64) << "and goes with them, as does what lies on them";
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(DESSUS)));
        }
        for (const char16_t* psz : PROPRES) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    }
}

TEST_F(CFenetresSuivies, WhatIsReadAsAWholeKeepsItsHeightWhereAListGivesWay)
{
    constexpr POINT PLACE{300, 160};
    constexpr SIZE TAILLE{200, 150};
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    for (const int nType : {TYPE_CALENDRIER, TYPE_SELECTEUR, TYPE_LIBELLE, TYPE_BOUTON}) {
        SCOPED_TRACE(nType);
        CEBase& clEntier = clAjoute(clFenetre, nType, u"Entier", PLACE, TAILLE);
        CEBase& clListe = clAjoute(clFenetre, TABLE, u"TABLE_Propre", {PLACE.x, PLACE.y + TAILLE.cy + 10}, {200, 120});
        CEBase& clNeuf = clAjoute(clRacine(), SAISIE, u"SAI_Neuf", PLACE, {200, 24});
        ASSERT_TRUE(bMetAJour());
        EXPECT_GT(clEntier.GetPosition().y, PLACE.y);
        EXPECT_EQ(clEntier.GetTaille().cy, TAILLE.cy);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, CListeElementsBase{&clEntier, &clListe}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    }
}

TEST_F(CFenetresSuivies, TheirFieldAboveAListOfTheTemplateStaysThereBesideANewOne)
{
    constexpr LONG X = 24, Y = 160, ECART = 36;
    constexpr const char16_t *PROPRE = u"SAI_Propre", *NEUVE = u"SAI_Neuve";
    OteLesSiens();
    clAjoute(clRacine(), TABLE, u"TABLE_M", {X, Y + ECART}, {426, 100});
    ASSERT_TRUE(bMetAJour());
    for (const auto& [nLargeur, xNeuve] : {std::pair(200, X), {426, X}, {426, X + 226}}) { // the longer becomes shorter
        const RECT rc = clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {X, Y}, {nLargeur, 24}).GetRect();
        clAjoute(clRacine(), SAISIE, NEUVE, {xNeuve, Y}, {200, 24});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(PROPRE).GetPosition().y, Y) << nLargeur;
        EXPECT_FALSE(bSeCroisent(cl(PROPRE).GetRect(), cl(NEUVE).GetRect()));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(PROPRE).GetRect(), rc) << "and back";
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(PROPRE)));
    }
}

TEST_F(CFenetresSuivies, WhatWentAsideForANewFieldComesBelowThatInANarrowLayout)
{
    constexpr LONG X = 24, Y = 160, ECART = 36;
    constexpr const char16_t *PROPRE = u"SAI_Propre", *NEUVE = u"SAI_Neuve", *LISTE = u"TABLE_M";
    OteLesSiens();
    clAjoute(clRacine(), TABLE, LISTE, {X, Y + ECART}, {426, 100});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {X, Y}, {200, 24});
    CreeEtroit(300);
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition().y, Y);
    VerifieOrdre({NEUVE, PROPRE, LISTE}, X);
}

TEST_F(CFenetresSuivies, BecomeHigherForWhatNothingElseCanMakeRoomFor)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *PROPRES[] = {u"SAI_Propre", u"ONG_Propre"}, *NEUVE = u"SAI_Neuve", *BAS = u"BTN_Bas",
                             *COTE = u"FRM_Cote";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, BAS, {X, yBas}));
    const LONG nDroite = clRacine().GetRectLocal().right, yFin = clRacine().GetRectLocal().bottom;
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clAjoute(clRacine(), 20, COTE, {nDroite - 40, 0}, {40, yFin}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, SAISIE, PROPRES[0], {X, Y}, {426, 24});
    CEBase& clOnglet = clAjoute(clFenetre, ONGLET, PROPRES[1], {X, Y + 36}, {426, yBas - Y - 46});
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Dedans", {X + 12, yBas - 40}, {200, 24});
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {426, 24});
    const auto VerifieOrdre = [&] {
        ASSERT_TRUE(bMetAJour());
        const CEBase* pclAvant = nullptr;
        for (const char16_t* psz : {NEUVE, PROPRES[0], PROPRES[1], BAS}) {
            EXPECT_TRUE(!pclAvant || cl(psz).GetRect().top > pclAvant->GetRect().bottom) << s8Bits(psz);
            pclAvant = &cl(psz);
        }
        EXPECT_GT(clFenetre.GetRectLocal().bottom, pclAvant->GetRect().bottom);
        EXPECT_LT(cl(u"ONG_Propre.SAI_Dedans").GetRect().bottom, cl(PROPRES[1]).GetRect().bottom);
        const CEtat tabApres = tabEtat();
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
    };
    VerifieOrdre();
    EXPECT_EQ(cl(COTE).GetRect().bottom, clFenetre.GetRectLocal().bottom) << "a side panel";
    ChangeFenetre(*m_pclModele, HAUTEUR, 200);
    clAjoute(clRacine(), BOUTON, u"BTN_Dessous", {X + 200, yBas + 190});
    VerifieOrdre();
    EXPECT_LT(cl(u"BTN_Dessous").GetRect().bottom, clFenetre.GetRectLocal().bottom) << "what follows nothing is seen";
}

// Also when the window was closed meanwhile, but what the developer has moved since stays there.
TEST_F(CFenetresSuivies, AFullFormGoesDownAsItIsForANewFieldAndTheWindowGrows)
{
    constexpr const char16_t* CHAMPS[] = {u"SAI_0", u"SAI_1", u"SAI_2", u"SAI_3"};
    constexpr LONG X = 16, RANG = 31;
    OteLesSiens();
    const SIZE client = clRacine().GetRectLocal().GetTaille();
    const LONG yBouton = client.cy - 40, yHaut = yBouton - 4 * RANG;
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(
        clAjoute(clRacine(), BOUTON, u"BTN_OK", {client.cx - 100, yBouton}, {84, 24}));
    ASSERT_TRUE(bMetAJour());
    for (const LONG n :
         {0, 1, 2, 3}) // only the first one would find room beside the new one, the last one ends near OK
        clAjoute(*clObjet().pGetFenetre(), SAISIE, CHAMPS[n], {X, yHaut + n * RANG}, {n ? client.cx - 120 : 140, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Modele", {X, yHaut + 6}, {300, 24});
    ASSERT_TRUE(bMetAJour());
    const LONG yApres = cl(CHAMPS[0]).GetPosition().y;
    EXPECT_GE(yApres, cl(u"SAI_Modele").GetRect().bottom);
    for (const LONG n : {0, 1, 2, 3}) EXPECT_EQ(cl(CHAMPS[n]).GetPosition(), (POINT{X, yApres + n * RANG}));
    EXPECT_GE(cl(u"BTN_OK").GetPosition().y, cl(CHAMPS[3]).GetRect().bottom);
}

TEST_F(CFenetresSuivies, RowsBetweenAHeadAndButtonsStayWhereTheyAreWhenThoseBecomeHigher)
{
    OteLesSiens();
    const SIZE client = clRacine().GetRectLocal().GetTaille();
    const LONG yBouton = client.cy - 40, yHaut = yBouton - 66, xMilieu = client.cx / 2;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {}, {client.cx, yHaut - 10});
    CEBase& clBouton = clAjoute(clRacine(), BOUTON, u"BTN_OK", {client.cx - 100, yBouton}, {84, 24});
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(clBouton);
    ASSERT_TRUE(bMetAJour());
    struct stCHAMP // two columns, whose rows don't all begin at the same height
    {
        const char16_t* pszNom;
        POINT pt;
    };
    const stCHAMP tabChamps[] = {{u"SAI_0", {16, yHaut}},
                                 {u"SAI_1", {xMilieu, yHaut}},
                                 {u"SAI_2", {16, yHaut + 31}},
                                 {u"SAI_3", {xMilieu, yHaut + 35}}};
    for (const auto& [psz, pt] : tabChamps) clAjoute(*clObjet().pGetFenetre(), SAISIE, psz, pt, {xMilieu - 30, 24});
    Place(clBouton, {client.cx - 100, yBouton - 8, client.cx - 16, yBouton + 24});
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, pt] : tabChamps) EXPECT_EQ(cl(psz).GetPosition(), pt) << s8Bits(psz);
}

TEST_F(CFenetresSuivies, GoBackToWhereTheyWereWhenTheTemplateTakesItsChangeBack)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *PROPRES[] = {u"SAI_Nom", u"SAI_Ville", u"SAI_Loin"}, *NEUVE = u"SAI_Neuve";
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, u"SAI_Code", {X, 100}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yFin = clFenetre.GetRectLocal().bottom;
    for (const LONG i : {0, 1, 2}) clAjoute(clFenetre, SAISIE, PROPRES[i], {X, Y + 32 * i}, {200, 24});
    clAjoute(clFenetre, ONGLET, u"ONG", {X, Y + 96}, {426, yFin - Y - 110});
    const auto tabGetPlaces = [&] {
        std::vector<RECT> tab{clObjet().pGetFenetre()->GetRectLocal(), cl(u"ONG").GetRect()};
        for (const char16_t* psz : PROPRES) tab.push_back(cl(psz).GetRect());
        return tab;
    };
    std::vector<RECT> tabAvant = tabGetPlaces();
    for (const bool bDeplace : {false, true}) {
        clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
        ASSERT_TRUE(bMetAJour());
        EXPECT_GT(cl(PROPRES[0]).GetPosition().y, Y);
        Rouvre(1);
        if (bDeplace) Place(cl(PROPRES[2]), tabAvant.back() = {X + 210, Y, X + 410, Y + 24});
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabGetPlaces(), tabAvant);
    }
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_NE(tabGetPlaces(), tabAvant);
    Place(clDuModele(NEUVE), {X + 210, 100, X + 410, 124});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(tabGetPlaces(), tabAvant) << "it went elsewhere";
    constexpr const char16_t* BREVES[] = {u"SAI_Breve", u"SAI_Suivante"};
    for (const LONG i : {0, 1}) {
        clAjoute(clRacine(), SAISIE, BREVES[i], {X, Y + 32 * i}, {200, 24});
        ASSERT_TRUE(bMetAJour());
    }
    constexpr const char16_t* AJOUTEE = u"SAI_Ajoutee";
    clAjoute(*clObjet().pGetFenetre(), SAISIE, AJOUTEE, {X + 420, cl(PROPRES[0]).GetPosition().y}, {100, 24});
    for (const LONG i : {1, 2, 3, 4, 5, 6}) {
        Place(clDuModele(u"BTN_M"), {10 + i, 10, 70 + i, 34});
        ASSERT_TRUE(bMetAJour());
    }
    for (const char16_t* psz : BREVES) { // the first one goes first
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
    }
    EXPECT_EQ(tabGetPlaces(), tabAvant) << "one after the other went";
    EXPECT_EQ(cl(AJOUTEE).GetPosition().y, cl(PROPRES[0]).GetPosition().y) << "in the row where it was put";
}

// In whatever order, by one step or several, and nothing lies across anything meanwhile; also in a narrower layout.
TEST_F(CFenetresSuivies, AreAsTheyWereOnceTheTemplateTookAllItsChangesBack)
{
    constexpr int SERIES = 16, COIN = ANCRAGE_DROITE | ANCRAGE_BAS;
    constexpr LONG X = 16, Y = 60, PIED = 40, ETROITE = 420;
    const struct
    {
        const char16_t* pszNom;
        int nType, nAncrage;
        POINT pt; // above 0 from the foot
        SIZE taille;
    } tabVenus[] = {{u"SAI_M1", SAISIE, 0, {X, Y}, {240, 24}},
                    {u"SAI_M2", SAISIE, 0, {X, Y + 32}, {240, 24}},
                    {u"BTN_M1", BOUTON, ANCRAGE_BAS, {X, -PIED}, {80, 24}},
                    {u"BTN_M2", BOUTON, COIN, {454, -PIED}, {80, 24}},
                    {u"LIB_M", TYPE_LIBELLE, ANCRAGE_BAS, {X + 88, 2 - PIED}, {160, 20}}};
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const auto Ajoute = [&](CEBase& clParent, int nType, const char16_t* psz, POINT pt, SIZE taille, int nAncrage) {
        if (pt.y < 0) pt.y += clParent.GetRectLocal().bottom;
        stANCRAGE{nAncrage}.Ecrit(clAjoute(clParent, nType, psz, pt, taille));
    };
    const auto [nLargeur, nHauteur] = clRacine().GetRectLocal().GetTaille();
    Ajoute(clRacine(), BOUTON, u"BTN_Fermer", {nLargeur - 96, -PIED}, {80, 24}, COIN);
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    Ajoute(clFenetre, SAISIE, u"SAI_Nom", {X, Y}, {240, 24}, 0);
    Ajoute(clFenetre, SAISIE, u"SAI_Ville", {X + 260, Y}, {240, 24}, 0);
    Ajoute(clFenetre, TABLE, u"TABLE_Propre", {X, Y + 32}, {nLargeur - 2 * X, nHauteur - Y - 32 - PIED - 12},
           ANCRAGE_LARGEURETHAUTEUR);
    Ajoute(clFenetre, BOUTON, u"BTN_Propre", {X, -PIED}, {80, 24}, ANCRAGE_BAS);

    std::string sFait;
    const auto tabMetAJour = [&] {
        EXPECT_TRUE(bMetAJour());
        sFait += "; ";
        std::vector<std::vector<RECT>> tabTout;
        DansChaqueAgencement(clFenetre, [&](std::uint64_t) {
            std::vector<RECT>& tab = tabTout.emplace_back(1, clFenetre.GetRectLocal());
            for (const CEBase* pcl : tabGetEnfants(clFenetre)) {
                if (!pcl->bEstChamp()) continue;
                const RECT rc = pcl->GetRect();
                EXPECT_TRUE(bDedans(rc, tab[0])) << sFait;
                for (std::size_t i = 1; i < tab.size(); ++i) EXPECT_FALSE(bSeCroisent(rc, tab[i])) << sFait;
                tab.push_back(rc);
            }
        });
        return tabTout;
    };
    const auto Change = [&](std::size_t i, bool bReprend) {
        sFait += (bReprend ? " -" : " +") + std::to_string(i);
        const SIZE taille = clRacine().GetTaille();
        const LONG nPlus = bReprend ? -60 : 60;
        if (i >= std::size(tabVenus))
            EXPECT_TRUE(bFait<CChangeTailleFenetre>(
                *m_pclModele, i % 2 ? SIZE{taille.cx + nPlus, taille.cy} : SIZE{taille.cx, taille.cy + nPlus},
                TAILLEFENETRE_ANCRE));
        else if (const auto& st = tabVenus[i]; bReprend)
            EXPECT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(st.pszNom)));
        else
            Ajoute(clRacine(), st.nType, st.pszNom, st.pt, st.taille, st.nAncrage);
        if (m_clHasard() % 3) tabMetAJour();
    };
    auto tabAvant = tabMetAJour();
    std::vector<std::size_t> tab(std::size(tabVenus) + 2);
    std::iota(tab.begin(), tab.end(), 0U);
    for (int n = 0; n < SERIES && !HasFailure(); ++n) {
        const bool bEtroit = n >= SERIES / 2;
        if (n == SERIES / 2) {
            CreeEtroit(ETROITE);
            tabAvant = tabMetAJour();
        }
        const int nChangements = bEtroit ? 2 : 5;
        std::ranges::shuffle(tab, m_clHasard);
        for (int i = 0; i < nChangements; ++i) Change(tab[i], false);
        tabMetAJour();
        std::shuffle(tab.begin(), tab.begin() + nChangements, m_clHasard);
        for (int i = 0; i < nChangements; ++i) Change(tab[i], true);
        EXPECT_EQ(tabMetAJour(), tabAvant) << sFait;
        sFait.clear();
    }
}

// The developer has moved one of their own buttons meanwhile.
TEST_F(CFenetresSuivies, AFullNarrowLayoutIsAsHighAsBeforeAFieldOfTheTemplateThatIsGone)
{
    constexpr LONG X = 16, Y = 60, RANG = 32, ETROITE = 420;
    constexpr const char16_t *FERMER = u"BTN_Fermer", *NEUVE = u"SAI_Neuve", *NEUF = u"BTN_Neuf",
                             *PROPRE = u"BTN_Propre";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const auto Ajoute = [&](CEBase& clParent, int nType, const char16_t* psz, const RECT& rc, int nAncrage) {
        CEBase& cl = clAjoute(clParent, nType, psz, {rc.left, rc.top}, rc.GetTaille());
        stANCRAGE{nAncrage}.Ecrit(cl);
        NoteAncrageChoisi(cl);
    };
    const auto [xFin, yFin] = clRacine().GetRectLocal().GetTaille();
    const RECT rcGauche{X, yFin - 40, X + 80, yFin - 16};
    Ajoute(clRacine(), BOUTON, FERMER, {xFin - 96, yFin - 40, xFin - X, yFin - 16}, ANCRAGE_DROITE | ANCRAGE_BAS);
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    for (const LONG i : {0, 1, 2, 3, 4, 5, 6, 7})
        Ajoute(clFenetre, SAISIE, sChaineFormatee(u"SAI_%d", i),
               {X + i % 2 * 260, Y + i / 2 * RANG, X + i % 2 * 260 + 240, Y + i / 2 * RANG + 24}, 0);
    Ajoute(clFenetre, TABLE, u"TABLE_Propre", {X, Y + 4 * RANG, xFin - X, yFin - 52}, ANCRAGE_LARGEURETHAUTEUR);
    Ajoute(clFenetre, BOUTON, PROPRE, rcGauche, ANCRAGE_BAS);
    CreeEtroit(ETROITE);
    const RECT rcAvant = rcEtroit(FERMER);
    Ajoute(clRacine(), SAISIE, NEUVE, {X, Y, X + 240, Y + 24}, 0);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(FERMER).top, rcAvant.top);
    Ajoute(clRacine(), BOUTON, NEUF, rcGauche, ANCRAGE_BAS);
    ASSERT_TRUE(bMetAJour());
    RECT rc = cl(PROPRE).GetRect();
    OffsetRect(&rc, 4, 0);
    Place(cl(PROPRE), rc);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcEtroit(FERMER), rcAvant);
    EXPECT_FALSE(bSeCroisent(rcEtroit(PROPRE), rcEtroit(NEUF)));
}

TEST_F(CFenetresSuivies, LeaveTheRoomToAFieldThatTheyKeepWhenTheTemplateDropsIt)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *NEUVE = u"SAI_Neuve", *PROPRE = u"SAI_Propre";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {X, Y}, {200, 24});
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(NEUVE)));
    Change(cl(NEUVE), PROP_LIBELLE, CAny(u"La leur"));
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(PROPRE).GetPosition().y, cl(NEUVE).GetRect().bottom);
}

TEST_F(CFenetresSuivies, TheirButtonMakesRoomForOneThatComesTogetherWithABandBehindBoth)
{
    constexpr LONG X = 24;
    constexpr const char16_t *NEUF = u"BTN_Neuf", *PROPRE = u"BTN_Propre";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    const RECT rc = clRacine().GetRectLocal();
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRE, {X, rc.bottom - 36}, {100, 24});
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Pied", {0, rc.bottom - 52}, {rc.right, 52});
    clAjoute(clRacine(), BOUTON, NEUF, {X, rc.bottom - 36}, {88, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(bSeCroisent(cl(PROPRE).GetRect(), cl(NEUF).GetRect()));
}

TEST_F(CFenetresSuivies, TheirButtonThatHadNoRoomOnABandMakesItOnceThatIsGone)
{
    constexpr LONG X = 24;
    constexpr const char16_t *PROPRE = u"BTN_Propre", *TEXTE = u"LIB_Texte", *PIED = u"FRM_Pied";
    OteLesSiens();
    const RECT rc = clRacine().GetRectLocal();
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {rc.right - 90, rc.bottom - 36}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRE, {X, rc.bottom - 48}, {100, 24});
    clAjoute(clRacine(), TYPE_FORME, PIED, {0, rc.bottom - 52}, {rc.right, 52});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clRacine(), TYPE_LIBELLE, TEXTE, {X, rc.bottom - 32}, {rc.right - X - 140, 16});
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bSeCroisent(cl(PROPRE).GetRect(), cl(TEXTE).GetRect()));
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(PIED)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_FALSE(bSeCroisent(cl(PROPRE).GetRect(), cl(TEXTE).GetRect()));
}

TEST_F(CFenetresSuivies, GoBackNoFurtherThanToTheirPlaceWhenTheRowThatTheyJoinedGoesUp)
{
    constexpr LONG X = 24, Y = 100, RANG = 32;
    OteLesSiens();
    CEBase& clRang = clAjoute(clRacine(), BOUTON, u"BTN_Rang", {X, Y + 2 * RANG});
    ASSERT_TRUE(bMetAJour());
    const CEBase& clPropre = clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Propre", {X + 200, Y}, {200, 24});
    CEBase& clNeuf = clAjoute(clRacine(), TYPE_IMAGE, u"IMG_Neuve", {X + 200, Y - 20}, {200, 2 * RANG + 12});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clPropre.GetPosition().y, clRang.GetPosition().y);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    ASSERT_TRUE(bFait<CDeplaceSelection>(*m_pclModele, CListeElementsBase{&clRang}, 0, -RANG, DEPLACE_GARDEPARENT));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clPropre.GetPosition().y, Y);
}

TEST_F(CFenetresSuivies, TheirButtonThatWentAsideForATextComesBackFromTheNextButton)
{
    constexpr LONG X = 16, PANNEAU = 140, LARGEUR_BOUTON = 80, PIED = 40;
    constexpr const char16_t *PROPRE = u"BTN_Propre", *TEXTE = u"LIB_Texte", *COTE = u"FRM_Cote";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const RECT rc = clRacine().GetRectLocal();
    const LONG y = rc.bottom - PIED, xFermer = rc.right - X - LARGEUR_BOUTON;
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {xFermer, y}, {LARGEUR_BOUTON, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRE, {X, y}, {LARGEUR_BOUTON, 24});
    clAjoute(clRacine(), TYPE_FORME, COTE, {0, 0}, {PANNEAU, rc.bottom});
    ASSERT_TRUE(bMetAJour());
    const LONG xTexte = cl(PROPRE).GetRect().left;
    clAjoute(clRacine(), TYPE_LIBELLE, TEXTE, {xTexte, y}, {xFermer - LARGEUR_BOUTON - 12 - xTexte, 20});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(PROPRE).GetRect().left, cl(TEXTE).GetRect().right);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(COTE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition(), (POINT{X, y}));
}

TEST_F(CFenetresSuivies, TheirRowsCloseTheGapOfATextBelowAButtonThatTheyGotMeanwhile)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *NEUVE = u"SAI_Neuve", *TEXTE = u"LIB_Texte", *PROPRE = u"SAI_Propre", *AJOUTE = u"BTN_A";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {X, Y + 6}, {500, 24});
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, AJOUTE, {X + 210, Y}, {80, 24});
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    const LONG yPropre = cl(PROPRE).GetPosition().y;
    clAjoute(clRacine(), TYPE_LIBELLE, TEXTE, {X, Y}, {400, 20});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(AJOUTE).GetPosition().y, Y);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(TEXTE)));
    clAjoute(clRacine(), TYPE_LIBELLE, u"LIB_Pied", {X, clRacine().GetRectLocal().bottom - 30}, {400, 20});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(AJOUTE).GetPosition().y, Y);
    EXPECT_EQ(cl(PROPRE).GetPosition().y, yPropre);
}

// Also what they got, moved or sized while they had made room.
TEST_F(CFenetresSuivies, CloseTheGapOfAFieldThatTheTemplateDropsWhateverWasDoneToThemMeanwhile)
{
    constexpr LONG X = 24, Y = 160, RANG = 32, PLUS = 60;
    constexpr const char16_t *NEUVE = u"SAI_Neuve", *LISTE = u"TABLE_Propre", *AJOUTEE = u"SAI_Ajoutee",
                             *BAS = u"BTN_Propre";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    for (const auto& [psz, nType, rc, nAncrage] :
         {std::tuple(LISTE, TABLE, RECT{X, Y, 600, yBas - 12}, ANCRAGE_LARGEURETHAUTEUR),
          std::tuple(BAS, BOUTON, RECT{X, yBas, X + 80, yBas + 24}, ANCRAGE_BAS)})
    {
        CEBase& cl = clAjoute(clFenetre, nType, psz, {rc.left, rc.top}, rc.GetTaille());
        stANCRAGE{nAncrage}.Ecrit(cl);
        NoteAncrageChoisi(cl);
    }
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    const RECT rc = cl(LISTE).GetRect();
    EXPECT_GE(rc.top, Y + 24);
    Place(cl(LISTE), {rc.left, rc.top + RANG, rc.right, rc.bottom});
    clAjoute(clFenetre, SAISIE, AJOUTEE, {X, rc.top}, {200, 24});
    const SIZE taille = clFenetre.GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx, taille.cy + PLUS}, TAILLEFENETRE_ANCRE));
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(AJOUTEE).GetPosition().y, Y);
    EXPECT_EQ(cl(LISTE).GetRect(), (RECT{rc.left, Y + RANG, rc.right, rc.bottom + PLUS}));
    EXPECT_EQ(cl(BAS).GetPosition().y, yBas + PLUS);
}

TEST_F(CFenetresSuivies, LeaveNoGapBesideOrBelowFieldsOfTheTemplateOnceAnotherOneAboveThemIsGone)
{
    constexpr LONG X = 24, Y = 160, RANG = 32;
    constexpr const char16_t *NEUVE = u"SAI_Neuve", *LISTE = u"TABLE_Propre", *DESSOUS = u"SAI_Propre";
    OteLesSiens();
    CEBase& clModele = clAjoute(clRacine(), SAISIE, u"SAI_Modele", {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, TABLE, LISTE, {X + 220, Y}, {200, 180});
    clAjoute(clFenetre, SAISIE, DESSOUS, {X, Y + RANG}, {200, 24});
    const std::array tabAvant{cl(LISTE).GetRect(), cl(DESSOUS).GetRect()};
    const auto Descend = [&](LONG n) {
        const RECT rc = clModele.GetRect();
        Place(clModele, {rc.left, rc.top + n, rc.right, rc.bottom + n});
    };
    Descend(RANG);
    clAjoute(clRacine(), SAISIE, NEUVE, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(DESSOUS).GetRect().top, tabAvant[1].top + RANG);
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {X + 200, 10});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    Descend(-RANG);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ((std::array{cl(LISTE).GetRect(), cl(DESSOUS).GetRect()}), tabAvant);
}

TEST_F(CFenetresSuivies, KeepTheHeightThatTheyGotAsLongAsTheTemplateStaysAsHigh)
{
    constexpr LONG X = 12, Y = 160;
    constexpr int LIBELLE = 3;
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clRacine().GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Bas", {230, yBas}, {390, 24}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, TABLE, u"TABLE_Propre", {X, Y}, {600, yBas - Y - 10});
    clAjoute(clFenetre, BOUTON, u"BTN_Propre", {X, yBas}, {110, 24});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), LIBELLE, u"LIB_Etat", {X, yBas + 4}, {200, 18}));
    ASSERT_TRUE(bMetAJour());
    const LONG nGrandie = clFenetre.GetTaille().cy;
    EXPECT_GT(nGrandie, clRacine().GetTaille().cy);
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(u"Neuf"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille().cy, nGrandie) << "its own";
    stANCRAGE{}.Ecrit(clDuModele(u"LIB_Etat"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"LIB_Etat").GetPosition().y, cl(u"BTN_Bas").GetPosition().y + 4) << "anchored or not";

    const SIZE choisie{clFenetre.GetTaille().cx, nGrandie + 80};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, choisie, TAILLEFENETRE_ANCRE));
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{choisie.cx, choisie.cy + 60}, TAILLEFENETRE_ANCRE));
    const LONG yFin = cl(u"TABLE_Propre").GetRect().bottom;
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Neuve")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille().cy, choisie.cy + 60);
    EXPECT_EQ(cl(u"TABLE_Propre").GetRect().top, Y);
    EXPECT_EQ(cl(u"TABLE_Propre").GetRect().bottom, yFin);
}

// It stands still in the template, and went down for the window's own list above it.
TEST_F(CFenetresSuivies, KeepTheButtonOfTheTemplateBelowTheirOwnList)
{
    constexpr LONG X = 24, Y = 160, PLUS = 28, ENCORE = 8;
    constexpr const char16_t *BAS = u"BTN_Bas", *LISTE = u"TABLE_Propre", *AIDE = u"BTN_Aide";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, BAS, {X, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    CEBase& clListe = clAjoute(clFenetre, TABLE, LISTE, {X, Y}, {200, yBas - Y - 20});
    ASSERT_TRUE(bFait<CDeplaceSelection>(*m_pclDoc, CListeElementsBase{&clListe}, 0, 10, DEPLACE_GARDEPARENT));
    const SIZE taille = clFenetre.GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx, taille.cy + PLUS}, TAILLEFENETRE_ANCRE));
    for (const LONG nPlus : {0, ENCORE}) { // as far as the window became higher, or further
        if (nPlus) {
            ASSERT_TRUE(
                bFait<CDeplaceSelection>(*m_pclDoc, CListeElementsBase{&cl(BAS)}, 0, nPlus, DEPLACE_GARDEPARENT));
        }
        const RECT rcListe = cl(LISTE).GetRect();
        for (int i = 0; i < 2; i++) {
            Change(clDuModele(BAS), PROP_BULLE, CAny(i));
            ASSERT_TRUE(bMetAJour());
            EXPECT_EQ(cl(BAS).GetPosition().y, yBas + PLUS + nPlus);
            EXPECT_EQ(cl(LISTE).GetRect(), rcListe);
        }
    }
    clAjoute(clRacine(), BOUTON, AIDE, {X + 90, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {BAS, AIDE}) EXPECT_EQ(cl(psz).GetPosition().y, yBas + PLUS + ENCORE);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(LISTE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(BAS).GetPosition().y, yBas) << "as the template has it";
}

TEST_F(CFenetresSuivies, TheirButtonsBesideAListKeepTheirDistancesWhenThoseOfTheTemplateGoAboveThem)
{
    constexpr const char16_t *SIENS[] = {u"BTN_Nouveau", u"BTN_Modifier", u"BTN_Supprimer"},
                             *MODELE[] = {u"BTN_Valider", u"BTN_Annuler"};
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    const LONG yBas = rcClient.bottom - 40, x = rcClient.right - 110;
    for (const LONG i : {0, 1}) clAjoute(clRacine(), BOUTON, MODELE[i], {x - 100 * i, yBas}, {90, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Propre", {170, 16}, {x - 190, yBas - 28});
    for (const LONG i : {0, 1, 2})
        clAjoute(*clObjet().pGetFenetre(), BOUTON, SIENS[i], {x - 10, 16 + 32 * i}, {100, 24});
    for (const LONG i : {0, 1}) Place(clDuModele(MODELE[i]), {x, 12 + 32 * i, x + 90, 36 + 32 * i});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(SIENS[0]).GetPosition().y, cl(MODELE[1]).GetRect().bottom);
    for (const LONG i : {1, 2}) EXPECT_EQ(cl(SIENS[i]).GetPosition().y, cl(SIENS[0]).GetPosition().y + 32 * i);
}

TEST_F(CFenetresSuivies, TheirListStaysAboveTheirTotalWhenTheHeadAboveItBecomesThinner)
{
    constexpr LONG X = 170, Y = 72;
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    CEBase& clTete = clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {0, 0}, {rcClient.right, 56});
    ASSERT_TRUE(bMetAJour());
    CEBase& clTable = clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Propre", {X, Y}, {300, 300});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Total", {X, Y + 308}, {200, 24}));
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y - 4}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    const RECT rc = clTable.GetRect();
    Place(clTete, {0, 0, rcClient.right, 44});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clTable.GetRect(), rc);
    Place(clTete, {0, 0, rcClient.right, 64});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Neuve")));
    Place(clTete, {0, 0, rcClient.right, 56});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clTable.GetPosition().y, Y) << "both at once";
}

TEST_F(CFenetresSuivies, TheirTotalStaysAboveAFootThatTheTemplateGetsBehindItsButtons)
{
    constexpr const char16_t *PIED = u"FRM_Pied", *TOTAL = u"SAI_Total", *PROPRE = u"BTN_Propre";
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    const LONG yBas = rcClient.bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {300, yBas}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, TOTAL, {300, yBas - 38}, {200, 24});
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRE, {100, yBas}, {80, 24});
    for (const char16_t* psz : {TOTAL, PROPRE}) stANCRAGE{ANCRAGE_BAS}.Ecrit(cl(psz));
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), TYPE_FORME, PIED, {0, yBas - 24}, {rcClient.right, 64}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_LT(cl(TOTAL).GetRect().bottom, cl(PIED).GetPosition().y);
    EXPECT_EQ(cl(PROPRE).GetPosition().y, yBas);
}

TEST_F(CFenetresSuivies, TheirButtonBesideAListGoesDownWithItAlsoBelowAButtonOfTheTemplate)
{
    constexpr LONG X = 170, Y = 72;
    constexpr const char16_t *TABLE_PROPRE = u"TABLE_Propre", *BOUTON_PROPRE = u"BTN_Propre";
    OteLesSiens();
    clAjoute(clRacine(), BOUTON, u"BTN_Chercher", {X + 310, Y - 40}, {100, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), TABLE, TABLE_PROPRE, {X, Y}, {300, 200});
    clAjoute(*clObjet().pGetFenetre(), BOUTON, BOUTON_PROPRE, {X + 308, Y}, {100, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y - 4}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(TABLE_PROPRE).GetPosition().y, Y);
    EXPECT_EQ(cl(BOUTON_PROPRE).GetPosition().y, cl(TABLE_PROPRE).GetPosition().y);
}

TEST_F(CFenetresSuivies, BecomeAsLowAsWhatTheyHoldAllowsWhenTheTemplateDoes)
{
    constexpr LONG X = 170, Y = 72, PLUS = 80;
    OteLesSiens();
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clRacine().GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Bas", {X, yBas}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), 8, u"IMG_Plan", {X, Y}, {440, yBas - Y - 10});
    ChangeFenetre(*m_pclModele, HAUTEUR, PLUS - 1);
    ASSERT_TRUE(bMetAJour());
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y - 4}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    ChangeFenetre(*m_pclModele, HAUTEUR, -PLUS - 1);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(clFenetre.GetTaille().cy, clRacine().GetTaille().cy);
    EXPECT_LT(clFenetre.GetTaille().cy, clRacine().GetTaille().cy + PLUS);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Neuve")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), clRacine().GetTaille());

    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y - 4}, {200, 24});
    ChangeFenetre(*m_pclModele, HAUTEUR, PLUS - 1);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Neuve")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), clRacine().GetTaille()) << "what it became higher by in the same step";
}

TEST_F(CFenetresSuivies, CloseEachGapByItselfAlsoWhenTheTemplateMadeBothAtOnce)
{
    constexpr LONG X = 170, Y = 72;
    constexpr const char16_t *MODELE[] = {u"SAI_Neuve", u"BTN_Neuf"}, *PROPRES[] = {u"TABLE_Propre", u"BTN_Propre"};
    OteLesSiens();
    const LONG yBas = clRacine().GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {540, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), TABLE, PROPRES[0], {X, Y}, {420, yBas - Y - 10});
    clAjoute(*clObjet().pGetFenetre(), BOUTON, PROPRES[1], {X, yBas}, {80, 24});
    const RECT tabAvant[] = {cl(PROPRES[0]).GetRect(), cl(PROPRES[1]).GetRect()};
    for (const int nPremier : {0, 1}) {
        clAjoute(clRacine(), SAISIE, MODELE[0], {X, Y - 4}, {420, 24});
        clAjoute(clRacine(), BOUTON, MODELE[1], {X, yBas}, {80, 24});
        ASSERT_TRUE(bMetAJour());
        for (const int i : {nPremier, 1 - nPremier}) {
            EXPECT_NE(cl(PROPRES[i]).GetRect(), tabAvant[i]);
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(MODELE[i])));
            ASSERT_TRUE(bMetAJour());
            EXPECT_EQ(cl(PROPRES[i]).GetRect(), tabAvant[i]);
        }
    }
}

TEST_F(CFenetresSuivies, GoBackOnlyOnceWhenASidePanelIsGone)
{
    constexpr LONG LARGEUR_PANNEAU = 140, PLUS = 100;
    constexpr const char16_t* PANNEAU = u"FRM_Panneau";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    ASSERT_TRUE(bMetAJour());
    CEBase& clTable = clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Propre", {16, 60}, {600, 300});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    const RECT rc = clTable.GetRect();
    clAjoute(clRacine(), TYPE_FORME, PANNEAU, {0, 0}, {LARGEUR_PANNEAU, clRacine().GetRectLocal().bottom});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(clTable.GetRect().left, LARGEUR_PANNEAU);
    ChangeFenetre(*m_pclModele, LARGEUR, PLUS - 1);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(PANNEAU)));
    ASSERT_TRUE(bMetAJour());
    ChangeFenetre(*m_pclModele, LARGEUR, -PLUS - 1);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clTable.GetRect(), rc);
}

TEST_F(CFenetresSuivies, TheirFieldsKeepTheHeightThatTheyGotSinceTheyMadeRoom)
{
    constexpr LONG X = 24, BASSE = 24, HAUTE = 40, ECART = 8, PLUS = 28;
    constexpr const char16_t *MODELE[] = {u"SAI_M1", u"SAI_M2"}, *PROPRES[] = {u"SAI_P1", u"SAI_P2"},
                             *TABLE_PROPRE = u"TABLE_P", *PIED = u"BTN_Pied";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yPied = clRacine().GetRectLocal().bottom - 60;
    const auto rcChamp = [](LONG y, LONG i, LONG nHauteur) {
        const LONG yIci = y + i * (nHauteur + ECART);
        return RECT{X, yIci, X + 300, yIci + nHauteur};
    };
    const auto ChangeModele = [&](LONG nHauteur) {
        for (const LONG i : {0, 1}) Place(clDuModele(MODELE[i]), rcChamp(56, i, nHauteur));
        ASSERT_TRUE(bMetAJour());
    };
    const auto ChangePropres = [&](LONG nHauteur) { // as captions above them do
        const LONG y = cl(PROPRES[0]).GetPosition().y, nPlus = 2 * (nHauteur - cl(PROPRES[0]).GetTaille().cy);
        for (const LONG i : {0, 1}) Place(cl(PROPRES[i]), rcChamp(y, i, nHauteur));
        RECT rc = cl(TABLE_PROPRE).GetRect();
        OffsetRect(&rc, 0, nPlus);
        Place(cl(TABLE_PROPRE), rc);
    };
    for (const char16_t* psz : MODELE) clAjoute(clRacine(), SAISIE, psz, {X, 56}, {300, BASSE});
    clAjoute(clRacine(), BOUTON, PIED, {X + 320, yPied}, {80, 24});
    ChangeModele(BASSE);
    for (const LONG i : {0, 1}) clAjoute(clFenetre, SAISIE, PROPRES[i], {X, 120 + i * (BASSE + ECART)}, {300, BASSE});
    clAjoute(clFenetre, TABLE, TABLE_PROPRE, {X, 190}, {300, yPied - 20 - 190});
    ChangeModele(HAUTE);
    ASSERT_TRUE(
        bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{clFenetre.GetTaille().cx, clFenetre.GetTaille().cy + PLUS}, 0U));
    cl(PIED).ModifieRect({X + 320, yPied + PLUS, X + 400, yPied + PLUS + 24});
    ChangePropres(HAUTE);
    ChangeModele(BASSE);
    ChangePropres(BASSE);
    ChangeModele(HAUTE);
    for (const char16_t* psz : PROPRES) EXPECT_EQ(cl(psz).GetTaille().cy, BASSE);
}

TEST_F(CFenetresSuivies, KeepTheWidthThatTheTemplateStillNeedsWhenTheirOwnGoBack)
{
    constexpr LONG Y = 160, MOINS = 80;
    constexpr const char16_t *PROPRE = u"SAI_Propre", *LONGUE = u"SAI_Longue", *COIN = u"BTN_Coin";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clRacine().GetTaille();
    const LONG nDroite = clRacine().GetRectLocal().right;
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx - MOINS, taille.cy}, 0U));
    clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRE, {24, Y}, {200, 24});
    clAjoute(clRacine(), SAISIE, LONGUE, {24, Y}, {nDroite - 40, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(PROPRE).GetPosition().y, Y);
    clAjoute(clRacine(), BOUTON, COIN, {nDroite - 80, 10}, {60, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(LONGUE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition().y, Y);
    EXPECT_LE(cl(COIN).GetRect().right, clObjet().pGetFenetre()->GetRectLocal().right);
}

// The row goes up for that: what they have in it goes along, and what they have above it makes room.
TEST_F(CFenetresSuivies, KeepTheirRowOfButtonsAboveAStatusLineThatTheTemplateGets)
{
    constexpr LONG X = 24, LIGNE = 28;
    constexpr int LIBELLE = 3;
    constexpr const char16_t *BAS = u"BTN_Bas", *PROPRE = u"BTN_Propre", *ETAT = u"LIB_Etat",
                             *TOTAUX[] = {u"SAI_HT", u"SAI_TTC"};
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, BAS, {X + 100, yBas}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clFenetre, BOUTON, PROPRE, {X, yBas}, {80, 24}));
    for (const LONG i : {0, 1}) clAjoute(clFenetre, SAISIE, TOTAUX[i], {X, yBas - 64 + 32 * i}, {200, 24});
    Place(clDuModele(BAS), {X + 100, yBas - LIGNE, X + 180, yBas - LIGNE + 24});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), LIBELLE, ETAT, {X, yBas + 4}, {200, 18}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition().y, cl(BAS).GetPosition().y);
    const CEBase* pclAvant = nullptr;
    for (const char16_t* psz : {TOTAUX[0], TOTAUX[1], PROPRE, ETAT}) {
        EXPECT_EQ(cl(psz).GetPosition().x, X);
        EXPECT_TRUE(!pclAvant || cl(psz).GetRect().top >= pclAvant->GetRect().bottom) << s8Bits(psz);
        pclAvant = &cl(psz);
    }
    EXPECT_LT(pclAvant->GetRect().bottom, clFenetre.GetRectLocal().bottom);
}

TEST_F(CFenetresSuivies, KeepTheirTabsAboveTheButtonsWhenTheTemplateGetsABandBelowThose)
{
    constexpr LONG X = 24, Y = 160, LIGNE = 28;
    constexpr const char16_t *ONGLETS = u"ONG_Propre", *BAS = u"BTN_Bas", *BANDE = u"FRM_Etat", *ETAT = u"LIB_Etat";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const RECT rcClient = clRacine().GetRectLocal();
    const LONG yBas = rcClient.bottom - 36;
    clAjoute(clRacine(), BOUTON, BAS, {X, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    CEBase& clOnglet = clAjoute(clFenetre, ONGLET, ONGLETS, {X, Y}, {426, yBas - Y - 10});
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Dedans", {X + 12, yBas - 40}, {200, 24});
    ChangeFenetre(*m_pclModele, HAUTEUR, LIGNE - 1);
    clAjoute(clRacine(), TYPE_FORME, BANDE, {0, rcClient.bottom}, {rcClient.right, LIGNE});
    clAjoute(clRacine(), TYPE_LIBELLE, ETAT, {X, rcClient.bottom + 4}, {200, 18});
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {426, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(BAS).GetPosition().y, cl(ONGLETS).GetRect().bottom);
    EXPECT_GE(cl(BANDE).GetPosition().y, cl(BAS).GetRect().bottom);
    EXPECT_TRUE(bDedans(cl(ETAT).GetRect(), cl(BANDE).GetRect()));
    EXPECT_EQ(cl(BANDE).GetRect().bottom, clFenetre.GetRectLocal().bottom);
    const CEtat tabApres = tabEtat();
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
}

TEST_F(CFenetresSuivies, WhatLiesOnTheirTabsStaysThereWhenTheseBecomeLowerForANewField)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *ONG = u"ONG_Propre", *LISTE = u"TABLE_Dessus", *AJOUTER = u"BTN_Dessus";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Bas", {X, yBas}));
    ASSERT_TRUE(bMetAJour());
    const auto Ajoute = [&](int nType, const char16_t* psz, LONG x, LONG y, SIZE taille, int nAncrage) {
        CEBase& cl = clAjoute(clFenetre, nType, psz, {x, y}, taille);
        stANCRAGE{nAncrage}.Ecrit(cl);
        NoteAncrageChoisi(cl);
    };
    Ajoute(ONGLET, ONG, X, Y, {426, yBas - Y - 10}, ANCRAGE_HAUTEUR);
    Ajoute(TABLE, LISTE, X + 12, Y + 36, {400, yBas - Y - 90}, ANCRAGE_HAUTEUR);
    Ajoute(BOUTON, AJOUTER, X + 12, yBas - 44, {80, 24}, ANCRAGE_BAS);
    const RECT rcListe = cl(LISTE).GetRect(), rcBouton = cl(AJOUTER).GetRect();
    CEBase& clNeuve = clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {426, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(LISTE).GetPosition().y, rcListe.top);
    EXPECT_EQ(cl(LISTE).GetRect().bottom, rcListe.bottom);
    EXPECT_EQ(cl(AJOUTER).GetRect(), rcBouton);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuve));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(LISTE).GetRect(), rcListe);
    EXPECT_EQ(cl(AJOUTER).GetRect(), rcBouton);
}

// A button of their own beside those of the template, below tabs that fill the room.
TEST_F(CFenetresSuivies, KeepTheirButtonBelowTheirTabsWhenMoreComeBesideItOrGoUp)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *ONG = u"ONG_Propre", *BAS = u"BTN_Bas", *PROPRE = u"BTN_Propre", *AIDE = u"BTN_Aide";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 36;
    clAjoute(clRacine(), BOUTON, BAS, {370, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, BOUTON, PROPRE, {282, yBas}, {80, 24});
    CEBase& clOnglet = clAjoute(clFenetre, ONGLET, ONG, {X, Y}, {426, yBas - Y - 10});
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Dedans", {X + 12, yBas - 40}, {200, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clRacine(), BOUTON, AIDE, {282, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition().y, cl(AIDE).GetPosition().y);
    EXPECT_LT(cl(PROPRE).GetRect().right, cl(AIDE).GetPosition().x);
    Place(clDuModele(AIDE), {282, Y, 362, Y + 24});
    Place(clDuModele(BAS), {370, Y, 450, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(ONG).GetPosition().y, cl(BAS).GetRect().bottom);
    EXPECT_GT(cl(PROPRE).GetPosition().y, cl(ONG).GetRect().bottom);
    EXPECT_GT(clFenetre.GetRectLocal().bottom, cl(PROPRE).GetRect().bottom);
}

// Whatever comes above them, and where the template moves them up.
TEST_F(CFenetresSuivies, TheButtonsOfTheTemplateStayInOneRowBelowWhatTheyHave)
{
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *ONG = u"ONG_Propre", *BOUTONS[] = {u"BTN_Valider", u"BTN_Annuler", u"BTN_Propre"};
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    for (const LONG i : {0, 1}) clAjoute(clRacine(), BOUTON, BOUTONS[i], {230 + 120 * i, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(BOUTONS[0])));
    Change(cl(BOUTONS[0]), PROP_LIBELLE, CAny(u"Valider la fiche"));
    clAjoute(clFenetre, BOUTON, BOUTONS[2], {X, yBas}, {80, 24});
    CEBase& clOnglet = clAjoute(clFenetre, ONGLET, ONG, {X, Y}, {426, yBas - Y - 20});
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Dedans", {X + 12, yBas - 60}, {200, 24});
    const auto Verifie = [&](const char16_t* pszDessus) {
        ASSERT_TRUE(bMetAJour());
        for (const char16_t* psz : BOUTONS) EXPECT_EQ(cl(psz).GetRect().top, cl(BOUTONS[0]).GetRect().top);
        EXPECT_GT(cl(BOUTONS[0]).GetRect().top, cl(pszDessus).GetRect().bottom);
        EXPECT_GT(clFenetre.GetRectLocal().bottom, cl(BOUTONS[0]).GetRect().bottom);
        const CEtat tabApres = tabEtat();
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
    };
    for (const LONG i : {0, 1}) Place(clDuModele(BOUTONS[i]), {230 + 120 * i, yBas - 60, 310 + 120 * i, yBas - 36});
    Verifie(ONG);
    EXPECT_EQ(cl(ONG).GetRect().top, Y);
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {200, 24});
    Verifie(ONG);
    EXPECT_GT(cl(ONG).GetRect().top, cl(u"SAI_Neuve").GetRect().bottom);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(ONG)));
    constexpr const char16_t* TOTAL = u"SAI_Total";
    const POINT pt{230, yBas - 74};
    clAjoute(clFenetre, SAISIE, TOTAL, pt, {220, 24});
    clDuModele(BOUTONS[0]).bEcritProp(PROP_BULLE, CAny(u"Valide"));
    Verifie(TOTAL);
    EXPECT_EQ(cl(TOTAL).GetPosition(), pt) << "it doesn't go aside";
}

TEST_F(CFenetresSuivies, AListOfTheTemplateGrowsNoFurtherThanToTheirOwnRowsWhereTheWindowIsFull)
{
    constexpr LONG X = 24, Y = 160;
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40, yListe = yBas - 80;
    clAjoute(clRacine(), TABLE, u"TABLE_M", {X, Y}, {426, yListe - Y});
    clAjoute(clRacine(), BOUTON, u"BTN_Bas", {X, yBas});
    ASSERT_TRUE(bMetAJour());
    const RECT rcListe = cl(u"TABLE_M").GetRect();
    clAjoute(clFenetre, SAISIE, u"SAI_Un", {X, yListe + 12}, {200, 24});
    clAjoute(clFenetre, SAISIE, u"SAI_Deux", {X, yListe + 46}, {426, 24});
    for (const LONG nPlus : {40, 60, 0}) { // and back
        SCOPED_TRACE(nPlus);
        Place(clDuModele(u"TABLE_M"), {X, Y, X + 426, yListe + nPlus});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"TABLE_M").GetRect(), rcListe);
        EXPECT_GT(cl(u"SAI_Un").GetRect().top, rcListe.bottom);
        EXPECT_GT(cl(u"SAI_Deux").GetRect().top, cl(u"SAI_Un").GetRect().bottom);
    }
}

TEST_F(CFenetresSuivies, WhatStandsInARowOfTheTemplateStaysInIt)
{
    constexpr LONG X2 = 250, Y = 160;
    constexpr const char16_t *NOM = u"SAI_Nom", *TEL = u"SAI_Tel", *MAIL = u"SAI_Mail";
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, NOM, {24, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, TEL, {X2, Y}, {200, 24});
    clAjoute(*clObjet().pGetFenetre(), SAISIE, MAIL, {X2, Y + 32}, {200, 24});
    for (const LONG n : {64, -32}) {
        const RECT rc = clDuModele(NOM).GetRect();
        Place(clDuModele(NOM), {rc.left, rc.top + n, rc.right, rc.bottom + n});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(TEL).GetRect().top, rc.top + n);
        EXPECT_GT(cl(MAIL).GetRect().top, cl(TEL).GetRect().bottom) << "what lies below makes room";
    }

    constexpr const char16_t *LISTE = u"TABLE_Propre", *BAS = u"BTN_Bas";
    constexpr LONG ECART = 14;
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(MAIL)));
    const LONG y = cl(TEL).GetRect().bottom + ECART;
    clAjoute(*clObjet().pGetFenetre(), TABLE, LISTE, {24, y}, {400, 120});
    clAjoute(clRacine(), BOUTON, BAS, {24, y + 120 + ECART});
    ASSERT_TRUE(bMetAJour());
    const RECT rc = clDuModele(NOM).GetRect();
    Place(clDuModele(NOM), {rc.left, rc.top + ECART, rc.right, rc.bottom + ECART});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(LISTE).GetRect().top, y + ECART);
    EXPECT_LT(cl(LISTE).GetRect().bottom, cl(BAS).GetRect().top) << "it doesn't touch what comes next";
}

TEST_F(CFenetresSuivies, TheirRowsBelowAFieldOfTheTemplateGoDownWithItHoweverLittleThatIs)
{
    constexpr LONG X = 24, Y = 160, PAS = 32, PLUS = 8;
    constexpr const char16_t *NOM = u"SAI_Nom", *PROPRES[] = {u"SAI_Un", u"SAI_Deux"};
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, NOM, {X, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    for (const int i : {0, 1})
        clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRES[i], {X, Y + PAS * (i + 1)}, {200, 24});
    clDuModele(NOM).Deplace({X, Y + PLUS});
    ASSERT_TRUE(bMetAJour());
    for (const int i : {0, 1}) EXPECT_EQ(cl(PROPRES[i]).GetPosition().y, Y + PLUS + PAS * (i + 1));
}

TEST_F(CFenetresSuivies, WhatStandsInOrAboveARowOfTheTemplateGoesUpWithItWhereThereIsRoom)
{
    constexpr LONG X = 24, PLUS_HAUT = 28;
    constexpr const char16_t *BAS = u"BTN_Bas", *TITRE = u"LIB_Titre", *PROPRE = u"BTN_Propre", *TOTAL = u"SAI_Total",
                             *LISTE = u"TABLE_Propre";
    constexpr int LIBELLE = 3;
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille = clFenetre.GetTaille();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, BAS, {X + 200, yBas}, {80, 24});
    clAjoute(clRacine(), LIBELLE, TITRE, {X, 150}, {180, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, BOUTON, PROPRE, {X, yBas}, {80, 24});
    clAjoute(clFenetre, SAISIE, TOTAL, {X + 100, yBas - 32}, {220, 24});
    clAjoute(clFenetre, TABLE, LISTE, {X, 190}, {400, yBas - 40 - 190});
    const auto tabPlaces = [&] { return std::array{cl(PROPRE).GetRect(), cl(TOTAL).GetRect(), cl(LISTE).GetRect()}; };
    auto tab = tabPlaces();
    Place(clDuModele(BAS), {X + 200, yBas - PLUS_HAUT, X + 280, yBas - PLUS_HAUT + 24});
    ASSERT_TRUE(bMetAJour());
    for (const int i : {0, 1}) OffsetRect(&tab[i], 0, -PLUS_HAUT);
    tab[2].bottom -= PLUS_HAUT;
    EXPECT_EQ(tabPlaces(), tab);
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    Place(clDuModele(BAS), {X + 200, 150, X + 280, 174}); // beside the title, where their button has no room
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(tabPlaces(), tab);
}

TEST_F(CFenetresSuivies, TheirFieldsStandInTheRowsOfTheTemplateAgainOnceItsLettersAreSmaller)
{
    constexpr LONG X = 24, X2 = 250, Y = 160, RANG = 32, PLUS = 10;
    constexpr const char16_t *MODELE[] = {u"SAI_Un", u"SAI_Deux"}, *PROPRES[] = {u"SAI_A", u"SAI_B"};
    OteLesSiens();
    for (int i = 0; i < 2; ++i) clAjoute(clRacine(), SAISIE, MODELE[i], {X, Y + RANG * i}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    for (int i = 0; i < 2; ++i) clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRES[i], {X2, Y + RANG * i}, {200, 24});
    for (const LONG nPlus : {PLUS, LONG{1}}) {
        for (int i = 0; i < 2; ++i) {
            const LONG y = Y + (RANG + nPlus - 1) * i;
            Place(clDuModele(MODELE[i]), {X, y, X + 200, y + 24 + nPlus});
        }
        ASSERT_TRUE(bMetAJour());
        for (int i = 0; i < 2; ++i) EXPECT_EQ(cl(PROPRES[i]).GetPosition().y, cl(MODELE[i]).GetPosition().y) << nPlus;
    }
}

TEST_F(CFenetresSuivies, OnlyTheirButtonsGoWithARowOfTheTemplateThatGoesAboveTheirList)
{
    constexpr LONG X = 24, Y = 150;
    constexpr const char16_t *BAS = u"BTN_Bas", *PROPRE = u"BTN_Propre", *TOTAL = u"SAI_Total";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, BAS, {X, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, TABLE, u"TABLE_Propre", {X, Y + 32}, {426, yBas - Y - 40});
    clAjoute(clFenetre, BOUTON, PROPRE, {X + 90, yBas}, {80, 24});
    clAjoute(clFenetre, SAISIE, TOTAL, {X + 226, yBas}, {200, 24});
    Place(clDuModele(BAS), {X, Y, X + 80, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(PROPRE).GetPosition(), (POINT{X + 90, Y}));
    EXPECT_EQ(cl(TOTAL).GetPosition(), (POINT{X + 226, yBas}));
}

TEST_F(CFenetresSuivies, TheirButtonsStayInTheRowOrColumnOfThoseOfTheTemplate)
{
    constexpr LONG TETE = 48, X = 24, PAS = 32, ECART = 16;
    constexpr SIZE TAILLE{80, 24};
    constexpr const char16_t *RANGEE[] = {u"BTN_Nouveau", u"BTN_Fermer"}, *COLONNE[] = {u"BTN_Ajouter", u"BTN_Oter"};
    OteLesSiens();
    const LONG nLargeur = clRacine().GetRectLocal().right, yPied = clRacine().GetRectLocal().bottom - 60;
    CEBase& clBande = clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {}, {nLargeur, TETE});
    for (const LONG i : {0, 1}) {
        clAjoute(clRacine(), BOUTON, RANGEE[i], {X + i * 200, yPied}, TAILLE);
        clAjoute(clRacine(), BOUTON, COLONNE[i], {X + 200, 70 + i * PAS}, TAILLE);
    }
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, TABLE, u"TABLE_Propre", {X, yPied - ECART - 60}, {180, 60});
    CEBase& clImprimer = clAjoute(clFenetre, BOUTON, u"BTN_Imprimer", {X + 90, yPied}, TAILLE);
    clBande.ModifieTaille({nLargeur, TETE - 16}, false);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clImprimer.GetPosition().y, yPied) << "a head that is less thick";
    clAjoute(clFenetre, BOUTON, u"BTN_Exporter", {X + 200, 70 + 2 * PAS}, TAILLE);
    const auto VerifieApres = [&](const char* psz) {
        SCOPED_TRACE(psz);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_Imprimer").GetPosition().y, cl(RANGEE[0]).GetPosition().y);
        const POINT pt = cl(COLONNE[1]).GetPosition();
        EXPECT_EQ(cl(u"BTN_Exporter").GetPosition(), (POINT{pt.x, pt.y + PAS}));
    };
    const auto Deplace = [&](const auto& tab, SIZE ecart) {
        for (const char16_t* psz : tab) {
            const POINT pt = clDuModele(psz).GetPosition();
            clDuModele(psz).Deplace({pt.x + ecart.cx, pt.y + ecart.cy});
        }
    };
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clImprimer);
    for (const LONG n : {-8, 8}) {
        Deplace(RANGEE, {0, n});
        VerifieApres("a row that moves a little");
    }
    for (const SIZE ecart : {SIZE{0, -20}, {20, 0}, {-10, 10}}) {
        Deplace(COLONNE, ecart);
        VerifieApres("a column that moves");
    }
    clDuModele(COLONNE[1]).Deplace({X, 100});
    const POINT pt = cl(u"BTN_Exporter").GetPosition();
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"BTN_Exporter").GetPosition(), pt) << "one that leaves the column";
}

TEST_F(CFenetresSuivies, TheirFieldOnATabOfTheTemplateCoversNothingThere)
{
    constexpr POINT PLACE{330, 90};
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 300});
    CEBase& clVolet = *clDuModele(u"ONG_M").pGetEnfantBase(0);
    clAjoute(clVolet, TABLE, u"TABLE_M", {PLACE.x, PLACE.y + 40}, {280, 210});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*cl(u"ONG_M").pGetEnfantBase(0), SAISIE, u"SAI_Propre", PLACE, {280, 24});
    clAjoute(clVolet, SAISIE, u"SAI_Neuf", PLACE, {280, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {u"ONG_M.TABLE_M", u"ONG_M.SAI_Neuf"})
        EXPECT_FALSE(bSeCroisent(cl(u"ONG_M.SAI_Propre").GetRect(), cl(psz).GetRect())) << s8Bits(psz);
}

TEST_F(CFenetresSuivies, TheirButtonBelowTheirFieldOnATabGoesDownWithItForANewOne)
{
    OteLesSiens();
    constexpr POINT PLACE{26, 200};
    CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, 150}, {560, 300});
    ASSERT_TRUE(bMetAJour());
    CEBase& clVolet = *cl(u"ONG_M").pGetEnfantBase(0);
    clAjoute(clVolet, SAISIE, u"SAI_Propre", PLACE, {280, 24});
    CEBase& clBouton = clAjoute(clVolet, BOUTON, u"BTN_Propre", {246, PLACE.y + 32});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clBouton);
    NoteAncrageChoisi(clBouton);
    const LONG nHauteur = clObjet().pGetFenetre()->GetTaille().cy;
    for (const int nAncrage : {0, ANCRAGE_HAUTEUR}) {
        stANCRAGE{nAncrage}.Ecrit(clOnglet);
        CEBase& clNeuf = clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", PLACE, {280, 24});
        ASSERT_TRUE(bMetAJour());
        EXPECT_GT(cl(u"ONG_M.SAI_Propre").GetPosition().y, PLACE.y);
        EXPECT_GT(cl(u"ONG_M.BTN_Propre").GetPosition().y, cl(u"ONG_M.SAI_Propre").GetPosition().y);
        EXPECT_EQ(clObjet().pGetFenetre()->GetTaille().cy, nHauteur) << "there is room on the tab";
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
        ASSERT_TRUE(bMetAJour());
    }
}

class CFenetresAOnglet : public CFenetresSuivies
{
protected:
    static constexpr LONG X = 26, Y = 200, RANG = 32;

    // A tab of the model with room for as many lines, on which two fields of the window lie.
    CEBase& clAjouteOnglet(LONG nRangs, int nAncrage, SIZE tailleChamp)
    {
        OteLesSiens();
        CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, Y - 50}, {560, 50 + nRangs * RANG});
        stANCRAGE{nAncrage}.Ecrit(clOnglet);
        EXPECT_TRUE(bMetAJour());
        clAjoute(clVolet(0), SAISIE, u"SAI_Un", {X, Y}, tailleChamp);
        clAjoute(clVolet(0), SAISIE, u"SAI_Deux", {X, Y + RANG}, tailleChamp);
        return clOnglet;
    }
    CEBase& clVolet(int i) { return *cl(u"ONG_M").pGetEnfantBase(i); }
};

TEST_F(CFenetresAOnglet, TheirFieldsOnATabWithJustEnoughRoomStayInOrderForANewOne)
{
    constexpr SIZE TAILLE{280, 24};
    const CEBase& clOnglet = clAjouteOnglet(3, 0, TAILLE);
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(u"ONG_M.SAI_Un").GetPosition().y, Y + TAILLE.cy);
    EXPECT_GE(cl(u"ONG_M.SAI_Deux").GetPosition().y, cl(u"ONG_M.SAI_Un").GetRect().bottom);
}

TEST_F(CFenetresAOnglet, BecomeHigherWithAFullTabThatFollowsThemForANewFieldThere)
{
    constexpr SIZE TAILLE{280, 24};
    const CEBase& clOnglet = clAjouteOnglet(2, ANCRAGE_HAUTEUR, TAILLE);
    CEBase& clBouton = clAjoute(clVolet(1), BOUTON, u"BTN_Autre", {X, Y + RANG});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clBouton);
    NoteAncrageChoisi(clBouton);
    const LONG nHauteur = clObjet().pGetFenetre()->GetTaille().cy;
    CEBase& clNeuf = clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
    for (int i = 0; i < 2; ++i) { // the second time, nothing changes
        ASSERT_TRUE(bMetAJour());
        const LONG nPlus = cl(u"ONG_M.SAI_Un").GetPosition().y - Y;
        EXPECT_GE(nPlus, TAILLE.cy);
        for (const char16_t* psz : {u"ONG_M.SAI_Deux", u"ONG_M.BTN_Autre"})
            EXPECT_EQ(cl(psz).GetPosition().y, Y + RANG + nPlus) << s8Bits(psz);
        EXPECT_EQ(cl(u"ONG_M").GetTaille().cy, 50 + 2 * RANG + nPlus);
        EXPECT_EQ(clObjet().pGetFenetre()->GetTaille().cy, nHauteur + nPlus);
    }
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"ONG_M.SAI_Un").GetPosition().y, Y);
    EXPECT_EQ(clObjet().pGetFenetre()->GetTaille().cy, nHauteur);
}

// They don't follow the height of the window, which has room for them.
TEST_F(CFenetresSuivies, ContainersAndFramesOfTheTemplateBecomeHigherForANewFieldAboveTheirsAndAsLowAgain)
{
    constexpr LONG X = 26, Y = 200, RANG = 32, HAUTEUR_BOITE = 80 + 2 * RANG;
    constexpr SIZE TAILLE{280, 24};
    OteLesSiens();
    clAjoute(clRacine(), BOUTON, u"BTN_Bas", {X + 300, Y + 2 * RANG + 8});
    const auto clDans = [](CEBase& cl, bool bDessus) -> CEBase& {
        return bDessus ? *cl.pGetParentBase() : *pGetCorps(cl);
    };
    for (const auto& [nType, bPoses] : {std::pair{ONGLET, false}, // or what they have there only lies on it
                                        {ONGLET, true},
                                        {SUPERCHAMP, false},
                                        {SUPERCHAMP, true},
                                        {TYPE_TIROIR, false},
                                        {TYPE_PANNEAUDOCKABLE, false},
                                        {TYPE_ZONEREPETEE, false},
                                        {TYPE_FORME, true}})
    {
        SCOPED_TRACE(nType);
        CEBase& clBoite = clAjoute(clRacine(), nType, u"BOITE_M", {10, Y - 80}, {560, HAUTEUR_BOITE});
        stANCRAGE{0}.Ecrit(clBoite);
        if (nType == TYPE_ZONEREPETEE) Change(clBoite, PROP_HAUTEURLIGNE, CAny(HAUTEUR_BOITE - 2));
        ASSERT_TRUE(bMetAJour());
        std::vector<CEBase*> tabPropres;
        for (const LONG y : {Y, Y + RANG})
            tabPropres.push_back(&clAjoute(clDans(cl(u"BOITE_M"), bPoses), SAISIE, u"SAI_Propre", {X, y}, TAILLE));
        tabPropres.push_back(
            &clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Dessous", {X, Y + 2 * RANG + 8}, TAILLE));
        const auto tabPlaces = [&] {
            std::vector<RECT> tab;
            for (const CEBase* pcl : tabPropres) tab.push_back(pcl->GetRect());
            for (const char16_t* psz : {u"BOITE_M", u"BTN_Bas"}) tab.push_back(cl(psz).GetRect());
            return tab;
        };
        const std::vector<RECT> tabAvant = tabPlaces();
        CEBase& clDansModele = clDans(clBoite, nType == TYPE_FORME);
        CEBase& clNeuf = clAjoute(clDansModele, SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
        ASSERT_TRUE(bMetAJour());
        const std::vector<RECT> tab = tabPlaces();
        EXPECT_GE(tab[0].top, Y + TAILLE.cy);
        EXPECT_GE(tab[1].top, tab[0].bottom);
        EXPECT_GT(tab[3].bottom, tab[1].bottom);
        for (const std::size_t n : {2, 4}) EXPECT_GT(tab[n].top, tab[3].bottom);
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(tabPlaces(), tab) << "the second time, nothing changes";
        CEBase& clEncore = clAjoute(clDansModele, SAISIE, u"SAI_Encore", {X, Y + RANG}, TAILLE);
        ASSERT_TRUE(bMetAJour());
        EXPECT_GE(tabPlaces()[0].top, clEncore.GetRect().bottom);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
        ASSERT_TRUE(
            bFait<CDeplaceSelection>(*m_pclModele, CListeElementsBase{&clEncore}, 0, -RANG, DEPLACE_GARDEPARENT));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tab) << "one is enough";
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clEncore));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        EXPECT_EQ(cl(u"BOITE_M").nLitProp(PROP_HAUTEURLIGNE), clBoite.nLitProp(PROP_HAUTEURLIGNE));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, tabPropres));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clBoite));
    }
}

TEST_F(CFenetresAOnglet, ATabThatBecomesHigherDoesSoWhereANarrowLayoutHasASizeForIt)
{
    constexpr SIZE TAILLE{200, 24};
    const CEBase& clOnglet = clAjouteOnglet(2, ANCRAGE_LARGEUR, TAILLE);
    CreeEtroit(400);
    const LONG yFin = rcEtroit(u"ONG_M").bottom;
    CEBase& clNeuf = clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"ONG_M").bottom, rcEtroit(u"ONG_M.SAI_Deux").bottom);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(rcEtroit(u"ONG_M").bottom, yFin);
}

TEST_F(CFenetresSuivies, WhatLiesOnATabOfTheTemplateMakesRoomWhereALayoutHasAPlaceForIt)
{
    constexpr LONG X = 26, Y = 200;
    constexpr SIZE TAILLE{200, 24};
    OteLesSiens();
    CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, Y - 50}, {400, 100});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Pose", {X, Y}, TAILLE);
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clManager = clObjet().pGetFenetre()->clGetAgencements();
    clManager.DissocieTaille(cl(u"ONG_M"));
    clManager.DissociePosition(cl(u"SAI_Pose"));
    DansAgencement(1, [&] { cl(u"SAI_Pose").Deplace({X + 100, Y}); });
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(rcEtroit(u"SAI_Pose").top, rcEtroit(u"ONG_M.SAI_Neuf").bottom);
    EXPECT_EQ(rcEtroit(u"SAI_Pose").left, X + 100);
}

TEST_F(CFenetresSuivies, FieldsBesideTheirPhotoGoDownAsFarAsItDoesWithARowOfTheTemplate)
{
    constexpr int IMAGE = 8;
    constexpr LONG X = 24, Y = 160, RANG = 32;
    constexpr const char16_t *NOM = u"SAI_Nom", *DATE = u"SAI_Date", *VILLE = u"SAI_Ville", *PHOTO = u"IMG_Photo";
    constexpr SIZE TAILLE{200, 24};
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, NOM, {X, Y}, TAILLE);
    clAjoute(clRacine(), SAISIE, DATE, {250, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(DATE)));
    Place(cl(DATE), {X, Y + 2 * RANG, X + TAILLE.cx, Y + 2 * RANG + TAILLE.cy});
    clAjoute(*clObjet().pGetFenetre(), SAISIE, VILLE, {X, Y + RANG}, TAILLE);
    clAjoute(*clObjet().pGetFenetre(), IMAGE, PHOTO, {250, Y}, {200, 120});
    for (const char16_t* psz : {NOM, DATE}) {
        const POINT pt = clDuModele(psz).GetPosition();
        Place(clDuModele(psz), {pt.x, Y + 24, pt.x + TAILLE.cx, Y + 24 + TAILLE.cy});
    }
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, y] : {std::pair(NOM, Y), {PHOTO, Y}, {VILLE, Y + RANG}, {DATE, Y + 2 * RANG}})
        EXPECT_EQ(cl(psz).GetRect().top, y + 24) << s8Bits(psz);
}

TEST_F(CFenetresSuivies, SmallOnesGrowOnlyForWhatComesOutOfTheirSight)
{
    constexpr int LIBELLE = 3;
    OteLesSiens();
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE modele = clRacine().GetTaille(), taille{modele.cx * 6 / 10, modele.cy * 6 / 10};
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), LIBELLE, u"LIB_M", {10, 4}, {modele.cx - 40, 20}));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, taille, TAILLEFENETRE_ANCRE));
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(u"Neuf"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    NoteAncrageChoisi(clDuModele(u"LIB_M"));
    Place(clDuModele(u"LIB_M"), {10, 4, modele.cx - 30, 34});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille) << "a title is as wide as they are";
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {}, {clRacine().GetRectLocal().right, 44});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille) << "so is a band, whatever lies on it";
    const LONG yFin = clAjoute(clRacine(), BOUTON, u"BTN_Bas", {10, taille.cy}).GetRect().bottom;
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille().cx, taille.cx);
    EXPECT_GT(clFenetre.GetRectLocal().bottom, yFin);
    EXPECT_LT(clFenetre.GetRectLocal().bottom, yFin + 20);
}

TEST_F(CFenetresSuivies, BecomeAsLowAsTheTemplateOnceWhatTheyHaveWentUpWithItsButtons)
{
    constexpr const char16_t* BAS = u"BTN_Bas";
    constexpr LONG MOINS = 100;
    OteLesSiens();
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yBas = clFenetre.GetRectLocal().bottom - 40;
    CEBase& clModele = clAjoute(clRacine(), BOUTON, BAS, {200, yBas});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Propre", {24, yBas});
    clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Propre", {24, 60}, {236, yBas - 60 - 60});
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Total", {200, yBas - 50});
    for (const LONG n : {-MOINS, MOINS / 2}) {
        clModele.Deplace({200, clModele.GetPosition().y + n});
        ChangeFenetre(*m_pclModele, HAUTEUR, n);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille(), clRacine().GetTaille());
        EXPECT_EQ(cl(u"BTN_Propre").GetPosition().y, cl(BAS).GetPosition().y);
        EXPECT_LE(cl(u"TABLE_Propre").GetRect().bottom, cl(u"SAI_Total").GetPosition().y);
        EXPECT_LE(cl(u"SAI_Total").GetRect().bottom, cl(BAS).GetPosition().y);
    }
}

TEST_F(CFenetresSuivies, FieldsBesideTheirPhotoStayWhereOnlyThatHasToGoDown)
{
    constexpr int IMAGE = 8;
    constexpr LONG X = 24, Y = 160;
    constexpr const char16_t *NOM = u"SAI_Nom", *PHOTO = u"IMG_Photo", *LISTE = u"TABLE_M";
    OteLesSiens();
    clAjoute(*clObjet().pGetFenetre(), SAISIE, NOM, {X, Y + 32}, {200, 24});
    clAjoute(*clObjet().pGetFenetre(), IMAGE, PHOTO, {250, Y}, {200, 120});
    clAjoute(clRacine(), TABLE, LISTE, {X, Y + 100}, {426, 100});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(NOM).GetRect().top, Y + 32);
    EXPECT_GT(cl(PHOTO).GetRect().top, cl(LISTE).GetRect().bottom);
}

TEST_F(CFenetresSuivies, FieldsBesideTheirListStayWhereTheTemplatePutsOneOnlyAboveThat)
{
    constexpr LONG X = 24, X2 = 250, Y = 160;
    constexpr const char16_t *NOM = u"SAI_Nom", *LISTE = u"TABLE_Propre", *NEUVE = u"SAI_Neuve";
    OteLesSiens();
    clAjoute(*clObjet().pGetFenetre(), SAISIE, NOM, {X, Y + 32}, {200, 24});
    clAjoute(*clObjet().pGetFenetre(), TABLE, LISTE, {X2, Y}, {200, 180});
    clAjoute(clRacine(), SAISIE, NEUVE, {X2, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(NOM).GetPosition(), (POINT{X, Y + 32}));
    EXPECT_GT(cl(LISTE).GetRect().top, cl(NEUVE).GetRect().bottom);
}

TEST_F(CFenetresSuivies, ButtonsOfTheTemplateStayInOneRowAlthoughOneIsNotAnchored)
{
    constexpr const char16_t *ANCRE = u"BTN_Ancre", *OUBLIE = u"BTN_Oublie";
    OteLesSiens();
    const LONG yBas = clRacine().GetRectLocal().bottom - 40;
    clAjoute(clRacine(), BOUTON, OUBLIE, {200, yBas}, {84, 24});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, ANCRE, {292, yBas}, {84, 24}));
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clRacine().GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx, taille.cy + 60}, TAILLEFENETRE_ANCRE));
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(u"Neuf"));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(ANCRE).GetPosition().y, yBas + 60);
    EXPECT_EQ(cl(OUBLIE).GetPosition().y, yBas + 60);
}

TEST_F(CFenetresSuivies, WhatTheyHaveBesideASidePanelIsNoRowOfWhatStandsOnThat)
{
    constexpr int FORME = 20;
    constexpr LONG PANNEAU = 120, Y = 160;
    OteLesSiens();
    clAjoute(clRacine(), FORME, u"FRM_Menu", {0, 0}, {PANNEAU, clRacine().GetRectLocal().bottom});
    CEBase& clMenu = clAjoute(clRacine(), BOUTON, u"BTN_Menu", {10, Y}, {PANNEAU - 20, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Propre", {PANNEAU + 16, Y}, {200, 24});
    for (const LONG y : {Y - 12, Y + 40}) {
        clMenu.Deplace({10, y});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_Menu").GetPosition().y, y);
        EXPECT_EQ(cl(u"SAI_Propre").GetPosition().y, Y);
        clMenu.Deplace({10, Y});
        ASSERT_TRUE(bMetAJour());
    }
}

TEST_F(CFenetresSuivies, KeepTheButtonsOfTheTemplateOnItsBandInAHigherWindow)
{
    constexpr const char16_t *BAS = u"BTN_Bas", *BANDE = u"FRM_Pied";
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    clAjoute(clRacine(), BOUTON, BAS, {24, rcClient.bottom - 36}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clRacine().GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx, taille.cy + 50}, 0U));
    clAjoute(clRacine(), TYPE_FORME, BANDE, {0, rcClient.bottom - 46}, {rcClient.right, 46});
    for (int n = 0; n < 2; n++) {
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(cl(BANDE).GetRect().bottom, rcClient.bottom + 50);
        EXPECT_EQ(cl(BAS).GetPosition().y, cl(BANDE).GetPosition().y + 10);
    }
}

TEST_F(CFenetresSuivies, AreAsLargeAsWhatTheyHoldNeeds)
{
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const auto Change = [this](CDocFenetre& clDoc, LONG n) {
        const SIZE taille = clDoc.pGetElementRacine()->GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(clDoc, SIZE{taille.cx + n, taille.cy + n}, 0U));
    };
    const auto rcAuCoin = [](const CEFenetre& cl) {
        const RECT rc = cl.GetRectLocal();
        return RECT{rc.right - 100, rc.bottom - 40, rc.right - 20, rc.bottom - 16};
    };
    const auto VerifieVu = [&](const char16_t* psz) {
        ASSERT_TRUE(bMetAJour());
        EXPECT_TRUE(bDedans(cl(psz).GetRect(), clFenetre.GetRectLocal())) << s8Bits(psz);
    };
    clAjoute(clFenetre, SAISIE, u"SAI_Coin", {0, 0});
    Place(cl(u"SAI_Coin"), rcAuCoin(clFenetre));
    Change(*m_pclModele, -100);
    VerifieVu(u"SAI_Coin");
    Change(*m_pclDoc, 20); // which it keeps from now on
    Change(*m_pclModele, 300);
    Place(clAjoute(clRacine(), BOUTON, u"BTN_Coin", {0, 0}), rcAuCoin(clRacine()));
    VerifieVu(u"BTN_Coin");
    CEBase& clSuper = clDuModele(u"SC_M");
    clSuper.ModifieRect({10, 50, 200, clRacine().GetRectLocal().bottom - 50});
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clSuper);
    ASSERT_TRUE(bMetAJour());
    const RECT rcSuper = cl(u"SC_M").GetRect();
    clAjoute(cl(u"SC_M"), BOUTON, u"BTN_Dedans", {20, rcSuper.bottom - 40});
    Change(*m_pclModele, -100);
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bDedans(cl(u"SC_M.BTN_Dedans").GetRect(), cl(u"SC_M").GetRect()));
    Change(*m_pclDoc, -110); // somebody wants them cut
    const SIZE taille = clFenetre.GetTaille();
    Change(*m_pclModele, 1);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, clRacine().GetTaille(), 0U));
    for (const LONG n : {300, -100}) {
        Change(*m_pclModele, n);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille(), clRacine().GetTaille()) << "it was as large as its template";
    }
}

TEST_F(CFenetresSuivies, BecomeAsWideAsANewButtonNeedsThatFollowsTheRightSide)
{
    constexpr LONG X = 100, MOINS = 150;
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille{clFenetre.GetTaille().cx - MOINS, clFenetre.GetTaille().cy};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille}, TAILLEFENETRE_ANCRE));
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {X, 200}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_GE(cl(u"BTN_Neuf").GetPosition().x, 0);
    EXPECT_GT(clFenetre.GetTaille().cx, taille.cx);
}

TEST_F(CFenetresSuivies, BecomeAsNarrowAsTheirTemplateAgainWithAButtonRightBesideOneOfIts)
{
    constexpr LONG ECART = 8, LARGEUR_BOUTON = 80;
    OteLesSiens();
    const LONG x = clRacine().GetRectLocal().right - 100, y = clRacine().GetRectLocal().bottom - 40;
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Coin", {x, y}));
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Propre", {x - ECART - LARGEUR_BOUTON, y}, {LARGEUR_BOUTON, 24});
    const SIZE taille = clRacine().GetTaille();
    for (const LONG n : {100, 0}) {
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx + n, taille.cy}, TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), clRacine().GetTaille());
        EXPECT_EQ(cl(u"BTN_Propre").GetRect().right, cl(u"BTN_Coin").GetRect().left - ECART);
    }
}

TEST_F(CFenetresSuivies, TheirListsOnTabsOrPanelsOfTheTemplateFollowThoseInEachLayout)
{
    OteLesSiens();
    Place(clDuModele(u"SC_M"), {10, 50, 300, 250});
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 200});
    for (const char16_t* psz : {u"SC_M", u"ONG_M"}) stANCRAGE{ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR}.Ecrit(clDuModele(psz));
    ASSERT_TRUE(bMetAJour());
    for (CEBase* pcl : {&cl(u"SC_M"), cl(u"ONG_M").pGetEnfantBase(0)}) {
        const RECT rc = pcl->GetRect();
        stANCRAGE{ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR}.Ecrit(clAjoute(
            *pcl, TABLE, u"TABLE_Dedans", {rc.left + 20, rc.top + 40}, {rc.nLargeur() - 40, rc.nHauteur() - 60}));
    }
    CreeEtroit(500, -50);
    const auto VerifieDedans = [&] {
        for (const char16_t* psz : {u"SC_M.TABLE_Dedans", u"ONG_M.TABLE_Dedans"}) {
            const RECT rc = cl(psz).GetRect(), rcAutour = cl(psz).pGetParentBase()->GetRect();
            EXPECT_EQ(rcAutour.right - rc.right, 20) << s8Bits(psz);
            EXPECT_EQ(rcAutour.bottom - rc.bottom, 20) << s8Bits(psz);
        }
    };
    for (const LONG n : {-60, 100}) {
        SCOPED_TRACE(n);
        const SIZE taille = clRacine().GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx + n, taille.cy + n}, TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        VerifieDedans();
        DansAgencement(1, VerifieDedans);
    }
    constexpr int A_GAUCHE = 2; // the headers, and the tabs become wider for them
    Change(clDuModele(u"ONG_M"), PROP_ATTPOSVOLET, CAny(A_GAUCHE));
    ASSERT_TRUE(bMetAJour());
    VerifieDedans();
}

TEST_F(CFenetresSuivies, WhatTheyHaveOnTabsOfTheTemplateStaysInSightWhenThoseBecomeNarrower)
{
    OteLesSiens();
    CEBase& clModele = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, 150}, {560, 300});
    ASSERT_TRUE(bMetAJour());
    CEBase& clVolet = *cl(u"ONG_M").pGetEnfantBase(0);
    const POINT pt = clVolet.GetPosition();
    const LONG xFin = clVolet.GetRect().right - 16;
    struct stCAS
    {
        int nType;
        const char16_t* pszNom;
        LONG y, nLargeur;
        LONG nLargeurApres;
        bool bDescend;
    };
    constexpr stCAS CAS[] = {{SAISIE, u"SAI_Long", 10, 400, 280, false},
                             {BOUTON, u"BTN_Bord", 50, 80, 80, false},
                             {SAISIE, u"SAI_ApresUnAutre", 90, 200, 200, true}};
    clAjoute(clVolet, SAISIE, u"SAI_Avant", {pt.x + 10, pt.y + 90}, {xFin - pt.x - 220, 24});
    for (const stCAS& st : CAS)
        clAjoute(clVolet, st.nType, st.pszNom, {xFin - st.nLargeur, pt.y + st.y}, {st.nLargeur, 24});
    Place(clModele, {10, 150, 450, 450});
    ASSERT_TRUE(bMetAJour());
    const CEBase& clApres = *cl(u"ONG_M").pGetEnfantBase(0);
    for (const stCAS& st : CAS) {
        SCOPED_TRACE(s8Bits(st.pszNom));
        const RECT rc = cl(sChaineFormatee(u"ONG_M.%s", st.pszNom).sGetChaine()).GetRect();
        EXPECT_EQ(rc.nLargeur(), st.nLargeurApres);
        EXPECT_LE(rc.right, clApres.GetRect().right - 16);
        EXPECT_EQ(rc.top > clApres.GetPosition().y + st.y, st.bDescend);
        EXPECT_FALSE(bSeCroisent(rc, cl(u"ONG_M.SAI_Avant").GetRect()));
    }
}

TEST_F(CFenetresSuivies, BecomeLargerForAFullTabOfTheTemplateThatBecomesSmaller)
{
    OteLesSiens();
    CEBase& clModele = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, 150}, {560, 150});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clModele);
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    for (int i = 0; i < 9; ++i) {
        CEBase& clVolet = *cl(u"ONG_M").pGetEnfantBase(0);
        const POINT pt = clVolet.GetPosition();
        clAjoute(clVolet, BOUTON, sChaineFormatee(u"BTN_%d", i).sGetChaine(),
                 {pt.x + 16 + i % 3 * 180, pt.y + 16 + i / 3 * 34}, {164, 24});
    }
    for (const SIZE moins : {SIZE{100, 0}, {0, 0}, {0, 60}, {0, 0}}) {
        Place(clModele, {10 + moins.cx, 150 + moins.cy, 570, 300});
        for (int i = 0; i < 2; ++i) { // the second one changes nothing
            ASSERT_TRUE(bMetAJour());
            EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), (SIZE{taille.cx + moins.cx, taille.cy + moins.cy}));
            EXPECT_EQ(cl(u"ONG_M").GetTaille(), (SIZE{560, 150}));
            EXPECT_TRUE(bDedans(cl(u"ONG_M.BTN_8").GetRect(), cl(u"ONG_M").GetRect()));
        }
    }
}

TEST_F(CFenetresSuivies, AFullRowOnATabOfTheTemplateGoesOnAboveTheirListWhenThatBecomesNarrower)
{
    OteLesSiens();
    CEBase &clModele = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, 150}, {560, 300}),
           &clVoletModele = *clModele.pGetEnfantBase(0);
    const POINT pt = clVoletModele.GetPosition();
    clAjoute(clVoletModele, SAISIE, u"SAI_Code", {pt.x + 16, pt.y + 10}, {160, 24});
    ASSERT_TRUE(bMetAJour());
    CEBase& clVolet = *cl(u"ONG_M").pGetEnfantBase(0);
    const RECT rcListe{pt.x + 16, pt.y + 42, pt.x + 540, clVolet.GetRect().bottom - 16};
    clAjoute(clVolet, SAISIE, u"SAI_Ville", {pt.x + 186, pt.y + 10}, {160, 24});
    clAjoute(clVolet, SAISIE, u"SAI_Pays", {pt.x + 356, pt.y + 10}, {180, 24});
    clAjoute(clVolet, TABLE, u"TABLE_Dedans", {rcListe.left, rcListe.top}, rcListe.GetTaille());
    Place(clModele, {10, 150, 290, 450});
    ASSERT_TRUE(bMetAJour());
    LONG yFin = 0;
    for (const char16_t* psz : {u"ONG_M.SAI_Code", u"ONG_M.SAI_Ville", u"ONG_M.SAI_Pays", u"ONG_M.TABLE_Dedans"}) {
        const RECT rc = cl(psz).GetRect();
        EXPECT_GT(rc.top, yFin) << s8Bits(psz);
        EXPECT_LE(rc.right, cl(u"ONG_M").GetRect().right) << s8Bits(psz);
        yFin = rc.bottom;
    }
    EXPECT_EQ(yFin, rcListe.bottom);
}

TEST_F(CFenetresSuivies, WhatLiesOnAPanelOfTheTemplateStaysOnItWhenThatBecomesSmaller)
{
    OteLesSiens();
    Place(clDuModele(u"SC_M"), {10, 50, 410, 350});
    ASSERT_TRUE(bMetAJour());
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Dessus", {30, 100}, {360, 180}));
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Dessus", {190, 300}, {200, 24}));
    Place(clDuModele(u"SC_M"), {10, 50, 350, 300});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"TABLE_Dessus").GetRect(), (RECT{30, 100, 330, 230}));
    EXPECT_EQ(cl(u"SAI_Dessus").GetPosition(), (POINT{130, 250}));
}

TEST_F(CFenetresSuivies, TheirButtonRightBehindAFieldStaysThere)
{
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, u"SAI_M", {200, 10}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Loupe", {404, 10}, {24, 24});
    clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Vide", {432, 10}, {24, 24});
    for (const RECT& rc : {RECT{200, 10, 460, 34}, {240, 10, 380, 34}, {240, 50, 420, 74}}) {
        Place(clDuModele(u"SAI_M"), rc);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_Loupe").GetRect(), (RECT{rc.right + 4, rc.top, rc.right + 28, rc.bottom}));
        EXPECT_EQ(cl(u"BTN_Vide").GetRect(), (RECT{rc.right + 32, rc.top, rc.right + 56, rc.bottom}));
    }
    const RECT rcVide = cl(u"BTN_Vide").GetRect();
    const LONG xFin = clRacine().GetRectLocal().right - 10;
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Tel", {xFin - 100, rcVide.top}, {100, 24});
    clAjoute(clRacine(), 8, u"IMG_M", {xFin - 60, rcVide.top}, {60, 90});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(u"SAI_Tel").GetRect().top, cl(u"IMG_M").GetRect().bottom);
    EXPECT_EQ(cl(u"BTN_Vide").GetRect(), rcVide) << "its row goes down without it";
}

TEST_F(CFenetresSuivies, ColumnsOfTheirOwnStayInSight)
{
    constexpr int NEUVE = 100;
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), TABLE, u"TABLE_M", {24, 160}, {400, 200}));
    ASSERT_TRUE(bMetAJour());
    const auto tabLargeurs = [this] { return tabGetLargeursColonnes(*cl(u"TABLE_M").pCastCEChampTableBase()); };
    for (const bool bSurchargee : {false, true}) {
        SCOPED_TRACE(bSurchargee);
        ASSERT_TRUE(!bSurchargee || bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"TABLE_M")));
        ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, cl(u"TABLE_M"), 1));
        const std::vector<int> tab = tabLargeurs();
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(bSurchargee ? u"Encore" : u"Neuf"));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabLargeurs(), tab);
        ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clDuModele(u"TABLE_M"), 1));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabLargeurs().at(0), tab.at(0) - NEUVE);
        ASSERT_TRUE(bFait<CFoncColonneSupprime>(*m_pclModele, *clDuModele(u"TABLE_M").pGetEnfantBase(1)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabLargeurs(), tab);
    }
}

TEST_F(CFenetresSuivies, WhatALooperHoldsStaysInTheNarrowerRowsThatTheyGaveIt)
{
    constexpr const char16_t *ZONE = u"ZR_M", *DEDANS = u"ZR_M.SAI_Z";
    clAjoute(clAjoute(clRacine(), TYPE_ZONEREPETEE, ZONE, {24, 160}, {420, 200}), SAISIE, u"SAI_Z", {30, 164},
             {300, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(ZONE)));
    Change(cl(ZONE), PROP_ATTNBCOLONNE, CAny(3));
    const RECT rc = cl(DEDANS).GetRect();
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_EQ(cl(DEDANS).GetRect(), rc);
    EXPECT_TRUE(bDedans(rc, cl(ZONE).GetRectInterne()));
    EXPECT_GE(cl(DEDANS).GetRectInterne().nLargeur(), 40) << "beside its caption";
}

TEST_F(CFenetresSuivies, RowsAndLinesOfTheTemplateStayAsHighAsWhatTheyPutThereNeeds)
{
    constexpr const char16_t *ZONE = u"Zone", *DESSOUS = u"SAI_M";
    OteLesSiens();
    for (const int nType : {TYPE_ZONEREPETEE, TYPE_ZONEMULTILIGNE}) {
        SCOPED_TRACE(nType);
        const RECT rcZone = clAjoute(clRacine(), nType, ZONE, {24, 160}, {300, 180}).GetRect();
        clAjoute(clRacine(), SAISIE, DESSOUS, {24, rcZone.bottom + 10}, {300, 24});
        ASSERT_TRUE(bMetAJour());
        const auto rcRangee = [&] {
            RECT rc{};
            (nType == TYPE_ZONEREPETEE ? cl(ZONE) : *cl(ZONE).pGetEnfantBase(0)).bGetRectClient(rc);
            return rc;
        };
        const LONG yFin = rcRangee().bottom;
        ASSERT_EQ(sLance("AjouteChamp(3, Rect(40," + std::to_string(yFin) + ",200," + std::to_string(yFin + 40) +
                         "), \"LIB_Propre\", 0, \"Zone\")"),
                  "");
        const RECT rc = rcRangee();
        ASSERT_GT(rc.bottom, yFin + 40);
        Change(clDuModele(DESSOUS), PROP_LIBELLE, CAny(nType));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(rcRangee(), rc);
        EXPECT_GT(cl(DESSOUS).GetRect().top, cl(ZONE).GetRect().bottom);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"Zone.LIB_Propre")));
        for (const char16_t* psz : {ZONE, DESSOUS}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    }
}

TEST_F(CFenetresSuivies, BarsOfTheirOwnKeepTheirRoom)
{
    OteLesSiens();
    clAjoute(clRacine(), BOUTON, u"BTN_Pied", {10, clRacine().GetRectLocal().bottom - 30});
    ASSERT_NO_FATAL_FAILURE(CreeEtroit(200));
    const SIZE tailleSans = cl(u"BTN_M").pGetFenetre()->GetTaille();
    for (const char* pszBarre :
         {"AjouteChamp(87, Rect(0,0,300,100), \"Barre\")", "AjouteChamp(22, Rect(0,0,200,40), \"Barre\")",
          "AjouteChamp(22, Rect(0,0,200,40), \"Barre\")\nPropriete(10133, 1, \"Barre\")"})
    {
        SCOPED_TRACE(pszBarre);
        ASSERT_EQ(sLance(pszBarre), "");
        const auto tabPlaces = [&] {
            return std::array{cl(u"BTN_M").pGetFenetre()->GetRect(),
                              cl(u"Barre").GetRect(),
                              cl(u"BTN_M").GetRect(),
                              cl(u"BTN_Pied").GetRect(),
                              rcEtroit(u"BTN_M"),
                              rcEtroit(u"BTN_Pied")};
        };
        const auto tabAvant = tabPlaces();
        ASSERT_GT(tabAvant[0].nHauteur(), tailleSans.cy);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"Barre")));
        EXPECT_EQ(cl(u"BTN_M").pGetFenetre()->GetTaille(), tailleSans);
    }
}

TEST_F(CFenetresSuivies, WhatGrewWithAPropertyThatTheyChoseKeepsItsSize)
{
    constexpr int POTENTIOMETRE = 12;
    OteLesSiens();
    for (const auto& [nType, nPropriete] : {std::pair(SAISIE, PROP_MULTILIGNE), {POTENTIOMETRE, PROP_VERTICAL}}) {
        SCOPED_TRACE(nPropriete);
        clAjoute(clRacine(), nType, u"Grandi", {200, 10}, {100, 24});
        clAjoute(clRacine(), SAISIE, u"SAI_Dessous", {200, 44}, {100, 24});
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"Grandi")));
        Change(cl(u"Grandi"), nPropriete, CAny(1));
        const RECT rc = cl(u"Grandi").GetRect();
        ASSERT_GT(rc.nHauteur(), 24);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"Grandi").GetRect(), rc);
        EXPECT_GE(cl(u"SAI_Dessous").GetRect().top, rc.bottom);
        for (const char16_t* psz : {u"Grandi", u"SAI_Dessous"})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"Grandi"))); // which stayed, as they had overridden it
    }
}

TEST_F(CFenetresSuivies, PanesAndOptionsThatTheyDeletedStayAwayWhileTheyOverrideTheControl)
{
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 200});
    clAjoute(clRacine(), SELECTEUR, u"SEL_M", {320, 300}, {200, 60});
    ASSERT_TRUE(bMetAJour());
    const auto tabLibelles = [&](const char16_t* psz) {
        std::vector<CXYString> tab;
        for (const CEBase* pcl : tabGetEnfants(cl(psz))) tab.push_back(pcl->sLitProp(PROP_LIBELLE));
        return tab;
    };
    std::map<const char16_t*, std::vector<CXYString>> tabAvant;
    for (const char16_t* psz : {u"ONG_M", u"SEL_M"}) {
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        SupprimePartie(*m_pclDoc, *cl(psz).pGetEnfantBase(0));
        tabAvant[psz] = tabLibelles(psz);
        ASSERT_EQ(tabAvant[psz].size() + 1, clDuModele(psz).nGetNbEnfants());
    }
    for (int n = 0; n < 2; ++n) { // also from its file
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(n));
        ASSERT_TRUE(bMetAJour());
        for (const auto& [psz, tab] : tabAvant) EXPECT_EQ(tabLibelles(psz), tab) << s8Bits(psz);
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
        m_pclDoc = pGetActif();
    }
    ASSERT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(u"ONG_M")));
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(2));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"ONG_M").nGetNbEnfants(), clDuModele(u"ONG_M").nGetNbEnfants());
}

TEST_F(CFenetresSuivies, OfTheTabsThatTheTemplateDropsOnlyThoseThatTheyUsedStay)
{
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 200});
    const auto clOnglet = [this]() -> CEBase& { return clDuModele(u"ONG_M"); };
    while (clOnglet().nGetNbEnfants() < 4)
        ASSERT_TRUE((bFait<CFoncVoletBaseInsere>(*m_pclModele, static_cast<CEChampAvecVolet&>(clOnglet()), 1)));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"ONG_M")));
    clAjoute(*cl(u"ONG_M").pGetEnfantBase(1), BOUTON, u"BTN_Dedans", {400, 120});
    Change(*cl(u"ONG_M").pGetEnfantBase(2), PROP_LIBELLE, CAny(u"Le sien"));
    while (clOnglet().nGetNbEnfants() > 1)
        ASSERT_TRUE(bFait<CFoncVoletBaseSupprime>(*m_pclModele, *clOnglet().pGetEnfantBase(1)));
    ASSERT_TRUE(bMetAJour());
    ASSERT_EQ(cl(u"ONG_M").nGetNbEnfants(), 3);
    EXPECT_EQ(cl(u"ONG_M.BTN_Dedans").pGetParent(), cl(u"ONG_M").pGetEnfantBase(1));
    EXPECT_EQ(cl(u"ONG_M").pGetEnfantBase(2)->sLitProp(PROP_LIBELLE), u"Le sien");
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenHasTheOptionsOfTheTemplateAlone)
{
    constexpr int SELECTEUR = 6;
    clAjoute(clRacine(), SELECTEUR, u"SEL_M", {320, 50}, {200, 60});
    ASSERT_TRUE(bMetAJour());
    auto& clSelecteur = *cl(u"SEL_M").pCastCEChampSelecteurInterrupteurBase();
    const RECT rc = clSelecteur.GetRect();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clSelecteur));
    ASSERT_TRUE(bFait<CFoncOptionSelInt>(*m_pclDoc, clSelecteur, std::vector{0, 1, -1, -1}, std::vector<int>()));
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clSelecteur)); });
    EXPECT_EQ(clSelecteur.nGetNbEnfants(), 2);
    EXPECT_EQ(clSelecteur.GetRect(), rc);
}

TEST_F(CFenetresSuivies, ColumnsOfATableThatIsNoLongerOverriddenFillIt)
{
    clAjoute(clRacine(), TABLE, u"TABLE_M", {20, 200}, {400, 150});
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clDuModele(u"TABLE_M"), 1));
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"TABLE_M"));
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clRacine().GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 120, taille.cy}, TAILLEFENETRE_ANCRE));
    CEBase& clTable = cl(u"TABLE_M");
    const auto tabLargeurs = [&] { return tabGetLargeursColonnes(*clTable.pCastCEChampTableBase()); };
    const std::vector<int> tab = tabLargeurs();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clTable));
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, clTable, 2));
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clTable)); });
    EXPECT_EQ(tabLargeurs(), tab);
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenGivesBackTheRoomOfItsLetters)
{
    static constexpr const char16_t* NOMS[] = {u"SAI_M", u"SAI_Dessous", u"BTN_Pied", u"BTN_ACote"};
    const int yPied = static_cast<int>(clRacine().GetRectLocal().bottom) - 40;
    clAjoute(clRacine(), SAISIE, NOMS[0], {300, 260}, {300, 24});
    clAjoute(clRacine(), SAISIE, NOMS[1], {300, 292}, {300, 24});
    for (const int n : {2, 3}) clAjoute(clRacine(), BOUTON, NOMS[n], {100 * n, yPied}, {80, 24});
    for (const int n : {2, 3}) stANCRAGE{ANCRAGE_BAS}.Ecrit(clDuModele(NOMS[n]));
    ASSERT_TRUE(bMetAJour());
    const auto tabPlaces = [&] {
        std::vector<RECT> tab{clObjet().pGetFenetre()->GetRect(), cl(NOMS[0]).GetRectInterne()};
        for (const char16_t* psz : NOMS) tab.push_back(cl(psz).GetRect());
        return tab;
    };
    const std::vector<RECT> tabAvant = tabPlaces();
    for (const bool bMisAJour : {false, true})
        for (const int n : {0, 2}) {
            ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(NOMS[n])));
            ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(NOMS[n]),
                                              dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE), CAny(-28)));
            ASSERT_TRUE(!bMisAJour || bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
            EXPECT_EQ(cl(NOMS[2]).GetPosition().y, cl(NOMS[3]).GetPosition().y);
            VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(NOMS[n]))); });
            EXPECT_EQ(tabPlaces(), tabAvant) << n << bMisAJour;
        }
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenHasItsPartsInTheOrderOfTheTemplate)
{
    constexpr std::pair<int, const char16_t*> CHAMPS[] = {
        {TABLE, u"TABLE_M"}, {ONGLET, u"ONG_M"}, {SELECTEUR, u"SEL_M"}};
    for (const auto& [nType, psz] : CHAMPS) clAjoute(clRacine(), nType, psz, {320, 50}, {300, 100});
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clDuModele(u"TABLE_M"), 1));
    ASSERT_TRUE(bMetAJour());
    for (const auto& [nType, psz] : CHAMPS) {
        CEBase& clChamp = cl(psz);
        const std::vector<CEBase*> tabParties = tabGetEnfants(clChamp);
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clChamp));
        if (nType == TABLE)
            bFait<CFoncColonneDeplace>(*m_pclDoc, *tabParties[0], true);
        else if (nType == ONGLET)
            bFait<CFoncVoletBaseDeplace>(*m_pclDoc, *tabParties[0], true);
        else
            bFait<CFoncOptionSelInt>(*m_pclDoc, *clChamp.pCastCEChampSelecteurInterrupteurBase(), std::vector{1, 0},
                                     std::vector<int>());
        ASSERT_EQ(clChamp.pGetEnfantBase(1), tabParties[0]) << nType;
        VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clChamp)); });
        EXPECT_EQ(tabGetEnfants(clChamp), tabParties) << nType;
    }
}

TEST_F(CFenetresSuivies, ControlsThatTheyPutIntoALayoutOfTheTemplateStayWhenThatIsGone)
{
    constexpr int DISPOSITION = 126;
    clAjoute(clRacine(), DISPOSITION, u"DISP_M", {24, 20}, {380, 260});
    ASSERT_TRUE(bMetAJour());
    ASSERT_EQ(sLance("AjouteChamp(2, Rect(60,160,260,184), \"SAI_Propre\", 0, \"DISP_M\")"),
              ""); // in a cell of its own
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"DISP_M")));
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(clObjet().pChercheElementParNom(u"SAI_Propre"));
}

TEST_F(CFenetresSuivies, WhatStayedWhileTheyWereSizedStaysThroughChangesOfTheTemplate)
{
    constexpr const char16_t* LISTE = u"TABLE_M";
    OteLesSiens();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), TABLE, LISTE, {24, 160}, {400, 200}));
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    for (const auto& [dwOptions, nLargeur] : {std::pair(0U, 400), {TAILLEFENETRE_ANCRE, 500}}) {
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, taille, 0U) || dwOptions == 0);
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 100, taille.cy}, dwOptions));
        Change(clDuModele(LISTE), PROP_LIBELLE, CAny(dwOptions ? u"Deux" : u"Un"));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(LISTE).GetTaille().cx, nLargeur);
    }
}

// With a new button of the template beside its others.
TEST_F(CFenetresSuivies, WhatTheyAnchorInTheirOwnWayIsWhereThatLedAfterChangesOfTheTemplate)
{
    constexpr const char16_t* LISTE = u"TABLE_M";
    OteLesSiens();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, LISTE, {24, 160}, {400, 200}));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(LISTE)));
    Change(cl(LISTE), PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEUR));
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 100, taille.cy + 100}, TAILLEFENETRE_ANCRE));
    for (const LONG y : {160, 170}) {
        Place(clDuModele(LISTE), {24, y, 424, y + 200});
        Change(clDuModele(LISTE), PROP_LIBELLE, CAny(y));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{24, y, 524, y + 200}));
    }
}

TEST_F(CFenetresSuivies, WhatTheyHaveBesideTheTemplateGoesWithItsRightSideAndTheyGrowByAsMuch)
{
    constexpr const char16_t *LISTE = u"TABLE_M", *PROPRE = u"TABLE_Propre";
    OteLesSiens();
    const RECT rc = clRacine().GetRectLocal();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), TABLE, LISTE, {24, 160}, {rc.right - 48, 200}));
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Un", {rc.right - 104, 370}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille = clFenetre.GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 260, taille.cy}, 0U));
    clAjoute(clFenetre, TABLE, PROPRE, {rc.right, 160}, {240, 200});
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {rc.right - 192, 370}, {80, 24}));
    for (const LONG n : {60, -20}) {
        SCOPED_TRACE(n);
        const RECT rcAvant = cl(PROPRE).GetRect();
        const LONG nLargeur = clFenetre.GetTaille().cx;
        const SIZE tailleModele = clRacine().GetTaille();
        ASSERT_TRUE(
            bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{tailleModele.cx + n, tailleModele.cy}, TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(PROPRE).GetRect(), (RECT{rcAvant.left + n, rcAvant.top, rcAvant.right + n, rcAvant.bottom}));
        EXPECT_EQ(clFenetre.GetTaille().cx, nLargeur + n);
        for (const char16_t* psz : {LISTE, u"BTN_Neuf"}) EXPECT_EQ(cl(psz).GetRect(), clDuModele(psz).GetRect());
    }
}

TEST_F(CFenetresSuivies, AWindowThatIsWideEnoughStaysAsItIsWhenItsTemplateBecomesAsWide)
{
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille{clFenetre.GetTaille().cx + 160, clFenetre.GetTaille().cy};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, taille, TAILLEFENETRE_ANCRE));
    const RECT rc = clAjoute(clFenetre, TABLE, u"TABLE_Propre", {180, 60}, {taille.cx - 220, 200}).GetRect();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, taille, TAILLEFENETRE_ANCRE));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    EXPECT_EQ(cl(u"TABLE_Propre").GetRect(), rc);
}

TEST_F(CFenetresSuivies, AWindowAsLargeAsItsTemplateGoesOnFollowingThatAfterItHadToStayLargerForWhatItHolds)
{
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille = clFenetre.GetTaille();
    for (const LONG n : {40, 0}) // by hand
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + n, taille.cy}, 0U));
    stANCRAGE{}.Ecrit(clAjoute(clFenetre, BOUTON, u"BTN_Propre", {taille.cx - 100, 200}, {80, 24}));
    for (const LONG n : {-60, 100}) {
        const SIZE modele{taille.cx + n, taille.cy};
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, modele, TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille(), n < 0 ? taille : modele);
    }
}

TEST_F(CFenetresSuivies, ANewBlockOfTheTemplateShowsAllThatItHoldsInANarrowLayout)
{
    constexpr const char16_t *BLOC = u"SC_Neuf", *DEDANS[] = {u"SC_Neuf.SAI_G", u"SC_Neuf.SAI_D"};
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    clFenetre.ModifieTaille({340, clFenetre.GetTaille().cy}, true);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    CEBase& clBloc = clAjoute(clRacine(), SUPERCHAMP, BLOC, {10, 300}, {600, 50});
    clAjoute(clBloc, SAISIE, u"SAI_G", {20, 310}, {280, 24});
    clAjoute(clBloc, SAISIE, u"SAI_D", {310, 310}, {280, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : DEDANS) EXPECT_TRUE(bDedans(rcLa(psz), rcLa(BLOC))) << s8Bits(psz);
    EXPECT_GE(rcLa(DEDANS[1]).top, rcLa(DEDANS[0]).bottom);
}

TEST_F(CFenetresSuivies, ANarrowLayoutIsReadInTheOrderOfTheTemplateThroughItsChanges)
{
    constexpr LONG X = 24, Y = 160, PAS = 36, ETROIT = 300;
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    OteLesSiens();
    const SIZE taille = clFenetre.GetTaille();
    const LONG yBas = taille.cy - 80;
    constexpr const char16_t* CHAMPS[] = {u"SAI_A", u"SAI_B", u"SAI_C", u"SAI_D"};
    const auto rcIci = [&](int n) { // two in a row
        const LONG x = X + 220 * (n % 2), y = Y + PAS * (n / 2);
        return RECT{x, y, x + 200, y + 24};
    };
    for (int n = 0; n < 4; ++n) clAjoute(clRacine(), SAISIE, CHAMPS[n], {rcIci(n).left, rcIci(n).top}, {200, 24});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_G", {X, yBas}, {100, 24}));
    stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(
        clAjoute(clRacine(), BOUTON, u"BTN_D", {taille.cx - X - 100, yBas}, {100, 24}));
    CreeEtroit(ETROIT);
    for (const int n : {0, 1}) Place(clDuModele(CHAMPS[n]), rcIci(1 - n));
    VerifieOrdre({u"SAI_B", u"SAI_A", u"SAI_C", u"SAI_D", u"BTN_G"}, X);
    for (const int n : {0, 1, 2, 3}) Place(clDuModele(CHAMPS[n]), rcIci((n + 2) % 4));
    VerifieOrdre({u"SAI_C", u"SAI_D", u"SAI_A", u"SAI_B", u"BTN_G"}, X);
    clAjoute(clRacine(), SAISIE, u"SAI_E", {X, Y + 2 * PAS}, {200, 24});
    clAjoute(clRacine(), BOUTON, u"BTN_Milieu", {X + 110, yBas}, {100, 24});
    VerifieOrdre({u"SAI_C", u"SAI_D", u"SAI_A", u"SAI_B", u"SAI_E", u"BTN_G"}, X);
    EXPECT_EQ(rcEtroit(u"BTN_Milieu").top, rcEtroit(u"BTN_G").top);
    EXPECT_GT(rcEtroit(u"BTN_D").top, rcEtroit(u"BTN_G").bottom);
    const RECT rc = rcEtroit(u"SAI_B"), rcBas = rcEtroit(u"SAI_E");
    for (const char16_t* psz : {u"SAI_B", u"SAI_E"}) clFenetre.clGetAgencements().DissociePosition(cl(psz));
    DansAgencement(1, [&] {
        cl(u"SAI_B").Deplace({X, rcBas.top});
        cl(u"SAI_E").Deplace({X, rc.top});
    });
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_E")));
    VerifieOrdre({u"SAI_C", u"SAI_D", u"SAI_A", u"SAI_B", u"BTN_G"}, X);
    EXPECT_EQ(rcEtroit(u"SAI_B").top, rc.top) << "no hole is left";
}

TEST_F(CFenetresSuivies, AFilterThatComesAboveAListBringsNothingElseThere)
{
    constexpr LONG X = 24, X2 = 250, Y = 160, PAS = 36;
    OteLesSiens();
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, u"TABLE_L", {X, Y + 10}, {200, 120}));
    clAjoute(clRacine(), SAISIE, u"SAI_Haut", {X2, Y}, {200, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Bas", {X2, Y + PAS}, {200, 24});
    CreeEtroit(300, 150);
    Place(clDuModele(u"TABLE_L"), {X, Y + PAS, X + 200, Y + 130});
    clAjoute(clRacine(), SAISIE, u"SAI_Filtre", {X, Y}, {200, 24});
    VerifieOrdre({u"SAI_Filtre", u"TABLE_L", u"SAI_Haut", u"SAI_Bas"}, X);
    Place(clDuModele(u"TABLE_L"), {X, Y + 2 * PAS, X + 200, Y + 130});
    clAjoute(clRacine(), SAISIE, u"SAI_Autre", {X, Y + PAS}, {200, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_Fin", {X2, Y + 2 * PAS}, {200, 24});
    VerifieOrdre({u"SAI_Filtre", u"SAI_Autre", u"TABLE_L", u"SAI_Haut", u"SAI_Bas", u"SAI_Fin"}, X);
}

TEST_F(CFenetresSuivies, APictureThatComesBesideTheFieldsLeavesThemInTheirOrderInANarrowLayout)
{
    constexpr int IMAGE = 8;
    constexpr LONG X = 24, X2 = 220, Y = 160, PAS = 36;
    OteLesSiens();
    clAjoute(clRacine(), SAISIE, u"SAI_A", {X, Y}, {180, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_B", {X2, Y}, {180, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_C", {X, Y + PAS}, {180, 24});
    clAjoute(clRacine(), SAISIE, u"SAI_D", {X2, Y + PAS}, {180, 24});
    clAjoute(clRacine(), TABLE, u"TABLE_L", {X, Y + 2 * PAS}, {376, 80});
    CreeEtroit(300);
    Place(clDuModele(u"TABLE_L"), {X, Y + 3 * PAS, X + 376, Y + 3 * PAS + 80});
    clAjoute(clRacine(), IMAGE, u"IMG_Photo", {416, Y}, {80, 90});
    VerifieOrdre({u"SAI_A", u"SAI_B", u"SAI_C", u"SAI_D", u"IMG_Photo", u"TABLE_L"}, X);
}

TEST_F(CFenetresSuivies, WhatStandsSideBySideAboveOrBelowAListIsSeenInANarrowLayout)
{
    constexpr LONG X = 24, X2 = 336, Y = 160, ETROIT = 340;
    constexpr const char16_t *HAUT[] = {u"SAI_G", u"SAI_D"}, *BAS[] = {u"BTN_G", u"BTN_D"};
    OteLesSiens();
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(
        clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_L", {X, Y + 34}, {X2 + 280 - X, 100}));
    CreeEtroit(ETROIT);
    for (const int n : {0, 1}) {
        clAjoute(clRacine(), SAISIE, HAUT[n], {n ? X2 : X, Y}, {280, 24});
        clAjoute(clRacine(), BOUTON, BAS[n], {X2 + 100 * n, Y + 140}, {90, 24});
    }
    VerifieOrdre({HAUT[0], HAUT[1], u"TABLE_L"}, X);
    EXPECT_GT(rcEtroit(BAS[0]).top, rcEtroit(u"TABLE_L").bottom);
    for (const char16_t* psz : {HAUT[0], HAUT[1], BAS[0], BAS[1]}) EXPECT_LE(rcEtroit(psz).right, ETROIT);
    EXPECT_FALSE(bSeCroisent(rcEtroit(BAS[0]), rcEtroit(BAS[1])));
}

TEST_F(CFenetresSuivies, ButtonsInAColumnBesideTheFieldsComeBelowThemInANarrowLayout)
{
    constexpr LONG X = 24, Y = 160, PAS = 32;
    constexpr const char16_t *CHAMPS[] = {u"SAI_A", u"SAI_B", u"SAI_C", u"SAI_D"}, *BOUTONS[] = {u"BTN_A", u"BTN_B"};
    OteLesSiens();
    for (LONG y = Y; const char16_t* psz : CHAMPS)
        clAjoute(clRacine(), SAISIE, psz, {X, std::exchange(y, y + PAS)}, {280, 24});
    for (LONG y = Y; const char16_t* psz : BOUTONS)
        clAjoute(clRacine(), BOUTON, psz, {X + 320, std::exchange(y, y + PAS)}, {90, 24});
    CreeEtroit(340);
    VerifieOrdre({CHAMPS[0], CHAMPS[1], CHAMPS[2], CHAMPS[3], BOUTONS[0], BOUTONS[1]}, X);
}

TEST_F(CFenetresSuivies, AButtonThatGetsTooLongForTheRowOfItsFilterStaysAboveTheList)
{
    constexpr LONG X = 24, Y = 160, ETROIT = 360;
    OteLesSiens();
    const LONG xFin = clObjet().pGetFenetre()->GetTaille().cx - X;
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), SAISIE, u"SAI_F", {X, Y}, {xFin - 100 - X, 24}));
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_F", {xFin - 90, Y}, {90, 24}));
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, u"TABLE_F", {X, Y + 40}, {xFin - X, 120}));
    CreeEtroit(ETROIT);
    EXPECT_EQ(rcEtroit(u"BTN_F").top, rcEtroit(u"SAI_F").top);
    Place(clDuModele(u"SAI_F"), {X, Y, xFin - 160, Y + 24});
    Place(clDuModele(u"BTN_F"), {xFin - 150, Y, xFin, Y + 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"BTN_F").top, rcEtroit(u"SAI_F").bottom);
    EXPECT_LT(rcEtroit(u"BTN_F").bottom, rcEtroit(u"TABLE_F").top);
}

TEST_F(CFenetresSuivies, WhatComesAboveATableLeavesItsButtonsBesideItAndReachesAsFarAsInTheTemplate)
{
    constexpr LONG X = 24, Y = 200, PAS = 36, ETROIT = 360;
    OteLesSiens();
    const LONG nLargeur = clRacine().GetRectLocal().right, xFin = nLargeur - X;
    for (const int n : {0, 1}) // which the narrow one has below each other
        clAjoute(clRacine(), SAISIE, n ? u"SAI_D" : u"SAI_G", {X + 270 * n, Y - PAS}, {250, 24});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, u"TABLE_L", {X, Y}, {xFin - 120 - X, 120}));
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_L", {xFin - 104, Y + 20}, {104, 24}));
    CreeEtroit(ETROIT, 150);
    const SIZE taille = clRacine().GetTaille();
    EXPECT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx, taille.cy + PAS}, 0U));
    Place(clDuModele(u"TABLE_L"), {X, Y + PAS, xFin - 120, Y + PAS + 120});
    Place(clDuModele(u"BTN_L"), {xFin - 104, Y + PAS + 20, xFin, Y + PAS + 44});
    clAjoute(clRacine(), SAISIE, u"SAI_L", {X, Y}, {xFin - X, 24});
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(clRacine(), SAISIE, u"SAI_Bord", {0, 0}, {nLargeur, 24}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"TABLE_L").top, rcEtroit(u"SAI_L").bottom);
    EXPECT_EQ(rcEtroit(u"BTN_L").top, rcEtroit(u"TABLE_L").top + 20);
    EXPECT_EQ(rcEtroit(u"SAI_Bord").right,
              DansAgencement(1, [&] { return clObjet().pGetFenetre()->GetRectLocal().right; }));
}

TEST_F(CFenetresSuivies, CaptionsStayOnTheLinesOfTheirFramesInANarrowLayout)
{
    constexpr int FORME = 20, LIBELLE = 3;
    constexpr LONG X = 24, Y = 180, PAS = 100;
    OteLesSiens();
    const auto AjouteCadre = [&](const char16_t* pszCadre, const char16_t* pszMots, LONG y) {
        clAjoute(clRacine(), FORME, pszCadre, {X, y}, {clRacine().GetTaille().cx - 2 * X, 56});
        clAjoute(clRacine(), LIBELLE, pszMots, {X + 12, y - 10}, {120, 20});
    };
    AjouteCadre(u"FRM_Ancien", u"LIB_Ancien", Y);
    constexpr const char16_t* CHAMPS[] = {u"SAI_G", u"SAI_D", u"SAI_GNeuf", u"SAI_DNeuf"};
    for (int n = 0; n < 4; ++n)
        clAjoute(clRacine(), SAISIE, CHAMPS[n], {X + 12 + 270 * (n % 2), Y + 16 + PAS * (n / 2)}, {250, 24});
    clAjoute(clRacine(), TABLE, u"TABLE_L", {X, Y + 2 * PAS}, {200, 60});
    CreeEtroit(340);
    AjouteCadre(u"FRM_Neuf", u"LIB_Neuf", Y + PAS);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"SAI_D").top, rcEtroit(u"SAI_G").bottom);
    EXPECT_GT(rcEtroit(u"FRM_Ancien").bottom, rcEtroit(u"SAI_D").bottom);
    EXPECT_EQ(rcEtroit(u"LIB_Ancien").top, rcEtroit(u"FRM_Ancien").top - 10);
    EXPECT_EQ(rcEtroit(u"LIB_Neuf").top, rcEtroit(u"FRM_Neuf").top - 10);
    EXPECT_EQ(rcEtroit(u"FRM_Neuf").right, rcEtroit(u"FRM_Ancien").right);
    EXPECT_GT(rcEtroit(u"FRM_Neuf").bottom, rcEtroit(u"SAI_DNeuf").bottom);
    EXPECT_GE(rcEtroit(u"TABLE_L").top, rcEtroit(u"FRM_Neuf").bottom + 8);
}

TEST_F(CFenetresSuivies, ButtonsStayBelowTheTableOfANewTabInANarrowLayout)
{
    constexpr LONG X = 24, Y = 160, ETROIT = 300;
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    OteLesSiens();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    const SIZE taille = clFenetre.GetTaille();
    clFenetre.ModifieTaille({ETROIT, taille.cy + 150}, true);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG", {X, Y}, {taille.cx - 2 * X, 200});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clOnglet);
    CEBase& clVolet = *clOnglet.pGetEnfantBase(0);
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(
        clAjoute(clVolet, TABLE, u"TABLE_O", {X + 12, Y + 40}, {taille.cx - 2 * X - 24, 110}));
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clVolet, BOUTON, u"BTN_O", {X + 12, Y + 160}, {100, 24}));
    ASSERT_TRUE(bMetAJour());
    EXPECT_LE(rcLa(u"ONG").right, ETROIT - X);
    EXPECT_GE(rcLa(u"ONG.BTN_O").top, rcLa(u"ONG.TABLE_O").bottom);
    EXPECT_LE(rcLa(u"ONG.BTN_O").bottom, rcLa(u"ONG").bottom);
}

TEST_F(CFenetresSuivies, KeepTheirControlsBesideColouredBandsThatBecomeThickerAndThinner)
{
    constexpr const char16_t *BANDE = u"FRM_Bande", *CHAMP = u"SAI_Propre", *DESSUS = u"BTN_Dessus";
    constexpr const char16_t* LISTE = u"TABLE_Propre"; // as wide as the field, and anchored
    constexpr LONG EPAISSEUR = 170, PLUS = 40, PEU = 8;
    OteLesSiens();
    const RECT rcModele = clRacine().GetRectLocal();
    const LONG x = rcModele.right, y = rcModele.bottom;
    struct stCAS
    {
        RECT rcBande, rcEpaisse, rcChamp, rcDessus;
        int nAncrage;
        SIZE decalage, plus;
    };
    for (const stCAS& st : {stCAS{{0, 0, EPAISSEUR, y},
                                  {0, 0, EPAISSEUR + PLUS, y},
                                  {EPAISSEUR + 16, 20, x - 16, 44},
                                  {10, 160, 90, 184},
                                  ANCRAGE_HAUTEUR,
                                  {PLUS, 0},
                                  {PLUS, 0}},
                            {{x - EPAISSEUR, 0, x, y},
                             {x - EPAISSEUR - PEU, 0, x, y},
                             {20, 20, x - EPAISSEUR - 16, 44},
                             {x - EPAISSEUR + 10, 160, x - EPAISSEUR + 90, 184},
                             ANCRAGE_HAUTEUR | ANCRAGE_DROITE,
                             {0, 0},
                             {PEU, 0}},
                            {{0, y - 50, x, y},
                             {0, y - 50 - PLUS, x, y},
                             {EPAISSEUR + 16, y - 90, x - 16, y - 66},
                             {10, y - 40, 90, y - 16},
                             ANCRAGE_LARGEUR | ANCRAGE_BAS,
                             {0, 0},
                             {0, PLUS}}})
    {
        CEBase& clBande = clAjoute(clRacine(), 20, BANDE, {st.rcBande.left, st.rcBande.top}, st.rcBande.GetTaille());
        stANCRAGE{st.nAncrage}.Ecrit(clBande);
        ASSERT_TRUE(bMetAJour());
        CEBase& clFenetre = *clObjet().pGetFenetre();
        for (const auto& [psz, rc] : {std::pair(CHAMP, st.rcChamp), {DESSUS, st.rcDessus}})
            clAjoute(clFenetre, psz == CHAMP ? SAISIE : BOUTON, psz, {rc.left, rc.top}, rc.GetTaille());
        stANCRAGE{}.Ecrit(cl(DESSUS));
        CEBase& clListe = clAjoute(clFenetre, TABLE, LISTE, {st.rcChamp.left, 60}, {st.rcChamp.nLargeur(), 90});
        stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clListe);
        const std::vector<int> tabLargeurs = tabGetLargeursColonnes(*clListe.pCastCEChampTableBase());
        const SIZE taille = clFenetre.GetTaille();
        const RECT rcChamp = cl(CHAMP).GetRect(), rcDessus = cl(DESSUS).GetRect();
        for (const bool bEpaisse : {true, false}) {
            Place(clDuModele(BANDE), bEpaisse ? st.rcEpaisse : st.rcBande);
            ASSERT_TRUE(bMetAJour());
            RECT rcVoulu = rcChamp;
            if (bEpaisse) OffsetRect(&rcVoulu, st.decalage.cx, st.decalage.cy);
            EXPECT_EQ(cl(CHAMP).GetRect(), rcVoulu);
            EXPECT_EQ(cl(LISTE).GetRect().right, rcVoulu.right);
            EXPECT_EQ(tabGetLargeursColonnes(*cl(LISTE).pCastCEChampTableBase()), tabLargeurs);
            EXPECT_TRUE(bDedans(cl(DESSUS).GetRect(), cl(BANDE).GetRect()));
            EXPECT_EQ(cl(DESSUS).GetPosition().x, rcDessus.left);
            EXPECT_EQ(clFenetre.GetTaille(),
                      (bEpaisse ? SIZE{taille.cx + st.plus.cx, taille.cy + st.plus.cy} : taille));
        }
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(BANDE)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(CHAMP).GetRect(), rcChamp) << "what lay on the band keeps its room";
        for (const char16_t* psz : {CHAMP, DESSUS, LISTE}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    }
}

TEST_F(CFenetresSuivies, SmallOnesAreAsLowAsBeforeOnceAFieldOfTheTemplateIsGone)
{
    constexpr LONG X = 24, Y = 60, MOINS = 200;
    constexpr const char16_t* NEUVE = u"SAI_Neuve";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE modele = clRacine().GetTaille(), taille{modele.cx, modele.cy - MOINS};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille}, 0U));
    const LONG yFin = clFenetre.GetRectLocal().bottom;
    clAjoute(clFenetre, 8, u"IMG_Photo", {X + 160, Y}, {300, yFin - Y - 16});
    clAjoute(clRacine(), SAISIE, NEUVE, {X + 160, Y}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(clFenetre.GetTaille().cy, taille.cy);
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {X + 160, 10}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
}

TEST_F(CFenetresSuivies, AreAsWideAsWasChosenOnceTheTemplateNeedsNoMore)
{
    constexpr LONG PLUS = 200;
    constexpr const char16_t* LONGUE = u"SAI_Longue";
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE modele = clRacine().GetTaille();
    const auto Tire = [this](CDocFenetre& clDoc, SIZE taille, LONG nPlus) {
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(clDoc, SIZE{taille.cx + nPlus, taille.cy}, TAILLEFENETRE_ANCRE));
    };
    for (const auto& [nChoisi, nRepris] : {std::pair(60, 0), {150, 0}, {60, PLUS - 100}}) {
        SCOPED_TRACE(nChoisi + nRepris);
        Tire(*m_pclDoc, modele, nChoisi);
        Tire(*m_pclModele, modele, PLUS);
        clAjoute(clRacine(), SAISIE, LONGUE, {16, 160}, {clRacine().GetRectLocal().right - 32, 24});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille().cx, modele.cx + PLUS);
        if (nRepris) Tire(*m_pclDoc, modele, nRepris);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(nRepris ? u"Deux" : u"Un"));
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(LONGUE)));
        Tire(*m_pclModele, modele, 0);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille().cx, modele.cx + (nRepris ? nRepris : nChoisi));
    }
}

TEST_F(CFenetresSuivies, TheirListBesideAFieldOfTheTemplateStaysInSightWhenThatGetsASidePanel)
{
    constexpr LONG PLUS = 150, EPAISSEUR = 120;
    constexpr const char16_t *LISTE = u"TABLE_Propre", *PANNEAU = u"FRM_Cote";
    OteLesSiens();
    const SIZE client = clRacine().GetRectLocal().GetTaille();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const SIZE taille{clFenetre.GetTaille().cx + PLUS, clFenetre.GetTaille().cy};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille}, TAILLEFENETRE_ANCRE));
    stANCRAGE{}.Ecrit(clAjoute(clFenetre, TABLE, LISTE, {client.cx, 10}, {PLUS - 16, 200})); // in the row of BTN_M
    clAjoute(clFenetre, SAISIE, u"SAI_Propre", {10, 160}, {100, 24});
    const RECT rcListe = cl(LISTE).GetRect();
    for (const LONG x : {LONG{0}, client.cx - EPAISSEUR}) {
        SCOPED_TRACE(x);
        clAjoute(clRacine(), TYPE_FORME, PANNEAU, {x, 0}, {EPAISSEUR, client.cy});
        ASSERT_TRUE(bMetAJour());
        RECT rcVoulu = rcListe;
        OffsetRect(&rcVoulu, x ? 0 : EPAISSEUR, 0);
        EXPECT_EQ(cl(LISTE).GetRect(), rcVoulu);
        EXPECT_EQ(clFenetre.GetTaille(), (SIZE{taille.cx + EPAISSEUR, taille.cy}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(PANNEAU)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(LISTE).GetRect(), rcListe);
        EXPECT_EQ(clFenetre.GetTaille(), taille);
    }
}

TEST_F(CFenetresSuivies, AllThatTheyHaveGoesUpWhenTheHeadOfTheTemplateIsGoneAndItsSidePanelTakesThatPlace)
{
    constexpr LONG TETE = 60, X = 170, Y = 80;
    constexpr const char16_t *SUIVENT[] = {u"FRM_Cote", u"BTN_Cote"}, *PROPRES[] = {u"SAI_Un", u"SAI_Deux"};
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {0, 0}, {clRacine().GetRectLocal().right, TETE});
    clAjoute(clRacine(), TYPE_FORME, SUIVENT[0], {0, TETE}, {150, 340});
    clAjoute(clRacine(), BOUTON, SUIVENT[1], {10, Y});
    ASSERT_TRUE(bMetAJour());
    for (int i = 0; i < 2; ++i) clAjoute(*clObjet().pGetFenetre(), SAISIE, PROPRES[i], {X, Y + 32 * i}, {200, 24});
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"FRM_Tete")));
    for (const char16_t* psz : SUIVENT) {
        RECT rc = clDuModele(psz).GetRect();
        OffsetRect(&rc, 0, -TETE);
        Place(clDuModele(psz), rc);
    }
    ASSERT_TRUE(bMetAJour());
    for (int i = 0; i < 2; ++i) EXPECT_EQ(cl(PROPRES[i]).GetPosition(), (POINT{X, Y + 32 * i - TETE}));
}

TEST_F(CFenetresSuivies, ASidePanelOfTheTemplateIsAsHighAsThereOnceTheyHadToGrowOrItChangedSides)
{
    constexpr LONG LARGEUR_PANNEAU = 150, X = 170;
    constexpr const char16_t *PANNEAU = u"FRM_Cote", *LISTE = u"TABLE_Propre", *NEUVE = u"SAI_Neuve";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const SIZE client = clRacine().GetRectLocal().GetTaille();
    CEBase& clPanneau = clAjoute(clRacine(), TYPE_FORME, PANNEAU, {0, 0}, {LARGEUR_PANNEAU, client.cy - 50});
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clPanneau);
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(
        clAjoute(clRacine(), BOUTON, u"BTN_Bas", {client.cx - 100, client.cy - 40}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, 8, LISTE, {X, 20}, {client.cx - X - 10, client.cy - 70});
    const RECT rcListe = cl(LISTE).GetRect();
    const SIZE taille = clFenetre.GetTaille();

    clAjoute(clRacine(), SAISIE, NEUVE, {X, client.cy - 80}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(clFenetre.GetTaille().cy, taille.cy);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUVE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    EXPECT_EQ(cl(PANNEAU).GetRect(), clPanneau.GetRect());

    for (const LONG x : {client.cx - LARGEUR_PANNEAU, LONG{0}}) {
        const RECT rc = clPanneau.GetRect();
        Place(clPanneau, {x, rc.top, x + LARGEUR_PANNEAU, rc.bottom});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(PANNEAU).GetRect(), clPanneau.GetRect());
        EXPECT_EQ(cl(LISTE).GetPosition(), (POINT{x ? X - LARGEUR_PANNEAU : X, rcListe.top}));
        EXPECT_EQ(cl(LISTE).GetTaille(), rcListe.GetTaille());
    }
}

TEST_F(CFenetresSuivies, TheirButtonStaysAtTheSideToWhichSomebodyAnchoredItWhereTheTemplatePutsAField)
{
    constexpr SIZE TAILLE{80, 24};
    OteLesSiens();
    const RECT rcModele = clRacine().GetRectLocal();
    const POINT pt{rcModele.right - 100, rcModele.bottom - 80};
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(clAjoute(clRacine(), BOUTON, u"BTN_Bas", {pt.x, pt.y + 40}, TAILLE));
    ASSERT_TRUE(bMetAJour());
    CEBase& clPropre = clAjoute(*clObjet().pGetFenetre(), BOUTON, u"BTN_Propre", pt, TAILLE);
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(clPropre);
    NoteAncrageChoisi(clPropre);
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {pt.x - 100, pt.y}, {180, 24});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clPropre.GetPosition().x, pt.x);
    EXPECT_GE(clPropre.GetPosition().y, cl(u"SAI_Neuve").GetRect().bottom);
}

TEST_F(CFenetresSuivies, GiveBackWhatTheyGrewByForABandOfTheTemplateAndNoMore)
{
    constexpr LONG X = 16, EPAISSEUR = 200, PLUS = 80, TIRE = 150, TETE = 40, PIED = 40;
    constexpr const char16_t *COTE = u"FRM_Cote", *BANDEAU = u"FRM_Tete", *PHOTO = u"IMG_Photo", *CHAMP = u"SAI_Propre";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const SIZE client = clRacine().GetRectLocal().GetTaille(), taille = clRacine().GetTaille();
    clAjoute(clRacine(), TYPE_FORME, BANDEAU, {0, 0}, {client.cx, TETE});
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(
        clAjoute(clRacine(), BOUTON, u"BTN_Bas", {client.cx - 96, client.cy - PIED}, {80, 24}));
    ASSERT_TRUE(bMetAJour());
    const CEFenetre& clFenetre = *clObjet().pGetFenetre();
    CEBase& clPhoto =
        clAjoute(*clObjet().pGetFenetre(), 8, PHOTO, {X, TETE + 16}, {client.cx - 2 * X, client.cy - TETE - PIED - 36});
    stANCRAGE{}.Ecrit(clPhoto);
    NoteAncrageChoisi(clPhoto);
    const auto VientCote = [&](bool bVient) {
        if (bVient)
            clAjoute(clRacine(), TYPE_FORME, COTE, {0, TETE}, {EPAISSEUR, clRacine().GetRectLocal().bottom - TETE});
        else
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(COTE)));
    };
    const auto Tire = [this](CDocFenetre& clDoc, LONG nLarge, LONG nHaut) {
        const SIZE ici = clDoc.pGetElementRacine()->GetTaille();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(clDoc, SIZE{ici.cx + nLarge, ici.cy + nHaut}, TAILLEFENETRE_ANCRE));
    };

    Tire(*m_pclModele, 0, PLUS);
    ASSERT_TRUE(bMetAJour());
    const auto ChangeTete = [&](LONG nHaut, LONG nTete, LONG nPlus) {
        if (nHaut) Tire(*m_pclModele, 0, nHaut);
        const RECT rc = clDuModele(BANDEAU).GetRect();
        Place(clDuModele(BANDEAU), {rc.left, rc.top, rc.right, rc.bottom + nTete});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clFenetre.GetTaille(), (SIZE{taille.cx, taille.cy + nPlus})) << nHaut << ", " << nTete;
    };
    ChangeTete(-PLUS, TETE, TETE);
    ChangeTete(0, -TETE, 0);
    const RECT rcPhoto = cl(PHOTO).GetRect();
    Place(cl(PHOTO), {rcPhoto.left, rcPhoto.top, rcPhoto.right - 100, rcPhoto.bottom}); // beside the button
    ChangeTete(PLUS, PLUS, PLUS);
    ChangeTete(-PLUS, -PLUS, 0);

    Tire(*m_pclModele, PLUS, 0);
    ASSERT_TRUE(bMetAJour());
    VientCote(true);
    ASSERT_TRUE(bMetAJour());
    Tire(*m_pclModele, -PLUS, 0);
    VientCote(false);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille) << "the template became narrower at once";

    VientCote(true);
    ASSERT_TRUE(bMetAJour());
    Tire(*m_pclDoc, TIRE, 0);
    VientCote(false);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille().cx, taille.cx + TIRE) << "pulled larger meanwhile";

    VientCote(true);
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, CHAMP, {clFenetre.GetRectLocal().right - 130, TETE + 16}, {120, 24});
    VientCote(false);
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille().cx, taille.cx + TIRE) << "it had room for it, which has a use since";
}

TEST_F(CFenetresSuivies, KeepTheirControlsBelowAColouredHeadThatAToolbarMovesDown)
{
    constexpr int BARRE = 22;
    constexpr LONG TETE = 56;
    OteLesSiens();
    const LONG nLargeur = clRacine().GetRectLocal().right;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {}, {nLargeur, TETE});
    ASSERT_TRUE(bMetAJour());
    for (const LONG n : {0, 1})
        clAjoute(*clObjet().pGetFenetre(), SAISIE, n ? u"SAI_1" : u"SAI_0", {16, TETE + 16 + 32 * n}, {200, 24});
    clAjoute(clRacine(), BARRE, u"BAR_M", {}, {nLargeur, 34});
    for (const bool bBarre : {true, false}) {
        ASSERT_TRUE(bMetAJour());
        const LONG y = cl(u"FRM_Tete").GetRect().bottom;
        EXPECT_EQ(y > TETE, bBarre);
        for (const LONG n : {0, 1}) EXPECT_EQ(cl(n ? u"SAI_1" : u"SAI_0").GetPosition().y, y + 16 + 32 * n);
        if (bBarre) {
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BAR_M")));
        }
    }
}

TEST_F(CFenetresSuivies, WhatTheyHadStaysTogetherBesideThePanelAndBelowTheTitleOfTheirFirstTemplate)
{
    constexpr LONG PANNEAU = 150, X = 16, Y = 16, RANG = 34;
    constexpr const char16_t* CHAMPS[] = {u"SAI_0", u"SAI_1", u"BTN_2"};
    m_pclDoc->Annule(1);
    OteLesSiens();
    for (const int n : {0, 1, 2})
        clAjoute(*clObjet().pGetFenetre(), n == 2 ? BOUTON : SAISIE, CHAMPS[n], {X + 100 * n, Y + RANG * n}, {200, 24});
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Panneau", {}, {PANNEAU, clRacine().GetRectLocal().bottom});
    clAjoute(clRacine(), TYPE_LIBELLE, u"LIB_Titre", {PANNEAU + 20, 14}, {300, 28});
    ASSERT_TRUE(m_pclModele->DoFileSave());
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"MDLF_M"), nullptr, MAJMODELE_PRINCIPAL));
    const LONG y = cl(CHAMPS[0]).GetPosition().y;
    EXPECT_GE(y, cl(u"LIB_Titre").GetRect().bottom);
    for (const int n : {0, 1, 2}) EXPECT_EQ(cl(CHAMPS[n]).GetPosition(), (POINT{PANNEAU + X + 100 * n, y + RANG * n}));
}

TEST_F(CFenetresSuivies, WhatTheyHaveStandsBesideAPanelOfTheTemplateThatDoesNotReachFromEndToEnd)
{
    constexpr LONG PANNEAU = 180, X = 16, Y = 160;
    constexpr const char16_t *BANDE = u"FRM_Panneau", *CHAMP = u"SAI_Propre", *LISTE = u"TABLE_Propre";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom;
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {x - 100, y - 40});
    ASSERT_TRUE(bMetAJour());
    clAjoute(clFenetre, SAISIE, CHAMP, {X, Y}, {200, 24});
    clAjoute(clFenetre, TABLE, LISTE, {X, Y + 40}, {x - 2 * X, y - 60 - Y - 40});
    const RECT rcListe = cl(LISTE).GetRect();
    for (const RECT& rc : {RECT{0, 0, PANNEAU, y - 8}, RECT{0, 0, PANNEAU, y - 50}, RECT{8, 8, PANNEAU, y - 8},
                           RECT{x - PANNEAU, 0, x, y - 50}})
    {
        const LONG nGauche = rc.right < x ? PANNEAU : 0, nDroite = PANNEAU - nGauche;
        clAjoute(clRacine(), TYPE_FORME, BANDE, {rc.left, rc.top}, rc.GetTaille());
        EXPECT_EQ(stANCRAGE::stLit(clDuModele(BANDE)).nBits, nDroite ? ANCRAGE_DROITE : 0);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(CHAMP).GetPosition(), (POINT{nGauche + X, Y}));
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{nGauche + X, rcListe.top, rcListe.right - nDroite, rcListe.bottom}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(BANDE)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(CHAMP).GetPosition(), (POINT{X, Y}));
        EXPECT_EQ(cl(LISTE).GetRect(), rcListe);
    }
}

TEST_F(CFenetresSuivies, StayAsTheyAreWhenOnlyTheColourBehindTheButtonsOfTheTemplateGoes)
{
    constexpr LONG PIED = 50;
    constexpr const char16_t *BANDE = u"FRM_Pied", *CHAMP = u"SAI_Propre";
    OteLesSiens();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom - PIED;
    clAjoute(clRacine(), TYPE_FORME, BANDE, {0, y}, {x, PIED});
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {x - 100, y + 10});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{clFenetre.GetTaille().cx, clFenetre.GetTaille().cy + 100},
                                            TAILLEFENETRE_ANCRE));
    clAjoute(clFenetre, SAISIE, CHAMP, {x - 300, cl(BANDE).GetPosition().y - 40}, {280, 24});
    const RECT rcChamp = cl(CHAMP).GetRect();
    const SIZE taille = clFenetre.GetTaille();
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(BANDE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(CHAMP).GetRect(), rcChamp);
    EXPECT_EQ(clFenetre.GetTaille(), taille);
}

TEST_F(CFenetresSuivies, WhatLiesBetweenAHeadAndAFootGoesDownWithTheFootWhenTheHeadBecomesThicker)
{
    constexpr LONG PLUS = 24, TETE = 40, PIED = 44, PANNEAU = 100;
    constexpr const char16_t *BANDES[] = {u"FRM_Tete", u"FRM_Panneau", u"FRM_Pied"}, *CHAMP = u"SAI_Propre",
                             *BOUTON_PIED = u"BTN_Propre";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom;
    const RECT PLACES[] = {{0, 0, x, TETE}, {0, TETE, PANNEAU, y}, {PANNEAU, y - PIED, x, y}};
    for (std::size_t i = 0; i < std::size(BANDES); i++)
        clAjoute(clRacine(), TYPE_FORME, BANDES[i], {PLACES[i].left, PLACES[i].top}, PLACES[i].GetTaille());
    ASSERT_TRUE(bMetAJour());
    const LONG yChamp = y - PIED - 40;
    clAjoute(clFenetre, SAISIE, CHAMP, {PANNEAU + 20, yChamp}, {200, 24});
    clAjoute(clFenetre, BOUTON, BOUTON_PIED, {PANNEAU + 20, y - 34});
    Place(clDuModele(BANDES[0]), {0, 0, x, TETE + PLUS});
    Place(clDuModele(BANDES[1]), {0, TETE + PLUS, PANNEAU, y});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(CHAMP).GetRect().top, yChamp + PLUS);
    EXPECT_EQ(cl(BANDES[2]).GetRect().bottom, y + PLUS);
    EXPECT_EQ(clFenetre.GetRectLocal().bottom, y + PLUS);
    EXPECT_TRUE(bDedans(cl(BOUTON_PIED).GetRect(), cl(BANDES[2]).GetRect()));
}

TEST_F(CFenetresSuivies, InAFolderThatWasCopiedTheyOpenUnchanged)
{
    clObjet().bChangeRepertoireDependances(u"C:\\avant", true);
    cl(u"BTN_Un").bEcritProp(PROP_IMAGE, u".\\fleche.png"); // which was copied, too
    CXError clErreur;
    ASSERT_TRUE(clObjet().bEcritFichier(u"C:\\projet\\FEN_B.kxw", nullptr, &clErreur));
    m_pclDoc->OnCloseDocument();
    CDocument* pclDoc = m_pclProgramme->OpenDocumentFile(u"C:\\projet\\FEN_B.kxw");
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->IsModified());
}

TEST_F(CFenetresSuivies, AListAboveTheButtonsGivesWayToAThickerHeadAndTakesTheRoomBack)
{
    constexpr LONG TETE = 56, Y = 180;
    constexpr const char16_t *BANDE = u"FRM_Tete", *LISTE = u"TABLE_Propre";
    OteLesSiens();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom;
    clAjoute(clRacine(), TYPE_FORME, BANDE, {}, {x, TETE});
    for (const LONG n : {30, 60}) clAjoute(clRacine(), BOUTON, n > 30 ? u"BTN_Haut" : u"BTN_Bas", {x - 100, y - n});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, BOUTON, u"BTN_Propre", {10, y - 30});
    clAjoute(clFenetre, TABLE, LISTE, {10, Y}, {x - 20, y - 76 - Y});
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{clFenetre.GetTaille().cx, clFenetre.GetTaille().cy + 100},
                                            0U)); // larger than its template
    CreeEtroit(400);
    const RECT rc = cl(LISTE).GetRect(), rcLa = rcEtroit(LISTE);
    const SIZE taille = clFenetre.GetTaille();
    for (const LONG n : {8, 40, -8, 0}) {
        Place(clDuModele(BANDE), {0, 0, x, TETE + n});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{rc.left, rc.top + n, rc.right, rc.bottom}));
        EXPECT_EQ(rcEtroit(LISTE), (RECT{rcLa.left, rcLa.top + n, rcLa.right, rcLa.bottom}));
        EXPECT_EQ(clFenetre.GetTaille(), taille);
    }
}

TEST_F(CFenetresSuivies, TheirListsGrowWithTheTemplateWhateverFollowsItOnItsBands)
{
    constexpr LONG EPAISSEUR = 60;
    constexpr SIZE PLUS{100, 80};
    constexpr const char16_t* LISTE = u"TABLE_Propre";
    for (const bool bTete : {true, false}) { // a head with a logo at its right, or a side panel with one at its foot
        SCOPED_TRACE(bTete);
        if (bTete) OteLesSiens();
        const SIZE taille = clRacine().GetTaille(), client = clRacine().GetRectLocal().GetTaille();
        CEBase& clBande = clAjoute(clRacine(), TYPE_FORME, u"FRM_Bande", {},
                                   bTete ? SIZE{client.cx, EPAISSEUR} : SIZE{EPAISSEUR, client.cy});
        CEBase& clLogo = clAjoute(clRacine(), TYPE_IMAGE, u"IMG_Logo",
                                  bTete ? POINT{client.cx - 54, 10} : POINT{10, client.cy - 54}, {40, 40});
        stANCRAGE{bTete ? ANCRAGE_DROITE : ANCRAGE_BAS}.Ecrit(clLogo);
        ASSERT_TRUE(bMetAJour());
        CEBase& clListe =
            clAjoute(*clObjet().pGetFenetre(), TABLE, LISTE, {200, 160}, {client.cx - 216, client.cy - 176});
        stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clListe);
        const RECT rc = clListe.GetRect();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx + PLUS.cx, taille.cy + PLUS.cy},
                                                TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{rc.left, rc.top, rc.right + PLUS.cx, rc.bottom + PLUS.cy}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(LISTE)));
        for (CEBase* pcl : {&clBande, &clLogo}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, *pcl));
    }
}

TEST_F(CFenetresSuivies, AListAboveTheFootGivesWayToRowsThatGoDownWithATitleOfTheTemplate)
{
    constexpr LONG X = 200, Y = 20, PLUS = 16;
    constexpr const char16_t *TITRE = u"BTN_Titre", *CHAMP = u"SAI_Propre", *LISTE = u"TABLE_Propre";
    OteLesSiens();
    const LONG y = clRacine().GetRectLocal().bottom;
    clAjoute(clRacine(), BOUTON, TITRE, {X, Y}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clAjoute(clFenetre, SAISIE, CHAMP, {X, Y + 40}, {200, 24});
    clAjoute(clFenetre, TABLE, LISTE, {X, Y + 72}, {200, y - 60 - Y - 72});
    const RECT rcPied = clAjoute(clFenetre, BOUTON, u"BTN_Pied", {X, y - 42}, {80, 24}).GetRect();
    for (const int nAncrage : {0, ANCRAGE_BAS}) {
        SCOPED_TRACE(nAncrage);
        stANCRAGE{nAncrage}.Ecrit(cl(u"BTN_Pied"));
        const RECT rcChamp = cl(CHAMP).GetRect(), rcListe = cl(LISTE).GetRect();
        for (const LONG n : {PLUS, LONG{0}}) {
            Place(clDuModele(TITRE), {X, Y + n, X + 80, Y + n + 24});
            ASSERT_TRUE(bMetAJour());
            EXPECT_EQ(cl(CHAMP).GetPosition().y, rcChamp.top + n);
            EXPECT_EQ(cl(LISTE).GetRect(), (RECT{rcListe.left, rcListe.top + n, rcListe.right, rcListe.bottom}));
            EXPECT_EQ(cl(u"BTN_Pied").GetRect(), rcPied);
        }
    }
}

TEST_F(CFenetresSuivies, MakeRoomInANarrowLayoutForBandsAndToolbarsThatComeAndGo)
{
    constexpr LONG X = 24, Y = 160, ETROIT = 340;
    constexpr int FORME = 20, BARRE = 22;
    constexpr const char16_t *CHAMPS[] = {u"SAI_G", u"SAI_D", u"TABLE_L"}, *BANDE = u"FRM_Bande";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    for (const int n : {0, 1}) clAjoute(clFenetre, SAISIE, CHAMPS[n], {X + 270 * n, Y}, {250, 24});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clFenetre, TABLE, CHAMPS[2], {X, Y + 40}, {520, 80}));
    CreeEtroit(ETROIT, 60);
    const auto tabGetLa = [&] {
        std::vector<RECT> tab{DansAgencement(1, [&] { return clFenetre.GetRectLocal(); })};
        for (const char16_t* psz : CHAMPS) tab.push_back(rcEtroit(psz));
        return tab;
    };
    const std::vector<RECT> tabAvant = tabGetLa();
    const LONG nLargeur = clRacine().GetRectLocal().right, nHauteur = clRacine().GetRectLocal().bottom;
    for (const auto& [nType, taille] :
         {std::pair(BARRE, SIZE{nLargeur, 34}), {FORME, SIZE{nLargeur, Y + 8}}, {FORME, SIZE{90, nHauteur}}})
    {
        SCOPED_TRACE(testing::Message() << nType << " " << taille.cx);
        const bool bDebout = taille.cx < nLargeur;
        CEBase& clBande = clAjoute(clRacine(), nType, BANDE, {0, 0}, taille);
        if (nType == FORME) stANCRAGE{bDebout ? ANCRAGE_HAUTEUR : ANCRAGE_LARGEUR}.Ecrit(clBande);
        ASSERT_TRUE(bMetAJour());
        std::vector<RECT> tabVoulus = tabAvant;
        const SIZE plus{bDebout ? taille.cx : 0, bDebout ? 0 : taille.cy};
        for (RECT& rc : tabVoulus) OffsetRect(&rc, plus.cx, plus.cy);
        tabVoulus.front().left = tabVoulus.front().top = 0;
        EXPECT_EQ(tabGetLa(), tabVoulus);
        EXPECT_EQ(rcEtroit(BANDE), (RECT{0, 0, bDebout ? taille.cx : tabVoulus.front().right,
                                         bDebout ? tabVoulus.front().bottom : taille.cy}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(BANDE)));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabGetLa(), tabAvant);
    }
}

TEST_F(CFenetresSuivies, StayAsTheyAreBesideASidePanelWithButtonsThatTheTemplateGetsInANarrowLayout)
{
    constexpr LONG PANNEAU = 110, ETROIT = 340;
    constexpr const char16_t* CHAMPS[] = {u"SAI_Nom", u"BTN_Aide", u"BTN_OK", u"BTN_Annuler", u"BTN_Imprimer"};
    const LONG nLargeur = clRacine().GetRectLocal().right;

    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    clAjoute(clRacine(), SAISIE, CHAMPS[0], {20, 20}, {360, 24});
    clAjoute(clRacine(), BOUTON, CHAMPS[1], {386, 20}, {24, 24});
    for (const int n : {2, 3})
        clAjoute(clRacine(), BOUTON, CHAMPS[n], {nLargeur - 220 + 108 * (n - 2), 200}, {100, 28});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), BOUTON, CHAMPS[4], {20, 200}, {100, 28});
    CreeEtroit(ETROIT, 60);
    std::vector<RECT> tabVoulus;
    for (const char16_t* psz : CHAMPS) OffsetRect(&tabVoulus.emplace_back(rcEtroit(psz)), PANNEAU, 0);
    for (const int n : {0, 1}) {
        const RECT rc = clDuModele(CHAMPS[n]).GetRect();
        Place(clDuModele(CHAMPS[n]), {rc.left + PANNEAU, rc.top, rc.right + PANNEAU, rc.bottom});
    }
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Panneau", {0, 0}, {PANNEAU, clRacine().GetRectLocal().bottom});
    clAjoute(clRacine(), BOUTON, u"BTN_Clients", {5, 20}, {100, 28});
    ASSERT_TRUE(bMetAJour());
    for (std::size_t i = 0; i < std::size(CHAMPS); ++i) EXPECT_EQ(rcEtroit(CHAMPS[i]), tabVoulus[i]) << i;
}

TEST_F(CFenetresSuivies, TheButtonsOfTheTemplateComeUpAgainWithTheLowerSideAlsoWhereANarrowLayoutHasThemElsewhere)
{
    constexpr LONG ETROIT = 340;
    constexpr const char16_t *OK = u"BTN_OK", *NEUF = u"SAI_Neuf";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const SIZE taille = clRacine().GetRectLocal().GetTaille();
    clAjoute(clRacine(), BOUTON, OK, {taille.cx - 112, taille.cy - 40}, {100, 28});
    ASSERT_TRUE(bMetAJour());
    for (int y = 20; y < taille.cy - 70; y += 32)
        clAjoute(*clObjet().pGetFenetre(), SAISIE, sChaineFormatee(u"SAI_%d", y), {20, y}, {240, 24});
    CreeEtroit(ETROIT);
    const RECT rcAvant = cl(OK).GetRect();
    clAjoute(clRacine(), SAISIE, NEUF, {20, 20}, {600, 88});
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(cl(OK).GetRect().top, rcAvant.top);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUF)));
    clAjoute(clRacine(), BOUTON, u"BTN_Aide", {taille.cx - 112, 20}, {100, 28});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(OK).GetRect(), rcAvant);
}

TEST_F(CFenetresSuivies, WhatStandsBesideASidePanelThatEndsAboveTheButtonsStaysSoInEachLayout)
{
    constexpr LONG TETE = 60, PANNEAU = 150, PLUS = 40, ETROIT = 500, X = PANNEAU + 20, Y = TETE + 20;
    constexpr const char16_t *COTE = u"FRM_Cote", *NOM = u"SAI_Nom", *LISTE = u"TABLE_L", *NEUF = u"SAI_Neuf",
                             *BANDE = u"FRM_Bande", *FILTRE = u"SAI_Filtre";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const LONG nLargeur = clRacine().GetRectLocal().right, yFin = clRacine().GetRectLocal().bottom - 50;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {0, 0}, {nLargeur, TETE});
    clAjoute(clRacine(), TYPE_FORME, COTE, {0, TETE}, {PANNEAU, yFin - TETE});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, NOM, {X, Y}, {230, 24});
    clAjoute(*clObjet().pGetFenetre(), TABLE, LISTE, {X, Y + 36}, {260, 160});
    CreeEtroit(ETROIT);
    Place(clDuModele(COTE), {0, TETE, PANNEAU + PLUS, yFin});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {NOM, LISTE})
        for (const RECT& rc : {cl(psz).GetRect(), rcEtroit(psz)})
            EXPECT_EQ((POINT{rc.left, rc.top}), (POINT{X + PLUS, psz == NOM ? Y : Y + 36})) << s8Bits(psz);

    clAjoute(clRacine(), SAISIE, NEUF, {X + PLUS, Y}, {230, 24});
    VerifieOrdre({NEUF, NOM, LISTE}, X + PLUS);
    EXPECT_LE(rcEtroit(NEUF).top, Y);
    EXPECT_EQ(rcEtroit(COTE).bottom, yFin);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(NEUF)));
    clAjoute(clRacine(), TYPE_FORME, BANDE, {PANNEAU + PLUS, TETE}, {nLargeur - PANNEAU - PLUS, TETE});
    clAjoute(clRacine(), SAISIE, FILTRE, {X + PLUS, Y}, {230, 24});
    VerifieOrdre({FILTRE, NOM, LISTE}, X + PLUS);
    EXPECT_EQ(rcEtroit(BANDE).left, PANNEAU + PLUS);
    EXPECT_TRUE(bDedans(rcEtroit(FILTRE), rcEtroit(BANDE)));
    EXPECT_GE(rcEtroit(NOM).top, rcEtroit(BANDE).bottom);
}

TEST_F(CFenetresSuivies, AFullNarrowLayoutKeepsTheHeightThatItNeedsAndItsOrderWhenTheTemplateBecomesLower)
{
    constexpr LONG ETROIT = 340, LISTE = 60;
    constexpr const char16_t* TAB = u"TABLE_L";
    OteLesSiens();
    for (const char16_t* psz : {u"BTN_M", u"SC_M"}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
    const SIZE taille = clRacine().GetTaille();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom;
    stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(
        clAjoute(clRacine(), BOUTON, u"BTN_OK", {x - 112, y - 40}, {100, 28}));
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    for (const int n : {0, 1, 2, 3})
        clAjoute(clFenetre, SAISIE, sChaineFormatee(u"SAI_%d", n), {20 + 300 * (n % 2), 20 + 32 * (n / 2)}, {280, 24});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clFenetre, TABLE, TAB, {20, 90}, {580, y - 190}));
    clAjoute(clFenetre, SAISIE, u"SAI_Total", {20, y - 90}, {280, 24});
    CreeEtroit(ETROIT);
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx, taille.cy - 150}, TAILLEFENETRE_ANCRE));
    VerifieOrdre({u"SAI_0", u"SAI_1", u"SAI_3", TAB, u"SAI_Total"}, 20);
    EXPECT_GE(rcEtroit(TAB).nHauteur(), LISTE);
    EXPECT_GE(rcEtroit(u"BTN_OK").top, rcEtroit(u"SAI_Total").bottom);
}

TEST_F(CFenetresSuivies, RowsOfANarrowLayoutComeBackOnceWhatTheyMadeRoomForIsGoneAlsoInAWindowThatWasReopened)
{
    constexpr const char16_t *CHAMPS[] = {u"SAI_A", u"SAI_B", u"SAI_C", u"SAI_D"}, *NEUF = u"SAI_Neuf";
    OteLesSiens();
    for (const int n : {0, 1, 2, 3})
        clAjoute(*clObjet().pGetFenetre(), SAISIE, CHAMPS[n], {20 + 300 * (n % 2), 180 + 64 * (n / 2)}, {280, 24});
    CreeEtroit(340);
    const auto tabGetLa = [&] {
        std::vector<RECT> tab{DansAgencement(1, [&] { return clObjet().pGetFenetre()->GetRectLocal(); })};
        for (const char16_t* psz : CHAMPS) tab.push_back(rcEtroit(psz));
        return tab;
    };
    const std::vector<RECT> tabAvant = tabGetLa();
    for (const DWORD nForme : {1u, 2u}) {
        clAjoute(*clObjet().pGetFenetre(), SAISIE, NEUF, {20, 212}, {280, 24});
        Change(cl(CHAMPS[0]), PROP_MULTILIGNE, CAny(1));
        EXPECT_NE(tabGetLa(), tabAvant);
        Rouvre(nForme);
        Change(cl(CHAMPS[0]), PROP_MULTILIGNE, CAny(0));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(NEUF)));
        EXPECT_EQ(tabGetLa(), tabAvant);
    }
}

TEST_F(CFenetresSuivies, ANarrowLayoutThatIsPulledWideStandsAsBeforeAlsoReopenedAndWithWhatCameSince)
{
    constexpr std::pair<const char16_t*, int> CHAMPS[] = {
        {u"SAI_A", SAISIE}, {u"SAI_B", SAISIE}, {u"TABLE_C", TABLE}, {u"TABLE_D", TABLE}};
    OteLesSiens();
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    for (int i = 0; const auto& [psz, nType] : CHAMPS) {
        clAjoute(*clObjet().pGetFenetre(), nType, psz, {20 + 300 * (i % 2), i < 2 ? 180 : 220},
                 {280, i < 2 ? 24 : 100});
        ++i;
    }
    CreeEtroit(340);
    const auto tabPlaces = [&](int n) {
        std::vector<RECT> tab;
        for (const auto& [psz, nType] : CHAMPS) tab.push_back(DansAgencement(n, [&] { return cl(psz).GetRect(); }));
        return tab;
    };
    const auto Tire = [&](LONG cx) {
        clObjet().pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(1);
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{cx, taille.cy}, TAILLEFENETRE_ANCRE));
    };
    for (const DWORD nForme : {1u, 2u}) {
        SCOPED_TRACE(nForme);
        const CXYString sNeuf = sChaineFormatee(u"SAI_%u", nForme);
        LONG nDecale = 0;
        if (nForme == 2) { // somebody has arranged it
            clObjet().pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(1);
            ASSERT_TRUE(bFait<CDeplaceSelection>(*m_pclDoc, CListeElementsBase{&cl(u"SAI_B")}, nDecale = 4, 0, 0));
        }
        clObjet().pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(0);
        clAjoute(*clObjet().pGetFenetre(), SAISIE, sNeuf, {20, 300 + 32 * static_cast<LONG>(nForme)}, {280, 24});
        Rouvre(nForme);
        Tire(taille.cx);
        auto tabVoulues = tabPlaces(0);
        OffsetRect(&tabVoulues[1], nDecale, 0);
        EXPECT_EQ(tabPlaces(1), tabVoulues);
        EXPECT_EQ(rcEtroit(sNeuf.sGetChaine()), cl(sNeuf.sGetChaine()).GetRect());
        Tire(340);
        EXPECT_GT(rcEtroit(u"SAI_B").top, rcEtroit(u"SAI_A").top);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        ASSERT_TRUE(bMetAJour());
        m_pclDoc->Annule(1);
    }
}

TEST_F(CFenetresSuivies, AFieldThatGetsSeveralLinesPushesRowsDownTogetherInANarrowLayoutThatHasOneOfThemWhereItIs)
{
    constexpr const char16_t* CHAMPS[] = {u"SAI_Nom", u"SAI_Ville", u"SAI_CP", u"SAI_Tel", u"SAI_Mail"};
    constexpr RECT PLACES[] = {
        {20, 180, 380, 204}, {20, 212, 260, 236}, {280, 212, 410, 236}, {20, 244, 200, 268}, {220, 244, 410, 268}};
    OteLesSiens();
    for (std::size_t i = 0; i < std::size(CHAMPS); ++i)
        clAjoute(*clObjet().pGetFenetre(), SAISIE, CHAMPS[i], {PLACES[i].left, PLACES[i].top}, PLACES[i].GetTaille());
    CreeEtroit(340);
    const auto tabGetLa = [&] {
        std::vector<RECT> tab;
        for (const char16_t* psz : CHAMPS) tab.push_back(rcEtroit(psz));
        return tab;
    };
    const std::vector<RECT> tabAvant = tabGetLa();
    Change(cl(CHAMPS[0]), PROP_MULTILIGNE, CAny(1));
    LONG yFin = 0;
    for (const RECT& rc : tabGetLa()) {
        EXPECT_GE(rc.top, yFin);
        yFin = rc.bottom;
    }
    Change(cl(CHAMPS[0]), PROP_MULTILIGNE, CAny(0));
    EXPECT_EQ(tabGetLa(), tabAvant);
}

TEST_F(CFenetresSuivies, WhatStandsOnOrBesideABandOfTheTemplateStaysThereInANarrowLayout)
{
    constexpr int FORME = 20;
    constexpr LONG COTE = 140, PLUS = 60, PIED = 44, Y = 160, ETROIT = 400;
    OteLesSiens();
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom;
    const RECT rcCote{0, 0, COTE, y - PIED}, rcGauche{COTE + 16, Y, COTE + 196, Y + 24}, rcPied{0, y - PIED, x, y},
        rcBouton{x - 106, y - 34, x - 16, y - 10};
    const auto Ajoute = [&](int nType, const char16_t* psz, const RECT& rc, int nAncrage) {
        stANCRAGE{nAncrage}.Ecrit(clAjoute(clRacine(), nType, psz, {rc.left, rc.top}, rc.GetTaille()));
    };
    Ajoute(FORME, u"FRM_Pied", rcPied, ANCRAGE_LARGEUR | ANCRAGE_BAS);
    Ajoute(FORME, u"FRM_Cote", rcCote, ANCRAGE_HAUTEUR);
    Ajoute(BOUTON, u"BTN_Pied", rcBouton, ANCRAGE_DROITE | ANCRAGE_BAS);
    Ajoute(SAISIE, u"SAI_G", rcGauche, 0);
    Ajoute(SAISIE, u"SAI_D", {x - 196, Y, x - 16, Y + 24}, ANCRAGE_DROITE);
    CreeEtroit(ETROIT);
    const RECT rcAvant = rcEtroit(u"BTN_Pied");
    for (const LONG n : {PLUS, LONG{}}) {
        Place(clDuModele(u"FRM_Cote"), {0, 0, COTE + n, rcCote.bottom});
        Place(clDuModele(u"SAI_G"), {rcGauche.left + n, Y, rcGauche.right + n, rcGauche.bottom});
        ASSERT_TRUE(bMetAJour());
        for (const char16_t* psz : {u"SAI_G", u"SAI_D"}) EXPECT_EQ(rcEtroit(psz).left, rcGauche.left + n) << n;
    }
    for (const LONG n : {20, 0}) {
        Place(clDuModele(u"FRM_Pied"), {0, rcPied.top - n, x, y});
        Place(clDuModele(u"BTN_Pied"), {rcBouton.left, rcBouton.top - n, rcBouton.right, rcBouton.bottom});
        ASSERT_TRUE(bMetAJour());
        EXPECT_TRUE(bDedans(rcEtroit(u"BTN_Pied"), rcEtroit(u"FRM_Pied"))) << n;
    }
    EXPECT_EQ(rcEtroit(u"BTN_Pied"), rcAvant);

    // Rows beside a panel leave it alone.
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_M")));
    const LONG xFin = x - 16, yFin = rcPied.top - 16;
    const RECT rcMenu{12, rcEtroit(u"SAI_D").top, 128, rcEtroit(u"SAI_D").top + 24};
    Ajoute(BOUTON, u"BTN_Menu", rcMenu, 0);
    Ajoute(TABLE, u"TABLE_L", {rcGauche.left, Y + 72, xFin, yFin}, ANCRAGE_LARGEURETHAUTEUR);
    ASSERT_TRUE(bMetAJour());
    const LONG yTable = rcEtroit(u"TABLE_L").top;
    Ajoute(SAISIE, u"SAI_Neuf", {rcGauche.left, Y + 36, rcGauche.right, Y + 60}, 0);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"TABLE_L").top, yTable);
    for (const char16_t* psz : {u"SAI_Neuf", u"SAI_D"}) {
        EXPECT_EQ(rcEtroit(u"BTN_Menu"), rcMenu);
        EXPECT_EQ(rcEtroit(u"FRM_Cote").bottom, rcEtroit(u"FRM_Pied").top);
        EXPECT_EQ(rcEtroit(u"FRM_Pied").bottom,
                  DansAgencement(1, [&] { return clObjet().pGetFenetre()->GetRectLocal().bottom; }));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
    }
    EXPECT_LT(rcEtroit(u"TABLE_L").top, yTable) << "no hole is left";
}

// With or without layouts, whoever gave the control its text.
TEST_F(CFenetresSuivies, ShowTheirCaptionsWhole)
{
    constexpr int TYPE_JAUGE = 10;
    constexpr const char16_t *SUIVIE = u"SAI_Suivie", *JAUGE = u"JAUGE_Suivie", *PROPRE = u"SAI_Propre";
    for (const char16_t* psz : {SUIVIE, JAUGE, PROPRE})
        clAjoute(clRacine(), psz == JAUGE ? TYPE_JAUGE : SAISIE, psz, {10, 160}, {350, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(PROPRE)));
    Change(cl(PROPRE), PROP_LIBELLE, CAny(u"Nom et prénom du client"));
    const auto nGetLargeur = [&](const char16_t* psz) { // -1: cut off
        std::vector<stTAILLETEXTE> tab;
        const CEChamp& clChamp = *cl(psz).pCastCEChamp();
        clChamp.CalculeTaillesTexte(tab);
        RECT rc{};
        return clChamp.bGetRectLibelle(rc) && tab.at(0).taille.cx <= rc.nLargeur() ? rc.nLargeur() : -1;
    };
    Change(clDuModele(SUIVIE), PROP_LIBELLE, CAny(u"Nom et prénom du client"));
    Change(clDuModele(PROPRE), PROP_MULTILIGNE, CAny(1)); // whose lines fit any width
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(nGetLargeur(PROPRE), 0);
    EXPECT_EQ(cl(PROPRE).GetTaille().cx, 350);

    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CAgencementEdManager& clManager = clObjet().pGetFenetre()->clGetAgencements();
    clManager.bSelectionneAgencementIndice(1);
    for (const char16_t* psz : {SUIVIE, JAUGE, PROPRE}) {
        clManager.DissocieTaille(cl(psz));
        cl(psz).ModifieTaille({300, 24}, true);
    }
    for (const char16_t* psz : {SUIVIE, JAUGE})
        Change(clDuModele(psz), PROP_LIBELLE, CAny(u"Nom et prénom de tous les clients"));
    ASSERT_TRUE(bMetAJour());
    for (const int n : {0, 1}) {
        EXPECT_EQ(DansAgencement(n, [&] { return cl(SUIVIE).GetTaille().cx; }), n ? 300 : 350);
        for (const char16_t* psz : {SUIVIE, JAUGE, PROPRE})
            EXPECT_GT(DansAgencement(n, [&] { return nGetLargeur(psz); }), 0) << n << s8Bits(psz);
    }
}

TEST_F(CFenetresSuivies, ControlsStayAsHighAsTheirOwnOptionsAndLettersMadeThem)
{
    constexpr const char16_t *OPTIONS = u"SEL_Suivi", *LETTRES = u"BTN_Suivi";
    clAjoute(clRacine(), SELECTEUR, OPTIONS, {300, 160}, {120, 54});
    clAjoute(clRacine(), BOUTON, LETTRES, {24, 160}, {100, 24});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {OPTIONS, LETTRES}) ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
    cl(OPTIONS).pCastCEChampSelecteurInterrupteurBase()->CreeOptionsNumerotees(6, 0);
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(cl(OPTIONS).bGetTailleAjustee(taille, rc, true));
    cl(OPTIONS).ModifieRect(rc);
    ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(LETTRES), dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE),
                                      CAny(-21)));
    const LONG nBouton = cl(LETTRES).GetTaille().cy;
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_EQ(cl(OPTIONS).GetTaille().cy, rc.nHauteur());
    EXPECT_EQ(cl(LETTRES).GetTaille().cy, nBouton);
}

TEST_F(CFenetresSuivies, WearTheirOwnTemplateOrElseThatOfTheirModel)
{
    constexpr DWORD TOUT = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE;
    const auto Habille = [&](CDocFenetre& clDoc, const char16_t* psz, DWORD dwDecor = 0) {
        EXPECT_EQ(clDoc.bExecuteFoncUtil(pCreeFoncGabarit(*clDoc.pGetObjetFenetre(), {psz}, TOUT | dwDecor), nullptr),
                  eEXECUTION::FAIT);
    };
    const auto VerifieTout = [&](const char16_t* psz) {
        const auto clFeuille = pGetGabaritManager()->pChercheElementParNom({psz});
        const CEFenetre& clFenetre = *clObjet().pGetFenetre();
        EXPECT_EQ(clFenetre.qwGetIdentifiantGabarit(), clFeuille->qwGetIdentifiant());
        const auto tabProprietes = CGabaritFile::tabGetProprietes();
        const auto nFond = std::ranges::find(tabProprietes, PROP_COULEURFOND) - tabProprietes.begin();
        EXPECT_EQ(clFenetre.nLitProp(PROP_COULEURFOND), clFeuille->GetPropriete(static_cast<int>(nFond)).nVersEntier());
        for (const char16_t* pszChamp : {u"BTN_M", u"SC_M.BTN_MDedans", u"BTN_Neuf"})
            EXPECT_EQ(cl(pszChamp).clGetSurchargesStyle().GetGabarit().qwStyle, clFeuille->qwGetIdentifiant())
                << s8Bits(pszChamp);
    };
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {60, 5});
    Habille(*m_pclModele, u"250 Terre");
    ASSERT_TRUE(bMetAJour());
    VerifieTout(u"250 Terre");
    const CEBase& clPropre = *m_pclDoc->bCreeChamp(nullptr, {.nType = BOUTON, .taille = {80, 24}}, {60, 200});
    for (const char16_t* psz : {u"250 Azur", u"250 Terre"}) {
        Habille(*m_pclModele, psz);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clPropre.clGetSurchargesStyle().GetGabarit().qwStyle,
                  clObjet().pGetFenetre()->qwGetIdentifiantGabarit())
            << "the window's own";
    }
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Neuf")));
    ASSERT_TRUE(bMetAJour());
    VerifieUnPas([&] { Habille(*m_pclDoc, u"250 Azur"); });
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {60, 5});
    ASSERT_TRUE(bMetAJour());
    VerifieTout(u"250 Azur");
    for (const char16_t* psz : {u"250 Azur", u"250 Terre"}) { // with its band, which lies elsewhere in the other one
        Habille(*m_pclModele, psz, APPLIQUE_DECOR | APPLIQUE_RETIREDECOR);
        ASSERT_TRUE(bMetAJour());
        int nBandes = 0;
        for (int i = 0; const CEBase* pcl = clObjet().pGetElement(i); ++i)
            if (bApporteParGabarit(*pcl)) {
                ++nBandes;
                EXPECT_GT(pcl->GetTaille().cx, pcl->GetTaille().cy) << s8Bits(psz);
            }
        EXPECT_EQ(nBandes, 1) << s8Bits(psz);
    }
}

// Looks that were edited in the window follow no style, whatever the template of the model gives its control since.
TEST_F(CFenetresSuivies, KeepTheLooksThatTheyChose)
{
    const auto bSuitUnStyle = [](const CEBase& cl) { return cl.clGetSurchargesStyle().GetGabarit().dwA != 0; };
    CSimpleBuffer clLooks;
    ASSERT_TRUE(cl(u"BTN_M").bAppliqueDonneesChamp(nullptr, true, &clLooks));
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"BTN_M")));
    ASSERT_TRUE(bFait<CModifStyleChamp>(*m_pclDoc, cl(u"BTN_M"), clLooks, true));
    ASSERT_EQ(m_pclModele->bExecuteFoncUtil(pCreeFoncGabarit(*m_pclModele->pGetObjetFenetre(), {u"250 Azur"},
                                                             APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS),
                                            nullptr),
              eEXECUTION::FAIT);
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(bSuitUnStyle(cl(u"SC_M.BTN_MDedans")));
    EXPECT_FALSE(bSuitUnStyle(cl(u"BTN_M")));
}

// Other components ask for it through the editor, whether the window is open or not.
TEST_F(CFenetresSuivies, AreBroughtUpToDateForOthers)
{
    IEditeurFenetre& clEditeur = *pGetEditeurParType(FENETRE_NORMALE);
    const auto ChangeModele = [&](const char16_t* psz) {
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(psz));
        ASSERT_TRUE(m_pclModele->DoFileSave());
    };
    ChangeModele(u"Neuf");
    EXPECT_TRUE(clEditeur.nReactualiseDepuisModeles(clObjet(), nullptr));
    EXPECT_EQ(clObjet().pChercheElementParNom(u"BTN_M")->sLitProp(PROP_LIBELLE), u"Neuf");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    m_pclDoc = nullptr;
    ChangeModele(u"Encore");
    const CTReference<CObjetFenetre> clFermee = clEditeur.pOuvreObjet(u"FEN_A", {});
    ASSERT_TRUE(clFermee);
    EXPECT_TRUE(clEditeur.ReactualiseFenetreDepuisModeles(*clFermee));
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    m_pclDoc = pGetActif();
    EXPECT_EQ(clObjet().pChercheElementParNom(u"BTN_M")->sLitProp(PROP_LIBELLE), u"Encore");
}

// Instances share the context menus of their template, also once the window was stored and read, or brought back.
TEST_F(CModeles, InstancesKeepTheMenusOfTheirTemplate)
{
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjoutMenuContextuel>(*m_pclModele, u"MENU_M"));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
    ASSERT_TRUE(bMetAJour());
    clAjouteInstance("CMOD_B");
    const CEFenetre* pclFenetre = clObjet().pGetFenetre();
    ASSERT_EQ(pclFenetre->nGetNbMenusContextuels(), 1);
    for (const DWORD nForme : {1u, 2u}) {
        Rouvre(nForme);
        ASSERT_TRUE(clObjet().pGetFenetre()->pGetElementListe(0)->pGetTemplate()) << nForme;
        const CEtat tabAvant = tabEtat();
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(sChaineFormatee(u"Forme %u", nForme).sGetChaine()));
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant);
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet())))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_EQ(clObjet().pGetFenetre()->nGetNbMenusContextuels(), 1);
        EXPECT_EQ(cl(u"CMOD_B.BTN_Un").sLitProp(PROP_LIBELLE), clDuModele(u"BTN_Un").sLitProp(PROP_LIBELLE));
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheActionBarThatTheirTemplateHas)
{
    for (int i = 0; i < 4; ++i) {
        SCOPED_TRACE(i);
        const bool bAvant = clRacine().bAvecActionBar();
        ASSERT_EQ(clObjet().pGetFenetre()->bAvecActionBar(), bAvant);
        Change(clRacine(), PROP_ATTBARREDETITRE, CAny(1));
        Change(clRacine(), PROP_ATTACTIONBAR, CAny(!bAvant));
        ASSERT_EQ(clRacine().bAvecActionBar(), !bAvant);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        EXPECT_EQ(clObjet().pGetFenetre()->bAvecActionBar(), !bAvant);
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
    }
}

TEST_F(CFenetresMobilesSuivies, FillTheirScreenWithTheActionBarOfTheirTemplate)
{
    CEFenetre& clPage = *clObjet().pGetFenetre();
    CAgencementEdManager& clManager = clPage.clGetAgencements();
    const auto nManque = [&] {
        return nGetHauteurPleine(clPage, clManager.pGetCourant()) - clPage.GetRectLocal().nHauteur();
    };
    Change(clPage, PROP_HAUTEURINITIALE, CAny(static_cast<int>(clPage.GetTaille().cy + nManque())));
    for (const int nOrientation : {ORIENTATION_PORTRAIT, ORIENTATION_PAYSAGE})
        ASSERT_NE(m_pclDoc->CreeAgencementPourFormat(clObjet().pGetPlateforme(), nOrientation), 0u);
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) Change(clRacine(), nId, CAny(1));
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(clPage.bAvecActionBar());
    for (const auto& cl : clManager.tabGetAgencements()) {
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        EXPECT_EQ(nManque(), 0);
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheActionBarAsItIsThere)
{
    const auto clBarre = [&](CDocFenetre* pclDoc) -> CEActionBar& {
        return *pclDoc->pGetElementRacine()->pGetActionBar();
    };
    const auto sBarre = [&] { // with its views in both languages
        const CEActionBar& cl = clBarre(m_pclDoc);
        std::string s = std::to_string(cl.nLitProp(PROP_COULEURFOND));
        const auto Ajoute = [&](const CXYString& sTexte) { s += " " + s8Bits(sTexte.sGetChaine()); };
        Ajoute(cl.sLitProp(PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE));
        Ajoute(cl.sLitProp(PROP_ATTLIBELLE_BTNACTIONBAR_DROITE));
        for (int i = 0; const CEBase* pcl = cl.pGetBouton(i); ++i)
            for (int n = 0; n < pcl->nGetNbAgencements(); ++n) {
                CAny clTexte;
                pcl->LitPropAgencement(PROP_LIBELLE, pcl->nGetNumeroAgencement(n), clTexte);
                Ajoute(clTexte.sVersTexte());
            }
        return s;
    };
    for (CDocFenetre* pclDoc : {m_pclModele, m_pclDoc})
        for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
            ASSERT_TRUE(bFait<CModifPropFenetre>(*pclDoc, nId, CAny(1), 0));
    Change(clBarre(m_pclDoc), PROP_ATTLIBELLE_BTNACTIONBAR_DROITE, CAny(u"Mien"));
    Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_DROITE, CAny(u"Plus"));
    Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, CAny(u"Retour"));
    Change(clBarre(m_pclModele), PROP_COULEURFOND, CAny(77));
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    EXPECT_EQ(sBarre(), "77 Retour Mien");

    ASSERT_TRUE(bFait<CFoncBoutonActionBar>(*m_pclModele, clBarre(m_pclModele), CListeParties{u"", u""}));
    for (const int nForme : {1, 2}) {
        Rouvre(nForme);
        Change(clBarre(m_pclModele), PROP_COULEURFOND, CAny(nForme));
        Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, CAny());
        for (const int i : {0, 1}) {
            CEBase& clVue = *clBarre(m_pclModele).pGetBouton(i);
            Change(clVue, PROP_LIBELLE, CAny(10 * nForme + i));
            clVue.bEcritPropAgencement(PROP_LIBELLE, {clVue.nGetNumeroAgencement(1), CAny(u"View")});
        }
        VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
        EXPECT_EQ(sBarre(), nForme == 1 ? "1  Mien 10 View 11 View" : "2  Mien 20 View Vue View");
        Change(*clBarre(m_pclDoc).pGetBouton(1), PROP_LIBELLE, CAny(u"Vue"));
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheOptionsOfTheActionBarAmongTheirOwn)
{
    const auto sOptions = [&] {
        const CEBase* pclMenu = m_pclDoc->pGetElementRacine()->pGetElementMenuPrincipal();
        std::string s;
        for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i) {
            const CEBase& cl = *pclMenu->pGetEnfantBase(i);
            s += s8Bits(cl.sLitProp(PROP_LIBELLE).sGetChaine()) + (cl.pGetTemplate() ? "" : "*") + " ";
        }
        return s;
    };
    const auto clOption = [](CDocFenetre* pclDoc, int n) -> CEBase& {
        return *pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(n);
    };
    const auto Ajoute = [&](CDocFenetre* pclDoc, int nPlace, const char16_t* psz) {
        CEOptionMenu& clMenu = clExigeMenuPrincipal(*pclDoc);
        ASSERT_TRUE(bFait<CFoncAjoutOptionMenu>(*pclDoc, &clMenu, nPlace, psz));
    };
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        ASSERT_TRUE(bFait<CModifPropFenetre>(*m_pclModele, nId, CAny(1), 0));
    Ajoute(m_pclModele, 0, u"Bagues");
    Ajoute(m_pclModele, 1, u"Partager");
    FixeCode(clOption(m_pclModele, 0), u"Info(1)");
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    EXPECT_EQ(sOptions(), "Bagues Partager ");
    EXPECT_EQ(sCode(clOption(m_pclDoc, 0)), sCode(clOption(m_pclModele, 0)));

    Ajoute(m_pclDoc, 1, u"Aide");
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clOption(m_pclDoc, 2)));
    Change(clOption(m_pclDoc, 2), PROP_LIBELLE, CAny(u"Envoyer"));
    for (const int nForme : {1, 2}) {
        Rouvre(nForme);
        Change(clOption(m_pclModele, 0), PROP_LIBELLE, CAny(nForme));
        if (nForme == 2) Ajoute(m_pclModele, 2, u"Aide");
        VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
        EXPECT_EQ(sOptions(), nForme == 1 ? "1 Aide* Envoyer " : "2 Aide* Envoyer Aide ");
    }
    EXPECT_NE(clOption(m_pclDoc, 1).sGetNom(), clOption(m_pclDoc, 3).sGetNom());
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), true)); });
    EXPECT_EQ(sOptions(), "2* Aide* Envoyer* Aide* ");
    m_pclDoc->Annule(1);
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), false)); });
    EXPECT_EQ(sOptions(), "Aide* ");
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"MDLF_M"), nullptr, MAJMODELE_PRINCIPAL));
    EXPECT_EQ(sOptions(), "Aide* ") << "a menu of its own";
    for (const char* pszApres : {"2 Partager Aide ", ""}) { // what it drops doesn't come again
        CEOptionMenu* pclMenu = m_pclDoc->pGetElementRacine()->pGetElementMenu();
        while (pclMenu->nGetNbEnfants()) ASSERT_TRUE(bFait<CFoncSupprimeOptionMenu>(*m_pclDoc, pclMenu, 0));
        m_pclDoc->Annule(1);
        m_pclDoc->Refait(1);
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(sOptions(), pszApres);
    }
}

TEST_F(CFenetresSuivies, KeepTheirMainMenuAndItsCode)
{
    ASSERT_TRUE(bFait<CFoncAjoutMenuPrincipal>(*m_pclDoc, u"Fichier"));
    FixeCode(*m_pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(0), u"Info(2)");
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    EXPECT_EQ(sCode(*m_pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(0)), u"Info(2)");
}

// There the options lie below the window.
TEST_F(CFenetresIOSSuivies, KeepTheirControlsAboveTheBarThatTheirTemplateGets)
{
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        ASSERT_TRUE(bFait<CModifPropFenetre>(*m_pclModele, nId, CAny(1), 0));
    ASSERT_TRUE(bMetAJour());
    Place(cl(u"BTN_Un"), {100, 300, 180, 324});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(cl(u"BTN_Un"));
    const auto nReste = [&] {
        return m_pclDoc->pGetElementRacine()->GetRectLocal().bottom - cl(u"BTN_Un").GetRect().top;
    };
    const LONG nAvant = nReste(), nHauteur = m_pclDoc->pGetElementRacine()->GetRectLocal().bottom;
    for (const bool bAvec : {true, false}) {
        if (bAvec)
            ASSERT_TRUE(bFait<CFoncAjoutMenuPrincipal>(*m_pclModele, u"Partager"));
        else
            m_pclModele->Annule(1);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(m_pclDoc->pGetElementRacine()->GetRectLocal().bottom < nHauteur, bAvec);
        EXPECT_EQ(nReste(), nAvant);
    }
}

TEST_F(CFenetresSuivies, KeepTheirFrameWhenTheirTemplateGoes)
{
    clAjoute(clRacine(), BOUTON, u"BTN_Cadre", {5, 5}).nFixeDrapeaux(5);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(clObjet().pChercheElementParNom(u"BTN_Cadre"));
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), false)); });
    EXPECT_TRUE(clObjet().pChercheElementParNom(u"BTN_Cadre"));
    EXPECT_FALSE(clObjet().pChercheElementParNom(u"BTN_M"));
}

// As when the looks of the whole project change.
TEST_F(CFenetresSuivies, TakeTheFrameThatBothHaveGot)
{
    for (CEBase* pcl : {&clRacine(), clObjet().pGetFenetre()})
        clAjoute(*pcl, BOUTON, u"BTN_Bande", {0, 0}).nFixeDrapeaux(5);
    ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
    EXPECT_TRUE(cl(u"BTN_Bande").bACalque()) << "that of the template";
}
