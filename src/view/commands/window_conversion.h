#pragma once
// A window is saved as an internal window, or an internal window as a window.

class CCmdUI;
class CDocFenetre;

// The converted window, saved and open, takes the place of the document, which is closed then; its file stays as it is.
// Null, and the document as it was, when the user gives up or nothing could be written.
CDocFenetre* OnEnregistrerCommeFenetreInterne(CDocFenetre& clDoc);
void OnUpdateEnregistrerCommeFenetreInterne(CDocFenetre& clDoc, CCmdUI& clEtat);
