// Windows made of others: for another device and back, and families of windows that follow each other.

#include "base/host/host_services.h"
#include "conversion/engine/frame_record.h"
#include "conversion/engine/window_engine.h"
#include "elements/properties/property_languages.h"
#include "elements/window/window_element.h"
#include "features/templates/template_update_feature.h"
#include "module/interface/project_elements.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/host/tools/element_conversion.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_factory.h"
#include "templates/model/default_look.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <set>

namespace {
// Checks what copies of windows keep when they are made for a configuration of the project, or as
// a family. Ouvre builds a window with script lines in the editor, saves and closes it, and Relit
// opens the saved file in m_clConteneur. A test may change elements there; it then saves them with
// bSauveObjet, converts with bConvertit and opens the copy with Relit. pcl and nLit look into the
// container that is open at that moment, so pointers to elements end with the next Relit or
// bConvertit. These four numbers are places in the project's list of configurations.
constexpr int BUREAU = 0, TELEPHONE = 1, MONTRE = 2, TABLETTE = 3;

class Conversion : public CProgrammeEssai
{
protected:
    Conversion()
    {
        // The order of the configuration lines gives them their numbers, so it has to agree with
        // BUREAU, TELEPHONE, MONTRE and TABLETTE.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nconfiguration\tBureau\twindows\t\n"
                                  "configuration\tTéléphone\tandroid\t2029\nconfiguration\tMontre\tmontre\t7001\n"
                                  "configuration\tTablette\tandroid\t2030\n");
    }
    ~Conversion() override { m_clConteneur = nullptr; }

    // The engine is asked for by the kind of a normal window. The first test checks that the three
    // other kinds lead to the same object.
    static IMutageneEditeur& clEditeur() { return *clGetRegistreConversion().pGet(FENETRE_NORMALE); }
    // The window of these lines, saved and closed, and open for a conversion.
    void Ouvre(const std::string& sLignes)
    {
        // The lines are joined as they are, so sLignes must end with a line end, or be empty. A
        // script that ran well gives an empty text.
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + sLignes + "SauveFenetre()\nFermeFenetre()\n"), "");
        m_pclProgramme->clGetModules().LiberePilote();
        Relit(u"FEN_A");
    }
    void Relit(const char16_t* pszNom)
    {
        // The old container is let go before the next one is opened, also when both are for the
        // same window.
        m_clConteneur = nullptr;
        const CXYString sChemin = clProjet().sGetCheminElement(pszNom);
        m_clConteneur =
            clEditeur().pOuvreConteneur({.pszNom = pszNom, .dwType = FENETRE_NORMALE, .pszNomPhysique = sChemin});
        ASSERT_TRUE(m_clConteneur);
    }
    CEBase* pcl(const char16_t* pszNom) const
    {
        // Null when the open window has no element of this name. Tests rely on that where a
        // control may be missing or have been replaced.
        return m_clConteneur->pGetObjetFenetre()->pChercheElementParNom(pszNom);
    }
    int nLit(const char16_t* pszNom, int nId)
    {
        // The value is read through the engine and so has the engine's form, which may differ from
        // what nLitProp gives: an edit's PROP_ATTMODEASCVERT is 2 there and 0x1000 here. -99 tells
        // that the engine refused.
        CAny clValeur;
        return clEditeur().bLitPropriete(m_clConteneur.pclGet(), pcl(pszNom), nId, clValeur) ? clValeur.nVersEntier()
                                                                                             : -99;
    }
    bool bConvertit(const char16_t* pszDe, const char16_t* pszVers, int nConfiguration)
    {
        // The container is dropped unsaved, so changes have to be saved before this. The notes are
        // cleared too: their number belongs to the last conversion alone.
        m_clConteneur = nullptr;
        m_tabRemarques.clear();
        return bConvertitElement(*m_pclProgramme, {pszDe, pszVers, nConfiguration}, m_tabRemarques);
    }
    std::string sRemarques() const
    {
        std::string s;
        // One line for each note, the element and then the text, to be shown when a check fails.
        for (const stRESULTAT& st : m_tabRemarques) s += s8Bits(st.sElement + u": " + st.sTexte + u"\n");
        return s;
    }

    CTReference<IMutConteneur> m_clConteneur;
    std::vector<stRESULTAT> m_tabRemarques;
};

TEST_F(Conversion, TheTablesAreAsLongAsTheEngineKnowsThem)
{
    IMutageneEditeur& cl = clEditeur();
    // Rows are addressed by their place, so a row added or lost would shift those behind it. The
    // lengths and a few keys at known places hold the tables still.
    EXPECT_EQ(cl.pGetTableTypeChamp()->nGetNb(), 161);
    EXPECT_EQ(cl.pGetTablePropAtt()->nGetNb(), 284);
    EXPECT_EQ(cl.pGetTablePCode()->nGetNb(), 74);
    EXPECT_EQ(cl.pGetTableStyleCategorie()->nGetNb(), 80);
    EXPECT_EQ(cl.pGetTableStyleAtt()->nGetNb(), 30);
    EXPECT_EQ(cl.pGetTableTypeChamp()->GetElement(10).nCle, -1);
    // Some keys are made of two numbers: 2 in the low word and 56 in the high one give 56 * 65536
    // + 2 = 3670018.
    EXPECT_EQ(cl.pGetTableTypeChamp()->GetElement(61).nCle, MAKELONG(2, 56));
    EXPECT_EQ(cl.pGetTableStyleCategorie()->GetElement(47).nCle, 595);
    const CAny clVide(u""), clPlein(u"x");
    stMutageneContexte st;
    st.pValeurSource = &clVide;
    // The rule of row 273 depends on its source value: an empty text answers MUT_VIDE, any other
    // here MUT_OUI. The context holds just a pointer, so the values have to outlive the calls.
    EXPECT_EQ(cl.pGetTablePropAtt()->GetElement(273).pfnRegle(*cl.pGetConversion(), st), MUT_VIDE);
    st.pValeurSource = &clPlein;
    EXPECT_EQ(cl.pGetTablePropAtt()->GetElement(273).pfnRegle(*cl.pGetConversion(), st), MUT_OUI);
    for (const int nGenre : {2, 8, 18, 20}) {
        CXYString sFiltre;
        EXPECT_EQ(clGetRegistreConversion().pGet(nGenre), &cl);
        // Going from a kind to its index and back must give the kind again. Below, a kind that
        // isn't handled has index -1, and an index without a kind gives 0.
        EXPECT_EQ(cl.nTypeObjetIndice(cl.nIndiceTypeObjet(nGenre)), nGenre);
        EXPECT_TRUE(cl.bGetTexteGestionnaire(nGenre, sFiltre) && !sFiltre.bEstVide()) << nGenre;
    }
    EXPECT_EQ(cl.nIndiceTypeObjet(19), -1);
    EXPECT_EQ(cl.nTypeObjetIndice(4), 0);
}

TEST_F(Conversion, ValuesComeInTheFormOfTheEngineAndGoBack)
{
    Ouvre("AjouteChamp(26, Rect(20,20,120,60), \"CB_A\")\nAjouteChamp(2, Rect(20,80,220,104), \"SAI_A\")\n"
          "AjouteChamp(8, Rect(20,120,120,160), \"IMG_A\")\nAjouteChamp(5, Rect(20,170,220,190), \"INT_A\")\n");
    IMutageneEditeur& cl = clEditeur();
    CEBase &clCode = *pcl(u"CB_A"), &clSaisie = *pcl(u"SAI_A"), &clImage = *pcl(u"IMG_A");
    CAny clValeur;
    // The engine has one number for four properties of the control: the options, the orientation
    // and both alignments. What is set here must be found in it as further bits.
    clCode.bEcritProp(PROP_ATTOPTIONCODEBARRE, 5);
    clCode.bEcritProp(PROP_ATTORIENTATION, 270);
    clCode.bEcritProp(PROP_CADRAGEH, 2);
    clCode.bEcritProp(PROP_CADRAGEV, 0);
    ASSERT_TRUE(cl.bLitPropriete(nullptr, &clCode, PROP_ATTOPTIONCODEBARRE, clValeur));
    EXPECT_EQ(clValeur.nVersEntier(),
              clCode.nLitProp(PROP_ATTOPTIONCODEBARRE) | 0x100000 | 0x80000 | 0x8000000 | 0x1000000);
    // The three are set to another value first, so that 270, 2 and 0 can only come back out of the
    // engine's number.
    for (const int nId : {PROP_ATTORIENTATION, PROP_CADRAGEH, PROP_CADRAGEV}) clCode.bEcritProp(nId, 1);
    cl.bEcritPropriete(nullptr, &clCode, PROP_ATTOPTIONCODEBARRE, clValeur);
    EXPECT_EQ(clCode.nLitProp(PROP_ATTORIENTATION), 270);
    EXPECT_EQ(clCode.nLitProp(PROP_CADRAGEH), 2);
    EXPECT_EQ(clCode.nLitProp(PROP_CADRAGEV), 0);

    clSaisie.bEcritProp(PROP_ATTMODEASCVERT, 2);
    clSaisie.bEcritProp(PROP_ATTDEFILEMENTV, 1);
    // Mode 2 is 0x1000 for the engine. Writing that number back gives mode 2 again, and also turns
    // off the vertical scrolling that was set to 1 above.
    EXPECT_EQ(nLit(u"SAI_A", PROP_ATTMODEASCVERT), 0x1000);
    cl.bEcritPropriete(nullptr, &clSaisie, PROP_ATTMODEASCVERT, CAny(0x1000));
    EXPECT_EQ(clSaisie.nLitProp(PROP_ATTMODEASCVERT), 2);
    EXPECT_EQ(clSaisie.nLitProp(PROP_ATTDEFILEMENTV), 0);

    // The type of an edit is a record that includes these two properties. It is read while one is
    // set, the property is cleared, and writing the record must set it again.
    for (const int nId : {PROP_MOTDEPASSE, PROP_MULTILIGNE}) {
        clSaisie.bEcritProp(nId, 1);
        ASSERT_TRUE(cl.bLitPropriete(nullptr, &clSaisie, PROP_TYPESAISIE, clValeur));
        clSaisie.bEcritProp(nId, 0);
        EXPECT_TRUE(cl.bEcritPropriete(nullptr, &clSaisie, PROP_TYPESAISIE, clValeur));
        EXPECT_EQ(clSaisie.nLitProp(nId), 1) << nId;
    }
    for (const int nId : {PROP_TYPESAISIE, PROP_ATTOPTIONIMAGE}) // no record, and one that is cut short
        for (const int nTaille : {0, 5}) {
            clValeur.FixeBuffer("\x0C\0\0\0\x02", nTaille);
            EXPECT_FALSE(cl.bEcritPropriete(nullptr, nId == PROP_TYPESAISIE ? &clSaisie : &clImage, nId, clValeur));
        }
    // The loop before the refused records ended with this property set. A refusal must leave it
    // so, and not write half a record.
    EXPECT_EQ(clSaisie.nLitProp(PROP_MULTILIGNE), 1);

    // One text for each of the project's two languages, with three lines in each. The lines become
    // the options of the control, which makes 3 children and not 6.
    std::vector<stANYMULTI> tab{{5, CAny(u"Un\r\nDeux\r\nTrois")}, {3, CAny(u"One\r\nTwo\r\nThree")}};
    ASSERT_TRUE(cl.bEcritValeursAgencements(*m_clConteneur, pcl(u"INT_A"), 10018, tab));
    EXPECT_EQ(pcl(u"INT_A")->nGetNbEnfants(), 3);
    // Emptied first, so that the two entries counted below come from the reading.
    tab.clear();
    ASSERT_TRUE(cl.bLitValeursAgencements(*m_clConteneur, pcl(u"INT_A"), 10018, tab));
    ASSERT_EQ(tab.size(), 2u);
    // An edit has no options: the question is refused.
    EXPECT_FALSE(cl.bLitValeursAgencements(*m_clConteneur, &clSaisie, 10018, tab));
}

