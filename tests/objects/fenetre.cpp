/*
 * Tests a window's object as a whole: its tree of controls, the flat table that lists them, the
 * code nodes named after them and the files and languages they use. Most tests create a window
 * with clCree, add controls with Ajoute and then check that tree, table and code still agree after
 * one operation. Tree and table are separate, so a control is taken out of its parent first and
 * out of the table next, and put back in the same order. Code nodes are keyed by full names such
 * as F.CADRE.B, which is why renaming or moving a control must move its code.
 */
#include "tests/objects/fenetre_essai.h"

#include "objects/window/dependency_folder.h"
#include "objects/window/element_window_association.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/window_rad_information.h"

#include <set>

namespace {
// Ties a type number to the class built for it. Types 32 and 42 are the supports that the test of
// internal windows and control models expects to find.
const CTypeFabrique s_tabTypes[] = {
    {4, pNouvelElement<CBoutonFen>}, {8, pNouvelElement<CImageFen>},          {32, pNouvelElement<CSupportInterneFen>},
    {40, pNouvelElement<CCadreFen>}, {42, pNouvelElement<CSupportModeleFen>},
};

// Gives the names in the order of the table, not of the tree, each followed by a space; hence the
// space at the end of the expected strings. The walk stops at the first null element.
std::u16string sNoms(const CObjetFenetre& clObjet)
{
    std::u16string s;
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        s += pcl->sGetNom().sGetChaine() + std::u16string(u" ");
    return s;
}

CAny clTexte(const char16_t* psz)
{
    CAny cl;
    cl.AffecteChaine(psz);
    return cl;
}
} // namespace

// ---- New windows
// -----------------------------------------------------------------------------------------------------

TEST_F(Fenetres, ANewWindowIsWhole)
{
    CObjetFenetre& clObjet = clCree(u"FEN_A");
    EXPECT_EQ(clObjet.pGetFenetre()->sGetNom(), u"FEN_A");
    EXPECT_EQ(clObjet.pGetFenetre()->nGetNbAgencements(), 1) << "without languages, that of the module";
    EXPECT_EQ(clObjet.dwGetNiveauMigration(), 16u);
    EXPECT_EQ(clObjet.dwGetVersionLue(), 0x22Cu);
    EXPECT_EQ(clObjet.sGetCreateur(), u"Zoé");
    EXPECT_GT(clObjet.nGetDateCreation(), 0);
    EXPECT_NE(clObjet.nGetIdentifiant(), 0u);
    EXPECT_EQ(clObjet.pGetElementPrincipal(), clObjet.pGetFenetre());
    EXPECT_EQ(clObjet.nGetModeWidget(), -1);
    EXPECT_TRUE(clObjet.bDisponibleProduit(nullptr));

    CListeLangue clLangues;
    clLangues.nAjouteLangue(3);
    clLangues.nAjouteLangue(1);
    // Starts again on a window that is already whole. The two languages listed replace the single
    // one it had, hence two layouts.
    EXPECT_TRUE(clObjet.InitialiseNouvelleFenetre(clLangues)) << "the former tree goes";
    ASSERT_EQ(clObjet.pGetFenetre()->nGetNbAgencements(), 2);
    for (const stANYMULTI& st : clObjet.pGetFenetre()->tabGetCopies(PROP_TITRE))
        EXPECT_FALSE(st.clValeur.bEstVide()) << "each has a title, which follows the first one until it is translated";

    // An emptied window is no longer available, and the reason is given through the pointer. A
    // null pointer is accepted too, as the call further up shows.
    clObjet.Vide();
    int nRaison = 0;
    EXPECT_FALSE(clObjet.bDisponibleProduit(&nRaison));
    EXPECT_EQ(nRaison, 8);
}

