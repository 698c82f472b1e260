#pragma once
// Controls that are resized together, each following the size of the whole as it is anchored. Where none of them would
// stretch, each keeps its part of the whole.

#include "elements/selection/selection_array.h"

#include <vector>

class CEBase;

class CRedimGroupe : public CElementSelectionArrayEx
{
public:
    // With a reference, only its brothers count, and it comes first.
    void Initialise(const CElementSelectionArrayEx& tabElements, CElementSelection* pclReference);
    void Vide();

    // Resizing computes new rectangles, and answers whether the whole changed.
    bool bRedimensionne(int cx, int cy); // never below the least size
    // The reference follows its handle. The way is that from the mouse back to where the drag began.
    bool bRedimensionnePoignee(const CElementSelection* pclReference, int nPoignee, int dx, int dy);

    const RECT& GetRectInitial() const { return m_rcInitial; } // around all elements
    const RECT& GetRectCourant() const { return m_rcCourant; }
    // The element of the index, which then goes on; null past the end.
    CElementSelection* pGetElementSuivant(int& nIndice, RECT& rcNouveau, RECT& rcInitial) const;
    // With sizes, what lies inside containers follows.
    void AppliqueAuxElements(bool bTailles, bool bNouveaux) const;

private:
    // An element's anchoring in one direction, in thousandths of the change of the whole.
    struct stANCRAGE
    {
        int nBouge = 0, nEtire = 0;
    };
    struct stELEMENT
    {
        RECT rcInitial, rcNouveau;
        stANCRAGE stX, stY;
    };
    struct stCHANGEMENT
    {
        int nTaille = 0, nDecalage = 0;
    };

    static stCHANGEMENT stGetChangement(const stANCRAGE& st, bool bDebut, int nDelta, int nMin);
    void RendProportionnel(stANCRAGE stELEMENT::*pAxe, LONG RECT::*pDebut, LONG RECT::*pFin);
    void Normalise(stANCRAGE stELEMENT::*pAxe);
    int nReductionMax(stANCRAGE stELEMENT::*pAxe, LONG RECT::*pDebut, LONG RECT::*pFin) const;
    void Applique(int dx, int dy);
    void Decale(int dx, int dy);

    std::vector<stELEMENT> m_tabDetails; // in the order of the elements
    RECT m_rcInitial{}, m_rcCourant{};
    SIZE m_tailleMin{};
};