TEST_F(Conversion, QuestionsAreAnsweredForTheSideThatAsks)
{
    Ouvre("AjouteChamp(3, Rect(20,20,120,40), \"LIB_A\")\nAjouteChamp(4, Rect(20,60,120,84), \"BTN_A\")\n");
    IMutConversion& cl = *clEditeur().pGetConversion();
    CEFenetre& clFenetre = *m_clConteneur->pGetObjetFenetre()->pGetFenetre();
    stMutageneContexte st;
    st.bDepuisFenetre = true;
    st.pElementFenetre = &clFenetre;
    // With a title bar and frame type 0, the height comes back without the bar: MUT_VALEUR says
    // that the answer is in valResultat, 32 less than the property. A height of 480 would give
    // 448. With frame type 2 the answer is MUT_OUI.
    clFenetre.bEcritProp(PROP_ATTBARREDETITRE, 1);
    clFenetre.bEcritProp(PROP_ATTTYPECADRE, 0);
    const int nHauteur = clFenetre.nLitProp(PROP_HAUTEURINITIALE);
    EXPECT_EQ(cl.nHauteurSansBarreTitre(st), MUT_VALEUR);
    EXPECT_EQ(st.valResultat.nVersEntier(), nHauteur - 32);
    clFenetre.bEcritProp(PROP_ATTTYPECADRE, 2);
    EXPECT_EQ(cl.nHauteurSansBarreTitre(st), MUT_OUI);
    // The same -1 is false for the rule with a threshold and true for the plain one, which takes a
    // value other than zero as true.
    const CAny clNegatif(-1);
    st.pValeurSource = &clNegatif;
    cl.nConvertitBooleenSeuil(st);
    EXPECT_EQ(st.valResultat.nVersEntier(), 0);
    cl.nConvertitBooleen(st);
    EXPECT_EQ(st.valResultat.nVersEntier(), 1);
    EXPECT_EQ(cl.nPrepareSaisieRTF(st), MUT_NON);

    // This context has no element, since the target isn't made yet. The rule answers MUT_OUI and
    // leaves in pfnApresConversion what remains to be done, which the caller has to run on the new
    // element. Here the button stands in for it.
    stMutageneContexte stCree; // of an element to come: what is to be done with it
    EXPECT_EQ(cl.nEstSaisieRTF(stCree), MUT_NON);
    EXPECT_EQ(cl.nTesteType79(stCree), MUT_OUI);
    stCree.pfnApresConversion(*pcl(u"BTN_A"));
    stMutageneContexte stElement;
    // Now the question is about an element that exists, and the context has to name it and its
    // nature.
    stElement.bQuestionElement = true;
    stElement.nNature = 4;
    stElement.pElement = pcl(u"BTN_A");
    EXPECT_EQ(cl.nTesteType79(stElement), MUT_OUI);
    EXPECT_EQ(cl.nQuestion3(stElement), MUT_NON);
}

TEST_F(Conversion, FramesComeBackAsTheyWere)
{
    Ouvre("AjouteChamp(2, Rect(20,20,220,44), \"SAI_A\")\nAjouteChamp(9, Rect(20,60,320,200), \"TABLE_A\")\n");
    IMutageneEditeur& cl = clEditeur();
    CEBase& clSaisie = *pcl(u"SAI_A");
    CAny clCadre, clApres;
    // clCadre is kept as it was read, because it is written back further down and compared with
    // what is then read.
    ASSERT_TRUE(cl.bLitAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clCadre));
    stCadreMutation st;
    ASSERT_TRUE(bLitCadreMutation(clCadre, st));
    st.sTexte = {}; // as another editor would give it
    // All sides get the same colour and line, so the one side that is checked below would show a
    // side that was lost or exchanged.
    st.tabCotes.fill({RGB(1, 2, 3), 1, 1});
    EXPECT_TRUE(cl.EcritAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clEcritCadreMutation(st)));
    ASSERT_TRUE(cl.bLitAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clApres));
    ASSERT_TRUE(bLitCadreMutation(clApres, st));
    EXPECT_EQ(st.tabCotes[2].cl, RGB(1, 2, 3));
    EXPECT_EQ(st.tabCotes[2].nTrait, 1);
    // Writing the first record must undo the change fully: the record that is read afterwards
    // equals it as a whole, not just in its sides.
    EXPECT_TRUE(cl.EcritAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clCadre));
    ASSERT_TRUE(cl.bLitAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clApres));
    EXPECT_TRUE(clApres.bEgal(clCadre));
    // Three bytes can't be a frame's record, and writing them is refused.
    clCadre.FixeBuffer("abc", 3);
    EXPECT_FALSE(cl.EcritAttributStyle(&clSaisie, PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, clCadre));

    // The engine counts the rows of tables from the other one.
    CEBase& clTable = *pcl(u"TABLE_A");
    CAny clCouleur, clLue;
    clCouleur.AffecteEntierNonSigne(RGB(9, 8, 7));
    ASSERT_TRUE(cl.EcritAttributStyle(&clTable, PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND, clCouleur));
    ASSERT_TRUE(cl.bLitAttributStyle(&clTable, PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND, clLue));
    EXPECT_EQ(clLue.nVersEntierNonSigne(), RGB(9, 8, 7));
}

