// Windows that the host and other modules build, copy and read through the editor's interface.

#include "base/buffers/serialisation_buffer.h"
#include "base/containers/name_tables.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "base/text/multilingual_string_lists.h"
#include "binding/model/item_defaults.h"
#include "editing/alignment/alignment_engine.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/interface/control_interfaces.h"
#include "module/interface/window_editor_interface.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>

namespace {
// Control types, as the tests give them to pCreeChampType and read them back from nGetTypeElement.
constexpr int SAISIE = 2, LIBELLE = 3, BOUTON = 4, INTERRUPTEUR = 5, SELECTEUR = 6, IMAGE = 8, TABLE = 9, COMBO = 14,
              ONGLET = 16;
constexpr const char16_t* FICHIER = u"C:\\projet\\FEN_A.kxw";

// A data item without a file behind it: pGetFichier gives null and there are no components. Only
// the name, the type and the caption matter here. The caption is built from the name, so "Nom"
// gives "Le Nom", which the tests look for in the controls and columns made from it.
class CRubriqueEssai : public CImplAddRefRelease<IRubriqueGenerique>
{
public:
    // The name is kept as a bare pointer, so it must outlive the item; the tests pass literals.
    CRubriqueEssai(const char16_t* pszNom, WORD nType) : m_pszNom(pszNom), m_nType(nType) {}
    int nGetGenreFichier() override { return 0; }
    CXYString sGetNom() override { return m_pszNom; }
    CXYString sGetLibelle() override { return sChaineFormatee(u"Le %s", m_pszNom); }
    WORD nGetType() override { return m_nType; }
    WORD nGetGenreCle() override { return 0; }
    short nGetDimension() override { return 1; }
    bool bCleComposee() override { return false; }
    CXYString sGetDescriptionType() override { return {}; }
    CTReference<IFichierGenerique> pGetFichier() override { return nullptr; }
    void GetObsolete(stOBSOLETE&) override {}
    std::vector<WORD> tabGetComposantes() override { return {}; }

private:
    const char16_t* m_pszNom;
    WORD m_nType;
};
} // namespace

// With a new window that nobody shows.
class CInterfaceEssai : public CProgrammeEssai
{
protected:
    // A script creates, saves and closes the window first, so that each test starts from an object
    // loaded from the file, with no document open on it.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nSauveFenetre()\nFermeFenetre()"), "");
        ASSERT_TRUE(m_clObjet = clEd().pChargeObjetDepuisFichier(FICHIER));
    }
    void TearDown() override { m_clObjet = nullptr; }

    static IEditeurFenetre& clEd() { return *pGetEditeurParType(2); }
    CObjetFenetre& clFen() { return *m_clObjet; }
    // Throws instead of returning null, so that tests can use the result as a reference; the
    // exception ends the test as a failure. The control's name may differ from pszNom when that
    // name is taken.
    CEBase& clCree(int nType, const char16_t* pszNom)
    {
        CEBase* pclChamp = clEd().pCreeChampType(clFen(), nType, pszNom);
        if (!pclChamp) throw std::runtime_error("no control");
        return *pclChamp;
    }
    // As clCree, but for a control that must exist already; the exception carries the name that
    // was not found.
    CEBase& clCherche(const char16_t* pszNom)
    {
        CEBase* pclChamp = clEd().pChercheElementParNom(clFen(), pszNom);
        if (!pclChamp) throw std::runtime_error(s8Bits(pszNom));
        return *pclChamp;
    }
    // The object is released before the file is read again, so references to controls taken before
    // this call must not be used after it: look them up again with clCherche. A failed ASSERT only
    // leaves this helper, and the calling test goes on.
    void SauveEtRelit()
    {
        ASSERT_TRUE(clEd().bSauveObjet(clFen()));
        m_clObjet = nullptr;
        ASSERT_TRUE(m_clObjet = clEd().pChargeObjetDepuisFichier(FICHIER));
    }
    // A property of each child, parted by "|".
    static CXYString sEnfants(const CEBase& clParent, int nPropriete)
    {
        // Stops at the first index without a child, so an empty parent gives an empty string.
        // Names are read with sGetNom, other properties with sLitProp. Three options give, for
        // instance, "Un|Trois|Quatre".
        CXYString s;
        for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i)
            s.nAjouteFormate(i ? u"|%s" : u"%s", nPropriete == PROP_NOM ? pcl->sGetNom() : pcl->sLitProp(nPropriete));
        return s;
    }
    static std::unique_ptr<IKXGroup> pGroupe()
    {
        return nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pCreeGroupe();
    }

    CTReference<CObjetFenetre> m_clObjet;
};

