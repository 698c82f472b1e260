/*
 * Keeps the layouts of a window in the same order as the live window's own set, so that one index
 * serves both, and tracks which layout the window shows. Insertion and removal therefore go to
 * both lists. On a change the layout being left normally takes over the window's state before the
 * next one is applied. For loading, bReconstruit first builds the list from the live set, then
 * bFromBuffer fills the layouts that exist; PremierAffichage applies the current one once. Callers
 * hold on to layouts by identifier, as indexes shift.
 */
#include "objects/layouts/layout_manager.h"

#include "base/buffers/checked_fields.h"
#include "elements/window/support_window.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <climits>

namespace {
// The width of the thumbnails is stored from version 2 and the two views from version 3. A width
// from before version 5 is read, to get past it, but not used.
constexpr DWORD VERSION = 5, VERSION_MIN = 1, AVEC_LARGEUR = 2, AVEC_VUES = 3, LARGEUR_UTILISABLE = 5;
} // namespace

// A window without its object has no type to ask about, and so no layouts.
bool bFenetreAvecAgencements(const CEFenetre& clFenetre)
{
    return clFenetre.pGetObjet() && clFenetre.bAccepteAgencements(clFenetre.pGetObjet()->nGetType());
}

// Null for an element that is in no window. Otherwise the manager belongs to the window, and the
// pointer is good only as long as that lives.
CAgencementEdManager* CAgencementEdManager::pGetManager(const CEBase& clElement)
{
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    return pclFenetre ? &pclFenetre->clGetAgencements() : nullptr;
}

// Null as long as there is no live window; most changes to the list depend on this.
IAgencementsVivants* CAgencementEdManager::pGetAgencementsExec() const
{
    IFenetreVivante* pclVivante = m_clFenetre.pGetFenetreVivante();
    return pclVivante ? pclVivante->pGetAgencements() : nullptr;
}

void CAgencementEdManager::DissocieTaille(CEBase& clElement) { DissocieGroupe(clElement, PROP_LARGEURINITIALE); }
void CAgencementEdManager::DissociePosition(CEBase& clElement) { DissocieGroupe(clElement, PROP_XINITIAL); }
void CAgencementEdManager::DissocieAncrage(CEBase& clElement) { DissocieGroupe(clElement, PROP_AUTOEXTENSION); }

// Size, position and anchoring differ only in the property handed over. The last argument says
// whether the window has a handle at the moment.
void CAgencementEdManager::DissocieGroupe(CEBase& clElement, int nId)
{
    CFoncSurchargePropChampAgencement::bDissocieProprieteElement(&clElement, nId, m_clFenetre.pGetHwnd() != nullptr);
}

// ---- The list -------------------------------------------------------------------------------------------------------

CAgencementEd* CAgencementEdManager::pGetAgencement(int nIndice) const
{
    // Takes any number, so callers can pass on the -1 of a failed search or an index read from
    // storage.
    return nIndice >= 0 && nIndice < nGetNb() ? m_tab[nIndice].pclGet() : nullptr;
}

// Identifiers are never 0, so 0 finds nothing. pnIndice is written in either case, -1 if not
// found, which bToBuffer relies on.
CAgencementEd* CAgencementEdManager::pChercheAgencement(std::uint64_t qwIdentifiant, int* pnIndice) const
{
    const auto it = std::ranges::find(m_tab, qwIdentifiant, [](const auto& cl) { return cl->qwGetIdentifiant(); });
    const int nIndice = it == m_tab.end() ? -1 : static_cast<int>(it - m_tab.begin());
    if (pnIndice) *pnIndice = nIndice;
    return pGetAgencement(nIndice);
}

