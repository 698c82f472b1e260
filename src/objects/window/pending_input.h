#pragma once

class CDocEdite;

// What is being typed or tried out over the document's views, and in the panes around them, becomes a change of it;
// notes are kept.
void TermineSaisies(const CDocEdite& clDoc);
// Ends also what was typed in the window's open descriptions. False: one of them can't take it yet, and shows why.
bool bTermineSaisiesEtDescriptions(CDocEdite& clDoc);
// The window's descriptions close, too: with their old texts they would take back what changes in it from outside.
bool bFermeDescriptions(CDocEdite& clDoc);
bool bFermeToutesDescriptions(); // of all windows

inline bool (*g_pfnAppliqueDescriptions)(CDocEdite& clDoc, bool bFerme) = nullptr; // set by the descriptions
