#pragma once
// Values as comparisons show them.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CAny;
struct stOPTIONAFFIMAGE;
struct stPROPCONNUE;

CXYString sTexteValeurComparee(const stPROPCONNUE& stProp, int nType, const CAny& clValeur);
bool bTexteValeurStyle(DWORD dwIdentifiant, const CAny& clValeur, CXYString& sTexte); // false for what has no text
bool bLibelleStyle(DWORD dwIdentifiant, CXYString& sLibelle); // "Cadre externe : Couleur"; false for an unknown look

// Looks among the other properties: negative numbers.
constexpr bool bIdStyle(int nId) { return nId < 0; }
constexpr int nIdDeStyle(DWORD dwIdentifiant) { return static_cast<int>((dwIdentifiant & 0xFFFFFF) | 0x80000000); }
constexpr DWORD dwStyleDeId(int nId) { return static_cast<DWORD>(nId) & 0x7FFFFFFF; }

// Set by the dialogs, which know the texts of these options.
extern CXYString (*g_pfnResumeOptionsImage)(const stOPTIONAFFIMAGE& stOptions);
