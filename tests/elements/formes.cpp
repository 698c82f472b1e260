// Windows in their two stored forms, and from one to the other.
#include "tests/objects/chargement_essai.h"

#include "base/host/host_services.h"
#include "binding/model/binding_text_parts.h"
#include "objects/files/files_by_path.h"
#include "platform/host/application/settings.h"
#include "platform/live/interface/own_colours.h"
#include "styles/values/style_access.h"
#include "templates/model/standard_templates.h"
#include "tests/objects/fenetre_complete.h"

#include <fstream>

// The folder of the test plays the part of drive C: a window is given C:\projet\a.yaml, while the
// helpers below reach the same file through m_clDossier / "projet".
class Formes : public Chargement
{
protected:
    Formes() { std::filesystem::create_directory(m_clDossier / "projet"); }

    static CXYString sChemin(const char* pszNom)
    {
        return sChaineFormatee(u"C:\\projet\\%s", sXYStringDepuisUTF8(pszNom).sGetChaine());
    }
    std::string sContenu(const char* pszNom) const
    {
        // Opened as binary so that the line ends come back as they were written. A file that
        // doesn't exist gives an empty string, just like an empty one.
        std::ifstream clFichier(m_clDossier / "projet" / pszNom, std::ios::binary);
        return {std::istreambuf_iterator<char>(clFichier), {}};
    }
    void FixeContenu(const char* pszNom, const std::string& s) const
    {
        // The stream is a temporary that closes at the end of the statement, so the next line can
        // already read the new bytes. What the file held before is replaced.
        std::ofstream(m_clDossier / "projet" / pszNom, std::ios::binary) << s;
    }

    void Enregistre(CObjetFenetre& clObjet, const char* pszNom, eFORME eForme)
    {
        // The form has to be set before the write, which looks at it; nGetFormeLue then tells that
        // it was taken.
        clObjet.nFixeIndicateur(eForme);
        EXPECT_TRUE(clObjet.bEcritFichier(sChemin(pszNom), nullptr, &m_clErreur)) << sErreur(m_clErreur);
        EXPECT_EQ(clObjet.nGetFormeLue(), static_cast<DWORD>(eForme));
        // Lets go of the file so that the tests can open it again or write another form over it.
        clObjet.bLibereFichier();
    }
    // As a document does.
    CRefFenetre clCharge(const char* pszNom)
    {
        const CRefFenetre clObjet = clOuvre(sChemin(pszNom));
        // A failure throws rather than returning null, which ends the test at once instead of
        // letting it go on with no window.
        if (!clObjet || clObjet->nCharge(0, m_clErreur) != CHARGE_OK)
            throw std::runtime_error(pszNom + sErreur(m_clErreur));
        // Makes the relative paths of a text absolute again. A test that wants to see them as
        // stored has to open and load by itself.
        clObjet->bChangeRepertoireDependances(u"C:\\projet");
        return clObjet;
    }
    // All but the header, which tells when the file was written.
    std::vector<std::string> tabParties(const char* pszNom)
    {
        const CRefFenetre cl = clOuvre(sChemin(pszNom));
        // The English execution part comes first, then every part from PARTIE_EXECUTION on. In a
        // failure message part 0 is therefore the English text and part 1 is PARTIE_EXECUTION
        // itself.
        std::vector tab{sPartie(*cl, PARTIE_EXECUTION, LANGUE_ANGLAIS)};
        for (int n = PARTIE_EXECUTION; n < PARTIE_NOMBRE; ++n) tab.push_back(sPartie(*cl, n));
        return tab;
    }
    CObjetFenetre& clComplete()
    {
        CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
        RemplitFenetre(clObjet, true);
        // A colon before a space and a hash after one have a meaning in YAML, so this text only
        // survives if the writer protects it.
        clObjet.FixeTexte(u"Fiche: #1");
        clObjet.FixeInformation(true);
        clObjet.pGetMagasinParties().EcritTexte(PARTIE_TEXTE, u"de l'hôte");
        return clObjet;
    }
};

