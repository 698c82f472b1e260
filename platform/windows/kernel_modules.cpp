#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <dlfcn.h>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <memory>
#include <mutex>
#include <unordered_map>

namespace fs = std::filesystem;

// ---- Modules --------------------------------------------------------------------------------------------------------

namespace {
using CTableChaines = std::unordered_map<UINT, std::u16string>;

struct stMODULECONNU
{
    stMODULE st;
    std::u16string sFichier; // "kx250vm.dll"
    int nChargements = 0;
    void* hBibliotheque = nullptr;
    std::string sChaines; // file of its own strings
};

struct stRESSOURCE
{
    std::vector<BYTE> tab;
};

// Never destroyed: a module may still look something up while the program ends.
struct stMODULES
{
    std::recursive_mutex clVerrou;
    std::map<std::u16string, std::unique_ptr<stMODULECONNU>> tab; // by name, the program's being empty
    std::map<std::string, CTableChaines> tabChaines;              // by file
    std::map<std::pair<HMODULE, std::string>, std::unique_ptr<stRESSOURCE>> tabRessources;
    std::string sDonnees;
};

stMODULES& stModules()
{
    static stMODULES& s_st = *new stMODULES;
    return s_st;
}

// Without folder and ending, in upper case.
std::u16string sNomModule(std::u16string_view s)
{
    const std::size_t nSeparateur = s.find_last_of(u"\\/");
    if (nSeparateur != s.npos) s.remove_prefix(nSeparateur + 1);
    std::u16string sNom(s);
    std::ranges::transform(sNom, sNom.begin(), [](char16_t c) { return towupper(c); });
    if (sNom.ends_with(u".DLL"))
        sNom.resize(sNom.size() - 4);
    else if (sNom.ends_with(u'.'))
        sNom.pop_back();
    return sNom;
}

HMODULE hModule(const stMODULECONNU* pst) { return reinterpret_cast<HMODULE>(const_cast<stMODULECONNU*>(pst)); }

stMODULECONNU* pModule(const std::u16string& sNom)
{
    auto& tab = stModules().tab;
    if (sNom.empty() && !tab.contains(sNom)) {
        auto& pst = tab[sNom] = std::make_unique<stMODULECONNU>();
        pst->hBibliotheque = dlopen(nullptr, RTLD_NOW);
        pst->nChargements = 1;
        pst->st.bCharge = true;
    }
    const auto it = tab.find(sNom);
    return it == tab.end() ? nullptr : it->second.get();
}

stMODULECONNU* pModule(HMODULE h)
{
    if (!h) return pModule(std::u16string());
    for (const auto& [sNom, pst] : stModules().tab)
        if (hModule(pst.get()) == h) return pst.get();
    SetLastError(ERROR_MOD_NOT_FOUND);
    return nullptr;
}

// The library is linked already, so this finds it where it is; it is never unloaded.
bool bOuvreBibliotheque(stMODULECONNU& st)
{
    if (!st.st.pszBibliotheque || st.hBibliotheque) return true;
    st.hBibliotheque = dlopen(st.st.pszBibliotheque, RTLD_NOW);
    return st.hBibliotheque != nullptr;
}
} // namespace

HMODULE DeclareModule(const stMODULE& stModule)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const std::u16string sNom = sNomModule(stModule.pszNom);
    auto& pst = stModules().tab[sNom];
    if (!pst) pst = std::make_unique<stMODULECONNU>();
    pst->st = stModule;
    pst->sFichier = stModule.pszNom;
    pst->st.pszNom = pst->sFichier.c_str();
    if (stModule.bCharge && !pst->nChargements && bOuvreBibliotheque(*pst)) pst->nChargements = 1;
    return hModule(pst.get());
}

HMODULE LoadLibraryW(LPCWSTR pszNom)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const std::u16string sNom = pszNom ? sNomModule(pszNom) : std::u16string();
    stMODULECONNU* pst = sNom.empty() ? nullptr : pModule(sNom);
    if (!pst || !bOuvreBibliotheque(*pst)) return SetLastError(ERROR_MOD_NOT_FOUND), nullptr;
    if (pst->nChargements++ == 0 && pst->st.pfnEntree && !pst->st.pfnEntree(hModule(pst), DLL_PROCESS_ATTACH, nullptr))
    {
        pst->nChargements = 0;
        constexpr DWORD ERROR_DLL_INIT_FAILED = 1114;
        return SetLastError(ERROR_DLL_INIT_FAILED), nullptr;
    }
    return hModule(pst);
}

HMODULE GetModuleHandleW(LPCWSTR pszNom)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const stMODULECONNU* pst = pModule(pszNom ? sNomModule(pszNom) : std::u16string());
    if (!pst || !pst->nChargements) return SetLastError(ERROR_MOD_NOT_FOUND), nullptr;
    return hModule(pst);
}

