/*
 * Keeps the guides of one axis in a list and its two margins as distances from their own ends, and
 * works out what the mouse reaches and where a moved object snaps to. The zoom only enters into
 * nGetMargeZoom and the reach of the mouse. FixeEtendue has to come first, because the position of
 * the end margin is computed from the length. Markers have negative codes, so that one number can
 * name a guide's index or a margin.
 */
#include "objects/window/ruler.h"

#include "base/buffers/serialisation_buffer.h"

#include <algorithm>
#include <cstdlib>

void CRegleBar::FixeEtendue(int nLongueur, int nZoom)
{
    m_nLongueur = nLongueur;
    m_nZoom = nZoom;
}

// ---- Margins -------------------------------------------------------------------------------------------------------

int CRegleBar::nBorneMarge(int nRepere, int nPosition, bool bLesDeux) const
{
    const bool bFin = nRepere == REPERE_MARGEFIN;
    // When both margins move, each gets at most half the length; otherwise one ends where the
    // other begins. With length 200 and a start margin of 30, dragging the end marker to 20 gives
    // min(180, 170) = 170, so it stops at 30.
    const int nMax = bLesDeux ? m_nLongueur / 2 : m_nLongueur - (bFin ? m_stMarges.nDebut : m_stMarges.nFin);
    const int nMarge = std::min(bFin ? m_nLongueur - nPosition : nPosition, nMax);
    return bFin ? m_nLongueur - nMarge : nMarge;
}

void CRegleBar::DeplaceMarge(int nRepere, int nPosition, bool bLesDeux)
{
    nPosition = nBorneMarge(nRepere, nPosition, bLesDeux);
    const int nMarge = nRepere == REPERE_MARGEFIN ? m_nLongueur - nPosition : nPosition;
    if (bLesDeux || nRepere == REPERE_MARGEDEBUT) m_stMarges.nDebut = nMarge;
    if (bLesDeux || nRepere == REPERE_MARGEFIN) m_stMarges.nFin = nMarge;
}

int CRegleBar::nGetMargeZoom(bool bDebut) const
{
    return MulDiv(nGetPosition(bDebut ? REPERE_MARGEDEBUT : REPERE_MARGEFIN), m_nZoom, 100);
}

// ---- Guides --------------------------------------------------------------------------------------------------------

int CRegleBar::nGetPosition(int nRepere) const
{
    if (nRepere == REPERE_MARGEDEBUT) return m_stMarges.nDebut;
    return nRepere == REPERE_MARGEFIN ? m_nLongueur - m_stMarges.nFin : m_tabGuides.at(nRepere);
}

int CRegleBar::nGuideSous(int nPosition) const
{
    constexpr int PORTEE = 6; // on the screen
    // The reach stays the same on the screen, so it shrinks here as the zoom grows: at 200 % it is
    // 3.
    const int nPortee = MulDiv(PORTEE, 100, m_nZoom);
    const auto nEcart = [&](int nRepere) { return std::abs(nPosition - nGetPosition(nRepere)); };
    // The first guide in reach wins, not the nearest, and guides go before margins.
    for (int i = 0; i < static_cast<int>(m_tabGuides.size()); ++i)
        if (nEcart(i) <= nPortee) return i;
    for (const int nMarge : {REPERE_MARGEFIN, REPERE_MARGEDEBUT})
        if (nEcart(nMarge) < nPortee) return nMarge;
    return REPERE_AUCUN;
}

int CRegleBar::nAimanteGrille(int nPosition)
{
    // Rounds to a multiple of PAS, a remainder of exactly half going down: 15 becomes 12, 16
    // becomes 18.
    const int nReste = nPosition % PAS;
    return nPosition - nReste + (nReste > PAS / 2 ? PAS : 0);
}

