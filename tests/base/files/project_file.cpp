/*
 * Checks the binary files that hold project elements: their header, their parts and items, named
 * entries, successive versions, and the way a save takes the place of the old file. The helpers at
 * the top build the expected bytes by hand, so the layout on disk is checked field by field and
 * not just read back by the code that wrote it. bCree and bEcrit make the sample file with three
 * parts, and sLit reads one part through a fresh object. The last tests feed in older and damaged
 * files, and check the XML output.
 */
#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/errors/error_records.h"
#include "base/files/memory_streams.h"
#include "base/files/project_element_file.h"
#include "base/files/xml_output.h"
#include "tests/base/files/lecteur.h"

#include <algorithm>
#include <cstring>
#include <vector>

namespace {
constexpr DWORD dwTOUT = GENERIC_READ | GENERIC_WRITE, dwTYPE = 258;
constexpr size_t nBLOC = 24; // where the first version begins

// Appends the bytes as they lie in memory, so the type named at the call fixes the width of the
// field.
template <class T>
void Ajoute(std::string& s, T nValeur)
{
    s.append(reinterpret_cast<const char*>(&nValeur), sizeof nValeur);
}

// Overwrites bytes in place and never lengthens the string: the position and the size of the value
// must fit inside it.
template <class T>
void Change(std::string& s, size_t nPosition, T nValeur)
{
    std::memcpy(s.data() + nPosition, &nValeur, sizeof nValeur);
}

// Builds the 20 bytes of a header: four for the mark, four each for size and type, and eight more.
// The lengths are given to the string because the texts contain nulls, which would otherwise end
// them early.
std::string sEntete(DWORD dwType, DWORD dwTaille = 20)
{
    std::string s("NVX\0", 4);
    Ajoute(s, dwTaille);
    Ajoute(s, dwType);
    s.append("\0\0\x19\0\0\0\x0C\x04", 8);
    return s;
}

std::string sTexte(CKXBuffer& cl)
{
    const DWORD dwTaille = cl.nGetTaille(); // decodes first
    return {reinterpret_cast<const char*>(cl.pGetDonnees()), dwTaille};
}

bool bContient(const char16_t* pszTexte, const char16_t* pszCherche) { return wcsstr(pszTexte, pszCherche); }
} // namespace

class FichierProjet : public Lecteur
{
protected:
    // Three parts: "un", two items, "trois".
    static bool bEcrit(CEltProjetFile& cl, const char* pszUn = "un")
    {
        // The number of parts must be known before the first is written. They are then written in
        // rising order, as part 2 is refused while part 1 has no place.
        cl.FixeNbParties(3);
        CKXBuffer cl1, cl2, cl3, cl4;
        cl1.Ecrit(pszUn, static_cast<DWORD>(std::strlen(pszUn)));
        cl2.Ecrit("AA", 2);
        cl3.Ecrit("BBB", 3);
        cl4.Ecrit("trois", 5);
        if (!cl.bEcritPartie(0, cl1)) return false;
        // Part 1 gets three places for items, of which two are filled, under the identifiers 7 and
        // 9.
        cl.DecritPartie(1, 0x12, 3, 0, 0);
        cl.DecritPartie(2, 0x43, 0, 0, 0);
        return cl.bEcritPartie(1, cl2, 7) && cl.bEcritPartie(1, cl3, 9) && cl.bEcritPartie(2, cl4);
    }
    static bool bCree(const char16_t* pszChemin, const char* pszUn = "un")
    {
        CEltProjetFile cl(dwTYPE);
        // The writing is ended only if each step before it succeeded.
        return cl.nOuvre(pszChemin, 0, dwTOUT, 0, CREATE_ALWAYS, 0) && bEcrit(cl, pszUn) && cl.bTermineEcriture();
    }
    // Opens the file anew each time, so it sees what is on the disk and not what a writer still
    // holds. A file that can't be opened gives "fermé" and a part that can't be read gives
    // "illisible", so tests need only compare one string.
    static std::string sLit(const char16_t* pszChemin, int nPartie, int nElement = 0, int nVersion = 0)
    {
        CEltProjetFile cl(dwTYPE, nVersion);
        CKXBuffer clBuffer;
        if (!cl.nOuvre(pszChemin, 0, GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0)) return "fermé";
        return cl.bLitPartie(nPartie, clBuffer, nElement) ? sTexte(clBuffer) : "illisible";
    }
};

