// Every creation wizard, as a person goes through it. A new one needs a line in ASSISTANTS, and what its pages must be
// given before they can be left. With IMAGES_ONGLETS=folder, each page is pictured there.

#include "elements/properties/property_records.h"
#include "modifications/controls/adding_control.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"
#include "tests/description/source_choice.h"

#include <map>

namespace {

// Chooses what a page asks for; called when "SUIVANT" or the last button can't be used.
using PFNCOMPLETE = void (*)(CFenetrePilotee& cl, int nPlan);

// The pages that all wizards of bound controls share.
void CompleteDonnees(CFenetrePilotee& cl, int nPlan)
{
    // A page that isn't named here is left as it was. A tab separates the levels of a tree, so
    // this picks Produit under Analyse.
    if (nPlan == 2) cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Analyse\tProduit");
    if (nPlan == 7) {
        for (const char16_t* psz : {u"Variables", u"Variables\tTypes simples"}) cl.Deplie(u"TVANALYSE", psz);
        cl.Choisit(u"TVANALYSE", u"Variables\tTypes simples\tgnNumero");
    }
    if (nPlan == 14) cl.Choisit(u"TV_Source", u"Variables\tgtabLignes");
    if (nPlan == 17) cl.Choisit(u"TV_Image", u"<Aucun>");
    if (nPlan == 15) cl.Choisit(u"TV_Affiche", u"<Elément courant> (gtabLignes)\tsReference");
}

// What an appointment can't do without.
void CompleteRendezVous(CFenetrePilotee& cl, int nPlan)
{
    if (nPlan == 2) return cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Analyse\tRendezVous");
    // Page 10 needs the loop below; other pages fall back on the shared choices. RendezVous on
    // page 2 matters, because Objet is picked from it further down.
    if (nPlan != 10) return CompleteDonnees(cl, nPlan);
    // Goes through the slots 0 to 19 and passes over those that are absent, hidden or already hold
    // an item, which shows by the dot in their text. Rewriting a filled one would throw away the
    // wizard's proposal.
    for (int i = 0; i < 20; ++i) {
        const std::u16string sPiece = u"SCSupportLienObligatoire.SCLien_" + sLarge(std::to_string(i)) + u".CBXBaselien";
        if (!cl.bExiste(sPiece) || !cl.bVisible(sPiece) || cl.sTexte(sPiece).find(u'.') != std::u16string::npos)
            continue;
        // The click on a slot opens a popup of its own, so the script for it is laid ready first.
        AttendDialogue(u"PopupChainette", [&](CFenetrePilotee& clPopup) {
            // 4 is the choice of an array as source; the popup then lists members of gtabLignes
            // instead of items of RendezVous.
            const bool bVariable = cl.nValeur(u"SELTYPEMEMOIRE") == 4;
            clPopup.Choisit(u"TV_VARIABLES", bVariable ? u"<Elément courant> (gtabLignes)\tsReference"
                                                       : u"<Elément courant> (RendezVous)\tObjet");
            clPopup.Clique(u"BTN_SelectVariable");
        });
        cl.Clique(sPiece);
    }
}

// An organisation chart waits for the title of its nodes.
void CompleteOrganigramme(CFenetrePilotee& cl, int nPlan)
{
    if (nPlan == 2) return cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Analyse\tEmploye");
    if (nPlan != 10) return CompleteDonnees(cl, nPlan);
    const bool bVariable = cl.nValeur(u"SELTYPEMEMOIRE") == 4;
    // Takes the first visible slot and returns, as one title is enough to go on. Slots are found
    // by the end of their name, not by number as for appointments.
    for (const stCHAMPPILOTE& st : cl.tabChamps())
        if (st.sNom.ends_with(u"CBXBaselien") && cl.bVisible(st.sNom))
            return ChoisitLiaison(cl, st.sNom,
                                  bVariable ? u"<Elément courant> (gtabLignes)\tsReference"
                                            : u"<Elément courant> (Employe)\tNom",
                                  u"PopupChainette");
    FAIL() << "no title to choose";
}

// Tables and loopers take several members.
void CompleteColonnes(CFenetrePilotee& cl, int nPlan)
{
    if (nPlan != 15) return CompleteDonnees(cl, nPlan);
    cl.Choisit(u"TV_ColonneAffiche", u"<Elément courant> (gtabLignes)\tsReference");
    cl.Clique(u"BTN_AJOUTER");
}

// Page 3 gives the source and the calculation, pages 4 and 5 the headings of rows and columns.
// Page 6 isn't completed here; the table ASSISTANTS gives it as nPageSeule.
void CompleteOlap(CFenetrePilotee& cl, int nPlan)
{
    const std::u16string MESURES = u"FITableMesureOLAP.";
    // sGenre ends both names: Ligne leads to TV_EnteteLigne and BTN_AJOUTERENTETELigne.
    const auto Ajoute = [&](const std::u16string& sGenre) {
        ChoisitBranche(cl, u"TV_Entete" + sGenre, u"Analyse\tCommande\tNumClient");
        cl.Clique(u"BTN_AJOUTERENTETE" + sGenre);
    };
    if (nPlan == 3) {
        ChoisitLiaison(cl, MESURES + u"CbxFichierSourceMesure", u"Analyse\tCommande");
        cl.Choisit(MESURES + u"SCMesure_1.CBXCalcul", 4); // a count needs no item
    }
    if (nPlan == 4) Ajoute(u"Ligne");
    if (nPlan == 5) Ajoute(u"Colonne");
}

// One wizard to go through, filled in by position in ASSISTANTS, so a new field belongs at the
// end. Whoever needs a late field spells out those before it, as TableOlap does with -1 and false
// to reach its 6.
struct stASSISTANT
{
    // Serves as the test's name too: it has to be unique and made of letters, digits or
    // underscores, or GoogleTest refuses it. Pictures are named after it as well.
    const char* pszNom;
    int nType;
    const char16_t* pszFenetre;
    PFNCOMPLETE pfnComplete = CompleteDonnees;
    int nSousType = -1;
    bool bMobile = false;
    int nPageSeule = 0; // on which any other choice would be wrong