// Makes a layout that is in neither list. The live set must exist, which the caller checks first.
CTReference<CAgencementEd> CAgencementEdManager::pCreeHorsListe()
{
    IAgencementsVivants& clEnsemble = *pGetAgencementsExec();
    auto clExec = CTReference<IAgencementVivant>::Adopte(clEnsemble.pCree());
    // The live set is taken to put a new layout last. It comes out again at once, after clExec has
    // its reference, and goes in for good through InsereAgencement.
    clEnsemble.Retire(clEnsemble.nGetNb() - 1);
    return clCreeCompte<CAgencementEd>(*this, std::move(clExec), nullptr);
}

CTReference<CAgencementEd> CAgencementEdManager::pCreeAgencement(bool* pbInitialCree)
{
    // Settled before anything is created, because the list is no longer empty afterwards.
    if (pbInitialCree) *pbInitialCree = pGetAgencementsExec() && m_tab.empty();
    if (!pGetAgencementsExec()) return nullptr;
    const auto clNouveau = pCreeHorsListe();
    clNouveau->InitialiseDepuisFenetre(m_clFenetre);
    // The first call makes two layouts: a copy for the window as it stands, at index 0, and the
    // new one at index 1. The copy becomes current without being applied, since the window already
    // has its values. The new one is not selected here.
    if (m_tab.empty()) {
        const auto clInitial = pCreeHorsListe();
        clInitial->CopieDe(*clNouveau);
        InsereAgencement(*clInitial, -1);
        m_pclCourant = clInitial.pclGet();
    }
    InsereAgencement(*clNouveau, -1);
    return clNouveau;
}

// An index outside the list, such as -1, appends. Without a live set neither list changes, which
// keeps them alike.
void CAgencementEdManager::InsereAgencement(CAgencementEd& clAgencement, int nIndice)
{
    if (!pGetAgencementsExec()) return;
    if (nIndice < 0 || nIndice > nGetNb()) nIndice = nGetNb();
    m_tab.emplace(m_tab.begin() + nIndice, &clAgencement);
    pGetAgencementsExec()->Insere(nIndice, &clAgencement.clGetExec());
}

void CAgencementEdManager::SupprimeAgencement(int nIndice)
{
    const CAgencementEd* pclAgencement = pGetAgencement(nIndice);
    if (!pclAgencement) return;
    // Done while the layout is still in both lists. It takes the window's last state, so that it
    // is complete if it is put back later. The window then shows index 0, or index 1 if 0 is the
    // one that goes; after the only one, none is current.
    if (pclAgencement == m_pclCourant) {
        MemoriseAgencementCourant();
        ChangeCourant(pGetAgencement(nIndice == 0 ? 1 : 0));
    }
    // With the last one goes what was hidden in it alone.
    const auto tabDissociees = nGetNb() == 1 ? tabGetDissociees(m_clFenetre) : std::vector<stDISSOCIEE>();
    pGetAgencementsExec()->Retire(nIndice);
    m_tab.erase(m_tab.begin() + nIndice);
    // Collected above while the layout was still there, and lifted only now that the list is
    // empty.
    for (const auto& [pclElement, nId] : tabDissociees) AnnuleDissociation(*pclElement, nId);
}

void CAgencementEdManager::SupprimeTout()
{
    // With none current, the removals neither store the window nor apply each next layout in turn.
    // The last removal still lifts the dissociations.
    m_pclCourant = nullptr;
    while (!m_tab.empty()) SupprimeAgencement(0);
}

// Answers where the layout was, for putting it back, or -1 if it was not in the list, in which
// case nothing is removed.
int CAgencementEdManager::nRetireAgencement(const CAgencementEd& clAgencement)
{
    const int nIndice = clAgencement.nGetIndice();
    SupprimeAgencement(nIndice);
    return nIndice;
}

// The second index is counted after the first layout has gone: from A, B, C, removing B and C
// gives 1 and 1. Without pcl2, nIndice2 is left alone.
bool CAgencementEdManager::bRetireAgencements(const CAgencementEd& cl1, int& nIndice1, const CAgencementEd* pcl2,
                                              int& nIndice2)
{
    return (nIndice1 = nRetireAgencement(cl1)) >= 0 && (!pcl2 || (nIndice2 = nRetireAgencement(*pcl2)) >= 0);
}

