/*
 * Finds the folder of ready-made controls, reads their descriptions on a background thread, and
 * answers searches by text, type and identifier. Loading fills the list of controls first, then
 * builds the categories from it and sorts them. The manager owns both, while controls and
 * categories refer to each other by bare pointers, so they are emptied together. Since the thread
 * writes the lists that the questions read, a caller has to wait for the load before asking.
 */
#include "wizards/prefab/prefab_catalogue.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/text/interface_language.h"
#include "base/text/keyword_filter.h"
#include "base/text/text_helpers.h"
#include "wizards/prefab/prefab_description_file.h"

#include <algorithm>

namespace {
constexpr const char16_t *TOUS = u"<Tous>", *SANS_CATEGORIE = u"Autre";
constexpr const char16_t* NOMS_DOSSIER[] = {u"Metier", u"Business"};
} // namespace

void CChampPrefaBase::AjouteCategorie(CChampPrefaCategorieBase& clCategorie)
{
    if (!std::ranges::count(m_tabCategories, &clCategorie)) m_tabCategories.push_back(&clCategorie);
}

// ---- Folders --------------------------------------------------------------------------------------------------------

// In the language of the program, if there is such a folder.
CXYString CChampPrefaManagerBase::sGetRepertoireMetier(int* pnNom)
{
    constexpr int ANGLAIS = 9;
    char16_t szDossier[nTAILLE_CHEMIN] = {};
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    if (pclContexte) pclContexte->bGetRepertoire(u"Data", szDossier, nTAILLE_CHEMIN);
    CXYString sDossier(szDossier);
    AjouteAntislashFinal(sDossier);
    const auto sChemin = [&](int n) { return sChaineFormatee(u"%s%s", sDossier.sGetChaine(), NOMS_DOSSIER[n]); };
    // The comparison gives the index: English picks 1, "Business", and any other language 0,
    // "Metier". The other name is taken only if the preferred folder is missing and the other
    // exists; with neither, the preferred path is returned all the same.
    int nNom = nGetLangueInterface() == ANGLAIS;
    if (!bRepertoireExiste(sChemin(nNom)) && bRepertoireExiste(sChemin(1 - nNom))) nNom = 1 - nNom;
    if (pnNom) *pnNom = nNom;
    return sChemin(nNom);
}

CXYString CChampPrefaManagerBase::sGetRepertoireMetierExe()
{
    return sChaineFormatee(u"%s\\Exe", sGetRepertoireMetier().sGetChaine());
}

CXYString CChampPrefaManagerBase::sGetCheminModeGo() const
{
    return sChaineFormatee(u"%sModeGo.kxl", m_sRacine.sGetChaine());
}

// ---- Loading --------------------------------------------------------------------------------------------------------

CChampPrefaManagerBase::CChampPrefaManagerBase(const char16_t* pszSousDossier)
    : m_clThread([this](CProcThread& clThread) { return nCharge(clThread); })
{
    // Ends with a backslash, on which sGetCheminModeGo relies when it appends its file name.
    m_sRacine = sChaineFormatee(u"%s\\%s\\", sGetRepertoireMetier(&m_nNomDossier).sGetChaine(), pszSousDossier);
}

void CChampPrefaManagerBase::LanceChargement()
{
    // The thread is asked first, without waiting, so the list is not read while a load may be
    // filling it. A filled list is never loaded again until Vide empties it.
    if (m_clThread.bAttend(0) && m_tabPrefas.empty()) m_clThread.Demarre();
}

void CChampPrefaManagerBase::ChargeEtAttend()
{
    // The first wait lets a running load finish, as LanceChargement would otherwise skip its test;
    // the second is for the load that it may have started.
    AttendChargement();
    LanceChargement();
    AttendChargement();
}

void CChampPrefaManagerBase::Vide()
{
    // The thread must be at rest before anything goes, as it adds to these very lists.
    AttendChargement();
    m_pclTous.reset();
    m_tabPrefas.clear();
    m_tabCategories.clear();
    m_tabRefus.clear();
}

UINT CChampPrefaManagerBase::nCharge(CProcThread& clThread)
{
    struct CLecteur : CParseDirDelegate::ICallbackFichier
    {
        CLecteur(CChampPrefaManagerBase& clManager, CProcThread& clThread) : m_cl(clManager), m_clThread(clThread) {}
        bool bAppelle(const char16_t* pszChemin, const CRechercheFichier*) override
        {
            // False ends the walk through the folders. A refused description still returns true,
            // so one bad file doesn't keep the others out.
            if (m_clThread.bDoitArreter()) return false;
            const CTReference<CChampPrefa_SourceRepMetier> clSource = m_cl.pCreeSource();
            if (!clSource) return true;
            if (auto pclPrefa = clSource->pLitDescription(pszChemin))
                m_cl.m_tabPrefas.push_back(std::move(pclPrefa));
            else {
                // Only the last folder name is kept for the report: a path that ends in "\Agenda\"
                // leaves "Agenda".
                CXYString sDossier = CXYString(clSource->sGetDossier());
                RetireAntislashFinal(sDossier);
                m_cl.m_tabRefus.emplace_back(pGetNomFichier(sDossier));
            }
            return true;
        }
        CChampPrefaManagerBase& m_cl;
        CProcThread& m_clThread;
    };
    if (clThread.bDoitArreter()) return 1;
    m_tabRefus.clear();
    CLecteur clLecteur(*this, clThread);
    CParseDirDelegate clDelegue;
    clDelegue.m_pclFichier = &clLecteur;
    ParcourtDescriptions(clDelegue, m_sRacine);
    ConstruitCategories();
    return 0;
}

