#pragma once
// What the whole module may ask of its host and of itself, from its loading to its unloading. Pointers are null before,
// after, and when the host doesn't have the thing.

#include "platform/windows/types.h"

class CEditFenetre;
class IComposantImage;
class IEdServiceNom;
class IEnvironnementHote;
class IGestionnaireComposantes;
class IServiceNotificationHote;
class IServicePeinture;

extern CEditFenetre* g_pclEditFenetre;

// Set by the product that the host is (CodeProduitHote).
extern bool g_bModeEditeur;   // the host edits windows
extern bool g_bModeMobile;    // the edition for mobile devices
extern bool g_bHoteRestreint; // the host only asks for the editor interface
extern WORD g_nMasqueProduit; // which properties the host offers

extern bool g_bModeInterne; // for developers

extern IEnvironnementHote* g_pclProjet; // the projects, rather: the one in use is theirs
extern IEdServiceNom* g_pclServiceNom;
extern IServiceNotificationHote* g_pclComposante17;
extern IGestionnaireComposantes* g_pclComposanteObjets;
extern IComposantImage* g_pclImageMain;
extern IServicePeinture* g_pclPeintureMain;

// Separators of numbers in input masks.
extern char16_t g_wParamMasqueA; // decimal
extern char16_t g_wParamMasqueB; // thousands
