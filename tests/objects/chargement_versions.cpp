// Editing parts of other versions of the editor: older ones are read, newer and foreign ones refused.

#include "tests/objects/chargement_essai.h"

#include "base/buffers/checked_fields.h"
#include "base/host/host_services.h"
#include "elements/controls/input/option_elements.h"
#include "elements/controls/input/selector_base.h"
#include "objects/window/disabled_error_list.h"
#include "objects/window/ruler_pair.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"

// Writes the editing part of one live window, with elements A and B, in the layout of a chosen
// version, and pairs it with the execution part kept in m_sExecution. sEcrit reads the live window
// at each call, so a test may change that window first.
class AnciennesFenetres : public Chargement
{
protected:
    AnciennesFenetres() : m_clObjet(clNouvelle(u"FEN_A"))
    {
        CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
        Ajoute(m_clObjet, clFenetre, u"A");
        Ajoute(m_clObjet, clFenetre, u"B").stGetIdentifiantSuivi().dwIdentifiant = 5;
        // This has to come before sEcrit, which writes the file identifier of A into its list.
        m_clObjet.bEcritPartieEdition(m_clActuelle, 0); // which also numbers the elements
        OnStack<CKXBuffer> clVivante;
        m_clObjet.bEcritExecutionBuffer(clVivante, m_clErreur);
        m_sExecution = sOctets(clVivante);
    }

    // As the editor of that version wrote it.
    std::string sEcrit(WORD wVersion)
    {
        OnStack<CKXBufferMark> cl;
        CEFenetre& clFenetre = *m_clObjet.pGetFenetre();
        // Writes a block framed by its size, or nothing at all for a version older than wDepuis.
        // An empty list still writes a block, with no words in it.
        const auto Bloc = [&](WORD wDepuis, std::initializer_list<int> tabMots) {
            if (wVersion < wDepuis) return;
            const DWORD nBloc = cl.nDebutBlocTaille();
            for (const int n : tabMots) cl.EcritEntier(n);
            cl.nFinBlocTaille(nBloc);
        };
        cl.Ecrit16(wVersion).Ecrit16(WORD{0});
        if (wVersion >= 0x220) cl.Ecrit16(WORD{0x204});
        Bloc(0x227, {0});
        clFenetre.bToBuffer(cl, 0);
        CInfoBase stEtat = clFenetre.clGetInfo();
        stEtat.qwGabarit = clFenetre.qwGetIdentifiantGabarit();
        stEtat.Ecrit(cl);
        cl.EcritEntier(0).Ecrit16(WORD{0xFFFF}).Ecrit16(WORD{0});
        for (int i = 0; i < 2; ++i) clFenetre.pGetEnfantBase(i)->bToBuffer(cl, TAMPON_ENFANTS);
        if (wVersion >= 0x205) cl.EcritEntier(2);
        // From 0x206 on, each text names the element itself and then its group partner. Before
        // that it named the partner alone, so psz + 2 skips "A," and leaves "B".
        for (const char16_t* psz : {u"A,B", u"B,A"}) cl.EcritTexte(wVersion >= 0x206 ? psz : psz + 2);
        m_clObjet.clGetRegles().Ecrit(cl);
        m_clObjet.pGetGabaritInfo()->bEcrit(cl);
        cl.EcritTexte(u"C:\\Projet");
        stIDENTIFIANTSUIVI stSuivi;
        stSuivi.dwIdentifiant = 9;
        // A list of file identifiers, each with its tracking structure, ended by 0. It gives A the
        // identifier 9, which is why A reads back as 9 from 0x208 on and as 0 before; the entry
        // for 12345 matches no element and must do no harm.
        if (wVersion >= 0x208) {
            cl.EcritEntier(clFenetre.pGetEnfantBase(0)->dwGetIdentifiantFichier()).Ecrit(&stSuivi, sizeof stSuivi);
            cl.EcritEntier(12345).Ecrit(&stSuivi, sizeof stSuivi).EcritEntier(0); // nobody's
        }
        if (wVersion >= 0x20B) cl.Ecrit(&stSuivi, sizeof stSuivi);
        if (wVersion >= 0x20C) cl.EcritEntier(-1);
        if (wVersion < 0x20D) return sOctets(cl);

        // From 0x20D on, what follows is framed as one block, so a reader can step over a tail it
        // doesn't know, such as the 99 written at the end.
        const DWORD nReste = cl.nDebutBlocTaille();
        cl.EcritEntier(1000).EcritTexte(u"Ada").EcritEntier(2000).EcritTexte(u"Bob");
        Bloc(0x20E, {});
        // Present from 0x210 to 0x226; from 0x227 on, a block stands right behind the header words
        // instead.
        if (wVersion < 0x227) Bloc(0x210, {0});
        Bloc(0x214, {0});
        Bloc(0x215, {0, 0});
        if (wVersion >= 0x219) {
            const DWORD nErreurs = cl.nDebutBlocTaille();
            CListeErreurDesactiveFenPageCommun().Ecrit(cl);
            cl.nFinBlocTaille(nErreurs);
        }
        Bloc(0x222, {0});
        Bloc(0x226, {12, 5, 1, 0, -1, 180, -1, -1});
        if (wVersion >= 0x22A) {
            const DWORD nTampon = cl.nDebutBlocTaille();
            cl.EcritTexte(u"fusion").EcritEntier(3);
            Bloc(0, {77, 0});
            cl.nFinBlocTaille(nTampon);
        }
        if (wVersion >= 0x22C) cl.EcritEntier(16);
        cl.EcritEntier(99); // something that a later editor added
        cl.nFinBlocTaille(nReste);
        return sOctets(cl);
    }
    CObjetFenetre& clAvec(const std::string& sEdition)
    {
        return clAvecParties({{PARTIE_EXECUTION, m_sExecution}, {PARTIE_EDITION, sEdition}});
    }

