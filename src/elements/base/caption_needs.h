#pragma once
// What controls need for the texts and the other things that they show, and what they lack. For the sources that size
// controls after their captions.

#include "elements/base/caption_width.h"

// ---- Kinds of controls
bool bLibelle(const CEBase& clElement); // a label
bool bBouton(const CEBase& clElement);
bool bAvecOptions(const CEBase& clElement); // check boxes and the like
bool bAvecVolets(const CEBase& clElement);
bool bJauge(const CEBase& clElement);
bool bFenetre(const CEBase& clElement);    // an internal one
bool bGardeCorps(const CEBase& clElement); // what lies below the caption keeps its height
bool bEnLignes(const CEChamp& clChamp);    // a field for several lines
bool bTexteSaisi(const CEChamp& clChamp);

// ---- The caption
LONG nGetHauteurLigne(const CEChamp& clChamp, int nPartie); // of letters
int nGetLargeurLibelle(const CEChamp& clChamp);             // what isn't translated yet needs no room of its own
bool bACote(const stGEOMETRIELIBELLE& st);                  // it stands beside the inner frame
// Of a control with an inner frame. A hidden caption stands nowhere.
bool bLitLibelle(const CEChamp& clChamp, stGEOMETRIELIBELLE& st);
bool bLibelleEntier(const CEChamp& clChamp);
LONG nGetReste(const CEChamp& clChamp); // the height that it leaves to the inner frame; negative when it takes more
LONG nGetHauteurCorps(CEChamp& clChamp);
LONG nGetLigneEntetes(const CEChamp& clVolets);
// Labels: their words go on in the next line where there is room for one.
bool bSurUneLigne(const CEChamp& clChamp);
// Those that end with dots, move by themselves, show a value or stand around other controls do so in one line.
bool bPeutPlier(const CEChamp& clLibelle);

// ---- What is inside
SIZE GetTailleVolets(const CEBase& clElement);
SIZE GetContenuVolets(const CEBase& clElement);
SIZE GetContenuBouton(const CEChamp& clBouton);  // its words, with its picture and its arrow
LONG nGetLargeurSaisie(const CEChamp& clChamp);  // what is typed, as far as its type or its length tells; else 0
LONG nGetLargeurContenu(const CEChamp& clChamp); // that it needs: a text in several lines fits any width

// ---- What they lack
// By how much the control is too low for its options, its words or the caption beside it, or its inner frame for a line
// of what is typed there.
LONG nGetManqueTexte(const CEChamp& clChamp);
LONG nGetManqueLargeur(const CEChamp& clChamp); // too narrow for that, for its options or its line
// By how much a label is too small for its text in as many lines as that needs, once it is so much wider.
SIZE GetManqueLignes(const CEChamp& clLibelle, LONG nPlus = 0);
// By how much an upright bar is too narrow for the caption above it. It stays upright.
LONG nGetManqueDebout(const CEChamp& clBarre);
