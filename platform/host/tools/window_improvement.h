#pragma once

#include <string>

class CApplicationHote;

// Asks which windows of the project are to be bettered, and how; the editor's own list of that stands in the dialog.
// The element is ticked beforehand; without one, all are.
void AmelioreFenetres(CApplicationHote& clHote, const std::u16string& sElement);