TEST_F(Conversion, SingleControlsTellWhatOnlyTheEditorKnows)
{
    Ouvre("AjouteChamp(4, Rect(20,20,60,40), \"BTN_A\")\nAjouteChamp(2, Rect(20,60,320,84), "
          "\"SAI_A\")\nPropriete(\"LIBELLE\", \"Nom\")\n"
          "AjouteChamp(16, Rect(20,100,320,200), \"ONG_A\")\nAjouteChamp(30, Rect(20,210,320,300), \"ZR_A\")\n"
          "AjouteChamp(28, Rect(330,60,336,300), \"SPL_A\")\nAjouteChamp(8, Rect(340,100,400,160), \"IMG_A\")\n");
    IMutageneEditeur& cl = clEditeur();
    // Each of these questions gives null when the control is of another kind, so callers have to
    // test the answer.
    EXPECT_FALSE(cl.pGetMutBouton(pcl(u"SAI_A")));
    EXPECT_FALSE(cl.pGetMutBouton(pcl(u"BTN_A"))->pCreeImageEtats()) << "without a picture";
    const CXYString sImage(u"P:\\docs\\atelier.png");
    pcl(u"BTN_A")->bEcritProp(PROP_IMAGE, CAny(sImage));
    // Set to something other than the start value, to see further down that drawing the states
    // leaves the control's own state alone.
    pcl(u"BTN_A")->bEcritProp(PROP_ETATINITIAL, 1);
    const auto clEtats = cl.pGetMutBouton(pcl(u"BTN_A"))->pCreeImageEtats();
    ASSERT_TRUE(clEtats);
    // The button is 40 wide and 20 high, and its states stand side by side: five of them make 5 *
    // 40 = 200 by 20.
    EXPECT_EQ(clEtats->nGetLargeur(), 200);
    EXPECT_EQ(clEtats->nGetHauteur(), 20);
    EXPECT_EQ(pcl(u"BTN_A")->nLitProp(PROP_ETATINITIAL), 1);
    CXYString s;
    EXPECT_TRUE(cl.pGetMutBouton(pcl(u"BTN_A"))->bGetNomImage(s));
    // The name comes without its folder and without its extension.
    EXPECT_EQ(s, CXYString(u"atelier"));

    const auto clDessin = cl.pGetMutChampDessin(pcl(u"SAI_A"));
    const auto clImage = clDessin->pCreeImage();
    ASSERT_TRUE(clImage);
    // The drawing has the control's width, 320 - 20 = 300.
    EXPECT_EQ(clImage->nGetLargeur(), 300);
    clDessin->GetNomComplet(s);
    EXPECT_EQ(s, CXYString(u"FEN_A.SAI_A"));

    const auto clLibelle = cl.pGetMutChampAvecLibelle(*m_clConteneur, pcl(u"SAI_A"));
    // There is no result until the label has been detached. Then the label comes first and the
    // edit itself second; an index past them gives null.
    EXPECT_EQ(clLibelle->nGetNbElementsResultat(), 0);
    const int nGauche = pcl(u"SAI_A")->GetRect().left;
    ASSERT_TRUE(clLibelle->bLibelleVisible() && clLibelle->bDetacheLibelle());
    EXPECT_EQ(clLibelle->nGetNbElementsResultat(), 2);
    EXPECT_EQ(clLibelle->pGetElementResultat(0)->sLitProp(PROP_LIBELLE), CXYString(u"Nom"));
    EXPECT_EQ(clLibelle->pGetElementResultat(1), pcl(u"SAI_A"));
    EXPECT_EQ(clLibelle->pGetElementResultat(2), nullptr);
    // The edit gives up the room on its left where its label stood, so its left edge moves to the
    // right.
    EXPECT_GT(pcl(u"SAI_A")->GetRect().left, nGauche);
    EXPECT_EQ(clLibelle->nGetPlacementLibelle(), 3);

    const auto clOnglet = cl.pGetMutOnglet(pcl(u"ONG_A"));
    int nA = -1, nB = -1, nPosition = -1;
    clOnglet->GetEtatsImage(&nA, &nB);
    // The engine numbers the places of the tabs in its own way: 2 in the property is 1 there. The
    // variables start at -1, so that a call which leaves them alone is noticed.
    pcl(u"ONG_A")->bEcritProp(PROP_ATTPOSVOLET, 2);
    clOnglet->GetPositionVolets(nPosition);
    EXPECT_EQ(std::tuple(nA, nB, nPosition), std::tuple(0, 1, 1));
    stCadreMutation stCadre;
    const auto clVolet = cl.pGetMutVolet(cl.pGetFils(pcl(u"ONG_A"), 0));
    ASSERT_TRUE(clVolet);
    EXPECT_FALSE(clVolet->pCreeImageVolet());
    clVolet->bGetCadreInterneParent(stCadre);

    SIZE taille{}, tailleLigne{};
    const auto clZone = cl.pGetMutZoneRepetee(pcl(u"ZR_A"));
    // The whole zone is 320 - 20 = 300 wide, and one of its rows must be less high than the zone.
    clZone->GetTailleTotale(taille);
    clZone->GetTailleLigne(tailleLigne);
    EXPECT_EQ(taille.cx, 300);
    EXPECT_LT(tailleLigne.cy, taille.cy);

    EXPECT_FALSE(cl.pGetMutPlancheAnimee(pcl(u"IMG_A")));
    // The same image wasn't an animated one before this record was written to it. The values 3, 4
    // and 5 that are asked for below stand at the indexes 4, 5 and 6: 800, 4 and 2.
    const int tabAnimation[] = {0, 1, 0, 0, 800, 4, 2};
    CAny clAnimation;
    clAnimation.FixeBuffer(tabAnimation, sizeof tabAnimation);
    pcl(u"IMG_A")->bEcritProp(PROP_ATTANIMPARAM, clAnimation);
    const auto clPlanche = cl.pGetMutPlancheAnimee(pcl(u"IMG_A"));
    ASSERT_TRUE(clPlanche);
    EXPECT_EQ(std::tuple(clPlanche->nGetValeur4(), clPlanche->nGetValeur5(), clPlanche->nGetValeur3()),
              std::tuple(4, 2, 800));
    clPlanche->SetMode(3);
    EXPECT_EQ(clPlanche->nGetMode(), 3);
    // A mode that isn't known becomes 0; it doesn't leave the 3 that was set before.
    clPlanche->SetMode(7);
    EXPECT_EQ(clPlanche->nGetMode(), 0);

    // Bits of PROP_AUTOEXTENSION, the rate of the right edge in thousandths, and the anchor that
    // the engine must see. A rate of 500 still counts as 1 while 449 counts as none, and without
    // the bit a full rate counts for nothing.
    struct
    {
        int nBits, nTaux, nAncrage;
    } constexpr CAS[] = {{4, 500, 1}, {4, 1000, 2}, {4, 449, 0}, {0, 1000, 0}};
    for (const auto& st : CAS) {
        pcl(u"SAI_A")->bEcritProp(PROP_AUTOEXTENSION, st.nBits);
        pcl(u"SAI_A")->bEcritProp(PROP_TAUXANCRAGEDROITE, st.nTaux);
        EXPECT_EQ(cl.pGetMutAncrage(*m_clConteneur, pcl(u"SAI_A"))->nGetAncrageHorizontal(), st.nAncrage) << st.nTaux;
    }
}

TEST_F(Conversion, ElementsAreMadeByTheirKeysAndNamed)
{
    Ouvre("AjouteChamp(30, Rect(20,20,320,200), \"ZR_A\")\nAjouteChamp(9, Rect(20,210,320,300), "
          "\"TABLE_A\")\nAjouteChamp(4, Rect(330,20,400,44), \"BTN_A\")\n");
    IMutageneEditeur& cl = clEditeur();
    // The parent decides what can be made: type 65 is refused in a button and made in a repeated
    // zone. The composed key with 14 works in a table, while the one with 2 is refused in the
    // zone.
    EXPECT_FALSE(cl.pCreeElementSelonType(65, *m_clConteneur, pcl(u"BTN_A")));
    CEBase* pclHaut = cl.pCreeElementSelonType(65, *m_clConteneur, pcl(u"ZR_A"));
    ASSERT_TRUE(pclHaut);
    EXPECT_EQ(cl.nGetTypeMutation(pclHaut), 65);
    EXPECT_EQ(cl.nGetTypeMutation(cl.pCreeElementSelonType(MUTATION_PIEDRUPTURE, *m_clConteneur, pcl(u"ZR_A"))),
              MUTATION_PIEDRUPTURE);
    EXPECT_FALSE(cl.pCreeElementSelonType(MAKELONG(2, 56), *m_clConteneur, pcl(u"ZR_A")));
    EXPECT_EQ(cl.nGetTypeMutation(cl.pCreeElementSelonType(MAKELONG(14, 56), *m_clConteneur, pcl(u"TABLE_A"))),
              MAKELONG(14, 56));
    // No parent is needed for a button.
    CEBase* pclBouton = cl.pCreeElementSelonType(4, *m_clConteneur, nullptr);
    ASSERT_TRUE(pclBouton);
    // The name is taken by the button that the script made, so a number is added to it and BTN_A1
    // results.
    cl.Renomme(*m_clConteneur, pclBouton, u"BTN_A");
    EXPECT_EQ(pclBouton->sGetNom(), CXYString(u"BTN_A1"));
    auto& clNommage = *nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    clNommage.DeclarePrefixe(NOMMAGE_CHAMP, 4, u"BTN_");
    // With the prefix declared for type 4, BTN_A1 without BTN_ is A1. The other way round, Valide
    // becomes BTN_Valide.
    EXPECT_EQ(cl.sGetNomSansPrefixe(pclBouton), CXYString(u"A1"));
    cl.RenommeAvecPrefixe(*m_clConteneur, pclBouton, u"Valide");
    EXPECT_EQ(pclBouton->sGetNom(), CXYString(u"BTN_Valide"));

    const auto pclGroupe = nAppelleApplicationHote<IServiceGroupesHote>(SERVICE_GROUPES)->pCreeGroupe();
    int nType = 0;
    // The buffer says by itself what it holds: nType starts at 0 and must become 9, and the
    // children of the table come along.
    cl.EcritElementDansBuffer(*pcl(u"TABLE_A"), *pclGroupe);
    const CEBase* pclCopie = cl.pCreeElementDepuisBuffer(*pclGroupe, *m_clConteneur, nType);
    ASSERT_TRUE(pclCopie);
    EXPECT_EQ(nType, 9);
    EXPECT_EQ(pclCopie->nGetNbEnfants(), pcl(u"TABLE_A")->nGetNbEnfants());

    CXYString sCode;
    pcl(u"ZR_A")->bEcritProp(PROP_CLICDROIT, CAny(u"BTN_A"));
    cl.GenereCodeEvenement(pcl(u"ZR_A"), MUT_CLICDROIT, sCode);
    // The code is checked as long as the zone kept the property, for without a target there is no
    // call to generate.
    if (!pcl(u"ZR_A")->sLitProp(PROP_CLICDROIT).bEstVide()) {
        EXPECT_EQ(sCode, CXYString(u"ExecuteTraitement(BTN_A,trtClic)"));
    }
    EXPECT_TRUE(cl.bCodeAttributGere(140));
    EXPECT_FALSE(cl.bCodeAttributGere(141));
    std::array<BYTE, 16> tabDe{1, 2, 3}, tabVers{};
    EXPECT_FALSE(cl.bCompareIdentifiant(*m_clConteneur, tabDe, tabVers));
    EXPECT_EQ(tabDe, tabVers);
}

// The types that the editor offers on the desktop.
constexpr int TYPES[] = {2,  3,  4,  5,  6,  7,   8,   9,   10,  12,  13,  14,  16,  18,  19, 20, 22,
                         26, 27, 28, 29, 30, 31,  33,  35,  39,  40,  47,  70,  72,  74,  76, 80, 85,
                         86, 87, 92, 97, 99, 102, 110, 111, 114, 120, 124, 126, 128, 131, 132};

TEST_F(Conversion, AWindowWithEveryControlGoesToAPhoneAndBack)
{
    // The window is made high enough for a column of controls, each 40 high with 10 between them:
    // the 49th and last starts at 10 + 48 * 50 = 2410.
    std::string sLignes = "ChangeTailleFenetre(Size(900,3000), 0)\n";
    int y = 10;
    for (const int nType : TYPES) {
        char sz[120];
        // The name is C and the number of the type, so that the phone's copy can be searched for
        // each of them later.
        std::snprintf(sz, sizeof sz, "AjouteChamp(%d, Rect(20,%d,420,%d), \"C%d\")\n", nType, y, y + 40, nType);
        sLignes += sz;
        y += 50;
    }
    Ouvre(sLignes +
          "AjouteChamp(4, Rect(600,20,700,44), \"BTN_Valider\")\nPropriete(\"LIBELLE\", \"Valider la saisie\")\n");
    // Code is kept under the names of the window and the control. It is set in the container, so
    // the window must be saved before it is converted.
    m_clConteneur->pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A.BTN_Valider", 18, u"Ferme()");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));
    // Types are compared as sets, not by number or by order: a copy for the desktop may add
    // elements but must not lose a type. The loops end when pGetElement gives null past the last
    // element.
    std::set<int> tabAvant;
    for (int i = 0; const CEBase* pclElement = m_clConteneur->pGetObjetFenetre()->pGetElement(i); ++i)
        tabAvant.insert(pclElement->nGetTypeElement());
    const std::string sSource = sOctets("projet/FEN_A.kxw");

    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Bureau", BUREAU)) << sRemarques();
    // Even a copy for the same system has one note, and more would mean that something was lost or
    // replaced.
    EXPECT_EQ(m_tabRemarques.size(), 1u) << sRemarques();
    Relit(u"FEN_Bureau");
    std::set<int> tabApres;
    for (int i = 0; const CEBase* pclElement = m_clConteneur->pGetObjetFenetre()->pGetElement(i); ++i)
        tabApres.insert(pclElement->nGetTypeElement());
    for (const int nType : tabAvant) EXPECT_TRUE(tabApres.contains(nType)) << nType;

    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    std::printf("%s", sRemarques().c_str());
    Relit(u"FEN_Telephone");
    const LONG nEcran = clProjet().pGetConfiguration(TELEPHONE)->pGetPlateforme()->GetTaille().cx;
    for (const int nType : TYPES) {
        const std::u16string sNom = u"C" + std::u16string(sChaineFormatee(u"%d", nType).sGetChaine());
        const CEBase* pclElement = pcl(sNom.c_str());
        // A control that was given up or renamed for the phone is passed over. One that kept its
        // name has to end within the width of the screen.
        if (pclElement) {
            EXPECT_LE(pclElement->GetRect().right, nEcran) << nType;
        }
    }
    // The way back starts from the phone's copy, not from the first window. Caption and code must
    // therefore have survived both conversions.
    ASSERT_TRUE(bConvertit(u"FEN_Telephone", u"FEN_Retour", BUREAU)) << sRemarques();
    Relit(u"FEN_Retour");
    ASSERT_TRUE(pcl(u"BTN_Valider"));
    EXPECT_EQ(pcl(u"BTN_Valider")->sLitProp(PROP_LIBELLE), CXYString(u"Valider la saisie"));
    CXYString sCode;
    EXPECT_TRUE(m_clConteneur->pGetObjetFenetre()->pGetObjetCode()->bGetCode(u"FEN_Retour.BTN_Valider", 18, sCode));
    EXPECT_EQ(sCode, CXYString(u"Ferme()"));
    // The source is read again byte by byte: three conversions must not have written to it.
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sSource);
}