TEST_F(CInterfaceEssai, ControlsGetFreeNamesAndPlacesInTheKeyboardsOrder)
{
    // The two names differ only in case, which is not enough to tell controls apart, so the second
    // control must get another name.
    CEBase &clA = clCree(BOUTON, u"BTN_A"), &clB = clCree(BOUTON, u"btn_a");
    EXPECT_NE(nCompareNomLogique(clA.sGetNom(), clB.sGetNom()), 0);
    EXPECT_EQ(clB.nLitProp(PROP_ORDRE), clA.nLitProp(PROP_ORDRE) + 1);
    EXPECT_FALSE(clEd().pCreeChampType(clFen(), 9999, u"X"));
    // The name belongs to clA, so the renaming is refused and clB keeps its own until the next
    // call.
    EXPECT_FALSE(clEd().bRenommeElement(clFen(), clB, u"BTN_A"));
    EXPECT_TRUE(clEd().bRenommeElement(clFen(), clB, u"BTN_B"));

    // A name with an index is not a clash: asked for SAI_T[1] twice, the editor makes a second
    // element of the same array. Both share the plain name, and only the path shows the index,
    // here 2 for the second.
    CEBase &clUn = clCree(SAISIE, u"SAI_T[1]"), &clDeux = clCree(SAISIE, u"SAI_T[1]");
    EXPECT_EQ(clUn.sGetNom(), clDeux.sGetNom()) << "one array";
    EXPECT_EQ(clDeux.sGetNomChemin(), u"SAI_T[2]");
    clUn.bEcritProp(PROP_LIENOB, u":BTN_B");
    EXPECT_TRUE(clEd().bRenommeElement(clFen(), clB, u"BTN_C"));
    EXPECT_EQ(clUn.sLitProp(PROP_LIENOB), u":BTN_C") << "what is bound to it follows";
    clEd().RetireElement(clFen(), clUn);
    // Asking to remove the window's root element must change nothing: after the reload the window
    // is still there with its remaining children. SAI_T appears once because its first element was
    // removed just before.
    clEd().RetireElement(clFen(), *clFen().pGetFenetre());
    SauveEtRelit();
    EXPECT_EQ(sEnfants(*clFen().pGetFenetre(), PROP_NOM), u"BTN_A|BTN_C|SAI_T");
}

