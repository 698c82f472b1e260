#pragma once

#include "base/text/shared_text.h"

#include <span>

class CApplicationHote;

// Documents on these files get, or lose, the right to write them. True when one was opened again, as it showed another
// version, or closed.
bool bRelitDocuments(std::span<const CXYString> tabChemins);

// Hands the files that were checked out in to the project's repository, once the user agrees, and lists what became of
// each.
void RendFichiersExtraits(CApplicationHote& clHote);
