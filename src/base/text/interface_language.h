#pragma once
// The language that the program speaks.

int nGetLangueInterface();               // as the system numbers languages: 12 French, 9 English
int nExtraitNombreChaineRessource();     // the product's number of that language
int nExtraitNombreHexaChaineRessource(); // the language's variant, 1 by default
