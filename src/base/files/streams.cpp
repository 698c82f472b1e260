#include "base/files/streams.h"

#include "base/errors/error_records.h"
#include "base/files/stream_copy.h"

#include <algorithm>
#include <string>

IXStream::IXStream() : m_pclErreur(new CXError) {}
IXStream::~IXStream() = default;

CXError* IXStream::pGetErreur() { return m_pclErreur.pclGet(); }

int IXStream::nEcritA(ULONGLONG ullPosition, const void* pDonnees, DWORD dwTaille, DWORD* pdwEcrits)
{
    if (ullPosition != nGetPosition() && !nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT)) return 0;
    return nEcrit(pDonnees, dwTaille, pdwEcrits);
}

int IXStream::nLitA(ULONGLONG ullPosition, void* pDonnees, DWORD dwTaille, DWORD* pdwLus)
{
    if (ullPosition != nGetPosition() && !nPositionne(static_cast<LONGLONG>(ullPosition), nORIGINE_DEBUT)) return 0;
    return nLit(pDonnees, dwTaille, pdwLus);
}

// ---- Text ----------------------------------------------------------------------------------------------------

int IXStream::nEcritFormateListeW(const char16_t* pszFormat, CListeArguments clArguments)
{
    char16_t szTexte[1024];
    vswprintf(szTexte, std::size(szTexte), pszFormat, clArguments);
    return nEcrit(szTexte, static_cast<DWORD>(wcslen(szTexte) * sizeof(char16_t)));
}

int IXStream::nEcritFormateAListe(const char* pszFormat, CListeArguments clArguments)
{
    char szTexte[1024];
    vsprintf(szTexte, std::size(szTexte), pszFormat, clArguments);
    return nEcrit(szTexte, static_cast<DWORD>(std::char_traits<char>::length(szTexte)));
}

namespace {
constexpr int nBLOC_LIGNE = 80;

struct stFINLIGNE
{
    int nTexte;    // characters before the end of the line
    int nConsomme; // characters to take from the block
    bool bTrouve;  // the line ends here
};

// A carriage return at the very end of a full block is left for the next one, which shows what follows it.
template <class C>
stFINLIGNE stChercheFin(const C* pTexte, int n, bool bCRLFSeul)
{
    for (int i = 0; i < n; ++i) {
        if (pTexte[i] != C('\r')) continue;
        if (i + 1 == n && n == nBLOC_LIGNE) return {i, i, false};
        const bool bCRLF = i + 1 < n && pTexte[i + 1] == C('\n');
        if (bCRLF || !bCRLFSeul) return {i, i + 1 + bCRLF, true};
    }
    const C* pFin = bCRLFSeul ? pTexte + n : std::find(pTexte, pTexte + n, C('\n'));
    const int nTexte = static_cast<int>(pFin - pTexte);
    return {nTexte, std::min(nTexte + 1, n), nTexte < n};
}

template <class C>
int nLitLigne(IXStream& clFlux, C* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions)
{
    if (pbTronquee) *pbTronquee = FALSE;
    if (nTaille <= 0) return 0;
    int nLigne = 0;
    pszLigne[0] = 0;
    for (bool bRienLu = true;; bRienLu = false) {
        C tabBloc[nBLOC_LIGNE];
        DWORD dwOctets = 0;
        const ULONGLONG ullDebut = clFlux.nGetPosition();
        if (!clFlux.nLit(tabBloc, sizeof tabBloc, &dwOctets)) return 0;
        const int n = static_cast<int>(dwOctets / sizeof(C));
        if (n == 0) return !bRienLu;

        stFINLIGNE stFin = stChercheFin(tabBloc, n, dwOptions & nLIGNE_CRLF_SEUL);
        const int nPlace = nTaille - 1 - nLigne;
        const bool bCoupe = stFin.nTexte > nPlace;
        if (bCoupe) stFin = {nPlace, nPlace, true};
        std::copy_n(tabBloc, stFin.nTexte, pszLigne + nLigne);
        nLigne += stFin.nTexte;
        pszLigne[nLigne] = 0;
        if (bCoupe && pbTronquee) *pbTronquee = TRUE;
        const auto llSuite = static_cast<LONGLONG>(ullDebut + stFin.nConsomme * sizeof(C));
        if (stFin.nConsomme < n && !clFlux.nPositionne(llSuite, nORIGINE_DEBUT)) return 0;
        if (stFin.bTrouve || n < nBLOC_LIGNE) return 1;
    }
}
} // namespace

int IXStream::nLitLigneW(char16_t* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions)
{
    return nLitLigne(*this, pszLigne, nTaille, pbTronquee, dwOptions);
}

int IXStream::nLitLigneA(char* pszLigne, int nTaille, BOOL* pbTronquee, DWORD dwOptions)
{
    return nLitLigne(*this, pszLigne, nTaille, pbTronquee, dwOptions);
}

// ---- Copy ----------------------------------------------------------------------------------------------------

int IXStream::nCopieDepuis(IXStream* pclCible, LONGLONG llTaille) { return nCopieParBlocs(pclCible, llTaille, 65536); }

int IXStream::nCopieParBlocs(IXStream* pclCible, LONGLONG llTaille, DWORD dwBloc)
{
    return nCopieOctets(*this, *pclCible, llTaille, dwBloc);
}
