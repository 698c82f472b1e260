#include "features/layouts/layout_prerequisite.h"

#include "editing/transfer/mandatory_container.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/frame/multi_view_frame.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <set>
#include <unordered_map>

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;

// Which container each control lies in.
std::unordered_map<CEBase*, const CEBase*> tabGetConteneurs(CDocFenetre& clDoc)
{
    std::unordered_map<CEBase*, const CEBase*> tab;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (bDissociationProposee(*pcl, PROP_XINITIAL) && bProprieteAgencable(*pcl, PROP_XINITIAL) &&
            pcl->nGetTypeElement() != TYPE_BARREOUTIL)
            tab.emplace(pcl, pcl->pGetParentBase());
    return tab;
}

RECT rcGetClient(const CEBase& clElement)
{
    RECT rcClient{};
    clElement.pGetParentBase()->bGetRectClient(rcClient);
    return rcClient;
}

SIZE tailleVue(const CEBase& clElement)
{
    const RECT rc = clElement.GetRect(), rcClient = rcGetClient(clElement);
    RECT rcVu;
    IntersectRect(&rcVu, &rc, &rcClient);
    return rcVu.GetTaille();
}

// Whether it begins inside: one that is wider than its container sticks out at the end.
bool bDebutVu(const CEBase& clElement)
{
    const RECT rc = clElement.GetRect(), rcClient = rcGetClient(clElement);
    return rc.left >= rcClient.left && rc.top >= rcClient.top;
}

// Where its anchoring would leave next to nothing of its width, it is as wide as here, as far as there is room. A low
// one stays low, since it would cover what lies below it, unless nothing would be left.
SIZE GetTailleAilleurs(const CEBase& clElement, SIZE tailleIci)
{
    constexpr int RESTE = 3;
    const SIZE taille = clElement.GetTaille(), place = rcGetClient(clElement).GetTaille();
    return {taille.cx < tailleIci.cx / RESTE ? std::min(tailleIci.cx, place.cx) : taille.cx,
            taille.cy <= 0 ? std::min(tailleIci.cy / RESTE, place.cy) : taille.cy};
}
} // namespace

CFoncUtilPrerequisAgencement::CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc,
                                                           std::uint64_t qwAgencement, bool bEtape,
                                                           CListeElementsBase tabVenus)
    : CFoncUtilPrerequis(std::move(pclFonc)),
      m_qwAgencement(qwAgencement),
      m_bEtape(bEtape),
      m_tabVenus(std::move(tabVenus))
{
}

CFoncUtilPrerequisAgencement::~CFoncUtilPrerequisAgencement() = default;

std::unique_ptr<CFoncUtil> CFoncUtilPrerequisAgencement::pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc,
                                                                    const CDocFenetre& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    const std::uint64_t qwCourant = pclFenetre ? pclFenetre->clGetAgencements().qwGetCourant() : 0;
    if (!qwCourant) return pclFonc;
    CListeElementsBase tabVenus;
    if (const auto* pclVenus = dynamic_cast<const CFoncVenus*>(pclFonc.get())) tabVenus = pclVenus->tabGetElements();
    return std::make_unique<CFoncUtilPrerequisAgencement>(std::move(pclFonc), qwCourant,
                                                          !clDoc.clGetContremaitre().bAuRepos(), std::move(tabVenus));
}

bool CFoncUtilPrerequisAgencement::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!m_tabVenus.empty()) RameneAilleurs(clFenetre, m_tabVenus);
    if (m_bEtape || clFenetre.clGetAgencements().nGetNb() < 2) return CFoncUtilPrerequis::bExecute(pclDoc, pclVue);
    const auto tabAvant = tabGetConteneurs(clDoc);
    if (!CFoncUtilPrerequis::bExecute(pclDoc, pclVue)) return false;
    const auto tabApres = tabGetConteneurs(clDoc);
    const auto bNouveau = [&](CEBase* pcl) { return tabApres.contains(pcl) && !tabAvant.contains(pcl); };
    CListeElementsBase tabVenus;
    for (const auto& [pcl, pclConteneur] : tabApres) {
        CEBase* pclVenu = bNouveau(pcl) ? pcl->pGetParentBase() : nullptr;
        while (pclVenu && !bNouveau(pclVenu)) pclVenu = pclVenu->pGetParentBase();
        if (pclVenu) continue; // it came in that one, and is as that has it
        if (const auto it = tabAvant.find(pcl); it == tabAvant.end() || it->second != pclConteneur)
            tabVenus.push_back(pcl);
    }
    if (!tabVenus.empty()) RameneAilleurs(clFenetre, tabVenus);
    return true;
}

