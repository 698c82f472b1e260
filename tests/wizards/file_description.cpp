// The wizard that makes a file of the database out of a window.

#include "platform/host/analysis/database_analysis.h"
#include "platform/host/analysis/sqlite_base.h"
#include "platform/host/interface/project/database.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"
#include "wizards/data/file_description_wizard.h"

// Drives the wizard that turns the controls of a window into a file of the database, then checks
// what the database and the controls hold. A case puts controls into the window, hands its clicks
// to Genere as a function and looks the result up with pGetFichier. Genere registers that function
// before it starts the wizard, so the clicks are there when the dialogue opens. Snapshots from
// sOctets, taken before the wizard runs, show what it did to the window.
class FichierDepuisFenetre : public CDescriptionDonneesEssai
{
protected:
    // Up to the last page; the driver does on each page what the case is about.
    void Genere(std::function<void(CFenetrePilotee&)> pfn)
    {
        AttendDialogue(u"AssGenererFic", std::move(pfn));
        GenereDescriptionFichier(clDoc());
    }
    static void Termine(CFenetrePilotee& cl)
    {
        // Page 20 is the last. The bound of five ends the loop when a page refuses to be left,
        // where it would otherwise click for ever.
        for (int i = 0; i < 5 && cl.nPlan() != 20; ++i) cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    }
    CTReference<IFichierGenerique> pGetFichier(const char16_t* pszNom)
    {
        return clDoc().pGetDescriptionDonnees()->pGetFichier(CXYString(pszNom));
    }
};

TEST_F(FichierDepuisFenetre, EachControlGetsAnItemOfItsType)
{
    enum
    {
        TEXTE = 39,
        MEMO = 40,
        ENTIER = 5,
        DATE = 14,
        DATEHEURE = 34,
        DUREE = 35,
        BOOLEEN = 37,
        BINAIRE = 30,
        AUCUN = 0
    };
    // For control type 2 the properties decide: size 30 makes a TEXTE of 30, size 0 a MEMO,
    // PROP_TYPESAISIE 1 an ENTIER, and 2 a DATE, or a DATEHEURE when the mask has hours too.
    const struct
    {
        const char* pszNom;
        int nTypeChamp;
        std::vector<std::pair<int, CAny>> tabProprietes;
        int nType, nTaille;
    } CHAMPS[] = {
        {"Nom", 2, {{PROP_TAILLE, CAny(30)}, {PROP_LIBELLE, CAny(u"&Nom")}}, TEXTE, 30},
        {"Sexe", 2, {{PROP_TAILLE, CAny(1)}}, TEXTE, 1},
        {"Remarque", 2, {{PROP_TAILLE, CAny(0)}}, MEMO, 0},
        {"Age", 2, {{PROP_TYPESAISIE, CAny(1)}}, ENTIER, 0},
        {"Naissance", 2, {{PROP_TYPESAISIE, CAny(2)}}, DATE, 0},
        {"Rendezvous", 2, {{PROP_TYPESAISIE, CAny(2)}, {PROP_MASQUESAISIE, CAny(u"JJ/MM/AAAA HH:MM")}}, DATEHEURE, 0},
        {"Attente", 2, {{PROP_TYPESAISIE, CAny(5)}}, DUREE, 0},
        {"Actif", 5, {}, BOOLEEN, 0},
        {"Pays", 14, {}, ENTIER, 0},
        {"Photo", 8, {}, BINAIRE, 0},
        {"Valider", 4, {}, AUCUN, 0}}; // holds nothing
    for (const auto& st : CHAMPS) {
        CEBase& cl = clAjoute(st.nTypeChamp, st.pszNom);
        for (const auto& [nId, clValeur] : st.tabProprietes) cl.bEcritProp(nId, clValeur);
    }
    // Read back rather than taken from the table, so the last check compares with the mask in the
    // form in which the control keeps it.
    const CXYString sMasque = clElement(u"Rendezvous").sLitProp(PROP_MASQUESAISIE);
    const std::string sAvant = sOctets();
    Genere([](CFenetrePilotee& cl) {
        cl.Saisit(u"sNomFic", u"Adherent");
        Termine(cl);
    });
    VerifieUnPas(sAvant);

    const auto clFichier = pGetFichier(u"Adherent");
    ASSERT_TRUE(clFichier);
    for (const auto& st : CHAMPS) {
        SCOPED_TRACE(st.pszNom);
        const std::u16string sNom = sLarge(st.pszNom);
        const auto clRubrique = clFichier->pGetRubrique(CXYString(sNom.c_str()));
        // Valider must have no item. A null item for another control stops the case here, so the
        // lines after the continue can follow the reference.
        ASSERT_EQ(bool(clRubrique), st.nType != AUCUN);
        if (!clRubrique) continue;
        EXPECT_EQ(clRubrique->nGetType(), st.nType);
        EXPECT_EQ(clRubrique->stGetFormat().nTaille, st.nTaille);
        EXPECT_EQ(clElement(sNom.c_str()).sLitProp(PROP_LIENOB), CXYString((u"Adherent." + sNom).c_str()));
    }
    // The caption was written as "&Nom"; the ampersand doesn't reach the item.
    EXPECT_EQ(clFichier->pGetRubrique(u"Nom")->sGetLibelle(), u"Nom");
    // The controls stay as they were.
    EXPECT_EQ(clElement(u"Sexe").nLitProp(PROP_TAILLE), 1);
    EXPECT_EQ(clElement(u"Rendezvous").sLitProp(PROP_MASQUESAISIE), sMasque);
}

