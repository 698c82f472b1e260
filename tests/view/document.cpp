// Window documents: made, changed, undone, in the project's languages.

#include "base/text/text_helpers.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/property_modifier.h"
#include "modifications/controls/adding_built_element.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_steps.h"
#include "objects/platforms/filter_context.h"
#include "objects/platforms/length_scaling.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "tests/view/document_fenetre.h"
#include "view/document/window_followers.h"

// Tests window documents from their creation to their closing, mostly by changing them and reading
// back the names and keyboard order of their controls. Some changes go through functions that can
// be undone, others call the document directly; the number of undo steps in a test depends on
// which was used. Later tests cover what surrounds a document: followers, scripts, files that
// cannot be read, filters and the sizes that platforms use.
IMPLEMENT_DYNCREATE(CVueEssai, CView)

namespace {
// A global object, constructed before the tests run, carries the step that declares the document
// model for windows.
const CEtapeModule s_clModeles(eETAPEMODULE::ModelesDocument, [](CEditFenetre& clModule) {
    clModule.DeclareModeleFenetre(GENRE_FENETRE, std::make_unique<CModeleFenetres>());
    return true;
});

constexpr int LIBELLE = 3, BOUTON = 4, SAISIE = 2;

// Writes each child as name:order, in the order of the children. The two orders are independent:
// BTN_2:3 BTN_1:1 means that the first child is third for the keyboard.
std::string sNoms(const CEBase& clConteneur)
{
    std::string s;
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
        const CEBase& cl = *clConteneur.pGetEnfantBase(i);
        s += (s.empty() ? "" : " ") + std::string(sUTF8DepuisXYString(cl.sGetNom()).sGetChaine()) + ":" +
             std::to_string(cl.nLitProp(PROP_ORDRE));
    }
    return s;
}
} // namespace

TEST_F(CProgrammeFenetres, NewWindowsHaveTheLanguagesOfTheProjectAndANameOfTheirOwn)
{
    CDocFenetre* pclDoc = pNouvelle();
    ASSERT_TRUE(pclDoc && pclDoc->pGetElementRacine());
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->sGetNom(), u"FEN_Fenetre1");
    EXPECT_FALSE(pclDoc->IsModified());
    EXPECT_EQ(pclDoc->pGetElementRacine()->nGetNbAgencements(), 2);
    EXPECT_EQ(pclDoc->nGetLangueCourante(), 1);

    CEBase* pclBouton = pAjoute(*pclDoc, BOUTON);
    ASSERT_TRUE(pclBouton);
    EXPECT_EQ(pclBouton->sLitProp(PROP_LIBELLE), u"&Bouton");
    pclDoc->FixeLangueCourante(2);
    EXPECT_EQ(pclBouton->sLitProp(PROP_LIBELLE), u"&Button");
    // Asking for a language that the project lacks must leave the current one as it is.
    pclDoc->FixeLangueCourante(3); // the project has no German
    EXPECT_EQ(pclDoc->nGetLangueCourante(), 2);

    CDocFenetre* pclAutre = pNouvelle();
    EXPECT_EQ(pclAutre->pGetObjetFenetre()->sGetNom(), u"FEN_Fenetre2");
    EXPECT_NE(pclAutre->nGetIdentifiant(), pclDoc->nGetIdentifiant());
}

