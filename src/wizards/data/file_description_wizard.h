#pragma once
// Makes a file of the project's database out of the controls of a window, one item for each, and binds them to it.

class CDocFenetre;

bool bPeutGenererDescriptionFichier(CDocFenetre& clDoc);
void GenereDescriptionFichier(CDocFenetre& clDoc); // asks the user
