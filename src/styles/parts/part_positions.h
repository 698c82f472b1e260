#pragma once
// The places that the style pane offers for the texts inside a control.

#include <span>

struct stENTREEVALEUR;

// All take whether the platform is a mobile one; none depends on it.
std::span<const stENTREEVALEUR> tabPositionsElement(bool); // of an item in its frame, or no text
std::span<const stENTREEVALEUR> tabPositionsContenu(bool); // of an item in its frame, always shown
std::span<const stENTREEVALEUR> tabPositionsCellule(bool); // outside, inside or across the frame of a cell
std::span<const stENTREEVALEUR> tabPositionsVolet(bool);
std::span<const stENTREEVALEUR> tabPositionsVoletBoite(bool);
std::span<const stENTREEVALEUR> tabPositionsLigneCentree(bool); // left, centre or right, in a frame
std::span<const stENTREEVALEUR> tabPositionsTitre(bool);        // left, centre or right, in a frame, or no title
std::span<const stENTREEVALEUR> tabPositionsTitrePanneau(bool);
std::span<const stENTREEVALEUR> tabPositionsConseil(bool);
std::span<const stENTREEVALEUR> tabPositionsWidget(bool);
std::span<const stENTREEVALEUR> tabPositionsOption(bool);
std::span<const stENTREEVALEUR> tabPositionsJour(bool);
std::span<const stENTREEVALEUR> tabPositionsJourOuSans(bool);
std::span<const stENTREEVALEUR> tabPositionsJourDuMois(bool);

// Of edits and combos. These two stand for captions as old windows have them, with other room above and below.
constexpr int LIBELLE_AUCUN_ANCIEN = -2, LIBELLE_ACHEVAL_ANCIEN = -3;
std::span<const stENTREEVALEUR> tabPositionsSaisie(bool);
std::span<const stENTREEVALEUR> tabPositionsCombo(bool);
