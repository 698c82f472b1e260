#include "module/services/resource_strings.h"

#include "base/host/host_services.h"
#include "base/text/module_texts.h"
#include "base/text/plurals.h"
#include "platform/mfc/core.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {
constexpr const char16_t* pszMODULE = u"KXFEN";
constexpr const char16_t* pszSEPARATEUR_SECTIONS = u"\n\u00A7\n";

PFNCROCHETCHAINES s_pfnCrochet = nullptr;
IApplicationHote::PFNTRACECHAINES s_pfnTrace = nullptr;

void Trace(UINT nId)
{
    if (s_pfnTrace) s_pfnTrace(nId, pszMODULE);
}

// Puts the module's resources in front of the framework's search for as long as it lives.
class CRessourcesModule
{
public:
    CRessourcesModule() : m_hAvant(AfxGetResourceHandle()) { AfxSetResourceHandle(hGetRessources()); }
    ~CRessourcesModule() { AfxSetResourceHandle(m_hAvant == AfxGetInstanceHandle() ? nullptr : m_hAvant); }
    CRessourcesModule(const CRessourcesModule&) = delete;
    CRessourcesModule& operator=(const CRessourcesModule&) = delete;

private:
    const HINSTANCE m_hAvant;
};

// The host's text, empty when it leaves the number to the module. Most texts fit the first buffer.
std::u16string sTexteCrochet(UINT nId)
{
    constexpr int nTAILLE = 256;
    char16_t szTexte[nTAILLE + 4] = {};
    const int nLongueur = nAppelleCrochetChaines(nId, szTexte, nTAILLE);
    if (nLongueur <= 0) return {};
    if (nLongueur <= nTAILLE) return {szTexte, static_cast<std::size_t>(nLongueur)};
    std::u16string sTexte(nLongueur + 1, u'\0');
    if (nAppelleCrochetChaines(nId, sTexte.data(), nLongueur) == 0) return {};
    sTexte.resize(nLongueur);
    return sTexte;
}

std::u16string sTexteRessource(UINT nId)
{
    const char16_t* pszTexte = nullptr;
    const int nLongueur = LoadStringW(hGetRessources(), nId, reinterpret_cast<LPWSTR>(&pszTexte), 0);
    return nLongueur > 0 ? std::u16string(pszTexte, nLongueur) : std::u16string();
}

// From the host, the module, then whoever else has it.
std::u16string sCharge(UINT nId)
{
    Trace(nId);
    std::u16string sTexte = sTexteCrochet(nId);
    if (sTexte.empty()) sTexte = sTexteRessource(nId);
    return sTexte.empty() ? AfxLoadString(nId) : sTexte;
}

template <class T>
int nFormate(const char16_t* pszModele, T& sTexte, CListeArguments clArguments)
{
    std::u16string sResultat;
    if (!bFormateMessage(sResultat, pszModele, clArguments)) sResultat.clear();
    AccordeAvecNombres(sResultat);
    sTexte = sResultat.c_str();
    return static_cast<int>(sResultat.size());
}
} // namespace

// ---- From the module's loading to its unloading --------------------------------------------------------------

bool bInitialiseRessources(HINSTANCE hModule)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    s_pfnTrace = pclHote ? pclHote->pfnGetTraceChaines() : nullptr;
    const HINSTANCE hCourantes = AfxGetResourceHandle();
    const bool bCommunes =
        AfxGetApp() && (hCourantes != AfxGetInstanceHandle() || (pclHote && pclHote->bRessourcesCommunes()));
    g_stServicesTexte.hRessources = bCommunes ? hCourantes : hModule;
    g_pfnChargeChaine = ChargeChaineDansTString;
    return true;
}

void TermineRessources()
{
    g_stServicesTexte.hRessources = nullptr;
    g_pfnChargeChaine = nullptr;
    s_pfnTrace = nullptr;
    s_pfnCrochet = nullptr;
}

HINSTANCE hGetRessources() { return g_stServicesTexte.hRessources; }

void FixeCrochetChaines(PFNCROCHETCHAINES pfn) { s_pfnCrochet = pfn; }

int nAppelleCrochetChaines(UINT nId, LPWSTR pszTampon, int nTaille)
{
    return s_pfnCrochet ? s_pfnCrochet(nId, pszTampon, nTaille) : 0;
}

void FixeFonctionTrace(IApplicationHote::PFNTRACECHAINES pfn) { s_pfnTrace = pfn; }

// ---- Loading -------------------------------------------------------------------------------------------------

