/*
 * Gathers the devices that a window can be shown on and answers questions about them. Entries come
 * from the project configurations that contain the object, failing that from the current
 * configuration, and on request from the environment's default device. Each entry keeps its
 * platform and, where it has one, the configuration it came from. The Remplit methods empty the
 * list first, while the Ajoute methods append. Filling again or DedoublonneEtTrie can move
 * entries, so an index obtained earlier no longer holds.
 */
#include "objects/platforms/window_platforms.h"

#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "objects/platforms/project_configurations.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"

#include <algorithm>

CTReference<IPlateforme> pGetPlateformeDefaut()
{
    auto* pclEnvironnement = nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT);
    return pclEnvironnement ? pclEnvironnement->pGetPlateformeDefaut() : nullptr;
}

// Configurations without the Android bit can't fail the test. If the element is in no
// configuration, the current one is judged instead; without that either, the list is empty and the
// answer is true.
bool bConfigurationsEnMaterialDesign(CObjetKX& clObjet)
{
    constexpr DWORD CIBLE_ANDROID = 0x40;
    CListeConfigurations tab;
    RemplitConfigurationsElement(tab, clObjet, false);
    if (IConfigurationProjet* pcl = tab.empty() ? pGetConfigurationCourante() : nullptr) tab.push_back(pcl);
    return std::ranges::all_of(
        tab, [](IConfigurationProjet* pcl) { return !(pcl->nGetMasque() & CIBLE_ANDROID) || pcl->bMaterialDesign(); });
}

namespace {
bool bMemeNom(const CXYString& sA, const CXYString& sB)
{
    return nCompareChaine(sA, sB, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) == 0;
}

// Names are left out, since callers compare them with different strictness: DedoublonneEtTrie
// ignores accents, nChercheEquivalent doesn't.
bool bMemePlateforme(IPlateforme& clA, IPlateforme& clB)
{
    return clA.nGetCode() == clB.nGetCode() && clA.nGetAppareil() == clB.nGetAppareil() &&
           clA.GetTaille() == clB.GetTaille();
}

// Platforms without a screen are a kind of device of their own.
int nGetMateriel(IPlateforme& cl)
{
    const SIZE taille = cl.GetTaille();
    // One zero dimension is enough, whatever kind of device the platform reports.
    return taille.cx == 0 || taille.cy == 0 ? int{APPAREIL_SANSECRAN} : cl.nGetAppareil();
}
} // namespace

// ---- Filling --------------------------------------------------------------------------------------------------------

void CListePlateformePourFenetre::Remplit(bool bDefautSiVide)
{
    m_tabItems.clear();
    // The position of the configuration in the project isn't looked up here, hence -1.
    if (IConfigurationProjet* pcl = pGetConfigurationCourante()) AjouteConfiguration(*pcl, -1, true);
    if (m_tabItems.empty() && bDefautSiVide) AjouteDefaut();
}

// Returns the number of entries despite its prefix. With 0, whether for lack of a project or of a
// suitable configuration, the list is empty and RemplitPourObjet falls back on the current
// configuration.
int CListePlateformePourFenetre::bRemplitSelonConfigurations(CObjetKX& clObjet)
{
    m_tabItems.clear();
    IProjetHote* pclProjet = clObjet.pGetProjet();
    if (!pclProjet || bHorsConfigurations(clObjet)) return 0;
    STInfoExplorateur stInfo;
    clObjet.RemplitInfoExplorateur(stInfo);
    for (int i = 0; i < pclProjet->nGetNbConfigurations(); ++i) {
        IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i);
        // The index i is stored as the configuration's place in the project, so it still counts
        // those that are skipped here.
        if (pcl && (m_bToutes || bConfigurationAvecFenetres(*pcl)) && pcl->bContientElement(stInfo))
            AjouteConfiguration(*pcl, i, pcl == pclProjet->pGetConfigurationCourante());
    }
    return nGetNb();
}