TEST_F(Formes, EachComesBackToTheSameBytesAndConvertsToTheOther)
{
    CObjetFenetre& clObjet = clComplete();
    Enregistre(clObjet, "a.kxw", FORME_BINAIRE);
    Enregistre(clObjet, "a.yaml", FORME_TEXTE);
    // The text file stores paths relative to the project, but saving mustn't change those of the
    // window in memory.
    EXPECT_EQ(clObjet.pGetFenetre()->sLitProp(PROP_IMAGEFOND), u"C:\\projet\\images\\fond.png");
    EXPECT_EQ(clObjet.sGetRepertoireDependance(), u"C:\\projet");

    for (const char* pszSource : {"a.kxw", "a.yaml"}) {
        SCOPED_TRACE(pszSource);
        // Each form is written from a window loaded afresh, so the second write can't lean on
        // anything the first one left. With two sources and two targets this makes four ways.
        Enregistre(*clCharge(pszSource), "b.kxw", FORME_BINAIRE);
        Enregistre(*clCharge(pszSource), "b.yaml", FORME_TEXTE);
        const auto tabAvant = tabParties("a.kxw"), tabApres = tabParties("b.kxw");
        // Compared inside EXPECT_TRUE so that a failure names the part instead of printing its
        // bytes.
        for (std::size_t i = 0; i < tabAvant.size(); ++i) EXPECT_TRUE(tabAvant[i] == tabApres[i]) << "part " << i;
        // The texts are compared whole, so nothing that changes from one save to the next, such as
        // a time, may stand in them.
        EXPECT_EQ(sContenu("a.yaml"), sContenu("b.yaml"));

        const CRefFenetre clLue = clCharge(pszSource);
        EXPECT_EQ(clLue->nGetNbElements(), clObjet.nGetNbElements());
        EXPECT_EQ(clLue->sGetTexte(), u"Fiche: #1");
        EXPECT_TRUE(clLue->bGetInformation());
        // Before any layout is chosen the button lies at 0; in the second layout, index 1, it lies
        // at 300. Both positions must have been kept.
        EXPECT_EQ(clLue->pChercheElementParNom(u"BTN_Dehors")->GetRect().left, 0);
        EXPECT_TRUE(clLue->pGetFenetre()->clGetAgencements().bSelectionneAgencementIndice(1));
        EXPECT_EQ(clLue->pChercheElementParNom(u"BTN_Dehors")->GetRect().left, 300);
        clLue->SelectionneLangueTous(LANGUE_ANGLAIS);
        for (const auto& [pszNom, pszLibelle] : {std::pair{u"BTN_Dedans", u"Close"},
                                                 {u"OPT__Menu", u"Quit"},
                                                 {u"OPT_MENU_Droit", u"Quit"},
                                                 {u"CASE_Etat", u"Ready"}})
        {
            const CEBase* pcl = clLue->pChercheElementParNom(pszNom);
            // A control that is missing counts as an empty label, so the test fails here without
            // using a null pointer.
            EXPECT_EQ(pcl ? pcl->sLitProp(PROP_LIBELLE) : CXYString(), pszLibelle);
        }
    }
}

