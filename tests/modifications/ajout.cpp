// What comes with a new control, and how it goes again with it.

#include "editing/alignment/automatic_anchoring.h"
#include "elements/base/caption_width.h"
#include "elements/base/element_factory.h"
#include "elements/base/live_part_element.h"
#include "elements/containers/panels/toolbar_element.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "platform/host/interface/tools/report_editor.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"

// Runs edits that add, dock, resize, move and delete controls in a test window, then checks the
// rectangles, properties, event code and parents they leave behind. Many tests go through
// pVerifieAjout, which wraps a creation request in a CAjouteChamp and hands it to bVerifie; a null
// result means that the addition was refused. Others execute a command on m_pclDoc and take it
// back with Annule(1), which must follow directly on the command it is meant to undo. The starting
// controls come from clAjoute and clBouton.
class CAjoutModifie : public CFenetreModifiee
{
protected:
    // The control, which stays, after it has gone and come back.
    CEBase* pVerifieAjout(const stCREATIONCHAMP& st, POINT pt = {10, 10}, CEBase* pclParent = nullptr)
    {
        // An empty selection first, so that a control left selected by an earlier step plays no
        // part in the addition.
        Selectionne({});
        auto pclAjout = std::make_unique<CAjouteChamp>(st, pclParent, pt, false);
        // Taken before the move, which empties pclAjout. Reading it afterwards relies on the
        // command outliving bVerifie.
        const CAjouteChamp& clAjout = *pclAjout;
        return bVerifie(std::move(pclAjout)) ? clAjout.pGetElement() : nullptr;
    }
    // Looks the code up under the control's full name and drops the success flag, so a caller sees
    // only the text left in s.
    std::u16string sCode(const CEBase& clElement, int nEvenement)
    {
        CXYString s;
        m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->bGetCode(clElement.NomComplet(), nEvenement, s);
        return s.sGetChaine();
    }
};

class CAjoutAvecEtats : public CAjoutModifie
{
    struct CProgramme : CApplicationHote
    {
        using CApplicationHote::CApplicationHote;
        // pGetService hands out an IObjetHote pointer, so the service derives from that as well as
        // from IServiceEtatsHote.
        struct : IObjetHote, IServiceEtatsHote
        {
            CXYString sCreeEtatSurChamp(int, const stCHAMPIMPRIME& st, bool) override
            {
                const bool bSansCouleur = st.clTexte == 0 && st.clFond == 0xFFFFFF; // nobody gave the table any
                // An empty name tells the caller that there is no report; the print button is then
                // refused.
                return st.sChamp == u"TABLE_A" && bSansCouleur ? u"ETAT_A" : u"";
            }
        } m_clEtats;
        IObjetHote* pGetService(int nNumero) override
        {
            // Other service numbers still go to the base class, so the rest of the program keeps
            // its usual services.
            return nNumero == SERVICE_ETATS ? &m_clEtats : CApplicationHote::pGetService(nNumero);
        }
    };
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CProgramme>(CApplicationHote::stCONDITIONS{.bAutomate = true});
    }
};

TEST_F(CAjoutAvecEtats, APrintButtonPrintsTheReportThatTheHostMade)
{
    clAjoute(9, u"TABLE_A", {20, 100, 220, 200});
    // The host above knows only TABLE_A, so this table stands for one that gets no report.
    clAjoute(9, u"TABLE_SansEtat", {240, 100, 440, 200});
    const auto pImprime = [&](const CDonneeCreation& clChamp) {
        return pVerifieAjout({.nType = 4, .taille = {80, 24}, .nGenre = GENRE_IMPRESSION, .clDonnee = clChamp});
    };
    // Ranks count from 1: TABLE_A was added first, and 1 finds it just as its name does.
    for (const CDonneeCreation& cl : {CDonneeCreation(CXYString(u"TABLE_A")), CDonneeCreation(1)}) { // by its rank
        const CEBase* pcl = pImprime(cl);
        ASSERT_TRUE(pcl);
        EXPECT_EQ(pcl->sLitProp(PROP_LIBELLE), u"Imprimer");
        CXYBuffer clAction;
        pcl->LitPropValeur(PROP_ATTACTIONCLIC).nLitBinaire(&clAction);
        // Built from pointer and length, since the buffer is binary and need not end in a zero. It
        // holds the action number, a tab and the report's name.
        EXPECT_EQ(std::string(reinterpret_cast<const char*>(clAction.pGetDonnees()), clAction.nGetLongueur()),
                  "4\tETAT_A");
        // The printing is an action property, so no click code may be written beside it.
        EXPECT_EQ(sCode(*pcl, EVENEMENT_CLIC), u"");
    }
    // Two ways to fail: a table for which the host returns no report, and a rank beyond the last
    // table.
    for (const CDonneeCreation& cl : {CDonneeCreation(CXYString(u"TABLE_SansEtat")), CDonneeCreation(99)})
        EXPECT_FALSE(pImprime(cl));
}