TEST_F(Fenetres, TheFirstCodeOfAWindowLeavesWhatIsWrittenAlone)
{
    // Text made only of spaces and line ends counts as empty. In a normal window it is replaced by
    // a declaration, and an empty event 11 is removed, while "x" and "y" stay. An internal window
    // gets the declaration but keeps its empty event 11; a template gets no declaration and loses
    // the event.
    const struct
    {
        int nType;
        const char16_t *pszDeclaration, *pszEvenement11; // null: none
        const char16_t *pszApres, *pszApres11;
    } tabCas[] = {
        {FENETRE_NORMALE, u" \t\n", u"\r\n", u"PROCEDURE MaFenêtre()\n\n", nullptr},
        {FENETRE_NORMALE, u"x", u"y", u"x", u"y"},
        {FENETRE_INTERNE, nullptr, u"", u"PROCEDURE MaFenêtre()\n\n", u""},
        {FENETRE_MODELE, u"", u"", u"", nullptr},
    };
    for (const auto& st : tabCas) {
        CObjetFenetre& clObjet = clCree(u"F", st.nType);
        CCodeFen& clCodeF = clCode(clObjet);
        // A null declaration leaves the node without any code 0, which isn't the same as setting
        // an empty one.
        if (st.pszDeclaration) clCodeF.FixeCode(u"F", 0, st.pszDeclaration);
        clCodeF.FixeCode(u"F", 11, st.pszEvenement11);
        clObjet.InitialiseCodeNouvelleFenetre();
        EXPECT_EQ(clCodeF.m_tabCode[u"F"][0], st.pszApres);
        EXPECT_EQ(clCodeF.m_tabCode[u"F"].contains(11), st.pszApres11 != nullptr);
        EXPECT_TRUE(clObjet.pGetFenetre()->nLitProp(PROP_ATTORDREAUTO));
    }
}

// ---- The table of elements
// -------------------------------------------------------------------------------------------

TEST_F(Fenetres, ElementsJoinAndLeaveWithWhatIsInsideAndWithTheirCode)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    CCodeFen& clCodeF = clCode(clObjet);
    Ajoute(clObjet, clFenetre, u"A");
    auto& clCadre = Ajoute<CCadreFen>(clObjet, clFenetre, u"CADRE");
    auto& clDedans = Ajoute(clObjet, clCadre, u"B");
    Ajoute(clObjet, clFenetre, u"C");
    clCodeF.FixeCode(u"F.CADRE.B", 18, u"Clic");
    // Clears the mark left by the additions, so that the check below can only see the removal.
    clObjet.FixeModifie(false);

    CTReference<ICodeDetache> clRetire;
    clFenetre.RetireEnfant(&clCadre);
    // The result is the place that the frame had in the table: A is at 0, CADRE at 1. B goes with
    // it, and the code of both is handed over in clRetire.
    EXPECT_EQ(clObjet.RetireElementRecursif(&clCadre, &clRetire), 1);
    EXPECT_EQ(sNoms(clObjet), u"A C ");
    EXPECT_TRUE(clObjet.bGetModifie());
    EXPECT_FALSE(clCodeF.bNoeudExiste(u"F.CADRE.B"));
    EXPECT_EQ(clObjet.RetireElementRecursif(&clCadre, nullptr, true), -1) << "it isn't there any more";
    EXPECT_EQ(clObjet.pChercheElementParNom(u"B"), nullptr);

    // The place in the tree and the place in the table differ: the frame becomes child 1 again but
    // joins the end of the table, followed by what it holds. That puts B at index 3.
    clFenetre.AjouteEnfant(&clCadre, 1);
    clObjet.AjouteElementRecursif(&clCadre, clRetire.pclGet());
    EXPECT_EQ(sNoms(clObjet), u"A C CADRE B ");
    EXPECT_EQ(clCodeF.m_tabCode[u"F.CADRE.B"][18], u"Clic") << "undoing a deletion brings the code back";
    EXPECT_EQ(clObjet.nIndiceElement(&clDedans), 3);
    EXPECT_EQ(clDedans.nGetReferenceHote(), FENETRE_NORMALE);

    // A null parent stands for the window itself. B becomes its first child, and its node changes
    // from F.CADRE.B to F.B.
    EXPECT_EQ(clObjet.ChangeParentElement(&clDedans, nullptr, 0), 0);
    EXPECT_EQ(clFenetre.pGetEnfant(0), &clDedans);
    EXPECT_EQ(clCodeF.m_tabCode[u"F.B"][18], u"Clic") << "code follows its element";
}

TEST_F(Fenetres, TemplatesAreHeldOnce)
{
    CObjetFenetre& clObjet = clCree(u"F");
    const CTReference<CTemplateBase> clTemplate(new CTemplateFenetre);
    clObjet.AjouteTemplate(clTemplate.pclGet());
    clObjet.AjouteTemplate(clTemplate.pclGet());
    // One reference is the test's own and one the window's, so the second addition took none.
    // After the removal only the test's is left.
    EXPECT_EQ(clTemplate->nGetReferences(), 2);
    EXPECT_EQ(clTemplate->pGetObjetFenetre(), &clObjet);
    EXPECT_EQ(clObjet.pChercheTemplateParId(clTemplate->nGetIdentifiant()), clTemplate.pclGet());
    clObjet.RetireTemplate(clTemplate.pclGet());
    EXPECT_EQ(clTemplate->nGetReferences(), 1);
    EXPECT_EQ(clObjet.nGetNbTemplates(), 0);
}