    CObjetFenetre& m_clObjet;
    OnStack<CKXBufferMark> m_clActuelle;
    std::string m_sExecution;
};

TEST_F(AnciennesFenetres, EachVersionIsReadForWhatItHolds)
{
    // The list holds the oldest version accepted, each version at which sEcrit changes its layout,
    // and 0x22B, where it changes nothing. A new threshold in sEcrit needs an entry here too.
    for (const WORD w : {0x204, 0x205, 0x206, 0x208, 0x20B, 0x20C, 0x20D, 0x20E, 0x210, 0x214, 0x215, 0x219, 0x220,
                         0x222, 0x226, 0x227, 0x22A, 0x22B, 0x22C})
    {
        SCOPED_TRACE(w);
        CObjetFenetre& clLue = clAvec(sEcrit(w));
        ASSERT_EQ(clLue.nCharge(0, m_clErreur), CHARGE_OK) << sErreur(m_clErreur);
        CEBase &clA = *clLue.pGetElement(0), &clB = *clLue.pGetElement(1);
        EXPECT_TRUE(clA.bDansGroupe(&clB));
        EXPECT_EQ(clA.stGetIdentifiantSuivi().dwIdentifiant, w >= 0x208 ? 9u : 0u);
        EXPECT_EQ(clLue.sGetRepertoireDependance(), u"C:\\Projet");
        EXPECT_EQ(clLue.sGetCreateur(), w >= 0x20D ? u"Ada" : u"");
        // A part older than 0x20D holds no creation date, so the one from the execution part
        // remains.
        EXPECT_EQ(clLue.nGetDateCreation(), w >= 0x20D ? 1000 : m_clObjet.pGetFenetre()->nGetDateCreation());
        EXPECT_EQ(clLue.stGetTampon().dwValeur, w >= 0x22A ? 3u : 0u);
        EXPECT_EQ(clLue.dwGetNiveauMigration(), w >= 0x22C ? 16u : 0u);
        EXPECT_EQ(clLue.dwGetVersionLue(), w);
        EXPECT_EQ(clLue.pGetFenetre()->nLitProp(PROP_ATTMODEOUVREMOBILE), w < 0x227 ? 1 : 0);
        // Filling in what an old part lacks must not count as a change, or a window that was
        // merely opened would look edited.
        EXPECT_FALSE(clLue.bGetModifie());
    }
}