    // GoogleTest finds this by argument and prints the name when a case fails, instead of the
    // bytes of the struct.
    friend void PrintTo(const stASSISTANT& st, std::ostream* p) { *p << st.pszNom; }
};
const stASSISTANT ASSISTANTS[] = {
    {"Forme", TYPE_FORME, u"AssForme"},
    {"Graphe", TYPE_GRAPHE, u"AssGraphe"},
    {"Agenda", TYPE_AGENDA, u"AssAgenda", CompleteRendezVous},
    {"Planning", TYPE_PLANNING, u"AssPlanning", CompleteRendezVous},
    {"GrapheMobile", TYPE_GRAPHE, u"AssGraphe_06", CompleteDonnees, -1, true},
    {"Liste", TYPE_LISTE, u"AssListe"},
    {"ListeMobile", TYPE_LISTE, u"AssListe", CompleteDonnees, -1, true},
    {"ListeImage", TYPE_LISTEIMAGE, u"AssListView"},
    {"Organigramme", TYPE_ORGANIGRAMME, u"AssOrganigramme", CompleteOrganigramme},
    {"Table", TYPE_TABLE, u"AssTable", CompleteColonnes},
    {"Combo", TYPE_COMBO, u"AssCombo"},
    {"ComboTable", TYPE_COMBOTABLE, u"AssComboTable", CompleteColonnes},
    {"ZoneRepetee", TYPE_ZONEREPETEE, u"AssZoneRepete", CompleteColonnes},
    {"TableOlap", TYPE_TABLEOLAP, u"AssTableOLAP", CompleteOlap, -1, false, 6},
    {"Splitter", TYPE_SPLITTER, u"AssSplitter"},
    {"SplitterMobile", TYPE_SPLITTER, u"AssSplitter", CompleteDonnees, -1, true},
    {"TableMobile", TYPE_TABLE, u"AssTable_06", CompleteColonnes, -1, true},
    {"ComboMobile", TYPE_COMBO, u"AssCombo_06", CompleteDonnees, -1, true},
    {"ZoneRepeteeMobile", TYPE_ZONEREPETEE, u"AssZoneRepete_06", CompleteColonnes, -1, true},
    {"FormeMobile", TYPE_FORME, u"AssForme_06", CompleteDonnees, -1, true},
};

// Takes each row of ASSISTANTS through the same course. Verifie registers Parcourt as the script,
// pPlace opens the wizard that it plays in, and the control that comes out is compared with itself
// after saving and reopening the window.
class Assistant : public CDescriptionDonneesEssai, public testing::WithParamInterface<stASSISTANT>
{
protected:
    // Two different things of the same value: the number of the last page, and how many pages
    // Parcourt passes before it stops, so that a wizard going round in circles ends.
    static constexpr int DERNIERE = 20, PAGES_MAXI = 20;