TEST_F(Conversion, MenusGoAlongWithTheirOptions)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\n");
    IEditeurFenetre& clFenetres = *pGetEditeurFenetres();
    {
        CObjetFenetre& clObjet = *m_clConteneur->pGetObjetFenetre();
        // Without a parent, the option goes into the window's menu bar; with one, it becomes an
        // option of that submenu.
        CEBase* pclFichier = clFenetres.pAjouteOptionSousMenu(clObjet, nullptr, u"OPT_Fichier", -1, u"&Fichier");
        ASSERT_TRUE(pclFichier);
        clFenetres.pAjouteOptionSousMenu(clObjet, pclFichier, u"OPT_Ouvrir", -1, u"Ouvrir...");
        clFenetres.pAjouteOptionSousMenu(clObjet, pclFichier, u"OPT_Quitter", -1, u"Quitter");
        clFenetres.pAjouteOptionSousMenu(clObjet, nullptr, u"OPT_Aide", -1, u"Aide");
        // This one stands beside the menu bar, and is found in the copies as the first element of
        // the window's list.
        CEBase* pclContextuel = clFenetres.AjouteOptionMenu(clObjet, u"MENU_Client");
        clFenetres.pAjouteOptionSousMenu(clObjet, pclContextuel, u"OPT_Appeler", -1, u"Appeler");
        ASSERT_TRUE(clFenetres.bSauveObjet(clObjet));
    }
    // A lambda can't call itself by its name, so it is handed to itself as fSuite. An option is
    // written as name, equals sign, caption and its own options in brackets. One without options
    // ends with "()", as in OPT_Aide=Aide(), so that a wrong nesting shows in the text.
    const auto sOptions = [&](const auto& fSuite, const CEBase& clMenu) -> std::string {
        std::string s;
        for (int i = 0; i < clMenu.nGetNbEnfants(); ++i) {
            const CEBase& cl = *clMenu.pGetEnfantBase(i);
            s += s8Bits(
                (cl.sGetNom().sGetChaine() + std::u16string(u"=") + cl.sLitProp(PROP_LIBELLE).sGetChaine()).c_str());
            s += "(" + fSuite(fSuite, cl) + ")";
        }
        return s;
    };
    for (const int nConfiguration : {BUREAU, TELEPHONE}) {
        // Each round needs a name of its own, since a conversion refuses to write over a window
        // that is there.
        const char16_t* pszCopie = nConfiguration == BUREAU ? u"FEN_B" : u"FEN_T";
        ASSERT_TRUE(bConvertit(u"FEN_A", pszCopie, nConfiguration)) << sRemarques();
        Relit(pszCopie);
        const CEBase* pclMenu = clFenetres.pGetMenuFenetre(*m_clConteneur->pGetObjetFenetre());
        ASSERT_TRUE(pclMenu) << nConfiguration;
        EXPECT_EQ(sOptions(sOptions, *pclMenu),
                  "OPT_Fichier=&Fichier(OPT_Ouvrir=Ouvrir...()OPT_Quitter=Quitter())OPT_Aide=Aide()")
            << nConfiguration;
        const CEBase* pclContextuel = clFenetres.pGetElementListe(*m_clConteneur->pGetObjetFenetre(), 0);
        ASSERT_TRUE(pclContextuel) << nConfiguration;
        EXPECT_EQ(pclContextuel->sGetNom(), u"MENU_Client");
        EXPECT_EQ(sOptions(sOptions, *pclContextuel), "OPT_Appeler=Appeler()") << nConfiguration;
    }
}

TEST_F(Conversion, ArraysStayArrays)
{
    Ouvre(
        "AjouteChamp(2, Rect(20,20,320,44), \"SAI_H\")\nMenu(33793)\nMenu(33793)\nEcritChamp(\"Libellé\", \"Soir\")\n");
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_T", TELEPHONE)) << sRemarques();
    Relit(u"FEN_T");
    // The index belongs to the name of the element. The copy must keep it, together with the
    // caption that was given to this one.
    ASSERT_TRUE(pcl(u"SAI_H[3]"));
    EXPECT_EQ(pcl(u"SAI_H[3]")->sLitProp(PROP_LIBELLE), u"Soir");
}

TEST_F(Conversion, WhatStoodSideBySideInARowStandsBelow)
{
    // The two edits fill 30 to 330 and 350 to 640 of a row. A phone that is 360 wide can't show
    // them side by side.
    Ouvre("ChangeTailleFenetre(Size(700,480), 0)\nAjouteChamp(30, Rect(20,20,680,200), \"ZR_A\")\n"
          "EcritChamp(\"Libellé\", \"Lignes\")\n"
          "AjouteChamp(2, Rect(30,50,330,74), \"SAI_A\", 1, \"ZR_A\")\n"
          "AjouteChamp(2, Rect(350,50,640,74), \"SAI_B\", 1, \"ZR_A\")\n");
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_T", TELEPHONE)) << sRemarques();
    Relit(u"FEN_T");
    const CEBase &clZone = *pcl(u"ZR_A"), &clA = *pcl(u"SAI_A"), &clB = *pcl(u"SAI_B");
    // The inner rectangle is the row in which the edits have to lie. With its title above it, the
    // zone's row starts at least 15 below the zone's top.
    const RECT rcLigne = clZone.GetRectInterne();
    EXPECT_GE(rcLigne.top, clZone.GetRect().top + 15) << "below its title";
    EXPECT_GE(clB.GetRect().top, clA.GetRect().bottom);
    // Moving the second edit down isn't enough: it must be narrow enough for the row, and the row
    // high enough to hold it.
    EXPECT_LE(clB.GetRect().right, rcLigne.right);
    EXPECT_LE(clB.GetRect().bottom, rcLigne.bottom);
}

TEST_F(Conversion, AFailureLeavesTheProjectAsItWas)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\n");
    m_clConteneur = nullptr;
    // Taken once the container is closed, so the comparison starts from what is stored.
    const std::string sProjet = sOctets("projet/projet.tsv"), sSource = sOctets("projet/FEN_A.kxw");
    // There is such a file, but the project has no window for it. The conversion may not take its
    // name.
    Pose("projet/FEN_C.kxw", "autre");
    // Four refusals in turn: a window onto itself, onto a file that exists, from a window that
    // doesn't exist, and for configuration 7 where the project has 0 to 3.
    EXPECT_FALSE(bConvertit(u"FEN_A", u"FEN_A", TELEPHONE));
    EXPECT_FALSE(bConvertit(u"FEN_A", u"FEN_C", TELEPHONE)) << "somebody's file";
    EXPECT_FALSE(bConvertit(u"FEN_Z", u"FEN_D", TELEPHONE));
    EXPECT_FALSE(bConvertit(u"FEN_A", u"FEN_D", 7));
    // Each call clears the notes first, so this is the reason of the last refusal alone.
    EXPECT_EQ(m_tabRemarques.size(), 1u);
    EXPECT_EQ(sOctets("projet/projet.tsv"), sProjet);
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sSource);
    EXPECT_EQ(sOctets("projet/FEN_C.kxw"), "autre");
}

TEST_F(Conversion, CopiesOfAFamilyFollowEachOther)
{
    // Both controls show the same inner window FI_Detail, which isn't among the windows to be
    // copied.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(31, Rect(20,20,220,120), "
                     "\"FI_Un\")\nPropriete(\"ATTFENETREINTERNE\", \"FI_Detail\")\n"
                     "AjouteChamp(31, Rect(20,130,220,220), \"FI_Deux\")\nPropriete(\"ATTFENETREINTERNE\", "
                     "\"FI_Detail\")\nSauveFenetre()\nFermeFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    // The first name that the copy could get is taken by this file, so a number is added:
    // FEN_A_Copie1.
    std::filesystem::copy_file(m_clDossier / "projet/FEN_A.kxw", m_clDossier / "projet/FEN_A_Copie.kxw");
    const CXYString sChemin = clProjet().sGetCheminElement(u"FEN_A");
    const STInfoExplorateur tabElements[] = {
        {.pszNom = u"FEN_A", .dwType = FENETRE_NORMALE, .pszNomPhysique = sChemin},
        {.pszNom = u"FEN_Z", .dwType = FENETRE_NORMALE, .pszNomPhysique = u"C:\\projet\\FEN_Z.kxw"}};
    std::vector<CXYString> tabNoms;
    clEditeur().DupliqueAvecHeritageNoms(tabElements, &clProjet(), {}, u"_Copie", tabNoms);
    ASSERT_EQ(tabNoms.size(), 2u);
    EXPECT_EQ(tabNoms[0], CXYString(u"FEN_A_Copie1"));
    // A window that couldn't be copied keeps its place with an empty name, so that tabNoms goes
    // along with tabElements index by index.
    EXPECT_TRUE(tabNoms[1].bEstVide());
    EXPECT_EQ(clProjet().nGetTypeElement(u"FEN_A_Copie1"), FENETRE_NORMALE);
    Relit(u"FEN_A_Copie1");
    // The copy remembers which window it was made from.
    EXPECT_EQ(m_clConteneur->pGetObjetFenetre()->stGetTampon().sTexte, CXYString(u"FEN_A"));
    std::vector<CXYString> tabUtilisateurs;
    ListeFenetresDependantes(tabUtilisateurs, u"FEN_A");
    EXPECT_TRUE(tabUtilisateurs.empty()) << "the copy does without it";
}