TEST_F(AnciennesFenetres, OthersAreRefusedWithTheirReason)
{
    const std::string sBonne = sOctets(m_clActuelle);
    // Overwrites the first three words, six bytes, and leaves the rest of a good part as it is, so
    // the refusal can come from the header alone.
    const auto sMots = [&](WORD w1, WORD w2, WORD w3) {
        std::string s = sBonne;
        const WORD tab[] = {w1, w2, w3};
        return s.replace(0, sizeof tab, reinterpret_cast<const char*>(tab), sizeof tab);
    };
    std::string sGroupe = sEcrit(0x22C);
    // "A,Z" is as long as "A,B", so what follows keeps its place and the sole fault is a partner
    // that doesn't exist.
    sGroupe.replace(sGroupe.find("A,B"), 3, "A,Z");
    const struct
    {
        std::string sEdition;
        int nResultat;
        // A fragment of the expected message. It shows header values in decimal: 516 is 0x204, the
        // lowest version accepted, 1537 is 0x601 and 1280 is 0x500.
        const char* pszRaison;
    } tabCas[] = {
        {sMots(0x300, 0, 0x22D), CHARGE_PARTIELLE, "trop r"}, // a newer editor's
        {sMots(0x203, 0, 0), CHARGE_PARTIELLE, "min<516>"},
        {sMots(0x22C, 0x601, 0x227), CHARGE_PARTIELLE, "lu<1537>"},
        {sMots(0x22C, 0x500, 0x227), CHARGE_ECHEC, "lu<1280>"},
        {sGroupe, CHARGE_PARTIELLE, "Groupe inconnu <Z>"},
        {sBonne.substr(0, 3), CHARGE_PARTIELLE, "partie"},
        {sBonne.substr(0, sBonne.size() - 30), CHARGE_PARTIELLE, "partie"},
        {"", CHARGE_PARTIELLE, "partie"},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.pszRaison);
        CObjetFenetre& clLue = clAvec(st.sEdition);
        EXPECT_EQ(clLue.nCharge(0, m_clErreur), st.nResultat);
        EXPECT_NE(sErreur(m_clErreur).find(st.pszRaison), std::string::npos) << sErreur(m_clErreur);
        if (st.nResultat == CHARGE_ECHEC) {
            EXPECT_EQ(clLue.pGetFenetre(), nullptr);
            continue;
        }
        // The execution part alone gives the two elements. Groups and the dependency folder come
        // from the editing part, and a refused one must leave neither behind.
        EXPECT_EQ(clLue.nGetNbElements(), 2) << "the live window is there";
        EXPECT_FALSE(clLue.pGetElement(0)->bEstGroupe());
        EXPECT_EQ(clLue.sGetRepertoireDependance(), u"");
    }

    CObjetFenetre& clSans = clAvecParties({{PARTIE_EXECUTION, m_sExecution}});
    EXPECT_EQ(clSans.nCharge(0, m_clErreur), CHARGE_PARTIELLE) << "without an editing part";
    // The reverse doesn't hold: with an execution part that is empty or cut to 50 bytes, even a
    // good editing part can't give a window.
    for (const std::string& s : {std::string(), m_sExecution.substr(0, 50)}) {
        CObjetFenetre& clVide = clAvecParties({{PARTIE_EXECUTION, s}, {PARTIE_EDITION, sBonne}});
        EXPECT_EQ(clVide.nCharge(0, m_clErreur), CHARGE_ECHEC);
        EXPECT_EQ(clVide.pGetFenetre(), nullptr);
    }
}

// Whoever opens it all the same, and saves it, must not lose what could be read.
TEST_F(AnciennesFenetres, OtherLanguagesOutliveADamagedPart)
{
    ASSERT_TRUE(m_clObjet.bAjouteLangue(3) && m_clObjet.bAjouteLangue(4));
    m_clObjet.pGetElement(0)->bEcritPropAgencement(PROP_LIBELLE, {4, clTexte(u"Close")});
    ASSERT_TRUE(m_clObjet.bEcritCopie(u"C:\\a.kxw", &m_clErreur));
    const CRefFenetre clBonne = clOuvre(u"C:\\a.kxw");
    ASSERT_TRUE(clBonne);
    for (const bool bEdition : {false, true}) {
        SCOPED_TRACE(bEdition);
        CObjetFenetre& clAbimee = clAvecParties({{PARTIE_EXECUTION, sPartie(*clBonne, PARTIE_EXECUTION, 1)},
                                                 {PARTIE_EDITION, bEdition ? sPartie(*clBonne, PARTIE_EDITION) : ""}});
        for (const int nLangue : {3, 4}) {
            // Each round damages something else. The first has an empty editing part and sound
            // languages; the second has a sound editing part, but language 3 is the single byte
            // "?". Both load partially, and language 4 must come through in both.
            const std::string s = nLangue == 3 && bEdition ? "?" : sPartie(*clBonne, PARTIE_EXECUTION, nLangue);
            OnStack<CKXBuffer> clPartie;
            clPartie.Ecrit(s.data(), static_cast<DWORD>(s.size()));
            clAbimee.pGetMagasinParties().EcritPartie(PARTIE_EXECUTION, clPartie, false, nLangue);
        }
        EXPECT_EQ(clAbimee.nCharge(0, m_clErreur), CHARGE_PARTIELLE) << sErreur(m_clErreur);
        ASSERT_EQ(clAbimee.nGetNbElements(), 2);
        clAbimee.SelectionneLangueTous(4);
        EXPECT_EQ(clAbimee.pGetElement(0)->sLitProp(PROP_LIBELLE), u"Close");
    }
}