    // As a drop on the window does.
    CEBase* pPlace()
    {
        const stASSISTANT& st = GetParam();
        return clDoc().bCreeChamp(nullptr, {.nType = st.nType, .nSousType = st.nSousType, .taille = {240, 160}},
                                  {20, 20});
    }

    static void ChangeTout(CFenetrePilotee& cl)
    {
        // Visibility and activity are asked for at the moment a field's turn comes, because
        // changing one field can hide or disable a later one. The name is left alone, and so are
        // fields with an sNonVerifie.
        for (const stCHAMPPILOTE& st : cl.tabChamps())
            if (st.bValeur && st.sNonVerifie.empty() && st.sNom != u"NOM_" && cl.bVisible(st.sNom) &&
                cl.bActif(st.sNom))
                cl.bChangeValeur(st.sNom);
    }

    // To the last page, and out.
    static void Parcourt(CFenetrePilotee& cl, bool bAutreChoix)
    {
        const stASSISTANT& st = GetParam();
        const std::string sImage = std::string("Ass") + st.pszNom + (bAutreChoix ? "-autre-" : "-");
        for (int i = 0; i < PAGES_MAXI && cl.nPlan() != DERNIERE; ++i) {
            const int nPlan = cl.nPlan();
            SCOPED_TRACE("page " + std::to_string(nPlan));
            // Changing comes before completing: another choice can take away what SUIVANT needs,
            // and pfnComplete then fills the gap. On nPageSeule nothing is changed.
            if (bAutreChoix && nPlan != st.nPageSeule) ChangeTout(cl);
            if (!cl.bActif(u"SUIVANT")) st.pfnComplete(cl, nPlan);
            Photographie(cl, sImage + std::to_string(nPlan));
            cl.Clique(u"SUIVANT");
            ASSERT_NE(cl.nPlan(), nPlan) << "it can't be left";
        }
        if (bAutreChoix) ChangeTout(cl);
        Photographie(cl, sImage + "20");
        cl.Clique(u"SUITERMINER");
        EXPECT_FALSE(cl.bOuverte());
    }

    // Reads the properties as text, under the name of their control, so they can be compared once
    // the element is gone. Ids that pGetProprieteConnue doesn't know are left out; of two with the
    // same control, the later value stays.
    static std::map<std::string, std::string> tabProprietes(const CEBase& cl)
    {
        std::map<std::string, std::string> tab;
        for (const auto& tabIds : {cl.pGetListePropHote(), cl.pGetListePropType()})
            for (const int nId : tabIds)
                if (const stPROPCONNUE* pst = pGetProprieteConnue(nId))
                    tab[s8Bits(pst->sControle)] = s8Bits(cl.sLitProp(nId).sGetChaine());
        return tab;
    }

