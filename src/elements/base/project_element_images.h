#pragma once
// Pictures of the kinds of elements that a project has, as their numbers in two lists.

int nGetImageTypeObjet(int nType);    // in the project's tree
int nGetImageTypeObjetDoc(int nType); // in the documentation; -1 for kinds that aren't documented
