#include "styles/refresh/refresh_items.h"

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "module/services/module_state.h"
#include "module/services/module_steps.h"
#include "objects/window/dependency_folder.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/application/notifications.h"
#include "styles/refresh/refresh_source_control.h"
#include "templates/model/template_manager.h"

#include <algorithm>
#include <array>

namespace {
int s_nAbonnement = 0;

const CEtapeModule s_clEvenements(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (g_pclComposante17)
        s_nAbonnement =
            g_pclComposante17->nAbonne([](const stEVENEMENTHOTE&) { CReacAspect_GabaritFileCacheInfo::clGet().Vide(); },
                                       EVENEMENT_PROJETMODIFIE | EVENEMENT_PROJETFERME);
    return true;
});
const CEtapeModule s_clFin(eETAPEMODULE::FinModeles, [](CEditFenetre&) {
    if (const int n = std::exchange(s_nAbonnement, 0); n && g_pclComposante17) g_pclComposante17->Desabonne(n);
    CReacAspect_GabaritFileCacheInfo::clGet().Vide();
    return true;
});

std::u16string sCle(const CXYString& sChemin)
{
    std::u16string s;
    NormaliseChemin(s, sChemin);
    return s;
}

CXYString sDossierDe(const CXYString& sChemin)
{
    CCheminLong clDossier;
    clDossier.AffecteRepertoire(sChemin);
    clDossier.RetireSeparateurFinal();
    return clDossier.pszGetTexte();
}

// The sheet or, where it was never saved since, its old form.
CXYString sFeuilleExistante(const CXYString& sChemin)
{
    if (sChemin.bEstVide() || bFichierExiste(sChemin)) return sChemin;
    CCheminLong clAncienne(sChemin);
    clAncienne.ChangeExtension(u".gab");
    return bFichierExiste(clAncienne) ? CXYString(clAncienne.pszGetTexte()) : sChemin;
}

// At no time is there neither the former file nor the new one.
bool bMetEnPlace(const STReacAspect_File& st)
{
    const CXYString sNouveau = sChaineFormatee(u"%s.$$$", st.sDestination.sGetChaine());
    if (!bCreeRepertoire(sDossierDe(st.sDestination), nullptr)) return false;
    if (bCopieFichier(sNouveau, st.sSource, nullptr)) {
        DWORD dw = 0; // what the product protects, the project may change
        if (nLitAttributsFichier(&dw, sNouveau, nullptr) && (dw & FILE_ATTRIBUTE_READONLY))
            bFixeAttributsFichier(sNouveau, dw & ~FILE_ATTRIBUTE_READONLY, nullptr);
        if (bRemplaceFichier(st.sDestination, sNouveau, nullptr)) return true;
    }
    bSupprimeFichier(sNouveau, nullptr);
    return false;
}
} // namespace

// ---- What is known of template files --------------------------------------------------------------------------------

CReacAspect_GabaritFileCacheInfo& CReacAspect_GabaritFileCacheInfo::clGet()
{
    static CReacAspect_GabaritFileCacheInfo s_clCache;
    return s_clCache;
}

bool CReacAspect_GabaritFileCacheInfo::bGetInfo(const CXYString& sChemin, STGabaritFileInfo* pstInfo)
{
    if (sChemin.bEstVide()) return false;
    const std::u16string sNom = sCle(sChemin);
    if (const auto it = m_tabInfos.find(sNom); it != m_tabInfos.end()) {
        if (pstInfo) *pstInfo = it->second;
        return true;
    }
    const auto clFeuille = clCreeCompte<CGabaritFile>(sChemin);
    if (!clFeuille->bChargeFichier(true)) return false;
    const STGabaritFileInfo st{sChemin, clFeuille->GetNomGabarit(), clFeuille->qwGetIdentifiant()};
    if (pGetProjetCourant()) m_tabInfos[sNom] = st;
    if (pstInfo) *pstInfo = st;
    return true;
}

