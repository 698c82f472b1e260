#pragma once
// Service 24: the documentation of the project, as one HTML page.

#include "platform/host/interface/application/host_object.h"

#include <string>
#include <vector>

class CApplicationHote;
class IEcrivainRapport;

IObjetHote& clGetServiceDocumentation(IEcrivainRapport& clRapport); // clRapport is where audits write

// The elements with those names (none: all), with what is checked in the descriptions. False when the file can't be
// written, and the user is told.
bool bEcritDossier(CApplicationHote& clHote, const std::u16string& sFichier, const std::u16string& sTitre,
                   const std::vector<std::u16string>& tabElements = {});

void EditeDossier(CApplicationHote& clHote); // asks what goes into it, and where
