/*
 * Implements a container whose children lie in an outer zone that may be larger than the part in
 * view. The walk over the children filters them by plane and by whether their middle is in view.
 * The width and height of the outer zone are read and written as properties, and both writes end
 * in FixeEtendueExterne, which also makes room for a scroll bar.
 */
#include "elements/containers/panels/super_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/plane_numbers.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCadreImage", 0, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCouleurTexteAutoConteneur_Superchamp"},
    {u"CStyleElementAscenseurSuperChamp", 0, true},
};
const CTypeFabrique s_clType(CESuperChamp::TYPE, pNouvelElement<CESuperChamp>, PARTIES);

// Swaps the two axes. Applied twice it gives the first rectangle back, which lets
// FixeEtendueExterne compute in one direction only.
constexpr RECT rcTranspose(const RECT& rc) { return {rc.top, rc.left, rc.bottom, rc.right}; }
} // namespace

CESuperChamp::CESuperChamp(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

void CESuperChamp::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_A_GAUCHE = 4;
    CEChampCadreExt::InitialiseChamp(bNouveau);
    // The caption object has to exist before the writes below, and GetRectZoneVisible uses it
    // without a test.
    if (!pGetObjetLibelle()) PrendObjetLibelle();
    nSetEtat(dwGetEtat() | ETAT_SUIVI_PARENT | ETAT_CONTENEUR_SIGNALE | ETAT_GROUPANT | ETAT_RACINE);
    if (!bNouveau) return;
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_A_GAUCHE);
}

// Controls that are there take the place of those that were read.
void CESuperChamp::ReconstruitSousElements()
{
    if (nGetNbFils() > 0) pGetChampVivant()->Vide(eListeVivante::CHAMPS);
    for (const CEBase* pclFils : m_tabFils)
        pGetChampVivant()->Insere(eListeVivante::CHAMPS, -1, pclFils->pGetObjetAssocie());
}

CElementSelection* CESuperChamp::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    // Plane 0 switches the plane filter off, which is also the case without a window.
    const int nPlan = pGetFenetre() ? pGetFenetre()->nGetPlanCourant() : 0;
    const RECT rcExterne = GetRectExterne();
    while (CEBase* pclEnfant = pGetFils(stPosition.nIndice)) {
        // Moved on before the tests, so that a child passed over isn't met again and the next call
        // resumes behind the one returned.
        ++stPosition.nIndice;
        const RECT rc = pclEnfant->GetRect();
        const POINT ptMilieu{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
        // Only the middle counts: a child partly out of view is still returned if its middle is in
        // view. One whose middle is outside the outer zone is returned as well.
        const bool bEnVue = bModeEditionInterne() || !PtInRect(&rcExterne, ptMilieu) || bPointDans(ptMilieu);
        if (bEnVue && (nPlan == 0 || bSurPlan(pclEnfant->LitPropValeur(PROP_PLAN), nPlan))) return pclEnfant;
    }
    return nullptr;
}

RECT CESuperChamp::GetRectZoneVisible() const { return pGetObjetLibelle()->GetRectCorps(GetRect()); }

bool CESuperChamp::bGetTailleContenu(int& cx, int& cy) const
{
    const RECT rcEnfants = GetRectEnfants(), rcExterne = GetRectExterne();
    cx = cy = 0;
    if (IsRectEmpty(&rcEnfants)) return false;
    // Counted from the start of the outer zone, so the gap before the first child is included:
    // children from 20 to 120 in a zone that starts at 10 give 110.
    cx = rcEnfants.right - rcExterne.left;
    cy = rcEnfants.bottom - rcExterne.top;
    return true;
}

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CESuperChamp::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTLARGEUREXTERNE && nId != PROP_ATTHAUTEUREXTERNE) return CEChamp::LitPropEtendue(nId, clValeur);
    const RECT rc = GetRectExterne();
    clValeur.AffecteEntier(nId == PROP_ATTLARGEUREXTERNE ? rc.nLargeur() : rc.nHauteur());
    return true;
}

bool CESuperChamp::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTLARGEUREXTERNE && nId != PROP_ATTHAUTEUREXTERNE) return CEChamp::bEcritPropType(nId, clValeur);
    // Zero and negative sizes are dropped, yet the property still counts as handled.
    if (clValeur.nVersEntier() > 0) FixeEtendueExterne(nId == PROP_ATTHAUTEUREXTERNE, clValeur.nVersEntier());
    return true;
}

// Told for the width; the height is the same, turned. The zone is never smaller than what is seen, and a bar that it
// calls for doesn't call for the other.
void CESuperChamp::FixeEtendueExterne(bool bHauteur, int nEtendue)
{
    constexpr int ETENDUE_MAX = 32000;
    const auto rcTourne = [&](const RECT& rc) { return bHauteur ? rcTranspose(rc) : rc; };
    const int nBarre = clGetAscenseur(bHauteur).nGetEpaisseur();
    const RECT rcVue = rcTourne(GetRectZoneVisible());
    RECT rc = rcTourne(GetRectExterne());
    // With a view of 200 x 100, an equal zone and a bar of 16, width 300 gives 300 x 84. Going to
    // 150 then finds 84 - 100 = -16 and restores the view. If the zone is 250 high, 150 gives a
    // width of 200 - 16 = 184 and keeps the 250.
    const LONG nTravers = rc.nHauteur() - rcVue.nHauteur();
    rc.right = rc.left + std::min(nEtendue, ETENDUE_MAX);
    if (nEtendue > rcVue.nLargeur())
        rc.bottom -= nTravers == 0 ? nBarre : 0;
    else if (nTravers <= 0)
        rc = rcVue;
    else if (nEtendue < rcVue.nLargeur())
        rc = {rcVue.left, rc.top, rcVue.right - nBarre, rc.bottom};
    ModifieRectExterne(rcTourne(rc));
}
