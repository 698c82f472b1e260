#pragma once
// Elements name others in some of their properties: the button that a right click presses, the ends of a link.

#include "base/text/code_names.h"
#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <functional>
#include <span>
#include <vector>

class CEBase;
class CObjetFenetre;
class CTemplateBase;

struct stREFERENCEELEMENT
{
    CEBase* pclElement;
    int nPropriete; // holds the name
    CAny clSans;    // the property's value without the name
};

// What in the window names one of these controls, which may have left it. Of those that are deleted, only buttons,
// edits, static texts, images and the ends of links leave a gap.
std::vector<stREFERENCEELEMENT> tabChercheReferences(CObjetFenetre& clObjet, std::span<CEBase* const> tabChamps,
                                                     bool bTousTypes = false);

// While one exists, those that take new names are copies that have just come in: whatever has their names means others.
class CRenommageDeCopies
{
public:
    CRenommageDeCopies() { ++s_nNombre; }
    ~CRenommageDeCopies() { --s_nNombre; }
    CRenommageDeCopies(const CRenommageDeCopies&) = delete;
    CRenommageDeCopies& operator=(const CRenommageDeCopies&) = delete;
    static bool bEnCours() { return s_nNombre > 0; }

private:
    static inline int s_nNombre = 0;
};

// Before a control or a context menu takes a new name: what names it in the window takes that name too.
void RenommeReferences(CObjetFenetre& clObjet, CEBase& clElement, const CXYString& sNom);
// Renames the element in the code, and where a click acts on it.
void RenommeDansCode(CObjetFenetre& clObjet, const CEBase& clElement, const CXYString& sNom);

// Puts another name wherever the element names something by one for which the function gives another; null keeps it.
void RemplaceReferences(CEBase& clElement, const std::function<const CXYString*(const CXYString& sNom)>& fNouveau);

// Of elements of the project: what a click opens, and what the code says. Whether anything changed.
bool bRemplaceNomsProjet(CObjetFenetre& clObjet, const CNouveauNom& fNouveau);

// The model has that name and file; when it holds there what it held, its window or control stays up to date.
void SuitModele(CTemplateBase& clTemplate, const CXYString& sNom, const CXYString& sFichier, bool bMemeVersion);

// Another element of the project has a new name, and its file a place: what opens, shows or follows it does so under
// that name. Whether anything changed. Of a model that holds there what it holds here, the window stays up to date.
bool bSuitNomElement(CObjetFenetre& clObjet, const CXYString& sAncien, const CXYString& sNouveau,
                     const CXYString& sFichier, bool bMemeVersion = false);
