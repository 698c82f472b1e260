/*
 * Gathers what a refresh will do to files as a list of operations, at most one for each path, and
 * passes it to source control in two steps. Callers first announce their writes and deletions;
 * bExtraitTout then asks for the checkouts, and bValide hands in additions and deletions. The
 * constructor leaves both services null when source control is off, so nothing gets noted and both
 * steps succeed.
 */
#include "styles/refresh/refresh_source_control.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_repository.h"

namespace {
// Used as a mask: one of these bits is enough for a file to count as outside.
constexpr DWORD HORS_BASE = ETATSOURCE_NONGERE | 0x1000;
} // namespace

CReacAspect_OperationKVR::CReacAspect_OperationKVR()
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    if (!pclControle || !pclControle->bSourceActif()) return;
    m_pclControle = pclControle;
    m_pclDepot = nAppelleApplicationHote<IDepotSourcesHote>(SERVICE_ENVIRONNEMENT);
}

bool CReacAspect_OperationKVR::bHorsBase(const CXYString& sChemin) const
{
    return m_pclControle && (m_pclControle->dwGetEtatSource(sChemin) & HORS_BASE);
}

bool CReacAspect_OperationKVR::bPeutEcrire(const CXYString& sChemin) const
{
    const DWORD dwEtat = m_pclControle ? m_pclControle->dwGetEtatSource(sChemin) : ETATSOURCE_NONGERE;
    return dwEtat == ETATSOURCE_NONGERE || (dwEtat & ETATSOURCE_MODIFIABLE);
}

bool CReacAspect_OperationKVR::bDossierDansBase(const CXYString& sChemin) const
{
    return m_pclDepot && m_pclDepot->bRepertoireDansBase(sChemin);
}

void CReacAspect_OperationKVR::Note(const CXYString& sChemin, EKVROperation eOperation)
{
    std::u16string sCle;
    NormaliseChemin(sCle, sChemin);
    // The normalised path is only the key, so two spellings of a path count once, while the list
    // keeps the first spelling and the order of the calls. Once PrepareEcriture has noted a file,
    // PrepareSuppression changes nothing for it.
    if (m_tabChemins.insert(std::move(sCle)).second) m_tabOperations.push_back({sChemin, eOperation});
}

void CReacAspect_OperationKVR::AjouteSiHorsBase(const CXYString& sChemin)
{
    if (bHorsBase(sChemin)) Note(sChemin, AJOUT);
}

void CReacAspect_OperationKVR::Extrait(const CXYString& sChemin)
{
    if (m_pclControle && !(m_pclControle->dwGetEtatSource(sChemin) & (HORS_BASE | ETATSOURCE_MODIFIABLE)))
        Note(sChemin, EXTRACTION);
}

void CReacAspect_OperationKVR::PrepareEcriture(const CXYString& sChemin)
{
    // Unlike Extrait, this also takes files outside source control, as additions. The writable bit
    // is tested first: a file that has it needs no operation.
    if (!m_pclControle || (m_pclControle->dwGetEtatSource(sChemin) & ETATSOURCE_MODIFIABLE)) return;
    Note(sChemin, bHorsBase(sChemin) ? AJOUT : EXTRACTION);
}

void CReacAspect_OperationKVR::PrepareSuppression(const CXYString& sChemin)
{
    // Has to run while the folder is still on disk: once it is gone, its path would be treated as
    // that of a file.
    if (bRepertoireExiste(sChemin)) return SupprimeRepertoire(sChemin);
    if (m_pclControle && !bHorsBase(sChemin)) Note(sChemin, SUPPRESSION);
}

void CReacAspect_OperationKVR::SupprimeRepertoire(const CXYString& sChemin)
{
    if (bDossierDansBase(sChemin)) Note(sChemin, SUPPRESSION_DOSSIER);
}

std::vector<CXYString> CReacAspect_OperationKVR::tabGet(EKVROperation eOperation) const
{
    std::vector<CXYString> tab;
    for (const STReacAspect_KVR& st : m_tabOperations)
        if (st.eOperation == eOperation) tab.push_back(st.sChemin);
    return tab;
}

bool CReacAspect_OperationKVR::bExtraitTout()
{
    constexpr DWORD OPTIONS = 0x24;
    std::vector<CXYString> tab;
    for (const STReacAspect_KVR& st : m_tabOperations)
        if (st.eOperation == EXTRACTION || st.eOperation == SUPPRESSION) tab.push_back(st.sChemin);
    bool bRecharge = false;
    // Files to be deleted are checked out like those to be written. m_pclControle can't be null
    // when it is used here: nothing is noted without it, so tab would be empty.
    return tab.empty() || m_pclControle->bAutoriseModification(tab, OPTIONS, bRecharge);
}

bool CReacAspect_OperationKVR::bValide(bool bDossiers)
{
    constexpr DWORD OPTIONS = 0x410002;
    constexpr UINT COMMENTAIRE = 42210;
    const std::vector<CXYString> tabAjouts = tabGet(AJOUT), tabFichiers = tabGet(SUPPRESSION),
                                 tabDossiers = bDossiers ? tabGet(SUPPRESSION_DOSSIER) : std::vector<CXYString>();
    if (tabAjouts.empty() && tabFichiers.empty() && tabDossiers.empty()) return true;
    // With something to hand in, a missing repository service is a failure.
    return m_pclDepot &&
           m_pclDepot->bValideModifications(tabAjouts, tabFichiers, tabDossiers, OPTIONS, sTexteRessource(COMMENTAIRE));
}
