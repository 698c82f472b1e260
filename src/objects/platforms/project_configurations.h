#pragma once
// What the project is built for, as the editor asks: without a project, or without an answer, the edition decides.

#include "platform/windows/types.h"
#include "templates/model/template_name.h"

#include <vector>

class CObjetFenetre;
class CObjetKX;
class IConfigurationProjet;

using CListeConfigurations = std::vector<IConfigurationProjet*>;

IConfigurationProjet* pGetConfigurationCourante(); // null without
bool bConfigurationAvecFenetres(IConfigurationProjet& clConfiguration);
bool bHorsConfigurations(const CObjetKX& clObjet); // an object that is no element of its project

// Configurations that contain the element; with the filter, only those that have windows. There may be none.
void RemplitConfigurationsElement(CListeConfigurations& tab, CObjetKX& clObjet, bool bFiltre);
void RemplitConfigurations(CListeConfigurations& tab); // all that have windows

// The template of windows for the current configuration, and for what this edition makes first. No name without one.
// A project may name its template as the lists show it, "Azur" for "250 Azur".
CNomEdition clCompleteNomGabarit(const CNomEdition& clNom);
CNomEdition GetGenerationCourante(int* pnCode = nullptr); // code -1 without a configuration
CNomEdition GetGenerationDefaut();
std::vector<CNomEdition> tabGetGenerations(); // of all configurations
int nGetCodeGenerationDefaut();

// Targets, as bits.
DWORD nMasqueConfigurations(const CListeConfigurations& tab);
DWORD nGetMasqueDefaut();
DWORD nGetMasqueCourant();
DWORD nGetMasqueElement(CObjetKX& clObjet);

bool bConfigurationType20(); // the project has a service
bool bObjetPourMobile(CObjetFenetre& clObjet);
bool bConfigurationsEnMode1(const CListeConfigurations& tab); // all with an Android look: Material Design
