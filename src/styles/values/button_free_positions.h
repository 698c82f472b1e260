#pragma once
// The free positions of a live button. Each of its states has them, in the part that PARTIES_BOUTON gives.

#include "base/drawing/free_positions.h"

class IApparence;
class IObjetVivant;

stPairePositionLibre stLitPositionsLibres(const IApparence& clSource, int nPartie); // also positions that aren't in use
void EcritPositionsLibres(IApparence& clCible, int nPartie, const stPairePositionLibre& stDemande);
// All states get the places that the button gives its caption and its picture by itself.
void InitialisePositionsLibres(IObjetVivant& clBouton);
