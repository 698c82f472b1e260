/*
 * Keeps the list of extension modules and looks for resources along it. A search asks the module
 * set by AfxSetResourceHandle, then the extensions, with those marked as system last, then the
 * program itself, and stops at the first that answers. CDynLinkLibrary objects join the list when
 * constructed and leave it through AfxTermExtensionModule. Texts that no module has come from a
 * built-in table.
 */
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <utility>

namespace {

struct stMODULES
{
    std::vector<std::unique_ptr<CDynLinkLibrary>> tabExtensions; // the one added last comes first
    HINSTANCE hRessources = nullptr;

    static stMODULES& stGet()
    {
        static stMODULES stModules;
        return stModules;
    }
};

// Every module of the chain once, in the order in which they are asked.
template <class T>
HINSTANCE hPremier(T bRepond)
{
    // A null result means either that the program's own module answered or that nobody did, so
    // AfxLoadString keeps its text from inside the callback.
    const stMODULES& stModules = stMODULES::stGet();
    if (stModules.hRessources && bRepond(stModules.hRessources)) return stModules.hRessources;
    for (const BOOL bSystem : {FALSE, TRUE})
        for (const auto& pExtension : stModules.tabExtensions)
            if (pExtension->m_bSystem == bSystem && bRepond(pExtension->m_hResource)) return pExtension->m_hResource;
    bRepond(nullptr);
    return nullptr;
}

} // namespace

// The list takes ownership of the object under construction, so it must be made with new and not
// be deleted by its maker.
CDynLinkLibrary::CDynLinkLibrary(AFX_EXTENSION_MODULE& stModule, BOOL bSystem)
    : m_hModule(stModule.hModule), m_hResource(stModule.hResource), m_bSystem(bSystem != 0)
{
    auto& tab = stMODULES::stGet().tabExtensions;
    tab.emplace(tab.begin(), this);
}

BOOL AfxInitExtensionModule(AFX_EXTENSION_MODULE& stModule, HMODULE hModule)
{
    if (!hModule) return FALSE;
    stModule = {TRUE, hModule, hModule};
    return TRUE;
}

void AfxTermExtensionModule(AFX_EXTENSION_MODULE& stModule, BOOL bAll)
{
    // The first call leaves stModule zeroed, which makes a second one do nothing.
    if (!stModule.bInitialized) return;
    // Erasing deletes the CDynLinkLibrary objects, so pointers to them end here.
    std::erase_if(stMODULES::stGet().tabExtensions,
                  [&](const auto& p) { return bAll || p->m_hModule == stModule.hModule; });
    stModule = {};
}

HINSTANCE AfxGetInstanceHandle() { return ::GetModuleHandleW(nullptr); }

HINSTANCE AfxGetResourceHandle()
{
    const HINSTANCE hRessources = stMODULES::stGet().hRessources;
    return hRessources ? hRessources : AfxGetInstanceHandle();
}

void AfxSetResourceHandle(HINSTANCE hInstance) { stMODULES::stGet().hRessources = hInstance; }

HINSTANCE AfxFindResourceHandle(LPCWSTR lpszName, LPCWSTR lpszType)
{
    const HINSTANCE h = hPremier([&](HINSTANCE h) { return ::FindResourceW(h, lpszName, lpszType) != nullptr; });
    return h ? h : AfxGetResourceHandle();
}

namespace {

constexpr std::pair<UINT, const char16_t*> s_tabTextes[] = {
    {AFX_IDS_OPENFILE, u"Ouvrir"},
    {AFX_IDS_SAVEFILE, u"Enregistrer sous"},
    {AFX_IDS_ALLFILTER, u"Tous les fichiers (*.*)"},
    {AFX_IDS_UNTITLED, u"Sans titre"},
    {AFX_IDS_SAVEFILECOPY, u"Enregistrer une copie sous"},
    {AFX_IDP_FAILED_TO_OPEN_DOC, u"Impossible d'ouvrir le document."},
    {AFX_IDP_FAILED_TO_SAVE_DOC, u"Impossible d'enregistrer le document."},
    {AFX_IDP_ASK_TO_SAVE, u"Enregistrer les modifications de %1 ?"},
    {AFX_IDP_FAILED_TO_CREATE_DOC, u"Impossible de créer un nouveau document."},
};

} // namespace

std::u16string AfxLoadString(UINT nID)
{
    std::u16string sTexte;
    hPremier([&](HINSTANCE h) {
        const char16_t* pszTexte = nullptr;
        // With a buffer size of 0, LoadStringW stores a pointer to the resource itself and returns
        // its length. That text has no terminator, hence the copy by length.
        const int nLongueur = ::LoadStringW(h, nID, reinterpret_cast<LPWSTR>(&pszTexte), 0);
        if (nLongueur > 0) sTexte.assign(pszTexte, nLongueur);
        return nLongueur > 0;
    });
    if (!sTexte.empty()) return sTexte;
    // Being asked last, a built-in text gives way to a module's string of the same number. An
    // unknown number gives an empty string.
    const auto it =
        std::find_if(std::begin(s_tabTextes), std::end(s_tabTextes), [=](const auto& p) { return p.first == nID; });
    return it == std::end(s_tabTextes) ? sTexte : it->second;
}
