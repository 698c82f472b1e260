/*
 * Takes text elements through their life on the mounted drive: saving, reopening, failing, keeping
 * versions, recovering, renaming and sharing with another program; the last test does the same for
 * a project's environment file. clCree and clOuvre work through the fixture's manager, which hands
 * back an element that is already open. sContenu uses a manager of its own and so tells what the
 * disk holds. An element lives as long as a reference to it, so inner braces and unnamed
 * temporaries decide when its file and its name are released.
 */
#include "base/files/file_system_operations.h"
#include "objects/files/environment_file.h"
#include "objects/files/files_by_path.h"
#include "tests/base/files/lecteur.h"
#include "tests/objects/element_texte.h"

#include <cstring>

namespace {
constexpr const char16_t* pszA = u"C:\\a.txk";
constexpr const char16_t* pszB = u"C:\\b.txk";
} // namespace

class FichiersObjets : public Lecteur
{
protected:
    CRefTexte clCree(const char16_t* pszNom, const char16_t* pszContenu)
    {
        CRefTexte cl = clTexte(m_clManip.pCreeObjetDepuisBuffer(pszNom));
        cl->Change(pszContenu);
        return cl;
    }
    // Version 0 is the latest; versions that can be asked for by number start at 1.
    CRefTexte clOuvre(const char16_t* pszChemin, bool bEcriture = true, int nVersion = 0)
    {
        return clTexte(m_clManip.pOuvreObjetParNom(nullptr, pszChemin, bEcriture, nVersion));
    }
    // Opens read-only, so it works while the element under test holds the file for writing. It
    // gives "?" when the file can't be opened or its content can't be loaded.
    CXYString sContenu(const char16_t* pszChemin, int nVersion = 0)
    {
        CManipTexte clAutre;
        const CRefTexte cl = clTexte(clAutre.pOuvreObjetParNom(nullptr, pszChemin, false, nVersion));
        CXError clErreur;
        return cl && cl->bChargeSiNecessaire(clErreur) ? cl->m_sContenu : u"?";
    }

    CManipTexte m_clManip;
};

// ---- Life -----------------------------------------------------------------------------------------------------------

TEST_F(FichiersObjets, AnElementIsSavedOpenedChangedAndSavedAgain)
{
    {
        const CRefTexte cl = clCree(u"Été", u"un");
        cl->FixeTexte(u"premier");
        EXPECT_FALSE(cl->bEcritFichier()) << "it has no file yet";
        EXPECT_EQ(cl->sGetNomElement(), u"");
        ASSERT_TRUE(cl->bEcritFichier(pszA));
        EXPECT_FALSE(cl->bEstNouveau());
        EXPECT_FALSE(cl->bGetModifie());
        EXPECT_TRUE(cl->bDetientEcriture());
        EXPECT_EQ(cl->sGetNomElement(), pszA);
    }
    // The lock file $a.txk went away with the element, which leaves a.txk alone.
    EXPECT_EQ(nNbFichiers(), 1u);

    const CRefTexte cl = clOuvre(pszA);
    ASSERT_TRUE(cl);
    EXPECT_EQ(cl->sGetNom(), u"Été");
    EXPECT_EQ(cl->sGetTexte(), u"premier");
    EXPECT_FALSE(cl->bAElementFenetre()) << "the content is read when it is asked for";
    CXError clErreur;
    ASSERT_TRUE(cl->bChargeSiNecessaire(clErreur));
    EXPECT_EQ(cl->m_sContenu, u"un");
    EXPECT_EQ(clOuvre(pszA).pclGet(), cl.pclGet()) << "an open element is the answer";

    cl->Change(u"deux");
    ASSERT_TRUE(cl->bEcritFichier());
    EXPECT_EQ(sContenu(pszA), u"deux");
    EXPECT_TRUE(cl->bFichierDetenu());

    // A copy leaves the element on its own path, whereas a save to another path moves it there, as
    // the next checks show.
    ASSERT_TRUE(cl->bEcritCopie(pszB));
    EXPECT_EQ(cl->sGetCheminFichier(), pszA);
    ASSERT_TRUE(cl->bEcritFichier(pszB)) << "over a file that is there";
    EXPECT_EQ(cl->sGetCheminFichier(), pszB);
    EXPECT_EQ(sContenu(pszB), u"deux");
}