TEST_F(FichierDepuisFenetre, WhatIsChosenForAnItemIsWhatTheDatabaseGets)
{
    clAjoute(2, "Code");
    clAjoute(2, "Ville");
    CXYString sErreur; // as it stays of a file that has another name now
    // SQLite keeps index names unique in the whole database, not per table. With Lieu_Code taken
    // by Client, a key on Code of the new file Lieu can't have that name.
    EXPECT_TRUE(
        dynamic_cast<CAnalyseSqlite&>(*clDoc().pGetDescriptionDonnees())
            .bChange([](CBaseSqlite& cl) { return cl.bExecute("CREATE INDEX Lieu_Code ON Client (Ville)"); }, sErreur));
    Genere([](CFenetrePilotee& cl) {
        cl.Saisit(u"sNomFic", u"Lieu");
        cl.Clique(u"SUIVANT");
        // Row 2 is Ville. The cell corrects what is typed: the leading 2 goes, the space and the
        // hyphen become underscores.
        cl.EcritCellule(u"TAB_CHAMPS", 2, 3, u"2e nom-usuel");
        EXPECT_EQ(cl.sCellule(u"TAB_CHAMPS", 2, 3), u"e_nom_usuel");
        cl.Choisit(u"TAB_CHAMPS", 1);
        cl.Clique(u"BTN_Detail");
        cl.Choisit(u"CB_TYPERUB", u"Numérique");
        cl.Choisit(u"CB_SOUSTYPE", u"Réel sur 8 octets");
        EXPECT_FALSE(cl.bActif(u"nTailleRub"));
        // The list still offers the item as Ville although it is called e_nom_usuel by now; the
        // size 12 is checked further down under the new name.
        cl.Choisit(u"CB_RUBRIQUE", u"Ville");
        cl.Choisit(u"CB_SOUSTYPE", u"Chaîne");
        cl.Saisit(u"nTailleRub", u"12");
        cl.Clique(u"PRECEDENT");
        cl.Clique(u"SUIVANT");
        EXPECT_EQ(cl.nLignes(u"TAB_CLE"), 2);
        cl.Choisit(u"TAB_CLE", 1);
        cl.EcritCellule(u"TAB_CLE", 1, 3, u"Clé unique");
        Termine(cl);
    });
    const auto clFichier = pGetFichier(u"Lieu");
    ASSERT_TRUE(clFichier);
    const auto clCode = clFichier->pGetRubrique(CXYString(u"Code")),
               clNom = clFichier->pGetRubrique(CXYString(u"e_nom_usuel"));
    ASSERT_TRUE(clCode && clNom);
    EXPECT_EQ(clCode->nGetType(), 7);
    EXPECT_EQ(clCode->nGetGenreCle(), CLE_UNIQUE);
    EXPECT_EQ(clNom->stGetFormat().nTaille, 12);
    EXPECT_EQ(clNom->nGetGenreCle(), CLE_AUCUNE);
}

TEST_F(FichierDepuisFenetre, NamesThatCantBeAreSentBackAndGivingUpLeavesNothing)
{
    clAjoute(2, "Nom");
    clAjoute(2, "Ville");
    const std::string sAvant = sOctets();
    Genere([](CFenetrePilotee& cl) {
        // The answer is set up before the click, since the message comes up during it.
        const auto Refuse = [&](const char16_t* pszMessage) {
            const int nPlan = cl.nPlan();
            bureau::RepondMessage(IDOK, pszMessage);
            cl.Clique(u"SUIVANT");
            EXPECT_EQ(cl.nPlan(), nPlan);
        };
        // Spelling out the first pair gives the list its type, on which the bare braces after it
        // rely. "2client" gets the same message as "client": neither the digit nor the case makes
        // it a name other than Client.
        for (const auto& [pszNom, pszMessage] : {std::pair{u"", u"donner un nom"},
                                                 {u"client", u"existe déjà"},
                                                 {u"2client", u"existe déjà"},
                                                 {u"a b", u"pas un nom valide"}})
        {
            cl.Saisit(u"sNomFic", pszNom);
            Refuse(pszMessage);
        }
        cl.Saisit(u"sNomFic", u"Adherent");
        cl.Clique(u"SUIVANT");
        // Differs from the first item, Nom, by its case alone, and that counts as taken.
        cl.EcritCellule(u"TAB_CHAMPS", 2, 3, u"nom");
        Refuse(u"existe deja");
        cl.Clique(u"BTN_Aucun");
        Refuse(u"au moins un champ");
        cl.Clique(u"BTN_FERME");
    });
    EXPECT_FALSE(pGetFichier(u"Adherent"));
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}
