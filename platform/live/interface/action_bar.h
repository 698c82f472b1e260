#pragma once
// The buttons at both ends of the action bar of phones.

// What they do, other than run their code.
enum eACTIONBOUTBARRE
{
    BOUTBARRE_RETOUR = 1,
    BOUTBARRE_FENETREGAUCHE = 3, // slides a window in from there
    BOUTBARRE_FENETREDROITE = 4
};

// What one shows, from the end of the bar on: the sign of what it does, words and an icon, that of the program for lack
// of its own. Android always has the sign and the icon at the left.
struct stBOUTBARRE
{
    bool bSigne, bLibelle, bIcone;
};

constexpr stBOUTBARRE stGetBoutBarre(bool bGaucheAndroid, int nAction, bool bLibelle, bool bIcone)
{
    const bool bRetour = nAction == BOUTBARRE_RETOUR,
               bSigne = bRetour || nAction == BOUTBARRE_FENETREGAUCHE || nAction == BOUTBARRE_FENETREDROITE;
    if (bGaucheAndroid) return {bSigne, false, true};
    if (bRetour) return {true, true, false}; // in the words of the system
    const bool bRien = !bLibelle && !bIcone;
    return {bSigne && bRien, bLibelle && !bIcone, bIcone || (bRien && !bSigne)};
}
