#pragma once
// What live objects are like as their window begins to run: without the samples that the editor shows. What is empty
// says nothing of itself.

class IFenetreVivante;
class IObjetVivant;

void MetEnCours(IObjetVivant& clObjet);
void MetEnCours(IFenetreVivante& clFenetre); // with its menus
