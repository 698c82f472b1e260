#pragma once
// Windows made for a file of the project's database: the zones of a model are filled with its items.

#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/patterns.h"
#include "platform/host/interface/project/platform.h"

#include <map>
#include <string>
#include <vector>

constexpr int ZONE_FICHE = 1; // a zone of a model with the fields of one record

struct stRUBRIQUEPLAN
{
    CTReference<IRubriqueGenerique> clRubrique;
    CXYString sLibelle{}; // the user's; empty: that of the item
};

struct stPLANFENETRE
{
    const stMODELERAD* pstModele = nullptr;
    const stMODELERAD* pstFiche = nullptr; // of the forms to which the buttons of a table lead
    eGENERATION eGenre = GENERATION_RAD;
    int nMiseEnPage = 1; // a variant of the model
    CXYString sNom{}, sTitre{}, sGabarit{};
    CTReference<IPlateforme> clPlateforme{};                   // null: the current one
    std::vector<CTReference<IFichierGenerique>> tabFichiers{}; // as the model numbers them
    std::map<std::u16string, CXYString> tabLibelles{};         // of the tables for linked files, by their names
    std::vector<stRUBRIQUEPLAN> tabRubriques{};                // of the first file
};

// Asks for the files, the items and the name. False when the user gives up, or there is no data.
bool bDemandeGeneration(stPLANFENETRE& st, HWND hParent);
bool bGenereFenetre(const stPLANFENETRE& st); // and shows it
// The window as it would be for the first file; null when it can't be drawn.
CTReference<IImagePeinture> pGetApercuGeneration(stPLANFENETRE st);
CXYString sNomPropose(const stMODELERAD& stModele, IFichierGenerique& clFichier); // of a window for that file

// Files that are linked to this one, those that depend on it first.
std::vector<CTReference<IFichierGenerique>> tabGetFichiersLies(IAnalyseGenerique& clAnalyse,
                                                               IFichierGenerique& clFichier);
// The items that a form shows: a composite key only repeats its parts.
std::vector<stRUBRIQUEPLAN> tabGetRubriquesFiche(IFichierGenerique& clFichier);
IAnalyseGenerique* pGetAnalyseProjet(); // null without one that can be used
