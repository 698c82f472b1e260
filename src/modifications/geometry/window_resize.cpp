#include "modifications/geometry/window_resize.h"

#include "editing/layers/selection_view.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/anchored_children.h"
#include "elements/base/view_hints.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/anchor_memory.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_parameters.h"
#include "features/layouts/pulled_layout.h"
#include "modifications/geometry/narrowed_rows.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <optional>

namespace {
const CDeclareFoncUtil<CChangeTailleFenetre> s_clDeclaration(u"ChangeTailleFenetre");

constexpr int s_tabPropLimites[] = {PROP_LARGEURMIN, PROP_HAUTEURMIN, PROP_LARGEURMAX, PROP_HAUTEURMAX};

// What follows the edges waits until these have reached all of it, with a margin: that is how far they go alone.
SIZE GetAttente(const CEFenetre& clFenetre, SIZE plus)
{
    constexpr int TOUT = 1000;
    const CAncresVivantes* pclAncres = pGetAncres(clFenetre);
    if (!pclAncres) return {};
    const SIZE client = clFenetre.pGetFenetreVivante()->GetTailleClient();
    SIZE attente{};
    for (const CEBase* pcl : tabGetEnfants(clFenetre)) {
        const IObjetVivant* pclVivant = pcl->pGetObjetAssocie();
        if (!pclVivant || bSuitBord(*pcl)) continue;
        const auto Attend = [&](int nTaux, LONG nDehors, LONG& nAttente) {
            if (nTaux == TOUT && nDehors > ALIGNES)
                nAttente = std::max(nAttente, nDehors + (bLongeBord(*pcl) ? 0 : MARGE));
        };
        const auto tabTaux = CAncresVivantes::tabGetTaux(*pclVivant);
        const POINT pt = pclAncres->GetFin(*pclVivant);
        Attend(tabTaux[0] + tabTaux[2], pt.x - client.cx, attente.cx);
        Attend(tabTaux[1] + tabTaux[3], pt.y - client.cy, attente.cy);
    }
    return {std::clamp<LONG>(plus.cx, 0, attente.cx), std::clamp<LONG>(plus.cy, 0, attente.cy)};
}

// That keep to their side, whatever the controls do; docked panels and menus shift them with all others.
CListeElementsBase tabGetBandes(const CEFenetre& clFenetre, DWORD dwOptions)
{
    if (dwOptions & (TAILLEFENETRE_CADRE | TAILLEFENETRE_TOUS) && !(dwOptions & TAILLEFENETRE_BANDES)) return {};
    const bool bFonds = !(dwOptions & (TAILLEFENETRE_ANCRE | TAILLEFENETRE_DECALE | TAILLEFENETRE_BANDES));
    CListeElementsBase tab = tabGetEnfants(clFenetre);
    std::erase_if(tab, [=](const CEBase* pcl) { return !bSuitBord(*pcl) && !(bFonds && bFondEtire(*pcl)); });
    return tab;
}

void Ancre(const CListeElementsBase& tab, SIZE ecart)
{
    for (CEBase* pcl : tab) pcl->AppliqueAncrage(ecart.cx, ecart.cy);
}
} // namespace

