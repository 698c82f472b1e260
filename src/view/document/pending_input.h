#pragma once

class CDocFenetre;

// What is being typed or tried out over the document's views, and in the panes around them, becomes a change of it;
// notes are kept.
void TermineSaisies(const CDocFenetre& clDoc);
// So does what was typed in its open descriptions. False: one of them can't take it yet, and shows why.
bool bTermineSaisiesEtDescriptions(CDocFenetre& clDoc);
// They close, too: with their old texts they would take back what changes in the window from outside.
bool bFermeDescriptions(CDocFenetre& clDoc);
bool bFermeToutesDescriptions(); // of all windows

inline bool (*g_pfnAppliqueDescriptions)(CDocFenetre& clDoc, bool bFerme) = nullptr; // theirs
