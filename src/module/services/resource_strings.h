#pragma once
// The module's numbered texts and bitmaps. The host may replace any text, and is told of every one that is read.

#include "base/text/shared_text.h"
#include "base/text/simple_heap_text.h"
#include "platform/host/interface/application/application.h"
#include "platform/mfc/cstring.h"

class CBitmap;

// ---- From the module's loading to its unloading --------------------------------------------------------------

bool bInitialiseRessources(HINSTANCE hModule); // the host says whether its own resources come first
void TermineRessources();
HINSTANCE hGetRessources(); // null while the module isn't loaded

// A text of the host in place of the module's: copies at most nTaille characters and answers how long it is, 0 for a
// number that it leaves to the module.
using PFNCROCHETCHAINES = int (*)(UINT nId, LPWSTR pszTampon, int nTaille);
void FixeCrochetChaines(PFNCROCHETCHAINES pfn);
int nAppelleCrochetChaines(UINT nId, LPWSTR pszTampon, int nTaille);

// Is told of every text that is loaded into an object, found or not.
void FixeFonctionTrace(IApplicationHote::PFNTRACECHAINES pfn);

// ---- Loading: false, and an empty text, when there is none ---------------------------------------------------

int nChargeChaineTampon(UINT nId, LPWSTR pszTampon, int nTaille); // characters copied
bool bChargeChaine(UINT nId, CString& sTexte);                    // never the host's
bool ChargeChaineDansTString(UINT nId, CTString& sTexte);
bool ChargeChaineDansXYString(UINT nId, CXYString& sTexte);
CXYString sTexteRessource(UINT nId);

// Some texts have several sections, such as one for a single thing (0) and one for several (1).
bool bChargeSectionRessource(int nSection, UINT nId, CTString& sTexte);

bool bChargeBitmap(UINT nId, CBitmap& clBitmap);
void LibereBitmap(CBitmap& clBitmap);

// ---- Formatting with numbered inserts: "%1!s!", "%2!d!" ------------------------------------------------------
// All answer the length. A pattern that can't be formatted gives 0 and an empty text.

int nFormateMessageAlloue(const char16_t* pszModele, LPWSTR* ppszTexte, CListeArguments clArguments); // for LocalFree
int nFormateMessageDansCString(const char16_t* pszModele, CString& sTexte, CListeArguments clArguments);
int nFormateMessageDansTString(const char16_t* pszModele, CTString& sTexte, CListeArguments clArguments);
int nFormateMessageDansXYString(const char16_t* pszModele, CXYString& sTexte, CListeArguments clArguments);

// Formats with a text of the module as the pattern. Without such a text the output stays as it was.
bool bFormateRessourceV(UINT nId, CString& sTexte, CListeArguments clArguments);
bool bFormateRessourceTV(UINT nId, CTString& sTexte, CListeArguments clArguments);
bool bFormateRessourceXYV(UINT nId, CXYString& sTexte, CListeArguments clArguments);
int nFormateRessourceAlloueV(UINT nId, LPWSTR* ppszTexte, CListeArguments clArguments);
bool bFormateSectionRessourceTV(int nSection, UINT nId, CTString& sTexte, CListeArguments clArguments);
bool bFormateSectionRessourceV(int nSection, UINT nId, CString& sTexte, CListeArguments clArguments);

template <class... A>
bool bFormateRessource(UINT nId, CString& sTexte, const A&... a)
{
    return bFormateRessourceV(nId, sTexte, Arguments(a...));
}
template <class... A>
bool bFormateRessourceT(UINT nId, CTString& sTexte, const A&... a)
{
    return bFormateRessourceTV(nId, sTexte, Arguments(a...));
}
template <class... A>
bool bFormateRessourceXY(UINT nId, CXYString& sTexte, const A&... a)
{
    return bFormateRessourceXYV(nId, sTexte, Arguments(a...));
}
template <class... A>
int nFormateRessourceAlloue(UINT nId, LPWSTR* ppszTexte, const A&... a)
{
    return nFormateRessourceAlloueV(nId, ppszTexte, Arguments(a...));
}
template <class... A>
bool bFormateSectionRessourceT(int nSection, UINT nId, CTString& sTexte, const A&... a)
{
    return bFormateSectionRessourceTV(nSection, nId, sTexte, Arguments(a...));
}
template <class... A>
bool bFormateSectionRessource(int nSection, UINT nId, CString& sTexte, const A&... a)
{
    return bFormateSectionRessourceV(nSection, nId, sTexte, Arguments(a...));
}