bool CAgencementEdManager::bRemetAgencements(CAgencementEd* pcl1, int nIndice1, CAgencementEd* pcl2, int nIndice2)
{
    if (!pcl1) return false;
    // The reverse order of bRetireAgencements, as the second index belongs to a list without the
    // first layout. C goes back to 1, giving A, C, then B to 1, giving A, B, C.
    if (pcl2) {
        InsereAgencement(*pcl2, nIndice2);
        // Into an empty list, the layout put back first also becomes the one shown.
        if (nGetNb() == 1 && !m_pclCourant) bSelectionneAgencement(pcl2->qwGetIdentifiant());
    }
    InsereAgencement(*pcl1, nIndice1);
    return true;
}

// ---- The current one ------------------------------------------------------------------------------------------------

bool CAgencementEdManager::bSelectionneAgencement(std::uint64_t qwIdentifiant, bool bSansMemoriser)
{
    CAgencementEd* pclAgencement = pChercheAgencement(qwIdentifiant);
    // True means that the layout exists. If it is already current, the window is not touched, so
    // changes not yet stored stay in it.
    if (!pclAgencement || pclAgencement == m_pclCourant) return pclAgencement != nullptr;
    // Has to come before the change, which writes the next layout's values over the window. With
    // bSansMemoriser what the window has is dropped.
    if (!bSansMemoriser) MemoriseAgencementCourant();
    ChangeCourant(pclAgencement);
    return true;
}

void CAgencementEdManager::ChangeCourant(CAgencementEd* pclAgencement)
{
    const CAgencementEd* pclAvant = std::exchange(m_pclCourant, pclAgencement);
    // The window's lengths still belong to the layout being left, so its text percentage goes
    // along: from 100 to 150, Applique is told 100. Without a previous layout, the new one's own
    // is used. Null only clears the current one and leaves the window as it is.
    if (m_pclCourant) m_pclCourant->Applique(m_clFenetre, (pclAvant ? pclAvant : m_pclCourant)->nGetPourcentage());
}

bool CAgencementEdManager::bSelectionneDansFenetre(CEFenetre& clFenetre, std::uint64_t qwIdentifiant)
{
    return clFenetre.clGetAgencements().bSelectionneAgencement(qwIdentifiant);
}

bool CAgencementEdManager::bSelectionneAgencementIndice(int nIndice)
{
    const CAgencementEd* pclAgencement = pGetAgencement(nIndice);
    if (!pclAgencement || pclAgencement == m_pclCourant) return pclAgencement != nullptr;
    // A choice made here counts as the first display, so a later PremierAffichage does nothing.
    m_bAffiche = true;
    // Lives until the method returns, and so spans the whole change of layout.
    CXAutoCreateSCSupport clSupport(&m_clFenetre);
    clSupport.bCree();
    return bSelectionneAgencement(pclAgencement->qwGetIdentifiant());
}

void CAgencementEdManager::MemoriseAgencementCourant()
{
    if (m_pclCourant) m_pclCourant->MemoriseDepuisFenetre(m_clFenetre);
}

void CAgencementEdManager::ReappliqueAgencementCourant()
{
    // Before and after are the same layout, hence its own percentage. What the window has and the
    // layout has not stored is overwritten.
    if (m_pclCourant) m_pclCourant->Applique(m_clFenetre, m_pclCourant->nGetPourcentage());
}

void CAgencementEdManager::VerifieAgencementCourant(bool bSansMemoriser)
{
    if (!m_pclCourant || m_pclCourant->bEstValide()) return;
    const auto it = std::ranges::find_if(m_tab, [](const auto& cl) { return cl->bEstValide(); });
    // The first valid layout in list order takes over. If there is none, the invalid one stays
    // current.
    if (it != m_tab.end()) bSelectionneAgencement((*it)->qwGetIdentifiant(), bSansMemoriser);
}