// Its client keeps it, as nobody has saved it yet.
TEST_F(Fenetres, AWindowMadeOfATemplateHasNoFileAndShowsItsZones)
{
    CObjetFenetre& clObjet = clCree(u"F");
    clObjet.FixeChemin(u"C:\\F.kxw");
    clObjet.FixeInfoGabarit(std::make_unique<CGabaritInfo>(clObjet.pGetFenetre()));
    // The name stays empty although a path was set: being made of a template counts for more.
    EXPECT_EQ(clObjet.sGetNomElement(), u"");
    EXPECT_FALSE(clObjet.bEstNouveau());
    EXPECT_EQ(clObjet.pGetGabaritInfo()->dwGetDrapeaux(), GABARITINFO_DEPUISGABARIT | GABARITINFO_MODEZONES);
}

TEST_F(Fenetres, WindowsAreFoundFromTheirElements)
{
    struct CClient : CAssocEtoOClientItem
    {
        using CAssocEtoOClientItem::CAssocEtoOClientItem;
        void OnAjouteObjet(CObjetFenetre&) override { ++m_nPresents; }
        void OnRetireObjet(CObjetFenetre&) override { --m_nPresents; }
        int m_nPresents = 0;
    };
    CAssocEtoO clAssoc;
    // The association must be in place before the window is created, or the client wouldn't hear
    // of it. It is local to this test, so the global pointer is cleared at the end.
    g_pclAssocEtoO = &clAssoc;
    CClient clClient(&clAssoc);
    CObjetFenetre& clObjet = clCree(u"F");
    auto& clBouton = Ajoute(clObjet, *clObjet.pGetFenetre(), u"B");
    EXPECT_EQ(clClient.m_nPresents, 1);
    EXPECT_EQ(clClient.pCherche(&clBouton), &clObjet);
    // A button that was never put in a window's table belongs to none.
    CBoutonFen clAilleurs(nullptr);
    EXPECT_EQ(clClient.pCherche(&clAilleurs), nullptr);
    // Emptying the window is enough to announce its departure; the object itself still exists.
    clObjet.Vide();
    EXPECT_EQ(clClient.m_nPresents, 0);
    g_pclAssocEtoO = nullptr;
}

// ---- Names
// -----------------------------------------------------------------------------------------------------------

TEST_F(Fenetres, ElementsAreFoundByTheNamesThatTheyHaveNow)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    auto& clGauche = Ajoute<CCadreFen>(clObjet, clFenetre, u"Gauche");
    auto& clDroite = Ajoute<CCadreFen>(clObjet, clFenetre, u"Droite");
    // The same name in two frames: a bare name finds the one that comes first in the table, and a
    // path with the frame's name chooses between them. Case and accents are ignored in both.
    auto& clA = Ajoute(clObjet, clGauche, u"Été");
    auto& clB = Ajoute(clObjet, clDroite, u"Été");

    EXPECT_EQ(clObjet.pChercheElementParNom(u"ete"), &clA) << "the first in the table";
    EXPECT_EQ(clObjet.pChercheElementParNom(u"DROITE.ÉTÉ"), &clB);
    // With the second argument true, only the full name counts. "Été" lies in a frame and so isn't
    // one, while "Gauche" lies directly in the window and is.
    EXPECT_EQ(clObjet.pChercheElementParNom(u"Été", true), nullptr) << "not its whole name";
    EXPECT_EQ(clObjet.pChercheElementParNom(u"Gauche", true), &clGauche);
    // The name is changed on the control, without a word to the window. Searches must follow all
    // the same, so a name remembered from an earlier search can't be relied on unchecked.
    clA.FixeNom(u"Hiver");
    EXPECT_EQ(clObjet.pChercheElementParNom(u"ete"), &clB);
    EXPECT_EQ(clObjet.pChercheElementParNom(u"hiver"), &clA);
    // Last in the table, yet found before clB, because its parent is the window.
    const CEBase* pclDehors = &Ajoute(clObjet, clFenetre, u"Été");
    EXPECT_EQ(clObjet.pChercheElementParNom(u"ete"), pclDehors) << "what lies in no other control comes first";

    clA.bEcritProp(PROP_ORDRE, 4);
    clB.bEcritProp(PROP_ORDRE, 7);
    EXPECT_EQ(clObjet.nMaxValeurPropEnfants(&clGauche), 4);
    EXPECT_EQ(clObjet.pChercheEnfantOrdre(&clDroite, 7), &clB);
    // The last argument leaves one control out of the search, here the only one with that order.
    EXPECT_EQ(clObjet.pChercheEnfantOrdre(&clDroite, 7, &clB), nullptr);
}

