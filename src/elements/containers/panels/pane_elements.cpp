/*
 * Wraps the live panes of tabs, side bars and ribbons as elements that borrow their name,
 * rectangle and caption from the parent control, while the live object supplies the window. A walk
 * over the children keeps its place in a position that the caller holds between calls, and it
 * passes over controls on planes that aren't shown. A ribbon pane takes groups as its children,
 * each an element around a live group, so the elements and the live list have to stay in the same
 * order.
 */
#include "elements/containers/panels/pane_elements.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/buffers/buffer_variants.h"
#include "base/values/plane_numbers.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/multi_pane_controls.h"
#include "elements/containers/panels/ribbon_group_element.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clOnglet(CEVoletOnglet::TYPE, pNouvelElement<CEVoletOnglet>);
const CTypeFabrique s_clSideBar(CEVoletSideBar::TYPE, pNouvelElement<CEVoletSideBar>);
const CTypeFabrique s_clRuban(CEVoletRuban::TYPE, pNouvelElement<CEVoletRuban>);

// Plane 0, or no window at all, stands for no filter, so the control counts as shown. With plane 2
// current, the control's PROP_PLAN decides.
bool bSurPlanMontre(const CEBase& clElement)
{
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    const int nPlan = pclFenetre ? pclFenetre->nGetPlanCourant() : 0;
    return nPlan == 0 || bSurPlan(clElement.LitPropValeur(PROP_PLAN), nPlan);
}
} // namespace

CEBase* pEnfantSuivantSurPlan(const CEBase& clParent, stPOSITIONPARCOURS& stPosition)
{
    while (CEBase* pclEnfant = clParent.pGetEnfantBase(stPosition.nIndice)) {
        // Moves on before the test, so that the position already stands behind the child that is
        // returned. Otherwise the next call would return the same child again.
        ++stPosition.nIndice;
        if (bSurPlanMontre(*pclEnfant)) return pclEnfant;
    }
    return nullptr;
}

// The controls that the live pane holds already come in their order.
CEVoletBase::CEVoletBase(CElementSelection* pclParent, IObjetVivant* pclVivant, int nType)
    : CTAvecBlocReserve(pclParent, pclVivant, nType)
{
    // Added to the states that the base classes have set, which must not be lost.
    nSetEtat(dwGetEtat() | ETAT_INTERNE | ETAT_CACHE | ETAT_SOUSELEMENT);
    if (IObjetVivant* pclVolet = pGetObjetAssocie()) pclVolet->RetrieEnfants();
}

CXYString CEVoletBase::sGetNom() const { return pGetParent() ? pGetParent()->sGetNom() : CXYString(); }

void CEVoletBase::DeclareElement(ICollecteurDeclaration& clCollecteur, const CXYString& sPrefixe)
{
    // The prefix is handed on as it came: the pane adds no level of its own to the names of its
    // controls.
    for (CEBase* pclFils : m_tabFils) pclFils->DeclareElement(clCollecteur, sPrefixe);
}

CElementSelection* CEVoletBase::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    return pEnfantSuivantSurPlan(*this, stPosition);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

RECT CEVoletBase::GetRect() const { return pGetParent() ? pGetParent()->GetRect() : RECT{}; }

// The rectangle passed in is ignored, as a pane has none of its own to change. Only the children
// have to follow.
void CEVoletBase::ModifieRect(const RECT&) { RepositionneEnfants(); }

bool CEVoletBase::bGetRectClient(RECT& rc, int nOption) const
{
    return pGetParent() && pGetParent()->bGetRectClient(rc, nOption);
}

// ---- Window ---------------------------------------------------------------------------------------------------------

HWND CEVoletBase::pGetHwnd(const CEBase*) const
{
    return pGetObjetAssocie() ? pGetObjetAssocie()->hGetFenetre() : nullptr;
}

bool CEVoletBase::bCreeFenetre(HWND hwndParent)
{
    // The live window comes first, since pGetHwnd returns its handle and the controls live in it.
    // If it can't be created, nothing further is done.
    if (!pGetObjetAssocie() || !pGetObjetAssocie()->bCreeFenetre(hwndParent, false)) return false;
    ReappliqueProprietes();
    return CTElementConteneur::bCreeFenetre(hwndParent);
}

