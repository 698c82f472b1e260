#include "elements/window/window_supports.h"

#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

namespace {
const CTypeFabrique s_clFenetre(CESupportFenetreInterne::TYPE, pNouvelElement<CESupportFenetreInterne>);
const CTypeFabrique s_clModele(CESupportModeleChamps::TYPE, pNouvelElement<CESupportModeleChamps>);
} // namespace

IFenetreVivante* CESupport::pGetFenetreVivante() const
{
    auto* pclParent = dynamic_cast<CEFenetre*>(pGetParent());
    return pclParent ? pclParent->pGetFenetreVivante() : nullptr;
}

void CESupport::InitialiseChamp(bool bNouveau)
{
    CTElementConteneur::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_RACINE | ETAT_GROUPANT | ETAT_CONTENEUR_SIGNALE | ETAT_SUIVI_PARENT);
    if (IFenetreVivante* pclFenetre = pGetFenetreVivante()) pclFenetre->FixeModeSupport(true);
    PrendObjetLibelle();
}

void CESupport::ModifieRect(const RECT& rc)
{
    const SIZE taille = rc.GetTaille();
    CTElementConteneur::ModifieRect({0, 0, taille.cx, taille.cy});
    if (IFenetreVivante* pclFenetre = pGetFenetreVivante()) pclFenetre->FixeTaille(taille);
}

void CESupport::AppliquePosition(bool bTransmet)
{
    CTElementConteneur::AppliquePosition(bTransmet);
    if (IFenetreVivante* pclFenetre = pGetFenetreVivante()) pclFenetre->FixeTaille(GetTaille());
}

bool CESupport::bGetRectClient(RECT& rc, int) const
{
    rc = GetRect();
    return true;
}

bool CESupport::bGetTailleContenu(int& cx, int& cy) const
{
    RECT rcContenu{};
    for (const CEBase* pclFils : m_tabFils) {
        const RECT rcFils = pclFils->GetRect();
        UnionRect(&rcContenu, &rcContenu, &rcFils);
    }
    if (IsRectEmpty(&rcContenu)) return false;
    const RECT rc = GetRect();
    cx = rcContenu.right - rc.left;
    cy = rcContenu.bottom - rc.top;
    return true;
}

CElementSelection* CESupport::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    return pEnfantSuivantSurPlan(*this, stPosition);
}

bool CESupport::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom, std::unique_ptr<CFoncUtil>& pclModif)
{
    constexpr DWORD AIMANTS = TRACKER_AIMANT_HAUT | TRACKER_AIMANT_DROITE | TRACKER_AIMANT_BAS | TRACKER_AIMANT_GAUCHE;
    if (CCadreTracker* pclTracker = pGetTracker()) pclTracker->nModifieDrapeauxEtat(0, AIMANTS);
    return CTElementConteneur::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

void CESupport::Dessine(CDC* pclDC, DWORD dwOptions)
{
    if (auto* pclParent = dynamic_cast<CEFenetre*>(pGetParent()))
        pclParent->Dessine(pclDC, dwOptions);
    else
        CTElementConteneur::Dessine(pclDC, dwOptions);
}

// ---- Both kinds ----------------------------------------------------------------------------------------------------

CESupportFenetreInterne::CESupportFenetreInterne(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CESupport(pclParent, pclVivant)
{
    Construit();
}

CESupportModeleChamps::CESupportModeleChamps(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CESupport(pclParent, pclVivant)
{
    Construit();
}

// The window measures in the same unit.
bool CESupportModeleChamps::bEcritPropType(int nId, const CAny& clValeur)
{
    auto* pclFenetre = nId == PROP_ATTUNITEXYMULTIPLATEFORME ? dynamic_cast<CEFenetre*>(pGetParent()) : nullptr;
    if (pclFenetre) pclFenetre->bEcritPropBase(nId, clValeur);
    return CESupport::bEcritPropType(nId, clValeur);
}