    void Verifie(bool bAutreChoix)
    {
        // Before sAvant is read, or the change to a phone would count as part of the creation.
        if (GetParam().bMobile) PasseSurTelephone();
        const std::string sAvant = sOctets();
        AttendDialogue(GetParam().pszFenetre, [&](CFenetrePilotee& cl) { Parcourt(cl, bAutreChoix); });
        const CEBase* pcl = pPlace();
        ASSERT_TRUE(pcl) << "nothing was created";
        VerifieUnPas(sAvant);

        // pcl belongs to the window that the script below closes, so its name and values are
        // copied first and the element is looked up again by name.
        const CXYString sNom = pcl->sGetNom();
        const auto tabAvant = tabProprietes(*pcl);
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
        const auto tabApres = tabProprietes(clElement(sNom));
        // A property that is missing after reloading makes at throw, which fails the test too. One
        // that appears only then goes unnoticed, since the loop follows tabAvant.
        for (const auto& [sPropriete, sValeur] : tabAvant)
            EXPECT_EQ(tabApres.at(sPropriete), sValeur) << sPropriete << " after reloading";
    }
};

TEST_P(Assistant, ItsProposalsMakeAControlInOneStep) { Verifie(false); }
TEST_P(Assistant, OtherChoicesOnEachPageDoToo) { Verifie(true); }

TEST_P(Assistant, GivingUpLeavesNothing)
{
    if (GetParam().bMobile) PasseSurTelephone();
    const std::string sAvant = sOctets();
    AttendDialogue(GetParam().pszFenetre, [](CFenetrePilotee& cl) {
        if (cl.bActif(u"SUIVANT")) cl.Clique(u"SUIVANT");
        cl.Clique(u"BTN_ANNULE");
    });
    EXPECT_FALSE(pPlace());
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

INSTANTIATE_TEST_SUITE_P(Tous, Assistant, testing::ValuesIn(ASSISTANTS),
                         [](const auto& stCas) { return stCas.param.pszNom; });

// ---- What the choices mean ------------------------------------------------------------------------------------------

class AssistantListe : public CDescriptionDonneesEssai
{
protected:
    CEBase* pPlace(std::function<void(CFenetrePilotee&)> pfn, int nType = TYPE_LISTE,
                   const char16_t* pszFenetre = u"AssListe")
    {
        AttendDialogue(pszFenetre, std::move(pfn));
        return clDoc().bCreeChamp(nullptr, {.nType = nType, .taille = {240, 160}}, {20, 20});
    }
    // Writes the source and four properties with a space before each, so empty ones show as
    // spaces. "1 Client NumClient Ville " is source 1, the file Client, the item NumClient, the
    // shown item Ville and nothing memorised.
    static std::string sChoix(const CEBase& cl)
    {
        std::string s = std::to_string(cl.nLitProp(PROP_ATTSOURCEREMPLISSAGE));
        for (const int nId :
             {PROP_FICHIERPARCOURU, PROP_RUBRIQUEPARCOURUE, PROP_RUBRIQUEAFFICHEE, PROP_RUBRIQUEMEMORISEE})
            s += " " + s8Bits(cl.sLitProp(nId).sGetChaine());
        return s;
    }
    static void Suit(CFenetrePilotee& cl, int nPlan)
    {
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), nPlan);
    }
};

TEST_F(AssistantListe, AFileFillsItAndGoingBackKeepsWhatWasChosen)
{
    constexpr int VILLE = 5;
    const std::u16string ARBRE = u"ArbreFICHIERPARCOURU.TV_ArbreSource", AFFICHEE = u"TABLERUBRIQUEAFFICHEE";
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        EXPECT_FALSE(cl.bActif(u"PRECEDENT"));
        EXPECT_FALSE(cl.bActif(u"TERMINER")) << "nothing has been chosen";
        Suit(cl, 2);
        EXPECT_FALSE(cl.bActif(u"SUIVANT")) << "a file must be chosen";
        cl.Choisit(ARBRE, u"Analyse\tClient");
        EXPECT_TRUE(cl.bActif(u"TERMINER"));
        Suit(cl, 3);
        cl.Choisit(AFFICHEE, VILLE);
        Suit(cl, 4);
        // Two steps back lead from page 4 over 3 to 2; the file and then row 5 must still be there
        // on the way forward.
        cl.Clique(u"PRECEDENT");
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 2);
        EXPECT_EQ(s8Bits(cl.sTexte(ARBRE)), "Client");
        Suit(cl, 3);
        EXPECT_EQ(cl.nValeur(AFFICHEE), VILLE);
        Suit(cl, 4);
        Suit(cl, 5);
        // Page 8 follows directly, as no variable was asked for to hold the choice;
        // TypedRowsAndAVariableForTheChoice goes through page 7.
        Suit(cl, 6);
        Suit(cl, 8);
        Suit(cl, 20);
        EXPECT_EQ(s8Bits(cl.sTexte(u"NOM_")), "LISTE_Client");
        EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_")), "Liste Clients");
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 8);
        EXPECT_TRUE(cl.bVisible(u"TERMINER"));
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sChoix(*pcl), "1 Client NumClient Ville ");
}

