#pragma once
// How the picture of a button moves while the button is at rest, pressed or hovered.

#include "base/text/shared_text.h"

#include <array>

class CAny;

struct CAttParamAnimPictoBouton_1Etat
{
    DWORD dwEtat;
    DWORD dwEtapes = 1; // the picture moves from 2 on
    DWORD dwAllerRetour = 0;
    DWORD dwBoucle = 0;
    DWORD dwDuree = 500; // milliseconds

    bool bAnime() const { return dwEtapes > 1; }
    bool operator==(const CAttParamAnimPictoBouton_1Etat&) const = default;
};

class CParamAnimPictoBouton
{
public:
    // False for an empty value, which changes nothing. States that aren't known are passed over. Throws
    // CErreurLectureBuffer for one that is cut short.
    bool bDepuisValeur(const CAny& clValeur);
    CAny clVersValeur() const;

    CAttParamAnimPictoBouton_1Etat* pGetEtat(DWORD dwEtat); // null for a state that isn't known
    bool bAnime() const;                                    // in one state at least
    CXYString sGetResume() const;                           // a paragraph for each state that moves
    bool operator==(const CParamAnimPictoBouton&) const = default;

private:
    std::array<CAttParamAnimPictoBouton_1Etat, 3> m_tabEtats{{{1}, {2}, {5}}};
};