TEST_F(Conversion, ACopyFollowsTheCopyOfItsTemplate)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,100,44), \"BTN_Un\")\n"
                     "AjouteChamp(43, Rect(0,0,10,10), \"CMOD_A\", -12)\nSauveFenetre()\nFermeFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    // The script made one template of controls out of the button, under a name that the test
    // doesn't know and has to ask for.
    const std::vector<CXYString> tabModeles = clProjet().tabGetElements(FENETRE_MODELECHAMPS);
    ASSERT_EQ(tabModeles.size(), 1u);
    const CXYString sFenetre = clProjet().sGetCheminElement(u"FEN_A"),
                    sModele = clProjet().sGetCheminElement(tabModeles[0]);
    // The window stands before its template, so its reference has to be turned to a copy whose
    // name is settled later in the list.
    const STInfoExplorateur tabElements[] = {
        {.pszNom = u"FEN_A", .dwType = FENETRE_NORMALE, .pszNomPhysique = sFenetre},
        {.pszNom = tabModeles[0], .dwType = FENETRE_MODELECHAMPS, .pszNomPhysique = sModele}};
    std::vector<CXYString> tabNoms;
    clEditeur().DupliqueAvecHeritageNoms(tabElements, &clProjet(), {}, u"_Copie", tabNoms);
    ASSERT_EQ(tabNoms.size(), 2u);
    ASSERT_FALSE(tabNoms[0].bEstVide() || tabNoms[1].bEstVide());
    Relit(tabNoms[0]);
    const CTemplateBase* pclTemplate = pGetTemplatePorte(*pcl(u"CMOD_A"));
    ASSERT_TRUE(pclTemplate);
    EXPECT_EQ(pclTemplate->sGetNom(), tabNoms[1]);
    CXError clErreur;
    const auto clModele = pOuvreModele(tabNoms[1], FENETRE_MODELECHAMPS, clErreur);
    ASSERT_TRUE(clModele && !pclTemplate->tabGetMembres().empty());
    // The new reference is more than a name: a member of it must find its original among the
    // controls of the copied template.
    EXPECT_TRUE(pGetOriginal(*pclTemplate->tabGetMembres()[0], *clModele));
    // The version that the window notes must be that of the copied file. With another one, a later
    // change of the template couldn't be told from what the window has already.
    EXPECT_EQ(pclTemplate->dwGetVersion(), nVersionFichierModele(tabNoms[1], FENETRE_MODELECHAMPS))
        << "it takes the next changes";

    const auto clOrigine = clEditeur().pCreeInfoOrigine(*m_clConteneur, pcl(u"CMOD_A"));
    stORIGINEMODELE stModele;
    EXPECT_TRUE(clOrigine->bGetModele(stModele));
    EXPECT_EQ(stModele.sNom, tabNoms[1]);
    // Without an element there is still an object to ask, with answers that mean nothing: layout
    // 9999, no overridden attribute and no template.
    const auto clAucune = clEditeur().pCreeInfoOrigine(*m_clConteneur, nullptr);
    EXPECT_EQ(clAucune->nGetPremierAgencement(), 9999);
    EXPECT_EQ(clAucune->nGetAttributSurcharge(0), 0);
    EXPECT_FALSE(clAucune->bGetModele(stModele));
}

// A template that was copied for a configuration stands there for its source.
TEST_F(Conversion, ACopyFollowsWhatItsConfigurationHas)
{
    // This replaces the fixture's project, so it has to be opened again. Number 1 is Caisse here,
    // with FEN_Autre as its one element.
    Pose("projet/projet.tsv",
         "nom\tEssai\nlangue\tfr-FR\nconfiguration\tBureau\twindows\t\nconfiguration\tCaisse\twindows\t\tFEN_Autre\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,100,44), \"BTN_Un\")\n"
                     "AjouteChamp(43, Rect(0,0,10,10), \"CMOD_A\", -12)\nSauveFenetre()\nFermeFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    const CXYString sModele = clProjet().tabGetElements(FENETRE_MODELECHAMPS).at(0);
    std::vector<CXYString> tabNoms;
    IConfigurationProjet* const tabCaisse[] = {clProjet().pGetConfiguration(1)};
    // Two calls, the template first. When the window is copied, its template isn't in the list
    // with it, and its copy must be found through the configuration that was given.
    for (const auto& [sNom, nGenre] :
         {std::pair(sModele, int{FENETRE_MODELECHAMPS}), std::pair(CXYString(u"FEN_A"), int{FENETRE_NORMALE})})
    {
        const CXYString sChemin = clProjet().sGetCheminElement(sNom);
        const STInfoExplorateur tabElements[] = {
            {.pszNom = sNom, .dwType = static_cast<DWORD>(nGenre), .pszNomPhysique = sChemin}};
        clEditeur().DupliqueAvecHeritageNoms(tabElements, &clProjet(), tabCaisse, u"_Caisse", tabNoms);
    }
    // Each call adds its name to the same list: 0 is the template's copy and 1 the window's.
    ASSERT_EQ(tabNoms.size(), 2u);
    Relit(tabNoms[1]);
    EXPECT_EQ(pGetTemplatePorte(*pcl(u"CMOD_A"))->sGetNom(), tabNoms[0]);
}

// Code, clicks without code, bindings and panes of a copy mean the copies; texts and comments stay.
TEST_F(Conversion, WhatACopyNamesIsCopiedToo)
{
    ASSERT_EQ(
        sLance(
            "CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\n"
            "AjouteChamp(2, Rect(20,60,220,84), \"SAI_A\")\nSauveFenetre()\nFermeFenetre()\n"
            "CreeFenetre(\"FEN_B\")\nAjouteChamp(2, Rect(20,20,220,44), \"SAI_B\")\nSauveFenetre()\nFermeFenetre()\n"),
        "");
    m_pclProgramme->clGetModules().LiberePilote();
    CAny clAction;
    // The action is a record made for FEN_B. It isn't taken apart here; further down, the same
    // action made for the copy's name serves for comparison.
    ASSERT_TRUE(nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE)->bCreeAction(2, u"FEN_B", clAction));
    Relit(u"FEN_A");
    pcl(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clAction);
    pcl(u"SAI_A")->bEcritProp(PROP_LIENOB, CAny(u":FEN_B.SAI_B"));
    // The code names windows as an argument, in a comment, as a word of its own and in a text. The
    // first and third have to follow the copies, the two others not.
    m_clConteneur->pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", 18,
                                                                 u"Ouvre(FEN_B) // FEN_B\r\nFEN_A..Titre = \"FEN_B\"");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));
    m_clConteneur = nullptr;

    const CXYString sA = clProjet().sGetCheminElement(u"FEN_A"), sB = clProjet().sGetCheminElement(u"FEN_B");
    const STInfoExplorateur tabElements[] = {{.pszNom = u"FEN_A", .dwType = FENETRE_NORMALE, .pszNomPhysique = sA},
                                             {.pszNom = u"FEN_B", .dwType = FENETRE_NORMALE, .pszNomPhysique = sB}};
    std::vector<CXYString> tabNoms;
    clEditeur().DupliqueAvecHeritageNoms(tabElements, &clProjet(), {}, u"_Bis", tabNoms);
    ASSERT_EQ(tabNoms.size(), 2u);
    ASSERT_EQ(tabNoms[1], CXYString(u"FEN_B_Bis"));
    Relit(u"FEN_A_Bis");
    CXYString sCode;
    ASSERT_TRUE(m_clConteneur->pGetObjetFenetre()->pGetObjetCode()->bGetCode(u"FEN_A_Bis.BTN_A", 18, sCode));
    EXPECT_EQ(sCode, CXYString(u"Ouvre(FEN_B_Bis) // FEN_B\r\nFEN_A_Bis..Titre = \"FEN_B\""));
    EXPECT_EQ(pcl(u"SAI_A")->sLitProp(PROP_LIENOB), CXYString(u":FEN_B_Bis.SAI_B"));
    // clAction is made anew with FEN_B_Bis: the copy's button must hold exactly this record.
    ASSERT_TRUE(nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE)->bCreeAction(2, u"FEN_B_Bis", clAction));
    EXPECT_TRUE(pcl(u"BTN_A")->LitPropValeur(PROP_ATTACTIONCLIC).bEgal(clAction));
    // The first window still points to the first FEN_B; the new names went into the copy alone.
    Relit(u"FEN_A");
    EXPECT_EQ(pcl(u"SAI_A")->sLitProp(PROP_LIENOB), CXYString(u":FEN_B.SAI_B"));
}

