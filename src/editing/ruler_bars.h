#pragma once
// One ruler: the guides and the two margins of an axis of the edited window, in its pixels at 100 %.

#include "platform/windows/types.h"

#include <vector>

class CKXBuffer;

class CRegleBar
{
public:
    static constexpr int MARGE_DEFAUT = 6;

    // The stretch of the axis that the window covers. The end margin counts from its end.
    void FixeEtendue(int nLongueur, int nZoom);
    int nGetLongueur() const { return m_nLongueur; }

    int nGetMargeDebut() const { return m_nMargeDebut; }
    int nGetMargeFin() const { return m_nMargeFin; }
    void FixeMarges(int nDebut, int nFin);
    int nGetMargeZoom(bool bDebut) const; // where the marker stands, zoomed

    const std::vector<int>& GetGuides() const { return m_tabGuides; }
    int nAjouteGuide(int nPosition, int nIndice = -1); // the index of the one that is there already
    int nSupprimeGuide(int nIndice);                   // its position
    void DecaleGuides(int nDelta);
    // To the nearest guide or margin, if it is near enough.
    bool bAimanteValeur(int& nPosition) const;
    bool bAimanteSegment(int& nDebut, int& nFin) const; // with its length; the start comes first

    void Ecrit(CKXBuffer& clBuffer) const;
    // Up to version 3 one margin served for both ends.
    void Lit(CKXBuffer& clBuffer, int nVersion);

private:
    int m_nLongueur = 0, m_nZoom = 100;
    int m_nMargeDebut = MARGE_DEFAUT, m_nMargeFin = MARGE_DEFAUT;
    std::vector<int> m_tabGuides;
};