bool CEVoletBase::bCreeFenetreApercu(HWND hwndParent)
{
    if (!pGetObjetAssocie() || !pGetObjetAssocie()->bCreeFenetre(hwndParent, true)) return false;
    // The preview skips ReappliqueProprietes and creates the children itself. A child that fails
    // doesn't make the pane fail, as its result isn't looked at.
    for (CEBase* pclFils : m_tabFils) pclFils->bCreeFenetreApercu(pGetHwnd());
    return true;
}

void CEVoletBase::DetruitFenetre()
{
    // The reverse of the creation: the container's part goes while the live window that it lies in
    // still exists.
    CTElementConteneur::DetruitFenetre();
    if (pGetObjetAssocie()) pGetObjetAssocie()->DetruitFenetre();
}

// The editor shows what is on a pane that begins inactive as any other.
void CEVoletBase::ReappliqueProprietes()
{
    if (nLitProp(PROP_ETAT)) bEcritPropBase(PROP_ETAT, CAny(0));
}

DWORD CEVoletBase::dwGetEtatTracker() const { return TRACKER_POIGNEES; }

void CEVoletBase::DessineLibelle(std::vector<stLIBELLEDESSIN>& tabLibelles) const
{
    if (const CEBase* pclParent = pGetParentBase()) pclParent->DessineLibelle(tabLibelles);
}

int CEVoletBase::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    return nListeTextesAgencements(tabFichiers, PROP_IMAGE, nLangue);
}

// ---- Side bar -------------------------------------------------------------------------------------------------------

bool CEVoletSideBar::bGetRectClient(RECT& rc, int) const
{
    const IObjetVivant* pclVolet = pGetObjetAssocie();
    // On failure rc is left as it was, so a caller has to look at the result first.
    if (!pclVolet || !pGetParent()) return false;
    const POINT ptDecalage = pclVolet->GetDecalage(), pt = pclVolet->GetPosition();
    const SIZE taille = pclVolet->GetTaille();
    rc = {0, 0, taille.cx, taille.cy};
    // Built from the pane's own live values, not from the parent's client area as in the base
    // class. A size of 200 x 300 with an offset of (10, 20) and a position of (5, 0) gives left
    // 15, top 20, right 215, bottom 320.
    OffsetRect(&rc, ptDecalage.x + pt.x, ptDecalage.y + pt.y);
    return true;
}

// ---- Tab ------------------------------------------------------------------------------------------------------------

// The first number of the position: 0 for the pane's own controls, then those of pane n - 1.
CElementSelection* CEVoletOnglet::pEnfantSuivant(stPOSITIONPARCOURS& stPosition) const
{
    if (stPosition.n1 == 0) {
        if (CElementSelection* pclEnfant = CEVoletBase::pEnfantSuivant(stPosition)) return pclEnfant;
        // On mobile the walk ends with the pane's own controls. n1 stays 0, so a further call ends
        // here again.
        if (bPlateformeMobile()) return nullptr;
        stPosition.n1 = 1;
        // The index counted the pane's own controls up to here, and has to start afresh for the
        // first of the other panes.
        stPosition.nIndice = 0;
    }
    const CEBase* pclOnglet = pGetParentBase();
    // The index goes back to 0 with each change of pane, but not on entry, so that a call resumes
    // in the middle of a pane. With three panes n1 runs from 1 to 3, for the panes 0 to 2.
    for (; pclOnglet && stPosition.n1 <= pclOnglet->nGetNbEnfants(); ++stPosition.n1, stPosition.nIndice = 0) {
        const CEBase* pclVolet = pclOnglet->pGetEnfantBase(stPosition.n1 - 1);
        // This pane is passed over, because its controls were already returned while n1 was 0.
        // Without the test they would come twice.
        while (pclVolet != this && stPosition.nIndice < pclVolet->nGetNbEnfants()) {
            CEBase* pclEnfant = pclVolet->pGetEnfantBase(stPosition.nIndice++);
            if (bSurPlanMontre(*pclEnfant) && CDecodeurPropVolet::bAfficheDansVolet(*pclEnfant, *this))
                return pclEnfant;
        }
    }
    return nullptr;
}

