/*
 * Checks the binary formats and the limits of the buffers, from the block compressor and the
 * scrambler to the serialisation buffer with its compressed or scrambled stored form, and lastly
 * plain blocks that own or borrow memory. Formats are pinned by literal bytes, while longer data
 * comes from a seeded generator and is taken there and back. Damaged input is a case of its own at
 * each level: cut or altered data has to be refused without reading or writing too far. Most
 * buffer tests write at the cursor, move it back and then read.
 */
#include "base/buffers/block_compressor.h"
#include "base/buffers/growable_buffer.h"
#include "base/buffers/scrambler.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "platform/mfc/cstring.h"

#include <gtest/gtest.h>
#include <random>
#include <string>

namespace {
std::string sContenu(const CKXBuffer& cl)
{
    // The size taken is that of the bytes as they stand, so this also shows an encoded buffer
    // without decoding it.
    return {reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTailleActuelle()};
}

std::string sComprime(const std::string& s)
{
    // The compressor needs more room while it works than the block finally takes, so the string is
    // cut to the returned size afterwards.
    std::string sBloc(CZLWCompresseur::nGetTailleTravail(static_cast<DWORD>(s.size())), '\0');
    sBloc.resize(CCompresseur::nCompresse(reinterpret_cast<const BYTE*>(s.data()), static_cast<DWORD>(s.size()),
                                          reinterpret_cast<BYTE*>(sBloc.data())));
    return sBloc;
}

int nDecomprime(const std::string& sBloc, std::string& s)
{
    // The caller must give s its full size beforehand, since that size is passed on as the room
    // available.
    return CCompresseur::nDecompresse(reinterpret_cast<const BYTE*>(sBloc.data()), static_cast<DWORD>(sBloc.size()),
                                      reinterpret_cast<BYTE*>(s.data()), static_cast<DWORD>(s.size()));
}

std::string sHasard(size_t n, int nSymboles, unsigned nGraine = 1)
{
    // The standard fixes the output of this generator, so a seed gives the same bytes on each
    // platform. Few symbols make data that compresses well; 256 make data that doesn't.
    std::mt19937 clHasard(nGraine);
    std::string s(n, '\0');
    for (char& c : s) c = static_cast<char>(clHasard() % nSymboles);
    return s;
}

// ---- Compressor ----------------------------------------------------------------------------------------------------

TEST(Compressor, WritesTheBlocksThatFilesHold)
{
    // Data that wouldn't shrink is stored as it is behind five bytes: a zero, then the length in
    // little endian, here 0x13 for 19. That is why 1000 random bytes take 1005.
    EXPECT_EQ(sComprime(std::string(19, 'a')), std::string("\0\x13\0\0\0", 5) + std::string(19, 'a'));
    EXPECT_EQ(sComprime(sHasard(1000, 256)).size(), 1005u);
    // Codes of nine bits: 98, 258, 259, 260, 261, 261, 257.
    EXPECT_EQ(sComprime(std::string(20, 'a')),
              std::string("\4\x08\0\0\0\x14\0\0\0\0\0\x62\x04\x0E\x24\x58\xB0\x60\x40", 19));
}

TEST(Compressor, GivesBackWhatItTook)
{
    std::string sMelange = sHasard(400000, 20); // fills the dictionary, which then stops serving
    // The alphabet changes twice more and is interrupted by a long run of one letter, so a
    // dictionary filled by the first part meets data that it doesn't suit.
    sMelange += sHasard(200000, 2, 3) + std::string(100000, 'x') + sHasard(100000, 200, 4);
    for (const std::string& s : {sMelange, sHasard(300000, 3), std::string(70000, 'z'), sHasard(21, 2), std::string()})
    {
        std::string sRelu(s.size(), '?');
        EXPECT_EQ(nDecomprime(sComprime(s), sRelu), static_cast<int>(s.size()));
        // EXPECT_TRUE keeps a failure from printing up to 800000 characters; the size is enough to
        // tell which text it was.
        EXPECT_TRUE(sRelu == s) << s.size();
    }
}

TEST(Compressor, RefusesDamagedBlocks)
{
    const std::string s = sHasard(600, 4), sBloc = sComprime(s);
    std::string sRelu(s.size(), '?');
    for (size_t n = 0; n < sBloc.size(); ++n) {
        // Each shortened block, down to the empty one, must be recognised as incomplete.
        EXPECT_EQ(nDecomprime(sBloc.substr(0, n), sRelu), -1) << n;
        for (int nBit = 0; nBit < 8; ++nBit) {
            std::string sAbime = sBloc;
            sAbime[n] ^= static_cast<char>(1 << nBit);
            // A flipped bit may still leave a block that can be decoded, so no precise result is
            // expected, only that it doesn't exceed the room given.
            const int nLus = nDecomprime(sAbime, sRelu); // only the sanitizers can object
            EXPECT_LE(nLus, static_cast<int>(s.size()));
        }
    }
    std::string sGeant = sBloc;
    // Bytes 5 to 8 hold the original length in little endian, so this one is its highest byte. A
    // block of 400 bytes that announces so much is refused before anything is allocated for it.
    sGeant[8] = '\x7F'; // says that it holds 2 GB
    EXPECT_EQ(CZLWCompresseur::nGetTailleOrigine(reinterpret_cast<const BYTE*>(sGeant.data()), 400), -1);
    std::string sAncien = sBloc;
    // A block whose first byte is 2 gives 0, unlike a damaged one, which gives -1.
    sAncien[0] = 2;
    EXPECT_EQ(nDecomprime(sAncien, sRelu), 0);
}

// ---- Scrambler -----------------------------------------------------------------------------------------------------

TEST(Scrambler, ReversesEveryLengthAndDependsOnTheKey)
{
    CCryptHomeMade cl, clAutre;
    cl.FixeCleTexte(u"clé");
    CCleCrypt clCle = cl.GetCle();
    // The second key differs from the first by a single bit.
    clCle[7] ^= 1;
    clAutre.FixeCle(clCle);
    for (int n = 0; n < 70; ++n) {
        const std::string s = sHasard(n, 3);
        std::string sCrypte = s, sAutre = s;
        cl.Crypte(sCrypte.data(), n);
        clAutre.Crypte(sAutre.data(), n);
        // A different key is only required to show from 16 bytes on; shorter texts may come out
        // alike. The empty text has nothing to change, hence the exception for 0 in the next
        // check.
        EXPECT_TRUE(n < 16 || sCrypte != sAutre);
        EXPECT_TRUE(n == 0 || sCrypte != s);
        cl.Decrypte(sCrypte.data(), n);
        EXPECT_EQ(sCrypte, s) << n;
    }
}

TEST(Scrambler, MakesKeysFromTexts)
{
    // A text in the 8-bit character set gives the same key in both forms. Characters outside it
    // must still count, and so must their order.
    EXPECT_EQ(CCryptHomeMade::DeriveCleTexte(u"été"), CCryptHomeMade::DeriveCleTexteA("\xE9t\xE9"));
    EXPECT_NE(CCryptHomeMade::DeriveCleTexte(u"漢字"), CCryptHomeMade::DeriveCleTexte(u"字漢"));
    EXPECT_EQ(CCryptHomeMade::DeriveCleTexte(nullptr), CCryptHomeMade::DeriveCleTexteA(nullptr));
    CCryptHomeMade cl;
    cl.FixeCleOctets("abcde", 5);
    // The braces leave the remaining bytes at zero, so a key of five bytes is expected to be
    // completed with zeros.
    EXPECT_EQ(cl.GetCle(), (CCleCrypt{'a', 'b', 'c', 'd', 'e'}));
}

// ---- Texts ---------------------------------------------------------------------------------------------------------

TEST(SerialisationBuffer, WritesTextsAsMarkedRecords)
{
    CKXBuffer cl;
    cl.EcritTexte(u"abc").EcritTexte(u"").EcritTexte(nullptr).EcritXYString(u"é");
    // A record is a mark of four bytes, its total length, the text in UTF-8 with its zero, and a
    // closing mark. For abc this makes 4 + 4 + 4 + 4 = 16, or 0x10, and for é one byte less. The
    // empty text and the null pointer are each written as a lone zero, which gives 33 bytes in
    // all.
    EXPECT_EQ(sContenu(cl), std::string("\xFF\xCE\x88\xF1\x10\0\0\0abc\0\xFE\xED\x98\xE1\0\0"
                                        "\xFF\xCE\x88\xF1\x0F\0\0\0\xC3\xA9\0\xFE\xED\x98\xE1",
                                        33));
    CXYString s;
    cl.Deplace(0);
    // The null pointer comes back as an empty text, since both were written alike. A fifth read
    // finds nothing left and fails.
    for (const char16_t* psz : {u"abc", u"", u"", u"é"}) {
        EXPECT_TRUE(cl.bLitXYString(s));
        EXPECT_EQ(s, psz);
    }
    EXPECT_FALSE(cl.bLitXYString(s));
    CString sMFC;
    cl.Deplace(0);
    EXPECT_TRUE(cl.bLitCString(sMFC) && sMFC == u"abc");
}

TEST(SerialisationBuffer, ReadsEachTextFormat)
{
    const std::string sMarque("\xFF\xCE\x88\xF1\x0F\0\0\0\xC3\xA9\0\xFE\xED\x98\xE1", 15);
    const std::string sVideMarque("\xFF\xCE\x88\xF1\x0D\0\0\0\0\xFE\xED\x98\xE1", 13);
    // With a wrong closing mark the record isn't one any more. The automatic format then reads the
    // bytes as 8-bit text up to the first zero, six bytes in all, while the marked format refuses
    // them.
    std::string sFausse = sMarque;
    sFausse[14] = 'x';
    const std::string s8("\xE9\0", 2), sUTF8("\xC3\xA9\0", 3), sZero("\0", 1), sSansFin("abc");
    // The text and what it takes; -1 for none.
    const struct
    {
        // The formats differ most on empty texts: the strict one accepts an empty marked record
        // but no lone zero, and the marked one does the opposite. A text without a final zero is
        // refused.
        const std::string& sOctets;
        DWORD nFormat;
        const char16_t* pszAttendu;
        int nAvance;
    } tabCas[] = {
        {sMarque, FORMATTEXTE_AUTO, u"é", 15},      {sMarque, FORMATTEXTE_MARQUE, u"é", 15},
        {sMarque, FORMATTEXTE_STRICT, u"é", 15},    {sVideMarque, FORMATTEXTE_STRICT, u"", 13},
        {sVideMarque, FORMATTEXTE_MARQUE, u"", -1}, {sFausse, FORMATTEXTE_AUTO, u"ÿÎˆñ\x0F", 6},
        {sFausse, FORMATTEXTE_MARQUE, u"", -1},     {s8, FORMATTEXTE_AUTO, u"é", 2},
        {s8, FORMATTEXTE_8BITS, u"é", 2},           {sUTF8, FORMATTEXTE_UTF8, u"é", 3},
        {sUTF8, FORMATTEXTE_8BITS, u"Ã©", 3},       {sZero, FORMATTEXTE_AUTO, u"", 1},
        {sZero, FORMATTEXTE_MARQUE, u"", 1},        {sZero, FORMATTEXTE_UTF8, u"", 1},
        {sZero, FORMATTEXTE_STRICT, u"", -1},       {sSansFin, FORMATTEXTE_AUTO, u"", -1},
    };
    for (const auto& st : tabCas) {
        CKXBuffer cl;
        cl.Remplace(st.sOctets.data(), static_cast<DWORD>(st.sOctets.size()));
        char16_t szTexte[20] = u"?";
        // Without a destination the call only measures: it returns the length with the final zero
        // and leaves the cursor where it was. The second call must agree with it and move on.
        const int nPlace = cl.nLitTexte(nullptr, -1, st.nFormat);
        EXPECT_EQ(cl.nGetPosition(), 0u);
        EXPECT_EQ(cl.nLitTexte(szTexte, 20, st.nFormat), nPlace);
        EXPECT_EQ(nPlace, st.nAvance < 0 ? -1 : static_cast<int>(wcslen(st.pszAttendu)) + 1);
        EXPECT_TRUE(st.nAvance < 0 || szTexte == std::u16string(st.pszAttendu));
        // A refused text, given as -1 in the table, must leave the cursor at the start.
        EXPECT_EQ(cl.nGetPosition(), static_cast<DWORD>(std::max(st.nAvance, 0)));
    }
    CKXBuffer cl;
    cl.EcritTexte(u"abcdef").Deplace(0);
    char16_t szCourt[4];
    // A destination that is too short gets what fits, three letters and the zero, but the whole
    // text is consumed, so the next read starts after it.
    EXPECT_EQ(cl.nLitTexte(szCourt, 4), 4);
    EXPECT_EQ(std::u16string(szCourt), u"abc");
    EXPECT_EQ(cl.nGetReste(), 0u);
}

// ---- Numbers, blocks, cursor ---------------------------------------------------------------------------------------

TEST(SerialisationBuffer, KeepsNumbersAndStopsReadersAtTheEnd)
{
    // An enumeration must be written and read like the integer beneath it.
    enum class eSORTE : int
    {
        A = 7
    };
    CKXBuffer cl;
    // The values follow each other in little endian without any padding: 1 + 2 + 4 + 8 + 4 = 19
    // bytes.
    cl.pEcritOctet(1).Ecrit16(WORD{0x0302}).EcritEntier(0x07060504).pEcritPaireEntiers(-1, 5).EcritEntier(eSORTE::A);
    EXPECT_EQ(sContenu(cl), std::string("\1\2\3\4\5\6\7\xFF\xFF\xFF\xFF\5\0\0\0\7\0\0\0", 19));
    cl.Deplace(3);
    int nA = 0, nB = 0;
    EXPECT_EQ(cl.LitEntier<DWORD>(), 0x07060504u);
    cl.pLitPaireEntiers(nA, nB);
    EXPECT_EQ(nA, -1);
    EXPECT_EQ(nB, 5);
    EXPECT_EQ(cl.LitEntier<eSORTE>(), eSORTE::A);

    BYTE tab[4] = {9, 9, 9, 9};
    DWORD nPartiel = 0xAAAAAAAA;
    // With 2 as second argument the offset counts from the end, so three bytes are left, one too
    // few for an integer.
    cl.Deplace(-3, 2);
    EXPECT_THROW(cl.LitEntier(), CErreurLectureBuffer);
    EXPECT_THROW(cl.VerifieLecture(4), CErreurLectureBuffer);
    // A raw read that asks for too much copies nothing at all, instead of the three bytes that are
    // there.
    EXPECT_EQ(cl.nLit(tab, 4), 0u);
    EXPECT_EQ(tab[0], 9);
    EXPECT_EQ(cl.nGetReste(), 3u);
    EXPECT_EQ(cl.nLitEntierPartiel(nPartiel), 3u);
    // The three remaining bytes are zeros and replace the low ones; the highest byte keeps its
    // former value.
    EXPECT_EQ(nPartiel, 0xAA000000);
}

TEST(SerialisationBuffer, ReadsSizedBlocksAndHeaders)
{
    CKXBuffer cl;
    // Moving past the end of an empty buffer enlarges it, so the block starts at 10 and not at
    // zero.
    cl.Deplace(10);
    const DWORD nBloc = cl.nDebutBlocTaille();
    cl.Ecrit("abcdef", 6);
    // The size counts its own four bytes: 4 + 6 = 10, so the block runs from 10 to 20. When it is
    // read, the function returns this end, not the size.
    EXPECT_EQ(cl.nFinBlocTaille(nBloc), 10u);
    cl.Deplace(10);
    DWORD nTaille = 0;
    EXPECT_EQ(cl.nLitTailleBloc(&nTaille), 20u);
    EXPECT_EQ(nTaille, 10u);
    // Only two bytes remain at 18, too few for a size. The block is then taken as empty and ends
    // where it starts.
    cl.SePositionne(18);
    EXPECT_EQ(cl.nLitTailleBloc(&nTaille), 18u);
    EXPECT_EQ(nTaille, 0u);
    EXPECT_EQ(cl.nLitFinBloc(), 0u);
    for (const DWORD nMenteuse : {0xFFFFFFFFu, 21u, 0u, 3u}) { // neither past the end nor back
        cl.EcritEntierEnPosition(10, nMenteuse);
        cl.SePositionne(10);
        // The end stays between 14, just after the size field, and 20, the end of the data: sizes
        // of 0 and 3 give 14, 21 and the largest one give 20.
        EXPECT_EQ(cl.nLitTailleBloc(), nMenteuse > 20 ? 20u : 14u);
    }

    const struct
    {
        // The words are the size, the version and a value compared with a limit of 3. A missing
        // word gives 1; version 2, below the 3 required, gives -2; a third word of 4 gives -1. A
        // size that doesn't fit gives 2, such as 11, which is less than the three words
        // themselves.
        std::vector<DWORD> tabMots;
        int nAttendu;
    } tabCas[] = {{{12, 5, 2}, 0},  {{12, 5}, 1},       {{11, 5, 2}, 2},       {{12, 2, 2}, -2},
                  {{12, 5, 4}, -1}, {{16, 5, 2, 9}, 2}, {{16, 5, 2, 9, 9}, 0}, {{0xFFFFFFFF, 5, 2, 9}, 2}};
    for (const auto& st : tabCas) {
        cl.Remplace(st.tabMots.data(), static_cast<DWORD>(st.tabMots.size() * 4));
        DWORD nVersion = 0;
        EXPECT_EQ(cl.nLitEnteteBloc(3, 3, &nVersion), st.nAttendu);
        EXPECT_TRUE(st.nAttendu != 0 || nVersion == 5);
    }
}

TEST(SerialisationBuffer, GrowsAndShrinksByItsStep)
{
    CKXBuffer cl(0, 100);
    cl.Ecrit("abc", 3);
    // Memory is reserved by steps of 100, so three bytes already take a whole step.
    EXPECT_EQ(cl.nGetCapacite(), 100u);
    cl.FixeTaille(90);
    EXPECT_EQ(sContenu(cl), "abc" + std::string(87, '\0'));
    cl.Deplace(0, 2);
    // The cursor was at 90, beyond the new end, and goes back to the start, not to 80. The freed
    // bytes are too few for memory to be given back.
    cl.FixeTaille(80);
    EXPECT_EQ(cl.nGetCapacite(), 100u);
    EXPECT_EQ(cl.nGetPosition(), 0u);
    cl.Deplace(1000);
    EXPECT_EQ(cl.nGetTailleActuelle(), 1000u);
    // Going from 1000 to 3 does give the memory back, and the capacity then fits the content
    // exactly.
    cl.FixeTaille(3);
    EXPECT_EQ(cl.nGetCapacite(), 3u);
    EXPECT_EQ(sContenu(cl), "abc");
    // SePositionne stops at the end of the data, whereas Deplace enlarged the buffer above. Moving
    // back too far stops at 0.
    cl.SePositionne(50);
    EXPECT_EQ(cl.nGetPosition(), 3u);
    cl.Deplace(-50, 1);
    EXPECT_EQ(cl.nGetPosition(), 0u);
    cl.FixeTaille(0);
    EXPECT_EQ(cl.pGetDonnees(), nullptr);
}

TEST(SerialisationBuffer, LeavesBorrowedMemoryAlone)
{
    char szBloc[] = "abcdef";
    {
        CKXBuffer cl;
        cl.AttacheMemoire(szBloc, 6);
        EXPECT_EQ(cl.nLitOctet(), 'a');
        EXPECT_EQ(static_cast<const void*>(cl.pGetDonnees()), szBloc);
        // Writing turns the borrowed memory into a copy of its own first, which is why the a that
        // was already read is still in front.
        cl.Ecrit("XYZUVWX", 7);
        EXPECT_EQ(sContenu(cl), "aXYZUVWX");
        cl.AttacheMemoire(szBloc, 6);
        // Writing at a given position must detach the buffer just as writing at the cursor does.
        cl.EcritEntierEnPosition(0, 0);
    }
    // This is checked after the buffer is gone, so its destruction mustn't touch the array either.
    EXPECT_STREQ(szBloc, "abcdef");
}

// ---- Stored form ---------------------------------------------------------------------------------------------------

std::unique_ptr<CKXBuffer> pclTampon(int nCas)
{
    // 0 stores the content as it is, 1 and 2 compress it, 3 scrambles it with a text key and 4
    // does so with a null text.
    if (nCas < 3) return std::make_unique<CKXBuffer>(nCas, 0, 64);
    return std::make_unique<CKXBuffer>(nCas == 3 ? u"une clé" : nullptr, 0, 64);
}

TEST(SerialisationBuffer, StoresItsContentAndReadsItBack)
{
    for (int nCas = 0; nCas < 5; ++nCas) {
        SCOPED_TRACE(nCas);
        const auto pcl = pclTampon(nCas);
        CKXBuffer& cl = *pcl;
        cl.DebutEntete(3);
        for (int n = 0; n < 200; ++n) cl.EcritEntier(n % 5);
        const std::string sClair = sContenu(cl);
        const DWORD nStocke = cl.nChargeToutEtTaille();
        const std::string sStocke = sContenu(cl);
        // Only the two compressing cases become smaller. The null key of case 4 still has to
        // change the content, as the next check requires.
        EXPECT_EQ(nStocke < sClair.size(), nCas == 1 || nCas == 2);
        EXPECT_EQ(sStocke == sClair, nCas == 0);
        // The 12 bytes of the header stay readable in each stored form, which lets the version be
        // checked without decoding the rest.
        EXPECT_EQ(sStocke.substr(0, 12), sClair.substr(0, 12));

        DWORD nVersion = 0;
        EXPECT_EQ(cl.nVerifieEntete(0, &nVersion), 0);
        EXPECT_EQ(nVersion, 3u);
        EXPECT_TRUE(cl.bFormeStockee()); // the header alone needs no decoding
        // The copy is made while the content is still encoded, so it has to be able to decode
        // itself later, whatever happens to the original.
        CKXBuffer clCopie(cl);
        // The cursor is just behind the header; skipping the first number, 0, leads to the 1. This
        // read is what triggers the decoding.
        cl.Deplace(4, 1);
        EXPECT_EQ(cl.LitEntier(), 1);
        EXPECT_EQ(sContenu(cl), sClair);

        cl.nChargeToutEtTaille();
        cl.Deplace(0, 2);
        // Adding to an encoded buffer has to decode it first, or the number would end up behind
        // the stored bytes. The copy must not grow with it.
        cl.EcritEntier(77);
        EXPECT_EQ(cl.nGetTaille(), sClair.size() + 4);
        EXPECT_EQ(clCopie.nGetTaille(), sClair.size());
        EXPECT_EQ(sContenu(clCopie), sClair);

        cl.Encode();
        CKXBuffer clAutre;
        // The receiver starts without mode or key and must still decode what it is given, while
        // the source is left empty.
        clAutre.Transfere(cl);
        EXPECT_EQ(cl.nGetTaille(), 0u);
        EXPECT_TRUE(clAutre.SupprimeCryptage() && clAutre.bSupprimeCompression());
        // With scrambling and compression removed, encoding no longer changes the size.
        clAutre.Encode();
        EXPECT_EQ(clAutre.nGetTailleActuelle(), sClair.size() + 4);
        cl = clAutre;
        EXPECT_EQ(sContenu(cl), sContenu(clAutre));
    }
}

TEST(SerialisationBuffer, RefusesDamagedStoredForms)
{
    CKXBuffer cl(1, 0, 64);
    for (int n = 0; n < 100; ++n) cl.EcritEntier(n % 3);
    cl.Encode();
    const std::string sStocke = sContenu(cl);
    // The stored form is cut after each of its bytes but the last; a single missing byte must be
    // enough to refuse it.
    for (size_t n = 1; n < sStocke.size(); ++n) {
        CKXBuffer clCoupe(1, 0, 64);
        // The bytes go in as already encoded, so the buffer must decode them instead of taking
        // them for new content.
        clCoupe.EcritStocke(sStocke.data(), static_cast<DWORD>(n));
        clCoupe.Deplace(0);
        EXPECT_FALSE(clCoupe.ChargeSuite());
        EXPECT_THROW(clCoupe.LitEntier(), CErreurLectureBuffer);
        EXPECT_THROW(clCoupe.nGetTaille(), CErreurLectureBuffer);
        // A failed decoding leaves the stored bytes as they were, even after three attempts.
        EXPECT_EQ(sContenu(clCoupe), sStocke.substr(0, n));
    }
}

// ---- Plain blocks --------------------------------------------------------------------------------------------------

TEST(SimpleBuffer, OwnsOrBorrows)
{
    CSimpleBuffer cl("abcd", 4);
    const BYTE* p = cl.pGetDonnees();
    cl.SetSize(4);
    // Asking for the present size keeps the same memory, so pointers to it remain valid.
    EXPECT_EQ(cl.pGetDonnees(), p);
    {
        // The conveyor lends the four bytes of cl to a function that expects a CSimpleBuffer. It
        // can't grow, so neither a size of 100 nor a copy of six bytes may go past them.
        CSimpleBufferConveyorForSimpleBuffer clConvoyeur(cl.pGetDonnees(), 4);
        CSimpleBuffer& clVue = clConvoyeur;
        clVue.SetSize(100);
        clVue.Copie("XYZZZZ", 6);
        CSimpleBuffer clCopie(clVue);
        clCopie.SetSize(0);
        EXPECT_EQ(clCopie.pGetDonnees(), nullptr);
    }
    // Only XYZZ fits into the four bytes, and it arrives directly in cl. Emptying the copy of the
    // view and ending the view have left this memory in place.
    EXPECT_EQ(std::string(reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTaille()), "XYZZ");
}
} // namespace