TEST_F(CInterfaceEssai, PartsOfControlsComeAndGo)
{
    CEBase &clOnglet = clCree(ONGLET, u"ONG"), &clSelecteur = clCree(SELECTEUR, u"SEL");
    // The number of panes before the addition is also the index of the pane added next, counted
    // from 0. So nVolet names "Dernier", and nVolet + 1 below is out of range.
    const int nVolet = clOnglet.nGetNbEnfants();
    CEBase* pclVolet = clEd().pAjouteVolet(clFen(), clOnglet, u"Dernier");
    ASSERT_TRUE(pclVolet);
    // A selector has options, not panes, so nothing is added.
    EXPECT_FALSE(clEd().pAjouteVolet(clFen(), clSelecteur, u"Rien"));
    // Moved before it changes its parent, to show that the change keeps the position: top is still
    // 40 inside the pane.
    clSelecteur.Deplace({30, 40});
    EXPECT_TRUE(clEd().bDeplaceElementDansVolet(clFen(), clOnglet, nVolet, clSelecteur));
    EXPECT_EQ(clSelecteur.GetRect().top, 40);
    EXPECT_FALSE(clEd().bDeplaceElementDansVolet(clFen(), clOnglet, nVolet + 1, clSelecteur));
    // The pane is a child of this very tab control; accepting the move would make the control its
    // own ancestor.
    EXPECT_FALSE(clEd().bDeplaceElementDansConteneur(clFen(), *pclVolet, clOnglet)) << "into itself";

    // Each line of the text becomes an option. Removing index 1 takes out "Deux" and leaves
    // indices 0 to 2, which is why index 3 is refused next.
    clEd().FixeOptionsDepuisTexte(clFen(), clSelecteur, u"Un\r\nDeux\r\nTrois\r\nQuatre");
    EXPECT_TRUE(clEd().bSupprimeOption(clFen(), clSelecteur, 1));
    EXPECT_FALSE(clEd().bSupprimeOption(clFen(), clSelecteur, 3));
    // The conversion returns a new control that the caller owns. The selector itself stays in the
    // window and is used further on.
    const std::unique_ptr<CEBase> pclCombo = clEd().pConvertitSelecteurEnCombo(clSelecteur);
    ASSERT_TRUE(pclCombo);
    EXPECT_EQ(pclCombo->nGetTypeElement(), COMBO);
    // Index 1 is "Trois" by now, since "Deux" is gone.
    clSelecteur.pGetEnfantBase(1)->bEcritProp(PROP_VALEURRENVOYEE, u"T");
    SauveEtRelit();
    EXPECT_EQ(clEd().pGetParent(clFen(), clCherche(u"SEL"))->sLitProp(PROP_LIBELLE), u"Dernier");
    EXPECT_EQ(sEnfants(clCherche(u"SEL"), PROP_LIBELLE), u"Un|Trois|Quatre");
    // The second argument decides whether the returned values are filled in: with false sValeur
    // stays empty, with true the second option gives "T".
    const auto tabOptions = clEd().ListeOptionsSelecteur(u"FEN_A.SEL", false);
    ASSERT_EQ(tabOptions.size(), 3u);
    EXPECT_EQ(tabOptions[1].sLibelle, u"Trois");
    EXPECT_EQ(tabOptions[1].sValeur, u"");
    EXPECT_EQ(clEd().ListeOptionsSelecteur(u"FEN_A.SEL", true)[1].sValeur, u"T");
}

TEST_F(CInterfaceEssai, ItemsOfTheDataGiveControlsAndColumns)
{
    const auto clNom = clCreeCompte<CRubriqueEssai>(u"Nom", 2);
    CEBase* pclChamp = clEd().pCreeChampPourRubrique(clFen(), *clNom, u"SAI_Nom");
    ASSERT_TRUE(pclChamp);
    EXPECT_EQ(pclChamp->nGetTypeElement(), SAISIE);
    EXPECT_EQ(pclChamp->sLitProp(PROP_LIBELLE), u"Le Nom");

    CEBase& clTable = clCree(TABLE, u"TABLE_A");
    // A new table already has columns. Their number is noted before others are added, so that
    // exactly these can be removed later.
    const int nInitiales = clTable.nGetNbEnfants();
    ASSERT_TRUE(clEd().pCreeColonneType(clFen(), clTable, INTERRUPTEUR, u"COL_Coche"));
    ASSERT_TRUE(clEd().pCreeColonneDepuisRubrique(clFen(), clTable, *clNom, u"COL_Nom"));
    // Refusals: a tab control cannot be a column, an entry field cannot take columns, and an
    // unknown item gives none.
    EXPECT_FALSE(clEd().pCreeColonneType(clFen(), clTable, ONGLET, u"COL_Rien"));
    EXPECT_FALSE(clEd().pCreeColonneType(clFen(), *pclChamp, SAISIE, u"COL_Rien"));
    EXPECT_FALSE(clEd().bAjouteColonnesLiaison(clFen(), clTable, u"Inconnu.Nom"));
    // Index 0 each time, because the remaining columns move down after each removal; counting up
    // with i would skip some. The two columns added above stand behind the initial ones and so
    // remain.
    for (int i = 0; i < nInitiales; ++i) clEd().SupprimeColonne(clFen(), clTable, 0);
    // The two names differ only in case, so they count as the same name and no breaks are made.
    // With distinct names both are made, and they come before the columns among the table's
    // children.
    EXPECT_FALSE(clEd().CreeRupturesZone(clFen(), clTable, u"RUPT", u"rupt"));
    EXPECT_TRUE(clEd().CreeRupturesZone(clFen(), clTable, u"RUPT_H", u"RUPT_B"));
    SauveEtRelit();
    EXPECT_EQ(sEnfants(clCherche(u"TABLE_A"), PROP_NOM), u"RUPT_H|RUPT_B|COL_Coche|COL_Nom");
    EXPECT_EQ(clCherche(u"COL_Nom").sLitProp(PROP_TITRE), u"Le Nom");
    // A column reports the control inside it through the subtype, whose low word holds the control
    // type.
    int nSousType = 0;
    clEd().nGetTypeChamp(&clCherche(u"COL_Coche"), &nSousType);
    EXPECT_EQ(LOWORD(nSousType), INTERRUPTEUR);
}