void CReacAspect_GabaritFileCacheInfo::Oublie(const CXYString& sChemin) { m_tabInfos.erase(sCle(sChemin)); }

// ---- Files ----------------------------------------------------------------------------------------------------------

bool CReacAspect_File::bModifie() const
{
    return std::ranges::any_of(m_tabFichiers,
                               [](const STReacAspect_File& st) { return st.eGenre != STReacAspect_File::INCHANGE; });
}

bool CReacAspect_File::bApplique(std::vector<CXYString>& tabEchecs)
{
    const CReacAspect_OperationKVR clSource;
    bool bFait = false;
    for (const STReacAspect_File& st : m_tabFichiers) {
        if (st.eGenre == STReacAspect_File::INCHANGE) continue;
        const bool bRetire = st.eGenre == STReacAspect_File::EN_TROP;
        const CXYString& sCible = bRetire ? st.sSource : st.sDestination;
        const bool bReussi =
            clSource.bPeutEcrire(sCible) && (!bRetire                    ? bMetEnPlace(st)
                                             : bRepertoireExiste(sCible) ? bSupprimeArborescence(sCible) != 0
                                                                         : bSupprimeFichier(sCible, nullptr) != 0);
        bFait |= bReussi;
        if (!bReussi) tabEchecs.push_back(sCible);
    }
    m_tabFichiers.clear();
    return bFait;
}

// ---- Sheets ---------------------------------------------------------------------------------------------------------

CGabaritFile* CReacAspect_GabaritItemBase::pGetObjet()
{
    if (!m_clFeuille) m_clFeuille = ChargeObjet();
    return m_clFeuille.pclGet();
}

CReacAspect_GabaritItemStyProjet::CReacAspect_GabaritItemStyProjet(const CGabaritFile& clFeuille)
    : m_sChemin(clFeuille.sGetChemin())
{
    m_qwIdentifiant = clFeuille.qwGetIdentifiant();
    m_clGabarit.sNom = u"<projectSty>";
}

CTReference<CGabaritFile> CReacAspect_GabaritItemStyProjet::ChargeObjet()
{
    return pGetGabaritManager()->pGetFeuilleLue(m_sChemin);
}

bool CReacAspect_GabaritItemGabProduit::bInitParChemin(const CNomEdition& clGabarit)
{
    CGabaritManager& clManager = *pGetGabaritManager();
    m_eEtat = NON_EVALUE;
    m_clFichiers.tabGet().clear();
    m_bRessourcesLues = false;
    m_sCopie = sFeuilleExistante(clManager.GetCheminFeuilleStyle(clGabarit, eLIEUGABARIT::Projet));
    m_sProduit = sFeuilleExistante(clManager.GetCheminFeuilleStyle(clGabarit, eLIEUGABARIT::Partage));
    if (!pGetProjetCourant()) m_sCopie.Vide(); // the shared one was the answer

    const bool bCopie = !m_sCopie.bEstVide() && bFichierExiste(m_sCopie);
    const bool bProduit = !m_sProduit.bEstVide() && bFichierExiste(m_sProduit);
    if (!bCopie && !bProduit) return false;
    m_eEtat = !bCopie ? PRODUIT_SEUL : !bProduit ? A_JOUR : DEUX_FICHIERS;
    m_bCoteProduit = !bCopie || (bProduit && bPlusAncienEtDifferent(m_sCopie, m_sProduit));

    CReacAspect_GabaritFileCacheInfo::STGabaritFileInfo stInfo;
    if (!CReacAspect_GabaritFileCacheInfo::clGet().bGetInfo(sGetChemin(), &stInfo)) return false;
    m_clGabarit = clGabarit;
    m_qwIdentifiant = stInfo.qwIdentifiant;
    return true;
}

CTReference<CGabaritFile> CReacAspect_GabaritItemGabProduit::ChargeObjet()
{
    return pGetGabaritManager()->pGetFeuilleLue(sGetChemin());
}

