#pragma once
// What views show of things that are dragged over them, beside the outlines: pictures, which are kept inverted and
// drawn by exclusive or, so that they look like themselves on white.

#include "base/drawing/double_buffered_painting.h"
#include "editing/transfer/drag_outlines.h"

#include <memory>
#include <optional>

class CWnd;

// The controls as they were copied, in that size. False for data without a picture, and where it would be too large.
bool bPrendApercuGlisser(STDCMemoire& stApercu, CWnd& clVue, COleDataObject& clDonnees, SIZE taille);

// The small picture that ready-made controls bring. False without one.
bool bPrendApercuGroupe(STDCMemoire& stApercu, CWnd& clVue, const IKXGroup& clGroupe);

// The outline of an object of another program, around the point where it is held; empty without one.
std::optional<CInfoRapide> clContourObjetOLE(CWnd& clVue, COleDataObject& clDonnees);

// Whether users want pictures; they say so while dragging, too, by the Space key.
bool bApercuGlisser();
void FixeApercuGlisser(bool bAffiche);
