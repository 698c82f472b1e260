// What the project offers to bindings: paths, items of the database and of the code, and the rules of each control.

#include "binding/model/binding_names.h"
#include "binding/tree/item_filters.h"
#include "platform/host/application/environment.h"
#include "platform/host/application/settings.h"
#include "tests/host/hote.h"

#include "base/errors/error_records.h"

namespace {
using eGenre = CGIElementLiaison::eGIEL_Type;

// Opens a private copy of the test project and sets up the item manager for the window FEN_Client,
// so that each test can look up names as a binding in that window would.
class CLiaisons : public CDossierEssai
{
protected:
    void SetUp() override
    {
        namespace fs = std::filesystem;
        fs::copy(sFichierProjet("/data/projet"), m_sDossier + "/projet", fs::copy_options::recursive);
        // Without this file, nothing here can depend on what an earlier run left in the database.
        fs::remove(m_sDossier + "/projet/exemple.db");
        OnStack<CXError> clErreur;
        // A fatal failure in SetUp keeps the test body from running, so no test works without an
        // open project.
        ASSERT_TRUE(m_clEnvironnement.bOuvreProjet(u"C:\\projet", clErreur)) << s8Bits(clErreur.sGetMessage());
        stSourceLiaison stSource;
        stSource.sObjet = u"FEN_Client";
        m_clGestion.Initialise(stSource, m_clEnvironnement.pGetProjetCourant(), nullptr);
        ASSERT_TRUE(m_clGestion.PlaceTypeApresVariables(CGIElementLiaison::RACINE_CHAMPS));
    }
    // Gives AUCUN when the path leads nowhere, which lets found and missing items be compared in
    // the same way.
    eGenre eGetType(const char16_t* pszChemin)
    {
        const CPtrElementLiaison cl = m_clGestion.pChercheElement(pszChemin);
        return cl ? cl->eGetType() : CGIElementLiaison::AUCUN;
    }

    // The order of these members matters. The environment is built from the settings and
    // notifications, so they come first and outlive it; the manager is given the environment's
    // project and is destroyed before it.
    CReglagesHote m_clReglages{u""};
    CNotificationsHote m_clNotifications;
    CEnvironnementHote m_clEnvironnement{m_clReglages, m_clNotifications};
    CGestionElementLiaison m_clGestion;
};
} // namespace

TEST(BindingPaths, AreTakenApart)
{
    // The cut is at the last separator, and a doubled one goes as a whole: neither part keeps a
    // dot.
    EXPECT_EQ(DecoupeDernier(u"A.B..C").sTete, u"A.B");
    EXPECT_EQ(DecoupeDernier(u"A.B..C").sReste, u"C");
    int nIndice = 0;
    // Only an index on the last component counts; here it is on the one before.
    EXPECT_FALSE(bDernierComposantIndice(u"T[3].R"));
    EXPECT_TRUE(bDernierComposantIndice(u"F.T[3]", &nIndice));
    EXPECT_EQ(nIndice, 3);
    EXPECT_TRUE(bAAuMoinsComposants(u"A.B", 2));
    EXPECT_FALSE(bAAuMoinsComposants(u"A.B", 3));
    // A separator at the end doesn't begin a second component.
    EXPECT_FALSE(bAAuMoinsComposants(u"A.", 2));
    EXPECT_EQ(SupprimeIndices(u"A[1].B[2]"), u"A.B");
    EXPECT_EQ(SupprimeIndices(u"A[2.B"), u"AB") << "one that isn't closed takes the separator with it";
    EXPECT_EQ(RemplaceSeparateurs(u"V..P:Q", u"/"), u"V/P/Q");
    // Either word is accepted after F$ in any of these spellings, with or without the circumflex,
    // and a separator may follow. Below, one character too many or too few is refused, and so is a
    // missing F$.
    for (const char16_t* psz : {u"F$Requete", u"F$QUERY.X", u"F$requête:Y"}) EXPECT_TRUE(bEstLiaisonRequete(psz));
    for (const char16_t* psz : {u"F$REQUETE1", u"F$QUER", u"Requete"}) EXPECT_FALSE(bEstLiaisonRequete(psz));
    std::u16string sValeur;
    // The value is what follows the mark, without the mark itself.
    EXPECT_TRUE(bEstValeurFixe(u":@12", &sValeur));
    EXPECT_EQ(sValeur, u"12");
    EXPECT_FALSE(bEstValeurFixe(u":X"));
    EXPECT_EQ(sGetNomSansSource(u"Client", u"client.Nom"), CXYString(u"Nom"));
    // The source must match a whole component: "Cli" is only the beginning of "Client", so nothing
    // is removed.
    EXPECT_EQ(sGetNomSansSource(u"Cli", u"Client.Nom"), CXYString(u"Client.Nom"));
}