bool CChangeTailleFenetre::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    m_clCadre.Memorise(clFenetre);
    if (m_dwOptions & TAILLEFENETRE_CLIENT) {
        const SIZE cadre = GetTailleCadre(clFenetre);
        m_taille = {m_taille.cx + cadre.cx, m_taille.cy + cadre.cy};
    }
    const SIZE tailleAvant = clFenetre.GetTaille(), voulue = m_taille;
    if (m_taille.cx <= 0 || m_taille.cy <= 0 || m_taille == tailleAvant) return false;

    CAgencementEd* pclAgencement = clFenetre.clGetAgencements().pGetCourant();
    const bool bIntact = pclAgencement && pclAgencement->bIntact();
    if (pclAgencement) {
        m_stIntact = pclAgencement->m_stIntact;
        m_tabTires = pclAgencement->m_tabTires;
    }
    const CListeElementsBase tabBandes = tabGetBandes(clFenetre, m_dwOptions);
    const auto bBande = [&](const CEBase* pcl) { return std::ranges::count(tabBandes, pcl) != 0; };
    for (const int nId : s_tabPropLimites) m_clValeurs.Memorise(clFenetre, nId);
    for (CEBase* pcl : tabGetEnfants(clFenetre))
        m_clGeometrie.Memorise(*pcl, m_dwOptions & TAILLEFENETRE_ANCRE || bBande(pcl));
    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids());

    const bool bTire = (m_dwOptions & (TAILLEFENETRE_ANCRE | TAILLEFENETRE_POURCONTENU)) == TAILLEFENETRE_ANCRE &&
                       clFenetre.clGetAgencements().nGetNb() > 1;
    const bool bParEtapes = bTire && !(m_dwOptions & TAILLEFENETRE_CLIENT);
    std::optional<CDepartTire> clDepart;
    if (bParEtapes) Repart(clDoc, clDepart.emplace(clDoc, m_taille.cx - GetTailleCadre(clFenetre).cx));
    const SIZE attente =
        m_dwOptions & TAILLEFENETRE_ANCRE && !(m_dwOptions & TAILLEFENETRE_POURCONTENU)
            ? GetAttente(clFenetre, {m_taille.cx - clFenetre.GetTaille().cx, m_taille.cy - clFenetre.GetTaille().cy})
            : SIZE{};
    GardeAutresAgencements(clDoc, m_dwOptions & TAILLEFENETRE_ANCRE && attente == SIZE{});
    if (bTire && m_taille.cx < clFenetre.GetTaille().cx)
        Retrecit(clDoc, tabBandes);
    else
        clFenetre.ModifieTaille(m_taille, m_dwOptions & TAILLEFENETRE_ANCRE);
    if (attente != SIZE{}) {
        AncreEnfants(clFenetre, {-attente.cx, -attente.cy});
        Ancre(tabBandes, attente);
    }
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
    if (bIntact) pclAgencement->NoteIntact();
    if (bTire) pclAgencement->m_tabTires = clDepart ? clDepart->tabGetTires() : std::vector<CAgencementEd::stTIRE>();
    if (pclAgencement) {
        const LONG nPlus = taille.cy - voulue.cy;
        pclAgencement->m_stIntact.nPlus = nPlus + (voulue.cy == tailleAvant.cy ? m_stIntact.nPlus : 0);
    }
    return true;
}

// Going to another layout, what is anchored follows the difference between the sizes. What stays here while the window
// grows the way that it is anchored would shrink there. Columns that got too narrow to follow their table don't find
// back. Where only the frame changes, or all layouts do, there is no difference to follow.
void CChangeTailleFenetre::GardeAutresAgencements(CDocFenetre& clDoc, bool bSuivent)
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
        return bSuivent ? !pcl->pCastCEColonneDeTable() : pcl->pGetParentBase() == &clFenetre && bSuitBord(*pcl);
    });
    TailleSelection(clDoc, tab);
}

// Cells follow nothing: they are as wide as they are told.
void CChangeTailleFenetre::MemoriseAncrage(CEBase& clElement)
{
    for (const int nId : tabGetGroupeAgencement(PROP_AUTOEXTENSION)) m_clValeurs.Memorise(clElement, nId);
    if (clElement.nGetTypeElement() == TYPE_CELLULELAYOUT) m_clValeurs.Memorise(clElement, PROP_LARGEURINITIALE);
}

// It stands as it did where the way to the new size begins.
void CChangeTailleFenetre::Repart(CDocFenetre& clDoc, CDepartTire& clDepart)
{
    if (clDepart.bIci()) return;
    const bool bLargeurSeule = m_taille.cy == clDoc.pGetElementRacine()->GetTaille().cy;
    for (CEBase* pcl : stETATAGENCEMENT::tabGetElements(clDoc)) MemoriseAncrage(*pcl);
    AncrageSelection(clDoc, clDepart.tabGetVenus());
    const LONG nPlus = clDepart.nReprend();
    if (bLargeurSeule) m_taille.cy += nPlus;
}

