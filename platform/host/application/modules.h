#pragma once
// The editor modules that the host loads, from their library to their unloading.

#include "base/containers/reference_counting.h"
#include "platform/host/application/environment.h"
#include "platform/host/interface/application/module_host.h"
#include "platform/host/interface/automation/editor_pilot.h"
#include "platform/mfc/cmdtarget.h"

#include <map>
#include <memory>
#include <vector>

class CApplicationHote;
class CXError;
class IDossierFenetre;
class IEditeurFenetre;
class IMagasinEnvironnement;
class IModuleEditeur;

using CPiloteEditeurPtr = CTReference<IPiloteEditeur>;

// One module: what it is given, and what it told the host.
class CModuleHote : public IHoteModule
{
public:
    CModuleHote(CApplicationHote& clApplication, LPCWSTR pszNom);
    ~CModuleHote(); // unloads it, also one that refused to start
    CModuleHote(const CModuleHote&) = delete;
    CModuleHote& operator=(const CModuleHote&) = delete;

    bool bCharge(CXError& clErreur);
    bool bInitialise(CXError& clErreur);
    bool bInitialiseApresChargement(CXError& clErreur);
    IModuleEditeur* pGetModule() const { return m_pclModule; } // null until it is loaded

    // ---- IHoteModule
    int nGetVersion() override { return 70; }
    int nGetCodeProduit() override;
    IObjetHote* pGetService(int nNumero) override;
    IServiceFichierHote* pGetServiceFichier() override { return &m_clFichiers; }
    CXYString sGetCheminExecuteur() override;
    CXYString sGetSectionModule() override { return CXYString(m_sNom.c_str()); }
    void DeclareModeleDocument(CDocTemplate* pclModele, UINT nRessource) override;
    void DeclareVueMenu(CRuntimeClass*, UINT, int, CDocTemplate*, UINT) override {} // the menu bar shows all there is
    void DeclareImagesCommandes(int nTable, std::span<const stIMAGECOMMANDE> tabImages) override;
    void DeclareIndicateurs(CRuntimeClass* pclVue, std::span<const stINDICATEUR> tabIndicateurs) override;
    void DeclareOptions(UINT nCommande, UINT nTexte) override
    {
        m_nCommandeOptions = nCommande;
        m_nTexteOptions = nTexte;
    }
    void DeclareBoutonsDefaut(std::span<const stBOUTONDEFAUT> tabBoutons, UINT nTitre) override;
    void DeclareFamillesChamps(UINT nMenu, UINT nCommande) override;
    void DeclareTaches(UINT nTitre, int, std::span<const stTACHE> tabTaches) override
    {
        m_tabTaches[nTitre] = tabTaches;
    }
    void DeclareDictionnaire(const CXYString&, UINT, UINT) override {} // no such file comes with the program

    // ---- What it told
    struct stCREATION
    {
        std::u16string sFamille, sNom;
        UINT nCommande;
    };
    const std::vector<stCREATION>& tabGetCreations() const { return m_tabCreations; }
    const std::vector<UINT>& tabGetBoutons() const { return m_tabBoutons; } // commands, 0 for a gap
    UINT nGetTitreBoutons() const { return m_nTitreBoutons; }
    std::span<const stTACHE> tabGetTaches(UINT nTitre) const;       // empty without a list of that title
    UINT nGetCommandeOptions() const { return m_nCommandeOptions; } // 0 without
    std::u16string sGetTexteOptions() const { return sGetTexte(m_nTexteOptions); }
    std::span<const stINDICATEUR> tabGetIndicateurs(const CRuntimeClass* pclVue) const;
    std::u16string sGetTexte(UINT nId) const; // a text of the module; empty without

private:
    template <class T>
    T* pfnExport(const char* pszNom) const;
    bool bEchec(CXError& clErreur, UINT nTexte) const;
    void AjouteBoutons(std::span<const stBOUTONDEFAUT> tabBoutons);

    CApplicationHote& m_clApplication;
    const std::u16string m_sNom; // without ending
    CServiceFichier m_clFichiers;
    HMODULE m_hModule = nullptr;
    IModuleEditeur* m_pclModule = nullptr;
    bool m_bExecution = false;

    std::vector<CDocTemplate*> m_tabModeles;
    std::map<int, std::span<const stIMAGECOMMANDE>> m_tabImages;
    std::map<const CRuntimeClass*, std::span<const stINDICATEUR>> m_tabIndicateurs;
    std::vector<UINT> m_tabBoutons;
    UINT m_nTitreBoutons = 0;
    std::map<UINT, std::span<const stTACHE>> m_tabTaches; // by title
    std::vector<stCREATION> m_tabCreations;               // family by family
    UINT m_nCommandeOptions = 0, m_nTexteOptions = 0;
};

class CModulesHote
{
public:
    explicit CModulesHote(CApplicationHote& clApplication) : m_clApplication(clApplication) {}

    // All modules are loaded before the first one is initialised. One that refuses is unloaded again, and the error
    // tells why; the others go on.
    bool bDemarre(std::span<const char16_t* const> tabNoms, CXError& clErreur);
    void Decharge();

    const std::vector<std::unique_ptr<CModuleHote>>& tabGetModules() const { return m_tabModules; }
    // Runs scripts in the first module that has one; null without.
    CPiloteEditeurPtr pclGetPilote();
    void LiberePilote() { m_clPilote = nullptr; }
    BOOL bCommande(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pInfo);
    void SauveDocuments(IMagasinEnvironnement& clMagasin); // which are open
    void RestaureDocuments(IMagasinEnvironnement& clMagasin);
    IEditeurFenetre* pGetEditeurFenetre(int nType) const; // of a kind of windows; null for any other element
    IDossierFenetre* pGetDossierFenetre() const;          // null without a module that has it

private:
    CApplicationHote& m_clApplication;
    std::vector<std::unique_ptr<CModuleHote>> m_tabModules;
    CPiloteEditeurPtr m_clPilote;
};
