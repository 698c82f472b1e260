#include "elements/controls/basic/graphic_link_element.h"

#include "base/buffers/buffer_variants.h"
#include "base/text/text_helpers.h"
#include "editing/trackers/multi_point_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/shapes.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <set>
#include <unordered_map>
#include <unordered_set>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {{u"CStyleElementCadreLienGraphique", 1, false, 0, 0x48, u"PositionLibelle"}};
const CTypeFabrique s_clType(CEChampLienGraphique::TYPE, pNouvelElement<CEChampLienGraphique>, PARTIES);
constexpr auto COMME_UN_NOM = COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT;
constexpr int EXTREMITES[] = {PROP_CHAMPDEPART, PROP_CHAMPARRIVEE};

struct CAvant
{
    bool operator()(const CXYString& a, const CXYString& b) const { return nCompareChaine(a, b, COMME_UN_NOM) < 0; }
};

bool bChercheLiens(std::span<CEBase* const> tabElements, bool bToutesExtremites, std::vector<CEBase*>& tabLiens)
{
    const std::unordered_set<const CEBase*> tabListes(tabElements.begin(), tabElements.end());
    std::vector<CEBase*> tabParents; // in the order of the elements
    std::unordered_map<const CEBase*, std::vector<const CEBase*>> tabFreres;
    for (const CEBase* pclElement : tabElements)
        if (CEBase* pclParent = pclElement->pGetParentBase()) {
            if (!tabFreres.contains(pclParent)) tabParents.push_back(pclParent);
            tabFreres[pclParent].push_back(pclElement);
        }

    const std::size_t nAvant = tabLiens.size();
    for (const CEBase* pclParent : tabParents) {
        std::set<CXYString, CAvant> tabNoms; // only worth it where there is a link
        for (int i = 0; i < pclParent->nGetNbEnfants(); ++i) {
            CEBase* pclLien = pclParent->pGetEnfantBase(i);
            if (pclLien->nGetTypeElement() != CEChampLienGraphique::TYPE || tabListes.contains(pclLien)) continue;
            if (tabNoms.empty())
                for (const CEBase* pclFrere : tabFreres[pclParent]) tabNoms.insert(pclFrere->sGetNom());
            int nNommees = 0, nListees = 0;
            for (const int nId : EXTREMITES)
                if (const CXYString sNom = pclLien->sLitProp(nId); !sNom.bEstVide()) {
                    ++nNommees;
                    nListees += tabNoms.contains(sNom);
                }
            if (nListees && (!bToutesExtremites || nListees == nNommees)) tabLiens.push_back(pclLien);
        }
    }
    return tabLiens.size() > nAvant;
}

bool bPresDuSegment(POINT pt, POINT ptDe, POINT ptVers, int nTolerance)
{
    const POINT tabBouts[] = {ptDe, ptVers};
    const RECT rc = RectEnglobantPoints(tabBouts);
    if (pt.x < rc.left - nTolerance || pt.x > rc.right + nTolerance || pt.y < rc.top - nTolerance ||
        pt.y > rc.bottom + nTolerance)
        return false;
    const double dx = ptVers.x - ptDe.x, dy = ptVers.y - ptDe.y;
    const double u = ((pt.x - ptDe.x) * dx + (pt.y - ptDe.y) * dy) / std::max(dx * dx + dy * dy, 1.0);
    return std::hypot(pt.x - static_cast<int>(ptDe.x + u * dx), pt.y - static_cast<int>(ptDe.y + u * dy)) < nTolerance;
}
} // namespace

