#pragma once
// Values out of JSON nodes, also of those that have one for each language: {"FR": "...", "US": "..."}.

#include "base/containers/json_nodes.h"
#include "base/text/shared_text.h"

#include <vector>

class CAny;
class CTabAnyML;

// Languages as these texts number them.
constexpr int LANGUEJSON_FR = 1, LANGUEJSON_US = 2, LANGUEJSON_ES = 8, LANGUEJSON_CN = 35;

CTReference<INoeudJSON> pGetMembreLangue(const INoeudJSON& clObjet, int nLangue); // null without
// The member for the language, else the American one, else the first of a known language; else the node itself.
CTReference<INoeudJSON> pChoisitLangue(INoeudJSON& clNoeud, int nLangue);

// What can't be read leaves the text as it was.
bool bLitTexte(CXYString& sTexte, const INoeudJSON& clNoeud);
bool bLitTexteMultilingue(CXYString& sTexte, INoeudJSON& clNoeud, int nLangue);
int bLitEntier(const INoeudJSON& clNoeud, int nDefaut);
bool bLitBooleen(const INoeudJSON& clNoeud); // true for what is no number and no boolean
// Appends the texts of an array, or the one of a value; false for an object.
bool bLitListeTextes(std::vector<CXYString>& tabTextes, const INoeudJSON& clNoeud);
bool bLitListeTextesMultilingue(std::vector<CXYString>& tabTextes, INoeudJSON& clNoeud, int nLangue);

bool bLitTexteCAny(CXYString& sTexte, const CAny& clValeur);

// {"fr-FR": value, "en-GB": value}: members of unknown languages are passed over.
bool bRemplitMultilingueDepuisJSON(CTabAnyML& clValeurs, const INoeudJSON& clObjet);