TEST_F(Conversion, WhatSomebodyChoseGoesAlong)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\nAjouteChamp(2, Rect(20,60,220,84), "
          "\"SAI_A\")\nPropriete(\"LIBELLE\", \"Nom\")\n"
          "AjouteChamp(8, Rect(20,100,120,160), \"IMG_A\")\nAjouteChamp(87, Rect(20,170,320,260), \"RUB_A\")\n"
          "AjouteChamp(9, Rect(20,270,320,360), \"TABLE_A\")\nPropriete(\"COULEUR\", 255)\n");
    // The ribbon may become a tab on the phone. It then changes its prefix as well, so both
    // prefixes have to be known for RUB_A to become ONG_A.
    nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE)->DeclarePrefixe(NOMMAGE_CHAMP, 87, u"RUB_");
    nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE)->DeclarePrefixe(NOMMAGE_CHAMP, 16, u"ONG_");
    CAny clAction, clAnimation;
    ASSERT_TRUE(nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE)->bCreeAction(2, u"FEN_B", clAction));
    const int tabAnimation[] = {0, 1, 0, 1, 800, 4, 2};
    clAnimation.FixeBuffer(tabAnimation, sizeof tabAnimation);
    pcl(u"IMG_A")->bEcritProp(PROP_ATTANIMPARAM, clAnimation);
    pcl(u"BTN_A")->bEcritProp(PROP_ATTACTIONCLIC, clAction);
    pcl(u"BTN_A")->bEcritProp(PROP_ATTMODEETIREMENTIMAGE, 3);
    pcl(u"SAI_A")->bEcritProp(PROP_CLICDROIT, CAny(u"BTN_A"));
    // The binding names the window itself. In a copy it must name that copy, as in
    // :FEN_Telephone.IMG_A.
    pcl(u"SAI_A")->bEcritProp(PROP_LIENOB, CAny(u":FEN_A.IMG_A"));
    constexpr int DESSUS = 0;
    // The place of the label is part of the style, not a property of the element, so it is written
    // through the style object.
    ASSERT_TRUE(CreeStyleObjPourElement(pcl(u"SAI_A"))
                    ->bEcritPropriete(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(DESSUS),
                                      *pcl(u"SAI_A")));
    constexpr int ENBAS = 2;
    ASSERT_TRUE(
        CreeStyleObjPourElement(pcl(u"BTN_A"))
            ->bEcritPropriete(dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTV), CAny(ENBAS), *pcl(u"BTN_A")));
    // Read through the engine before the conversion, to be compared with what the engine says of
    // the copies.
    const int nPlacement = clEditeur().pGetMutChampAvecLibelle(*m_clConteneur, pcl(u"SAI_A"))->nGetPlacementLibelle();
    m_clConteneur->pGetObjetFenetre()->pGetObjetCode()->FixeCode(u"FEN_A.BTN_A", 18, u"FEN_A..Titre = RUB_A..Nom");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));

    for (const int nConfiguration : {BUREAU, TELEPHONE}) {
        const CXYString sNom = nConfiguration == BUREAU ? u"FEN_Bureau" : u"FEN_Telephone";
        // Names the configuration in the message of a check that fails, as both go through the
        // same lines.
        SCOPED_TRACE(nConfiguration);
        ASSERT_TRUE(bConvertit(u"FEN_A", sNom, nConfiguration)) << sRemarques();
        Relit(sNom);
        EXPECT_TRUE(pcl(u"BTN_A")->LitPropValeur(PROP_ATTACTIONCLIC).bEgal(clAction));
        EXPECT_EQ(pcl(u"BTN_A")->nLitProp(PROP_ATTMODEETIREMENTIMAGE), 3);
        EXPECT_EQ(pcl(u"TABLE_A")->nLitProp(PROP_COULEUR), 255) << "no look has it";
        EXPECT_EQ(pcl(u"SAI_A")->sLitProp(PROP_LIENOB), CXYString(sChaineFormatee(u":%s.IMG_A", sNom)));
        EXPECT_EQ(clEditeur().pGetMutChampAvecLibelle(*m_clConteneur, pcl(u"SAI_A"))->nGetPlacementLibelle(),
                  nPlacement);
        EXPECT_EQ(clEditeur().pGetMutBouton(pcl(u"BTN_A"))->nGetAlignementVertical(), ENBAS);
        const auto clPlanche = clEditeur().pGetMutPlancheAnimee(pcl(u"IMG_A"));
        ASSERT_TRUE(clPlanche);
        EXPECT_EQ(std::tuple(clPlanche->nGetMode(), clPlanche->nGetValeur3(), clPlanche->nGetValeur4(),
                             clPlanche->bValeur0Nulle()),
                  std::tuple(1, 800, 4, false));
        CXYString sCode, sClic;
        ICodeObjet& clCode = *m_clConteneur->pGetObjetFenetre()->pGetObjetCode();
        ASSERT_TRUE(clCode.bGetCode(sChaineFormatee(u"%s.BTN_A", sNom), 18, sCode));
        // Code goes along in two ways: the window's name is that of the copy, and the ribbon has
        // the name under which it now exists, whichever of the two that is.
        EXPECT_EQ(sCode, CXYString(sChaineFormatee(u"%s..Titre = %s..Nom", sNom, pcl(u"RUB_A") ? u"RUB_A" : u"ONG_A")));
        clCode.bGetCode(sChaineFormatee(u"%s.SAI_A", sNom), MUT_CLICDROIT, sClic);
        // The target of a right click may go along as the property or as code that runs the
        // button's click. One of them must be there.
        EXPECT_TRUE(pcl(u"SAI_A")->sLitProp(PROP_CLICDROIT) == CXYString(u"BTN_A") ||
                    sClic == CXYString(u"ExecuteTraitement(BTN_A,trtClic)"));
    }
}

// A phone can't show every file that the desktop can.
TEST_F(Conversion, AButtonKeepsItsPictureOnAPhone)
{
    // The button needs a picture whose file name ends in .ico; a picture of the project is copied
    // under such a name.
    std::filesystem::copy_file(sFichierProjet("/docs/atelier.png"), m_clDossier / "projet/loupe.ico");
    Ouvre("AjouteChamp(4, Rect(20,20,140,44), \"BTN_A\")\nPropriete(\"IMAGE\", \"loupe.ico\")\nPropriete(\"LIBELLE\", "
          "\"Cherche\")\n");
    const CXYString sImage = pcl(u"BTN_A")->sLitProp(PROP_IMAGE);
    ASSERT_FALSE(sImage.bEstVide());
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Bureau", BUREAU)) << sRemarques();
    Relit(u"FEN_Bureau");
    // The desktop's copy refers to the same file, and no new picture is needed.
    EXPECT_EQ(pcl(u"BTN_A")->sLitProp(PROP_IMAGE), sImage);
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    EXPECT_TRUE(pcl(u"BTN_A")->sLitProp(PROP_IMAGE).bEstVide());
    EXPECT_EQ(pcl(u"BTN_A")->nLitProp(PROP_IMAGEFOND_ETAT), 5);
    // For the phone, a new file is written beside the windows. Its name is made of the copy, the
    // control and the old file without extension, so two buttons with the same picture don't share
    // one. It is used as a background with 5 states, and the image property is empty.
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "projet/FEN_Telephone_BTN_A_loupe.png"))
        << s8Bits(pcl(u"BTN_A")->sLitProp(PROP_IMAGEFOND).sGetChaine());
    RECT rcAvant, rcApres;
    clEditeur().pGetMutBouton(pcl(u"BTN_A"))->GetRectLibelle(rcApres);
    // Measured from the button's own left edge, because the button itself may stand elsewhere on
    // the phone.
    const LONG nGauche = rcApres.left - pcl(u"BTN_A")->GetRect().left;
    Relit(u"FEN_A");
    clEditeur().pGetMutBouton(pcl(u"BTN_A"))->GetRectLibelle(rcAvant);
    EXPECT_EQ(nGauche, rcAvant.left - pcl(u"BTN_A")->GetRect().left) << "the caption stays where it stood";
}

// Watches have no edits: what those say stays. Other controls that they lack are pictures there.
TEST_F(Conversion, AWatchShowsWhatItCantEdit)
{
    Ouvre("AjouteChamp(2, Rect(20,20,220,44), \"SAI_Nom\")\nPropriete(\"LIBELLE\", "
          "\"Nom\")\nPropriete(\"VALEURINITIALE\", \"Durand\")\n"
          "AjouteChamp(4, Rect(20,60,100,84), \"BTN_A\")\nAjouteChamp(47, Rect(20,100,220,260), \"CAL_A\")\n");
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Montre", MONTRE)) << sRemarques();
    // An edit, a button and a calendar are in the window, and three notes are told for it.
    EXPECT_EQ(m_tabRemarques.size(), 3u) << sRemarques();
    Relit(u"FEN_Montre");
    std::set<std::string> tabTextes;
    for (int i = 0; const CEBase* pclElement = m_clConteneur->pGetObjetFenetre()->pGetElement(i); ++i) {
        EXPECT_NE(pclElement->nGetTypeElement(), 2);
        // The edit becomes two labels, one with its caption and one with its initial value. A set
        // is compared, because their order doesn't matter.
        if (pclElement->nGetTypeElement() == 3)
            tabTextes.insert(s8Bits(pclElement->sLitProp(PROP_LIBELLE).sGetChaine()));
    }
    EXPECT_EQ(tabTextes, (std::set<std::string>{"Durand", "Nom"}));
    EXPECT_TRUE(pcl(u"BTN_A"));
    // The calendar either keeps its name or is a picture, named IMG_A with the prefix of pictures.
    ASSERT_TRUE(pcl(u"CAL_A") || pcl(u"IMG_A")) << sRemarques();
}

// A tool box becomes a tab on a phone, with the frame and the captions that it had.
TEST_F(Conversion, AToolBoxBecomesATabOnAPhone)
{
    constexpr int BOITE = 29, ONGLET = 16, CENTRE = 1;
    constexpr COLORREF FOND = RGB(12, 34, 56);
    Ouvre("AjouteChamp(29, Rect(20,20,220,220), \"BAO_A\")\n");
    // The alignment of the active pane and the colour of the inner frame are styles of the tool
    // box. They have to be found again in the matching parts of the tab.
    const auto clStyle = CreeStyleObjPourElement(pcl(u"BAO_A"));
    ASSERT_TRUE(clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_VOLETACTIF, ATTRIBUT_ALIGNEMENTH), CAny(CENTRE),
                                         *pcl(u"BAO_A")));
    CAny clFond;
    clFond.AffecteEntierNonSigne(FOND);
    ASSERT_TRUE(clStyle->bEcritPropriete(dwIdentifiantStyle(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND), clFond,
                                         *pcl(u"BAO_A")));
    // Counted before the conversion, which closes the container with this element.
    const int nVolets = pcl(u"BAO_A")->nGetNbEnfants();
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    CEBase* pclOnglet = nullptr;
    for (int i = 0; CEBase* pclElement = m_clConteneur->pGetObjetFenetre()->pGetElement(i); ++i) {
        EXPECT_NE(pclElement->nGetTypeElement(), BOITE);
        if (pclElement->nGetTypeElement() == ONGLET) pclOnglet = pclElement;
    }
    ASSERT_TRUE(pclOnglet) << sRemarques();
    // Each pane of the box must have become a pane of the tab, without one more or less.
    ASSERT_EQ(pclOnglet->nGetNbEnfants(), nVolets);
    EXPECT_EQ(clEditeur().pGetMutOnglet(pclOnglet)->nGetAlignHVoletActif(), CENTRE);
    stCadreMutation stCadre;
    // The frame is asked for through the first pane, which gives that of its parent, the tab.
    ASSERT_TRUE(clEditeur().pGetMutVolet(clEditeur().pGetFils(pclOnglet, 0))->bGetCadreInterneParent(stCadre));
    EXPECT_EQ(stCadre.clFond, FOND);
}