TEST_F(CInterfaceEssai, MenusAndTheMessageBarAreBuilt)
{
    // A null parent stands for the menu bar itself. Position -1 appends and 0 inserts in front,
    // and an empty name leaves the naming to the editor.
    CEBase* pclFichier = clEd().pAjouteOptionSousMenu(clFen(), nullptr, u"OPT_Fichier", -1, u"Fichier");
    ASSERT_TRUE(pclFichier);
    CEBase* pclQuitte = clEd().pAjouteOptionSousMenu(clFen(), pclFichier, u"OPT_Quitte", -1, u"Quitter");
    CEBase* pclTrop = clEd().pAjouteOptionSousMenu(clFen(), pclFichier, {}, 0, u"De trop");
    // Inserted at 0 after "De trop", so the order is now Ouvrir, De trop, Quitter. Removing "De
    // trop" leaves the two that are expected after the reload.
    ASSERT_TRUE(pclQuitte && pclTrop && clEd().pAjouteOptionSousMenu(clFen(), pclFichier, {}, 0, u"Ouvrir"));
    // The caption brings a shortcut of its own after the tab, but the separate key argument wins:
    // the result is "Sortir\tAlt+F4", not F1.
    clEd().ModifieOptionMenu(clFen(), *pclQuitte, u"Sortir\tF1", u"Ferme tout", u"Alt+F4");
    EXPECT_TRUE(clEd().SupprimeOptionMenu(clFen(), *pclTrop));
    // This menu is not part of the menu bar; after the reload it is found through pGetElementListe
    // instead of pGetOptionMenu.
    CEBase* pclContextuel = clEd().AjouteOptionMenu(clFen(), u"MENU_A");
    ASSERT_TRUE(pclContextuel && clEd().pAjouteOptionSousMenu(clFen(), pclContextuel, {}, -1, u"Copier"));
    clEd().ModifieBarreMessage(clFen(), true);
    SauveEtRelit();
    EXPECT_EQ(sEnfants(*clEd().pGetOptionMenu(clFen(), nullptr, 0), PROP_LIBELLE), u"Ouvrir|Sortir\tAlt+F4");
    EXPECT_EQ(sEnfants(*clEd().pGetElementListe(clFen(), 0), PROP_LIBELLE), u"Copier");

    // The element of the bar remains when the bar is switched off, so this reference stays usable;
    // only its child goes, and the window's property falls to 0.
    const CEBase& clBarre = *clFen().pGetFenetre()->pGetElementBarreMessage();
    EXPECT_EQ(clBarre.nGetNbEnfants(), 1);
    clEd().ModifieBarreMessage(clFen(), false);
    EXPECT_EQ(clBarre.nGetNbEnfants(), 0);
    EXPECT_EQ(clFen().pGetFenetre()->nLitProp(PROP_BARREDEMESSAGE), 0);
}

