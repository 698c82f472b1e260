#pragma once
// A live dashboard lays its widgets out on a grid of equal cells. Place and size of a widget count in cells, places
// from 1; a widget without a place takes the first free one, and one whose place is taken goes further down.

constexpr int ZONE_CELLULE = 100;       // the first cell, with index 0
constexpr int ZONE_WIDGET = 101;        // visible widgets, by their index
constexpr int ZONE_CONTENUWIDGET = 102; // the window in them

constexpr int REGLAGE_EDITIONWIDGETS = 30100; // the free cells are shown
constexpr int REGLAGE_WIDGETSAISI = 30101;    // from 1: gets its place before all others