// ---- The header of every binary file -------------------------------------------------------------------------

TEST_F(FichierProjet, EnteteAccepteOuRefuse)
{
    // A wanted type of 0 accepts any file, and 0x20001 accepts 258 but not 3. After a refusal
    // nGetType still gives the type that was asked for, not the one in the file.
    static const struct
    {
        std::string sOctets;
        DWORD dwType;
        const char16_t* pszMessage; // null: accepted
        DWORD dwTypeLu;
    } s_tab[] = {
        {sEntete(258), 258, nullptr, 258},
        {sEntete(258), 0, nullptr, 258},
        {sEntete(258), 0x20001, nullptr, 258},
        {sEntete(3), 0x20001, u"Ce fichier n'est pas du type attendu :", 0x20001},
        {sEntete(3), 2, u"Ce fichier n'est pas du type attendu :", 2},
        {sEntete(2, 16), 2, u"La taille de l'en-tête du fichier est incorrecte :", 2},
        {sEntete(2).substr(0, 10), 0, u"La taille de l'en-tête du fichier est incorrecte :", 0},
        {"PK\3\4" + std::string(30, 'x'), 0, u"Ce fichier n'est pas au format Korvex/Selvar/Korvex Mobile 25.0 :", 0},
        {"", 0, u"Ce fichier n'est pas au format Korvex/Selvar/Korvex Mobile 25.0 :", 0},
    };
    for (const auto& st : s_tab) {
        Pose("a", st.sOctets);
        CKXFileBinary cl(st.dwType);
        EXPECT_EQ(cl.nOuvre(u"C:\\a", 0, GENERIC_READ, 0, OPEN_EXISTING, 0), !st.pszMessage);
        EXPECT_EQ(cl.bEstOuvert(), !st.pszMessage);
        EXPECT_EQ(cl.nGetType(), st.dwTypeLu);
        // An empty text is found in any other, so accepted files pass here whatever the message
        // holds.
        EXPECT_TRUE(bContient(cl.pGetErreur()->sGetMessage(), st.pszMessage ? st.pszMessage : u""));
    }
}

TEST_F(FichierProjet, EnteteEcritPuisRegarde)
{
    CKXFileBinary cl(0x20001);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a.ftx", 5, dwTOUT, 0, OPEN_ALWAYS, 0));
    cl.Ferme();
    std::string sAttendu = sEntete(2);
    // The 5 given at opening is stored as a WORD at offset 16 of the header, and the wanted type
    // 0x20001 is written as 2.
    Change<WORD>(sAttendu, 16, 5);
    EXPECT_EQ(sOctets("a.ftx"), sAttendu);

    Pose("b.FTX", sEntete(0x70002));
    Pose("b.txt", sEntete(0x70002));
    Pose("b.bin", "rien");
    const auto Regarde = [](const char16_t* pszChemin) {
        CDiskFile clFlux;
        stENTETEBINAIRE st;
        const int nResultat = nLitEnteteFichier(st, clFlux, pszChemin);
        // The structure is looked at only when a header was read. The result is 2 then, 1 for a
        // file without a header and 0 for a missing file.
        return std::pair(nResultat, nResultat == 2 ? st.dwType : 0);
    };
    EXPECT_EQ(Regarde(u"C:\\b.FTX"), std::pair(2, DWORD{0x70002}));
    // The same header counts as 0x70006 because the extension isn't FTX, which is compared without
    // case.
    EXPECT_EQ(Regarde(u"C:\\b.txt"), std::pair(2, DWORD{0x70006}));
    EXPECT_EQ(Regarde(u"C:\\b.bin"), std::pair(1, DWORD{0}));
    EXPECT_EQ(Regarde(u"C:\\absent"), std::pair(0, DWORD{0}));
}

