/*
 * Declares a device selector that borrows the catalogue and keeps the devices shown, row by row.
 */
#pragma once

#include "platform/host/project/device_catalogue.h"

// A list of devices by name, in the internal window "FI_SelecteurAppareils".
class CSelecteurPlateforme : public ISelecteurPlateforme
{
public:
    explicit CSelecteurPlateforme(CCatalogueAppareils& clCatalogue) : m_clCatalogue(clCatalogue) {}

    void FixeFiltre(std::function<bool(IPlateforme&)> pfnMasquee) override { m_pfnMasquee = std::move(pfnMasquee); }
    void Affiche(const char16_t* pszFenetreInterne, std::span<const int> tabPlateformes) override;
    CTReference<IPlateforme> pGetPlateforme() override;

private:
    // Held by reference, so the catalogue has to outlive the selector.
    CCatalogueAppareils& m_clCatalogue;
    // May be empty; a device for which it returns true isn't listed.
    std::function<bool(IPlateforme&)> m_pfnMasquee;
    std::vector<CTReference<IPlateforme>> m_tabLignes;
};
