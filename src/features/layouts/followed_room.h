#pragma once
// The room that what follows a window into another layout finds there.

#include "platform/windows/types.h"

#include <cstdint>
#include <vector>

class CEBase;

constexpr LONG MARGE = 16;             // beside what takes all the room
constexpr int RESTE = 3;               // a third is enough
constexpr LONG ALIGNES = 2;            // as people see it
constexpr LONG ECART_RANG = MARGE / 2; // what begins no further down than that stands in the same row
constexpr LONG SANS_LIMITE = 0x7FFF;

// What stays free below the lowest control of a container, which had so much.
constexpr LONG nMargeBas(LONG nLibre) { return nLibre < 0 ? 0 : nLibre <= 2 * MARGE ? nLibre : MARGE; }

bool bAPlace(const CEBase& cl);               // of its own, in each layout
std::uint64_t qwCle(const CEBase& clElement); // under which layouts keep its values; 0 for what they don't know
bool bDecor(const CEBase& clElement);         // pictures and frames: others are meant to lie on it
bool bFond(const CEBase& clElement);          // or in it
bool bSurFond(const RECT& rc, const CEBase& clFond, const RECT& rcFond); // whether it is one, and that lies there
RECT rcGetClient(const CEBase& clConteneur);
LONG nGetLargeurUtile(const CEBase& cl); // that it keeps beside others: a field shows its caption and what is typed,
                                         // an internal window all that it holds
// Without the margins that it has here. What sticks out here may do so there.
RECT rcSansMarges(const RECT& rcIci, const RECT& rcAutourIci, const RECT& rcAutour);
// What goes down when a control becomes higher than that: all from the next one below it on, but not what lies on one
// that stays. Shapes around it become as much higher.
struct stDESSOUS
{
    std::vector<CEBase*> tab, tabCadres;
    LONG y = SANS_LIMITE; // where that next one begins
};
stDESSOUS stGetDessous(const CEBase& clGrandi, const RECT& rcAvant, const std::vector<CEBase*>& tabVoisins);
// A control became so much higher: when it would cover or nearly touch some of that, it goes down, as far as there is
// room. A window makes room. Answers how far down that goes.
LONG nDescend(const CEBase& clGrandi, std::vector<CEBase*> tabVoisins, LONG nPlus);