TEST_F(CLiaisons, PathsLeadToItems)
{
    // Items of the database are written without a colon and variables of the code with one, while
    // a query of the code has none either.
    EXPECT_EQ(eGetType(u"Client"), CGIElementLiaison::FICHIER);
    EXPECT_EQ(eGetType(u"client.nom"), CGIElementLiaison::RUBRIQUE);
    EXPECT_EQ(eGetType(u"Client.Telephones[2]"), CGIElementLiaison::RUBRIQUE);
    EXPECT_EQ(eGetType(u"TotalCommande.TotalHT"), CGIElementLiaison::RUBRIQUE_VUE);
    EXPECT_EQ(eGetType(u":gtabLignes[3].mPrix"), CGIElementLiaison::ELEMENT_CODE);
    EXPECT_EQ(eGetType(u":COL_Calculs.nArrondi"), CGIElementLiaison::ELEMENT_CODE);
    EXPECT_EQ(eGetType(u"greqVilles"), CGIElementLiaison::REQUETE_CODE);
    EXPECT_EQ(eGetType(u"greqVilles.Ville"), CGIElementLiaison::COLONNE_REQUETECODE);
    // The colon decides where to look: a file isn't found with it, nor a variable without it.
    for (const char16_t* psz : {u"Client.Absente", u":Client", u"gnNumClient", u""})
        EXPECT_EQ(eGetType(psz), CGIElementLiaison::AUCUN) << s8Bits(psz);

    CGIElementLiaisonArrayAuto tabChaine;
    EXPECT_TRUE(m_clGestion.bGetCheminElements(u":gtabLignes[3].mPrix", tabChaine));
    // The chain starts with the root that holds the variables, then the array, then the member.
    ASSERT_EQ(tabChaine.size(), 3u);
    EXPECT_EQ(tabChaine[0]->eGetType(), CGIElementLiaison::RACINE_VARIABLES);
    EXPECT_EQ(tabChaine[1]->pszGetNom(), CXYString(u":gtabLignes"));
    tabChaine.clear();
    EXPECT_FALSE(m_clGestion.bGetCheminElements(u"Client.Absente", tabChaine));
    // The chain is filled even though the search failed: it holds the root and Client. Callers
    // must go by the result, not by whether the chain is empty.
    EXPECT_EQ(tabChaine.size(), 2u) << "the way to where it ends";

    CXYString sType;
    EXPECT_TRUE(m_clGestion.bGetDescriptionTypeChemin(sType, u"Client.Telephones"));
    // Only the first nine characters are compared, so the test doesn't depend on how the size and
    // the element type are worded.
    EXPECT_EQ(s8Bits(sType.sGetChaine()).substr(0, 9), "tableau [");
}

TEST_F(CLiaisons, EachControlHasItsRule)
{
    // Each case pairs a rule with names it must take and names it must refuse. The first rule
    // refuses a whole array but takes one element of it, and also lets through a name that leads
    // to no item. The second takes a file or a whole array, but not a single element.
    const struct
    {
        CPtrFiltreLiaison clFiltre;
        std::vector<const char16_t*> tabAcceptes, tabRefuses;
    } CAS[] = {
        {clCreeCompte<CELFilterElem_LienOBTypeSimple>(),
         {u"Client.Nom", u"Client.Telephones[2]", u":gnNumClient", u"Client.Absente"},
         {u"Client", u"Client.Telephones", u":gtabLignes"}},
        {clCreeCompte<CELFilterElem_TableauUniquement>(),
         {u"Client", u":gtabLignes"},
         {u"Client.Nom", u":gtabLignes[1]", u":gnNumClient"}},
        {clCreeCompte<CELFilterElem_ChaineOuMemoImg>(),
         {u"Client.Nom"},
         {u"Client.NumClient", u"Client.DateInscription"}},
        {clCreeCompte<CELFilterElem_RubCleSansCleUnique>(),
         {u"Client.Nom"},
         {u"Client.NumClient", u"Client.Ville", u":gsX"}},
    };
    for (std::size_t i = 0; i < std::size(CAS); ++i) {
        for (const char16_t* psz : CAS[i].tabAcceptes)
            EXPECT_TRUE(CAS[i].clFiltre->bAccepteNom(m_clGestion, psz)) << i << " " << s8Bits(psz);
        for (const char16_t* psz : CAS[i].tabRefuses)
            EXPECT_FALSE(CAS[i].clFiltre->bAccepteNom(m_clGestion, psz)) << i << " " << s8Bits(psz);
    }

    // A list of known names: they must exist, and an array may stand for its first element.
    CELFilterGroupe clGroupe;
    AjouteFiltreCaseACocher(clGroupe, CAS[0].clFiltre);
    // The cast isn't checked at run time: it relies on the call above having left a filter derived
    // from this class as the current one.
    auto& clListe = static_cast<CELFilterElem_CheckBase&>(*clGroupe.pGetFiltreCourant());
    clListe.AjouteNoms({u"Client.Telephones", u"Client.Absente"});
    // The rule alone refuses this array and accepts the absent name below; with the list, both
    // answers are reversed. The case of the name doesn't matter.
    EXPECT_TRUE(clGroupe.bAccepteNom(m_clGestion, u"client.telephones"));
    EXPECT_FALSE(clGroupe.bAccepteNom(m_clGestion, u"Client.Absente"));
}