TEST_F(CInterfaceEssai, ControlsAreLaidOut)
{
    CEBase &clA = clCree(BOUTON, u"BTN_A"), &clB = clCree(BOUTON, u"BTN_B");
    clA.Deplace({50, 90});
    clB.Deplace({10, 20});
    CEBase* const tabChamps[] = {&clB};
    // The second argument is the model and is not moved; the controls in the list take its left
    // edge, so clB goes from 10 to 50.
    clEd().AligneChamps(clFen(), &clA, tabChamps, ALIGNE_GAUCHE);
    EXPECT_EQ(clEd().GetRectElement(clFen(), &clB).left, 50);
    // clB was created after clA but lies higher, at 20 against 90, so the automatic order must put
    // it first.
    clEd().AppliqueOrdreNavigationAuto(clFen());
    EXPECT_LT(clB.nLitProp(PROP_ORDRE), clA.nLitProp(PROP_ORDRE));

    CEBase& clTexte = clCree(LIBELLE, u"LIB_A");
    // The width is noted before the text changes; writing the caption is followed by an explicit
    // call that fits the control to it.
    const LONG nAvant = clTexte.GetTaille().cx;
    clEd().EcritProprieteTexte(clFen(), &clTexte, PROP_LIBELLE, u"Un libellé qui est bien plus long que son champ");
    clEd().RecalculeTailleElement(clFen(), &clTexte);
    EXPECT_GT(clTexte.GetTaille().cx, nAvant);

    // RedimensionneFenetre takes the outer size while GetTailleFenetre gives another one, so the
    // test compares differences: 100 more outside must be 100 more in what is read back.
    const SIZE taille = clFen().pGetFenetre()->GetTaille(), tailleClient = clEd().GetTailleFenetre(clFen());
    clEd().RedimensionneFenetre(clFen(), {taille.cx + 100, taille.cy});
    EXPECT_EQ(clEd().GetTailleFenetre(clFen()).cx, tailleClient.cx + 100);

    clEd().EcritProprieteEntier(clFen(), &clB, PROP_PLAN, 3);
    // Only planes in use are listed: 0 from the other controls and 3 from clB, without 1 and 2
    // between them.
    EXPECT_EQ(clEd().ListePlansUtilises(clFen()), (std::vector{0, 3}));
}

TEST_F(CInterfaceEssai, ControlsBecomeTheStylesOfASheet)
{
    const CNomEdition clNom{u"Bleu"};
    const auto clFeuille = clEd().pCreeFichierGabarit(pGetGabaritManager()->sGetCheminPourEcrire(clNom));
    // The window itself is no control and cannot become a style; 0 means that none was added.
    EXPECT_EQ(clEd().nAjouteChampAuGabarit(*clFeuille, clFen(), *clFen().pGetFenetre(), u"Fond", false), 0u);
    const DWORD dwStyle = clEd().nAjouteChampAuGabarit(*clFeuille, clFen(), clCree(BOUTON, u"BTN_A"), u"Plat", true);
    // The directory already ends with its separator, so the file name can be appended directly.
    CXYString sChemin = clFeuille->GetRepertoireFichier();
    sChemin.nAjouteFormate(u"Bleu.kxw");
    // The sheet exists only in memory up to here, so loading its path must fail until bEnregistre
    // has written it.
    EXPECT_FALSE(clEd().bChargeFichierStyleGabarit(sChemin));
    CXError clErreur;
    ASSERT_TRUE(clFeuille->bEnregistre(clErreur));
    ASSERT_TRUE(clEd().bChargeFichierStyleGabarit(sChemin));
    EXPECT_EQ(sChemin, clFeuille->sGetChemin());

    // A second object for the same path, filled from the disk, shows that the style was really
    // written and not just kept in clFeuille.
    const auto clRelue = clEd().pCreeFichierGabarit(sChemin);
    ASSERT_TRUE(clEd().bChargeStyle(*clRelue));
    const CGabaritChamp* pclStyle = clRelue->pGetGabaritParIdentifiant(dwStyle);
    ASSERT_TRUE(pclStyle);
    EXPECT_EQ(pclStyle->sNom, u"Plat");
    EXPECT_TRUE(pclStyle->nType == BOUTON && pclStyle->bPrefere);

    CEBase& clAutre = clCree(BOUTON, u"BTN_B");
    // Styles are looked up by name in the sheet that the window follows, so the window must be
    // tied to the sheet before "Plat" can be found.
    clFen().pGetFenetre()->FixeIdentifiantGabaritFenetre(clFeuille->qwGetIdentifiant());
    // The name exists, but it is a style for buttons, so an entry field cannot take it.
    EXPECT_FALSE(clEd().bAppliqueModeleChampParNom(clFen(), clCree(SAISIE, u"SAI_A"), u"Plat"));
    ASSERT_TRUE(clEd().bAppliqueModeleChampParNom(clFen(), clAutre, u"Plat"));
    ULONGLONG ullFeuille;
    DWORD dwLie;
    CXYString sNom;
    // Gives the sheet and the style that the control is tied to; together they lead back to the
    // style's name.
    clEd().GetValeursElement(clAutre, &ullFeuille, &dwLie);
    EXPECT_TRUE(clEd().bGetNomGabaritDuStyle(ullFeuille, dwLie, sNom));
    EXPECT_EQ(sNom, u"Plat");
}