TEST_F(FichiersObjets, TheFileHasItsPartsInTheirPlaces)
{
    // The temporary is gone at the end of this statement, so the file is closed before its bytes
    // are read.
    ASSERT_TRUE(clCree(u"N", u"")->bEcritFichier(pszA));
    const std::string s = sOctets("a.txk");
    // Copies the bytes out because many of these offsets, such as 81, aren't aligned for a DWORD.
    const auto dw = [&](size_t n) {
        DWORD dwLu;
        std::memcpy(&dwLu, s.data() + n, sizeof dwLu);
        return dwLu;
    };
    // The offsets come to 20, 24 and 81. At 81 stands the number of parts, 12, and then a table of
    // 13 bytes for each part, which ends at 81 + 4 + 156 = 241.
    constexpr size_t nENTETE = 20, nBLOC = nENTETE + 4, nPARTIES = nBLOC + 57;
    ASSERT_GT(s.size(), nPARTIES);
    EXPECT_EQ(s.substr(0, 4), std::string("NVX\0", 4));
    EXPECT_EQ(dw(4), nENTETE);
    EXPECT_EQ(dw(8), DWORD{TYPE_TEXTE});
    EXPECT_EQ(dw(nENTETE), 2u) << "made, then saved once";
    EXPECT_EQ(dw(nBLOC), 0u) << "no newer version";
    // The field at offset 32 holds 53 + 156 = 209, which is its distance to the end of the table
    // at 241.
    EXPECT_EQ(dw(nBLOC + 8), 53u + 13 * 12);
    EXPECT_EQ(dw(nPARTIES), 12u);
    size_t nTaille = nPARTIES + 4 + 13 * 12;
    // The table begins with pairs of a kind byte and a four-byte size, hence the step of 5. Adding
    // the sizes to 241 must give the length of the file, so there is no gap between parts and
    // nothing behind the last.
    for (int i = 0; i < 12; ++i) {
        EXPECT_EQ(s[nPARTIES + 4 + 5 * i], i) << "the kind of each part, 0 for the header";
        nTaille += dw(nPARTIES + 5 + 5 * i);
    }
    EXPECT_EQ(s.size(), nTaille);

    ASSERT_TRUE(clOuvre(pszA)->bEcritFichier());
    std::string sEncore = sOctets("a.txk");
    sEncore[nENTETE] = 2; // the counter of saves
    // The header is the first part and begins at 241; its date is the eight bytes right behind the
    // kind of save. Saving again changes this date and the counter, so both are put back before
    // the comparison.
    const size_t nDate = nPARTIES + 4 + 13 * 12 + CEnteteObjetKX::dwPOSITION_GENRE + 1;
    EXPECT_EQ(sEncore.replace(nDate, 8, s, nDate, 8), s) << "what nobody read or changed is the same, byte for byte";
}

// ---- Failures -------------------------------------------------------------------------------------------------------

TEST_F(FichiersObjets, ASaveThatFailsChangesNothing)
{
    const CRefTexte cl = clCree(u"N", u"un");
    ASSERT_TRUE(cl->bEcritFichier(pszA));
    const std::string sAvant = sOctets("a.txk");
    Pose("b.txk", "autre");

    cl->Change(u"deux");
    cl->m_bSauvable = false;
    // Three targets for a save that the element itself refuses: its own file, a file of somebody
    // else and a path where nothing exists yet.
    for (const char16_t* psz : {pszA, pszB, u"C:\\c.txk"}) EXPECT_FALSE(cl->bEcritFichier(psz));
    cl->m_bSauvable = true;
    CXError clErreur;
    // The element can be saved again here, so this failure comes from the missing folder.
    EXPECT_FALSE(cl->bEcritFichier(u"C:\\absent\\a.txk", nullptr, &clErreur));
    EXPECT_TRUE(clErreur.bErreur());

    EXPECT_TRUE(cl->bGetModifie());
    EXPECT_EQ(cl->sGetCheminFichier(), pszA);
    EXPECT_EQ(sOctets("a.txk"), sAvant);
    EXPECT_EQ(sOctets("b.txk"), "autre");
    ASSERT_TRUE(cl->bEcritFichier());
    // Closing the source removes the lock file, so the count of two stands for a.txk and b.txk and
    // proves that no trace of c.txk or of a temporary file remains.
    cl->FermeSourceFichier();
    EXPECT_EQ(nNbFichiers(), 2u) << "nothing is left beside";
    EXPECT_EQ(sContenu(pszA), u"deux");
}

