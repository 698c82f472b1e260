#pragma once
// What compiling the user interface of a window needs of those above it. Null outside the module's life.

class CObjetFenetre;
class IGestionErreur;

extern IGestionErreur* g_pclGestionErreur; // the module's manager of errors

using PFNCOMPILEIHM = int (*)(CObjetFenetre& clObjet); // 0: nothing was compiled
extern PFNCOMPILEIHM g_pfnCompileIHM;
