#pragma once
// The window as the screen of a device shows it, with what the system puts around it.

#include "platform/host/interface/project/platform.h"
#include "platform/windows/types.h"

class CEFenetre;
class IImagePeinture;

struct CParamDessineFenetre
{
    CTReference<IPlateforme> clAppareil;
    bool bPortrait = true;
};

// Resizes the window, and turns it to the platform of the device: it is to be a copy with live windows. On a device
// without a screen of its own, the window is drawn alone. Null without the painting service.
CTReference<IImagePeinture> pDessineSurAppareil(CEFenetre& clFenetre, const CParamDessineFenetre& st);

// The shells of devices, pictures in a folder of the host. The name of one begins with the height of its screen, in its
// own pixels; a file beside it tells where the screen is. Empty for a device without one.
CXYString sGetCheminHabillage(IPlateforme& clAppareil);
double dPixelsHabillage(IPlateforme& clAppareil); // for each dot of 1/160 inch; 0 for a name without a height
