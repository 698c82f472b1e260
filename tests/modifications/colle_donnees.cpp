// Files, items and variables of the project, dragged onto a window.

#include "autres/commun_editeur/documents/document_base.h"
#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "platform/host/interface/code/code_element.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/live/interface/property_ids.h"
#include "tests/autres/documents/hote_documents.h"
#include "tests/modifications/fenetre_collee.h"
#include "tests/modifications/fichier_essai.h"

namespace {
class CAnalyseEssai : public CImplAddRefRelease<IAnalyseGenerique>
{
public:
    bool bValide() override { return true; }
    CXYString sGetNom() override { return u"Ventes"; }
    WORD nGetNbFichiers() override { return 1; }
    bool bFichierExiste(const CXYString& sNom) override { return sNom == m_clFichier->sGetNom(); }
    // An unknown name gives a null reference, in agreement with bFichierExiste. The overload by
    // index ignores its argument, which is enough while nGetNbFichiers says 1.
    CTReference<IFichierGenerique> pGetFichier(const CXYString& sNom) override
    {
        return bFichierExiste(sNom) ? m_clFichier : nullptr;
    }
    CTReference<IFichierGenerique> pGetFichier(WORD) override { return m_clFichier; }
    WORD nGetNbVues() override { return 0; }
    CTReference<IFichierGenerique> pGetVue(const CXYString&) override { return nullptr; }
    CTReference<IFichierGenerique> pGetVue(WORD) override { return nullptr; }
    bool bVueMaterialisee(const CXYString&) override { return false; }

private:
    const CTReference<IFichierGenerique> m_clFichier = clCreeCompte<CFichierEssai>();
};

class CTypeEssai : public CImplAddRefRelease<ITypeGenerique>
{
public:
    explicit CTypeEssai(WORD wType) : m_wType(wType) {}
    WORD nGetType() override { return m_wType; }
    CTReference<ITypeGenerique> pGetTypeElements() override { return nullptr; }
    CXYString sGetDescription() override { return {}; }
    int nGetDetail() override { return 0; }

private:
    const WORD m_wType;
};

// A variable, with members when it is a structure.
class CVariableEssai : public CImplAddRefRelease<IElementGenerique>
{
public:
    // The children and the array flag are independent: a structure has children, an array of
    // simple values has only the flag, and an array of structures has both.
    CVariableEssai(const char16_t* pszNom, WORD wType, std::vector<CTReference<IElementGenerique>> tabEnfants = {},
                   bool bTableau = false)
        : m_sNom(pszNom),
          m_clType(clCreeCompte<CTypeEssai>(wType)),
          m_tabEnfants(std::move(tabEnfants)),
          m_bTableau(bTableau)
    {
    }
    CXYString sGetNom() override { return m_sNom; }
    CXYString sGetNom2() override { return m_sNom; }
    CTReference<ITypeGenerique> pGetType() override { return m_clType; }
    CTReference<ITypeGenerique> pGetTypeSecondaire() override { return nullptr; }
    CTReference<ITypeGenerique> pGetTypeRetour() override { return nullptr; }
    bool bTableau() override { return m_bTableau; }
    // Stays 0 even for arrays, so bTableau is the one sign that a variable of this class is an
    // array.
    int nGetTailleTableau() override { return 0; }
    int nGetAcces() override { return ACCES_MEMBRE; }
    int nGetGenre() override { return 0; }
    int nGetNbParametres() override { return 0; }
    // The DWORD argument is ignored here and in the two lookups below, so callers see the same
    // children whatever they pass.
    bool bAEnfants(DWORD) override { return !m_tabEnfants.empty(); }
    std::vector<CTReference<IElementGenerique>> tabGetEnfants(DWORD) override { return m_tabEnfants; }
    // Linear search in the order given to the constructor. The first child with the name wins, and
    // a null reference means there is none.
    CTReference<IElementGenerique> pGetEnfant(DWORD, const CXYString& sNom) override
    {
        for (const auto& cl : m_tabEnfants)
            if (cl->sGetNom() == sNom) return cl;
        return nullptr;
    }
    CTReference<IFichierGenerique> pGetFichier() override { return nullptr; }
    CTReference<IRubriqueGenerique> pGetRubrique() override { return nullptr; }
    void GetObsolete(stOBSOLETE&) override {}

private:
    const CXYString m_sNom;
    const CTReference<ITypeGenerique> m_clType;
    const std::vector<CTReference<IElementGenerique>> m_tabEnfants;
    const bool m_bTableau;
};

// The project is its own code navigator: pGetNavigateur returns this object, so one instance
// serves both the data analysis and the variables.
class CProjetDonnees : public CProjetEssai, public INavigateurCode
{
public:
    IAnalyseGenerique* pGetAnalyse() override { return m_clAnalyse.pclGet(); }
    INavigateurCode* pGetNavigateur() override { return this; }
    int nGetNbCollections() override { return 0; }
    CTReference<IElementGenerique> pGetCollection(int) override { return nullptr; }
    // The requested name is not looked at. Any lookup yields the Globales root, and the variables
    // that the tests drop are found among its children.
    CTReference<IElementGenerique> pGetElement(const CXYString&) override { return m_clGlobales; }
    std::vector<CTReference<IElementGenerique>> tabGetElements(const CXYString&) override { return {m_clGlobales}; }