TEST_F(AssistantListe, AnArrayFillsItWithAMemberOfItsElements)
{
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 4);
        Suit(cl, 14);
        EXPECT_FALSE(cl.bActif(u"SUIVANT")) << "a variable must be chosen";
        cl.Choisit(u"TV_Source", u"Variables\tgtabLignes");
        Suit(cl, 15);
        cl.Choisit(u"TV_Affiche", u"<Elément courant> (gtabLignes)\tsReference");
        EXPECT_FALSE(cl.bVisible(u"TABLE_EnumAffiche")) << "every element is shown, not one of them";
        Suit(cl, 16);
        Suit(cl, 8);
        // Back from page 8 must lead to 16, the page that came before it here, though other roads
        // reach 8 from 6 or 7.
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 16);
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sChoix(*pcl), "3 :gtabLignes  :gtabLignes.sReference ");
}

class AssistantTableauSimple : public AssistantListe
{
protected:
    // Declares an array of plain texts for FEN_A. GoogleTest runs the constructor before SetUp and
    // the test, so the declaration is there when they begin.
    AssistantTableauSimple() { Pose("projet/declarations.tsv", "variable\tFEN_A\tgtabNoms\tchaîne[]\n"); }
};

TEST_F(AssistantTableauSimple, AnArrayOfTextsShowsItself)
{
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 4);
        Suit(cl, 14);
        cl.Choisit(u"TV_Source", u"Variables\tgtabNoms");
        // Texts have no members to choose from, so page 15 is left out both ways, and the array
        // itself becomes what is shown.
        Suit(cl, 16);
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 14);
        Suit(cl, 16);
        Suit(cl, 8);
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sChoix(*pcl), "3 :gtabNoms  :gtabNoms ");
}

TEST_F(AssistantListe, ADropFromTheRibbonOpensIt)
{
    constexpr UINT NOUVELLE_LISTE = 32898;
    const std::string sAvant = sOctets();
    // A null pszBouton stands for a drop with Ctrl: no script is laid ready, as no wizard may
    // open. Otherwise it names the button that ends the wizard on page 6.
    const auto Depose = [&](const char16_t* pszBouton) {
        POINT pt{300, 200};
        m_pclProgramme->pGetVueActive()->ClientToScreen(&pt);
        bureau::RepondGlisser(pszBouton ? DROPEFFECT_MOVE : DROPEFFECT_COPY, pt); // with Ctrl for a copy
        if (pszBouton)
            AttendDialogue(u"AssListe", [=](CFenetrePilotee& cl) {
                cl.Choisit(u"SELTYPEMEMOIRE", 1);
                Suit(cl, 6);
                cl.Clique(pszBouton);
            });
        clDoc().OnCmdMsg(NOUVELLE_LISTE, CN_COMMAND, nullptr, nullptr);
        bureau::Travaille();
    };
    Depose(u"BTN_ANNULE");
    // sAvant still holds after giving up, which is why it can serve again once the list is made.
    // The number wasn't used up either: the next list is LISTE_1.
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
    Depose(u"TERMINER");
    EXPECT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"LISTE_1"));
    VerifieUnPas(sAvant);
    Depose(nullptr); // held while dropping, Ctrl makes the plain control
    EXPECT_TRUE(clDoc().pGetObjetFenetre()->pChercheElementParNom(u"LISTE_2"));
}

