/*
 * Supplies the three services that the text classes call through g_stServicesTexte: buffers,
 * comparison and case mapping, and error output. A buffer is one heap block with a header in
 * front, and its users hold the address just behind that header. Comparison and mapping go to the
 * Windows functions, with French as the current language and 1252 as the code page. Errors are
 * written to the standard error stream. The installer publishes the three objects.
 */
#include "platform/language/runtime/text_services.h"

#include "base/errors/error_records.h"
#include "base/text/shared_text.h"
#include "platform/language/interface/environment.h"
#include "platform/language/interface/running_program.h"

#include <algorithm>
#include <cstdlib>
#include <iostream>
#include <new>

namespace {
constexpr int CODE_MEMOIRE = 106;
constexpr std::size_t TERMINATEUR = 2;
constexpr std::uint32_t CAPACITE_AGRANDIE = 110; // least room of a text that grows: a block of 128 bytes

// Allocation, growth and release all rely on the same layout: header, room for the characters,
// terminator. Change it in one and the others no longer find the start of the block.
class CGestionnaireTexte : public IGestionnaireTexte
{
public:
    // Steps back over the header to the address that realloc returned. The pointer must come from
    // this class and not be null.
    void Libere(void* pTampon) override { std::free(static_cast<stENTETETAMPON*>(pTampon) - 1); }

    int nAlloue(void** ppTampon, std::uint32_t dwOctets, int) override
    {
        return nDimensionne(ppTampon, nullptr, {0, 1, dwOctets, 0});
    }

    // Texts ask for exactly what they need; the room added here keeps long runs of appends linear.
    int nAgrandit(void** ppTampon, std::uint32_t dwOctets, int) override
    {
        // Needs an existing buffer, since the old capacity is read from its header.
        auto* pstEntete = static_cast<stENTETETAMPON*>(*ppTampon) - 1;
        stENTETETAMPON stEntete = *pstEntete;
        // Doubled in 64 bits so that it can't wrap. With a capacity of 300, a request for 310
        // bytes gets 600, and one for 900 gets exactly 900.
        const std::uint64_t qwLarge =
            std::max(std::uint64_t{stEntete.dwCapacite} * 2, std::uint64_t{CAPACITE_AGRANDIE});
        // Above this limit nothing is added, and the text gets just what it asked for.
        if (dwOctets < qwLarge && qwLarge < 0x7FFFFF00) dwOctets = static_cast<std::uint32_t>(qwLarge);
        stEntete.dwCapacite = dwOctets;
        return nDimensionne(ppTampon, pstEntete, stEntete);
    }

private:
    static int nDimensionne(void** ppTampon, void* pBloc, const stENTETETAMPON& stEntete)
    {
        // A null block makes this a plain allocation. Otherwise the characters are kept, even if
        // the block moves. The capacity counts neither the header nor the terminator.
        void* pNouveau = std::realloc(pBloc, sizeof stEntete + stEntete.dwCapacite + TERMINATEUR);
        // On failure the old block is still valid and the caller's pointer is untouched.
        if (!pNouveau) return CODE_MEMOIRE;
        *ppTampon = new (pNouveau) stENTETETAMPON(stEntete) + 1;
        return TEXTE_OK;
    }
};

class CEnvironnementLangage : public IEnvironnementLangage
{
public:
    unsigned nGetCodePage(const void*) override { return 1252; }
    std::uint32_t nGetLangueCourante() override { return LOCALE_FRENCH; }

    int nCompareCourante(std::uint32_t dwOptions, const char16_t* pszA, int nA, const char16_t* pszB, int nB) override
    {
        return nCompare(LOCALE_FRENCH, dwOptions, pszA, nA, pszB, nB);
    }

    // No text at all compares like an empty one.
    int nCompare(std::uint32_t dwLangue, std::uint32_t dwOptions, const char16_t* pszA, int nA, const char16_t* pszB,
                 int nB) override
    {
        // CompareStringW answers 1, 2 or 3, so the subtraction gives -1, 0 or 1. A null pointer
        // also gets length 0, whatever length came with it.
        return CompareStringW(dwLangue, dwOptions, pszA ? pszA : u"", pszA ? nA : 0, pszB ? pszB : u"", pszB ? nB : 0) -
               CSTR_EQUAL;
    }

    int nConvertit(std::uint32_t dwLangue, std::uint32_t dwOptions, char16_t* pszDest, int nCapacite,
                   const char16_t* pszSource, int nSource) override
    {
        // Ignoring case means mapping to lower case here. The accent option is passed on as the
        // same bit, and the other options are dropped.
        const DWORD dwCasse = dwOptions & NORM_IGNORECASE ? LCMAP_LOWERCASE : 0;
        const DWORD dwAccents = dwOptions & NORM_IGNORENONSPACE;
        return LCMapStringW(dwLangue, dwCasse | dwAccents, pszSource, nSource, pszDest, nCapacite);
    }
};

class CExecutionLangage : public IExecutionLangage
{
public:
    int nGetVersion() override { return 2; }

    // Reports and returns; the three numbers have no influence.
    void TraiteErreur(const CXError& clErreur, int, int, int) override
    {
        std::cerr << s8Bits(clErreur.sGetTexteComplet(TEXTE_TOUT | TEXTE_SANS_VIDE).pszGetChaine());
    }
};
} // namespace

// The objects are made once, so another call would publish the same ones again.
void InstalleServicesTexte()
{
    // Never destroyed: texts in statics of functions outlive main.
    static auto* const s_pclTexte = new CGestionnaireTexte;
    static auto* const s_pclEnvironnement = new CEnvironnementLangage;
    static auto* const s_pclExecution = new CExecutionLangage;
    g_stServicesTexte.pclTexte = s_pclTexte;
    g_stServicesTexte.pclEnvironnement = s_pclEnvironnement;
    g_stServicesTexte.pclExecution = s_pclExecution;
}
