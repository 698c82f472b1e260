// What a window tells the host of itself, and what it asks there.

#include "base/host/host_services.h"
#include "binding/model/members_filler.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/code/code_element.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/host/project/groups.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

// Fixture in which each test starts with a window FEN_A, holding one field BTN_A, that has been
// saved once. The tests then change it by script or directly.
class FenetreEtHote : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        // The project file is put down before the base SetUp runs, so its two languages and its
        // unit are already there for whatever the base does.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nunite\t1\n");
        CProgrammeEssai::SetUp();
        // A script that succeeds gives an empty string. A failed ASSERT in SetUp keeps the test
        // body from running on a half-made window.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(12,12,92,36),\"BTN_A\")\nSauveFenetre()"), "");
    }
    // Looks the window up through the active view at each call, so call it again after a script
    // has closed or opened a window. The casts are unchecked: the active view has to belong to a
    // window document.
    CObjetFenetre& clObjet()
    {
        return *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument())->pGetObjetFenetre();
    }
};

TEST_F(FenetreEtHote, ItsLanguagesAreDeclaredAndWithdrawn)
{
    constexpr int ANGLAIS = 2;
    auto& clRegistre = *nAppelleApplicationHote<IRegistreElementsHote>(SERVICE_CODE);
    // Asks the registry afresh at each call. The window was created as FEN_A, yet it is looked up
    // here as fen_a.
    const auto bDeclaree = [&] { return clRegistre.bLangueDeclaree(clObjet().nGetType(), u"fen_a", ANGLAIS); };
    EXPECT_TRUE(bDeclaree());
    EXPECT_TRUE(clObjet().bSupprimeLangue(ANGLAIS));
    EXPECT_FALSE(bDeclaree());
    EXPECT_TRUE(clObjet().bAjouteLangue(ANGLAIS));
    EXPECT_TRUE(bDeclaree());
}

TEST_F(FenetreEtHote, TheProjectChoosesTheUnitOfItsSizes)
{
    // The 1 is the value of the unite line written in SetUp.
    EXPECT_EQ(clObjet().pGetFenetre()->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME), 1);
}

TEST_F(FenetreEtHote, NamesThatTheCodeKeepsAreRefused)
{
    CEBase& clBouton = *clObjet().pGetElement(0);
    clObjet().NommeElementUnique(clBouton, u"Procedure");
    // A kept name is altered with a number, not left empty. Procedures, which merely starts with
    // the kept word, stays as it is, so the whole name is compared.
    EXPECT_EQ(clBouton.sGetNom(), u"Procedure1");
    clObjet().NommeElementUnique(clBouton, u"Procedures");
    EXPECT_EQ(clBouton.sGetNom(), u"Procedures");
}

TEST_F(FenetreEtHote, ACopyHasTheCodeUnderItsOwnName)
{
    constexpr int CLIC = 18;
    clObjet().pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", CLIC, u"Ferme()");
    CGroupeHote clPaquet;
    ASSERT_EQ(clObjet().nEcritPaquet(clPaquet, nullptr), 0);

    const auto pclCopie = CManipObjetFenetre::pCreeObjetFenetre(FENETRE_NORMALE, nullptr, &clProjet());
    pclCopie->nAddRef();
    // The copy gets its name before it reads the packet: the code written for FEN_A.BTN_A must
    // arrive as FEN_B.BTN_A and leave no node under the old name.
    pclCopie->InitialiseNouvelObjet(u"FEN_B");
    ASSERT_EQ(pclCopie->nLitPaquet(clPaquet, 0, pclCopie->clGetErreur()), 0);
    CXYString sCode;
    EXPECT_TRUE(pclCopie->pGetObjetCode()->bGetCode(u"FEN_B.BTN_A", CLIC, sCode));
    EXPECT_EQ(sCode, u"Ferme()");
    EXPECT_FALSE(pclCopie->pGetObjetCode()->bNoeudExiste(u"FEN_A.BTN_A"));
}