TEST_F(Fenetres, ElementsGetNamesOfTheirOwn)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    Ajoute(clObjet, clFenetre, u"BTN_1");
    Ajoute(clObjet, clFenetre, u"Champ009");
    // An empty wish starts from the default name of the control's type: BTN_1 is taken, so BTN_2.
    // Otherwise the spelling asked for is kept, and zeros too: Champ009 gives Champ010.
    const struct
    {
        const char16_t *pszVoulu, *pszRecu;
    } tabCas[] = {{u"", u"BTN_2"}, {u"Libre", u"Libre"}, {u"btn_1", u"btn_2"}, {u"Champ009", u"Champ010"}};
    for (const auto& st : tabCas) {
        // Named but never added to the window, so a name given in one case isn't taken in the next
        // one.
        CBoutonFen clNouveau(&clFenetre);
        clObjet.NommeElementUnique(clNouveau, st.pszVoulu);
        EXPECT_EQ(clNouveau.sGetNom(), st.pszRecu);
    }
    // Numbers that were found taken aren't tried again, until one of them is free.
    auto& clDeux = Ajoute(clObjet, clFenetre, u"BTN_2");
    Ajoute(clObjet, clFenetre, u"BTN_3");
    CBoutonFen clSuivant(&clFenetre);
    // BTN_1 to BTN_3 are taken, so the first pass gets BTN_4. It then removes clDeux, and the
    // second pass must go back to BTN_2 instead of going on from 4. At its end RetireEnfant
    // answers below 0, as the button has already left.
    for (const char16_t* psz : {u"BTN_4", u"BTN_2"}) {
        clObjet.NommeElementUnique(clSuivant, u"BTN_1");
        EXPECT_EQ(clSuivant.sGetNom(), psz);
        if (clFenetre.RetireEnfant(&clDeux) >= 0) clObjet.RetireElementRecursif(&clDeux);
    }
    // Once out of the tree and the table, the button belongs to the test.
    delete &clDeux;

    CObjetFenetre& clModele = clCree(u"M", FENETRE_MODELE);
    CBoutonFen clNouveau(clModele.pGetFenetre());
    CXYString sNom;
    // In a template the default name ends with a word and not with a number.
    clModele.NomParDefaut(clNouveau, sNom, false);
    EXPECT_EQ(sNom, u"BTN_Modèle");
}

TEST_F(Fenetres, AWindowIsntCalledLikeSomethingInIt)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    IFenetreVivante& clVivante = *clFenetre.pGetFenetreVivante();
    clVivante.AjouteGroupe(u"Groupe");
    clVivante.AjouteProcedure({u"Calcule", 5});
    clVivante.FixeNomPlan(3, u"Options");
    // Groups, procedures and named plans share one set of names with the window, compared without
    // case.
    for (const char16_t* psz : {u"GROUPE", u"calcule", u"options"}) EXPECT_FALSE(clObjet.bNomAccepte(&clFenetre, psz));
    EXPECT_TRUE(clObjet.bNomAccepte(&clFenetre, u"Libre"));

    // The new name must reach both the window's element and the code object, or the nodes would
    // keep the old prefix.
    clObjet.Renomme(u"G");
    EXPECT_EQ(clFenetre.sGetNom(), u"G");
    EXPECT_EQ(clCode(clObjet).m_sNom, u"G");
}

