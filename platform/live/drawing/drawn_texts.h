#pragma once
// While an object is drawn for its texts, the canvas tells each of them before it is there.

#include "platform/live/interface/drawn_texts.h"
#include "platform/live/objects/appearance.h"

class CObjetVivant;

void DessineACote(const CObjetVivant& clObjet, SIZE taille); // where nobody sees it
void VisiteTextesDessines(CObjetVivant& clObjet, IVisiteurTexteDessine& clVisiteur);
void DessineMemesTextes(const std::function<void()>& fPremiere, const std::function<void()>& fSeconde);
bool bTextesVisites();                            // what only adorns them is left out then
COLORREF clGetFondPeint(HDC hdc, const RECT& rc); // the colour of most of what is seen there
void SignaleTexteDessine(HDC hdc, const RECT& rc, int nPartie, COLORREF clTexte); // nothing at any other time