void CListePlateformePourFenetre::RemplitPourObjet(CObjetKX& clObjet, bool bDefautSiVide)
{
    // The fallback also applies when configurations contain the object but none of their platforms
    // can be edited.
    if (!bRemplitSelonConfigurations(clObjet)) Remplit(bDefautSiVide);
}

void CListePlateformePourFenetre::AjouteConfiguration(IConfigurationProjet& clConfiguration, int nConfiguration,
                                                      bool bCourante)
{
    for (int i = 0; i < clConfiguration.nGetNbPlateformes(); ++i) {
        const CTReference<IPlateforme> cl = clConfiguration.pGetPlateforme(i);
        // m_bToutes lifts this test as well as the one on windows in bRemplitSelonConfigurations.
        // The last field is the platform's place within its configuration, not within this list.
        if (cl && (m_bToutes || bPlateformeEditable(cl.pclGet())))
            m_tabItems.push_back({cl, bCourante, &clConfiguration, nConfiguration, i});
    }
}

int CListePlateformePourFenetre::AjouteDefaut()
{
    AjoutePlateforme(pGetPlateformeDefaut());
    return nGetNb();
}

void CListePlateformePourFenetre::AjoutePlateforme(const CTReference<IPlateforme>& clPlateforme)
{
    if (clPlateforme) m_tabItems.push_back({clPlateforme});
}

// The first of several equal entries stays, together with its configuration, so the order of
// filling decides which origin survives. Equal means the same code, device, size and name.
void CListePlateformePourFenetre::DedoublonneEtTrie()
{
    for (auto it = m_tabItems.begin(); it != m_tabItems.end(); ++it)
        m_tabItems.erase(std::remove_if(it + 1, m_tabItems.end(),
                                        [&](const auto& st) {
                                            return bMemePlateforme(*it->clPlateforme, *st.clPlateforme) &&
                                                   bMemeNom(it->clPlateforme->sGetNom(), st.clPlateforme->sGetNom());
                                        }),
                         m_tabItems.end());
    // The arguments are swapped, which sorts names in descending order: "Beta" comes before
    // "Alpha". Entries whose names compare equal keep their relative order.
    std::ranges::stable_sort(m_tabItems, [](const auto& a, const auto& b) {
        return nCompareChaine(b.clPlateforme->sGetNom(), a.clPlateforme->sGetNom(),
                              COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT) < 0;
    });
}

// ---- Questions ------------------------------------------------------------------------------------------------------

IPlateforme* CListePlateformePourFenetre::pGetPlateforme(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNb() ? m_tabItems[static_cast<std::size_t>(nIndice)].clPlateforme.pclGet()
                                              : nullptr;
}

CTReference<CFenPlateformeBase> CListePlateformePourFenetre::pCreeRegles(int nIndice) const
{
    return pCreeFenPlateforme(pGetPlateforme(nIndice));
}

CXYString CListePlateformePourFenetre::sGetNom(int nIndice) const
{
    IPlateforme* pcl = pGetPlateforme(nIndice);
    return pcl ? pcl->sGetNom() : CXYString();
}

DWORD CListePlateformePourFenetre::eCibleFilterFoncPlateforme() const
{
    DWORD dwCibles = 0;
    for (int i = 0; i < nGetNb(); ++i) dwCibles |= pCreeRegles(i)->nGetMasqueCible();
    return dwCibles;
}

// Device code n sets bit n, so code 2 would set 0x4. Codes outside the known range are left out
// and never reach the shift.
DWORD CListePlateformePourFenetre::eCibleFFMateriel() const
{
    DWORD dwAppareils = 0;
    for (const auto& st : m_tabItems)
        if (const int n = st.clPlateforme->nGetAppareil(); n >= APPAREIL_TELEPHONE && n <= APPAREIL_SANSECRAN)
            dwAppareils |= 1U << n;
    return dwAppareils;
}