TEST_F(Fenetres, AWindowThatWasReadIsMended)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    CCodeFen& clCodeF = clCode(clObjet);
    auto& clInterdit = Ajoute(clObjet, clFenetre, u"A:B");
    auto& clPremier = Ajoute(clObjet, clFenetre, u"BTN_OK");
    auto& clSecond = Ajoute(clObjet, clFenetre, u"btn_ok");
    auto& clAccent = Ajoute(clObjet, clFenetre, u"Été");
    // No control here has a file yet, so this pass has nothing to do.
    EXPECT_EQ(clObjet.nVerifieElements(VERIFIE_FICHIERS), 0);
    // Limited to menus, the check leaves the names of these buttons alone, faulty or not.
    EXPECT_EQ(clObjet.nVerifieElements(VERIFIE_NOMS | VERIFIE_MENUS_SEULS), 0);
    // Two repairs in one pass: the colon of "A:B" becomes an underscore, and the code node is
    // renamed with it. BTN_OK and btn_ok differ only in case, so one of them gets a number. The
    // accent in "Été" is allowed and stays.
    EXPECT_EQ(clObjet.nVerifieElements(VERIFIE_NOMS), VERIFIE_NOM_CHANGE);
    EXPECT_EQ(clInterdit.sGetNom(), u"A_B");
    EXPECT_TRUE(clCodeF.bNoeudExiste(u"F.A_B"));
    EXPECT_EQ(clPremier.sGetNom(), u"BTN_OK1") << "the one met first gives way";
    EXPECT_EQ(clSecond.sGetNom(), u"btn_ok");
    EXPECT_EQ(clAccent.sGetNom(), u"Été");
    EXPECT_EQ(clObjet.nVerifieElements(VERIFIE_NOMS), 0) << "once is enough";

    auto& clImage = Ajoute<CImageFen>(clObjet, clFenetre, u"IMG");
    clImage.bEcritProp(34, u"C:\\absent.png");
    // The names were mended above, so the result holds only the flag for the file. A path that
    // leads to no file is emptied in the property itself.
    EXPECT_EQ(clObjet.nVerifieElements(VERIFIE_NOMS | VERIFIE_FICHIERS), VERIFIE_FICHIER_VIDE);
    EXPECT_EQ(clImage.sLitProp(34), u"");
}

// ---- Declarations
// ----------------------------------------------------------------------------------------------------

TEST_F(Fenetres, TheExplorerLearnsOfEverythingWithAName)
{
    struct CCollecteur : ICollecteurDeclaration
    {
        void Declare(const CXYString& sNom, const stDECLARATIONELEMENT&) override
        {
            m_s += sNom.sGetChaine() + std::u16string(u" ");
        }
        std::u16string m_s;
    } clCollecteur;
    CObjetFenetre& clObjet = clCree(u"F");
    auto& clCadre = Ajoute<CCadreFen>(clObjet, *clObjet.pGetFenetre(), u"CADRE");
    auto& clBouton = Ajoute(clObjet, clCadre, u"B");
    clObjet.pGetFenetre()->pGetFenetreVivante()->AjouteProcedure({u"Proc1", 77});

    clObjet.Declare(&clCollecteur, 0, false);
    // The window comes first, then its controls with their full names, then its procedures.
    EXPECT_EQ(clCollecteur.m_s, u"F F.CADRE F.CADRE.B F.Proc1 ");
    clCollecteur.m_s.clear();
    clObjet.Declare(&clCollecteur, 0, true);
    EXPECT_EQ(clCollecteur.m_s, u"") << "the whole of a window without file";

    clObjet.DeclareIdentifiants(nullptr);
    CCodeFen& clCodeF = clCode(clObjet);
    // A procedure's node gets the identifier given with it, 77; a control's node gets that of its
    // object.
    EXPECT_EQ(clCodeF.m_tabNoeuds[u"F.Proc1"], 77u);
    EXPECT_EQ(clCodeF.m_tabNoeuds[u"F.CADRE.B"], clBouton.nGetIdentifiantObjet());

    const std::uint64_t qwAvant = clBouton.qwGetIdentifiantUnique();
    const ULONGLONG ullFenetre = clObjet.nGetIdentifiant();
    // The window and its controls all get new identifiers, and the date of change goes back to 0.
    clObjet.NouvelleIdentite(nullptr);
    EXPECT_NE(clBouton.qwGetIdentifiantUnique(), qwAvant);
    EXPECT_NE(clObjet.nGetIdentifiant(), ullFenetre) << "the host tells windows apart by it";
    EXPECT_EQ(clObjet.nGetDateModif(), 0);

    CTReference<ICodeDetache> clRetire;
    // Removing a procedure also removes its code node, handed over in clRetire as for controls.
    clObjet.RetireProcedure(0, &clRetire);
    EXPECT_EQ(clObjet.nGetNbProcedures(), 0);
    EXPECT_FALSE(clCodeF.bNoeudExiste(u"F.Proc1"));
}

