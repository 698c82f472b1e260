/*
 * Narrows, widens and reads the array of selected elements; only pointers are moved or dropped,
 * and the elements themselves live on. Filters go through FiltreTableauPtr, with a predicate that
 * gets its number or pointer in one integer. Where an element has to be compared with many others,
 * a set of pointers spares searches in the array, and it also keeps the expansions from adding
 * something twice.
 */
#include "elements/selection/selection_array.h"

#include "base/containers/hash_tables.h"
#include "base/text/text_helpers.h"
#include "elements/base/shared_element_base.h"

#include <algorithm>

namespace {
using CEnsemble = CHashKeyPtr<const CElementSelection*>;

// Null for what stands outside the window's tree.
const CEBaseCommun* pclDeFenetre(const CElementSelection* pcl)
{
    // The cast rests on the kind tested here. Null passes through, so the predicates built on this
    // turn down null entries.
    return pcl && pcl->nGetGenre() == GENRE_ELEMENT ? static_cast<const CEBaseCommun*>(pcl) : nullptr;
}
} // namespace

// ---- Filters --------------------------------------------------------------------------------------------------------

void CElementSelectionArrayEx::FiltreTableauPtr(PREDICAT pfnGarde, INT_PTR nValeur)
{
    // Kept elements move forward to a place already read: of A, B, C, D with B and D accepted, B,
    // D remain. A predicate mustn't look into the array being filtered, which is half rewritten by
    // then.
    int nGardes = 0;
    for (int i = 0; i < GetSize(); ++i)
        if (pfnGarde(GetAt(i), nValeur)) SetAt(nGardes++, GetAt(i));
    SetSize(nGardes);
}

bool CElementSelectionArrayEx::bEstElementFenetre(const CElementSelection* pclElement, INT_PTR)
{
    return pclDeFenetre(pclElement) != nullptr;
}

bool CElementSelectionArrayEx::bEstChampFenetre(const CElementSelection* pclElement, INT_PTR)
{
    const CEBaseCommun* pcl = pclDeFenetre(pclElement);
    return pcl && pcl->bEstChamp();
}

bool CElementSelectionArrayEx::bEstDeType(const CElementSelection* pclElement, INT_PTR nType)
{
    const CEBaseCommun* pcl = pclDeFenetre(pclElement);
    return pcl && pcl->nGetTypeElement() == nType;
}

bool CElementSelectionArrayEx::bEstEnfantDirect(const CElementSelection* pclElement, INT_PTR pclParent)
{
    // The parent is only compared, not read; 0 keeps the elements without a parent.
    return pclElement->pGetParent() == reinterpret_cast<const CElementSelection*>(pclParent);
}

bool CElementSelectionArrayEx::bNestPasSousElement(const CElementSelection* pclElement, INT_PTR)
{
    return !pclElement->bTesteEtat(ETAT_SOUSELEMENT);
}

bool CElementSelectionArrayEx::bEstConteneurGroupant(const CElementSelection* pclElement, INT_PTR)
{
    return pclElement->bEstConteneur() && pclElement->bTesteEtat(ETAT_GROUPANT);
}

bool CElementSelectionArrayEx::bEstConteneurNonVide(const CElementSelection* pclElement, INT_PTR)
{
    return pclElement->bEstConteneur() && pclElement->nGetNbEnfants() > 0;
}

bool CElementSelectionArrayEx::bSansAncetreDans(const CElementSelection* pclElement, INT_PTR pclTableau)
{
    const auto* ptabElements = reinterpret_cast<const CElementSelectionArrayEx*>(pclTableau);
    // Nothing descends from itself, so an element that is in that array too doesn't rule itself
    // out. Without an array everything is accepted.
    return !ptabElements || std::none_of(ptabElements->begin(), ptabElements->end(), [=](const CElementSelection* pcl) {
        return pclElement->bEstDescendantDe(pcl);
    });
}

void CElementSelectionArrayEx::GardeFreres(const CElementSelection* pclElement)
{
    FiltreTableauPtr(bEstEnfantDirect, reinterpret_cast<INT_PTR>(pclElement->pGetParent()));
}

namespace {
// Removes what has one of the containers above it.
void SupprimeSous(CElementSelectionArrayEx& tabElements, bool (*pfnConteneur)(const CElementSelection*))
{
    CEnsemble clConteneurs;
    // The set is complete before the filter runs, so the order in the array doesn't matter. If A
    // holds B and B holds C, only A is left of the three.
    for (const CElementSelection* pcl : tabElements)
        if (pfnConteneur(pcl)) clConteneurs.bAjouteSiAbsent(pcl);
    // PREDICAT is a plain function pointer, so the lambda can't capture and gets the set through
    // the number.
    tabElements.FiltreTableauPtr(
        [](const CElementSelection* pcl, INT_PTR nConteneurs) {
            const auto& clConteneurs = *reinterpret_cast<const CEnsemble*>(nConteneurs);
            // Starts at the parent, or each container would remove itself.
            for (pcl = pcl->pGetParent(); pcl; pcl = pcl->pGetParent())
                if (clConteneurs.bRecherche(pcl)) return false;
            return true;
        },
        reinterpret_cast<INT_PTR>(&clConteneurs));
}
} // namespace

