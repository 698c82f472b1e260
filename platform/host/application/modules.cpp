#include "platform/host/application/modules.h"

#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "module/entry/module_exports.h"
#include "module/services/ed_module_target.h"
#include "platform/host/application/application.h"
#include "platform/host/application/texts.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/host/interface/application/editor_module.h"
#include "platform/host/interface/tools/documentation.h"
#include "platform/host/project/phones.h"
#include "platform/language/runtime/value_operations.h"
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <iterator>

namespace {
constexpr int VERSION_OPERATIONS = 2, VERSION_INTERFACE = 7, NIVEAU_INTERFACES = 25;

// What the program lends to the modules that it loads: the language's services.
INT_PTR nExecutionHote(int nCode, INT_PTR nParametre)
{
    if (nCode != EXECUTION_SERVICE) return 0;
    switch (nParametre) {
    case SERVICELANGAGE_FABRIQUE:
        return reinterpret_cast<INT_PTR>(nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_OBJETS));
    case SERVICELANGAGE_NIVEAU:
        return NIVEAU_INTERFACES;
    case SERVICELANGAGE_EXECUTION:
        return reinterpret_cast<INT_PTR>(g_stServicesTexte.pclExecution);
    case SERVICELANGAGE_ENVIRONNEMENT:
        return reinterpret_cast<INT_PTR>(g_stServicesTexte.pclEnvironnement);
    case SERVICELANGAGE_TEXTE:
        return reinterpret_cast<INT_PTR>(g_stServicesTexte.pclTexte);
    default:
        return 0;
    }
}

HMODULE hGetProgramme()
{
    static const HMODULE s_hProgramme = DeclareModule(
        {.pszNom = u"atelier.exe", .tabExports = {{"Execution", pfnExport(nExecutionHote)}}, .bCharge = true});
    return s_hProgramme;
}
} // namespace

CModuleHote::CModuleHote(CApplicationHote& clApplication, LPCWSTR pszNom)
    : m_clApplication(clApplication), m_sNom(pszNom)
{
}

template <class T>
T* CModuleHote::pfnExport(const char* pszNom) const
{
    return reinterpret_cast<T*>(GetProcAddress(m_hModule, pszNom));
}

bool CModuleHote::bEchec(CXError& clErreur, UINT nTexte) const
{
    if (clErreur.bErreur()) return false; // the module said why
    clErreur.nFixeErreur(ERREUR_FATALE);
    clErreur.AjouteLigneMessage(sTexteHote(nTexte, m_sNom.c_str()).c_str());
    return false;
}

// ---- Start ----------------------------------------------------------------------------------------------------------

bool CModuleHote::bCharge(CXError& clErreur)
{
    m_hModule = LoadLibraryW((m_sNom + u".dll").c_str());
    if (!m_hModule) return bEchec(clErreur, TEXTEHOTE_SANSMODULE);
    const auto pfnVersion = pfnExport<int()>("nGetVersionCmd");
    const auto pfnExecution = pfnExport<INT_PTR(int, INT_PTR)>("Execution");
    const auto pfnInit = pfnExport<void(CPtrArray*)>("InitCmd");
    if (!pfnVersion || !pfnExecution || !pfnInit) return bEchec(clErreur, TEXTEHOTE_SANSMODULE);
    if (const int nVersion = pfnVersion(); nVersion != VERSION_COMMANDES) {
        clErreur.nFixeErreur(ERREUR_FATALE);
        clErreur.AjouteLigneMessage(
            sTexteHote(TEXTEHOTE_VERSIONMODULE, m_sNom.c_str(), nVersion, VERSION_COMMANDES).c_str());
        return false;
    }
    // Without the language's operations none of the module's values converts or compares.
    for (const char* pszNom : {"bInitKSCalcFromVM", "bInitKSConvFromVM"}) {
        const auto pfnOperations = pfnExport<BOOL(HMODULE, int, int)>(pszNom);
        if (pfnOperations && !pfnOperations(DeclareModuleLangage(), VERSION_OPERATIONS, VERSION_OPERATIONS))
            return bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);
    }
    const stDEBUTEXECUTION stDebut{.hAppelant = hGetProgramme()};
    m_bExecution = pfnExecution(EXECUTION_DEBUT, reinterpret_cast<INT_PTR>(&stDebut)) != 0;
    if (!m_bExecution) return bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);

    CPtrArray tabModules;
    pfnInit(&tabModules);
    if (tabModules.GetSize() != 1) return bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);
    m_pclModule = static_cast<IModuleEditeur*>(tabModules.GetAt(0));
    return m_pclModule->bChargeModule(*this) || bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);
}