// Copies come with the identifiers of what they were made from.
TEST_F(Fenetres, ElementsThatShareAnIdentifierGetNewOnes)
{
    CObjetFenetre& clObjet = clCree(u"F");
    std::vector<CEBase*> tab;
    for (const char16_t* psz : {u"A", u"B", u"C", u"D"}) tab.push_back(&Ajoute(clObjet, *clObjet.pGetFenetre(), psz));
    // B and C take both of A's identifiers, the unique one and that of the object. D keeps its own
    // and shows that only shared ones are replaced.
    for (int i = 1; i < 3; ++i) {
        tab[i]->FixeIdentifiantUnique(tab[0]->qwGetIdentifiantUnique());
        tab[i]->pGetObjetAssocie()->FixeIdentifiant(tab[0]->nGetIdentifiantObjet());
    }
    const std::uint64_t qwSeul = tab[3]->qwGetIdentifiantUnique(), qwPremier = tab[0]->nGetIdentifiantObjet();
    std::uint64_t qwApres = 0;
    for (int i = 0; i < 2; ++i) {
        clObjet.DeclareIdentifiants(nullptr);
        EXPECT_EQ(std::exchange(qwApres, tab[1]->qwGetIdentifiantUnique()) == qwApres, i == 1) << "once is enough";
        // Sets drop duplicates, so a size of 4 means that the four controls all differ.
        std::set<std::uint64_t> tabUniques, tabPrincipaux;
        for (const CEBase* pcl : tab) {
            tabUniques.insert(pcl->qwGetIdentifiantUnique());
            tabPrincipaux.insert(pcl->nGetIdentifiantObjet());
            // The nodes must be declared with the identifiers after the repair, not with those
            // that were shared.
            EXPECT_EQ(clCode(clObjet).m_tabNoeuds[pcl->NomComplet().sGetChaine()], pcl->nGetIdentifiantObjet());
        }
        EXPECT_EQ(tabUniques.size(), 4u);
        EXPECT_EQ(tabPrincipaux.size(), 4u);
    }
    EXPECT_EQ(tab[3]->qwGetIdentifiantUnique(), qwSeul);
    EXPECT_EQ(tab[0]->nGetIdentifiantObjet(), qwPremier) << "its code is there";
}

// ---- Files
// -----------------------------------------------------------------------------------------------------------

TEST_F(Fenetres, FilesAreListedOnceAndCounted)
{
    CObjetFenetre& clObjet = clCree(u"F");
    CEFenetre& clFenetre = *clObjet.pGetFenetre();
    // The last two name one file: they differ only in case and in a space at the end. The list
    // must therefore hold two files and not three.
    for (const char16_t* psz : {u"C:\\b.png", u"C:\\A.png", u"c:\\a.png "})
        Ajoute<CImageFen>(clObjet, clFenetre, u"I").bEcritProp(34, psz);

    OnStack<CKXBuffer> clBuffer;
    int nLangue = 0;
    // The first argument is the place of a language, not its number: place 0 holds language 1, and
    // place 1 doesn't exist.
    EXPECT_FALSE(clObjet.bEcritDependances(1, clBuffer, nLangue, nullptr)) << "there is one language";
    ASSERT_TRUE(clObjet.bEcritDependances(0, clBuffer, nLangue, nullptr));
    EXPECT_EQ(nLangue, 1);
    // Skips the first four bytes to reach the folder, which is followed by the number of files and
    // then their paths.
    clBuffer.SePositionne(4);
    CXYString s;
    EXPECT_TRUE(clBuffer.bLitXYString(s)) << "the folder";
    ASSERT_EQ(clBuffer.LitEntier(), 2);
    // Paths come out in capitals and in order: A first, though b.png was added before it.
    for (const char16_t* psz : {u"C:\\A.PNG", u"C:\\B.PNG"}) {
        EXPECT_TRUE(clBuffer.bLitXYString(s));
        EXPECT_EQ(s, psz);
    }

    CDependanceRefCount* pclInfo = nullptr;
    EXPECT_EQ(clObjet.pCreeInfo(pclInfo, 8), 0);
    ASSERT_EQ(clObjet.pCreeInfo(pclInfo, 9), 3);
    // What pCreeInfo gives out is returned through LibereInfo, which also sets the caller's
    // pointer to null.
    clObjet.LibereInfo(pclInfo);
    EXPECT_EQ(pclInfo, nullptr);
}

