#pragma once

// Installs the language services that texts need: memory, comparison, errors. Call it once, first thing in main:
// no text with characters can exist before. They last until the program ends.
void InstalleServicesTexte();
