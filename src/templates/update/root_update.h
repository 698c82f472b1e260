#pragma once
// What an update from a template changes besides the controls: the window itself, or the instance that follows it.

#include "platform/windows/types.h"

#include <vector>

class CDocEdite;
class CEBase;
class CEFenetre;
class CObjetFenetre;
class CTemplateBase;
class CZoneClienteChamp;
struct stAGENCEMENTPLEIN;

// Controls that dress the frame of a window. Only the template that governs a window brings them, in place of its own.
std::vector<CEBase*> tabGetSpeciaux(CObjetFenetre& clObjet);
void RetireSpeciaux(CObjetFenetre& clCopie);
void SupprimeSpeciauxPropres(CDocEdite& clDoc);

void AjouteGroupesModele(CDocEdite& clDoc, const CObjetFenetre& clModele); // named groups that the window lacks

// How large an element has to be for the window to go on seeing what it has of its own there, but for what follows that
// size. 0 where it has nothing.
SIZE GetPourPropres(const CEBase& clElement);
// First it gets the template's size, unless it has its own, as if somebody pulled it: what is anchored follows. What
// the window has for itself stays in sight.
void PrendTaille(CEBase& clRacine, const CEBase& clModele);
// The root takes the template's properties, but for those that tell where it is, and those that the window keeps. The
// window's own controls follow its size, and the room that the template leaves them: it is told that of before the
// update. The former layer may be null.
void MajElementRacine(CDocEdite& clDoc, CEBase& clRacine, CEBase& clModele, const CTemplateBase* pclPrecedent,
                      CZoneClienteChamp& clZone);
// Other layouts that filled their screens before the update do so with the bars that the template gave the window.
void RemplitEcrans(CEFenetre& clFenetre, const std::vector<stAGENCEMENTPLEIN>& tabPleins);
void PrendRegles(CDocEdite& clDoc, CObjetFenetre& clModele);
// A title that the window keeps is shown by the label that the template has for it.
void GardeTitre(CObjetFenetre& clObjet);