TEST_F(Fenetres, FilesKeepTheirPlaceBesideTheFolder)
{
    // A file under the old folder keeps its path below the new one. One that lies beside the old
    // folder follows the parent: with C:\A\SUB changed to D:\B\SUB2, C:\A\x.png becomes
    // D:\B\x.png. When only the root of the drive is shared, or not even the drive, the path
    // stays, and so does an empty one.
    const struct
    {
        const char16_t *pszChemin, *pszAncien, *pszNouveau, *pszApres;
    } tabCas[] = {
        {u"C:\\A\\IMG\\x.png", u"C:\\A", u"D:\\B", u"D:\\B\\IMG\\x.png"},
        {u"C:\\A\\x.png", u"C:\\A\\SUB", u"D:\\B\\SUB2", u"D:\\B\\x.png"},
        {u"C:\\A\\IMG\\x.png", u"C:\\A", u".", u".\\IMG\\x.png"},
        {u"C:\\x.png", u"C:\\A", u"D:\\B", u"C:\\x.png"},
        {u"E:\\x.png", u"C:\\A", u"D:\\B", u"E:\\x.png"},
        {u"", u"C:\\A", u"D:\\B", u""},
    };
    for (const auto& st : tabCas) {
        CXYString s(st.pszChemin);
        AjouteSousChemin(s, st.pszAncien, st.pszNouveau);
        EXPECT_EQ(s, st.pszApres);
    }

    CObjetFenetre& clObjet = clCree(u"F");
    auto& clImage = Ajoute<CImageFen>(clObjet, *clObjet.pGetFenetre(), u"I");
    EXPECT_TRUE(clObjet.bChangeRepertoireDependances(u"C:\\A\\"));
    clImage.bEcritProp(34, u"C:\\A\\x.png");
    // The same folder as before, without its final backslash: nothing changes, so the answer is
    // false and the image keeps its path.
    EXPECT_FALSE(clObjet.bChangeRepertoireDependances(u"C:\\A"));
    EXPECT_TRUE(clObjet.bChangeRepertoireDependances(u"C:\\B"));
    EXPECT_EQ(clImage.sLitProp(34), u"C:\\B\\x.png");
    // The live window needs a full path even when its object has no file, so the new folder is
    // joined to a fixed name.
    EXPECT_EQ(clObjet.pGetFenetre()->pGetFenetreVivante()->sGetChemin(), u"C:\\B\\NoNameDepOBJ.KXW");
}

// ---- Languages
// -------------------------------------------------------------------------------------------------------

TEST_F(Fenetres, ANewLanguageBeginsWithTheNearestOne)
{
    CObjetFenetre& clObjet = clCree(u"F");
    auto& clBouton = Ajoute(clObjet, *clObjet.pGetFenetre(), u"B");
    clBouton.bEcritProp(PROP_LIBELLE, u"Fermer");
    ASSERT_TRUE(clObjet.bAjouteLangue(4));
    clBouton.bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Close")});
    // Makes 4 the current language, so that the next addition can be seen to start from the
    // nearest language and not from the current one.
    EXPECT_EQ(clObjet.SelectionneLangueTous(4), 1);

    int nSource = 0;
    ASSERT_TRUE(clObjet.bAjouteLangue(6, &nSource)); // French (Canada)
    EXPECT_EQ(nSource, 1);
    CAny clValeur;
    ASSERT_TRUE(clBouton.LitPropAgencement(PROP_LIBELLE, 6, clValeur));
    CXYString s = clValeur.sVersTexte();
    EXPECT_EQ(s, u"Fermer");
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"Close") << "the current language stays";
    // Adding a language that is there and removing one that isn't are both refused.
    EXPECT_FALSE(clObjet.bAjouteLangue(6));
    EXPECT_TRUE(clObjet.bSupprimeLangue(6));
    EXPECT_FALSE(clObjet.bSupprimeLangue(6));

    // Without a label to serve as title there is nothing to carry over, and the result is null.
    // Once there is one, a null argument makes the window look for it, and its text becomes the
    // window's title.
    EXPECT_EQ(clObjet.pReporteLibelleTitre(nullptr), nullptr);
    auto& clTitre = Ajoute<CLibelleFen>(clObjet, *clObjet.pGetFenetre(), u"T");
    clTitre.bEcritProp(PROP_LIBELLE, u"Clients");
    EXPECT_EQ(clObjet.pReporteLibelleTitre(nullptr), &clTitre);
    EXPECT_EQ(clObjet.pGetFenetre()->sLitProp(PROP_TITRE), u"Clients");

    const CHeritage& clHeritage = *clObjet.pGetFenetre()->pGetHeritage(true);
    // Asked for here so that the label has a link to a template, which the override below is added
    // to.
    clTitre.pGetHeritage(true);
    clObjet.pReporteLibelleTitre(&clTitre);
    EXPECT_FALSE(clHeritage.bEstSurcharge(PROP_TITRE, 4));
    // The title follows the state of the label as well as its text. While the label isn't
    // overridden in language 4, copying it leaves the title to the template; once it is, the same
    // copy marks the title as overridden too.
    clTitre.pGetLienModele()->bAjouteSurchargeProp(PROP_LIBELLE, 4);
    clObjet.pReporteLibelleTitre(&clTitre);
    EXPECT_TRUE(clHeritage.bEstSurcharge(PROP_TITRE, 4)) << "the template no longer changes it";
}