// ---- Ribbon ---------------------------------------------------------------------------------------------------------

CEVoletRuban::CEVoletRuban(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEVoletBase(pclParent, pclVivant, TYPE)
{
    // Groups that the live pane already holds get their elements here. A pane without a live
    // object starts with none.
    IObjetVivant* pclVolet = pGetObjetAssocie();
    for (int i = 0; pclVolet && i < pclVolet->nNb(eListeVivante::REGROUPEMENTS); ++i)
        pAjouteRegroupementVivant(pclVolet->pGet(eListeVivante::REGROUPEMENTS, i), -1);
}

bool CEVoletRuban::bAccepteEnfant(const CEBaseCommun& clElement) const
{
    return clElement.nGetTypeElement() == CERegroupementRuban::TYPE;
}

CEBase* CEVoletRuban::pAjouteRegroupementVivant(IObjetVivant* pclVivant, int nIndice)
{
    std::unique_ptr<CEBase> pclGroupe = pCreeSousElement(CERegroupementRuban::TYPE, this, pclVivant);
    // The layouts are taken over from the pane before their values are initialised, and both are
    // done before the group joins the children.
    pclGroupe->CopieAgencementsDe(*this);
    pclGroupe->InitialiseValeursAgencement(false, true);
    AjouteFils(pclGroupe.get(), nIndice);
    // The pointer is given up only once the group is in the list. If an earlier step throws, the
    // group is still freed.
    return pclGroupe.release();
}

CEBase* CEVoletRuban::pInsereRegroupement(int nIndice, const CXYString& sNom)
{
    // Needs a live pane, as the pointer isn't tested. The live group is created and named first,
    // then the element is put around it at the same index.
    IObjetVivant* pclVivant = pGetObjetAssocie()->pCreeDans(eListeVivante::REGROUPEMENTS, nIndice);
    pclVivant->FixeNom(sNom);
    return pAjouteRegroupementVivant(pclVivant, nIndice);
}

void CEVoletRuban::InsereRegroupementExistant(int nIndice, CEBase* pclRegroupement)
{
    // The parent is set before the insertion, so that the group already knows its new pane when it
    // enters the list.
    pclRegroupement->FixeParent(this);
    AjouteFils(pclRegroupement, nIndice);
}

void CEVoletRuban::EchangeRegroupements(int i, int j)
{
    if (i == j) return;
    // Both lists are swapped together. If only one were, an index would mean different groups in
    // the element and in the live pane.
    pGetObjetAssocie()->Echange(eListeVivante::REGROUPEMENTS, i, j);
    EchangeFils(i, j);
}

int CEVoletRuban::DeplaceEnfant(CElementSelection* pclEnfant, int nIndice)
{
    const int nAvant = nIndiceFils(pclEnfant), nDernier = nGetNbFils() - 1;
    if (nAvant < 0) return -1;
    // A negative index or one past the end means the last place.
    if (nIndice < 0 || nIndice > nDernier) nIndice = nDernier;
    // Moves by swaps of neighbours, which keeps the other groups in their order. From 1 to 3 it
    // swaps 1 with 2, then 2 with 3; from 3 to 1 the second loop swaps 3 with 2, then 2 with 1.
    // The former index is returned, which is what a caller needs to move it back.
    for (int i = nAvant; i < nIndice; ++i) EchangeRegroupements(i, i + 1);
    for (int i = nAvant; i > nIndice; --i) EchangeRegroupements(i, i - 1);
    return nAvant;
}

void CEVoletRuban::Repositionne(int nDepuis)
{
    for (int i = nDepuis; i < nGetNbFils(); ++i) {
        pGetFils(i)->ReappliqueStyle();
        pGetFils(i)->AppliquePosition(false);
    }
}

void CEVoletRuban::RepositionneFilsApres(CEBase* pclRegroupement)
{
    const int nIndice = nIndiceFils(pclRegroupement);
    // A group that isn't in this pane has a negative index, and nothing is laid out.
    if (nIndice >= 0) Repositionne(nIndice);
}

void CEVoletRuban::RepositionneRegroupements() { Repositionne(0); }
