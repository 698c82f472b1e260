#pragma once
// The windows of a project follow what has changed in its analysis.

class CListeSynModification;
class IProjetHote;

struct stSYNCHRONISATION
{
    int nFenetres = 0;        // that were changed
    int nNonEnregistrees = 0; // that were closed, and couldn't be saved
};

// Windows that are open show the change, which can be undone there and is saved with them; others are saved at once.
stSYNCHRONISATION SynchroniseFenetresProjet(IProjetHote& clProjet, CListeSynModification& clListe);