// A description that was refused may leave a category without anything.
void CChampPrefaManagerBase::ConstruitCategories()
{
    m_pclTous = std::make_unique<CChampPrefaCategorieBase>(TOUS);
    for (const auto& pcl : m_tabPrefas) {
        // Every control gets at least one category, so each can be reached through the list as
        // well as through "all".
        if (pcl->m_tabCategories.empty()) pcl->AjouteCategorie(pGetCategorie(SANS_CATEGORIE));
        for (CChampPrefaCategorieBase* pclCategorie : pcl->m_tabCategories)
            pclCategorie->m_tabPrefas.push_back(pcl.get());
        m_pclTous->m_tabPrefas.push_back(pcl.get());
    }
    std::erase_if(m_tabCategories, [](const auto& pcl) { return pcl->m_tabPrefas.empty(); });
    // Sorting moves only the owning pointers, not the categories themselves, so the addresses kept
    // in the controls stay valid.
    std::ranges::stable_sort(m_tabCategories, [](const auto& pclA, const auto& pclB) {
        return nCompareChaineSansCasse(pclA->m_sNom, pclB->m_sNom) < 0;
    });
}

// Compares without regard to case, so two spellings share one category and the first one seen
// gives its name. An unknown name creates the category.
CChampPrefaCategorieBase& CChampPrefaManagerBase::pGetCategorie(const CXYString& sNom)
{
    const auto it = std::ranges::find_if(
        m_tabCategories, [&](const auto& pcl) { return _wcsicmp(pcl->m_sNom.sGetChaine(), sNom.sGetChaine()) == 0; });
    if (it != m_tabCategories.end()) return **it;
    return *m_tabCategories.emplace_back(std::make_unique<CChampPrefaCategorieBase>(sNom));
}

// ---- Questions ------------------------------------------------------------------------------------------------------

// "All" comes first when something is hidden, with what the search leaves of it.
void CChampPrefaManagerBase::Filtre(const CXYString& sRecherche, stResultatFiltrePrefa& stResultat, int nType)
{
    stResultat = {};
    CFiltreMotsCles clMots;
    clMots.FixeMotif(sRecherche);
    std::unordered_set<const CChampPrefaCategorieBase*> tabCategories;
    bool bMasques = false;
    for (const auto& pcl : m_tabPrefas) {
        // A control of another type doesn't count as hidden. Of 10 controls with 6 of the type and
        // 4 that match the search, 2 are hidden, so "all" is offered.
        if (!pcl->clGetSource().bCorrespondTypeChamp(nType)) continue;
        clMots.DebutElement();
        clMots.Propose(pcl->m_sTitre);
        for (const CXYString& s : pcl->m_tabMotsCles) clMots.Propose(s);
        for (const CChampPrefaCategorieBase* pclCategorie : pcl->m_tabCategories) clMots.Propose(pclCategorie->m_sNom);
        if (!clMots.bFinElement()) {
            bMasques = true;
            continue;
        }
        stResultat.tabEnsemble.insert(pcl.get());
        stResultat.tabPrefas.push_back(pcl.get());
        tabCategories.insert(pcl->m_tabCategories.begin(), pcl->m_tabCategories.end());
    }
    if (bMasques) stResultat.tabCategories.push_back(m_pclTous.get());
    // Walks the sorted list instead of the set, whose order is arbitrary.
    for (const auto& pcl : m_tabCategories)
        if (tabCategories.contains(pcl.get())) stResultat.tabCategories.push_back(pcl.get());
}

bool CChampPrefaManagerBase::bExisteTypeChamp(int nType) const
{
    return std::ranges::any_of(m_tabPrefas,
                               [=](const auto& pcl) { return pcl->clGetSource().bCorrespondTypeChamp(nType); });
}

// Ignores case and gives null for an unknown identifier. The result belongs to the manager and
// ends with Vide.
CChampPrefaBase* CChampPrefaManagerBase::pChercheParID(const CXYString& sIdentifiant) const
{
    const auto it = std::ranges::find_if(m_tabPrefas, [&](const auto& pcl) {
        return _wcsicmp(pcl->clGetSource().sGetID().sGetChaine(), sIdentifiant.sGetChaine()) == 0;
    });
    return it == m_tabPrefas.end() ? nullptr : it->get();
}

void CChampPrefaManagerBase::FinUtilisationTous() const
{
    for (const auto& pcl : m_tabPrefas) pcl->clGetSource().FinUtilisation();
}
