#pragma once
// What a spreadsheet shows, for who shows its looks or scrolls it.

#include "platform/live/interface/settings.h"

// Columns and rows beside the chosen cell, as 65536 times the rows and the columns. Never stored.
constexpr int REGLAGE_PLAGECHOISIE = 30036;

// How far its scroll bars reach while somebody holds their thumb, in pixels across and down; else 0. Never stored.
constexpr int REGLAGE_ETENDUEH = 30037, REGLAGE_ETENDUEV = 30038;

// Of a column whose texts need no more. It scrolls by so much for each column, however wide that is.
constexpr int LARGEUR_CELLULE = 72;