void CAgencementEdManager::PremierAffichage()
{
    // The flag is set even when the list is empty; bReconstruit clears it again.
    if (std::exchange(m_bAffiche, true) || m_tab.empty()) return;
    if (!m_pclCourant) m_pclCourant = m_tab.front().pclGet();
    // First: completing goes through the layouts, and the one that it leaves takes what the window has.
    ReappliqueAgencementCourant();
    CompleteGroupesDissocies();
    // Here the layout being left does not take the window's state back.
    VerifieAgencementCourant(true);
}

// ---- Platforms ------------------------------------------------------------------------------------------------------

bool CAgencementEdManager::bTousValides() const
{
    // True for an empty list as well.
    return std::ranges::all_of(m_tab, [](const auto& cl) { return cl->bEstValide(); });
}

std::uint64_t CAgencementEdManager::nChercheAgencementAppareil(IPlateforme& clDescription, int nValeur,
                                                               int* pnIndice) const
{
    stAPPAREILVIVANT st;
    st.nPlateforme = clDescription.nGetCode();
    st.nGenre = clDescription.nGetAppareil();
    st.nValeur = nValeur;
    st.taille = clDescription.GetTaille();
    st.nPrefere = nGetIndiceCourant();
    // Sizes are compared as the device is held: 360 by 640 becomes 640 by 360 in landscape.
    if (nValeur == ORIENTATION_PAYSAGE) std::swap(st.taille.cx, st.taille.cy);
    // Without a live set to choose, the current layout is the answer. The result is 0 if the index
    // leads to none.
    const int nIndice = pGetAgencementsExec() ? pGetAgencementsExec()->nChoisit(st) : nGetIndiceCourant();
    if (pnIndice) *pnIndice = nIndice;
    return pGetAgencement(nIndice) ? m_tab[nIndice]->qwGetIdentifiant() : 0;
}

// Answers 1 if a platform changed, else 0; it is not a count.
int CAgencementEdManager::nAjustePlateformesGeneriques()
{
    if (m_tab.empty()) return 0;
    const int nPlateforme = nGetCodePlateformeProjet();
    if (!bGereAgencements(nPlateforme)) return 0;
    bool bChange = false;
    for (const auto& cl : m_tab) {
        // Left alone are layouts for one particular device, those without a description, and those
        // whose targets exclude the project's platform.
        if (!cl->bEstGenerique() || !cl->pGetDescription() ||
            !CAgencementEd::bPlateformeDansMasque(nPlateforme, cl->clGetExec().dwGetMasqueCible()))
            continue;
        const int nClasse = CAgencementEd::nGetClasseAppareil(*cl->pGetDescription());
        // On the desktop only layouts without a screen size are adapted; those for any phone or
        // any tablet keep the platform that they have.
        if (nPlateforme != PLATEFORME_BUREAU || nClasse == APPAREIL_SANSECRAN)
            bChange |= cl->bSetPlateforme(pCreePlateformeMultiOS(nPlateforme, nClasse).pclGet());
    }
    return bChange;
}

bool CAgencementEdManager::bAjusteAgencementsGeneriques()
{
    if (!nAjustePlateformesGeneriques()) return false;
    // The window holds a platform of its own, which must follow. A current layout that is not
    // generic was skipped above and needs nothing.
    if (m_pclCourant && m_pclCourant->bEstGenerique()) m_clFenetre.SetPlateforme(m_pclCourant->pGetPlateforme());
    return true;
}

