/*
 * Plays the host for the editor module kxfen.dll, so that a test can load it, start it and look at
 * what it declared. The fixture owns the host and passes it to the module, which gets its services
 * by number from a table and its settings through contexts that share one map in memory. Much of
 * what the module declares is kept in public fields for the test to read. Values such as versions,
 * product and theme colour are fields too, to be set before the module starts. The module has to
 * be ended and freed while the host still exists.
 */
#pragma once

#include "base/errors/error_records.h"
#include "module/entry/module_exports.h"
#include "platform/host/interface/application/application.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/application/module_host.h"
#include "platform/host/interface/application/thread_context.h"
#include "platform/host/interface/code/code_editor.h"
#include "platform/host/interface/code/element_registry.h"
#include "platform/host/interface/code/naming.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/objects/objects_module.h"
#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "tests/support/projet.h"

#include <gtest/gtest.h>
#include <map>

// Settings in memory, by section and key.
using CReglagesEssai = std::map<std::pair<std::u16string, std::u16string>, std::vector<BYTE>>;

// Keeps no settings itself: it works on the host's map by reference, so what one context writes
// the next one reads, and the map must outlive them all.
class CContexteEssai : public IContexteThread
{
public:
    explicit CContexteEssai(CReglagesEssai& tab) : m_tab(tab) {}

    void Initialise(LPCWSTR) override {}
    BOOL bLitEntierSection(LPCWSTR pszCle, int* pnValeur, LPCWSTR pszSection) override
    {
        // An integer is kept as its raw bytes, so it shares the binary entries: a binary value of
        // sizeof(int) bytes under the same key also reads as an integer.
        return bLitBinaireSection(pszCle, pnValeur, sizeof *pnValeur, pszSection);
    }
    BOOL bLitChaineSection(LPCWSTR, LPWSTR, int, LPCWSTR) override { return FALSE; }
    BOOL bLitBinaireSection(LPCWSTR pszCle, void* pValeur, int nTaille, LPCWSTR pszSection) override
    {
        // A null section is filed under the empty name, so null and empty mean the same section
        // when reading, writing and erasing.
        const auto it = m_tab.find({pszSection ? pszSection : u"", pszCle});
        // The size must match exactly; a shorter or longer value counts as absent. On FALSE the
        // caller's buffer is untouched, so a default put there beforehand stands.
        if (it == m_tab.end() || it->second.size() != static_cast<std::size_t>(nTaille)) return FALSE;
        std::ranges::copy(it->second, static_cast<BYTE*>(pValeur));
        return TRUE;
    }
    BOOL EcritEntierSection(LPCWSTR pszCle, int nValeur, LPCWSTR pszSection) override
    {
        return EcritBinaireSection(pszCle, &nValeur, sizeof nValeur, pszSection);
    }
    BOOL EcritChaineSection(LPCWSTR, LPCWSTR, LPCWSTR) override { return FALSE; }
    BOOL EcritBinaireSection(LPCWSTR pszCle, const void* pValeur, int nTaille, LPCWSTR pszSection) override
    {
        const auto* p = static_cast<const BYTE*>(pValeur);
        m_tab[{pszSection ? pszSection : u"", pszCle}].assign(p, p + nTaille);
        return TRUE;
    }
    BOOL SupprimeValeurSection(LPCWSTR pszCle, LPCWSTR pszSection) override
    {
        // Erasing a key that is not there gives FALSE.
        return m_tab.erase({pszSection ? pszSection : u"", pszCle}) != 0;
    }
    BOOL bGetRepertoire(LPCWSTR pszNom, LPWSTR pszChemin, int nTaille) override
    {
        if (wcscmp(pszNom, u"Data") != 0) return FALSE;
        // string::copy writes no terminator, so a null character is appended first and copied
        // along with the path.
        sCheminSysteme(sFichierProjet("/data")).append(1, 0).copy(pszChemin, static_cast<std::size_t>(nTaille));
        return TRUE;
    }
    BOOL bLitDroit(LPCWSTR, BOOL*, LPCWSTR) override { return FALSE; }

private:
    CReglagesEssai& m_tab;
};

// Answers for its version and nothing more: the calls that create, write or read a group all give
// null.
class CGroupesEssai : public IServiceGroupesHote
{
public:
    int nGetVersion() override { return m_nVersion; }
    std::unique_ptr<IKXGroup> pCreeGroupe() override { return nullptr; }
    HGLOBAL hEcritGroupe(const IKXGroup&, HGLOBAL) override { return nullptr; }
    std::unique_ptr<IKXGroup> pLitGroupe(HGLOBAL) override { return nullptr; }