// A copy for the same system follows the same style sheet.
TEST_F(Conversion, ACopyKeepsItsStyleSheetAndFollowsItsStyles)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\n");
    CEFenetre& clFenetre = *m_clConteneur->pGetObjetFenetre()->pGetFenetre();
    ASSERT_TRUE(bAssocieGabarit(clFenetre, CNomEdition::clDepuisTexte(u"250 Azur#KX")));
    // The button takes its look from the window's sheet here, so its style names that sheet. Both
    // references are compared with those of the copies.
    AppliqueGabaritDefaut(*pcl(u"BTN_A"));
    const std::uint64_t qwFeuille = clFenetre.qwGetIdentifiantGabarit();
    const CListeSurchargeStyle::stGABARIT stStyle = pcl(u"BTN_A")->clGetSurchargesStyle().GetGabarit();
    EXPECT_EQ(stStyle.qwStyle, qwFeuille);
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));
    for (const int nConfiguration : {BUREAU, TELEPHONE}) {
        const CXYString sNom = nConfiguration == BUREAU ? u"FEN_Bureau" : u"FEN_Telephone";
        ASSERT_TRUE(bConvertit(u"FEN_A", sNom, nConfiguration)) << sRemarques();
        Relit(sNom);
        EXPECT_EQ(m_clConteneur->pGetObjetFenetre()->pGetFenetre()->qwGetIdentifiantGabarit(), qwFeuille);
        EXPECT_EQ(pcl(u"BTN_A")->clGetSurchargesStyle().GetGabarit(), stStyle);
    }
}

TEST_F(Conversion, ReferencesAreToldNamesToCome)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\nAjouteChamp(2, Rect(20,60,220,84), "
          "\"SAI_A\")\nAjouteChamp(2, Rect(20,90,220,114), \"SAI_B\")\n");
    pcl(u"SAI_A")->bEcritProp(PROP_CLICDROIT, CAny(u"BTN_A"));
    pcl(u"SAI_A")->bEcritProp(PROP_LIENOB, CAny(u":FEN_A.SAI_B"));
    pcl(u"SAI_B")->bEcritProp(PROP_LIENOB, CAny(u":FEN_A.SAI_A"));
    // Each entry has an element, its name to come and the name that it has now. Only references
    // are changed; the elements keep their names, as the search for BTN_A below shows.
    clEditeur().AppliqueNomsElements(*m_clConteneur, {{pcl(u"BTN_A"), u"BTN_Z", u"BTN_A"},
                                                      {pcl(u"SAI_B"), u"SAI_Z", u"SAI_B"},
                                                      {pcl(u"SAI_A"), u"sai_a", u"SAI_A"},
                                                      {nullptr, u"X", u"Y"}});
    EXPECT_TRUE(pcl(u"BTN_A"));
    EXPECT_EQ(pcl(u"SAI_A")->sLitProp(PROP_CLICDROIT), CXYString(u"BTN_Z"));
    EXPECT_EQ(pcl(u"SAI_A")->sLitProp(PROP_LIENOB), CXYString(u":FEN_A.SAI_Z"));
    EXPECT_EQ(pcl(u"SAI_B")->sLitProp(PROP_LIENOB), CXYString(u":FEN_A.SAI_A")) << "no other name but for its case";
}

TEST_F(Conversion, AnEditIsSplitIntoLabels)
{
    Ouvre("AjouteChamp(4, Rect(20,20,100,44), \"BTN_A\")\nAjouteChamp(2, Rect(20,60,220,84), "
          "\"SAI_A\")\nPropriete(\"LIBELLE\", \"Nom\")\n"
          "Propriete(\"VALEURINITIALE\", \"Durand\")\n");
    CObjetFenetre& clObjet = *m_clConteneur->pGetObjetFenetre();
    CEBase *pclLibelle = nullptr, *pclCadre = nullptr;
    EXPECT_FALSE(pGetEditeurFenetres()->bSepareLibelleSaisie(clObjet, *pcl(u"BTN_A"), pclLibelle, nullptr));
    ASSERT_TRUE(pGetEditeurFenetres()->bSepareLibelleSaisie(clObjet, *pcl(u"SAI_A"), pclLibelle, &pclCadre));
    // The two new controls aren't in the window; they belong to the caller, who has to delete
    // them.
    const std::unique_ptr<CEBase> clLibelle(pclLibelle), clCadre(pclCadre);
    // The first takes the edit's value and the second its caption. The second is named after the
    // edit, LIB_SAI_A_Cadre, and the edit itself stays in the window as it was.
    EXPECT_EQ(pclLibelle->sLitProp(PROP_LIBELLE), CXYString(u"Durand"));
    EXPECT_EQ(pclCadre->sLitProp(PROP_LIBELLE), CXYString(u"Nom"));
    EXPECT_EQ(pclCadre->sGetNom(), CXYString(u"LIB_SAI_A_Cadre"));
    EXPECT_EQ(pcl(u"SAI_A")->nGetTypeElement(), 2);
}

TEST_F(Conversion, ACopyOfAWindowThatFollowsAnotherFollowsItToo)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_M\")\nAjouteChamp(4, Rect(20,20,100,44), \"BTN_Un\")\n"
                     "AjouteChamp(2, Rect(20,60,200,84), \"SAI_Deux\")\nSauveFenetre()"),
              "");
    SuitLeModeleFaitDElle("FEN_A");
    // This button is added after the window follows its template, so it belongs to the window
    // alone.
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(300,20,400,44), \"BTN_Propre\")\n"), "");
    const CXYString sModele = clDoc().pGetObjetFenetre()->pGetTemplate(0)->sGetNom();
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Copie", BUREAU)) << sRemarques();
    Relit(u"FEN_Copie");
    const CTemplateBase* pclTemplate = m_clConteneur->pGetObjetFenetre()->pGetTemplate(0);
    ASSERT_TRUE(pclTemplate);
    EXPECT_EQ(pclTemplate->sGetNom(), sModele);
    // Controls of the template must point to the reference that the copy holds, and not to one of
    // the source. The window's own button has none.
    EXPECT_EQ(pcl(u"BTN_Un")->pGetTemplate(), pclTemplate);
    EXPECT_FALSE(pcl(u"BTN_Propre")->pGetTemplate());
    m_clConteneur = nullptr;

    // The update runs as a function of a document, so the copy is opened in the editor instead of
    // a container.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_Copie\",1)"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    CObjetFenetre& clCopie = *clDoc().pGetObjetFenetre();
    const int nAvant = clCopie.nGetNbElements();
    auto pclMaj = std::make_unique<CFoncTemplateMaj>(sModele, clCopie.pGetTemplate(0), MAJMODELE_PRINCIPAL);
    EXPECT_EQ(clDoc().bExecuteFoncUtil(std::move(pclMaj), nullptr), eEXECUTION::FAIT);
    // Controls that the update couldn't match with the template's would be added as new ones, and
    // the number would grow.
    EXPECT_EQ(clCopie.nGetNbElements(), nAvant) << "each control is found again";
}

TEST_F(Conversion, AWindowThatIsSavedInAnotherConfigurationKeepsItsSizeAndLimits)
{
    const std::string sTailles = "ValeurPropriete(\"HAUTEURINITIALE\",n)\nAffiche(n)\n"
                                 "ValeurPropriete(\"HAUTEURMIN\",n)\nAffiche(n)\n";
    // The window is opened, changed and saved between the two Menu lines and opened again after
    // them. The minimum of 480 and the first height must both be read as 480 again.
    EXPECT_EQ(sLance("CreeFenetre(\"FEN_A\")\nProprieteFenetre(\"HAUTEURMIN\",480)\nSauveFenetre()\nFermeFenetre()\n"
                     "Menu(57873)\nOuvreFenetre(\"FEN_A\",1)\nAjouteChamp(4,Rect(10,10,90,34),\"BTN_A\")\n"
                     "SauveFenetre()\nFermeFenetre()\nMenu(57872)\nOuvreFenetre(\"FEN_A\",1)\n" +
                     sTailles),
              "480\n480\n");
}

// On the way through a phone, too.
TEST_F(Conversion, OptionsKeepTheirTextsAndAnchoredControlsFollowTheScreen)
{
    Ouvre("ChangeTailleFenetre(Size(300,200), 0)\nAjouteChamp(6, Rect(10,10,200,60), \"SEL_A\")\n"
          "AjouteChamp(2, Rect(10,70,290,94), \"SAI_A\")\nAjouteChamp(9, Rect(10,100,200,190), \"TABLE_A\")\n"
          "Selection(\"TABLE_A\")\nInsereColonne(1,2,0)\n");
    CObjetFenetre& clObjet = *m_clConteneur->pGetObjetFenetre();
    pGetEditeurFenetres()->FixeOptionsDepuisTexte(clObjet, *pcl(u"SEL_A"), u"Un\r\nDeux\r\nTrois");
    pcl(u"SAI_A")->bEcritProp(PROP_AUTOEXTENSION, 8);
    // With a rate of 1000 for its width, the edit takes the whole gain or loss of the window, and
    // its distance to the right edge can be checked.
    pcl(u"SAI_A")->bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    pcl(u"TABLE_A")->bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    ASSERT_TRUE(pGetEditeurFenetres()->CreeRupturesZone(clObjet, *pcl(u"TABLE_A"), u"RUPT_H", u"RUPT_B"));
    pcl(u"RUPT_H")->bEcritProp(PROP_ATTATTRIBUTRUPTURE, 1);
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(clObjet));
    const char16_t* pszDe = u"FEN_A";
    // The second conversion starts from the first one's result: FEN_A to FEN_T, then FEN_T to
    // FEN_Tab. What the phone's copy lost would be missing on the tablet.
    for (const auto& [nConfiguration, pszVers] : {std::pair(TELEPHONE, u"FEN_T"), {TABLETTE, u"FEN_Tab"}}) {
        ASSERT_TRUE(bConvertit(pszDe, pszVers, nConfiguration)) << sRemarques();
        Relit(pszVers);
        ASSERT_EQ(pcl(u"SEL_A")->nGetNbEnfants(), 3);
        EXPECT_EQ(pcl(u"SEL_A")->pGetEnfantBase(2)->sLitProp(PROP_LIBELLE), CXYString(u"Trois"));
        EXPECT_EQ(pcl(u"TABLE_A")->nLitProp(PROP_ATTCOLONNEVARIABLE), 1);
        EXPECT_EQ(pcl(u"TABLE_A")->pGetEnfantBase(0)->nLitProp(PROP_ATTATTRIBUTRUPTURE), 1);
        const RECT rc = m_clConteneur->pGetObjetFenetre()->pGetFenetre()->GetRectLocal();
        EXPECT_EQ(rc.right, nConfiguration == TELEPHONE ? 360 : 600) << "a desktop's frame lies around it";
        // The edit ends 8 before the right edge of the window: at 352 on the phone and at 592 on
        // the tablet.
        EXPECT_EQ(pcl(u"SAI_A")->GetRect().right, rc.right - 8) << nConfiguration;
        pszDe = pszVers;
    }
}

