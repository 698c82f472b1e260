/*
 * Holds the features that are off as a set of type and identifier pairs, and turns it into bytes
 * and back: a count, then two integers for each pair.
 */
#include "elements/properties/application_features.h"

#include "base/buffers/serialisation_buffer.h"
#include "base/text/shared_text.h"

CReglagesFAA::CReglagesFAA(const CAny& clValeur)
{
    CXYBuffer clOctets;
    if (clValeur.bEstNul() || clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < 4) return;
    OnStack<CKXBuffer> cl;
    cl.Remplace(clOctets.pGetDonnees(), clOctets.nGetLongueur());
    // Stops at the count or when no whole pair is left: a count of 3 in 20 bytes gives two pairs.
    for (int n = cl.LitEntier<int>(); n > 0 && cl.nGetReste() >= 2 * sizeof(int); --n) {
        // Read in its own statement, as C++ leaves the order of evaluating arguments open.
        const int nType = cl.LitEntier<int>();
        Active(nType, cl.LitEntier<int>(), false);
    }
}

CAny CReglagesFAA::clGetValeur() const
{
    OnStack<CKXBuffer> cl;
    cl.EcritEntier(static_cast<int>(m_tabInactives.size()));
    for (const auto& [nType, nId] : m_tabInactives) cl.EcritEntier(nType).EcritEntier(nId);
    CAny clValeur;
    clValeur.FixeBuffer(cl.pGetDonnees(), static_cast<int>(cl.nGetTailleActuelle()));
    return clValeur;
}

void CReglagesFAA::Active(int nType, int nId, bool bActive)
{
    if (bActive)
        m_tabInactives.erase({nType, nId});
    else
        m_tabInactives.insert({nType, nId});
}
