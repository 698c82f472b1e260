#pragma once
// Places a dragged rectangle so that its gap to a neighbour is one that two others in its row or column have already.

#include "editing/guides/magnetism_guides.h"

// An element that may be a neighbour, and where it lies.
struct CMagnetisme_RefElemItem
{
    IElemGuide* pclElement;
    RECT rc;
};

class CMagnetisme_GuideDistance : public CMagnetisme_Guide
{
public:
    struct STDistance
    {
        RECT rcPremier, rcSecond;
    };
    // The rectangle goes before the neighbour (side left or top), or behind it.
    CMagnetisme_GuideDistance(DWORD dwCote, int nPosition, int nEcart, const RECT& rcVoisin,
                              std::vector<STDistance> tabEcarts)
        : CMagnetisme_Guide(enGENRE::Distance, dwCote, nPosition),
          m_nEcart(nEcart),
          m_rcVoisin(rcVoisin),
          m_tabEcarts(std::move(tabEcarts))
    {
    }

    int nGetEcart() const { return m_nEcart; }
    const std::vector<STDistance>& tabGetEcarts() const { return m_tabEcarts; } // all those of the same size

    int nDistance(const RECT& rc) const override;
    void Dessine(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;
    void Invalide(IMagnetisme_ContextDessin& clContexte, const RECT& rc) const override;
    bool bEgal(const CMagnetisme_Guide& clAutre) const override;

private:
    std::vector<STDistance> tabGetEcartsAvec(const RECT& rc) const; // the rectangle's own gap first
    RECT rcLigne(const STDistance& st) const;                       // between the two, without width
    void DessineEcart(IMagnetisme_ContextDessin& clContexte, const STDistance& st) const;

    int m_nEcart;
    RECT m_rcVoisin;
    std::vector<STDistance> m_tabEcarts;
};

class CMagnetisme_GuideCalculateurMemeEspace
{
public:
    CMagnetisme_GuideCalculateurMemeEspace(const std::vector<CMagnetisme_RefElemItem>& tabElements, bool bVertical)
        : m_tabElements(tabElements), m_bVertical(bVertical)
    {
    }

    // The nearest such place, no further than asked; null when there is none.
    CTReference<CMagnetisme_GuideDistance> pCalcule(const RECT& rc, int nPortee);

private:
    // Of the gaps of one size, where the first and the last element ends that has one behind it.
    struct stECART
    {
        int nPremiereFin, nDerniereFin;
    };
    void TrouveEcarts(std::vector<int> tabDebuts, std::vector<int> tabFins);

    const std::vector<CMagnetisme_RefElemItem>& m_tabElements;
    bool m_bVertical;                        // fixes an x
    std::vector<int> m_tabDebuts, m_tabFins; // the sides of the last row or column: mostly the next one, too
    std::vector<stECART> m_tabEcarts;        // between them, by their size
};
