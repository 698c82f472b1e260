#pragma once

#include "platform/windows/text.h"

// Writes down what the user does, as lines that the automation can run again.
class IEnregistreurMacro
{
public:
    virtual bool bEnregistre() = 0;
    // Whether the recorder also writes down a command of the framework, such as ID_FILE_SAVE.
    virtual bool bEnregistreCommande(UINT nCommande) = 0;
    virtual void AjoutePas(LPCWSTR pszModule, LPCWSTR pszCommande, LPCWSTR pszFormat, CListeArguments clArguments) = 0;

protected:
    virtual ~IEnregistreurMacro() = default;
};
