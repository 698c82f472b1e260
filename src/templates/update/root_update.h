#pragma once
// What an update from a template changes besides the controls: the window itself, or the instance that follows it.

#include "platform/windows/types.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CObjetFenetre;
class CTailleNecessaire;
class CTemplateBase;
class CZoneClienteChamp;

// Controls that dress the frame of a window. Only the template that governs a window brings them, in place of its own.
std::vector<CEBase*> tabGetSpeciaux(CObjetFenetre& clObjet);
void RetireSpeciaux(CObjetFenetre& clCopie);
void SupprimeSpeciauxPropres(CDocFenetre& clDoc);

void AjouteGroupesModele(CDocFenetre& clDoc, const CObjetFenetre& clModele); // named groups that the window lacks

// The root takes the template's properties, but for those that tell where it is, and those that the window keeps. The
// window's own controls follow its size, and the room that the template leaves them: it is told that of before the
// update. The former layer may be null.
void MajElementRacine(CDocFenetre& clDoc, CEBase& clRacine, CEBase& clModele, const CTemplateBase* pclPrecedent,
                      CZoneClienteChamp& clZone, CTailleNecessaire& clTaille);
void PrendRegles(CDocFenetre& clDoc, CObjetFenetre& clModele);
// A title that the window keeps is shown by the label that the template has for it.
void GardeTitre(CObjetFenetre& clObjet);
