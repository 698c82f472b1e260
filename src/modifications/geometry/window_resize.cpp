#include "modifications/geometry/window_resize.h"

#include "editing/layers/selection_view.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/anchored_children.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/selection/view_hints.h"
#include "elements/window/anchor_memory.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/edited_document.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CChangeTailleFenetre> s_clDeclaration(u"ChangeTailleFenetre");

constexpr int s_tabPropLimites[] = {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX};

// The bars that always follow the size of the window; docked panels and menus shift them with all others.
CListeElementsBase tabGetBandes(const CEFenetre& clFenetre, DWORD dwOptions)
{
    if (dwOptions & (TAILLEFENETRE_CADRE | TAILLEFENETRE_TOUS) && !(dwOptions & TAILLEFENETRE_BANDES)) return {};
    CListeElementsBase tab = tabGetEnfants(clFenetre);
    std::erase_if(tab, [](const CEBase* pcl) { return !bTientAuBord(*pcl); });
    return tab;
}

void Ancre(const CListeElementsBase& tab, SIZE ecart)
{
    for (CEBase* pcl : tab) pcl->AppliqueAncrage(ecart.cx, ecart.cy);
}
} // namespace

bool CChangeTailleFenetre::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    m_clCadre.Memorise(clFenetre);
    if (m_dwOptions & TAILLEFENETRE_CLIENT) {
        const SIZE cadre = GetTailleCadre(clFenetre);
        m_taille = {m_taille.cx + cadre.cx, m_taille.cy + cadre.cy};
    }
    const SIZE tailleAvant = clFenetre.GetTaille();
    if (m_taille.cx <= 0 || m_taille.cy <= 0 || m_taille == tailleAvant) return false;

    const CListeElementsBase tabBandes = tabGetBandes(clFenetre, m_dwOptions);
    const auto bBande = [&](const CEBase* pcl) { return std::ranges::count(tabBandes, pcl) != 0; };
    for (const int nId : s_tabPropLimites) m_clValeurs.Memorise(clFenetre, nId);
    for (CEBase* pcl : tabGetEnfants(clFenetre))
        m_clGeometrie.Memorise(*pcl, m_dwOptions & TAILLEFENETRE_ANCRE || bBande(pcl));
    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids());

    GardeAutresAgencements(clDoc, m_dwOptions & TAILLEFENETRE_ANCRE);
    clFenetre.ModifieTaille(m_taille, m_dwOptions & TAILLEFENETRE_ANCRE);
    if (m_dwOptions & TAILLEFENETRE_ANCRE) ApresExecution(clDoc);
    const SIZE taille = clFenetre.GetTaille();
    const SIZE difference{taille.cx - tailleAvant.cx, taille.cy - tailleAvant.cy};
    m_taille = tailleAvant;
    m_bExecute = true;
    if (m_dwOptions & TAILLEFENETRE_DECALE)
        for (CEBase* pcl : tabGetEnfants(clFenetre))
            if (const POINT pt = pcl->GetPosition(); !bBande(pcl))
                pcl->Deplace({pt.x + difference.cx, pt.y + difference.cy});
    if (!(m_dwOptions & TAILLEFENETRE_ANCRE)) Ancre(tabBandes, difference);
    clDoc.SignaleModification(clFenetre, SUIVI_TAILLE);
    AjouteTaillePos(clFenetre);
    Accompagne(clDoc, pclVue, difference);
    return true;
}

// Going to another layout, what is anchored follows the difference between the sizes. What stays here while the window
// grows the way that it is anchored would shrink there. Columns that got too narrow to follow their table don't find
// back. Where only the frame changes, or all layouts do, there is no difference to follow.
void CChangeTailleFenetre::GardeAutresAgencements(CDocEdite& clDoc, bool bSuivent)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!clFenetre.clGetAgencements().bAAgencements() || m_dwOptions & (TAILLEFENETRE_CADRE | TAILLEFENETRE_TOUS))
        return;
    InitMode(clDoc, MODE_DISSOCIE);
    CListeElementsBase tab;
    AjouteAncres(clFenetre, tab);
    const SIZE taille = clFenetre.GetTaille();
    const int nSuivis = (m_taille.cx != taille.cx ? ANCRAGES_H : 0) | (m_taille.cy != taille.cy ? ANCRAGES_V : 0);
    std::erase_if(tab, [&](const CEBase* pcl) {
        const int nBits = stANCRAGE::stLit(*pcl).nBits;
        return nBits && !(nBits & nSuivis) && !clFenetre.clGetAgencements().bEstDissociee(*pcl, PROP_AUTOEXTENSION);
    });
    if (m_dwOptions & TAILLEFENETRE_DECALE) std::ranges::copy(tabGetEnfants(clFenetre), std::back_inserter(tab));
    std::erase_if(tab, [&](CEBase* pcl) {
        return bSuivent ? !pcl->pCastCEColonneDeTable() : pcl->pGetParentBase() == &clFenetre && bTientAuBord(*pcl);
    });
    TailleSelection(clDoc, tab);
}

