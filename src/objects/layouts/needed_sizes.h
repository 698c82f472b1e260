#pragma once

#include "platform/windows/types.h"

class IAgencementVivant;
class IFenetreVivante;
class IObjetVivant;

// What a window of that height needs on lower screens, where it scrolls: its controls stay in reach, those that grow
// with it keep some height, and none comes over those above it.
LONG nGetHauteurNecessaire(const IObjetVivant& clFenetre, LONG nHauteur);
// What an internal window needs, along both sides; and how large it is without the empty room beside its controls.
SIZE GetTailleNecessaire(const IFenetreVivante& clInterne);
SIZE GetTailleOccupee(const IFenetreVivante& clInterne);
// What a window of that height needs on a screen of that size. On the one that its layout, if any, was made for, held
// as it was made for, it stays as high as its editor shows it.
LONG nGetHauteurSurAppareil(const IObjetVivant& clFenetre, LONG nHauteur, const IAgencementVivant* pclAgencement,
                            SIZE ecran);
