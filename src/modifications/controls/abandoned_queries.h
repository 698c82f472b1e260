#pragma once
// Queries that a window keeps for its controls, once nobody uses them any more.

#include <span>

class CDocEdite;
class CEBase;

// Asks for each of those that one of the controls browsed, which have left the window. The user is told that no undo
// brings such a query back.
void ProposeSupprimerRequetes(CDocEdite& clDoc, std::span<CEBase* const> tabPartis);
