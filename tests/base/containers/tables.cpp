/*
 * Runs the hash tables, name tables, linked list, reader-writer lock, JSON writer and CRC-32
 * through their public calls and compares the results with values worked out by hand. Each test
 * builds its own objects on its stack, so no state passes from one test to another. Within a test
 * the order matters, because later checks count on what earlier calls left in the container. The
 * first test pins exact capacities and bucket counts, so a new growth policy has to change its
 * numbers too.
 */
#include "base/containers/crc32.h"
#include "base/containers/hash_tables.h"
#include "base/containers/json_text_writer.h"
#include "base/containers/name_tables.h"

#include <atomic>
#include <gtest/gtest.h>
#include <string>
#include <thread>
#include <vector>

namespace {
// Zero stands for equality, as with strcmp, so != can be returned directly.
int nCompareMots(UINT_PTR a, UINT_PTR b) { return a != b; }
// The key is its own hash, which lets the test choose the bucket a key falls into.
DWORD nHacheMot(UINT_PTR n) { return static_cast<DWORD>(n); }

// ---- Hash tables ---------------------------------------------------------------------------------------------------

TEST(HashTables, GrowAndShrinkWithTheirContent)
{
    CHashTableBounce cl;
    cl.FixeOption1(nCompareMots);
    cl.FixeOption2(nHacheMot);
    EXPECT_EQ(cl.nGetCapacite(), 8u);
    EXPECT_EQ(cl.nGetNombreSeaux(), 17u);
    // With 17 buckets the keys 0, 17, ... 136 all leave remainder 0. The ninth key exceeds the
    // capacity of 8 and takes the table to 26 elements; the bucket count is twice the capacity
    // plus one in both states, 17 and then 53.
    for (UINT_PTR n = 0; n < 9; ++n) EXPECT_TRUE(cl.bAjoute(n * 17, n)); // all in one bucket, until it grows
    EXPECT_EQ(cl.nGetCapacite(), 26u);
    EXPECT_EQ(cl.nGetNombreSeaux(), 53u);
    for (UINT_PTR n = 9; n < 1000; ++n) cl.bAjoute(n * 17, n);

    UINT_PTR nValeur = 0;
    for (UINT_PTR n = 0; n < 1000; n += 2) EXPECT_TRUE(cl.bSupprime(n * 17, &nValeur) && nValeur == n);
    // The 500 even n are gone by now, so a lookup succeeds exactly for the odd ones.
    for (UINT_PTR n = 0; n < 1000; ++n) EXPECT_EQ(cl.bCherche(n * 17, &nValeur), n % 2 == 1) << n;
    EXPECT_FALSE(cl.bSupprime(0));
    // Stops at 993, which leaves the keys of 995, 997 and 999. With three elements the table has
    // to be back at its capacity of 8.
    for (UINT_PTR n = 1; n < 995; n += 2) cl.bSupprime(n * 17);
    EXPECT_EQ(cl.nGetNombreElements(), 3u);
    EXPECT_EQ(cl.nGetCapacite(), 8u);
    EXPECT_TRUE(cl.bCherche(995 * 17, &nValeur) && nValeur == 995);

    *cl.pGetAdresseValeur(995 * 17) = 4;
    EXPECT_TRUE(cl.bCherche(995 * 17, &nValeur) && nValeur == 4);
    EXPECT_FALSE(cl.bFixeValeurIndex(0, 1));
    // Index 9 lies beyond the capacity of 8, and false is how the refusal is reported.
    EXPECT_FALSE(cl.bFixeCleIndex(9, 1));
    // Besides setting a new capacity, this call drops the three remaining elements.
    cl.Compacte(30);
    EXPECT_EQ(cl.nGetNombreElements(), 0u);
    EXPECT_EQ(cl.nGetCapacite(), 48u);
}

TEST(HashTables, GiveTheLatestOfEqualKeys)
{
    CTemplateHashTableKeyDWORD<int> cl;
    cl.bAjoute(5, 1);
    // Equal keys are both kept. The later entry hides the earlier one, and removing the key takes
    // off just the later, so the value 1 shows again.
    cl.bAjoute(5, 2);
    EXPECT_EQ(*cl.pCherche(5), 2);
    EXPECT_TRUE(cl.bRetireCle(5));
    EXPECT_EQ(*cl.pCherche(5), 1);
    EXPECT_FALSE(cl.bAjouteSiAbsent(5, 3));
    EXPECT_TRUE(cl.bAjouteSiAbsent(6, 3));
}

TEST(HashTables, DontShrinkDuringAWalk)
{
    CTemplateHashTable<LONGLONG, std::u16string> cl;
    // The keys differ in their upper 32 bits alone, so a hash or comparison limited to the lower
    // half would take them for one key. The text exceeds the string's internal buffer, which makes
    // each value own heap memory.
    for (int n = 0; n < 100; ++n) cl.bAjoute(LONGLONG{n} << 32, u"une valeur trop longue pour rester sur place");
    const DWORD nCapacite = cl.nGetCapacite();
    LONGLONG llCle = 0, llSomme = 0;
    DWORD nPosition = 0;
    for (int n = 0; n < 99; ++n, llSomme += llCle >> 32) {
        // The argument true removes the element that is handed back, so 99 calls leave one of 100.
        // The capacity must hold meanwhile: if elements moved in a shrink, nPosition would no
        // longer mark the right place.
        ASSERT_TRUE(cl.bSuivant(nPosition, true, nullptr, &llCle));
        EXPECT_EQ(cl.nGetCapacite(), nCapacite);
    }
    EXPECT_EQ(cl.nGetNombreElements(), 1u);
    // Ends the walk, and the shrink that was held back takes place.
    cl.DecrementeCompteur();
    EXPECT_LT(cl.nGetCapacite(), nCapacite);
    for (const auto& stEntree : cl) llSomme += stEntree.cle >> 32;
    // The walk added 99 keys and the range loop the last one: 0 + 1 + ... + 99 = 4950. A key
    // skipped or seen twice would change the sum.
    EXPECT_EQ(llSomme, 99 * 50);
    nPosition = 0;
    while (cl.bSuivant(nPosition, true)) continue;
    EXPECT_TRUE(cl.bEstVide());
}

TEST(HashTables, TakeTextsAndAddressesAsKeys)
{
    CTemplateHashTableChaine<int> clExacte;
    CTemplateHashTableChaineI<int> clSansCasse;
    for (const char16_t* psz : {u"Été", u"été"}) EXPECT_TRUE(clExacte.bAjouteSiAbsent(psz));
    EXPECT_TRUE(clSansCasse.bAjouteSiAbsent(u"Été", 1));
    // Case is ignored for accented letters too, not just for ASCII.
    EXPECT_FALSE(clSansCasse.bAjouteSiAbsent(u"éTÉ", 2));
    EXPECT_FALSE(clSansCasse.bRecherche(u"Ét"));

    int tab[2];
    CHashKeyPtr<int*> clAdresses;
    // The address itself is the key; the uninitialised integers behind it are not read here.
    EXPECT_TRUE(clAdresses.bAjouteSiAbsent(tab));
    EXPECT_FALSE(clAdresses.bAjouteSiAbsent(tab));
    EXPECT_FALSE(clAdresses.bRecherche(tab + 1));

    enum class eTYPE
    {
        A,
        B = 44
    };
    CTHashTable<int*, eTYPE> clParType;
    clParType.FixeValeur(eTYPE::A, tab);
    clParType.FixeValeur(eTYPE::B, tab);
    // Replaces the value set just before, so B still counts as one entry and the walk below finds
    // two.
    clParType.FixeValeur(eTYPE::B, tab + 1);
    EXPECT_EQ(clParType.pCherche(eTYPE::B), tab + 1);
    EXPECT_EQ(clParType.pCherche(eTYPE(1)), nullptr);
    int nNombre = 0;
    // bSuivant moves n forward itself, hence the empty increment.
    for (DWORD n = 0; clParType.bSuivant(n, nullptr);) ++nNombre;
    EXPECT_EQ(nNombre, 2);
    DWORD nSeau = 0;
    // Either entry may come out first, so the test checks the sum of both results.
    EXPECT_NE(clParType.RetireSuivant(nSeau) + clParType.RetireSuivant(nSeau), 0u);
    EXPECT_EQ(clParType.RetireSuivant(nSeau), 0u);
}

TEST(NameTables, TakeNamesForEqualAsTheProductDoes)
{
    CHashNomLogique cl(true);
    {
        const std::u16string sNom = u"Fenêtre_Été"; // the table keeps its own copy
        EXPECT_TRUE(cl.bAjouteNom(sNom.c_str(), 1));
    }
    EXPECT_FALSE(cl.bAjouteNom(u"FENETRE_ETE", 2));
    for (const auto& [pszA, pszB] : {std::pair{u"CŒUR", u"coeur"},
                                     {u"Straße", u"STRASSE"},
                                     {u"ÆØŁĐÐ", u"aeoldd"},
                                     {u"ĦĲſǅ", u"hijsdz"},
                                     {u"Ждём", u"жДЕМ"},
                                     {u"ΠΕΛΆΤΗΣ", u"πελατης"},
                                     {u"Ta\u00ADble", u"TABLE"}})
    {
        EXPECT_EQ(nCompareNomLogique(pszA, pszB), 0);
        // Names that compare equal must hash equal, or a lookup would search the wrong bucket. The
        // pairs cover ligatures that become two letters, accents, the Greek final sigma and a soft
        // hyphen that counts for nothing.
        EXPECT_EQ(nHacheNomLogique(pszA), nHacheNomLogique(pszB));
    }
    UINT_PTR nValeur = 0;
    // The lookup gives back the spelling stored first, not the one asked for, and the refused
    // second insertion left the value at 1.
    EXPECT_EQ(std::u16string(cl.nGetValeur(u"fenetre_ete", &nValeur)), u"Fenêtre_Été");
    EXPECT_EQ(nValeur, 1u);
    EXPECT_FALSE(cl.bSupprimeNom(u"Fenetre"));

    const std::u16string sLong(2000, u'É'), sLongMinuscule(2000, u'e');
    EXPECT_TRUE(cl.bAjouteNom(sLong.c_str(), 3));
    EXPECT_NE(cl.nGetValeur(sLongMinuscule.c_str()), nullptr);

    CHashNomStrict clStricte;
    for (const char16_t* psz : {u"A", u"a", u"FENETRE_ETE"}) EXPECT_TRUE(clStricte.bAjouteNom(psz, 9));
    EXPECT_TRUE(cl.bCopie(clStricte, true)); // one of "A" and "a", and the first name stays
    // Two names were there; "A" or "a" makes three, and FENETRE_ETE equals a name already present.
    EXPECT_EQ(cl.nGetNombreElements(), 3u);
    cl.nGetValeur(u"fenetre_ete", &nValeur);
    EXPECT_EQ(nValeur, 1u);
    EXPECT_TRUE(cl.bSupprimeNom(u"FENETRE_ete", &nValeur));
    EXPECT_EQ(cl.nGetValeur(u"Fenêtre_Été"), nullptr);
}

TEST(LinkedList, KeepsItsCursorOnAnElement)
{
    CListeChainee cl(sizeof(int));
    EXPECT_EQ(cl.pGetCourant(), nullptr);
    // The list copies the integer, since n changes at each turn. Each insertion goes behind the
    // cursor and moves it there, giving 0 to 7 in order.
    for (int n : {0, 1, 2, 3, 4, 5, 6, 7}) cl.pInsere(&n);
    for (int n : {6, 1, 3, 7, 0, 4}) EXPECT_EQ(*static_cast<int*>(cl.pVaA(n)), n);
    const int nDix = 10;
    // With true the element goes in front of the cursor: 10 takes index 4 and becomes current, and
    // the old 4 follows it.
    cl.pInsere(&nDix, true);
    EXPECT_EQ(cl.nGetIndice(), 4);
    EXPECT_EQ(*static_cast<int*>(cl.pSuivant()), 4);
    cl.pVaA(0);
    cl.SupprimeCourant();
    EXPECT_EQ(*static_cast<int*>(cl.pGetCourant()), 1);
    EXPECT_EQ(cl.nGetIndice(), 0);
    cl.pVaA(7);
    // Running off the end gives null but leaves the cursor on the last element, so the next call
    // deletes 7 and steps back to 6.
    EXPECT_EQ(cl.pSuivant(), nullptr);
    cl.SupprimeCourant();
    EXPECT_EQ(*static_cast<int*>(cl.pGetCourant()), 6);
    EXPECT_EQ(cl.pVaA(7), nullptr);
    while (cl.nGetNombre() > 0) cl.SupprimeCourant();
    EXPECT_EQ(cl.nGetIndice(), -1);
}

// ---- Lock ----------------------------------------------------------------------------------------------------------

TEST(ReaderWriterLock, LetsOneThreadWriteAndUpgrade)
{
    CRWLock clVerrou;
    // Plain integers on purpose: the lock alone guards them. A reader that finds them different
    // was let in during a write.
    int nA = 0, nB = 0;
    std::atomic<int> nEcrivains = 0, nFautes = 0;
    const auto fTravail = [&](int nThread) {
        for (int n = 0; n < 2000; ++n) {
            // The sum n + nThread picks the case: 0 writes without reading first, 1 just reads, 3
            // does neither, and 4 reads and then upgrades to writing.
            const bool bLitAvant = (n + nThread) % 3 != 0, bEcrit = (n + nThread) % 4 == 0;
            if (bLitAvant) clVerrou.bVerrouilleLecture();
            if (bLitAvant && (nA != nB || nEcrivains != 0)) ++nFautes;
            if (bEcrit) {
                // Taken twice and followed by a read lock, to show that the owner may enter again.
                // Each of these needs its own release, and after the second write release the
                // thread still holds a read lock.
                clVerrou.bVerrouilleEcriture();
                clVerrou.bVerrouilleEcriture();
                clVerrou.bVerrouilleLecture();
                if (nEcrivains++ != 0) ++nFautes;
                ++nA;
                // Widens the gap between the two increments, so a thread wrongly let in is likely
                // to see it.
                std::this_thread::yield();
                ++nB;
                // Must come before the release, or the next writer could still count this one.
                --nEcrivains;
                clVerrou.DeverrouilleEcriture();
                clVerrou.DeverrouilleEcriture();
                clVerrou.DeverrouilleLecture();
            }
            if (bLitAvant) clVerrou.DeverrouilleLecture();
        }
    };
    std::vector<std::thread> tabThreads;
    for (int n = 0; n < 4; ++n) tabThreads.emplace_back(fTravail, n);
    for (std::thread& cl : tabThreads) cl.join();
    EXPECT_EQ(nFautes, 0);
    // Each of the 4 threads writes at every fourth of its 2000 turns: 4 * 500 = 2000. Lost
    // increments would give less.
    EXPECT_EQ(nA, 2000);
    EXPECT_EQ(nB, 2000);
}

// ---- JSON and checksum ---------------------------------------------------------------------------------------------

TEST(JSONWriter, PlacesCommasAndEscapes)
{
    CXYStringA sTexte;
    CRedacteurJSON clVide;
    clVide.Termine(sTexte);
    EXPECT_STREQ(sTexte, "{}");

    CRedacteurJSON cl;
    cl.AjouteCle(u"a");
    cl.AjouteChaine(u"\"/\\\b\t\n\f\r\x1\x7Fé😀");
    cl.AjouteCle(u"b");
    cl.OuvreObjet();
    // The writers chained to cl add to its text and share its comma state: "d" gets a comma
    // although another writer added "c".
    CRedacteurJSON clFils(&cl), clPetitFils(&clFils);
    clPetitFils.AjouteCle(u"c");
    clPetitFils.AjouteEntier(-5);
    clFils.AjouteCle(u"d");
    clFils.AjouteEntierNonSigne(~ULONGLONG{0});
    cl.FermeObjet();
    // First an array without objects, which must close as [], then one with two. The repeated key
    // "t" is written both times, as duplicates are not looked for.
    for (int nObjets : {0, 2}) {
        cl.AjouteCleTableau(u"t");
        for (int n = 0; n < nObjets; ++n) {
            cl.ObjetSuivant();
            cl.AjouteCle(u"v");
            cl.AjouteBooleen(n == 0);
        }
        cl.FermeTableauObjets();
    }
    cl.AjouteTexteBrut(" ,\"x\": [ ");
    // Adds no comma, because the text so far ends in an opening bracket, even with a space behind
    // it.
    cl.AjouteSeparateur();
    cl.AjouteTexteBrut("1]");
    cl.Termine(sTexte);
    // A second call must neither add another brace nor append to the earlier text.
    cl.Termine(sTexte);
    EXPECT_STREQ(sTexte, "{\"a\":\"\\\"\\/\\\\\\b\\t\\n\\f\\r\\u0001\x7F\\u00e9\\ud83d\\ude00\","
                         "\"b\":{\"c\":-5,\"d\":18446744073709551615},"
                         "\"t\":[],\"t\":[{\"v\":true},{\"v\":false}] ,\"x\": [ 1]}");
}

TEST(Checksum, IsTheUsualCRC32)
{
    EXPECT_EQ(nCalculeCRC32(nullptr, 0), 0u);
    // The published check value of CRC-32; the length leaves out the terminating zero.
    EXPECT_EQ(nCalculeCRC32("123456789", 9), 0xCBF43926);
    EXPECT_EQ(nCalculeCRC32("The quick brown fox jumps over the lazy dog", 43), 0x414FA339u);
}
} // namespace
