#include "elements/containers/panels/dashboard_placement.h"

#include "elements/containers/panels/dashboard_control_element.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr eListeVivante WIDGETS = eListeVivante::WIDGETS;

// From one cell to the next.
SIZE GetPas(const IObjetVivant& clTableau)
{
    RECT rc;
    clTableau.bGetRectZone(ZONE_CELLULE, 0, rc);
    const auto nMarge = [&](int nId) { return std::clamp(clTableau.nReglage(nId), 0, 1000); };
    return {rc.nLargeur() + nMarge(PROP_MARGELARGEUR), rc.nHauteur() + nMarge(PROP_MARGEHAUTEUR)};
}

// From 1; the point counts from the corner of the dashboard.
POINT ptGetCellule(const IObjetVivant& clTableau, POINT pt)
{
    RECT rc;
    clTableau.bGetRectZone(ZONE_CELLULE, 0, rc);
    const SIZE pas = GetPas(clTableau);
    return {std::max<LONG>(0, pt.x - rc.left) / pas.cx + 1, std::max<LONG>(0, pt.y - rc.top) / pas.cy + 1};
}

// The cells that each widget got; for one that isn't visible, those that it asks for.
std::vector<RECT> tabGetCases(const IObjetVivant& clTableau)
{
    std::vector<RECT> tab;
    for (int i = 0; const IObjetVivant* pclWidget = clTableau.pGet(WIDGETS, i); ++i) {
        POINT pt = pclWidget->GetPosition();
        POINT ptFin{pt.x + pclWidget->GetTaille().cx - 1, pt.y + pclWidget->GetTaille().cy - 1};
        if (RECT rc; clTableau.bGetRectZone(ZONE_WIDGET, i, rc)) {
            pt = ptGetCellule(clTableau, {rc.left, rc.top});
            ptFin = ptGetCellule(clTableau, {rc.right - 1, rc.bottom - 1});
        }
        tab.push_back({pt.x, pt.y, ptFin.x + 1, ptFin.y + 1});
    }
    return tab;
}

void FixeCases(IObjetVivant& clTableau, const std::vector<RECT>& tabCases)
{
    for (int i = 0; const RECT& rc : tabCases) {
        IObjetVivant& clWidget = *clTableau.pGet(WIDGETS, i++);
        clWidget.FixePosition({rc.left, rc.top});
        clWidget.FixeTaille(rc.GetTaille());
    }
}
} // namespace

// ---- The hidden dashboard -------------------------------------------------------------------------------------------

CTDBPlacement::CTDBPlacement() = default;
CTDBPlacement::~CTDBPlacement() = default;

void CTDBPlacement::Cree()
{
    Detruit();
    if (g_pclPasserelle)
        m_clTableauDeBord = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(CEChampTableauDeBord::TYPE));
}

void CTDBPlacement::Detruit()
{
    m_clTableauDeBord = nullptr;
    m_tabCles.clear();
}

void CTDBPlacement::Ecrit(int nPropriete, const CAny& clValeur)
{
    if (m_clTableauDeBord) m_clTableauDeBord->bEcritPropriete(nPropriete, clValeur);
}

void CTDBPlacement::FixeNbColonnes(const CAny& clNombre) { Ecrit(PROP_NBCOLONNEVIVANT, clNombre); }
void CTDBPlacement::FixeCompacte(const CAny& clCompacte) { Ecrit(PROP_COMPACTEOPTION, clCompacte); }
void CTDBPlacement::FixeModeAffichage(const CAny& clMode) { Ecrit(PROP_ATTMODEAFFTDB, clMode); }

void CTDBPlacement::FixeTaille(int nLargeur, int nHauteur)
{
    if (m_clTableauDeBord) m_clTableauDeBord->FixeTaille({nLargeur, nHauteur});
}

void CTDBPlacement::FixeTailleElements(const CAny& clLargeur, const CAny& clHauteur)
{
    Ecrit(PROP_LARGEURELEMENT, clLargeur);
    Ecrit(PROP_HAUTEURELEMENT, clHauteur);
}

void CTDBPlacement::FixeMarges(const CAny& clLargeur, const CAny& clHauteur)
{
    Ecrit(PROP_MARGELARGEUR, clLargeur);
    Ecrit(PROP_MARGEHAUTEUR, clHauteur);
}

void CTDBPlacement::Vide()
{
    if (m_clTableauDeBord) m_clTableauDeBord->Vide(WIDGETS);
    m_tabCles.clear();
}

void CTDBPlacement::AjouteWidget(bool bVisible, POINT ptCellule, SIZE taille, const CXYString& sNom, const void* pCle)
{
    if (!m_clTableauDeBord) return;
    IObjetVivant& clWidget = *m_clTableauDeBord->pCreeDans(WIDGETS, -1);
    clWidget.FixePosition(ptCellule);
    clWidget.FixeTaille(taille);
    clWidget.bEcritPropriete(PROP_VISIBLEINITIAL, CAny(bVisible ? 1 : 0));
    clWidget.bEcritPropriete(PROP_FENETREWIDGET, CAny(sNom.sGetChaine()));
    m_tabCles.push_back(pCle);
}

int CTDBPlacement::nChercheCouple(const void* pCle) const
{
    const auto it = std::ranges::find(m_tabCles, pCle);
    return it == m_tabCles.end() ? -1 : static_cast<int>(it - m_tabCles.begin());
}