TEST_F(CProgrammeFenetres, AddedControlsGoAndComeBackAsTheyWere)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEBase& clFenetre = *pclDoc->pGetElementRacine();
    CObjetFenetre& clObjet = *pclDoc->pGetObjetFenetre();
    CEBase* pclBouton = pAjoute(*pclDoc, BOUTON);
    CEBase* pclSaisie = pAjoute(*pclDoc, SAISIE, nullptr, u"Ville");
    ASSERT_TRUE(pclBouton && pclSaisie);
    EXPECT_EQ(sNoms(clFenetre), "BTN_1:1 Ville:2");
    EXPECT_TRUE(pclDoc->IsModified());
    EXPECT_TRUE(IsWindowVisible(pclBouton->pGetHwnd()));
    EXPECT_EQ(clVue(*pclDoc).m_tabIndications.back(), 3);
    // The code is attached to the button by its full name, to see that it is found again after
    // undo and redo.
    clObjet.pGetObjetCode()->FixeCode(pclBouton->NomComplet(), 18, u"Ferme()");

    CXYString sTexte;
    ASSERT_TRUE(pclDoc->clGetContremaitre().bGetTexteAnnuler(0, sTexte));
    EXPECT_EQ(sTexte, u"ajout champ de saisie 'Ville'");
    // Undoing both additions takes the controls out of the window but does not destroy them: the
    // button's window can still be asked for, and the redo must give back the same two pointers.
    pclDoc->Annule(2);
    EXPECT_EQ(sNoms(clFenetre), "");
    EXPECT_EQ(clObjet.nGetNbElements(), 0);
    EXPECT_FALSE(IsWindowVisible(pclBouton->pGetHwnd()));
    // Undoing back to the starting point also makes the document unmodified again.
    EXPECT_FALSE(pclDoc->IsModified());
    pclDoc->Refait(2);
    EXPECT_EQ(clFenetre.pGetEnfant(0), pclBouton);
    EXPECT_EQ(clFenetre.pGetEnfant(1), pclSaisie);
    EXPECT_TRUE(IsWindowVisible(pclBouton->pGetHwnd()));
    CXYString sCode;
    EXPECT_TRUE(clObjet.pGetObjetCode()->bGetCode(pclBouton->NomComplet(), 18, sCode));
    EXPECT_EQ(sCode, u"Ferme()");

    // What is undone goes for good when something else is done.
    pclDoc->Annule(1);
    EXPECT_TRUE(pAjoute(*pclDoc, LIBELLE));
    // The entry that was undone, with Ville in it, is dropped by the new addition, so pclSaisie
    // must not be used from here on.
    EXPECT_FALSE(pclDoc->clGetContremaitre().bRefairePossible());
    EXPECT_EQ(sNoms(clFenetre), "BTN_1:1 LIB_1:2");

    // Builds an element with a name that is already taken and hands it over to the function that
    // will insert it.
    const auto pclSimple = [&](int nIndice) {
        std::unique_ptr<CEBase> pcl(CreeEChampSelonType(BOUTON, &clFenetre, nullptr, false));
        pcl->FixeNom(u"BTN_1");
        return std::make_unique<CAjouteChampSimple>(nullptr, std::move(pcl), nIndice);
    };
    EXPECT_EQ(pclDoc->bExecuteFoncUtil(pclSimple(0), nullptr), eEXECUTION::FAIT);
    // Index 0 decides the place among the children, not for the keyboard: the new button is first
    // in the list but gets the next order number, 3. Its name becomes BTN_2.
    EXPECT_EQ(sNoms(clFenetre), "BTN_2:3 BTN_1:1 LIB_1:2") << "a free name, without a question";
    pclDoc->Annule(1);
    EXPECT_EQ(sNoms(clFenetre), "BTN_1:1 LIB_1:2");
}

TEST_F(CProgrammeFenetres, WhatCannotJoinAWindowLeavesItAlone)
{
    CDocFenetre* pclDoc = pNouvelle();
    ASSERT_TRUE(pAjoute(*pclDoc, BOUTON, nullptr, u"BTN_Ok"));
    const auto nAvant = pclDoc->pGetObjetFenetre()->nGetNbElements();

    const CEBase* pclHomonyme = pAjoute(*pclDoc, SAISIE, nullptr, u"btn_ok"); // nobody minds what is proposed
    ASSERT_TRUE(pclHomonyme);
    // Names that differ only in case count as the same, so btn_ok meets BTN_Ok and gets a number.
    EXPECT_EQ(pclHomonyme->sGetNom(), u"btn_ok1");
    pclDoc->Annule(1);
    EXPECT_FALSE(pAjoute(*pclDoc, 999));
    EXPECT_FALSE(pAjoute(*pclDoc, BOUTON, pclDoc->pGetElementRacine()->pGetEnfantBase(0))) << "into a button";
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->nGetNbElements(), nAvant);
    // One undo is enough to empty the list: the two refused additions left no entry behind.
    pclDoc->Annule(1);
    EXPECT_FALSE(pclDoc->clGetContremaitre().bAnnulationPossible());
}