TEST_F(CAjoutModifie, AButtonPutIntoABarIsAsHighAsTheBarAndStandsWhereItWasDropped)
{
    CEBase& clBarre = clAjoute(22, u"BAR_Outils", {0, 300, 400, 330});
    clBouton(u"BTN_X", {0, 300, 50, 324}, &clBarre);
    clBouton(u"BTN_Y", {0, 300, 50, 324}, &clBarre);
    // Both buttons were created with the same rectangle, so the bar must lay them out before the
    // client area and the place of BTN_Y are read.
    clBarre.AppliquePosition(true);
    RECT rcClient;
    ASSERT_TRUE(clBarre.bGetRectClient(rcClient));
    const RECT rcY = clBarre.pGetEnfantBase(1)->GetRect();
    // The drop point lies one pixel inside BTN_Y, so the new button takes index 1 and comes
    // between BTN_X and BTN_Y.
    const CEBase* pcl = pVerifieAjout({.nType = 4, .taille = {80, 10}}, {rcY.left + 1, rcY.top + 1}, &clBarre);
    ASSERT_TRUE(pcl);
    EXPECT_EQ(pcl->nIndiceDansParent(), 1);
    // The {80, 10} asked for counts for nothing: both sides take the height of the bar's client
    // area.
    EXPECT_EQ(pcl->GetTaille(), (SIZE{rcClient.nHauteur(), rcClient.nHauteur()}));
    EXPECT_EQ(pcl->nLitProp(PROP_ATTTABSTOP), 0);
}

TEST_F(CAjoutModifie, ANewBarDocksToTheSideThatItsSubTypeNames)
{
    const RECT rc = clFenetre().GetRectLocal();
    // Sub type and expected top left corner of a 100 x 30 bar dropped at {50, 60}. Docking changes
    // one coordinate only: 1 moves y to rc.bottom - 30, 3 moves x to rc.right - 100, and 4 leaves
    // the point as it is.
    const std::pair<int, POINT> tabCas[] = {
        {-1, {50, rc.top}}, {1, {50, rc.bottom - 30}}, {2, {rc.left, 60}}, {3, {rc.right - 100, 60}}, {4, {50, 60}}};
    for (const auto& [nSousType, pt] : tabCas) {
        const CEBase* pcl = pVerifieAjout({.nType = 22, .nSousType = nSousType, .taille = {100, 30}}, {50, 60});
        ASSERT_TRUE(pcl);
        EXPECT_EQ(pcl->GetRect(), (RECT{pt.x, pt.y, pt.x + 100, pt.y + 30})) << nSousType;
        // Sub type -1 is stored as 0, the top; the others are stored unchanged.
        EXPECT_EQ(pcl->nLitProp(PROP_ATTPOSITIONDOCK), std::max(nSousType, 0));
        // Frees the side again, so that the next bar meets an empty window.
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAjoutModifie, ABarGivesWayToARibbonAndFollowsItsWindow)
{
    const CEBase* pclBarre = pVerifieAjout({.nType = 22, .taille = {10, 10}}, {});
    ASSERT_TRUE(pclBarre);
    // The ribbon comes second, so the bar already at the top has to move down for its top to meet
    // the ribbon's bottom.
    const CEBase* pclRuban = pVerifieAjout({.nType = 87, .taille = {clFenetre().GetRectLocal().nLargeur(), 110}}, {});
    ASSERT_TRUE(pclRuban);
    EXPECT_EQ(pclBarre->GetRect().top, pclRuban->GetRect().bottom);
    CEBase& clDedans = clBouton(u"BTN_Dedans", {0, 0, 80, 24}, const_cast<CEBase*>(pclBarre));
    // Anchored right, the button would shift by the 100 pixels that the window gains below if its
    // anchor were applied inside the bar.
    clDedans.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_DROITE);
    const POINT ptDedans = clDedans.GetPosition();
    const SIZE taille = clFenetre().GetTailleFenetre();
    clFenetre().ModifieTaille({taille.cx + 100, taille.cy}, true);
    EXPECT_EQ(pclBarre->GetRect().right, clFenetre().GetRectLocal().right);
    EXPECT_EQ(clDedans.GetPosition(), ptDedans) << "it has its place from the bar";
}

