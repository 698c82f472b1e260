#pragma once
// Makes a template of the master's: its style sheet, its pictures, its windows and reports.

#include "templates/generation/generation_settings.h"

enum class eRESULTATGENERATION
{
    GENEREE,
    ABANDONNEE, // the user was told why; a template that was there is as before
    REFUSEE     // nothing can be written there, and the user was told: the wizard asks for another place
};

// The destination is made when it is missing; what a former generation of the same template put there gives way. The
// parameter file stands beside the pictures afterwards.
eRESULTATGENERATION bGenereGabarit(stPARAMETRESGENERATION& stParametres, HWND hParent);