FARPROC GetProcAddress(HMODULE h, LPCSTR pszNom)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const stMODULECONNU* pst = pModule(h);
    if (!pst) return nullptr;
    if (reinterpret_cast<ULONG_PTR>(pszNom) >> 16) { // below that it would be a number, and nobody exports by number
        const auto it = std::ranges::find_if(pst->st.tabExports,
                                             [&](const stEXPORT& st) { return !std::strcmp(st.pszNom, pszNom); });
        if (it != pst->st.tabExports.end()) return it->pfn;
        void* p = pst->hBibliotheque ? dlsym(pst->hBibliotheque, pszNom) : nullptr;
        if (p) return std::bit_cast<FARPROC>(p);
    }
    SetLastError(ERROR_PROC_NOT_FOUND);
    return nullptr;
}

BOOL FreeLibrary(HMODULE h)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    stMODULECONNU* pst = pModule(h);
    if (!pst || !pst->nChargements) return ErreurHandle(), FALSE;
    if (pst->nChargements == 1 && pst->st.bCharge) return TRUE;
    if (--pst->nChargements == 0 && pst->st.pfnEntree) pst->st.pfnEntree(h, DLL_PROCESS_DETACH, nullptr);
    return TRUE;
}

DWORD GetModuleFileNameW(HMODULE h, LPWSTR pszChemin, DWORD nMax)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const stMODULECONNU* pst = pModule(h);
    if (!pst || !pszChemin || !nMax) return 0;
    std::error_code eErreur;
    std::u16string s = sCheminSysteme(fs::read_symlink("/proc/self/exe", eErreur).string());
    if (!pst->sFichier.empty()) s = s.substr(0, s.rfind(u'\\') + 1) + pst->sFichier;
    const std::size_t n = std::min<std::size_t>(s.size(), nMax - 1);
    std::copy_n(s.data(), n, pszChemin);
    pszChemin[n] = 0;
    if (n == s.size()) return static_cast<DWORD>(n);
    SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return nMax;
}

// ---- Strings --------------------------------------------------------------------------------------------------------

namespace {
constexpr const char* s_szChaines = "strings.tsv";

std::string sCherche()
{
    std::error_code eErreur;
    for (fs::path p = fs::read_symlink("/proc/self/exe", eErreur).parent_path(); !p.empty(); p = p.parent_path()) {
        if (fs::exists(p / "data" / s_szChaines, eErreur)) return (p / "data").string();
        if (p == p.root_path()) break;
    }
    return "data";
}

std::u16string sSansEchappement(std::u16string_view s)
{
    std::u16string sResultat;
    sResultat.reserve(s.size());
    for (std::size_t i = 0; i < s.size(); i++) {
        if (s[i] != u'\\' || i + 1 == s.size()) {
            sResultat += s[i];
            continue;
        }
        const char16_t c = s[++i];
        sResultat += c == u'n' ? u'\n' : c == u'r' ? u'\r' : c == u't' ? u'\t' : c;
    }
    return sResultat;
}

CTableChaines tabLitChaines(const std::string& sFichier)
{
    CTableChaines tab;
    std::ifstream clFichier(fs::path(sDossierDonnees()) / sFichier);
    for (std::string sLigne; std::getline(clFichier, sLigne);) {
        const std::size_t nTab = sLigne.find('\t');
        if (nTab == sLigne.npos || !nTab || sLigne.find_first_not_of("0123456789") != nTab) continue;
        tab[static_cast<UINT>(std::stoul(sLigne.substr(0, std::min<std::size_t>(nTab, 9))))] =
            sSansEchappement(sLarge(std::string_view(sLigne).substr(nTab + 1)));
    }
    return tab;
}
} // namespace

const std::string& sDossierDonnees()
{
    const std::lock_guard clGarde(stModules().clVerrou);
    std::string& s = stModules().sDonnees;
    if (s.empty()) s = sCherche();
    return s;
}

void DeclareChaines(HMODULE h, const std::string& sFichier)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    if (stMODULECONNU* pst = pModule(h)) pst->sChaines = sFichier;
}

int LoadStringW(HINSTANCE h, UINT nId, LPWSTR pszTexte, int nMax)
{
    if (!pszTexte || nMax < 0) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    const std::lock_guard clGarde(stModules().clVerrou);
    const stMODULECONNU* pst = pModule(h);
    if (!pst) return 0;
    const std::string sFichier = pst->sChaines.empty() ? s_szChaines : pst->sChaines;
    auto it = stModules().tabChaines.find(sFichier);
    if (it == stModules().tabChaines.end())
        it = stModules().tabChaines.emplace(sFichier, tabLitChaines(sFichier)).first;

    const auto itTexte = it->second.find(nId);
    if (itTexte == it->second.end()) {
        if (nMax) *pszTexte = 0;
        return SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND), 0;
    }
    const std::u16string& s = itTexte->second;
    if (!nMax) {
        *reinterpret_cast<const char16_t**>(pszTexte) = s.c_str();
        return static_cast<int>(s.size());
    }
    const std::size_t n = std::min(s.size(), static_cast<std::size_t>(nMax) - 1);
    std::copy_n(s.data(), n, pszTexte);
    pszTexte[n] = 0;
    return static_cast<int>(n);
}