TEST_F(FenetreEtHote, WhatItHoldsIsKnownWhenItIsClosed)
{
    const auto sNoms = [&] {
        std::u16string s;
        // Entries with a negative type are left out, and the rest are joined in the order the host
        // gives them.
        for (const auto& [sNom, st] : m_pclProgramme->clGetNotifications().tabGetNoms(u"FEN_A"))
            if (st.nTypeChamp >= 0) s += sNom + u" ";
        return s;
    };
    const auto bConnu = [&](const char16_t* pszNom) {
        // Asks the project's navigator, not the open document. A window it does not find counts as
        // not holding the name.
        const auto clFenetre = clProjet().pGetNavigateur()->pGetElement(u"FEN_A");
        return clFenetre && clFenetre->pGetEnfant(ELEMENTS_CHAMPS, pszNom);
    };
    // Closing and reopening means the names checked next must have survived a save.
    ASSERT_EQ(
        sLance("AjouteChamp(2,Rect(12,48,92,72),\"SAI_B\")\nSauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"),
        "");
    EXPECT_EQ(sNoms(), u"FEN_A.BTN_A FEN_A.SAI_B ");
    ASSERT_EQ(sLance("Selection(\"SAI_B\")\nSupprimeSelection()\nPropriete(\"NOM\",\"BTN_C\",\"BTN_A\")"), "");
    // The deletion and the renaming show here before any save; the navigator is asked after the
    // save and the close.
    EXPECT_EQ(sNoms(), u"FEN_A.BTN_C ");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    EXPECT_TRUE(bConnu(u"BTN_C") && !bConnu(u"SAI_B"));
}

// What is dropped on a window may be declared anywhere.
TEST_F(FenetreEtHote, TheProjectsOwnVariablesAreFoundToo)
{
    // The columns are kind, owner, name and type. The owners are FEN_A, COL_A and none at all, yet
    // a filler made for FEN_A must find all three variables.
    Pose("projet/declarations.tsv",
         "variable\tFEN_A\tgsNom\tchaîne\nvariable\tCOL_A\tgnAge\tentier\nvariable\t\tgtabTaux\tréel[3]\n");
    CMembresRemplisseur cl(*clProjet().pGetNavigateur(), u"FEN_A");
    for (const char16_t* psz : {u"gsNom", u"gnAge", u"gtabTaux[2]"}) EXPECT_TRUE(cl.pGetMembre(psz));
    EXPECT_FALSE(cl.pGetMembre(u"gtabTaux[2].Valeur")) << "a number has no members";
}

TEST_F(FenetreEtHote, AnImageTravelsInAllItsResolutions)
{
    // Each file has its own path as content.
    for (const char* psz : {"projet/logo@dpi1x.png", "projet/logo@dpi2x.png", "projet/logo.png"}) Pose(psz, psz);
    ASSERT_EQ(sLance("AjouteChamp(8,Rect(12,80,92,140),\"IMG_A\")"), "");
    CEBase& clImage = *clObjet().pChercheElementParNom(u"IMG_A");
    clImage.bEcritProp(PROP_VALEURINITIALE, u"logo@dpi1x.png");
    CGroupeHote clGroupe;
    ASSERT_EQ(clImage.nDeclareElement(clGroupe, true, false, nullptr, nullptr), 0);
    std::u16string sFichiers;
    // Entry 0 is skipped; the entries after it must be files. Starting from the 1x image, the 2x
    // one comes along, but logo.png, which has no resolution in its name, does not.
    for (int i = 1; i < clGroupe.nGetNbEntrees(); ++i) {
        CSimpleBuffer clContenu;
        EXPECT_TRUE(clGroupe.bLitDonnee(i, DONNEEGROUPE_FICHIER, clContenu));
        sFichiers += clGroupe.sGetNomEntree(i).sGetChaine() + std::u16string(u" ");
    }
    EXPECT_EQ(sFichiers, u"logo@dpi1x.png logo@dpi2x.png ");
}
