#pragma once
// What the host adds to the controls of its modules' dialogs.

#include "platform/host/interface/tools/image_input.h"
#include "platform/host/interface/tools/multilingual_input.h"
#include "platform/host/interface/tools/programming_standard.h"
#include "platform/host/interface/tools/translation_tool.h"

// An edit shows one language, and has a button to show another. A table or looper shows a row for each.
IServiceSaisieMultilangue& clGetServiceSaisieMultilangue();
IServiceSaisieImage& clGetServiceSaisieImage();
IObjetHote& clGetServiceLocalisation();                       // ILocalisateurChampHote
IServiceNormeProgrammation& clGetServiceNormeProgrammation(); // a standard is its name, in UTF-8

// No translation tool is set up in this host: modules tell the user so.
class COutilTraductionHote : public IOutilTraductionHote
{
public:
    bool bDisponible() override { return false; }
    int nGetLangueSource() override { return 0; }
    int nGetLangueCible() override { return 0; }
    bool bTraduit(const CXYString&, CXYString&) override { return false; }
    bool bPlusieursCibles() override { return false; }
    bool bTraduitTextes(const CXStringArrayLangue&, int, HWND, CXStringArrayLangue&) override { return false; }
    bool bInstantanee() override { return false; }
    bool bTraduitVers(const CXYString&, int, CXYString&, int) override { return false; }
    CXYString sGetErreur() override { return {}; }
};