// One of several layouts: what has no room any more gets another place there.
void CChangeTailleFenetre::Retrecit(CDocFenetre& clDoc, const CListeElementsBase& tabBandes)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const SIZE avant = clFenetre.GetTaille(), etroite{m_taille.cx, avant.cy};
    CGeometrieSauvee clGeometrie;
    for (CEBase* pcl : tabGetEnfants(clFenetre)) clGeometrie.Memorise(*pcl, true);
    CRangsRetrecis clRangs(clFenetre);
    clFenetre.ModifieTaille(etroite, true);
    if (!clRangs.bSerres()) return clFenetre.ModifieTaille(m_taille, true);
    const CListeElementsBase tab = clRangs.tabGetElements();
    for (CEBase* pcl : tab) MemoriseAncrage(*pcl);
    clFenetre.ModifieTaille(avant, false); // which the other layouts begin with
    clGeometrie.Rend();
    AncrageSelection(clDoc, tab);
    clFenetre.ModifieTaille(etroite, true);
    const LONG nManque = clRangs.nRange() - rcGetClient(clFenetre).bottom, nPlus = nManque > ALIGNES ? nManque : 0;
    clFenetre.ModifieTaille({m_taille.cx, avant.cy + nPlus}, false);
    Ancre(tabBandes, {0, nPlus});
    const LONG nBas = rcGetClient(clFenetre).bottom,
               nBaisse = std::max<LONG>(nBas - MARGE - nGetHauteurNecessaire(*clFenetre.pGetObjetAssocie(), nBas), 0);
    clFenetre.ModifieTaille({m_taille.cx, std::max(m_taille.cy, avant.cy + nPlus - nBaisse)}, true);
}

// What lies around the window.
void CChangeTailleFenetre::Accompagne(CDocFenetre& clDoc, CView* pclVue, SIZE difference) const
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
    if (SIZE& taille = clFenetre.m_stGain.taille; m_dwOptions & TAILLEFENETRE_TOUS) // what it holds has as much room
        taille = {taille.cx + difference.cx, taille.cy + difference.cy};
    // The window keeps the guides as its frames have them.
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | (m_dwOptions & TAILLEFENETRE_DECALE ? MAJ_GUIDES : 0));
}

bool CChangeTailleFenetre::bEchange(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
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
    if (CAgencementEd* pcl = clFenetre.clGetAgencements().pGetCourant()) {
        std::swap(m_stIntact, pcl->m_stIntact);
        std::swap(m_tabTires, pcl->m_tabTires);
    }
    Accompagne(clDoc, pclVue, difference);
    return true;
}

bool CChangeTailleFenetre::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubHeritage::Annule();
    bEchange(pclDoc, pclVue);
    CFoncSubAgencement::Annule(static_cast<CDocFenetre&>(*pclDoc));
    return true;
}

bool CChangeTailleFenetre::bRefait(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubAgencement::Refait(static_cast<CDocFenetre&>(*pclDoc));
    CFoncSubHeritage::Refait();
    return bEchange(pclDoc, pclVue);
}

void CChangeTailleFenetre::SurRefus(CDocument* pclDoc, CView*)
{
    static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine()->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CChangeTailleFenetre::sGetDescription(CXYString& sTexte) { ChargeChaineDansXYString(2604, sTexte); }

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
    const CEFenetre& clFenetre = *static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    return std::make_unique<CChangeTailleFenetre>(m_bExecute ? clFenetre.GetTaille() : m_taille,
                                                  m_dwOptions & (TAILLEFENETRE_DECALE | TAILLEFENETRE_ANCRE));
}

eREJEU CChangeTailleFenetre::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil&)
{
    const auto* pclFenetre = dynamic_cast<const IVueFenetre*>(pclVue);
    const bool bFenetreMontree =
        pclFenetre && pclFenetre->pGetElementRacine() == static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    return bFenetreMontree && tabGetSelection(pclVue).empty() ? REJEU_GARDE : REJEU_RETIRE;
}