// All that came into a container together, as far as there is room. What sticks out here may do so elsewhere.
void CFoncUtilPrerequisAgencement::RameneAilleurs(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
{
    struct stVENU
    {
        CEBase* pcl;
        SIZE taille, vue; // here
        bool bDebutVu, bTaillePropre;
    };
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    std::map<CEBase*, std::vector<stVENU>> tabConteneurs;
    for (CEBase* pcl : tabVenus)
        tabConteneurs[pcl->pGetParentBase()].push_back({pcl, pcl->GetTaille(), tailleVue(*pcl), bDebutVu(*pcl),
                                                        clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE)});
    std::set<CEBase*> tabRetailles;
    {
        const CAgencementTemporaire clBascule(clFenetre);
        for (const auto& clAgencement : clManager.tabGetAgencements()) {
            if (clAgencement->qwGetIdentifiant() == m_qwAgencement) continue;
            clManager.bSelectionneAgencement(clAgencement->qwGetIdentifiant());
            for (const auto& [pclConteneur, tab] : tabConteneurs) {
                for (const stVENU& st : tab) {
                    const SIZE taille = GetTailleAilleurs(*st.pcl, st.taille);
                    if (st.bTaillePropre || taille == st.pcl->GetTaille()) continue;
                    CSurcharge::bDissocieProprieteElement(st.pcl, PROP_LARGEURINITIALE, true);
                    st.pcl->ModifieTaille(taille, true);
                    tabRetailles.insert(st.pcl);
                }
                const auto bMoinsVu = [](const stVENU& st) {
                    const SIZE taille = st.pcl->GetTaille(), vue = tailleVue(*st.pcl);
                    return vue.cx < std::min(taille.cx, st.vue.cx) || vue.cy < std::min(taille.cy, st.vue.cy) ||
                           (st.bDebutVu && !bDebutVu(*st.pcl));
                };
                RECT rcClient;
                if (std::ranges::none_of(tab, bMoinsVu) || !pclConteneur->bGetRectClient(rcClient)) continue;
                CListeElementsBase tabEnsemble;
                for (const stVENU& st : tab) tabEnsemble.push_back(st.pcl);
                const RECT rcAvant = UnionRectangles(tabEnsemble);
                RECT rcApres = rcAvant;
                bRameneDans(rcApres, rcClient);
                for (CEBase* pcl : tabEnsemble) {
                    RECT rc = pcl->GetRect();
                    OffsetRect(&rc, rcApres.left - rcAvant.left, rcApres.top - rcAvant.top);
                    bRameneDans(rc, rcClient);
                    if (rc == pcl->GetRect()) continue; // as far in as it goes
                    CSurcharge::bDissocieProprieteElement(pcl, PROP_XINITIAL, true);
                    pcl->Deplace({rc.left, rc.top});
                }
            }
        }
    }
    m_tabRamenes = CSurcharge::tabLitSurcharges(clFenetre, tabVenus, PROP_XINITIAL);
    std::ranges::move(CSurcharge::tabLitSurcharges(clFenetre,
                                                   CListeElementsBase(tabRetailles.begin(), tabRetailles.end()),
                                                   PROP_LARGEURINITIALE),
                      std::back_inserter(m_tabRamenes));
}

// Their places are shared again, or those that the change gives back.
bool CFoncUtilPrerequisAgencement::bEtablitAvantAnnulation(CDocument* pclDoc, CView*)
{
    if (!bEtablit(pclDoc)) return false;
    CSurcharge::AnnuleSurcharges(*static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine(), m_tabRamenes);
    return true;
}

bool CFoncUtilPrerequisAgencement::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncUtilPrerequis::bRefait(pclDoc, pclVue)) return false;
    CSurcharge::AppliqueSurcharges(*static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine(), m_tabRamenes, false);
    return true;
}

void CFoncUtilPrerequisAgencement::FusionnePrerequis(CFoncUtilPrerequis& clAutre, CDocument*)
{
    std::ranges::move(static_cast<CFoncUtilPrerequisAgencement&>(clAutre).m_tabRamenes,
                      std::back_inserter(m_tabRamenes));
}

bool CFoncUtilPrerequisAgencement::bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument*)
{
    const auto* pclAutre = dynamic_cast<CFoncUtilPrerequisAgencement*>(&clAutre);
    return pclAutre && pclAutre->m_qwAgencement == m_qwAgencement;
}

// The layout is gone when the change is its own deletion, which has to be undone all the same.
bool CFoncUtilPrerequisAgencement::bEtablit(CDocument* pclDoc) const
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (clManager.qwGetCourant() == m_qwAgencement || !clManager.pChercheAgencement(m_qwAgencement)) return true;
    AfficheAgencement(clDoc, m_qwAgencement);
    return clManager.qwGetCourant() == m_qwAgencement;
}