TEST_F(CInterfaceEssai, TheHelpButtonNamesItsPageAndNothingElse)
{
    // The page's name ends up inside a string of generated code. A quote left in it would close
    // that string and turn Efface into a call, so the quotes are dropped, as the search below for
    // the name without them shows.
    clEd().AjouteBoutonAide(clFen(), u"page\");Efface(\"", u"Aide", 0);
    // A second call reuses the button, so the count stays 1, and puts its code in front of what is
    // there: "autre" is found before "page".
    clEd().AjouteBoutonAide(clFen(), u"autre", u"Aide", 0);
    ASSERT_EQ(clEd().nGetNbElements(clFen()), 1);
    const CEBase& clBouton = *clEd().pGetElement(clFen(), 0);
    EXPECT_GE(clBouton.GetRect().top, 0);
    CXYString sCode;
    ASSERT_TRUE(clFen().pGetObjetCode()->bGetCode(clBouton.NomComplet(), 18, sCode));
    EXPECT_TRUE(sCode.bCommenceParSouple(u"//")) << s8Bits(sCode.sGetChaine());
    EXPECT_GT(sCode.nCherche(u"page);Efface("), sCode.nCherche(u"autre"));
}

TEST_F(CInterfaceEssai, WithoutAProjectAWindowGetsTheUsersLanguage)
{
    const CTReference<CKXBuffer> clOctets = clEd().pChargeBufferObjet(FICHIER);
    // The bytes are read while the project is still open; then it is closed, so that the window is
    // built without any project to give the languages.
    ASSERT_TRUE(clOctets && m_pclProgramme->bFermeProjet());
    ASSERT_TRUE(clEd().bCreeFenetreDepuisBuffer(u"FEN_C", *clOctets, 0));
    const auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    for (int i = 0; i < clFenetre.nGetNbAgencements(); ++i)
        EXPECT_LE(clFenetre.nGetNumeroAgencement(i), 2) << "French, and English where the file has it";
}

TEST_F(CInterfaceEssai, AWindowTravelsAsBytesAndInGroups)
{
    clEd().EcritProprieteTexteTousAgencements(clCree(IMAGE, u"IMG_A"), PROP_VALEURINITIALE, u"C:\\projet\\logo.png");
    SauveEtRelit();
    const CTReference<CKXBuffer> clOctets = clEd().pChargeBufferObjet(FICHIER);
    ASSERT_TRUE(clOctets);
    // The bytes become an object under another name, but its controls keep the identifiers of the
    // original. PrepareCopieObjet then makes it a window of its own: new identifiers, and paths
    // that start with the new name.
    const auto clCopie = clEd().pCreeObjetProjet(u"FEN_Libre", *clOctets);
    ASSERT_TRUE(clCopie);
    CEBase* pclImage = clEd().pChercheElementParNom(*clCopie, u"IMG_A");
    ASSERT_TRUE(pclImage);
    EXPECT_EQ(pclImage->qwGetIdentifiantUnique(), clCherche(u"IMG_A").qwGetIdentifiantUnique());
    clEd().PrepareCopieObjet(*clCopie, u"FEN_Neuve");
    EXPECT_NE(pclImage->qwGetIdentifiantUnique(), clCherche(u"IMG_A").qwGetIdentifiantUnique());
    EXPECT_EQ(pclImage->NomComplet(), u"FEN_Neuve.IMG_A");
    const CTReference<CKXBuffer> clImage = clEd().pGetImageFenetre(*clOctets);
    EXPECT_TRUE(clImage && clImage->nGetTaille() > 1000);
    std::vector<CXYString> tabFichiers;
    ASSERT_TRUE(clEd().bListeDependancesFichier(FICHIER, tabFichiers));
    ASSERT_EQ(tabFichiers.size(), 1u) << "once for both languages";
    EXPECT_EQ(tabFichiers[0], u"C:\\projet\\logo.png");

    OnStack<CKXBuffer> clCoupe;
    clCoupe.Remplace(clOctets->pGetDonnees(), clOctets->nGetTaille() / 50); // its picture, behind it, is much larger
    // Bytes that end too early must be refused both when an object is made and when a document is
    // opened, rather than give half a window.
    EXPECT_FALSE(clEd().pCreeObjetProjet(u"FEN_Libre", clCoupe));
    EXPECT_FALSE(clEd().bCreeFenetreDepuisBuffer(u"FEN_B", clCoupe, 0));
    EXPECT_FALSE(clEd().bListeDependancesFichier(u"C:\\projet\\projet.tsv", tabFichiers));
    EXPECT_TRUE(clEd().bCreeFenetreDepuisBuffer(u"FEN_B", *clOctets, 0));
    EXPECT_TRUE(clEd().bMontreChampQualifie(u"FEN_B.IMG_A"));
    EXPECT_FALSE(clEd().bMontreChampQualifie(u"FEN_B.IMG_Z"));
    const auto& clOuvert = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    // The property holds a list parted by commas. Showing "Photos", its second entry, proves that
    // each group is found by itself and not only the whole text.
    clOuvert.pGetObjetFenetre()->pChercheElementParNom(u"IMG_A")->bEcritProp(PROP_GROUPE, u"Images,Photos");
    EXPECT_TRUE(clEd().bMontreChampQualifie(u"FEN_B.Photos")) << "a group of controls";
    EXPECT_EQ(sLance("NomComplet(x)\nAffiche(x)"), "FEN_B.IMG_A\n");

    const std::unique_ptr<IKXGroup> pclGroupe = pGroupe();
    // An empty group holds no window, so nothing is imported.
    EXPECT_FALSE(clEd().bImporteFenetres(*pclGroupe));
    ASSERT_GE(clFen().nEcritPaquet(*pclGroupe, nullptr), 0);
    ASSERT_TRUE(clEd().bImporteFenetres(*pclGroupe));
    const auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    // FEN_A exists in the project already, so the imported window must come in under another name
    // instead of taking its place.
    EXPECT_NE(clDoc.pGetObjetFenetre()->sGetNom(), u"FEN_A");
    EXPECT_TRUE(clDoc.pGetObjetFenetre()->pChercheElementParNom(u"IMG_A"));
}

