#pragma once
// What a window hands out that is made above it: its texts for translators, and its pictures. Null outside the program.

class CObjetFenetre;
class IGenereHCObjet;
class IObjetForTraduction;

// Both functions answer an object with a reference.
using PFNOBJETTRADUCTION = IObjetForTraduction* (*)(CObjetFenetre& clObjet);
extern PFNOBJETTRADUCTION g_pfnCreeObjetTraduction;
using PFNGENERATEURHC = IGenereHCObjet* (*)(CObjetFenetre& clObjet);
extern PFNGENERATEURHC g_pfnCreeGenerateurHC;