void CReacAspect_GabaritItemGabProduit::InitSansComparaison()
{
    m_clFichiers.tabGet().clear();
    m_eEtat = A_JOUR;
    m_bCoteProduit = m_sCopie.bEstVide() || !bFichierExiste(m_sCopie);
}

// A template that the project has changed keeps the files that it got there.
std::vector<STReacAspect_File> CReacAspect_GabaritItemGabProduit::tabCompare() const
{
    const bool bAdapte = bPlusAncienEtDifferent(m_sProduit, m_sCopie);
    return tabCompareDossiers(sDossierDe(m_sProduit), sDossierDe(m_sCopie), bAdapte);
}

void CReacAspect_GabaritItemGabProduit::CompareDossiers()
{
    if (m_eEtat == DEUX_FICHIERS) {
        m_clFichiers.tabGet() = tabCompare();
        m_eEtat = m_clFichiers.bModifie() ? DIFFERENT : A_JOUR;
    } else if (m_eEtat == PRODUIT_SEUL && !m_clFichiers.bModifie() && !m_sCopie.bEstVide())
        m_clFichiers.tabGet() = tabCompare();
}

const std::map<std::u16string, CXYString>& CReacAspect_GabaritItemGabProduit::tabGetRessources()
{
    static constexpr std::array s_tabElements = {u".sty", u".gab", u".kxw", u".kmw", u".kxe", u".kxy"};
    if (std::exchange(m_bRessourcesLues, true)) return m_tabRessources;
    m_tabRessources.clear();
    CRechercheFichier st;
    for (int b = bPremierFichier(sCheminDans(sDossierDe(sGetChemin()), u"*.*"), st, 0, FILE_ATTRIBUTE_DIRECTORY); b;
         b = bFichierSuivant(st))
        if (std::ranges::none_of(s_tabElements,
                                 [&](const char16_t* psz) { return _wcsicmp(pGetExtension(st.szNom), psz) == 0; }))
            m_tabRessources[sCle(st.szNom)] = st.szNom;
    return m_tabRessources;
}

// Pictures of the template that windows once copied beside them.
void CReacAspect_GabaritItemGabProduit::CompareFichiersProjet()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    if (!pclProjet) return;
    for (const auto& [sNomCle, sNom] : tabGetRessources()) {
        const CXYString sFichier = sCheminDans(pclProjet->sGetRepertoire(), sNom);
        if (!bFichierExiste(sFichier)) continue;
        for (const CXYString& sFeuille : {m_sCopie, m_sProduit}) {
            const CXYString sSource = sFeuille.bEstVide() ? CXYString() : sCheminDans(sDossierDe(sFeuille), sNom);
            if (sSource.bEstVide() || !bFichierExiste(sSource) || !bPlusAncienEtDifferent(sFichier, sSource)) continue;
            m_clFichiers.tabGet().push_back({sSource, sFichier, STReacAspect_File::CHANGE});
            break;
        }
    }
}

bool CReacAspect_GabaritItemGabProduit::bEstModifie() const
{
    return m_eEtat == PRODUIT_SEUL || m_eEtat == DIFFERENT || m_clFichiers.bModifie();
}

void CReacAspect_GabaritItemGabProduit::Rafraichit() const
{
    CReacAspect_GabaritFileCacheInfo::clGet().Oublie(m_sCopie);
    CGabaritManager& clManager = *pGetGabaritManager();
    clManager.ActualiseCheminGabarit(m_clGabarit);
    if (const auto clFeuille = clManager.pGetFeuilleStyleChargee(m_qwIdentifiant)) clFeuille->bRecharge();
}