TEST_F(CProgrammeFenetres, TheOrderOfTheKeyboardClosesUpAndMakesRoom)
{
    CDocFenetre* pclDoc = pNouvelle();
    CConteneurEssai &clA = clConteneur(*pclDoc, u"A"), &clB = clConteneur(*pclDoc, u"B");
    for (CEBase* pclParent : {&clA, &clB})
        for (int i = 1; i <= 4; ++i) {
            std::unique_ptr<CEBase> pcl(CreeEChampSelonType(BOUTON, pclParent, nullptr, false));
            pcl->FixeNom(sChaineFormatee(u"%s%d", pclParent->sGetNom().sGetChaine(), i));
            // The ownership is given up with the call, so the element belongs to the document from
            // here on.
            ASSERT_TRUE(pclDoc->bAjouteNouvelElement(*pcl.release(), true));
        }
    ASSERT_EQ(sNoms(clA), "A1:1 A2:2 A3:3 A4:4");
    CEBase& clA3 = *clA.pGetEnfantBase(2);
    int nPosition = -1;
    // The place that A3 leaves is returned in nPosition, which is needed to put it back between A2
    // and A4.
    EXPECT_TRUE(pclDoc->bChangeParentElement(clA3, &clB, -1, &nPosition));
    EXPECT_EQ(GetParent(clA3.pGetHwnd()), clB.pGetHwnd());
    EXPECT_EQ(sNoms(clA), "A1:1 A2:2 A4:3");
    // A3 joins as the last child but keeps its order number 3; B3 and B4 move from 3 and 4 to 4
    // and 5. In A, the gap closes and A4 becomes 3.
    EXPECT_EQ(sNoms(clB), "B1:1 B2:2 B3:4 B4:5 A3:3");
    EXPECT_TRUE(pclDoc->bChangeParentElement(clA3, &clA, nPosition));
    EXPECT_EQ(sNoms(clA), "A1:1 A2:2 A3:3 A4:4");
    EXPECT_EQ(sNoms(clB), "B1:1 B2:2 B3:3 B4:4");

    // A container cannot go into itself, nor, once B is inside A, can A go into B: either would
    // make a loop among the parents.
    EXPECT_FALSE(pclDoc->bChangeParentElement(clA, &clA));
    EXPECT_TRUE(pclDoc->bChangeParentElement(clB, &clA));
    EXPECT_FALSE(pclDoc->bChangeParentElement(clA, &clB)) << "a container goes into nothing that it holds";
    EXPECT_EQ(clB.NomComplet(), u"FEN_Fenetre1.A.B");
}

TEST_F(CProgrammeFenetres, WindowsCanKeepTheOrderOfTheKeyboardByThemselves)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEFenetre& clFenetre = *pclDoc->pGetElementRacine();
    const auto Ajoute = [&](const char16_t* pszNom, int x, int y, CEBase* pclParent = nullptr) {
        auto pcl = std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = BOUTON, .taille = {20, 20}}, pclParent,
                                                  POINT{x, y});
        pcl->FixeNom(pszNom);
        EXPECT_EQ(pclDoc->bExecuteFoncUtil(std::move(pcl), nullptr), eEXECUTION::FAIT);
    };
    Ajoute(u"BasDroite", 90, 50);
    Ajoute(u"BasGauche", 10, 50);
    EXPECT_EQ(sNoms(clFenetre), "BasDroite:1 BasGauche:2");
    // Written directly to the element, so it makes no undo entry, and the single undo below takes
    // back only the addition of Haut.
    clFenetre.bEcritProp(PROP_ATTORDREAUTO, 1);
    Ajoute(u"Haut", 50, 10);
    // The order now goes from top to bottom and then from left to right: Haut is at y = 10,
    // BasGauche at (10, 50) and BasDroite at (90, 50), which gives 1, 2 and 3. The order of the
    // children does not change.
    EXPECT_EQ(sNoms(clFenetre), "BasDroite:3 BasGauche:2 Haut:1");
    pclDoc->Annule(1);
    EXPECT_EQ(sNoms(clFenetre), "BasDroite:1 BasGauche:2");
    pclDoc->Refait(1);
    EXPECT_EQ(sNoms(clFenetre), "BasDroite:3 BasGauche:2 Haut:1");

    CConteneurEssai& clCadre = clConteneur(*pclDoc, u"Cadre");
    clCadre.ModifieRect({0, 200, 100, 300});
    Ajoute(u"B", 50, 10, &clCadre);
    Ajoute(u"A", 10, 10, &clCadre);
    // Inside the container the numbers start at 1 again: at equal height, A at x = 10 comes before
    // B at x = 50.
    EXPECT_EQ(sNoms(clCadre), "B:2 A:1") << "by themselves";
    EXPECT_EQ(sNoms(clFenetre), "BasDroite:3 BasGauche:2 Haut:1 Cadre:4");
}

