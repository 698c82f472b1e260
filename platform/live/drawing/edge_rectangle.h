#pragma once

#include "platform/live/drawing/canvas.h"

// A rectangle by its distances along an edge and from it.
class CCote
{
public:
    enum eCOTE
    {
        HAUT,
        BAS,
        GAUCHE,
        DROITE
    };
    CCote(int nCote, const RECT& rc) : m_nCote(nCote), m_rc(rc) {}

    bool bCouche() const { return m_nCote == HAUT || m_nCote == BAS; }
    LONG nLongueur() const { return bCouche() ? m_rc.nLargeur() : m_rc.nHauteur(); }
    LONG nProfondeur() const { return bCouche() ? m_rc.nHauteur() : m_rc.nLargeur(); }
    RECT rc(LONG nDe, LONG nA, LONG nPres, LONG nLoin) const
    {
        switch (m_nCote) {
        case HAUT:
            return {m_rc.left + nDe, m_rc.top + nPres, m_rc.left + nA, m_rc.top + nLoin};
        case BAS:
            return {m_rc.left + nDe, m_rc.bottom - nLoin, m_rc.left + nA, m_rc.bottom - nPres};
        case GAUCHE:
            return {m_rc.left + nPres, m_rc.top + nDe, m_rc.left + nLoin, m_rc.top + nA};
        default:
            return {m_rc.right - nLoin, m_rc.top + nDe, m_rc.right - nPres, m_rc.top + nA};
        }
    }
    // How far another one begins from an edge at the top or the left.
    LONG nPres(const RECT& rc) const { return bCouche() ? rc.top - m_rc.top : rc.left - m_rc.left; }

private:
    int m_nCote;
    RECT m_rc;
};

// Takes a band off one side.
inline RECT rcPrend(RECT& rc, int nCote, LONG nEpaisseur)
{
    const CCote clCote(nCote, rc);
    nEpaisseur = std::clamp<LONG>(nEpaisseur, 0, std::max<LONG>(0, clCote.nProfondeur()));
    rc = clCote.rc(0, clCote.nLongueur(), nEpaisseur, clCote.nProfondeur());
    return clCote.rc(0, clCote.nLongueur(), 0, nEpaisseur);
}