TEST_F(Formes, EveryPropertyOfEveryTypeIsReadWrittenAndKept)
{
    CObjetFenetre& clObjet = clComplete();
    // Walks the direct children of the window that was built, not of the loaded one, up to the
    // first null, and calls f for each property of the two lists a control has. Both passes below
    // share it.
    const auto PourChaque = [&](auto&& f) {
        for (int i = 0; CEBase* pcl = clObjet.pGetFenetre()->pGetEnfantBase(i); ++i)
            for (const std::span<const int> tab : {pcl->pGetListePropHote(), pcl->pGetListePropType()})
                for (const int nId : tab) f(*pcl, nId);
    };
    PourChaque([](CEBase& cl, int nId) {
        if (nId >= PROP_ATTCHAMPLIEEURO && nId <= PROP_ATTDEVISEBULLE) return; // only with a currency
        CAny clAvant;
        EXPECT_TRUE(cl.LitPropElement(nId, clAvant)) << "type " << cl.nGetTypeElement() << " property " << nId;
        // The result isn't looked at, because what counts is that the value reads the same
        // afterwards, whether the write was taken or not.
        cl.bEcritProp(nId, clAvant);
        EXPECT_TRUE(cl.LitPropValeur(nId).bEgal(clAvant)) << "type " << cl.nGetTypeElement() << " property " << nId;
    });
    Enregistre(clObjet, "a.yaml", FORME_TEXTE);
    const CRefFenetre clLue = clCharge("a.yaml");
    PourChaque([&](CEBase& cl, int nId) {
        if (nId == PROP_VALEUR || nId == PROP_NOMBRE || nId == PROP_TEXTEAFFICHE) return; // samples
        // Paired by name, so the children of the window need names that differ.
        const CEBase* pclLu = clLue->pChercheElementParNom(cl.sGetNom());
        EXPECT_TRUE(pclLu && pclLu->LitPropValeur(nId).bEgal(cl.LitPropValeur(nId)))
            << "type " << cl.nGetTypeElement() << " property " << nId;
    });
}

TEST_F(Formes, AFileChangesItsFormInPlaceAndKeepsIt)
{
    CObjetFenetre& clObjet = clComplete();
    Enregistre(clObjet, "a.kxw", FORME_BINAIRE);
    // Same path, other form: the file keeps its .kxw ending while it holds a text, so the reader
    // has to go by the content.
    Enregistre(clObjet, "a.kxw", FORME_TEXTE);
    const std::string sTexte = sContenu("a.kxw");
    EXPECT_TRUE(
        sTexte.starts_with("#To edit and compare internal_properties, use Korvex integrated tools.\r\n#Internal"));
    EXPECT_NE(sTexte.find("info :\r\n name : FEN_A\r\n major_version : 25\r\n minor_version : 0\r\n type : 2\r\n"),
              sTexte.npos);
    EXPECT_NE(sTexte.find(" languages :\r\n  - fr-FR\r\n  - en-US\r\n"), sTexte.npos);
    CEnteteObjetKX clEntete;
    // Only the header is read here, without loading the window, and it must work on a text as
    // well.
    EXPECT_EQ(nLitEnteteFichierObjet(sChemin("a.kxw"), clEntete, nullptr), FENETRE_NORMALE);
    EXPECT_EQ(clEntete.m_sNom, u"FEN_A");
    // Still true although Enregistre has called bLibereFichier; it turns false once the file is
    // changed from outside, as below.
    EXPECT_TRUE(clObjet.bFichierDetenu());

    // Who saved it last doesn't stand in the text.
    clObjet.nFixeIndicateur(0);
    ASSERT_TRUE(clObjet.bEcritFichier());
    EXPECT_EQ(sContenu("a.kxw"), sTexte);
    EXPECT_EQ(clCharge("a.kxw")->sGetModificateur(), u"Zoé");
    // One comment line more leaves the window the same but not the bytes, so the name kept beside
    // the text no longer goes with it and must read as empty.
    FixeContenu("a.kxw", sTexte + "# merged\n");
    EXPECT_FALSE(clObjet.bFichierDetenu());
    EXPECT_EQ(clCharge("a.kxw")->sGetModificateur(), u"") << "the cache is another text's";

    Enregistre(clObjet, "a.kxw", FORME_BINAIRE);
    // Holds if the cache is gone or empty, as sContenu gives the same for both.
    EXPECT_EQ(sContenu("a.kxw.cache"), "");
    EXPECT_EQ(clCharge("a.kxw")->nGetFormeLue(), DWORD{FORME_BINAIRE});
}