int nChargeChaineTampon(UINT nId, LPWSTR pszTampon, int nTaille)
{
    if (!pszTampon || nTaille <= 0) return 0;
    const int nLongueur = nAppelleCrochetChaines(nId, pszTampon, nTaille);
    return nLongueur > 0 ? std::min(nLongueur, nTaille) : LoadStringW(hGetRessources(), nId, pszTampon, nTaille);
}

bool bChargeChaine(UINT nId, CString& sTexte)
{
    Trace(nId);
    sTexte.Empty();
    if (!hGetRessources()) return false;
    const CRessourcesModule clRessources;
    return sTexte.LoadString(nId);
}

bool ChargeChaineDansTString(UINT nId, CTString& sTexte)
{
    sTexte = sCharge(nId).c_str();
    return !sTexte.bEstVide();
}

bool ChargeChaineDansXYString(UINT nId, CXYString& sTexte)
{
    sTexte = sCharge(nId).c_str();
    return !sTexte.bEstVide();
}

CXYString sTexteRessource(UINT nId) { return sCharge(nId).c_str(); }

bool bChargeSectionRessource(int nSection, UINT nId, CTString& sTexte)
{
    CTString sTout;
    ChargeChaineDansTString(nId, sTout);
    sTexte.Vide();
    return !sTout.bEstVide() && sTout.bExtraitChamp(nSection, pszSEPARATEUR_SECTIONS, sTexte);
}

bool bChargeBitmap(UINT nId, CBitmap& clBitmap)
{
    if (!hGetRessources()) return false;
    const CRessourcesModule clRessources;
    const LPCWSTR pszNom = MAKEINTRESOURCEW(nId);
    return clBitmap.Attach(LoadBitmapW(AfxFindResourceHandle(pszNom, MAKEINTRESOURCEW(RT_BITMAP)), pszNom));
}

void LibereBitmap(CBitmap& clBitmap)
{
    if (hGetRessources()) clBitmap.DeleteObject();
}

// ---- Formatting ----------------------------------------------------------------------------------------------

int nFormateMessageAlloue(const char16_t* pszModele, LPWSTR* ppszTexte, CListeArguments clArguments)
{
    *ppszTexte = nullptr;
    return static_cast<int>(FormatMessageW(FORMAT_MESSAGE_ALLOCATE_BUFFER | FORMAT_MESSAGE_FROM_STRING, pszModele, 0, 0,
                                           reinterpret_cast<LPWSTR>(ppszTexte), 0, clArguments));
}

int nFormateMessageDansCString(const char16_t* pszModele, CString& sTexte, CListeArguments clArguments)
{
    return nFormate(pszModele, sTexte, clArguments);
}

int nFormateMessageDansTString(const char16_t* pszModele, CTString& sTexte, CListeArguments clArguments)
{
    return nFormate(pszModele, sTexte, clArguments);
}

int nFormateMessageDansXYString(const char16_t* pszModele, CXYString& sTexte, CListeArguments clArguments)
{
    return nFormate(pszModele, sTexte, clArguments);
}

bool bFormateRessourceV(UINT nId, CString& sTexte, CListeArguments clArguments)
{
    CString sModele;
    return bChargeChaine(nId, sModele) && nFormate(sModele, sTexte, clArguments) != 0;
}

bool bFormateRessourceTV(UINT nId, CTString& sTexte, CListeArguments clArguments)
{
    CTString sModele;
    return ChargeChaineDansTString(nId, sModele) && nFormate(sModele, sTexte, clArguments) != 0;
}

bool bFormateRessourceXYV(UINT nId, CXYString& sTexte, CListeArguments clArguments)
{
    CXYString sModele;
    return ChargeChaineDansXYString(nId, sModele) && nFormate(sModele, sTexte, clArguments) != 0;
}

int nFormateRessourceAlloueV(UINT nId, LPWSTR* ppszTexte, CListeArguments clArguments)
{
    CTString sModele;
    return ChargeChaineDansTString(nId, sModele) ? nFormateMessageAlloue(sModele, ppszTexte, clArguments) : 0;
}

bool bFormateSectionRessourceTV(int nSection, UINT nId, CTString& sTexte, CListeArguments clArguments)
{
    CTString sModele;
    return bChargeSectionRessource(nSection, nId, sModele) && nFormate(sModele, sTexte, clArguments) != 0;
}

bool bFormateSectionRessourceV(int nSection, UINT nId, CString& sTexte, CListeArguments clArguments)
{
    CTString sModele;
    if (!bChargeSectionRessource(nSection, nId, sModele)) return false;
    nFormate(sModele, sTexte, clArguments);
    return true;
}
