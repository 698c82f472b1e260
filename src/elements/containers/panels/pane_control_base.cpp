/*
 * Keeps the pane elements of a control in step with its live panes, and the control's value in
 * step with the pane that is worked on. Panes are inserted and moved in both lists at the same
 * index, since a live pane is found by the index of its element. The value counts from 1 and
 * indices from 0, which explains the steps of one throughout. Clicks on headers end in
 * SelectionneVolet, as does MontreVoletsDe for a pane that another one hides.
 */
#include "elements/containers/panels/pane_control_base.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/controls/input/combo_table_element.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <utility>

CEChampAvecVolet::CEChampAvecVolet(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTElementConteneur<CEChamp>(pclParent, pclVivant)
{
}

// What is on the panes travels with the control.
void CEChampAvecVolet::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_GROUPANT);
    if (!pGetObjetLibelle()) PrendObjetLibelle();
    // Runs after the base class has set up the control. A new one has no panes to take over; they
    // come with CreeVoletsDefaut or pInsereVolet.
    if (!bNouveau) ReconstruitSousElements();
}

void CEChampAvecVolet::InitialiseNouvelElement()
{
    constexpr int SANS_LETTRE = 65535;
    bEcritPropBase(PROP_ATTLETTREAPPEL, CAny(SANS_LETTRE));
    bEcritPropBase(PROP_ATTVALEURPERSISTANTE, CAny(0));
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

CEVoletBase* CEChampAvecVolet::pGetVolet(int nIndice) const { return static_cast<CEVoletBase*>(pGetFils(nIndice)); }

// A value of 0 becomes index -1, which gives null.
CEVoletBase* CEChampAvecVolet::pGetVoletCourant() const { return pGetVolet(nLitProp(PROP_VALEUR) - 1); }

int CEChampAvecVolet::nGetNumeroMontre() const
{
    // The value comes first and the initial value stands in when it names no pane: with three
    // panes, a value of 0 and an initial value of 2 give 2.
    for (const int nId : {PROP_VALEUR, PROP_VALEURINITIALE})
        if (const int n = nLitProp(nId); n >= 1 && n <= nGetNbFils()) return n;
    return 0;
}

void CEChampAvecVolet::SelectionneVolet(int nNumero) { bEcritPropBase(PROP_VALEUR, CAny(nNumero)); }

CElementSelection* CEChampAvecVolet::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    const CEVoletBase* pclVolet = pGetVolet(nGetNumeroMontre() - 1);
    return pclVolet ? pclVolet->pEnfantSuivant(stPosition) : nullptr;
}

CEVoletBase* CEChampAvecVolet::pAjouteVoletExistant(IObjetVivant* pclVolet, int nIndice)
{
    std::unique_ptr<CEBase> pclElement = pCreeSousElement(nGetTypeVolet(), this, pclVolet);
    // The pane takes over the control's layouts before its values for them are set up, and is
    // complete when it enters the list. The unique_ptr holds it until then and gives it up only
    // after AjouteFils.
    pclElement->CopieAgencementsDe(*this);
    pclElement->InitialiseValeursAgencement(false, true);
    AjouteFils(pclElement.get(), nIndice);
    return static_cast<CEVoletBase*>(pclElement.release());
}

CEVoletBase* CEChampAvecVolet::pInsereVolet(int nIndice)
{
    // An index at or past the end becomes -1, for appending. The live pane must then go before the
    // pseudo pane, if there is one: with three panes and the pseudo pane at 3, it is made at 3.
    if (nIndice < 0 || nIndice >= nGetNbFils()) nIndice = -1;
    IObjetVivant* pclVolet =
        pGetChampVivant()->pCreeDans(eListeVivante::VOLETS, nIndice < 0 ? nIndicePseudoVolet() : nIndice);
    return pAjouteVoletExistant(pclVolet, nIndice);
}

void CEChampAvecVolet::OnFilsAjoute(CEBase* pclFils, int nIndice)
{
    // Makes the same choice as pInsereVolet, so that an appended element gets the index of its
    // live pane and not one behind the pseudo pane.
    CTElementConteneur::OnFilsAjoute(pclFils, nIndice < 0 ? nIndicePseudoVolet() : nIndice);
}

void CEChampAvecVolet::EchangeVolets(int a, int b)
{
    if (a == b) return;
    // Both lists are exchanged together; changing one alone would give the elements the wrong live
    // panes.
    pGetChampVivant()->Echange(eListeVivante::VOLETS, a, b);
    EchangeFils(a, b);
}

int CEChampAvecVolet::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAvant = nIndiceFils(pclEnfant), nDernier = nGetNbFils() - 1;
    if (nAvant < 0) return -1;
    if (nIndice < 0 || nIndice > nDernier) nIndice = nDernier;
    // Swapping neighbours keeps the order of the other panes: moving A to index 2 in A B C D gives
    // B A C D, then B C A D. One of the two loops does nothing, depending on the direction. The
    // result is the former index, which lets a caller move the pane back.
    for (int i = nAvant; i < nIndice; ++i) EchangeVolets(i, i + 1);
    for (int i = nAvant; i > nIndice; --i) EchangeVolets(i, i - 1);
    return nAvant;
}

