#pragma once
// The selected elements, in the order in which they were selected. Not owned.

#include "elements/selection/selection_base.h"

class CElementSelectionArrayExVisitor
{
public:
    virtual void Visite(CElementSelection* pclElement) = 0;

protected:
    ~CElementSelectionArrayExVisitor() = default;
};

class CElementSelectionArrayEx : public CTypedPtrArray<CPtrArray, CElementSelection*>
{
public:
    // Keeps what the predicate accepts, in its order. The value is the predicate's own.
    using PREDICAT = bool (*)(const CElementSelection* pclElement, INT_PTR nValeur);
    void FiltreTableauPtr(PREDICAT pfnGarde, INT_PTR nValeur = 0);

    static bool bEstElementFenetre(const CElementSelection* pclElement, INT_PTR = 0);
    static bool bEstChampFenetre(const CElementSelection* pclElement, INT_PTR = 0);
    static bool bEstDeType(const CElementSelection* pclElement, INT_PTR nType);
    static bool bEstEnfantDirect(const CElementSelection* pclElement, INT_PTR pclParent);
    static bool bNestPasSousElement(const CElementSelection* pclElement, INT_PTR = 0);
    static bool bEstConteneurGroupant(const CElementSelection* pclElement, INT_PTR = 0);
    static bool bEstConteneurNonVide(const CElementSelection* pclElement, INT_PTR = 0);
    static bool bSansAncetreDans(const CElementSelection* pclElement, INT_PTR pclTableau);

    void GardeFreres(const CElementSelection* pclElement);
    void SupprimeDescendants(); // of other elements of the array
    void SupprimeDoublons();
    void SupprimeContenusGroupants();

    // Everything inside the containers, each behind its container.
    void AjouteDescendants();
    // The controls that move with a container although they aren't stored with it.
    void AjouteElementsLies();

    void Visite(CElementSelectionArrayExVisitor& clVisiteur) const;
    RECT GetRectEnglobant() const;
    int nIndice(const CElementSelection* pclElement) const; // -1 when absent
    // By name, for sorting: case and accents don't count.
    static int nCompareNom(const CElementSelection* pclA, const CElementSelection* pclB);
};
