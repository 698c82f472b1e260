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

SIZE tailleVue(const CEBase& clElement)
{
    RECT rcVu{}, rcClient;
    if (clElement.pGetParentBase()->bGetRectClient(rcClient)) {
        const RECT rc = clElement.GetRect();
        IntersectRect(&rcVu, &rc, &rcClient);
    }
    return rcVu.GetTaille();
}
} // namespace

CFoncUtilPrerequisAgencement::CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc,
                                                           std::uint64_t qwAgencement, bool bEtape)
    : CFoncUtilPrerequis(std::move(pclFonc)), m_qwAgencement(qwAgencement), m_bEtape(bEtape)
{
}

CFoncUtilPrerequisAgencement::~CFoncUtilPrerequisAgencement() = default;

std::unique_ptr<CFoncUtil> CFoncUtilPrerequisAgencement::pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc,
                                                                    const CDocFenetre& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    const std::uint64_t qwCourant = pclFenetre ? pclFenetre->clGetAgencements().qwGetCourant() : 0;
    if (!qwCourant) return pclFonc;
    return std::make_unique<CFoncUtilPrerequisAgencement>(std::move(pclFonc), qwCourant,
                                                          !clDoc.clGetContremaitre().bAuRepos());
}

bool CFoncUtilPrerequisAgencement::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (m_bEtape || clFenetre.clGetAgencements().nGetNb() < 2) return CFoncUtilPrerequis::bExecute(pclDoc, pclVue);
    const auto tabAvant = tabGetConteneurs(clDoc);
    if (!CFoncUtilPrerequis::bExecute(pclDoc, pclVue)) return false;
    CListeElementsBase tabVenus;
    for (const auto& stApres : tabGetConteneurs(clDoc))
        if (const auto it = tabAvant.find(stApres.first); it == tabAvant.end() || *it != stApres)
            tabVenus.push_back(stApres.first);
    if (!tabVenus.empty()) RameneAilleurs(clFenetre, tabSansContenus(tabVenus));
    return true;
}

// All that came into a container together, as far as there is room. What sticks out here may do so elsewhere.
void CFoncUtilPrerequisAgencement::RameneAilleurs(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    std::map<CEBase*, std::vector<std::pair<CEBase*, SIZE>>> tabConteneurs; // with what is seen of each here
    for (CEBase* pcl : tabVenus) tabConteneurs[pcl->pGetParentBase()].emplace_back(pcl, tailleVue(*pcl));
    bool bRamene = false;
    {
        const CAgencementTemporaire clBascule(clFenetre);
        for (const auto& clAgencement : clManager.tabGetAgencements()) {
            if (clAgencement->qwGetIdentifiant() == m_qwAgencement) continue;
            clManager.bSelectionneAgencement(clAgencement->qwGetIdentifiant());
            for (const auto& [pclConteneur, tab] : tabConteneurs) {
                const auto bMoinsVu = [](const auto& st) {
                    const SIZE taille = st.first->GetTaille(), vue = tailleVue(*st.first);
                    return vue.cx < std::min(taille.cx, st.second.cx) || vue.cy < std::min(taille.cy, st.second.cy);
                };
                RECT rcClient;
                if (std::ranges::none_of(tab, bMoinsVu) || !pclConteneur->bGetRectClient(rcClient)) continue;
                CListeElementsBase tabEnsemble;
                for (const auto& st : tab) tabEnsemble.push_back(st.first);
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
                    bRamene = true;
                }
            }
        }
    }
    if (bRamene) m_tabRamenes = CSurcharge::tabLitSurcharges(clFenetre, tabVenus, PROP_XINITIAL);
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