void CReacAspect_GabaritItemGabProduit::Synchronise(STReacAspectFichiers& stFichiers)
{
    LibereObjet();
    if (!bInitParChemin(CNomEdition(m_clGabarit))) return;
    CompareDossiers();
    bool bFait = m_clFichiers.bApplique(stFichiers.tabEchecs);
    if (bFait) Rafraichit();
    if (!bInitParChemin(CNomEdition(m_clGabarit))) return;
    CompareFichiersProjet();
    bFait |= m_clFichiers.bApplique(stFichiers.tabEchecs);
    if (bFait) stFichiers.tabGabarits.push_back(m_clGabarit.sNom);
}

bool CReacAspect_GabaritItemGabProduit::bCopieASupprimer()
{
    const CXYString sDossier = sDossierDe(m_sCopie);
    if (m_sCopie.bEstVide() || !bFichierExiste(m_sCopie) || !bFichierExiste(m_sProduit) ||
        !pGetGabaritManager()->bEstDansRepertoireGabaritsProjet(m_sCopie))
        return false;
    return std::ranges::none_of(
        tabCompareDossiers(sDossierDe(m_sProduit), sDossier, false), [&](const STReacAspect_File& st) {
            const auto sJumeau = [&] {
                CXYString s = st.sSource;
                AjouteSousChemin(s, sDossier, sDossierDe(m_sProduit));
                return s;
            };
            return st.eGenre == STReacAspect_File::EN_TROP ||
                   (st.eGenre == STReacAspect_File::INCHANGE && !bMemeContenu(st.sSource, sJumeau()));
        });
}

void CReacAspect_GabaritItemGabProduit::SupprimeCopie(STReacAspectFichiers& stFichiers)
{
    LibereObjet();
    const CXYString sDossier = sDossierDe(m_sCopie);
    // Files that others have, too, are read-only; nothing in them is the project's own.
    (bSupprimeArborescenceForce(sDossier) ? stFichiers.tabSupprimes : stFichiers.tabEchecs).push_back(sDossier);
    Rafraichit();
}

bool CReacAspect_GabaritItemGabProduit::bTrouveFichier(const CXYString& sNom, CXYString& sChemin)
{
    const auto it = tabGetRessources().find(sCle(sNom));
    if (it == m_tabRessources.end()) return false;
    sChemin = sCheminDans(sDossierDe(sGetChemin()), it->second);
    return true;
}

void CReacAspect_GabaritItemGabProduit::ListeFichiersModifies(std::vector<CXYString>& tabChemins) const
{
    for (const STReacAspect_File& st : m_clFichiers.tabGet())
        if (st.eGenre != STReacAspect_File::INCHANGE)
            tabChemins.push_back(st.eGenre == STReacAspect_File::EN_TROP ? st.sSource : st.sDestination);
}

void CReacAspect_GabaritItemGabProduit::CollecteOperationsKVR(CReacAspect_OperationKVR& clOperations) const
{
    for (const STReacAspect_File& st : m_clFichiers.tabGet())
        if (st.eGenre == STReacAspect_File::EN_TROP)
            clOperations.PrepareSuppression(st.sSource);
        else if (st.eGenre == STReacAspect_File::INCHANGE)
            clOperations.AjouteSiHorsBase(st.sSource);
        else
            clOperations.PrepareEcriture(st.sDestination);
}

void CReacAspect_GabaritItemGabProduit::CollecteSuppressionKVR(CReacAspect_OperationKVR& clOperations) const
{
    clOperations.SupprimeRepertoire(sDossierDe(m_sCopie));
}

bool CReacAspect_GabaritItemGabProduit::bBesoinAjoutKVR() const
{
    const CReacAspect_OperationKVR clOperations;
    return std::ranges::any_of(m_clFichiers.tabGet(), [&](const STReacAspect_File& st) {
        return clOperations.bHorsBase(st.sDestination.bEstVide() ? st.sSource : st.sDestination);
    });
}

// ---- The list -------------------------------------------------------------------------------------------------------

