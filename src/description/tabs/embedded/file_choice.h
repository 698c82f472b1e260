#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CFOngletBase;

struct stCHOIXFICHIER
{
    const char16_t* pszExtension;
    UINT nIdFiltre;
    bool bToujoursRelatif = true; // to the folder of the window, or of the template; else only within the project
};
// The user chooses the file of the property that the window's variable "gszProp" names ("VALEURINITIALE").
void ParcourtFichierPropriete(CFOngletBase& clOnglet, const stCHOIXFICHIER& stChoix);
