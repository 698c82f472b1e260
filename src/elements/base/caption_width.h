#pragma once
// The caption of a control, and the room that it takes.

#include "elements/base/control_element.h"

#include <vector>

// The room follows the caption in the language that has the longest one. Only captions beside an inner frame have some.
void AjusteAuLibelle(CEChamp& clChamp, bool bForce);
// For a caption that lacks room: the control keeps its size, unless too little were left of its inner frame, or grows
// by what is lacking.
void AjusteAuLibelleSurPlace(CEChamp& clChamp, bool bAgrandit = false);
// Beside the inner frame a caption has room, which that frame takes while the caption stands elsewhere.
bool bLibelleACote(const CEBase& clElement);
void SuitCoteLibelle(CEBase& clElement, bool bEtaitACote);

// How large the caption is in each language. A label or a button with room for several lines cuts a long one.
std::vector<stTAILLETEXTE> tabGetTaillesDans(const CEChamp& clChamp, SIZE place);

// Whether the control can be narrower than its words: those of a label, or of a title above options, then wrap.
bool bPasseALaLigne(const CEBase& clElement);
// How high the control has to be for its words where it is so wide.
LONG nGetHauteurDans(const CEChamp& clChamp, LONG nLargeur);