void CReacAspect_ListeGabarit::Charge()
{
    m_tabItems.clear();
    m_qwDernier = 0;
    if (bAvecProduit()) ChargeGabaritsProduit();
    ChargeStyleProjet();
}

void CReacAspect_ListeGabarit::ChargeGabaritsProduit()
{
    CListeGabarits tabGabarits;
    for (const CXYString& sEdition : tabGetRepertoiresEditions(pGetGabaritManager()->GetRepertoireGabaritsPartage()))
        CEnumGabarit::ParcourtEditionDansTableau(tabGabarits, sEdition);
    for (const auto& clGabarit : tabGabarits) pAjoute(clGabarit->GetNomGabarit());
}

void CReacAspect_ListeGabarit::ChargeStyleProjet()
{
    if (const auto clFeuille = pGetGabaritManager()->pGetFeuilleStyle(); clFeuille && clFeuille->bLue())
        m_tabItems.push_back(clCreeCompte<CReacAspect_GabaritItemStyProjet>(*clFeuille));
}

CReacAspect_GabaritItemBase* CReacAspect_ListeGabarit::pAjoute(const CNomEdition& clGabarit)
{
    if (m_stParam.nMode & REAC_STYLEPROJETSEUL) return nullptr;
    const auto clItem = clCreeCompte<CReacAspect_GabaritItemGabProduit>();
    if (!clItem->bInitParChemin(clGabarit)) return nullptr;
    if (!bAvecProduit()) clItem->InitSansComparaison();
    m_tabItems.push_back(clItem);
    return clItem.pclGet();
}

CReacAspect_GabaritItemBase* CReacAspect_ListeGabarit::pAjoute(std::uint64_t qwIdentifiant)
{
    if (m_stParam.nMode & REAC_STYLEPROJETSEUL) return nullptr;
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(qwIdentifiant);
    if (!clFeuille) return nullptr;
    if (pGetGabaritManager()->bEstDansRepertoireGabarits(clFeuille->sGetChemin()))
        return pAjoute(clFeuille->GetNomGabarit());
    m_tabItems.push_back(clCreeCompte<CReacAspect_GabaritItemStyProjet>(*clFeuille));
    return m_tabItems.back().pclGet();
}

CReacAspect_GabaritItemBase* CReacAspect_ListeGabarit::pTrouveOuCharge(std::uint64_t qwIdentifiant)
{
    if (qwIdentifiant == 0) return nullptr;
    if (qwIdentifiant == m_qwDernier) return m_pclDernier;
    const auto it = std::ranges::find(m_tabItems, qwIdentifiant, [](const CItem& cl) { return cl->GetIdentifiant(); });
    m_qwDernier = qwIdentifiant;
    m_pclDernier = it != m_tabItems.end() ? it->pclGet() : pAjoute(qwIdentifiant);
    if (m_pclDernier) m_pclDernier->MarqueUtilise();
    return m_pclDernier;
}

bool CReacAspect_ListeGabarit::bMarqueUtilise(const CNomEdition& clGabarit)
{
    if (clGabarit.sNom.bEstVide()) return false;
    const auto it = std::ranges::find_if(
        m_tabItems, [&](const CItem& cl) { return !cl->bEstStyleProjet() && cl->GetNomGabarit().bEgal(clGabarit); });
    CReacAspect_GabaritItemBase* pclItem = it != m_tabItems.end() ? it->pclGet() : pAjoute(clGabarit);
    if (pclItem) pclItem->MarqueUtilise();
    return pclItem != nullptr;
}

CReacAspect_ListeGabarit::STObjetEtStyle CReacAspect_ListeGabarit::ObjetEtStyle(std::uint64_t qwFeuille, DWORD dwStyle)
{
    CReacAspect_GabaritItemBase* pclItem = pTrouveOuCharge(qwFeuille);
    CGabaritFile* pclFeuille = pclItem ? pclItem->pGetObjet() : nullptr;
    return {pclFeuille, pclFeuille ? pclFeuille->pGetGabaritParIdentifiant(dwStyle) : nullptr};
}

