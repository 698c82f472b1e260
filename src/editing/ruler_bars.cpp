/*
 * Holds the length, margins and guides of one side of the edited window, without any painting.
 * Positions are in unzoomed pixels, and the end margin is kept as a distance from the end, so it
 * follows a change of length. The two Aimante methods pull values to nearby guides or margins.
 * Ecrit and Lit must keep the same order of fields; length and zoom aren't stored and have to be
 * set separately.
 */
#include "editing/ruler_bars.h"

#include "base/buffers/serialisation_buffer.h"

#include <algorithm>
#include <cstdlib>

void CRegleBar::FixeEtendue(int nLongueur, int nZoom)
{
    m_nLongueur = nLongueur;
    m_nZoom = nZoom;
}

void CRegleBar::FixeMarges(int nDebut, int nFin)
{
    m_nMargeDebut = nDebut;
    m_nMargeFin = nFin;
}

int CRegleBar::nGetMargeZoom(bool bDebut) const
{
    // With a length of 800, an end margin of 10 and a zoom of 50, the end gives 395.
    return MulDiv(bDebut ? m_nMargeDebut : m_nLongueur - m_nMargeFin, m_nZoom, 100);
}

int CRegleBar::nAjouteGuide(int nPosition, int nIndice)
{
    const auto it = std::ranges::find(m_tabGuides, nPosition);
    // A position is held once: adding it again gives the index of the guide already there and
    // ignores nIndice.
    if (it != m_tabGuides.end()) return static_cast<int>(it - m_tabGuides.begin());
    // A negative index appends; any other may be at most the number of guides.
    if (nIndice < 0) nIndice = static_cast<int>(m_tabGuides.size());
    m_tabGuides.insert(m_tabGuides.begin() + nIndice, nPosition);
    return nIndice;
}

int CRegleBar::nSupprimeGuide(int nIndice)
{
    // at throws for an index out of range, before anything is erased.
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
    const int nAvant = nPosition;
    int nMieux = SEUIL;
    const auto Essaie = [&](int n) {
        // Distances are taken from the value as it came in, so one pull can't lead to another.
        // Only a strictly nearer line wins: 5 pixels attract, 6 don't, and in a tie guides go
        // before margins.
        if (std::abs(n - nAvant) >= nMieux) return;
        nMieux = std::abs(n - nAvant);
        nPosition = n;
    };
    std::ranges::for_each(m_tabGuides, Essaie);
    Essaie(m_nMargeDebut);
    Essaie(m_nLongueur - m_nMargeFin);
    return nMieux < SEUIL;
}

bool CRegleBar::bAimanteSegment(int& nDebut, int& nFin) const
{
    const int nLongueur = nFin - nDebut;
    // The start has precedence even if the end is nearer to a line. The length is kept: 100 to 200
    // with a guide at 203 becomes 103 to 203.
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
    // The count is written one too high, which Lit takes off again for this layout.
    clBuffer.EcritEntier(m_nMargeFin).EcritEntier(static_cast<int>(m_tabGuides.size()) + 1).EcritEntier(m_nMargeDebut);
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
    // Older data has a single margin, which then serves for both ends.
    const int nDebut = nVersion >= VERSION_DEUX_MARGES ? nLitPosition() : nFin;
    if (nVersion >= VERSION_DEUX_MARGES) --nNb; // it counts one too many
    // Checked against the bytes that remain before the vector is made, so a damaged count can't
    // ask for a huge allocation.
    if (nNb < 0 || static_cast<DWORD>(nNb) > clBuffer.nGetReste() / sizeof(int)) throw CErreurLectureBuffer();
    std::vector<int> tabGuides(nNb);
    for (int& nGuide : tabGuides) nGuide = nLitPosition();

    // Members change only after everything has been read, so an exception leaves the ruler as it
    // was.
    FixeMarges(nDebut, nFin);
    m_tabGuides = std::move(tabGuides);
}
