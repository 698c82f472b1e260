/*
 * Represents a group of a ribbon pane: a container whose live object supplies its window, drawing
 * and client height. The rectangle is split into the room for controls above and the caption
 * below. A changed caption or button, or a child added or removed, can alter the room the group
 * needs, so these end in RepositionneFilsApres, which asks the parent to lay out this group and
 * what comes after it.
 */
#include "elements/containers/panels/ribbon_group_element.h"

#include "base/buffers/buffer_variants.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/names/naming_rules.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

namespace {
const CTypeFabrique s_clType(CERegroupementRuban::TYPE, pNouvelElement<CERegroupementRuban>);
} // namespace

CERegroupementRuban::CERegroupementRuban(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant, TYPE)
{
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CONTENEUR_SIGNALE);
    // Brings the controls that the live group already holds into their order. A group made without
    // a live object has nothing to sort.
    if (IObjetVivant* pclGroupe = pGetObjetAssocie()) pclGroupe->RetrieEnfants();
}

CXYString CERegroupementRuban::sLibelleNumerote(int nNumero)
{
    // The number follows the resource text directly; a space between them has to come from the
    // text.
    return sChaineFormatee(u"%s%d", sTexteRessource(TEXTE_REGROUPEMENT).sGetChaine(), nNumero);
}

// The numbered caption is the raw material for the name, which the naming rules for this type then
// shape.
CXYString CERegroupementRuban::sNomNumerote(int nNumero) { return sNomSelonCharte(TYPE, sLibelleNumerote(nNumero)); }

// ---- Values ---------------------------------------------------------------------------------------------------------

bool CERegroupementRuban::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CTElementConteneur::bEcritPropElement(nId, clValeur)) return false;
    // Only after the value is accepted, so that the layout sees the new one. The null pointer does
    // no harm, as the parameter isn't used.
    if (nId == PROP_LIBELLE || nId == PROP_ATTAVECBOUTON) RepositionneFilsApres(nullptr);
    return true;
}

int CERegroupementRuban::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
}

void CERegroupementRuban::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    stElement.wDrapeaux = DECLARATION_CHAMP;
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

CElementSelection* CERegroupementRuban::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    return pEnfantSuivantSurPlan(*this, stPosition);
}

bool CERegroupementRuban::bGetRectClient(RECT& rc, int) const
{
    rc = GetRect();
    // The controls end where the caption begins. Without a live object the caption takes the whole
    // rectangle, which leaves this area with no height.
    rc.bottom = GetRectLibelle().top;
    return true;
}

RECT CERegroupementRuban::GetRectLibelle() const
{
    RECT rc = GetRect();
    // The live client height is counted from the group's top. A group from 50 to 150 with a client
    // bottom of 80 has its controls from 50 to 130 and its caption from 130 to 150.
    if (pGetObjetAssocie()) rc.top += pGetObjetAssocie()->GetRectClient().bottom;
    return rc;
}

// The rectangle passed in isn't used; the group is placed anew by AppliquePosition instead.
void CERegroupementRuban::ModifieRect(const RECT&) { AppliquePosition(false); }

void CERegroupementRuban::RepositionneFilsApres(CEBase*)
{
    // Without a frame it isn't shown, and nothing has to follow.
    if (pGetTracker() && pGetParent()) pGetParentBase()->ReagenceApres(this);
}

void CERegroupementRuban::OnFilsAjoute(CEBase* pclFils, int nIndice)
{
    // The container finishes its own work first, so that the new layout already counts the child.
    // The removal below keeps the same order.
    CTElementConteneur::OnFilsAjoute(pclFils, nIndice);
    RepositionneFilsApres(pclFils);
}

void CERegroupementRuban::OnFilsRetire(CEBase* pclFils, int nIndice)
{
    CTElementConteneur::OnFilsRetire(pclFils, nIndice);
    RepositionneFilsApres(pclFils);
}

// ---- Window ---------------------------------------------------------------------------------------------------------

HWND CERegroupementRuban::pGetHwnd(const CEBase*) const
{
    return pGetObjetAssocie() ? pGetObjetAssocie()->hGetFenetre() : nullptr;
}

bool CERegroupementRuban::bCreeFenetre(HWND hwndParent)
{
    // The live window is tried first, and the container's part is reached only if that succeeds.
    // The first refresh of the contents has to wait for both.
    if (!pGetObjetAssocie() || !pGetObjetAssocie()->bCreeFenetre(hwndParent, false) ||
        !CTElementConteneur::bCreeFenetre(hwndParent))
        return false;
    RafraichitContenuInitial();
    return true;
}

bool CERegroupementRuban::bCreeFenetreApercu(HWND hwndParent)
{
    if (!pGetObjetAssocie() || !pGetObjetAssocie()->bCreeFenetre(hwndParent, true)) return false;
    // The children get the group's own window as their parent, which exists only after the step
    // above. Their results aren't looked at.
    for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetreApercu(pGetHwnd());
    return true;
}

void CERegroupementRuban::DetruitFenetre()
{
    // The container's part is taken down before the live window around it.
    CTElementConteneur::DetruitFenetre();
    if (pGetObjetAssocie()) pGetObjetAssocie()->DetruitFenetre();
}

DWORD CERegroupementRuban::dwGetEtatTracker() const { return TRACKER_POIGNEES; }

void CERegroupementRuban::Dessine(CDC* pclDC, DWORD)
{
    // Drawn in local coordinates, unlike GetRect, which includes the group's place.
    if (pGetObjetAssocie()) pGetObjetAssocie()->Dessine(*pclDC, GetRectLocal());
}

void CERegroupementRuban::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    // Adds just its own entry and draws nothing. The ribbon calls this for the groups of its
    // current pane, and the entries add up in one list.
    tabLibelles.push_back({this, GetRectLibelle()});
}