    CTReference<IAnalyseGenerique> m_clAnalyse = clCreeCompte<CAnalyseEssai>();

private:
    using CListe = std::vector<CTReference<IElementGenerique>>;
    // Must stay declared before m_clGlobales, whose initializer copies this list for both stClient
    // and tabClients. Members are initialized in declaration order, so the reverse order would
    // read a list not yet built.
    const CListe m_tabMembres{clCreeCompte<CVariableEssai>(u"sNom", WORD{16}),
                              clCreeCompte<CVariableEssai>(u"nAge", WORD{8})};
    const CTReference<IElementGenerique> m_clGlobales =
        clCreeCompte<CVariableEssai>(u"Globales", WORD{0},
                                     CListe{clCreeCompte<CVariableEssai>(u"bActif", WORD{1}),
                                            clCreeCompte<CVariableEssai>(u"stClient", WORD{36}, m_tabMembres),
                                            clCreeCompte<CVariableEssai>(u"tabClients", WORD{36}, m_tabMembres, true),
                                            clCreeCompte<CVariableEssai>(u"tabNotes", WORD{8}, CListe{}, true)});
};
} // namespace

class CColleDonnees : public CFenetreCollee
{
protected:
    void SetUp() override
    {
        // The base class sets up first, since the lines after it already use the inherited
        // m_pclDoc.
        CFenetreCollee::SetUp();
        m_pclDoc->pGetObjetFenetre()->FixeProjet(m_clProjet.pclGet());
        m_pclDoc->bFixeAffichageErreurs(false);
    }
    // Detaches the project while m_clProjet still holds it: GoogleTest calls TearDown before the
    // fixture's members are destroyed.
    void TearDown() override { m_pclDoc->pGetObjetFenetre()->FixeProjet(nullptr); }