bool CReacAspect_ListeGabarit::bEstStyleProjet(std::uint64_t qwIdentifiant) const
{
    return std::ranges::any_of(
        m_tabItems, [&](const CItem& cl) { return cl->GetIdentifiant() == qwIdentifiant && cl->bEstStyleProjet(); });
}

bool CReacAspect_ListeGabarit::bTrouveFichier(const CXYString& sNom, CXYString& sChemin, std::uint64_t qwFeuille)
{
    CReacAspect_GabaritItemBase* pclPremier = pTrouveOuCharge(qwFeuille);
    return (pclPremier && pclPremier->bTrouveFichier(sNom, sChemin)) ||
           std::ranges::any_of(m_tabItems, [&](const CItem& cl) {
               return cl.pclGet() != pclPremier && cl->bEstUtilise() && cl->bTrouveFichier(sNom, sChemin);
           });
}

void CReacAspect_ListeGabarit::RazUtilisation()
{
    m_qwDernier = 0;
    for (const CItem& cl : m_tabItems) cl->RazUtilise();
}

void CReacAspect_ListeGabarit::MarqueTousUtilises()
{
    for (const CItem& cl : m_tabItems) {
        cl->MarqueUtilise();
        cl->InitSansComparaison();
    }
}

void CReacAspect_ListeGabarit::CompareUtilises()
{
    for (const CItem& cl : m_tabItems)
        if (cl->bEstUtilise()) cl->CompareDossiers();
}

void CReacAspect_ListeGabarit::CompareFichiersProjet()
{
    for (const CItem& cl : m_tabItems)
        if (cl->bEstUtilise()) cl->CompareFichiersProjet();
}

void CReacAspect_ListeGabarit::LibereObjets()
{
    for (const CItem& cl : m_tabItems) cl->LibereObjet();
}

int CReacAspect_ListeGabarit::nNbModifies() const
{
    return static_cast<int>(
        std::ranges::count_if(m_tabItems, [](const CItem& cl) { return cl->bEstUtilise() && cl->bEstModifie(); }));
}

int CReacAspect_ListeGabarit::nNbInutilises()
{
    if (!bAvecProduit()) return 0;
    return static_cast<int>(std::ranges::count_if(
        m_tabItems, [](const CItem& cl) { return !cl->bEstUtilise() && cl->bCopieASupprimer(); }));
}

bool CReacAspect_ListeGabarit::bBesoinKVR() const
{
    return std::ranges::any_of(m_tabItems, [](const CItem& cl) { return cl->bEstUtilise() && cl->bBesoinAjoutKVR(); });
}

void CReacAspect_ListeGabarit::SynchroniseUtilises(STReacAspectFichiers& stFichiers)
{
    if (!bAvecProduit()) return;
    for (const CItem& cl : m_tabItems)
        if (cl->bEstUtilise() && cl->bEstModifie()) cl->Synchronise(stFichiers);
}

void CReacAspect_ListeGabarit::SupprimeInutilises(STReacAspectFichiers& stFichiers)
{
    if (!bAvecProduit()) return;
    for (const CItem& cl : m_tabItems)
        if (!cl->bEstUtilise() && cl->bCopieASupprimer()) cl->SupprimeCopie(stFichiers);
}

void CReacAspect_ListeGabarit::CollecteOperations(CReacAspect_OperationKVR& clOperations) const
{
    for (const CItem& cl : m_tabItems)
        if (cl->bEstUtilise()) cl->CollecteOperationsKVR(clOperations);
}

void CReacAspect_ListeGabarit::CollecteSuppressions(CReacAspect_OperationKVR& clOperations)
{
    for (const CItem& cl : m_tabItems)
        if (!cl->bEstUtilise() && cl->bCopieASupprimer()) cl->CollecteSuppressionKVR(clOperations);
}