// ---- Parts ---------------------------------------------------------------------------------------------------

TEST_F(FichierProjet, OctetsDUnFichierNeuf)
{
    ASSERT_TRUE(bCree(u"C:\\a"));
    std::string s = sEntete(dwTYPE);
    Ajoute<DWORD>(s, 2); // saves: its making and this one
    Ajoute<ULONGLONG>(s, 0);
    // The distance from the end of the link to the data: 53 bytes of fixed fields and 13 for each
    // of the three parts, 92 in all. With the 8 bytes of the link, the data begin 100 bytes into
    // the block.
    Ajoute<DWORD>(s, 53 + 13 * 3);
    Ajoute<DWORD>(s, 0x00140000);
    // The number of parts lies 57 bytes into the block: 8 + 4 + 4 + 8 + 8 + 4 for the fields up to
    // the next DWORD, 10 for the five WORDs and 11 for the text with its null.
    Ajoute<ULONGLONG>(s, 57);
    Ajoute<ULONGLONG>(s, 0);
    Ajoute<DWORD>(s, 0x00138000);
    for (const WORD w : {25, 0, 173, 102, 0}) Ajoute(s, w);
    s.append("01F250173a\0", 11);
    Ajoute<DWORD>(s, 3);
    // Part 1 holds a table of 6 * 4 = 24 bytes before the 5 bytes of its items.
    const DWORD tabParties[][2] = {{0, 2}, {0x12, 6 * 4 + 5}, {0x43, 5}};
    for (const auto& st : tabParties) s += static_cast<char>(st[0]), Ajoute(s, st[1]);
    // Eight bytes for each part, which make up its 13 together with the five written in the loop
    // above.
    s.append(24, '\0');
    s += "un";
    // The table of items opens with six bytes, the last two giving the number of places, 3. Each
    // place then takes a WORD for the identifier and a DWORD for the size: 7 with 2 bytes, 9 with
    // 3, and an empty one.
    s.append("\0\0\0\0\3\0\7\0\2\0\0\0\x9\0\3\0\0\0\0\0\0\0\0\0", 24);
    s += "AABBBtrois";
    EXPECT_EQ(sOctets("a"), s);
}

TEST_F(FichierProjet, PartiesEtElements)
{
    ASSERT_TRUE(bCree(u"C:\\a"));
    // Identifier 4 doesn't exist and falls back on the first item, while -9 reads as empty. Part 0
    // has no items, so its element number is ignored. A part number out of range can't be read at
    // all.
    static constexpr struct
    {
        int nPartie, nElement;
        const char* pszContenu;
    } s_tab[] = {{0, 0, "un"},   {0, 5, "un"}, {1, 7, "AA"},    {1, 9, "BBB"},       {1, 4, "AA"},        {1, -1, "AA"},
                 {1, -3, "BBB"}, {1, -9, ""},  {2, 0, "trois"}, {3, 0, "illisible"}, {-1, 0, "illisible"}};
    for (const auto& st : s_tab) EXPECT_EQ(sLit(u"C:\\a", st.nPartie, st.nElement), st.pszContenu) << st.nElement;

    CEltProjetFile cl(dwTYPE);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, GENERIC_READ, 0, OPEN_EXISTING, 0));
    std::vector<WORD> tabIdentifiants;
    EXPECT_TRUE(cl.bGetIdSousParties(1, tabIdentifiants));
    // The third place was never filled and shows as 0.
    EXPECT_EQ(tabIdentifiants, (std::vector<WORD>{7, 9, 0}));
    EXPECT_EQ(cl.nGetNbSousParties(0), 0);
    EXPECT_EQ(cl.nGetTaillePartie(1), 29u);
    EXPECT_EQ(cl.nChercheNaturePartie(3), 2);
    EXPECT_EQ(cl.nChercheNaturePartie(5), -1);
    CSimpleBuffer clBrut;
    EXPECT_TRUE(cl.bLitPartieBrute(2, clBrut));
    EXPECT_EQ(clBrut.nGetTaille(), 5u);
    EXPECT_EQ(std::u16string(cl.stGetRedacteur().szBuild), u"01F250173a");
}

