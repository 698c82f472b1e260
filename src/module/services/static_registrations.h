#pragma once
// What the editor registers with the system when it is loaded, and tables that the whole module reads.

#include "platform/windows/types.h"

// ---- Messages between the editor's windows -------------------------------------------------------------------

extern const UINT g_nMsgDescUndo; // to the active view: the descriptions of what can be undone...
extern const UINT g_nMsgDescRedo; // ...and redone
extern const UINT g_nMsgValidModifEditInPlace;
extern const UINT g_nMsgAnnuleModifEditInPlace;
extern const UINT g_nMsgTrackingID;
extern const UINT g_nMsgValidModif;
extern const UINT g_nMsgAnnuleModif;
extern const UINT g_nMsgSelecteurChampNouveau;
extern const UINT g_nMsgHitTestPipette;
extern const UINT g_nMsgFichierChange;
extern const UINT g_nMsgEditeChamp;

// ---- Formats of data on the clipboard and in drags -----------------------------------------------------------

extern const CLIPFORMAT g_cfVariable; // a variable of the language
extern const CLIPFORMAT g_cfRegle;
extern const CLIPFORMAT g_cfGroupExp;
extern const CLIPFORMAT g_cfAidPageMinimal;
extern const CLIPFORMAT g_cfFenetreChamp;
extern const CLIPFORMAT g_cfGabarit;
extern const CLIPFORMAT g_cfFenetreInfoRapide;
extern const CLIPFORMAT g_cfFenetreEchelle; // how large texts are where controls come from, in percent
extern const CLIPFORMAT g_cfFenetreCreationChamp;
extern const CLIPFORMAT g_cfFenetreMenuRapide;
extern const CLIPFORMAT g_cfGabaritInfoRapide;
extern const CLIPFORMAT g_cfGabaritKXGroup;
extern const CLIPFORMAT g_cfKXGroup; // the group of copied controls
extern const CLIPFORMAT g_cfDndBouton;
extern const CLIPFORMAT g_cfSelecteurChamp;
extern const CLIPFORMAT g_cfWizDrag;
extern const CLIPFORMAT g_cfAnalyse;
extern const CLIPFORMAT g_cfTexteRTF;
extern const CLIPFORMAT g_cfShellObjectOffsets;
extern const CLIPFORMAT g_cfObjectDescriptor;
extern const CLIPFORMAT g_cfLienObjetKX;
extern const CLIPFORMAT g_cfDescription;

// ---- Spacing of controls, in pixels --------------------------------------------------------------------------

struct STEspacementPlateforme
{
    int nEcartX, nEcartY; // between controls
    int nReserve2;
    int nDecalageTexte; // of the text inside an input zone
    int nMargeHautBas, nMargeGaucheDroite;
    int nMargeBarreHautBas, nMargeBarreGaucheDroite; // of toolbars
    int nReserve8;
    int nMargeRubanHautBas, nMargeRubanGaucheDroite, nEcartRubanX, nEcartRubanY; // of ribbon groups
    int nReserve13, nReserve14;
};
const STEspacementPlateforme& stGetEspacement(bool bMobile);

// The window class of the menu bar of an edited window.
LPCWSTR pszGetClasseBarreMenu();