bool CModuleHote::bInitialise(CXError& clErreur)
{
    if (!m_pclModule->bInitialiseModule()) return bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);
    DeclareTelephones(*m_pclModule);
    return true;
}

bool CModuleHote::bInitialiseApresChargement(CXError& clErreur)
{
    return m_pclModule->bInitialiseApresChargement() || bEchec(clErreur, TEXTEHOTE_MODULEREFUSE);
}

CModuleHote::~CModuleHote()
{
    if (m_pclModule) m_pclModule->TermineModule(RAISON_FINHOTE);
    for (CDocTemplate* pclModele : m_tabModeles) { // while the module that they call is there
        m_clApplication.m_pDocManager->RemoveDocTemplate(pclModele);
        delete pclModele;
    }
    delete m_pclModule;
    if (m_bExecution) pfnExport<INT_PTR(int, INT_PTR)>("Execution")(EXECUTION_FIN, 0);
    if (m_hModule) FreeLibrary(m_hModule);
}

// ---- What it asks and tells -----------------------------------------------------------------------------------------

int CModuleHote::nGetCodeProduit() { return m_clApplication.nGetCodeProduit(); }
IObjetHote* CModuleHote::pGetService(int nNumero) { return m_clApplication.pGetService(nNumero); }
CXYString CModuleHote::sGetCheminExecuteur() { return u"kx250vm.dll"; }

void CModuleHote::DeclareModeleDocument(CDocTemplate* pclModele, UINT)
{
    m_clApplication.AddDocTemplate(pclModele);
    m_tabModeles.push_back(pclModele);
}

void CModuleHote::DeclareImagesCommandes(int nTable, std::span<const stIMAGECOMMANDE> tabImages)
{
    m_tabImages[nTable] = tabImages;
}

void CModuleHote::DeclareIndicateurs(CRuntimeClass* pclVue, std::span<const stINDICATEUR> tabIndicateurs)
{
    m_tabIndicateurs[pclVue] = tabIndicateurs;
}

std::span<const stINDICATEUR> CModuleHote::tabGetIndicateurs(const CRuntimeClass* pclVue) const
{
    const auto it = m_tabIndicateurs.find(pclVue);
    return it == m_tabIndicateurs.end() ? std::span<const stINDICATEUR>() : it->second;
}

std::span<const stTACHE> CModuleHote::tabGetTaches(UINT nTitre) const
{
    const auto it = m_tabTaches.find(nTitre);
    return it == m_tabTaches.end() ? std::span<const stTACHE>() : it->second;
}

void CModuleHote::DeclareBoutonsDefaut(std::span<const stBOUTONDEFAUT> tabBoutons, UINT nTitre)
{
    m_nTitreBoutons = nTitre;
    m_tabBoutons.clear();
    AjouteBoutons(tabBoutons);
}

// What a button drops down takes its place.
void CModuleHote::AjouteBoutons(std::span<const stBOUTONDEFAUT> tabBoutons)
{
    for (const stBOUTONDEFAUT& st : tabBoutons) {
        const auto it = m_tabImages.find(st.nTable);
        if (it == m_tabImages.end() || st.nIndice < 0 || st.nIndice >= std::ssize(it->second))
            m_tabBoutons.push_back(0);
        else if (const stIMAGECOMMANDE& stImage = it->second[st.nIndice]; stImage.pfnListe)
            AjouteBoutons(stImage.pfnListe());
        else
            m_tabBoutons.push_back(stImage.nCommande);
    }
}

namespace {
// The menu of which a submenu holds the command; null when there is none.
const CMenu* pChercheFamilles(const CMenu& clMenu, UINT nCommande)
{
    for (UINT i = 0; i < clMenu.GetMenuItemCount(); i++) {
        const CMenu* pclSousMenu = clMenu.GetSubMenu(i);
        if (!pclSousMenu) continue;
        for (UINT j = 0; j < pclSousMenu->GetMenuItemCount(); j++)
            if (pclSousMenu->GetMenuItemID(j) == nCommande) return &clMenu;
        if (const CMenu* pcl = pChercheFamilles(*pclSousMenu, nCommande)) return pcl;
    }
    return nullptr;
}

std::u16string sTexteOption(const CMenu& clMenu, UINT nPosition)
{
    CString sOption;
    clMenu.GetMenuString(nPosition, sOption, MF_BYPOSITION);
    std::u16string sTexte(sOption.GetString());
    std::erase(sTexte, u'&');
    return sTexte;
}
} // namespace

