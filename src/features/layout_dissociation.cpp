#include "features/layout_dissociation.h"

void CFoncSubAgencement::InitMode(CDocFenetre&, int) {}
void CFoncSubAgencement::PositionEtTaille(CDocFenetre&, CEBase&) {}
void CFoncSubAgencement::PositionSelection(CDocFenetre&, std::span<CEBase* const>) {}
void CFoncSubAgencement::TailleSelection(CDocFenetre&, std::span<CEBase* const>) {}
void CFoncSubAgencement::ApresExecution(CDocFenetre&) {}
void CFoncSubAgencement::Annule(CDocFenetre&) {}
void CFoncSubAgencement::Refait(CDocFenetre&) {}
