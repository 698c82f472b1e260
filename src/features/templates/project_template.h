#pragma once
// A window that always wears the template of its project takes it as it is described so, opened, or run.

#include "platform/windows/types.h"

class CDocEdite;
class CObjetFenetre;

enum eGABARITPROJET : int
{
    GABARIT_SANS,
    GABARIT_AUTO, // as the project decides; the property pane sets it
    GABARIT_FORCE
};

bool bAttendGabaritProjet(const CObjetFenetre& clObjet); // follows the project's template, which is another now
void PrendGabaritProjet(CDocEdite& clDoc);               // as a change that can be undone
