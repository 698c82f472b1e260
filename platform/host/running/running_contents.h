#pragma once
// Controls that are anchored to their content: what is too high or too wide for them makes them grow, down or to the
// right, and the cells and containers around them that follow theirs.

class IObjetVivant;

// The first time before anything else sizes the window: none gets smaller than it is then.
void SuitContenus(IObjetVivant& clFenetre);
