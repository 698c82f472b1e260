#pragma once
// All documents of the program, whatever they show.

#include <vector>

class CDocument;

// Documents that are open now, of every template; whoever closes some while he walks must not touch them any more.
std::vector<CDocument*> tabGetDocumentsOuverts();
