#pragma once

#include "templates/model/template_name.h"
#include "templates/model/style_sheet_file.h"

// Knows where templates are: in the project's folder of templates, else in the one that all projects share. Style
// sheets are read when they are asked for.
class CGabaritManager
{
public:
    std::vector<CNomEdition> GetListeNomsGabarits() const; // of the edition that runs, by name
    bool bExisteGabarit(const CNomEdition& clNom) const;

    // Of one that doesn't exist yet: where it is to be made. Empty for what can't be a template's name.
    CXYString GetCheminFeuilleStyle(const CNomEdition& clNom) const;
    CXYString GetRepertoireGabarit(const CNomEdition& clNom) const; // ends with a separator
    // Of its window for a pattern; variants count from 1.
    CXYString GetCheminFenetreGabarit(const CNomEdition& clNom, int nModele, int nVariante) const;

    // Null when there is none that can be read.
    CTReference<CGabaritFile> pChercheElementParCle(const CXYString& sChemin) const;
    CTReference<CGabaritFile> pChercheElementParNom(const CNomEdition& clNom) const;
    CTReference<CGabaritFile> pGetStyleParIdentifiant(std::uint64_t qwIdentifiant) const;
};

const CGabaritManager* pGetGabaritManager(); // never null
