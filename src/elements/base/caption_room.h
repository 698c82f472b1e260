#pragma once
// The room around a control, for its caption or for more of what it shows. For the sources that size controls after
// their captions.

#include "elements/base/caption_width.h"

constexpr int INTERIEUR_MIN = 40;
constexpr LONG BORDS = 8; // between what a control shows and its border

stCOTES stGetPlaceLibre(const CEChamp& clChamp, const CAgencementEd* pclLa = nullptr); // in that layout, if given
bool bDansBarre(const CEBase& clElement); // a toolbar that lies: fields make no columns there
// Where what comes after a control gives way to it: a toolbar that lies, or the pane of a ribbon; null elsewhere.
const CEBase* pGetBarreAutour(const CEBase& clElement);
// Beside a button, once the window's own ones in its row have gone aside for one of a template.
LONG nGetPlaceDesPropres(const CEChamp& clBouton);

int nGetCadrage(const CEChamp& clChamp);
bool bAligneADroite(const CEChamp& clChamp); // such as a total or a button with the table above it
// As far as there is room, if possible so that the text of a label ends where it ended, or keeps its middle, as it is
// aligned.
void Elargit(CEChamp& clChamp, LONG nManque, const CAgencementEd* pclLa, const stCOTES& stAcquis);
// As high as there is room for: a label has no half lines.
LONG nDansPlace(const CEChamp& clChamp, LONG nBesoin, const CAgencementEd* pclLa, const stCOTES& stAcquis);

// ---- Beside the inner frame
LONG nGetPlaceACote(const CEChamp& clChamp); // that the caption has there
// What a caption leaves of the inner frame beside it, where there is room around the control: what is typed there, if
// it was seen whole, or a word.
LONG nGetInterieurGarde(const CEChamp& clChamp);
// The caption takes its room from what is beside it. Where too little of that would be left, the control grows to the
// right; to the left by the whole caption, if it ends in line with a wider one, or has no room at the right.
void FaitPlaceLibelle(CEChamp& clChamp, const CAgencementEd* pclLa);
// All that may stand in line with it: in its container, or in any cell of its layout control.
std::vector<CEBase*> tabGetAvec(const CEBase& clElement);
// The nearest field with a caption beside it in the column of some elements, if a layout is given, there; null where
// they are the first.
const CEChamp* pGetVoisinColonne(std::span<CEBase* const> tabVenus, const CAgencementEd* pclLa = nullptr);
