/*
 * Checks memory streams, windows onto them, serialisation buffers, shared parameters and a table's
 * custom part by writing through one layer and reading back through another, or straight from the
 * bytes below. The two helpers take an IXStream, so one set of checks serves both kinds of memory
 * stream. Within a test the steps build on each other: the positions, sizes and open states left
 * by one line are what the next ones count on.
 */
#include "base/buffers/buffer_variants.h"
#include "base/files/file_object.h"
#include "base/files/memory_streams.h"
#include "base/files/stream_window.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <functional>
#include <gtest/gtest.h>
#include <string>

namespace {
constexpr DWORD s_nLitEcrit = GENERIC_READ | GENERIC_WRITE;

int nOuvre(IXStream& cl, DWORD dwCreation, DWORD dwAcces = s_nLitEcrit)
{
    return cl.nOuvre(u"essai", dwAcces, 0, dwCreation, 0);
}

std::string sTout(IXStream& cl)
{
    // A size can be -1, as for a window that starts past the end, and must not become a huge
    // string. The '?' filling makes bytes that were not read show up in a comparison.
    std::string s(static_cast<size_t>(std::max<LONGLONG>(cl.nGetTaille(), 0)), '?');
    cl.nPositionne(0, nORIGINE_DEBUT);
    EXPECT_TRUE(cl.nLit(s.data(), static_cast<DWORD>(s.size())));
    return s;
}

// ---- Streams -------------------------------------------------------------------------------------------------------

TEST(MemoryStream, OpensOnItsOwnBlockOrOnACallers)
{
    CMemoryStream cl;
    EXPECT_FALSE(nOuvre(cl, OPEN_EXISTING));
    EXPECT_FALSE(cl.nOuvre(u"autre", 0, 0, CREATE_ALWAYS, 0));
    EXPECT_EQ(std::u16string(cl.sGetNom()), u"autre");
    EXPECT_FALSE(cl.nEcrit("x", 1));

    EXPECT_TRUE(nOuvre(cl, CREATE_ALWAYS));
    EXPECT_TRUE(cl.nEcrit("0123456789", 10));
    EXPECT_EQ(cl.nGetAcces(), s_nLitEcrit);
    cl.Ferme();
    EXPECT_EQ(cl.pGetDonnees()[9], '9');
    EXPECT_TRUE(nOuvre(cl, CREATE_ALWAYS, GENERIC_WRITE));
    EXPECT_EQ(cl.nGetTaille(), 0);
    char c;
    EXPECT_FALSE(cl.nLit(&c, 0));

    char szBloc[] = "abcdef";
    // A block is refused while the stream is open, hence the Ferme before the second try.
    EXPECT_FALSE(cl.bAttache(szBloc, 6));
    cl.Ferme();
    EXPECT_TRUE(cl.bAttache(szBloc, 6) && nOuvre(cl, OPEN_EXISTING));
    EXPECT_TRUE(cl.nPositionne(4, nORIGINE_DEBUT));
    DWORD nEcrits = 0;
    // Two bytes are left from position 4. Without a count a partial write is a failure, and it
    // must leave the position alone, since the next call still finds room for two.
    EXPECT_FALSE(cl.nEcrit("XYZ", 3));
    EXPECT_TRUE(cl.nEcrit("XYZ", 3, &nEcrits));
    EXPECT_EQ(nEcrits, 2u);
    EXPECT_STREQ(szBloc, "abcdXY");
    cl.Ferme();
    EXPECT_TRUE(nOuvre(cl, CREATE_ALWAYS) && cl.nEcrit("long texte", 10)); // a block of its own again
    EXPECT_STREQ(szBloc, "abcdXY");
}

// Both kinds, with the same ten bytes.
TEST(MemoryStream, MovesAndReadsWithinItsEnd)
{
    char szBloc[] = "0123456789";
    CMemoryStream clBloc;
    clBloc.bAttache(szBloc, 10);
    CKXBuffer* pclTampon = new CKXBuffer(1, 0, 64);
    pclTampon->Ecrit(szBloc, 10).Encode();
    CMemoryStreamKXBuff clTampon(pclTampon);
    EXPECT_FALSE(clTampon.bAttache(szBloc, 10));
    for (IXStream* pcl : {static_cast<IXStream*>(&clBloc), static_cast<IXStream*>(&clTampon)}) {
        EXPECT_TRUE(nOuvre(*pcl, OPEN_EXISTING));
        // Each move starts where the one before it ended: 4, then 4+3=7, then 7-2=5. From the end,
        // 3 and -3 both give 10-3=7. The last three are refused and leave 7; 1LL << 32 would be 0
        // if cut to 32 bits.
        const struct
        {
            int nOrigine;
            LONGLONG llDecalage, llAttendu;
        } tabCas[] = {{0, 4, 4},  {1, 3, 7},  {1, -2, 5}, {2, 3, 7},
                      {2, -3, 7}, {0, -1, 7}, {1, -8, 7}, {0, 1LL << 32, 7}};
        for (const auto& st : tabCas) {
            pcl->nPositionne(st.llDecalage, st.nOrigine);
            EXPECT_EQ(pcl->nGetPosition(), static_cast<ULONGLONG>(st.llAttendu));
        }
        char tab[8] = {};
        DWORD nLus = 0;
        // This returns the end, 10, but the position stays at 7, as the three bytes read below
        // show.
        EXPECT_EQ(pcl->nVaALaFin(), 10);
        EXPECT_FALSE(pcl->nLit(tab, 4));
        EXPECT_TRUE(pcl->nLit(tab, 4, &nLus));
        EXPECT_EQ(std::string(tab, nLus), "789");
        EXPECT_TRUE(pcl->nEcritA(1, "AB", 2));
        EXPECT_EQ(sTout(*pcl), "0AB3456789");
    }
    EXPECT_FALSE(clBloc.nPositionne(11, nORIGINE_DEBUT));
    EXPECT_TRUE(clTampon.nPositionne(12, nORIGINE_DEBUT)); // a buffer grows
    EXPECT_EQ(clTampon.nGetTaille(), 12);
    EXPECT_TRUE(nOuvre(clTampon, CREATE_ALWAYS));
    EXPECT_EQ(pclTampon->nGetTailleActuelle(), 0u);

    // The buffer outlives the stream here, and what was written is still in it once the stream is
    // gone.
    OnStack<CKXBuffer> clIci(0, 64);
    {
        CMemoryStreamKXBuff cl(&clIci);
        EXPECT_TRUE(nOuvre(cl, CREATE_ALWAYS) && cl.nEcrit("abc", 3));
    }
    EXPECT_EQ(clIci.nGetTaille(), 3u);
}

TEST(StreamWindow, CountsFromItsStart)
{
    auto* pclFlux = new CMemoryStream;
    nOuvre(*pclFlux, CREATE_ALWAYS);
    pclFlux->nEcrit(std::string(250, '.').data(), 250);
    // Counted from 100 the 250 bytes leave 150; a start at 300 lies past them and gives -1, not
    // -50.
    CXStreamOffset cl(pclFlux, 100), clAuDela(pclFlux, 300);
    EXPECT_EQ(cl.nGetTaille(), 150);
    EXPECT_EQ(clAuDela.nGetTaille(), -1);
    EXPECT_TRUE(cl.nPositionne(0, nORIGINE_DEBUT));
    EXPECT_EQ(pclFlux->nGetPosition(), 100u);
    EXPECT_TRUE(cl.nEcritA(10, "ligne 1\r\nligne 2\n", 17));
    EXPECT_EQ(pclFlux->pGetDonnees()[110], 'l');
    // Even from 27, just after the text, 28 back is position -1 of the window, although the stream
    // has a byte there, at 99.
    EXPECT_FALSE(cl.nPositionne(-28, nORIGINE_COURANTE)); // not out of the window
    // 150-140=10, the first byte of the text; reading its 17 bytes then ends at 27.
    EXPECT_TRUE(cl.nPositionne(-140, nORIGINE_FIN));
    char szLigne[20];
    BOOL bTronquee = FALSE;
    for (const char* psz : {"ligne 1", "ligne 2"}) {
        EXPECT_TRUE(cl.nLitLigneA(szLigne, 20, &bTronquee));
        EXPECT_STREQ(szLigne, psz);
    }
    EXPECT_EQ(cl.nGetPosition(), 27u);
    cl.Ferme();
    EXPECT_TRUE(pclFlux->bEstOuvert());
}

TEST(SerialisationBuffer, PassesThroughStreamsAndFiles)
{
    auto* pclFlux = new CMemoryStream;
    // The file and the stream share one position: moving pclFlux also moves where clFichier reads.
    CXFile clFichier(pclFlux);
    nOuvre(*pclFlux, CREATE_ALWAYS);
    CKXBuffer clSource(1, 0, 64);
    clSource.DebutEntete(1);
    for (int n = 0; n < 300; ++n) clSource.EcritEntier(n % 4);
    // The clear size is taken before the write and the stored one after it; two writes of nStocke
    // bytes make up the stream.
    const DWORD nClair = clSource.nGetTaille();
    EXPECT_TRUE(clSource.bEcritDansFlux(*pclFlux));
    const DWORD nStocke = clSource.nGetTailleActuelle();
    EXPECT_TRUE(clSource.bEcritDansFluxPosition(clFichier, nStocke));
    EXPECT_EQ(pclFlux->nGetTaille(), 2 * nStocke);

    const std::function<bool(CKXBuffer&)> tabLectures[] = {
        [&](CKXBuffer& cl) { return pclFlux->nPositionne(0, 0) && cl.bLitDepuisFlux(*pclFlux, nStocke); },
        [&](CKXBuffer& cl) { return pclFlux->nPositionne(0, 0) && cl.bLitDepuisFlux(clFichier, nStocke); },
        [&](CKXBuffer& cl) { return cl.bLitDepuisFluxPosition(clFichier, nStocke, 0x7FFFFFFF); }, // what there is
        [&](CKXBuffer& cl) {
            pclFlux->nPositionne(0, 0);
            // After appending in two pieces the buffer has to be put back to its start before it
            // is read, hence Deplace(0) once the result is kept.
            const bool bLu = cl.bAjouteDepuisFlux(clFichier, 12) && cl.bAjouteDepuisFlux(clFichier, nStocke - 12);
            return cl.Deplace(0), bLu;
        }};
    for (const auto& fLit : tabLectures) {
        CKXBuffer cl(1, 0, 64);
        EXPECT_TRUE(fLit(cl));
        EXPECT_EQ(cl.nVerifieEntete(0), 0);
        cl.Deplace(4, 1);
        EXPECT_EQ(cl.LitEntier(), 1);
        EXPECT_EQ(cl.nGetTaille(), nClair);
    }
    pclFlux->nPositionne(0, 0);
    EXPECT_FALSE(clSource.bLitDepuisFlux(*pclFlux, 0x7FFFFFF0)); // more than there is: refused, and no memory taken
    EXPECT_LT(clSource.nGetCapacite(), 100000u);
    EXPECT_EQ(clSource.nGetTaille(), 0u);
}

// ---- Transfers -----------------------------------------------------------------------------------------------------

TEST(SharedParameters, ReachAnotherProcessByName)
{
    CBlocParametresPartage cl;
    cl.m_clChemin1 = u"C:\\a";
    cl.pAjouteParametre(u"p", 7).Ecrit("xyz", 3);
    cl.pAjouteParametre(u"vide", 8);
    ASSERT_TRUE(cl.bPublie(u"essai_parametres"));

    const HANDLE h = OpenFileMappingW(FILE_MAP_READ, FALSE, u"essai_parametres");
    // Eight bytes are enough for the mark and the size; only then is it known how much to map in
    // full.
    const BYTE* pVue = static_cast<const BYTE*>(MapViewOfFile(h, FILE_MAP_READ, 0, 0, 8));
    ASSERT_NE(pVue, nullptr);
    EXPECT_EQ(std::string(reinterpret_cast<const char*>(pVue), 4), std::string("NVX\0", 4));
    DWORD nTaille;
    std::memcpy(&nTaille, pVue + 4, 4);
    UnmapViewOfFile(pVue);
    pVue = static_cast<const BYTE*>(MapViewOfFile(h, FILE_MAP_READ, 0, 0, nTaille + 8));
    CKXBufferOwnerMemory clLu(pVue + 8, nTaille);
    EXPECT_EQ(clLu.nLitEnteteBloc(1, 1), 0);
    // The number read is where the block ends, counted from the start of the buffer: for the first
    // block that is where the second begins, for the second it equals nTaille.
    clLu.SePositionne(clLu.nLitTailleBloc());
    EXPECT_EQ(clLu.nLitTailleBloc(), nTaille);
    EXPECT_EQ(clLu.LitEntier(), 2);
    clLu.nLitTailleBloc();
    CTString sNom;
    EXPECT_TRUE(clLu.LitChaine(sNom) && sNom == u"p");
    EXPECT_EQ(clLu.LitEntier(), 7);
    EXPECT_EQ(clLu.LitEntier(), 3);
    EXPECT_EQ(clLu.nLitOctet(), 'x');
    UnmapViewOfFile(pVue);
    CloseHandle(h);
}

struct CTableEssai : IDonneesTable
{
    std::string sValeur, sPartie;
    bool bPerso = true;