TEST_F(AssistantListe, TypedRowsAndAVariableForTheChoice)
{
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        cl.Choisit(u"SELTYPEMEMOIRE", 1);
        Suit(cl, 6);
        Photographie(cl, "AssListe-6");
        // Sends the wizard through page 7, where CompleteDonnees picks gnNumero; it is stored as
        // :gnNumero, with a colon before the name.
        cl.Choisit(u"ON_LIENOB", 1);
        Suit(cl, 7);
        Photographie(cl, "AssListe-7-vide");
        CompleteDonnees(cl, 7);
        Photographie(cl, "AssListe-7");
        Suit(cl, 8);
        EXPECT_TRUE(cl.bVisible(u"TRIEE_"));
        EXPECT_FALSE(cl.bVisible(u"PARCOURTAUTO_"));
        Suit(cl, 9);
        cl.Saisit(u"CONTENUINITIAL_", u"Lundi\nMardi");
        Photographie(cl, "AssListe-9");
        Suit(cl, 20);
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 9);
        Suit(cl, 20);
        cl.Clique(u"SUITERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sChoix(*pcl), "0    ");
    EXPECT_EQ(s8Bits(pcl->sLitProp(PROP_LIENOB).sGetChaine()), ":gnNumero");
    EXPECT_EQ(s8Bits(pcl->sLitProp(PROP_CONTENUINITIAL).sGetChaine()), "Lundi\nMardi");
}

TEST_F(AssistantListe, AFileThatIsLinkedWithItselfMakesAnOrganisationChart)
{
    const auto Parcourt = [&](CFenetrePilotee& cl) {
        Suit(cl, 2);
        cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Analyse\tEmploye");
        Suit(cl, 10);
        for (const auto* pszAutre : {u"Analyse\tRendezVous", u"Analyse\tEmploye"}) { // it has a key of the same name
            cl.Clique(u"PRECEDENT");
            cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", pszAutre);
            Suit(cl, 10);
        }
        Photographie(cl, "AssOrganigramme-liens");
        EXPECT_EQ(s8Bits(cl.sTexte(u"RUBRIQUELIAISONPRECEDENT")), "Employe.Responsable");
        EXPECT_FALSE(cl.bActif(u"SUIVANT")) << "the boxes would be empty";
        EXPECT_FALSE(cl.bActif(u"TERMINER"));
        CompleteOrganigramme(cl, 10);
        Suit(cl, 4);
        cl.Clique(u"TERMINER");
    };
    const CEBase* pcl = pPlace(Parcourt, TYPE_ORGANIGRAMME, u"AssOrganigramme");
    ASSERT_TRUE(pcl);
    EXPECT_EQ(s8Bits(pcl->sLitProp(PROP_FICHIERPARCOURU).sGetChaine()), "@Employe;NumEmploye;;Responsable;NumEmploye");
}