// What lies around the window.
void CChangeTailleFenetre::Accompagne(CDocEdite& clDoc, CView* pclVue, SIZE difference) const
{
    if (m_dwOptions & TAILLEFENETRE_DECALE)
        for (ICadreAvecRegles* pclCadre : tabGetCadresAvecRegles(clDoc)) {
            pclCadre->clGetRegles().DecaleGuides({difference.cx, difference.cy});
            pclCadre->RedessineRegles();
        }
    if (m_dwOptions & TAILLEFENETRE_DEFILE)
        if (auto* pclFenetre = dynamic_cast<IVueFenetre*>(pclVue)) pclFenetre->DefileDe(difference.cx, difference.cy);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!(m_dwOptions & TAILLEFENETRE_ANCRE)) RecalculePanneauxDockables(clFenetre);
    // The window keeps the guides as its frames have them.
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | (m_dwOptions & TAILLEFENETRE_DECALE ? MAJ_GUIDES : 0));
}

bool CChangeTailleFenetre::bEchange(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const SIZE tailleAvant = clFenetre.GetTaille(), ecart = m_clCadre.GetEcart(clFenetre);
    m_taille = {m_taille.cx + ecart.cx, m_taille.cy + ecart.cy};
    m_clCadre.Memorise(clFenetre);
    CValeursSauvees clValeurs = m_clValeurs.clRelit();
    m_clGeometrie.EchangeAutour([&] { // what stands for the window is resized with it
        clFenetre.ModifieTaille(m_taille, false);
        m_clValeurs.Restaure();
    });
    const SIZE difference{m_taille.cx - tailleAvant.cx, m_taille.cy - tailleAvant.cy};
    m_taille = tailleAvant;
    m_clValeurs = std::move(clValeurs);
    Accompagne(clDoc, pclVue, difference);
    return true;
}

bool CChangeTailleFenetre::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubHeritage::Annule();
    bEchange(pclDoc, pclVue);
    CFoncSubAgencement::Annule(static_cast<CDocEdite&>(*pclDoc));
    return true;
}

bool CChangeTailleFenetre::bRefait(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubAgencement::Refait(static_cast<CDocEdite&>(*pclDoc));
    CFoncSubHeritage::Refait();
    return bEchange(pclDoc, pclVue);
}

void CChangeTailleFenetre::SurRefus(CDocument* pclDoc, CView*)
{
    static_cast<CDocEdite*>(pclDoc)->pGetElementRacine()->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

bool CChangeTailleFenetre::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"Size(%d,%d),%d", m_taille.cx, m_taille.cy, static_cast<int>(m_dwOptions));
    return true;
}

bool CChangeTailleFenetre::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (!clParametres.bGetParametreTaille(0, m_taille)) return false;
    m_dwOptions = static_cast<DWORD>(clParametres.nGetParametreEntier(1));
    if (auto* pclFenetre = dynamic_cast<IVueFenetre*>(pclVue); pclFenetre && pclFenetre->pGetCalqueSelection())
        pclFenetre->pGetCalqueSelection()->RafraichitEtatCommandes();
    return true;
}

std::unique_ptr<CFoncUtil> CChangeTailleFenetre::pCreeCopieRejeu(CDocument* pclDoc, CView*)
{
    const CEFenetre& clFenetre = *static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
    return std::make_unique<CChangeTailleFenetre>(m_bExecute ? clFenetre.GetTaille() : m_taille,
                                                  m_dwOptions & (TAILLEFENETRE_DECALE | TAILLEFENETRE_ANCRE));
}

eREJEU CChangeTailleFenetre::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil&)
{
    const auto* pclFenetre = dynamic_cast<const IVueFenetre*>(pclVue);
    const bool bFenetreMontree =
        pclFenetre && pclFenetre->pGetElementRacine() == static_cast<CDocEdite*>(pclDoc)->pGetElementRacine();
    return bFenetreMontree && tabGetSelection(pclVue).empty() ? REJEU_GARDE : REJEU_RETIRE;
}