// False only without a current layout. The launcher may then still get no device, if the layout
// has no description.
bool CAgencementEdManager::bPrepareTest(IAppareilTest& clLanceur) const
{
    if (!m_pclCourant) return false;
    ICataloguePlateformes* pclCatalogue = pGetCataloguePlateformes();
    CTReference<IPlateforme> clAppareil(m_pclCourant->pGetDescription());
    if (clAppareil && pclCatalogue) {
        const int nPlateforme = nGetCodePlateformeProjet();
        // A layout for a whole class is tested on the catalogue's device of that class, except on
        // Android, where its own description stays.
        const auto clEntree =
            m_pclCourant->bEstGenerique() && nPlateforme != PLATEFORME_ANDROID
                ? pclCatalogue->pGetEntree(nPlateforme, CAgencementEd::nGetClasseAppareil(*clAppareil))
                : nullptr;
        if (clEntree)
            clAppareil = clEntree;
        else if (stAPPAREIL st = stGetAppareil(*clAppareil); st.taille == SIZE{}) {
            // A device of size 0 by 0 cannot be launched as such, so it takes the layout's size,
            // in a copy that leaves the description unchanged.
            st.taille = m_pclCourant->clGetExec().GetTaille();
            clAppareil = pclCatalogue->pCree(st);
        }
    }
    if (clAppareil) clLanceur.FixeAppareil(*clAppareil);
    const int nOrientation = m_pclCourant->nGetOrientation();
    // The launcher counts from 1: portrait 0 becomes 1, landscape 1 becomes 2. A free orientation
    // leaves its setting alone.
    if (nOrientation == ORIENTATION_PORTRAIT || nOrientation == ORIENTATION_PAYSAGE)
        clLanceur.FixeOrientation(nOrientation + 1);
    return true;
}

// ---- What the split frame shows -------------------------------------------------------------------------------------

void CAgencementEdManager::SetAgencementsVues(std::uint64_t qwVue1, std::uint64_t qwVue2)
{
    m_qwVue1 = qwVue1;
    m_qwVue2 = qwVue2;
}

void CAgencementEdManager::GetAgencementsVues(bool bValides, std::uint64_t& qwVue1, std::uint64_t& qwVue2)
{
    // A view whose layout is gone, or not valid when that is asked for, gives way to the fallback.
    const auto qwOu = [&](std::uint64_t qw, std::uint64_t qwSinon) {
        const CAgencementEd* pcl = pChercheAgencement(qw);
        return pcl && (!bValides || pcl->bEstValide()) ? qw : qwSinon;
    };
    // The repaired views are also kept. The first must be settled before the second, which falls
    // back on it: views 7 and 9 become 7 and 7 once 9 is removed.
    qwVue1 = m_qwVue1 = qwOu(m_qwVue1, qwGetCourant());
    qwVue2 = m_qwVue2 = qwOu(m_qwVue2, m_qwVue1);
}

// ---- Storage --------------------------------------------------------------------------------------------------------

void CAgencementEdManager::MemoriseEtSynchronise()
{
    // Meant to come before storing, as bToBuffer does not ask for the window's state itself.
    MemoriseAgencementCourant();
    for (const auto& cl : m_tab) cl->SynchronisePlateforme();
}

bool CAgencementEdManager::bReconstruit()
{
    m_tab.clear();
    m_pclCourant = nullptr;
    m_bAffiche = false;
    IAgencementsVivants* pclEnsemble = pGetAgencementsExec();
    if (!pclEnsemble) return true;
    while (pclEnsemble->nGetNb() > 0 && !bFenetreAvecAgencements(m_clFenetre)) pclEnsemble->Retire(0);

    CFenPlateformeBase* pclFenetre = m_clFenetre.pGetPlateforme();
    // Matters for live layouts with several targets or none named: the window's own platform is
    // then preferred.
    const int nPreferee = pclFenetre ? pclFenetre->clGetDescription().nGetCode() : PLATEFORME_BUREAU;
    for (int i = 0; i < pclEnsemble->nGetNb(); ++i) {
        const auto clExec = CTReference<IAgencementVivant>::Adopte(pclEnsemble->pGet(i));
        const auto clPlateforme = CAgencementEd::pCreePlateformeExec(*clExec, nPreferee);
        // If the catalogue yields no platform, the layout shares the window's, which may be null.
        m_tab.push_back(clCreeCompte<CAgencementEd>(*this, clExec, clPlateforme ? clPlateforme.pclGet() : pclFenetre));
    }
    // The layout most like the window becomes current. The best distance so far is the limit for
    // the next count, and after a 0 no more are counted. With 5, 0, 0 the second wins, as a tie
    // does not replace.
    int nMeilleure = INT_MAX;
    for (const auto& cl : m_tab) {
        const int nDistance = nMeilleure > 0 ? cl->nDistance(m_clFenetre, nMeilleure) : INT_MAX;
        if (nDistance >= nMeilleure) continue;
        nMeilleure = nDistance;
        m_pclCourant = cl.pclGet();
    }
    return true;
}

