#pragma once
// Commands that put a line between what is selected in the active view of a document.

#include "platform/windows/types.h"

class CCmdUI;
class CDocFenetre;

constexpr UINT ID_INSERE_SEPARATEUR = 33718, ID_CREE_LIEN = 35686;

// In the toolbar that is selected, or around the selection: where the user clicked last.
void InsereSeparateurBarreOutil(CDocFenetre& clDoc, UINT nCommande);
void EtatSeparateurBarreOutil(CDocFenetre& clDoc, CCmdUI& clEtat);
// Lets the user select two controls first, unless he has.
void CreeLienEntreChamps(CDocFenetre& clDoc, UINT nCommande);