TEST_F(CInterfaceEssai, AnImportedWindowFetchesItsFiles)
{
    std::filesystem::create_directories(m_clDossier / "source" / "images");
    Pose("source/images/logo.png", "logo");
    // The path lies in the project, where no such file exists yet; the same relative path under
    // "source" has one. The import must copy it from there and create the folder "images".
    clEd().EcritProprieteTexteTousAgencements(clCree(IMAGE, u"IMG_A"), PROP_VALEURINITIALE,
                                              u"C:\\projet\\images\\logo.png");
    SauveEtRelit();
    EXPECT_TRUE(clEd().ImporteFenetre(u"C:\\source", u"FEN_A", 0));
    EXPECT_TRUE(bExiste("projet/images/logo.png"));
    EXPECT_FALSE(clEd().ImporteFenetre(u"C:\\source", u"FEN_Z", 0));
}

TEST_F(CInterfaceEssai, AControlIsDescribedOutsideAnyWindow)
{
    CListeLangue clLangues;
    clLangues.nAjouteLangue(5);
    const std::unique_ptr<IKXGroup> pclGroupe = pGroupe();
    // A group in which no control has been written gives -1 instead of a type.
    EXPECT_EQ(clEd().nGetTypeChampDonnees(*pclGroupe), -1);
    ASSERT_TRUE(clEd().bCreeChampDansDonnees(*pclGroupe, SELECTEUR, {.sLibelle = u"Civilité"}, u"Madame\r\nMonsieur",
                                             clLangues));
    EXPECT_EQ(clEd().nGetTypeChampDonnees(*pclGroupe), SELECTEUR);
    CXYString sLibelle;
    EXPECT_TRUE(clEd().pCreeInterfaceChampDepuisBuffer(*pclGroupe)->bLitProprieteTexte(PROP_LIBELLE, sLibelle));
    EXPECT_EQ(sLibelle, u"Civilité");
    // The same group was read just before for its caption, so reading does not use it up. Each
    // line of the option text has become a child.
    const CEBase* pclChamp = clEd().pCreeChampDepuisFlux(clFen(), *pclGroupe, u"SEL_A");
    ASSERT_TRUE(pclChamp);
    EXPECT_EQ(sEnfants(*pclChamp, PROP_LIBELLE), u"Madame|Monsieur");
}

