#pragma once
// The windows of one kind follow what changed in elements that they depend on. The editor interface offers the three
// steps to the host.

class CDocFenTemplate;
class CListeSynModification;

// Looks through the project's windows, or the one that is meant, for what the changes concern, and attaches the
// records. Those that are closed are opened for that, unseen, or left out; they stay so when they are concerned. False:
// no window is.
bool SynchroniseFenetresProjet(CDocFenTemplate& clModele, CListeSynModification& clListe, bool bOuvertesSeules);
// Does what the records call for, and saves the windows; those that were open show it, and it can be undone there. What
// their users hadn't saved yet stays theirs to save. Answers how many aren't saved.
int SynchroniseFenetresAnalyse(CDocFenTemplate& clModele, CListeSynModification& clListe);
// Gives up: the windows that are open unseen for it close as they were.
void FermeFenetresElements(CDocFenTemplate& clModele, CListeSynModification& clListe);