    int m_nVersion = 2;
};

class CObjetsEssai : public IGestionnaireComposantes
{
public:
    // GetModuleHandleW loads nothing and adds no reference, so kx250obj.dll must already be loaded
    // when the module asks; otherwise the result is null.
    HMODULE hGetModule() override { return GetModuleHandleW(u"kx250obj.dll"); }
    void* pInterroge(LPCWSTR, int, CXError*) override { return nullptr; }
};

// One object stands behind both the code service and the naming service. Most of its calls do
// nothing; the prefixes are what it remembers.
class CCodeEssai : public IObjetHote, public IRegistreElementsHote, public IEdServiceCode, public IEdServiceNom
{
public:
    int nGetVersion() override { return m_nVersion; }
    int nFermeture(int, const CXYString&, bool) override { return 0; }
    void Oublie(int, const CXYString&) override {}
    void Renomme(int, const CXYString&, const CXYString&) override {}
    void Enregistre(int, const CXYString&) override {}
    void FenetreActive(int, const CXYString&, bool) override {}
    void ModeOuverture(const STInfoExplorateur&, bool) override {}
    void AjouteIndicateurs(const STInfoExplorateur&, DWORD&) override {}
    int nFixeModeEnregistrement(int) override { return 0; }

    void DeclareCode(int, const CXYString&, IKXGroup&, int, bool) override {}
    void TransmetCode(int, const CXYString&, const CSimpleBuffer&, WORD, bool) override {}
    void Actualise(int, const CXYString&) override {}

    // Kept by element type; the first argument is ignored, and a second declaration for the same
    // type replaces the first.
    void DeclarePrefixe(int, int nType, const CXYString& sPrefixe) override { m_tabPrefixes[nType] = sPrefixe; }
    bool bReglesActives() override { return false; }
    // Names pass through unchanged both ways, in line with the rules being reported as inactive,
    // so a declared prefix never shows in a name.
    CXYString sAjoutePrefixe(int, int, const CXYString& sNom) override { return sNom; }
    CXYString sRetirePrefixe(int, int, const CXYString& sNom) override { return sNom; }
    CXYString sGetLibelle(const CXYString& sNom) override { return sNom; }

    int m_nVersion = 18;
    std::map<int, CXYString> m_tabPrefixes;
};

// The least host that starts the module.
class CHoteModuleEssai : public CWinApp, public IApplicationHote, public IHoteModule
{
public:
    // ---- Application
    IObjetHote* pGetService(int nNumero) override
    {
        // An unlisted number gives null. A test can take an entry out of the table to play a host
        // without that service.
        const auto it = m_tabServices.find(nNumero);
        return it == m_tabServices.end() ? nullptr : it->second;
    }
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override
    {
        // Each call makes a new context owned by the caller, over the same settings. Any other
        // number gives null.
        return nNumero == FABRIQUE_CONTEXTE ? std::make_unique<CContexteEssai>(m_tabReglages) : nullptr;
    }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    // Errors are counted instead of shown, so a test can check the number without a dialog.
    void AfficheErreur(const CXError&) override { m_nErreurs++; }
    int nGetCodeProduit() override { return m_nProduit; }
    // CLR_INVALID stands for a host without a theme colour: the result is false and cl keeps its
    // value. Otherwise the colour is copied into cl and the comma expression yields true.
    bool bGetCouleurTheme(COLORREF& cl) override { return m_clTheme == CLR_INVALID ? false : (cl = m_clTheme, true); }
    PFNTRACECHAINES pfnGetTraceChaines() override { return m_pfnTrace; }

