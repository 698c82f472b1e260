#include "modifications/parts/dockable_panel_commands.h"

#include "editing/layers/selection_view.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "features/layouts/docked_room.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"

#include <algorithm>

// ---- Docking --------------------------------------------------------------------------------------------------------

CFoncConfigPanneauDockable::CFoncConfigPanneauDockable(const CXYString& sAvant, const RECT* prcAvant,
                                                       CEChampPanneauDockable& clPanneau)
    : m_clPanneau(clPanneau), m_sAvant(sAvant)
{
    if (prcAvant) m_rcAvant = *prcAvant;
}

bool CFoncConfigPanneauDockable::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_sApres = clDoc.pGetElementRacine()->pGetFenetreVivante()->sGetConfigurationDock();
    if (m_sApres == m_sAvant) return false;
    if (const RECT rc = m_clPanneau.clGetDock().GetZoneLibre(); m_rcAvant && *m_rcAvant != rc)
        CalculeDecalage(clDoc, *m_rcAvant, rc);
    GardeDedans(*clDoc.pGetElementRacine());
    RafraichitFenetreEditee(clDoc);
    Defile(pclVue, 1);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// Each side of the window counts by itself: a panel may have left one for another.
void CFoncConfigPanneauDockable::CalculeDecalage(CDocEdite& clDoc, const RECT& rcAvant, const RECT& rc)
{
    const stPLACEDOCK st = stPLACEDOCK::stEntre(rcAvant, rc);
    FaitPlaceBords(clDoc, st, {&m_clPanneau}, false);
    m_defilement = {std::max<LONG>(0, st.fin.cx), std::max<LONG>(0, st.fin.cy)};
}

// The window may have lost the room in which a panel was dropped.
void CFoncConfigPanneauDockable::GardeDedans(const CEFenetre& clFenetre)
{
    if (m_clPanneau.clGetDock().nGetCote() != DOCK_FLOTTANT) return;
    const RECT rc = clFenetre.pGetFenetreVivante()->GetRectClient();
    const SIZE taille = m_clPanneau.GetTaille();
    const POINT pt = m_clPanneau.GetPosition();
    m_clPanneau.Deplace({std::clamp<LONG>(pt.x, 0, std::max<LONG>(0, rc.nLargeur() - taille.cx)),
                         std::clamp<LONG>(pt.y, 0, std::max<LONG>(0, rc.nHauteur() - taille.cy))});
    m_sApres = clFenetre.pGetFenetreVivante()->sGetConfigurationDock();
}

bool CFoncConfigPanneauDockable::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, nullptr)) return false;
    Defile(pclVue, -1);
    if (!bAppliqueConfiguration(clDoc, m_sAvant)) return false;
    RafraichitFenetreEditee(clDoc);
    return true;
}

bool CFoncConfigPanneauDockable::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!bAppliqueConfiguration(clDoc, m_sApres)) return false;
    if (!CGroupeFoncUtil::bRefait(pclDoc, nullptr)) return false;
    RafraichitFenetreEditee(clDoc);
    Defile(pclVue, 1);
    return true;
}

void CFoncConfigPanneauDockable::Defile(CView* pclVue, int nSens) const
{
    auto* pclFenetre = dynamic_cast<IVueFenetre*>(pclVue);
    if (pclFenetre && m_defilement != SIZE{}) pclFenetre->DefileDe(nSens * m_defilement.cx, nSens * m_defilement.cy);
}

bool CFoncConfigPanneauDockable::bAppliqueConfiguration(CDocEdite& clDoc, const CXYString& sTexte)
try {
    clDoc.pGetElementRacine()->pGetFenetreVivante()->FixeConfigurationDock(sTexte);
    return true;
} catch (const CXError&) {
    return false;
}

void CFoncConfigPanneauDockable::RafraichitFenetreEditee(CDocEdite& clDoc)
{
    clDoc.pGetElementRacine()->AppliquePosition(false);
    clDoc.UpdateAllViews(nullptr);
}

// ---- Tabs -----------------------------------------------------------------------------------------------------------

CFoncVoletPanneauDockableDeplace::CFoncVoletPanneauDockableDeplace(CEChampPanneauDockable* pclPanneau, bool bVersFin)
    : m_pclPanneau(pclPanneau ? &pclPanneau->clGetVoletCourant() : nullptr), m_bVersFin(bVersFin)
{
}

bool CFoncVoletPanneauDockableDeplace::bPossible(bool bVersFin) const
{
    const IChampPanneauDockable& clDock = m_pclPanneau->clGetDock();
    return clDock.pGetVolet(clDock.nGetIndiceVolet() + (bVersFin ? 1 : -1)) != nullptr;
}

bool CFoncVoletPanneauDockableDeplace::bDeplace(CDocument& clDoc, bool bVersFin)
{
    if (!bPossible(bVersFin)) return false;
    m_pclPanneau->clGetDock().DeplaceVolet(bVersFin);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CFoncVoletPanneauDockableDeplace::sGetDescription(CXYString& sTexte)
{
    constexpr UINT A_GAUCHE = 4161, A_DROITE = 4162;
    DecritElement(m_bVersFin ? A_DROITE : A_GAUCHE, *m_pclPanneau, sTexte);
}

bool CFoncVoletPanneauDockableDeplace::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_bVersFin);
    return true;
}

std::unique_ptr<CFoncUtil> CFoncVoletPanneauDockableDeplace::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CFoncVoletPanneauDockableDeplace::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*,
                                                      CReplayFoncUtil&)
{
    CEBase* const pclPanneau = m_pclPanneau;
    return bConcerneElements(clSelection, {&pclPanneau, 1});
}

CMultiFoncUtilItem* CFoncVoletPanneauDockableDeplace::pClone(CDocument*, CView*)
{
    return new CFoncVoletPanneauDockableDeplace(nullptr, m_bVersFin);
}

eCIBLE CFoncVoletPanneauDockableDeplace::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    auto* pclPanneau = dynamic_cast<CEChampPanneauDockable*>(tabSelection[nCible]);
    if (!pclPanneau) return eCIBLE::INADAPTEE;
    m_pclPanneau = &pclPanneau->clGetVoletCourant();
    return eCIBLE::PRISE;
}