    struct stDEPOSE
    {
        WORD wGenre;
        std::string sAnalyse, sFichier, sRubrique;
    };
    // Layout: a 16-bit 3, the number of items as an integer, then for each item its 16-bit kind
    // and four zero-terminated strings. In these tests kind 1 comes with an empty sRubrique and
    // stands for a whole file, and kind 2 names one item.
    static void PoseAnalyse(const std::vector<stDEPOSE>& tab)
    {
        OnStack<CKXBuffer> cl;
        cl.Ecrit16(WORD{3}).EcritEntier(static_cast<int>(tab.size()));
        for (const stDEPOSE& st : tab) {
            cl.Ecrit16(st.wGenre);
            // The fourth string is always empty but still takes its terminating zero. The + 1
            // writes that terminator, without which one string would run into the next.
            for (const std::string& s : {st.sAnalyse, st.sFichier, st.sRubrique, std::string()})
                cl.Ecrit(s.c_str(), static_cast<DWORD>(s.size() + 1));
        }
        PoseDonnees(g_cfAnalyse, cl.pGetDonnees(), cl.nGetTailleActuelle());
    }
    // Writes nested sized blocks: an outer one holding the count and the variables, and one for
    // each variable. A block's size is completed by passing the value from nDebutBlocTaille to
    // nFinBlocTaille, so inner blocks must be closed before the outer one.
    static void PoseVariables(const std::vector<const char*>& tabNoms)
    {
        OnStack<CKXBuffer> cl;
        cl.EcritEnteteBloc(0, 0);
        const DWORD nCorps = cl.nDebutBlocTaille();
        cl.EcritEntier(static_cast<int>(tabNoms.size()));
        for (const char* pszNom : tabNoms) {
            cl.EcritEnteteBloc(0, 0);
            const DWORD nVariable = cl.nDebutBlocTaille();
            cl.EcritEntier(1).Ecrit(pszNom, static_cast<DWORD>(std::strlen(pszNom) + 1)).pEcritOctet(0);
            // Lies inside the variable's sized block, so a reader has to use the block size to
            // reach the next variable. With two names posed, one that stopped after the known
            // fields would misread the second.
            cl.EcritEntier(0x12345678); // of a later version
            cl.nFinBlocTaille(nVariable);
        }
        cl.nFinBlocTaille(nCorps);
        PoseDonnees(g_cfVariable, cl.pGetDonnees(), cl.nGetTailleActuelle());
    }
    // Lists the PROP_LIENOB of the selected controls in selection order. The tests rely on a drop
    // leaving just its new controls selected.
    std::vector<std::u16string> tabLiaisons()
    {
        std::vector<std::u16string> tab;
        for (const CEBase* pcl : tabGetSelection(m_pclVue)) tab.push_back(pcl->sLitProp(PROP_LIENOB).sGetChaine());
        return tab;
    }

    const CTReference<CProjetDonnees> m_clProjet = clCreeCompte<CProjetDonnees>();
};

// Only the field has a link. The looper's source is the part of Client.Nom before the dot, and the
// unlinked button must not prevent it from being found.
TEST_F(CColleDonnees, ALooperMadeOfFieldsAndAButtonGoesThroughTheFileOfTheFields)
{
    constexpr UINT ZONE_DE_LA_SELECTION = 34569;
    CEBase &clNom = clAjoute(2, u"SAI_Nom", {20, 20, 220, 44}), &clPlan = clAjoute(4, u"BTN_Plan", {20, 60, 100, 84});
    clNom.bEcritProp(PROP_LIENOB, u"Client.Nom");
    Selectionne({&clNom, &clPlan});
    m_pclVue->SendMessage(WM_COMMAND, ZONE_DE_LA_SELECTION);
    EXPECT_EQ(clNom.pGetParentBase()->sLitProp(PROP_FICHIERPARCOURU), u"Client");
}

