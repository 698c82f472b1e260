#pragma once
// The editor's options in the host's settings. An option of the module is read in the module's own section, then in the
// common one; data/options.tsv says where each belongs, and its value when nobody has set it.

#include "platform/windows/types.h"

// Names the module's section, and brings options that an earlier version stored up to date.
void InstalleSectionOptions(LPCWSTR pszSection);

// By section; the section itself is at most 100 characters long.
int nLitOptionModule(LPCWSTR pszCle, int nDefaut);
int nLitOptionCommune(LPCWSTR pszCle, int nDefaut);
void EcritOptionModule(LPCWSTR pszCle, int nValeur);
void EcritOptionCommune(LPCWSTR pszCle, int nValeur);
void EffaceOptionModule(LPCWSTR pszCle);
void EffaceOptionCommune(LPCWSTR pszCle);

// By name, with section and default from the table.
int nLitOption(LPCWSTR pszCle);
void FixeOption(LPCWSTR pszCle, int nValeur); // writes only what differs from the value in force

// nGetX reads an option, FixeX changes it.
#define OPTION_LUE(cle)                                                                                                \
    inline int nGet##cle() { return nLitOption(u"" #cle); }
#define OPTION(cle)                                                                                                    \
    OPTION_LUE(cle)                                                                                                    \
    inline void Fixe##cle(int nValeur) { FixeOption(u"" #cle, nValeur); }

// Controls that are created or pasted
OPTION(TailleSaisie)
OPTION_LUE(NbVolet)
OPTION_LUE(HauteurLigneCombo)
OPTION(LettreAppelAuto)
OPTION(AvecMireImage)
OPTION(AncrageCopierColler)
OPTION_LUE(OptionAssCreation)
OPTION_LUE(LangueDefaut)
OPTION_LUE(SensTabOrder)

// Description tabs, styles, templates
OPTION(OngletGlobaleMode)
OPTION_LUE(OptionOngletModal)
OPTION(StyleModele)
OPTION(StyleFond)
OPTION(StyleCouleurFond)
OPTION(StyleTiroirLargeur96)
OPTION(PoliceLangue)
OPTION(CatStyleSelection)
OPTION(PopupGabaritMode)

// View
OPTION(OptionAffichage)
OPTION(AfficheMarqueTailleOptimale)
OPTION(AfficheMarqueTaille)
OPTION(AfficheOmbreSousFenetre)
OPTION_LUE(AlphaShadow)
OPTION(GrilleOption)
OPTION(GrillePasX)
OPTION(GrillePasY)
OPTION(GrilleCouleur)
OPTION(RegleOption)
OPTION(RegleCouleur)
OPTION(OptionFenCentre)
OPTION(ActiveCadreSurvole)
OPTION(ZoomSelonDPIEcran)
OPTION(OuvreFenIntChamp)
OPTION(PlanUtilChampNonSurcharge)

// Mouse and editing
OPTION(OptionDoubleClic)
OPTION(OptionSimpleClic)
OPTION(OptionAdapteTailleEdition)
OPTION(OptionRenommeChampEdition)
OPTION(OptionPosAuto)
OPTION(OptionBulleDnd)
OPTION(OptionModifieur)
OPTION(OptionVisuCode)
OPTION(OptionReacAspectAsErrCompile)
OPTION_LUE(VerifFenetre)

// New windows, preview of devices, layouts
OPTION(AssFenetreVierge)
OPTION(NouvFen)
OPTION(ReconstruitImage)
OPTION(OuvrePanelVisu)
OPTION(PanelV_Refresh)
OPTION(PanelV_ThumbSize)
OPTION(PanelV_RefreshOnSave)
OPTION(PanelV_AgencementAuto)
OPTION_LUE(Agencement_LimiteMAJVignette)

// Switches for developers
OPTION_LUE(XModeInternePourZQ)
OPTION_LUE(XNoModePlan)
OPTION_LUE(XVerifieMSG)
OPTION_LUE(XNoMajZoneClienteModele)
OPTION_LUE(XDesactiveOrderModele)
OPTION_LUE(XDesactiveErreurCompilCN)
OPTION_LUE(XDesactiveMessageGabaritAssistantEditeur)
inline bool bModeInterne() { return nLitOption(u"XModeInterne") != 0; }
inline bool bModeTestDev() { return nLitOption(u"XModeTestDev") != 0; }

#undef OPTION
#undef OPTION_LUE

// The platform last chosen for a blank new window; 0 for none.
ULONGLONG LitOptionIDPlateformeFenetreVierge();
void EcritOptionIDPlateformeFenetreVierge(ULONGLONG nIdentifiant);

// How windows are shown as thumbnails.
struct stOPTIONVIGNETTE
{
    BYTE nZoom = 40; // percent
    SHORT nLargeurMax = 150;
    SHORT nHauteurMax = 150;
};
stOPTIONVIGNETTE LitOptionVignetteFenetre();