bool CAgencementEdManager::bToBuffer(CKXBuffer& clBuffer) const
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEnteteBloc(VERSION, VERSION_MIN);
    clBuffer.pEcritPaireEntiers(nGetNb(), nGetIndiceCourant());
    for (const auto& cl : m_tab) cl->bToBuffer(clBuffer);
    // Views are stored as indexes, with -1 for one that is not found, and turned back into
    // identifiers on reading.
    int nVue1, nVue2;
    pChercheAgencement(m_qwVue1, &nVue1);
    pChercheAgencement(m_qwVue2, &nVue2);
    clBuffer.EcritEntier(m_nLargeurVignettes).pEcritPaireEntiers(nVue1, nVue2);
    clBuffer.nFinBlocTaille(nBloc);
    return true;
}

// Expects the list from bReconstruit: it creates no layouts, it only fills those that are there.
// False leaves the reading unfinished.
bool CAgencementEdManager::bFromBuffer(CKXBuffer& clBuffer)
{
    const DWORD nFin = nLitBlocEntier(clBuffer);
    if (clBuffer.nGetPosition() == nFin) return true; // left empty by a writer that knew no layouts
    DWORD nVersion;
    if (clBuffer.nLitEnteteBloc(VERSION, VERSION_MIN, &nVersion) != 0) return false;
    int nNb, nCourant;
    clBuffer.pLitPaireEntiers(nNb, nCourant);
    for (int i = 0; i < nNb; ++i) {
        // Stored layouts beyond the live ones are jumped over by the size of their own block: with
        // 3 stored and 2 live, the third is skipped. Live ones beyond the stored number keep what
        // they have.
        if (i >= nGetNb())
            clBuffer.SePositionne(nLitBlocEntier(clBuffer));
        else if (!m_tab[i]->bFromBuffer(clBuffer))
            return false;
    }
    // The stored choice goes before the nearest layout that bReconstruit found, which stays if the
    // index leads nowhere.
    if (pGetAgencement(nCourant)) m_pclCourant = pGetAgencement(nCourant);

    if (nVersion >= AVEC_LARGEUR) clBuffer.LitEntier(m_nLargeurVignettes);
    if (nVersion < LARGEUR_UTILISABLE) m_nLargeurVignettes = TAILLE_VIGNETTE;
    // Older content has no views; at 0 they are filled in by GetAgencementsVues when asked for.
    m_qwVue1 = m_qwVue2 = 0;
    if (nVersion >= AVEC_VUES) {
        // Each call reads one number, so the first view has to be read before the second.
        const auto qwLitVue = [&](std::uint64_t qwSinon) {
            const CAgencementEd* pcl = pGetAgencement(clBuffer.LitEntier<int>());
            return pcl ? pcl->qwGetIdentifiant() : qwSinon;
        };
        m_qwVue1 = qwLitVue(qwGetCourant());
        m_qwVue2 = qwLitVue(m_qwVue1);
    }
    // Goes to the end of the block whatever was read, so that the next reader starts in the right
    // place.
    clBuffer.SePositionne(nFin);

    nAjustePlateformesGeneriques();
    // Done whether or not a platform was adapted, since the current layout may have changed above.
    if (m_pclCourant && m_pclCourant->pGetPlateforme()) m_clFenetre.SetPlateforme(m_pclCourant->pGetPlateforme());
    return true;
}