TEST_F(CProgrammeFenetres, PanesAndNamesFollowTheWindowInWhichTheUserWorks)
{
    // Being constructed is enough to be told of events. Each one is noted as a sign and the type
    // of the element, so that their order can be compared as text.
    struct CSuiveur : CSuiveurFenetres
    {
        void FenetreOuverte(CDocFenetre&) override { s += "ouverte "; }
        void FenetreFermee(CDocFenetre&) override { s += "fermee "; }
        void ElementAjoute(CDocFenetre&, CEBase& cl) override { Note("+", cl); }
        void ElementRetire(CDocFenetre&, CEBase& cl) override { Note("-", cl); }
        void ProprietesOffertes(CDocFenetre&, CEBase& cl) override { Note("?", cl); }
        void Note(const char* psz, const CEBase& cl) { s += psz + std::to_string(cl.nGetTypeElement()) + " "; }
        // Returns the notes and empties them, so each check sees just what happened since the last
        // one.
        std::string sPris() { return std::exchange(s, {}); }
        std::string s;
    } clSuiveur;
    // A reference to the live list, not a copy: later comparisons see its present content.
    const auto& tabNoms = CProprieteModifieur::tabNomsBoutons();

    CDocFenetre* pclDoc = pNouvelle();
    EXPECT_EQ(clSuiveur.sPris(), "ouverte ");
    CEBase* pclB = pAjoute(*pclDoc, BOUTON, nullptr, u"B");
    pAjoute(*pclDoc, BOUTON, nullptr, u"a");
    EXPECT_EQ(clSuiveur.sPris(), "?4 +4 ?4 +4 ");
    // The names are sorted without regard to case; otherwise B would come before a.
    EXPECT_EQ(tabNoms, (std::vector<CXYString>{u"a", u"B"}));
    pclDoc->RenommeElement(*pclB, u"0");
    EXPECT_EQ(tabNoms, (std::vector<CXYString>{u"0", u"a"}));
    EXPECT_TRUE(pclDoc->pGetObjetFenetre()->pGetObjetCode()->bNoeudExiste(u"FEN_Fenetre1.0"));
    pclDoc->Annule(1);
    // The renaming made no entry, so the undo takes away the second button, and the first remains
    // under its new name.
    EXPECT_EQ(tabNoms, (std::vector<CXYString>{u"0"}));

    pNouvelle();
    EXPECT_TRUE(tabNoms.empty());
    // From here on the properties are not shown for this document: adding a control is still
    // reported, but without the offer of its properties and without a change to the list of names.
    pclDoc->FixeOptionModifieur(false);
    clSuiveur.sPris();
    pAjoute(*pclDoc, BOUTON);
    EXPECT_EQ(clSuiveur.sPris(), "+4 ") << "the user is elsewhere";
    EXPECT_TRUE(tabNoms.empty());
    pclDoc->SetModifiedFlag(FALSE);
    pclDoc->OnCloseDocument();
    EXPECT_EQ(clSuiveur.sPris(), "fermee ");
}