// ---- Other kinds
// -----------------------------------------------------------------------------------------------------

TEST_F(Fenetres, InternalWindowsAndControlModelsHaveASupport)
{
    const struct
    {
        int nType, nTypeSupport, nTypeObjet;
        bool bModele;
    } tabCas[] = {{259, 32, 71, false}, {FENETRE_MODELECHAMPS, 42, 91, true}};
    for (const auto& st : tabCas) {
        CObjetFenetre& clObjet = clCree(u"FI", st.nType);
        // For these kinds the main element is the support inside the window, not the window as in
        // the first test.
        CEBase* pclSupport = clObjet.pGetElementPrincipal();
        ASSERT_TRUE(pclSupport);
        EXPECT_EQ(pclSupport->nGetTypeElement(), st.nTypeSupport);
        EXPECT_EQ(pclSupport->sGetNom(), u"FI");
        EXPECT_EQ(clObjet.pGetFenetre()->nGetTypeObjetHote(), st.nTypeObjet);
        EXPECT_EQ(clObjet.bEstModele(), st.bModele);
        EXPECT_EQ(clObjet.clGetRegles().clGetBarreH().nGetMargeDebut(), 0);

        // Window and support carry the same name and must change together; the support's node is
        // therefore FJ.FJ, its own name after the window's.
        clObjet.Renomme(u"FJ");
        EXPECT_EQ(pclSupport->sGetNom(), u"FJ");
        EXPECT_TRUE(clCode(clObjet).bNoeudExiste(u"FJ.FJ"));

        // Built again around the live window, the support is found and not made twice.
        ASSERT_TRUE(clObjet.bConstruitPartieEdition(LECTURE_FICHIER, VERSION_EDITION));
        EXPECT_EQ(clObjet.pGetFenetre()->nGetNbEnfants(), 1);
        EXPECT_EQ(sNoms(clObjet), u"FJ ");

        // Made for the same type as the window, since the objects it creates take their type from
        // it.
        CManipObjetFenetre clManip(st.nType);
        const CTReference<CObjetKX> clSource = clManip.pCreeObjetDepuisBuffer(u"FJ");
        static_cast<CObjetFenetre&>(*clSource).InitialiseNouvelleFenetre({});
        const CTReference<CObjetKX> clCopie = clManip.pCopieObjet(u"FK", *clSource);
        ASSERT_TRUE(clCopie);
        // After a copy and a new identity, the support must bear the name of the copy, FK, and not
        // that of its source.
        static_cast<CObjetFenetre&>(*clCopie).NouvelleIdentite(nullptr, true);
        EXPECT_EQ(clCopie->pGetElementPrincipal()->sGetNom(), u"FK");
    }
    EXPECT_TRUE(clCree(u"M", FENETRE_MODELE).bEstModele());
    EXPECT_FALSE(clCree(u"F").bEstModele());
}

TEST_F(Fenetres, TheManipulatorAsksWhatChanged)
{
    CManipObjetFenetre clManip(FENETRE_MODELE);
    EXPECT_EQ(clManip.nGetType(), FENETRE_MODELE);
    // The two flags together select the message: both, only the second and neither give three
    // different numbers.
    EXPECT_EQ(clManip.nGetIdMessageEnregistrement(true, true), 2526u);
    EXPECT_EQ(clManip.nGetIdMessageEnregistrement(false, true), 2527u);
    EXPECT_EQ(clManip.nGetIdMessageEnregistrement(false, false), 2528u);
    const CTReference<CObjetKX> clObjet = clManip.pCreeObjetDepuisBuffer(u"M");
    ASSERT_TRUE(clObjet);
    // The type given to the manipulator is passed on to what it creates.
    EXPECT_EQ(clObjet->nGetType(), FENETRE_MODELE);
}