void CModuleHote::DeclareFamillesChamps(UINT nMenu, UINT nCommande)
{
    m_tabCreations.clear();
    CMenu clMenu;
    const bool bLu = clMenu.Attach(::LoadMenuW(m_hModule, MAKEINTRESOURCEW(nMenu)));
    const CMenu* pclFamilles = bLu ? pChercheFamilles(clMenu, nCommande) : nullptr;
    for (UINT i = 0; pclFamilles && i < pclFamilles->GetMenuItemCount(); i++) {
        const CMenu* pclFamille = pclFamilles->GetSubMenu(i);
        for (UINT j = 0; pclFamille && j < pclFamille->GetMenuItemCount(); j++)
            m_tabCreations.push_back(
                {sTexteOption(*pclFamilles, i), sTexteOption(*pclFamille, j), pclFamille->GetMenuItemID(j)});
    }
}

std::u16string CModuleHote::sGetTexte(UINT nId) const
{
    const char16_t* pszTexte = nullptr;
    const int nLongueur = LoadStringW(m_hModule, nId, reinterpret_cast<LPWSTR>(&pszTexte), 0);
    return nLongueur > 0 ? std::u16string(pszTexte, nLongueur) : std::u16string();
}

// ---- All of them ----------------------------------------------------------------------------------------------------

bool CModulesHote::bDemarre(std::span<const char16_t* const> tabNoms, CXError& clErreur)
{
    std::vector<std::unique_ptr<CModuleHote>> tabNouveaux;
    for (const char16_t* pszNom : tabNoms)
        tabNouveaux.push_back(std::make_unique<CModuleHote>(m_clApplication, pszNom));
    for (const auto pfnEtape :
         {&CModuleHote::bCharge, &CModuleHote::bInitialise, &CModuleHote::bInitialiseApresChargement})
        std::erase_if(tabNouveaux, [&](const auto& pclModule) { return !(pclModule.get()->*pfnEtape)(clErreur); });
    const bool bTous = tabNouveaux.size() == tabNoms.size();
    std::ranges::move(tabNouveaux, std::back_inserter(m_tabModules));
    return bTous;
}

void CModulesHote::Decharge()
{
    LiberePilote();
    while (!m_tabModules.empty()) m_tabModules.pop_back();
}

CPiloteEditeurPtr CModulesHote::pclGetPilote()
{
    for (std::size_t i = 0; i < m_tabModules.size() && !m_clPilote; i++)
        m_clPilote = CPiloteEditeurPtr::Adopte(m_tabModules[i]->pGetModule()->pCreePilotage(0));
    return m_clPilote;
}

BOOL CModulesHote::bCommande(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pInfo)
{
    for (const auto& pclModule : m_tabModules) {
        auto* pclCible = dynamic_cast<CCmdTarget*>(pclModule->pGetModule());
        if (pclCible && pclCible->OnCmdMsg(nID, nCode, pExtra, pInfo)) return TRUE;
    }
    return FALSE;
}

void CModulesHote::SauveDocuments(IMagasinEnvironnement& clMagasin)
{
    for (const auto& pclModule : m_tabModules)
        if (IEdModuleTarget* pcl = pclModule->pGetModule()->pGetInterfaceModule(VERSION_INTERFACE))
            pcl->SauveEnvironnementDocuments(clMagasin);
}

void CModulesHote::RestaureDocuments(IMagasinEnvironnement& clMagasin)
{
    for (const auto& pclModule : m_tabModules)
        if (IEdModuleTarget* pcl = pclModule->pGetModule()->pGetInterfaceModule(VERSION_INTERFACE))
            pcl->RestaureEnvironnementDocuments(clMagasin);
}

IEditeurFenetre* CModulesHote::pGetEditeurFenetre(int nType) const
{
    constexpr std::pair<int, int> CODES[] = {{TYPEELEMENT_FENETRE, 1},
                                             {TYPEELEMENT_FENETREINTERNE, 53},
                                             {TYPEELEMENT_MODELE, 67},
                                             {TYPEELEMENT_MODELECHAMPS, 68}};
    const auto it = std::ranges::find(CODES, nType, &std::pair<int, int>::first);
    for (const auto& pcl : m_tabModules)
        if (IModuleEditeur* pclModule = it == std::end(CODES) ? nullptr : pcl->pGetModule())
            if (void* p = pclModule->GetInterfaceParCode(it->second)) return static_cast<IEditeurFenetre*>(p);
    return nullptr;
}

IDossierFenetre* CModulesHote::pGetDossierFenetre() const
{
    for (const auto& pcl : m_tabModules)
        if (IModuleEditeur* pclModule = pcl->pGetModule())
            if (void* p = pclModule->GetInterfaceParCode(CODE_DOSSIERFENETRE)) return static_cast<IDossierFenetre*>(p);
    return nullptr;
}
