#include "elements/containers/panels/layout_cell.h"

#include "editing/trackers/element_trackers.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/plane_container.h"
#include "modifications/common/selected_elements.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/property_ids.h"

CECelluleLayoutCommon::CECelluleLayoutCommon(CElementSelection* pclParent, IObjetVivant* pclCellule)
    : CTElementConteneur<CEBase>(pclParent), m_pclCellule(pclCellule)
{
    m_pclCellule->AddRef();
    nSetEtat(dwGetEtat() | ETAT_SOUSELEMENT | ETAT_CONTENEUR_SIGNALE | ETAT_INTERNE);
}

CECelluleLayoutCommon::~CECelluleLayoutCommon() { m_pclCellule->Release(); }

bool CECelluleLayoutCommon::bGetRectClient(RECT& rc, int) const
{
    rc = GetRect();
    return true;
}

void CECelluleLayoutCommon::ModifieRect(const RECT& rc)
{
    CEBaseCommun::ModifieRect(rc);
    RepositionneEnfants();
}

void CECelluleLayoutCommon::AppliquePosition(bool) { ModifieRect(GetRect()); }

bool CECelluleLayoutCommon::bEtatActif(DWORD dwMasque) const
{
    return ((dwMasque & ETAT_ACTIF) && pGetParent()->bTesteEtat(ETAT_ACTIF)) || bTesteEtat(dwMasque);
}

DWORD CECelluleLayoutCommon::dwGetEtatTracker() const
{
    constexpr DWORD ETATS[2][2] = {{0x420201, 0x440401}, {0x480801, 0x410101}}; // by alignment 1, by arrangement
    const CEBaseCommun& clLayout = *pGetParentCommun();
    return ETATS[clLayout.nLitProp(PROP_ATTDISPOSITIONALIGNE) == 1][clLayout.nLitProp(PROP_DISPOSITION) != 0];
}

std::unique_ptr<CCadreTracker> CECelluleLayoutCommon::pCreeTrackerCadre()
{
    return std::make_unique<CCadreTrackerFen>(GetRect(), CRectTracker::dottedLine | CRectTracker::resizeInside, true,
                                              true);
}

void CECelluleLayoutCommon::ActualiseTracker()
{
    if (CCadreTracker* pclTracker = pGetTracker()) pclTracker->nModifieDrapeauxEtat(dwGetEtatTracker(), ~0U);
}

CElementSelection* CECelluleLayout::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    return pEnfantSuivantSurPlan(*this, stPosition);
}

int CECelluleLayout::nGetProprieteEtendue() const
{
    return pGetParentBase()->nLitProp(PROP_DISPOSITION) ? PROP_HAUTEURINITIALE : PROP_LARGEURINITIALE;
}

RECT CECelluleLayout::rcGetContenu() const
{
    RECT rc = UnionRectangles(tabGetEnfants(*this));
    if (!IsRectEmpty(&rc)) OffsetRect(&rc, -GetPosition().x, -GetPosition().y);
    return rc;
}

int CECelluleLayout::nGetEtendueTournee(bool bColonne) const
{
    const RECT rc = rcGetContenu();
    const int nLargeur = nLitProp(PROP_LARGEURINITIALE), nHauteur = nLitProp(PROP_HAUTEURINITIALE);
    if (IsRectEmpty(&rc)) return bColonne ? nHauteur : nLargeur;
    return bColonne ? rc.left + rc.nHauteur() + std::max<int>(nLargeur - rc.right, 0)
                    : rc.top + rc.nLargeur() + std::max<int>(nHauteur - rc.bottom, 0);
}

bool CECelluleLayout::LitPropBase(int nId, CAny& clValeur) const
{
    if (!nGetReglageCellule(nId)) return CEBase::LitPropBase(nId, clValeur);
    clValeur.AffecteEntier(pGetObjetAssocie()->nReglage(nGetReglageCellule(nId)));
    return true;
}

bool CECelluleLayout::bEcritPropBase(int nId, const CAny& clValeur)
{
    if (!nGetReglageCellule(nId)) return CEBase::bEcritPropBase(nId, clValeur);
    pGetObjetAssocie()->FixeReglage(nGetReglageCellule(nId), std::max(0, clValeur.nVersEntier()));
    pGetParentBase()->AppliquePosition(false);
    return true;
}

void CECelluleLayout::ModifieRect(const RECT& rc)
{
    const int nId = nGetProprieteEtendue();
    const auto nEtendue = [=](const RECT& r) { return nId == PROP_LARGEURINITIALE ? r.nLargeur() : r.nHauteur(); };
    if (nEtendue(rc) != nEtendue(GetRect())) bEcritProp(nId, nEtendue(rc));
    CECelluleLayoutCommon::ModifieRect(GetRect());
}

// All cells grow across the layout; along it, only the anchored one.
void CECelluleLayout::TransmetAncrage(int dx, int dy)
{
    if (pGetParentBase()->nLitProp(PROP_ATTNUMCELLULEANCREE) != nIndiceDansParent() + 1)
        (nGetProprieteEtendue() == PROP_LARGEURINITIALE ? dx : dy) = 0;
    for (CEBase* pclFils : m_tabFils) pclFils->AppliqueAncrage(dx, dy);
}

RECT CECelluleLayout::GetRect() const
{
    const IObjetVivant& clCellule = *pGetObjetAssocie();
    const POINT ptDecalage = clCellule.GetDecalage(), pt = clCellule.GetPosition();
    const SIZE taille = clCellule.GetTaille();
    const int x = ptDecalage.x + pt.x, y = ptDecalage.y + pt.y;
    return {x, y, x + taille.cx, y + taille.cy};
}

HWND CECelluleLayout::pGetHwnd(const CEBase*) const
{
    return pGetParentBase()->pGetHwnd(this); // the cell's children live in the layout's window
}