    static void Donne(const std::string& s, CSimpleBuffer& cl) { cl.Copie(s.data(), static_cast<DWORD>(s.size())); }
    static std::string sDe(const CSimpleBuffer& cl)
    {
        return {reinterpret_cast<const char*>(cl.pGetDonnees()), cl.nGetTaille()};
    }
    bool bDonneValeur(CSimpleBuffer& cl) override { return Donne(sValeur, cl), true; }
    bool bReprendValeur(const CSimpleBuffer& cl) override { return sValeur = sDe(cl), true; }
    // With bPerso false the && stops before Donne, so the buffer is left as it came.
    bool bDonnePartiePerso(CSimpleBuffer& cl) override { return bPerso && (Donne(sPartie, cl), true); }
    void ReprendPartiePerso(const CSimpleBuffer& cl) override { sPartie = sDe(cl); }
};

TEST(TableCustomPart, FollowsTheValueAndComesBack)
{
    CTableEssai clSource, clCible;
    clSource.sValeur = std::string(100, 'v');
    clSource.sPartie = "perso";
    CSimpleBuffer clValeur;
    EXPECT_TRUE(SauvePartiePersoTable(clSource, clValeur));
    // 100 bytes of value, then 56 that carry the five custom ones.
    EXPECT_EQ(clValeur.nGetTaille(), 156u);
    EXPECT_EQ(nTrouveFinPartiePerso(clValeur), 100);
    EXPECT_TRUE(RestaurePartiePersoTable(clCible, clValeur));
    EXPECT_EQ(clCible.sValeur, clSource.sValeur);
    EXPECT_EQ(clCible.sPartie, "perso");

    // Damage never gives the table bytes from outside the value.
    for (DWORD n = 0; n < clValeur.nGetTaille(); ++n) {
        // Each pass damages one byte of a fresh copy. Whether the restore succeeds is left open;
        // the part it hands over, or the one kept from before, may not exceed the 56 bytes added.
        CSimpleBuffer clAbime(clValeur);
        clAbime.pGetDonnees()[n] ^= 0x81;
        RestaurePartiePersoTable(clCible, clAbime);
        EXPECT_LE(clCible.sPartie.size(), 56u);
    }
    clSource.bPerso = false;
    clSource.sPartie = "reste";
    EXPECT_TRUE(SauvePartiePersoTable(clSource, clValeur) && clValeur.nGetTaille() == 100);
    // Without a custom part the restore succeeds and must not touch sPartie.
    EXPECT_TRUE(RestaurePartiePersoTable(clSource, clValeur) && clSource.sPartie == "reste");
    EXPECT_EQ(nTrouveFinPartiePerso(CSimpleBuffer(CTableEssai::sDe(clValeur).data(), 31)), -1);
}
} // namespace