TEST_F(FichiersObjets, AClosedFileIsReadForWhatNobodyLoaded)
{
    ASSERT_TRUE(clCree(u"N", u"un")->bEcritFichier(pszA));
    const CRefTexte cl = clOuvre(pszA);
    // The content hasn't been loaded yet, so the copy has to open the file again for it and close
    // it afterwards.
    ASSERT_TRUE(cl->bFermeFichier());
    EXPECT_FALSE(bExiste("$a.txk"));
    ASSERT_TRUE(cl->bEcritCopie(pszB));
    EXPECT_FALSE(cl->pGetFichier()->bEstOuvert());
    EXPECT_EQ(sContenu(pszB), u"un");
    ASSERT_TRUE(cl->bEcritFichier());
    EXPECT_EQ(sContenu(pszA), u"un");

    // Somebody deleted it: what is in memory can still be saved.
    cl->Change(u"deux");
    ASSERT_TRUE(cl->bFermeFichier());
    ASSERT_TRUE(bSupprimeFichier(pszA, nullptr));
    ASSERT_TRUE(cl->bEcritFichier());
    EXPECT_EQ(sContenu(pszA), u"deux");
}

TEST_F(FichiersObjets, ASaveIsWholeThoughSomebodyElseWroteIntoTheFile)
{
    // Both elements can be called N because the first is gone before the second is made; a name in
    // use is refused.
    ASSERT_TRUE(clCree(u"N", u"le mien")->bEcritFichier(pszA));
    ASSERT_TRUE(clCree(u"N", u"celui d'un autre, bien plus long")->bEcritFichier(pszB));
    const CRefTexte cl = clOuvre(pszA);
    // In the first round the content was never loaded, in the second the element has just saved.
    // Either way the next save has to write "le mien" whole and mix in nothing of the longer file
    // laid over it.
    for (const char* psz : {"once opened", "once saved"}) {
        Pose("a.txk", sOctets("b.txk"));
        ASSERT_TRUE(cl->bEcritFichier()) << psz;
        EXPECT_EQ(sContenu(pszA), u"le mien") << psz;
    }
}

TEST_F(FichiersObjets, ADamagedFileIsRefusedWithAnError)
{
    {
        const CRefTexte cl = clCree(u"N", u"du texte que l'on coupe");
        cl->pGetMagasinParties().EcritTexte(PARTIE_TEXTE, u"second");
        ASSERT_TRUE(cl->bEcritFichier(pszA));
    }
    const std::string s = sOctets("a.txk");
    // Cuts the file at each third byte. Three outcomes are right: opening fails with an error,
    // loading fails with an error, or the whole text is there because the cut fell behind it. Text
    // that is short or wrong without an error is what this test forbids.
    for (size_t n = 0; n < s.size(); n += 3) {
        Pose("b.txk", s.substr(0, n));
        const CRefTexte cl = clOuvre(pszB, false);
        if (!cl) {
            EXPECT_TRUE(m_clManip.GetErreur().bErreur()) << n;
            continue;
        }
        CXError clErreur;
        EXPECT_TRUE(cl->bChargeSiNecessaire(clErreur) ? cl->m_sContenu == u"du texte que l'on coupe"
                                                      : clErreur.bErreur())
            << n;
    }
    for (size_t n = 0; n < s.size(); n += 2) { // nothing here may crash, hang or take all memory
        std::string sFaux = s;
        // Flipping all eight bits makes sure that the byte differs. The result isn't checked,
        // since a changed byte may still leave a file that can be read.
        sFaux[n] = static_cast<char>(sFaux[n] ^ 0xFF);
        Pose("b.txk", sFaux);
        const CRefTexte cl = clOuvre(pszB, false);
        CXError clErreur;
        if (cl) cl->bChargeSiNecessaire(clErreur);
    }
    Pose("b.txk", s);
    EXPECT_EQ(sContenu(pszB), u"du texte que l'on coupe");
}

// ---- Versions and recovery ------------------------------------------------------------------------------------------