TEST_F(CAjoutModifie, BarsThatReachTheEndOfTheirWindowFollowItAndOthersKeepTheirLength)
{
    constexpr int EN_HAUT = 0, EN_BAS = 1, A_GAUCHE = 2, A_DROITE = 3;
    const SIZE taille = clFenetre().GetTailleFenetre();
    const auto [x, y] = clFenetre().GetRectLocal().GetTaille();
    struct stBARRE
    {
        int nCote;
        RECT rc;
        // A factor for each axis, multiplied by the growth of the window. With {1, 0} and a growth
        // of {100, 60} the bar becomes 100 wider and no higher; with {} it keeps its size.
        SIZE suit; // how far it does
        CEBase* pcl = nullptr;
    } tab[] = {{EN_HAUT, {0, 0, 300, 30}, {}},
               {EN_BAS, {0, y - 30, 150, y}, {}},
               {EN_BAS, {150, y - 30, x, y}, {1, 0}},
               {A_GAUCHE, {0, 30, 30, y - 30}, {0, 1}},
               {A_DROITE, {x - 30, 30, x, 90}, {}}};
    // Right edge plus side gives the bars names that differ, such as BAR_300, BAR_151 and BAR_32.
    for (stBARRE& st : tab) st.pcl = &clAjoute(22, sChaineFormatee(u"BAR_%d", st.rc.right + st.nCote).sGetChaine(), {});
    // A second pass, once all five bars exist, so that the rectangle is the last thing set on each
    // and no later addition can disturb it.
    for (const stBARRE& st : tab) {
        st.pcl->bEcritProp(PROP_ATTPOSITIONDOCK, st.nCote);
        st.pcl->ModifieRect(st.rc);
    }
    // Each growth is counted from the first size, not from the previous pass. Adding 250 - x makes
    // the inside 250 wide: the bar of 300 keeps its length, while the one from 150 to x shrinks to
    // 250 - 150 = 100. The last, empty growth restores the window.
    for (const SIZE plus : {SIZE{100, 60}, {250 - x, -60}, {}}) { // the narrow one cuts the first
        clFenetre().ModifieTaille({taille.cx + plus.cx, taille.cy + plus.cy}, true);
        for (const stBARRE& st : tab) {
            const SIZE voulue{st.rc.nLargeur() + plus.cx * st.suit.cx, st.rc.nHauteur() + plus.cy * st.suit.cy};
            EXPECT_EQ(st.pcl->GetTaille(), voulue) << st.nCote << " at " << plus.cx;
        }
    }
    // The last pass restored the first size, so positions must match here too, not just sizes.
    for (const stBARRE& st : tab) EXPECT_EQ(st.pcl->GetRect(), st.rc) << "there and back";
}

