#pragma once
// What the editor needs to know of a window that it makes for files of the database.

#include "base/values/variant_value.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/host/interface/project/platform.h"

#include <vector>

struct stRUBRIQUEPLAN
{
    CTReference<IRubriqueGenerique> clRubrique;
    CXYString sLibelle{}; // the user's; empty: that of the item
};

struct stFICHIERPLAN
{
    CTReference<IFichierGenerique> clFichier;
    std::vector<stRUBRIQUEPLAN> tabRubriques{}; // that the window shows
    CXYString sLibelle{};                       // of its table, beside the first file
};

struct stBOUTONPLAN
{
    CXYString sNom, sLibelle; // the caption in all languages
    CAny clAction{};          // of a click, as controls keep it; empty: none
};

struct stPLANFENETRE
{
    const stMODELERAD* pstModele = nullptr;
    eGENERATION eGenre = GENERATION_RAD;
    int nMiseEnPage = 1; // a variant of the model
    CXYString sNom{}, sTitre{}, sGabarit{};
    CTReference<IPlateforme> clPlateforme{};                        // null: the current one
    std::vector<stFICHIERPLAN> tabFichiers{};                       // as the model numbers them
    std::vector<stBOUTONPLAN> tabBoutonsFiche{}, tabBoutonsTable{}; // of forms, and of tables
    CXYString sLibelleRecherche{}, sLibelleRechercher{};            // of the field that searches, and of its button
};