int CRegleBar::nAjouteGuide(int nPosition, int nIndice)
{
    const auto it = std::ranges::find(m_tabGuides, nPosition);
    if (it != m_tabGuides.end()) return static_cast<int>(it - m_tabGuides.begin());
    const int nNb = static_cast<int>(m_tabGuides.size());
    if (nIndice < 0 || nIndice > nNb) nIndice = nNb;
    m_tabGuides.insert(m_tabGuides.begin() + nIndice, nPosition);
    return nIndice;
}

int CRegleBar::nEmpileGuide(int nPosition)
{
    m_tabGuides.push_back(nPosition);
    return static_cast<int>(m_tabGuides.size()) - 1;
}

int CRegleBar::nSupprimeGuide(int nIndice)
{
    const int nPosition = m_tabGuides.at(nIndice);
    m_tabGuides.erase(m_tabGuides.begin() + nIndice);
    return nPosition;
}

void CRegleBar::DecaleGuides(int nDelta)
{
    for (int& nGuide : m_tabGuides) nGuide += nDelta;
}

bool CRegleBar::bAimanteValeur(int& nPosition) const
{
    constexpr int SEUIL = 6;
    // Distances are measured from the position as it came in, since nPosition changes with each
    // better candidate. With guides at 100 and 104, 103 goes to 100 first and then to 104.
    // Something 6 away no longer attracts.
    const int nAvant = nPosition;
    int nMieux = SEUIL;
    const auto Essaie = [&](int n) {
        if (std::abs(n - nAvant) >= nMieux) return;
        nMieux = std::abs(n - nAvant);
        nPosition = n;
    };
    std::ranges::for_each(m_tabGuides, Essaie);
    Essaie(nGetPosition(REPERE_MARGEDEBUT));
    Essaie(nGetPosition(REPERE_MARGEFIN));
    return nMieux < SEUIL;
}

bool CRegleBar::bAimanteSegment(int& nDebut, int& nFin) const
{
    const int nLongueur = nFin - nDebut;
    // The start has priority: the end is tried only if the start found nothing, even where the end
    // would be nearer.
    if (bAimanteValeur(nDebut)) {
        nFin = nDebut + nLongueur;
        return true;
    }
    if (!bAimanteValeur(nFin)) return false;
    nDebut = nFin - nLongueur;
    return true;
}

void CRegleBar::Ecrit(CKXBuffer& clBuffer) const
{
    // Lit depends on this order. Two guides are stored as the end margin, 3, the start margin and
    // the two positions.
    clBuffer.EcritEntier(m_stMarges.nFin)
        .EcritEntier(static_cast<int>(m_tabGuides.size()) + 1)
        .EcritEntier(m_stMarges.nDebut);
    for (const int nGuide : m_tabGuides) clBuffer.EcritEntier(nGuide);
}

void CRegleBar::Lit(CKXBuffer& clBuffer, int nVersion)
{
    constexpr int VERSION_DEUX_MARGES = 4, POSITION_MAX = 0xFFFFFF;
    const auto nLitPosition = [&] {
        const int n = clBuffer.LitEntier();
        if (n < -POSITION_MAX || n > POSITION_MAX) throw CErreurLectureBuffer();
        return n;
    };
    const int nFin = nLitPosition();
    int nNb = nLitPosition();
    const int nDebut = nVersion >= VERSION_DEUX_MARGES ? nLitPosition() : nFin;
    if (nVersion >= VERSION_DEUX_MARGES) --nNb; // the stored number is one too many
    // Checked before the list is allocated, so that a damaged count can't ask for more guides than
    // the buffer has bytes for.
    if (nNb < 0 || static_cast<DWORD>(nNb) > clBuffer.nGetReste() / sizeof(int)) throw CErreurLectureBuffer();
    std::vector<int> tabGuides(nNb);
    for (int& nGuide : tabGuides) nGuide = nLitPosition();

    // Set only once everything has been read: an exception above leaves the ruler as it was.
    m_stMarges = {nDebut, nFin};
    m_tabGuides = std::move(tabGuides);
}
