#pragma once

// What a field asks of the masks that it is offered.
struct stCONTEXTEMASQUE
{
    int nGenre = 0;   // the input type
    int nOptions = 0; // eOPTIONMASQUE: some ask for the masks that have them, most refuse those

    bool bMasqueDisponible(int nOptionsMasque) const;
    bool bAvecFormatsMemorises() const;
    bool bEstTexte() const;
};
