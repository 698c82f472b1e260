#pragma once
// Lists and tables of a looper may have other lines in each of its rows.

#include <cstdint>

// And behind that the number of the row, from 1: what the control shows there, as Ecrit tells it with the option. The
// first row has what the control itself shows. Rows without any, where others have theirs, are empty.
constexpr int REGLAGE_CONTENURANGEE = 40000;
constexpr std::uint32_t ECRITVIVANT_CONTENU = 0x20000;
