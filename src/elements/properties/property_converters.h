#pragma once
// Between the values that elements keep and those that people read and type.

#include "elements/properties/property_records.h"

#include <optional>

bool bEstValeurTexte(const CAny& clValeur);
bool bConvertitEnReel(CAny& clValeur); // people write decimals behind a comma as well as behind a point

// By the property's own converter, or between its choices and their rows; false for a value that isn't among them.
// A null shown value, which stands for several values, is never taken back.
bool bConvertitVersStocke(int nType, const stPROPCONNUE& stProp, const CAny& clAffiche, CAny& clStocke);
bool bConvertitVersAffiche(int nType, const stPROPCONNUE& stProp, const CAny& clStocke, CAny& clAffiche);
void ConvertitProprieteVersAffiche(int nType, int nId, const CAny& clStocke,
                                   CAny& clAffiche); // nothing for an unknown property
// Converts for the host's property pane, which has no null values.
bool bConvertitPaneVersStocke(int nType, const stPROPCONNUE& stProp, const CAny& clPane, CAny& clStocke);
bool bConvertitVersPane(int nType, const stPROPCONNUE& stProp, const CAny& clStocke, CAny& clPane);

// The options that are set, with commas between them, where each has a bit. None when one of the names is unknown.
std::u16string sNomsDesBits(const stPROPCONNUE& stProp, int nBits);
std::optional<int> nBitsDesNoms(const stPROPCONNUE& stProp, const std::u16string& sNoms);

// Codes that are shown as other ones, such as rows of a list. False for a code that no pair has.
struct stPAIRECODES
{
    int nStocke, nAffiche;
};
bool bCodeAffiche(int nStocke, int& nAffiche, std::span<const stPAIRECODES> tabPaires);
bool bCodeStocke(int nAffiche, int& nStocke, std::span<const stPAIRECODES> tabPaires);
bool ConvertitParTable(std::span<const stPAIRECODES> tabPaires, const CAny& clEntree, CAny& clSortie,
                       bool bVersStocke); // the code itself then
bool ConvertitAncrage(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);

bool ConvertitEntier(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitEntierNonSigne(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitReel(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
// For the pane: hours ("083000000" as 08:30), where an axis begins or ends, and the key of a control.
bool ConvertitHeure(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitOrigine(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitLettreAppel(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitNombre(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType); // a number, or any text
bool ConvertitIdentifiant(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
// A tab in a binding is shown as ":".
bool ConvertitLiaison(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
// A number, or nothing, for types that have one: none isn't 0.
bool bValeurInitialeNombre(int nType);
bool ConvertitValeurInitiale(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitTexteMultiligne(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
bool ConvertitContenuInitial(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType); // for the pane
// A number of a mask or cursor, or a text of its own, which is shown behind "¤".
bool ConvertitCodeOuTexte(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
// Plane numbers, with commas between them.
bool ConvertitPlans(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
// Line breaks and tabs as "<RC>" and "<TAB>".
bool ConvertitEchappements(const CAny& clEntree, CAny& clSortie, bool bVersStocke, int nType);
