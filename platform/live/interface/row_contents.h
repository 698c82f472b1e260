#pragma once
// Lists and tables of a looper may have other lines in each of its rows.

#include <cstdint>

// The rows with contents of their own, as "0;1;2;3;": how many of the loopers around the control don't count, beginning
// with the nearest one, then the rows. Of loopers inside each other all are named, the outermost first: "1;0.1;1.0;".
// The first row has what the control itself shows. Rows without any, where others have theirs, are empty. A "2" at the
// beginning is a "1" of which only the values differ, not the lines to choose from.
constexpr int REGLAGE_RANGEESCONTENU = 40000;
// And behind that their numbers in this order, from 1: what the control shows there, as Ecrit tells it with the option.
constexpr int REGLAGE_CONTENURANGEE = REGLAGE_RANGEESCONTENU;
constexpr std::uint32_t ECRITVIVANT_CONTENU = 0x20000;
constexpr std::uint32_t ECRITVIVANT_SANSLIGNES = 0x40000; // beside it

// A painter is told which row of a looper it paints next, by OnMessage with its number; 0 outside.
constexpr std::uint32_t PEINTRE_RANGEE = 1;
// And the initial state (PROP_ETATINITIAL) of all that it paints: greyed, as the control around it, or 0.
constexpr std::uint32_t PEINTRE_ETAT = 2;
