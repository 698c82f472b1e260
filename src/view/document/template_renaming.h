#pragma once

#include "base/text/shared_text.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CObjetFenetre;

// An element has another name now: what opens, shows or follows it in the other windows of the project does so under
// that name. The user sees which of them can't be changed.
enum class enCITANTS
{
    Tous,
    SaufTenus,     // windows that others have checked out are left to them
    SaufDesAutres, // the windows of others mean another element, which had the former name first
};
void PropageNomElement(const CXYString& sAncien, const CXYString& sNouveau, enCITANTS eCitants = enCITANTS::Tous);

// Renames in code that names a file, a query or "file.item" of the analysis. Gives the files of the windows that
// follow, but are still to be saved. What others have checked out may be left to them.
std::vector<CXYString> PropageNomAnalyse(const CXYString& sAncien, const CXYString& sNouveau, bool bTous = true);

// By which controls may show an internal window before it is saved. Empty for all others.
CXYString sGetNomProvisoire(CObjetFenetre& clObjet);

// Renames parts of a window that was saved, also in what the project keeps beside the windows: its rules, its tests.
void PropageNomsParties(const CDocFenetre& clDoc);

// Whether another window names the part and can't be changed now.
bool bNomRetenuAilleurs(const CDocFenetre& clDoc, const CEBase& clElement);