void CEChampAvecVolet::CreeVoletsDefaut(int nLangue)
{
    for (int i = 0; i < nGetNbVolet(); ++i) {
        // Panes that exist get a new caption as well, in the given language only.
        CEBase* pclVolet = i < nGetNbFils() ? pGetFils(i) : pInsereVolet(i);
        const CTStringPL clMots =
            CTStringPL::CTStringPLRessource(static_cast<UINT>(pclVolet->nGetIdNomsMultilingues()));
        CXYString sMot = clMots.sGetTexteLangueRepli(nLangue);
        // A word that is missing in the language and its fallback is replaced by the one from the
        // resources, so a caption is never just a number.
        if (sMot.bEstVide()) sMot = sTexteRessource(IDS_MOT_VOLET);
        const CXYString sLibelle = sChaineFormatee(u"%s %d", sMot.sGetChaine(), i + 1).sGetChaine();
        pclVolet->bEcritPropAgencement(PROP_LIBELLE, {nLangue, CAny(sLibelle.sGetChaine())});
    }
}

// The live panes may be others than before. Elements that are there keep theirs, with the controls on them.
void CEChampAvecVolet::ReconstruitSousElements()
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    for (int i = 0; i < nGetNbFils(); ++i) {
        IObjetVivant* pclVolet = pGetFils(i)->pGetObjetAssocie();
        // The pane is still in this control, so its place needs no repair.
        if (pclVolet->pGetParent() == pclVivant) continue;
        // The element's own live pane takes the place of the one found at its index, because the
        // controls hang on it. A pseudo pane at that index isn't removed; the insertion puts the
        // other pane before it.
        if (IObjetVivant* pclLu = pclVivant->pGet(eListeVivante::VOLETS, i); pclLu && i != nIndicePseudoVolet())
            pclVivant->Retire(eListeVivante::VOLETS, pclLu);
        pclVivant->Insere(eListeVivante::VOLETS, i, pclVolet);
    }
    // Counts the live panes without the pseudo pane, which must not get an element.
    const auto nNb = [&] {
        const int nPseudo = nIndicePseudoVolet();
        return nPseudo < 0 ? pclVivant->nNb(eListeVivante::VOLETS) : nPseudo;
    };
    // Live panes beyond the elements get new ones: with one element and three live panes, those at
    // 1 and 2 are added, in order.
    for (int i = nGetNbFils(); i < nNb(); ++i) pAjouteVoletExistant(pclVivant->pGet(eListeVivante::VOLETS, i), -1);
}

// ---- Headers --------------------------------------------------------------------------------------------------------

int CEChampAvecVolet::nVoletSousPoint(POINT pt) const
{
    if (!pGetChampVivant()) return -1;
    const POINT ptCoin = GetPosition();
    const stZONEVIVANTE stZone = pGetChampVivant()->stZoneSousPoint({pt.x - ptCoin.x, pt.y - ptCoin.y});
    // The live control may report a pane that has no element, such as the pseudo pane; that counts
    // as beside the headers.
    return stZone.nZone == ZONE_VOLET && stZone.nIndice < nGetNbFils() ? stZone.nIndice : -1;
}

int CEChampAvecVolet::nGetCurseur(POINT pt) const
{
    constexpr int CURSEUR_VOLET = 17034;
    return nVoletSousPoint(pt) >= 0 ? CURSEUR_VOLET : 0;
}

bool CEChampAvecVolet::bPointSurPartieInterne(POINT pt) const
{
    const int nVolet = nVoletSousPoint(pt);
    // The header of the pane that is shown isn't an inner part, so a click there can select or
    // move the control itself.
    return nVolet >= 0 && nVolet + 1 != nLitProp(PROP_VALEUR);
}

// On the header of the pane that is shown, the click is for the control.
bool CEChampAvecVolet::bGereClicInterne(CWnd*, POINT pt, UINT, int, bool, std::unique_ptr<CFoncUtil>& pclModif)
{
    if (!bPointSurPartieInterne(pt)) return false;
    SelectionneVolet(nVoletSousPoint(pt) + 1);
    pclModif = nullptr;
    return true;
}

int CEChampAvecVolet::nGetMenuContextuel(POINT pt) const
{
    constexpr int MENU_ENTETE = 3, MENU_CHAMP = 1;
    return nVoletSousPoint(pt) >= 0 ? MENU_ENTETE : MENU_CHAMP;
}