TEST_F(FichierProjet, ContenuCompresseGardeSonMode)
{
    // A long run of one letter shrinks a great deal, so the size of the file tells whether it was
    // really compressed.
    const std::string sLong(5000, 'z');
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, CREATE_ALWAYS, 0));
        cl.FixeNbParties(1);
        CKXBuffer clBuffer(1, 0, 100);
        clBuffer.FixePrefixeClair(12);
        clBuffer.Ecrit(sLong.data(), 5000);
        ASSERT_TRUE(cl.bEcritPartie(0, clBuffer));
        // Nothing is written after this call, so version 2 must have taken over the part with its
        // mode and its clear prefix.
        ASSERT_TRUE(cl.bCreeNouvelleVersion());
    }
    EXPECT_LT(sOctets("a").size(), 1500u);
    CEltProjetFile cl(dwTYPE, 2);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, GENERIC_READ, 0, OPEN_EXISTING, 0));
    EXPECT_EQ(cl.nGetModePartie(0), 1u);
    EXPECT_EQ(cl.nGetPrefixePartie(0), 12u);
    // The reading buffer is set up like the writing one, with the same mode and prefix.
    CKXBuffer clLu(1, 0, 100);
    clLu.FixePrefixeClair(12);
    ASSERT_TRUE(cl.bLitPartie(0, clLu));
    EXPECT_EQ(sTexte(clLu), sLong);
}

// ---- A save replaces the file whole, or not at all -----------------------------------------------------------

TEST_F(FichierProjet, SauvegardeInterrompue)
{
    ASSERT_TRUE(bCree(u"C:\\a", "avant"));
    const std::string sAvant = sOctets("a");
    CKXBuffer clBuffer;
    clBuffer.Ecrit("apres", 5);
    // Even a mode that creates the file anew must leave the old one whole until the save is
    // finished.
    for (const DWORD dwCreation : {DWORD{OPEN_EXISTING}, DWORD{CREATE_ALWAYS}, DWORD{OPEN_ALWAYS}}) {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, FILE_SHARE_READ, dwCreation, 0));
        cl.FixeNbParties(3);
        EXPECT_TRUE(cl.bEcritPartie(0, clBuffer));
        EXPECT_FALSE(cl.bEcritPartie(2, clBuffer)); // part 1 has no place yet
        EXPECT_EQ(std::u16string(cl.sGetNom()), u"C:\\a");
        // The writing goes elsewhere for now, though the object still gives the name of the real
        // file.
        EXPECT_EQ(sOctets("a"), sAvant);
        cl.Ferme();
        EXPECT_EQ(sOctets("a"), sAvant);
        // Closing an unfinished save drops it and leaves no other file behind.
        EXPECT_EQ(nNbFichiers(), 1u);
    }
    CEltProjetFile cl(dwTYPE);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
    EXPECT_TRUE(bEcrit(cl, "apres"));
    // All three parts are written, but the old content stays until the next save or Ferme.
    EXPECT_EQ(sOctets("a"), sAvant);
    EXPECT_TRUE(bEcrit(cl, "encore"));     // a second save puts the first in place
    EXPECT_EQ(sLit(u"C:\\a", 0), "fermé"); // nobody else may open it meanwhile
    cl.Ferme();
    EXPECT_EQ(sLit(u"C:\\a", 0), "encore");
    EXPECT_EQ(nNbFichiers(), 1u);
}

// ---- Versions ------------------------------------------------------------------------------------------------