IObjetVivant* CTDBPlacement::pGetWidget(const void* pCle) const
{
    return m_clTableauDeBord ? m_clTableauDeBord->pGet(WIDGETS, nChercheCouple(pCle)) : nullptr;
}

void CTDBPlacement::SupprimeWidget(const void* pCle)
{
    IObjetVivant* pclWidget = pGetWidget(pCle);
    if (!pclWidget) return;
    m_tabCles.erase(m_tabCles.begin() + nChercheCouple(pCle));
    m_clTableauDeBord->Retire(WIDGETS, pclWidget);
}

void CTDBPlacement::FixeTailleWidget(const void* pCle, SIZE taille)
{
    if (IObjetVivant* pclWidget = pGetWidget(pCle)) pclWidget->FixeTaille(taille);
}

void CTDBPlacement::FixePositionWidget(const void* pCle, POINT ptCellule)
{
    if (IObjetVivant* pclWidget = pGetWidget(pCle)) pclWidget->FixePosition(ptCellule);
}

void CTDBPlacement::FixeVisibleWidget(const void* pCle, bool bVisible)
{
    if (IObjetVivant* pclWidget = pGetWidget(pCle))
        pclWidget->bEcritPropriete(PROP_VISIBLEINITIAL, CAny(bVisible ? 1 : 0));
}

void CTDBPlacement::Reprend()
{
    if (m_clTableauDeBord) FixeCases(*m_clTableauDeBord, tabGetCases(*m_clTableauDeBord));
}

POINT CTDBPlacement::pGetCellule(POINT pt) const
{
    return m_clTableauDeBord ? ptGetCellule(*m_clTableauDeBord, pt) : POINT{};
}

const void* CTDBPlacement::pParcourtWidgets(int& nIndice, POINT* pptCellule, SIZE* ptaille) const
{
    if (nIndice < 0 || nIndice >= std::ssize(m_tabCles)) return nullptr;
    const RECT rc = tabGetCases(*m_clTableauDeBord)[nIndice];
    if (pptCellule) *pptCellule = {rc.left, rc.top};
    if (ptaille) *ptaille = rc.GetTaille();
    return m_tabCles[nIndice++];
}

// ---- The mouse ------------------------------------------------------------------------------------------------------

CPriseWidget::CPriseWidget(IObjetVivant& clTableau, POINT pt) : m_clTableau(clTableau)
{
    constexpr int BORD = 6;
    const stZONEVIVANTE stZone = clTableau.stZoneSousPoint(pt);
    RECT rc{0, 0, clTableau.GetTaille().cx, clTableau.GetTaille().cy};
    if (!PtInRect(&rc, pt) || stZone.nZone != ZONE_WIDGET || !clTableau.bGetRectZone(ZONE_WIDGET, stZone.nIndice, rc))
        return;
    const auto nCote = [](LONG n, LONG nDebut, LONG nFin) { return n < nDebut + BORD ? -1 : n >= nFin - BORD ? 1 : 0; };
    m_nWidget = stZone.nIndice;
    m_nCoteH = nCote(pt.x, rc.left, rc.right);
    m_nCoteV = nCote(pt.y, rc.top, rc.bottom);
    m_tabAvant = tabGetCases(clTableau);
    m_pas = GetPas(clTableau);
}

UINT CPriseWidget::nGetCurseur() const
{
    constexpr UINT CURSEURS[3][3] = {{IDC_SIZENWSE, IDC_SIZENS, IDC_SIZENESW},
                                     {IDC_SIZEWE, IDC_SIZEALL, IDC_SIZEWE},
                                     {IDC_SIZENESW, IDC_SIZENS, IDC_SIZENWSE}};
    return m_nWidget < 0 ? 0 : CURSEURS[m_nCoteV + 1][m_nCoteH + 1];
}

// Stretches one direction by one of its edges, or moves it by the middle.
void CPriseWidget::Etire(LONG& nDebut, LONG& nFin, int nCote, LONG nCellules) const
{
    if (!m_nCoteH && !m_nCoteV) {
        nCellules = std::max(nCellules, 1 - nDebut);
        nDebut += nCellules;
        nFin += nCellules;
    } else if (nCote < 0)
        nDebut = std::clamp<LONG>(nDebut + nCellules, 1, nFin - 1);
    else if (nCote > 0)
        nFin = std::max(nFin + nCellules, nDebut + 1);
}

void CPriseWidget::Tire(SIZE ecart)
{
    std::vector<RECT> tabCases = m_tabAvant;
    RECT& rc = tabCases[m_nWidget];
    Etire(rc.left, rc.right, m_nCoteH, MulDiv(ecart.cx, 1, m_pas.cx));
    Etire(rc.top, rc.bottom, m_nCoteV, MulDiv(ecart.cy, 1, m_pas.cy));
    m_clTableau.FixeReglage(REGLAGE_WIDGETSAISI, m_nWidget + 1);
    FixeCases(m_clTableau, tabCases);
}

bool CPriseWidget::bPose()
{
    const std::vector<RECT> tabApres = tabGetCases(m_clTableau);
    m_clTableau.FixeReglage(REGLAGE_WIDGETSAISI, 0);
    FixeCases(m_clTableau, tabApres);
    return tabApres != m_tabAvant;
}