CEChampLienGraphique::CEChampLienGraphique(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampLienGraphique::InitialiseChamp(bool bNouveau)
{
    constexpr DWORD ETAT_LIEN = ETAT_CACHE | 0x80000; // guides pass it over
    nSetEtat(dwGetEtat() | ETAT_LIEN);
    CEChamp::InitialiseChamp(bNouveau);
}

// ---- Controls and their links ---------------------------------------------------------------------------------------

bool CEChampLienGraphique::bPeutEtreRelie(const CEBase& clElement)
{
    // Links, toolbars, splitters, breaks, groups of ribbons and the zone of an action bar
    constexpr int JAMAIS[] = {TYPE, 22, 28, 65, 88, 95};
    return clElement.bEstChamp() && !clElement.bTesteEtat(ETAT_INTERNE) && !clElement.bTesteEtat(ETAT_SOUSELEMENT) &&
           !clElement.sGetNom().bEstVide() && !std::ranges::count(JAMAIS, clElement.nGetTypeElement());
}

bool CEChampLienGraphique::bLienRelie(const CEBase& clElement)
{
    return clElement.nGetTypeElement() == TYPE &&
           std::ranges::any_of(EXTREMITES, [&](int nId) { return !clElement.sLitProp(nId).bEstVide(); });
}

bool CEChampLienGraphique::bEstRelie(const CEBase& clElement)
{
    CEBase* const pclElement = const_cast<CEBase*>(&clElement);
    std::vector<CEBase*> tabLiens;
    return bPeutEtreRelie(clElement) && bLiensTouches({&pclElement, 1}, tabLiens);
}

bool CEChampLienGraphique::bLiensInternes(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabLiens)
{
    return bChercheLiens(tabElements, true, tabLiens);
}

bool CEChampLienGraphique::bLiensTouches(std::span<CEBase* const> tabElements, std::vector<CEBase*>& tabLiens)
{
    return bChercheLiens(tabElements, false, tabLiens);
}

void CEChampLienGraphique::SuitRenommage(CEBase& clElement, const CXYString& sNom)
{
    std::vector<CEBase*> tabLiens;
    bLiensTouches({{&clElement}}, tabLiens);
    for (CEBase* pclLien : tabLiens)
        for (const int nId : EXTREMITES)
            if (nCompareChaine(pclLien->sLitProp(nId), clElement.sGetNom(), COMME_UN_NOM) == 0)
                pclLien->bEcritPropBase(nId, CAny(sNom.sGetChaine()));
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampLienGraphique::LitPropEtendue(int nId, CAny& clValeur) const
{
    return nId == PROP_ATTEPAISSEUR ? LitPropBase(PROP_EPAISSEURVIVANTE, clValeur)
                                    : CEChamp::LitPropEtendue(nId, clValeur);
}

bool CEChampLienGraphique::bEcritPropType(int nId, const CAny& clValeur)
{
    return nId == PROP_ATTEPAISSEUR ? bEcritPropBase(PROP_EPAISSEURVIVANTE, clValeur)
                                    : CEChamp::bEcritPropType(nId, clValeur);
}

bool CEChampLienGraphique::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (bEstProprieteGeometrie(nId) && bLienRelie(*this)) return false;
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    if (std::ranges::count(EXTREMITES, nId)) MajRectLien();
    return true;
}

void CEChampLienGraphique::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChamp::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_ATTEPAISSEUR, 1});
}

void CEChampLienGraphique::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChamp::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetPosition() < clBuffer.nGetTailleActuelle()) RestaureProprietes(clBuffer, {&PROP_ATTEPAISSEUR, 1});
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

int CEChampLienGraphique::nGetPoints(std::vector<POINT>& tabPoints) const
{
    tabPoints.clear();
    CAny clPoints;
    CXYBuffer clOctets;
    if (pGetChampVivant()) pGetChampVivant()->LitReglage(REGLAGE_POINTSLIEN, clPoints);
    if (clPoints.nLitBinaire(&clOctets) != ANY_OK) return 0;
    tabPoints.resize(clOctets.nGetLongueur() / sizeof(POINT));
    std::memcpy(tabPoints.data(), clOctets.pGetDonnees(), tabPoints.size() * sizeof(POINT));
    const POINT ptDecalage = pGetChampVivant()->GetDecalage();
    for (POINT& pt : tabPoints) pt = {pt.x + ptDecalage.x, pt.y + ptDecalage.y};
    return static_cast<int>(tabPoints.size());
}

bool CEChampLienGraphique::bPointDans(POINT pt) const
{
    constexpr int LARGEUR_SENSIBLE = 12;
    const int nTolerance = (nLitProp(PROP_ATTEPAISSEUR) + LARGEUR_SENSIBLE) / 2;
    std::vector<POINT> tab;
    for (int i = nGetPoints(tab) - 1; i > 0; --i)
        if (bPresDuSegment(pt, tab[i - 1], tab[i], nTolerance)) return true;
    return false;
}

void CEChampLienGraphique::ModifieRect(const RECT& rc)
{
    if (!bLienRelie(*this)) CEChamp::ModifieRect(rc);
    MajRectLien();
}

// ---- Frame ----------------------------------------------------------------------------------------------------------
// Controls move without telling their links: the frame asks whenever it is looked at.

void CEChampLienGraphique::MajRectLien() const
{
    auto* pclTracker = static_cast<CMultiPointTracker*>(pGetTracker());
    if (std::vector<POINT> tab; pclTracker && nGetPoints(tab)) pclTracker->FixePoints(std::move(tab));
}

std::unique_ptr<CCadreTracker> CEChampLienGraphique::pCreeTrackerCadre()
{
    std::vector<POINT> tab;
    nGetPoints(tab);
    return std::make_unique<CMultiPointTracker>(std::move(tab));
}

void CEChampLienGraphique::DessineTracker(CDC* pclDC, int nAspect, int nZoom, int nDPI)
{
    MajRectLien();
    CEChamp::DessineTracker(pclDC, nAspect, nZoom, nDPI);
}

bool CEChampLienGraphique::bGetRectTracker(RECT& rc, int nZoom) const
{
    MajRectLien();
    return CEChamp::bGetRectTracker(rc, nZoom);
}

void CEChampLienGraphique::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    MajRectLien();
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
}

// ---- Storage --------------------------------------------------------------------------------------------------------