TEST_F(AssistantListe, AQueryWithParametersGetsTheCodeThatFillsThem)
{
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        Suit(cl, 2);
        cl.Deplie(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Requêtes");
        cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Requêtes\tREQ_ClientsVille");
        while (cl.nPlan() != 8) cl.Clique(u"SUIVANT");
        EXPECT_TRUE(cl.bVisible(u"INT_CODEINITREQUETE"));
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    CXYString sCode;
    clDoc().pGetObjetFenetre()->pGetObjetCode()->bGetCode(pcl->NomComplet(), 14, sCode);
    EXPECT_NE(s8Bits(sCode.sGetChaine()).find("//MaSource.Ville = <Valeur du paramètre Ville>"), std::string::npos)
        << s8Bits(sCode.sGetChaine());
}

TEST_F(AssistantListe, AgendasOfPhonesAreReadyWithoutAWizard)
{
    PasseSurTelephone();
    // No script is registered here, because a wizard mustn't open on the phone for these two
    // kinds.
    for (const int nType : {TYPE_AGENDA, TYPE_PLANNING})
        EXPECT_TRUE(clDoc().bCreeChamp(nullptr, {.nType = nType, .taille = {240, 160}}, {20, 20}));
}

TEST_F(AssistantListe, AQueryMadeOnTheWayStaysOnlyWhenItIsUsed)
{
    const auto Ecrit = [](CFenetrePilotee& cl) {
        // Leaving page 1 with source 3 opens the editor, so its script comes first. The two items
        // of the SELECT, Nom and Ville, become the two rows on page 3.
        AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) {
            f.Saisit(u"SAI_TEXTE", u"SELECT Nom, Ville FROM Client");
            f.Clique(u"BTN_1");
        });
        cl.Choisit(u"SELTYPEMEMOIRE", 3);
        cl.Clique(u"SUIVANT");
        EXPECT_EQ(cl.nPlan(), 3);
        EXPECT_EQ(cl.nLignes(u"TABLERUBRIQUEAFFICHEE"), 2);
    };
    // The second run can use the name FEN_A_1$Requête because the cancelled one leaves no query
    // behind.
    const auto bExiste = [&] { return bool(clDoc().pGetObjetFenetre()->pGetPartieAvecReference(u"FEN_A_1$Requête")); };
    EXPECT_FALSE(pPlace([&](CFenetrePilotee& cl) {
        Ecrit(cl);
        cl.Clique(u"BTN_ANNULE");
    }));
    EXPECT_FALSE(bExiste());
    const CEBase* pcl = pPlace([&](CFenetrePilotee& cl) {
        Ecrit(cl);
        cl.Choisit(u"TABLERUBRIQUEAFFICHEE", 2);
        // Going back reopens the editor: BTN_2 leaves it and returns to page 1. Going on opens it
        // again, BTN_1 accepts the same text, and row 2, Ville, is kept.
        AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) { f.Clique(u"BTN_2"); });
        cl.Clique(u"PRECEDENT");
        EXPECT_EQ(cl.nPlan(), 1);
        AttendDialogue(u"SaisieTexteLong", [](CFenetrePilotee& f) { f.Clique(u"BTN_1"); });
        Suit(cl, 3);
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(pcl);
    EXPECT_EQ(sChoix(*pcl), "1 FEN_A_1$Requête  Ville ") << "the query hasn't changed";
    EXPECT_TRUE(bExiste());
}

TEST_F(AssistantListe, ASplitterHasNoBoundsTheWrongWayRound)
{
    AttendDialogue(u"AssSplitter", [](CFenetrePilotee& cl) {
        cl.Clique(u"SUIVANT");
        cl.Saisit(u"BORNEMIN_", u"350");
        cl.Saisit(u"BORNEMAX_", u"100");
        // 350 above 100 raises this message and the page stays. A maximum of -1 is then accepted
        // although it is below 350, so it isn't compared like an ordinary bound.
        bureau::RepondMessage(IDOK, u"borne minimale");
        cl.Clique(u"SUIVANT");
        cl.Saisit(u"BORNEMAX_", u"-1");
        cl.Clique(u"TERMINER");
    });
    EXPECT_TRUE(clDoc().bCreeChamp(nullptr, {.nType = TYPE_SPLITTER, .taille = {10, 160}}, {20, 20}));
}

// The user may have had enough of what splitters are.
TEST_F(AssistantListe, TheWizardOfSplittersCanBeSwitchedOff)
{
    const auto Place = [&] {
        return clDoc().bCreeChamp(nullptr, {.nType = TYPE_SPLITTER, .taille = {10, 160}}, {20, 20});
    };
    // One script serves the first of the two calls; after the box is ticked the second has none,
    // and must manage without a dialogue.
    AttendDialogue(u"AssSplitter", [](CFenetrePilotee& cl) {
        cl.Coche(u"INT_NEPLUSAFFICHER", true);
        cl.Clique(u"TERMINER");
    });
    EXPECT_TRUE(Place());
    EXPECT_TRUE(Place()) << "without a wizard";
}
} // namespace