TEST_F(Conversion, ButtonsBesideAFormComeBelowIt)
{
    // The buttons stand at 510 to 610, outside the 360 of a phone. The band at the top is as wide
    // as the window and lies behind the rest.
    Ouvre("ChangeTailleFenetre(Size(640,300), 0)\nAjouteChamp(3, Rect(0,0,640,5), \"LIB_Bande\")\n"
          "Propriete(\"PLAN\", 0)\nAjouteChamp(2, Rect(10,10,200,34), \"SAI_A\")\n"
          "AjouteChamp(2, Rect(10,40,500,64), \"SAI_B\")\n"
          "AjouteChamp(2, Rect(10,70,500,94), \"SAI_C\")\nAjouteChamp(4, Rect(510,10,610,34), \"BTN_Valider\")\n"
          "AjouteChamp(4, Rect(510,40,610,64), \"BTN_Annuler\")\n");
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    const RECT rcValider = pcl(u"BTN_Valider")->GetRect(), rcAnnuler = pcl(u"BTN_Annuler")->GetRect();
    EXPECT_GT(rcValider.top, pcl(u"SAI_C")->GetRect().bottom);
    // They have to stay together in one row and in their order, rather than being stacked one
    // below the other.
    EXPECT_TRUE(rcAnnuler.top == rcValider.top && rcAnnuler.left > rcValider.right);
    EXPECT_GE(pcl(u"SAI_A")->GetRect().top, pcl(u"LIB_Bande")->GetRect().bottom);
}

TEST_F(Conversion, APageThatScrollsKeepsTheRoomBelowItsControls)
{
    // The button ends at 650 in a window that is 700 high. The copy may not end right at the
    // button's lower edge.
    Ouvre("ChangeTailleFenetre(Size(340,700), 0)\nAjouteChamp(4, Rect(10,620,200,650), \"BTN_A\")\n");
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    EXPECT_GT(m_clConteneur->pGetObjetFenetre()->pGetFenetre()->GetRectLocal().bottom, pcl(u"BTN_A")->GetRect().bottom);
}

// Its tables share the height, and its buttons follow the right edge.
TEST_F(Conversion, NoControlOfAFormCoversAnotherOnSmallerScreens)
{
    // Each table takes half of the change in height and is moved by the other half. The sign % is
    // replaced by the bits that say which edges move.
    const std::string sTable = "Propriete(\"AUTOEXTENSION\", %)\nPropriete(\"TAUXANCRAGEHAUTEUR\", 500)\n"
                               "Propriete(\"TAUXANCRAGEBAS\", 500)\n",
                      sBouton = "Propriete(\"AUTOEXTENSION\", 4)\n";
    const auto sAncree = [&](const char* pszBits) { return std::string(sTable).replace(sTable.find('%'), 1, pszBits); };
    // The second edit, both tables and the buttons reach beyond 360, so on the phone they can't
    // keep their places. They must get new ones without meeting.
    Ouvre("ChangeTailleFenetre(Size(640,420), 0)\nAjouteChamp(2, Rect(10,10,230,34), \"SAI_A\")\n"
          "AjouteChamp(2, Rect(250,10,510,34), \"SAI_B\")\nAjouteChamp(9, Rect(10,80,500,180), \"TABLE_A\")\n" +
          sAncree("10") + "AjouteChamp(9, Rect(10,200,500,300), \"TABLE_B\")\n" + sAncree("11") +
          "AjouteChamp(4, Rect(520,10,620,34), \"BTN_A\")\n" + sBouton +
          "AjouteChamp(4, Rect(520,40,620,64), \"BTN_B\")\n" + sBouton);
    constexpr const char16_t* NOMS[] = {u"SAI_A", u"SAI_B", u"TABLE_A", u"TABLE_B", u"BTN_A", u"BTN_B"};
    for (const auto& [nConfiguration, pszVers] : {std::pair(TELEPHONE, u"FEN_T"), {TABLETTE, u"FEN_Tab"}}) {
        ASSERT_TRUE(bConvertit(u"FEN_A", pszVers, nConfiguration)) << sRemarques();
        Relit(pszVers);
        const RECT rcFenetre = m_clConteneur->pGetObjetFenetre()->pGetFenetre()->GetRectLocal();
        for (const char16_t* pszUn : NOMS) {
            const RECT rcUn = pcl(pszUn)->GetRect();
            // The right and lower edges are held against the window; the pairs are checked for a
            // common area below.
            EXPECT_TRUE(rcUn.right <= rcFenetre.right && rcUn.bottom <= rcFenetre.bottom) << s8Bits(pszUn);
            for (const char16_t* pszAutre : NOMS) {
                const RECT rcAutre = pcl(pszAutre)->GetRect();
                RECT rc;
                EXPECT_FALSE(pszUn < pszAutre && IntersectRect(&rc, &rcUn, &rcAutre))
                    << nConfiguration << s8Bits(pszUn) << " " << s8Bits(pszAutre);
            }
        }
    }
}

TEST_F(Conversion, BandsOfATemplateAndAnchoredButtonsKeepTheirEdge)
{
    // A band 8 wide along the left edge, an edit beside it, and a button whose right edge is 40
    // from the window's.
    Ouvre("ChangeTailleFenetre(Size(640,400), 0)\nAjouteChamp(3, Rect(0,0,8,360), \"LIB_Bande\")\n"
          "Propriete(\"LARGEUR\", 8)\nPropriete(\"AUTOEXTENSION\", 2)\nPropriete(\"TAUXANCRAGEHAUTEUR\", 1000)\n"
          "AjouteChamp(2, Rect(20,10,600,34), \"SAI_A\")\nAjouteChamp(4, Rect(500,300,600,324), \"BTN_A\")\n"
          "Propriete(\"AUTOEXTENSION\", 4)\n");
    constexpr DWORD DU_GABARIT = 5;
    pcl(u"LIB_Bande")->nFixeDrapeaux(DU_GABARIT);
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));
    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    const RECT rc = m_clConteneur->pGetObjetFenetre()->pGetFenetre()->GetRectLocal(),
               rcBande = pcl(u"LIB_Bande")->GetRect();
    // The width stays 8 instead of shrinking with the window, and the band still starts in the
    // corner and covers more than half of the height.
    EXPECT_EQ(rcBande.GetTaille().cx, 8);
    EXPECT_TRUE(rcBande.left == 0 && rcBande.top == 0 && rcBande.bottom > rc.bottom / 2);
    // The band isn't a control of the column: were the edit put below it, its top would be far
    // beyond 40.
    EXPECT_LT(pcl(u"SAI_A")->GetRect().top, 40) << "beside it";
    // The button follows the right edge, with a distance of 12 in place of 40.
    EXPECT_EQ(pcl(u"BTN_A")->GetRect().right, rc.right - 12);
}

TEST_F(Conversion, ASplitterLiesBetweenTablesThatAreStackedAndTextsKeepTheirLooks)
{
    // The splitter stands upright between two tables side by side. On the phone these come one
    // above the other, so it has to lie down between them.
    Ouvre("ChangeTailleFenetre(Size(800,800), 0)\nAjouteChamp(9, Rect(10,10,380,590), \"TABLE_A\")\n"
          "AjouteChamp(28, Rect(390,10,396,590), \"SPLIT_A\")\nPropriete(\"VERTICAL\", 1)\n"
          "AjouteChamp(9, Rect(400,10,790,590), \"TABLE_B\")\nAjouteChamp(3, Rect(10,700,300,730), \"LIB_A\")\n");
    constexpr const char16_t* RICHE = u"{\\rtf1\\ansi Un {\\b gras}}";
    pcl(u"LIB_A")->bEcritProp(PROP_RICHEDIT, 1);
    // Written for all layouts, so that the rich text is found whichever one the copy is read in.
    pcl(u"LIB_A")->bEcritPropTousAgencements(PROP_LIBELLE, CAny(RICHE));
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*m_clConteneur->pGetObjetFenetre()));

    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Bureau", BUREAU)) << sRemarques();
    Relit(u"FEN_Bureau");
    // nCherche gives a place from 0 on when the text is found: the marks of the rich text must
    // still be there, not just its words.
    EXPECT_GE(pcl(u"LIB_A")->sLitProp(PROP_LIBELLE).nCherche(u"\\b gras"), 0);

    ASSERT_TRUE(bConvertit(u"FEN_A", u"FEN_Telephone", TELEPHONE)) << sRemarques();
    Relit(u"FEN_Telephone");
    const RECT rcHaut = pcl(u"TABLE_A")->GetRect(), rc = pcl(u"SPLIT_A")->GetRect(), rcBas = pcl(u"TABLE_B")->GetRect();
    EXPECT_FALSE(pcl(u"SPLIT_A")->nLitProp(PROP_VERTICAL));
    // From top to bottom: the first table, the splitter, less than 20 high, and the second table,
    // without touching.
    EXPECT_TRUE(rcHaut.bottom < rc.top && rc.nHauteur() < 20 && rc.bottom < rcBas.top) << rc.top << " " << rc.bottom;
    EXPECT_EQ(rc.right, rcBas.right);
    // The first column takes the table's new width, with 4 to spare for its borders and rounding.
    EXPECT_NEAR(pcl(u"TABLE_A")->pGetEnfantBase(0)->GetTaille().cx, rcHaut.nLargeur(), 4) << "columns follow";
}
} // namespace
