#pragma once
// A template is applied to windows of the project.

#include "templates/model/template_name.h"

#include <vector>

// Applies the template to the windows of those names. Windows that are open keep the change in their history; the
// others are saved and closed. One that can't be opened, changed or saved stays as it is; the user is told of all of
// them at the end. Answers how many got the looks.
int ProjetAppliqueGabarit_JAUGE(const CNomEdition& clGabarit, DWORD dwOptions,
                                const std::vector<CXYString>& tabFenetres);