TEST_F(FichiersObjets, VersionsKeepWhatWasSaved)
{
    const CRefTexte cl = clCree(u"N", u"un");
    ASSERT_TRUE(cl->bEcritFichier(pszA));
    // The commented save becomes version 1, and the plain save that follows becomes version 2.
    ASSERT_TRUE(cl->nEnregistreVersion(u"la première"));
    cl->Change(u"deux");
    ASSERT_TRUE(cl->bEcritFichier());

    stENTETEVERSION st;
    ASSERT_TRUE(cl->bLitVersion(1, st));
    EXPECT_EQ(st.sCommentaire, u"la première");
    EXPECT_EQ(st.nGenre, SAUVEGARDE_COMMENTEE);
    EXPECT_GT(st.llDate, 0);
    ASSERT_TRUE(cl->bLitVersion(2, st));
    EXPECT_EQ(st.nGenre, SAUVEGARDE_UTILISATEUR);
    EXPECT_FALSE(cl->bLitVersion(3, st));
    EXPECT_EQ(sContenu(pszA, 1), u"un");
    EXPECT_EQ(sContenu(pszA), u"deux");

    // This goes through the same manager, which still has cl open on that path, so the version
    // must be part of how an open element is found.
    const CRefTexte clAncien = clOuvre(pszA, false, 1);
    ASSERT_NE(clAncien.pclGet(), cl.pclGet()) << "an older version is an element of its own";
    CXYString sAncien;
    clAncien->bDetacheCommeNouveau(&sAncien);
    EXPECT_EQ(sAncien, u"N");
    EXPECT_EQ(clAncien->sGetNomElement(), u"");

    // Taking away the latest version brings "un" back as the content of the file. The next save
    // puts "trois" behind it as version 2, and once version 1 is deleted, "trois" is the one left.
    ASSERT_TRUE(cl->bSupprimeVersion(2));
    EXPECT_EQ(sContenu(pszA), u"un");
    cl->Change(u"trois");
    ASSERT_TRUE(cl->bEcritFichier());
    EXPECT_EQ(sContenu(pszA, 1), u"un") << "it is kept, whatever comes behind it";
    ASSERT_TRUE(cl->bSupprimeVersion(1));
    EXPECT_FALSE(cl->bSupprimeVersion(1)) << "the only one stays";
    EXPECT_EQ(sContenu(pszA), u"trois");
}

TEST_F(FichiersObjets, ACrashLeavesTheLastSaveAndWhatWasTested)
{
    // Leaves a file that holds a real save, "enregistré", and a provisional one, "essayé", behind
    // it, while the element still counts as modified.
    const auto Teste = [this](const char16_t* pszChemin) {
        const CRefTexte cl = clCree(pszChemin == pszA ? u"A" : u"B", u"enregistré");
        EXPECT_TRUE(cl->bEcritFichier(pszChemin));
        cl->Change(u"essayé");
        EXPECT_TRUE(cl->bEcritProvisoire());
        EXPECT_TRUE(cl->bGetModifie()) << "that was no save of the user's";
        return cl;
    };
    {
        const CRefTexte cl = Teste(pszA);
        // Letting go of the file drops the provisional save from the disk but not from memory, so
        // the next save can still write "essayé".
        cl->LacheFichierEcriture();
        EXPECT_EQ(sContenu(pszA), u"enregistré");
        ASSERT_TRUE(cl->bEcritFichier());
        EXPECT_EQ(sContenu(pszA), u"essayé");
    }
    Teste(pszB); // and then the program ends
    CEnteteObjetKX clEntete;
    ASSERT_EQ(nLitEnteteFichierObjet(pszB, clEntete, nullptr), TYPE_TEXTE);
    ASSERT_EQ(clEntete.m_stVersion.nGenre, SAUVEGARDE_AUTOMATIQUE);
    {
        // The header is marked through a bare file object, whose braces close it before clOuvre
        // asks for the same file. After this mark, opening gives the provisional content and
        // counts it as not yet saved.
        CEltProjetFileEditeur clFichier(TYPE_TEXTE);
        ASSERT_TRUE(clFichier.nOuvre(pszB, 0, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, OPEN_EXISTING, 0));
        ASSERT_TRUE(bFixeOctetEtatEntete(clFichier, SAUVEGARDE_RECUPEREE));
    }
    const CRefTexte cl = clOuvre(pszB);
    CXError clErreur;
    ASSERT_TRUE(cl->bChargeSiNecessaire(clErreur));
    EXPECT_EQ(cl->m_sContenu, u"essayé");
    EXPECT_TRUE(cl->bEstModifie());
    EXPECT_TRUE(cl->bGetModifie());
    cl->Change(u"ailleurs");
    ASSERT_TRUE(cl->bEcritFichier(u"C:\\c.txk"));
    EXPECT_EQ(sContenu(u"C:\\c.txk"), u"ailleurs");
    EXPECT_EQ(sContenu(pszB), u"enregistré") << "the file of before is what the user saved there";
}

// ---- Names, paths and other programs --------------------------------------------------------------------------------

