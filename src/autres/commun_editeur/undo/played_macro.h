#pragma once

class CDocUndoRedo;

// What a macro changes while it is played is undone and redone at once, in each document.
class CMacroJouee
{
public:
    static void Commence();
    static void Termine();

    // Around whatever adds to the history of a document.
    static void Avant(const CDocUndoRedo& clDoc);
    static void Apres(const CDocUndoRedo& clDoc);

    // How many entries go when the user undoes or redoes so many.
    static int nAnnule(const CDocUndoRedo& clDoc, int nNombre);
    static int nRefait(const CDocUndoRedo& clDoc, int nNombre);
    static void SuitHistorique(unsigned nAvant); // after that, with the number of changes before
};
