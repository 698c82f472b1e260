#pragma once
// The texts of a project in one table, for people who translate them: where each stands, the text, its translation.

#include "platform/host/interface/application/host_object.h"
#include "platform/host/interface/tools/results.h"
#include "platform/host/interface/tools/text_translation.h"

#include <string>
#include <vector>

class CApplicationHote;

IObjetHote& clGetServiceTraduction();

struct stEXPORTTEXTES
{
    std::u16string sFichier{};
    int nLangueSource = 0, nLangueCible = 0;
    int nModes = 0;       // TRADUCTION_...
    bool bImages = false; // of the windows, in a folder beside the table
};

// The texts that were written; -1 when the file can't be.
int nExporteTextesProjet(CApplicationHote& clHote, const stEXPORTTEXTES& st);
// Everything in the table that still fits. The results tell what doesn't, and why.
// None when the user keeps his unsaved windows from it.
std::vector<stRESULTAT> tabImporteTextesProjet(CApplicationHote& clHote, const std::u16string& sFichier);

// Exports and imports by the menu, with its questions.
void ExporteTextes(CApplicationHote& clHote);
void ImporteTextes(CApplicationHote& clHote);