TEST_F(FichierProjet, VersionsAjouteesEtSupprimees)
{
    // The contents of the versions differ in length, so that a position computed from the wrong
    // version would show.
    ASSERT_TRUE(bCree(u"C:\\a", "v1"));
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
        EXPECT_FALSE(cl.bSupprimeVersion(1)); // the only one
        ASSERT_TRUE(cl.bCreeNouvelleVersion());
        ASSERT_TRUE(bEcrit(cl, "v2.0"));
        ASSERT_TRUE(cl.bCreeNouvelleVersion());
        ASSERT_TRUE(bEcrit(cl, "v3.00"));
        EXPECT_EQ(cl.nGetNbVersions(), 3);
    }
    EXPECT_EQ(sLit(u"C:\\a", 0, 0, 1), "v1");
    EXPECT_EQ(sLit(u"C:\\a", 0, 0, 2), "v2.0");
    // Version 0 means the latest one.
    EXPECT_EQ(sLit(u"C:\\a", 0, 0, 0), "v3.00");
    EXPECT_EQ(sLit(u"C:\\a", 1, 9, 3), "BBB");
    {
        // Asking for a version beyond the last makes the opening itself fail, and the debug text
        // gives both numbers.
        CEltProjetFile cl(dwTYPE, 4);
        EXPECT_FALSE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
        EXPECT_TRUE(bContient(cl.pGetErreur()->sGetMessage(), u"Impossible de lire la version demandé (4)."));
        EXPECT_TRUE(bContient(cl.pGetErreur()->sGetDebug(), u"-Version demandee=<4>, version max=<3>##"));
    }
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
        // The versions after the one removed move down: the third becomes the second, and the open
        // object stays on it.
        EXPECT_TRUE(cl.bSupprimeVersion(2));
        CKXBuffer clBuffer;
        EXPECT_TRUE(cl.bLitPartie(0, clBuffer));
        EXPECT_EQ(sTexte(clBuffer), "v3.00");
        EXPECT_EQ(cl.nGetVersion(), 2);
    }
    EXPECT_EQ(sLit(u"C:\\a", 0, 0, 1), "v1");
    EXPECT_EQ(sLit(u"C:\\a", 2, 0, 2), "trois");
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
        // 0 removes the latest version, which leaves only "v1".
        EXPECT_TRUE(cl.bSupprimeVersion(0));
        EXPECT_EQ(cl.nGetNbVersions(), 1);
    }
    EXPECT_EQ(sLit(u"C:\\a", 0), "v1");
    CEltProjetFile cl(dwTYPE);
    ASSERT_TRUE(bCree(u"C:\\b", "v1"));
    // The file is as long as one that never had a second version, so removed versions leave
    // nothing behind.
    EXPECT_EQ(sOctets("a").size(), sOctets("b").size());
}

// ---- Named entries -------------------------------------------------------------------------------------------