TEST_F(CColleDonnees, OnAMobilePlatformAYesNoItemIsASwitchAndTheRowsOfALooperOnlyShowItems)
{
    CEBase& clZone = clAjoute(30, u"ZR_A", {10, 10, 310, 210});
    PoseAnalyse({{2, "Ventes", "Client", "Nom"}});
    EXPECT_TRUE(bVerifie(pclColle({20, 20}, &clZone), false));
    EXPECT_EQ(clZone.sLitProp(PROP_FICHIERPARCOURU), u"Client") << "it had no source";
    const auto clTelephone = CCatalogueAppareils().pGetEntree(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    m_pclDoc->pGetElementRacine()->SetPlateforme(pCreeFenPlateforme(clTelephone.pclGet()).pclGet());
    // Drops the same clipboard data again, now under the phone platform. The earlier child keeps
    // type 2 and the new one is type 3, still linked to Client.Nom.
    EXPECT_TRUE(bVerifie(pclColle({20, 20}, &clZone), false));
    ASSERT_EQ(clZone.nGetNbEnfants(), 2);
    EXPECT_EQ(clZone.pGetEnfant(0)->nGetType(), 2);
    EXPECT_EQ(clZone.pGetEnfant(1)->nGetType(), 3);
    EXPECT_EQ(tabLiaisons(), std::vector<std::u16string>{u"Client.Nom"});
    PoseAnalyse({{2, "Ventes", "Client", "Actif"}});
    // No parent is passed this time, and y = 220 is below the looper's bottom edge of 210, so the
    // control goes on the window itself.
    EXPECT_TRUE(bVerifie(pclColle({20, 220}), false));
    EXPECT_EQ(tabGetSelection(m_pclVue)[0]->nLitProp(PROP_ATTCHAMPNATIF), 1) << "as one that is drawn";
}

TEST_F(CColleDonnees, ItemsOfTheProjectsDataBecomeControlsThatShowThem)
{
    const stDEPOSE stNom{2, "Ventes", "Client", "Nom"}, stActif{2, "Ventes", "Client", "Actif"};
    // The item named ? is not expected to make a control, yet the drop as a whole succeeds: four
    // items give three links.
    PoseAnalyse({stNom, stActif, {2, "Ventes", "Client", "Notes"}, {2, "Ventes", "Client", "?"}});
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(tabLiaisons(), (std::vector<std::u16string>{u"Client.Nom", u"Client.Actif", u"Client.Notes[1]"}));
    const CListeElementsBase tab = tabGetSelection(m_pclVue);
    EXPECT_EQ(tab[0]->nGetTypeElement(), 2);
    // Controls are stacked with a gap of 6: if the first ends at 34, the second starts at 40.
    EXPECT_EQ(tab[1]->GetRect().top, tab[0]->GetRect().bottom + 6);
    EXPECT_GT(tab[0]->GetRectInterne().left - tab[0]->GetRect().left, 100) << "room for the whole caption";

    // The project's analysis is called Ventes, so an item of Achats is refused. The drop returns
    // null and leaves its error in the document.
    PoseAnalyse({{2, "Achats", "Client", "Nom"}});
    EXPECT_FALSE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(m_pclDoc->clGetErreur().nGetIdentifiant(), 3550025);

    CEBase& clImage = clAjoute(8, u"IMG", {10, 10, 90, 40});
    PoseAnalyse({stNom});
    COleDataObject clDonnees;
    clDonnees.AttachClipboard();
    // Calls the image's own drop method, with a data object attached to the clipboard, instead of
    // going through pclColle. The item ends up in PROP_VALEURINITIALE, not in PROP_LIENOB.
    ASSERT_TRUE(bVerifie(clImage.pCreeFoncColleDataObjet(&clDonnees, {}, g_cfKXGroup), false));
    EXPECT_EQ(clImage.sLitProp(PROP_VALEURINITIALE), u"Client.Nom");
}

TEST_F(CColleDonnees, OnADenseScreenWhatIsDroppedIsMadeForItsLetters)
{
    constexpr int SIMPLE = 2029, DOUBLE = 2092;
    // Changes the platform first, so both drops are made under it, then returns the first column's
    // width, the table's height, its row height and the height of a single control. EXPECT is used
    // because ASSERT macros cannot return from a lambda that yields a value, and at(0) throws if
    // nothing was selected.
    const auto GetTailles = [&](int nAppareil) {
        ChangePlateforme(*m_pclDoc->pGetObjetFenetre(), CCatalogueAppareils().pGetParIdentifiant(nAppareil));
        PoseAnalyse({{1, "Ventes", "Client", ""}});
        EXPECT_TRUE(bVerifie(pclColle({10, 10}), false));
        const CEBase& clTable = *tabGetSelection(m_pclVue).at(0);
        PoseAnalyse({{2, "Ventes", "Client", "Nom"}});
        EXPECT_TRUE(bVerifie(pclColle({10, 400}), false));
        return std::array<LONG, 4>{clTable.pGetEnfantBase(0)->GetTaille().cx, clTable.GetTaille().cy,
                                   clTable.nLitProp(PROP_ATTHAUTEURLIGNESANSMARGE),
                                   tabGetSelection(m_pclVue).at(0)->GetTaille().cy};
    };
    const auto tabSimples = GetTailles(SIMPLE), tabDoubles = GetTailles(DOUBLE);
    // Each size must double to within 8: a height of 24 on the first device allows 40 to 56 on the
    // second. The index printed on failure tells which of the four sizes is off.
    for (std::size_t i = 0; i < tabSimples.size(); ++i) EXPECT_NEAR(tabDoubles[i], 2 * tabSimples[i], 8) << i;
}

TEST_F(CColleDonnees, AFileBecomesATableAndItemsDroppedOnATableItsColumns)
{
    PoseAnalyse({{1, "Ventes", "Client", ""}});
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    CEBase& clTable = *tabGetSelection(m_pclVue).at(0);
    EXPECT_EQ(clTable.sLitProp(PROP_FICHIERPARCOURU), u"Client");
    ASSERT_EQ(clTable.nGetNbEnfants(), 3);
    EXPECT_EQ(clTable.pGetEnfantBase(2)->sGetNom(), u"COL_Notes1");
    EXPECT_EQ(clTable.pGetEnfantBase(2)->sLitProp(PROP_LIENOB), u"Client.Notes[1]");

    PoseAnalyse({{2, "Ventes", "Client", "Nom"}});
    // CLIENT shows that the source is compared without regard to case, and Cli that a mere prefix
    // does not match: the column is still added, but unlinked. The empty source comes last because
    // that drop fills it in, which the final check reads.
    for (const auto& [pszParcouru, pszLiaison] :
         {std::pair{u"CLIENT", u"Client.Nom"}, {u"Cli", u""}, {u"", u"Client.Nom"}}) {
        clTable.bEcritPropBase(PROP_FICHIERPARCOURU, CAny(pszParcouru));
        ASSERT_TRUE(bVerifie(pclColle({}, &clTable), false));
        // A dropped column is appended, so it is the last child. Its title is the item's caption
        // even when the link is left empty.
        const CEBase& clColonne = *clTable.pGetEnfantBase(clTable.nGetNbEnfants() - 1);
        EXPECT_EQ(clColonne.sLitProp(PROP_TITRE), u"Un libellé assez long");
        EXPECT_EQ(clColonne.sLitProp(PROP_LIENOB), pszLiaison);
    }
    // Three columns from the file plus one for each of the three drops.
    EXPECT_EQ(clTable.nGetNbEnfants(), 6);
    EXPECT_EQ(clTable.sLitProp(PROP_FICHIERPARCOURU), u"Client") << "it had no source";
}

// Two variables give three controls, as stClient is replaced by its members in their declared
// order. Links to variables start with a colon, unlike those to file items.
TEST_F(CColleDonnees, VariablesBecomeControlsAndStructuresOneForEachMember)
{
    PoseVariables({"bActif", "stClient"});
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(tabLiaisons(), (std::vector<std::u16string>{u":bActif", u":stClient.sNom", u":stClient.nAge"}));
}

TEST_F(CColleDonnees, AnArrayBecomesATableThatGoesThroughIt)
{
    // An array of structures gets one column per member, while an array of simple values gets a
    // single column linked to the array itself. In both cases the table's source is the array.
    const struct
    {
        const char* pszNom;
        const char16_t* pszSource;
        std::vector<std::u16string> tabColonnes;
    } tabCas[] = {{"tabClients", u":tabClients", {u":tabClients.sNom", u":tabClients.nAge"}},
                  {"tabNotes", u":tabNotes", {u":tabNotes"}}};
    for (const auto& st : tabCas) {
        PoseVariables({st.pszNom});
        ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
        const CEBase& clTable = *tabGetSelection(m_pclVue).at(0);
        EXPECT_EQ(clTable.nGetTypeElement(), 9);
        EXPECT_EQ(clTable.sLitProp(PROP_FICHIERPARCOURU), st.pszSource);
        std::vector<std::u16string> tabColonnes;
        for (int i = 0; i < clTable.nGetNbEnfants(); ++i)
            tabColonnes.push_back(clTable.pGetEnfantBase(i)->sLitProp(PROP_LIENOB).sGetChaine());
        EXPECT_EQ(tabColonnes, st.tabColonnes);
    }
}