// ---- Other resources ------------------------------------------------------------------------------------------------

namespace {
std::string sNomType(LPCWSTR pszType)
{
    static constexpr struct
    {
        UINT nType;
        const char* psz;
    } s_tabTypes[] = {{RT_CURSOR, "cursor"}, {RT_BITMAP, "bitmap"},           {RT_ICON, "icon"},  {RT_MENU, "menu"},
                      {RT_DIALOG, "dialog"}, {RT_ACCELERATOR, "accelerator"}, {RT_RCDATA, "data"}};
    if (!IS_INTRESOURCE(pszType)) return s8Bits(pszType);
    const auto nType = static_cast<UINT>(reinterpret_cast<ULONG_PTR>(pszType));
    const auto* p = std::ranges::find(s_tabTypes, nType, [](const auto& st) { return st.nType; });
    return p == std::end(s_tabTypes) ? std::to_string(nType) : p->psz;
}

std::string sCleRessource(LPCWSTR pszType, LPCWSTR pszNom)
{
    if (!IS_INTRESOURCE(pszNom)) return sNomType(pszType) + "/" + s8Bits(pszNom[0] == u'#' ? pszNom + 1 : pszNom);
    return sNomType(pszType) + "/" + std::to_string(reinterpret_cast<ULONG_PTR>(pszNom));
}

// A name can't lead out of the folder: it is compared with what the folder holds.
std::unique_ptr<stRESSOURCE> pLitRessource(const std::string& sCle)
{
    const std::size_t nSeparateur = sCle.find('/');
    const std::string sType = sCle.substr(0, nSeparateur), sNom = sCle.substr(nSeparateur + 1);
    std::error_code eErreur;
    for (const auto& clType : fs::directory_iterator(fs::path(sDossierDonnees()) / "ressources", eErreur)) {
        if (clType.path().filename() != sType) continue;
        for (const auto& clFichier : fs::directory_iterator(clType.path(), eErreur)) {
            if (clFichier.path().stem() != sNom || !clFichier.is_regular_file(eErreur)) continue;
            std::ifstream clFlux(clFichier.path(), std::ios::binary);
            return std::make_unique<stRESSOURCE>(stRESSOURCE{{std::istreambuf_iterator<char>(clFlux), {}}});
        }
    }
    return nullptr;
}

const stRESSOURCE* pRessource(HRSRC h)
{
    for (const auto& [cle, pst] : stModules().tabRessources)
        if (pst && pst.get() == reinterpret_cast<const stRESSOURCE*>(h)) return pst.get();
    ErreurHandle();
    return nullptr;
}
} // namespace

void DeclareRessource(HMODULE h, LPCWSTR pszType, LPCWSTR pszNom, std::vector<BYTE> tabDonnees)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    stModules().tabRessources[{h, sCleRessource(pszType, pszNom)}] =
        std::make_unique<stRESSOURCE>(stRESSOURCE{std::move(tabDonnees)});
}

HRSRC FindResourceW(HMODULE h, LPCWSTR pszNom, LPCWSTR pszType)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    auto& tab = stModules().tabRessources;
    const std::string sCle = sCleRessource(pszType, pszNom);
    auto it = tab.find({h, sCle});
    if (it == tab.end()) it = tab.find({nullptr, sCle});
    if (it == tab.end()) it = tab.emplace(std::pair(HMODULE{}, sCle), pLitRessource(sCle)).first;
    if (!it->second) return SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND), nullptr;
    return reinterpret_cast<HRSRC>(it->second.get());
}

HGLOBAL LoadResource(HMODULE, HRSRC hRessource)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    return const_cast<stRESSOURCE*>(pRessource(hRessource));
}

const void* LockResource(HGLOBAL hDonnees)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const stRESSOURCE* pst = pRessource(static_cast<HRSRC>(hDonnees));
    return pst ? pst->tab.data() : nullptr;
}

DWORD SizeofResource(HMODULE, HRSRC hRessource)
{
    const std::lock_guard clGarde(stModules().clVerrou);
    const stRESSOURCE* pst = pRessource(hRessource);
    return pst ? static_cast<DWORD>(pst->tab.size()) : 0;
}

std::span<const BYTE> tabRessource(HMODULE h, LPCWSTR pszNom, LPCWSTR pszType)
{
    const HRSRC hRessource = FindResourceW(h, pszNom, pszType);
    if (!hRessource) return {};
    return {static_cast<const BYTE*>(LockResource(LoadResource(h, hRessource))), SizeofResource(h, hRessource)};
}
