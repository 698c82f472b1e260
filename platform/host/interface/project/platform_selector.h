#pragma once

#include "platform/host/interface/project/platform.h"

#include <functional>
#include <span>

// The host's list of devices, shown in an internal window of a dialog. A double click there validates the dialog.
class ISelecteurPlateforme
{
public:
    virtual ~ISelecteurPlateforme() = default;

    virtual void FixeFiltre(std::function<bool(IPlateforme&)> pfnMasquee) = 0; // true leaves a device out
    // Shows the devices of the platforms given, by code; all without any.
    virtual void Affiche(const char16_t* pszFenetreInterne, std::span<const int> tabPlateformes) = 0;
    virtual CTReference<IPlateforme> pGetPlateforme() = 0; // what is chosen; null without
};