TEST_F(FichiersObjets, ARenamedElementTakesItsFileAlong)
{
    const CRefTexte cl = clCree(u"N", u"un");
    cl->Renomme(u"M");
    EXPECT_EQ(cl->sGetCheminEnAttente(), u"") << "there is no file to rename";
    ASSERT_TRUE(cl->bEcritFichier(pszA));
    // Backslash, slash and question mark each become an underscore, while the dots and the é stay:
    // "..\x/é?" gives ".._x_é_".
    cl->Renomme(u"..\\x/é?");
    EXPECT_EQ(cl->sGetCheminEnAttente(), u"C:\\.._x_é_.txk") << "a name never leads out of the folder";
    // Renomme just notes the path to come; the file moves with bRenommeFichier. When that fails,
    // both the current path and the waiting one are kept, so it can be tried again.
    cl->Renomme(u"c");
    Pose("d.txk", "autre");
    EXPECT_FALSE(cl->bRenommeFichier(u"C:\\d.txk")) << "it is taken";
    EXPECT_TRUE(cl->clGetErreur().bErreur());
    EXPECT_EQ(cl->sGetCheminFichier(), pszA);
    ASSERT_TRUE(cl->bRenommeFichier(cl->sGetCheminEnAttente()));
    EXPECT_EQ(cl->sGetCheminFichier(), u"C:\\c.txk");
    ASSERT_TRUE(cl->bEcritFichier());
    EXPECT_EQ(sContenu(u"C:\\c.txk"), u"un");
    EXPECT_FALSE(bExiste("a.txk"));
}

TEST_F(FichiersObjets, TwoFilesOfOneNameAreBothOpened)
{
    ASSERT_TRUE(clCree(u"N", u"un")->bEcritFichier(pszA));
    ASSERT_TRUE(clCree(u"N", u"deux")->bEcritFichier(pszB));
    const CRefTexte clPremier = clOuvre(pszA);
    // Names are compared without regard to case, so "n" collides with the open "N".
    EXPECT_EQ(m_clManip.pCreeObjetDepuisBuffer(u"n").pclGet(), nullptr) << "the name is taken";
    EXPECT_TRUE(m_clManip.GetErreur().bErreur());
    // A file, unlike a new element, isn't refused for its name: the second N opens as N1, and
    // m_bRenommeSeul records that the program chose this.
    const CRefTexte clSecond = clOuvre(pszB);
    EXPECT_EQ(clSecond->sGetNom(), u"N1");
    EXPECT_TRUE(clSecond->m_bRenommeSeul);
    EXPECT_EQ(m_clManip.pGetObjetOuvert(u"n1", TYPE_TEXTE), clSecond.pclGet());
    EXPECT_EQ(m_clManip.pGetObjetOuvertParChemin(u"c:\\A.TXK"), clPremier.pclGet());
    EXPECT_EQ(m_clManip.pOuvreObjetParNom(pszA, nullptr, true).pclGet(), clPremier.pclGet())
        << "a path may stand for the name";

    // Nothing above asked for the content of clSecond, so the copy has to fetch it.
    const CRefTexte clCopie = clTexte(m_clManip.pCopieObjet(u"C", *clSecond));
    ASSERT_TRUE(clCopie);
    EXPECT_EQ(clCopie->m_sContenu, u"deux");
    EXPECT_TRUE(clCopie->bEstNouveau());
}

TEST_F(FichiersObjets, OneProgramWritesTheOthersRead)
{
    ASSERT_TRUE(clCree(u"N", u"un")->bEcritFichier(pszA));
    CManipTexte clAutre; // stands for another program: it doesn't know what this one has open
    CRefTexte clEcrit = clOuvre(pszA);
    // Write access is asked for but already taken, so the element opens without it instead of
    // failing.
    const CRefTexte clLit = clTexte(clAutre.pOuvreObjetParNom(nullptr, pszA, true));
    ASSERT_TRUE(clLit);
    EXPECT_FALSE(clLit->bDetientEcriture());
    CXError clErreur;
    ASSERT_TRUE(clLit->bChargeSiNecessaire(clErreur));
    bool bChange = false;
    EXPECT_TRUE(clLit->nRelitFichier(true, bChange));
    EXPECT_FALSE(clLit->bDetientEcriture()) << "still taken";

    clEcrit->Change(u"deux");
    ASSERT_TRUE(clEcrit->bEcritFichier());
    EXPECT_FALSE(clLit->bFichierDetenu());
    // Once the writer lets go, one call gives the reader three things: the news that the file
    // changed, write access, and the new content, because it had loaded the old one.
    ASSERT_TRUE(clEcrit->bLibereFichier());
    ASSERT_TRUE(clLit->nRelitFichier(true, bChange));
    EXPECT_TRUE(bChange);
    EXPECT_TRUE(clLit->bDetientEcriture());
    EXPECT_EQ(clLit->m_sContenu, u"deux") << "read again, since the caller doesn't";
}