TEST_F(CAjoutModifie, ABarThatFloatsStaysInItsWindow)
{
    constexpr int EN_BAS = 1, FLOTTANTE = 4;
    clBouton(u"BTN_A", {20, 20, 100, 44});
    CEBase& cl = clAjoute(22, u"BAR_A", {0, 0, 100, 18});
    const RECT rc = clFenetre().GetRectLocal();
    for (const RECT& rcBarre : {RECT{0, rc.bottom - 30, rc.right, rc.bottom}, {0, 0, rc.right, 18}}) {
        // The top edge tells the two cases apart: 0 means docked at the top, anything else at the
        // bottom.
        cl.bEcritProp(PROP_ATTPOSITIONDOCK, rcBarre.top ? EN_BAS : 0);
        cl.ModifieRect(rcBarre);
        m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(cl, PROP_ATTPOSITIONDOCK, CAny(FLOTTANTE), 0), nullptr);
        EXPECT_EQ(cl.GetRect(), rcBarre);
        EXPECT_EQ(clFenetre().GetRectLocal(), rc);
    }
}

TEST_F(CAjoutModifie, ABarReachesOnWhereAnotherHasLeft)
{
    constexpr int EN_HAUT = 0, EN_BAS = 1, A_GAUCHE = 2, A_DROITE = 3;
    const RECT rc = clFenetre().GetRectLocal();
    CEBase& clBas = clAjoute(22, u"BAR_Bas", {0, rc.bottom - 30, rc.right, rc.bottom});
    clBas.bEcritProp(PROP_ATTPOSITIONDOCK, EN_BAS);
    CEBase& clGauche = clAjoute(22, u"BAR_Gauche", {0, 0, 30, rc.bottom - 30});
    clGauche.bEcritProp(PROP_ATTPOSITIONDOCK, A_GAUCHE);
    // The bottom bar leaves for the right side, and the left bar grows down over the 30 pixels it
    // gave up.
    m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(clBas, PROP_ATTPOSITIONDOCK, CAny(A_DROITE), 0), nullptr);
    EXPECT_EQ(clGauche.GetRect(), (RECT{0, 0, 30, rc.bottom}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(clGauche.GetRect(), (RECT{0, 0, 30, rc.bottom - 30}));
    // The same from the other end: the bar that moves was 30 wide on the left and must now span
    // the whole width.
    m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(clGauche, PROP_ATTPOSITIONDOCK, CAny(EN_HAUT), 0), nullptr);
    EXPECT_EQ(clGauche.GetTaille().cx, rc.right) << "from a side that it shares";
    m_pclDoc->Annule(1);
    CEBase &clHaut = clAjoute(22, u"BAR_Haut", {0, 0, rc.right, 40}),
           &clDessous = clAjoute(22, u"BAR_Dessous", {0, 40, rc.right, 70});
    // Two bars of 40 and 30 are now stacked at the top, so the left bar is put below them by hand,
    // at 40 + 30 = 70.
    clGauche.ModifieRect({0, 70, 30, rc.bottom - 30});
    // Without the bar of 40, the lower one goes from 40 to 0 and the left bar's top from 70 to 30,
    // while its bottom stays.
    m_pclDoc->bExecuteFoncUtil(std::make_unique<CSuppChamp>(clHaut), nullptr);
    EXPECT_EQ(clDessous.GetRect(), (RECT{0, 0, rc.right, 30}));
    EXPECT_EQ(clGauche.GetRect(), (RECT{0, 30, 30, rc.bottom - 30}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(clDessous.GetRect().top, 40);
    EXPECT_EQ(clGauche.GetRect().top, 70);
    // There is no undo in between, so the second pass goes from 60 to 20. The lower bar starts at
    // 60, then 20; the left bar at 90, then 50.
    for (const int nHauteur : {60, 20}) {
        m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(clHaut, PROP_HAUTEURINITIALE, CAny(nHauteur), 0), nullptr);
        EXPECT_EQ(clDessous.GetRect(), (RECT{0, nHauteur, rc.right, nHauteur + 30}));
        EXPECT_EQ(clGauche.GetRect(), (RECT{0, nHauteur + 30, 30, rc.bottom - 30}));
    }
}

TEST_F(CAjoutModifie, ANewTableGrowsWithTheWindowUnlessItWouldRunIntoAControl)
{
    constexpr int GRANDIT = ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR;
    clBouton(u"BTN_Fixe", {200, 20, 280, 44});
    // At {20, 100} the table lies below the button and may grow both ways. At {20, 20} it spans x
    // from 20 to 170 beside a button that starts at 200, so growing wider would hit it and only
    // the height is anchored. GENRE_SANSANCRAGE gets both anchors in that same place.
    const struct
    {
        POINT pt;
        int nGenre, nAncrage;
    } tabCas[] = {{{20, 100}, GENRE_SIMPLE, GRANDIT},
                  {{20, 20}, GENRE_SIMPLE, ANCRAGE_HAUTEUR},
                  {{20, 20}, GENRE_SANSANCRAGE, GRANDIT}};
    for (const auto& st : tabCas) {
        const CEBase* pcl = pVerifieAjout({.nType = 9, .taille = {150, 100}, .nGenre = st.nGenre}, st.pt);
        ASSERT_TRUE(pcl);
        EXPECT_EQ(pcl->nLitProp(PROP_AUTOEXTENSION), st.nAncrage) << st.pt.y << " " << st.nGenre;
        // Otherwise this table would stand in the way of the next one.
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAjoutModifie, ButtonsBecomeAList)
{
    ICodeObjet& clCode = *m_pclDoc->pGetObjetFenetre()->pGetObjetCode();
    std::vector<CEBase*> tabBoutons;
    for (int i = 0; i < 3; ++i) {
        CEBase& cl = clBouton(CXYString(sChaineFormatee(u"BTN_%d", i)), {20, 20 + 30 * i, 220, 44 + 30 * i});
        cl.bEcritProp(PROP_LIBELLE, sChaineFormatee(u"Choix %d", i));
        clCode.FixeCode(cl.NomComplet(), EVENEMENT_CLIC, sChaineFormatee(u"Fait(%d)", i));
        // These pointers are the command's data. Once converted, the buttons are no longer in the
        // window, so nothing below reads through them.
        tabBoutons.push_back(&cl);
    }
    const CEBase* pcl =
        pVerifieAjout({.nType = TYPE_CARROUSEL, .taille = {80, 24}, .nGenre = GENRE_LISTE, .clDonnee = tabBoutons});
    ASSERT_TRUE(pcl);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 1);
    // Left, top and width come from the buttons, not from the {80, 24} asked for.
    EXPECT_EQ(pcl->GetRect(), (RECT{20, 20, 220, 170}));
    EXPECT_NE(sCode(*pcl, EVENEMENT_INITIALISATION).find(u"ListeAjoute(MoiMême, \"Choix 1\", \"\")"),
              std::string::npos);
    // Cases count from 1, so the third button, whose code is Fait(2), answers to case 3.
    EXPECT_NE(sCode(*pcl, EVENEMENT_SELECTION).find(u"CAS 3:"), std::string::npos);
    EXPECT_NE(sCode(*pcl, EVENEMENT_SELECTION).find(u"Fait(2)"), std::string::npos);
    EXPECT_FALSE(pVerifieAjout({.nType = TYPE_CARROUSEL, .nGenre = GENRE_LISTE})) << "nothing to convert";
}

TEST_F(CAjoutModifie, ACaptionThatNobodyTranslatedIsTheMainOne)
{
    constexpr int ANGLAIS = 3;
    // The language must exist before the control is made, since the test is about what a new
    // caption gets in it.
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    const CEBase* pcl = pVerifieAjout({.nType = TYPE_TABLEHIERARCHIQUE, .taille = {150, 100}});
    CAny clTexte;
    // The null test comes first, so a refused addition fails here instead of being read.
    ASSERT_TRUE(pcl && pcl->LitPropAgencement(PROP_LIBELLE, ANGLAIS, clTexte));
    EXPECT_EQ(clTexte.sVersTexte(), pcl->sLitProp(PROP_LIBELLE));
}

TEST_F(CAjoutModifie, AControlBringsTheCodeOfAText)
{
    constexpr int FERME = 11133;
    // MAKELONG packs the number of the text into the low 16 bits and the event into the high ones;
    // 11133 fits, being below 65536. The cast makes the data an int.
    const CEBase* pcl = pVerifieAjout({.nType = 4,
                                       .taille = {80, 24},
                                       .nGenre = GENRE_AVECCODE,
                                       .clDonnee = static_cast<int>(MAKELONG(FERME, EVENEMENT_CLIC))});
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sCode(*pcl, EVENEMENT_CLIC), u"Ferme()");
    EXPECT_FALSE(pVerifieAjout({.nType = 4, .taille = {80, 24}, .nGenre = GENRE_AVECCODE})) << "there is no such text";
}