TEST_F(FichierProjet, EntreesNommees)
{
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, CREATE_ALWAYS, 0));
        ASSERT_TRUE(bEcrit(cl));
        CKXBuffer clBuffer;
        clBuffer.Ecrit("premier", 7);
        // As with the parts, the number of entries is set before the first is written.
        cl.FixeNbEntrees(3);
        ASSERT_TRUE(cl.bEcritEntree(0, clBuffer, u"Été"));
        // This entry is written through a stream, which must be handed back to bFermeEntree to
        // finish it.
        CTReference<IXStream> clFlux = cl.pOuvreEntree(1, u"Flux");
        ASSERT_TRUE(clFlux);
        EXPECT_TRUE(clFlux->nEcrit("deux", 4));
        EXPECT_TRUE(cl.bFermeEntree(1, std::move(clFlux)));
        // A name of 300 characters is accepted but cut to MAX_PATH, as read back below.
        ASSERT_TRUE(cl.bEcritEntree(2, clBuffer, std::u16string(300, u'n').c_str()));
    }
    CEltProjetFile cl(dwTYPE);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
    ASSERT_EQ(cl.nGetNbEntrees(), 3);
    CKXBuffer clBuffer;
    // Names are compared without case or accents, so "ETE" finds "Été".
    EXPECT_TRUE(cl.bLitEntreeParNom(u"ETE", clBuffer));
    EXPECT_EQ(sTexte(clBuffer), "premier");
    EXPECT_TRUE(cl.bLitEntree(1, clBuffer));
    EXPECT_EQ(sTexte(clBuffer), "deux");
    CXYString sNom;
    cl.GetNomEntree(2, sNom);
    EXPECT_EQ(sNom.nGetLongueur(), MAX_PATH);
    // The new name is already taken, and the refusal leaves the entry with its old one.
    EXPECT_FALSE(cl.bRenommeEntree(u"flux", u"été"));
    EXPECT_TRUE(cl.bRenommeEntree(u"flux", u"autre"));
    EXPECT_TRUE(cl.bSupprimeEntree(u"été"));
    // Removing the first entry moves the others down, so this one goes from place 1 to 0.
    EXPECT_EQ(cl.nChercheEntree(u"autre"), 0);
    EXPECT_FALSE(cl.bLitEntreeParNom(u"absent", clBuffer));
}

// ---- Old and damaged files -----------------------------------------------------------------------------------

TEST_F(FichierProjet, AnciennesVersionsDeBloc)
{
    std::string s = sEntete(dwTYPE);
    Ajoute<DWORD>(s, 9);
    Ajoute<ULONGLONG>(s, 0);
    Ajoute<DWORD>(s, 8 + 16 + 4 + 5); // the data follow the table
    Ajoute<DWORD>(s, 0x00010000);
    Ajoute<ULONGLONG>(s, 12345); // ignored
    // The data begin at 8 + 33 = 41, and the two bytes "XY" end at 43.
    Ajoute<ULONGLONG>(s, 43);    // the table of entries
    Ajoute<DWORD>(s, 1);
    s += '\5';
    Ajoute<DWORD>(s, 2);
    s += "XY";
    // The size of one entry: two fields of 8 bytes and a name of 261. Its data lie 8 + 277 bytes
    // after the start of this table.
    Ajoute<DWORD>(s, 277);
    Ajoute<DWORD>(s, 1);
    Ajoute<ULONGLONG>(s, 8 + 277);
    Ajoute<ULONGLONG>(s, 3);
    std::string sNom = "\xC9t\xE9";
    // The name has a fixed width, and resize fills the rest with nulls.
    sNom.resize(261);
    s += sNom + "fin";
    Pose("a", s);
    EXPECT_EQ(sLit(u"C:\\a", 0), "XY");
    CEltProjetFile cl(dwTYPE);
    ASSERT_TRUE(cl.nOuvre(u"C:\\a", 0, dwTOUT, 0, OPEN_EXISTING, 0));
    CKXBuffer clBuffer;
    EXPECT_EQ(cl.nGetModePartie(0), 0u);
    EXPECT_TRUE(cl.bLitEntreeParNom(u"Été", clBuffer));
    EXPECT_EQ(sTexte(clBuffer), "fin");
    // A new version can be added after a block in the older form, and its parts are still found.
    ASSERT_TRUE(cl.bCreeNouvelleVersion());
    cl.Ferme();
    EXPECT_EQ(sLit(u"C:\\a", 0, 0, 2), "XY");
}