TEST_F(Formes, ATextFindsItsFilesWhereverTheProjectLies)
{
    Enregistre(clComplete(), "a.yaml", FORME_TEXTE);
    // Not clCharge, which would already have set C:\projet and hidden the relative path checked
    // below.
    const CRefFenetre clLue = clOuvre(sChemin("a.yaml"));
    ASSERT_EQ(clLue->nCharge(0, m_clErreur), CHARGE_OK);
    EXPECT_EQ(clLue->pGetFenetre()->sLitProp(PROP_IMAGEFOND), u".\\images\\fond.png");
    clLue->bChangeRepertoireDependances(u"D:\\ailleurs");
    EXPECT_EQ(clLue->pGetFenetre()->sLitProp(PROP_IMAGEFOND), u"D:\\ailleurs\\images\\fond.png");
    // The path of the template must follow the new folder as well as the image does.
    EXPECT_EQ(clLue->pGetTemplate(1)->sGetCheminTemplate(), u"D:\\ailleurs\\MODELE.kxw");
}

TEST_F(Formes, ControlsThatShareAnIdentifierKeepTheirOwnData)
{
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    for (const char16_t* pszNom : {u"A", u"B", u"C"})
        clAjouteChamp(clObjet, *clObjet.pGetFenetre(), 4, pszNom)
            .pGetObjetAssocie()
            ->FixeIdentifiant(*pszNom == u'C' ? 0 : 9);
    Enregistre(clObjet, "a.yaml", FORME_TEXTE);
    const CRefFenetre clLue = clCharge("a.yaml");
    // Compared by position, so the order of the elements has to survive too.
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(clLue->pGetElement(i)->qwGetIdentifiantUnique(), clObjet.pGetElement(i)->qwGetIdentifiantUnique());
}

TEST_F(Formes, DamagedTextsAreRefused)
{
    Enregistre(clComplete(), "a.yaml", FORME_TEXTE);
    const std::string sSain = sContenu("a.yaml");
    // Changes the first place only, in a copy of the good text. If the words sought aren't there,
    // replace throws, so a change in the written form can't quietly turn a case into a test of the
    // good text.
    const auto sAvec = [&](const std::string& sDe, const char* pszPar) {
        return std::string(sSain).replace(sSain.find(sDe), sDe.size(), pszPar);
    };
    // Pairs a damaged text with the number of the message it must raise. Type 999 and type 3 both
    // take the place of type 4, but the first isn't known and the second is, so they fail with
    // different messages. The last case stops just before a list item past the middle.
    const struct
    {
        std::string sTexte;
        unsigned nMessage;
    } tabCas[] = {{"", 44058},
                  {sAvec(" name : FEN_A\r\n", ""), 44046},
                  {sAvec("window :", "report :"), 44058},
                  {sAvec("- en-US", "- klingon"), 44038},
                  {sAvec("    type : 4\r\n", "    type : 999\r\n"), 44048},
                  {sAvec("    type : 4\r\n", "    type : 3\r\n"), 2520},
                  {sAvec(" message_bar :", " image :"), 44046},
                  {sAvec("    tabs :", "    image :"), 44046},
                  {sSain.substr(0, sSain.find("\r\n  -\r\n", sSain.size() / 2)), 2520}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(&st - tabCas);
        FixeContenu("b.yaml", st.sTexte);
        const CRefFenetre clLue = clOuvre(sChemin("b.yaml"));
        // Some texts are refused when the file is opened and give no window, others only when it
        // is loaded. A failed load must leave no window half built.
        if (clLue) {
            EXPECT_EQ(clLue->nCharge(0, m_clErreur), CHARGE_ECHEC);
            EXPECT_FALSE(clLue->pGetFenetre());
        }
        // Where opening failed there is no window to ask, and the error lies with the last entry
        // of m_tabManips.
        CXError& clErreur = clLue ? m_clErreur : m_tabManips.back()->GetErreur();
        // The message must stand there exactly once, neither missing nor repeated.
        EXPECT_EQ(std::ranges::count(clErreur.GetMessagesRes(), st.nMessage), 1) << sErreur(clErreur);
    }
}