    // ---- What the module is given
    int nGetVersion() override { return m_nVersion; }
    IServiceFichierHote* pGetServiceFichier() override { return nullptr; }
    CXYString sGetCheminExecuteur() override { return u"kx250vm.dll"; }
    CXYString sGetSectionModule() override { return u"KXFEN"; }
    void DeclareModeleDocument(CDocTemplate* pclModele, UINT nRessource) override
    {
        // The template is really registered with the application; its resource number is also
        // noted, in order of declaration.
        AddDocTemplate(pclModele);
        m_tabModeles.push_back(nRessource);
    }
    void DeclareVueMenu(CRuntimeClass*, UINT, int, CDocTemplate*, UINT) override {}
    void DeclareImagesCommandes(int, std::span<const stIMAGECOMMANDE>) override {}
    void DeclareIndicateurs(CRuntimeClass*, std::span<const stINDICATEUR>) override {}
    void DeclareOptions(UINT nCommande, UINT) override { m_nCommandeOptions = nCommande; }
    void DeclareBoutonsDefaut(std::span<const stBOUTONDEFAUT> tab, UINT) override
    {
        // The elements are copied because a span does not own them and the module's table may be
        // gone after unloading. A later call replaces the list.
        m_tabBoutons = {tab.begin(), tab.end()};
    }
    void DeclareTaches(UINT, int, std::span<const stTACHE> tab) override { m_nTaches = static_cast<int>(tab.size()); }
    void DeclareDictionnaire(const CXYString& sFichier, UINT, UINT) override { m_sDictionnaire = sFichier; }

    CReglagesEssai m_tabReglages;
    CGroupesEssai m_clGroupes;
    CObjetsEssai m_clObjets;
    CCodeEssai m_clCode;
    // The table holds the addresses of the members above, so a copied host would still point at
    // the services of the first.
    std::map<int, IObjetHote*> m_tabServices = {{SERVICE_GROUPES, &m_clGroupes},
                                                {SERVICE_OBJETS, &m_clObjets},
                                                {SERVICE_CODE, &m_clCode},
                                                {SERVICE_NOMMAGE, &m_clCode}};
    int m_nProduit = 0;
    int m_nVersion = 70;
    COLORREF m_clTheme = CLR_INVALID;
    PFNTRACECHAINES m_pfnTrace = nullptr;

    // ---- What the module told
    std::vector<UINT> m_tabModeles;
    std::vector<stBOUTONDEFAUT> m_tabBoutons;
    int m_nTaches = 0;
    UINT m_nCommandeOptions = 0;
    CXYString m_sDictionnaire;
    int m_nErreurs = 0;
};

// Loads the module as a host does, and ends it with the test.
class CModuleEssai : public testing::Test
{
protected:
    CModuleEssai()
    {
        InstalleObjetsVivants();
        bureau::Commence();
        m_pclHote = std::make_unique<CHoteModuleEssai>();
    }
    // The body runs before the members are destroyed, so the desk's report is read with the module
    // already unloaded but the host still alive. The report must be empty.
    ~CModuleEssai() override
    {
        Decharge();
        EXPECT_EQ(bureau::sBilan(), "");
    }

    // T is a function type, such as void(CPtrArray*), and the result is a pointer to it. An
    // unknown name gives null.
    template <class T>
    T* pfnExporte(const char* pszNom)
    {
        return reinterpret_cast<T*>(GetProcAddress(m_hModule, pszNom));
    }

    // Returns void because ASSERT needs that.
    void Charge()
    {
        m_hModule = LoadLibraryW(u"kxfen.dll");
        ASSERT_TRUE(m_hModule);
        CPtrArray tabModules;
        pfnExporte<void(CPtrArray*)>("InitCmd")(&tabModules);
        ASSERT_EQ(tabModules.GetSize(), 1);
        // The array carries a bare void pointer, so the cast relies on the module having stored it
        // as an IModuleEditeur. The fixture owns the object from here on.
        m_pclModule.reset(static_cast<IModuleEditeur*>(tabModules.GetAt(0)));
    }
    bool bDemarre()
    {
        Charge();
        // The order matters: the module gets its host first, then initialises, then finishes after
        // loading. The first step that refuses stops the rest and makes the result false.
        return m_pclModule->bChargeModule(*m_pclHote) && m_pclModule->bInitialiseModule() &&
               m_pclModule->bInitialiseApresChargement();
    }
    // May be called by a test and again by the destructor: the handle is set to null, so the
    // second call returns at once.
    void Decharge()
    {
        if (!m_hModule) return;
        if (m_pclModule) m_pclModule->TermineModule(RAISON_FINHOTE);
        // The object is deleted before FreeLibrary, because its destructor is code inside the
        // library.
        m_pclModule.reset();
        FreeLibrary(std::exchange(m_hModule, nullptr));
    }

    // Declared first and so destroyed last, since the module was given a reference to it.
    std::unique_ptr<CHoteModuleEssai> m_pclHote;
    HMODULE m_hModule = nullptr;
    std::unique_ptr<IModuleEditeur> m_pclModule;
};