// Shipped templates have another identifier in each edition since version 0x228.
TEST_F(AnciennesFenetres, TheyFollowTheSameShippedTemplates)
{
    constexpr std::uint64_t LIVRE = 0x4B58000000000010, AUTRE = 0x4B58000000000005;
    // Before 0x228, loading moves a shipped identifier on by 1 for product 0 and by 2 for product
    // 6, so one ending in 10 comes out ending in 11 or 12. AUTRE has the same high digits and yet
    // stays as it is, and a part of 0x228 isn't converted.
    const struct
    {
        WORD wVersion;
        BYTE nProduit;
        std::uint64_t qwGabarit, qwApres;
    } tabCas[] = {{0x216, 0, LIVRE, LIVRE + 1},
                  {0x227, 6, LIVRE, LIVRE + 2}, // on phones
                  {0x227, 0, AUTRE, AUTRE},
                  {0x228, 0, LIVRE, LIVRE}};
    for (const auto& st : tabCas) {
        SCOPED_TRACE(&st - tabCas);
        m_clObjet.pGetFenetre()->FixeIdentifiantGabaritFenetre(st.qwGabarit);
        m_clObjet.pGetElement(0)->clGetSurchargesStyle().FixeGabarit(st.qwGabarit, 5, u"Titre");
        CObjetFenetre& clLue = clAvec(sEcrit(st.wVersion));
        // This global is set just for the load and put back right after it. The check between is
        // an EXPECT because a failing ASSERT would leave the test before the reset and pass the
        // value on to later tests.
        CodeProduitHote = st.nProduit;
        EXPECT_EQ(clLue.nCharge(0, m_clErreur), CHARGE_OK) << sErreur(m_clErreur);
        CodeProduitHote = 0;
        EXPECT_EQ(clLue.pGetFenetre()->qwGetIdentifiantGabarit(), st.qwApres);
        const auto& stGabarit = clLue.pGetElement(0)->clGetSurchargesStyle().GetGabarit();
        EXPECT_TRUE(stGabarit.qwStyle == st.qwApres && stGabarit.dwA == 5);
        EXPECT_FALSE(clLue.bGetModifie());
    }
}

// Radio buttons once could have other options in each language.
TEST_F(AnciennesFenetres, OptionsThatALanguageLacksAreTakenFromAnother)
{
    // Makes a window with one selector, SEL, whose options are labelled "1" to nNb, one on each
    // line: for 3 the text is "1\r\n2\r\n3".
    const auto& clAvecOptions = [&](int nNb) -> CObjetFenetre& {
        CObjetFenetre& clObjet = clNouvelle(u"F");
        CEFenetre& clFenetre = *clObjet.pGetFenetre();
        auto* pcl = static_cast<CEChampSelecteurInterrupteurBase*>(CreeEChampSelonType(6, &clFenetre, nullptr, false));
        pcl->FixeNom(u"SEL");
        clFenetre.AjouteEnfant(pcl, -1);
        CXYString sTexte;
        for (int i = 1; i <= nNb; ++i) sTexte += sChaineFormatee(i == 1 ? u"%d" : u"\r\n%d", i);
        pcl->RemplitOptionsDepuisTexte(sTexte, 0, true);
        clObjet.AjouteElementRecursif(pcl);
        return clObjet;
    };
    const auto sLibelle = [](CEBase& clOption, int nLangue) {
        CAny cl;
        clOption.LitPropAgencement(PROP_LIBELLE, nLangue, cl);
        const CXYString s = cl.sVersTexte();
        return std::u16string(s.sGetChaine());
    };
    for (const int nAutres : {2, 4}) {
        SCOPED_TRACE(nAutres);
        CObjetFenetre& clObjet = clAvecOptions(3);
        OnStack<CKXBuffer> clAllemand;
        ASSERT_TRUE(clAvecOptions(nAutres).bEcritExecutionBuffer(clAllemand, m_clErreur));
        clAllemand.SePositionne(0);
        clObjet.bAjouteLangue(3);
        // The language is loaded without nCharge, so the old version has to be set by hand.
        clObjet.FixeVersionLue(0x216);
        ASSERT_TRUE(clObjet.bChargeLangueBuffer(clAllemand, 3));
        auto& clSelecteur = *clObjet.pGetElement(0)->pCastCEChampSelecteurInterrupteurBase();
        // The longer list wins, and a borrowed label says where it came from. With 2 options in
        // language 3, its third is taken from FR. With 4, it keeps its own "4", and language 1
        // gets a fourth from DE.
        EXPECT_EQ(clSelecteur.nGetNbEnfants(), std::max(3, nAutres));
        EXPECT_EQ(sLibelle(*clSelecteur.pGetOption(0), 3), u"1");
        if (nAutres == 2)
            EXPECT_EQ(sLibelle(*clSelecteur.pGetOption(2), 3), u"Option récupérée de la langue FR: 3");
        else {
            EXPECT_EQ(sLibelle(*clSelecteur.pGetOption(3), 1), u"Option récupérée de la langue DE: 4");
            EXPECT_EQ(sLibelle(*clSelecteur.pGetOption(3), 3), u"4");
        }
    }
}
