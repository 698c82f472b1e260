// This edition has no description tabs: whoever asks for them is told so.
#include "view/document/window_document.h"
#include "view/commands/window_document_commands.h"

void CDocFenetre::OuvreDescription(CEBase&) { SignaleIndisponible(); }
void CDocFenetre::OuvreDescriptionFenetre() { SignaleIndisponible(); }
void CDocFenetre::OuvreOngletSelectionMultiple(const CElementSelectionArrayEx&) { SignaleIndisponible(); }