TEST_F(CAjoutModifie, KindsThatNeedAnotherControlWorkOnIt)
{
    CEBase& clSaisie = clAjoute(2, u"SAI_Nom", {20, 20, 220, 44});
    const CEBase* pclCopie = pVerifieAjout(
        {.nType = 2, .taille = {80, 24}, .nGenre = GENRE_COPIEINDICEE, .clDonnee = static_cast<CEBase*>(&clSaisie)});
    ASSERT_TRUE(pclCopie);
    // The copy gets index 2, which leaves 1 to the original.
    EXPECT_EQ(pclCopie->sGetNomChemin(), u"SAI_Nom[2]");

    CEBase& clAncien = clBouton(u"BTN_Ancien", {100, 100, 180, 124});
    // Lies in front of BTN_Ancien with the same rectangle, so that a replacement merely added at
    // the end would show up by its index.
    clBouton(u"BTN_Devant", {100, 100, 180, 124});
    const CEBase* pcl = pVerifieAjout(
        {.nType = 3, .taille = {80, 24}, .nGenre = GENRE_REMPLACEMENT, .clDonnee = static_cast<CEBase*>(&clAncien)});
    ASSERT_TRUE(pcl);
    // The size asked for equals the old button's, so it is the position that proves the point:
    // without the takeover it would be {10, 10}.
    EXPECT_EQ(pcl->GetRect(), (RECT{100, 100, 180, 124}));
    // SAI_Nom and its copy hold 0 and 1, so 2 was the index of BTN_Ancien.
    EXPECT_EQ(pcl->nIndiceDansParent(), 2);

    // These kinds are asked for without clDonnee, so they have nothing to work on and must be
    // refused.
    for (const int nGenre :
         {GENRE_CADRE, GENRE_VERSFENETREINTERNE, GENRE_INSTANCEMODELE, GENRE_IMPRESSION, GENRE_ONGLETDYNAMIQUE})
        EXPECT_FALSE(pVerifieAjout({.nType = 4, .taille = {80, 24}, .nGenre = nGenre})) << nGenre;
}

