#pragma once

class CDocUndoRedo;

// How many changes documents have run, undone or redone since the module started: whoever shows what they hold looks
// again when there are more.
unsigned nGetNbChangements();
bool bChangeEnCours(const CDocUndoRedo& clDoc); // a change of it runs, and still needs it