int CListePlateformePourFenetre::nChercheIdentifiant(ULONGLONG nIdentifiant) const
{
    const auto it = std::ranges::find_if(
        m_tabItems, [=](const auto& st) { return st.clPlateforme->nGetIdentifiant() == nIdentifiant; });
    return it == m_tabItems.end() ? -1 : static_cast<int>(it - m_tabItems.begin());
}

// An empty filter accepts every platform of that code.
bool CListePlateformePourFenetre::bContientType(int nCode, const PFNFILTRE& pfnFiltre) const
{
    return std::ranges::any_of(m_tabItems, [&](const auto& st) {
        return st.clPlateforme->nGetCode() == nCode && (!pfnFiltre || pfnFiltre(*st.clPlateforme));
    });
}

bool CListePlateformePourFenetre::bContientMateriel(int nAppareil, const PFNFILTRE& pfnFiltre) const
{
    return std::ranges::any_of(m_tabItems, [&](const auto& st) {
        return (!pfnFiltre || pfnFiltre(*st.clPlateforme)) && nGetMateriel(*st.clPlateforme) == nAppareil;
    });
}

// An equal identifier or an equal model is enough alone; otherwise code, device, size and name
// must all agree. The first entry that meets any of these wins, so an earlier match by model goes
// before a later one by identifier.
int CListePlateformePourFenetre::nChercheEquivalent(IPlateforme& clPlateforme) const
{
    const auto it = std::ranges::find_if(m_tabItems, [&](const auto& st) {
        IPlateforme& cl = *st.clPlateforme;
        return cl.nGetIdentifiant() == clPlateforme.nGetIdentifiant() || cl.nGetModele() == clPlateforme.nGetModele() ||
               (bMemePlateforme(cl, clPlateforme) &&
                nCompareChaine(cl.sGetNom(), clPlateforme.sGetNom(), COMPARE_SANS_CASSE) == 0);
    });
    return it == m_tabItems.end() ? -1 : static_cast<int>(it - m_tabItems.begin());
}

// Looks for a device of the same kind as the window's own that leaves less room inside the
// window's frame. Returns null if the window has no platform or no such device is found.
CTReference<IPlateforme> CListePlateformePourFenetre::pGetPlateformePlusPetite(const CEFenetre& clFenetre) const
{
    IPlateforme* pclBase = clFenetre.pGetPlateforme() ? &clFenetre.pGetPlateforme()->clGetDescription() : nullptr;
    const stInfoCadreFenetre stCadre = RemplitInfoCadreFenetre(clFenetre);
    const auto GetTaille = [&](IPlateforme* pcl) {
        const auto clRegles = pCreeFenPlateforme(pcl);
        const CFenPlateformeMobile* pclMobile = clRegles ? clRegles->pGetPlateformeMobile() : nullptr;
        // Without mobile rules there is no usable area to compute, so the window's own size stands
        // in.
        return pclMobile ? pclMobile->GetTailleUtile(stCadre, false) : clFenetre.GetTailleFenetre();
    };
    IPlateforme* pclChoix = pclBase;
    SIZE tailleChoix = GetTaille(pclBase);
    for (const auto& st : m_tabItems) {
        IPlateforme* pcl = st.clPlateforme.pclGet();
        if (!pclBase || pcl == pclBase || pcl->nGetAppareil() != pclBase->nGetAppareil()) continue;
        const SIZE taille = GetTaille(pcl);
        // Skips a device only if it is at least as large both ways; being smaller in one direction
        // is enough. From 320 by 480, one of 360 by 400 is chosen, and later entries are then
        // measured against 360 by 400. The result can thus depend on the order of the list.
        if (taille.cx >= tailleChoix.cx && taille.cy >= tailleChoix.cy) continue;
        pclChoix = pcl;
        tailleChoix = taille;
    }
    // A device with the same name as the window's own, ignoring case, isn't reported as another
    // one.
    const bool bAutre =
        pclChoix != pclBase && nCompareChaine(pclChoix->sGetNom(), pclBase->sGetNom(), COMPARE_SANS_CASSE) != 0;
    return bAutre ? CTReference<IPlateforme>(pclChoix) : nullptr;
}
