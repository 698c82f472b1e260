#include "modifications/common/saved_geometry.h"

#include "elements/base/control_element.h"
#include "elements/base/element.h"
#include "elements/containers/panels/drawer_control_element.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/tables/olap_table_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/window/anchor_memory.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <unordered_set>

namespace {
int nProprieteEtendue(const CEBase& clElement)
{
    if (clElement.pCastCEColonneDeTable()) return PROP_LARGEURINITIALE;
    if (clElement.nGetTypeElement() == CECelluleLayout::TYPE)
        return static_cast<const CECelluleLayout&>(clElement).nGetProprieteEtendue();
    return clElement.pCastCERuptureZone() ? PROP_ATTHAUTEURRUPTURE : 0;
}

// Which of the two heights of a drawer a rectangle gives depends on whether it is open.
CEChampTiroir* pGetTiroir(CEBase& clElement)
{
    return clElement.nGetTypeElement() == CEChampTiroir::TYPE ? dynamic_cast<CEChampTiroir*>(&clElement) : nullptr;
}

// An outer frame has a size of its own, or follows its control, and the headers of tabs follow their captions until
// they have a height. Rectangles don't tell.
constexpr int s_tabExternes[] = {PROP_ATTLARGEUREXTERNE, PROP_ATTHAUTEUREXTERNE};
bool bReglage(int nId) { return nId == REGLAGE_HAUTEURVOLET || std::ranges::count(s_tabExternes, nId); }

std::vector<std::pair<int, CAny>> tabLitSuivent(const CEBase& clElement)
{
    constexpr std::pair<int, int> PAR_TYPE[] = {
        {TYPE_GRAPHE, PROP_ATTLARGEURREF},        {TYPE_GRAPHE, PROP_ATTHAUTEURREF},
        {TYPE_PLANNING, PROP_ATTDIMZONEJOURSMIN}, {TYPE_TIMELINE, PROP_ATTDIMZONEJOURSMIN},
        {TYPE_ZONEREPETEE, PROP_ATTLARGEURCOL},   {TYPE_ZONEREPETEE, PROP_HAUTEURLIGNE},
        {TYPE_BOITEAOUTILS, PROP_ATTHAUTEURVOLET}};
    std::vector<std::pair<int, CAny>> tabValeurs;
    const int nTypeElement = clElement.nGetTypeElement();
    for (const auto& [nType, nId] : PAR_TYPE)
        if (nType == nTypeElement) tabValeurs.emplace_back(nId, clElement.LitPropValeur(nId));
    if (CAny clSens; clElement.bOrientationSelonForme() && clElement.LitPropElement(PROP_VERTICAL, clSens))
        tabValeurs.emplace_back(PROP_VERTICAL, clSens);
    if (const IObjetVivant* pclVivant = clElement.bACadreExterne() ? clElement.pGetObjetAssocie() : nullptr)
        for (const int nId : s_tabExternes) tabValeurs.emplace_back(nId, pclVivant->nReglage(nId));
    if (nTypeElement == TYPE_ONGLET && clElement.pGetObjetAssocie())
        clElement.pGetObjetAssocie()->LitReglage(REGLAGE_HAUTEURVOLET,
                                                 tabValeurs.emplace_back(REGLAGE_HAUTEURVOLET, CAny()).second);
    return tabValeurs;
}

IObjetLibelle* pGetLibelle(CEBase& clElement)
{
    return clElement.bACadreInterne() && clElement.pCastCEChamp() ? clElement.pCastCEChamp()->pGetObjetLibelle()
                                                                  : nullptr;
}

std::optional<RECT> rcGetMarges(CEBase& clElement)
{
    const IObjetLibelle* pclLibelle = pGetLibelle(clElement);
    RECT rc;
    if (pclLibelle) pclLibelle->GetMarges(rc);
    return pclLibelle ? std::optional(rc) : std::nullopt;
}

POINT ptGetOrigine(const CEBase& clElement)
{
    const IObjetVivant* pclVivant = clElement.bEstChamp() ? clElement.pGetObjetAssocie() : nullptr;
    return pclVivant ? pclVivant->GetDecalage() : POINT{};
}
} // namespace

void ReagenceParents(std::span<CEBase* const> tabElements)
{
    std::unordered_set<const CEBase*> tabFaits;
    for (CEBase* pclElement : tabElements)
        if (CEBase* pclParent = pclElement->pGetParentBase(); pclParent && tabFaits.insert(pclParent).second)
            pclParent->RepositionneFilsApres(pclElement);
}

CGeometrieSauvee::stPLACE CGeometrieSauvee::stGetPlace(CEBase& clElement)
{
    const int nPropriete = nProprieteEtendue(clElement);
    const CAncresVivantes* pclAncres = pGetAncres(clElement);
    const IObjetVivant* pclVivant = clElement.pGetObjetAssocie();
    return {&clElement,
            CEChampLienGraphique::bLienRelie(clElement) ? RECT{} : clElement.GetRect(),
            clElement.GetRectInterne(),
            clElement.GetRectExterne(),
            clElement.pGetParentBase(),
            ptGetOrigine(clElement),
            nPropriete ? clElement.nLitProp(nPropriete) : pGetTiroir(clElement) && pGetTiroir(clElement)->bOuvert(),
            rcGetMarges(clElement),
            tabLitSuivent(clElement),
            pclAncres && pclVivant ? pclAncres->stGet(qwCleVivante(*pclVivant)) : stANCREVIVANTE()};
}

