#pragma once

// Properties through which an element names an internal window; -1 past the last, the tenth.
int nProprieteFenetreInterne(int nIndice);
