#pragma once
// Panes and options that a window deleted from a control of its template, which it overrides: they stay away when the
// template brings them again.

class CDocEdite;
class CEBase;

bool bPartieSupprimable(const CEBase& clPartie);
void SupprimePartie(CDocEdite& clDoc, CEBase& clPartie); // as its developer did