TEST_F(CProgrammeFenetres, ScriptsAddControls)
{
    CDocFenetre* pclDoc = pNouvelle();
    // Runs lines of script to their end and returns the failure, which is empty when all went
    // well. PumpMessage returns false on the quit message, which ends the loop.
    const auto sLance = [&](const char* pszLignes) {
        std::ostringstream clSortie;
        CPilotageHote clPilotage(*m_pclProgramme, clSortie);
        clPilotage.AjouteLignes("essai", pszLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        return clPilotage.sGetEchec();
    };
    EXPECT_EQ(
        sLance("AjouteChamp(4, Rect(20,20,120,48), \"BTN_Valider\")\nAjouteChamp(\"Saisie\", Rect(20,60,220,84))\n"
               "AjouteChamp(\"libelle\", Rect(0,0,50,20),,1)\nUndo()"),
        "");
    EXPECT_EQ(sNoms(*pclDoc->pGetElementRacine()), "BTN_Valider:1 SAI_1:2");
    EXPECT_EQ(pclDoc->pGetElementRacine()->pGetEnfant(0)->GetRect().right, 120);
    for (const char* psz : {"AjouteChamp(\"Machin\", Rect(0,0,50,20))", "AjouteChamp(32, Rect(0,0,50,20))"})
        EXPECT_NE(sLance(psz).find("Type de champ inconnu"), std::string::npos) << psz; // 32: content of a whole window
    EXPECT_NE(sLance("AjouteChamp(4)"), "");

    CXYString sParametres;
    CAjouteChamp clAjout({.nType = 4, .taille = {100, 24}, .nGenre = GENRE_GANTT}, nullptr, {10, 20});
    EXPECT_TRUE(clAjout.bGetParametres(sParametres));
    // The position and size are written as a rectangle: 10 + 100 = 110 and 20 + 24 = 44. The
    // missing name leaves its place empty between the commas, so that the kind stays the fourth
    // parameter.
    EXPECT_EQ(sParametres, u"4,Rect(10,20,110,44),,-14");
}

TEST_F(CProgrammeFenetres, EditsJoinArraysAndLeaveThem)
{
    CDocFenetre* pclDoc = pNouvelle();
    auto* pclA = pAjoute(*pclDoc, SAISIE, nullptr, u"A")->pCastCEChampSaisie();
    auto* pclB = pAjoute(*pclDoc, SAISIE, nullptr, u"B")->pCastCEChampSaisie();
    // Without a partner, A starts an array of its own; B then joins it through A and becomes A[2].
    EXPECT_TRUE(pclDoc->bAjouteAuGroupeIndice(*pclA, -1, nullptr));
    EXPECT_TRUE(pclDoc->bAjouteAuGroupeIndice(*pclB, -1, pclA));
    EXPECT_EQ(pclB->sGetNomChemin(), u"A[2]");
    EXPECT_FALSE(pclDoc->bAjouteAuGroupeIndice(*pclB, -1, pclB));

    // Out of the window and back, it finds its place.
    EXPECT_TRUE(pclDoc->bRetireElement(*pclB));
    EXPECT_TRUE(pclDoc->bInsereElement(*pclB));
    EXPECT_EQ(pclB->sGetNomChemin(), u"A[2]");

    CEChampSaisie* pclSuivant = nullptr;
    int nIndice = 0;
    // Besides giving B a plain name, the call returns a remaining member and the index that was
    // left, which is what joining again would need. A second call finds no array to leave and
    // fails.
    EXPECT_TRUE(pclDoc->bRetireDuGroupeIndice(*pclB, u"B", pclSuivant, nIndice));
    EXPECT_EQ(pclSuivant, pclA);
    EXPECT_EQ(nIndice, 2);
    EXPECT_EQ(pclB->sGetNomChemin(), u"B");
    EXPECT_FALSE(pclDoc->bRetireDuGroupeIndice(*pclB, u"B", pclSuivant, nIndice));
}

TEST_F(CProgrammeFenetres, TheGuardTellsThatTheDocumentIsGone)
{
    CDocFenetre* pclDoc = pNouvelle();
    // The guard is counted by reference and outlives the document, so it can be asked after
    // closing, when pclDoc itself can't be.
    const CTReference<CCheckDeleteThis> clGarde = pclDoc->pGetCheckDeleteThis();
    EXPECT_TRUE(clGarde->bVivant());
    pclDoc->OnCloseDocument();
    EXPECT_FALSE(clGarde->bVivant());
}

TEST_F(CProgrammeFenetres, DamagedAndForeignFilesDontOpen)
{
    Pose("projet/FEN_Casse.kxw", std::string("ceci n'est pas une fenêtre"));
    for (const char16_t* pszFichier : {u"C:\\projet\\FEN_Casse.kxw", u"C:\\projet\\absente.kxw"}) {
        // Each of the two files brings up its own message, so an answer is prepared in each round,
        // before the opening.
        bureau::RepondMessage(IDOK, u"Une erreur est survenue lors du chargement de la fenêtre");
        EXPECT_FALSE(m_pclModele->OpenDocumentFile(pszFichier));
        // A failed opening must not leave an empty document in the list of the model.
        EXPECT_FALSE(m_pclModele->GetFirstDocPosition());
    }
}

// ---- What others ask about a window ---------------------------------------------------------------------------------

TEST_F(CProgrammeFenetres, FiltersLearnWhichWindowIsMeant)
{
    CDocFenetre* pclDoc = pNouvelle();
    CEFenetre& clFenetre = *pclDoc->pGetElementRacine();
    const auto clContexte = CFilterFoncGenContextFen::clDuDocument(pclDoc, nullptr);
    EXPECT_EQ(clContexte.pGetElement(), &clFenetre);
    EXPECT_TRUE(clContexte.pGetEditeurObjet());
    EXPECT_EQ(clContexte.pGetEditeurObjet(), pGetEditeurParType(FENETRE_NORMALE));
    EXPECT_EQ(CFilterFoncGenContextFen(&clFenetre).pGetEditeurObjet(), clContexte.pGetEditeurObjet());
    // Without a document the context stays empty, even though an element is given.
    EXPECT_FALSE(CFilterFoncGenContextFen::clDuDocument(nullptr, &clFenetre).pGetObjet());
    EXPECT_FALSE(CFilterFoncGenContextFen().pGetEditeurObjet());
}

TEST_F(CProgrammeFenetres, SomePlatformsCountSizesByTheirWindow)
{
    constexpr int WINRT = 5001, ANDROID = 2029;
    CEFenetre& clFenetre = *pNouvelle()->pGetElementRacine();
    const SIZE taille = clFenetre.GetTailleFenetre();
    // The product code is global, so it is put back at the end. Only EXPECT checks stand in
    // between, because an ASSERT would leave the test before that and change the conditions for
    // the others.
    const BYTE nProduit = std::exchange(CodeProduitHote, BYTE{6}); // the mobile edition
    for (const int nAppareil : {WINRT, ANDROID}) {
        const auto clRegles = pCreeFenPlateforme(CCatalogueAppareils().pGetParIdentifiant(nAppareil).pclGet());
        // These two numbers only serve to see whether the call writes: ANDROID must leave 7 and 9,
        // while WINRT replaces them with the size of the window divided by the scale.
        int nLargeur = 7, nHauteur = 9;
        ConvertitTailleEnUnitesPlateforme(clRegles.pclGet(), &nLargeur, &nHauteur, &clFenetre);
        // The division is between integers: 200 percent gives 2, and 150 would give 1.
        const int nEchelle = clRegles->nGetPourcentageAffichage() / 100;
        EXPECT_EQ(nLargeur, nAppareil == WINRT ? taille.cx / nEchelle : 7);
        EXPECT_EQ(nHauteur, nAppareil == WINRT ? taille.cy / nEchelle : 9);
        // Both results may be null, for a caller that wants neither.
        ConvertitTailleEnUnitesPlateforme(clRegles.pclGet(), nullptr, nullptr, &clFenetre);
    }
    CodeProduitHote = nProduit;
}
