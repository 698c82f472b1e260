#pragma once
// The colours that the pane of properties gives to a control with many parts hide those of its parts.

#include <vector>

class CEBase;

// A part of the copy has another colour than the element's: it is to be seen. The others keep what they showed, as
// looks of their own. True when something was handed over.
bool bRendCouleursAuxParties(CEBase& clCopie, const CEBase& clElement);
// The properties of the element that gave way so.
std::vector<int> tabGetCouleursRendues(const CEBase& clCopie, const CEBase& clElement);
