// Buffers, tables and the compressor beside what others would use for the same work.
#include "base/buffers/block_compressor.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/crc32.h"
#include "base/containers/hash_tables.h"
#include "base/text/shared_text.h"

#include <benchmark/benchmark.h>
#include <fstream>
#include <iterator>
#include <QByteArray>
#include <random>
#include <string>
#include <unordered_map>
#include <vector>

namespace {
constexpr int s_nMots = 100000;

void AjouteMot(std::vector<BYTE>& tab, DWORD n)
{
    // The bytes go in as they lie in memory, without a fixed byte order; LectureVector copies them
    // back the same way.
    const BYTE* p = reinterpret_cast<const BYTE*>(&n);
    tab.insert(tab.end(), p, p + sizeof(n));
}

void EcritureCKXBuffer(benchmark::State& clEtat)
{
    for (auto _ : clEtat) {
        CKXBuffer cl;
        for (int n = 0; n < s_nMots; ++n) cl.EcritEntier(n);
        // Without a use of the result the compiler could drop the writes that are to be timed.
        benchmark::DoNotOptimize(cl.pGetDonnees());
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * s_nMots);
}
BENCHMARK(EcritureCKXBuffer);

void EcritureVector(benchmark::State& clEtat)
{
    for (auto _ : clEtat) {
        std::vector<BYTE> tab;
        for (int n = 0; n < s_nMots; ++n) AjouteMot(tab, n);
        benchmark::DoNotOptimize(tab.data());
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * s_nMots);
}
BENCHMARK(EcritureVector);

void LectureCKXBuffer(benchmark::State& clEtat)
{
    CKXBuffer cl;
    for (int n = 0; n < s_nMots; ++n) cl.EcritEntier(n);
    for (auto _ : clEtat) {
        // The sum is there to keep the reads alive, not to be right: 0 to 99,999 add up to
        // 4,999,950,000, which wraps to 704,982,704 in 32 bits.
        DWORD nSomme = 0;
        // Reading moves the position on, so each pass has to go back to the start.
        cl.Deplace(0);
        for (int n = 0; n < s_nMots; ++n) nSomme += cl.LitEntier<DWORD>();
        benchmark::DoNotOptimize(nSomme);
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * s_nMots);
}
BENCHMARK(LectureCKXBuffer);

// Word by word, each checked against the end.
void LectureVector(benchmark::State& clEtat)
{
    std::vector<BYTE> tab;
    for (int n = 0; n < s_nMots; ++n) AjouteMot(tab, n);
    for (auto _ : clEtat) {
        DWORD nSomme = 0, nMot = 0;
        // The subtraction is unsigned and must not go below zero. It can't, as the position moves
        // by 4 only when 4 bytes are left: the last word of the 400,000 bytes is at 399,996, and
        // then 0 are left.
        for (size_t nPosition = 0; tab.size() - nPosition >= sizeof(nMot); nPosition += sizeof(nMot)) {
            std::memcpy(&nMot, &tab[nPosition], sizeof(nMot));
            nSomme += nMot;
            // Makes the compiler take memory as changed after each word, so that it can't join the
            // reads into wider ones.
            benchmark::ClobberMemory();
        }
        benchmark::DoNotOptimize(nSomme);
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * s_nMots);
}
BENCHMARK(LectureVector);

void TextesCKXBuffer(benchmark::State& clEtat)
{
    const CXYString sTexte = u"Fenêtre de saisie des clients";
    CXYString sRelu;
    for (auto _ : clEtat) {
        CKXBuffer cl;
        for (int n = 0; n < 1000; ++n) cl.EcritXYString(sTexte);
        // The same buffer is read back from its start until bLitXYString() returns false, so a
        // pass covers both the writing and the reading of 1,000 texts.
        cl.Deplace(0);
        while (cl.bLitXYString(sRelu)) continue;
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * 1000);
}
BENCHMARK(TextesCKXBuffer);

std::vector<DWORD> tabCles()
{
    // The seed is fixed, so both kinds of table get the same keys in the same order, in each run.
    std::mt19937 clHasard(1);
    std::vector<DWORD> tab(20000);
    for (DWORD& n : tab) n = clHasard();
    return tab;
}

// Fills the table before the clock starts, then looks up each key and the number after it. The
// first is always there, the second hardly ever among 20,000 random keys, so hits and misses weigh
// about the same. That makes 40,000 lookups a pass, hence the 2 in the count of items.
template <class TABLE, class AJOUTE, class CHERCHE>
void Recherche(benchmark::State& clEtat, TABLE clTable, AJOUTE fAjoute, CHERCHE fCherche)
{
    const std::vector<DWORD> tab = tabCles();
    for (const DWORD n : tab) fAjoute(clTable, n);
    for (auto _ : clEtat) {
        int nTrouves = 0;
        for (const DWORD n : tab) nTrouves += fCherche(clTable, n) + fCherche(clTable, n + 1);
        benchmark::DoNotOptimize(nTrouves);
    }
    clEtat.SetItemsProcessed(clEtat.iterations() * static_cast<int64_t>(tab.size()) * 2);
}

void RechercheHashTable(benchmark::State& clEtat)
{
    Recherche(
        clEtat, CTemplateHashTableKeyDWORD<int>(), [](auto& cl, DWORD n) { cl.bAjoute(n, 1); },
        [](auto& cl, DWORD n) { return cl.pCherche(n) != nullptr; });
}
BENCHMARK(RechercheHashTable);

void RechercheUnorderedMap(benchmark::State& clEtat)
{
    Recherche(
        clEtat, std::unordered_map<DWORD, int>(), [](auto& cl, DWORD n) { cl.emplace(n, 1); },
        [](auto& cl, DWORD n) { return cl.contains(n); });
}
BENCHMARK(RechercheUnorderedMap);

// A program's own file is what stored windows are like: words, texts and zeros.
const std::vector<BYTE>& tabFichier()
{
    // Read once, at the first call, and then shared: the file is read before the callers' loops,
    // and they all work on the same bytes.
    static const std::vector<BYTE> s_tab = [] {
        std::ifstream clFichier("/proc/self/exe", std::ios::binary);
        // This iterator takes the bytes as they are, where istream_iterator would skip those that
        // look like white space. The empty braces stand for the end of the stream.
        return std::vector<BYTE>(std::istreambuf_iterator<char>(clFichier), {});
    }();
    return s_tab;
}

void CompressionCKXBuffer(benchmark::State& clEtat)
{
    const std::vector<BYTE>& tab = tabFichier();
    // nCompresse() isn't told how large the block is, so the room has to be there beforehand: the
    // length of the input and 7 bytes more.
    std::vector<BYTE> tabBloc(tab.size() + 7);
    DWORD nBloc = 0;
    for (auto _ : clEtat) nBloc = CCompresseur::nCompresse(tab.data(), static_cast<DWORD>(tab.size()), tabBloc.data());
    // Packed size over plain size: 0.4 means that the block takes 40 % of the input, so lower is
    // better.
    clEtat.counters["taux"] = static_cast<double>(nBloc) / static_cast<double>(tab.size());
    clEtat.SetBytesProcessed(clEtat.iterations() * std::ssize(tab));
}
BENCHMARK(CompressionCKXBuffer);

void CompressionZlib(benchmark::State& clEtat)
{
    const std::vector<BYTE>& tab = tabFichier();
    QByteArray clBloc;
    // Level 1 is zlib's fastest. The size counted below includes the 4 bytes of length that
    // qCompress() puts in front.
    for (auto _ : clEtat) clBloc = qCompress(tab.data(), std::ssize(tab), 1);
    clEtat.counters["taux"] = static_cast<double>(clBloc.size()) / static_cast<double>(tab.size());
    clEtat.SetBytesProcessed(clEtat.iterations() * std::ssize(tab));
}
BENCHMARK(CompressionZlib);

void DecompressionCKXBuffer(benchmark::State& clEtat)
{
    // A copy of its own, since the shared bytes are const and each pass unpacks over this one.
    std::vector<BYTE> tab = tabFichier(), tabBloc(tab.size() + 7);
    const DWORD nBloc = CCompresseur::nCompresse(tab.data(), static_cast<DWORD>(tab.size()), tabBloc.data());
    for (auto _ : clEtat) CCompresseur::nDecompresse(tabBloc.data(), nBloc, tab.data(), static_cast<DWORD>(tab.size()));
    // Counts the unpacked bytes, as DecompressionZlib does, so the two speeds compare even where
    // the packed sizes differ.
    clEtat.SetBytesProcessed(clEtat.iterations() * std::ssize(tab));
}
BENCHMARK(DecompressionCKXBuffer);

void DecompressionZlib(benchmark::State& clEtat)
{
    const std::vector<BYTE>& tab = tabFichier();
    const QByteArray clBloc = qCompress(tab.data(), std::ssize(tab), 1);
    for (auto _ : clEtat) benchmark::DoNotOptimize(qUncompress(clBloc));
    clEtat.SetBytesProcessed(clEtat.iterations() * std::ssize(tab));
}
BENCHMARK(DecompressionZlib);

void SommeCRC32(benchmark::State& clEtat)
{
    const std::vector<BYTE>& tab = tabFichier();
    for (auto _ : clEtat) benchmark::DoNotOptimize(nCalculeCRC32(tab.data(), static_cast<int>(tab.size())));
    clEtat.SetBytesProcessed(clEtat.iterations() * std::ssize(tab));
}
BENCHMARK(SommeCRC32);
} // namespace