TEST_F(CInterfaceEssai, LanguagesFollowTheProject)
{
    std::vector<int> tabLangues;
    ASSERT_TRUE(clEd().bGetLanguesFenetre(u"FEN_A", tabLangues));
    ASSERT_EQ(tabLangues.size(), 2u);
    // Keeps the second present language and puts 1 beside it. The values are copied here, before
    // tabLangues is filled again below.
    const int tabVoulues[] = {tabLangues[1], 1};
    EXPECT_TRUE(clEd().pGetEditeurObjet()->AdapteLanguesObjet(u"FEN_A", tabVoulues));
    // The loaded object dates from before the change; it is released, and the languages are asked
    // for again by the window's name.
    m_clObjet = nullptr;
    ASSERT_TRUE(clEd().bGetLanguesFenetre(u"FEN_A", tabLangues));
    // The order of the languages is left open, so only the set is compared.
    EXPECT_TRUE(std::ranges::is_permutation(tabLangues, tabVoulues));
    EXPECT_FALSE(clEd().bGetLanguesFenetre(u"FEN_Z", tabLangues));
}

TEST_F(CInterfaceEssai, ADocumentFollowsWhatIsDoneToItsWindow)
{
    // The script ends with a save, which clears the document's mark of change. Whatever marks it
    // afterwards comes from the call through the interface: the open document and the object
    // loaded in SetUp are the same window.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\nSauveFenetre()"), "");
    auto& clDoc = *m_pclProgramme->pGetVueActive()->GetDocument();
    clCree(SAISIE, u"SAI_B");
    EXPECT_TRUE(clDoc.IsModified());
    clEd().RetireElement(clFen(), clCherche(u"BTN_A")); // selected, and in the history
    // Undoing must cope with a history that mentions the removed button, and must leave SAI_B,
    // which can still be selected.
    EXPECT_EQ(sLance("Touche(\"Ctrl+Z\")\nSelection(\"SAI_B\")\nNomComplet(x)\nAffiche(x)"), "FEN_A.SAI_B\n");
    // Saving through the interface, without any command of the document, must clear its mark too.
    EXPECT_TRUE(clEd().bSauveObjet(clFen()));
    EXPECT_FALSE(clDoc.IsModified());
}

// The process ends in the middle of a write, each time a little later.
TEST_F(CInterfaceEssai, ASaveThatIsCutOffLeavesTheFormerFile)
{
    clFen().pGetFenetre()->ModifieTaille({200, 200}, false); // larger pictures need threads, which a fork lacks
    for (int i = 0; i < 20; ++i) clCree(BOUTON, u"BTN");
    SauveEtRelit();
    // Released before the forks: each child loads the window for itself, and the parent reads the
    // file afresh after each attempt.
    m_clObjet = nullptr;
    const std::string sAvant = sOctets("projet/FEN_A.kxw");
    // Steps of a fifth of the file's size: 1000 bytes would give limits of 0, 200, 400, 600 and
    // 800. Each limit is below the size of the former file, and the child adds a control, so a
    // complete save should not fit.
    for (rlim_t nLimite = 0; nLimite < sAvant.size(); nLimite += sAvant.size() / 5) {
        const pid_t nProcessus = fork();
        if (nProcessus == 0) {
            m_clObjet = clEd().pChargeObjetDepuisFichier(FICHIER);
            clCree(SAISIE, u"SAI");
            // The system sends SIGXFSZ when a write would pass the limit. The handler leaves at
            // once with 7, and _exit runs no destructors or exit handlers that could tidy up the
            // half-written file.
            std::signal(SIGXFSZ, [](int) { _exit(7); });
            const rlimit st{nLimite, nLimite};
            // Set only after loading and adding the control, so that the save is what meets the
            // limit.
            setrlimit(RLIMIT_FSIZE, &st);
            clEd().bSauveObjet(clFen());
            // Reached only if the save came back without the signal; the parent then sees 0
            // instead of 7 and the test fails.
            _exit(0);
        }
        int nEtat = 0;
        waitpid(nProcessus, &nEtat, 0);
        EXPECT_EQ(WEXITSTATUS(nEtat), 7) << nLimite;
        const auto clRelue = clEd().pOuvreObjet(u"FEN_A", {});
        ASSERT_TRUE(clRelue) << nLimite;
        // The child had 21 controls, so 20 shows that this is the former file and not the new one.
        EXPECT_EQ(clRelue->nGetNbElements(), 20) << nLimite;
    }
}