TEST_F(FichiersObjets, WhoHoldsAFileIsTold)
{
    stDETENTEUR st;
    const CRefTexte cl = clCree(u"N", u"un");
    ASSERT_TRUE(cl->bEcritFichier(pszA));
    ASSERT_TRUE(bExiste("$a.txk"));
    EXPECT_FALSE(bVerifieVerrouFichier(pszA, st, false)) << "this program itself";

    std::string s = sOctets("$a.txk");
    // One bit flipped right behind the fingerprint makes the lock look like that of another
    // process.
    s[stDETENTEUR::nTAILLE_EMPREINTE] ^= 1; // another process
    Pose("$b.txk", s);
    {
        CDiskFile clVerrou;
        // Keeping the lock file open plays the part of a holder that is still running. When the
        // braces close it, the same file counts as left over, and the check below removes it.
        ASSERT_TRUE(clVerrou.nOuvre(u"C:\\$b.txk", GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, OPEN_EXISTING, 0));
        ASSERT_TRUE(bVerifieVerrouFichier(pszB, st, false));
        EXPECT_NE(st.sUtilisateur, u"");
        // A marker that the check would overwrite if it read the holder again; the last argument,
        // true, lets it keep what st already has.
        st.sUtilisateur = u"lu";
        EXPECT_TRUE(bVerifieVerrouFichier(pszB, st, true));
        EXPECT_EQ(st.sUtilisateur, u"lu") << "the same holder isn't read again";
    }
    EXPECT_FALSE(bVerifieVerrouFichier(pszB, st, true)) << "left by a program that ended badly";
    EXPECT_FALSE(bExiste("$b.txk"));
    cl->FermeSourceFichier();
    EXPECT_FALSE(bExiste("$a.txk"));
}

// ---- Environment of a project ---------------------------------------------------------------------------------------

TEST_F(FichiersObjets, TheEnvironmentOfAProjectIsKeptForEachUser)
{
    // The key holds what could be taken for a section, an assignment or the end of a line, and
    // both a written-out \n and a real line break. It has to come back unchanged, with the two
    // still distinct.
    const char16_t* pszCle = u"C:\\[a]=b\\n\r\nfin";
    {
        CFileEnv clEnv;
        ASSERT_TRUE(clEnv.bOuvre(u"C:\\", u"Projet", u"dom\\é")) << "a missing file is an empty one";
        EXPECT_EQ(clEnv.sLit(u"KXFEN_A", u"0"), u"");
        clEnv.Ecrit(u"KXFEN_A", pszCle, u" x=[y]\\ ");
        clEnv.EcritEntier(u"KXFEN_A", u"0", -3);
        clEnv.Ecrit(u"KXFEN_B", u"", u"1");
        clEnv.SupprimeSection(u"absente");
    }
    // The first object was never closed by hand, so its destructor must have written the file.
    CFileEnv clEnv;
    ASSERT_TRUE(clEnv.bOuvre(u"C:\\", u"Projet", u"autre"));
    // Another user doesn't see the -3 and gets 0, the value for an entry that is missing.
    EXPECT_EQ(clEnv.nLitEntier(u"KXFEN_A", u"0"), 0);
    ASSERT_TRUE(clEnv.bOuvre(u"C:\\", u"Projet", u"dom\\é"));
    EXPECT_EQ(clEnv.sLit(u"KXFEN_A", pszCle), u" x=[y]\\ ");
    EXPECT_EQ(clEnv.nLitEntier(u"KXFEN_A", u"0"), -3);
    EXPECT_EQ(clEnv.sLit(u"KXFEN_B", u""), u"1");
    clEnv.SupprimeSection(u"KXFEN_A");
    ASSERT_TRUE(clEnv.Ferme());
    // Opening again reads from the disk, which shows that the section is gone there and not just
    // in memory.
    ASSERT_TRUE(clEnv.bOuvre(u"C:\\", u"Projet", u"dom\\é"));
    EXPECT_EQ(clEnv.sLit(u"KXFEN_A", u"0"), u"");
    // Opening for "autre" just to read has left no file behind.
    EXPECT_EQ(nNbFichiers(), 1u);
}