TEST_F(CAjoutModifie, FramesTakeTheControlsInsideThem)
{
    CEBase& clA = clBouton(u"BTN_A", {120, 100, 200, 124});
    CEBase& clB = clBouton(u"BTN_B", {120, 140, 200, 164});
    const auto pEntoure = [&](int nGenre) {
        auto pclBoite = std::make_unique<CBoiteEssai>(&clFenetre());
        CBoiteEssai& clBoite = *pclBoite;
        const stCREATIONCHAMP st{.taille = {80, 24}, .nGenre = nGenre, .clDonnee = std::vector<CEBase*>{&clA, &clB}};
        Selectionne({});
        // Not an ASSERT, because that returns without a value and this lambda has one to return.
        EXPECT_TRUE(bVerifie(std::make_unique<CAjouteChamp>(std::move(pclBoite), st, nullptr, POINT{}, false)));
        return &clBoite;
    };
    const CBoiteEssai* pclCadre = pEntoure(GENRE_CADRE);
    // The union of both buttons: 120 to 200 across, 100 to 164 down.
    EXPECT_EQ(pclCadre->GetRect(), (RECT{120, 100, 200, 164}));
    EXPECT_EQ(clB.pGetParentBase(), pclCadre);
    m_pclDoc->Annule(1);
    // The selection was emptied before the addition, so it is the undo that selects both buttons.
    EXPECT_EQ(tabGetSelection(m_pclVue).size(), 2u) << "to try something else with them";
    pclCadre = pEntoure(GENRE_ZONE);
    // 120 - 6: this kind leaves a margin around the controls.
    EXPECT_EQ(pclCadre->GetPosition().x, 114);
    m_pclDoc->Annule(1);

    pclCadre = pEntoure(GENRE_CADREDECALE);
    // 80 for the buttons and 8 on either side.
    EXPECT_EQ(pclCadre->GetRect().nLargeur(), 96);
    EXPECT_EQ(clA.GetPosition().x - pclCadre->GetPosition().x, 8) << "they move aside with it";
    EXPECT_NE(clA.GetPosition().x, 120);

    // The shifted frame was not undone, so the buttons are already inside it. The drawer's single
    // child is its own button, not one of them.
    const CBoiteEssai* pclTiroir = pEntoure(GENRE_TIROIR);
    ASSERT_EQ(pclTiroir->nGetNbEnfants(), 1);
    const CEBase& clBouton = *pclTiroir->pGetEnfantBase(0);
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"Enrouler/Dérouler");
    // The drawer's name is read back, as the editor chose it. The code sets the drawer to the
    // opposite of its state, so one button folds and unfolds.
    EXPECT_EQ(sCode(clBouton, EVENEMENT_CLIC), std::u16string(pclTiroir->sGetNom().sGetChaine()) + u"=PAS " +
                                                   pclTiroir->sGetNom().sGetChaine() + u"\r\n");
}