// Parts of tables take their extent back, and that is all: true. For controls, the rectangles follow the inside of a
// parent that has scrolled or was laid out again since.
bool CGeometrieSauvee::bRendDansParent(stPLACE& st)
{
    CEBase& clElement = *st.pclElement;
    if (const int nPropriete = nProprieteEtendue(clElement)) {
        if (clElement.nLitProp(nPropriete) != st.nEtendue) clElement.bEcritProp(nPropriete, st.nEtendue);
        return true;
    }
    if (CEChampTiroir* pclTiroir = pGetTiroir(clElement)) pclTiroir->Ouvre(st.nEtendue);
    if (!st.pclParent || st.pclParent != clElement.pGetParentBase()) return false;
    const POINT pt = ptGetOrigine(clElement);
    for (RECT* prc : {&st.rc, &st.rcInterne, &st.rcExterne})
        OffsetRect(prc, pt.x - st.ptOrigine.x, pt.y - st.ptOrigine.y);
    return false;
}

void CGeometrieSauvee::Memorise(CEBase& clElement, bool bContenu)
{
    m_tabPlaces.push_back(stGetPlace(clElement));
    if (bContenu) MemoriseContenu(clElement);
}

// Parts of an element are placed by it.
void CGeometrieSauvee::MemoriseContenu(CEBase& clElement)
{
    if (pCastCEChampTableOLAP(&clElement)) return;
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) {
        CEBase& clEnfant = *clElement.pGetEnfantBase(i);
        if (!clEnfant.bTesteEtat(ETAT_SOUSELEMENT)) m_tabPlaces.push_back(stGetPlace(clEnfant));
        MemoriseContenu(clEnfant);
    }
}

void CGeometrieSauvee::Memorise(std::span<CEBase* const> tabElements, bool bContenu)
{
    for (CEBase* pclElement : tabElements) Memorise(*pclElement, bContenu);
}

std::vector<CEBase*> CGeometrieSauvee::tabGardeChanges()
{
    std::vector<CEBase*> tabChanges;
    std::unordered_set<const CElementSelection*> tabGardes;
    std::erase_if(m_tabPlaces, [&](const stPLACE& st) {
        const stPLACE stActuelle = stGetPlace(*st.pclElement);
        bool bGarde =
            stActuelle.rc != st.rc || stActuelle.rcInterne != st.rcInterne || stActuelle.rcExterne != st.rcExterne;
        if (bGarde) tabChanges.push_back(st.pclElement);
        for (const CElementSelection* pcl = st.pclElement->pGetParent(); pcl && !bGarde; pcl = pcl->pGetParent())
            bGarde = tabGardes.contains(pcl); // the element would follow a container that goes back
        if (bGarde) tabGardes.insert(st.pclElement);
        return !bGarde;
    });
    return tabChanges;
}

std::vector<CEBase*> CGeometrieSauvee::tabGetElements() const
{
    std::vector<CEBase*> tabElements;
    for (const stPLACE& st : m_tabPlaces) tabElements.push_back(st.pclElement);
    return tabElements;
}

void CGeometrieSauvee::Rend() const
{
    for (stPLACE st : m_tabPlaces) {
        CEBase& clElement = *st.pclElement;
        if (CAncresVivantes* pclAncres = pGetAncres(clElement); pclAncres && clElement.pGetObjetAssocie())
            pclAncres->Fixe(qwCleVivante(*clElement.pGetObjetAssocie()), st.stAncre);
        if (bRendDansParent(st)) continue;
        if (clElement.nGetTypeElement() == TYPE_LIENGRAPHIQUE && IsRectEmpty(&st.rc)) continue;
        if (clElement.GetRect() != st.rc) clElement.ModifieRect(st.rc);
        for (const auto& [nId, clValeur] : st.tabSuivent) {
            if (bReglage(nId)) continue;
            clElement.bEcritPropBase(nId, clValeur);
            clElement.SignaleModifPropFenetre(nId, clValeur);
        }
        // The inner frame follows by its margins, unless those have changed, too.
        if (clElement.bACadreInterne() && clElement.GetRectInterne() != st.rcInterne)
            clElement.ModifieRectAvecInterieur(st.rc, st.rcInterne);
        if (st.rcMarges && rcGetMarges(clElement) != st.rcMarges) pGetLibelle(clElement)->FixeMarges(*st.rcMarges);
        if (clElement.bACadreExterne() && clElement.GetRectExterne() != st.rcExterne)
            clElement.ModifieRectExterne(st.rcExterne);
        for (const auto& [nId, clValeur] : st.tabSuivent)
            if (bReglage(nId)) clElement.pGetObjetAssocie()->FixeReglage(nId, clValeur);
    }
}

void CGeometrieSauvee::Echange()
{
    std::vector<stPLACE> tabAvant;
    tabAvant.reserve(m_tabPlaces.size());
    for (const stPLACE& st : m_tabPlaces) tabAvant.push_back(stGetPlace(*st.pclElement));
    Rend();
    ReagenceParents(tabGetElements());
    Rend(); // what lies in a control that its bar has moved
    m_tabPlaces = std::move(tabAvant);
}
