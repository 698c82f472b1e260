#pragma once
// One ruler: the guides and the two margins of an axis of the edited window, in its pixels at 100 %.

#include "platform/windows/types.h"

#include <vector>

class CKXBuffer;

// What the mouse may hold of a ruler besides the index of a guide.
constexpr int REPERE_AUCUN = -1, REPERE_MARGEDEBUT = -2, REPERE_MARGEFIN = -3;

class CRegleBar
{
public:
    static constexpr int MARGE_DEFAUT = 6;
    static constexpr int PAS = 6; // of the graduations; new guides keep to it

    // The stretch of the axis that the window covers. The end margin counts from its end.
    void FixeEtendue(int nLongueur, int nZoom);
    int nGetLongueur() const { return m_nLongueur; }

    struct stMARGES
    {
        int nDebut, nFin;
        bool operator==(const stMARGES&) const = default;
    };
    const stMARGES& stGetMarges() const { return m_stMarges; }
    int nGetMargeDebut() const { return m_stMarges.nDebut; }
    int nGetMargeFin() const { return m_stMarges.nFin; }
    void FixeMarges(int nDebut, int nFin) { m_stMarges = {nDebut, nFin}; }
    // One of the markers is moved to a position, never past the other. Both: the other one stays as far from its end.
    void DeplaceMarge(int nRepere, int nPosition, bool bLesDeux);
    int nBorneMarge(int nRepere, int nPosition, bool bLesDeux) const; // where it would get to
    int nGetMargeZoom(bool bDebut) const;                             // where the marker stands, zoomed

    const std::vector<int>& GetGuides() const { return m_tabGuides; }
    int nAjouteGuide(int nPosition, int nIndice = -1); // the index of the one that is there already
    int nEmpileGuide(int nPosition);                   // even where there is one: it is still being dragged
    int nSupprimeGuide(int nIndice);                   // the guide's position
    void DeplaceGuide(int nIndice, int nPosition) { m_tabGuides.at(nIndice) = nPosition; }
    void DecaleGuides(int nDelta);
    int nGetPosition(int nRepere) const; // of a guide or a marker
    int nGuideSous(int nPosition) const; // the guide or marker that the mouse reaches there
    static int nAimanteGrille(int nPosition);
    // Moves the position to the nearest guide or margin, if that is near enough.
    bool bAimanteValeur(int& nPosition) const;
    bool bAimanteSegment(int& nDebut, int& nFin) const; // with its length; the start comes first

    void Ecrit(CKXBuffer& clBuffer) const;
    // Up to version 3 one margin served for both ends.
    void Lit(CKXBuffer& clBuffer, int nVersion);

private:
    int m_nLongueur = 0, m_nZoom = 100;
    stMARGES m_stMarges{MARGE_DEFAUT, MARGE_DEFAUT};
    std::vector<int> m_tabGuides;
};