TEST_F(Formes, FilesAreCopiedIntoTheProjectWithoutOverwritingAny)
{
    // Lies in the root of C:, next to the project, while the project already has another image of
    // that name.
    std::ofstream(m_clDossier / "fond.png") << "neuf";
    FixeContenu("fond.png", "ancien");
    for (const char16_t* pszNom : {u"FEN_A", u"FEN_B"}) { // the second one finds the copy
        CObjetFenetre& clObjet = clNouvelle(pszNom);
        clObjet.pGetFenetre()->bEcritProp(PROP_IMAGEFOND, u"C:\\fond.png");
        EXPECT_TRUE(clObjet.CopieFichiersDependancesTous(u"C:\\projet\\"));
        // fond.png is taken by other content, so the copy becomes fond1.png. The second window
        // must end on that same name and not on a fond2.png.
        EXPECT_EQ(clObjet.pGetFenetre()->sLitProp(PROP_IMAGEFOND), u"C:\\projet\\fond1.png");
    }
    // Both files are checked at once: the old one still reads ancien and the copy reads neuf.
    EXPECT_EQ(sContenu("fond.png") + sContenu("fond1.png"), "ancienneuf");
}

// ---- Bindings ----------------------------------------------------------------------------------------------------

TEST_F(Formes, NewControlsGetTheLooksOfTheStandardTemplate)
{
    constexpr int ONGLET = 16, LIBELLE = 3, A_GAUCHE = 2;
    constexpr stPLACESTYLE TITRE{PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE};
    constexpr COLORREF NOIR = 0;
    // The last argument says whether the standard template is applied, so the same type can be
    // made with and without it.
    const auto pCree = [](int nType, bool bGabarit) {
        return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, nullptr, nullptr, bGabarit));
    };

    CGabaritFile clFeuille(sChemin("Standard.sty"));
    for (const int nType : {ONGLET, LIBELLE}) {
        const auto pclChamp = pCree(nType, false);
        pclChamp->bEcritProp(PROP_ATTPOSVOLET, A_GAUCHE);
        EcritCouleurStyle(*CTReference<IApparence>::Adopte(pclChamp->pGetObjetAssocie()->pGetApparence()), TITRE, NOIR);
        CGabaritChamp clStyle;
        clStyle.PrendChamp(*pclChamp->pCastCEChamp(), u"C:\\projet");
        // Three bytes in place of the label's stored object, so that applying this template fails
        // while the tab's entry in the same file stays whole.
        if (nType == LIBELLE) clStyle.tabObjet = {1, 2, 3};
        clFeuille.AjouteChamp(clStyle);
    }
    ASSERT_TRUE(clFeuille.bEnregistre(m_clErreur));

    CReglagesHote clReglages;
    // Points the host to the folder where Standard.sty has just been saved; the file must exist
    // before a control looks for its template.
    clReglages.FixeRepertoire(u"Data", u"C:\\projet");
    // The lambda holds the settings by reference, so contexts can only be made from it while this
    // test runs.
    m_clHote.m_fCreeService = [&] { return std::make_unique<CContexteHote>(clReglages); };
    CreeTableContextesThread();
    LibereGabaritsStandard(); // an earlier test may have looked for them
    EXPECT_EQ(pCree(ONGLET, true)->nLitProp(PROP_ATTPOSVOLET), A_GAUCHE);
    EXPECT_EQ(pCree(ONGLET, false)->nLitProp(PROP_ATTPOSVOLET), 0);
    EXPECT_TRUE(pCree(LIBELLE, true)) << "bad data leave a plain control";
    EXPECT_TRUE(bEstGabaritStandard(pGetGabaritStandard(GABARIT_STANDARD)));
    EXPECT_FALSE(pGetGabaritStandard(GABARIT_STANDARDMOBILE));
    // Dropped again along with the contexts, so that later tests don't get their controls from
    // this sheet.
    LibereGabaritsStandard();
    LibereTableContextesThread();
}

