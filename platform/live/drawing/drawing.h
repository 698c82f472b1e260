#pragma once
// How live objects are laid out and drawn, by type. Both use the same inner rectangles, so that what is seen is what is
// hit.

#include "platform/live/interface/live_object.h"

#include <optional>
#include <vector>

class CObjetVivant;

// An inner rectangle that a point may hit, such as a pane's header or a column's title.
struct stZONEDISPOSEE
{
    int nZone = 0;
    int nIndice = -1;
    RECT rc;
};

// Place of an object that has none of its own: a pane, an option, a cell, a bar.
struct stPLACEDISPOSEE
{
    const CObjetVivant* pclObjet = nullptr;
    int nIndice = 0; // in its list
    RECT rc;
    int nRangee = 0; // whose values it shows
};

// The inside of a live object, in its own coordinates: (0, 0) is its corner. For a live window the zones are the
// hit-test codes of the windowing system: HTCAPTION has the height of the caption, HTMENU the place of the menu bar.
struct stDISPOSITION
{
    RECT rcLibelle;                       // empty without a caption beside the body
    RECT rcCadre;                         // the outer frame
    RECT rcCorps;                         // what the caption leaves
    RECT rcClient;                        // where the controls inside lie
    std::optional<RECT> rcVueChamps;      // what is seen of them, where that isn't all
    SIZE tailleContenu;                   // what the content would like; 0, 0 for types without such a size
    std::vector<stZONEDISPOSEE> tabZones; // zones above others come last
    std::vector<stPLACEDISPOSEE> tabPlaces;
    // Of each record, where rows aren't alike or letters lead to them: how far behind the first one its row lies.
    std::vector<LONG> tabRangees;
    std::vector<LONG> tabAjouts; // how much higher their texts make them, or longer the picture of a gallery

    LONG nAjout(std::size_t nRangee) const { return nRangee < tabAjouts.size() ? tabAjouts[nRangee] : 0; }
};

void DisposeVivant(const CObjetVivant& clObjet, stDISPOSITION& stDisposition);

// How large a label or an input must be for its whole text: as high as that is at its width, as wide as it is in one
// line. 0, 0 for others.
SIZE GetTailleTexteEntier(const CObjetVivant& clObjet);

// The row of a looper in which the point lies, and how far that is from the first one. The point counts from the corner
// of the looper.
struct stRANGEESOUSPOINT
{
    int nRangee = 0;
    POINT ptEcart{};
};
std::optional<stRANGEESOUSPOINT> pGetRangeeSousPoint(const CObjetVivant& clZone, POINT pt);

// Where the controls of a list lie in their container. In a row that may be so much higher, texts that need more lines
// have them, and what begins below goes down; in a gallery, the picture takes all.
std::vector<RECT> tabGetPlaces(const CObjetVivant& clConteneur, eListeVivante eListe, LONG nPlus);
// Of a control, as it is seen in the first rows of the loopers around it.
RECT GetRectVu(const CObjetVivant& cl);

// The file of a picture that an object names: a relative path starts at the folder of the window's file.
CXYString sCheminImageObjet(const IObjetVivant& clObjet, const CXYString& sImage);

// Draws the object into the rectangle, when it is shown; on a live window, its inside without frame.
void DessineVivant(const CObjetVivant& clObjet, HDC hdc, const RECT& rc, bool bEnfants);
int nOpaciteDe(const CObjetVivant& cl); // percent
// The frame of a live window around its client area: caption, menu bar, borders.
void DessineCadreVivant(const CObjetVivant& clFenetre, HDC hdc, const RECT& rc);

// The looks of an object, with one reference; null for types without any. They tell the object of their changes by
// Rafraichit, until it says that it is gone. Looks that were never changed write nothing, and reading an empty buffer
// brings them back.
IApparence* pCreeApparence(CObjetVivant& clObjet);
void DetacheApparence(IApparence& clApparence);