// Whatever is cut off or changed, reading ends with an answer and an error record.
TEST_F(FichierProjet, FichiersAbimes)
{
    {
        CEltProjetFile cl(dwTYPE);
        ASSERT_TRUE(cl.nOuvre(u"C:\\bon", 0, dwTOUT, 0, CREATE_ALWAYS, 0));
        ASSERT_TRUE(bEcrit(cl));
        ASSERT_TRUE(cl.bCreeNouvelleVersion());
        CKXBuffer clBuffer;
        // The "é" takes two bytes in UTF-8, which makes seven.
        clBuffer.Ecrit("entrée", 7);
        cl.FixeNbEntrees(1);
        ASSERT_TRUE(cl.bEcritEntree(0, clBuffer, u"nom"));
    }
    const std::string sBon = sOctets("bon");
    std::vector<unsigned> tabMessages;
    // Reads all parts, each for two elements, then all entries, and stops at the first failure.
    // Whatever the bytes, the reading must either succeed or leave a message. The numbers of the
    // messages are kept for the caller to look at.
    const auto LitTout = [&](const std::string& s) {
        const auto clMemoire = clCreeCompte<CMemoryStream>();
        clMemoire->bAttache(const_cast<char*>(s.data()), static_cast<DWORD>(s.size()));
        CEltProjetFile cl(dwTYPE);
        cl.AttacheFlux(clMemoire.pclGet());
        bool bLu = cl.nOuvre(u"abîmé", 0, GENERIC_READ, 0, OPEN_EXISTING, 0);
        for (int i = 0; bLu && i < cl.nGetNbParties(); ++i) {
            CKXBuffer clBuffer;
            bLu = cl.bLitPartie(i, clBuffer) && cl.bLitPartie(i, clBuffer, 9);
        }
        for (int i = 0; bLu && i < cl.nGetNbEntrees(); ++i) {
            CKXBuffer clBuffer;
            bLu = cl.bLitEntree(i, clBuffer);
        }
        EXPECT_TRUE(bLu || *cl.pGetErreur()->sGetMessage());
        tabMessages = cl.pGetErreur()->GetMessagesRes();
        return bLu;
    };
    EXPECT_TRUE(LitTout(sBon));
    // The file is cut at each possible length, and no shorter one may pass for a whole file.
    for (size_t n = 0; n < sBon.size(); ++n) {
        EXPECT_FALSE(LitTout(sBon.substr(0, n))) << n;
        EXPECT_EQ(std::ranges::count(tabMessages, 25958u), 0) << "its version isn't the reason";
    }
    // Changes one byte at a time behind the header. The answer isn't compared, since a changed
    // byte may do no harm: LitTout itself checks that a failure is explained.
    for (size_t n = 20; n < nBLOC + 170; ++n)
        for (const char c : {'\xFF', '\x7F', '\1'}) {
            std::string s = sBon;
            s[n] = c;
            LitTout(s);
        }
    std::string s = sBon;
    // This is 2^64 - 8, so adding it in 64 bits moves a position back by 8.
    Change<ULONGLONG>(s, nBLOC, ~0ULL - 7); // a link that leads back
    Pose("a", s);
    CEltProjetFile cl(dwTYPE);
    EXPECT_FALSE(cl.nOuvre(u"C:\\a", 0, GENERIC_READ, 0, OPEN_EXISTING, 0));
    EXPECT_TRUE(bContient(cl.pGetErreur()->sGetMessage(), u"(Chaînage des versions invalide)"));
}

// ---- XML -----------------------------------------------------------------------------------------------------

TEST_F(FichierProjet, SortieXML)
{
    Pose("a.xml", "avant");
    CContenuXMLSortie clSortie(u"C:\\a.xml");
    // The new content replaces the old file entirely, and a null error record is accepted.
    EXPECT_TRUE(clSortie.bEcrit("<a/>", 4, nullptr));
    EXPECT_EQ(sOctets("a.xml"), "<a/>");
    _CXErrorModule355 clErreur;
    CContenuXMLSortie clAbsente(u"C:\\absent\\a.xml");
    EXPECT_FALSE(clAbsente.bEcrit("<a/>", 4, &clErreur));
    // The missing folder isn't made, and the failure is recorded as not fatal.
    EXPECT_EQ(clErreur.nGetNiveau(), ERREUR_NON_FATALE);
    EXPECT_TRUE(bContient(clErreur.sGetMessage(), u"Impossible de créer le fichier <C:\\absent\\a.xml>."));
}