void CElementSelectionArrayEx::SupprimeDescendants()
{
    SupprimeSous(*this, [](const CElementSelection* pcl) { return pcl->bEstConteneur(); });
}

void CElementSelectionArrayEx::SupprimeContenusGroupants()
{
    SupprimeSous(*this,
                 [](const CElementSelection* pcl) { return bEstConteneurGroupant(pcl) && bEstConteneurNonVide(pcl); });
}

void CElementSelectionArrayEx::SupprimeDoublons()
{
    CEnsemble clVus;
    // The first of several stays: A, B, A, C becomes A, B, C.
    FiltreTableauPtr([](const CElementSelection* pcl,
                        INT_PTR nVus) { return reinterpret_cast<CEnsemble*>(nVus)->bAjouteSiAbsent(pcl); },
                     reinterpret_cast<INT_PTR>(&clVus));
}

// ---- Expansion ------------------------------------------------------------------------------------------------------

namespace {
void AjouteAvecContenu(CElementSelectionArrayEx& tabElements, CEnsemble& clVus, CElementSelection* pclElement)
{
    tabElements.Add(pclElement);
    for (int i = 0; pclElement->bEstConteneur() && i < pclElement->nGetNbEnfants(); ++i) {
        CElementSelection* pclEnfant = pclElement->pGetEnfant(i);
        // A child that is selected itself is passed over with its contents; they come at its own
        // place.
        if (clVus.bAjouteSiAbsent(pclEnfant)) AjouteAvecContenu(tabElements, clVus, pclEnfant);
    }
}
} // namespace

void CElementSelectionArrayEx::AjouteDescendants()
{
    CEnsemble clVus; // what was selected keeps its own place
    // With B and A selected, and B and C inside A, the result is B, A, C. For that the whole
    // selection has to be in the set before the first element is expanded.
    for (const CElementSelection* pcl : *this) clVus.bAjouteSiAbsent(pcl);
    CElementSelectionArrayEx tabTous;
    for (CElementSelection* pcl : *this) AjouteAvecContenu(tabTous, clVus, pcl);
    Copy(tabTous);
}

namespace {
void AjouteControlesLies(CElementSelectionArrayEx& tabElements, CEnsemble& clVus, const CEBaseCommun& clConteneur)
{
    for (int i = 0; clConteneur.bEstConteneur() && i < clConteneur.nGetNbEnfants(); ++i) {
        CEBaseCommun* pclEnfant = clConteneur.pGetEnfantCommun(i);
        // A control counts as linked only where its container doesn't take its children along;
        // sub-elements and internal elements are left out.
        const bool bLie = pclEnfant->bEstChamp() && !clConteneur.bEnfantsAvecElement() &&
                          !pclEnfant->bTesteEtat(ETAT_SOUSELEMENT) && !pclEnfant->bTesteEtat(ETAT_INTERNE);
        if (bLie && clVus.bAjouteSiAbsent(pclEnfant)) tabElements.Add(pclEnfant);
        // The descent goes on through children that weren't added themselves, and stops at those
        // that group.
        if (!pclEnfant->bEstGroupant()) AjouteControlesLies(tabElements, clVus, *pclEnfant);
    }
}
} // namespace

void CElementSelectionArrayEx::AjouteElementsLies()
{
    SupprimeContenusGroupants();
    CEnsemble clVus;
    for (const CElementSelection* pcl : *this) clVus.bAjouteSiAbsent(pcl);
    // Added controls go to the end and need no turn of their own, since the recursion goes below
    // them itself. They are read by index because adding can move the array's storage.
    const int nNb = GetSize();
    for (int i = 0; i < nNb; ++i) {
        const CEBaseCommun* pcl = pclDeFenetre(GetAt(i));
        if (pcl && !pcl->bEnfantsAvecElement()) AjouteControlesLies(*this, clVus, *pcl);
    }
}

// ---- Reading --------------------------------------------------------------------------------------------------------

void CElementSelectionArrayEx::Visite(CElementSelectionArrayExVisitor& clVisiteur) const
{
    for (CElementSelection* pcl : *this) clVisiteur.Visite(pcl);
}

RECT CElementSelectionArrayEx::GetRectEnglobant() const
{
    RECT rcUnion;
    for (const CElementSelection* pcl : *this) {
        const RECT rc = pcl->GetRect();
        UnionRect(&rcUnion, &rcUnion, &rc);
    }
    return rcUnion;
}

int CElementSelectionArrayEx::nIndice(const CElementSelection* pclElement) const
{
    for (int i = 0; i < GetSize(); ++i)
        if (GetAt(i) == pclElement) return i;
    return -1;
}

int CElementSelectionArrayEx::nCompareNom(const CElementSelection* pclA, const CElementSelection* pclB)
{
    return nCompareChaine(pclA->sGetNom(), pclB->sGetNom(), COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
}