void CEChampAvecVolet::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    stLIBELLEDESSIN stLibelle;
    stLibelle.pclElement = pGetVoletCourant();
    // The caption is listed only when the live control gives a rectangle for its header.
    if (stLibelle.pclElement && bGetRectZone(ZONE_VOLET, nLitProp(PROP_VALEUR) - 1, stLibelle.rc))
        tabLibelles.push_back(stLibelle);
}

// ---- Values ---------------------------------------------------------------------------------------------------------

void CEChampAvecVolet::CompleteDeclaration(stDECLARATIONELEMENT& stElement) const
{
    CEChamp::CompleteDeclaration(stElement);
    stElement.nNbVolets = nGetNbFils();
}

void CEChampAvecVolet::EcritVoletCourant(CKXBuffer& clBuffer) const
{
    clBuffer.EcritEntier(nLitProp(PROP_VALEUR));
    EcritBlocReserve(clBuffer);
}

void CEChampAvecVolet::FixeVoletLu(int nNumero)
{
    SelectionneVolet(nNumero >= 1 && nNumero <= nGetNbFils() ? nNumero : 1);
}

// ---- Geometry and windows -------------------------------------------------------------------------------------------

bool CEChampAvecVolet::bGetRectClient(RECT& rc, int) const
{
    // Emptied first, so that a caller that ignores the answer gets an empty rectangle and not an
    // old one.
    rc = {};
    if (!pGetChampVivant() || !pGetVoletCourant()) return false;
    rc = pGetChampVivant()->GetRectClient();
    const POINT pt = GetPosition();
    OffsetRect(&rc, pt.x, pt.y);
    return true;
}

void CEChampAvecVolet::RecalculePosition()
{
    // The live control is refreshed first, so that the base class computes from its present state.
    if (pGetChampVivant()) pGetChampVivant()->Rafraichit();
    CEChamp::RecalculePosition();
}

// The windows of the panes lie one over the other, so the current one is shown again.
bool CEChampAvecVolet::bCreeFenetre(HWND hwndParent)
{
    // Read before the windows are made, so that the same pane is selected again whatever their
    // creation does to the value.
    const int nNumero = nLitProp(PROP_VALEUR);
    if (!CTElementConteneur::bCreeFenetre(hwndParent)) return false;
    SelectionneVolet(nNumero);
    AppliquePosition(false);
    return true;
}

bool CEChampAvecVolet::bCreeFenetreApercu(HWND hwndParent)
{
    CEVoletBase* pclVolet = pGetVolet(nGetNumeroMontre() - 1);
    // Only the pane that is shown gets a window, inside that of the control, which must therefore
    // exist first. Without a pane the answer is false, though the control's window has been made.
    return CEChamp::bCreeFenetreApercu(hwndParent) && pclVolet && pclVolet->bCreeFenetreApercu(pGetHwnd());
}

// The nearest pane or docked panel around the element, or itself, that another one hides, or the table of a closed
// combo; null when the element is seen.
static const CEBase* pGetVoletCache(const CEBase& clElement)
{
    // Begins with the element itself, so a pane that isn't current is its own answer. A parent
    // that is no control with panes hides nothing by this rule, and the walk goes on upwards.
    for (const CEBase* pcl = &clElement; pcl; pcl = pcl->pGetParentBase()) {
        if (const auto* pclPanneau = dynamic_cast<const CEChampPanneauDockable*>(pcl);
            pclPanneau && !pclPanneau->bCourant())
            return pcl;
        if (pGetComboFermee(*pcl)) return pcl;
        const CEBase* pclParent = pcl->pGetParentBase();
        const CEChampAvecVolet* pclChamp = pclParent ? pclParent->pCastCEChampAvecVolet() : nullptr;
        if (pclChamp && static_cast<const CEBase*>(pclChamp->pGetVoletCourant()) != pcl) return pcl;
    }
    return nullptr;
}

void MontreVoletsDe(const CEBase& clElement)
{
    // Works from the inside out: each pass shows the nearest hidden level and goes on from its
    // parent. For an element on pane 2 of a tab that lies on pane 3 of another, the inner one gets
    // 2, then the outer one 3. The last branch needs no test of its cast, as pGetVoletCache
    // returns such an element only when its parent is a control with panes.
    for (const CEBase* pcl = &clElement; (pcl = pGetVoletCache(*pcl)); pcl = pcl->pGetParentBase())
        if (const auto* pclPanneau = dynamic_cast<const CEChampPanneauDockable*>(pcl))
            pclPanneau->clGetDock().FixeVoletCourant(pclPanneau->clGetDock().nGetIndiceVolet());
        else if (CEChampComboTable* pclCombo = pGetComboFermee(*pcl))
            pclCombo->OuvreListe();
        else
            pcl->pGetParentBase()->pCastCEChampAvecVolet()->SelectionneVolet(pcl->nIndiceDansParent() + 1);
}

bool bSurVoletCache(const CEBase& clElement) { return pGetVoletCache(clElement) != nullptr; }