// ---- Columns --------------------------------------------------------------------------------------------------------

TEST_F(CAjoutModifie, ColumnsComeMoveAndGo)
{
    CEBase* pclTable = pVerifieAjout({.nType = 9, .taille = {300, 150}});
    ASSERT_TRUE(pclTable);
    // Names in child order, each followed by a blank, so that one comparison checks both order and
    // number.
    const auto sColonnes = [&] {
        std::u16string s;
        for (int i = 0; i < pclTable->nGetNbEnfants(); ++i)
            (s += pclTable->pGetEnfantBase(i)->sGetNom().sGetChaine()) += u' ';
        return s;
    };
    EXPECT_EQ(sColonnes(), u"COL_Colonne1 ");
    EXPECT_EQ(pclTable->pGetEnfantBase(0)->sLitProp(PROP_TITRE), u"Colonne1") << "users don't read prefixes";
    CEBase* pclPremiere = pclTable->pGetEnfantBase(0);
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncColonneSupprime>(*pclPremiere))) << "the only one";

    constexpr bool SANS_SCRIPT = false; // each new column has an identifier of its own
    // Index 0 puts the column first, yet it is called COL_Colonne2: the number follows creation,
    // not place.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneInsere>(*pclTable, 0, 5), SANS_SCRIPT));
    EXPECT_EQ(sColonnes(), u"COL_Colonne2 COL_Colonne1 ");
    EXPECT_EQ(sDescription(),
              std::u16string(u"insertion d'une colonne au champ Table '") + pclTable->sGetNom().sGetChaine() + u"'");
    // Index 9 is past the last column, so the new one goes to the end.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneInsere>(*pclTable, 9, 2, 1), SANS_SCRIPT));
    EXPECT_EQ(sColonnes(), u"COL_Colonne2 COL_Colonne1 COL_Colonne3 ");

    // The script commands name a column only by its index; the table is the one selected.
    Selectionne({pclTable});
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneDeplace>(*pclTable->pGetEnfantBase(0), true)));
    EXPECT_EQ(sColonnes(), u"COL_Colonne1 COL_Colonne2 COL_Colonne3 ");
    EXPECT_TRUE(bExecute(pclDepuisScript(u"DeplaceColonne('G',0)"))) << "it is at the edge";
    EXPECT_EQ(sColonnes(), u"COL_Colonne1 COL_Colonne2 COL_Colonne3 ");
    // Index 1 is COL_Colonne2 since the move above.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneSupprime>(*pclTable->pGetEnfantBase(1))));
    EXPECT_EQ(sColonnes(), u"COL_Colonne1 COL_Colonne3 ");
    EXPECT_FALSE(pclDepuisScript(u"SupprimeColonne(7)"));
    Selectionne({});
    // With nothing selected there is no table to insert into, so no command is made.
    EXPECT_FALSE(pclDepuisScript(u"InsereColonne(0,2,0)"));
}
