#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

class CEBaseCommun;

// What each kind of control is called and looks like in lists. Kinds are numbered as in the control categories: 1 a
// label, 2 an edit, 3 a button.
struct stDESCTYPECHAMP
{
    int nType;
    UINT nNom;       // text
    int nIconeListe; // in the editor's list of control icons
    int nIconeObjet; // in the strip of object icons
};

const stDESCTYPECHAMP* pGetDescriptionTypeChamp(int nType); // null for a number that no kind has

// The host's properties that a type has, and their number. None for parts that only their container describes.
std::span<const int> tabInfoPropTypeChamp(int nType);
int nInfoPropTypeChamp(int nType);

// Of a kind, in the sequence of their pictures: the same for kinds that look alike. 1 for a number that no kind has.
int nGetImageTypeElement(int nType);
CXYString sImageTypeChamp(int nTypeChamp); // of a type of control, in lists and trees

// The picture of a category, of a control type and of an element: the same for all controls of a kind. "B" is that of
// the strip of object icons. -1 without one.
int nGetImageCategorie(int nCategorie);
int nGetImageTypeChamp(int nType);
int nGetImageBTypeChamp(int nType);
int nGetImageElement(const CEBaseCommun& clElement);
int nGetImageBElement(const CEBaseCommun& clElement);