TEST_F(Formes, BindingsFollowANewName)
{
    constexpr int COMBO = 14;
    CObjetFenetre& clObjet = clNouvelle(u"FEN_A");
    CEBase& clCombo = clAjouteChamp(clObjet, *clObjet.pGetFenetre(), COMBO, u"COMBO");
    const struct
    {
        int nPropriete;
        // In order the bound text, the old name, the new name and the text expected. A name must
        // match whole, so Clients stays when Client is renamed. Indices and what follows them are
        // kept: :FEN_A.TAB[2]..Valeur becomes :FEN_A.T[2]..Valeur. In the last row a bare Nom
        // belongs to the browsed file Client and changes, while Ville.Nom belongs to another and
        // stays.
        const char16_t *pszTexte, *pszAncien, *pszNouveau, *pszAttendu;
    } tabCas[] = {
        {PROP_LIENOB, u"Cde.Id\tClient.Id.Nom", u"CLIENT", u"Customer", u"Cde.Id\tCustomer.Id.Nom"},
        {PROP_LIENOB, u"Cde.Id\tClient.Id.Nom", u"Client.Nom", u"Client.Name", u"Cde.Id\tClient.Id.Name"},
        {PROP_LIENOB, u":FEN_A.TAB[2]..Valeur", u":FEN_A.TAB", u":FEN_A.T", u":FEN_A.T[2]..Valeur"},
        {PROP_LIENOB, u"Clients.Nom", u"Client", u"Customer", u"Clients.Nom"},
        {PROP_LIENOB, u":Client", u":Client", u"Customer", u":Client"},
        {PROP_LIENOB, u"Client.Nom", u"Client.Nom", u"CLIENT.nom", u"Client.Nom"},
        {PROP_FICHIERPARCOURU, u"Client", u"Client", u"Customer", u"Customer"},
        {PROP_RUBRIQUEPARCOURUE, u"-Nom", u"Client.Nom", u"Client.Name", u"-Name"},
        {PROP_RUBRIQUEAFFICHEE, u"Nom|Ville.Nom|Nom", u"Client.Nom", u"Client.N", u"N|Ville.Nom|N"},
    };
    for (const auto& st : tabCas) {
        // Set anew for each case, as one of them renames the browsed file itself to Customer, and
        // the bare names in the cases after it are understood from Client.
        clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"Client");
        ASSERT_TRUE(clCombo.bEcritProp(st.nPropriete, st.pszTexte));
        clObjet.RenommeDansLiaisons(st.pszAncien, st.pszNouveau);
        EXPECT_EQ(clCombo.sLitProp(st.nPropriete), st.pszAttendu) << &st - tabCas;
    }
}

TEST(BindingTexts, KeepTheirPartsInPlaceAndAreStored)
{
    CPropManipLiaisonFichierTexte cl, clLu;
    cl.SetTexte(u"Client, Nom");
    // Each part has its full name, its start and its length in the text: Client at 0 over 6
    // characters, then Nom at 8 over 3, after the comma and the space.
    cl.AjoutePartie(u"Client.Nom", 0, 6, cl.GENRE_FICHIER);
    cl.AjoutePartie(u"Client.Nom", 8, 3, cl.GENRE_RUBRIQUE);
    // Neither a leading colon nor the case of the letters matters, but the beginning of a name
    // isn't enough.
    EXPECT_TRUE(cl.bUtiliseIdentifiant(u":client"));
    EXPECT_FALSE(cl.bUtiliseIdentifiant(u"Cli"));
    EXPECT_TRUE(cl.bRenomme(u"Client", u"Customer"));
    EXPECT_EQ(cl.sGetTexte(), u"Customer, Nom");
    // Customer is two letters longer than Client, so the start of the second part moves from 8 to
    // 10.
    EXPECT_EQ(cl.tabGetParties().back().nDebut, 10);

    OnStack<CKXBuffer> clBuffer;
    cl.bEcrit(clBuffer);
    // One byte short of the whole. The refused read comes first and uses the same object as the
    // good one, so it mustn't leave anything behind that spoils the next.
    OnStack<CKXBufferOwnerMemory> clCoupe(clBuffer.pGetDonnees(), clBuffer.nGetTaille() - 1);
    EXPECT_FALSE(clLu.bLit(clCoupe));
    ASSERT_TRUE(clLu.bLit(clBuffer));
    EXPECT_EQ(clLu.sGetTexte(), cl.sGetTexte());
    EXPECT_TRUE(clLu.tabGetParties() == cl.tabGetParties());
}
