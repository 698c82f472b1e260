#pragma once
// Changes of the analysis, which every window and every query of the project follows. The user says first what becomes
// of the controls; who gives up there changes nothing. False, and the user knows why, when nothing was changed.

#include "platform/host/analysis/database_analysis.h"

#include <functional>
#include <span>
#include <utility>

class CApplicationHote;

bool bEstRequete(CApplicationHote& clHote, const CXYString& sNom); // of the project
// A file, "file.item", or a query of the project.
bool bRenommeAnalyse(CApplicationHote& clHote, const CXYString& sChemin, const CXYString& sNouveau);
// Follows renames by others who share the project, one after the other, with the former name first: what was made
// before anybody heard of them gets the new names, without a question.
void SuitRenommagesAnalyse(CApplicationHote& clHote, std::span<const std::pair<CXYString, CXYString>> tab);
bool bSupprimeAnalyse(CApplicationHote& clHote, const CXYString& sChemin);
// Another text for a query of the project, which fEcrit writes.
bool bChangeRequete(CApplicationHote& clHote, const CXYString& sRequete, const std::string& sAvant,
                    const std::string& sApres, const std::function<bool()>& fEcrit);
bool bChangeTypeAnalyse(CApplicationHote& clHote, const CXYString& sRubrique, const CXYString& sType);
// The number of the text that tells why such a mask would show nothing of the item's values; 0 for one that does.
UINT nRefusMasqueAnalyse(CApplicationHote& clHote, const CXYString& sRubrique, const CXYString& sMasque);
bool bDecritAnalyse(CApplicationHote& clHote, const CXYString& sChemin, CAnalyseSqlite::eTEXTE eTexte,
                    const CXYString& sTexte);
// The user describes what the controls of an item have in common.
void DecritChampAnalyse(CApplicationHote& clHote, IRubriqueGenerique& clRubrique);
// Open windows read their records again.
void MontreDonneesChangees(CApplicationHote& clHote);
// What the controls of some items share was written: the others follow.
void RepercuteInfosPartagees(CApplicationHote& clHote);
