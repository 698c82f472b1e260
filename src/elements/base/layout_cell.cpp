/*
 * Presents a live cell of a layout as a container element that keeps no rectangle of its own:
 * place and size are read from the live object each time. ModifieRect therefore only passes the
 * rectangle to the tracker and places the children again, and AppliquePosition sends the current
 * rectangle down the same path. The tracker's flags depend on two properties of the parent layout
 * and are brought up to date by ActualiseTracker.
 */
#include "elements/base/layout_cell.h"

#include "editing/frame_trackers_elements.h"
#include "elements/base/property_ids.h"

CECelluleLayoutCommon::CECelluleLayoutCommon(CElementSelection* pclParent, IObjetVivant* pclCellule)
    : CTElementConteneur<CEBase>(pclParent), m_pclCellule(pclCellule)
{
    // The cell holds a count of its own on the live object, which the destructor gives back;
    // pclCellule mustn't be null.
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
    // For ETAT_ACTIF an active parent is enough; otherwise the cell's own state decides.
    return ((dwMasque & ETAT_ACTIF) && pGetParent()->bTesteEtat(ETAT_ACTIF)) || bTesteEtat(dwMasque);
}

DWORD CECelluleLayoutCommon::dwGetEtatTracker() const
{
    constexpr DWORD ETATS[2][2] = {{0x420201, 0x440401}, {0x480801, 0x410101}}; // by alignment 1, by arrangement
    const CEBaseCommun& clLayout = *pGetParentCommun();
    // Alignment 1 with arrangement 0 picks row 1, column 0: 0x480801. The parent must be an
    // element, as it is used without a test.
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
    return pGetParentBase()->pGetHwnd(this); // its children live in the layout's window
}
